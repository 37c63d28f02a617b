#pragma once
// Bosses against which each player fights alone, and how the panels of bosses look.
#include "engine/core/arg.h"
#include "game/masterdata/master_table.h"

namespace game {
struct UserSuperBossEntity;

struct EventSuperBossEntity : DataEntityBase {
    static constexpr const char *UI_START_QUEST_ID_KEY = "ui_start_quest_id",
                                *UI_START_QUEST_PHASE_KEY = "ui_start_quest_phase",
                                *UI_END_QUEST_ID_KEY = "ui_end_quest_id",
                                *UI_END_QUEST_PHASE_KEY = "ui_end_quest_phase", *UI_HIDDEN = "ui_hidden";
    int32_t eventId = 0, id = 0;
    int64_t maxHp = 0;
    List<int32_t> splitQuestIds; // the first one decides whether the player has met the boss
    List<int64_t> splitHp;       // marks of the player's damage
    int32_t iconId = 0, bossColor = 0;
    int64_t startedAt = 0, endedAt = 0;
    Value script;

    Key getPrimarykey() const override { return key(eventId, id); }
    engine::Colour GetBossColor() const;
    Ref<UserSuperBossEntity> GetUserSuperBossEntity() const; // a new empty row without one
    int32_t DamageProgressNum() const;                       // marks reached
    bool InUIDisplayPeriod() const;                          // between two quests of the player's
    bool IsEncounted() const;
    bool IsCleard() const;
    bool IsHidden() const;
    REFLECTED(EventSuperBossEntity)
};
class EventSuperBossMaster : public MasterTable<EventSuperBossEntity> {
public:
    static constexpr const char* SAVE_KEY = "EVENT_SUPERBOSS_ENCOUNTER_{0}_{1}"; // event and place from 0
    // The bosses that the player has met, in that order, which this remembers; absent without any.
    List<Ref<EventSuperBossEntity>> GetCurrentListByEventId(int32_t eventId) const;
    void DeleteContinueData() const;
};

struct EventBossStatusUiEntity : DataEntityBase {
    int32_t eventId = 0;
    int32_t idx = 0; // a raid's day or a super boss
    Value script;
    Key getPrimarykey() const override { return key(eventId, idx); }
    int32_t GetEventId() const { return eventId; }
    const Value* GetScriptObj(std::string_view key) const; // nothing without it
    int32_t GetScriptIntParam(std::string_view key, int32_t defVal) const;
    int32_t GetScriptStringParam(std::string_view key, int32_t defVal) const; // a hexadecimal number
    int32_t GetTextEffectColorValue() const { return GetScriptStringParam("text_effect_color", 0); }
    engine::Colour GetTextEffectColor() const;
    int32_t GetGaugeId() const { return GetScriptIntParam("gauge_id", -1); }
    REFLECTED(EventBossStatusUiEntity)
};
class EventBossStatusUiMaster : public MasterTable<EventBossStatusUiEntity> {
public:
    Ref<EventBossStatusUiEntity> GetEntityFromEventIdAndIndex(int32_t eventId, int32_t index) const {
        return getEntityFromId(eventId, index);
    }
    std::vector<Ref<EventBossStatusUiEntity>> GetEntityListFromEventId(int32_t eventId) const;
};
}
