#pragma once
// What a skill is at every level. Its effects, charge turns and texts are per level: skill_lv.h.
#include "game/masterdata/stored_table.h"
#include <glm/vec3.hpp>

namespace game {
struct SkillEntity : DataEntityBase {
    static constexpr int32_t CHECK_SCRIPT_TRUE = 1;
    int32_t id = 0;
    int32_t type = 0; // 1 active, 2 passive
    std::string name, ruby;
    int32_t maxLv = 0, category = 0, iconId = 0, motion = 0;
    List<int32_t> effectList;
    Value script;
    List<int32_t> actIndividuality; // traits that the owner needs for some passive skills and event bonuses
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    bool isActive() const { return type == 1; }
    bool isPassive() const { return type == 2; }
    const std::string& getName() const { return name; }
    const List<int32_t>& getEffectList() const { return effectList; }
    List<int32_t> getActIndividuality() const { return orEmpty(actIndividuality); }

    // Texts for the screens. A level below 1 leaves the level out of them and shows level 1's effect.
    std::string getEffectTitle(int32_t lv) const;
    std::string getEffectExplanation(int32_t lv) const;
    std::string getFuncExplanation(int32_t lv) const;
    void getSkillMessageInfo(std::string& name, std::string& detail, int32_t lv) const;
    int32_t getEffectChargeTurn(int32_t lv) const; // -1 for a passive skill or an unknown level
    int32_t getSkillChargeTime(int32_t lv) const;  // 0 for an unknown level

    bool checkScript(std::string_view key, int32_t& value) const;
    bool checkScriptFromIdx(std::string_view key) const;
    List<std::string> getScriptStrings(std::string_view key, char separator) const; // absent without the key
    int32_t getSkillCutInId() const;
    int32_t getSkillCutInMessageMode() const;
    bool getSkillCutInCamPlayerAll() const;
    List<std::string> getSkillCutInVoices() const;
    List<std::string> getSkillCutInPrefabInfo() const;
    List<glm::vec3> getSkillCutInPrefabOffsets() const;
    List<glm::vec3> getSkillCutInPrefabSizes() const;
    bool isForcedSkillSpeedOne() const;
    bool checkUseTreasure(int32_t followerType) const; // a Follower::Type
    int32_t GetMotionId(int32_t svtId) const;
    REFLECTED(SkillEntity)
};

struct SkillMaster : StoredTable<SkillEntity> {
    SkillMaster() : StoredTable("id") {}
};
}
