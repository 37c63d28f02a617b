#pragma once
// What the network client asks of the rest of the game when something goes wrong: a dialog, the connecting overlay, a
// new start, the way back to the hub.
//
// The real one goes through CommonUI and the boot manager. Tests put their own in its place, to see what was asked for
// and to answer it.
#include <cstdint>
#include <functional>
#include <string>

namespace game {
class NetworkUi {
public:
    enum class Dialog : uint8_t {
        Warning,    // one way on
        Error,      // one way out, shown also while a new start is pending
        Retry,      // again, or give up
        RetryBoot,  // the same while the game starts
        DataUpdate, // begin a download, or end the game
        ServerRetry // no server answers: again, or end the game; may open before there are texts
    };
    using Answer = std::function<void(bool isDecide)>;

    virtual ~NetworkUi() = default;
    virtual void openDialog(Dialog dialog, const std::string& title, const std::string& message, Answer answer);
    // A notice of the reply itself, closed by a tap anywhere; `isDecideSound` chooses the sound of its button.
    virtual void openNotice(const std::string& title, const std::string& message, bool isDecideSound,
                            std::function<void()> closed);
    virtual bool isBusyDataUpdateDialog(); // it is still on the screen
    virtual void SetConnect(bool isConnect);
    virtual bool isDuringStartup();
    virtual void reboot(bool isLogin);
    virtual void returnToHub(bool isRefreshed);
    virtual void openStore(); // the store's page of the app; the game ends after it
    virtual void quit();

    // Turns to the next data server after a download failed ("01": error, "02": time-out); `again` runs when it is
    // worth another try, which may be after the player was asked.
    virtual void tryNextDataServer(const std::string& errorCode, std::function<void()> again);

    static NetworkUi& current();
    static void use(NetworkUi* ui); // not owned; nothing: the real one
};
}
