// Which music is open, and what the rest waits for.
#include "game/common/format_text.h"
#include "game/masterdata/tables/system/bgm_release.h"
#include "game/masterdata/tables/system/closed_message.h"
#include "game/masterdata/test_tables.h"
#include "game/room/sound_player_component.h"
#include "game/userdata/conditions/cond_type.h"
#include <gtest/gtest.h>

using namespace game;

// Conditions that need no player: kind 0 always holds, 92 never does.
static constexpr int32_t Met = 0, Unmet = 92;

// Levels add up, while the groups within one level are alternatives. In the fifth case level 10 is
// met by its second group and level 5 is not, so the piece stays locked and tells Y alone. In the
// sixth neither is met and the larger level is told first, so X comes alone. Two groups of one
// level join their messages with a line break, and the repeated X appears once.
TEST(SoundPlayer, EachLevelWantsOneGroupOfRules) {
    struct Rule {
        int32_t level, group, condition, message;
    };
    struct {
        std::vector<Rule> rules;
        bool isLocked;
        std::string why;
    } cases[] = {
        {{}, false, ""},
        {{{1, 1, Unmet, 1}}, true, "X"},
        {{{1, 1, Unmet, 1}, {1, 2, Met, 2}}, false, ""},
        {{{1, 1, Unmet, 1}, {1, 1, Unmet, 1}, {1, 2, Unmet, 2}}, true, "X\nY"},
        {{{10, 1, Unmet, 1}, {10, 2, Met, 1}, {5, 1, Unmet, 2}}, true, "Y"}, // what a met level waited for isn't told
        {{{10, 1, Unmet, 1}, {5, 1, Unmet, 2}}, true, "X"},                  // one step after the other
        {{{1, 1, Unmet, 9}}, true, ""},
    };
    TestTables tables;
    // Texts exist for 1 and 2 alone, so the case with message 9 shows that a missing text leaves
    // the piece locked and the reason empty.
    tables.fill<ClosedMessageMaster>(R"([{"id":1,"message":"X"},{"id":2,"message":"Y"}])");
    for (auto& c : cases) {
        std::string rows;
        // The ids count up from 1 in the order of the case.
        for (int32_t id = 0; auto& rule : c.rules)
            rows += formatText(R"({0}{"bgmId":7,"id":{1},"priority":{2},"condGroup":{3},"type":{4},"targetIds":[0],)"
                               R"("vals":[0],"closedMessageId":{5}})",
                               rows.empty() ? "" : ",", ++id, rule.level, rule.group, rule.condition, rule.message);
        tables.fill<BgmReleaseMaster>("[" + rows + "]");
        std::string why;
        EXPECT_EQ(SoundPlayerListViewItem::isBgmLock(7, why), c.isLocked) << rows;
        EXPECT_EQ(why, c.why) << rows;
    }
}
