/*
 * Moves one actor by events: a record or a bare motion name picks one of two state machines, and
 * the marks and ends of clips come back through OnEvent and Complete to the machine picked last. A
 * record starts in play, and the graph closes it through finishMotion, which tells the director;
 * later endFinishMotion tidies up. What holds records back is busyWith_, the motion played without
 * one, and held_, the count of RecordsHeld; release lets the queue go on. setMotionlist has to
 * come first, since until then both machine slots are empty and events are dropped.
 */
#include "game/stage/actors/actor_motions.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/scene/graph.h"
#include "engine/scene/tween.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/director/battle_hits.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(ActorMotions)
CALLABLE(ActorMotions, playAnimation, playMotion, finishMotion, setStepFlg, endMotion, sendMotionEventFSM,
         motion_Cancel, stopAnimation, resumeAnimation, setTimeScale)

void ActorMotions::start() {
    auto& fbx = actor().fbxcomponent();
    // Both handlers are in place before the first clip is asked for, so its marks and its end
    // already arrive here.
    fbx.OnEvent = whileAlive([this](const std::string& tag) { OnEvent(tag); });
    fbx.Complete = whileAlive([this](const std::string& name) { Complete(name); });
    playAnimation("wait");
}

// ---- its machines
void ActorMotions::bind(StateMachine* fsm) {
    if (!fsm) return;
    auto perf = actor().performance();
    float distance = perf ? perf->distanceofactor : 0;
    // Sides mirror each other: with distanceofactor 2 a player's front target is x = 2 and his
    // back target x = -2, while an enemy gets -2 and 2. Without a performance both targets are the
    // origin.
    if (actor().IsEnemy()) distance = -distance;
    fsm->set("ActorObject", &gameObject());
    fsm->set("ActorSide", actor().actorside());
    fsm->set("Camera", camera_.get());
    fsm->set("CameraFsm", cameraFsm_.get());
    fsm->set("Performance", perf ? &perf->gameObject() : nullptr);
    fsm->set("TargetFrontPos", Vec3(distance, 0, 0));
    fsm->set("TargetBackPos", Vec3(-distance, 0, 0));
}
void ActorMotions::setMotionlist(GameObject* camera, GameObject* cameraFsm, GameObject* commonMotion) {
    // Stored before the first bind, which hands both to the machines; a weapon's machine that is
    // built later gets them from here too.
    camera_ = camera;
    cameraFsm_ = cameraFsm;
    auto common = createObject(commonMotion, &gameObject());
    motionFSM[1] = common ? common->get<StateMachine>() : nullptr;
    bind(motionFSM[1]);
    setReloadWeaponMotion(true);
}
void ActorMotions::setReloadWeaponMotion(bool isNew) {
    if (isNew) {
        if (motionFSM[0]) {
            // The name has to be read while the old machine still exists. release merely starts
            // playWaiting, which waits at least 0.01 s, so a queued record finds the new weapon's
            // machine in the slot and not the one destroyed below.
            if (busyWith_ == motionFSM[0]->gameObject().name()) release(); // nobody else will tell its end
            destroy(&motionFSM[0]->gameObject());
        }
        auto weapon = ServantAssetLoadManager::loadActorMotion(&gameObject(), actor().getServantId(),
                                                               actor().getWeaponGroup(false));
        if (weapon) weapon->isActive(true);
        motionFSM[0] = weapon ? weapon->get<StateMachine>() : nullptr;
    }
    bind(motionFSM[0]);
    // What the looks say about how this one fights: numbers by the names of the graph's variables.
    auto values = json::parse(actor().BattleSvtData()->getStrParam());
    if (!motionFSM[0] || !values.isDictionary()) return;
    for (auto& [name, value] : values.members()) {
        // Whole numbers alone are passed on: of {"a": 2, "b": "x"} the machine gets a = 2, and b
        // is skipped.
        if (value.kind() == Value::Int) motionFSM[0]->set(name, int32_t(value.asInt()));
    }
}
void ActorMotions::setVariable(const std::string& name, const Arg& value) {
    for (auto& fsm : motionFSM) {
        if (fsm) fsm->set(name, value);
    }
}
void ActorMotions::sendEventFSM(const std::string& name) {
    if (motionFSM[actindex]) motionFSM[actindex]->send(name);
}
void ActorMotions::sendMotionEventFSM(const std::string& name) {
    // The choice stays until the next motion event. A name that neither machine knows selects the
    // common one as well.
    actindex = checkMotionEvent(name) ? 0 : 1;
    sendEventFSM(name);
}
bool ActorMotions::checkMotionEvent(const std::string& name) const {
    return motionFSM[0] && motionFSM[0]->hasGlobal(name);
}
bool ActorMotions::checkGEvent(const std::string& name) const {
    return motionFSM[actindex] && motionFSM[actindex]->hasGlobal(name);
}
bool ActorMotions::checkStepIn() const {
    // Enemies step in when their script says so, the others by chance: a step rate of 300 means
    // roughly three times in ten.
    if (actor().IsEnemy()) return actor().checkScriptValue("summon", 1);
    return randomRange(0, 1000) < actor().BattleSvtData()->getStepRate();
}

// ---- records
void ActorMotions::playBattleActionData(In<BattleActionData> record) {
    // A record goes straight through when no motion without a record is running and nobody holds
    // the queue; otherwise it joins the end, so records keep their order.
    if (busyWith_.empty() && held_ == 0) return play(record);
    waiting_.push_back(record);
}
void ActorMotions::play(In<BattleActionData> record) {
    actiondata = record;
    // Opens the record for one report. Whichever path ends it sets the flag again, and a second
    // end is then ignored.
    isReported_ = false;
    // The counts go to both machines before the motion is sent, so the graph can read them from
    // its first state on.
    setVariable("Count_Action", record->getCountActionForPerformance());
    setVariable("Count_Hit", record->attackcount);
    auto shift = record->getShiftServant();
    // Kept if the record shifts this very actor; a record that shifts somebody else, or nobody,
    // clears what an earlier one left.
    shift_ = shift && shift->uniqueId == actor().uniqueID() ? shift : nullptr;
    // With an empty motionname and motionId 12 the event is "MOTION_12".
    auto motion = record->motionname.empty() ? "MOTION_" + std::to_string(record->motionId) : record->motionname;
    bool isKnown = checkMotionEvent(motion) || (motionFSM[1] && motionFSM[1]->hasGlobal(motion));
    if (!isKnown && !record->NoOperation())
        log::warn(gameObject().path() + ": no motion " + motion + "; its action takes effect at once");
    if (!isKnown || record->NoOperation()) {
        // Set before the director is told, so that whatever endActionData leads to finds this
        // record already closed.
        isReported_ = true;
        actor().performance()->endActionData();
        return;
    }
    if (record->isTypeTA() || record->isCommandAttack() || record->isCommonEnemyAttack()) {
        if (auto auras = get<ActorAuras>()) auras->LoopEffectParticleSwitch(false, false);
    }
    playMotion(motion);
}
void ActorMotions::playNoActionDataMotion(const std::string& name, float afterWait) {
    afterWaitTime = afterWait;
    // Without a record finishMotion has nothing to report, and release may bring the auras back.
    actiondata = nullptr;
    auto& fsm = motionFSM[checkMotionEvent(name) ? 0 : 1];
    // A name that the chosen machine does not know leaves busyWith_ alone, or records would wait
    // for an end that nobody tells.
    if (fsm && fsm->hasGlobal(name)) busyWith_ = fsm->gameObject().name(); // it may end within the next line
    sendMotionEventFSM(name);
}
void ActorMotions::finishMotion(const std::string& finishFsmName) {
    // The end of a motion without a record is told by its machine's name and goes to release, not
    // to the director. Any other end belongs to the record, and the exchange lets the first one
    // through: it returns the old flag and leaves true behind.
    if (!busyWith_.empty() && busyWith_ == finishFsmName) return release();
    if (!actiondata || !actor().performance() || std::exchange(isReported_, true)) return;
    actor().performance()->get<BattleHits>()->finishMotion(actor());
}
void ActorMotions::release() {
    // Cleared first, because playWaiting goes on only while this is empty.
    busyWith_.clear();
    if (!waiting_.empty()) run(playWaiting(std::max(afterWaitTime, 0.01f)));
    // While there is a record, endFinishMotion decides about the auras instead.
    if (auto auras = get<ActorAuras>(); auras && !actiondata) auras->resume();
}
Task ActorMotions::playWaiting(float wait) {
    co_await seconds(wait);
    // Asked again after the wait and after each record, since a new step back or hold may have
    // begun meanwhile. What is left stays queued until the release that ends it.
    while (!waiting_.empty() && busyWith_.empty() && held_ == 0) {
        auto record = waiting_.front();
        // Taken out before it is played, so a call that comes back here during play does not meet
        // it twice.
        waiting_.pop_front();
        play(record);
    }
}
void ActorMotions::endFinishMotion() {
    auto& combatant = actor().BattleSvtData();
    if (auto auras = get<ActorAuras>()) {
        auras->updateBuffIcon(*actiondata);
        // The auras come back after an enemy's treasure device or the way back; after other
        // records they stay as the attack left them. A record must still be set here, as it is
        // read without asking.
        bool isOver = (combatant->isEnemy && actiondata->treasureDvcId > 0) || actiondata->motionname == "MOTION_BACK";
        if (isOver) auras->resume();
    }
    if (actiondata->isDeadMotion() && !combatant->isDeadStand() && !combatant->isDeadWait())
        get<ActorLooks>()->invisibleSvtModel(true);
    actor().performance()->endActionData();
}
// Whoever acts keeps to it: the hit would take the marks of his own blow away from his graph.
void ActorMotions::sendDamageEvent() {
    // isReported_ starts as true, so an actor that has not had a record yet can be hit too.
    if (busyWith_.empty() && isReported_) sendMotionEventFSM("MOTION_DAMAGE");
}

// ---- clips
std::string ActorMotions::OverwriteAnimation(const std::string& animname, bool isSaveAnim) {
    static const std::string ASLEEP = "sleep_wait01";
    // The name is kept as it was asked for, before any replacement, so that
    // SetTempDefaultAnimation can look up its substitute afresh.
    if (isSaveAnim) asked_ = animname;
    auto& combatant = actor().BattleSvtData();
    // For a sleeper "wait" and "wait02" both become "sleep_wait01", provided the model has that
    // clip. The phase's replacement comes last and sees the sleeping name.
    bool isAsleep = animname.starts_with("wait") && combatant && combatant->isSleepWaitMode;
    auto& name = isAsleep && checkAnimation(ASLEEP) ? ASLEEP : animname;
    return overwriteAnim ? overwriteAnim->Overwrite(name) : name;
}
void ActorMotions::AddOverwriteEachPhaseAnimation(int32_t svtId, int32_t limitCount) {
    // Dropped before the checks, so a servant without rows goes back to plain clips and does not
    // keep those of the one before.
    overwriteAnim = nullptr;
    auto rows = table<ServantAnimationOverwriteMaster>().GetList(svtId, limitCount, actor().IsEnemy());
    auto perf = actor().performance();
    if (rows.empty() || !perf || !perf->data) return;
    overwriteAnim = std::make_unique<ChangeBattlePhaseOverwriteAnimation>(actor(), std::move(rows));
    overwriteAnim->Add(perf->data->changePhaseNotify.get());
}
void ActorMotions::SetTempDefaultAnimation() {
    if (overwriteAnim)
        actor().fbxcomponent().SetTempDefaultAnimation(overwriteAnim->GetCurrentNormalOverwriteName(asked_));
}
void ActorMotions::RevertDefaultAnimation() {
    if (overwriteAnim) actor().fbxcomponent().RevertDefaultAnimation();
}
bool ActorMotions::checkAnimation(const std::string& animname) const {
    return actor().fbxcomponent().checkAnimation(animname);
}
void ActorMotions::playAnimation(const std::string& animname) {
    auto& fbx = actor().fbxcomponent();
    // Each "wait" that starts gets a random place in the clip: with a length of 2 s anywhere from
    // 0 to 2.
    if (fbx.playAnimation(animname) && animname == "wait")
        fbx.setCurrentAnimTime(randomRange(0.0f, fbx.getLength())); // nobody breathes in step
}
void ActorMotions::playAnimationFtag(const std::string& animname, const std::string& tag) {
    actor().fbxcomponent().playAnimationFromTag(animname, tag);
}
void ActorMotions::playCallAnimation(const std::string& animname, const std::string& endevent,
                                     const std::string& starttag) {
    CompleteList.erase(animname); // of an earlier one that was broken off
    // Registered before the clip starts. At the end Complete sends the endevent first and the
    // clip's own name after it.
    if (!endevent.empty()) setAnimationComplete(animname, [this, endevent] { sendEventFSM(endevent); });
    starttag.empty() ? playAnimation(animname) : playAnimationFtag(animname, starttag);
}
void ActorMotions::setAnimationEvent(const std::string& tag, EndCall call) { EventList[tag] = std::move(call); }
void ActorMotions::setAnimationComplete(const std::string& animname, EndCall call) {
    CompleteList[animname] = std::move(call);
}
static void callOnce(std::map<std::string, ActorMotions::EndCall>& calls, const std::string& name) {
    // extract takes the entry out before it runs, so a callback may set a new one under the same
    // name without losing it.
    if (auto call = calls.extract(name)) Call(call.mapped());
}
void ActorMotions::OnEvent(const std::string& tag) {
    callOnce(EventList, tag);
    sendEventFSM(tag);
}
void ActorMotions::Complete(const std::string& animname) {
    // First the callback, then the machine, and last the look at isPlaying: either of the two may
    // have begun another clip, and then "wait" must not replace it.
    callOnce(CompleteList, animname);
    sendEventFSM(animname);
    // Whoever was only sent somewhere has nobody who tells him what to do there.
    if (animname.starts_with("step_") && !actor().fbxcomponent().isPlaying()) playAnimation("wait");
}
void ActorMotions::setTimeScale(float scale) {
    animetimescale = scale;
    actor().fbxcomponent().setTimeScale(scale);
}
void ActorMotions::stopAnimation() {
    // animetimescale itself is left alone, so stopping twice is harmless: at 1.5 both calls save
    // 1.5, and resumeAnimation restores it.
    resumetimescale = animetimescale;
    actor().fbxcomponent().setTimeScale(0);
}
void ActorMotions::resumeAnimation() { setTimeScale(resumetimescale); }

// ---- moves
void ActorMotions::begin(const std::string& clip, const std::string& tag, const Move& move) {
    // Set before any slide, which works out its destination from this target when it starts,
    // perhaps only at the mark.
    actor().setMoveTarget(move.target);
    bool areMarksTold = BattleFBXComponent::EnableEvent;
    if (areMarksTold) playAnimation(clip);
    if (!areMarksTold || !actor().fbxcomponent().hasMark(tag)) return slide(move); // or he would never start
    setAnimationEvent(tag, [this, move] { slide(move); });
}
void ActorMotions::motion_StepWait(const Move& move) {
    motion_Step(move);
    // A different mark from the one motion_Step waits for, so both callbacks stand side by side.
    setAnimationEvent("STEP_END_02", [this] { playAnimation("wait"); });
}
void ActorMotions::motion_Cancel() {
    // Stops the way along the ground; a leap runs on the model's own tween, so a jumper still
    // comes down.
    if (auto tween = get<PositionTween>()) tween->isEnabled(false);
}
void ActorMotions::slide(const Move& move) {
    auto told = whileAlive(
        [this, event = move.pmevent, object = Ptr(move.sendEventCallObject), method = move.sendEventCallMethod] {
            if (event.empty()) return;
            // If the object is gone by the end of the move, or no method was named, the event goes
            // to the actor's own machine.
            object && !method.empty() ? void(object->send(method, {event})) : endMotion(event);
        });
    // With time 0.15 the way takes 0.3 s, while the model rises for 0.15 s and falls for 0.15 s,
    // so it lands on arrival.
    auto& way = PositionTween::begin(gameObject(), move.time * 2, actor().getTargetObjectVec(move.pos), true);
    way.ease = Ease::OutQuad;
    way.ignoresTimeScale = false;
    way.onFinished.set(told);
    auto model = actor().actorObject();
    if (move.hight <= 0 || !model) return;
    auto& leap = PositionTween::begin(*model, move.time, {0, move.hight, 0});
    leap.ease = Ease::OutQuad;
    leap.ignoresTimeScale = false;
    leap.onFinished.set([model = Ptr(model), time = move.time] {
        if (!model) return;
        auto& fall = PositionTween::begin(*model, time, {});
        fall.ease = Ease::InQuad;
        // Should begin hand back the tween of the leap, its callback would otherwise start another
        // fall at the end of this one.
        fall.onFinished.clear();
    });
}
}
