#pragma once
// A widget that fills its size with a picture, drawn like a thing in the world: backgrounds and frames of stories. The
// picture is given, or fetched by name, also with its transparency in a second one.
//
// A picture that is asked for is told to its caller once: when it is shown, or when another, or none, has taken its
// place. The one before stays until then.
#include "engine/view/renderer.h"
#include "game/figure/held_assets.h"
#include "game/figure/tween_renderer.h"

namespace game {
class ExUISpriteRenderer : public UITweenRenderer {
public:
    Ptr<SpriteRenderer> spriteRenderer; // on the same object unless a layout names another
    Ptr<Texture> defaultTexture;

    void SetImage(Ptr<Texture> texture);
    void SetTexture(Ptr<Texture> texture); // without ending what is on its way
    void ClearImage();
    void SetAssetImage(const std::string& assetName, Callback callback = {});
    void SetAssetImage(const std::string& assetName, const std::string& label,
                       Callback callback); // no label: the first
    void SetAssetImage2(const std::string& assetName, const std::string& label, Callback callback); // and its "…a"
    void ReScaleUpdate(); // to be called after a change of size
    void SetTweenColor(Colour c) override;
    Colour GetTweenColor() const override { return colour(); }

    GameObject& build() override;
    void wake() override { InitBaseScale(); }
    void start() override;
    void destroyed() override { assets.release(); }
    COMPONENT(ExUISpriteRenderer)

private:
    void LoadAssetTexture(const std::string& assetName, const std::string& label, bool isUseAlpha, Callback callback);
    void SetAssetTexture();
    void InitBaseScale();
    void scaleToSize();
    void alphaImage(Ptr<Texture> alpha);
    HeldAssets assets{*this, [this] { SetAssetTexture(); }};
    std::string assetLabel;
    bool isUseAlphaImage = false, isInit = false;
    Vec3 baseScale{1};
    int32_t oldWidth = 1, oldHeight = 1;
};
}
