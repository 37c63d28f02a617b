/*
 * Loads one bundle through HeldAssets and shows it as meshes: SetCharacter() notes who is wanted
 * and starts the load, SetTexture() builds the picture when the bundle is there. The same class
 * can also serve as a blend of two other figures, with a material that reads the textures of both.
 * In that state the alpha given to SetTweenColor() is the progress of the blend, so the ordinary
 * alpha moves drive it.
 */
#include "game/figure/stand_figure_m.h"
#include "game/common/kinds/image_limit_count.h"

namespace game {
FIELDS(UIStandFigureM)
CALLABLE(UIStandFigureM, ReleaseCharacter, Dispose)

bool UIStandFigureM::SetCharacter(int32_t svtId, int32_t limitCount, int32_t, Face::Type face, Callback callback) {
    // The level takes no part. The limit count is first turned into the one that pictures are
    // named by.
    return SetCharacter(svtId, ImageLimitCount::GetImageLimitCount(svtId, limitCount), face, std::move(callback));
}
bool UIStandFigureM::SetCharacter(int32_t svtId, int32_t imageLimitCount, Face::Type face, Callback callback) {
    return SetCharacter(svtId, imageLimitCount, face, 0, std::move(callback));
}
bool UIStandFigureM::SetCharacter(int32_t svtId, int32_t imageLimitCount, Face::Type face, int32_t form,
                                  Callback callback) {
    // Picture, face and form are noted before the load is asked for, so they are in place whenever
    // SetTexture() comes to run.
    imageId = ServantScriptMaster::getId(svtId, imageLimitCount);
    faceType = face;
    formId = form;
    return assets.load({GetAssetName(svtId, imageLimitCount, form)}, std::move(callback));
}
void UIStandFigureM::SetTexture() {
    textureList = GetTextureList(*assets.entry());
    SetCharacterRender();
    // Comes after SetCharacterRender(), so this place is the one that counts.
    placeParts(dispTop);
}
void UIStandFigureM::SetOffsetDirect(float x, float y, float z) {
    for (auto renderer : renderers()) renderer->gameObject().localPosition({x, y, z});
}
void UIStandFigureM::SetSclDirect(float x, float y, float z) { gameObject().localScale({x, y, z}); }
void UIStandFigureM::ReleaseCharacter() {
    // Meshes and materials go first, while the bundle with their textures is still held.
    UIStandFigureRender::ReleaseCharacter();
    assets.release();
}
void UIStandFigureM::Dispose() {
    ReleaseCharacter();
    destroy(&gameObject());
}

// ---- one figure turning into another
void UIStandFigureM::SetTweenColor(Colour c) {
    if (!isCrossFade) return UIStandFigureRender::SetTweenColor(c);
    // The base class would switch the renderers off here if textureList is empty, and a blend
    // doesn't fill it.
    fadeFactor = c.a;
    if (auto blend = bodyRenderer->sharedMaterial()) blend->number("_FadeFactor", c.a);
}
// Reports the progress as alpha, so a move that starts from the current colour goes on from where
// the blend stands.
Colour UIStandFigureM::GetTweenColor() const { return isCrossFade ? Colour(Vec3(colour()), fadeFactor) : colour(); }
void UIStandFigureM::SetCrossFadeCharactar(UIStandFigureM& inFigure, UIStandFigureM& outFigure) {
    isCrossFade = true;
    letGo(bodyFilter, bodyRenderer);
    auto blend = Material::create(Shader::find("Custom/Sprite-ScriptActionFigureCrossFade"));
    auto add = [&](const UIStandFigureM& figure, const std::string& number) {
        auto texture = [&](size_t i) { return i < figure.textureList.size() ? figure.textureList[i] : nullptr; };
        auto& face = figure.shownFace;
        auto rect = [&](const Rect& r) { return face ? glm::vec4(r.x, r.y, r.width, r.height) : glm::vec4(0); };
        // Textures come in pairs of colour and transparency, so a face on sheet 1 uses numbers 2
        // and 3. Without a face the number is 0 and both rectangles are zero.
        size_t faces = face ? size_t(face->sheet) * 2 : 0;
        blend->texture("_MainTex" + number, texture(0));
        blend->texture("_SubTex" + number, texture(1));
        blend->texture("_FaceTex" + number, texture(faces));
        blend->texture("_FaceAlphaTex" + number, texture(faces + 1));
        blend->vector("_FaceInfo" + number, rect(figure.faceTextureRect));
        blend->vector("_FaceTexOffset" + number, rect(figure.faceRect));
    };
    // The names without a number belong to the figure that goes, those with "2" to the one that
    // comes.
    add(outFigure, "");
    add(inFigure, "2");
    // The distance between the two places as a part of the sheet: 64 on a sheet 1024 wide gives
    // 0.0625.
    auto shift = (outFigure.dispOffset - inFigure.dispOffset) / inFigure.sheetSize();
    blend->vector("_PositionOffset", {shift.x, shift.y, 0, 0});
    blend->colour(Colour(Vec3(outFigure.colour()), 1)); // as dark as it is
    bodyRenderer->material(blend);
    bodyRenderer->isEnabled(true);
    bodyRenderer->gameObject().localPosition(Vec3(outFigure.dispOffset, 0));
    // A mesh of its own, not the one the other figure shows, because letGo() destroys it later.
    bodyFilter->mesh(inFigure.newBodyMesh());
    bodyRenderer->gameObject().isActive(true);
}
}
