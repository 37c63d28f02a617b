// Where the servers are. The server list's addresses go before those of the setting, which stands for a build's own.
#include "engine/core/content.h"
#include "engine/device/web_request.h"
#include "game/assets/asset_manager.h"
#include "game/common/manager_config.h"
#include "game/net/network_manager.h"

namespace game {
namespace {
struct Addresses {
    std::string game, data, web;
};
// `setting` and `redirect` are what callers gave; the four URLs are derived from them, so a change
// to either, to the version or to isSecurity shows only after updateAddresses. The getters return
// references into this state, and a held one changes with the next update.
struct {
    std::string type = "DEFAULT";
    bool isSecurity = true;
    Addresses setting, redirect;
    std::string version; // of the server list; names the data folder
    std::string gameUrl, dataServerUrl, dataUrl, webUrl;
    std::string webViewBase;
    engine::Dict<std::string, std::string> webViewPages;
} state;

// isSecurity decides for bare hosts only, since an address that names its scheme keeps it. An
// empty address stays empty instead of becoming a lone scheme.
std::string withScheme(const std::string& address) {
    if (address.empty() || address.find("://") != std::string::npos) return address;
    return (state.isSecurity ? "https://" : "http://") + address;
}
std::string withSlash(std::string address) {
    if (!address.ends_with('/')) address += '/';
    return address;
}
// getWebViewAddress uses the number of a WebViewAddressType as the index here, so the order
// decides which page a type opens.
constexpr std::array<const char*, 11> webViewKeys{"news",   "summonDetail", "help",   "contact",  "terms",  "credit",
                                                  "rights", "tBanner",      "spdeal", "boxGacha", "dBanner"};
// Searched from the front, and the first one contained in a name wins: a name with both "DEV" and
// "PLAY" in it counts as DEV.
constexpr std::array<std::string_view, 6> serverKinds{"QA", "PLAN", "DEV", "LIMIT", "PLAY", "DESIGN"};
}

void NetworkManager::SetServerSetting(const std::string& type, bool isSecurity, const std::string& gameAddress,
                                      const std::string& dataAddress, const std::string& webAddress) {
    state.type = type;
    state.isSecurity = isSecurity;
    state.setting = {gameAddress, dataAddress, webAddress};
    updateAddresses();
}
void NetworkManager::setRedirectAddress(const std::string& game, const std::string& data, const std::string& web,
                                        const std::string& version) {
    state.redirect = {game, data, web};
    state.version = version;
    updateAddresses();
}
// Moves on to the host after the present one and wraps around. With hosts A, B and C, a client on
// B goes to C, one on C goes to A, and one on an unlisted host starts at A. An empty list changes
// nothing.
void NetworkManager::redirectGameServer(const engine::List<std::string>& hosts) {
    if (hosts.isEmpty()) return;
    // The hosts come without a scheme, so the present one is kept; the 3 takes "://" along.
    auto scheme = state.gameUrl.substr(0, state.gameUrl.find("://") + 3);
    // gameUrl was stored with a closing slash, so the candidate needs one as well or nothing would
    // match.
    auto isPresent = [&](const std::string& host) { return withSlash(scheme + host) == state.gameUrl; };
    auto next = std::ranges::find_if(hosts.items(), isPresent);
    if (next != hosts.items().end()) ++next;
    // Stored as a redirect, the choice goes before the setting and lasts until the next redirect
    // replaces it.
    state.redirect.game = scheme + (next == hosts.items().end() ? hosts[0] : *next);
    updateAddresses();
}

// Rebuilds the derived URLs. Game, data and web fall back one by one: a redirect that names just a
// game server leaves the other two on the setting.
void NetworkManager::updateAddresses() {
    auto& redirect = state.redirect;
    auto& setting = state.setting;
    state.gameUrl = withSlash(withScheme(redirect.game.empty() ? setting.game : redirect.game));
    // No slash is added here, unlike the game and data addresses, so whoever appends a path has to
    // bring one.
    state.webUrl = withScheme(redirect.web.empty() ? setting.web : redirect.web);
    state.dataServerUrl = withSlash(withScheme(redirect.data.empty() ? setting.data : redirect.data));
    if (AssetManager::IsOnline()) {
        // The setting names a bare server and needs the resource folder added, while a redirected
        // address is taken as complete. With version "12" the rest is "12/", the platform's name
        // and a slash; with no version the first folder drops out.
        auto base = redirect.data.empty() ? state.dataServerUrl + "NewResources/" : state.dataServerUrl;
        state.dataUrl = base + GetDataServerFolderName() + ManagerConfig::PlatformName + "/";
    } else {
        std::error_code none; // an app that ships without a storage has an empty one
        auto packaged = std::filesystem::absolute(engine::contentPath("AssetStorages"), none).string();
        state.dataUrl = engine::WebRequest::fileAddress(withSlash(packaged)) + ManagerConfig::PlatformName + "/";
    }
}
const std::string& NetworkManager::getGameServerUrl() { return state.gameUrl; }
const std::string& NetworkManager::getDataUrl() { return state.dataUrl; }
const std::string& NetworkManager::getDataServerUrl() { return state.dataServerUrl; }
const std::string& NetworkManager::getWebServerUrl() { return state.webUrl; }
std::string NetworkManager::GetDataServerFolderName() { return state.version.empty() ? "" : state.version + "/"; }
const std::string& NetworkManager::GetServerSettingType() { return state.type; }

std::string NetworkManager::GetServerType(const std::string& name) {
    for (auto kind : serverKinds) {
        if (name.find(kind) != std::string::npos) return std::string(kind);
    }
    return name;
}
// What remains of a name once its kind is cut out: "DEV2" gives "2". A name that is just a kind,
// or has none in it, gives an empty text, because GetServerType then returns the name itself.
std::string NetworkManager::GetServerNumber(const std::string& name) {
    auto kind = GetServerType(name);
    if (kind == name) return "";
    return std::string(name).erase(name.find(kind), kind.size());
}
std::string NetworkManager::GetGameServerSetting(const std::string&) { return ManagerConfig::DevelopGameServerAddress; }
std::string NetworkManager::GetDataServerSetting(const std::string&) { return ManagerConfig::DevelopDataServerAddress; }
std::string NetworkManager::GetWebServerSetting(const std::string&) { return ManagerConfig::DevelopWebServerAddress; }

void NetworkManager::setupWebViewAddress(const std::string& baseURL, const std::string&,
                                         const engine::Dict<std::string, std::string>& filePass) {
    state.webViewBase = baseURL;
    state.webViewPages.clear();
    // The contact page is kept as it came, since it doesn't lie under the base address. Pages of
    // an earlier call are gone by now.
    for (auto& [key, page] : filePass) state.webViewPages.set(key, key == "contact" ? page : baseURL + page);
}
std::string NetworkManager::getWebViewAddress(WebViewAddressType type) {
    auto kind = size_t(type);
    // A type beyond the table and a page that was not set both end as an empty text.
    auto page = kind < webViewKeys.size() ? state.webViewPages.find(webViewKeys[kind]) : nullptr;
    return page ? *page : "";
}
std::string NetworkManager::getWebViewAddress(const std::string& path) { return state.webViewBase + path; }
std::string NetworkManager::getWebViewFullAddress(const std::string& path) {
    bool isWhole = path.starts_with("http:") || path.starts_with("https:");
    return isWhole ? path : getWebViewAddress(path);
}
}
