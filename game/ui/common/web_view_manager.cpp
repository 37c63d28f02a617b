/*
 * Shows one shared window for web pages, plain texts and the news board. The openers pass through
 * begin, which shows the window and takes title and callback, and then choose between page and
 * board with showBoard. OpenOverBoard skips begin, because it lays a page over a board whose
 * callback must survive. Close goes the way back: from such a page to the board, otherwise to a
 * hidden window, released touch effects and mission notices, and the callback.
 */
#include "game/ui/common/web_view_manager.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/effect/touch_effect_manager.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/room/announcement_panel.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/web_page.h"

namespace game {
FIELDS(WebViewManager, baseObject, titleLabel, webPage, announcementPanel)
CALLABLE(WebViewManager, OnClickCloseButton)

void WebViewManager::wake() {
    baseObject->isActive(false);
    // A page opened without a title gives its first heading to the window.
    webPage->onHeading = whileAlive([this](const std::string& heading) { titleLabel->text(heading); });
}

WebViewManager* WebViewManager::begin(const std::string& title, Callback callback) {
    auto manager = Instance();
    if (!manager) return nullptr;
    auto& base = *manager->baseObject;
    // Only a window that was closed blocks. Close releases once, so opening another page in an
    // open window mustn't start a second pause.
    if (!base.isActive()) manager->block(true);
    base.isActive(true);
    manager->titleLabel->text(title);
    manager->callbackFunc_ = std::move(callback);
    // A title left here would make Close return to a board instead of closing the window.
    manager->boardTitle.clear();
    AndroidBackKeyManager::AddBackBtn(base, "CloseButton");
    return manager;
}
void WebViewManager::showBoard(bool isShown) {
    announcementPanel->gameObject().isActive(isShown);
    webPage->gameObject().isActive(!isShown);
}
bool WebViewManager::open(const std::string& title, const std::string& address, Callback callback) {
    auto manager = begin(title, std::move(callback));
    if (!manager) return false;
    manager->showBoard(false);
    manager->webPage->Open(address, title);
    return true;
}
bool WebViewManager::OpenText(const std::string& title, const std::string& text, Callback callback, bool isCentred) {
    auto manager = begin(title, std::move(callback));
    if (!manager) return false;
    manager->showBoard(false);
    manager->webPage->ShowText(text, isCentred);
    return true;
}
bool WebViewManager::OpenWebView(const std::string& title, Callback callback) {
    auto manager = begin(title, std::move(callback));
    if (!manager) return false;
    manager->showBoard(true);
    manager->announcementPanel->Show();
    return true;
}
void WebViewManager::OpenOverBoard(const std::string& title, const std::string& address) {
    auto manager = Instance();
    if (!manager) return;
    // The title does two jobs: it is put back later, and while it isn't empty it tells Close that
    // a board lies beneath.
    manager->boardTitle = manager->titleLabel->text();
    manager->titleLabel->text(title);
    manager->showBoard(false);
    manager->webPage->Open(address, title);
}
bool WebViewManager::OpenView(const std::string& title, const std::string& path, Callback callback) {
    return open(title, NetworkManager::getWebViewFullAddress(path), std::move(callback));
}
bool WebViewManager::OpenViewDynamic(const std::string& title, const std::string& name, Callback callback) {
    return open(title, NetworkManager::getGameServerUrl() + "WebView/" + name, std::move(callback));
}
bool WebViewManager::OpenUniWebView(const std::string& title, const std::string& url, Callback) {
    return open(title, NetworkManager::getWebViewFullAddress(url), nullptr);
}
bool WebViewManager::IsBusy() {
    auto manager = getInstance();
    return manager && manager->baseObject && manager->baseObject->isActive();
}
void WebViewManager::PressBackKey() {
    if (!IsBusy()) return;
    auto& manager = *getInstance();
    // back() has nowhere to go on a view's first page or on a plain text, and then the key closes
    // like the button.
    if (!manager.webPage->back()) manager.Close();
}

void WebViewManager::Close() {
    // A second call finds the window hidden and does nothing, so the pause isn't ended twice.
    if (!baseObject->isActive()) return;
    // Also ends a page still loading, which could otherwise set the title after the window has
    // moved on.
    webPage->Clear();
    if (!boardTitle.empty()) {
        // The exchange empties boardTitle, so the next Close really closes. The callback stays for
        // that time.
        titleLabel->text(std::exchange(boardTitle, {}));
        Pointer::isNew(*baseObject); // the same button closes the board next
        return showBoard(true);
    }
    baseObject->isActive(false);
    block(false);
    // Last, when the window is hidden and released: a callback may open it again at once, and
    // begin then blocks anew.
    callOnce(callbackFunc_);
}
void WebViewManager::block(bool isBlocked) {
    TouchEffectManager::SetBlock(isBlocked);
    auto& missions = MissionNotifyManager::Instance();
    isBlocked ? missions.StartPause() : missions.EndPause();
}
void WebViewManager::OnClickCloseButton() {
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    Close();
}
}
