/*
 * Decides whether a condition, given as a kind with a target and a value, holds for the signed-in
 * player. The main IsOpen is a switch that sends the kind to its test; a second form takes a list
 * of ids, and IsOpenWithSumOfProgressCount measures progress over several targets, mostly by
 * calling the main one for each. The quest tests further down read the player's rows and the
 * master tables anew at every call and keep nothing between calls. A kind without a case counts as
 * not met, so a new kind stays closed until it is given one.
 */
#include "game/userdata/conditions/cond_type.h"
#include "engine/device/preferences.h"
#include "game/assets/movie_file_merge.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_race.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_random_group.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/system/common_release.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/quest_tree.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_quest.h"
#include <algorithm>

namespace game {
// ---- any condition
bool CondType::IsOpen(Kind condType, int32_t T, int64_t V) {
    // Tests of counts, ids and phases take the narrowed v, while points, event values and dates
    // take V whole. A point target of 3,000,000,000 would turn into -1,294,967,296 in v and be met
    // by everyone, so keep V where large numbers can come.
    auto v = int32_t(V);
    // Asks the positive kind again with the same T and V and turns the answer round. What makes
    // the positive fail for want of data therefore makes the negative hold: a quest with no row is
    // QUEST_NOT_CLEAR.
    auto not_ = [&](Kind positive) { return !IsOpen(positive, T, V); };
    auto quests = []() -> UserQuestMaster& { return table<UserQuestMaster>(); };
    Ids ignored;
    switch (condType) {
    case Kind::NONE: return true;

    // V is no count here but the id of a quest whose clear is to be left out. With T 100, a V of 0
    // leaves nothing out, while a V of 100 gives false even when quest 100 is cleared.
    case Kind::QUEST_CLEAR: return IsQuestClear(T, v, true);
    case Kind::QUEST_NOT_CLEAR: return not_(Kind::QUEST_CLEAR);
    // The RAW kinds pass over the reset mark, so a quest cleared and then reset still counts for
    // them but not for QUEST_CLEAR.
    case Kind::QUEST_CLEAR_RAW: return IsQuestClear(T, v, false);
    case Kind::NOT_QUEST_CLEAR_RAW: return not_(Kind::QUEST_CLEAR_RAW);
    case Kind::QUEST_CLEAR_NUM: return IsQuestClearNum(T, v);
    case Kind::QUEST_CLEAR_NUM_EQUAL: return quests().getClearCountsFromId(userId(), T) == v;
    case Kind::QUEST_CLEAR_NUM_BELOW: return quests().getClearCountsFromId(userId(), T) <= v;
    case Kind::QUEST_CHALLENGE_NUM: return quests().getChallengeCountsFromId(userId(), T) >= v;
    case Kind::QUEST_CHALLENGE_NUM_EQUAL: return quests().getChallengeCountsFromId(userId(), T) == v;
    case Kind::QUEST_CHALLENGE_NUM_BELOW: return quests().getChallengeCountsFromId(userId(), T) <= v;
    // These two are not exact opposites, as they treat the reset mark differently. For a reset
    // quest standing at phase 3 and a V of 2, both hold: the first sees phase 3, the second sees
    // 0.
    case Kind::QUEST_CLEAR_PHASE: return IsQuestPhaseClear(userId(), T, v, -1, false);
    case Kind::NOT_QUEST_CLEAR_PHASE: return !IsQuestPhaseClear(userId(), T, v, -1, true); // a reset one counts here
    case Kind::QUEST_GROUP_CLEAR: return IsQuestGroupClear(0, T, v, true);
    case Kind::QUEST_GROUP_CLEAR_RAW: return IsQuestGroupClear(0, T, v, false);
    case Kind::NOT_QUEST_GROUP_CLEAR_RAW: return not_(Kind::QUEST_GROUP_CLEAR_RAW);
    case Kind::NOT_QUEST_GROUP_CLEAR: return IsNotQuestGroupClear(0, T, v, ignored, true);
    case Kind::QUEST_AVAILABLE: return IsQuestAvailable(T);
    case Kind::QUEST_GROUP_AVAILABLE_NUM: return IsQuestGroupAvailable(T, v);
    case Kind::QUEST_RESET_AVAILABLE: return IsQuestResettable(T);
    case Kind::NOT_QUEST_RESET_AVAILABLE: return not_(Kind::QUEST_RESET_AVAILABLE);
    case Kind::QUEST_STATUS_FLAG_ON: return IsUserQuestStatus(T, v);
    case Kind::QUEST_STATUS_FLAG_OFF: return not_(Kind::QUEST_STATUS_FLAG_ON);
    case Kind::ROUTE_SELECT: return table<UserQuestRouteMaster>().haveRouteId(userId(), T, v);
    case Kind::NOT_ROUTE_SELECT: return not_(Kind::ROUTE_SELECT);
    case Kind::MULTIPLE_DATE: return IsEnableQuestByMultipleDate(T);
    case Kind::WAR_CLEAR: return IsWarClear(T);
    case Kind::MOVIE_DOWNLOADED: return IsDownloadedMovie(T, v);
    case Kind::MOVIE_NOT_DOWNLOAD: return not_(Kind::MOVIE_DOWNLOADED);

    case Kind::SVT_GET: return IsServantGet(T);
    case Kind::NOT_SVT_GET: return IsNotServantGet(T);
    case Kind::SVT_HAVING: return IsServantHaving(T);
    case Kind::NOT_SVT_HAVING: return not_(Kind::SVT_HAVING);
    case Kind::SVT_LEVEL: return IsServantLevel(T, v);
    case Kind::SVT_LIMIT:
    case Kind::LIMIT_COUNT_ABOVE: return IsServantLimit(T, v, CheckType::ABOVE);
    case Kind::LIMIT_COUNT: return IsServantLimit(T, v, CheckType::EQUAL);
    case Kind::LIMIT_COUNT_BELOW: return IsServantLimit(T, v, CheckType::BELOW);
    case Kind::SVT_FRIENDSHIP:
    case Kind::SVT_FRIENDSHIP_ABOVE: return IsServantFriendship(T, v, true);
    case Kind::SVT_FRIENDSHIP_BELOW: return IsServantFriendship(T, v, false);
    case Kind::SVT_GROUP: return IsServantGroup(T);
    case Kind::NOT_SVT_GROUP: return not_(Kind::SVT_GROUP);
    case Kind::SVT_HAVING_LIMIT_MAX: return IsServantHavingLimitMax(T, v);
    case Kind::TOTAL_TD_LEVEL:
    case Kind::TOTAL_TD_LEVEL_ABOVE:
    case Kind::TOTAL_TD_LEVEL_BELOW: return IsTotalTdLvCond(condType, T, v);
    case Kind::SVT_GET_BEFORE_EVENT_END: return IsServantGetBeforeEventEnd(T, v);
    case Kind::FLAG: return IsVoicePlayFlag(T, v);
    case Kind::COSTUME_GET: return IsCostumeGet(T, v);
    case Kind::NOT_COSTUME_GET: return not_(Kind::COSTUME_GET);
    case Kind::SVT_COSTUME_RELEASED: return IsReleaseCostume(T, v);
    case Kind::NOT_SVT_COSTUME_RELEASED: return not_(Kind::SVT_COSTUME_RELEASED);
    case Kind::SVT_EQUIP_FRIENDSHIP_HAVING: return IsSvtEquipFriendShipHaving();
    case Kind::SVT_RECOVERD: return IsSvtRecoverd(T, v);

    case Kind::ITEM_GET: return IsItemGet(T, v);
    case Kind::NOT_ITEM_GET: return not_(Kind::ITEM_GET);
    case Kind::COMMAND_CODE_GET: return IsCommandCodeGet(T);
    case Kind::NOT_COMMAND_CODE_GET: return IsNotCommandCodeGet(T);
    case Kind::PLAYER_GENDER_TYPE: return IsPlayerGenderType(T);
    case Kind::COMMON_RELEASE: return IsCommonRelease(T);
    case Kind::BAD_END_PLAY: return IsPlayedNotMeetsScript(T);
    // The time stands in V, at full width; T plays no part.
    case Kind::DATE: return IsArrivalDate(V);

    case Kind::PURCHASE_QP_SHOP:
    case Kind::PURCHASE_STONE_SHOP: return IsPurchaseQpShop(T);
    // Passes 1 whatever V holds, while the negative kind passes V, so the two are sure to be
    // opposites only when V is 1.
    case Kind::PURCHASE_SHOP: return IsPurchaseShop(T, 1);
    case Kind::NOT_SHOP_PURCHASE: return !IsPurchaseShop(T, v);
    case Kind::NOT_EVENT_SHOP_PURCHASE: return !IsNotEventShopPurchase(T);
    case Kind::SHOP_RELEASED: return IsShopReleased(T);
    case Kind::SHOP_GROUP_LIMIT_NUM: return IsShopGroupLimit(T, v);

    case Kind::MISSION_CONDITION_DETAIL: return IsMissionCondDetail(T, v);
    case Kind::EVENT_MISSION_CLEAR: return IsMissionClear(T);
    case Kind::NOT_EVENT_MISSION_CLEAR: return not_(Kind::EVENT_MISSION_CLEAR);
    case Kind::EVENT_MISSION_ACHIEVE: return IsMissionAchive(T);
    case Kind::NOT_EVENT_MISSION_ACHIEVE: return not_(Kind::EVENT_MISSION_ACHIEVE);

    case Kind::EVENT: return IsEvent(T);
    case Kind::EVENT_END: return IsEventEnd(T);
    case Kind::EVENT_POINT: return IsEventPoint(T, V);
    case Kind::EVENT_GROUP_POINT: return GetEventGroupPoint(T) >= V;
    case Kind::EVENT_GROUP_POINT_BELOW: return GetEventGroupPoint(T) <= V;
    case Kind::EVENT_TOTAL_POINT: return GetEventTotalPoint(T) >= V;
    case Kind::EVENT_TOTAL_POINT_BELOW: return GetEventTotalPoint(T) <= V;
    case Kind::EVENT_VALUE: return GetEventValue(T) >= V;
    case Kind::EVENT_VALUE_BELOW: return GetEventValue(T) <= V;
    case Kind::EVENT_VALUE_EQUAL: return GetEventValue(T) == V;
    case Kind::EVENT_VALUE_NOT_EQUAL: return GetEventValue(T) != V;
    case Kind::EVENT_FLAG: return GetEventFlag(T) == V;
    case Kind::EVENT_STATUS: return IsEventStatus(T, V);
    case Kind::NOT_EVENT_STATUS: return not_(Kind::EVENT_STATUS);
    case Kind::EVENT_FLAG_ON: return IsUserEventStatus(T, v);
    case Kind::EVENT_FLAG_OFF: return not_(Kind::EVENT_FLAG_ON);
    case Kind::EVENT_SCRIPT_PLAY: return IsEventScriptFlagChecked(T, v);
    case Kind::EVENT_REWARD_DISP_COUNT: return IsVoicePlayCount(T, v);
    case Kind::EVENT_POINT_GROUP_WIN: return IsEventPointGroupWin(T, v);
    case Kind::EVENT_NORMA_POINT_CLEAR: return IsEventNormaPointClear(T, V);
    case Kind::EVENT_NORMA_POINT_NOT_CLEAR: return not_(Kind::EVENT_NORMA_POINT_CLEAR);
    case Kind::ALL_USERS_BOX_GACHA_COUNT: return IsAllUserBoxGachaCount(T, V);

    case Kind::RAID_ALIVE: return checkCondTypeRaidAlive(T, v, true);
    case Kind::RAID_DEAD: return checkCondTypeRaidAlive(T, v, false);
    case Kind::RAID_GROUP_DEAD: return checkCondTypeRaidGroupAlive(T, v, false);
    case Kind::EVENT_GROUP_POINT_RATIO_IN_TERM: return IsEventGroupPointRatioInTerm(T, v);
    case Kind::EVENT_GROUP_RANK_IN_TERM: return IsEventGroupRankInTerm(T, v);
    case Kind::NOT_EVENT_RACE_QUEST_OR_NOT_ALL_GROUP_GOAL: return IsNotEventRaceQuestOrNotAllGroupGoal(T, v);
    case Kind::NOT_EVENT_RACE_QUEST_OR_NOT_TARGET_RANK_GOAL: return IsNotEventRaceQuestOrNotTargetRankGoal(T, v);
    case Kind::EVENT_GROUP_TOTAL_WIN_EACH_PLAYER: return IsEventRaceGroupTotalWin(T, v);
    case Kind::BOARD_GAME_TOKEN_HAVING: return IsBoardGameTokenHaving(T);
    case Kind::BOARD_GAME_TOKEN_GROUP_HAVING: return IsBoardGameTokenGroupHaving(T, v);
    case Kind::BOARD_GAME_TOKEN_GET_NUM: return IsBoardGameTokenGetNum(T, V);
    case Kind::BATTLE_LINE_WIN_ABOVE: return IsBattleLineReusltCount(T, v, true);
    case Kind::BATTLE_LINE_LOSE_ABOVE: return IsBattleLineReusltCount(T, v, false);
    case Kind::BATTLE_LINE_CONTINUE_WIN: return IsBattleLineReusltConsecutiveCount(T, v, true, false);
    case Kind::BATTLE_LINE_CONTINUE_LOSE: return IsBattleLineReusltConsecutiveCount(T, v, false, false);
    case Kind::BATTLE_LINE_CONTINUE_WIN_BELOW: return IsBattleLineReusltConsecutiveCount(T, v, true, true);
    case Kind::BATTLE_LINE_CONTINUE_LOSE_BELOW: return IsBattleLineReusltConsecutiveCount(T, v, false, true);
    case Kind::BATTLE_GROUP_WIN_AVOVE: return IsBattleGroupReusltCount(T, v, true);
    case Kind::BATTLE_GROUP_LOSE_AVOVE: return IsBattleGroupReusltCount(T, v, false);
    default: return false; // kinds without a test of their own, and those of a newer server
    }
}
// Knows just the kinds below. One that the main IsOpen can test still gives false here, and
// condNum matters only to PURCHASE_SHOP.
bool CondType::IsOpen(Kind condType, const Ids& condValues, int32_t condNum) {
    switch (condType) {
    case Kind::NONE: return true;
    case Kind::PURCHASE_SHOP: return IsShopPurchase(condValues, condNum);
    case Kind::NOT_SHOP_PURCHASE: return IsNotShopPurchase(condValues);
    case Kind::QUEST_NOT_CLEAR_AND: return IsQuestNotClearAndCond(condValues);
    default: return false;
    }
}
// Works in both directions. A kind without a partner comes back unchanged, so a result equal to
// the argument means that there is no opposite.
CondType::Kind CondType::GetNegativeSideCond(Kind cond) {
    static constexpr std::pair<Kind, Kind> pairs[] = {{Kind::QUEST_CLEAR, Kind::QUEST_NOT_CLEAR},
                                                      {Kind::SVT_GET, Kind::NOT_SVT_GET},
                                                      {Kind::QUEST_GROUP_CLEAR, Kind::NOT_QUEST_GROUP_CLEAR},
                                                      {Kind::PURCHASE_SHOP, Kind::NOT_SHOP_PURCHASE},
                                                      {Kind::SVT_HAVING, Kind::NOT_SVT_HAVING},
                                                      {Kind::QUEST_CLEAR_PHASE, Kind::NOT_QUEST_CLEAR_PHASE}};
    for (auto& [positive, negative] : pairs) {
        if (cond == positive) return negative;
        if (cond == negative) return positive;
    }
    return cond;
}
bool CondType::IsOpenWithSumOfProgressCount(Kind condType, const Ids& targetIds, int32_t targetNum) {
    // No targets means not met, even for NONE.
    if (targetIds.isEmpty()) return false;
    // A single target takes targetNum as its V, with whatever meaning the kind gives it: a least
    // number of clears for QUEST_CLEAR_NUM, but for QUEST_CLEAR the id of a quest to leave out.
    if (targetIds.size() == 1) return IsOpen(condType, targetIds[0], targetNum);
    // Counts the targets that pass one by one. V is 0, which leaves no quest out for QUEST_CLEAR
    // and asks for at least one clear for QUEST_GROUP_CLEAR. An id that stands twice in the list
    // counts twice.
    auto count = [&](Kind kind) {
        return std::ranges::count_if(targetIds, [=](int32_t id) { return IsOpen(kind, id, 0); });
    };
    auto& quests = table<UserQuestMaster>();
    switch (condType) {
    case Kind::NONE: return true;
    case Kind::QUEST_CLEAR:
    case Kind::SVT_GET:
    case Kind::SVT_GROUP:
    case Kind::EVENT:
    case Kind::PURCHASE_QP_SHOP:
    case Kind::PURCHASE_STONE_SHOP:
    case Kind::EVENT_MISSION_CLEAR:
    case Kind::EVENT_MISSION_ACHIEVE:
    case Kind::QUEST_GROUP_CLEAR:
    case Kind::PURCHASE_SHOP:
    case Kind::SVT_HAVING:
    case Kind::QUEST_AVAILABLE: return count(condType) >= targetNum;
    // A negative kind holds while fewer than targetNum targets meet its positive side. With three
    // quests and targetNum 2, one clear keeps QUEST_NOT_CLEAR true and a second ends it. A kind
    // added here needs its pair in GetNegativeSideCond, or the count would be of the negative
    // itself.
    case Kind::NOT_QUEST_GROUP_CLEAR:
    case Kind::QUEST_NOT_CLEAR:
    case Kind::NOT_SHOP_PURCHASE:
    case Kind::NOT_SVT_GET:
    case Kind::NOT_SVT_HAVING: return count(GetNegativeSideCond(condType)) < targetNum;
    // From here on one figure for the whole list is compared, not the number of targets that pass.
    case Kind::QUEST_CLEAR_NUM: return quests.getClearCountsFromIds(userId(), targetIds) >= targetNum;
    case Kind::QUEST_CLEAR_NUM_EQUAL: return quests.getClearCountsFromIds(userId(), targetIds) == targetNum;
    case Kind::QUEST_CLEAR_NUM_BELOW: return quests.getClearCountsFromIds(userId(), targetIds) <= targetNum;
    case Kind::QUEST_CHALLENGE_NUM: return quests.getChallengeCountsFromIds(userId(), targetIds) >= targetNum;
    case Kind::QUEST_CHALLENGE_NUM_EQUAL: return quests.getChallengeCountsFromIds(userId(), targetIds) == targetNum;
    case Kind::QUEST_CHALLENGE_NUM_BELOW: return quests.getChallengeCountsFromIds(userId(), targetIds) <= targetNum;
    // Other kinds are judged by the first target alone, with V 0; targetNum is not looked at.
    default: return IsOpen(condType, targetIds[0], 0);
    }
}

// ---- quests
static Ref<UserQuestEntity> played(int64_t userId, int32_t questId) {
    // Gives nothing for a quest without a row, so callers test the result before they read it.
    return table<UserQuestMaster>().getEntityFromId(userId, questId);
}
static std::vector<int32_t> questsOfGroup(int32_t groupId, QuestGroupType::Type type) {
    return table<QuestGroupMaster>().GetQuestIdListByGroupId(groupId, type);
}
bool CondType::IsQuestClear(int32_t condQuestId, int32_t beforeClearQuestId, bool isCheckResetFlag) {
    return IsQuestClear(userId(), condQuestId, beforeClearQuestId, isCheckResetFlag);
}
bool CondType::IsQuestClear(int64_t user, int32_t condQuestId, int32_t beforeClearQuestId, bool isCheckResetFlag) {
    auto row = played(user, condQuestId);
    if (!row || (isCheckResetFlag && row->IsResetStatus())) return false;
    // A beforeClearQuestId below 1 switches the exclusion off, which is why callers with nothing
    // to leave out pass -1.
    return row->getClearNum() > 0 && (beforeClearQuestId < 1 || condQuestId != beforeClearQuestId);
}
bool CondType::IsQuestClearNum(int32_t condId, int32_t condVal) {
    auto row = played(userId(), condId);
    // The reset mark is not asked about, so clears from before a reset still count. A condVal of 0
    // is met by the row's mere presence, but not without a row.
    return row && row->getClearNum() >= condVal;
}
bool CondType::IsQuestPhaseClear(int64_t user, int32_t condQuestId, int32_t condQuestPhase, int32_t beforeClearQuestId,
                                 bool isCheckResetFlag) {
    // Without a phase the question is about the whole quest, and a clear is needed, not just a
    // phase reached.
    if (condQuestPhase < 1) return IsQuestClear(user, condQuestId, beforeClearQuestId, isCheckResetFlag);
    return GetQuestClearPhaseCount(user, condQuestId, beforeClearQuestId, isCheckResetFlag) >= condQuestPhase;
}
int32_t CondType::GetQuestClearPhaseCount(int64_t user, int32_t targetId, int32_t beforeClearQuestId,
                                          bool isCheckResetFlag) {
    auto row = played(user, targetId);
    if (!row || (isCheckResetFlag && row->IsResetStatus())) return 0;
    // The comparison adds up as 1 or 0, so the excluded quest counts one phase less: at phase 3 it
    // gives 2. At phase 0 it gives -1, which still fails any phase asked for.
    return row->getQuestPhase() - (beforeClearQuestId > 0 && beforeClearQuestId == targetId);
}
bool CondType::IsQuestGroupClear(int32_t questId, int32_t groupId, int32_t condVal, bool isCheckResetFlag) {
    // A condVal of 0 or less asks for one clear; otherwise an empty group would pass.
    return GetQuestGroupClearCount(questId, groupId, isCheckResetFlag) >= std::max(1, condVal);
}
int32_t CondType::GetQuestGroupClearCount(int32_t questId, int32_t groupId, bool isCheckResetFlag) {
    return int32_t(std::ranges::count_if(questsOfGroup(groupId, QuestGroupType::Type::QUEST_RELEASE), [=](int32_t id) {
        // Leaves out questId, so a quest can ask about the others in its own group; IsOpen passes
        // 0 when there is none to leave out.
        return id != questId && IsQuestClear(id, -1, isCheckResetFlag);
    }));
}
bool CondType::IsNotQuestGroupClear(int32_t questId, int32_t groupId, int32_t condVal, Ids& sameGroupQuestIds,
                                    bool isCheckResetFlag) {
    // The same least value of 1 as in IsQuestGroupClear, with the comparison turned round. With
    // condVal 0 a single cleared or started quest is enough to make this false.
    return GetNotQuestGoupClearCount(questId, groupId, sameGroupQuestIds, isCheckResetFlag) < std::max(1, condVal);
}
int32_t CondType::GetNotQuestGoupClearCount(int32_t questId, int32_t groupId, Ids& sameGroupQuestIds,
                                            bool isCheckResetFlag) {
    // Replaces what the caller's list held, and must come before the count, which runs over it.
    // The list handed back still contains questId, though the count skips it.
    sameGroupQuestIds = Ids(questsOfGroup(groupId, QuestGroupType::Type::QUEST_RELEASE));
    return int32_t(std::ranges::count_if(sameGroupQuestIds, [=](int32_t id) { // a started one counts too
        if (id == questId) return false;
        if (IsQuestClear(id, -1, isCheckResetFlag)) return true;
        auto row = played(userId(), id);
        // The phase is read without regard to the reset mark, so a reset quest that still has a
        // phase counts even when isCheckResetFlag is set.
        return row && row->getQuestPhase() > 0;
    }));
}
// As the map shows it, where the player sees the map's state; else by the rules alone.
bool CondType::IsQuestAvailable(int32_t questId) {
    auto isNow = MeridelSceneManager::checkNowScene;
    bool isAway = isNow(SceneList::Type::Battle) || isNow(SceneList::Type::Shop) || isNow(SceneList::Type::EventReward);
    // No node, whether because of the scene or because the tree does not know the quest, leads to
    // the check by rules below.
    auto node = isAway ? nullptr : QuestTree::Instance().GetQuestInfo(questId);
    if (node) return node->GetDispType() == MapControl::QuestInfo::DispType::Normal;
    return clsQuestCheck::Instance().CheckQuestPlayableNow(questId);
}
bool CondType::IsQuestGroupAvailable(int32_t groupId, int32_t questCount) {
    int32_t available = 0;
    for (auto id : questsOfGroup(groupId, QuestGroupType::Type::QUEST_RELEASE)) {
        // Stops as soon as enough are found, which spares the availability check for the rest of
        // the group. A questCount below 1 asks for one.
        if (IsQuestAvailable(id) && ++available >= std::max(1, questCount)) return true;
    }
    return false;
}
bool CondType::IsQuestResettable(int32_t targetId) {
    auto row = table<QuestResetMaster>().getEntityFromId(targetId);
    // One cleared quest among those listed is enough. The reset mark is respected here, so a quest
    // that has been reset does not count until the mark is gone.
    return row &&
           std::ranges::any_of(orEmpty(row->resetQuestIds), [](int32_t id) { return IsQuestClear(id, -1, true); });
}
bool CondType::IsUserQuestStatus(int32_t questId, int32_t flag) {
    auto row = played(userId(), questId);
    // The range is tested before the cast, so a number outside 1 to 8 never becomes a StatusKind.
    // It gives false, and QUEST_STATUS_FLAG_OFF is then true for it.
    return row && flag >= 1 && flag <= 8 && row->HasStatus(UserQuestEntity::StatusKind(flag));
}
bool CondType::IsQuestEnable(int32_t openQuestid, int32_t closeQuestid) {
    // Open from the first clear of one quest until the first clear of the other. An id of 0 or
    // less lifts the limit on that side, so two zeros give true.
    return (openQuestid <= 0 || IsQuestClearNum(openQuestid, 1)) &&
           (closeQuestid <= 0 || !IsQuestClearNum(closeQuestid, 1));
}
bool CondType::IsEnableQuestByMultipleDate(int32_t questDateRangeId) {
    return table<QuestDateRangeMaster>().IsPeriodFromOpenedToClosed(questDateRangeId, serverTime());
}
bool CondType::IsQuestNotClearAndCond(const Ids& condQuestId) {
    // An empty list fails instead of passing as "none cleared". Clears from before a reset still
    // count against it.
    return !condQuestId.isEmpty() &&
           std::ranges::none_of(condQuestId, [](int32_t id) { return IsQuestClearNum(id, 1); });
}

// ---- battles of an event's lines and groups
static bool hasLatest(int32_t questId, bool isWin) {
    using Flag = UserQuestEntity::StatusFlag;
    auto row = played(userId(), questId);
    // Looks at the latest result only. A quest with no row has neither won nor lost, so it fails
    // both questions.
    return row && row->HasStatus(isWin ? Flag::LATEST_RESULT_WIN : Flag::LATEST_RESULT_LOSE);
}
static bool hasResults(int32_t groupId, QuestGroupType::Type type, int32_t val, bool isWin) {
    // Asking for nothing is met even by an empty group, and the tables are not read.
    if (val < 1) return true;
    // Counts quests, not battles: three wins in a row on one quest add 1.
    return std::ranges::count_if(questsOfGroup(groupId, type), [=](int32_t id) { return hasLatest(id, isWin); }) >= val;
}
bool CondType::IsBattleLineReusltCount(int32_t groupId, int32_t val, bool isWin) {
    return hasResults(groupId, QuestGroupType::Type::EVENT_BATTLE_LINE, val, isWin);
}
bool CondType::IsBattleGroupReusltCount(int32_t groupId, int32_t val, bool isWin) {
    return hasResults(groupId, QuestGroupType::Type::BATTLE_GROUP, val, isWin);
}
bool CondType::IsBattleLineReusltConsecutiveCount(int32_t groupId, int32_t val, bool isWin, bool isBelow) {
    auto ids = questsOfGroup(groupId, QuestGroupType::Type::EVENT_BATTLE_LINE);
    // An empty group fails in both directions; without this line the "below" form would pass.
    if (ids.empty()) return false;
    // The streak follows rising quest ids, so the order the group table gives must not decide it.
    std::ranges::sort(ids);
    int32_t streak = 0;
    for (auto id : ids) {
        // A quest with the other result, or with none yet, breaks the streak.
        streak = hasLatest(id, isWin) ? streak + 1 : 0;
        // With win, win, loss, win and val 2, the plain form passes at the second quest. The
        // "below" form allows a streak of exactly val, so it passes with 2 and fails at the second
        // quest with 1.
        if (isBelow ? streak > val : streak >= val) return !isBelow;
    }
    // The limit was never reached, or for "below" never passed, so the answer is the reverse of
    // the one in the loop.
    return isBelow;
}
bool CondType::IsNotEventRaceQuestOrNotAllGroupGoal(int32_t questGroupId, int32_t eventTerm) {
    Ids ignored;
    // As long as no quest of the group is cleared or started the condition holds, and the race is
    // not looked at. A reset quest that was cleared counts as cleared.
    if (IsNotQuestGroupClear(0, questGroupId, 1, ignored, false)) return true;
    auto& races = table<EventRaceMaster>();
    // One number carries two: the quotient and the remainder by the divider. Were the divider 100,
    // 1203 would stand for 12 and 3.
    return !races.IsEveryTeamGoaled(eventTerm / EVENT_RACE_DEVIDER, eventTerm % EVENT_RACE_DEVIDER);
}
bool CondType::IsNotEventRaceQuestOrNotTargetRankGoal(int32_t questGroupId, int32_t eventTerm) {
    Ids ignored;
    if (IsNotQuestGroupClear(0, questGroupId, 1, ignored, false)) return true;
    auto& races = table<EventRaceMaster>();
    auto finished =
        races.GetGoaledTeamCount(eventTerm / EVENT_RACE_DEVIDER, eventTerm % EVENT_RACE_DEVIDER, serverTime());
    // With a target rank of 3 this holds while two teams are in and ends with the third. The count
    // is taken at the server's time.
    return finished < ConstantMaster::getValue("RACE_TARGET_GOAL_RANK");
}

bool CondType::IsCommonRelease(int32_t releaseId) { return table<CommonReleaseMaster>().IsOpen(releaseId); }

// ---- the clock and the device
bool CondType::IsArrivalDate(int64_t time) { return serverTime() >= time; }
// A date is a progress of one step: the bool turns into 1 once the time has come and 0 before.
int32_t CondType::GetNumIsOpenByDate(int64_t condVal) { return IsArrivalDate(condVal); }
bool CondType::IsDownloadedMovie(int32_t questId, int32_t phase) {
    auto folder = table<QuestPhaseMaster>().GetMovieFolder(questId, phase);
    auto ui = CommonUI::Instance();
    // With no folder for the phase, or no CommonUI yet, the movie counts as not downloaded, and
    // MOVIE_NOT_DOWNLOAD is then true.
    return folder && ui && ui->MovieFileMerge()->ExistCRCCheckedMovieFile(*folder);
}
bool CondType::IsPlayedNotMeetsScript(int32_t notMeetsScriptId) {
    // Read from the device's preferences, not from the player's rows. Script 12 has the key
    // "notMeets12", and whatever records the playing must build the key the same way and store 1.
    return engine::Preferences::plain().getInt("notMeets" + std::to_string(notMeetsScriptId)) == 1;
}
}
