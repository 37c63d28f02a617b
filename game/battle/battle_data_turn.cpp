// What counts within a turn: whom enemies force the player to hit, checks still to run, traits of the field, voices and
// speeds that are for the first time only.
#include "game/battle/battle_data.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/battle_bg.h"
#include "game/masterdata/tables/battle/enemy_mst_battle.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/userdata/user_item.h"

namespace game {
// Picks the enemy that an action has to hit. Of the enemies in lockTargetIdList, those alive whose
// isUpHate() accepts the actor's traits are candidates, and one of them is drawn; without
// candidates the player's own choice, globaltargetId, stands.
int32_t BattleData::getTargetLock(int32_t uniqueId, bool isMaster) {
    Ids traits;
    // The master is no combatant with traits of its own, so one trait is made from
    // battleGenderType: 1 gives 1, any other value gives 2.
    if (isMaster)
        traits = {battleGenderType == 1 ? 1 : 2};
    else if (auto actor = getServantData(uniqueId))
        traits = actor->getIndividualities();
    std::vector<int32_t> candidates;
    for (int32_t id : lockTargetIdList) {
        auto enemy = getServantData(id);
        if (enemy && enemy->isUpHate(traits) && enemy->hp > 0) candidates.push_back(id);
    }
    // Returning before the draw leaves BattleRandom untouched when nobody forces a target. With a
    // single candidate a number is still drawn.
    if (candidates.empty()) return globaltargetId;
    return candidates[size_t(BattleRandom::getNext(int32_t(candidates.size())))];
}
void BattleData::setProgresslist(bool isWave) {
    // A wave's start is also a turn's start: its checks come on top of the turn's, which is set in
    // both cases.
    if (isWave) {
        onProgressflg(PROGRESS::FIELDAI_WAVESTART | PROGRESS::BOOSTITEM | PROGRESS::WAVEBUFF | PROGRESS::FIRST_ENTRY |
                      PROGRESS::ENEMYAI_WAVE | PROGRESS::QUEST_BEHAVIOR | PROGRESS::GIMMICK);
    }
    onProgressflg(PROGRESS::FIELDAI_TURNSTART);
}

List<double> BattleData::getAiParam(BattleData&, ConditionsInformation::PARAMATER param, int32_t turn, int32_t,
                                    const List<int64_t>& checkParams) {
    using Asked = ConditionsInformation::PARAMATER;
    // The answer is a list with one number. A question not handled here, an item that the user
    // doesn't own, or COUNT_ITEM without an item id as its first parameter all give 0.
    if (param == Asked::TURN) return {double(turn)};
    if (param == Asked::ENEMY_MASTER_COMMAND_SPELL_COUNT) return {double(std::max(0, getEnemyMasterCommandSpellCnt()))};
    if (param == Asked::COUNT_ITEM && !checkParams.isEmpty()) {
        auto& items = table<UserItemMaster>();
        if (auto owned = items.getEntityFromIdNull(userId(), int32_t(checkParams[0]))) return {double(owned->num)};
    }
    return {0.0};
}
int32_t BattleData::getEnemyMasterCommandSpellCnt() const {
    // Without a commander nothing is left to use. Otherwise 3 spells at most and 1 used leave 2.
    return enemyMasterInfo ? enemyMasterInfo->maxCommandSpell - enemyMasterCommandSpellUseCnt : 0;
}

Ids BattleData::getQuestIndividualities() const {
    if (!questphase_ent) return Ids::empty();
    // The background's traits replace those of the quest phase rather than joining them. The copy
    // matters: the traits added below would otherwise end up in the list that was taken from
    // there.
    auto traits = overwriteBgIndividuality ? overwriteBgIndividuality : questphase_ent->getPrioredIndividuality();
    auto all = traits ? traits.copy() : Ids();
    for (int32_t trait : GetFieldIndividuality4Servant()) all.add(trait);
    return all ? all : Ids::empty();
}
Ids BattleData::GetFieldIndividuality4Servant() const {
    Ids traits = Ids::empty();
    for (bool isEnemy : {false, true}) { // asked for each hit, so without a list of them
        for (int32_t id : getEntryIdArray(isEnemy)) {
            auto combatant = id <= 0 ? nullptr : isEnemy ? getEnemyServantData(id) : getPlayerServantData(id);
            // Empty slots hold an id of 0 or less. The dead are passed over, so a trait that a
            // combatant lends to the field ends with its death.
            if (!combatant || combatant->isDead()) continue;
            for (auto& buff : combatant->getFieldIndividualityBuff()) traits.add(buff->param);
        }
    }
    return traits;
}
void BattleData::updateOverwriteBgIndividuality(int32_t bgId, int32_t bgType) {
    // A bgId of 0 or less takes the replacement away, and getQuestIndividualities() falls back on
    // the quest phase.
    overwriteBgIndividuality = bgId > 0 ? table<BattleBgMaster>().GetBgIndividuality(bgId, bgType) : Ids();
}

// ---- voices that were heard: a bit for each condition of a servant's
static int64_t voiceBit(int32_t condValue) { return int64_t(uint64_t(1) << (condValue & 63)); }
void BattleData::AddServantVoicePlayed(int32_t svtId, int32_t condValue) {
    // at() makes the entry when a servant is first heard, while the methods below use find(), so
    // asking or removing never creates one.
    voicePlayedInfo.at(std::to_string(svtId)) |= voiceBit(condValue);
}
void BattleData::removeServantVoicePlayed(int32_t svtId, int32_t condValue) {
    if (auto played = voicePlayedInfo.find(std::to_string(svtId))) *played &= ~voiceBit(condValue);
}
bool BattleData::checkServantVoicePlayed(int32_t svtId, int32_t condValue) const {
    auto played = voicePlayedInfo.find(std::to_string(svtId));
    return played && (*played & voiceBit(condValue));
}
List<List<int32_t>> BattleData::VoicePlayedList() const {
    auto pairs = List<List<int32_t>>::empty();
    for (auto& [svtId, played] : voicePlayedInfo) {
        for (int32_t bit = 0; bit < 64; ++bit) {
            // Gives pairs of servant id and bit. A condition above 63 comes back reduced, 64 as 0,
            // and a servant whose bits were all removed yields no pair.
            if (played & voiceBit(bit)) pairs.add({int32_t(std::strtol(svtId.c_str(), nullptr, 10)), bit});
        }
    }
    return pairs;
}

// ---- for the first time at normal speed; a resumed battle begins anew
bool BattleData::checkEnablePlaySpeedOneFromSkillIdList(int32_t id) {
    // insert() tells whether the id was new, so the question is also the record: the first call
    // gives true, each later one for the same id false.
    return playedSpeedOneSkillIdList_.insert(id).second;
}
bool BattleData::checkEnablePlaySpeedOneFromFieldIdList(int32_t id, int32_t index) {
    // The colon keeps pairs apart that would otherwise read the same: 1 with 23 and 12 with 3.
    return playedSpeedOneFieldIdList_.insert(std::to_string(id) + ":" + std::to_string(index)).second;
}

bool BattleData::checkAndGetOverrideBgm(int32_t& bgmId) const {
    // Entry 0 is the wave and entry 1 the music. bgmId is written even when the answer is false,
    // so callers must go by the returned value.
    bgmId = overrideBgmData ? overrideBgmData[1] : -1;
    return overrideBgmData && overrideBgmData[0] == wavecount;
}
void BattleData::addLoadedCommonEffectPath(const List<std::string>& paths) {
    for (auto& path : paths) commonEffectPathList_.add(path);
}
List<std::string> BattleData::getLoadedCommonEffectPath(bool isClear) {
    // The caller gets a list of its own, which neither the clearing below nor later additions
    // change.
    auto paths = commonEffectPathList_.copy();
    if (isClear) commonEffectPathList_ = List<std::string>::empty();
    return paths;
}
}
