/*
 * Takes a fallen actor off the stage, either by dissolving it or without a motion. startDeadEffect
 * lets go of the body, scatters the drops, changes the shader, puts out the effects and then sets
 * begun_, from which update raises the height of the dissolve each frame until the end.
 * setSlientDead hides the model instead and marks the combatant, so that its lasting effects don't
 * start again. startWaitDeadEffect clears the buffs and lets ActorAuras follow. The tap methods
 * register skipDead with the status panel.
 */
#include "game/stage/actors/actor_death.h"
#include "engine/view/renderer.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/effect/particle_disconnector.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_devices.h"
#include "game/stage/director/battle_drops.h"
#include "game/stage/director/battle_hits.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_status.h"

namespace game {
FIELDS(ActorDeath)
CALLABLE(ActorDeath, startDeadEffect, startWaitDeadEffect, skipDead, onTouchSkipDeadEvent, offTouchSkipDeadEvent)

BattleActorControl& ActorDeath::actor() const { return *get<BattleActorControl>(); }

void ActorDeath::startDropItem(bool isSlient) {
    auto& combatant = *actor().BattleSvtData();
    bool isGone = combatant.isWithdraw || combatant.isDead() || combatant.IsDisplayDead();
    if (!isGone && !(combatant.deckSvt && combatant.deckSvt->getIsForceDropItem())) return;
    auto& perf = *actor().performance();
    // Guards just the objects that scatter on the stage; dropItems below is called either way.
    // Each drop is told the count and its own index: of three, 0, 1 and 2.
    if (!combatant.IsAlreadyDrop && combatant.droplist) {
        int32_t count = int32_t(combatant.droplist.size()), i = 0;
        auto& drops = *perf.get<BattleDrops>();
        for (auto& drop : combatant.droplist) {
            auto treasure = drops.dropGetItem(*actor().getDropTransform(), *drop, count, i++);
            drops.saveOriginalPos(treasure, gameObject().position(), actor().getCriterialPos());
        }
    }
    perf.dropItems(combatant);
    if (!isSlient) perf.get<BattleHits>()->ShowAll(&gameObject(), {});
}
// With their leader all fall.
void ActorDeath::leaveBody() {
    auto& combatant = *actor().BattleSvtData();
    if (combatant.isMultiTargetCore() && !combatant.isLeader)
        actor().performance()->get<BattleActors>()->leaveBody(actor());
}
void ActorDeath::startDeadEffect() {
    leaveBody();
    startDropItem(false);
    auto looks = get<ActorLooks>();
    if (auto model = actor().actorObject())
        looks->isChocoServant() ? ServantAssetLoadManager::changeChocoDeadShader(model)
                                : ServantAssetLoadManager::changeDeadShader(model);
    goOut();
    auto quick = orEmpty(table<ConstantStrMaster>().GetValueArray("SHORT_DEAD_EFFECT_SHADOW_SVT_ID"));
    bool isQuick = looks->isShadowServant() && std::ranges::find(quick, actor().getActorSvtId()) != quick.end();
    duration_ = isQuick ? 1 : 1.3f;
    // Set last, since a value from 0 up is what makes update run. The shader and the duration have
    // to be in place by then.
    begun_ = world().clock.time;
}
// What burns on its body or for its buffs goes out while it dissolves. Effects from the store keep their particles.
void ActorDeath::goOut() {
    // Neither playing nor for a treasure device: the systems stop, but their objects stay active.
    get<ActorAuras>()->LoopEffectParticleSwitch(false, false);
    auto model = actor().actorObject(), field = actor().getFieldRoot();
    if (!model || !field) return;
    for (auto effect : model->allBelow<ObjectScaleEnabler>(false))
        ParticleDisconnector::DisconnectParticles(*field, effect->gameObject());
}
void ActorDeath::update() {
    if (begun_ < 0) return;
    // Capped at 1, so that the last step reaches the full height even when a frame overshoots the
    // end. The fourth power makes it start slowly: for a height of 3.5 only about 0.22 is gone at
    // half the time, and 2.3 at nine tenths.
    float part = std::min(float(world().clock.time - begun_) / duration_, 1.0f);
    if (auto model = actor().actorObject()) dissolve(*model, part * part * part * part * getHeight());
    if (part >= 1) begun_ = -1;
}
float ActorDeath::getHeight() const {
    constexpr int32_t HUGE_SIZE = 6;
    auto& combatant = *actor().BattleSvtData();
    float height = combatant.BattleSize() == HUGE_SIZE ? 15 : PLAIN_HEIGHT;
    // The servant's own height goes before both defaults, and own is read only when
    // getBattleHeight has returned true. The actor's scale counts in each case: 3.5 at a scale of
    // 2 gives 7.
    if (float own; combatant.svtdata && combatant.svtdata->getBattleHeight(own)) height = own;
    return height * combatant.getActorScale();
}
// Parts that are no body count from their own foot.
void ActorDeath::dissolve(GameObject& object, float height) {
    for (auto renderer : object.allBelow<Renderer>(false)) {
        auto& name = renderer->gameObject().name();
        bool isSkinned = dynamic_cast<SkinnedMeshRenderer*>(renderer);
        auto bounds = renderer->localBounds();
        // Spreads the part's own extent over PLAIN_HEIGHT, so that it goes at the same pace as a
        // plain body. A part from 1 to 1.7 is clipped at 1 for height 0, at 1.45 for 1.75 and at
        // 1.9 for 3.5. The extra 0.2 carries the clip past its top.
        float clip = name.starts_with("body") || name.starts_with("weapon")
                         ? height
                         : bounds.min.y + (bounds.max.y - bounds.min.y + 0.2f) / PLAIN_HEIGHT * height;
        for (auto& material : renderer->materials()) {
            if (!material) continue;
            auto colour = material->colour();
            // Renderers without a skin fade by alpha instead of being clipped: 0.5 at a height of
            // 1.75. The height can exceed PLAIN_HEIGHT for large actors, hence the floor at 0.
            colour.a = std::max(1 - height / PLAIN_HEIGHT, 0.0f);
            isSkinned ? material->number("_ClipSharpnessY", clip) : material->colour(colour);
        }
    }
}
void ActorDeath::startWaitDeadEffect() {
    auto& buffs = *actor().BattleSvtData()->BuffData();
    // The data is cleared before the effects, because both updates below take from it what may
    // stay.
    buffs.clearActiveBuff();
    buffs.clearAuraBuff();
    auto auras = get<ActorAuras>();
    auras->updateBuffLoopEffect();
    auras->updateAura(actor().BattleSvtData()->getAuraIdList());
}
void ActorDeath::setSlientDead() {
    leaveBody();
    get<ActorLooks>()->invisibleSvtModel(true);
    // Comes before the drops, since startDropItem asks the combatant whether it has fallen and
    // otherwise returns without dropping.
    actor().BattleSvtData()->playDead();
    startDropItem(true);
    actor().BattleSvtData()->IsSilentDead(true);
}

// ---- taps
void ActorDeath::skipDead() {
    if (!actor().checkScriptValue("NoSkipDead", 1)) actor().performance()->get<BattleDevices>()->startSkipDeadTemp();
}
// The handler is given by name, so skipDead has to stay among the CALLABLE ones, and both calls
// have to use the same name.
void ActorDeath::onTouchSkipDeadEvent() { actor().performance()->statusPerf->setTouchOn(*this, "skipDead"); }
void ActorDeath::offTouchSkipDeadEvent() { actor().performance()->statusPerf->setTouchOff(*this, "skipDead"); }
}
