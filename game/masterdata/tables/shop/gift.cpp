/*
 * Turns gift ids into the rows a player gets, and rows into a name and a count to show. The
 * lookups by id first ask GiftAddMaster whether another gift stands in, then read the rows of the
 * resulting id and hand out marked copies, so the table's own rows keep their values. The
 * replacement is looked up once: the gift that steps in is not itself checked for a further one.
 */
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/tables/event/event_point_buff.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/shop/gift_add.h"
#include "game/masterdata/tables/shop/item.h"

namespace game {
// prioredIconId and IsReplacedData are no columns of the table; the copying constructor sets them.
REFLECT(GiftEntity, id, type, objectId, num, limitCount, lv, priority)
TABLE(GiftMaster, "mstGift")

GiftEntity::GiftEntity(const GiftEntity& other, int32_t prioredIconId, bool isReplaced)
    : id(other.id),
      type(other.type),
      objectId(other.objectId),
      num(other.num),
      limitCount(other.limitCount),
      lv(other.lv),
      priority(other.priority),
      prioredIconId(prioredIconId),
      IsReplacedData(isReplaced) {}

// The name of the table's row, or the placeholder when it is missing.
template<class Table> static std::string nameOf(int32_t id) {
    auto row = table<Table>().getEntityFromId(id);
    return row ? row->name : LocalizationManager::GetUnknownName();
}

// Both results are preset to the placeholder name and an empty count. A kind without a case, or a
// servant, item or costume whose row is missing, leaves them so.
void GiftEntity::GetInfo(std::string& name, std::string& count) const {
    auto units = [&](const char* format) { return LocalizationManager::Format(format, num); };
    name = LocalizationManager::GetUnknownName();
    count.clear();
    switch (Gift::Type(type)) {
    case Gift::Type::SERVANT:
    case Gift::Type::EVENT_SVT_JOIN:
    case Gift::Type::EVENT_SVT_GET:
        if (auto card = table<ServantMaster>().getEntityFromId(objectId)) {
            name = card->getName(limitCount);
            bool isEquip = card->IsServantEquip() || card->IsCombineMaterial() || card->IsStatusUp();
            count = units(card->IsServant() ? "SERVANT_UNIT" : isEquip ? "SERVANT_EQUIP_UNIT" : "EXCEPT_SERVANT_UNIT");
        }
        break;
    case Gift::Type::ITEM:
        if (auto item = table<ItemMaster>().getEntityFromId(objectId)) {
            name = item->name;
            count = item->GetCountText(num);
        }
        break;
    case Gift::Type::FRIENDSHIP:
        name = text("FRIENDSHIP_NAME");
        count = units("FRIENDSHIP_UNIT");
        break;
    case Gift::Type::USER_EXP:
        name = text("USER_EXP_NAME");
        count = units("USER_EXP_UNIT");
        break;
    case Gift::Type::EQUIP:
        name = nameOf<EquipMaster>(objectId);
        count = units("UNIT_INFO");
        break;
    case Gift::Type::QUEST_REWARD_ICON: name.clear(); break;
    case Gift::Type::COSTUME_RELEASE:
        // objectId packs both parts of the costume's key: 80011 is looked up as 800 and 11. The
        // count stays empty.
        if (auto costume = table<ServantCostumeMaster>().getEntityFromId(objectId / 100, objectId % 100)) {
            name = costume->name;
        }
        break;
    case Gift::Type::COMMAND_CODE:
        name = nameOf<CommandCodeMaster>(objectId);
        count = units("COMMAND_CODE_UNIT");
        break;
    case Gift::Type::EVENT_POINT_BUFF: name = nameOf<EventPointBuffMaster>(objectId); break;
    default: break;
    }
}

bool GiftEntity::isQp() const {
    if (Gift::Type::ITEM != type) return false;
    auto item = table<ItemMaster>().getEntityFromId(objectId);
    return item && isOneOf(item->GetItemType(), {ItemType::Type::QP, ItemType::Type::QUEST_REWARD_QP});
}

int32_t GiftEntity::getIconImageId() const {
    // objectId is an item id only for this kind; for others the lookup could hit an unrelated
    // item.
    if (Gift::Type::ITEM != type) return -1;
    auto item = table<ItemMaster>().getEntityFromId(objectId);
    return item ? item->imageId : -1;
}

GiftMaster::Rows GiftMaster::GetGiftListById(int32_t giftId) const {
    // Null when the gift is given as it is; the rows below are then passed on without copying.
    auto other = table<GiftAddMaster>().GetValidPriorDataById(giftId);
    auto icons = other ? orEmpty(other->priorGiftIconIds) : List<int32_t>();
    Rows found;
    found.own();
    for (auto row : byGift_.of(*this, other ? other->priorGiftId : giftId)) {
        // The row's position is read before it is added and picks its picture. With icons {55} and
        // three rows, the first gets 55 and the others 0, which means their own picture.
        auto place = found.size();
        found.add(other ? make<GiftEntity>(*row, place < icons.size() ? icons[place] : 0, true) : Ref(row));
    }
    return found;
}
// Returns a copy even when nothing was replaced, with IsReplacedData false then. Null when the
// gift has no rows.
Ref<GiftEntity> GiftMaster::getDataById(int32_t giftId) const {
    auto other = table<GiftAddMaster>().GetValidPriorDataById(giftId);
    // Read before giftId is overwritten; only the first picture matters, as only the first row is
    // returned.
    int32_t icon = other && !other->priorGiftIconIds.isEmpty() ? other->priorGiftIconIds[0] : 0;
    if (other) giftId = other->priorGiftId;
    // An id below 1, tested after the replacement, takes the table's single entity instead of a
    // gift's first row.
    auto first = giftId < 1 ? getSingleEntity() : nullptr;
    if (auto& found = byGift_.of(*this, giftId); giftId >= 1 && !found.empty()) first = found.front();
    return first ? make<GiftEntity>(*first, icon, bool(other)) : nullptr;
}

// Walks the table once, so rows come in the table's order and not in that of giftIds. Without
// isCheckAdd no gift is replaced and the rows themselves are returned.
GiftMaster::Rows GiftMaster::GetGiftListByIds(List<int32_t> giftIds, bool isCheckAdd) const {
    std::unordered_map<int32_t, List<int32_t>> iconsOf;
    if (isCheckAdd)
        for (auto& id : giftIds.items())
            if (auto other = table<GiftAddMaster>().GetValidPriorDataById(id)) {
                // The id is overwritten in the list, so wanted below is built from the gifts
                // really given.
                id = other->priorGiftId;
                // When two gifts are replaced by the same one, the pictures of the first are kept.
                iconsOf.try_emplace(id, orEmpty(other->priorGiftIconIds));
            }
    // Ids 1 and 2, with 1 replaced by 2, leave 2 in here twice.
    std::unordered_multiset<int32_t> wanted(giftIds.begin(), giftIds.end());
    std::deque<int32_t> icons;
    std::optional<int32_t> taken; // the gift whose rows are being taken
    Rows found;
    found.own();
    for (auto& row : rows()) {
        // One entry of wanted is used up where a run of rows with the same id begins; the rest of
        // the run passes by taken. An id wanted twice therefore gives its rows once if they stand
        // together.
        if (row.id != taken) {
            auto place = wanted.find(row.id);
            if (place == wanted.end()) continue;
            wanted.erase(place);
            taken = row.id;
            if (auto own = iconsOf.find(row.id); own != iconsOf.end())
                icons.assign(own->second.begin(), own->second.end());
        }
        if (icons.empty()) {
            found.add(&row);
            continue;
        }
        // Only rows that get a picture are copied, and unlike in GetGiftListById they are not
        // marked as replaced.
        found.add(make<GiftEntity>(row, icons.front(), false));
        icons.pop_front();
    }
    return found;
}
}
