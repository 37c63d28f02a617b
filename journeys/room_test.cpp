// The player's own room: his favourite, the menu, and all that it leads to.
#include "journeys/journey.h"
#include "server/player.h"

namespace journeys {
struct Room : Journey {
    void enterRoom() {
        tap("menuButton");
        tap("個人室");
        waitForScene("MyRoomScene");
        see("返回標題");
        wait(1);
    }
};

// He speaks when he is touched, changes his looks, and can be looked at alone; from each step a way leads back.
TEST_F(Room, TheFavouriteIsAtHome) {
    enterHub();
    become([](server::Player& player) {
        auto servant = player.edit("userSvt", {12});
        servant.set("limitCount", 4);
        player.edit("userGame").set("favoriteUserSvtId", 12);
    });
    enterRoom();
    show("room");
    tap("svtTouch/area");
    see("svtCtr/bubble");
    EXPECT_FALSE(read("wordsLabel").empty());
    wait(0.5);
    show("speaks");
    tap("語音"); // enough
    seeNoMore("svtCtr/bubble");
    tap("換裝");
    wait(2);
    show("other_looks");

    tap("欣賞");
    seeNoMore("返回標題");
    wait(0.5);
    show("without_menu");
    tap("欣賞");
    wait(0.5);
    show("alone");
    EXPECT_FALSE(canTouch("欣賞"));
    drag({-200, 0}, {200, 0}, 0.1);
    wait(0.5);
    show("nobody");
    pressBack();
    see("返回標題");
    wait(0.5);
    EXPECT_TRUE(canTouch("欣賞"));
    show("again");

    tap("資料室"); // isn't there yet, and says so
    tap("NotificationDialog/OkBtn");
    seeNoMore("NotificationDialog");
    tap("返回標題");
    tap("CommonConfirmDialog/CancelButton");
    seeNoMore("CommonConfirmDialog");
    returnToHub();
}
}
