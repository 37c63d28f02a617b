/*
 * Declares the component that runs a battle: it holds the task queue, the helper objects for the
 * kinds of task, and the entry points from loading the quest to showing the result. Many entry
 * points take the name of an event as endproc, and their work counts as finished when that event
 * goes to the state machine. The battle's numbers are in data and what the player sees goes
 * through perf; the command phase passes its hand and its stars on through these two. The private
 * coroutines do work that can span several frames.
 */
#pragma once
// The battle's rules engine. The battle's state machine calls its entry points and hears of their end by events; the
// engine works through a queue of tasks, hands the stage an action record at a time, and goes on when the stage calls
// endActionData().
//
// One turn is a fixed list of steps. Each step puts tasks at the end of the queue; what a task sets off (deaths,
// survivals, answers of enemies) goes in front of it. A task that fails is logged and dropped, and the battle goes on.
#include "game/battle/battle_data.h"
#include "game/battle/battle_event_tutorial.h"
#include "game/battle/battle_logic_function.h"
#include "game/battle/battle_logic_parts.h"
#include "game/battle/battle_utility.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/weight_rate.h"

namespace engine {
class StateMachine;
}
namespace game {
class BattleLogic : public BaseMonoBehaviour {
public:
    using PhaseType = ServantAnimationOverwriteEntity::PhaseType;
    using DamageData = BattleActionData::DamageData;
    enum class ACTTYPE : int32_t { NONE, LIST, ONE }; // the turn's steps, or one batch of tasks
    // Written through the last two parameters of getClassMagnification(), one value for each side
    // of the fight.
    enum class ClassRelationBuffShowState : int32_t { SHOW, HIDE, SHOWDARK };
    // isUltim() counts each kind but NOMAL as ULTIM, so a kind added here becomes one without
    // further change.
    enum class DamageType : int32_t {
        NOMAL,
        ULTIM_NOMAL,
        ULTIM_PIERCE,
        ULTIM_INDIVIDUAL,
        ULTIM_STATE_INDIVIDUAL,
        ULTIM_HPRATIO_HIGH,
        ULTIM_HPRATIO_LOW,
        ULTIM_STATE_INDIVIDUAL_FIX,
        ULTIM_SAFE,
        ULTIM_RARE,
        ULTIM_AND_CHECK_INDIVIDUAL,
        ULTIM_INDIVIDUAL_SUM
    };
    // Entry points as the state machine names them.
    enum class PROC : int32_t {
        // The numbers come from the order alone, INIT_QUEST being 0 and DRAW_COMMAND 1, so a name
        // put in the middle shifts those after it.
        INIT_QUEST,
        DRAW_COMMAND,
        CHECK_COMBO,
        INIT_BATTLETURN,
        SELECT_TACTICAL,
        END_BATTLETURN,
        CHECK_ENDBATTLE,
        TURN_PROGRSSING,
        CHECK_BATTLEEND,
        TEST_INITBATTLETURN,
        LOAD_N_STAGE,
        ENTRY_SUBMEMBER,
        CHECK_NEXTBATTLE,
        SET_NEXTBATTLE,
        START_BATTLETURN,
        PROC_WIN,
        PROC_LOSE,
        END_BATTLE,
        CONNECT_BATTLEEND,
        SHOW_RESULT,
        LOAD_NEXT,
        START_CONTINUE,
        RECOVERPT,
        START_COMMAND,
        ENTRY_CHECK,
        ENTRY_WAIT,
        LOSE_PERFORMANCE,
        FIELDAI_STARTWAVE,
        BOOSTITEM,
        WAVEBUFF,
        FIRSTENTRY,
        ENEMYAI_WAVE,
        FIELDAI_TURNSTART,
        START_CONTINUE_TURN,
        ENTRY_CHECK_TACTICAL,
        ENTRY_WAIT_TACTICAL,
        RECOVERPT_TACTICAL,
        QUEST_BEHAVIOR,
        GIMMICK,
        STAR_DIRECTION,
        ENTRY_CHECK_EVENT,
        DROP_ITEM_COLLECTION,
        FORCE_DROP_ITEM,
        CHECK_ENDBATTLE_IGNORE_TURN
    };
    // The skill and its targets travel as one value, so that they are set and cleared together in
    // the optionals below.
    struct UseSkillObject {
        Ref<BattleSkillInfoData> skillInfo;
        Ids ptTarget;
    };
    struct CommandSpellData {
        int32_t commandSkillId = 0, ptTargetId = 0;
    };

    Ptr<StateMachine> fsm;
    Ptr<BattleData> data;
    Ptr<BattleStage> perf;
    Ptr<BattleRandom> brandom;
    Ref<BattleEventTutorial> eventTutorial;
    std::vector<LOGICTYPE> logiclist;
    // Gives the function that makes a step's tasks. The methods of the turn's steps below share
    // one signature, step and data in and tasks out, so that each can serve as an entry.
    std::map<LOGICTYPE, TaskFunction> funclist;
    ReactionList reactionlist;
    std::map<ActionType, ActionBuilder> actionBattleList;
    int32_t logicindex = 0;
    // Work is added at both ends, hence a deque: with A in work and B waiting, a death caused by A
    // goes in before B, while the tasks of a later step go in after it.
    std::deque<Ref<BattleLogicTask>> list_logic; // the front is in work
    Ref<BattleLogicTarget> logictarget;
    Ref<BattleLogicNomal> logicnomal;
    Ref<BattleLogicSkill> logicSkill;
    Ref<BattleLogicSpecial> logicspecial;
    Ref<BattleLogicFunction> logicFunction;
    Ref<BattleLogicEnemyAi> logicEnemyAi;
    Ref<BattleLogicFieldAi> logicFieldAi;
    Ref<BattleLogicReaction> logicReaction;
    Ref<BattleLogicClassRelation> logicClassRelation;
    std::string _CurrentBgmName, resultstring;
    bool connCammdSpellRetryFlg = false;
    Ref<BattleLogicTask> prevTask;
    ACTTYPE acttype = ACTTYPE::NONE;
    // Empty means that there is no skill at all, which differs from a skill with an empty target
    // list.
    std::optional<UseSkillObject> tmp_useSkill, act_useSkill;
    std::optional<CommandSpellData> tmp_usecommandspell, actData;
    // Remembered time scales, one for each kind of speed change, so that kinds which overlap don't
    // overwrite each other's value. They begin at 1, the normal speed.
    float prevScaleTime = 1, prevSkipScaleTime = 1, prevFixScaleTime = 1, prevFirstScaleTime = 1,
          prevPartActiontScaleTime = 1;
    bool skipflg = false;

    // ---- the queue
    void Initialize();
    // Picks the entry point for the code and passes endproc on, the event to be sent once that
    // work is done.
    void proc(PROC code, std::string endproc); // the entry points by their names
    void initCommandBattle(std::string endproc = {});
    void actBattleTask();
    void actOneBattleTask(const Tasks& tasks);
    void addBattleLogicTask(const Tasks& tasks);
    void endActionData();
    // Steps report their end to the state machine here. The name is either fixed, as
    // END_SELECTCARD in endSelectCommand(), or the endproc that the caller gave, as in
    // openCommandCards().
    void sendFsmEvent(std::string event);
    void checkBattleTask();
    void playTaskBattle();
    bool checkRelationTask(In<BattleLogicTask> task);
    Tasks taskReaction(In<BattleLogicTask> task);
    // Turns a task into the record that the stage plays. The create methods below that return a
    // record have the same shape, a task in and a record out, each for its own kind.
    Ref<BattleActionData> procBattleTask(In<BattleLogicTask> task);
    bool checkUsableTD(In<BattleLogicTask> task);
    Ref<BattleLogicTask> createCommandTask(In<BattleLogicTask> task);
    Ref<BattleActionData> createSystem(In<BattleLogicTask> task);
    Ref<BattleActionData> createCamera(In<BattleLogicTask> task);
    Ref<BattleActionData> createLastActorBackStep(In<BattleLogicTask> task);
    Ref<BattleActionData> breakOnBattle(In<BattleLogicTask> task);
    Ref<BattleActionData> createEnemyCutIn(In<BattleLogicTask> task);
    void addBackStepActionData(int32_t actorId, float waitTime);
    void ChangePhase(PhaseType phase);
    void OnPhaseTactical();
    const Ref<BattleLogicEnemyAi>& LogicEnemeyAi() const { return logicEnemyAi; }
    int32_t getWave() const;
    bool checkInField(int32_t uniqueId);
    bool isDeadOkTurn(int32_t uniqueId);
    void addEnemyActPriorityList(In<BattleServantData> combatant);
    Ref<BattleActionData> getNoEffectObject(int32_t targetId, int32_t funcIndex, In<DataVals> vals,
                                            bool isCommandSideEffect,
                                            const std::optional<std::string>& uniqueText = {});
    void destroyed() override;
    void updateEnemyTargetLogic();
    void updateGlobalTarget();

    // ---- the turn's steps
    Tasks taskStartTactical(LOGICTYPE step, BattleData& data);
    Tasks taskStartPlayerTurn(LOGICTYPE step, BattleData& data);
    Tasks checkOverKill(LOGICTYPE step, BattleData& data);
    Tasks taskGetCriticalPoint(LOGICTYPE step, BattleData& data);
    Tasks taskCommandWait(LOGICTYPE step, BattleData& data);
    Tasks taskEndPlayerTurn(LOGICTYPE step, BattleData& data);
    Tasks taskStartEnemyTurn(LOGICTYPE step, BattleData& data);
    Tasks taskLastActorBackStep(LOGICTYPE step, BattleData& data);
    Tasks taskEndEnemyTurn(LOGICTYPE step, BattleData& data);
    Tasks taskEnemyEndWait(LOGICTYPE step, BattleData& data);
    void resetOverKill();
    void finishActionBattle(std::string endproc);
    void turnProgressing(std::string endproc);
    void checkTurnStart();
    void callbackTutorialAttack02();
    void checkSelectEnemyClick(int32_t index);
    void callbackTutorialSelectEnemyNext();
    void callbackResumeLimitTurnEffect();
    void callbackEventTutorialBase();
    bool isTutorialMasterStatus();
    Ref<BattleCommandData> getCommandData(In<BattleServantData> servant, int32_t cardType);

    // ---- the command phase
    void drawCommand();
    Cards getTutorialCommandCards();
    // Needs the hand that drawCommand() has stored, as does CalcCritical(), so the cards must be
    // dealt before either is called.
    void setDrawCard();
    // With isRefresh the cards lose their stars and the counter is dealt anew; without it, the
    // stars gained since are added to those that already lie on the cards.
    void CalcCritical(bool isRefresh);
    // Works on the hand that CalcCritical() gave to the stage, so that one has to run first.
    void CalcDownCritical();
    // Doesn't wait for the cards to open: that happens in a coroutine, which sends endproc at its
    // end, with CLOSE_COMMAND as the event for a failure.
    void startCommand(std::string endproc);
    void endSelectCommand();
    void checkCombo();
    Ref<BattleComboData> checkCommandCombo(const Ids& svtIds, const Ids& types, bool withSealedCard);
    // Pays the bonus of the chain that checkCombo() stored, so the choice must have ended before.
    // Repeated calls give nothing more, thanks to a flag in the chain.
    void procComboAct();

    // ---- quest, waves, members
    void initQuest(std::string endproc);
    void leaveBroken(); // tells the player that the battle can't go on, and starts anew
    void loadSaveBattle();
    void loadSaveWave();
    void loadNstage(std::string endproc);
    void setNextBattle(std::string endproc);
    void loadNextstage(std::string endproc);
    void initNextTurnData();
    void initNextWaveData();
    void checkFieldAIStartWave();
    void checkBoostItem();
    void checkWaveBuff();
    void checkFirstEntry();
    void checkEnemyAiWave();
    void checkFieldAIStartTurn();
    void checkQuestBehavior();
    void checkGimmick();
    void startWaveAction();
    void endStartWaveAction();
    void checkEntryMember(std::string endproc, bool isTactical, bool isEventBonusCheck);
    void startEntryMember(std::string endproc, bool isTactical);
    void startRecoverPT(bool isTactical);
    void releaseServantAfterDead(int32_t index, In<BattleServantData> deadSvtData);
    // The callback tells the caller that the exchange is done, since the work is a coroutine and
    // this call may return long before its end.
    void replaceMember(In<BattleActionData::ReplaceMember> replaceData, std::function<void()> endCallBack);
    void callServant(In<BattleActionData> actionData, std::function<void(bool)> endCallBack);
    void updateFieldBuff();
    void loadBgmName();
    std::string getBattleBgmName() const;
    const std::string& CurrentBgmName() const { return _CurrentBgmName; }

    // ---- the end
    void checkEndBattle(std::string endproc, bool checkTurn);
    WinResult getForceEndWinReason() const;
    void sendWinBattleEvent(WinResult reason);
    void checkNextBattle(std::string endproc);
    void playRetire();
    void sendLoseRetireClearEvent();
    void procRetire();
    void connectBattleResult();
    void callbackRequest(std::string reply);
    void connectResultErrorDialog();
    void responseResultBattle();
    void procWin();
    void procLose();
    void procLosePerformance();
    void procEndBattle();
    void StartResultRequest(std::string endEvent);
    void StartShowResult(std::string endEvent);
    void startContinue(bool isProgress);
    void ngContinueBattleLoseInfomation(std::string endEvent);
    void OpenBattleLoseDlg(bool isContinueable, bool isSelf, std::function<void()> callback);
    std::string raidBossName() const;

    // ---- speed and drops
    void setTimeAcceleration(bool skip);
    void resetTimeAcceleration(bool skip);
    void SetTimeAccelerationFix();
    void resetTimeFixAcceleration();
    void SetTimeAccelerationFirst();
    void resetTimeFirstAcceleration();
    bool IsTimeAccelerationFirst() const;
    bool isTimeAcceleration() const; // the time runs no faster than the player has chosen
    void SavePartActiontTimeAcceleration();
    void ResetPartActiontTimeAcceleration();
    void setBattleSpeed(float speed); // while the battle acts
    bool isTutorial() const;
    void DropItemCollection();
    void forceDropItem();
    bool CheckEnemyDropItemAll() const; // somebody who still stands has yet to drop something

    // ---- damage, gauge and stars. Traits and rarities may be absent for kinds that don't read them.
    Ref<DamageData> getDamagelist(In<BattleServantData> actor, In<BattleServantData> target,
                                  In<BattleCommandData> card);
    Ref<DamageData> getDamagelist(In<BattleServantData> actor, In<BattleServantData> target, In<BattleCommandData> card,
                                  DamageType kind, int32_t funcIndex, const Ids& perlist, const Ids& svtIndv,
                                  const Ids& buffIndv, const Ids& rarityList);
    Ref<DamageData> getFunctionDamagelist(In<BattleServantData> actor, In<BattleServantData> target, int32_t per,
                                          int32_t funcIndex);
    Ref<DamageData> getFunctionNpDamagelist(In<BattleServantData> actor, In<BattleServantData> target,
                                            const Ids& perlist, int32_t funcIndex, DamageType kind, const Ids& svtIndv,
                                            const Ids& buffIndv, const Ids& rarityList);
    int32_t getAttackNp(In<BattleServantData> atkSvt, In<BattleServantData> defSvt, In<BattleCommandData> card,
                        bool critical, bool isUltim);
    int32_t getDefenseNp(In<BattleServantData> atkSvt, In<BattleServantData> defSvt, In<BattleCommandData> card);
    int32_t getAttackStar(In<BattleServantData> atkSvt, In<BattleServantData> defSvt, In<BattleCommandData> card,
                          bool critical);
    static bool isUltim(DamageType kind) { return kind != DamageType::NOMAL; }
    // The last two parameters are plain references for results, so the caller needs variables for
    // them; the overload below suits callers that want the factor alone.
    float getClassMagnification(In<BattleCommandData> card, In<BattleServantData> selfSvt, In<BattleServantData> opSvt,
                                bool isAct, ClassRelationBuffShowState& atkShow, ClassRelationBuffShowState& defShow);
    float getClassMagnification(In<BattleCommandData> card, In<BattleServantData> selfSvt, In<BattleServantData> opSvt,
                                bool isAct);
    void checkUsedBuff();
    void checkUsedGutsBuff(int32_t targetId);
    void resetReducedHpAll();
    void updateResultServant();
    void updateConditionsBuffAll();
    bool setDamageSideEffect(In<BattleActionData> mainAction, int32_t attackId, int32_t targetId,
                             In<BattleCommandData> card);
    bool checkSelectFunctionTarget(const Ids& funcIds, bool isCheckCommandType);
    bool checkSelectTargetFunction(const Ids& funcIds, bool& mainFlg, bool& subFlg);
    bool checkEnemyTargetFunction(const Ids& funcIds, const List<Ref<DataVals>>& dataVals);
    bool checkPtTargetFunction(const Ids& funcIds);
    bool checkFunctionTargetsAvailable(const Ids& funcIds, bool& isCheckHate);

    // ---- skills, command spells, passive skills
    void selectTactical(std::string endproc);
    void goOnTactical(); // after a skill, which may have felled the target and the owners of cards
    void endSelectSkillFaze();
    void checkSkillTarget();
    void useSkill();
    void checkStarDirection();
    void endSkill();
    void actCommandSpell();
    void connectCommandSpell();
    void openConnectErrorDialog();
    void endCommandSpell();
    bool isTimingUseSkill();
    void wantUseSkill(In<BattleSkillInfoData> skill, int32_t ptTarget, int32_t subTarget);
    void useCommandSpell(int32_t commandSkillId, int32_t ptTargetId);
    int32_t setTargetIndex(int32_t index);
    int32_t getTargetId() const;
    int32_t getTargetIndex(int32_t index) const;
    void updateEnemyTarget(bool isTargetChange);
    std::string GetCommandSpellAssetName(int32_t id) const;
    std::string GetCommandSpellPrefabName(int32_t id) const;
    void StartEnemyCommandSpellEffect();
    void actPtPassiveSkill();
    void actEnemyPtPassiveSkill(int32_t actUniqueId, bool isShift);
    void actEnemyPassiveSkill(int32_t uniqueId);
    void actClassPassiveSkill(int32_t uniqueId);
    void callBackCommandSpell(const std::string& reply);
    COMPONENT(BattleLogic)

private:
    void playSpellEffect(int32_t imageId, int32_t count, std::function<void()> shown);
    void releaseSpellEffects();
    void aimAtTheLiving();
    void runPassives(Skills skills, bool isShift);
    Task finishCommandSpell();
    std::vector<std::string> spellEffects_; // entries of the asset storage that are in use
    bool isJudging_ = false, isJudgingDue_ = false;
    // Wraps a step so that a failure still gives the state machine an event. Without it, an
    // exception in openCommandCards() would skip the sendFsmEvent() at its end, and the state
    // machine would wait for an event that never comes.
    Task answering(Task step, std::string eventOfFailure);
    // Coroutines here take endproc by value, because the caller may return at the first wait and a
    // reference to its string would then dangle.
    Task startQuest(std::string endproc);
    Task resumeQuest();
    Task resumeWave();
    Task loadWave(std::string endproc);
    Task runWaveTasks(Tasks tasks, int32_t progressBit);
    // Takes a function instead of finished tasks, so that progressBit can be looked at before any
    // of them are made.
    void runCheck(int32_t progressBit, const std::function<Tasks()>& make);
    Tasks skillsOfBuffs(BuffList::ACTION action);
    Tasks entrySkills();
    void openCardTutorial(const char* key, size_t place, size_t layout, std::function<void()> callback = {});
    Task holdTurnsLeft();
    Task playTurnTutorial();
    Task openCommandCards(std::string endproc);
    // The weights change while stars fall: a card that is full, or empty when stars are taken, is
    // removed from them. Their entries are places in cards, so both must describe the same hand.
    void placeStars(WeightRate<int32_t>& weights, int32_t count, const Cards& cards, int32_t rate);
    // Static, as it needs nothing but the two hands. It writes to the cards themselves, which
    // other lists may share.
    static void keepStars(const Cards& before, const Cards& hand);
    Cards::value_type cardOfTreasureDevice(BattleServantData& owner);
    Task enterMembers(std::string endproc, bool isTactical, bool isEventBonusCheck);
    Task reloadParty(bool isTactical);
    // The coroutine holds the record by a Ref of its own, where the public method only takes it
    // in, so the record is still there when endCallBack is called.
    Task replaceMemberTask(Ref<BattleActionData::ReplaceMember> replaceData, std::function<void()> endCallBack);
    Task callServantTask(Ref<BattleActionData> actionData, std::function<void(bool)> endCallBack);
    void nextBaseData(bool isWave);
    Task dropForced(std::function<void()> callback);
    Task collectDrops();
};
}
