// What the hub tells beside the player's face: how far his missions are, and gifts for those who are in a certain
// place.
#include "engine/device/device.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
struct Phone : engine::Device { // knows where it is, once the player lets it
    static inline bool isOn = false;
    bool asksForPermissions() const override { return true; }
    Permission permission(const std::string&) const override { return Permission::NeverAsked; }
    void askPermission(const std::string&, std::function<void(bool)> answer) override { answer(true); }
    bool isLocationEnabled() const override { return isOn; }
    bool location(Location& place) const override {
        place = {25.03, 121.56, 10, 5, 5, 1803860000};
        return true;
    }
};

TEST_F(Journey, AnAlertLeadsToTheMissionsThatItTellsOf) {
    enterHub();
    wait(1);
    show("hub_panel");
    tap("masterMissionAlert/button");
    see("MissionListViewObject");
    returnToHub();
}

TEST_F(Journey, WhoIsInTheRightPlaceGetsGiftsOnceADay) {
    engine::Device::use(std::make_unique<Phone>());
    enterHub();
    tap("地區");
    see("位置資訊使用條款");
    wait(0.5);
    show("location_terms");
    pressBack(); // no
    wait(0.5);
    tap("地區");
    tap("同意");
    see("位置服務已關閉");
    wait(0.5);
    pressBack();
    wait(0.5);
    Phone::isOn = true;
    tap("地區");
    tap("同意");
    tap("確認位置");
    see("地區活動的禮物");
    wait(0.5);
    show("location_gifts");
    tap("打開禮物箱");
    see("UserPresentListViewObject");
    returnToHub();
    EXPECT_FALSE(sees("地區"));
    server.clockOffset(86400);
    restart();
    tap("TitleScene/tapArea");
    returnToHub();
    see("地區");
    engine::Device::use(nullptr);
}

// A device that asks for nothing itself: the terms are all that he agrees to, once.
TEST_F(Journey, TheTermsComeBeforeThePlaceAlsoWhereTheDeviceDoesntAsk) {
    enterHub();
    tap("地區");
    see("位置資訊使用條款");
    wait(0.5);
    tapAt({-480, 260}); // beside them: no
    seeNoMore("位置資訊使用條款");
    wait(0.5);
    tap("地區");
    tap("同意");
    for (int32_t times = 0; times < 2; ++times) {
        see("位置服務已關閉");
        wait(0.5);
        pressBack();
        seeNoMore("位置服務已關閉");
        wait(0.5);
        if (!times) tap("地區");
    }
}

// Who has seen the festival drives off what comes at night, with points that only that costs.
TEST_F(Journey, RaidPointsArePaidAndRecovered) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003, 1000010});
        player.edit("userGame").set("lv", 20); // far from the next level, which would fill them
        player.edit("userGame").set("exp", 31056);
    });
    Hub hub(*this);
    hub.chooseBoard(101);
    hub.choosePlace(10010);
    auto most = constant("MAX_RP"), price = rowOf("mstQuest", 1000011)["actConsume"];
    auto held = [&](int64_t points) { return std::to_string(points) + "/" + std::to_string(most); };
    see(held(most));
    show("festival-map");
    hub.chooseQuest(1000011);
    hub.chooseSupport();
    tap("partyStartButton");
    tap("不使用並出發");
    Fighter fighter(*this);
    fighter.strikes();
    show("festival-battle");
    while (fighter.strikes()) {
    }
    fighter.leave();
    hub.takeRewards();
    see(held(most - price));
    wait(0.5);
    show("raid-points");
    tap("mRpRecoverBtnSp");
    tap("火種");
    wait(1);
    show("raid-points-recover");
}
}
