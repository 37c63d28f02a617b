#pragma once
// What happens on the screen when a mission reaches a level, and what missions count.
#include "game/common/kinds/action_type.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventMissionActionEntity : DataEntityBase {
    int32_t missionId = 0;
    int32_t missionProgressType = 0; // a MissionProgressType::Type
    int32_t id = 0;                  // the steps of a level play by rising id
    int32_t missionActionType = 0;   // an ActionType::Type
    List<std::string> vals;          // of an IMAGE_WINDOW pairs: an entry's path, and a picture's name in it
    int32_t optionId = 0;            // not 0: plays only beside this servant of the event

    Key getPrimarykey() const override { return key(missionId, missionProgressType, id); }
    int32_t getValID() const; // the mission to scroll to; -1 for other steps
    std::string getValMessage() const;
    List<std::string> getVoiceIds() const; // absent without any
    bool isSafeType() const { return missionActionType == int32_t(ActionType::Type::MASTER_MISSION_VOICE); }
    REFLECTED(EventMissionActionEntity)
};
class EventMissionActionMaster : public MasterTable<EventMissionActionEntity> {
public:
    using Row = Ref<EventMissionActionEntity>;
    using Rows = std::vector<Row>;
    Row getEntityFromIdProgressTypeAndActionType(int32_t missionID, int32_t progressType, int32_t actionType) const;
    Rows getEntityListFromIdProgressTypeAndActionType(int32_t missionID, int32_t progressType,
                                                      int32_t actionType) const;
    Rows getEntityListFromIDnType(int32_t missionID, int32_t progressType) const;     // these two as they play
    Rows getSafeActionListFromIDnType(int32_t missionID, int32_t progressType) const; // only the guide's voices
};

struct EventMissionCondDetailEntity : DataEntityBase {
    enum class MissionCondType : int32_t {
        ENEMY_KILL_NUM = 1,
        ENEMY_INDIVIDUALITY_KILL_NUM,
        ITEM_GET_TOTAL,
        BATTLE_SVT_IN_DECK,
        BATTLE_SVT_EQUIP_IN_DECK,
        TARGET_QUEST_ENEMY_KILL_NUM,
        TARGET_QUEST_ENEMY_INDIVIDUALITY_KILL_NUM,
        TARGET_QUEST_ITEM_GET_TOTAL
    };
    enum class MissionConditionLinkType : int32_t { EVENT_START = 1, MISSION_START, MASTER_MISSION_START };
    int32_t id = 0, missionTargetId = 0;
    int32_t missionCondType = 0, logicType = 0;
    List<int32_t> targetIds, addTargetIds, targetQuestIndividualities;
    int32_t conditionLinkType = 0;
    List<int32_t> targetEventIds; // empty: quests of any event count
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(EventMissionCondDetailEntity)
};
class EventMissionCondDetailMaster : public MasterTable<EventMissionCondDetailEntity> {
public:
    std::vector<Ref<EventMissionCondDetailEntity>> getEntitiesFromMissionTargetId(int32_t missionTargetId) const;
};
}
