// Raids in the event area: a panel for each boss that is fought, and a row for each beside the map.
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/header/title_info_control.h"
#include "game/header/title_info_event_daily_point_item.h"
#include "game/header/title_info_event_league_vs.h"
#include "game/header/title_info_event_raid_boss.h"
#include "game/header/title_info_event_raid_boss_old.h"
#include "game/header/title_info_event_raid_status.h"
#include "game/header/title_info_event_side_item.h"
#include "game/header/title_info_super_boss.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_point_buff.h"
#include "game/masterdata/tables/map/spot.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
using Raids = std::vector<Ref<EventRaidEntity>>;

// ---- kinds of raids
bool TitleInfoControl::IsSingleRaid(int32_t eventId) {
    // An entry in the point buff table is what marks a single raid. SetupNormalRaid then makes a
    // panel but no row beside the map.
    return table<EventPointBuffMaster>().isEventEntityContains(eventId);
}
bool TitleInfoControl::IsReprintLastWarRaid(int32_t eventId) {
    auto& events = BalanceConfig::ReprintLastWarRaidEventIdList;
    return events && std::ranges::find(events, eventId) != events.end();
}
// Gives 1 for a time status record, 2 for an event with point buffs and 0 for no side item. An
// event with both gets 1, as that test comes first. The detail must not be null.
int32_t TitleInfoControl::getSideItemKind(const EventDetail& detail) {
    if (detail->IsTimeStatusRecord()) return 1;
    return table<EventPointBuffMaster>().isEventEntityContains(detail->eventId) ? 2 : 0;
}

// One quest is enough, but its spot must meet both display conditions and the active condition.
// Quests without a known spot are passed over.
bool TitleInfoControl::IsRaidBossSpotOpen(int32_t eventId, int32_t day) {
    for (auto questId : table<EventRaidMaster>().GetRaidAliveQuestIds(eventId, day)) {
        auto quest = table<QuestMaster>().getEntityFromId(questId);
        auto spot = quest ? table<SpotMaster>().getEntityFromId(quest->spotId) : nullptr;
        if (!spot) continue;
        auto holds = [&](int32_t kind, int32_t target, int32_t value) {
            return QuestTree::CheckSpotCond(AfterBattleActions::COMMAND_TYPE(-1), spot->id, kind, target, value);
        };
        if (holds(spot->dispCondType1, spot->dispTargetId1, spot->dispTargetValue1) &&
            holds(spot->dispCondType2, spot->dispTargetId2, spot->dispTargetValue2) &&
            holds(spot->activeCondType, spot->activeTargetId, spot->activeTargetValue))
            return true;
    }
    return false;
}

// An id of 0 or less names no quest and counts as not cleared, so the quest check is never asked
// about it.
static bool isCleared(int32_t questId) { return questId > 0 && clsQuestCheck::Instance().IsQuestClear(questId, false); }
// Its first quest waits for another one that the player hasn't cleared.
static bool waitsForQuest(const EventRaidEntity& raid) {
    auto quests = table<EventRaidMaster>().GetRaidAliveQuestIds(raid.eventId, raid.day);
    // A raid without quests has nothing to wait for. isOpenForPlayer treats the same case as
    // closed, so the two functions aren't simply opposites.
    if (!quests || quests.isEmpty()) return false;
    // One uncleared target is enough to make the raid wait. Release rows of other types are
    // ignored.
    return std::ranges::any_of(table<QuestReleaseMaster>().getListByQuestID(quests[0]), [](auto& row) {
        return row->type == int32_t(CondType::Kind::QUEST_CLEAR) && !isCleared(row->targetId);
    });
}
// Stricter than not waiting: the raid also needs a quest, and that quest needs at least one
// release row. A raid missing either one is closed.
static bool isOpenForPlayer(const EventRaidEntity& raid) {
    auto quests = table<EventRaidMaster>().GetRaidAliveQuestIds(raid.eventId, raid.day);
    return quests && !quests.isEmpty() && !table<QuestReleaseMaster>().getListByQuestID(quests[0]).empty() &&
           !waitsForQuest(raid);
}
static bool isDead(const EventRaidEntity& raid) {
    return CondType::IsOpen(CondType::Kind::RAID_DEAD, raid.eventId, raid.day);
}

// ---- templates: an event may have its own
void TitleInfoControl::loadEventRaidAssetData(assetLoadFinish callback, int32_t eventId, const EventDetail& detail) {
    // Events that are neither super boss nor raid need no raid assets, so the callback runs at
    // once. In both cases it receives the event's id.
    if (!detail || (!detail->IsSuperBoss() && !detail->IsRaid())) return callback(eventId);
    loadOnce(EventRaidAssetData, EVENT_RAID_PATH, *this,
             [callback = std::move(callback), eventId] { callback(eventId); });
}
// Looks for a template named after the event first, so event 123 with the name "X" tries "X_123",
// and then takes the common one. The event's own come from EventRaidAssetData, which
// loadEventRaidAssetData has to fill beforehand.
GameObject* TitleInfoControl::copyEventTemplate(const char* eventName, int32_t eventId, const char* name,
                                                GameObject* parent) {
    auto own = copyFrom(EventRaidAssetData, std::string(eventName) + "_" + std::to_string(eventId), parent);
    return own ? own : copyFrom(TitleInfoAssetData, name, parent);
}
// Passes null through, so the result of a failed copy can be handed in directly.
template<class C> static C* partOf(GameObject* object) { return object ? object->getBelow<C>() : nullptr; }

// A height of 0, which heightOf gives when there are no rows, keeps the former cell height. The
// grid is still arranged again.
void TitleInfoControl::layOutBossGrid(float cellHeight) {
    if (!mBossStatusGrid) return;
    if (cellHeight > 0) mBossStatusGrid->cellHeight = cellHeight;
    mBossStatusGrid->reposition();
}
// The first row's icon stands for all rows, as the grid has one cell height.
static float heightOf(const std::vector<Ptr<TitleInfoEventRaidStatusComponent>>& rows) {
    return rows.empty() || !rows[0] ? 0 : rows[0]->getIconSprite()->size().y;
}
// Entries aren't checked here, so the list must hold no null. The setup functions add a row after
// testing it.
static void hideAll(const std::vector<Ptr<TitleInfoEventRaidStatusComponent>>& rows) {
    for (auto& row : rows) row->gameObject().isActive(false);
}

// ---- building
void TitleInfoControl::SetupEventRaid(const EventDetail& detail) {
    auto eventId = detail->eventId;
    // The record of told defeats has to be there before SetupJumbleRaid, which uses it to decide
    // which bosses are over.
    if (!TerminalPramsManager::EventRaidDefeatedEffectInfo) TerminalPramsManager::LoadEventRaidDefeatedEffectInfo();
    // SetupJumbleRaid moves the grid, so an event of another kind must first get the default place
    // back.
    if (mBossStatusGrid) mBossStatusGrid->gameObject().localPosition(BOSS_GRID_DEFAULT_POS);
    auto groups = table<EventRaidMaster>().GetRaidGorupMax(eventId);
    // This branch comes before the test for a shown map, so an old raid gets its panel without
    // one. If battle points aren't enabled, just the info text is set.
    if (groups < 1 && !detail->isRaidDefeatCount() && detail->isOldRaid()) {
        if (table<EventMaster>().IsBPEnable()) {
            auto panel = createObject(&mTitleInfoEventRaidBossOldPrefab.seed(*this), alphaRoot())
                             ->get<TitleInfoEventRaidBossOldComponent>();
            panel->Setup(eventId);
            mEventInfoGroups.push_back(panel);
        }
        return SetInfoTextDisp(eventId);
    }
    if (!ShownMap::isShown()) return;
    // Groups take precedence over the defeat count, and a raid with neither goes by days.
    if (groups >= 1)
        SetupJumbleRaid(eventId, groups);
    else if (detail->isRaidDefeatCount())
        SetupNormalRaid(eventId);
    else
        SetupDayRaid(eventId);
    SetInfoTextDisp(eventId);
}

// Makes a row for each raid of the current group but a single panel for them all. The panel is set
// up with day -1 rather than the day of one raid.
void TitleInfoControl::SetupDayRaid(int32_t eventId) {
    auto& raids = table<EventRaidMaster>();
    auto today = raids.GetCurrentDay(eventId);
    Raids group;
    if (auto list = raids.GetCurrentGroupListByEventId(eventId)) group = list.items();
    // The rows are created in list order, so sorting by day first also puts them into the grid by
    // day.
    std::ranges::stable_sort(group, {}, [](auto& raid) { return raid->day; });
    for (auto& raid : group) {
        auto row = partOf<TitleInfoEventRaidStatusComponent>(
            copyFrom(TitleInfoAssetData, TITLE_INFO_EVENT_RAID_BOSS_STATUS, bossGrid()));
        if (!row) continue;
        row->Setup(raid, mWarId, today, false, false);
        mRaidStatusList.push_back(row);
    }
    layOutBossGrid(heightOf(mRaidStatusList));
    auto panel = partOf<TitleInfoEventRaidBossComponent>(
        copyFrom(TitleInfoAssetData, TITLE_INFO_EVENT_RAID_BOSS_PREFAB, alphaRoot()));
    if (!panel) return;
    panel->Setup(eventId, mWarId, -1, false, false);
    mEventInfoGroups.push_back(panel);
}

// Adds a row for each open boss, unless the raid is a single one, and a panel for those still
// standing or just beaten. It also chooses the panel that CheckEventRaidBossHpAnim will animate.
void TitleInfoControl::SetupNormalRaid(int32_t eventId) {
    auto list = table<EventRaidMaster>().GetEventRaidEntityArrayFromEventId(eventId);
    Raids raids = list ? list.items() : Raids();
    bool isSingle = IsSingleRaid(eventId), isReprint = IsReprintLastWarRaid(eventId);
    auto staying = int32_t(mEventInfoGroups.size()); // place of the next panel that stays; a beaten boss's goes
    size_t dead = 0;
    bool hasJustBeaten = false;
    // By default the panel at 0 is animated. A single raid without any raids has no such panel, so
    // it gets -1.
    mBossAnimIdx = isSingle && raids.empty() ? -1 : 0;

    for (auto& raid : raids) {
        // Single and reprinted raids depend on their first quest's release, the others on whether
        // the boss's spot is open on the map.
        bool isOpen = isSingle || isReprint ? isOpenForPlayer(*raid) : IsRaidBossSpotOpen(eventId, raid->day);
        bool isBeaten = isCleared(table<EventRaidMaster>().GetRaidDeadQuestId(eventId, raid->day));
        // The count comes before the test for open bosses, because it is compared with the number
        // of all raids at the end.
        dead += isBeaten;
        if (!isOpen) {
            if (isSingle) mBossAnimIdx = -1;
            continue;
        }
        Ptr<TitleInfoEventRaidStatusComponent> row;
        if (!isSingle) {
            row = partOf<TitleInfoEventRaidStatusComponent>(
                copyEventTemplate(EVENT_RAID_BOSS_UI_STATUS, eventId, TITLE_INFO_EVENT_RAID_BOSS_STATUS, bossGrid()));
            if (row) {
                row->Setup(raid, mWarId, raid->day, false, isReprint);
                mRaidStatusList.push_back(row);
            }
        }
        bool isJustBeaten = isBeaten && raid->day == TerminalPramsManager::clearLastBattleRaidId;
        // A boss beaten earlier keeps its row but gets no panel. One beaten in the last battle
        // still needs a panel to show its fall.
        if (isBeaten && !isJustBeaten) continue;

        auto panel = partOf<TitleInfoEventRaidBossComponent>(
            copyEventTemplate(EVENT_RAID_BOSS_UI_PREFAB, eventId, TITLE_INFO_EVENT_RAID_BOSS_PREFAB,
                              isReprint ? mEventRoot.get() : alphaRoot()));
        if (!panel) continue;
        panel->Setup(eventId, mWarId, raid->day, false, isSingle);
        // The id is consumed here, so a later rebuild doesn't choose the same boss again for that
        // battle.
        if (raid->day == TerminalPramsManager::clearBattleRaidId) {
            TerminalPramsManager::clearBattleRaidId = -1;
            mBossAnimIdx = staying;
        }
        // The lambda keeps the value staying has now. That is the panel's place after a beaten
        // boss's panel has been removed, not always its place at this moment.
        if (row) row->setClickCallBack(whileAlive([this, staying] { SetEventGroupIdx(staying); }));
        Callback onClear;
        if (isJustBeaten) {
            TerminalPramsManager::clearLastBattleRaidId = -1;
            hasJustBeaten = true;
            if (row) {
                row->SetClearAnim();
                // The rows are checked for leaving after this row's clear animation, so the last
                // beaten boss isn't cut short.
                onClear = whileAlive([this, row, eventId] {
                    if (row) row->StartClearAnim(whileAlive([this, eventId] { CheckAllRaidBossClear(eventId); }));
                });
            }
        } else if (!isSingle) {
            // A just beaten boss doesn't advance the count. Of three bosses with the second just
            // beaten, the places are 0, 1 and 1: the third panel sits at 2 now and moves to 1 when
            // the second is erased.
            ++staying;
        }
        panel->SetDamageAnimation(onClear);
        mEventInfoGroups.push_back(panel);
    }
    // If all bosses were beaten before, the rows are hidden at once. After a fresh victory they
    // stay, and CheckAllRaidBossClear sends them out following the animation.
    if (!hasJustBeaten && !raids.empty() && dead == raids.size()) hideAll(mRaidStatusList);
    // The default of 0 may point at nothing when no panel was made, so the range is checked before
    // the panel is prepared.
    if (mBossAnimIdx >= 0 && mBossAnimIdx < int32_t(mEventInfoGroups.size())) { // it is going to drop in
        if (auto panel = dynamic_cast<TitleInfoEventRaidBossComponent*>(mEventInfoGroups[size_t(mBossAnimIdx)].get()))
            panel->setBeforeMovePos();
    }
    layOutBossGrid(heightOf(mRaidStatusList));
}

// Shows one boss per sub-group. The first pass decides whether the player may see the raid at all,
// and the second builds the rows and panels.
void TitleInfoControl::SetupJumbleRaid(int32_t eventId, int32_t raidCountMax) {
    // This replaces the default place that SetupEventRaid has just set.
    if (mBossStatusGrid) mBossStatusGrid->gameObject().localPosition(BOSS_GRID_JUMBLE_POS);
    auto& master = table<EventRaidMaster>();
    auto groupIndex = master.GetNowGroupIndex(eventId, raidCountMax);
    if (groupIndex > master.GetStartRaidGroupIndex(eventId)) return; // it hasn't begun
    Raids raids;
    if (auto list = master.GetEventRaidEntityArray(eventId, groupIndex)) raids = list.items();
    // Both passes rely on this order: raids of a sub-group lie together, the earliest start first.
    std::ranges::stable_sort(raids, [](auto& a, auto& b) {
        return std::tuple(a->subGroupIndex, a->startedAt) < std::tuple(b->subGroupIndex, b->startedAt);
    });

    int32_t subGroup = 0;
    for (auto& raid : raids) { // the player isn't there yet
        bool isOver = isDead(*raid) && TerminalPramsManager::IsPlayedEventRaidDefeatedEffect(eventId, raid->day);
        // subGroup is the lowest sub-group still without a chosen boss. For indexes 0, 0 and 1 the
        // first raid raises it to 1, the second is skipped, and the third raises it to 2. A raid
        // that is over doesn't raise it, so the next in its sub-group gets its chance.
        if (raid->subGroupIndex < subGroup || isOver) continue;
        subGroup = raid->subGroupIndex + 1;
        // A single sub-group whose boss waits for a quest keeps the whole raid hidden, and nothing
        // has been built yet at this point.
        if (waitsForQuest(*raid)) return;
    }

    auto staying = int32_t(mEventInfoGroups.size());
    // The time is read once, so all raids are judged by the same moment.
    auto now = serverTime();
    subGroup = 0;
    for (auto& raid : raids) { // the first of each sub-group that still stands
        // A dead boss that was just defeated isn't gone yet, because its fall still has to be
        // shown.
        bool isGone = isDead(*raid) && !raid->IsJustDefeated();
        if (raid->subGroupIndex < subGroup || isGone ||
            TerminalPramsManager::IsPlayedEventRaidDefeatedEffect(eventId, raid->day))
            continue;
        subGroup = raid->subGroupIndex + 1;
        Ptr<TitleInfoEventRaidStatusComponent> row = partOf<TitleInfoEventRaidStatusComponent>(copyEventTemplate(
            EVENT_RAID_BOSS_UI_STATUS_JUMBLE, eventId, TITLE_INFO_EVENT_RAID_BOSS_STATUS_JUMBLE, bossGrid()));
        if (row) {
            row->Setup(raid, mWarId, raid->day, true, false);
            mRaidStatusList.push_back(row);
        }
        // A boss that hasn't started yet gets its row in the grid, but no panel to fight it.
        if (now < raid->startedAt) continue;

        Ptr<TitleInfoEventRaidBossComponent> panel = partOf<TitleInfoEventRaidBossComponent>(
            copyEventTemplate(EVENT_RAID_BOSS_UI_PREFAB, eventId, TITLE_INFO_EVENT_RAID_BOSS_PREFAB, alphaRoot()));
        if (!panel) continue;
        panel->Setup(eventId, mWarId, raid->day, true, false);
        if (row) row->setClickCallBack(whileAlive([this, staying] { SetEventGroupIdx(staying); }));
        mEventInfoGroups.push_back(panel.get());
        bool isJustBeaten = raid->IsJustDefeated(), isFallen = isJustBeaten || isDead(*raid);
        // This covers the boss the player fought as well as one that others beat. If several
        // qualify, the later one takes over mBossAnimIdx, and PlayEventRaidDefeatedEffect tells
        // the rest one by one.
        if (raid->day == TerminalPramsManager::clearBattleRaidId || isJustBeaten) {
            TerminalPramsManager::clearBattleRaidId = -1;
            mBossAnimIdx = staying;
            // For a fallen boss the end of the animation leads to advanceSubGroup. One that still
            // stands loses health without a callback.
            panel->SetDamageAnimation(
                isFallen ? whileAlive([this, raid, panel, row] { advanceSubGroup(raid, panel, row); }) : Callback());
            if (isFallen) continue; // its panel goes
        }
        ++staying;
    }
    // Each chosen boss raises subGroup above its own index, so 0 here means that none was chosen.
    if (subGroup == 0) hideAll(mRaidStatusList);
    layOutBossGrid(heightOf(mRaidStatusList));
}

// ---- when the rows show
void TitleInfoControl::CheckDispBossStatus(bool isCheckTutorial) {
    bool isVisible = mIsEventTowerOpen || mIsEventFactoryOpen || mIsEventDailyPointOpen;
    // The raid tests need the war's event. Without one, visibility depends on the open tower,
    // factory or daily points and on the gauge below.
    if (auto detail = mWarEventId >= 1 ? eventDetailOf(mWarEventId) : nullptr) {
        if (detail->IsRaid() && !detail->isOldRaid()) {
            // Skipping the tutorial check makes the rows visible right away. Otherwise enabled
            // battle points or, in the loop below, an open boss spot can do it.
            isVisible =
                isVisible || !isCheckTutorial || table<EventMaster>().IsBPEnable(); // the player's gauge shows, too
            auto raids = table<EventRaidMaster>().GetEventRaidEntityArrayFromEventId(mWarEventId);
            // The loop ends at the first open spot, which saves the remaining quest and spot
            // lookups.
            for (size_t i = 0; !isVisible && detail->isRaidDefeatCount() && raids && i < raids.size(); ++i)
                isVisible = IsRaidBossSpotOpen(mWarEventId, raids[i]->day);
        } else {
            isVisible = isVisible || detail->IsSuperBoss();
        }
        isVisible = isVisible || getSideItemKind(detail) != 0;
    }
    if (auto detail = mDoneSetEventId > 0 ? eventDetailOf(mDoneSetEventId) : nullptr)
        isVisible = isVisible || EventDetailEntity::EventGaugeType::EVENT_GROUP_POINT == detail->GetGaugeType();

    if (mBossStatusGrid) mBossStatusGrid->gameObject().isActive(isVisible);
    // The side item has a reason of its own to show: in a shop-only event it appears even when the
    // boss rows don't.
    if (sideItemUI) sideItemUI->gameObject().isActive(isVisible || IsEventShopOnly());
    if (dailyPointItemUI) dailyPointItemUI->gameObject().isActive(isVisible);
    // The entry animations wait while the grid is hidden or the present box covers it, as they
    // would run unseen.
    if (!isVisible || (CommonUI::Instance() && CommonUI::Instance()->IsActive_UserPresentBoxWindow())) return;
    for (auto& row : mSuperBossStatusList) {
        if (row) row->SetEntryAnim();
    }
    for (auto& row : mRaidStatusList) {
        if (row) row->SetEntryAnim();
    }
}
// The panels must drop their tutorial check as well, or the rows would show while the panels still
// held back.
void TitleInfoControl::ForceDispRaidBoss() {
    for (auto& group : mEventInfoGroups) {
        if (auto boss = dynamic_cast<TitleInfoEventRaidBossComponent*>(group.get())) boss->DisableCheckTutorial();
    }
    CheckDispBossStatus(false);
}
// The first row speaks for the whole list. An empty list or a null first entry counts as not
// shown.
template<class Row> static bool isFirstShown(const std::vector<Ptr<Row>>& rows) {
    return !rows.empty() && rows[0] && rows[0]->gameObject().isShown();
}
// An active grid isn't enough, since it can be empty or have its rows hidden by hideAll. At least
// one of the three lists must have its first row showing.
bool TitleInfoControl::IsBossGridActive() const {
    return mBossStatusGrid && mBossStatusGrid->gameObject().isActive() &&
           (isFirstShown(mRaidStatusList) || isFirstShown(mSuperBossStatusList) || isFirstShown(leagueVsStatusList));
}

}
