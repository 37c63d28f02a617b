#pragma once
// Who receives the player on a tab of an event's screen: one of several, by chance, some only after certain quests.
#include "game/masterdata/tables/event/event_reward_scene.h"

namespace game {
class EventSvtControl;
struct EventVoicePlayEntity;

struct EventGuide {
    int32_t svtId = 0, limitCount = 0, face = 0; // 0: nobody
    std::string displayName;                     // instead of the servant's own

    // Whoever wasn't chosen for as many visits as the row allows comes next. On a tab whose guides take turns the next
    // one comes at each call.
    static EventGuide choose(const EventRewardSceneEntity& row);

    // All that the guide may say on the tab. The result is what the event has laid down for now, if anything.
    Ref<EventVoicePlayEntity> giveVoice(EventSvtControl& control, const EventRewardSceneEntity& row) const;
};
}
