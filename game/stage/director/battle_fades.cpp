/*
 * Plays the clips of the black sheet that covers the field between battles, and holds the sheet
 * closed until the field's textures are loaded. Every fade goes through play, which remembers the
 * clip's name so that setFadeAnimationSpeed can still change its pace. While fadeInSoon waits,
 * isWaiting keeps hide from taking the sheet away.
 */
#include "game/stage/director/battle_fades.h"
#include "engine/core/world.h"
#include "engine/scene/clip_player.h"
#include "engine/view/graphics.h"
#include "engine/view/texture.h"
#include "engine/view/window.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_logic.h"
#include "game/common/helpers/held_flag.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(BattleFades, fadeBlackObject)
CALLABLE(BattleFades, effectFadeOut, effectFadeIn, effectBlack, effectAlphaFadeIn, effectFadeOff, effectClearQuest,
         effectLoseBattle)

void BattleFades::play(const std::string& name) {
    currentFadeAnimName = name;
    fadeBlackObject->gameObject().isActive(true);
    // The speed is set back, as setFadeAnimationSpeed may have left it at 2. Stopping first makes
    // a running clip start over, and sampling shows its first picture at once.
    if (auto clip = fadeBlackObject->state(name)) clip->speed = 1;
    fadeBlackObject->stop();
    fadeBlackObject->play(name);
    fadeBlackObject->sample();
}
void BattleFades::effectClearQuest() { logic().sendFsmEvent("END_PROC"); }
void BattleFades::hide() {
    if (!isWaiting && !fadeBlackObject->isPlaying()) fadeBlackObject->gameObject().isActive(false);
}
void BattleFades::effectFadeIn() {
    if (run(fadeInSoon()) == 0) play("black_out"), PlaySeFadeIn();
}
Task BattleFades::fadeInSoon() { // once the field's pictures are there
    HeldFlag waiting(isWaiting);
    if (world().clock.scale > 1) co_await seconds(0.1); // the field needs a moment
    constexpr double LongestWait = 3;
    auto begun = world().clock.realTime;
    // Measured in real time, so a hurried battle doesn't shorten the wait; after three seconds the
    // field is shown as it is.
    auto isMissing = [=] { return !Texture::areAllLoaded() && world().clock.realTime < begun + LongestWait; };
    int32_t unseen = data().isResumeBattle() ? 2 : 0; // frames: no banner has let it ask for its pictures
    // A resumed battle also waits for two drawn frames, even if nothing seems to be missing yet.
    // Frames in which the window isn't drawn don't count.
    for (int32_t drawn = 0; graphics().isOpen() && (drawn < unseen || isMissing());) {
        drawn += Window::isDrawn();
        co_await nextFrame();
    }
    play("black_out");
    PlaySeFadeIn();
}
// A missing stage counts as sliding in. Without a slide, the last stage and the first of several
// stay silent unless the battle is resumed.
void BattleFades::PlaySeFadeIn() {
    auto stage = data().getStageEntity();
    bool isSlide = !stage || stage->GetFadeType() == StageEntity::FadeType::SlideIn;
    if (data().isResumeBattle() || (data().isLastStage() && isSlide))
        SoundManager::playSe("Battle", "ba2");
    else if (!data().isLastStage() && (isSlide || !data().isFirstStage()))
        SoundManager::playSe("Battle", "ba1");
}
void BattleFades::setFadeAnimationSpeed(bool wasSkipped) {
    auto clip = wasSkipped ? fadeBlackObject->state(currentFadeAnimName) : nullptr;
    if (clip) clip->speed = data().systemflg_acceleration >= 2 && world().clock.scale == 1 ? 2 : 1;
    // Forgotten in either case, so a second call changes nothing until another fade is played.
    currentFadeAnimName.clear();
}
}
