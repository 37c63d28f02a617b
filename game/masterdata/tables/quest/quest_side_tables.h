/*
 * Declares the row types and tables for a quest's item costs, restarts, pickup windows, race
 * points and messages. Rows hold plain columns, and getPrimarykey() builds the key that tells them
 * apart: the quest alone, or the quest with an item or with a phase and an index. The pickup and
 * message tables also keep an index by quest, so that a query can start from a quest's rows
 * without knowing the full key.
 */
#pragma once
// Small tables beside the quests: what they cost, when they start over, who picks them up, what they say.
#include "game/masterdata/row_index.h"

namespace game {
struct QuestConsumeItemEntity : DataEntityBase {
    int32_t questId = 0;
    // The key is the quest alone, so a quest that costs several items keeps them in one row:
    // itemIds[i] goes with nums[i], and both lists must stay in the same order.
    List<int32_t> itemIds, nums; // by pairs
    Key getPrimarykey() const override { return key(questId); }
    bool IsAvailableAt(int32_t index) const;
    std::string GetItemConsumeString() const; // a line for each item that is in use now, each after a line feed
    REFLECTED(QuestConsumeItemEntity)
};
class QuestConsumeItemMaster : public MasterTable<QuestConsumeItemEntity> {};

// A clear of any of `resetQuestIds` lets the quest start over.
struct QuestResetEntity : DataEntityBase {
    int32_t questId = 0;
    List<int32_t> resetQuestIds;
    std::string startMessage;
    Key getPrimarykey() const override { return key(questId); }
    REFLECTED(QuestResetEntity)
};
class QuestResetMaster : public MasterTable<QuestResetEntity> {};

struct QuestPickupEntity : DataEntityBase {
    int32_t questId = 0, startedAt = 0, endedAt = 0, priority = 0;
    Key getPrimarykey() const override { return key(questId); }
    REFLECTED(QuestPickupEntity)
};
class QuestPickupMaster : public MasterTable<QuestPickupEntity> {
public:
    std::vector<Ref<QuestPickupEntity>> getList(int32_t questId) const;
    // A row's own priority can be 0 as well, so a result of 0 does not prove that the window is
    // closed.
    int32_t GetPriority(int32_t questId) const; // 0 outside its window

private:
    RowIndex<QuestPickupEntity> byQuest_{[](auto& row) -> int64_t { return row.questId; }};
};

struct QuestRacePointEntity : DataEntityBase {
    static constexpr const char* VOICE_KEY = "voice";
    int32_t questId = 0, itemId = 0, addPoint = 0;
    Value script;
    Key getPrimarykey() const override { return key(questId, itemId); }
    int32_t GetBoostTypeColor() const;
    int32_t GetEffectGrade() const; // 1 to 3
    std::optional<std::string> GetSe() const;
    List<std::string> GetVoices() const; // absent without the key
    std::optional<std::string> GetRandVoice() const;
    REFLECTED(QuestRacePointEntity)
};
class QuestRacePointMaster : public MasterTable<QuestRacePointEntity> {};

struct QuestMessageEntity : DataEntityBase {
    // The displayType column is a plain int32_t, numbered here from NONE = 0 to SCRIPT_BEFORE = 6.
    // A new kind belongs at the end, since one put in between would change what existing rows
    // mean.
    enum class QuestMessageDisplayType : int32_t {
        NONE,
        DIALOG,
        WINDOW_BEFORE,
        WINDOW_AFTER,
        MOVIE_DIALOG,
        MOVIE_DELETE_DIALOG,
        SCRIPT_BEFORE
    };
    int32_t questId = 0, phase = 0, idx = 0;
    std::string message;
    int32_t condType = 0, targetId = 0, targetNum = 0, frequencyType = 0, displayType = 0;
    // With idx in the key, one phase of a quest can have several messages.
    Key getPrimarykey() const override { return key(questId, phase, idx); }
    bool CheckValid() const;
    REFLECTED(QuestMessageEntity)
};
class QuestMessageMaster : public MasterTable<QuestMessageEntity> {
public:
    enum class FrequencyType : int32_t { NONE, ONCE };
    using DisplayType = QuestMessageEntity::QuestMessageDisplayType;
    std::vector<Ref<QuestMessageEntity>> GetValidMessageList(int32_t questId, int32_t phase, DisplayType type) const;
    std::optional<std::string> GetValidMessage(int32_t questId, int32_t phase, DisplayType type) const;

private:
    RowIndex<QuestMessageEntity> byQuest_{[](auto& row) -> int64_t { return row.questId; }};
};
}
