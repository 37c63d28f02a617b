/*
 * Carries out the steps of the offer to continue after a defeat. The panel's state machine calls
 * the methods, and they report back through tell with events such as END_OPEN, OK or CONNECT_NG.
 * Both ways of paying run through pay, which marks the payment on the device, raises the party and
 * sends the request; replied then clears the mark or asks for another try. The outcome goes to the
 * battle through answer, not tell. Initialize must run before StartContinue.
 */
#include "game/stage/panels/battle_performance_continue.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/graph.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/format_text.h"
#include "game/effect/send_event_to_fsm.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/battle_command_spell_request.h"
#include "game/net/requests/battle_use_continue_request.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_voices.h"
#include "game/stage/windows/battle_view_itemlist_component.h"
#include "game/stage/windows/battle_window_component.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(BattlePerformanceContinue, window, useCheckWindow, bg, giveUpWindow, commandspellObject, stoneObject,
       nostoneObject, checkGiveUpLabel, usecheckLabel, checkUseCommandSpell, commandspell_now, stone_now, stoneBtnLabel,
       commandSpellSprite, checkUseGem, gem_now, checkUseBuyGem, itemWindow, itemColumnCount, waysOut)
CALLABLE(BattlePerformanceContinue, checkSpell, openSpell, closeSpell, connectSpell, procSpell, endSpell, procNGSpell,
         checkStone, openStone, closeStone, connectStone, procNGStone, openNoStone, closeNoStone, openStoneShop,
         procNGNoStone, openUseCheck, closeUseCheck, OpenGiveUp, CloseGiveUp, procOK, procNG, openReTry)

enum class Underway : int32_t { NOTHING, CRYSTAL, SPELLS }; // what the device remembers
// Needed for one continue; with fewer, checkSpell answers "NG".
static constexpr int32_t SPELLS_NEEDED = 3;
static constexpr float WINDOW_TIME = 0.2f;

void BattlePerformanceContinue::Initialize(BattlePerformance& inperf) {
    perf = &inperf;
    window->setInitData(BattleWindowComponent::ACTIONTYPE::POPUP, WINDOW_TIME, false);
    window->setClose();
    useCheckWindow->setInitData(BattleWindowComponent::ACTIONTYPE::POPUP, WINDOW_TIME, false);
    useCheckWindow->setClose();
    // The contents share one window, so all start hidden and open shows the one that is wanted.
    for (auto part : {&giveUpWindow, &commandspellObject, &stoneObject, &nostoneObject, &bg}) (*part)->isActive(false);
    checkUseCommandSpell->text(text("BATTLE_CONTINUE_CHECK_SPELL"));
    checkUseGem->text(text("BATTLE_CONTINUE_CHECK_STONE"));
    checkUseBuyGem->text(text("BATTLE_CONTINUE_NO_STONE"));
}
void BattlePerformanceContinue::tell(const char* event) { get<StateMachine>()->send(event); }
void BattlePerformanceContinue::StartContinue(bool isProgress) {
    // Kept until a payment, when it is handed to procPlayerContinue.
    this->isProgress = isProgress;
    gameObject().isActive(true);
    commandspell_now->text(std::to_string(UserGameMaster::getSelfUserGame()->getCommandSpell()));
    showStones();
    itemWindow->setListDataCustomColumn(perf->data->getDropItems(), {}, itemColumnCount, false);
    bg->isActive(true);
    SoundManager::playSystemSe(SeManager::SystemSeKind::WINDOW_SLIDE);
    // The battle may have been running at another speed; the panel runs at the normal one.
    world().clock.scale = 1;
    // Sent last, when the numbers, the item list and the background are ready for the machine's
    // first step.
    tell("START_CONTINUE");
}
void BattlePerformanceContinue::open(GameObject& content) {
    content.isActive(true);
    // The buttons are laid out again after the content is switched on and before the window opens.
    waysOut->reposition();
    window->Open(whileAlive([this] { tell("END_OPEN"); }));
}
void BattlePerformanceContinue::close(GameObject& content) {
    // The content stays visible while the window closes. Only then is it hidden and END_CLOSE
    // sent, so the next content shouldn't be opened before that event.
    window->Close(whileAlive([this, content = Ptr<GameObject>(&content)] {
        content->isActive(false);
        tell("END_CLOSE");
    }));
}

// ---- command spells
void BattlePerformanceContinue::checkSpell() {
    tell(UserGameMaster::getSelfUserGame()->getCommandSpell() >= SPELLS_NEEDED ? "OK" : "NG");
}
void BattlePerformanceContinue::openSpell() {
    bool hasStones = UserGameMaster::getSelfUserGame()->stone > 0;
    stoneBtnLabel->text(text(hasStones ? "BATTLE_CONTINUE_BUTTON_USESTONE" : "BATTLE_CONTINUE_BUTTON_BUYSTONE"));
    // Where the quest bars command spells the button is disabled, the number is grey, and the
    // button's event becomes END_PROC.
    if (perf->data->areCommandSpellsBarred()) {
        commandSpellSprite->get<UICommonButton>()->isEnabled(false);
        commandspell_now->colour({0.388f, 0.388f, 0.388f, 1});
        commandSpellSprite->get<SendEventToFsm>()->sendEvent = "END_PROC";
    }
    open(*commandspellObject);
}
void BattlePerformanceContinue::closeSpell() { close(*commandspellObject); }
// The party rises before the server has answered. A request that failed is sent again as it was.
template<class Request, class Send> void BattlePerformanceContinue::pay(int32_t underway, Send send) {
    // Marked before anything else happens, so that a payment cut off midway is still known on the
    // device.
    BattleData::setContinueBattleFlg(underway, false);
    // Read before the party rises, so the request carries the count from before this continue.
    int32_t count = perf->data->GetContinueCount();
    perf->data->procPlayerContinue(isProgress);
    auto request =
        NetworkManager::getRequest<Request>(whileAlive([this](const std::string& result) { replied(result); }));
    // After a failure the earlier request is repeated. A new one is sent only if there was no
    // failure or the repeat can't begin.
    if (!continueRetryFlg || !request->beginRetryRequest(false)) send(*request, count);
}
void BattlePerformanceContinue::connectSpell() {
    // The window closes while the request is under way, so END_CLOSE and the server's answer may
    // arrive in either order.
    closeSpell();
    pay<BattleCommandSpellRequest>(int32_t(Underway::SPELLS), [this](auto& request, int32_t count) {
        request.beginRequest(perf->data->battle_ent->id, ConstantMaster::getValue("GAME_OVER_COMMAND_SPELL_ID"),
                             perf->data->waveClearNeedTurn, count, true);
    });
}
// What the server hasn't taken is sent again with the next offer, or when the game starts.
void BattlePerformanceContinue::replied(const std::string& result) {
    // Any result but Done counts as a failure. The mark on the device then stays, as only the
    // success below resets it.
    continueRetryFlg = result != RequestBase::Done;
    if (continueRetryFlg) return tell("CONNECT_NG");
    perf->data->SuccessContinue();
    BattleData::setContinueBattleFlg(int32_t(Underway::NOTHING), true);
    tell("CONNECT_OK");
}
void BattlePerformanceContinue::procSpell() { run(showSpell()); }
Task BattlePerformanceContinue::showSpell() {
    auto player = UserGameMaster::getSelfUserGame();
    // Four digits with leading zeros: image 7 gives "ef_commandspell0007".
    auto name = formatText("ef_commandspell{0:D4}", player->SpellImageIdBattle());
    spellEffect.load("CommandSpellEffect/" + name);
    // The effect can be shown only once it is loaded, so the rest waits for that without blocking
    // the game.
    co_await until([this] { return !spellEffect.isBusy(); });
    auto shown = spellEffect.show(name, &gameObject());
    if (auto clips = shown ? shown->get<ClipPlayer>() : nullptr) {
        // The clip goes by the number of spells the player has now: 2 plays "ef_commandspell_02".
        // If there is no such clip, the one for 3 is played.
        if (!clips->play(formatText("ef_commandspell_{0:D2}", player->getCommandSpell())))
            clips->play("ef_commandspell_03");
    }
    perf->logic->setTimeAcceleration(false);
    perf->playMasterCommandSpellCutIn();
    perf->get<BattleVoices>()->PlayAnyCommandSpellContinueVoice();
    // Sent as soon as the cut-in and the voice have been started; nothing here waits for their
    // end.
    tell("END_PROC");
}
void BattlePerformanceContinue::endSpell() {
    // Undoes what showSpell set up: the loaded effect is released and the change to the time
    // acceleration is reset.
    spellEffect.release();
    perf->logic->resetTimeAcceleration(false);
}
void BattlePerformanceContinue::procNGSpell() { closeSpell(); }

// ---- star crystals
void BattlePerformanceContinue::showStones() {
    // Groups the digits, as in 1,234, and writes them to the labels of both star crystal contents.
    auto stones = formatText("{0:#,0}", UserGameMaster::getSelfUserGame()->stone);
    stone_now->text(stones);
    gem_now->text(stones);
}
void BattlePerformanceContinue::checkStone() {
    // Refreshed at each check, because the count may have changed since the panel opened.
    showStones();
    tell(UserGameMaster::getSelfUserGame()->stone > 0 ? "OK" : "NG");
}
void BattlePerformanceContinue::openStone() { open(*stoneObject); }
void BattlePerformanceContinue::closeStone() { close(*stoneObject); }
void BattlePerformanceContinue::connectStone() {
    closeStone();
    pay<BattleUseContinueRequest>(int32_t(Underway::CRYSTAL), [this](auto& request, int32_t count) {
        request.beginRequest(perf->data->battle_ent->id, perf->data->waveClearNeedTurn, count);
    });
}
void BattlePerformanceContinue::procNGStone() { closeStone(); }
void BattlePerformanceContinue::openNoStone() { open(*nostoneObject); }
void BattlePerformanceContinue::closeNoStone() { close(*nostoneObject); }
void BattlePerformanceContinue::openStoneShop() {
    // The menu's answer is cast to this type, so the values 0, 1 and 2 must match what it reports.
    enum class Result : int32_t { CANCEL, ERROR, PURCHASE };
    closeNoStone();
    auto hub = CommonUI::Instance();
    if (!hub) return tell("CONNECT_NG");
    hub->OpenStonePurchaseMenu(whileAlive([this](AnyKind result) {
        // Looked up again, since the interface may have gone while the shop was open.
        if (auto ui = CommonUI::Instance()) ui->CloseStonePurchaseMenu();
        showStones();
        bool hasMore =
            Result(result) == Result::PURCHASE || Result(result) == Result::ERROR; // it may have come all the same
        // After CONNECT_OK the player may still have no crystals, as an error counts too.
        tell(hasMore ? "CONNECT_OK" : "CONNECT_NG");
    }));
}
void BattlePerformanceContinue::procNGNoStone() { closeNoStone(); }

// ---- questions, and the answer
void BattlePerformanceContinue::openUseCheck(int32_t kind) {
    // Only 1 asks about star crystals; any other value asks about command spells.
    usecheckLabel->text(text(kind == 1 ? "BATTLE_CONTINUE_USECHECK_STONE" : "BATTLE_CONTINUE_USECHECK_SPELL"));
    useCheckWindow->Open();
}
void BattlePerformanceContinue::closeUseCheck() { useCheckWindow->Close(); }
void BattlePerformanceContinue::OpenGiveUp() {
    // The quest's flag decides which warning about its cost is shown before giving up.
    bool isCostKept = QuestMaster::HasFlag(perf->data->battle_ent->questId, QuestEntity::Flag::ACT_CONSUME_BATTLE_WIN);
    checkGiveUpLabel->text(text(isCostKept ? "BATTLE_RETIRE_CONSUME_COST_CHECKSTR" : "BATTLE_RETIRE_CHECKSTR"));
    // A plain object, not a window: it appears at once and sends no END_OPEN.
    giveUpWindow->isActive(true);
}
void BattlePerformanceContinue::CloseGiveUp() { giveUpWindow->isActive(false); }
void BattlePerformanceContinue::procOK() { perf->answer("OK"); }
void BattlePerformanceContinue::procNG() {
    // The battle hears "NG" only when the defeat dialog calls back.
    perf->logic->OpenBattleLoseDlg(true, false, whileAlive([this] { perf->answer("NG"); }));
}
void BattlePerformanceContinue::openReTry() {
    // Used by both ways below: after the dialog, or at once when there is no interface to show it,
    // so the battle isn't left waiting for its answer.
    std::function<void()> goOn = whileAlive([this] { perf->answer("OK"); });
    if (auto hub = CommonUI::Instance())
        hub->OpenNotificationDialog("通訊失敗", "通訊失敗，進行再次通訊", goOn);
    else
        goOn();
}
}
