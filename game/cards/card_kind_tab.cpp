/*
 * Shows a tab as chosen or not by swapping its two sprites, and locks the chosen one; the count
 * label may be missing.
 */
#include "game/cards/card_kind_tab.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"

namespace game {
void CardKindTab::show(bool isThis) const {
    auto& o = button.gameObject();
    o.get<Sprite>()->spriteName(isThis ? "btn_bg_19" : "btn_bg_12");
    o.child("title")->get<Sprite>()->spriteName(std::string(picture) + (isThis ? "_on" : "_off"));
    if (auto label = o.child("count")) label->get<Label>()->text(count);
    button.SetColliderEnable(!isThis, true);
}
}
