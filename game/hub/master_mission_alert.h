#pragma once
// The strip of the hub that tells how far the player is with the master's missions, set by set: limited ones first,
// then those of the day and of the week. A tap leads to them.
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/event_kinds.h"

namespace engine {
class Label;
class Panel;
class Sprite;
}
namespace game {
class UICommonButton;
struct MstMissionEntity;

class MasterMissionAlert : public BaseMonoBehaviour {
public:
    static constexpr float Interval = 3; // seconds for each set
    Wired<Panel> masterMissionAlertPanel;
    Wired<UICommonButton> button;
    Wired<Sprite> kindSprite;
    Wired<Label> masterMissionCountNumLb, masterMissionAlertNumLb;
    std::function<void(int32_t tab)> onChosen; // a tab of the missions' window

    int32_t Refresh(); // counts anew; gives how many rewards wait, in all sets
    bool isOfYesterday() const;
    void update() override;
    COMPONENT(MasterMissionAlert)

private:
    struct Set {
        Ref<MstMissionEntity> row;
        MissionType::Type type;
        int32_t count = 0, cleared = 0, achieved = 0;
        bool isShown() const;
        int64_t end() const;
    };
    void show(const Set& set);
    std::vector<Set> sets; // in the order in which they are shown
    size_t current = 0;
    float shownFor = 0;
    int64_t shownAt = 0, dayEnd = 0;
};
}
