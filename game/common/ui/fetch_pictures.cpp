/*
 * Sets the decoding of the textures under the given objects going, then hands back a pause that
 * polls until loading is done or time is up. One helper both asks and checks, so each poll asks
 * again.
 */
#include "game/common/ui/fetch_pictures.h"
#include "engine/core/world.h"
#include "engine/view/graphics.h"
#include "engine/view/renderer.h"
#include "engine/view/widget.h"

namespace game {
static bool areThere(const std::vector<Ptr<GameObject>>& shown) {
    // Without open graphics the answer is yes at once, and the pause has nothing to wait for.
    if (!graphics().isOpen()) return true;
    auto ask = [](Texture* texture) {
        if (texture) texture->handle();
    };
    for (auto& object : shown) {
        if (!object) continue;
        for (auto widget : object->allBelow<Widget>()) ask(widget->texture());
        for (auto shape : object->allBelow<Renderer>()) {
            ask(shape->standardTexture());
            if (auto material = shape->sharedMaterial()) ask(material->mainTexture());
        }
    }
    return Texture::areAllLoaded();
}
Pause fetchPictures(std::vector<Ptr<GameObject>> shown) {
    constexpr double LongestWait = 5;
    areThere(shown);
    // Measured in real time, so a stopped game clock can't hold the pause past its limit.
    return until([shown = std::move(shown), latest = world().clock.realTime + LongestWait] {
        return areThere(shown) || world().clock.realTime > latest;
    });
}
}
