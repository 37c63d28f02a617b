// A party is put in order by hand, named, copied and equipped; what was changed can be dropped.
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_servant.h"
#include "journeys/hub.h"

namespace journeys {
struct Parties : Journey {
    static std::vector<int32_t> members(int64_t deck = 1) {
        std::vector<int32_t> ids;
        for (auto& servant : game::table<game::UserDeckMaster>().getDeck(game::userId(), deck)->GetUserServantList())
            ids.push_back(servant ? servant->svtId : 0);
        return ids;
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
    auto before = members();
    tap("調整編成");
    see("partyOrganizationListViewManager");
    wait(0.5);
    drag({-395, 20}, {-245, 20}, 0.4); // the first member onto the second
    tap("partyCancelButton");          // asks first, also while they still fly
    show("party-3-question");
    tap("取消");
    show("party-2-dragged");
    tap("確定");
    waitUntil([&] { return members() != before; }, "the stored party");
    std::swap(before[0], before[1]);
    EXPECT_EQ(members(), before);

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
    show("party-5-copy");
    tap("PartyOrganizationConfirmCopyMenu/decideButton");
    waitUntil([&] { return members(2) == before; }, "the copied party");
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
    tap("1/20"); // the only one he has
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
    Hub hub(*this);
    hub.enterFirstQuest();
    hub.chooseSupport();
    tap("裝束");
    waitForScene("MasterFormationScene");
    see("啟程外套");
    wait(0.5);
    show("outfit");
    drag({300, 40}, {-100, 40}, 0.25);
    wait(1);
    show("outfit-2");
    tap("spells");
    see("再起");
    wait(0.4);
    show("outfit-spells");
    pressBack();
    seeNoMore("再起");
    tapAt({280, -230}); // the last of the small pictures
    see("雪原裝備");
    EXPECT_FALSE(sees("rightArrow"));  // all lie side by side
    drag({300, 40}, {-100, 40}, 0.25); // the first comes after the last
    see("啟程外套");
    wait(0.5);
    drag({-60, 40}, {340, 40}, 0.25);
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
}
}
