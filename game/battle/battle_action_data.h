/*
 * Carries the outcome of one battle step from the rules to the display as lists of entries, so
 * that the outcome can be settled first and shown later. The rules fill a record through its set
 * and add methods; the display reads the entries back by function index, or buffs and heals
 * together in the order they were made. Entries are shared by reference, so a mark set on one
 * during playback is seen through the record too. A buff entry can carry a process with two hooks,
 * one run before playback and one when the entry is shown. A break gauge move keeps its own bar
 * steps behind a cursor, which is filled, rewound and then read step by step.
 */
#pragma once
// One action of the battle, worked out by the rules and played by the presentation: who does what, and what it does to
// whom. Records chain through `afterActionData`.
//
// Whoever plays a record calls saveServantLogicResult() when it queues it, PreActionProcess() before and
// reflectServantLogicResult() after; BattleStage does all that. Entries belong to their record; merging moves them.
#include "game/battle/battle_servant_data.h"
#include "game/common/kinds/target.h"
#include "game/masterdata/tables/battle/ai_field.h"

namespace game {
// What an entry changes on display: taken back before its record plays, and done again when it is shown.
struct BattleActionEffect {
    // Both hooks default to doing nothing, so an effect overrides just the half it needs:
    // LossHPFunc has no first half, while the max HP effects have both.
    struct Base : Record {
        virtual void PreActionProc(BattleData&) {}
        virtual void AfterEffectProc(BattleData&) {}
    };
    // Keeps the combatant's id, not a reference, and looks it up when a hook runs. If the battle
    // no longer finds that id, the effect is skipped without an error.
    struct BaseServant : Base {
        int32_t targetId = 0;
        Ref<BattleServantData> GetServant(BattleData& battle) const;
        void AfterEffectProc(BattleData& battle) override;
        // The place for a subclass to put its change: it gets a combatant that has already been
        // found, so it needs no null check.
        virtual void PartialAfterEffectProc(BattleData&, BattleServantData&) {}
    };
    // Pairs a set of buffs with the HP that came with them. PreActionProc puts both back to how
    // they were; the subclass decides whether that means removing the buffs or adding them.
    struct MaxHpBuffServant : BaseServant {
        BattleBuffData::Buffs buffArray;
        // Signed amount that PreActionProc takes off the current HP. With 12000 HP, a value of
        // 2000 brings it back to 10000, and a value of -2000 to 14000.
        int32_t diffVal = 0;
        Ref<MaxHpBuffServant> InitBuff(const BattleBuffData::Buffs& buffs, int32_t targetId, int32_t diffVal);
        void PreActionProc(BattleData& battle) override;
        // Runs before PreActionProc touches the HP, so the buffs are already in their earlier
        // state when the HP is set.
        virtual void PartialPreActionProc(BattleData&, BattleServantData&) {}
    };
    // For buffs that the rules have already put on: they come off before playback and go back on
    // when the entry is shown.
    struct AddChangeMaxHpBuff : MaxHpBuffServant {
        void PartialAfterEffectProc(BattleData& battle, BattleServantData& servant) override;
        void PartialPreActionProc(BattleData& battle, BattleServantData& servant) override;
    };
    // The mirror image, for buffs that the rules have already removed: they are put back before
    // playback and removed again when the entry is shown.
    struct SubChangeMaxHpBuff : MaxHpBuffServant {
        void PartialAfterEffectProc(BattleData& battle, BattleServantData& servant) override;
        void PartialPreActionProc(BattleData& battle, BattleServantData& servant) override;
    };
    struct BaseFuncServant : BaseServant {};
    // Takes HP off when its entry is shown. It has nothing to undo beforehand, so PreActionProc
    // stays the empty one of Base.
    struct LossHPFunc : BaseFuncServant {
        int32_t lossHp;
        // Sets the floor for the loss: 1 HP when true, 0 when false.
        bool isSafe;
        // targetId belongs to BaseServant, and a constructor can't initialize a base's member in
        // its own list, so it is assigned in the body.
        LossHPFunc(int32_t target, int32_t lossHp, bool isSafe) : lossHp(lossHp), isSafe(isSafe) { targetId = target; }
        void PartialAfterEffectProc(BattleData& battle, BattleServantData& servant) override;
    };
};

// One step of an HP bar while an enemy's break gauge moves.
struct ShiftHpData : Record {
    // One stretch of the bar's movement. AddShiftHpData makes two for a step: the first on the bar
    // being left, the second on the bar being entered.
    struct HpDetail {
        int32_t StartHp = 0, EndHp = 0, MaxHp = 0;
        // False on the stretch that plays on the old bar, true on the one that plays on the new
        // bar with its own maximum.
        bool IsHpChange = false;
        // Share of the whole bar that the stretch covers, whichever way it runs: from 3000 to 0
        // with a maximum of 12000 gives 0.25. The values become floats before the division, which
        // would otherwise cut the result to 0, and a maximum of 0 gives 0 instead of a division by
        // zero.
        float MovePer() const { return MaxHp ? std::abs(float(EndHp) - float(StartHp)) / float(MaxHp) : 0; }
    };
    int32_t CurGaugeIndex = 0, MaxGaugeIconIndex = 0;
    int32_t PlayGaugeIndex = 0; // the bar's icon on which it shows
    std::vector<HpDetail> HpDetailList;
    // Cursor into HpDetailList. InitShiftHpPos sets it back to 0 when the gauge move is to be
    // played from the start.
    int32_t hpDetailIndex = 0;
};

// A record is filled piece by piece, and most of its fields have a default that means "not used",
// such as -1 for an id or a null reference. Code that adds a field should give it such a default,
// since a record is made without arguments.
class BattleActionData : public Record {
public:
    enum class STATE : int32_t { ACTORS, SYSTEM, FIELD, MOTION, ENEMY_MASTER }; // who plays it
    enum class ACTTYPE : int32_t { NOMAL, ATTACK, DAMAGE, ATTACK_BEFORE };      // when a side effect shows
    enum class DamageHitType : int32_t { NORMAL, INVINCIBLE, AVOIDANCE, PIERCE_INVINCIBLE, BREAK_AVOIDANCE };
    // These codes share the field `type` with card types, so they start at 100, clear of the 1 to
    // 4 that isCommandAttack tests and the 10 and 11 of isCommonEnemyAttack. A new code must stay
    // clear of those values too.
    static constexpr int32_t TYPE_DEAD = 100, TYPE_TW = 101, TYPE_SKILL = 102, TYPE_BACKSTEP = 103,
                             TYPE_RESURRECTION = 104, TYPE_BOOSTSKILL = 105, TYPE_COMMAND_SPELL = 106,
                             TYPE_ORDERARTS = 121, TYPE_ORDERBUSTER = 122, TYPE_ORDERQUICK = 123,
                             TYPE_ENEMY_CUTIN = 131, TYPE_ENEMY_SPELL_CUTIN = 132;
    // Static, so that records share one count. Entries made for different records can then still
    // be put in order after they have been merged into one.
    static inline int32_t addActionOrder = 0; // counts entries in the order in which they were made

    struct BaseData : Record {
        int32_t functionIndex = 0; // among the functions that made the record; 0 for a card's strike
        // AddBuffList and AddHealList stamp this through InitAddOrder. Adding damage or member
        // entries leaves it at 0, so it can't be used to order those against buffs and heals.
        int32_t AddOrder = 0;
        // Takes the current number and then raises the counter: entries added one after the other
        // get, say, 7 and 8. Adding the same entry again gives it a new, later place.
        void InitAddOrder() { AddOrder = addActionOrder++; }
    };

    // The length of damagelist is what counts as the number of hits. The getters check the index
    // against their own list, so a shorter or unset list yields a fallback value instead of a read
    // past its end.
    struct DamageData : BaseData { // one target's part of an attack; the lists have an element for each hit
        int32_t targetId = 0;
        bool critical = false, weak = false, regist = false;
        // Holds one state at a time, so getInvincible and getAvoidance can't both be true. For
        // PIERCE_INVINCIBLE and BREAK_AVOIDANCE both are false, as the hit isn't stopped by
        // either.
        DamageHitType hitStates = DamageHitType::NORMAL;
        bool sphit = false;
        int32_t sphitEffectId = 0, multiatk = 1;
        bool isCriticalMiss = false, noDamage = false;
        int32_t defNoDamageBuffId = 0;
        BattleBuffData::Icons atkbufflist, defbufflist;
        // Starts as an empty list, since addAttackSideEffectAction searches it before it adds the
        // first action.
        List<BuffList::ACTION> attackSideEffectActList = List<BuffList::ACTION>::empty();
        int32_t overkillIndex = 0;
        // Parallel lists: the same index in each means the same hit.
        Ids damagelist, atknplist, defnplist, starlist;
        // The two isUltim flags must be set before the entry goes to setDamageData, which reads
        // them to decide whether isOverCharge is taken from the function's values.
        bool noAccumulation = false, isOverCharge = false, isUltimIndividualAtk = false, isUltimRareAtk = false;
        int32_t damageValueEffectId = -1;
        glm::vec3 offSet{};
        bool isSpecialInvincible = false;
        int32_t shownHits = 0; // so many have done their damage
        bool getCritical() const { return critical; }
        bool getInvincible() const { return hitStates == DamageHitType::INVINCIBLE; }
        bool getAvoidance() const { return hitStates == DamageHitType::AVOIDANCE; }
        int32_t getAttackCount() const { return int32_t(damagelist.size()); }
        // Gives -1 when there is no such hit, which keeps a missing hit apart from one that did 0
        // damage.
        int32_t getDamage(int32_t index, bool isCheckCount = false) const;
        bool getCriticalPoint(int32_t index) const { return getCriticalPointCount(index) > 0; }
        // Read from starlist, with 0 for a hit that has no element there, so getCriticalPoint is
        // false for it.
        int32_t getCriticalPointCount(int32_t index) const;
        int32_t getAtkNp(int32_t index) const; // the gauges after that hit
        int32_t getDefNp(int32_t index) const;
        const Ids& getDamageList() const { return damagelist; }
        // Adds an action once: a second call with the same action changes nothing, so callers
        // needn't check.
        void addAttackSideEffectAction(BuffList::ACTION action);
    };

    struct BuffData : BaseData { // a function's result, shown on one combatant
        enum class BuffProcType : int32_t { NONE, INSTANT_DEATH, UPDATE_HP, UPDATE_NP, UPDATE_CRITICAL, UPDATE_NPTURN };
        struct UpdateBuffType { // bits
            static constexpr int32_t SKILL_RANK = 1;
        };
        BuffProcType procType = BuffProcType::NONE;
        // updateType collects UpdateBuffType bits through OnUpdateBuffType. Its 0 means that no
        // bit is set, which is what IsSetUpdateBuffType tests.
        int32_t updateType = 0, targetId = 0, buffId = 0, auraEffectId = 0;
        // Optional, so that having no label differs from having an empty one.
        std::optional<std::string> popLabel;
        int32_t popIcon = 0, popColor = 0;
        Ids effectList;
        bool isMiss = false, noAccumulation = false, isCommandAfter = false;
        int32_t saveNpValue = 0;
        bool isOverCharge = false, IsNoEffect = false, isHideEffect = false, IsCheckHideWhenDead = false;
        Ref<DataVals> dataVals;
        // Stays -1 unless setBuffData finds a StatusEffectId among the function's values.
        int32_t statusEffectId = -1;
        bool isShowBuffAuraUpdate = false, isBuffEffectTargetMaster = false, isUpdateShowBuffAfter = true;
        // Present until the entry takes effect. ExecAfterEffectProc empties it, so ExistEffectProc
        // also tells whether a change is still waiting to be made.
        Ref<BattleActionEffect::Base> EffectProc;
        // Differs from the inherited AddOrder by its first letter alone. That one is the place of
        // this entry among the entries; sorting in GetExecOrderArray uses that one, not this.
        int32_t addOrder = 0; // of the buff that it tells of
        int32_t popDelay = 0;
        bool isShown = false; // and has taken effect
        void SetActionEffectProc(In<BattleActionEffect::Base> process) { EffectProc = process; }
        // Leaves the process in place, because ExecAfterEffectProc still needs it. It must not run
        // twice for one entry: a max HP effect would take its diffVal off the HP a second time.
        void ExecPreActionProc(BattleData& battle);
        void ExecAfterEffectProc(BattleData& battle);
        bool ExistEffectProc() const { return bool(EffectProc); }
        bool IsSetUpdateBuffType() const { return updateType > 0; }
        // True if at least one of the given bits is set, not just when they all are.
        bool IsUpdateBuffType(int32_t bits) const { return updateType & bits; }
        void OnUpdateBuffType(int32_t bits) { updateType |= bits; }
        void setSaveNp(int32_t value) { saveNpValue = value; }
        // Turns the check on and keeps the values for it; dataVals is not null afterwards, even if
        // null was passed.
        void SetCheckHideWhenDeadInfo(In<DataVals> vals);
        // Turns the check off but leaves dataVals as it is.
        void ResetCheckHideWhenDead() { IsCheckHideWhenDead = false; }
    };

    struct HealData : BaseData {
        int32_t targetId = 0, healPoint = 0, buffId = 0;
        bool isOverCharge = false, isCommandAfter = false, isShowForcedHeal = false;
        Ref<BuffData> effect;
        int32_t popDelay = 0;
        bool isShown = false; // and has taken effect
        // A heal of 0 is normally passed over; isShowForcedHeal lets it through all the same.
        bool CheckExecHeal() const { return healPoint >= 1 || isShowForcedHeal; }
    };
    // Derives from Record and not BaseData, so it has no function index: it groups actions by
    // target alone.
    struct SideEffectData : Record {
        int32_t targetId = 0;
        List<BuffList::ACTION> sideEffectActs = List<BuffList::ACTION>::empty();
    };

    struct ReplaceMember : BaseData {
        int32_t index = 0, outUniqeId = 0, inUniqeId = 0;
        bool isShown = false;
    };
    struct TransformServant : BaseData {
        int32_t index = 0, uniqueId = 0;
        bool isShown = false;
    };
    struct SummonServant : BaseData {
        int32_t uniqueId, unloadUniqueId;
        bool isEffectSummon;
        bool isShown = false;
        // functionIndex is a member of the base, so it is set in the body and not in the
        // initializer list.
        SummonServant(int32_t uniqueId, int32_t unloadUniqueId, int32_t funcIndex, bool isEffect)
            : uniqueId(uniqueId),
              unloadUniqueId(unloadUniqueId),
              isEffectSummon(isEffect) {
            functionIndex = funcIndex;
        }
    };
    // Used in two steps: setBeforeSvtData takes the picture before the change, then
    // setCheckSvtData compares the combatant with it afterwards. Without the first call the
    // comparison would run against zeros.
    struct ShiftServant : BaseData { // how a combatant looked before it changed
        int32_t uniqueId = 0, svtId = 0, limit = 0, weapon = 0, effectFolder = 0, cameraId = 0, overwriteSvtVoiceId = 0;
        bool isChange = false, isNoVoice = false, isShown = false;
        void setBeforeSvtData(In<BattleServantData> combatant);
        void setCheckSvtData(In<BattleServantData> combatant);
    };
    struct ChangeBg : BaseData {
        int32_t bgNo = 0, bgTp = 0;
        bool isShown = false;
    };
    struct GimmickData : BaseData {
        Ids indexArray;
        List<std::string> startVoiceIdArray;
        List<Value> resultVoiceIdArray;
        Ids animationTypes;
    };

    // One move of an enemy's break gauge, a step for every bar.
    struct BaseShiftGaugeData : BaseData {
        struct PlayedStateFlag {
            static constexpr int32_t SHIFT_GAUGE_MAIN = 1;
        };
        struct NotUpdateFlag {
            static constexpr int32_t TD_GAUGE = 1;
        };
        // PlayedState and NotShiftUpdateState hold bits of the two flag structs above. hpDataIndex
        // is the cursor that GetHpData moves.
        int32_t PlayedState = 0, NotShiftUpdateState = 0, hpDataIndex = 0;
        List<Ref<ShiftHpData>> ShiftHpDataList = List<Ref<ShiftHpData>>::empty();
        int32_t TargetId = 0;
        virtual const char* Motion() const = 0;
        virtual bool IsInvalid(In<BattleServantData> combatant) const = 0;
        // Signed change to shiftDeckIndex, cut off at the end of the range. For a baseValue of 0
        // or more, it is 0 or less going up and 0 or more going down.
        virtual int32_t GetShiftValue(In<BattleServantData> combatant, int32_t baseValue) const = 0;
        // Going up can lower the combatant's lowLimitShift; going down leaves it alone.
        virtual void UpdateMaxShift(In<BattleServantData> combatant, bool isChangeMaxBreakGauge) = 0;
        // Called once for a bar, in the order of playback, since GetHpData hands the steps out in
        // the order they were added.
        virtual void AddShiftHpData(int32_t curGaugeIndex, int32_t maxGaugeIconIndex, In<SimpleHpData> prevHp,
                                    In<SimpleHpData> curHp) = 0;
        virtual const char* MainEffectPrefix() const = 0;
        static constexpr const char* BeforeEffectPrefix = "hp_iconeffect_before_1_";
        // Clears the steps of an earlier use, so it must come before the first AddShiftHpData. It
        // doesn't reset the cursor; InitShiftHpPos does that.
        virtual void Init(In<BattleServantData> combatant);
        virtual void InitShiftHpPos();
        Ref<ShiftHpData> GetHpData(); // the next step; nothing after the last
        void OnState(int32_t bits) { PlayedState |= bits; }
        void OffState(int32_t bits) { PlayedState &= ~bits; }
        bool IsPlaying(int32_t bits) const { return PlayedState & bits; }
        // Bits can be added here but not taken back; the record hands them on through
        // NotShiftUpdateFlag.
        void OnNotUpdateState(int32_t bits) { NotShiftUpdateState |= bits; }
    };
    struct UpShiftGaugeData : BaseShiftGaugeData {
        const char* Motion() const override { return "MOTION_SHIFT_GAUGE_UP"; }
        bool IsInvalid(In<BattleServantData> combatant) const override;
        int32_t GetShiftValue(In<BattleServantData> combatant, int32_t baseValue) const override;
        void UpdateMaxShift(In<BattleServantData> combatant, bool isChangeMaxBreakGauge) override;
        void AddShiftHpData(int32_t curGaugeIndex, int32_t maxGaugeIconIndex, In<SimpleHpData> prevHp,
                            In<SimpleHpData> curHp) override;
        const char* MainEffectPrefix() const override { return "hp_iconcharge_1_"; }
    };
    struct DownShiftGaugeData : BaseShiftGaugeData {
        const char* Motion() const override { return "MOTION_SHIFT_GAUGE_DOWN"; }
        bool IsInvalid(In<BattleServantData> combatant) const override;
        int32_t GetShiftValue(In<BattleServantData> combatant, int32_t baseValue) const override;
        void UpdateMaxShift(In<BattleServantData>, bool) override {}
        void AddShiftHpData(int32_t curGaugeIndex, int32_t maxGaugeIconIndex, In<SimpleHpData> prevHp,
                            In<SimpleHpData> curHp) override;
        const char* MainEffectPrefix() const override { return "hp_iconeffect_1_"; }
    };

    struct ServantLogicResultData {
        int32_t uniqueId, hp = -1; // -1 until the record is queued
    };
    // Lists of references. The getters below build a new list, but its elements are the record's
    // own entries: changing an entry changes the record, while adding to the returned list
    // doesn't.
    template<class T> using Entries = List<Ref<T>>;
    using Records = List<Ref<BattleActionData>>;

    STATE state = STATE::ACTORS;
    std::optional<std::string> endcameraname;
    int32_t actorId = 0, targetId = 0;
    Ids pttargetIds;
    int32_t motionId = -1, imageId = -1;
    int32_t type = 0; // a card's type, or one of the codes above
    int32_t commandType = -1;
    std::string motionname;
    Ptr<GameObject> targetObject, prevTargetObject;
    bool isAllAttack = false, flash = false, pair = false, three = false, prevattackme = false;
    int32_t actionIndex = 0, attackcount = 0, chainCount = 0, commandattack = -1, treasureDvcId = -1;
    float systemTime = -1;
    std::string skillMessage, motionMessage;
    Ref<BattleSkillInfoData> skillInfo;
    int32_t addCriticalStars = 0;
    bool redrawCommandCard = false;
    Ids effectlist;
    int32_t npPer = -1;
    int64_t userCommandCodeId = -1;
    Ref<GimmickData> gimmickData;
    Ids damageSideEffectedSvtIds = Ids::empty();
    std::vector<std::pair<int32_t, int32_t>> attackSideEffectedSvtIds;
    // HP by combatant, as the rules left it. Kept in the record because the rules may have moved
    // on by the time it is shown.
    std::vector<ServantLogicResultData> servantLogicResultList;
    bool funcResult = true;
    std::vector<int32_t> funcTargetPlayerTypeList; // bits of Target::PlayerTypeFlag
    bool isSuccessTargetSelection = false, isForcedSpeedOne = false, isSkillShift = false;
    // Single link that owns the next record. The chain must not loop back, or AddAfterActionData
    // would never reach its end.
    Ref<BattleActionData> afterActionData;
    int32_t taskActorType = 0; // a BattleLogicTask::ACTORTYPE
    bool isRevival = false, isExecPreActionProc = false;
    bool isActorSettled = false; // what it does to the actor itself is done
    Entries<DamageData> damagedatalist;
    Entries<BuffData> buffdatalist;
    Entries<HealData> healdatalist;
    Entries<ReplaceMember> replacememberlist;
    Entries<TransformServant> transformServantlist;
    Entries<SummonServant> summonServantList;
    Entries<ShiftServant> shiftServantList;
    // Null for a record that moves no break gauge; IsUpdateShiftHp and NotShiftUpdateFlag depend
    // on that.
    Ref<BaseShiftGaugeData> shiftGauge;
    Entries<ChangeBg> changeBgList;
    std::string skillCutInMessage;
    Records sideEffectList = Records::empty();
    ACTTYPE actType = ACTTYPE::NOMAL;
    bool noOperation = false; // the actor doesn't move for it

    // ---- its kind
    void setStateActors() { state = STATE::ACTORS; }
    void setStateSystem() { state = STATE::SYSTEM; }
    void setStateField() { state = STATE::FIELD; }
    void setStateMotion() { state = STATE::MOTION; }
    bool isActors() const { return state == STATE::ACTORS; }
    bool isSystem() const { return state == STATE::SYSTEM; }
    bool isField() const { return state == STATE::FIELD; }
    bool isMotion() const { return state == STATE::MOTION; }
    bool isEnemyMaster() const { return state == STATE::ENEMY_MASTER; }
    void SetTypeEnemyCutIn(AiFieldEntity::EffectType effect);
    // TA and TW name the same kind here: isTypeTA tests for the TYPE_TW that this stores.
    void setTypeTA() { type = TYPE_TW; }
    void setTypeOrderArts() { type = TYPE_ORDERARTS; }
    void setTypeOrderBuster() { type = TYPE_ORDERBUSTER; }
    void setTypeOrderQuick() { type = TYPE_ORDERQUICK; }
    bool isDeadMotion() const { return type == TYPE_DEAD; }
    bool isTypeTA() const { return type == TYPE_TW; }
    bool isSkill() const { return type == TYPE_SKILL; }
    bool isResurrectionMotion() const { return type == TYPE_RESURRECTION; }
    bool isBoostSkill() const { return type == TYPE_BOOSTSKILL; }
    bool isTypeMasterCommandSpell() const { return type == TYPE_COMMAND_SPELL; }
    bool isTypeOrderArts() const { return type == TYPE_ORDERARTS; }
    bool isTypeOrderBuster() const { return type == TYPE_ORDERBUSTER; }
    bool isTypeOrderQuick() const { return type == TYPE_ORDERQUICK; }
    bool isTypeEnemyCutIn() const { return type == TYPE_ENEMY_CUTIN; }
    bool isTypeEnemySpellCutIn() const { return type == TYPE_ENEMY_SPELL_CUTIN; }
    bool isCommandAttack() const { return type >= 1 && type <= 4; }
    // The card's type alone isn't enough: `flash` must be set too. isGrandArtsOrderAttack asks for
    // `three` on top, so whatever passes that one passes this one as well.
    bool isArtsOrderAttack() const { return BattleCommand::isARTS(type) && flash; }
    bool isGrandArtsOrderAttack() const { return isArtsOrderAttack() && three; }
    std::optional<std::string> toCutinName() const; // the effect of its card's type
    bool isCommonEnemyAttack() const { return type == 10 || type == 11; }
    // Getter and setter share a name; the one with an argument sets.
    bool NoOperation() const { return noOperation; }
    void NoOperation(bool flag) { noOperation = flag; }

    // ---- whom it aims at, with what
    void setTargetId(int32_t id) { targetId = id; }
    // Replaces the whole list, so targets set earlier are lost. To keep several, pass them
    // together to the overload below.
    void setPTTargetId(int32_t id) { pttargetIds = {id}; }
    void setPTTargetId(const Ids& ids) { pttargetIds = ids; }
    int32_t getPTTargetId() const;
    int32_t getPTSubTargetId() const;
    void setCommand(In<BattleCommandData> card);
    void setEndCamera(std::string name) { endcameraname = std::move(name); }
    const std::optional<std::string>& getEndCamera() const { return endcameraname; }
    // Tests whether a name was set at all; an empty name still counts as one.
    bool isEndCamera() const { return endcameraname.has_value(); }
    void setEffect(const Ids& ids) { effectlist = ids; }
    int32_t getEffect(int32_t index) const; // -1: the skill has none there
    // Adds to what is there: calls with 5 and then 3 leave 8.
    void addCriticalStar(int32_t count) { addCriticalStars += count; }
    Ids GetDamageTargets(int32_t functionIndex) const;
    Ids GetBuffTargets(int32_t) const { return Ids::empty(); }
    Ids GetDebuffTargets(int32_t) const { return Ids::empty(); }
    Ids getDamageTargetIdList() const;
    Ids getTargetIds() const;
    Ids getInfluenceIds() const;
    int32_t getCountActionForPerformance() const;

    // ---- entries. A function index of -1 means all.
    void setDamageData(In<DamageData> entry, In<DataVals> vals = nullptr, bool isIndiviAtk = false,
                       bool isRarityAtk = false);
    // An index that no entry has gives an empty list, not null, so callers can loop over the
    // result directly.
    Entries<DamageData> getDamageList(int32_t functionIndex = -1) const;
    int32_t hitCount(int32_t functionIndex = -1) const; // of the one who takes most
    int32_t getTotalDamage() const;
    void setBuffData(In<BuffData> entry, In<DataVals> vals = nullptr);
    void AddBuffList(In<BuffData> entry);
    Entries<BuffData> getBuffList(int32_t functionIndex = -1) const;
    void ResetAllCheckDead(); // buffs show on the dead, too
    // Builds the entry, adds it and returns it, so the caller can still fill in fields such as
    // `effect` or `popDelay`.
    Ref<HealData> setHealData(int32_t targetId, int32_t healPoint, int32_t funcIndex, int32_t bufId, In<DataVals> vals,
                              bool isCommandAfter);
    void setHealData(In<HealData> entry, In<DataVals> vals = nullptr);
    void AddHealList(In<HealData> entry);
    Entries<HealData> getHealList(int32_t functionIndex = -1) const;
    Entries<BaseData> GetExecOrderArray(int32_t functionIndex = -1) const; // buffs and heals, as they were made
    Ids getListFunctionIndex() const;
    Ids getListFunctionIndexEx() const;
    void setReplaceMember(int32_t index, int32_t inUniqueId, int32_t outUniqueId, int32_t funcIndex);
    void setReplaceMember(In<ReplaceMember> entry);
    Entries<ReplaceMember> getReplaceMember(int32_t functionIndex = -1) const;
    void setTransformServant(int32_t index, int32_t uniqueId, int32_t funcIndex);
    Entries<TransformServant> getTransformServant(int32_t functionIndex = -1) const;
    void setSummonServant(int32_t uniqueId, int32_t unloadUniqueId, int32_t funcIndex, bool isEffect);
    Entries<SummonServant> getSummonServant(int32_t functionIndex = -1) const;
    bool checkSummonServantList() const { return !summonServantList.isEmpty(); }
    void setShiftServant(In<ShiftServant> entry);
    // Gives the first one added, or null if there is none; later ones stay in shiftServantList.
    Ref<ShiftServant> getShiftServant() const;
    const Ref<BaseShiftGaugeData>& ShiftGauge() const { return shiftGauge; }
    void SetShiftGauge(In<BaseShiftGaugeData> gauge) { shiftGauge = gauge; }
    // True when the record has no gauge move. With one, the bar is driven by the ShiftHpData steps
    // instead.
    bool IsUpdateShiftHp() const { return !shiftGauge; }
    int32_t NotShiftUpdateFlag() const { return shiftGauge ? shiftGauge->NotShiftUpdateState : 0; }
    void setChangeBg(int32_t bgNo, int32_t bgType);
    Ref<ChangeBg> getChangeBg() const;
    void SetGimmickData(const Ids& indexArray, const List<std::string>& startVoices, const List<Value>& resultVoices,
                        const Ids& animationTypes);
    bool IsGimmick() const { return bool(gimmickData); }

    // ---- joining records
    void addAction(In<BattleActionData> other);
    // Walks to the end of the chain, so nothing already linked is lost: with A followed by B,
    // adding C to A gives A, B, C. Records that already follow the new one come along with it. It
    // must not be in this chain yet, since that would close a loop.
    void AddAfterActionData(In<BattleActionData> record) { // after those that follow already
        auto last = this;
        while (last->afterActionData) last = last->afterActionData.get();
        last->afterActionData = record;
    }
    Ref<BattleActionData> MakeSideEffectActionData(ACTTYPE when);
    void addSideEffectActionData(In<BattleActionData> record, ACTTYPE when);
    Records getSideEffectList(ACTTYPE when) const;
    Entries<SideEffectData> getDamageAttackSideEffectList();
    void addDamageSideEffect(Entries<SideEffectData>& collection, In<DamageData> entry,
                             const List<BuffList::ACTION>& actions);
    bool isReflectedDamageSideEffect(int32_t targetId) const;
    void addReflectDamageSideEffect(int32_t targetId) { damageSideEffectedSvtIds.add(targetId); }
    bool isReflectedAttackSideEffect(std::pair<int32_t, int32_t> attackerAndTarget) const;
    // Appends without looking for duplicates; isReflectedAttackSideEffect is there to ask first.
    void addReflectAttackSideEffect(std::pair<int32_t, int32_t> attackerAndTarget) {
        attackSideEffectedSvtIds.push_back(attackerAndTarget);
    }
    int32_t GetMaxSideEffectCountByTarget(bool isAtkFirst, bool isAtkLast) const;
    void SetSideEffectCountByTarget(Dict<int32_t, int32_t>& counts, bool isAtkFirst, bool isAtkLast) const;

    // ---- the HP that the rules have worked out, for the display
    void addReflectLogicResultServantId(int32_t uniqueId);
    void addReflectLogicResultServantIds(const std::vector<ServantLogicResultData>& list);
    void saveServantLogicResult(BattleData& battle);
    void reflectServantLogicResult(BattleData& battle);
    // Drops the saved results but doesn't touch the combatants.
    void servantLogicResultClear() { servantLogicResultList.clear(); } // what was shown stands
    void PreActionProcess(BattleData& battle);
    void ExecUnappliedProcess(BattleData& battle);
    // Starts afresh with one zero for each function, wiping bits set before, so it belongs ahead
    // of setFuncTargetPlayerType. The count must not be negative, as the cast would turn it into a
    // huge size.
    void initFuncTargetPlayerType(int32_t count) { funcTargetPlayerTypeList.assign(size_t(count), 0); }
    void setFuncTargetPlayerType(int32_t functionIndex, bool isEnemy);
    Target::PlayerTypeFlag getFuncTargetPlayerType(int32_t functionIndex) const;

    // ---- the skill's cut-in
    int32_t getSkillCutInId() const;
    // Needs an id of at least 1 and a record played by the actors or the field; SYSTEM, MOTION and
    // ENEMY_MASTER records show no cut-in even if there is an id.
    bool isSkillCutIn() const { return getSkillCutInId() >= 1 && (isActors() || isField()); }
    List<std::string> getSkillCutInVoices() const;
    List<std::string> getSkillCutInPrefabInfo() const;
    List<glm::vec3> getSkillCutInPrefabOffsets() const;
    List<glm::vec3> getSkillCutInPrefabSizes() const;
    bool getSkillCutInCamPlayerAll() const;
    int32_t getSkillCutInMessageMode() const;
};
}
