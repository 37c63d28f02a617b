#pragma once
// What an event's points bring, and how many the player has. A raid without points of its own counts his damage.
#include "game/event/event_reward_list_panel.h"
#include "game/masterdata/tables/event/event_reward.h"

namespace game {
class EventPointPanel : public EventRewardListPanel {
public:
    Wired<Label> eventPointTxt;
    Wired<Sprite> pointTxtSprite; // the event's own lettering
    Wired<GameObject> pointWord;
    Type kind() const override { return Type::EVENT_POINT; }
    void Explained() override { OpenReplaseRewardDialog(); }
    COMPONENT(EventPointPanel)

protected:
    void fill(EventRewardListViewManager& list) override;

private:
    int64_t points() const;
    void OpenReplaseRewardDialog(); // once for each event: some rewards are others for now
};
}
