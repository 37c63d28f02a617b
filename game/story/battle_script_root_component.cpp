/*
 * Walks a TalkScriptInfo record through the steps of a quest's story. StartScript chooses by
 * talkType: a war's opening has its own chain of effects, and the quest types go through
 * ProcessBattleScripts, which stores the record and starts the step for its talkPhase. A step ends
 * in a callback that moves the phase on and dispatches again, until one of them leaves for the
 * hub, the battle or another scene. talkInfo carries the progress between steps, while static
 * flags in TerminalPramsManager tell the hub how to come up. The functions that request and enter
 * a battle are static and need no instance.
 */
#include "game/story/battle_script_root_component.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "engine/scene/scenes.h"
#include "game/assets/movie_file_merge.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/tutorial_flag.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_phase_detail.h"
#include "game/masterdata/tables/system/common_release.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/battle_route_select_request.h"
#include "game/net/requests/battle_scenario_request.h"
#include "game/net/requests/battle_setup_request.h"
#include "game/net/requests/tutorial_set_request.h"
#include "game/quest/quest_check.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/endrol_root_component.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(BattleScriptRootComponent)
CALLABLE(BattleScriptRootComponent, StartScript)

static void setLoadMode(ConnectMark::Mode mode) {
    if (auto ui = CommonUI::Instance()) ui->SetLoadMode(mode);
}
// Covers the screen and goes on, also where there is none.
static void cover(MaskFade::Kind kind, float duration, std::function<void()> then) {
    auto ui = CommonUI::Instance();
    // A false result from maskFadeout counts as "no fade", so the continuation is called here
    // instead of being lost.
    if (!ui || !ui->maskFadeout(kind, duration, then)) then();
}
// Turns a missing route into an empty list, so that the requests get a list in either case.
// ScriptFinishBattleAfterDemoEnd asks ScriptManager itself, because there a missing route means
// that no request is sent.
static List<int32_t> chosenRoute() {
    auto route = ScriptManager::GetSelectRouteArray();
    return route ? route : List<int32_t>(std::vector<int32_t>());
}

// ---- life
BattleScriptRootComponent::~BattleScriptRootComponent() { ScriptManager::ReleaseBattleDemo(); }
void BattleScriptRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    setLoadMode(ConnectMark::Mode::DEFAULT);
    MeridelSceneManager::endInitialize(this);
}
void BattleScriptRootComponent::beginStartUp(const Ref<Record>& data) {
    talkInfo = data.as<TalkScriptInfo>();
    if (!talkInfo) { // nothing to tell
        log::error("the scene of stories was entered without one");
        // TransitionTerminal reads the quest, phase and type through talkInfo on its way out, so
        // it needs a blank record rather than null.
        talkInfo = make<TalkScriptInfo>();
        return TransitionTerminal();
    }
    bool isJumping = talkInfo->restoreLine && talkInfo->isOnJumpablePhase() && !talkInfo->isTitleResume;
    if (isJumping) BgmManager::SetMute(true); // until the line is reached
    // Cleared only after isJumping has read it, so it counts for a single entry. When startDemo
    // hands the same record back to this scene, it is no longer taken for a resume from the title.
    talkInfo->isTitleResume = false;
    // Decided once, from the quest the record arrives with. ChkCondHavingBranchQuest may replace
    // qId later, but the choice of ending stays as it was made here.
    auto war = table<WarMaster>().getByLastQuestId(talkInfo->qId);
    setEndRoll = war && war->id == ConstantMaster::getValue("FES_WAR_ID");
    beginStartUp();
}
// startDemo leaves the phase on the demo's own step, so that step is counted as done here. Without
// the advance, StartScript would load the same demo again.
void BattleScriptRootComponent::beginResume(const Ref<Record>&) {
    talkInfo->ProceedQuestTalkPhase();
    StartScript();
}
void BattleScriptRootComponent::keep() { ScriptManager::SaveTalkResumeInfo(*talkInfo); }

void BattleScriptRootComponent::StartScript() {
    switch (talkInfo->talkType) {
    case TalkType::BATTLE_BEFORE:
    case TalkType::BATTLE_AFTER:
    case TalkType::NOBATTLE_QUEST:
    case TalkType::NOTMEETS_COND: {
        // The phase is read when `begin` runs, not when it is made, because StartMovie may move it
        // on first.
        auto begin = [this] { ProcessBattleScripts(talkInfo->talkPhase); };
        if (table<QuestPhaseMaster>().IsMoviePhase(talkInfo->qId, talkInfo->pId))
            run(StartMovie(begin), "movie");
        else
            begin();
        break;
    }
    case TalkType::WAR_PROLOGUE: {
        if (auto ui = CommonUI::Instance()) ui->maskFadeout(MaskFade::Kind::WHITE, 0);
        // A war's opening doesn't pass through ProcessBattleScripts, so it has to store its record
        // itself.
        keep();
        // For an opening, pId marks progress: 0 means the story is still to be told, and anything
        // else that only the effect is left.
        bool isTold = talkInfo->pId != 0;
        // A qId below 1 stands for an opening without a quest. That chain includes
        // StartRessaPowerUpAction and SetWarStartedId, which the quest variant leaves out.
        if (talkInfo->qId < 1)
            isTold ? ChapterStartEffect() : ChapterStart();
        else
            isTold ? ChapterStartEffectQuest() : ChapterStartQuest();
        break;
    }
    default: // the others are told elsewhere; nobody is left on an empty screen
        log::error("a story that isn't told here: " + std::to_string(int32_t(talkInfo->talkType)));
        TransitionTerminal();
    }
}

// Calls `then` once on each way out, whether the movie was played, has no folder, was seen already
// or doesn't fit the phase.
Task BattleScriptRootComponent::StartMovie(Callback then) {
    using PlayType = QuestPhaseMaster::MoviePlayType;
    auto& phases = table<QuestPhaseMaster>();
    auto folder = phases.GetMovieFolder(talkInfo->qId, talkInfo->pId).value_or("");
    // StartScript runs again after each demo, so without isMovieSeen the movie would be repeated
    // in the middle of the quest.
    if (folder.empty() || talkInfo->isMovieSeen) {
        then();
        co_return;
    }
    // With an unseen movie, the quest-start step is passed over. The phase has to move before the
    // comparison below and before `then` reads it.
    if (talkInfo->talkPhase == QuestTalkPhase::BEFORE_BATTLE_QUEST_START) talkInfo->ProceedQuestTalkPhase();
    if (talkInfo->talkType != TalkType::NOBATTLE_QUEST) {
        auto type = PlayType(phases.GetMoviePlayType(talkInfo->qId, talkInfo->pId));
        auto phase = talkInfo->talkPhase;
        // True both when it is too late for a movie before the battle and when it is too early for
        // one after it. The comparisons rely on the order of the QuestTalkPhase values. Returning
        // here leaves isMovieSeen unset, so a movie that came too early can still be played when
        // StartScript runs again with this record.
        bool isPassed = (type == PlayType::BeforeBattle && phase >= QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO) ||
                        (type == PlayType::AfterBattle && phase < QuestTalkPhase::GO_TO_BATTLE);
        if (isPassed) {
            then();
            co_return;
        }
        SoundManager::stopBgm();
    }
    // Set before the wait, and also where there is no player, so that the record doesn't ask for
    // the movie twice.
    talkInfo->isMovieSeen = true;
    log::info("movie " + folder);
    if (auto ui = CommonUI::Instance(); ui && ui->MovieFileMerge()) {
        ui->MovieFileMerge()->Initialize(folder);
        co_await ui->MovieFileMerge()->PlayMP4();
    }
    then();
}

// ---- the steps around a battle
void BattleScriptRootComponent::ProceedToNextTalkPhase() {
    talkInfo->ProceedQuestTalkPhase();
    ProcessBattleScripts(talkInfo->talkPhase);
}
// The callback is tied to the life of this component through whileAlive, since a story can end
// after the scene is gone. The bool tells how the story was left and makes no difference here.
std::function<void(bool)> BattleScriptRootComponent::thenProceed() {
    return whileAlive([this](bool) { ProceedToNextTalkPhase(); });
}
// `phase` has to equal talkInfo->talkPhase, because keep() stores the record's own phase and not
// the argument. Storing comes first: steps that leave for good delete the stored record
// afterwards, and the other order would bring it back.
void BattleScriptRootComponent::ProcessBattleScripts(QuestTalkPhase phase) {
    keep();
    switch (phase) {
    case QuestTalkPhase::NONE:
    case QuestTalkPhase::GO_TO_TERMINAL: return TransitionTerminal();
    case QuestTalkPhase::BEFORE_BATTLE_QUEST_START: return StartQuestStart();
    case QuestTalkPhase::BEFORE_BATTLE_BEFORE_DEMO: return StartScriptBefeoreBattleDemo();
    case QuestTalkPhase::BEFORE_BATTLE_BATTLE_DEMO: return StartDemoBeforeBattle();
    case QuestTalkPhase::BEFORE_BATTLE_AFTER_DEMO: return StartScriptBeforeBattleAfterDemo();
    case QuestTalkPhase::GO_TO_BATTLE: return EndBeforeBattleScript();
    case QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO:
        // Has to precede both branches, since they and the later steps play the story of
        // talkInfo->qId. It runs after keep(), so the stored record gets the replaced qId only
        // with the next step.
        ChkCondHavingBranchQuest();
        // This type ends here: StartScriptNoBattleAfter goes to the hub, and the remaining phases
        // after a battle aren't visited.
        if (talkInfo->talkType == TalkType::NOBATTLE_QUEST) return StartScriptNoBattleAfter();
        return LoadPlayScenarioWithMap([this] { StartScriptFinishBattle(); });
    case QuestTalkPhase::AFTER_BATTLE_BATTLE_DEMO: return StartDemoFinishBattle();
    case QuestTalkPhase::AFTER_BATTLE_AFTER_DEMO:
        return LoadPlayScenarioWithMap([this] { StartScriptFinishBattleAfterDemo(); });
    case QuestTalkPhase::AFTER_BATTLE_BATTLE_DEMO2: return StartSecondDemoFinishBattle();
    }
}

// ---- the opening of a war
void BattleScriptRootComponent::ChapterStart() {
    auto whenTold = whileAlive([this] {
        // Raises pId from 0 to 1 and stores it before the effect begins. A game that ends during
        // the effect then resumes with pId != 0, and StartScript goes straight to the effect
        // without telling the story again.
        ++talkInfo->pId;
        keep();
        ChapterStartEffect();
    });
    ScriptManager::PlayChapterStartNotCollection(talkInfo->wId, whenTold, talkInfo->GetJumpLine());
}
// Runs in a fixed order: the effect, the power-up if it is due, the mark that the war has started,
// and the way out. Each wait gets its own whileAlive, because the scene can go away during any of
// them.
void BattleScriptRootComponent::ChapterStartEffect() {
    auto whenShown = whileAlive([this](bool) {
        StartRessaPowerUpAction(whileAlive([this] {
            TerminalPramsManager::SetWarStartedId(talkInfo->wId);
            EndChapterStart();
        }));
    });
    ScriptManager::PlayChapterStartEffect(talkInfo->wId, whenShown);
}
void BattleScriptRootComponent::ChapterStartQuest() {
    auto whenTold = whileAlive([this] {
        ++talkInfo->pId;
        keep();
        auto war = QuestTree::Instance().mfGetWarEntityByWarID(talkInfo->wId);
        if (war && war->HasFlag(WarEntity::Flag::DISP_FIRST_QUEST)) TerminalPramsManager::IsPhaseClear = true;
        ChapterStartEffectQuest();
    });
    ScriptManager::PlayChapterStartQuestNotCollection(talkInfo->wId, talkInfo->qId, whenTold, talkInfo->GetJumpLine());
}
void BattleScriptRootComponent::ChapterStartEffectQuest() {
    ScriptManager::PlayChapterStartEffect(talkInfo->wId, whileAlive([this](bool) { EndChapterStart(); }));
}
void BattleScriptRootComponent::EndChapterStart() {
    ScriptManager::DeleteTalkResumeInfo();
    // An opening that was pushed on top of another scene returns to that one. Only an opening that
    // stands alone has to bring up the hub and set its flag.
    if (MeridelSceneManager::IsStackScene()) {
        MeridelSceneManager::popSceneRefresh(MeridelSceneManager::FadeType::WHITE);
        return;
    }
    TerminalPramsManager::IsAutoResume = true;
    MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, MeridelSceneManager::FadeType::WHITE);
}
// `end` is called in any case: at once if nothing is due, otherwise after the window has closed
// and the server has answered. The answer isn't looked at. The request reports the same flag that
// isDue tests. `end` and `flag` are captured by value, since the callbacks outlive this call.
void BattleScriptRootComponent::StartRessaPowerUpAction(Callback end) {
    auto flag = TutorialFlag::Id::TUTORIAL_LABEL_RESSA_CHANGE;
    auto ui = CommonUI::Instance();
    bool isDue =
        TerminalPramsManager::WarId == ConstantMaster::getValue("RESSA_CHANGE_WAR_ID") && !TutorialFlag::Get(flag);
    if (!isDue || !ui) return end();
    ui->OpenPowerUp([end, flag](bool) {
        NetworkManager::getRequest<TutorialSetRequest>([end](const std::string&) {
            end();
        })->beginRequest(int32_t(flag));
    });
}

// ---- before the battle
void BattleScriptRootComponent::StartQuestStart() {
    if (!clsQuestCheck::Instance().isPlayQuestStartAction()) return ProceedToNextTalkPhase();
    auto ui = CommonUI::Instance();
    // If the screen is already covered in black, the mask is set with duration 0 and the action
    // starts at once. Otherwise the action waits for the fade, so that the change isn't seen.
    bool isBlack = ui && ui->maskFadGetFadeoutKind() == MaskFade::Kind::BLACK;
    if (isBlack) {
        ui->maskFadeout(MaskFade::Kind::BLACK, 0);
        StartBattleQuestStart();
    } else {
        cover(MaskFade::Kind::BLACK, MeridelSceneManager::DEFAULT_FADE_TIME,
              whileAlive([this] { StartBattleQuestStart(); }));
    }
}
void BattleScriptRootComponent::StartBattleQuestStart() {
    clsQuestCheck::Instance().PlayQuestStartAction(whileAlive([this] { ProceedToNextTalkPhase(); }));
}
void BattleScriptRootComponent::StartScriptBefeoreBattleDemo() {
    auto& talk = *talkInfo;
    // Other quests go on to the next phase when the story is told. The last quest of a war leaves
    // this walk: it asks for the scenario's result, and EndRequestBattleScenario sets the phase to
    // AFTER_BATTLE_BEFORE_DEMO, so the steps between are passed over.
    if (!WarMaster::IsLastQuest(talk.wId, talk.qId)) {
        ScriptManager::PlayBattleStart(talk.wId, talk.qId, talk.pId, thenProceed(), false, {}, talk.GetJumpLine(),
                                       talk.talkType == TalkType::NOTMEETS_COND);
        return;
    }
    cover(MaskFade::Kind::WHITE, MeridelSceneManager::DEFAULT_FADE_TIME,
          whileAlive([this] { // the festival ends without a battle
              ScriptManager::PlayBattleStartWhite(talkInfo->wId, talkInfo->qId, talkInfo->pId, whileAlive([this](bool) {
                                                      RequestBattleSecnarioForNoneBattleQuest();
                                                  }),
                                                  false, {}, talkInfo->GetJumpLine());
          }));
}
void BattleScriptRootComponent::StartDemoBeforeBattle() {
    ScriptManager::LoadBattleStartGameDemo(
        talkInfo->qId, talkInfo->pId, false, whileAlive([this](const std::string& demoInfo) {
            // An empty string means that there is no demo, and the walk goes on at once. With a
            // demo, it goes on in beginResume.
            demoInfo.empty() ? ProceedToNextTalkPhase() : startDemo(demoInfo, true, false);
        }));
}
void BattleScriptRootComponent::StartScriptBeforeBattleAfterDemo() {
    ScriptManager::PlayBattleStart2(talkInfo->wId, talkInfo->qId, talkInfo->pId, thenProceed(), false, {},
                                    talkInfo->GetJumpLine());
}
void BattleScriptRootComponent::EndBeforeBattleScript() {
    auto& setup = talkInfo->bSetupInfo;
    // Only in this case does the stored record outlast the function. EndRequestBattleSetup deletes
    // it once the reply is positive, so a game that ends during the request can still resume here.
    bool isBattleNext = talkInfo->talkType == TalkType::BATTLE_BEFORE && setup && !setup->isScriptBeforePartySelect;
    if (!isBattleNext) ScriptManager::DeleteTalkResumeInfo(); // else it lasts until the battle is asked for
    switch (talkInfo->talkType) {
    case TalkType::BATTLE_BEFORE:
        // There are three ways out of a story before a battle: without a setup back to the hub,
        // with the party still to be chosen to the Follower scene, and otherwise straight to the
        // battle request.
        if (!setup) {
            TerminalPramsManager::IsAutoResume = true;
            MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal,
                                                        MeridelSceneManager::FadeType::BLACK);
        } else if (setup->isScriptBeforePartySelect) {
            // Handed over with the setup for the scenes in between. RequestBattleSetup reads the
            // index again when the battle is requested and overwrites this one.
            setup->selectedBranchIdx = ScriptManager::GetSelectBranchIndex();
            MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Follower, MeridelSceneManager::FadeType::BLACK,
                                                        setup);
        } else {
            GoForBattle(setup);
        }
        break;
    case TalkType::NOBATTLE_QUEST: RequestBattleSecnarioForNoneBattleQuest(); break;
    case TalkType::NOTMEETS_COND:
        SaveNotMeets();
        // Jumps to the end of the walk, past all the steps after a battle. ProcessBattleScripts
        // stores the record once more, and TransitionTerminal deletes it right after.
        talkInfo->talkPhase = QuestTalkPhase::GO_TO_TERMINAL;
        ProcessBattleScripts(talkInfo->talkPhase);
        break;
    default: break;
    }
}
void BattleScriptRootComponent::SaveNotMeets() {
    auto phase = table<QuestPhaseMaster>().getEntityFromId(talkInfo->qId, talkInfo->pId);
    if (!phase) return;
    // A badEndId other than 0 names the mark, so phases with the same id share it: badEndId 7 is
    // stored as "notMeets7". With 0 or no id, the script's name takes its place and the mark
    // belongs to that script.
    auto badEnd = phase->getScriptIntParam("badEndId", 0);
    auto name =
        badEnd ? std::to_string(badEnd) : ScriptManager::GetScriptName_NotMeetsCond(phase->questId, phase->phase);
    auto& preferences = Preferences::plain();
    preferences.setInt("notMeets" + name, 1);
    preferences.save();
}

// ---- a short scene plays on top of this one
void BattleScriptRootComponent::startDemo(const std::string& demoInfo, bool battleBefore, bool isBefore) {
    if (TerminalPramsManager::IsScriptDisp) { // the hub's map lies above this scene, which comes back first
        // The flags have to be cleared before the scene is entered anew. The phase hasn't moved,
        // so the new walk reaches the same demo step, finds IsScriptDisp false and pushes the
        // demo. With the flag still set, it would turn round here again.
        TerminalPramsManager::IsScriptDisp = TerminalPramsManager::IsPlayScriptWithMap = false;
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::BattleScript, MeridelSceneManager::FadeType::BLACK,
                                                    talkInfo);
        return;
    }
    setLoadMode(ConnectMark::Mode::LOAD);
    auto setup = talkInfo->bSetupInfo;
    // A setup made here is passed to the demo only and isn't put into talkInfo, so later steps
    // still see a record without a setup. An existing one is used as it is and keeps its own
    // questId.
    if (!setup) {
        setup = make<BattleSetupInfo>();
        setup->questId = talkInfo->qId;
        setup->questPhase = talkInfo->pId;
    }
    setup->demoInfo = demoInfo;
    // The two flags tell the three demos apart: (true, false) before the battle, (false, true) for
    // the first one after it, and (false, false) for the second.
    setup->battleBefore = battleBefore;
    setup->isBefore = isBefore;
    MeridelSceneManager::pushScene(SceneList::Type::BattleDemoScene, MeridelSceneManager::FadeType::BLACK, setup);
}

// ---- instead of a battle
void BattleScriptRootComponent::RequestBattleSecnarioForNoneBattleQuest() {
    // Coming from EndBeforeBattleScript, the record is already deleted. Coming from the last
    // quest's story in StartScriptBefeoreBattleDemo, it is still there.
    ScriptManager::DeleteTalkResumeInfo();
    NetworkManager::getRequest<BattleScenarioRequest>(whileAlive([this](const std::string& result) {
        EndRequestBattleScenario(result);
    }))->beginRequest(talkInfo->qId, talkInfo->pId, chosenRoute());
}
void BattleScriptRootComponent::EndRequestBattleScenario(const std::string& result) {
    if (result == "ng") { // the quest stands as before: the player can begin it anew
        ScriptManager::ClearSelectRouteArray();
        return TransitionTerminal();
    }
    // The quest counts as finished from here on, so the new phase is stored before the reply is
    // worked through. A game that ends now resumes with the closing story and doesn't send the
    // scenario again.
    talkInfo->talkPhase = QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO;
    keep();
    ScriptManager::ClearSelectRouteArray();
    TerminalPramsManager::ReceiveQuestEndReply(result, true);
    ProcessBattleScripts(talkInfo->talkPhase);
}
void BattleScriptRootComponent::StartScriptNoBattleAfter() {
    auto& talk = *talkInfo;
    // Both endings lead to the hub, but the festival's last quest ends in white and shows the
    // staff roll in between.
    if (setEndRoll) {
        auto whenTold = whileAlive([this](bool) { PlayStaffRoll(whileAlive([this] { TransitionTerminal(); })); });
        ScriptManager::PlayBattleEndWhite(talk.qId, talk.pId, talk.winResult(), whenTold, false, talk.GetJumpLine());
    } else {
        ScriptManager::PlayBattleEnd(talk.qId, talk.pId, talk.winResult(),
                                     whileAlive([this](bool) { TransitionTerminal(); }), false, talk.GetJumpLine());
    }
}

// ---- after the battle
// What the player hasn't reached yet can lead to another quest's story.
void BattleScriptRootComponent::ChkCondHavingBranchQuest() {
    auto& setup = talkInfo->bSetupInfo;
    // Prefers the quest the battle was set up from, since qId may already name a branch.
    auto questId = setup && setup->originQuestId > 0 ? setup->originQuestId : talkInfo->qId;
    auto phase = table<QuestPhaseMaster>().getEntityFromId(questId, talkInfo->pId);
    if (!phase) return;
    auto conditions = phase->GetCondHavingIds(), others = phase->GetNotHavingQuests();
    // The lists are paired by index, and entries without a partner are ignored. With conditions 1,
    // 2, 2 and quests 201, 202, 203, where only 1 is open, the first pair is skipped, the second
    // sets qId to 202, and the third is never looked at. If all pairs are open, qId stays.
    for (size_t i = 0; i < std::min(conditions.size(), others.size()); ++i) {
        if (table<CommonReleaseMaster>().IsOpen(conditions[i])) continue;
        talkInfo->qId = others[i];
        return;
    }
}
void BattleScriptRootComponent::LoadPlayScenarioWithMap(Callback then) {
    auto detail = table<QuestPhaseDetailMaster>().getEntityFromId(talkInfo->qId, talkInfo->pId);
    bool isOverMap = detail && detail->HasFlag(int64_t(QuestEntity::Flag::PLAY_SCENARIO_WITH_MAPSCREEN));
    // Nothing has to be loaded when the hub is already the current scene, as it can be when the
    // second story follows the first over the map. `then` runs directly in that case.
    if (!isOverMap || MeridelSceneManager::checkNowScene(SceneList::Type::Terminal)) return then();
    TerminalPramsManager::DispState = TerminalPramsManager::eDispState::Map;
    // Set before the transition, so that the hub finds them when it comes up. IsScriptDisp is also
    // read here later: it selects how the stories are started, how startDemo proceeds and which
    // way TransitionTerminal takes.
    TerminalPramsManager::IsAutoResume = TerminalPramsManager::IsDispOnly = TerminalPramsManager::IsScriptDisp =
        TerminalPramsManager::IsPlayScriptWithMap = true;
    MeridelSceneManager::transitionScene(SceneList::Type::Terminal,
                                         whileAlive(std::move(then))); // this scene waits below
}
void BattleScriptRootComponent::StartScriptFinishBattle() {
    auto& talk = *talkInfo;
    // A lost battle leaves the walk without moving the phase, so talkPhase stays at
    // AFTER_BATTLE_BEFORE_DEMO.
    if (talk.isLose()) {
        ScriptManager::DeleteTalkResumeInfo();
        // beginStartUp may have muted the music until a certain line is reached. No story is
        // played here, so that line never comes.
        BgmManager::SetMute(false);
        TerminalPramsManager::IsAutoResume = true;
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK);
        return;
    }
    auto whenTold = whileAlive([this](bool isExit) { StartScriptFinishBattleEnd2(isExit); });
    if (TerminalPramsManager::IsScriptDisp)
        ScriptManager::PlayBattleEnd2(talk.qId, talk.pId, talk.winResult(), ScriptManager::StartMode::THROUGH_BLACK,
                                      whenTold, false, talk.GetJumpLine(), TerminalPramsManager::IsPlayScriptWithMap);
    else
        ScriptManager::PlayBattleEnd2(talk.qId, talk.pId, talk.winResult(), whenTold, false, talk.GetJumpLine());
}
void BattleScriptRootComponent::StartScriptFinishBattleEnd2(bool isExit) { ScriptFinishBattleAfterDemoEnd(isExit); }
// Both stories after a battle end here. A chosen route is reported first, and the walk waits for
// the reply, whatever it says.
void BattleScriptRootComponent::ScriptFinishBattleAfterDemoEnd(bool) {
    auto route = ScriptManager::GetSelectRouteArray();
    if (!route) return ProceedToNextTalkPhase();
    NetworkManager::getRequest<BattleRouteSelectRequest>(whileAlive([this](const std::string&) {
        // Cleared before going on. Otherwise the end of the next story would find the same route
        // and report it a second time.
        ScriptManager::ClearSelectRouteArray();
        ProceedToNextTalkPhase();
    }))->beginRequest(talkInfo->qId, talkInfo->pId, route);
}
void BattleScriptRootComponent::StartDemoFinishBattle() {
    if (talkInfo->qId < 1) {
        // Without a quest, the phase moves twice, here and in ProceedToNextTalkPhase, so the step
        // after this demo is passed over too.
        talkInfo->ProceedQuestTalkPhase();
        return ProceedToNextTalkPhase();
    }
    ScriptManager::LoadBattleEndGameDemo(
        talkInfo->qId, talkInfo->pId, true, whileAlive([this](const std::string& demoInfo) {
            demoInfo.empty() ? ProceedToNextTalkPhase() : startDemo(demoInfo, false, true);
        }));
}
void BattleScriptRootComponent::StartScriptFinishBattleAfterDemo() {
    auto& talk = *talkInfo;
    auto whenTold = whileAlive([this](bool isExit) { ScriptFinishBattleAfterDemoEnd(isExit); });
    if (setEndRoll)
        ScriptManager::PlayBattleEndWhite(talk.qId, talk.pId, talk.winResult(), whenTold, false, talk.GetJumpLine());
    else if (TerminalPramsManager::IsScriptDisp)
        ScriptManager::PlayBattleEnd(talk.qId, talk.pId, talk.winResult(), ScriptManager::StartMode::THROUGH_BLACK,
                                     whenTold, false, talk.GetJumpLine(), TerminalPramsManager::IsPlayScriptWithMap);
    else
        ScriptManager::PlayBattleEnd(talk.qId, talk.pId, talk.winResult(), whenTold, false, talk.GetJumpLine());
}
void BattleScriptRootComponent::StartSecondDemoFinishBattle() {
    // The same loader serves both closing demos: StartDemoFinishBattle passes true for the first,
    // and false here asks for the second.
    ScriptManager::LoadBattleEndGameDemo(talkInfo->qId, talkInfo->pId, false,
                                         whileAlive([this](const std::string& demoInfo) {
                                             if (!demoInfo.empty())
                                                 startDemo(demoInfo, false, false);
                                             else if (setEndRoll)
                                                 PlayStaffRoll(whileAlive([this] { ProceedToNextTalkPhase(); }));
                                             else
                                                 ProceedToNextTalkPhase();
                                         }));
}
void BattleScriptRootComponent::PlayStaffRoll(Callback then) {
    EndrolRootComponent::Play(gameObject(), std::move(then));
}

// ---- into the battle
void BattleScriptRootComponent::GoForBattle(const Ref<BattleSetupInfo>& setup) {
    // The completion is a static function and not bound to a scene, so the reply can be handled
    // even if the scene that asked is gone.
    RequestBattleSetup(setup, EndRequestBattleSetup);
}
// A caller with its own completion takes over what EndRequestBattleSetup does: resetting the load
// mode on failure, and deleting the stored record and the route on success.
void BattleScriptRootComponent::RequestBattleSetup(const Ref<BattleSetupInfo>& setup, Completion completion) {
    setLoadMode(ConnectMark::Mode::LOAD_TIP);
    auto enemySelect = ScriptManager::GetSelectBranchIndex();
    setup->selectedBranchIdx = enemySelect;
    NetworkManager::getRequest<BattleSetupRequest>(std::move(completion))
        ->beginRequest(setup->questId, setup->questPhase, setup->deckId, setup->followerId, setup->followerClassId,
                       setup->itemId, enemySelect, setup->TargetQuestBranchIdx(), setup->userEquipId,
                       setup->followerType, chosenRoute(), setup->followrRandomLimitCount,
                       setup->choiceRandomLimitCounts.value_or(""));
}
void BattleScriptRootComponent::EndRequestBattleSetup(const std::string& result) {
    if (result == "ng") {
        // Undoes the LOAD_TIP mode that RequestBattleSetup set.
        setLoadMode(ConnectMark::Mode::DEFAULT);
        MissionNotifyManager::Instance().CancelPause(); // no quest will end that held the banners back
        // Ends the retry state, which would otherwise still steer the next StartBattle into its
        // retry branch.
        if (auto assets = ServantAssetLoadManager::Instance()) assets->EndRetryTransition();
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK);
        return;
    }
    // The battle's ids are stored before the story's record is deleted, so a game that ends in
    // between still has something to resume from. Without a battle row, nothing is stored.
    if (auto battle = table<BattleMaster>().getSingleEntity())
        BattleData::setResumeBattleId(battle->id, battle->questId, battle->questPhase);
    ScriptManager::DeleteTalkResumeInfo();
    ScriptManager::ClearSelectRouteArray();
    StartBattle();
}
bool BattleScriptRootComponent::StartBattle() {
    auto assets = ServantAssetLoadManager::Instance();
    if (!assets || !assets->IsRetryTransition()) {
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Battle, MeridelSceneManager::FadeType::BLACK);
        return true;
    }
    // A retry uses the plain transition below instead of the refreshing one, so the scenes in
    // which the party was chosen are unloaded by hand. Either of them may not be loaded.
    for (auto chosenIn : {SceneList::Type::Follower, SceneList::Type::PartyOrganization}) {
        if (auto scene = Scenes::find(SceneList::getSceneName(chosenIn))) Scenes::unload(*scene);
    }
    MeridelSceneManager::transitionScene(SceneList::Type::Battle, MeridelSceneManager::FadeType::BLACK);
    return true;
}

// ---- back to the hub
void BattleScriptRootComponent::TransitionTerminal() {
    TerminalPramsManager::IsAutoResume = true;
    TerminalPramsManager::IsPlayScriptWithMap = false;
    ScriptManager::DeleteTalkResumeInfo();
    if (!TerminalPramsManager::IsScriptDisp) return TransitionTerminalSub();
    // The story was told over the map. Both scenes go, and the hub begins anew.
    MeridelSceneManager::UnloadScene<BattleScriptRootComponent>();
    // The callback runs after this scene has been told to unload, so it holds its own reference to
    // the record and calls a static function instead of using `this`. The lines below touch no
    // members either.
    MeridelSceneManager::UnloadSceneAsync<TerminalSceneComponent>([talk = talkInfo] { returnToHub(*talk); });
    if (clsQuestCheck::Instance().CheckQuestPlayableNow(BalanceConfig::EventBoardGameNextBoardQuestId)) {
        TerminalPramsManager::IsPlayEventBoardGameArrivalEffectAuto = true;
        MissionNotifyManager::Instance().StartPause();
    }
}
void BattleScriptRootComponent::TransitionTerminalSub() { returnToHub(*talkInfo); }
void BattleScriptRootComponent::returnToHub(const TalkScriptInfo& talk) {
    bool isUnseen = table<QuestPhaseMaster>().IsInvisibleConnectAndLoad(talk.qId, talk.pId);
    if (isUnseen) TerminalPramsManager::IsInvisibleConnectAndLoad(true);
    auto fade = isUnseen ? MeridelSceneManager::FadeType::WHITE : MeridelSceneManager::FadeType::BLACK;
    // A quest without a battle returns to a hub that is still loaded. In the other cases the hub
    // is built anew.
    if (talk.talkType == TalkType::NOBATTLE_QUEST && MeridelSceneManager::checkLoadedScene(SceneList::Type::Terminal))
        MeridelSceneManager::changeScene(SceneList::Type::Terminal, fade);
    else
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, fade);
    // Reset on both ways back, or the next quest's stories would be played as if the map lay above
    // them.
    TerminalPramsManager::IsScriptDisp = false;
}
}
