#include "game/ui/common/window_frame.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"

namespace game {
FIELDS(WindowFrame)
FIELDS(TitleRibbon)

GameObject& WindowFrame::build() {
    auto& frame = gameObject();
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

void TitleRibbon::lateUpdate() {
    constexpr float Least = 260, Ends = 130;
    auto title = gameObject().parent() ? gameObject().parent()->get<Label>() : nullptr;
    auto ribbon = get<Sprite>();
    if (!title || !ribbon) return;
    ribbon->alpha(title->text().empty() ? 0 : 1);
    ribbon->size({std::max(Least, title->printedSize().x + Ends), ribbon->size().y});
}
}
