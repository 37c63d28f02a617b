// Whatever can be chosen before a battle is taken into one by finger, and out again. The cases follow the tables, so
// that a new outfit joins them by itself.
#include "game/common/kinds/item_type.h"
#include "game/friends/follower_select_item_list_view_item.h"
#include "game/ui/list/list_view_object.h"
#include "journeys/winner.h"

namespace journeys {
// Picks something before a battle, be it an outfit, a party, a support or a helping item, and
// checks that it has reached the battle or the player's rows. The candidates come from the
// server's tables or are listed in the test. The check is handed to fight, which runs it when the
// battle can be played and before it is won. Since fight ends in the hub, the loops can start
// their next round from there.
struct Choices : Winner {
    static constexpr int32_t Trial = 1002001;
    Hub hub{*this};

    // An empty isMeant counts as false, so without a filter the ids of the whole table come back,
    // in the table's order.
    std::vector<int64_t> kinds(const char* table, std::function<bool(const server::Row&)> isMeant = {}) {
        return server.look([&](server::World& world) {
            std::vector<int64_t> ids;
            for (auto& row : world.master().rows(table))
                if (!isMeant || isMeant(row)) ids.push_back(row["id"]);
            return ids;
        });
    }
    // Adds the battle row's column to the same column in its battleInfo. That gives the value as
    // long as the other place counts as 0: 7 + 0 is 7. It takes the first battle of the first
    // player, so call it while one is there, as from the look given to fight.
    int64_t ofBattle(const char* column) { // as the server has prepared it
        return server.look([=](server::World& world) {
            auto battle = world.players().front()->all("battle").front();
            return battle[column] + server::Row(battle.value("battleInfo"))[column]; // one of them has it
        });
    }
    void start(const std::function<void()>& look) { // from the party to the hub
        tap("partyStartButton");
        fight(look);
    }
    void fight(const std::function<void()>& look) {
        // Asked again and again during the wait, so it also does something: it skips what is being
        // told and closes the item menu, which would otherwise keep the attack button out of
        // reach.
        auto isThere = [&] {
            skip();
            tapIfOpen("boostItemMenu/decideButton"); // without one of them
            return canTouch("attackButton/click");
        };
        waitUntil(isThere, "the battle", Line::current(), 90);
        look();
        win();
        returnToHub();
    }
    void leafTo(const std::string& name) {
        // Looks before it drags, so an outfit already in sight needs no drag. After 100 drags in
        // vain the test fails instead of leafing on.
        for (int32_t tries = 0; !sees(name); ++tries) {
            if (tries == 100) fail(name + " isn't among the outfits");
            drag({300, 40}, {-100, 40}, 0.25);
            wait(0.6);
        }
    }
};

TEST_F(Choices, EachOutfitIsWorn) {
    enterHub();
    auto outfits = kinds("mstEquip");
    become([&](server::Player& player) {
        for (auto kind : outfits)
            if (std::ranges::none_of(player.all("userEquip"), [=](auto& own) { return own["equipId"] == kind; }))
                player.add("userEquip", server::Row::of({{"equipId", kind}, {"lv", 1}, {"createdAt", 1}}));
    });
    for (auto kind : outfits) {
        hub.chooseTrial(Trial);
        hub.chooseSupport();
        tap("裝束");
        waitForScene("MasterFormationScene");
        wait(0.5);
        leafTo(nameOf("mstEquip", kind));
        tap("TitleInfo/backBtn");
        waitForScene("PartyOrganizationScene");
        start([&] { EXPECT_EQ(column("userEquip", {ofBattle("userEquipId")}, "equipId"), kind); });
    }
}

TEST_F(Choices, APartyOtherThanTheFirstGoes) {
    enterHub();
    become([](server::Player& player) {
        // The third party gets the deckInfo of the first, so that it has somebody to send.
        player.edit("userDeck", {3}).set("deckInfo", player.find("userDeck", {1}).copy().value("deckInfo"));
    });
    hub.chooseTrial(Trial);
    hub.chooseSupport();
    // Two turns to the right lead from the first party past the second to the third.
    for (int32_t turns = 0; turns < 2; ++turns) tap("rightObject"), wait(1);
    see("隊伍 Ⅲ");
    start([&] { EXPECT_EQ(column("userGame", {}, "activeDeckId"), 3); });
}

// Who comes along, by where he is from. Without anybody the rules' own quests are fought.
TEST_F(Choices, EachKindOfSupportComesAlong) {
    using Type = game::Follower::Type;
    static constexpr int64_t Friend = 5'000'009'001, Followed = 5'000'009'003;
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003});
        player.put("tblFriend", server::Row::of({{"friendId", Friend}, {"status", 3}, {"createdAt", 1}}));
        player.put("userFollow", server::Row::of({{"followId", Followed}, {"createdAt", 1}}));
    });
    struct Case {
        int32_t board, group, quest;
        Type type;
    };
    // The first entry names Case because the list's type is deduced from it. A group of 0 stands
    // for a board that leads to a place instead of to a further board.
    for (auto [board, group, quest, type] : {Case{9999, 1005, 1003001, Type::FOLLOW},
                                             {9999, 1002, Trial, Type::FRIEND},
                                             {9999, 1002, Trial, Type::NOT_FRIEND},
                                             {101, 0, 1000010, Type::NPC}}) {
        hub.chooseBoard(board);
        group ? hub.chooseBoard(group) : hub.choosePlace(10010);
        hub.chooseQuest(quest);
        auto offered = [&]() -> GameObject* {
            for (auto row : all("FollowerSelectItemListViewObject")) {
                auto item = row->get<game::ListViewObject>()->GetItem<game::FollowerSelectItemListViewItem>();
                if (item && item->FollowerType() == type && isOpen(*row)) return row;
            }
            return nullptr;
        };
        tap(offered, "a support of kind " + std::to_string(int32_t(type)));
        waitForScene("PartyOrganizationScene");
        start([&] { EXPECT_EQ(ofBattle("followerType"), int64_t(type)) << quest; });
    }
}

// Of what the festival has for its quests.
TEST_F(Choices, EachThingThatHelpsIsSpent) {
    constexpr int32_t Quest = 1000010;
    auto things =
        kinds("mstItem", [](auto& item) { return item["type"] == int64_t(game::ItemType::Type::BOOST_ITEM); });
    enterHub();
    become([&](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003});
        for (auto thing : things) player.edit("userItem", {thing}).set("num", 1);
    });
    // Sums over the whole kind, so the test needn't know which row belongs to which item: with
    // three of them at one each, 3 becomes 2 whichever is spent.
    auto left = [&] {
        int64_t sum = 0;
        for (auto thing : things) sum += column("userItem", {thing}, "num");
        return sum;
    };
    // The number of rows is known only once the menu is open, so offered starts at 1 to let the
    // first round in. With three rows shown, the rounds are i = 0, 1 and 2.
    for (size_t i = 0, offered = 1; i < offered; ++i) {
        hub.chooseBoard(101);
        hub.choosePlace(10010);
        hub.chooseQuest(Quest);
        hub.chooseSupport();
        tap("partyStartButton");
        see("BoostItemListViewObject");
        wait(0.5);
        auto shown = all("BoostItemListViewObject");
        offered = shown.size();
        auto before = left();
        tap(*shown[i]);
        tap("PartyOrganizationConfirmMenu/decideButton");
        fight([&] { EXPECT_EQ(left(), before - 1); });
    }
}
}
