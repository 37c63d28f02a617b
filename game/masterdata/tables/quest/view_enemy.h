#pragma once
// What the quest information window shows: the enemies of a quest and how much can be found there.
#include "game/masterdata/master_table.h"

namespace game {
struct ViewEnemyEntity : DataEntityBase {
    static constexpr int32_t SVT_ID_TO_ICON_ID = 10;
    int32_t questId = 0, enemyId = 0;
    std::string name; // "NONE": the servant's own in battle
    int32_t classId = 0, svtId = 0, limitCount = 0, iconId = 0, displayType = 0;
    List<int32_t> missionIds; // missions that count it

    Key getPrimarykey() const override { return key(questId, enemyId); }
    bool IsIconIdUnique() const; // not the servant's own
    std::string getBattleName() const;
    // Whether it is wanted by a running mission of the event, a master mission, or a limited one.
    void IsMissionTarget(bool& evMission, bool& mstMission, bool& lmtMission, int32_t quest) const;
    static bool isMissionGoing(int32_t missionId);
    REFLECTED(ViewEnemyEntity)
};
class ViewEnemyMaster : public MasterTable<ViewEnemyEntity> {
public:
    uint32_t priority() const override { return 998; }
    uint32_t WaitCount() const override { return 500; }
};

struct ViewQuestEnemyInfoEntity : DataEntityBase {
    int32_t questId = 0, enemyNum = 0;
    Key getPrimarykey() const override { return key(questId); }
    REFLECTED(ViewQuestEnemyInfoEntity)
};
class ViewQuestEnemyInfoMaster : public MasterTable<ViewQuestEnemyInfoEntity> {};

struct ViewQuestInfoEntity : DataEntityBase {
    int32_t questId = 0, dropSvtNum = 0, dropItemNum = 0;
    Key getPrimarykey() const override { return key(questId); }
    REFLECTED(ViewQuestInfoEntity)
};
class ViewQuestInfoMaster : public MasterTable<ViewQuestInfoEntity> {};
}
