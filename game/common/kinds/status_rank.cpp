/*
 * Turns rank numbers into letters with their signs, and strengthening states into icon names.
 */
#include "game/common/kinds/status_rank.h"

namespace game {
std::string StatusRank::GetRankString(Kind kind) {
    static constexpr const char *letters[] = {"", "A", "B", "C", "D", "E", "EX"},
                                *ends[] = {"", "", "+", "++", "-", "+++"};
    // 23 splits into 2 and 3 and reads "B++"; 61 reads "EX" with nothing behind it.
    auto letter = int32_t(kind) / 10, end = int32_t(kind) % 10;
    // QUESTION is 98 and splits into letter 9, so it must be caught here, before the tables are
    // indexed.
    if (letter < 1 || letter > 6) return kind == Kind::QUESTION ? "?" : "";
    return end < 1 || end > 5 ? std::string() : std::string(letters[letter]) + ends[end];
}
const char* StrengthStatus::getIconName(Kind kind) {
    return kind == Kind::POSSIBLE ? "icon_stateup_off" : kind == Kind::MAXIMUM ? "icon_stateup_on" : nullptr;
}
const char* StrengthStatus::getTreasureDeviceIconName(Kind kind) {
    return kind == Kind::POSSIBLE ? "icon_np_off" : kind == Kind::MAXIMUM ? "icon_np_on" : nullptr;
}
}
