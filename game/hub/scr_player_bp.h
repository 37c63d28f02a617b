#pragma once
// The player's raid points in the hub, while an event uses them.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/hub/player_status_raid_point_component.h"

namespace engine {
class Grid;
}
namespace game {
struct UserGameEntity;

class ScrPlayerBP : public BaseMonoBehaviour {
public:
    static constexpr const char* RP_OVER_TXT_COLOR_STR = "[ffb505]";
    static constexpr int32_t RP_COUNT_STOP = 99;                                                 // more aren't told
    static constexpr const char* RP_FRAME_SP[] = {"status_raid_frame_old", "status_raid_frame"}; // by style, like these
    static constexpr int32_t RP_GRID_WIDTH[] = {26, 10}, RP_FRAME_DEPTH[] = {0, 7};

    Wired<Grid> rpGrid;
    Wired<Sprite> rpFrameL, rpFrameR;
    Wired<Label> mcRpStrP, mcRpTimeP;
    Template<PlayerStatusRaidPointComponent> raidPointPrefab;

    void SetupDispRaidPoint(const Ref<UserGameEntity>& entity); // makes them, once
    void UpdateRpStatus();
    void UpdateRpTimeStr();
    void wake() override;
    COMPONENT(ScrPlayerBP)

private:
    Ref<UserGameEntity> userGameEntity;
    std::vector<Ptr<PlayerStatusRaidPointComponent>> raidPointComponents;
    float initPosRpFrameR = 0;
};
}
