#pragma once
// The shop's menu: a tile for each kind of goods, with what is new there and what ends soon.
#include "game/shop/shop_list_view_manager.h"
#include "game/shop/shop_notice.h"
#include "game/shop/shop_root_constants.h"

namespace game {
struct ShopTopItemInfo {
    ShopRootConstants::State state; // the screen that the tile opens
    const char *textCode, *imageName;
    ShopType::Type shopType = ShopType::Type::NONE; // whose goods its badges tell of
};

struct ShopTopListViewItem : ListViewItem {
    ShopTopListViewItem(int32_t index, const ShopTopItemInfo& info) : ListViewItem(index), info(info) {}
    const ShopTopItemInfo& info;
};

class ShopTopListViewObject : public ListViewObject {
public:
    Wired<Sprite> baseImageSprite;
    Wired<Label> infoTextLabel;
    Wired<GameObject> newItemSprite, periodBase; // the second while an event's shop is open
    Wired<ShopNoticeBadge> limitedNotice;
    void show(const ShopTopListViewItem& tile);
    COMPONENT(ShopTopListViewObject)
};

class ShopTopListViewManager : public ShopListViewManager {
public:
    void CreateList();
    ShopRootConstants::State stateOf(int32_t index) const;
    void ResetNotices(); // the player has bought something, or a time has run out
    void update() override;
    COMPONENT(ShopTopListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    int64_t nextTimeLimit = 0;
};
}
