/*
 * Reads graphs of states from indented text and runs them. Graph::read() gives states with steps
 * and transitions; StateMachine::graph() takes such a graph, copies its variables and makes an
 * action for each step whose first word names an Action type. Events wait in events_, and pump()
 * runs steps and follows transitions in turn until the state waits, is busy or has finished.
 * animate() ends a wait that is due, updates the busy actions and pumps again.
 */
#include "engine/scene/graph.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/scene/clip_player.h"
#include <algorithm>

namespace engine {
FIELDS(StateMachine)
CALLABLE(StateMachine, send)

// ---- reading
const std::string* Graph::State::target(std::string_view event) const {
    for (auto& [name, state] : transitions) {
        if (name == event) return &state;
    }
    return nullptr;
}
const Graph::State* Graph::find(std::string_view name) const {
    auto found = std::ranges::find(states, name, &State::name);
    return found == states.end() ? nullptr : &*found;
}
static void readVariable(Graph& graph, std::string_view declaration, int32_t line) {
    static const std::pair<std::string_view, Arg> kinds[] = {{"object", Arg((Object*)nullptr)},
                                                             {"text", ""},
                                                             {"event", ""},
                                                             {"int", 0},
                                                             {"float", 0.0},
                                                             {"bool", false},
                                                             {"vector", Vec3()},
                                                             {"colour", Colour(1)}};
    auto word = words(declaration);
    auto kind = std::ranges::find(kinds, word[0], [](auto& k) { return k.first; });
    if (kind == std::end(kinds) || word.size() < 2) {
        log::warn(graph.file + ":" + std::to_string(line) +
                  ": neither a state nor a variable: " + std::string(declaration));
        return;
    }
    Variable variable{word[1], kind->second.kind(), kind->second};
    // A start value is the fourth word, as in "float speed = 2", where the whole 2 becomes a
    // fraction to fit. A value of another kind is passed over, and the variable keeps the default
    // of its kind.
    if (word.size() == 4) {
        auto first = literal(word[3]);
        if (variable.kind == Arg::Fraction && first.kind() == Arg::Whole) first = first.fraction();
        if (first.kind() == variable.kind) variable.value = first;
    }
    graph.variables.push_back(std::move(variable));
}
static void readEntry(Graph::State& state, std::string_view text, int32_t line) {
    split(text, ';', [&](std::string_view part) {
        // The spaces around the arrow are needed to tell a transition from a step. "wait 0.5;
        // FINISHED > open" gives the step "wait 0.5" and a transition to the state open on
        // FINISHED.
        auto arrow = part.find(" > ");
        if (arrow == part.npos)
            state.steps.push_back({line, words(part)});
        else
            state.transitions.emplace_back(trim(part.substr(0, arrow)), trim(part.substr(arrow + 3)));
    });
}
Ref<Graph> Graph::read(std::vector<TextLine> lines, std::string file) {
    auto graph = make<Graph>();
    graph->file = std::move(file);
    graph->lines = std::move(lines);
    State* state = nullptr;
    int32_t indent = 0;
    for (auto& line : graph->lines) {
        std::string_view text = line.text;
        // Lines set deeper than the state's own line add to that state; a line no deeper than that
        // begins a new state or declares variables.
        if (state && line.indent > indent) {
            readEntry(*state, text, line.number);
            continue;
        }
        indent = line.indent;
        auto colon = text.find(':');
        if (colon == text.npos) {
            split(text, ',', [&](std::string_view declaration) { readVariable(*graph, declaration, line.number); });
            continue;
        }
        auto name = trim(text.substr(0, colon));
        // "any" is kept apart from the states: pump() tries its transitions when the current state
        // has none for an event, but find() never gives it, so it can't be entered.
        state = name == "any" ? &graph->any : &graph->states.emplace_back();
        state->name = name;
        readEntry(*state, text.substr(colon + 1), line.number);
    }
    // Checked after all lines are read, because a transition may name a state that comes later.
    auto check = [&](const State& s) {
        for (auto& [event, target] : s.transitions) {
            if (!graph->find(target)) log::warn(graph->file + ": " + s.name + ": no state " + target);
        }
    };
    check(graph->any);
    std::ranges::for_each(graph->states, check);
    return graph;
}
Ref<Graph> Graph::read(std::string_view text, std::string file) { return read(textLines(text), std::move(file)); }

// ---- actions
void BoundBase::bind(StateMachine& machine) {
    machine_ = &machine;
    if (text_.empty()) return;
    // This points into the machine's variables_, so the field sees each later change of the value.
    // It holds until graph() fills that list anew, which drops the actions first.
    variable_ = machine.variable(text_);
    if (!variable_) constant_ = literal(text_);
}
GameObject* BoundBase::object() const {
    if (arg().kind() == Arg::Text && machine_) return machine_->object(arg().text());
    return StateMachine::objectOf(arg());
}
void Action::finish(std::string_view event) {
    // Cleared first, so that isBusy() no longer counts this action when pump() asks whether the
    // state has finished.
    busy_ = false;
    event.empty() ? machine_->pump() : machine_->send(event);
}
void Action::raise(std::string_view event) {
    if (!event.empty()) machine_->send(event);
}
void StateMachine::makeActions() {
    for (auto& state : graph_->states) {
        for (auto& step : state.steps) {
            auto type = findType(step.words[0]);
            // Words that name no Action type are left to run(), which takes them as commands or
            // calls. The unique_ptr frees an object that proves to be no action; otherwise
            // actions_ takes it over.
            std::unique_ptr<Object> made(type && type->create ? type->create() : nullptr);
            auto action = dynamic_cast<Action*>(made.get());
            if (!action) continue;
            made.release();
            // The key is the step's address in the graph, so the steps must stay in place while
            // graph_ holds it.
            actions_[&step].reset(action);
            action->machine_ = this;
            // This goes before the words are read, so that it can't undo the fields they set.
            action->reset();
            for (size_t i = 1; i < step.words.size(); ++i) {
                std::string_view word = step.words[i];
                // Without "=" this is the word's size, which the check below reports as a word the
                // action cannot take.
                auto equals = std::min(word.find('='), word.size());
                auto field = type->field(word.substr(0, equals));
                if (!field || equals == word.size() || !setField(action, *field, word.substr(equals + 1))) {
                    log::warn(graph_->file + ":" + std::to_string(step.line) + ": " + step.words[0] + " cannot take " +
                              step.words[i]);
                }
            }
            type->eachField([&](const Field& f) {
                if (f.kind == Kind::Bound) fieldAt<BoundBase>(action, f).bind(*this);
            });
        }
    }
}

// ---- variables
void StateMachine::graph(Ref<Graph> graph) {
    graph_ = std::move(graph);
    // The order matters: actions point into variables_, so they go before the list is filled anew,
    // and makeActions() comes last because binding looks the variables up.
    actions_.clear();
    variables_.assign(graph_->variables.begin(), graph_->variables.end());
    state_ = nullptr;
    makeActions();
}
void StateMachine::copied(const Component& original) {
    // The graph is shared, but the copy's variables begin with their declared values, not with the
    // original's present ones.
    if (auto& shared = static_cast<const StateMachine&>(original).graph_) graph(shared);
}
Variable* StateMachine::variable(std::string_view name) {
    auto found = std::ranges::find(variables_, name, &Variable::name);
    return found == variables_.end() ? nullptr : &*found;
}
void StateMachine::set(std::string_view name, Arg value) {
    auto v = variable(name);
    if (!v) return;
    // A whole number may go into a fraction, but not the other way round; any other mismatch
    // leaves the variable as it was.
    if (v->kind == Arg::Fraction && value.kind() == Arg::Whole) value = value.fraction();
    if (v->kind == value.kind()) v->value = std::move(value);
}
Arg StateMachine::operand(const std::string& word) {
    auto v = variable(word);
    return v ? v->value : literal(word);
}
GameObject* StateMachine::objectOf(const Arg& value) {
    auto thing = value.kind() == Arg::Thing ? value.thing() : nullptr;
    auto component = dynamic_cast<Component*>(thing);
    return component ? &component->gameObject() : dynamic_cast<GameObject*>(thing);
}
GameObject* StateMachine::object(const std::string& word) {
    // A variable of this name decides alone, even when it holds no object. Otherwise the name,
    // without its leading quote, is sought from the machine's own object first and then from the
    // root.
    if (auto v = variable(word)) return objectOf(v->value);
    auto name = std::string_view(word).substr(word.starts_with('"'));
    auto found = gameObject().find(name);
    return found ? found : gameObject().root().find(name);
}

// ---- running
std::function<void(const std::string&)> StateMachine::playSound = [](auto&) {}; // until there is one

const std::string& StateMachine::state() const {
    static const std::string none;
    return state_ ? state_->name : none;
}
void StateMachine::send(std::string_view event) {
    if (!graph_ || graph_->states.empty()) return;
    // Before start(), or while pump() is already running, the event stays in the queue and is
    // taken in its turn.
    events_.emplace_back(event);
    pump();
}
void StateMachine::start() {
    if (!graph_ || graph_->states.empty()) return;
    go(&graph_->states.front());
    pump();
}
void StateMachine::go(const Graph::State* state) {
    // Actions must leave while state_ is still the old state, because eachBusyAction() walks the
    // steps of state_.
    if (state_) eachBusyAction(&Action::leave);
    for (auto& [step, action] : actions_) action->busy_ = false;
    state_ = state;
    next_ = 0;
    waitUntil_ = -1;
    finished_ = false;
    // The tasks and clips themselves run on; the new state just doesn't wait for them.
    tasks_.clear();
    clips_.clear();
}
bool StateMachine::isBusy() {
    std::erase_if(tasks_, [](auto task) { return !world().jobs.isRunning(task); });
    std::erase_if(clips_, [](auto& clip) { return !clip.first || !clip.first->isPlaying(clip.second); });
    if (!tasks_.empty() || !clips_.empty()) return true;
    return std::ranges::any_of(state_->steps, [&](auto& step) {
        auto action = actions_.find(&step);
        return action != actions_.end() && action->second->busy_;
    });
}
void StateMachine::pump() {
    // Steps and actions may send events while this runs. The inner call returns here, and the loop
    // below takes the event up once the steps are through.
    if (pumping_ || !state_) return;
    pumping_ = true;
    for (int32_t turns = 0; isRunning(); ++turns) {
        steps();
        if (!state_) break; // a step gave the machine another graph
        std::string event = "FINISHED";
        // Events go before FINISHED and also cut short a wait or a busy action, if a transition
        // leads on from them.
        if (!events_.empty()) {
            event = std::move(events_.front());
            events_.pop_front();
        } else if (finished_ || next_ < state_->steps.size() || waitUntil_ >= 0 || isBusy()) {
            break;
        } else {
            // FINISHED comes once per state: without a transition for it, the next turn stops at
            // the check above until an event arrives.
            finished_ = true;
        }
        auto next = state_->target(event);
        if (!next) next = graph_->any.target(event);
        if (auto state = next ? graph_->find(*next) : nullptr) go(state);
        // Two states that lead to each other on FINISHED without ever waiting would loop here for
        // good; this ends the chase and skips the steps that are left.
        if (turns == 1000) {
            log::error(gameObject().path() + ": the states of " + graph_->file + " chase each other at " + state());
            finished_ = true; // until an event leads on
            next_ = state_->steps.size();
            break;
        }
    }
    pumping_ = false;
}
void StateMachine::steps() {
    auto graph = graph_; // kept while a step of it runs
    while (isRunning() && state_ && waitUntil_ < 0 && next_ < state_->steps.size()) {
        // Counted on before the step runs, so one that throws isn't tried again. Only "wait" holds
        // up the steps after it; actions, clips and tasks run side by side.
        auto& step = state_->steps[next_++];
        try {
            run(step);
        } catch (const std::exception& e) {
            failed(step, e.what());
        }
    }
}
void StateMachine::failed(const Graph::Step& step, const char* why) {
    log::error(graph_->file + ":" + std::to_string(step.line) + ": " + step.words[0] + ": " + why);
}
static bool isSame(const Arg& a, const Arg& b) {
    bool areNumbers =
        (a.kind() == Arg::Whole || a.kind() == Arg::Fraction) && (b.kind() == Arg::Whole || b.kind() == Arg::Fraction);
    // A whole number and a fraction can be equal, as 2 and 2.0; other values need the same kind.
    if (areNumbers) return a.fraction() == b.fraction();
    if (a.kind() != b.kind()) return false;
    if (a.kind() == Arg::Bool) return a.isTrue() == b.isTrue();
    if (a.kind() == Arg::Thing) return a.thing() == b.thing();
    return a.text() == b.text() && a.colour() == b.colour();
}
void StateMachine::run(const Graph::Step& step) {
    auto state = state_;
    auto& word = step.words;
    auto wordAt = [&](size_t i) -> const std::string& {
        if (i >= word.size()) throwMissing("word");
        return word[i];
    };
    auto nameAt = [&](size_t i) { // as it stands, in quotes, or in a text variable
        auto v = variable(wordAt(i));
        if (v && v->kind == Arg::Text) return v->value.text();
        return word[i].starts_with('"') ? word[i].substr(1) : word[i];
    };
    if (auto action = actions_.find(&step); action != actions_.end()) {
        // Set before enter(), because an action may call finish() in there; set afterwards, it
        // would stay busy.
        action->second->busy_ = true;
        action->second->enter();
    } else if (word[0] == "wait") {
        // This is a moment of the world's time, not a span: "wait 0.5" at 2.0 ends at 2.5, when
        // animate() clears it.
        waitUntil_ = world().clock.time + operand(wordAt(1)).fraction();
    } else if (word[0] == "set") {
        set(wordAt(1), operand(wordAt(2)));
    } else if (word[0] == "show" || word[0] == "hide") {
        auto o = object(wordAt(1));
        if (!o) throwMissing("object");
        o->isActive(word[0] == "show");
    } else if (word[0] == "send") {
        auto o = word.size() > 2 ? object(word[2]) : &gameObject();
        auto other = o ? o->get<StateMachine>() : nullptr;
        if (!other) throwMissing("state machine");
        other->send(nameAt(1));
    } else if (word[0] == "when") {
        auto v = variable(wordAt(1));
        if (!v) throwMissing("variable");
        // The event only joins the queue, so the steps after this one still run, up to the next
        // wait, before it is followed.
        if (isSame(v->value, operand(wordAt(2)))) send(nameAt(3));
    } else if (word[0] == "play") {
        playClip(nameAt(1), word.size() > 2 ? object(word[2]) : &gameObject());
    } else if (word[0] == "sound") {
        playSound(nameAt(1));
    } else {
        std::vector<Arg> arguments;
        for (size_t i = 1; i < word.size(); ++i) arguments.push_back(operand(word[i]));
        auto started = tasksCalledBy([&, name = word[0]] { call(name, arguments); });
        // The state isn't finished while these tasks run. If the call itself changed the state,
        // they belong to the old one and are not waited for.
        if (state_ == state) tasks_.insert(tasks_.end(), started.begin(), started.end());
    }
}
void StateMachine::call(const std::string& name, std::span<const Arg> arguments) {
    auto dot = name.find('.');
    // "Window.open" calls open on the object Window. Without a dot the machine's own object is
    // meant, and dot + 1 below wraps to 0, which leaves the whole name as the operation.
    auto o = dot == std::string::npos ? &gameObject() : object(name.substr(0, dot));
    if (!o) throwMissing("object");
    if (!o->send(std::string_view(name).substr(dot + 1), arguments)) throwMissing("operation");
}
void StateMachine::playClip(const std::string& name, GameObject* o) {
    auto player = o ? o->get<ClipPlayer>() : nullptr;
    if (!player) throwMissing("clip player");
    if (!player->play(name)) throwMissing("clip");
    // The other modes play until they are stopped, so a state that waited for them would never
    // finish by itself.
    if (player->current()->actualWrapMode() == WrapMode::Once) clips_.emplace_back(player, name);
}
void StateMachine::eachBusyAction(void (Action::*callback)()) {
    // A callback may end its action and so lead to another state; the loop then stops, as the
    // remaining steps belong to the state that was left.
    auto state = state_;
    for (size_t i = 0; i < state->steps.size() && state_ == state; ++i) {
        auto found = actions_.find(&state->steps[i]);
        if (found == actions_.end() || !found->second->busy_) continue;
        try {
            (found->second.get()->*callback)();
        } catch (const std::exception& e) {
            // An action that failed counts as done, so it can't hold its state for ever.
            found->second->busy_ = false;
            failed(state->steps[i], e.what());
        }
    }
}
void StateMachine::animate() {
    if (!state_) return;
    // Ended before pump(), so the steps after the wait run in this same frame.
    if (waitUntil_ >= 0 && world().clock.isDue(waitUntil_)) waitUntil_ = -1;
    eachBusyAction(&Action::update);
    pump();
}
void StateMachine::lateUpdate() {
    if (state_) eachBusyAction(&Action::lateUpdate);
}
}
