#pragma once
// A skill that can be used or that acts by itself: of a combatant, of the master's equipment, a command spell, a boost
// item. Waiting is counted in turns.
#include "game/battle/battle_buff_data.h"
#include <glm/vec3.hpp>

namespace game {
class BattleSkillInfoData : public Record {
public:
    enum class TYPE : int32_t {
        NONE,
        MASTER_EQUIP,
        MASTER_COMMAND,
        SERVANT_CLASS = 10,
        SERVANT_SELF,
        SERVANT_EQUIP,
        TEMP = 20,
        BOOST,
        COMMAND_CODE
    };
    TYPE type = TYPE::NONE;
    int32_t index = 0;       // its place among those of its type
    int32_t svtUniqueId = 0; // the owner; -1 for the master's
    bool isPassive = false;
    bool isCharge = false; // ready, as checkSkillCharge found it
    int32_t _skillId = 0;
    int32_t skilllv = 0, chargeTurn = 0, priority = 0, sealedTurn = 0;
    bool isUseSkill = false; // it has a row
    int32_t strengthStatus = 0, skillRecord = 0;
    int32_t itemImageId = -1;
    int64_t userCommandCodeId = 0;
    int32_t cutInId = -1; // -1 until it was looked up
    int32_t changeTDCommandType = -1;

    static Ref<BattleSkillInfoData> MakeSkillData(TYPE type); // the class that suits the type
    virtual std::string ToString() const;
    virtual void skillId(int32_t id) { _skillId = id; }
    virtual int32_t skillId() const { return _skillId; }
    virtual int32_t getCutInId();
    virtual void PreLoad();
    virtual void UnLoad();
    virtual List<Ref<BattleSkillInfoData>> GetLoadArray();
    virtual void PreAddProcess(BattleServantData&) {}
    virtual bool IsChangeable() { return false; }
    virtual void UseSkill() {}
    int32_t getInfoId() const { return index + int32_t(type) * 100; }
    int32_t getChargeTurn() const { return chargeTurn + sealedTurn; }
    bool isChargeOK() const { return getChargeTurn() < 1; }
    void checkSkillCharge() { isCharge = isChargeOK(); }
    bool isServantSkill() const {
        return isOneOf(type, {TYPE::SERVANT_CLASS, TYPE::SERVANT_SELF, TYPE::SERVANT_EQUIP});
    }
    bool isItemIcon() const { return itemImageId != -1; }
    bool TurnProgress(int32_t turnCount, int32_t max);
    void TurnExtend(int32_t turnCount, int32_t max);
    void TurnExtendForDelay(int32_t turnCount, int32_t max);
    List<std::string> getSkillCutInVoices() const;
    List<std::string> getSkillCutInPrefabInfo() const;
    List<glm::vec3> getSkillCutInPrefabOffsets() const;
    List<glm::vec3> getSkillCutInPrefabSizes() const;
    bool getSkillCutInCamPlayerAll() const;
    int32_t getSkillCutInMessageMode() const;
    bool IsContainsCommandTypeTarget() const;
    bool IsTargetTypeEnemy() const;
};
using Skills = List<Ref<BattleSkillInfoData>>;

class BattleBoostItemInfoData : public BattleSkillInfoData {
public:
    enum class EFFECT_TIMING : int32_t { BATTLE_ACTION, BATTLE_START };
    static constexpr const char *KEY_SCRIPT_BOOST_EFFECT_ICON = "BOOST_EFFECT_ICON",
                                *KEY_SCRIPT_BOOST_EFFECT_TIMING = "BOOST_EFFECT_TIMING";
    EFFECT_TIMING effectTiming = EFFECT_TIMING::BATTLE_ACTION;
    Ref<ItemEntity> boostItemEntity;
    bool useCustomEffectIcon() const;
    int32_t effectIconAtlasImageId() const;
    std::string infoMessage() const;
};

// A skill whose rank can rise in battle: element k of the list is the skill after k rises.
class BattleRankUpSkillInfoData : public BattleSkillInfoData {
public:
    enum class RankUpState : int32_t { Undefined = -1, None, RightAfterUp, AlreadyUp };
    Ref<BattleBuffData::SkillRankChangeData> rankChangeData; // the owner's; nothing before it has one
    Skills rankUpList = Skills::empty();
    int32_t RankUpLimit() const;
    int32_t CurrentRank() const;
    int32_t CurrentLogicRank() const;
    int32_t FixRank() const;
    Ref<BattleSkillInfoData> Current() const;
    using BattleSkillInfoData::skillId;
    int32_t skillId() const override;
    int32_t getCutInId() override;
    Skills GetLoadArray() override;
    bool IsChangeable() override;
    RankUpState GetRankUpState() const;
    void UseSkill() override;
};

class BattleSelfSkillInfoData : public BattleRankUpSkillInfoData {
public:
    void PreAddProcess(BattleServantData& owner) override;
    static Ids GetRankUpSkillIds(int32_t svtId, int32_t baseSkillId);
};
}
