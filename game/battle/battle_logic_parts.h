/*
 * Splits a battle into parts that talk through tasks. For a step of the turn, a part's
 * TaskFunction returns the tasks to do; an ActionBuilder turns a task into the record of what
 * happened; a ReactionFunction, looked up by the task's action type, may answer with further
 * tasks. Card attacks, skills and treasure devices follow this path, while the target, class
 * relation and AI classes supply the decisions behind them. The parts share one BattleData and
 * reach each other through plain pointers, which must be set before the first step.
 */
#pragma once
// The engine's parts, one for each kind of thing that happens. BattleLogic makes them, wires them, and owns them.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_logic_task.h"
#include "game/masterdata/tables/battle/ai.h"

namespace game {
struct AiActEntity;
// The values are implicit, so each equals its place: COMMAND_ATTACK_1 is 1 and ENEMY_ATTACK_1 is
// 10. A new step in the middle shifts those after it; put it at the end if numbers are kept
// anywhere. The list isn't the order of play, for START_PLAYERTURN stands after PLAYER_ENDTURN.
enum class LOGICTYPE : int32_t { // the steps of a turn
    COMMAND_BEFORE,
    COMMAND_ATTACK_1,
    COMMAND_ATTACK_2,
    COMMAND_ATTACK_3,
    COMMAND_ADDATTACK,
    COMMAND_AFTER,
    PLAYER_SPECIAL_1,
    PLAYER_SPECIAL_2,
    PLAYER_SPECIAL_3,
    COMMAND_WAIT,
    ENEMY_ATTACK_1,
    ENEMY_ATTACK_2,
    ENEMY_ATTACK_3,
    LAST_BACKSTEP,
    ENEMY_SPECIAL_1,
    ENEMY_SPECIAL_2,
    ENEMY_SPECIAL_3,
    DEBUG,
    // No common offset leads from a SPECIAL step to its ALWAYS partner: PLAYER_SPECIAL_1 is 6 and
    // this is 18, but ENEMY_SPECIAL_1 is 14 and ENEMY_SP1_ALWAYS is 21. Match them by name.
    PLAYER_SP1_ALWAYS,
    PLAYER_SP2_ALWAYS,
    PLAYER_SP3_ALWAYS,
    ENEMY_SP1_ALWAYS,
    ENEMY_SP2_ALWAYS,
    ENEMY_SP3_ALWAYS,
    GET_DROPITEM,
    PLAYER_ENDTURN,
    ENEMY_ENDTURN,
    TOTAL_ENDTURN,
    AFTER_SKILL,
    AFTER_COMMAND,
    REACTION_STARTENEMY,
    REACTION_ENDENEMY,
    ENEMY_ENDWAIT,
    REACTION_PLAYERACTIONEND,
    BUFF_ADDPARAM_PLAYER,
    BUFF_ADDPARAM_ENEMY,
    START_PLAYERTURN,
    START_ENEMYTURN,
    TACTICAL_START,
    WAVE_START,
    REFLECTION_ENEMY,
    REFLECTION_PLAYER,
    ENEMY_ATTACK_NORMAL_AI,
    FIELDAI_START_WAVE,
    FIELDAI_START_TURN,
    FIELDAI_START_PLAYERTURN,
    FIELDAI_END_PLAYERTURN,
    FIELDAI_START_ENEMYTURN,
    FIELDAI_END_ENEMYTURN,
    CHECK_OVERKILL,
    RESET_ENEMYACTLIST,
    UPDATE_SHIFTSERVANT,
    ACT_SHIFTSERVANT,
    AFTER_SHIFTSERVANT
};
using ActionType = BattleLogicTask::ACTIONTYPE;
using TaskFunction = std::function<Tasks(LOGICTYPE step, BattleData& data)>;
using ReactionFunction = std::function<Tasks(In<BattleLogicTask> task)>;
using ActionBuilder = std::function<Ref<BattleActionData>(In<BattleLogicTask> task)>;
using ReactionList = std::map<ActionType, ReactionFunction>;

// ---- whom an attack hits
class BattleLogicTarget : public Record {
public:
    enum class Position : int32_t { FRONT, CENTER, BACK };
    BattleData* data = nullptr;

    // Has to come before the other methods, since `data` is null until then.
    void setInit(BattleData* battle) { data = battle; }
    Ref<BattleServantData> getTargetBattleServantData(In<BattleLogicTask> task); // writes the task's target
    int32_t getGlobalTargetId(int32_t uniqueId, bool isMaster);
    // The one entry for AI targeting: `rule` picks among the more special choosers below. It works
    // within `targets`, so whoever may not be hit must be left out of that list beforehand.
    int32_t getTargetAiAct(AiAct::TARGET rule, int32_t actId, const Ids& individuality, const Ids& targets,
                           bool isCheckHate, bool isResurrectable);
    int32_t getTargetBase(const Ids& targets, bool isResurrectable = false);
    int32_t getTargetRandom(const Ids& targets, bool isResurrectable);
    int32_t getTargetHighHp(const Ids& targets);
    int32_t getTargetLowHp(const Ids& targets);
    int32_t getTargetNpTurnLower(const Ids& targets);
    int32_t getTargetNpGaugeHeighter(const Ids& targets);
    int32_t getRevenge(int32_t actId, const Ids& targets);
    int32_t getTargetActiveIndividualities(const Ids& individuality, const Ids& targets);
    int32_t getTargetActiveBuff(const Ids& buffIds, const Ids& targets);
    int32_t getTargetPosition(Position position, const Ids& targets);
    // Takes a list and returns one, like narrowDownIndividuality, so the two can be applied in a
    // row before one target is picked from what remains.
    Ids narrowDownHate(const Ids& list, In<BattleServantData> attacker, bool isResurrectable);
    Ids narrowDownIndividuality(const Ids& list, const Ids& individuality, bool isResurrectable, bool isCheckBuff);
    void updateEnemyTarget(const Ids& targetIdList = {});
    void updateGlobalTarget();
};

// ---- card attacks, the start and the end of turns, members that enter
class BattleLogicNomal : public Record {
public:
    // This and the pointers below are null until BattleLogic has wired the parts; they own
    // nothing.
    BattleData* data = nullptr;
    BattleLogic* logic = nullptr;
    BattleLogicSkill* logicskill = nullptr;
    BattleLogicTarget* logictarget = nullptr;
    BattleLogicFunction* logicfunction = nullptr;
    int32_t commandIndex = 0; // the card whose task was made last
    // Starts as a blank task and not as null, so its fields can be read before a shift has been
    // prepared.
    Ref<BattleLogicTask> tmpShiftTask = make<BattleLogicTask>();

    // In methods of this shape the parameter `data` hides the member of the same name. The shape
    // is that of TaskFunction, which lets them be tied to steps.
    Tasks taskComboOrderBefore(LOGICTYPE step, BattleData& data);
    Tasks taskCommandAttack(LOGICTYPE step, BattleData& data);
    Tasks taskAddCommandAttack(LOGICTYPE step, BattleData& data);
    Tasks taskComboOrderAfter(LOGICTYPE step, BattleData& data);
    // A builder is given the task alone. What was decided when the task was made, such as the
    // attacker or the card, must be stored in it, because commandIndex may have moved on by the
    // time the record is built.
    Ref<BattleActionData> createCommandBattle(In<BattleLogicTask> task);
    Ref<BattleActionData> createPlayMotion(In<BattleLogicTask> task);
    Ref<BattleActionData> createComboOrder(In<BattleLogicTask> task);
    bool checkOverKill();
    Ref<BattleActionData> createBackStep(int32_t uniqueId);
    Tasks taskPlaySubEntryMotion(In<BattleServantData> svtData, GameObject* place, bool isTactical);
    int32_t getCountSubmember(const Servants& list) const;
    Tasks taskPlayMotion(In<BattleServantData> svtData, const std::string& motionName, GameObject* place);

    Tasks taskBuffAdd(LOGICTYPE step, BattleData& data);
    Tasks checkReflectionTask(LOGICTYPE step, BattleData& data);
    Tasks taskCheckShiftServants(LOGICTYPE step, BattleData& data);
    Ref<BattleActionData> createStartTurn(In<BattleLogicTask> task);
    Ref<BattleActionData> createStartEnemyTurn(In<BattleLogicTask> task);
    Ref<BattleActionData> createEndTurnPlayer(In<BattleLogicTask> task);
    Ref<BattleActionData> createEndTurnEnemy(In<BattleLogicTask> task);
    Ref<BattleActionData> createBuffAddPlayer(In<BattleLogicTask> task);
    Ref<BattleActionData> createBuffAddEnemy(In<BattleLogicTask> task);
    Ref<BattleActionData> createShiftServant(In<BattleLogicTask> task);
    Tasks shiftServantTaskReaction(In<BattleLogicTask> task);
    // Adds to a map with one entry per action type. Two parts can't both react to the same type:
    // assigning a second function replaces the first.
    void setReactionFunction(ReactionList& list);
    int32_t getShiftableUniqueId(int32_t uniqueId) const;
    bool CheckDeadEnemy() const;

private:
    // Shared by both sides, with the flag telling whose turn ends. A change here touches the
    // players' end of turn and the enemies' alike.
    Ref<BattleActionData> endTurn(bool isPlayersTurn);
    void fireAtTurnEnd(int32_t ownerId, In<BattleBuffData::BuffData> buff);
    void SetNextTargetId();
    Ref<BattleActionData> DeadChangePos();
    void strikeWithCommandCode(BattleActionData& record, BattleServantData& actor, const BattleCommandData& card);
};

// ---- skills and command spells
class BattleLogicSkill : public Record {
public:
    BattleData* data = nullptr;
    BattleLogic* logic = nullptr;
    BattleLogicTarget* logictarget = nullptr;
    BattleLogicFunction* logicfunction = nullptr;
    // The two target lists have the same type, so the compiler won't notice if they are swapped:
    // party first, enemies second.
    Tasks taskSkill(In<BattleSkillInfoData> skill, const Ids& ptTargets, const Ids& enemyTargets, bool checkAlive);
    // The skill that a buff of the owner fires, at whoever struck the owner last.
    Tasks taskBuffSkill(const BattleServantData& owner, const Ids& idAndLevel, bool isOpponentOnly, bool checkAlive);
    // Id and level travel together in one list, id first: {500, 3} is skill 500 at level 3. It is
    // static and needs no wired pointers.
    static Ref<BattleSkillInfoData> skillOf(int32_t owner, const Ids& idAndLevel);
    Ref<BattleActionData> createSkillData(In<BattleLogicTask> task);
    // Returns neither tasks nor a record, so the effects of a passive skill take hold at once and
    // nothing is left for the caller to play.
    void actPassiveSkill(In<BattleSkillInfoData> skill, bool isShift);
    Tasks taskCommandSpell(int32_t skillId, int32_t skillLv, const Ids& ptTargets);
    Ref<BattleActionData> createCommandSpell(In<BattleLogicTask> task);
    // `text` is a result as well: it's there to carry the reason when the answer is false.
    bool checkConditions(In<BattleSkillInfoData> skill, std::string& text);
    // As the result can be absent, test it before joining it to other tasks.
    Tasks getQuestBehaviorSkillTask(); // absent for none
    Tasks getGimmickTask();
    int32_t GetHitGimmickSkillId(const Ids& rates);
};

// ---- treasure devices
class BattleLogicSpecial : public Record {
public:
    BattleData* data = nullptr;
    BattleLogic* logic = nullptr;
    BattleLogicTarget* logictarget = nullptr;
    BattleLogicFunction* logicfunction = nullptr;
    // The four methods here differ in side and in whether they serve an ALWAYS step, but their
    // tasks meet in createSpecialData, the one builder of this part. A task must therefore carry
    // enough to tell whose device it is.
    Tasks taskTresureDvc(LOGICTYPE step, BattleData& data);
    Tasks taskTresureDvcAlways(LOGICTYPE step, BattleData& data);
    Tasks taskEnemyTresureDvc(LOGICTYPE step, BattleData& data);
    Tasks taskEnemyTresureDvcAlways(LOGICTYPE step, BattleData& data);
    Ref<BattleActionData> createSpecialData(In<BattleLogicTask> task);
};

// ---- what follows from an action: death, survival, withdrawal, another look
class BattleLogicReaction : public Record {
public:
    BattleData* data = nullptr;
    BattleLogic* logic = nullptr;
    BattleStage* perf = nullptr;
    BattleLogicSkill* logicskill = nullptr;
    BattleLogicFunction* logicfunction = nullptr;
    BattleLogicEnemyAi* logicenemyai = nullptr;
    BattleLogicFieldAi* logicfieldai = nullptr;
    Tasks checkChangeApp();
    Tasks checkResurrection();
    Tasks checkWithdraw();
    Tasks checkDead();
    Tasks getChangeAppearance(In<BattleServantData> combatant, bool isDead);
    Ref<BattleActionData> createResurrection(In<BattleLogicTask> task);
    void leaveField(In<BattleServantData> leaving);
    Ref<BattleActionData> createDeadMotion(In<BattleLogicTask> task);
    Ref<BattleActionData> createWithdraw(In<BattleLogicTask> task);
    Ref<BattleActionData> createChangeApp(In<BattleLogicTask> task);
    Tasks createTaskDead(int32_t uniqueId);
    Tasks createTaskGuts(int32_t uniqueId);
    Tasks createTaskProcBuffDead(int32_t uniqueId);
    // From here down to checkEnemyShiftAfter the methods have the shape of a TaskFunction and can
    // be tied to a step; the checks further up take no arguments. BattleLogicEnemyAi has a taskAI
    // method for the same five moments.
    Tasks checkPlayerActionEnd(LOGICTYPE step, BattleData& data);
    Tasks checkEnemyStartTurn(LOGICTYPE step, BattleData& data);
    Tasks checkEnemyEndTurn(LOGICTYPE step, BattleData& data);
    Tasks checkEnemyWaveStart(LOGICTYPE step, BattleData& data);
    Tasks checkEnemyShiftAfter(LOGICTYPE step, BattleData& data);
    // Must run once at the start of each step. Without it, a combatant who fell in an earlier step
    // would count as answered and his next fall would set off nothing; run it in mid-step and a
    // fall could be answered twice.
    void beginStep() { answered_.clear(); }

private:
    // What a fall sets off may raise the fallen and strike him down again: in a step it is set off once, by him and by
    // whoever felled him.
    bool isAnsweredFirst(int32_t uniqueId, bool isByKiller) { return answered_.insert({uniqueId, isByKiller}).second; }
    // Holds the fallen one's id with the side that answered. The first isAnsweredFirst(5, false)
    // gives true and a second gives false, while isAnsweredFirst(5, true) is still true. Asking
    // also records the answer, so don't call it just to look.
    std::set<std::pair<int32_t, bool>> answered_;
};

// ---- how classes fare against each other
class BattleLogicClassRelation : public Record {
public:
    struct Argument {
        Ref<BattleCommandData> command;
        Ref<BattleServantData> atkSvt, defSvt;
        bool isAction = false; // a real attack, which uses buffs up; else a preview
        int32_t atkClassId = 0, defClassId = 0, atkRelationId = 0, defRelationId = 0;
    };
    struct DamageRateData {
        // Below 0 while no rule applies, so a rule of priority 0 already outranks it.
        int32_t Priority = -1;
        float Value = 0;
        int32_t GeneralType = -1; // a ClassRelationOverwriteEntity::TYPE
        bool IsInvoked = false, IsAction = false;
    };
    struct ResultData {
        // 1 is the neutral value for a factor; a default of 0 would wipe out the damage when no
        // relation applies.
        float BaseRate = 1;
        DamageRateData AtkRateData, DefRateData;
        float FixRate = 1;
        // Strictly greater, so a tie goes against the attacker: 4 against 3 is true, 3 against 3
        // is false, and so is -1 against -1 when neither side has a rule.
        bool IsPriorAttack() const { return AtkRateData.Priority > DefRateData.Priority; }
    };
    // Takes its own copy of the argument, so ids changed inside don't reach the caller. The card
    // and the combatants are references, though, and a call with isAction can use up their buffs:
    // leave it false when merely estimating.
    ResultData proc(Argument argument);
};

// ---- what enemies and the field decide
class AiLogic : public Record {
public:
    enum class AITYPE : int32_t { NONE, SERVANT, FIELD };
    using PROC_STATE = AiMoment;
    struct AiInfo {
        AITYPE aiType = AITYPE::NONE;
        int32_t uniqueId = 0; // of the combatant, or the index of the field entry
        Ref<AiState> aiState;
    };
    BattleData* Bdata = nullptr;
    AITYPE _aiType = AITYPE::NONE; // the group whose rows are at hand
    // Says which group _thinkList was read for, together with _aiType. The number alone isn't
    // enough, as an enemy group and a field group may share it: compare both before reusing the
    // rows.
    int32_t thinkListOf = 0;
    List<Ref<AiBaseEntity>> _thinkList;
    void Initialize(BattleData* battle);
    bool checkThinking(In<BattleServantData> combatant, PROC_STATE state);
    bool checkThinking(In<BattleFieldData> entry, PROC_STATE state);
    // Judges a single row, whereas the overloads above ask whether there is something to do at a
    // given moment.
    bool checkThinking(const AiInfo& info, In<AiBaseEntity> row, int32_t turn, int32_t actCount);
    bool checkThinkingBase(const AiInfo& info, PROC_STATE state);
    Ref<AiEntity> getAction(In<BattleServantData> combatant, PROC_STATE state, int32_t turn);
    Ref<AiFieldEntity> getAction(In<BattleFieldData> entry, PROC_STATE state, int32_t turn);
    // Common to enemies and the field, which AiInfo lets it treat alike. The getAction overloads
    // differ in the kind of row they return, so rules on how a row is chosen belong here and not
    // in them.
    Ref<AiBaseEntity> getActionBase(const AiInfo& info, PROC_STATE state, int32_t turn);
    Ref<AiBaseEntity> getBasicAct(const AiInfo& info, PROC_STATE state, int32_t turn, int32_t actCount);
    void updateThinkGroup(const AiInfo& info, const AiState& state);
    // Results go into `list`, which the caller supplies; isOpponent is meant from the view of the
    // one who thinks, not of the player.
    void getTargetPosServant(std::vector<AiInterface*>& list, bool isOpponent, const AiInfo& info, int32_t position);

private:
    std::vector<AiInterface*> whomToLookAt(const AiInfo& info, ConditionsInformation::TARGET target);
};

class BattleLogicEnemyAi : public Record {
public:
    using PROC_STATE = AiMoment;
    BattleData* data = nullptr;
    BattleLogic* logic = nullptr;
    BattleLogicTarget* logictarget = nullptr;
    BattleLogicNomal* logicNomal = nullptr;
    Ref<AiLogic> aiLogic;
    Ref<AiEntity> noThinkAiEnt;
    Ids actlist = Ids::empty(); // those who still act in this pass, the next one first
    void Initialize(BattleData* battle);
    Tasks taskAIAttack(LOGICTYPE step, BattleData& data);
    Tasks resetEnemyActList(LOGICTYPE step, BattleData& data);
    // Belongs with actlist: after a reset, the order has to be built again before the next enemy
    // can be taken from its front.
    void resetAct();
    void updateActPriorityList();
    void addEnemyActPriorityList(In<BattleServantData> combatant);
    Tasks taskAIEnemyMaxNp(int32_t uniqueId);
    Tasks procAiAct(In<BattleServantData> combatant, In<AiEntity> row, int32_t actionIndex, PROC_STATE state);
    Ids GetCommandArray(In<BattleServantData> combatant);
    Tasks taskAIDead(int32_t uniqueId);
    Tasks taskAIPlayerActionEnd(int32_t uniqueId);
    Tasks taskAIEnemyStartTurn(int32_t uniqueId);
    Tasks taskAIEnemyEndTurn(int32_t uniqueId);
    Tasks taskAIEnemyWaveStart(int32_t uniqueId);
    Tasks taskAIEnemyShiftAfter(int32_t uniqueId);
    // This and the two checks below answer with yes or no for one moment, so a caller can find out
    // whether there is a reaction without making its tasks.
    bool checkWaveStartLogicList(int32_t uniqueId);
    bool checkShiftAfterLogicList(int32_t uniqueId);
    bool checkDeadLogicList(int32_t uniqueId);
    Ref<BattleLogicTask> createCommandRandomTask(In<BattleServantData> combatant, int32_t targetId,
                                                 int32_t actionIndex);

private:
    // Takes the moment as a parameter, so the taskAI methods for single moments need not repeat
    // the choice of a row and the making of its tasks.
    Tasks answer(int32_t uniqueId, PROC_STATE state);
    bool hasRow(int32_t uniqueId, PROC_STATE state);
    Ref<BattleLogicTask> taskOfDevice(In<BattleServantData> enemy);
    // The type returned is the one to carry out and may differ from the one in `act`; go by the
    // result from then on. isTextHidden is filled in as a second result.
    AiAct::TYPE resolve(BattleServantData& enemy, const AiActEntity& act, bool isNormal, bool& isTextHidden);
    // Completes a task that the caller has made instead of returning a new one, so the task must
    // exist and be kept by the caller.
    void attackWith(BattleLogicTask& task, BattleServantData& enemy, int32_t cardType, const Ids& cardTypes,
                    int32_t targetId, int32_t actionIndex, bool isCritical);
};

class BattleLogicFieldAi : public Record {
public:
    BattleData* data = nullptr;
    BattleLogic* logic = nullptr;
    BattleLogicTarget* logictarget = nullptr;
    BattleLogicNomal* logicNomal = nullptr;
    // Because it is shared, the rows at hand may be those of an enemy when the field begins to
    // think. updateThinkGroup has to run before _thinkList is read.
    Ref<AiLogic> aiLogic; // the enemies' own
    void setReactionFunction(ReactionList& list);
    Tasks checkFieldAiTask(LOGICTYPE step, BattleData& data);
    Tasks createBase(ActionType type, int32_t index);
    Tasks createBaseActionTask(In<BattleLogicTask> task);
    Tasks procAiAct(In<BattleFieldData> entry, In<AiFieldEntity> row);
    // Appends to the caller's list, so the place of the call decides when the script plays among
    // the row's other tasks.
    void AddAiFieldScriptTask(In<AiFieldEntity> row, Tasks& tasks, bool isForcedSpeedOne);
    // Targets {4, -1, 9} give two tasks, for 4 and for 9. Don't match tasks to ids by position
    // when the list has gaps.
    Tasks makeResurrectionTask(const Ids& targetIds, In<BattleSkillInfoData> skill, const std::string& message,
                               bool isForcedSpeedOne); // one for each of them; those below 0 are nobody
    Tasks createDeadActionTask();
    Tasks checkFieldAiStartWave();
    Tasks checkFieldAiStartTurn();
};
}
