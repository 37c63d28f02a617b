/*
 * Turns taps on the master's icons into events for his panel's state machine, whose steps are the
 * methods here. A tap is kept in tapped; it becomes chosen once it passes the confirmation window
 * or skips it, and UseSkill hands chosen to the shared target selection. Answers come back as
 * events, so the machine and not the callback decides on the next step.
 */
#include "game/stage/panels/master_skill_use.h"
#include "engine/scene/graph.h"
#include "game/battle/battle_logic.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_master.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/panels/battle_skill_conf_component.h"
#include "game/stage/panels/skill_targets.h"

namespace game {
FIELDS(MasterSkillUse)
CALLABLE(MasterSkillUse, checkSkipFlg, procOpenSkillConf, procCloseSkillConf, procOpenBoostSkillConf,
         procCloseBoostSkillConf, UseSkill, checkCommandSpellTarget)

BattlePerformanceMaster& MasterSkillUse::master() const { return *get<BattlePerformanceMaster>(); }
std::function<void(bool)> MasterSkillUse::told() {
    return whileAlive([this](bool isUsed) { master().myFsm->send(isUsed ? "END_PROC" : "CANCEL"); });
}
// An answer counts only under the number it was asked with: a window opened as 5 is ignored once
// asked is 6.
void MasterSkillUse::forget() { ++asked; }

void MasterSkillUse::clickSkillIcon(In<BattleSkillInfoData> skillInfo, bool isLong) {
    tapped = skillInfo;
    isLongTap = isLong;
    if (master().director().logic->isTimingUseSkill()) master().myFsm->send("CLICK_SKILLICON");
}
void MasterSkillUse::clickBoostSkillIcon(In<BattleSkillInfoData> skillInfo) {
    tapped = skillInfo;
    master().myFsm->send("CLICK_BOOST");
}
void MasterSkillUse::checkSkipFlg() {
    // A long tap opens the window even if the setting skips it. Without a full charge the event is
    // NG in either case.
    bool isDirect = master().director().data->systemflg_skipskillconf && !isLongTap;
    if (tapped->isChargeOK() && isDirect) chosen = tapped;
    master().myFsm->send(!tapped->isChargeOK() ? "NG" : isDirect ? "SKIP" : "END_PROC");
}
void MasterSkillUse::procOpenSkillConf() {
    auto& window = *master().skillConfWindow;
    // The arguments are built before the call, so asked has already grown when SetSkillConf
    // answers the last opening with false; that old answer is then ignored and sends no stray
    // CANCEL.
    window.SetSkillConf(tapped, true, whileAlive([this, question = ++asked, skill = tapped](bool isUsed) {
                            if (question != asked) return;
                            if (isUsed) chosen = skill;
                            master().myFsm->send(isUsed ? "OK" : "CANCEL");
                        }));
    window.Open();
    SoundManager::playSe("Battle", "ba18");
}
void MasterSkillUse::procCloseSkillConf() {
    forget();
    SoundManager::playSe("Battle", "ba19");
    master().skillConfWindow->Close();
}
void MasterSkillUse::UseSkill(bool playSe) {
    auto& status = *master().director().statusPerf;
    if (status.isOpenOrOpeningMainWindow()) return master().myFsm->send("CANCEL");
    if (playSe) SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    status.targets->useSkill(chosen, told());
}
void MasterSkillUse::procUseCommandSpell(int32_t id) {
    tmp_commandSpellId = id;
    master().myFsm->send("CLICK_USESPELL");
}
void MasterSkillUse::checkCommandSpellTarget() {
    master().director().statusPerf->targets->useSpell(tmp_commandSpellId, told());
}
}
