#pragma once
// A message with one button, the most used window of the game.
//
// A script, as the server sends it with bonuses, moves its parts and adds sprites and pictures from the web, which may
// be links. What a script lacks, or says in a way that makes no sense, is left out.
#include "engine/core/value.h"
#include "game/ui/common/banner_dialog.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/window_options.h"

namespace game {
class LinkableSprite;
class LinkableTexture;

class NotificationDialog : public BannerDialog {
public:
    using ClickDelegate = std::function<void(bool isOk)>;
    using Text = const std::string&;
    static constexpr Vec3 TITLE_BASE_POS{0, 180, 0}, MESSAGE_BASE_POS{0, 14.7f, 0}, MESSAGE_LINE_POS{0, 5, 0},
        IMAGE_BASE_POS{0, 0, 0}, BUTTON_BASE_POS{0, -162, 0}, BUTTON_TEXT_POS{0, 0, 0};
    static constexpr int32_t MESSAGE_BASE_SIZE_X = 700, MESSAGE_BASE_SIZE_Y = 295, MESSAGE_LINE_SIZE_Y = 265,
                             MESSAGE_FONT_SIZE = 30;

    Wired<Label> titleLabel, messageLabel, okBtnLabel;
    Wired<LinkableSprite> lnkSprite;
    Wired<LinkableTexture> lnkTexture;
    Wired<Sprite> lineSprite;

    std::string closeBtnPath() const override { return "Window/OkBtn"; }
    void Init();
    void Open(Text title, Text message, ClickDelegate func, const NoticeOptions& options = {});
    void Open(Text title, Text message, ClickDelegate func, const Value& script, const NoticeOptions& options = {});
    void EndOpen() { isButtonEnable_ = true; }
    void Close(Callback callback = nullptr);
    void OnClickOk();

    static Vec3 getVectFromScript(const Value& script, std::string_view key);
    static std::string getStringFromScript(const Value& script, std::string_view key);
    static int32_t getIntFromScript(const Value& script, std::string_view key);
    COMPONENT(NotificationDialog)

private:
    void begin(Text title, Text message, ClickDelegate func, const NoticeOptions& options);
    void showSprites(const Value& script);
    void LoadBanners(size_t index, Callback callback);
    void showBanner(size_t index, Ptr<Texture> texture);
    ClickDelegate clickFunc_;
    Callback closeEndFunc_;
    bool isButtonEnable_ = false;
    SystemSeKind onClickOkSeKind_ = SystemSeKind::CANCEL;
    std::vector<Ptr<LinkableSprite>> additionalSprites_;
    std::vector<Ptr<LinkableTexture>> additionalTextures_;
    std::vector<Value> banners_;
    BusySign busy_;
};
}
