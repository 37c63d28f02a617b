// The player goes shopping: sees what there is, buys with what he has, and finds back.
#include "journeys/journey.h"

namespace journeys {
struct Shop : Journey {
    void openShop() {
        tap("menuButton");
        tap("商店");
        waitForScene("ShopScene");
    }
};

TEST_F(Shop, EveryScreenOfTheShopOpensAndLeadsBack) {
    enterHub();
    openShop();
    wait(1);
    show("shop_top");
    for (auto [tile, name] : {std::pair("活動道具交換", "event"),
                              {"魔力結晶交換", "mana"},
                              {"稀有結晶交換", "rare"},
                              {"夥伴保管室擴充", "storage"},
                              {"裝備保管室擴充", "equips"},
                              {"星晶碎片交換", "fragments"},
                              {"素材交換", "materials"},
                              {"無名夥伴交換", "nameless"}}) {
        for (int32_t turns = 0; !canTouch(tile) && turns < 4; ++turns) drag({200, -120}, {200, turns < 2 ? 60 : -200});
        tap(tile);
        wait(1);
        show(std::string("shop_") + name);
        pressBack();
        waitUntil([&] { return canTouch(tile); }, "the menu");
    }
    returnToHub();
}
}
