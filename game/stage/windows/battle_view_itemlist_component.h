#pragma once
// A grid of what was dropped, as wide as asked for, whose cells show what was dropped or what the player owns.
#include "game/stage/windows/battle_drop_item_component.h"

namespace game {
struct QuestRewardInfo;

class BattleViewItemlistComponent : public BaseMonoBehaviour {
public:
    using Items = List<Ref<BattleDropItem>>;
    using ClickDelegate = BattleDropItemComponent::ClickDelegate;
    static constexpr int32_t defaultColumnMax = 8;
    Wired<GameObject> listRoot;
    std::string cellTemplate = "Battle/Result/DropItem";
    Wired<Label> notgetLabel;
    std::string noItemLabelKey = "BATTLE_ITEMLIST_NOTGET";
    float width = 125, height = 120; // of a cell that is one of `colmax`
    int32_t colmax = 5;
    int32_t boostEventItemManaCount = 0; // came from somewhere else, and isn't counted as owned
    List<Ref<QuestRewardInfo>> rewardInfos;

    // 0 columns: as many as is usual.
    void setListDataCustomColumn(const Items& itemlist, ClickDelegate callBack, int32_t setColMax,
                                 bool knowsOwned = true);
    void SwitchShowNumMode(bool isShowPossessionNum);
    void setHide() { listRoot->isActive(false); }
    void setShow(); // from the top
    void ClearObj();
    COMPONENT(BattleViewItemlistComponent)

private:
    int32_t CalcPossessionNum(const BattleDropItem& drop) const;
    std::vector<Ptr<BattleDropItemComponent>> itemObjectList;
};
}
