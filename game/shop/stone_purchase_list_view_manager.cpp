/*
 * Fills the list of stone packs and passes a tapped one to whoever waits for it. CreateList turns
 * the enabled products into items, SetObjectItem lets a cell write its texts from its item, and
 * OnClickListView hands the product to onChoose. Whether a purchase would be the first is asked
 * again whenever a text is built, so a cell follows the player's data at the time it is shown.
 */
#include "game/shop/stone_purchase_list_view_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/publisher/accounting_manager.h"
#include "game/shop/age_verification_menu.h"
#include "game/ui/parts/item_icon.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(StonePurchaseListViewObject, itemIcon, nameTextLabel, priceTextLabel, onlyOne)
FIELDS(StonePurchaseListViewManager)
CALLABLE(StonePurchaseListViewManager, OnClickListView)

bool StonePurchaseListViewItem::IsFirstPurchase() const {
    return AccountingManager::isFirstPurchase(*bankShop, *UserGameMaster::getSelfUserGame());
}
std::string StonePurchaseListViewItem::NameText() const {
    auto& form = IsFirstPurchase() ? bankShop->getNumDetail : bankShop->numDetail;
    return formatText(form.empty() ? "{0} {1}" : form, bankShop->name, bankShop->GetCountText(false));
}
std::string StonePurchaseListViewItem::PriceText() const {
    auto& form = IsFirstPurchase() ? bankShop->getPriceDetail : bankShop->priceDetail;
    if (form.empty()) return LocalizationManager::GetPrice2Info(bankShop->GetPrice());
    bool isTwd = AgeVerificationMenu::GetAgeType() == AgeVerificationMenu::TWD;
    return formatText(form,
                      isTwd ? formatText("{0} TWD", bankShop->twdPrice) : formatText("{0} HKD", bankShop->hkdPrice));
}
bool StonePurchaseListViewItem::SetSortValue(ListViewSort& sort) {
    ListViewItem::SetSortValue(sort);
    // The index follows the order of the table, so with the descending sort of CreateList the last
    // product added comes first.
    sortValue1 = index;
    return true;
}

void StonePurchaseListViewObject::show() {
    auto& item = *GetItem<StonePurchaseListViewItem>();
    constexpr int32_t Stone = 2;
    itemIcon->SetItem(Stone, -1);
    nameTextLabel->text(item.NameText());
    priceTextLabel->text(item.PriceText());
    onlyOne->isActive(item.IsFirstPurchase());
}

void StonePurchaseListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<StonePurchaseListViewObject&>(obj).show();
}
void StonePurchaseListViewManager::CreateList() {
    constexpr int32_t OnlyOnce = 1; // this product goes with its first purchase
    auto sold = AccountingManager::Instance()->GetProductList();
    ListViewManager::CreateList(0);
    for (auto& product : table<BankShopMaster>().GetEnableEntitiyList()) {
        // Without a product list nothing is left out; an empty list leaves out everything.
        if (sold && !std::ranges::count(*sold, product->googleShopId)) continue;
        auto item = make<StonePurchaseListViewItem>(ItemSum(), product);
        if (product->id != OnlyOnce || item->IsFirstPurchase()) itemList.add(item);
    }
    constexpr int32_t Few = 3;
    // Two packs stand in the middle, three or more begin at the top.
    scrollView->contentPivot = ItemSum() < Few ? Pivot::Center : Pivot::Top;
    sort->SetAscendingOrder(false);
    SortItem(-1, false, -1);
}
void StonePurchaseListViewManager::OnClickListView(ListViewObject* cell) {
    auto item = cell->GetItem<StonePurchaseListViewItem>();
    // onChoose is emptied before the call, so a second tap does nothing and a callback set during
    // the call survives. A cell without an item leaves it in place.
    if (auto choose = item ? std::exchange(onChoose, nullptr) : nullptr) choose(item->BankShop());
}
}
