// Who is young buys only so much in a month, and is told when it is enough.
#include "journeys/shop.h"

namespace journeys {
TEST_F(Shop, TheYoungAreToldWhenItIsEnough) {
    auto stones = [&] {
        return server.look(
            [](server::World& world) { return int64_t(world.players().front()->edit("userGame")["chargeStone"]); });
    };
    enterHub();
    openShop();
    choose("購買星晶石");
    tap("未滿16歲");
    tap("CommonConfirmDialog/DecideButton");
    tap("168顆");
    see("已購買星晶石");
    tap("StonePurchaseNotificationMenu/closeButton");
    wait(1);
    EXPECT_EQ(stones(), 220); // the first time brings twice as many
    choose("購買星晶石");
    tap("168顆");
    see("已達購買上限");
    wait(0.5);
    show("spend-limit");
    pressBack();
    seeNoMore("已達購買上限");
    EXPECT_EQ(stones(), 220);
    returnToHub();
}
}
