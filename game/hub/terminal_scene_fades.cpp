// How the hub shows itself: the world, a war's map, and what an event or a quest's message shows first.
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "game/assets/asset_manager.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/common/scene_jump_info.h"
#include "game/common/tutorial_flag.h"
#include "game/header/title_info_control.h"
#include "game/hub/base_core.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/map/map.h"
#include "game/masterdata/tables/map/war.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"

namespace game {
using ScreenFlag = EventItemDisplayEntity::ScreenFlag;

// Without a CommonUI there is no mask to lift, so `shown` runs at once and the chain that waits
// for the fade still goes on.
static void fadeIn(float time, std::function<void()> shown) {
    if (auto ui = CommonUI::Instance())
        ui->maskFadein(time, std::move(shown));
    else
        Call(shown);
}
// Hands BattleSetupKeep to the party scene as its data. StartWindowMessage comes here in two ways:
// at once when there are no words to show, or after the words of a WINDOW_BEFORE message.
static void goToParty() {
    MeridelSceneManager::transitionScene(SceneList::Type::PartyOrganization, MeridelSceneManager::FadeType::BLACK,
                                         TerminalPramsManager::BattleSetupKeep);
}
// 0 stands for no war or no event. The fades below accept it: a jump to another scene needs an id
// above 0, and IsEnabledMapOnEvent(0) is true, so the map simply fades in.
int32_t TerminalSceneComponent::shownEventId() const {
    auto& war = mTerminalMap->mfGetWarEnt();
    return war ? war->eventId : 0;
}
void TerminalSceneComponent::SetActionBGColl(bool isEnable, Callback callback) {
    mTerminalList->mActionBgColl->isActive(isEnable);
    Call(callback);
}
void TerminalSceneComponent::EndAuto() {
    // Asked before AutoOff ends the automatic run that this wish belongs to.
    if (TerminalPramsManager::IsAutoOpenMasterMission()) mPlayerStatus->OpenMasterMission();
    TerminalPramsManager::AutoOff();
}

// ---- music
void TerminalSceneComponent::playBgm(const std::string& bgmName) {
    // The name that was really chosen is kept, not the empty one, so that playBgm() repeats the
    // same piece. Before anything has played the kept name is empty, which leads to the hub's main
    // music.
    mPlayBgmName = bgmName.empty() ? BgmManager::GetMainBgmName() : bgmName;
    SoundManager::playBgm(mPlayBgmName);
}
void TerminalSceneComponent::playBgm() { playBgm(mPlayBgmName); }
void TerminalSceneComponent::playDefaultBgm() { playBgm(""); }

// ---- the world
void TerminalSceneComponent::Fadein_WorldDisp(Callback end_act) {
    Fadein_WorldDisp(MeridelSceneManager::DEFAULT_FADE_TIME, std::move(end_act));
}
void TerminalSceneComponent::Fadein_WorldDisp(float fade_time, Callback end_act) {
    run(coFadein_WorldDisp(fade_time, std::move(end_act)));
}
// Hides and releases the map, waits until unused assets are gone, then picks music and fade. Both
// parameters are taken by value because they are needed again after the wait, when the caller's
// own are gone.
Task TerminalSceneComponent::coFadein_WorldDisp(float fade_time, Callback end_act) {
    // Has to be read before EndAuto below switches the automatic run off. It decides later whether
    // an open folder counts as the war the player was led to.
    bool wasAuto = !TerminalPramsManager::IsMapReturnFolder && TerminalPramsManager::IsAuto();
    if (!TerminalPramsManager::IsMapReturnFolder) {
        EndAuto();
        SoundManager::stopSe(0);
    }
    if (TerminalPramsManager::IsDispOnly) mTerminalMap->GetAllMaskObj()->isActive(true);
    mTerminalMap->SetDisp(false);
    // The request is taken and cleared in one step, so it turns the globe back for one view only.
    if (std::exchange(IsReq_InitEarthRotateY, false) && mEarthCore) mEarthCore->SetRotateY_PointInitAngle();
    // With a folder open, the display state and the title bar's event stay as the folder has set
    // them.
    if (!mTerminalList->isShowingFolder()) {
        TerminalPramsManager::DispState = TerminalPramsManager::eDispState::Top;
        mTitleInfo->SetActiveEventInfo(true, ScreenFlag::TERMINAL, 0, 0);
    }
    // Comes before the unloading, since what the map still holds would not count as unused.
    mTerminalMap->ReleaseMap(true);
    if (auto assets = AssetManager::Instance()) {
        auto isUnloaded = std::make_shared<bool>(false); // the answer may come after this task has ended
        assets->RequestUnloadUnusedAssets([isUnloaded] { *isUnloaded = true; });
        while (!*isUnloaded) co_await nextFrame();
    }

    // Stays empty unless an automatic run ended in an open folder. Then the hub's default music
    // plays and no event effects follow.
    auto war = wasAuto && mTerminalList->isShowingFolder()
                   ? table<WarMaster>().getEntityFromId(TerminalPramsManager::WarId)
                   : nullptr;
    if (war) {
        playBgm(mTerminalList->GetShowingFolderBGM());
        // Whoever only looks on gets the folder's music but skips the event's effects, and goes on
        // to the quest's message below.
        if (!TerminalPramsManager::IsDispOnly) {
            FadeInAndTriggerEventEffects(fade_time, war->eventId, end_act);
            co_return;
        }
    } else {
        playDefaultBgm();
    }
    fadeIn(MeridelSceneManager::DEFAULT_FADE_TIME, whileAlive([this, end_act] { StartWindowMessage(end_act); }));
}

// ---- the map of a war
void TerminalSceneComponent::Fadein_MapDisp(float fade_time, Callback end_act) {
    if (FirstFadeTime <= 0) return Fadein_MapDisp_Load(fade_time, std::move(end_act));
    // The exchange happens when the screen is white, not when this is built. With FirstFadeTime 2
    // and fade_time 0.5 this map fades in over 2, and the field is 0 afterwards, so the next map
    // uses its own time again.
    auto load = whileAlive([=, this] { Fadein_MapDisp_Load(std::exchange(FirstFadeTime, 0.f), end_act); });
    if (auto ui = CommonUI::Instance())
        ui->maskFadeChangeColor(MaskFade::Kind::WHITE, MeridelSceneManager::DEFAULT_FADE_TIME, load);
    else
        load();
}
void TerminalSceneComponent::Fadein_MapDisp_Load(float fade_time, Callback end_act) {
    if (TerminalPramsManager::IsDispOnly)
        mTerminalMap->GetAllMaskObj()->isActive(true);
    else
        EndAuto();
    mTerminalMap->SetDisp(true);
    // Stays so while the title bar prepares the event; Fadein_MapDisp_Start sets it back to
    // DEFAULT.
    if (auto ui = CommonUI::Instance())
        ui->SetLoadMode(TerminalPramsManager::IsInvisibleConnectAndLoad() ? ConnectMark::Mode::DEFAULT
                                                                          : ConnectMark::Mode::LOAD);
    auto start = whileAlive([=, this] { Fadein_MapDisp_Start(fade_time, end_act); });
    // The title bar runs `start` when it is done, so the map is not uncovered before. Without a
    // war there is nothing to wait for.
    if (auto& war = mTerminalMap->mfGetWarEnt())
        mTitleInfo->SetActiveEventInfo(war->UseEvent(), ScreenFlag::EVENT_MAP, war->id, war->eventId, start);
    else
        start();
}

// The title bar, the main menu and the player's status.
void TerminalSceneComponent::frameBars(bool isIn) {
    if (isIn) {
        mTitleInfo->FrameIn(false);
        MainMenuBar::FrameIn(false);
        mPlayerStatus->FrameIn(false);
    } else {
        mTitleInfo->FrameOut(false);
        MainMenuBar::FrameOut(false);
        mPlayerStatus->FrameOut(false);
    }
}
// `gone` runs only after the boards have left and the enlarged spot is reset. It may be empty,
// when nobody waits for that.
Task TerminalSceneComponent::leaveBoards(Callback gone) {
    auto boards = mTerminalList->GetQuestBoardListViewManager();
    co_await until([boards] { return !boards->IsSliding(); }); // those of a place come while its map fades in
    co_await answer<Told>([boards](auto tell) { boards->SetMode(QuestBoardListViewManager::InitMode::EXIT, tell); });
    mTerminalMap->ForceOffSpotLarge();
    Call(gone);
}

// Sets music, bars and mask, then takes one of four ways: a script over the map, an action before
// the party, the late login presents, or daily points followed by the event's effects. Only the
// last two hand `end_act` on.
void TerminalSceneComponent::Fadein_MapDisp_Start(float fade_time, Callback end_act) {
    if (auto ui = CommonUI::Instance()) ui->SetLoadMode(ConnectMark::Mode::DEFAULT);
    auto state = mTerminalList->stateName();
    // These are compared as text with the list's own state names, so the spelling has to match
    // there and here.
    mTitleInfo->setBackBtnSprite(state == "CAPTER CREATE" || state == "CAPTER INIT" || state == "CAPTER WAIT");
    bool isStoryOnMap = TerminalPramsManager::IsPlayScriptWithMap;
    frameBars(!isStoryOnMap && !TerminalPramsManager::IsDispOnly); // whoever only looks on finds nothing to tap
    auto actions = QuestAfterAction::Instance();
    // A request to stop the music wins over the map's own piece.
    if (actions && actions->IsRequestedStopBgm()) {
        SoundManager::stopBgm();
    } else if (!isStoryOnMap) {
        auto& map = mTerminalMap->mfGetMapEnt();
        // No map, or a map without a preferred piece, gives an empty name and so the hub's main
        // music.
        playBgm(map ? map->GetPrioredBgmName().value_or("") : "");
    }
    if (isStoryOnMap) mTerminalMap->AllMaskStart(false, true);
    // Runs beside the rest and is not waited for. Without a script playActionBeforeParty sends the
    // boards away itself, so they are told once.
    if (TerminalPramsManager::IsDispOnly && TerminalPramsManager::IsScriptDisp) run(leaveBoards({}));
    if (!TerminalPramsManager::IsScriptDisp) {
        auto eventId = shownEventId();
        // The flag alone isn't enough: when the tutorial has only just ended, the presents wait
        // for a later map.
        bool isTutorialOver = TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END) && !isTutorialAfter;
        if (TerminalPramsManager::IsDispOnly)
            playActionBeforeParty();
        else if (mIsStart_LoginBonusWhiteBg && isTutorialOver)
            showLateLoginBonus(eventId, end_act);
        else
            StartEventDailyPoint(eventId,
                                 whileAlive([=, this] { FadeInAndTriggerEventEffects(fade_time, eventId, end_act); }));
    } else {
        fadeIn(MeridelSceneManager::DEFAULT_FADE_TIME, {}); // the story over it has begun
    }
    // Reached on each of the ways above, without waiting for their fades or answers.
    mTerminalMap->Fadein_MapDisp_Start();
}

// The map only shows what happens there before the next phase. Then it is the party's turn. After a battle there are
// words alone; what it has changed comes when the hub has begun anew.
void TerminalSceneComponent::playActionBeforeParty() {
    bool isBefore = TerminalPramsManager::MessageDispType == TerminalPramsManager::MessageType::WINDOW_BEFORE;
    auto actions = isBefore ? QuestAfterAction::Instance() : nullptr;
    auto mask = mTerminalMap->GetAllMaskObj();
    // The mask may be lifted below so that the action can be seen; `goOn` puts it back as it was
    // before the message or the party follows.
    bool wasMasked = mask->isActive();
    auto goOn = whileAlive([=, this] {
        mTerminalMap->GetAllMaskObj()->isActive(wasMasked);
        StartWindowMessage();
    });
    if (actions) {
        actions->Init();
        actions->CreateCommandBuf(true);
        if (actions->IsActiveCommand()) mask->isActive(false);
    }
    // Still masked means that there is no action to watch, so the mask covers the map behind the
    // words.
    if (mask->isActive()) mTerminalMap->AllMaskStart(false, false);
    // The boards leave first, then the voice is loaded while the screen is still covered, then
    // come fade, action and `goOn`. Without actions the fade leads straight to `goOn`.
    run(leaveBoards([=] {
        if (!actions) return fadeIn(MeridelSceneManager::DEFAULT_FADE_TIME, goOn);
        actions->LoadVoice([=] { fadeIn(MeridelSceneManager::DEFAULT_FADE_TIME, [=] { actions->Play(goOn); }); });
    }));
}

// During the tutorial the login's presents had to wait.
void TerminalSceneComponent::showLateLoginBonus(int32_t eventId, Callback end_act) {
    // Cleared first, so that the next map takes the ordinary way.
    mIsStart_LoginBonusWhiteBg = false;
    auto ui = CommonUI::Instance();
    auto end = whileAlive([=, this] {
        fadeIn(MeridelSceneManager::DEFAULT_FADE_TIME,
               whileAlive([=, this] { StartEventDailyPoint(eventId, end_act); }));
        if (ui) ui->ClearLoginResultData();
    });
    if (!ui) return end();
    ui->SetupLoginResultData();
    // Messages, then bonus, then `end`, which uncovers the map and starts the daily points. The
    // login's data are cleared there because both steps before still need them.
    ui->StartLoginMessages([=] { ui->StartLoginAndCampaignBonus(end, {}, LOGIN_BONUS_WAITE_BG_PANEL_DEPTH); });
}

// ---- what an event shows after a fade-in
bool TerminalSceneComponent::IsEnabledMapOnEvent(int32_t eventId) {
    // An id of 0 or an event without a war counts as having a map. False needs a war in which no
    // map has an image with a width and a height; a war without any maps is false too.
    auto war = eventId > 0 ? table<WarMaster>().getByEventId(eventId) : nullptr;
    if (!war) return true;
    return std::ranges::any_of(table<MapMaster>().getList(war->id), [](auto& map) {
        return map->mapImageId > 0 && map->mapImageW > 0 && map->mapImageH > 0;
    });
}
// Either jumps to the event's reward scene, fades in plainly, or, for an event without a map to
// look at, loads the voice first and plays the quest's actions after the fade.
void TerminalSceneComponent::FadeInAndTriggerEventEffects(float fadeTime, int32_t eventId, Callback callback) {
    auto next = whileAlive([=, this] { FadeInAndTriggerEventEffectsNext(eventId, callback); });
    auto go = TerminalPramsManager::SpecifiedChangeSceneInfo;
    if (eventId > 0 && go && go->eventId == eventId &&
        TerminalPramsManager::eSpecifiedScene(go->nextSceneId) != TerminalPramsManager::eSpecifiedScene::None) {
        auto& parameters = go->nextSceneParam;
        bool hasTab = !parameters.isEmpty() && !parameters[0].empty();
        // The parameter counts from 0 and the tab from 1: "2" gives 3. Unreadable text gives -1 +
        // 1 = 0, the same as no parameter.
        auto tab = hasTab ? script::readNumber(parameters[0]).value_or(-1) + 1 : 0;
        MeridelSceneManager::transitionScene(SceneList::Type::EventReward, MeridelSceneManager::FadeType::BLACK,
                                             make<SceneJumpInfo>("", eventId, tab));
        // Forgotten at once, so that the jump happens a single time. `next` still runs, because
        // the caller waits for it although no fade took place.
        TerminalPramsManager::SpecifiedChangeSceneInfo = nullptr;
        return next();
    }
    auto actions = QuestAfterAction::Instance();
    if (IsEnabledMapOnEvent(eventId) || !actions) return fadeIn(fadeTime, next);
    actions->LoadVoice([=] { fadeIn(fadeTime, [=] { actions->Play(next); }); });
}
static bool isHuntOfPacks(const Ref<EventDetailEntity>& event) {
    return event->IsRaid() && table<EventRaidMaster>().GetRaidGorupMax(event->eventId) > 0;
}
// Only the first kind that fits is played, so the order decides for an event of several kinds: a
// tower that also has group points shows the tower. An unknown event goes on at once.
void TerminalSceneComponent::FadeInAndTriggerEventEffectsNext(int32_t eventId, Callback callback) {
    auto event = table<EventDetailMaster>().getEntityFromId(eventId);
    if (!event) return Call(callback);
    // Does not end the choice: it plays in addition to whichever effect follows.
    if (event->IsTimeStatusRecord()) mTitleInfo->PlayEventTimeStateAnime();
    // Each of these plays in the title bar and then runs `callback`.
    if (event->isTower()) {
        return mTitleInfo->EventTowerStart(event, callback);
    } else if (event->isRaidDefeatCount() || isHuntOfPacks(event)) {
        return mTitleInfo->PlayEventRaidDefeatedEffect(eventId, false, callback);
    } else if (event->IsSuperBoss()) {
        return mTitleInfo->CheckSuperBossHpAnim(callback);
    } else if (event->IsGroupPoint()) {
        mTitleInfo->CheckEventPointGroupReward(eventId, callback);
        // The gauge needs a group the player has joined and is not waited for; `callback` belongs
        // to the reward check alone.
        if (TerminalPramsManager::joinGroupId >= 1) mTitleInfo->vsGaugeEvent(eventId);
        return;
    } else if (mTitleInfo->IsNeedPlayDailyPointEffect()) {
        // The panel that swallows touches is switched off before `callback` runs, so the player
        // can tap again when it goes on.
        return mTitleInfo->UpdateDailyPointWithEffect(
            whileAlive([this, callback] { SetActionBGColl(false, callback); }));
    } else if (event->IsEventActivityPoint()) {
        return mTitleInfo->CheckEventPointGaugeAnim(event, callback);
    } else if (event->IsEventBoardGame() && mTerminalMap->mfGetWarInfo()) {
        return mTerminalMap->UpdateEventBoardGame(callback);
    }
    Call(callback);
}
void TerminalSceneComponent::TriggerEventEffectsNext(int32_t eventId, Callback callback) {
    auto event = table<EventDetailMaster>().getEntityFromId(eventId);
    if (!event || (!event->isTower() && !event->IsSuperBoss())) return;
    if (event->isTower())
        mTitleInfo->EventTowerStart(event, callback);
    else
        mTitleInfo->CheckSuperBossHpAnim(callback);
}

// ---- a quest's message over the map
void TerminalSceneComponent::StartWindowMessage(Callback callbackFunc) {
    // Words are shown only to whoever looks on. Otherwise the mask goes, the message data are
    // reset and the callback runs; looking on without words but with a battle set up leads to the
    // party instead.
    if (!TerminalPramsManager::IsDispOnly || TerminalPramsManager::QuestWindowMessage.empty()) {
        if (TerminalPramsManager::IsDispOnly && TerminalPramsManager::BattleSetupKeep) return goToParty();
        mTerminalMap->GetAllMaskObj()->isActive(false);
        TerminalPramsManager::InitMessageWindowData();
        return Call(callbackFunc);
    }
    auto ended = [] {
        // Has to be asked before InitMessageWindowData resets the message. On the way to the party
        // the data are left as they are.
        if (TerminalPramsManager::MessageDispType == TerminalPramsManager::MessageType::WINDOW_BEFORE)
            return goToParty();
        TerminalPramsManager::InitMessageWindowData();
        if (TerminalPramsManager::isQuestRewardSetted) TerminalPramsManager::SaveClearDatas(); // what is read is over
        // Set before the change of scene, because the hub that begins next relies on it.
        TerminalPramsManager::IsAutoResume = true; // the hub begins anew where the quest is, also in a folder
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK);
    };
    // Here `callbackFunc` is not used: `ended` always leaves for another scene or starts the hub
    // again.
    run(leaveBoards([=] {
        fadeIn(MeridelSceneManager::DEFAULT_FADE_TIME,
               [=] { ScriptManager::PlayMessage(TerminalPramsManager::QuestWindowMessage, ended); });
    }));
}
}
