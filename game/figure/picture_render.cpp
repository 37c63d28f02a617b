/*
 * Keeps a textured mesh in the widget tree and carries shades, filter, mask and alpha from one
 * picture to the next. A derived class fills textureList, builds mesh and material in
 * SetCharacterRender() and ends with showBuilt(), which puts the kept settings on the new
 * material. Later changes go through materials() and renderers(), so a class with further parts
 * has to list them there. ReleaseCharacter() destroys mesh and material and empties textureList,
 * which is also the sign that no picture is there.
 */
#include "game/figure/picture_render.h"
#include "game/assets/asset_data.h"
#include "game/common/manager_config.h"

namespace game {
FIELDS(PictureRender, bodyFilter, bodyRenderer)
CALLABLE(PictureRender, EndMoveAlpha, SetAlpha, SetActive)

Ptr<Texture> textureOf(const AssetData& entry, const std::string& ending) {
    // An entry whose name ends in 71 gives the texture "71" without an ending, and "71a" with the
    // ending "a".
    return entry.GetObject<Texture>(entry.LastName() + ending);
}

// ---- parts
void PictureRender::ensurePart(const char* name, Ptr<MeshFilter>& filter, Ptr<MeshRenderer>& renderer) {
    // Parts set by the layout or by an earlier call are kept, so build() may run more than once.
    if (filter && renderer) return;
    auto& part = gameObject().childOrNew(name);
    part.isPlaced = true;
    filter = &part.ensure<MeshFilter>();
    renderer = &part.ensure<MeshRenderer>();
}
GameObject& PictureRender::build() {
    ensurePart("body", bodyFilter, bodyRenderer);
    return gameObject();
}
std::vector<Material*> PictureRender::materials() const {
    std::vector<Material*> found;
    for (auto renderer : renderers()) {
        // Parts without a renderer or material are skipped. That lets the setters below run before
        // a picture is there.
        if (auto material = renderer ? renderer->sharedMaterial() : nullptr) found.push_back(material);
    }
    return found;
}
void PictureRender::SetActive(bool isActive) { bodyRenderer->gameObject().isActive(isActive); }
void PictureRender::placeParts(Vec2 place) { bodyRenderer->gameObject().localPosition(Vec3(place, 0)); }
void PictureRender::SetDispOffset() { placeParts(dispOffset); }

// ---- building and releasing
std::string PictureRender::shaderName(bool isSilhouette) const {
    return isSilhouette ? "Custom/Sprite-ScriptActionFigureSilhouette" : "Custom/Sprite-ScriptActionFigureNormal";
}
Ptr<Material> PictureRender::newMaterial() const {
    // textureList must be filled by now, as it decides between the two shaders: a silhouette with
    // its transparency kept apart gets "Custom/Sprite-ScriptActionFigureSilhouette2".
    return Material::create(Shader::find(shaderName(filterName == "silhouette") + (hasSeparateAlpha() ? "2" : "")));
}
// A new material knows nothing of earlier calls, so shade, filter colour and mask are set again
// from the fields.
void PictureRender::showBuilt() {
    isBusyMoveAlpha = false;
    SetBaseColor();
    for (auto material : materials()) material->colour("_FilterColor", filterColor);
    if (maskInteraction) SetMaskInteraction(maskInteraction);
}
// Destroys mesh and material, so they must belong to this part alone. The references are cleared
// afterwards, or the part would still point to what is gone.
void PictureRender::letGo(MeshFilter* filter, MeshRenderer* renderer) {
    if (renderer) {
        destroy(renderer->sharedMaterial());
        renderer->material(nullptr);
    }
    if (filter) {
        destroy(filter->sharedMesh());
        filter->mesh(nullptr);
    }
}
void PictureRender::ReleaseCharacter() {
    if (bodyRenderer) SetActive(false);
    letGo(bodyFilter, bodyRenderer);
    textureList.clear();
}

// ---- shades
void PictureRender::SetTweenColor(Colour c) {
    // The colour is stored even without a picture, so the next one starts with it.
    colour(c);
    bool hasPicture = !textureList.empty();
    if (hasPicture) {
        for (auto material : materials()) material->colour(c);
    }
    for (auto renderer : renderers()) {
        // A fully transparent picture is switched off altogether and comes back with the first
        // alpha above 0.
        if (renderer) renderer->isEnabled(hasPicture && c.a > 0);
    }
}
void PictureRender::SetBaseColor() {
    // The shades multiply: a shadow is at 0.1, a figure that isn't talking at 0.5, and both
    // together at 0.05.
    float light = (isShadow ? 0.1f : 1.0f) * (isTalkMask ? 0.5f : 1.0f);
    SetTweenColor({light, light, light, alpha()});
}
void PictureRender::SetShadow(bool on) {
    isShadow = on;
    SetBaseColor();
}
void PictureRender::SetTalkMask(bool on) {
    isTalkMask = on;
    SetBaseColor();
}
void PictureRender::SetFilter(const std::string& name, Colour c) {
    filterName = name;
    filterColor = c;
    // Without a picture this changes no material; the stored name and colour then take effect
    // through newMaterial() and showBuilt().
    RecoverSharder();
}

// ---- shaders
void PictureRender::SetSharder(const std::string& name, Colour filter) {
    if (textureList.empty()) return;
    auto shader = Shader::find(name + (hasSeparateAlpha() ? "2" : ""));
    for (auto material : materials()) {
        material->shader(shader);
        material->colour("_FilterColor", filter);
    }
}
void PictureRender::RecoverSharder() { SetSharder(shaderName(filterName == "silhouette"), filterColor); }
void PictureRender::SetWipeTexture(Ptr<Texture> pattern) {
    auto sheet = sheetSize();
    // Half of the screen height that the body leaves free, so that the wipe is laid out from the
    // screen's edge and not from the picture's. It is 0 for a body as high as the screen.
    float above = (float(ManagerConfig::HEIGHT) - GetBodySize().y) * 0.5f;
    for (auto material : materials()) {
        material->texture("_WipeTex", pattern);
        // Positions are handed over as fractions of the sheet: an offset of -128 on a sheet 1024
        // wide gives 0.125.
        if (material->has("_WipeX")) material->number("_WipeX", -figureOffset.x / sheet.x);
        if (material->has("_WipeY")) material->number("_WipeY", (above - figureOffset.y) / sheet.y);
    }
}
static void setIfRead(const std::vector<Material*>& materials, const char* property, float value) {
    for (auto material : materials) {
        // Shaders that don't have the property are passed over, so these calls are allowed with
        // whichever shader is set.
        if (material->has(property)) material->number(property, value);
    }
}
void PictureRender::SetGradation(float g) { setIfRead(materials(), "_Gradation", g); }
void PictureRender::SetVolume(float v) { setIfRead(materials(), "_Volume", v); }
void PictureRender::SetMaskInteraction(int32_t kind) {
    maskInteraction = kind;
    for (auto material : materials()) material->whole("_StencilComp", GetRenderingCompareFunction(kind));
}

// ---- alpha
void PictureRender::MoveAlpha(float duration, float alpha, GameObject* callbackObject,
                              const std::string& callbackFunc) {
    // A move started before the last one has ended replaces its callback, which is then not
    // called.
    isBusyMoveAlpha = true;
    moveAlphaCallbackObject = callbackObject;
    moveAlphaCallbackFunc = callbackFunc;
    // The end is announced by the name "EndMoveAlpha", so that operation has to stay in the
    // CALLABLE list above.
    UITweenRenderer::MoveAlpha(duration, alpha, &gameObject(), "EndMoveAlpha");
}
void PictureRender::MoveAlphaSpeed(float speed, float target, GameObject* callbackObject,
                                   const std::string& callbackFunc) {
    // From alpha 0.25 to 1 at a speed of 0.5 takes 0.75 / 0.5 = 1.5 seconds. The sign of the way
    // doesn't matter, and a speed of 0 or less gives a duration of 0.
    MoveAlpha(speed > 0 ? std::abs((target - alpha()) / speed) : 0, target, callbackObject, callbackFunc);
}
void PictureRender::EndMoveAlpha() {
    SetBaseColor();
    // The move counts as ended before the callback is sent, so a move begun in the callback keeps
    // its busy flag.
    isBusyMoveAlpha = false;
    auto operation = std::exchange(moveAlphaCallbackFunc, {}); // it may start the next move
    if (auto object = std::exchange(moveAlphaCallbackObject, {})) object->send(operation);
}

// ---- place
void PictureRender::SetDepth(float depth) {
    auto place = gameObject().localPosition();
    gameObject().localPosition({place.x, place.y, -depth});
}
void PictureRender::SetSortingOrder(int32_t order) {
    for (auto renderer : renderers()) {
        if (renderer) renderer->sortingOrder(order);
    }
}
Vec2 PictureRender::GetCenterOffset() const { return {0, -ManagerConfig::HEIGHT / 2}; }
}
