#pragma once
// What a quest forbids its party.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/row_index.h"

namespace game {
struct RestrictionEntity : DataEntityBase {
    int32_t id = 0;
    std::string name; // may be a format for the first value: see getName()
    int32_t type = 0;
    List<int32_t> targetVals;
    int32_t rangeType = 0;
    Key getPrimarykey() const override { return key(id); }

    bool IsSearchVals(int32_t value) const;
    bool IsSearchVals(const List<int32_t>& values) const;
    bool IsRestriction(int32_t value) const; // true: it breaks the rule
    bool IsRestriction(const List<int32_t>& values) const;
    int32_t getTotalCost() const; // 0 for all other kinds
    std::string getName() const;  // with its first value, where the name has a place for it
    std::string getTitle() const;
    std::vector<bool> getDeckPositionList() const; // by place in the party
    REFLECTED(RestrictionEntity)
};
class RestrictionMaster : public MasterTable<RestrictionEntity> {};

struct QuestRestrictionEntity : DataEntityBase {
    int32_t questId = 0, phase = 0, restrictionId = 0, frequencyType = 0; // phase 0: every one
    std::string dialogMessage, noticeMessage;
    Key getPrimarykey() const override { return key(questId, phase, restrictionId); }
    REFLECTED(QuestRestrictionEntity)
};
class QuestRestrictionMaster : public MasterTable<QuestRestrictionEntity> {
public:
    std::vector<Ref<RestrictionEntity>> getRestrictionList(int32_t questId, int32_t phase) const;
    // The same, and for each rule the row that attaches it.
    std::vector<Ref<RestrictionEntity>> getRestrictionList(std::vector<Ref<QuestRestrictionEntity>>& attached,
                                                           int32_t questId, int32_t phase) const;
    std::optional<std::string> GetRestrictionName(int32_t questId, int32_t phase) const;

private:
    RowIndex<QuestRestrictionEntity> byQuest_{[](auto& row) -> int64_t { return row.questId; }};
};
}
