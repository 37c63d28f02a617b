// Operations that are not built yet: combatants, their skills and forms. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/battle/battle_field_data.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_logic_function.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/battle_skill_info_data.h"
#include "game/battle/battle_stage.h"
#include "game/battle/battle_utility.h"

namespace game {
// Supplies placeholder bodies for part of BattleLogic so that code calling these methods still
// links. Each body hands its own class and method name to notBuilt and reads neither its arguments
// nor any member; where a result is declared, a value-initialised one follows. The methods do not
// call one another and share no state here, so they impose no order of calls. A real definition
// elsewhere has to replace the one here, because two definitions of the same non-inline function
// break the one-definition rule.
void BattleLogic::selectTactical(std::string) { notBuilt("BattleLogic.selectTactical"); }
void BattleLogic::endSelectSkillFaze() { notBuilt("BattleLogic.endSelectSkillFaze"); }
void BattleLogic::checkSkillTarget() { notBuilt("BattleLogic.checkSkillTarget"); }
void BattleLogic::useSkill() { notBuilt("BattleLogic.useSkill"); }
void BattleLogic::checkStarDirection() { notBuilt("BattleLogic.checkStarDirection"); }
void BattleLogic::endSkill() { notBuilt("BattleLogic.endSkill"); }
void BattleLogic::actCommandSpell() { notBuilt("BattleLogic.actCommandSpell"); }
void BattleLogic::connectCommandSpell() { notBuilt("BattleLogic.connectCommandSpell"); }
void BattleLogic::openConnectErrorDialog() { notBuilt("BattleLogic.openConnectErrorDialog"); }
void BattleLogic::endCommandSpell() { notBuilt("BattleLogic.endCommandSpell"); }
auto BattleLogic::isTimingUseSkill() -> bool {
    notBuilt("BattleLogic.isTimingUseSkill");
    // For bool the empty braces mean false, so a caller that asks first takes its negative branch.
    return {};
}
void BattleLogic::wantUseSkill(In<BattleSkillInfoData>, int32_t, int32_t) { notBuilt("BattleLogic.wantUseSkill"); }
void BattleLogic::useCommandSpell(int32_t, int32_t) { notBuilt("BattleLogic.useCommandSpell"); }
// The result does not echo the argument: setTargetIndex(2) yields 0, and getTargetIndex(2) below
// yields 0 as well, since nothing is stored between them.
auto BattleLogic::setTargetIndex(int32_t) -> int32_t {
    notBuilt("BattleLogic.setTargetIndex");
    return {};
}
auto BattleLogic::getTargetId() const -> int32_t {
    notBuilt("BattleLogic.getTargetId");
    return {};
}
auto BattleLogic::getTargetIndex(int32_t) const -> int32_t {
    notBuilt("BattleLogic.getTargetIndex");
    return {};
}
void BattleLogic::updateEnemyTarget(bool) { notBuilt("BattleLogic.updateEnemyTarget"); }
// Gives an empty string for any id, so a caller that builds a path from it must test for empty
// first.
auto BattleLogic::GetCommandSpellAssetName(int32_t) const -> std::string {
    notBuilt("BattleLogic.GetCommandSpellAssetName");
    return {};
}
auto BattleLogic::GetCommandSpellPrefabName(int32_t) const -> std::string {
    notBuilt("BattleLogic.GetCommandSpellPrefabName");
    return {};
}
void BattleLogic::StartEnemyCommandSpellEffect() { notBuilt("BattleLogic.StartEnemyCommandSpellEffect"); }
void BattleLogic::actPtPassiveSkill() { notBuilt("BattleLogic.actPtPassiveSkill"); }
void BattleLogic::actEnemyPtPassiveSkill(int32_t, bool) { notBuilt("BattleLogic.actEnemyPtPassiveSkill"); }
void BattleLogic::actEnemyPassiveSkill(int32_t) { notBuilt("BattleLogic.actEnemyPassiveSkill"); }
void BattleLogic::actClassPassiveSkill(int32_t) { notBuilt("BattleLogic.actClassPassiveSkill"); }
}
