#include "game/stage/sequence/device_event.h"
#include "game/battle/battle_action_data.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/sequence/battle_sequence_manager.h"

namespace game {
FIELDS(DeviceEvent)
FIELDS(CurveEvent)

BattleSequenceManager* DeviceEvent::player() const { return BattleSequenceManager::Instance(); }
BattleActorControl* DeviceEvent::actor() const { return player() ? player()->actor() : nullptr; }
BattlePerformance* DeviceEvent::performance() const { return actor() ? actor()->performance() : nullptr; }

static void add(DeviceEvent::Objects& all, const BattleActors::Slots& side) {
    for (auto& object : side) {
        if (object) all.push_back(object);
    }
}
DeviceEvent::Objects DeviceEvent::side(ChangeTarget target) const {
    Objects all;
    if (!performance()) return all;
    auto& actors = *performance()->get<BattleActors>();
    bool isSwapped = actor()->IsEnemy();
    if (target == ChangeTarget::Actor) all.push_back(&actor()->gameObject());
    if (target == ChangeTarget::All || target == (isSwapped ? ChangeTarget::EnemySide : ChangeTarget::PlayerSide))
        add(all, actors.PlayerActorList());
    if (target == ChangeTarget::All || target == (isSwapped ? ChangeTarget::PlayerSide : ChangeTarget::EnemySide))
        add(all, actors.EnemyActorList());
    return all;
}
DeviceEvent::Objects DeviceEvent::targets(EffectTarget target) const {
    Objects all;
    if (!performance()) return all;
    auto& actors = *performance()->get<BattleActors>();
    auto record = actor()->get<ActorMotions>()->ActionData();
    auto addIds = [&](const Ids& ids) {
        for (int32_t id : orEmpty(ids)) {
            if (auto object = actors.getServantObject(id)) all.push_back(object);
        }
    };
    switch (target) {
    case EffectTarget::Actor: all.push_back(&actor()->gameObject()); break;
    case EffectTarget::Target:
        if (record) addIds({record->targetId});
        break;
    case EffectTarget::DamageTagets:
        if (record) addIds(record->GetDamageTargets(-1));
        break;
    case EffectTarget::BuffTargets:
        if (record) addIds(record->GetBuffTargets(-1));
        break;
    case EffectTarget::DebuffTargets:
        if (record) addIds(record->GetDebuffTargets(-1));
        break;
    case EffectTarget::All:
    case EffectTarget::PlayerParty: add(all, actors.PlayerActorList()); break;
    case EffectTarget::EnemyParty: break;
    }
    if (target == EffectTarget::All || target == EffectTarget::EnemyParty) add(all, actors.EnemyActorList());
    return all;
}

// ---- curves
void CurveEvent::fire() { length = curve().endTime(); }
void CurveEvent::process(float time) { apply(std::clamp(curve().at(time), 0.0f, most())); }
void CurveEvent::end() { process(curve().endTime()); }
}
