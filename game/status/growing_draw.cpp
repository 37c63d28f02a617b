/*
 * Resizes a row about its middle. The first call of layoutHeight notes the background's height and
 * the places of the other parts, and height shifts them from those notes, so repeated calls don't
 * add up.
 */
#include "game/status/growing_draw.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"

namespace game {
FIELDS(ServantStatusGrowingDraw, baseSprite, explanationLabel)

int32_t ServantStatusGrowingDraw::layoutHeight() {
    if (layoutHeight_ >= 0 || !baseSprite) return layoutHeight_;
    layoutHeight_ = baseSprite->height();
    for (auto part : gameObject().children()) {
        if (part != &baseSprite->gameObject()) places.push_back({part, part->localPosition().y});
    }
    return layoutHeight_;
}
void ServantStatusGrowingDraw::height(int32_t height) {
    if (!baseSprite) return;
    // From 100 to 160 each edge moves by 30, and the parts go with their edge.
    auto shift = float((height - layoutHeight()) / 2);
    for (auto& [part, y] : places) {
        if (!part) continue;
        bool isBelow = explanationLabel && part.get() == &explanationLabel->gameObject() && y < 0;
        auto place = part->localPosition();
        part->localPosition({place.x, isBelow ? y - shift : y + shift, place.z});
    }
    baseSprite->height(height);
    if (auto collider = gameObject().getAbove<Collider>()) collider->size({baseSprite->size().x, float(height), 0});
}
}
