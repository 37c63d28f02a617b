#pragma once
// The maps of wars. Their picture, music and header can change under conditions (map_cond.h).
#include "game/masterdata/row_index.h"

namespace game {
struct MapEntity : DataEntityBase {
    enum class StartType : int32_t { NONE = 1, SCRIPT = 2, QUEST = 4 };
    int32_t id = 0, warId = 0, mapImageId = 0, mapImageW = 0, mapImageH = 0, headerImageId = 0, bgmId = 0;
    Value script;

    Key getPrimarykey() const override { return key(id, warId); }
    int32_t GetPrioredMapImageId() const;
    std::optional<std::string> GetPrioredBgmName() const;
    int32_t GetPrioredHeaderId(int32_t beforeClearQuestId, int32_t questPhase) const;
    bool GetFirstFadeInfo(std::string& fadeType, int32_t& fadeTime) const; // milliseconds; false: no such fade
    int32_t GetReferrerMapId() const;                                      // the map whose assets it shares; 0: none
    REFLECTED(MapEntity)
};

class MapMaster : public MasterTable<MapEntity> {
public:
    static constexpr const char *SCRIPT_KEY_FADE_TYPE = "firstEffectType", *SCRIPT_KEY_FADE_TIME = "firstEffectTime",
                                *SCRIPT_KEY_REFERRER_MAP_ID = "referrerMapId";
    const RowIndex<MapEntity>::Rows& getList(int32_t warId) const { return byWar_.of(*this, warId); }

private:
    RowIndex<MapEntity> byWar_{[](auto& row) -> int64_t { return row.warId; }};
};

// Only from replies.
struct AreaEntity : DataEntityBase {
    int32_t id = 0;
    std::string name;
    int32_t x = 0, y = 0, worldId = 0;
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(AreaEntity)
};
class AreaMaster : public PlayerTable<AreaEntity> {};
}
