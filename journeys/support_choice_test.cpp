// The choice of a support before a quest, as a player makes it.
#include "engine/device/web_request.h"
#include "engine/view/sprite.h"
#include "journeys/hub.h"

namespace journeys {
using SupportChoice = Journey;
constexpr const char* Row = "FollowerSelectItemListViewObject";

TEST_F(SupportChoice, IsLookedAtMadeAndChangedAgain) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10001);
    wait(1);
    auto title = [&] { return find("TerminalScene/TitleInfo/titleImg")->get<engine::Sprite>()->spriteName(); };
    auto placesMap = title();
    hub.chooseQuest(1000001);
    waitForScene("FollowerScene");
    wait(1);
    show("supports");
    EXPECT_EQ(read("playerProfileObj/playerNameLabel"), "小雨");
    EXPECT_EQ(read("playerProfileObj/playerLevelIconLabel"), "24");
    EXPECT_EQ(read("servantFaceIcon/iconLabel"), "24/" + std::to_string(levelCap(100300)));
    EXPECT_EQ(read("points/friendPointIconLabel"), "+" + std::to_string(constant("NOT_FRIEND_POINT")));
    hold(Row); // whoever it is
    see("ServantStatusDialog");
    wait(0.5);
    pressBack();
    seeNoMore("ServantStatusDialog");
    hold("skillBaseList1");
    see("DetailInfoDialog");
    wait(0.5);
    pressBack();
    seeNoMore("DetailInfoDialog");
    tap("classButton10"); // all classes of everybody
    wait(0.5);
    show("supports-mixed");
    tap("sortKindButton");
    tap("sortOrderButton");
    tap("更新名單");
    tap("CommonConfirmDialog/DecideButton");
    seeNoMore("CommonConfirmDialog");
    tap("更新名單"); // too soon
    see("名單剛剛更新過");
    EXPECT_LT(find("refreshButtonSprite")->get<Widget>()->colour().r, 0.4f);
    wait(0.5);
    pressBack();
    seeNoMore("名單剛剛更新過");
    tap("classButton2");
    tap("豆豆");
    waitForScene("PartyOrganizationScene");
    wait(0.6);
    show("party-with-support");
    hub.goBack();
    waitForScene("FollowerScene");
    hub.goBack();
    waitForScene("TerminalScene");
    wait(1);
    EXPECT_EQ(title(), placesMap) << "the place is still open";
}

// The answer is late, and he has thought better of it before the rows have come to rest.
TEST_F(SupportChoice, IsLeftAsSoonAsItComes) {
    enterHub();
    Hub(*this).chooseBoard(100);
    Hub(*this).choosePlace(10001);
    engine::WebRequest::lateness = 1;
    Hub(*this).chooseQuest(1000001);
    waitForScene("FollowerScene");
    waitUntil([&] { return canTouch("TitleInfo/backBtn"); }, "the arrow");
    tapAt(placeOf(*find("TitleInfo/backBtn")));
    waitForScene("TerminalScene");
}

// The guide points at whom the quest lends. Only he can be chosen, also after turning back from the party.
TEST_F(SupportChoice, TheOneThatTheGuidePointsAtCanBeMade) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {9900001, 9900002, 9900003});
        player.remove("userQuest", {9900004});
    });
    Hub hub(*this);
    hub.chooseBoard(99);
    hub.choosePlace(9903);
    hub.chooseQuest(9900004);
    for (int32_t times = 0; times < 2; ++times) {
        waitForScene("FollowerScene");
        see("就請這一位幫忙吧");
        wait(1);
        tapAt({0, 0});
        wait(2);
        EXPECT_FALSE(canTouch("更新名單"));
        drag({0, 60}, {0, 200}); // the list stays where it is
        tap(Row);
        waitForScene("PartyOrganizationScene");
        wait(1);
        pressBack();
    }
}
}
