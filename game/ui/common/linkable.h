#pragma once
// Pictures and texts that lead to a web page when they are tapped: inside the game or in the device's browser.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Collider;
class Sprite;
class Texture;
class TextureWidget;
class Widget;
}

namespace game {
class LinkableObject : public Component {
public:
    enum class LinkType : int32_t { NONE, WEB_VIEW, BROWSER }; // any other number is none, too
    int32_t linkType = 0;
    std::string linkUrl;

    void SetUp(int32_t lnkType, const std::string& lnkUrl);
    void OnClick();
    static bool follow(int32_t linkType, const std::string& url); // false: it leads nowhere
    COMPONENT(LinkableObject)

protected:
    static void fit(Widget& widget, Collider& collider, std::optional<Vec2> size); // without one its picture's own
};

class LinkableSprite : public LinkableObject {
public:
    Wired<Sprite> mUiSprite;
    Wired<Collider> mCollider;
    GameObject& build() override;
    void MakePixelPerfect();
    void SetSize(int32_t w, int32_t h);
    COMPONENT(LinkableSprite)
};

class LinkableTexture : public LinkableObject {
public:
    Wired<TextureWidget> mUiTexture;
    Wired<Collider> mCollider;
    GameObject& build() override;
    void MakePixelPerfect();
    void SetSize(int32_t w, int32_t h);
    void SetTexture(Ptr<Texture> tex);
    void Release(); // the texture goes, too
    COMPONENT(LinkableTexture)
};

// Lies on a label and takes taps while its words have a link. Links whose address begins with "WebView:" open inside
// the game.
class UIOpenLabelURL : public Component {
public:
    static constexpr std::string_view BOOT_WEB_VIEW = "WebView:";
    void OnClick();
    GameObject& build() override;
    void lateUpdate() override;
    COMPONENT(UIOpenLabelURL)
};
}
