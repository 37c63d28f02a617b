#pragma once
// The buffs of one combatant.
//
// Entries are shared: what a query hands out are the entries themselves, in a new list. An entry lies in the passive or
// in the active list, and may lie in the aura lists besides.
#include "engine/core/reflect.h"
#include "game/battle/types.h"
#include "game/common/kinds/buff_list.h"

namespace game {

// The owner's HP, for buffs whose value grows with it.
class BuffInterface;

class BattleBuffData : public Record {
public:
    struct FieldAliveCondData : Record { // counts the living of one side
        bool isEnemySide = false, isOrMore = false;
        int32_t criteriaValue = 0;
        REFLECTED(FieldAliveCondData)
    };
    struct RelationOverwriteData : Record { // other class relations for the owner
        int32_t id = 0, atkPriority = 0, defPriority = 0;
        int32_t getPriority(bool isAttack) const { return isAttack ? atkPriority : defPriority; }
        REFLECTED(RelationOverwriteData)
    };

    struct BuffData : Record {
        struct STATEENUM { // bits of `state`
            static constexpr int32_t NOFIELD = 1, BOOST = 2, ISSHOW = 4, ISHIDE = 8, NOACT = 16, COND = 32, FRAME = 64,
                                     ISHIDEPARAM = 128, ISAPPID = 256, ISSHOWCOMMAND = 512, ISSHOWDEFF = 1024,
                                     ISOPPONENTONLY = 2048, IS_SHOW_STATUS_BUFF_ONLY = 4096,
                                     IS_SHOW_DAMAGE_AND_COMMANDCARD_BUFF = 8192, NO_FIELD_COUNT = 16384,
                                     INVALID_HIDE = 32768, IGNORE_INDIVIDUALITY = 65536, FORCE_NOACT = 131072;
        };
        static constexpr int32_t SHOW_STATE = 1, HIDE_STATE = -1, SHOW_DEFF_STATE = -2, SHOW_STATE_STATUS_BUFF_ONLY = 2,
                                 SHOW_STATE_DAMAGE_AND_COMMANDCARD_BUFF = 3;
        int32_t buffId = 0;
        int32_t turn = 0;  // half turns left; below 0: for good
        int32_t count = 0; // uses left; below 0: for good
        int32_t param = 0;
        bool isUse = false; // the current action's roll came out positive
        bool passive = false;
        bool isAct = false;    // took effect in the action that is being recorded
        bool isDecide = false; // the roll was made
        Ids vals;              // for those that fire a skill: its id and level
        int32_t buffRate = 1000;
        int32_t paramAdd = 0, paramMax = 0; // change at each turn's end, and its bound
        int32_t onfiledUniqueId = 0;        // must be on the field; 0 or less: nobody
        int32_t auraEffectId = 0;
        int32_t actorId = 0; // who granted it
        int32_t ratioHpHigh = 0, ratioHpLow = 0, ratioRangeHigh = 0, ratioRangeLow = 0;
        int64_t userCommandCodeId = -1;
        bool isActiveCC = false; // its command code is on the card in use
        Ids targetSkill;         // skill id and level
        int32_t reCharge = 0;
        Ids addIndividualty, linkageTargetIndividualty;
        int32_t resumptionHpFromLossMaxHp = 0;
        int32_t addOrder = 0; // its unique id in this list of buffs
        int32_t state = 0;
        Ref<FieldAliveCondData> onFieldAliveCond;
        int32_t masterCommandCodeId = -1;
        int32_t skillId = 0;
        Ref<RelationOverwriteData> relationOverwrite;
        int32_t motionChange = 0;

        const Ref<BuffEntity>& row() const { // its row, looked up once; nothing when the table lacks it
            return row_ && rowOf_ == buffId ? row_ : findRow();
        }
        BuffList::TYPE type() const { // its row's
            row();
            return type_;
        }

        bool checkState(int32_t bits) const { return state & bits; } // any of them
        void onState(int32_t bits) { state |= bits; }
        void offState(int32_t bits) { state &= ~bits; }
        bool checkAct() const {
            return !checkState(STATEENUM::NOFIELD | STATEENUM::NOACT | STATEENUM::NO_FIELD_COUNT |
                               STATEENUM::FORCE_NOACT);
        }
        void setShowState(int32_t code);
        int32_t GetUniqueId() const { return addOrder; }
        Ids GetIndividualty() const;
        bool IslinkageTarget() const { return bool(linkageTargetIndividualty); }
        bool isCommandCodeBuff() const { return userCommandCodeId > 0; }
        bool isActiveCommandCode() const { return isCommandCodeBuff() && isActiveCC; }
        bool IsMineCommandCode(int64_t id) const { return userCommandCodeId == id; }
        bool isValidHpRange() const { return ratioRangeHigh >= 1 || ratioRangeLow > 0; }
        bool isSure() const { // never rolled. Nor is what holds HP: they would come and go with each action
            return buffRate == 1000 || buffRate == 0 || BuffList::CheckUpdateHp(type());
        }
        bool isTargetSkill() const { return !targetSkill.isEmpty() && targetSkill[0] != 0; }
        bool isEffectBuff() const;
        bool CheckCond(BattleBuffData& owner, const BuffList::ActInfo& info, const Ids& own, const Ids& opponent,
                       bool isRec);
        bool CheckCond(BattleBuffData& owner, const BuffList::ActInfo& info, const Ids& own, const Ids& opponent,
                       bool isRec, int32_t& sign);
        int32_t checkRelationOrder(In<BuffData> other, bool isAttack) const; // for sorting
        REFLECTED(BuffData)

    private:
        const Ref<BuffEntity>& findRow() const;
        mutable Ref<BuffEntity> row_;
        mutable int32_t rowOf_ = 0;
        mutable BuffList::TYPE type_ = BuffList::TYPE::NONE;
    };
    using Buffs = List<Ref<BuffData>>;

    struct SaveData : Record {
        Buffs passive, active;
        int32_t addBuffOrder = 0;
        REFLECTED(SaveData)
    };

    struct ShowBuffData : Record { // an icon, as it was when the list was made
        int32_t buffId = 0;
        bool isPassive = false, isReady = false, isBoost = false;
        int32_t turn = 0, count = 0;
        bool isFrame = false, isHideParam = false;
        int32_t addOrder = 0;
        ShowBuffData() = default;
        explicit ShowBuffData(const BuffData& buff);
    };
    using Icons = List<Ref<ShowBuffData>>;

    struct SkillRankChangeData : Record { // how many ranks the owner's skills have risen
        BattleBuffData* buffData;
        bool IsAddRightAfter = false; // a rise was just added
        explicit SkillRankChangeData(BattleBuffData* buffData) : buffData(buffData) {}
        int32_t RankUpCount() const; // as shown
        int32_t GetLogicRankUpCount();
        void UseBuff();
        void RevertUnusedBuff(const Buffs& entries);
        void UpdateAddRightAfter(bool flag);
    };

    int32_t resumptionHpFromLossMaxHp = 0;
    Buffs passiveList = Buffs::empty(), activeList = Buffs::empty(), conditionalAuraBuff = Buffs::empty(),
          auraBuffList = Buffs::empty();
    int32_t addBuffOrder = 1;
    Ids unfixedBuffList = Ids::empty(); // orders of entries whose arrival has not been shown yet
    Ref<SkillRankChangeData> skillChangeData = make<SkillRankChangeData>(this);
    bool isNoDamage = false; // while a hit that does no damage is worked out
    bool isPreview = false;  // while something is only shown: nothing is rolled, what isn't decided doesn't count

    // ---- entries
    void Initialize();
    void addBuff(In<BuffData> entry, bool fieldflg = false, bool unFix = false);
    void AddForceBuff(const Buffs& entries);
    void DelForceBuff(const Buffs& entries);
    void UpdateForceBuff(In<BuffData> entry, bool isAdd);
    void clearActiveBuff();
    void clearAuraBuff();
    Buffs getPassiveList() const; // those that act
    Buffs getActiveList() const;
    Buffs getPassiveListDebug() const; // all
    Buffs getActiveListDebug() const;
    Buffs getAuraBuffList() const;
    bool isCarried(In<BuffData> entry) const;
    bool checkAuraBuff() const; // a light whose state has gone
    void updateAuraBuffList();
    bool IsCheckActState(int32_t bits) const;
    bool OnStateWithAuraConditionCheck(In<BuffData> entry, int32_t bits);
    bool OffStateWithAuraConditionCheck(In<BuffData> entry, int32_t bits);
    void ApplyBuffData(In<BuffData> entry, const Buffs& list);
    bool IsUnfix(In<BuffData> entry) const;
    Ref<SaveData> getSaveData() const;
    void setSaveData(In<SaveData> saved);

    // ---- progress and removal
    Buffs turnProgressing(BattleLogic& logic); // those that ended
    void turnProgressingIncrease();
    void turnProgressingIncreaseCalc(In<BuffData> entry);
    void usedProgressing();
    void usedProgressingGuts();
    void UsedProgressing(const Buffs& entries);
    void RemoveProgressingBuffList(const Buffs& entries);
    bool checkBuffClear(In<BuffData> entry);
    Buffs removeLinkageBuff(const Buffs& ended); // what went with them
    static bool checkSameElement(int32_t trait, const Ids& traits);
    void syncLinkageBuffChangeParam(const Buffs& entries);
    void syncLinkageBuffChangeParam(In<BuffData> source, const Buffs& candidates, Buffs& synced);
    Ref<BattleActionData> UseProgressingDoNotAct(BattleServantData& owner, bool isDamageOverTime);
    // The entry of an action record that tells of it; a BattleActionData::BuffData.
    Ref<Record> UseFieldProgressingDoNotAct(BattleServantData& owner, int32_t functionIndex);
    bool subBuffFromIndividualites(const Ids& traits, int32_t cntFromHead, int32_t cntFromTail, Buffs& removed);
    void InitializeShift(int32_t actorUniqueId, const Ids& traits);
    bool checkShiftClear(In<BuffData> entry, const Ids& traits) const;
    void RemoveClassPassive(const Ids& skillIds);
    bool isGuts(Ref<BuffData>& entry);
    bool checkGutsBuffSuccessfulIndividual(const Buffs& entries, Ref<BuffData>& entry);
    bool checkGutsBuffSuccessful(In<BuffData> entry, bool isRec);
    Ref<BuffData> getBuffSuccessfulIndividual(const Buffs& entries);
    int32_t useGuts(int32_t maxHp, std::string& motionName); // the HP to survive with
    void AddResumptionHpFromLossMaxHp(int32_t amount);
    int32_t getResumptionHpFromLossMaxHp(bool isUse);
    void checkAndAddResumptionHpFromLossMaxHp(const Buffs& ended);
    void CheckAndUpdateFieldIndividualityBuff(const Buffs& ended, BattleLogic& logic);

    // ---- conditions
    bool hasConditions() const; // else what they could depend on needn't be worked out
    static bool checkConditions(In<BuffData> entry);
    static bool isContainConditionsHp(In<BuffData> entry);
    static bool isContainConditionIndividuality(In<BuffData> entry);
    static bool isConditionHp(In<BuffData> entry, int32_t hp, int32_t maxHp);
    static bool isConditionIndividuality(In<BuffData> entry, const Ids& own, const Ids& buffTraits,
                                         const Ids& fieldTraits);
    void changeBuffStateIfNeeded(int32_t hp, int32_t maxHp, const Ids& own, const Ids& buffTraits,
                                 const Ids& fieldTraits, BattleServantData& owner, BattleLogic& logic);
    void checkFieldBuff(const Ids& onField, In<FieldAliveServantData> alive, BattleLogic& logic);
    void checkFieldAlive(In<FieldAliveServantData> alive, const Buffs& entries, BattleLogic& logic);
    void UpdateForceAllBuffNoAct(int32_t showState);

    // ---- values. `own` and `opponent` are traits: absent ones suit every buff, empty ones only those that ask for
    // none.
    int32_t getCalculationParam(const BuffList::ActInfo& info, const Ids& own, BuffInterface* owner,
                                const Ids& opponent, int32_t& upperLimit, bool& isAct,
                                std::optional<std::string>& missText, int32_t& lowerLimit);
    int32_t getActValue(BuffList::ACTION action, const Ids& own);
    int32_t getActValue(BuffList::ACTION action, const Ids& own, bool& isAct);
    int32_t getActValue(BuffList::ACTION action, const Ids& own, bool& isAct, std::optional<std::string>& missText);
    int32_t getActValue(BuffList::ACTION action, const Ids& own, const Ids& opponent, BuffInterface* owner);
    int32_t getActValue(BuffList::ACTION action, const Ids& own, const Ids& opponent,
                        std::optional<std::string>& missText, BuffInterface* owner);
    float getActMag(BuffList::ACTION action, const Ids& own);
    float getActMag(BuffList::ACTION action, const Ids& own, const Ids& opponent, BuffInterface* owner);
    float getActMag(BuffList::ACTION action, const Ids& own, const Ids& opponent, std::optional<std::string>& missText,
                    BuffInterface* owner);
    bool checkIndiviuality(const BuffList::ActInfo& info, In<BuffData> entry, const Ids& own, const Ids& opponent,
                           int32_t& sign);
    static bool checkTypePlusMinus(const BuffList::ActInfo& info, BuffList::TYPE type, int32_t& sign);
    static bool checkBuffTypeIndiviuality(const Ids& traits, const Ids& wanted, In<BuffEntity> row);
    bool checkBuffSuccessful(In<BuffData> entry, bool isRec);
    Buffs geCheckBuffSuccessful(const Buffs& entries);       // whose roll succeeds
    int32_t checkAddParam(const Buffs& entries, bool isRec); // what those come to
    Ids getBuffParamList(BuffList::ACTION action);           // their strengths; nothing is rolled
    bool confirmationBuff(const BuffList::ActInfo& info, const Ids& own, const Ids& opponent, bool isRec,
                          int32_t& value);
    bool checkActBuff(BuffList::ACTION action, const Ids& own, const Ids& opponent);
    bool getActBuff(BuffList::ACTION action, const Ids& own, const Ids& opponent, int32_t& value);
    bool getTestActBuff(BuffList::ACTION action, const Ids& own, const Ids& opponent, int32_t& value);
    int32_t getMaxTurnBuffBase(BuffList::ACTION action, const Ids& own, const Ids& opponent, bool isUse, bool& isAct);
    int32_t getMaxTurnBuff(BuffList::ACTION action, const Ids& own);
    bool isTurnBuff(BuffList::ACTION action, const Ids& own, bool isUse = false);
    Buffs getBuffList(BuffList::ACTION action, const Ids& own);
    Buffs getBuffList(BuffList::ACTION action, const Ids& own, const Ids& opponent, bool isRec);
    Buffs GetFixBuffArray(BuffList::ACTION action, const Ids& own, const Ids& opponent, bool isRec);
    Buffs GetFixedBuffArray(BuffList::ACTION action, const Ids& own);
    Buffs CheckAndGetFixedBuffArray(const Buffs& entries) const;
    Ref<BuffData> GetFirstMatchCondBuff(BuffList::ACTION action, const Ids& own, const Ids& opponent, bool isRec);
    void startBattleRec();
    void recBuff(In<BuffData> entry);
    bool IsNoDamage() const { return isNoDamage; }
    void IsNoDamage(bool flag) { isNoDamage = flag; }

    // ---- looking up. An absent checklist: those that act, the active ones first.
    Buffs getBuffList(const List<BuffList::TYPE>& types, const Ids& targetTraits = {}, const Buffs& checklist = {});
    Buffs GetFixedBuffArray(const List<BuffList::TYPE>& types, const Ids& targetTraits = {},
                            const Buffs& checklist = {});
    Buffs getReflectionEffectFunction();     // whose roll succeeds
    Ref<BuffData> getTDTypeChangeBuffData(); // an empty entry without any
    bool isTDTypeChange();
    Ref<BuffData> GetCommandCardTypeChangeBuff();
    int32_t GetMotionChange() const;
    bool isSphitBuff(int32_t& effectId) const;
    bool checkBuffGroup(int32_t groupId) const;
    bool checkBuffIndividualities(const Ids& traits, bool isActiveOnly) const;
    Ids getBuffIndividualities(bool isActiveOnly) const;
    int32_t getSameIndivualityBuffSum(const Ids& traits, bool isActiveOnly) const;
    int32_t getActiveIndividualitiesNum(const Ids& traits) const;
    int32_t getActiveBuffNum(const Ids& buffIds) const;
    bool checkBuffId(const Ids& buffIds) const;
    Ids getBuffIDList() const;
    Ids getBuffActiveIDList() const;
    int64_t getMaxBuffCount(const List<int64_t>& traits, bool isActiveOnly) const;
    static bool IsIgnoreIndividuality(In<BuffData> entry);
    Ids GetIgnoreAuraBuffIds() const;
    void SetCommandCodeBuffActiveFlg(int64_t selectUserCCId, Buffs& activeBuffs, bool isRecharge,
                                     bool isAttackFuntionOnly);
    void SetCommandCodeBuffActiveFlg(int64_t selectUserCCId);
    void RechargeCommandCodeBuff(In<BuffData> entry);
    void ResetCommandCodeBuffActiveFlg();
    Buffs GetAllCommandCodeBuff() const;

    // ---- icons
    static bool isHide(In<BuffData> entry);
    static bool isShow(In<BuffData> entry);
    static bool isShowDeff(In<BuffData> entry);
    static bool isShowStatusBuffOnly(In<BuffData> entry);
    static bool isShowDamageAndCommandCardBuff(In<BuffData> entry);
    static bool isHideOtherCommand(In<BuffData> entry);
    static bool isInvalidHide(In<BuffData> entry);
    static bool checkBuffSpecialAttack(In<BuffData> entry);
    static bool checkBuffTurnCount(In<BuffData> entry);
    static bool checkBoostSkill(In<BuffData> entry);
    Icons getShowServantParam() const;
    Icons getShowServantConf() const;
    Icons DebugGetShowServantParamAll() const; // the hidden ones, too, for developers
    Buffs getShowCommandBuffListActive() const;
    Buffs getShowCommandBuffListPassive() const;
    Icons getRectBuffList(bool isAtkSide, bool isShowOverwriteClassRelation, bool isShowDarkClassRelation) const;
    Buffs GetEffectBuffList() const;
};

class BuffInterface {
public:
    virtual ~BuffInterface() = default;
    virtual void setBuffState() = 0;
    virtual int32_t getBuffStateValue(BuffList::CHANGEVALUE changeValue, int32_t ratioParam) = 0;
    virtual int32_t getBuffRangeValue(int32_t lowEffectValue, int32_t highEffectValue, int32_t lowRange,
                                      int32_t highRange) = 0;
};
}
