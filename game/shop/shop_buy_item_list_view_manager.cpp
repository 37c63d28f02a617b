/*
 * Builds the list of goods on sale for one kind of shop or one event and draws each of them in a
 * cell. CreateList() picks the goods through goods(), wraps each in a row, and SetObjectItem()
 * later hands a row to the cell that shows it, which fills its picture, words, mask and prices
 * from that row. ModifyList() needs the kind, event and slot remembered by CreateList(), and
 * rebuilds only if the set of goods has changed. Between those calls update() keeps nothing but
 * the remaining times current.
 */
#include "game/shop/shop_buy_item_list_view_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/shop/shop_goods_info.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ShopPriceComponent, icon, amountLabel, heldLabel, nameLabel)
FIELDS(ShopBuyItemListViewObject, baseSprite, maskSprite, itemIcon, nameTextLabel, messageTextLabel, restTimeLabel,
       restCountLabel, textOnMask, numTextLabel, bandLabel, possessionSprite, chocolateSprite, infoButton, priceInfo)
CALLABLE(ShopBuyItemListViewObject, OnInformationButton)
FIELDS(ShopBuyItemListViewManager)

using Row = ShopBuyItemListViewItem;
using Flag = ShopFlag::Flag;
constexpr auto Hidden = ImageItem::Id::QUESTION_MARK2;

// ---- a price
void ShopPriceComponent::Set(const Row::Price& price, int32_t count, bool isHidden) {
    // The second colour marks a price the player can't pay; having exactly the amount still counts
    // as enough.
    constexpr Colour Enough{1, 0.965f, 0.875f, 1}, Short{1, 0.48f, 0.42f, 1};
    // Widened before multiplying, since a product of two 32-bit numbers can overflow: 300,000,000
    // times 10 is 3,000,000,000, above the 32-bit limit of 2,147,483,647.
    auto amount = int64_t(price.amount) * count;
    if (isHidden || !price.item)
        icon->SetItemImage(Hidden);
    else
        icon->SetItem(price.item, -1);
    amountLabel->text(isHidden ? "？" : LocalizationManager::GetNumberFormat(amount));
    // A hidden price keeps the normal colour, otherwise the colour would give away whether the
    // player has enough.
    amountLabel->colour(isHidden || price.held >= amount ? Enough : Short);
    if (heldLabel) heldLabel->text(isHidden ? "" : LocalizationManager::Format("SHOP_PRICE_HELD", price.held));
}

// Appends the unit to whatever the amount label already says, so Set() has to come first each
// time; a second call without it would add the unit twice.
void ShopPriceComponent::Tell(const std::string& name, const std::string& unit) {
    nameLabel->text(name);
    amountLabel->text(amountLabel->text() + unit);
}
void ShopPriceComponent::ShowHeld(const Ref<ItemEntity>& item) {
    // Without an item the icon and the number stay as they were.
    if (!item) return;
    icon->SetItem(item, -1);
    amountLabel->text(LocalizationManager::GetNumberFormat(heldOf(*item)));
}

// ---- a cell
static std::string bandOf(const Row& goods) {
    // Asked before the purchase type, because a set that contains a shop would otherwise get the
    // band of a set.
    if (goods.opensShop()) return text("SHOP_BAND_SHOP");
    switch (Purchase::Type(goods.Shop->purchaseType)) {
    case Purchase::Type::QUEST: return text("SHOP_BAND_QUEST");
    case Purchase::Type::BGM:
    case Purchase::Type::BGM_RELEASE: return text("SHOP_BAND_BGM");
    case Purchase::Type::SET_ITEM: return text("SHOP_BAND_SET");
    default: return {};
    }
}
// The order of the cases matters: the question mark comes first so that goods not yet open don't
// reveal their picture, and the general purchase picture is the last resort. A set of 5 passes 5
// as the count, a single item passes -1.
void showPicture(ItemIconComponent& icon, const ShopBuyItemListViewItem& goods) {
    auto& shop = *goods.Shop;
    int32_t equipImage = 0;
    if (goods.GetIsPreparation() && shop.checkFlag(Flag::CLOSED_HIDE_CHANGE_ITEM_IMAGE))
        icon.SetItemImage(Hidden);
    else if (auto item = goods.itemEntity())
        icon.SetItem(item, shop.setNum > 1 ? shop.setNum : -1);
    else if (Purchase::Type(shop.purchaseType) == Purchase::Type::ITEM_AS_PRESENT)
        icon.SetItem(shop.TargetId(), -1);
    else if (shop.CheckEquipItem(equipImage))
        icon.SetEquipItem(equipImage);
    else
        icon.SetPurchase(Purchase::Type(shop.purchaseType), shop.TargetId(), shop.imageId);
}
void ShopBuyItemListViewObject::showPrices() {
    // Goods bought out but still to be handed out have nothing left to pay, so an empty list
    // switches every price off.
    auto prices = shopBuyItem->isPending() ? std::vector<Row::Price>() : shopBuyItem->prices();
    bool isHidden = shopBuyItem->isPriceHidden();
    // With one price the first part shows it along with what the player holds, and the second is
    // switched off. With two prices both are shown, without the held amounts.
    for (size_t i = 0; i < priceInfo.size(); ++i) {
        priceInfo[i].gameObject().isActive(i < prices.size());
        if (i >= prices.size()) continue;
        priceInfo[i].Set(prices[i], 1, isHidden);
        if (priceInfo[i].heldLabel) priceInfo[i].heldLabel->gameObject().isActive(prices.size() == 1); // room for one
    }
}
void ShopBuyItemListViewObject::SetShopBuyItem(Ref<Row> item) {
    shopBuyItem = std::move(item);
    auto& row = *shopBuyItem;
    auto& shop = *row.Shop;
    // The banner is set within the condition itself; the plain row sprite is used when there is no
    // image id or setting the banner fails.
    if (shop.bgImageId < 1 ||
        !AtlasManager::SetShopBanner(baseSprite, formatText("shop_item_menu_{0}", shop.bgImageId)))
        baseSprite->spriteName("row");
    showPicture(*itemIcon, *shopBuyItem);
    nameTextLabel->text(row.NameText());
    ShowMessage(row.DetailText(), row.GetIsPreparation());
    // The held count is left out whenever the picture is hidden, as it would hint at what the
    // goods are.
    bool isHeldShown =
        shop.checkHoldDisp() && !(row.GetIsPreparation() && shop.checkFlag(Flag::CLOSED_HIDE_CHANGE_ITEM_IMAGE));
    numTextLabel->text(isHeldShown ? text("SHOP_BUY_ITEM_HOLD") + "　" +
                                         LocalizationManager::GetNumberFormat(shop.getHoldCount())
                                   : "");
    bandLabel->text(bandOf(row));
    possessionSprite->isActive(shop.checkFlag(Flag::SHOW_HAVE_ICON) && shop.GetIsAlreadyInPossession(false));
    auto type = Purchase::Type(shop.purchaseType);
    // The target id is looked up as a servant only for these two purchase types; for others it may
    // belong to another table and match a servant by chance.
    auto servant = type == Purchase::Type::SERVANT || type == Purchase::Type::EVENT_SVT_GET
                       ? table<ServantMaster>().getEntityFromId(shop.TargetId())
                       : nullptr;
    chocolateSprite->isActive(servant && servant->IsChocolateSvtEquip());
    restCountLabel->text(row.restCountText());
    maskSprite->gameObject().isActive(row.isMasked());
    textOnMask->text(row.maskText());
    infoButton->gameObject().isActive(ShopGoodsInfo::isThere(row));
    UpdateRemainingTime();
    showPrices();
}
// The mask's own depth is expected to lie between these two, so an ordinary message is darkened
// with the cell while one about the mask stays readable.
void ShopBuyItemListViewObject::ShowMessage(const std::string& message, bool isAboutMask) {
    constexpr int32_t BehindMask = 3, BeforeMask = 12;
    messageTextLabel->text(message);
    messageTextLabel->depth(isAboutMask ? BeforeMask : BehindMask);
}
void ShopBuyItemListViewObject::UpdateRemainingTime() {
    // A cell may be asked for its time before it has been given a row.
    if (shopBuyItem) restTimeLabel->text(shopBuyItem->restTimeText());
}
void ShopBuyItemListViewObject::OnInformationButton() {
    if (shopBuyItem) ShopGoodsInfo::open(*shopBuyItem);
}

// ---- the list
ShopMaster::Rows ShopBuyItemListViewManager::onSale() const {
    auto of = [](ShopType::Type type) { return table<ShopMaster>().GetEnableEntitiyList(Purchase::Type::ALL, type); };
    switch (kind) {
    // Only this kind uses the event and the slot; the others are told apart by shop type alone.
    case Kind::EVENT: return table<ShopMaster>().GetEnableEventEntityList(eventId, slot);
    case Kind::MANA: return of(ShopType::Type::MANA);
    case Kind::RARE_PRI: return of(ShopType::Type::RARE_PRI);
    case Kind::STONE_FRAGMENTS: return of(ShopType::Type::STONE_FRAGMENTS);
    case Kind::ANONYMOUS: return of(ShopType::Type::SVT_ANONYMOUS);
    case Kind::SERVANT_STORAGE: return of(ShopType::Type::SVT_STORAGE);
    case Kind::EQUIP_STORAGE: return of(ShopType::Type::SVT_EQUIP_STORAGE);
    case Kind::SPECIAL_ITEM: return of(ShopType::Type::LIMIT_MATERIAL);
    default: return {};
    }
}
static bool opensNothing(const ShopEntity& shop) { // its quest doesn't exist here
    // One missing quest among several targets is enough to drop the goods.
    return Purchase::Type(shop.purchaseType) == Purchase::Type::QUEST &&
           std::ranges::any_of(shop.targetIds, [](int32_t id) { return !table<QuestMaster>().getEntityFromId(id); });
}
// What can be had, what can't yet, what is gone. Goods that follow on others take their place.
std::vector<Ref<ShopEntity>> ShopBuyItemListViewManager::goods() const {
    std::vector<Ref<ShopEntity>> open, later, gone;
    for (auto& shop : onSale()) {
        if (opensNothing(*shop)) continue;
        // Looks for the goods these follow on. If 11 follows 10 and the open list is 10, 12, it
        // becomes 11, 12. Only goods already placed in the open list are found, so the result
        // depends on the order from onSale().
        auto before = std::ranges::find(open, shop->GetPurchaseShop(), &ShopEntity::id);
        // Sold-out goods still waiting to be received aren't counted as gone and go through the
        // cases below.
        if (shop->IsSoldOut() && !shop->GetIsNotHavingShopItemReceived())
            gone.push_back(shop);
        else if (shop->isClosedShopPriorityLowCheck())
            later.push_back(shop);
        else if (before != open.end())
            *before = shop;
        else
            open.push_back(shop);
    }
    std::ranges::copy(later, std::back_inserter(open));
    std::ranges::copy(gone, std::back_inserter(open));
    return open;
}
void ShopBuyItemListViewManager::CreateList(Kind newKind, int32_t newEventId, int32_t newSlot) {
    kind = newKind;
    eventId = newEventId;
    slot = newSlot;
    // These kinds measure the remaining time from the moment the list is built; the others pass
    // -1, which measures it from the current time whenever it is asked.
    bool countsFromNow = kind == Kind::MANA || kind == Kind::ANONYMOUS || kind == Kind::RARE_PRI;
    auto enterTime = countsFromNow ? serverTime() : -1;
    ListViewManager::CreateList(0);
    // The item count is read anew for each row, so it serves as the index of the row being added.
    for (auto& shop : goods()) itemList.add(make<Row>(ItemSum(), kind, shop, enterTime));
    emptyMessageLabel->text(text(kind == Kind::EVENT          ? "EVENT_REWARD_SHOP_LIST_EMPTY"
                                 : kind == Kind::SPECIAL_ITEM ? "SHOP_SPECIAL_LIST_EMPTY"
                                                              : "SHOP_LIST_EMPTY"));
    SortItem(-1, false, 3);
    shownAt = serverTime();
}
void ShopBuyItemListViewManager::ModifyList() {
    std::set<int32_t> shown, now;
    for (int32_t i = 0; i < ItemSum(); ++i) shown.insert(GetItem(i)->Shop->id);
    for (auto& shop : goods()) now.insert(shop->id);
    // Ids are compared without their order. Goods that sell out but remain listed therefore keep
    // their place, and the cells are merely drawn again from their rows.
    if (now == shown) return showAll();
    Vec3 scroll;
    Vec2 offset;
    // Read before the rebuild, and put back after it.
    GetScrollView(scroll, offset);
    CreateList(kind, eventId, slot);
    SetScrollView(scroll, offset); // he goes on where he was
}
void ShopBuyItemListViewManager::showAll() {
    for (auto cell : ObjectList()) {
        // Cells that hold no row at the moment are skipped.
        if (auto row = cell->GetItem<Row>()) static_cast<ShopBuyItemListViewObject*>(cell)->SetShopBuyItem(row);
    }
}
Ref<Row> ShopBuyItemListViewManager::GetItem(int32_t index) const {
    // Gives null if the entry isn't a row of this type.
    return dynamic_cast<Row*>(ListViewManager::GetItem(index).get());
}
void ShopBuyItemListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    // The unchecked casts rely on the list holding only rows made by CreateList() and on its cells
    // being of this class.
    static_cast<ShopBuyItemListViewObject&>(obj).SetShopBuyItem(static_cast<Row*>(&item));
}
void ShopBuyItemListViewManager::update() {
    auto now = serverTime();
    // Stores the new time and compares it with the old in one step, so the labels are rewritten
    // only when the server time has moved on. Masks and prices aren't touched here; they wait for
    // ModifyList().
    if (now == std::exchange(shownAt, now)) return;
    for (auto cell : ObjectList()) static_cast<ShopBuyItemListViewObject*>(cell)->UpdateRemainingTime();
}
}
