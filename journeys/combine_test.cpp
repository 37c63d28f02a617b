// The player makes his servants stronger: each panel from the menu, and back.
#include "game/masterdata/data_manager.h"
#include "journeys/journey.h"

namespace journeys {
struct Strengthening : Journey {
    static server::Row card(int64_t svtId, int64_t lv, int64_t limitCount = 0) {
        return server::Row::of({{"svtId", svtId},
                                {"lv", lv},
                                {"exp", 0},
                                {"limitCount", limitCount},
                                {"hp", 2000},
                                {"atk", 1800},
                                {"skillLv1", 1},
                                {"skillLv2", 1},
                                {"skillLv3", 1},
                                {"treasureDeviceLv1", 1},
                                {"createdAt", 1}});
    }
    void becomeRich() { // with somebody for each way to grow, and all that it takes
        become([](server::Player& player) {
            player.edit("userGame").set("qp", 9000000);
            for (int64_t item : {201, 202, 203, 7999})
                player.put("userItem", server::Row::of({{"itemId", item}, {"num", 99}}));
            for (int64_t i = 0; i < 24; ++i) player.add("userSvt", card(i % 2 ? 9700100 : 9700200, 1));
            player.add("userSvt", card(9600100, 1));
            player.add("userSvt", card(100100, 1));     // the second of his kind
            player.add("userSvt", card(100200, 50));    // at his highest level
            player.add("userSvt", card(100300, 80, 4)); // after his last ascension
        });
    }
    void openMenu() {
        tap("menuButton");
        tap("強化");
        waitForScene("CombineScene");
    }
    void openPanel(const std::string& kind) {
        for (int32_t i = 0; i < 12 && !canTouch(kind); ++i) drag({260, -120}, {260, 30}, 0.4), wait(0.6);
        tap(kind);
        see("combineBtn");
    }
};

TEST_F(Strengthening, EachPanelOpensAndLeadsBack) {
    enterHub();
    openMenu();
    show("combine_menu");
    tap("說明");
    wait(1);
    show("combine_help");
    pressBack();
    for (auto kind : {"夥伴強化", "技能強化", "靈階提升", "羈絆突破", "奧義強化", "等級突破"}) {
        openPanel(kind);
        wait(0.5);
        show(std::string("combine_empty_") + kind);
        pressBack();
        see("CombineMenuEntry");
    }
    returnToHub();
}
}
