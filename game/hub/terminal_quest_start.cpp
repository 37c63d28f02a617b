// Starts a quest that was accepted in the hub: its movie, what happens on the map and is said there before, and then
// the choice of a support, a story, or its end on the spot.
#include "engine/core/log.h"
#include "engine/scene/tween.h"
#include "engine/view/camera.h"
#include "game/assets/movie_file_merge.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/common/signed_in.h"
#include "game/header/title_info_control.h"
#include "game/hub/map_camera.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/spot_large_component.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/system/common_release.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/battle_scenario_request.h"
#include "game/quest/quest_check.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/story/script_manager.h"
#include "game/story/talk_script_info.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/userdata/user_event.h"

namespace game {
using Flag = QuestEntity::Flag;
using Mode = QuestBoardListViewManager::InitMode;
using Talk = game::TalkScriptInfo;
// Looks the quest up in the table by its id. The result can be empty, which is why the ways to
// start test it before they read a flag.
static Ref<QuestEntity> questOf(int32_t id) { return table<QuestMaster>().getEntityFromId(id); }

void ScrTerminalListTop::IsAllTouchEnable(bool isEnable) { mTitleInfo->SetTouchEnable(isEnable); }

// ---- which quest and phase
void ScrTerminalListTop::SelectedQuest() {
    // PhaseCnt + 1 is tried first. With PhaseCnt 2 and a row for phase 3 the quest starts at 3;
    // without such a row phaseCnt stays 2 and phase stays null, so prepareQuest finds no
    // selectable quests and no start condition.
    auto& phases = table<QuestPhaseMaster>();
    auto phaseCnt = TerminalPramsManager::PhaseCnt;
    auto phase = phases.getEntityFromId(TerminalPramsManager::QuestId, phaseCnt + 1);
    if (phase) ++phaseCnt;
    auto movie = phases.GetMovieFolder(TerminalPramsManager::QuestId, phaseCnt);
    if (!movie) return StartQuest(phaseCnt, phase);
    // The phase count and the row are captured by value, because the download runs over many
    // frames after this method has returned.
    run(downloadMovieQuest(*movie, whileAlive([this, phaseCnt, phase] { StartQuest(phaseCnt, phase); })));
}
// Takes the folder and the callback by value, since a coroutine goes on after its caller's own
// variables are gone. It ends in one of two ways: the callback starts the quest, or the graph gets
// evEVENT_FINISH and the quest doesn't start.
Task ScrTerminalListTop::downloadMovieQuest(std::string folder, Callback callback) {
    constexpr float DownloadPart = 0.95f; // of the bar; the rest is for joining the parts
    auto ui = CommonUI::Instance();
    auto movies = ui ? ui->MovieFileMerge() : nullptr;
    if (movies) movies->Initialize(folder);
    // With nobody to fetch the movie, or with a file that has passed its check already, the quest
    // starts at once. This leaves before the load mode is changed, so nothing has to be put back.
    if (!movies || movies->ExistCRCCheckedMovieFile(folder)) {
        Call(callback);
        co_return;
    }
    ui->SetLoadMode(ConnectMark::Mode::LOAD_MOVIE);
    co_await movies->CRCDownloadAndCheck();
    // A match means the file is whole already, so both the download and the joining are skipped
    // and only the player's tap is awaited.
    bool isReady = movies->IsCRCMatch();
    if (!isReady) {
        movies->run(movies->DownloadMovie());
        // The loop shows the progress and lets a frame pass before it first asks whether the
        // download still runs. A download progress of 0.5 puts the bar at 0.475.
        do {
            ui->SetLoadMiniProgress(movies->GetDownloadProgress() * DownloadPart);
            co_await nextFrame();
        } while (movies->IsDownload() && !movies->IsDownloadCancel());
        // A cancelled download skips the joining and leaves isReady false, which leads to
        // evEVENT_FINISH below.
        if (!movies->IsDownloadCancel()) {
            // The joining loop doesn't look at a cancel, so the button for it goes before the
            // joining begins.
            ui->SetActiveMiniProgressCancelButton(false);
            movies->run(movies->Merge());
            do {
                // Joining fills the last twentieth of the bar: a merge progress of 0.5 gives 0.95
                // + 0.5 * 0.05 = 0.975.
                ui->SetLoadMiniProgress(DownloadPart + movies->GetMergeProgress() * (1 - DownloadPart));
                co_await nextFrame();
            } while (movies->IsMerge() && !movies->IsMergeError());
            // Once the joining has ended, only an error keeps the movie from being ready.
            isReady = !movies->IsMergeError();
        }
    }
    if (isReady) { // it begins when the player says so
        mActionBgColl->isActive(true);
        ui->InitMaskClick();
        while (!ui->IsMaskClick()) co_await nextFrame();
        mActionBgColl->isActive(false);
    }
    // Reached after success, cancel and error alike, so the load display goes back to its default
    // before the quest starts or the graph moves on.
    ui->SetLoadMode(ConnectMark::Mode::DEFAULT);
    isReady ? Call(callback) : mfCallFsmEvent("evEVENT_FINISH");
}

// Settles which quest is really started and resets what the last one left behind. It returns the
// id to go on with, or 0 when StartNotMeetsCondition has already taken over; callers must then do
// nothing more. A positive id without a quest in the table makes them send evEVENT_FINISH.
int32_t ScrTerminalListTop::prepareQuest(int32_t questId, int32_t phaseCnt, const Ref<QuestPhaseEntity>& phase) {
    auto& releases = table<CommonReleaseMaster>();
    mSelectableQuests = {};
    // Kept before the loop below may swap the id, so that SetBattleSetupInfo can still pass on
    // which quest was first asked for.
    originQuestId = questId;
    if (phase) {
        mSelectableQuests = phase->getSelectableQuests();
        // The two lists belong together by index. With conditions {11, 12} and others {501, 502},
        // where 11 is open and 12 isn't, quest 502 is started. If others held only {501}, the
        // unmet 12 would have no partner and the quest would stay as it was.
        auto conditions = phase->GetCondHavingIds(), others = phase->GetNotHavingQuests();
        for (size_t i = 0; i < conditions.size(); ++i) { // the first one that isn't met leads to another quest
            if (releases.IsOpen(conditions[i]) || i >= others.size()) continue;
            questId = others[i];
            break;
        }
    }
    // Both are cleared for each start, so a quest outside such an event doesn't carry the values
    // of an earlier one.
    TerminalPramsManager::TimeStatusEventId = TerminalPramsManager::TimeStatusLoopCount = 0;
    auto war = QuestTree::Instance().mfGetWarEntityByWarID(TerminalPramsManager::WarId);
    // Only a war that belongs to an event has its details looked up. Anything else leaves detail
    // null and the two values at 0.
    auto detail = war && war->IsEvent() ? table<EventDetailMaster>().getEntityFromId(war->eventId) : nullptr;
    if (detail && detail->HasFlag(EventDetailEntity::Flag::TIME_STATUS_RECORD)) {
        TerminalPramsManager::TimeStatusEventId = war->eventId;
        TerminalPramsManager::TimeStatusLoopCount =
            table<UserEventMaster>().getEntityFromId(userId(), war->eventId)->value;
    }
    // The hub's mcbfCheckSceneStatus turns this status into EV_SCENE_STATUS_RESUME rather than
    // into a fresh start.
    TerminalPramsManager::mfSetSceneStatus(TerminalPramsManager::enSceneStatus::enResume);
    TerminalPramsManager::InitMessageWindowData();
    // A phase without this entry, or no phase at all, gives 0, which counts as no condition.
    auto condition = phase ? phase->getScriptIntParam("condBattleStart", 0) : 0;
    if (condition <= 0 || releases.IsOpen(condition)) return questId;
    // Passes on the id after a possible swap. The 0 that follows tells the caller that a scene
    // change is under way.
    StartNotMeetsCondition(TerminalPramsManager::WarId, questId, phaseCnt);
    return 0;
}

// ---- the ways to start
void ScrTerminalListTop::StartQuest(int32_t phaseCnt, const Ref<QuestPhaseEntity>& phase) {
    // Chooses between three ways by the quest's flags: without a battle it ends in a story or on
    // the spot, with a story before the support that story comes first, and otherwise the choice
    // of a support opens directly. Steps on the map come first in the first two only.
    auto warId = TerminalPramsManager::WarId, questId = prepareQuest(TerminalPramsManager::QuestId, phaseCnt, phase);
    auto quest = questId > 0 ? questOf(questId) : nullptr;
    // An id of 0 was dealt with in prepareQuest, so only a positive id that has no quest reports
    // to the graph.
    if (!quest) return questId > 0 ? mfCallFsmEvent("evEVENT_FINISH") : void();
    if (quest->HasFlag(Flag::NO_BATTLE)) {
        bool isWindowOnly = quest->HasFlag(Flag::WINDOW_ONLY);
        // The steps and the message end later than this method, so the ids and isWindowOnly are
        // captured by value.
        StartQuestBeforeAction(whileAlive([=, this] {
            if (isWindowOnly) mQuestBoardListViewManager->SetOutPosition();
            StartWindowMessage(questId, phaseCnt, MessageType::WINDOW_BEFORE, whileAlive([=, this] {
                                   // A window-only quest is reported to the server from the hub
                                   // itself; the others without a battle go on to the story scene.
                                   isWindowOnly ? endWindowOnly(questId, phaseCnt)
                                                : StartNoneBattleQuest(warId, questId, phaseCnt);
                               }),
                               true);
        }));
    } else if (quest->HasFlag(Flag::SUPPORT_SELECT_AFTER_SCRIPT)) {
        StartQuestBeforeAction(whileAlive([=, this] { tellBeforeSupport(warId, questId, phaseCnt); }));
    } else {
        // Must come before StartFollower, which hands mBattleSetupinfo to the next scene.
        SetBattleSetupInfo(warId, questId, phaseCnt, false, 0);
        StartFollower();
    }
}
// Shared by a fresh start and by ResumeQuestScriptWithMap. The battle's data is built only when
// the message has ended, directly before the scene that takes it.
void ScrTerminalListTop::tellBeforeSupport(int32_t warId, int32_t questId, int32_t phaseCnt) {
    StartWindowMessage(questId, phaseCnt, MessageType::WINDOW_BEFORE, whileAlive([=, this] {
                           SetBattleSetupInfo(warId, questId, phaseCnt, true, 0);
                           StartQuestBeforeFollower();
                       }),
                       false);
}
// Goes on with a quest whose story over the map was broken off. The steps on the map are left out
// here, and the story itself finds its line again in StartWindowMessage.
void ScrTerminalListTop::ResumeQuestScriptWithMap(int32_t phaseCnt, const Ref<QuestPhaseEntity>& phase) {
    auto warId = TerminalPramsManager::WarId,
         chosen = TerminalPramsManager::QuestMessageScriptQuestId; // before it is reset
    // The message's quest goes through prepareQuest like a newly chosen one, so an unmet condition
    // can still swap it or stop it here.
    auto questId = prepareQuest(chosen, phaseCnt, phase);
    auto quest = questId > 0 ? questOf(questId) : nullptr;
    if (!quest) return questId > 0 ? mfCallFsmEvent("evEVENT_FINISH") : void();
    if (quest->HasFlag(Flag::NO_BATTLE))
        StartWindowMessage(questId, phaseCnt, MessageType::WINDOW_BEFORE,
                           whileAlive([=, this] { StartNoneBattleQuest(warId, questId, phaseCnt); }), true);
    else if (quest->HasFlag(Flag::SUPPORT_SELECT_AFTER_SCRIPT))
        tellBeforeSupport(warId, questId, phaseCnt);
}

// ---- what happens on the map before
void ScrTerminalListTop::StartQuestBeforeAction(Callback callback) {
    // Runs the callback at once when there is nothing to show. Otherwise the voices are loaded,
    // the quest boards leave, the steps play, and only then does the callback run.
    auto actions = QuestAfterAction::Instance();
    if (actions) {
        actions->Init();
        // True asks for the steps before a quest; showScenarioResult passes false for those after
        // it. IsActiveCommand is asked only once the commands have been made.
        actions->CreateCommandBuf(true);
    }
    if (!actions || !actions->IsActiveCommand()) return Call(callback);
    // Written down first but run last: it is handed to SetMode as the end of the boards' exit.
    Callback play = whileAlive([=, this] {
        auto place = &mTerminalMap->spotLargeComponent->gameObject(); // the chosen one would stand before the others
        place->isActive(false);
        mTerminalMap->GetSpotMaskObj()->isActive(false);
        actions->Play(whileAlive([=, this] {
            if (!mTerminalMap->isReady()) place->isActive(true); // else they have left it for another map
            Call(callback);
        }));
    });
    actions->LoadVoice(whileAlive([this, play] { mQuestBoardListViewManager->SetMode(Mode::EXIT, play); }));
}
void ScrTerminalListTop::SetBattleSetupInfo(int32_t warId, int32_t questId, int32_t phase,
                                            bool isScriptBeforePartySelect, int32_t selectedBranch) {
    auto info = make<BattleSetupInfo>();
    info->warId = warId;
    info->questId = questId;
    info->selectableQuestIds = mSelectableQuests;
    info->selectedBranchIdx = selectedBranch;
    info->questPhase = phase;
    // With a story before the support this is false without asking; otherwise the quest check
    // decides.
    info->isQuestNew = !isScriptBeforePartySelect && clsQuestCheck::Instance().mfCheck_IsQuestNew(questId);
    info->isScriptBeforePartySelect = isScriptBeforePartySelect;
    // TargetQuestId is asked of the object itself, so the quest, the selectable quests and the
    // branch are filled in before it. The event is set in turn before SetEventUpValues is called.
    info->eventId = table<QuestGroupMaster>().GetEventId(info->TargetQuestId());
    info->SetEventUpValues();
    info->SetRestriction(true);
    info->originQuestId = originQuestId;
    info->cost = clsQuestCheck::costOf(clsQuestCheck::questAgain());
    // Each start makes a new object, so one that was handed to an earlier scene isn't altered
    // here.
    mBattleSetupinfo = info;
}

// ---- the next scene
void ScrTerminalListTop::StartFollower() {
    // Passes on what SetBattleSetupInfo has just stored, so that method has to run first.
    MeridelSceneManager::pushScene(SceneList::Type::Follower, MeridelSceneManager::FadeType::BLACK, mBattleSetupinfo);
}
void ScrTerminalListTop::StartQuestBeforeFollower() {
    // Mission notices are held back while the story scene runs; the hub's beginResume ends the
    // pause.
    MissionNotifyManager::Instance().StartPause();
    // isPlayedScript tells the scene that a story was already told over the map. Taking it with
    // exchange resets it, so the next quest doesn't inherit it.
    auto talk =
        make<Talk>(mBattleSetupinfo, TalkType::BATTLE_BEFORE, 0, WinResult::None, std::exchange(isPlayedScript, false));
    MeridelSceneManager::transitionSceneRefresh(SceneList::Type::BattleScript, MeridelSceneManager::FadeType::BLACK,
                                                talk);
}
// Stores the quest as the last one played. The spot is replaced only for quests with
// DISPLAY_LOOPMARK, so after another quest the earlier spot remains.
static void keepAsPlayed(int32_t questId) {
    TerminalPramsManager::LastPlayedQuestId = questId;
    auto quest = questOf(questId);
    if (quest && quest->HasFlag(Flag::DISPLAY_LOOPMARK))
        TerminalPramsManager::LastPlayedFreeQuestSpotId = quest->getSpotId();
    TerminalPramsManager::PlayQuestSave_SaveData();
}
// The common way into the story scene for quests that don't go on to a battle from here. The
// played quest is stored before the scene changes.
static void tellQuest(int32_t warId, int32_t questId, int32_t phase, TalkType type, bool isPlayedScript) {
    keepAsPlayed(questId);
    MissionNotifyManager::Instance().StartPause();
    auto talk = make<Talk>(warId, questId, phase, type, 0, WinResult::None, isPlayedScript);
    MeridelSceneManager::changeScene(SceneList::Type::BattleScript, MeridelSceneManager::FadeType::BLACK, talk);
}
void ScrTerminalListTop::StartNoneBattleQuest(int32_t warId, int32_t questId, int32_t phase) {
    tellQuest(warId, questId, phase, TalkType::NOBATTLE_QUEST, std::exchange(isPlayedScript, false));
}
// Passes a plain false, because prepareQuest calls it before this start could tell a story over
// the map.
void ScrTerminalListTop::StartNotMeetsCondition(int32_t warId, int32_t questId, int32_t phase) {
    tellQuest(warId, questId, phase, TalkType::NOTMEETS_COND, false);
}

// ---- what is said over the map
void ScrTerminalListTop::StartWindowMessage(int32_t questId, int32_t questPhase, MessageType displayType,
                                            Callback endAction, bool isNoBattle) {
    // Looks for a window message of the wanted kind first, and only without one for a story told
    // over the map. If there is neither, endAction runs at once and nothing on the screen changes.
    auto& messages = table<QuestMessageMaster>();
    if (auto message = messages.GetValidMessage(questId, questPhase, displayType)) {
        mTerminalMap->AllMaskStart(false, false);
        mPlayerStatus->FrameOut(false); // both would stand out beside the window
        MainMenuBar::FrameOut(false);
        // Brings the bars back and clears the message's data before endAction, which may already
        // leave for another scene.
        Callback ended = whileAlive([this, endAction] {
            mPlayerStatus->FrameIn(false);
            MainMenuBar::FrameIn(false);
            TerminalPramsManager::InitMessageWindowData();
            Call(endAction);
        });
        // The text is captured by value, as the variable of the if may be gone once the boards
        // have left.
        mQuestBoardListViewManager->SetMode(Mode::EXIT,
                                            whileAlive([=] { ScriptManager::PlayMessage(*message, ended); }));
        return;
    }
    auto script = messages.GetValidMessage(questId, questPhase, MessageType::SCRIPT_BEFORE);
    if (!script) return Call(endAction);
    mTerminalMap->AllMaskStart(false, false);
    mPlayerStatus->FrameOut(false);
    // A story over the map also sends the title away and locks the menu button.
    // StartWindowMessageScript doesn't undo this; for a window-only quest endWindowOnly does.
    mTitleInfo->FrameOut(false);
    MainMenuBar::FrameOut(false);
    MainMenuBar::SetMenuBtnColliderEnable(false, false);
    mQuestBoardListViewManager->SetMode(
        Mode::EXIT, whileAlive([=, this] {
            // Talk data for the same quest and phase is kept, because it holds the line to go on
            // from. For any other quest or phase new data replaces it and is saved before the
            // first line is told.
            auto& told = TerminalPramsManager::TalkScriptInfo;
            if (!told || told->qId != questId || told->pId != questPhase) { // not the one that goes on here
                TerminalPramsManager::TalkScriptInfo =
                    make<Talk>(TerminalPramsManager::WarId, questId, questPhase,
                               isNoBattle ? TalkType::NOBATTLE_QUEST_WITH_MAP : TalkType::BATTLE_BEFORE_WITH_MAP,
                               QuestTalkPhase::BEFORE_BATTLE_BEFORE_DEMO, 0, WinResult::None);
                ScriptManager::SaveTalkResumeInfo(*TerminalPramsManager::TalkScriptInfo);
                TerminalPramsManager::Save_SaveData();
            }
            Callback tell = whileAlive([=, this] { StartWindowMessageScript(*script, endAction); });
            auto& quests = clsQuestCheck::Instance();
            // A jump line of 0 or more means the story had begun, so its start action isn't shown
            // a second time; -1 leaves it to the quest check.
            bool isBegun = TerminalPramsManager::TalkScriptInfo->GetJumpLine() >= 0;
            if (isBegun || !quests.isPlayQuestStartAction()) return tell();
            quests.PlayQuestStartAction([tell] {
                // The story begins after the fade, or directly when there is no common UI to do
                // one, so it isn't lost in either case.
                if (auto ui = CommonUI::Instance())
                    ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME, tell);
                else
                    tell();
            });
        }));
}
void ScrTerminalListTop::StartWindowMessageScript(const std::string& questMessage, Callback endAction) {
    // The saved resume data goes first, so that a finished story isn't taken up again.
    // isPlayedScript must be set before endAction, because the scene change there reads and resets
    // it.
    Callback ended = whileAlive([this, endAction] {
        TerminalPramsManager::InitMessageWindowData();
        ScriptManager::DeleteTalkResumeInfo();
        TerminalPramsManager::ResetResumeScriptWithMap();
        isPlayedScript = true;
        Call(endAction);
    });
    // Without talk data the line is -1, the same negative value that StartWindowMessage treats as
    // not begun.
    auto line = TerminalPramsManager::TalkScriptInfo ? TerminalPramsManager::TalkScriptInfo->GetJumpLine() : -1;
    ScriptManager::PlayMessage(questMessage, ended, true, mapCamera->gameObject().getBelow<Camera>(), line);
}

// When the hub only came to show a message of the quest, that comes instead of what the last one earned.
void ScrTerminalListTop::StartWindowMessage() {
    if (!TerminalPramsManager::IsDispOnly) return StartWarClearAction();
    auto quest = QuestTree::Instance().GetQuestInfo(TerminalPramsManager::QuestId);
    // The next phase, but not beyond the quest's last: PhaseCnt 1 of 3 gives 2, and PhaseCnt 3 of
    // 3 stays at 3. Without quest information there is no upper limit.
    auto phase =
        quest ? std::min(TerminalPramsManager::PhaseCnt + 1, quest->GetPhaseMax()) : TerminalPramsManager::PhaseCnt + 1;
    auto type = TerminalPramsManager::IsPhaseClear ? MessageType::WINDOW_AFTER : MessageType::WINDOW_BEFORE;
    auto message = table<QuestMessageMaster>().GetValidMessage(TerminalPramsManager::QuestId, phase, type);
    // Steps on the map count only ahead of a phase; after a cleared one the message alone decides.
    bool hasSteps =
        type == MessageType::WINDOW_BEFORE && QuestAfterAction::GetBeforeAction(TerminalPramsManager::QuestId, phase);
    // Steps are enough without a message: the text is then stored as an empty string and the scene
    // still fades in for them.
    if (message || hasSteps) {
        TerminalPramsManager::MessageDispType = type;
        TerminalPramsManager::QuestWindowMessage = message.value_or("");
        return StartSceneFadeIn();
    }
    // There is nothing to show after all, so the message data is cleared and the hub goes on as it
    // does without IsDispOnly.
    TerminalPramsManager::InitMessageWindowData();
    StartWarClearAction();
}

// ---- quests that are over with their message
void ScrTerminalListTop::endWindowOnly(int32_t questId, int32_t phaseCnt) {
    mQuestBoardListViewManager->SetOutPosition();
    mTerminalMap->GetAllMaskObj()->isActive(false);
    // Touches stay off while the server is asked. They come back in EndRequestBattleScenario when
    // nothing was cleared, or after the rewards when a phase was.
    IsAllTouchEnable(false);
    TerminalPramsManager::SpotId = questOf(questId)->getSpotId(); // steps before it have left the place
    mTerminalMap->FrameInUI();                                    // a story over the map had sent them away
    MainMenuBar::SetMenuBtnColliderEnable(true, false);
    if (!mTerminalMap->isAway() &&
        !mTerminalMap->isReady()) { // the place stays open until the server's answer is there
        mTerminalMap->GetSpotMaskObj()->isActive(true);
        AlphaTween::begin(*mTerminalMap->GetSpotMaskObj(), 0, 1);
    }
    // Stored and saved before the request goes out, so the record of the played quest doesn't
    // depend on the answer.
    keepAsPlayed(questId);
    TerminalPramsManager::Save_SaveData();
    RequestBattleSecnario(questId, phaseCnt);
}
void ScrTerminalListTop::RequestBattleSecnario(int32_t questId, int32_t phaseCnt) {
    NetworkManager::getRequest<BattleScenarioRequest>(whileAlive([this](const std::string& result) {
        EndRequestBattleScenario(result);
    }))->beginRequest(questId, phaseCnt, List<int32_t>::empty());
}
void ScrTerminalListTop::EndRequestBattleScenario(const std::string& jsonstr) {
    if (!TerminalPramsManager::ReceiveQuestEndReply(jsonstr, true)) { // the player was told why
        IsAllTouchEnable(true);
        return mfCallFsmEvent("evEVENT_FINISH");
    }
    // The tree is asked again, as the quest may have run out while the request was on its way. The
    // player is then told so and the scene is refreshed instead of showing a result.
    auto quest = QuestTree::Instance().GetQuestInfo(TerminalPramsManager::QuestId);
    if (!quest || !IsQuestValid(*quest))
        return OpenQuestTimeOverNoticeDialog(whileAlive([this] { RefreshTerminalScene(); }));
    mPlayerStatus->mfInitUserData();
    mTitleInfo->UpdateEventItemInfo();
    mTitleInfo->UpdateEventMissionClearInfo();
    if (!TerminalPramsManager::IsPhaseClear) { // nothing has changed: the player goes on
        IsAllTouchEnable(true);
        return mfCallFsmEvent("evEVENT_FINISH");
    }
    // The tree is brought up to date first, and showScenarioResult, which rebuilds the list and
    // counts the quests, runs as its end.
    run(QuestTree::Instance().mfBaseTreeUpdateWithOpenCheck(TerminalPramsManager::WarId,
                                                            whileAlive([this] { showScenarioResult(); })));
}
void ScrTerminalListTop::showScenarioResult() {
    UpdateList();
    mTerminalMap->mapButtonGrid->CountQuests();
    // While the map is away there is nobody to show steps to, so none are made and hasSteps
    // becomes false.
    auto actions = mTerminalMap->isAway() ? nullptr : QuestAfterAction::Instance();
    if (actions) {
        actions->Init();
        actions->CreateCommandBuf(false);
    }
    bool hasSteps = actions && actions->IsActiveCommand();
    mActionBgColl->isActive(true); // rewards come, and any tap leads on from them
    // Set before the boards leave, because StartQuestClearItemAction runs at the end of their exit
    // and this is what follows the rewards. It lifts the touch lock that endWindowOnly put on.
    questClearItemEndAction = whileAlive([this, hasSteps] {
        mActionBgColl->isActive(false);
        TerminalPramsManager::DeleteClearDatas();
        IsAllTouchEnable(true);
        if (hasSteps) return LeavePlace("evEVENT_MESSAGE_FINISH"); // the map shows them, as after a battle
        // Steps that changed the map have left the place; otherwise its quests come again.
        if (!mTerminalMap->isReady()) return mfCallFsmEvent("evEVENT_FINISH");
        mTitleInfo->setBackBtnSprite(false);
        mfCallFsmEvent("evEVENT_MESSAGE_FINISH");
    });
    mQuestBoardListViewManager->SetMode(Mode::EXIT, whileAlive([this] { StartQuestClearItemAction(); }));
}
}
