#pragma once
// The place that the player chose, drawn large: it flies from where it lies on the map to the side of the quest list,
// and back when the list closes.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include <functional>

namespace game {
class MapCamera;
class SrcSpotBasePrefab;

class SpotLargeComponent : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    enum class STATE : int32_t { NONE, LARGE_IN, LARGE_MAIN, LARGE_OUT, SIZEOF };
    static constexpr float LARGE_POS_X = -230, LARGE_POS_Y = -85, LARGE_SCL = 2;
    static constexpr float LARGE_IN_TIME = 0.15f, LARGE_OUT_TIME = 0.05f;
    static constexpr float DEFAULT_SPRITE_Y = 0;

    void LargeIn(SrcSpotBasePrefab* spot, MapCamera* map_cam, Callback end_act); // told when it has arrived
    void LargeOut(Callback end_act);                                             // told when it has gone
    void ForceOff();                                                             // at once; nothing is told
    STATE GetState() const { return mState; }
    float GetBaseScale() const;   // as large as on the map
    Vec3 GetBasePosition() const; // where the place is seen on the map
    void SetLargeSpotNameScale_NormalScale();
    void StateLargeIn_End();
    void StateLargeOut_End();

    void disable() override; // the place itself is seen again
    void update() override;

    Wired<Sprite> mSpotSp, mSpotNameSp;
    Wired<Label> mSpotNameLabel;
    COMPONENT(SpotLargeComponent)

private:
    void fly(float time, Vec3 to, float scale, float alpha, const char* end);
    STATE mState = STATE::NONE;
    Callback mShowEndAct, mHideEndAct;
    Ptr<SrcSpotBasePrefab> mBaseSpot;
    Ptr<MapCamera> mMapCamera;
};
}
