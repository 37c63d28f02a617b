/*
 * Forwards calls by name to native plug-in classes and turns their answers into plain C++ values.
 * The bridges build on callPlugin, which looks the class up at each call and gives an empty Value
 * when there is none, so an answer is tested before it is converted. Crashlytics goes through
 * ZqGameSdk instead: creating its instance subscribes it to the log, and two switches decide what
 * it passes on.
 */
#include "game/publisher/plugin_scripts.h"
#include "engine/core/log.h"
#include "engine/device/native_class.h"
#include "game/common/settings.h"
#include "game/publisher/zq_game_sdk.h"

namespace game {
using engine::NativeClass;
using engine::Value;

// The makers' own classes lie in the package that the build names. Nothing without the class.
static Value callPlugin(const char* className, std::string_view method, const NativeClass::Arguments& arguments) {
    // With a package of a.b, CommonServicePlugin is looked up as a.b.CommonServicePlugin.
    // className may hold a further dot, as the web view's does.
    auto body = NativeClass::find(settings::text("app.pluginPackage") + "." + className);
    return body ? body->call(method, arguments) : Value();
}
static bool isTrue(const Value& answer) { return answer && answer.asBool(); }

static Value callCommon(std::string_view method, const std::string& argument) {
    return callPlugin("CommonServicePlugin", method, {argument});
}
bool CommonServicePluginScript::AlertDialog(const std::string& message) {
    return isTrue(callCommon("AlertDialog", message));
}
bool CommonServicePluginScript::ConfirmDialog(const std::string& message) {
    return isTrue(callCommon("ConfirmDialog", message));
}
bool CommonServicePluginScript::SetClipBoardText(const std::string& message) {
    return isTrue(callCommon("SetClipBoardText", message));
}
// The count stays 64 bits wide, since free space easily passes the 2147483647 that an int32_t can
// hold.
int64_t CommonServicePluginScript::GetFreeSize(const std::string& path) {
    auto size = callCommon("GetFreeSize", path);
    return size ? size.asInt() : -1;
}
int32_t SampleCallPluginScript::CallFuncSA(int32_t v) {
    auto answer = callPlugin("SampleCallPlugin", "FuncSA", {v});
    return answer ? int32_t(answer.asInt()) : 0;
}

static void callWebView(std::string_view method, const NativeClass::Arguments& arguments) {
    // The answer is dropped, so a caller can't tell whether anything was opened or sent.
    callPlugin("webview.WebViewCallPlugin", method, arguments);
}
void WebViewPluginScript::LaunchView(const std::string& path) {
    // The activity's name travels as an argument and needs the package in front, because
    // callPlugin completes only the name of the class that it calls.
    callWebView("LaunchActivity", {settings::text("app.pluginPackage") + ".webview.WebViewActivity", path});
}
void WebViewPluginScript::LaunchStore(const std::string& targetPackage) {
    callWebView("LaunchGooglePlay", {targetPackage});
}
void WebViewPluginScript::SendLine(const std::string& message) { callWebView("SendSNSMessage", {"LINE", message}); }
void WebViewPluginScript::SendFaceBook(const std::string& url) { callWebView("SendSNSMessage", {"FACEBOOK", url}); }
void WebViewPluginScript::SendTwitter(const std::string& message) {
    callWebView("SendSNSMessage", {"TWITTER", message});
}
void WebViewPluginScript::MessageDialog(const std::string& title, const std::string& message) {
    callWebView("MessageDialog", {ZqGameSdk::ACTIVITY, title, message});
}

// ---- reports of failures
Crashlytics::Crashlytics() {
    // Subscribes once, at the first getInstance(). The captured pointer stays valid afterwards
    // because the instance is a function-local static.
    engine::log::listen([this](engine::log::Level level, const std::string& line) {
        if (level == engine::log::Level::Error) logReceiver(line, "", LogType::Error);
    });
}
Crashlytics& Crashlytics::getInstance() {
    static Crashlytics instance;
    return instance;
}
// Exception and Error have a switch each; Assert, Warning and Log are dropped whatever the
// switches say. The log listener passes Error alone, so an Exception has to come from a direct
// call.
void Crashlytics::logReceiver(const std::string& condition, const std::string& stackTrace, LogType type) {
    if ((type == LogType::Exception && bThrowEngineError) || (type == LogType::Error && bThrowDebugError))
        logException(condition, stackTrace);
}
// A direct call goes past both switches.
void Crashlytics::logException(const std::string& condition, const std::string& stackTrace) {
    ZqGameSdk::callSdkApi("SendException", {condition, stackTrace});
}
void Crashlytics::crashlyticsLog(const std::string& msg) { ZqGameSdk::callSdkApi("log", {msg}); }
void Crashlytics::setUserIdentifier(const std::string& identifier) {
    ZqGameSdk::callSdkApi("setUserIdentifier", {identifier});
}
}
