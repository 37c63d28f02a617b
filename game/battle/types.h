#pragma once
// The names that the battle's headers share. Include the class's own header only where you use it.
//
// Everything that a battle plays with is a Record held by Refs; back references are plain pointers. A combatant is
// named by its `uniqueId`, which stays the same for the whole battle; -1 is the player as master, or nobody.
#include "engine/core/list.h"
#include "engine/core/ptr.h"
#include "engine/core/value.h"
#include "game/common/kinds/kind.h"

namespace engine {
class GameObject;
}
namespace game {
using namespace engine;
template<class T> using In = const Ref<T>&; // a record that is handed in, or nothing
using Ids = List<int32_t>;

class BattleActionData;
class BattleActionLog;
class BattleBuffData;
class BattleComboData;
class BattleCommandData;
class BattleData;
class BattleEventTutorial;
class BattleFieldData;
class BattleFieldStatus;
class BattleLogic;
class BattleLogicClassRelation;
class BattleLogicEnemyAi;
class BattleLogicFieldAi;
class BattleLogicFunction;
class BattleLogicNomal;
class BattleLogicReaction;
class BattleLogicSkill;
class BattleLogicSpecial;
class BattleLogicTarget;
class BattleLogicTask;
class BattleRandom;
class BattleServantData;
class BattleSkillInfoData;
class BattleStage;
class AiLogic;
class AiState;
class DataVals;
class FunctionMaster;
struct AiBaseEntity;
struct AiEntity;
struct AiFieldEntity;
struct BattleBoostItem;
struct BattleDeckServantData;
struct BattleDropItem;
struct BattleEntity;
struct BattleInfoData;
struct BattleRaidInfo;
struct BattleUserServantData;
struct BuffEntity;
struct CommandCodeInfo;
struct DropInfo;
struct EnemyMstBattleEntity;
struct EventRaidEntity;
struct FieldAliveServantData;
struct FunctionEntity;
struct ItemEntity;
struct QuestEntity;
struct QuestPhaseEntity;
struct ServantCardEntity;
struct ServantEntity;
struct ServantLimitAddEntity;
struct ServantLimitEntity;
struct ServantTreasureDvcEntity;
struct SkillLvEntity;
struct StageEntity;
struct TreasureDvcEntity;
struct TreasureDvcLvEntity;

using Servants = List<Ref<BattleServantData>>;
using Cards = List<Ref<BattleCommandData>>;
using Tasks = List<Ref<BattleLogicTask>>;
}
