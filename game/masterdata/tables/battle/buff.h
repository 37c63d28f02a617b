#pragma once
// A buff: its kind, what it shows, the traits it carries and checks, and optional settings in its script.
#include "game/common/kinds/buff_list.h"
#include "game/masterdata/master_table.h"

namespace game {
struct BuffEntity : DataEntityBase {
    // How the traits in ckSelfIndv and ckOpIndv are matched.
    enum class CheckIndvType : int32_t { OR_TYPE, AND_TYPE, BOTH_OR_TYPE, BOTH_AND_TYPE };
    int32_t id = 0;
    int32_t type = 0; // a BuffList::TYPE
    std::string name, detail;
    int32_t iconId = 0;
    List<int32_t> vals;  // the buff's own traits
    List<int32_t> tvals; // traits of the targets that it counts for; empty: all
    List<int32_t> effectList;
    int32_t buffGroup = 0, maxRate = 0;
    List<int32_t> ckSelfIndv, ckOpIndv;
    Value script;
    int32_t effectId = 0;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    bool checkScript(std::string_view key) const;
    int32_t getScript(std::string_view key, int32_t fallback) const;
    std::string getScript(std::string_view key, const std::string& fallback) const;

    bool isEndAct(const List<int32_t>& individualities) const;
    bool isReflectionAct() const { return BuffList::TYPE::REFLECTION_FUNCTION == type; } // it gives functions back
    bool checkBuffType(int32_t kind) const { return kind == type; }                      // a BuffList::TYPE
    const List<int32_t>& getIndividuality() const { return vals; }
    List<int32_t> getEffectList() const { return orEmpty(effectList); }
    bool isCheckGroup() const { return buffGroup != 0; }
    std::string getIconName() const;

    // Conditions under which the buff counts, by the names of BuffList::CONDITIONS.
    bool isCondition(BuffList::CONDITIONS condition, int32_t& value) const;
    bool isCondition(std::string_view key, int32_t& value) const;
    bool isConditions() const { return isConditionsHp() || isConditionIndividuality(); }
    bool isConditionsHp() const { return checkScript("HP_HIGHER") || checkScript("HP_LOWER"); }
    bool isConditionIndividuality() const { return checkScript("INDIVIDUALITIE"); }

    int32_t getEffectId() const { return getScript("EffectId", 0); }
    std::optional<std::string> GetMotionName() const;
    int32_t getAppearanceId() const { return getScript("AppId", 0); }
    int32_t getDamageRelease() const { return getScript("DamageRelease", 0); }
    std::string getDamageReleaseText() const;
    bool checkMissText() const { return checkScript("missText"); }
    std::string getMissText() const { return getScript("missText", std::string()); }
    std::string getGutsText() const;
    int32_t getgutsTextColor() const { return getScript("gutsTextColor", 1); }
    int32_t getGutsIcon() const { return getScript("gutsIconId", 0); }
    CheckIndvType getCheckIndvType() const;
    CheckIndvType GetDefCheckIndvType() const;
    int32_t getRelationId() const { return getScript("relationId", 0); }
    int32_t getAtkRelationPriority(int32_t fallback) const { return getScript("atkPriority", fallback); }
    int32_t getDefRelationPriority(int32_t fallback) const { return getScript("defPriority", fallback); }
    int32_t GetExtendLowerLimit() const { return -getScript("extendLowerLimit", 0); }
    REFLECTED(BuffEntity)
};

class BuffMaster : public MasterTable<BuffEntity> {
public:
    static constexpr const char* KEY_AVOIDANCE_TEXT = "avoidanceText";
    std::string GetScriptStr(int32_t buffId, std::string_view key, const std::string& fallback) const;
    const List<int32_t>& StateEffectIdArray() const { return stateEffectIds_; } // effects to load before a battle
    bool preProcess() override;

private:
    List<int32_t> stateEffectIds_;
};
}
