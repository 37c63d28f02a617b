/*
 * Flies an enlarged copy of a map spot between its place on the map and a fixed place on the
 * screen. LargeIn and LargeOut set the state and start three tweens through fly; the end of the
 * fade calls the matching StateLarge..._End, which tells the caller and moves the state on.
 * Meanwhile update keeps the real spot hidden and the name plate at a steady size. The ways out,
 * ForceOff, disable and StateLargeOut_End, make the real spot visible again.
 */
#include "game/hub/spot_large_component.h"
#include "engine/scene/tween.h"
#include "game/header/title_info_control.h"
#include "game/hub/map_camera.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/story/script_manager.h"

namespace game {
FIELDS(SpotLargeComponent, mSpotSp, mSpotNameSp, mSpotNameLabel)
CALLABLE(SpotLargeComponent, StateLargeIn_End, StateLargeOut_End)

float SpotLargeComponent::GetBaseScale() const { return mMapCamera ? 1 / mMapCamera->Zoom().GetZoomSize() : 0; }
Vec3 SpotLargeComponent::GetBasePosition() const {
    if (!mBaseSpot || !mMapCamera) return {};
    // Distance from the camera's scroll position, shrunk by the zoom. A spot at (300, 100) with
    // the scroll at (100, 0) and a zoom size of 2 gives (100, 50), before the fixed y offset is
    // added.
    auto way = Vec2(mBaseSpot->gameObject().localPosition()) - mMapCamera->Scrl().GetScrlPos();
    return Vec3(way * GetBaseScale(), 0) + Vec3(0, SrcSpotBasePrefab::DEFAULT_INNER_CONTENTS_OFS_Y, 0);
}
void SpotLargeComponent::SetLargeSpotNameScale_NormalScale() {
    auto scale = gameObject().localScale();
    auto& plate = mSpotNameSp->gameObject();
    // The plate gets the inverse of this object's scale: 0.5 when the object is at 2. A zero scale
    // is skipped, as it has no inverse.
    if (scale.x != 0 && scale.y != 0) plate.localScale({1 / scale.x, 1 / scale.y, plate.localScale().z});
}

void SpotLargeComponent::LargeIn(SrcSpotBasePrefab* spot, MapCamera* map_cam, Callback end_act) {
    // The spot and the camera must be stored first, because GetBaseScale and GetBasePosition below
    // read them for the start of the flight.
    mBaseSpot = spot;
    mMapCamera = map_cam;
    gameObject().isActive(true);
    bool isShown = !TitleInfoControl::IsDispEventUIForSpot(spot->mfGetSpotID()); // which takes its place
    mSpotNameSp->gameObject().isActive(isShown);
    mSpotSp->gameObject().isActive(isShown);
    SrcSpotBasePrefab::SetSpotUIWithOffsetY(spot->GetAtlases(), mSpotSp, spot->GetMapCtrl_SpotInfo()->GetMine(),
                                            DEFAULT_SPRITE_Y);
    SrcSpotBasePrefab::SetSpotNameUI(spot->GetAtlases(), mSpotNameSp, mSpotNameLabel, spot->mfGetSpotName());
    gameObject().localScale(Vec3(GetBaseScale()));
    gameObject().localPosition(GetBasePosition());
    mShowEndAct = std::move(end_act);
    mState = STATE::LARGE_IN;
    alphaOf(gameObject(), 0);
    fly(LARGE_IN_TIME, {LARGE_POS_X, LARGE_POS_Y, 0}, LARGE_SCL, 1, "StateLargeIn_End");
}
void SpotLargeComponent::LargeOut(Callback end_act) {
    mHideEndAct = std::move(end_act);
    mState = STATE::LARGE_OUT;
    if (!gameObject().isShown()) return StateLargeOut_End(); // there is nothing to see
    // The target is worked out now, not remembered from LargeIn, so the copy returns to where the
    // spot lies after any scroll or zoom since.
    fly(LARGE_OUT_TIME, GetBasePosition(), GetBaseScale(), 0, "StateLargeOut_End");
}
void SpotLargeComponent::fly(float time, Vec3 to, float scale, float alpha, const char* end) {
    PositionTween::begin(gameObject(), time, to).ease = Ease::OutSine;
    ScaleTween::begin(gameObject(), time, {scale, scale, 1}).ease = Ease::OutSine;
    auto& fade = AlphaTween::begin(gameObject(), time, alpha);
    fade.ease = Ease::OutSine;
    // The three tweens share one duration, so only the fade reports the end and it is told once.
    fade.onFinished.set(this, end);
}
void SpotLargeComponent::ForceOff() {
    if (mBaseSpot) alphaOf(mBaseSpot->gameObject(), 1);
    gameObject().isActive(false);
    mState = STATE::NONE;
}
void SpotLargeComponent::StateLargeIn_End() {
    callOnce(mShowEndAct);
    mState = STATE::LARGE_MAIN;
    // update corrects the plate only during a flight, so the final scale needs this last
    // correction.
    SetLargeSpotNameScale_NormalScale();
}
void SpotLargeComponent::StateLargeOut_End() {
    if (mBaseSpot) alphaOf(mBaseSpot->gameObject(), 1);
    callOnce(mHideEndAct);
    mState = STATE::NONE;
}
static bool isCovered() { // a story over the map shows the map alone
    auto story = ScriptManager::Instance();
    return story && story->isPlayScenarioWithMap;
}
void SpotLargeComponent::disable() {
    // A disabled component gets no update, so a spot hidden there would stay invisible.
    if (mBaseSpot) alphaOf(mBaseSpot->gameObject(), 1);
}
void SpotLargeComponent::update() {
    bool isLarge = mState == STATE::LARGE_IN || mState == STATE::LARGE_MAIN;
    if (isLarge && mBaseSpot) alphaOf(mBaseSpot->gameObject(), isCovered() ? 1 : 0); // it isn't seen twice
    if (mState == STATE::LARGE_IN || mState == STATE::LARGE_OUT) SetLargeSpotNameScale_NormalScale();
}
}
