// An event's race by finger: the result of the night before, a runner who is cheered on, and how it ends.
#include "game/cards/card_list_view_item.h"
#include "game/ui/list/list_view_object.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

using namespace journeys;

namespace {
struct Race : Journey {
    std::function<bool()> read(const std::string& end) { // the story, up to there
        return [=, this] {
            if (canTouch("messageManager/touchPress")) tapAt({0, -200});
            return sees(end);
        };
    }
    void winQuest(int32_t quest, const std::string& item = "", const std::string& result = "") {
        Hub hub(*this);
        hub.chooseQuest(quest);
        hub.chooseSupport();
        tap("partyStartButton");
        if (!item.empty()) {
            tap(item);
            tap("PartyOrganizationConfirmMenu/decideButton");
        }
        Fighter fighter(*this);
        while (fighter.strikes()) {
        }
        if (!result.empty()) {
            fighter.readUntil([&] { return sees(result); }, "what he has done for them");
            show("race-result-" + std::to_string(quest));
        }
        fighter.leave();
    }
    void watchResult(const std::string& night) { // the winner's story, everybody's time, and the rewards
        waitUntil(read("賽跑結果"), "the result", Line::current(), 60);
        wait(2);
        show("race-board-" + night);
        tapAt({300, 190});
        see("競賽結果");
        wait(0.5);
        show("race-rewards-" + night);
        pressBack();
        seeNoMore("競賽結果");
    }
};
}

TEST_F(Race, WhoeverRestsStaysBehind) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(103);
    watchResult("第一夜");
    wait(1);
    hub.choosePlace(10303);
    hub.chooseQuest(1030003);
    hub.chooseSupport();
    tap("partyStartButton");
    see("隊伍中有正在休息的夥伴，請重新編成。");
    show("race-resting");
    pressBack();
    tap("調整編成");
    wait(0.5);
    tap("partyOrganizationMenu/place2/touchServant");
    see("PartyServantListViewObject");
    wait(0.5);
    show("race-resting-list");
}
// Those who have fought are tired, and he fights again: others take their places, and he starts when he is ready.
TEST_F(Race, AnotherFightWaitsForAPartyThatCanGo) {
    static constexpr int32_t Quest = 1030003, Fresh[] = {100200, 100300};
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {Quest});
        player.edit("eventSvtFatigue", {80005}).set("fatigueSvts", Value::array());
        player.edit("userGame").set("carryOverActPoint", 100);
        for (int64_t svtId : Fresh) player.add("userSvt", server::Row::of({{"svtId", svtId}, {"createdAt", 1}}));
        for (auto& servant : player.all("userSvt")) {
            auto strong = player.edit("userSvt", {servant["id"]});
            strong.set("lv", 1);
            strong.set("hp", 90000);
            strong.set("atk", 90000);
        }
    });
    Hub hub(*this);
    hub.chooseBoard(103);
    watchResult("again");
    wait(1);
    hub.choosePlace(10303);
    hub.chooseQuest(Quest);
    hub.chooseSupport();
    tap("partyStartButton");
    tap("不使用並出發");
    Fighter fighter(*this);
    fighter.winAndBeginAgain();
    hub.chooseSupport();
    see("隊伍中有正在休息的夥伴，請重新編成。");
    show("race-again-tired");
    pressBack();
    tap("調整編成");
    for (int32_t place : {1, 2}) {
        wait(0.5);
        tap("partyOrganizationMenu/place" + std::to_string(place) + "/touchServant");
        auto card = [&]() -> GameObject* {
            for (auto cell : all("PartyServantListViewObject")) {
                auto row = cell->get<game::ListViewObject>()->GetItem<game::CardListViewItem>();
                if (row->SvtId() == Fresh[place - 1]) return cell;
            }
            return nullptr;
        };
        tap(card, "somebody who isn't tired");
        seeNoMore("PartyServantListViewObject");
    }
    tap("確定");
    see("partyStartButton");
    wait(3);
    show("race-again-ready");
    tap("partyStartButton");
    tap("不使用並出發");
    fighter.awaitTurn();
    EXPECT_TRUE(fighter.isMyTurn());
}
TEST_F(Race, WhoeverCheersHelpsARunner) {
    enterHub();
    become([](server::Player& player) { haveWon(player, {1030002}); });
    Hub hub(*this);
    hub.chooseBoard(103);
    watchResult("第一夜");
    wait(1);
    show("race-map");
    see("剩餘 8,712 公尺");
    hub.choosePlace(10302);
    winQuest(1030002, "應援哨子", "再次挑戰時無法使用加成道具");
    see("+60");
    show("race-boost");
    see("剩餘 7,992 公尺");
    wait(8);
    show("race-led");
    returnToHub();

    constexpr int64_t TillItIsOver = 3 * 86400;
    server.clockOffset(TillItIsOver);
    tap("menuButton");
    tap("好友");
    returnToHub();
    hub.chooseBoard(103);
    waitUntil(read("有人趕在流星落下之前"), "the victory of those whom he cheered", Line::current(), 60);
    watchResult("第二夜");
    wait(1);
    show("race-next");
    hub.choosePlace(10312);
    hub.chooseQuest(1030012);
    hub.chooseSupport();
}

// The winner's story is told once more on the next visit when the server didn't hear that he has read it.
TEST_F(Race, ARefusalLeadsBackToTheMap) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(103);
    see("會在兩座高塔之間賽跑三個晚上"); // he has never been here
    waitUntil(read("有人趕在流星落下之前"), "last night's race", Line::current(), 60);
    server.refuseNext("stay", "", "維護中");
    waitUntil(read("維護中"), "the refusal", Line::current(), 60);
    tap("warningDialog/CloseButton");
    wait(2);
    returnToHub();
    hub.chooseBoard(103);
    see("有人趕在流星落下之前");
    skipStory(); // whoever has missed some nights hears of each
    waitUntil(read("賽跑結果"), "the result", Line::current(), 60);
    wait(2);
    server.refuseNext("stay", "", "維護中");
    tapAt({300, 190});
    see("維護中");
    tap("warningDialog/CloseButton");
    wait(2);
    EXPECT_FALSE(sees("競賽結果")); // no rewards yet
    returnToHub();
    hub.chooseBoard(103);
    waitUntil(read("賽跑結果"), "the result again", Line::current(), 60);
    wait(2);
    server.refuseNext("return_title", "", "維護中");
    tapAt({300, 190});
    see("維護中");
    returnToHub(); // by the title
    hub.chooseBoard(103);
    watchResult("第一夜");
    returnToHub();
}

// The event's towers are climbed quest by quest; whoever stands on top of the first may enter the second.
TEST_F(Race, TheTopOfATowerOpensTheNext) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1031001, 1031002, 1031003, 1031004});
        player.edit("userEventPoint", {80005, 1}).set("value", 4);
    });
    Hub hub(*this);
    hub.chooseBoard(103);
    watchResult("第一夜");
    see("5樓");
    tapAt(placeOf(*find("Spot_10320")) + Vec2(0, 65)); // it takes touches up to its battlements
    winQuest(1031005);
    see("獲得 素材兌換券 1張");
    wait(2);
    show("tower-top");
    tapAt({300, 190});
    see("「西之塔」的大門也打開了。");
    show("tower-next");
    pressBack();
    wait(2);
    see("1樓");
    hub.choosePlace(10321);
    hub.chooseQuest(1032001);
    hub.chooseSupport();
}

// Two of the teams meet again at the weekend: whom he helps gains points, and both see where they stand.
TEST_F(Race, TwoTeamsPullAtTheWeekend) {
    constexpr int64_t Saturday = 5 * 86400 + 43200;
    enterHub();
    server.clockOffset(Saturday);
    become([](server::Player&) {});
    Hub hub(*this);
    hub.chooseBoard(106);
    skipStory(); // the rules
    see("TitleInfoEventLeagueVsComponent");
    wait(2);
    show("match");
    hub.choosePlace(10602);
    winQuest(1060002, "", "+ 50");
    see("TitleInfoEventLeagueVsComponent");
    wait(3);
    show("match-helped");
    EXPECT_EQ(server.look([](server::World& world) {
        return int64_t(world.players().front()->find("userEventPoint", {80008, 2})["value"]);
    }),
              50);
    returnToHub();
}
