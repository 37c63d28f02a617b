#pragma once
// A place on the map of a war: its picture, its name and how many quests wait there. A tap chooses it.
#include "game/common/base_mono_behaviour.h"
#include "game/quest/map_control.h"
#include <functional>

namespace game {
class SrcSpotBasePrefab : public BaseMonoBehaviour {
public:
    // The last four show a change of its look and then go back to MAP_MAIN.
    enum class STATE : int32_t { NONE, MAP_MAIN, QAA_HIDE, QAA_GRAY, QAA_DISP, QAA_CHANGE, SIZEOF };
    static std::string GetGobjName(int32_t id); // "Spot_05"

    int32_t spotChangeImgId = 0; // what QAA_CHANGE turns its picture into
    int32_t mfGetSpotID() const { return mMapCtrl_SpotInfo ? mMapCtrl_SpotInfo->spotId : 0; }
    void SetMapCtrl_SpotInfo(Ref<MapControl::SpotInfo> node) { mMapCtrl_SpotInfo = std::move(node); }
    const Ref<MapControl::SpotInfo>& GetMapCtrl_SpotInfo() const { return mMapCtrl_SpotInfo; }
    int32_t SpriteHeight() const; // of its picture
    void SetTouchType(MapControl::SpotInfo::TouchType type);
    void SetBtnColliderEnable(bool enable);
    void SetState(STATE state, std::function<void()> endAct);
    void SetQaaScaleAnimQuick(bool isDisp);
    void SetQaaColorAnimQuick(bool isActive);
    void SetSpotUIwithImgId(int32_t imgId);
    void SelectSpot(bool isPlaySe);
    COMPONENT(SrcSpotBasePrefab)

private:
    Ref<MapControl::SpotInfo> mMapCtrl_SpotInfo;
};
}
