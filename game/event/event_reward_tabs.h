#pragma once
// The buttons that lead from tab to tab of an event's screen. A tab that isn't open yet says why; one that has just
// opened shows it once.
#include "game/common/base_mono_behaviour.h"
#include "game/figure/held_assets.h"
#include "game/masterdata/tables/event/event_reward_scene.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class UICommonButton;

class EventRewardTab : public BaseMonoBehaviour {
public:
    Wired<UICommonButton> button;
    Wired<Sprite> plate, textSprite; // the event's own lettering, or the usual word
    Wired<Label> nameLabel;
    COMPONENT(EventRewardTab)
};

class EventRewardTabs : public BaseMonoBehaviour {
public:
    using Row = Ref<EventRewardSceneEntity>;
    static constexpr float Width = 620; // of all of them
    WiredList<EventRewardTab> tabs{4};
    std::function<void(size_t index)> onChosen; // among the open tabs
    std::function<void(size_t index)> onOpened; // the same, of one that has opened since: the tabs must be filled anew

    // All rows of the event; hidden when there is only one. What is open now stays so until the next call.
    void TabInitialize(const std::vector<Row>& rows);
    void ChangeTabInfo(size_t chosen);
    bool isNeeded() const { return rows.size() > 1; }
    bool hasNewTab() const { return newTab != rows.size(); }
    size_t besideNewTab(size_t wanted) const; // another one than that which opens before his eyes
    Task ShowNewTab();                        // and notes that the player has seen it
    static bool isOpen(const EventRewardSceneEntity& row);
    // From the hub the event's screen opens at this kind of tab next, or at the last one when the event has none.
    static void openNextAt(int32_t eventId, EventRewardSceneEntity::eventType kind);
    COMPONENT(EventRewardTabs)

private:
    void press(size_t position);
    void draw(size_t position, bool isClosed, bool isChosen);
    std::vector<Row> rows;
    std::vector<bool> wasOpen;
    size_t newTab = 0, chosen = 0;
    HeldAssets effects{*this, [] {}};
};
}
