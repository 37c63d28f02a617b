/*
 * Turns each reaction to a failed download into a Pause that the download awaits. The waits share
 * one pattern: a bool on the heap, a callback handed to NetworkUi that sets it, and untilSet,
 * which ends the pause once it is true. askToRetry also lets several callers wait on one bool,
 * which it finds again through openQuestion. A player who declines is sent to leaveGame, and the
 * bool stays false.
 */
#include "game/assets/download_failure.h"
#include "engine/core/log.h"
#include "game/common/manager_config.h"
#include "game/common/per_player.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_ui.h"
#include <algorithm>

namespace game {
using Dialog = NetworkUi::Dialog;

void DownloadFailure::AssetLoadLogError(const std::string& failure) {
    static constexpr std::string_view known[] = {"No address associated with hostname",
                                                 "AssetBundle file download time over",
                                                 "The network connection was lost.",
                                                 "Connection reset by peer",
                                                 "Software caused connection abort",
                                                 "Connection timed out",
                                                 "Connection refused",
                                                 "The request timed out.",
                                                 "Cannot resolve destination host",
                                                 "Unable to complete SSL connection",
                                                 "Unknown Error",
                                                 "Request timeout",
                                                 "AssetBundle file check sum error",
                                                 "SSL CA certificate error",
                                                 "HTTP/1.1 500 Internal Server Error",
                                                 "HTTP/1.1 504 Gateway Timeout",
                                                 "Destination host has an erroneous SSL certificate",
                                                 "Too many redirects",
                                                 "java.io.EOFException",
                                                 "java.net.SocketException",
                                                 "java.net.SocketTimeoutException",
                                                 "java.net.NoRouteToHostException",
                                                 "java.io.IOException",
                                                 "java.net.ConnectException",
                                                 "connect failed",
                                                 "java.net.ProtocolException",
                                                 "java.net.UnknownHostException",
                                                 "400: Bad Request",
                                                 "401: Authorization Required",
                                                 "403: Forbidden",
                                                 "404: Not Found",
                                                 "408: Request Time-out",
                                                 "500: Internal Server Error",
                                                 "502:",
                                                 "503 Auto retry count",
                                                 "504: Gateway Timeout",
                                                 "Unable to read data"};
    // A known phrase may stand anywhere in the text, but its case must match. "Error: Connection
    // refused" is logged as AssetLoadError, so differing details don't split one kind of failure
    // into many; a text without a known phrase is logged in full.
    bool isKnown = std::ranges::any_of(known, [&](auto text) { return failure.find(text) != failure.npos; });
    engine::log::error(isKnown ? "AssetLoadError" : failure);
}

void DownloadFailure::leaveGame() {
    auto& ui = NetworkUi::current();
    if (ui.isDuringStartup())
        ui.quit();
    else
        ui.reboot(false);
}
// Calls again only on a yes. On a no, leaveGame asks NetworkUi anew, so it goes by the state at
// the time of the answer, not by that of the opening.
void DownloadFailure::openRetryDialog(const std::string& messageKey, std::function<void()> again) {
    auto& ui = NetworkUi::current();
    // Read once, so that the kind of dialog and its usual message agree.
    bool isStarting = ui.isDuringStartup();
    std::string usual = isStarting ? "ASSET_LOADER_ERROR_BOOT_RETRY_MESSAGE" : "ASSET_LOADER_ERROR_TIME_OVER_MESSAGE";
    ui.openDialog(isStarting ? Dialog::RetryBoot : Dialog::Retry, "", text(messageKey.empty() ? usual : messageKey),
                  [again](bool isRetry) {
                      if (isRetry)
                          again();
                      else
                          leaveGame();
                  });
}

// ---- waits. The answer may come after whoever waits has gone.
static auto answerOf(const std::shared_ptr<bool>& isAnswered) {
    // The closure owns a share of the bool, so there is still something to set when the pause has
    // been dropped.
    return [isAnswered] { *isAnswered = true; };
}
// The pause holds a share as well. askToRetry builds on this: its weak_ptr runs out when the last
// waiting pause is gone.
static engine::Pause untilSet(const std::shared_ptr<bool>& isAnswered) {
    return engine::until([isAnswered] { return *isAnswered; });
}
engine::Pause DownloadFailure::tellDeveloper(const std::string& failure) {
    // Starts as true when debug commands are off; then no dialog opens and there is nothing to
    // wait for.
    auto isAnswered = std::make_shared<bool>(!ManagerConfig::UseDebugCommand);
    if (!*isAnswered)
        NetworkUi::current().openDialog(Dialog::Warning, "[FFFF80]Download error for debug", failure,
                                        [answer = answerOf(isAnswered)](bool) { answer(); });
    return untilSet(isAnswered);
}
// Several downloads may fail for the same reason at once: they ask together, and one answer is enough.
struct OpenQuestion {
    std::string messageKey;
    std::weak_ptr<bool> isAnswered; // nobody: those who asked have gone
};
// Remembers the latest question only. When another key is asked in between, asking the first one
// again opens a new dialog.
static OpenQuestion& openQuestion = perPlayer<OpenQuestion>();
engine::Pause DownloadFailure::askToRetry(const std::string& messageKey) {
    // An empty key equals that of a fresh OpenQuestion, but the weak_ptr there is empty too, so
    // lock gives null and the first question is still asked.
    auto isAnswered = openQuestion.messageKey == messageKey ? openQuestion.isAnswered.lock() : nullptr;
    // An answered question can't be joined: its bool is already true and would end the new wait
    // without asking anyone.
    if (!isAnswered || *isAnswered) {
        isAnswered = std::make_shared<bool>(false);
        // Has to come before openRetryDialog, whose callback copies the weak_ptr from here.
        openQuestion = {messageKey, isAnswered};
        // The dialog keeps its own copy, as openQuestion may hold another key by the time of the
        // answer. The copy is weak, so an open dialog alone doesn't keep the question alive. If
        // three downloads fail with the same key, the first opens the dialog, the others join, and
        // one yes ends all three waits.
        openRetryDialog(messageKey, [waiting = openQuestion.isAnswered] {
            if (auto answer = waiting.lock()) *answer = true;
        });
    }
    return untilSet(isAnswered);
}
engine::Pause DownloadFailure::useNextServer(const std::string& errorCode) {
    // A new bool for each call: unlike askToRetry, callers that fail together aren't joined here,
    // and each makes its own request to NetworkUi.
    auto isAnswered = std::make_shared<bool>(false);
    NetworkUi::current().tryNextDataServer(errorCode, answerOf(isAnswered));
    return untilSet(isAnswered);
}
}
