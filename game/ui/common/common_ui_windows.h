#pragma once
// For the parts of the hub: windows that are made when they are first opened and destroyed when they have closed.
//
//     shown(servantSortSelectMenu, "ServantSortSelectMenu").Open(kind, sort, isChoiceReverse, callback);
//     closeThenCall(servantSortSelectMenu, callback);
#include "game/ui/common/common_ui.h"

namespace game {
// The window, made from the template at that path below CommonUI/ when there is none yet.
template<class T> T& CommonUI::shown(Ptr<T>& window, const std::string& path) {
    if (!window) window = &CreateMenu(path)->template ensure<T>();
    return *window;
}
template<class T> void CommonUI::remove(Ptr<T>& window) {
    if (window) destroy(&window->gameObject());
    window = nullptr;
}
// Closes the window, destroys it, then runs the callback; without a window the callback runs at once.
// Whoever opens the next one meanwhile gets a window of his own.
template<class T> void CommonUI::closeThenCall(Ptr<T>& window, Callback callback) {
    auto closing = std::exchange(window, nullptr);
    if (!closing) return Call(callback);
    closing->Close([closing, callback] {
        if (closing) destroy(&closing->gameObject());
        Call(callback);
    });
}
// The callback runs while the closed window still exists; without one it doesn't run.
template<class T> void CommonUI::closeAndCall(Ptr<T>& window, Callback callback) {
    auto closing = std::exchange(window, nullptr);
    if (!closing) return;
    closing->Close([closing, callback] {
        Call(callback);
        if (closing) destroy(&closing->gameObject());
    });
}
}
