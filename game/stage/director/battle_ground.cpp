/*
 * Chooses, changes and animates the ground behind the fighters, and makes the quest's gimmick and
 * shows skill messages. The current number and type are kept in the performance, where showFirst
 * and change write them and a reload reads them back. Changes asked for by an action record end in
 * answerLoaded of BattleRecords.
 */
#include "game/stage/director/battle_ground.h"
#include "game/battle/battle_data.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_records.h"
#include "game/stage/panels/battle_information_component.h"
#include "game/stage/sequence/battle_sequence_manager.h"

namespace game {
FIELDS(BattleGround)

void BattleGround::showFirst() {
    auto& director = perf();
    // A reload takes the ground last noted in the performance, which a change may have set, and
    // not the one the battle's data names.
    if (director.bgPerf->isReload())
        return director.bgPerf->reloadBg(director.CurrentGroundNo, director.CurrentGroundType);
    director.CurrentGroundNo = data().getGroundNo();
    director.CurrentGroundType = data().getGroundType();
    director.bgPerf->loadBg(director.CurrentGroundNo, director.CurrentGroundType);
}
void BattleGround::change(BattlePerformanceBg::BgInfo info) {
    perf().CurrentGroundNo = info.bgNo;
    perf().CurrentGroundType = info.tp;
    ++changes_;
    // The caller's callback is captured before its place is overwritten, and is called last, when
    // the change is no longer counted. Shadows are left alone while a treasure device plays.
    info.callback = whileAlive([this, callback = info.callback] {
        --changes_;
        auto device = BattleSequenceManager::Instance();
        if (!device || !device->IsPlaying()) room<BattleActors>().UpdateAllShadow();
        Call(callback);
    });
    perf().bgPerf->changeBg(std::move(info));
}
void BattleGround::playChangeBg() {
    auto record = perf().currentAction();
    auto entry = record ? record->getChangeBg() : nullptr;
    // The entry is marked as it is read, so a ground changes once for each record. With nothing to
    // change the answer is given at once, or whoever waits for it would be held up.
    if (!entry || std::exchange(entry->isShown, true)) return room<BattleRecords>().answerLoaded();
    change({.bgNo = entry->bgNo, .tp = entry->bgTp, .callback = [this] { room<BattleRecords>().answerLoaded(); }});
}
void BattleGround::playBgAnimation(const std::string& key, const std::string& animName, float fromTime) {
    perf().bgPerf->playAnimation(key, animName, fromTime);
}

// ---- the quest's machine
void BattleGround::LoadGimmickData(int32_t gimmickId) {
    gimmickAssetData.load("Battle/Gimmick/" + std::to_string(gimmickId));
}
GameObject* BattleGround::CreateGimmickObj() {
    // The former one goes first, so there is one gimmick at a time. LoadGimmickData has to come
    // before, as the object is taken from its assets.
    ReleaseGimmickObj();
    gimmickObj_ = createObject(gimmickAssetData.object("gimmick"), perf().gimmickRoot);
    if (!gimmickObj_) return nullptr;
    gimmickObj_->layerOfAll(layerOf("Battle2D"));
    gimmickObj_->isActive(true);
    return gimmickObj_;
}
void BattleGround::ShowSkillMessage() {
    if (auto record = perf().currentAction())
        perf().infoComp->showSkillName(data().isPlayerID(record->actorId), record->skillMessage, 0);
}
}
