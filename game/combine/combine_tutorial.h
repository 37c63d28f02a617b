#pragma once
// Leads who is new to the game through his first strengthening, from the menu to the result and out again: a sign
// points at the one control that comes next, and nothing else of the scene can be touched.
//
// What comes next follows from what the screen shows. So the sign is right also after a refusal or a step back, and
// where there is nothing to point at, for instance in an empty list, everything can be touched.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Collider;
class Panel;
class ScrollView;
}
namespace game {
class CombineGrowth;
class CombineRootComponent;

class CombineTutorial : public BaseMonoBehaviour {
public:
    enum class CombineTutorialProgress : int32_t {
        TOP_SVT_COMBINE,
        COMBINE_BASE,
        LIST_SELECT_BASE,
        COMBINE_MATERIAL,
        LIST_SELECT_MATERIAL,
        LIST_DICTION_BUTTON,
        COMBINE_DICTION_BUTTON,
        COMBINE_COMFIRM_DIALOG,
        COMBINE_CLOSE_BUTTON,
        TOP_CLOSE_BUTTON
    };
    Wired<Panel> guardPanel;
    WiredList<Collider> guards{4}; // around the control that is pointed at

    void ShowTutorial(); // until the player leaves the scene
    void UnBlockTutorial();
    void wake() override;
    void update() override;
    COMPONENT(CombineTutorial)

private:
    struct Step {
        CombineTutorialProgress progress{};
        Ptr<GameObject> target{}; // nothing: there is nothing to point at now
        bool operator==(const Step&) const = default;
    };
    Step next() const;
    Step nextOnPanel() const;
    Step nextInList() const;
    void point(const Step& step);
    void release();

    Ptr<CombineRootComponent> root;
    Ptr<CombineGrowth> growth;
    Ptr<ScrollView> heldList; // doesn't scroll meanwhile
    Step shown, seen;         // seen: in the last frame; what still moves isn't pointed at
    Vec3 seenAt{};
    bool isGuiding = false, isClosing = false;
};
}
