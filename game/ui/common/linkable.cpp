/*
 * Makes sprites, textures and the words of a label open an address when tapped. The picture kinds
 * find or add their widget and collider in build, keep both at one size through fit, and pass
 * their stored type and address to follow, which picks the web view or the browser. The label kind
 * stores no address: at a tap it asks the label what lies under the touch.
 */
#include "game/ui/common/linkable.h"
#include "engine/device/device.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "engine/view/texture_widget.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/web_view_manager.h"

namespace game {
FIELDS(LinkableObject, linkType, linkUrl)
CALLABLE(LinkableObject, OnClick)
FIELDS(LinkableSprite, mUiSprite, mCollider)
FIELDS(LinkableTexture, mUiTexture, mCollider)
FIELDS(UIOpenLabelURL)
CALLABLE(UIOpenLabelURL, OnClick)

void LinkableObject::SetUp(int32_t lnkType, const std::string& lnkUrl) {
    linkType = lnkType;
    linkUrl = lnkUrl;
}
void LinkableObject::OnClick() { follow(linkType, linkUrl); }
bool LinkableObject::follow(int32_t linkType, const std::string& url) {
    // Any other number is turned away before the sound, so a tap that leads nowhere stays silent.
    if (linkType != int32_t(LinkType::WEB_VIEW) && linkType != int32_t(LinkType::BROWSER)) return false;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (linkType == int32_t(LinkType::BROWSER))
        Device::get().openUrl(url);
    else
        WebViewManager::OpenView({}, url, nullptr);
    return true;
}
void LinkableObject::fit(Widget& widget, Collider& collider, std::optional<Vec2> size) {
    if (size)
        widget.size(*size);
    else
        widget.makePixelPerfect();
    // Read back from the widget after its resize, so that the area to tap matches the picture.
    collider.size(Vec3(widget.size(), 1));
}

GameObject& LinkableSprite::build() {
    mUiSprite = &gameObject().ensure<Sprite>();
    mCollider = &gameObject().ensure<Collider>();
    return gameObject();
}
void LinkableSprite::MakePixelPerfect() { fit(*mUiSprite, *mCollider, {}); }
void LinkableSprite::SetSize(int32_t w, int32_t h) { fit(*mUiSprite, *mCollider, Vec2(w, h)); }

GameObject& LinkableTexture::build() {
    mUiTexture = &gameObject().ensure<TextureWidget>();
    mCollider = &gameObject().ensure<Collider>();
    return gameObject();
}
void LinkableTexture::MakePixelPerfect() { fit(*mUiTexture, *mCollider, {}); }
void LinkableTexture::SetSize(int32_t w, int32_t h) { fit(*mUiTexture, *mCollider, Vec2(w, h)); }
void LinkableTexture::SetTexture(Ptr<Texture> tex) { mUiTexture->mainTexture(tex); }

void LinkableTexture::Release() {
    // Destroyed while the widget still refers to it, so no one else may be using this texture.
    destroy(mUiTexture->mainTexture());
    SetTexture(nullptr);
}

GameObject& UIOpenLabelURL::build() {
    gameObject().ensure<Collider>();
    return gameObject();
}
void UIOpenLabelURL::lateUpdate() {
    auto label = get<Label>();
    // Without links the collider is off and takes no taps.
    get<Collider>()->isEnabled(label && !label->layout().links.empty());
}
void UIOpenLabelURL::OnClick() {
    auto label = get<Label>();
    if (!label) return;
    auto address = label->linkAt(Pointer::worldPoint(Pointer::lastTouchPosition(), gameObject()));
    if (address.empty()) return;
    if (!address.starts_with(BOOT_WEB_VIEW)) return Device::get().openUrl(address);
    // "WebView:news" opens "news" inside the game; a bare "WebView:" leaves nothing and opens
    // nothing.
    address.erase(0, BOOT_WEB_VIEW.size());
    if (!address.empty()) WebViewManager::OpenView({}, address, nullptr);
}
}
