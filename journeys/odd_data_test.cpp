// Master data in which somebody has slipped: rows gone or twice, numbers that mean nothing, empty texts. The player
// always finds something that he can do, and with the next data all is well. ODD_DATA=200 tries more of them.
#include "engine/core/test_log.h"
#include "journeys/hub.h"
#include "journeys/own_data.h"
#include <random>

namespace journeys {
namespace {
// Spoils master data at random, lets a player tap about in the game that reads them, then puts the
// sound tables back and expects him in the hub. slip() changes the tables in memory, so
// writeOver() has to come before open() for the damage to show. One seed decides both the damage
// and the taps. The data stand in a base of their own, named before Journey, because they must
// exist when Journey is given their folder.
struct WithOddData {
    OwnData data;
};
struct OddData : WithOddData, Journey, testing::WithParamInterface<int> {
    std::mt19937 dice{uint32_t(GetParam())};
    std::string done;
    OddData() : Journey({.data = data.folder}) { areAllSoundsThere = false; }
    std::string lately() override { return done; }
    size_t roll(size_t sides) { return dice() % sides; }

    void slip() {
        auto table = data.tables().begin();
        std::advance(table, roll(data.tables().size()));
        auto& rows = table->second;
        // roll(0) would divide by zero, so a table without rows, perhaps emptied by an earlier
        // slip, is left alone.
        if (rows.empty()) return;
        auto number = roll(rows.size());
        done += "\n" + table->first + " row " + std::to_string(number) + ": ";
        switch (roll(8)) {
        case 0: done += "gone"; return void(rows.erase(rows.begin() + ptrdiff_t(number)));
        case 1: done += "twice"; return rows.push_back(rows[number].copy());
        // Cuts off every row behind this one. The second argument would only fill a table that
        // grows, and number + 1 is at most its present size.
        case 2: done += "the last of its table"; return rows.resize(number + 1, rows[number]);
        default: break;
        }
        auto row = rows[number].copy();
        auto& members = row.whole().members();
        if (members.empty()) return;
        auto [column, value] = members[roll(members.size())];
        static constexpr int64_t numbers[] = {0, -1, 1, 7, 99999999, 2147483647};
        static constexpr const char* texts[] = {"", "{0}{9}", "[ff0000", "[]", "{", "abc", "\xe2\x80\xae\n\n"};
        // The odd value is of the kind that was there: a number becomes a number, not a text.
        // Other kinds stay as they are, and a roll may hit the old value again, so some slips
        // change nothing.
        Value odd = value.isText()               ? Value(texts[roll(std::size(texts))])
                    : value.isArray()            ? Value::array()
                    : value.kind() == Value::Int ? Value(numbers[roll(std::size(numbers))])
                                                 : value;
        done += column;
        row.set(column, odd);
        rows[number] = row;
    }
};
}
INSTANTIATE_TEST_SUITE_P(Seeds, OddData,
                         testing::Range(0, std::getenv("ODD_DATA") ? std::atoi(std::getenv("ODD_DATA")) : 4));

TEST_P(OddData, KeepNobodyOut) {
    auto sound = data.tables();
    for (int32_t i = 0; i < 100; ++i) slip();
    data.writeOver();
    open();
    for (int32_t i = 0; i < 60; ++i) { // whatever he does
        waitUntil([this] { return !touchable().empty(); }, "something that he can do", Line::current(), 60);
        if (canTouch("entryNameInput")) {
            enterName();
            continue;
        }
        if (sees("TitleScene/tapArea") && tapIfOpen("TitleScene/tapArea")) continue;
        auto places = touchable();
        std::erase_if(places, [](auto place) { return place->name() == "CancelButton"; }); // he doesn't give up
        if (places.empty()) continue;
        tapAt(placeOf(*places[roll(places.size())]));
        wait(0.5);
    }
    // This comes first, since the slips may have erased the row that is looked for next.
    data.tables() = sound;
    data.find("mstBankShop", 1).add("closedAt", 1); // so that the version is another one
    data.write();
    server.publish();
    restart();
    returnToHub();
    takeLog();
}
}
