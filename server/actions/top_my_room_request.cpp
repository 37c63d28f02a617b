#include "server/call.h"

namespace server {
ANSWERS(action::TopMyRoom) {
    // Voices that were heard for the first time: pairs of a servant and a number, a bit each.
    auto played = call.json("voicePlayedList");
    if (!played.isArray()) return {};
    for (auto& pair : played.items()) {
        auto numbers = toNumbers(pair);
        if (numbers.size() != 2 || numbers[1] < 0 || numbers[1] > 127) continue;
        if (!call.player.find("userSvtCollection", {numbers[0]})) continue;
        auto column = numbers[1] < 64 ? "voicePlayed" : "voicePlayed2";
        auto known = call.player.edit("userSvtCollection", {numbers[0]});
        known.set(column, int64_t(uint64_t(known[column]) | uint64_t(1) << numbers[1] % 64));
    }
    return {};
}
}
