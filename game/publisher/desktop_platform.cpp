// Nothing leaves the machine. Payments succeed at once, and the game server decides what they are worth.
#include "game/publisher/desktop_platform.h"
#include "engine/core/world.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/device/native_class.h"
#include "engine/device/preferences.h"
#include "game/common/settings.h"
#include "game/publisher/zq_callback_listener.h"
#include "game/publisher/zq_game_sdk.h"

namespace game {

// The account is the data folder's, so another folder is another player.
class DesktopKit : public NativeClass {
    Value call(std::string_view method, const Arguments& arguments) override {
        if (method == "login") logIn();
        if (method == "logout") answer(ZqCallbackListerner::CALLBACKTYPE_Logout, "");
        if (method == "pay") pay(arguments.at(6).asText());
        return {}; // the rest only counts and reports
    }
    void logIn() {
        auto id = Preferences::plain().getText("account", Device::get().identifier());
        auto name = Preferences::plain().getText("nickname", "player");
        auto account = Value::dictionary({{"username", id}, {"uid", id}, {"nickname", name}, {"access_token", id}});
        answer(ZqCallbackListerner::CALLBACKTYPE_Login, textOf(account));
    }
    void pay(const std::string& order) {
        answer(ZqCallbackListerner::CALLBACKTYPE_Pay,
               textOf(Value::dictionary({{"out_trade_no", order}, {"zq_trade_no", "desktop-" + order}})));
    }
    static std::string textOf(const Value& value) {
        std::string text;
        json::write(text, value);
        return text;
    }
    // Answers come later, as a phone's do.
    static void answer(const char* type, const std::string& data) {
        auto message = textOf(Value::dictionary(
            {{"callbackType", type}, {"code", ZqCallbackListerner::StatusCode_Success}, {"data", data}}));
        world().post([message] {
            if (auto listener = world().find<ZqCallbackListerner>()) listener->OnZqGameSdkCallback(message);
        });
    }
};

class DesktopActivity : public NativeClass {
    Value call(std::string_view, const Arguments&) override { return {}; } // has no store of its own, nor a way to end
};

class DesktopServices : public NativeClass {
    Value call(std::string_view method, const Arguments& arguments) override {
        auto& text = arguments.at(0).asText();
        if (method == "GetFreeSize") return files::freeSpace(text);
        if (method == "SetClipBoardText")
            Device::get().clipboard(text);
        else
            Device::get().showMessage(text);
        return method != "ConfirmDialog"; // nobody can confirm a short message
    }
};

class DesktopWebView : public NativeClass {
    Value call(std::string_view method, const Arguments& arguments) override {
        if (method == "LaunchActivity") Device::get().openUrl(arguments.at(1).asText());
        if (method == "MessageDialog") Device::get().showMessage(arguments.at(2).asText());
        return {}; // there is no store to open, and nothing to share with
    }
};

void provideDesktopPlatform() {
    auto plugins = settings::text("app.pluginPackage");
    NativeClass::provide(ZqGameSdk::SDK_JAVA_CLASS, std::make_unique<DesktopKit>());
    NativeClass::provide(ZqGameSdk::ACTIVITY, std::make_unique<DesktopActivity>());
    NativeClass::provide(plugins + ".CommonServicePlugin", std::make_unique<DesktopServices>());
    NativeClass::provide(plugins + ".webview.WebViewCallPlugin", std::make_unique<DesktopWebView>());
}
}
