/*
 * Follows one manager through its life: found while asleep, kept when a second appears, and
 * replaced once it is destroyed.
 */
#include "engine/core/test_log.h"
#include "game/common/base_mono_behaviour.h"
#include <gtest/gtest.h>

using namespace game;

struct TestManager : SingletonMonoBehaviour<TestManager> {
    int32_t woken = 0;
    void wake() override { ++woken; }
    COMPONENT(TestManager)
};
FIELDS(TestManager)

TEST(SingletonMonoBehaviour, OneLivesAndNoneIsMade) {
    EXPECT_EQ(TestManager::Instance(), nullptr);
    auto& hidden = *new GameObject("boot");
    // Asleep before the manager is added, so it can't wake and register itself; only the search in
    // Instance() finds it.
    hidden.isActive(false);
    world().addRoot(&hidden);
    auto& first = hidden.add<TestManager>();
    EXPECT_EQ(TestManager::getInstance(), nullptr);
    EXPECT_EQ(TestManager::Instance(), &first);

    Ptr<TestManager> second = &world().addRoot(new GameObject("other")).add<TestManager>();
    // The first was registered by the search above, so the second is surplus and never wakes.
    EXPECT_EQ(second->woken, 0);
    hidden.isActive(true);
    world().frame(0.1);
    EXPECT_FALSE(second);
    EXPECT_EQ(first.woken, 1);

    destroy(&hidden);
    world().frame(0.1);
    // The stored pointer empties with its object, which makes Instance() search again.
    EXPECT_EQ(TestManager::Instance(), nullptr);
    auto& next = world().addRoot(new GameObject("next")).add<TestManager>();
    EXPECT_EQ(TestManager::getInstance(), &next);
    world().clear();
}
