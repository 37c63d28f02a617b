/*
 * Draws story pictures as one or two textured rectangles, called strips, that each kind of picture
 * supplies. The shared drawing code turns the strips into a single mesh and material, while the
 * StoryImage template adds loading: names go to the asset holder, and SetTexture later takes the
 * textures from the loaded entry and has them drawn. UIImageM also accepts backgrounds, and
 * remembers from the name whether it has one, which later decides shape and transparency.
 */
#include "game/figure/story_image.h"
#include "game/assets/asset_manager.h"

namespace game {
FIELDS(UIImageRender)
FIELDS(UIHorizontalImageRender)
FIELDS(UIVerticalImageRender)
FIELDS(UIEquipGraphRender)
FIELDS(UIImageM)
FIELDS(UIHorizontalImageM)
FIELDS(UIVerticalImageM)
FIELDS(UIEquipGraphM)

// ---- drawing
void StoryImageRender::SetCharacter(const std::string&, Face::Type, Textures textures) {
    isShadow = isTalkMask = false;
    textureList = std::move(textures);
    SetCharacterRender();
}
// Needs at least one strip, as the first one's upper edge sets the offset that brings that edge to
// height 0. All strips share the first texture.
void StoryImageRender::SetCharacterRender() {
    letGo(bodyFilter, bodyRenderer);
    auto all = strips();
    dispTop = dispOffset = Vec2(0, -all.front().top);
    auto material = newMaterial();
    if (!textureList.empty()) material->mainTexture(textureList[0]);
    if (hasSeparateAlpha()) material->texture("_SubTex", textureList[1]);
    bodyRenderer->material(material);

    auto mesh = Mesh::create("body");
    for (auto& s : all) {
        auto first = int32_t(mesh->vertices.size());
        for (int32_t corner = 0; corner < 4; ++corner) {
            // Corners run upper left, upper right, lower left, lower right. A strip's v is its
            // upper edge, so the lower corners subtract the height.
            bool isRight = corner % 2, isBelow = corner / 2;
            mesh->vertices.emplace_back(isRight ? s.right : s.left, isBelow ? s.bottom : s.top, 0);
            mesh->uv.emplace_back(isRight ? s.u + s.w : s.u, isBelow ? s.v - s.h : s.v);
        }
        // Offset by the corners already there: the second strip uses 4, 6, 5 and 5, 6, 7.
        for (int32_t corner : {0, 2, 1, 1, 2, 3}) mesh->triangles().push_back(first + corner);
    }
    bodyFilter->mesh(mesh);
    showBuilt();
    SetActive(true);
}
auto UIImageRender::strips() const -> std::vector<Strip> {
    return {{LEFT_X, TOP_Y, RIGHT_X, BOTTOM_Y, BODY_U, BODY_V, BODY_W, BODY_H}};
}
// The second strip starts at the first one's right edge, so the two halves meet without a gap.
auto UIHorizontalImageRender::strips() const -> std::vector<Strip> {
    return {{LEFT_X, TOP_Y, RIGHT_X, BOTTOM_Y, BODY_U, BODY_V, BODY_W, BODY_H},
            {RIGHT_X, TOP_Y, RIGHT_X2, BOTTOM_Y, BODY_U2, BODY_V2, BODY_W, BODY_H}};
}
auto UIVerticalImageRender::strips() const -> std::vector<Strip> {
    return {{LEFT_X, TOP_Y, RIGHT_X, BOTTOM_Y, BODY_U, BODY_V, BODY_W, BODY_H},
            {LEFT_X, BOTTOM_Y, RIGHT_X, BOTTOM_Y2, BODY_U2, BODY_V2, BODY_W, BODY_H}};
}
auto UIEquipGraphRender::strips() const -> std::vector<Strip> {
    return {{LEFT_X, TOP_Y, RIGHT_X, BOTTOM_Y, BODY_U, BODY_V, BODY_W, BODY_H}};
}
std::string UIEquipGraphRender::shaderName(bool isSilhouette) const {
    return isSilhouette ? "Custom/Sprite-ScriptActionEquipSilhouette" : "Custom/Sprite-ScriptActionEquipNormal";
}

// ---- names
StoryImageRender::Names StoryImageRender::listed(const std::string& folder, const std::string& name,
                                                 const char* standIn) {
    auto whole = name.starts_with(folder) ? name : folder + name;
    return {AssetManager::isExistAssetStorage(whole) ? whole : standIn};
}
StoryImageRender::Names UIImageRender::GetAssetNameList(const std::string& name) {
    return listed("Image/", name, "Image/00001");
}
StoryImageRender::Names UIEquipGraphRender::GetAssetNameList(const std::string& name) {
    return listed("CharaGraph/", name, "CharaGraph/9400010");
}

// ---- loading
template<class Render> void StoryImage<Render>::SetCharacter(const std::string& name, Face::Type, Callback callback) {
    assets.loadOrTell(namesFor(name), callback);
}
// Needs a loaded entry. The placing comes last because dispTop is worked out while drawing.
template<class Render> void StoryImage<Render>::SetTexture() {
    this->textureList = texturesOf(*assets.entry());
    this->SetCharacterRender();
    this->placeParts(this->dispTop);
}
// The drawing lets go first, as it still shows textures of the assets released after it.
template<class Render> void StoryImage<Render>::ReleaseCharacter() {
    Render::ReleaseCharacter();
    assets.release();
}
// The template's bodies are only in this source file, so a further kind of picture needs its own
// line here or it won't link.
template class StoryImage<UIImageRender>;
template class StoryImage<UIHorizontalImageRender>;
template class StoryImage<UIVerticalImageRender>;
template class StoryImage<UIEquipGraphRender>;

std::vector<std::string> UIImageM::namesFor(const std::string& name) {
    isBackImage = name.starts_with("Back/");
    return isBackImage ? std::vector{name} : GetAssetNameList(name);
}
auto UIImageM::strips() const -> std::vector<Strip> {
    auto all = StoryImage::strips();
    auto texture = isBackImage && !textureList.empty() ? textureList[0] : nullptr;
    if (texture && texture->width() > 0) { // a background keeps its shape and, unlike a picture, has no empty rim
        constexpr int32_t Half = MAIN_SIZE_X / 2;
        // The width is fixed and the height follows the texture: 1600 x 900 pixels give 9/16 of
        // MAIN_SIZE_X, measured down from the upper edge. The check of the width above prevents a
        // division by zero.
        all[0] = {-Half, Half, Half, Half - MAIN_SIZE_X * texture->height() / texture->width(), 0, 1, 1, 1};
    }
    return all;
}
Textures UIImageM::texturesOf(const AssetData& entry) const {
    auto textures = StoryImage::texturesOf(entry);
    // A background is drawn without a separate transparency texture, even if its entry has one.
    if (isBackImage) textures[1] = nullptr;
    return textures;
}
}
