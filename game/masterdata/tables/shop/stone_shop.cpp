/*
 * Decides whether a stone shop row is on sale, for a single row or for the whole table, with both
 * ends of the sale period included.
 */
#include "game/masterdata/tables/shop/stone_shop.h"
#include "game/common/period.h"
#include "game/common/signed_in.h"
#include "game/masterdata/localization_manager.h"

namespace game {
REFLECT(StoneShopEntity, id, name, detail, effect, price, openedAt, closedAt)
TABLE(StoneShopMaster, "mstStoneShop")

bool StoneShopEntity::IsOpened(int64_t nowTime) const { return openedAt <= (nowTime ? nowTime : serverTime()); }

bool StoneShopEntity::IsClosed(int64_t nowTime) const {
    // The end itself still counts as open: with an end of 200 the row is closed from 201 on.
    return endOrNever(closedAt) < (nowTime ? nowTime : serverTime());
}

std::string StoneShopEntity::GetCountText() const { return LocalizationManager::GetCountInfo(1); }

StoneShopMaster::Rows StoneShopMaster::GetEnableEntitiyList() const {
    Rows onSale;
    // Read once, so that the rows are judged by the same moment.
    auto now = serverTime();
    for (auto& row : rows()) {
        if (row.openedAt <= now && now <= row.closedAt) onSale.push_back(&row);
    }
    return onSale;
}

StoneShopMaster::Rows StoneShopMaster::GetEnableEntitiyList(StoneShopEffect::Kind effect) const {
    auto onSale = GetEnableEntitiyList();
    // Narrows the list already filtered by time, so table order is kept.
    std::erase_if(onSale, [&](auto& row) { return row->effect != int32_t(effect); });
    return onSale;
}
}
