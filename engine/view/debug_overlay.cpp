/*
 * Gathers the boxes and texts asked for during a frame and turns them into geometry when fill is
 * called. All requests pass through add, which keeps one shared list and the number of the frame
 * it belongs to. fill does not look at that number, so isSeen has to be asked first, or an old
 * list would be drawn.
 */
#include "engine/view/debug_overlay.h"
#include "engine/core/world.h"
#include "engine/view/input.h"
#include "engine/view/label.h"
#include "engine/view/screen.h"

namespace engine {
namespace {
struct Item {
    float x, y, width, height;
    std::string text;
    Colour colour;
    bool isBox;
};
std::vector<Item> items;
uint64_t drawnIn = 0; // the frame for which they were asked

void add(Item item) {
    // The first request of a new frame drops the old ones; without a request they stay in the
    // list, and isSeen tells them apart by drawnIn.
    if (drawnIn != world().clock.frame) items.clear();
    drawnIn = world().clock.frame;
    items.push_back(std::move(item));
}
}

void DebugOverlay::box(float x, float y, float width, float height, Colour colour) {
    add({x, y, width, height, {}, colour, true});
}
void DebugOverlay::text(float x, float y, float width, float height, std::string text, Colour colour) {
    add({x, y, width, height, std::move(text), colour, false});
}
bool DebugOverlay::button(float x, float y, float width, float height, std::string text, Colour colour) {
    // The ground goes in first, since fill keeps the order of asking and the text must lie over
    // it.
    box(x, y, width, height, {0.25f, 0.3f, 0.4f, 0.8f * colour.a});
    DebugOverlay::text(x + 6, y + 4, width - 12, height - 8, std::move(text), colour);
    auto at = Input::position();
    // The pointer's y counts from below: at height 144, a y of 30 is 114 from the top. The far
    // edges are left out, so buttons side by side never both answer.
    float fromTop = float(Screen::height()) - at.y;
    return Input::wentDown() && at.x >= x && at.x < x + width && fromTop >= y && fromTop < y + height;
}

bool DebugOverlay::isSeen() { return !items.empty() && drawnIn == world().clock.frame; }
void DebugOverlay::fill(Geometry& g) {
    for (auto& item : items) {
        float top = float(Screen::height()) - item.y;
        if (item.isBox) {
            g.texture(nullptr);
            g.quad(item.x, top - item.height, item.x + item.width, top, 0, 0, 1, 1, Tint(item.colour).premultiplied());
            continue;
        }
        TextStyle style;
        style.size = 14;
        style.width = item.width;
        style.height = item.height;
        style.overflow = Overflow::Cut;
        style.hasMarkup = false;
        drawText(g, layOutText(item.text, style), {item.x, top}, item.colour);
    }
}
}
