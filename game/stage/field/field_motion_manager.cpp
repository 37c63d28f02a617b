/*
 * Plays a battle record by sending its motion name as an event into a state machine, and hands
 * control back to the performance once the graph calls finishMotion. The manager walks its motions
 * from the last to the first and picks one whose graph has that global event; the motion then
 * keeps the record and an active flag until the graph reports the end. The constructor supplies
 * the performance through setPerf, which has to happen before a motion plays anything. Changes of
 * members pass through a queue that graph callbacks fill, take from and show in turn.
 */
#include "game/stage/field/field_motion_manager.h"
#include "engine/core/log.h"
#include "engine/scene/graph.h"
#include "game/battle/battle_logic.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(BattleFieldMotionComponent, pop_playerTr, pop_enemyTr, battle_playerTr, battle_enemyTr, tactical_playerTr,
       tactical_enemyTr, playerStage, enemyStage, tacticBg)
CALLABLE(BattleFieldMotionComponent, finishMotion, startFieldStep, endFieldStep, resetMotionCompleteCount,
         OnMotionComplete, procBuff, startReplaceActor, loadReplaceActor, loadReplace, ptStepOut, loadPt)

// ---- one field motion
void BattleFieldMotionComponent::setPerf(BattlePerformance& inperf) {
    perf = &inperf;
    flgStep = false;
    getFsm().set("Performance", &inperf.gameObject());
}
StateMachine& BattleFieldMotionComponent::getFsm() const { return gameObject().ensure<StateMachine>(); }
void BattleFieldMotionComponent::sendEvent(const std::string& eventstr) { getFsm().send(eventstr); }
bool BattleFieldMotionComponent::checkMotionEvent(const std::string& name) const { return getFsm().hasGlobal(name); }
std::string BattleFieldMotionComponent::GetMotionName(const BattleActionData& baData) {
    // A name in the record wins; without one, a motionId of 12 gives "MOTION_12".
    return !baData.motionname.empty() ? baData.motionname : "MOTION_" + std::to_string(baData.motionId);
}
void BattleFieldMotionComponent::playBattleActionData(const Ref<BattleActionData>& record,
                                                      const std::string& motionName) {
    badata = record;
    // Set before the event goes out: if the graph reaches finishMotion while the event is still
    // being handled, a motion that isn't active would ignore it and the record would not end. A
    // record with no operation skips the graph and is ended here.
    isActiveMotion_ = !record->NoOperation();
    isActiveMotion_ ? sendEvent(motionName) : perf->endActionData();
}
void BattleFieldMotionComponent::finishMotion() {
    // Clearing the flag first makes a second call for the same record do nothing. A record started
    // from within endActionData also keeps the flag that it sets.
    if (!std::exchange(isActiveMotion_, false)) return;
    perf->endActionData();
    if (perf->logic->CheckEnemyDropItemAll()) run(followDrops());
}
Task BattleFieldMotionComponent::followDrops() {
    co_await nextFrame();
    perf->sendCameraEvent("SKILL_E_ALL_PLAYER");
}

void BattleFieldMotionComponent::startFieldStep() {
    flgStep = true;
    stepSince_ = world().clock.time;
}
bool BattleFieldMotionComponent::isStep() const {
    constexpr double LONGEST = 10;
    // A step begun at 100 counts until just before 110, even if endFieldStep doesn't come; from
    // then on flgStep may still be true and the time alone makes this false.
    return flgStep && world().clock.time - stepSince_ < LONGEST;
}

// ---- members change
void BattleFieldMotionComponent::leaves(const Ref<BattleActionData::ReplaceMember>& entry) {
    getFsm().set("ActorObject", perf->getServantGameObject(entry->outUniqeId));
}
void BattleFieldMotionComponent::startReplaceActor(const std::string& endEvent) {
    auto entries = badata ? badata->getReplaceMember(-1) : BattleActionData::Entries<BattleActionData::ReplaceMember>();
    // With no member to change, endEvent isn't sent, so the record has to end here.
    if (!entries || entries.isEmpty()) return finishMotion();
    for (auto& entry : entries) replaceMember.push_back(entry);
    // The variable is set before the event, so the states that follow find the actor who leaves
    // first. The entry stays in the queue for loadReplaceActor to take.
    leaves(replaceMember.front());
    sendEvent(endEvent);
}
void BattleFieldMotionComponent::loadReplaceActor(const std::string& endEvent) {
    // The empty queue ends the chain: with two entries, the first two calls each send endEvent and
    // the third finishes the record.
    if (replaceMember.empty()) return finishMotion();
    targetReplaceData = replaceMember.front();
    replaceMember.pop_front();
    leaves(targetReplaceData);
    sendEvent(endEvent);
}
void BattleFieldMotionComponent::loadReplace(const std::string& endEvent) {
    auto answer = whileAlive([this, endEvent] { sendEvent(endEvent); });
    if (!targetReplaceData) return answer();
    // Taking the entry out means that a repeated call answers at once instead of showing the same
    // change twice. The temporary still holds the entry until showReplace returns.
    perf->showReplace(*std::exchange(targetReplaceData, nullptr), answer);
}
void BattleFieldMotionComponent::ptStepOut(const std::string&) { perf->get<BattleActors>()->stepOutPT(); }
void BattleFieldMotionComponent::loadPt(const std::string& endEvent) {
    perf->get<BattleActors>()->loadPt(whileAlive([this, endEvent] { sendEvent(endEvent); }));
}

// ---- both
FieldMotionManager::FieldMotionManager(const Motions& fieldMotions, BattlePerformance& perf)
    : fieldMotionArray(fieldMotions) {
    for (auto& motion : fieldMotionArray) {
        if (motion) motion->setPerf(perf);
    }
}
template<class Get> GameObject* FieldMotionManager::ownFirst(Get get) const {
    // The test comes before the decrement, so with two motions i is 1 and then 0, and the unsigned
    // index doesn't wrap inside the loop. A motion that is missing or gives nothing passes the
    // question on.
    for (size_t i = fieldMotionArray.size(); i-- > 0;) {
        if (auto found = fieldMotionArray[i] ? get(*fieldMotionArray[i]) : nullptr) return found;
    }
    return nullptr;
}
GameObject* FieldMotionManager::GetTransform(GET_TYPE type, int32_t index) const {
    auto at = [index](const WiredList<GameObject>& places) {
        // An index out of range, such as the default -1, gives nothing, and ownFirst then asks the
        // next motion. If the quest's own has 3 places, index 3 gets the fourth place of the
        // common one.
        return index >= 0 && size_t(index) < places.size() ? &places[size_t(index)] : nullptr;
    };
    return ownFirst([&](BattleFieldMotionComponent& motion) -> GameObject* {
        switch (type) {
        case GET_TYPE::ENEMY_POP_POINT: return at(motion.battle_enemyTr);
        case GET_TYPE::POP_ENEMY: return motion.pop_enemyTr;
        case GET_TYPE::PLAYER_POP_POINT: return at(motion.battle_playerTr);
        case GET_TYPE::POP_PLAYER: return motion.pop_playerTr;
        case GET_TYPE::PLAYER_TACTICAL: return at(motion.tactical_playerTr);
        case GET_TYPE::ENEMY_TACTOCAL: return at(motion.tactical_enemyTr);
        }
        return nullptr;
    });
}
GameObject* FieldMotionManager::GetPlayerStage() const {
    return ownFirst([](auto& motion) { return motion.playerStage.get(); });
}
GameObject* FieldMotionManager::GetEnemyStage() const {
    return ownFirst([](auto& motion) { return motion.enemyStage.get(); });
}
void FieldMotionManager::SetTacticBg(bool flg) {
    // Only the first ground found is switched; one in the other motion stays as it is.
    if (auto ground = ownFirst([](auto& motion) { return motion.tacticBg.get(); })) ground->isActive(flg);
}
GameObject* FieldMotionManager::GetGameObject(const std::string& name) const {
    return ownFirst([&](auto& motion) { return FindDeep(motion, name); });
}
bool FieldMotionManager::IsStep() const {
    return std::ranges::any_of(fieldMotionArray, [](auto& motion) { return motion && motion->isStep(); });
}
void FieldMotionManager::PlayBattleAction(const Ref<BattleActionData>& nowAction) {
    auto name = BattleFieldMotionComponent::GetMotionName(*nowAction);
    for (size_t i = fieldMotionArray.size(); i-- > 0;) {
        auto& motion = fieldMotionArray[i];
        if (motion && motion->checkMotionEvent(name)) return motion->playBattleActionData(nowAction, name);
    }
    // No motion has kept the record or set its flag at this point, so nothing here will end it;
    // that is left to whoever catches the exception.
    throw std::runtime_error(" not found " + name + " in fieldFsm ");
}
bool FieldMotionManager::SendEvent(const std::string& str) {
    for (size_t i = fieldMotionArray.size(); i-- > 0;) {
        auto& motion = fieldMotionArray[i];
        if (!motion || !motion->checkMotionEvent(str)) continue;
        motion->sendEvent(str);
        return true;
    }
    return false;
}
void FieldMotionManager::SendEvent2ActiveFM(const std::string& str) {
    for (size_t i = fieldMotionArray.size(); i-- > 0;) {
        auto& motion = fieldMotionArray[i];
        // Unlike SendEvent, this doesn't check that the graph has the event, and it does nothing
        // while no record is playing.
        if (motion && motion->isActiveMotion()) return motion->sendEvent(str);
    }
}
void FieldMotionManager::SetVariables(const std::string& variableName, const Arg& value) {
    for (auto& motion : fieldMotionArray) {
        if (motion) motion->getFsm().set(variableName, value);
    }
}
}
