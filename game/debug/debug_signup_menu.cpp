/*
 * Lets a developer type the data of a new account or the login of an existing one, and applies
 * such a login afterwards. The form is built anew for each round of the outer loop, and the inner
 * loop reads its picks until the form is decided, closed or switched to the other kind. Only a
 * decided takeover fills the three login fields, which SetupTakeover then hands on and empties, so
 * it has to run after a takeover result.
 */
#include "game/debug/debug_signup_menu.h"
#include "game/boot/user_save_data.h"
#include "game/common/manager_config.h"
#include "game/common/option_manager.h"
#include "game/debug/debug_window.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/net/network_manager.h"

namespace game {
FIELDS(DebugSignupMenu)

bool DebugSignupMenu::isBirthday(const std::string& month, const std::string& day) {
    auto m = script::readNumber(month), d = script::readNumber(day);
    // Values below 1 go out before the conversion to unsigned, where -1 would become a huge
    // number.
    if (!m || !d || *m < 1 || *d < 1) return false;
    return std::chrono::year_month_day(std::chrono::year(2000), std::chrono::month(uint32_t(*m)),
                                       std::chrono::day(uint32_t(*d)))
        .ok();
}

Task DebugSignupMenu::show(std::function<void(Result)> callback) {
    using Type = DebugWindow::Type;
    auto result = Result::CANCEL;
    for (bool isTakeover = true, isOver = false; !isOver;) {
        enum Row : int32_t { FIRST, SECOND, THIRD, GENDER };
        DebugOpened<DebugWindow> form(*this);
        std::vector<DebugWindow::ItemInfo> rows;
        if (isTakeover)
            rows = {
                {"user id", Type::STR_EDIT, ""}, {"auth key", Type::STR_EDIT, ""}, {"secret key", Type::STR_EDIT, ""}};
        else
            rows = {{"名字", Type::STR_EDIT, ""},
                    {"生日（月）", Type::STR_EDIT, ""},
                    {"生日（日）", Type::STR_EDIT, ""},
                    {"性別", {"MALE", "FEMALE", "OTHER"}, nullptr, 0}};
        // The two buttons follow the input rows: 3 and 4 on the takeover form, 4 and 5 on the new
        // account's, which has the gender row as well.
        auto decide = int32_t(rows.size()), other = decide + 1;
        rows.emplace_back("決定", Type::PUSH_ONLY, "");
        rows.emplace_back(isTakeover ? "改為新帳號" : "改為舊帳號", Type::PUSH_ONLY, "");
        form->Setup(isTakeover ? "接管帳號" : "新帳號", rows);
        for (auto secret : {SECOND, THIRD}) {
            if (isTakeover) form->GetItem(secret)->mValInput->kind = TextInput::Kind::Password;
        }
        auto text = [&](Row row) { return form->GetItem(row)->Str(); };
        auto judge = [&] {
            form->GetItem(decide)->SetEnable(
                !text(FIRST).empty() &&
                (isTakeover ? !text(SECOND).empty() && !text(THIRD).empty() : isBirthday(text(SECOND), text(THIRD))));
        };
        judge();
        form->GetItem(other)->SetEnable(!ManagerConfig::UseMock);
        while (true) {
            DebugPick pick = co_await form->pick();
            // A closed form ends both loops too, but leaves the result at CANCEL and the login
            // fields as they were.
            if (!pick || pick.isButton(decide)) {
                if (pick) result = isTakeover ? Result::TAKEOVER : Result::SIGNUP;
                if (pick && isTakeover) userId = text(FIRST), authKey = text(SECOND), secretKey = text(THIRD);
                isOver = true;
                break;
            }
            if (pick.isButton(other)) {
                // Leaving the inner loop destroys this form, and the next round opens the other
                // one empty.
                isTakeover = !isTakeover;
                break;
            }
            judge();
        }
    }
    callback(result);
}

void DebugSignupMenu::SetupTakeover() {
    auto version = DataManager::getMasterDataVersion();
    auto date = DataManager::getMasterDateVersion();
    // Both versions were read beforehand because they are set again once the save data is deleted
    // and the options are initialized.
    UserSaveData::DeleteSaveData(true);
    OptionManager::Initialize();
    DataManager::setMasterVersion(version, date);
    NetworkManager::SetAuth(userId, authKey, secretKey);
    if (!ManagerConfig::UseMock) NetworkManager::WriteAuth();
    UserSaveData::CreateContinueDeviceSaveData();
    for (auto text : {&userId, &authKey, &secretKey}) text->clear();
}
}
