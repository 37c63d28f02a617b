/*
 * Turns what is visible below an object into a set of text lines and compares two such sets. Each
 * visible widget gives one line: its path below the top object, what it shows, its size, its
 * colour with alpha, and its place. Both comparisons work on those strings alone, so restyled
 * depends on the wording and order in which a line is put together.
 */
#pragma once
// For tests: what a player sees of a tree, a line for each picture and text, so that two moments can be compared.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include <iomanip>
#include <map>
#include <set>
#include <sstream>

namespace engine {
using Look = std::set<std::string>;

inline std::string lookOf(const Widget& widget, const GameObject& top) {
    std::ostringstream line;
    auto path = widget.gameObject().path(), above = top.path();
    line << path.substr(std::min(path.size(), above.size())) << ": ";
    if (auto label = dynamic_cast<const Label*>(&widget))
        line << '"' << label->text() << "\" size " << std::lround(label->printedFontSize());
    else if (auto sprite = dynamic_cast<const Sprite*>(&widget))
        line << sprite->spriteName() << " size " << widget.width() << 'x' << widget.height();
    else
        line << "size " << widget.width() << 'x' << widget.height();
    auto colour = widget.colour();
    auto at = widget.worldCenter();
    line << std::hex << std::setfill('0') << " #";
    // Each part becomes two hex digits and the final alpha comes last: a pure red at alpha 0.5
    // prints as ff000080.
    for (float part : {colour.r, colour.g, colour.b, widget.finalAlpha()})
        line << std::setw(2) << std::lround(std::clamp(part, 0.f, 1.f) * 255);
    line << std::dec << " at " << std::lround(at.x) << ',' << std::lround(at.y);
    return line.str();
}
inline Look lookOf(const GameObject& top) {
    Look look;
    for (auto widget : top.allBelow<Widget>(false)) {
        bool isEmpty = dynamic_cast<Label*>(widget) && static_cast<Label*>(widget)->text().empty();
        bool isNothing = dynamic_cast<Sprite*>(widget) && static_cast<Sprite*>(widget)->spriteName().empty();
        if (widget->gameObject().isShown() && widget->finalAlpha() > 0.02f && !isEmpty && !isNothing)
            look.insert(lookOf(*widget, top));
    }
    return look;
}
// What differs, "-" before what only the first one has.
inline std::string difference(const Look& first, const Look& second) {
    std::string lines;
    for (auto& line : first)
        if (!second.contains(line)) lines += "\n- " + line;
    for (auto& line : second)
        if (!first.contains(line)) lines += "\n+ " + line;
    return lines;
}
// What is seen in both and says the same, but in another size, colour or grey; wherever it stands.
inline std::string restyled(const Look& first, const Look& second) {
    auto styles = [](const Look& look) {
        std::map<std::string, std::set<std::string>> all;
        for (auto& line : look) {
            // The last match counts, since a label's own text may hold the same words. From a/b:
            // "Go" size 20 #ffffffff at 3,4 the key is everything before size, the style is size
            // 20 #ffffffff, and the place is dropped.
            auto size = line.rfind("size "), place = line.rfind(" at ");
            all[line.substr(0, size)].insert(line.substr(size, place - size));
        }
        return all;
    };
    std::string lines;
    auto now = styles(second);
    for (auto& [what, before] : styles(first)) {
        auto found = now.find(what);
        if (found == now.end() || found->second == before) continue;
        lines += "\n" + what;
        for (auto& style : before) lines += " - " + style;
        for (auto& style : found->second) lines += " + " + style;
    }
    return lines;
}
}
