// An event whose first quest opens the way to a second map, and where workshops are built that bring more points.
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "journeys/shop.h"

using namespace journeys;

namespace {
struct Workshops : Shop {
    void winOpeningQuest() {
        Hub hub(*this);
        hub.chooseBoard(104);
        skipStory(); // how it opens
        see("每一盞燈，都有人在等");
        wait(1);
        show("works-opening");
        hub.takeRewards(); // the day's points
        wait(1);
        show("works-day");
        hub.choosePlace(10401);
        hub.chooseQuest(1040001);
        waitForScene("FollowerScene");
        hub.goBack();
        waitForScene("TerminalScene");
        wait(1);
        EXPECT_FALSE(sees("東之塔")); // which is another event's
        win(1040001);
    }
    void win(int64_t quest) { // for the first time, which raises the production
        Hub hub(*this);
        hub.chooseQuest(quest);
        hub.chooseSupport();
        tap("partyStartButton");
        Fighter fighter(*this);
        while (fighter.strikes()) {
        }
        fighter.leave();
        for (auto words : {"各地送來了物資。", "每次送達的數量增加了。"}) {
            see(words);
            wait(0.5);
            show("works-" + std::to_string(quest) + words);
            pressBack();
            seeNoMore(words);
        }
    }
    void build(const std::string& workshop) {
        choose(workshop);
        tap("decideButton");
        see("獲得了" + workshop + " ×1。");
        wait(0.5);
        tap("關閉");
        wait(3);
    }
    void changeMap(size_t place) {
        auto button = [&] {
            auto buttons = all("MapButtonPrefab");
            return buttons.size() == 2 ? buttons[place] : nullptr;
        };
        tap(button, "the button of map " + std::to_string(place));
    }
};
}

TEST_F(Workshops, AQuestOpensTheRiverAndPaysForAWorkshop) {
    enterHub();
    become([](server::Player& player) { player.put("userItem", server::Row::of({{"itemId", 8007}, {"num", 10}})); });
    winOpeningQuest();
    Hub hub(*this);
    see("漂燈碼頭"); // it begins there from now on
    wait(1);
    show("works-river");
    tap("mEventItemEventBtn");
    waitForScene("EventRewardScene");
    wait(1.5);
    readHelp();
    see("點數 ×1");
    for (auto rate : {"點數 ×1.1", "點數 ×1.2"}) {
        build("紙燈工坊");
        see(rate);
    }
    show("works-built");
    hub.goBack();
    see("漂燈碼頭");
    wait(6);
    show("works-map");
    for (int32_t visit = 0; visit < 2; ++visit) {
        changeMap(0);
        hub.choosePlace(10401);
        hub.goBack();
        changeMap(1);
        hub.choosePlace(10411);
        hub.goBack();
    }
    returnToHub();
}

// A quest that may be repeated leads back to its place: what its first victory has raised is told there, too.
TEST_F(Workshops, APlaceThatOpensAgainTellsWhatItRaised) {
    enterHub();
    become([](server::Player& player) { haveWon(player, {1000001, 1040001}); });
    Hub hub(*this);
    hub.chooseBoard(104);
    wait(3);
    hub.takeRewards();
    see("漂燈碼頭");
    hub.choosePlace(10411);
    win(1041001);
    see("護送河燈");
    hub.goBack(); // while the number is still rising
    wait(1.5);
    show("works-raised");
    EXPECT_FALSE(sees("每次送達的數量增加了。")) << "is told twice";
    returnToHub();
}
