// Who is young buys only so much in a month, and is told when it is enough.
#include "journeys/shop.h"

namespace journeys {
TEST_F(Shop, TheYoungAreToldWhenItIsEnough) {
    auto stones = [&] {
        return server.look(
            [](server::World& world) { return int64_t(world.players().front()->edit("userGame")["chargeStone"]); });
    };
    auto largest = rowOf("mstBankShop", 4);
    auto price = std::to_string(largest["hkdPrice"]) + " HKD";
    enterHub();
    openShop();
    choose("購買火種");
    tap("未滿16歲");
    tap("CommonConfirmDialog/DecideButton");
    tap(price);
    see("已購買火種");
    tap("StonePurchaseNotificationMenu/closeButton");
    wait(1);
    EXPECT_EQ(stones(), largest["getChargeStoneNum"]);
    choose("購買火種");
    tap(price);
    see("已達購買上限");
    wait(0.5);
    show("spend-limit");
    pressBack();
    seeNoMore("已達購買上限");
    EXPECT_EQ(stones(), largest["getChargeStoneNum"]);
    returnToHub();
}

// The month ends while he looks at the stones: he is asked his age again, and may buy again.
TEST_F(Shop, ANewMonthBeginsInTheStoneShop) {
    constexpr int64_t minute = 60, tenOClock = 10 * 60 * minute, month = 31 * 86400;
    server.clockOffset(month - tenOClock - 2 * minute);
    enterHub();
    openShop();
    auto price = std::to_string(rowOf("mstBankShop", 4)["hkdPrice"]) + " HKD";
    auto buy = [&](const std::string& result) {
        tap(price);
        see(result);
        wait(0.5);
        pressBack();
        seeNoMore(result);
    };
    auto tellAge = [&] {
        tap("未滿16歲");
        tap("CommonConfirmDialog/DecideButton");
        seeNoMore("未滿16歲");
        wait(1);
    };
    choose("購買火種");
    tellAge();
    buy("已購買火種");
    wait(1);
    choose("購買火種");
    buy("已達購買上限");
    wait(2 * minute + 5);
    tap(price);
    wait(0.5);
    show("new-month-age");
    tellAge();
    buy("已購買火種");
    returnToHub();
}
}
