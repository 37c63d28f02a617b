#pragma once
// The overlay that holds touches back and shows why the player waits: requests under way, a screen that loads, a
// download with its progress.
//
// SetConnect() counts requests in and out; SetMode() says what else is going on. A bar mode measures the downloads that
// run; IsBusy() tells until they and the notice at their end are over.
#include "game/ui/common/base_dialog.h"

namespace engine {
class Label;
class ProgressBar;
class TextureWidget;
}

namespace game {
class ErrorDialog;
class NotificationDialog;
class UICommonButton;
struct ServantCommentEntity;

class ConnectMark : public BaseMonoBehaviour {
public:
    enum class Mode : int32_t {
        DEFAULT,               // "CONNECTING" while requests are under way
        LOAD,                  // "LOADING"
        LOAD_TIP,              // with a tip, another at each tap
        LOAD_PROFILE_BOOT,     // with a servant's profile
        LOAD_BAR,              // waits for the downloads
        LOAD_BAR_CANCEL,       // the same with profiles, a bar, a way to stop it, and a notice at the end
        LOAD_BAR_BOOT,         // with a large bar
        LOAD_BAR_PROFILE_BOOT, // with profiles and a bar
        MASK,                  // nothing but the mask
        LOAD_MOVIE             // a movie's download, whose progress the caller sets
    };
    using Progress = std::function<void(float part, const std::string& text)>;
    static inline Progress OnProgressBarChange, OnMiniProgressBarChange;

    void Init();
    bool IsBusy() const { return isBusy_; }
    bool IsMode(Mode mode) const { return mode_ == mode; }
    void SetMode(Mode mode);
    void SetConnect(bool isConnect);
    void SetMessageShow(bool isShow);
    void MaskClickInit(); // waits for a tap anywhere
    bool IsMaskClick() const { return !isMaskClickWait_; }
    void SetMiniProgress(float progress);
    void SetActiveMiniProgressCancelButton(bool enabled);
    void BeforeServantoProfile();
    void NextServantProfile();
    COMPONENT(ConnectMark)

private:
    Mode mode_ = Mode::DEFAULT;
    bool isBusy_ = false, isMaskClickWait_ = false;
};
}
