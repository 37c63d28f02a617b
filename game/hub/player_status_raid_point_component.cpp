/*
 * Dresses one raid point of a row. Setup settles the style, the mark and the place; SetDispType
 * then picks the picture by the style that Setup has kept, so Setup comes first.
 */
#include "game/hub/player_status_raid_point_component.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
FIELDS(PlayerStatusRaidPointComponent, raidPointSp, raidFrameSp, markFrontSp, markBackSp)

void PlayerStatusRaidPointComponent::Setup(int32_t index, int32_t iBpType) {
    BpType = iBpType != 0;
    gameObject().name(gameObject().name() + std::to_string(index));
    auto step = ConstantMaster::getValue("RAID_MARKDISP_STEP");
    // A step of 0 could not divide the index below.
    if (step < 1) step = RAID_MARKDISP_STEP_DEFAULT;
    // With a step of 5 the marks stand at points 6, 11 and 16; the first point has no group before
    // it.
    bool isFirstOfGroup = index > 1 && (index - 1) % step == 0;
    markFrontSp->gameObject().isActive(isFirstOfGroup);
    markBackSp->gameObject().isActive(isFirstOfGroup);
    raidFrameSp->spriteName(RP_SPNAME_FRAME[BpType]);
    raidFrameSp->makePixelPerfect();
    auto place = raidPointSp->gameObject().localPosition();
    raidPointSp->gameObject().localPosition({RP_OFFSET[BpType], place.y, place.z});
}
void PlayerStatusRaidPointComponent::SetDispType(DispType dispType) {
    raidPointSp->gameObject().isActive(dispType != DispType::EMPTY);
    if (dispType == DispType::EMPTY) return;
    raidPointSp->spriteName((dispType == DispType::OVER ? RP_SPNAME_OVER : RP_SPNAME_NORMAL)[BpType]);
    raidPointSp->makePixelPerfect();
}
}
