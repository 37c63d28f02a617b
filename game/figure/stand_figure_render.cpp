/*
 * Draws a figure as a body mesh with a hole for the face, and fills that hole from the body's own
 * sheet or from a separate sheet through a second renderer. SetCharacter stores the textures, then
 * SetCharacterRender works out the face's place, makes materials and meshes, and ends in SetFace,
 * which rewrites triangles and texture places for each face. A timed face change first copies the
 * face on view to a third renderer, whose alpha a task lowers frame by frame. The list of textures
 * holds pairs, so the sheet number n begins at entry 2 * n.
 */
#include "game/figure/stand_figure_render.h"
#include "engine/core/world.h"
#include "engine/view/texture_widget.h"
#include "game/assets/asset_data.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"

namespace game {
FIELDS(UIStandFigureRender, faceFilter, faceRenderer, fadeFilter, fadeRenderer)

// ---- faces in a texture: pictures of 254 pixels on a grid of 256, row by row from the upper left corner
static Rect faceCell(int32_t sheetSize, int32_t index) {
    // Texture places count from the lower left, cells from the upper left, hence the subtraction
    // from the size. Cell 5 of a 1024 sheet is column 1 in row 1, so x is 257.5 and y is 512.5
    // before the division.
    int32_t columns = sheetSize / 256;
    float size = float(sheetSize), x = 1.5f + 256.0f * float(index % columns),
          y = size - 255.5f - 256.0f * float(index / columns);
    return {x / size, y / size, 253 / size, 253 / size};
}
// Faces 1 to 4 are cells 12 to 15, the lowest of the four rows on the body's sheet.
static Rect cellBelowBody(int32_t index) { return faceCell(1024, 12 + index); }
// The same with pictures of another size.
static Rect faceCell(int32_t sheetSize, int32_t faceSize, int32_t index) {
    // A sheet of 512 counts as a single column whatever the face size, and the outer max keeps a
    // face larger than its sheet from causing a division by zero. Faces of 300 on a 1024 sheet
    // give 3 columns.
    int32_t columns = std::max(sheetSize == 512 ? 1 : sheetSize / faceSize, 1);
    float size = float(sheetSize), face = float(faceSize), x = 1.5f + face * float(index % columns),
          y = size - 1.5f - (face - 3) - face * float(index / columns);
    return {x / size, y / size, (face - 3) / size, (face - 4) / size};
}

// ---- meshes: the body's corners, those of the hole for the face, and those of the face that fills it
static constexpr int32_t Hole = 4, Filling = 8, Corners = 12;
using Order = std::vector<int32_t>;
// Eight triangles that form a ring between the outer corners 0 to 3 and the hole's corners 4 to 7.
// The hole itself stays empty until a quad is added.
static const Order frame{0, 1, 4, 1, 5, 4, 1, 3, 5, 3, 7, 5, 3, 2, 7, 2, 6, 7, 2, 0, 6, 0, 4, 6};
static Order quadFrom(int32_t first) { return {first, first + 2, first + 1, first + 1, first + 2, first + 3}; }
// The face's quad must come last: CopyFaceFadeMesh takes the final six of these 30 indices as the
// face.
static Order framed(int32_t first) {
    auto all = frame;
    auto quad = quadFrom(first);
    all.insert(all.end(), quad.begin(), quad.end());
    return all;
}
// Writes upper left, upper right, lower left, lower right, the order that frame and quadFrom()
// count on. Only x and y are set, so it serves positions and texture places alike.
template<class Corner> static void setCorners(std::vector<Corner>& list, int32_t first, const Rect& r) {
    float right = r.x + r.width, top = r.y + r.height;
    std::pair<float, float> corners[] = {{r.x, top}, {right, top}, {r.x, r.y}, {right, r.y}};
    for (size_t i = 0; i < 4; ++i) {
        list[size_t(first) + i].x = corners[i].first;
        list[size_t(first) + i].y = corners[i].second;
    }
}
// Hole and filling lie at the same place but need corners of their own: the hole's point at the
// painted face in the texture, while the filling's change with each face.
static std::vector<Vec3> figureCorners(const Rect& facePlace) {
    using Figure = UIStandFigureRender;
    std::vector<Vec3> list(Corners);
    setCorners(list, 0,
               {Figure::LEFT_X, Figure::BOTTOM_Y, Figure::RIGHT_X - Figure::LEFT_X, Figure::TOP_Y - Figure::BOTTOM_Y});
    setCorners(list, Hole, facePlace);
    setCorners(list, Filling, facePlace);
    return list;
}
// The painted face is the hole's quad with its original texture places. A figure without a face
// place is one plain quad over the outer corners.
Order UIStandFigureRender::ownFace() const { return isFaceUse ? framed(Hole) : quadFrom(0); }
// Needs placeFace() to have run, as it reads both face rectangles and isFaceUse. The filling's
// texture places stay unset until SetFace() uses them.
Ptr<Mesh> UIStandFigureRender::newBodyMesh() const {
    auto mesh = Mesh::create("body");
    mesh->vertices = figureCorners(facePositionRect);
    mesh->uv.resize(Corners);
    setCorners(mesh->uv, 0, {BODY_U, BODY_V - BODY_H, BODY_W, BODY_H});
    setCorners(mesh->uv, Hole, faceTextureRect);
    mesh->triangles() = ownFace();
    return mesh;
}

// ---- set-up
GameObject& UIStandFigureRender::build() {
    PictureRender::build();
    ensurePart("face", faceFilter, faceRenderer);
    ensurePart("fade", fadeFilter, fadeRenderer);
    fadeRenderer->gameObject().isActive(false);
    return gameObject();
}
// The fading face isn't moved here; it takes its place from the body when a fade begins.
void UIStandFigureRender::placeParts(Vec2 place) {
    PictureRender::placeParts(place);
    faceRenderer->gameObject().localPosition(Vec3(place, 0));
}
void UIStandFigureRender::SetCharacter(int32_t id, Face::Type face, int32_t form, Textures textures) {
    imageId = id;
    faceType = face;
    formId = form;
    isShadow = isTalkMask = false;
    textureList = std::move(textures);
    SetCharacterRender();
}
// The first pair is there even if its textures are null. Face sheets are looked up as "f", "f2",
// "f3" and so on, each with an "a" partner, and the first missing number ends the search, so a
// sheet after a gap is not found.
Textures UIStandFigureRender::GetTextureList(const AssetData& entry) {
    Textures list{textureOf(entry), textureOf(entry, "a")};
    auto addFaces = [&](const std::string& sheet) {
        auto faces = textureOf(entry, sheet);
        if (!faces) return false;
        list.push_back(faces);
        list.push_back(textureOf(entry, sheet + "a"));
        return true;
    };
    if (!addFaces("f")) return list;
    for (int32_t n = 2; addFaces("f" + std::to_string(n));) ++n;
    return list;
}

void UIStandFigureRender::placeFace() {
    auto& rows = table<ServantScriptMaster>();
    auto row = rows.getEntityFromId(imageId, formId);
    if (!row) row = rows.getEntityFromId(1); // the row for figures without one
    if (!row) row = make<ServantScriptEntity>();
    constexpr int32_t NoFace = 768;
    // Only 768 in both coordinates means that there is no face; one of them alone is an ordinary
    // place.
    isFaceUse = row->faceX != NoFace || row->faceY != NoFace;
    faceTextureSize = isFaceUse ? row->getFaceSize() : 0;
    // Faces with a size of their own are drawn a pixel lower.
    bool isSized = faceTextureSize >= 1;
    float x = float(row->faceX), y = float(row->faceY), width = FACE_SIZE_X, height = FACE_SIZE_Y;
    if (isSized) {
        width = float(faceTextureSize - 2);
        height = float(faceTextureSize - 3);
    }
    // The row counts y downwards from the body's upper edge, while units and texture places count
    // upwards. With faceX 384, faceY 100 and the usual size, the face starts at x -126 and y 157,
    // and in the texture at 385.5 / 1024 and 668.5 / 1024.
    facePositionRect = {x + LEFT_X, TOP_Y - height - y, width, height};
    faceTextureRect = {(x + 1.5f) / MAIN_SIZE_X, (MAIN_SIZE_Y - height - y - 1.5f) / MAIN_SIZE_Y,
                       (width - 1) / MAIN_SIZE_X, (height - 1) / MAIN_SIZE_Y};
    figureOffset = {row->offsetX, row->offsetY};
    dispTop = {0, -TOP_Y};
    dispOffset = figureOffset + dispTop;
}
void UIStandFigureRender::SetCharacterRender() {
    StopChangeFaceFade();
    letGo(bodyFilter, bodyRenderer);
    letGo(faceFilter, faceRenderer);
    // Has to come before the meshes are built, since their corners and triangles depend on it.
    placeFace();
    for (auto renderer : renderers()) renderer->material(newMaterial());
    auto body = bodyRenderer->sharedMaterial();
    body->mainTexture(textureList.at(0));
    if (hasSeparateAlpha()) body->texture("_SubTex", textureList[1]);
    // The face's material is new and has no sheet yet. Without this reset, bindSheet(1) would
    // return early if the figure before had also ended on sheet 1.
    faceTextureSelect = 0;
    if (textureList.size() > 2) bindSheet(1);

    bodyFilter->mesh(newBodyMesh());
    auto face = Mesh::create("face");
    face->vertices = figureCorners(facePositionRect);
    face->uv.resize(Corners);
    faceFilter->mesh(face);
    showBuilt();
    SetFace(faceType);
    SetActive(true);
}
void UIStandFigureRender::SetActive(bool isActive) {
    // Hiding ends a fade for good; showing the figure again doesn't resume it.
    if (!isActive) StopChangeFaceFade();
    PictureRender::SetActive(isActive);
    if (faceRenderer) faceRenderer->gameObject().isActive(isActive);
}
void UIStandFigureRender::ReleaseCharacter() {
    StopChangeFaceFade();
    letGo(faceFilter, faceRenderer);
    letGo(fadeFilter, fadeRenderer);
    PictureRender::ReleaseCharacter();
}
void UIStandFigureRender::SetTweenColor(Colour c) {
    PictureRender::SetTweenColor(c);
    // The fading copy takes the new tint but keeps its own alpha, or a colour change in mid-fade
    // would make the old face opaque again.
    auto fading = faceFadeAlpha > 0 && fadeRenderer ? fadeRenderer->sharedMaterial() : nullptr;
    if (fading && !textureList.empty()) fading->colour({c.r, c.g, c.b, faceFadeAlpha});
}

// ---- faces
std::optional<UIStandFigureRender::ShownFace> UIStandFigureRender::find(int32_t face) const {
    if (!isFaceUse || face <= 0) return {};
    // The body's pair is not a sheet of faces: six textures make two sheets.
    auto sheets = int32_t(textureList.size()) / 2 - 1;
    auto heightOf = [&](int32_t sheet) {
        auto& texture = textureList[size_t(sheet) * 2];
        return texture ? texture->height() : MAIN_SIZE_Y;
    };
    if (faceTextureSize < 1) {
        if (face <= 4) return ShownFace{0, cellBelowBody(face - 1)};
        if (sheets < 1) return {};
        // Sixteen faces to a sheet, from face 5 on: face 22 is cell 1 of sheet 2. Numbers beyond
        // the last sheet show the first cell of sheet 1.
        int32_t sheet = (face - 5) / 16 + 1, cell = (face - 5) % 16;
        if (sheet > sheets) sheet = 1, cell = 0;
        int32_t height = heightOf(sheet), size = height == 256 || height == 512 ? height : 1024;
        // Smaller sheets have fewer cells, 4 at 512 and 1 at 256, so a higher cell becomes the
        // last one there.
        return ShownFace{sheet, faceCell(size, std::min(cell, (size / 256) * (size / 256) - 1))};
    }
    // Faces of 300 make 3 columns and 9 cells, so face 10 is the first cell of sheet 2. A size
    // above 1024 gives no cells, and then, as with a number beyond the last sheet, the painted
    // face remains.
    int32_t columns = MAIN_SIZE_X / faceTextureSize, cells = columns * columns;
    int32_t sheet = cells ? (face - 1) / cells + 1 : 0;
    if (sheet < 1 || sheet > sheets) return {};
    int32_t height = heightOf(sheet);
    if (height == 256) return ShownFace{sheet, faceCell(256, 0)};
    if (height == 512) return ShownFace{sheet, faceCell(512, faceTextureSize, 0)};
    return ShownFace{sheet, faceCell(1024, faceTextureSize, (face - 1) % cells)};
}
void UIStandFigureRender::bindSheet(int32_t number) {
    if (number == faceTextureSelect) return;
    faceTextureSelect = number;
    auto at = size_t(number) * 2;
    auto material = faceRenderer->sharedMaterial();
    material->mainTexture(textureList[at]);
    material->texture("_SubTex", at + 1 < textureList.size() ? textureList[at + 1] : nullptr);
}
void UIStandFigureRender::SetFace(Face::Type face, float fadeTime) {
    bool isOther = std::exchange(faceType, face) != face;
    if (textureList.empty()) return;
    bool canFade = isFaceUse && fadeFilter && fadeRenderer && isLive() && bodyRenderer->gameObject().isShown();
    if (fadeTime > 0 && canFade && isOther && alpha() >= 1) {
        // The copy must be taken before the code below changes triangles, texture places and the
        // bound sheet, or the new face would fade over itself.
        stop("ChangeFaceFade");
        CopyFaceFadeMesh();
        faceFadeAlpha = 1;
        fadeRenderer->gameObject().isActive(true);
        run(ChangeFaceFade(fadeTime), "ChangeFaceFade");
    } else {
        StopChangeFaceFade();
    }

    auto& shown = shownFace = find(int32_t(face));
    auto body = bodyFilter->mesh(), ownSheet = faceFilter->mesh();
    // Cleared first, so that the face's renderer draws nothing when the face comes from the body's
    // sheet.
    ownSheet->triangles().clear();
    if (!shown) {
        body->triangles() = ownFace();
    } else if (shown->sheet == 0) {
        body->triangles() = framed(Filling);
        setCorners(body->uv, Filling, shown->place);
    } else {
        bindSheet(shown->sheet);
        // The body keeps its hole open here, because one material can't show both sheets; the
        // face's renderer fills it.
        body->triangles() = frame;
        ownSheet->triangles() = quadFrom(Filling);
        setCorners(ownSheet->uv, Filling, shown->place);
    }
    if (shown) faceRect = shown->place;
    // Effects that sweep over the figure need to know where on the body the face is.
    auto vector = [](const Rect& r) { return glm::vec4(r.x, r.y, r.width, r.height); };
    for (auto material : materials()) {
        material->vector("_FaceInfo", shown ? vector(faceTextureRect) : glm::vec4(0));
        material->vector("_FaceTexOffset", shown ? vector(faceRect) : glm::vec4(0));
    }
}

// ---- the face before, while it fades
void UIStandFigureRender::CopyFaceFadeMesh() {
    auto face = faceFilter->sharedMesh(), body = bodyFilter->sharedMesh();
    bool isOnOwnSheet = !face->triangles().empty();
    letGo(fadeFilter, fadeRenderer);
    auto copy = Mesh::copy(isOnOwnSheet ? *face : *body);
    if (!isOnOwnSheet) { // the last two triangles of a body are its face
        auto& all = copy->triangles();
        copy->triangles() = all.size() >= frame.size() + 6 ? Order(all.end() - 6, all.end()) : quadFrom(Hole);
    }
    fadeFilter->mesh(copy);
    // A material of its own, so that neither the sinking alpha nor a later bindSheet() touches the
    // other.
    auto material = Material::copy(*(isOnOwnSheet ? faceRenderer : bodyRenderer)->sharedMaterial());
    material->colour(colour());
    fadeRenderer->material(material);
    fadeRenderer->sortingOrder(bodyRenderer->sortingOrder());
    fadeRenderer->gameObject().localPosition(bodyRenderer->gameObject().localPosition() - Vec3(0, 0, 1));
}
Task UIStandFigureRender::ChangeFaceFade(float time) {
    float elapsed = 0;
    // Hiding either object or making the figure translucent ends the fade early. With a time of
    // 0.4, the alpha is 0.75 after 0.1.
    while (elapsed < time && fadeRenderer->gameObject().isActive() && bodyRenderer->gameObject().isActive() &&
           alpha() >= 1) {
        co_await nextFrame();
        elapsed += float(world().clock.realDelta);
        faceFadeAlpha = std::max(1 - elapsed / time, 0.0f);
        auto c = colour();
        if (auto material = fadeRenderer->sharedMaterial()) material->colour({c.r, c.g, c.b, faceFadeAlpha});
    }
    fadeRenderer->gameObject().isActive(false);
    faceFadeAlpha = 0;
}
void UIStandFigureRender::StopChangeFaceFade() {
    // An alpha above 0 means that the task is still under way; it sets 0 itself when it ends.
    if (faceFadeAlpha > 0) stop("ChangeFaceFade");
    if (fadeRenderer) fadeRenderer->gameObject().isActive(false);
    faceFadeAlpha = 0;
}

void UIStandFigureRender::StartChaseParentAlpha() {
    stop("ChaseParentAlpha");
    run(ChaseParentAlpha(), "ChaseParentAlpha");
}
Task UIStandFigureRender::ChaseParentAlpha() {
    auto parent = gameObject().parent();
    Ptr<TextureWidget> leader = parent ? parent->get<TextureWidget>() : nullptr;
    // Starts at alpha 0, so the figure is invisible for one frame before it follows the widget.
    // The colour is set to white each time, which replaces a tint. The widget is checked again
    // after the wait, as it may have gone meanwhile.
    for (float alpha = 0; leader; alpha = leader->alpha()) {
        for (auto material : materials()) material->colour({1, 1, 1, alpha});
        co_await nextFrame();
        if (!leader) break;
    }
}
}
