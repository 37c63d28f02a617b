// A battle that is shown comes out as the same battle without pictures: nothing counts twice, nothing is lost, and
// nobody who only displays draws from the rules' chance. The player fights by finger; a program repeats what he chose.
#include "game/battle/test_functions.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
struct Outcome : Journey {
    static constexpr int32_t TURNS = 3;
    void enter() {
        enterHub();
        auto makeSlow = [](server::Row servant) { // nobody falls before the last turn, whoever comes along
            servant.set("hp", 90000);
            servant.set("atk", 40);
        };
        server.look([&](server::World& world) {
            for (auto& person : world.people())
                for (auto& lent : person.value("userSvtLeaderHash").items()) makeSlow(server::Row(lent));
        });
        become([&](server::Player& player) {
            for (auto& servant : player.all("userSvt")) makeSlow(player.edit("userSvt", {servant["id"]}));
        });
        Hub(*this).enterFirstQuest();
        Hub(*this).chooseSupport();
        tap("partyStartButton");
        waitUntil([&] { return canTouch("ScriptManager/skipButton") || canTouch("attackButton/click"); }, "the battle");
        if (canTouch("ScriptManager/skipButton")) skipStory();
    }
    std::string shown() {
        auto stage = world().find<game::BattleStage>();
        return game::outcomeOf(*stage->data, *stage->logic);
    }
};

// The first of each side answers every blow with one of his own.
static void arm(game::BattleData& battle) {
    constexpr int32_t Thorns = 900001;
    game::makeSkillRow(Thorns, {{game::FuncList::TYPE::DAMAGE_VALUE, game::Target::TYPE::ENEMY, "[1000,50]"}});
    for (auto& one : {battle.getFieldPlayerServantList()[0], battle.getFieldEnemyServantList()[0]})
        game::giveBuff(one, game::BuffList::TYPE::DAMAGE_FUNCTION)->vals = {Thorns, 1};
}

TEST_F(Outcome, IsThatOfTheSilentBattle) {
    enter();
    Fighter fighter(*this);
    arm(*world().find<game::BattleData>());
    auto battle =
        server.look([](server::World& world) { return world.players().front()->all("battle").front().whole(); });
    tap("highSpeedButton");
    std::vector<std::string> after;
    for (int32_t turn = 0; turn < TURNS; ++turn) {
        if (turn == 1) fighter.useSkill(2, 1);
        fighter.openCards();
        for (int32_t card : {5, 1, 3}) fighter.choose(card);
        fighter.awaitTurn();
        ASSERT_TRUE(fighter.isMyTurn());
        wait(1);
        after.push_back(shown());
    }
    fighter.giveUp();
    returnToHub();

    areAllSoundsThere = false; // nobody has loaded them for the silent one
    game::TestBattle silent(battle, {.isLoaded = false});
    int32_t turn = 0;
    bool isSkillUsed = false;
    silent.stage.choose = [](auto&) { return game::Ids{4, 0, 2}; };
    silent.stage.tactics = [&](game::SilentStage& stage) {
        if (turn == 0) arm(*stage.data);
        bool isAfterSkill = turn == 1 && std::exchange(isSkillUsed, turn == 1);
        if (turn > 0 && !isAfterSkill) EXPECT_EQ(after[size_t(turn - 1)], silent.outcome()) << "turn " << turn;
        if (turn == 1 && !isAfterSkill) {
            auto owner = stage.data->getFieldPlayerServantList()[1];
            return stage.logic->wantUseSkill(owner->getActiveSkillInfos()[0], owner->uniqueId, -1);
        }
        if (turn++ < TURNS) stage.logic->endSelectSkillFaze();
    };
    for (int32_t frames = 0; turn <= TURNS && frames < 3000; ++frames) world().frame(1.0 / 30);
    EXPECT_GT(turn, TURNS);
}
}
