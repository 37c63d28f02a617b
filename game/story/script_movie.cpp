// Movies in a story: it waits for their end, or goes on beside them.
#include "engine/view/panel.h"
#include "game/assets/asset_manager.h"
#include "game/figure/ex_ui_sprite_renderer.h"
#include "game/movie/cri_movie_player.h"
#include "game/story/script_manager.h"
#include "game/story/script_stage.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
// Plays a movie for a running script, which either stops for it or runs on beside it. PlayCRIMovie
// ends an earlier movie, hides the skip button and picture frame, and hands over a callback that
// puts both back. The flag isNeedSkipStateAfterMovie links it with endMovie, which drops the movie
// and withdraws the button's return.
static constexpr int32_t DepthBelowTexts = 65;

void ScriptManager::PlayCRIMovie(Text name, bool isBgmPause, bool isScriptStop, bool isSePause, bool isVoicePause) {
    // This must come before the button and frame are read below: the earlier movie's callback puts
    // them back, and read sooner they would be remembered as hidden.
    if (cRIMoviePlayer) cRIMoviePlayer->EndCallBack(); // who reads on quickly comes to the next one before its end
    isScriptExecuteMoviePlay = isNeedSkipStateAfterMovie = false;
    auto movie = AssetManager::getAsset(AssetData::Type::ASSET_STORAGE, name);
    // A missing movie leaves both flags false and the button and frame untouched.
    if (!movie) return;
    isScriptExecuteMoviePlay = !isScriptStop;
    executeIndexMovie = executeIndex;
    isNeedSkipStateAfterMovie = true;
    auto &skip = skipButton->gameObject(), &frame = pictureFrameSprite->gameObject();
    auto whenOver = whileAlive([this, &skip, &frame, isSkipShown = skip.isActive(), isFrameShown = frame.isActive()] {
        isScriptExecuteMoviePlay = false;
        cRIMoviePlayer = nullptr;
        // Once endMovie has cleared the flag, a late callback restores only the frame.
        if (std::exchange(isNeedSkipStateAfterMovie, false)) skip.isActive(isSkipShown);
        frame.isActive(isFrameShown);
    });
    skip.isActive(false);
    frame.isActive(false);
    cRIMoviePlayer = CRIMoviePlayer::Play(movie->Path(),
                                          {.isCanSkip = isScriptStop && isCollection,
                                           .isCanControl = true,
                                           .isBeside = !isScriptStop,
                                           .isBgmPause = isBgmPause,
                                           .isSePause = isSePause,
                                           .isVoicePause = isVoicePause,
                                           .parent = &stretchBase->gameObject()},
                                          whenOver);
    if (cRIMoviePlayer && !isScriptStop) cRIMoviePlayer->get<Panel>()->depth(DepthBelowTexts);
}
void ScriptManager::endMovie() {
    if (cRIMoviePlayer) cRIMoviePlayer->Dispose();
    cRIMoviePlayer = nullptr;
    isScriptExecuteMoviePlay = isNeedSkipStateAfterMovie = false;
}
}
