/*
 * Builds support decks for display from the stored rows, which know servants and equipment only by
 * id. A deck starts as a full row of empty places; each stored row then fills its place with what
 * the player still owns. A place is backed by an own servant or by another player's support, and
 * setting one clears the other.
 */
#include "game/userdata/user_servant_leader.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/user_servant.h"

namespace game {
REFLECT(UserServantLeaderEntity, equipTarget1, userId, supportDeckId, classId, userSvtId, svtId)
TABLE(UserServantLeaderMaster, "userSvtLeader")

void UserServantLeaderEntity::setEquipTargetInfo(const Ref<EquipTargetInfo>& equipTargetInfo) {
    // After this equipTarget1 is never null. The copy keeps changes made to a place away from the
    // stored row.
    equipTarget1 = equipTargetInfo ? make<EquipTargetInfo>(*equipTargetInfo) : make<EquipTargetInfo>();
}
// The servant must not be null. The equipment is left as it was and has to be set separately.
void UserServantLeaderEntity::setUserServantEntity(const Ref<UserServantEntity>& entity, int32_t classPos,
                                                   int32_t supportDeckId) {
    userServantEntity = entity;
    servantLeaderInfo = nullptr;
    userId = entity->userId;
    this->supportDeckId = supportDeckId;
    classId = classPos;
    userSvtId = entity->id;
    svtId = entity->svtId;
}
void UserServantLeaderEntity::setUserServantEntity(const Ref<ServantLeaderInfo>& info) {
    userServantEntity = nullptr;
    servantLeaderInfo = info;
    userId = info->userId;
    supportDeckId = info->supportDeckId;
    classId = info->classId;
    // There is no own servant's id to store here, so svtId takes its place and only marks the
    // place as filled.
    userSvtId = svtId = info->svtId;
    // Takes the reference itself, without the copy that setEquipTargetInfo makes.
    equipTarget1 = info->equipTarget1;
}

UserServantLeaderMaster::Deck UserServantLeaderMaster::getSupportDeck(int32_t supportDeckId) const {
    Deck deck;
    for (int32_t place = 0; place < BalanceConfig::SupportDeckMemberMax; ++place)
        deck.push_back(make<UserServantLeaderEntity>(place, supportDeckId));

    auto owned = [&](int64_t id) { return table<UserServantMaster>().getEntityFromId(id); };
    for (auto& row : rows()) {
        // The negative check must come before the cast, which would turn -1 into a huge index.
        if (row.supportDeckId != supportDeckId || row.classId < 0 || size_t(row.classId) >= deck.size()) continue;
        auto& place = *deck[size_t(row.classId)];
        // A servant that is gone leaves the place without one, yet its equipment is still set
        // below.
        if (auto servant = owned(row.userSvtId)) place.setUserServantEntity(servant, row.classId, supportDeckId);
        place.setEquipTargetInfo(owned(row.getEquipUserSvtId()) ? row.equipTarget1 : nullptr);
    }
    return deck;
}
UserServantLeaderMaster::Deck UserServantLeaderMaster::getAllSupportDeckList() const {
    Deck all;
    // Place p of deck n lands at index (n - 1) * SupportDeckMemberMax + p.
    for (int32_t number = 1; number <= BalanceConfig::SupportDeckMax; ++number) {
        auto deck = getSupportDeck(number);
        all.insert(all.end(), deck.begin(), deck.end());
    }
    return all;
}
}
