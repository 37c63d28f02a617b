#pragma once
// The overlay that holds touches back and shows why the player waits: requests under way, a screen that loads, a
// download with its progress.
//
// SetConnect() counts requests in and out; SetMode() says what else is going on. A bar mode measures the downloads that
// run; IsBusy() tells until they and the notice at their end are over.
#include "game/ui/common/base_dialog.h"

namespace engine {
class ProgressBar;
class Texture;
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
    static constexpr int32_t PROFILE_MESSAGE_WIDTH_MAX = 560, PROFILE_MESSAGE_HEIGHT_MAX = 360,
                             PROFILE_MESSAGE_MAX_COUNT = 10;
    using Progress = std::function<void(float part, const std::string& text)>;
    static inline Progress OnProgressBarChange, OnMiniProgressBarChange; // whoever shows the same elsewhere

    Wired<GameObject> maskBase, markBase, tipsBase, profileBase, touchInfoBase, arrowInfo;
    Wired<GameObject> progressBarBase, miniProgressBarBase;
    Wired<Label> markLabel, tipsMessageLabel, tipsMessageLabel1, profileNameLabel, profileClassLabel,
        profileMessageLabel, friendCodeLabel, progressBarLabel, miniProgressBarLabel, loadCancelLabel,
        miniProgressLoadCancelLabel;
    Wired<Sprite> markSprite;
    Wired<ProgressBar> progressBarSlider, miniProgressBarSlider;
    Wired<TextureWidget> loadBackTexture;
    Wired<UICommonButton> loadCancelButton, miniProgressLoadCancelButton;
    Ptr<ErrorDialog> loadCancelConfirmDialog;
    Wired<NotificationDialog> notificationDialog;

    void wake() override;
    void Init();
    bool IsBusy() const { return isBusy_; }
    bool IsMode(Mode mode) const { return mode_ == mode; }
    void SetMode(Mode mode);               // a bar mode that is set again starts its bar anew
    std::shared_ptr<void> hold(Mode mode); // in front of what SetMode() says; see BusySign
    void SetConnect(bool isConnect);
    void SetMessageShow(bool isShow);
    void MaskClickInit(); // waits for a tap anywhere
    bool IsMaskClick() const { return !isMaskClickWait_; }
    void SetMiniProgress(float progress);
    void SetActiveMiniProgressCancelButton(bool enabled);
    void BeforeServantoProfile();
    void NextServantProfile();

    void OnClickMask();
    void OnClickCancel();
    void CallbackConfirmDialog(bool isDecide);
    void OnClickLeftArrow();
    void OnClickRightArrow();
    void hideMark();
    COMPONENT(ConnectMark)

private:
    struct Look;
    const Look& look() const;
    bool hasMini() const;
    void SetDispMode();
    Task Mark(std::string text);
    Task Bar();
    void showMark(const std::string& text);
    void showPanel();
    void showBar(float part);
    void setCancelButton(bool isShown, bool isPressable);
    void OpenNotification(const char* key, bool isDecideSound);
    bool InitServantProfileList();
    void SetServantProfile(int32_t index);
    bool SetTipMessage();
    void LoadBackImage(const std::string& name);
    void ReleaseBackImage();

    void show(Mode mode);
    void release(int32_t hold);

    Mode mode_ = Mode::DEFAULT, set_ = Mode::DEFAULT; // what is seen, and what SetMode() said last
    std::vector<std::pair<int32_t, Mode>> holds_;
    int32_t lastHold_ = 0;
    int32_t connectCount_ = 0, tipNum_ = -1, svtProfileIndex_ = 0;
    bool isBusy_ = false, isLoadPause_ = false, isLoadCancel_ = false, isMaskClickWait_ = false,
         isMaskClickTip_ = false;
    std::vector<Ref<ServantCommentEntity>> servantCommentEntityList_;
    std::optional<Vec3> svtProfileMsgPos_;
    Ptr<Texture> loadBackTextureData_;
};
}
