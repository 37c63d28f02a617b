/*
 * Shows an event's missions with a count of those done and lets the player fetch a reward by
 * touching one. A touch runs recieveReward as a task named "way", which holds the panel busy,
 * shows a notice if the gift is replaced, fetches the reward, updates list and header, and then
 * starts the automated actions. Those actions come back through the methods at the end to speak,
 * lead to the next mission or play music. The mission last dealt with is kept in the save data, so
 * a later visit opens the list there.
 */
#include "game/event/event_mission_panel.h"
#include "engine/core/answer.h"
#include "engine/view/label.h"
#include "game/assets/atlas_manager.h"
#include "game/common/helpers/held_flag.h"
#include "game/common/signed_in.h"
#include "game/event/event_reward_root_component.h"
#include "game/event/event_svt_control.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_mission_condition.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/mission/event_mission_item_list_view_manager.h"
#include "game/mission/mission_reward.h"
#include "game/ui/common/ask_player.h"
#include "game/userdata/event_reward_save_data.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_event_mission.h"

namespace game {
FIELDS(EventMissionPanel, eventMissionListViewManager, eventMissionTxt, missionTxtSprite, missionWord, rewardPanel)

using Kept = EventRewardSaveData;

// The saved data has to be loaded before the list is placed, as MissionId is read from it. The ids
// are set first because the count at the end depends on them.
void EventMissionPanel::Open(const EventRewardSceneEntity& row) {
    eventId = row.eventId;
    groupId = row.groupId;
    isBusy = false;
    EventRewardRootComponent::letter(*missionTxtSprite, formatText("img_pointtxt02_{0}", eventId), *missionWord);
    Kept::LoadMissionData(eventId); // a board on the map may have listed all of them meanwhile
    auto detail = table<EventDetailMaster>().getEntityFromId(eventId);
    auto& list = *eventMissionListViewManager;
    // The whole screen is asked, not just this panel, so a touch is dropped while something else
    // on it is busy.
    list.onReceive = whileAlive([this](const Ref<EventMissionEntity>& mission) {
        if (screen->isInput()) run(recieveReward(mission), "way");
    });
    list.CreateList(table<EventMissionMaster>().getEventMissionList(eventId), eventId,
                    detail && detail->isDailyMission());
    // A raid without points starts at the first mission of the day instead of the one the player
    // left.
    bool isForToday = detail && detail->IsRaidWithoutPoints();
    list.setMissionListIdx(isForToday ? table<EventMissionConditionMaster>().getTodayFirstMissionId(eventId)
                                      : Kept::MissionId);
    list.slideIn(EventRewardRootComponent::OPEN_TIME);
    SetMissionCompleteNum();
}
void EventMissionPanel::takeRoomOfTabs(float height) { raise(*eventMissionListViewManager, height); }
// The task goes first, so that a reward still under way can't touch the list once it is destroyed.
// isBusy is cleared here whatever state the task was stopped in.
void EventMissionPanel::Quit() {
    stop("way");
    // Actions that speak in the hub are left running, as they go on after this screen.
    if (auto actions = AutomatedAction::getInstance(); actions && !actions->speaksInHub())
        actions->TerminateMissionAction();
    Kept::SaveMissionData(eventId);
    eventMissionListViewManager->DestroyList();
    isBusy = false;
}
void EventMissionPanel::Refresh() {
    eventMissionListViewManager->RefrashListDisp();
    SetMissionCompleteNum();
}
// While the automated actions have their touch blocker up, the player has to wait even if no
// reward is being fetched.
bool EventMissionPanel::IsInput() const {
    auto actions = AutomatedAction::getInstance();
    return !isBusy && !(actions && actions->touchBlocker->isActive());
}
// Three kinds of count, and the order decides: an event with both flags shows today's missions,
// such as 2/5, and not its points. Without either flag, the count is over the event's whole
// mission list.
void EventMissionPanel::SetMissionCompleteNum() {
    using Flag = EventDetailEntity::Flag;
    auto& details = table<EventDetailMaster>();
    auto& missions = table<EventMissionMaster>();
    auto& done = table<UserEventMissionMaster>();
    if (details.HasFlag(eventId, Flag::DAILY_MISSION))
        eventMissionTxt->text(
            formatText("{0}/{1}", done.getDailyMissionAchiveNum(eventId), missions.getDailyEventMissionNum(eventId)));
    else if (details.HasFlag(eventId, Flag::EVENT_DAIRY_POINT))
        eventMissionTxt->text(
            LocalizationManager::GetNumberFormat(table<UserEventPointMaster>().GetPoint(userId(), eventId, groupId)));
    else
        eventMissionTxt->text(
            formatText("{0}/{1}", done.getAchiveMissionNum(eventId), missions.getEventMissionList(eventId).size()));
}

// ---- a reward
static std::string nameOf(const GiftEntity& gift) {
    std::string name, count;
    gift.GetInfo(name, count);
    return name;
}
// For a while another gift may stand in for the one that the player knows of.
static std::string replacement(const EventMissionEntity& mission) {
    auto& gifts = table<GiftMaster>();
    auto now = gifts.getDataById(mission.giftId);
    // An empty result means there is nothing to tell: the reward is no gift, the gift isn't found,
    // or it isn't replaced.
    if (RewardType::Type::GIFT != mission.rewardType || !now || !now->IsReplacedData) return {};
    auto listed = mission.getGiftData();
    // The known gift is the listed one with the normal icon's priority. If none has it, the old
    // name stays empty in the message.
    auto known =
        std::ranges::find(listed, MissionInfoMaker::NORMAL_ICON_PRIORITY, [](auto& gift) { return gift->priority; });
    return LocalizationManager::Format("EVENT_REWARD_REPLACE_MSG",
                                       ConstantStrMaster::getValue("EVENT_ITEM_REPLACE_EVENT_NAME").value_or(""),
                                       known != listed.end() ? nameOf(**known) : "", nameOf(*now));
}
// The mission is taken by value, since the task outlives the touch that started it. HeldFlag keeps
// the panel busy across each wait and lets go on every way out.
Task EventMissionPanel::recieveReward(Ref<EventMissionEntity> mission) {
    HeldFlag busy(isBusy);
    if (auto notice = replacement(*mission); !notice.empty())
        co_await tellPlayer({}, notice, {.canMaskTouchClose = true});
    stopSvtVoice();
    constexpr auto Achieved = MissionProgressType::Type::ACHIEVE;
    auto actions = AutomatedAction::Instance();
    auto event = table<EventMaster>().getEntityFromId(eventId);
    // Decided once, before the waits, so the notice, the list and the actions agree even if the
    // event ends meanwhile. The exact second of the end still counts as running.
    bool isReceived = false, isOver = event && event->endedAt < serverTime();
    // isReceived is set nowhere but in this callback. The mission and the way back to it are saved
    // there at once, so they don't depend on the steps after the wait.
    co_await receiveMissionReward(rewardPanel.get(), mission, true, [&] {
        isReceived = true;
        Kept::MissionId = mission->id;
        Kept::SaveMissionData(eventId);
        AutomatedAction::SaveTerminalTransitionInfo(*this, mission->id);
        if (actions) actions->SetStatusMissionNotify(mission->id, Achieved, isOver);
    });
    // Nothing was received, so the list, the count and the header stay as they were and no action
    // starts.
    if (!isReceived) co_return;
    eventMissionListViewManager->showReceived(mission->id, isOver);
    SetMissionCompleteNum();
    screen->refreshHeader();
    screen->playBGM();
    if (actions) actions->SetMissionAction(*this, mission->id, Achieved, isOver);
}

// ---- what follows on it
void EventMissionPanel::stopSvtVoice() { screen->hush(); }
// The guide calms down before end is called, so whatever end starts comes after that. Neither
// happens once the panel is gone.
void EventMissionPanel::playEventMissionSvtVoice(const List<std::string>& voiceIds, Callback end) {
    screen->svtVoiceCtr->playMissionVoice(orEmpty(voiceIds), guideSvtId(), whileAlive([this, end] {
                                              screen->calmDown();
                                              if (end) end();
                                          }));
}
// Moving MissionId along makes Quit save the next mission, not the one just rewarded.
void EventMissionPanel::setNextMissionInfo(int32_t missionId, bool isOnWay, Callback end) {
    Kept::MissionId = missionId;
    eventMissionListViewManager->setNextMissionInfo(missionId, isOnWay, std::move(end));
}
void EventMissionPanel::endActions() { eventMissionListViewManager->endLeading(); }
void EventMissionPanel::playMusic() { screen->playBGM(); }
int32_t EventMissionPanel::guideSvtId() const { return screen->currentGuide().svtId; }
std::string EventMissionPanel::voiceAssetName() const { return screen->voiceAssetName(); }
}
