#pragma once
// What one tab of an event's screen shows. Each kind of tab has a class of its own; the screen finds them by their
// kind, below itself in the layout:
//
//     class EventTowerPanel : public EventRewardPanel {
//         Type kind() const override { return Type::EVENT_TOWER; }
//         void Open(const EventRewardSceneEntity& row) override { … }   // slides its content in
//         void Quit() override { … }                                    // hidden after that
//     };
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/event/event_reward_scene.h"

namespace game {
class EventRewardRootComponent;
class ListViewManager;

class EventRewardPanel : public BaseMonoBehaviour {
public:
    using Type = EventRewardSceneEntity::eventType;
    virtual Type kind() const { return {}; }
    virtual void Open(const EventRewardSceneEntity&) {}
    virtual void Quit() {}
    virtual void Explained() {}                   // the player has read what there is to know about the tab
    virtual void Refresh() {}                     // the player has received presents
    virtual bool IsMask() const { return false; } // something shows by itself: nothing can be touched
    virtual bool IsInput() const { return true; } // nothing is under way: the player may go to another tab, or leave
    virtual void takeRoomOfTabs(float) {}         // a lone one has no buttons above it: it begins that much higher,
                                                  // and among several lower again

    Ptr<EventRewardRootComponent> screen; // its header, and the guide who receives the player
    COMPONENT(EventRewardPanel)

protected:
    static void raise(ListViewManager& list, float by); // its upper edge
};
}
