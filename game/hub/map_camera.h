#pragma once
// Looks at the map of a war. The player drags and zooms it; the hub moves it by itself to show something.
//
// It sees only what lies on the map's own layer, so the map is seen through it and everything else stands still.
#include "engine/view/texture_widget.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/manager_config.h"
#include "game/hub/map_scroll.h"
#include "game/hub/map_zoom.h"

namespace engine {
class Camera;
}
namespace game {
class MapCamera : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    static constexpr int32_t MAP_BASE_W = 1920, MAP_BASE_H = 1240; // a map of this size has the plain zoom range
    static constexpr float SCREEN_W_HALF = ManagerConfig::WIDTH / 2, SCREEN_H_HALF = ManagerConfig::HEIGHT / 2;
    static constexpr Vec2 left_top{-SCREEN_W_HALF, -SCREEN_H_HALF};
    static constexpr const char* LAYER = "QuestMap";

    void Init(); // once; disabled until the map shows
    void UnInit();
    void SetEnable(bool is_enable);
    bool IsEnable() const;
    void Process(bool is_tch_enable); // each frame

    void SetMapTexture(Ptr<Texture> tex, int32_t w, int32_t h); // its size in pixels; also how far one can go
    void RemoveMapTexture() { mMapBg->mainTexture({}); }
    void SetMoveLimit();

    Rect GetWorldRect(Vec3 cam_pos) const; // what is seen from there
    void CalcWorldRect();
    const Rect& CameraRect(); // what is seen now
    const Rect& MvBrakeRect() const { return mMvBrakeRect; }
    const Rect& MvLimitRect() const { return mMvLimitRect; }

    float MapBgRateW() const { return mMapBgRateW; } // the map's size in screens
    float MapBgRateH() const { return mMapBgRateH; }
    Camera* GetCamera() const { return mCamera; }
    TextureWidget* MapBg() const { return mMapBg; }
    MapScroll& Scrl() { return mScrl; }
    MapZoom& Zoom() { return mZoom; }
    bool IsTouchEnable() const { return mIsTouchEnable; }
    void IsTouchEnable(bool is);

    GameObject& build() override;
    void wake() override;

    Wired<TextureWidget> mMapBg;
    COMPONENT(MapCamera)

private:
    Wired<Camera> mCamera; // its own: the map alone is seen through it
    MapScroll mScrl{*this};
    MapZoom mZoom{*this};
    Rect mCameraRect, mMvBrakeRect, mMvLimitRect;
    float mMapBgRateW = 0, mMapBgRateH = 0;
    bool mIsInitDone = false, mIsTouchEnable = false;
};
}
