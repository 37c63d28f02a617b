/*
 * Runs the screen of master missions: a list under tabs, counts of missions and stones, a guide
 * who speaks, and the fetching of rewards. Open() starts begin(), which loads what was kept,
 * builds header and list and then sets isReady; Close() gives the loaded assets back through
 * release(). What the player does passes isResting(), which refuses while a reward, a scene or a
 * dialog is under way. showList() calls collect(), whose listedSets and displayInfo then serve the
 * counts, the guide and the check for the end of a period that update() makes.
 */
#include "game/mission/master_mission_component.h"
#include "engine/core/answer.h"
#include "engine/device/preferences.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/stand_figure_back.h"
#include "game/common/format_text.h"
#include "game/common/helpers/held_flag.h"
#include "game/common/per_player.h"
#include "game/common/scene_jump_info.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/common/ui/notice_number_component.h"
#include "game/event/event_svt_control.h"
#include "game/header/title_info_control.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/servant/servant_script.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/masterdata/tables/system/mst_mission.h"
#include "game/masterdata/tables/system/mst_mission_display_info.h"
#include "game/mission/mission_reward.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/master_mission_refresh_request.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/uncovered.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/event_reward_save_data.h"
#include "game/userdata/user_event_mission.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(MasterMissionComponent, titleInfo, missionListViewManager, svtVoiceCtr, standFigureBack, rewardPanel,
       touchBlocker, playBtnImg, voicePlayEffect, stoneExchangeLimit, tabGrid, missionTabList, clearNumList, shopButton,
       shopPicture, shopWord, eventMissionTxt, stoneNumLb, stoneFragmentNumLb, stoneExchangeNumLb)
CALLABLE(MasterMissionComponent, OnClickDailyTab, OnClickWeeklyTab, OnClickExtraTab, OnClickLimitedTab, OnClickSvt,
         OnClickShopBtn, OnClickHelp)

static constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
static constexpr int32_t HeaderDepth = 51;
using Kept = EventRewardSaveData;

// ---- coming and going
void MasterMissionComponent::Open(std::function<void(bool)> callback, Callback redisp_act, Tab tab) {
    callback_ = std::move(callback);
    redispAct = std::move(redisp_act);
    // Tab::NONE asks for the tab of the last visit, which begin() fills in.
    nowType = tab;
    gameObject().isActive(true);
    run(begin(), "begin");
}
// For a while there are missions of a limited time, from the latest start of a set to the next end.
static bool isLimitedTime() {
    // With starts at 10 and 20 and closes at 50 and 40, the answer is true from 20 on, as long as
    // a close still lies ahead. A set whose closedAt isn't below NoneExpireTime gives no end, so
    // alone it doesn't bring up the tab.
    int64_t start = 0, end = BalanceConfig::NoneExpireTime;
    bool hasEnd = false;
    for (auto& set : orEmpty(table<MstMissionMaster>().GetEnableMissions())) {
        if (MissionType::Type::LIMITED != set->getMissionType()) continue;
        start = std::max(start, set->startedAt);
        if (set->closedAt > serverTime() && set->closedAt < end) {
            end = set->closedAt;
            hasEnd = true;
        }
    }
    return hasEnd && serverTime() >= start;
}
Task MasterMissionComponent::begin() {
    touchBlocker->isActive(true);
    Kept::LoadMstMissionIndex();
    Kept::LoadAllMissionData();
    // The kept index may lie outside the tabs, so it is clamped: a negative one becomes the first
    // tab, one too high the last.
    if (nowType == Tab::NONE) nowType = Tab(std::clamp(Kept::MstMissionIndex, 0, int32_t(Tabs) - 1));
    bool hasDaily = ConstantMaster::isFlag20200805(), hasLimited = isLimitedTime();
    // The wanted tab may be hidden at this time. WEEKLY takes its place because it isn't switched
    // off below.
    if ((nowType == Tab::DAILY && !hasDaily) || (nowType == Tab::LIMITED && !hasLimited)) nowType = Tab::WEEKLY;
    missionTabList[size_t(Tab::DAILY)].gameObject().isActive(hasDaily);
    missionTabList[size_t(Tab::LIMITED)].gameObject().isActive(hasLimited);
    // Comes after the switching, so that the grid is laid out for the tabs that are shown.
    tabGrid->reposition();

    titleInfo->setTitleInfo(nullptr, TitleInfoControl::BackKind::BACK, TitleInfoControl::TitleKind::MASTER_MISSION);
    titleInfo->changeTitleInfo(true, TitleInfoControl::TitleKind::MASTER_MISSION, 0);
    titleInfo->setDepth(HeaderDepth);
    titleInfo->setBackBtnDepth(HeaderDepth + 1);
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickBack(); }));
    AndroidBackKeyManager::AddBackBtn(gameObject(), "TitleInfo/backBtn/backBtnBgSprite");
    // A mission tapped while something else is going on is dropped, not put off until later.
    missionListViewManager->onReceive = whileAlive([this](const Ref<EventMissionEntity>& mission) {
        if (isResting()) run(receive(mission), "receive");
    });
    // Set before the wait, so that release() gives the atlas back even if the screen closes while
    // it is still loading.
    hasNotifications = true;
    co_await answer<Told>([](auto tell) { AtlasManager::LoadNotification(tell); });
    bool hasPicture = AtlasManager::SetBanner(shopPicture, "btn_event_3"); // in place of the words
    shopPicture->gameObject().isActive(hasPicture);
    shopWord->isActive(!hasPicture);
    showList();
    bool isGuideGone = TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_SVT_LEAVE);
    playBtnImg->isActive(!isGuideGone);
    CommonUI::Instance()->maskFadein(FadeTime);
    touchBlocker->isActive(false);
    // OnClickHelp() below asks isResting(), so without this flag the help wouldn't open by itself
    // on a first visit.
    isReady = true;
    if (!TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_MASTER_MISSION)) OnClickHelp();
    // Left to the end, so that the list can be used while the voices are still loading.
    if (!isGuideGone) co_await loadVoices();
}
void MasterMissionComponent::Close(Callback closed) {
    release();
    Kept::SaveAllMissionData();
    gameObject().isActive(false);
    if (closed) closed();
}
void MasterMissionComponent::release() {
    isReady = false;
    svtVoiceCtr->stopVoice();
    // The exchange empties the name as the sheet is given back, so a second call doesn't release
    // it twice. The flag of the next line works the same way.
    if (!voiceSheet.empty()) SoundManager::releaseAudioAssetStorage(std::exchange(voiceSheet, {}));
    if (std::exchange(hasNotifications, false)) AtlasManager::ReleaseNotification();
    if (auto actions = AutomatedAction::getInstance()) actions->TerminateMissionAction();
}
bool MasterMissionComponent::isResting() const {
    auto actions = AutomatedAction::getInstance();
    auto ui = CommonUI::Instance();
    return isReady && !isBusy && !(actions && actions->touchBlocker->isActive()) && !ui->IsActive_NotifiDialog() &&
           !ui->IsActive_TutorialBigDialog();
}
void MasterMissionComponent::OnClickBack() {
    if (!isResting()) return;
    isBusy = true; // until it has gone
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    // callback_ is emptied before the call, so it is told once at most.
    if (auto told = std::exchange(callback_, nullptr)) told(false);
}
void MasterMissionComponent::OnClickHelp() {
    if (!isResting()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    CommonUI::Instance()->OpenTutorialImageDialog(TutorialFlag::ImageId::MASTER_MISSION,
                                                  TutorialFlag::Id::TUTORIAL_LABEL_MASTER_MISSION, nullptr);
}
void MasterMissionComponent::OnClickShopBtn() {
    if (!isResting() || !MeridelSceneManager::isThere(SceneList::Type::Shop)) return;
    isBusy = true;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto jump = make<SceneJumpInfo>("StoneFragments");
    jump->SetReturnNowScene();
    // The lambda holds jump and not this, because CloseMasterMission() comes before the change of
    // scene. If that change is refused, the mask is lifted again, or the player would be left in
    // front of a black view.
    CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, FadeTime, [jump] {
        CommonUI::Instance()->CloseMasterMission();
        if (!MeridelSceneManager::transitionScene(SceneList::Type::Shop, MeridelSceneManager::FadeType::BLACK, jump))
            CommonUI::Instance()->maskFadein(FadeTime);
    });
}

// ---- the list
void MasterMissionComponent::chooseTab(Tab tab) {
    if (tab == nowType || !isResting()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    nowType = tab;
    showList();
}
void MasterMissionComponent::showTabs() {
    // The values of Tab serve as indexes here, so the wired list must keep the same order as the
    // enum.
    for (size_t i = 0; i < missionTabList.size(); ++i) {
        bool isNow = Tab(i) == nowType;
        missionTabList[i].spriteName(isNow ? "tab_on" : "tab"); // its colour belongs to the button
        if (auto word = missionTabList[i].gameObject().getBelow<Label>())
            word->colour(isNow ? Colour(1, 0.96f, 0.87f, 1) : Colour(0.72f, 0.78f, 0.92f, 1));
    }
    // Kept at each showing of a list, so that a later begin() with Tab::NONE returns to this tab.
    Kept::MstMissionIndex = int32_t(nowType);
    Kept::SaveMstMissionIndex();
}
void MasterMissionComponent::showList() {
    showTabs();
    dayEnd = NetworkManager::getNextDayTime(0);
    // collect() must run before the counts and the guide are shown, as it sets totalMissionNum,
    // listedSets and displayInfo for them.
    missionListViewManager->CreateList(collect(), nowType);
    missionListViewManager->slideIn(SLIDE_IN_TIME);
    shopButton->SetEnable(nowType == Tab::WEEKLY);
    showCounts();
    if (!TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_SVT_LEAVE)) showGuide();
}
static MasterMissionComponent::Missions missionsOf(int32_t set, MasterMissionComponent::Tab tab) {
    using Tab = MasterMissionComponent::Tab;
    auto& missions = table<EventMissionMaster>();
    switch (tab) {
    case Tab::DAILY: return missions.getDailyMasterMissionList(set);
    case Tab::WEEKLY: return missions.getWeeklyMasterMissionList(set);
    case Tab::EXTRA: return missions.getExtraMissionList(set);
    // This is LIMITED; NONE doesn't get here, since begin() has replaced it before the first list.
    default: return missions.getLimitedMissionList(set);
    }
}
// Those of the sets that run; of weekly and limited ones also the rewards that still wait from before.
MasterMissionComponent::Missions MasterMissionComponent::collect() {
    Missions now, before;
    listedSets.clear();
    for (auto& set : table<MstMissionMaster>().getEntitys()) {
        if (set->isOpenNow()) {
            auto missions = missionsOf(set->id, nowType);
            // A set with nothing for this tab stays out of listedSets, so its achieved missions
            // aren't counted and its end doesn't set off checkPeriod().
            if (missions.empty()) continue;
            now.insert(now.end(), missions.begin(), missions.end());
            listedSets.push_back(set);
        } else if (nowType == Tab::WEEKLY || nowType == Tab::LIMITED) {
            auto type = nowType == Tab::WEEKLY ? MissionType::Type::WEEKLY : MissionType::Type::LIMITED;
            auto waiting = table<EventMissionMaster>().getClearMasterMissionList(set->id, int32_t(type));
            before.insert(before.end(), waiting.begin(), waiting.end());
        }
    }
    // Cleared first, so that a row that has run out doesn't linger when no other is open.
    displayInfo = nullptr;
    for (auto& info : table<MstMissionDisplayInfoMaster>().getEntitys()) {
        if (info->isOpenNow()) displayInfo = info; // the last one counts
    }
    // Rewards waiting from before stand first in the list but aren't part of the total: 3 waiting
    // and 10 running missions give 13 entries and a total of 10.
    totalMissionNum = int32_t(now.size());
    before.insert(before.end(), now.begin(), now.end());
    return before;
}
void MasterMissionComponent::showCounts() {
    int32_t achieved = 0;
    for (auto& set : listedSets) achieved += table<UserEventMissionMaster>().getAchiveMissionNum(set->id);
    eventMissionTxt->text(formatText("{0}/{1}", achieved, totalMissionNum));

    // Counted for the hidden lists too, since each tab bears its own number, whereas the count
    // above covers only the sets of the tab in view.
    std::array<int32_t, Tabs> waiting{};
    for (auto& set : orEmpty(table<MstMissionMaster>().GetEnableMissions())) {
        auto type = MissionType::Type(set->getMissionType());
        // A type other than the three named here is counted as weekly.
        auto tab = type == MissionType::Type::LIMITED ? Tab::LIMITED
                   : type == MissionType::Type::EXTRA ? Tab::EXTRA
                   : type == MissionType::Type::DAILY ? Tab::DAILY
                                                      : Tab::WEEKLY;
        for (auto& mission : missionsOf(set->id, tab)) {
            if (MissionInfoMaker::GetProgStatus(*mission) == MissionInfoMaker::ProgStatus::CLEAR)
                ++waiting[size_t(tab)];
        }
    }
    // The wired list must not have more entries than Tabs, because the same index reads waiting.
    for (size_t i = 0; i < clearNumList.size(); ++i) clearNumList[i].SetNumber(waiting[i]);

    auto player = UserGameMaster::getSelfUserGame();
    auto fragments = table<UserItemMaster>().getEntityFromIdNull(userId(), table<ItemMaster>().StoneFragments());
    auto price = table<ShopMaster>().GetFragmentCountToExchangeForStone();
    auto held = fragments ? fragments->num : 0;
    // 23 fragments at a price of 7 make 3 stones. A price of 0 gives 0 stones instead of a
    // division by zero.
    auto stones = price > 0 ? held / price : 0;
    stoneNumLb->text(LocalizationManager::GetNumberFormat(player ? player->stone : 0));
    stoneFragmentNumLb->text(LocalizationManager::GetNumberFormat(held));
    // The figure stops at the limit, and the mark beside it appears only above: exactly at the
    // limit the plain number stands alone.
    stoneExchangeNumLb->text(std::to_string(std::min(stones, STONE_EXCHENGE_DISP_LIMIT)));
    stoneExchangeLimit->isActive(stones > STONE_EXCHENGE_DISP_LIMIT);
}

// ---- rewards
Task MasterMissionComponent::receive(Ref<EventMissionEntity> mission) {
    // Holds isBusy for as long as this coroutine lives, also when it leaves early without a
    // reward.
    HeldFlag busy(isBusy);
    svtVoiceCtr->stopVoice();
    showVoice(false);
    bool isReceived = false;
    co_await receiveMissionReward(rewardPanel.get(), mission, false, [&] { isReceived = true; });
    if (!isReceived) co_return;
    // The mission has ended but its reward can still be fetched. With endedAt 100 and closedAt 200
    // this holds from 101 to 200, and the scene is then played in restrictMode.
    bool isOver = mission->endedAt < serverTime() && serverTime() <= mission->closedAt;
    missionListViewManager->showReceived(mission->id, isOver);
    // The reward may have changed stones and fragments, and the mission no longer waits on its
    // tab.
    showCounts();
    if (redispAct) redispAct();
    // When the busy flag falls, the touchBlocker that play() switches on keeps isResting() false
    // until the scene is over.
    if (auto actions = AutomatedAction::Instance())
        actions->SetMissionAction(*this, mission->id, MissionProgressType::Type::ACHIEVE, isOver);
}
void MasterMissionComponent::setNextMissionInfo(int32_t missionId, bool isOnWay, Callback end) {
    missionListViewManager->setNextMissionInfo(missionId, isOnWay, std::move(end));
}
void MasterMissionComponent::endActions() { missionListViewManager->endLeading(); }
void MasterMissionComponent::playMusic() { SoundManager::playBgm(BgmManager::GetMainBgmName()); }

// ---- the guide
void MasterMissionComponent::showGuide() {
    // Without a display row, or with an id of 0 or less, the default guide stands there; a
    // negative limit count becomes 0.
    guideId = displayInfo && displayInfo->guideImageId > 0 ? displayInfo->guideImageId : DEFAULT_SVT_ID;
    guideLimitCount = displayInfo ? std::max(displayInfo->guideLimitCount, 0) : 0;
    // The same guide isn't set up again, so a change of tab leaves the figure alone. The exchange
    // notes the new one in the same step.
    if (std::exchange(shownGuide, guideId) == guideId) return;
    standFigureBack->Set(guideId, 0, ServantScriptEntity::OffsetKind::MISSON, Face::Type::NORMAL,
                         whileAlive([this] { svtVoiceCtr->setFigure(standFigureBack->GetSvtStandFigure()); }));
}
Task MasterMissionComponent::loadVoices() {
    // Relies on guideId and guideLimitCount from showGuide(), so showList() has to come first.
    // Without a matching row the guide has no voices to play.
    auto& voices = table<ServantVoiceMaster>();
    auto row = voices.getEntity(SvtVoiceType::Type::MASTER_MISSION, ServantVoiceMaster::getSvtVoiceId(guideId),
                                guideLimitCount);
    if (!row) co_return;
    VoiceList taps;
    for (auto& id : orEmpty(displayInfo ? displayInfo->talkIds : List<std::string>())) {
        // Names that have no piece in the row are left out.
        if (auto piece = row->getMstMissionVoiceListByName(id)) taps.push_back(piece);
    }
    // Stored before the wait, so that release() can give back a sheet that is still loading.
    voiceSheet = row->getVoiceAssetName();
    co_await answer<Told>(
        [&](auto tell) { SoundManager::loadAudioAssetStorage(voiceSheet, tell, SoundManager::CueType::ALL); });
    svtVoiceCtr->setSvtVoice(taps, row->getMasterMissionActionVoiceList(), {}, voiceSheet, row->id);
    co_await uncovered();
    // Asked only after the waits: by now the screen may have been closed or a reward may be on its
    // way, and the greeting must not cut in.
    if (isResting()) playSvtVoice();
}
void MasterMissionComponent::showVoice(bool isPlaying) {
    voicePlayEffect->isActive(isPlaying);
    if (!isPlaying) standFigureBack->Set(Face::Type::NORMAL);
}
void MasterMissionComponent::playSvtVoice() {
    auto label = svtVoiceCtr->playVoice(whileAlive([this] { showVoice(false); }));
    // An empty label means that no voice has begun, so the effect stays off.
    if (!label.empty()) showVoice(true);
}
void MasterMissionComponent::stopSvtVoice() {
    svtVoiceCtr->stopVoice();
    showVoice(false);
}
void MasterMissionComponent::OnClickSvt() {
    if (!isResting()) return;
    svtVoiceCtr->isPlaying() ? stopSvtVoice() : playSvtVoice();
}
void MasterMissionComponent::playEventMissionSvtVoice(const List<std::string>& voiceIds, Callback end) {
    // AutomatedAction may be waiting for this end, so it is called at once when there is nothing
    // to say; otherwise the scene would stand still for good.
    if (!voiceIds || TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_SVT_LEAVE)) {
        if (end) end();
        return;
    }
    showVoice(true);
    svtVoiceCtr->playMissionVoice(voiceIds, guideId, whileAlive([this, end] {
                                      showVoice(false);
                                      if (end) end();
                                  }));
}

// ---- the end of a period
static auto& knowsOfEnd = perPlayer<bool>(); // nothing follows: he needn't hear it at each visit
void MasterMissionComponent::update() {
    // One check for each new value of serverTime(). While the screen isn't resting, checkedAt
    // stays as it is, so the check is made up as soon as it rests again.
    if (checkedAt == serverTime() || !isResting()) return;
    checkedAt = serverTime();
    checkPeriod();
}
void MasterMissionComponent::checkPeriod() {
    auto& sets = table<MstMissionMaster>();
    if (nowType == Tab::EXTRA || sets.GetCurrentType() == MstMissionMaster::CurrentType::NONE_NEXT) return;
    auto& guides = table<MstMissionDisplayInfoMaster>();
    // With endedAt 100 and closedAt 200, a weekly set is over at 100 and a limited one only at
    // 200.
    bool isSetOver = std::ranges::any_of(listedSets, [](auto& set) {
        bool isLimited = MissionType::Type::LIMITED == set->getMissionType();
        return serverTime() >= (isLimited ? set->closedAt : set->endedAt);
    });
    bool isGuideOver = displayInfo && serverTime() >= displayInfo->endedAt;
    bool isDayOver = nowType == Tab::DAILY && serverTime() >= dayEnd;
    // Sets exist, but none is open and none is still to come; the next line asks the same of the
    // guides.
    bool hasNoSet = !orEmpty(sets.GetEnableMissions()).isEmpty() && !sets.IsOpenNow() && !sets.IsBefOpenTime();
    bool hasNoGuide = !guides.getEntitys().empty() && !guides.IsOpenNow() && !guides.IsBefOpenTime();
    // The exchange is reached only when no listed set, guide or day has run out but a gap was
    // found. The first time it yields false and the message follows, later it yields true and
    // nothing happens. The other three ends are told whenever they occur.
    if (!isSetOver && !isGuideOver && !isDayOver && (!(hasNoSet || hasNoGuide) || std::exchange(knowsOfEnd, true)))
        return;
    // The end of a set or a day goes before that of the guide: the second text comes only when
    // nothing but the guides has changed.
    if (isSetOver || isDayOver || hasNoSet)
        run(endPeriod("MST_REMISSON_TITLE_TXT", "MST_REMISSON_MSG"), "end");
    else
        run(endPeriod("MST_REDISP_TITLE_TXT", "MST_REDISP_MSG"), "end");
}
Task MasterMissionComponent::endPeriod(const char* title, const char* message) {
    isBusy = true; // for good: the hub begins anew
    TerminalPramsManager::IsAutoOpenMasterMission(true);
    Preferences::plain().remove(TerminalSceneComponent::MASTER_MISSION_RESET_KEY);
    co_await tellPlayer(text(title), text(message), {.canMaskTouchClose = true});
    // The reply is awaited before the change of scene, so that the hub is built anew from fresh
    // data.
    co_await replyTo<MasterMissionRefreshRequest>();
    MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK);
    CommonUI::Instance()->CloseMasterMission();
}
}
