#pragma once
// Pictures that come from downloads: textures by name, and sprites and textures of the interface's present skin.
#include "engine/view/scroll_view.h"
#include "engine/view/texture_widget.h"
#include "game/assets/atlas_manager.h"

namespace game {
class AssetData;

// Shows a texture of the asset storage and gives it back when it shows another or goes. Until the new one is there, the
// old one stays. Each callback runs once: when the picture is shown, or when it was called off.
class ExUITexture : public TextureWidget {
public:
    bool SetAssetImage(const std::string& assetName, Callback callback = {}) {
        return SetAssetImage(assetName, {}, std::move(callback));
    }
    // `assetLabel` names the texture inside the bundle; empty means its first. False: there is no such asset.
    bool SetAssetImage(const std::string& assetName, const std::string& assetLabel, Callback callback = {});
    void SetImage(Ptr<Texture> texture);
    void ClearImage() { SetImage(nullptr); }
    void destroyed() override;
    COMPONENT(ExUITexture)

private:
    void EndLoad(const std::string& name, const Ref<AssetData>& data);
    void showAsset();
    void runCallbacks();
    Ref<AssetData> assetData;
    std::string loadAssetName, assetLabel;
    std::vector<Callback> callbackFunc;
};

class ExUISkinTexture : public ExUITexture {
public:
    AtlasManager::SkinType skinType = AtlasManager::SkinType::TEX_BACK_BG;
    std::string texNameList; // "back1,back2": one for each skin
    void loadTexture(const std::string& texName, Callback callback = {});
    void loadTexture(Callback callback = {});
    void releaseTexture(); // one use of the skin
    void enable() override { setupTexture(); }
    COMPONENT(ExUISkinTexture)

private:
    void load(std::vector<std::string> names, Callback callback);
    void setupTexture();
};

class UISkinSprite : public Sprite {
public:
    AtlasManager::SkinType skinType{};
    Ptr<Atlas> defaultAtlas;    // while the skin is not there
    std::string spriteNameList; // "plate1,plate2": one for each skin
    void enable() override;
    void disable() override { atlas(nullptr); }
    COMPONENT(UISkinSprite)
};

// The skin's picture that lies behind many screens. It is seen once it is there, and each showing needs its release.
void showBackSkin(Ptr<Sprite> back, std::function<void()> shown);
void wearBackSkin(const Ptr<Sprite>& back); // one that somebody else has loaded
void releaseBackSkin(const Ptr<Sprite>& back);

// Tells the screen when a strip of banners came to rest elsewhere than where the screen left it.
class ExUICenterChild : public CenterOnChild {
public:
    static constexpr float DIFFERENCE = 10;
    Ptr<Component> rootComp; // its OnMoveSvt(false) is called
    float scrollPostion() const;
    void SetScrollPosition(float posX) { scrollPosX = posX; }
    void enable() override;
    COMPONENT(ExUICenterChild)

private:
    float scrollPosX = 0;
};
}
