// Command cards: dealing, their types, members that change, stars and chains.
#include "engine/core/test_log.h"
#include "game/battle/test_battle.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/servant/servant.h"
#include <gtest/gtest.h>

using namespace game;
using Card = BattleCommand::TYPE;
using BuffType = BuffList::TYPE;

// The player's first turn, before he does anything.
struct BattleCards : testing::Test {
    // Owns the battle. The two pointers below lead into it, so they hold only until the next begin
    // or TearDown.
    std::unique_ptr<TestBattle> battle;
    BattleData* data = nullptr;
    BattleLogic* logic = nullptr;

    // May be called several times in one test; each call replaces the battle, and servants or
    // cards fetched earlier belong to the old one. A failed assertion here leaves only this
    // function, not the test.
    void begin(const TestSetup& setup = {}) {
        battle = std::make_unique<TestBattle>(setup);
        data = &battle->data;
        logic = &battle->logic;
        // The empty handler chooses nothing, so play halts with the first hand dealt.
        battle->stage.tactics = [](SilentStage&) {};
        ASSERT_TRUE(battle->play("Faze_Tactical"));
    }
    // The battle goes first, so that whatever it logs while being destroyed is taken with the
    // rest.
    void TearDown() override {
        battle.reset();
        takeLog();
    }
    // Writes a buff row into the master data and puts a buff of it on the servant. The id comes
    // from the type, so giving the same type again reuses the row and only the param differs.
    Ref<BattleBuffData::BuffData> give(int32_t uniqueId, BuffType type, int32_t param = 0) {
        int32_t id = 9000 + int32_t(type);
        auto row = Value::dictionary({{"id", id}, {"type", int32_t(type)}, {"maxRate", 5000}});
        auto change = Value::dictionary({{"mstBuff", Value::array({row})}});
        DataManager::updateJsonData(Value::dictionary({{"updated", change}}));
        auto buff = make<BattleBuffData::BuffData>();
        buff->buffId = id;
        buff->param = param;
        // -1 stands for no end, so the buff stays until a test clears it.
        buff->turn = buff->count = -1;
        (*battle)[uniqueId]->addBuff(buff, true, false, false);
        return buff;
    }
    std::set<int32_t> ownersInHand() {
        std::set<int32_t> owners;
        for (auto& card : data->draw_commandlist) owners.insert(card->uniqueId);
        return owners;
    }
};

// A hand is five cards. Three members make 15 cards, which three hands use up exactly, leaving the
// index at 0. One member and two blanks make 7: the second hand takes the last two, then three
// from the new shuffle, so the index stands at 3.
TEST_F(BattleCards, AreShuffledAgainWhenTheLastOneIsTaken) {
    struct {
        size_t members;
        int32_t blanks, hands, next; // where the deck stands afterwards
    } cases[] = {{3, 0, 3, 0}, {2, 0, 2, 0}, {1, 2, 2, 3}};
    for (auto& each : cases) {
        begin({.party = TestSide(each.members)});
        // The deck was already built by begin, so it must be made and shuffled again for the new
        // blanks to be in it.
        data->battle_info->blankCardCnt = each.blanks;
        data->createCommandCard();
        data->shuffleCommand();
        std::vector<BattleCommandData*> dealt;
        for (int32_t i = 0; i < each.hands; ++i) {
            logic->drawCommand();
            for (auto& card : data->draw_commandlist) dealt.push_back(card.get());
        }
        size_t all = each.members * 5 + size_t(each.blanks);
        // Compares card objects, not their contents. Only the first pass through the deck must be
        // free of repeats; in the last case that is 7 of the 10 dealt.
        EXPECT_EQ(std::set(dealt.begin(), dealt.begin() + int(all)).size(), all) << "each once";
        EXPECT_EQ(data->shuffleindex, each.next) << each.members;
    }
}

TEST_F(BattleCards, HaveTheTypeThatTheyWereChosenWith) {
    begin();
    auto card = data->p_cmlist[0]; // an Arts card
    // The param is the new type, and 3 is Quick.
    auto change = give(card->uniqueId, BuffType::CHANGE_COMMAND_CARD_TYPE, 3);
    EXPECT_TRUE(card->isQuick() && card->IsCommandCardTypeChanged());
    EXPECT_EQ(make<BattleCommandData>(card)->GetOriginalType(), 3) << "a copy has the changed type for good";
    // Fixes the type while the buff is still there. Cleared afterwards, the buff no longer matters
    // until ResetSelectedType lets the card fall back to its own type.
    card->SetSelectedType();
    (*battle)[card->uniqueId]->BuffData()->clearActiveBuff();
    EXPECT_TRUE(card->isQuick()) << "until the attack is over";
    card->ResetSelectedType();
    EXPECT_TRUE(card->isArts());

    // With a treasure device on it, the card ignores the buff, and -1 shows that no type was kept.
    card->treasureDvc = 100;
    give(card->uniqueId, BuffType::CHANGE_COMMAND_CARD_TYPE, 3);
    card->SetSelectedType();
    EXPECT_TRUE(card->isArts() && !card->IsCommandCardTypeChanged());
    EXPECT_EQ(card->selectedType, -1);
}

TEST_F(BattleCards, OfSomeServantsAreNotDealt) {
    begin();
    give(1, BuffType::DONOT_SELECT_COMMANDCARD);
    int32_t deckStands = data->shuffleindex;
    std::set<int32_t> owners;
    // Several hands are drawn and their owners gathered, since a single one could lack servant 1
    // by chance.
    for (int32_t i = 0; i < 4; ++i) {
        logic->drawCommand();
        owners.merge(ownersInHand());
    }
    EXPECT_EQ(owners, (std::set<int32_t>{2, 3}));
    EXPECT_EQ(data->shuffleindex, deckStands) << "the deck waits";

    // Now all three are barred, and the hand must come from the ordinary deck again, which the
    // moving index shows.
    give(2, BuffType::DONOT_SELECT_COMMANDCARD);
    give(3, BuffType::DONOT_SELECT_COMMANDCARD);
    logic->drawCommand();
    EXPECT_NE(data->shuffleindex, deckStands) << "with nobody left, everybody's are";
}

TEST_F(BattleCards, StayWhileAServantHoldsTheHand) {
    begin();
    // The hand has to be stored before the draw, as the buff only says that it is to be kept.
    data->SetFixCommandData(data->draw_commandlist);
    give(2, BuffType::FIX_COMMANDCARD);
    auto hand = data->draw_commandlist;
    logic->drawCommand();
    EXPECT_EQ(data->draw_commandlist, hand);
    (*battle)[2]->BuffData()->clearActiveBuff();
    logic->drawCommand();
    EXPECT_NE(data->draw_commandlist, hand);
    EXPECT_TRUE(data->GetFixedCommandDatas().isEmpty());
}

TEST_F(BattleCards, PassToWhoeverComesIn) {
    for (bool isResumed : {false, true}) {
        begin({.party = {{100200}, {100100}, {100300}, {100400}}});
        auto in = (*battle)[4];
        // The entity is copied before its cards are changed, so that others who share it are
        // untouched.
        in->svtdata = make<ServantEntity>(*in->svtdata);
        in->svtdata->cardIds = {3, 1, 1, 1, 2}; // in place of 1, 1, 2, 3, 3
        // Five different params serve as labels, so each card can be followed through the shuffle.
        in->commandCardParam = {10, 11, 12, 13, 14};
        if (isResumed) { // then no two lists share their cards
            for (auto* cards : {&data->p_shcmlist, &data->draw_commandlist}) {
                *cards = cards->copy();
                for (auto& card : cards->items()) {
                    auto own = make<BattleCommandData>(card);
                    // The buff data is handed over by hand so that the new card answers to the
                    // same buffs as the one it replaces.
                    own->SetBattleBuffData(card->battleBuffData);
                    card = own;
                }
            }
        }
        // Sorted by param because the shuffled list has its own order, while the expected pairs
        // run from 10 to 14.
        auto types = [](const Cards& cards) {
            std::vector<std::pair<int32_t, int32_t>> found;
            for (auto& card : cards)
                if (card->uniqueId == 4) found.emplace_back(card->commandCardParam, card->type());
            std::ranges::sort(found);
            return found;
        };
        data->replaceCommandCard(4, 1);
        std::vector<std::pair<int32_t, int32_t>> expected{{10, 3}, {11, 1}, {12, 1}, {13, 1}, {14, 2}};
        EXPECT_EQ(types(data->p_cmlist), expected);
        EXPECT_EQ(types(data->p_shcmlist), expected) << isResumed;
        EXPECT_FALSE(ownersInHand().contains(1)) << isResumed;
        // The first hand came from the first five places of the deck, so both must still show the
        // same card at each place, even when they are separate objects.
        for (size_t i = 0; i < 5; ++i) {
            auto &shown = data->draw_commandlist[i], &dealt = data->p_shcmlist[i];
            EXPECT_EQ(shown->commandCardParam, dealt->commandCardParam);
            EXPECT_EQ(shown->type(), dealt->type());
        }
    }
}

// Gaining 30 on 80 stops at 99, but with a total of 40 the limit is 49. Losing 10 with 4 held
// leaves 0 and owes 6, while the total falls from 30 to 20; a total of 5 stops at 0. A reset keeps
// what exceeds 50, so 73 leaves 23.
TEST_F(BattleCards, StarsHaveTheirLimits) {
    begin();
    using Change = void (BattleData::*)(int32_t);
    auto reset = [&](int32_t) { data->resetCriticalPoint(); };
    // Wraps a member function so that gains, losses and the reset, which ignores its count, fit
    // one column of the table.
    auto call = [&](Change change) { return [this, change](int32_t count) { (data->*change)(count); }; };
    auto gain = call(&BattleData::addCriticalPoint), lose = call(&BattleData::lossCriticalPoint);
    struct {
        std::function<void(int32_t)> change;
        int32_t count, held, total, heldAfter, totalAfter, owed;
    } cases[] = {{gain, 30, 80, 0, 99, 0, 0}, {gain, 70, 0, 40, 49, 40, 0}, {lose, 10, 4, 30, 0, 20, 6},
                 {lose, 10, 14, 5, 4, 0, 0},  {reset, 0, 73, 0, 23, 73, 0}, {reset, 0, 50, 0, 0, 50, 0}};
    for (auto& each : cases) {
        // Clears what the last row left, above all the stars owed, before held and total are set.
        data->ResetAllCriticalInfo();
        data->criticalstars = each.held;
        data->totalCriticalStars = each.total;
        each.change(each.count);
        EXPECT_EQ(data->getCriticalPoint(), each.heldAfter) << each.held;
        EXPECT_EQ(data->getTotalCriticalPoint(), each.totalAfter) << each.held;
        EXPECT_EQ(data->getSubCriticalCount(), each.owed) << each.held;
    }
}

TEST_F(BattleCards, StarsFallOnThemAndAreTakenBack) {
    begin();
    // Cards count in hundredths of a star; dividing after the sum keeps the parts that single
    // cards may hold.
    auto stars = [&] {
        int32_t sum = 0;
        for (auto& card : data->draw_commandlist) sum += card->starcount;
        return sum / 100;
    };
    data->criticalstars = 30;
    logic->CalcCritical(true);
    EXPECT_EQ(stars(), 30);
    EXPECT_EQ(data->getCriticalPoint(), 0);
    // 30 on the cards, plus 8 and 10, less 3, makes 45.
    data->addCriticalPoint(8); // a skill that gives some twice and takes some
    data->addCriticalPoint(10);
    data->lossCriticalPoint(3);
    logic->CalcCritical(false);
    EXPECT_EQ(stars(), 45);
    // 15 more would make 60; the cards take 50 and 10 remain held.
    data->addCriticalPoint(15);
    logic->CalcCritical(false);
    EXPECT_EQ(stars(), 50) << "more finds no place";
    EXPECT_EQ(data->getCriticalPoint(), 10);
    // The loss of 17 uses up the 10 held first. The 7 still owed come off the cards, which leaves
    // 43 and no debt.
    data->lossCriticalPoint(17);
    logic->CalcDownCritical();
    EXPECT_EQ(stars(), 43);
    EXPECT_EQ(data->getSubCriticalCount(), 0);

    data->ResetAllCriticalInfo();
    data->criticalstars = 99;
    data->totalCriticalStars = 99;
    // The 21 extra find no room above 99, so 50 go to the cards and 49 stay.
    data->addCriticalstars = 21;
    logic->CalcCritical(true);
    EXPECT_EQ(stars(), 50);
    EXPECT_EQ(data->getCriticalPoint(), 49);
}

// The rate of 400 is a strict bound: 399 hits and 400 does not, while FORCE ignores the number.
// The buff lowers the rate to 200, so 300 would have hit before and now counts as a miss caused by
// it.
TEST_F(BattleCards, AnEnemysCriticalHitMayFailForABuff) {
    begin();
    auto enemy = (*battle)[4], target = (*battle)[1];
    enemy->criticalRate = 400;
    auto attack = [&](BattleCommandData::CriticalDecisionType how, int32_t drawn) {
        auto card = make<BattleCommandData>(int32_t(Card::WEAK), 1, 0);
        card->execCriticalDecisionType = how;
        card->criticalHitValue = drawn;
        card->UpdateCritical(enemy, target, true);
        return card;
    };
    using How = BattleCommandData::CriticalDecisionType;
    EXPECT_EQ(attack(How::ENEMY_NORMAL, 399)->type(), int32_t(Card::STRENGTH));
    EXPECT_FALSE(attack(How::ENEMY_NORMAL, 400)->isCritical());
    EXPECT_TRUE(attack(How::FORCE, 999)->isCritical());
    give(4, BuffType::DOWN_CRITICALRATE, 200);
    auto missed = attack(How::ENEMY_NORMAL, 300);
    EXPECT_TRUE(!missed->isCritical() && missed->isCriticalMiss && missed->type() == int32_t(Card::WEAK));
}

// Three equal types flash, and cards of one servant are counted and flagged by place, adjacent or
// not. An owner of -1 voids the count even for the two equal ones beside it. Sealing spoils three
// of a servant or of a type, but a pair still counts, as the fourth row shows.
TEST_F(BattleCards, MakeAChain) {
    begin();
    struct {
        Ids owners, types;
        bool isSealed, flash;
        int32_t same;
        List<bool> members;
        bool isVoid;
    } cases[] = {
        {{1, 1, 1}, {1, 2, 3}, false, false, 3, {true, true, true}, false},
        {{1, 2, 3}, {1, 1, 1}, false, true, 1, {false, false, false}, false},
        {{1, 1, 2}, {1, 2, 3}, false, false, 2, {true, true, false}, false},
        {{2, 1, 1}, {1, 2, 3}, true, false, 2, {false, true, true}, false},
        {{1, 2, 1}, {1, 2, 3}, false, false, 2, {true, false, true}, false},
        {{1, 1, -1}, {1, 1, 5}, false, false, 0, {false, false, false}, false},
        {{1, 1, 1}, {1, 2, 3}, true, false, 0, {false, false, false}, true},
        {{1, 2, 3}, {2, 2, 2}, true, false, 0, {false, false, false}, true},
    };
    for (auto& each : cases) {
        auto chain = logic->checkCommandCombo(each.owners, each.types, each.isSealed);
        // The distance from the start of the table names the failing row.
        int row = int(&each - cases);
        EXPECT_EQ(chain->flash, each.flash) << row;
        EXPECT_EQ(chain->samecount, each.same) << row;
        EXPECT_EQ(chain->sameflg, each.members) << row;
        EXPECT_EQ(chain->isChainError(), each.isVoid) << row;
        BattleCommandData last;
        // Index 2 is the third card: it is the last attack exactly when the chain brings no extra
        // one.
        last.setCombo(chain, 2);
        EXPECT_EQ(last.checkLastAttack(), !chain->isExtraAttack()) << row;
    }
}
