// A party is put in order by hand, named, copied and equipped; what was changed can be dropped.
#include "game/common/signed_in.h"
#include "game/figure/flat_figure.h"
#include "game/masterdata/data_manager.h"
#include "game/party/party_list_view_item.h"
#include "game/ui/list/list_view_object.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
struct Parties : Journey {
    static std::vector<int32_t> members(int64_t deck = 1) {
        std::vector<int32_t> ids;
        for (auto& servant : game::table<game::UserDeckMaster>().getDeck(game::userId(), deck)->GetUserServantList())
            ids.push_back(servant ? servant->svtId : 0);
        return ids;
    }
    int64_t ofBattle(const char* column) {
        return server.look([=](server::World& world) {
            return int64_t(server::Row(world.players().front()->all("battle").front().value("battleInfo"))[column]);
        });
    }
    static void ownOutfits(server::Player& player, int64_t more = 2) { // beside the coat of the first day
        for (int64_t i = 1; i <= more; ++i)
            player.add("userEquip", server::Row::of({{"equipId", 1 + i % 3}, {"lv", 1}, {"createdAt", 1}}));
    }
    void enter() {
        enterHub();
        Hub(*this).enterFirstQuest();
        Hub(*this).chooseSupport();
    }
};

TEST_F(Parties, AreChangedAndStored) {
    enter();
    show("party-1-list");
    auto cost = rowOf("mstSvt", 100100)["cost"]; // the guide has none
    EXPECT_EQ(heading(), "編隊確認");
    EXPECT_EQ(read("partyListMenu/explanationLabel"), "點選夥伴或裝備即可更換");
    see("敵方職階");
    EXPECT_EQ(numberIn(read("summary/selectCostLabel").substr(8)), cost);
    EXPECT_EQ(numberIn(read("summary/maxCostLabel").substr(8)), column("userGame", {}, "costMax"));
    auto before = members();
    tapAt({-395, 40}); // he looks who else could come, and stays with the first member
    waitUntil([&] { return heading() == "選擇夥伴"; }, "the companions");
    wait(1);
    pressBack();
    see("調整編成");
    wait(1.5);
    EXPECT_EQ(heading(), "編隊確認");
    tap("調整編成");
    see("partyOrganizationListViewManager");
    wait(0.5);
    EXPECT_EQ(read("partyOrganizationMenu/explanationLabel"), "拖曳即可交換位置或裝備");
    EXPECT_EQ(numberIn(read("place2/hpLabel")), column("userSvt", {12}, "hp"));
    EXPECT_EQ(numberIn(read("place2/attackLabel")), column("userSvt", {12}, "atk"));
    EXPECT_EQ(numberIn(read("place2/costLabel")), cost);
    drag({-395, 20}, {-245, 20}, 0.4); // the first member onto the second
    tapTwice("partyCancelButton");     // asks first, also while they still fly
    show("party-3-question");
    tap("取消");
    show("party-2-dragged");
    tapTwice("確定", {}, 0.3); // where he could set out then
    waitUntil([&] { return members() != before; }, "the stored party");
    std::swap(before[0], before[1]);
    EXPECT_EQ(members(), before);

    tap("summary/rename"); // a tap on the name asks for another
    see("DeckNameInputMenu");
    pressBack();
    seeNoMore("DeckNameInputMenu");
    tap("整理");
    show("party-4-menu");
    tap("changeNameButton");
    tap("nameInput");
    type("晨星");
    tap("DeckNameInputMenu/decideButton");
    see("晨星");
    tap("整理");
    tap("copyButton");
    tap("隊伍 Ⅱ");
    see("複製來源　編成 Ⅰ　隊伍 Ⅰ晨星");
    EXPECT_TRUE(sees("複製目標　編成 Ⅱ　隊伍 Ⅱ"));
    show("party-5-copy");
    tap("PartyOrganizationConfirmCopyMenu/decideButton");
    waitUntil([&] { return members(2) == before; }, "the copied party");
}

TEST_F(Parties, OpenForAChangeByATapBesideTheirMembers) {
    enter();
    see("敵方職階");
    wait(0.5);
    for (int32_t time : {1, 2}) {
        tapAt({-10, 20});
        see("ServantStatusDialog"); // who leads it
        wait(0.5);
        show("party-leader-" + std::to_string(time));
        pressBack();
        seeNoMore("ServantStatusDialog");
        wait(0.5);
        show("party-change-" + std::to_string(time));
        EXPECT_EQ(heading(), "隊伍編成");
        pressBack();
        see("調整編成");
        wait(1);
        EXPECT_EQ(heading(), "編隊確認");
    }
}

TEST_F(Parties, TurnAfterAShortSwipe) {
    auto swipe = [&](float by) {
        wait(1);
        drag({-by / 2, 60}, {by / 2, 60});
        wait(1);
    };
    enterHub();
    tap("menuButton");
    tap("編隊");
    tap("隊伍編成");
    waitForScene("PartyOrganizationScene");
    see("activeSprite"); // quests begin with it
    swipe(-100);
    see("隊伍 Ⅱ");
    EXPECT_FALSE(sees("activeSprite"));
    tap("使用此隊伍");
    see("activeSprite");
    swipe(100);
    see("隊伍 Ⅰ");
    returnToHub();
    tap("menuButton");
    tap("編隊");
    tap("supportSelectBtn");
    waitForScene("SupportSelectScene");
    swipe(-100);
    see("支援編成2");
}

// The question says that the party gets its first name back.
TEST_F(Parties, LoseTheirNamesWhenTheyAreReset) {
    enter();
    tap("整理");
    tap("changeNameButton");
    tap("nameInput");
    type("晨星");
    tap("DeckNameInputMenu/decideButton");
    see("晨星");
    wait(1);
    tap("整理");
    tap("重設隊伍");
    tap("PartyOrganizationConfirmDeckMenu/decideButton");
    tap("partyOrganizationMenu/partyDecideButton");
    tap("PartyOrganizationConfirmDeckMenu/decideButton"); // though nobody is left in it
    see("partyStartButton");
    wait(2);
    EXPECT_FALSE(sees("晨星"));
}

TEST_F(Parties, WearWhatIsPicked) {
    enter();
    tap("調整編成");
    tap("place4/touchEquip"); // nobody stands there: first somebody must
    see("PartyServantListViewObject");
    wait(0.5);
    pressBack();
    wait(0.5);
    tap("place1/touchEquip");
    see("EquipGraphListMenu");
    show("party-6-equipment");
    tapTwice("1/20"); // the only one he has
    tap("EquipGraphListMenu/equipSprite");
    see("ServantStatusDialog");
    tap("ServantStatusDialog/backBtn");
    seeNoMore("ServantStatusDialog");
    show("party-7-equipment-chosen");
    tap("EquipGraphListMenu/DecideButton");
    seeNoMore("EquipGraphListMenu");
    tap("確定");
    auto deck = [] { return game::table<game::UserDeckMaster>().getDeck(game::userId(), 1); };
    waitUntil([&] { return deck()->deckInfo->svts[0]->userSvtEquipIds[0] > 0; }, "the stored equipment");
}

// Before a quest of the festival he looks at what his party brings there, and lights a lantern for more.
TEST_F(Parties, AnItemIsSpentOnTheQuestThatHeChose) {
    enterHub();
    become([](server::Player& player) {
        for (int64_t quest : {1000001, 1000002, 1000003}) {
            auto played = player.edit("userQuest", {quest});
            played.set("clearNum", 1);
            played.set("questPhase", 1);
        }
        player.edit("userItem", {306}).set("num", 2);
        auto equip =
            player.add("userSvt", server::Row::of({{"svtId", 9400040}, {"lv", 1}, {"skillLv1", 1}, {"createdAt", 1}}));
        auto deck = player.edit("userDeck", {1});
        auto info = deck.value("deckInfo");
        for (auto& [name, value] : info["svts"].items()[0].members())
            if (name == "userSvtEquipIds") value = Value::array({int64_t(equip["id"])});
        deck.set("deckInfo", info);
    });
    Hub hub(*this);
    hub.chooseBoard(101);
    wait(2);
    show("festival");
    hub.choosePlace(10010);
    hub.chooseQuest(1000010);
    hub.chooseSupport();
    see("partyEventPointIndicator/pointEventTotalDataLabel"); // in its turn
    tap("partyPointEventButton");
    wait(0.5);
    see("隊伍合計");
    show("party-bonuses");
    tap("PartyOrganizationEventPointMenu/CloseButton");
    tap("partyStartButton");
    see("星之燈籠");
    wait(0.5);
    show("boost-items");
    pressBack();
    seeNoMore("星之燈籠");
    tap("partyStartButton");
    tap("星之燈籠");
    wait(0.5);
    show("boost-question");
    tap("PartyOrganizationConfirmMenu/cancelButton");
    tap("星之燈籠");
    tap("PartyOrganizationConfirmMenu/decideButton");
    waitForScene("BattleScene");
    EXPECT_EQ(server.look([](auto& world) { return int64_t(world.players().front()->find("userItem", {306})["num"]); }),
              1);
    see("星之燈籠"); // as the battle begins
    wait(0.5);
    EXPECT_FALSE(sees("未命中")); // it is for the rewards
}

TEST_F(Parties, WearTheOutfitThatIsChosen) {
    enterHub();
    become([](server::Player& player) {
        player.edit("userEquip", {21}).set("lv", 10);
        ownOutfits(player);
    });
    Hub hub(*this);
    hub.enterFirstQuest();
    hub.chooseSupport();
    tap("裝束");
    waitForScene("MasterFormationScene");
    see("啟程外套");
    wait(0.5);
    EXPECT_EQ(read("equipExpLb"), "MAX"); // it needs nothing more
    show("outfit");
    EXPECT_TRUE(sees("effectObj")) << "the party wears it";
    drag({300, 40}, {-100, 40}, 0.25);
    wait(1);
    show("outfit-2");
    tap("spells");
    see("三燈重燃");
    wait(0.4);
    show("outfit-spells");
    pressBack();
    seeNoMore("三燈重燃");
    tapAt({280, -230}); // the last of the small pictures
    see("雪原裝備");
    EXPECT_FALSE(sees("rightArrow"));  // all lie side by side
    drag({300, 40}, {-100, 40}, 0.25); // the first comes after the last
    see("啟程外套");
    wait(0.5);
    drag({-420, 40}, {-180, 40}, 0.25); // over the figure, too
    see("雪原裝備");
    wait(0.5);
    tap("TitleInfo/backBtn");
    waitForScene("PartyOrganizationScene");
    auto worn = [](server::World& world) {
        auto& player = *world.players().front();
        return int64_t(player.find(
            "userEquip", {server::Row(player.find("userDeck", {1}).value("deckInfo"))["userEquipId"]})["equipId"]);
    };
    waitUntil([&] { return server.look(worn) == 3; }, "the outfit in the party");
    wait(2);
    pressBack();
    waitForScene("FollowerScene");
    wait(1);
    pressBack();
    waitForScene("TerminalScene");
    wait(1);
    pressBack();
    see("Spot_Player");
    show("outfit-hub");
    for (auto face : {"PlayerStatus/mcFaceObjP", "Spot_Player"})
        EXPECT_EQ(find(face)->getBelow<game::UIMasterFaceTexture>()->equipId, 3) << face;
}

// What one party changes doesn't reach the next one's battle.
TEST_F(Parties, FightInTheirOwnOutfits) {
    enterHub();
    become([](server::Player& player) {
        player.edit("userDeck", {2}).set("deckInfo", player.find("userDeck", {1}).copy().value("deckInfo"));
        ownOutfits(player);
    });
    auto outfitOf = [this](int64_t deck) {
        return server.look([=](server::World& world) {
            return int64_t(
                server::Row(world.players().front()->find("userDeck", {deck}).value("deckInfo"))["userEquipId"]);
        });
    };
    Hub(*this).enterFirstQuest();
    Hub(*this).chooseSupport();
    tap("rightObject");
    wait(1);
    Hub(*this).chooseNextOutfit("雪原裝備");
    waitUntil([&] { return outfitOf(1) != outfitOf(2); }, "the outfit in the party");
    wait(1);
    tap("commandCards"); // and looks at its cards
    see("PartyOrganizationCommandCardMenu");
    wait(0.5);
    show("party-cards");
    tap("PartyOrganizationCommandCardMenu/CloseButton");
    seeNoMore("PartyOrganizationCommandCardMenu");
    tap("partyStartButton");
    skipStory();
    Fighter fighter(*this);
    EXPECT_EQ(ofBattle("userEquipId"), outfitOf(2));
    restart(); // and goes on in it
    tap("TitleScene/tapArea");
    tap("繼續戰鬥");
    fighter.awaitTurn();
    while (fighter.strikes()) {
    }
    EXPECT_TRUE(fighter.isWon());
    fighter.readUntil([&] { return read("equip_nameLabel") == "雪原裝備"; }, "what the outfit has learnt");
    fighter.leave();
}

// An event lends an outfit, and he fights in his own; then in the lent one.
TEST_F(Parties, MayLeaveOffWhatAnEventLends) {
    constexpr int64_t Saturday = 5 * 86400 + 43200;
    enterHub();
    server.clockOffset(Saturday);
    become([](server::Player&) {});
    game::DataManager::updateJsonData(json::parse(R"({"updated":{"mstEventEquipSkillRelease":[
        {"eventId":80008,"priority":1,"overwriteEquipIconId":901,"script":{"skills":[{"id":21,"lv":5}]}}]}})"));
    Hub hub(*this);
    hub.chooseBoard(106);
    skipStory(); // the rules
    see("TitleInfoEventLeagueVsComponent");
    wait(2);
    hub.choosePlace(10601);
    hub.chooseQuest(1060001);
    hub.chooseSupport();
    see("limitMasterFormationButton");
    show("party-lent");
    tap("limitMasterFormationButton");
    wait(0.5);
    show("party-own");
    pressBack();
    hub.chooseSupport(); // somebody else may come along: the outfit stays
    tap("partyStartButton");
    see("attackButton");
    EXPECT_EQ(ofBattle("useEventEquip"), 0);
}

// The half price of the weekend ends while he looks for company: he is told, and asked once more.
TEST_F(Parties, HearWhatTheQuestCostsNow) {
    constexpr int64_t Saturday = 5 * 86400 + 43200, Sunday = Saturday + 86400;
    enterHub();
    server.clockOffset(Saturday);
    become([](server::Player& player) { haveWon(player, {1000001, 1000002, 1000003}); });
    Hub hub(*this);
    hub.chooseTrial(1002001);
    server.clockOffset(Sunday); // the list of those who come along brings the hour
    hub.chooseSupport();
    auto points = game::UserGameMaster::getSelfUserGame()->getAct();
    tap("partyStartButton");
    see("5 → 10");
    show("party-cost");
    tap("commonConfirmDialog/CancelButton");
    wait(1);
    tap("partyStartButton"); // he knows it now
    see("attackButton");
    EXPECT_EQ(points - game::UserGameMaster::getSelfUserGame()->getAct(), 10);
}
// From the ninth outfit on their pictures go on behind the edge: arrows move them, and the choice stays.
TEST_F(Parties, LeafThroughManyOutfits) {
    enterHub();
    become([](server::Player& player) { ownOutfits(player, 8); });
    Hub(*this).enterFirstQuest();
    Hub(*this).chooseSupport();
    tap("裝束");
    waitForScene("MasterFormationScene");
    see("啟程外套");
    wait(0.5);
    show("outfits-many");
    auto first = [this] { return placeOf(*all("MasterEquipIconComponent").at(0)).x; };
    auto before = first();
    tap("rightArrow");
    wait(1);
    show("outfits-many-2");
    EXPECT_NE(first(), before);
    EXPECT_TRUE(sees("啟程外套"));
}
// Somebody may stand in many parties: what changed in one of them is known in all.
TEST_F(Parties, AllKnowWhoHasChanged) {
    enterHub();
    become([](server::Player& player) {
        player.edit("userDeck", {2}).set("deckInfo", player.find("userDeck", {1}).value("deckInfo"));
    });
    tap("menuButton");
    tap("編隊");
    tap("隊伍編成");
    waitForScene("PartyOrganizationScene");
    see("activeSprite");
    wait(1);
    hold("itemDrawList1/touchServant");
    tap("ServantStatusDialog/choiceButton");
    wait(0.5);
    tap("ServantStatusDialog/backBtn");
    seeNoMore("ServantStatusDialog");
    wait(1);
    drag({50, 60}, {-50, 60});
    see("隊伍 Ⅱ");
    wait(1);
    auto shown = find("PartyListViewObject")->get<game::ListViewObject>()->GetItem<game::PartyListViewItem>();
    ASSERT_EQ(shown->DeckNum(), 2);
    EXPECT_TRUE(shown->GetMember(0)->UserServant()->IsChoice());
}
// What he locks while he chooses members is still locked when he marks the same servant from the party.
TEST_F(Parties, KeepALockThatWasSetMeanwhile) {
    enter();
    auto first = [] { // as the server's replies tell it
        auto& servant = *game::table<game::UserDeckMaster>().getDeck(game::userId(), 1)->GetUserServantList()[0];
        return std::pair(servant.IsLock(), servant.IsChoice());
    };
    auto before = first();
    tap("調整編成");
    see("partyOrganizationListViewManager");
    wait(0.5);
    tap("place1/touchServant");
    see("PartyServantListViewObject");
    wait(0.5);
    tap("lockTabButton");
    wait(0.5);
    for (size_t i = 0; i < 2; ++i) tap(*all("PartyServantListViewObject").at(i));
    pressBack();
    seeNoMore("PartyServantListViewObject");
    hold("place1/touchServant");
    tap("ServantStatusDialog/choiceButton");
    wait(0.5);
    show("lock-kept");
    tap("ServantStatusDialog/backBtn");
    seeNoMore("ServantStatusDialog");
    waitUntil([&] { return first().second != before.second; }, "the choice mark");
    EXPECT_NE(first().first, before.first);
}
}
