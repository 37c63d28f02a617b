#pragma once
// The members of one of the player's parties, with their equipment and the party's outfit.
//
// Members are told by their position from 0; the slot that holds position p has the id p + 1. Servants and equipment
// are ids of the player's cards. A card that the player no longer has counts as an empty place. The slot of the
// borrowed support answers for nobody.
#include "game/masterdata/json_manager.h"

namespace game {
struct UserServantEntity;

struct DeckServantData : Record {
    int32_t id = 0;
    int64_t userSvtId = 0, userId = 0;
    List<int64_t> userSvtEquipIds;
    bool isFollowerSvt = false;
    int64_t npcFollowerSvtId = 0;             // the game's own support that stands here
    explicit DeckServantData(int32_t id = 0); // without equipment
    bool hasOwnServant() const { return !isFollowerSvt && userSvtId > 0; }
    REFLECTED(DeckServantData)
};

struct DeckServant : Record {
    List<Ref<DeckServantData>> svts;
    int64_t userEquipId = 0;
    DeckServant() = default;
    DeckServant(int32_t sum, int64_t userEquipId);           // empty slots
    DeckServant(int32_t sum, const Ref<DeckServant>& other); // shares the other's slots, and adds empty ones

    Ref<UserServantEntity> GetUserServant(int32_t menber) const;
    // One entry for each piece that a servant can wear, 0 for none.
    List<int64_t> GetEquipList(int32_t menber) const;
    List<int64_t> GetEquipList(int64_t userSvtId) const;
    bool IsEquip(int64_t userSvtId) const { // whether somebody wears this piece
        int64_t wearer;
        return IsEquip(userSvtId, wearer);
    }
    bool IsEquip(int64_t userSvtId, int64_t& equipedUserSvtId) const;
    void CollectUserSvtId(List<int64_t>& svtCollectList, List<int64_t>& equipCollectList) const; // each once

    // By position; empty places for the support and for who is gone.
    std::vector<Ref<UserServantEntity>> GetUserServantList() const;
    int32_t GetFollowerIndex() const; // the support's slot, 0 without one
    REFLECTED(DeckServant)
};
}
