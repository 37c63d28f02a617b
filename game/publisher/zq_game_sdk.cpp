/*
 * Looks up the kit or the activity by its class name and calls the operation by name; when nobody
 * provides that class the result is an empty Value, which the typed helpers turn into false or an
 * empty text.
 */
#include "game/publisher/zq_game_sdk.h"
#include "game/common/settings.h"

namespace game {
using engine::NativeClass;
using engine::Value;

static Value callOf(std::string_view className, std::string_view method, const NativeClass::Arguments& arguments) {
    auto body = NativeClass::find(className);
    return body ? body->call(method, arguments) : Value();
}
Value ZqGameSdk::callSdkApi(std::string_view apiName, const NativeClass::Arguments& args) {
    return callOf(SDK_JAVA_CLASS, apiName, args);
}
Value ZqGameSdk::callSdkApiObject(std::string_view apiName, const NativeClass::Arguments& args) {
    return callOf(ACTIVITY, apiName, args);
}
bool ZqGameSdk::callSdkApiObjectWithCallBack(std::string_view apiName, const NativeClass::Arguments& args) {
    auto answer = callSdkApiObject(apiName, args);
    // An empty answer is tested first, so asBool() is asked only of a real one.
    return answer && answer.asBool();
}

void ZqGameSdk::init(bool debug, Text merchant_id, Text app_id, Text server_id, Text app_key) {
    callSdkApi("init", {debug, merchant_id, app_id, server_id, app_key});
}
// The three ids are constants of the header; only the key is read from the settings.
void ZqGameSdk::initWithSettings() { init(false, MERCHANT_ID, APP_ID, SERVER_ID, settings::text("publisher.appKey")); }
std::string ZqGameSdk::GetInternalStoragePath() {
    auto path = callSdkApi("GetInternalStoragePath");
    return path ? path.asText() : "";
}
bool ZqGameSdk::YYBCheckIsLogin() {
    bool isLogin = callSdkApiObjectWithCallBack("YYBCheckIsLogin");
    // The answer is also written to the activity's log.
    UODebug(std::string("YYBCheckIsLogin") + (isLogin ? "True" : "False"));
    return isLogin;
}
}
