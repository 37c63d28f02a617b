#pragma once
// Events in which groups of players race, term by term.
#include "game/masterdata/master_table.h"

namespace game {
struct EventRaceEntity : DataEntityBase { // a term
    int32_t eventId = 0, termId = 0;
    std::string name;
    List<int32_t> groupIds;
    List<int64_t> goalPoints, autoGoalsAts; // one entry for each group
    List<int32_t> giftIds, presentMessageIds;
    int32_t bonusGiftId = 0, bonusMessageId = 0;

    Key getPrimarykey() const override { return key(eventId, termId); }
    int32_t GetGroupIdx(int32_t groupId) const; // -1: not in the race
    REFLECTED(EventRaceEntity)
};
class EventRaceMaster : public MasterTable<EventRaceEntity> {
public:
    struct GroupRankData {
        int32_t groupId;
        float rate; // of the way to the goal
        bool isGoal;
        int64_t goalTime;
        GroupRankData(int32_t groupId, float rate, int64_t goalTime);
    };
    std::vector<Ref<EventRaceEntity>> GetRaceEntityList(int32_t eventId) const;
    int32_t GetGroupIndex(int32_t eventId, int32_t termId, int32_t groupId) const; // these two give -1 for none
    int32_t GetTermIndex(int32_t eventId, int32_t termId) const;
    float GetGoalRate(int32_t eventId, int32_t termId, int32_t groupId) const;
    bool IsGoal(int32_t eventId, int32_t termId, int32_t groupId) const; // to the last point, which a rate may round
    bool IsReachedPointRateInTerm(int32_t eventId, int32_t termId, int32_t rate) const; // above so many thousandths
    int32_t GetGoaledTeamCount(int32_t eventId, int32_t termId, int64_t nowTime) const;
    bool IsEveryTeamGoaled(int32_t eventId, int32_t termId) const;
    std::vector<GroupRankData> getGroupIdData(int32_t eventId, int32_t termId) const; // first who reached the goal
};

struct EventRaceResultEntity : DataEntityBase {
    int32_t eventId = 0, termId = 0, groupId = 0;
    int64_t startedAt = 0;
    int64_t endedAt = 0; // in the future while the group still runs
    Key getPrimarykey() const override { return key(eventId, termId, groupId); }
    int64_t GetRaceTime(int64_t timeNow) const { return endedAt < timeNow ? endedAt - startedAt : 0; }
    REFLECTED(EventRaceResultEntity)
};
class EventRaceResultMaster : public MasterTable<EventRaceResultEntity> {
public:
    int32_t GetNowTerm(int32_t eventId) const; // the player's latest; 0: none
    int64_t GetTargetGoalTime(int32_t eventId, int32_t term, int32_t groupId) const;
    int64_t getRaceStartedAt(int32_t eventId, int32_t termId) const;
    List<int32_t> GetRankDatas(int32_t eventId, int32_t termId, List<int64_t>& times) const; // groups, fastest first
    int32_t GetRankedGroupId(int32_t eventId, int32_t termId, int32_t rank, int64_t& time) const; // ranks from 1
};

// The groups' points, only from replies.
struct TotalEventRaceEntity : DataEntityBase {
    int32_t eventId = 0, termId = 0, groupId = 0;
    int64_t totalPoint = 0;
    Key getPrimarykey() const override { return key(eventId, termId, groupId); }
    REFLECTED(TotalEventRaceEntity)
};
class TotalEventRaceMaster : public PlayerTable<TotalEventRaceEntity> {
public:
    int64_t GetTotalPoint(int32_t eventId, int32_t termId, int32_t groupId) const;
    std::vector<Ref<TotalEventRaceEntity>> GetTargetTermRaceEntityList(int32_t eventId, int32_t term) const; // by group
};
}
