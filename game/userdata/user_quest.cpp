/*
 * Answers from stored rows how often quests were played and cleared, which quest of the main story
 * is the latest, and what a quest's records hold. Both main-story methods sort the player's rows
 * in their own way and hand them to firstOfMainStory(), which takes the first that qualifies, so
 * the sort decides the answer. A missing row reads as 0 for counts and damage records, and as no
 * quest for the story.
 */
#include "game/userdata/user_quest.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/quest_tree.h"
#include <algorithm>
#include <unordered_set>

namespace game {
REFLECT(UserQuestEntity, userId, questId, questPhase, clearNum, isEternalOpen, lastStartedAt, challengeNum, status,
        expireAt, updatedAt, createdAt)
TABLE(UserQuestMaster, "userQuest")
REFLECT(UserQuestInfoEntity, userId, questId, eventId, dropSvtIds, dropItemIds, enemyIds)
TABLE(UserQuestInfoMaster, "userQuestInfo")
REFLECT(UserQuestRecordEntity, userId, questId, recordType, recordValue, createdAt, updatedAt, deckJson,
        recordValueJson)
TABLE(UserQuestRecordMaster, "userQuestRecord")
REFLECT(UserQuestRouteEntity, userId, questId, routeId)
TABLE(UserQuestRouteMaster, "userQuestRoute")

bool UserQuestEntity::IsResetInterval() const {
    // The interval runs from the last start, not from the clear: started at 10000 with 2 hours,
    // the quest starts over from 17200 on. A quest without a master row never does.
    auto quest = table<QuestMaster>().getEntityFromId(questId);
    return quest && quest->afterClear == QuestEntity::enAfterClear::RESET_INTERVAL &&
           serverTime() >= lastStartedAt + quest->intervalHours * 3600;
}
// An expireAt of 0 isn't endless: it counts as expired.
bool UserQuestEntity::IsNotExpired() const { return IsExpireNoLimit() || serverTime() < expireAt; }

int32_t UserQuestMaster::getChallengeCountsFromId(int64_t userId, int32_t questId) const {
    auto row = getEntityFromId(userId, questId);
    return row ? row->challengeNum : 0;
}
int32_t UserQuestMaster::getClearCountsFromId(int64_t userId, int32_t questId) const {
    auto row = getEntityFromId(userId, questId);
    return row ? row->clearNum : 0;
}
template<class F> static int32_t sum(const List<int32_t>& questIds, F count) { // an id listed twice counts once
    int32_t total = 0;
    // With 2 clears of quest 5 and 3 of quest 7, the list 5, 5, 7 gives 5 and not 7.
    for (auto id : std::unordered_set<int32_t>(questIds.begin(), questIds.end())) total += count(id);
    return total;
}
int32_t UserQuestMaster::getChallengeCountsFromIds(int64_t userId, const List<int32_t>& questIds) const {
    return sum(questIds, [&](int32_t id) { return getChallengeCountsFromId(userId, id); });
}
int32_t UserQuestMaster::getClearCountsFromIds(int64_t userId, const List<int32_t>& questIds) const {
    return sum(questIds, [&](int32_t id) { return getClearCountsFromId(userId, id); });
}

// ---- the main story
static int32_t warOfQuest(int32_t questId) {
    auto node = QuestTree::Instance().GetQuestInfo(questId); // none before the hub was opened
    return node ? node->GetWarID() : QuestMaster::GetWarIdByQuestId(questId);
}
// The war weighs first and the quest's id only within it: quest 900 of war 101 stands before quest
// 10 of war 102.
static auto placeInStory(int32_t questId) { return std::pair(warOfQuest(questId), questId); } // a prologue comes first
static Ref<QuestEntity> firstOfMainStory(const std::vector<Ref<UserQuestEntity>>& rows) {
    auto& quests = table<QuestMaster>();
    auto lastOfFirstPart = ConstantMaster::getValue("CHAPTER_F_END_ID");
    for (auto& row : rows) {
        auto quest = quests.getQuestEntity(row->questId);
        // With a chapterId of 0, main quests count only up to CHAPTER_F_END_ID; wars from
        // PowerUpQuestWarId on don't count at all. A row whose quest isn't in the master table is
        // passed over.
        if (quest && quest->GetTypeFlag() == QuestEntity::TypeFlag::MAIN &&
            (quest->chapterId != 0 || quest->id <= lastOfFirstPart) &&
            warOfQuest(quest->id) < BalanceConfig::PowerUpQuestWarId)
            return quest;
    }
    return nullptr;
}
Ref<QuestEntity> UserQuestMaster::GetMainScenarioLatestClear(int64_t userId) const {
    auto rows = getEntitys();
    // Rows with clearNum 0 stay in, unlike in GetLatestMainScenarioLastQuest(): here the last
    // update decides, and the place in the story only among equal times.
    std::erase_if(rows, [&](auto& row) { return row->userId != userId; });
    std::ranges::sort(rows, std::ranges::greater(),
                      [](auto& row) { return std::pair(row->updatedAt, placeInStory(row->questId)); });
    return firstOfMainStory(rows);
}
Ref<QuestEntity> UserQuestMaster::GetLatestMainScenarioLastQuest(int64_t userId) const {
    auto rows = getEntitys();
    // Tests the stored clearNum, so a quest that has started over since still counts as cleared.
    std::erase_if(rows, [&](auto& row) { return row->userId != userId || row->clearNum == 0; });
    std::ranges::sort(rows, std::ranges::greater(), [](auto& row) { return placeInStory(row->questId); });
    return firstOfMainStory(rows);
}

// ---- records
bool UserQuestRecordEntity::existRecordKey(std::string_view name) const {
    // The kind is tested first, so a row without a dictionary has no keys and getRecordLong()
    // gives the fallback.
    return recordValueJson.isDictionary() && recordValueJson.find(name);
}
int64_t UserQuestRecordEntity::getRecordLong(std::string_view name, int64_t fallback) const {
    return existRecordKey(name) ? recordValueJson[name].asInt() : fallback;
}
int64_t UserQuestRecordMaster::GetMaxTurnDamage(int64_t userId, int32_t questId) const {
    auto row = getEntityFromId(userId, questId, UserQuestRecordEntity::QuestRecordType::QUEST_MAX_DAMAGE);
    return row ? row->getRecordLong(UserQuestRecordEntity::KEY_RECORD_TURN_MAX_DAMAGE, 0) : 0;
}
void UserQuestRecordMaster::GetKnockdownRecordinfo(int64_t userId, int32_t questId, int64_t& knockdownNum,
                                                   int64_t& totalDamage) const {
    auto row = getEntityFromId(userId, questId, UserQuestRecordEntity::QuestRecordType::QUEST_KNOCKDOWN);
    // Both results are written even without a row, so callers needn't set them before.
    knockdownNum = row ? row->getRecordLong(UserQuestRecordEntity::KEY_RECORD_KNOCKDOWN_NUM, 0) : 0;
    totalDamage = row ? row->getRecordLong(UserQuestRecordEntity::KEY_RECORD_TOTAL_DAMAGE_TO_ALIVE_ENEMY, 0) : 0;
}
}
