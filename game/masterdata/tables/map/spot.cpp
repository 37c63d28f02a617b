/*
 * Works out how a map's place looks at the moment and which place a race starts from. The place's
 * own row holds the defaults, and rows of two further tables replace its flag, name panel offsets
 * or image while their conditions hold. Those conditions are tested anew on each call, so answers
 * can change as the player progresses. The race lookups ask no condition.
 */
#include "game/masterdata/tables/map/spot.h"
#include "game/masterdata/data_manager.h"
#include "game/quest/quest_tree.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(SpotEntity, id, warId, mapId, name, imageId, x, y, imageOfsX, imageOfsY, nameOfsX, nameOfsY, questOfsX,
        questOfsY, nextOfsX, nextOfsY, dispCondType1, dispTargetId1, dispTargetValue1, dispCondType2, dispTargetId2,
        dispTargetValue2, activeCondType, activeTargetId, activeTargetValue, joinSpotIds, flag, closedMessage)
TABLE(SpotMaster, "mstSpot")
REFLECT(SpotAddEntity, spotId, priority, overrideType, targetId, condType, condTargetId, condNum)
TABLE(SpotAddMaster, "mstSpotAdd")
REFLECT(SpotImageEntity, spotId, priority, imageId, dispCondType, dispTargetId, dispTargetValue)
TABLE(SpotImageMaster, "mstSpotImage")
REFLECT(SpotPathEntity, spotId, pathId, valueType, targetId, targetValue, distance)
TABLE(SpotPathMaster, "mstSpotPath")
REFLECT(SpotRoadEntity, id, mapId, srcSpotId, dstSpotId, type, imageId, dispCondType, dispTargetId, dispTargetValue,
        dispCondType2, dispTargetId2, dispTargetValue2, activeCondType, activeTargetId, activeTargetValue)
TABLE(SpotRoadMaster, "mstSpotRoad")

// ---- places
bool SpotEntity::HasFlag(int32_t anyOf) const {
    auto& changes = table<SpotAddMaster>();
    // The row in force replaces the whole flag and adds nothing to it: 8 over a flag of 6 leaves
    // just 8, so a test for 2 turns false.
    return changes.GetPrioredID(SpotAddMaster::Type::FLAG, id, flag) & anyOf;
}

bool SpotEntity::isInJoinSpot(int32_t spotId) const {
    return spotId == id || (joinSpotIds && std::ranges::find(joinSpotIds, spotId) != joinSpotIds.end());
}

static bool isShown(const SpotImageEntity& image) {
    return QuestTree::CheckSpotCond(image.spotId, image.dispCondType, image.dispTargetId, image.dispTargetValue);
}

int32_t SpotEntity::GetPrioredImgId() const {
    // The list comes sorted, so the first image whose condition holds wins, and the place's own
    // image is left when none does.
    for (auto& image : table<SpotImageMaster>().GetImageList(id)) {
        if (isShown(*image)) return image->imageId;
    }
    return imageId;
}

std::vector<Ref<SpotImageEntity>> SpotImageMaster::GetImageList(int32_t spotId) const {
    auto& known = bySpot_.of(*this, spotId);
    // Sorts a copy, so the index keeps its own order.
    std::vector<Ref<SpotImageEntity>> images(known.begin(), known.end());
    // Stable, so rows of equal priority stay in index order and the earlier one wins, unlike in
    // SpotAddMaster.
    std::ranges::stable_sort(images, std::greater(), [](auto& row) { return row->priority; });
    return images;
}

// ---- what replaces their values
bool SpotAddMaster::HasPrioredData(Type type, int32_t spotId, int32_t& data) const {
    const SpotAddEntity* chosen = nullptr;
    for (auto row : bySpot_.of(*this, pairKey(spotId, int32_t(type)))) {
        // With open rows of priorities 1, 3, 3 and 2 the third is chosen, as >= lets a later equal
        // replace an earlier one. A row below -1 can't be chosen.
        if (row->priority >= (chosen ? chosen->priority : -1) &&
            CondType::IsOpen(row->condType, row->condTargetId, row->condNum)) {
            chosen = row;
        }
    }
    // Written in both cases; the result tells a stored -1 from no row.
    data = chosen ? chosen->targetId : -1;
    return chosen;
}

int32_t SpotAddMaster::GetPrioredID(Type type, int32_t spotId, int32_t defVal) const {
    int32_t data;
    return HasPrioredData(type, spotId, data) ? data : defVal;
}

void SpotAddMaster::OverwriteNamePanelOffset(int32_t spotId, int32_t& ofsX, int32_t& ofsY) const {
    // The current offset goes in as the default, so an axis without a row in force keeps its
    // value.
    ofsX = GetPrioredID(Type::NAME_PANEL_OFFSET_X, spotId, ofsX);
    ofsY = GetPrioredID(Type::NAME_PANEL_OFFSET_Y, spotId, ofsY);
}

// ---- the ways of races
Ref<SpotPathEntity> SpotPathMaster::GetSpotPathEntity(int32_t eventId, int32_t termId, int32_t groupId) const {
    for (auto& row : rows()) {
        // Event 12 and term 3 are stored as 1203. The number is unambiguous while terms stay
        // within 0 to 99.
        if (SpotPathEntity::ValueType::EVENT_RACE == row.valueType && row.targetId == CreateTargetId(eventId, termId) &&
            row.targetValue == groupId) {
            return &row;
        }
    }
    return {};
}

int32_t SpotPathMaster::GetRaceSpotId(int32_t eventId, int32_t termId, int32_t groupId) const {
    auto path = GetSpotPathEntity(eventId, termId, groupId);
    return path ? path->spotId : 0;
}
}
