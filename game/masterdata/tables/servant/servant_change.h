#pragma once
// Other names, voices and devices of a servant while a condition holds: a name that the story reveals later.
//
// Of a servant's changes the one with the highest priority whose condition holds is in force.
#include "game/common/kinds/kind.h"
#include "game/masterdata/row_index.h"

namespace game {
struct ServantChangeEntity : DataEntityBase {
    enum class FlagType : int32_t {
        NONE = 1,
        NONE_EFFECT = 2,         // no reveal plays
        NONE_MATERIAL_SPLIT = 4, // no summon entry of its own in my room
        TRUE_NAME_IS_KNOWN = 8,
        NONE_BATTLE_VOICE_SELECT = 16
    };
    int32_t svtId = 0, condType = 0, condTargetId = 0, condValue = 0, priority = 0;
    std::string name, ruby, battleName;
    int32_t svtVoiceId = 0, limitCount = 0;
    List<int32_t> beforeTreasureDeviceIds, afterTreasureDeviceIds; // in pairs
    int32_t flag = 0, battleSvtId = 0;

    Key getPrimarykey() const override { return key(svtId, priority); }
    bool IsEnable() const;
    bool HasFlag(FlagType type) const { return hasFlag(flag, type); }
    int32_t GetAfterTreasureDeviceId(int32_t treasureDeviceId) const;
    int32_t GetBeforeTreasureDeviceId(int32_t treasureDeviceId) const;
    REFLECTED(ServantChangeEntity)
};

class ServantChangeMaster : public MasterTable<ServantChangeEntity> {
public:
    using Rows = std::vector<Ref<ServantChangeEntity>>;
    using Pair = std::pair<Ref<ServantChangeEntity>, Ref<ServantChangeEntity>>;
    Rows GetEntityList(int32_t svtId) const; // the highest priority first
    Ref<ServantChangeEntity> GetHiddenEntity(int32_t svtId) const;
    Ref<ServantChangeEntity> GetEnableEntity(int32_t svtId) const;
    Ref<ServantChangeEntity> TrueNameEntity(int32_t battleSvtId) const;
    bool IsNameTrue(int32_t svtId) const;
    Rows getSortedEntityList() const; // by servant, then the highest priority first
    // The changes that a cleared quest has ended, each with the one that takes over, if any.
    std::vector<Pair> GetNameChangeByQuestClear(int32_t questId, int32_t questPhase, bool isQuestClear) const;
    Rows GetAllChanged(int32_t svtId) const; // a servant's history; an empty entry stands for its own state
    List<int32_t> GetEnableSvtVoiceList(int32_t svtId) const;
    void MargeServantVoiceId(std::unordered_set<int32_t>& voiceIds) const;

private:
    RowIndex<ServantChangeEntity> byServant_{[](auto& row) { return int64_t(row.svtId); }};
    RowIndex<ServantChangeEntity> byBattleServant_{[](auto& row) { return int64_t(row.battleSvtId); }};
};
}
