/*
 * Builds a window's body from three sprites and a collider, and keeps its size fitted to a
 * message. wake notes the size and place of the layout; each lateUpdate measures the label and its
 * siblings against these and passes top edge and width to fit. The ribbon follows its title in the
 * same way, by measuring the label of its parent.
 */
#include "game/ui/common/window_frame.h"
#include "engine/view/button.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"

namespace game {
FIELDS(WindowFrame, around)
FIELDS(TitleRibbon)

GameObject& WindowFrame::build() {
    auto& frame = gameObject();
    // The name serves as both child and picture, and fit finds the parts by it. A child that is
    // already there is used again, not doubled.
    auto part = [&](const char* name, Vec2 size, int32_t depth) -> Sprite& {
        auto& object = frame.childOrNew(name);
        object.isPlaced = true;
        object.size = size;
        auto& sprite = object.ensure<Sprite>();
        sprite.spriteName(name);
        sprite.depth(depth);
        return sprite;
    };
    auto& shade = part("glow", frame.size * Vec2(1.45f, 1.6f), 0); // lifts it off what lies behind
    shade.colour({0.01f, 0.01f, 0.05f, 0.8f});
    part("window", frame.size, 1);
    auto& weave = part("weave", frame.size - Vec2(32, 32), 2);
    weave.form(Sprite::Form::Tiled);
    weave.colour({0.59f, 0.69f, 1, 0.05f});
    frame.ensure<Collider>();
    return frame;
}
void WindowFrame::wake() {
    // Kept apart from the current size, so a body that shrank for a short message can grow back
    // for a longer one.
    whole_ = gameObject().size;
    place_ = gameObject().localPosition();
}

void WindowFrame::lateUpdate() {
    if (!around || !gameObject().parent()) return;
    constexpr float Above = 95, Beside = 70, Narrowest = 500;
    auto text = around->printedSize();
    // Half the width, since the body stays centred: a text 400 wide gives 200 + 70 = 270, so 540
    // in all, and a short one gets 500.
    auto half = std::max(Narrowest / 2, text.x / 2 + Beside);
    auto whole = place_.y + whole_.y / 2;
    auto top = around->gameObject().localPosition().y + text.y / 2 + Above;
    for (auto part : gameObject().parent()->children()) {
        auto widget = part->get<Widget>();
        auto label = part->get<Label>();
        if (part == &gameObject() || label == around || !part->isActive()) continue;
        if (label && label->text().empty()) continue;
        if (!widget) { // somebody's own pictures, perhaps
            // Without a widget of its own there is no width to read, so pictures below it claim
            // the full height.
            if (!part->allBelow<Widget>(false).empty()) top = whole;
            continue;
        }
        auto width = label ? label->printedSize().x : widget->size().x;
        // The farther side counts for both: a button 200 wide at x = -180 needs 180 + 100 + 70 =
        // 350 each way.
        half = std::max(half, std::abs(part->localPosition().x) + width / 2 + Beside);
        if (!part->getBelow<Button>()) top = whole; // a heading or a picture has its place
    }
    fit(std::min(top, whole), std::min(whole_.x, half * 2));
}
void WindowFrame::fit(float top, float width) {
    // The bottom edge stays and only the top moves. With a layout 600 high around 0, a top of 100
    // leaves a height of 400 with its middle at -100; the dialog then rises by 100 to make up for
    // it.
    auto bottom = place_.y - whole_.y / 2;
    Vec2 size{std::round(width), std::round(top - bottom)};
    auto& frame = gameObject();
    // Rounded sizes compare equal while nothing changes, so most frames end here.
    if (size == frame.size) return;
    frame.size = size;
    frame.localPosition({place_.x, bottom + size.y / 2, place_.z});
    // The factors and the margin of 32 repeat those in build and must change together with them.
    frame.child("glow")->get<Sprite>()->size(size * Vec2(1.45f, 1.6f));
    frame.child("window")->get<Sprite>()->size(size);
    frame.child("weave")->get<Sprite>()->size(size - Vec2(32, 32));
    if (auto dialog = frame.parent()->parent()) dialog->localPosition({0, (whole_.y - size.y) / 2, 0});
}

void TitleRibbon::lateUpdate() {
    constexpr float Least = 260, Ends = 130;
    auto title = gameObject().parent() ? gameObject().parent()->get<Label>() : nullptr;
    auto ribbon = get<Sprite>();
    if (!title || !ribbon) return;
    ribbon->alpha(title->text().empty() ? 0 : 1);
    // A title 300 wide gets 430; one of 100 would get 230 and is held at 260.
    ribbon->size({std::max(Least, title->printedSize().x + Ends), ribbon->size().y});
}
}
