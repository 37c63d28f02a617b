#pragma once
// Wars: the chapters of the story and of events. One without a map of its own is a folder for others.
//
// Much about a war can change with time and the player's progress (war_add.h). The questions below answer what is in
// force now; the columns hold what applies otherwise.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct WarEntity : DataEntityBase {
    enum class Flag : int32_t {
        WITH_MAP = 2,
        SHOW_ON_MATERIAL = 4,
        FOLDER_SORT_PRIOR = 8,
        STORY_SHORTCUT = 16,
        IS_EVENT = 32,
        CLOSE_AFTER_CLEAR = 64,
        MAIN_SCENARIO = 128,
        IS_WAR_ICON_LEFT = 256,
        CLEARED_RETURN_TO_TITLE = 512,
        NO_CLEAR_MARK_WITH_CLEAR = 1024,
        NO_CLEAR_MARK_WITH_COMPLETE = 2048,
        NOT_ENTRY_BANNER_ACTIVE = 4096,
        SHOP = 8192,
        BLACK_MARK_WITH_CLEAR = 16384,
        DISP_FIRST_QUEST = 32768
    };
    enum class StartType : int32_t { NONE, SCRIPT, QUEST }; // opens with its own story, or with a quest's
    using Points = List<List<float>>;

    int32_t id = 0;
    std::string age, name, longName;
    int32_t bannerId = 0, priority = 0, parentWarId = 0, materialParentWarId = 0;
    int32_t flag = 0;
    std::string emptyMessage; // when it offers no quest
    int32_t startType = 0;
    int64_t targetId = 0;    // the quest that opens it
    int32_t eventId = 0;     // 0 or less: none
    int32_t lastQuestId = 0; // whose clear is the war's; 0 or less: none
    List<float> coordinate;
    Value coordinates; // points on the globe
    int32_t assetId = 0;
    List<std::string> coordinatesXuyaoshiyongjsonchulidebianliang; // the points as the master data write them

    Key getPrimarykey() const override { return key(id); }
    void Init() override;
    bool HasFlag(int32_t anyOf) const;
    bool HasFlag(Flag bit) const { return HasFlag(int32_t(bit)); }
    bool IsEvent() const { return HasFlag(Flag::IS_EVENT); }
    bool IsFolder() const { return !HasFlag(Flag::WITH_MAP); }
    bool IsMainScenarioFolder() const { return HasFlag(Flag::MAIN_SCENARIO) && IsFolder(); }
    bool ClearedReturnToTilte() const { return HasFlag(Flag::CLEARED_RETURN_TO_TITLE); }
    bool IsShop() const { return HasFlag(Flag::SHOP); }
    bool IsBlackMarkWithClear() const { return HasFlag(Flag::BLACK_MARK_WITH_CLEAR); }
    bool UseEvent() const { return eventId > 0; }
    bool IsMainInterlude() const;
    bool IsStartTypeQuest() const { return StartType::QUEST == startType; }
    int32_t GetAssetId() const { return assetId > 0 ? assetId : id; }
    int32_t GetPrioredBannerId() const;
    int32_t GetPrioredParentId() const;
    int32_t GetPrioredMaterialParentWarId() const;
    std::string GetPrioredName() const;
    std::string GetPrioredLongName() const;
    int32_t GetBaseMap() const;
    Points GetPrioredCoordinates() const;
    bool IsPurchasedByRarePrism() const;
    static Points getValues(const List<std::string>& points); // "[1.5,2]" for each; no list gives one empty point
    REFLECTED(WarEntity)
};

class WarMaster : public MasterTable<WarEntity> {
public:
    Ref<WarEntity> getByLastQuestId(int32_t questId) const;
    Ref<WarEntity> getByEventId(int32_t eventId) const;
    static int32_t getEventID(int32_t warId); // -1 for an unknown war
    // The highest priority first. Takes the ids out that it finds.
    List<Ref<WarEntity>> getPrioredWarEntsWithIds(List<int32_t>& ids) const;
    List<int32_t> getClearWarIdList() const; // of the story
    static bool IsLastQuest(int32_t warId, int32_t questId);
    bool IsClearAllMainScenario() const;
};
}
