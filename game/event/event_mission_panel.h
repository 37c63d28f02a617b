#pragma once
// The missions of an event, on its own screen: their rewards are fetched here. What a reward leads on to, such as the
// next mission or a word of the guide, plays before the player goes on.
#include "game/event/event_reward_panel.h"
#include "game/mission/automated_action.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class EventMissionItemListViewManager;
struct EventMissionEntity;

class EventMissionPanel : public EventRewardPanel, public MissionActionScreen {
public:
    Wired<EventMissionItemListViewManager> eventMissionListViewManager;
    Wired<Label> eventMissionTxt;
    Wired<Sprite> missionTxtSprite; // the event's own lettering
    Wired<GameObject> missionWord;
    Wired<GameObject> rewardPanel;

    Type kind() const override { return Type::EVENT_MISSION; }
    void Open(const EventRewardSceneEntity& row) override;
    void Quit() override;
    void Refresh() override; // presents fulfil missions, too
    bool IsInput() const override;
    void takeRoomOfTabs(float height) override;

    void stopSvtVoice() override;
    void playEventMissionSvtVoice(const List<std::string>& voiceIds, Callback end) override;
    void setNextMissionInfo(int32_t missionId, bool isOnWay, Callback end) override;
    void playMusic() override;
    void endActions() override;
    bool isEventReward() const override { return true; }
    int32_t guideSvtId() const override;
    std::string voiceAssetName() const override;
    COMPONENT(EventMissionPanel)

private:
    Task recieveReward(Ref<EventMissionEntity> mission);
    void SetMissionCompleteNum();
    int32_t eventId = 0, groupId = 0;
    bool isBusy = false;
};
}
