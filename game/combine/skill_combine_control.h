#pragma once
// Raises one of a servant's skills by a level.
#include "game/combine/combine_menu_control.h"

namespace game {
class SkillIconComponent;

class ServantSkillInfoIconComponent : public BaseMonoBehaviour { // one of the skills to choose from
public:
    Wired<SkillIconComponent> skillIconComp;
    Wired<Label> skillNameLabel, levelLabel, chargeTimeLb, statusLb; // the last: it can be raised now
    Wired<GameObject> noSelectMskImg;                                // around the chosen one
    std::function<void()> clicked;

    void SetSkillInfo(const UserServantEntity& owner, int32_t slot, int32_t skillId);
    void setDispSelectMskImg(bool isShow);
    void OnClickSkill();
    void OnClickSkillDetail();
    COMPONENT(ServantSkillInfoIconComponent)

private:
    int32_t currentSkillId = 0, currentSkillLv = 0, chargeTurn = 0;
};

class SkillCombineControl : public CombineMenuControl {
public:
    WiredList<ServantSkillInfoIconComponent> skillInfoList{3};
    Wired<GameObject> selectSkillInfo; // what the chosen one needs
    Wired<Label> selectSkillHelpLb;    // in its place: that another one can be chosen

    bool isGuestAsked() const override { return true; }
    std::vector<CombineQuestion> questions() const override;
    void request(Reply tell) override;
    CombineFeed feed(int32_t show) const override;
    void openResult(int32_t show, const CombineGrown& grown, Shown tell) override;
    bool isFinished(const UserServantEntity& base) const override;
    COMPONENT(SkillCombineControl)

protected:
    OpenType GetTutorialOpenType() const override { return OpenType::SVT_SKILL_COMBINE; }
    ListType baseList() const override { return ListType::SKILL_BASE; }
    const char* guidance() const override { return "INFO_MSG_SKILLUP"; }
    void preview() override;
    void clear() override;

private:
    void choose(int32_t slot);
    int32_t skillId(int32_t slot) const;
    int32_t currentIdx = 0;
    int64_t shownId = 0; // whose slot it is
};
}
