/*
 * Keeps two counters for an event: the points given by day, and the points that cleared quests are
 * worth. Setup writes both totals. A gain is then shown in two calls: PrepareUpdateUIWithEffect
 * turns the first counter back by the gain and keeps the effects, and UpdateUIWithEffect counts up
 * to the present total. The tables already hold the new total by then, so the old one is worked
 * out by subtraction. Both the animated and the immediate way finish in end, which passes the
 * callback on to the tutorial check.
 */
#include "game/header/title_info_event_daily_point_item.h"
#include "engine/core/log.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/header/event_info_point_gauge.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_quest.h"

namespace game {
FIELDS(TitleInfoEventDailyPointItemComponent, itemList, frameSpriteNames, subLabel, recievePointFadeDuration,
       pointTextInterval, countAnimDuration, firstEffectPosition, firstEffectPositionDiff, lastEffectPosition)
CALLABLE(TitleInfoEventDailyPointItemComponent, OnClickPoints)

static std::string grouped(int64_t number) { return LocalizationManager::GetNumberFormat(number); }

int64_t TitleInfoEventDailyPointItemComponent::GetTotalDailyEventPoint() const {
    return UserEventPointMaster::GetEventPointNoGroup(eventId);
}
int64_t TitleInfoEventDailyPointItemComponent::GetTotalDailyEventQuestPoint() const {
    auto& groups = table<QuestGroupMaster>();
    int64_t total = 0;
    // A quest counts once, however often it was cleared: cleared quests in groups 100 and 200 give
    // 300, whether cleared once or five times.
    for (auto questId : groups.GetQuestIdListByGroupType(QuestGroupType::Type::EVENT_DAILY_POINT)) {
        if (groups.GetEventId(questId) == eventId &&
            table<UserQuestMaster>().getClearCountsFromId(userId(), questId) > 0)
            total += groups.GetGroupId(questId, QuestGroupType::Type::EVENT_DAILY_POINT); // the group is its worth
    }
    return total;
}

void TitleInfoEventDailyPointItemComponent::Setup(int32_t id) {
    eventId = id;
    takeTapsOnHub(gameObject());
    subLabel->gameObject().isActive(false);
    auto frames = EventInfoPointGaugeComponent::names(frameSpriteNames);
    // The shorter of the two lists sets the limit, so missing frame names leave the remaining
    // pictures as they are.
    for (size_t i = 0; i < itemList.size() && i < frames.size(); ++i) showEventPicture(itemList[i].sprite, frames[i]);
    itemList[DailyPointItemIndex].label->text(grouped(GetTotalDailyEventPoint()));
    itemList[SatisfactionPointItemIndex].label->text(grouped(GetTotalDailyEventQuestPoint()));
}

void TitleInfoEventDailyPointItemComponent::OnClickPoints() { openEventScreen(eventId); }

// Must come before UpdateUIWithEffect, which reads the gain and the effects stored here. With a
// total of 1300 and a gain of 300, the counter goes back to 1,000 and the gain reads "+300".
void TitleInfoEventDailyPointItemComponent::PrepareUpdateUIWithEffect(int32_t receivedPoint, Ref<AssetData> effects) {
    recievePoint = receivedPoint;
    effectAssetData = std::move(effects);
    subLabel->text("+" + grouped(recievePoint));
    subLabel->alpha(0);
    itemList[DailyPointItemIndex].label->text(grouped(GetTotalDailyEventPoint() - recievePoint));
}

void TitleInfoEventDailyPointItemComponent::UpdateUIWithEffect(Callback finished) {
    // If the coroutine cannot run, the final total is written at once and end still runs, so the
    // caller is not left waiting.
    if (run(countUp(finished))) return;
    itemList[DailyPointItemIndex].label->text(grouped(GetTotalDailyEventPoint())); // hidden: nobody sees it
    end(finished);
}

Task TitleInfoEventDailyPointItemComponent::countUp(Callback finished) {
    int64_t now = GetTotalDailyEventPoint(), before = now - recievePoint;
    // The effect shifts by one step for each digit of the gain: 300 has three digits, so three
    // steps. The lower bound of 0 keeps a minus sign from counting as a digit.
    auto place =
        firstEffectPosition + firstEffectPositionDiff * float(std::to_string(std::max(recievePoint, 0)).size());
    co_await playEffect("bit_dedicate_left_item_flash_1", place);
    subLabel->gameObject().isActive(true);
    subLabel->alpha(0);
    // Not awaited, so the gain fades in while the next effect plays.
    run(fadeGain(0, 1));
    co_await playEffect("bit_dedicate_left_item_flash_3", place);
    co_await seconds(pointTextInterval);
    for (float time = 0; time < countAnimDuration;) {
        co_await nextFrame();
        // Time is capped at the duration, so the share cannot pass 1. Counting from 1000 to 1300
        // in 0.8 seconds shows 1150 after 0.4 seconds.
        time = std::min(time + float(world().clock.delta), countAnimDuration);
        auto shown = before + int64_t(std::floor(double(time / countAnimDuration) * double(now - before)));
        itemList[DailyPointItemIndex].label->text(grouped(shown));
    }
    // Written once more because the loop does not run at all when the duration is 0.
    itemList[DailyPointItemIndex].label->text(grouped(now));
    co_await fadeGain(1, 0);
    subLabel->gameObject().isActive(false);
    co_await playEffect("bit_dedicate_left_item_flash_2", lastEffectPosition);
    end(finished);
}

Task TitleInfoEventDailyPointItemComponent::fadeGain(float from, float to) {
    for (float time = 0; time < recievePointFadeDuration;) {
        subLabel->alpha(from + (to - from) * time / recievePointFadeDuration);
        co_await nextFrame();
        time += float(world().clock.delta);
    }
    // Sets the exact end value, which the loop stops short of; with a duration of 0 this is the
    // whole fade and nothing is divided by 0.
    subLabel->alpha(to);
}

Task TitleInfoEventDailyPointItemComponent::playEffect(std::string name, Vec3 place) {
    Ptr<GameObject> effect = copyFrom(effectAssetData, name, &gameObject());
    // A missing effect ends this step at once, and countUp goes on with the next.
    if (!effect) co_return;
    effect->localPosition(place);
    while (isClipPlaying(effect)) co_await nextFrame();
}

void TitleInfoEventDailyPointItemComponent::end(const Callback& finished) {
    EventTutorialMaster::CheckTutorial(-1, EventTutorialMaster::OpenType::ON_EVENT_POINT_EFFECT_VIEW, finished);
}
}
