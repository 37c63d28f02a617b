// The map's part in the hub's changes: in and out of a war, masks, touches, and whether what an event shows still
// holds.
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "engine/scene/graph.h"
#include "engine/scene/tween.h"
#include "game/common/kinds/event_kinds.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/header/title_info_control.h"
#include "game/hub/base_core.h"
#include "game/hub/event_board_game.h"
#include "game/hub/map_camera.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/spot_large_component.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/event/event_script.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/raid_auto_update_request.h"
#include "game/net/requests/top_home_request.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/story/script_manager.h"
#include "game/story/talk_script_info.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/userdata/user_event.h"

namespace game {
using BoardMode = QuestBoardListViewManager::InitMode;
// Carries out the steps that the map's state graph asks for: from the globe into a war, the touch
// on a place, and back to the world. A step starts a fade, zoom or effect and reports its end with
// an event such as GO_NEXT; a path that forgets it leaves the graph standing, so shortcuts report
// too. What must outlast a scene goes through TerminalPramsManager, the last map and base map
// through the preferences. While the map rests, update also checks whether a timed event's data is
// still good, and refreshes the hub if not.
static engine::Preferences& preferences() { return engine::Preferences::plain(); }
static bool isTutorialOver() { return TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END); }
// Without the UI there is nothing to cover the screen with, and the next step runs at once, so
// that the graph isn't left waiting.
static void fadeOut(float time, std::function<void()> covered) {
    if (auto ui = CommonUI::Instance())
        ui->maskFadeout(MaskFade::Kind::WHITE, time, std::move(covered));
    else
        Call(covered);
}

TitleInfoControl& ScrTerminalMap::titleBar() const { return *terminalScene->mTitleInfo; }
Ref<EventDetailEntity> ScrTerminalMap::eventDetail() const {
    return table<EventDetailMaster>().getEntityFromId(eventId());
}
// True only if EventActionPlay will really show the boost, which needs an event with group
// ranking. A boost left over for another kind of event doesn't hold anything up.
bool ScrTerminalMap::isBoostWaiting() const {
    auto event = TerminalPramsManager::eventRaceBoost ? eventDetail() : nullptr;
    return event && event->isGroupRanking();
}

// ---- life
void ScrTerminalMap::wake() {
    BeforeClearQuestIdForAction = 0;
    spotMaskObj->isActive(false);
    SetDisp(false);
}
void ScrTerminalMap::enable() {
    InitTitleInfo();
    // On the first start there is no map row yet, and while the globe is shown the header isn't
    // the map's. Only a visible map gets its own header again.
    if (mMapEnt && getDispRoot()->isActive()) setHeader(0); // back from another scene
}
void ScrTerminalMap::destroyed() { ReleaseMap(true); }
void ScrTerminalMap::update() {
    auto graph = mfGetMyFsmP();
    // Asked in each frame, but only in these two resting states, so that a refresh can't break
    // into a fade, a zoom or a load. The callback is used only after a raid update.
    if (graph && (graph->state() == "Map Touch Enable" || graph->state() == "Map Touch Disable"))
        CheckUpdateRequest(false, [this] { StartRaidAnimation(); });
}
void ScrTerminalMap::Quit(int32_t quitType) {
    // The buttons go only when the hub is left for good, but a boost effect that is still playing
    // goes in either case.
    if (quitType == int32_t(TerminalSceneComponent::QUIT_TYPE::FINISH)) mapButtonGrid->DestroyButtons();
    DestroyEventActionEffect();
}

// ---- the graph; without one events are lost and values are 0
StateMachine* ScrTerminalMap::mfGetMyFsmP() { return get<StateMachine>(); }
bool ScrTerminalMap::isAway() {
    auto graph = mfGetMyFsmP();
    // Without a graph, or before its first state, the map also counts as away. The names must be
    // written as they are in the graph, "State Roring" included.
    return !graph || graph->state().empty() || graph->state() == "World" || graph->state() == "State Roring";
}
bool ScrTerminalMap::isReady() {
    auto graph = mfGetMyFsmP();
    // Narrower than the test in update: with a place open the graph is in "Map Touch Disable", and
    // this is false.
    return graph && graph->state() == "Map Touch Enable";
}
void ScrTerminalMap::mfCallFsmEvent(const std::string& eventName) {
    if (auto graph = mfGetMyFsmP()) graph->send(eventName);
}
void ScrTerminalMap::SetCore(GameObject* core) {
    if (auto graph = mfGetMyFsmP()) graph->set("SelectCore", core);
}
void ScrTerminalMap::mfSetFsmValueInt(const std::string& name, int32_t value) {
    if (auto graph = mfGetMyFsmP()) graph->set(name, value);
}
int32_t ScrTerminalMap::mfGetFsmValueInt(const std::string& name) {
    auto graph = mfGetMyFsmP();
    return graph ? graph->get<int32_t>(name) : 0;
}
void ScrTerminalMap::mfSetFsmValueBool(const std::string& name, bool value) {
    if (auto graph = mfGetMyFsmP()) graph->set(name, value);
}
void ScrTerminalMap::mfSetFsmValueVector3(const std::string& name, Vec3 value) {
    if (auto graph = mfGetMyFsmP()) graph->set(name, value);
}
void ScrTerminalMap::mcbfCheckSceneStatus() {
    auto war = table<WarMaster>().getEntityFromId(TerminalPramsManager::WarId);
    auto status = TerminalPramsManager::mfGetSceneStatus();
    bool isFromScript = status == TerminalPramsManager::enSceneStatus::enResumeFromScript;
    // Going back into a war needs a war that exists and isn't a folder, and a status of resuming,
    // with or without a story. Anything else begins at the world.
    if (!war || war->IsFolder() || (!isFromScript && status != TerminalPramsManager::enSceneStatus::enResume))
        return mfCallFsmEvent("EV_SCENE_STATUS_INIT");
    mfCallFsmEvent(isFromScript ? "EV_SCENE_STATUS_RESUME_FROM_SCRIPT" : "EV_SCENE_STATUS_RESUME");
    titleBar().setHeaderBgImg(currentWarId);
}

// ---- the camera and what is seen
void ScrTerminalMap::InitMapCamera() { mapCamera->Init(); }
void ScrTerminalMap::ProcessMapCamera(bool isMapTouchEnabled) { mapCamera->Process(isMapTouchEnabled); }
void ScrTerminalMap::SetDisp(bool isDisp) {
    dispRoot->isActive(isDisp);
    mapCamera->SetEnable(isDisp);
    // Map and globe are never shown together: what belongs to the world gets the opposite state.
    // Parts of it may be missing.
    for (auto world : {worldCamera.get(), servantRoot.get(), worldBg.get(), terminalScene->EarthCoreObj()}) {
        if (world) world->isActive(!isDisp);
    }
}
void ScrTerminalMap::FrameInUI() {
    titleBar().FrameIn(false);
    terminalScene->mPlayerStatus->FrameIn(false);
    MainMenuBar::FrameIn(false);
}
void ScrTerminalMap::FrameOutUI(bool isForce) {
    titleBar().FrameOut(isForce);
    terminalScene->mPlayerStatus->FrameOut(isForce);
    MainMenuBar::FrameOut(isForce);
}
void ScrTerminalMap::Fadein_MapDisp_Start() {
    // On a square of the board game that goes on by itself the bars are put away at once, before
    // the map is seen.
    if (boardGame->IsEventBoardGame() && boardGame->IsOnAutoQuestSquare()) FrameOutUI(true);
}
bool ScrTerminalMap::IsEnabledToUseEventItem() const {
    // Without a war there is no event to ask for, and the answer is no.
    return mWarInfo && CondType::IsUserEventStatus(eventId(), int32_t(EventStatus::Type::USE_EVENT_ITEM));
}

// ---- the title bar
void ScrTerminalMap::InitTitleInfo() {
    titleBar().setHeaderBgImg(0);
    titleBar().setTitleImg(TitleInfoControl::TitleKind::TERMINAL, true);
    titleBar().setBackBtnEnable(isTutorialOver()); // who is new is led from place to place
}
void ScrTerminalMap::setHeader(int32_t beforeClearQuestId) {
    titleBar().setHeaderBgImg(currentWarId);
    titleBar().setTitleImgFromBanner(
        mMapEnt->GetPrioredHeaderId(beforeClearQuestId, TerminalPramsManager::PhaseCnt + 1), true, true);
}

// ---- the globe
BaseCore* ScrTerminalMap::visibleEarth() const { // a folder's own picture may cover it
    auto earth = terminalScene->EarthCore();
    // Null stands for both no globe and a covered one. The zooms treat these alike: they leave out
    // the movement and tell the graph directly.
    return earth && !terminalScene->TerminalList()->GetQuestBoardListViewManager()->isBgActive() ? earth : nullptr;
}
void ScrTerminalMap::mcbfEarthTurns() {
    if (auto earth = terminalScene->EarthCore()) earth->mcbfStartMain();
}
void ScrTerminalMap::mcbfZoomIn() {
    auto earth = visibleEarth();
    if (!earth || !earth->isLive()) return mfCallFsmEvent("GO_NEXT");
    // The zoom starts out from the main state, so a globe in another state is put there first.
    if (earth->GetState() != BaseCore::STATE::MAIN) earth->mcbfStartMain();
    earth->mcbfStartZoomIn();
}
void ScrTerminalMap::mcbfZoomOut() {
    auto earth = visibleEarth();
    // Remembered for mcbfWhiteIn_ToWorld, which must know whether the globe has come into view by
    // the zoom or still has to be faded in.
    hasZoomedOut = earth && !TerminalPramsManager::IsAutoResume;
    hasZoomedOut ? earth->mcbfStartZoomOut() : mfCallFsmEvent("GO_NEXT");
}

// ---- into a war
void ScrTerminalMap::mcbfWhiteOut_ToMap() {
    isFirstFade = isFirstMap = false;
    currentWarId = TerminalPramsManager::WarId;
    mWarInfo = QuestTree::Instance().mfGetWarInfoByWarID(currentWarId);
    mWarEnt = mWarInfo ? mWarInfo->GetMine() : nullptr;
    mMapInfo = nullptr;
    if (!mWarEnt || mWarInfo->GetMapList().empty()) { // the war closed meanwhile
        // Nulled so that other methods see that no war is open: enable and IsEnabledToUseEventItem
        // test these two.
        mWarInfo = nullptr;
        mMapEnt = nullptr;
        return mfCallFsmEvent("evNo_Map");
    }
    // Reads mWarInfo and mWarEnt, and leaves the chosen map in mMapInfo for the lines below.
    selectMap();
    currentMapId = mMapInfo->GetMapID();
    mMapEnt = mMapInfo->GetMine();
    // A wish left from an earlier war would send the next change to a map that isn't here.
    requestedMapId = -1;
    auto actions = QuestAfterAction::Instance();
    setHeader(actions && actions->IsActiveCommand() ? BeforeClearQuestIdForAction : 0);
    auto goOn = whileAlive([this] {
        terminalScene->PlayChapterStart(whileAlive([this](bool) {
            // Set back only after the chapter's opening has ended. From then on the resume counts
            // as done, and the graph may go on.
            TerminalPramsManager::mfSetSceneStatus(TerminalPramsManager::enSceneStatus::enNone);
            mfCallFsmEvent("GO_NEXT");
        }));
    });
    // A story on the screen covers the change already, so no fade is needed.
    TerminalPramsManager::IsScriptDisp ? goOn() : fadeOut(MeridelSceneManager::DEFAULT_FADE_TIME, goOn);
}
// A war begins with its base map, whenever that changes; then with the map where something happens, or the last one.
void ScrTerminalMap::selectMap() {
    // Enough for a war with only one map. The others choose again below, and this value is
    // replaced.
    mMapInfo = mWarInfo->GetMapList()[0];
    if (!IsMapChangeable()) return;
    auto base = mWarInfo->GetMap(mWarEnt->GetBaseMap());
    // The base map is passed over only when the hub comes back by itself and the stored base is
    // still the same. Stored 3 and now 5: 5 is stored and opened; on the next automatic return 5
    // equals 5, and the map seen last is taken. With nothing stored, -1 fits no map.
    if (TerminalPramsManager::IsAuto() && preferences().getInt(GetSaveKey_BaseMap(), -1) == base->GetMapID())
        base = nullptr;
    else
        preferences().setInt(GetSaveKey_BaseMap(), base->GetMapID());
    auto actions = QuestAfterAction::Instance();
    // A map that the steps after a battle need goes before the base map and before the last one.
    mMapInfo = actions ? mWarInfo->GetActionMap(actions->ActionMapTargetType, actions->ActionMapTargetId) : nullptr;
    if (!mMapInfo) mMapInfo = base;
    // Must be asked before the key is written at the end, or no map would ever count as the first.
    isFirstMap = !preferences().has(GetSaveKey_PlayerMap());
    if (!mMapInfo) mMapInfo = mWarInfo->GetMap(int32_t(preferences().getInt(GetSaveKey_PlayerMap())));
    preferences().setInt(GetSaveKey_PlayerMap(), mMapInfo->GetMapID());
}

void ScrTerminalMap::leaveBoards() { // at once: the screen is white
    auto boards = terminalScene->mTerminalList->GetQuestBoardListViewManager();
    boards->SetOutPosition();
    boards->SetMode(BoardMode::NONE);
}
void ScrTerminalMap::mcbfWhiteIn_ToMap() {
    mapButtonGrid->CreateMapButtons(mWarInfo, mMapInfo, assetsAtlases, this);
    // Asked anew at each entry, since the flags reported after the last run change what is
    // available.
    eventScriptCallingList = table<EventScriptMaster>().GetAvailable(eventId());
    // With -1 MapTouchEnableAuto finds no place to open and stays on the map, where
    // EventScriptPlay can begin.
    if (!eventScriptCallingList.empty()) TerminalPramsManager::SpotId = -1; // they play first

    std::string fadeType;
    int32_t milliseconds = 0;
    // The row is asked only for a first fade, and fills in type and time. In the other cases the
    // time stays 0 and isn't used.
    bool isSlow =
        isFirstFade && mMapEnt->GetFirstFadeInfo(fadeType, milliseconds) && fadeType == FIRST_FADE_TYPE_DURATION;
    // Turned into a float before the division, or parts of a second would be lost: 2500 gives 2.5
    // seconds, not 2.
    auto firstTime = float(milliseconds) / 1000;
    auto goOn = whileAlive([this] {
        mapButtonGrid->FrameIn();
        mfCallFsmEvent("GO_NEXT");
    });
    // Entered by hand, the map fades in here and the graph goes on after that. When the hub comes
    // back by itself, the fade is left to MapTouchEnableAuto or mcbfMapTouchDisable, which know
    // whether a place opens.
    if (!TerminalPramsManager::IsAuto()) {
        leaveBoards();
        return terminalScene->Fadein_MapDisp(isSlow ? firstTime : MeridelSceneManager::DEFAULT_FADE_TIME, goOn);
    }
    if (isSlow) terminalScene->FirstFadeTime = firstTime;
    // A talk alone isn't enough. It needs a quest above 0 and a phase from 0 on, since a negative
    // phase means that none is stored.
    bool isStoryHeld = TerminalPramsManager::TalkScriptInfo && TerminalPramsManager::QuestMessageScriptQuestId > 0 &&
                       TerminalPramsManager::QuestMessageScriptQuestPhase >= 0;
    if (!isStoryHeld) return goOn();
    constexpr auto Place = "EVENT_BOARD_GAME_MAP_POSITION"; // from where the board is seen
    auto place = Vec2(table<ConstantStrMaster>().GetValueVector3(Place));
    mapCamera->Zoom().SetZoomSize(table<ConstantMaster>().GetRateValue(Place, 1.8f), true);
    mapCamera->Scrl().SetScrlPos(place);
    // Position and target are set alike, so the camera stands still there instead of moving off to
    // an older target.
    mapCamera->Scrl().SetScrlTgtPos(place);
    auto phase = table<QuestPhaseMaster>().getEntityFromId(TerminalPramsManager::QuestMessageScriptQuestId, 1);
    terminalScene->mTerminalList->ResumeQuestScriptWithMap(TerminalPramsManager::QuestMessageScriptQuestPhase, phase);
    // Takes the place of goOn: the buttons and GO_NEXT come only when the story has loaded and has
    // finished leaping.
    run(WaitScriptLoad());
}
// A story goes on over the map. Nobody should hear the music of the lines that it leaps over.
Task ScrTerminalMap::WaitScriptLoad() {
    auto story = ScriptManager::Instance();
    while (story && story->IsLoading()) co_await nextFrame();
    // Asked after the loading has ended, because only then is it known whether the story leaps
    // over lines.
    if (story && story->IsJumpLine()) BgmManager::SetMute(true);
    while (story && story->IsJumpLine()) co_await nextFrame();
    if (BgmManager::IsMute()) BgmManager::SetMute(false);
    mapButtonGrid->FrameIn();
    mfCallFsmEvent("GO_NEXT");
}

// ---- back to the world
void ScrTerminalMap::mcbfWhiteOut() {
    // The buttons may leave in sight of the player, but the map's objects go only when the screen
    // is white.
    mapButtonGrid->FrameOut();
    fadeOut(MeridelSceneManager::DEFAULT_FADE_TIME, whileAlive([this] {
                DestroyMapObjs();
                if (auto actions = QuestAfterAction::Instance(); actions && actions->IsPlaying())
                    QuestAfterAction::Forget(); // he didn't wait for the end; the next visit shows how it came out
                // After the objects are gone the title bar no longer belongs to a war, and gets
                // the hub's own picture again.
                InitTitleInfo();
                mfCallFsmEvent("GO_NEXT");
            }));
}

void ScrTerminalMap::mcbfWhiteIn_ToWorld() {
    if (TerminalPramsManager::IsAutoResume) return; // the list goes back to a folder and shows that
    // After a zoom the globe is already in view and only the bars are missing. The note is cleared
    // in the same step, so it can't count for a later return.
    if (std::exchange(hasZoomedOut, false)) return FrameInUI();
    terminalScene->Fadein_WorldDisp(whileAlive([this] { FrameInUI(); }));
}

// ---- masks
void ScrTerminalMap::fadeMask(GameObject* mask, float alpha) { AlphaTween::begin(*mask, SPOT_MASK_FADE_TIME, alpha); }
void ScrTerminalMap::mcbfSpotMaskStart() {
    auto spot = spotTouchObj ? spotTouchObj->get<SrcSpotBasePrefab>() : nullptr;
    // Shared by the normal way and the shortcut: whether the place grows or not, the graph gets
    // its event and the back button is set.
    auto isOpen = whileAlive([this] {
        mfCallFsmEvent("SEND_MES_END");
        titleBar().setBackBtnEnable(isTutorialOver());
    });
    // With the mask already on, or without a place to show, there is nothing to enlarge.
    if (spotMaskObj->isActive() || !spot) return isOpen();
    mapButtonGrid->FrameOut();
    spotMaskObj->isActive(true);
    alphaOf(*spotMaskObj, ManagerConfig::MINIMUM_ENABLE_ALPHA);
    fadeMask(spotMaskObj, 1);
    spotLargeComponent->LargeIn(spot, mapCamera, isOpen);
}
void ScrTerminalMap::mcbfSpotMaskEnd() {
    if (!spotMaskObj->isActive()) return mfCallFsmEvent("SEND_MES_END");
    mapButtonGrid->FrameIn();
    fadeMask(spotMaskObj, 0);
    // The mask stays active until the place has shrunk, and only then does the graph hear that it
    // is closed.
    spotLargeComponent->LargeOut(whileAlive([this] {
        spotMaskObj->isActive(false);
        mfCallFsmEvent("SEND_MES_END");
    }));
}
// Closes at once, without a fade and without an event to the graph. Whoever uses it must see to
// the graph's state himself.
void ScrTerminalMap::ForceOffSpotLarge() {
    alphaOf(*spotMaskObj, 0);
    spotMaskObj->isActive(false);
    spotLargeComponent->ForceOff();
}
void ScrTerminalMap::AllMaskStart(bool isClearMask, bool isFixedAllMask) {
    if (spotMaskObj->isActive()) fadeMask(spotMaskObj, 0);
    allMaskObj->isActive(true);
    // There are three forms: fixed is fully seen at once, the normal one fades in, and the clear
    // one stays at the least alpha although the object is active.
    alphaOf(*allMaskObj, isFixedAllMask ? 1 : ManagerConfig::MINIMUM_ENABLE_ALPHA);
    if (!isFixedAllMask && !isClearMask) fadeMask(allMaskObj, 1);
}
void ScrTerminalMap::AllMaskEnd() {
    // Set to full first, so the fade out runs the same way after a clear mask or a fade that was
    // broken off. The object stays active at alpha 0 until ReleaseMap turns it off.
    alphaOf(*allMaskObj, 1);
    allMaskObj->isActive(true);
    fadeMask(allMaskObj, 0);
}

// ---- the player's turn
void ScrTerminalMap::uncoverChange(Callback then) {
    auto ui = CommonUI::Instance();
    // Takes away only the mask that smfSetMapChange put up. The note is cleared either way, and
    // the UI is touched only if it was set, which needed a UI at that time.
    if (!std::exchange(isChangeCovered, false) || !ui->maskFadeIsDisp()) return Call(then);
    ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME, std::move(then));
}
// The map is ready for the player, but first the order is settled: steps still playing, steps that
// waited for this map, a visit by hand, and last the automatic return.
void ScrTerminalMap::mcbfMapTouchEnable() {
    if (isTutorialOver()) MainMenuBar::SetMenuBtnColliderEnable(true, false);
    auto actions = QuestAfterAction::Instance();
    if (actions && actions->IsPlaying()) return; // they have left a place, and go on
    if (actions && actions->IsPausedBefore()) {  // this is the map that they asked for
        leaveBoards();
        SetDisp(true);
        return uncoverChange([actions = Ptr(actions)] {
            if (actions) actions->Play({});
        });
    }
    if (!TerminalPramsManager::IsAuto()) {
        // Nothing is to open by itself on a visit by hand. The steps after a battle are left out
        // too, and the event's actions begin.
        TerminalPramsManager::SpotId = -1;
        return EventActionPlay();
    }
    auto event = eventId();
    auto progress = event ? table<UserEventMaster>().getEntityFromIdNull(userId(), event) : nullptr;
    // The count seen last is compared with the event's progress. Seen 2 and now 3 fades to white
    // before going on; seen 3 and now 3 goes straight on, and so does an event other than the
    // stored one.
    if (!progress || event != TerminalPramsManager::TimeStatusEventId ||
        TerminalPramsManager::TimeStatusLoopCount >= progress->value)
        return MapTouchEnableAuto();
    constexpr float FadeTime = 0.5f, Pause = 1;
    // The method is called by its name after the pause, so renaming it means changing this text as
    // well.
    fadeOut(FadeTime, whileAlive([this] { callLater("MapTouchEnableAuto", Pause); }));
    // Stored at once and not after the fade, so the change isn't shown again if the scene is left
    // in between.
    TerminalPramsManager::TimeStatusLoopCount = progress->value;
    TerminalPramsManager::EventStatusSave_SaveData();
}
void ScrTerminalMap::MapTouchEnableAuto() {
    terminalScene->CallQuestInformationCloseAtAll(false);
    // A waiting boost keeps the place closed, because its effect plays on the open map.
    auto object = TerminalPramsManager::SpotId >= 0 && !isBoostWaiting()
                      ? GetSpotGameObject(TerminalPramsManager::SpotId)
                      : nullptr;
    auto spot = object ? object->get<SrcSpotBasePrefab>() : nullptr;
    bool staysOnMap =
        boardGame->IsEventBoardGame() && boardGame->IsEventBoardGameNextMapDisp(TerminalPramsManager::QuestId);
    boardGame->isEventBoardGameQuestListView = false;
    // Looked up after a battle may have changed things: a place without quests left isn't opened,
    // although its id is still stored.
    bool hasQuests = !ScrTerminalListTop::questsAt(mfGetWarEnt()->id, TerminalPramsManager::SpotId).empty();
    if (spot && !staysOnMap && hasQuests && spot->IsBtnColliderEnable()) { // they open again
        // SpotId is kept on this way, so OnEveryActionEnd holds back the popups, and
        // mcbfMapTouchDisable tells them once the place is open.
        EventActionPlay();
        SetDisp(true);
        return smfSpotBtn_Click(object);
    }
    // From here on the map stays in front. OnEveryActionEnd sees no place to open and shows the
    // popups itself.
    TerminalPramsManager::SpotId = -1;
    auto actions = QuestAfterAction::Instance();
    auto ready = whileAlive([this, actions] {
        leaveBoards();
        if (actions && actions->HasFadeCommand()) { // they fade in when they want to
            SetDisp(true);
            return uncoverChange(whileAlive([this] { AfterActionPlay(); }));
        }
        // Steps without a fade of their own begin only when the map can be seen.
        terminalScene->Fadein_MapDisp(MeridelSceneManager::DEFAULT_FADE_TIME,
                                      whileAlive([this] { AfterActionPlay(); }));
    });
    // The voices are loaded before anything is uncovered, so the steps don't have to wait for them
    // in front of the player.
    actions ? actions->LoadVoice(ready) : ready();
}
void ScrTerminalMap::mcbfMapTouchDisable() {
    // The place is noted when it opens. The reply may come after the player has gone elsewhere,
    // and then the two ids differ.
    auto tell = whileAlive([this, place = TerminalPramsManager::SpotId] {
        terminalScene->mTerminalList->OnEventActionPlay(whileAlive([this, place] {
            if (place == TerminalPramsManager::SpotId) // else he has left it, and is told on the map
                terminalScene->CheckRewardPopupChain({}, true);
        }));
    });
    // Only a place that opened by itself still has a covered screen. After a touch the map is
    // already in view, and no fade is made.
    if (TerminalPramsManager::IsAuto()) terminalScene->Fadein_MapDisp(MeridelSceneManager::DEFAULT_FADE_TIME, tell);
    terminalScene->PlayRaidTutorial();
}

// ---- whether what an event shows still holds
bool ScrTerminalMap::IsDialogOnActive() {
    auto ui = CommonUI::Instance();
    // While one of these is open no update begins, since a refresh would take the dialog away
    // under the player's hands. Without the UI the answer is no.
    return ui && (ui->IsActive_UserPresentBoxWindow() || ui->IsActive_ApRecvDlgComp() || ui->IsActive_NotifiDialog() ||
                  ui->IsActive_TutorialBigDialog() || ui->IsActive_MasterMission() || ui->IsActive_MasterProfile() ||
                  ui->IsActive_MissionListDialog() || ui->IsActive_EventItemSelectDlgComp());
}
// Serves two callers. On entry the map waits for the callback, which comes unless the scene is
// refreshed; from update it comes only after a raid request that changed nothing.
void ScrTerminalMap::CheckUpdateRequest(bool isFromTerminal, Callback callback) {
    if (mIsCheckExpiration && !IsDialogOnActive()) {
        if (!isRaidMap) {
            // For events without raids there is no request of their own: data out of date means
            // that the whole hub is loaded again.
            if (!TopHomeRequest::IsExpirationDateUpdateEventMap()) return TerminalSceneRefresh(isFromTerminal);
        } else if (isFromTerminal || !RaidAutoUpdateRequest::IsExpirationDateUpdateEventMap()) {
            return BeginRaidUpdateRequest(isFromTerminal, std::move(callback));
        } else if (std::exchange(TerminalPramsManager::IsjumbleRaidHomeTopRequest, false)) {
            TerminalPramsManager::IsEventMapLoading = true;
            return TerminalSceneRefresh(false);
        }
    }
    // In the frame check the callback is dropped here, or the raid animation would start again in
    // each frame.
    if (isFromTerminal) Call(callback);
}
void ScrTerminalMap::InitCheckUpdateRequest(Callback callback) {
    mIsCheckExpiration = false;
    auto event = eventDetail();
    // Events that don't change with time leave the check off, and update then does nothing for
    // them.
    if (!event || !event->IsTimeProgressEvent()) return Call(callback);
    mIsCheckExpiration = true;
    isRaidMap = event->IsRaid();
    // False means that the hub has come here with fresh data, so this entry only sets the note.
    // The next one finds it set and does check.
    if (TerminalPramsManager::IsCheckHomeExpirationDateEventMap()) return CheckUpdateRequest(true, std::move(callback));
    TerminalPramsManager::IsCheckHomeExpirationDateEventMap(true); // the hub has just asked
    TerminalPramsManager::IsEventMapLoading = false;
    Call(callback);
}
// Counts the raids that are cleared, to compare the numbers before and after a request. For packs
// it gives 0 both times, so they never cause a refresh by this way.
static int64_t fallenRaids(int32_t eventId) {
    auto& raids = table<EventRaidMaster>();
    if (raids.GetRaidGorupMax(eventId) > 0) return 0; // packs are seen to fall, and refresh the map themselves
    auto rows = raids.GetEventRaidEntityArrayFromEventId(eventId);
    return std::ranges::count_if(rows, [](auto& raid) { return raid->isCleard(); });
}
void ScrTerminalMap::BeginRaidUpdateRequest(bool isFromTerminal, Callback callback) {
    // Off while the request is under way, or update would send another in each frame.
    mIsCheckExpiration = false;
    // The count is taken now, while the old data is still there, and compared in the reply. With 2
    // before and 3 after, the hub is refreshed; with 2 and 2 the check is turned on again and the
    // caller goes on.
    auto tell = whileAlive([=, this, fallen = fallenRaids(eventId())](const std::string&) {
        TopHomeRequest::UpdateAccessTime();
        if (fallenRaids(eventId()) != fallen) return TerminalSceneRefresh(isFromTerminal); // other quests are open now
        mIsCheckExpiration = true;
        Call(callback);
    });
    NetworkManager::getRequest<RaidAutoUpdateRequest>(tell)->beginRequest();
}
void ScrTerminalMap::StartRaidAnimation() {
    // Called from update once a raid request has come back without a new defeat.
    if (!isRaidMap) return;
    titleBar().PlayEventRaidDefeatedEffect(eventId(), true, whileAlive([this] {
                                               // The time is renewed when the effect ends, so the
                                               // wait for the next request is counted from there
                                               // and not from the request.
                                               RaidAutoUpdateRequest::UpdateAccessTime();
                                               mIsCheckExpiration = true;
                                           }));
}
// Loads the hub again and leads it back into this war. mWarInfo must be set, since the war's id is
// taken from it.
void ScrTerminalMap::TerminalSceneRefresh(bool isFromTerminal) {
    // Off until the new scene decides anew, so that no second refresh starts during the change.
    mIsCheckExpiration = false;
    TerminalPramsManager::IsAutoResume = true;
    TerminalPramsManager::WarId = mWarInfo->GetWarID();
    // The new hub brings fresh data, and its first entry must not check again. If this stayed set,
    // InitCheckUpdateRequest would go into the check at once.
    TerminalPramsManager::IsCheckHomeExpirationDateEventMap(false);
    TopHomeRequest::clearExpirationDate();
    MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, isFromTerminal
                                                                               ? MeridelSceneManager::FadeType::WHITE
                                                                               : MeridelSceneManager::FadeType::BLACK);
}
}
