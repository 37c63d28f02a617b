/*
 * Shows downloaded textures by name and dresses widgets in the interface's present skin. A request
 * to the asset storage is remembered by its name until the answer comes; an answer under another
 * name is ignored, and the texture shown before is given back only after the new one is up.
 * Callbacks gather in one list, which is emptied once no request is left open. The skin parts go
 * through the shared atlas manager, whose instance is tested before use.
 */
#include "game/ui/parts/asset_textures.h"
#include "engine/core/tell_each.h"
#include "engine/device/preferences.h"
#include "game/assets/asset_manager.h"
#include <sstream>

namespace game {
FIELDS(ExUITexture)
FIELDS(ExUISkinTexture, skinType, texNameList)
FIELDS(UISkinSprite, skinType, defaultAtlas, spriteNameList)
FIELDS(ExUICenterChild, rootComp)

// ---- textures of the asset storage
void ExUITexture::runCallbacks() { tellEach(std::exchange(callbackFunc, {})); }
void ExUITexture::showAsset() {
    mainTexture(assetLabel.empty() ? assetData->GetObject<Texture>() : assetData->GetObject<Texture>(assetLabel));
}
bool ExUITexture::SetAssetImage(const std::string& assetName, const std::string& label, Callback callback) {
    assetLabel = label;
    // The same name is already on its way, so only the callback is added. The label set above
    // counts for all of them, since it is read when the texture is shown.
    if (!loadAssetName.empty() && loadAssetName == assetName) {
        callbackFunc.push_back(std::move(callback));
        return true;
    }
    // Another load is called off here, but its callbacks stay in the list and run when the new one
    // ends.
    if (!loadAssetName.empty()) {
        AssetManager::releaseAssetStorage(std::exchange(loadAssetName, {}));
    } else if (assetData && AssetManager::compAssetStorage(assetData, assetName)) {
        showAsset();
        if (callback) callback();
        return true;
    }
    // Set before the load begins, so that EndLoad recognises an answer even if it comes within the
    // call itself.
    loadAssetName = assetName;
    callbackFunc.push_back(std::move(callback));
    auto loaded = whileAlive([this, assetName](const Ref<AssetData>& data) { EndLoad(assetName, data); });
    if (AssetManager::loadAssetStorage(assetName, loaded)) return true;
    loadAssetName.clear();
    // Takes back the callback added above: this caller learns of the failure from the false.
    callbackFunc.pop_back();
    runCallbacks(); // of what was called off before
    return false;
}
void ExUITexture::EndLoad(const std::string& name, const Ref<AssetData>& data) {
    if (name != loadAssetName) return; // called off
    loadAssetName.clear();
    // Null or empty data leaves the old picture in place, yet the callbacks still run.
    if (data && !data->IsEmpty()) {
        auto before = std::exchange(assetData, data);
        showAsset();
        if (before) AssetManager::releaseAsset(before);
    }
    runCallbacks();
}
void ExUITexture::SetImage(Ptr<Texture> texture) {
    mainTexture(texture);
    if (auto before = std::exchange(assetData, nullptr)) AssetManager::releaseAsset(before);
    if (!loadAssetName.empty()) AssetManager::releaseAssetStorage(std::exchange(loadAssetName, {}));
    runCallbacks();
}
void ExUITexture::destroyed() {
    // Emptied first, because SetImage runs whatever is still in the list.
    callbackFunc.clear();
    SetImage(nullptr);
}

// ---- skins
static std::vector<std::string> namesIn(const std::string& list) {
    std::vector<std::string> names;
    std::istringstream all(list);
    for (std::string name; std::getline(all, name, ',');) names.push_back(name);
    return names;
}
void ExUISkinTexture::setupTexture() {
    if (auto atlases = AtlasManager::Instance()) atlases->SetSkinLocal(this, skinType);
}
void ExUISkinTexture::load(std::vector<std::string> names, Callback callback) {
    auto loaded = whileAlive([this, callback] {
        setupTexture();
        if (callback) callback();
    });
    AtlasManager::LoadUISkinTex(loaded, AtlasManager::SkinType::TEX_BACK_BG, names);
}
void ExUISkinTexture::loadTexture(const std::string& texName, Callback callback) {
    load({texName}, std::move(callback));
}
void ExUISkinTexture::loadTexture(Callback callback) { load(namesIn(texNameList), std::move(callback)); }
void ExUISkinTexture::releaseTexture() {
    if (auto atlases = AtlasManager::getInstance()) atlases->ReleaseUISkin(skinType);
}

void UISkinSprite::enable() {
    auto names = namesIn(spriteNameList);
    auto atlases = AtlasManager::Instance();
    if (!atlases || names.empty()) return;
    if (atlases->SetSkinLocal(this, skinType)) {
        auto skin = size_t(Preferences::plain().getInt("UIChangeType"));
        // With "plate1,plate2" a preference of 1 picks plate2, and 2 falls back to plate1. A
        // negative one becomes a huge size_t and falls back as well.
        spriteName(skin < names.size() ? names[skin] : names[0]);
    } else {
        atlas(defaultAtlas);
        spriteName(names[0]);
    }
}
static constexpr auto BackSkin = AtlasManager::SkinType::COMMON_BG_01;
void showBackSkin(Ptr<Sprite> back, std::function<void()> shown) {
    if (back) back->gameObject().isActive(false);
    auto show = [back, shown = std::move(shown)] {
        wearBackSkin(back);
        shown();
    };
    AtlasManager::LoadUISkin(show, BackSkin);
}
void wearBackSkin(const Ptr<Sprite>& back) { // without a skin the screen's own picture is seen
    auto atlases = AtlasManager::Instance();
    auto skin = atlases ? atlases->getSkinAtlasData(BackSkin) : nullptr;
    if (back) back->gameObject().isActive(skin && skin->isCreatedAtlas());
}
void releaseBackSkin(const Ptr<Sprite>& back) {
    if (back) back->gameObject().isActive(false);
    if (auto atlases = AtlasManager::Instance()) atlases->ReleaseUISkin(BackSkin);
}

// ---- banners
float ExUICenterChild::scrollPostion() const {
    auto view = this->view();
    return view ? view->gameObject().localPosition().x : 0;
}
void ExUICenterChild::enable() {
    onCenter = [this](GameObject*) {
        // With the strip left at -300, a stop at -295 is within the tolerance and stays untold;
        // one at -600 is told.
        if (rootComp && std::abs(scrollPostion() - scrollPosX) > DIFFERENCE) rootComp->call("OnMoveSvt", {false});
    };
    CenterOnChild::enable();
}
}
