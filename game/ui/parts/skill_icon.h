#pragma once
// A skill: its icon, its level and how far it was strengthened.
#include "game/common/base_mono_behaviour.h"
#include "game/ui/parts/icon_label_info.h"

namespace engine {
class Sprite;
}
namespace game {
class UIIconLabel;

class SkillIconComponent : public BaseMonoBehaviour {
public:
    Ptr<Sprite> skillIconSprite, frameSprite;
    Ptr<UIIconLabel> iconLabel;
    Ptr<Sprite> strengthStatusSprite; // where the marks of strengthening stand
    Ptr<Sprite> maskSprite;           // over a skill that can't be used: one of a level below 0

    void Set(int32_t skillId, int32_t skillLv = 0, int32_t strengthStatus = 0, int32_t skillRecord = 0) {
        Set(skillId, skillLv, strengthStatus, skillRecord, nullptr);
    }
    void Set(int32_t skillId, int32_t skillLv, const Ref<IconLabelInfo>& info) { Set(skillId, skillLv, 0, 0, info); }
    void Set(int32_t skillId, int32_t skillLv, int32_t strengthStatus, int32_t skillRecord,
             const Ref<IconLabelInfo>& info); // shown in place of the level
    void SetStrengthStatus(int32_t strengthStatus, int32_t skillRecord);
    void SetHide();
    void SetSpecifyIconId(int32_t iconId);
    void Clear();
    GameObject& build() override;
    COMPONENT(SkillIconComponent)

private:
    void clearRest();
    Ptr<GameObject> skillStrengthStatus; // the marks
};
}
