#pragma once
// A road between two places on the map of a war.
#include "game/common/base_mono_behaviour.h"
#include "game/quest/map_control.h"
#include <functional>

namespace game {
class srcLineSprite : public BaseMonoBehaviour {
public:
    enum class STATE : int32_t { NONE, MAP_MAIN, QAA_HIDE, QAA_GRAY, QAA_DISP, SIZEOF };
    static std::string GetGobjName(int32_t id); // "Spot_Line_05"

    void SetMapCtrl_SpotRoadInfo(Ref<MapControl::SpotRoadInfo> node) { mMapCtrl_SpotRoadInfo = std::move(node); }
    const Ref<MapControl::SpotRoadInfo>& GetMapCtrl_SpotRoadInfo() const { return mMapCtrl_SpotRoadInfo; }
    void SetState(STATE state, std::function<void()> end_act);
    COMPONENT(srcLineSprite)

private:
    Ref<MapControl::SpotRoadInfo> mMapCtrl_SpotRoadInfo;
};
}
