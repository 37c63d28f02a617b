/*
 * Shows a chosen word on a button, and on a click opens a list of words to choose from. wake finds
 * or makes the label; open builds the list anew as child objects and close destroys them, so list_
 * is both the list and the open state. A click on a row closes the list and then hands its word to
 * value, which writes the label and runs onChange.
 */
#include "engine/view/popup_list.h"
#include "engine/view/collider.h"
#include "engine/view/panel.h"
#include "engine/view/pointer.h"
#include "engine/view/screen.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include <algorithm>

namespace engine {
FIELDS(PopupList, label, fontSize, value_)
CALLABLE(PopupList, OnClick)

GameObject& PopupList::build() {
    auto& o = gameObject();
    o.ensure<Collider>();
    if (o.size == Vec2()) o.size = {200, 40};
    return o;
}
void PopupList::wake() {
    auto& o = gameObject();
    if (!label) label = o.getBelow<Label>();
    if (!label) {
        auto plate = o.get<Widget>();
        if (!plate) {
            auto& well = o.add<Sprite>();
            well.spriteName("well");
            well.size(o.size);
            plate = &well;
        }
        auto& word = o.addChild("chosen");
        word.layer(o.layer());
        label = &word.add<Label>();
        label->fontSize(fontSize);
        label->maxLineCount(1);
        label->hasMarkup(false);
        label->size(o.size);
        label->depth(plate->depth() + 1);
    }
    label->text(value_);
}
int32_t PopupList::index() const {
    auto at = std::ranges::find(items, value_);
    return at == items.end() ? -1 : int32_t(at - items.begin());
}
// The word isn't looked for in items, so index may give -1 afterwards. onChange runs last, when
// value_ and the label already hold the new word.
void PopupList::value(std::string item, bool isQuiet) {
    bool isNew = item != value_;
    value_ = std::move(item);
    if (label) label->text(value_);
    if (!isNew || isQuiet) return;
    onChange.run();
}
void PopupList::OnClick() {
    if (!isLive()) return;
    isOpen() ? close() : open();
}
void PopupList::close() {
    // list_ is null before destroy is called, so isOpen is false from then on.
    if (list_) destroy(std::exchange(list_, nullptr));
}

void PopupList::open() {
    if (items.empty() || isOpen()) return;
    auto& o = gameObject();
    auto above = o.getAbove<Panel>();
    float row = float(fontSize) * 1.7f, width = std::max(o.size.x, 120.0f);
    // With fontSize 20 a row is 34 high: ten rows take 340, eleven would take 374 and are held at
    // 345.6, so the rest has to be scrolled to.
    float height = std::min(row * float(items.size()), float(Screen::DesignHeight) * 0.6f);
    list_ = &o.addChild("PopupList");
    list_->layer(o.layer());
    auto& frame = list_->add<Panel>();
    frame.depth((above ? above->depth() : 0) + 100);

    // Everything else is covered: a tap beside the list closes it.
    auto& cover = list_->addChild("Cover");
    cover.layer(o.layer());
    cover.add<Collider>().size({4096, 4096, 0});
    PointerListener::on(cover).onClick = whileAlive([this] { close(); });

    // The list hangs below the button unless it would pass -288, the design's lower edge. A button
    // 40 high at y 0 with a list of 340 would reach -360, so the list goes above it, centred at
    // 190.
    float y = o.position().y - o.size.y / 2 - height < -float(Screen::DesignHeight) / 2 ? o.size.y / 2 + height / 2
                                                                                        : -o.size.y / 2 - height / 2;
    auto& window = list_->addChild("Window");
    window.layer(o.layer());
    window.localPosition({0, y, 0});
    auto& background = window.add<Sprite>();
    background.spriteName("well");
    background.size({width + 8, height + 8});

    auto& rows = window.addChild("Rows");
    rows.layer(o.layer());
    rows.size = {width, height};
    auto& view = rows.add<ScrollView>();
    view.panel()->depth(frame.depth() + 1);
    view.panel()->clipSoftness({0, 2});
    for (size_t i = 0; i < items.size(); ++i) {
        auto& item = rows.addChild(items[i]);
        item.layer(o.layer());
        item.size = {width - 16, row};
        item.localPosition({0, height / 2 - (float(i) + 0.5f) * row, 0});
        auto& text = item.add<Label>();
        text.fontSize(fontSize);
        text.maxLineCount(1);
        text.hasMarkup(false);
        text.text(items[i]);
        if (items[i] == value_) text.colour({1, 0.85f, 0.5f, 1});
        item.add<Collider>();
        item.add<DragScrollView>();
        // The row keeps a copy of its word, so a change of items while the list is open doesn't
        // alter what it chooses.
        PointerListener::on(item).onClick = whileAlive([this, chosen = items[i]] {
            // Closed first, so that a listener of onChange finds no open list.
            close();
            value(chosen);
        });
    }
}
}
