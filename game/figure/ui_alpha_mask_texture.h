#pragma once
// A downloaded picture whose transparency is a second picture of the same bundle.
#include "engine/view/texture_widget.h"
#include "game/figure/held_assets.h"
#include "game/figure/picture_render.h"

namespace game {
class UIAlphaMaskTextureRender : public UITweenRenderer {
public:
    static constexpr bool plainPart = false;
    COMPONENT(UIAlphaMaskTextureRender)

protected:
    Ptr<Texture> GetTexture(const AssetData& assetData) const { return textureOf(assetData); }
    Ptr<Texture> GetAlphaTexture(const AssetData& assetData) const { return textureOf(assetData, "a"); }
};

class UIAlphaMaskTexture : public UIAlphaMaskTextureRender {
public:
    Ptr<TextureWidget> texture_;
    // The callback runs in any case: at once when there is nothing to load.
    void SetAlphaMaskTexture(const std::string& loadName, Callback callback);
    void SetActive(bool isActive);
    void SetOffsetDirect(Vec3 offset);
    void SetSizeDirect(int32_t width, int32_t height); // once it is shown; until then the picture's own size comes
    GameObject& build() override;
    void destroyed() override;
    COMPONENT(UIAlphaMaskTexture)

private:
    void SetTexture();
    HeldAssets assets{*this, [this] { SetTexture(); }};
};
}
