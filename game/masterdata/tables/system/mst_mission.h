#pragma once
// The periods of the player's recurring missions. A period's id is also the target of its missions and of the player's
// progress in them.
#include "game/masterdata/master_table.h"

namespace game {
struct MstMissionEntity : DataEntityBase {
    static constexpr int32_t WEEK_TIME = 604'800;
    int32_t id = 0;
    int64_t startedAt = 0, endedAt = 0; // when it runs: both ends belong to it
    int64_t closedAt = 0;               // until when it is listed; the end is left out
    int32_t imageId = 0;

    Key getPrimarykey() const override { return key(id); }
    bool isOpenNow() const;
    bool isWeekly() const { return endedAt - startedAt <= WEEK_TIME; }
    int32_t getMissionType() const; // a MissionType::Type: that of its first mission
    bool hasUnarchived() const;     // whether the player has not achieved all of its missions
    REFLECTED(MstMissionEntity)
};

class MstMissionMaster : public MasterTable<MstMissionEntity> {
public:
    enum class CurrentType : int32_t { NOT_OPEN, OPEN, NONE_NEXT };
    bool preProcess() override;
    CurrentType GetCurrentType() const { return currentType_; } // when the master data was loaded
    List<Ref<MstMissionEntity>> GetEnableMissions() const;      // those that are listed now
    // The same, with the latest start and the next end of the weekly ones.
    List<Ref<MstMissionEntity>> GetEnableMissionsWithTime(int64_t& ratestStart, int64_t& fastestEnd) const;
    bool IsOpenNow() const;
    bool IsBefOpenTime() const; // whether one is still to come

private:
    CurrentType currentType_ = CurrentType::NOT_OPEN;
};
}
