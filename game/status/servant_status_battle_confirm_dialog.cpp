/*
 * Fills a dialog with the present and the next skills and treasure device and passes one yes or no
 * to whoever opened it. Open writes the texts and rows first and then starts the base dialog,
 * which lets taps through once it has finished opening. Both buttons end in answer, which shuts
 * taps off again. Answering doesn't close the dialog: Close does that, and resets it through Init.
 */
#include "game/status/servant_status_battle_confirm_dialog.h"
#include "engine/view/label.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/skill_icon.h"

namespace game {
FIELDS(ServantStatusBattleConfirmDialog, messageLabel, nowSkillTitleLabel, nextSkillTitleLabel, nowNpTitleLabel,
       nextNpTitleLabel, nowNpNameLabel, nextNpNameLabel, buttonDecideLabel, buttonCancelLabel, nowSkillBaseList,
       nextSkillBaseList, nowSkillIconList, nextSkillIconList, nowSkillNameList, nextSkillNameList)
CALLABLE(ServantStatusBattleConfirmDialog, OnClickDecide, OnClickCancel)

void ServantStatusBattleConfirmDialog::Init() {
    isButtonEnable = false;
    BaseDialog::Init();
}
void ServantStatusBattleConfirmDialog::Open(const Ref<TreasureDvcInfo>& nowTdInfo,
                                            const Ref<TreasureDvcInfo>& nextTdInfo, bool isTdModify,
                                            const Skills& nowSkills, const Skills& nextSkills, bool isSkillModify,
                                            ClickDelegate func, int32_t svtId, int32_t nowLimitCount,
                                            int32_t nextLimitCount) {
    clickFunc = std::move(func);
    // With both flags set, the subject is the skill name, the splitter and the treasure device
    // name. With isTdModify alone it is still empty at the next test, so no splitter leads it.
    std::string subject = isSkillModify ? text("SERVANT_STATUS_BATTLE_CHANGE_CONFIRM_SKILL_NAME") : "";
    if (isTdModify) {
        if (!subject.empty()) subject += text("SERVANT_STATUS_BATTLE_CHANGE_CONFIRM_SPLIT");
        subject += text("SERVANT_STATUS_BATTLE_CHANGE_CONFIRM_NP_NAME");
    }
    WrapControlText::textAdjust(messageLabel,
                                LocalizationManager::Format("SERVANT_STATUS_BATTLE_CHANGE_CONFIRM_MESSAGE", subject),
                                messageLabel->fontSize());
    for (auto label : {&nowSkillTitleLabel, &nextSkillTitleLabel})
        (*label)->text(text("SERVANT_STATUS_BATTLE_CHANGE_CONFIRM_SKILL_TITLE"));
    for (auto label : {&nowNpTitleLabel, &nextNpTitleLabel})
        (*label)->text(text("SERVANT_STATUS_BATTLE_CHANGE_CONFIRM_NP_TITLE"));
    buttonDecideLabel->text(text("COMMON_CONFIRM_YES"));
    buttonCancelLabel->text(text("COMMON_CONFIRM_NO"));

    auto mark = text("SERVANT_STATUS_BATTLE_CHANGE_CONFIRM_MODIFY_COLOR"); // before all that is new
    auto showSkills = [](const Skills& skills, const std::string& mark, auto& bases, auto& icons, auto& names) {
        // The number of bases rules the loop, so icons and names must be at least as long. With
        // two skills and three rows, i = 2 fails the size test and the third row is hidden.
        for (size_t i = 0; i < bases.size(); ++i) {
            auto skill = skills && i < skills.size() ? Ref<SkillInfo>(skills[i]) : nullptr;
            bool isThere = skill && skill->id > 0 && skill->lv > 0;
            bases[i].isActive(isThere);
            if (!isThere) continue;
            icons[i].Set(skill->id, skill->lv);
            names[i].text(mark + skill->GetName());
        }
    };
    showSkills(nowSkills, "", nowSkillBaseList, nowSkillIconList, nowSkillNameList);
    showSkills(nextSkills, mark, nextSkillBaseList, nextSkillIconList, nextSkillNameList);
    // The name depends on the limit count too, so one device can be named differently on the two
    // sides.
    auto nameOf = [svtId](const Ref<TreasureDvcInfo>& device, int32_t limitCount) {
        if (!device || device->id <= 0) return LocalizationManager::GetNoEntryName();
        return table<ServantLimitAddMaster>().GetOverwriteTDName(svtId, limitCount, device->GetName(), 0);
    };
    nowNpNameLabel->text(nameOf(nowTdInfo, nowLimitCount));
    nextNpNameLabel->text(mark + nameOf(nextTdInfo, nextLimitCount));
    isButtonEnable = false;
    BaseDialog::Open([this] { isButtonEnable = true; }, MaskType::CLEAR);
}
void ServantStatusBattleConfirmDialog::Close(Callback callback) {
    isButtonEnable = false;
    // The callback runs after Init; the other way round, Init would undo an opening that the
    // callback starts.
    BaseDialog::Close([this, callback] {
        Init();
        Call(callback);
    });
}
void ServantStatusBattleConfirmDialog::answer(bool isDecide) {
    // Reads and clears the flag in one step, so a second tap, or one during the opening, ends here
    // without a sound.
    if (!std::exchange(isButtonEnable, false)) return;
    SoundManager::playSystemSe(isDecide ? SystemSeKind::DECIDE2 : SystemSeKind::CANCEL);
    // Calls a copy, which stays alive even if the call opens this dialog again and replaces
    // clickFunc.
    if (auto func = clickFunc) func(isDecide);
}
}
