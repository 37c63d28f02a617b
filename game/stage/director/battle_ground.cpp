#include "game/stage/director/battle_ground.h"
#include "game/battle/battle_data.h"
#include "game/common/helpers/action_extensions.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_records.h"
#include "game/stage/field/battle_performance_bg.h"
#include "game/stage/sequence/battle_sequence_manager.h"

namespace game {
FIELDS(BattleGround)

void BattleGround::showFirst() {
    auto& director = perf();
    if (director.bgPerf->isReload())
        return director.bgPerf->reloadBg(director.CurrentGroundNo, director.CurrentGroundType);
    director.CurrentGroundNo = data().getGroundNo();
    director.CurrentGroundType = data().getGroundType();
    director.bgPerf->loadBg(director.CurrentGroundNo, director.CurrentGroundType);
}
void BattleGround::change(int32_t no, int32_t tp, Callback callback, bool changeDirect, bool parentCamera) {
    perf().CurrentGroundNo = no;
    perf().CurrentGroundType = tp;
    ++changes_;
    auto ended = whileAlive([this, callback] {
        --changes_;
        auto device = BattleSequenceManager::Instance();
        if (!device || !device->IsPlaying()) room<BattleActors>().UpdateAllShadow();
        Call(callback);
    });
    perf().bgPerf->changeBg(
        {.bgNo = no, .tp = tp, .changeDirect = changeDirect, .parentCamera = parentCamera, .callback = ended});
}
void BattleGround::playChangeBg() {
    auto record = perf().currentAction();
    auto entry = record ? record->getChangeBg() : nullptr;
    if (!entry || std::exchange(entry->isShown, true)) return room<BattleRecords>().answerLoaded();
    change(entry->bgNo, entry->bgTp, [this] { room<BattleRecords>().answerLoaded(); });
}
void BattleGround::playBgAnimation(const std::string& key, const std::string& animName, float fromTime) {
    perf().bgPerf->playAnimation(key, animName, fromTime);
}
}
