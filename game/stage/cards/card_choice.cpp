/*
 * Keeps what the player has chosen: up to three cards in fixed positions, their count, and the
 * banners, auras and windows that go with them. A tap enters through touchCommandCard(), which
 * normally stores the mark index and sends an event; selectOK() then picks the card, takes it back
 * or refuses it, and reports which with another event. pick() and unselectCommandCard() mirror
 * each other and keep positions, count, banner and dimming in step. begin() has to open each
 * turn's choice, since it sets how many cards are to be drawn.
 */
#include "game/stage/cards/card_choice.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/graph.h"
#include "engine/scene/motion.h"
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"
#include "game/assets/spawner.h"
#include "game/battle/battle_servant_data.h"
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/sound/sound_manager.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/cards/card_effects.h"
#include "game/stage/cards/card_guide.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/windows/card_windows.h"

namespace game {
FIELDS(CardChoice, selectCommandTemplate, chainBonus, firstbonus_q, firstbonus_a, firstbonus_b, firstaura_q,
       firstaura_a, firstaura_b, selectinfo_sprite, maskSprite, sealedWindow, tdConfWindow)
CALLABLE(CardChoice, touchCommandCard, selectOK, selectAutoCard, checkAutoBattle, changeDirectCommandCardTouch,
         stopFirstBonus, LongPress, OpenSealedWindow, OnCloseSealedWindow, OpenTdConfWindow, OnCloseTdConfWindow)

static constexpr float RISE = 20, RISE_TIME = 0.2f;

static GameObject* take(GameObject& seed, GameObject& parent) {
    // Objects come from the spawner if there is one. The local transform is reset in either case,
    // so that an object used before doesn't keep its old place under the new parent.
    auto spawner = Spawner::Instance();
    auto object = spawner ? spawner->Spawn(&seed) : createObject(&seed, &parent);
    if (!object) return nullptr;
    object->parent(&parent);
    object->localPosition({});
    object->localScale(Vec3(1));
    return object;
}
static void move(BattleCommandComponent& card, float y) {
    Motion::moveTo(card.gameObject(), {{"position", Vec3(0, y, 0)}, {"islocal", true}, {"time", RISE_TIME}});
}

// ---- the choice
void CardChoice::prepareWindows() {
    using Window = BattleWindowComponent;
    if (auto spawner = Spawner::Instance()) {
        // One stamp for each position and one banner of each colour are prepared ahead, so that
        // the first taps needn't wait for them.
        spawner->Precache(&selectCommandTemplate.seed(*this), CHOSEN);
        for (auto banner : {&firstbonus_q, &firstbonus_a, &firstbonus_b}) spawner->Precache(&banner->seed(*this), 1);
    }
    sealedWindow->setInitData(Window::ACTIONTYPE::POPUP, 0.15f, false);
    sealedWindow->setClose();
    sealedWindow->setOuterClickCallBack(whileAlive([this] { OnCloseSealedWindow(); }));
    tdConfWindow->setInitData(Window::ACTIONTYPE::ALPHA, 0.15f, false);
    tdConfWindow->setClose();
    tdConfWindow->setOuterClickCallBack(whileAlive([this] { OnCloseTdConfWindow(); }));
}
void CardChoice::forget() {
    // The cards themselves aren't touched, because createCommandCard() calls this when they have
    // just been destroyed.
    selectedcomponents = {};
    drawcount = 0;
}
void CardChoice::begin(int32_t count) {
    forget();
    cancelFirstBonus();
    hideChainBonus();
    // The limit has to be stored before the counter is shown, which compares the two.
    maxdrawcount = count;
    selectCommandCard(count);
}
BattleCommandComponent* CardChoice::at(int32_t position) const {
    // A negative position turns into a huge number in the cast and so gives null like any other
    // outside the range.
    return size_t(position) < selectedcomponents.size() ? selectedcomponents[size_t(position)].get() : nullptr;
}
std::vector<BattleCommandComponent*> CardChoice::chosen() const {
    std::vector<BattleCommandComponent*> cards;
    // Empty positions are left out, so an index into this list isn't a position: with position 0
    // free, the card at position 1 comes first here.
    for (auto& card : selectedcomponents)
        if (card) cards.push_back(card);
    return cards;
}
Ids CardChoice::places() const {
    Ids marks = Ids::empty();
    for (auto card : chosen()) marks.add(card->getMarkIndex());
    return marks;
}
void CardChoice::selectCommandCard(int32_t left) {
    // With two cards left to choose the sprite is "img_battle_select2".
    selectinfo_sprite->spriteName(formatText("img_battle_select{0}", left));
    selectinfo_sprite->makePixelPerfect();
    // The flag is up as long as no card is chosen and goes down with the first pick.
    perf().setSelectTargetFlg(left == maxdrawcount);
}
void CardChoice::dimEnemies(bool isDim) {
    if (maskSprite) maskSprite->isActive(isDim);
}

// ---- taps
void CardChoice::touchCommandCard(int32_t markindex) {
    auto card = hand().viewOf(markindex);
    if (!card || !hand().guide().isTouchable(markindex)) return;
    // When cancelling is switched off, a tap on a chosen card does nothing.
    if (!data().systemflg_selectcancel && card->isSelect()) return;
    if (directCommandCardTouchEnable) return selectOK(markindex);
    // The mark index has to be in the state machine before the event that makes use of it.
    hand().commandfsm->set("markindex", markindex);
    sendEvent("SELECTCARD");
}
void CardChoice::selectOK(int32_t markindex) {
    auto card = hand().viewOf(markindex);
    if (!card) return;
    Pointer::isNew(card->gameObject()); // a double tap doesn't let go of it again
    // Tested before isFull(), so a chosen card can still be taken back when the choice is
    // complete.
    if (card->isSelect()) {
        unselectCommandCard(*card);
        return sendEvent("CANCEL");
    }
    if (isFull()) return sendEvent("DISSELECT");
    // A seal bars any card, while the two action tests count just for devices.
    bool isBarred =
        card->isSealed() || (card->isTreasureDvc() && (card->isDontAction() || card->isDontActionWithType()));
    if (isBarred) return sendEvent("OPEN_SEALED");
    // The card takes the first free position. If the first of three was taken back, the next pick
    // becomes the first card again and sets the bonus. The isFull() test above has to leave a
    // position free, or the index would lie outside the array.
    pick(*card,
         int32_t(std::ranges::find(selectedcomponents, Ptr<BattleCommandComponent>()) - selectedcomponents.begin()));
    sendEvent("SELECT");
}
void CardChoice::pick(BattleCommandComponent& card, int32_t position) {
    card.setSelect(true);
    selectedcomponents[size_t(position)] = &card;
    hand().commandfsm->set("SELECT" + std::to_string(position), &card.gameObject());
    move(card, RISE);
    card.effects().stopAnimation();
    card.effects().selectCard(position);
    if (auto stamp = take(selectCommandTemplate.seed(*this), card.gameObject())) {
        card.effects().setSelectStamp(stamp);
        if (auto mark = stamp->get<BattleSelectCommandComponent>()) {
            mark->setIndex(position);
            mark->markSprite->depth(card.depth() + 14);
        }
    }
    // Position 0 decides the bonus, even if the other positions were filled earlier. The card is
    // already marked as selected, so it gets no aura itself.
    if (position == 0) startFirstBonus(card.getcommandData()->type());
    if (position == 0 && data().checkLimitTurn()) perf().resumeLimitTurnEffect(); // whoever held it
    ++drawcount;
    // With three to draw, the first pick shows 2.
    selectCommandCard(maxdrawcount - drawcount);
    checkChainBonus();
    dimEnemies(true);
    hand().guide().pointOn();
}
void CardChoice::unselectCommandCard(BattleCommandComponent& card) {
    auto place = std::ranges::find(selectedcomponents, Ptr<BattleCommandComponent>(&card));
    if (place == selectedcomponents.end()) return;
    // The other cards keep their positions, so a gap may remain until the next pick fills it.
    bool isFirst = place == selectedcomponents.begin();
    *place = nullptr;
    card.setSelect(false);
    --drawcount;
    selectCommandCard(maxdrawcount - drawcount);
    move(card, 0);
    card.effects().resetSelect();
    card.effects().startMoveFloat();
    // Without the first card the bonus is gone for the whole hand. Any other card just gets back
    // the aura it lost when it was picked.
    isFirst ? cancelFirstBonus() : setFirstAura(card, firstAuraType);
    checkChainBonus();
    dimEnemies(drawcount > 0);
    hand().guide().pointOn();
}
void CardChoice::takeAllBack() {
    // chosen() returns a list of its own, so positions can be cleared while the loop runs.
    for (auto card : chosen()) unselectCommandCard(*card);
}
void CardChoice::selectAutoCard() {
    // One call picks one card, the first free one in slot order, so dealt cards come before
    // devices.
    for (auto card : hand().views()) {
        if (card->isSelect() || card->getMarkIndex() < 0) continue;
        hand().commandfsm->set("markindex", card->getMarkIndex());
        return sendEvent("SELECTCARD");
    }
}
void CardChoice::changeDirectCommandCardTouch(bool enable) {
    // While this is on, a tap goes straight to selectOK() instead of through SELECTCARD.
    directCommandCardTouchEnable = enable;
    for (auto card : hand().views()) card->setTouchFlg(enable);
}

// ---- the first card's bonus, and devices in a row
void CardChoice::startFirstBonus(int32_t type) {
    stopFirstBonus();
    // A type that is none of the three gets no banner, and an old one has already been removed.
    auto banner = BattleCommand::isQUICK(type)    ? &firstbonus_q
                  : BattleCommand::isARTS(type)   ? &firstbonus_a
                  : BattleCommand::isBUSTER(type) ? &firstbonus_b
                                                  : nullptr;
    if (banner) firstBonusObject = take(banner->seed(*this), gameObject());
    // Kept so that a card taken back later can get the same aura again.
    firstAuraType = type;
    for (auto card : hand().views())
        if (card->getcommandData() && !card->isSelect()) setFirstAura(*card, type);
}
void CardChoice::setFirstAura(BattleCommandComponent& card, int32_t type) {
    auto& aura = BattleCommand::isQUICK(type) ? firstaura_q : BattleCommand::isARTS(type) ? firstaura_a : firstaura_b;
    if (BattleCommand::isNomalCommand(type)) card.effects().addFirstAura(aura);
}
void CardChoice::cancelFirstBonus() {
    // Unlike stopFirstBonus(), which removes just the banner, this also forgets the type and
    // clears the auras.
    firstAuraType = -1;
    stopFirstBonus();
    for (auto card : hand().views()) card->effects().stopFirstAura();
}
// The field is emptied in the same step, so a second call can't give the same banner back twice.
void CardChoice::stopFirstBonus() { Spawner::giveBack(std::exchange(firstBonusObject, nullptr).get()); }
void CardChoice::appPause(bool isPaused) { // it is read after the pause, so it begins anew
    auto player = !isPaused && firstBonusObject ? firstBonusObject->getBelow<ClipPlayer>() : nullptr;
    if (!player) return;
    player->stop();
    player->play();
}
void CardChoice::checkChainBonus() {
    int32_t run = 0, longest = 0;
    for (auto& card : selectedcomponents) {
        // Devices count when they lie in neighbouring positions; a gap or another card breaks the
        // run. Device, card, device gives 1, while card, device, device gives 2 and shows the
        // bonus.
        run = card && card->isTreasureDvc() ? run + 1 : 0;
        longest = std::max(longest, run);
    }
    if (longest < 2) return hideChainBonus();
    // A bonus already on show is left alone, so a third device doesn't start it again.
    if (!chainBonusObject) chainBonusObject = createObject(&chainBonus.seed(*this), &gameObject());
}
void CardChoice::hideChainBonus() { destroy(std::exchange(chainBonusObject, nullptr).get()); }

// ---- windows
std::string CardChoice::whyNot(const BattleCommandComponent& card) const {
    auto owner = data().getServantData(card.getUniqueID());
    // The order matters: a card that can't act, or has no owner, is explained before anything is
    // asked of the owner.
    if (card.isDontAction() || !owner) return "BATTLE_COMMANDDIALOG_DONTACT";
    if (owner->isTDSeraled())
        return owner->isHeroine() ? "BATTLE_COMMANDDIALOG_NOFUNC" : "BATTLE_COMMANDDIALOG_DONTUSE";
    int32_t why = 0;
    // The call fills in the reason, which is read below when it returns false.
    if (owner->isUltimAction(why))
        return card.isDontActionWithType() ? "BATTLE_COMMANDDIALOG_DONTACTTYPE" : "BATTLE_COMMANDDIALOG_DONTACT";
    return why == int32_t(BuffList::ACTION::DONOT_NOBLE_COND_MISMATCH) ? "BATTLE_COMMANDDIALOG_DONTTD_COND"
                                                                       : "BATTLE_COMMANDDIALOG_DONTTD";
}
void CardChoice::OpenSealedWindow(int32_t markIndex) {
    auto card = hand().viewOf(markIndex);
    // The state machine is told even though no window opens, so that it doesn't wait for one to
    // close.
    if (!card) return sendEvent("CLOSE_WINDOW");
    SoundManager::playSystemSe(SystemSeKind::WARNING);
    sealedWindow->setText(text(whyNot(*card)));
    sealedWindow->Open();
}
void CardChoice::OnCloseSealedWindow() {
    // A window already closing is left alone, so repeated taps don't close it twice or send the
    // event twice.
    if (!sealedWindow->isOpenOrOpening()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The event waits for the window's closing, not for the tap.
    sealedWindow->Close(whileAlive([this] { sendEvent("CLOSE_WINDOW"); }));
}
void CardChoice::LongPress(int32_t markindex) {
    auto card = hand().viewOf(markindex);
    // Just devices have something to show here, and in the tutorial a long press does nothing.
    if (data().isTutorial() || !card || !card->isTreasureDvc()) return;
    hand().commandfsm->set("markindex", markindex);
    sendEvent("LONG_PRESS");
}
void CardChoice::OpenTdConfWindow(int32_t markIndex) {
    auto card = hand().viewOf(markIndex);
    auto owner = card ? data().getServantData(card->getUniqueID()) : nullptr;
    if (!owner) return sendEvent("CLOSE_WINDOW");
    auto& change = owner->SvtLimitAddEnt();
    // Another name is passed on when the servant has such a change and its true name is known;
    // otherwise both strings are empty.
    bool hasOther = change && owner->isNameTrue();
    tdConfWindow->setData(owner->getTreasureDvcId(true), owner->getTreasureDvcLevel(),
                          hasOther ? change->GetOverwriteTDName() : "", hasOther ? change->GetOverwriteTDRuby() : "");
    SoundManager::playSe("Battle", "ba18");
    tdConfWindow->Open();
}
void CardChoice::OnCloseTdConfWindow() {
    if (!tdConfWindow->isOpenOrOpening()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    tdConfWindow->Close(whileAlive([this] { sendEvent("CLOSE_WINDOW"); }));
}
bool CardChoice::closeWindow() {
    // Both states are read before anything closes, because closing changes them. The result tells
    // clickBackButton() that the tap has been used up.
    bool isSealed = sealedWindow->isOpenOrOpening(), isDevice = tdConfWindow->isOpenOrOpening();
    if (isSealed) OnCloseSealedWindow();
    if (isDevice) OnCloseTdConfWindow();
    return isSealed || isDevice;
}
}
