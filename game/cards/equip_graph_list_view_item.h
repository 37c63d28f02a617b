#pragma once
// One of the player's pieces of equipment in the picker for a party's member.
//
// The marks that the player sees are the stored ones, turned over while his change waits to be sent.
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/ui/list/list_view_item.h"
#include "game/ui/list/list_view_object.h"
#include "game/ui/parts/icon_label_info.h"
#include "game/userdata/user_servant.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class PartyListViewItem;
class ServantFaceIconComponent;
class UIIconLabel;
struct ServantEntity;

class EquipGraphListViewItem : public ListViewItem {
public:
    EquipGraphListViewItem(int32_t index, const Ref<UserServantEntity>& userSvtEntity, int64_t targetSvtEquipId,
                           const PartyListViewItem& party, const Ref<EventUpValSetupInfo>& setupInfo);

    const Ref<UserServantEntity>& UserServant() const { return userSvtEntity; }
    const Ref<ServantEntity>& Servant() const { return servantEntity; }
    int32_t Cost() const;
    std::string NameText() const;
    bool IsBase() const { return isBase; } // the choice now
    void IsBase(bool on) { isBase = on; }
    bool IsOldBase() const { return isOldBase; }         // what the member wore before
    int32_t WeareMember() const { return wearerMember; } // of the party, -1: nobody
    bool IsUse() const { return wearerMember >= 0; }
    bool IsWeareMember(int32_t member) const { return IsUse() && wearerMember != member; }
    int32_t GetWeareMemberCost() const { return IsUse() ? Cost() : 0; }
    const std::string& WeareServantName() const { return wearerServantName; }
    std::string WeareServantClassName() const;
    int32_t WeareServantRarity() const { return weareRarity; }

    bool IsLock() const { return userSvtEntity->IsLock(); }
    bool IsChoice() const { return userSvtEntity->IsChoice(); }
    bool IsSwapLock() const { return isSwapLock; }
    bool IsSwapChoice() const { return isSwapChoice; }
    bool IsDispLock() const { return IsLock() != isSwapLock; }
    bool IsDispChoice() const { return IsChoice() != isSwapChoice; }
    bool SwapLock() { return isSwapLock = !isSwapLock; }
    bool SwapChoice() { return isSwapChoice = !isSwapChoice; }
    void Modify(const Ref<UserServantEntity>& entity); // the stored row anew; nothing waits any more

    const Ref<IconLabelInfo>& IconInfo1() const { return iconLabelInfo1; } // what the list is sorted by
    const Ref<IconLabelInfo>& IconInfo2() const { return iconLabelInfo2; }
    bool SetSortValue(ListViewSort& sort) override;
    bool IsMatchFilter(ListViewSort& sort) override;

private:
    bool hasWantedBonus(const ListViewSort& sort);
    void setKey(ListViewSort& sort);

    Ref<UserServantEntity> userSvtEntity;
    Ref<ServantEntity> servantEntity;
    Ref<EventUpValSetupInfo> setupInfo;
    int32_t rarity = 0, wearerMember = -1, weareClassId = 0, weareRarity = 0, bonusEventId = 0;
    bool isOldBase = false, isBase = false, isEventUpVal = false, isSwapLock = false, isSwapChoice = false;
    std::string wearerServantName;
    List<int32_t> categoryIdList;
    Ref<IconLabelInfo> iconLabelInfo1 = make<IconLabelInfo>(), iconLabelInfo2 = make<IconLabelInfo>();
};

class EquipGraphListViewObject : public ListViewObject {
public:
    Wired<ServantFaceIconComponent> servantFaceIcon;
    Wired<UIIconLabel> costIconLabel;
    Wired<Sprite> lockSprite, choiceSprite, maskSprite, selectObject;
    Wired<Label> warningLabel;
    void show();
    COMPONENT(EquipGraphListViewObject)
};
}
