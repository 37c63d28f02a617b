/*
 * Tests the small helpers: lists and numbers, clips in step, the room for atlases and the end of a
 * chain. The world, the chance and the device are shared by the whole process, so a test seeds or
 * replaces what it needs, and the world is cleared and the device given back at the end.
 */
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/device/device.h"
#include "engine/scene/clip_player.h"
#include "game/common/helpers/at_last.h"
#include "game/common/helpers/basic_helper.h"
#include "game/common/helpers/common_helper.h"
#include <gtest/gtest.h>

using namespace game;
using namespace engine;

TEST(BasicHelper, ListsAndNumbers) {
    List<int32_t> list{5, 6};
    EXPECT_EQ(BasicHelper::IndexValue(list, 1, -1), 6);
    // With two elements, -1 and 2 are the nearest indexes outside on either side.
    for (int32_t index : {-1, 2}) EXPECT_EQ(BasicHelper::IndexValue(list, index, -1), -1);
    EXPECT_EQ(BasicHelper::IndexValue(List<int32_t>(), 0, -1), -1);
    EXPECT_EQ(BasicHelper::Clamp(5, 10, 0), 5);
    EXPECT_EQ(BasicHelper::Clamp(-1, 10, 0), 0);
    // The value's type decides: the whole bounds become floats, and 11.5 is cut to 10.
    EXPECT_EQ(BasicHelper::Clamp(11.5f, 0, 10), 10);
    // The last separator is followed by an empty piece, which counts as a 0 of its own.
    EXPECT_EQ(BasicHelper::Convert2IntArray("1,x,3,", ','), (List<int32_t>{1, 0, 3, 0}));
    EXPECT_EQ(BasicHelper::Convert2IntArray("", ','), List<int32_t>{0});

    // A fixed seed, since a free shuffle could by chance give the sorted order back.
    seedRandom(1);
    std::vector<int32_t> cards{1, 2, 3, 4, 5, 6, 7, 8};
    auto sorted = cards;
    EXPECT_NE(BasicHelper::Shuffle(cards), sorted);
    // Sorted again they must equal the start: no card was lost or doubled.
    std::ranges::sort(cards);
    EXPECT_EQ(cards, sorted);
}

TEST(BasicHelper, ClipsInStep) {
    auto player = [](float length) -> ClipPlayer& {
        auto& p = world().addRoot(new GameObject).add<ClipPlayer>();
        p.addClip(Clip::read(textLines("turn " + std::to_string(length)), "test").at(0));
        return p;
    };
    auto &effect = player(2), &actor = player(2), &other = player(3);
    actor.play("turn");
    actor.state("turn")->time = 1.5f;
    EXPECT_FALSE(BasicHelper::SynchronizeAnimation(other, "turn", "turn", actor));
    EXPECT_FALSE(BasicHelper::SynchronizeAnimation(effect, "turn", "jump", actor));
    // The refused calls must not have started anything.
    EXPECT_FALSE(effect.isPlaying() || other.isPlaying());
    EXPECT_TRUE(BasicHelper::SynchronizeAnimation(effect, "turn", "turn", actor));
    EXPECT_TRUE(effect.isPlaying("turn"));
    EXPECT_EQ(effect.state("turn")->time, 1.5f);
    world().clear();
}

TEST(CommonHelper, AsksTheDevice) {
    struct Phone : Device {
        std::string name;
        int32_t memory;
        Phone(std::string name, int32_t memory) : name(name), memory(memory) {}
        std::string model() const override { return name; }
        int32_t memoryMegabytes() const override { return memory; }
    };
    // 2188 lies on the bound and is not enough, 3000 passes by memory, and the last two pass by
    // their model although 1000 would be too little.
    struct {
        const char* model;
        int32_t memory;
        bool holdsMore;
    } const cases[] = {
        {"M1", 2188, false}, {"M1", 3000, true}, {"iPad8,1", 1000, true}, {"iPhone13,2", 1000, true}};
    for (auto& c : cases) {
        Device::use(std::make_unique<Phone>(c.model, c.memory));
        EXPECT_EQ(CommonHelper::bHoldMoreAtlas(), c.holdsMore) << c.model << c.memory;
    }
    Device::use(nullptr);
}

TEST(AtLast, RunsOnceWithItsLastHolderAndTellsWhatFailed) {
    int32_t runs = 0;
    auto last = atLast([&] {
        ++runs;
        throw std::runtime_error("a fault");
    });
    auto other = last;
    last.reset();
    // The copy still holds the end, so letting go of the first does nothing yet.
    EXPECT_EQ(runs, 0);
    other.reset();
    EXPECT_EQ(runs, 1);
    EXPECT_NE(takeLog().find("a fault"), std::string::npos);
}
