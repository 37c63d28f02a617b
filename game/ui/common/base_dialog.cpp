/*
 * Moves a modal window through opening and closing. Open() and Close() start the tweens for scale
 * and alpha, and the scale tween ends by name in EndOpenBaseDialog() or EndCloseBaseDialog();
 * where nothing can move, those are reached directly or by a delayed call. Both directions share
 * one callback, so a later call discards one that hasn't run. wake() must have filled
 * panelDepthList_ first, since fading and raising go through it.
 */
#include "game/ui/common/base_dialog.h"
#include "engine/core/log.h"
#include "engine/scene/tween.h"
#include "engine/view/button.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/mission/mission_notify_manager.h"
#include "game/ui/list/ui_touch_press.h"

namespace game {
FIELDS(BaseDialog, basePanel, basePanelList, baseWindow, maskSprite)
CALLABLE(BaseDialog, EndOpenBaseDialog, EndCloseBaseDialog, ResetPanelDepth)

namespace {
// Drawn already, so that nothing is made ready while it fades in. In a window of no size at all lists couldn't lay out
// their rows.
constexpr float AlmostGone = 0.005f;
constexpr double CloseDelay = 0.1; // of a dialog without a window

// Null for a value outside the enum, on which Open() keeps the sprite it has.
const char* maskName(BaseDialog::MaskType type) {
    switch (type) {
    case BaseDialog::MaskType::CLEAR: return "clear00";
    case BaseDialog::MaskType::MASK: return "mask00";
    case BaseDialog::MaskType::BLACK: return "black00";
    }
    return nullptr;
}
}

GameObject& BaseDialog::build() { // a layout need not say which these are
    auto& o = gameObject();
    baseWindow = o.child("Window");
    if (auto mask = o.child("mask")) maskSprite = mask->get<Sprite>();
    return baseWindow ? *baseWindow : o;
}
void BaseDialog::wake() {
    for (size_t i = 0; i < basePanelList.size(); ++i)
        panelDepthList_.emplace_back(&basePanelList[i], basePanelList[i].depth());
    // Only where basePanelList is empty does the target panel take its place.
    if (auto panel = TargetPanel(); panel && panelDepthList_.empty())
        panelDepthList_.emplace_back(panel, panel->depth());
    gameObject().ensure<MissionNotifyHold>();
}
// What leads out of the window, for the back key and a tap beside it: its own button, else the one that refuses or
// closes. Another time it may have other buttons.
GameObject* BaseDialog::wayOut() {
    if (!closeBtnObject_ && !closeBtnPath().empty()) closeBtnObject_ = gameObject().child(closeBtnPath());
    if (closeBtnObject_) return closeBtnObject_;
    auto buttons = gameObject().allBelow<Button>(false);
    // The outer loop runs over the names, so a cancel button wins over an OK button wherever they
    // stand in the layout.
    for (auto operation : {"OnClickCancel", "OnClickClose", "OnClickCloseButton", "OnClickOk"}) {
        for (auto button : buttons)
            if (button->operation == operation) return &button->gameObject();
    }
    return nullptr;
}
void BaseDialog::enable() { AndroidBackKeyManager::AddBackBtn(wayOut()); }
Panel* BaseDialog::TargetPanel() const {
    // The wired panel comes first, then one in the dialog itself, and last one found from its
    // parent.
    if (basePanel) return basePanel;
    if (auto own = gameObject().getBelow<Panel>()) return own;
    auto parent = gameObject().parent();
    return parent ? parent->getBelow<Panel>() : nullptr;
}

void BaseDialog::Init() {
    // With refuseInit set, a Close() still runs its callback at the end, but the object stays
    // active.
    if (!refuseInit) gameObject().isActive(false);
}
void BaseDialog::SetMask(bool forceMaskClear) {
    Pointer::isNew(gameObject());
    gameObject().isActive(true);
    if (maskSprite) maskSprite->spriteName(maskName(forceMaskClear ? MaskType::CLEAR : MaskType::MASK));
    for (auto& [panel, depth] : panelDepthList_) {
        if (panel) panel->alpha(AlmostGone);
    }
    if (baseWindow) baseWindow->localScale(Vec3(AlmostGone));
}
void BaseDialog::fade(float alpha, float duration) {
    for (auto& [panel, depth] : panelDepthList_) {
        if (panel) AlphaTween::begin(panel->gameObject(), duration, alpha).ease = Ease::OutQuad;
    }
}

void BaseDialog::Open(Callback callback, MaskType type) {
    log::info("window " + gameObject().name());
    Pointer::isNew(gameObject());
    gameObject().isActive(true);
    // A delayed end from an earlier Close() would otherwise hide the dialog just opened.
    cancelCalls("EndCloseBaseDialog");
    isClosing_ = false;
    baseCallbackFunc_ = std::move(callback);
    if (auto name = maskName(type); name && maskSprite) maskSprite->spriteName(name);
    // Without a window the callback runs before Open() returns.
    if (!baseWindow) return EndOpenBaseDialog();
    if (!gameObject().isShown()) { // something above hides it: nothing would move
        baseWindow->localScale(Vec3(1));
        return EndOpenBaseDialog();
    }
    for (auto& [panel, depth] : panelDepthList_) {
        if (panel) panel->alpha(AlmostGone);
    }
    fade(1, OPEN_TIME);
    baseWindow->localScale(Vec3(DIALOG_INITIAL_SCALE));
    auto& growth = ScaleTween::begin(*baseWindow, OPEN_TIME, Vec3(1));
    growth.ease = Ease::OutQuad;
    growth.onFinished.set(this, "EndOpenBaseDialog");
}
void BaseDialog::EndOpenBaseDialog() { callOnce(baseCallbackFunc_); }

void BaseDialog::Close(Callback callback) {
    isClosing_ = true;
    baseCallbackFunc_ = std::move(callback);
    // A hidden window's tween wouldn't move, so its end would never come; the delayed call takes
    // its place.
    if (baseWindow && baseWindow->isShown()) {
        fade(0, CLOSE_TIME);
        auto& shrinking = ScaleTween::begin(*baseWindow, CLOSE_TIME, Vec3(DIALOG_CLOSE_SCALE));
        shrinking.ease = Ease::OutQuad;
        shrinking.onFinished.set(this, "EndCloseBaseDialog");
    } else {
        if (baseWindow) baseWindow->localScale(Vec3(AlmostGone));
        // A second Close() starts the delay anew instead of ending twice.
        cancelCalls("EndCloseBaseDialog");
        callLater("EndCloseBaseDialog", CloseDelay);
    }
    ResetPanelDepth();
}
void BaseDialog::EndCloseBaseDialog() {
    isClosing_ = false;
    cancelCalls("EndCloseBaseDialog"); // it may come early, for a window that is opened again
    // When endClosing() comes here early, the tween still runs; left on, it would end later and
    // hide the window opened since.
    if (auto shrinking = baseWindow ? baseWindow->get<ScaleTween>() : nullptr) shrinking->isEnabled(false);
    // Hidden before the callback, which may open this dialog again; the other way round it would
    // vanish at once.
    Init();
    callOnce(baseCallbackFunc_);
}

// What scrolls in it is a panel of its own, and stays before it.
static void raise(Panel& panel, int32_t depth) {
    // Taken once, before the loop changes any depth: a panel at 10 holding a list at 12, raised to
    // 50, gives 40, so the list lands at 52.
    auto by = depth - panel.depth();
    for (auto each : panel.gameObject().allBelow<Panel>()) each->depth(each->depth() + by);
}
void BaseDialog::ResetPanelDepth() {
    for (auto& [panel, depth] : panelDepthList_) {
        if (panel) raise(*panel, depth);
    }
}
void BaseDialog::SetPanelDepth(int32_t depth) {
    for (auto& [panel, own] : panelDepthList_) {
        if (panel) raise(*panel, depth);
    }
}
void BaseDialog::SetMaskSpritePosition(float x, float y, float z) {
    if (maskSprite) maskSprite->gameObject().localPosition({x, y, z});
}
void BaseDialog::show(Label* label, const std::string& text) {
    if (label) label->text(text);
}
void BaseDialog::placeY(GameObject& object, float y) {
    auto place = object.localPosition();
    object.localPosition({place.x, y, place.z});
}
void BaseDialog::SetMaskTouchCloseEnabled(bool canClose) {
    auto press = maskSprite ? maskSprite->get<UITouchPress>() : nullptr;
    if (!press) return;
    press->IsEnabled(canClose);
    // One handler is enough for repeated calls, as a second would press the button twice for one
    // tap; later calls only switch IsEnabled. wayOut() is asked at the tap, so it finds the
    // buttons of that moment.
    if (!press->onClick.isEmpty()) return;
    press->onClick.add(whileAlive([this] {
        if (auto button = wayOut()) button->send("OnClick");
    }));
}
}
