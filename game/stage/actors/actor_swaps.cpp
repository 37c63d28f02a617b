/*
 * Exchanges a combatant's model in coroutines and then tells the graph that asked. swap stops the
 * clip, gives back the old set and lets a callback change the combatant; takeModel loads the new
 * set and puts data, facing, mark, auras, weapon machine and clip in order. reload goes to
 * takeModel directly, because its combatant has changed already. Events go through ActorMotions to
 * the machine chosen last, so after a change of weapon the new machine may be the one that hears
 * them.
 */
#include "game/stage/actors/actor_swaps.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_logic.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/cards/hand_marks.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_devices.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_enemy.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/ui/parts/widget_fader.h"

namespace game {
FIELDS(ActorSwaps)
CALLABLE(ActorSwaps, loadTransformServant, loadDressServant, startChangeApp, checkChangeAppearance, callServant)

BattleActorControl& ActorSwaps::actor() const { return *get<BattleActorControl>(); }
void ActorSwaps::tell(const std::string& event) { get<ActorMotions>()->sendEventFSM(event); }

// ---- models
Task ActorSwaps::swap(Callback change, bool isNewWeapon, Ref<BattleActionData::ShiftServant> before) {
    auto combatant = actor().BattleSvtData();
    auto& perf = *actor().performance();
    actor().fbxcomponent().stopAnimation();
    actor().fbxcomponent().stopAnimationCheck();
    co_await nextFrame();
    // The old set goes before the change, while the combatant still names it. When he is somebody
    // else already, it can be found through before alone.
    before ? perf.unloadServantSet(*before) : perf.unloadServantSet(combatant, false);
    Call(change);
    co_await takeModel(isNewWeapon);
}
void ActorSwaps::reload() { run(reloadModel()); }
Task ActorSwaps::reloadModel() {
    // Lives until the coroutine ends, so records that come during the load are played once the new
    // model stands.
    ActorMotions::RecordsHeld held(*get<ActorMotions>()); // what began on the old weapon's machine would go with it
    auto shadow = get<ActorLooks>()->ShadowObj();
    if (shadow && !actor().isPartOfAnother()) shadow->isActive(true); // it went with who fell
    co_await takeModel(true);
}
Task ActorSwaps::takeModel(bool isNewWeapon) {
    auto combatant = actor().BattleSvtData();
    auto& perf = *actor().performance();
    perf.preLoadServantSet(combatant);
    // What follows builds on the loaded set, so it waits for the loader first.
    co_await until([] { return !ServantAssetLoadManager::checkLoad(); });
    actor().setServantData(combatant);
    actor().setDir();
    perf.statusPerf->enemyPref->placeMark(perf.get<BattleActors>()->getServantIndex(&gameObject(), true), actor());
    get<ActorAuras>()->setAddAura(combatant);
    // Comes before the clip, so the marks of "wait" find the machine of the new weapon. With false
    // the old machine is kept and bound again.
    get<ActorMotions>()->setReloadWeaponMotion(isNewWeapon);
    get<ActorMotions>()->playAnimation("wait");
    combatant->fixUpdateStatus();
}
Task ActorSwaps::swapAndTell(Callback change, bool isNewWeapon) {
    co_await swap(std::move(change), isNewWeapon);
    tell("END_LOAD");
}
void ActorSwaps::loadTransformServant() { run(transform()); }
Task ActorSwaps::transform() {
    // Taken now, since the actor may have another record by the time the change runs. Without one
    // the loop is empty, and the model is still loaded anew.
    auto record = get<ActorMotions>()->ActionData();
    auto change = [this, record] {
        for (auto& entry : record ? record->getTransformServant(-1)
                                  : BattleActionData::Entries<BattleActionData::TransformServant>::empty())
            actor().performance()->showTransform(*entry);
    };
    co_await swap(change, true);
    // After the swap, so that the card shows the face of the one he has become.
    actor().performance()->commandPerf->marks().transformSvtFace(*actor().BattleSvtData());
    tell("END_LOAD");
}
void ActorSwaps::loadDressServant(bool flg) {
    auto combatant = actor().BattleSvtData();
    int32_t dress = combatant->getDressId();
    // No dress means nothing to load, but the graph waits for the event all the same.
    if (dress <= 0) return tell("END_LOAD");
    // The id is read before the change: with dress 3, true sets 3 and false sets -1. The weapon's
    // machine survives, so the graph that asked is still there to hear the end.
    run(swapAndTell([combatant, dress, flg] { combatant->setDressId(flg ? dress : -1); }, false));
}
Task ActorSwaps::collChangeAppearance() {
    auto combatant = actor().BattleSvtData();
    co_await swap([combatant] { combatant->changeAppearanceId(); }, false);
}
void ActorSwaps::startChangeApp() {
    auto record = get<ActorMotions>()->ActionData();
    auto change = [this, record] {
        // A record says how he is to look; without one he takes his next appearance.
        record ? actor().performance()->showActor(*record) : actor().BattleSvtData()->changeAppearanceId();
    };
    run(swapAndTell(change, false));
}
void ActorSwaps::checkChangeAppearance() { run(changeAll()); }
Task ActorSwaps::changeAll() {
    auto& actors = *actor().performance()->get<BattleActors>();
    // Collected before the first change, because each one takes several frames and the lists could
    // alter under the loop. An actor that disappears meanwhile is skipped.
    std::vector<Ptr<ActorSwaps>> marked;
    for (auto side : {&actors.EnemyActorList(), &actors.PlayerActorList()}) {
        for (auto& one : *side) {
            auto other = one ? one->get<BattleActorControl>() : nullptr;
            if (other && other->BattleSvtData()->isChangeAppearance()) marked.emplace_back(one->get<ActorSwaps>());
        }
    }
    for (auto& one : marked) {
        if (one) co_await one->collChangeAppearance();
    }
    // Told once, by the actor that was asked, after the last of them is done.
    tell("END_LOAD");
}
Task ActorSwaps::colShiftServant(Ref<BattleActionData::ShiftServant> before, bool isShift,
                                 Ref<BattleActionData::BaseShiftGaugeData> gauge, std::string eventName) {
    auto combatant = actor().BattleSvtData();
    // Without isChange the model stays, and just the auras, the bars and the status follow.
    if (before && before->isChange) {
        constexpr float WHITE_TIME = 0.2f;
        auto sheet = isShift && actor().performance()->fadeObject
                         ? actor().performance()->fadeObject->get<WidgetFader>()
                         : nullptr;
        if (sheet) sheet->FadeStart(Colour(1), WHITE_TIME, false);
        // White covers the field for 0.2 s before the model goes, and clears after the new one
        // stands. The wait is kept even when there is no sheet.
        co_await seconds(WHITE_TIME);
        co_await swap([this, before] { actor().performance()->showShift(*before); }, true, before);
        if (sheet) sheet->FadeStart(Colour(1), WHITE_TIME, true);
    }
    // Up to here his voice is that of the former one, since ActorVoice asks for this data first.
    get<ActorMotions>()->endShift();
    get<ActorAuras>()->setAddAura(combatant);
    // The status must not be refreshed while the old gauge still runs; without a gauge it goes on
    // at once.
    co_await until([gauge] { return !gauge || gauge->PlayedState == 0; });
    isShift ? combatant->shiftUpdateStatus() : combatant->changeUpdateStatus();
    co_await nextFrame();
    tell(eventName.empty() ? "END_LOAD" : eventName);
}
void ActorSwaps::callServant() {
    auto record = get<ActorMotions>()->ActionData();
    // Without a record nobody can be called, and the graph gets its answer at once instead of
    // waiting.
    if (!record) return tell("CALL_FALSE");
    actor().performance()->showSummons(
        *record, whileAlive([this](bool isThere) { tell(isThere ? "CALL_TRUE" : "CALL_FALSE"); }));
}

// ---- its treasure device
void ActorSwaps::startUltimar(Callback callback, bool whiteInFlg) { // the director's, since a device may hide its owner
    actor().performance()->get<BattleDevices>()->play(actor(), std::move(callback), whiteInFlg);
}
}
