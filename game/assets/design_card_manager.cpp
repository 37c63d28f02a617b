/*
 * Finds the sheet for an image id and a rarity, loads it and shows the right part of it on a
 * widget. GetFileIndex brings two ids to one sheet and SetupDesignCardTexture picks the half by
 * the same odd and even rule, so the two must change together.
 */
#include "game/assets/design_card_manager.h"
#include "game/common/kinds/rarity.h"

namespace game {
FIELDS(DesignCardManager)

int32_t DesignCardManager::GetFileIndex(int32_t imageId) {
    // 3 and 4 both give 3. Equipment gives 1 and, as 9999 is odd, shows the left half.
    if (imageId == SVT_EQ_IMAGE_ID) return 1;
    return imageId % 2 ? imageId : imageId - 1;
}
std::string DesignCardManager::GetDesignCardPath(int32_t imageId, int32_t rarity) {
    return GetExceedFrameCardPath(imageId, Rarity::getDesignCardPrefix(rarity));
}
std::string DesignCardManager::GetExceedFrameCardPath(int32_t imageId, const std::string& prefix) {
    return "ClassCard/" + prefix + std::to_string(GetFileIndex(imageId));
}
std::string DesignCardManager::GetCommanCodeCardPath(int32_t imageId, int32_t rarity) {
    // Takes the letter at index 6, right after "class_": a prefix that begins with class_n and an
    // image 3 give CommandCord/cord_b_3. The image id isn't paired here.
    std::string metal(1, Rarity::getDesignCardPrefix(rarity)[std::string_view("class_").size()]);
    if (metal == "n") metal = "b"; // the plainest are of bronze
    return "CommandCord/cord_" + metal + "_" + std::to_string(imageId);
}

void DesignCardManager::LoadDesignCardTexture(int32_t imageId, int32_t rarity, std::function<void(Texture*)> callback) {
    bool isComing = AssetManager::loadAssetStorage(GetDesignCardPath(imageId, rarity), [callback](auto& entry) {
        if (callback) callback(entry->template GetObject<Texture>());
    });
    // A load that isn't taken on is answered with null, so the callback of SetupDesignCard still
    // runs.
    if (!isComing && callback) callback(nullptr);
}
void DesignCardManager::SetupDesignCard(int32_t imageId, int32_t rarity, TextureWidget* target,
                                        std::function<void()> callback) {
    LoadDesignCardTexture(imageId, rarity, [imageId, target = Ptr(target), callback](Texture* texture) {
        if (target) SetupDesignCardTexture(imageId, target, texture); // its screen may be gone
        if (callback) callback();
    });
}
void DesignCardManager::ReleaseDesignCard(int32_t imageId, int32_t rarity) {
    AssetManager::releaseAssetStorage(GetDesignCardPath(imageId, rarity));
}
void DesignCardManager::SetupCardImage(const Ref<AssetData>& d, GameObject* cardNode, int32_t imageId) {
    SetupDesignCardTexture(imageId, Ptr(cardNode)->get<TextureWidget>(), d->GetObject<Texture>());
}
void DesignCardManager::SetupDesignCardTexture(int32_t imageId, TextureWidget* target, Texture* tex) {
    // 875 / 1024 is about 0.854, so the cut runs from 0.146 to 1 in height; its width of 0.5 is
    // 512 of 1024.
    float height = cardTextureSize[1] / 1024.0f;
    Ptr(target)->mainTexture(tex);
    target->uvRect({imageId % 2 ? 0 : 0.5f, 1 - height}, {0.5f, height});
}
}
