/*
 * Chooses the picture for a player, an enemy commander or a servant, works out which part of its
 * sheet to show, and puts it on a masked texture widget. A SetCharacter of the Texture classes
 * first stores the choice in its renderer and then asks the held assets for the names. Once the
 * entries are there, SetTexture reads texture, mask, rectangle, size and place back from the
 * renderer through its virtual methods. The stored choice must therefore be complete before the
 * load starts, because a picture already held is shown within that call.
 */
#include "game/figure/flat_figure.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/common/kinds/gender.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/enemy_mst_battle.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/tables/battle/equip_image.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"

namespace game {
FIELDS(UIMasterFaceRender)
FIELDS(UIMasterFigureRenderOld)
FIELDS(UIMasterFullFigureRender)
FIELDS(UINarrowFigureRender)
FIELDS(UIMasterFaceTexture, bodyTexture)
FIELDS(UIMasterFigureTextureOld, bodyTexture)
FIELDS(UIMasterFullFigureTexture, bodyTexture)
FIELDS(UINarrowFigureTexture, bodyTexture)

Ptr<Texture> FlatFigureRender::GetBodyTexture(const Entries& entries) { return textureOf(*entries.at(0)); }
// The mask is looked up in the same entry as the picture, under the extra name "a".
Ptr<Texture> FlatFigureRender::GetBodyAlphaTexture(const Entries& entries) { return textureOf(*entries.at(0), "a"); }

// A picture in the lower left corner of its texture, half a pixel inside its edges.
template<class Render> static Rect wholeBody() {
    // Floats, because the sizes are integers and 254 / 256 would be 0. A face runs from 1.5 / 256
    // over 254 / 256 and so ends at 255.5.
    constexpr float width = Render::MAIN_SIZE_X, height = Render::MAIN_SIZE_Y;
    return {1.5f / width, 1.5f / height, Render::BODY_SIZE_X / width, Render::BODY_SIZE_Y / height};
}

// ---- the player
std::string MasterRender::nameOf(const std::string& folder, int32_t imageId) {
    // The number is padded to five digits: image 1 in MasterFace is "MasterFace/equip00001".
    return formatText("{0}/equip{1:D5}", folder, imageId);
}
// Any gender other than FEMALE takes the male picture. No equipment, no row, an image of 0 or a
// name that this folder lacks all end at plain picture 1, or 2 for FEMALE. The storage is asked
// for each folder, so the same equipment can have a face and yet fall back for its figure.
int32_t MasterRender::imageFor(const std::string& folder, int32_t genderType, int32_t equipId) {
    bool isFemale = genderType == int32_t(Gender::Type::FEMALE);
    auto equip = equipId > 0 ? table<EquipMaster>().getEntityFromId(equipId) : nullptr;
    int32_t image = !equip ? 0 : isFemale ? equip->femaleImageId : equip->maleImageId;
    if (image > 0 && AssetManager::isExistAssetStorage(nameOf(folder, image))) return image;
    return isFemale ? 2 : 1;
}
// Never returns null, so the callers read the offsets without a check.
static Ref<EquipImageEntity> placesOf(int32_t imageId) { // a picture without a row stands in the middle
    auto row = table<EquipImageMaster>().getEntityFromId(imageId);
    return row ? row : make<EquipImageEntity>();
}

static const std::string Faces = "MasterFace", Figures = "MasterFigure", FullFigures = "MasterFullFigure";
UIMasterFaceRender::Names UIMasterFaceRender::GetAssetNameList(int32_t dispType, int32_t genderType, int32_t equipId) {
    Names names{nameOf(Faces, imageFor(Faces, genderType, equipId))};
    // The mask has to come second, since GetMaskTexture() looks for it at index 1; for FULL the
    // list has one name and the mask is null.
    if (DispType(dispType) == STATUS) names.emplace_back("MasterFace/statusMask");
    return names;
}
void UIMasterFaceRender::SetCharacter(int32_t disp, int32_t gender, int32_t equip) {
    dispType = disp;
    genderType = gender;
    equipId = equip;
}
// The small face is the same cut of the sheet, scaled down from 254 to 175.
Vec2 UIMasterFaceRender::GetBodySize() const {
    return DispType(dispType) == STATUS ? Vec2(175, 175) : Vec2(BODY_SIZE_X, BODY_SIZE_Y);
}
Rect UIMasterFaceRender::GetBodyUvRect() const { return wholeBody<UIMasterFaceRender>(); }
// A face's entry is itself the texture, and its mask is an entry of its own, unlike the figures
// with both in one.
Ptr<Texture> UIMasterFaceRender::GetBodyTexture(const Entries& entries) { return entries.at(0)->GetObject<Texture>(); }
Ptr<Texture> UIMasterFaceRender::GetMaskTexture(const Entries& entries) const {
    return entries.size() > 1 ? entries[1]->GetObject<Texture>() : nullptr;
}

UIMasterFigureRenderOld::Names UIMasterFigureRenderOld::GetAssetNameList(int32_t genderType, int32_t equipId) {
    return {nameOf(Figures, imageFor(Figures, genderType, equipId))};
}
UIMasterFigureRenderOld::Names UIMasterFigureRenderOld::GetEnemyAssetNameList(int32_t enemyFaceId) {
    return {formatText("EnemyMasterFigure/figure{0:D5}", enemyFaceId)};
}
void UIMasterFigureRenderOld::SetCharacter(int32_t disp, int32_t gender, int32_t equip) {
    dispType = disp;
    genderType = gender;
    equipId = equip;
    // Asks imageFor() again, so that the offset belongs to the picture really shown, which may be
    // the plain one.
    auto row = placesOf(imageFor(Figures, gender, equip));
    dispOffset =
        DispType(disp) == MY_ROOM ? Vec2(row->offsetXMyroom, row->offsetYMyroom) : Vec2(row->offsetX, row->offsetY);
}
// Only the offset comes from the battle row; without a row it keeps the value it had.
void UIMasterFigureRenderOld::SetEnemy(int32_t enemyBattleId) {
    if (auto row = table<EnemyMstBattleMaster>().getEntityFromId(enemyBattleId))
        dispOffset = {row->offsetX, row->offsetY};
}
Rect UIMasterFigureRenderOld::GetBodyUvRect() const {
    auto rect = wholeBody<UIMasterFigureRenderOld>();
    // The cut then runs from 257.5 to 257.5 + 766 = 1023.5 of 1024.
    rect.y += 0.25f; // the lowest quarter of the sheet holds no figure
    return rect;
}

UIMasterFullFigureRender::Names UIMasterFullFigureRender::GetAssetNameList(int32_t genderType, int32_t equipId) {
    return {nameOf(FullFigures, imageFor(FullFigures, genderType, equipId))};
}
void UIMasterFullFigureRender::SetCharacter(int32_t disp, int32_t gender, int32_t equip) {
    dispType = disp;
    genderType = gender;
    equipId = equip;
    // The full figure has one offset for every display type, so disp is stored but doesn't choose
    // here.
    auto row = placesOf(imageFor(FullFigures, gender, equip));
    dispOffset = {row->offsetX, row->offsetY};
}
Rect UIMasterFullFigureRender::GetBodyUvRect() const { return wholeBody<UIMasterFullFigureRender>(); }

// ---- servants
static void findCostume(int32_t& svtId, int32_t& imageLimitCount) {
    // Limit counts up to 10 are ordinary stages and stay as they are. Both parameters are
    // references, so that a costume can stand in for the caller's pair.
    if (imageLimitCount > 10) table<ServantLimitAddMaster>().getCostumeId(svtId, imageLimitCount);
}
// The ids are copies, so the lookup doesn't touch the caller's. A servant without a picture gets
// that of 100000.
std::string UINarrowFigureRender::GetAssetName(int32_t svtId, int32_t imageLimitCount) {
    findCostume(svtId, imageLimitCount);
    auto name = "NarrowFigure/" + std::to_string(svtId);
    return AssetManager::isExistAssetStorage(name) ? name : "NarrowFigure/100000";
}
void UINarrowFigureRender::SetCharacter(int32_t id, int32_t limitCount) {
    // The same lookup as in GetAssetName(), so that the stored stage fits the sheets that were
    // loaded.
    findCostume(id, limitCount);
    svtId = id;
    imageLimitCount = limitCount;
}
// Stages 0 to 2 lie on the first sheet, which has no suffix; 3 to 5 give "_2" and 6 to 8 give
// "_3".
static std::string pageOf(int32_t limitCount) {
    int32_t page = limitCount / UINarrowFigureRender::TEXTURE_PAGE_SIZE;
    return page > 0 ? "_" + std::to_string(page + 1) : "";
}
Ptr<Texture> UINarrowFigureRender::GetBodyTexture(const Entries& entries) {
    auto& entry = *entries.at(0);
    // A stage of -1, not set yet, counts as 0.
    textureImageLimitCount = std::max(imageLimitCount, 0);
    if (auto page = textureOf(entry, pageOf(textureImageLimitCount))) return page;
    // The sheet for this stage is missing, so the last one of the first sheet is shown: stage 4
    // without a "_2" becomes 2.
    textureImageLimitCount = TEXTURE_PAGE_SIZE - 1;
    return textureOf(entry);
}
Ptr<Texture> UINarrowFigureRender::GetBodyAlphaTexture(const Entries& entries) {
    // Uses the stage that GetBodyTexture() settled on, so picture and mask come from the same
    // page; the second page's mask is "_2a".
    return textureOf(*entries.at(0), pageOf(textureImageLimitCount) + "a");
}
Rect UINarrowFigureRender::GetBodyUvRect() const {
    constexpr float width = MAIN_SIZE_X, height = MAIN_SIZE_Y;
    // Columns are 154 apart: stage 4 is column 4 % 3 = 1 and starts at 155 of 512. The strip is
    // 375 high and reaches the top of the sheet, so it begins at 512 - 375 = 137.
    auto left = float(std::max(textureImageLimitCount, 0) % TEXTURE_PAGE_SIZE * 154);
    return {(1 + left) / width, (MAIN_SIZE_Y - BODY_SIZE_Y) / height, BODY_SIZE_X / width, BODY_SIZE_Y / height};
}

// ---- shown
template<class Render> GameObject& FlatFigure<Render>::build() {
    // Building twice must not hide a picture that is already on show.
    if (bodyTexture) return this->gameObject();
    auto& body = this->gameObject().childOrNew("bodyTexture");
    body.isPlaced = true;
    bodyTexture = &body.template ensure<TextureWidget>();
    bodyTexture->pivot(this->standardPivot());
    body.isActive(false);
    return this->gameObject();
}
template<class Render> void FlatFigure<Render>::SetTexture() {
    auto& widget = *bodyTexture;
    // Has to come before the mask and the rectangle: for narrow figures this call fixes the stage
    // that both of them read.
    auto texture = this->GetBodyTexture(assets.entries());
    auto material = Material::create(Shader::find("Custom/SpriteWithMask"));
    material->texture("_MaskTex", this->GetBodyAlphaTexture(assets.entries()));
    // Each showing creates a new material, so the one before is destroyed here; otherwise they
    // would pile up.
    destroy(widget.material());
    widget.material(material);
    widget.mainTexture(texture);
    auto rect = this->GetBodyUvRect();
    widget.uvRect({rect.x, rect.y}, {rect.width, rect.height});
    widget.size(this->GetBodySize());
    // Faces and narrow figures return no place and stay where their owner put them.
    if (auto place = this->place()) widget.gameObject().localPosition(Vec3(*place, 0));
    SetActive(true);
}
template<class Render> void FlatFigure<Render>::SetTweenColor(Colour c) {
    Render::SetTweenColor(c);
    bodyTexture->colour({c.r, c.g, c.b, 1}); // it inherits the alpha
}
template<class Render> void FlatFigure<Render>::ReleaseCharacter() {
    // The component can be destroyed before build() has made the widget. Otherwise the widget lets
    // go of material and texture first, and only then are the entries given back.
    if (bodyTexture) {
        SetActive(false);
        destroy(bodyTexture->material());
        bodyTexture->material(nullptr);
        bodyTexture->mainTexture(nullptr);
    }
    assets.release();
}
// The template's bodies are in this file, so each renderer used with FlatFigure needs its line
// here, or other files won't link.
template class FlatFigure<UIMasterFaceRender>;
template class FlatFigure<UIMasterFigureRenderOld>;
template class FlatFigure<UIMasterFullFigureRender>;
template class FlatFigure<UINarrowFigureRender>;

void UIMasterFaceTexture::SetCharacter(int32_t disp, int32_t gender, int32_t equip, Callback callback) {
    UIMasterFaceRender::SetCharacter(disp, gender, equip);
    assets.loadOrTell(GetAssetNameList(disp, gender, equip), callback);
}
void UIMasterFigureTextureOld::SetCharacter(int32_t disp, int32_t gender, int32_t equip, Callback callback) {
    UIMasterFigureRenderOld::SetCharacter(disp, gender, equip);
    assets.loadOrTell(GetAssetNameList(gender, equip), callback);
}
// The two ids are independent: enemyFaceId picks the picture, battleId its offset.
void UIMasterFigureTextureOld::SetEnemy(int32_t enemyFaceId, int32_t battleId, Callback callback) {
    UIMasterFigureRenderOld::SetEnemy(battleId);
    assets.loadOrTell(GetEnemyAssetNameList(enemyFaceId), callback);
}
// Lasts until the next showing, when SetTexture() puts dispOffset and the standard size back.
void UIMasterFigureTextureOld::SetOffsetDirect(float x, float y, float z) {
    bodyTexture->gameObject().localPosition({x, y, z});
}
void UIMasterFigureTextureOld::SetSizeDirect(int32_t width, int32_t height) { bodyTexture->size({width, height}); }
void UIMasterFullFigureTexture::SetCharacter(int32_t disp, int32_t gender, int32_t equip, Callback callback) {
    UIMasterFullFigureRender::SetCharacter(disp, gender, equip);
    assets.loadOrTell(GetAssetNameList(gender, equip), callback);
}
void UINarrowFigureTexture::SetCharacter(int32_t id, int32_t limitCount, Callback callback) {
    HeldAssets::Names names{GetAssetName(id, limitCount)};
    UINarrowFigureRender::SetCharacter(id, limitCount);
    // Hidden unless these very names are on show, so the former servant isn't seen under the new
    // one's name.
    if (!assets.isShown(names)) SetActive(false);
    assets.loadOrTell(names, callback);
}
// Stage 0 keeps the costume lookup out of it.
void UINarrowFigureTexture::SetHideCharacter(Callback callback) { SetCharacter(100001, 0, std::move(callback)); }
}
