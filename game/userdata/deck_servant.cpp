/*
 * Builds a party's slots and answers who stands in them and what they wear. Slots hold only ids,
 * so the lookups that hand out servants or equipment check these against the player's cards and
 * leave out what is gone. The equipment queries share one search by slot field, which then filters
 * the pieces of the slot it finds.
 */
#include "game/userdata/deck_servant.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/user_servant.h"
#include <algorithm>

namespace game {
REFLECT(DeckServantData, id, userSvtId, userId, userSvtEquipIds, isFollowerSvt, npcFollowerSvtId)
REFLECT(DeckServant, svts, userEquipId)

static List<int64_t> noEquips() { return List<int64_t>::sized(size_t(BalanceConfig::SvtEquipMax)); }
static Ref<UserServantEntity> owned(int64_t userSvtId) { return table<UserServantMaster>().getEntityFromId(userSvtId); }

// The equipment list gets its full length at once, with 0 in each place.
DeckServantData::DeckServantData(int32_t id) : id(id), userSvtEquipIds(noEquips()) {}

DeckServant::DeckServant(int32_t sum, int64_t userEquipId) : userEquipId(userEquipId) {
    svts.own();
    for (int32_t id = 1; id <= sum; ++id) svts.add(make<DeckServantData>(id));
}
// The empty slots are made first and then replaced by the other's, as far as both reach: with sum
// 6 and five known slots, the sixth stays empty. The replaced slots are the same objects, so a
// change to one shows in both parties.
DeckServant::DeckServant(int32_t sum, const Ref<DeckServant>& other) : DeckServant(sum, other->userEquipId) {
    auto known = orEmpty(other->svts);
    for (size_t i = 0; i < std::min(svts.size(), known.size()); ++i) svts[i] = known[i];
}

Ref<UserServantEntity> DeckServant::GetUserServant(int32_t menber) const {
    for (auto& slot : orEmpty(svts)) {
        if (slot->id != menber + 1 || !slot->hasOwnServant()) continue;
        if (auto servant = owned(slot->userSvtId)) return servant;
    }
    return nullptr;
}

// What a member wears and the player still has.
static List<int64_t> equipsOf(const DeckServantData& slot) {
    auto equips = noEquips();
    if (!slot.hasOwnServant() || !slot.userSvtEquipIds || !owned(slot.userSvtId)) return equips;
    for (size_t i = 0; i < std::min(equips.size(), slot.userSvtEquipIds.size()); ++i) {
        // A piece keeps its index, and one that is gone leaves a 0: of 7, 8 and 9 without 8, there
        // remain 7, 0 and 9.
        if (owned(slot.userSvtEquipIds[i])) equips[i] = slot.userSvtEquipIds[i];
    }
    return equips;
}
template<class N> static List<int64_t> equipsWhere(const DeckServant& deck, N DeckServantData::* field, N value) {
    for (auto& slot : orEmpty(deck.svts)) {
        // The first matching slot decides, even if it turns out to have no usable equipment.
        if ((*slot).*field == value) return equipsOf(*slot);
    }
    return noEquips();
}
List<int64_t> DeckServant::GetEquipList(int32_t menber) const {
    return equipsWhere(*this, &DeckServantData::id, menber + 1);
}
List<int64_t> DeckServant::GetEquipList(int64_t userSvtId) const {
    return equipsWhere(*this, &DeckServantData::userSvtId, userSvtId);
}
bool DeckServant::IsEquip(int64_t userSvtId, int64_t& equipedUserSvtId) const {
    equipedUserSvtId = 0;
    for (auto& slot : orEmpty(svts)) {
        auto equips = orEmpty(slot->userSvtEquipIds);
        if (std::ranges::find(equips, userSvtId) == equips.end()) continue;
        // The search goes on past a support or a lost wearer, since a later slot may list the same
        // piece.
        if (!slot->hasOwnServant() || !owned(slot->userSvtId)) continue;
        equipedUserSvtId = slot->userSvtId;
        return bool(owned(userSvtId));
    }
    return false;
}
void DeckServant::CollectUserSvtId(List<int64_t>& svtCollectList, List<int64_t>& equipCollectList) const {
    auto collect = [](List<int64_t>& list, int64_t id) {
        // The check covers what the lists already hold, so a caller can gather several parties
        // into the same two lists without doubles.
        if (id > 0 && std::ranges::find(list.own(), id) == list.end()) list.add(id);
    };
    for (auto& slot : orEmpty(svts)) {
        // Without its servant, a slot's equipment is not collected either.
        if (!owned(slot->userSvtId)) continue;
        collect(svtCollectList, slot->userSvtId);
        for (auto equip : orEmpty(slot->userSvtEquipIds)) {
            if (owned(equip)) collect(equipCollectList, equip);
        }
    }
}

std::vector<Ref<UserServantEntity>> DeckServant::GetUserServantList() const {
    auto servants = std::vector<Ref<UserServantEntity>>(size_t(BalanceConfig::DeckMemberMax));
    for (auto& slot : orEmpty(svts)) {
        // The id becomes an index here, so one outside 1 to DeckMemberMax must be skipped before
        // the write.
        if (slot->id >= 1 && slot->id <= BalanceConfig::DeckMemberMax && slot->hasOwnServant())
            servants[size_t(slot->id - 1)] = owned(slot->userSvtId);
    }
    return servants;
}
int32_t DeckServant::GetFollowerIndex() const {
    for (auto& slot : orEmpty(svts)) {
        if (slot->id >= 1 && slot->id <= BalanceConfig::DeckMemberMax && slot->isFollowerSvt) return slot->id;
    }
    return 0;
}
}
