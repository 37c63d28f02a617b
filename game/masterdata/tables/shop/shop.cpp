/*
 * Answers questions about one row of goods: whether it is on sale, bought out or hidden, how it is
 * shown, what a purchase brings and why it can't be bought. The row holds no state of the player;
 * answers are worked out anew from its fields, the server time, the release conditions and the
 * player's tables of purchases, quests, items and servants. Many of them test the purchase type
 * first, because it decides what the ids in targetIds mean. Conditions that only hold goods back
 * go through isHeldBackBy, which judges the first one that fits.
 */
#include "game/masterdata/tables/shop/shop.h"
#include "game/common/kinds/gender.h"
#include "game/common/kinds/gift.h"
#include "game/common/period.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/set_item.h"
#include "game/masterdata/tables/shop/shop_group.h"
#include "game/masterdata/tables/shop/shop_release.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_present_box.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"

namespace game {
REFLECT(ShopEntity, id, baseShopId, eventId, itemIds, slot, flag, purchaseType, targetIds, setNum, payType, shopType,
        prices, limitNum, name, detail, imageId, bgImageId, openedAt, closedAt, script, priority, infoMessage,
        warningMessage)

using Cond = CondType::Kind;
using Flag = ShopFlag::Flag;

static const ShopReleaseMaster& releases() { return table<ShopReleaseMaster>(); }
static const ItemMaster& items() { return table<ItemMaster>(); }

// Callers pass baseShopId for the count that related goods share, or `id` for the row's own.
static Ref<UserShopEntity> purchases(int32_t shopId) {
    return table<UserShopMaster>().getEntityFromId(userId(), shopId);
}

// An id without a servant row gives false, so the sums below count it as a servant.
bool isServantEquip(int32_t svtId) {
    auto card = table<ServantMaster>().getEntityFromId(svtId);
    return card && card->IsServantEquip();
}

// ---- on sale
bool ShopEntity::isOpenedByPurchase() const {
    if (eventId == 0 || table<EventDetailMaster>().HasFlag(eventId, EventDetailEntity::Flag::TIME_STATUS_RECORD)) {
        return false;
    }
    return CondType::IsUserEventStatus(eventId, int32_t(EventStatus::Type::PURCHASED_RARE_PRI));
}

bool ShopEntity::IsEnable(int64_t nowTime) const {
    // A purchase that opens the event overrides even the end of the sale, which IsOpened alone
    // doesn't look at.
    return isOpenedByPurchase() || (!IsClosed(nowTime) && IsOpened(nowTime));
}

bool ShopEntity::IsOpened(int64_t nowTime) const {
    if (isOpenedByPurchase()) return true;
    return openedAt <= (nowTime ? nowTime : serverTime()) && releases().IsOpen(id);
}

// The comparison is strict: with closedAt 1000 the goods are still on sale at 1000 and closed at
// 1001.
bool ShopEntity::IsClosed(int64_t nowTime) const { return endOrNever(closedAt) < (nowTime ? nowTime : serverTime()); }

// Takes the server time and, unlike IsOpened, makes no exception for an event that was opened by a
// purchase.
bool ShopEntity::IsAllCondClear() const {
    return openedAt <= serverTime() && !IsClosed(0) && releases().IsAllCondClear(id);
}

bool ShopEntity::IsNotClearNotShopPurchase() const {
    if (openedAt > serverTime() || IsClosed(0)) return false;
    // One unmet condition of this kind is enough, whatever the purchase type; isNotShopPurchase
    // judges only the first one, and only for two purchase types.
    return std::ranges::any_of(releases().GetEntitiyList(id),
                               [](auto row) { return row->isKind(Cond::NOT_SHOP_PURCHASE) && !row->IsCondEnable(); });
}

bool ShopEntity::IsPreparation(std::string& message, std::string& itemName) const {
    return releases().IsPreparation(message, itemName, id);
}
bool ShopEntity::TryGetClosedMessage(std::string& message, std::string& itemName) const {
    return releases().TryGetClosedMessage(message, itemName, id);
}
int32_t ShopEntity::GetPurchaseShop() const { return releases().GetPurchaseShop(id); }

// ---- bought
bool ShopEntity::IsSoldOut() const {
    if (checkFlag(Flag::SOLD_OUT)) return true;
    // Goods without a limit leave here, so an excluding purchase doesn't make them sold out.
    if (limitNum <= 0) return false;
    return purchases(baseShopId)->num >= limitNum || isNotShopPurchase();
}

// Whether the shop shows the goods as not ready because of its first condition of these kinds.
static bool isHeldBackBy(int32_t shopId, std::initializer_list<Cond> kinds) {
    auto row = releases().firstOf(shopId, kinds);
    return row && row->IsPreparation();
}

bool ShopEntity::isNotShopPurchase() const {
    return (isPurchase(Purchase::Type::SERVANT) || isPurchase(Purchase::Type::MANA_SHOP)) &&
           isHeldBackBy(id, {Cond::NOT_SHOP_PURCHASE});
}

bool ShopEntity::GetIsNotHavingShopItemReceived() const {
    return checkFlag(Flag::NOT_HAVING_SHOP_ITEM_RECEIVE) && !purchases(baseShopId)->IsReceivedShopItem();
}

bool ShopEntity::IsHiddenInCaseOfBuying() const {
    return checkFlag(Flag::HIDDEN_IN_CASE_OF_BUYING) && IsCondType();
}

bool ShopEntity::IsHiddenInCaseOfBuyingShopId() const {
    // Reads the count of this row, not of the base. A limit of 0 is raised to 1, so that a single
    // purchase hides the goods.
    return checkFlag(Flag::HIDDEN_IN_CASE_OF_BUYING_SHOP_ID) && purchases(id)->num >= std::max(limitNum, 1);
}

bool ShopEntity::IsCondType() const { return IsCondType(userId()); }

bool ShopEntity::IsCondType(int64_t userId) const {
    // With limitNum 5 this takes five purchases, with 0 or less just one.
    return table<UserShopMaster>().getEntityFromId(userId, baseShopId)->num >= std::max(limitNum, 1);
}

static Ref<UserQuestEntity> played(int32_t questId) {
    return table<UserQuestMaster>().getEntityFromId(userId(), questId);
}

bool ShopEntity::IsQuestHold() const {
    // An empty target list passes all_of, so then the purchase count alone decides.
    return isPurchase(Purchase::Type::QUEST) &&
           std::ranges::all_of(targetIds, [](int32_t id) { return bool(played(id)); }) &&
           purchases(baseShopId)->num > 0;
}

// Collects servant ids that the player has, from the present box, the equipment at hand and the
// equipment in storage, and then looks for the targets among them. One match is enough, even if
// the goods have several targets.
bool ShopEntity::GetIsAlreadyInPossession(bool isWithoutPresents) const {
    std::unordered_set<int32_t> had;
    if (!isWithoutPresents) {
        for (auto& present : table<UserPresentBoxMaster>().getVaildList(userId())) {
            // objectId is taken as a servant id only for gifts of this type; others would mix
            // foreign ids into the set.
            if (Gift::Type::SERVANT == present->giftType) had.insert(present->objectId);
        }
    }
    for (auto& equip : table<UserServantMaster>().getServantEquipList()) had.insert(equip->svtId);
    for (auto& equip : table<UserServantStorageMaster>().getServantEquipList()) had.insert(equip->svtId);
    return std::ranges::any_of(targetIds, [&](int32_t target) { return had.contains(target); });
}

bool ShopEntity::GetIsAlreadyInPossessionNotHaving(bool isWithoutPresents) const {
    return checkFlag(Flag::NOT_HAVING_SHOP_ITEM_RECEIVE) && GetIsAlreadyInPossession(isWithoutPresents);
}

// ---- notices about a limited time
bool ShopEntity::showsNotice(Flag bit) const {
    // A remainDays of 0 in the script switches the notice off although its flag is set; a missing
    // entry leaves it on.
    return checkFlag(bit) && !(script::has(script, "remainDays") && script::number(script, "remainDays") == 0);
}

int32_t ShopEntity::GetRemainDays() const {
    if (script::has(script, "remainDays")) return script::number(script, "remainDays");
    if (checkFlag(Flag::LIMITED_ICON_DISPLAY_TARGET)) return ConstantMaster::getValue("LIMITED_SHOP_REMAIN_DAYS");
    if (checkFlag(Flag::MONTHLY_ICON_DISPLAY_TARGET)) return ConstantMaster::getValue("MONTHLY_SHOP_REMAIN_DAYS");
    // Counts the days between the two ends of the sale, whatever the time is now: rounded down,
    // plus one. A sale of 864000 seconds gives 11, one of 863999 gives 10.
    if (checkFlag(Flag::EXCHANGESERVANT_ICON_DISPLAY_TARGET)) return int32_t((closedAt - openedAt) / 86400) + 1;
    return 0;
}

std::string ShopEntity::GetAddMessage() const { return script::text(script, "addMessage").value_or(""); }

// ---- on the screen
std::string ShopEntity::getName() const {
    // Only goods of this shop type take their name from the servant; GetInfo uses the row's own
    // name in every case.
    if (GetShopType() != ShopType::Type::SVT_ANONYMOUS) return name;
    auto servant = table<ServantMaster>().getEntityFromId(TargetId());
    return servant ? servant->getName() : LocalizationManager::GetUnknownName();
}

std::string ShopEntity::GetCountText() const { return LocalizationManager::GetUnitInfo(setNum); }

void ShopEntity::GetInfo(std::string& nameText, std::string& countText, bool isSend) const {
    nameText = name;
    countText.clear();
    auto number = std::to_string(setNum);
    switch (Purchase::Type(purchaseType)) {
    case Purchase::Type::ITEM: {
        using Type = ItemType::Type;
        auto item = items().getEntityFromId(TargetId());
        // For these currencies, and for an unknown item, the count stays empty.
        if (!item || isOneOf(item->GetItemType(), {Type::QP, Type::STONE, Type::MANA, Type::FRIEND_POINT})) break;
        countText = isSend ? number : item->GetCountText(setNum);
        break;
    }
    case Purchase::Type::EQUIP:
    case Purchase::Type::FRIEND_GACHA:
    case Purchase::Type::SET_ITEM: countText = isSend ? number : GetCountText(); break;
    case Purchase::Type::SERVANT:
    case Purchase::Type::EVENT_SVT_JOIN: {
        auto card = table<ServantMaster>().getEntityFromId(TargetId());
        countText = isSend || !card ? number : formatText(card->GetCountFormat(), setNum);
        break;
    }
    default: break;
    }
}

struct PriceIcons {
    PayType::Type payType;
    IconKind price, unit;
};
static PriceIcons iconsOf(PayType::Type payType) {
    using enum IconKind;
    // One entry for each way to pay, with the icon of the price and that of the unit. A pay type
    // without an entry here gets DATA for both.
    static constexpr PriceIcons all[] = {{PayType::Type::STONE, STONE, STONE_UNIT},
                                         {PayType::Type::QP, QP, QP_UNIT},
                                         {PayType::Type::FRIEND_POINT, FRIEND_POINT, FRIEND_POINT_UNIT},
                                         {PayType::Type::MANA, MANA, MANA_UNIT},
                                         {PayType::Type::EVENT_ITEM, EVENT_ITEM, EVENT_ITEM_UNIT},
                                         {PayType::Type::STONE_FRAGMENTS, STONE_FRAGMENTS, STONE_FRAGMENTS_UNIT},
                                         {PayType::Type::ANONYMOUS, ANONYMOUS, ANONYMOUS_UNIT},
                                         {PayType::Type::RARE_PRI, RARE_PRI, RARE_PRI_UNIT},
                                         {PayType::Type::ITEM, UNIT, DATA}};
    auto found = std::ranges::find(all, payType, &PriceIcons::payType);
    return found != std::end(all) ? *found : PriceIcons{payType, DATA, DATA};
}
IconKind ShopEntity::GetPriceIcon() const { return iconsOf(GetPayType()).price; }
IconKind ShopEntity::GetPriceUnitIcon() const { return iconsOf(GetPayType()).unit; }
bool ShopEntity::CheckEquipItem(int32_t& imageId) const {
    // Set before any check, so the caller has the row's own picture even when the answer is false.
    imageId = this->imageId;
    if (!isPurchase(Purchase::Type::QUEST) || TargetMax() == 0) return false;
    auto quest = table<QuestMaster>().getEntityFromId(TargetId());
    auto gift = quest ? table<GiftMaster>().getDataById(quest->giftId) : nullptr;
    if (!gift || !gift->checkGiftType(int32_t(Gift::Type::EQUIP))) return false;
    auto equip = table<EquipMaster>().getEntityFromId(gift->objectId);
    if (!equip) return false;
    auto player = UserGameMaster::getSelfUserGame();
    auto gender = player ? Gender::Type(player->genderType) : Gender::Type();
    int32_t own = gender == Gender::Type::FEMALE ? equip->femaleImageId
                  : gender == Gender::Type::MALE ? equip->maleImageId
                                                 : 0;
    // An image id of 0, or a gender that is neither of the two, keeps the row's own picture, and
    // the answer is still true.
    if (own > 0) imageId = own;
    return true;
}

bool ShopEntity::checkHoldDisp() const {
    // Leaves out QP and friend points, which getHoldCount has no branch for.
    return isPurchase(Purchase::Type::ITEM) && !items().isQP(TargetId()) && !items().isFriendPoint(TargetId());
}

int32_t ShopEntity::getHoldCount() const {
    auto item = TargetId();
    if (auto player = UserGameMaster::getSelfUserGame()) {
        // These three are read from the player's row; the count of any other item comes from its
        // row in UserItemMaster.
        if (items().isMana(item)) return player->mana;
        if (items().isRarePri(item)) return player->rarePri;
        if (items().isStone(item)) return player->stone;
    }
    return table<UserItemMaster>().getEntityFromId(userId(), item)->num;
}

// ---- what a purchase brings
void ShopEntity::GetSum(int32_t& buyItemNum, int32_t& buyServantNum, int32_t& buyServantEquipNum,
                        int32_t& buyCmdCodeNum, int32_t& buyQuestNum, int32_t& recordNum) const {
    // Zeroed first because each branch fills only its own numbers; recordNum gets a value only
    // from a set.
    buyItemNum = buyServantNum = buyServantEquipNum = buyCmdCodeNum = buyQuestNum = recordNum = 0;
    switch (Purchase::Type(purchaseType)) {
    case Purchase::Type::ITEM:
    case Purchase::Type::EQUIP: buyItemNum = setNum; break;
    case Purchase::Type::SERVANT:
    case Purchase::Type::EVENT_SVT_JOIN:
        (isServantEquip(TargetId()) ? buyServantEquipNum : buyServantNum) = setNum;
        break;
    case Purchase::Type::SET_ITEM:
        table<SetItemMaster>().GetSum(buyItemNum, buyServantNum, buyServantEquipNum, buyCmdCodeNum, recordNum,
                                      TargetId());
        break;
    case Purchase::Type::LOTTERY_SHOP: {
        bool item, servant, equip, quest;
        table<ShopGroupMaster>().CheckIncludeGroupItemType(TargetId(), item, servant, equip, quest);
        // Here the numbers are marks, 1 or 0, for the kinds that the lottery can still bring: a
        // group with an item and a piece of servant equipment left gives 1, 0, 1, 0 in this order.
        buyItemNum = item;
        buyServantNum = servant;
        buyServantEquipNum = equip;
        buyQuestNum = quest;
        break;
    }
    case Purchase::Type::QUEST: buyQuestNum = 1; break;
    case Purchase::Type::COMMAND_CODE: buyCmdCodeNum = setNum; break;
    default: break;
    }
}

void ShopEntity::GetLastPurchaseSum(int32_t& buyItemNum, int32_t& buyServantNum, int32_t& buyServantEquipNum,
                                    int32_t& buyCmdCodeNum, int32_t& buyQuestNum) const {
    if (isPurchase(Purchase::Type::LOTTERY_SHOP)) { // what it was is not known any more
        buyItemNum = buyServantNum = buyServantEquipNum = buyCmdCodeNum = buyQuestNum = 0;
        return;
    }
    int32_t recordNum;
    GetSum(buyItemNum, buyServantNum, buyServantEquipNum, buyCmdCodeNum, buyQuestNum, recordNum);
}

bool ShopEntity::isMaxOver(int64_t buyCount, int32_t& check) const {
    check = 0;
    auto player = UserGameMaster::getSelfUserGame();
    if (!isPurchase(Purchase::Type::ITEM) || !player) return false; // others' targets are no items, but sets and such
    int64_t more = setNum * buyCount;
    auto isOver = [&](ItemType::Type type, int64_t has, int64_t most) {
        // Reaching the limit exactly is allowed: 3 purchases of 10 on top of 970 fit a limit of
        // 1000, on top of 971 they don't.
        if (has + more <= most) return false;
        check = int32_t(type);
        return true;
    };
    // any_of stops at the first target that would go over, so `check` names that one. Each target
    // is compared with the same amount, and items other than these five have no limit here.
    return std::ranges::any_of(targetIds, [&](int32_t target) {
        using Type = ItemType::Type;
        if (items().isQP(target)) return isOver(Type::QP, player->qp, BalanceConfig::QpMax);
        if (items().isStone(target)) return isOver(Type::STONE, player->stone, BalanceConfig::StoneMax);
        if (items().isMana(target)) return isOver(Type::MANA, player->mana, BalanceConfig::ManaMax);
        if (items().isRarePri(target)) return isOver(Type::RARE_PRI, player->rarePri, BalanceConfig::RarePriMax);
        if (items().isFriendPoint(target)) {
            return isOver(Type::FRIEND_POINT, player->GetFriendPoint(), BalanceConfig::FriendPointMax);
        }
        return false;
    });
}

// ---- goods that open quests
bool ShopEntity::isQuestNotClear(int32_t& questId, bool) const {
    questId = 0;
    return isPurchase(Purchase::Type::QUEST) && releases().isQuestNotClearSet(id, questId);
}

bool ShopEntity::isQuestNotClearItemClosedSub(int32_t questId, bool checkExpired) const {
    if (TargetMax() == 0) return true;
    auto quest = played(questId);
    // A quest without a record gives false. One cleared at least once gives true, and with
    // checkExpired so does one whose record has not expired.
    return quest && ((checkExpired && quest->IsNotExpired()) || quest->getClearNum() > 0);
}

bool ShopEntity::isQuestNotClearItemClosed(bool checkExpired) const {
    int32_t questId;
    // The order matters: the first call fills questId, and only if it returns true does the second
    // one read it.
    return isQuestNotClear(questId, checkExpired) && isQuestNotClearItemClosedSub(questId, checkExpired);
}

// A quest of certain weekdays is closed on the others.
static bool isClosedToday(int32_t questId) {
    auto& weekdays = table<QuestReleaseMaster>().getListByType(int32_t(Cond::WEEKDAY));
    if (std::ranges::find(weekdays, questId, &QuestReleaseEntity::questId) == weekdays.end()) return false;
    auto quest = table<QuestMaster>().getEntityFromId(questId);
    return quest && !quest->IsOpenByTime(true);
}

bool ShopEntity::isExpireItemClosed() const {
    if (!isPurchase(Purchase::Type::QUEST)) return false;
    auto now = serverTime();
    // The targets are taken in order until one settles the answer. Outside event quests, a record
    // that has not expired passes, while an expired one decides at once by the weekday, and the
    // targets after it aren't looked at. If none settles it the answer is true, also for an empty
    // list.
    for (int32_t target : targetIds) {
        if (auto record = played(target)) {
            if (IsEventQuest()) return false;
            if (!record->IsNotExpired()) return !isClosedToday(target);
        } else {
            auto quest = table<QuestMaster>().getEntityFromId(target);
            if (quest && quest->closedAt < now) return false;
            if (isClosedToday(target) || IsEventQuest()) return false;
        }
    }
    return true;
}

bool ShopEntity::IsEventQuest() const {
    if (TargetMax() == 0) return false;
    // Only the first target is looked at, so the answer is the same for all quests of these goods.
    // A call may walk the whole war table.
    auto event = table<QuestGroupMaster>().GetEventId(TargetId());
    for (auto& war : table<WarMaster>().rows()) {
        if (war.eventId == event && war.IsShop()) return true;
    }
    return false;
}

bool ShopEntity::isClosedShopPriorityLowCheck() const {
    if (!checkFlag(Flag::CLOSED_SHOP_PRIORITY_LOW)) return false;
    int32_t questId;
    // If a quest excludes the goods, that quest alone decides; preparation and expiry are asked
    // about only when there is none.
    if (isQuestNotClear(questId, false)) return isQuestNotClearItemClosedSub(questId, false);
    std::string message, itemName;
    return IsPreparation(message, itemName) || isExpireItemClosed();
}

// ---- why it isn't sold
bool ShopEntity::isQuestClear(Purchase::Type type) const {
    // A condition whose quest has no record doesn't count here, while isNotQuestClear counts it.
    // With a record and 0 clears both are true, with 1 clear both are false.
    return isPurchase(type) && std::ranges::any_of(releases().GetEntitiyList(id), [](auto row) {
               auto quest = row->isKind(Cond::QUEST_CLEAR) ? played(row->condValue()) : nullptr;
               return quest && quest->getClearNum() == 0;
           });
}

bool ShopEntity::isNotQuestClear(Purchase::Type type) const {
    return isPurchase(type) && std::ranges::any_of(releases().GetEntitiyList(id), [](auto row) {
               if (!row->isKind(Cond::QUEST_CLEAR)) return false;
               auto quest = played(row->condValue());
               return !quest || quest->getClearNum() == 0;
           });
}

bool ShopEntity::isPurchasedRarePri() const { return isHeldBackBy(id, {Cond::NOT_EVENT_SHOP_PURCHASE}); }

bool ShopEntity::isNotServantGet() const {
    return isPurchase(Purchase::Type::SERVANT) && isHeldBackBy(id, {Cond::NOT_SVT_GET});
}

bool ShopEntity::isNotServantHaving() const {
    return isPurchase(Purchase::Type::SERVANT) && isHeldBackBy(id, {Cond::NOT_SVT_HAVING});
}

bool ShopEntity::isNotSvtCostumeReleased() const {
    // Both kinds go into one search, so only the first condition of either kind is judged.
    return isPurchase(Purchase::Type::COSTUME_RELEASE) &&
           isHeldBackBy(id, {Cond::NOT_COSTUME_GET, Cond::NOT_SVT_COSTUME_RELEASED});
}

bool ShopEntity::isNotClearTotalTDCond() const {
    if (!isPurchase(Purchase::Type::SERVANT)) return false;
    for (auto row : releases().GetEntitiyList(id)) {
        auto kind = Cond(row->condType);
        if (!isOneOf(kind, {Cond::TOTAL_TD_LEVEL, Cond::TOTAL_TD_LEVEL_ABOVE, Cond::TOTAL_TD_LEVEL_BELOW})) continue;
        // Conditions that are met are passed over. The first unmet one decides through its own
        // IsPreparation, and later ones are not looked at.
        if (!CondType::IsTotalTdLvCond(kind, row->condValue(), int32_t(row->condNum))) return row->IsPreparation();
    }
    return false;
}
}
