/*
 * Takes the player from the title into the game as a chain of tasks: signIn, then the waiting
 * marks, then resumeOrEnterHub. The latter first sends reports kept from the last run, since their
 * replies decide what is still unfinished, and then takes the first that applies: a saved battle,
 * a saved story, the story of a quest just reported, a reserved battle, or the hub. The tasks
 * return no value, so signIn and hearOfToldQuest hand their results over through shared pointers.
 * An exception on the way ends in `refused`, just as a failed sign-in does.
 */
#include "game/boot/way_in.h"
#include "engine/core/log.h"
#include "game/battle/battle_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/boot/rested_finger.h"
#include "game/cards/waiting_marks.h"
#include "game/common/settings.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/reply.h"
#include "game/net/requests/battle_command_spell_request.h"
#include "game/net/requests/battle_result_request.h"
#include "game/net/requests/battle_resume_request.h"
#include "game/net/requests/battle_scenario_request.h"
#include "game/net/requests/battle_use_continue_request.h"
#include "game/net/requests/top_home_request.h"
#include "game/net/requests/top_login_request.h"
#include "game/net/requests/top_signup_request.h"
#include "game/net/wire/reply.h"
#include "game/publisher/accounting_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/story/script_manager.h"
#include "game/story/talk_script_info.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/triple_button_dlg_component.h"
#include "game/ui/list/list_view_sort.h"

namespace game {
using Clicked = TripleButtonDlgComponent::ResultClicked;
static constexpr int32_t Retreat = 3; // how a battle ended

// During the tutorial the player gets no choice: battles and stories resume without a question,
// and the sign-in leaves out TopHomeRequest.
static bool isInTutorial() { return !TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END); }

// Sends what `begin` begins: a report that was kept, or one with much to say.
template<class Request, class Begin> static Answer<Reply> sent(Begin begin) {
    return answer<Reply>([&](auto tell) { begin(*NetworkManager::getRequest<Request>(tell)); });
}

static void enterHub() {
    // Whoever reaches the hub has no continue left to repeat, so the flag is cleared for good.
    BattleData::setContinueBattleFlg(0, true);
    bool isForDevelopers = settings::flag("debug.startsAtDesk");
    MeridelSceneManager::transitionScene(isForDevelopers ? SceneList::Type::DebugTest : SceneList::Type::Terminal);
}

// A continue that was being paid for when the game ended: the server carries it out once.
static Task repeatContinue() {
    // Kind 1 is sent as BattleUseContinueRequest, 2 and 3 as a command spell: 2 takes the spell
    // from the constants, 3 the one saved with the battle, and needs both ids to be above 0. For
    // other values nothing is sent, and the empty reply ends the task below.
    auto kind = BattleData::getContinueBattleFlg();
    auto battle = BattleData::getResumeBattleId();
    auto turns = BattleData::getWaveClearTurn();
    // A stored 0 is sent as 1. After success the next number is saved: a stored 2 is sent as 2 and
    // then becomes 3.
    auto count = std::max(BattleData::loadContinueCount(), 1);
    auto spell =
        kind == 2 ? ConstantMaster::getValue("GAME_OVER_COMMAND_SPELL_ID") : BattleData::getCommandSpellIdBattle();
    Reply reply;
    if (kind == 1)
        reply = co_await replyTo<BattleUseContinueRequest>(battle, turns, count);
    else if (kind == 2 || (kind == 3 && battle > 0 && spell > 0))
        reply = co_await replyTo<BattleCommandSpellRequest>(battle, spell, turns, count, true);
    // Flag and count stay untouched without a confirmation, so resuming this battle again sends
    // the same continue with the same count.
    if (reply.text() != RequestBase::Done) co_return;
    BattleData::setCommandSpellIdBattle(0, false);
    BattleData::setContinueBattleFlg(0, true);
    BattleData::saveContinueCount(count + 1);
}

// A battleId of -1 means that a battle is reserved but its id isn't known here. The server's reply
// then brings the battle, and its ids are taken from the table.
static Task resumeBattle(int64_t battleId) {
    auto ui = CommonUI::Instance();
    AccountingManager::SetEnableStore(true);
    if (ui) ui->SetLoadMode(ConnectMark::Mode::LOAD_TIP);
    auto reply = co_await replyTo<BattleResumeRequest>(
        battleId, BattleData::getSavedQuestId(), BattleData::getSavedQuestPhase(), BattleData::getWaveClearTurn());
    auto battle = table<BattleMaster>().getSingleEntity();
    if (reply && battleId < 0 && battle) // nothing of it is saved before its first turn ends
        BattleData::setResumeBattleId(battle->id, battle->questId, battle->questPhase);
    BattleData::setReserveResumeBattle(false, 0, 0);
    // Without a reply or a saved battle there is nothing to show, so the loading display goes back
    // to normal and the player lands in the hub.
    if (!reply || !BattleData::isSaved()) {
        if (ui) ui->SetLoadMode(ConnectMark::Mode::DEFAULT);
        co_return enterHub();
    }
    // Settled before the scene changes, so that the battle starts with the final continue flag and
    // count.
    if (BattleData::getContinueBattleFlg() > 0) co_await repeatContinue();
    MeridelSceneManager::transitionScene(SceneList::Type::Battle);
}

// What the quest took, which doesn't come back: "AP、藏寶圖×2". Empty when it was free.
static std::string paidFor(int32_t questId) {
    using Consume = QuestEntity::ConsumeType;
    auto quest = table<QuestMaster>().getEntityFromId(questId);
    if (!quest) return "";
    std::string paid;
    auto add = [&paid](const std::string& thing) { paid += (paid.empty() ? "" : "、") + thing; };
    auto kind = Consume(quest->GetConsumeType());
    // AP_AND_ITEM counts as AP here; its items are added further down, where they are listed for
    // each kind of quest.
    bool isAct = kind == Consume::AP || kind == Consume::AP_AND_ITEM;
    // A cost of 0 isn't named: a quest with 0 AP and two maps gives "藏寶圖×2" alone.
    if ((isAct || kind == Consume::RP) && quest->getActConsume(0) > 0)
        add(text(isAct ? "CONSUME_TYPE_AP" : "CONSUME_TYPE_RP"));
    auto things = quest->getItemConsumeEntity();
    // The list ends at the first index that isn't available. An item that its table doesn't know
    // is left out, and the loop goes on.
    for (int32_t i = 0; things && things->IsAvailableAt(i); ++i) {
        if (auto item = table<ItemMaster>().getEntityFromId(things->itemIds[i]))
            add(item->name + "×" + LocalizationManager::GetNumberFormat(things->nums[i]));
    }
    return paid;
}
static std::string resumeQuestion() {
    auto paid = paidFor(BattleData::getSavedQuestId());
    auto question = text("BATTLERESUME_CONFIRM_MESSAGE");
    return paid.empty() ? question : question + LocalizationManager::Format("BATTLERESUME_CONFIRM_PAID", paid);
}

// The report reads the battle id, the turns and the flags from the save, so the save may only be
// deleted afterwards. It is deleted whatever the reply was.
static Task giveBattleUp() {
    co_await sent<BattleResultRequest>([](auto& request) {
        auto none = List<int32_t>::empty();
        request.beginRequest(BattleData::getResumeBattleId(), Retreat, 0, "", "", {}, none, {}, {}, 0,
                             BattleData::getWaveClearTurn(), 0, {}, {}, {},
                             BattleData::GetSavedServantCommonFlagDict());
    });
    BattleData::deleteSaveData();
    enterHub();
}

// A story over the map goes on where it was told: the hub opens the war's map and takes it from there.
static void resumeOverMap(const Ref<TalkScriptInfo>& talk) {
    using Hub = TerminalPramsManager;
    // These are static fields through which the hub learns where to go on, so all of them are set
    // before the scene changes.
    Hub::TalkScriptInfo = talk;
    Hub::QuestMessageScriptQuestId = talk->qId;
    Hub::QuestMessageScriptQuestPhase = talk->pId;
    Hub::WarId = talk->wId;
    Hub::DispState = Hub::eDispState::Map;
    Hub::IsAutoResume = true;
    enterHub();
}
static Task resumeTalk(Ref<TalkScriptInfo> talk) {
    auto ui = CommonUI::Instance();
    // Stays false when nobody is asked, so in the tutorial the story starts over from its
    // beginning.
    bool isGoingOn = false;
    if (ui && !isInTutorial()) {
        auto clicked = co_await answer<Clicked>([&](auto tell) {
            ui->OpenTripleButtonDlg("", text("TALKRESUME_CONFIRM_MESSAGE"), text("TALKRESUME_CONFIRM_CANCEL"),
                                    text("TALKRESUME_CONFIRM_RESTART"), text("TALKRESUME_CONFIRM_LINE"), tell);
            RestedFinger::await();
        });
        ui->CloseTripleButtonDlg();
        // Cancelling drops the saved story, so it isn't offered again. RIGHT goes on at the line
        // he had reached, and any other answer starts the story over.
        if (clicked == Clicked::CANCEL) {
            ScriptManager::DeleteContinueData();
            co_return enterHub();
        }
        isGoingOn = clicked == Clicked::RIGHT;
    }
    talk->SetJump(isGoingOn);
    if (talk->talkType == TalkType::BATTLE_BEFORE_WITH_MAP || talk->talkType == TalkType::NOBATTLE_QUEST_WITH_MAP)
        resumeOverMap(talk);
    else
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::BattleScript, MeridelSceneManager::FadeType::WHITE,
                                                    talk);
}

// A quest was over, and nobody heard what it has brought. The player goes on there.
static Task hearOfToldQuest(std::shared_ptr<Ref<TalkScriptInfo>> told) {
    // Read from the report while it is being sent, as the reply is only used to tell whether the
    // quest's end was accepted. `told` stays empty unless the reply, the quest and its reward data
    // are all there.
    int32_t questId = 0, phase = 0;
    auto reply = co_await sent<BattleScenarioRequest>([&](auto& report) {
        report.repeat();
        questId = report.questId(), phase = report.questPhase();
    });
    auto quest = table<QuestMaster>().getEntityFromId(questId);
    if (!reply || !quest || !TerminalPramsManager::ReceiveQuestEndReply(reply.text(), true)) co_return;
    *told = make<TalkScriptInfo>(quest->GetWarId(), questId, phase, TalkType::NOBATTLE_QUEST,
                                 QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO, 1, WinResult::Normal);
}
static Task hearOfBattle() {
    bool isWon = false;
    auto reply = co_await sent<BattleResultRequest>([&](auto& report) {
        report.repeat();
        isWon = report.isWon();
    });
    if (!reply) co_return; // it goes on where it was saved
    TerminalPramsManager::ReceiveQuestEndReply(reply.text(), isWon);
    // With the save gone, resumeOrEnterHub finds no battle id and doesn't offer a battle whose
    // result the server already has.
    BattleData::deleteSaveData();
}

static Task resumeOrEnterHub() {
    TerminalPramsManager::ForgetBrokenOff();
    auto ui = CommonUI::Instance();
    auto told = std::make_shared<Ref<TalkScriptInfo>>();
    if (BattleScenarioRequest::isKept()) co_await hearOfToldQuest(told);
    if (BattleResultRequest::isKept()) co_await hearOfBattle();
    if (auto battle = BattleData::getResumeBattleId(); battle > 0) {
        // Remains true without a UI or in the tutorial, so the battle is resumed unasked; only a
        // player who declines gives it up.
        bool isResumed = true;
        if (ui && !isInTutorial()) {
            isResumed = co_await answer<bool>([&](auto tell) {
                ui->OpenConfirmDialog("", resumeQuestion(), text("BATTLERESUME_CONFIRM_DECIDE"),
                                      text("BATTLERESUME_CONFIRM_CANCEL"), tell);
                RestedFinger::await();
            });
            ui->CloseConfirmDialog();
        }
        if (isResumed)
            co_await resumeBattle(battle);
        else
            co_await giveBattleUp();
        co_return;
    }
    // A saved story goes before `told`: where the player stopped reading counts more than the
    // quest that was just reported.
    auto talk = ScriptManager::GetTalkResumeInfo();
    if (talk && talk->IsRestorable())
        co_await resumeTalk(talk);
    else if (*told)
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::BattleScript, MeridelSceneManager::FadeType::WHITE,
                                                    *told);
    else if (BattleData::isReserveResumeBattle())
        co_await resumeBattle(-1);
    else
        enterHub();
}

// `isIn` starts as false and is set only at the end, so each early return here counts as a
// refusal.
static Task signIn(std::shared_ptr<bool> isIn) {
    co_await until([] { return !NetworkManager::CommunicationIsBusy(); }); // the game server gets to know the account
    if (!DataManager::isLogin) co_return;                                  // and didn't take it
    auto reply = co_await replyTo<TopLoginRequest>();
    // An account unknown to the game server is signed up and logged in once more. A second
    // DoSignup ends the attempt, so this can't go round in circles.
    if (reply.text() == wire::fail::DoSignup) {
        if (!co_await replyTo<TopSignupRequest>()) co_return;
        reply = co_await replyTo<TopLoginRequest>();
        if (reply.text() == wire::fail::DoSignup) co_return;
        ListViewSort::FirstLoginSave();
    }
    // Replaces the login's reply, so outside the tutorial the home request has to succeed as well.
    if (reply && !isInTutorial()) reply = co_await replyTo<TopHomeRequest>();
    *isIn = bool(reply);
}

Task enterGame(std::function<void()> refused) {
    auto isIn = std::make_shared<bool>(false);
    try {
        co_await signIn(isIn);
        if (*isIn) {
            WaitingMarks::sendLeftOver();
            co_await resumeOrEnterHub();
        }
    } catch (const std::exception& failure) {
        log::error(std::string("on the way into the game: ") + failure.what());
        *isIn = false;
    }
    // Outside the try block, so it runs at most once, and an exception from `refused` itself isn't
    // caught here.
    if (!*isIn) refused();
}
}
