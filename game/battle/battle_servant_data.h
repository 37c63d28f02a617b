/*
 * Gathers what a battle knows of one fighter: its numbers, skills, gauge, buffs, looks and the
 * forms that it can take. It is built from a deck entry and the battle, with a save laid over that
 * where there is one, and getSaveData() gives the save back. Small questions are answered in place
 * from the fields; questions of damage, healing and rates mostly take the striking card and the
 * other fighter, and depend on the buffs behind BuffData(). A change of form happens within the
 * same object, so rows, ids and numbers read before it may no longer be current afterwards.
 */
#pragma once
// One combatant, of either side.
//
// Three HP count: `hp` is what is shown and holds between tasks, `resultHp` what the rules have worked out for the end
// of everything decided so far, `reducedhp` what the task in work has taken away already. What the presentation shows
// moves `hp`; rules that decide within a task read the other two.
//
// A gauge line is `lineMaxNp` points, the whole gauge `nplineCount` lines.
#include "game/battle/battle_command_data.h"
#include "game/battle/battle_field_data.h"
#include "game/battle/battle_skill_info_data.h"
#include "game/common/kinds/follower.h"

namespace game {
// The AI and the buffs reach a combatant through the two interfaces; the methods marked override
// further down are its answers to them. Much of the rest is read straight from public fields, so a
// rule that has to hold between two fields is kept only by going through the methods that know it,
// such as setDeadAnimeFlg().
class BattleServantData : public Record, public AiInterface, public BuffInterface {
public:
    enum class STATUS : int32_t { NOMAL, ACT_RESURRECTION, ACT_DEAD, ACT_WITHDRAW, ACT_CHANGEAPP };
    // SaveData has room for this as a bare number, so giving the enumerators other values would
    // change what existing saves mean. New ones belong at the end, and -1 has to stay free, as it
    // stands there for no value of its own.
    enum class DEADTYPE : int32_t { NORMAL, ESCAPE, STAND, EFFECT, WAIT };
    struct Adjustment { // where a damage number should stand
        bool isCritical = false, isWeak = false, isRegist = false, isNoDamage = false;
        glm::vec3 offSet{};
    };
    struct ConnectData : Record {
        int32_t uniqueId = 0, hp = 0, atk = 0;
        REFLECTED(ConnectData)
    };
    // What is to outlast a reload needs a field here as well as in the combatant, and a default
    // that suits a save written before the field was there. Several live values have no field,
    // among them resultHp, maxhp, maxActNum and status, and must come from the deck or be worked
    // out again.
    struct SaveData : Record {
        int32_t index = 0, hp = 0, np = 0, nextNp = 0, isEntry = 0, isDeadAnime = 0;
        Ids skillinfoid_list, skillcharge_list;
        Ref<AiState::SaveData> aistateSave;
        Ref<BattleBuffData::SaveData> buffDataSave;
        // The indices start at -1 because 0 is a real place. For deckIndex that keeps "no place of
        // its own" apart from "the first place", which getDeckIndex() relies on.
        int32_t deckIndex = -1, transformIndex = -1, dressDispId = -1, accumulationDamage = 0;
        // Optional, so that a save without a state text can be told from one whose text is empty.
        std::optional<std::string> statestring;
        int32_t summonNpcId = 0, uniqueId = 0, shiftDeckIndex = 0, changeSvtIndex = 0;
        bool isSleepWaitMode = false;
        int32_t shiftNpcId = -1;
        int64_t beforeUserSvtId = 0;
        bool isAlreadyDrop = false;
        int32_t lowLimitShift = 0, playedNPCount = 0;
        // Later additions; older saves lack them.
        bool isSystemAlive = false;
        int32_t deadtype = -1; // -1: as the deck says
        Ids skillseal_list;
        // A skill of this turn may have struck him: who it was, and what the blows to come count with.
        List<Ref<BattleServantActionHistory>> actionHistory;
        // Saved next to hp because a save can fall between a blow that was taken off and its
        // showing; hp alone would give that damage back.
        int32_t reducedhp = 0;
        // What he had still to do when an exchange took him off the field.
        int32_t restAttackCount = 0;
        bool isUseNP = false, flgEntryFunction = false;
        REFLECTED(SaveData)
    };
    // getTdRate(), getAtkTdRate() and getDeathRate() divide by a literal 1000.0f and not by this
    // constant, so a change here would not reach them.
    static constexpr int32_t FRACTION_VALUE = 1000;

    // ---- who it is
    int32_t index = 0;      // its place in its deck, from 0
    int32_t deckIndex = -1; // its place on the field while that differs
    int32_t uniqueId = 0;
    // 64 bits wide, where uniqueId and svtId have 32. The ids are not interchangeable, and passing
    // this one through an int32_t would cut off its upper half.
    int64_t userSvtId = 0;
    int32_t svtId = 0, exceedCount = 0, limitcount = 0;
    int32_t dispLimitCount = 0, commandCardLimitCount = 0, iconLimitCount = 0, portraitLimitCount = 0, frameType = 0;
    int32_t npcSvtClassId = 0; // 0: its own class
    int64_t transformUserSvtId = -1;
    int32_t transformSvtId = 0, transformIndex = -1, shiftNpcId = -1;
    int64_t beforeUserSvtId = -1;
    int32_t dressDispId = -1, appearanceId = -1;
    // Begins as an empty list and not as an absent one, and resetActionHistory() puts it back to
    // just that, so it can be walked without asking first whether it is there.
    List<Ref<BattleServantActionHistory>> actionHistory = List<Ref<BattleServantActionHistory>>::empty();
    Ref<ServantEntity> svtdata;
    Ref<ServantLimitEntity> svtlimitDispent, svtlimitent;
    Ref<ServantLimitAddEntity> svtlimitaddent;
    Ref<BattleDeckServantData> deckSvt;
    // Made together with the combatant, so getAiState() has a state to hand out even before a deck
    // entry or a save has been read.
    Ref<AiState> aiState = make<AiState>();
    int32_t level = 0, maxleve = 0, atk = 0;
    Follower::Type followerType = Follower::Type::NONE;
    bool flgEventJoin = false;

    // ---- HP, gauge, rates
    int32_t hp = 0, maxhp = 0;
    int32_t maxActNum = 0, aiId = 0, actPriority = 0;
    // With these defaults the gauge holds 3 * 100 = 300 points, and np 150 is one full line and
    // half of the next. Code that changes nplineCount or lineMaxNp moves the limit that IsNpMax()
    // compares with, but not np itself.
    int32_t np = 0, nplineCount = 3, lineMaxNp = 100, tmpNp = 0;
    int32_t equipatk = 0, equiphp = 0;
    int32_t maxtpturn = 0, nexttpturn = 0; // an enemy's charge: its length, and the turns left
    // downtdrate and deathRate are kept in thousandths and leave through getters that divide;
    // downstarrate leaves through getDownBaseStarRate() as the whole number that it is. Mixing the
    // two kinds would be wrong by a factor of 1000.
    int32_t downstarrate = 0, downtdrate = 0, deathRate = 0;
    std::optional<std::string> svtName;
    std::string svtOverwriteName, svtOverwriteBattleName;
    int32_t atktdrate = 0, svtType = 0, displayType = 0, npcSvtType = 0, criticalRate = 0;
    // restAttackCount counts down from maxActNum, so the acts already done are the difference of
    // the two. overkillTargetId is -1 while there is none. accumulationDamage may grow past the
    // maximum HP and is cut only when it is read. resultHp is not saved, so it has to be set again
    // after a load.
    int32_t reducedhp = 0, restAttackCount = 0, overkillTargetId = -1, accumulationDamage = 0, resultHp = 0;

    // ---- state
    STATUS status = STATUS::NOMAL;
    bool isEntry = false, isDeadAnime = false, isChargeSkill = false, isUseNP = false;
    bool isEnemy = false, isAppear = false, isRaid = false, isAddition = false;
    int32_t raidId = 0;
    bool isLeader = false, isSuperBoss = false;
    int32_t superBossId = 0;
    // 64 bits, unlike hp and maxhp, so it can hold more than they do. Bring it into the range of
    // an int32_t before it goes into either.
    int64_t superbossnokorihp = 0;
    int32_t roleType = 1;
    bool isWaitRepop = false; // a member that came in and has not been shown entering
    int32_t hpBarType = 0, overwriteSvtVoiceId = 0, battleVoice = 0, actorScale = 100, summonNpcId = 0;
    bool isBuffProgressFlg = false; // its buffs count down at the turn's end
    bool flgEntryFunction = false;  // effects of its entry are still to run
    int32_t shiftDeckIndex = 0, lowLimitShift = 0, shiftSubCount = 0;
    Ids shiftDeckList;
    int32_t changeSvtIndex = 0;
    Ids changeSvtList;
    List<int64_t> userCommandCodeIds;
    int64_t commandCodeUserId = 0; // whose codes they are: his forms belong to nobody
    Ids commandCardParam;
    // Says how it would leave the field, not that it has left; it can be set while the combatant
    // still stands. Combine it with a test of life, as isDeadWaitNotAlive() does.
    DEADTYPE deadtype = DEADTYPE::NORMAL;
    bool reservationspecial = false;
    int32_t _shuffuleSeed = 0;
    List<Ref<DropInfo>> droplist;
    Ids svtIndividuality; // absent: those of its row
    Skills skillInfoList = Skills::empty();
    // TreasureDvcId() returns this number as stored. A buff can put another device in its place
    // for a while, so whoever needs the one that will really be used asks TreasureDevice() or
    // getTreasureDvcId().
    int32_t treasuredvcId = 0, treasuredvcLevel = 0;
    Ref<TreasureDvcEntity> TDvc;
    Ref<TreasureDvcLvEntity> _TDvcLv;
    Ref<ServantTreasureDvcEntity> _SvtTDvc;
    List<Ref<BattleUserServantData>> equipList;
    List<Ref<CommandCodeInfo>> commandCodeList;
    Dict<int32_t, Ref<ServantCardEntity>> commandtable; // by card type
    // Null until it is first asked for. Code that reads the member directly has to allow for that;
    // code that goes through BuffData() does not.
    Ref<BattleBuffData> buffData;                       // BuffData() makes it
    // Starts at 1, so checkDeadTurn(1) is already true for one that never fell. The answer means
    // something only after recordDeadTurn() has run.
    int32_t deadTurn = 1;                               // a BattleData::TYPETURN
    std::vector<Ptr<GameObject>> paramobjelist;         // shows it, and hears of its changes
    std::string statestring;
    // isSilnetDead goes out together with the death animation flag, see setDeadAnimeFlg().
    // isSystemAlive outweighs the HP: while it is set, isDead() is false even at hp 0.
    bool isSilnetDead = false, isWithdraw = false, isSystemDead = false, isSystemAlive = false;
    int32_t svtCommonFlag = 0;
    Ids tdplayed;
    bool isSleepWaitMode = false, isSleepWaitModeReady = false, IsAlreadyDrop = false;
    int32_t playedNPCount = 0;
    bool isTDLimitCount = false, isGutsSleepRelease = true;
    float nextPossibleTimePopEffect = -1;
    int32_t selectedTDCardId = -1, selectedTDId = -1;
    std::vector<Adjustment> adjustmentList;
    int32_t servantCollectionId = 0, tmp_npper = 0;
    double wkHpRatio = 0;
    // An appearance that is ordered but not yet worn. getAppearanceId() does not look here, so an
    // order has no effect on it until appearanceId itself is changed.
    int32_t tmpAppearanceId = -1;
    bool isForceAppearance = false;

    // ---- building
    void setServantData(In<BattleDeckServantData> deck, In<BattleEntity> battle, Follower::Type followerType,
                        In<SaveData> saved);
    // Takes the save in the text form that getSaveDataToString() hands out. The optional lets a
    // caller without a save say so, which is not the same as passing an empty text.
    void setServantData(In<BattleDeckServantData> deck, In<BattleEntity> battle, Follower::Type followerType,
                        const std::optional<std::string>& savedText);
    void setBaseServantData(In<BattleDeckServantData> deck, In<BattleEntity> battle, Follower::Type followerType);
    void InitializeBuff();
    void setInitQuest();
    void setInitBattle();
    void setEnemy();
    void setSummonNpc();
    // A negative value takes the separate place away again, after which getDeckIndex() falls back
    // to index.
    void setDeckIndex(int32_t index) { deckIndex = index; }
    // Only a negative deckIndex falls back. With index 4, a deckIndex of -1 gives 4, while a
    // deckIndex of 0 gives 0, the first place on the field.
    int32_t getDeckIndex() const { return deckIndex < 0 ? index : deckIndex; }
    void setDressId(int32_t id);
    void setDeadData();
    void SetServantCommandCard();
    void SetFakeData(const Dict<std::string, int32_t>& values); // only to be looked at
    void addParamObject(GameObject* object);
    void delParamObject(GameObject* object);
    void resetParamObject() { paramobjelist.clear(); }
    // Adds to the hints already there and replaces none. Without ResetAdjustment() in between,
    // hints of an earlier blow would still be in the list for the next one.
    void SetAdjustment(const Adjustment& hint) { adjustmentList.push_back(hint); }
    // Hands out a copy, so the caller may walk it while new hints come in or the list is reset,
    // but changes to it do not come back here.
    std::vector<Adjustment> GetAdjustments() const { return adjustmentList; }
    void ResetAdjustment() { adjustmentList.clear(); }
    // A reference to the member, not a copy. If a change of form puts another row into svtdata, a
    // reference taken earlier shows the new row; copy the Ref to hold on to the old one.
    const Ref<ServantEntity>& SvtEnt() const { return svtdata; }
    const Ref<ServantLimitAddEntity>& SvtLimitAddEnt() const { return svtlimitaddent; }
    const Ref<BattleDeckServantData>& DeckSvt() const { return deckSvt; }
    // Makes the store at the first call, which is why it is not const and const methods here
    // cannot use it. Later calls return the same store, so buffs added through one call are seen
    // by the next.
    const Ref<BattleBuffData>& BuffData() {
        if (!buffData) buffData = make<BattleBuffData>();
        return buffData;
    }
    // The fallen get a seed moved up by 10000: with a seed of 7 the living give 7 and the fallen
    // 10007. The stored seed is untouched, so one who rises has the old value again. Stored seeds
    // have to stay below 10000 if the two groups are not to overlap.
    int32_t ShuffleSeed() const { return isAlive(false) ? _shuffuleSeed : _shuffuleSeed + 10000; }
    void ShuffleSeed(int32_t seed) { _shuffuleSeed = seed; }
    bool IsSilentDead() const { return isSilnetDead; }
    void IsSilentDead(bool flag) { isSilnetDead = flag; }
    // True while the list has an entry at shiftDeckIndex. With two entries it holds for index 0
    // and 1 and ends at 2. The list may be absent, so that is asked before its size; the cast
    // keeps the comparison signed.
    bool isShiftableServant() const { return shiftDeckList && shiftDeckIndex < int32_t(shiftDeckList.size()); }
    bool isAlive(bool isResurrectable = false) const;

    // ---- save
    Ref<SaveData> getSaveData();
    std::string getSaveDataToString();
    bool setSaveData(In<SaveData> saved);
    void setTestSaveData(In<SaveData> saved);
    void setTestSaveData(const std::string& savedText);

    // ---- skills
    void addSkillInfo(BattleSkillInfoData::TYPE type, int32_t index, int32_t skillId, int32_t skillLv,
                      int64_t userCommandCodeId = -1);
    Ref<BattleSkillInfoData> SetSkillInfo(In<BattleSkillInfoData> slot, BattleSkillInfoData::TYPE type, int32_t index,
                                          int32_t skillId, int32_t skillLv, int64_t userCommandCodeId);
    Skills getActiveSkillInfos() const;
    Skills getPassiveSkills() const;
    Ref<BattleSkillInfoData> getSelfSkillInfo(int32_t index) const;
    bool isUseSelfSkill(int32_t index) const;
    Ref<BattleSkillInfoData> getTempSkillInfo(int32_t index) const;
    void useSkill(In<BattleSkillInfoData> slot);
    bool isUseSkill();
    bool isHeldOnField(); // nothing exchanges it for a reserve
    Ids GetHasSideEffectSkillEffectIds() const;
    // Static because it works from the buff alone; it can be asked without knowing who holds the
    // buff.
    static Ref<SkillLvEntity> getSkillFromBuff(In<BattleBuffData::BuffData> buff); // the skill that it fires
    Ids getCommandList() const;
    Ids getCommandArray(int32_t commandTypeBit) const;
    Ref<BattleSkillInfoData> getSkillInfoDataByAiActType(AiAct::TYPE type) const;
    void skillChageShorten(int32_t param, int32_t max);
    void skillChageExtend(int32_t param, int32_t max);
    Ref<CommandCodeInfo> GetCommandCodeInfo(int64_t userCommandCodeId) const;
    Ids GetCommandCodeIds() const;
    Ids GetCommandCodeIdsEX() const;

    // ---- HP
    int32_t getMaxHp();
    // The shown value. In the middle of a task it can still be 900 although the blows already
    // decided leave nothing, so rules should not decide on it there.
    int32_t getNowHp() const { return hp; }
    void updateHp();
    bool checkPerHP(int32_t val, bool flg); // it has at least so many per cent; without `flg` at most
    bool playDead();
    bool provisionalDamage(int32_t damage);
    bool resultDamage(int32_t damage, int32_t minHp);
    void provisionalHeal(int32_t heal);
    bool resultHeal(int32_t heal);
    int32_t getUpDownHeal(int32_t& digit);
    void resetReducedHp();
    // Gives up whatever was decided but not yet shown. With hp 900 and resultHp 200, resultHp
    // returns to 900 and the 700 in between are lost to the rules, so call it only once the
    // showing has caught up.
    void updateResultState() { resultHp = hp; }
    // Cuts the result and leaves the stored sum alone: 5000 gathered against a maximum of 3000
    // gives 3000. If a buff later raises the maximum to 4000, the same sum gives 4000.
    int32_t getAccumulationDamage() { return std::min(accumulationDamage, getMaxHp()); }
    void resetAccumulationDamage() { accumulationDamage = 0; }
    void setHp(int32_t value, bool isAccumulation);
    void procAccumulationDamage(int32_t before, int32_t after);
    void addDamage(int32_t damage, bool noAccumulation);
    bool healHp(int32_t heal, bool isForce);
    // The old maximum has to be taken from getMaxHp() before the buff change and passed in after
    // it, since by then getMaxHp() already answers with the new one.
    bool checkUpdateUpdownHp(int32_t beforeMaxHp, bool isHeal);
    bool CheckUpdateUpdownOnlyDisplayHp(int32_t beforeMaxHp, bool isHeal);
    bool checkUpdateResumptionHpFromLossMaxHp();
    // Can be false while getNowHp() is still above 0, because the deciding blow has not been shown
    // yet. It looks at resultHp alone and takes no account of guts or of a further form.
    bool isLogicResultAlive() const { return resultHp > 0; }
    // Needs all three: no override by isSystemAlive, no HP left and no further form waiting. One
    // with hp 0 and a form left is therefore not dead but isShiftReady(). Guts are not asked here;
    // ExistsResurrection() does that.
    bool isDead() const { return !isSystemAlive && hp <= 0 && !isShiftableServant(); }
    // Looks at the shown HP and nothing else, so it is true between two forms and under
    // isSystemAlive, where isDead() is false. Use it for what the screen shows, not for whether
    // someone is out of the battle.
    bool IsDisplayDead() const { return hp < 1; }

    // ---- gauge and treasure device
    int32_t addNp(int32_t points, bool notify);
    // Follows the lines that this combatant has: one line of 100 gives 100, three give 300.
    int32_t getMaxNp() const { return nplineCount * lineMaxNp; }
    // Tests with >= so that a gauge above the limit counts as full, as it can be after the number
    // of lines went down. With nplineCount 0 the limit is 0, and an empty gauge counts as full
    // too.
    bool IsNpMax() const { return np >= getMaxNp(); }
    bool isGainNp(bool checkCount);
    bool updownNextTDTurn(int32_t val);
    bool checkUseTDvc(bool checkSeal);
    int32_t getNp() const { return np; }
    int32_t getNPVal() const; // in percent of a line
    // Reckons with three lines whatever nplineCount says. A combatant with one line of 100 gets
    // 300 here and 100 from getMaxNp(), so the two must not be swapped.
    int32_t getCountMaxNp() const { return lineMaxNp * 3; }
    bool isAddNpGauge() const;
    void changeNp(int32_t value, bool notify);
    void addNpPer(float per);
    void usedTpWeapon(int32_t addPer);
    int32_t getNpPer() const;
    bool IsEnableNpInfo() const;
    int32_t getTreasureDvcCardId(bool useTDTypeChangedValue);
    void SetSelectedTreasureDevice();
    void ResetSelectedTreasureDevice();
    int32_t getNextTDTurn() const { return nexttpturn; }
    int32_t getMaxNextTDTurn() const { return maxtpturn; }
    void SetServantNPSpeedCommonFlag(int32_t buttonIndex);
    void setReadySpecial(bool flag) { reservationspecial = flag; }
    bool checkReadySpecail() const { return reservationspecial; }
    // Takes back what setReadySpecial(true) reserved; a reservation that is not taken back stays
    // in force for the following round of actions.
    void refreshActionBattle() { reservationspecial = false; }
    bool checkRegainNPUsedUltim();
    int32_t TreasureDvcId() const { return treasuredvcId; }
    int32_t TreasureDvcLevel() const { return treasuredvcLevel; }
    int32_t getTreasureDvcLevel() const { return treasuredvcLevel; }
    int32_t getTreasureDvcId(bool useTDTypeChangedValue);
    Ref<TreasureDvcEntity> TreasureDevice(); // the one in force
    Ref<TreasureDvcLvEntity> TDvcLv();
    Ref<ServantTreasureDvcEntity> SvtTDvc();
    void checkServantTreasureDvcEntity();
    std::string getTreasureDvcName(); // of the one in force; empty without any
    std::string getTreasureDvcRuby();
    bool hasTreasureDvc();
    bool isTDSeraled();
    Ids getTreasureDvcHitRaito();
    int32_t getTreasureDvcMotionId();
    std::optional<std::string> getOverrideTDName() const;
    std::optional<std::string> getOverrideTDRuby() const;
    std::optional<std::string> getOverrideTDVoice() const;
    bool IsNpEffectSpeedFix() const;
    bool IsNpDoubleSpeed() const;
    bool IsOnlyFirstForcedOneSpeed();
    bool CheckFirstNpPlay(BattleData& battle);
    bool IsContainsSeqId(BattleData& battle, int32_t seqId);
    void SaveFirstNpPlay(BattleData& battle);

    // ---- turns and what was done to it
    void resetRetAttackCount(int32_t value);
    // With maxActNum 3 and one attack left it gives 2. It is right only while both numbers belong
    // to the same turn, so whoever changes maxActNum has to see to restAttackCount as well.
    int32_t getThisTurnActCount() const { return maxActNum - restAttackCount; }
    bool turnProgressing(const Ids& fieldTraits, BattleLogic& logic, bool opponentsAlive, BattleActionData& action);
    BattleBuffData::Buffs turnBuffProgressing(BattleLogic& logic, BattleActionData& action);
    void turnBuffProgressingIncrease();
    void updateConditionsBuff(const Ids& fieldTraits, BattleLogic& logic);
    void updateBuff(bool doAuraUpdate);
    void setActionHistory(int32_t causerUniqueId, BattleServantActionHistory::TYPE type, int32_t wave, bool isOpponent);
    void resetActionHistory() { actionHistory = List<Ref<BattleServantActionHistory>>::empty(); }
    void initTacticalFaze();
    void recordDeadTurn(int32_t typeTurn) { deadTurn = typeTurn; }
    bool checkDeadTurn(int32_t typeTurn) const { return deadTurn == typeTurn; }
    void forceDead();
    int32_t getRevengeTargetUniqueId() const;
    int32_t getRevengeTargetUniqueIdFromOpponent() const;
    int32_t getDeadTargetUniqueId() const;
    void SetIsSleepWaitMode(bool value);

    // ---- other forms
    void setTransformServant(BattleData& battle, int32_t index); // -1: its own form
    void changeTransformServant();
    void changeBaseUpdateServant();
    void loadTransformServant(BattleData& battle);
    void setSkillShiftServant(BattleData& battle, int32_t npcId);
    bool isChangeAppearance();
    void changeAppearanceId();
    void setContinue(BattleData& battle);
    void dropClassPassives(); // what the class of this form gave; the next one's is actClassPassiveSkill()'s
    // Asks whether there are further forms in its list at all, used up or not. With two forms and
    // shiftDeckIndex 2 it is still true, while isShiftableServant() is false.
    bool isShiftServant() const { return !shiftDeckList.isEmpty(); }
    // The moment between two forms: the HP of this one are gone and another waits. isDead() leaves
    // out just this case, so a death check alone would not notice it.
    bool isShiftReady() const { return isShiftableServant() && hp < 1; }
    int32_t GetMaxShiftIconCount() const;
    int32_t GetMaxShiftIconPos() const;
    int32_t GetCurrentShiftPos() const;
    void setShiftServant(BattleData& battle, int32_t shiftValue);
    void SetShiftServantChange(BattleData& battle, const EnemySimpleHpData& before, int32_t shiftValue);
    bool isChangeServant() const { return !changeSvtList.isEmpty(); }
    void setChangeServant(BattleData& battle, int32_t value);
    // Ids from 1 up count as an appearance of its own; 0 and the starting value -1 both fall back
    // to svtId. isAppearanceId() draws the same line, and the two have to be changed together.
    int32_t getAppearanceId() const { return appearanceId >= 1 ? appearanceId : svtId; }
    bool isAppearanceId() const { return appearanceId > 0; }
    void orderAppearanceId(int32_t id) { tmpAppearanceId = id; }
    void SetForceAppearance(bool flag) { isForceAppearance = flag; }
    bool IsForceAppearance() const { return isForceAppearance; }
    bool IsTDAppearance();
    float getheadUpY() const;

    // ---- names, numbers, looks
    int32_t getUniqueID() const { return uniqueId; }
    bool checkID(int32_t id) const { return id == uniqueId; }
    int32_t getSvtId() const;
    // Goes through getSvtId() and not to the field, so that the actor follows whatever that method
    // decides. getAppearanceId(), by contrast, falls back to the field svtId itself.
    int32_t getActorSvtId() const { return getSvtId(); }
    int64_t getUserSvtId() const { return userSvtId; }
    bool checkEnemy() const { return isEnemy; }
    bool checkPlayer() const { return !isEnemy; }
    int32_t getClassId() const;
    // The class that it fights as. `isAct` counts as using the buff that changes it; the card is an attacker's.
    int32_t getBattleClassId(In<BattleCommandData> card, In<BattleServantData> opponent, bool isAct, bool isAttack);
    int32_t getAttri() const;
    int32_t getLevel() const { return level; }
    int32_t getMaxLevel() const { return maxleve; }
    std::string getLevelLabel() const;
    int32_t getRarity() const;
    int32_t getStepRate() const;
    int32_t BattleSize() const;
    int32_t getDressId() const;
    bool isNameTrue() const;
    bool isHeroine() const;
    int32_t getCameraActionId() const;
    const List<Ref<BattleUserServantData>>& getEquipBattleUserServantList() const { return equipList; }
    const Ref<AiState>& getAiState() const { return aiState; }
    bool checkEntryIndex(int32_t entryIndex) const;
    int32_t getSummonNpcId(int32_t index) const;
    bool checkScriptValue(std::string_view key, int32_t value) const;
    int32_t getScriptValue(std::string_view key) const;
    std::string getServantName() const;
    std::string getServantShortName() const;
    std::string getServantOverwriteName(int32_t svtId) const;
    std::string getBattleServantOverwriteName(int32_t svtId) const;
    int32_t getLimitCount() const { return limitcount; }
    int32_t getDispLimitCount() const;
    int32_t getCommandDispLimitCount() const;
    int32_t getPortraitLimitCount() const;
    bool IsAlmostSame(const BattleServantData& other) const; // they look and sound the same
    int32_t getLimitImageIndex() const;
    int32_t getWeaponGroup(bool isEffect) const;
    int32_t getEffectFolder() const;
    float getWeaponScale() const;
    int32_t getWeaponColor() const;
    std::string getStrParam() const;
    float getActorScale() const;
    Ref<ConnectData> getConnenctData() const;
    // Takes the text by value and moves it in, so a temporary costs no copy. A reference from
    // getStateString() shows the new text after this.
    void setStateString(std::string text) { statestring = std::move(text); }
    const std::string& getStateString() const { return statestring; }
    bool IsNoVoice() const;
    int32_t GetBillBoardGroup() const;
    bool isMultiTargetCore() const;
    bool isMultiTargetUp() const;
    bool isMultiTargetUnder() const;
    bool isMultiTargetBattleStartPos() const;
    int32_t getMultiTargetBattleDeadChangePos() const;

    // ---- for the AI
    List<double> getAiParam(BattleData& battle, ConditionsInformation::PARAMATER param, int32_t turn, int32_t actCnt,
                            const List<int64_t>& checkParams) override;
    bool isAiTarget(const ConditionsInformation::CheckInfo& info, const List<int64_t>& individualities) override;

    // ---- telling those who show it
    void changeUpdateStatus();
    void fixUpdateStatus();
    void shiftUpdateStatus();
    void updateView();
    void updateTDGauge();
    void updateNpGauge();
    void updateNpGauge(const Ids& incNpArray, int32_t index);
    void sendParamMessage(const std::string& name);

    // ---- buffs it holds
    void addBuff(In<BattleBuffData::BuffData> buff, bool fieldflg, bool changeMaxHpflg, bool unFix);
    bool subBuffFromIndividualites(const Ids& individuality, int32_t cntFromHead, int32_t cntFromTail,
                                   BattleBuffData::Buffs& removed);
    void checkFieldBuff(const Ids& fieldList, In<FieldAliveServantData> alive, BattleLogic& logic);
    bool ChangeBuffValue(int32_t changeValue, const Ids& targetIndivi, bool isTurn, bool isAny);
    bool isAction();
    bool isCardTypeAction(In<BattleCommandData> card);
    bool isUltimSeal();
    bool isUltimConditionMismatch();
    bool isUltimAction(int32_t& invokeAct);
    int32_t getSkillSealTurn();
    int32_t getNotActTurn();
    bool isGuts();
    // Also hands out the buff that would do it, through the reference. Look at that only when the
    // answer is true.
    bool isGuts(Ref<BattleBuffData::BuffData>& buff);
    int32_t useGuts(int32_t maxHp, std::string& motionName);
    // A further form counts as rising again, the same as guts. Guts are asked first, and the form
    // only when there are none.
    bool ExistsResurrection() { return isGuts() || isShiftableServant(); }
    bool isUpHate(const Ids& opponentTraits);
    // -1 takes the mark away. Since that is also the empty value, checkOverKill(-1) is true for
    // one that nobody has marked; ask isOverKill() first if the id may be -1.
    void setOverKillTargetId(int32_t id) { overkillTargetId = id; }
    bool checkOverKill(int32_t id) const { return id == overkillTargetId; }
    bool isOverKill() const { return overkillTargetId != -1; }
    bool isDeadEscape() const { return deadtype == DEADTYPE::ESCAPE; }
    bool isDeadStand() const { return deadtype == DEADTYPE::STAND; }
    bool isDeadEffect() const { return deadtype == DEADTYPE::EFFECT; }
    bool isDeadWait() const { return deadtype == DEADTYPE::WAIT; }
    void setEscapeMotion() { deadtype = DEADTYPE::ESCAPE; }
    bool isDeadAnimation() const { return isDeadAnime; }
    // Can clear the silent flag but not set it: passing true leaves it as it was, passing false
    // puts it out. IsSilentDead(true) therefore has to come after any call with false, or it is
    // lost.
    void setDeadAnimeFlg(bool flag) { // whoever rises is seen again
        isDeadAnime = flag;
        isSilnetDead = isSilnetDead && flag;
    }
    // The kind of death is known while it still lives, so the kind alone does not show that it
    // fell. Only both together mean one that is down and waiting.
    bool isDeadWaitNotAlive() const { return isDeadWait() && !isAlive(false); }
    bool checkSilentDeadType(BattleLogicEnemyAi& enemyAi);

    // Those that apply now. Finding them counts as using them.
    using Buffs = BattleBuffData::Buffs;
    // The named getters below pass straight through here and so use the buffs up in the same way.
    // Call them when the effect is really carried out, and not for a display or a trial reckoning.
    Buffs getBuffList(BuffList::ACTION action);
    Buffs getDeadBufflist() { return getBuffList(BuffList::ACTION::FUNCTION_DEAD); }
    Buffs getGutsBufflist() { return getBuffList(BuffList::ACTION::FUNCTION_GUTS); }
    Buffs getTTurnEndBufflist() { return getBuffList(BuffList::ACTION::FUNCTION_SELFTURNEND); }
    Buffs getFixCommandCardBuff() { return getBuffList(BuffList::ACTION::FIX_COMMANDCARD); }
    Buffs getReflectionEffect() { return getBuffList(BuffList::ACTION::FUNCTION_REFLECTION); }
    Buffs getFieldIndividualityBuff() { return getBuffList(BuffList::ACTION::FIELD_INDIVIDUALITY); }
    Buffs getTdTypeChangeBuff() { return getBuffList(BuffList::ACTION::TD_TYPE_CHANGE); }
    Ref<BattleBuffData::BuffData> getTdTypeChangeBuffSingle();
    Buffs getNPSideEffect(const Ids& targetTraits);
    Buffs getDeadAttackSideEffect(In<BattleServantData> opponent);
    Buffs getCommandSideEffect(In<BattleCommandData> command, In<BattleServantData> opponent);
    Buffs getDamageSideEffect(In<BattleCommandData> command, In<BattleServantData> opponent);
    Buffs getAttackSideEffectBuffList(BuffList::ACTION action, In<BattleCommandData> command,
                                      In<BattleServantData> opponent);
    Buffs getAttackSideEffectBuffList(const List<BuffList::ACTION>& actions, In<BattleCommandData> command,
                                      In<BattleServantData> opponent);

    // ---- what its buffs make of it. `card` is the one that strikes.
    float getUpDownAtk(In<BattleCommandData> card, In<BattleServantData> target);
    // Asked of the one who is struck, with the striker as the argument; getUpDownAtk() is asked of
    // the striker, with the target. Exchanging the two would read the buffs of the wrong side.
    float getUpDownDef(In<BattleCommandData> card, In<BattleServantData> attacker, bool pierce);
    bool checkPierceDefence(In<BattleCommandData> card, In<BattleServantData> defender);
    float getUpDownSpecialDef(In<BattleCommandData> card, In<BattleServantData> attacker);
    float getUpdownPower(In<BattleCommandData> card, In<BattleServantData> target);
    float getUpdownPowerSpecial(In<BattleCommandData> card, In<BattleServantData> target);
    float getUpdownCriticalAtk(In<BattleCommandData> card, In<BattleServantData> target);
    float getUpdownNpAtk(In<BattleCommandData> card, In<BattleServantData> target);
    float getUpdownSelfDamage(In<BattleCommandData> card, In<BattleServantData> attacker);
    float getBuffDamageValue(In<BattleCommandData> card, In<BattleServantData> target);
    float getBuffSelfDamageValue(In<BattleCommandData> card, In<BattleServantData> attacker);
    float getUpDownDropNp(In<BattleCommandData> card, In<BattleServantData> opponent, bool isAttack);
    float getUpDownDamageDropNp(In<BattleCommandData> card, In<BattleServantData> attacker);
    float getUpDownGiveNp(In<BattleCommandData> card, In<BattleServantData> defender);
    float getUpdownDropStar(In<BattleCommandData> card, In<BattleServantData> opponent, bool isAttack);
    float GetUpDownDropStarDamageTaken(In<BattleCommandData> card, In<BattleServantData> attacker);
    int32_t getUpDownCriticalRate(std::optional<std::string>& missText);
    int32_t GetUpDownCriticalRateDamageTaken(In<BattleCommandData> card, In<BattleServantData> attacker);
    int32_t getCriticalWeight(In<BattleCommandData> card);
    int32_t getCorrectedValueFuncGainNp(int32_t value);
    float getUpDownGiveHeal(In<BattleServantData> opponent);
    int32_t getUpDownGutsHp(int32_t& digit);
    float getBuffGRANTSTATEMagnification(const Ids& buffIndiv, In<BattleServantData> opponent,
                                         std::optional<std::string>& missText);
    float getBuffTOLERANCEMagnification(const Ids& buffIndiv, In<BattleServantData> opponent,
                                        std::optional<std::string>& missText);
    float getBuffGRANTSUBSTATEMagnification(const Ids& indiv, In<BattleServantData> opponent);
    float getBuffTOLERANCESUBSTATEMagnification(const Ids& indiv, In<BattleServantData> opponent);
    float getBuffResistInstantDeath(In<BattleServantData> opponent);
    float getBuffNonResistInstantDeath(In<BattleServantData> opponent);
    float getGrantInstantDeathMagnification(In<BattleServantData> target);
    float getBuffResistDelayNPTurn(In<BattleServantData> opponent);
    // Gives two answers: the bool says whether a buff has a say in the class relation, and `val`
    // carries the number. When it is false, go on with the ordinary relation.
    bool isBuffClassRelatioAtk(In<BattleCommandData> card, In<BattleServantData> opponent, float& val, bool isAct);
    bool isBuffClassRelatioDef(In<BattleCommandData> card, In<BattleServantData> opponent, float& val, bool isAct);
    BattleBuffData::Buffs getBuffOverwriteClassRelationArray(In<BattleCommandData> card, In<BattleServantData> opponent,
                                                             bool isAct);
    int32_t getMotionId(In<BattleCommandData> card) const;
    int32_t getAttackType(In<BattleCommandData> card) const;
    Ids getServantCommandIndividuality(In<BattleCommandData> card) const;
    Ids getAttackRaitoBase(In<BattleCommandData> card);
    Ids getAttackRaito(In<BattleCommandData> card, In<BattleServantData> opponent, int32_t& multiatk);
    float getClassAtk() const;
    int32_t getBaseStarRate() const;
    // Whole and undivided, unlike the three rates that follow.
    int32_t getDownBaseStarRate() const { return downstarrate; }
    // Thousandths made into a factor: 1200 gives 1.2 and 0 gives 0. The result is ready to
    // multiply with and must not be divided again.
    float getTdRate() const { return float(downtdrate) / 1000.0f; }
    float getAtkTdRate() const { return float(atktdrate) / 1000.0f; }
    float getDeathRate() const { return float(deathRate) / 1000.0f; }
    // The rate as stored, without regard to a card or an opponent; getCriticalRate() is the one
    // that takes both.
    int32_t getOriginCriticalRate() const { return criticalRate; }
    int32_t getCriticalRate(In<BattleCommandData> card, In<BattleServantData> opponent);
    int32_t getAttackBaseNp(In<BattleCommandData> card, bool isUltim);
    int32_t getDefenceBaseNp();
    float getCommandCardATK(In<BattleCommandData> card, In<BattleServantData> opponent);
    float getCommandCardNP(In<BattleCommandData> card, In<BattleServantData> opponent);
    float getCommandStar(In<BattleCommandData> card, In<BattleServantData> opponent);
    Ids getIndividualities(const Ids& addIndiv = {});   // its traits, and these
    Ids getIndividualities(In<BattleCommandData> card); // its traits while it strikes with the card
    Ids getBuffIndividualities(bool isActiveOnly);
    static int32_t CriticalIndividuality();
    Ids getWeaponIndividualities() const;
    bool checkIndividualities(const Ids& indv);
    bool checkAllIndividualities(const Ids& indv);
    bool checkBuffIndividualities(const Ids& indv, bool isActiveOnly);
    bool checkBuffId(const Ids& ids);
    bool checkBuffGroup(int32_t group);
    int32_t getSameIndiualityBuffSum(const Ids& indv, bool isActiveOnly);
    int32_t getSameIndiualityServantSum(const Ids& indv);
    int32_t getActiveIndividualitiesNum(const Ids& indv);
    int32_t getActiveBuffNum(const Ids& ids);
    bool isTargetRarity(const Ids& list) const;
    Ids getAuraIdList() const;
    // Another name for BuffData(), so it too makes the store when there is none yet.
    const Ref<BattleBuffData>& getBuffData() { return BuffData(); }
    void recordUse();
    bool isSphitBuff(int32_t& effectId);
    BattleBuffData::Icons getRecBuffList(bool isAtkSide, bool isShowOverwriteClassRelation,
                                         bool isShowDarkClassRelation);
    void setBuffState() override;
    double GetWkHpRatio();
    int32_t getBuffStateValue(BuffList::CHANGEVALUE changeValue, int32_t ratioParam) override;
    int32_t getBuffRangeValue(int32_t lowEffectValue, int32_t highEffectValue, int32_t lowRange,
                              int32_t highRange) override;
    bool checkAvoidance(In<BattleCommandData> card, In<BattleServantData> attacker);
    bool checkBreakAvoidance(In<BattleCommandData> card, In<BattleServantData> target);
    bool checkInvincible(In<BattleCommandData> card, In<BattleServantData> attacker);
    bool checkPierceInvincible(In<BattleCommandData> card, In<BattleServantData> target);
    // The return value and `isSpecialInvincible` are separate answers. Give it a variable that has
    // been set, and read both.
    bool checkSpecialInvincible(In<BattleCommandData> card, In<BattleServantData> attacker, bool& isSpecialInvincible);
    bool CheckAvoidanceIndividuality(In<BattleCommandData> card, In<BattleServantData> attacker, int32_t& targetBuffId);
    bool checkBuffAvoid(const Ids& buffIndiv, In<BattleServantData> opponent);
    bool checkAvoidInstantDeath(In<BattleServantData> opponent);

private:
    // The row and the two stages are the key, and the traits hold only while all three still match
    // the combatant. Anything else that comes to influence these traits has to join the key, or an
    // old list would be given out after it changes.
    struct TraitsOfRow { // those that its row gives it at a stage, looked up once
        Ref<ServantEntity> row;
        int32_t limitCount = 0, dispLimitCount = 0;
        Ids traits;
    };
    // Mutable so that const methods such as ownTraits() can fill it. Such a call may therefore
    // write to the object although it looks like a mere reading.
    mutable TraitsOfRow traitsOfRow_;
    // Returned by value, so the caller can add the traits of buffs or cards to it without touching
    // what is remembered in traitsOfRow_.
    std::vector<int32_t> ownTraits() const; // before buffs change them
    void loadServantRows();
    void loadTreasureDeviceRows();
    void setSkills(const BattleUserServantData& user);
    void takeForm(BattleData& battle, In<BattleDeckServantData> form); // in its own place
    void takeForm(BattleData& battle, int32_t npcId);
    Ref<BattleDeckServantData> ownForm(const BattleInfoData& info) const; // as he came
    int32_t npcIdOfForm(int32_t position, bool isChanged) const;          // 0: the one it began with
    void takeNumbers(const BattleUserServantData& user, const BattleDeckServantData& form);
    Buffs getSideEffects(BuffList::ACTION action, const Ids& own, const Ids& opponent);
    int32_t getShownStage(int32_t chosen) const;
    int32_t changedTreasureDeviceId(const TreasureDvcEntity& device);
    int32_t treasureDeviceSequence();
    int32_t findHistory(bool isOnlyDamage, bool isOnlyOpponent) const;
};
}
