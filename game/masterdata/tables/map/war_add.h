#pragma once
// What is different about a war for a time and under a condition. Of the rows in force the highest priority counts, of
// equal ones the last.
#include "game/common/kinds/kind.h"
#include "game/masterdata/row_index.h"

namespace game {
struct WarAddEntity : DataEntityBase {
    enum class WarOverwriteType : int32_t {
        BGM = 1,
        PARENT_WAR,
        BANNER,
        BG_IMAGE,
        SVT_IMAGE,
        FLAG,
        BASE_MAP_ID,
        NAME,
        LONG_NAME,
        MATERIAL_PARENT_WAR,
        COORDINATES
    };
    static constexpr const char *BG_CHANGE_TYPE_KEY = "bgChangeEffectType",
                                *BG_CHANGE_TIME_KEY = "bgChangeEffectTime", // milliseconds
                                    *EVENT_TOWER_ID = "eventTowerId";
    int32_t warId = 0, type = 0, priority = 0, overwriteId = 0;
    std::string overwriteStr;
    int32_t condType = 0; // a CondType::Kind
    int32_t targetId = 0, value = 0;
    int64_t startedAt = 0, endedAt = 0; // the end no longer belongs to it
    Value script;

    Key getPrimarykey() const override { return key(warId, type, priority); }
    int32_t GetCondType() const { return condType; }
    bool isIn(int64_t time) const { return startedAt <= time && time < endedAt; }
    bool IsOpen() const;
    bool HasBGChange() const;
    int32_t getScript(std::string_view key, int32_t defVal) const;
    REFLECTED(WarAddEntity)
};

class WarAddMaster : public MasterTable<WarAddEntity> {
public:
    using Type = WarAddEntity::WarOverwriteType;
    Ref<WarAddEntity> GetPrioredEntity(Type type, int32_t warId) const;
    int32_t GetPrioredID(Type type, int32_t warId, int32_t defVal) const;
    std::string GetPrioredStr(Type type, int32_t warId, const std::string& defVal) const;
    // The quest board's background, 0 for none. When the quest just cleared changes it, this gives the old one, and
    // `changeWarAdd` the change to play.
    int32_t GetBGImageID(Ref<WarAddEntity>& changeWarAdd, int32_t warId, int32_t beforeClearQuestId) const;
    int32_t GetEventTowerBackGroundId(int32_t warId, Type type, int32_t towerId) const; // at any time

private:
    const RowIndex<WarAddEntity>::Rows& of(int32_t warId, Type type) const {
        return byWar_.of(*this, pairKey(warId, int32_t(type)));
    }
    RowIndex<WarAddEntity> byWar_{[](auto& row) { return pairKey(row.warId, row.type); }};
};
}
