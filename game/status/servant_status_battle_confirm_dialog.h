#pragma once
// Asks before the figure changes to a stage with other skills or another treasure device, and shows both side by side.
// It answers once and stays until its caller closes it.
#include "engine/core/list.h"
#include "game/ui/common/base_dialog.h"

namespace game {
class SkillIconComponent;
struct SkillInfo;
struct TreasureDvcInfo;

class ServantStatusBattleConfirmDialog : public BaseDialog {
public:
    using ClickDelegate = std::function<void(bool isDecide)>;
    using Skills = List<Ref<SkillInfo>>;
    Wired<Label> messageLabel, nowSkillTitleLabel, nextSkillTitleLabel, nowNpTitleLabel, nextNpTitleLabel,
        nowNpNameLabel, nextNpNameLabel, buttonDecideLabel, buttonCancelLabel;
    WiredList<GameObject> nowSkillBaseList{3}, nextSkillBaseList{3};
    WiredList<SkillIconComponent> nowSkillIconList{3}, nextSkillIconList{3};
    WiredList<Label> nowSkillNameList{3}, nextSkillNameList{3};

    void Init();
    void Open(const Ref<TreasureDvcInfo>& nowTdInfo, const Ref<TreasureDvcInfo>& nextTdInfo, bool isTdModify,
              const Skills& nowSkillInfoList, const Skills& nextSkillInfoList, bool isSkillModify, ClickDelegate func,
              int32_t svtId, int32_t nowLimitCount, int32_t nextLimitCount);
    void Close(Callback callback = nullptr);
    void OnClickDecide() { answer(true); }
    void OnClickCancel() { answer(false); }
    COMPONENT(ServantStatusBattleConfirmDialog)

private:
    void answer(bool isDecide);
    ClickDelegate clickFunc;
    bool isButtonEnable = false;
};
}
