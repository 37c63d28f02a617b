/*
 * Joins the player's best record of a servant with the master data to answer what a collection
 * shows: values, skills, costumes, cards and what is new. The best level and stage in the row, not
 * those of one card, go into the skill and device lookups. Seen marks are written to
 * UserServantCollectionManager and ServantCommentManager, not to the row, which is why SetOld and
 * the continueDevice methods are const. The table makes up a blank row for a servant without a
 * record, so its counting and costume checks need no null test.
 */
#include "game/userdata/user_servant_collection.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_collection.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/servant/servant_passive_skill.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/servant_skills.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_equip.h"
#include <algorithm>

namespace game {
REFLECT(UserServantCollectionEntity, userId, svtId, status, maxLv, maxHp, maxAtk, maxLimitCount, skillLv1, skillLv2,
        skillLv3, treasureDeviceLv1, svtCommonFlag, flag, friendship, friendshipRank, friendshipExceedCount,
        voicePlayed, voicePlayed2, tdPlayed, costumeIds, createdAt)
TABLE(UserServantCollectionMaster, "userSvtCollection")

static Ref<ServantEntity> servantOf(int32_t svtId) { return table<ServantMaster>().getEntityFromId(svtId); }
static Ref<ServantLimitEntity> stageOf(int32_t svtId, int32_t limitCount) {
    return table<ServantLimitMaster>().getEntityFromId(svtId, limitCount);
}

// ---- marks
bool UserServantCollectionEntity::IsCostumeGet(int32_t costumeId) const {
    // The list can be absent, so that is tested before the search.
    return costumeIds && std::ranges::find(costumeIds, costumeId) != costumeIds.end();
}
bool UserServantCollectionEntity::IsPlayed(int32_t flagNum) const {
    // Flags 0 to 63 are bits of voicePlayed, and 64 to 127 are bits of voicePlayed2. Flag 70, for
    // example, is bit 70 & 63 = 6 of voicePlayed2. The shift binds tighter than the last &, which
    // keeps just that one bit.
    return (flagNum < 64 ? voicePlayed : voicePlayed2) >> (flagNum & 63) & 1;
}
bool UserServantCollectionEntity::SetPlayed(int32_t flagNum) {
    // True is returned only when the bit changes, so a caller can tell a first playing from a
    // repeat. The 64-bit 1 is needed because flags above 31 would not fit a shift of an int.
    if (IsPlayed(flagNum)) return false;
    (flagNum < 64 ? voicePlayed : voicePlayed2) |= int64_t(1) << (flagNum & 63);
    return true;
}
// Limits the new mark to the current player's rows. A servant that was found but not obtained
// qualifies only if its master row has an enemy collection detail.
static bool canBeNew(const UserServantCollectionEntity& row) {
    if (row.userId != userId() || !row.IsFinded()) return false;
    return row.IsGet() || servantOf(row.svtId)->IsEnemyCollectionDetail();
}
// Either the servant itself or one of its comments can be new. GetNewList needs the two lists as
// outputs, but only its result matters here.
bool UserServantCollectionEntity::IsNew() const {
    List<int32_t> ids, priorities;
    return canBeNew(*this) && (UserServantCollectionManager::IsNew(svtId) ||
                               table<ServantCommentMaster>().GetNewList(ids, priorities, svtId));
}
// Has the same condition as IsNew, so nothing is recorded for a row that could not be new.
// Comments are not touched here.
void UserServantCollectionEntity::SetOld() const {
    if (canBeNew(*this)) UserServantCollectionManager::SetOld(svtId);
}

// ---- values
int32_t UserServantCollectionEntity::getLimitCountMax() const { return servantOf(svtId)->limitMax; }
// The cap at the servant's last stage, not at the stage the player has reached.
int32_t UserServantCollectionEntity::getLevelMax() const { return stageOf(svtId, getLimitCountMax())->lvMax; }
// Equipment is ruled out first. The override is looked up by collection number, not by servant id.
static bool showsAs(const UserServantCollectionEntity& row, ServantCollectionEntity::CollectionEffectType type) {
    auto servant = servantOf(row.svtId);
    return !servant->IsServantEquip() &&
           table<ServantCollectionMaster>().GetOverrideDisplayType(servant->collectionNo) == type;
}
bool UserServantCollectionEntity::IsDataLostStateServant() const {
    return showsAs(*this, ServantCollectionEntity::CollectionEffectType::DATA_LOST);
}
bool UserServantCollectionEntity::IsHideStateServant() const {
    return showsAs(*this, ServantCollectionEntity::CollectionEffectType::HIDE);
}
// Gives reference values, not the row's own maxLv, maxHp and maxAtk. The result is false only for
// an ordinary servant not yet obtained.
bool UserServantCollectionEntity::getCollectionStatus(int32_t& lv, int32_t& hp, int32_t& atk) const {
    auto servant = servantOf(svtId);
    // A heroine's values depend on the stage reached: level 80 if that stage has rarity 4,
    // otherwise 70, with HP and ATK taken from the growth curve at that level.
    if (servant->checkIsHeroineSvt()) {
        auto stage = stageOf(svtId, maxLimitCount);
        lv = stage->rarity == 4 ? 80 : 70;
        auto curve = table<ServantExpMaster>().getEntityFromId(servant->expType, lv)->curve;
        hp = stage->hpAt(curve);
        atk = stage->atkAt(curve);
        return true;
    }
    // An obtained servant shows its last stage at full level, so a row with maxLv 30 still gives
    // 90 if that stage's lvMax is 90. Otherwise stage 0 is shown at level 1 with base values.
    auto stage = stageOf(svtId, IsGet() ? servant->limitMax : 0);
    lv = IsGet() ? stage->lvMax : 1;
    hp = IsGet() ? stage->hpMax : stage->hpBase;
    atk = IsGet() ? stage->atkMax : stage->atkBase;
    return IsGet();
}
// Exceeds raise the cap: a master maximum of 10 with 2 exceeds gives 12. Anything but a servant, a
// missing master row included, gets rank -1 and maximum 0.
bool UserServantCollectionEntity::getFriendShipRankInfo(int32_t& rank, int32_t& maxRank) const {
    auto servant = servantOf(svtId);
    bool isServant = servant && servant->IsServant();
    rank = isServant ? friendshipRank : -1;
    maxRank = isServant ? servant->maxFriendshipRank + friendshipExceedCount : 0;
    return isServant;
}

// ---- skills, costumes and cards
static int32_t shownStage(const UserServantCollectionEntity& row, int32_t dispLimitCount) {
    // Stage 0 is a real choice, so only a negative value falls back to the picture stage for the
    // highest stage reached.
    return dispLimitCount >= 0 ? dispLimitCount : ImageLimitCount::GetImageLimitCount(row.svtId, row.maxLimitCount);
}
List<int32_t> UserServantCollectionEntity::getSkillLevelList() const {
    return skillSlots(skillLv1, skillLv2, skillLv3);
}
void UserServantCollectionEntity::getSkillInfo(List<Ref<SkillInfo>>& skillInfoList, int32_t beforeClearQuestId,
                                               int32_t dispLimitCount) const {
    skillInfoList = describeSkills(svtId, BalanceConfig::SvtSkillListMax, getSkillLevelList(), [&](int32_t num) {
        return table<ServantSkillMaster>().getUseEntity(svtId, num, userId, maxLv, maxLimitCount,
                                                        shownStage(*this, dispLimitCount), beforeClearQuestId);
    });
}
void UserServantCollectionEntity::getPassiveSkillInfo(List<int32_t>& idList, List<std::string>& titleList,
                                                      List<std::string>& explanationList, int32_t dispLimitCount,
                                                      bool isOwner) const {
    // For anyone but the owner the friendship rank is passed as 0, whatever the row holds.
    table<ServantPassiveSkillMaster>().getPassiveSkillInfo(idList, titleList, explanationList, svtId, userId, maxLv,
                                                           maxLimitCount, shownStage(*this, dispLimitCount),
                                                           isOwner ? friendshipRank : 0, -1);
}
bool UserServantCollectionEntity::getTreasureDeviceInfo(Ref<TreasureDvcInfo>& tdInfo, int32_t beforeClearQuestId,
                                                        int32_t dispLimitCount) const {
    auto device = table<ServantTreasureDvcMaster>().getUseEntity(
        svtId, userId, maxLv, maxLimitCount, shownStage(*this, dispLimitCount), friendshipRank, beforeClearQuestId);
    // tdInfo is filled in even when the device can't be used, so the result has to be checked, not
    // the pointer.
    tdInfo = describeKnownDevice(device, treasureDeviceLv1);
    return tdInfo->isUse;
}
// Shared by both getCostumeList forms; the test picks which obtained costumes remain.
template<class Test> List<int32_t> UserServantCollectionEntity::costumes(Test test) const {
    if (costumeIds.isEmpty()) return {};
    std::vector<Ref<ServantCostumeEntity>> rows;
    for (auto id : costumeIds) {
        auto row = table<ServantCostumeMaster>().getEntityFromId(svtId, id);
        // Ids without a master row are dropped before the test runs.
        if (row && test(id)) rows.push_back(row);
    }
    // Highest priority first; equal ones keep their order in costumeIds. Ids 11, 12, 13 with
    // priorities 1, 3, 3 come out as 12, 13, 11.
    std::ranges::stable_sort(rows, std::ranges::greater(), [](auto& row) { return row->priority; });
    List<int32_t> ids;
    ids.own();
    for (auto& row : rows) ids.add(row->id);
    return ids;
}
List<int32_t> UserServantCollectionEntity::getCostumeList() const {
    return costumes([](int32_t) { return true; });
}
// Level and stage come from the caller, so a costume can be obtained and still be left out for
// them.
List<int32_t> UserServantCollectionEntity::getCostumeList(int32_t lv, int32_t limitCount) const {
    return costumes([&](int32_t id) {
        return table<ServantCostumeReleaseMaster>().isEnableMountCostume(svtId, id, lv, limitCount);
    });
}
List<int32_t> UserServantCollectionEntity::getCommandCodeIdList() const {
    return table<UserServantCommandCodeMaster>().getCommandCodeIdList(userId, svtId);
}
// Null when the player has no command code row for this servant.
Ref<UserCommandCodeEntity> UserServantCollectionEntity::getUserCommandCodeEntity(int32_t index) const {
    auto cards = table<UserServantCommandCodeMaster>().getEntityFromId(userId, svtId);
    return cards ? cards->GetUserCommandCodeEntity(index) : nullptr;
}
Ref<UserServantCommandCardEntity> UserServantCollectionEntity::GetUserCommandCardEntity() const {
    return table<UserServantCommandCardMaster>().getEntityFromId(userId, svtId);
}
List<int32_t> UserServantCollectionEntity::GetCommandCardParam() const {
    auto cards = GetUserCommandCardEntity();
    return cards ? cards->commandCardParam : List<int32_t>();
}

// ---- the table
UserServantCollectionMaster::Row UserServantCollectionMaster::getEntityFromId(int64_t userId, int32_t svtId) const {
    if (auto row = getEntityFromIdNull(userId, svtId)) return row;
    // The blank row is not entered in the table, so changes made to it are not kept there. Its
    // skills and device start at level 1.
    auto none = make<UserServantCollectionEntity>();
    none->userId = userId;
    none->svtId = svtId;
    none->skillLv1 = none->skillLv2 = none->skillLv3 = none->treasureDeviceLv1 = 1;
    return none;
}
// Follows the order of the master's collection list. It uses the lookup that can give null, so
// made-up rows never appear, whatever kind is asked for.
std::vector<UserServantCollectionMaster::Row> UserServantCollectionMaster::getList(CollectionStatus::Kind kind) const {
    std::vector<Row> list;
    for (auto svtId : table<ServantMaster>().GetCollectionList()) {
        auto row = getEntityFromIdNull(userId(), svtId);
        if (row && kind == row->status) list.push_back(row);
    }
    return list;
}
// Lists servants without a record too, as blank rows. The sums are set afresh, not added to what
// the caller passes in.
std::vector<UserServantCollectionMaster::Row>
UserServantCollectionMaster::getCollectionList(int32_t& getSum, int32_t& findSum, bool isEquip,
                                               bool ignoreHideStateSvt) const {
    getSum = findSum = 0;
    std::vector<Row> list;
    for (auto svtId : table<ServantMaster>().GetCollectionList(isEquip)) {
        auto row = getEntityFromId(userId(), svtId);
        // Skipped before counting, so a hidden servant is in neither the sums nor the list.
        if (ignoreHideStateSvt && row->IsHideStateServant()) continue;
        getSum += row->IsGet();
        // An obtained servant counts as found as well, so findSum is never below getSum: 2
        // obtained and 1 merely found give 2 and 3.
        findSum += row->IsGet() || CollectionStatus::Kind::FIND == row->status;
        list.push_back(row);
    }
    return list;
}
bool UserServantCollectionMaster::IsNew(int32_t svtId) const {
    // A servant without a row is not new.
    auto& found = byServant_.of(*this, svtId);
    return !found.empty() && found[0]->IsNew();
}
std::vector<int32_t> UserServantCollectionMaster::GetNewList() const {
    std::vector<int32_t> servants;
    for (auto& row : rows()) {
        if (row.IsNew()) servants.push_back(row.svtId);
    }
    return servants;
}
bool UserServantCollectionMaster::IsCostumeAlreadyGet(int32_t svtId, int32_t costumeId) const {
    return getEntityFromId(userId(), svtId)->IsCostumeGet(costumeId);
}
// Marks the obtained servants as seen in a single call. Those only found are left out and can
// still show as new.
void UserServantCollectionMaster::continueDeviceUserServantCollection() const {
    std::vector<int32_t> servants;
    for (auto& row : rows()) {
        if (row.IsGet()) servants.push_back(row.svtId);
    }
    UserServantCollectionManager::SetOld(List<int32_t>(std::move(servants)));
}
void UserServantCollectionMaster::continueDeviceServantComment() const {
    for (auto& row : rows()) {
        // Fresh lists for each row keep one servant's comment ids from being opened under another.
        List<int32_t> ids, priorities;
        if (table<ServantCommentMaster>().GetNewList(ids, priorities, row.svtId))
            ServantCommentManager::SetOpen(row.svtId, ids, priorities);
    }
}
}
