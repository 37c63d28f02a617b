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
#include "game/stage/field/battle_action_camera.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/sequence/device_event.h"

namespace game {
using std::string;

// The one enemy whom it strikes counts as its only target, also when it blesses its own side.
void BattleSequenceManager::takeTargets() {
    auto record = actor_->get<ActorMotions>()->ActionData();
    singleTarget_ = nullptr;
    targets_.clear();
    if (!record) return;
    std::vector<BattleActorControl*> all, others;
    auto add = [&](int32_t id) {
        auto target = actor_->performance()->getServantActor(id);
        if (!target || std::ranges::find(all, target) != all.end()) return;
        all.push_back(target);
        if (target->IsEnemy() != actor_->IsEnemy()) others.push_back(target);
    };
    for (auto& damage : record->getDamageList()) add(damage->targetId);
    for (auto& buff : record->getBuffList()) add(buff->targetId);
    for (auto& heal : record->getHealList()) add(heal->targetId);
    auto& counted = others.size() == 1 ? others : all;
    if (counted.size() == 1) singleTarget_ = &counted[0]->gameObject();
    for (auto target : others) targets_.emplace_back(target);
}
// The only one whom it strikes stands alone in the middle of his side.
void BattleSequenceManager::bringToMiddle() {
    auto target = singleTarget_ ? singleTarget_->get<BattleActorControl>() : nullptr;
    if (!target || target == actor_) return;
    auto& perf = *actor_->performance();
    bool isOpposite = target->IsEnemy() != actor_->IsEnemy();
    auto middle = place(isOpposite != actor_->IsEnemy() ? "N_Enemy2" : "N_Player2");
    if (!middle || perf.data->isMultiTargetBattle) return; // the parts of one body stay together
    for (auto actor : perf.get<BattleActors>()->all()) {
        if (actor == target)
            actor->gameObject().position(middle->position());
        else if (actor->IsEnemy() == target->IsEnemy() && actor != actor_)
            actor->gameObject().isActive(false);
    }
}

// ---- tracks
void BattleSequenceManager::bind(Timeline& sequence) {
    auto tracks = sequence.tracks();
    auto count = std::ranges::count_if(
        tracks, [](auto track) { return track->path.starts_with("/BattleActors/") && isdigit(track->path.back()); });
    for (auto track : tracks) {
        auto whom = whomMeans(track->path, count > 1);
        if (!whom) track->gameObject().isActive(false); // nothing of it happens
        track->target(whom ? whom : &gameObject());
    }
    for (auto event : sequence.events()) {
        if (auto own = dynamic_cast<DeviceEvent*>(event)) own->prepare();
    }
}
GameObject* BattleSequenceManager::whomMeans(const string& path, bool hasSeveralTargets) {
    auto& perf = *actor_->performance();
    auto below = [&](const char* folder) { return path.starts_with(folder) ? path.substr(strlen(folder)) : string(); };
    if (path.starts_with("/Actors/Actor")) {
        int32_t slot = path.back() - '1';
        return perf.get<BattleActors>()->getServantObjectFromIndex(slot % 3, slot >= 3);
    }
    if (path.starts_with("/Actor/chr")) return nodeOfActor(path);
    if (path.starts_with("/Actor")) return &actor_->gameObject();
    if (path.starts_with("/BattleCamera") || path.starts_with("/Cameras/BattleCamera"))
        return perf.actorcamera() ? &perf.actorcamera()->gameObject() : nullptr;
    if (path.starts_with("/BattleActors/")) {
        int32_t place = path.back() - '1';
        for (size_t i = 0; i < targets_.size(); ++i) {
            auto& target = targets_[i];
            int32_t own = hasSeveralTargets
                              ? perf.get<BattleActors>()->getServantIndex(&target->gameObject(), target->IsEnemy())
                              : int32_t(i);
            if (target && own == place) return &target->gameObject();
        }
        return nullptr;
    }
    bool isCutIn = path.starts_with("/CutIns/");
    auto name = isCutIn ? below("/CutIns/") : below("/AllEffects/");
    if (name.empty()) return &gameObject();
    auto slash = name.find('/');
    auto object = created(name.substr(0, slash));
    if (!object) object = create(name.substr(0, slash));
    if (object && isCutIn) {
        object->parent(perf.cutinRootTr->parent());
        object->layerOfAll(perf.cutinRootTr->layer());
    }
    return slash == name.npos ? object : created(name);
}
// A part for one stage of his looks stands for the one that his model has.
GameObject* BattleSequenceManager::nodeOfActor(string path) const {
    auto model = actor_->actorObject();
    if (!model) return nullptr;
    path = path.size() > strlen("/Actor/chr/") ? path.substr(strlen("/Actor/chr/")) : "";
    if (path.empty()) return model;
    if (auto node = model->child(path)) return node;
    for (string prefix : {"body_level_", "weapon_level_"}) {
        if (!path.starts_with(prefix)) continue;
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
    for (auto& object : created_) {
        if (object && (object->name() == name || object->name() == name + "(Clone)"))
            return slash == path.npos ? object.get() : object->child(path.substr(slash + 1));
    }
    return nullptr;
}
GameObject* BattleSequenceManager::create(const string& name) {
    auto& owner = *actor_->BattleSvtData();
    auto seed = ServantAssetLoadManager::loadUltimarEffect(owner.TreasureDvcId(), owner.getDispLimitCount(), name);
    for (auto folder : {"Battle/Prefab/", "Battle/Effect/"}) {
        if (!seed) seed = Resources::object(folder + name);
    }
    auto object = createObject(seed, actor_->performance()->root_field);
    if (!object) return nullptr;
    if (object->layer() != layerOf("BattleBG")) object->layerOfAll(layerOf("Battle2D"));
    object->isActive(false);
    created_.emplace_back(object);
    return object;
}
GameObject* BattleSequenceManager::place(const string& name) const {
    auto perf = actor_ ? actor_->performance() : nullptr;
    if (!perf) return nullptr;
    auto place = perf->getFieldMotionObject(name);
    return place || !perf->actioncamera ? place : perf->actioncamera->gameObject().find(name);
}
std::vector<Camera*> BattleSequenceManager::cameras() const {
    std::vector<Camera*> seeing;
    auto perf = actor_ ? actor_->performance() : nullptr;
    if (perf && perf->actorcamera()) seeing.push_back(perf->actorcamera());
    return seeing;
}
}
