#pragma once
// What else stands on a map: decorations, marks of raids, things that lead to missions.
#include "game/common/kinds/kind.h"
#include "game/masterdata/row_index.h"

namespace game {
struct MapGimmickEntity : DataEntityBase {
    enum class GimmickType : int32_t { NORMAL, EVENT_MISSION };
    struct Size {
        int32_t width, height;
    };
    int32_t id = 0, mapId = 0, imageId = 0, x = 0, y = 0, depthOffset = 0;
    int32_t dispCondType = 0, dispTargetId = 0, dispTargetValue = 0; // these six as for a SpotEntity
    int32_t dispCondType2 = 0, dispTargetId2 = 0, dispTargetValue2 = 0;
    int64_t startedAt = 0, endedAt = 0; // the end no longer belongs to it
    int32_t scale = 0;                  // thousandths
    Value script;
    int32_t actionAnimTime = 0, actionEffectId = 0;

    Key getPrimarykey() const override { return key(id); }
    int32_t GetMapId() const { return mapId; }
    bool IsEnableTime(int64_t time) const { return startedAt <= time && time < endedAt; }
    int32_t GetIntFromScript(std::string_view key) const; // also from a text
    std::string GetStringFromScript(std::string_view key) const;
    int32_t GetScriptType() const { return GetIntFromScript("type"); }
    bool IsEventMissionScript() const { return GimmickType::EVENT_MISSION == GetScriptType(); }
    std::string GetColorCodeFromScript() const { return GetStringFromScript("color"); } // as in HTML; empty: no tint
    std::string GetTitleFromScript() const { return GetStringFromScript("title"); }
    std::string GetSubTitleFromScript() const { return GetStringFromScript("subTitle"); }
    int32_t GetUseAnimFromScript() const { return GetIntFromScript("useAnim"); }
    int32_t GetRaidDispSpotIdFromScript() const { return GetIntFromScript("raidDispSpotId"); }
    Size GetTouchSize() const {
        return {GetIntFromScript("touchW"), GetIntFromScript("touchH")};
    } // 0: can't be touched
    List<int32_t> GetEventMissionIdList() const;
    REFLECTED(MapGimmickEntity)
};
class MapGimmickMaster : public MasterTable<MapGimmickEntity> {
public:
    const RowIndex<MapGimmickEntity>::Rows& getList(int32_t mapId) const { return byMap_.of(*this, mapId); }

private:
    RowIndex<MapGimmickEntity> byMap_{[](auto& row) -> int64_t { return row.mapId; }};
};

// More conditions for showing one, of the same kinds. Those of a group must all hold; one group is enough. Group 0 also
// holds the gimmick's own two.
struct MapGimmickReleaseEntity : DataEntityBase {
    int32_t mapGimmickId = 0, priority = 0, condType = 0, condTargetId = 0, condNum = 0, condGroup = 0;
    Key getPrimarykey() const override { return key(mapGimmickId, priority); }
    REFLECTED(MapGimmickReleaseEntity)
};
class MapGimmickReleaseMaster : public MasterTable<MapGimmickReleaseEntity> {
public:
    bool IsOpen(const Ref<MapGimmickEntity>& gimmick) const; // whatever its time

private:
    RowIndex<MapGimmickReleaseEntity> byGimmick_{[](auto& row) -> int64_t { return row.mapGimmickId; }};
};
}
