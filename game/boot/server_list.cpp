/*
 * Turns the downloaded JSON text into a ServerList, leaving out entries it cannot use and refusing
 * the whole only when no game server or no data server remains. Callers can therefore rely on
 * index 0 in both lists.
 */
#include "game/boot/server_list.h"
#include "game/masterdata/script.h"

namespace game {
using engine::Value;

static std::vector<Value> itemsIn(const Value& from, const char* key) {
    // A missing key and a value of another kind both give an empty list, so the loops below need
    // no checks.
    auto value = from.find(key);
    return value && value->isArray() ? value->items() : std::vector<Value>();
}

std::optional<ServerList> ServerList::read(const std::string& text) {
    auto document = engine::json::parse(text);
    if (!document.isDictionary()) return {};
    ServerList list;
    for (auto& server : itemsIn(document, "gameServers")) {
        GameServer one{script::text(server, "name").value_or(""), script::text(server, "title").value_or(""),
                       script::text(server, "url").value_or("")};
        // A server without an address is dropped; a missing name or title merely stays empty.
        if (!one.url.empty()) list.gameServers.push_back(one);
    }
    for (auto& server : itemsIn(document, "dataServers")) {
        if (server.isText() && !server.asText().empty()) list.dataServers.push_back(server.asText());
    }
    if (list.gameServers.empty() || list.dataServers.empty()) return {};
    list.version = script::text(document, "version").value_or("");
    if (auto pages = document.find("webView"); pages && pages->isDictionary()) {
        // The key base holds the common address, other keys name pages; values that are not text
        // are passed over.
        for (auto& [key, page] : pages->members()) {
            if (!page.isText()) continue;
            if (key == "base")
                list.webViewBase = page.asText();
            else
                list.webViewPages.set(key, page.asText());
        }
    }
    if (auto notice = document.find("notice")) {
        list.noticeTitle = script::text(*notice, "title").value_or("");
        list.noticeMessage = script::text(*notice, "message").value_or("");
    }
    return list;
}
}
