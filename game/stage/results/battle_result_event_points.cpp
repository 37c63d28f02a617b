/*
 * Shows what a battle has added to an event's points and what the player now holds. setEventInfo()
 * hides every line and then takes one way: the given groups, the damage of a raid, or the event's
 * own points. For groups and for the event's own points the gain is the difference between the
 * reply's old points and the user tables, so those must already hold the state after the battle.
 * ResultPointLine::show() clears a line's optional parts, which is why dress() and the marks for
 * boost and maximum come after it.
 */
#include "game/stage/results/battle_result_event_points.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/common_function.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_point.h"
#include "game/masterdata/tables/event/event_point_upper.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(ResultPointLine, icon, titleLabel, getLabel, nowLabel, boostLabel, maxMark, ownBack)
FIELDS(BattleResultEventPoints, lines)

void ResultPointLine::show(int32_t iconImageId, int64_t gained, int64_t now) {
    gameObject().isActive(true);
    // An id of 0 leaves the icon as it is; showGroups() passes that for a group without a row.
    if (iconImageId > 0) AtlasManager::SetItem(icon, iconImageId);
    getLabel->text(formatText("+ {0:N0}", gained));
    nowLabel->text(formatText("{0:N0}", now));
    // The optional parts go back to nothing, so that a line used again doesn't keep them from an
    // earlier result.
    if (boostLabel) boostLabel->text("");
    if (maxMark) maxMark->isActive(false);
    if (ownBack) ownBack->gameObject().isActive(false);
}
void ResultPointLine::dress(const std::string& kind, int32_t eventId) {
    // The background shows only if SetEventUI() reports success for the event's own name, such as
    // "img_bg_total_ep80001".
    if (ownBack) ownBack->gameObject().isActive(AtlasManager::SetEventUI(ownBack, kind + std::to_string(eventId)));
}

ResultPointLine& BattleResultEventPoints::line(size_t i) { return lines[i]; }
void BattleResultEventPoints::setEventInfo(const resultData& result, const List<int32_t>& viewGroupIds, int32_t countQp,
                                           bool isHidden) {
    // Every early return further on then leaves nothing on the screen.
    for (size_t i = 0; i < lines.size(); ++i) lines[i].gameObject().isActive(false);
    // Groups take precedence over all else, even over isHidden.
    if (!orEmpty(viewGroupIds).isEmpty()) return showGroups(result, viewGroupIds);
    auto detail = table<EventDetailMaster>().getEntityFromId(result.eventId);
    if (!detail || !detail->IsEventPoint() || isHidden) return;
    // Whoever had no points before has struck a boss, or earns his first ones now.
    bool hadPoints = !orEmpty(result.oldUserEventPoint).isEmpty();
    // showRaid() is asked only when the reply holds no old points. If it answers true it has
    // already filled the first line, so showPoints() must not write over it.
    if (hadPoints || !showRaid(result, *detail)) showPoints(result, *detail, countQp);
}
// Up to two of an event's groups, each with its own icon.
void BattleResultEventPoints::showGroups(const resultData& result, const List<int32_t>& viewGroupIds) {
    auto player = UserGameMaster::getSelfUserGame();
    int64_t most = BalanceConfig::UserPointEventMax;
    // Without a player no line is shown, and ids beyond the number of lines are left out.
    for (size_t i = 0; player && i < std::min(viewGroupIds.size(), lines.size()); ++i) {
        int32_t group = viewGroupIds[i];
        // A group that the old points don't list starts from 0, so all it holds counts as gained.
        int64_t before = 0;
        for (auto& old : orEmpty(result.oldUserEventPoint)) {
            if (old->groupId == group) before = old->value;
        }
        int64_t now = table<UserEventPointMaster>().GetPoint(player->userId, result.eventId, group);
        auto row = table<EventPointGroupMaster>().getEntity(result.eventId, group);
        line(i).titleLabel->text(row ? row->name : "");
        // Gain and total are limited separately: with a limit of 1000, going from 300 to 1500
        // shows 1000 for both.
        line(i).show(row ? row->iconId : 0, std::min(now - before, most), std::min(now, most));
    }
}
bool BattleResultEventPoints::GetIsShowEventPointMax(const EventDetailEntity& detail, int64_t points) {
    if (!detail.HasFlag(EventDetailEntity::Flag::EVENT_POINT_BY_QP)) return false;
    auto steps = table<EventPointUpperMaster>().GetEntitiesFromEventId(detail.eventId);
    // The cap is the value of the released step with the highest priority. If the steps 0, 1 and 2
    // hold 100, 200 and 300 and only the last is unreleased, the cap is 200. The first unreleased
    // step ends the search.
    int64_t cap = BalanceConfig::UserPointEventMax;
    int32_t highest = -1;
    for (auto& step : steps) { // each is released after the one before; the one of priority 0 holds from the start
        if (step->priority != 0 && !table<EventPointUpperReleaseMaster>().IsOpen(step)) break;
        if (step->priority > highest) cap = step->value, highest = step->priority;
    }
    // An event without steps has no maximum to show, however many points there are.
    return !steps.empty() && points >= cap;
}
void BattleResultEventPoints::showPoints(const resultData& result, const EventDetailEntity& detail, int32_t countQp) {
    auto old = orEmpty(result.oldUserEventPoint).isEmpty() ? nullptr : result.oldUserEventPoint[0];
    // Only the first old entry counts; if it belongs to a group, this line isn't for it.
    if (old && old->groupId != 0) return;
    int64_t before = old ? old->value : 0;
    int64_t now = UserEventPointMaster::GetEventPointNoGroup(detail.eventId), gained = now - before;
    if (now <= 0 && gained < 1) return;
    if (detail.HasFlag(EventDetailEntity::Flag::EVENT_POINT_BY_QP)) { // what was earned, up to the limit of now
        int64_t expected = before + countQp;
        // The table's value stands only if both it and the expected sum reach the cap. With a cap
        // of 1000, 900 before and 300 earned, the table's 1000 stays and the gain is 100. With 500
        // before, 800 is shown and a gain of 300.
        if (!GetIsShowEventPointMax(detail, now) || !GetIsShowEventPointMax(detail, expected)) now = expected;
        gained = now - before;
    }
    auto& shown = line(0);
    shown.show(detail.pointImageId, gained, now);
    shown.dress("img_bg_total_ep", detail.eventId);
    std::string title = "BATTLE_RESULT_GET_EP"; // an event may have its own
    shown.titleLabel->text(text(title + std::to_string(detail.eventId), text(title)));
    // The rate is in thousandths on top of the normal 1: 500 shows as 1.5.
    if (shown.boostLabel && result.eventPointBoostRate > 0)
        shown.boostLabel->text(
            formatText(text("BATTLE_RESULT_GET_EP_RATE"), float(result.eventPointBoostRate) / 1000 + 1));
    if (shown.maxMark) shown.maxMark->isActive(GetIsShowEventPointMax(detail, now));
}
bool BattleResultEventPoints::showRaid(const resultData& result, const EventDetailEntity& detail) {
    int64_t most = BalanceConfig::UserRaidDamagePointMax;
    int64_t total = table<UserEventRaidMaster>().getTotalDamagePoint(detail.eventId);
    // A negative value rules the raid out. Zero still shows the line if damage from before is on
    // record.
    if (result.addDamagePoint < 0 || (total == 0 && result.addDamagePoint == 0)) return false;
    line(0).titleLabel->text(text("BATTLE_RESULT_GET_DP"));
    line(0).show(detail.pointImageId, std::min(result.addDamagePoint, most), std::min(total, most));
    line(0).dress("img_bg_total_dp", detail.eventId);
    return true;
}
}
