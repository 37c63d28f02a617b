// An event with several maps, which buttons at the side lead to.
#include "game/masterdata/data_manager.h"
#include "journeys/hub.h"

namespace journeys {
TEST_F(Journey, AnEventsOtherMapIsAButtonAway) {
    enterHub();
    become([](server::Player& player) { // the event opens with this quest
        player.put("userQuest", server::Row::of({{"questId", 1000003}, {"questPhase", 1}, {"clearNum", 1}}));
    });
    // The second map, 151, belongs to the same war, 101, as the first, and has one place of its
    // own, 5151, with one quest. Each map gets a condition row for targetId 1 and one for targetId
    // 2.
    game::DataManager::updateJsonData(json::parse(R"({"updated":{
        "mstMap":[{"id":151,"warId":101,"mapImageId":51,"mapImageW":1024,"mapImageH":1024,"headerImageId":101,"bgmId":1}],
        "mstSpot":[{"id":5151,"name":"湖畔舞台","imageId":10010,"x":400,"y":560,"warId":101,"mapId":151,"nameOfsY":52,
                    "dispCondType1":1,"dispCondType2":1,"activeCondType":1}],
        "mstQuest":[{"id":5159,"name":"彩排","spotId":5151,"type":1,"consumeType":1,"afterClear":1,"priority":5,
                     "closedAt":1893423600}],
        "mstMapCond":[{"id":1,"mapId":101,"priority":1,"changeType":1,"targetId":1},
                      {"id":2,"mapId":101,"priority":1,"changeType":1,"targetId":2},
                      {"id":3,"mapId":151,"priority":1,"changeType":1,"targetId":1},
                      {"id":4,"mapId":151,"priority":1,"changeType":1,"targetId":2}],
        "mstMapButton":[{"id":1,"priority":1,"targetMapId":101,"imageId":1},
                        {"id":2,"priority":2,"targetMapId":151,"imageId":2}]}})"));
    tap("menuButton");
    tap("好友");
    returnToHub(); // which shows what is new
    Hub hub(*this);
    hub.chooseBoard(101);
    see("祭典廣場");
    wait(0.5);
    show("two-maps-1");
    // The button is looked up by a function, not once beforehand, and is null until exactly two
    // buttons stand there, so the index never reaches into a half-built list. Index 0 leads to map
    // 101, index 1 to map 151.
    auto go = [&](size_t map) {
        auto button = [&] {
            auto buttons = all("MapButtonPrefab");
            return buttons.size() == 2 ? buttons[map] : nullptr;
        };
        tap(button, "the button of map " + std::to_string(map));
    };
    // Twice round, so that each map is also entered again after a visit to the other. The place
    // shows which map is open: 5151 after button 1, 10010 after button 0.
    for (int32_t visit = 0; visit < 2; ++visit) {
        go(1);
        hub.choosePlace(5151);
        hub.goBack();
        show("two-maps-2");
        go(0);
        hub.choosePlace(10010);
        hub.goBack();
    }
    go(1);
    see("湖畔舞台");
    returnToHub();
}
}
