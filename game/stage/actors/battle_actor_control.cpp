/*
 * Keeps one combatant's model, turns and measures it, and answers where its moves should lead.
 * setServantData does the main work: it replaces the model, hands it to the BattleFBXComponent on
 * the same object, then tells looks and motions. The performance has to be set before that, or the
 * action camera doesn't hear of the combatant. dir outlives a model but the model's turn doesn't,
 * so setDir has to follow a new one. Several answers read battleSvtData without a check and need
 * setServantData first.
 */
#include "game/stage/actors/battle_actor_control.h"
#include "engine/view/camera.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/kinds/svt_type.h"
#include "game/effect/bill_board.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/actor_touch.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/battle_se_manager.h"
#include "game/stage/field/battle_action_camera.h"

namespace game {
FIELDS(BattleActorControl)
CALLABLE(BattleActorControl, OnClick, setDirLeft, setDirRight, setInitActionBattle)

using Loader = ServantAssetLoadManager;

// ---- setting up
void BattleActorControl::setPerformance(BattlePerformance& inperf) { performance_ = &inperf; }
BattlePerformance* BattleActorControl::performance() const { return performance_; }
BattleFBXComponent& BattleActorControl::fbxcomponent() const { return *get<BattleFBXComponent>(); }
void BattleActorControl::setServantData(In<BattleServantData> combatant) {
    battleSvtData = combatant;
    int32_t look = combatant->getAppearanceId();
    // The limit count belongs to the combatant's own looks. With getSvtId() 100 and
    // getAppearanceId() 200, the model is 200 at limit 0.
    int32_t limit = look == combatant->getSvtId() ? combatant->getDispLimitCount() : 0;
    if (model_) destroy(model_);
    model_ = Loader::loadBattleActor(&gameObject(), look, limit, combatant->IsForceAppearance());
    if (performance_ && performance_->actioncamera)
        performance_->actioncamera->registerCamera(combatant->getUniqueID(), combatant->getCameraActionId());
    auto& fbx = fbxcomponent();
    // The component has to know the new root before SetEvolutionLevel walks through its parts. A
    // null root is passed on too, so that the old clip player is let go.
    fbx.RootTransform(model_);
    if (model_) {
        model_->localPosition({});
        model_->layerOfAll(layerOf("Battle2D"));
    }
    fbx.SetEvolutionLevel(look, limit);
    // Without event text an empty one is loaded, which still clears the marks of the model before.
    fbx.loadAnimationEvents(Loader::loadAnimEvents(look, limit, combatant->IsForceAppearance()).value_or(""), look,
                            limit);
    Loader::preloadWeaponEffect(combatant->getWeaponGroup(true), combatant->getEffectFolder());
    if (auto looks = get<ActorLooks>()) looks->takeLooks();
    if (auto motions = get<ActorMotions>()) {
        motions->setStepFlg(false);
        motions->AddOverwriteEachPhaseAnimation(look, limit);
    }
    actorScale = combatant->getActorScale();
    // The scale is set before measure(), which turns the head's place into this object's own
    // space.
    gameObject().localScale(Vec3(actorScale));
    measure();
}
void BattleActorControl::measure() { // where its head is
    constexpr float PLAIN_HEIGHT = 2.4f;
    auto head = node("en_Head");
    headupVec = head ? gameObject().toLocal(head->position()) : Vec3(0, PLAIN_HEIGHT, 0);
    gameObject().ensure<ActorTouch>();
}
void BattleActorControl::setCamera(Camera* camera) {
    if (auto billBoard = get<BillBoard>()) billBoard->setCamera(camera);
}
void BattleActorControl::SetBillBoardGroup(int32_t gId) {
    if (auto billBoard = get<BillBoardGrouped>()) billBoard->grouping = gId;
}
// Turns the model alone, not the actor's object, so offsets reckoned from the object aren't
// mirrored. Without a model nothing turns, but the callers have already kept dir, which setDir
// applies later.
void BattleActorControl::face(float degrees, float mirrored) {
    if (!model_) return;
    model_->localEulerAngles({0, degrees, 0});
    model_->localScale({mirrored, 1, 1});
}
void BattleActorControl::setDirLeft() {
    dir = DIR::LEFT;
    face(90, 1);
}
void BattleActorControl::setDirRight() {
    dir = DIR::RIGHT;
    face(270, -1);
}
void BattleActorControl::setDir() { dir == DIR::LEFT ? setDirLeft() : setDirRight(); }
void BattleActorControl::destroyed() {
    if (auto looks = get<ActorLooks>()) looks->release();
}

// ---- places
static constexpr float NEARER = -0.8f; // who strikes is seen before those beside his target
// The sides depend on dir. With a distance of 1.5 and a target at x = 2, an actor of dir LEFT gets
// x = 3.5 for FRONT and 0.5 for BACK; for dir RIGHT the two change places. Without a target both
// are reckoned from the origin, and without a performance the distance is 0. A stage that isn't
// set gives way to criteriaPos.
Vec3 BattleActorControl::getTargetObjectVec(POS pos) const {
    float distance = performance_ ? performance_->distanceofactor : 0;
    if (dir == DIR::RIGHT) distance = -distance;
    auto target = targetObject ? targetObject->position() : Vec3();
    switch (pos) {
    case POS::FRONT: return target + Vec3(distance, 0, NEARER);
    case POS::BACK: return target - Vec3(distance, 0, 0);
    case POS::CRITERIA: return criteriaPos;
    case POS::MYSTAGE: return myStage ? myStage->position() : criteriaPos;
    case POS::ENEMYSTAGE: return enemyStage ? enemyStage->position() : criteriaPos;
    case POS::CENTER: break;
    }
    return target;
}
void BattleActorControl::setTargetObject(GameObject* target) {
    targetObject = target;
    if (auto motions = get<ActorMotions>()) motions->setVariable("TargetObject", target);
}
// The position is copied, so home stays where it was when the node or the actor moves on.
void BattleActorControl::setCriteriaPos(GameObject* node) { criteriaPos = (node ? node : &gameObject())->position(); }
// A model without en_Head gives 2.4 + 0.5 = 2.9, plus what the data adds. Depth is dropped.
Vec3 BattleActorControl::getHeadUpY() const {
    return {headupVec.x, headupVec.y + 0.5f + (battleSvtData ? battleSvtData->getheadUpY() : 0), 0};
}
GameObject* BattleActorControl::node(std::string_view name) const {
    if (!model_) return nullptr;
    // The search returns a reference and can't say that it found nothing, so the name is compared.
    // Its beginning is enough, because a part may carry a level ending.
    auto& found = getNodeFromLvName(model_, name, LimitImageIndex(), false);
    return found.name().starts_with(name) ? &found : nullptr;
}
GameObject* BattleActorControl::getFieldRoot() const { return performance_ ? performance_->root_field.get() : nullptr; }
GameObject* BattleActorControl::playSideEffect(const std::string& effectname, Vec3 offset, bool sideflip) {
    auto effect = Loader::loadEffect(effectname, getWeaponGroup(true), 0);
    if (!effect) return nullptr;
    bool isTurned = sideflip && isEnemy_;
    // It hangs on the actor first, so that scale and offset count in the actor's space, and moves
    // to the field afterwards. Without a field it stays with the actor.
    effect->parent(&gameObject());
    effect->localScale(Vec3(1));
    // An offset of x = 1 becomes -1, but stays 1 for an enemy with sideflip, whose effect is also
    // turned by half.
    effect->localPosition({isTurned ? offset.x : -offset.x, offset.y, offset.z});
    if (isTurned) AddLocalEulerAngleY(*effect, 180);
    if (auto field = getFieldRoot()) effect->parent(field, true);
    if (auto sounds = BattleSeManager::Instance()) sounds->PlaySeByEffect(effectname);
    return effect;
}
bool BattleActorControl::isPartOfAnother() const {
    // The search begins at the parent, so the actor can't find itself.
    auto above = gameObject().parent();
    return above && above->getAbove<BattleActorControl>();
}

// ---- who it is
int32_t BattleActorControl::LimitImageIndex() const {
    return battleSvtData ? Loader::GetLimitImageIndex(getServantId(), getLimitCount(), 0) : 0;
}
Colour BattleActorControl::getWeaponColor() const {
    // One byte for each colour, red highest: 0xFF8000 gives 1, about 0.5 and 0, always opaque.
    int32_t rgb = battleSvtData->getWeaponColor();
    return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, 1};
}
int32_t BattleActorControl::getWaveCount() const {
    return performance_ && performance_->data ? performance_->data->wavecount : -1;
}
bool BattleActorControl::isMonsterServant() const { return battleSvtData->svtType == int32_t(SvtType::Type::ENEMY); }
GameObject* BattleActorControl::getActorEffect(const std::string& name) const {
    return Loader::loadUltimarEffect(battleSvtData->TreasureDvcId(), getLimitCount(), name);
}
GameObject* BattleActorControl::getActorEffectFromActor(const std::string& name) const {
    return Loader::loadActorEffectFromActor(getServantId(), getLimitCount(), getWeaponGroup(false), name);
}
void BattleActorControl::OnClick() {
    // The index is looked up by uniqueID_, so setID must have been called. Clicks on the party do
    // nothing.
    if (performance_ && isEnemy_ && battleSvtData)
        performance_->clickTargetBody(performance_->data->getServantIndex(true, uniqueID_));
}
}
