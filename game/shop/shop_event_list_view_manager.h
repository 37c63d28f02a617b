#pragma once
// The events whose goods the player can buy: their banners, how long they run and how long their shops stay open.
#include "game/shop/shop_list_view_manager.h"

namespace game {
struct EventEntity;

struct ShopEventListViewItem : ListViewItem {
    ShopEventListViewItem(int32_t index, Ref<EventEntity> event);
    bool SetSortValue(ListViewSort& sort) override; // running events first, then by their banners' priority
    bool IsClosed() const { return isFinished || isLocked; }
    Ref<EventEntity> event;
    int64_t openedAt = -1, closedAt = -1; // of its goods; 0: some stay for ever
    bool isFinished = false, isLocked = false;
};

class ShopEventListViewObject : public ListViewObject {
public:
    Wired<Sprite> baseSprite, maskSprite;
    Wired<GameObject> infoBase; // its words, where it has no banner
    Wired<Label> nameTextLabel, messageTextLabel, eventPeriodLabel, changePeriodLabel;
    void show(const ShopEventListViewItem& row);
    COMPONENT(ShopEventListViewObject)
};

class ShopEventListViewManager : public ShopListViewManager {
public:
    void CreateList();
    int32_t eventOf(int32_t index) const; // 0: there is no such row
    COMPONENT(ShopEventListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
    bool isTaken(ListViewItem& item) override; // tells why not
};
}
