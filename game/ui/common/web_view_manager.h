#pragma once
// The window for web pages and announcements, inside the game. There is one; another page replaces what it shows.
//
// The openers say whether there is a manager to open it. A path means a page below the server's web pages; a whole
// address stays as it is.
#include "game/ui/common/base_dialog.h"

namespace game {
class AnnouncementPanel;
class WebPage;

class WebViewManager : public SingletonMonoBehaviour<WebViewManager> {
public:
    Wired<GameObject> baseObject;
    Wired<Label> titleLabel;
    Wired<WebPage> webPage;
    Wired<AnnouncementPanel> announcementPanel;

    static bool OpenView(const std::string& title, const std::string& path, Callback callback); // `callback`: closed
    static bool OpenViewDynamic(const std::string& title, const std::string& name,
                                Callback callback);                                  // a game server's
    static bool OpenWebView(const std::string& title, Callback callback);            // the news board
    static void OpenOverBoard(const std::string& title, const std::string& address); // closed, the board is there again
    static bool OpenText(const std::string& title, const std::string& text, Callback callback, bool isCentred = false);
    static bool OpenUniWebView(const std::string& title, const std::string& url, Callback callback = nullptr);
    static bool IsBusy();
    static void PressBackKey(); // one page back, or closed

    void Close();
    void OnClickCloseButton();
    void wake() override;
    COMPONENT(WebViewManager)

private:
    static bool open(const std::string& title, const std::string& address, Callback callback);
    static WebViewManager* begin(const std::string& title, Callback callback);
    void showBoard(bool isShown);
    std::string boardTitle; // while a page lies over it
    void block(bool isOpen);
    Callback callbackFunc_;
};
}
