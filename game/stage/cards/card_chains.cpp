/*
 * Tells the chain that the chosen cards form, then moves the cards out of the way and plays their
 * effects during the attacks. startComboEffect() runs the telling as a task: the cards close
 * ranks, a band names the chain, the rules apply it, the cards flash and an extra attack may join,
 * and END_PROC goes to the hand's state machine. startMiniCard() then shrinks the cards into the
 * corner and ends the handing over that comboExecute() began. The chosen cards come from
 * CardChoice and the combo from the battle data; this code keeps no state between calls.
 */
#include "game/stage/cards/card_chains.h"
#include "engine/scene/graph.h"
#include "engine/scene/motion.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_servant_data.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/cards/card_choice.h"
#include "game/stage/cards/card_effects.h"
#include "game/stage/cards/card_markers.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_status.h"

namespace game {
FIELDS(CardChains, cutin)
CALLABLE(CardChains, startComboEffect, endComboEffect, getComboCutIn, startMiniCard, playCommandEffect)

static constexpr Vec3 miniScale{0.3f, 0.3f, 1};

BattleCommandComponent* CardChains::at(int32_t index) const {
    // Place 3 gives the extra attack's view even when it holds no card, so callers that need one
    // test getcommandData(). The other places may give null.
    if (index == CardChoice::CHOSEN) return &hand().view(BattlePerformanceCommandCard::EX_SLOT);
    return hand().choice().at(index);
}

// ---- the telling
struct ChainLook {
    const char *sound, *text;
    Colour band;
};
// The first match wins: a broken chain, then a grand one, then a colour, then one servant's. A
// colour chain that also brings an extra attack therefore shows the colour's word. Without any of
// them there is no band and no wait for it.
static std::optional<ChainLook> lookOf(const BattleComboData& combo) {
    static const Colour colours[] = {{0.45f, 0.4f, 0.2f, 0.85f},
                                     {0.13f, 0.3f, 0.72f, 0.85f},
                                     {0.7f, 0.17f, 0.12f, 0.85f},
                                     {0.12f, 0.5f, 0.22f, 0.85f}};
    if (combo.isChainError()) return ChainLook{"ba17", "BATTLE_CHAIN_ERROR", {0.2f, 0.2f, 0.26f, 0.9f}};
    // The clamp keeps an unexpected type inside the table: 7 would take the last colour, -1 the
    // first.
    auto colour = colours[std::clamp(combo.flashtype, 0, 3)];
    if (combo.isGrand()) return ChainLook{"ba15", "BATTLE_CHAIN_GRAND", colour};
    if (combo.flash) return ChainLook{"ba13", "BATTLE_CHAIN_COLOUR", colour};
    if (combo.isExtraAttack()) return ChainLook{"ba15", "BATTLE_CHAIN_SERVANT", colours[0]};
    return {};
}
// The chosen cards lie side by side in their order, in the middle, or with room for one more on the right.
void CardChains::closeRanks(bool isWithExtra) {
    auto chosen = hand().choice().chosen();
    float whole = hand().gameObject().lossyScale().x;
    for (size_t i = 0; i < chosen.size(); ++i) {
        auto& card = chosen[i]->gameObject();
        // With the extra attack, card 0 goes halfway between places 0 and 1, and card 2 halfway
        // between 2 and 3. Without it the three take places 1, 2 and 3 of the five.
        auto place = isWithExtra ? (hand().cardTr[i].position() + hand().cardTr[i + 1].position()) / 2.0f
                                 : hand().cardTr[i + 1].position();
        Motion::moveTo(card, {{"position", place}, {"time", 0.3f}, {"easetype", "OutQuad"}});
        // Dealt cards and devices hang under different parents, so the parent's scale is divided
        // out to make them equally large. With the hand at 1 and a parent at 0.5 the card gets 2.
        // The lower bound prevents a division by zero.
        Motion::scaleTo(card, {{"scale", Vec3(whole / std::max(card.parent()->lossyScale().x, 0.01f))},
                               {"time", 0.3f},
                               {"easetype", "OutQuad"}});
    }
}
void CardChains::startComboEffect() { run(showComboEffect(data().getSelectCombo())); }
// Whoever changed the speed meanwhile: the cards keep the player's.
Pause CardChains::hold(float time) const {
    // Set at the start of each wait in the telling, so a speed changed during one wait is put
    // right at the next.
    world().clock.scale = data().systemflg_acceleration;
    return seconds(time);
}
Task CardChains::showComboEffect(Ref<BattleComboData> combo) {
    hand().choice().hideChainBonus();
    // An empty combo stands in for a missing one, so the telling still reaches procComboAct() and
    // END_PROC.
    if (!combo) combo = make<BattleComboData>();
    // These plain pointers are used across the waits below, so the views mustn't be rebuilt while
    // the telling runs.
    auto chosen = hand().choice().chosen();
    for (auto card : chosen)
        if (card->getcommandData()->isBlank()) AlphaTween::begin(card->nomalwidget->gameObject(), 0.2f, 0);
    closeRanks(false);
    if (auto look = lookOf(*combo)) {
        SoundManager::playSe("Battle", look->sound);
        if (auto shown = createObject(&cutin.seed(*this), &gameObject())) {
            if (auto band = shown->find("band")) band->get<Sprite>()->colour(look->band);
            if (auto word = shown->find("word")) word->get<Label>()->text(text(look->text));
        }
        co_await hold(0.9f);
    }
    // The rules apply the bonus after the band and before the flashes, and they are called even
    // when there is no chain.
    logic().procComboAct();
    if (combo->flash) {
        for (auto card : chosen) card->effects().flashComboType(*combo);
        // The wait is shorter when the servant's flash follows straight on. A colour chain alone
        // takes 0.9 + 1.1 + 0.1 = 2.1 s; with an extra attack it takes 0.9 + 0.3 + 0.2 + 1.6 + 0.1
        // = 3.1 s.
        co_await hold(combo->isExtraAttack() ? 0.3f : 1.1f);
    }
    if (combo->isExtraAttack()) {
        for (int32_t i = 0; i < int32_t(chosen.size()); ++i) chosen[size_t(i)]->effects().flashComboSvt(i, *combo);
        co_await hold(0.2f);
        co_await enterExtraAttack();
    }
    co_await hold(0.1f);
    sendEvent("END_PROC");
}
// A fourth card of the same servant joins the three.
Task CardChains::enterExtraAttack() {
    auto& extra = *at(CardChoice::CHOSEN);
    auto first = at(0);
    // Without a first card there is nothing to model the extra one on. The caller goes on and
    // still sends END_PROC.
    if (!first) co_return;
    closeRanks(true);
    // The extra card is built from the first card's data, then loses its command code and its card
    // parameter and becomes an add attack.
    auto card = make<BattleCommandData>(first->getcommandData());
    card->ClearCommandCode();
    card->commandCardParam = 0;
    card->setTypeAddAttack();
    auto target = data().getServantData(data().GetTargetId());
    extra.setData(card, nullptr);
    extra.gameObject().position(hand().extraPos->position());
    extra.nomalwidget->alpha(1);
    extra.setTouchFlg(false);
    extra.effects().attachEffect("ef_excard02", 4);
    extra.markers().updateClassMag(target);
    SoundManager::playSe("Battle", "ba22");
    // The card already stands at its goal and the motion starts from elsewhere: at a local x of 40
    // it begins at 290 and slides left. Its position therefore has to be set first.
    Motion::moveFrom(extra.gameObject(), {{"x", extra.gameObject().localPosition().x + 250},
                                          {"islocal", true},
                                          {"time", 0.4f},
                                          {"easetype", "OutExpo"}});
    co_await hold(0.4f);
    extra.effects().attachEffect("ef_excard01", 5);
    co_await hold(1.2f);
}
// This END_PROC goes to the rules' state machine, while the one at the end of the telling goes to
// the hand's.
void CardChains::endComboEffect() { logic().sendFsmEvent("END_PROC"); }
std::string CardChains::getComboCutIn() const {
    auto& combo = data().getSelectCombo();
    if (!combo) return "";
    auto path = [](const char* kind) { return std::string("effect/BitEffect/bit_cut_") + kind; };
    // A colour chain with two cards of one servant gives the path ending in "u2"; the same two
    // without a colour give "2a".
    if (combo->flash) return path(combo->samecount == 2 ? "u2" : combo->samecount == 3 ? "u3" : "ua");
    return combo->samecount == 2 ? path("2a") : combo->samecount == 3 ? path("3a") : "";
}

// ---- the attacks. The cards lie small in the corner, and each burns when it has struck.
void CardChains::startMiniCard() {
    for (int32_t i = 0; i <= CardChoice::CHOSEN; ++i) {
        auto card = at(i);
        // Skips gaps in the choice, and the extra attack's view when no such card has joined.
        if (!card || !card->getcommandData()) continue;
        card->effects().setMoveMode();
        card->markers().SetCardBuffAlphaAnimFlag(false);
        card->markers().SetTreasureDeviceTypeChange(false, 0);
        auto parent = card->gameObject().parent()->lossyScale().x;
        Motion::moveTo(card->gameObject(),
                       {{"position", hand().miniPos[size_t(i)].position()}, {"time", 0.2f}, {"easetype", "Linear"}});
        // The scale is relative to the hand: under a parent twice as large as the hand, 0.3
        // becomes 0.15, so the cards end up the same size in the corner.
        Motion::scaleTo(card->gameObject(),
                        {{"scale", miniScale / std::max(parent / hand().gameObject().lossyScale().x, 0.01f)},
                         {"time", 0.2f},
                         {"easetype", "Linear"}});
    }
    perf().statusPerf->showParty(true);
    // Lets the rules go on, which have been waiting since comboExecute().
    hand().endHandingOver();
}
void CardChains::playCommandEffect(int32_t index, bool flg) {
    if (auto card = at(index)) card->effects().playAttackEffect(flg);
}
void CardChains::playNobleCardEffect(int32_t index) {
    // A place outside 0 to 3 is dropped before the sound. An empty place within the range still
    // sounds but moves nothing.
    if (index < 0 || index > CardChoice::CHOSEN) return;
    SoundManager::playSe("Battle", "ba23");
    auto card = at(index);
    if (!card) return;
    Motion::moveTo(card->gameObject(), {{"position", hand().npTargetTr->position()}, {"time", 0.5f}});
    // The effect is given the same 0.5 s that the card takes to reach its target.
    card->effects().playNpAttackEffect(0.5f);
}
void CardChains::playTypeEffect(bool flg) {
    for (int32_t i = 0; i <= CardChoice::CHOSEN; ++i)
        if (auto card = at(i)) card->effects().flashType(flg);
}
GameObject* CardChains::getBattleCommandCardObject(int32_t actionIndex) const {
    auto card = at(actionIndex);
    return card ? &card->gameObject() : nullptr;
}
}
