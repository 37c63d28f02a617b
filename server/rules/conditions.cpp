/*
 * Judges whether a player meets a condition of the master data. findCount turns a kind and its
 * target into a number from the player's tables, and isMet compares that number with the wanted
 * value or treats the kind in its own way. The form that takes a Call also resolves common
 * releases, whose rows it hands to the form for a Player. holdsAnyGroup and inRow combine rows of
 * conditions and don't depend on the kinds.
 */
#include "server/rules/conditions.h"
#include "engine/core/log.h"
#include "server/rules/gifts.h"

namespace server {
namespace {
enum Kind : int64_t {
    None = 0,
    QuestClear = 1,
    ItemGet = 2,
    SvtLevel = 6,
    SvtLimit = 7,
    SvtGet = 8,
    SvtFriendship = 9,
    Date = 12,
    Detail = 22,
    MissionClear = 23,
    MissionAchieve = 24,
    QuestClearNum = 25,
    QuestNotClear = 36,
    NotSvtGet = 38,
    QuestClearPhase = 46,
    QuestClearRaw = 57, // also when it was set back since
    CostumeReleased = 64,
    NotQuestClearRaw = 74,
    LimitAbove = 104,
    LimitBelow = 105,
    CommonRelease = 113,
    PiecesHeld = 127,
};
}

// An empty result means that the kind is unknown here, which is not the same as a count of 0:
// isMet and countOf treat the two differently.
static std::optional<int64_t> findCount(const Player& player, int64_t kind, int64_t target) {
    enum Progress : int64_t { Clear = 4, Achieved = 5 };
    switch (kind) {
    case QuestClear: return hasCleared(player, target);
    case QuestClearRaw: return player.find("userQuest", {target})["clearNum"] > 0;
    case QuestClearNum: return player.find("userQuest", {target})["clearNum"];
    case QuestClearPhase: return player.find("userQuest", {target})["questPhase"];
    case ItemGet: return player.find("userItem", {target})["num"];
    case SvtLevel: return player.find("userSvtCollection", {target})["maxLv"];
    case SvtLimit:
    case LimitAbove: return player.find("userSvtCollection", {target})["maxLimitCount"];
    case SvtGet: return player.find("userSvtCollection", {target})["status"] == 2;
    case SvtFriendship: return player.find("userSvtCollection", {target})["friendshipRank"];
    case PiecesHeld:
        // This counts the rows and not their "num", and target 0 takes the tokens of every kind.
        return std::ranges::count_if(player.all("userEventBoardGameToken"),
                                     [&](auto& piece) { return !target || piece["tokenId"] == target; });
    case Detail: return player.find("userEventMissionConditionDetail", {target})["progressNum"];
    // An achieved mission (5) counts as cleared (4) too.
    case MissionClear: return player.find("userEventMission", {target})["missionProgressType"] >= Clear;
    case MissionAchieve: return player.find("userEventMission", {target})["missionProgressType"] == Achieved;
    default: return {};
    }
}
int64_t countOf(const Player& player, int64_t kind, int64_t target) {
    auto count = findCount(player, kind, target);
    if (!count) engine::log::error("the server can't judge condition " + std::to_string(kind));
    return count.value_or(0);
}
bool isMet(const Player& player, int64_t now, int64_t kind, int64_t target, int64_t value, bool isAskedAgain) {
    switch (kind) {
    case None: return true;
    case Date: return now >= value;
    case QuestClear: // asked without a number
    case QuestClearRaw:
    case SvtGet: return countOf(player, kind, target) > 0;
    case QuestNotClear: return countOf(player, QuestClear, target) < 1;
    case NotQuestClearRaw: return countOf(player, QuestClearRaw, target) < 1;
    // The limit itself still fits: with value 2 the limits 0, 1 and 2 pass.
    case LimitBelow: return countOf(player, SvtLimit, target) <= value;
    case NotSvtGet: return countOf(player, SvtGet, target) < 1;
    // Here value names the costume and is no number to reach.
    case CostumeReleased: return hasCostume(player, target, value);
    default:
        // This must come before countOf, which would log the unknown kind and take it as 0.
        if (isAskedAgain && !findCount(player, kind, target)) return true;
        // A value of 0 still asks for at least 1, or such a condition would hold for everyone.
        return countOf(player, kind, target) >= std::max<int64_t>(value, 1);
    }
}

bool isMet(const Call& call, int64_t kind, int64_t target, int64_t value, bool isAskedAgain) {
    if (kind != CommonRelease) return isMet(call.player, call.now, kind, target, value, isAskedAgain);
    auto rows = call.master.all("mstCommonRelease", {{"id", target}});
    // An unknown release id has no rows and isn't met. The test is needed because holdsAnyGroup
    // passes an empty list.
    return !rows.empty() && holdsAnyGroup(rows, [&](auto& row) {
        return isMet(call.player, call.now, row["condType"], row["condId"], row["condNum"], isAskedAgain);
    });
}

bool holdsAnyGroup(const std::vector<Row>& rows, const std::function<bool(const Row&)>& holds,
                   std::map<int64_t, bool> groups) {
    for (auto& row : rows) {
        // A group that was told beforehand keeps its value here, and a new one begins as true.
        auto& group = groups.try_emplace(row["condGroup"], true).first->second;
        // Once a group has failed, its later rows aren't asked any more. If groups 1 and 2 have
        // two rows each and one row of group 1 fails, group 2 can still carry the whole.
        group = group && holds(row);
    }
    return groups.empty() || std::ranges::any_of(groups, [](auto& group) { return group.second; });
}
std::vector<Row> inRow(std::vector<Row> rows) {
    std::ranges::stable_sort(rows, {}, [](auto& row) { return row["idx"]; });
    size_t count = 0;
    while (count < rows.size() && rows[count]["idx"] == int64_t(count) + 1) ++count;
    // Of the numbers 1, 2, 4 the first two stay. A list that doesn't begin with 1 becomes empty,
    // and a number that stands twice ends the row as a gap does: 1, 1, 2 leaves only the first.
    rows.resize(count);
    return rows;
}
}
