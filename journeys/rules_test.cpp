// The quests that say who may take part: each has a party of its own, and who stands in it fights.
#include "engine/view/sprite.h"
#include "game/cards/card_list_view_item.h"
#include "game/ui/list/list_view_object.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
using Side = std::vector<int32_t>; // kinds of servants from the left
// The same numbers are on the server, on the cards of the picker and in the battle, so one name
// serves for putting somebody into the party and for checking who fought.
constexpr int32_t Swordsman = 100100, Archer = 100200, Lancer = 100300, Guide = 800100;

// A test calls enter for its quest, chooses a support where the quest lets him, closes the
// explanations with read, fills places with put, keeps the party with store, and learns from fight
// who stood there. Steps that a quest doesn't have are left out, but the order stays the same.
struct Rules : Journey {
    Hub hub{*this};
    // Filled by fight before the first strike, with the servant's kind as key; a kind that fights
    // again overwrites its entry.
    std::map<int32_t, int32_t> worn; // in the last battle: whose costume
    void enter(int32_t quest) {
        enterHub();
        become([](server::Player& player) {
            for (auto kind : {Archer, Lancer})
                player.add("userSvt", server::Row::of({{"svtId", kind}, {"lv", 1}, {"createdAt", 1}}));
            // Runs after the two have been added, so they become strong as well. The battles are
            // to be won whatever the rules leave of the party.
            for (auto& servant : player.all("userSvt")) {
                auto row = player.edit("userSvt", {servant["id"]});
                row.set("hp", 90000);
                row.set("atk", 30000);
            }
        });
        hub.chooseBoard(9999);
        hub.chooseBoard(1005);
        hub.chooseQuest(quest);
    }
    void read(int32_t explanations) { // what the quest tells before he may choose
        waitForScene("PartyOrganizationScene");
        // The number must fit the quest: each explanation needs its own tap, and one left open
        // would lie over the party. With 0 only the scene is awaited.
        for (int32_t i = 0; i < explanations; ++i) {
            tap("partyOrganizationRestrictionHelpDialog/closeButton");
            wait(0.5);
        }
    }
    void put(int32_t place, int32_t kind) {
        // Places count from 1 and have another name while the party is being rearranged, so the
        // open menu decides which one is tapped.
        std::string places = sees("partyOrganizationMenu") ? "partyOrganizationMenu/place" : "itemDrawList";
        tap(places + std::to_string(place) + "/touchServant");
        // Handed to tap as a function, so the cells are looked up when tap asks. It gives nullptr
        // while no cell shows that kind, and the first one if several do.
        auto card = [&]() -> GameObject* {
            for (auto cell : all("PartyServantListViewObject"))
                if (cell->get<game::ListViewObject>()->GetItem<game::CardListViewItem>()->SvtId() == kind) return cell;
            return nullptr;
        };
        tap(card, "servant " + std::to_string(kind));
        seeNoMore("partyServantListViewManager");
    }
    void store() {
        tap("確定");
        // The start button is what fight taps first, so the party counts as stored only when it is
        // there.
        see("partyStartButton");
    }
    Side fight() {
        tap("partyStartButton");
        Fighter fighter(*this);
        Side side;
        // Noted before the fight begins, from the battle's own list, so the order is the one in
        // which they set out, with the support among them.
        for (auto& member : world().find<game::BattleData>()->getPlayerServantList()) {
            side.push_back(member->svtId);
            worn[member->svtId] = member->dispLimitCount;
        }
        while (fighter.strikes()) {
        }
        EXPECT_TRUE(fighter.isWon());
        fighter.leave();
        returnToHub();
        return side;
    }
};

TEST_F(Rules, OnlyTheSupportFights) {
    enter(1005001);
    hub.chooseSupport();
    EXPECT_EQ(fight().size(), 1u);
}
TEST_F(Rules, NobodyComesAlong) {
    enter(1005002);
    read(0);
    put(1, Swordsman);
    put(2, Archer);
    put(3, Lancer);
    store();
    // The parentheses around Side are needed: without them the macro would take the commas between
    // the braces for its own.
    EXPECT_EQ(fight(), (Side{Swordsman, Archer, Lancer}));
}
TEST_F(Rules, OneWhomTheQuestNamesFightsAlone) {
    enter(1005003);
    read(0);
    // Nobody was put into a place; who fights comes from the quest alone.
    EXPECT_EQ(fight(), Side{Swordsman});
}
TEST_F(Rules, TwoAreEnough) {
    enter(1005004);
    hub.chooseSupport();
    read(1);
    put(1, Archer);
    store();
    auto side = fight();
    // ASSERT and not EXPECT, because the next line reads an element and must not be reached with
    // an empty side.
    ASSERT_EQ(side.size(), 2u);
    EXPECT_EQ(side[0], Archer);
}
// What they close is open again in the parties that are put together afterwards.
TEST_F(Rules, EndWithTheQuest) {
    enter(1005004);
    hub.chooseSupport();
    read(1);
    put(1, Archer);
    store();
    // Who fought doesn't matter here. The quest only has to be over before the party is opened
    // from the menu.
    fight();
    tap("menuButton");
    tap("編隊");
    tap("隊伍編成");
    waitForScene("PartyOrganizationScene");
    wait(1);
    tap("調整編成");
    see("partyOrganizationListViewManager");
    wait(0.5);
    tap("partyOrganizationMenu/partyRemoveButton");
    see("PartyOrganizationRemoveSelectMenu");
}
// He chooses her as she will fight.
TEST_F(Rules, PrescribeACostumeForThePickerToo) {
    enter(1005005);
    hub.chooseSupport();
    read(2);
    // Opens the picker by hand, since put would choose a card and close it again.
    tap("itemDrawList1/touchServant");
    see("PartyServantListViewObject");
    auto isSeen = [this] {
        return std::ranges::any_of(all("PartyServantListViewObject/faceSprite"),
                                   [](GameObject* face) { return face->get<Sprite>()->spriteName() == "f_8001120"; });
    };
    waitUntil(isSeen, "her robe");
}
TEST_F(Rules, SomebodyMustStandInFront) {
    enter(1005005);
    hub.chooseSupport();
    read(2);
    put(1, Swordsman);
    put(2, Archer);
    store();
    tap("partyStartButton");
    see("請將以下夥伴編入前衛。\n「提燈嚮導」");
    show("rules-guide");
    tap("partyOrganizationConfirmMyServantMenu/closeButton");
    // She stands in the second place now, which brings up the notice about her costume. Moving her
    // to the first must not bring it again, or it would be in the way of store.
    put(2, Guide);
    see("在此關卡中，提燈嚮導將以「守燈人」出陣。");
    wait(0.5);
    show("rules-robe");
    tap("partyOrganizationConfirmCostumeMenu/closeButton");
    put(1, Guide); // they change places, and he has read it
    store();
    auto side = fight();
    ASSERT_EQ(side.size(), 3u);
    EXPECT_EQ(side[0], Guide);
    // Read after fight, which has filled worn; it proves that the costume from the notice is the
    // one in the battle.
    EXPECT_EQ(worn[Guide], 12);
}
TEST_F(Rules, TheQuestSendsEverybody) {
    enter(1005006);
    read(0);
    EXPECT_EQ(fight(), (Side{100500, Archer, 100700}));
}
TEST_F(Rules, OneJoinsThoseWhomTheQuestSends) {
    enter(1005007);
    read(1);
    put(1, Lancer);
    store();
    show("rules-joined");
    EXPECT_EQ(fight(), (Side{Lancer, 100500, Archer}));
}
TEST_F(Rules, ThoseWhomTheQuestSendsStandWhereHeWants) {
    enter(1005008);
    read(0);
    put(3, Swordsman);
    wait(0.5);
    drag({-395, 20}, {-95, 20}, 0.4); // the first onto the third
    store();
    // Before the drag they stood as 100500, Archer, Swordsman. The first and the third have
    // changed places, and the second has stayed.
    EXPECT_EQ(fight(), (Side{Swordsman, Archer, 100500}));
}
// He hears what doesn't fit, and a party that does may go.
TEST_F(Rules, APartyTravelsLight) {
    enter(1005009);
    waitForScene("FollowerScene");
    wait(0.5); // until they stand there
    tap("classButton2");
    see("不符合關卡條件，無法選擇"); // no swordsman does
    tap("classButton8");
    hub.chooseSupport();
    read(1);
    // The party is still as it was, so the start is refused with the reason. One Archer in the
    // second place is enough to make it fit.
    tap("partyStartButton");
    see("隊伍不符合關卡條件。\n稀有度4以下");
    tap("operationConfirmDeckMenu/closeButton");
    put(2, Archer);
    store();
    auto side = fight();
    ASSERT_EQ(side.size(), 3u);
    EXPECT_EQ(side[1], Archer);
}
TEST_F(Rules, WhoeverHelpsGoesFirst) {
    enter(1005010);
    hub.chooseSupport();
    read(1);
    tap("partyStartButton");
    see("PartyOrganizationConfirmSupportMenu");
    wait(0.5);
    show("rules-support-first");
    pressBack();
    seeNoMore("PartyOrganizationConfirmSupportMenu");
    tap("調整編成");
    see("partyOrganizationListViewManager");
    wait(0.5);
    // From the third place onto the first, the same way as in the test above but in the other
    // direction.
    drag({-95, 20}, {-395, 20}, 0.4);
    store();
    EXPECT_NE(fight().front(), Guide);
}
// The outfit that he has chosen for one of them is worn when he fights again, too.
TEST_F(Rules, AreTheSameInAnotherFight) {
    // Static, so that the lambda below can use it without capturing it.
    static constexpr std::pair<int32_t, bool> quests[] = {{1005001, true}, {1005006, false}};
    constexpr int32_t Snow = 3;
    enterHub();
    become([](server::Player& player) {
        for (int64_t outfit : {2, Snow})
            player.add("userEquip", server::Row::of({{"equipId", outfit}, {"lv", 1}, {"createdAt", 1}}));
        player.edit("userGame").set("carryOverActPoint", 100);
        for (auto& servant : player.all("userSvt")) player.edit("userSvt", {servant["id"]}).set("atk", 30000);
        haveWon(player, {quests[0].first, quests[1].first});
    });
    for (auto [quest, hasSupport] : quests) {
        hub.chooseBoard(9999);
        hub.chooseBoard(1005);
        hub.chooseQuest(quest);
        if (hasSupport) hub.chooseSupport();
        waitForScene("PartyOrganizationScene");
        wait(1);
        hub.chooseNextOutfit("雪原裝備");
        wait(1);
        tap("partyStartButton");
        Fighter(*this).winAndBeginAgain();
        // With a support, fighting again asks for one first and then shows the party; without, the
        // next battle follows directly.
        if (hasSupport) {
            hub.chooseSupport();
            tap("partyStartButton");
        }
        Fighter fighter(*this);
        // Asked in the second battle, not in the first: the outfit was chosen only once, before
        // the first start.
        EXPECT_EQ(world().find<game::BattleData>()->getMasterEquipId(), Snow) << quest;
        // How the second battle ends doesn't matter, so it is given up to get back to the hub for
        // the next quest.
        fighter.giveUp();
        returnToHub();
    }
}
}
