/*
 * Plays the end of a battle or wave and then answers the event that asked for it. Victory, defeat
 * and the way to the next battle each run as a task that raises shows_ while it lasts, which
 * isBusy reports, and lowers it just before the answer. The banner runs beside the victory as a
 * task of its own and isn't counted. The result window has its own path: loadBattleResult first,
 * then showResult, which waits for the assets and hands over to the window.
 */
#include "game/stage/director/battle_endings.h"
#include "engine/core/answer.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/battle/battle_logic.h"
#include "game/common/format_text.h"
#include "game/effect/common_effect_variants.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/movie/cri_movie_player.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_fades.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_voices.h"
#include "game/stage/panels/battle_performance_enemy.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/results/battle_result_component.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(BattleEndings)
CALLABLE(BattleEndings, ClearObjForceDestroy)

// ---- victory. Some quests end their last battle without celebration: with a movie, a pause, or at once.
void BattleEndings::playWinMotion(const Event& event) {
    // A result of 0 is taken as a show that didn't start, so the event is answered here; otherwise
    // win answers it when it is through.
    if (run(win(event)) == 0) perf().answer(event);
}
// The event is taken by value, since the task outlives the call. The cases are tried in order: a
// movie in place of the result, a break with at most a fade, a pause, and celebration for all the
// rest.
Task BattleEndings::win(Event event) {
    ++shows_;
    auto& phase = *data().questphase_ent;
    auto movie = phase.GetBattleFinishMovie();
    // Milliseconds become seconds: 1500 gives 1.5.
    float pause = float(phase.getBreakOnBattleWinWaitMSec()) / 1000;
    if (phase.isBreakOnBattleWin() && phase.isNoResult() && movie) {
        co_await playBattleMovie(*movie);
    } else if (data().isEndBattle() && phase.isBreakOnBattleWin()) {
        auto hub = phase.isNoResult() ? CommonUI::Instance() : nullptr;
        // Nobody waits for this fade: the answer goes out while the mask is still closing.
        if (hub)
            hub->maskFadeout(phase.isBreakOnBattleWinFadeColorBlack() ? MaskFade::Kind::BLACK : MaskFade::Kind::WHITE,
                             MeridelSceneManager::DEFAULT_FADE_TIME);
    } else if (data().isEndBattle() && pause > 0) {
        co_await seconds(pause);
    } else {
        playMusic();
        perf().statusPerf->setShowTurn(1);
        perf().statusPerf->enemyPref->setWinView();
        effectWinBattle();
        playVoice();
        sendAway();
        co_await seconds(CELEBRATION);
    }
    --shows_;
    perf().answer(event);
}
void BattleEndings::playMusic() {
    auto& phase = *data().questphase_ent;
    int32_t id = phase.getResultBgmId(21);
    // This comes before the look at the off flag, so with -1 the music goes on even when that flag
    // is 1. An id without a row in the table changes nothing either.
    if (id == -1) return; // what plays goes on
    auto music = table<BgmMaster>().getEntityFromId(id);
    if (phase.GetWinBgmOffFlg() == 1) {
        SoundManager::stopBgm();
    } else if (music) {
        TerminalPramsManager::lastPlayBgmName = music->fileName;
        perf().playBgm(music->fileName);
    }
}
void BattleEndings::playVoice() {
    auto& phase = *data().questphase_ent;
    auto enemyLines = orEmpty(phase.getResultEnemyVoiceIds());
    auto& actors = room<BattleActors>();
    auto& voices = room<BattleVoices>();
    // Lines for enemies take the place of the party's. The first raid enemy found speaks them; if
    // there is none, nobody speaks.
    if (!enemyLines.isEmpty()) {
        BattleVoices::Request request{
            .actorGroup = BattleVoices::ActorGroup::Enemies, .isAlive = false, .enableChangeActor = false};
        for (int32_t line : enemyLines) request.voices.emplace_back(Voice::BATTLE(line), 1);
        for (auto actor : actors.all()) {
            if (actor->IsEnemy() && actor->BattleSvtData()->isRaid) return voices.PlayActorsVoice(actor, request, {});
        }
        return;
    }
    if (phase.GetWinVoiceOffFlg() == 1 || data().isLoseRetireClear) return;
    BattleActorControl* last = nullptr;
    for (auto actor : actors.all()) {
        // Each living member replaces the one before, so of three alive the third speaks, and with
        // nobody alive it stays silent.
        if (!actor->IsEnemy() && actor->BattleSvtData()->isAlive()) last = actor;
    }
    if (last) voices.PlayActorsVoiceGroup(last, BattleVoices::ActorGroup::Players, SvtVoiceType::Type::BATTLE_WIN, {});
}
void BattleEndings::sendAway() {
    constexpr int32_t PARTY = 1, PARTY_UNLESS_BEATEN = 2, LOOK_AT_ENEMIES = 3;
    // With 1 the party leaves in any case, with 2 unless the super boss is down. With -1, the
    // default, it stays and celebrates.
    int32_t leave = data().questphase_ent->getLeave(-1);
    bool isLeaving = leave == PARTY || (leave == PARTY_UNLESS_BEATEN && !data().isSuperBossDown());
    auto& field = *perf().fmManager;
    // Set before the event is sent, so that whatever the event starts finds the camera's target in
    // place.
    field.SetVariables("CameraAction", leave == LOOK_AT_ENEMIES                 ? "UNIT_ENEMY"
                                       : data().isBattleFinishCameraTargetAll() ? "UNIT_ALL"
                                                                                : "UNIT_PLAYER");
    perf().sendEventFieldMotion(isLeaving ? "RAID_PLAYER_OUT" : "BATTLE_WIN");
}

// ---- its banner
void BattleEndings::effectWinBattle() { run(showBanner()); }
Task BattleEndings::showBanner() {
    // From 0 up it is a banner of the quest's own: 7 gives the name bit_battlefinish02_07 in the
    // folder StageClear02/7. Below 0 the common one is shown.
    int32_t own = data().GetFinishEffectId();
    auto name = own >= 0 ? formatText("bit_battlefinish02_{0:D2}", own) : std::string("bit_battlefinish01");
    clearBattleAsset.load(own >= 0 ? "Effect/BattleStart/StageClear02/" + std::to_string(own)
                                   : "Effect/BattleStart/StageClear01");
    co_await until([this] { return !clearBattleAsset.isBusy(); });
    clearObj = clearBattleAsset.show(name, perf().popupTr);
    if (!clearObj) co_return;
    if (auto voiced = clearObj->get<VoiceEffectComponent>()) {
        // Hidden until its voice is loaded, so that it isn't seen before it can be heard.
        clearObj->isActive(false);
        co_await answer<Told>([&](auto tell) { voiced->LoadVoiceAsset(tell); });
        // ClearObjForceDestroy can be called from outside during the wait, so the banner may be
        // gone by now.
        if (!clearObj) co_return;
        clearObj->isActive(true);
    }
    // Counted from when the banner is seen, while win goes on after 2.2 seconds; the banner may
    // thus still stand when the rules have moved on.
    co_await seconds(BANNER_TIME);
    ClearObjForceDestroy();
}
void BattleEndings::ClearObjForceDestroy() {
    destroy(clearObj.get());
    clearBattleAsset.release();
}

// ---- a movie over everything; one that can't be played is over at once
Task BattleEndings::playBattleMovie(std::string name) {
    auto movie = AssetManager::getAsset(AssetData::Type::ASSET_STORAGE, "Movie/" + name);
    if (!movie) co_return;
    if (data().questphase_ent->getFadeOutBgmBeforeMovie()) SoundManager::fadeoutBgm(0.3f);
    auto hub = CommonUI::Instance();
    // The film starts once the screen is black, so the field isn't seen to break off.
    if (hub) co_await answer<Told>([&](auto tell) { hub->maskFadeout(MaskFade::Kind::BLACK, 0.5f, tell); });
    co_await answer<Told>([&](auto tell) {
        CRIMoviePlayer::Play(movie->Path(), {.isCanControl = true}, tell);
        // The mask opens behind the film that has just been started; left closed, it would still
        // lie over the screen. The task goes on when the player tells the end.
        if (hub) hub->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    });
    if (hub) hub->maskFadeout(MaskFade::Kind::BLACK, 0); // it has told the end: nobody sees the field again
}

// ---- what it brought
void BattleEndings::loadBattleResult() { resultAssetData.load("Battle/BattleResult"); }
void BattleEndings::showResult(const std::string& reply) {
    if (run(showResultWhenLoaded(reply)) == 0) perf().endProc();
}
Task BattleEndings::showResultWhenLoaded(std::string reply) {
    co_await until([this] { return !resultAssetData.isBusy(); });
    // Whoever comes stands in his frame, and an event's points on its plate.
    for (auto load : {AtlasManager::LoadCharaGraphOptionAtlas, AtlasManager::LoadEventUI})
        co_await answer<Told>([&](auto tell) { load(tell, 1); });
    auto made = createObject(resultAssetData.object("ResultWindowPanel"), &gameObject());
    // Without a window nobody would ever close it, so the battle's machine is told at once that
    // the result is over.
    if (!made) co_return perf().endProc();
    made->name("resultwindow");
    auto& window = perf().resultwindow = made->get<BattleResultComponent>();
    // The window is set up, then filled from the reply, and started last, when the clock is back
    // at its usual pace.
    window->Init();
    window->Set(reply, logic().eventTutorial, resultAssetData.data(), data());
    world().clock.scale = 1; // it is read, not fought
    window->StartResult(perf());
}

// ---- defeat, and the next battle
void BattleEndings::playLoseMotion(const Event& event) {
    if (run(lose(event)) == 0) perf().answer(event);
}
Task BattleEndings::lose(Event event) {
    ++shows_;
    perf().sendEventFieldMotion("BATTLE_LOSE");
    co_await seconds(1);
    --shows_;
    perf().answer(event);
}
void BattleEndings::moveNextBattle(const Event& event) {
    if (run(moveOn(event)) == 0) perf().answer(event);
}
// The fade begins after 0.4 seconds, when the party is already on its way, and has 0.5 to cover
// the field. The event is answered after about 0.9, behind the black sheet.
Task BattleEndings::moveOn(Event event) {
    ++shows_;
    perf().sendEventFieldMotion("MOVE_NEXTBATTLE");
    co_await seconds(0.4);
    room<BattleFades>().effectFadeOut();
    co_await seconds(0.5);
    --shows_;
    perf().answer(event);
}
}
