// What the developers' tools work out, without their windows.
#include "game/battle/test_battle.h"
#include "game/common/format_text.h"
#include "game/debug/battle_change_info_editor.h"
#include "game/debug/debug_panel_root_component.h"
#include "game/debug/debug_signup_menu.h"
#include "game/debug/debug_test_root_component.h"
#include "game/debug/figure_view_list_view_menu.h"
#include "game/debug/motion_info.h"
#include "game/debug/script_branch_menu.h"
#include "game/debug/script_file_player_menu.h"
#include "game/debug/server_setting_menu.h"
#include "game/debug/sound_check_menu.h"
#include "game/debug/sound_test_menu.h"
#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

TEST(DebugRules, TellTheBranchesOfAStory) {
    auto titles = [](const ScriptBranchMenu::Rows& rows, bool isLine) {
        std::vector<std::string> found;
        for (auto& item : ScriptBranchListViewItem::CreateList(rows, isLine)) found.push_back(item.title);
        return found;
    };
    // With isLine each branch has its own row under its line number. Without it, rows of the same
    // name fall together and the number tells how many.
    ScriptBranchMenu::Rows quests{{"0010", "branchQuestClear", "1000", "1"}, {"0025", "branchQuestClear", "1000", "1"}};
    EXPECT_THAT(titles(quests, true), ElementsAre("[0010] branchQuestClear", "[0025] branchQuestClear"));
    EXPECT_THAT(titles(quests, false), ElementsAre("branchQuestClear - 2"));
    // A revivalBranch that follows a masterBranch is counted with it, giving 2; when it comes
    // first, both stand alone with 1.
    EXPECT_THAT(titles({{"1", "masterBranch", "-1", "-1"}, {"2", "revivalBranch", "-1", "-1"}}, false),
                ElementsAre("masterBranch - 2"));
    EXPECT_THAT(titles({{"2", "revivalBranch", "-1", "-1"}, {"1", "masterBranch", "-1", "-1"}}, false),
                ElementsAre("revivalBranch - 1", "masterBranch - 1"));

    ScriptBranchListViewItem gender({"1", "anything"});
    for (bool isOn : {false, true}) {
        gender.ChangeFlag(isOn);
        EXPECT_EQ(gender.IsFlagOn(), isOn);
        EXPECT_EQ(gender.CommentText(), isOn ? "Master : Male" : "Master : Female");
    }
}
TEST(DebugRules, CutTextsIntoLines) {
    // A return with a line feed is one break, and the empty line between the texts is kept. A byte
    // order mark also cuts, which leaves an empty first line.
    EXPECT_THAT(DebugTestRootComponent::linesOf("one\r\n\ntwo"), ElementsAre("one", "", "two"));
    EXPECT_THAT(DebugTestRootComponent::linesOf("\uFEFFone"), ElementsAre("", "one"));
    // The list of scripts drops the mark and the empty lines instead, so each entry is a path.
    EXPECT_THAT(ScriptFilePlayerMenu::readScriptList("\uFEFFa.txt\r\n\r\nsub/b.txt\r\n"),
                ElementsAre("a.txt", "sub/b.txt"));
    std::string file = "file:///tmp/a b/x.txt", page = "http://host/a b";
    DebugTestRootComponent::scriptEscapeURL(file);
    DebugTestRootComponent::scriptEscapeURL(page);
    EXPECT_EQ(file, "file:///tmp/a%20b/x.txt");
    EXPECT_EQ(page, "http://host/a b");
}
TEST(DebugRules, SortFiguresByLengthAndFindThemByNumber) {
    std::vector<std::string> names{"CharaFigure/100", "CharaFigure/20", "CharaFigure/10"};
    using Menu = FigureViewListViewMenu;
    // Shorter names come first, so 20 stands before 100. A filter that is no number lets all
    // through, 10 also finds 100, and -1 finds nothing.
    EXPECT_THAT(Menu::figures(names, "x"), ElementsAre("CharaFigure/10", "CharaFigure/20", "CharaFigure/100"));
    EXPECT_THAT(Menu::figures(names, "10"), ElementsAre("CharaFigure/10", "CharaFigure/100"));
    EXPECT_THAT(Menu::figures(names, "-1"), ElementsAre());
}
TEST(DebugRules, JudgeWhatWasTyped) {
    using Menu = ServerSettingMenu;
    // The one address fills all three address fields, so an empty one leaves all three missing.
    auto judge = [](const char* type, const char* number, const char* address) {
        return Menu::GetIsDecidable({type, number, address, address, address});
    };
    EXPECT_EQ(judge("QA", "50", "host"), Menu::Verdict::GOOD);
    EXPECT_EQ(judge("QA", "51", "host"), Menu::Verdict::UNREGISTERED);
    EXPECT_EQ(judge("PLAN", "21", "host"), Menu::Verdict::UNREGISTERED);
    // A number that can't be read is let through, whereas 51 is refused for QA; CUSTOM passes even
    // with everything else empty.
    EXPECT_EQ(judge("QA", "x", "host"), Menu::Verdict::GOOD);
    EXPECT_EQ(judge("QA", "1", ""), Menu::Verdict::MISSING);
    EXPECT_EQ(judge("CUSTOM", "", ""), Menu::Verdict::GOOD);

    EXPECT_TRUE(DebugSignupMenu::isBirthday("2", "29"));
    for (auto [month, day] : {std::pair("2", "30"), {"13", "1"}, {"1", "x"}, {"0", "1"}})
        EXPECT_FALSE(DebugSignupMenu::isBirthday(month, day)) << month << " " << day;
}
TEST(DebugRules, NameAndSortSounds) {
    using Menu = SoundTestMenu;
    using Sort = Menu::SortType;
    // The typed text completes ChrVoice_, is ignored for Battle, and stands alone for NONE.
    EXPECT_EQ(Menu::sheetName("ChrVoice_", "100100"), "ChrVoice_100100");
    EXPECT_EQ(Menu::sheetName("Battle", "x"), "Battle");
    EXPECT_EQ(Menu::sheetName("NONE", "x"), "x");
    std::vector<std::string> names{"b", "BGM_TITLE", "a"};
    EXPECT_THAT(Menu::sorted(names, Sort::CUE_NUM), ElementsAre(0, 1, 2));
    // The results are indexes into names. Capitals sort before small letters, so BGM_TITLE, index
    // 1, leads the ascending order and ends the descending one.
    EXPECT_THAT(Menu::sorted(names, Sort::ASCENDING_ORDER), ElementsAre(1, 2, 0));
    EXPECT_THAT(Menu::sorted(names, Sort::DESCENDING_ORDER), ElementsAre(0, 2, 1));
    EXPECT_EQ(Menu::found(names, {2, 1, 0}, "bgm"), 1);
    EXPECT_EQ(Menu::found(names, {2, 1, 0}, "none"), -1);

    bool isVoice = false;
    // The id at the front is cut off and the 0 after it becomes the given 3. isVoice is written in
    // both cases: the second call sets it back to false.
    EXPECT_EQ(SoundCheckMenu::cueOf({"100100", "100100_0_B150"}, 100100, 3, isVoice), "3_B150");
    EXPECT_TRUE(isVoice);
    EXPECT_EQ(SoundCheckMenu::cueOf({"", "ba01"}, 100100, 3, isVoice), "ba01");
    EXPECT_FALSE(isVoice);
    EXPECT_TRUE(SoundCheckMenu::isExceptionCheck(600700, "0_B201"));
    EXPECT_FALSE(SoundCheckMenu::isExceptionCheck(600701, "0_B201"));
}
TEST(DebugRules, OthersAddRowsToTheBattlesPanel) {
    auto& panel = world().addRoot(new GameObject("panel")).add<DebugPanelRootComponent>();
    std::string told;
    auto tell = [&](auto&&... values) { ((told += formatText("{0} ", values)), ...); };
    // Starts at 2 in a range from 0 to 2, so the tap below passes the upper end and comes out at
    // 0.
    panel.setMenu("Speed", [&](int32_t speed) { tell(speed); }, 2, 0, 2);
    panel.setMenu("Auto", [&](bool isOn) { tell(isOn ? "on" : "off"); }, false);
    // The tap flips the flag but leaves the number, so 3 and true arrive as 3 and off; the title
    // shows neither.
    panel.setMenu("Wave", [&](int32_t wave, bool isOn) { tell(wave, isOn ? "on" : "off"); }, 3, true);
    panel.setMenu("Name", [&](const std::string& name) { tell(name); }, "guide");
    auto titles = [&] {
        std::vector<std::string> all;
        for (auto& menu : panel.list) all.push_back(menu.title());
        return all;
    };
    EXPECT_THAT(titles(), ElementsAre("Speed[2]", "Auto [OFF] ", "Wave", "Name"));
    for (auto& menu : panel.list) menu.tap();
    EXPECT_EQ(told, "0 on 3 off guide ");
    EXPECT_THAT(titles(), ElementsAre("Speed[0]", "Auto [ON] ", "Wave", "Name"));
    panel.ClearMenu();
    EXPECT_TRUE(titles().empty());
    world().clear();
}
TEST(DebugRules, ChangeABattleAtOnce) {
    TestBattle battle;
    bool isMyTurn = false;
    battle.stage.tactics = [&](SilentStage&) { isMyTurn = true; };
    // Runs until the player's turn comes, at most 3000 frames or 100 seconds of game time, so a
    // battle that gets stuck fails at the assertion instead of running on.
    for (int32_t i = 0; i < 3000 && !isMyTurn; ++i) world().frame(1.0 / 30);
    ASSERT_TRUE(isMyTurn);
    BattleChangeInfoEditor editor{battle.logic};
    auto &enemy = *battle[4], &first = *battle[1];
    editor.KillClick();
    EXPECT_EQ(enemy.hp, 0);
    editor.AddMaxHpClick(0, 5000);
    EXPECT_EQ(first.hp, 5000);
    EXPECT_EQ(first.maxhp, 5000);
    editor.AddAtkClick(0, 7);
    EXPECT_EQ(first.atk, 7);
    editor.DeadClick(0);
    // Index 99 has no servant and changes nothing in the list. The dead one's row stays as an
    // empty text, so the others keep their places and numbers.
    editor.DeadClick(99);
    EXPECT_THAT(editor.getServantInfo(), ElementsAre("", "2 SvtID:100200", "3 SvtID:100300"));

    using Panel = DebugPanelRootComponent;
    // A typed 3 becomes 6, -1 passes unchanged, and text that is no number gives 0.
    for (auto [typed, turns] : {std::pair("3", 6), {"-1", -1}, {"x", 0}}) EXPECT_EQ(Panel::GetFixTurnNum(typed), turns);
    EXPECT_EQ(Panel::buffTypeNames().at(size_t(BuffList::TYPE::SPECIAL_INVINCIBLE)), "SPECIAL_INVINCIBLE");
    EXPECT_FALSE(Panel::makeBuff({"101", "3", "", "1", "0", "1", "", ""})) << "without a count";
    // The turns are doubled in the same way, 3 to 6, while the fourth field reaches param as it
    // is.
    auto buff = Panel::makeBuff({"101", "3", "-1", "100", "0", "1", "", ""});
    ASSERT_TRUE(buff);
    EXPECT_EQ(buff->turn, 6);
    EXPECT_EQ(buff->param, 100);
}
TEST(DebugRules, SayWhoActsInABattle) {
    EXPECT_TRUE(MotionInfo::text().ends_with("【カード属性】\n"));
    auto action = make<BattleActionData>();
    action->motionId = 7;
    action->type = 10;
    MotionInfo::SetActionData(action, "影之士兵");
    EXPECT_EQ(MotionInfo::text(),
              "\n【名前】\n影之士兵\n\n【モーションID】\n7\n\n【ヒット数】\n0\n\n【カード属性】\n10");
    // The action is changed after it was handed over and the text follows, so MotionInfo looks at
    // the same object again. A commandType of 2 replaces the type number 10 with a name.
    action->commandType = 2;
    EXPECT_TRUE(MotionInfo::text().ends_with("Buster"));
    // MotionInfo keeps its action beyond this test, so it is emptied here.
    MotionInfo::SetActionData({}, "");
}
