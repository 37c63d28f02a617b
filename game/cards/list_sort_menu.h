#pragma once
// What the sort menu and the filter menu have in common.
//
// They work on a copy of a list's state. Deciding copies it back and tells whether anything changed; cancelling leaves
// the state as it was. A menu answers once, then its caller closes it. It never sorts the list itself.
#include "game/ui/common/base_dialog.h"
#include "game/ui/list/list_view_sort.h"

namespace game {
class UICommonButton;

class ListSortMenu : public BaseDialog {
public:
    using CallbackFunc = std::function<void(bool isChanged)>;
    Wired<Label> titleLabel, explanationLabel, decideLabel, cancelLabel;
    Wired<UICommonButton> decideButton, cancelButton;

    void Close(Callback callback = nullptr);
    void OnClickDecide();
    void OnClickCancel();
    std::string closeBtnPath() const override { return "Window/CancelButton"; }
    COMPONENT(ListSortMenu)

protected:
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE };
    bool begin(const Ref<ListViewSort>& sort, CallbackFunc callback); // false: it is in use
    void finishOpening();
    bool takesTap(); // with its sound
    virtual bool isChanged() const { return false; }
    virtual void store() {}

    State state = State::INIT;
    Ref<ListViewSort> baseSortInfo, openedSortInfo, operationSortInfo; // the caller's, as it was, and the working copy

private:
    void answer(bool isChanged);
    CallbackFunc callbackFunc;
};
}
