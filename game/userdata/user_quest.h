/*
 * Holds a player's rows about quests: progress, finds, records and chosen routes, with a table for
 * each kind. A row is keyed by user and quest; records and routes add a third part, so a quest can
 * have several of them. The progress row keeps what is stored in its fields, while some getters
 * answer for the present moment, so it matters which of the two a caller reads once a quest has
 * started over.
 */
#pragma once
// What the player did in each quest.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct QuestEntity;

struct UserQuestEntity : DataEntityBase {
    // RESET is 1, so bit 0 has no name; the others count up from there, and a new one put in
    // between would shift those after it.
    enum class StatusKind : int32_t { // the bits of `status`
        RESET = 1,
        RESET_REWARD,
        PURCHASED_RARE_PRI,
        CHALLENGED_NEWEST_PHASE,
        BATTLE_RESULT_WIN,
        BATTLE_RESULT_LOSE,
        LATEST_RESULT_WIN,
        LATEST_RESULT_LOSE
    };
    // The same states as masks, 1 shifted by the StatusKind: RESET_REWARD is 2 there and 4 here. A
    // new state needs an entry in both.
    enum class StatusFlag : int32_t {
        RESET = 2,
        RESET_REWARD = 4,
        PURCHASED_RARE_PRI = 8,
        CHALLENGED_NEWEST_PHASE = 16,
        BATTLE_RESULT_WIN = 32,
        BATTLE_RESULT_LOSE = 64,
        LATEST_RESULT_WIN = 128,
        LATEST_RESULT_LOSE = 256
    };
    // An expireAt from this value on means no end.
    static constexpr int64_t EXPIRE_NO_LIMIT_TIME = 1893423600;

    int64_t userId = 0;
    int32_t questId = 0, questPhase = 0, clearNum = 0;
    bool isEternalOpen = false;
    int64_t lastStartedAt = 0;
    int32_t challengeNum = 0, status = 0;
    int64_t expireAt = 0, updatedAt = 0, createdAt = 0;

    Key getPrimarykey() const override { return key(userId, questId); }
    int64_t getUserId() const { return userId; }
    int32_t getQuestId() const { return questId; }
    // Unlike the phase and the clears, this doesn't read as 0 when the quest starts over.
    int32_t getChallengeNum() const { return challengeNum; }
    int64_t getExpireAt() const { return expireAt; }
    // A quest that starts over after some hours reads as never cleared from then on.
    int32_t getQuestPhase() const { return IsResetInterval() ? 0 : questPhase; }
    int32_t getClearNum() const { return IsResetInterval() ? 0 : clearNum; }
    bool IsResetInterval() const;
    bool IsNotExpired() const;
    bool IsExpireNoLimit() const { return expireAt >= EXPIRE_NO_LIMIT_TIME; }
    int64_t shownEnd() const { return IsExpireNoLimit() ? 0 : expireAt; } // 0: none
    bool HasStatus(StatusFlag flag) const { return hasFlag(status, flag); }
    // The mask keeps the shift within 32 bits. With a status of 34, the kinds RESET and
    // BATTLE_RESULT_WIN are set: 34 is 2 + 32.
    bool HasStatus(StatusKind kind) const { return status >> (int32_t(kind) & 31) & 1; }
    bool IsResetStatus() const { return HasStatus(StatusFlag::RESET); }
    REFLECTED(UserQuestEntity)
};
class UserQuestMaster : public PlayerTable<UserQuestEntity> {
public:
    int32_t getChallengeCountsFromId(int64_t userId, int32_t questId) const; // these counts are as stored
    int32_t getClearCountsFromId(int64_t userId, int32_t questId) const;
    int32_t getChallengeCountsFromIds(int64_t userId, const List<int32_t>& questIds) const;
    int32_t getClearCountsFromIds(int64_t userId, const List<int32_t>& questIds) const;
    // This and the next give the quest's master row, or nothing when no row qualifies.
    Ref<QuestEntity> GetMainScenarioLatestClear(int64_t userId) const;
    Ref<QuestEntity> GetLatestMainScenarioLastQuest(int64_t userId) const;
};

// What was found in a quest.
struct UserQuestInfoEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t questId = 0, eventId = 0;
    List<int32_t> dropSvtIds, dropItemIds, enemyIds;
    Key getPrimarykey() const override { return key(userId, questId); }
    REFLECTED(UserQuestInfoEntity)
};
class UserQuestInfoMaster : public PlayerTable<UserQuestInfoEntity> {};

struct UserQuestRecordEntity : DataEntityBase {
    enum class QuestRecordType : int32_t { QUEST_MAX_DAMAGE = 1, QUEST_KNOCKDOWN };
    // Names inside recordValueJson; they have to match the stored data letter by letter, or
    // getRecordLong() gives its fallback.
    static constexpr const char *KEY_RECORD_TURN_MAX_DAMAGE = "turnMaxDamage",
                                *KEY_RECORD_KNOCKDOWN_NUM = "knockdownNum",
                                *KEY_RECORD_TOTAL_DAMAGE_TO_ALIVE_ENEMY = "totalDamageToAliveEnemy";
    int64_t userId = 0;
    int32_t questId = 0, recordType = 0;
    int64_t recordValue = 0, createdAt = 0, updatedAt = 0;
    Value deckJson, recordValueJson;
    Key getPrimarykey() const override { return key(userId, questId, recordType); }
    bool existRecordKey(std::string_view name) const;
    int64_t getRecordLong(std::string_view name, int64_t fallback) const;
    REFLECTED(UserQuestRecordEntity)
};
class UserQuestRecordMaster : public PlayerTable<UserQuestRecordEntity> {
public:
    int64_t GetMaxTurnDamage(int64_t userId, int32_t questId) const;
    void GetKnockdownRecordinfo(int64_t userId, int32_t questId, int64_t& knockdownNum, int64_t& totalDamage) const;
};

// The ways chosen in a story.
struct UserQuestRouteEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t questId = 0, routeId = 0;
    // A quest may keep several routes, one row for each, so haveRouteId() just asks whether the
    // row exists.
    Key getPrimarykey() const override { return key(userId, questId, routeId); }
    REFLECTED(UserQuestRouteEntity)
};
class UserQuestRouteMaster : public PlayerTable<UserQuestRouteEntity> {
public:
    bool haveRouteId(int64_t userId, int32_t questId, int32_t routeId) const {
        return isEntityExistsFromId(userId, questId, routeId);
    }
};
}
