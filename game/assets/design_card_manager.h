#pragma once
// The backs of cards by class and rarity. Two designs share a sheet: the odd one lies left, the even one right.
#include "engine/view/texture_widget.h"
#include "game/assets/asset_manager.h"

namespace game {
class DesignCardManager : public SingletonMonoBehaviour<DesignCardManager> {
public:
    static constexpr int32_t cardTextureSize[] = {512, 875}; // of a sheet of 1024 x 1024
    static constexpr int32_t SVT_EQ_IMAGE_ID = 9999;         // equipment
    static int32_t GetFileIndex(int32_t imageId);
    static std::string GetDesignCardPath(int32_t imageId, int32_t rarity);
    static std::string GetExceedFrameCardPath(int32_t imageId, const std::string& prefix);
    static std::string GetCommanCodeCardPath(int32_t imageId, int32_t rarity);

    void LoadDesignCardTexture(int32_t imageId, int32_t rarity, std::function<void(Texture*)> callback);
    void SetupDesignCard(int32_t imageId, int32_t rarity, TextureWidget* target, std::function<void()> callback = {});
    void ReleaseDesignCard(int32_t imageId, int32_t rarity); // once for each that was loaded or set up
    void ReleaseDesignTexture(int32_t imageId, int32_t rarity) { ReleaseDesignCard(imageId, rarity); }
    void SetupCardImage(const Ref<AssetData>& d, GameObject* cardNode, int32_t imageId); // of an entry that is loaded
    COMPONENT(DesignCardManager)

private:
    static void SetupDesignCardTexture(int32_t imageId, TextureWidget* target, Texture* tex);
};
}
