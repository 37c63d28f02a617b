// The menu leads from each screen to each other one and back to the hub, whatever was left open there.
#include "journeys/everyday.h"

namespace journeys {
struct LeftOpen {
    const char* name;
    int32_t way; // which of the ways round he takes from there
    void (*open)(Journey&);
};
struct Menu : Everyday, testing::WithParamInterface<LeftOpen> {
    void choose(int32_t entry, const std::string& scene) {
        tap("MainMenuBar/frame/menuButton");
        tap("menuList/buttonList" + std::to_string(entry));
        waitForScene(scene);
        readHelps();
    }
};
static const LeftOpen all[] = {
    {"AMap", 0, [](Journey& player) { Hub(player).chooseBoard(100); }},
    {"APlace", 1, [](Journey& player) { Hub(player).chooseBoard(100), Hub(player).choosePlace(10001); }},
    {"AList", 2, [](Journey& player) { Hub(player).chooseBoard(9999), Hub(player).chooseBoard(1002); }},
    {"AMapOfAFolder", 3, [](Journey& player) { Hub(player).chooseBoard(52), Hub(player).chooseBoard(105); }},
    {"ABoardGame", 4, [](Journey& player) { Hub(player).chooseBoard(102); }},
    {"AnEventsMap", 5, [](Journey& player) { Hub(player).chooseBoard(103); }},
};
INSTANTIATE_TEST_SUITE_P(Above, Menu, testing::ValuesIn(all), [](auto& test) { return std::string(test.param.name); });

TEST_P(Menu, LeadsFromEachScreenToEachOtherAndBack) {
    static constexpr const char* scenes[] = {"FormationScene", "SummonScene", "CombineScene",
                                             "ShopScene",      "FriendScene", "MyRoomScene"};
    enterHub();
    GetParam().open(*this);
    wait(2);
    auto isOpen = [this] { // an event begins with its story
        for (auto next : {"ScriptSkipDialog/DecideButton", "ScriptManager/skipButton", "notifiDialog/Window/OkBtn"})
            tapIfOpen(next);
        if (sees("點擊畫面繼續")) tapAt({300, 190});
        return canTouch("MainMenuBar/frame/menuButton");
    };
    waitUntil(isOpen, "the menu");
    readHelps();
    for (auto step : {0, 5, 1, 4, 2, 3}) { // on the six ways each screen comes once after each other one
        auto screen = (step + GetParam().way) % 6;
        choose(screen + 2, scenes[screen]);
    }
    choose(1, "TerminalScene");
    Hub(*this).chooseBoard(9999); // on the hub's first list
    Hub(*this).goBack();
    Hub(*this).chooseBoard(100);
}
}
