/*
 * Turns the player's zoom and drag into a view on the map's picture. Init has to come first: until
 * then, and while the camera is disabled, Process does nothing. Each frame the zoom runs before
 * the scroll, which reads the new zoom size. SetMapTexture derives from the picture's size both
 * the rims that hold the scroll and the rate given to the zoom.
 */
#include "game/hub/map_camera.h"
#include "engine/view/camera.h"
#include "game/quest/terminal_prams_manager.h"

namespace game {
FIELDS(MapCamera, mCamera, mMapBg)

GameObject& MapCamera::build() {
    mCamera = &gameObject().childOrNew("mCamera").ensure<Camera>();
    mCamera->layers(1u << layerOf(LAYER));
    mCamera->isStraight(true);
    mCamera->clear(Camera::Clear::Colour);
    return gameObject();
}
void MapCamera::wake() {
    if (!mIsInitDone) SetEnable(false);
}
void MapCamera::Init() {
    if (mIsInitDone) return;
    mZoom.Init();
    IsTouchEnable(true);
    mIsInitDone = true;
    SetEnable(false);
}
void MapCamera::UnInit() {
    if (!std::exchange(mIsInitDone, false)) return;
    // A fresh scroll drops a move in progress together with its end action.
    mScrl = MapScroll(*this);
    mZoom = MapZoom(*this);
}
void MapCamera::SetEnable(bool is_enable) { mCamera->isEnabled(is_enable); }
bool MapCamera::IsEnable() const { return mCamera->isEnabled(); }
void MapCamera::IsTouchEnable(bool is) {
    mIsTouchEnable = is;
    mScrl.IsTouchEnable(is);
    mZoom.IsTouchEnable(is);
}

void MapCamera::Process(bool is_tch_enable) {
    if (!mIsInitDone || !IsEnable()) return;
    mZoom.Process(is_tch_enable);
    TerminalPramsManager::ZoomSize(mZoom.GetZoomSize()); // the next map begins with it
    mScrl.Process(is_tch_enable && !mZoom.IsTouchNow());
}

// ---- the map's picture
void MapCamera::SetMapTexture(Ptr<Texture> tex, int32_t w, int32_t h) {
    mMapBg->mainTexture(tex);
    mMapBg->size({float(w), float(h)});
    mMapBgRateW = float(w) / ManagerConfig::WIDTH;
    mMapBgRateH = float(h) / ManagerConfig::HEIGHT;
    SetMoveLimit();
    bool isNarrow = mMapBgRateW < mMapBgRateH;
    mZoom.SetZoomRate(isNarrow ? float(w) / MAP_BASE_W : float(h) / MAP_BASE_H, isNarrow);
}
void MapCamera::SetMoveLimit() {
    constexpr float Border = 2, Brake = 60;
    auto inner = mMapBg->size() - Vec2(2 * Border);
    // Both rims are centred on the origin. A picture of 1920 x 1240 gives a hard one of 1916 x
    // 1236 from (-958, -618) and a soft one of 1796 x 1116 from (-898, -558).
    mMvLimitRect = {-inner.x / 2, -inner.y / 2, inner.x, inner.y};
    mMvBrakeRect = {mMvLimitRect.x + Brake, mMvLimitRect.y + Brake, inner.x - 2 * Brake, inner.y - 2 * Brake};
}

// ---- what is seen
Rect MapCamera::GetWorldRect(Vec3 cam_pos) const {
    float size = mZoom.GetZoomSize();
    return {cam_pos.x + left_top.x * size, cam_pos.y + left_top.y * size, ManagerConfig::WIDTH * size,
            ManagerConfig::HEIGHT * size};
}
void MapCamera::CalcWorldRect() { mCameraRect = GetWorldRect(mCamera->gameObject().localPosition()); }
// The reference is to one member that each call measures anew; copy it to keep an older view.
const Rect& MapCamera::CameraRect() {
    CalcWorldRect();
    return mCameraRect;
}
}
