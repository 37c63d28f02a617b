#pragma once
// A mission in a list: how far it is and what it brings. Lists derive their rows, which say in which order they stand.
#include "game/mission/mission_info_maker.h"
#include "game/ui/list/list_view_item.h"

namespace game {
struct EventMissionEntity;
struct EventRewardSetEntity;
struct GiftEntity;

class MissionListViewItem : public ListViewItem {
public:
    using ProgStatus = MissionInfoMaker::ProgStatus;
    using Gifts = List<Ref<GiftEntity>>;
    MissionListViewItem(int32_t index, Ref<EventMissionEntity> mission);

    void checkMissionCond(); // brings all below in line with the tables
    void ModifyItem();       // its reward has been fetched, whatever the tables say

    EventMissionEntity& mission() const { return *eventMissionEnt; }
    int32_t MissionId() const;
    ProgStatus CurrentStatus() const { return progStatus; }
    virtual bool IsShowRewardInfo() const; // there is nothing to fetch: a tap tells what there will be
    bool isLocked() const { return progStatus == ProgStatus::LOCK || progStatus == ProgStatus::NOSTART; }
    bool IsHideReward() const; // nobody knows yet what it brings
    virtual bool isRunning() const;
    virtual std::string restTime() const; // or of the time in which its reward can be fetched
    virtual bool IsNew() const { return false; }
    virtual int32_t boardGroup() const; // what its row is painted like
    const std::string& CondMsg() const { return condMsg; }
    const std::string& ClosedMessage() const { return closedMessage; }
    const std::string& progressText() const { return progTxt; }
    float progress() const { return progVal; }
    bool missionConditionHasFlag(EventMissionConditionEntity::Flag flag) const;

    // ---- the reward: gifts, or a set of them
    const Gifts& GiftEntityList() const { return giftEnts; }             // by turns in the icon
    Ref<GiftEntity> MiniIconGiftEntity() const { return subGiftEntity; } // beside them
    Ref<EventRewardSetEntity> rewardSet() const { return set; }

protected:
    bool isListedBy(ListViewSort& sort) const; // by its status
    Ref<EventMissionEntity> eventMissionEnt;
    ProgStatus progStatus{};

private:
    Gifts giftEnts;
    Ref<GiftEntity> subGiftEntity;
    Ref<EventRewardSetEntity> set;
    std::string condMsg, closedMessage, progTxt;
    float progVal = 0;
};
}
