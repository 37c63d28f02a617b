#include "game/stage/panels/tactical_panel.h"
#include "engine/view/label.h"
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/windows/battle_select_servant_window.h"
#include "game/stage/windows/battle_spell_window.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(TacticalPanel, masterSkill, choices, masterRoot, selectWindow, spellWindow, speedLabel)
CALLABLE(TacticalPanel, OnClickAttack, OnClickSpeed, OnClickRetire, OnClickSpell)

void TacticalPanel::Initialize(BattlePerformance& inperf) {
    perf = &inperf;
    close();
    showSpeed();
}
void TacticalPanel::loadMasterSkills() {
    masterRoot->isActive(perf->data->tutorialId != 1);
    auto skills = perf->data->getMasterSkillInfos();
    for (size_t i = 0; i < masterSkill.size(); ++i)
        masterSkill[i].setSkillInfo(i < skills.size() ? skills[i] : nullptr);
}
void TacticalPanel::open() {
    gameObject().isActive(true);
    loadMasterSkills();
    showSpeed();
    isOpen_ = true;
    choices->isActive(true);
}
void TacticalPanel::close() {
    isOpen_ = false;
    if (selectWindow) selectWindow->close();
    if (spellWindow) spellWindow->close();
    choices->isActive(false);
}
void TacticalPanel::OnClickAttack() {
    if (!isOpen_ || !perf->logic->isTimingUseSkill()) return;
    close();
    perf->endSelectAbilityButton();
}

// ---- skills
bool TacticalPanel::canUseSkill(const BattleSkillInfoData& skill) const {
    if (!isOpen_ || !skill.isChargeOK() || !perf->logic->isTimingUseSkill()) return false;
    auto owner = perf->data->getPlayerServantData(skill.svtUniqueId);
    return !owner || (owner->isAlive() && owner->isUseSkill());
}
void TacticalPanel::clickSkill(In<BattleSkillInfoData> skill) {
    if (!canUseSkill(*skill)) return;
    auto row = table<SkillMaster>().getEntityFromId(skill->skillId());
    auto hub = CommonUI::Instance();
    if (!row || !hub || perf->data->systemflg_skipskillconf) return confirmSkill(skill);
    std::string name, detail;
    row->getSkillMessageInfo(name, detail, skill->skilllv);
    hub->OpenConfirmDialog(name, detail, whileAlive([this, skill = Ref<BattleSkillInfoData>(skill)](bool isYes) {
                               if (auto ui = CommonUI::Instance()) ui->CloseConfirmDialog();
                               if (isYes) confirmSkill(skill);
                           }));
}
void TacticalPanel::confirmSkill(Ref<BattleSkillInfoData> skill) {
    auto level = table<SkillLvMaster>().getEntityFromId(skill->skillId(), skill->skilllv);
    bool needsOne = false, needsTwo = false;
    if (level) perf->logic->checkSelectTargetFunction(level->funcId, needsOne, needsTwo);
    auto owner = perf->data->getPlayerServantData(skill->svtUniqueId);
    if (!needsOne && !needsTwo) return useSkill(skill, owner ? owner->uniqueId : -1);
    auto chosen = whileAlive([=, this](int32_t targetId) {
        if (!needsTwo) return useSkill(skill, targetId);
        Servants reserves = Servants::empty();
        for (auto& member : perf->data->getSubPlayerServantList()) {
            if (member->isAlive()) reserves.add(member);
        }
        selectWindow->open(LocalizationManager::Get("BATTLE_SELECT_RESERVE"), reserves,
                           whileAlive([=, this](int32_t reserveId) { useSkill(skill, targetId, reserveId); }));
    });
    selectWindow->open(LocalizationManager::Get("BATTLE_SELECT_TARGET"), standing(), chosen);
}
Servants TacticalPanel::standing() const {
    Servants party = Servants::empty();
    for (auto& member : perf->data->getFieldPlayerServantList()) {
        if (member->isAlive()) party.add(member);
    }
    return party;
}
void TacticalPanel::useSkill(In<BattleSkillInfoData> skill, int32_t targetId, int32_t reserveId) {
    if (!canUseSkill(*skill)) return;
    auto chosen = Ref<BattleSkillInfoData>(skill);
    close();
    perf->logic->wantUseSkill(chosen, targetId, reserveId);
}

// ---- command spells
bool TacticalPanel::areSpellsAllowed() const {
    return !QuestMaster::HasFlag(perf->data->battle_ent->questId, QuestEntity::Flag::DISABLE_COMMAND_SPEEL);
}
void TacticalPanel::OnClickSpell() {
    if (!isOpen_ || !areSpellsAllowed() || !perf->logic->isTimingUseSkill()) return;
    spellWindow->open(whileAlive([this](const Ref<CommandSpellEntity>& spell) { useSpell(spell); }));
}
void TacticalPanel::useSpell(const Ref<CommandSpellEntity>& spell) {
    auto use = whileAlive([this, id = spell->id](int32_t targetId) {
        if (!isOpen_) return;
        close();
        perf->logic->useCommandSpell(id, targetId);
    });
    if (!perf->logic->checkSelectFunctionTarget(spell->funcId, false)) return use(-1);
    Servants targets = Servants::empty();
    for (auto& member : standing()) {
        if (spell->checkUseTreasure(int32_t(member->followerType))) targets.add(member);
    }
    selectWindow->open(spell->getName(), targets, use);
}

// ---- the rest
void TacticalPanel::showSpeed() {
    if (speedLabel) speedLabel->text(perf->data->systemflg_acceleration > 1 ? "x2" : "x1");
}
void TacticalPanel::OnClickSpeed() {
    perf->data->toggleHighSpeedMode();
    if (!isOpen_) world().clock.scale = perf->data->systemflg_acceleration;
    showSpeed();
}
void TacticalPanel::OnClickRetire() {
    if (!isOpen_) return;
    perf->ask("BATTLE_RETIRE_ASK", whileAlive([this](bool isYes) {
                  if (!isYes || !isOpen_) return;
                  close();
                  perf->logic->playRetire();
              }));
}
}
