/*
 * Holds a single step of a battle as plain data: its kind, its actors, its targets and what the
 * kind needs besides. Whoever makes a task sets the actor, picks one action and, where needed, the
 * targets; whoever takes it asks for the kind and then reads the matching fields. The target may
 * be put in late, when the attack is due, since the one chosen earlier may have been beaten by
 * then.
 */
#pragma once
// One thing that is due in the battle's queue: who does what to whom. The engine turns it into further tasks, or into
// an action record when it reaches the front.
#include "game/battle/battle_command_data.h"
#include "game/battle/battle_skill_info_data.h"

namespace game {
// The fields of all kinds lie side by side and nothing ties them to actiontype, so read them only
// after asking for the kind. A field that was not set still has its default.
class BattleLogicTask : public Record {
public:
    enum class ACTORTYPE : int32_t { NONE, PLAYER_MASTER, PLAYER_SERVANT, ENEMY_SERVANT, COMMAND, FIELD };
    enum class MESSAGE_TYPE : int32_t { NONE, SUB_ENTRY };
    // A task has one kind at a time, and a later setter simply replaces it. The numbers follow the
    // order, from NONE at 0, so a new entry in the middle shifts all that come after it.
    enum class ACTIONTYPE : int32_t {
        NONE,
        COMMAND_BATTLE,
        ADDATTACK,
        SKILL,
        TREASURE_DEVICE,
        BACKSTEP,
        SYSTEM,
        COMBO_ORDER,
        COMMAND_SPELL,
        PLAY_MOTION,
        ENDTURN_PLAYER,
        ENDTURN_ENEMY,
        RESURRECTION,
        DEAD,
        PROC_BUFFDEAD,
        ENEMYLOGIC_ENEMYDEAD,
        ENEMYLOGIC_PLAYERACTIONEND,
        BUFF_ADD_PLAYER,
        BUFF_ADD_ENEMY,
        STARTTURN_PLAYER,
        STARTTURN_ENEMY,
        ENEMYLOGIC_STARTTURN,
        ENEMYLOGIC_ENDTURN,
        FUNCTIONCHECK_ENTRY,
        RESERVATION_SKILL,
        ENEMYLOGIC_WAVESTART,
        CAMERA,
        FIELDAI_START_ENEMYTURN,
        FIELDAI_END_ENEMYTURN,
        FIELDAI_START_PLAYERTURN,
        FIELDAI_END_PLAYERTURN,
        FIELDAI_START_WAVE,
        FIELDAI_START_TURN,
        FIELDAI_REACT_DEAD,
        BREAK_ON_BATTLE,
        CHECK_SHIFTSERVANT,
        SHIFT_SERVANT,
        WITHDRAW,
        SHIFT_SERVANT_AFTER,
        CHANGE_APP,
        ENEMY_MASTER_CUTIN
    };
    ACTORTYPE actortype = ACTORTYPE::NONE;
    // Null until setActor is called, which getActorId reports as -1.
    Ids actorIdlist;
    // Starts as an empty list and not as null, so checkTargetId can ask isEmpty before any target
    // is set.
    Ids targetIdlist = Ids::empty();
    Ids ptTarget;
    ACTIONTYPE actiontype = ACTIONTYPE::NONE;
    Ref<BattleCommandData> command;
    Ref<BattleComboData> combo;
    Ref<BattleSkillInfoData> skillInfo;
    // Of these two only setReservationSkill changes the first and only setActionSkill the second;
    // a command spell therefore keeps checkAlive at false.
    bool flgCheckUseSKill = true;
    bool checkAlive = false;
    // Both are needed to look up the device's row, and setActionTreasureDvc sets them together.
    int32_t treasureDvcId = 0, tresureDvcLv = 0;
    // A card type as a number, which isArts, isBuster and isQuick compare.
    int32_t ordertype = 0;
    bool grandchainflg = false;
    std::string motionName;
    Ptr<GameObject> targetObject;
    int32_t status = 0; // 1: its reactions have been taken; for a cut-in its kind
    float systemTime = 0;
    std::string endCameraName;
    Ids gimmickIndexArray; // there for a gimmick's skill only
    MESSAGE_TYPE messageType = MESSAGE_TYPE::NONE;
    std::string motionMessage;
    bool isForcedSpeedOne = false, isSkipStep = false;

    void setActor(ACTORTYPE type, int32_t uniqueId);
    void setActor(ACTORTYPE type, const Ids& uniqueIds);
    void setTarget(const Ids& ids) { targetIdlist = ids; }
    // Replaces the whole list by one id. An id of -1 is stored like any other, so a list that is
    // not empty does not prove that there is a target.
    void setTarget(int32_t id) { targetIdlist = {id}; }
    void setActionCommand(In<BattleComboData> combo, In<BattleCommandData> command, int32_t index);
    void setAddAttackCommand(In<BattleComboData> combo, In<BattleCommandData> command);
    void setActionTreasureDvc(int32_t treasureDvcId, int32_t lv);
    void setActionSkill(In<BattleSkillInfoData> skill, const Ids& targets, const Ids& ptTarget, bool checkAlive);
    void setCommandSpell(int32_t skillId, const Ids& targets, const Ids& ptTarget);
    void setReservationSkill(In<BattleSkillInfoData> skill, bool flgCheckUseSKill);
    void setPlayMoiton(std::string motionName);
    void setTargetObject(GameObject* object);
    void setMessage(std::string message, MESSAGE_TYPE type);
    void setComboOrder(int32_t type, bool isGrand = false);
    void SetGimmickIndexArray(const Ids& indexes) { gimmickIndexArray = indexes; }
    void setEnemyMasterCutIn(int32_t cutInType);
    // From here on the setters change the kind alone. Actors and targets stay, so they may be set
    // before or after.
    void setSystem() { actiontype = ACTIONTYPE::SYSTEM; }
    void setBackStep() { actiontype = ACTIONTYPE::BACKSTEP; }
    void setResurrection() { actiontype = ACTIONTYPE::RESURRECTION; }
    void setDead() { actiontype = ACTIONTYPE::DEAD; }
    void setProcBuffDead() { actiontype = ACTIONTYPE::PROC_BUFFDEAD; }
    void setEnemyLogicDead() { actiontype = ACTIONTYPE::ENEMYLOGIC_ENEMYDEAD; }
    void setBuffAddPlayer() { actiontype = ACTIONTYPE::BUFF_ADD_PLAYER; }
    void setBuffAddEnemy() { actiontype = ACTIONTYPE::BUFF_ADD_ENEMY; }
    void setStartTurnPlayer() { actiontype = ACTIONTYPE::STARTTURN_PLAYER; }
    void setStartTurnEnemy() { actiontype = ACTIONTYPE::STARTTURN_ENEMY; }
    void setEndTurnPlayer() { actiontype = ACTIONTYPE::ENDTURN_PLAYER; }
    void setEndTurnEnemy() { actiontype = ACTIONTYPE::ENDTURN_ENEMY; }
    void setCamera() { actiontype = ACTIONTYPE::CAMERA; }
    void setCheckEntryFunction() { actiontype = ACTIONTYPE::FUNCTIONCHECK_ENTRY; }

    int32_t getActorId() const { return actorIdlist ? actorIdlist[0] : -1; }
    // Reads the first entry without a test, so a target must have been set; unlike getActorId it
    // has no -1 to fall back on.
    int32_t getTarget() const { return targetIdlist[0]; }
    const Ids& getTargetlist() const { return targetIdlist; }
    const Ref<BattleCommandData>& getCommand() const { return command; }
    const Ids& GetGimmickIndexArray() const { return gimmickIndexArray; }
    // Only the first actors are compared. Two tasks without an actor match as well, as both give
    // -1.
    bool checkActorId(In<BattleLogicTask> task) const { return task && task->getActorId() == getActorId(); }
    bool checkTargetId(In<BattleLogicTask> task) const;
    bool isCheck(ACTIONTYPE type) const { return actiontype == type; }
    bool isCommandAction() const { return isCheck(ACTIONTYPE::COMMAND_BATTLE); }
    bool isAddAttack() const { return isCheck(ACTIONTYPE::ADDATTACK); }
    bool isSKill() const { return isCheck(ACTIONTYPE::SKILL); }
    bool isTreasureDvc() const { return isCheck(ACTIONTYPE::TREASURE_DEVICE); }
    bool isDead() const { return isCheck(ACTIONTYPE::DEAD); }
    bool isPlayMotion() const { return isCheck(ACTIONTYPE::PLAY_MOTION); }
    // These three look at ordertype and not at the kind, so their answer means something only for
    // a task made by setComboOrder.
    bool isArts() const { return BattleCommand::TYPE::ARTS == ordertype; }
    bool isBuster() const { return BattleCommand::TYPE::BUSTER == ordertype; }
    bool isQuick() const { return BattleCommand::TYPE::QUICK == ordertype; }
    // Asks whether a list was given at all, as the field is null by default.
    bool IsGimmick() const { return bool(gimmickIndexArray); }
    // Needs the device's id and level, so it is of use only after setActionTreasureDvc; for other
    // kinds it is false.
    bool IsTargetTypeEnemy() const;
};
}
