#pragma once
// Stones for real money, sold through the device's store.
#include "game/common/kinds/icon_kind.h"
#include "game/common/per_player.h"
#include "game/masterdata/master_table.h"

namespace game {
struct BankShopEntity : DataEntityBase {
    int32_t id = 0; // also the place in the player's list of purchase counts, from 1
    std::string appleShopId, googleShopId, auShopId;
    int32_t applePrice = 0, googlePrice = 0, auPrice = 0;
    int32_t hkdPrice = 0, twdPrice = 0;
    std::string name;
    int32_t stoneNum = 0;
    int32_t chargeStoneNum = 0, freeStoneNum = 0;
    int32_t getFreeStoneNum = 0, getChargeStoneNum = 0; // these four belong to a first purchase
    std::string numDetail, getNumDetail, priceDetail, getPriceDetail;
    int32_t firstPayId = 0; // below this count a purchase is a first one
    int64_t openedAt = 0, closedAt = 0;
    bool m_bfirst = false; // the purchase that runs is a first one

    Key getPrimarykey() const override { return key(id); }
    int32_t GetStoneNum() const { return chargeStoneNum + freeStoneNum; }
    int32_t GetFirstStoneNum() const { return getFreeStoneNum + getChargeStoneNum; }
    std::string GetCountText(bool bfirst) const;
    const std::string& GetProductId() const { return googleShopId; }
    IconKind GetPriceIcon() const { return IconKind::BANK; }
    IconKind GetPriceUnitIcon() const { return IconKind::BANK_UNIT; }
    int32_t GetPrice() const { return googlePrice; }
    std::string ToString() const;
    REFLECTED(BankShopEntity)
};

class BankShopMaster : public MasterTable<BankShopEntity> {
public:
    std::vector<Ref<BankShopEntity>> GetEnableEntitiyList() const;
    Ref<BankShopEntity> SearchProductId(std::string_view productId) const;
};

// Which notices the player wants, until the game is closed.
class SetNoticeInfo {
public:
    static void SetisApRecover(bool isNotice) { isApRecover = isNotice; }
    static bool GetisApRecover() { return isApRecover; }
    static void SetisGameNotice(bool isNotice) { isGameNotice = isNotice; }
    static bool GetisGameNotice() { return isGameNotice; }

private:
    static inline bool &isApRecover = perPlayer(true), &isGameNotice = perPlayer(true);
};
}
