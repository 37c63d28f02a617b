/*
 * Runs the player's choices in the tactical phase: attacking, using skills, casting command spells
 * and giving up. isOpen_ gates them: a choice that takes effect closes the panel first and then
 * hands over to the battle, so a second tap finds the panel shut. A skill goes from clickSkill,
 * usually through the explanation window, to confirmSkill, which asks for targets if needed, and
 * ends in useSkill. The windows answer later, so the state is checked again before the logic is
 * called. Initialize has to run before the rest, for it stores perf.
 */
#include "game/stage/panels/tactical_panel.h"
#include "engine/scene/graph.h"
#include "engine/view/label.h"
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_servant_skill_icon_component.h"
#include "game/stage/panels/battle_skill_conf_component.h"
#include "game/stage/windows/battle_select_servant_window.h"
#include "game/stage/windows/battle_spell_window.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(TacticalPanel, masterSkill, choices, masterRoot, selectWindow, spellWindow, skillConfWindow)
CALLABLE(TacticalPanel, OnClickAttack, OnClickRetire, OnClickSpell)

void TacticalPanel::Initialize(BattlePerformance& inperf) {
    perf = &inperf;
    skillConfWindow->setInit(*perf->data);
    close();
}
void TacticalPanel::loadMasterSkills() {
    masterRoot->isActive(perf->data->tutorialId != 1);
    auto skills = perf->data->getMasterSkillInfos();
    for (size_t i = 0; i < masterSkill.size(); ++i) {
        // Slots beyond the list are hidden: with three slots and two skills, the third gets
        // setNoSkill(0). A skill with isUseSkill off hides its slot too.
        if (i < skills.size() && skills[i]->isUseSkill)
            masterSkill[i].SetSkillInfo(skills[i], true, 0, 0);
        else
            masterSkill[i].setNoSkill(0);
        masterSkill[i].setflashFlg(true);
    }
}
void TacticalPanel::open() {
    gameObject().isActive(true);
    loadMasterSkills();
    isOpen_ = true;
    choices->isActive(true);
}
void TacticalPanel::close() {
    // Pending answers for skills, spells and retiring test isOpen_ before they reach the logic, so
    // from here on they change nothing in the battle.
    isOpen_ = false;
    skillConfWindow->setClose();
    if (selectWindow) selectWindow->close();
    if (spellWindow) spellWindow->close();
    choices->isActive(false);
}
// Also when a guide allows no skills yet.
static bool mayAttack(const BattlePerformance& perf) {
    auto state = perf.logic->fsm->state();
    return perf.isReady() && (state == "Faze_Tactical" || state == "wait_tuto");
}
void TacticalPanel::OnClickAttack() {
    if (!isOpen_ || !mayAttack(*perf)) return;
    close();
    perf->endSelectAbilityButton();
}

// ---- skills
bool TacticalPanel::canUseSkill(const BattleSkillInfoData& skill) const {
    // A master's skill has no owner among the player's servants, so for it the charge and the
    // timing are enough. An owner has to be alive and able to use skills.
    if (!isOpen_ || !skill.isChargeOK() || !perf->logic->isTimingUseSkill()) return false;
    auto owner = perf->data->getPlayerServantData(skill.svtUniqueId);
    return !owner || (owner->isAlive() && owner->isUseSkill());
}
// One that can't be used can be read all the same.
void TacticalPanel::clickSkill(In<BattleSkillInfoData> skill, bool isLong) {
    bool isBusy = skillConfWindow->isOpenOrOpening() || (selectWindow && selectWindow->isOpen());
    if (!isOpen_ || isBusy || !perf->logic->isTimingUseSkill()) return;
    // A long tap, or a skill that can't be used now, still gets the explanation when the setting
    // skips it.
    if (perf->data->systemflg_skipskillconf && !isLong && canUseSkill(*skill)) return confirmSkill(skill);
    skillConfWindow->SetSkillConf(skill, true, whileAlive([this, skill = Ref<BattleSkillInfoData>(skill)](bool isUsed) {
                                      skillConfWindow->Close();
                                      if (isUsed) confirmSkill(skill);
                                  }));
    skillConfWindow->Open();
    SoundManager::playSe("Battle", "ba18");
}
void TacticalPanel::refuse(const std::string& text) {
    if (auto hub = CommonUI::Instance()) hub->OpenNotificationDialog("", text);
}
void TacticalPanel::confirmSkill(Ref<BattleSkillInfoData> skill) {
    if (std::string why; !perf->logic->logicSkill->checkConditions(skill, why)) return refuse(why);
    auto level = table<SkillLvMaster>().getEntityFromId(skill->skillId(), skill->skilllv);
    // Without a level row both flags stay false. The skill then goes straight to its owner, or to
    // -1 if it has none.
    bool needsOne = false, needsTwo = false;
    if (level) perf->logic->checkSelectTargetFunction(level->funcId, needsOne, needsTwo);
    auto owner = perf->data->getPlayerServantData(skill->svtUniqueId);
    if (!needsOne && !needsTwo) return useSkill(skill, owner ? owner->uniqueId : -1);
    Servants reserves = Servants::empty();
    for (auto& member : perf->data->getSubPlayerServantList()) {
        if (member->isAlive()) reserves.add(member);
    }
    auto candidates = standing(needsTwo);
    // An exchange needs someone who may leave the field and a living reserve; if either is lacking
    // it is refused before a window opens.
    if (needsTwo && (reserves.isEmpty() || candidates.isEmpty()))
        return refuse(LocalizationManager::Get("BATTLE_SELECTSUBERROR_NOSUB_CONF"));
    // For an exchange the second window opens from the answer of the first: choosing 12 and then
    // 31 calls useSkill with 12 and 31. A single target is checked against the skill's row instead
    // and refused if it doesn't fit.
    selectWindow->open(
        LocalizationManager::Get("BATTLE_SELECT_TARGET"), candidates, whileAlive([=, this](int32_t targetId) {
            auto target = perf->data->getServantData(targetId);
            auto row = table<SkillMaster>().getEntityFromId(skill->skillId());
            if (!needsTwo && row && target && !row->checkUseTreasure(int32_t(target->followerType)))
                return refuse(LocalizationManager::Get("BATTLE_INVALID_SELECT_TARGET"));
            if (!needsTwo) return useSkill(skill, targetId);
            selectWindow->open(LocalizationManager::Get("BATTLE_SELECT_RESERVE"), reserves,
                               whileAlive([=, this](int32_t reserveId) { useSkill(skill, targetId, reserveId); }));
        }));
}
// With isToLeave, a living member who is held on the field is left out, since he can't make room
// for a reserve.
Servants TacticalPanel::standing(bool isToLeave) const {
    Servants party = Servants::empty();
    for (auto& member : perf->data->getFieldPlayerServantList()) {
        if (member->isAlive() && !(isToLeave && member->isHeldOnField())) party.add(member);
    }
    return party;
}
void TacticalPanel::useSkill(In<BattleSkillInfoData> skill, int32_t targetId, int32_t reserveId) {
    if (!canUseSkill(*skill)) return;
    // A reference of its own, taken before close() shuts the window whose callback may have handed
    // the skill in.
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
    // Serves both ways: called at once with -1 if the spell needs no target, or later by the
    // window with the chosen id. The panel may have closed in between, hence the test of isOpen_.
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
void TacticalPanel::OnClickRetire() {
    if (!isOpen_) return;
    perf->ask("BATTLE_RETIRE_ASK", whileAlive([this](bool isYes) {
                  // The panel may have closed while the question was up; a late yes must then do
                  // nothing.
                  if (!isYes || !isOpen_) return;
                  close();
                  perf->logic->playRetire();
              }));
}
}
