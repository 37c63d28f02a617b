/*
 * Puts into words what a purchase brought. shopResultMessage chooses between the shop's own
 * after-purchase text, the parts of a set, the new size of a storage and a general line of name
 * and number. When a lottery's result is passed in, it is described in place of the goods that
 * were bought. What the player held before is reckoned back from what he holds now, so the texts
 * are right only after the reply has changed the user tables.
 */
#include "game/shop/shop_result_message.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/set_item.h"
#include "game/masterdata/tables/shop/shop_side_tables.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/shop/shop_buy_item_list_view_item.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
using Type = Purchase::Type;

// A named id wins for goods of every type. The newest purchase is looked up for a lottery alone,
// as it would say nothing about other goods. The result may be empty, and shopResultMessage then
// describes the goods themselves.
Ref<ShopEntity> drawnGoods(const ShopEntity& bought, int32_t namedId) {
    auto& shops = table<ShopMaster>();
    auto drawn = shops.getEntityFromId(namedId);
    if (drawn || Type(bought.purchaseType) != Type::LOTTERY_SHOP) return drawn;
    auto newest = table<UserShopMaster>().getLastPurchaseEntity();
    return newest ? shops.getEntityFromId(newest->shopId) : nullptr;
}

static std::string times(int64_t number) {
    return LocalizationManager::Format("SHOP_BUY_SUCCESS_MULTIPLE", LocalizationManager::GetNumberFormat(number));
}
// Only the present count is stored, so the earlier one is found by subtraction: with 150 held now
// and 30 gained, the text names 120 and 150.
static std::string heldAfter(const ItemEntity& item, int64_t number) {
    auto now = heldOf(item);
    bool isQp = item.type == ItemType::Type::QP;
    return "\n\n" + text(isQp ? "ADD_USER_QP_MSG" : "ADD_USER_ITEM_MSG") + "\n" +
           LocalizationManager::Format(isQp ? "BUY_AFTER_QP_NUM" : "BUY_AFTER_USER_ITEM_NUM",
                                       LocalizationManager::GetNumberFormat(now - number),
                                       LocalizationManager::GetNumberFormat(now));
}
// A part has no name of its own, only a type and a target id. For many types a temporary
// GiftEntity is filled with these two and asked for the name; the count it gives as well is
// dropped.
static std::string nameOf(const SetItemEntity& part, const ShopEntity& shop) {
    auto named = [&](Gift::Type type) {
        GiftEntity thing;
        thing.type = int32_t(type);
        thing.objectId = part.targetId;
        std::string name, count;
        thing.GetInfo(name, count);
        return name;
    };
    auto of = [](const auto& row) { return row ? row->name : LocalizationManager::GetUnknownName(); };
    switch (Type(part.purchaseType)) {
    case Type::ITEM:
    case Type::ITEM_AS_PRESENT: return named(Gift::Type::ITEM);
    case Type::SERVANT:
    case Type::EVENT_SVT_GET:
    case Type::EVENT_SVT_JOIN: return named(Gift::Type::SERVANT);
    case Type::COMMAND_CODE: return named(Gift::Type::COMMAND_CODE);
    case Type::EQUIP: return named(Gift::Type::EQUIP);
    case Type::COSTUME_RELEASE: return named(Gift::Type::COSTUME_RELEASE);
    case Type::BGM:
    case Type::BGM_RELEASE: return of(table<BgmMaster>().getEntityFromId(part.targetId));
    case Type::QUEST: {
        auto quest = table<QuestMaster>().getEntityFromId(part.targetId);
        return quest ? quest->getQuestName() : LocalizationManager::GetUnknownName();
    }
    default: return LocalizationManager::ReplaceCommonTag(shop.getName()); // it opens a shop, or more room
    }
}
// Sorts the parts into two groups, each closed by its own sentence, with a blank line between them
// only when both have something in them. A part with setNum 3 in a set bought twice is listed as
// 6.
static std::string partsOf(const ShopEntity& shop, int32_t buyCount) {
    std::string presents, taken;
    for (auto& part : table<SetItemMaster>().GetList(shop.TargetId())) {
        bool isSent = isOneOf(Type(part->purchaseType), {Type::SERVANT, Type::COMMAND_CODE, Type::ITEM_AS_PRESENT});
        auto& lines = isSent ? presents : taken;
        if (!lines.empty()) lines += "\n";
        lines += LocalizationManager::Format("SET_ITEM_INDIVIDUAL",
                                             nameOf(*part, shop) + times(int64_t(part->setNum) * buyCount));
    }
    if (!presents.empty()) presents += text("SET_ITEM_GET_SERVANT_MSG");
    if (!taken.empty()) taken += text("SET_ITEM_GET_ITEM_MSG");
    return presents + (presents.empty() || taken.empty() ? "" : "\n\n") + taken;
}
static std::string storage(const char* key, const ShopEntity& shop, int32_t base, int32_t bought) {
    // `most` is the size once the purchase limit is used up, but never less than what the player
    // has already. With base 100, setNum 5, limitNum 10 and 20 bought, it is 150 and `now` is 120.
    int32_t now = base + bought, most = std::max(now, base + shop.setNum * shop.limitNum);
    return LocalizationManager::Format(key, most) + "\n\n" + text("SERVANT_FRAME_PURCHASE_INFO1") + "　" +
           LocalizationManager::Format("SERVANT_STORAGE_PURCHASE_NUM", now);
}

std::string shopResultMessage(const ShopBuyItemListViewItem& goods, const engine::Ref<ShopEntity>& drawn,
                              int32_t buyCount, bool isPlain) {
    auto player = UserGameMaster::getSelfUserGame();
    // Names, numbers and parts come from `shop`, which may be the drawn goods. The notice and the
    // kind of shop below still come from the goods that were bought.
    auto& shop = drawn ? *drawn : *goods.Shop;
    auto more = shop.GetAddMessage();
    if (!more.empty()) more = "\n\n" + more;
    // This list item is made for the message alone, so that drawn goods get their name and item in
    // the same way as goods on the screen.
    ShopBuyItemListViewItem bought(0, goods.ShopKind, &shop, -1);
    // Widened before the multiplication, so that a large amount bought many times doesn't overflow
    // 32 bits.
    auto number = int64_t(shop.setNum) * buyCount;
    auto held = bought.itemEntity() ? heldAfter(*bought.itemEntity(), number) : "";
    auto notice = table<ShopDetailMaster>().getShopDetailEntity(goods.Shop->id);
    if (!isPlain && notice && !notice->afterMessage.empty()) {
        // At an event such words stand in front of what a set holds, or of how many one has now.
        using Often = ShopDetailEntity::FrequencyType;
        auto often = notice->getFrequencyType();
        bool isFirstLine = goods.ShopKind == ShopBuyItemListViewItem::Kind::EVENT && often != Often::VALENTINE;
        bool isList = isFirstLine && Type(shop.purchaseType) == Type::SET_ITEM && often == Often::EVERY_TIME_AFTER;
        return notice->afterMessage + (isList ? "\n\n" + partsOf(shop, buyCount) : isFirstLine ? held : "") + more;
    }

    switch (Type(shop.purchaseType)) {
    case Type::SET_ITEM: return partsOf(shop, buyCount) + more;
    case Type::STORAGE_SVT:
        return storage("SERVANT_STORAGE_PURCHASE_RESULT", shop, BalanceConfig::UserServantStorageMax,
                       player->svtStorageAdjust);
    case Type::STORAGE_SVTEQUIP:
        return storage("SERVANT_EQUIP_STORAGE_PURCHASE_RESULT", shop, BalanceConfig::UserServantEquipStorageMax,
                       player->svtEquipStorageAdjust);
    default: break;
    }
    bool isTake, isSend, isQuest;
    bought.GetSendType(isTake, isSend, isQuest);
    // For QP the name is a pattern that takes the number in; for other goods the number is put
    // behind the name.
    auto what = bought.IsExchangeQP() ? formatText(bought.BulkNameText(), LocalizationManager::GetNumberFormat(number))
                                      : bought.BulkNameText() + times(number);
    auto message = LocalizationManager::Format(isSend && isTake ? "SHOP_BUY_SUCCESS_SEND_MIX"
                                               : isSend         ? "SHOP_BUY_SUCCESS_SEND_PRESENT_BOX"
                                                                : "SHOP_BUY_SUCCESS",
                                               what);
    return message + held + more;
}
// Gives the same two paragraphs as a plain item from the shop, for an item that comes without a
// ShopEntity.
std::string gainMessage(const ItemEntity& item, int64_t number) {
    return LocalizationManager::Format("SHOP_BUY_SUCCESS", item.name + times(number)) + heldAfter(item, number);
}
}
