#pragma once
// What the screens show of one skill slot.
#include "engine/core/list.h"

namespace game {
using namespace engine;

struct SkillInfo : Record {
    int32_t id = 0; // 0 for an empty slot
    int32_t lv = 0; // -1 for a skill that is not acquired yet
    int32_t charge = 0;
    std::string title, explanation;
    int32_t strengthStatus = 0, skillRecord = 0;
    bool isUse = false;

    static std::string GetMargeExplanation(const List<Ref<SkillInfo>>& infos);
    static std::string GetMargeExplanation(const List<std::string>& explanations);
    bool Equals(const Ref<SkillInfo>& other) const; // an empty slot equals no slot
    std::string GetName() const;
    void OverwriteNextSkill(int64_t userId, int32_t svtId); // shows the skill that a slot will hold next
};
}
