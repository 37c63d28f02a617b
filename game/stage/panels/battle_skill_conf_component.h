#pragma once
// Explains a skill before the player commits to it: name, level, effect, how long it takes to recharge. While it can't
// be used its button is grey and only warns.
//
// Each opening is answered once, to whoever opened it: used, or not.
#include "game/battle/battle_skill_info_data.h"
#include "game/stage/windows/battle_window_component.h"

namespace engine {
class Label;
}
namespace game {
class BattleData;
class BattleServantSkillIConComponent;
class UICommonButton;

class BattleSkillConfComponent : public BattleWindowComponent {
public:
    using Answer = std::function<void(bool isUsed)>;
    Wired<Label> skillNameLabel, skillConfLabel;
    Ptr<Label> skillChargeLabel;
    Ptr<BattleServantSkillIConComponent> skillIcon;
    Wired<UICommonButton> okButton;
    Ptr<GameObject> cancelButton, closeButton;

    void setInit(BattleData& battle);
    void SetSkillConf(In<BattleSkillInfoData> skill, bool cancelOk,
                      Answer answered); // without cancelOk only OK is left
    void onClickOK();
    void onClickCancel();
    std::string closeBtnPath() const override { return "btn_close"; }
    COMPONENT(BattleSkillConfComponent)

private:
    void answer(bool isUsed);
    Ptr<BattleData> data;
    Ref<BattleSkillInfoData> skillInfo;
    Answer answered_;
    Ptr<GameObject> skillStrengthStatus; // how often the skill was strengthened
    bool isPlaySkill = false, isCancelOk_ = true;
};
}
