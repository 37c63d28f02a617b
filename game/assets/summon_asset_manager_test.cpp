/*
 * Runs the summon effects' manager against a made-up data server: once with nothing published, and
 * once with its bundle held across a second start of the storage, which must still be there
 * afterwards and go only with the unload.
 */
#include "game/assets/summon_asset_manager.h"
#include "game/assets/test_storage.h"

using namespace game;

struct SummonAssets : StorageTest {
    SummonAssetManager& summons = world().addRoot(new GameObject("Summons")).add<SummonAssetManager>();
    int32_t answers = 0;
    void loadEffects() {
        // Compared with the count from before, so a second call waits for its own answer and not
        // for the first one's.
        auto before = answers;
        summons.LoadSummonAssets([this] { ++answers; });
        runUntil([&] { return answers > before; });
    }
};

TEST_F(SummonAssets, AnswerAlsoWhenThereAreNone) {
    setUp();
    loadEffects();
    EXPECT_EQ(summons.InstantiateSvtGetPrefab(&summons.gameObject()), nullptr);
}
TEST_F(SummonAssets, StayAfterTheGameBeganAnewWhileTheyWereHeld) {
    publish("Effect/Summon", bundleOf({{"greeting.txt", "welcome"}}));
    setUp();
    loadEffects();
    setUpAgain();
    loadEffects();
    world().frame(0.1);
    EXPECT_TRUE(AssetManager::getAssetStorage("Effect/Summon"));
    summons.UnloadSummonAssets();
    world().frame(0.1);
    EXPECT_FALSE(AssetManager::getAssetStorage("Effect/Summon"));
}
