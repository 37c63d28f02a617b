// A treasure device makes everybody on the field somebody else: whoever strikes next does so with his new weapon. What
// it is heard with may outlast it, but not its owner's action.
#include "game/sound/bgm_manager.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "journeys/own_data.h"

namespace journeys {
// Gives every treasure device level two more functions, both made from one existing row and
// differing in id and target, and then plays two turns with them. The constructor writes the
// changed tables to a folder from which the journey starts. In the battle the device is struck
// each turn, and the time the turn took and the music's volume after it are checked.
struct WithChanges {
    OwnData data;
    WithChanges() {
        constexpr int64_t EVERYBODY[] = {3, 6}; // of his side, and the others
        constexpr int64_t FIRST = 9990000, CHANGES = 109;
        for (int64_t i : {0, 1}) {
            auto row = data.find("mstFunc", 1010).copy();
            row.set("id", FIRST + i);
            row.set("funcType", CHANGES);
            row.set("targetType", EVERYBODY[i]);
            data.rows("mstFunc").push_back(row);
        }
        for (auto& row : data.rows("mstTreasureDeviceLv")) {
            auto functions = row.numbers("funcId");
            for (int64_t i : {0, 1}) functions.push_back(int32_t(FIRST + i));
            row.setNumbers("funcId", functions);
            // Two entries follow the two ids just added to funcId, one for each new function. A
            // column that holds no array is left as it is.
            for (auto column : {"svals", "svals2", "svals3", "svals4", "svals5"}) {
                auto old = row.value(column);
                if (!old.isArray()) continue;
                std::vector<Value> values(old.items().begin(), old.items().end());
                values.insert(values.end(), 2, "[1000,Target:-1]"); // the same look anew
                row.set(column, Value::array(values));
            }
        }
        for (auto& row : data.rows("mstTreasureDevice")) row.set("script", R"({"delayEnd":1})");
        data.write();
    }
};
// WithChanges has to be the first base: bases are built in the order they are listed, so the
// tables are written before Journey is given data.folder. The other way round, Journey would read
// a member that isn't built yet.
struct DeviceChanges : WithChanges, Journey {
    DeviceChanges() : Journey({.data = data.folder}) {}
};
TEST_F(DeviceChanges, KeepNobodyWaiting) {
    enterHub();
    become([](server::Player& player) {
        for (auto& servant : player.all("userSvt")) player.edit("userSvt", {servant["id"]}).set("hp", 90000);
    });
    Hub hub(*this);
    hub.chooseTrial(1003001);
    hub.chooseSupport();
    tap("partyStartButton");
    Fighter fighter(*this);
    auto& battle = *world().find<game::BattleData>();
    for (auto& enemy : battle.enemy_datalist) enemy->maxhp = enemy->hp = enemy->resultHp = 900000;
    auto& music = *game::BgmManager::Instance();
    float volume = music.BgmVolume();
    for (int32_t turn = 0; turn < 2; ++turn) {
        auto party = battle.getFieldPlayerServantList();
        // Filled anew in each turn and before the cards open, so that the second turn has its
        // device too.
        party[0]->np = 10000;
        fighter.openCards();
        ASSERT_TRUE(fighter.hasDevice());
        double begun = world().clock.time;
        fighter.strike();
        fighter.awaitTurn();
        EXPECT_LT(world().clock.time - begun, 28) << turn;
        EXPECT_EQ(music.BgmVolume(), volume) << turn;
    }
    returnToHub();
}
}
