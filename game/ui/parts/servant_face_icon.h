#pragma once
// The portrait of a servant, a piece of equipment or a command code, as every list, party and reward shows it: the face
// in its frame, class and rarity, ascension, a value or two, and what the servant wears.
//
// In a layout its name and place are enough: "servantFaceIcon -300,0 90x100". It then has all its parts; those that a
// layout lists itself, by their names, take their place, and "classSprite=none" leaves one out.
#include "game/common/kinds/event_kinds.h"
#include "game/ui/list/switch_parameter_display.h"
#include "game/ui/parts/icon_label_info.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class LimitCountIconComponent;
class QuestRestrictionInfo;
class ShiningIconComponent;
class UIIconLabel;
class UIMeshSprite;
struct EquipTargetInfo;
struct ServantCostumeEntity;
struct ServantLeaderInfo;
struct UserCommandCodeCollectionEntity;
struct UserCommandCodeEntity;
struct UserServantCollectionEntity;
struct UserServantEntity;

class ServantFaceIconComponent : public SwitchParameterDisplayComponent {
public:
    using Info = Ref<IconLabelInfo>; // one of the two values below the face
    using Status = CollectionStatus::Kind;
    static constexpr int32_t SECRET_SERVANT_ID = 100001, SECRET_LIMIT_COUNT = 1;

    Ptr<Sprite> backSprite, faceSprite, frameSprite, typeSprite, classSprite, limitCountSprite;
    Ptr<LimitCountIconComponent> limitCountIcon;
    Ptr<Sprite> raritySprite, rarity2Sprite; // the second beside what is worn
    Ptr<UIIconLabel> iconLabel;
    Ptr<ShiningIconComponent> shiningIcon; // new, or a guest
    Ptr<Sprite> noneEquipSprite, hideEquipSprite, equipLimitCountSprite;
    Ptr<UIMeshSprite> equipSprite; // without it the icon shows nothing worn

    // ---- a card of the player or of somebody else. Nothing for a missing one.
    void Set(const Ref<UserServantEntity>& servant, const List<int64_t>& equipIdList,
             const Ref<QuestRestrictionInfo>& questRestrictionInfo, const Info& info1 = {}, const Info& info2 = {});
    void Set(const Ref<UserServantEntity>& servant, const List<int64_t>& equipIdList, const Info& info1 = {},
             const Info& info2 = {});
    void Set(const Ref<UserServantEntity>& servant, const Info& info1 = {}, const Info& info2 = {});
    void Set(int64_t userSvtId, const Info& info1 = {}, const Info& info2 = {});
    void Set(const Ref<ServantLeaderInfo>& support, const Info& info1, const Info& info2, bool isNewIconDisp);
    void NotHaveServantSet(const Ref<ServantLeaderInfo>& servant, const Info& info1 = {}, const Info& info2 = {});
    void Set(const Ref<EquipTargetInfo>& equip, const Info& info1 = {}, const Info& info2 = {});
    void Set(const Ref<UserCommandCodeEntity>& code, const Info& info1 = {}, const Info& info2 = {});
    void Set(const Ref<UserCommandCodeEntity>& code, bool isNew, const Info& info1 = {}, const Info& info2 = {});
    // ---- an entry of the collection
    void Set(const Ref<UserServantCollectionEntity>& entry, const Info& info1 = {}, const Info& info2 = {});
    void SetDataLost(const Ref<UserServantCollectionEntity>& entry, const Info& info1 = {}, const Info& info2 = {});
    void Set(const Ref<UserServantCollectionEntity>& entry, const Ref<ServantCostumeEntity>& costume,
             const Info& info1 = {}, const Info& info2 = {}, bool isSecret = false);
    void Set(const Ref<UserCommandCodeCollectionEntity>& entry, const Info& info1 = {}, const Info& info2 = {});
    // ---- by id. An image stage below 0: the usual one of the ascension stage.
    void Set(int32_t svtId, int32_t limitCount, int32_t imageLimitCount, int32_t exceedCount, const Info& info1,
             const Info& info2, Status collectionStatus, bool isNew, bool isTemporarySubscription);
    void SetCommandCode(int32_t commandCodeId, const Info& info1, const Info& info2, Status collectionStatus,
                        bool isNew);
    void SetEventBonus(int32_t iconId, int32_t rarity);
    // ---- what is worn
    void SetEquipDangling(const Ref<EquipTargetInfo>& info); // without a servant
    void SetEquip(const Ref<UserServantEntity>& userServantEntity);
    void HideEquip();
    // ---- nothing
    void Clear();
    void Blank();
    void NoMount(); // a free place
    void NoMount_Support();
    void ClearFaceAtlas();

    void takeTurns(); // its two values, with those of all other icons: for lists

    bool IsUseEquip() const;
    const std::string& GetFaceSpriteName() const;
    void FaceSpriteDisp(bool flag); // and its values
    void SetDispRaritySprite(bool flag);
    void SetDispLimitCountIcon(bool flag);
    void AdjustIconLabelPos(float offsetX, float offsetY); // from where it is
    void ResetIconLabelPos();
    void ChangeClassIcon(int32_t frameType, int32_t classId);
    bool ParameterChange(int32_t count) override;
    bool UpdateAlpha(float alpha) override;

    GameObject& build() override;
    void wake() override;
    COMPONENT(ServantFaceIconComponent)

protected:
    void ClearEquip(); // no place for it either
    void ClearEquip(int32_t baseSvtId);
    void SetEquip(int32_t baseSvtId, int64_t userSvtId);
    void SetEquip(int32_t baseSvtId, const Ref<EquipTargetInfo>& equipTarget);
    void SetEquip(int32_t baseSvtId, int32_t svtId, int32_t limitCount);

private:
    static bool isKnown(Status status) {
        return isOneOf(status, {Status::FIND, Status::GET, Status::ENEMY_COLLECTION_DETAIL});
    }
    bool showServant(const Ref<UserServantEntity>& servant, const Ref<QuestRestrictionInfo>& restriction,
                     const Info& info1, const Info& info2);
    void showMark(const char* picture);
    void showRarity(const std::string& picture);
    void showLimit(int32_t limitCount, int32_t limitMax); // nothing for a maximum of 0
    void showEquip(const Sprite* place, bool hasRarity);
    void setInfos(const Info& info1, const Info& info2);
    void SetIconLabel(int32_t count);

    Status collectionStatus = Status::GET;
    Info info1, info2;
    std::optional<Vec3> iconLabelInitPos; // of a label that was moved
};

// What a battle dropped.
class BattleServantFaceIconComponent : public ServantFaceIconComponent {
public:
    Ptr<Label> dropNumLabel;
    Colour darkModeColor{0.5f, 0.5f, 0.5f, 1};

    void SetSvtDrop(int32_t svtId, int32_t limitCnt, int32_t dropNum);
    void SetSvtDrop(int64_t userSvtId, int32_t dropNum, int32_t limit);
    void SetCommandCodeDrop(int64_t userCommandCodeId, int32_t dropNum);
    void SetActiveDarkMode(bool isActive);
    COMPONENT(BattleServantFaceIconComponent)

private:
    void showCount(int32_t dropNum);
};
}
