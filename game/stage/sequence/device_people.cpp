/*
 * Changes the people of a battle while a device plays: their clips, their looks, how they stand
 * and what they hang on. The usual fire() reads the present state, registers a callback that
 * restores it and only then makes the change; in another order the callback would keep the changed
 * state. untilOver() is used for what lasts as long as the event, untilDeviceEnds() for what stays
 * until the device stops. Events with a course over time prepare their data in fire() and use it
 * in process() or apply(). Callbacks commonly hold a Ptr and test it, because the object may be
 * gone when they run.
 */
#include "game/stage/sequence/device_people.h"
#include "engine/view/camera.h"
#include "engine/view/renderer.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/helpers/transform_helper.h"
#include "game/effect/bill_board.h"
#include "game/effect/followers.h"
#include "game/masterdata/script.h"
#include "game/stage/actors/actor_death.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/actors/model_parts.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/sequence/vdr_sequence_manager.h"

namespace game {
FIELDS(USVDRChrPlayAnimEvent, animationName, wrapMode, playbackSpeed, startEvent, stopEvent, startTime, stopTime)
FIELDS(USVDRChrBulrEvent, actionMode, inputValidValue, inputLagValue)
FIELDS(USVDRUpdateChrAnimEvent)
FIELDS(USVDRPlayTargetAnimationEvent, target)
FIELDS(USVDRActorTimeScale, actorTimeScale)
FIELDS(USVDRChangeLimitCountEvent, limitCount)
FIELDS(USVDRChangeLimitCount2Event, limitCountList)
FIELDS(USVDRSetModelEvolutionEvent, setEvolutionLevel)
FIELDS(SideEvent, target, otherHierarchyPath)
FIELDS(USVDRChrAlphaChangeEvent, alphaCurve)
FIELDS(USVDRChrColorChangeEvent, fadeCurve, fadeColour)
FIELDS(USVDRChrDispChangeEvent, target, IsDisp)
FIELDS(USVDRChrShadowColorSetEvent, shadowColour, resetColor, target)
FIELDS(USVDRActorDeadEffectEvent, deadDeleteTime)
FIELDS(USVDRChangeShaderProperty, type, targetMeshWord, propertyName, valueCurve)
FIELDS(USVDRReserveFlipEvent, NodeName, PlayerTiling, PlayerOffset, EnemyTiling, EnemyOffset)
FIELDS(USVDRChrToggleBillboardEvent, isEnabled_, enableRotationZ)
FIELDS(USVDRActorUpdateScale, type, value)
FIELDS(USVDRActorAxisRotation, axisDataList, lowerLimitPosY, lowerAcceptableRangeY)
FIELDS(USVDRResetCharacterPositionEvent, positionInfo)
FIELDS(USVDRObjectFlip, rotationTarget, scaleTarget)
FIELDS(USVDRCheckPlayerTypeFlip, execPlayerType, isTreasureExecSide)
FIELDS(USVDRObjectRotation, beforeEuler, afterEuler, raitoCurve)
FIELDS(USVDRAttachToParentEvent, target, parentObjectName, nodeName, flipEffect, autoDetach, inActor, tposition,
       trotation, tscale)
FIELDS(USVDRDetachEvent)

// ---- their clips
void USVDRChrPlayAnimEvent::fire() {
    for (auto object : whom()) {
        auto motions = object->get<ActorMotions>();
        auto model = object->get<BattleFBXComponent>();
        // An object without motions, model or this clip is passed over, and the others still play.
        if (!motions || !model || !motions->checkAnimation(animationName)) continue;
        // Read before the new clip starts, because afterwards the model reports the time of the
        // new one.
        float before = model->CurrentAnimTime();
        if (startEvent.empty())
            motions->playAnimation(animationName);
        else
            motions->playAnimationFtag(animationName, startEvent);
        model->SetWrapMode(model->CurrentAnimName(), int32_t(wrapMode));
        // Carries the position over from the clip before, limited to the new clip: 2.5 seconds
        // become 2 in a clip 2 seconds long.
        if (goesOn()) model->setCurrentAnimTime(std::min(before, model->getLength()));
        motions->setTimeScale(playbackSpeed);
        float from = startEvent.empty() ? startTime : model->getTagTime(animationName, startEvent);
        float to = stopEvent.empty() ? stopTime : model->getTagTime(animationName, stopEvent);
        // A stop time of 0, or one at or past the clip's end, cuts nothing, and a looping clip is
        // never cut.
        bool isOnce = wrapMode != WrapMode::Loop, isCut = isOnce && to > 0 && to < model->getLength();
        // Only a plain start time needs this seek; a start tag has already been handed to
        // playAnimationFtag().
        if (startEvent.empty() && from > 0 && !goesOn()) model->setCurrentAnimTime(from);
        // The event lasts as long as the part that is played, at its speed: from 0.5 to 2 at
        // double speed gives 0.75 seconds. The floor of 0.01 keeps a speed of 0 from dividing by
        // zero.
        if (isOnce && !goesOn())
            length = std::max((isCut ? to : model->getLength()) - from, 0.0f) / std::max(playbackSpeed, 0.01f);
        // The clip's name is kept from now, so its wrap mode is reset even if another clip is
        // playing by then.
        untilOver([isCut, to, motions = Ptr(motions), model = Ptr(model), name = model->CurrentAnimName()] {
            if (!model || !motions) return;
            model->SetWrapMode(name, int32_t(WrapMode::Default));
            motions->setTimeScale(1);
            // Holds the pose at the cut, but only while this clip is still current; otherwise it
            // would disturb a clip that another event began.
            if (isCut && model->CurrentAnimName() == name) model->showAt(to);
        });
    }
}
void USVDRChrPlayAnimEvent::pause() {
    for (auto object : whom()) {
        auto model = object->get<BattleFBXComponent>();
        float speed = model ? model->GetCurrentTimeScale() : 0;
        // Models that already stand still aren't recorded, so resume() doesn't set them going, and
        // a second pause() can't replace a saved speed with 0.
        if (speed == 0) continue; // another event has stopped it
        paused_.emplace_back(model, speed);
        model->setTimeScale(0);
    }
}
void USVDRChrPlayAnimEvent::resume() {
    // Takes the list away while restoring, so a further resume() without a pause() changes
    // nothing.
    for (auto& [model, speed] : std::exchange(paused_, {})) {
        if (model) model->setTimeScale(speed);
    }
}
void USVDRChrBulrEvent::fire() {
    for (auto trail : target()->allBelow<ChrBulr>(false)) {
        // Both settings are saved, whichever of them the mode is about to change, so one callback
        // serves both modes.
        untilDeviceEnds([trail = Ptr(trail), isOn = trail->isBlurred(), lag = trail->frameLag()] {
            if (!trail) return;
            trail->SetBulrFlag(isOn);
            trail->SetFrameLag(lag);
        });
        actionMode == MODE::BULR_VALID ? trail->SetBulrFlag(inputValidValue) : trail->SetFrameLag(inputLagValue);
    }
}
void USVDRActorTimeScale::fire() {
    auto model = target()->get<BattleFBXComponent>();
    if (!model) return;
    // Restores the speed found here, which needn't be 1: an event that slows a model from 0.5 to
    // 0.2 gives it back at 0.5.
    untilOver([model = Ptr(model), before = model->GetCurrentTimeScale()] {
        if (model) model->setTimeScale(before);
    });
    model->setTimeScale(actorTimeScale);
}

// ---- their looks
void USVDRChangeLimitCountEvent::fire() {
    auto actor = target()->get<BattleActorControl>();
    auto model = target()->get<BattleFBXComponent>();
    if (!actor || !model) return;
    auto stage = wanted(*actor);
    // Without a wanted stage the model is left alone. A negative stage makes the same call as the
    // callback below, so it shows what the device's end would restore.
    if (!stage) return;
    *stage < 0 ? model->ChangeActorLimitCount() : model->SetEvolutionLevel(actor->getServantId(), *stage);
    untilDeviceEnds([model = Ptr(model)] {
        if (model) model->ChangeActorLimitCount();
    });
}
// The list is indexed by the actor's own limit count: with "0,0,2,2" a count of 2 picks the third
// entry, stage 2. A count outside the list, or an entry that isn't a number, means no change.
std::optional<int32_t> USVDRChangeLimitCount2Event::wanted(const BattleActorControl& actor) const {
    auto stages = script::split(limitCountList, ',');
    int32_t own = actor.getLimitCount();
    if (own < 0 || own >= int32_t(stages.size())) return {};
    return script::readNumber(stages[size_t(own)]);
}
void USVDRSetModelEvolutionEvent::fire() {
    int32_t level = setEvolutionLevel;
    // A level of -1 is worked out from the servant who plays the device, not from the target.
    // Without an actor it stays -1.
    if (level == -1 && actor())
        level = ServantAssetLoadManager::GetLimitImageIndex(actor()->getServantId(), actor()->getLimitCount(), 1);
    for (auto part : GetChildren(*target(), true)) {
        // Only parts that carry the level marker are switched; unmarked ones and side-flip joints
        // keep their state.
        if (part->name().starts_with("joint_sideflip_") ||
            part->name().find(BattleFBXComponent::levelMarker) == std::string::npos)
            continue;
        auto renderer = part->get<Renderer>();
        if (!renderer) continue;
        // The renderer's flag and the object's are separate and both are changed below, so both
        // are saved.
        untilDeviceEnds([renderer = Ptr(renderer), wasOn = renderer->isEnabled(), wasActive = part->isActive()] {
            if (!renderer) return;
            renderer->isEnabled(wasOn);
            renderer->gameObject().isActive(wasActive);
        });
        // Each marked part is decided anew, so showing one level also hides the parts of the
        // others.
        bool isSeen = BattleFBXComponent::isOfLevel(part->name(), level);
        renderer->isEnabled(isSeen);
        part->isActive(isSeen);
    }
}
void USVDRChrAlphaChangeEvent::fire() {
    CurveEvent::fire();
    // Gathered once, so later steps reach the same renderers even if one has been disabled since.
    faderRenderers = renderersOf(whom());
    // The end of the device sets the fade to 1, whatever it was before. The callback may use this
    // event because it is kept in the event's own list.
    untilDeviceEnds([this] { apply(1); });
}
void USVDRChrAlphaChangeEvent::apply(float value) {
    for (auto& renderer : faderRenderers) {
        for (auto& material : renderer ? renderer->materials() : std::vector<Ptr<Material>>()) {
            if (material) material->number("_fade", value);
        }
    }
}
void USVDRChrColorChangeEvent::fire() {
    CurveEvent::fire();
    painted_.clear();
    for (auto& renderer : renderersOf(whom())) {
        // Only skinned meshes are painted, so plain meshes and other renderers below the same
        // object keep their colours.
        if (!dynamic_cast<SkinnedMeshRenderer*>((Object*)renderer.get())) continue;
        for (auto& material : renderer->materials()) {
            // The original colours are kept with the material, for the callback and as the base of
            // each step in apply().
            if (material) painted_.push_back({material, material->colour("_Color"), material->colour("_AddColor")});
        }
    }
    untilDeviceEnds([this] {
        for (auto& [material, colour, added] : painted_) {
            material->colour("_Color", colour);
            material->colour("_AddColor", added);
        }
    });
}
void USVDRChrColorChangeEvent::apply(float value) {
    // Each step starts from the saved colour, so steps don't add up. At 0.25 the material has 75%
    // of its own colour plus 25% of the fade colour; at 1 only the fade colour is left.
    for (auto& [material, colour, added] : painted_) {
        material->colour("_Color", {Vec3(colour) * (1 - value), 1});
        material->colour("_AddColor", {Vec3(fadeColour) * value, 0});
    }
}
void USVDRChrDispChangeEvent::fire() {
    if (!performance()) return;
    auto single = player()->SingleTarget();
    auto core = performance()->GetPartsActor(BattleData::MULTI_TARGET_POS::CORE); // carries the parts of one body
    // A fixed side, worked out from who plays the device, so that it can be compared with
    // IsEnemy() below.
    auto opposite = isEnemys() ? ChangeTarget::PlayerSide : ChangeTarget::EnemySide;
    for (auto object : side(target)) {
        // Of those whom it strikes, only the one who stands in the middle comes back.
        bool isOther = IsDisp && target != ChangeTarget::Actor && target != ChangeTarget::All && single &&
                       object != single && object != core;
        auto whom = object->get<BattleActorControl>();
        if (isOther && whom && (whom->IsEnemy() == (opposite == ChangeTarget::EnemySide))) continue;
        // Registered after the check above, so an object that was passed over isn't touched at the
        // device's end either.
        untilDeviceEnds([object = Ptr(object), before = object->isActive()] {
            if (object) object->isActive(before);
        });
        object->isActive(IsDisp);
        if (whom) whom->fbxcomponent().changeActiveEffect(IsDisp);
    }
}
void USVDRChrShadowColorSetEvent::fire() {
    constexpr float TIME = 0.3f;
    for (auto object : side(target)) {
        auto looks = object->get<ActorLooks>();
        if (!looks) continue;
        // The reset flag takes precedence over the colour. Colour(0) is also what the callback
        // goes back to, not the colour found here.
        looks->ChangeShadowColor(resetColor ? Colour(0) : shadowColour, TIME);
        untilDeviceEnds([looks = Ptr(looks)] {
            if (looks) looks->ChangeShadowColor(Colour(0), TIME);
        });
    }
}
static GameObject& figureOf(GameObject& object) { // not its shadow, nor what hangs on it
    auto actor = object.get<BattleActorControl>();
    // An object that isn't an actor, or an actor without a model object, is dissolved as a whole.
    return actor && actor->actorObject() ? *actor->actorObject() : object;
}
void USVDRActorDeadEffectEvent::fire() {
    length = deadDeleteTime;
    auto object = target();
    // Saved until the device ends, not only until the event is over, because end() hides the
    // object and it must stay hidden for the rest of the device.
    untilDeviceEnds([object = Ptr(object), before = object->isActive()] {
        if (!object) return;
        ActorDeath::dissolve(figureOf(*object), 0);
        object->isActive(before);
    });
    // A hidden object is shown first, since otherwise its dissolving couldn't be seen.
    object->isActive(true);
}
void USVDRActorDeadEffectEvent::process(float time) {
    auto death = target()->get<ActorDeath>();
    // A length of 0 counts as finished, which also avoids dividing by zero.
    float part = length > 0 ? std::min(time / length, 1.0f) : 1;
    float height = death ? death->getHeight() : ActorDeath::PLAIN_HEIGHT;
    // The fourth power starts slowly and ends fast: halfway through, 0.5 gives 0.0625, so a height
    // of 2 has dissolved by only 0.125.
    ActorDeath::dissolve(figureOf(*target()), part * part * part * part * height);
}
void USVDRActorDeadEffectEvent::end() {
    target()->isActive(false);
    DeviceEvent::end();
}
void USVDRChangeShaderProperty::fire() {
    CurveEvent::fire();
    for (auto& renderer : renderersOf({target()})) {
        // The first enabled renderer whose object name contains the word is taken, and the search
        // stops there. One without a material is passed over.
        if (renderer->gameObject().name().find(targetMeshWord) == std::string::npos || !renderer->material()) continue;
        targetMesh = renderer;
        // The old number goes back through apply(), so it takes the same way to the materials as
        // the curve's values.
        untilDeviceEnds([this, before = renderer->material()->number(propertyName)] { apply(before); });
        return;
    }
}
void USVDRChangeShaderProperty::apply(float value) {
    // Whole-number properties drop the fraction, so a curve value of 2.9 is written as 2.
    if (type == PropertyType::Int) value = std::trunc(value);
    for (auto& material : targetMesh ? targetMesh->materials() : std::vector<Ptr<Material>>()) {
        if (material) material->number(propertyName, value);
    }
}
void USVDRReserveFlipEvent::fire() {
    auto node = getNodeFromName(*target(), NodeName, true);
    auto renderer = node ? node->get<Renderer>() : nullptr;
    // A missing node, renderer or material ends up as null here, so one test covers all three.
    auto material = renderer ? Ptr(renderer->material()) : nullptr;
    if (!material) return;
    // Holds the material by value, because the callback uses this function again long after fire()
    // has returned.
    auto set = [material](Vec2 tiling, Vec2 offset) {
        material->textureScale(Material::MainTexture, tiling);
        material->textureOffset(Material::MainTexture, offset);
    };
    untilDeviceEnds([set, tiling = material->textureScale(Material::MainTexture),
                     offset = material->textureOffset(Material::MainTexture)] { set(tiling, offset); });
    isEnemys() ? set(EnemyTiling, EnemyOffset) : set(PlayerTiling, PlayerOffset);
}

// ---- how they stand
void USVDRChrToggleBillboardEvent::fire() {
    auto billboard = target()->get<BillBoard>();
    if (!billboard) return;
    // Both flags are saved together since both are overwritten below.
    untilDeviceEnds(
        [billboard = Ptr(billboard), isOn = billboard->isEnabled(), isRolling = billboard->enableRotationZ] {
            if (!billboard) return;
            billboard->isEnabled(isOn);
            billboard->enableRotationZ = isRolling;
        });
    billboard->isEnabled(isEnabled_);
    billboard->enableRotationZ = enableRotationZ;

    // A part that is struck carries the whole body, which then turns with it alone.
    auto single = performance() ? player()->SingleTarget() : nullptr;
    auto struck = single ? single->get<BattleActorControl>() : nullptr;
    // The body matters only when the struck one is an enemy in a battle against several parts.
    if (!struck || !struck->IsEnemy() || !performance()->data->isMultiTargetBattle) return;
    auto core = performance()->GetPartsActor(BattleData::MULTI_TARGET_POS::CORE);
    // If the core itself was struck, there is no separate body to hold still.
    auto body = core && core != single ? core->get<BillBoard>() : nullptr;
    if (!body || !body->isEnabled()) return;
    // The body was found enabled just above, so the callback can restore true without saving the
    // flag.
    untilDeviceEnds([body = Ptr(body)] {
        if (body) body->isEnabled(true);
    });
    body->isEnabled(false);
}
// Places, turns and sizes of actors come back with the device; those of its own effects go with it.
void USVDRActorUpdateScale::fire() {
    auto actor = target()->get<BattleActorControl>();
    // A ratio is taken from the actor's base scale, so firing twice doesn't multiply twice: a base
    // of 1.5 and a value of 2 give 3 both times. Otherwise the value itself becomes the scale on
    // all three axes.
    if (actor) target()->localScale(type == UpdateType::RATIO ? actor->getBaseScale() * value : Vec3(value));
}
// The list holds entries parted by commas, each with words parted by colons: time, node, then
// endings, among which "low" is a flag. "0.5:hip:_a:low" means at 0.5 seconds about hip, trying
// the ending _a first, with the lower limit applied.
void USVDRActorAxisRotation::fire() {
    auto actor = target()->get<BattleActorControl>();
    model_ = actor ? actor->actorObject() : nullptr;
    axes_.clear();
    if (!model_) return;
    home_ = model_->localPosition();
    for (auto& entry : script::split(axisDataList, ',')) {
        auto words = script::split(entry, ':');
        // An entry needs at least a time and a node; a shorter one is dropped and the rest still
        // count.
        if (words.size() < 2) continue;
        Axis axis{std::strtof(words[0].c_str(), nullptr), words[1], false, {}};
        for (size_t i = 2; i < words.size(); ++i)
            words[i] == "low" ? void(axis.isLow = true) : axis.endings.push_back(words[i]);
        axes_.push_back(std::move(axis));
    }
    // The callback gets its own copies of the model and its place, so it doesn't depend on the
    // members, which a later fire() replaces.
    untilOver([model = model_, home = home_] {
        if (model) model->localPosition(home);
    });
}
void USVDRActorAxisRotation::process(float time) {
    // Only the front entry is looked at, so the list must be in order of time. If the play head
    // jumps to 2 with entries at 0.5 and 1.2, both are carried out and the last one decides.
    while (!axes_.empty() && time >= axes_.front().time) {
        turnAbout(axes_.front());
        axes_.erase(axes_.begin());
    }
}
GameObject* USVDRActorAxisRotation::nodeOf(const Axis& axis) const {
    struct Found {
        GameObject* node;
        int32_t number;
    };
    auto stage = std::to_string(actor() ? actor()->getLimitCount() : 0);
    auto nodes = GetChildren(*model_, true);
    // Picks a node for the actor's limit count. Candidates begin with the axis node and contain
    // the wanted name, or equal it when isWhole is set. What is left of the name must be empty or
    // list the count between underscores: for "hip_a", a node "hip_a_1_2" suits the counts 1 and 2
    // but not 3.
    auto search = [&](const std::string& wanted, bool isWhole) -> GameObject* {
        std::map<std::string, Found> best; // by name, without the copy's number
        for (auto node : nodes) {
            auto& name = node->name();
            auto blank = name.find(' ');
            auto base = name.substr(0, blank);
            if (!name.starts_with(axis.node) || (isWhole ? base != wanted : base.find(wanted) == base.npos)) continue;
            // Copies are named with a blank and a number, and the highest wins: of "hip_a" and
            // "hip_a 2", the second is taken. A missing or unreadable number counts as 0.
            int32_t number = blank == name.npos ? 0 : script::readNumber(name.substr(blank + 1)).value_or(0);
            auto known = best.try_emplace(base, Found{node, number}).first;
            if (number > known->second.number) known->second = {node, number};
        }
        // The map is sorted by name, so if several names suit the count, the first in that order
        // is taken.
        for (auto& [base, found] : best) {
            auto rest = base;
            rest.erase(rest.find(wanted), wanted.size());
            auto stages = script::split(rest, '_');
            if (rest.empty() || std::ranges::find(stages, stage) != stages.end()) return found.node;
        }
        return nullptr;
    };
    // Endings are tried in the order listed and the first match wins; the bare node name is the
    // last resort.
    for (auto& ending : axis.endings) {
        if (auto node = search(axis.node + ending, false)) return node;
    }
    return search(axis.node, true);
}
// The model is moved so that the node lies where its feet were.
void USVDRActorAxisRotation::turnAbout(const Axis& axis) {
    auto node = model_ ? nodeOf(axis) : nullptr;
    if (!node) return;
    // Starts from home again, or the offset would be measured from where the last turn left the
    // model.
    model_->localPosition(home_);
    // Both points are taken into the parent's space because localPosition() is given in it. A node
    // 2 to the right of the model gives an offset of -2, which brings the node to where the model
    // stood.
    auto offset = model_->parent()->toLocal(model_->position()) - model_->parent()->toLocal(node->position());
    // Limits how far a low axis lifts the model: with a limit of 0.5 and a range of 0.2, an offset
    // of 1 becomes 0.5, while 0.6 is still accepted.
    if (axis.isLow && lowerLimitPosY + lowerAcceptableRangeY < offset.y) offset.y = lowerLimitPosY;
    model_->localPosition(home_ + offset);
}
void USVDRResetCharacterPositionEvent::fire() {
    if (!performance()) return;
    auto single = player()->SingleTarget();
    auto& actors = *performance()->get<BattleActors>();
    bool isMirrored =
        scene()->mainCamera() && scene()->mainCamera()->isMirrored(); // then each side stands on the other
    for (bool isEnemy : {false, true}) {
        // Resetting only one side skips the other; any other value resets both.
        if (positionInfo == (isEnemy ? CharacterPosition::ResetPlayers : CharacterPosition::ResetEnemies)) continue;
        // Enemies in a battle against several parts keep their places.
        if (isEnemy && performance()->data->isMultiTargetBattle) continue;
        std::string side = isEnemy != isMirrored ? "Enemy" : "Player";
        auto& slots = isEnemy ? actors.EnemyActorList() : actors.PlayerActorList();
        // Holds for one side at most, and only if the single target is in its slots: the side that
        // plays the device, or the enemies whenever the camera is mirrored.
        bool isAlone = isEnemy == (isEnemys() || isMirrored) && single &&
                       std::ranges::any_of(slots, [&](auto& object) { return object == single; });
        for (size_t i = 0; i < slots.size(); ++i) {
            auto object = slots[i].get();
            if (!object) continue;
            if (isAlone && object != single) object->isActive(false);
            // Places are counted from 1, so the first player slot goes to "Player1", or to
            // "Enemy1" when mirrored. One who stands alone takes place 2 whatever the slot. If
            // there is no such place, the object isn't moved.
            if (auto place = scene()->getCharacterPosition(side + std::to_string(isAlone ? 2 : i + 1)))
                object->position(place->position());
        }
    }
}
static Vec3 flipped(Vec3 value, USVDRObjectFlip::VDRFlipTarget axes) {
    // Each axis is one bit: 1 for x, 2 for y and 4 for z, so 5 turns the signs of x and z and
    // leaves y.
    auto bits = int32_t(axes);
    return {bits & 1 ? -value.x : value.x, bits & 2 ? -value.y : value.y, bits & 4 ? -value.z : value.z};
}
void USVDRObjectFlip::fire() {
    auto object = target();
    // Keeps the rotation itself and not its angles, so nothing is lost by converting it to angles
    // and back.
    untilOver([object = Ptr(object), scale = object->localScale(), rotation = object->localRotation()] {
        if (!object) return;
        object->localScale(scale);
        object->localRotation(rotation);
    });
    object->localScale(flipped(object->localScale(), scaleTarget));
    object->localEulerAngles(flipped(object->localEulerAngles(), rotationTarget));
}
void USVDRCheckPlayerTypeFlip::fire() {
    if (!actor()) return;
    // The flag chooses whether the side that plays or the other one is compared. For a player's
    // device with the flag off this is true, so the type Enemy flips; with the flag on, the type
    // Enemy doesn't.
    bool isEnemySide = isEnemys() == isTreasureExecSide;
    if (execPlayerType == VDRFlipPlayerType::None || (execPlayerType == VDRFlipPlayerType::Enemy) == isEnemySide)
        USVDRObjectFlip::fire();
}
void USVDRObjectRotation::fire() {
    auto present = target()->localEulerAngles();
    // A component of 0 stands for the present angle: with (10, 20, 0) at present, a wanted (0, 90,
    // 0) becomes (10, 90, 0).
    auto kept = [&](Vec3 wanted) {
        for (int32_t i = 0; i < 3; ++i) wanted[i] = wanted[i] == 0 ? present[i] : wanted[i];
        return wanted;
    };
    from_ = kept(beforeEuler);
    to_ = kept(afterEuler);
    untilDeviceEnds([object = Ptr(target()), rotation = target()->localRotation()] {
        if (object) object->localRotation(rotation);
    });
}
void USVDRObjectRotation::process(float time) {
    // The curve is read by the part of the event that has passed, not by seconds: 0.5 seconds into
    // a length of 2 reads it at 0.25. Without a curve the turn is even, and with a length of 0 it
    // is complete at once.
    float part = length > 0 ? std::clamp(time / length, 0.0f, 1.0f) : 1;
    // Angles are blended as plain numbers, so going from 350 to 10 turns back through 180 instead
    // of crossing 360.
    target()->localEulerAngles(from_ + (to_ - from_) * (raitoCurve.isEmpty() ? part : raitoCurve.at(part)));
}

// ---- what hangs on whom
GameObject* USVDRAttachToParentEvent::whom() const {
    // The caller must have made sure that there is a performance; that also guarantees the player
    // and actor used below.
    auto& perf = *performance();
    auto slot = int32_t(target) - int32_t(VDRTarget::Actor1);
    auto eye = perf.actorcamera() ? &perf.actorcamera()->gameObject() : nullptr;
    // This node name overrides the target, whichever is set.
    if (nodeName == "BattleCamera") return eye;
    switch (target) {
    case VDRTarget::EnemyObject: return player()->SingleTarget();
    case VDRTarget::Zero: return nullptr;
    case VDRTarget::Camera: return eye;
    case VDRTarget::Node:
        // The actor's own nodes come first if asked for; if none is found, the name is looked up
        // among the objects that the player has created.
        if (auto node = inActor ? getNodeFromName(actor()->gameObject(), parentObjectName, true) : nullptr) return node;
        return player()->created(parentObjectName);
    default: break;
    }
    // Targets that come before Actor1 and aren't handled above mean whoever plays the device.
    if (slot < 0) return &actor()->gameObject();
    // Slots come in threes, and the sides trade places for an enemy's device: slot 4 is index 1,
    // with true as the second argument for a player's device and false for an enemy's.
    return perf.get<BattleActors>()->getServantObjectFromIndex(slot % 3, (slot >= 3) != isEnemys());
}
void USVDRAttachToParentEvent::fire() {
    auto parent = performance() ? whom() : nullptr;
    auto object = TimelineEvent::target();
    if (!parent || parent == object) return;
    auto node = nodeName.empty() || nodeName == "BattleCamera" ? nullptr : getNodeFromName(*parent, nodeName, false);
    // A node that isn't named or isn't found falls back to the parent itself.
    if (!node) node = parent;
    Ptr<GameObject> follower;
    // Puts a follower between the two: it is a child of the parent, is connected to the node, and
    // carries the object in the node's stead.
    if (flipEffect) {
        follower = &parent->addChild(object->name() + "(Parent)");
        follower->add<FlipEffectUpdater>().ConnectTarget = node;
    }
    // Built before anything is moved, so it holds the old parent and place. It restores the parent
    // first, because the local values are relative to it, and destroys the follower last, when the
    // object no longer hangs on it.
    auto back = [object = Ptr(object), before = Ptr(object->parent()), follower, place = object->localPosition(),
                 rotation = object->localRotation(), scale = object->localScale()] {
        if (object) {
            object->parent(before);
            object->localPosition(place);
            object->localRotation(rotation);
            object->localScale(scale);
        }
        destroy(follower.get());
    };
    // Automatic detaching ends with the event; otherwise the object hangs there until the device
    // ends.
    autoDetach ? untilOver(back) : untilDeviceEnds(back);
    object->parent(follower ? follower.get() : node);
    object->localPosition(tposition);
    object->localEulerAngles(trotation);
    object->localScale(tscale);
}
void USVDRDetachEvent::fire() {
    auto object = target();
    // Outside a battle there is no root to move to, and an object without a parent is already
    // detached.
    if (!performance() || !object->parent()) return;
    untilDeviceEnds([object = Ptr(object), before = Ptr(object->parent())] {
        // Goes back only if the former parent still exists; otherwise the object stays where it
        // is.
        if (object && before) object->parent(before, true);
    });
    object->parent(performance()->root_field, true);
}
}
