/*
 * Turns a servant, a piece of equipment or a command code into the names, numbers, textures and
 * texture areas that its card is drawn with. SetCharacter or SetCommand comes first and fills the
 * fields from the master tables; SetAtk and SetHp then add the numbers, and the getters derive the
 * pictures from the fields. GetBodyTexture also records which stage it found, and GetBodyUvRect
 * relies on that. The bundle itself is handed in by the caller, who can get its name from the
 * static functions.
 */
#include "game/figure/chara_graph_render.h"
#include "game/assets/asset_data.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/kinds/rarity.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"

namespace game {
FIELDS(UICharaGraphRender, baseKind)

// ---- bundles
static std::string listed(const std::string& folder, int32_t id, int32_t standIn) {
    auto name = folder + std::to_string(id);
    return AssetManager::isExistAssetStorage(name) ? name : folder + std::to_string(standIn);
}
std::string UICharaGraphRender::GetAssetName(int32_t svtId, int32_t imageLimitCount) {
    // Above 10 the value means a costume rather than a stage. The lookup works on the parameters
    // themselves, and the bundle is named after the id it leaves in svtId.
    if (imageLimitCount > 10) table<ServantLimitAddMaster>().getCostumeId(svtId, imageLimitCount);
    return GetAssetName(svtId);
}
std::string UICharaGraphRender::GetAssetName(int32_t imageSvtId) { return listed("CharaGraph/", imageSvtId, 100000); }
std::string UICharaGraphRender::GetCommandAssetName(int32_t commandCodeId) {
    return listed("CommandGraph/", commandCodeId, 1000000);
}

// ---- who is on it
void UICharaGraphRender::SetCharacter(int32_t id, int32_t limit, int32_t exceed, bool isOwn, RealNameCheck changeName,
                                      SaintGraphType type) {
    svtId = imageSvtId = id;
    imageLimitCount = ImageLimitCount::GetCardImageLimitCount(id, limit, isOwn, false);
    // Capped because the limit table is asked for a row with this count later.
    limitCount = std::min(limit, BalanceConfig::ServantLimitMax);
    exceedCount = exceed;
    SetCharacter(changeName, type);
}
void UICharaGraphRender::SetCharacter(int32_t id, int32_t limit, int32_t imageLimit, int32_t exceed,
                                      RealNameCheck changeName, SaintGraphType type) {
    svtId = imageSvtId = id;
    // Only imageSvtId goes through the lookup: svtId must remain the servant, whose class, rarity
    // and name rows are read by it. imageLimitCount is set afterwards to take what the lookup
    // leaves.
    if (imageLimit > 10) table<ServantLimitAddMaster>().getCostumeId(imageSvtId, imageLimit);
    imageLimitCount = imageLimit;
    limitCount = std::min(limit, BalanceConfig::ServantLimitMax);
    exceedCount = exceed;
    SetCharacter(changeName, type);
}
void UICharaGraphRender::SetCharacter(RealNameCheck changeName, SaintGraphType type) {
    // These two frame ids have a frame of their own, which takes precedence over the one by
    // rarity.
    static const Dict<int32_t, std::string> classFrames{{17, "frame17"}, {20, "frame20"}};
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    auto limit = table<ServantLimitMaster>().getEntityFromId(svtId, limitCount);
    auto& exceeds = table<ServantExceedMaster>();
    svtType = servant->svtType();
    classId = servant->classId;
    rarity = limit->rarity;
    auto exceed = exceeds.getEntityFromId(rarity, exceedCount);
    // A row for the exceed count decides the frame; without one it follows from the rarity alone.
    frameType = exceed ? exceed->frameType : Rarity::getFrameTypeImage(rarity, 0);
    auto classFrame = classFrames.find(AtlasManager::GetFrameId(classId));
    // Only the name is clamped: a frameType of 5 gives "frame3", while the field stays 5 and goes
    // into the class sprite's name as it is.
    frameName = classFrame ? *classFrame : "frame" + std::to_string(std::clamp(frameType, 0, 3));
    // The row after the present one tells whether there is more to come. If a rarity has rows up
    // to 5, a count of 3 gives 1 and a count of 5 gives 2.
    exceedType = exceedCount < 1 ? 0 : exceeds.getEntityFromId(rarity, exceedCount + 1) ? 1 : 2;
    // The -1 makes SetAtk and SetHp ignore later values. Others start again at 0, so the numbers
    // have to be set after the character.
    atk = hp = svtType == SvtType::Type::COMBINE_MATERIAL ? -1 : 0;
    adjustAtk = adjustHp = 0;
    realNameCheck = changeName;
    saintGraphType = type;
    isEventJoinNameExist = servant->GetIsEventJoinNameExist();
    // RELEASE_PRESENTATION counts as not true here, so that GetNameTexture gives the old name and
    // GetName2Texture the one to be told.
    isNameTrue =
        changeName == RealNameCheck::REAL_NAME || (changeName == RealNameCheck::DO_CHECK && servant->IsNameTrue());
}
void UICharaGraphRender::SetCommand(int32_t id) {
    // Rarity 4 gives "frame3"; values outside 0 to 5 are clamped before they index the table.
    static constexpr int32_t frames[] = {0, 1, 1, 2, 3, 3}; // by rarity
    commandCodeId = id;
    auto row = table<CommandCodeMaster>().getEntityFromId(id);
    svtType = {};
    classId = 0;
    rarity = row->rarity;
    frameName = "frame" + std::to_string(frames[std::clamp(rarity, 0, 5)]);
    atk = hp = -1;
    adjustAtk = adjustHp = exceedType = 0;
    realNameCheck = RealNameCheck::DO_CHECK;
    isNameTrue = true;
}
void UICharaGraphRender::SetAtk(int32_t value, int32_t adjust) {
    if (atk < 0) return;
    atk = value;
    adjustAtk = adjust;
}
void UICharaGraphRender::SetHp(int32_t value, int32_t adjust) {
    if (hp < 0) return;
    hp = value;
    adjustHp = adjust;
}

// ---- its picture
Vec2 UICharaGraphRender::GetBodySize() const {
    return baseKind == Kind::SERVANT ? Vec2(SERVANT_BODY_SIZE_X, SERVANT_BODY_SIZE_Y)
                                     : Vec2(SERVANT_EQUIP_BODY_SIZE_X, SERVANT_EQUIP_BODY_SIZE_Y);
}
Rect UICharaGraphRender::GetBodyUvRect() const { // from the sheet's upper edge down, half a pixel inside the picture
    auto size = GetBodySize();
    // Odd stages are on the right half. It asks for the stage found, not the one wanted: if stage
    // 3 lacks its sheet b, the stage found is 0 and the left half of a is used.
    bool isRight = baseKind == Kind::SERVANT && textureImageLimitCount % 2 == 1;
    // For a servant on the left half that is 1.5 to 510.5 pixels across and 300.5 to 1021.5 in
    // height, each divided by 1024.
    return {1.5f / MAIN_SIZE_X + (isRight ? 0.5f : 0), (MAIN_SIZE_Y - size.y - 1.5f) / MAIN_SIZE_Y,
            (size.x - 1) / MAIN_SIZE_X, (size.y - 1) / MAIN_SIZE_Y};
}
Ptr<Texture> UICharaGraphRender::GetBodyTexture(const AssetData& data) {
    static constexpr const char* sheets[] = {"a", "a", "b", "b", "c", "c"}; // by stage
    bool hasStage = baseKind == Kind::SERVANT && imageLimitCount >= 0 && imageLimitCount < 6;
    auto sheet = hasStage ? textureOf(data, sheets[imageLimitCount]) : nullptr;
    // The fallback to sheet a shows its first picture, so the stage must be put back to 0 with it.
    textureImageLimitCount = sheet ? imageLimitCount : 0;
    return sheet ? sheet : textureOf(data, "a");
}

// ---- its name
Ref<ServantLimitEntity> UICharaGraphRender::nameRow() const {
    static constexpr int32_t limits[] = {0, 1, 3, 4}; // the limit count by stage
    // Stage 2 reads the row of limit count 3; a stage outside 0 to 3, such as a costume's, reads
    // that of 0.
    int32_t limit = imageLimitCount >= 0 && imageLimitCount < 4 ? limits[imageLimitCount] : 0;
    auto row = table<ServantLimitMaster>().getEntityFromId(svtId, limit);
    // No row means that the usual name on sheet a holds, and callers test for that.
    return row && row->IsNeedChangeSaintGraphName() ? row : nullptr;
}
Ptr<Texture> UICharaGraphRender::trueNameTexture(const AssetData& data) const {
    return textureOf(data, nameRow() ? "name" : "a");
}
Ptr<Texture> UICharaGraphRender::GetNameTexture(const AssetData& data) const {
    // Goes before the question of whether the name is known.
    if (isEventJoinNameExist) return textureOf(data, "name");
    return isNameTrue ? trueNameTexture(data) : textureOf(data, "b");
}
Ptr<Texture> UICharaGraphRender::GetName2Texture(const AssetData& data) const {
    return realNameCheck == RealNameCheck::RELEASE_PRESENTATION ? trueNameTexture(data) : nullptr;
}
Rect UICharaGraphRender::GetNameUvRect(Rect rect) const {
    if (baseKind != Kind::SERVANT) return rect;
    auto row = nameRow();
    int32_t index = row ? row->GetSaintGraphNameIndex(-1) : -1;
    bool isKnown = index >= 0 && index < MAX_SERVANT_NAME_UV_DIFF_COUNT;
    // Index 2 moves the area to 0.5. Without a usable index it goes to 0, whatever y the caller
    // gave; x and the size stay.
    rect.y = isKnown ? SERVANT_NAME_UV_DIFF_Y * float(index) : 0;
    return rect;
}

// ---- its marks
std::string UICharaGraphRender::GetRaritySprite() const { return formatText("rarity{0}_{1}", rarity, exceedType); }
std::string UICharaGraphRender::GetClassSprite() const {
    auto row = table<ServantClassMaster>().getEntityFromId(classId);
    // Frame type 2 with icon 7 gives "class2_7"; a class without a row gives an empty name.
    return row ? formatText("class{0}_{1}", frameType, row->iconImageId) : "";
}
}
