// Fingers on lists, buttons and sliders.
#include "engine/core/test_log.h"
#include "engine/scene/layout.h"
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"
#include "engine/view/test_finger.h"
#include "engine/view/ui_root.h"
#include "game/ui/list/class_button_control.h"
#include "game/ui/list/drag_drop_item.h"
#include "game/ui/list/list_view_drop_object.h"
#include "game/ui/list/list_view_manager.h"
#include "game/ui/list/ui_loop_list_view.h"
#include "game/ui/list/ui_slider_with_button.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/main_menu_bar_button.h"
#include "game/ui/parts/ui_common_button.h"
#include <gtest/gtest.h>

using namespace game;

// Handlers append what happened to this text, and took() hands it over and empties it, so each
// check sees just what came since the one before.
static std::string heard;
static std::string took() { return std::exchange(heard, {}); }

class DraggedListViewItem : public UIDragDropListViewItem {
public:
    void OnDragDropRelease(GameObject* surface) override {
        make<ListViewDropInfo>(&gameObject(), surface)->SendMessageOnDropItem();
        UIDragDropListViewItem::OnDragDropRelease(surface);
    }
    COMPONENT(DraggedListViewItem)
};
class DraggedListViewObject : public ListViewObject {
public:
    bool IsCanDrag() override { return true; }
    void OnDropItem(Ref<ListViewDropInfo> info) {
        auto surface = info->DropSurfaceObject();
        // Item 0 let go over an object named target adds "0:target ", and over no surface
        // "0:nothing ".
        heard += std::to_string(info->ListViewItem()->Index()) + ":" + (surface ? surface->name() : "nothing") + " ";
    }
    COMPONENT(DraggedListViewObject)
};
class DraggedListViewManager : public ListViewManager {
public:
    void fill(int32_t count) {
        CreateList(count);
        for (int32_t i = 0; i < count; ++i) itemList.add(make<ListViewItem>(i));
        SortItem();
    }
    COMPONENT(DraggedListViewManager)
};
FIELDS(DraggedListViewItem)
FIELDS(DraggedListViewObject)
CALLABLE(DraggedListViewObject, OnDropItem)
FIELDS(DraggedListViewManager)

struct Fingers : testing::Test {
    // Pointer, world and heard outlast a single test, so what one leaves behind, such as a held
    // touch or an old scene, would reach the next.
    ~Fingers() override {
        Pointer::cancelAll();
        Pointer::scheme(Pointer::Scheme::Mouse);
        world().clear();
        heard.clear();
    }
    Finger finger;
    // The text is hung below a UIRoot line, which is why the lines of each layout start with at
    // least two spaces.
    GameObject& open(const std::string& layout) {
        return world().addRoot(&buildTree(readLayout("GameObject UIRoot\n" + layout, ""), "S"));
    }
    // Steps whole frames of 1/60 s: 0.2 s makes 12 and 1.1 s makes 66. The added 0.5 rounds, so a
    // product just below a whole number loses no frame.
    static void seconds(double time) {
        for (int32_t i = 0; i < int32_t(time * 60 + 0.5); ++i) Window::step(1.0 / 60);
    }
};

TEST_F(Fingers, PressesBecomeTapsLongPressesOrNothing) {
    auto& scene = open("  area UITouchPress Sprite Collider 0,0 400x400\n");
    auto& press = *scene.getBelow<UITouchPress>();
    press.onPress.add([] { heard += "press "; });
    press.onClick.add([] { heard += "tap "; });
    press.onLongPress.add([] { heard += "long "; });
    press.onLongRelease.add([] { heard += "end "; });
    struct Case {
        float range, moved;
        double held;
        bool isReset;
        std::string told;
    };
    // Range 10 still allows a move of 10, while 11 ends the wait for a long press and with it the
    // tap. Below 0 that limit is gone and CLICK_RANGE decides alone: 40 is a tap, 41 is not. Held
    // for 1.1 s the press passes the 1 s of a long one; a reset then silences only the release, so
    // "end " is missing.
    for (auto& [range, moved, held, isReset, told] : std::vector<Case>{{10, 0, 0.2, false, "press tap "},
                                                                       {10, 10, 0.2, false, "press tap "},
                                                                       {10, 11, 0.2, false, "press "},
                                                                       {10, 11, 1.5, false, "press "},
                                                                       {-1, 40, 0.2, false, "press tap "},
                                                                       {-1, 41, 0.2, false, "press "},
                                                                       {10, 0, 1.1, false, "press long end "},
                                                                       {10, 0, 0.2, true, "press "},
                                                                       {10, 0, 1.1, true, "press long "}}) {
        press.releaseRange = range;
        finger.press({0, 0});
        if (moved > 0) finger.move({moved, 0});
        seconds(held);
        if (isReset) press.PressReset();
        finger.lift();
        EXPECT_EQ(took(), told) << range << " " << moved << " " << held;
        press.PressReset(); // concerns nobody now
        press.Click();
        EXPECT_EQ(took(), "tap ");
    }
    finger.press({0, 0});
    // The wait counts at most 0.1 s for a frame, so this one of 2 s is far from the 1 s needed and
    // the release is still a tap.
    Window::step(2); // a frame that took long
    finger.lift();
    EXPECT_EQ(took(), "press tap ");
}

TEST_F(Fingers, ATouchThatChoosesNothingIsNoTap) {
    auto& scene = open("  area UITouchPress Sprite Collider 0,0 400x400\n"
                       "  window UITouchPress Sprite Collider 0,0 400x400 depth=5 off\n");
    for (auto name : {"area", "window"}) {
        auto& press = *scene.child(name)->get<UITouchPress>();
        press.onClick.add([=] { heard += name + std::string(" "); });
        press.onLongPress.add([] { heard += "long "; });
    }
    finger.press({0, 0});
    Input::releaseAll(); // the window has lost it
    seconds(0.1);
    EXPECT_EQ(took(), "");
    finger.press({0, 0});
    // The flag is read when the finger lifts, so setting it after the press still takes the tap
    // away.
    Pointer::current().choosesNothing = true; // it has only stopped a list
    finger.lift();
    EXPECT_EQ(took(), "");
    finger.tap({0, 0});
    // The word area is heard once for two taps: the one before the window opened counts, the one
    // right after it is told by neither.
    scene.child("window")->isActive(true);
    finger.tap({0, 0}); // meant for the area still
    EXPECT_EQ(took(), "area ");
    finger.press({0, 0});
    seconds(1.1); // who holds it means it
    finger.lift();
    EXPECT_EQ(took(), "long ");
    finger.tap({0, 0});
    EXPECT_EQ(took(), "window ");
}

TEST_F(Fingers, ButtonsRunRefuseOrStayDead) {
    auto& scene = open("  button UICommonButton Sprite 0,0 100x50 spriteName=white00\n");
    auto& button = *scene.getBelow<UICommonButton>();
    auto& look = *button.get<Sprite>();
    button.onClick.add([&] {
        heard += "tap ";
        button.OnClick(); // a tap while taps run is dropped
    });
    finger.press({0, 0});
    // The colour is compared only after 0.3 s, which leaves a gradual change time to reach its
    // end; the calls with true as second argument below are compared at once.
    seconds(0.3);
    EXPECT_EQ(look.colour(), UICommonButton::pressed);
    finger.lift();
    EXPECT_EQ(took(), "tap ");
    seconds(0.3);
    EXPECT_EQ(look.colour(), UICommonButton::normal);

    button.SetButtonEnable(false, true); // grey at once; it hears taps and refuses them
    EXPECT_EQ(look.colour(), UICommonButton::disabledColor);
    finger.tap({0, 0});
    EXPECT_EQ(took(), "");
    button.isEnabled(true);
    EXPECT_TRUE(button.isEnabled());
    button.SetColliderEnable(false, true); // hears nothing and looks as ever
    EXPECT_EQ(look.colour(), UICommonButton::normal);
    finger.tap({0, 0});
    EXPECT_EQ(took(), "");
    button.SetColliderEnable(true, true);

    button.isPassive = true;
    look.alpha(0.5f);
    finger.tap({0, 0});
    EXPECT_EQ(took(), "");
    look.alpha(1);
    finger.tap(button.gameObject());
    EXPECT_EQ(took(), "tap ");

    auto& bar = button.gameObject().add<MainMenuBarButton>();
    bar.SetMode(MainMenuBarButton::Mode::SELECT);
    EXPECT_FALSE(bar.IsEnabled());
    EXPECT_EQ(look.colour(), Colour(0.5f, 0.5f, 0.5f, 1));
}

TEST_F(Fingers, RowsArePickedUpCarriedAndDropped) {
    auto& scene = open("  drags DragDropRoot Panel depth=50\n"
                       "  copy DraggedListViewObject 90x90 off\n"
                       "  target UIDragDropListViewSurface Sprite 200,0 100x300 depth=5\n"
                       "  list DraggedListViewManager -200,0 200x300 pitch=0,-100 dropList=target\n");
    auto& list = *scene.getBelow<DraggedListViewManager>();
    // The copy is the prefab from which the carried row is made; it has to be known before a drag
    // begins.
    list.listDragPrefab.seed(scene.child("copy"));
    list.fill(10);
    // ViewObject() is dereferenced below, so six frames pass first in which the list can give row
    // 0 its cell.
    seconds(0.1);
    auto& cell = *list.GetItem(0)->ViewObject();
    auto& item = cell.gameObject().add<DraggedListViewItem>();
    seconds(0.1);
    item.restriction = UIDragDropListViewItem::Restriction::Horizontal;
    auto at = Finger::placeOf(cell.gameObject());
    auto scroll = list.scrollView->gameObject().localPosition();

    finger.press(at); // up: the list scrolls
    // The finger goes 60 along the list and just 10 across, so with the Horizontal restriction
    // this scrolls and picks nothing up.
    finger.move(at + Vec2(10, 60), 3);
    EXPECT_FALSE(item.IsDragging());
    EXPECT_NE(list.scrollView->gameObject().localPosition(), scroll);
    finger.lift();
    seconds(2);

    list.SetTopItem(0);
    seconds(0.1);
    at = Finger::placeOf(cell.gameObject());
    scroll = list.scrollView->gameObject().localPosition();
    list.ItemDragStart();
    finger.press(at);
    finger.move(at + Vec2(60, 0));
    EXPECT_TRUE(item.IsDragging());
    auto copy = scene.child("drags")->children().at(0);
    EXPECT_EQ(copy->get<ListViewObject>()->GetItem(), list.GetItem(0).get());
    EXPECT_EQ(list.GetItem(0)->ViewObject(), &cell); // the row keeps its own cell
    finger.move({200, 0}, 5);
    // The tolerance of 61 is one more than the 60 of the move that picked the row up, so the copy
    // may trail the finger by that much.
    EXPECT_NEAR(copy->position().x, 200, 61);
    EXPECT_EQ(list.scrollView->gameObject().localPosition(), scroll);
    finger.lift();
    EXPECT_EQ(took(), "0:target ");
    // The copy is gone and the cell free again after a few more frames, which the two checks below
    // wait for.
    seconds(0.1);
    EXPECT_TRUE(scene.child("drags")->children().empty());
    EXPECT_FALSE(cell.IsBusy());

    // Only the target is switched off by this: the row can still be carried and its drop is told,
    // without a surface.
    list.ItemDragEnd(); // the target takes nothing now
    finger.press(at);
    finger.move({200, 0}, 3);
    finger.lift();
    EXPECT_EQ(took(), "0:nothing ");
}

TEST_F(Fingers, SlidersCountWholeSteps) {
    auto& scene = open("  slider UISliderWithButton\n");
    auto& slider = *scene.getBelow<UISliderWithButton>();
    std::string steps;
    slider.init(5);
    slider.onChange.add([&] { steps += std::to_string(slider.sliderValueChange()) + " "; });
    // From 1 to 5 there are four steps, so the fifth tap finds the slider at its end and tells
    // nothing.
    for (int32_t i = 0; i < 5; ++i) finger.tap(slider.plusButton->gameObject());
    EXPECT_EQ(std::exchange(steps, {}), "2 3 4 5 ");
    EXPECT_EQ(slider.sliderValue(), 1);
    finger.tap(slider.minusButton->gameObject());
    EXPECT_EQ(std::exchange(steps, {}), "4 ");
    // Going back to 0 from 0.75 can itself be told through onChange, so steps is emptied after
    // init.
    slider.init(4);
    steps.clear();
    // Four steps lie at 0, 1/3, 2/3 and 1; 0.5 settles on 2/3, and 1 + 2/3 * 3 is 3.
    slider.sliderValue(0.5f);
    slider.sliderValue(1);
    EXPECT_EQ(std::exchange(steps, {}), "3 4 ");
    slider.grayMode();
    finger.tap(slider.minusButton->gameObject());
    finger.tap(slider.background->gameObject());
    EXPECT_EQ(steps, "");
}

TEST_F(Fingers, ASliderThatHasOnlyJustComeKeepsItsNumber) {
    auto& scene = open("  row Sprite Collider 0,0 1000x400 spriteName=white00\n"
                       "  slider UISliderWithButton\n");
    auto& slider = *scene.getBelow<UISliderWithButton>();
    slider.init(5);
    auto middle = Finger::placeOf(slider.background->gameObject());
    slider.gameObject().isActive(false);
    finger.tap(middle);
    slider.gameObject().isActive(true);
    finger.tap(middle); // meant for the row
    EXPECT_EQ(slider.sliderValue(), 0);
    seconds(0.5);
    finger.tap(middle);
    // Five steps lie 0.25 apart, so the margin of 0.3 accepts 0.25, 0.5 and 0.75 but neither end.
    EXPECT_NEAR(slider.sliderValue(), 0.5, 0.3);
}

TEST_F(Fingers, StripsWithoutEndFillTheirCellsAnew) {
    auto& scene = open("  view ScrollView 0,0 300x100 movement=Horizontal\n"
                       "    strip UILoopListView\n"
                       "      a Sprite 100x100 spriteName=white00\n"
                       "      b Sprite 100x100 spriteName=white00\n"
                       "      c Sprite 100x100 spriteName=white00\n"
                       "      d Sprite 100x100 spriteName=white00\n"
                       "      e Sprite 100x100 spriteName=white00\n");
    auto& strip = *scene.getBelow<UILoopListView>();
    auto& view = *scene.getBelow<ScrollView>();
    std::string filled;
    strip.onInitializeItem = [&](GameObject&, int32_t wrap, int32_t real) {
        filled += std::to_string(wrap) + ":" + std::to_string(real) + " ";
    };
    auto fromMiddle = [&](float x) { // the window's middle in the strip
        // moveRelative takes a way and not a place, so the present position is taken off the
        // wanted -x.
        view.moveRelative(Vec3(-x, 0, 0) - view.gameObject().localPosition());
        filled.clear();
        strip.OnMove();
        return filled;
    };
    strip.initWrapContent();
    EXPECT_EQ(std::exchange(filled, {}).substr(0, 4), "0:0 ");
    fromMiddle(200);
    // Five cells of 100 span 500, so a cell may stand 250 from the middle. Cell 0 at 0 is 260
    // away, moves by 500 and becomes real index 5; from 200 none was too far.
    EXPECT_EQ(fromMiddle(260), "0:5 ");
    EXPECT_EQ(strip.gameObject().children()[0]->name(), "0");
    EXPECT_FALSE(view.restrictWithinPanel);
    strip.minIndex = 1;
    strip.maxIndex = 5;
    // At 380 cell 1, standing at 100, is 280 away and would go to 600, index 6. That is above
    // maxIndex, so it stays and the panel holds the strip back.
    EXPECT_EQ(fromMiddle(380), ""); // the next would be 6: the strip ends there
    EXPECT_TRUE(view.restrictWithinPanel);
}

TEST_F(Fingers, ClassButtonsChooseOneGroup) {
    auto& scene = open("  row ClassButtonControlComponent\n");
    auto& row = *scene.getBelow<ClassButtonControlComponent>();
    std::string chosen;
    row.init([&](int32_t position) { chosen += std::to_string(position) + " "; });
    finger.tap(row.classButton[5].gameObject());
    EXPECT_EQ(chosen, "5 ");
    EXPECT_TRUE(row.classCursor[5].gameObject().isActive());
    EXPECT_FALSE(row.classCursor[0].gameObject().isActive());
    row.setCursor(5); // nothing new
    row.setCursor(8);
    row.OnRotatetCursor();
    EXPECT_EQ(chosen, "5 8 0 ");
    EXPECT_EQ(row.getChangeCursorPos(), 0);
    // Taps are refused from here on, while setCursor below still moves the choice to 2.
    row.setUpdateEnable(false);
    finger.tap(row.classButton[3].gameObject());
    EXPECT_EQ(row.GetCursorPos(), 0);
    row.setCursor(2);
    row.init({}, 0, 0, false); // built anew: the choice stays
    EXPECT_EQ(row.GetCursorPos(), 2);
    EXPECT_EQ(row.getChangeCursorPos(), -1);
    takeLog();
}
