#pragma once
// The windows that a story opens: whether to skip it, and two kinds of notices.
#include "game/ui/common/base_dialog.h"

namespace game {
class ScriptSkipDialog : public BaseDialog {
public:
    enum class ResultKind : int32_t { CANCEL, SKIP, EXIT };
    using ClickDelegate = std::function<void(ResultKind)>;
    void Init();
    void Open(bool isUseExit, ClickDelegate func);
    void Close(Callback callback = nullptr);
    COMPONENT(ScriptSkipDialog)
};

// One button, which runs `callback`; whoever opened it closes it there.
class ScriptNotificationDialog : public BaseDialog {
public:
    void Init();
    void Open(const std::string& title, const std::string& message, Callback callback, bool canMaskTouchClose = true);
    void Close(Callback callback = nullptr);
    COMPONENT(ScriptNotificationDialog)
};
class ScriptStoryOpenDialog : public BaseDialog {
public:
    void Init();
    void Open(const std::string& title, const std::string& message, Callback callback, bool canMaskTouchClose = true);
    void Close(Callback callback = nullptr);
    COMPONENT(ScriptStoryOpenDialog)
};
}
