// Which event bonuses a skill brings, to whom, and how a party's bonuses add up.
#include "game/common/format_text.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/function_group.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/event/event_marge_up_val_info.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;

namespace {
// Servant 10 has trait 100; event 5 is on.
struct Bonuses : testing::Test, TestTables {
    // Shared by helps() and collect(), so both ask about the same event.
    Ref<EventUpValSetupInfo> setup;
    Bonuses() {
        fill<ServantMaster>(R"([{"id":10,"type":1,"individuality":[100]},{"id":11,"type":2,"individuality":[100]}])");
        setup = make<EventUpValSetupInfo>(List<int32_t>{5}, false);
    }
    // A skill with one function of this kind.
    SkillLvEntity& skill(FuncList::TYPE kind, const char* values, const char* more = "") {
        // The extra columns land right after the function's kind, so they have to start with a
        // comma. Both tables are filled anew on each call; finish with one skill before asking for
        // the next.
        fill<FunctionMaster>(formatText(R"([{"id":1,"funcType":{0}{1}}])", int32_t(kind), more));
        return fill<SkillLvMaster>(formatText(R"([{"skillId":1,"lv":1,"funcId":[1],"svals":["{0}"]}])", values))
            .rows()[0];
    }
    // Asks the yes or no overload about event 5, with no function groups and both limit counts 0.
    bool helps(SkillLvEntity& level, int32_t wearer, bool isOwner = true) {
        return level.getEventUpVal(wearer, 0, 0, setup, 5, false, isOwner);
    }
    // A support is never the owner here, so one flag sets both. An equip id other than 0 makes the
    // bonuses count as those of equipment.
    Ref<EventUpValInfo> collect(SkillLvEntity& level, int32_t wearer, bool isSupport = false, int32_t equip = 0) {
        auto info = make<EventUpValInfo>(setup, wearer, 0, 0, 0);
        info->SetEquipSvtId(equip);
        level.getEventUpVal(info, false, !isSupport, isSupport, false);
        return info;
    }
};
}

TEST_F(Bonuses, CountForWhomTheyAreMeant) {
    using F = FuncList::TYPE;
    // The two answers are kept apart because the overloads can differ, as the class drop at the
    // end shows: no help, yet one entry.
    struct Case {
        F kind;
        const char *values, *more;
        int32_t wearer;
        bool helps;
        int32_t collected;
    } cases[] = {
        {F::EVENT_DROP_UP, "[7,1,2,5]", "", 10, true, 1},
        {F::EVENT_DROP_UP, "[7,1,2,6]", "", 10, false, 0}, // another event
        {F::EVENT_DROP_UP, "[7,1,0,5]", "", 10, false, 0}, // worth nothing
        {F::EVENT_DROP_UP, "[7,1,2,5]", R"(,"vals":[101])", 10, false, 0},
        {F::EVENT_DROP_UP, "[7,1,2,5]", R"(,"vals":[100])", 10, true, 1},
        {F::EVENT_POINT_UP, "[7,1,2,5]", R"(,"vals":[101])", 10, true, 1},
        {F::ADD_STATE, "[1000,3,-1,200]", R"(,"tvals":[100])", 10, true, 1},
        {F::ADD_STATE, "[1000,3,-1,200]", R"(,"tvals":[101])", 10, false, 0},
        {F::ADD_STATE, "[1000,3,-1,200]", R"(,"questTvals":[9])", 10, false, 0},
        {F::SERVANT_FRIENDSHIP_UP, "[2,50,100,EventId:5]", "", 10, true, 1},
        {F::SERVANT_FRIENDSHIP_UP, "[2,50,101,EventId:5]", "", 10, false, 0},
        {F::SERVANT_FRIENDSHIP_UP, "[2,50,0,EventId:6]", "", 10, false, 0},
        {F::CLASS_DROP_UP, "[1,2,5]", "", 10, false, 1}, // no item has the trait, but the drop counts
    };
    for (auto& c : cases) {
        auto& level = skill(c.kind, c.values, c.more);
        // The values and extra columns are printed on failure, as the loop would otherwise not
        // tell which case it was.
        EXPECT_EQ(helps(level, c.wearer), c.helps) << c.values << c.more;
        EXPECT_EQ(int32_t(collect(level, c.wearer)->dropList.size()), c.collected) << c.values << c.more;
    }
}

TEST_F(Bonuses, SomeAreNotForSupports) {
    // A rate of 300 for event 5 on items with trait 7. ApplySupportSvt:0 is what keeps it from
    // supports, so the same level gives one entry to an own servant and none to a support.
    auto& level = skill(FuncList::TYPE::EVENT_DROP_UP, "[7,2,300,5,ApplySupportSvt:0]");
    auto own = collect(level, 10, false, 90);
    // Stops the test if the list is empty, since the next lines read its first entry.
    ASSERT_EQ(own->dropList.size(), 1u);
    EXPECT_EQ(own->dropList[0]->rateCount, 300);
    EXPECT_TRUE(own->dropList[0]->isEquipUp);
    EXPECT_TRUE(collect(level, 10, true)->IsEmpry());
    // Target:1 limits the bonus to the owner, and nothing but the last argument differs between
    // the two checks.
    auto& friendship = skill(FuncList::TYPE::SERVANT_FRIENDSHIP_UP, "[2,50,0,EventId:5,Target:1]");
    EXPECT_TRUE(helps(friendship, 10, true));
    EXPECT_FALSE(helps(friendship, 10, false));
}

TEST_F(Bonuses, AddUpOverTheParty) {
    // Function 1 and event 5 are the ids that drop() gives to each bonus, so this group is the one
    // that fits them.
    fill<FunctionGroupMaster>(R"([{"funcId":1,"eventId":5,"name":"n","priority":3,"isDispValue":true}])");
    auto servants = table<ServantMaster>().getEntitys();
    // Sets the count and rate directly, without a skill level, so the sums depend just on who
    // gives the bonus and whom it reaches.
    auto drop = [&](FuncList::TYPE kind, int32_t member, Target::TYPE reach, int32_t add, int32_t rate) {
        auto function = make<FunctionEntity>();
        function->id = 1;
        function->funcType = int32_t(kind);
        function->targetType = int32_t(reach);
        EventDropUpValInfo bonus(5, function);
        bonus.addCount = add;
        bonus.rateCount = rate;
        return make<EventDropItemUpValInfo>(member, bonus, false);
    };
    using F = FuncList::TYPE;
    using T = Target::TYPE;
    auto party = [&] { // the second one is the heroine, the third place is empty
        return EventPartyMargeUpValInfo(5, {servants[0], servants[1], nullptr}, {"a", "b", ""}, {false, false, false});
    };
    // Writes each line as place and rate, so one string checks the order, the places and the sums
    // together.
    auto places = [](EventMargeUpValInfo& lines) {
        std::string all;
        for (auto& line : lines.GetList()) all += formatText("{0}:{1} ", line->member, line->rateCount);
        return all;
    };
    // Three separate parties, so that the bonuses of one check don't add to those of the next.
    auto all = party(), friends = party(), enemies = party();
    // The second member gives 10 to the others and the first gives 5 to all. The first place so
    // gets 10 + 5 = 15 and the second just 5, while the empty third place has no line.
    all.Add(drop(F::ADD_STATE, 1, T::PT_OTHER_FULL, 0, 10));
    all.Add(drop(F::ADD_STATE, 0, T::PT_ALL, 0, 5));
    EXPECT_EQ(places(all), "0:15 1:5 ");
    friends.Add(drop(F::SERVANT_FRIENDSHIP_UP, 0, T::PT_ALL, 0, 5));
    EXPECT_EQ(places(friends), "0:5 "); // the heroine gains none
    // These rates don't add up to 150: 30 remains, on a single line with place -1 because it
    // belongs to no one member.
    for (int32_t rate : {50, 30, 70}) enemies.Add(drop(F::ENEMY_PROB_DOWN, 0, T::SELF, 0, rate));
    EXPECT_EQ(places(enemies), "-1:30 "); // the lowest chance counts

    // Gathers for the second member alone. The 5 that the first gives to itself is left out, so
    // the line shows 7 and not 12.
    EventMemberMargeUpValInfo second(5, 1, servants[1], "b", false);
    second.Add(drop(F::ADD_STATE, 0, T::SELF, 0, 5)); // the other's own
    second.Add(drop(F::ADD_STATE, 1, T::SELF, 0, 7));
    EXPECT_EQ(places(second), "1:7 ");
}
