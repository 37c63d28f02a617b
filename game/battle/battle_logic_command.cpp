// The player's choice: five cards are dealt, the stars fall on them, three are chosen and make a chain.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
using Card = BattleCommand::TYPE;

// Chance favours one card of a hand anew each time.
static const Ids addStarWeight{50, 20, 20, 0, 0};

// ---- dealing
void BattleLogic::drawCommand() {
    auto hand = Cards::empty();
    if (data->isTutorialCard()) {
        hand = getTutorialCommandCards();
    } else if (data->CheckDoNotSelectCommandCard()) {
        for (int32_t i = 0; i < 5; ++i) hand.add(data->getShuffleSelectedCommand());
    } else if (data->IsFixedCommandData()) {
        hand = data->GetFixedCommandDatas().copy();
    } else if (!data->p_cmlist.isEmpty()) { // else nobody stands in front yet
        for (int32_t i = 0; i < 5; ++i) hand.add(data->getShuffleCommand());
    }
    for (auto& card : hand) card->ResetSelectedType();
    // Must come before the new hand replaces draw_commandlist, which still tells the stars by
    // place.
    if (data->getCommandCriticals()) keepStars(data->draw_commandlist, hand);
    data->draw_commandlist = hand;
}
// Once the turn's stars have fallen, they lie on the places of the hand, whatever is dealt there. Hands may share
// cards.
void BattleLogic::keepStars(const Cards& before, const Cards& hand) {
    // All stars are read before any are written, since a card may be in both hands. With A (30)
    // and B (0) before and B, A now, writing directly would give B 30 and then read that 30 back
    // for A, who should get 0. Places that the old hand didn't have start at 0.
    std::vector<std::pair<int32_t, int32_t>> stars(hand.size());
    for (size_t i = 0; i < std::min(before.size(), hand.size()); ++i)
        stars[i] = {before[i]->starcount, before[i]->starBonus};
    for (size_t i = 0; i < hand.size(); ++i) std::tie(hand[i]->starcount, hand[i]->starBonus) = stars[i];
}
Cards BattleLogic::getTutorialCommandCards() {
    struct Hand {
        int32_t owners[5], types[5];
    };
    // The hands of the first battles, turn by turn; the last one stays.
    static const std::vector<Hand> first = {{{0, 1, 2, 1, 2}, {3, 2, 1, 1, 3}},
                                            {{0, 0, 0, 1, 2}, {3, 1, 2, 1, 1}},
                                            {{2, 1, 1, 0, 2}, {3, 3, 3, 2, 2}},
                                            {{0, 0, 0, 1, 2}, {3, 3, 1, 1, 1}},
                                            {{2, 1, 2, 1, 0}, {3, 2, 3, 1, 2}}},
                                   second = {{{}, {3, 2, 5, 5, 5}}, {{}, {2, 1, 1, 5, 5}}, {{}, {3, 1, 2, 5, 5}}},
                                   thirdStart = {{{}, {1, 3, 1, 5, 5}}},
                                   third = {{{}, {2, 2, 5, 5, 5}}, {{}, {3, 1, 2, 5, 5}}, {{}, {1, 2, 5, 5, 5}}},
                                   other = {{{0, 0, 0, 1, 2}, {3, 1, 3, 3, 1}}};
    auto* hands = &other;
    if (data->tutorialId == 1) hands = &first;
    if (data->tutorialId == 2) hands = &second;
    if (data->tutorialId == 3) hands = data->wavecount == 0 ? &thirdStart : &third;
    // Turn 1 takes the first hand; turn 7 with five hands takes index 4, the last. A turn count of
    // 0 gives -1, which is raised to 0.
    auto& hand = (*hands)[size_t(std::clamp(data->turnCount - 1, 0, int32_t(hands->size()) - 1))];

    auto servants = data->getFieldPlayerServantList();
    auto cards = Cards::empty();
    for (size_t i = 0; i < 5; ++i) // whoever is left stands in for the fallen
        cards.add(getCommandData(servants[size_t(hand.owners[i]) % servants.size()], hand.types[i]));
    return cards;
}
Ref<BattleCommandData> BattleLogic::getCommandData(In<BattleServantData> servant, int32_t cardType) {
    auto card = make<BattleCommandData>();
    card->type(cardType);
    card->setOwner(*servant);
    return card;
}
void BattleLogic::setDrawCard() { perf->registCommandCard(data->draw_commandlist); }

// ---- stars
void BattleLogic::CalcCritical(bool isRefresh) {
    auto& cards = data->draw_commandlist;
    auto bonus = BattleRandom::getShuffle(addStarWeight);
    WeightRate<int32_t> weights; // by place
    for (size_t i = 0; i < cards.size(); ++i) {
        auto& card = cards[i];
        // Cleared before the check for full cards, or one filled in an earlier turn would be
        // passed over.
        if (isRefresh) card->starcount = card->starBonus = 0;
        if (card->checkCriticalMax() || card->isBlank()) continue;
        auto owner = data->getServantData(card->uniqueId);
        if (!owner) continue;
        // Set for each card just before its weight is read, as one owner may have several cards
        // with different codes.
        owner->BuffData()->SetCommandCodeBuffActiveFlg(card->userCommandCodeId);
        // At least 1, so that a card without weight or bonus can still be drawn. The bonus is 50
        // for one place, 20 for two and 0 for the other two.
        weights.setWeight(std::max(owner->getCriticalWeight(card) + bonus[i], 1), int32_t(i));
    }

    int32_t over = data->getOverCriticalStars(), count = data->getCriticalPoint();
    if (isRefresh) {
        perf->checkCriticalPerfomance(count > 0);
        if (over < 1) {
            data->resetCriticalPoint();
        } else {
            if (data->isValidViewStarMax()) count = data->getValidStarMax();
            // With a maximum of 50 and 3 over, 50 are dealt and the counter keeps 3 for later.
            data->setCriticalStar(over);
            data->addTotalCriticalStars(data->getAddCriticalCount());
            data->resetAddCriticalstars();
            data->resetSubCriticalstars();
        }
    } else {
        // The counter has them already, with those that had found no place before; it keeps those that find none now. A
        // skill may give some more than once, of which the last are counted apart.
        int32_t waiting = std::max(0, data->getTotalCriticalPoint() - data->getValidStarMax());
        int32_t countBefore = count, gained = std::max(0, count - waiting);
        if (data->isValidViewStarMax())
            gained = std::max(gained, data->getAddCriticalCount()); // the counter holds no more
        // Say the maximum is 50, the total 45 and the counter 10, all new and none lost: over is
        // 5, so 5 fall, the counter keeps 5 and the total becomes 55. With 4 more the counter
        // shows 9: waiting is 5, gained 4, over 9 and count -5, so no star falls and all 9 stay in
        // the counter.
        over = std::max(0, data->getTotalCriticalPoint() + gained - data->getValidStarMax());
        count = over < 1 ? gained : gained - over;
        data->setCriticalStar(over < 1 ? data->getCriticalPoint() - gained : over);
        int32_t lostAgain = std::max(0, data->prevCriticalstars - countBefore); // before they were in the total
        data->addTotalCriticalStars(gained + lostAgain);
        data->resetAddCriticalstars();
    }
    placeStars(weights, count, cards, ConstantMaster::getValue("CRITICAL_RATE_PER_STAR"));
    perf->SaveCriticalValue(cards);
    perf->SetBaseCommandCardData(cards);
}
void BattleLogic::CalcDownCritical() {
    auto cards = perf->GetBaseCommandCardData().copy();
    auto bonus = BattleRandom::getShuffle(addStarWeight);
    WeightRate<int32_t> weights;
    for (size_t i = 0; i < cards.size(); ++i) {
        auto& card = cards[i];
        if (card->checkCriticalZero() || card->isBlank()) continue;
        auto owner = data->getServantData(card->uniqueId);
        if (!owner) continue;
        owner->BuffData()->SetCommandCodeBuffActiveFlg(card->userCommandCodeId);
        weights.setWeight(owner->getCriticalWeight(card) + bonus[i], int32_t(i));
    }
    weights.ReverseWeight(); // who draws stars loses them least
    placeStars(weights, data->getSubCriticalCount(), cards, -ConstantMaster::getValue("CRITICAL_RATE_PER_STAR"));
    data->resetSubCriticalstars();
    perf->SaveCriticalValue(cards);
    perf->SetBaseCommandCardData(cards);
}
// One star after the other, each to a card drawn by weight. A rate below 0 takes them away.
void BattleLogic::placeStars(WeightRate<int32_t>& weights, int32_t count, const Cards& cards, int32_t rate) {
    // A count of 0 or less places nothing, and stars left over when no card has weight any more
    // are not placed either.
    for (; count > 0 && weights.getTotalWeight() > 0; --count) {
        int32_t place = weights.getData(BattleRandom::getRandom(0, weights.getTotalWeight()));
        auto& card = cards[size_t(place)];
        if (rate > 0)
            card->addCriticalPoint(rate);
        else
            card->removeCriticalPoint(-rate);
        if (rate > 0 ? !card->checkCriticalMax() : !card->checkCriticalZero()) continue;
        weights.removeWeight(place);
        // The loop goes on after this only if SetAdjust() brings the total above 0 again.
        if (weights.getTotalWeight() <= 0) weights.SetAdjust();
    }
}

// ---- choosing
void BattleLogic::startCommand(std::string endproc) {
    SoundManager::playSe("ba10a");
    run(answering(openCommandCards(endproc), "CLOSE_COMMAND"));
}
Task BattleLogic::openCommandCards(std::string endproc) {
    co_await nextFrame();
    // Copied, because the cards of treasure devices are added below and must not get into the base
    // hand, which CalcDownCritical() reads later.
    auto cards = perf->GetBaseCommandCardData().copy();
    perf->closeSelectWindows();
    // Each servant gets one entry behind the hand, null if he has no card to offer, so the places
    // stay fixed: with five cards and three servants, the second servant is at index 6 either way.
    for (auto& servant : data->getFieldPlayerServantList()) // a sealed one is there, and tells why it can't be chosen
        cards.add(servant->checkUseTDvc(false) ? cardOfTreasureDevice(*servant) : nullptr);
    perf->setCommandCard(cards, data->p_maxcommand);
    if (auto hub = CommonUI::Instance()) hub->CloseTutorialNotificationDialogArrow();
    sendFsmEvent(endproc);
}
Ref<BattleCommandData> BattleLogic::cardOfTreasureDevice(BattleServantData& owner) {
    auto card = make<BattleCommandData>();
    card->type(owner.getTreasureDvcCardId(false));
    card->treasureDvc = owner.getTreasureDvcId(false);
    card->setOwner(owner);
    return card;
}
void BattleLogic::endSelectCommand() {
    // The chain is stored before the event goes out, so that whoever acts on END_SELECTCARD finds
    // it.
    checkCombo();
    data->addLogCommand();
    sendFsmEvent("END_SELECTCARD");
}

// ---- the chain
void BattleLogic::checkCombo() {
    Ids owners = Ids::empty(), types = Ids::empty();
    bool withSealedCard = false;
    for (auto& card : data->getSelectCommands()) {
        owners.add(card->uniqueId);
        types.add(card->type());
        auto owner = data->getServantData(card->uniqueId);
        // One sealed card is enough, and later cards can't clear the flag. A card whose owner is
        // gone doesn't set it.
        if (owner && !withSealedCard) withSealedCard = !owner->isAction() || !owner->isCardTypeAction(card);
    }
    data->setComboData(checkCommandCombo(owners, types, withSealedCard));
}
Ref<BattleComboData> BattleLogic::checkCommandCombo(const Ids& svtIds, const Ids& types, bool withSealedCard) {
    auto chain = make<BattleComboData>();
    // A blank card makes no chain at all. Without one, both lists need three entries, in the order
    // of the cards.
    if (std::ranges::any_of(types, BattleCommand::isBLANK)) return chain;
    if (types[0] == types[1] && types[1] == types[2]) {
        chain->flash = true;
        chain->flashtype = types[0];
    }
    bool is01 = svtIds[0] == svtIds[1], is12 = svtIds[1] == svtIds[2], is02 = svtIds[0] == svtIds[2];
    // Owners 7, 7, 9 give samecount 2 and the flags true, true, false; owners 7, 9, 7 also give 2,
    // with true, false, true. A flag says that the card shares its owner with another.
    chain->samecount = is01 && is12 ? 3 : is01 || is12 || is02 ? 2 : 1;
    chain->sameflg = {is01 || is02, is01 || is12, is12 || is02};
    // A sealed card spoils only a full chain, which is replaced by an empty one marked as an
    // error. Two cards of one owner with mixed types keep their samecount of 2.
    if (withSealedCard && (chain->flash || chain->samecount == 3)) {
        chain = make<BattleComboData>();
        chain->chainError = true;
    }
    return chain;
}
void BattleLogic::procComboAct() {
    auto& chain = data->getSelectCombo();
    // The exchange comes last in the condition, so the mark is set only on a chain that earns a
    // bonus, and a second call finds it and leaves.
    if (!chain || !chain->flash || std::exchange(chain->isBonusGiven, true)) return; // once, whoever tells it
    if (Card::ARTS == chain->flashtype) {
        std::set<int32_t> done;
        for (auto& card : data->getSelectCommands()) {
            auto owner = data->getServantData(card->uniqueId);
            // A servant with two or three cards in the chain is paid once, as the set takes his id
            // only the first time.
            if (owner && done.insert(card->uniqueId).second)
                owner->addNpPer(ConstantMaster::getRateValue("CHAINBONUS_ARTS_RATE"));
        }
    }
    if (Card::QUICK == chain->flashtype) {
        data->addCriticalPoint(ConstantMaster::getValue("CHAINBONUS_QUICK"));
        perf->updateCriticalPoint();
    }
}
}
