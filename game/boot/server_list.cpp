#include "game/boot/server_list.h"
#include "engine/core/value.h"

namespace game {
using engine::Value;

static std::string textIn(const Value& from, const char* key) {
    auto value = from.isDictionary() ? from.find(key) : nullptr;
    return value && value->isText() ? value->asText() : "";
}
static std::vector<Value> itemsIn(const Value& from, const char* key) {
    auto value = from.find(key);
    return value && value->isArray() ? value->items() : std::vector<Value>();
}

std::optional<ServerList> ServerList::read(const std::string& text) {
    auto document = engine::json::parse(text);
    if (!document.isDictionary()) return {};
    ServerList list;
    for (auto& server : itemsIn(document, "gameServers")) {
        GameServer one{textIn(server, "name"), textIn(server, "title"), textIn(server, "url")};
        if (!one.url.empty()) list.gameServers.push_back(one);
    }
    for (auto& server : itemsIn(document, "dataServers")) {
        if (server.isText() && !server.asText().empty()) list.dataServers.push_back(server.asText());
    }
    if (list.gameServers.empty() || list.dataServers.empty()) return {};
    list.version = textIn(document, "version");
    if (auto pages = document.find("webView"); pages && pages->isDictionary()) {
        for (auto& [key, page] : pages->members()) {
            if (!page.isText()) continue;
            if (key == "base")
                list.webViewBase = page.asText();
            else
                list.webViewPages.set(key, page.asText());
        }
    }
    if (auto notice = document.find("notice")) {
        list.noticeTitle = textIn(*notice, "title");
        list.noticeMessage = textIn(*notice, "message");
    }
    return list;
}
}
