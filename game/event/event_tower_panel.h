#pragma once
// What each floor of an event's towers brings. Floors of towers that aren't open yet lie in the dark.
#include "game/event/event_reward_list_panel.h"

namespace game {
class EventTowerPanel : public EventRewardListPanel {
public:
    Type kind() const override { return Type::EVENT_TOWER; }
    COMPONENT(EventTowerPanel)

protected:
    void fill(EventRewardListViewManager& list) override;
};
}
