/*
 * Builds combatants' panels from layouts, feeds them a small battle and reads back what a player
 * would see. Where a battle is needed, initQuest and loadNstage come before the combatant is
 * handed to setData; the test then changes that combatant and asks the panel to look again.
 * Whatever moves over time is driven by frames of 0.1 seconds, so the expected moments are counted
 * in frames.
 */
#include "engine/scene/layout.h"
#include "engine/scene/resources.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/test_storage.h"
#include "game/battle/test_battle.h"
#include "game/battle/test_buffs.h"
#include "game/stage/panels/battle_hp_gauge_bar_component.h"
#include "game/stage/panels/battle_next_td_gauge_component.h"
#include "game/stage/panels/battle_servant_param_component.h"
#include "game/stage/panels/battle_servant_skill_icon_component.h"

using namespace game;

struct CombatantsPanel : StorageTest {};

// Hiding a panel ends the tasks that run on it, so the next call has to start the queue of effects
// anew. If the panel still took its old task for running, the second effect would never come and
// the second round would wait in vain.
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
        // The first effect is still a child in the second round, which therefore waits for two.
        runUntil([&] { return panel.gameObject().children().size() == count; });
        panel.gameObject().isActive(false); // he fell
        world().frame(0.1);
        panel.gameObject().isActive(true);
    }
    // The loaded effect may be held as long as the panel lives. The frames after its end give the
    // release time to go through before the storage is asked for.
    destroy(&scene);
    for (int32_t i = 0; i < 3; ++i) world().frame(0.1);
    EXPECT_FALSE(AssetManager::getAssetStorage("Effect/SideEffect/7"));
}

TEST(PartysPanel, MarksSkillsThatCantBeUsedAlsoForGood) {
    TestBattle battle({.party = {{100100, 10000, 1000, {{"skillId1", 1001001}, {"skillLv1", 1}}}}});
    battle.data.initQuest();
    battle.data.loadNstage(0);
    auto& panel = world().addRoot(createObject(Resources::object("Battle/PlayerParam"), nullptr));
    auto& parts = *panel.get<BattleServantParamComponent>();
    parts.setData(battle[1]);
    auto& icon = parts.skillIcon[0];
    // The panel is opened before each look, since that brings the icons up to date with a seal
    // given or changed in between.
    auto look = [&] {
        parts.setOpenMode();
        return std::pair(icon.noActSprite->gameObject().isActive(), icon.flashIcon->isActive());
    };
    EXPECT_EQ(look(), std::pair(false, true)) << "ready";
    auto seal = giveBuff(battle[1], BuffList::TYPE::DONOT_SKILL);
    // Two counts make one shown turn, so 4 reads (4 + 1) / 2 = 2. A negative count is a seal
    // without end: the mark stays, but the number comes to 0 and is hidden.
    for (auto [turn, words] : {std::pair(4, "2"), {-2, ""}}) {
        seal->turn = turn;
        EXPECT_EQ(look(), std::pair(true, false)) << turn;
        EXPECT_EQ(icon.turnNoLabelBase->isActive() ? icon.turnNoLabel->text() : "", words);
    }
}

// Bosses have panels of their own. What the player reads of any enemy, he reads of them, too.
TEST(EnemysPanel, TellsItsChargeFurtherHpAndPartWhoeverItIs) {
    for (auto name : {"Battle/EnemyParam", "Battle/RaidParam", "Battle/SuperBossParam"}) {
        auto& panel = world().addRoot(createObject(Resources::object(name), nullptr));
        auto parts = panel.get<BattleServantParamComponent>();
        EXPECT_TRUE(parts->nextTdGauge && parts->hpShift && parts->breakSprite && parts->roleTypeSprite) << name;
    }
}

TEST(EnemysPanel, StaysUntilTheBarOfWhoFallsHasRunEmpty) {
    TestBattle battle;
    auto& panel = world().addRoot(createObject(Resources::object("Battle/EnemyParam"), nullptr));
    auto& parts = *panel.get<BattleServantParamComponent>();
    battle.data.initQuest();
    battle.data.loadNstage(0);
    auto enemy = battle[4];
    parts.setData(enemy);
    enemy->addDamage(enemy->hp, false);
    parts.updateView();
    auto isSeen = [&] { return parts.hpGauge->gameObject().isShown(); };
    // After half a second the bar is still on its way down and keeps the panel; after one and a
    // half it must have run empty.
    for (int32_t i = 0; i < 5; ++i) world().frame(0.1);
    EXPECT_TRUE(isSeen());
    for (int32_t i = 0; i < 10; ++i) world().frame(0.1);
    EXPECT_FALSE(isSeen());
}

// However long its device takes, and however many bars it has: all of it stands beside the HP, inside the frame.
TEST(EnemysPanel, HasRoomForMorePipsAndMarksThanUsual) {
    auto& panel = world().addRoot(createObject(Resources::object("Battle/EnemyParam"), nullptr));
    auto& parts = *panel.get<BattleServantParamComponent>();
    // The right edge of a row is the furthest of its sprites' edges, half a width from each
    // centre. The search starts far to the left, so that the first sprite replaces it.
    auto rightOf = [](GameObject& row) {
        float most = -1e6f;
        for (auto one : row.allBelow<Sprite>(false))
            most = std::max(most, one->gameObject().toWorld({one->size().x / 2, 0, 0}).x);
        return most;
    };
    // The label is centred, so a long number also grows to the left, towards the pips.
    parts.hplabel->text("999,999");
    auto& words = parts.hplabel->gameObject();
    auto frame = panel.toWorld({panel.child("back")->size.x / 2, 0, 0}).x;
    for (int32_t count = 1; count < 10; ++count) {
        parts.nextTdGauge->setInitGauge(0, count, false);
        EXPECT_LT(rightOf(parts.nextTdGauge->gameObject()),
                  words.toWorld({-parts.hplabel->printedSize().x / 2, 0, 0}).x)
            << count;
        BattleServantData boss;
        boss.shiftDeckList = Ids::sized(size_t(count));
        parts.hpShift->setInitValue(boss);
        EXPECT_LT(rightOf(parts.hpShift->gameObject()), frame) << count;
    }
}
