/*
 * Fills a window with a skill's name, level, effect and recharge time and passes the player's
 * decision to the callback given with it. SetSkillConf works out once whether the skill can be
 * used; the button's look and onClickOK both rest on that result until the next call. A decision
 * doesn't close the window: that is left to whoever opened it. setInit has to come first, since
 * the battle data it stores is read without a null check.
 */
#include "game/stage/panels/battle_skill_conf_component.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/sound/sound_manager.h"
#include "game/stage/panels/battle_servant_skill_icon_component.h"
#include "game/status/status_gauges.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(BattleSkillConfComponent, skillNameLabel, skillConfLabel, skillChargeLabel, skillIcon, okButton, cancelButton,
       closeButton)
CALLABLE(BattleSkillConfComponent, onClickOK, onClickCancel)

static constexpr Vec2 MARK{26, 24};

void BattleSkillConfComponent::setInit(BattleData& battle) {
    data = &battle;
    setInitData(ACTIONTYPE::ALPHA, 0.15f, false);
}
void BattleSkillConfComponent::SetSkillConf(In<BattleSkillInfoData> skill, bool cancelOk, Answer answered) {
    // A callback left from an earlier opening gets false before it is replaced, so that its owner
    // isn't left waiting.
    answer(false); // whoever still waits
    answered_ = std::move(answered);
    skillInfo = skill;
    isCancelOk_ = cancelOk;
    for (auto& button : {cancelButton, closeButton})
        if (auto touch = button ? button->getBelow<Collider>(true) : nullptr) touch->isEnabled(cancelOk);
    auto owner = data->getServantData(skill->svtUniqueId);
    if (skillIcon)
        skillIcon->SetSkillInfo(skill, !owner || owner->isUseSkill(), owner ? owner->getSkillSealTurn() : 0,
                                owner ? owner->getNotActTurn() : 0);
    auto row = table<SkillMaster>().getEntityFromId(skill->skillId());
    auto level = table<SkillLvMaster>().getEntityFromId(skill->skillId(), skill->skilllv);
    bool isBoost = skill->type == BattleSkillInfoData::TYPE::BOOST;
    auto name = row ? row->getName() : "";
    // A boost is shown without its level; another skill called Dash at level 3 has "Lv.3" after
    // its name.
    skillNameLabel->text(isBoost || !row ? name : formatText("{0}  Lv.{1}", name, skill->skilllv));
    // The marks hang below the name label, so the old object has to go first, or marks would pile
    // up with each skill shown.
    destroy(std::exchange(skillStrengthStatus, nullptr).get());
    if (row) skillStrengthStatus = createObject(ServantSkillStrengthStatus::PATH, &skillNameLabel->gameObject());
    if (skillStrengthStatus) {
        skillStrengthStatus->ensure<ServantSkillStrengthStatus>().Set(*skillNameLabel, skill->strengthStatus,
                                                                      skill->skillRecord, 26, 0, MARK);
        skillStrengthStatus->localPosition(skillStrengthStatus->localPosition() + Vec3(4, 0, 0));
    }
    skillConfLabel->text(level ? level->getDetail(skill->skilllv, false) : "");
    if (skillChargeLabel) skillChargeLabel->text(level ? std::to_string(level->chargeTurn) : "");
    okButton->gameObject().isActive(row && !skill->isPassive);
    // If no servant is found for the skill, its charge alone decides.
    isPlaySkill = skill->isChargeOK() && (!owner || owner->isUseSkill());
    okButton->isEnabled(isPlaySkill);
}
void BattleSkillConfComponent::answer(bool isUsed) {
    // answered_ is emptied before the call: the callback may set the window up anew, and clearing
    // afterwards would wipe out the new answer.
    if (auto answered = std::exchange(answered_, {})) answered(isUsed);
}
void BattleSkillConfComponent::onClickOK() {
    if (!isOpenOrOpening() || !answered_) return;
    SoundManager::playSystemSe(isPlaySkill ? SystemSeKind::DECIDE2 : SystemSeKind::WARNING);
    if (isPlaySkill) answer(true);
}
void BattleSkillConfComponent::onClickCancel() {
    if (isOpenOrOpening() && isCancelOk_) answer(false);
}
}
