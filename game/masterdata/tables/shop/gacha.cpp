/*
 * Lists the summons open at server time, picks the one to show first and looks up prices. The list
 * methods share one filter, open, and the single picks take the highest priority from its result.
 * Release conditions are a separate question to GachaReleaseMaster: the lists look at time alone.
 * The images of the friend-point summon are chosen in the same way from their own table.
 */
#include "game/masterdata/tables/shop/gacha.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/tables/shop/stone_shop.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(GachaEntity, id, name, imageId, priority, warId, gachaSlot, type, shopId1, shopId2, ticketItemId, drawNum1,
        drawNum2, extraGroupId1, extraGroupId2, extraAddCount1, extraAddCount2, freeDrawFlag, maxDrawNum, beforeGachaId,
        beforeDrawNum, openedAt, closedAt, condQuestId, condQuestPhase, detailUrl, bannerQuestId, bannerQuestPhase,
        gachaGroupId, createdAt, updatedAt)
TABLE(GachaMaster, "mstGacha")
REFLECT(GachaGroupEntity, id, maxDrawNum, name, tutorialImageIds)
TABLE(GachaGroupMaster, "mstGachaGroup")
REFLECT(GachaReleaseEntity, gachaId, type, targetId, value)
TABLE(GachaReleaseMaster, "mstGachaRelease")
REFLECT(GachaSubEntity, gachaId, id, priority, imageId, adjustAddId, openedAt, closedAt)
TABLE(GachaSubMaster, "mstGachaSub")

int32_t GachaEntity::getPrice() const {
    // Both the summon and its shop row must be paid in friend points; any mismatch or a missing
    // row gives 0, which therefore does not prove that a draw is free.
    if (PayType::Type(type) != PayType::Type::FRIEND_POINT) return 0;
    auto shop = table<ShopMaster>().getEntityFromId(shopId1);
    return shop && shop->GetPayType() == PayType::Type::FRIEND_POINT ? shop->GetPrice() : 0;
}

// A missing row of the stone shop gives a price of 0.
static int32_t stones(int32_t stoneShopId) {
    auto shop = table<StoneShopMaster>().getEntityFromId(stoneShopId);
    return shop ? shop->price : 0;
}
int32_t GachaEntity::getPayOneTimePrice() const { return stones(shopId1); }
int32_t GachaEntity::getPayMultiTimePrice() const { return stones(shopId2); }

// The time is read once, so all rows are judged at the same moment. The test sees only rows that
// are open.
template<class Test> static GachaMaster::Rows open(const GachaMaster& table, Test test) {
    std::vector<Ref<GachaEntity>> summons;
    auto now = serverTime();
    for (auto& row : table.rows()) {
        if (row.isOpen(now) && test(row)) summons.push_back(&row);
    }
    return GachaMaster::Rows(std::move(summons));
}

GachaMaster::Rows GachaMaster::getListValidData() const {
    return open(*this, [](auto&) { return true; });
}
GachaMaster::Rows GachaMaster::getListByPayType(int32_t gachaType) const {
    return open(*this, [&](auto& row) { return row.type == gachaType; });
}
GachaMaster::Rows GachaMaster::getGachaDataInGroup(int32_t groupId) const {
    return open(*this, [&](auto& row) { return row.gachaGroupId == groupId; });
}

// Among equal priorities the first in table order wins. An empty list has no element to read,
// hence the check against end.
static Ref<GachaEntity> topmost(const GachaMaster::Rows& summons) {
    auto top = std::ranges::max_element(summons, {}, [](auto& row) { return row->priority; });
    return top == summons.end() ? nullptr : *top;
}
Ref<GachaEntity> GachaMaster::getFriendPointGachaEntity() const {
    return topmost(getListByPayType(int32_t(PayType::Type::FRIEND_POINT)));
}
int32_t GachaMaster::getVaildPayType() const {
    auto top = topmost(getListValidData());
    return top ? top->type : 0;
}

// Any kind other than the two quest kinds fails without being tested, so such a row keeps its
// summon closed.
bool GachaReleaseEntity::IsEnable() const {
    auto kind = CondType::Kind(type);
    return (kind == CondType::Kind::QUEST_CLEAR || kind == CondType::Kind::QUEST_CLEAR_PHASE) &&
           CondType::IsOpen(kind, targetId, value);
}
bool GachaReleaseMaster::IsEnableRelease(int32_t gachaId) const {
    for (auto& row : rows()) {
        // Returns at the first row of this summon: if that one fails, a second row that holds
        // changes nothing. A summon without rows is released.
        if (row.gachaId == gachaId) return row.IsEnable();
    }
    return true;
}

Ref<GachaSubEntity> GachaSubMaster::GetFriendPointGachaImageInfo(int32_t, int64_t nowTime) const {
    Ref<GachaSubEntity> top;
    for (auto& row : rows()) {
        bool isOpen = row.openedAt <= nowTime && nowTime <= row.closedAt;
        // The strict comparison keeps the earlier row on a tie: priorities 2, 5, 5 give the second
        // row.
        if (isOpen && (!top || row.priority > top->priority)) top = &row;
    }
    return top;
}
Ref<GachaSubEntity> GachaSubMaster::GetEntityFromId(int32_t gachaId) const {
    return GetFriendPointGachaImageInfo(gachaId, serverTime());
}
}
