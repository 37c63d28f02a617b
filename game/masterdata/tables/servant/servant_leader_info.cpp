/*
 * Turns lent servants and the equipment they wear into what screens need: levels and growth bars,
 * skill texts, bonuses and picture numbers. Both records hold raw ids and levels. Shared helpers
 * at the top pair skill ids with skill levels, look up master rows and drop the slots that have
 * none. The servant then combines its own answer with that of equipTarget1, which may be null.
 * Picture getters pass the owner's choice through shown, then through figure or card, where the
 * player's options apply. Passive skills are looked up on first use and kept in classPassive, so
 * methods that need them are not const.
 */
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/quest/npc_follower.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/servant_skills.h"
#include <algorithm>

namespace game {
REFLECT(EquipTargetInfo, userId, userSvtId, svtId, limitCount, lv, exp, hp, atk, skillId1, skillId2, skillId3, skillLv1,
        skillLv2, skillLv3, updatedAt)
REFLECT(ServantLeaderInfo, supportDeckId, userId, classId, userSvtId, svtId, limitCount, lv, exp, hp, atk, adjustAtk,
        adjustHp, skillId1, skillId2, skillId3, skillLv1, skillLv2, skillLv3, classPassive, treasureDeviceId,
        treasureDeviceLv, exceedCount, equipTarget1, updatedAt, imageLimitCount, dispLimitCount, commandCardLimitCount,
        iconLimitCount, portraitLimitCount, randomLimitCountTargets, npcFlag, commandCode, commandCardParam)

using NpcFlag = NpcServantFollowerEntity::FlagField;
// The callers here use the row without a check, so svtId and limitCount must name an existing
// stage. Those that may meet an empty record test svtId first.
static Ref<ServantLimitEntity> stageOf(int32_t svtId, int32_t limitCount) {
    return table<ServantLimitMaster>().getEntityFromId(svtId, limitCount);
}

// ---- what both records do with their skills
static std::vector<Ref<SkillLvEntity>> levelsOf(const List<int32_t>& ids, const List<int32_t>& levels) {
    // Empty slots and ids without a row are left out, so a position in the result says nothing
    // about the slot. The levels list must be at least as long as ids, because both are read with
    // the same index.
    std::vector<Ref<SkillLvEntity>> rows;
    for (size_t i = 0; i < ids.size(); ++i) {
        auto row = ids[i] > 0 ? table<SkillLvMaster>().getEntityFromId(ids[i], levels[i]) : nullptr;
        if (row) rows.push_back(row);
    }
    return rows;
}
// The first skill with a positive value decides; values are neither added nor compared. With 0, 5
// and 8 the result is 5. The giver is written only when such a skill exists, so it stays as it was
// when the result is 0.
static int32_t friendPoints(const std::vector<Ref<SkillLvEntity>>& levels, Ref<SkillLvEntity>* giver = nullptr) {
    for (auto& level : levels) {
        if (level->getFriendPointUpVal() <= 0) continue;
        if (giver) *giver = level;
        return level->getFriendPointUpVal();
    }
    return 0;
}
static List<Ref<SkillInfo>> emptySlots(int32_t count) {
    List<Ref<SkillInfo>> infos;
    // Each slot gets an object of its own, because packedSkills writes into them one by one.
    for (int32_t i = 0; i < count; ++i) infos.add(make<SkillInfo>());
    return infos;
}
// Known skills move to the front; `describe` adds what only one of the records says.
template<class Describe>
static List<Ref<SkillInfo>> packedSkills(const List<int32_t>& ids, const List<int32_t>& levels, Describe describe) {
    // The list starts at full length, so slots that stay unfilled remain as blank entries at the
    // end and callers can count on one entry per id.
    auto infos = emptySlots(int32_t(ids.size()));
    size_t filled = 0;
    for (size_t i = 0; i < ids.size(); ++i) {
        auto skill = ids[i] > 0 ? table<SkillMaster>().getEntityFromId(ids[i]) : nullptr;
        // Only a known skill advances filled. Ids 0, 31, 32 put 31 in entry 0 and 32 in entry 1,
        // and entry 2 stays blank.
        if (!skill) continue;
        auto& info = *infos[filled++];
        info.id = ids[i];
        info.lv = levels[i];
        info.charge = skill->getEffectChargeTurn(info.lv);
        info.explanation = skill->getEffectExplanation(info.lv);
        info.isUse = true;
        // Runs last because it may read the id and level set above. It receives the slot number
        // from before the packing, counted from 1: in the example above, 31 comes with 2, not 1.
        describe(info, *skill, int32_t(i) + 1);
    }
    return infos;
}
template<class Info> static bool progress(const Info& info, int32_t& exp, int32_t& lateExp, float& barExp) {
    exp = lateExp = 0;
    // A full bar with nothing left to gain is the answer at the highest level; the table replaces
    // it only below that. An empty servant record has level 0 and maximum 0, so it also keeps
    // these values and its missing master row is not touched.
    barExp = 1;
    if (info.lv < info.getLevelMax())
        table<ServantExpMaster>().getProgress(table<ServantMaster>().getEntityFromId(info.svtId)->expType, info.lv,
                                              info.exp, exp, lateExp, barExp);
    return true;
}
// Reads svtId, userId, lv and limitCount from the record, so the constructors must have set these
// before they call it.
template<class Info> static void takeSkills(Info& info, int32_t dispLimitCount) {
    auto skills =
        table<ServantSkillMaster>().getUseEntityList(info.svtId, info.userId, info.lv, info.limitCount, dispLimitCount);
    // Brings the list to exactly three entries, so the loop can index it however many skills the
    // table returned. Missing ones become id 0, yet their level is still set to 1.
    skills.resize(3);
    int32_t* ids[] = {&info.skillId1, &info.skillId2, &info.skillId3};
    for (size_t i = 0; i < 3; ++i) *ids[i] = skills[i] ? skills[i]->skillId : 0;
    info.skillLv1 = info.skillLv2 = info.skillLv3 = 1;
}

// ---- equipment
EquipTargetInfo::EquipTargetInfo(int32_t svtId, int32_t limitCnt, int32_t level)
    : userId(1),
      userSvtId(1),
      svtId(svtId),
      limitCount(limitCnt),
      lv(level) {
    // The pair must exist in the stage table, since the row is used unchecked for hp and atk
    // below.
    auto stage = stageOf(svtId, limitCnt);
    // Level 1 needs no growth row: it stands at curve 0, the start of the growth. A level without
    // a row falls back to the same point.
    auto growth =
        level == 1
            ? nullptr
            : table<ServantExpMaster>().getEntityFromId(table<ServantMaster>().getEntityFromId(svtId)->expType, level);
    hp = stage->hpAt(growth ? growth->curve : 0);
    atk = stage->atkAt(growth ? growth->curve : 0);
    takeSkills(*this, -1);
}
int32_t EquipTargetInfo::getLevelMax() const { return svtId < 1 ? 0 : stageOf(svtId, limitCount)->lvMax; }
// This list and the one of levels are cut with the same limit, which keeps an id and its level at
// the same index.
List<int32_t> EquipTargetInfo::getSkillIdList() const {
    return skillSlots(skillId1, skillId2, skillId3, BalanceConfig::SvtEquipSkillListMax);
}
List<int32_t> EquipTargetInfo::getSkillLevelList() const {
    return skillSlots(skillLv1, skillLv2, skillLv3, BalanceConfig::SvtEquipSkillListMax);
}
// Without equipment the result is empty whatever the skill fields hold, so the friend point and
// event methods need no test of their own.
std::vector<Ref<SkillLvEntity>> EquipTargetInfo::skillLevels() const {
    return svtId < 1 ? std::vector<Ref<SkillLvEntity>>() : levelsOf(getSkillIdList(), getSkillLevelList());
}
// Replaces the caller's list. Without equipment it still holds the full number of blank entries,
// so a screen can draw its slots either way.
void EquipTargetInfo::getSkillInfo(List<Ref<SkillInfo>>& skillInfoList) const {
    skillInfoList = svtId < 1 ? emptySlots(BalanceConfig::SvtEquipSkillListMax)
                              : packedSkills(
                                    getSkillIdList(), getSkillLevelList(),
                                    [](auto& info, auto& skill, int32_t) { info.title = skill.getEffectTitle(0); });
}
int32_t EquipTargetInfo::getFriendPointUpVal() const { return friendPoints(skillLevels()); }
int32_t EquipTargetInfo::getFriendPointUpType() const {
    Ref<SkillLvEntity> giver;
    // When no skill gives points the sum is 0 and giver is null; the condition keeps it from being
    // used then.
    return friendPoints(skillLevels(), &giver) ? giver->getFriendPointUpType() : 0;
}
bool EquipTargetInfo::getEventUpVal(int32_t wearersSvtId, int32_t wearesLimitCount, int32_t wearesDispLimitCount,
                                    const Ref<EventUpValSetupInfo>& setupInfo) const {
    // A yes or no question, so it stops at the first skill that has a bonus. A null setupInfo
    // means no bonus.
    return setupInfo && std::ranges::any_of(skillLevels(), [&](auto& level) {
               return level->getEventUpVal(wearersSvtId, wearesLimitCount, wearesDispLimitCount, setupInfo,
                                           setupInfo->EventId(), true, false);
           });
}
bool EquipTargetInfo::getEventUpVal(const Ref<EventUpValInfo>& info, bool isSupport) const {
    // The flag comes from info, which the wearer filled with its own npcFlag. Here info must not
    // be null.
    if (hasFlag(info->npcFlag, NpcFlag::NO_DISPLAY_BONUS_ICON_EQUIP)) return false;
    bool isAny = false;
    // Each skill is asked even after one has said yes, because the calls also collect their
    // bonuses in info. A short-circuiting test would lose the later ones.
    for (auto& level : skillLevels()) isAny |= level->getEventUpVal(info, true, false, isSupport, false);
    return isAny;
}
bool EquipTargetInfo::getExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const {
    if (svtId >= 1) return progress(*this, exp, lateExp, barExp);
    exp = lateExp = 0;
    // No equipment shows an empty bar and returns false, unlike a card at its highest level, which
    // shows a full bar and returns true.
    barExp = 0;
    return false;
}

// ---- the servant
ServantLeaderInfo::ServantLeaderInfo(int32_t svtId, int32_t limitCnt, int32_t level)
    : userId(1),
      userSvtId(1),
      svtId(svtId),
      limitCount(limitCnt),
      lv(level),
      treasureDeviceLv(1) {
    auto stage = stageOf(svtId, limitCnt);
    hp = stage->hpBase;
    atk = stage->atkBase;
    // Comes before the test below, so records that are not servants get their skills too; only the
    // device is reserved for servants.
    takeSkills(*this, getMaxDispLimitCount());
    if (!table<ServantMaster>().getEntityFromId(svtId)->IsServant()) return;
    auto device =
        table<ServantTreasureDvcMaster>().getUseEntity(svtId, userId, lv, limitCount, getMaxDispLimitCount(), 0, -1);
    // Without a fitting device the id stays 0 while treasureDeviceLv stays 1, so test the id, not
    // the level.
    if (device) treasureDeviceId = device->treasureDeviceId;
}
bool ServantLeaderInfo::IsNpc() const { return hasFlag(npcFlag, NpcFlag::NPC); }
bool ServantLeaderInfo::IsHideSupport() const { return hasFlag(npcFlag, NpcFlag::HIDE_SUPPORT); }
bool ServantLeaderInfo::IsHideEquip() const { return hasFlag(npcFlag, NpcFlag::HIDE_EQUIP); }
bool ServantLeaderInfo::IsNotUsedTreasureDeice() const { return hasFlag(npcFlag, NpcFlag::NOT_USED_TREASURE_DEVICE); }
// Needs the option, at least one target from the owner, and a servant that is not one of the
// game's own. The latter keep their fixed pictures.
bool ServantLeaderInfo::IsRandomChoice() const {
    return RandomLimitCountManager::EnableRandomLimitCount() && !randomLimitCountTargets.isEmpty() && !IsNpc();
}

int32_t ServantLeaderInfo::getRarity() const { return stageOf(svtId, limitCount)->rarity; }
int32_t ServantLeaderInfo::getLevelMax() const {
    // Must come before getRarity, which would look up a stage for an empty record.
    if (svtId < 1) return 0;
    auto exceed = table<ServantExceedMaster>().getEntityFromId(getRarity(), exceedCount);
    // The raise depends on rarity and exceedCount. With lvMax 80 and addLvMax 5 the limit is 85;
    // without a matching row it stays 80.
    return stageOf(svtId, limitCount)->lvMax + (exceed ? exceed->addLvMax : 0);
}
int32_t ServantLeaderInfo::getFrameType() const {
    return table<ServantExceedMaster>().GetFrameType(svtId, limitCount, exceedCount);
}
// The parameters hp and atk hide the fields of the same name, so the record itself is not changed.
// Records that aren't servants, or whose rarity has no row, give four zeros and false.
bool ServantLeaderInfo::GetAdjustMax(int32_t& hp, int32_t& atk, int32_t& secondHp, int32_t& secondAtk) const {
    auto caps = table<ServantMaster>().getEntityFromId(svtId)->IsServant()
                    ? table<ServantRarityMaster>().getEntityFromId(getRarity())
                    : nullptr;
    hp = caps ? caps->hpAdjustMax : 0;
    atk = caps ? caps->atkAdjustMax : 0;
    secondHp = caps ? caps->hpAdjustSecondMax : 0;
    secondAtk = caps ? caps->atkAdjustSecondMax : 0;
    return bool(caps);
}
bool ServantLeaderInfo::getExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const {
    return progress(*this, exp, lateExp, barExp);
}
bool ServantLeaderInfo::getEquipExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const {
    // A default record stands in when nothing is worn. Its svtId is 0, which leads to the empty
    // bar and false.
    return (IsEquip() ? *equipTarget1 : EquipTargetInfo()).getExpInfo(exp, lateExp, barExp);
}

// ---- skills, device and cards
List<int32_t> ServantLeaderInfo::getSkillIdList() const { return skillSlots(skillId1, skillId2, skillId3); }
List<int32_t> ServantLeaderInfo::getSkillLevelList() const { return skillSlots(skillLv1, skillLv2, skillLv3); }
void ServantLeaderInfo::getSkillInfo(List<Ref<SkillInfo>>& skillInfoList) const {
    skillInfoList = packedSkills(getSkillIdList(), getSkillLevelList(), [&](auto& info, auto& skill, int32_t num) {
        info.title = skill.getEffectTitle(info.lv);
        // The row is found by the slot as well as the id, so num has to be the slot before
        // packing. Without a row the strength status and the record number are 0.
        auto version = table<ServantSkillMaster>().getEntityFromSkillId(svtId, num, info.id);
        info.strengthStatus = version ? version->strengthStatus : 0;
        info.skillRecord = version ? version->skillNum : 0;
    });
}
void ServantLeaderInfo::getEquipSkillInfo(List<Ref<SkillInfo>>& skillInfoList) const {
    (IsEquip() ? *equipTarget1 : EquipTargetInfo()).getSkillInfo(skillInfoList);
}
List<int32_t> ServantLeaderInfo::getPassiveSkillIdList() {
    // Tests whether the list is present, not whether it has entries: a list that came present but
    // empty is kept and not looked up again. Once filled, it stays with the record.
    auto servant = classPassive ? nullptr : table<ServantMaster>().getEntityFromId(svtId);
    if (servant) classPassive = servant->getClassPassive();
    return classPassive;
}
void ServantLeaderInfo::getPassiveSkillInfo(List<int32_t>& idList, List<std::string>& titleList,
                                            List<std::string>& explanationList) {
    auto ids = getPassiveSkillIdList();
    // An empty list that is present is handed back as such; otherwise the ids start absent, and
    // they stay so when none of the skills is known.
    idList = ids && ids.isEmpty() ? ids : List<int32_t>();
    titleList = explanationList = {};
    if (ids.isEmpty()) return;
    std::vector<Ref<SkillEntity>> known;
    for (auto id : ids) {
        if (auto skill = id > 0 ? table<SkillMaster>().getEntityFromId(id) : nullptr) known.push_back(skill);
    }
    if (known.empty()) return;
    // The lists are as long as ids, not as known, so unknown skills leave unfilled entries at the
    // end. Three ids of which the second is unknown fill entries 0 and 1 and leave 2.
    idList = List<int32_t>::sized(ids.size());
    titleList = List<std::string>::sized(ids.size());
    explanationList = List<std::string>::sized(ids.size());
    for (size_t i = 0; i < known.size(); ++i) {
        idList[i] = known[i]->id;
        titleList[i] = known[i]->getEffectTitle(0);
        explanationList[i] = known[i]->getEffectExplanation(0);
    }
}
bool ServantLeaderInfo::getTreasureDeviceInfo(Ref<TreasureDvcInfo>& tdInfo) const {
    auto version = table<ServantTreasureDvcMaster>().getEntityFromSvtIdDvcId(svtId, treasureDeviceId);
    tdInfo = describeDevice(version, treasureDeviceLv);
    return bool(version);
}
bool ServantLeaderInfo::getTreasureDeviceInfo(int32_t& tdLv, int32_t& tdMaxLv) const {
    auto device = table<TreasureDvcMaster>().getEntityFromId(treasureDeviceId);
    // The level is reported even when the device is unknown; only the maximum falls to 0, and the
    // result tells the two cases apart.
    tdLv = treasureDeviceLv;
    tdMaxLv = device ? device->maxLv : 0;
    return bool(device);
}
int32_t ServantLeaderInfo::getTreasureDeviceLevelIcon() const {
    int32_t level, highest;
    if (!getTreasureDeviceInfo(level, highest)) return 0;
    // The highest level is tested first, so a device whose maximum is 1 gives 2 at level 1. With a
    // maximum of 5, level 1 gives 0, level 3 gives 1 and level 5 gives 2.
    return level >= highest ? 2 : level > 1;
}
List<int32_t> ServantLeaderInfo::getCommandCodeIdList() const {
    if (!commandCode) return {};
    auto codes = List<int32_t>::sized(size_t(BalanceConfig::SvtCommandCardMax));
    for (auto& code : commandCode) {
        // A negative idx becomes a huge unsigned number, so this one comparison rejects it along
        // with those past the last card. If two codes share a card, the later one stays.
        if (size_t(code->idx) < codes.size()) codes[size_t(code->idx)] = code->commandCodeId;
    }
    return codes;
}
Ref<CommandCodeEntity> ServantLeaderInfo::getCommandCodeEntity(int32_t index) const {
    for (auto& code : orEmpty(commandCode)) {
        // The first code with this index decides. An absent list is read as an empty one and ends
        // in null.
        if (code->idx == index) return table<CommandCodeMaster>().getEntityFromId(code->commandCodeId);
    }
    return nullptr;
}

// ---- friend points and events
std::vector<Ref<SkillLvEntity>> ServantLeaderInfo::skillLevels() { // the passive ones first, at level 1
    if (svtId < 1) return {};
    auto passive = orEmpty(getPassiveSkillIdList());
    // Passive skills carry no levels, so a list of ones of equal length is made to satisfy
    // levelsOf.
    auto levels = levelsOf(passive, List<int32_t>::sized(passive.size(), 1));
    std::ranges::copy(levelsOf(getSkillIdList(), getSkillLevelList()), std::back_inserter(levels));
    return levels;
}
// Passive skills do not count here; only the three skill slots are read.
int32_t ServantLeaderInfo::getBaseFriendPointUpVal() const {
    return svtId < 1 ? 0 : friendPoints(levelsOf(getSkillIdList(), getSkillLevelList()));
}
int32_t ServantLeaderInfo::getFriendPointUpVal() const {
    // The two values are not added: 50 from the servant and 75 from its card give 75.
    return svtId < 1 ? 0 : std::max(getBaseFriendPointUpVal(), equipTarget1 ? equipTarget1->getFriendPointUpVal() : 0);
}
int32_t ServantLeaderInfo::getFriendPointUpType() const {
    // The card must give strictly more. At 50 against 50 the servant's own skill wins and the type
    // is 0, the same as when nobody gives points.
    bool isByCard = svtId >= 1 && equipTarget1 && equipTarget1->getFriendPointUpVal() > getBaseFriendPointUpVal();
    return isByCard ? equipTarget1->getFriendPointUpType() : 0;
}
// Uses setupInfo without a check as soon as there is a skill to ask, so callers must rule out null
// as getServantEventUpVal does.
bool ServantLeaderInfo::getBaseEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo) {
    return std::ranges::any_of(skillLevels(), [&](auto& level) {
        return level->getEventUpVal(svtId, limitCount, getDispLimitCount(), setupInfo, setupInfo->EventId(), true,
                                    false);
    });
}
bool ServantLeaderInfo::getServantEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo) {
    return setupInfo && getBaseEventUpVal(setupInfo);
}
bool ServantLeaderInfo::getEquipEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo) {
    // Passes the wearer's stage and shown picture to the card, whose bonus may depend on who wears
    // it. The card itself handles a null setupInfo.
    return svtId >= 1 && equipTarget1 && equipTarget1->getEventUpVal(svtId, limitCount, getDispLimitCount(), setupInfo);
}
bool ServantLeaderInfo::getEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo) {
    return getServantEventUpVal(setupInfo) || getEquipEventUpVal(setupInfo);
}
bool ServantLeaderInfo::getEventUpVal(Ref<EventUpValInfo>& info, bool& isServantEventUpVal, bool& isEquipEventUpVal,
                                      const Ref<EventUpValSetupInfo>& setupInfo) {
    // Made before the test for an empty record, so the caller gets an object even when the result
    // is false.
    info = make<EventUpValInfo>(setupInfo, svtId, limitCount, getDispLimitCount(), npcFlag);
    isServantEventUpVal = isEquipEventUpVal = false;
    if (svtId < 1) return false;
    // This flag silences only the servant's skills. The card checks a flag of its own and may
    // still report a bonus.
    if (!hasFlag(npcFlag, NpcFlag::NO_DISPLAY_BONUS_ICON)) {
        for (auto& level : skillLevels()) isServantEventUpVal |= level->getEventUpVal(info, true, false, true, false);
    }
    if (equipTarget1) {
        // Set before the card's skills are asked, so that they find the card's id in info.
        info->SetEquipSvtId(equipTarget1->svtId);
        isEquipEventUpVal = equipTarget1->getEventUpVal(info, true);
    }
    return isServantEventUpVal || isEquipEventUpVal;
}
bool ServantLeaderInfo::getEventUpVal(Ref<EventUpValInfo>& info, const Ref<EventUpValSetupInfo>& setupInfo) {
    // Left unset here because the full overload clears both before its first return.
    bool byServant, byCard;
    return getEventUpVal(info, byServant, byCard, setupInfo);
}
bool ServantLeaderInfo::getQuestRestriction(const Ref<QuestRestrictionInfo>& info) const {
    // Without restriction info nothing is restricted; the two methods below follow the same rule.
    return info && info->IsRestriction(svtId, limitCount, getDispLimitCount(), lv);
}
bool ServantLeaderInfo::getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info) const {
    return info && info->IsUniqueServant(svtId);
}
bool ServantLeaderInfo::getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info,
                                                const Ref<PartyListViewItem>& partyItem, int32_t num) const {
    return info && info->IsUniqueServant(svtId, partyItem, num, -1);
}

// ---- pictures
static constexpr int32_t LastPicture = 10; // greater choices are costumes
// Choices count from 1, while stages count from 0, hence the value - 1 in the methods below.
// Choice 0 means none and fails this test.
static bool isPicture(int32_t choice) { return choice >= 1 && choice <= LastPicture; }

int32_t ServantLeaderInfo::shown(const int32_t& choice) const {
    if (!IsRandomChoice()) return choice;
    auto drawn = RandomLimitCountManager::GetChoiceLimitCount(this);
    // Compares addresses, not values, to learn which field was asked for. Pass the member itself:
    // a copy would never match, and a card or icon would lose its final picture.
    bool hasFinalPicture = &choice == &imageLimitCount || &choice == &iconLimitCount;
    // One draw serves the different kinds of pictures, so a drawn final picture steps back by one
    // where that kind has none.
    return !hasFinalPicture && drawn == BalanceConfig::ServantLimitMax ? drawn - 1 : drawn;
}
int32_t ServantLeaderInfo::getMaxDispLimitCount() const {
    return ImageLimitCount::GetImageLimitCount(svtId, limitCount);
}
int32_t ServantLeaderInfo::getMaxCardImageLimitCount(bool isNpc) const {
    return ImageLimitCount::GetCardImageLimitCount(svtId, limitCount, false, isNpc);
}
// Figures, command cards and portraits have three pictures,
int32_t ServantLeaderInfo::figure(const int32_t& choice) const {
    // Choice 2 gives stage 1. Choice 0, or a costume that the player has turned off, falls back to
    // the highest picture that limitCount allows.
    auto value = shown(choice);
    if (isPicture(value)) return value - 1;
    return value > LastPicture && (IsNpc() || OptionManager::GetFriendCostume()) ? value : getMaxDispLimitCount();
}
// cards and icons a fourth one, which the player may not want to see.
int32_t ServantLeaderInfo::card(const int32_t& choice) const {
    auto value = shown(choice);
    if (isPicture(value)) {
        if (IsNpc() || OptionManager::GetFriendImageLimitCount()) return value - 1;
        // With the option off, choices 1 and 2 still ask for 0 and 1, but 3 and 4 are passed on as
        // they are, and GetImageLimitCount settles the picture.
        return ImageLimitCount::GetImageLimitCount(svtId, value < 3 ? value - 1 : value);
    }
    return value > LastPicture && (IsNpc() || OptionManager::GetFriendCostume()) ? value
                                                                                 : getMaxCardImageLimitCount(IsNpc());
}
int32_t ServantLeaderInfo::getDispLimitCount() const {
    // Only choice 3 is held back when the player has turned off others' picture choices; 1 and 2
    // still go through figure, which does not look at that option.
    bool isLast = shown(dispLimitCount) == 3;
    return isLast && !IsNpc() && !OptionManager::GetFriendImageLimitCount() ? getMaxDispLimitCount()
                                                                            : figure(dispLimitCount);
}
int32_t ServantLeaderInfo::getCardImageLimitCount() const { return card(imageLimitCount); }
int32_t ServantLeaderInfo::getIconLimitCount() const { return card(iconLimitCount); }
int32_t ServantLeaderInfo::getCommandCardLimitCount() const { return figure(commandCardLimitCount); }
int32_t ServantLeaderInfo::getPortraitLimitCount() const { return figure(portraitLimitCount); }
int32_t ServantLeaderInfo::getDispSelectLimitCount() const {
    auto value = shown(dispLimitCount);
    // Yields a limit count, not a picture number. Costumes, choice 0 and choices that the player
    // has turned off all give the servant's real limitCount.
    return isPicture(value) && (IsNpc() || OptionManager::GetFriendImageLimitCount())
               ? ImageLimitCount::GetLimitCountByDispLimit(value - 1, limitCount)
               : limitCount;
}
int32_t ServantLeaderInfo::GetFriendIconDispLimitCount() const {
    auto value = shown(dispLimitCount);
    // A costume goes through here without a look at the costume option, unlike in figure and card.
    return value > LastPicture ? value : getDispSelectLimitCount();
}
// Overwrites the owner's choices in the record, so the earlier values are gone afterwards. It does
// nothing when the spoiler setting is on or the record is empty.
void ServantLeaderInfo::ChangeLimitCountBySpoilerProtection() {
    if (OptionManager::GetSpoilerSetting() || svtId < 1) return;
    auto& protection = table<ServantLimitSpoilerProtectionMaster>();
    for (auto choice :
         {&imageLimitCount, &iconLimitCount, &dispLimitCount, &commandCardLimitCount, &portraitLimitCount})
        *choice = protection.ChangeLimitCountBySpoilerProtection(svtId, *choice);
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    // Must follow the loop, since the name has to match the dispLimitCount that was just lowered.
    // Choice 3 asks for the name at stage 2; a costume number is passed unchanged.
    overwriteServantName = servant && servant->IsServant()
                               ? servant->getName(isPicture(dispLimitCount) ? dispLimitCount - 1 : dispLimitCount)
                               : "";
}
}
