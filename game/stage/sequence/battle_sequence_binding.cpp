// Whom the tracks of a treasure device move.
#include "engine/scene/resources.h"
#include "engine/scene/timeline.h"
#include "engine/view/camera.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_action_data.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/sequence/device_event.h"
#include "game/stage/sequence/vdr_sequence_manager.h"

namespace game {
using std::string;

// The one enemy whom it strikes counts as its only target, also when it blesses its own side.
void BattleSequenceManager::SetupTargetInfo() {
    auto record = actor_->get<ActorMotions>()->ActionData();
    // Cleared before the record is checked, so an actor without one has no targets left from an
    // earlier device.
    singleTarget_ = nullptr;
    battleTargetList_.clear();
    if (!record) return;
    std::vector<BattleActorControl*> all, others;
    // Somebody who is both struck and given a buff is counted once, and ids without an actor are
    // passed over.
    auto add = [&](int32_t id) {
        auto target = performance_->getServantActor(id);
        if (!target || std::ranges::find(all, target) != all.end()) return;
        all.push_back(target);
        if (target->IsEnemy() != actor_->IsEnemy()) others.push_back(target);
    };
    for (auto& damage : record->getDamageList()) add(damage->targetId);
    for (auto& buff : record->getBuffList()) add(buff->targetId);
    for (auto& heal : record->getHealList()) add(heal->targetId);
    // One enemy struck while three of its own side are blessed gives one in others and four in
    // all, so the enemy is the single target. A device that only heals its user has nobody in
    // others and one in all, so the user is the target himself.
    auto& counted = others.size() == 1 ? others : all;
    if (counted.size() == 1) singleTarget_ = &counted[0]->gameObject();
    // Only the other side goes into this list, so blessed companions are never bound as targets.
    for (auto target : others) battleTargetList_.emplace_back(target);
}
// The only one whom it strikes stands alone in the middle of his side. The parts of one body move together.
void BattleSequenceManager::SearchTargetAndModifyPositions() {
    auto target = singleTarget_ ? singleTarget_->get<BattleActorControl>() : nullptr;
    // Somebody who only acts on himself keeps his place.
    if (!target || target == actor_) return;
    auto middle = scene_->getCharacterPosition(target->IsEnemy() ? "N_Enemy2" : "N_Player2");
    if (!middle) return;
    auto core = performance_->data->isMultiTargetBattle && target->IsEnemy()
                    ? performance_->GetPartsActor(BattleData::MULTI_TARGET_POS::CORE)
                    : nullptr;
    if (core) {
        // The whole body is shifted by what the struck part lacks to the middle: with the middle
        // at x 0 and the part at x 2, the core moves by -2. Height is left alone.
        auto way = middle->position() - target->gameObject().position();
        return core->position(core->position() + Vec3(way.x, 0, way.z));
    }
    // Everybody else on the target's side is hidden, except the actor himself. Places and
    // visibility come back in restore(), from what remember() noted beforehand.
    for (auto actor : performance_->get<BattleActors>()->all()) {
        if (actor == target)
            actor->gameObject().position(middle->position());
        else if (actor->IsEnemy() == target->IsEnemy() && actor != actor_)
            actor->gameObject().isActive(false);
    }
}

bool BattleSequenceManager::hasPlaced(const GameObject& object) const {
    auto part = isPlaying_ && performance_ && singleTarget_ ? singleTarget_->get<BattleActorControl>() : nullptr;
    // True only for the core of a body in several parts, and only while another of its parts is
    // the single target: then the core is shifted for that part's sake.
    return part && part->IsEnemy() && performance_->data->isMultiTargetBattle && singleTarget_ != &object &&
           &object == performance_->GetPartsActor(BattleData::MULTI_TARGET_POS::CORE);
}

// ---- tracks
void BattleSequenceManager::bind(Timeline& sequence) {
    auto tracks = sequence.tracks();
    // Counted before anything is bound, since the number of target tracks decides how each one's
    // digit is read.
    auto count = std::ranges::count_if(
        tracks, [](auto track) { return track->path.starts_with("/BattleActors/") && isdigit(track->path.back()); });
    for (auto track : tracks) {
        auto whom = whomMeans(track->path, count > 1);
        if (!whom) track->gameObject().isActive(false); // nothing of it happens
        // A track that means nobody is switched off and still gets a target, this manager's own
        // object, rather than null.
        track->target(whom ? whom : &gameObject());
    }
    // Comes after the loop, so the effects that binding creates exist by the time the events
    // prepare.
    for (auto event : sequence.events()) {
        if (auto own = dynamic_cast<DeviceEvent*>(event)) own->prepare();
    }
}
GameObject* BattleSequenceManager::whomMeans(const string& path, bool hasSeveralTargets) {
    auto below = [&](const char* folder) { return path.starts_with(folder) ? path.substr(strlen(folder)) : string(); };
    // The order of these tests matters: "/Actor" also begins "/Actors/Actor" and "/Actor/chr", so
    // the longer ones have to be asked first.
    if (path.starts_with("/Actors/Actor")) {
        // The last digit counts from 1 over both sides: "/Actors/Actor5" gives slot 4, which is
        // index 1 with the second argument true.
        int32_t slot = path.back() - '1';
        return performance_->get<BattleActors>()->getServantObjectFromIndex(slot % 3, slot >= 3);
    }
    if (path.starts_with("/Actor/chr")) return nodeOfActor(path);
    if (path.starts_with("/Actor")) return &actor_->gameObject();
    if (path.starts_with("/BattleCamera") || path.starts_with("/Cameras/BattleCamera"))
        return scene_->mainCamera() ? &scene_->mainCamera()->gameObject() : nullptr;
    if (path.starts_with("/BattleActors/")) return targetOf(path.back() - '1', hasSeveralTargets);
    bool isCutIn = path.starts_with("/CutIns/");
    auto name = isCutIn ? below("/CutIns/") : below("/AllEffects/");
    // Paths outside the known folders mean the scene itself.
    if (name.empty()) return &scene_->gameObject();
    auto slash = name.find('/');
    // Several tracks may name the same effect, so it is created for the first one and found again
    // for the others.
    auto object = created(name.substr(0, slash));
    if (!object) object = create(name.substr(0, slash));
    if (object && isCutIn) {
        object->parent(performance_->cutinRootTr->parent());
        object->layerOfAll(performance_->cutinRootTr->layer());
    }
    // A longer path means a node within the object, and gives nullptr when the object lacks it.
    return slash == name.npos ? object : created(name);
}
// Several tracks mean the slots of the other side, one alone whoever is struck first. What was made for somebody who
// isn't there happens in the middle of his side.
GameObject* BattleSequenceManager::targetOf(int32_t place, bool hasSeveralTargets) {
    // Digits 1 to 9 become 0 to 8; other endings mean nobody.
    if (place < 0 || place > 8) return nullptr;
    auto& actors = *performance_->get<BattleActors>();
    for (size_t i = 0; i < battleTargetList_.size(); ++i) {
        auto& target = battleTargetList_[i];
        // With several tracks the digit is compared with the slot on the target's side, with one
        // alone with the order in which the targets were struck.
        int32_t own = hasSeveralTargets ? actors.getServantIndex(&target->gameObject(), target->IsEnemy()) : int32_t(i);
        if (target && own == place) return &target->gameObject();
    }
    // An empty slot gives nullptr, for which bind() switches the track off.
    if (hasSeveralTargets) return nullptr;
    auto& nobody = performance_->root_field->addChild("Tmp_Target");
    if (auto middle = scene_->getCharacterPosition(actor_->IsEnemy() ? "N_Player2" : "N_Enemy2"))
        nobody.position(middle->position());
    // Kept with the created effects, so that restore() destroys it too.
    createdObjects_.emplace_back(&nobody);
    return &nobody;
}
// A part for one stage of his looks stands for the one that his model has.
GameObject* BattleSequenceManager::nodeOfActor(string path) const {
    auto model = actor_->actorObject();
    if (!model) return nullptr;
    // Leaves the path within the model; "/Actor/chr" alone leaves nothing and means the whole
    // model.
    path = path.size() > strlen("/Actor/chr/") ? path.substr(strlen("/Actor/chr/")) : "";
    if (path.empty()) return model;
    if (auto node = model->child(path)) return node;
    for (string prefix : {"body_level_", "weapon_level_"}) {
        if (!path.starts_with(prefix)) continue;
        // If "body_level_2/arm" isn't there and the model has "body_level_1", the arm below that
        // one is taken. An exact match has been tried before.
        auto own =
            std::ranges::find_if(model->children(), [&](auto child) { return child->name().starts_with(prefix); });
        if (own == model->children().end()) return nullptr;
        auto rest = path.find('/');
        return rest == path.npos ? *own : (*own)->child(path.substr(rest + 1));
    }
    return nullptr;
}

// ---- what belongs to the device
GameObject* BattleSequenceManager::created(const string& path) const {
    auto slash = path.find('/');
    auto name = path.substr(0, slash);
    for (auto& object : createdObjects_) {
        // Copies may bear "(Clone)" after their name, so both forms match. Objects that are gone
        // meanwhile are passed over.
        if (object && (object->name() == name || object->name() == name + "(Clone)"))
            return slash == path.npos ? object.get() : object->child(path.substr(slash + 1));
    }
    return nullptr;
}
GameObject* BattleSequenceManager::create(const string& name) {
    // The servant's own effect comes first, then the two common folders in turn; the first one
    // found is used.
    auto seed = ServantAssetLoadManager::loadUltimarEffect(wanted_.treasureDeviceId, wanted_.limitCount, name);
    for (auto folder : {"Battle/Prefab/", "Battle/Effect/"}) {
        if (!seed) seed = Resources::object(folder + name);
    }
    auto object = createObject(seed, performance_->root_field);
    if (!object) return nullptr;
    // Background objects keep their layer; everything else is drawn with the battle.
    if (object->layer() != layerOf("BattleBG")) object->layerOfAll(layerOf("Battle2D"));
    object->isActive(false);
    createdObjects_.emplace_back(object);
    return object;
}
}
