#pragma once
// Quests.
//
// Four values can change from phase to phase: the spot, what playing costs and the flags. A row of the table answers
// them for the phase that the player plays next, anew on every call; GetPhaseDetailedEntity() gives a copy that keeps
// them.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct QuestConsumeItemEntity;
struct QuestPhaseDetailEntity;

struct QuestEntity : DataEntityBase {
    enum class enType : int32_t { MAIN = 1, FREE, FRIENDSHIP, EVENT = 5, HEROBALLAD };
    enum class TypeFlag : int32_t { NONE, MAIN = 2, FREE = 4, FRIENDSHIP = 8, EVENT = 32, HEROBALLAD = 64, ALL = 110 };
    enum class enForceOperation : int32_t { NONE, FORCE_OPEN, FORCE_CLOSE };
    enum class enAfterClear : int32_t { CLOSE = 1, REPEAT_FIRST, REPEAT_LAST, RESET_INTERVAL };
    enum class ConsumeType : int32_t { NONE, AP, RP, ITEM, AP_AND_ITEM };
    enum class Flag : int64_t {
        NONE = 1LL << 0,
        NO_BATTLE = 1LL << 1,
        RAID = 1LL << 2,
        RAID_CONNECTION = 1LL << 3,
        NO_CONTINUE = 1LL << 4,
        NO_DISPLAY_REMAIN = 1LL << 5,
        RAID_LAST_DAY = 1LL << 6,
        CLOSED_HIDE_COST_ITEM = 1LL << 7,
        CLOSED_HIDE_COST_NUM = 1LL << 8,
        CLOSED_HIDE_PROGRESS = 1LL << 9,
        CLOSED_HIDE_RECOMMEND_LV = 1LL << 10,
        CLOSED_HIDE_TREND_CLASS = 1LL << 11,
        CLOSED_HIDE_REWARD = 1LL << 12,
        NO_DISPLAY_CONSUME = 1LL << 13,
        SUPER_BOSS = 1LL << 14,
        NO_DISPLAY_MISSION_NOTIFY = 1LL << 15,
        HIDE_PROGRESS = 1LL << 16,
        DROP_FIRST_TIME_ONLY = 1LL << 17,
        CHAPTER_SUB_ID_JAPANESE_NUMERALS = 1LL << 18,
        SUPPORT_ONLY_FORCE_BATTLE = 1LL << 19,
        EVENT_DECK_NO_SUPPORT = 1LL << 20,
        FATIGUE_BATTLE = 1LL << 21,
        SUPPORT_SELECT_AFTER_SCRIPT = 1LL << 22,
        BRANCH = 1LL << 23,
        USER_EVENT_DECK = 1LL << 24,
        NO_DISPLAY_RAID_REMAIN = 1LL << 25,
        QUEST_MAX_DAMAGE_RECORD = 1LL << 26,
        ENABLE_FOLLOW_QUEST = 1LL << 27,
        SUPPORT_SVT_MULTIPLE_SET = 1LL << 28,
        SUPPORT_ONLY_BATTLE = 1LL << 29,
        ACT_CONSUME_BATTLE_WIN = 1LL << 30,
        VOTE = 1LL << 31,
        HIDE_MASTER = 1LL << 32,
        DISABLE_MASTER_SKILL = 1LL << 33,
        DISABLE_COMMAND_SPEEL = 1LL << 34,
        SUPPORT_SVT_EDITABLE_POSITION = 1LL << 35,
        BRANCH_SCENARIO = 1LL << 36,
        QUEST_KNOCKDOWN_RECORD = 1LL << 37,
        NOT_RETRIEVABLE = 1LL << 38,
        DISPLAY_LOOPMARK = 1LL << 39,
        BOOST_ITEM_CONSUME_BATTLE_WIN = 1LL << 40,
        PLAY_SCENARIO_WITH_MAPSCREEN = 1LL << 41,
        BATTLE_RETREAT_QUEST_CLEAR = 1LL << 42,
        BATTLE_RESULT_LOSE_QUEST_CLEAR = 1LL << 43,
        BRANCH_HAVING = 1LL << 45,
        NO_DISPLAY_NEXT_ICON = 1LL << 46,
        WINDOW_ONLY = 1LL << 47,
        CHANGE_MASTERS = 1LL << 48,
        NOT_DISPLAY_RESULT_GET_POINT = 1LL << 49
    };

    int32_t id = 0;
    std::string name, nameRuby;
    int32_t type = 0, actConsume = 0, spotId = 0, giftId = 0, priority = 0, bannerType = 0, bannerId = 0, iconId = 0;
    int32_t giftIconId = 0, charaIconId = 0, forceOperation = 0, afterClear = 0;
    List<std::string> beforeActionVals, afterActionVals;
    int32_t displayHours = 0, intervalHours = 0, chapterId = 0, chapterSubId = 0;
    std::string chapterSubStr, recommendLv;
    int32_t hasStartAction = 0;
    int64_t flag = 0;
    int32_t noticeAt = 0, openedAt = 0, closedAt = 0, consumeType = 0, scriptQuestId = 0;
    bool mIsPhaseDetailed = false; // a copy that keeps a phase's values

    Key getPrimarykey() const override { return key(id); }
    int32_t getQuestId() const { return id; }
    std::string getQuestName() const; // with the servant's in it, as the player knows that
    const std::string& getQuestNameRuby() const { return nameRuby; }
    int32_t getQuestType() const { return type; }
    int32_t getPriority() const { return priority; }
    int32_t getForceOperation() const { return forceOperation; }
    int32_t getAfterClear() const { return afterClear; }
    const std::string& getRecommendLv() const { return recommendLv; }
    int64_t getNoticeAt() const { return noticeAt; }
    int64_t getOpenedAt() const { return openedAt; }
    int64_t getClosedAt() const { return closedAt; }
    TypeFlag GetTypeFlag() const { return TypeFlag(1 << (type & 31)); }
    int32_t getServantId() const { return charaIconId / 10; } // whose picture stands for the quest
    int32_t getLimitCount() const { return charaIconId % 10; }

    // ---- by phase
    Ref<QuestPhaseDetailEntity> GetPhaseDetail() const; // of the player's next phase
    Ref<QuestPhaseDetailEntity> GetPhaseDetail(int32_t phaseCnt) const;
    Ref<QuestEntity> GetPhaseDetailedEntity();
    int32_t GetConsumeType() const;
    int32_t getActConsume(int32_t cost_calc_val) const; // at a rate in thousandths; 0 or less: the plain cost
    int32_t getSpotId() const;
    int32_t getSpotId(int32_t phase) const;
    bool HasFlag(Flag f) const;
    bool HasFlag(Flag f, int32_t phaseCnt) const;
    Ref<QuestConsumeItemEntity> getItemConsumeEntity() const;

    std::string getChapterSubStr() const;
    std::string GetChapterSubTitle() const;
    int32_t GetWarId() const; // 0 when its spot lies on no map
    std::optional<std::string> GetBgmName(int32_t warId) const;

    // ---- when it is open; with `is_itvl` only during its repeating hours
    bool IsOpenByTime(bool is_itvl) const { return GetRestTime(is_itvl) > 0; }
    int64_t GetRestTime(bool is_itvl) const;
    int64_t GetEndTime(bool is_itvl) const;

    bool IsNeedUseEventQuestSupport() const;
    // The rate of a running campaign on action points; a fixed cost also lands in `fixedVal`.
    static int32_t GetCampaignCostCalcValue(int32_t questId, int32_t phase, bool isQuestNoneCleared, int32_t& fixedVal);
    static std::string GetCostValueColor(int32_t costCalcVal, bool isOverCost); // a format for the number
    REFLECTED(QuestEntity)

private:
    Ref<QuestPhaseDetailEntity> ownDetail() const { return mIsPhaseDetailed ? nullptr : GetPhaseDetail(); }
};

class QuestMaster : public MasterTable<QuestEntity> {
public:
    Ref<QuestEntity> getQuestEntity(int32_t questId) const { return getEntityFromId(questId); }
    Ref<QuestEntity> GetQuestEntitybyIdx(int32_t idx) const { return &rows()[size_t(idx)]; } // below Count()
    int32_t Count() const { return int32_t(rows().size()); }
    std::vector<Ref<QuestEntity>> GetQuestEntityList(const List<int32_t>& questList) const;
    int32_t getScriptQuestId(int32_t questId) const;                         // whose story it plays
    std::vector<int32_t> GetQuestIdListWithScriptId(int32_t scriptId) const; // the last one first
    // Whether a quest that costs raid points is known or open. Takes the ids that it knows out of the list.
    bool CheckBpEnabled(std::vector<int32_t>& questIds) const;
    int32_t GetWarIdFromQuestId(int32_t questId) const;
    bool CheckQuestPhaseWithNoBattle(int32_t questId, int32_t questPhase) const;

    static int32_t GetWarIdByQuestId(int32_t questId);
    static int32_t GetSpotId(int32_t questId);
    static QuestEntity::TypeFlag GetQuestType(int32_t questId);
    static bool HasFlag(int32_t questId, QuestEntity::Flag flag);
    static bool IsQuestPhaseWithNoBattle(int32_t questId, int32_t questPhase);
};
}
