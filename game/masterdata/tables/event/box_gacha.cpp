/*
 * Finds an event's lotteries, the items their draws cost and what their boxes hold, and counts
 * draws and box changes. A lottery lists its boxes in baseIds; each entry is an id that the items
 * of one box share, so a question about a box goes from the lottery through that id to the item
 * rows. The history and the totals are kept in player tables, and a total can be raised here in
 * place.
 */
#include "game/masterdata/tables/event/box_gacha.h"
#include "game/common/kinds/shop_kinds.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"

namespace game {
REFLECT(BoxGachaEntity, id, eventId, slot, baseIds, talkIds, payType, payTargetId, payValue, guideDisplayName, priority,
        flag, createdAt, updatedAt)
TABLE(BoxGachaMaster, "mstBoxGacha")
REFLECT(BoxGachaBaseEntity, id, no, type, targetId, isRare, iconId, bannerId, priority, maxNum, detail, createdAt,
        updatedAt)
TABLE(BoxGachaBaseMaster, "mstBoxGachaBase")
REFLECT(BoxGachaBaseDetailEntity, baseId, detailUrl, createdAt, updatedAt)
TABLE(BoxGachaBaseDetailMaster, "mstBoxGachaBaseDetail")
REFLECT(BoxGachaTalkEntity, id, no, isRare, befVoiceIds, aftVoiceIds, guideImageId)
TABLE(BoxGachaTalkMaster, "mstBoxGachaTalk")
REFLECT(BoxGachaHistoryEntity, boxGachaId, numbers)
TABLE(BoxGachaHistoryMaster, "boxGachaHistory")
REFLECT(TotalBoxGachaEntity, eventId, boxGachaId, totalCount)
TABLE(TotalBoxGachaMaster, "totalBoxGacha")

// ---- lotteries
bool BoxGachaEntity::IsResetTarget(int32_t idx) const {
    // Without this the size less 1 below would wrap around.
    if (baseIds.isEmpty()) return false;
    // With three boxes an idx of 5 gives min(5, 2) = 2, the last box.
    auto box = baseIds[std::min(size_t(idx), baseIds.size() - 1)];
    return table<BoxGachaBaseMaster>().checkIsResetTarget(box);
}

std::vector<Ref<BoxGachaEntity>> BoxGachaMaster::getBoxGachaDataByEventId(int32_t eventId) const {
    auto lotteries = selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
    sortRowsDown(lotteries, &BoxGachaEntity::priority);
    return lotteries;
}

Ref<BoxGachaEntity> BoxGachaMaster::GetBoxGachaDataByEventId(int32_t eventId, int32_t slot) const {
    return firstRow(*this, [&](auto& row) { return row.eventId == eventId && row.slot == slot; });
}

List<int32_t> BoxGachaMaster::GetEventItemList(int32_t eventId) const {
    std::vector<Ref<ItemEntity>> items;
    for (auto& lottery : getBoxGachaDataByEventId(eventId)) {
        if (lottery->payType != int32_t(PayType::Type::EVENT_ITEM)) continue;
        auto item = table<ItemMaster>().getEntityFromId(lottery->payTargetId);
        // Several lotteries may cost the same item, which is listed once. An item without a row is
        // left out.
        if (item && std::ranges::find(items, item) == items.end()) items.push_back(item);
    }
    // The order is that of the items' own priority, not that of the lotteries.
    sortRows(items, &ItemEntity::priority);
    List<int32_t> ids;
    ids.own();
    for (auto& item : items) ids.add(item->id);
    return ids;
}

// ---- boxes
Ref<GiftEntity> BoxGachaBaseEntity::getGiftData() const {
    if (!isGift()) return {};
    // targetId is compared with the gift's id alone, and the first match is the result even if
    // more rows share it.
    return firstRow(table<GiftMaster>(), [&](auto& gift) { return gift.id == targetId; });
}
// The set's key includes the event, which an item row doesn't hold, so the caller must pass it.
Ref<EventRewardSetEntity> BoxGachaBaseEntity::getRewardSetData(int32_t eventId) const {
    if (RewardType::Type::EXTRA != type && RewardType::Type::SET != type) return {};
    auto kind = int32_t(EventRewardSetEntity::RewardSetType::BOX_GACHA);
    return table<EventRewardSetMaster>().getEntityFromId(kind, eventId, targetId);
}

std::vector<Ref<BoxGachaBaseEntity>> BoxGachaBaseMaster::getGachaBaseList(int32_t id) const {
    auto items = selectRows(*this, [&](auto& row) { return id < 1 || row.id == id; });
    sortRowsDown(items, &BoxGachaBaseEntity::priority);
    return items;
}
// An id below 1 selects the items of all boxes, so the answer is then whether any box holds
// something rare.
bool BoxGachaBaseMaster::checkIsResetTarget(int32_t id) const {
    return std::ranges::any_of(getGachaBaseList(id), [](auto& item) { return item->isRare; });
}

std::vector<Ref<BoxGachaTalkEntity>> BoxGachaTalkMaster::getTalkData(int32_t id) const {
    return selectRows(*this, [&](auto& row) { return id < 1 || row.id == id; });
}

// ---- draws
int32_t BoxGachaHistoryEntity::getDrawNum(int32_t no) const {
    // Draws of 4, 2, 4 give 2 for item 4; an absent list gives 0.
    return int32_t(std::ranges::count(orEmpty(numbers), no));
}

void TotalBoxGachaMaster::IncTotalCount(int32_t eventId, int32_t boxGachaId) {
    if (auto row = GetEntity(boxGachaId)) {
        // The row in the table is changed itself, and `eventId` isn't used, since a lottery has
        // one row.
        ++row->totalCount;
        return;
    }
    auto row = make<TotalBoxGachaEntity>();
    // Needed for GetEventTotalCount, which finds its rows by the event.
    row->eventId = eventId;
    row->boxGachaId = boxGachaId;
    row->totalCount = 1;
    add(row);
}
// A lottery without a row has had no change counted yet and gives 0.
int64_t TotalBoxGachaMaster::GetTotalCount(int32_t boxGachaId) const {
    auto row = GetEntity(boxGachaId);
    return row ? row->totalCount : 0;
}
int64_t TotalBoxGachaMaster::GetEventTotalCount(int32_t eventId) const {
    int64_t sum = 0;
    for (auto& row : rows()) {
        if (row.eventId == eventId) sum += row.totalCount;
    }
    return sum;
}
}
