#pragma once
// Small bridges to what the device offers through the makers' plug-ins, and reports of failures to the publisher. A
// device without a plug-in gives the answers that stand here.
#include <cstdint>
#include <optional>
#include <string>

namespace game {
struct CommonServicePluginScript {
    static bool AlertDialog(const std::string& message);
    static bool ConfirmDialog(const std::string& message);
    static bool SetClipBoardText(const std::string& message);
    static int64_t GetFreeSize(const std::string& path); // bytes; -1: not known
};
struct SampleCallPluginScript {
    static int32_t CallFuncSA(int32_t v);
};
struct WebViewPluginScript {
    static void LaunchView(const std::string& path); // a page, outside the game
    static void LaunchStore(const std::string& targetPackage);
    static void SendLine(const std::string& message);
    static void SendFaceBook(const std::string& url);
    static void SendTwitter(const std::string& message);
    static void MessageDialog(const std::string& title, const std::string& message);
};
struct NetworkServicePluginScript { // nothing behind it on this platform
    static bool CheckService() { return false; }
    static std::optional<std::string> EntryService(const std::string&) { return {}; }
};

// Hears every line of the log from init() on and hands errors on. Secrets never reach the log, so none leave here.
class Crashlytics {
public:
    enum class LogType : int32_t { Error, Assert, Warning, Log, Exception };
    static inline bool bThrowDebugError = true, bThrowEngineError = true; // hand on errors, and exceptions

    static void init() { getInstance(); }
    static Crashlytics& getInstance();
    void logReceiver(const std::string& condition, const std::string& stackTrace, LogType type);
    static void logException(const std::string& condition, const std::string& stackTrace);
    static void crashlyticsLog(const std::string& msg);
    static void setUserIdentifier(const std::string& identifier);

private:
    Crashlytics();
};
}
