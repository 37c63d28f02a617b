#pragma once
// Asks whether to open a page in the browser, with a picture from the web if there is one: then the window appears when
// the picture has arrived. It stays until its caller closes it, so the page may be opened again.
#include "game/ui/common/banner_dialog.h"
#include "game/ui/common/busy_sign.h"

namespace game {
class LinkableTexture;

class LinkConfirmDialog : public BannerDialog {
public:
    using ClickDelegate = std::function<void(bool isOk)>;
    static constexpr int32_t MESSAGE_FONT_SIZE = 22;
    static constexpr Vec3 MESSAGE_BASE_POS{0, 31, 0};
    static constexpr int32_t MESSAGE_BASE_SIZE_X = 740, MESSAGE_BASE_SIZE_Y = 240;
    static constexpr Vec3 DIALOG_TEXTURE_START_SCALE{0.94f, 0.94f, 1}, DIALOG_TEXTURE_END_SCALE{1, 1, 1},
        DIALOG_TEXTURE_START_POSITION{0, 119.38f, 0}, DIALOG_TEXTURE_END_POSITION{0, 127, 0};

    Wired<Label> messageLabel, okBtnLabel, cancelBtnLabel;
    Ptr<LinkableTexture> lnkTexture;

    void Init();
    void Open(const std::string& message, ClickDelegate func, const std::string& linkUrl,
              const std::string& linkTexture = {}, int32_t panelDepth = -1, int32_t maxLine = 0,
              int32_t messageFontSize = 0);
    void Close(Callback callback = nullptr);
    void Release(); // its texts and its picture

    void OnClickOk();
    void OnClickCancel();
    COMPONENT(LinkConfirmDialog)

private:
    void open();
    void showPicture(Ptr<Texture> texture, const std::string& address);
    ClickDelegate clickFunc_;
    Callback closeEndFunc_;
    bool isButtonEnable_ = false;
    std::string linkUrl_;
    BusySign busy_;
};
}
