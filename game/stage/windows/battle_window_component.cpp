/*
 * Runs the opening and closing of battle windows, and passes on taps beside them and on buttons.
 * Open() and Close() store a callback, set the state and start a motion; when it ends, CompOpen()
 * or CompClose() sets the final state and calls back. Whatever interrupts a motion first tells the
 * callback still waiting. setInitData() should come while the window stands at its open position,
 * since that is where Open() puts it.
 */
#include "game/stage/windows/battle_window_component.h"
#include "engine/scene/motion.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/pointer.h"
#include "engine/view/widget.h"
#include "game/common/ui/android_back_key_manager.h"

namespace game {
FIELDS(BattleWindowComponent)
CALLABLE(BattleWindowComponent, CompOpen, CompClose)
FIELDS(BattleWindowOuterClickComponent)
CALLABLE(BattleWindowOuterClickComponent, OnClick)
FIELDS(BattleWindowOuterClickManagerComponent, outerPanel)
FIELDS(BattleButtonComponent)
FIELDS(BattleValueButtonComponent, target, sendmessage, val)
CALLABLE(BattleValueButtonComponent, OnClickTarget)

static constexpr Vec3 SLIDE_WAY{80, 0, 0};

// ---- setting up
void BattleWindowComponent::setInitData(ACTIONTYPE type, float time, bool ocflg) {
    setInitialPos();
    setInitDataWithoutInitPos(type, time, ocflg);
}
void BattleWindowComponent::setInitDataWithoutInitPos(ACTIONTYPE type, float time, bool ocflg) {
    tellEnds();
    this->type = type;
    movetime = time;
    // Hides the object but leaves the state alone, so isClose() isn't true merely because of this.
    if (!ocflg) gameObject().isActive(false);
}
void BattleWindowComponent::setInitialPos() { tmp_pos = gameObject().localPosition(); }
void BattleWindowComponent::enable() {
    // Looked up only while no button is set, so one given beforehand wins over the path.
    if (!closeBtnObject() && !closeBtnPath().empty()) closeBtnObject(gameObject().child(closeBtnPath()));
    if (closeBtnObject()) AndroidBackKeyManager::AddBackBtn(closeBtnObject());
}
void BattleWindowComponent::disable() { // the button may stand beside the window, and stay
    AndroidBackKeyManager::RemoveBackBtn(closeBtnObject());
}

// ---- opening and closing
void BattleWindowComponent::tellEnds() {
    for (auto pending : {&call_openComp, &call_closeComp}) callOnce(*pending);
}
void BattleWindowComponent::setClose() {
    Motion::stop(gameObject());
    state = WINDOWSTATE::CLOSE;
    gameObject().isActive(false);
    // Comes last, so that a callback finds the window already closed and may open it again.
    tellEnds();
}
void BattleWindowComponent::Open(EndCall call) {
    // Must come before the new callback is stored, which would otherwise replace one that still
    // waits.
    tellEnds();
    Pointer::isNew(gameObject());
    call_openComp = std::move(call);
    state = WINDOWSTATE::ING_OPEN;
    gameObject().isActive(true);
    // An interrupted motion may have left the window shifted or shrunk. The opening motion ends at
    // the values found here, so they are restored first.
    gameObject().localPosition(tmp_pos);
    gameObject().localScale(Vec3(1));
    move(true);
}
void BattleWindowComponent::Close(EndCall call) {
    tellEnds();
    // A hidden window has nothing to animate: the callback runs at once and the state stays as it
    // was.
    if (!gameObject().isActive()) return Call(call);
    call_closeComp = std::move(call);
    state = WINDOWSTATE::ING_CLOSE;
    move(false);
}
void BattleWindowComponent::move(bool isOpening) {
    auto& window = gameObject();
    Motion::stop(window);
    // The motion reports its end by name, so "CompOpen" and "CompClose" must match the operations
    // listed in CALLABLE. It ignores the time scale, so a slowed or halted battle doesn't hold the
    // window up.
    MotionTable table{{"time", movetime},
                      {"islocal", true},
                      {"ignoretimescale", true},
                      {"easetype", isOpening ? "OutBack" : "InBack"},
                      {"oncompletetarget", &window},
                      {"oncomplete", isOpening ? "CompOpen" : "CompClose"}};
    if (type == ACTIONTYPE::SLIDE) {
        // A window that is open at x = 100 comes in from 180 and leaves to 180.
        table["position"] = tmp_pos + SLIDE_WAY;
        isOpening ? Motion::moveFrom(window, table) : Motion::moveTo(window, table);
        return;
    }
    float small = type == ACTIONTYPE::ALPHA ? 0.9f : 0.7f;
    table["scale"] = Vec3(small, small, 1);
    isOpening ? Motion::scaleFrom(window, table) : Motion::scaleTo(window, table);
    if (type != ACTIONTYPE::ALPHA) return;
    // Sets the starting alpha outright, because a fade cut short may have left it anywhere
    // between.
    alphaOf(window, isOpening ? 0.01f : 1);
    AlphaTween::begin(window, movetime, isOpening ? 1 : 0).ease = Ease::OutQuad;
}
void BattleWindowComponent::CompOpen() {
    state = WINDOWSTATE::OPEN;
    callOnce(call_openComp);
}
void BattleWindowComponent::CompClose() {
    state = WINDOWSTATE::CLOSE;
    gameObject().isActive(false);
    callOnce(call_closeComp);
}

// ---- taps beside it
void BattleWindowOuterClickComponent::OnClick() { Call(clickCallBack); }
void BattleWindowOuterClickManagerComponent::setOuterClickCallBack(OuterClickCall callBack) {
    // Without a panel the callback is dropped, not kept for later.
    if (outerPanel) outerPanel->setClickCallBack(std::move(callBack));
}

// ---- buttons
bool BattleButtonComponent::isHide() const {
    auto collider = get<Collider>();
    return isEnabled() && collider && collider->isEnabled();
}
void BattleButtonComponent::isHide(bool isTapped) {
    // With a collider only the collider is switched, and the button itself stays as it was.
    if (auto collider = get<Collider>())
        collider->isEnabled(isTapped);
    else
        isEnabled(isTapped);
}
void BattleValueButtonComponent::OnClickTarget() {
    if (target) target->send(sendmessage, {val});
}
}
