/*
 * Fills a one-button message window, either at its usual places or moved and decorated by a
 * script. Both Open() methods start with begin(), which resets what an earlier use may have
 * changed. With a script, the sprites are set at once, while banners are loaded one after another
 * behind a hidden window, which opens after the last. The first sprite and the first banner use
 * the wired objects; further ones are copies, kept in lists until Init() destroys them. Close()
 * ends in Init() and then tells the caller.
 */
#include "game/ui/common/notification_dialog.h"
#include "engine/core/log.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/atlas_manager.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/linkable.h"
#include <charconv>

namespace game {
FIELDS(NotificationDialog, titleLabel, messageLabel, okBtnLabel, lnkSprite, lnkTexture, lineSprite)
CALLABLE(NotificationDialog, OnClickOk)

namespace {
// Text is read as far as it is a number: "12px" gives 12, "abc" gives 0. Callers have to rule out
// arrays and dictionaries first.
float numberOf(const Value& value) {
    if (value.kind() == Value::Int) return float(value.asInt());
    if (value.kind() == Value::Double) return float(value.asDouble());
    auto& text = value.asText();
    float number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}
std::vector<Value> entriesOf(const Value& script, std::string_view key) {
    std::vector<Value> entries;
    auto list = script.isDictionary() ? script.find(key) : nullptr;
    if (!list || !list->isArray()) return entries;
    for (auto& entry : list->items()) {
        // Entries that aren't dictionaries are dropped here, so the code that places pictures can
        // look up keys without checking again.
        if (entry.isDictionary()) entries.push_back(entry);
    }
    return entries;
}
template<class L> void place(L& picture, const Value& entry) {
    picture.gameObject().localPosition(NotificationDialog::IMAGE_BASE_POS +
                                       NotificationDialog::getVectFromScript(entry, "offset"));
    auto size = NotificationDialog::getVectFromScript(entry, "size");
    // A size that is missing or malformed also arrives as zero, and the picture then keeps its own
    // size.
    if (size == Vec3(0))
        picture.MakePixelPerfect();
    else
        picture.SetSize(int32_t(size.x), int32_t(size.y));
    picture.SetUp(NotificationDialog::getIntFromScript(entry, "urlOpenType"),
                  NotificationDialog::getStringFromScript(entry, "urlLink"));
}
template<class L> L& furtherOne(L& original, GameObject* parent, std::vector<Ptr<L>>& list) {
    auto& twin = copy(original.gameObject(), parent);
    twin.localScale(Vec3(1));
    // The list is how Init() later finds the copy to destroy it.
    list.push_back(twin.template get<L>());
    return *list.back();
}
}

Vec3 NotificationDialog::getVectFromScript(const Value& script, std::string_view key) {
    auto list = script.find(key);
    // Both coordinates count or neither does: [10, "-20"] gives (10, -20, 0), while [10] or [10,
    // true] gives no offset at all. Values after the second are ignored.
    if (!list || !list->isArray() || list->items().size() < 2) return {};
    auto isNumber = [](const Value& v) { return v.isText() || v.kind() == Value::Int || v.kind() == Value::Double; };
    auto &x = (*list)[0], &y = (*list)[1];
    return isNumber(x) && isNumber(y) ? Vec3(numberOf(x), numberOf(y), 0) : Vec3();
}
std::string NotificationDialog::getStringFromScript(const Value& script, std::string_view key) {
    auto text = script.find(key);
    return text && text->isText() ? text->asText() : "";
}
int32_t NotificationDialog::getIntFromScript(const Value& script, std::string_view key) {
    auto number = script.find(key);
    if (!number || number->isArray() || number->isDictionary() || !*number) return 0;
    // True counts as 1, and fractions are cut off: 2.9 gives 2.
    return number->kind() == Value::Bool ? number->asBool() : int32_t(numberOf(*number));
}

void NotificationDialog::Init() {
    if (refuseInit) return;
    for (auto label : {titleLabel.get(), messageLabel.get(), okBtnLabel.get()}) show(label, {});
    DestroyBannerWWW();
    lnkTexture->Release();
    // Only the copies are destroyed. The wired originals stay, since the next Open() fills them
    // again; a copy that is already gone is passed over.
    for (auto& one : additionalSprites_) {
        if (one) destroy(&one->gameObject());
    }
    for (auto& one : additionalTextures_) {
        if (!one) continue;
        one->Release();
        destroy(&one->gameObject());
    }
    additionalSprites_.clear();
    additionalTextures_.clear();
    gameObject().isActive(false);
    BaseDialog::Init();
}

void NotificationDialog::begin(Text title, Text message, ClickDelegate func, const NoticeOptions& options) {
    clickFunc_ = std::move(func);
    onClickOkSeKind_ = options.sound;
    isButtonEnable_ = false;
    // Any title size below 1 means the default of 30, while for the message below only 0 does.
    titleLabel->fontSize(options.titleSize < 1 ? MESSAGE_FONT_SIZE : options.titleSize);
    titleLabel->text(title);
    // An earlier script may have moved the title, so it goes back to its base place even when no
    // script follows.
    titleLabel->gameObject().localPosition(TITLE_BASE_POS);
    lineSprite->gameObject().isActive(options.isLineDraw);
    // The line takes 30 units from the message: 265 high instead of 295.
    messageLabel->size({MESSAGE_BASE_SIZE_X, options.isLineDraw ? MESSAGE_LINE_SIZE_Y : MESSAGE_BASE_SIZE_Y});
    messageLabel->maxLineCount(options.maxLine);
    messageLabel->fontSize(options.fontSize ? options.fontSize : MESSAGE_FONT_SIZE);
    WrapControlText::textAdjust(messageLabel, message, messageLabel->fontSize());
    okBtnLabel->text(options.close.empty() ? text("COMMON_CONFIRM_CLOSE") : options.close);
    lnkTexture->gameObject().isActive(false);
    usePanelDepth(options.depth);
    SetMaskTouchCloseEnabled(options.canMaskTouchClose);
}

void NotificationDialog::Open(Text title, Text message, ClickDelegate func, const NoticeOptions& options) {
    begin(title, message, std::move(func), options);
    messageLabel->gameObject().localPosition(options.isLineDraw ? MESSAGE_LINE_POS : Vec3(0, options.messageY, 0));
    lnkSprite->gameObject().isActive(false);
    // An exact comparison: only the base value itself counts as the usual place. On a button put
    // elsewhere the text sits one unit lower.
    bool isUsualPlace = options.buttonY == BUTTON_BASE_POS.y;
    okBtnLabel->gameObject().localPosition(isUsualPlace ? BUTTON_TEXT_POS : BUTTON_TEXT_POS - Vec3(0, 1, 0));
    okBtnLabel->gameObject().parent()->localPosition({0, options.buttonY, 0});
    BaseDialog::Open([this] { EndOpen(); }, MaskType::CLEAR);
}

void NotificationDialog::Open(Text title, Text message, ClickDelegate func, const Value& script,
                              const NoticeOptions& options) {
    // This has to come before the offsets, as it puts the title back to its base place. An offset
    // the script lacks is zero and leaves its part there.
    begin(title, message, std::move(func), options);
    titleLabel->gameObject().localPosition(TITLE_BASE_POS + getVectFromScript(script, "titleOffset"));
    messageLabel->gameObject().localPosition((options.isLineDraw ? MESSAGE_LINE_POS : MESSAGE_BASE_POS) +
                                             getVectFromScript(script, "messageOffset"));
    okBtnLabel->gameObject().parent()->localPosition(BUTTON_BASE_POS + getVectFromScript(script, "buttonOffset"));
    showSprites(script);
    banners_ = entriesOf(script, "banners");
    auto open = [this] { BaseDialog::Open([this] { EndOpen(); }, MaskType::CLEAR); };
    if (banners_.empty()) return open();

    busy_ = BusySign(ConnectMark::Mode::LOAD);
    // The object is active while the banners load, but its window is hidden, so the player sees
    // the busy sign and not a half-filled message.
    gameObject().isActive(true);
    baseWindow->isActive(false);
    LoadBanners(0, [this, open] {
        baseWindow->isActive(true);
        // Assigning an empty sign ends the busy display before the window begins to open.
        busy_ = {};
        open();
    });
}
// The first is what the others lie on. They follow one after another, once the window is open.
static void appear(GameObject& picture, size_t index) {
    constexpr float Step = 0.1f, Time = 0.22f, Larger = 1.35f;
    if (!index) return;
    // Hidden and enlarged at once, because the tweens wait for their delay. The picture with index
    // 2 starts 0.2 after the window's opening time and is done 0.22 later.
    picture.get<Widget>()->alpha(0);
    picture.localScale(Vec3(Larger));
    AlphaTween::begin(picture, Time, 1).delay = BaseDialog::OPEN_TIME + Step * float(index);
    auto& shrinking = ScaleTween::begin(picture, Time, Vec3(1));
    shrinking.delay = BaseDialog::OPEN_TIME + Step * float(index);
    shrinking.ease = Ease::OutQuad;
}
void NotificationDialog::showSprites(const Value& script) {
    auto sprites = entriesOf(script, "sprites");
    lnkSprite->gameObject().isActive(!sprites.empty());
    for (size_t i = 0; i < sprites.size(); ++i) {
        auto& sprite = i ? furtherOne(*lnkSprite, lnkSprite->gameObject().parent(), additionalSprites_) : *lnkSprite;
        AtlasManager::SetEventUI(sprite.mUiSprite, getStringFromScript(sprites[i], "spriteName"));
        // A sprite for which no name was set is hidden, but it still takes its turn in the
        // sequence.
        sprite.gameObject().isActive(!sprite.mUiSprite->spriteName().empty());
        place(sprite, sprites[i]);
        appear(sprite.gameObject(), i);
    }
}
void NotificationDialog::LoadBanners(size_t index, Callback callback) {
    // Each finished download asks for the next index, so banners are handled in script order. With
    // two of them the callback runs when index reaches 2.
    if (index == banners_.size()) return callback();
    auto url = NetworkManager::getWebViewFullAddress(getStringFromScript(banners_[index], "bannerUrl"));
    loadBanner(url, [this, index, callback](Ptr<Texture> texture) {
        showBanner(index, texture);
        LoadBanners(index + 1, callback);
    });
}
void NotificationDialog::showBanner(size_t index, Ptr<Texture> texture) {
    // Further banners are hung beside the sprites, under the sprite's parent.
    auto& banner = index ? furtherOne(*lnkTexture, lnkSprite->gameObject().parent(), additionalTextures_) : *lnkTexture;
    banner.SetTexture(texture);
    banner.gameObject().isActive(true);
    place(banner, banners_[index]);
}

void NotificationDialog::OnClickOk() {
    if (!isButtonEnable_) return;
    SoundManager::playSystemSe(onClickOkSeKind_);
    // Called through a copy, as the function may open this dialog again and replace the stored one
    // during the call.
    if (auto func = clickFunc_) func(true);
}
void NotificationDialog::Close(Callback callback) {
    closeEndFunc_ = std::move(callback);
    isButtonEnable_ = false;
    BaseDialog::Close([this] {
        // The cleaning up comes before the callback, which may therefore open the next message in
        // this same dialog.
        Init();
        callOnce(closeEndFunc_);
    });
}
}
