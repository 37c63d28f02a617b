/*
 * Finds the stone packs on sale now and the pack that belongs to a store product, and turns packs
 * into text. Both searches walk the whole table and hand out references to its own rows.
 */
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/common/signed_in.h"
#include "game/masterdata/localization_manager.h"

namespace game {
REFLECT(BankShopEntity, id, appleShopId, googleShopId, auShopId, applePrice, googlePrice, auPrice, hkdPrice, twdPrice,
        name, stoneNum, chargeStoneNum, freeStoneNum, getFreeStoneNum, getChargeStoneNum, numDetail, getNumDetail,
        priceDetail, getPriceDetail, firstPayId, openedAt, closedAt, m_bfirst)
TABLE(BankShopMaster, "mstBankShop")

std::string BankShopEntity::GetCountText(bool bfirst) const {
    // A first purchase counts its own pair of amounts: 10 charged and 2 free stones show as 12.
    return LocalizationManager::GetUnitInfo(bfirst ? GetFirstStoneNum() : GetStoneNum());
}

std::string BankShopEntity::ToString() const {
    return formatText("id:{0}, name:{1}, appleShopId:{2}, googleShopId:{3}, auShopId:{4}, applePrice:{5}, "
                      "googlePrice:{6}, stoneNum:{7}, numDetail:{8}, priceDetail:{9}, openAt:{10}, closeAt:{11}",
                      id, name, appleShopId, googleShopId, auShopId, applePrice, googlePrice, stoneNum, numDetail,
                      priceDetail, openedAt, closedAt);
}

std::vector<Ref<BankShopEntity>> BankShopMaster::GetEnableEntitiyList() const {
    std::vector<Ref<BankShopEntity>> onSale;
    auto now = serverTime();
    for (auto& row : rows()) {
        // Both ends of the sale belong to it.
        if (row.openedAt <= now && now <= row.closedAt) onSale.push_back(&row);
    }
    return onSale;
}

Ref<BankShopEntity> BankShopMaster::SearchProductId(std::string_view productId) const {
    for (auto& row : rows()) {
        // Compares googleShopId only, through GetProductId, and ignores the sale time. An unknown
        // product gives an empty reference.
        if (row.GetProductId() == productId) return &row;
    }
    return {};
}
}
