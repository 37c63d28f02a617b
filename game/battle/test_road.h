/*
 * Plays whole battles from a single number and checks them on the way. RoadBattle::setup draws
 * fighters, skills and waves from the number, and RoadPlayer answers the stage's questions from a
 * hash of the battle's state. playRoad closes and rebuilds the battle as often as it is told and
 * returns the outcome, which a test can compare with that of an unbroken run. RoadWatch puts a
 * step of its own in front of each state and notes the edges walked and the rules broken.
 * loadSkills has to fill the tables before a battle uses the drawn skill ids.
 */
#pragma once
// For tests: battles that a number makes up, in which skills fell friends and foes, deal new cards and swap members.
//
// The player decides by the battle's state alone, so a battle that is closed at any moment and resumed must end like
// one that never was. RoadWatch holds in each state of the battle's road what those who play there rely on.
#include "engine/core/record_pack.h"
#include "engine/device/preferences.h"
#include "game/battle/battle_save.h"
#include "game/battle/test_functions.h"

namespace game {
// ---- battles
struct RoadBattle {
    static constexpr int32_t FIRST_SKILL = 950000, HAND_IS_KEPT = 132;
    // A skill for each kind, with the ids from FIRST_SKILL on.
    static const std::vector<std::vector<TestFunction>>& skills() {
        using FUNC = FuncList::TYPE;
        using TO = Target::TYPE;
        // A skill's place here is its id less FIRST_SKILL, and setup draws from the size of the
        // list, so a new or moved entry changes the battles that the numbers stand for. The list
        // is built once, on the first call, and the makeBuffRow inside it runs just that once.
        static const std::vector<std::vector<TestFunction>> all = {
            {{FUNC::FORCE_INSTANT_DEATH, TO::SELF}},
            {{FUNC::FORCE_INSTANT_DEATH, TO::ENEMY}},
            {{FUNC::FORCE_INSTANT_DEATH, TO::ENEMY_ALL}},
            {{FUNC::GAIN_STAR, TO::SELF, "[1000,17]"}},
            {{FUNC::LOSS_STAR, TO::SELF, "[1000,9]"}},
            {{FUNC::CARD_RESET, TO::SELF}},
            {{FUNC::REPLACE_MEMBER, TO::PTSELECT_ONE_SUB, "[1000]", {{"applyTarget", 1}}}},
            {{FUNC::PT_SHUFFLE, TO::PT_ALL}},
            {{FUNC::GAIN_STAR, TO::SELF, "[1000,12]"}, {FUNC::FORCE_INSTANT_DEATH, TO::SELF}},
            {{FUNC::LOSS_HP, TO::ENEMY_ALL, "[1000,2500]"}, {FUNC::GAIN_HP, TO::PT_ALL, "[1000,500]"}},
            {{FUNC::GAIN_NP, TO::SELF, "[1000,5000]"}},
            {{FUNC::FORCE_INSTANT_DEATH, TO::PT_RANDOM}},
            {{FUNC::WITHDRAW, TO::SELF}},
            {{FUNC::FIX_COMMANDCARD, TO::SELF},
             {FUNC::ADD_STATE, TO::SELF, "[1000,3,-1]", {{"vals", Value::array({HAND_IS_KEPT})}}}},
            {{FUNC::ADD_STATE,
              TO::SELF,
              "[1000,2,-1]",
              {{"vals", Value::array({makeBuffRow(BuffList::TYPE::DONOT_SELECT_COMMANDCARD)})}}}},
            {{FUNC::SHIFT_SERVANT, TO::SELF, "[1000,ShiftNpcId:1]"}},
            {{FUNC::SHIFT_SERVANT, TO::SELF, "[1000,ShiftNpcId:2]"}},
            {{FUNC::DAMAGE, TO::ENEMY, "[1000,800]"}, {FUNC::GAIN_STAR, TO::SELF, "[1000,4]"}},
        };
        return all;
    }
    static void loadSkills() {
        makeBuffRow(BuffList::TYPE::DONOT_SELECT_COMMANDCARD); // anew with each load of the tables
        // Counts in the order of skills(): the first gets 950000, the second 950001. A second load
        // uses the same skill ids again, though the functions below them get new ones.
        int32_t id = FIRST_SKILL;
        for (auto& functions : skills()) makeSkillRow(id++, functions);
    }
    static TestSetup setup(uint32_t number) {
        auto next = [&](uint32_t below) { // a small generator of its own
            // Wraps around at 32 bits, which is well defined for unsigned numbers. The low ten
            // bits are dropped because they repeat soonest in such a generator. Each call moves
            // the number on, so an added or moved call to next changes what is drawn after it.
            number = number * 1664525 + 1013904223;
            return int32_t((number >> 10) % below);
        };
        auto side = [&](const std::vector<int32_t>& who, uint32_t most, int32_t hp, int32_t atk, bool hasSkills) {
            TestSide fighters;
            // The count is drawn once, before the first fighter: one to six for the party, one to
            // five for a wave of enemies.
            for (int32_t left = 1 + next(most); left > 0; --left) {
                // Braces are evaluated from left to right, so who it is gets drawn before the hp.
                // With hp 10000 the result lies between 500 and 10499. The same servant can come
                // up more than once.
                TestFighter one{who[size_t(next(uint32_t(who.size())))], 500 + next(uint32_t(hp)), atk};
                // Without skills the loop draws nothing. With them, two of the three slots can
                // hold the same skill.
                for (int32_t i = 1; hasSkills && i <= 3; ++i) {
                    auto suffix = std::to_string(i);
                    one.more.push_back({"skillId" + suffix, FIRST_SKILL + next(uint32_t(skills().size()))});
                    one.more.push_back({"skillLv" + suffix, 1});
                }
                fighters.push_back(one);
            }
            return fighters;
        };
        // The seed is the first number drawn, ahead of the party and the waves.
        TestSetup setup{.enemies = {}, .questId = 1000002, .seed = next(100000), .isSaved = true, .isLoaded = false};
        setup.party = side({100100, 100200, 100300, 100400}, 6, 10000, 900, true);
        setup.callable = {{100300, 7000, 800}, {100400, 6000, 700}};
        for (int32_t wave = 0; wave < 2; ++wave)
            setup.enemies.push_back(side({990100, 990200, 990300}, 5, 9000, 900, false));
        return setup;
    }
};

// ---- the player
struct RoadPlayer {
    // Hashes the state into a number that serves as the player's idea. What goes in has to come
    // back unchanged from a save, or a resumed battle would decide differently. `about` shifts the
    // start, so act, which passes 1, and choose, which passes 2, get different ideas in the same
    // state.
    static uint32_t thought(const BattleData& battle, uint32_t about) {
        uint64_t sum = 1469598103934665603ULL + about;
        auto mix = [&](int64_t value) { sum = (sum ^ uint64_t(value)) * 1099511628211ULL; };
        mix(BattleRandom::Instance()->logicCount);
        // Keeps wave and turn apart in one number while turns stay below 1000: wave 1, turn 5
        // gives 1005.
        mix(battle.wavecount * 1000 + battle.turnCount);
        for (auto& one : battle.getServantList()) {
            mix(one->hp);
            if (one->isEnemy) continue; // what an enemy has just used is no skill of his own, and isn't saved
            for (auto& skill : one->getActiveSkillInfos()) mix(skill->chargeTurn);
        }
        return uint32_t(sum >> 20);
    }
    static void act(SilentStage& stage) {
        auto& battle = *stage.data;
        Skills ready = Skills::empty();
        for (auto& one : battle.getFieldPlayerServantList()) {
            if (!one->isAlive() || !one->isUseSkill()) continue;
            for (auto& skill : one->getActiveSkillInfos())
                if (skill->isUseSkill && skill->isChargeOK()) ready.add(skill);
        }
        uint32_t idea = thought(battle, 1);
        // The quotient picks the spell: idea 17 gives 1 + 1 % 2, spell 2, and idea 34 gives 1 + 2
        // % 2, spell 1. The limit of three is the one that join sets for continues, so both draw
        // on the same count.
        if (idea % 17 == 0 && battle.GetContinueCount() < 3) // each counts as a continue
            return stage.logic->useCommandSpell(1 + int32_t(idea / 17 % 2),
                                                battle.getTopFieldPlayerServant()->uniqueId);
        // The empty list has to be caught here, since the choice below divides by its size.
        if (ready.isEmpty() || idea % 3 == 0) return stage.logic->endSelectSkillFaze();
        auto party = battle.getAliveFieldPlayerServantIDList();
        // Stays -1 when no reserve lives; otherwise the last living one in the list is taken.
        int32_t reserve = -1;
        for (auto& one : battle.getSubPlayerServantList())
            if (one->isAlive()) reserve = one->uniqueId;
        // Different divisors keep the two choices apart. With idea 100, four skills and a party of
        // three, 100 / 3 % 4 takes skill 1 and 100 / 64 % 3 takes member 1.
        stage.logic->wantUseSkill(ready[idea / 3 % ready.size()], party[idea / 64 % party.size()], reserve);
    }
    static Ids choose(const BattleData& battle, const Cards& cards) {
        std::vector<int32_t> places;
        for (size_t i = 0; i < cards.size(); ++i)
            if (cards[i]) places.push_back(int32_t(i));
        uint32_t idea = thought(battle, 2);
        if (idea % 7 == 0 && battle.IsCalcStar()) return {}; // back to the skills, once
        // Shuffles the first three places only and uses up the idea by sevens. With five cards and
        // idea 23, round one swaps places 0 and 3, round two, with idea 3, swaps 1 and 4, and
        // round three, with idea 0, leaves 2 alone: the choice is 3, 4, 2. At least three cards
        // must be there.
        for (size_t i = 0; i < 3; ++i, idea /= 7) std::swap(places[i], places[i + idea % (places.size() - i)]);
        places.resize(3);
        return Ids(std::move(places));
    }
    static void join(TestBattle& battle) {
        battle.stage.tactics = act;
        battle.stage.choose = [&battle](const Cards& cards) { return choose(battle.data, cards); };
        battle.stage.continues = [&battle] { return battle.data.GetContinueCount() < 3; };
    }
};

// How the battle of that number ends when it is closed after each of these numbers of frames and resumed.
inline std::string playRoad(uint32_t number, std::span<const uint8_t> closings = {}) {
    auto setup = RoadBattle::setup(number);
    // Has to come before the first battle, or that one would resume what an earlier test left
    // behind.
    BattleData::DeleteContinueData();
    for (int32_t frames : closings) {
        // Lives for one round: leaving the block closes the battle, and the next one is built from
        // the same setup to take up the save. The player has to join anew, as his answers hang on
        // the stage of this battle.
        TestBattle battle(setup);
        RoadPlayer::join(battle);
        while (frames-- > 0 && !battle.isOver()) world().frame(0.1);
        // A battle that ends before its closing gives the result at once, and the remaining
        // closings are dropped.
        if (battle.isOver()) return battle.outcome();
    }
    TestBattle battle(setup);
    RoadPlayer::join(battle);
    return battle.play() ? battle.outcome() : "stands still in " + battle.fsm().state();
}

// ---- what holds where
struct RoadWatch {
    // Bits that a rule joins, so PLAYS | HAND is 9. A state without demands still needs an entry
    // with NOTHING, because enter reports a state that has none.
    enum : uint32_t {
        NOTHING = 0,
        PLAYS = 1,   // somebody of the party stands, and somebody to fight
        AIMS = 2,    // at an enemy who lives
        DEALT = 4,   // five cards
        HAND = 8,    // of those who stand, and the player is shown the same
        SAVED = 16,  // the battle on the device is this one
        CHOSEN = 32, // three cards
        DECIDED = 64 // won, lost or given up
    };
    using Rules = std::map<std::string, uint32_t>;
    std::set<std::pair<std::string, std::string>> edges; // walked
    std::vector<std::string> faults;
    Rules rules;
    std::string last;

    void enter(const std::string& state, TestBattle& battle) {
        // From here on `last` is the new state, so the faults below are reported under its name.
        // The first edge starts at "start", which join sets.
        edges.emplace(std::exchange(last, state), state);
        auto rule = rules.find(state);
        if (rule == rules.end()) return fault("nobody says what holds here");
        auto& data = battle.data;
        if (rule->second & PLAYS && !(data.checkAlivePlayers() && data.checkAliveEnemys()))
            fault("nobody to play with");
        auto target = data.getServantData(data.globaltargetId);
        // Living isn't enough: the target must also have a place among the enemies, so an id that
        // points at one of the party is a fault.
        if (rule->second & AIMS &&
            !(target && target->isAlive(false) && data.getServantIndex(true, target->uniqueId) >= 0))
            fault("the player aims at nobody");
        if (rule->second & (DEALT | HAND) && data.draw_commandlist.size() != 5) fault("no hand");
        if (rule->second & HAND) {
            for (auto& card : data.draw_commandlist) {
                auto owner = data.getServantData(card->uniqueId);
                if (!owner || !owner->isAlive(false) || data.getServantIndex(false, owner->uniqueId) < 0)
                    fault("a card of nobody who stands");
            }
            if (!std::ranges::equal(battle.stage.GetBaseCommandCardData(), data.draw_commandlist))
                fault("another hand is shown");
        }
        if (rule->second & SAVED && data.tutorialId != 1 && !isSaved(data)) fault("not saved");
        if (rule->second & CHOSEN && data.getSelectCommands().size() < 3) fault("no cards are chosen");
        if (rule->second & DECIDED && data.win_lose == 0) fault("nobody has won or lost");
    }
    static bool isSaved(const BattleData& data) {
        auto save = messagePack::readRecord<BattleData::SaveData>(
            DidAviZerevEvoz::MouseGame6ForMsgPack(Preferences::sealed().getText("DUEL")));
        bool isSame = save->wavecount == data.wavecount && save->turnCount == data.turnCount &&
                      save->globaltargetId == data.globaltargetId &&
                      std::ranges::equal(save->p_entryid, data.p_entryid) &&
                      std::ranges::equal(save->e_entryid, data.e_entryid) &&
                      save->drawcard.size() == data.draw_commandlist.size();
        // The sizes were compared above, so both lists have a card at i; a mismatch there or at an
        // earlier card ends the loop.
        for (size_t i = 0; isSame && i < data.draw_commandlist.size(); ++i)
            isSame = save->drawcard[i]->uniqueId == data.draw_commandlist[i]->uniqueId &&
                     save->drawcard[i]->_type == data.draw_commandlist[i]->_type;
        for (auto& one : save->p_svlist_MP) isSame = isSame && one->hp == data.getServantData(one->uniqueId)->hp;
        return isSame;
    }
    void fault(const std::string& what) { faults.push_back(last + ": " + what); }

    // Tells the watch of each state that the battle enters.
    void join(TestBattle& battle);
};
struct RoadStep : Action {
    // One for the whole program, because the machine makes the steps by name and can't hand them a
    // watch. The last one set hears of the states of all machines that run this step.
    static inline std::function<void(const std::string& state)> entered;
    void enter() override {
        if (entered) entered(machine().state());
        // Done at once, so the step adds no wait to the state.
        finish();
    }
    COMPONENT(RoadStep)
};
inline void RoadWatch::join(TestBattle& battle) {
    auto graph = make<Graph>(*battle.fsm().graph());
    // Goes first, so the rules are checked before the state's own steps change anything. The steps
    // are added to a copy, and the graph that the battle came with stays as it was.
    for (auto& state : graph->states) state.steps.insert(state.steps.begin(), Graph::Step{0, {"RoadStep"}});
    // Read before the graph is exchanged and set again afterwards, so that the steps of the new
    // graph find the same object.
    auto performance = battle.fsm().get<GameObject*>("Performance");
    battle.fsm().graph(graph);
    battle.fsm().set("Performance", performance);
    last = "start";
    // Keeps the addresses of this watch and of the battle, so both must live for as long as the
    // graph runs.
    RoadStep::entered = [this, &battle](const std::string& state) { enter(state, battle); };
}
}
