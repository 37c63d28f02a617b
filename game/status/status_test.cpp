// The player looks at a servant: all tabs, other pictures, a mark, and back.
#include "engine/view/bars.h"
#include "engine/view/input.h"
#include "engine/view/pointer.h"
#include "engine/view/texture_widget.h"
#include "game/cards/equip_graph_list_menu.h"
#include "game/cards/servant_bonus_filter_equip.h"
#include "game/cards/servant_bonus_filter_select_menu.h"
#include "game/cards/servant_equip_effect_filter_controller.h"
#include "game/cards/servant_filter_select_menu.h"
#include "game/cards/servant_sort_select_menu.h"
#include "game/common/signed_in.h"
#include "game/figure/chara_graph_texture.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/party/party_list_view_item.h"
#include "game/quest/quest_tree.h"
#include "game/status/enlarged_chara_graph.h"
#include "game/status/quest_rows.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_confirm_dialog.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include "journeys/whole_client.h"

using namespace journeys;
using game::ServantStatusDialog;

// Each test runs on a fresh fixture, so told starts out empty. Callbacks append one word each as
// they fire, which lets a test check both what was answered and in what order.
struct StatusJourney : WholeClient {
    static constexpr int64_t Servant = 12; // everybody begins with it
    std::vector<std::string> told;

    // A whole visit leaves two entries: the answer first, then "closed", because the dialog is
    // only asked to close from inside its own result callback. A test that ends a visit can
    // therefore wait for told to reach two entries.
    void openServant() {
        game::CommonUI::Instance()->OpenServantStatusDialog(
            ServantStatusDialog::Kind::NORMAL, Servant, [this](bool isModify) {
                told.push_back(isModify ? "changed" : "as before");
                game::CommonUI::Instance()->CloseServantStatusDialog([this] { told.push_back("closed"); });
            });
        runUntil(
            [] {
                // The lookup finds nothing until the dialog exists, so the pointer is tested
                // before IsInit. Existing is not enough either, as the tabs can be used only after
                // initialisation ends.
                auto dialog = world().find<ServantStatusDialog>();
                return dialog && !dialog->IsInit();
            },
            "the status dialog");
    }
    // The lookup is dereferenced straight away, so the user's data must be loaded: call this after
    // enterHub. It searches anew at each call and so shows the state of that moment.
    static game::UserServantEntity& row() { return *game::table<game::UserServantMaster>().getEntityFromId(Servant); }
};

// After a quest the hub offers the files in which it has opened a text.
TEST_F(StatusJourney, WhoeverLooksAtAnOfferedFileGetsOutAgain) {
    using namespace game;
    enterHub();
    waitForWindow<UserNameEntryComponent>();
    CommonUI::Instance()->CloseUserNameEntry();
    frames(30);
    constexpr int32_t Companion = 100100, Enemy = 9700100, Equipment = 9400010;
    // The type is written into the loaded master entity, so the dialog meets an enemy's file on
    // the second pass. This has to happen before the dialog for that id is opened.
    table<ServantMaster>().getEntityFromId(Enemy)->type = int32_t(SvtType::Type::ENEMY_COLLECTION_DETAIL);
    for (int32_t id : {Companion, Enemy, Equipment}) {
        // The profile kind takes the collection entry of the user for this id, not the id of an
        // owned servant as the NORMAL kind does.
        auto entry = table<UserServantCollectionMaster>().getEntityFromId(userId(), id);
        CommonUI::Instance()->OpenServantStatusDialog(ServantStatusDialog::Kind::COLLECTION_PROFILE, entry,
                                                      [](bool) {});
        // A fixed wait followed by an assertion reports which id got stuck if the dialog is still
        // initialising.
        frames(120);
        auto dialog = world().find<ServantStatusDialog>();
        ASSERT_TRUE(dialog && !dialog->IsInit()) << id;
        // The button is not pressed here. What counts is that nothing lies over it, since a
        // covered back button would leave the player shut in. The test itself closes the dialog
        // afterwards.
        EXPECT_TRUE(Pointer::isReachable(*dialog->gameObject().child("Base/TitlePrefab/backBtn/backBtnBgSprite")))
            << id;
        CommonUI::Instance()->CloseServantStatusDialog();
        // Lets the closed dialog go before the next round looks one up by type, which might
        // otherwise find the old one.
        frames(20);
    }
}

TEST_F(StatusJourney, LookAtAServant) {
    enterHub();
    waitForWindow<game::UserNameEntryComponent>(); // which every new player gets first
    game::CommonUI::Instance()->CloseUserNameEntry();
    // The mark must be off at the start: the tap on choiceButton further down is expected to turn
    // it on, and the last checks rely on that.
    ASSERT_FALSE(row().IsChoice());
    openServant();
    show("status");
    auto cards = world().find<ServantStatusDialog>()->charaGraphListViewManager->ObjectList();
    ASSERT_FALSE(cards.empty());
    cards.front()->OnClick();
    show("status-enlarged");
    // The message goes straight to the object without passing through the pointer, so it arrives
    // even if something covers the sprite. Whether a finger could reach it is checked separately
    // with isReachable.
    auto tapCard = [] { world().findObject("dragBackSprite")->send("OnClick"); };
    // The first tap leaves the enlarged card open, as the measurements that follow need it. The
    // tap after the pinch is the one that closes it.
    tapCard();
    frames(15);
    show("status-enlarged-bare");
    auto& view = world().find<game::EnlargedCharaGraph>()->gameObject();
    // Both bounds start at the view's origin and are only widened by corners. The card must reach
    // past -512 on one side and past 512 on the other, so corners at -600 and 600 pass while a
    // card exactly 1024 wide fails.
    float left = 0, right = 0;
    for (auto corner : view.getBelow<game::UICharaGraphTexture>()->bodyTexture->worldCorners()) {
        left = std::min(left, view.toLocal(corner).x);
        right = std::max(right, view.toLocal(corner).x);
    }
    EXPECT_LT(left, -512);
    EXPECT_GT(right, 512);
    // Finger 1 goes down at x 450 and finger 2 at 500. They lift at 460 and 520, so their distance
    // grows from 50 to 60. The frames in between let the press be noticed before the lift.
    for (int32_t finger : {1, 2}) Input::press(finger, {float(400 + 50 * finger), 300});
    frames(3);
    for (int32_t finger : {1, 2}) Input::lift(finger, {float(400 + 60 * finger), 300});
    frames(3);
    tapCard(); // as the back key does after a pinch
    frames(5);
    // Five frames after the closing tap the sprite still has to catch taps, although the card is
    // on its way out. Ten frames later the card must report that it is closed.
    EXPECT_TRUE(Pointer::isReachable(*world().findObject("dragBackSprite"))) << "nothing below it is tapped unseen";
    frames(10);
    EXPECT_FALSE(world().find<game::EnlargedCharaGraph>()->IsOpen());
    // The second opening tries the key instead of taps: one Escape has to be enough, without the
    // intermediate tap that the first round needed.
    cards.front()->OnClick();
    frames(15);
    Input::key(engine::Key::Escape); // closes it at once
    frames(15);
    EXPECT_FALSE(world().find<game::EnlargedCharaGraph>()->IsOpen());
    // Choice and lock are both switched on here, but the user's row is compared only after the
    // dialog has closed. These two taps are what makes the first answer "changed".
    tap("choiceButton");
    tap("lockButton");
    tap("profileButton");
    show("status-profile");
    tap("battleButton");
    frames(60);
    show("status-battle");
    tap("statusButton");
    frames(5);
    auto dialog = world().find<ServantStatusDialog>();
    // Scrolls through the rows in sixths, from 1/6 to 6/6, which is the full value 1. The cast to
    // float comes before the division; whole numbers would give 0 for the first five parts.
    for (int32_t part = 1; part <= 6; ++part) {
        dialog->statusTabListViewManager->scrollBar->value(float(part) / 6);
        show("status-rows-" + std::to_string(part));
    }
    dialog->OnClickCancel();
    // The answer does not have to come within the click, so the test runs frames until both the
    // answer and the closing have been told.
    runUntil([&] { return told.size() == 2; }, "the end");
    EXPECT_EQ(told, (std::vector<std::string>{"changed", "closed"}));
    EXPECT_TRUE(row().IsChoice());
    EXPECT_TRUE(row().IsLock());

    told.clear(); // nothing changes the second time, so nothing is sent
    openServant();
    world().find<ServantStatusDialog>()->OnClickCancel();
    // No frame runs between the click and this check, so with nothing to send the answer has to
    // arrive inside OnClickCancel itself.
    EXPECT_EQ(told.front(), "as before");
}

// How a list is sorted and filtered: the menus tell whether anything changed, and only deciding changes the list.
TEST_F(StatusJourney, SortAndFilterAList) {
    enterHub();
    waitForWindow<game::UserNameEntryComponent>();
    auto hub = game::CommonUI::Instance();
    hub->CloseUserNameEntry();
    using game::ListViewSort;
    using Sorts = game::ServantSortSelectMenu;
    using Filters = game::ServantFilterSelectMenu;
    auto sort = game::make<ListViewSort>("JourneyList", ListViewSort::SortKind::LEVEL, false);
    sort->Load();
    // Unlike the callback in openServant this one only notes the answer. The menus stay open until
    // the test closes them, and that adds its own "closed".
    auto answer = [this](bool isChanged) { told.push_back(isChanged ? "changed" : "as before"); };

    hub->OpenServantSortSelectMenu(Sorts::Kind::SERVANT_COMBINE_BASE_SELECT, sort, false, answer);
    // A tap during the opening must be ignored: no answer may be told, and the menu must still be
    // usable afterwards.
    tapIn<Sorts>("Window/DecideButton"); // while it opens
    EXPECT_TRUE(told.empty());
    frames(30);
    show("sort-menu");
    tap("sortButtonList5");
    EXPECT_EQ(sort->Kind(), ListViewSort::SortKind::LEVEL); // until he decides
    tapIn<Sorts>("Window/DecideButton");
    EXPECT_EQ(sort->Kind(), ListViewSort::SortKind::HP);
    hub->CloseServantSortSelectMenu([this] { told.push_back("closed"); });
    runUntil([&] { return told.size() == 2; }, "the end of the sort menu");

    // Both filter menus work on the same sort object, so whatever the first one wrote would still
    // be there for the second.
    auto openFilters = [&](Filters::Kind kind) {
        hub->OpenServantFilterSelectMenu(kind, sort, answer);
        frames(30);
    };
    openFilters(Filters::Kind::SERVANT_BASE);
    show("filter-menu");
    // Resetting and then cancelling must leave the sort untouched. The reset lives only in the
    // menu until it is decided, hence the answer "as before".
    tapIn<Filters>("Window/initializeButton");
    tapIn<Filters>("Window/CancelButton");
    EXPECT_FALSE(sort->GetFilter(ListViewSort::FilterKind::LV_NOTMAX));
    hub->CloseServantFilterSelectMenu([this] { told.push_back("closed"); });
    runUntil([&] { return told.size() == 4; }, "the end of the filter menu");

    openFilters(Filters::Kind::SERVANT_EQUIP);
    tapIn<Filters>("Window/initializeButton");
    show("filter-menu-equipment");
    tapIn<Filters>("Window/DecideButton");
    EXPECT_TRUE(sort->GetFilter(ListViewSort::FilterKind::RARITY_RARE));
    EXPECT_TRUE(game::ServantEquipEffectFilterController::IsMatchEffectCategory({1}, *sort));
    EXPECT_FALSE(sort->GetFilter(ListViewSort::FilterKind::CLASS_ETC)); // not offered here
    EXPECT_FALSE(sort->GetFilter(ListViewSort::FilterKind::CHOICE_SELECT)) << "all, not only marked ones";
    // The sort menu gives the first pair and the cancelled servant filter the second. The
    // equipment filter gives the fifth entry and is left open, so no third "closed" follows.
    EXPECT_EQ(told, (std::vector<std::string>{"changed", "closed", "as before", "closed", "changed"}));
}

// The equipment of a party's member: what another one wears is asked for, and the party's cost follows the choice.
TEST_F(StatusJourney, EquipAPartyMember) {
    enterHub();
    waitForWindow<game::UserNameEntryComponent>();
    auto hub = game::CommonUI::Instance();
    hub->CloseUserNameEntry();
    auto& owned = game::table<game::UserServantMaster>();
    auto userId = std::to_string(row().userId);
    std::string cards;
    // Cards 9001 to 9012 share four kinds, three of each. For n = 3 the remainder is 3, giving
    // svtId 9400040; for n = 12 it is 0, giving 9400010. The level equals n.
    for (int32_t n = 1; n <= 12; ++n) {
        cards += std::string(n > 1 ? "," : "") + R"({"id":)" + std::to_string(9000 + n) + R"(,"userId":)" + userId +
                 R"(,"svtId":94000)" + std::to_string(n % 4 + 1) + R"(0,"lv":)" + std::to_string(n) +
                 R"(,"hp":100,"atk":50,"limitCount":0})";
    }
    game::DataManager::updateJsonData(engine::json::parse(R"({"updated":{"userSvt":[)" + cards + "]}}"));
    // The twelve cards join one piece of equipment that the user already has. Stopping here keeps
    // a failed update from surfacing later as a missing cell.
    ASSERT_EQ(owned.getServantEquipList().size(), 13u);

    game::UserDeckEntity deck(row().userId, 30, 1, 5);
    deck.deckInfo = game::make<game::DeckServant>(6, 5);
    // Member 0, for whom the menu opens, wears nothing yet. Member 1 wears 9003, so choosing that
    // card for member 0 means taking it from somebody in the same party.
    deck.deckInfo->svts[0]->userSvtId = Servant;
    deck.deckInfo->svts[1]->userSvtId = 11;
    deck.deckInfo->svts[1]->userSvtEquipIds = {9003};
    using Party = game::PartyListViewItem;
    auto party = Party::ofDeck(Party::MenuKind::QUEST_START, 0, 100, deck, {});
    using Menu = game::EquipGraphListMenu;
    int64_t chosen = 0;
    hub->OpenEquipGraphListMenu(party, 0, nullptr, [&](Menu::ResultKind result, auto& item) {
        told.push_back(result == Menu::ResultKind::DECIDE ? "decided" : "cancelled");
        chosen = item ? item->UserServant()->id : 0;
    });
    frames(30);
    auto menu = world().find<Menu>();
    auto& list = *menu->servantEquipListViewManager;
    // Searches the cells the list has at this moment and gives null if none shows the id. That is
    // why the first use of an id is preceded by an assertion.
    auto cellOf = [&](int64_t id) {
        for (auto cell : list.ObjectList())
            if (cell->GetItem<game::EquipGraphListViewItem>()->UserServant()->id == id) return cell;
        return (game::ListViewObject*)nullptr;
    };
    show("equipment-picker");
    // This total already includes 9003 on member 1, which explains why moving it to member 0 later
    // leaves the sum as it was, while adding 9012 raises it.
    int32_t before = list.TotalCost();
    ASSERT_TRUE(cellOf(9012));
    cellOf(9012)->OnClick();
    EXPECT_GT(list.TotalCost(), before);
    cellOf(9012)->OnClick(); // takes it back
    EXPECT_EQ(list.TotalCost(), before);
    ASSERT_TRUE(cellOf(9003));
    cellOf(9003)->OnClick();
    EXPECT_FALSE(list.GetSelectItem()); // somebody wears it
    frames(30);
    show("equipment-question");
    tapIn<game::CommonConfirmDialog>("Window/DecideButton");
    frames(30);
    EXPECT_TRUE(list.GetSelectItem());
    EXPECT_EQ(list.TotalCost(), before); // it only changes hands
    // The filter is set on a separate sort object, so counting matches does not change how the
    // open list is sorted or filtered.
    auto none = game::make<game::ListViewSort>("JourneyFilter", game::ListViewSort::SortKind::LEVEL, false);
    none->SetFilter(game::ListViewSort::FilterKind::CHOICE_SELECT, true);
    EXPECT_EQ(list.GetMatchItemCount(*none), 1); // the choice is listed whatever the filter, so it may be asked for
    tap("scaleChangeButton");
    show("equipment-small");
    // With the lock tab active a tap on a cell switches its lock and no longer chooses it. The
    // later check that 9003 is still the choice depends on this; the second tap takes the lock
    // back.
    tap("lockTabButton");
    cellOf(9012)->OnClick();
    EXPECT_TRUE(cellOf(9012)->GetItem<game::EquipGraphListViewItem>()->IsDispLock());
    show("equipment-lock");
    cellOf(9012)->OnClick();
    tapIn<Menu>("Base/DecideButton");
    EXPECT_EQ(told, std::vector<std::string>{"decided"});
    EXPECT_EQ(chosen, 9003);
    hub->CloseEquipGraphListMenu([this] { told.push_back("closed"); });
    runUntil([&] { return told.size() == 2; }, "the end");
}

// While events give bonuses: which supports are listed. A group that was switched off stays so the next time.
TEST_F(StatusJourney, FilterSupportsByBonus) {
    enterHub();
    waitForWindow<game::UserNameEntryComponent>();
    auto hub = game::CommonUI::Instance();
    hub->CloseUserNameEntry();
    // Two groups and one single card belong to event 77. Group 6 is written first, but group 5
    // carries priority 1 and is expected at the top of the list.
    game::DataManager::updateJsonData(engine::json::parse(R"({"updated":{
        "mstEventBonusFilter":[{"eventId":77,"type":2,"value":6},{"eventId":77,"type":2,"value":5,"priority":1},
                               {"eventId":77,"type":1,"value":9400010}],
        "mstEventBonusFilterGroupInfo":[{"groupId":6,"name":"月之裝備"},{"groupId":5,"name":"星之裝備","iconId":9400020,"rarity":4,
                                         "skillDetail":"活動道具掉落增加","skillIconId":8}]}})"));
    using Menu = game::ServantBonusFilterSelectMenu;
    using Filter = game::ListViewSort::FilterKind;
    auto sort = game::make<game::ListViewSort>(game::ListViewSort::SortKind::LEVEL, false);
    auto open = [&] {
        hub->OpenServantBonusFilterSelectMenu(Menu::Kind::SUPPORT, true, true, sort,
                                              [this](bool isDecided) { told.push_back(isDecided ? "decided" : "no"); });
        frames(30);
        return &*world().find<Menu>()->servantBonusFilterEquipComponent;
    };
    auto rows = open();
    EXPECT_EQ(rows->CreateList({77}), 2); // the single card has no bonus
    frames(1);                            // until those that it opened with are gone
    auto first = rows->gameObject().getBelow<game::ServantBonusFilterEquipListViewItemDraw>();
    EXPECT_EQ(first->equipNameLabel->text(), "星之裝備");
    first->OnClickChangeDisplay();
    tapIn<Menu>("Window/filter1Button");
    show("bonus-filter");
    tapIn<Menu>("Window/DecideButton");
    // Deciding writes the choice into the sort. Whether single groups were set is asked of the row
    // component instead, which keeps this while its list is built again for the same event.
    EXPECT_TRUE(sort->GetFilter(Filter::BONUS_SERVANT));
    EXPECT_FALSE(sort->GetFilter(Filter::BONUS_INDIVIDUAL));
    EXPECT_EQ(told, std::vector<std::string>{"decided"});
    EXPECT_EQ(rows->CreateList({77}), 2);
    EXPECT_TRUE(rows->IsSetIndividualFilter());
    // Building the list without an event drops the remembered state, so the next list for event 77
    // starts with no individual filter.
    rows->CreateList({}); // no event: nothing is remembered
    rows->CreateList({77});
    EXPECT_FALSE(rows->IsSetIndividualFilter());
}

// From a servant's status to one of its quests.
TEST_F(StatusJourney, GoToAServantsQuest) {
    enterHub();
    waitForWindow<game::UserNameEntryComponent>();
    auto hub = game::CommonUI::Instance();
    hub->CloseUserNameEntry();
    bool isBuilt = false;
    // The tree is built over several frames, and GetQuestInfo is only asked once the callback has
    // reported the end.
    hub->run(game::QuestTree::Instance().Init([&] { isBuilt = true; }));
    runUntil([&] { return isBuilt; }, "the quests");
    game::List<int32_t> quests;
    for (auto& quest : game::table<game::QuestMaster>().getEntitys()) {
        auto node = game::QuestTree::Instance().GetQuestInfo(quest->id);
        // Keeps quests that are in the tree, not closed and not yet cleared, so that the board can
        // really be tapped.
        if (node && !game::ServantStatusQuestBoardDraw::IsClose(*node) && !node->IsClear()) quests.add(quest->id);
    }
    ASSERT_FALSE(quests.isEmpty());
    // Makes the first such quest the servant's only related one. The master entity must be changed
    // before the dialog opens and builds its rows from it.
    game::table<game::ServantMaster>().getEntityFromId(row().svtId)->relateQuestIds = {quests[0]};
    int32_t chosen = 0;
    hub->OpenServantStatusDialog(ServantStatusDialog::Kind::NORMAL, Servant,
                                 [&](bool, int32_t questId) { chosen = questId; });
    runUntil([] { return !world().find<ServantStatusDialog>()->IsInit(); }, "the status dialog");
    auto& list = *world().find<ServantStatusDialog>()->statusTabListViewManager;
    list.scrollBar->value(list.GetScrillBarValue(game::ServantStatusListViewManager::Kind::SERVANT_QUEST));
    show("status-quests");
    // Boards that hold no quest answer 0 and are passed over. With a single related quest, the tap
    // brings up one question to confirm.
    for (auto& row : list.ObjectList()) {
        for (auto board : row->gameObject().allBelow<game::ServantStatusQuestBoardDraw>())
            if (board->QuestId()) board->gameObject().send("OnClick");
    }
    frames(30);
    tapIn<game::CommonConfirmDialog>("Window/DecideButton");
    runUntil([&] { return chosen != 0; }, "the quest");
    EXPECT_EQ(chosen, quests[0]);
}
