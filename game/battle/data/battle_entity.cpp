/*
 * Looks things up in the setup of a battle and joins its ids with rows of the master tables. Most
 * searches run through first and firstMember, which give the first fit or an empty reference, and
 * the public methods turn that into their own default such as 0 or -1. BattleEntity works out
 * which quest is really played and keeps the phase row and the latest stage row; the stage lookup
 * builds on the phase, so a chosen branch decides both.
 */
#include "game/battle/data/battle_entity.h"
#include "game/battle/data/battle_boost_item.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/tables/shop/item.h"

namespace game {
REFLECT(CommandCodeInfo, id, userId, commandCodeId)
REFLECT(BattleRaidInfo, day, uniqueId, maxHp, totalDamage)
REFLECT(BattleSuperBossInfo, superBossId, uniqueId, maxHp, totalDamage)
REFLECT(DropUpInfo, itemId, dropUpRate)
REFLECT(DeckData, svts, followerType, stageId)
REFLECT(BattleUserServantData, recover, chargeTurn, skillId1, skillId2, skillId3, treasureDeviceId, treasureDeviceLv,
        criticalRate, aiId, actPriority, maxActNum, displayType, npcSvtType, starRate, tdRate, deathRate, individuality,
        passiveSkill, addPassive, classPassive, equipTargetId1, equipTargetIds, npcSvtClassId, overwriteSvtId,
        userCommandCodeIds, commandCardParam, tdAttackRate)
REFLECT(BattleInfoData::UsedBoostItem, itemId, skillId)
REFLECT(BattleInfoData, dataVer, appVer, targetUserSvtId, userEquipId, useEventEquip, myDeck, enemyDeck, raidInfo,
        startRaidInfo, superBossInfo, userFormation, userSvt, transformDeck, callDeck, shiftDeck, friendId, id,
        isCompress, resultInfo, resultInfoBlob, targetId, useOrderCnt, useOrderMax, userId, blankCardCnt, groundNo,
        boostItems)
REFLECT(BattleEntity, battleInfo, id, battleType, questId, questPhase, userId, targetId, followerId, followerType,
        rankingId, seed, status, commandSpellCnt, commandSpellMax, result, eventId, rankingEventId, verifyMode,
        questSelect, userCommandCode)
TABLE(BattleMaster, "battle")

int32_t BattleUserServantData::getBattleSvtId() const {
    // An overwriting servant is ignored while dispLimitCount is 1: svtId 100 with overwriteSvtId
    // 200 then stays 100, and any other count gives 200.
    return overwriteSvtId > 0 && dispLimitCount != 1 ? overwriteSvtId : svtId;
}

List<int32_t> BattleUserServantData::getBattleSkillIdList() const {
    // The three skills go in by position, so SvtSkillListMax must be at least 3.
    auto ids = List<int32_t>::sized(size_t(BalanceConfig::SvtSkillListMax));
    ids[0] = skillId1;
    ids[1] = skillId2;
    ids[2] = skillId3;
    return ids;
}

List<int32_t> BattleUserServantData::getAddPassiveSkill() const {
    // The two lists are never merged: addPassive, when present, replaces passiveSkill altogether.
    return orEmpty(addPassive ? addPassive : passiveSkill);
}

List<int64_t> BattleUserServantData::getBattleEquipTargetList() const {
    // The full list wins over the single id, which is used only when the list is absent and then
    // takes the first slot.
    if (equipTargetIds) return equipTargetIds;
    auto ids = List<int64_t>::sized(size_t(BalanceConfig::SvtEquipMax));
    ids[0] = equipTargetId1;
    return ids;
}

// The first element that fits; an absent list has none.
template<class T, class Fits> static Ref<T> first(const List<Ref<T>>& list, Fits fits) {
    // Both an absent list and empty entries within it are passed over, so fits can rely on a real
    // element.
    if (list)
        for (auto& item : list)
            if (item && fits(*item)) return item;
    return {};
}

// The same for the members of one deck, and of several in their order.
template<class Fits> static Ref<BattleDeckServantData> firstMember(const Ref<DeckData>& deck, Fits fits) {
    return deck ? first(deck->svts, fits) : nullptr;
}
template<class Fits> static Ref<BattleDeckServantData> firstMember(const List<Ref<DeckData>>& decks, Fits fits) {
    // Earlier decks win when several hold a fitting member.
    if (decks)
        for (auto& deck : decks)
            if (auto member = firstMember(deck, fits)) return member;
    return {};
}

Ref<BattleUserServantData> BattleInfoData::getUserServantFromID(int64_t userSvtId, int64_t userId) const {
    // The id alone does not settle it; a row with the same id but another owner is passed over.
    return first(userSvt, [&](auto& row) { return row.id == userSvtId && row.userId == userId; });
}

Ref<BattleUserServantData> BattleInfoData::getEquipFromID(int64_t userSvtId, int64_t userId) const {
    return getUserServantFromID(userSvtId, userId);
}

Ref<DeckData> BattleInfoData::getEnemyDeck(int32_t wave) const { return enemyDeck[size_t(wave)]; }

List<int32_t> BattleInfoData::getBoostSKillIds() const {
    std::vector<int32_t> ids;
    for (auto& boost : orEmpty(boostItems)) ids.push_back(boost->skillId);
    return List<int32_t>(std::move(ids));
}

static Ref<ItemEntity> boostItemRow(const BattleInfoData::UsedBoostItem& boost, bool reboot) {
    auto item = ItemMaster::GetItemData(boost.itemId);
    // The second lookup is made only when the first finds no row, and only it depends on reboot.
    return item ? item : ItemMaster::GetTimeLimitAfterItemData(boost.itemId, reboot);
}

int32_t BattleInfoData::getBoostItemImageId(int32_t index, bool reboot) const {
    if (!boostItems || index < 0 || size_t(index) >= boostItems.size()) return 0;
    auto item = boostItemRow(*boostItems[index], reboot);
    return item ? item->imageId : 0;
}

List<Ref<BattleBoostItem>> BattleInfoData::getBattleBoostItemList(bool reboot) const {
    if (!boostItems) return {};
    List<Ref<BattleBoostItem>> items;
    items.own();
    // An unknown item still gets an entry with its skill, so positions here match those in
    // boostItems.
    for (auto& boost : boostItems) items.add(make<BattleBoostItem>(boostItemRow(*boost, reboot), boost->skillId));
    return items;
}

int32_t BattleInfoData::getRaidDay(int32_t uniqueId) const {
    auto raid = first(raidInfo, [&](auto& info) { return info.uniqueId == uniqueId; });
    return raid ? raid->day : -1;
}

int64_t BattleInfoData::getRaidBossMaxHp(int32_t raidId) const {
    // The raid's id is compared with day, whereas getRaidDay searches the same list by uniqueId.
    auto raid = first(raidInfo, [&](auto& info) { return info.day == raidId; });
    return raid ? raid->maxHp : 0;
}

Ref<BattleRaidInfo> BattleInfoData::getMyInfo(int32_t day) const {
    // Searches startRaidInfo, not the raidInfo that the other raid lookups use.
    return first(startRaidInfo, [&](auto& info) { return info.day == day; });
}

std::string BattleInfoData::getStartRaidState(int32_t eventId, int32_t raidId) const {
    auto start = getMyInfo(raidId);
    auto raid = table<EventRaidMaster>().getEntityFromId(eventId, raidId);
    auto modes = orEmpty(raid->splitAiMode);
    auto marks = orEmpty(raid->splitHp);
    std::string mode = modes.isEmpty() ? "" : modes[0];
    // Mode 0 holds below the first mark, and mark i leads to mode i + 1. With modes A, B, C and
    // marks 100 and 200, a damage of 150 gives B and 200 gives C. Marks have to ascend, since a
    // later one that is reached overrides an earlier one. A mark without a mode of its own changes
    // nothing.
    for (size_t i = 0; i < marks.size(); ++i) // the last mark that is reached counts
        if (start->totalDamage >= marks[i] && i + 1 < modes.size()) mode = modes[i + 1];
    return mode;
}

Ref<BattleDeckServantData> BattleInfoData::getTransformDeckServantData(int32_t uniqueId, int32_t index) const {
    // The uniqueId alone is not enough here, as index tells apart several forms of one fighter.
    return firstMember(transformDeck, [&](auto& svt) { return svt.uniqueId == uniqueId && svt.index == index; });
}

Ref<BattleDeckServantData> BattleInfoData::getDeckServantData(int32_t uniqueId) const {
    return firstMember(myDeck, [&](auto& svt) { return svt.uniqueId == uniqueId; });
}

Ref<BattleDeckServantData> BattleInfoData::getEnemyDeckServantData(int32_t uniqueId) const {
    return firstMember(enemyDeck, [&](auto& svt) { return svt.uniqueId == uniqueId; });
}

Ref<BattleDeckServantData> BattleInfoData::getMemberData(int32_t uniqueId) const {
    // The party is searched first, so its member wins if an enemy has the same uniqueId.
    auto member = getDeckServantData(uniqueId);
    return member ? member : getEnemyDeckServantData(uniqueId);
}

Ref<BattleDeckServantData> BattleInfoData::getDefaultServantData(int32_t uniqueId) const {
    return getEnemyDeckServantData(uniqueId);
}

Ref<BattleDeckServantData> BattleInfoData::getSummonServantData(int32_t npcId) const {
    // Summons and shifts are found by npcId, not by the uniqueId that the lookups above use.
    return firstMember(callDeck, [&](auto& svt) { return svt.npcId == npcId; });
}

Ref<BattleDeckServantData> BattleInfoData::getShiftServantData(int32_t npcId) const {
    return firstMember(shiftDeck, [&](auto& svt) { return svt.npcId == npcId; });
}

int64_t BattleInfoData::getSuperBossMaxHp(int32_t id) const {
    auto boss = first(superBossInfo, [&](auto& info) { return info.superBossId == id; });
    return boss ? boss->maxHp : 0;
}

int64_t BattleInfoData::getSuperBossNokoriHp(int32_t id) const {
    auto boss = first(superBossInfo, [&](auto& info) { return info.superBossId == id; });
    // With maxHp 5000 and totalDamage 4200, 800 are left. An unknown boss gives 0, the same as one
    // whose HP is used up.
    return boss ? boss->maxHp - boss->totalDamage : 0;
}

int32_t BattleInfoData::getLastUniqueID() const {
    auto& last = getEnemyDeck(getLastWave())->svts;
    // This is the id of the member listed last in the last wave, which need not be the highest id.
    // It needs at least one wave, and that wave needs a member.
    return last[last.size() - 1]->uniqueId;
}

int32_t BattleInfoData::getRaidId() const {
    // The first enemy with a "raid" setting, in wave order, speaks for the whole battle.
    auto boss = firstMember(enemyDeck, [](auto& svt) { return svt.isRaid(); });
    return boss ? boss->getRaidId() : 0;
}

List<int32_t> BattleInfoData::getAliveEnemys(int32_t wave, const List<int32_t>& aliveInWave) const {
    // In the last wave the caller gets the same list back, not a copy.
    if (!isNextBattle(wave)) return aliveInWave;
    // Later waves are added to a copy, which leaves the caller's list as it was. In wave 0 of
    // three, with enemy 4 alive, the result is 4 followed by all members of waves 1 and 2.
    auto ids = aliveInWave.copy();
    for (int32_t later = wave + 1; later <= getLastWave(); ++later)
        for (auto& svt : getEnemyDeck(later)->svts) ids.add(svt->uniqueId);
    return ids;
}

bool BattleEntity::isDefeatCount() const {
    return table<EventDetailMaster>().HasFlag(eventId, EventDetailEntity::Flag::RAID_DEFEAT_COUNT);
}

int32_t BattleEntity::getSelectableQuestPhase(Ref<QuestPhaseEntity>& phase) const {
    auto& phases = table<QuestPhaseMaster>();
    phase = phases.getEntityFromId(questId, questPhase);
    // phase is an output: it stays empty here, while the returned quest is still the one asked
    // for.
    if (!phase) return questId;
    auto branches = phase->getSelectableQuests();
    // questSelect is an index into the branches from 0; outside their range the quest asked for is
    // played, with the phase row already found.
    if (!branches || questSelect < 0 || size_t(questSelect) >= branches.size()) return questId;
    auto branch = branches[questSelect];
    // The row is replaced along with the quest, so that both belong to the branch. With branches
    // 501 and 502, questSelect 1 returns 502 and its row for the same phase number.
    phase = phases.getEntityFromId(branch, questPhase);
    return branch;
}

void BattleEntity::GetQuestInvolvedEntitys(Ref<QuestEntity>& quest, Ref<QuestPhaseEntity>& phase) const {
    // The inner call fills phase while it works out the quest id, so one pass yields both rows.
    quest = table<QuestMaster>().getEntityFromId(getSelectableQuestPhase(phase));
}

Ref<QuestPhaseEntity> BattleEntity::GetQuestPhaseEntity() {
    // Looked up once and then kept, so a later change of questSelect has no effect on it. A lookup
    // that found nothing is tried again on the next call.
    if (!questPhaseRow_) getSelectableQuestPhase(questPhaseRow_);
    return questPhaseRow_;
}

Ref<StageEntity> BattleEntity::GetStageEntityAtWave(int32_t wave) {
    // Only one wave is kept. The row has to be tested as well, because stageWave_ starts at 0 and
    // would match wave 0 before anything was loaded.
    if (stageRow_ && wave == stageWave_) return stageRow_;
    stageWave_ = wave;
    auto phase = GetQuestPhaseEntity();
    auto& stages = table<StageMaster>();
    // Waves count from 0 and stages from 1, so wave 0 reads stage 1. The quest id comes from the
    // phase row, not from questId, so that a chosen branch brings its own stages.
    stageRow_ = stages.getEntityFromId(phase->questId, phase->phase, wave + 1);
    if (!stageRow_) {
        auto& remaps = table<ReprintStageMaster>();
        // A quest without its own stage row can borrow one: the remap names another quest, and
        // phase and stage number stay the same. Without a remap the result is empty.
        if (auto remap = remaps.getEntityFromId(phase->questId, phase->phase, wave + 1))
            stageRow_ = stages.getEntityFromId(remap->remapQuestId, phase->phase, wave + 1);
    }
    return stageRow_;
}

Ref<CommandCodeInfo> BattleEntity::getUserCommandCode(int64_t userCommandCodeId) const {
    // Matches the player's own id of the code, not commandCodeId.
    return first(userCommandCode, [&](auto& code) { return code.id == userCommandCodeId; });
}
}
