// From a tree back to its text: only what differs from what reading would make by itself.
#include "engine/core/asset.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/graph.h"
#include "engine/scene/layout.h"

namespace engine {
// A word stands bare only if it holds no blank, quote, backslash or line break. Empty text is
// quoted too, or the word would vanish from the line.
static std::string asWord(const std::string& text) {
    return text.find_first_of(" \"\\\n") == text.npos && !text.empty() ? text : inQuotes(text);
}
// A fresh object of the same class supplies the defaults, and both sides are compared as text, so
// a field is left out exactly when it would read the same.
static void writeFields(Component& c, bool isTextOrTap, std::string& line) { // what differs from the default
    auto& type = c.classType();
    std::unique_ptr<Object> plain(type.create());
    type.eachField([&](const Field& f) {
        if (isTextOrTap && (f.name == "text" || f.name == "target" || f.name == "operation")) return;
        std::string value;
        if (f.kind == Kind::Ptr || f.kind == Kind::Wired) {
            auto thing = fieldAt<PtrBase>(&c, f).object();
            auto target = dynamic_cast<GameObject*>(thing);
            // A reference to a component is written as the name of the object that carries it.
            if (auto part = dynamic_cast<Component*>(thing)) target = &part->gameObject();
            if (auto asset = dynamic_cast<Asset*>(thing)) {
                value = asset->name();
            } else {
                // A null reference is left out, and so is one to an object named like the field: a
                // field "icon" that points to the object "icon" needs no words.
                if (!target || target->name() == f.name) return;
                value = target->name();
            }
        } else {
            value = fieldText(&c, f);
            if (value == fieldText(plain.get(), f)) return;
        }
        line += " " + std::string(f.name) + "=" + asWord(value);
    });
}
// Each object gives one line, two blanks deeper per level, followed by its sections and its
// children. The root's name is not written.
static void write(GameObject& o, int32_t depth, std::string& out) {
    std::string line = depth ? asWord(o.name()) : std::string(), text, tap;
    std::vector<TextLine> graph, clips;
    for (auto c : o.components()) {
        auto& type = c->classType();
        if (auto machine = dynamic_cast<StateMachine*>(c)) {
            if (machine->graph()) graph = machine->graph()->lines;
            // Only the exact class ends here. A class derived from StateMachine also passes the
            // cast above, but goes on to have its name and fields written.
            if (&type == &StateMachine::type_) continue;
        }
        if (auto player = dynamic_cast<ClipPlayer*>(c)) {
            for (auto& state : player->states()) {
                if (state->clip) clips.insert(clips.end(), state->clip->lines.begin(), state->clip->lines.end());
            }
        }
        std::string_view name = type.name;
        if (name == "Label") text = fieldText(c, *type.field("text"));
        if (name == "Button") tap = fieldText(c, *type.field("operation"));
        auto words = name == "Label" ? fieldText(c, *type.field("words")) : std::string(); // written as a field
        // Quoted text or an arrow at the line's end already tells of a Label or Button, so its
        // name is dropped. A Label with neither text nor words must still be named.
        bool isImplied = (name == "Label" && !(text.empty() && words.empty())) || (name == "Button" && !tap.empty());
        bool isInSection = &type == &ClipPlayer::type_ && !clips.empty();
        if (name != o.name() && !isImplied && !isInSection) line += (line.empty() ? "" : " ") + std::string(name);
        writeFields(*c, isImplied, line);
    }
    auto angles = o.localEulerAngles(), scale = o.localScale();
    // A turn about z alone is one number, so (0, 0, 90) becomes rotation=90. With x or y in play
    // all three are written.
    if (angles.x != 0 || angles.y != 0)
        line += " rotation=" + shortest(angles.x) + "," + shortest(angles.y) + "," + shortest(angles.z);
    else if (angles.z != 0)
        line += " rotation=" + shortest(angles.z);
    if (scale != Vec3(1)) line += " scale=" + shortest(scale.x) + "," + shortest(scale.y) + "," + shortest(scale.z);
    if (o.layer() != (o.parent() ? o.parent()->layer() : 0)) line += " layer=" + asWord(layerName(o.layer()));
    auto p = o.localPosition();
    // A made-up field at offset 0 lets fieldText write a bare Vec3 as if it were a component's
    // field.
    Field place{{}, 0, Kind::Place, nullptr, nullptr};
    if (o.isPlaced) line += " " + fieldText(&p, place);
    if (o.size != Vec2()) {
        Vec3 size(o.size, 0);
        auto form = fieldText(&size, place);
        // The x tells a size from a place: 40,20 becomes 40x20.
        std::ranges::replace(form, ',', 'x');
        line += " " + form;
    }
    if (!o.isActive()) line += " off";
    if (!text.empty()) line += " " + inQuotes(text);
    if (!tap.empty()) line += " -> " + tap;
    out.append(size_t(depth) * 2, ' ') += (line.empty() ? "GameObject" : line) + "\n";
    auto writeSections = [&] {
        size_t indent = depth ? size_t(depth) * 2 + 2 : 0;
        for (auto& [name, lines] : {std::pair("graph", &graph), std::pair("clips", &clips)}) {
            if (lines->empty()) continue;
            (out.append(indent, ' ') += name) += '\n';
            // Lines keep their indent relative to the first one: after a first indent of 4, a line
            // at 8 gets 4 extra blanks. The clamp matters because a negative difference would turn
            // into a huge size_t.
            for (auto& line : *lines)
                out.append(indent + 2 + size_t(std::max(line.indent - lines->front().indent, 0)), ' ') +=
                    line.text + "\n";
        }
    };
    // Below the root the sections stand between an object and its children; the root's, which have
    // no indent, follow the whole tree.
    if (depth) writeSections();
    for (auto child : o.children()) write(*child, depth + 1, out);
    if (!depth) writeSections();
}
std::string writeLayout(GameObject& root) {
    std::string out;
    write(root, 0, out);
    return out;
}
}
