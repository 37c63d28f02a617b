/*
 * Decides which presents still count as waiting, turns a gift into the texts that lists show, and
 * puts received presents in order. Box lists start from getVaildList(), which drops rows of other
 * users and rows that IsExpired() rejects by the server's clock; GetCount() goes past that filter.
 * Box and history share giftName(), which looks a gift up in the master table of its type. The
 * history's sorting and comparisons share one key, order(), so they agree on what stands first.
 */
#include "game/userdata/user_present_box.h"
#include "game/common/kinds/gift.h"
#include "game/common/kinds/item_type.h"
#include "game/common/period.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/shop/item.h"
#include <algorithm>
#include <tuple>

namespace game {
REFLECT(UserPresentBoxEntity, receiveUserId, presentId, isAuto, messageRefType, messageId, message, fromType, fromId,
        giftType, objectId, num, flag, createdAt)
TABLE(UserPresentBoxMaster, "userPresentBox")
REFLECT(UserPresentHistoryEntity, id, userId, giftType, objectId, num, createdAt)
TABLE(UserPresentHistoryMaster, "userPresentHistory")

using GiftType = Gift::Type;
template<class Table> static auto rowOf(int32_t id) { return table<Table>().getEntityFromId(id); }

// ---- the box
int64_t UserPresentBoxEntity::expireAt() const {
    // INDEFINITE_PERIOD is the number of a bit, not a mask: with the value 2, a flag of 4 sets it.
    // Such a present gets NoneExpireTime in place of a time counted from createdAt.
    return IsEnableFlag(UserPresentBoxMaster::INDEFINITE_PERIOD) ? BalanceConfig::NoneExpireTime
                                                                 : createdAt + BalanceConfig::PresentBoxValidTime;
}
// A present can end by its own time or by its item's, and an indefinite one can still end by its
// item. The end itself counts as expired: created at 1000 with a valid time of 500, a present is
// good at 1499 and expired at 1500.
bool UserPresentBoxEntity::IsExpired(bool checkItemExpireTime) const {
    auto now = serverTime();
    auto item = checkItemExpireTime && GiftType::ITEM == giftType ? rowOf<ItemMaster>(objectId) : nullptr;
    bool isOld = !IsEnableFlag(UserPresentBoxMaster::INDEFINITE_PERIOD) && now >= expireAt();
    return isOld || (item && now >= endOrNever(item->endedAt));
}

// The name of what is given; a costume's id holds its servant's.
static std::string giftName(int32_t giftType, int32_t objectId) {
    auto nameOf = [](auto row) { return row ? row->name : LocalizationManager::GetUnknownName(); };
    switch (GiftType(giftType)) {
    case GiftType::SERVANT:
    case GiftType::EVENT_SVT_JOIN:
    case GiftType::EVENT_SVT_GET: {
        auto servant = rowOf<ServantMaster>(objectId);
        return servant ? servant->getName() : LocalizationManager::GetUnknownName();
    }
    case GiftType::ITEM: return nameOf(rowOf<ItemMaster>(objectId));
    case GiftType::FRIENDSHIP: return text("FRIENDSHIP_NAME");
    case GiftType::USER_EXP: return text("USER_EXP_NAME");
    case GiftType::EQUIP: return nameOf(rowOf<EquipMaster>(objectId));
    case GiftType::COMMAND_CODE: return nameOf(rowOf<CommandCodeMaster>(objectId));
    case GiftType::COSTUME_RELEASE: {
        // The last two digits are the costume's number and the rest is the servant's id: 10011
        // asks for servant 100 and costume 11.
        auto& costumes = table<ServantCostumeMaster>();
        return LocalizationManager::Format("MISSION_PEWARD_DETAIL_SVT_COSTUME",
                                           nameOf(costumes.getEntityFromId(objectId / 100, objectId % 100)));
    }
    default: return LocalizationManager::GetUnknownName();
    }
}
std::string UserPresentBoxEntity::GetCountText(int32_t gType, const Ref<ItemEntity>& itemEnt, int32_t num) {
    // An item whose row is missing falls back to the multiplication sign: 3 of it read ×3, while 3
    // points of friendship read +3.
    bool isAdded = GiftType::FRIENDSHIP == gType || GiftType::USER_EXP == gType ||
                   (GiftType::ITEM == gType && itemEnt && ItemType::IsCountableWithPlus(ItemType::Type(itemEnt->type)));
    return (isAdded ? "+" : "×") + LocalizationManager::GetNumberFormat(num);
}
void UserPresentBoxEntity::GetInfo(std::string& nameText, std::string& countText) const {
    nameText = giftName(giftType, objectId);
    // Servants that come by an event and costumes have a name but no count, so their count text is
    // empty.
    bool isCounted = isOneOf(GiftType(giftType), {GiftType::SERVANT, GiftType::ITEM, GiftType::FRIENDSHIP,
                                                  GiftType::USER_EXP, GiftType::EQUIP, GiftType::COMMAND_CODE});
    countText = isCounted
                    ? GetCountText(giftType, GiftType::ITEM == giftType ? rowOf<ItemMaster>(objectId) : nullptr, num)
                    : "";
}

UserPresentBoxMaster::Rows UserPresentBoxMaster::getVaildList(int64_t userId) const {
    auto presents = getEntitys();
    // The erasing works on a copied list and leaves the table as it is. Passing true also drops
    // items that are out of date.
    std::erase_if(presents, [&](auto& row) { return row->receiveUserId != userId || row->IsExpired(true); });
    return presents;
}
UserPresentBoxMaster::Rows UserPresentBoxMaster::getVaildList(int64_t userId,
                                                              const List<int64_t>& presentIdList) const {
    auto presents = getVaildList(userId);
    std::erase_if(presents,
                  [&](auto& row) { return std::ranges::find(presentIdList, row->presentId) == presentIdList.end(); });
    // Stable, so presents with the same createdAt keep the order they had in the box.
    std::ranges::stable_sort(presents, std::ranges::greater(), [](auto& row) { return row->createdAt; });
    return presents;
}
int32_t UserPresentBoxMaster::GetCount(int32_t type, int32_t id) const {
    int32_t count = 0;
    for (auto& row : rows()) count += row.giftType == type && row.objectId == id;
    return count;
}
void UserPresentBoxMaster::getValidItemInfo(int64_t userId, int32_t& count, bool& hasLimited) const {
    auto presents = getVaildList(userId);
    count = int32_t(presents.size());
    // The clock is read once for the whole search. An item that ends at 2000 makes a present that
    // expires at 3000 limited; if both end at 3000 it doesn't, since the item has to end first.
    hasLimited = std::ranges::any_of(presents, [now = serverTime()](auto& row) {
        auto item = GiftType::ITEM == row->giftType ? rowOf<ItemMaster>(row->objectId) : nullptr;
        return item && now < endOrNever(item->endedAt) && endOrNever(item->endedAt) < row->expireAt();
    });
}

// ---- the history
std::string UserPresentHistoryEntity::ToString() const {
    // A servant that joined for an event reads like any other here.
    auto type = GiftType::EVENT_SVT_JOIN == giftType ? GiftType::SERVANT : GiftType(giftType);
    auto counted = [&](const std::string& unitFormat) { return Gift::CountTextWithPrefix(type, unitFormat, num); };
    std::string count;
    switch (type) {
    case GiftType::SERVANT: {
        auto servant = rowOf<ServantMaster>(objectId);
        count = counted(servant ? servant->GetCountFormat() : text("EXCEPT_SERVANT_UNIT"));
        break;
    }
    case GiftType::ITEM: {
        auto item = rowOf<ItemMaster>(objectId);
        count = item ? item->GetCountTextWithPrefix(num) : "";
        break;
    }
    case GiftType::FRIENDSHIP: count = counted(text("FRIENDSHIP_UNIT")); break;
    case GiftType::USER_EXP: count = counted(text("USER_EXP_UNIT")); break;
    case GiftType::EQUIP: count = counted(text("UNIT_INFO")); break;
    case GiftType::COMMAND_CODE: count = counted(text("COMMAND_CODE_UNIT")); break;
    default: break;
    }
    auto name = giftName(int32_t(type), objectId);
    // Some count texts already end with the name, and adding it again would show it twice.
    return count.ends_with(name) ? count : LocalizationManager::Format("PRESENT_INFO", name, count); // "+500 QP"
}
// createdAt is negated so that an ascending sort puts the newest first: 200 and 100 become -200
// and -100. The id comes last and settles rows that are alike in the rest.
static auto order(const UserPresentHistoryEntity& row) {
    return std::tuple(-row.createdAt, row.giftType, row.objectId, row.num, row.id);
}
// userId is no part of order(), so it is compared apart; rows that differ in nothing else give 0
// in CompareTo() but aren't equal here.
bool UserPresentHistoryEntity::Equals(const UserPresentHistoryEntity& other) const {
    return order(*this) == order(other) && userId == other.userId;
}
int32_t UserPresentHistoryEntity::CompareTo(const UserPresentHistoryEntity& other) const {
    return order(*this) < order(other) ? -1 : order(other) < order(*this);
}
std::vector<Ref<UserPresentHistoryEntity>> UserPresentHistoryMaster::GetEntityList() const {
    auto list = getEntitys();
    std::ranges::sort(list, {}, [](auto& row) { return order(*row); });
    return list;
}
}
