#pragma once
// What an event gives for points, floors or ranks, and what of it the player has got. A tap tells what a reward is.
//
//     list.CreateList();
//     auto& row = list.add(gift);
//     row.condition = "100點";
//     list.SortItem();
//
// Rows stay in the order in which they are added. Pictures of the event's own are named by row; without them a row has
// the usual look.
#include "game/shop/shop_list_view_manager.h"

namespace game {
class ItemIconComponent;
struct GiftEntity;

class EventRewardListViewItem : public ListViewItem {
public:
    using ListViewItem::ListViewItem;
    bool SetSortValue(ListViewSort&) override;
    void describe(List<Ref<GiftEntity>> gifts);                          // one, or several that take turns
    void describe(std::string name, std::string detail, int32_t iconId); // what isn't a gift

    List<Ref<GiftEntity>> gifts;
    std::string name, count, detail; // `detail`: of what isn't a gift
    std::string condition;           // what it takes
    std::string boardImage, stampImage;
    int32_t iconId = 0; // instead of the gift's own
    bool isGetReward = false, isOpen = true;

    // ---- of a race's rows
    std::string teamName, rankImage, teamImage, teamNameImage;
    int32_t ranking = 0;
    int64_t supportPoint = 0;
    bool isGoal = false;
};

class EventRewardListViewObject : public ListViewObject {
public:
    Wired<Sprite> baseSprite;
    Wired<ItemIconComponent> itemIcon;
    Wired<Label> nameTextLabel, numTextLabel, msgTextLabel;
    Wired<GameObject> getRewardImgObj, maskSprite;
    Wired<Sprite> getSprite;
    Wired<GameObject> getWord; // where the event has no stamp of its own
    // ---- in a race
    Ptr<Label> rankingLabel, teamNameLabel, supportInfoLabel;
    Ptr<GameObject> supportWord, goalWord, goalSprite;
    Ptr<Sprite> rankingSprite, teamSprite, teamNameSprite, supportTxtSprite, goalFlagSprite; // instead of words
    Ptr<Sprite> higherRewardSprite;                                                          // above the reward

    void show();
    Ref<GiftEntity> shownGift() const;
    void wake() override;
    void update() override;
    COMPONENT(EventRewardListViewObject)

private:
    EventRewardListViewItem* row() const { return GetItem<EventRewardListViewItem>(); }
    void showGift();
    void showTeam();
    Ref<GiftEntity> shownGift_;
    int32_t msgFontSize = 0;
};

class EventRewardListViewManager : public ShopListViewManager {
public:
    EventRewardListViewItem& add();
    void setNextRewardInfo(); // the first that he hasn't got yet stands at the top
    void ShowDetail(int32_t index);
    COMPONENT(EventRewardListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};
}
