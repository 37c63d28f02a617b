/*
 * Lets the player choose one of a servant's skills and raise it by a level. preview fills a cell
 * for each slot and then calls choose, which marks the slot and shows its price or why there is
 * none. currentIdx holds the slot, counted from 0, and questions, request, feed and openResult all
 * go by it. It stays while the same servant is shown, so the same skill is still chosen after the
 * panel is drawn again.
 */
#include "game/combine/skill_combine_control.h"
#include "engine/view/label.h"
#include "game/combine/check_combine_enalble_control.h"
#include "game/combine/combine_campaigns.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/servant/combine.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/net/network_manager.h"
#include "game/net/requests/servant_skill_combine_request.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/skill_icon.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(ServantSkillInfoIconComponent, skillIconComp, skillNameLabel, levelLabel, chargeTimeLb, statusLb, noSelectMskImg)
CALLABLE(ServantSkillInfoIconComponent, OnClickSkill, OnClickSkillDetail)
FIELDS(SkillCombineControl, skillInfoList, selectSkillInfo, selectSkillHelpLb)

static Ref<CombineSkillEntity> costOf(const UserServantEntity& servant, int32_t lv) {
    // The price goes by the servant's combineSkillId and the level the skill has now, not the one
    // it will reach. The result may be null.
    auto row = table<ServantMaster>().getEntityFromId(servant.svtId);
    return table<CombineSkillMaster>().getEntityFromId(row->combineSkillId, lv);
}

// ---- a skill
void ServantSkillInfoIconComponent::SetSkillInfo(const UserServantEntity& owner, int32_t slot, int32_t skillId) {
    auto skill = table<SkillMaster>().getEntityFromId(skillId);
    gameObject().isActive(bool(skill));
    // An empty slot comes with id 0. Its cell is hidden and the rest of it left as it was.
    if (!skill) return;
    currentSkillId = skillId;
    currentSkillLv = owner.getSkillLevel(slot);
    // Slots count from 0 here but from 1 in this table.
    auto assigned = table<ServantSkillMaster>().getEntityFromSkillId(owner.svtId, slot + 1, skillId);
    skillIconComp->Set(skillId, 0, assigned ? assigned->strengthStatus : 0, assigned ? assigned->skillNum : 0);
    skillNameLabel->text(skill->name);
    levelLabel->text(LocalizationManager::Format("DISP_SKLL_LV", currentSkillLv, skill->maxLv));
    auto lv = table<SkillLvMaster>().getEntityFromId(skillId, currentSkillLv);
    // Kept in a field because the detail dialog shows it again later.
    chargeTurn = lv ? lv->chargeTurn : 0;
    chargeTimeLb->text(text("SKILLCHARGETURN_TXT") + "　" + std::to_string(chargeTurn));
    auto servant = table<ServantMaster>().getEntityFromId(owner.svtId);
    // The level is tested first, so a skill at its maximum never gets as far as the question of
    // payment.
    bool isAffordable =
        currentSkillLv < skill->maxLv && CheckCombineEnalbleControl().canPaySkill(owner, *servant, currentSkillLv);
    statusLb->text(isAffordable ? text("MSG_ABLED_SKILLUP") : "");
}
void ServantSkillInfoIconComponent::setDispSelectMskImg(bool isShow) { noSelectMskImg->isActive(isShow); }
void ServantSkillInfoIconComponent::OnClickSkill() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (clicked) clicked();
}
void ServantSkillInfoIconComponent::OnClickSkillDetail() {
    // Uses the skill and level stored by SetSkillInfo, so the text matches what the cell shows.
    auto skill = table<SkillMaster>().getEntityFromId(currentSkillId);
    if (!skill) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    CommonUI::Instance()->OpenDetailLongInfoDialog(
        skill->name + " " + LocalizationManager::Format("MASTER_EQSKILL_LV_TXT", currentSkillLv),
        LocalizationManager::Format("BATTLE_SKILLCHARGETURN", chargeTurn), skill->getEffectExplanation(currentSkillLv));
}

// ---- the panel
int32_t SkillCombineControl::skillId(int32_t slot) const {
    auto ids = Base()->getSkillIdList();
    // Slots beyond his skills give 0. A negative slot becomes a huge unsigned number and gives 0
    // as well.
    return size_t(slot) < ids.size() ? ids[size_t(slot)] : 0;
}
void SkillCombineControl::clear() {
    // No shown servant matches 0, so the next preview starts again at slot 0.
    if (!Base()) shownId = 0; // whoever comes next begins with his first skill
    selectSkillInfo->isActive(false);
    selectSkillHelpLb->gameObject().isActive(false);
    for (size_t i = 0; i < skillInfoList.size(); ++i) skillInfoList[i].gameObject().isActive(false);
}
void SkillCombineControl::preview() {
    // Stores the new id and compares the old one; only a change of servant resets the slot.
    if (std::exchange(shownId, Base()->id) != Base()->id) currentIdx = 0;
    for (int32_t i = 0; i < int32_t(skillInfoList.size()); ++i) {
        auto& cell = skillInfoList[size_t(i)];
        cell.SetSkillInfo(*Base(), i, skillId(i));
        // i is copied, so each cell keeps its own slot after the loop has gone on.
        cell.clicked = [this, i] { choose(i); };
    }
    // Comes last, when the cells have their skills and the mark can be set on them.
    choose(currentIdx);
}
void SkillCombineControl::choose(int32_t slot) {
    currentIdx = slot;
    for (int32_t i = 0; i < int32_t(skillInfoList.size()); ++i) skillInfoList[size_t(i)].setDispSelectMskImg(i == slot);
    auto& base = *Base();
    auto lv = base.getSkillLevel(slot);
    auto skill = table<SkillMaster>().getEntityFromId(skillId(slot));
    // Null in three cases: no skill in the slot, a skill at its maximum, or no price row for this
    // level.
    auto cost = skill && lv < skill->maxLv ? costOf(base, lv) : nullptr;
    selectSkillInfo->isActive(bool(cost));
    // The help appears only when this slot can't be raised but another skill still can; once all
    // are at their maximum it stays hidden.
    selectSkillHelpLb->gameObject().isActive(!cost && !isFinished(base));
    if (!cost) return setCost({}, skill ? "MSG_SKILL_MAX" : "MSG_SKILL_NONE");
    // Campaigns change only the money; items and their numbers are taken as the row has them.
    setCost(
        {CombineCampaigns::applied(cost->qp, base, {EventInfoData::Target::SKILL_QP}), cost->itemIds, cost->itemNums});
}
bool SkillCombineControl::isFinished(const UserServantEntity& base) const {
    auto ids = base.getSkillIdList();
    for (size_t i = 0; i < ids.size(); ++i) {
        auto skill = table<SkillMaster>().getEntityFromId(ids[i]);
        // One skill below its maximum is enough: levels 10, 10 and 9 of 10 give false. Ids without
        // a skill are passed over, so a servant with no skills counts as finished.
        if (skill && base.getSkillLevel(int32_t(i)) < skill->maxLv) return false;
    }
    return true;
}
std::vector<CombineQuestion> SkillCombineControl::questions() const {
    // Needs a slot with a skill, since its name is read without a test. The page shows a rise of
    // one level, such as 4 to 5.
    auto lv = Base()->getSkillLevel(currentIdx);
    return {{.title = text("CONFIRM_TITLE_SKILL_COMBINE"),
             .message = text("CONFIRM_COMBINE_MSG"),
             .target = table<SkillMaster>().getEntityFromId(skillId(currentIdx))->name,
             .currentLv = lv,
             .nextLv = lv + 1,
             .spendQp = spendQpVal}};
}
void SkillCombineControl::request(Reply tell) {
    // The request takes the slot counted from 1, hence the + 1, and the skill's id along with it.
    NetworkManager::getRequest<ServantSkillCombineRequest>(std::move(tell))
        ->beginRequest(Base()->id, currentIdx + 1, skillId(currentIdx));
}
CombineFeed SkillCombineControl::feed(int32_t) const {
    // Needs a price row for the present level, which is there whenever choose has shown a price.
    return {.itemIds = costOf(*Base(), Base()->getSkillLevel(currentIdx))->itemIds};
}
void SkillCombineControl::openResult(int32_t, const CombineGrown& grown, Shown tell) {
    // The new level is reckoned from the servant as he was before: 4 there is shown as 5. Taken
    // from Base, it could be one too high if he has already been updated.
    CommonUI::Instance()->OpenSkillCombineResult(CombineResultEffectComponent::Kind::SKILL_LEVELUP, grown.before,
                                                 skillId(currentIdx), grown.before->getSkillLevel(currentIdx) + 1,
                                                 std::move(tell));
}
}
