#pragma once
// One level of a skill: its functions, each with the value string at the same place, and the level's settings.
#include "game/masterdata/stored_table.h"
#include "game/masterdata/tables/battle/value_string.h"

namespace game {
struct EventUpValInfo;
struct EventUpValSetupInfo;
struct FunctionEntity;
struct QuestPhaseEntity;

struct SkillLvEntity : DataEntityBase {
    static const std::string DIC_NUMBER_KEY_0, DIC_NUMBER_KEY_1, DIC_NUMBER_KEY_2, DIC_NUMBER_KEY_3;
    static const std::string DIC_KEY_EVENT_ID, DIC_KEY_TARGET, DIC_KEY_APPLY_SUPPORT_SVT;
    int32_t skillId = 0, lv = 0, chargeTurn = 0, priority = 0;
    List<int32_t> funcId;
    List<std::string> svals;
    int32_t skillDetailId = 0;
    Value script;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(skillId, lv); }
    List<Ref<DataVals>> getDataValsList() const; // fresh ones; a single empty one for a row without value strings
    const std::vector<std::optional<ValueTable>>& getValues() const; // one empty place for a row without value strings

    std::string getDetail(bool isShort) const;
    std::string getDetail(int32_t lv, bool isShort) const;
    std::string getFuncDetail() const;

    int32_t getFriendPointUpVal() const;
    int32_t getFriendPointUpType() const; // a FuncList::TYPE
    static bool IsSupportExcluded(const ValueTable& values);
    // Whether the level grants a bonus in an event.
    bool getEventUpVal(int32_t wearerSvtId, int32_t limitCount, int32_t dispLimitCount,
                       const Ref<EventUpValSetupInfo>& setupInfo, int32_t eventId, bool isFuncGroup,
                       bool isOwner) const;
    // Adds the level's event bonuses to the record's list; whether there were any.
    bool getEventUpVal(const Ref<EventUpValInfo>& info, bool isFuncGroup, bool isOwner, bool isSupport,
                       bool isEquipOnly) const;
    // The same for bonuses to friendship in a quest.
    bool GetBonusUpVal(const Ref<EventUpValInfo>& info, const Ref<QuestPhaseEntity>& questPhase) const;

    const Value& getCondition() const { return script; } // what must hold before the skill may be used
    std::optional<std::string> getVoiceAssetName() const;
    std::optional<std::string> getPlayVoiceNo() const;
    bool isPlayVoiceWait() const;
    bool IsVoiceVolume() const;
    float getVoiceVolume() const;
    int32_t getMovePositionUp() const;
    int32_t getMovePositionDown() const;
    bool IsRevivalUp() const;
    bool IsRevivalUnder() const;
    bool IsAress() const;
    REFLECTED(SkillLvEntity)

private:
    struct Wearer;
    struct Bonus;
    std::vector<Bonus> bonuses() const;
    bool suits(const Wearer& wearer, const FunctionEntity& function) const;
    ValueStrings parsed_;
};

class SkillLvMaster : public StoredTable<SkillLvEntity> {
public:
    SkillLvMaster() : StoredTable("skillId", "lv") {}
    uint32_t priority() const override { return 995; }
    uint32_t WaitCount() const override { return 10'000; }
};
}
