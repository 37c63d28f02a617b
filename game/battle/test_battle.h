/*
 * Turns a short list of fighters into the row a battle starts from, puts it into the data tables
 * and runs the real rules on it frame by frame. A TestSetup passes through row() and prepare()
 * into the table "battle"; only then is the object with BattleData and BattleLogic created, and a
 * SilentStage added to play the player's side. The tables and world() are shared by the whole
 * process and outlive a battle, while the battle's objects go with its TestBattle.
 */
#pragma once
// For tests and measurements: a small battle of sample servants, without pictures and without a server.
//
//     TestBattle battle({.enemies = {{{990100, 3000}}}});
//     battle.stage.tactics = [](SilentStage& s) { … };   // see silent_stage.h
//     battle.play();
//     EXPECT_TRUE(battle.data.isResultWin());
//
// Combatants have the unique ids 1, 2, 3 … in the order in which they are told, the party first. Any column of a
// fighter's record may stand in `more`, its deck entry's script in `script`.
#include "engine/core/content.h"
#include "engine/core/world.h"
#include "engine/scene/graph.h"
#include "engine/scene/resources.h"
#include "game/battle/battle_action_log.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/data/battle_entity.h"
#include "game/battle/silent_stage.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/wire/compression.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include <sstream>

namespace game {
inline void loadSampleTables() {
    std::istringstream version(readContent("served/version"));
    std::string number;
    // Reading a word instead of the whole text leaves out a line end, which would otherwise land
    // in the path below.
    version >> number;
    DataManager::Initialize();
    DataManager::load(wire::bunzip2(readContent("served/MasterDataCachesOutput/" + number + "/data.bin")));
}

// Tests fill this by position, so the order of the fields matters: {990100, 3000} sets svtId and
// hp and leaves atk at 1000.
struct TestFighter {
    int32_t svtId = 100100, hp = 10000, atk = 1000;
    std::vector<Value::Member> more = {}, script = {};
};
using TestSide = std::vector<TestFighter>;
struct TestSetup {
    TestSide party = {{100100}, {100200}, {100300}};
    std::vector<TestSide> enemies = {{{990100, 3000, 300}, {990200, 3000, 300}, {990300, 3000, 300}}}; // by wave
    int32_t questId = 1000001, phase = 1, seed = 1;
    TestSide callable = {}; // who can be summoned, by npcId from 1
    bool isSaved = false;
    // False also skips the login and the row of "userGame", so an earlier battle in the same
    // process must have set them.
    bool isLoaded = true; // false: the tables are there already
};

// All that the rules have decided so far, as a text to compare.
inline std::string outcomeOf(BattleData& data, BattleLogic& logic) {
    std::ostringstream told;
    told << "won " << data.isResultWin() << ", wave " << data.wavecount << ", turns " << data.totalTurnCount
         << ", draws " << logic.brandom->logicCount << "/" << logic.brandom->gutsCount << ", stars "
         << data.criticalstars << "/" << data.totalCriticalStars << ", log ";
    // Kept in a variable because log below refers to its items.
    auto bytes = data.actionLogManager->getDataRaw();
    auto& log = bytes.items();
    // The log goes in as length and hash. std::hash may differ between libraries and runs, so
    // compare texts made in the same process and don't store them as expected values.
    told << log.size() << "/" << std::hash<std::string_view>()({reinterpret_cast<const char*>(log.data()), log.size()});
    for (auto& one : data.getServantList())
        told << "; " << one->uniqueId << ": " << one->hp << " " << one->np << " " << one->nexttpturn << " "
             << one->BuffData()->getActiveListDebug().size();
    return told.str();
}

class TestBattle {
public:
    using Side = TestSide;
    using Setup = TestSetup;
    TestBattle() : TestBattle(Setup()) {}
    // The empty Value counts as false in prepare(), which then builds the row from the setup.
    explicit TestBattle(const Setup& setup) : TestBattle(Value(), setup) {}
    // A battle that a server set up, or one that is told: its row of the table "battle".
    explicit TestBattle(const Value& row, const Setup& setup = Setup())
        : root(prepare(row, setup)),
          data(*root.get<BattleData>()),
          logic(*root.get<BattleLogic>()),
          stage(root.add<SilentStage>()) {
        stage.join(root);
        data.Initialize();
        logic.Initialize();
        data.systemflg_autosave = setup.isSaved;
        // Sent last: the states it starts need the stage joined, data and logic initialized and
        // the autosave flag set.
        fsm().send("QUEST_START");
    }
    // The world holds the object, so without this the next battle's frames would run this one too.
    // The references below end here.
    ~TestBattle() { world().destroyNow(root); }
    // A copy would destroy the same root a second time.
    TestBattle(const TestBattle&) = delete;

    StateMachine& fsm() { return *root.get<StateMachine>(); }
    Ref<BattleServantData> operator[](int32_t uniqueId) { return data.getServantData(uniqueId); }
    bool isOver() { return fsm().state() == "End"; }
    // Runs until the state or the end; false when that takes too long.
    bool play(std::string_view state = "End", int32_t frames = 10000) {
        // The state is looked at before each frame, so a state already reached costs none. A
        // battle that ends while another state is awaited gives false at once. The default 10000
        // frames are about 333 seconds of battle time.
        for (; frames > 0; --frames) {
            if (fsm().state() == state || isOver()) return fsm().state() == state;
            world().frame(1.0 / 30);
        }
        return false;
    }
    std::string outcome() { return outcomeOf(data, logic); }

    // Must stay the first member: members are initialized in the order of declaration, and the
    // other three are taken from root.
    GameObject& root;
    BattleData& data;
    BattleLogic& logic;
    SilentStage& stage;

    static Value row(const Setup& setup) {
        auto fighters = Value::array(), waves = Value::array(), callable = Value::array();
        // Counts on through all decks. With the default setup the party gets 1 to 3 and the wave 4
        // to 6, with the record ids 1001 to 1006.
        int32_t unique = 0;
        // Writes each fighter twice: its record into the common list fighters, its place into the
        // deck returned. The record's id and the entry's userSvtId join the two.
        auto deck = [&](const Side& side, int64_t owner) {
            auto members = Value::array();
            for (auto& one : side) {
                int64_t id = 1000 + ++unique;
                auto fighter = Value::dictionary({{"id", id},
                                                  {"userId", owner},
                                                  {"svtId", one.svtId},
                                                  {"lv", 1},
                                                  {"hp", one.hp},
                                                  {"atk", one.atk},
                                                  {"treasureDeviceLv", 1},
                                                  {"starRate", 100},
                                                  {"tdRate", 1000},
                                                  {"tdAttackRate", 1000},
                                                  {"chargeTurn", owner ? 0 : 3},
                                                  {"maxActNum", 1}});
                // Set after the defaults, so a column in `more` replaces the value above, even hp
                // or chargeTurn.
                for (auto& [column, value] : one.more) fighter.set(column, value);
                fighters.add(fighter);
                // id and npcId start from 1 again in each deck, while uniqueId goes on: the first
                // fighter of a second wave after the default one has id 1 and uniqueId 7.
                members.add(Value::dictionary({{"id", int64_t(members.items().size()) + 1},
                                               {"uniqueId", unique},
                                               {"userSvtId", id},
                                               {"userId", owner},
                                               {"name", "F" + std::to_string(unique)},
                                               {"roleType", 1},
                                               {"npcId", int64_t(members.items().size()) + 1},
                                               {"enemyScript", Value::dictionary(one.script)},
                                               {"dropInfos", Value::array()}}));
            }
            return Value::dictionary({{"svts", members}});
        };
        // The order of these calls gives out the unique ids: party, waves, then callable. 100 is
        // the user of the login and of "userGame" and must change together with them; 0 marks the
        // other side.
        auto party = deck(setup.party, 100);
        for (auto& wave : setup.enemies) waves.add(deck(wave, 0));
        // With nobody to summon the list stays empty instead of holding a deck without members. It
        // serves as both callDeck and shiftDeck.
        if (!setup.callable.empty()) callable.add(deck(setup.callable, 0));
        return Value::dictionary({{"id", 7},
                                  {"questId", setup.questId},
                                  {"questPhase", setup.phase},
                                  {"userId", 100},
                                  {"seed", setup.seed},
                                  {"userCommandCode", Value::array()},
                                  {"battleInfo", Value::dictionary({{"userId", 100},
                                                                    {"myDeck", party},
                                                                    {"enemyDeck", waves},
                                                                    {"callDeck", callable},
                                                                    {"shiftDeck", callable},
                                                                    {"userSvt", fighters}})}});
    }

private:
    // Runs before any member exists, hence static. The rows must be in the tables before the
    // object is created and initialized from them.
    static GameObject& prepare(const Value& told, const Setup& setup) {
        if (setup.isLoaded) {
            loadSampleTables();
            NetworkManager::SetAuth("100", "", "");
            DidAviZerevEvoz::SixHomeBuilding("0123456789abcdef0123456789abcdefa vector of 32 characters, long");
            auto user = Value::dictionary({{"userId", 100}, {"genderType", 1}, {"lv", 1}});
            change("userGame", user);
        }
        // A row that was told wins: of the setup only isSaved and isLoaded then still count.
        change("battle", told ? told : row(setup));
        return world().addRoot(createObject(Resources::object("Battle/BattleRules"), nullptr));
    }
    // Wraps the single row in a list, since a table is given as a list of rows.
    static void change(const char* table, const Value& onlyRow) {
        DataManager::updateJsonData(
            Value::dictionary({{"replaced", Value::dictionary({{table, Value::array({onlyRow})}})}}));
    }
};
}
