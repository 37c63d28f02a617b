/*
 * Fills in dropped items and works out what a bonus added to them, and finds the gift and servant
 * behind a friendship reward. An item keeps just two counts, with and before bonuses, which are
 * set together; the bonus, the total and the flag are worked out from them when asked. With 3 now
 * and 2 before, the bonus is 1 and the total 3.
 */
#include "game/battle/battle_drop_item.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/userdata/user_servant.h"

namespace game {
void BattleDropItem::setData(In<DropInfo> info) {
    type = info->type;
    objectId = info->objectId;
    limitCount = info->limitCount;
    isRateUp = info->isRateUp;
    rarity = info->rarity;
    // A drop without an original count had no bonus, so both counts become num.
    setNum(info->num, info->originalNum < 1 ? info->num : info->originalNum);
}
void BattleDropItem::setNum(int32_t count, int32_t countBeforeBonus) {
    num = count;
    originalNum = countBeforeBonus;
}
int32_t BattleDropItem::getOriginalNum() const { return originalNum < 1 ? num : originalNum; }
int32_t BattleDropItem::getBonusAddNum() const { return num - getOriginalNum(); }
int32_t BattleDropItem::getBonusAddNumClamp() const { return std::max(0, getBonusAddNum()); }
// The clamp keeps the total from falling below the original: 3 now and 5 before give 5 + 0, not 3.
int32_t BattleDropItem::getTotalNum() const { return getOriginalNum() + getBonusAddNumClamp(); }
bool BattleDropItem::isBonusAdd() const { return getBonusAddNum() > 0; }

Ref<GiftEntity> BattleFriendshipRewardInfo::getGiftEntity() const {
    return table<GiftMaster>().getEntityFromId(mstGiftId, type, objectId);
}
bool BattleFriendshipRewardInfo::isShow() const { return table<UserServantMaster>().isEntityExistsFromId(userSvtId); }
}
