#pragma once
// A road between two places on the map of a war: a picture drawn out from one to the other.
//
// The steps after a battle change its look first and its node at their end.
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include "game/quest/map_control.h"
#include <functional>

namespace game {
class srcLineSprite : public BaseMonoBehaviour {
public:
    enum class STATE : int32_t { NONE, MAP_MAIN, QAA_HIDE, QAA_GRAY, QAA_DISP, SIZEOF };
    static constexpr float WHITE = 1, GRAY = 0.5f; // contrasts
    static std::string GetGobjName(int32_t id);    // "Spot_Line_05"
    static float GetAim(Vec2 p1, Vec2 p2);         // the direction in degrees

    void SetMapCtrl_SpotRoadInfo(Ref<MapControl::SpotRoadInfo> node) { mMapCtrl_SpotRoadInfo = std::move(node); }
    const Ref<MapControl::SpotRoadInfo>& GetMapCtrl_SpotRoadInfo() const { return mMapCtrl_SpotRoadInfo; }
    void mfSetITweenSize(float fSrcW, float fDstW, float fTime); // how broad it is drawn: 0 hides it
    void mfSetPos2(Vec2 cFrom, Vec2 cTo);
    void mfSetAtlas(Atlas* cAtlasP, const std::string& sSpriteName); // without an atlas it draws nothing
    void SetContrast(float val) { mcLineSprite->colour({val, val, val, 1}); }

    void SetState(STATE state, Callback end_act);
    STATE GetState() const { return mState; }
    void StateQaaEnd();
    void SetQaaScaleAnim(bool is_disp); // grows out of its first place, or shrinks back into it
    void SetQaaColorAnim(bool is_disp);

    GameObject& build() override;
    void wake() override { SetState(STATE::MAP_MAIN, {}); }
    void update() override;

    Wired<Sprite> mcLineSprite;
    float mfWidth = 20;
    COMPONENT(srcLineSprite)

private:
    static constexpr float QAA_TIME = 0.5f;
    Ref<MapControl::SpotRoadInfo> mMapCtrl_SpotRoadInfo;
    STATE mState = STATE::NONE;
    Callback mStateEndAct;
    Vec2 mcFrom{}, mcTo{};
    Ptr<Atlas> mcAtlasP;
    std::string msSpriteName;
    bool mtIsUpdate = false;
};
}
