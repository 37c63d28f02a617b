/*
 * Runs the panel over a movie as four states: taps call Open() and Close(), update() fades the
 * window and moves on to Opened() or Closed(). While it is open, `dispTime` counts up to the
 * moment it closes by itself, and each use of a button or the bar sets it back. Dragging the bar
 * raises `isSeeking`, which holds the panel open, blocks the buttons and stops the clock from
 * moving the bar. The movie goes to the new place when the bar is released.
 */
#include "game/movie/cri_movie_control.h"
#include "engine/view/bars.h"
#include "engine/view/button.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "game/common/format_text.h"
#include "game/movie/cri_movie_player.h"

namespace game {
FIELDS(CRIMovieControl, player, window, nowTime, endTime, startButton, rewindButton, playButton, pauseButton,
       forwardButton, endButton, seekBar, foreground)
CALLABLE(CRIMovieControl, OnClickStartButton, OnClickRewindButton, OnClickPlayButton, OnClickPauseButton,
         OnClickForwardButton, OnClickEndButton)
FIELDS(OnClickEvent)
CALLABLE(OnClickEvent, OnClick, OnDoubleClick)
FIELDS(OnPressEvent)
CALLABLE(OnPressEvent, OnPress)

void CRIMovieControl::wake() {
    auto& touch = player->touch->gameObject();
    // The same widget is heard twice: the plain click ends a movie without controls at once, while
    // the single click, which toggles the panel, comes only after the time for a second tap has
    // passed.
    player->touch->onClick.add([this] { OnClickTouch(); });
    touch.ensure<OnClickEvent>().onSingleClick.add([this] { OnSingleClickTouch(); });
    auto& press = seekBar->gameObject().ensure<OnPressEvent>();
    press.onPressDown.add([this] { OnPressDownSeekBar(); });
    press.onPressUp.add([this] { OnPressUpSeekBar(); });
    seekBar->onChange.add([this] { OnValueChangeSeekBar(); });
    nowTime->text("--:--");
    endTime->text("--:--");
    seekBar->value(0, true);
    Closed();
}

// ---- opening and closing
void CRIMovieControl::Closed() {
    status = Status::Closed;
    window->gameObject().isActive(false);
    EnableControl(false);
    // Open() doesn't set the alpha, so a fade in starts from this zero, or from wherever an
    // unfinished fade out had got to.
    window->alpha(0);
}
void CRIMovieControl::Open() {
    status = Status::Opening;
    window->gameObject().isActive(true);
    EnableControl(false);
    dispTime = 0;
    isSeeking = false;
    if (seekBar->thumb) seekBar->thumb->isActive(false);
}
void CRIMovieControl::Opened() {
    status = Status::Opened;
    window->gameObject().isActive(true);
    EnableControl(true);
    window->alpha(1);
}
void CRIMovieControl::Close() {
    status = Status::Closing;
    EnableControl(false);
}
void CRIMovieControl::EnableControl(bool flag) { foreground->gameObject().isActive(!flag); }

void CRIMovieControl::update() {
    switch (status) {
    case Status::Opening:
        window->alpha(window->alpha() + 0.1f);
        // Ten steps of 0.1 needn't add up to exactly 1 in floating point, hence the margin; the
        // fade out has the same.
        if (window->alpha() >= 0.99f) Opened();
        break;
    case Status::Opened:
        // Held at zero during a drag, so the full three seconds begin when the bar is released.
        dispTime = isSeeking ? 0 : dispTime + float(world().clock.delta);
        if (dispTime > DISP_TIME) Close();
        break;
    case Status::Closing:
        // The bar was grabbed while the panel faded out, so it comes back instead of vanishing
        // under the finger.
        if (isSeeking) {
            Opened();
            break;
        }
        window->alpha(window->alpha() - 0.1f);
        if (window->alpha() <= 0.01f) Closed();
        break;
    case Status::Closed: break;
    }
    showTime();
}
void CRIMovieControl::showTime() {
    auto frame = player->frame(), count = player->frameCount();
    // Without a frame or a length the dashes from wake() stay, and the division below never meets
    // a zero.
    if (frame < 0 || count <= 0) return;
    // During a drag the bar and the time belong to the finger.
    if (player->IsPlaying() && !isSeeking) {
        nowTime->text(FrameToTimeString(frame));
        seekBar->value(float(frame) / float(count), true);
    }
    endTime->text(FrameToTimeString(count));
}
std::string CRIMovieControl::FrameToTimeString(int32_t frame) const {
    auto rate = player->frameRate();
    // The tiny addition keeps a quotient that falls a hair short of a whole second from showing
    // the one before. Frame 1800 at 30 a second gives 60 and so "1:00"; an unknown rate gives
    // "0:00".
    auto seconds = rate > 0 ? int64_t(frame / rate + 1e-9) : 0;
    return formatText("{0}:{1:D2}", seconds / 60, seconds % 60);
}

// ---- taps
void CRIMovieControl::OnClickTouch() {
    if (!player->isCanControl() && player->IsPlaying()) player->MovieStop();
}
void CRIMovieControl::OnSingleClickTouch() {
    // IsClose() is also true while fading out, so a tap then opens the panel again.
    if (player->isCanControl() && player->IsPlaying() && !isSeeking) IsClose() ? Open() : Close();
}
// A paused movie has to count as playing here, since the play button passes the same check.
bool CRIMovieControl::isUsable() const { return player->IsPlaying() && !isSeeking; }
void CRIMovieControl::OnClickStartButton() {
    dispTime = 0;
    if (isUsable()) player->MovieSeekByFrame(0);
}
void CRIMovieControl::OnClickRewindButton() {
    dispTime = 0;
    // May aim before the start: at second 4 and 30 frames a second this asks for 120 - 300 = -180,
    // which the player's seek() raises to 0.
    if (isUsable()) player->MovieSeekByRelativeTime(-SKIP_TIME);
}
void CRIMovieControl::OnClickForwardButton() {
    dispTime = 0;
    if (isUsable()) player->MovieSeekByRelativeTime(SKIP_TIME);
}
void CRIMovieControl::OnClickEndButton() {
    dispTime = 0;
    if (isUsable()) player->MovieStop();
}
void CRIMovieControl::pause(bool on) {
    dispTime = 0;
    if (!isUsable()) return;
    player->isPaused(on);
    // Reached only if the movie took the change, so the button on view matches its state.
    playButton->gameObject().isActive(on);
    pauseButton->gameObject().isActive(!on);
}
void CRIMovieControl::OnClickPlayButton() { pause(false); }
void CRIMovieControl::OnClickPauseButton() { pause(true); }

// ---- the bar
int32_t CRIMovieControl::chosenFrame() const { return int32_t(seekBar->value() * float(player->frameCount())); }
void CRIMovieControl::OnPressDownSeekBar() {
    dispTime = 0;
    if (!player->IsPlaying() || isSeeking) return;
    if (seekBar->thumb) seekBar->thumb->isActive(true);
    isSeeking = true;
    // Must be read before the pause that follows, or the release would leave a running movie
    // paused.
    isPaused = player->isPaused();
    player->isPaused(true);
}
void CRIMovieControl::OnPressUpSeekBar() {
    dispTime = 0;
    // A release whose press was turned away does nothing.
    if (!std::exchange(isSeeking, false)) return;
    if (seekBar->thumb) seekBar->thumb->isActive(false);
    // Restored before the seek, which starts the movie again with the pause it finds.
    player->isPaused(isPaused);
    player->MovieSeekByFrame(chosenFrame());
}
void CRIMovieControl::OnValueChangeSeekBar() {
    if (player->IsPlaying() && isSeeking) nowTime->text(FrameToTimeString(chosenFrame()));
}

// ---- one tap or two
void OnClickEvent::OnClick() {
    // A further tap within the wait doesn't move its beginning.
    if (std::exchange(clickFlag, true)) return;
    clickTime = world().clock.time;
}
void OnClickEvent::OnDoubleClick() {
    // Lowering the flag also keeps update() from reporting a single tap as well.
    if (std::exchange(clickFlag, false)) onDoubleClick.run();
}
void OnClickEvent::update() {
    // A tap at 10.00 is told as single at the first update after 10.36.
    if (!clickFlag || world().clock.time <= clickTime + DoubleClickTime) return;
    clickFlag = false;
    onSingleClick.run();
}
}
