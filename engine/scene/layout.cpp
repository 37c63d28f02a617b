/*
 * Builds trees of game objects from indented text, and copies such trees. readLayout turns text
 * into nodes, Binder::tree makes an object of each and queues its components, and Binder::run
 * empties that queue: it fills fields by name, makes parts that are needed but absent, connects
 * taps, sets labels and reports what fitted nowhere. A class that adds parts or components while
 * it is being built reaches the running Binder through Binder::active and joins the same run.
 * Copying clones the whole tree first, then points the fields at the clones, and uses a Binder
 * just for components shared within a scene.
 */
#include "engine/scene/layout.h"
#include "engine/core/asked.h"
#include "engine/core/asset.h"
#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/graph.h"
#include "engine/scene/resources.h"
#include "engine/view/camera.h"
#include "engine/view/collider.h"
#include <algorithm>
#include <list>
#include <set>
#include <unordered_map>
#include <unordered_set>

namespace engine {
// Names are relative to resources/ and have no ending. The text is kept from the first request on,
// even when it is empty, so a later change of the content is not seen.
std::function<std::string(const std::string&)> layoutText = [](const std::string& name) {
    static std::unordered_map<std::string, std::string> read; // most are parts of many others
    auto [text, isNew] = read.try_emplace(name);
    if (isNew) text->second = readContent("resources/" + name + ".txt");
    return text->second;
};

// ---- text to nodes
static const Type* componentClass(std::string_view name) {
    // A class without a create function cannot be attached, so it counts as unknown here just like
    // a class that is no component.
    auto type = findType(name);
    return type && type->create && type->is(Component::type_) ? type : nullptr;
}
// A node taken from another layout carries that layout's name, so a warning points to the text
// that holds the line; the others fall back on the file passed in.
static std::string where(const std::string& file, const Node& node) {
    return (node.file.empty() ? file : node.file) + ":" + std::to_string(node.line) + ": ";
}

// Needs at least one word. For example, Price Label 10,-20 300x40 "Free" cost=3 -> OnClickBuy
// gives the name Price, the class Label, a place, a size, a text, one value and the tap
// OnClickBuy.
static void readLine(Node& node, const std::vector<std::string>& word, const std::string& file) {
    node.name = word[0][0] == '"' ? word[0].substr(1) : word[0];
    for (size_t i = 1; i < word.size(); ++i) {
        auto& w = word[i];
        auto equals = w.find('=');
        // The order of the tests matters: a quoted text may contain an equals sign or look like a
        // number, and "words=" has to be caught before the general field=value case. An arrow with
        // no word after it ends up in the warning.
        if (w[0] == '"')
            std::tie(node.text, node.isKey) = std::pair(w.substr(1), false);
        else if (w.starts_with("words="))
            std::tie(node.text, node.isKey) = std::pair(w.substr(6), true);
        else if (w == "off")
            node.isOff = true;
        else if (w == "->" && i + 1 < word.size())
            node.tap = word[++i];
        else if (equals != w.npos)
            node.values.push_back({w.substr(0, equals), w.substr(equals + 1)});
        else if (numbers(w, ',', node.place))
            node.isPlaced = true;
        else if (numbers(w, 'x', node.size))
            continue;
        else if (componentClass(w))
            node.classes.push_back(w);
        else
            log::warn(where(file, node) + "\"" + w + "\" is no class, place or size");
    }
}
// The first line is the root, whatever its indent. A later line becomes a child of the nearest
// line above it that is indented less.
Layout readLayout(std::string_view text, std::string file) {
    Layout out{std::move(file), {}};
    // Holds pointers into vectors of children, which move their elements as they grow. That does
    // no harm: before a child is added, its earlier siblings have been popped, so no pointer to
    // them is left in here.
    std::vector<std::pair<int32_t, Node*>> open; // the way down to the last line
    std::vector<TextLine>* section = nullptr;    // the state machine or the clips of an object
    int32_t sectionIndent = 0;
    for (auto& line : textLines(text)) {
        // Deeper lines go unread to the section, blind to their meaning here; the first line that
        // is not deeper than the heading ends it and is treated as a node again.
        if (section && line.indent > sectionIndent) {
            section->push_back(std::move(line));
            continue;
        }
        section = nullptr;
        while (open.size() > 1 && open.back().first >= line.indent) open.pop_back();
        // As the very first line, these words are an ordinary object name, since there is no
        // object yet that could own a section.
        if ((line.text == "graph" || line.text == "clips") && !open.empty()) {
            section = line.text == "graph" ? &open.back().second->graph : &open.back().second->clips;
            sectionIndent = line.indent;
            continue;
        }
        auto node = open.empty() ? &out.root : &open.back().second->children.emplace_back();
        node->line = line.number;
        readLine(*node, words(line.text), out.file);
        // With -1 the root stays below an indent of 0. Lines indented 0, 0, 2, 0 give a root with
        // two children, the second and fourth line, and the third line hangs below the second.
        open.emplace_back(open.empty() ? -1 : line.indent, node); // everything hangs below the first line
    }
    return out;
}

// Nodes that already know their file keep it, so this has to run before the nodes are mixed with
// those of another layout.
static void markFile(Node& node, const std::string& file) {
    if (node.file.empty()) node.file = file;
    for (auto& child : node.children) markFile(child, file);
}
// Puts the tree of another layout, named by "like=", below what the node itself says.
static void include(Node& node, const std::string& file) {
    // Each round resolves one "like=". If a node says like=A x=1 and the root of A says like=B
    // y=2, the values become like=B y=2 x=1, and the next round fetches B. The limit ends layouts
    // that name each other in a circle.
    for (int32_t level = 0; level < 8; ++level) { // it may itself take its tree from another
        auto from = std::ranges::find(node.values, "like", &Node::Value::field);
        if (from == node.values.end()) return;
        // Copied, because the erase below invalidates the iterator.
        auto path = from->text;
        node.values.erase(from);
        auto text = layoutText(path);
        if (text.empty()) {
            log::warn(where(file, node) + "like=" + path + ": no such layout");
            return;
        }
        auto other = readLayout(text, path).root;
        markFile(other, path);
        auto prepend = [](auto& to, auto& what) {
            to.insert(to.begin(), std::make_move_iterator(what.begin()), std::make_move_iterator(what.end()));
        };
        // The other root's name is dropped in favour of this node's, but a name that is a class
        // also stands for a component, so it is kept as the first class.
        if (componentClass(other.name)) other.classes.insert(other.classes.begin(), other.name);
        prepend(node.classes, other.classes);
        // Binder::bind applies equal fields in this order and each overwrites the last, so the
        // node's own value has to stand behind the one it takes over.
        prepend(node.values, other.values); // later ones win
        prepend(node.children, other.children);
        prepend(node.graph, other.graph);
        prepend(node.clips, other.clips);
        // Single things are taken over just where the node says nothing: an empty text or tap, no
        // place, a size still at its default.
        if (node.text.empty()) std::tie(node.text, node.isKey) = std::tie(other.text, other.isKey);
        if (node.tap.empty()) node.tap = other.tap;
        if (!node.isPlaced) std::tie(node.place, node.isPlaced) = std::tie(other.place, other.isPlaced);
        if (node.size == Vec3()) node.size = other.size;
        // Off in either place is off; a node cannot switch on what the other layout has switched
        // off.
        node.isOff |= other.isOff;
    }
}

// ---- binding
// Runs over a new tree, or over one component added later, until every component has what it needs.
struct Binder {
    static constexpr size_t MaxMade = 10000;
    // The run in progress, or null. GameObject::add and addParts look here to decide whether to
    // join it.
    static inline Binder* active = nullptr;

    GameObject& scene; // where shared components are sought
    std::string file;
    bool isTemplate = false;                               // belongs to no scene yet
    std::vector<Ptr<Asset>> beside = {};                   // what the layout may name before what is built in
    // Points into layouts, which therefore have to outlive the run.
    std::vector<std::pair<GameObject*, Node*>> nodes = {}; // in the order of the text
    std::unordered_map<GameObject*, Node*> nodeOf = {};
    // Components of equal depth keep the order in which they were added, as a multimap puts equal
    // keys behind each other.
    std::multimap<int32_t, Component*> queue = {}; // by depth: parents first
    // In the order of binding. A component whose binding threw is absent, so its taps are not
    // connected either.
    std::vector<Component*> done = {};
    std::vector<GameObject*> made = {};
    std::set<std::pair<GameObject*, std::string>> without = {};  // taps that have no button there
    std::unordered_map<Component*, GameObject*> homes = {};      // where a component's further parts go
    // A list, because nodes and nodeOf point into its elements, and adding another look must not
    // move them.
    std::list<Layout> looks = {};                                // what classes brought along
    std::unordered_set<GameObject*> taken = {};                  // some field has its name
    std::vector<std::pair<Component*, const Field*>> empty = {}; // fields that may stay so

    void tree(Node& node, GameObject& o) {
        // Comes first, because it inserts into the node's vectors: afterwards the addresses of the
        // children have to stay as they are.
        include(node, file);
        nodes.emplace_back(&o, &node);
        nodeOf[&o] = &node;
        o.localPosition(node.place);
        o.size = Vec2(node.size);
        o.isPlaced = node.isPlaced;
        if (node.isOff) o.isActive(false);
        // The name of a line may be a class as well: a line that just says Button makes an object
        // called Button that has one.
        if (auto type = componentClass(node.name)) add(o, *type);
        // Not null here: both readLine and include let in just those names that componentClass
        // accepts.
        for (auto& name : node.classes) add(o, *findType(name));
        if (!node.clips.empty()) { // before the machine, which then sees a clip end in the same frame
            auto player = o.get<ClipPlayer>();
            if (!player) player = &static_cast<ClipPlayer&>(add(o, ClipPlayer::type_));
            for (auto& clip : Clip::read(node.clips, file)) player->addClip(clip);
        }
        if (!node.graph.empty()) {
            auto machine = o.get<StateMachine>();
            if (!machine) machine = &static_cast<StateMachine&>(add(o, StateMachine::type_));
            machine->graph(Graph::read(node.graph, file));
        }
        // After the components, machine and clip player are attached, since a component's field
        // takes precedence over the object's own property of that name.
        for (auto& value : node.values) ofObject(o, value);
        for (auto& child : node.children) tree(child, o.addChild(child.name)); // which takes the layer
    }
    // What an object itself may be given, unless a component on it has a field of that name.
    void ofObject(GameObject& o, Node::Value& value) {
        if (std::ranges::any_of(o.components(), [&](auto c) { return c->classType().field(value.field); })) return;
        // One number turns about z or scales evenly: rotation=90 becomes (0, 0, 90) and scale=2
        // becomes (2, 2, 2). A z of zero in a scale is replaced by 1, so scale=2,3 gives (2, 3,
        // 1).
        Vec3 three{};
        float one = 0;
        bool isOne = number(value.text, one), isNumber = isOne || numbers(value.text, ',', three);
        if (value.field == "rotation" && isNumber)
            o.localEulerAngles(isOne ? Vec3(0, 0, one) : three);
        else if (value.field == "scale" && isNumber)
            o.localScale(isOne ? Vec3(one) : three.z ? three : Vec3(three.x, three.y, 1));
        else if (value.field == "layer" && isLayerFree(value.text))
            o.layer(layerOf(value.text));
        else if (value.field == "without")
            split(value.text, ',', [&](std::string_view operation) { without.emplace(&o, operation); });
        else
            return;
        // Values that reach neither this line nor named() are reported by complain().
        value.isUsed = true;
    }
    // The component is attached at once, but its fields are filled when drain() gets to it. The
    // object must already hang below its parent, or the depth comes out too small.
    Component& add(GameObject& o, const Type& type) {
        auto& c = o.attach(type);
        int32_t depth = 0;
        for (auto p = o.parent(); p; p = p->parent()) ++depth;
        queue.emplace(depth, &c);
        return c;
    }
    Object* on(GameObject& o, const Type& type) { // the object itself, or its component of that class
        if (&type == &GameObject::type_) return &o;
        auto c = o.get(type);
        return c ? c : &add(o, type);
    }

    // The nearest below with this name, level by level, not looking inside the game's other components.
    GameObject* below(GameObject& owner, std::string_view name) {
        // An object with a class of the game can itself be found, because names are compared from
        // the level above; it is its children that are skipped. So a panel finds its Row objects
        // but not the icon inside a Row that has its own class.
        std::vector<GameObject*> level{&owner};
        while (!level.empty()) {
            std::vector<GameObject*> next;
            for (auto o : level) {
                if (o != &owner && std::ranges::any_of(o->components(), isOwn)) continue;
                for (auto child : o->children()) {
                    // Marks the object as used by name, which keeps tellMissed() from reporting
                    // it.
                    if (child->name() == name) return *taken.insert(child).first;
                    next.push_back(child);
                }
            }
            level.swap(next);
        }
        return nullptr;
    }
    static Component* inScene(GameObject& o, const Type& type) {
        if (auto c = o.get(type)) return c;
        for (auto child : o.children()) {
            if (auto c = inScene(*child, type)) return c;
        }
        return nullptr;
    }
    // Starts on the component's own object, so another component beside it counts as an owner too;
    // a derived class will do.
    static Component* above(Component& c, const Type& type) {
        for (auto p = &c.gameObject(); p; p = p->parent()) {
            for (auto other : p->components()) {
                if (other != &c && other->classType().is(type)) return other;
            }
        }
        return nullptr;
    }
    Camera& cameraFor(const GameObject& o) { // of its own scene, else whichever draws it
        for (auto camera : scene.allBelow<Camera>()) {
            if (camera->draws(o.layer()) && !camera->target()) return *camera;
        }
        return Camera::of(o.layer());
    }
    // Finds or makes what a field needs. In order: an object of that name below, the camera for
    // the layer, the scene's shared component, an owner above, the machine on the same object, and
    // at last a new child. Null comes back just for a shared component that a template leaves
    // open.
    Object* part(Component& c, GameObject& home, const std::string& name, const Type& type) {
        auto& o = c.gameObject();
        if (auto found = below(o, name)) return on(*found, type);
        if (&type == &Camera::type_) return &cameraFor(o);
        if (type.onePerScene) {
            if (auto shared = inScene(scene, type)) return shared;
            // cloneTree's callers fill the gap later: copyFields notes the empty field and copy()
            // runs fill() for it with the scene of the copy.
            if (isTemplate) return nullptr; // each copy takes that of its own scene
        }
        // One of the game's own classes, or a state machine, may mean its owner. It also ends circles of two classes.
        bool isMachine = type.is(StateMachine::type_);
        if (!type.plainPart || isMachine) {
            if (auto owner = above(c, type)) return owner;
        }
        if (isMachine) return on(o, type);
        // Each made part is queued and may need parts in turn, so classes that need each other
        // would go on without end. drain() catches this and gives up the rest of the queue.
        if (made.size() == MaxMade) {
            throw std::length_error(std::string(type.name) + " " + name +
                                    ": its classes need each other without end; is one of them onePerScene?");
        }
        // The child goes into what build() returned, which need not be the component's own object.
        auto& child = home.addChild(name);
        made.push_back(&child);
        return on(child, type);
    }

    // The nearest below, else a path from there, from beside it or from beside what holds it, else one in the scene.
    GameObject* object(Component& c, std::string_view name) {
        auto found = below(c.gameObject(), name);
        for (auto p = &c.gameObject(); !found && p; p = p->parent()) found = p->child(name);
        return found ? found : scene.find(name);
    }
    Asset* asset(const Type& type, std::string_view name) {
        // These come first, so an asset brought along hides a built-in one of the same name and
        // class.
        for (auto& a : beside) {
            if (a && a->name() == name && a->classType().is(type)) return a;
        }
        return Asset::load(type, name);
    }
    // What the layout says.
    void named(Component& c, const Field& f, Node& node, Node::Value& value) {
        // Set before the value is tried, so that one which doesn't fit gets its own warning but is
        // not reported again as an unknown field.
        value.isUsed = true;
        if (f.kind == Kind::Ptr && f.type->is(Asset::type_)) {
            auto asset = this->asset(*f.type, value.text);
            fieldAt<PtrBase>(&c, f) = PtrBase(asset);
            if (!asset && value.text != "none")
                log::warn(where(file, node) + value.field + "=" + value.text + ": not in the built-in content");
        } else if (f.kind == Kind::Ptr || f.kind == Kind::Wired) {
            if (value.text == "none")
                fieldAt<PtrBase>(&c, f) = {};
            else if (auto target = object(c, value.text))
                fieldAt<PtrBase>(&c, f) = PtrBase(on(*target, *f.type));
            else
                log::warn(where(file, node) + value.field + "=" + value.text + ": no such object");
        } else if (f.kind == Kind::WiredList) {
            auto& list = fieldAt<std::vector<PtrBase>>(&c, f);
            // The layout replaces what the class put into the list. Names that are not found leave
            // no gap: with A,B,C and no B, C becomes the second entry. A lone "none" empties the
            // list.
            list.clear();
            split(value.text, ',', [&](std::string_view name) {
                Object* part = nullptr;
                if (f.type->is(Asset::type_))
                    part = asset(*f.type, name);
                else if (auto target = object(c, name))
                    part = on(*target, *f.type);
                if (part)
                    list.emplace_back(part);
                else if (name != "none")
                    log::warn(where(file, node) + value.field + ": no object " + std::string(name));
            });
        } else if (!setField(&c, f, value.text)) {
            log::warn(where(file, node) + value.field + "=" + value.text + ": not a value for it");
        }
    }
    // Fills what the layout didn't mention. A Wired field gets its part even if that has to be
    // made; a Ptr field of a game class takes what lies below or stays empty; a list is completed
    // by numbered names. A value that is already there is kept.
    void fill(Component& c, GameObject& home, const Field& f) {
        if (f.kind == Kind::Wired) {
            auto& part = fieldAt<PtrBase>(&c, f);
            if (!part) part = PtrBase(this->part(c, home, std::string(f.name), *f.type));
        } else if (f.kind == Kind::Ptr && !c.classType().plainPart && !f.type->is(Asset::type_)) {
            auto& part = fieldAt<PtrBase>(&c, f);
            auto found = part ? nullptr : below(c.gameObject(), f.name);
            if (found)
                part =
                    PtrBase(f.type->create || f.type == &GameObject::type_ ? on(*found, *f.type) : found->get(*f.type));
            if (!part) empty.emplace_back(&c, &f);
        } else if (f.kind == Kind::WiredList && !f.type->is(Asset::type_)) { // as many as asked for, more if there are
            auto& list = fieldAt<std::vector<PtrBase>>(&c, f);
            // Names count from 1. With field slot, two entries asked for, and slot1 and slot3 in
            // the layout: slot1 is found, slot2 is made, slot3 lies beyond the two but exists and
            // is appended, and the missing slot4 ends the loop.
            for (size_t i = 0;; ++i) {
                auto name = std::string(f.name) + std::to_string(i + 1);
                if (i >= list.size()) {
                    if (!below(c.gameObject(), name)) break;
                    list.emplace_back();
                }
                if (!list[i]) list[i] = PtrBase(part(c, home, name, *f.type));
            }
        }
    }
    // For the ledger: whether any layout ever has what a field may do without.
    static void askedFor(Component& c, const Field& f) {
        // Climbs to the topmost class that has the field, so that all classes derived from it are
        // counted under one name.
        auto owner = &c.classType();
        while (owner->parent && owner->parent->field(f.name)) owner = owner->parent;
        asked("field", owner->name + ("." + std::string(f.name)), bool(fieldAt<PtrBase>(&c, f)));
    }
    void bind(Component& c) {
        auto& type = c.classType();
        // Runs before any field is looked up, so that parts which the class adds here can be found
        // by name like those of the layout.
        auto& home = c.build();
        auto found = nodeOf.find(&c.gameObject());
        auto node = found == nodeOf.end() ? nullptr : found->second;
        // Fields that the layout mentions are left out below, even when the value was none or was
        // not found; otherwise fill() would make the part that "none" refuses.
        std::set<std::string_view> said;
        if (node) {
            type.eachField([&](const Field& f) {
                // All values are gone through, so the last of several for one field wins. Each
                // component of the object does this, and a field that two of them share is set in
                // both.
                for (auto& value : node->values) {
                    if (value.field != f.name) continue;
                    named(c, f, *node, value);
                    said.insert(f.name);
                }
            });
        }
        for (bool plain : {false, true}) { // the game's own parts first: plain ones may lie inside them
            type.eachField([&](const Field& f) {
                if (f.type && f.type->plainPart == plain && !said.contains(f.name)) fill(c, home, f);
            });
        }
        if (onAsked && !type.plainPart) {
            type.eachField([&](const Field& f) {
                if (f.kind == Kind::Ptr && !f.type->is(Asset::type_)) askedFor(c, f);
            });
        }
        done.push_back(&c);
        homes[&c] = &home;
    }

    // ---- taps
    static std::string stem(std::string_view name) {
        // Brings operations and fields to a common form: OnClickBuy, buyButton and buyBtn all
        // become "buy".
        for (std::string_view head : {"OnClick", "onClick"}) {
            if (name.starts_with(head)) name.remove_prefix(head.size());
        }
        for (std::string_view tail : {"Button", "Btn"}) {
            if (name.ends_with(tail)) name.remove_suffix(tail.size());
        }
        std::string out(name);
        for (auto& c : out) c = char(std::tolower(static_cast<unsigned char>(c)));
        return out;
    }
    void tap(GameObject& o, Component& target, std::string_view operation) {
        auto type = findType("Button");
        if (!type) return;
        auto button = on(o, *type);
        auto& owner = fieldAt<PtrBase>(button, *type->field("target"));
        // The first to claim a button keeps it. As taps() handles the arrows of the layout first,
        // they win over what is found by name.
        if (owner) return;
        owner = PtrBase(&target);
        fieldAt<std::string>(button, *type->field("operation")) = operation;
    }
    // What a field of the same stem means, when its class or its name says that it is a button.
    static GameObject* buttonField(Component& c, std::string_view operation) {
        GameObject* button = nullptr;
        auto type = findType("Button");
        c.classType().eachField([&](const Field& f) {
            bool isNamedSo = f.name.ends_with("Button") || f.name.ends_with("Btn");
            if ((f.kind != Kind::Wired && f.kind != Kind::Ptr) || stem(f.name) != stem(operation)) return;
            // A matching stem is not enough: a text or picture called "shop" is no button for
            // OnClickShop unless its name ends like one or its class is Button.
            if (f.type->is(Asset::type_) || (!isNamedSo && !(type && f.type->is(*type)))) return;
            auto thing = fieldAt<PtrBase>(&c, f).object();
            auto part = dynamic_cast<Component*>(thing);
            // The field may hold the object or one of its components; either way the object is
            // returned. Empty fields don't undo an earlier match.
            if (thing) button = part ? &part->gameObject() : static_cast<GameObject*>(thing);
        });
        return button;
    }
    GameObject* buttonFor(Component& c, std::string_view operation) {
        if (auto button = buttonField(c, operation)) return button;
        // The title bar, one per scene, has the back and help buttons of the scene's root.
        if (&c.gameObject() != &scene || (operation != "OnClickBack" && operation != "OnClickHelp")) return nullptr;
        // For example, OnClickBack of a class on the root has the stem "back" and so finds a
        // backButton field in a shared component.
        for (auto other : scene.allBelow<Component>()) {
            if (!other->classType().onePerScene) continue;
            if (auto button = buttonField(*other, operation)) return button;
        }
        return nullptr;
    }
    void text(GameObject& o, const std::string& text, bool isKey = false) {
        auto type = findType("Label");
        if (type) setField(on(o, *type), *type->field(isKey ? "words" : "text"), text);
    }
    // Two passes: first the arrows in the layout, then each game class's own OnClick operations
    // that no arrow has claimed. It needs the first drain(), since it reads filled fields and
    // homes.
    void taps() {
        std::set<std::pair<Component*, std::string_view>> said;
        for (auto& [o, node] : nodes) {
            if (node->tap.empty()) continue;
            Component* target = nullptr;
            for (auto p = o; p && !target; p = p->parent()) {
                // The search starts on the tapped object and goes up; on the nearest object with a
                // match, the first component wins.
                for (auto c : p->components()) { // not the button itself, which has an OnClick too
                    auto& type = c->classType();
                    if (!target && !type.plainPart && type.has(node->tap, 0)) target = c;
                }
            }
            bool isHeard = node->tap == "OnClick" && target && &target->gameObject() == o; // by itself, and once
            // Not entered in said, so the second pass still comes to this operation and gives the
            // object its Collider.
            if (isHeard) continue;
            if (target) {
                tap(*o, *target, node->tap);
                said.emplace(target, node->tap);
            } else {
                log::warn(where(file, *node) + "nothing above has the operation " + node->tap);
            }
        }
        // What is attached in this loop goes into the queue, not into done, and is bound by the
        // second drain() in run().
        for (size_t i = 0, n = done.size(); i < n; ++i) {
            auto& c = *done[i];
            if (c.classType().plainPart) continue;
            for (auto type = &c.classType(); type; type = type->parent) {
                for (auto& operation : type->operations) {
                    auto name = operation.name;
                    bool isTap = !operation.arguments && (name.starts_with("OnClick") || name.starts_with("onClick"));
                    // Base classes are visited too, so an operation declared again in a derived
                    // class comes up twice; said lets it through once.
                    if (!isTap || !said.emplace(&c, name).second) continue;
                    if (without.contains({&c.gameObject(), std::string(name)})) continue;
                    // Seven letters are just "OnClick", with no word behind it that could name a
                    // button.
                    if (name.size() == 7) { // a tap on the object itself, which hears of it without a button
                        on(c.gameObject(), Collider::type_);
                        continue;
                    }
                    auto button = buttonFor(c, name);
                    if (!button) {
                        // OnClickBuy without a button gets a child BuyButton with the label Buy,
                        // placed later by placeMadeParts().
                        auto word = std::string(name.substr(7));
                        made.push_back(button = &homes[&c]->addChild(word + "Button"));
                        text(*button, word);
                    }
                    tap(*button, c, name);
                }
            }
        }
    }

    void drain() {
        while (!queue.empty()) {
            // Taken from the front each time, as binding may add components at any depth, and a
            // shallower one then goes next.
            auto c = queue.extract(queue.begin()).mapped();
            try {
                bind(*c);
            } catch (const std::exception& e) {
                log::error(file + ": " + e.what());
                // At the limit, each further component that lacks a part would fail in the same
                // way.
                if (made.size() == MaxMade) queue.clear();
            }
        }
    }
    // In rows, four or more to a row, so that they stay on the screen. What holds others lies in the middle.
    void placeMadeParts() {
        std::unordered_map<GameObject*, std::vector<GameObject*>> parts;
        for (auto o : made) {
            if (!o->isPlaced && o->children().empty()) parts[o->parent()].push_back(o);
        }
        for (auto& [parent, all] : parts) {
            // Five parts: the root of 5 rounds up to 3, so 4 columns, 220 wide, in 2 rows of 60.
            // The first lies at (-330, 200), the fifth below it at (-330, 140). A hundred parts
            // make 10 columns of 90 and 10 rows of 46.
            auto count = float(all.size()), columns = std::max(4.0f, std::ceil(std::sqrt(count)));
            float width = std::min(220.0f, 900 / columns), height = std::min(60.0f, 460 / std::ceil(count / columns));
            for (size_t i = 0; i < all.size(); ++i) {
                float column = std::fmod(float(i), columns), row = std::floor(float(i) / columns);
                all[i]->localPosition({(column - (columns - 1) / 2) * width, 200 - row * height, 0});
                all[i]->isPlaced = true;
            }
        }
    }
    static bool isOwn(Component* c) { return !c->classType().plainPart; }
    static GameObject* ownerOf(GameObject& o) { // the nearest above with a class of the game
        auto p = o.parent();
        while (p && std::ranges::none_of(p->components(), isOwn)) p = p->parent();
        return p;
    }
    // A field may be left out, but hardly while an object of its name lies beside it, says nothing itself and is
    // nobody's.
    void tellMissed() {
        if (empty.empty()) return;
        // By owner and name: two objects lie beside each other if the nearest game class above
        // both is the same. Such an object is out of reach for below(), which searches downwards
        // from the component.
        std::map<std::pair<GameObject*, std::string_view>, Node*> free;
        for (auto& [o, node] : nodes)
            if (!taken.contains(o) && node->tap.empty() && node->text.empty())
                free.try_emplace({ownerOf(*o), o->name()}, node);
        for (auto& [c, field] : empty) {
            auto missed = free.find({ownerOf(c->gameObject()), field->name});
            if (missed == free.end()) continue;
            auto name = std::string(field->name);
            log::error(where(file, *missed->second) + c->gameObject().path() + " doesn't see its " + name +
                       " here: it needs " + name + "=, with a path or none");
        }
    }
    void complain() {
        for (auto& [o, node] : nodes) {
            for (auto& value : node->values) {
                if (!value.isUsed) log::warn(where(file, *node) + node->name + " has no field " + value.field);
            }
        }
        tellMissed();
        // Without a file, as for a component added later, there is no layout that could have left
        // anything out.
        if (made.empty() || file.empty()) return;
        std::string line = file + ": made " + std::to_string(made.size()) + " parts that it leaves out:";
        for (size_t i = 0; i < made.size() && i < 8; ++i) line += " " + made[i]->name();
        log::warn(line);
    }
    // The order counts: taps need the fields of the first drain(), taps and texts attach buttons,
    // labels and colliders that the second one binds, and placing and reporting need the finished
    // tree.
    void run() {
        // Runs can nest, for instance when binding a component leads to building another tree; the
        // outer one is put back at the end.
        auto outer = std::exchange(active, this);
        drain();
        taps();
        for (auto& [o, node] : nodes) {
            if (!node->text.empty()) text(*o, node->text, node->isKey);
        }
        drain();
        placeMadeParts();
        complain();
        active = outer;
    }
};

// Works during a run and otherwise returns a zero size. The children of the layout's root are
// added to the object; of the root line itself just the size is used, as the result.
Vec2 addParts(GameObject& o, const std::string& path) {
    auto text = layoutText(path);
    if (!Binder::active || text.empty()) return {};
    auto& look = Binder::active->looks.emplace_back(readLayout(text, path)).root;
    markFile(look, path);
    for (auto& part : look.children) {
        // A part that the object already has, by name, stays as it is, so a layout can replace
        // single parts of a class's look.
        if (o.child(part.name)) continue;
        part.isPlaced = true;
        Binder::active->tree(part, o.addChild(part.name));
    }
    return Vec2(look.size);
}

// The layout is passed by value, because building it changes its nodes and the binder points into
// them until it has run.
GameObject& buildTree(Layout layout, std::string name) {
    auto root = new GameObject(std::move(name));
    Binder binder{*root, layout.file};
    binder.tree(layout.root, *root);
    binder.run();
    return *root;
}
std::unique_ptr<GameObject> buildTemplate(std::string_view text, const std::string& name,
                                          const std::vector<Ptr<Asset>>& beside) {
    auto layout = readLayout(text, name);
    auto root = std::make_unique<GameObject>(name); // in no world: never wakes
    // As a template, it leaves fields for shared components empty instead of making such
    // components inside itself.
    Binder binder{*root, name, true, beside};
    binder.tree(layout.root, *root);
    binder.run();
    return root;
}
// During a run the component comes back attached but not yet bound. Otherwise a small run of its
// own binds it, with all it needs, before this returns.
Component& GameObject::add(const Type& type) {
    if (Binder::active) return Binder::active->add(*this, type);
    Binder binder{root(), {}};
    auto& c = binder.add(*this, type);
    binder.run();
    auto added = binder.done;
    // After the run, so that the fields of all new components are filled before the first of them
    // is refreshed.
    for (auto each : added) each->refresh();
    return c;
}
GameObject& TemplateBase::seedOf(Component& user, const Type& type) {
    // Built at the first use and kept for later ones. With no source, or one that is not found,
    // the seed is a bare object with the wanted class.
    if (!seed_) {
        auto text = source.empty() ? std::string() : layoutText(source);
        if (!source.empty() && text.empty()) log::warn(source + ": no such template");
        auto o = new GameObject(source.empty() ? type.name : source); // in no world: never wakes
        auto& scene = user.gameObject().root();
        world().keepSeed(scene, o);
        // The scene is the user's, though the seed hangs outside it: shared components are found
        // there rather than made in the seed.
        Binder binder{scene, text.empty() ? std::string() : source};
        auto layout = readLayout(text, source);
        if (!text.empty()) binder.tree(layout.root, *o);
        // Adds the class if the layout's root doesn't have it.
        binder.on(*o, type);
        binder.run();
        seed_ = PtrBase(o);
    }
    return static_cast<GameObject&>(*seed_.object());
}

// ---- copies
struct Copying {
    // From each original object and component to its copy; copyFields uses it to redirect
    // pointers.
    std::unordered_map<Object*, Object*> twins;
    std::vector<std::pair<Component*, Component*>> components; // in the order of the tree
    std::vector<std::pair<Component*, const Field*>> missing;  // what a template left to its copies
};
// Copies the objects and attaches the components, but leaves their fields alone: a field may point
// to something further on in the tree whose twin doesn't exist yet.
static GameObject& cloneTree(GameObject& from, Copying& copying) {
    auto& to = *new GameObject(from.name());
    copying.twins[&from] = &to;
    to.localPosition(from.localPosition());
    to.localRotation(from.localRotation());
    to.localScale(from.localScale());
    to.size = from.size;
    to.isPlaced = from.isPlaced;
    to.layer(from.layer());
    to.isActive(from.isActive());
    for (auto c : from.components()) {
        // attach, not add: no binding is wanted here, as the fields come from the original.
        auto& clone = to.attach(c->classType());
        clone.isEnabled(c->isEnabled());
        copying.twins[c] = &clone;
        copying.components.emplace_back(c, &clone);
    }
    for (auto o : from.children()) cloneTree(*o, copying).parent(&to);
    return to;
}
// Kinds not listed, such as Bound, are left untouched; the component's copied() can take care of
// them.
static void copyValue(void* from, void* to, const Field& f) {
    auto assign = [&]<class T>(std::type_identity<T>) { fieldAt<T>(to, f) = fieldAt<T>(from, f); };
    switch (f.kind) {
    case Kind::Bool: return assign(std::type_identity<bool>());
    case Kind::Int:
    case Kind::Enum: return assign(std::type_identity<int32_t>());
    case Kind::Long: return assign(std::type_identity<int64_t>());
    case Kind::Float: return assign(std::type_identity<float>());
    case Kind::Text: return assign(std::type_identity<std::string>());
    case Kind::Place: return assign(std::type_identity<Vec3>());
    case Kind::Pair: return assign(std::type_identity<Vec2>());
    case Kind::Tint: return assign(std::type_identity<Colour>());
    case Kind::Curve: return assign(std::type_identity<Curve>());
    case Kind::Template: return assign(std::type_identity<TemplateBase>());
    default: return;
    }
}
static void copyFields(Component& from, Component& to, Copying& copying) {
    // A pointer to something inside the copied tree goes to its twin. One that leads outside, to
    // an asset or another object, stays the same, and so does null.
    auto follow = [&](const PtrBase& p) {
        auto inside = copying.twins.find(p.object());
        return inside == copying.twins.end() ? p : PtrBase(inside->second);
    };
    from.classType().eachField([&](const Field& f) {
        if (f.kind == Kind::Ptr || f.kind == Kind::Wired) {
            auto& part = fieldAt<PtrBase>(&to, f);
            part = follow(fieldAt<PtrBase>(&from, f));
            if (!part && f.kind == Kind::Wired && f.type->onePerScene) copying.missing.emplace_back(&to, &f);
        } else if (f.kind == Kind::WiredList) {
            auto& list = fieldAt<std::vector<PtrBase>>(&to, f);
            // Attaching may have put entries in already; without this they would stand before the
            // copied ones.
            list.clear();
            for (auto& p : fieldAt<std::vector<PtrBase>>(&from, f)) list.push_back(follow(p));
        } else {
            copyValue(&from, &to, f);
        }
    });
    // Last, so that the component finds its plain fields and pointers already in place.
    to.copied(from);
}
GameObject& copy(GameObject& original, GameObject* parent) {
    Copying copying;
    auto& top = cloneTree(original, copying);
    for (auto [from, to] : copying.components) copyFields(*from, *to, copying);
    if (!copying.missing.empty()) {
        // The copy hangs nowhere yet, so the scene to search is taken from the future parent;
        // without one, the copy is its own scene.
        Binder binder{parent ? parent->root() : top, {}};
        for (auto& [c, field] : copying.missing) binder.fill(*c, c->gameObject(), *field);
        binder.run();
    }
    top.name(original.name() + "(Clone)");
    // It joins its parent or the world after all fields are filled, so nothing there meets a
    // half-finished copy.
    if (parent)
        top.parent(parent);
    else
        world().addRoot(&top);
    return top;
}
GameObject* createObject(GameObject* seed, GameObject* parent, GameObject* at) {
    if (!seed) return nullptr;
    auto& o = copy(*seed, parent);
    // The seed's own place, rotation and scale are dropped: the copy starts at its parent's
    // origin, unturned and at scale 1. Of the object "at", just the position is taken over, not
    // the rotation.
    o.localPosition({});
    o.localRotation({1, 0, 0, 0});
    o.localScale({1, 1, 1});
    if (at) o.position(at->position());
    return &o;
}
}
