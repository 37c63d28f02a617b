#pragma once
// One cell of what a battle has dropped: a servant, a code or an item, with its count, or with how many the player
// owns. What was sold on arrival shows what it gave. A tap tells the list's owner, where there is more to see.
#include "game/battle/battle_drop_item.h"
#include "game/common/kinds/gift.h"
#include "game/ui/parts/item_icon.h"

namespace game {
class AutoSellInfoComponent;
class BattleServantFaceIconComponent;

class BattleItemIconComponent : public ItemIconComponent { // its count may have a bonus beside it
public:
    Colour addCountColor{1, 1, 0, 1}, darkModeColor{0.5f, 0.5f, 0.5f, 1};
    std::string addCountStr = "+";
    void setCounterLabel(int32_t type, int32_t count, int32_t addCount); // an ItemType::Type; below 0: no count
    void SetActiveDarkMode(bool isActive);
    COMPONENT(BattleItemIconComponent)

private:
    Colour nowAddCountColor{1, 1, 0, 1};
};

class BattleDropItemComponent : public BaseMonoBehaviour {
public:
    using ClickDelegate = std::function<void(const Ref<BattleDropItem>&)>;
    static constexpr int32_t NORMAL_RATE = 1000, PossessionLabelWidth = 84;
    Wired<BattleServantFaceIconComponent> servant;
    Wired<BattleItemIconComponent> item;
    Ptr<GameObject> additemflg, possessionRoot, AcquisitionUpObj;
    Ptr<Label> possessionLabel, AcquisitionUpLabel;
    Ptr<AutoSellInfoComponent> autoSellInfo;
    Ptr<Sprite> back;

    void Set(const Ref<BattleDropItem>& indata, int32_t possessionNum = 0);
    void SetCallBack(ClickDelegate call) { callbackFunc = std::move(call); }
    void ShowDropNum();
    void ShowPossessionNum();
    void SetTouch(bool flg);
    void OnClick();
    COMPONENT(BattleDropItemComponent)

private:
    void SetItem();
    void showBonus();
    void ShowAcquisitionUp();
    void darken(bool isDark);
    Ref<BattleDropItem> itemData;
    ClickDelegate callbackFunc;
    int32_t possessionNum_ = 0;
};
}
