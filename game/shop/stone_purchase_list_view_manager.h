#pragma once
// The stones that are sold for real money, as a list of packs. The largest stands first.
#include "game/ui/list/list_view_manager.h"

namespace game {
class ItemIconComponent;
struct BankShopEntity;

class StonePurchaseListViewItem : public ListViewItem {
public:
    StonePurchaseListViewItem(int32_t index, Ref<BankShopEntity> bankShop)
        : ListViewItem(index),
          bankShop(std::move(bankShop)) {}
    const Ref<BankShopEntity>& BankShop() const { return bankShop; }
    bool IsFirstPurchase() const; // which gives more
    std::string NameText() const;
    std::string PriceText() const; // in the money that goes with the player's age
    bool SetSortValue(ListViewSort& sort) override;

private:
    Ref<BankShopEntity> bankShop;
};

class StonePurchaseListViewObject : public ListViewObject {
public:
    Wired<ItemIconComponent> itemIcon;
    Wired<Label> nameTextLabel, priceTextLabel;
    Wired<GameObject> onlyOne; // the mark of a first purchase
    void show();
    COMPONENT(StonePurchaseListViewObject)
};

class StonePurchaseListViewManager : public ListViewManager {
public:
    std::function<void(const Ref<BankShopEntity>&)> onChoose; // once: whoever wants the next tap sets it again
    void CreateList();
    void OnClickListView(ListViewObject* cell);
    COMPONENT(StonePurchaseListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};
}
