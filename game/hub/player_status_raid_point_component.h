#pragma once
// One of the player's raid points in the hub: empty, filled, or more than there is room for. Every few of them form a
// group, which a mark separates from the one before.
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class PlayerStatusRaidPointComponent : public BaseMonoBehaviour {
public:
    enum class DispType : int32_t { EMPTY, NORMAL, OVER };
    static constexpr int32_t RAID_MARKDISP_STEP_DEFAULT = 5;
    // By the style of the row: 0 is the older one.
    static constexpr const char *RP_SPNAME_FRAME[] = {"raid_point_frame_old", "status_raid_point_frame"},
                                *RP_SPNAME_NORMAL[] = {"raid_point_old", "raid_point"},
                                *RP_SPNAME_OVER[] = {"raid_point_over_old", "raid_point_over"};
    static constexpr float RP_OFFSET[] = {5, 0};

    Wired<Sprite> raidPointSp, raidFrameSp, markFrontSp, markBackSp;

    void Setup(int32_t index, int32_t iBpType); // counted from 1
    void SetDispType(DispType dispType);
    COMPONENT(PlayerStatusRaidPointComponent)

private:
    size_t BpType = 0;
};
}
