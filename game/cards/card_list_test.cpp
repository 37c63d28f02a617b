/*
 * Checks lists of cards and the dialogs about them through the real widgets, with a small player
 * of six cards. The fixture fills the tables, show() builds one widget from a line of layout, and
 * the tests then drive it with taps, holds and waiting. Expected orders are written as owned ids,
 * so a change to the fixture's levels, rarities, costs or classes changes them too.
 */
#include "game/cards/auto_sell_info_component.h"
#include "game/cards/card_pick_list_view_manager.h"
#include "game/cards/card_use.h"
#include "game/cards/check_material_svt_list_view_manager.h"
#include "game/cards/servant_check_equip_dialog.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/common/test_hub.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/ui/parts/ui_icon_label.h"
#include "game/userdata/test_player.h"

namespace game {
using Sort = ListViewSort::SortKind;

// Lists nothing but what the test picks: at most two at once, and never the last one of the list.
class TestCardsListViewManager : public CardPickListViewManager {
public:
    // The sum of all changes reported by picking; it must be back at zero once each pick has been
    // given back.
    int32_t counted = 0;
    void open(const std::string& saveKey = "TestCards") {
        begin({.saveKey = saveKey});
        for (auto& card : table<UserServantMaster>().getList()) add<CardListViewItem>(card);
        finish();
    }
    // The limit is asked for before a pick is added, so the second is still let in and the third
    // is not.
    bool IsSelectEnable(const Row&) const override { return CountedSum() < 2; }
    void count(const Row&, int32_t change) override { counted += change; }
    // Numbers start at zero in the order of picking: "13:1 12 11:0 " means that 11 was picked
    // first, 13 second and 12 not at all. A space follows each card, the last one too.
    std::string order() const { // ids as listed, picked ones with their number
        std::string out;
        for (auto& item : itemSortList) {
            auto& row = static_cast<Row&>(*item);
            out += std::to_string(row.OwnedId()) + (row.IsSelect() ? ":" + std::to_string(row.SelectNum()) : "") + " ";
        }
        return out;
    }
    // Counts places in the sorted list, not ids, and needs a card that has a view object just
    // then.
    GameObject& cell(int32_t place) { return itemSortList[size_t(place)]->ViewObject()->gameObject(); }
    using CardListViewManager::sort;
    COMPONENT(TestCardsListViewManager)
};
FIELDS(TestCardsListViewManager)

struct CardListTest : HubTest {
    TestPlayer player;
    // Card 11 is the marked one, 12 the favourite and 14 the equipment lent through the support
    // deck. Kinds 1 and 4 are owned twice, 2 and 3 once, which the tests of amounts and last
    // copies rest on.
    CardListTest() {
        DataManager::Initialize();
        TestPlayer::rows(R"(
            "mstClass":[{"id":1,"priority":5},{"id":2,"priority":9},{"id":1001}],
            "mstSvt":[{"id":1,"type":1,"classId":1,"cost":3,"collectionNo":10},
                      {"id":2,"type":1,"classId":2,"cost":7,"collectionNo":11},
                      {"id":3,"type":3,"classId":1001,"cost":1},{"id":4,"type":6,"classId":1001,"cost":2}],
            "mstSvtLimit":[{"svtId":1,"rarity":3,"lvMax":60},{"svtId":2,"rarity":5,"lvMax":90},
                           {"svtId":3,"rarity":1,"lvMax":1},{"svtId":4,"rarity":2,"lvMax":20}],
            "userGame":[{"userId":100,"svtKeep":30,"favoriteUserSvtId":12}],
            "userSvtLeader":[{"userId":100,"supportDeckId":1,"classId":1,"userSvtId":11,
                              "equipTarget1":{"userSvtId":14,"svtId":4}}],
            "userSvt":[{"id":11,"userId":100,"svtId":1,"lv":5,"status":16},{"id":12,"userId":100,"svtId":2,"lv":5},
                       {"id":13,"userId":100,"svtId":1,"lv":9},{"id":14,"userId":100,"svtId":4,"lv":2},
                       {"id":15,"userId":100,"svtId":3,"lv":1},{"id":16,"userId":100,"svtId":4,"lv":3}])");
    }
    template<class C> C& show(const std::string& line) {
        auto& list = world().addRoot(&buildTree(readLayout("UIRoot\n  " + line + "\n", "Cards"), "Cards"));
        // Gives the widget time to start, then drops what that wrote to the log, so that took()
        // later tells only of the test's own steps.
        frames(0.1);
        takeLog();
        return *list.getBelow<C>();
    }
};

TEST_F(CardListTest, CardsStandInThePlayersOrder) {
    auto& list = show<TestCardsListViewManager>("TestCardsListViewManager 900x400 columns=6");
    list.open("TestOrder");
    auto orderBy = [&](Sort kind) {
        list.sort->SetKind(kind);
        list.sortAgain();
        return list.order();
    };
    struct Case {
        Sort kind;
        const char* order;
    };
    // Ties show the finer keys. By level, 12 stands before 11, both at 5, for its higher rarity
    // and class priority. By class, 1001 has no priority and counts as 0, ahead of -5 and -9. By
    // amount, the pairs of kinds 1 and 4 come before the single 12, though its rarity is 5.
    for (auto& [kind, order] : {Case{Sort::LEVEL, "13 12 11 16 14 15 "},
                                {Sort::RARITY, "12 13 11 16 14 15 "},
                                {Sort::COST, "12 13 11 16 14 15 "},
                                {Sort::CLASS, "16 14 15 13 11 12 "},
                                {Sort::AMOUNT, "13 11 16 14 12 15 "},
                                {Sort::CREATE, "16 15 14 13 12 11 "}})
        EXPECT_EQ(orderBy(kind), order) << int(kind);
    list.sort->SetChoiceSort(true); // marked cards first, whatever the order
    EXPECT_EQ(orderBy(Sort::RARITY), "11 12 13 16 14 15 ");
    list.sort->SetFilter(ListViewSort::FilterKind::CHOICE_SELECT, true);
    // The filter drops the rows without a mark, where the choice sort above merely put them
    // behind.
    EXPECT_EQ(orderBy(Sort::RARITY), "11 ");
}

TEST_F(CardListTest, WhatHeLooksAtStaysInSightWhenCardsChangeTheirSize) {
    std::string cards;
    // A hundred copies of one kind, more than the view shows at once, so that a change of size
    // could push the middle one out of sight.
    for (int32_t id = 100; id < 200; ++id)
        cards += (cards.empty() ? "" : ",") + (R"({"id":)" + std::to_string(id) + R"(,"userId":100,"svtId":1,"lv":5})");
    TestPlayer::rows("\"userSvt\":[" + cards + "]");
    auto& list = show<TestCardsListViewManager>("TestCardsListViewManager 900x400 columns=6");
    list.open("TestSizes");
    constexpr int32_t Looked = 50;
    list.MoveCenterItem(Looked, false);
    // The check comes before the tap: it sees the first size and those after one and two taps. The
    // third tap leaves a further change for the part below.
    for (int32_t size = 0; size < 3; ++size) {
        frames(0.1);
        EXPECT_TRUE(list.GetItem(Looked)->ViewObject()) << size;
        finger.tap(list.scaleChangeButton->gameObject());
    }
    list.SetTopItem(0);
    frames(0.1);
    finger.tap(list.scaleChangeButton->gameObject());
    frames(0.1);
    EXPECT_TRUE(list.GetItem(1)->ViewObject()); // whoever is at the top stays there
}

TEST_F(CardListTest, WhatACardIsSortedByTakesTurnsWithItsLevel) {
    auto& list = show<TestCardsListViewManager>("TestCardsListViewManager 900x400 columns=6");
    list.gameObject().add<FlashingIconManager>(); // keeps the time
    list.open("TestTurns");
    list.sort->SetKind(Sort::HP);
    list.sortAgain();
    std::set<std::string> seen;
    // Ten looks half a second apart cover five seconds. The set keeps each text once, so two
    // entries mean that the label changed and that nothing but the two texts came up.
    for (int32_t i = 0; i < 10; ++i) {
        seen.insert(list.cell(0).getBelow<ServantFaceIconComponent>()->iconLabel->textLabel->text());
        frames(0.5);
    }
    EXPECT_EQ(seen.size(), 2u);
}

TEST_F(CardListTest, ManyArePickedByTapsAndByHoldingOneAndSlidingOn) {
    auto& list = show<TestCardsListViewManager>("TestCardsListViewManager 900x400 columns=6");
    CardListViewItem* looked = nullptr;
    list.onTap = [&](auto& row) { list.SelectItem(row); };
    list.onHold = [&](auto& row) { list.DragStart(row, [&](auto& lifted) { looked = &lifted; }); };
    list.open();
    frames(0.1);
    // Place 2 is card 11 and gets number 0, place 0 is card 13 and gets 1; card 12 at place 1 is
    // refused.
    for (int32_t place : {2, 0, 1}) finger.tap(list.cell(place)); // the third is one too many
    EXPECT_EQ(list.order(), "13:1 12 11:0 16 14 15 ");
    finger.tap(list.cell(2));
    EXPECT_EQ(list.order(), "13:0 12 11 16 14 15 "); // numbers close up

    // A press of 1.1 seconds counts as holding. With the same place twice the finger lifts without
    // having moved, which is another gesture than sliding on.
    auto slide = [&](int32_t from, int32_t to) {
        finger.press(Finger::placeOf(list.cell(from)));
        frames(1.1);
        if (from != to) finger.move(Finger::placeOf(list.cell(to)), 10);
        frames(0.1);
        finger.lift();
        frames(0.1);
    };
    // Card 13 is picked already, so 12, where the slide begins, takes the second place and 11, 16
    // and 14 are refused.
    slide(1, 4); // there is room for one more
    EXPECT_EQ(list.order(), "13:0 12:1 11 16 14 15 ");
    EXPECT_EQ(list.GetSelectSum(), 2);
    // The first card decides what the slide does: 13 is picked, so picks are taken back along the
    // way, and 11 and 16, which have none, stay as they are.
    slide(0, 3); // one that is picked gives all on the way back
    EXPECT_EQ(list.order(), "13 12 11 16 14 15 ");
    EXPECT_EQ(list.counted, 0);
    // Held at 12 and drawn back to 13, yet 13 gets number 0, for it stands first in the list.
    slide(1, 0); // numbered as they lie
    EXPECT_EQ(list.order(), "13:0 12:1 11 16 14 15 ");
    slide(0, 1);
    // None of the slides so far may have reported a card as held, since each moved on to another
    // one.
    EXPECT_FALSE(looked);
    slide(3, 3); // lifted where it was held: the card itself is meant
    EXPECT_EQ(list.order(), "13 12 11 16 14 15 ");
    ASSERT_TRUE(looked);
    EXPECT_EQ(looked->OwnedId(), 16);
}

// Rests for two seconds from now on.
struct TiredServant : CardListViewItem {
    // Fixed when the row is made, so the rest counts from the opening of the list, not from the
    // first look at it.
    int64_t end = serverTime() + 2;
    using CardListViewItem::CardListViewItem;
    // The answer changes with the clock alone, without any change to the row, so a cell that asked
    // just once would keep its mask.
    CardNotice Notice() const override {
        if (serverTime() >= end) return {};
        return {CardNotice::Kind::RESTING, "", end};
    }
};
struct TiredServantsListViewManager : CardListViewManager {
    void open() {
        begin({});
        add<TiredServant>(table<UserServantMaster>().getEntityFromId(11));
        finish();
    }
    COMPONENT(TiredServantsListViewManager)
};
FIELDS(TiredServantsListViewManager)
TEST_F(CardListTest, ARestEndsWhileItIsSeen) {
    auto& list = show<TiredServantsListViewManager>("TiredServantsListViewManager 900x400 columns=6");
    list.open();
    frames(0.1);
    auto cell = list.GetItem(0)->ViewObject()->get<CardListViewObject>();
    EXPECT_TRUE(cell->maskSprite->gameObject().isActive());
    // Four seconds pass the end of the two-second rest with time to spare, and the list isn't
    // opened again in between.
    frames(4);
    EXPECT_FALSE(cell->maskSprite->gameObject().isActive());
}

TEST_F(CardListTest, CardsThatTheLastCopiesOfAKindAreUsedUpWith) {
    auto& list = show<CheckMaterialSvtListViewManager>("CheckMaterialSvtListViewManager 900x400 columns=6");
    std::vector<Ref<CardListViewItem>> selected;
    for (int64_t id : {11, 12}) {
        auto card = table<UserServantMaster>().getEntityFromId(id);
        selected.push_back(make<CardListViewItem>(0, card));
    }
    list.CreateList(selected, {11, 12}, {}, {});
    EXPECT_EQ(list.ItemSum(), 2);
    EXPECT_EQ(list.GetItem(0).as<CardListViewItem>()->Notice().text, text("SELECT_CHOICE"));
    EXPECT_EQ(list.GetItem(1).as<CardListViewItem>()->Notice().text, text("SELECT_FAVORITE"));
    // Card 13 is another copy of kind 1, so 11 isn't the last; 12 is the sole copy of kind 2 and
    // is the row that remains.
    list.CreateList(selected, {11, 12}, {}, {.isSellLastServant = true}); // of the first kind one is left
    EXPECT_EQ(list.ItemSum(), 1);
    list.CreateList(selected, {11, 12}, {}, {.isExceeded = true});
    EXPECT_EQ(list.ItemSum(), 0);
}

TEST_F(CardListTest, EquipmentInUseIsAskedFor) {
    auto& dialog = show<ServantCheckEquipDialog>("dialog like=Cards/EquipCheck");
    std::vector<Ref<CardListViewItem>> chosen;
    const CardUse use;
    // Equipment 16 is free, 14 is lent and 11 is a servant, so the dialog has one row to ask
    // about.
    for (int64_t id : {16, 14, 11}) { // the second is lent to others
        chosen.push_back(make<CardListViewItem>(0, table<UserServantMaster>().getEntityFromId(id), use));
        // The size is read after the card was added, so these numbers run from 1 to 3.
        chosen.back()->SelectNum(int32_t(chosen.size()));
    }
    dialog.Open(chosen, ServantCheckEquipDialog::Page::SELL, sayAnswer("sell"));
    frames();
    EXPECT_EQ(dialog.servantEquipListViewManager->ItemSum(), 1);
    tap(dialog, "BaseWindow/decideButton");
    EXPECT_EQ(took(), Lines{"sell yes"});
    dialog.OpenShopLastCheck(sayAnswer("really"));
    EXPECT_EQ(dialog.titleLabel->text(), text("SERVANT_CHECK_SELL_DIALOG_TITLE"));
    tap(dialog, "BaseWindow/cancelButton");
    EXPECT_EQ(took(), Lines{"really no"});
    dialog.Close(say("closed"));
    frames();
    EXPECT_EQ(took(), Lines{"closed"});
}

TEST_F(CardListTest, WhatASaleBroughtStopsAtWhatThePlayerCanHold) {
    auto& info = show<AutoSellInfoComponent>("info like=Cards/AutoSellInfo");
    // Each line sets the game's limit and keeps a copy for the cases, so both stay the same
    // number.
    int32_t most = BalanceConfig::UserItemMax = 99999, mostQp = BalanceConfig::QpMax = 2000000;
    struct Case {
        int32_t mana, qp, befMana, befQp;
        const char *manaText, *qpText;
    };
    // With 400 left below the limit, 1,000 shows as +400; at the limit the gain is a red zero. A
    // holding of 99,999 QP doesn't cut the gain, as that is the limit for items. With -1 as the
    // holding before, the gain shows in full.
    for (auto& c : {Case{300, 1000, 0, 0, "x300", "+1,000"},
                    {0, 1000, 0, 0, "", "+1,000"},
                    {300, 0, 0, 0, "", "+0"},
                    {0, 1000, 0, most, "", "+1,000"},
                    {0, 1000, 0, mostQp - 400, "", "+400"},
                    {5, 1000, most, mostQp, "[FF0000]x0[-]", "[FF0000]+0[-]"},
                    {5, 1000, -1, -1, "x5", "+1,000"}}) {
        info.SetData(c.mana, c.qp, c.befMana, c.befQp);
        EXPECT_EQ(info.manaLabel->text(), c.manaText);
        EXPECT_EQ(info.qpLabel->text(), c.qpText);
    }
}
}
