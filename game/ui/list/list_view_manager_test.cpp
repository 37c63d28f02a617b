/*
 * Drives lists built from one-line layouts through simulated frames and touches, and checks which
 * rows are listed, which of them hold cells and what is reported. A test usually opens a list,
 * fills it, shows it with SortItem() and steps frames before it looks at cells. The plain list
 * turns protected state into strings that can be compared, and Marks logs what an indicator is
 * told. The grid arithmetic of the seeds is tested apart, without a list.
 */
#include "engine/scene/layout.h"
#include "engine/view/bars.h"
#include "engine/view/pointer.h"
#include "engine/view/test_finger.h"
#include "game/ui/list/list_view_indicator.h"
#include "game/ui/list/list_view_manager.h"
#include <gtest/gtest.h>

using namespace game;

struct Row : ListViewItem {
    Row(int32_t index, int64_t level) : ListViewItem(index), level(level) {}
    bool SetSortValue(ListViewSort& sort) override {
        ListViewItem::SetSortValue(sort);
        sortValue1 = level;
        // Decides between equal levels, the larger value first: rows 1 and 3 of {5, 3, 9, 3} get
        // -1 and -3, so 1 precedes 3 whether the levels go up or down.
        sortValue2 = -Index();
        // A row that answers false is left out by SortItem(), while DispItem() lists it all the
        // same.
        return level >= 0;
    }
    int64_t level;
};

class PlainListViewObject : public ListViewObject {
public:
    int32_t drawn = 0;
    GameObject& build() override {
        gameObject().ensure<Widget>(); // by which the view knows how long the list is
        return ListViewObject::build();
    }
    COMPONENT(PlainListViewObject)
};
class PlainListViewManager : public ListViewManager {
public:
    int32_t tapped = -1, base = -1;
    bool isBaseItem(const ListViewItem& item) const override { return item.Index() == base; }
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override {
        ListViewManager::SetObjectItem(obj, item);
        // The cast holds because the layouts in these tests name no `cell`, so the list makes its
        // cells from the class that is named like itself.
        ++static_cast<PlainListViewObject&>(obj).drawn;
    }
    void OnClickListView(ListViewObject* obj) { tapped = obj->Index(); }
    void fill(int32_t count) {
        CreateList(count);
        for (int32_t i = 0; i < count; ++i) itemList.add(make<Row>(i, i));
    }
    void fill(const std::vector<int64_t>& levels) {
        CreateList(0);
        for (auto level : levels) itemList.add(make<Row>(int32_t(itemList.size()), level));
    }
    void listAgain() {
        // The copy keeps the rows alive while CreateList() empties `itemList`. The same row
        // objects come back, so a link to an old cell that is left in one comes back too.
        std::vector<Ref<ListViewItem>> rows(itemList.begin(), itemList.end());
        CreateList(0);
        for (auto& row : rows) itemList.add(row);
        SortItem();
    }
    std::string order() const { // what is listed
        std::string out;
        for (auto& item : itemSortList) out += std::to_string(item->Index()) + " ";
        return out;
    }
    std::string cells() const { // what has a cell, from the top
        std::string out;
        for (auto& item : itemSortList) {
            if (item->ViewObject()) out += std::to_string(item->Index()) + " ";
        }
        return out;
    }
    std::string ring() const {
        std::string out;
        for (auto& item : itemSortList) out += std::to_string(item->LoopIndex()) + " ";
        return out;
    }
    Ref<ListViewSort> order_() { return sort; }
    COMPONENT(PlainListViewManager)
};
FIELDS(PlainListViewObject)
FIELDS(PlainListViewManager)
CALLABLE(PlainListViewManager, OnClickListView)

class Marks : public ListViewIndicator {
public:
    std::string told;
    void SetIndexMax(int32_t max) override { told += "max" + std::to_string(max) + " "; }
    void OnModifyCenterItem(ListViewManager&, ListViewItem* item, bool top, bool bottom, bool left,
                            bool right) override {
        told += item ? std::to_string(item->Index()) : "none";
        for (auto [on, sign] : {std::pair(top, '^'), {bottom, 'v'}, {left, '<'}, {right, '>'}}) {
            if (on) told += sign;
        }
        told += " ";
    }
    COMPONENT(Marks)
};
FIELDS(Marks)

struct Lists : testing::Test {
    ~Lists() override {
        // A finger still down at the end of a test is let go while the objects under it exist;
        // only then is the world emptied for the next test.
        Pointer::cancelAll();
        world().clear();
    }
    PlainListViewManager& open(const std::string& list) {
        auto& scene = buildTree(readLayout("GameObject\n  list PlainListViewManager " + list + "\n", ""), "S");
        world().addRoot(&scene);
        return *scene.getBelow<PlainListViewManager>();
    }
    static void frames(int32_t n) {
        while (n--) Window::step(1.0 / 60);
    }
};

TEST_F(Lists, SortByKeysOfWhichOnlyTheMiddleOnesFollowTheOrder) {
    auto& list = open("200x300 pitch=0,-100");
    struct Case {
        std::vector<int64_t> levels;
        bool isAscending;
        int32_t base;
        std::string order;
    };
    for (auto& [levels, isAscending, base, order] : std::vector<Case>{
             {{5, 3, 9, 3}, true, -1, "1 3 0 2 "},
             {{5, 3, 9, 3}, false, -1, "2 0 1 3 "}, // of equals the earlier comes first in both
             {{5, -1, 9, 3}, false, -1, "2 0 3 "},  // left out
             {{5, 3, 9, 3}, true, 2, "2 1 3 0 "},   // the one that the list is about
             {{}, true, -1, ""},
         }) {
        list.fill(levels);
        list.order_()->SetAscendingOrder(isAscending);
        list.base = base;
        list.SortItem();
        EXPECT_EQ(list.order(), order);
        EXPECT_EQ(list.emptyMessageBase->isActive(), levels.empty());
    }
    list.fill({5, -1, 9});
    list.DispItem(); // as they are
    EXPECT_EQ(list.order(), "0 1 2 ");
}

TEST_F(Lists, OnlyWhatIsSeenHasACell) {
    auto& list = open("200x300 pitch=0,-100");
    list.fill(1000);
    list.SortItem();
    frames(2);
    EXPECT_EQ(list.cells(), "0 1 2 3 999 "); // the ends keep theirs, so that the view knows how long the list is
    auto cells = list.ObjectList().size();

    Finger finger;
    // It is closeGaps() in ListViewObject that lets this press find a cell to drag by. The finger
    // then goes from -40 to 160, two pitches, which takes the middle past row 2.
    finger.press({0, -40}); // between two rows
    finger.move({0, 160}, 4);
    finger.lift();
    frames(120);
    EXPECT_EQ(list.GetItem(999)->ViewObject()->IsBusy(), false);
    EXPECT_GT(list.GetCenterIndex(), 2);
    EXPECT_LE(list.ObjectList().size(), cells + 2);

    list.MoveCenterItem(500, false);
    frames(1);
    EXPECT_EQ(list.GetCenterIndex(), 500);
    // With 500 in the middle, 498 and 502 stand 200 away from it, beyond the half height of 150:
    // rows have their cells a little before they come into sight.
    EXPECT_EQ(list.cells(), "0 498 499 500 501 502 999 ");
    finger.tap(list.GetItem(501)->ViewObject()->gameObject());
    EXPECT_EQ(list.tapped, 501);

    Vec3 scroll;
    Vec2 offset;
    list.GetScrollView(scroll, offset);
    list.SetTopItem(0);
    frames(1);
    list.listAgain(); // the old cells are still there
    frames(1);
    EXPECT_EQ(list.cells(), "0 1 2 3 999 ");
    list.SetScrollView(scroll, offset);
    // No frame has passed since SetScrollView(), so that call moves the bar itself. Row 500 of
    // 1000 is halfway, hence 0.5.
    EXPECT_NEAR(list.scrollView->verticalScrollBar->value(), 0.5f, 0.01f);
    frames(1);
    EXPECT_EQ(list.GetCenterIndex(), 500);

    list.fill(10); // most are gone: its end is as near as it reaches
    list.SortItem();
    list.SetScrollView(scroll, offset);
    frames(1);
    EXPECT_EQ(list.cells(), "0 6 7 8 9 ");

    list.CreateList(0);
    frames(1);
    EXPECT_EQ(list.scrollView->gameObject().getBelow<ListViewObject>(), nullptr);
}

TEST_F(Lists, TellWhenAScrollEndsAlsoWhenAFingerStopsIt) {
    auto& list = open("200x300 pitch=0,-100");
    list.fill(100);
    list.SortItem();
    frames(1);
    int32_t ends = 0;
    list.SetCallbackAfterScroll([&] { ++ends; });
    list.MoveCenterItem(50, true);
    // Row 50 was far out of view but has a cell at once, because that cell runs the scroll. Being
    // busy, it keeps its row until the list arrives.
    EXPECT_TRUE(list.GetItem(50)->ViewObject()->IsBusy());
    frames(240);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(list.GetCenterIndex(), 50);

    list.SetCallbackAfterScroll([&] { ++ends; });
    list.MoveCenterItem(90, true);
    // Five frames start the scroll without finishing it, so the second end comes from the press.
    frames(5);
    Finger finger;
    finger.press({0, 0});
    finger.lift();
    frames(2);
    EXPECT_EQ(ends, 2);
    EXPECT_FALSE(list.GetItem(90)->ViewObject()->IsBusy());
}

TEST_F(Lists, AnEndlessListMovesItsEnds) {
    auto& list = open("100x300 pitch=0,-100 isLoop=true");
    auto& marks = list.gameObject().add<Marks>();
    list.indicator = &marks;
    list.fill(7);
    list.SortItem(0);
    frames(2);
    // Rows 0 to 3 stand at their own index and 4 to 6 at their index less seven, so row 4 is at -3
    // and the list can be turned back from the start.
    EXPECT_EQ(list.ring(), "0 1 2 3 -3 -2 -1 ");
    EXPECT_EQ(marks.told, "none max7 0v<> 0v<> ");
    // Towards the end of the ring, rows come from its other side.
    for (int32_t i = 0; i < 40; ++i) {
        // Forty steps of 10 make 400, four pitches, which brings row 4 to the middle. A frame
        // after each step lets the ring follow: row 4 goes from -3 to 4.
        list.scrollView->moveRelative({0, 10, 0});
        frames(1);
    }
    EXPECT_EQ(list.GetCenterIndex(), 4);
    EXPECT_EQ(list.GetItem(4)->LoopIndex(), 4);
    EXPECT_EQ(list.GetItem(5)->LoopIndex(), 5);

    // Two rows are placed by whoever shows arrows.
    list.fill(2);
    list.SortItem(0);
    frames(1);
    list.BackLoopItem();
    EXPECT_EQ(list.ring(), "0 -1 ");
    list.FowardLoopItem();
    EXPECT_EQ(list.ring(), "0 1 ");
}

TEST(ListSeeds, LayOutTheirGrid) {
    auto& scene = world().addRoot(new GameObject("scene"));
    auto& place = scene.addChild("seed");
    place.localPosition({10, 20, 0});
    auto& seed = place.add<ListViewItemSeed>();
    seed.parent = &scene;
    seed.arrangementPich = {120, -140};
    struct Case {
        ListViewItemSeed::Arrangement arrangement;
        Vec2 volume;
        int32_t index;
        Vec3 at;
    };
    using enum ListViewItemSeed::Arrangement;
    // Lines are centred on the seed at {10, 20}. Of three columns, index 0 stands one pitch to the
    // left, 10 - 120 = -110, and index 4 is the middle of the second row, 20 - 140 = -120. A
    // volume of 0.5 counts as one column, and index -1 lies a row above, at 160. In the horizontal
    // case two rows share a column, so index 3 is half a pitch below the seed, 20 - 70 = -50.
    for (auto& [arrangement, volume, index, at] : std::vector<Case>{{Vertical, {3, 1}, 0, {-110, 20, 0}},
                                                                    {Vertical, {3, 1}, 2, {130, 20, 0}},
                                                                    {Vertical, {3, 1}, 4, {10, -120, 0}},
                                                                    {Vertical, {0.5f, 1}, 1, {10, -120, 0}},
                                                                    {Vertical, {1, 1}, -1, {10, 160, 0}},
                                                                    {Horizontal, {1, 2}, 3, {130, -50, 0}}}) {
        seed.arrangement = arrangement;
        seed.arrangementVolume = volume;
        EXPECT_EQ(seed.GetLocalPosition(index), at) << index;
    }
    auto& cell = scene.addChild("cell");
    cell.size = {100, -130};
    // A pitch of 120 leaves 20 beside a cell 100 wide. Along y the result is 0, although 140 and
    // 130 differ by 10.
    EXPECT_EQ(seed.GetBlank(cell), Vec3(20, 0, 0));
    world().clear();
}
TEST_F(Lists, HaveNoHolesWhereTheyStoodBefore) {
    auto& list = open("200x300 pitch=0,-100");
    list.fill(30);
    for (int32_t time = 0; time < 2; ++time) { // the second time it comes to rest in the same place
        list.SortItem(20);
        frames(5);
        EXPECT_EQ(list.cells(), "0 18 19 20 21 22 29 ") << time;
    }
    list.SortItem();
    frames(5);
    // Without a frame in between, cells bound around row 20 belong to rows that fill() replaces;
    // the new first rows must get theirs nevertheless.
    list.SortItem(20); // moved, and filled anew before anybody saw it
    list.fill(30);
    list.SortItem();
    frames(5);
    EXPECT_EQ(list.cells(), "0 1 2 3 29 ");
}
