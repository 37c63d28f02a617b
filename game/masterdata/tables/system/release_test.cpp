// Rows that wait for the player's progress: groups of conditions, and who is shown because of them.
#include "game/common/format_text.h"
#include "game/masterdata/tables/battle/command_code_skill.h"
#include "game/masterdata/tables/battle/command_code_skill_release.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/system/banner_add.h"
#include "game/masterdata/tables/system/board_message_release.h"
#include "game/masterdata/tables/system/common_release.h"
#include "game/masterdata/tables/system/guide.h"
#include "game/masterdata/tables/system/my_room_add.h"
#include "game/masterdata/test_tables.h"
#include "game/userdata/conditions/cond_type.h"
#include <gtest/gtest.h>

using namespace game;

// Conditions that need no player: kind 0 always holds, 92 never does.
static constexpr int32_t Met = 0, Unmet = 92;
// The JSON below writes these kinds as plain numbers; if the enum changes, the build stops here
// instead of the tests checking other conditions.
static_assert(CondType::Kind::FORCE_FALSE == Unmet && CondType::Kind::COMMON_RELEASE == 113);

// Runs the same groups through three tables. All conditions of a group must hold, but one such
// group is enough: in the fifth case group 0 fails by its second condition and group 1 opens the
// row.
TEST(Releases, GroupsAreAlternatives) {
    struct Row {
        int32_t group, condition;
    };
    // The two results differ in the first and the last case: without rows, or with an unmet group
    // 1 alone, a common release is closed while a command code is released.
    struct {
        std::vector<Row> rows;
        bool isOpen, isCodeReleased;
    } cases[] = {{{}, false, true},
                 {{{0, Met}}, true, true},
                 {{{0, Unmet}}, false, false},
                 {{{0, Met}, {0, Unmet}}, false, false},
                 {{{0, Met}, {0, Unmet}, {1, Met}}, true, true},
                 {{{0, Met}, {0, Unmet}, {1, Unmet}}, false, false},
                 {{{1, Unmet}}, false, true}}; // a code's conditions count from group 0 on
    TestTables tables;
    for (auto& c : cases) {
        std::string releases = "[", lines = "[", codes = "[", text;
        int32_t n = 0;
        for (auto& row : c.rows) {
            // The first row gets no comma, and n is already raised when it is used below, so the
            // rows are numbered 1, 2, 3 as priority, condTargetId or idx.
            auto comma = n++ ? "," : "";
            text += formatText(" {0}:{1}", row.group, row.condition);
            releases += formatText(R"({0}{"id":7,"priority":{1},"condGroup":{2},"condType":{3}})", comma, n, row.group,
                                   row.condition);
            lines += formatText(R"({0}{"messageId":7,"condTargetId":{1},"condGroup":{2},"condType":{3}})", comma, n,
                                row.group, row.condition);
            codes +=
                formatText(R"({0}{"commandCodeId":7,"num":1,"priority":1,"idx":{1},"condGroup":{2},"condType":{3}})",
                           comma, n, row.group, row.condition);
        }
        EXPECT_EQ(tables.fill<CommonReleaseMaster>(releases + "]").IsOpen(7), c.isOpen) << text;
        // A board message without conditions is open, unlike a common release, hence the extra
        // case for no rows.
        EXPECT_EQ(tables.fill<BoardMessageReleaseMaster>(lines + "]").IsOpen(7), c.isOpen || c.rows.empty()) << text;
        EXPECT_EQ(tables.fill<CommandCodeSkillReleaseMaster>(codes + "]").isUse(7, 1, 1, -1), c.isCodeReleased) << text;
    }
}

// Releases 1 and 2 wait for each other through kind 113, so the check has to end by itself and
// answer closed. Release 3 waits for 4, which holds, and shows that depending on another release
// works.
TEST(Releases, OneThatNeedsItselfIsClosed) {
    TestTables tables;
    auto& releases =
        tables.fill<CommonReleaseMaster>(R"([{"id":1,"condType":113,"condId":2},{"id":2,"condType":113,"condId":1},
        {"id":3,"condType":113,"condId":4},{"id":4,"condType":0}])");
    EXPECT_FALSE(releases.IsOpen(1));
    EXPECT_TRUE(releases.IsOpen(3));
    EXPECT_TRUE(releases.IsOpen(make<CommonReleaseEntity>())); // a row whose id the table lacks
}

TEST(Releases, TheHighestThatHoldsShows) {
    TestTables tables;
    // For banner 80 the priority 9 row never holds, so 901 with priority 5 shows. A display type
    // without a row gives -1, while banner 81 has a row that names no replacement and gives 0.
    auto& banners = tables.fill<BannerAddMaster>(R"([{"bannerId":80,"dispType":1,"priority":5,"overwriteBannerId":901},
        {"bannerId":80,"dispType":1,"priority":9,"condType":92,"overwriteBannerId":902},{"bannerId":81,"dispType":2}])");
    EXPECT_EQ(banners.getOverwriteBannerId(80, 1), 901);
    EXPECT_EQ(banners.getOverwriteBannerId(80, 2), -1);
    EXPECT_EQ(banners.getOverwriteBannerId(81, 2), 0);

    // Row 3 has the highest priority, but its time ended long ago; row 2 fails its condition,
    // which leaves row 1 and its 21.
    auto& room = tables.fill<MyRoomAddMaster>(R"([{"id":1,"type":1,"priority":3,"overwriteId":21,"endedAt":9000000000},
        {"id":2,"type":1,"priority":8,"condType":92,"overwriteId":22,"endedAt":9000000000},{"id":3,"type":1,"priority":9,"endedAt":5}])");
    EXPECT_EQ(room.GetChangeMyRoomBgId(), 21);

    // The player has not cleared quest 3000, so the guide with priority 10 gives way to the one
    // with 5. Type 1 has no rows and yields an empty Ref.
    auto& guides = tables.fill<GuideMaster>(R"([{"guideType":2,"priority":5,"guideImageId":1},
        {"guideType":2,"priority":10,"condQuestId":3000,"guideImageId":2}])");
    EXPECT_EQ(guides.getGuideData(2)->guideImageId, 1);
    EXPECT_FALSE(guides.getGuideData(1));
}

TEST(Releases, SkillsOfCommandCodes) {
    TestTables tables;
    tables.fill<SkillMaster>(R"([{"id":31,"name":"a"},{"id":51,"name":"b"}])");
    // Keeps the priority 3 skill of num 2 closed, since kind 92 never holds.
    tables.fill<CommandCodeSkillReleaseMaster>(R"([{"commandCodeId":7,"num":2,"priority":3,"idx":1,"condType":92}])");
    auto& skills = tables.fill<CommandCodeSkillMaster>(R"([
        {"commandCodeId":7,"num":2,"priority":3,"skillId":99,"endedAt":9000000000},
        {"commandCodeId":7,"num":2,"priority":1,"skillId":31,"endedAt":9000000000},
        {"commandCodeId":7,"num":2,"priority":2,"skillId":98,"endedAt":5},
        {"commandCodeId":7,"num":5,"priority":1,"skillId":51,"endedAt":9000000000},
        {"commandCodeId":8,"num":1,"priority":1,"skillId":8,"endedAt":5}])");
    // Skill 99 is closed by its release and 98 is out of its time, so 31 with the lowest priority
    // is used.
    EXPECT_EQ(skills.getUseEntity(7, 2, 0, -1)->skillId, 31);
    EXPECT_FALSE(skills.getUseEntity(7, 1, 0, -1));
    List<int32_t> ids;
    List<std::string> titles, explanations;
    skills.getSkillInfo(ids, titles, explanations, 7, 0, -1);
    // The lists come back with a fixed length of 20; behind the two skills found the ids are 0.
    EXPECT_EQ(ids.size(), 20u);
    // Checks two ids at once: 31 * 1000 + 51. The skill of num 5 follows that of num 2 directly,
    // without gaps for the numbers between.
    EXPECT_EQ(ids[0] * 1000 + ids[1], 31051);
    EXPECT_EQ(ids[2], 0);
    // The only skill of code 8 is over, so the lists must lose what the call for code 7 left in
    // them.
    skills.getSkillInfo(ids, titles, explanations, 8, 0, -1);
    EXPECT_FALSE(ids || titles || explanations);
    std::string active;
    // This list does not heed the releases: 99 is in it although getUseEntity passes it over.
    for (auto& row : skills.getCommandCodeActiveSkillList(7)) active += std::to_string(row->skillId) + " ";
    EXPECT_EQ(active, "99 51 ");
    // The expired 98 counts here too, which makes four rows for code 7.
    EXPECT_EQ(skills.getCommandCodeSkillList(7).size(), 4u);
}
