#pragma once
// Who receives the player on a tab of an event's screen: one of several, by chance, some only after certain quests.
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/event/event_reward_scene.h"

namespace game {
class EventSvtControl;
class UIStandFigureR;
struct EventVoicePlayEntity;

struct EventGuide {
    int32_t svtId = 0, limitCount = 0, face = 0; // 0: nobody
    std::string displayName;                     // instead of the servant's own

    // For a visit of the screen. Whoever wasn't chosen for as many visits as the row allows comes next.
    static EventGuide choose(const EventRewardSceneEntity& row);
    static bool takesTurns(const EventRewardSceneEntity& row); // each time the player leaves the tab
    static EventGuide next(const EventRewardSceneEntity& row);

    // All that the guide may say on the tab. The result is what the event has laid down for now, if anything.
    Ref<EventVoicePlayEntity> giveVoice(EventSvtControl& control, const EventRewardSceneEntity& row) const;
};

// A page of the slider on which the guides stand.
class MultiSvtInfoComponent : public BaseMonoBehaviour {
public:
    void setCurrentRewardInfo(const EventGuide& guide, const EventRewardSceneEntity& row, Callback drawn = {});
    UIStandFigureR* getSvtFigureR() const { return standFigure; }
    COMPONENT(MultiSvtInfoComponent)

private:
    Ptr<UIStandFigureR> standFigure;
};
}
