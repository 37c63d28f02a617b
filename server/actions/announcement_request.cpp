/*
 * Answers with one page of the news of the asked type. The banners go along unfiltered.
 */
#include "server/rules/news.h"

namespace server {
ANSWERS(action::Announcement) {
    constexpr size_t rows = 6;
    auto news = newsOf(call.world);
    auto all = news["dataList"].items();
    std::erase_if(all, [&](auto& entry) { return Row(entry)["type"] != call.number("type"); });
    // Rounds up: 13 entries make (13 + 5) / 6 = 3 pages. No entries still make one page, which
    // keeps the clamp's range valid.
    auto pages = std::max<size_t>(1, (all.size() + rows - 1) / rows);
    // Zero becomes page 1. A negative number turns huge as size_t and so gives the last page.
    auto page = std::clamp<size_t>(size_t(call.number("num")), 1, pages);
    auto shown = Value::array();
    for (size_t i = (page - 1) * rows; i < std::min(all.size(), page * rows); ++i) shown.add(all[i]);
    return Value::dictionary({{"announcement", Value::dictionary({{"maxPage", int64_t(pages)},
                                                                  {"currentPage", int64_t(page)},
                                                                  {"bannerList", news["bannerList"]},
                                                                  {"dataList", shown}})}});
}
}
