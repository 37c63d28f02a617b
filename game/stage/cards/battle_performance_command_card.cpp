/*
 * Keeps nine card views and leads them through a turn: slots 0 to 4 show the dealt cards, 5 to 7
 * the devices by their owner's panel, 8 the extra attack. Initialize() and createCommandCard()
 * come first, since the rest works through perf_ and the views. In a turn registCommandCard()
 * fills the dealt slots, setCommandCard() fills the device slots and opens a new choice, and
 * openCommandCard() fades the hand in. The choice ends in comboExecute(), which hands the chosen
 * places to the director, or in back2Tactical(), which undoes it. isLaidOut_ and isHandingOver_
 * carry the phase from one call to the next.
 */
#include "game/stage/cards/battle_performance_command_card.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/graph.h"
#include "engine/scene/motion.h"
#include "engine/scene/tween.h"
#include "engine/view/widget.h"
#include "game/assets/spawner.h"
#include "game/battle/battle_servant_data.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/cards/card_chains.h"
#include "game/stage/cards/card_choice.h"
#include "game/stage/cards/card_effects.h"
#include "game/stage/cards/card_guide.h"
#include "game/stage/cards/card_markers.h"
#include "game/stage/cards/card_stars.h"
#include "game/stage/cards/hand_marks.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_np_gauge_system_component.h"
#include "game/stage/panels/battle_performance_player.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(BattlePerformanceCommandCard, commandfsm, commandTemplate, commandrootTransform, npTargetTr, extraPos, cardTr,
       npcardTr, excardTr, miniPos, highSpeedButton, highSpeedArrowOn, highSpeedArrowOff, backTacticalButton)
CALLABLE(BattlePerformanceCommandCard, initOpen, giveoutCard, endMoveCard, startOpenNpCard, endOpenCommandCard,
         checkDrawCount, changeNoSelectCards, comboExecute, clickBackButton, back2Tactical, toggleHighSpeedMode)
FIELDS(HandRoom)

static constexpr const char* REVEAL = "reveal";

// ---- the rooms
BattlePerformanceCommandCard& HandRoom::hand() const { return *get<BattlePerformanceCommandCard>(); }
// The rooms reach the battle through the hand's perf_, so this and the two below need Initialize()
// to have run.
BattlePerformance& HandRoom::perf() const { return hand().director(); }
BattleData& HandRoom::data() const { return *perf().data; }
BattleLogic& HandRoom::logic() const { return *perf().logic; }
void HandRoom::sendEvent(const char* event) const { hand().commandfsm->send(event); }
CardChoice& BattlePerformanceCommandCard::choice() const { return gameObject().ensure<CardChoice>(); }
CardChains& BattlePerformanceCommandCard::chains() const { return gameObject().ensure<CardChains>(); }
CardStars& BattlePerformanceCommandCard::stars() const { return gameObject().ensure<CardStars>(); }
HandMarks& BattlePerformanceCommandCard::marks() const { return gameObject().ensure<HandMarks>(); }
CardGuide& BattlePerformanceCommandCard::guide() const { return gameObject().ensure<CardGuide>(); }

// ---- getting ready
void BattlePerformanceCommandCard::Initialize(BattlePerformance& director) {
    perf_ = &director;
    gameObject().isActive(true);
    commandfsm->set("Performance", &director.gameObject());
    choice().prepareWindows();
    showBackButton(false);
    isHandingOver_ = false;
}
void BattlePerformanceCommandCard::createCommandCard() {
    using Arrow = CardMarkers::ADDOBJECT_TYPE;
    // The old views go first, so a second call rebuilds the hand instead of leaving two sets of
    // cards under the same places.
    for (auto& old : commandCompArray)
        if (old) destroy(&old->gameObject());
    for (int32_t slot = 0; slot < SLOTS; ++slot) {
        // Slot 6, for example, goes under npcardTr[1], and slot 8 under excardTr[0].
        auto& place = slot < NP_SLOT   ? cardTr[size_t(slot)]
                      : slot < EX_SLOT ? npcardTr[size_t(slot - NP_SLOT)]
                                       : excardTr[0];
        auto object = createObject(&commandTemplate.seed(*this), &place);
        object->name("card");
        auto& card = *object->get<BattleCommandComponent>();
        commandCompArray[size_t(slot)] = &card;
        card.Initialize();
        card.markers().SetCommandCodeMode(false);
        card.SetIsInBattle(true);
        card.setData(nullptr, nullptr);
        card.setTarget(&gameObject());
        card.setPerf(perf_);
        card.markers().addObject("ef_resistarrow", Arrow::ARROW_RESIST);
        card.markers().addObject("ef_weakarrow", Arrow::ARROW_WEAK);
        // Slot 0 gets depth 30 and slot 8 gets 190. The step of 20 leaves room for the stamp that
        // CardChoice::pick() puts 14 above its card, which is still below the next card.
        card.setDepth(30 + 20 * slot);
    }
    // The choice may still point at the views just destroyed, so it has to let go of them.
    choice().forget();
}
void BattlePerformanceCommandCard::initQuest() {
    SetCommandPhaseButtonActive(!perf_->data->isTutorial());
    showBackButton(false);
}

// ---- the views
std::vector<BattleCommandComponent*> BattlePerformanceCommandCard::views() const {
    std::vector<BattleCommandComponent*> all;
    // The result is empty before createCommandCard(). registCommandCard() and openCommandCard()
    // test for that before they touch a view.
    for (auto& card : commandCompArray)
        if (card) all.push_back(card);
    return all;
}
BattleCommandComponent* BattlePerformanceCommandCard::viewOf(int32_t markIndex) const {
    for (auto card : views())
        if (card->checkMark(markIndex)) return card;
    return nullptr;
}
int32_t BattlePerformanceCommandCard::panelOf(int32_t uniqueId) const {
    // The search runs from the back, so of two panels with the same id the later one would win.
    // The result is -1 when the owner has no panel.
    auto& panels = perf_->statusPerf->playerPerf->list_param;
    for (int32_t i = int32_t(panels.size()) - 1; i >= 0; --i)
        if (panels[size_t(i)].checkId(uniqueId)) return i;
    return -1;
}
void BattlePerformanceCommandCard::playAnimation(const std::string& name) {
    auto player = get<ClipPlayer>();
    if (!player) return;
    player->stop();
    player->play(name);
}

// ---- the turn's cards
void BattlePerformanceCommandCard::registCommandCard(const Cards& dealt) {
    if (views().empty()) return;
    if (!isLaidOut_) playAnimation("anim_wait");
    for (int32_t slot = 0; slot < DRAW_COMMAND_MAX; ++slot) {
        // With fewer than five cards dealt, the slots left over get null and are emptied rather
        // than keeping last turn's card.
        auto card = size_t(slot) < dealt.size() ? dealt[size_t(slot)] : nullptr;
        auto& shown = view(slot);
        // A motion from the last turn may still be running, such as the one to the corner in
        // startMiniCard(). It is stopped before the card is put back, or it would pull the card
        // away again.
        Motion::stop(shown.gameObject());
        shown.gameObject().localPosition({});
        shown.gameObject().localRotation(Rotation(1, 0, 0, 0));
        shown.setData(card, card ? perf_->data->getServantData(card->uniqueId) : nullptr);
        shown.markers().SetPowerUpCardValue(0);
        shown.markers().SetPowerUpCardIcon(card ? card->commandCardParam : 0, false);
        shown.nomalwidget->alpha(isLaidOut_ ? 1 : 0); // they come with openCommandCard()
        shown.setTouchFlg(false);
    }
    view(EX_SLOT).setData(nullptr, nullptr);
}
void BattlePerformanceCommandCard::setCommandCard(const Cards& list, int32_t maxdrawcount) {
    // Mark indices are places in this list, so the hand keeps its own copy: a change to the
    // caller's list can't shift them.
    commandlist = list.copy();
    for (int32_t slot = NP_SLOT; slot < SLOTS; ++slot) {
        Motion::stop(view(slot).gameObject());
        view(slot).setData(nullptr, nullptr);
        view(slot).gameObject().localPosition({});
        view(slot).gameObject().localRotation(Rotation(1, 0, 0, 0));
    }
    for (int32_t i = 0; i < int32_t(commandlist.size()); ++i) {
        auto& card = commandlist[size_t(i)];
        if (!card) continue;
        card->markindex = i;
        // The first five places are the dealt cards, whose views registCommandCard() has filled.
        // They need nothing here but their number.
        if (i < NP_SLOT) continue;
        // A device's slot follows its owner's panel, not its place in the list. If the only device
        // is at place 5 and its owner sits in panel 2, it shows in slot 7 and still has mark index
        // 5.
        int32_t panel = panelOf(card->uniqueId);
        if (panel < 0) continue;
        auto& shown = view(NP_SLOT + panel);
        shown.setData(card, perf_->data->getServantData(card->uniqueId));
        shown.nomalwidget->alpha(0); // until it is revealed
    }
    marks().updateCardMag(); // the devices have just got theirs
    choice().begin(maxdrawcount);
}
void BattlePerformanceCommandCard::resetCommandCard() {
    playAnimation("anim_wait");
    // The dealt cards keep their data; just the devices and the extra attack are emptied.
    for (int32_t slot = NP_SLOT; slot < SLOTS; ++slot) view(slot).setData(nullptr, nullptr);
}
void BattlePerformanceCommandCard::openCommandCard(bool isStatTac) {
    if (views().empty()) return;
    // From here until the attack or fadeOutAllCard(), newly registered cards show at once and
    // hideCommandCard() has an effect.
    isLaidOut_ = true;
    choice().dimEnemies(false);
    playAnimation("anim_draw");
    // Either the stars are sent off to fall on the cards, or the critical counts are brought up to
    // date without that.
    if (isStatTac) {
        stars().moveupStars();
        stars().waitFallStar();
    } else
        stars().UpdateCommandCriticalCount();
    SoundManager::playSe("Battle", "ba10");
    for (auto card : views()) {
        // Empty slots and devices stay transparent. Devices wait for revealDevices().
        bool isDealt = card->getcommandData() && !card->isTreasureDvc();
        if (isDealt) AlphaTween::begin(card->nomalwidget->gameObject(), 0.2f, 1);
        // No card takes a tap until endMoveCard() turns touch on.
        card->setTouchFlg(false);
        card->markers().SetCardBuffAlphaAnimFlag(false);
        card->markers().SetTreasureDeviceTypeChange(false, 0);
    }
    marks().updateCardMag();
}
void BattlePerformanceCommandCard::initOpen() {
    showBackButton(true);
    commandfsm->send("INIT_OPEN");
}
void BattlePerformanceCommandCard::giveoutCard() { playAnimation("anim_giveout"); }
void BattlePerformanceCommandCard::endMoveCard() {
    for (int32_t slot = 0; slot < DRAW_COMMAND_MAX; ++slot)
        if (!view(slot).isSelect()) view(slot).effects().startMoveFloat();
    perf_->statusPerf->SetActiveTotalCriticalStar(true);
    perf_->statusPerf->updateCriticalPoint();
    for (auto card : views()) {
        card->setTouchFlg(true);
        card->markers().ResetCardBuffIconAlphaAnim();
    }
    marks().SetSpecialCommandCardBuff();
    marks().updateTDTypeChange();
}

// A light goes from each full gauge to where its card then opens.
void BattlePerformanceCommandCard::startOpenNpCard() {
    // A reveal still under way is ended first, so that two don't work on the same cards.
    stop(REVEAL);
    run(revealDevices(), REVEAL);
}
Task BattlePerformanceCommandCard::revealDevices() {
    // The cards are held by Ptr and tested after the waits, since a view may be destroyed while
    // this sleeps.
    std::vector<Ptr<BattleCommandComponent>> ready;
    for (int32_t slot = NP_SLOT; slot < EX_SLOT; ++slot) {
        if (!view(slot).getcommandData()) continue;
        ready.push_back(&view(slot));
        view(slot).nomalwidget->alpha(0);
        // Device slots and panels run in step: slot 5 belongs to panel 0, slot 7 to panel 2.
        auto& gauge = perf_->statusPerf->playerPerf->list_param[size_t(slot - NP_SLOT)].npcomp;
        auto from = gauge ? &gauge->gameObject() : nullptr;
        createObject("effect/ef_noblegauge01", &gameObject(), from);
        auto light = createObject("effect/ef_noblegauge02", &gameObject(), from);
        // Without a light the card is already in the ready list, so it still opens with the
        // others.
        if (!light) continue;
        // The light sets off after 0.2 s and arrives at 0.6 s. The cards begin to open at 0.9 s
        // and fade in from 1.1 s.
        Motion::moveTo(*light, {{"position", npcardTr[size_t(slot - NP_SLOT)].position()},
                                {"time", 0.4f},
                                {"delay", 0.2f},
                                {"easetype", "InExpo"}});
        // The card's effects are given the light so that stopReveal() can have it released if the
        // reveal is cut short.
        view(slot).effects().SetNobleGaugeEffect(light);
    }
    if (ready.empty()) co_return;
    co_await seconds(0.9);
    for (auto& card : ready)
        if (card) card->effects().playOpenNobleCard();
    co_await seconds(0.2);
    for (auto& card : ready) {
        if (!card) continue;
        AlphaTween::begin(card->nomalwidget->gameObject(), 0.12f, 1);
        card->effects().startMoveFloat();
    }
}
void BattlePerformanceCommandCard::stopReveal() {
    // The task goes first, or it could carry on with cards whose lights have just been released.
    stop(REVEAL);
    for (int32_t slot = NP_SLOT; slot < EX_SLOT; ++slot) view(slot).effects().ReleaseNobleGaugeEffect();
}

// ---- the end of the choice
void BattlePerformanceCommandCard::checkDrawCount() {
    if (choice().isFull()) commandfsm->send("SELECT_EXE");
}
void BattlePerformanceCommandCard::changeNoSelectCards() {
    // This has to come before the fading: a reveal still running would bring unchosen devices back
    // to full alpha.
    stopReveal();
    for (int32_t slot = 0; slot < EX_SLOT; ++slot) {
        auto& card = view(slot);
        card.effects().stopAnimation();
        card.setTouchFlg(false);
        if (card.isSelect()) continue;
        AlphaTween::begin(card.nomalwidget->gameObject(), 0.2f, 0);
        card.effects().stopFirstAura();
    }
}
// The rules run on within the call, and then wait for isHandingOver() to end.
void BattlePerformanceCommandCard::comboExecute() {
    // The rules may be run for a full choice, and just once: a second call before the handing over
    // ends does nothing.
    if (!choice().isFull() || isHandingOver_) return;
    // Set before beginAttacks(), because the rules already run inside that call and have to find
    // the flag up.
    isHandingOver_ = true;
    isLaidOut_ = false;
    showBackButton(false);
    if (auto hub = CommonUI::Instance()) {
        hub->CloseTutorialNotificationDialogArrow();
        hub->CloseTutorialArrowMark();
    }
    choice().stopFirstBonus();
    choice().dimEnemies(false);
    playAnimation("anim_attack");
    // The places go in the order of the choice, not of the hand: picking marks 2, 6 and 0 hands
    // over 2, 6, 0.
    perf_->beginAttacks(choice().places());
    for (auto card : choice().chosen()) card->effects().startComboCard();
    perf_->statusPerf->SetActiveTotalCriticalStar(false);
    perf_->statusPerf->updateCriticalPoint();
    SoundManager::playSe("Battle", "ba11");
}
void BattlePerformanceCommandCard::clickBackButton() {
    if (choice().closeWindow()) return; // it was for the window; that tells its end
    // On a tutorial card the back button closes an open window but doesn't leave the choice.
    if (!perf_->data->isTutorialCard()) commandfsm->send("CLOSE_WINDOW");
}
void BattlePerformanceCommandCard::back2Tactical() {
    // Cards taken back start to float again, so this precedes the loop that stops their
    // animations.
    choice().takeAllBack();
    stopReveal();
    for (int32_t slot = 0; slot < EX_SLOT; ++slot) {
        auto& card = view(slot);
        card.effects().stopAnimation();
        if (card.effects().checkCriticalPointValid()) stars().setPrevStarsFlg(true);
        card.setTouchFlg(false);
        if (slot >= NP_SLOT) card.gameObject().isActive(false);
    }
    choice().cancelFirstBonus();
    showBackButton(false);
    perf_->backTacticalMode();
    playAnimation("anim_wait");
    commandfsm->send("CLOSE");
}
void BattlePerformanceCommandCard::hideCommandCard(bool show) {
    // Despite the name, true fades the dealt cards in and false fades them out. Before they are
    // laid out nothing happens, so this can't uncover a hand that hasn't been opened.
    if (!isLaidOut_) return;
    for (int32_t slot = 0; slot < DRAW_COMMAND_MAX; ++slot)
        AlphaTween::begin(view(slot).nomalwidget->gameObject(), 0.3f, show ? 1 : 0);
}
void BattlePerformanceCommandCard::fadeOutAllCard() {
    // The next registCommandCard() then starts from the waiting pose with transparent cards.
    isLaidOut_ = false;
    for (auto card : views()) card->effects().hideOutCard();
}
void BattlePerformanceCommandCard::InitResult() {
    for (size_t i = 0; i < npcardTr.size(); ++i) npcardTr[i].isActive(false);
    SetCommandPhaseButtonActive(false);
}

// ---- back and speed
void BattlePerformanceCommandCard::showBackButton(bool isShown) {
    if (!backTacticalButton) return;
    backTacticalButton->isActive(isShown && !perf_->data->isTutorialCard());
    // The state is read back after the tutorial test above, so the Android back key is tied to the
    // button just while it is active.
    if (backTacticalButton->isActive())
        AndroidBackKeyManager::AddBackBtn(backTacticalButton);
    else
        AndroidBackKeyManager::RemoveBackBtn(backTacticalButton);
}
void BattlePerformanceCommandCard::setAtkButtonFlg(bool flag) { isPressAtkBtn_ = flag; }
void BattlePerformanceCommandCard::SetCommandPhaseButtonActive(bool active) {
    if (highSpeedButton) highSpeedButton->isActive(active);
    showSpeed();
}
void BattlePerformanceCommandCard::showSpeed() {
    auto& data = *perf_->data;
    // In tutorial 2 the speed is forced to 2 from turn 3 on; at turn 2 the stored value still
    // counts. This writes to the battle data, so even a mere refresh of the arrows can change the
    // speed.
    if (data.tutorialId == 2 && data.turnCount >= 3) data.systemflg_acceleration = 2;
    // Any value other than 1 shows as fast.
    bool isFast = data.systemflg_acceleration != 1;
    if (highSpeedArrowOn) highSpeedArrowOn->isActive(isFast);
    if (highSpeedArrowOff) highSpeedArrowOff->isActive(!isFast);
}
void BattlePerformanceCommandCard::toggleHighSpeedMode() {
    // The guide may claim the tap, and then the speed stays as it is.
    if (guide().checkSpeedButtonTutorial()) return;
    perf_->data->toggleHighSpeedMode();
    SoundManager::playSe("Battle", "ba18");
    showSpeed();
    // This comes after showSpeed(), which may have forced the value back to 2, so that the battle
    // runs at the speed the arrows show.
    perf_->setBattleSpeed(float(perf_->data->systemflg_acceleration));
}
}
