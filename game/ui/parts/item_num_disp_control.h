#pragma once
// A reward's icon has room for one thing at a time: a servant's rarity and how many come take turns.
//
//     ItemNumDispControl::showGift(*itemIcon, *gift);
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Widget;
}
namespace game {
class ItemIconComponent;
struct GiftEntity;

class ItemNumDispControl : public BaseMonoBehaviour {
public:
    static constexpr float EVENT_ALPHA_ANIM_TIME_INTERVAL = 2; // seconds for each
    static void showGift(ItemIconComponent& icon, const GiftEntity& gift);

    void InitEventAlphaAnim(std::vector<Ptr<Widget>> groups); // one or none: nothing changes
    void update() override;
    COMPONENT(ItemNumDispControl)

private:
    void show(float alpha);
    std::vector<Ptr<Widget>> groups_;
    size_t infoGroupIdx = 0;
    double shownAt = 0;
};
}
