#pragma once
// State machines from text: variables first, then one state per entry.
//
//     object Performance, int count = 3
//     any:   CLICK_BACK > Leave                        holds in every state
//     Shop:  Init; wait 0.2; VDRLogic proc=INIT_QUEST sendEvent=NEXT; NEXT > Map Touch Enable
//
// A step is one of these. A more indented line goes on with the state above.
//
//     Init; Performance.updateView 3        an operation with arguments, of the machine's own object or a variable's
//     wait 0.2                              seconds of game time, or a variable
//     send EVENT [object]                   to this machine or another
//     when VARIABLE value EVENT             sends the event if the variable has that value
//     set VARIABLE value
//     show OBJECT; hide OBJECT
//     play CLIP [object]; sound NAME
//     VDRLogic proc=INIT_QUEST              one of the game's own actions, with its fields
//
// Steps run in order. "wait" holds back those after it, the others do not wait for each other. Events that arrive
// meanwhile are queued; what no transition takes is dropped. When all steps are done, all actions have finished, and so
// have the operations that are tasks and the clips that play once, the state's own FINISHED fires. A step that fails is
// logged with its line, and the next one runs. A hidden machine stands still; shown again, it goes on, first with the
// events sent meanwhile.
#include "engine/core/object.h"
#include "engine/scene/text_form.h"
#include <deque>

namespace engine {
class ClipPlayer;
class StateMachine;

struct Variable {
    std::string name;
    Arg::Kind kind;
    Arg value;
};

// An action's field: a constant, a variable of its machine, or nothing. A constant object is named: the nearest of that
// name below the machine's, else in its scene.
class BoundBase {
public:
    void text(std::string_view t) { text_ = t; }
    const std::string& text() const { return text_; }
    void bind(StateMachine& machine);
    bool isSet() const { return variable_ || constant_.kind() != Arg::None; }
    const Arg& arg() const { return variable_ ? variable_->value : constant_; }

protected:
    void write(Arg value) { (variable_ ? variable_->value : constant_) = std::move(value); }
    GameObject* object() const; // the one that is meant, also when the value is one of its components

private:
    StateMachine* machine_ = nullptr;
    std::string text_;
    Variable* variable_ = nullptr;
    Arg constant_;
};
template<class T> class Bound : public BoundBase { // T* for objects and their components
public:
    T get() const {
        if (As<T>::fits(arg())) return T(As<T>::get(arg()));
        if constexpr (std::is_same_v<T, GameObject*>) return object();
        if constexpr (std::is_convertible_v<T, Component*>) {
            auto o = object();
            return o ? o->template get<std::remove_pointer_t<T>>() : nullptr;
        }
        return T();
    }
    Bound& operator=(T value) { // reaches the variable
        write(std::move(value));
        return *this;
    }
};
template<class T> struct KindOf<Bound<T>> : PlainKind<Kind::Bound> {};

// One of the game's own steps. There is one instance per use in a graph; it keeps its fields between entries.
class Action : public Object {
public:
    static constexpr bool plainPart = false, onePerScene = false, animated = false;
    static constexpr uint8_t viewPart = 0;
    static constexpr uint8_t frameOf(bool, bool) { return 0; }
    static constexpr bool has(...) { return false; }

    virtual void reset() {} // defaults, when the graph is read
    virtual void enter() { finish(); }
    virtual void update() {} // each frame until it finishes
    virtual void lateUpdate() {}
    virtual void leave() {}
    void finish(std::string_view event = {}); // the event, if there is one, goes before FINISHED
    void raise(std::string_view event); // sends the event to its machine
    StateMachine& machine() const { return *machine_; }

private:
    friend class StateMachine;
    StateMachine* machine_ = nullptr;
    bool busy_ = false;
};

// A graph as it was read; all machines made of one text share it.
struct Graph : Record {
    struct Step {
        int32_t line;
        std::vector<std::string> words;
    };
    struct State {
        std::string name;
        std::vector<Step> steps;
        std::vector<std::pair<std::string, std::string>> transitions; // event, state
        const std::string* target(std::string_view event) const;
    };
    std::string file;
    std::vector<TextLine> lines;
    std::vector<Variable> variables; // with their first values
    std::vector<State> states;
    State any;
    const State* find(std::string_view name) const;

    // Never fails: what cannot be understood is reported with file and line, and left out.
    static Ref<Graph> read(std::vector<TextLine> lines, std::string file);
    static Ref<Graph> read(std::string_view text, std::string file);
};

class StateMachine : public Component {
public:
    static constexpr bool plainPart = true, animated = true;
    static std::function<void(const std::string& name)> playSound; // what "sound" does

    void graph(Ref<Graph> graph); // starts anew with it
    const Ref<Graph>& graph() const { return graph_; }

    void send(std::string_view event); // before the start, or hidden: waits
    const std::string& state() const;  // the active state's name
    bool hasGlobal(std::string_view event) const { return graph_ && graph_->any.target(event); }

    template<class T>
    std::vector<T*> actions() const { // the graph's own steps of a class, for who wants to hear of them
        std::vector<T*> found;
        for (auto& [step, action] : actions_) {
            if (auto wanted = dynamic_cast<T*>(action.get())) found.push_back(wanted);
        }
        return found;
    }

    Variable* variable(std::string_view name); // nothing when not declared
    using Component::get;
    template<class T> T get(std::string_view name) {
        auto v = variable(name);
        return v && As<T>::fits(v->value) ? T(As<T>::get(v->value)) : T();
    }
    void set(std::string_view name, Arg value); // of the declared kind; else nothing happens
    Arg operand(const std::string& word);       // a variable's value or a literal

    void copied(const Component& original) override;
    void start() override;
    void animate() override;
    void lateUpdate() override;
    COMPONENT(StateMachine)

protected:
    virtual bool isRunning() const { return isLive(); } // else it stands still and events wait

private:
    friend class Action;
    friend class BoundBase;
    void go(const Graph::State* state);
    void pump();
    void steps();
    void run(const Graph::Step& step);
    void failed(const Graph::Step& step, const char* why);
    void makeActions();
    void call(const std::string& operation, std::span<const Arg> arguments);
    void playClip(const std::string& name, GameObject* object);
    bool isBusy();
    void eachBusyAction(void (Action::*callback)());
    GameObject* object(const std::string& word);
    static GameObject* objectOf(const Arg& value);

    Ref<Graph> graph_;
    std::deque<Variable> variables_; // actions keep their addresses
    std::unordered_map<const Graph::Step*, std::unique_ptr<Action>> actions_;
    const Graph::State* state_ = nullptr;
    std::deque<std::string> events_;
    std::vector<uint32_t> tasks_; // of the active state's operations
    std::vector<std::pair<Ptr<ClipPlayer>, std::string>> clips_;
    size_t next_ = 0;
    double waitUntil_ = -1;
    bool pumping_ = false, finished_ = false;
};
}
