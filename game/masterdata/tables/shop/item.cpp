/*
 * Finds items by id, kind, trait or event, and writes their counts. preProcess notes the ids of
 * the special kinds once, and the isQP family in the header compares against these, so it must run
 * before they are asked. Some lookups keep to items in their time and others ignore it, so choose
 * by that as well.
 */
#include "game/masterdata/tables/shop/item.h"
#include "game/common/kinds/individuality.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/shop/shop.h"

namespace game {
using Type = ItemType::Type;
REFLECT(ItemEntity, id, name, detail, imageId, bgImageId, type, unit, value, sellQp, isSell, priority, individuality,
        startedAt, endedAt, script)
TABLE(ItemMaster, "mstItem")

bool ItemEntity::IsEnable() const { return IsEnable(serverTime()); }

std::string ItemEntity::GetCountText(int64_t count) const {
    // An item's own unit goes before the wording of its kind: 5 with the unit "pcs" gives "5pcs".
    return unit.empty() ? ItemType::GetCountText(GetItemType(), count) : std::to_string(count) + unit;
}

std::string ItemEntity::GetCountTextWithPrefix(int64_t count) const {
    // A count with its own unit gets no prefix.
    if (!unit.empty()) return GetCountText(count);
    return (ItemType::IsCountableWithPlus(GetItemType()) ? "+" : "×") + GetCountText(count);
}

int32_t ItemEntity::getScript(std::string_view key, int32_t fallback) const {
    return script::number(script, key, fallback);
}

std::string ItemEntity::getScript(std::string_view key, const std::string& fallback) const {
    return script::text(script, key).value_or(fallback);
}

// If several rows share a kind, the last one's id stays. A kind without a row keeps 0.
bool ItemMaster::preProcess() {
    for (auto& row : rows()) {
        switch (row.GetItemType()) {
        case Type::QP: qpId_ = row.id; break;
        case Type::STONE: stoneId_ = row.id; break;
        case Type::MANA: manaId_ = row.id; break;
        case Type::FRIEND_POINT: friendPointId_ = row.id; break;
        case Type::STONE_FRAGMENTS: stoneFragmentsId_ = row.id; break;
        case Type::ANONYMOUS: anonymousId_ = row.id; break;
        case Type::RARE_PRI: rarePriId_ = row.id; break;
        default: break;
        }
    }
    return true;
}

bool ItemMaster::isEventPoint(int32_t id) const {
    auto row = getEntityFromId(id);
    return row && row->GetItemType() == Type::EVENT_POINT;
}

Ref<ItemEntity> ItemMaster::GetItemData(int32_t id) {
    auto row = table<ItemMaster>().getEntityFromId(id);
    return row && row->IsEnable() ? row : nullptr;
}

Ref<ItemEntity> ItemMaster::GetTimeLimitAfterItemData(int32_t id, bool isReboot) {
    auto row = table<ItemMaster>().getEntityFromId(id);
    // The opposite of GetItemData except in the very second of endedAt, when both return the item.
    // An item without an end never gets here.
    return row && isReboot && serverTime() >= endOrNever(row->endedAt) ? row : nullptr;
}

Ref<ItemEntity> ItemMaster::GetEntityByType(Type type) const {
    for (auto& row : rows())
        if (row.GetItemType() == type) return &row;
    return {};
}

// The rows that fit, in the table's order.
template<class Fits> static ItemMaster::Rows select(const ItemMaster& table, Fits fits) {
    ItemMaster::Rows found;
    found.own();
    for (auto& row : table.rows())
        if (fits(row)) found.add(&row);
    return found;
}

ItemMaster::Rows ItemMaster::GetEntityList(Type type) const {
    // The time is read once, so all rows are judged by the same moment.
    auto now = serverTime();
    return select(*this, [&](auto& row) { return row.GetItemType() == type && row.IsEnable(now); });
}

ItemMaster::Rows ItemMaster::GetIndividualityList(int32_t trait) const {
    auto now = serverTime();
    return select(*this, [&](auto& row) {
        return !row.individuality.isEmpty() && std::ranges::find(row.individuality, trait) != row.individuality.end() &&
               row.IsEnable(now);
    });
}

// One shared trait is enough. Unlike the overload for a single trait, this one does not look at
// the time.
ItemMaster::Rows ItemMaster::GetIndividualityList(const List<int32_t>& traits) const {
    return select(*this, [&](auto& row) { return Individuality::IsPartialMatchArray(row.individuality, traits); });
}

// Takes the first of the event's shop currencies that is an event point; null when there is none.
Ref<ItemEntity> ItemMaster::GetEventPoint(int32_t eventId) const {
    auto currencies = table<ShopMaster>().GetEventItemList(eventId);
    for (int32_t id : orEmpty(currencies)) {
        if (isEventPoint(id)) return getEntityFromId(id);
    }
    return {};
}

// Starts from the boost items of now, drops those without effect for this setup, and returns the
// remaining ids.
List<int32_t> ItemMaster::GetBoostItemList(const Ref<EventUpValSetupInfo>& setupInfo) const {
    auto eventId = setupInfo ? setupInfo->EventId() : 0;
    auto items = GetEntityList(Type::BOOST_ITEM);
    std::erase_if(items.items(), [&](auto& item) {
        // The item's value is a skill id, looked up at level 1. A missing skill drops the item
        // just as one without effect.
        auto skill = table<SkillLvMaster>().getEntityFromId(item->value, 1);
        return !skill || !skill->getEventUpVal(-1, 0, 0, setupInfo, eventId, false, true);
    });
    // Lowest priority first; equal ones keep the table's order.
    std::ranges::stable_sort(items.items(), {}, [](auto& item) { return item->priority; });
    List<int32_t> ids;
    ids.own();
    for (auto& item : items) ids.add(item->id);
    return ids;
}
}
