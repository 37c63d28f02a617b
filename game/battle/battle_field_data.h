/*
 * Declares what AI conditions can question through AiInterface: a stage entry with a thinking
 * state of its own, and status objects for the field and the sides, which hold no data and read
 * the battle that is passed in. The records beside them keep ids and numbers instead of references
 * to combatants. They therefore show the moment at which they were filled and don't follow later
 * changes.
 */
#pragma once
// What belongs to the field and to whole sides, as the AI sees them, and small records of what happened in battle.
#include "game/battle/ai_state.h"

namespace game {
// One entry of a stage that acts by itself.
class BattleFieldData : public Record, public AiInterface {
public:
    struct AiField {
        int32_t day = 0; // the raid that it watches
        int32_t id = 0;  // its think group
    };
    // Raid and think group aren't stored, so an entry has to be built from its definition before
    // this is put back.
    struct SaveData : Record {
        Ref<AiState::SaveData> aistateSave;
        REFLECTED(SaveData)
    };
    // The constructor sets index but leaves uniqueId at -1; it must be assigned before tasks name
    // this entry as their actor.
    int32_t index = 0, uniqueId = -1;
    Ref<AiState> aiState;
    AiField aiField;

    BattleFieldData(int32_t index, const Value& definition);
    int32_t getUniqueID() const { return uniqueId; }
    int32_t getIndex() const { return index; }
    const Ref<AiState>& getAiState() const { return aiState; }
    Ref<SaveData> getSaveData() const;
    void setSaveData(In<SaveData> saved);
    List<double> getAiParam(BattleData& battle, ConditionsInformation::PARAMATER param, int32_t turn, int32_t actCount,
                            const List<int64_t>& checkParams) override;
    // Passes whatever the check asks for; the arguments are not looked at.
    bool isAiTarget(const ConditionsInformation::CheckInfo&, const List<int64_t>&) override { return true; }
};

// Stands for the field as a whole and answers each parameter with 0. The classes for the sides
// override that for COUNT_ALIVE and COUNT_REST and inherit the rest.
class BattleFieldStatus : public Record, public AiInterface {
public:
    List<double> getAiParam(BattleData& battle, ConditionsInformation::PARAMATER param, int32_t turn, int32_t actCount,
                            const List<int64_t>& checkParams) override;
    bool isAiTarget(const ConditionsInformation::CheckInfo&, const List<int64_t>&) override { return true; }
    static int32_t CommonAliveCount(const Servants& side); // on the field
    static int32_t CommonRestCount(const Servants& side);  // there or waiting
};
class PlayerFieldStatus : public BattleFieldStatus {
public:
    List<double> getAiParam(BattleData& battle, ConditionsInformation::PARAMATER param, int32_t turn, int32_t actCount,
                            const List<int64_t>& checkParams) override;
};
class EnemyFieldStatus : public BattleFieldStatus {
public:
    List<double> getAiParam(BattleData& battle, ConditionsInformation::PARAMATER param, int32_t turn, int32_t actCount,
                            const List<int64_t>& checkParams) override;
};

// Both lists start out empty rather than absent, so ids can be added at once.
struct FieldAliveServantData : Record {
    Ids playerIdList = Ids::empty(), enemyIdList = Ids::empty();
    void addSvtUniqueId(bool isEnemySide, int32_t uniqueId) {
        (isEnemySide ? enemyIdList : playerIdList).add(uniqueId);
    }
    // Gives a reference into this record: it shows ids that are added later and must not outlive
    // the record.
    const Ids& getTargetSideSvtIdList(bool isEnemySide) const { return isEnemySide ? enemyIdList : playerIdList; }
};

// What was done to a combatant, and by whom.
struct BattleServantActionHistory : Record {
    enum class TYPE : int32_t {
        NONE,
        DAMAGE_COMMAND,
        DAMAGE_TD,
        HPLOSS,
        INSTANT_DEATH,
        REDUCE_HP,
        DAMAGE_REFLECTION,
        DAMAGE_VALUE
    };
    TYPE actType = TYPE::NONE;
    int32_t targetUniqueId = -1; // who did it; -1: nobody
    int32_t waveCount = 0;
    bool isOpponent = false;
    BattleServantActionHistory() = default;
    BattleServantActionHistory(TYPE actType, int32_t targetUniqueId, int32_t waveCount, bool isOpponent)
        : actType(actType),
          targetUniqueId(targetUniqueId),
          waveCount(waveCount),
          isOpponent(isOpponent) {}
    // May be -1, so whoever reacts has to check for nobody first.
    int32_t getReactionTarget() const { return targetUniqueId; }
    bool IsOpponent() const { return isOpponent; }
    // HPLOSS and INSTANT_DEATH count as damage too; only REDUCE_HP and an empty entry don't.
    bool isDamage() const { return actType != TYPE::NONE && actType != TYPE::REDUCE_HP; }
    REFLECTED(BattleServantActionHistory)
};

struct SimpleHpData : Record {
    int32_t Hp = 0, MaxHp = 0;
    SimpleHpData() = default;
    explicit SimpleHpData(BattleServantData& combatant);
    // What is missing from full HP, not the sum of the hits: 3000 left of 10000 gives 7000, and
    // healing before the record was made lowers it.
    int32_t TotalDamage() const { return MaxHp - Hp; }
};
struct EnemySimpleHpData : SimpleHpData {
    int32_t NextTpTurn = 0, MaxTpTurn = 0;
    explicit EnemySimpleHpData(BattleServantData& combatant);
};
}
