// Chapters that look otherwise once their story is told, or for a day.
#include "engine/view/sprite.h"
#include "journeys/hub.h"

namespace journeys {
// Changes how a chapter should look on the server, by winning its last story or by moving the
// clock, and waits until its board carries the other picture. Both ways go through comeAgain
// before the board is opened again, because the hub shows the change only after the player has
// been elsewhere. The sprite's name decides whether the picture is right; the screenshots are
// taken besides.
struct ChangedWars : Journey {
    bool shows(const char* part, const std::string& picture) {
        auto parts = all(part);
        return std::ranges::any_of(parts, [&](auto object) {
            auto sprite = object->template get<engine::Sprite>();
            return sprite && !sprite->isMissing() && sprite->spriteName() == picture;
        });
    }
    bool showsBoard(const std::string& picture) { return shows("mcBaseP", picture); }
    void comeAgain() { // the hub shows what is new
        tap("menuButton");
        tap("好友");
        returnToHub();
    }
};

TEST_F(ChangedWars, MorningComesToTheLakeAndSaturdayToTheTrials) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(52);
    waitUntil([&] { return showsBoard("questboard_cap051"); }, "the lake by night");
    returnToHub();
    become([](server::Player& player) { // its last story
        haveWon(player, {5100003});
    });
    comeAgain();
    hub.chooseBoard(52);
    waitUntil([&] { return showsBoard("questboard_cap054"); }, "the lake in the morning");
    hub.chooseBoard(51);
    see("湖邊小屋");
    waitUntil([&] { return shows("titleImg", "img_title_header_54"); }, "the morning's name above it");
    wait(1);
    show("changed-lake");
    returnToHub();

    // In seconds 432,000 + 43,200 = 475,200: five days and a half after a Monday.
    constexpr int64_t Saturday = 5 * 86400 + 43200;
    server.clockOffset(Saturday);
    comeAgain();
    hub.chooseBoard(9999);
    waitUntil([&] { return showsBoard("vorsha_category_1003"); }, "the trials of Saturday");
    show("changed-trials");
}
}
