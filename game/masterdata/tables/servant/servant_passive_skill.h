/*
 * Holds the versions of a servant's passive skills and the extra conditions for their release. A
 * version is identified by servant, slot and priority, and its release rows repeat these three and
 * add an idx. The master picks at most one version for each slot, asking the version itself, which
 * in turn asks the release master.
 */
#pragma once
// Passive skills that a servant gets beside those of its class, in versions like its other skills.
#include "game/masterdata/row_index.h"

namespace game {
struct ServantPassiveSkillEntity : DataEntityBase {
    // num is the slot, and priority ranks the versions within it.
    int32_t svtId = 0, num = 0, priority = 0, skillId = 0, condQuestId = 0, condQuestPhase = 0, condLv = 0;
    // Lower bounds that isUse checks together with condLv and the quest.
    int32_t condLimitCount = 0, condFriendshipRank = 0;
    // Values of 0 or less tie the skill to no event.
    int32_t eventId = 0; // of an event filter
    int32_t flag = 0;
    // First and last moment of use, compared with the server time.
    int64_t startedAt = 0, endedAt = 0;

    Key getPrimarykey() const override { return key(svtId, num, priority); }
    int32_t getServantID() const { return svtId; }
    int32_t getServantIdx() const { return num; }
    int32_t getSkillId() const { return skillId; }
    // limitCount is tested against condLimitCount, while dispLimitCount only reaches the release
    // rows.
    bool isUse(int64_t userId, int32_t svtLv, int32_t limitCount, int32_t dispLimitCount, int32_t friendshipRank,
               int32_t beforeClearQuestId) const;
    // The texts come from skillId alone; charge, title and explanation are outputs.
    void getEffectExplanation(int32_t& charge, std::string& title, std::string& explanation, int32_t skillLv,
                              bool isEquip) const;
    std::string getSkillName() const;
    int32_t getFriendPointUpVal(int32_t skillLv) const;
    REFLECTED(ServantPassiveSkillEntity)
};
class ServantPassiveSkillMaster : public MasterTable<ServantPassiveSkillEntity> {
public:
    using Row = Ref<ServantPassiveSkillEntity>;
    std::vector<Row> getServantSkillList(int32_t svtId) const;
    std::vector<Row> getEntityListFromIdNum(int32_t svtId, int32_t num) const; // by priority, the lowest first
    // The usable version with the highest priority, or null when none is usable.
    Row getUseEntity(int32_t svtId, int32_t num, int64_t userId, int32_t svtLv, int32_t limitCount,
                     int32_t dispLimitCount, int32_t friendshipRank, int32_t beforeClearQuestId) const;
    // One entry for each slot, with null for a slot that has nothing in use; slot 1 is at index 0.
    std::vector<Row> getUseEntityList(int32_t svtId, int64_t userId, int32_t svtLv, int32_t limitCount,
                                      int32_t dispLimitCount, int32_t friendshipRank, int32_t beforeClearQuestId) const;
    // All of a servant's passive skills, those of its class included, packed to the front; absent when it has none.
    void getPassiveSkillInfo(List<int32_t>& idList, List<std::string>& titleList, List<std::string>& explanationList,
                             int32_t svtId, int64_t userId, int32_t svtLv, int32_t limitCount, int32_t dispLimitCount,
                             int32_t friendshipRank, int32_t beforeClearQuestId) const;

private:
    RowIndex<ServantPassiveSkillEntity> byServant_{[](auto& row) { return int64_t(row.svtId); }};
    // Servant and slot together form the key, so one lookup gives all versions of a slot.
    RowIndex<ServantPassiveSkillEntity> bySlot_{[](auto& row) { return pairKey(row.svtId, row.num); }};
};

struct ServantPassiveSkillReleaseEntity : DataEntityBase {
    // The meaning of condNum depends on condType: a displayed stage for a costume, a phase for a
    // quest.
    int32_t svtId = 0, num = 0, priority = 0, idx = 0, condType = 0, condTargetId = 0, condNum = 0, condGroup = 0;
    Key getPrimarykey() const override { return key(svtId, num, priority, idx); }
    bool isUse(int32_t dispLimitCount, int32_t beforeClearQuestId) const;
    REFLECTED(ServantPassiveSkillReleaseEntity)
};
class ServantPassiveSkillReleaseMaster : public MasterTable<ServantPassiveSkillReleaseEntity> {
public:
    bool isUse(int32_t svtId, int32_t num, int32_t priority, int32_t dispLimitCount, int32_t beforeClearQuestId,
               bool isBaseResult) const;
};
}
