#pragma once
// A decoration on the map of a war, or something there that an event shows.
#include "game/common/base_mono_behaviour.h"
#include "game/common/ui/easing.h"
#include "game/quest/map_control.h"
#include <functional>

namespace game {
class MapGimmickComponent : public BaseMonoBehaviour {
public:
    enum class STATE : int32_t { NONE, MAP_MAIN, HIDE_ANIM, DISP_ANIM, SIZEOF };
    static std::string GetGobjName(int32_t id); // "MapGimmick_05"

    void SetMapCtrl_MapGimmickInfo(Ref<MapControl::MapGimmickInfo> node) { mMapCtrl_MapGimmickInfo = std::move(node); }
    const Ref<MapControl::MapGimmickInfo>& GetMapCtrl_MapGimmickInfo() const { return mMapCtrl_MapGimmickInfo; }
    void SetState(STATE state, std::function<void()> endAct);
    void SetDispAnim(bool isDisp);
    void SetDispAnimQuick(bool isDisp);
    void SetMoveAnim(Vec3 posTo, float time, Easing::TYPE easeType, std::function<void()> callback);
    COMPONENT(MapGimmickComponent)

private:
    Ref<MapControl::MapGimmickInfo> mMapCtrl_MapGimmickInfo;
};
}
