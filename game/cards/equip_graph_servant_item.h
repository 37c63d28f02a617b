#pragma once
// Above the picker for equipment: the member that is being equipped, and what it would wear.
#include "game/common/base_mono_behaviour.h"
#include "game/userdata/user_servant.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class PartyOrganizationListViewItem;
class ServantFaceIconComponent;
class UIIconLabel;
class UIMeshSprite;
struct ServantEntity;

class EquipGraphServantItem : public Record {
public:
    explicit EquipGraphServantItem(const Ref<PartyOrganizationListViewItem>& baseItem);
    void SetEquipTarget(int64_t equipUserSvtId); // 0: nothing
    const Ref<PartyOrganizationListViewItem>& Member() const { return baseItem; }
    const Ref<UserServantEntity>& UserServant() const { return userServantEntity; }
    const Ref<UserServantEntity>& EquipUserServant() const { return equipUserSvtEntity; }
    int64_t EquipUserSvtId() const { return equipUserSvtEntity ? equipUserSvtEntity->id : 0; }
    bool IsEquip() const { return bool(equipUserSvtEntity); }
    int32_t Cost() const;
    int32_t EquipCost() const;
    int32_t EquipLimitCountMax() const;
    std::string NameText() const;
    std::string ClassName() const;

private:
    Ref<PartyOrganizationListViewItem> baseItem;
    Ref<UserServantEntity> userServantEntity, equipUserSvtEntity;
    Ref<ServantEntity> equipServantEntity;
};

class EquipGraphServantItemDraw : public BaseMonoBehaviour {
public:
    Wired<ServantFaceIconComponent> servantFaceIcon;
    Wired<Sprite> noneEquipSprite, equipLimitCountSprite;
    Wired<UIMeshSprite> equipSprite;
    Wired<Label> skillNameLabel, skillExplanationLabel;
    Wired<UIIconLabel> costIconLabel, hpIconLabel, attackIconLabel;
    void SetItem(const EquipGraphServantItem& item);
    COMPONENT(EquipGraphServantItemDraw)
};
}
