/*
 * Runs a graph's steps on the director and the field: exchanging members, skill cut-ins, a wave's
 * opening, movies and the world's pace. Steps that take time hand over a callback and stay in
 * their state until it calls `finish()`; those that can't start finish at once, so the graph goes
 * on. The callbacks that finish a step hold a `Ptr` to its machine and test it first, since the
 * machine may be gone by then.
 */
#include "game/stage/actions/director_actions.h"
#include "engine/core/world.h"
#include "game/assets/asset_manager.h"
#include "game/movie/cri_movie_player.h"
#include "game/stage/director/battle_banners.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_records.h"
#include "game/stage/director/battle_skill_cut_ins.h"

namespace game {
FIELDS(VDRFieldLogic, gameObject, proc, sendEvent)
FIELDS(VDRFieldSkillCutIn, gameObject, type)
FIELDS(VDRQuestStartEffect, gameObject, type, startPhase, endPhase)
FIELDS(DevicePlayMovieAsset, moviePath)
FIELDS(VDRWorldTimeScale, performanceObject, timescale)

void VDRFieldLogic::act() {
    // Without a bound field the one found through this step's own machine is taken.
    auto field = gameObject.get() ? gameObject.get() : machine().get<BattleFieldMotionComponent>();
    if (!field) return;
    switch (proc) {
    case PROC::START_REPLACE: return field->startReplaceActor(sendEvent.get());
    case PROC::LOAD_TARGETACTOR: return field->loadReplaceActor(sendEvent.get());
    case PROC::LOAD_REPLACE: return field->loadReplace(sendEvent.get());
    case PROC::PT_STEPOUT: return field->ptStepOut(sendEvent.get());
    case PROC::LOAD_PT: return field->loadPt(sendEvent.get());
    }
}
void VDRFieldSkillCutIn::enter() {
    auto director = StageAction::directorOf(gameObject.get());
    if (!director) return finish();
    auto& cutIns = *director->get<BattleSkillCutIns>();
    auto ended = [this, machine = Ptr<StateMachine>(&machine())] {
        if (machine) finish();
    };
    if (type == Type::Load) return cutIns.LoadFieldSkillCutInFromFsm(ended);
    if (type == Type::Play) return cutIns.PlayFieldSkillCutInFromFsm(ended);
    // Release and Finish have nothing to wait for, so the step ends here and their work follows.
    finish();
    if (type == Type::Release) cutIns.ReleaseFieldSkillCutInFromFsm();
    if (type == Type::Finish) director->get<BattleRecords>()->playActionDataLocal();
}
void VDRQuestStartEffect::enter() {
    auto director = StageAction::directorOf(gameObject.get());
    auto banners = director ? director->get<BattleBanners>() : nullptr;
    if (!banners) return finish();
    auto ended = [this, machine = Ptr<StateMachine>(&machine())] {
        if (machine) finish();
    };
    if (type == Type::Load) return banners->LoadStartMotionEffect(ended);
    // Play needs both phases; with one left unset the step ends below and nothing is played.
    if (type == Type::Play && startPhase.isSet() && endPhase.isSet())
        return banners->PlayStartMotionEffect(startPhase.get(), endPhase.get(), ended);
    finish();
    if (type == Type::Release) banners->ReleaseStartMotionEffect();
}

void DevicePlayMovieAsset::enter() {
    auto path = moviePath.get();
    // An address or a file path goes straight to the player; anything else is an asset, so
    // "opening" is looked up as "Movie/opening".
    if (path.starts_with("http") || path.starts_with("file://")) return PlayVideo(path);
    auto name = "Movie/" + path;
    auto downloaded = [this, machine = Ptr<StateMachine>(&machine())](const Ref<AssetData>& movie) {
        if (machine) movie ? PlayVideo(movie->Path()) : finish();
    };
    // The step ends here when the asset is unknown or its download isn't begun, as there is no
    // callback to wait for.
    if (!AssetManager::isExistAssetStorage(name) || !AssetManager::downloadAssetStorage(name, downloaded)) finish();
}
void DevicePlayMovieAsset::PlayVideo(const std::string& path) {
    auto ended = [this, machine = Ptr<StateMachine>(&machine())] {
        if (machine) finish();
    };
    if (!CRIMoviePlayer::Play(path, {.isCanControl = true}, ended)) finish();
}

void VDRWorldTimeScale::act() {
    // The director is only a condition: the scale is set on the world's clock and reaches whatever
    // runs by it.
    if (directorOf(performanceObject.get())) world().clock.scale = timescale.get();
}
}
