#pragma once
// What the player is given. The rows that share an id form one gift. Another gift can take its place while a condition
// holds (gift_add.h); copies are handed out then, which say so.
#include "game/common/kinds/gift.h"
#include "game/masterdata/row_index.h"

namespace game {
struct GiftEntity : DataEntityBase {
    int32_t id = 0;
    int32_t type = 0; // a Gift::Type
    int32_t objectId = 0, num = 0, limitCount = 0, lv = 0, priority = 0;
    int32_t prioredIconId = 0; // drawn instead of its own picture; 0: none
    bool IsReplacedData = false;

    GiftEntity() = default;
    GiftEntity(const GiftEntity& other, int32_t prioredIconId, bool isReplaced);
    Key getPrimarykey() const override { return key(id, type, objectId); }
    void GetInfo(std::string& name, std::string& count) const;
    bool isQp() const;
    int32_t getIconImageId() const; // -1 for what is no item
    bool checkGiftType(int32_t other) const { return type == other; }
    REFLECTED(GiftEntity)
};

class GiftMaster : public MasterTable<GiftEntity> {
public:
    using Rows = List<Ref<GiftEntity>>;
    Rows GetGiftListById(int32_t giftId) const;
    Ref<GiftEntity> getDataById(int32_t giftId) const; // a copy of its first row
    Rows GetGiftListByIds(List<int32_t> giftIds, bool isCheckAdd) const;

private:
    RowIndex<GiftEntity> byGift_{[](auto& row) { return int64_t(row.id); }};
};
}
