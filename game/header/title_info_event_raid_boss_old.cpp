/*
 * Builds the panel of a raid that has a boss for each day, and fills it from the raid tables.
 * Setup makes the day cells and one result cell for each day, then hands over to UpdateDisp, which
 * alone decides what is shown and can run again on the same cells. UpdateDisp finds the present
 * day, gives each cell its state and draws the gauge from the damage done so far. The cells belong
 * to the panel: Destroy removes them, both before a new Setup and when the component goes.
 */
#include "game/header/title_info_event_raid_boss_old.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/quest/quest_check.h"

namespace game {
FIELDS(TitleInfoEventRaidDayComponent, dayNumSp, dayStrSp, dayLastSp)
FIELDS(TitleInfoEventRaidHpComponent, resultSp)
FIELDS(TitleInfoEventRaidBossOldComponent, titleInfoEventRaidDayPrefab, titleInfoEventRaidHpPrefab,
       titleInfoEventRaidDayObjs, leftPos, oneDayHpObj, dayFrameObj, raidBossIconSp, hpBarSlider, totalHpLabel)
static constexpr int32_t Days = EventRaidMaster::OLD_RAID_DAY_COUNT;

// ---- cells
void TitleInfoEventRaidDayComponent::Setup(int32_t, int32_t day, DayType type) {
    // Callers may pass days outside the raid: with seven days, 0 and 8 hide the cell.
    gameObject().isActive(day >= 1 && day <= Days);
    bool isLast = day == Days;
    dayLastSp->gameObject().isActive(isLast);
    dayNumSp->gameObject().isActive(!isLast);
    dayStrSp->gameObject().isActive(!isLast);
    if (gameObject().isActive() && !isLast) {
        dayNumSp->spriteName(NUM_SPNAME_PREFIX + std::to_string(day));
        dayNumSp->makePixelPerfect();
    }
    // Today's sprites get depth 3 and its neighbours' 1, so where cells overlap today's lies on
    // top.
    SetDepth(type == DayType::TODAY ? DEPTH_FRONT : DEPTH_BACK);
}
void TitleInfoEventRaidDayComponent::SetDepth(int32_t depth) {
    for (auto sprite : {dayNumSp.get(), dayStrSp.get(), dayLastSp.get()}) sprite->depth(depth);
}
void TitleInfoEventRaidHpComponent::Setup(HpType type) {
    resultSp->gameObject().isActive(type != HpType::UNKNOWN);
    if (type == HpType::UNKNOWN) return;
    resultSp->spriteName(type == HpType::RESULT_OK ? RESULT_OK_SPNAME : RESULT_NG_SPNAME);
    resultSp->makePixelPerfect();
}

// ---- the panel
void TitleInfoEventRaidBossOldComponent::Setup(int32_t event) {
    // Cells of an earlier Setup have to go first, or the new ones would be added behind them and
    // UpdateDisp would fill the old ones.
    Destroy();
    eventId = event;
    for (size_t i = 0; i < titleInfoEventRaidDayObjs.size(); ++i) {
        auto cell = createObject(&titleInfoEventRaidDayPrefab.seed(*this), &titleInfoEventRaidDayObjs[i]);
        raidDayComponents.push_back(cell->get<TitleInfoEventRaidDayComponent>());
    }
    constexpr float width = TitleInfoEventRaidHpComponent::WIDTH;
    for (int32_t i = 0; i < Days; ++i) {
        auto cell = createObject(&titleInfoEventRaidHpPrefab.seed(*this), oneDayHpObj);
        cell->name(cell->name() + std::to_string(i + 1));
        // Day 1 sits at x 0 and each later day 31 further left, so day 3 is at -62. UpdateDisp
        // relies on this order when it looks up a cell by day - 1.
        cell->localPosition({-width * float(i), 0, 0});
        raidHpComponents.push_back(cell->get<TitleInfoEventRaidHpComponent>());
    }
    auto place = leftPos->localPosition();
    // The left end goes to the place of the last day's cell, -186 with seven days. It is set
    // outright rather than added to, so a second Setup doesn't move it further.
    leftPos->localPosition({-width * (Days - 1), place.y, place.z});
    UpdateDisp();
}

// Looks among the event's quests for one that is released by the death of today's boss and has
// been cleared. The first such quest is enough; if there is none the answer is false.
bool TitleInfoEventRaidBossOldComponent::isTodaysBossCleared(int32_t today) const {
    for (auto questId : table<QuestGroupMaster>().GetQuestIdListByEventId(eventId)) {
        for (auto& row : table<QuestReleaseMaster>().getListByQuestID(questId)) {
            if (row->type == int32_t(CondType::Kind::RAID_DEAD) && row->targetId == eventId && row->value == today &&
                clsQuestCheck::Instance().IsQuestClear(questId, false))
                return true;
        }
    }
    return false;
}

void TitleInfoEventRaidBossOldComponent::UpdateDisp() {
    using HpType = TitleInfoEventRaidHpComponent::HpType;
    using DayType = TitleInfoEventRaidDayComponent::DayType;
    auto& raids = table<EventRaidMaster>();
    int32_t today = raids.GetCurrentDayOld(eventId);
    // Day 0 stands for both before and after the raid; the end time of the last day's boss tells
    // them apart. Before that time, or with no such boss, the panel is left as it was.
    bool isEnded = today == 0;
    if (isEnded) {
        auto last = raids.getEntityFromId(eventId, Days);
        if (!last || serverTime() < last->endedAt) return; // not begun
        today = Days;
    }
    if (auto boss = raids.getEntityFromId(eventId, today))
        showEventPicture(raidBossIconSp, RAIDBOSS_ICON_SPNAME_PREFIX + std::to_string(boss->iconId));
    dayFrameObj->isActive(!isEnded);
    // Cell 0 gets yesterday, 1 today and 2 tomorrow, and the index is also the DayType. On day 1
    // the first cell gets 0 and hides itself.
    for (size_t i = 0; !isEnded && i < raidDayComponents.size(); ++i)
        raidDayComponents[i]->Setup(eventId, today + int32_t(i) - 1, DayType(i));

    int64_t maxHp = 0, damage = 0;
    for (int32_t day = 1; day <= int32_t(raidHpComponents.size()); ++day) {
        auto type = HpType::UNKNOWN;
        auto boss = raids.getEntityFromId(eventId, day);
        auto total = boss ? boss->getTotalEventRaidEntity() : nullptr;
        // A past day is judged by damage alone. Today's boss gets no mark until its health is gone
        // and its quest is cleared too, and never a failure, since the day isn't over.
        if (total && (isEnded || day < today)) {
            type = total->totalDamage >= boss->maxHp ? HpType::RESULT_OK : HpType::RESULT_NG;
        } else if (total && day == today) {
            maxHp = boss->maxHp;
            // Damage can exceed the boss's health; the cap keeps the rest on the label from
            // falling below zero.
            damage = std::min(total->totalDamage, maxHp);
            if (damage >= maxHp && isTodaysBossCleared(today)) type = HpType::RESULT_OK;
        }
        raidHpComponents[size_t(day - 1)]->Setup(type);
    }
    totalHpLabel->gameObject().isActive(!isEnded);
    totalHpLabel->text(
        LocalizationManager::Format("TITLE_INFO_RAID_TOTALHP", LocalizationManager::GetNumberFormat(maxHp - damage)));

    // The gauge's cells may be narrower than its picture.
    constexpr float cells = TitleInfoEventRaidHpComponent::WIDTH * float(Days);
    auto fill = hpBarSlider->foreground;
    float width = fill ? fill->size().x : 0, scale = width > 0 ? cells / width : 1;
    // maxHp is still 0 after the raid or without a total for today, so this also avoids a division
    // by zero.
    float rate = maxHp > 0 ? float(1 - double(damage) / double(maxHp)) : 0;
    // Days to come count as full and today by what is left: on day 3 of seven with half the health
    // gone, (4 + 0.5) / 7 is about 0.64. A picture wider than the cells scales this down, so that
    // the fill ends at the cells' edge.
    hpBarSlider->value((float(Days - today) + rate) / Days * std::clamp(scale, 0.0f, 1.0f));
    // A picture at least a whole cell too short is stretched instead: 186 wide makes 6 cells of 7,
    // so the scale is 217 / 186.
    bool isShort = width > 0 && std::lround(width / TitleInfoEventRaidHpComponent::WIDTH) < Days;
    hpBarSlider->gameObject().localScale({isShort ? scale : 1, 1, 1});
}

// Emptying the lists as well lets this run twice, from Setup and from destroyed, without removing
// a cell again.
void TitleInfoEventRaidBossOldComponent::Destroy() {
    for (auto& cell : raidDayComponents) removeObject(cell);
    for (auto& cell : raidHpComponents) removeObject(cell);
    raidDayComponents.clear();
    raidHpComponents.clear();
}
}
