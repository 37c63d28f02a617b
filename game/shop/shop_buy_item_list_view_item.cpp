/*
 * Works out what a shop entry tells the player and whether he can buy it. The entry itself holds
 * the rules; the methods here combine its state with what the player owns, at the moment of the
 * call and without keeping results. Three states steer the rest: in preparation, sold out, and
 * pending, which means sold out but still to be received. Names, masks and remaining counts derive
 * from them, while prices() feeds affordable(), mostAtOnce() and check(). check() decides whether
 * a count can be bought and overflow() is asked separately, so a caller needs both before it buys.
 */
#include "game/shop/shop_buy_item_list_view_item.h"
#include "game/common/kinds/gift.h"
#include "game/common/kinds/item_type.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/set_item.h"
#include "game/masterdata/tables/shop/shop_group.h"
#include "game/masterdata/tables/shop/shop_release.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_present_box.h"

namespace game {
using Cond = CondType::Kind;
using Type = Purchase::Type;
using Flag = ShopFlag::Flag;

// These kinds are fields of the player's own record; other items have a row of their own in the
// user's item table.
int64_t heldOf(const ItemEntity& item) {
    auto player = UserGameMaster::getSelfUserGame();
    switch (item.GetItemType()) {
    case ItemType::Type::QP: return player->qp;
    case ItemType::Type::STONE: return player->stone;
    case ItemType::Type::MANA: return player->mana;
    case ItemType::Type::RARE_PRI: return player->rarePri;
    case ItemType::Type::FRIEND_POINT: return player->GetFriendPoint();
    default: return table<UserItemMaster>().getEntityFromId(userId(), item.id)->num;
    }
}

static Ref<ItemEntity> itemOf(int32_t id) { return table<ItemMaster>().getEntityFromId(id); }
static const ShopReleaseMaster& releases() { return table<ShopReleaseMaster>(); }

// ---- its state
int32_t ShopBuyItemListViewItem::TotalNum() const {
    // Counted under baseShopId, so entries with the same base share one count and use up their
    // limits together.
    return table<UserShopMaster>().getEntityFromId(userId(), Shop->baseShopId)->num;
}
bool ShopBuyItemListViewItem::isPending() const { // for whoever has lost it
    // Sold out, yet not received and not owned. Such goods are not masked, and neither check() nor
    // the confirm window asks a price for them.
    return Shop->IsSoldOut() && Shop->GetIsNotHavingShopItemReceived() && !Shop->GetIsAlreadyInPossession(false);
}
bool ShopBuyItemListViewItem::GetIsPreparation() const {
    std::string message, itemName;
    return Shop->IsPreparation(message, itemName);
}
Ref<ItemEntity> ShopBuyItemListViewItem::itemEntity() const {
    // Null for other kinds of purchase, which callers use as a test for plain items.
    return isPurchase(Type::ITEM) ? itemOf(targetId()) : nullptr;
}
bool ShopBuyItemListViewItem::IsExchangeQP() const {
    auto item = itemEntity();
    return item && item->GetItemType() == ItemType::Type::QP;
}
void ShopBuyItemListViewItem::GetSendType(bool& isTake, bool& isSend, bool& isQuest) const {
    int32_t items, servants, equips, codes, quests, records;
    Shop->GetSum(items, servants, equips, codes, quests, records);
    isTake = items > 0;
    // An item sent as a present would count among the items, yet it arrives in the present box, so
    // its purchase type is tested as well.
    isSend = servants + equips + codes > 0 || isPurchase(Type::ITEM_AS_PRESENT);
    isQuest = quests > 0;
}
void ShopBuyItemListViewItem::GetNowPurchaseShopSendType(bool& isTake, bool& isSend, bool& isQuest) const {
    int32_t items, servants, equips, codes, quests;
    // The same three answers, drawn from the last purchase instead of from the whole offer.
    Shop->GetLastPurchaseSum(items, servants, equips, codes, quests);
    isTake = items > 0;
    isSend = servants + equips + codes > 0 || isPurchase(Type::ITEM_AS_PRESENT);
    isQuest = quests > 0;
}
bool ShopBuyItemListViewItem::isQuestClosed() const {
    int32_t questId = 0;
    if (!isPurchase(Type::QUEST)) return false;
    // Which test counts depends on the quest: one that isn't cleared is asked for its own closing,
    // another for the expiry of the item.
    return Shop->isQuestNotClear(questId, false) ? Shop->isQuestNotClearItemClosedSub(questId, false)
                                                 : Shop->isExpireItemClosed();
}

// ---- its words
std::string ShopBuyItemListViewItem::NameText() const {
    std::string message, itemName;
    // While the entry is in preparation its name may be hidden altogether, or replaced by the name
    // that comes with the unmet condition. If that one is empty, the usual name is used.
    if (Shop->IsPreparation(message, itemName)) {
        if (Shop->checkFlag(Flag::CLOSED_HIDE_CHANGE_ITEM_NAME)) return "？";
        if (!itemName.empty()) return LocalizationManager::ReplaceCommonTag(itemName);
    }
    return LocalizationManager::ReplaceCommonTag(Shop->getName());
}
std::string ShopBuyItemListViewItem::BulkNameText() const {
    return IsExchangeQP() ? text("QP_UNIT") : LocalizationManager::ReplaceCommonTag(Shop->getName());
}
std::string ShopBuyItemListViewItem::DetailText() const {
    std::string message, itemName;
    bool isPreparation = Shop->IsPreparation(message, itemName);
    if (isPreparation && Shop->checkFlag(Flag::CLOSED_HIDE_CHANGE_ITEM_DETAIL)) return "？";
    // In preparation the reason stands in place of the description.
    return LocalizationManager::ReplaceCommonTag(isPreparation ? message : Shop->detail);
}
bool ShopBuyItemListViewItem::opensShop() const {
    if (!isPurchase(Type::SET_ITEM)) return isPurchase(Type::EVENT_SHOP) || isPurchase(Type::MANA_SHOP);
    // A set counts as soon as one part in one of its target sets opens an event shop.
    return std::ranges::any_of(Shop->targetIds, [](int32_t set) {
        return std::ranges::any_of(table<SetItemMaster>().GetList(set),
                                   [](auto& part) { return Type(part->purchaseType) == Type::EVENT_SHOP; });
    });
}
bool ShopBuyItemListViewItem::isKeptBack() const {
    // Looks for release conditions that depend on what the player owns or has had. maskText() and
    // restCountText() use it to tell these goods from others that are still to come.
    return releases().firstOf(Shop->id,
                              {Cond::NOT_SVT_GET, Cond::NOT_SVT_HAVING, Cond::SVT_HAVING, Cond::NOT_COSTUME_GET,
                               Cond::NOT_SVT_COSTUME_RELEASED, Cond::NOT_COMMAND_CODE_GET});
}
// An event's goods say that they will come, unless the player has them or can't get them any more.
bool ShopBuyItemListViewItem::IsPrepareTextOnMask() const {
    if (ShopKind != Kind::EVENT) return false;
    auto target = targetId();
    // What waits in the present box counts as the player's, although he hasn't taken it out yet.
    auto lies = [=](Gift::Type type) { return table<UserPresentBoxMaster>().isExist(int32_t(type), target); };
    if (isPurchase(Type::COMMAND_CODE) && (CondType::IsCommandCodeGet(target) || lies(Gift::Type::COMMAND_CODE)))
        return false;
    if (isPurchase(Type::COSTUME_RELEASE)) {
        // One number holds both: 10011 is servant 100 and costume 11.
        auto servant = target / 100, costume = target % 100;
        if (CondType::IsReleaseCostume(servant, costume) || CondType::IsCostumeGet(servant, costume) ||
            lies(Gift::Type::COSTUME_RELEASE))
            return false;
    }
    if (isPurchase(Type::LOTTERY_SHOP) && releases().isExistCondType(Shop->id, Cond::SHOP_RELEASED)) return false;
    return !Shop->GetIsAlreadyInPossessionNotHaving(false);
}
bool ShopBuyItemListViewItem::isMasked() const {
    // Pending goods are sold out too, so they are excepted first; otherwise the player couldn't
    // reach what he has still to receive.
    return !isPending() && (GetIsPreparation() || isQuestClosed() || Shop->IsSoldOut());
}
std::string ShopBuyItemListViewItem::maskText() const {
    if (!GetIsPreparation()) {
        // Outside preparation a text belongs to closed quests alone; sold-out goods get none here.
        if (isClosed() || !isQuestClosed()) return {};
        int32_t questId = 0;
        return text(Shop->isQuestNotClear(questId, false) ? "SHOP_QUEST_ALREADY_CLEARED" : "SHOP_QUEST_OPEN");
    }
    // Picks between goods the player has had and goods still to come; if neither fits, the mask
    // stays without words.
    auto hadOrComing = [this](bool isHad) {
        return isHad                   ? text("SHOP_ALREADY_GET")
               : IsPrepareTextOnMask() ? text("SHOP_BUY_EVENTSHOP_PREPARATION")
                                       : std::string();
    };
    if (isPurchase(Type::SERVANT)) {
        auto servant = table<ServantMaster>().getEntityFromId(targetId());
        // A real servant outside an event shop gets its own text before the question of possession
        // comes up.
        if (servant && servant->IsServant() && ShopKind != Kind::EVENT) return text("SHOP_CANT_BUY");
        return hadOrComing(isKeptBack());
    }
    if (opensShop()) return text("SHOP_ALREADY_GET");
    if (isPurchase(Type::QUEST) && Shop->isQuestNotClearItemClosed(false)) return text("SHOP_QUEST_ALREADY_CLEARED");
    // Being kept back isn't enough here: the quest condition must be met as well, or the goods
    // would be called owned while the quest is what is missing.
    return hadOrComing(isKeptBack() && releases().CondClearCheck(Shop->id, Cond::QUEST_CLEAR));
}
std::string ShopBuyItemListViewItem::restCountText() const {
    // The order decides: sold out goes before preparation, and preparation before the plain count.
    if (isClosed()) return text("SHOP_BUY_SOLD_OUT");
    if (GetIsPreparation()) {
        if (opensShop() || (isPurchase(Type::QUEST) && Shop->isQuestNotClearItemClosed(false)))
            return LocalizationManager::GetCountInfo(0);
        if (isKeptBack()) { // one is left for who parts with a servant first, or wins one
            bool isLeft = releases().firstOf(Shop->id, {Cond::NOT_SVT_HAVING, Cond::SVT_HAVING});
            return LocalizationManager::GetCountInfo(isLeft ? 1 : 0);
        }
        // Event goods that are announced on the mask pass this line and show their usual count
        // below.
        if (!IsPrepareTextOnMask()) return text("SHOP_BUY_PREPARATION");
    }
    if (Shop->limitNum <= 0) return text(isPurchase(Type::LOTTERY_SHOP) ? "LOTTERY_REST_NUM" : "SHOP_REST_NO_LIMIT");
    auto rest = Shop->limitNum - TotalNum();
    // With a limit of 5 and 3 bought, 2 are left. At 0 the goods haven't been caught as closed
    // above, so the text says that they can still be received.
    return rest > 0 ? LocalizationManager::GetCountInfo(rest) : text("NOT_HAVING_SHOP_ITEM_RECEIVABLE");
}
std::string ShopBuyItemListViewItem::restTimeText() const {
    // A closing time below 1 means that there is no end, so no rest is computed.
    if (Shop->closedAt < 1) return text("TIME_REST2_NONE");
    bool isRecorded = table<EventDetailMaster>().HasFlag(Shop->eventId, EventDetailEntity::Flag::TIME_STATUS_RECORD);
    // An event whose flag records its time is left out, even if the player's status for it
    // matches.
    bool isOpenedAgain = Shop->eventId > 0 && !isRecorded &&
                         CondType::IsUserEventStatus(Shop->eventId, int32_t(EventStatus::Type::PURCHASED_RARE_PRI));
    if (isOpenedAgain || Shop->checkFlag(Flag::SHOW_INDEFINITE_PERIOD)) return text("SHOP_INDEFINITE_PERIOD");
    return LocalizationManager::GetRestTime2(Shop->closedAt, EnterTime);
}
std::string ShopBuyItemListViewItem::storageText(const char* part) const {
    // The part completes the key: "TITLE" gives SERVANT_STORAGE_PURCHASE_TITLE for servant storage
    // and the equip variant for other goods.
    return text((isPurchase(Type::STORAGE_SVT) ? "SERVANT_STORAGE_PURCHASE_" : "SERVANT_EQUIP_STORAGE_PURCHASE_") +
                std::string(part));
}
std::string ShopBuyItemListViewItem::growthText(int32_t count, int32_t base, int32_t bought) const {
    auto number = [](int64_t n) { return LocalizationManager::GetNumberFormat(n); };
    auto room = [&](const char* caption, int32_t places) {
        return text(caption) + "　" + LocalizationManager::Format("SERVANT_STORAGE_PURCHASE_NUM", number(places));
    };
    auto paid = prices();
    auto now = base + bought, then = now + Shop->setNum * count;
    // With a base of 100, sets of 5 and a limit of 20, the most is 200; after 15 bought places and
    // a count of 2, now is 115 and then is 125. With a limit of 0 the formula would give 100, less
    // than the purchase brings, so the larger value is taken.
    auto most = std::max(then, base + Shop->setNum * Shop->limitNum); // some goods have no limit
    // Names the first price for the whole count. Without a price the name is empty and the amount
    // 0.
    return formatText(storageText("MESSAGE"), paid.empty() ? "" : priceName(paid[0], false),
                      number(paid.empty() ? 0 : int64_t(paid[0].amount) * count), number(most)) +
           "\n" + room("SERVANT_FRAME_PURCHASE_INFO1", now) + "　→　" + room("SERVANT_FRAME_PURCHASE_INFO2", then);
}
std::string ShopBuyItemListViewItem::placeText(int32_t count) const {
    auto player = UserGameMaster::getSelfUserGame();
    switch (Type(Shop->purchaseType)) {
    case Type::STORAGE_SVT: return growthText(count, BalanceConfig::UserServantStorageMax, player->svtStorageAdjust);
    case Type::STORAGE_SVTEQUIP:
        return growthText(count, BalanceConfig::UserServantEquipStorageMax, player->svtEquipStorageAdjust);
    case Type::ITEM:
        // An item that its table doesn't have yields no text, like the kinds that aren't listed
        // here.
        if (!itemEntity()) return {};
        if (!IsExchangeQP()) return text("PURCHASE_AFTER_USER_ITEM");
        return text(Shop->GetShopType() == ShopType::Type::LIMIT_MATERIAL ? "LIMIT_MATERIAL_SALE_AFTER_QP"
                                                                          : "PURCHASE_AFTER_QP");
    case Type::SERVANT:
    case Type::LOTTERY_SHOP:
    case Type::ITEM_AS_PRESENT:
    case Type::COMMAND_CODE: return text("PURCHASE_AFTER_PRESENT_BOX");
    case Type::SET_ITEM: return text("PURCHASE_AFTER_ITEM_SET");
    case Type::EVENT_SVT_GET: return text("PURCHASE_AFTER_EVENT_SVT_GET");
    case Type::COSTUME_RELEASE: return text("PURCHASE_AFTER_COSTUME");
    default: return {};
    }
}

// ---- buying
std::vector<ShopBuyItemListViewItem::Price> ShopBuyItemListViewItem::prices() const {
    // Fixed currencies are found by type and give one price; the default case below takes the
    // entry's own items, which may be several.
    auto of = [](ItemType::Type type) {
        return std::vector<Ref<ItemEntity>>{table<ItemMaster>().GetEntityByType(type)};
    };
    std::vector<Ref<ItemEntity>> paid;
    switch (Shop->GetPayType()) {
    case PayType::Type::STONE: paid = of(ItemType::Type::STONE); break;
    case PayType::Type::QP: paid = of(ItemType::Type::QP); break;
    case PayType::Type::MANA: paid = of(ItemType::Type::MANA); break;
    case PayType::Type::RARE_PRI: paid = of(ItemType::Type::RARE_PRI); break;
    case PayType::Type::FRIEND_POINT: paid = of(ItemType::Type::FRIEND_POINT); break;
    default: std::ranges::transform(Shop->itemIds, std::back_inserter(paid), itemOf);
    }
    std::vector<Price> all;
    // Items and amounts are paired by position, so the shorter list sets the end. An item that
    // isn't found keeps its amount but counts as 0 held, so it can't be paid.
    for (size_t i = 0; i < std::min(paid.size(), Shop->prices.size()); ++i)
        all.push_back({Shop->GetPrices(int32_t(i)), paid[i] ? heldOf(*paid[i]) : 0, paid[i]});
    return all;
}
bool ShopBuyItemListViewItem::isPriceHidden() const {
    // Prices are hidden during preparation at most; afterwards the flags no longer matter.
    return GetIsPreparation() &&
           Shop->checkFlag(int32_t(Flag::CLOSED_HIDE_NEED_ITEM) | int32_t(Flag::CLOSED_HIDE_NEED_ITEM_NUM));
}
std::string ShopBuyItemListViewItem::priceName(const Price& price, bool isOfMany) const {
    // Several payments put the amount for one piece into the text. In the bulk window they give
    // the bare name instead, since the amount changes with the slider.
    auto name = price.item ? price.item->name : "";
    switch (Shop->GetPayType()) {
    case PayType::Type::STONE:
        return isOfMany ? text("STONE_NAME") : LocalizationManager::Format("STONE_NEED_INFO", price.amount);
    case PayType::Type::QP: return text("QP_NAME");
    case PayType::Type::MANA:
        return isOfMany ? text("MANA_NAME") : LocalizationManager::Format("MANA_NEED_INFO", price.amount);
    case PayType::Type::RARE_PRI: return LocalizationManager::Format("RARE_PRI_NEED_INFO", price.amount);
    case PayType::Type::STONE_FRAGMENTS:
        return isOfMany ? name : LocalizationManager::Format("STONE_FRAGMENTS_NEED_INFO", price.amount, name);
    case PayType::Type::ANONYMOUS:
        return isOfMany ? name : LocalizationManager::Format("ANONYMOUS_NEED_INFO", price.amount, name);
    case PayType::Type::EVENT_ITEM:
        return isOfMany ? name : LocalizationManager::Format("EVENT_ITEM_NEED_INFO", price.amount, name);
    default: return name;
    }
}
int32_t ShopBuyItemListViewItem::affordable() const {
    // Starts at the item maximum, which also serves as the answer for goods without a price and
    // keeps the result within 32 bits.
    int64_t count = BalanceConfig::UserItemMax;
    for (auto& price : prices()) {
        // The scarcest price decides: 1000 held at 300 each allows 3, 5 held at 2 each allows 2,
        // so the result is 2. A price of 0 is skipped, as it would divide by zero.
        if (price.amount > 0) count = std::min(count, price.held / price.amount);
    }
    return int32_t(count);
}
int32_t ShopBuyItemListViewItem::mostAtOnce() const {
    if (isPurchase(Type::QUEST)) return std::min(affordable(), 1); // it is open or not
    // With money for 5, a limit of 10 and 7 bought, 3 remain. The result can be 0, so a caller
    // that needs a range has to raise it.
    return Shop->limitNum > 0 ? std::min(affordable(), Shop->limitNum - TotalNum()) : affordable();
}
static std::string shortOf(PayType::Type payment, const std::string& name) {
    switch (payment) {
    case PayType::Type::QP: return LocalizationManager::Format("SHOP_BUY_EVENT_ITEM_CONFIRM_WARNING", text("QP_NAME"));
    case PayType::Type::MANA: return text("SHOP_BUY_MANA_CONFIRM_WARNING");
    case PayType::Type::RARE_PRI: return text("SHOP_BUY_RARE_PRI_CONFIRM_WARNING");
    case PayType::Type::STONE_FRAGMENTS:
        return LocalizationManager::Format("SHOP_BUY_STONE_FRAGMENTS_CONFIRM_WARNING", name);
    case PayType::Type::ANONYMOUS: return LocalizationManager::Format("SHOP_BUY_ANONYMOUS_CONFIRM_WARNING", name);
    default: return LocalizationManager::Format("SHOP_BUY_EVENT_ITEM_CONFIRM_WARNING", name);
    }
}
// Items that wait in the present box lie there as one, however many. A lottery may bring some.
static int64_t itemPresents(const ShopEntity& shop) {
    // A set is counted row by row. A lottery gives one at most, however many of its goods are of
    // this kind, and a single entry gives 1 or 0.
    auto isOne = [](auto& row) { return Type(row->purchaseType) == Type::ITEM_AS_PRESENT; };
    switch (Type(shop.purchaseType)) {
    case Type::SET_ITEM: return std::ranges::count_if(table<SetItemMaster>().GetList(shop.TargetId()), isOne);
    case Type::LOTTERY_SHOP:
        return std::ranges::any_of(table<ShopGroupMaster>().GetReleasedShops(shop.TargetId()), isOne);
    default: return Type(shop.purchaseType) == Type::ITEM_AS_PRESENT;
    }
}
// Returns the first reason that applies, so the order is the order of importance: the state of the
// goods, then room, then money. The result holds for this count alone and must be asked for again
// when the count changes.
ShopBuyItemListViewItem::Check ShopBuyItemListViewItem::check(int32_t count) const {
    auto refused = [](const std::string& why) { return Check{false, why}; };
    if (Shop->isQuestNotClearItemClosed(false)) return refused(text("SHOP_BUY_CONFIRM_QUEST_CLAER"));
    bool isStorage = enlargesStorage();
    if (isClosed()) return refused(text(isStorage ? "STORAGE_SHOP_SOLD_OUT" : "SHOP_BUY_CONFIRM_SOLD_OUT_WARNING"));
    if (GetIsPreparation()) return refused(text("SHOP_BUY_CONFIRM_NOT_PREPARATION_WARNING"));
    if (isQuestClosed()) return refused(text("SHOP_BUY_CONFIRM_QUEST_HOLD"));
    if (!Shop->IsEnable(0)) return refused(text("SHOP_BUY_CONFIRM_PERIOD_WARNING"));

    // What room there is counts more than money: the player can mend it here and now.
    int32_t items, servants, equips, codes, quests, records;
    Shop->GetSum(items, servants, equips, codes, quests, records);
    auto sent = itemPresents(*Shop);
    // Servants, equips and codes take one place each: 1 servant bought 4 times takes 4. For sets
    // the number of records is used instead. Items sent as presents are added once, outside the
    // multiplication.
    auto presents = (isPurchase(Type::SET_ITEM) ? records : servants + equips + codes) * int64_t(count) + sent;
    bool needsBox = servants + equips + codes > 0 || sent > 0;
    auto lying = int64_t(table<UserPresentBoxMaster>().getVaildList(userId()).size());
    // Full and too full for this purchase have different texts. With 98 of 100 places taken, 4
    // presents would make 102 and are refused as over, where 2 would still fit.
    if (needsBox && lying >= BalanceConfig::PresentBoxMax) return refused(text("SHOP_BUY_PRESENT_BOX_FULL_WARNING"));
    if (needsBox && lying + presents > BalanceConfig::PresentBoxMax)
        return refused(text("SHOP_BUY_PRESENT_BOX_OVER_WARNING"));
    auto& kinds = table<ItemMaster>();
    // These three are not bounded by the item maximum; overflow() asks about maxima when the
    // player decides.
    if (auto item = itemEntity(); item && Shop->checkHoldDisp() && !kinds.isMana(item->id) &&
                                  !kinds.isRarePri(item->id) && !kinds.isStone(item->id)) {
        auto held = int64_t(Shop->getHoldCount());
        if (held >= BalanceConfig::UserItemMax) return refused(text("SHOP_BUY_ITEM_FULL_WARNING"));
        // 64 bits before multiplying, as a large set times a large count could exceed an int.
        if (held + int64_t(Shop->setNum) * count > BalanceConfig::UserItemMax)
            return refused(text("SHOP_BUY_ITEM_OVER_WARNING"));
    }
    for (auto& price : isPending() ? std::vector<Price>() : prices()) {
        // Each price has to cover the whole count. The first one that falls short gives the text,
        // but if several items are asked for, the text names none of them.
        if (price.held >= int64_t(price.amount) * count) continue;
        if (Shop->GetItemCount() > 1) return refused(text("SHOP_BUY_EVENT_ITEM_NOT_ENOUGH_WARNING"));
        if (isStorage) return refused(text("STORAGE_SHOP_NOTIFICATION"));
        return refused(shortOf(Shop->GetPayType(), price.item ? price.item->name : ""));
    }
    // Buyable can still carry a warning: the button stays enabled while the player reads that the
    // quest is on hold.
    return {true, Shop->IsQuestHold() ? text("SHOP_BUY_CONFIRM_QUEST_HOLD") : ""};
}
std::string ShopBuyItemListViewItem::overflow(int32_t count) const {
    int32_t type = 0;
    // An empty text means that there is room. Otherwise isMaxOver() has filled in the type that
    // would go over, and the message is built around its name.
    if (!Shop->isMaxOver(count, type)) return {};
    auto name = [&] {
        switch (ItemType::Type(type)) {
        case ItemType::Type::QP: return text("QP_NAME");
        case ItemType::Type::MANA: return text("MANA_NAME");
        case ItemType::Type::FRIEND_POINT: return text("FRIEND_POINT_NAME");
        case ItemType::Type::RARE_PRI: return text("RARE_PRI_NAME");
        default: return table<ItemMaster>().GetEntityByType(ItemType::Type(type))->name;
        }
    };
    return LocalizationManager::Format(
        Shop->GetShopType() == ShopType::Type::LIMIT_MATERIAL ? "LIMIT_MATERIAL_SHOP_MAX_ALERT" : "SHOP_MAX_ALERT",
        name());
}
}
