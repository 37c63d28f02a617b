/*
 * Gives the events of a treasure device their common ground: the way to the battle around them,
 * the objects they act on, and the means to undo what they changed. The lookups are chained from
 * the sequence manager to its actor and on to the actor's performance, so a missing link makes the
 * later ones null. Derived events hand callbacks to untilOver() or untilDeviceEnds(). end() then
 * runs the first list and stop() runs both. CurveEvent adds a value that is read from a curve at
 * each step and passed to apply().
 */
#include "game/stage/sequence/device_event.h"
#include "engine/view/renderer.h"
#include "game/battle/battle_action_data.h"
#include "game/masterdata/script.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/sequence/battle_sequence_manager.h"

namespace game {
FIELDS(DeviceEvent)
FIELDS(CurveEvent)

BattleSequenceManager* DeviceEvent::player() const { return BattleSequenceManager::Instance(); }
VDRSequenceManager* DeviceEvent::scene() const { return player() ? player()->scene() : nullptr; }
BattleActorControl* DeviceEvent::actor() const { return player() ? player()->actor() : nullptr; }
BattlePerformance* DeviceEvent::performance() const { return actor() ? actor()->performance() : nullptr; }
// Null in demo mode as well as without an actor, so callers must test it. Targets that depend on
// the record then come out empty.
Ref<BattleActionData> DeviceEvent::record() const {
    return actor() && !player()->IsDemoMode() ? actor()->get<ActorMotions>()->ActionData() : nullptr;
}
bool DeviceEvent::isEnemys() const { return actor() && actor()->IsEnemy(); }
DeviceEvent::Functions DeviceEvent::functions(const std::string& list) const {
    auto record = this->record();
    std::vector<int32_t> listed;
    for (auto& one : script::split(list, ',')) {
        auto number = script::readNumber(one);
        // One entry that isn't a number, or a missing record, discards the whole result, so listed
        // stays 0 instead of counting only the good entries.
        if (!number || !record) return {};
        listed.push_back(int32_t(*number));
    }
    Functions found{.listed = listed.size()};
    for (auto& buff : record ? record->getBuffList() : decltype(record->getBuffList())()) {
        if (std::ranges::find(listed, buff->functionIndex) == listed.end()) continue;
        // Counts buffs, not functions: for "1,3" and buffs with the indices 1, 1 and 2, listed is
        // 2 and told is 2, both from function 1.
        ++found.told;
        found.missed += buff->isMiss;
    }
    return found;
}

// ---- what goes back
void DeviceEvent::untilOver(Back back) { untilOver_.push_back(std::move(back)); }
void DeviceEvent::untilDeviceEnds(Back back) { untilDeviceEnds_.push_back(std::move(back)); }
void DeviceEvent::takeBack(std::vector<Back>& changes) {
    // The list is emptied before the callbacks run, so a second end() or stop() doesn't run them
    // again.
    auto all = std::exchange(changes, {});
    // Newest first, so the oldest saved value wins: if a scale went from 1 to 2 to 3, the
    // callbacks restore 2 and then 1.
    for (auto back = all.rbegin(); back != all.rend(); ++back) (*back)();
}
void DeviceEvent::end() { takeBack(untilOver_); }
void DeviceEvent::stop() {
    takeBack(untilOver_);
    takeBack(untilDeviceEnds_);
}

// ---- whom it means

static void add(DeviceEvent::Objects& all, const BattleActors::Slots& side) {
    for (auto& object : side) {
        // Empty slots and actors set aside are passed over. The manager is used unchecked because
        // callers come here only once performance() was found, which needs a manager.
        if (object && !BattleSequenceManager::Instance()->isAside(*object)) all.push_back(object);
    }
}
DeviceEvent::Objects DeviceEvent::side(ChangeTarget target, const std::string& otherPath) const {
    Objects all;
    // Resolved before the performance is asked for, so a path also works outside a battle.
    if (target == ChangeTarget::Other) {
        if (auto other = world().findObject(otherPath)) all.push_back(other);
        return all;
    }
    if (!performance()) return all;
    auto& actors = *performance()->get<BattleActors>();
    // Sides are seen from whoever plays the device: when an enemy plays it, PlayerSide yields the
    // enemy list and EnemySide the player list.
    bool isSwapped = isEnemys();
    if (target == ChangeTarget::Actor) all.push_back(&actor()->gameObject());
    if (target == ChangeTarget::All || target == (isSwapped ? ChangeTarget::EnemySide : ChangeTarget::PlayerSide))
        add(all, actors.PlayerActorList());
    if (target == ChangeTarget::All || target == (isSwapped ? ChangeTarget::PlayerSide : ChangeTarget::EnemySide))
        add(all, actors.EnemyActorList());
    return all;
}
// Unlike side(), the two parties here name fixed lists, whoever plays the device.
DeviceEvent::Objects DeviceEvent::targets(EffectTarget target) const {
    Objects all;
    if (!performance()) return all;
    auto& actors = *performance()->get<BattleActors>();
    auto record = this->record();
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
    // All has received the players in the switch and gets the enemies here, which is why the
    // EnemyParty case above adds nothing.
    if (target == EffectTarget::All || target == EffectTarget::EnemyParty) add(all, actors.EnemyActorList());
    return all;
}

std::vector<Ptr<Renderer>> DeviceEvent::renderersOf(const Objects& objects) {
    std::vector<Ptr<Renderer>> found;
    for (auto object : objects) {
        for (auto renderer : object->allBelow<Renderer>()) {
            // Judged at the moment of the call: a renderer that is switched on later isn't part of
            // the list.
            if (renderer->isEnabled()) found.emplace_back(renderer);
        }
    }
    return found;
}

// ---- curves
void CurveEvent::fire() { length = curve().endTime(); }
// With a most() of 1, a curve value of 1.3 is applied as 1 and one of -0.2 as 0.
void CurveEvent::process(float time) { apply(std::clamp(curve().at(time), 0.0f, most())); }
void CurveEvent::end() {
    // Applies the last value even if the play head jumped past it. This must come before the
    // callbacks run, or it would overwrite what they restore.
    process(curve().endTime());
    DeviceEvent::end();
}
}
