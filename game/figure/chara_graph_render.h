#pragma once
// The card of a servant, of equipment or of a command code: who is on it, and which pictures, names and numbers that
// gives. UICharaGraphTexture shows it.
//
// The pictures lie in a bundle: two ascension stages side by side on each of its sheets a, b and c, of which the later
// ones may be missing. The strips with the name are in the lowest part of a sheet: a has the true name, b the one that
// a servant bears before it is known, and a sheet "name" further ones.
#include "game/common/kinds/svt_type.h"
#include "game/common/ui/rect.h"
#include "game/figure/picture_render.h"

namespace game {
struct ServantLimitEntity;

class UICharaGraphRender : public UITweenRenderer {
public:
    static constexpr bool plainPart = false;
    enum class Kind : int32_t { NONE = -1, SERVANT, SERVANT_EQUIP, COMMAND_CODE };
    // By what the player knows; as if it were unknown; known; or about to be told, with both names.
    enum class RealNameCheck : int32_t { DO_CHECK, NOT_REAL, REAL_NAME, RELEASE_PRESENTATION };
    enum class SaintGraphType : int32_t { NORMAL, NPC_FOLLOWER_SERVANT_EQUIP };

    static constexpr int32_t MAIN_SIZE_X = 1024, MAIN_SIZE_Y = 1024, SERVANT_BODY_SIZE_X = 510,
                             SERVANT_BODY_SIZE_Y = 722, SERVANT_EQUIP_BODY_SIZE_X = 510,
                             SERVANT_EQUIP_BODY_SIZE_Y = 872;
    static constexpr float SERVANT_NAME_UV_DIFF_Y = 0.25f;
    static constexpr int32_t MAX_SERVANT_NAME_UV_DIFF_COUNT = 4; // names on one sheet

    Kind baseKind = Kind::SERVANT;
    int32_t svtId = 0, imageSvtId = 0; // the second one's pictures are shown, for a costume
    int32_t limitCount = 0, imageLimitCount = 0, exceedCount = 0, commandCodeId = 0;
    SvtType::Type svtType{};
    int32_t classId = 0;
    std::string frameName;
    int32_t exceedType = 0;  // 1: it can be exceeded further, 2: no more
    int32_t atk = 0, hp = 0; // -1: has none, and none can be set
    int32_t adjustAtk = 0, adjustHp = 0;
    bool isNameTrue = false, isEventJoinNameExist = false;
    RealNameCheck realNameCheck{};
    int32_t rarity = 0, frameType = 0;
    int32_t textureImageLimitCount = 0; // the stage that the bundle really has
    SaintGraphType saintGraphType{};

    // ---- bundles; those that the storage lacks become a stand-in
    static std::string GetAssetName(int32_t svtId, int32_t imageLimitCount);
    static std::string GetAssetName(int32_t imageSvtId);
    static std::string GetCommandAssetName(int32_t commandCodeId);

    // ---- who is on it
    Kind GetBaseKind() const { return baseKind; }
    void SetCharacter(int32_t svtId, int32_t limitCount, int32_t exceedCount, bool isOwn,
                      RealNameCheck changeNameType = RealNameCheck::DO_CHECK,
                      SaintGraphType saintGraphType = SaintGraphType::NORMAL);
    void SetCharacter(int32_t svtId, int32_t limitCount, int32_t imageLimitCount, int32_t exceedCount,
                      RealNameCheck changeNameType = RealNameCheck::DO_CHECK,
                      SaintGraphType saintGraphType = SaintGraphType::NORMAL);
    void SetCommand(int32_t commandCodeId);
    void SetAtk(int32_t atk, int32_t adjustAtk = 0);
    void SetHp(int32_t hp, int32_t adjustHp = 0);

    // ---- what that gives
    Vec2 GetBodySize() const;
    Rect GetBodyUvRect() const; // after GetBodyTexture()
    Ptr<Texture> GetBodyTexture(const AssetData& data);
    Ptr<Texture> GetNameTexture(const AssetData& data) const;
    Ptr<Texture> GetName2Texture(const AssetData& data) const; // the name about to be told
    Rect GetNameUvRect(Rect defaultValue) const;
    std::string GetRaritySprite() const;
    std::string GetClassSprite() const;
    COMPONENT(UICharaGraphRender)

private:
    void SetCharacter(RealNameCheck changeNameType, SaintGraphType saintGraphType);
    Ref<ServantLimitEntity> nameRow() const; // of the stage whose name the card bears
    Ptr<Texture> trueNameTexture(const AssetData& data) const;
};
}
