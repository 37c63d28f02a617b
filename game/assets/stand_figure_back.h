#pragma once
// A servant who comes in from the side of a menu's screen and stands behind it.
//
//     back->Set(svtId, imageLimitCount, OffsetKind::MYROOM, Face::Type::NORMAL, [this] { talk(); });
//     …
//     back->Fadeout([this] { leave(); });
//
// It comes in by itself once it is drawn. One callback waits at a time: a later call replaces it.
#include "game/common/any_kind.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/voice.h"

namespace game {
class UIStandFigureR;

class StandFigureBack : public BaseMonoBehaviour {
public:
    static constexpr int32_t COSTUME_IMAGE_CNT_START = 11; // pictures from here on are costumes
    static constexpr float OPEN_TIME = 0.3f, CLOSE_TIME = 0.3f;
    Ptr<GameObject> basePanel, baseWindow; // the window slides; without one the figure just appears
    Ptr<GameObject> baseStandFigure;       // the figure's parent, or else the window
    Ptr<GameObject> closeTransform;        // where the window is hidden

    void Set(int32_t svtId, int32_t imageLimitCount, AnyKind offsetKind, Face::Type faceType, Callback callback);
    void Set(int32_t svtId, int32_t imageLimitCount, AnyKind offsetKind, Face::Type faceType, int32_t depth,
             Callback callback);
    void Set(int32_t svtId, int32_t imageLimitCount, AnyKind offsetKind, Face::Type faceType, int32_t formId,
             int32_t depth, Callback callback);
    void Set(Face::Type faceType);
    void Set(Face::Type faceType, int32_t formId);
    void SetDepth(int32_t depth);
    void Fadein(Callback callback = {});
    void Fadeout(Callback callback = {});
    void Init(); // hidden, without a figure
    void Quit() { Init(); }
    void DestroyFigure();
    UIStandFigureR* GetSvtStandFigure() const { return standFigure; }
    UIStandFigureR* RobSvtStandFigure() { return std::exchange(standFigure, nullptr); } // the caller's from now on
    bool IsBusy() const { return gameObject().isActive(); }
    bool IsDisp() const { return isDispRequest; }

    void EndFadein(); // the window's moves tell their ends
    void EndFadeout();
    COMPONENT(StandFigureBack)

private:
    void notePlace();
    bool InitStandFigure(Callback callback); // true: it made the figure
    void EndLoad();
    void callBack();

    Vec3 basePosition{};
    Ptr<UIStandFigureR> standFigure;
    Callback baseCallbackFunc;
    bool isBasePosition = false, isLoad = false, isDispRequest = false, isDisp = false;
};
}
