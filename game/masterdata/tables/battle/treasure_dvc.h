#pragma once
// A treasure device, a servant's ultimate attack: its names, its kind of effect and which sequence shows it.
#include "game/masterdata/stored_table.h"

namespace game {
struct TreasureDvcEntity : DataEntityBase {
    enum class EffectFlag : int64_t { SUPPORT = -1, ATTACK_ENEMY_ALL = 1, ATTACK_ENEMY_ONE = 2 };
    enum class EffectFlagKind : int32_t { SUPPORT = -1, ATTACK_ENEMY_ALL, ATTACK_ENEMY_ONE };
    static constexpr const char* KEY_RANDOM_SEQ_ID = "randomSeqIds";
    static constexpr const char* KEY_RANDOM_SEQ_WEIGHT = "randomWeights";
    static constexpr const char* KEY_GROUP_SEQ_ID = "groupSeqIDs";
    static constexpr const char* KEY_TD_TYPE_CHANGE_ID = "tdTypeChangeIDs";
    static constexpr const char* KEY_TD_DELAY_END = "delayEnd";
    int32_t id = 0, seqId = 0;
    std::string name, ruby, rank;
    int32_t maxLv = 0;
    std::string typeText;
    List<int32_t> individuality;
    int32_t attackAttri = 0;
    Value script;
    int64_t effectFlag = 0;
    int32_t cacheRandomSeqId = -1, cacheGroupId = -1; // the sequence drawn for this battle
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    const std::string& getName() const { return name; }
    const List<int32_t>& getIndividualities() const { return individuality; }

    bool checkScript(std::string_view key) const;
    bool checkScriptPartialMatch(std::string_view part) const; // whether some key contains the text
    int32_t getScriptInt(std::string_view key, int32_t fallback) const;
    List<int32_t> getScriptIntArrayParam(std::string_view key, const List<int32_t>& fallback) const;
    static std::string makeAddLimitKey(std::string_view base, int32_t limitCount); // -1: the base itself
    int32_t getSeqId(int32_t limitCount) const;
    List<int32_t> getFixAppearanceInfoArray(int32_t limitCount) const;
    List<int32_t> getRelatedBgms() const;
    List<int32_t> GetExcludeTdChangeTypes(const List<int32_t>& fallback) const;
    bool IsOnlyFirstOneSpeed() const;
    bool IsDelayEnd() const { return checkScript(KEY_TD_DELAY_END); }

    // A sequence drawn by weight. The first draw holds for everyone until it is reset.
    bool IsRandomTD() const;
    bool IsRandomTD(std::string_view seqKey, std::string_view weightKey) const;
    bool IsGroupId() const { return checkScriptPartialMatch(KEY_GROUP_SEQ_ID); }
    int32_t getRandomSeqIdEachLimit(int32_t limitCount);
    int32_t getRandomSeqId(std::string_view seqKey, std::string_view weightKey) const;
    int32_t getRandomSeqIndex(std::string_view seqKey, int32_t seqId) const;
    int32_t getGroupSeqId(std::string_view groupKey, int32_t index) const;
    int32_t getCacheRandomSeqId() const { return cacheRandomSeqId; }
    int32_t getCacheGroupId() const { return cacheGroupId; }
    void resetCacheRandomSeqId() { cacheRandomSeqId = -1; }

    // The device that takes this one's place when it is made a card of another type.
    bool IsTDTypeChange() const { return checkScriptPartialMatch(KEY_TD_TYPE_CHANGE_ID); }
    int32_t getTDTypeChangeIdEachLimit(int32_t limitCount, int32_t cardType) const;
    int32_t getTDTypeChangeId(std::string_view key, int32_t cardType) const;

    bool HasEffectFlag(EffectFlag flag) const { return effectFlag & int64_t(flag); }
    EffectFlag GetEffectFlag() const;
    // Texts for the screens; false, with placeholders, when the level has no row.
    bool getEffectExplanation(std::string& name, std::string& explanation, int32_t& maxLv, int32_t& gaugeCount,
                              int32_t lv) const;
    REFLECTED(TreasureDvcEntity)
};

struct TreasureDvcMaster : StoredTable<TreasureDvcEntity> {
    TreasureDvcMaster() : StoredTable("id") {}
};
}
