#pragma once
// Box lotteries: each box holds a fixed number of prizes, and the next one comes when the player asks for it.
#include "server/call.h"

namespace server {
struct Box {
    explicit Box(Call& call); // the one that the request names
    Row lottery, progress, history;
    std::vector<Row> prizes;
    int64_t left(const Row& prize) const;
    int64_t left() const;
    bool isLast() const;
};
void countBoxes(Call& call); // that all players have emptied, where that opens something
}
