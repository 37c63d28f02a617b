/*
 * Draws two event counters and squeezes labels whose text is too wide. The box counter shows a
 * total handed in from outside and works out the next threshold from the quests' release
 * conditions; the point counter reads the user's points itself and takes its next target from the
 * event's missions. In both, a next value of 0 means that there is none, and its part is hidden.
 * The event's id has to be set before the numbers, because the table lookups depend on it.
 */
#include "game/header/event_info_counters.h"
#include "game/common/common_function.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/header/event_help.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_mission_condition.h"
#include "game/masterdata/tables/event/event_point_upper.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_event.h"

namespace game {
FIELDS(EventInfoCondenseLabel, condensedWidth)
FIELDS(EventInfoBoxGachaCounter, totalCounterRoot, nextCounterRoot, totalCounterBg, nextCounterBg, accessorySp,
       totalCounter, nextCounter, nextCounterRootY, accessoryDefaultY, accssesoryNoNextY)
FIELDS(EventInfoQPPointCounter, PointCounterSp, NextCounterSp, LimitCounterSp, OverlaySp, NextCounterLabel,
       LimitCounterLabel, TotalPointNumberSp, CommaSp, TotalCounterParent, NextCounterParent, LimitCountParent,
       DigitDefaultScale, Digit10Scale, OverlaySpName)
REFLECT(EventInfoQPPointCounter::NextDisplayData, eventId, hiddenMissionId, redisplayQuestId)

// ---- a text that must fit
void EventInfoCondenseLabel::condense(Label& label, int32_t width) {
    // A width of 0 or less means no limit; the scale stays as it is, even if an earlier call
    // narrowed it.
    if (width <= 0) return;
    label.gameObject().localScale(CommonFunction::squeezed(label.textWidth(label.text()), float(width)));
}
void EventInfoCondenseLabel::condense() {
    auto label = get<Label>();
    if (!label || condensedWidth <= 0) return;
    // Only a change of text makes update() measure again. A new condensedWidth alone takes effect
    // at the next change of text or the next enable.
    beforeText = label->text();
    condense(*label, condensedWidth);
}
void EventInfoCondenseLabel::update() {
    if (auto label = get<Label>(); label && label->text() != beforeText) condense();
}

// ---- boxes of all players
void EventInfoBoxGachaCounter::Setup(const Values&) {
    totalCount = nextCount = 0;
    setEventPicture(totalCounterBg, "box_status_side_01");
    setEventPicture(nextCounterBg, "box_status_side_02");
    setEventPicture(accessorySp, "box_status_side_03");
    layOut();
}

void EventInfoBoxGachaCounter::SetTotalBoxGacha(int64_t total) {
    totalCount = total;
    // Looked up with the eventId of the moment, so SetEventId has to come first; it stores the id
    // but redraws nothing.
    nextCount = nextThreshold();
    if (totalCounter)
        totalCounter->text(
            LocalizationManager::Format("EVENT_TOTALBOXGACHA_TOTAL_FORMAT", std::min(totalCount, TOTAL_COUNT_MAX)));
    if (nextCounter)
        nextCounter->text(
            LocalizationManager::Format("EVENT_TOTALBOXGACHA_NEXT_FORMAT", std::min(nextCount, NEXT_COUNT_MAX)));
    // Switched before layOut(), which reads this state to place the accessory.
    if (nextCounterRoot) nextCounterRoot->isActive(nextCount > 0);
    layOut();
}

// The accessory hangs below the next counter, at -85 by default, and moves up to -65 when that
// counter is hidden.
void EventInfoBoxGachaCounter::layOut() {
    if (!nextCounter || !nextCounterRoot) return;
    SetLocalPositionY(*nextCounterRoot, nextCounterRootY);
    if (accessorySp)
        SetLocalPositionY(accessorySp->gameObject(),
                          nextCounterRoot->isActive() ? accessoryDefaultY : accssesoryNoNextY);
}

// The lowest threshold above the total, over all quests of the event. With 100, 500 and 1000, a
// total of 499 gives 500, a total of 500 gives 1000 since an equal value counts as reached, and
// 1000 gives 0.
int64_t EventInfoBoxGachaCounter::nextThreshold() const {
    int64_t next = 0;
    for (auto questId : table<QuestGroupMaster>().GetQuestIdListByEventId(eventId)) {
        for (auto& row : table<QuestReleaseMaster>().getListByQuestID(questId)) {
            if (row->type != int32_t(CondType::Kind::ALL_USERS_BOX_GACHA_COUNT)) continue;
            if (row->value > totalCount && (next == 0 || row->value < next)) next = row->value;
            break; // the first one counts
        }
    }
    return next;
}

// ---- points for money
void EventInfoQPPointCounter::start() {
    for (auto [sprite, name] : {std::pair<Sprite*, std::string>(PointCounterSp, "qp_counter_bg_main"),
                                {NextCounterSp, "qp_counter_bg_next"},
                                {LimitCounterSp, "qp_counter_bg_limit"},
                                {OverlaySp, OverlaySpName}})
        showEventPicture(sprite, name);
    refresh();
}
void EventInfoQPPointCounter::SetEventId(int32_t id) {
    eventId = id;
    // The points are read only here; points earned later show after another call.
    totalPoint = UserEventPointMaster::GetEventPointNoGroup(id);
    refresh();
}

static bool isAchieved(int32_t missionId) {
    return CondType::IsOpen(CondType::Kind::EVENT_MISSION_ACHIEVE, missionId, 0);
}

int64_t EventInfoQPPointCounter::nextTarget() const {
    auto rows = table<EventMissionConditionMaster>().GetEntityFromTargetIdAndCondType(
        eventId, int32_t(CondType::Kind::EVENT_TOTAL_POINT));
    // Walks down from the highest target to the first achieved mission; the last one passed is
    // next. With 100, 200 and 300, of which 100 is achieved, it passes 300 and 200 and stops, so
    // next is 200. With none achieved it is 100, and with all achieved 0.
    std::ranges::stable_sort(rows, [](auto& a, auto& b) { return a->targetNum > b->targetNum; });
    int64_t next = 0;
    for (auto& row : rows) {
        if (isAchieved(row->missionId)) break;
        next = row->targetNum;
    }
    auto text = table<ConstantStrMaster>().GetValue("QPEVENT_NEXT_DISPLAY_DATA");
    if (!text || text->empty()) return next;
    for (auto& data : JsonManager::DeserializeArray<NextDisplayData>(*text)) {
        // Between achieving the hidden mission and clearing the quest the target is withheld: 0
        // makes refresh() hide the next counter.
        if (data->eventId == eventId && isAchieved(data->hiddenMissionId) &&
            !CondType::IsQuestClear(data->redisplayQuestId))
            next = 0;
    }
    return next;
}

void EventInfoQPPointCounter::refresh() {
    int64_t next = nextTarget(), limit = table<EventPointUpperMaster>().getPointUpper(eventId, 0);
    if (NextCounterLabel) NextCounterLabel->text(LocalizationManager::Format("EVENT_QPPOINT_NEXT_FORMAT", next));
    if (LimitCounterLabel) LimitCounterLabel->text(LocalizationManager::Format("EVENT_QPPOINT_LIMIT_FORMAT", limit));
    if (NextCounterParent) NextCounterParent->isActive(next > 0);
    if (LimitCountParent) LimitCountParent->isActive(limit > 0);
    draw(totalPoint);
}

void EventInfoQPPointCounter::draw(int64_t number) {
    auto digits = std::to_string(std::max<int64_t>(number, 0));
    for (size_t i = 0; i < TotalPointNumberSp.size(); ++i) {
        auto& sprite = TotalPointNumberSp[i];
        // Digits are taken from the end, as the units' sprite comes first: for 1234 sprite 0 gets
        // 4 and sprite 3 gets 1. Sprites left over are emptied, or they would keep digits of a
        // longer number.
        if (i < digits.size())
            showEventPicture(&sprite, std::string("qp_counter_") + digits[digits.size() - 1 - i]);
        else
            sprite.spriteName({});
    }
    for (size_t i = 0; i < CommaSp.size(); ++i) {
        // One comma for each full group of three below the leading digit: 999 has (3 - 1) / 3 = 0,
        // 1000 has 1, and 1000000 has 2.
        if (i < (digits.size() - 1) / 3)
            showEventPicture(&CommaSp[i], "qp_counter_comma");
        else
            CommaSp[i].spriteName({});
    }
    if (TotalCounterParent)
        TotalCounterParent->localScale({digits.size() >= 10 ? Digit10Scale : DigitDefaultScale, 1, 1});
}
}
