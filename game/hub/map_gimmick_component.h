#pragma once
// A decoration on the map of a war, or something there that an event shows.
//
// Once a minute it looks whether its condition still holds, and comes or goes. The steps after a battle show and hide
// it too; while they are loaded it waits.
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/ui/easing.h"
#include "game/hub/map_parts.h"
#include "game/quest/map_control.h"
#include <functional>

namespace game {
class AssetData;
class CommonEffectComponent;
class MapCamera;

class MapGimmickComponent : public BaseMonoBehaviour {
public:
    enum class STATE : int32_t { NONE, MAP_MAIN, HIDE_ANIM, DISP_ANIM, SIZEOF };
    static constexpr float FIXED_VAL = 1000; // scales and times are thousandths
    static constexpr float MAP_GIMMICK_OFFSET_CENTER_Y = 576;
    static constexpr int64_t CHECK_DISP_ITVL_SEC = 60;
    static std::string GetGobjName(int32_t id); // "MapGimmick_05"

    void Setup(Ref<MapControl::MapGimmickInfo> node, MapCamera* mapCamera, const MapAtlases& atlases,
               const Ref<AssetData>& assetData);
    const Ref<MapControl::MapGimmickInfo>& GetMapCtrl_MapGimmickInfo() const { return mMapCtrl_MapGimmickInfo; }
    float GetAnimTime() const;

    void SetState(STATE state, Callback endAct);
    STATE GetState() const { return mState; }
    void SetDispAnim(bool isDisp) { SetDispAnim(isDisp, GetAnimTime(), true); }
    void SetDispAnim(bool isDisp, float time, bool isPlaySe);
    void SetDispAnimQuick(bool isDisp) { SetDispAnim(isDisp, 0, false); }
    void SetMoveAnim(Vec3 posTo, float time, Easing::TYPE easeType, Callback callback);
    void SetTouchEnable(bool isEnable);
    void StartActionEffect();
    void StateDispAnimEnd();
    void StateHideAnimEnd();

    void wake() override { SetState(STATE::MAP_MAIN, {}); }
    void update() override;

    Wired<Sprite> mSprite;
    int32_t mDepthBase = 30;
    float mScaleBase = 1, mAnimTime = 0.4f;
    Easing::TYPE mEasingType = Easing::TYPE::EXPONENTIAL_OUT;
    std::string mHideSeName, mDispSeName;
    COMPONENT(MapGimmickComponent)

private:
    CommonEffectComponent* GetCommonEffectComponent(GameObject* seed, MapCamera* mapCamera);
    void showEffect(bool isDisp, bool isAtOnce);
    void setupTouch(const MapGimmickEntity& row);

    Ref<MapControl::MapGimmickInfo> mMapCtrl_MapGimmickInfo;
    STATE mState = STATE::NONE;
    Callback mStateEndAct;
    int64_t mOldDispTime = 0;
    Ptr<CommonEffectComponent> commonEffectComponent; // instead of a picture
    Ptr<CommonEffectComponent> actionEffect;          // at each appearing and leaving
};
}
