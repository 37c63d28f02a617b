/*
 * Runs the steps in which the room is cleared: the menu goes first, then bars and buttons, then
 * the favourite, and the next step brings all of it back. ChangeDisp() goes one step on from
 * state, and setDefSvtPos() returns to the whole room from any of them. After a step settle()
 * holds the room until the movements are over. A scene can borrow the view of the figure alone
 * through lookAlone(); while it has it, the way back goes to its callback.
 */
#include "game/room/my_room_display.h"
#include "engine/scene/tween.h"
#include "engine/view/pointer.h"
#include "game/room/my_room_control.h"
#include "game/room/my_room_favourite.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/main_menu_bar.h"

namespace game {
FIELDS(MyRoomDisplay, svtObj, buttons, changeDispTouch)
CALLABLE(MyRoomDisplay, OnClickMoveBg, setDefSvtPos)

static void moveX(GameObject& object, float x) {
    PositionTween::begin(object, MyRoomDisplay::MoveTime, {x, 0, 0}).ease = Ease::InOutQuad;
}
void MyRoomDisplay::wake() {
    swipes = Gestures::listen([this](const Ref<Gesture>& swipe) {
        // In the first two states the button is still there, so strokes count from ONLY_SVT on.
        bool isMeant = swipe->startObject && (state == MVSTATE::ONLY_SVT || state == MVSTATE::ONLY_BG);
        if (isMeant && !get<MyRoomControl>()->isHeld()) ChangeDisp();
    });
}
// The listener has captured this, so it mustn't outlive the component.
void MyRoomDisplay::destroyed() { Gestures::unlisten(swipes); }
void MyRoomDisplay::reset() {
    state = MVSTATE::INIT;
    // Dropped without being called: whoever borrowed the room ends the scene by reset() himself.
    touched_ = nullptr;
    stop("settle");
    for (auto object : {svtObj.get(), buttons.get()}) PositionTween::begin(*object, 0, {});
    changeDispTouch->isActive(false);
    MainMenuBar::FrameIn(true);
    get<MyRoomControl>()->titleInfo->FrameIn(true);
}
void MyRoomDisplay::lookAlone(std::function<void()> touched) {
    state = MVSTATE::ONLY_SVT;
    touched_ = std::move(touched);
    MyRoomControl::slide(get<MyRoomControl>()->body(), false);
    // Moves the place against the figure's own offset: a figure at x = 150 gets its place at -150
    // and so stands in the middle.
    PositionTween::begin(*svtObj, 0, {-get<MyRoomFavourite>()->middle(), 0, 0});
    showBars(false);
}
void MyRoomDisplay::showBars(bool isShown) {
    auto& header = *get<MyRoomControl>()->titleInfo;
    isShown ? header.FrameIn(false) : header.FrameOut(false);
    isShown ? MainMenuBar::FrameIn(false) : MainMenuBar::FrameOut(false);
    moveX(*buttons, isShown ? 0 : BUTTON_OUT_X);
    // The touch area is the opposite of the bars, otherwise it would lie over buttons that can be
    // tapped.
    changeDispTouch->isActive(!isShown);
}
Task MyRoomDisplay::settle() {
    auto holding = get<MyRoomControl>()->hold();
    co_await seconds(MoveTime);
}
void MyRoomDisplay::OnClickMoveBg() {
    if (get<MyRoomControl>()->isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    ChangeDisp();
}
void MyRoomDisplay::ChangeDisp() {
    auto& favourite = *get<MyRoomFavourite>();
    switch (state) {
    case MVSTATE::INIT:
        MyRoomControl::slide(get<MyRoomControl>()->body(), false);
        moveX(*svtObj, -favourite.middle());
        state = MVSTATE::SVT_AND_UI;
        break;
    case MVSTATE::SVT_AND_UI:
        showBars(false);
        state = MVSTATE::ONLY_SVT;
        break;
    case MVSTATE::ONLY_SVT:
        favourite.stopSvtVoice();
        favourite.show(false);
        state = MVSTATE::ONLY_BG;
        break;
    case MVSTATE::ONLY_BG: return setDefSvtPos();
    }
    run(settle(), "settle");
}
void MyRoomDisplay::setDefSvtPos() {
    // Comes before the check of state, so during a borrowed scene nothing is restored here.
    if (touched_) return callOnce(touched_);
    if (isWhole()) return;
    if (isAlone()) get<MyRoomFavourite>()->stopSvtVoice(); // his words would lie over the buttons
    state = MVSTATE::INIT;
    showBars(true);
    moveX(*svtObj, 0);
    get<MyRoomFavourite>()->show(true);
    MyRoomControl::slide(get<MyRoomControl>()->body(), true);
    run(settle(), "settle");
}
}
