#include "game/stage/director/battle_devices.h"
#include "game/assets/asset_manager.h"
#include "game/battle/battle_logic.h"
#include "game/common/option_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/stage/actors/actor_death.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(BattleDevices)

// ---- shows that stand ready
void BattleDevices::prepare(In<BattleServantData> combatant) {
    auto device = table<TreasureDvcMaster>().getEntityFromId(combatant->TreasureDvcId());
    if (!device || device->IsRandomTD()) return; // that one is drawn when it plays
    auto name = "Ultimar/Sequence/" + std::to_string(device->getSeqId(combatant->getDispLimitCount()));
    if (AssetManager::isExistAssetStorage(name) && loaded_.insert(name).second)
        AssetManager::loadAssetStorage(name, [](auto&) {});
}
void BattleDevices::release() {
    for (auto& name : std::exchange(loaded_, {})) AssetManager::releaseAssetStorage(name);
}

// ---- speed
void BattleDevices::startUltimar(BattleActorControl& owner) {
    auto& combatant = *owner.BattleSvtData();
    speed_ = Speed::USUAL;
    if (combatant.IsOnlyFirstForcedOneSpeed() ||
        (!OptionManager::GetTDPlaySpeed() && combatant.CheckFirstNpPlay(data()))) {
        speed_ = Speed::FIRST_TIME;
        logic().SetTimeAccelerationFirst();
    } else if (combatant.IsNpEffectSpeedFix()) {
        speed_ = Speed::FIXED;
        logic().SetTimeAccelerationFix();
    } else if (data().systemflg_TdConstantvelocity) {
        speed_ = Speed::CONSTANT;
        logic().resetTimeAcceleration(false);
    }
}
void BattleDevices::endUltimar(BattleActorControl&, int32_t treasureDeviceId) {
    // One with several sequences draws anew each time.
    if (auto device = table<TreasureDvcMaster>().getEntityFromId(treasureDeviceId)) device->resetCacheRandomSeqId();
    switch (std::exchange(speed_, Speed::USUAL)) {
    case Speed::FIRST_TIME: logic().resetTimeFirstAcceleration(); break;
    case Speed::FIXED: logic().resetTimeFixAcceleration(); break;
    case Speed::CONSTANT: logic().setTimeAcceleration(false); break;
    case Speed::USUAL: break;
    }
}
void BattleDevices::SelfDeadInUltimar(BattleActorControl& actor) {
    auto& combatant = *actor.BattleSvtData();
    combatant.isAlive() || combatant.isGuts() ? actor.gameObject().isActive(true)
                                              : actor.get<ActorDeath>()->setSlientDead();
}
bool BattleDevices::checkTimeScaleTreasureDevice(In<BattleServantData> svt) const {
    return svt && svt->checkScriptValue("speed1_treasure_device", 1);
}
bool BattleDevices::checkTimeScaleDead(In<BattleServantData> svt) const {
    return svt && svt->checkScriptValue("speed1_dead", 1);
}
void BattleDevices::startSkipDeadTemp() {
    data().systemflg_skipDeadtemp = true;
    logic().setTimeAcceleration(true);
}
}
