// The hub's start and end, what it loads, the servant and the globe, and the server's news.
#include "game/hub/terminal_scene_component.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/scene/graph.h"
#include "engine/view/atlas.h"
#include "engine/view/camera.h"
#include "engine/view/light.h"
#include "engine/view/panel.h"
#include "engine/view/pointer.h"
#include "engine/view/ui_root.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/movie_file_merge.h"
#include "game/assets/stand_figure_manager.h"
#include "game/boot/management_manager.h"
#include "game/common/android_util.h"
#include "game/common/format_text.h"
#include "game/common/option_manager.h"
#include "game/common/tutorial_flag.h"
#include "game/common/ui/touch.h"
#include "game/header/title_info_control.h"
#include "game/hub/base_core.h"
#include "game/hub/event_board_game.h"
#include "game/hub/event_daily_point.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/stand_figure_slide_component.h"
#include "game/hub/tutorial_states.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/mission/automated_action.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/network_ui.h"
#include "game/net/requests/top_home_request.h"
#include "game/net/requests/top_login_request.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/parts/quest_information_component.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(TerminalSceneComponent, mTitleInfo, mPlayerStatus, mTerminalList, mTerminalMap, mTerminalServant,
       mQuestInformation, mUICamera, mEarthCamera, mEarthEffCamera, mTerminalAtlas, mUiRoot, mEffectPanel)
CALLABLE(TerminalSceneComponent, requestTopHome, RebootToNetworkError, mfsmfInitTable, mcbfCheckSceneStatus,
         OnCorePress, OnCoreRelease, playDefaultBgm, PlayTutorial)
REFLECT(EventPointBehavior, id, point, bgId, effectId, bgmId, svtId, limitCount, voiceIds)
REFLECT(EventDailyPoint, eventDailyPoint, eventPointBehavior)
REFLECT(TopHomeInfo, nextRefreshTime)

using Status = TerminalPramsManager::enSceneStatus;
using Skin = AtlasManager::SkinType;

// ---- life
void TerminalSceneComponent::wake() { mInstance = this; }
void TerminalSceneComponent::destroyed() {
    // The next hub's wake may run before this one is destroyed. Clearing mInstance then would take
    // the new hub away from everyone who asks for it.
    if (mInstance.get() != this) return; // the next hub has taken over
    mInstance = nullptr;
    // The name is emptied as the asset is released, so it can't be released twice. It is also
    // empty when no globe was loaded.
    if (!loadEarthAssetName.empty()) AssetManager::releaseAssetStorage(std::exchange(loadEarthAssetName, {}));
    StandFigureManager::ReleaseCharaFigure();
}
void TerminalSceneComponent::update() {
    // Touches are processed first, so the graph and the map camera work with this frame's input.
    // Until beginInitialize has made the graph, nothing else runs.
    CTouch::process();
    if (!mFSM) return;
    mFSM->update();
    mTerminalMap->ProcessMapCamera(IsMapTouchEnabled());
    // A new day is told only while the hub rests, so it doesn't break into a quest start, a
    // request or a moving list.
    if (TopLoginRequest::isResetTimeOver() && isAtRest()) NetworkManager::TellNewDay();
}
bool TerminalSceneComponent::isAtRest() const {
    // Until the tutorial's end, and while the network is busy, the hub doesn't count as resting.
    if (!TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END) || NetworkManager::CommunicationIsBusy()) return false;
    auto way = mTitleInfo->backBtnBgSprite.get();
    // The list or the map must be waiting for touches, and the back button must be reachable by
    // the pointer.
    return (IsTerminalListAreaWait() || IsMapTouchEnabled()) && way && Pointer::isReachable(way->gameObject());
}

void TerminalSceneComponent::beginInitialize() {
    AndroidUtil::DeleteOldSaveData();
    // Loaded before IsAutoResume and DispState are looked at. Without an automatic resume the
    // display state is dropped, and the hub begins at its start.
    TerminalPramsManager::Load_SaveData();
    if (!TerminalPramsManager::IsAutoResume) TerminalPramsManager::DispState = TerminalPramsManager::eDispState::None;
    // With this status mcbfCheckSceneStatus later sends EV_SCENE_STATUS_INIT.
    TerminalPramsManager::mfSetSceneStatus(Status::enInitialize);
    SceneRootComponent::beginInitialize();
    // Asked for only at a fresh start; beginResume sets it to false.
    IsReq_InitEarthRotateY = true;
    FirstFadeTime = 0;
    CTouch::init();
    // Without a camera of its own for the interface, touches are measured by the camera of this
    // object's layer.
    CTouch::setScreenCamera(mUICamera ? mUICamera.get() : &Camera::of(gameObject().layer()));
    // A graph that exists already is kept as it is and isn't set back to NORMAL.
    if (!mFSM) {
        mFSM = makeTutorialStates(*this);
        mFSM->setState(STATE::NORMAL);
    }

    using Title = TitleInfoControl::TitleKind;
    mTitleInfo->setTitleInfo(nullptr, true, "", Title::TERMINAL);
    mTitleInfo->changeTitleInfo(true, Title::TERMINAL, 0);
    mTitleInfo->setBackBtn_Terminal(false);
    mTitleInfo->setBackBtnDepth(24);
    mTitleInfo->setHeaderBgImg(0);
    mTerminalMap->InitMapCamera();
    mPlayerStatus->SetCloseGiftAct([this](bool hasGetServant) { return closeGifts(hasGetServant); });
    mPlayerStatus->SetRecoverAct(whileAlive([this] {
        mPlayerStatus->mfInitUserData();
        UpdateQuestBoardList();
    }));
    mTerminalMap->GetSpotMaskObj()->isActive(false);
    // SetEarthView runs its callback whether the globe was there, was loaded or couldn't be
    // loaded, so the scene's initialisation ends in each of these cases.
    SetEarthView(whileAlive([this] {
        MeridelSceneManager::endInitialize(this);
        using Flag = DataManager::ServerControlFlag;
        if (!mEarthCoreObj && DataManager::ServerControlHasFlag(Flag::TYPE_OPEN_PROJECT_CHANGE_SCENE_ERROR))
            showEarth(AssetManager::getAssetStorage(loadEarthAssetName)); // the scene's start has cost the globe
        // Comes after the possible second showEarth, so the map gets the globe that now exists.
        if (mEarthCoreObj) mTerminalMap->SetCore(mEarthCoreObj);
    }));
}

// After the presents: a new servant may change much, so the hub begins anew.
bool TerminalSceneComponent::closeGifts(bool hasGetServant) {
    if (hasGetServant) {
        // beginInitialize looks at this to keep the display state, which it would otherwise set to
        // None.
        TerminalPramsManager::IsAutoResume = true;
        MeridelSceneManager::transitionScene(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK);
        // False says that the scene is being replaced, so the header and the event effects aren't
        // brought up to date here.
        return false;
    }
    mTitleInfo->InitEventAlphaAnim();
    mTitleInfo->UpdateEventInfo();
    mTitleInfo->FrameIn(false);
    // The event's effects begin only if the map is being shown; the header is refreshed either
    // way.
    if (mTerminalMap->getDispRoot()->isActive()) FadeInAndTriggerEventEffectsNext(shownEventId(), {});
    return true;
}

void TerminalSceneComponent::beginStartUp(const Ref<Record>& data) {
    TransitionInfo = data.as<TerminalTransitionInfo>();
    // The channels are given out of 255: 51 / 255 is 0.2, and 81 / 255 is about 0.32.
    SceneLight::ambient(Colour(51 / 255.f, 66 / 255.f, 81 / 255.f, 1));
    constexpr int32_t BarDepth = 32; // rewards and loading maps are covered at 33
    setMainMenuBar(int32_t(MainMenuBar::Kind::TERMINAL), BarDepth);
    MainMenuBar::setMenuActive(true, mUICamera);
    SetDispStandServant(true);
    mPlayerStatus->mfInitUserData(); // he may have changed his clothes meanwhile
    // The figure is switched on only the first time. After that the value left by tapStandServant
    // counts, so the player's last choice between servant and globe remains.
    if (!TerminalPramsManager::IsDispDone_UIStandFigure)
        TerminalPramsManager::IsDispDone_UIStandFigure = TerminalPramsManager::IsDispUIStandFigure = true;
    auto servant = chooseStandServant();
    // Runs when everything is loaded: first the name, if one is missing, then the start-up
    // message, so the graph doesn't go on behind the name entry.
    auto ready = whileAlive([this] { askForName([this] { SendMessageStartUpAndResume(); }); });
    if (OptionManager::isSavedMemoryMode())
        loadInTurn(servant, ready);
    else
        run(LoadAsync(servant, ready));
}
void TerminalSceneComponent::SendMessageStartUpAndResume() {
    sendMessageStartUp();
    // The callback is taken out before it is called, so it runs once and may itself set a new one.
    if (auto resume = std::exchange(OnResumeFromChapterStart, {})) resume(true);
}
// A player who has no name yet gives one before anything else.
void TerminalSceneComponent::askForName(Callback callback) {
    auto player = UserGameMaster::getSelfUserGame();
    auto ui = CommonUI::Instance();
    // Without a UI or a user record the hub goes on as if the name were there, so the start-up
    // isn't held up.
    if (!ui || !player || !player->name.empty()) return callback();
    ui->OpenUserNameEntry(whileAlive([ui, callback] {
        ui->CloseUserNameEntry();
        MissionNotifyManager::Instance().StartDisp(); // what the sign-in has fulfilled
        callback();
    }));
}

static void removeBoards(QuestBoardListViewManager& boards) { // the next ones slide in
    boards.DestroyList();
    boards.SetMode(QuestBoardListViewManager::InitMode::NONE);
}
void TerminalSceneComponent::beginResume() {
    // The other half of the StartPause that beginPause and the ways into a story call.
    MissionNotifyManager::Instance().EndPause();
    IsReq_InitEarthRotateY = false;
    removeBoards(*mTerminalList->GetQuestBoardListViewManager());
    // After a story the status stays as it is, and neither the event's end is checked nor a fade
    // begun here.
    if (TerminalPramsManager::mfGetSceneStatus() != Status::enResumeFromScript) {
        // If no event is found, the hub resumes normally; only one that exists and is outside its
        // period sends it back to the start.
        auto event = table<EventMaster>().getEntityFromId(shownEventId());
        if (event && !event->IsEventPeriod(0)) { // it ended while another scene was shown
            // The graph then takes the way of a first start, so the ended event's map isn't
            // entered again. The quest information, the spot mask and the board information are
            // put away for it.
            TerminalPramsManager::mfSetSceneStatus(Status::enInitialize);
            CallQuestInformationCloseAtAll(false);
            mTerminalMap->GetSpotMaskObj()->isActive(false);
            SetQuestBoardInfoOff();
        } else {
            TerminalPramsManager::mfSetSceneStatus(Status::enResume);
            mTerminalMap->boardGame->ReturnFromQuest();
            if (auto ui = CommonUI::Instance()) ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
        }
    }
    quitType = QUIT_TYPE::RESUME;
    SceneRootComponent::beginResume();
}
void TerminalSceneComponent::beginFinish() {
    if (quitType == QUIT_TYPE::NONE) quitType = QUIT_TYPE::FINISH;
    quit();
}
void TerminalSceneComponent::beginPause() {
    MissionNotifyManager::Instance().StartPause();
    quitType = QUIT_TYPE::PAUSE;
    quit();
}
// Common to pausing and finishing. Running actions, sound effects and voices are stopped before
// the map is told how the hub is left.
void TerminalSceneComponent::quit() {
    if (auto actions = AutomatedAction::Instance()) actions->TerminateMissionAction();
    SoundManager::stopSe(0);
    if (auto actions = QuestAfterAction::Instance()) actions->releaseVoice();
    // The exchange empties the voice's name, so a second quit doesn't release the same asset
    // again.
    if (hasTransitionVoice()) SoundManager::releaseAudioAssetStorage(std::exchange(TransitionInfo->voiceAssetName, {}));
    mTerminalMap->Quit(int32_t(quitType));
    // On a pause the title's and the list's assets stay loaded, because the hub comes back to
    // them.
    if (quitType == QUIT_TYPE::FINISH) {
        mTitleInfo->releaseAssetData();
        mTerminalList->ReleaseAsset();
    }
    TerminalPramsManager::Save_SaveData();
    // Reset only at the end, as the map and the test above still need the type.
    quitType = QUIT_TYPE::NONE;
}

// ---- what the hub needs before it shows
static void loadSkin(Callback loaded) {
    auto atlases = AtlasManager::Instance();
    // With no atlas manager, or with the skin loaded already, the callback runs at once, so
    // whoever waits for it isn't left waiting.
    if (!atlases || atlases->isLoadedSkinData(Skin::COMMON_BG_02)) return loaded();
    AtlasManager::LoadUISkin(std::move(loaded), Skin::COMMON_BG_02);
}
// Starts all loads together and waits until the last has reported back. The servant and the
// callback are taken by value, because the coroutine outlives its caller's variables.
Task TerminalSceneComponent::LoadAsync(Ref<UserServantEntity> usd, Callback callback) {
    constexpr int32_t Parallel = 10;
    struct Loads : Record {
        int32_t open = 0; // on their way
    };
    // The counter is a shared record, so each load's callback holds on to it for itself.
    auto loads = make<Loads>();
    // Calling one() counts a load before it starts, and the function it returns takes it off
    // again. With a transition voice that is 1 servant, 1 skin, 1 voice and 9 atlas loads, so 12;
    // without the voice it is 11.
    auto one = [loads] {
        ++loads->open;
        return [loads] { --loads->open; };
    };
    // A load that answers at once does no harm: the counter is looked at only after all of them
    // have been started.
    SetupStandServant(usd, false, one());
    loadSkin(one());
    if (hasTransitionVoice())
        SoundManager::loadAudioAssetStorage(TransitionInfo->voiceAssetName, one(), SoundManager::CueType::ALL);
    for (auto load :
         {AtlasManager::LoadBanner, AtlasManager::LoadFaceAtlas, AtlasManager::LoadEquipFace,
          AtlasManager::LoadFriendshipExceed, AtlasManager::LoadCommandCode, AtlasManager::LoadCommandCodeMini,
          AtlasManager::LoadEventAtlas, AtlasManager::LoadEventUI, AtlasManager::LoadCharaGraphOptionAtlas})
        load(one(), Parallel);
    while (loads->open > 0) co_await nextFrame();
    callback();
}
// The same one after another, for devices with little memory.
void TerminalSceneComponent::loadInTurn(const Ref<UserServantEntity>& usd, Callback callback) {
    // Built from the last step to the first: the servant is set up, then come the skin, the
    // atlases, the voice if there is one, and finally the callback. Each starts from the end of
    // the one before, so the loads don't overlap.
    auto voice = whileAlive([=, this] {
        if (!hasTransitionVoice()) return callback();
        SoundManager::loadAudioAssetStorage(TransitionInfo->voiceAssetName, callback, SoundManager::CueType::ALL);
    });
    auto atlases = [voice] { AtlasManager::LoadOutGameAtlas(voice); };
    SetupStandServant(usd, false, [atlases] { loadSkin(atlases); });
}

// ---- the globe
void TerminalSceneComponent::SetEarthView(Callback callback) {
    // A globe that is already there is kept, and the caller goes on directly.
    if (mEarthCore) return callback();
    using Ui = AtlasManager::UIChangeType;
    bool isCosmos = ServantCommentManager::GetUiFlag() == int32_t(Ui::CosmosInTheSkarnel);
    // The cameras must suit the globe chosen below. The cosmos one gets a field of view and stands
    // near at -792.8712; the other gets a straight view of size 1 from -50000. Only the depth
    // changes, while x and y stay as they were.
    for (auto& camera : {mEarthCamera, mEarthEffCamera}) {
        if (!camera) continue;
        camera->isStraight(!isCosmos);
        if (isCosmos)
            camera->fieldOfView(32.2688f);
        else
            camera->straightSize(1);
        auto place = camera->gameObject().localPosition();
        camera->gameObject().localPosition({place.x, place.y, isCosmos ? -792.8712f : -50000.f});
    }
    // Number 2 is the cosmos globe and 1 the usual one. The name is kept in a field because
    // beginInitialize may fetch the asset again and destroyed releases it.
    loadEarthAssetName = formatText(EARTH_ASSET_NAME, isCosmos ? 2 : 1);
    auto loaded = whileAlive([=, this](const Ref<AssetData>& asset) {
        showEarth(asset);
        callback();
    });
    // False means that no load was begun, so the callback has to be run here. The name is emptied,
    // so destroyed doesn't release something that was never loaded.
    if (AssetManager::loadAssetStorage(loadEarthAssetName, loaded)) return;
    loadEarthAssetName.clear(); // the hub does without
    callback();
}
void TerminalSceneComponent::showEarth(const Ref<AssetData>& asset) {
    // A missing asset gives no prefab. mEarthCore may therefore stay null, and the methods that
    // use the globe test it first.
    auto seed = asset ? asset->GetObject<GameObject>("CorePrefab") : nullptr;
    mEarthCoreObj = createObject(seed, mUiRoot ? mUiRoot.get() : &gameObject());
    mEarthCore = mEarthCoreObj ? mEarthCoreObj->getBelow<BaseCore>() : nullptr;
}
void TerminalSceneComponent::OnCorePress() {
    if (mEarthCore) mEarthCore->OnPress();
}
void TerminalSceneComponent::OnCoreRelease() {
    if (mEarthCore) mEarthCore->OnRelease();
}

// ---- the servant
Ref<UserServantEntity> TerminalSceneComponent::chooseStandServant() {
    auto& decks = table<UserDeckMaster>();
    // The tutorial flag decides which list of servants the decks give; places in it may be empty.
    mStandSvtDatas = TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_SVT_LEAVE)
                         ? decks.GetUserServantListFromDeckReaveHeroine()
                         : decks.GetUserServantListFromDeckIsTerminal();
    // The index is from an earlier visit, and the new list may be shorter or have an empty place
    // there. Then the next servant is taken. The sign is tested before the cast, as a negative
    // index would become a huge one.
    bool isThere = mStandSvtIdx >= 0 && size_t(mStandSvtIdx) < mStandSvtDatas.size();
    return isThere && mStandSvtDatas[size_t(mStandSvtIdx)] ? mStandSvtDatas[size_t(mStandSvtIdx)]
                                                           : GetNextStandServant();
}
// Steps on from the current index, skips empty places and wraps round. With {A, none, C} and index
// 0 it passes 1 and returns C at 2; the next call wraps to 0 and returns A. After count steps
// without a servant it sets the index to 0 and returns null.
Ref<UserServantEntity> TerminalSceneComponent::GetNextStandServant() {
    auto count = int32_t(mStandSvtDatas.size());
    for (int32_t i = 0; i < count; ++i) {
        mStandSvtIdx = mStandSvtIdx + 1 < count ? mStandSvtIdx + 1 : 0;
        if (auto servant = mStandSvtDatas[size_t(mStandSvtIdx)]) return servant;
    }
    mStandSvtIdx = 0;
    return nullptr;
}
void TerminalSceneComponent::SetupStandServant(const Ref<UserServantEntity>& usd, bool isSlideIn, Callback endAction) {
    mTerminalServant->SetBtnAct(whileAlive([this] { tapStandServant(); }));
    // The slide-in and endAction wait for the figure's set-up. Without isSlideIn the figure is
    // made ready but not moved.
    mTerminalServant->Setup(usd, 0, whileAlive([=, this] {
                                if (isSlideIn) mTerminalServant->SlideIn();
                                Call(endAction);
                            }));
}
// Each tap brings the next servant; after the last one the globe comes near instead.
void TerminalSceneComponent::tapStandServant() {
    auto& figure = *mTerminalServant;
    bool isGlobeBusy = mEarthCore && (mEarthCore->IsFocusMoving() || mEarthCore->GetStateMainInertialSpdOld() != 0);
    // A tap is dropped while the figure loads or moves, or while the globe moves or still turns
    // from a push.
    if (figure.IsLoding() || figure.IsMoving() || isGlobeBusy) return;
    // Without a globe, a figure that is out of the frame stands for a globe that is near, so
    // tapping works the same way.
    bool isNear = mEarthCore ? mEarthCore->IsFocusIn() : !figure.IsFrameIn();
    // Figure and globe should take turns. If both are in front, or neither is, the tap is ignored.
    if (figure.IsFrameIn() == isNear) return;
    if (isNear) {
        TerminalPramsManager::IsDispUIStandFigure = true;
        if (mEarthCore) mEarthCore->FocusOut(false);
        // No set-up is needed here: the branch below prepared this servant without sliding it in
        // when the globe came near.
        figure.SlideIn();
    } else {
        auto next = GetNextStandServant();
        // Index 0 means that the list has wrapped. With three servants the taps go 0, 1, 2 and
        // then 0, where the globe comes near; with only one servant each step wraps.
        TerminalPramsManager::IsDispUIStandFigure = mStandSvtIdx != 0;
        if (mEarthCore) mEarthCore->FocusInOut(!TerminalPramsManager::IsDispUIStandFigure, false);
        // The next servant is set up only when the present one has left the frame, so the figure
        // doesn't change before the player's eyes.
        figure.SlideOut(
            whileAlive([=, this] { SetupStandServant(next, TerminalPramsManager::IsDispUIStandFigure, {}); }));
    }
    TerminalPramsManager::PlaySE_Decide();
}
void TerminalSceneComponent::SetDispStandServant(bool isDisp) {
    if (auto panel = mTerminalServant->gameObject().getAbove<Panel>()) panel->alpha(isDisp ? 1 : 0);
}

// ---- what the graph asks
void TerminalSceneComponent::mcbfCheckSceneStatus() {
    auto status = TerminalPramsManager::mfGetSceneStatus();
    // Both kinds of resume take the same way in the graph; any other status counts as a first
    // start.
    bool isResumed = status == Status::enResume || status == Status::enResumeFromScript;
    mfCallFsmEvent(isResumed ? "EV_SCENE_STATUS_RESUME" : "EV_SCENE_STATUS_INIT");
}

static void deleteQuestMovie() { // of quests that are over
    for (auto& phase : table<QuestPhaseMaster>().getEntitys()) {
        // Only phases that name a movie folder have their quest looked up. A quest counts as over
        // from the very second of closedAt.
        auto folder = script::text(phase->script, "movieFolder");
        auto quest = folder ? table<QuestMaster>().getQuestEntity(phase->questId) : nullptr;
        if (quest && serverTime() >= quest->closedAt) MovieFileMerge::Delete(*folder);
    }
}
void TerminalSceneComponent::mfsmfInitTable() { // also where a story has left a map open
    // The old map, the status bar and the boards are cleared away before the quest tree is built
    // anew.
    mTerminalMap->ReleaseMap(true);
    mTerminalMap->SetDisp(false);
    mPlayerStatus->FrameOut(true);
    removeBoards(*mTerminalList->GetQuestBoardListViewManager());
    // The graph goes on only when the tree is ready; the movies of closed quests are deleted just
    // before that.
    run(QuestTree::Instance().Init(whileAlive([this] {
        deleteQuestMovie();
        mfCallFsmEvent("EVENTLISTUP_END");
    })));
}

void TerminalSceneComponent::requestTopHome() {
    // Set before any early way out, since endTopHome is what clears it and runs the callback that
    // was waiting.
    isTopLoginBusy = true;
    // During the tutorial, or while a story over the map is to go on, nothing is asked and the
    // graph gets REQUEST_OK as if the answer had come.
    if (!TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END) || TerminalPramsManager::IsPlayScriptWithMap)
        return endTopHome(true);
    bool isOnlyShowing = TerminalPramsManager::IsDispOnly; // on the way to a quest, or back from one
    // If a new day was told, this returns without an event, so the graph doesn't go on with the
    // old day's data.
    if (!isOnlyShowing && NetworkManager::TellNewDay()) return;
    auto request = NetworkManager::getRequest<TopHomeRequest>(
        whileAlive([this](const std::string& result) { callbackTopHome(result); }));
    request->setBackgroundRequest(TerminalPramsManager::IsInvisibleConnectAndLoad());
    // Two things make a request due: its own date doesn't hold any more, or progress by time is on
    // and the event map's check fails. If neither applies, the news at hand counts as success.
    bool isDue = !request->checkExpirationDate() || (TerminalPramsManager::IsAutoForTimeProgressEvents() &&
                                                     !TopHomeRequest::IsExpirationDateUpdateEventMap());
    if (!isDue) return endTopHome(true);
    request->beginRequest();
}
void TerminalSceneComponent::callbackTopHome(const std::string& result) {
    Ref<TopHomeInfo> info;
    try {
        // An answer of "ng" and one that can't be read both leave info null, so both end in
        // REQUEST_NG.
        if (result != "ng") info = JsonManager::Deserialize<TopHomeInfo>(result);
    } catch (const std::exception& damaged) {
        engine::log::warn(std::string("the hub's news cannot be read: ") + damaged.what());
    }
    if (!info) return endTopHome(false);
    TopHomeRequest::setRecentRefreshTime(info->nextRefreshTime);
    MainMenuBar::UpdateNoticeNumber();
    endTopHome(true);
}
void TerminalSceneComponent::endTopHome(bool isSuccess) {
    mfCallFsmEvent(isSuccess ? "REQUEST_OK" : "REQUEST_NG");
    if (!isSuccess) return; // who waits goes on waiting: the game starts anew
    // Cleared before the waiting callback runs, so a CallAfterTopHome from within it is carried
    // out directly.
    isTopLoginBusy = false;
    callOnce(afterTopLogin);
}
void TerminalSceneComponent::CallAfterTopHome(Callback callback) {
    // Runs the callback at once when nothing is pending. Otherwise there is one place to wait in,
    // and a later callback replaces an earlier one.
    if (!isTopLoginBusy) return Call(callback);
    afterTopLogin = std::move(callback);
}
void TerminalSceneComponent::RebootToNetworkError() {
    if (auto ui = CommonUI::Instance())
        ui->OpenErrorDialog(
            text("TERMINAL_NETWORK_ERROR_DIALOG_TITLE"), text("TERMINAL_NETWORK_ERROR_DIALOG_MESSAGE"),
            [](bool) { ManagementManager::reboot(); }, true);
}

// ---- the mission that sent the player here
void TerminalSceneComponent::CreateTransitionInfo(const TerminalTransitionInfo& info) {
    // The hub keeps its own record and fills it from the given one, so quit can empty the voice's
    // name in it.
    TransitionInfo = make<TerminalTransitionInfo>();
    TransitionInfo->SetParameters(info);
}
void TerminalSceneComponent::ClearTransitionInfo() {
    // An empty record is written over the saved one, so the finished mission isn't found again in
    // the save data.
    TerminalPramsManager::TerminalTransitionInfoSave_SaveData(make<TerminalTransitionInfo>());
    TransitionInfo = nullptr;
}
}
