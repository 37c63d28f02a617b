#pragma once
// The body behind the hub's world, a globe or a cylinder, with a mark for each war. Who shows or turns it knows only
// these two bases.
//
// The hub's map hears "GO_NEXT" when a zoom into a mark, or out again, has ended.
#include "engine/view/widget.h"
#include "game/common/base_mono_behaviour.h"
#include "game/quest/map_control.h"

namespace engine {
class Camera;
class ParticleSystem;
class Renderer;
}
namespace game {
class BaseEarthPoint;
class TerminalSceneComponent;

class BaseCore : public BaseMonoBehaviour {
public:
    using Wars = MapControl::Nodes<MapControl::WarInfo>;
    enum class CORE_TYPE : int32_t { EARTH, CYLINDER };
    enum class STATE : int32_t { NONE, MAIN, ZOOM_IN, ZOOM_OUT, SIZEOF };
    static constexpr float ROTATE_AUTO_SPD = -0.4f;                                         // degrees in a frame
    static constexpr float ZOOM_IN_WHITE_FADE_TIME = 0.4f, ZOOM_OUT_WHITE_FADE_TIME = 0.4f; // seconds

    bool IsFocusIn() const { return mIsFocusIn; }         // near
    bool IsFocusMoving() const { return mIsFocusMoving; } // on its way there or back
    CORE_TYPE CoreType() const { return mCoreType; }
    void FocusIn(bool force) { FocusInOut(true, force); }
    void FocusOut(bool force) { FocusInOut(false, force); }
    virtual void FocusInOut(bool isFocusIn, bool /*force*/) { mIsFocusIn = isFocusIn; }
    virtual void OnPress() {}
    void OnRelease() { mIsTouch = false; }
    virtual void Setup(const Wars& /*warInfoList*/, bool /*isFocusIn*/) {} // a mark for each war
    virtual void mcbfStartMain() {}
    virtual void mcbfStartZoomOut() {}
    virtual void mcbfStartZoomIn() {}
    virtual void SetDisp(bool /*isShown*/) {}
    virtual STATE GetState() const { return STATE::NONE; }
    virtual void SetState(STATE) {}
    virtual float GetStateMainInertialSpdOld() const { return 0; } // it still turned when it was touched last

    void SetTerminalData();
    BaseEarthPoint* GetEarthPoint(int32_t warId) const; // nothing for a war without a mark
    void SetFocusEarthPoint(int32_t warId);             // into which the next zoom leads
    static bool IsWarOpen(MapControl::WarInfo& war);    // its mark shines
    void SetRotateY_PointInitAngle();                   // back to where it began
    void EndSlideServant();
    float PointInitAngle = 0; // degrees

    Ptr<GameObject> mEarthRoot, mEarthPointRoot, mEarthPointPrefab;
    COMPONENT(BaseCore)

protected:
    Ptr<TerminalSceneComponent> mTerminalScene;
    Ptr<GameObject> mTerminalMap;
    Ptr<Camera> mEarthEffCamera;
    Ptr<BaseEarthPoint> mFocusEarthPoint;
    Ptr<Renderer> mMeshRenderer;
    Rotation mRootQua{1, 0, 0, 0}, mResumeQua{1, 0, 0, 0};
    bool mIsFocusIn = false, mIsFocusMoving = false, mIsTouch = false, mIsReqZoomIn = false;
    CORE_TYPE mCoreType = CORE_TYPE::EARTH;
};

// A war's mark. It stands on the body and turns with it.
class BaseEarthPoint : public BaseMonoBehaviour {
public:
    static constexpr const char* NAME_PREFIX = "EarthPoint_"; // and the war's id
    void Setup(bool isActive, Camera* effectCamera);
    virtual std::string GetEffectName() const { return {}; }
    BaseCore* EarthCore() const { return mEarthCore; }
    bool IsForward() const { return mIsForward; } // towards the viewer
    float GetDotXZ_Deg(Vec3& direction) const;    // the angle to the body's back, seen from above
    float GetDotXZ(Vec3& direction) const;        // its cosine, to the viewer
    static float Cos2Deg(float cosine);
    float FocusAng = 0;            // degrees, with a sign
    Rotation FocusQua{1, 0, 0, 0}; // of a body that shows it in front
    bool IsParticleDisp = true;
    COMPONENT(BaseEarthPoint)

protected:
    Ptr<BaseCore> mEarthCore;
    Ptr<Widget> mWidget;
    Ptr<ParticleSystem> mParticleSystem;
    Ptr<GameObject> mParticleSystemObj;
    Ptr<Camera> earthEffectCamera;
    bool mIsForward = false;
};
}
