/*
 * Turns the numbers of a master-data condition into a yes or no, a count or a sentence. Code that
 * holds a whole row goes in through IsOpen with the kind, while code that knows its question calls
 * the named check, and several checks are built on others, as the race and mission ones are.
 * GetProgressNum and OpenConditionText take the same kinds but answer how far the player is and
 * what is asked. No state is kept here: the functions are static, so the signed-in player and the
 * loaded tables have to be in place before a call.
 */
#pragma once
// Conditions, as rows of the master data name them: a kind, a target and a value. Each is decided for the signed-in
// player from the player's tables as they stand, at the server's time. A row that is missing means "not met" unless a
// question says otherwise.
//
// `beforeClearQuestId` is the quest whose after-battle steps still play: it doesn't count as cleared until they end.
// `isCheckResetFlag` leaves out quests that were reset.
#include "engine/core/list.h"
#include "game/common/kinds/cond_kind.h"
#include "game/common/kinds/event_kinds.h"

namespace game {
// Several overloads differ only in the width of an integer: int32_t ids come from master data,
// int64_t ids name a player or one owned servant. The type of an argument therefore picks the
// question, and a cast or a changed variable type can switch it without a compile error.
struct CondType {
    using Kind = CondKind;
    // Picks the comparison for the IsServantLimit overloads, which have three to choose from where
    // the friendship checks make do with the bool isAbove. As a scoped enum it can't be mistaken
    // for the count that stands before it.
    enum class CheckType : int32_t { EQUAL, ABOVE, BELOW };
    using Ids = engine::List<int32_t>;

    // The event is the quotient and the period the remainder: 701 is event 7, period 1. That
    // leaves two digits for the period, so 100 would already read as the next event's 0.
    static constexpr int32_t EVENT_POINT_DEVIDER = 100; // event and period in one number
    // Split the same way as event points, so 702 is event 7, term 2. The two constants are equal
    // but separate, and a change to one must not be carried over to the other unless its rows are
    // renumbered too.
    static constexpr int32_t EVENT_RACE_DEVIDER = 100;  // event and term

    // ---- any condition
    static bool IsOpen(Kind condType, int32_t targetId, int64_t condValue);
    // For rows that hold the kind as a plain number. The cast checks nothing, so a number that
    // CondKind doesn't list goes on as a kind without a name.
    static bool IsOpen(int32_t condType, int32_t targetId, int64_t condValue) {
        return IsOpen(Kind(condType), targetId, condValue);
    }
    static bool IsOpen(Kind condType, const Ids& condValues, int32_t condNum); // over several shops or quests
    static bool IsOpenWithSumOfProgressCount(Kind condType, const Ids& targetIds, int32_t targetNum);
    // Told apart from the other overloads by its four arguments. The value comes before the player
    // here, and as integers convert silently, swapped arguments would still compile.
    static bool IsOpen(Kind condType, int32_t condValue, int64_t userId, int32_t svtId); // of a player's servant
    // Needs a name of its own: its parameters have the same types as those of the first IsOpen, so
    // as an overload it would declare that function again.
    static bool IsOpenForUsrSvt(Kind condType, int32_t condValue, int64_t userSvtId);    // of one owned servant
    static constexpr bool IsConst(Kind condType) { return condType == Kind::NONE; }
    // Relies on the order of CondKind: whatever stands between LIMIT_COUNT and LIMIT_COUNT_BELOW
    // counts as a limit condition, so an unrelated kind must not be put between them.
    static constexpr bool IsLimitCountCondType(Kind condType) {
        return condType >= Kind::LIMIT_COUNT && condType <= Kind::LIMIT_COUNT_BELOW;
    }
    static Kind GetNegativeSideCond(Kind cond);
    static int64_t GetProgressNum(Kind condType, int32_t targetId, int64_t condValue, int32_t eventId);
    static std::string OpenConditionText(Kind condType, int32_t condValue, const std::string& textType = "");
    static std::string OpenConditionTextQuestPhaseClear(int32_t condQuestId, int32_t condQuestPhase,
                                                        const std::string& textType = "");

    // ---- quests
    static bool IsQuestClear(int32_t condQuestId, int32_t beforeClearQuestId = -1, bool isCheckResetFlag = false);
    // Without default arguments, so it is chosen only when four are given. With one to three, a
    // call means the signed-in player's form above.
    static bool IsQuestClear(int64_t userId, int32_t condQuestId, int32_t beforeClearQuestId, bool isCheckResetFlag);
    static bool IsQuestClearNum(int32_t condId, int32_t condVal);
    static bool IsQuestPhaseClear(int64_t userId, int32_t condQuestId, int32_t condQuestPhase,
                                  int32_t beforeClearQuestId = -1, bool isCheckResetFlag = false);
    static int32_t GetQuestClearPhaseCount(int64_t userId, int32_t targetId, int32_t beforeClearQuestId = -1,
                                           bool isCheckResetFlag = false);
    static bool IsQuestGroupClear(int32_t questId, int32_t groupId, int32_t condVal, bool isCheckResetFlag = false);
    // GetProgressNum knows a group but no quest and passes 0 for questId, so 0 has to stay a
    // usable value here.
    static int32_t GetQuestGroupClearCount(int32_t questId, int32_t groupId, bool isCheckResetFlag = false);
    // The list is taken by non-const reference, so a caller needs a named one even when it has no
    // use for it, as GetProgressNum does with the count below.
    static bool IsNotQuestGroupClear(int32_t questId, int32_t groupId, int32_t condVal, Ids& sameGroupQuestIds,
                                     bool isCheckResetFlag = false);
    static int32_t GetNotQuestGoupClearCount(int32_t questId, int32_t groupId, Ids& sameGroupQuestIds,
                                             bool isCheckResetFlag = false);
    static bool IsQuestAvailable(int32_t questId);
    static bool IsQuestGroupAvailable(int32_t groupId, int32_t questCount);
    static bool IsQuestResettable(int32_t targetId);
    static bool IsUserQuestStatus(int32_t questId, int32_t flag); // a UserQuestEntity::StatusKind
    static bool IsQuestEnable(int32_t openQuestid, int32_t closeQuestid);
    static bool IsEnableQuestByMultipleDate(int32_t questDateRangeId);
    static bool IsWarClear(int32_t condWarId);

    // ---- servants and servant equipment
    static bool IsServantGet(int32_t condSvtId);
    static bool IsServantGet(int64_t userId, int32_t condSvtId);
    // Asks about one owned servant, while the int32_t form asks about a kind of servant. A
    // userSvtId narrowed to int32_t would end up in that other question and be read as a svtId.
    static bool IsServantGet(int64_t userSvtId);
    static bool IsNotServantGet(int32_t servantId);
    static bool IsServantHaving(int32_t svtId);
    static bool IsServantLevel(int32_t svtId, int32_t condLv);
    static bool IsServantLevel(int64_t userId, int32_t svtId, int32_t condLv);
    static bool IsServantLevel(int64_t userSvtId, int32_t condLv);
    static bool IsServantLimit(int32_t svtId, int32_t condLimitCount, CheckType checkType);
    static bool IsServantLimit(int64_t userId, int32_t svtId, int32_t condLimitCount, CheckType checkType);
    static bool IsServantLimit(int64_t userSvtId, int32_t condLimitCount, CheckType checkType);
    static bool IsServantFriendship(int32_t svtId, int32_t condFriendshipRank, bool isAbove);
    static bool IsServantFriendship(int64_t userId, int32_t svtId, int32_t condFriendshipRank, bool isAbove);
    static bool IsServantFriendship(int64_t userSvtId, int32_t condFriendshipRank);
    static bool IsServantGroup(int32_t condGroup);
    static bool IsServantGroup(int64_t userId, int32_t condGroup);
    static bool IsServantHavingLimitMax(int32_t svtId, int32_t condNum);
    static bool IsTotalTdLvCond(Kind condType, int32_t svtId, int32_t limitCount);
    static bool IsServantGetBeforeEventEnd(int32_t svtId, int32_t eventId);
    static bool IsVoicePlayFlag(int32_t svtId, int32_t num);
    static bool IsCostumeGet(int32_t svtId, int32_t costumeId);
    static bool IsReleaseCostume(int32_t svtId, int32_t costumeId);
    static bool IsSvtEquipFriendShipHaving();
    static bool IsSvtEquipFriendShipStorageHaving();

    // ---- items, command codes, the player
    static bool IsItemGet(int32_t targetId, int32_t condValue);
    static int32_t GetItemGetCount(int32_t targetId);
    static bool IsCommandCodeGet(int32_t commandCodeId);
    static bool IsCommandCodeGet(int64_t userId, int32_t commandCodeId);
    static bool IsNotCommandCodeGet(int32_t commandCodeId);
    static bool IsPlayerGenderType(int32_t genderType);
    static bool IsCommonRelease(int32_t releaseId);
    static bool IsArrivalDate(int64_t time);
    static int32_t GetNumIsOpenByDate(int64_t condVal);
    static bool IsPlayedNotMeetsScript(int32_t notMeetsScriptId);
    static bool IsDownloadedMovie(int32_t questId, int32_t phase);

    // ---- shops
    static bool IsPurchaseQpShop(int32_t condId);
    static bool IsPurchaseQpShop(int64_t userId, int32_t condId);
    // Both kinds of shop share one check and differ only in the sentence OpenConditionText gives,
    // so a change to IsPurchaseQpShop changes the answer for stone shops as well.
    static bool IsPurchaseStoneShop(int32_t condId) { return IsPurchaseQpShop(condId); }
    static bool IsPurchaseStoneShop(int64_t userId, int32_t condId) { return IsPurchaseQpShop(userId, condId); }
    static bool IsPurchaseShop(int32_t targetId, int32_t condValue = 1);
    static int32_t GetPurchaseShopCount(int32_t targetId);
    static bool IsNotEventShopPurchase(int32_t targetId);
    static bool IsShopReleased(int32_t targetId);
    static bool IsShopGroupLimit(int32_t condValue, int32_t limitNum);
    static bool IsShopPurchase(const Ids& values, int32_t num);
    static bool IsNotShopPurchase(const Ids& values);
    static bool IsQuestNotClearAndCond(const Ids& condQuestId);

    // ---- missions
    static bool IsMissionCondDetail(int32_t condId, int32_t condVal);
    // GetProgressNum hands this function and IsMissionAchive by name to a template. An overload of
    // either would leave the compiler unable to tell which one is meant, and that call would stop
    // compiling.
    static bool IsMissionClear(int32_t condId);
    static bool IsMissionAchive(int32_t condId);
    static bool IsMissionClearOnly(int32_t condId);

    // ---- events
    static bool IsEvent(int32_t condId);
    static bool IsEventEnd(int32_t eventId);
    static bool IsEventStatus(int32_t eventId, int64_t flagId);
    static bool IsUserEventStatus(int32_t eventId, int32_t flag); // an EventStatus::Type
    static bool IsEventScriptFlagChecked(int32_t eventId, int32_t flagId);
    static bool IsVoicePlayCount(int32_t eventId, int32_t playCount);
    static bool IsEventPoint(int32_t eventId, int64_t evPoint);
    static int64_t GetEventGroupPoint(int32_t target); // event and group in one number
    static int64_t GetEventTotalPoint(int32_t eventId);
    static int64_t GetEventValue(int32_t eventId); // these two are 0 without a row
    static int64_t GetEventFlag(int32_t eventId);
    static bool IsEventPointGroupWin(int32_t evGroupId, int32_t condVal);
    static bool IsEventNormaPointClear(int32_t evGroupId, int64_t condVal);
    static bool IsAllUserBoxGachaCount(int32_t boxgachaId, int64_t count);
    static bool checkCondTypeRaidAlive(int32_t targetId, int32_t condValue, bool alive);
    static bool checkCondTypeRaidGroupAlive(int32_t targetId, int32_t condValue, bool alive);
    static bool IsEventGroupPointRatioInTerm(int32_t eventTerm, int32_t rate);
    static bool IsEventGroupRankInTerm(int32_t eventTerm, int32_t rank);
    static bool IsNotEventRaceQuestOrNotAllGroupGoal(int32_t questGroupId, int32_t eventTerm);
    static bool IsNotEventRaceQuestOrNotTargetRankGoal(int32_t questGroupId, int32_t eventTerm);
    static bool IsEventRaceGroupTotalWin(int32_t eventId, int32_t groupId);
    static bool IsEventRaceGoalScriptPlayed(int32_t eventId, int32_t termId, int32_t groupId);
    static bool IsEventRaceRankedScriptPlayed(int32_t eventId, int32_t termId, int32_t rank);
    static bool IsBoardGameTokenHaving(int32_t tokenId);
    static bool IsBoardGameTokenGroupHaving(int32_t gameFlagVal, int32_t kindNum);
    static bool IsBoardGameTokenGetNum(int32_t tokenId, int64_t value);
    static int32_t GetBoardGameTokenGetNum(int32_t tokenId);
    static bool IsBattleLineReusltCount(int32_t groupId, int32_t val, bool isWin = true);
    static bool IsBattleGroupReusltCount(int32_t groupId, int32_t val, bool isWin = true);
    // Defaults fill in from the right, so a caller who wants isBelow has to spell out isWin too.
    // The two bools stand side by side and swap without a warning.
    static bool IsBattleLineReusltConsecutiveCount(int32_t groupId, int32_t val, bool isWin = true,
                                                   bool isBelow = false);
    static bool IsSvtRecoverd(int32_t eventId, int32_t condNum);
};
}
