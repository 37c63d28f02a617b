#pragma once
// The base of those tabs of an event's screen that only show what can be earned: a list that comes in, and whose rows
// tell more when they are tapped.
#include "game/event/event_reward_list_view_manager.h"
#include "game/event/event_reward_panel.h"

namespace game {
class EventRewardListPanel : public EventRewardPanel {
public:
    Wired<EventRewardListViewManager> rewardListViewManager;
    void Open(const EventRewardSceneEntity& row) override;
    void Quit() override;
    void Refresh() override; // points may have come with them
    void takeRoomOfTabs(float height) override { raise(*rewardListViewManager, height); }
    COMPONENT(EventRewardListPanel)

protected:
    virtual void fill(EventRewardListViewManager&) {}
    void showList();
    std::string imageName(const char* kind, int32_t imageId) const; // of the event, unless a row has its own
    int32_t eventId = 0, slot = 0, groupId = 0;

private:
    Task begin();
    void awaitChoice();
};
}
