#pragma once
// What developers' windows have in common: a task opens one, asks it again and again what was done there, and closes it
// by leaving the scope.
//
//     DebugOpened<DebugListWindow> list(*this);
//     list->Show("劇本", {{"第一章"}, {"第二章"}});
//     while (DebugPick pick = co_await list->pick()) …
//
// What is opened from a window, or covers it, stands in its place until it has gone. The window's own cross and the
// back key always close it.
#include "engine/core/answer.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
struct DebugPick {
    enum class Kind : int32_t { CLOSED, ROW, HELD, BUTTON, TYPED } kind = Kind::CLOSED; // HELD: a row's long press
    int32_t index = -1;                                                                 // of the row or button
    explicit operator bool() const { return kind != Kind::CLOSED; }
    bool isRow() const { return kind == Kind::ROW || kind == Kind::HELD; }
    bool isButton(int32_t which) const { return kind == Kind::BUTTON && index == which; }
};

class DebugSheet : public BaseMonoBehaviour {
public:
    auto pick() { // what happens next; what nobody asks for is dropped
        return answer<DebugPick>([this](auto tell) { told_ = tell; });
    }
    COMPONENT(DebugSheet)

protected:
    void tell(DebugPick pick) {
        if (auto told = std::exchange(told_, nullptr)) told(pick);
    }

private:
    std::function<void(DebugPick)> told_;
};

// Hides the window that is open below the root of `owner`, as long as it lives.
class DebugCover {
public:
    explicit DebugCover(Component& owner);
    DebugCover(const DebugCover&) = delete;
    ~DebugCover();

private:
    Ptr<DebugSheet> below_;
};

template<class Window> class DebugOpened {
public:
    explicit DebugOpened(Component& owner)
        : cover_(owner),
          window_(BaseMonoBehaviour::createObject(Window::layout, &owner.gameObject().root())->template get<Window>()) {
    }
    DebugOpened(const DebugOpened&) = delete;
    ~DebugOpened() {
        if (!window_) return;
        window_->gameObject().isActive(false); // it goes at the end of the frame, and the next may open before
        destroy(&window_->gameObject());
    }
    Window* operator->() const { return &*window_; }
    Window* get() const { return window_.get(); }

private:
    DebugCover cover_;
    Ptr<Window> window_;
};
}
