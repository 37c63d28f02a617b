/*
 * Lets a developer pick the servers to talk to in one form, and keeps the choice only after the
 * chosen game server has answered a request without an error. Each change of the form runs through
 * the same steps: read the rows into a Setting, judge it, show the verdict and enable or disable
 * the button. Saving replaces the addresses in force and deletes the local save when the game
 * server's address changes. The callback gets true after saving, false when the form is left.
 */
#include "game/debug/server_setting_menu.h"
#include "engine/device/web_request.h"
#include "engine/view/collider.h"
#include "game/boot/user_save_data.h"
#include "game/common/manager_config.h"
#include "game/debug/debug_window.h"
#include "game/masterdata/script.h"
#include "game/net/network_manager.h"
#include "game/ui/common/busy_sign.h"

namespace game {
FIELDS(ServerSettingMenu)
using Net = NetworkManager;
static constexpr const char* Missing = "Error : \nServer is not Exists";

int32_t ServerSettingMenu::GetServerNumberLimit(const std::string& serverType) {
    // A type that isn't listed, such as DEFAULT or CUSTOM, has the limit 0, which the form takes
    // as having no numbers.
    static const std::unordered_map<std::string_view, int32_t> limits{{"QA", 50},    {"PLAN", 20}, {"DEV", 10},
                                                                      {"LIMIT", 10}, {"PLAY", 10}, {"DESIGN", 10}};
    auto found = limits.find(serverType);
    return found == limits.end() ? 0 : found->second;
}
ServerSettingMenu::Verdict ServerSettingMenu::GetIsDecidable(const Setting& setting) {
    // Comes before the address test, so CUSTOM passes even with empty addresses.
    if (setting.type == "CUSTOM") return Verdict::GOOD;
    if (setting.game.empty() || setting.data.empty() || setting.web.empty()) return Verdict::MISSING;
    // Too high a number is only a warning and can still be applied: QA 50 is GOOD, QA 51 is
    // UNREGISTERED. A number that can't be read isn't held against the setting.
    auto number = script::readNumber(setting.number);
    return number && *number > GetServerNumberLimit(setting.type) ? Verdict::UNREGISTERED : Verdict::GOOD;
}
void ServerSettingMenu::SaveServerSettings(const Setting& setting) {
    // The old address must be fetched before the setting is replaced, as the comparison at the end
    // needs it. Type and number joined make the name, "QA" and "3" giving "QA3".
    auto name = setting.type + setting.number, before = Net::GetGameServerSetting(Net::GetServerSettingType());
    auto folder = Net::GetDataServerFolderName();
    // Drops the last character of the folder name; an empty one is left alone, since pop_back on
    // it is undefined.
    if (!folder.empty()) folder.pop_back();
    Net::setRedirectAddress("", "", "", folder); // else the server list's addresses stay in force
    Net::SetServerSetting(name, setting.isSecurity, setting.game, setting.data, setting.web);
    Net::WriteServerSetting();
    // Addresses are compared, not names, so moving to another name with the same game server keeps
    // the save.
    if (Net::GetGameServerSetting(name) != before) UserSaveData::DeleteSaveData(false);
}

// Takes off everything through "://" and one closing slash. The scheme is put back from the https
// switch when the address is tried.
static std::string withoutScheme(std::string address) {
    if (auto scheme = address.find("://"); scheme != address.npos) address.erase(0, scheme + 3);
    if (address.ends_with('/')) address.pop_back();
    return address;
}
Task ServerSettingMenu::show(std::function<void(bool)> callback) {
    enum Row : int32_t { KIND, NUMBER, SECURITY, GAME, DATA, WEB, WARNING, DECIDE };
    using Type = DebugWindow::Type;
    std::vector<std::string> kinds{"DEFAULT", "QA", "PLAN", "DEV", "LIMIT", "PLAY", "DESIGN", "CUSTOM"};
    auto name = Net::GetServerSettingType(), type = Net::GetServerType(name);
    // A current type beyond the usual ones is added, so the search in Setup finds it. Otherwise
    // the index would lie past the end and kinds.at would throw.
    if (std::ranges::find(kinds, type) == kinds.end()) kinds.push_back(type);

    DebugOpened<DebugWindow> form(*this);
    form->Setup("伺服器設定", {{"種類", kinds, nullptr, int32_t(std::ranges::find(kinds, type) - kinds.begin())},
                               {"號碼", Type::STR_EDIT, Net::GetServerNumber(name)},
                               {ManagerConfig::ReleaseNetworkSecurity ? "https（預設：開）" : "https（預設：關）",
                                Type::TOGGLE, Net::getGameServerUrl().starts_with("https:")},
                               {"遊戲伺服器", Type::STR_EDIT, withoutScheme(Net::getGameServerUrl())},
                               {"資料伺服器", Type::STR_EDIT, withoutScheme(Net::getDataServerUrl())},
                               {"網頁伺服器", Type::STR_EDIT, withoutScheme(Net::getWebServerUrl())},
                               {"", Type::DISP_ONLY, ""},
                               {"連線並套用", Type::PUSH_ONLY, ""}});
    auto row = [&](Row which) -> DebugWindowScrollItem& { return *form->GetItem(which); };
    auto read = [&] {
        return Setting{kinds.at(size_t(row(KIND).ListIndex())),
                       row(NUMBER).Str(),
                       row(GAME).Str(),
                       row(DATA).Str(),
                       row(WEB).Str(),
                       row(SECURITY).IsEnable()};
    };
    auto warn = [&](Verdict verdict) {
        row(WARNING).mItemLabel->text(verdict == Verdict::MISSING ? Missing
                                      : verdict == Verdict::UNREGISTERED
                                          ? "Warning : \nServer Number is not registered."
                                          : "");
        row(WARNING).mItemLabel->colour(verdict == Verdict::MISSING ? Colour(1, 0.3f, 0.3f, 1)
                                                                    : Colour(1, 0.9f, 0.2f, 1));
    };
    auto judge = [&] {
        auto verdict = GetIsDecidable(read());
        warn(verdict);
        // A warning leaves the button usable; only a missing address locks it.
        row(DECIDE).SetEnable(verdict != Verdict::MISSING);
    };
    auto offerNumber = [&] {
        bool isNumbered = GetServerNumberLimit(read().type) > 0;
        row(NUMBER).mValInput->defaultText(isNumbered ? "" : "no number");
        row(NUMBER).mValInput->get<Collider>()->isEnabled(isNumbered);
        // Moving to a type without numbers clears the field, and an empty field becomes "1" for a
        // type that has them. A number already there stays: 30 carried from QA to PLAN is then
        // judged UNREGISTERED, as PLAN ends at 20.
        if (!isNumbered || row(NUMBER).Str().empty()) row(NUMBER).Str(isNumbered ? "1" : "");
    };
    offerNumber();
    judge();
    while (DebugPick pick = co_await form->pick()) {
        if (pick.isButton(DECIDE)) {
            // Taken once before the wait, so what is saved is what was tried, whatever the form
            // says by then.
            auto setting = read();
            auto address = (setting.isSecurity ? "https://" : "http://") + setting.game + "/gamedata/top";
            auto request = std::make_shared<WebRequest>(WebRequest::Order{.url = address});
            {
                // The block ends the busy sign as soon as the request is done, before the answer
                // is looked at.
                BusySign busy(ConnectMark::Mode::LOAD);
                co_await until([request] { return request->isDone(); });
            }
            if (request->error().empty()) {
                SaveServerSettings(setting);
                callback(true);
                // Returns here, so the callback below can't report false after a true.
                co_return;
            }
            warn(Verdict::MISSING);
            // Skips judge(), which would wipe the message just shown, because the addresses
            // themselves are filled in. The next pick of another row judges again.
            continue;
        }
        if (pick.index == KIND) { // with the build's own addresses, where it has any
            // Must come before the name is built: changing from DEFAULT to QA first fills in "1",
            // so "QA1" is looked up.
            offerNumber();
            auto chosen = read().type + row(NUMBER).Str();
            for (auto& [which, address] : {std::pair(GAME, Net::GetGameServerSetting(chosen)),
                                           {DATA, Net::GetDataServerSetting(chosen)},
                                           {WEB, Net::GetWebServerSetting(chosen)}}) {
                // A name without an address of its own leaves what was typed.
                if (!address.empty()) row(which).Str(address);
            }
        }
        judge();
    }
    callback(false);
}
}
