// How a battle ends, what the result says of it, and records of damage and defeated enemies.
#include "game/battle/battle_action_log.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/event/event_super_boss.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_behavior.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/net/wire/digest.h"
#include "game/userdata/user_quest.h"

namespace game {
using Flag = QuestEntity::Flag;

// Answers how the battle may end and collects what is reported about it. Most questions about
// rules go straight to quest_ent, questphase_ent or battle_info, so these must be set before
// anything is asked. Knockdowns are counted per wave, summed by setQuestKnockdownResult and handed
// out by getQuestRecordJson. Played cards gather in comhistory through addLogCommand, and
// getActionList joins them with the state of the enemies and the raw action log into one JSON
// text.
bool BattleData::isAliveEntriesByForcedFlag(const Ids& entryIds) const {
    bool hasAny = false;
    for (int32_t id : entryIds) {
        if (id == -1) continue;
        // An id that is in use counts even if no combatant is found for it; such an id does not
        // spoil the result.
        hasAny = true;
        auto combatant = getServantData(id);
        // Only hp below 1 together with isSystemAlive passes. With hp 0 but no flag, or with the
        // flag and hp 5, the whole answer is false.
        if (combatant && !(combatant->hp < 1 && combatant->isSystemAlive)) return false;
    }
    // An empty list, or one of nothing but -1, gives false rather than true.
    return hasAny;
}
void BattleData::release() {
    if (actionLogManager) actionLogManager->close();
}

// ---- what the quest says about its end
bool BattleData::isDispLoseResult() const { return questphase_ent->isDispLoseResult(); }
bool BattleData::isNoResult() const { return questphase_ent->isNoResult(); }
bool BattleData::isBreakOnBattleWin() const { return questphase_ent->isBreakOnBattleWin(); }
std::optional<std::string> BattleData::getBattleFinishMovie() const { return questphase_ent->GetBattleFinishMovie(); }
bool BattleData::isBattleFinishCameraTargetAll() const { return questphase_ent->isBattleFinishCameraTargetAll(); }
bool BattleData::isKnockdownTrialQuest() const { return quest_ent->HasFlag(Flag::QUEST_KNOCKDOWN_RECORD); }
bool BattleData::isBattleResultLoseQuestClear() const {
    return quest_ent->HasFlag(Flag::BATTLE_RESULT_LOSE_QUEST_CLEAR);
}
bool BattleData::isBattleRetreatQuestClear() const { return quest_ent->HasFlag(Flag::BATTLE_RETREAT_QUEST_CLEAR); }
bool BattleData::isNgContinue() const {
    // The flag alone does not forbid it: the behaviour table can allow a continue again for this
    // quest and phase.
    return quest_ent->HasFlag(Flag::NO_CONTINUE) &&
           !table<QuestBehaviorMaster>().getEnableContinue(getQuestId(), getPhase());
}
bool BattleData::isMasterHidden() const { return quest_ent->HasFlag(Flag::HIDE_MASTER); }
bool BattleData::areMasterSkillsBarred() const {
    // A hidden master takes the skills along, whether or not the quest bars them by a flag of
    // their own; command spells follow the same rule.
    return isMasterHidden() || quest_ent->HasFlag(Flag::DISABLE_MASTER_SKILL);
}
bool BattleData::areCommandSpellsBarred() const {
    return isMasterHidden() || quest_ent->HasFlag(Flag::DISABLE_COMMAND_SPEEL);
}
bool BattleData::isRaidConnection() const { return quest_ent->HasFlag(Flag::RAID_CONNECTION); }
bool BattleData::isRaidLastDay() const { return quest_ent->HasFlag(Flag::RAID_LAST_DAY); }
bool BattleData::isDisableChangeRaidDownMessage() const { return questphase_ent->isDisableChangeRaidDownMessage(); }

// ---- bosses of all players
bool BattleData::isRaidBattle() const {
    return std::ranges::any_of(enemy_datalist, [](auto& enemy) { return enemy->isRaid; });
}
bool BattleData::isSuperBossBattle() const {
    return std::ranges::any_of(enemy_datalist, [](auto& enemy) { return enemy->isSuperBoss; });
}
bool BattleData::isSuperBossDown() const {
    for (auto& enemy : enemy_datalist) {
        // Only a boss whose full HP covers what battle_info says is left can settle it. With 800
        // left, a boss of 1000 max HP is examined and one of 500 is passed over. The first that
        // qualifies decides, even if it still stands and another follows.
        if (enemy->isSuperBoss && enemy->getMaxHp() >= battle_info->getSuperBossNokoriHp(enemy->superBossId))
            return enemy->getNowHp() < 1;
    }
    return false;
}
bool BattleData::TryGetRaidEntity(Ref<EventRaidEntity>& raidEnt, int32_t raidId) const {
    return table<EventRaidMaster>().TryGetEntityFromId(raidEnt, battle_ent->eventId, raidId);
}
int64_t BattleData::getRaidBossMaxHp(int32_t raidId) const { return battle_info->getRaidBossMaxHp(raidId); }
int32_t BattleData::getRaidDay(int32_t uniqueId) const { return battle_info->getRaidDay(uniqueId); }
Ref<BattleRaidInfo> BattleData::getRaidInfo(int32_t day) const {
    // The list may be absent altogether; that and an unknown day both give nullptr.
    if (battle_info->startRaidInfo) {
        for (auto& info : battle_info->startRaidInfo) {
            if (info->day == day) return info;
        }
    }
    return nullptr;
}
int64_t BattleData::getSuperBossMaxHp(int32_t id) const { return battle_info->getSuperBossMaxHp(id); }
List<int64_t> BattleData::getSuperBossSplitHp(int32_t id) const {
    auto row = table<EventSuperBossMaster>().getEntityFromId(battle_ent->eventId, id);
    // Callers get an empty list instead of null when the table has no row for this event and boss.
    return row ? row->splitHp : List<int64_t>::empty();
}

// ---- records
void BattleData::saveKnockdownEachWave() {
    if (!isKnockdownTrialQuest()) return;
    // The count is assigned, not added, so saving the same wave twice does no harm;
    // setQuestKnockdownResult depends on that. wavecount serves as the index and must lie within
    // waveKnockdownNums.
    waveKnockdownNums[size_t(wavecount)] =
        int32_t(std::ranges::count_if(enemy_datalist, [](auto& enemy) { return !enemy->isAlive(false); }));
}
void BattleData::setQuestKnockdownResult() {
    // Cleared before the check, so that a quest without this record reports zeros and a second
    // call does not add to the first.
    currenctKnockdown = {};
    if (!isKnockdownTrialQuest()) return;
    saveKnockdownEachWave(); // a wave that was left or lost counts, too
    for (int32_t count : waveKnockdownNums) currenctKnockdown.knockdownNum += count;
    // Damage is summed for the living only, since the fallen are already in knockdownNum. An enemy
    // with 400 of 1000 HP left adds 600.
    for (auto& enemy : getFieldEnemyServantList()) // the fallen may still lie there
        if (enemy->isAlive(false)) currenctKnockdown.totalDamage += int64_t(enemy->getMaxHp()) - enemy->getNowHp();
}
QuestKnockdownInfo BattleData::getQuestKnockdownRecord() const {
    QuestKnockdownInfo record;
    // Reads the stored record of this user and quest; the numbers of the running battle are in
    // currenctKnockdown.
    table<UserQuestRecordMaster>().GetKnockdownRecordinfo(userId(), getQuestId(), record.knockdownNum,
                                                          record.totalDamage);
    return record;
}
Dict<std::string, int64_t> BattleData::getQuestRecordJson() {
    // Must run before the list is built, because two of the three values are read from
    // currenctKnockdown. The turn maximum is only as fresh as the last RenewTurnDamageRecord.
    setQuestKnockdownResult();
    return {{UserQuestRecordEntity::KEY_RECORD_TURN_MAX_DAMAGE, maxTurnDamageInBattle},
            {UserQuestRecordEntity::KEY_RECORD_KNOCKDOWN_NUM, currenctKnockdown.knockdownNum},
            {UserQuestRecordEntity::KEY_RECORD_TOTAL_DAMAGE_TO_ALIVE_ENEMY, currenctKnockdown.totalDamage}};
}
Ids BattleData::getAliveEnemys() const {
    // Hands over the ids of all enemies that are not dead, whatever the target is.
    return battle_info->getAliveEnemys(wavecount, getEnemyServantIDList(true, false));
}

// ---- what was played
void BattleData::addLogCommand() {
    // Appends in the order of choice and clears nothing, so one call per selection is right; a
    // second would log the same cards again.
    for (auto& card : selectcommandlist) {
        auto entry = make<CommandHistory>();
        entry->uid = card->getUniqueId();
        entry->ty = card->getCommandType();
        comhistory.add(entry);
    }
}
static std::string jsonList(const auto& records) {
    std::string text = "[";
    for (auto& record : records) {
        // Longer than the opening bracket means that a record is already there. No records give
        // "[]", two give one comma.
        if (text.size() > 1) text += ",";
        text += JsonManager::toJson(*record);
    }
    return text + "]";
}
std::string BattleData::getCommandHistory() const { return jsonList(comhistory); }
std::string BattleData::getActionList() const {
    std::vector<Ref<BattleServantData::ConnectData>> enemies;
    // Takes the enemies of the whole list, the fallen and those on the bench included.
    for (auto& enemy : enemy_datalist) enemies.push_back(enemy->getConnenctData());
    auto base64 = [](const List<uint8_t>& bytes) {
        // The view only borrows the bytes, so they have to be encoded before the list goes away.
        return wire::toBase64(std::string_view((const char*)bytes.items().data(), bytes.size()));
    };
    // Put together by hand: the first two parts are JSON already and go in without quotes, while
    // base64 has no character that would need escaping inside them. actionLogManager must exist by
    // now.
    return "{ \"logs\":" + getCommandHistory() + ", \"dt\":" + jsonList(enemies) + ", \"hd\":\"" +
           base64(actionLogManager->getHeaderRaw()) + "\", \"data\":\"" + base64(actionLogManager->getDataRaw()) +
           "\" }";
}
}
