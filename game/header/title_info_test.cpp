/*
 * Tests the header bar through its public parts: each test gets a fresh header built from a
 * layout, calls it as a screen would, and reads back sprites, activity, position or the effect of
 * a tap. Time is moved by hand with frames, so slides and changes of touch are checked after a
 * known stretch. Steps within a test share that one header, so several expectations depend on what
 * the step before left behind.
 */
#include "engine/scene/graph.h"
#include "game/header/title_info_control.h"
#include "game/ui/common/test_hub.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
using BackKind = TitleInfoControl::BackKind;
using TitleKind = TitleInfoControl::TitleKind;

struct TitleInfoTest : HubTest {
    // Built while the fixture is constructed, after HubTest, so the world that buildHeader adds
    // the object to already exists.
    TitleInfoControl& header = *buildHeader();

    TitleInfoControl* buildHeader() {
        auto& object = buildTree(readLayout("UIRoot\n  TitleInfo like=CommonUI/TitleInfo\n", "Menu"), "Menu");
        world().addRoot(&object);
        return object.getBelow<TitleInfoControl>();
    }
    float y() const { return header.gameObject().localPosition().y; }
};

TEST_F(TitleInfoTest, TheBackButtonSaysWhereItLeads) {
    // One header runs through all rows. Only the terminal's icon sits at x 2; NONE hides and
    // disables the button yet still carries the picture and place of CLOSE.
    struct {
        BackKind kind;
        bool isShown;
        const char* icon;
        float x;
    } cases[] = {{BackKind::BACK, true, "img_return_modoru2", 15},
                 {BackKind::TERMINAL, true, "img_return_terminal", 2},
                 {BackKind::CLOSE, true, "img_return_modoru", 15},
                 {BackKind::NONE, false, "img_return_modoru", 15}};
    for (auto& c : cases) {
        header.setTitleInfo(nullptr, c.kind, TitleKind::SHOP);
        EXPECT_EQ(header.backBtn->isActive(), c.isShown);
        EXPECT_EQ(header.backBtnBgSprite->get<UICommonButton>()->isEnabled(), c.isShown);
        EXPECT_EQ(header.backBtnSprite->spriteName(), c.icon);
        EXPECT_EQ(header.backBtnSprite->gameObject().localPosition().x, c.x);
    }
}

TEST_F(TitleInfoTest, ATapReachesTheScreensStateMachine) {
    auto& machine = scene.addChild("Screen").add<StateMachine>();
    // The event leads from Shop to Left, so ending in Left shows that the tap went from the button
    // through the back action and sendEvent to this machine.
    machine.graph(Graph::read("Shop: CLICK_BACK > Left\nLeft:\n", "test"));
    header.setTitleInfo(&machine, BackKind::BACK, TitleKind::SHOP);
    header.SetBackBtnAct([&] { header.sendEvent("CLICK_BACK"); });
    frames();
    finger.tap(header.backBtnBgSprite->gameObject());
    frames(0.1);
    EXPECT_EQ(machine.state(), "Left");
}

TEST_F(TitleInfoTest, ADisabledBackButtonIsGreyWithItsIcon) {
    header.setTitleInfo(nullptr, BackKind::BACK, TitleKind::SHOP);
    bool isTapped = false;
    header.SetBackBtnAct([&] { isTapped = true; });
    // Disabled has to come first: isTapped is not reset between the rounds, so after a successful
    // tap the expectation of false would fail.
    for (bool isEnabled : {false, true}) {
        header.setBackBtnEnable(isEnabled);
        frames(0.1);
        finger.tap(header.backBtnBgSprite->gameObject());
        EXPECT_EQ(isTapped, isEnabled);
        EXPECT_EQ(header.backBtnSprite->colour() == Colour(1), isEnabled);
    }
}

TEST_F(TitleInfoTest, TitlesFollowTheirKind) {
    header.SetHelpBtn(true);
    // The order counts: NONE expects the picture that COMBINE set just before it. The help button,
    // switched on above, is gone after the first title and stays so.
    for (auto [kind, name] : {std::pair(TitleKind::COMBINE, "img_txt_combine"),
                              {TitleKind::NONE, "img_txt_combine"}, // changes nothing
                              {TitleKind::TERMINAL, "img_txt_terminal"},
                              {TitleKind::MAIN_INTERLUDE, "img_txt_main_interlude"}}) {
        header.setTitleImg(kind, true);
        EXPECT_EQ(header.titleImg->spriteName(), name);
        EXPECT_FALSE(header.titleImg->isMissing()) << name;
        EXPECT_FALSE(header.helpBtn->isActive());
    }
    for (int32_t kind = 0; kind <= int32_t(TitleKind::MAIN_INTERLUDE); ++kind) { // each has the picture that it names
        header.changeTitleInfo(true, TitleKind(kind), 1);
        EXPECT_FALSE(header.titleImg->isMissing()) << header.titleImg->spriteName();
    }
    // The number fills the place in the picture's name: img_txt_mainscenario_{0} with 2 becomes
    // img_txt_mainscenario_2.
    header.changeTitleInfo(true, TitleKind::MATERIAL_MAIN_QUEST_PART, 2);
    EXPECT_EQ(header.titleImg->spriteName(), "img_txt_mainscenario_2");
    header.setTitleImgFromBanner(0, true, true); // a map without one keeps no other screen's
    EXPECT_EQ(header.titleImg->spriteName(), "");
    TitleKind kind;
    EXPECT_TRUE(TitleInfoControl::TryGetTerminalTitleKind(1002, kind));
    EXPECT_EQ(kind, TitleKind::DAILY_QUEST);
    EXPECT_FALSE(TitleInfoControl::TryGetTerminalTitleKind(5, kind));
}

TEST_F(TitleInfoTest, SlidesOutAndAtOnceBackIn) {
    EXPECT_FALSE(header.FrameIn(false)); // it is there
    EXPECT_TRUE(header.FrameOut(false));
    EXPECT_TRUE(header.IsMovingFrameInOut());
    frames(0.3);
    EXPECT_FALSE(header.IsMovingFrameInOut());
    EXPECT_EQ(y(), 340);
    EXPECT_TRUE(header.FrameIn(false));
    frames(0.1);
    // A call while the bar is already on its way in returns false, yet 0.1 later the bar is at its
    // resting height of 240 all the same, 100 below where it was when out.
    EXPECT_FALSE(header.FrameIn(true));
    frames(0.1);
    EXPECT_EQ(y(), 240);
}

TEST_F(TitleInfoTest, AMaskKeepsTouchesOff) {
    EXPECT_TRUE(header.IsTouchEnable());
    header.SetTouchEnable(false);
    EXPECT_FALSE(header.IsTouchEnable());
    bool isTapped = false;
    header.SetBackBtnAct([&] { isTapped = true; });
    frames();
    finger.tap(header.backBtnBgSprite->gameObject());
    EXPECT_FALSE(isTapped);
    header.SetTouchEnable(true);
    frames(0.1);
    finger.tap(header.backBtnBgSprite->gameObject());
    EXPECT_TRUE(isTapped);
}
}
