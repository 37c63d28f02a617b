// Supports that the game offers in a quest, and which enemies missions want.
#include "game/common/format_text.h"
#include "game/common/kinds/follower.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_mission_action.h"
#include "game/masterdata/tables/quest/npc_follower.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/view_enemy.h"
#include "game/masterdata/tables/servant/follower_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/test_tables.h"
#include "game/userdata/user_event_mission.h"
#include "game/userdata/user_quest.h"
#include <gtest/gtest.h>

using namespace game;

namespace {
// Gives each test the rows that both need. fill() loads a table from a JSON array and returns that
// table, so a test can keep the reference and query it.
struct QuestViews : testing::Test, TestTables {
    QuestViews() { // quest 7 is cleared, 9 is not
        // formatText() fills numbered places such as {0} and leaves the other braces of the JSON
        // alone.
        auto row = R"([{"userId":{0},"questId":7,"questPhase":1,"clearNum":1}])";
        fill<UserQuestMaster>(formatText(row, userId()));
        // Row 900 is the equipment that a support wears below; its expType 3 picks the growth
        // curve that its hp is worked out with.
        fill<ServantMaster>(R"([{"id":10,"type":1,"name":"own","battleName":"fights"},
                                {"id":900,"type":6,"expType":3}])");
    }
};
}

// Of five supports for quest 5, two are offered in phase 1. Support 3 names a leader without a
// row, support 4 waits for quest 9, which is not cleared, and support 5 belongs to phase 2.
// Support 2 may appear because quest 7 is cleared.
TEST_F(QuestViews, SupportsOfAPhase) {
    auto& supports = fill<NpcFollowerMaster>(R"([{"id":1,"questId":5,"questPhase":1,"priority":1,"leaderSvtId":100},
        {"id":2,"questId":5,"questPhase":1,"priority":2,"leaderSvtId":101,"svtEquipIds":[50,51],
         "npcScript":{"eventDeckIndex":3,"dispLimitCount":11,"svt_change":{"name":[{"priority":"1","value":"one"},
             {"priority":2,"value":"two"}],"td":[{"priority":2,"value":77}]}}},
        {"id":3,"questId":5,"questPhase":1,"leaderSvtId":999},{"id":4,"questId":5,"questPhase":1,"leaderSvtId":100},
        {"id":5,"questId":5,"questPhase":2,"leaderSvtId":100}])");
    fill<NpcFollowerReleaseMaster>(R"([{"id":4,"questId":5,"questPhase":1,"condType":1,"condTargetId":9},
                                       {"id":2,"questId":5,"questPhase":1,"condType":1,"condTargetId":7}])");
    fill<NpcServantFollowerMaster>(R"([{"id":100,"svtId":10,"name":"NONE","flag":4,"treasureDeviceId":1},
        {"id":101,"svtId":10,"name":"guest","lv":80,"passiveSkill":[6],"treasureDeviceId":1}])");
    fill<NpcServantEquipMaster>(R"([{"id":50,"svtId":900,"lv":20}])");
    fill<ServantLimitMaster>(R"([{"svtId":900,"hpBase":100,"hpMax":300}])");
    fill<ServantExpMaster>(R"([{"type":3,"lv":20,"curve":500}])");

    auto offered = supports.GetQuestFollowerList(5, 1);
    ASSERT_EQ(offered.size(), 2u);
    // The higher priority comes first. A leader named "NONE" shows the servant's own name instead.
    EXPECT_EQ(offered[0]->userName + "/" + offered[1]->userName, "guest/own");
    EXPECT_EQ(offered[0]->npcInitIdx, 3);
    EXPECT_EQ(offered[1]->type, int32_t(Follower::Type::NPC_NO_TD));
    auto& servant = *offered[0]->userSvtLeaderHash[0];
    // Equipment 51 has no row, so the test checks just the first slot.
    EXPECT_EQ(servant.equipTarget1->svtId, 900);
    // Level 20 has curve 500, read in thousandths: 100 + (300 - 100) * 500 / 1000 = 200.
    EXPECT_EQ(servant.equipTarget1->hp, 200);
    EXPECT_EQ(servant.dispLimitCount, 11);
    EXPECT_EQ(servant.classPassive, List<int32_t>{6});
    EXPECT_EQ(servant.treasureDeviceId, 1);
    EXPECT_TRUE(supports.GetFollower(5, 1, 4)); // one that was chosen stays
    // Release conditions do not matter for this lookup, but a missing leader row still does.
    EXPECT_FALSE(supports.GetFollower(5, 1, 3));

    // The change row is open because quest 7 is cleared, and its priority 2 selects the entries
    // with the same priority in svt_change: the name "two" and the treasure device 77 instead of
    // 1.
    fill<ServantChangeMaster>(R"([{"svtId":10,"priority":2,"condType":1,"condTargetId":7}])");
    auto changed = supports.GetFollower(5, 1, 2);
    EXPECT_EQ(changed->userName, "two");
    EXPECT_EQ(changed->userSvtLeaderHash[0]->treasureDeviceId, 77);
}

// Missions 1 to 3 each raise a different flag. Mission 4 ended long ago, and mission 5 counts only
// in event 80, to which quest 30 belongs and quest 20 does not.
TEST_F(QuestViews, EnemiesThatMissionsWant) {
    auto end = serverTime() + 100;
    fill<EventMissionMaster>(formatText(R"([{"id":1,"type":1,"endedAt":{0}},{"id":2,"type":2,"endedAt":{0}},
        {"id":3,"type":5,"endedAt":{0}},{"id":4,"type":1,"endedAt":1},{"id":5,"type":1,"endedAt":{0},"missionTargetId":8}])",
                                        end));
    auto going = R"({"userId":{0},"missionId":{1},"missionProgressType":3})";
    std::string rows;
    // Progress 3 puts all five missions under way, so what differs between the cases comes from
    // the mission rows. The first pass opens the array and the fill() call closes it.
    for (int32_t id = 1; id <= 5; ++id) rows += (id > 1 ? "," : "[") + formatText(going, userId(), id);
    fill<UserEventMissionMaster>(rows + "]");
    fill<EventMissionCondDetailMaster>(R"([{"id":1,"missionTargetId":8,"targetEventIds":[80]}])");
    fill<QuestGroupMaster>(R"([{"questId":30,"type":1,"groupId":80}])");
    // In the case {2, 5} the master mission raises its flag first, and mission 5 then takes it
    // down again, as quest 20 is outside its event.
    struct {
        List<int32_t> missions;
        int32_t quest;
        const char* wanted; // by a mission of the event, a master mission, a limited one
    } cases[] = {{{1}, 20, "100"}, {{2}, 20, "010"}, {{3}, 20, "001"},    {{4}, 20, "000"}, {{1, 2}, 20, "110"},
                 {{}, 20, "000"},  {{5}, 30, "100"}, {{2, 5}, 20, "000"}, {{99}, 20, "000"}};
    for (auto& c : cases) {
        ViewEnemyEntity enemy;
        enemy.missionIds = c.missions;
        // These can stay unset, since IsMissionTarget() writes all three before it reads any.
        bool event, master, limited;
        enemy.IsMissionTarget(event, master, limited, c.quest);
        EXPECT_EQ(formatText("{0}{1}{2}", int32_t(event), int32_t(master), int32_t(limited)), c.wanted);
    }
    ViewEnemyEntity enemy;
    enemy.svtId = 10;
    enemy.name = "NONE";
    // The usual icon is servant id * 10 + limitCount. For servant 10 that is 100 at limit 0, so
    // 101 is unique, and 101 at limit 1, where it no longer is.
    enemy.iconId = 101;
    EXPECT_EQ(enemy.getBattleName(), "fights");
    EXPECT_TRUE(enemy.IsIconIdUnique());
    enemy.limitCount = 1;
    EXPECT_FALSE(enemy.IsIconIdUnique());
}
