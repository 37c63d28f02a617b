#pragma once
// Which skills a servant has. Each slot holds versions; the one with the highest priority that is released is in use.
//
// `beforeClearQuestId` is a quest whose clearing doesn't count yet, `userSvtId` the owned servant whose ascension is
// asked, `specificLimitCount` a stage to ask instead; -1 stands for none. `dispLimitCount` is the stage or costume in
// which the servant shows.
#include "game/masterdata/row_index.h"

namespace game {
struct SkillLvEntity;

struct ServantSkillEntity : DataEntityBase {
    int32_t svtId = 0, num = 0, priority = 0, skillId = 0, condQuestId = 0, condQuestPhase = 0, condLv = 0;
    int32_t condLimitCount = 0, eventId = 0, flag = 0;
    int32_t strengthStatus = 0, skillNum = 0; // the strengthenings still to come (99: none), and all versions
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(svtId, num, priority); }
    int32_t getServantID() const { return svtId; }
    int32_t getServantIdx() const { return num; }
    int32_t getSkillId() const { return skillId; }
    bool isEnable(bool isFinishedAt) const; // its event is open
    bool isUse(int64_t userId, int32_t svtLv, int32_t limitCount, int32_t dispLimitCount = -1,
               int32_t beforeClearQuestId = -1, int32_t specificLimitCount = -1, int64_t userSvtId = -1) const;
    void getEffectExplanation(int32_t& charge, std::string& title, std::string& explanation, int32_t skillLv,
                              bool isEquip) const;
    void getAcquisitionMethodExplanation(std::string& title, std::string& explanation) const;
    std::string getSkillName() const;
    int32_t getFriendPointUpVal(int32_t skillLv) const;
    Ref<SkillLvEntity> getSkillLvEntity(int32_t skillLv) const;
    REFLECTED(ServantSkillEntity)
};
class ServantSkillMaster : public MasterTable<ServantSkillEntity> {
public:
    using Row = Ref<ServantSkillEntity>;
    Row getEntityFromSkillId(int32_t svtId, int32_t num, int32_t skillId) const;
    std::vector<Row> getEntityListFromSkillId(int32_t svtId, int32_t num, int32_t skillId) const;
    std::vector<Row> getServantSkillList(int32_t svtId) const;                 // every slot and version
    std::vector<Row> getEntityListFromIdNum(int32_t svtId, int32_t num) const; // by priority, the lowest first
    Row getLowPriorityEntity(int32_t svtId, int32_t num) const;
    Row getUseEntity(int32_t svtId, int32_t num, int64_t userId, int32_t svtLv, int32_t limitCount,
                     int32_t dispLimitCount = -1, int32_t beforeClearQuestId = -1, int32_t specificLimitCount = -1,
                     int64_t userSvtId = -1, bool finishEvent = false) const;
    std::vector<Row> getUseEntityList(int32_t svtId, int64_t userId, int32_t svtLv, int32_t limitCount,
                                      int32_t dispLimitCount = -1, int32_t beforeClearQuestId = -1,
                                      int64_t userSvtId = -1) const; // one place a slot, empty when none is in use

private:
    RowIndex<ServantSkillEntity> byServant_{[](auto& row) { return int64_t(row.svtId); }};
    RowIndex<ServantSkillEntity> bySlot_{[](auto& row) { return pairKey(row.svtId, row.num); }};
};

// One more condition of a version.
struct ServantSkillReleaseEntity : DataEntityBase {
    int32_t svtId = 0, num = 0, priority = 0, idx = 0, condType = 0, condTargetId = 0, condNum = 0, condGroup = 0;
    Key getPrimarykey() const override { return key(svtId, num, priority, idx); }
    bool isUse(int32_t dispLimitCount, int32_t beforeClearQuestId, int32_t specificLimitCount = -1,
               int64_t userSvtId = -1) const;
    REFLECTED(ServantSkillReleaseEntity)
};
class ServantSkillReleaseMaster : public MasterTable<ServantSkillReleaseEntity> {
public:
    // `isBaseResult`: the version's own conditions hold.
    bool isUse(int32_t svtId, int32_t num, int32_t priority, int32_t dispLimitCount, int32_t beforeClearQuestId,
               bool isBaseResult, int32_t specificLimitCount = -1, int64_t userSvtId = -1) const;
    Dict<int32_t, std::vector<Ref<ServantSkillReleaseEntity>>>
    GetEntitiyListGroup(const ServantSkillEntity& version) const; // by group
    std::vector<Ref<ServantSkillReleaseEntity>> GetEntryListFromCondType(int32_t condType) const;
};
}
