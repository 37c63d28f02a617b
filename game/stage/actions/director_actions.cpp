#include "game/stage/actions/director_actions.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_records.h"

namespace game {
FIELDS(VDRFieldLogic, gameObject, proc, sendEvent)
FIELDS(VDRFieldSkillCutIn, gameObject, type)
FIELDS(VDRWorldTimeScale, performanceObject, timescale)

void VDRFieldLogic::act() {
    auto field = gameObject.get() ? gameObject.get() : machine().get<BattleFieldMotionComponent>();
    if (!field) return;
    switch (proc) {
    case PROC::START_REPLACE: return field->startReplaceActor(sendEvent.get());
    case PROC::LOAD_TARGETACTOR: return field->loadReplaceActor(sendEvent.get());
    case PROC::LOAD_REPLACE: return field->loadReplace(sendEvent.get());
    case PROC::PT_STEPOUT: return field->ptStepOut(sendEvent.get());
    case PROC::LOAD_PT: return field->loadPt(sendEvent.get());
    }
}
void VDRFieldSkillCutIn::act() {
    auto director = directorOf(gameObject.get());
    if (director && type == Type::Finish)
        director->get<BattleRecords>()->playActionDataLocal();
    else if (director)
        notBuilt("BattleCutIns.LoadFieldSkillCutInFromFsm");
}
void VDRWorldTimeScale::act() {
    if (directorOf(performanceObject.get())) world().clock.scale = timescale.get();
}
}
