/*
 * Plays a movie over the interface and reports its end through one callback. Play() builds the
 * object, Initialize() opens the file and sets up captions, and MoviePlay() starts a task that
 * prepares the movie and shows it once its first frame has come. Seeking stops the movie and
 * starts it at another frame, behind the background and a busy sign. Natural end, stop, failure
 * and timeout meet in EndCallBack(), whose callback from Play() removes the object. `isPlaying` is
 * up only while the picture stands and no seek is under way.
 */
#include "game/movie/cri_movie_player.h"
#include "engine/view/button.h"
#include "engine/view/label.h"
#include "engine/view/texture_widget.h"
#include "game/assets/asset_manager.h"
#include "game/effect/touch_effect_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/movie_talk.h"
#include "game/movie/cri_movie_control.h"
#include "game/movie/talk_show_auto_component.h"
#include "game/net/network_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include <filesystem>

namespace game {
FIELDS(CRIMoviePlayer, texture, background, touch, busyAnim, control)

CRIMoviePlayer* CRIMoviePlayer::Play(const std::string& path, Options options, Callback then) {
    auto ui = CommonUI::Instance();
    auto parent = options.parent ? options.parent : ui ? &ui->gameObject() : nullptr;
    auto object = parent ? BaseMonoBehaviour::CreateObjectStatic(Template, parent) : nullptr;
    auto player = object ? object->get<CRIMoviePlayer>() : nullptr;
    // With no parent or no player, `then` still runs, so a caller waiting for the end goes on;
    // null tells that there is nothing to control.
    if (!player) {
        if (then) then();
        return nullptr;
    }
    // The player is gone before `then` runs, so `then` may start another movie but mustn't use
    // this one. Dispose() clears `callBack`, where this function is stored, so callOnce() has to
    // keep it alive meanwhile.
    auto whenOver = [player, then = std::move(then)] {
        player->Dispose();
        if (then) then();
    };
    player->isBeside = options.isBeside;
    player->Initialize(path, BgmManager::GetMasterVolume(), options.isCanSkip, whenOver, options.isCanControl);
    player->MoviePlay(options.isBgmPause, options.isSePause, options.isVoicePause);
    return player;
}

void CRIMoviePlayer::Initialize(const std::string& path, float volume, bool canSkip, Callback whenOver,
                                bool canControl) {
    touch->gameObject().isActive(canSkip);
    isCanSkip = canSkip;
    isControlled = canControl;
    isPlaying = false;
    callBack = std::move(whenOver); // also a movie that can't be opened comes to an end
    if (file(path)) SetVolume(volume);
    DispTexture(false);
    busyAnim->isActive(false);
    if (!path.empty()) createCaptions(path);
}
static Ref<MovieTalkEntity> captionsOf(const std::string& path) {
    auto& all = table<MovieTalkMaster>();
    auto name = std::filesystem::path(path).filename().string();
    if (auto folder = name.rfind('@'); folder != std::string::npos) name.erase(0, folder + 1); // as the cache names it
    if (auto row = all.getEntityFromId(std::filesystem::path(name).stem())) return row;
    // The way back: each captioned movie is asked for its stored path until one matches.
    for (auto& row : all.rows()) { // of most movies the cache hides the name
        auto movie = AssetManager::getAsset(AssetData::Type::ASSET_STORAGE, "Movie/" + row.id + ".usm");
        if (movie && movie->Path() == path) return &row;
    }
    return nullptr;
}
void CRIMoviePlayer::createCaptions(const std::string& path) {
    auto captions = captionsOf(path);
    if (!captions) return;
    auto& object = gameObject().addChild("Label");
    // Stays hidden until playMovie() has called prepare(), so the captions don't begin before the
    // movie does.
    object.isActive(false);
    object.localPosition({-2, -246, 0});
    auto& label = object.add<Label>();
    label.size({960, 70});
    label.depth(1001);
    label.fontSize(26);
    label.spacingY(20);
    label.effect(Label::Effect::Outline);
    object.add<TalkShowAutoComponent>().clock = [this] { // they wait and go elsewhere with the picture
        // The frame can be negative while there is no picture; that counts as the beginning. Frame
        // 90 at 30 a second gives 3 seconds.
        return frameRate() > 0 ? std::max(frame(), 0) / frameRate() : 0;
    };
    label.text(captions->talkText);
    movTalkLabelObj = &object;
}

void CRIMoviePlayer::MoviePlay(bool isBgmPause, bool isSePause, bool isVoicePause) {
    DispTexture(false);
    stop();
    isPlaying = false;
    run(playMovie(isBgmPause, isSePause, isVoicePause));
}
Task CRIMoviePlayer::playMovie(bool isBgmPause, bool isSePause, bool isVoicePause) {
    cover = BusySign(ConnectMark::Mode::MASK);
    // stop() has just been called, and preparing waits until the movie has come to rest.
    co_await until([this] { return isAtRest(); });
    prepare();
    if (movTalkLabelObj) movTalkLabelObj->isActive(true);
    auto begun = NetworkManager::getTime();
    while (status() != Status::Ready) {
        co_await nextFrame();
        // A movie that fails or isn't ready within PrepareTime ends like any other, so the caller
        // never hangs here.
        if (hasFailed() || NetworkManager::getTime() - begun >= PrepareTime) {
            EndCallBack();
            co_return;
        }
    }
    play();
    // The flag records that this player holds the block, so that destroyed() lifts it and leaves
    // it alone otherwise.
    if (!std::exchange(isTouchBlocked, true)) TouchEffectManager::SetBlock(true);
    // Waits for a frame past the first, but gives up as soon as the status changes, which the
    // check below then looks into.
    do co_await nextFrame();
    while (status() == Status::Playing && frame() <= 0);
    if (hasFailed()) {
        EndCallBack();
        co_return;
    }
    // Other sounds are left alone until the movie really runs; one that failed above has silenced
    // nothing.
    isSoundPaused = true;
    SetPauseSound(isVoicePause, isBgmPause, isSePause);
    // Otherwise the cover stays for the whole movie and goes with the player.
    if (isCanSkip || isBeside) cover = {};
    texture->material(material());
    texture->gameObject().isActive(true);
    // Texture and background overlap for one frame, so that there is no gap between them.
    co_await nextFrame();
    background->gameObject().isActive(false);
    isPlaying = true;
}
void CRIMoviePlayer::MovieStop() {
    DispTexture(false);
    stop();
    isPlaying = false;
    run(stopMovie());
}
Task CRIMoviePlayer::stopMovie() {
    co_await until([this] { return isAtRest(); });
    EndCallBack();
}

// ---- another place of it
void CRIMoviePlayer::MovieSeekByFrame(int32_t target) {
    if (!IsPlaying()) return;
    // Stays down until seek() has a picture again.
    isPlaying = false;
    run(seek(target));
}
void CRIMoviePlayer::MovieSeekByRelativeTime(int32_t sec) {
    // Ten seconds at 30 frames a second are 300 frames; seek() keeps the sum within the movie.
    if (IsPlaying()) MovieSeekByFrame(frame() + int32_t(sec * frameRate()));
}
Task CRIMoviePlayer::seek(int32_t target) {
    // The inner max matters for a movie of unknown length: std::clamp needs an upper bound not
    // below the lower one. Of 3000 frames, a wish for 3000 becomes 2999.
    target = std::clamp(target, 0, std::max(frameCount() - 1, 0));
    DispTexture(false);
    busyAnim->isActive(true);
    auto& clock = world().clock;
    // A start that doesn't reach Playing within SeekRetryTime is stopped and made anew. Real time
    // is used for the wait.
    do {
        stop();
        startAt(target);
        play(); // paused as before
        auto begun = clock.realTime;
        co_await until([&, begun] {
            return status() == Status::Playing || hasFailed() || clock.realTime - begun >= SeekRetryTime;
        });
        if (hasFailed()) {
            EndCallBack();
            co_return;
        }
    } while (status() != Status::Playing);
    // Playing can come before the first picture, hence the wait for a frame; a change of status
    // ends it, too.
    co_await until([this] { return frame() >= 0 || status() != Status::Playing; });
    co_await nextFrame();
    DispTexture(true);
    busyAnim->isActive(false);
    isPlaying = true;
}

void CRIMoviePlayer::DispTexture(bool flag) {
    texture->gameObject().isActive(flag);
    background->gameObject().isActive(!flag);
}
void CRIMoviePlayer::SetPauseSound(bool isVoicePause, bool isBgmPause, bool isSePause) {
    BgmManager::PauseBgm(isBgmPause);
    SeManager::PauseSe(isSePause);
    SeManager::PauseVoice(isVoicePause);
}

// ---- the end
void CRIMoviePlayer::update() {
    // The status is polled, so it may be met here in more than one frame; callOnce() is what keeps
    // the end from being told twice.
    if (status() != Status::Ended && status() != Status::Error) return;
    isPlaying = false;
    EndCallBack();
}
void CRIMoviePlayer::EndCallBack() { callOnce(callBack); }
void CRIMoviePlayer::Dispose() {
    // Cleared first, so that nothing that stop() sets off can report an end any more.
    callBack = nullptr;
    stop();
    destroy(&gameObject());
}
// Gives back what playMovie() took, however the object goes. The flags keep a player that never
// got that far from releasing blocks and pauses it didn't set.
void CRIMoviePlayer::destroyed() {
    if (isTouchBlocked) TouchEffectManager::SetBlock(false);
    if (isSoundPaused) SetPauseSound(false, false, false);
}
}
