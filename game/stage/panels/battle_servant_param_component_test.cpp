#include "engine/scene/layout.h"
#include "engine/scene/resources.h"
#include "game/assets/test_storage.h"
#include "game/stage/panels/battle_servant_param_component.h"

using namespace game;

struct CombatantsPanel : StorageTest {};

TEST_F(CombatantsPanel, ShowsWhatTookEffectAlsoForTheNextOneThere) {
    publish("Effect/SideEffect/7", bundleOf({{"ef_enchant.template.txt", "ef_enchant\n"}}));
    setUp();
    auto& scene =
        world().addRoot(&buildTree(readLayout("scene\n  panel BattleServantParamComponent\n", "test"), "scene"));
    auto& panel = *scene.getBelow<BattleServantParamComponent>();
    auto buff = make<BattleActionData::BuffData>();
    buff->statusEffectId = 7;
    for (size_t count : {1, 2}) {
        panel.showSideEffect(buff);
        runUntil([&] { return panel.gameObject().children().size() == count; });
        panel.gameObject().isActive(false); // he fell
        world().frame(0.1);
        panel.gameObject().isActive(true);
    }
    destroy(&scene);
    for (int32_t i = 0; i < 3; ++i) world().frame(0.1);
    EXPECT_FALSE(AssetManager::getAssetStorage("Effect/SideEffect/7"));
}

// Bosses have panels of their own. What the player reads of any enemy, he reads of them, too.
TEST(EnemysPanel, TellsItsChargeFurtherHpAndPartWhoeverItIs) {
    for (auto name : {"Battle/EnemyParam", "Battle/RaidParam", "Battle/SuperBossParam"}) {
        auto& panel = world().addRoot(createObject(Resources::object(name), nullptr));
        auto parts = panel.get<BattleServantParamComponent>();
        EXPECT_TRUE(parts->nextTdGauge && parts->hpShift && parts->breakSprite && parts->roleTypeSprite) << name;
    }
}
