/*
 * Shows an event's day, loop, days left and time of day, and plays the change since the panel was
 * last seen. Setup compares the present state with the one recorded in TerminalPramsManager and
 * gives both to the icon strip. If a night has turned into a day between them, it first shows
 * yesterday's numbers. PlayIconScrollAnime then moves the strip step by step, and at the step into
 * the new day PlayChangeDayAnime puts in today's numbers. Setup has to run before the animation,
 * which works from the states and numbers it stored.
 */
#include "game/header/title_info_event_time_status.h"
#include "engine/scene/tween.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_status.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/user_event.h"

namespace game {
FIELDS(TitleInfoEventTimeImgListComponent, grid, iconPrefab)
FIELDS(TitleInfoEventTimeStatus, TIME_STATUS_DAY_ANIME_TIME, TIME_STATUS_DAY_EFFECT_TIME, TIME_STATUS_DAY_EFFECT_SIZE,
       iconList, bgSprite, restDayTextSprite, loopTitleSprite, dayCountLabel, restDayCountLabel, loopCountLabel)
REFLECT(TitleInfoEventTimeStatus::UIActiveQuestData, eventId, questId)
using TimeState = TitleInfoEventTimeImgListComponent::TimeState;

// ---- the strip
TitleInfoEventTimeImgListComponent::States TitleInfoEventTimeImgListComponent::GetStateList(TimeState start) {
    // This is the order in which the states follow each other, not the order of their values.
    // Starting from NIGHT_TIME_SCENARIO, the list goes on with DAY_TIME_SCENARIO, DAY_TIME_FREE
    // and NIGHT_TIME_FREE.
    States cycle{TimeState::DAY_TIME_FREE, TimeState::NIGHT_TIME_FREE, TimeState::NIGHT_TIME_SCENARIO,
                 TimeState::DAY_TIME_SCENARIO};
    auto first = std::ranges::find(cycle, start);
    if (first == cycle.end()) return {};
    std::rotate(cycle.begin(), first, cycle.end());
    return cycle;
}
size_t TitleInfoEventTimeImgListComponent::GetStepCount(const States& states, TimeState end) {
    // The list begins with the start state, so the index of the end is the number of steps to it,
    // and 0 if nothing has changed.
    return size_t(std::ranges::find(states, end) - states.begin());
}
size_t TitleInfoEventTimeImgListComponent::GetChangeDayStep(const States& states) {
    // Finds the first day state that directly follows a night. Starting from NIGHT_TIME_FREE that
    // is step 2. If there is none, the size is returned, a step the strip doesn't reach.
    for (size_t i = 1; i < states.size(); ++i) {
        if (!isNight(states[i]) && isNight(states[i - 1])) return i;
    }
    return states.size();
}

void TitleInfoEventTimeImgListComponent::Init(TimeState start, TimeState end) {
    startState = start;
    endState = end;
    stateList = GetStateList(start);
    for (size_t i = 0; i < stateList.size(); ++i) {
        auto icon = createObject(&iconPrefab.seed(*this), &grid->gameObject());
        icon->localPosition({0, grid->cellHeight * float(i), 0});
        // The low bit marks a scenario, as GetNowTimeState puts it there.
        bool isStory = int32_t(stateList[i]) & 1;
        for (auto [part, name] :
             {std::pair("timeIcon", isNight(stateList[i]) ? "time_status_icon_night" : "time_status_icon_noon"),
              {"stateSprite", isStory ? "time_status_icon_story" : "time_status_icon_free"}}) {
            auto object = icon->find(part);
            showEventPicture(object ? object->get<Sprite>() : nullptr, name);
        }
    }
}

void TitleInfoEventTimeImgListComponent::SetupTimeAnime(std::function<void()> changeDay) {
    timeStep = 0;
    maxTimeStep = GetStepCount(stateList, endState);
    // With nothing to scroll the callback runs at once; PlayChangeDayAnime itself decides whether
    // there is a new day to show.
    if (maxTimeStep == 0) return Call(changeDay);
    changeDay_ = std::move(changeDay);
    step();
}
// Each slide calls this again when it ends, until the strip has made all its steps. From
// NIGHT_TIME_SCENARIO to DAY_TIME_FREE there are two, and the day changes as the first one starts.
void TitleInfoEventTimeImgListComponent::step() {
    if (timeStep >= maxTimeStep) return;
    if (++timeStep == GetChangeDayStep(stateList)) Call(changeDay_);
    auto& object = grid->gameObject();
    slide(object, object.localPosition(), {0, grid->cellHeight * float(timeStep), 0}, TIME_STATUS_ICON_MOVE_TIME,
          Ease::InOutSine, whileAlive([this] { step(); }));
}

// ---- the panel
TimeState TitleInfoEventTimeStatus::GetNowTimeState(const Ref<EventStatusEntity>& status) {
    // Night counts 2 and scenario 1, so a scenario at night gives 3. Without a status the state is
    // 0.
    return TimeState(status ? status->IsNight() * 2 + status->IsScenario() : 0);
}

void TitleInfoEventTimeStatus::Setup(const Ref<EventDetailEntity>& detail) {
    auto status = table<EventStatusMaster>().getNowEntity(detail->eventId);
    auto player = table<UserEventMaster>().getEntityFromIdNull(userId(), detail->eventId);
    currentDay = status ? status->GetDay() : 0;
    currentLoop = player ? std::max(player->value, 0) : 0;
    setEventPicture(bgSprite, "time_status_top");
    SetDay(currentDay);
    SetLoop(currentLoop);
    SetRestDay(status ? TIME_STATUS_DAY_MAX - currentDay : 0);

    auto now = GetNowTimeState(status);
    auto& shown = TerminalPramsManager::timeStatusRecord;
    // The record is kept outside the panel, so a panel built later knows what the player saw last.
    if (!shown) shown = make<TimeStatusRecord>();
    // For another event the old state means nothing; starting from the present one leaves the
    // strip still.
    if (shown->eventId != detail->eventId) {
        shown->eventId = detail->eventId;
        shown->state = int32_t(now);
    }
    iconList->Init(TimeState(shown->state), now);
    // Asks the strip for its start and end, so Init has to come first.
    if (!IsChangedDay()) return;
    // Begin with yesterday: the strip leads over to today.
    bool isNewLoop = currentDay == 1;
    // Day 1 follows the last day of the loop before: on day 1 of loop 3 the panel begins with the
    // last day, loop 2 and no days left. On day 4 it begins with day 3 and the same loop.
    int32_t yesterday = isNewLoop ? TIME_STATUS_DAY_MAX : currentDay - 1;
    SetDay(yesterday);
    SetLoop(currentLoop - isNewLoop);
    SetRestDay(TIME_STATUS_DAY_MAX - yesterday);
}

bool TitleInfoEventTimeStatus::IsChangedDay() const {
    // Only a start at night and an end by day count, so a strip that goes from one day state to
    // another brings no change of day.
    return TitleInfoEventTimeImgListComponent::isNight(iconList->StartState()) &&
           !TitleInfoEventTimeImgListComponent::isNight(iconList->EndState());
}
void TitleInfoEventTimeStatus::SetDay(int32_t day) { dayCountLabel->text(std::to_string(day)); }
void TitleInfoEventTimeStatus::SetLoop(int32_t loops) {
    showEventPicture(loopTitleSprite, "time_status_icon_loop");
    // With no loops done, title and number are both gone; this also covers the -1 that Setup can
    // pass on day 1.
    loopTitleSprite->gameObject().isActive(loops > 0);
    loopCountLabel->text(loops > 0 ? std::to_string(loops) : "");
}
void TitleInfoEventTimeStatus::SetRestDay(int32_t days) {
    setEventPicture(restDayTextSprite, days < 1 ? "time_status_fes02" : "time_status_fes01");
    restDayCountLabel->text(days < 1 ? "" : LocalizationManager::Format("TIME_REST2_DAYS", days));
}

void TitleInfoEventTimeStatus::PlayIconScrollAnime() {
    iconList->SetupTimeAnime(whileAlive([this] { PlayChangeDayAnime(); }));
    // Recorded as soon as the strip starts, so a panel opened before it has finished doesn't play
    // it again. The strip keeps its own start state, which IsChangedDay still needs.
    if (auto& shown = TerminalPramsManager::timeStatusRecord) shown->state = int32_t(iconList->EndState());
}

void TitleInfoEventTimeStatus::PlayChangeDayAnime() {
    // The strip also calls this when it had nothing to scroll, or went from day to day past a
    // night.
    if (!IsChangedDay()) return;
    auto& day = dayCountLabel->gameObject();
    auto& pulse = ScaleTween::begin(day, TIME_STATUS_DAY_EFFECT_TIME, Vec3(1.2f, 1.2f, 1));
    // The number is swapped when the label is at its largest, and then it shrinks back.
    pulse.onFinished.set(whileAlive([this] {
        SetDay(currentDay);
        auto& object = dayCountLabel->gameObject();
        auto& back = ScaleTween::begin(object, TIME_STATUS_DAY_EFFECT_TIME, Vec3(1));
        back.onFinished.set(whileAlive([this] { // a copy bursts and fades
            auto& burst = copy(dayCountLabel->gameObject(), dayCountLabel->gameObject().parent());
            burst.localScale({1, 1, 1});
            // No handler is left on the copy's tween, as the label's own would start the chain
            // again.
            ScaleTween::begin(burst, TIME_STATUS_DAY_EFFECT_TIME, Vec3(TIME_STATUS_DAY_EFFECT_SIZE)).onFinished.clear();
            // Holds the copy by its own pointer and not through this, so it is removed even if the
            // panel has gone by then.
            fade(burst, 1, 0, TIME_STATUS_DAY_EFFECT_TIME, Ease::Linear, [gone = Ptr(&burst)] { destroy(gone); });
        }));
    }));
    SetRestDay(TIME_STATUS_DAY_MAX - currentDay);
    if (currentDay != 1) return;
    // Read before SetLoop turns the title on: it is still hidden only if no loop was shown before,
    // and then it has to fade in with the number.
    bool isFirstLoop = !loopTitleSprite->gameObject().isActive();
    fade(loopCountLabel->gameObject(), 1, 0, TIME_STATUS_DAY_ANIME_TIME, Ease::Linear, whileAlive([this, isFirstLoop] {
             // The number changes while it is fully faded out, so the swap isn't seen.
             SetLoop(currentLoop);
             fade(loopCountLabel->gameObject(), 0, 1, TIME_STATUS_DAY_ANIME_TIME, Ease::Linear);
             if (isFirstLoop) fade(loopTitleSprite->gameObject(), 0, 1, TIME_STATUS_DAY_ANIME_TIME, Ease::Linear);
         }));
}
}
