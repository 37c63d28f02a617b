// When explanations show, which equipment helps where, and the bosses that a player has met.
#include "engine/device/preferences.h"
#include "game/common/format_text.h"
#include "game/masterdata/tables/event/event_bonus_filter.h"
#include "game/masterdata/tables/event/event_equip_skill_release.h"
#include "game/masterdata/tables/event/event_super_boss.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/test_tables.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_quest.h"
#include <gtest/gtest.h>

using namespace game;
using Open = EventTutorialMaster::OpenType;

namespace {
struct EventTutorials : testing::Test, TestTables {
    EventTutorials() { // quest 7 is cleared, 9 is not
        auto row = R"([{"userId":{0},"questId":7,"questPhase":1,"clearNum":1,"challengeNum":1}])";
        fill<UserQuestMaster>(formatText(row, userId()));
    }
};
}

TEST_F(EventTutorials, ShowAtTheirMoment) {
    fill<QuestGroupMaster>(R"([{"questId":40,"type":2,"groupId":6}])");
    struct Case {
        Open kind;
        const char* row; // what the tutorial asks for
        EventTutorialMoment moment;
        bool isEnabled;
    } cases[] = {
        {Open::ON_MAP, R"("targetIds":["[3]","[4]"])", {4}, true},
        {Open::ON_MAP, R"("targetIds":["[3]"])", {4}, false},
        {Open::ON_MAP, "", {4}, true},
        {Open::QUEST_START, R"("targetIds":["[3,2]"])", {3, 2}, true},
        {Open::QUEST_START, R"("targetIds":["[3,2]"])", {3, 1}, false},
        {Open::QUEST_START, R"("targetIds":["[3,0]"])", {3, 1}, true},
        {Open::QUEST_START, "", {3}, false},
        {Open::QUEST_START, R"("condType":26,"condIds":[6])", {40}, true}, // no quest of the group is cleared
        {Open::QUEST_START, R"("condType":26,"condIds":[6])", {41}, false},
        {Open::BATTLE_TURN, R"("targetIds":["[3,1,2,0]"])", {3, 1, 2, 5}, true},
        {Open::BATTLE_TURN, R"("targetIds":["[3,1,2,4]"])", {3, 1, 2, 5}, false},
        {Open::BATTLE_BREAK_GAUGE_CHARACTER, R"("targetIds":["[3]"])", {3, 1}, false},
        {Open::BATTLE_BREAK_GAUGE_CHARACTER, R"("targetIds":["[3]"])", {4, 1}, true},
        {Open::ON_EVENT_POINT, "", {}, false},
        {Open::GACHA, R"("condType":1,"condIds":[9,7])", {}, true},
        {Open::GACHA, R"("condType":1,"condIds":[9])", {}, false},
        {Open::GACHA, R"("condType":1)", {}, false},
        {Open(62), "", {}, false},
    };
    for (auto& c : cases) {
        auto row = formatText(R"([{"eventId":5,"openType":{0}{1}{2}}])", int32_t(c.kind), *c.row ? "," : "", c.row);
        fill<EventTutorialMaster>(row);
        EXPECT_EQ(EventTutorialMaster::IsTutorialAvailable(5, c.kind, c.moment), c.isEnabled) << row;
    }
}

TEST_F(EventTutorials, ShowOnceAndWithMoreConditions) {
    fill<EventTutorialMaster>(R"([{"eventId":5,"flagType":2,"num":1,"openType":2,"condType":1,"condIds":[9]},
        {"eventId":-1,"flagType":3,"num":2,"openType":2},{"eventId":6,"flagType":4,"openType":2}])");
    auto flags = [](const EventTutorialMaster::Rows& rows) {
        std::string all;
        for (auto& row : rows) all += std::to_string(row->flagType);
        return all;
    };
    auto due = [&] { return flags(EventTutorialMaster::GetAvailableEventTutorialEntitys(5, {Open::ON_TERMINAL})); };
    EXPECT_EQ(due(), "3");
    fill<EventTutorialCondMaster>(
        R"([{"eventId":5,"flagType":2,"num":1,"idx":1,"condGroup":1,"condType":1,"condIds":[7]}])");
    EXPECT_EQ(due(), "23");
    fill<UserEventMaster>(formatText(R"([{"userId":{0},"eventId":5,"tutorial":4}])", userId()));
    EXPECT_EQ(due(), "3");
    EXPECT_TRUE(EventTutorialMaster::IsTutorialDataExists(5, Open::ON_TERMINAL, {}, true)); // seen
    EXPECT_FALSE(EventTutorialMaster::IsTutorialDataExists(8, Open::ON_TERMINAL, {}, true));

    fill<EventTutorialMaster>(R"([{"eventId":0,"flagType":1,"openType":34,"targetIds":["[]"]},
        {"eventId":0,"flagType":2,"openType":34,"targetIds":["[8]"]},{"eventId":0,"flagType":3,"openType":34}])");
    EXPECT_EQ(flags(EventTutorialMaster::GetEventTutorialEntity(0, Open::GACHA, "8")), "2");
    EXPECT_EQ(flags(EventTutorialMaster::GetEventTutorialEntity(0, Open::GACHA, "9")), "1");
    EXPECT_EQ(flags(EventTutorialMaster::GetEventTutorialEntity(0, Open::GACHA, "")), "123");
}

TEST_F(EventTutorials, EquipmentThatHelpsInEvents) {
    auto& filters = fill<EventBonusFilterMaster>(R"([{"eventId":6,"type":1,"value":10},{"eventId":5,"type":2,"value":1},
        {"eventId":5,"type":3,"value":10,"priority":1},{"eventId":6,"type":1,"value":12}])");
    fill<EventBonusFilterGroupMemberMaster>(
        R"([{"groupId":1,"svtId":10},{"groupId":1,"svtId":11},{"groupId":2,"svtId":13}])");
    EXPECT_EQ(filters.GetTargetEventEquipIdList({5}), (List<int32_t>{10, 11}));
    EXPECT_EQ(filters.GetOtherEventEquipIdList({5}), List<int32_t>{12});
    EXPECT_EQ(filters.GetEventIdListBySvtId(10), (List<int32_t>{5, 5, 6}));
    EXPECT_EQ(filters.GetFilterList({5}, true).size(), 1u);
    EXPECT_EQ(filters.GetFilterList({}, true).size(), 0u);

    auto& outfits = fill<EventEquipSkillReleaseMaster>(R"([{"eventId":5,"type":1,"targetId":9,"priority":3},
        {"eventId":5,"type":1,"targetId":7,"priority":1,"script":{"forceOverwrite":1,"skills":[{"id":80,"lv":3},{"id":81}]}}])");
    Ref<EventEquipSkillReleaseEntity> outfit;
    ASSERT_TRUE(outfits.tryGetOpenEventEquipSkillReleaseEntity(5, outfit));
    EXPECT_TRUE(outfit->isForceOverwrite());
    int32_t id, lv;
    EXPECT_TRUE(outfit->tryGetSkill(0, id, lv));
    EXPECT_EQ(id * 10 + lv, 803);
    EXPECT_FALSE(outfit->tryGetSkill(1, id, lv));
    EXPECT_FALSE(outfits.tryGetOpenEventEquipSkillReleaseEntity(6, outfit));
}

TEST_F(EventTutorials, BossesInTheOrderInWhichThePlayerMetThem) {
    auto bosses = [&](const char* second) -> EventSuperBossMaster& {
        return fill<EventSuperBossMaster>(formatText(R"([{"eventId":5,"id":1,"splitQuestIds":[9]},
            {"eventId":5,"id":2,"splitQuestIds":[7],"maxHp":100,"splitHp":[10,50,90]{0}}])",
                                                     second));
    };
    auto& table = bosses("");
    auto met = [&] {
        std::string ids;
        auto all = table.GetCurrentListByEventId(5);
        for (auto& boss : orEmpty(all)) ids += std::to_string(boss->id);
        return ids;
    };
    table.DeleteContinueData();
    EXPECT_EQ(met(), "2");
    fill<UserQuestMaster>(formatText(R"([{"userId":{0},"questId":7,"clearNum":1,"challengeNum":1},
        {"userId":{0},"questId":9,"challengeNum":1}])",
                                     userId()));
    EXPECT_EQ(met(), "21");
    bosses(R"(,"script":{"ui_end_quest_id":7})");
    EXPECT_EQ(met(), "1");
    bosses(R"(,"script":{"ui_start_quest_id":7,"ui_start_quest_phase":2})");
    EXPECT_EQ(met(), "1");
    table.DeleteContinueData();

    auto& boss = table.rows()[1];
    EXPECT_EQ(boss.DamageProgressNum(), 0);
    fill<UserSuperBossMaster>(formatText(R"([{"userId":{0},"eventId":5,"superBossId":2,"damage":50}])", userId()));
    EXPECT_EQ(boss.DamageProgressNum(), 2);
    EXPECT_FALSE(boss.IsCleard());

    EventBossStatusUiEntity panel;
    panel.script = engine::json::parse(R"({"text_effect_color":"FF0080"})");
    EXPECT_EQ(panel.GetTextEffectColorValue(), 0xFF0080);
    EXPECT_EQ(panel.GetGaugeId(), -1);
}
