#pragma once
// The player's own supports: which servant stands at which place of each support deck, and what it wears.
//
// The screens also use the row as a place that shows another player's support; such rows never enter the table.
#include "game/masterdata/master_table.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"

namespace game {
struct UserServantEntity;

struct UserServantLeaderEntity : DataEntityBase {
    Ref<UserServantEntity> userServantEntity; // behind the player's own place
    Ref<ServantLeaderInfo> servantLeaderInfo; // behind another player's
    Ref<EquipTargetInfo> equipTarget1;
    int64_t userId = 0;
    int32_t supportDeckId = 1, classId = 0; // the deck's number from 1, the place in it from 0
    int64_t userSvtId = 0; // 0 for an empty place; of another player's place it tells no more than that
    int32_t svtId = 0;

    UserServantLeaderEntity() = default;
    UserServantLeaderEntity(int32_t classPos, int32_t supportDeckId)
        : supportDeckId(supportDeckId),
          classId(classPos) {}
    Key getPrimarykey() const override { return key(userId, classId, supportDeckId); }
    int64_t getEquipUserSvtId() const { return equipTarget1 ? equipTarget1->userSvtId : 0; }
    void setEquipTargetInfo(const Ref<EquipTargetInfo>& equipTargetInfo); // takes a copy; an empty one for nothing
    void setUserServantEntity(const Ref<UserServantEntity>& entity, int32_t classPos, int32_t supportDeckId);
    void setUserServantEntity(const Ref<ServantLeaderInfo>& info);
    const Ref<ServantLeaderInfo>& getServantLeaderInfo() const { return servantLeaderInfo; }
    REFLECTED(UserServantLeaderEntity)
};

class UserServantLeaderMaster : public PlayerTable<UserServantLeaderEntity> {
public:
    // All places of a deck in order, made anew for the caller. Who is gone leaves an empty place.
    using Deck = std::vector<Ref<UserServantLeaderEntity>>;
    Deck getSupportDeck(int32_t supportDeckId) const;
    Deck getAllSupportDeckList() const; // one deck after the other
};
}
