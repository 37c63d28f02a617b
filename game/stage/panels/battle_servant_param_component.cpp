#include "game/stage/panels/battle_servant_param_component.h"
#include "engine/core/world.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/panels/tactical_panel.h"
#include "game/ui/parts/skill_icon.h"

namespace game {
FIELDS(BattleServantSkillIConComponent, skillIcon, turnLabel, mask)
CALLABLE(BattleServantSkillIConComponent, OnClick)
FIELDS(BattleServantParamComponent, faceSprite, classSprite, nameLabel, hpLabel, hpBar, npBar, npLabel, skills, buffs,
       targetMark)
CALLABLE(BattleServantParamComponent, OnClick)

static TacticalPanel* tacticsOf(const Component& part) {
    auto hub = part.gameObject().getAbove<BattlePerformanceStatus>();
    return hub ? hub->tacticalPanel.get() : nullptr;
}

// ---- skills
void BattleServantSkillIConComponent::setSkillInfo(In<BattleSkillInfoData> skill) {
    skill_ = skill;
    gameObject().isActive(skill && skill->isUseSkill);
}
void BattleServantSkillIConComponent::update() {
    if (!skill_) return;
    if (int32_t id = skill_->skillId(); std::exchange(shownId_, id) != id) skillIcon->Set(id);
    int32_t turns = skill_->getChargeTurn();
    turnLabel->text(turns > 0 ? std::to_string(turns) : "");
    auto panel = tacticsOf(*this);
    if (mask) mask->isActive(!panel || !panel->canUseSkill(*skill_));
}
void BattleServantSkillIConComponent::OnClick() {
    if (auto panel = tacticsOf(*this); panel && skill_) panel->clickSkill(skill_);
}

// ---- the panel
void BattleServantParamComponent::setData(In<BattleServantData> combatant) {
    combatant_ = combatant;
    gameObject().isActive(bool(combatant));
    if (!combatant) return;
    auto own = combatant->getActiveSkillInfos();
    for (size_t i = 0; i < skills.size(); ++i) skills[i].setSkillInfo(i < own.size() ? own[i] : nullptr);
    hpBar->fillAmount(float(combatant->getNowHp()) / float(std::max(combatant->getMaxHp(), 1)));
    update();
}
static void approach(Sprite& bar, float target) {
    float way = target - bar.fillAmount(), step = float(world().clock.delta) * 1.6f;
    bar.fillAmount(bar.fillAmount() + std::clamp(way, -step, step));
}
void BattleServantParamComponent::update() {
    if (!combatant_) return;
    auto& shown = *combatant_;
    nameLabel->text(shown.getServantShortName());
    int32_t hp = std::max(shown.getNowHp(), 0), maxHp = std::max(shown.getMaxHp(), 1);
    hpLabel->text(formatText("{0:N0}", hp));
    approach(*hpBar, float(hp) / float(maxHp));
    if (int32_t svt = shown.getSvtId(); std::exchange(shownSvt_, svt) != svt) {
        int32_t limit = shown.getDispLimitCount();
        if (faceSprite) AtlasManager::SetFace(faceSprite.get(), svt, ImageLimitCount::GetImageLimitCount(svt, limit));
        if (classSprite) AtlasManager::SetClass(classSprite.get(), shown.getClassId(), shown.getRarity());
    }
    if (shown.isEnemy) {
        int32_t all = shown.getMaxNextTDTurn(), left = shown.getNextTDTurn();
        if (npLabel) npLabel->text(all > 0 ? std::to_string(std::max(left, 0)) : "");
        if (npBar) approach(*npBar, all > 0 ? float(all - left) / float(all) : 0);
    } else {
        if (npLabel) npLabel->text(formatText("{0}%", shown.np * 100 / std::max(shown.lineMaxNp, 1)));
        if (npBar) approach(*npBar, std::min(float(shown.np) / float(std::max(shown.lineMaxNp, 1)), 1.0f));
    }
    showBuffs();
}
void BattleServantParamComponent::showBuffs() {
    if (buffs.size() == 0) return;
    auto icons = combatant_->BuffData()->getShowServantParam();
    for (size_t i = 0; i < buffs.size(); ++i) {
        bool isShown = i < icons.size() && combatant_->isAlive();
        buffs[i].gameObject().isActive(isShown);
        if (isShown) AtlasManager::SetSBuffIcon(&buffs[i], icons[i]->buffId);
    }
}
void BattleServantParamComponent::OnClick() {
    auto perf = gameObject().getAbove<BattlePerformance>();
    if (!perf || !combatant_ || !combatant_->isEnemy) return;
    perf->IsCalledByEnemyNameUI = true;
    perf->clickTarget(perf->data->getServantIndex(true, combatant_->uniqueId));
}
}
