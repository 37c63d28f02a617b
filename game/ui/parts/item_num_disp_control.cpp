/*
 * Dresses an icon for a gift and, when a servant comes more than once, lets its rarity and count
 * take turns in the same place. showGift puts the control on the icon's object and hands it the
 * two widgets; update then fades them by the clock.
 */
#include "game/ui/parts/item_num_disp_control.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/ui/parts/item_icon.h"

namespace game {
FIELDS(ItemNumDispControl)

void ItemNumDispControl::showGift(ItemIconComponent& icon, const GiftEntity& gift) {
    auto type = Gift::Type(gift.type);
    auto count = gift.num > 1 ? gift.num : -1;
    if (gift.prioredIconId > 0)
        icon.SetItemImage(ImageItem::Id(gift.prioredIconId), count);
    else
        icon.SetGiftDesignSize(type, gift.objectId, count);
    bool hasBoth = count > 0 && Gift::IsServant(type) && icon.raritySprite && icon.counterLabel;
    // Called for single gifts too: the empty list stops the turns of a gift shown earlier on this
    // icon.
    icon.gameObject().ensure<ItemNumDispControl>().InitEventAlphaAnim(
        hasBoth ? std::vector<Ptr<Widget>>{icon.raritySprite.get(), icon.counterLabel.get()}
                : std::vector<Ptr<Widget>>{});
}
void ItemNumDispControl::InitEventAlphaAnim(std::vector<Ptr<Widget>> groups) {
    // The old widgets may be half faded or hidden, so they become opaque before they are let go.
    for (auto& widget : groups_) {
        if (widget) widget->alpha(1);
    }
    groups_ = std::move(groups);
    infoGroupIdx = 0;
    shownAt = world().clock.realTime;
    show(1);
}
void ItemNumDispControl::show(float alpha) {
    for (size_t i = 0; i < groups_.size(); ++i) {
        if (groups_.size() > 1 && groups_[i]) groups_[i]->alpha(i == infoGroupIdx ? alpha : 0);
    }
}
void ItemNumDispControl::update() {
    constexpr float Fade = 0.1f;
    if (groups_.size() < 2) return;
    auto time = float(world().clock.realTime - shownAt);
    if (time >= EVENT_ALPHA_ANIM_TIME_INTERVAL) {
        infoGroupIdx = (infoGroupIdx + 1) % groups_.size();
        // Starts the next turn from now, so a pause of 7 seconds moves on by one widget, not
        // three.
        shownAt += time;
        time = 0;
    }
    // Alpha rises over the first 0.1 seconds and falls over the last: 0.5 at 0.05, 1 at 1.0, 0.5
    // again at 1.95.
    show(std::clamp(std::min(time, EVENT_ALPHA_ANIM_TIME_INTERVAL - time) / Fade, 0.0f, 1.0f));
}
}
