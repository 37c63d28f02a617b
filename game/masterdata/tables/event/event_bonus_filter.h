#pragma once
// The equipment that helps in events, as filters list it: single cards and groups of cards with the same effect.
#include "game/masterdata/master_table.h"

namespace game {
struct EventBonusFilterEntity : DataEntityBase {
    enum class EventBonusFilterType : int32_t { SVT_EQUIP = 1, FILTER_GROUP, SVT_EQUIP_EXP };
    int32_t eventId = 0, type = 0;
    int32_t value = 0; // a card or a group
    int32_t priority = 0;
    Key getPrimarykey() const override { return key(eventId, type, value, priority); }
    bool CheckBonusFilterType(EventBonusFilterType other) const { return type == int32_t(other); }
    List<int32_t> GetEquipIdList() const;
    REFLECTED(EventBonusFilterEntity)
};
class EventBonusFilterMaster : public MasterTable<EventBonusFilterEntity> {
public:
    std::vector<Ref<EventBonusFilterEntity>> GetFilterList(const List<int32_t>& eventIdList, bool ignoreExpCard) const;
    List<int32_t> GetEventIdListBySvtId(int32_t svtId) const; // ascending; once for each row that lists the card
    List<int32_t> GetTargetEventEquipIdList(const List<int32_t>& eventIdList) const; // each card once; so the next
    List<int32_t> GetOtherEventEquipIdList(const List<int32_t>& eventIdList) const;  // that only other events list
};

struct EventBonusFilterGroupInfoEntity : DataEntityBase {
    int32_t groupId = 0;
    std::string name;
    int32_t iconId = 0, rarity = 0;
    List<int32_t> skillIds; // whose effect the group stands for
    std::string skillDetail;
    int32_t skillIconId = 0;
    Key getPrimarykey() const override { return key(groupId); }
    REFLECTED(EventBonusFilterGroupInfoEntity)
};
class EventBonusFilterGroupInfoMaster : public MasterTable<EventBonusFilterGroupInfoEntity> {};

struct EventBonusFilterGroupMemberEntity : DataEntityBase {
    int32_t groupId = 0, svtId = 0;
    Key getPrimarykey() const override { return key(groupId, svtId); }
    REFLECTED(EventBonusFilterGroupMemberEntity)
};
class EventBonusFilterGroupMemberMaster : public MasterTable<EventBonusFilterGroupMemberEntity> {
public:
    Ref<EventBonusFilterGroupMemberEntity> GetEntity(int32_t groupId, int32_t svtId) const {
        return getEntityFromId(groupId, svtId);
    }
    std::vector<Ref<EventBonusFilterGroupMemberEntity>> GetEntitiesByGroupId(int32_t groupId) const;
};
}
