#pragma once
// What the player reads of a combatant: name, class, HP, the gauge of its treasure device, and its skills. Everything
// is read off the combatant in each frame; gauges follow it smoothly.
#include "game/battle/battle_servant_data.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class SkillIconComponent;

// A skill to tap: of a combatant, or of the master's equipment.
class BattleServantSkillIConComponent : public BaseMonoBehaviour {
public:
    Wired<SkillIconComponent> skillIcon;
    Wired<Label> turnLabel; // until it can be used again
    Ptr<GameObject> mask;
    void setSkillInfo(In<BattleSkillInfoData> skill);
    void update() override;
    void OnClick();
    COMPONENT(BattleServantSkillIConComponent)

private:
    Ref<BattleSkillInfoData> skill_;
    int32_t shownId_ = -1;
};

class BattleServantParamComponent : public BaseMonoBehaviour {
public:
    static constexpr int32_t SKILL_MAX = 3, BUFF_MAX = 6;
    Ptr<Sprite> faceSprite, classSprite;
    Wired<Label> nameLabel, hpLabel;
    Wired<Sprite> hpBar;
    Ptr<Sprite> npBar;
    Ptr<Label> npLabel; // in percent; for an enemy the turns until its device is ready
    WiredList<BattleServantSkillIConComponent> skills{0};
    WiredList<Sprite> buffs{0}; // the first ones, as icons
    Ptr<GameObject> targetMark;

    void setData(In<BattleServantData> combatant); // nothing: hidden
    const Ref<BattleServantData>& getData() const { return combatant_; }
    void update() override;
    void OnClick();
    COMPONENT(BattleServantParamComponent)

private:
    void showBuffs();
    Ref<BattleServantData> combatant_;
    int32_t shownSvt_ = -1;
};
}
