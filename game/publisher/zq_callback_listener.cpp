/*
 * Sorts the kit's JSON messages by type and leads them to the login, the logout or the payment. A
 * good login is passed on to the member centre. A payment is first noted in StoneOrders under its
 * order number and then reported, after a delay in ZqCallbackListerner and at once in
 * ZkGameSdkDelegate. AccountingManager hears of a refusal only where a purchase is waiting. The
 * login handlers share DataManager::isLogin, and each class keeps its last account in static
 * fields.
 */
#include "game/publisher/zq_callback_listener.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "game/boot/management_manager.h"
#include "game/boot/title_root_component.h"
#include "game/common/application.h"
#include "game/common/manager_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/net/network_manager.h"
#include "game/net/network_ui.h"
#include "game/net/requests/login_to_member_center_request.h"
#include "game/publisher/accounting_manager.h"
#include "game/publisher/stone_orders.h"
#include "game/scenes/meridel_scene_manager.h"

namespace game {
FIELDS(ZqCallbackListerner)
CALLABLE(ZqCallbackListerner, OnZqGameSdkCallback, PayResult)
FIELDS(ZkGameSdkDelegate)
CALLABLE(ZkGameSdkDelegate, didLoginSuccessWithAccessKey, didLoginFailureWithError, didPaySuccessWithPayment,
         didPayFailureWithPayment, didLogout, didGetUserInfoSuccessWithZkAuth, didGetUserInfoFailureWithError,
         callbackTopGameData)

static constexpr double PaymentReportDelay = 3, PaymentTimeOut = 80; // seconds

// Tells the game server who logged in. What only one platform knows comes first.
static void logInToMemberCenter(const std::string& username, const std::string& uid, const std::string& access_token,
                                bool hasBundle) {
    auto& device = engine::Device::get();
    auto request = NetworkManager::getRequest<LoginToMemberCenterRequest>();
    std::pair<const char*, std::string> fields[] = {
        {"deviceid", device.identifier()},
        {"t", "22360"},
        {"v", "1.0.1"},
        {"version", std::to_string(DataManager::getMasterDataVersion())},
        {"s", "1"},
        {"mac", "00000000000000E0"},
        {"os", device.system()},
        {"ptype", device.model()},
        {"imei", "aaaaa"},
        {"username", username},
        {"type", "token"},
        {"rkuid", uid},
        {"access_token", access_token},
        {"rksdkid", "1"},
        {"rkchannel", "1"},
    };
    for (auto& [name, value] : fields) request->addField(name, value);
    // ZqCallbackListerner asks for this field, ZkGameSdkDelegate does not.
    if (hasBundle) request->addField("bundleid", ManagerConfig::AndroidPackageName());
    // Comes last, after the request has all its fields.
    request->beginRequest();
}

// ---- answers of the kit
void ZqCallbackListerner::OnZqGameSdkCallback(const std::string& jsonstr) {
    auto message = json::parse(jsonstr);
    auto type = message.isDictionary() ? message.find("callbackType") : nullptr;
    auto code = message.isDictionary() ? message.find("code") : nullptr;
    auto data = message.isDictionary() ? message.find("data") : nullptr;
    // Type and code are required, and the code must be a whole number: "10010" as text is turned
    // away here. Missing data is allowed and becomes an empty text below.
    if (!type || !type->isText() || !code || code->kind() != Value::Int) {
        log::warn("the publisher's kit sent what is no answer");
        return;
    }
    auto& name = type->asText();
    auto status = int32_t(code->asInt());
    auto text = data && data->isText() ? data->asText() : "";
    // The type names differ, so at most one branch runs. A type without a branch, such as
    // "Register", passes without effect.
    if (name == CALLBACKTYPE_Login) loggedIn(status, text);
    if (name == CALLBACKTYPE_Logout) loggedOut(status);
    if (name == CALLBACKTYPE_Pay) paid(status, text);
    if (name == CALLBACKTYPE_Init) OnInitCallback(status, text);
}
void ZqCallbackListerner::OnInitCallback(int32_t, const std::string&) {}

void ZqCallbackListerner::loggedIn(int32_t code, const std::string& data) {
    // The game restarts only once the player has answered the dialog, and either answer leads to
    // EndReboot(). The old login is void from now on.
    if (code == StatusCode_AccountChanged) {
        TitleRootComponent::SetBoxclientBack();
        NetworkManager::IsRebootBlock(true);
        DataManager::isLogin = false;
        NetworkUi::current().openDialog(NetworkUi::Dialog::Error, "",
                                        "檢測到您的帳號已發生變更，點擊\n重新開始遊戲，謝謝！",
                                        whileAlive([this](bool) { EndReboot(); }));
        return;
    }
    // A failed login and a success whose data is no JSON object take the same way out. The static
    // account fields then keep the account from before.
    auto account = code == StatusCode_Success ? json::parse(data) : Value();
    if (!account.isDictionary()) {
        TitleRootComponent::SetBoxclientBack();
        DataManager::isLogin = false;
        return;
    }
    // A key that is missing gives an empty text, so an incomplete account still counts as logged
    // in.
    auto text = [&](const char* key) { return script::text(account, key).value_or(""); };
    DataManager::isLogin = true;
    User_name = text("username");
    User_id = text("uid");
    User_role = text("nickname");
    logInToMemberCenter(User_name, User_id, text("access_token"), true);
}
void ZqCallbackListerner::EndReboot() {
    NetworkManager::IsRebootBlock(true);
    ManagementManager::fadeAndReboot();
}
void ZqCallbackListerner::loggedOut(int32_t code) {
    if (code == StatusCode_Success) return;
    NetworkUi::current().openDialog(NetworkUi::Dialog::Error, "", "帳號註銷失敗，請重試！", {});
}

// Which order is meant stands in the answer; one that names none is about the purchase that runs.
void ZqCallbackListerner::paid(int32_t code, const std::string& data) {
    // There may be no manager, for instance outside a purchase. Payments are noted even then; only
    // the fallback for a missing number and the cancelling need it.
    auto manager = AccountingManager::Instance();
    auto payment = json::parse(data);
    auto order = script::text(payment, "out_trade_no").value_or("");
    if (order.empty() && manager) order = manager->order();
    if (code == StatusCode_Success) {
        if (order.empty()) return log::warn("the publisher tells of a payment for no order");
        // Noted before the wait starts, so a game killed within the three seconds still finds the
        // paid order at its next start. In the other order that payment would be lost.
        StoneOrders::paid(order, script::text(payment, "zq_trade_no").value_or(""));
        run(wait(order));
        return;
    }
    // The refusal is noted for the order it names, but the running purchase ends only if it waits
    // for that very order. With order A given up and order B running, a late refusal of A leaves B
    // alone.
    StoneOrders::cancelled(order);
    if (manager && manager->isWaitingFor(order)) manager->OnCancelPaymentStore();
}
// The number is taken by value because the coroutine goes on after paid() has returned; a
// reference would point to a string that is gone.
Task ZqCallbackListerner::wait(std::string order) {
    co_await seconds(PaymentReportDelay);
    StoneOrders::report(order);
}
void ZqCallbackListerner::PayResult(const std::string& result) {
    PayResultString = result;
    isReqcallback = true;
    // Any text but "fail" counts as a success.
    IsPaySuccess = result != "fail";
}
Task ZqCallbackListerner::CheckIsPaySuccess(std::string, std::string) {
    IsPaySuccess = false;
    auto deadline = world().clock.time + PaymentTimeOut;
    // Looks every 3 seconds, so the end is not exact: without a success the last look within the
    // limit is at 78 seconds, and the loop ends at about 81.
    while (world().clock.time <= deadline && !IsPaySuccess) {
        co_await seconds(PaymentReportDelay);
        isReqcallback = false;
    }
    if (auto manager = AccountingManager::Instance()) manager->ReciveData(PayResultString);
}

// ---- the other platform
static std::pair<std::string, std::string> pairIn(const std::string& text) {
    auto parts = script::split(text, ',');
    // Makes sure there are two parts to read: "a" gives {"a", ""}, and "a,b,c" gives {"a", "b"}.
    parts.resize(2);
    return {parts[0], parts[1]};
}
void ZkGameSdkDelegate::didLoginSuccessWithAccessKey(const std::string& param) {
    // The text holds the token first and the user id second. It brings no user name, so a fixed
    // one is sent.
    std::tie(ACCESS_TOKEN, rk_uid) = pairIn(param);
    DataManager::isLogin = true;
    logInToMemberCenter("username", rk_uid, ACCESS_TOKEN, false);
}
void ZkGameSdkDelegate::didLoginFailureWithError(const std::string& code) {
    if (code == "1") TitleRootComponent::SetBoxclientBack();
}
// The text holds the game's order number first and the publisher's second. Noting the payment must
// come before the report, which then goes out without a delay.
void ZkGameSdkDelegate::didPaySuccessWithPayment(const std::string& payment) {
    auto [out_order_no, zq_order_no] = pairIn(payment);
    StoneOrders::paid(out_order_no, zq_order_no);
    StoneOrders::report(out_order_no);
}
// This answer names no order, so StoneOrders is not told and the order is not marked as cancelled.
// The manager gets "fail" only while the Terminal scene is loaded.
void ZkGameSdkDelegate::didPayFailureWithPayment() {
    auto manager = AccountingManager::Instance();
    if (manager && MeridelSceneManager::checkLoadedScene(SceneList::Type::Terminal)) manager->ReciveData("fail");
}
void ZkGameSdkDelegate::didLogout() { Application::Quit(); }
}
