/*
 * Fills a small column of rows for an event, in one of two ways. Setup looks for the event's point
 * bonuses: if there are some, the rows show the bonus reached, the points and what the next step
 * needs; if not, the points of each group and their sum. Both ways get their rows from
 * CreateSideItem, and rowCount limits them. A tap opens the event's screen at its point rewards.
 */
#include "game/header/title_info_event_side_item.h"
#include "game/event/event_reward_tabs.h"
#include "game/header/event_help.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_point.h"
#include "game/userdata/user_event.h"

namespace game {
FIELDS(TitleInfoEventSideItemComponent, clone, rowCount, margin, looks)
CALLABLE(TitleInfoEventSideItemComponent, OnClickPoints)

static std::string grouped(int64_t number) { return LocalizationManager::GetNumberFormat(number); }

void TitleInfoEventSideItemComponent::OnClickPoints() {
    // The tab is chosen before the screen is opened, so that it can start there.
    EventRewardTabs::openNextAt(shownEventId, EventRewardSceneEntity::eventType::EVENT_POINT);
    openEventScreen(shownEventId);
}
void TitleInfoEventSideItemComponent::Setup(int32_t eventId) {
    shownEventId = eventId;
    takeTapsOnHub(gameObject());
    // The sample rows are only read for places and styles, and that works while they are hidden.
    for (size_t i = 0; i < looks.size(); ++i) looks[i].gameObject().isActive(false);
    auto buffs = table<EventPointBuffMaster>().getEntityList(eventId);
    if (buffs.isEmpty())
        SetupTotalPointUI(eventId);
    else
        SetupBuffRateUI(eventId, buffs);
}

SideItemComponent& TitleInfoEventSideItemComponent::CreateSideItem(const std::string& spriteName) {
    auto row = createObject(&clone.seed(*this), &gameObject())->get<SideItemComponent>();
    showEventPicture(row->sprite, spriteName);
    sideItems.push_back(row);
    return *row;
}

void TitleInfoEventSideItemComponent::SetupBuffRateUI(int32_t eventId, const EventPointBuffMaster::Rows& buffs) {
    auto points = UserEventPointMaster::GetEventPointNoGroup(eventId);
    int32_t value = 0;
    int64_t missing = 0;
    // The steps must come in rising order of points, as the loop stops at the first one not
    // reached. With 250 points and steps at 100, 200 and 500, the value is that of the 200 step
    // and 250 are missing. If all are reached, missing stays 0 and the text for no rest is shown.
    for (auto& buff : buffs) {
        if (buff->eventPoint > points) {
            missing = buff->eventPoint - points;
            break;
        }
        value = buff->value;
    }
    // The value is in tenths of a percent: 155 gives 15.5 and 100 gives 10, without a decimal.
    auto rate = std::to_string(value / 10) + (value % 10 ? "." + std::to_string(std::abs(value % 10)) : "");
    const std::string texts[] = {"+" + rate + "%", grouped(points),
                                 missing ? grouped(missing) : text("UNIT_REST_NONE")};

    // A negative rowCount is raised to 0 before the cast, which would otherwise make it huge.
    for (size_t i = 0; i < std::min<size_t>(std::size(texts), size_t(std::max(rowCount, 0))); ++i) {
        auto& row = CreateSideItem(formatText("{0}_{1:00}", POINT_STATUS_STRING, i + 1));
        row.label->text(texts[i]);
        // A row without a sample keeps the template's own place and style.
        if (i >= looks.size()) continue;
        auto& look = looks[i];
        row.gameObject().localPosition(look.gameObject().localPosition());
        row.sprite->gameObject().localPosition(look.sprite->gameObject().localPosition());
        auto& label = *row.label;
        label.gameObject().localPosition(look.label->gameObject().localPosition());
        label.fontSize(look.label->fontSize());
        label.height(look.label->fontSize());
        label.effect(look.label->effect());
        label.effectDistance(look.label->effectDistance());
        label.effectColour(look.label->effectColour());
        label.hasGradient(look.label->hasGradient());
        label.gradientTop(look.label->gradientTop());
        label.gradientBottom(look.label->gradientBottom());
    }
}

void TitleInfoEventSideItemComponent::SetupTotalPointUI(int32_t eventId) {
    auto groups = table<EventPointGroupMaster>().getEntityList(eventId);
    int64_t total = 0;
    for (size_t i = 0; i < std::min(std::size(TIME_STATUS_SPRITE_NAMES), size_t(std::max(rowCount, 0))); ++i) {
        // Rows after the last group show the sum of those before: with three rows and groups of
        // 120 and 80, the third shows 200. If the groups fill all the rows, there is no sum.
        bool isSum = i >= groups.size();
        auto value = isSum ? total : UserEventPointMaster::GetEventPoint(eventId, groups[i]->groupId);
        if (!isSum) total += value;
        auto& row = CreateSideItem(TIME_STATUS_SPRITE_NAMES[i]);
        row.gameObject().localPosition({0, -margin * float(i), 0});
        if (isSum) {
            // The sum's label is shifted from its place in the template, with its own outline and
            // width.
            row.label->gameObject().localPosition(row.label->gameObject().localPosition() +
                                                  Vec3(ADD_LAST_LABEL_POS, 0));
            row.label->effectDistance(LAST_LABEL_OUTLINE);
            row.label->width(LAST_LABEL_WIDTH);
        }
        row.label->text(grouped(value));
    }
}
}
