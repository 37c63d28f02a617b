/*
 * Holds the shared state of one battle in public fields, with methods over them. Unique ids tie
 * the parts together: slots, target and locks store ids, and the combatants themselves sit in one
 * list for each side. Waves, turns, stars and the outcome are plain numbers and flags, from which
 * the short inline methods work out their answers at the moment of the call. The inline setters
 * change just their own fields and leave related ones alone, so a caller who needs several to
 * agree must set them together. A separate result type copies the knockdown numbers out at the
 * end.
 */
#pragma once
// The state of the running battle: its setup, both sides and their field slots, waves and turns, cards, stars, skills,
// drops, outcome. It lies beside the engine (BattleLogic) and the stage (BattleStage) on the battle's object.
//
// The static operations are about what a battle leaves on the device, so that it can go on after the app has ended, and
// need no battle.
//
// Combatants are found by unique id. A list that is handed out is a new one; the combatants in it are the battle's own.
// Where an enemy consists of several parts, `isTargetOnly` leaves only the part that the player aims at.
#include "game/battle/conditions_information.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/buff_list.h"
#include "game/common/kinds/func_list.h"
#include "game/common/kinds/target_roster.h"
#include "game/common/kinds/win_result.h"

namespace engine {
class StateMachine;
}
namespace game {
// These are only held by Ref in this header, so a declaration is enough; code that looks inside
// them needs their own headers.
class BattleActionLogManagerInterface;
class BattleBoostItemInfoData;
class ChangeBattlePhaseNotify;

// Both counters start at 0 and are copied by value. They have 64 bits because damage arrives in
// int32_t amounts, and a sum of those can pass 2147483647.
struct QuestKnockdownInfo { // enemies defeated, and damage done to those still standing
    int64_t knockdownNum = 0, totalDamage = 0;
};
// Declared here and defined below the class, because its inline constructor calls BattleData's
// methods and needs the complete class for that.
struct QuestKnockdownResult;

// The methods marked override answer the base classes, so their signatures can't be changed here
// alone. The fields are public, which means that a rule between two of them holds only as long as
// whoever writes them keeps it.
class BattleData : public BaseMonoBehaviour, public AiInterface, public TargetRoster {
public:
    // Counts from 1, so ENEMY is 2 and a zero names neither side.
    enum class TYPETURN : int32_t { PLAYER = 1, ENEMY };
    // Counts from 0 for UP to 2 for UNDER; getPart() takes one of these to pick the part.
    enum class MULTI_TARGET_POS : int32_t { UP, CORE, UNDER };
    struct PROGRESS { // checks that are still to run in this turn, as bits
        // Each value is a power of two, so that several checks fit into progresslistflg at once:
        // FIELDAI_WAVESTART with FIRST_ENTRY is 1 + 8 = 9. A further check has to take an unused
        // bit, the next being 256, or switching it off would switch off another one as well.
        static constexpr int32_t FIELDAI_WAVESTART = 1, BOOSTITEM = 2, WAVEBUFF = 4, FIRST_ENTRY = 8, ENEMYAI_WAVE = 16,
                                 FIELDAI_TURNSTART = 32, QUEST_BEHAVIOR = 64, GIMMICK = 128;
    };
    struct CommandHistory : Record {
        int32_t uid = 0, ty = 0; // a chosen card: its owner and type
        REFLECTED(CommandHistory)
    };
    struct FirstNpPlay { // an animation that this battle showed for the first time
        int64_t userSvtId = 0;
        int32_t seqId = 0;
    };
    struct DeviceTest : Record { // developers try somebody's treasure device
        int32_t servantId = 0, limitCount = 0;
    };
    struct SaveData; // battle_save.h
    // The limits hang together: 50 stars count, at most 49 surplus ones lie within the view's
    // limit, and 50 + 49 makes the total of 99. Whoever changes one has to look at the other two.
    static constexpr int32_t VALID_STAR_MAX = 50, VALID_TOTAL_STAR_MAX = 99, VALID_VIEW_STAR_MAX = 49;
    static constexpr const char *FOCUSUP = "FOCUS_UP", *FOCUSCENTER = "FOCUS_CENTER", *FOCUSUNDER = "FOCUS_UNDER",
                                *FOCUSUP_EX = "FOCUS_UP_EX", *FOCUSCENTER_EX = "FOCUS_CENTER_EX",
                                *FOCUSUNDER_EX = "FOCUS_UNDER_EX", *UP_PARTS_NODE_NAME = "en_Parts_Up01",
                                *UNDER_PARTS_NODE_NAME = "en_Parts_Under01";

    // ---- its neighbours
    Ptr<StateMachine> rootfsm, fsm;
    Ptr<BattleLogic> logic;
    Ptr<BattleStage> perf;

    // ---- setup
    Ref<BattleEntity> battle_ent;
    Ref<BattleInfoData> battle_info;
    Ref<QuestEntity> quest_ent;
    Ref<QuestPhaseEntity> questphase_ent;
    Ref<EnemyMstBattleEntity> enemyMasterInfo;
    List<Ref<CommandCodeInfo>> commandCodeInfos;
    Ref<BattleActionLogManagerInterface> actionLogManager;
    Ref<DeviceTest> testMode; // he stands on both sides, and both strike with it: then the battle is over

    // ---- combatants and the field
    Servants player_datalist = Servants::empty(), enemy_datalist = Servants::empty();
    List<Ref<BattleFieldData>> field_datalist = List<Ref<BattleFieldData>>::empty();
    // The position in the array is the slot and the value is a unique id: {4, -1, 7} means that 4
    // stands in slot 0, slot 1 is free and 7 stands in slot 2.
    Ids p_entryid = {-1, -1, -1}, e_entryid = {-1, -1, -1}; // who stands in each slot; -1: nobody
    // Has one flag for each of the three slots, at the same position as in e_entryid.
    List<bool> enemyAppearValid = {true, true, true};       // slots that an enemy may enter
    int32_t maxEnemyUniqueID = 0, maxEnemyIndex = 0;
    // Starts at -1, the mark that an empty slot has, too. GetTargetId() hands it out unchecked, so
    // its callers must be ready for that value.
    int32_t globaltargetId = -1;
    // The list itself is the lock: as long as it has an entry, isTargetLock() says yes.
    Ids lockTargetIdList = Ids::empty();
    int32_t justDeadTargetId = -1;
    Ref<BattleFieldStatus> playerFieldStatus, enemyFieldStatus;
    bool isMultiTargetBattle = false;
    TYPETURN typeTurn = TYPETURN::PLAYER;

    // ---- waves and turns
    int32_t initturn = 0; // 1: the next turn start counts no turn
    // wavecount counts from 0, while the number for display is one higher. A limitTurnCount or
    // limitAct of 0 switches the time limit off, as isTimeOver() shows.
    int32_t wavecount = 0, turnCount = 0, totalTurnCount = 0, limitTurnCount = 0, limitAct = 0;
    Ids turnEffect = Ids::empty();
    int32_t turnEffectType = 0, stateshowturn = 0;
    bool turnElapsedEndBattleFlag = false, isTurnElapsedEndBattle = false;
    Ids waveClearNeedTurn = {0};
    // progresslistflg is a set of PROGRESS bits; at 0 no check is outstanding. Change it through
    // onProgressflg() and offProgressflg(), which leave the other bits as they are.
    int32_t enemyActCount = 3, countEnemyAttack = 0, progresslistflg = 0, changeBgId = 0, changeBgType = 0;
    // These two are default-constructed, not set to Ids::empty() as the other lists of ids mostly
    // are. setOverrideBgmData() fills the second with exactly two numbers, the wave and the bgm's
    // id.
    Ids overwriteBgIndividuality, overrideBgmData;
    int32_t enemyMasterCommandSpellUseCnt = 0;

    // ---- outcome
    bool leaderDown = false, endbattleFlg = false, loseBattleFlg = false;
    int32_t win_lose = 0; // 1 won, 2 lost, 3 retired
    // Says what kind of win it is and has a meaning only together with win_lose == 1;
    // getWinResult() puts the two together.
    WinResult winResult = WinResult::Normal;
    bool winBattleNotRelatedSurvivalStatus = false, isLoseRetireClear = false, isItemResultSkip = false;
    int32_t continueCount = 1;
    bool isRetryable = false;
    // The totals have 64 bits, as AddTotalTurnDamage() takes int32_t amounts whose sum can outgrow
    // 32 bits.
    int64_t maxTurnDamageRecord = 0, maxTurnDamageInBattle = 0, totalDamageInTurn = 0;
    QuestKnockdownInfo currenctKnockdown;
    Ids waveKnockdownNums;
    std::vector<FirstNpPlay> firstNpPlayList;

    // ---- cards
    int32_t p_maxcommand = 3;
    Cards p_cmlist = Cards::empty();   // every card of those on the field
    // Counts into p_shcmlist, so the two belong together: a new deck with an old index would pass
    // over cards or point beyond the end.
    int32_t shuffleindex = 0;          // the next one of the deck
    Cards p_shcmlist = Cards::empty(); // the deck: the same cards, shuffled
    Cards draw_commandlist = Cards::empty(), selectcommandlist = Cards::empty();
    Ref<BattleComboData> combodata;
    Cards fixedCommands = Cards::empty();
    int32_t canSelectCommandIndex = 0;
    Ids doNotSelectCommandSvtIdList = Ids::empty();
    Cards canSelectCommands = Cards::empty();
    Ids commandCriticalArray;
    List<Ref<CommandHistory>> comhistory = List<Ref<CommandHistory>>::empty();

    // ---- stars
    int32_t criticalstars = 0, totalCriticalStars = 0, addCriticalstars = 0, subCriticalCount = 0,
            prevCriticalstars = 0;
    bool isCalcCritical = true;

    // ---- skills of the master, and what the current action did
    int32_t masterSkillIconId = 0;
    List<Ref<BattleSkillInfoData>> masterSkillInfo = List<Ref<BattleSkillInfoData>>::empty();
    List<Ref<BattleBoostItemInfoData>> boostSkillInfo = List<Ref<BattleBoostItemInfoData>>::empty();
    bool isShowMasterSkillCutIn = true;
    Dict<int32_t, int32_t> usedEventMasterSkillDict;
    int32_t endMasterSkillTurnBuffValue = 0;
    List<Ref<DataVals>> performedValsList = List<Ref<DataVals>>::empty();
    Ids freshBuffDataList = Ids::empty(); // ids of the buffs that were added
    int32_t lastactorId = 0;
    // Actor and target of the previous attack form a pair, and isPrevAttackMe() compares both. 0
    // in both stands for no attack yet.
    int64_t prevactId = 0, prevtargetId = 0;
    Ref<BattleActionData> beforeAction;
    List<Ref<BattleDropItem>> droplist = List<Ref<BattleDropItem>>::empty();

    // ---- options, tutorial, show
    bool systemflg_selectcancel = true, systemflg_autosave = true, systemflg_skipskillconf = false;
    bool systemflg_TdConstantvelocity = false, systemflg_skipDead = false, systemflg_skipDeadtemp = false;
    int32_t systemflg_acceleration = 1; // 2: fast
    bool flg_resumebattle = false;
    // -1 means that no tutorial runs. 0 is therefore an id like others and must not be used to say
    // "none".
    int32_t tutorialId = -1, tutorialState = -1;
    int32_t battleGenderType = 0;
    Dict<std::string, int64_t> voicePlayedInfo;
    // The constructor makes this object, so it is there before Initialize() or any loading has
    // run.
    Ref<ChangeBattlePhaseNotify> changePhaseNotify;

    BattleData();
    ~BattleData() override;
    void destroyed() override;
    // ---- setting up
    static BattleData* Instance(); // of the running battle, or nothing
    void Initialize();
    void loadFsmCameraObject(GameObject* camera);
    void initQuest();
    void loadQuest();
    void commonQuestLoad();
    void castDeviceTest(); // into the server's setup
    void AddMasterSkillDelayIfNeeded();
    void InitGender(bool isChange);
    bool IsRetryableQuestPhase();
    void checkTutorialData();
    // Returns the stored flag and doesn't ask IsRetryableQuestPhase() again, so it is only as
    // fresh as the last assignment.
    bool IsRetryable() const { return isRetryable; }

    // ---- the quest's, the phase's and the stage's options
    int32_t getQuestId() const;
    int32_t getPhase() const;
    int32_t getQuestPhaseScript(std::string_view key, int32_t fallback) const;
    int32_t getGroundNo() const;
    int32_t getGroundType() const;
    // The same colour for all grounds; neither the ground's number nor its type has a say in it.
    Colour getGroundShadowColor() const { return Colour(1); }
    int32_t getResultBgmId(int32_t fallback) const;
    bool getFadeOutBgmBeforeMovie() const;
    int32_t getLeave(int32_t fallback) const;
    Ids getResultEnemyVoiceIds() const;
    Ids getEventGroupIds() const;
    int32_t GetGimmickId() const;
    int32_t GetGimmickSvtId() const;
    Ids GetReelIconArray() const;
    Ids GetGimmickSkillRateArray() const;
    Ids GetGimmickSkillIdArray() const;
    Ids GetGimmickAnimTypeArray() const;
    List<std::string> GetGimmickStartVoiceArray() const;
    List<Value> GetGimmickResultVoiceArray() const;
    int32_t GetFinishEffectId() const;
    int32_t getTurnSituationType() const;
    // Zero and negative types both count as having none.
    bool isTurnSituationType() const { return getTurnSituationType() > 0; }
    int32_t getSpecialShadowEffectId() const;
    Ids GetShadowOffSvtIds() const;
    bool IsDeckNoUserSvt() const;
    Ids GetMultiEffectIds() const;
    int32_t GetEffectSvtId() const;
    Ids GetCutInSvtIds(bool isEnemy) const;
    bool IsStartBgmOff() const;
    int32_t GetEffectBgmId() const;
    int32_t getStartBattleAssetId() const;
    bool disableSystemFadeStartBattle() const;
    // This getter and the next two return a reference to the member, not a new Ref. It is empty
    // until the member is set, and a caller who keeps the reference sees a later assignment.
    const Ref<BattleInfoData>& getBattleInfo() const { return battle_info; }
    const Ref<BattleEntity>& getBattleEntity() const { return battle_ent; }
    const Ref<QuestEntity>& getQuestEntity() const { return quest_ent; }
    Ref<StageEntity> getStageEntity() const;
    Ref<CommandCodeInfo> getUserCommandCode(int64_t userCommandCodeId) const;

    // ---- waves, summons, enemies of several parts
    void loadNstage(int32_t wave);
    void loadStageData();
    void setNextStage();
    bool existsNextBattle() const;
    bool isFirstStage() const { return wavecount == 0; }
    // getLastWave() has to be an index counted from 0, like wavecount, and not the number of
    // waves. If it returns 2, this is true at wavecount 2, which getDispWaveCount() shows as 3.
    bool isLastStage() const { return wavecount == getLastWave(); }
    int32_t getLastWave() const;
    int32_t getDispWaveCount() const { return wavecount + 1; }
    void SetUsedTurn();
    bool checkLimitTurn() const { return limitTurnCount > 0; }
    // Needs both a limit and a limitAct. With a limit of 5 and a limitAct other than 0, turnCount
    // 4 gives false and 5 gives true; with limitAct at 0 the same turn gives false, although
    // checkLimitTurn() still reports a limit.
    bool isTimeOver() const { return limitTurnCount != 0 && limitAct != 0 && turnCount >= limitTurnCount; }
    bool isShowTurn() const { return stateshowturn > 0; }
    // Doesn't check the index. It has to lie within field_datalist, and a negative one would
    // become a huge size_t.
    const Ref<BattleFieldData>& getBattleFieldData(int32_t index) const { return field_datalist[size_t(index)]; }
    const Ref<BattleFieldStatus>& getPlayerFieldStatus() const { return playerFieldStatus; }
    const Ref<BattleFieldStatus>& getEnemyFieldStatus() const { return enemyFieldStatus; }
    // `saved`: a BattleServantData::SaveData, or nothing.
    Ref<BattleServantData> createSummonEnemyServantData(int32_t uniqueId, int32_t index, int32_t npcId,
                                                        const Ref<Record>& saved = nullptr);
    int32_t getNextUniqueID();
    int32_t getNextNextIndex();
    int32_t getFieldSpace(int32_t actId, int32_t& targetIndex) const;
    void CheckMultiTargetBattle(bool isResume);
    Ref<BattleServantData> getPart(MULTI_TARGET_POS position) const; // nothing unless there are parts

    // ---- save, resume, continue
    void SaveTurnData();
    void loadSaveTurnNstage();
    bool checkTurnData();
    bool isResumeBattle() const { return flg_resumebattle; }
    int64_t getBsate() const;
    void setBstate(int64_t bstate);
    void SetSavedCommandCardBuffData();
    void SuccessContinue();
    int32_t GetContinueCount() const { return continueCount; }
    void procPlayerContinue(bool isProgress);

    // ---- options and tutorials
    void loadSkipSkillConf();
    void loadHighSpeedMode();
    void loadTdConstantVelocity();
    void loadSkipDead();
    void toggleSkipSkillConf();
    void toggleHighSpeedMode();
    void toggleTdConstantVelocity();
    void toggleSkipDead();
    bool IsHighSpeedOption() const { return systemflg_acceleration > 1; }
    bool IsHighspeedTd(In<BattleServantData> actor); // for the treasure device that it plays now
    bool isSkipDead(In<BattleServantData> svtData) const;
    bool isTutorial() const { return tutorialId != -1; }
    // Covers the ids 1, 2 and 3. The -1 of a battle without a tutorial falls outside, so
    // isTutorial() needn't be asked first. Id 2 answers yes in isTutorialSelectsvtCancel() as
    // well.
    bool isTutorialCard() const { return tutorialId >= 1 && tutorialId <= 3; }
    bool isTutorialclickTarget() const;
    bool isTutorialSelectsvtCancel() const { return tutorialId == 2; }

    // ---- outcome, raids, records
    void setResultWin() { win_lose = 1; }
    void setResultLose() { win_lose = 2; }
    void setResultRetire() { win_lose = 3; }
    // Takes back only win_lose. winResult, endbattleFlg and loseBattleFlg keep their values, so a
    // battle that goes on needs those reset separately.
    void setResultNone() { win_lose = 0; }
    bool isResultWin() const { return win_lose == 1; }
    // Gives 0 for anything but a win, whatever winResult still holds: with win_lose at 2 or 3 its
    // value is left out.
    int32_t getWinResult() const { return isResultWin() ? int32_t(winResult) : 0; }
    // This flag is separate from win_lose. Setting a result doesn't end the battle, and an ended
    // battle needn't have a result yet.
    bool isEndBattle() const { return endbattleFlg; }
    bool isLoseBattle() const { return loseBattleFlg; }
    bool isWinBattleNotRelatedSurvivalStatus() const { return winBattleNotRelatedSurvivalStatus; }
    // Reports the flag that setDeadLeader() stored; it doesn't look at the leader himself, so the
    // flag has to be set when he falls and cleared when he returns.
    bool isDeadLeader() const { return leaderDown; }
    void setDeadLeader(bool flag) { leaderDown = flag; }
    bool isAliveEntriesByForcedFlag(const Ids& entryIds) const;
    void release();
    bool isDispLoseResult() const;
    bool isNoResult() const;
    bool isBreakOnBattleWin() const;
    std::optional<std::string> getBattleFinishMovie() const;
    bool isBattleFinishCameraTargetAll() const;
    bool isKnockdownTrialQuest() const;
    bool isBattleResultLoseQuestClear() const;
    bool isBattleRetreatQuestClear() const;
    bool isNgContinue() const;
    // What a quest bars has a grey button that refuses. Of a quest with branches the one that is played decides.
    bool isMasterHidden() const;
    bool areMasterSkillsBarred() const;
    bool areCommandSpellsBarred() const;
    bool isRaidConnection() const;
    bool isRaidLastDay() const;
    bool isDisableChangeRaidDownMessage() const;
    bool isRaidBattle() const;
    bool isSuperBossBattle() const;
    // Needs both conditions, and isRaidBattle() is asked only if isRaidConnection() has said yes.
    bool isBattleTurnRequest() const { return isRaidConnection() && isRaidBattle(); }
    bool isSuperBossDown() const;
    bool TryGetRaidEntity(Ref<EventRaidEntity>& raidEnt, int32_t raidId) const;
    int64_t getRaidBossMaxHp(int32_t raidId) const;
    int32_t getRaidDay(int32_t uniqueId) const;
    Ref<BattleRaidInfo> getRaidInfo(int32_t day) const;
    int64_t getSuperBossMaxHp(int32_t id) const;
    List<int64_t> getSuperBossSplitHp(int32_t id) const;
    void saveKnockdownEachWave();
    void setQuestKnockdownResult();
    // Depends on the quest alone, not on what was achieved: 2 for a knockdown trial, 1 for the
    // rest.
    int32_t getQuestRecordType() const { return isKnockdownTrialQuest() ? 2 : 1; }
    QuestKnockdownInfo getQuestKnockdownRecord() const;
    Dict<std::string, int64_t> getQuestRecordJson();
    Ids getAliveEnemys() const;
    void addLogCommand();
    std::string getCommandHistory() const;
    std::string getActionList() const;

    // ---- within a turn
    void setTargetLock(const Ids& list) { lockTargetIdList = list.copy(); }
    // There is no flag beside the list, so setTargetLock() with an empty list lifts the lock. That
    // setter stores a copy, which keeps the lock as it was when the caller goes on changing his
    // own list.
    bool isTargetLock() const { return !lockTargetIdList.isEmpty(); }
    int32_t getTargetLock(int32_t uniqueId, bool isMaster);
    void setProgresslist(bool isWave);
    // Adds bits to those already set; calling it twice with the same ones changes nothing more.
    void onProgressflg(int32_t bits) { progresslistflg |= bits; }
    // Clears just the given bits: from 9, taking off 8 leaves 1. Bits that weren't set do no harm.
    void offProgressflg(int32_t bits) { progresslistflg &= ~bits; }
    // With several bits it is enough that one of them is set: 9 checked against 8 + 2 gives true.
    // To learn whether all are set, ask for them one at a time.
    bool checkProgressflg(int32_t bits) const { return progresslistflg & bits; }
    List<double> getAiParam(BattleData& battle, ConditionsInformation::PARAMATER param, int32_t turn, int32_t actCnt,
                            const List<int64_t>& checkParams) override;
    // Where the battle itself is what an AI condition looks at, there is nobody to sort out, so it
    // accepts without reading its arguments.
    bool isAiTarget(const ConditionsInformation::CheckInfo&, const List<int64_t>&) override { return true; }
    int32_t getEnemyMasterCommandSpellCnt() const;
    Ids getQuestIndividualities() const;
    Ids GetFieldIndividuality4Servant() const;
    void updateOverwriteBgIndividuality(int32_t bgId, int32_t bgType);
    void AddServantVoicePlayed(int32_t svtId, int32_t condValue);
    void removeServantVoicePlayed(int32_t svtId, int32_t condValue);
    bool checkServantVoicePlayed(int32_t svtId, int32_t condValue) const;
    List<List<int32_t>> VoicePlayedList() const;
    bool checkEnablePlaySpeedOneFromSkillIdList(int32_t id);
    bool checkEnablePlaySpeedOneFromFieldIdList(int32_t id, int32_t index);
    // Stores the current wave beside the id, so that a reader can tell in which wave the music was
    // set. In wave 1 with id 30 the list becomes {1, 30}. Call it after wavecount has moved on, or
    // the music is filed under the wave before.
    void setOverrideBgmData(int32_t bgmId) { overrideBgmData = {wavecount, bgmId}; }
    bool checkAndGetOverrideBgm(int32_t& bgmId) const;
    void addLoadedCommonEffectPath(const List<std::string>& paths);
    List<std::string> getLoadedCommonEffectPath(bool isClear);

    // ---- the roster
    Ref<BattleServantData> getPlayerServantData(int32_t id) const;
    Ref<BattleServantData> getEnemyServantData(int32_t id) const;
    Ref<BattleServantData> getServantData(int32_t uniqueId) const; // of either side, or nothing
    int32_t getServantId(int32_t uniqueId) const;                  // who that is, or -1
    bool isPlayerID(int32_t id) const override;
    bool isEnemyID(int32_t id) const override;
    // True if exactly one of the two is an enemy; two of the same side give false. Only
    // isEnemyID() is asked, so an id that it doesn't know counts with the players. Rule out -1
    // beforehand where that matters.
    bool IsOpponentPTUniqueID(int32_t a, int32_t b) const { return isEnemyID(a) != isEnemyID(b); }
    Ref<BattleServantData> getEnemyServantDataFromNpcId(int32_t npcId) const;
    Ref<BattleServantData> getTopFieldPlayerServant() const;
    // Returns the live slots, not a copy as the lists of combatants are. Who wants to change slots
    // while going through them should take a copy first.
    const Ids& getEntryIdArray(bool isEnemy) const { return isEnemy ? e_entryid : p_entryid; }
    int32_t getServantIndex(bool isEnemy, int32_t uniqueId) const;
    Ref<BattleServantData> getServantDataFromIndex(int32_t index, bool isEnemy) const;
    Ref<BattleServantData> getAliveServantDataFromIndex(int32_t index, bool isEnemy) const;
    Ref<BattleServantData> getEnemyServantDataIndex(int32_t index) const;
    int32_t GetPositionIndex() const;
    int32_t setTargetIndex(int32_t index); // 1: it can't be aimed at
    // Only hands out the id; whether somebody with that id exists and still stands has to be asked
    // separately.
    int32_t GetTargetId() const { return globaltargetId; }
    Servants getTargetEnemy(bool checkDead) const;
    int32_t getTargetEnemyId(bool checkDead) const;
    Ids getTargetEnemyIdList(bool checkDead) const;
    Servants getPlayerServantList() const { return player_datalist.copy(); }
    Servants getEnemyServantList() const { return enemy_datalist.copy(); }
    Servants getServantList() const; // players first
    Servants getFieldPlayerServantList() const;
    Servants getFieldEnemyServantList(bool isTargetOnly = false) const;
    Servants getFieldServantList(bool isTargetOnly = false) const;                       // enemies first
    Servants getFieldEnemyCheckDeadServantList(bool checkDead, bool isTargetOnly) const; // false: the fallen, too
    Servants getPTList(int32_t uniqueId) const;                                          // his side, or the other one
    Servants getOpponentList(int32_t uniqueId) const;
    Servants getFieldPTList(int32_t uniqueId, bool isTargetOnly = false) const;
    Servants getFieldOpponentList(int32_t uniqueId, bool isTargetOnly = false) const;
    Servants getSubPlayerServantList(); // sorts the party by its places, as the next ones do
    Ids getPlayerServantIDList(bool ckDead) const override;
    Ids getFieldPlayerServantIDList() const override;
    Ids getAliveFieldPlayerServantIDList() const override;
    Ids getEnemyServantIDList(bool ckDead, bool isTargetOnly) const override;
    Ids getFieldEnemyServantIDList(bool isTargetOnly) const override;
    Ids getAliveFieldEnemyServantIDList(bool isTargetOnly) const override;
    Ids getAliveFieldSvtIdArray(int32_t actorUniqueId, bool isPartySide) const;
    bool isAressSkill() const override;
    int32_t drawTarget(int32_t count) override;
    Ref<BattleServantData> getPlayerSubServantData();
    Ref<BattleServantData> getEnemySubServantData(int32_t entryIndex) const;
    Ref<BattleServantData> getEnemySubBackServantData();
    void raise(In<BattleServantData> fallen); // whose place was cleared comes in with the next who do
    void addDamage(int32_t targetId, int32_t damage, bool noAccumulation);
    void AddTotalTurnDamage(int32_t damage);
    void RenewTurnDamageRecord();
    void addHeal(int32_t targetId, int32_t heal, bool isForce);
    bool checkAlivePlayers() const;
    bool checkAliveAllEnemy() const;
    bool checkAliveEnemys() const;
    bool checkAliveOther(int32_t uniqueId) const;
    void SubBuffFromPT(int32_t uniqueId, const Ids& traits);
    void SubBuffFromPT(In<BattleServantData> target);

    // ---- skills of the master, boost items, actions
    int64_t getMasterUserEquipId() const;
    int32_t getMasterEquipId() const;
    void loadMasterSkill();
    bool tryOverwriteEventEquipSkill(Ids& skillIds, Ids& skillLvs, int32_t& masterIconId) const;
    void addMasterSkillInfo(int32_t type, int32_t index, int32_t skillId, int32_t skillLv);
    List<Ref<BattleSkillInfoData>> getMasterSkillInfos() const { return masterSkillInfo.copy(); }
    Ref<BattleSkillInfoData> getMasterSkillInfo(int32_t index) const;
    bool IsMasterSkillOverWritten() const { return masterSkillIconId != 0; } // the phase has skills of its own
    bool IsShowMasterSkillCutIn() const { return isShowMasterSkillCutIn; }
    void useMasterSkill(In<BattleSkillInfoData> skill);
    void turnProgressing();
    void loadBoostSkill();
    bool IsFriendChocolateQuest() const;
    Ref<BattleBoostItemInfoData> getBoostSkillInfo(int32_t index) const;
    bool isEventActivityPoint() const;
    bool recordEventMasterSkillUsing(int32_t skillId);
    int32_t getEventActivityPoint(int32_t masterSkillId);
    int32_t getUsedEventMasterSkillEventActivityPoint();
    void updateEventActivityGauge(int32_t point);
    // Hands out the dictionary itself by reference, so uses recorded later show up in a reference
    // that was kept.
    const Dict<int32_t, int32_t>& getUsedEventMasterSkillDict() const { return usedEventMasterSkillDict; }
    void AddPerformedVals(In<DataVals> vals) { performedValsList.add(vals); }
    // Puts a new list in place of the old one instead of emptying it. ResetFreshBuffList() does
    // the same for the buffs, and neither of them resets the other's list.
    void ResetPerformedVals() { performedValsList = List<Ref<DataVals>>::empty(); }
    bool CheckPerformedFuncType(FuncList::TYPE type) const;
    void AddFreshBuffList(int32_t buffId) { freshBuffDataList.add(buffId); }
    void ResetFreshBuffList() { freshBuffDataList = Ids::empty(); }
    bool CheckFreshBuffDataList(const Ids& buffTypes) const;
    // Here 0 means nobody, whereas empty slots and a missing target are -1. Code that tests
    // getLastActionActor() must compare with 0.
    void clearLastActionActor() { lastactorId = 0; }
    void setLastActionActor(In<BattleActionData> action);
    int32_t getLastActionActor() const { return lastactorId; }
    // Forgets the previous attack, so that the first one of a new round isn't taken for a
    // repetition of the last.
    void setInitCommandBattle() { prevactId = prevtargetId = 0; }
    void setCommandAttack(int64_t actId, int64_t targetId) { prevactId = actId, prevtargetId = targetId; }
    // Both ids have to match: after setCommandAttack(4, 7), the pair 4, 7 gives true and 4, 8
    // gives false. After setInitCommandBattle() only 0, 0 would match.
    bool isPrevAttackMe(int64_t actId, int64_t targetId) const {
        return prevactId == actId && prevtargetId == targetId;
    }
    void addDropItems(In<DropInfo> item);
    List<Ref<BattleDropItem>> getDropItems() const { return droplist.copy(); }

    // ---- stars
    int32_t getOverCriticalStars() const { return std::max(0, totalCriticalStars + addCriticalstars - VALID_STAR_MAX); }
    // Leaves out the stars that are still to be added. With a total of 45 and 10 more to come,
    // getOverCriticalStars() gives 5 and this one 0. The lower bound keeps a total under 50 from
    // giving a negative surplus.
    int32_t getOverCriticalStarsIgnoreAddCriticalStars() const {
        return std::max(0, totalCriticalStars - VALID_STAR_MAX);
    }
    // Looks at the surplus, not at the total. A total of 99 leaves 49 and gives false; 100 leaves
    // 50 and gives true. Stars still to be added count, so it can turn true before the total
    // itself has changed.
    bool isValidViewStarMax() const { return getOverCriticalStars() > VALID_VIEW_STAR_MAX; }
    int32_t getValidStarMax() const { return VALID_STAR_MAX; }
    // Returns criticalstars, which is a field apart from totalCriticalStars; the surplus above is
    // worked out from the total and not from this one.
    int32_t getCriticalPoint() const { return criticalstars; }
    int32_t getTotalCriticalPoint() const { return totalCriticalStars; }
    int32_t getAddCriticalCount() const { return addCriticalstars; }
    int32_t getSubCriticalCount() const { return subCriticalCount; }
    bool IsCalcStar() const { return isCalcCritical; }
    // Only stores the switch. The star counters stay as they are when it is turned off.
    void setCalcStarFlg(bool flag) { isCalcCritical = flag; }
    void setCommandCriticals(const Ids& chances) { commandCriticalArray = chances; }
    const Ids& getCommandCriticals() const { return commandCriticalArray; }
    void addCriticalPoint(int32_t count);
    void lossCriticalPoint(int32_t count);
    void resetCriticalPoint();
    void ResetAllCriticalInfo();
    void setCriticalStar(int32_t count);
    void addTotalCriticalStars(int32_t count);
    void loadCriticalstarts();
    // Sets only the pending stars to 0, which also lowers what getOverCriticalStars() returns. If
    // they are to count, they must be in the total before this is called.
    void resetAddCriticalstars() { addCriticalstars = 0; }
    void resetSubCriticalstars() { subCriticalCount = 0; }

    // ---- cards
    void createCommandCard();
    void shuffleCommand();
    void renewDeck(); // others stand on the field
    Ref<BattleCommandData> getShuffleCommand();
    Cards getShuffleTempCommand(int32_t uniqueId) const;
    bool CheckDoNotSelectCommandCard();
    void shuffleCanSelectCommand();
    Ref<BattleCommandData> getShuffleSelectedCommand();
    void SetFixCommandData(const Cards& commands) { fixedCommands = commands; }
    const Cards& GetFixedCommandDatas() const { return fixedCommands; }
    bool IsFixedCommandData();
    // Replaces the whole selection. It makes no explicit copy() as setTargetLock() does, so don't
    // go on changing the list after handing it over.
    void setCommandData(const Cards& list) { selectcommandlist = list; }
    const Cards& getSelectCommands() const { return selectcommandlist; }
    // The index isn't checked; it must lie within the cards that setCommandData() has put in, so a
    // selection with fewer cards than expected needs its size tested first.
    const Ref<BattleCommandData>& getSelectCommand(int32_t index) const { return selectcommandlist[size_t(index)]; }
    void setComboData(In<BattleComboData> combo) { combodata = combo; }
    const Ref<BattleComboData>& getSelectCombo() const { return combodata; }
    bool AddAttack() const;
    void setFirstBonus(int32_t index, int32_t type);
    void setTDChain(int32_t addIndex);
    void replaceCommandCard(int32_t inUniqueID, int32_t outUniqueID);
    static int32_t getChangeType(Ids& outList, const Ids& inList, int32_t targetType, int32_t& hitIndex);
    void transformSvtCommand(In<BattleServantData> svtData);

    // ---- the battle that was interrupted
    static int64_t getResumeBattleId();                                                   // -1: none
    static void setResumeBattleId(int64_t battleId, int32_t questId, int32_t questPhase); // set up, nothing played yet
    static int32_t getSavedQuestId();
    static int32_t getSavedQuestPhase();
    static bool isReserveResumeBattle(); // the server was asked for a battle, and nobody heard its answer
    static void setReserveResumeBattle(bool isResume, int32_t questId, int32_t questPhase);
    static bool isSaved(); // in a form that this version reads

    // ---- a continue that was being paid for: 1 with stones, 2 and 3 with a command spell, after defeat and before
    static int32_t getContinueBattleFlg();
    // With `save` false the value is set without a save() call, so that it can go out together
    // with others; the last change of such a group has to pass true or be followed by a save.
    static void setContinueBattleFlg(int32_t flag, bool save);
    static int32_t getCommandSpellIdBattle();
    static void setCommandSpellIdBattle(int32_t id, bool save);
    static int32_t loadContinueCount();
    // Calls no save() itself, unlike the setters that take a `save` argument. Follow it with one
    // that does if the count must be written at once.
    static void saveContinueCount(int32_t count);

    static void saveWaveClearTurn(const engine::List<int32_t>& turns); // of each wave
    static engine::List<int32_t> getWaveClearTurn();

    // ---- how servants are shown, as the player chose in the battle
    static void SaveServantCommonFlag(int32_t servantId, int32_t commonFlag);
    static engine::Dict<int32_t, int32_t> GetSavedServantCommonFlagDict();
    static int32_t GetSavedServantCommonFlag(int32_t servantId, int32_t defaultFlag);

    static bool deleteSaveData();
    static void DeleteContinueData();
    COMPONENT(BattleData)

private:
    Ref<SaveData> staged_; // a save between the battle's set-up and its wave's
    Dict<int32_t, int32_t> eventPointActivityDict_;
    bool hasActivityPoints_ = false;
    List<std::string> commonEffectPathList_ = List<std::string>::empty();
    // A std::set keeps an id once however often it is added, so the number of entries says nothing
    // about how often a skill was played.
    std::set<int32_t> playedSpeedOneSkillIdList_;
    std::set<std::string> playedSpeedOneFieldIdList_;
};

// Takes its numbers by value when it is made, so later changes in the battle don't reach the
// result's screen. Make it once currenctKnockdown is final. Whether there is a new record isn't
// worked out here from current and record: the caller decides that and passes it in.
struct QuestKnockdownResult { // for the result's screen
    bool isNewRecord, isTrialOpen;
    QuestKnockdownInfo current, record;
    QuestKnockdownResult(bool isRecord, const BattleData& battle)
        : isNewRecord(isRecord),
          isTrialOpen(battle.isKnockdownTrialQuest()),
          current(battle.currenctKnockdown),
          record(battle.getQuestKnockdownRecord()) {}
};
}
