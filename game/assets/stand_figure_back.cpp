/*
 * Slides a window with a figure in it between its own place and a hidden one. Set() makes the
 * figure if there is none and has it drawn; EndLoad() then leads to Fadein(), unless Fadeout() was
 * called in the meantime. isDispRequest holds what was last asked for, isDisp whether the window
 * has been sent in, and isLoad keeps Fadein() waiting for a new figure.
 */
#include "game/assets/stand_figure_back.h"
#include "engine/scene/tween.h"
#include "game/assets/stand_figure_manager.h"
#include "game/figure/stand_figure_r.h"

namespace game {
FIELDS(StandFigureBack, basePanel, baseWindow, baseStandFigure, closeTransform)
CALLABLE(StandFigureBack, Init, Quit, EndFadein, EndFadeout)

// ---- the figure
void StandFigureBack::notePlace() {
    if (!baseWindow || isBasePosition) return;
    isBasePosition = true;
    basePosition = baseWindow->localPosition();
}
bool StandFigureBack::InitStandFigure(Callback callback) {
    gameObject().isActive(true);
    baseCallbackFunc = std::move(callback);
    isDispRequest = true;
    if (baseWindow && !isBasePosition) {
        notePlace();
        if (closeTransform) baseWindow->position(closeTransform->position());
    }
    if (standFigure) return false;
    standFigure = StandFigureManager::CreateRenderPrefab(baseStandFigure ? baseStandFigure : baseWindow);
    // If no figure could be made, nothing will report back, so Fadein() must not wait for it.
    isLoad = bool(standFigure);
    return isLoad;
}
void StandFigureBack::EndLoad() {
    // Cleared first, because Fadein() returns early while it is set.
    isLoad = false;
    if (isDispRequest) Fadein(baseCallbackFunc);
}
void StandFigureBack::Set(int32_t svtId, int32_t imageLimitCount, AnyKind offsetKind, Face::Type faceType,
                          Callback callback) {
    InitStandFigure(std::move(callback));
    if (standFigure)
        standFigure->SetCharacter(svtId, imageLimitCount, offsetKind, faceType, 0, whileAlive([this] { EndLoad(); }));
}
void StandFigureBack::Set(int32_t svtId, int32_t imageLimitCount, AnyKind offsetKind, Face::Type faceType,
                          int32_t depth, Callback callback) {
    Set(svtId, imageLimitCount, offsetKind, faceType, 0, depth, std::move(callback));
}
void StandFigureBack::Set(int32_t svtId, int32_t imageLimitCount, AnyKind offsetKind, Face::Type faceType,
                          int32_t formId, int32_t depth, Callback callback) {
    // Copied, not moved, because the callback is used again below.
    bool isNew = InitStandFigure(callback);
    if (!standFigure) return;
    standFigure->SetDepth(depth);
    if (isNew) callback = whileAlive([this] { EndLoad(); });
    standFigure->SetCharacter(svtId, imageLimitCount, offsetKind, faceType, formId, callback);
}
void StandFigureBack::Set(Face::Type faceType) {
    if (standFigure) standFigure->SetFace(faceType);
}
void StandFigureBack::Set(Face::Type faceType, int32_t formId) {
    if (standFigure) standFigure->SetFace(faceType, formId, {});
}
void StandFigureBack::SetDepth(int32_t depth) {
    if (standFigure) standFigure->SetDepth(depth);
}
void StandFigureBack::DestroyFigure() {
    if (!standFigure) return;
    standFigure->Destroy();
    destroy(&standFigure->gameObject());
    standFigure = nullptr;
}

// ---- coming and going
static void slide(StandFigureBack& back, float time, Vec3 place, const char* end) {
    auto& tween = PositionTween::begin(*back.baseWindow, time, place);
    tween.ease = Ease::InOutQuad;
    tween.receiver = &back.gameObject();
    tween.message = end;
}
void StandFigureBack::Fadein(Callback callback) {
    baseCallbackFunc = std::move(callback);
    isDispRequest = true;
    if (isLoad) return; // it comes in as soon as it is drawn
    // Only a change from hidden to shown slides. A second Fadein() finds isDisp set and goes
    // straight to EndFadein().
    bool isHidden = !std::exchange(isDisp, true);
    gameObject().isActive(true);
    if (isHidden && baseWindow && closeTransform)
        slide(*this, OPEN_TIME, basePosition, "EndFadein");
    else
        EndFadein();
}
void StandFigureBack::Fadeout(Callback callback) {
    baseCallbackFunc = std::move(callback);
    isDispRequest = false;
    // A window that was never sent in, for instance because its figure is still being drawn, has
    // nothing to slide: the object is switched off and the callback comes at once.
    if (std::exchange(isDisp, false) && baseWindow && closeTransform) {
        auto hidden = closeTransform->position();
        auto parent = baseWindow->parent();
        // The tween wants a local place but closeTransform gives one in the world. Under an
        // unscaled, unturned parent at x = 100, a hidden place at x = 700 becomes 600.
        slide(*this, CLOSE_TIME, parent ? parent->toLocal(hidden) : hidden, "EndFadeout");
        return;
    }
    gameObject().isActive(false);
    callBack();
}
void StandFigureBack::callBack() { callOnce(baseCallbackFunc); }
void StandFigureBack::EndFadein() { callBack(); }
void StandFigureBack::EndFadeout() { callBack(); }
void StandFigureBack::Init() {
    // Must come before the window is moved at the end, or a first Init() would lose the place
    // where it belongs.
    notePlace();
    DestroyFigure();
    gameObject().isActive(false);
    isLoad = isDispRequest = isDisp = false;
    if (baseWindow && closeTransform) baseWindow->position(closeTransform->position());
}
}
