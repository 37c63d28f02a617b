/*
 * Describes a prize as data, as a visible row and as a list that joins the two. CreateList fills
 * the list and both totals, so it comes before the getters and ShowDetail. The item works out what
 * is left once, in its constructor; after a draw the list has to be built again to show the new
 * numbers.
 */
#pragma once
// What an event's box holds: how many of each prize are left in it, the best ones first.
#include "game/masterdata/tables/event/box_gacha.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/shop/shop_list_view_manager.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class ItemIconComponent;

class BoxGachaItemListViewItem : public ListViewItem {
public:
    BoxGachaItemListViewItem(int32_t index, const BoxGachaEntity& lottery, Ref<BoxGachaBaseEntity> prize, bool isDraw);
    bool SetSortValue(ListViewSort&) override;

    // Must not be null: the constructor reads it at once.
    const Ref<BoxGachaBaseEntity> GetBaseData;
    const bool IsDraw; // last time
    const int32_t boxGachaId;
    int32_t CurrentNum = 0;
    std::string NameTxt;
    Ref<GiftEntity> gift; // one of these two
    Ref<EventRewardSetEntity> set;
};

class BoxGachaItemListViewObject : public ListViewObject {
public:
    Wired<ItemIconComponent> itemIcon;
    Wired<Label> nameTextLabel, msgTextLabel, rewardNumLabel;
    Wired<Sprite> baseSprite, maskSprite, rareDispSprite;
    Wired<GameObject> bonusSprite;
    void show(const BoxGachaItemListViewItem& prize);
    COMPONENT(BoxGachaItemListViewObject)
};

class BoxGachaItemListViewManager : public ShopListViewManager {
public:
    // drawn holds the prize numbers of the last draw, whose rows get another text.
    void CreateList(const BoxGachaEntity& lottery, int32_t baseId, const std::vector<int32_t>& drawn);
    int32_t GetGachaItemMaxNum() const { return allMaxNum; }
    int32_t GetGachaItemCurrentNum() const { return allCurrentNum; }
    void ShowDetail(int32_t index) const; // of a prize
    COMPONENT(BoxGachaItemListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    int32_t allMaxNum = 0, allCurrentNum = 0;
};
}
