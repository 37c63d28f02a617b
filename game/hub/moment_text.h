#pragma once
// A moment in a text with places for month, day, hour and minute.
#include "game/common/format_text.h"
#include "game/net/network_manager.h"
#include <chrono>

namespace game {
inline std::string formatMoment(const std::string& format, NetworkManager::Date moment) {
    auto day = std::chrono::floor<std::chrono::days>(moment);
    std::chrono::year_month_day date(day);
    std::chrono::hh_mm_ss time(moment - day);
    return formatText(format, unsigned(date.month()), unsigned(date.day()), time.hours().count(),
                      time.minutes().count());
}
}
