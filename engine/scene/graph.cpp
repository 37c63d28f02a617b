#include "engine/scene/graph.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include <algorithm>

namespace engine {
FIELDS(StateMachine)
CALLABLE(StateMachine, send)

template<class F> static void split(std::string_view text, char separator, F use) {
    bool inQuotes = false;
    for (size_t i = 0, from = 0; i <= text.size(); ++i) {
        if (i < text.size() && text[i] == '"') inQuotes = !inQuotes;
        if (i != text.size() && (text[i] != separator || inQuotes)) continue;
        if (auto part = trim(text.substr(from, i - from)); !part.empty()) use(part);
        from = i + 1;
    }
}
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
    if (word.size() == 4) {
        auto first = literal(word[3]);
        if (variable.kind == Arg::Fraction && first.kind() == Arg::Whole) first = first.fraction();
        if (first.kind() == variable.kind) variable.value = first;
    }
    graph.variables.push_back(std::move(variable));
}
static void readEntry(Graph::State& state, std::string_view text, int32_t line) {
    split(text, ';', [&](std::string_view part) {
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
        state = name == "any" ? &graph->any : &graph->states.emplace_back();
        state->name = name;
        readEntry(*state, text.substr(colon + 1), line.number);
    }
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
    if (text_.empty()) return;
    variable_ = machine.variable(text_);
    if (!variable_) constant_ = literal(text_);
}
void Action::finish() {
    busy_ = false;
    machine_->pump();
}
void Action::raise(std::string_view event) {
    if (!event.empty()) machine_->send(event);
}
void StateMachine::makeActions() {
    for (auto& state : graph_->states) {
        for (auto& step : state.steps) {
            auto type = findType(step.words[0]);
            std::unique_ptr<Object> made(type && type->create ? type->create() : nullptr);
            auto action = dynamic_cast<Action*>(made.get());
            if (!action) continue;
            made.release();
            actions_[&step].reset(action);
            action->machine_ = this;
            action->reset();
            for (size_t i = 1; i < step.words.size(); ++i) {
                std::string_view word = step.words[i];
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
    actions_.clear();
    variables_.assign(graph_->variables.begin(), graph_->variables.end());
    state_ = nullptr;
    makeActions();
}
void StateMachine::copied(const Component& original) {
    if (auto& shared = static_cast<const StateMachine&>(original).graph_) graph(shared);
}
Variable* StateMachine::variable(std::string_view name) {
    auto found = std::ranges::find(variables_, name, &Variable::name);
    return found == variables_.end() ? nullptr : &*found;
}
void StateMachine::set(std::string_view name, Arg value) {
    auto v = variable(name);
    if (!v) return;
    if (v->kind == Arg::Fraction && value.kind() == Arg::Whole) value = value.fraction();
    if (v->kind == value.kind()) v->value = std::move(value);
}
Arg StateMachine::operand(const std::string& word) {
    auto v = variable(word);
    return v ? v->value : literal(word);
}
GameObject* StateMachine::object(const std::string& word) {
    if (auto v = variable(word)) {
        auto thing = v->value.kind() == Arg::Thing ? v->value.thing() : nullptr;
        if (auto c = dynamic_cast<Component*>(thing)) return &c->gameObject();
        return dynamic_cast<GameObject*>(thing);
    }
    auto found = gameObject().find(word);
    return found ? found : gameObject().root().find(word);
}

// ---- running
const std::string& StateMachine::state() const {
    static const std::string none;
    return state_ ? state_->name : none;
}
void StateMachine::send(std::string_view event) {
    if (!graph_ || graph_->states.empty()) return;
    events_.emplace_back(event);
    pump();
}
void StateMachine::start() {
    if (!graph_ || graph_->states.empty()) return;
    go(&graph_->states.front());
    pump();
}
void StateMachine::go(const Graph::State* state) {
    if (state_) eachBusyAction(&Action::leave);
    for (auto& [step, action] : actions_) action->busy_ = false;
    state_ = state;
    next_ = 0;
    waitUntil_ = -1;
    finished_ = false;
}
bool StateMachine::isBusy() const {
    return std::ranges::any_of(state_->steps, [&](auto& step) {
        auto action = actions_.find(&step);
        return action != actions_.end() && action->second->busy_;
    });
}
void StateMachine::pump() {
    if (pumping_ || !state_) return;
    pumping_ = true;
    for (int32_t turns = 0; isLive(); ++turns) {
        steps();
        std::string event = "FINISHED";
        if (!events_.empty()) {
            event = std::move(events_.front());
            events_.pop_front();
        } else if (finished_ || next_ < state_->steps.size() || waitUntil_ >= 0 || isBusy()) {
            break;
        } else {
            finished_ = true;
        }
        auto next = state_->target(event);
        if (!next) next = graph_->any.target(event);
        if (auto state = next ? graph_->find(*next) : nullptr) go(state);
        if (turns == 1000) {
            log::error(gameObject().path() + ": the states of " + graph_->file + " chase each other at " + state());
            break;
        }
    }
    pumping_ = false;
}
void StateMachine::steps() {
    while (isLive() && waitUntil_ < 0 && next_ < state_->steps.size()) {
        auto step = next_++;
        try {
            run(step);
        } catch (const std::exception& e) {
            failed(step, e.what());
        }
    }
}
void StateMachine::failed(size_t index, const char* why) {
    auto& step = state_->steps[index];
    log::error(graph_->file + ":" + std::to_string(step.line) + ": " + step.words[0] + ": " + why);
}
void StateMachine::run(size_t index) {
    auto& step = state_->steps[index];
    auto& word = step.words;
    auto wordAt = [&](size_t i) -> const std::string& {
        if (i >= word.size()) throwMissing("word");
        return word[i];
    };
    if (auto action = actions_.find(&step); action != actions_.end()) {
        action->second->busy_ = true;
        action->second->enter();
    } else if (word[0] == "wait") {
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
        other->send(wordAt(1));
    } else {
        std::vector<Arg> arguments;
        for (size_t i = 1; i < word.size(); ++i) arguments.push_back(operand(word[i]));
        auto dot = word[0].find('.');
        Ptr<GameObject> o = dot == std::string::npos ? &gameObject() : object(word[0].substr(0, dot));
        auto operation = std::string_view(word[0]).substr(dot + 1);
        bool any = false;
        for (size_t i = 0; i < o->components().size(); ++i) any |= o->components()[i]->call(operation, arguments);
        if (!any) throwMissing("operation");
    }
}
void StateMachine::eachBusyAction(void (Action::*callback)()) {
    auto state = state_;
    for (size_t i = 0; i < state->steps.size() && state_ == state; ++i) {
        auto found = actions_.find(&state->steps[i]);
        if (found == actions_.end() || !found->second->busy_) continue;
        try {
            (found->second.get()->*callback)();
        } catch (const std::exception& e) {
            found->second->busy_ = false;
            failed(i, e.what());
        }
    }
}
void StateMachine::animate() {
    if (!state_) return;
    if (waitUntil_ >= 0 && world().clock.time >= waitUntil_) waitUntil_ = -1;
    eachBusyAction(&Action::update);
    pump();
}
void StateMachine::lateUpdate() {
    if (state_) eachBusyAction(&Action::lateUpdate);
}
}
