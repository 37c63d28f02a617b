/*
 * Takes a skill or a command spell through its checks and, where needed, a window for its target,
 * and then hands it to the battle logic. useSkill picks one of four ways: card type, exchange of
 * two, a single servant, or no question at all; unless refused or cancelled, they end in want().
 * useSpell follows the same pattern with a final step of its own. Initialize must run first, as it
 * stores perf and sets the windows up. Both uses begin by closing the three windows, so that no
 * earlier choice stays open.
 */
#include "game/stage/panels/skill_targets.h"
#include "game/battle/battle_logic.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/windows/battle_select_command_type_window.h"
#include "game/stage/windows/battle_select_servant_window.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(SkillTargets, selectSvtWindow, selectMainSubSvtWindow, selectCommandTypeWindow)

void SkillTargets::Initialize(BattlePerformance& director) {
    perf = &director;
    selectMainSubSvtWindow->setBattleData(*director.data);
    for (BattleWindowComponent* window : std::initializer_list<BattleWindowComponent*>{
             selectSvtWindow.get(), selectMainSubSvtWindow.get(), selectCommandTypeWindow.get()}) {
        window->setInitData(BattleWindowComponent::ACTIONTYPE::ALPHA, 0.15f, false);
        window->setClose();
    }
}
void SkillTargets::close() {
    selectSvtWindow->setClose();
    selectMainSubSvtWindow->setClose();
    selectCommandTypeWindow->setClose();
}
bool SkillTargets::isOpenOrOpening() const {
    return selectMainSubSvtWindow->isOpenOrOpening() || selectSvtWindow->isOpenOrOpening() ||
           selectCommandTypeWindow->isOpenOrOpening();
}
void SkillTargets::refuse(const std::string& text, const std::string& title) const {
    if (auto hub = CommonUI::Instance()) hub->OpenNotificationDialog(title, text, nullptr, {.canMaskTouchClose = true});
}

// ---- skills
void SkillTargets::want(In<BattleSkillInfoData> skill, int32_t target, int32_t second, const Answer& answered) {
    // Time passes while a window is open, so timing and charge are checked here once more. The
    // caller hears the answer before the logic gets the skill, so that it can react before the
    // skill starts.
    bool isNow = perf->logic->isTimingUseSkill() && skill->isChargeOK();
    answered(isNow);
    if (isNow) perf->logic->wantUseSkill(skill, target, second);
}
void SkillTargets::useSkill(Ref<BattleSkillInfoData> skill, Answer answered) {
    close();
    std::string why;
    if (!perf->logic->logicSkill->checkConditions(skill, why)) {
        refuse(why);
        return answered(false);
    }
    if (skill->IsContainsCommandTypeTarget()) return askType(skill, std::move(answered));
    auto level = table<SkillLvMaster>().getEntityFromId(skill->skillId(), skill->skilllv);
    bool needsOne = false, needsTwo = false;
    if (level) perf->logic->checkSelectTargetFunction(level->funcId, needsOne, needsTwo);
    // An exchange wins if both flags are set. Without a level row both stay false, and the skill
    // goes to its owner with no question asked.
    if (needsTwo) return askExchange(skill, std::move(answered));
    if (!needsOne) return want(skill, skill->svtUniqueId, -1, answered);
    auto row = table<SkillMaster>().getEntityFromId(skill->skillId());
    // A skill whose svtUniqueId belongs to no player servant is taken as the master's: if servant
    // 12 is chosen, want() gets 12 and OF_MASTER, that is 4; for a servant's skill it gets 12 and
    // -1.
    bool isMasters = !perf->data->getPlayerServantData(skill->svtUniqueId);
    askServant(
        [row](auto& target) { return !row || row->checkUseTreasure(int32_t(target.followerType)); },
        [=, this](int32_t id) { id < 0 ? answered(false) : want(skill, id, isMasters ? OF_MASTER : -1, answered); });
}
// A negative id from the window and a forbidden choice reach chosen alike, so callers need a
// single test. Picking 12 where isAllowed says no shows the notice and passes -1.
void SkillTargets::askServant(std::function<bool(BattleServantData&)> isAllowed,
                              std::function<void(int32_t id)> chosen) {
    selectSvtWindow->setUseClose(!perf->data->isTutorialSelectsvtCancel());
    selectSvtWindow->SetCallBack(whileAlive([=, this](int32_t id) {
        selectSvtWindow->Close();
        auto target = perf->data->getServantData(id);
        if (id >= 0 && (!target || !isAllowed(*target))) {
            refuse(text("BATTLE_INVALID_SELECT_TARGET"));
            id = -1;
        }
        chosen(id);
    }));
    selectSvtWindow->SetServantData(perf->data->getFieldPlayerServantList());
    selectSvtWindow->Open();
}
void SkillTargets::askExchange(Ref<BattleSkillInfoData> skill, Answer answered) {
    // Tested before the window opens, so that the player isn't asked for an exchange that no
    // reserve can fill.
    if (perf->data->getSubPlayerServantList().isEmpty()) {
        refuse(text("BATTLE_SELECTSUBERROR_NOSUB_CONF"), text("BATTLE_SELECTSUBERROR_NOSUB_TITLE"));
        return answered(false);
    }
    selectMainSubSvtWindow->SetCallBack(whileAlive([=, this](bool isDecided, int32_t mainId, int32_t subId) {
        selectMainSubSvtWindow->Close();
        isDecided ? want(skill, mainId, subId, answered) : answered(false);
    }));
    selectMainSubSvtWindow->Open();
}
void SkillTargets::askType(Ref<BattleSkillInfoData> skill, Answer answered) {
    auto owner = perf->data->getServantData(skill->svtUniqueId);
    if (!owner) return answered(false);
    selectCommandTypeWindow->SetCallBack(whileAlive([=, this](int32_t id, int32_t type) {
        selectCommandTypeWindow->Close();
        if (type < 1) return answered(false);
        // want() has no parameter for the type, so it has to be in the skill before the call.
        skill->changeTDCommandType = type;
        want(skill, id, -1, answered);
    }));
    selectCommandTypeWindow->SetServantData(owner);
    selectCommandTypeWindow->Open();
}

// ---- command spells
void SkillTargets::useSpell(int32_t commandSpellId, Answer answered) {
    close();
    auto spell = table<CommandSpellMaster>().getEntityFromId(commandSpellId);
    if (!spell) return answered(false);
    // Runs at once or later from the window, so the timing is tested here rather than at the
    // start. As in want(), the answer goes out before the spell takes effect.
    auto use = [=, this](int32_t targetId) {
        bool isNow = perf->logic->isTimingUseSkill();
        answered(isNow);
        if (!isNow) return;
        perf->statusPerf->startSkill();
        perf->logic->useCommandSpell(commandSpellId, targetId);
    };
    if (!perf->logic->checkSelectFunctionTarget(spell->funcId, false)) return use(-1);
    askServant([spell](auto& target) { return spell->checkUseTreasure(int32_t(target.followerType)); },
               [=](int32_t id) { id < 0 ? answered(false) : use(id); });
}
}
