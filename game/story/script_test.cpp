/*
 * Checks the story player from script text to what the reader sees: splitting into entries,
 * reading parameters and markup, then running whole scripts with their jumps, skips, waits and
 * windows. The running cases hand a script to play, let frames pass and read back flags which the
 * script itself has set. A closing [wait time 99] holds a story open so that its state can be
 * looked at before it ends. Several flags are often packed into one number, so that a failure
 * shows at once which of them were set. takeLog fetches what a mistake has written, and also
 * empties it for the next case.
 */
#include "engine/view/camera.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/scroll_view.h"
#include "game/assets/test_storage.h"
#include "game/common/format_text.h"
#include "game/figure/ex_ui_mesh_renderer.h"
#include "game/figure/ex_ui_sprite_renderer.h"
#include "game/mission/mission_notify_manager.h"
#include "game/movie/cri_movie_player.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_action_adv_prefab_controller.h"
#include "game/story/script_back_log.h"
#include "game/story/script_checker.h"
#include "game/story/script_dialogs.h"
#include "game/story/script_message_label.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_replace_string.h"
#include "game/story/script_text_writer.h"
#include "game/story/test_story.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
namespace {
using Lines = std::vector<std::string>;

// Writes each entry as "line tag:data", so plain text shows an empty tag, as in "2 :你好".
struct Reading : StoryTest {
    Lines read(const std::string& text) {
        // The same player reads case after case, so analysing has to start its entries afresh.
        player.AnalysScript(text);
        Lines lines;
        for (auto& entry : player.entries)
            lines.push_back(formatText("{0} {1}:{2}", entry.line, entry.tag, entry.data));
        return lines;
    }
};

TEST_F(Reading, SplitsTextsIntoMessagesAndCommands) {
    struct Case {
        const char* script;
        Lines entries;
    } cases[] = {
        {"◆娜拉\n你好[k]\n再見",
         {"1 talkName:娜拉", "2 talkStart:", "2 :你好", "2 talkEnd:", "2 :[r]", "2 k:", "3 talkStart:", "3 :再見",
          "3 talkEnd:", "3 :[r]"}},
        {"// 註解\n※註解\n♪聲音\n\n[=舊][se a1]", {"5 se:a1"}},
        {"§重來\n△12\n[wt 1.5][twt]", {"1 label:重來", "2 scene:12", "3 wait:time 1.5", "3 wait:rtime 0"}},
        {"[#山:ㄕㄢ]\r\n\"[se x]\"", {"1 :[#山:ㄕㄢ]", "2 :\"[se x]\"", "2 :[r]"}},
        {"一↵二", {"1 :一[r]二", "1 :[r]"}},
        {"○1｜好\n是[k]\n●\n●", {"1 switchCase:1｜好", "2 :是", "2 :[r]", "2 k:", "3 switchCaseEnd:"}},
        {"[tdelay 0 1.5 1][se a][tdelay -]", {"1 tdelay:0 1.5 1 2", "1 se:a", "1 tdelay:-"}},
        {"[delay 0 1.5 1 se abc]", {"1 delay:0 1.5 1 2", "1 se:abc", "1 delay:delay -"}},
        {"[se a", {"1 se:a"}},
        {"[][label]", {}},
    };
    for (auto& each : cases) EXPECT_EQ(read(each.script), each.entries) << each.script;
}

TEST_F(Reading, KnowsLinesThatThePlayerReads) {
    read("◆娜拉\n你好[k]\n[font large]再見[font x-large]！\n[se a]");
    EXPECT_EQ(player.executeMessageFlagList, (std::vector<bool>{false, false, false, true, false}));
    EXPECT_EQ(player.executeMessageMaxSizeList, (std::vector<int32_t>{0, 0, 0, 64, 0}));
}

// The places are indices of entries and not lines: the first input is entry 0, the mask and the
// sound stop are 1 and 2, the second input is 3.
TEST_F(Reading, MarksPlacesWhereAScriptAsks) {
    read("[input name][charaMask A][soundStopAll]\n[input selectBranch]");
    EXPECT_EQ(player.inputCommandIndex, (std::vector<int32_t>{0, 3}));
    EXPECT_TRUE(player.isMaskEnabled && player.isSkipAudioStop);
}

// Rows hold the line padded to four digits, the command and two numbers. A missing second number
// is written as 0, and selectionUse, which has none, gives -1 twice.
TEST_F(Reading, ListsBranchesForWhoeverTestsThem) {
    auto rows = ScriptChecker::DebugScriptAnalys(
        "x", "[checkOn]\n[branchQuestClear a 300 2][branchQuestClear a 300]\n[selectionUse]");
    EXPECT_EQ(rows, (std::vector<Lines>{{"0002", "branchQuestClear", "300", "2"},
                                        {"0002", "branchQuestClear", "300", "0"},
                                        {"0003", "selectionUse", "-1", "-1"}}));
    // Without [checkOn] the same command is not listed.
    EXPECT_TRUE(ScriptChecker::DebugScriptAnalys("x", "[selectionUse]").empty());
}

// Separators are tokens too, so values normally stand at even places, and two blanks give two
// tokens in a row. Quotes hold blanks together, even with letters behind them, and an unclosed
// quote gets its end.
TEST(ScriptValues, TokensAlternateWithSeparators) {
    std::pair<const char*, Lines> cases[] = {{"A 1,2 =3", {"A", " ", "1", ",", "2", "=", "3"}},
                                             {"a  b", {"a", " ", " ", "b"}},
                                             {" a", {" ", "a"}},
                                             {"\"a b\"c, d", {"\"a b\"c", ",", "d"}},
                                             {"\"a", {"\"a\""}},
                                             {"", {}}};
    for (auto& [text, tokens] : cases) EXPECT_EQ(ScriptManager::AnalysParam(text), tokens) << text;
    // The rest comes back whole, so a name may contain a blank without quotes.
    EXPECT_EQ(ScriptManager::GetAfterParam("A 0 0 Nell Grey", 6), "Nell Grey");
    auto pd = ScriptManager::AnalysParam("a=1 x=\"b c\" n=- p=3,-4 q=5 f=0.5");
    EXPECT_EQ(ScriptManager::GetStringParameter(pd, 0, "x"), "b c");
    // A key without a value counts as absent.
    EXPECT_EQ(ScriptManager::GetStringParameter({"x"}, 0, "x"), std::nullopt);
    // A lone "-" is read as -1, for whole numbers and fractions alike.
    EXPECT_EQ(ScriptManager::GetIntegerParameter(pd, 0, "n"), -1);
    EXPECT_EQ(ScriptManager::GetFloatParameter(pd, 0, "n"), -1);
    EXPECT_EQ(ScriptManager::GetFloatParameter(pd, 0, "f"), 0.5f);
    EXPECT_EQ(ScriptManager::GetPositionParameter(pd, 0, "p"), (List<int32_t>{3, -4}));
}

// Odd input has fixed answers here: an empty pair of quotes stays as written, a word of two
// letters gives slot 0, and a colour of three digits gives opaque black. Eight digits carry alpha
// last: 80 is 128 of 255.
TEST(ScriptValues, WordsBecomeNamesColoursAndSlots) {
    EXPECT_EQ(ScriptManager::ConvertNameString("\"a\""), "a");
    EXPECT_EQ(ScriptManager::ConvertNameString("\"\""), "\"\"");
    EXPECT_EQ(ScriptManager::ConvertBackTextureName("12"), "Back/back00012");
    EXPECT_EQ(ScriptManager::ConvertCharaIndex("C"), 2);
    EXPECT_EQ(ScriptManager::ConvertCharaIndex("ab"), 0);
    EXPECT_EQ(ScriptManager::ConvertColor("FF0000"), Colour(1, 0, 0, 1));
    EXPECT_FLOAT_EQ(ScriptManager::ConvertColor("FF000080").a, 128 / 255.0f);
    EXPECT_EQ(ScriptManager::ConvertColor("FFF"), Colour(0, 0, 0, 1));
}

TEST(ScriptMarkup, MeasuresWhatIsSeen) {
    std::pair<const char*, int32_t> lengths[] = {{"[#base:ruby]", 4},   {"[#山水]", 2}, {"[line 3]", 3},
                                                 {"[FF0000]ab[-]c", 3}, {"a[b", 3},     {"", 0}};
    for (auto& [text, length] : lengths) EXPECT_EQ(ScriptMessageLabel::StrlenByDisp(text), length) << text;
    // The cut comes right behind the second visible letter, so the closing tag is left out.
    EXPECT_EQ(ScriptMessageLabel::SubstrByDisp("[FF0000]ab[-]c", 2), "[FF0000]ab");
    EXPECT_EQ(ScriptMessageLabel::SubstrByDisp("山水", 1), "山");
    // Stray brackets become full-width so that they cannot open a tag; a complete tag keeps its
    // own.
    EXPECT_EQ(ScriptMessageLabel::GetTagFairingString("a]b[c[x]"), "a］b［c[x]");
    // A colon within quotes does not split.
    EXPECT_EQ(ScriptMessageLabel::GetTagSplitString("he:\"s:he\"]", 0, 2), "\"s:he\"");
    EXPECT_EQ(ScriptMessageLabel::GetFontSizeString(ScriptMessageLabel::GetFontSize("large")), "large");
    auto speaker = ScriptMessageLabel::GetTalkName("B｜娜拉");
    EXPECT_EQ(speaker.charaName, "娜拉");
    EXPECT_EQ(speaker.charaIndex, 1);
    // Full-width signs and digits mix with plain ones.
    EXPECT_EQ(ScriptMessageLabel::ConvertInteger("－１2"), -12);
}

TEST(ScriptMarkup, TextsBecomeLabels) {
    // The name carries a colour, which may stay, and a line break, which may not: its brackets
    // come back full-width, so a player's name cannot break a line.
    ScriptReplaceString::SetPlayerName("[FF0000]小[r]燈");
    // Flattens the labels into one string: main text or picture, then ! and the effect, then ^ and
    // the ruby, with | closing each label.
    auto written = [](const std::string& text, bool showsEffects) {
        std::string all;
        ScriptTextWriter writer;
        writer.add = [&all](auto& label) {
            all += label->mainText + label->imageText + (label->effectName.empty() ? "" : "!" + label->effectName) +
                   (label->rubyText.empty() ? "" : "^" + label->rubyText) + "|";
        };
        writer.showsEffects = showsEffects;
        writer.begin();
        writer.UpdateLabels(text);
        return all;
    };
    // A label in the middle of a coloured text repeats the colour in front, as it is drawn by
    // itself. A break ends the colour. A ruby without text gets one dot for each visible letter,
    // so 山水 gets two.
    struct {
        const char *text, *labels;
    } cases[] = {
        {"[FF0000]red[-] plain", "[FF0000]red[-] plain|"},
        {"[00FF00]a[#b:c]d", "[00FF00]a|[00FF00]b^[00FF00]c|[00FF00]d|"},
        {"[0000FF]a[r]b", "[0000FF]a|b|"},
        {"[0000FF]a[%1]b", "[0000FF]a|[0000FF][FF0000]小［r］燈[-]|b|"},
        {"[#[FF0000]山水[-]]", "[FF0000]山水[-]^・・|"},
        {"a[=note]b[x]c[b", "ab[x]c[b|"},
        {"[line][i icon]", "line|icon|"},
        {"a[effectmessage x 0,0 1 1]光[effectmessage /]b", "a|!Talk/x| b|"},
    };
    for (auto& each : cases) EXPECT_EQ(written(each.text, true), each.labels) << each.text;
    // Without effects the tags vanish but the text between them is kept, and no label is split.
    EXPECT_EQ(written("a[effectmessage x 0,0 1 1]光[effectmessage /]b", false), "a光b|"); // to be read again
}

// ---- running
struct Running : StoryTest {};

TEST_F(Running, BranchesOnFlags) {
    play("[flag a 5][branch \"go\" a 5]\n[flag wrong 1]\n§go\n[flagRandom r 3 3][branch end b][flag right on]\n"
         "[wait time 99]\n§end\n[flag wrong 1]");
    EXPECT_EQ(flag("wrong"), 0);
    EXPECT_EQ(flag("right"), 1);
    EXPECT_EQ(flag("r"), 3);
    // A flag that nobody set reads as 0.
    EXPECT_EQ(flag("INPUT_SELECT_BRANCH"), 0);
}

TEST_F(Running, EndsAndTellsItsCaller) {
    play("[flag a 1]\n[end]\n[wait time 99]");
    // isExit is empty until the caller is told, so this comparison also proves that the call came.
    // False means the story ended, true that the reader left it.
    EXPECT_EQ(isExit, false);
    EXPECT_EQ(player.state, ScriptManager::State::NONE);
    EXPECT_FALSE(player.systemPanel->gameObject().isActive());
}

// An answer that arrives after the reboot must not set the loading going again; each of the three
// ways to answer is tried from the same state.
TEST_F(Running, ANewStartOfTheGameEndsAStoryThatIsStillLoading) {
    for (auto answer :
         {&ScriptManager::EndFirstLoadAsset, &ScriptManager::EndLoadCommonScriptData, &ScriptManager::EndLoadAsset}) {
        player.state = ScriptManager::State::LOAD;
        player.reboot();
        (player.*answer)({}); // as the storage answers all who wait
        EXPECT_EQ(player.state, ScriptManager::State::NONE);
    }
}

// Runs the player on published storage, with its widgets built from a layout.
struct Downloaded : StorageTest {
    GameObject& scene =
        world().addRoot(&buildTree(readLayout("UIRoot\n  Script like=Story/ScriptManager\n", "Story"), "Story"));
    // Has to follow scene: members are initialised in this order, and building the scene is what
    // makes the instance.
    ScriptManager& player = *ScriptManager::Instance();
    template<class C> bool has() { return !scene.allBelow<C>().empty(); }
};
TEST_F(Downloaded, ActorsAndMoviesComeAgainAfterANewStartInTheirMidst) {
    using Puppet = ScriptActionAdvPrefabActorController;
    publish("ADV/puppets", bundleOf({{"theatre.template.txt", "ScriptActionAdvPrefabActorController ActorName=a\n"}}));
    // An empty file will do, as the test only looks for the movie's component.
    publish("Movie/film.usm", "");
    setUp();
    // The second round shows that the first reboot left nothing behind that keeps the actor or the
    // movie from coming again.
    for (int32_t i = 0; i < 2; ++i) {
        player.Initialize();
        player.PlayLocal(ScriptManager::PlayMode::NORMAL, ScriptManager::StartMode::NONE,
                         "[advSet puppets][advPrepare theatre][movie film]", false, true, true, false, {}, {});
        runUntil([&] { return has<Puppet>() && has<CRIMoviePlayer>(); });
        player.reboot();
        setUpAgain();
        EXPECT_FALSE(has<Puppet>() || has<CRIMoviePlayer>());
    }
}

// The line after the mistake has to run, which its flag shows. Mistakes also leave a log, except
// [menu] and ●, which are passed over in silence.
TEST_F(Running, AMistakeCostsOneCommand) {
    for (auto script : {"[flag a]", "[wait nonsense]", "[branch nowhere]", "[wait time]", "○1｜a", "●", "[menu]",
                        "[tdelay 16 1 1 se a]", "[delay 1 0.1 1 voice a]"}) {
        play(script + std::string("\n[flag after 1][wait time 99]"));
        EXPECT_EQ(flag("after"), 1) << script;
        EXPECT_TRUE(std::string(script) == "[menu]" || std::string(script) == "●" || takeLog() != "") << script;
    }
    // In DEBUG mode the same mistake halts the story instead of costing one command.
    player.PlayLocal(ScriptManager::PlayMode::DEBUG, ScriptManager::StartMode::NONE, "[flag a]", false, true, true,
                     false, {}, {});
    frames(0.3);
    EXPECT_EQ(player.state, ScriptManager::State::ERROR) << "developers see where it is";
    takeLog();
}

// Loops without a wait, loops with one, a tapSkip nobody taps, very long waits and a sound that
// never comes all have to give way by themselves.
TEST_F(Running, WhatHasNoEndEnds) {
    for (auto script : {"§a\n[branch a]", "§a\n[wt 0.1][branch a]", "§skip\n[tapSkip x]\n§a\n[wt 0.1][branch a]\n§x",
                        "[wt 99999]", "[fadeout black 99999]", "[wait bgm BGM_1]"}) {
        play(script);
        // Frames of a whole second make up to 1000 seconds cheap to run; the loop stops as soon as
        // the caller is told.
        for (int32_t second = 0; second < 1000 && !isExit; ++second) world().frame(1);
        EXPECT_EQ(isExit, false) << script;
        takeLog();
    }
}

TEST_F(Running, AStageThatWasWipedBlackIsSeenAgainWithoutTheNextWipesPicture) {
    play("[wt 1][wipein missing 0.1 0][wait time 99]");
    player.meshWipeBase->gameObject().isActive(true);
    player.meshWipeBase->SetTweenVolume(1); // as a wipe leaves it
    // Covers the wait of 1 second and the wipe of 0.1, whose picture is missing.
    frames(1.5);
    EXPECT_EQ(player.meshWipeBase->GetTweenVolume(), 0);
    takeLog();
}

// The menu is ordered by number and not by place: ２ is written first but listed second. A
// full-width digit counts like a plain one.
TEST_F(Running, AnAnswerLeadsIntoItsCase) {
    auto script = "[flag n 1]\n○２｜二\n[flag two 1]\n○1｜一\n[flag one 1]\n●\n[flag after 1][wait time 99]";
    play(script);
    EXPECT_EQ(player.menuMessageList, (Lines{"一", "二"}));
    player.EndSelectSwitchCase(0);
    frames(0.5);
    // 101 means one and after are set and two is not: the other case was jumped over and the story
    // went on behind ●.
    EXPECT_EQ(flag("one") * 100 + flag("two") * 10 + flag("after"), 101);

    play(script);
    player.EndSelectSwitchCase(-1); // the player wants none
    frames(0.5);
    EXPECT_EQ(flag("one") * 100 + flag("two") * 10 + flag("after"), 1);
}

TEST_F(Running, ASkipStopsWhereThePlayerMustAnswerAndThenAtTheEnd) {
    play("[wait time 99]\n[flag skipped 1]\n[input selectBranch]\n§selectBranch\n[flag asked 1][wait time 99]\n"
         "[flag skipped 1]\n§skip\n[flag landed 1][skip false][wait time 99]");
    player.EndSkipConfirm(1);
    frames(0.2);
    EXPECT_EQ(flag("asked") * 10 + flag("skipped"), 10);
    player.EndSkipConfirm(1);
    frames(0.2);
    EXPECT_EQ(flag("landed") * 10 + flag("skipped"), 10);

    play("[wait time 99]");
    // Answer 2 leaves the story altogether, and the caller hears true.
    player.EndSkipConfirm(2);
    frames(0.2);
    EXPECT_EQ(isExit, true);
}

// In the first two cases the branch has already carried the story beyond the question, so the skip
// must not go back to it and lands. In the third the text is still appearing, so the question lies
// ahead and is asked.
TEST_F(Running, ASkipAsksWhatIsStillOpenAndNothingThatTheStoryHasPassed) {
    auto rest =
        "\n[flag asked 1][wait time 99]\n§known\n[wait time 99]\n§skip\n[flag landed 1][skip false][wait time 99]";
    struct {
        std::string begin, asked;
    } cases[] = {{"[branch known]\n[input name]", "landed"},
                 {"[branch known]\n[input selectBranch]", "landed"},
                 {"一二三四五六七八九十[input name]", "asked"}}; // he still reads what comes before it
    for (auto& [begin, flagSet] : cases) {
        play(begin + rest);
        player.EndSkipConfirm(1);
        frames(2);
        EXPECT_EQ(flag("asked") * 10 + flag("landed"), flagSet == "asked" ? 10 : 1) << begin;
    }
}

// The next screen has sounds of its own.
TEST_F(Running, NothingOfASkippedStoryIsHeardAfterIt) {
    auto& sounds = world().addRoot(new GameObject("sounds"));
    sounds.add<SoundManager>();
    sounds.add<BgmManager>();
    sounds.add<SeManager>();
    SoundManager::initialize();
    frames(0.1);
    for (int32_t answer : {0, 1, 2}) { // to read on, to the story's end, out of it
        // The story lasts 1 second and the delays 5, so both are still pending when it ends.
        play("[tdelay 0 5 1 se sy2][tdelay 1 5 0 se sy2][seLoop sy1][wait time 1]");
        // Without this, a loop that never began would pass as one that was stopped.
        ASSERT_TRUE(SoundManager::isBusySe("sy1"));
        player.EndSkipConfirm(answer);
        frames(2);
        ASSERT_TRUE(isExit);
        EXPECT_EQ(SoundManager::isBusySe("sy1"), answer == 0);
        EXPECT_EQ(bool(player.executeDelayParam[0]), answer == 0);
        EXPECT_EQ(bool(player.executeDelayParam[1]), answer == 0);
    }
}

// The block holds its slot for 0.5 seconds while the script has already reached its own wait; when
// the slot empties, that wait goes on undisturbed.
TEST_F(Running, DelayedBlocksRunBesideTheScript) {
    play("[tdelay 0 0.5 1 bgm a][flag on 1][wait time 99]");
    EXPECT_EQ(flag("on"), 1);
    EXPECT_TRUE(player.executeDelayParam[0]);
    frames(0.5);
    EXPECT_FALSE(player.executeDelayParam[0]);
    EXPECT_EQ(player.waitType, "time");
    play("[tdelay 0 0.1 1 voice a][wait time 99]");
    EXPECT_NE(takeLog().find("this command is not supported for delay : voice"), std::string::npos);
}

TEST_F(Running, GoesOnAtTheLastLineWithTheSameAnswers) {
    auto script = "[flag a 1]\n○1｜一\n[flag one 1]\n○2｜二\n[flag two 1]\n●\n[wait time 99]";
    play(script);
    player.EndSelectSwitchCase(1);
    frames(0.5);
    EXPECT_EQ(ScriptManager::GetLastLineInfo(), 7);
    play(script, 7);
    EXPECT_FALSE(player.IsJumpLine());
    EXPECT_EQ(flag("one") * 10 + flag("two"), 1);
    ScriptManager::DeleteContinueData();
    EXPECT_EQ(ScriptManager::GetLastLineInfo(), -1);
}

// Nobody could answer behind the covered screen.
TEST_F(Running, GoesOnBehindWhatThePlayerHasAnsweredAndTapped) {
    auto script = "[menu a=甲 b=乙]\n§a\n[flag a 1]\n§b\n[notification normal 一][input name]\n[tapSkip c]\n"
                  "§loop\n[wt 0.1][branch loop]\n§c\n[tapSkip]\n[flag here 1][wait time 99]";
    play(script);
    // Choosing the second entry leads to §b, so flag a is never set; the second play has to take
    // the same way.
    player.OnSelectMenu(1);
    play(script, 11);
    EXPECT_FALSE(player.IsJumpLine());
    EXPECT_EQ(flag("a") * 10 + flag("here"), 1);
    ScriptManager::DeleteContinueData();
}

// Scaling works about the middle, so the stage must shift to hold an edge. With the edge at -R and
// a scale of 1.5, the edge would go to -1.5R, and a shift of 0.5R brings it back.
TEST_F(Running, AStretchToOneSideLeavesTheOtherEdgeInItsPlace) {
    struct {
        const char* name;
        Vec2 edge; // which one stays
    } cases[] = {{"horizontallyLeft", {-1, 0}},
                 {"horizontallyRight", {1, 0}},
                 {"verticalUp", {0, -1}},
                 {"verticalDown", {0, 1}}};
    auto& stage = player.stretchBase->gameObject();
    for (auto& [name, edge] : cases) {
        player.InitStretch();
        player.StartStretch(name, false, 0, 1.5f);
        auto usual = edge * player.stretchBaseRange;
        EXPECT_EQ(Vec2(stage.localPosition()) + usual * Vec2(stage.localScale()), usual) << name;
        // A stage that was not stretched at all would pass the check above.
        EXPECT_NE(stage.localScale(), Vec3(1)) << name;
    }
}

TEST_F(Running, APictureFrameStaysWhileTheCameraMoves) {
    auto& frame = player.pictureFrameSprite->gameObject();
    auto before = frame.worldMatrix();
    play("[cameraMove 0 256,-100 1.5][shake 0.05 9 9 0][wait time 99]");
    // Makes sure that the camera did move, as otherwise the frame's stillness would prove nothing.
    EXPECT_NE(player.stretchBase->gameObject().worldMatrix(), before);
    EXPECT_EQ(frame.worldMatrix(), before);
}

// Only the modes meant to lie over another screen may have a clear background; with alpha 1
// nothing behind the figures shows.
TEST_F(Running, NoOtherScreenShowsBehindTheFiguresUnlessItShould) {
    using Mode = ScriptManager::StartMode;
    struct {
        Mode mode;
        bool isOverScreen;
    } cases[] = {{Mode::BLACK, false},           {Mode::WHITE_FULL, false}, {Mode::NONE, false},
                 {Mode::CLEAR_BLACK_FULL, true}, {Mode::THROUGH, true},     {Mode::THROUGH_BLACK, true}};
    for (auto& [mode, isOverScreen] : cases) {
        player.PlayLocal(ScriptManager::PlayMode::NORMAL, mode, "[wait time 99]", false, true, true, false, {}, {});
        EXPECT_EQ(player.renderTextureCamera->background().a, isOverScreen ? 0 : 1) << int32_t(mode);
        player.reboot();
    }
}

// Pauses have to add up: cancelling one must not lift the story's, and when the story ends after 1
// second the later pause still holds. Only when that one leaves its block is the news free.
TEST_F(StoryTest, NothingElseIsToldMeanwhile) {
    auto& news = MissionNotifyManager::Instance();
    play("[wait time 1]");
    news.CancelPause(); // as the hub's list does
    EXPECT_TRUE(news.IsPause());
    {
        MissionNotifyPause next; // whoever comes after it and begins before it has ended
        frames(2);
        EXPECT_TRUE(news.IsPause());
    }
    EXPECT_FALSE(news.IsPause());
}

// ---- with the window
struct Reader : StoryTest {
    ScriptMessageManager& window = *player.messageManager;
    // The frames after the click give the window time to act on it.
    void tap() {
        window.OnClickWindow();
        frames(0.3);
    }
};

// A tap has two meanings: while letters appear it only brings the rest, and the flag stays 0; once
// the window waits for a touch it moves on.
TEST_F(Reader, TextAppearsLetterByLetterAndWaitsForATap) {
    play("一二三四五六七八九十一二三四五六七八九十[k]\n[flag read 1][wait time 99]");
    EXPECT_TRUE(window.IsBusy());
    frames(1);
    EXPECT_FALSE(window.IsBusy());
    EXPECT_TRUE(window.IsWaitTouch());
    EXPECT_EQ(flag("read"), 0);
    tap();
    EXPECT_EQ(flag("read"), 1);

    play("一二三四五六七八九十一二三四五六七八九十[k]\n[flag read 1][wait time 99]");
    tap(); // the first one brings the rest of the text
    EXPECT_TRUE(window.IsWaitTouch());
    EXPECT_EQ(flag("read"), 0);
}

// Both rates run for a third of a second, 10 frames or 20. Thirty letters are more than that time
// shows, so neither count is cut short by the text's end.
TEST_F(Reader, TextKeepsItsPaceAtAnyFrameRate) {
    std::vector<size_t> shown;
    for (int32_t rate : {30, 60}) {
        play("一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十[k]");
        for (int32_t i = 0; i < rate / 3; ++i) world().frame(1.0 / rate);
        // The size is in bytes, and each of these letters takes three.
        shown.push_back(window.messageScroll->getBelow<Label>()->text().size());
    }
    EXPECT_NEAR(double(shown[0]), double(shown[1]), 3); // a letter
}

// The first second guards against a second line that scrolls too; only the third may move the text
// up.
TEST_F(Reader, TwoLinesStandStillAndTheThirdScrolls) {
    play("一[r]二[k]");
    auto top = window.messageScroll->localPosition().y;
    frames(1);
    EXPECT_EQ(window.messageScroll->localPosition().y, top);
    play("一[r]二[r]三[k]");
    frames(2);
    EXPECT_GT(window.messageScroll->localPosition().y, top + 20);
}

TEST_F(Reader, TwoLinesOfLargeLettersAreSeenWhole) {
    // The size is given again behind [r], because a new line falls back to the default size.
    play("[font large]一[r][font large]二[k]");
    frames(3);
    auto lines = window.messageScroll->allBelow<Label>();
    ASSERT_EQ(lines.size(), 2u);
    auto region = window.dispPanel->baseClipRegion();
    auto top = [&](Label* line) {
        return window.messageScroll->localPosition().y + line->gameObject().localPosition().y;
    };
    // A label is drawn higher than its text's place by Leading times its size; taking that off
    // gives the place, which must not lie above the region's upper edge.
    EXPECT_LE(top(lines[0]) - 48 * ScriptMessageLabel::Leading, region.y + region.w / 2);
    EXPECT_GE(top(lines[1]) - 48, region.y - region.w / 2);
}

TEST_F(Reader, ANameWithoutAWindowStaysOnTheScreen) {
    play("[screen false]\n◆小燈\n一[k]");
    auto name = window.messageScroll->getBelow<Label>();
    ASSERT_TRUE(name);
    // The label hangs below the scroll object, so its place is the sum of both.
    EXPECT_GT(window.messageScroll->localPosition().x + name->gameObject().localPosition().x, -512);
}

TEST_F(Reader, AutomaticPlayGivesTimeForEachLetter) {
    play("一二三四五六七八九十[k]\n[flag read 1][wait time 99]");
    player.scenarioSpeed = 1;
    player.scenarioTextWaitTimeSecond = 0.1f;
    player.OnClickAutoMessage();
    EXPECT_TRUE(player.isAutoMessage);
    // The wait ends at about 2.3 seconds: 1.5 lies before it, and 1.2 more make 2.7.
    frames(1.5); // 0.3 to appear, then 1 + 10 * 0.1
    EXPECT_EQ(flag("read"), 0);
    frames(1.2);
    EXPECT_EQ(flag("read"), 1);
}

// Twelve cases: three ways to end a line, two windows to look into, and two moments to open them.
// The time spent there must not count towards the line's own wait.
TEST_F(Reader, AutomaticPlayWaitsForWhoeverLooksElsewhere) {
    auto look = [&](void (ScriptManager::*open)()) { (player.*open)(); };
    for (auto line : {"一二三四五六七八九十[k]", "一二三四五六七八九十[page]", "一二三四五六七八九十[clear]"})
        for (auto open : {&ScriptManager::OnClickBackLog, &ScriptManager::OnClickSkip})
            for (double after : {0.05, 1.0}) { // while letters appear, and at the page's end
                // The short first line lets a tap start the tested line at a known moment.
                play(std::string("一[k]\n") + line + "\n[flag read 1][wait time 99]");
                player.scenarioSpeed = 2;
                player.scenarioTextWaitTimeSecond = 0;
                player.isAutoMessage = true;
                tap();
                frames(after);
                look(open);
                // Far longer than the wait of 2 seconds, so a clock that ran on behind the other
                // window would be caught.
                frames(9);
                EXPECT_EQ(flag("read"), 0);
                if (open == &ScriptManager::OnClickSkip)
                    player.EndSkipConfirm(0);
                else
                    player.OnEndBackLog();
                // Still unread shortly after coming back: the reader gets time for the line again
                // before it goes on.
                frames(0.7);
                EXPECT_EQ(flag("read"), 0) << line << " " << after;
                frames(3);
                EXPECT_EQ(flag("read"), 1) << line << " " << after;
                // The next round's first line has to wait for its tap.
                player.isAutoMessage = false;
            }
}

// The tap that opens the window is used up by that: the story still waits for another one.
TEST_F(Reader, AReadersTapOpensTheWindowAgain) {
    play("一[k]");
    player.MessageManagerCloseDown();
    frames(0.6);
    EXPECT_TRUE(window.IsWindowCloseDown());
    EXPECT_FALSE(player.skipButton->gameObject().isActive());
    tap();
    frames(0.6);
    EXPECT_TRUE(window.IsOpen() && window.IsWaitTouch());
    EXPECT_TRUE(player.skipButton->gameObject().isActive());
}

// The log is empty until something has been told. The loop then remembers the case at entry 2,
// after the label at 0 and the flag at 1, with its words.
TEST_F(Reader, TheBackLogKeepsWhatWasToldButNotTwice) {
    play("§again\n[flag n 0]\n○1｜否\n[q]一[k][branch again]\n○2｜是\n●\n[wait time 99]");
    EXPECT_TRUE(player.backLogDialog->IsEmptyLog());
    player.OnSelectSwitchCase(0);
    frames(2);
    EXPECT_FALSE(player.backLogDialog->IsEmptyLog());
    EXPECT_EQ(player.scriptLoop.index, 2);
    EXPECT_EQ(player.scriptLoop.message, "否");
}

// The numbers are entry indices, with New between the question and the answer. The same answer is
// logged once. Text already passed is not logged again, but an entry not met before is, and asking
// twice must not change the reply until ExecuteLoop closes the round.
TEST(BackLog, KeepsEachNewLineWhateverWasAnsweredBefore) {
    constexpr int32_t Question = 1, New = 3, Answer = 5;
    ScriptLoop loop;
    EXPECT_TRUE(loop.ShouldAddLogMessage(Question));
    for (int32_t turn = 0; turn < 2; ++turn) { // twice the same answer
        loop.SetSwitchCase(Answer, "否");
        EXPECT_EQ(loop.ShouldAddLogSwitchCase(Answer, "否"), turn == 0);
        loop.ExecuteLoop(Answer + 1);
    }
    for (int32_t asked = 0; asked < 2; ++asked) { // for the speaker and for the words
        EXPECT_FALSE(loop.ShouldAddLogMessage(Question));
        EXPECT_TRUE(loop.ShouldAddLogMessage(New));
    }
    loop.ExecuteLoop(Answer + 1);
    EXPECT_FALSE(loop.ShouldAddLogMessage(New));
}

TEST_F(Reader, TheBackLogGoesOnBelowWhenOneStoryLeadsToAnother) {
    play("一[k]");
    player.ExecuteScript("next", "二[k]");
    frames(0.5);
    player.OnClickBackLog();
    frames(0.1);
    std::set<float> heights;
    // A set drops equal heights, so lines drawn over each other would leave only one.
    for (auto label : player.backLogDialog->lines->allBelow<Label>()) heights.insert(label->gameObject().position().y);
    EXPECT_EQ(heights.size(), 2u);
}

// The new line lies far below the view, so the list must move. The view's lower edge has to end
// two letter heights below that line, 2 * 28, within 10.
TEST_F(Reader, TheBackLogShowsItsNewestLineAlsoWhenItComesAfterTheOpening) {
    play("一[k]");
    player.OnClickBackLog();
    auto& log = *player.backLogDialog;
    auto last = make<ScriptMessageLabel>();
    last->mainPosition.y = -1500;
    last->fontSize = 28;
    log.AddLog(last);
    auto region = log.scrollView->panel()->finalClipRegion();
    EXPECT_NEAR(region.y - region.w / 2, log.lines->localPosition().y - 1500 - 2 * 28, 10);
}

// While the skip question is open the other two clicks do nothing; answering 0 clears the request
// and gives the input back.
TEST_F(Reader, OnlyOneWindowTakesTheReadersInput) {
    play("一[k]");
    player.OnClickSkip();
    EXPECT_EQ(player.inputTopMode, ScriptManager::InputTopMode::SKIP_CONFIRM);
    player.OnClickBackLog();
    player.OnClickAutoMessage();
    EXPECT_FALSE(player.backLogDialog->IsOpen() || player.isAutoMessage);
    player.EndSkipConfirm(0);
    EXPECT_FALSE(player.isRequestSkip);
    EXPECT_EQ(player.inputTopMode, ScriptManager::InputTopMode::NORMAL);
}

TEST_F(Reader, NoticesFollowEachOther) {
    // Queued before the story begins, and shown once the story's own notice is closed. The flag
    // behind the command waits for both.
    ScriptManager::SetAddNotificationDialog(true, "", "二");
    play("[notification normal 一][flag done 1][wait time 99]");
    frames(0.5);
    player.notificationDialog->OnClickClose();
    frames(1);
    EXPECT_EQ(player.waitMessage, "二");
    EXPECT_EQ(flag("done"), 0);
    player.storyOpenDialog->OnClickClose();
    frames(1);
    EXPECT_EQ(flag("done"), 1);
}
}
}
