// Events of two sides, and races, in the event area.
#include "engine/view/grid.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/header/title_info_control.h"
#include "game/header/title_info_event_league_vs.h"
#include "game/header/title_info_event_race.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_script.h"
#include "game/masterdata/tables/map/spot.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/mission/mission_notify_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
using Cond = CondType::Kind;

void TitleInfoControl::loadVSInfoAssetData(assetLoadFinish callback, int32_t eventId) {
    loadOnce(effectAssetData, "Effect/Vs", *this,
             whileAlive([this, callback = std::move(callback), eventId] { loadInfoAssetData(callback, eventId); }));
}

void TitleInfoControl::SetupVsGauge(int32_t eventId) {
    auto event = table<EventMaster>().getEntityFromId(eventId);
    // The end is exclusive: at endedAt itself the event is over and nothing is loaded.
    if (!event || serverTime() >= event->endedAt) return;
    loadVSInfoAssetData(
        [this](int32_t id) {
            if (mBuiltEventId == id) SetupVsGauge_call(id); // it is still that event's area
        },
        eventId);
}

// ---- which period shows: the last one whose quests are open
enum class Shown { No, Row, Gauge, GaugeWithoutTime };
// Goes through three sources in order and stops at the first that asks for a gauge: the period's
// own quests, those under EVENT_POINT_GROUP_WIN, then those under EVENT_NORMA_POINT_CLEAR. If none
// does, a cleared winning quest still gives Row, which adds a row but no gauge.
static Shown lookOf(const EventPointEntity& period) {
    auto isAvailable = [](int32_t questId) { return CondType::IsQuestAvailable(questId); };
    auto isNextAvailable = [&](int32_t questId) {
        auto next = table<QuestReleaseMaster>().getQuestIdsByTargetAndOpenCondType(questId, int32_t(Cond::QUEST_CLEAR));
        return std::ranges::any_of(next, isAvailable);
    };
    auto quests = table<QuestGroupMaster>().GetQuestIdListByGroupId(period.id, QuestGroupType::Type::EVENT_POINT_QUEST);
    if (std::ranges::any_of(quests, isAvailable)) return Shown::Gauge;

    // The target id is the event's id followed by the period's in two digits: event 80123 and
    // period 4 give 8012304. Without the padding it would be 801234 and miss the releases meant
    // for this period.
    auto key = std::stoi(formatText("{0}{1:D2}", period.eventId, period.id));
    auto& releases = table<QuestReleaseMaster>();
    bool isWon = false;
    for (auto questId : releases.getQuestIdsByTargetAndOpenCondType(key, int32_t(Cond::EVENT_POINT_GROUP_WIN))) {
        if (isAvailable(questId) || isNextAvailable(questId)) return Shown::Gauge;
        // Assigns and tests in one. A cleared quest ends the loop but not the function, because
        // the next list can still ask for a gauge; isWon keeps the result until the end.
        if ((isWon = CondType::IsQuestClear(questId))) break;
    }
    for (auto questId : releases.getQuestIdsByTargetAndOpenCondType(key, int32_t(Cond::EVENT_NORMA_POINT_CLEAR))) {
        if (isAvailable(questId)) return Shown::Gauge;
        if (isNextAvailable(questId) || CondType::IsQuestClear(questId)) return Shown::GaugeWithoutTime;
    }
    return isWon ? Shown::Row : Shown::No;
}

void TitleInfoControl::addVsRow(const Ref<EventPointEntity>& period) {
    if (TerminalPramsManager::DispState == TerminalPramsManager::eDispState::Top) return;
    using Row = TitleInfoEventLeagueVsStatusComponent;
    auto row = copyOf<Row>(TitleInfoAssetData, "TitleInfoEventLeagueVsStatusPrefab", bossGrid());
    if (!row) return;
    row->setup(period, period->eventId);
    leagueVsStatusList.push_back(row);
}

void TitleInfoControl::SetupVsGauge_call(int32_t eventId) {
    // Builds once. When a gauge or a row is there already, this part is skipped and just the
    // grid's place and the slides below are done again.
    if (!leagueVsGauge && leagueVsStatusList.empty()) {
        Ref<EventPointEntity> found;
        bool isTimeShown = true;
        for (auto& period : table<EventPointMaster>().getEntitys()) {
            auto look = period->eventId == eventId ? lookOf(*period) : Shown::No;
            if (look == Shown::No) continue;
            addVsRow(period);
            if (look == Shown::Row) continue;
            // Overwritten by each later match, so the last one in table order gets the gauge.
            // isTimeShown goes from true to false and is not set back.
            found = period;
            if (look == Shown::GaugeWithoutTime) isTimeShown = false;
        }
        if (found) {
            using Gauge = TitleInfoEventLeagueVsComponent;
            leagueVsGauge = copyOf<Gauge>(TitleInfoAssetData, "TitleInfoEventLeagueVsPrefab", &gameObject());
            if (leagueVsGauge) leagueVsGauge->Setup(found, eventId, effectAssetData, isTimeShown);
        }
    }
    if (TerminalPramsManager::joinGroupId < 1) vsGaugeFrameIn(eventId);
    if (!mBossStatusGrid) return;
    // Height and place are set before reposition lays out the cells, and the entry slides are set
    // up after it, when the rows have their places.
    if (!leagueVsStatusList.empty()) mBossStatusGrid->cellHeight = 100;
    auto place = mBossStatusGrid->gameObject().localPosition();
    mBossStatusGrid->gameObject().localPosition({-73.4f, -119, place.z});
    mBossStatusGrid->reposition();
    for (auto& row : leagueVsStatusList) row->SetEntryAnim();
}

void TitleInfoControl::vsGaugeFrameIn(int32_t eventId) {
    if (leagueVsGauge) leagueVsGauge->FrameIn(whileAlive([this, eventId] { vsGaugeEvent(eventId); }));
}

void TitleInfoControl::vsGaugeEvent(int32_t eventId) {
    // Asked here, after the slide, because that takes time: the gauge may be gone or the period
    // over, and then touches are left as they are.
    auto period = leagueVsGauge ? leagueVsGauge->getEventPointEntity() : nullptr;
    if (!period || serverTime() >= period->endedAt) return;
    SetTouchEnable(false);
    // Shared between copies of the callback, so it lasts until the last copy is dropped and not
    // just to the end of this function.
    auto pause = std::make_shared<MissionNotifyPause>(); // what the battle did to the gauge is to be seen
    leagueVsGauge->gaugeEvent(TerminalPramsManager::joinGroupId, eventId, effectAssetData, whileAlive([this, pause] {
                                  TerminalPramsManager::joinGroupId = -1;
                                  // If the task can't be started, touches come back here;
                                  // otherwise MaskWait gives them back a frame later. Without one
                                  // of the two the header would stay dead to touches.
                                  if (!run(MaskWait())) SetTouchEnable(true);
                              }));
}
Task TitleInfoControl::MaskWait() { // the tap that ended it reaches nothing else
    co_await nextFrame();
    SetTouchEnable(true);
}

void TitleInfoControl::CheckEventPointGroupReward(int32_t eventId, Callback callback) {
    auto tell = [=] {
        TerminalPramsManager::eventPointWinType = EventPointVsResultAction::GROUP_WIN::NONE;
        // exchange takes the reward out, so it is told once. Without a reward the period is null,
        // and both go to the dialog that way along with the callback.
        auto reward = std::exchange(TerminalPramsManager::eventPointWinReward, nullptr);
        auto period = reward ? table<EventPointMaster>().getEntityFromId(reward->id, eventId) : nullptr;
        TitleInfoEventLeagueVsComponent::OpenResultPointDialog(period, reward, callback);
    };
    if (!leagueVsGauge) return tell(); // with the match's last quest the gauge goes
    leagueVsGauge->ResultEffect(TerminalPramsManager::eventPointWinType, effectAssetData, whileAlive(tell));
}

// ---- races
bool TitleInfoControl::IsRaceMap() {
    // 0 stands for no map. A race map is one with at least one spot on a path of type EVENT_RACE;
    // the spot is looked up for such paths alone.
    auto mapId = ShownMap::isShown() ? ShownMap::mapId() : 0;
    if (mapId == 0) return false;
    for (auto& path : table<SpotPathMaster>().rows()) {
        auto spot = path.valueType == int32_t(SpotPathEntity::ValueType::EVENT_RACE)
                        ? table<SpotMaster>().getEntityFromId(path.spotId)
                        : nullptr;
        if (spot && spot->mapId == mapId) return true;
    }
    return false;
}

void TitleInfoControl::SetupRaceRank(int32_t eventId) {
    titleImg->gameObject().isActive(false);
    if (!IsRaceMap()) return;
    auto templates = ShownMap::infoTemplates(); // the map may have its own
    if (!templates) templates = TitleInfoAssetData;
    auto termId = table<EventScriptMaster>().getRaceTermIdEntity(eventId);
    removeObject(raceRoundUI);
    raceRoundUI = copyOf<TitleInfoEventRaceRoundComponent>(templates, "TitleInfoEventRaceRoundPrefab", mEventRoot);
    if (!raceRoundUI) return;
    raceRoundUI->Setup(eventId, mWarId, ShownMap::mapId(), termId, ShownMap::raceEffects());
    auto oldHeader = GetOldHeaderId();
    // -1 means that there is no old header to change from. Otherwise touches go off and the pause
    // flag is set here, and end undoes both.
    if (oldHeader != -1) {
        SetTouchEnable(false);
        mIsPauseEventAlphaAnim = true;
        raceRoundUI->setHeaderImg(oldHeader);
    }
    // From here on each way out has to call changeName, directly or as the callback of the slide;
    // otherwise touches stay off and mIsPauseEventAlphaAnim stays set. With no old header it
    // returns at once.
    auto changeName = whileAlive([this, eventId, oldHeader] {
        if (oldHeader == -1) return;
        auto end = whileAlive([this] {
            SetTouchEnable(true);
            mIsPauseEventAlphaAnim = false;
            TerminalPramsManager::oldQuestIdForHeaderEvent = -1;
        });
        if (raceRoundUI)
            raceRoundUI->setupNameChangeEffect(eventId, end);
        else
            end();
    });

    // Event and term are packed into one group id; two events stay apart as long as termId is
    // below the divider.
    auto highlights = table<QuestGroupMaster>().GetQuestIdListByGroupId(termId + eventId * CondType::EVENT_RACE_DEVIDER,
                                                                        QuestGroupType::Type::HIGHLIGHT_QUEST);
    if (std::ranges::any_of(highlights, [](int32_t questId) { return CondType::IsQuestAvailable(questId); }))
        return changeName();
    removeObject(raceRankUI);
    raceRankUI = copyOf<TitleInfoEventRaceRankComponent>(templates, "TitleInfoEventRaceRankPrefab", alphaRoot());
    if (!raceRankUI) return changeName();
    raceRankUI->Setup(eventId, termId);
    mEventInfoGroups.push_back(raceRankUI.get());
    raceRankUI->FrameIn(changeName);
}
}
