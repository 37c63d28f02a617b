/*
 * Gives the operations of the kit and of the activity typed functions, which pack their arguments
 * into a list and send it by name. Calls to the kit go through callSdkApi and those to the
 * activity through callSdkApiObject. Nothing is stored here, and most functions return nothing:
 * whoever calls login or pay learns the outcome later, from the listener. The lists go by
 * position, so their order is part of the agreement with the other side.
 */
#pragma once
// The publisher's kit: logs the player in, takes payments, counts what advertising brought. It lies outside the game
// and is called by name; its answers reach ZqCallbackListerner. On a desktop desktop_platform.cpp stands in for it.
#include "engine/device/native_class.h"

namespace game {
struct ZqGameSdk {
    using Text = const std::string&;
    static constexpr const char* SDK_JAVA_CLASS = "com.zqgamesdk.android.ZqGameSdkCenter";
    static constexpr const char* ACTIVITY = "currentActivity"; // the window that the platform runs the game in

    // What every operation below comes to: a call of the kit, or of the activity.
    static engine::Value callSdkApi(std::string_view apiName, const engine::NativeClass::Arguments& args = {});
    static engine::Value callSdkApiObject(std::string_view apiName, const engine::NativeClass::Arguments& args = {});
    // For questions with yes or no as the answer. False can also mean that there is no activity to
    // ask.
    static bool callSdkApiObjectWithCallBack(std::string_view apiName, const engine::NativeClass::Arguments& args = {});

    // Four texts in a row: the compiler does not notice when two of them are swapped.
    static void init(bool debug, Text merchant_id, Text app_id, Text server_id, Text app_key);
    static void initWithSettings(); // as this build is known to the publisher

    // ---- the player's account
    static void login() { callSdkApi("login"); }
    static void checkLogin() { callSdkApi("checkLogin"); }
    static void logout() { callSdkApi("logout"); }
    static void getUserInfo() { callSdkApi("getUserInfo"); }
    // The underscore is needed because register is a reserved word in C++; the kit is still called
    // with the plain name.
    static void register_() { callSdkApi("register"); }
    static void notifyZone(Text server_id, Text server_name, Text role_id, Text role_name) {
        callSdkApi("notifyZone", {server_id, server_name, role_id, role_name});
    }
    static void createRole(Text role, Text role_id) { callSdkApi("createRole", {role, role_id}); }
    // The number in out_trade_no comes back with the payment's answer and is how the listener
    // finds the order, so it must be the number the order was placed under.
    static void pay(Text uid, Text username, Text role, Text serverId, int32_t total_fee, int32_t game_money,
                    Text out_trade_no, Text subject, Text body, Text extension_info) {
        callSdkApi("pay",
                   {uid, username, role, serverId, total_fee, game_money, out_trade_no, subject, body, extension_info});
    }
    static std::string GetInternalStoragePath(); // empty when the kit has none
    static void setAppChannel(Text myChannel) { callSdkApi("setAppChannel", {myChannel}); }

    // ---- counting
    static void UOInitDC(Text merchant_id, Text appid, Text serverid, Text uid) {
        callSdkApi("UOInitDC", {merchant_id, appid, serverid, uid});
    }
    // Server before app, the other way round than in UOInitDC. Both are texts, so a mix-up
    // compiles.
    static void dCInit(Text merchant_id, Text server_id, Text app_id, Text uid) {
        callSdkApi("dCInit", {merchant_id, server_id, app_id, uid});
    }
    static void InitAppsFlyer() { callSdkApi("initAppsflyer"); }
    static void AppsFlyerTrackEvent_Login(Text uid) { callSdkApi("AppsFlyerTrackEvent_Login", {uid}); }
    static void AppsFlyerTrackEvent_CreateRole(Text uid, Text username) {
        callSdkApi("AppsFlyerTrackEvent_CreateRole", {uid, username});
    }
    static void AppsFlyerTrackEvent_Tutorial(Text uid, Text username) {
        callSdkApi("AppsFlyerTrackEvent_Tutorial", {uid, username});
    }
    static void AppsFlyerTrackEvent_Charge(Text uid, Text username, Text level, Text product_id, Text rmb) {
        callSdkApi("AppsFlyerTrackEvent_Charge", {uid, username, level, product_id, rmb});
    }

    // ---- the activity's own store
    static void UoInit() { callSdkApiObject("UoInit"); }
    static void UoLogin() { callSdkApiObject("UoLogin"); }
    static void UoLogout() { callSdkApiObject("UoLogout"); }
    static void UoExit() { callSdkApiObject("UoExit"); }
    // The activity wants the role first and the server after the level, unlike the parameters
    // here. A call with ("447", "S", 12, "7", "Ann", t) sends {"7", "Ann", 12, "447", "S", t}.
    static void UoChooseServer(Text server_id, Text server_name, int32_t lv, Text role_id, Text role_name,
                               Text createtime) {
        callSdkApiObject("UoChooseServer", {role_id, role_name, lv, server_id, server_name, createtime});
    }
    static void UoCreateRole(Text server_id, Text server_name, int32_t lv, Text role_id, Text role_name, Text time) {
        callSdkApiObject("UoCreateRole", {role_id, role_name, lv, server_id, server_name, time});
    }
    // Reordered in the same way, with the time of the new level added at the end.
    static void UoLevelUp(Text server_id, Text server_name, int32_t lv, Text role_id, Text role_name, Text createtime,
                          Text levelupTime) {
        callSdkApiObject("UoLevelUp", {role_id, role_name, lv, server_id, server_name, createtime, levelupTime});
    }
    // Passed on in the order of the parameters, but under the name "UoPay".
    static void PayUo(int32_t money, Text productName, int32_t productCount, Text tradeNo, Text subject, Text extInfo,
                      Text url, Text paykey) {
        callSdkApiObject("UoPay", {money, productName, productCount, tradeNo, subject, extInfo, url, paykey});
    }
    // The activity is asked for "YYBlogin", with a small l. The text decides what is called, not
    // the name of this function.
    static void YYBLogin(int32_t type) { callSdkApiObject("YYBlogin", {type}); }
    static bool YYBCheckIsLogin();
    // Here too the names differ: the activity knows the question as "CheckIsLogin".
    static bool UOIsLogin() { return callSdkApiObjectWithCallBack("CheckIsLogin"); }
    static void UODebug(Text msg) { callSdkApiObject("DebugLog", {msg}); }

    // How the publisher knows this game.
    static constexpr const char *MERCHANT_ID = "1", *APP_ID = "214", *SERVER_ID = "447", *SERVER_NAME = "VDR_CT區";
};
}
