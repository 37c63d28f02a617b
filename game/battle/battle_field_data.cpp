/*
 * Answers what AI conditions ask about a stage entry, the field or one of the sides, as lists of
 * numbers. An entry takes its raid and think group from the stage's definition and keeps its
 * progress in an AiState, the only part that is saved and restored. The two sides share one way of
 * counting, and a parameter that isn't handled is answered with 0.
 */
#include "game/battle/battle_field_data.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_entity.h"

namespace game {
using Asked = ConditionsInformation::PARAMATER;

// ---- entries of a stage
BattleFieldData::BattleFieldData(int32_t index, const Value& definition) : index(index), aiState(make<AiState>()) {
    if (auto day = definition.find("raid")) aiField.day = int32_t(day->asInt());
    if (auto id = definition.find("id")) aiField.id = int32_t(id->asInt());
    // Has to follow the reading of the id, from which the state starts; a definition without one
    // starts it from 0.
    aiState->Initialize(aiField.id);
}
Ref<BattleFieldData::SaveData> BattleFieldData::getSaveData() const {
    auto saved = make<SaveData>();
    saved->aistateSave = aiState->getSaveData();
    return saved;
}
void BattleFieldData::setSaveData(In<SaveData> saved) {
    if (saved && saved->aistateSave) aiState->setSaveData(saved->aistateSave);
}
List<double> BattleFieldData::getAiParam(BattleData& battle, Asked param, int32_t turn, int32_t, const List<int64_t>&) {
    if (param == Asked::TURN) return {double(turn)};
    if (param != Asked::RAID_HP && param != Asked::RAID_COUNT && param != Asked::RAID_COUNT_VALUE) return {0.0};
    auto raid = battle.getRaidInfo(aiField.day);
    // A raid without HP is answered like a missing one, which also keeps the division below from
    // dividing by zero.
    if (!raid || raid->maxHp == 0) return {0.0};
    if (param == Asked::RAID_COUNT_VALUE) return {double(raid->totalDamage)};
    // The HP left in thousandths: with a maximum of 5000 and 1000 damage, 4000 * 1000 / 5000 gives
    // 800. The cast comes first, so nothing is cut off by integer division.
    return {double(raid->maxHp - raid->totalDamage) * 1000 / double(raid->maxHp)};
}

// ---- sides
static int32_t countLiving(const Servants& side, bool isOnField) {
    return int32_t(std::count_if(side.begin(), side.end(), [=](auto& combatant) {
        // Someone who is no longer alive still counts while isGuts() holds; being on the field
        // matters only if it was asked for.
        return (!isOnField || combatant->isEntry) && (combatant->isAlive(false) || combatant->isGuts());
    }));
}
int32_t BattleFieldStatus::CommonAliveCount(const Servants& side) { return countLiving(side, true); }
int32_t BattleFieldStatus::CommonRestCount(const Servants& side) { return countLiving(side, false); }
static List<double> sideParam(const Servants& side, Asked param) {
    if (param == Asked::COUNT_ALIVE) return {double(BattleFieldStatus::CommonAliveCount(side))};
    if (param == Asked::COUNT_REST) return {double(BattleFieldStatus::CommonRestCount(side))};
    return {0.0};
}
List<double> BattleFieldStatus::getAiParam(BattleData&, Asked, int32_t, int32_t, const List<int64_t>&) { return {0.0}; }
List<double> PlayerFieldStatus::getAiParam(BattleData& battle, Asked param, int32_t, int32_t, const List<int64_t>&) {
    return sideParam(battle.player_datalist, param);
}
List<double> EnemyFieldStatus::getAiParam(BattleData& battle, Asked param, int32_t, int32_t, const List<int64_t>&) {
    return sideParam(battle.enemy_datalist, param);
}

// ---- a combatant's HP at one moment
SimpleHpData::SimpleHpData(BattleServantData& combatant) : Hp(combatant.getNowHp()), MaxHp(combatant.getMaxHp()) {}
EnemySimpleHpData::EnemySimpleHpData(BattleServantData& combatant)
    : SimpleHpData(combatant),
      NextTpTurn(combatant.nexttpturn),
      MaxTpTurn(combatant.maxtpturn) {}
}
