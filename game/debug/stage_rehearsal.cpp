/*
 * Builds a list of named items from what the battle's stage and the storage hold, and plays the
 * picked one, or all of them in turn when the button is pressed. items() packs each into a
 * function, or into the number of a film; play() runs the function and waits a moment, or hands
 * over to playFilm(). The list is made once per opening, so a row's index is also the index of its
 * item. The functions put the effects they create into `effects_`, from where play() removes them.
 */
#include "game/debug/stage_rehearsal.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/graph.h"
#include "engine/scene/resources.h"
#include "game/assets/asset_manager.h"
#include "game/debug/debug_list_view_menu.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_devices.h"
#include "game/stage/director/battle_ground.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/sequence/battle_sequence_manager.h"

namespace game {
FIELDS(StageRehearsal)

static std::vector<std::string> eventsOf(StateMachine* machine) {
    // Takes the events of the transitions under `any`; without a machine the list stays empty.
    std::vector<std::string> events;
    for (auto& [event, state] :
         machine ? machine->graph()->any.transitions : std::vector<std::pair<std::string, std::string>>())
        events.push_back(event);
    return events;
}
std::vector<StageRehearsal::Item> StageRehearsal::items() const {
    std::vector<Item> items;
    // A local copy, so that the functions below capture the stage by value and not `this`.
    auto stage = stage_;
    auto& actors = *stage->get<BattleActors>();
    auto everybody = actors.all();
    // Without a figure there are no items at all, not even grounds or films; playFilm() needs one
    // as well.
    if (everybody.empty()) return items;
    auto first = everybody.front();
    // The first figure's clips stand for everybody's: each name found here is played on all of
    // them.
    auto clips = first->actorObject() ? first->actorObject()->getBelow<ClipPlayer>() : nullptr;
    if (clips) {
        for (auto& clip : clips->states())
            items.push_back({"動作 " + clip->name, [stage, name = clip->name] {
                                 for (auto actor : stage->get<BattleActors>()->all())
                                     actor->get<ActorMotions>()->playAnimation(name);
                             }});
    }
    // How each strikes with each kind of card, after the way to whoever stands opposite, and the way back.
    for (auto motion : {"MOTION_1", "MOTION_2", "MOTION_3", "MOTION_4", "MOTION_BACK"})
        items.push_back({"招式 " + std::string(motion), [stage, name = std::string(motion)] {
                             // Looked up when the item is played, since the figures may have
                             // changed after the list was made.
                             auto& actors = *stage->get<BattleActors>();
                             for (auto actor : actors.all()) {
                                 auto& others = actor->IsEnemy() ? actors.PlayerActorList() : actors.EnemyActorList();
                                 // The lists can have empty places, so the foe is the first place
                                 // that is filled. A figure without one is left out.
                                 auto foe = std::ranges::find_if(others, [](auto& one) { return bool(one); });
                                 if (foe == others.end()) continue;
                                 // The target has to be set before the motion, which leads to it.
                                 actor->setTargetObject(foe->get());
                                 actor->get<ActorMotions>()->playMotion(name);
                             }
                         }});
    for (auto& event : eventsOf(stage->camerafsm))
        items.push_back({"鏡頭 " + event, [stage, event] { stage->sendCameraEvent(event); }});
    for (auto event : {"ACTION_START", "TACTICAL_START", "BATTLE_WIN", "BATTLE_LOSE", "END_NP"})
        items.push_back({"隊形 " + std::string(event), [stage, event] { stage->sendEventFieldMotion(event); }});
    for (auto& path : Resources::names("Battle/Effect"))
        items.push_back({"特效 " + path.substr(path.rfind('/') + 1), [stage, path, effects = effects_] {
                             // `effects` shares the vector with this object, so what is added here
                             // is what play() later destroys.
                             for (auto actor : stage->get<BattleActors>()->all()) {
                                 auto effect = createObject(path, stage->root_field);
                                 // The path is the same for every figure, so one failure ends the
                                 // whole item.
                                 if (!effect) return;
                                 effect->layerOfAll(layerOf("Battle2D"));
                                 effect->position(actor->gameObject().position() + Vec3(0, 1.2f, 0));
                                 effects->emplace_back(effect);
                             }
                         }});
    for (auto& path : AssetManager::getAssetStorageList("Bg/"))
        items.push_back({"場地 " + path.substr(3), [stage, path] {
                             // Skips "Bg/" and reads the digits that follow, up to the first other
                             // character: "Bg/120" gives 120.
                             stage->get<BattleGround>()->change(
                                 {.bgNo = std::atoi(path.c_str() + 3), .tp = 1, .changeDirect = true});
                         }});
    for (auto& path : AssetManager::getAssetStorageList("Ultimar/Sequence/"))
        items.push_back({"奧義 " + path.substr(path.rfind('/') + 1), {}, path.substr(path.rfind('/') + 1)});
    return items;
}

Task StageRehearsal::playFilm(int32_t sequence) {
    auto player = BattleSequenceManager::Instance();
    // The first figure performs every film, whoever it belongs to.
    auto owner = stage_->get<BattleActors>()->all().front();
    player->init(*owner);
    // Loading has to be finished before setup() and play().
    co_await player->loadSequence({sequence, sequence, owner->getLimitCount(), 0, 1});
    player->setup(true);
    co_await player->play();
    stage_->get<BattleDevices>()->ultimarWhiteInFade(0.2f, 0);
}
Task StageRehearsal::play(Item item) {
    constexpr double LOOKED_AT = 1.6;
    // A film takes its own time, so it returns without the fixed wait.
    if (!item.film.empty()) {
        co_await playFilm(std::atoi(item.film.c_str()));
        co_return;
    }
    item.show();
    co_await seconds(LOOKED_AT);
    // The shared vector is emptied in the same step, so the next item starts with none.
    for (auto& effect : std::exchange(*effects_, {})) destroy(effect.get());
}
Task StageRehearsal::Open(Ptr<BattlePerformance> stage) {
    stage_ = stage;
    auto all = items();
    std::vector<DebugRow> rows;
    for (auto& item : all) rows.push_back({item.name});
    DebugOpened<DebugListWindow> list(*this);
    list->Show("舞台排演", std::move(rows));
    list->SetButtons({"全部"});
    while (DebugPick pick = co_await list->pick()) {
        // The window would cover the stage, so it is hidden until everything picked has been
        // played.
        list->gameObject().isActive(false);
        for (int32_t i = 0; i < int32_t(all.size()); ++i) {
            // A row plays the one item with its index. The button isn't a row, so the first
            // condition holds for each item and all are played in order.
            if (!pick.isRow() || pick.index == i) co_await play(all[size_t(i)]);
        }
        list->gameObject().isActive(true);
    }
}
}
