#pragma once
// The goods of one currency, or of one event, as a list. The shop and the screen of an event each have one.
#include "game/common/base_mono_behaviour.h"
#include "game/shop/shop_buy_item_list_view_item.h"
#include "game/shop/shop_list_view_manager.h"

namespace game {
class ItemIconComponent;
class UICommonButton;

// A price with the sign of what is paid, and how much of it the player has.
class ShopPriceComponent : public BaseMonoBehaviour {
public:
    Wired<ItemIconComponent> icon;
    Wired<Label> amountLabel;
    Ptr<Label> heldLabel, nameLabel;
    void Set(const ShopBuyItemListViewItem::Price& price, int32_t count = 1, bool isHidden = false);
    void Tell(const std::string& name, const std::string& unit); // what is paid, and behind its number
    void ShowHeld(const Ref<ItemEntity>& item);                  // in place of a price
    COMPONENT(ShopPriceComponent)
};

void showPicture(ItemIconComponent& icon, const ShopBuyItemListViewItem& goods);

// Also alone in a window, with SetShopBuyItem().
class ShopBuyItemListViewObject : public ListViewObject {
public:
    Wired<Sprite> baseSprite, maskSprite;
    Wired<ItemIconComponent> itemIcon;
    Wired<Label> nameTextLabel, messageTextLabel, restTimeLabel, restCountLabel, textOnMask, numTextLabel, bandLabel;
    Wired<GameObject> possessionSprite, chocolateSprite;
    Wired<UICommonButton> infoButton;
    WiredList<ShopPriceComponent> priceInfo{2};

    void SetShopBuyItem(Ref<ShopBuyItemListViewItem> item);
    void ShowMessage(const std::string& message, bool isAboutMask); // what tells why it is darkened stays bright
    void UpdateRemainingTime();
    void OnInformationButton();
    COMPONENT(ShopBuyItemListViewObject)

private:
    void showPrices();
    Ref<ShopBuyItemListViewItem> shopBuyItem;
};

class ShopBuyItemListViewManager : public ShopListViewManager {
public:
    using Kind = ShopBuyItemListViewItem::Kind;
    void CreateList(Kind kind, int32_t eventId = 0, int32_t slot = 0); // what is on sale now
    // After a purchase, or when time has passed: the player stays where he is in the list.
    void ModifyList();
    Ref<ShopBuyItemListViewItem> GetItem(int32_t index) const;
    void update() override;
    COMPONENT(ShopBuyItemListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    ShopMaster::Rows onSale() const;
    std::vector<Ref<ShopEntity>> goods() const; // in the order of their rows
    void showAll();
    Kind kind = Kind::NONE;
    int32_t eventId = 0, slot = 0;
    int64_t shownAt = 0; // the remaining times
};
}
