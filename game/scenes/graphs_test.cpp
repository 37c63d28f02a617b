// All state machines of the content at once: nobody can be locked in a state, and nobody waits for what nobody sends.
#include "engine/core/type_list.h"
#include "engine/scene/graph.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <regex>
#include <set>

namespace game {
using namespace engine;
using Names = std::set<std::string>;

// Operations that lead on by themselves: to another scene, or by what the player taps there.
static const Names LEAVING{"Init",        "RebootToNetworkError",   "BackScene", "StartScriptAction", "FollowerScene",
                           "StartScript", "Performance.leaveBattle"};
// Events that a graph may take and need not.
static const Names OPTIONAL{"RESUME"};

static std::string textOf(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}
// Paths are relative, so the tests have to run from the directory that holds content and game.
static std::vector<Ref<Graph>> allGraphs() {
    std::vector<Ref<Graph>> graphs;
    for (auto& entry : std::filesystem::recursive_directory_iterator("content")) {
        if (entry.path().extension() != ".txt") continue;
        auto text = textOf(entry.path());
        if (text.find("graph\n") == text.npos) continue;
        auto lines = textLines(text);
        for (size_t i = 0; i < lines.size(); ++i) {
            if (lines[i].text != "graph") continue;
            // A graph's block ends at the first line indented no deeper than its heading. With
            // "graph" at indent 2, lines at 4 and 6 belong to it and the next one at 2 does not.
            // The search then goes on behind the heading, so one file can give several graphs.
            auto end = std::find_if(lines.begin() + int64_t(i) + 1, lines.end(),
                                    [&](auto& line) { return line.indent <= lines[i].indent; });
            graphs.push_back(Graph::read({lines.begin() + int64_t(i) + 1, end}, entry.path().string()));
        }
    }
    return graphs;
}
static bool leadsOn(const Graph& graph, const Graph::State& state) {
    // A transition back to the same state is no way out. The transitions of any count for every
    // state but their own target: if any leads to A alone, A still needs a way out of its own.
    auto isOther = [&](auto& transition) { return transition.second != state.name; };
    return std::ranges::any_of(state.transitions, isOther) || std::ranges::any_of(graph.any.transitions, isOther) ||
           std::ranges::any_of(state.steps, [](auto& step) { return LEAVING.contains(step.words[0]); });
}

TEST(Graphs, EachStateHasAWayInAndAWayOut) {
    auto graphs = allGraphs();
    // With no graphs found, the loops below would pass without checking anything.
    ASSERT_GE(graphs.size(), 6u);
    for (auto& graph : graphs) {
        // The first state needs nothing that leads to it. Others count as reached when a different
        // state, or any, names them as a target; no path from the first state is traced.
        Names reached{graph->states.front().name};
        auto follow = [&](const Graph::State& from) {
            for (auto& [event, to] : from.transitions) {
                EXPECT_TRUE(graph->find(to)) << graph->file << ": " << from.name << " leads to " << to;
                if (to != from.name) reached.insert(to);
            }
        };
        follow(graph->any);
        for (auto& state : graph->states) follow(state);
        for (auto& state : graph->states) {
            EXPECT_TRUE(reached.contains(state.name)) << graph->file << ": nothing leads to " << state.name;
            EXPECT_TRUE(leadsOn(*graph, state)) << graph->file << ": nothing leads out of " << state.name;
        }
    }
}

TEST(Graphs, WhatIsSentIsTakenAndWhatIsAwaitedIsSent) {
    // FINISHED counts as sent from the start, so a graph may wait for it though no text names it.
    // The optional events are put among the taken ones, so code may send them even if no graph
    // takes them.
    Names taken = OPTIONAL, sent{"FINISHED"};
    auto graphs = allGraphs();
    for (auto& graph : graphs) {
        if (graph->file.starts_with("content/samples")) continue; // tables name those events
        for (auto& [event, to] : graph->any.transitions) taken.insert(event);
        for (auto& state : graph->states) {
            for (auto& [event, to] : state.transitions) taken.insert(event);
            for (auto& step : state.steps) { // "send EVENT", "when VARIABLE value EVENT", "sendEvent=EVENT"
                // Every word of a step is gathered, not just the event, so that the forms of steps
                // need not be told apart. For "sendEvent=GO" the part behind the sign is GO;
                // without a sign, find gives npos, adding 1 wraps to 0 and the whole word is kept.
                for (auto& word : step.words) sent.insert(word.substr(word.find('=') + 1));
            }
        }
    }
    // The second group holds the arguments of a call up to a closing bracket followed by a
    // semicolon or white space. From sendMessage("GO"); it takes "GO" with its quotes, and the
    // pattern for text then yields GO.
    const std::regex sending(
        R"re(\b(sendMessage|sendMessageInTime|sendFsmEvent|mfCallFsmEvent|LeavePlace)\(([^;]*?)\)[;\s])re"),
        text(R"re("(\w+)")re");
    // The matches point into whole, which must outlive the loop. A match passed as whole becomes a
    // temporary string that lives until the call returns, so the nested use below holds.
    auto each = [](const std::string& whole, const std::regex& what, auto found) {
        for (std::sregex_iterator at(whole.begin(), whole.end(), what), end; at != end; ++at) found(*at);
    };
    for (auto& entry : std::filesystem::recursive_directory_iterator("content")) { // buttons and lists send some, too
        // A list names its events as pairs parted by commas: from "GO 1,BACK 2" the pattern for
        // row takes GO and BACK.
        static const std::regex button(R"re(sendEvent=(\w+))re"), list(R"re(events="([^"]+))re"),
            row(R"re((\w+) [^,]+)re");
        if (entry.path().extension() != ".txt") continue;
        auto layout = textOf(entry.path());
        each(layout, button, [&](auto& m) { sent.insert(m[1]); });
        each(layout, list, [&](auto& m) { each(m[1], row, [&](auto& event) { sent.insert(event[1]); }); });
    }
    for (auto& entry : std::filesystem::recursive_directory_iterator("game")) {
        auto path = entry.path().string();
        // Strings in tests must not count as senders, or an event named nowhere else would seem to
        // be sent.
        if (path.ends_with("_test.cpp") || !(path.ends_with(".cpp") || path.ends_with(".h"))) continue;
        auto code = textOf(path);
        // Each quoted word counts as sent, even outside a sending call, because an event may reach
        // the call through a variable or a table. The opposite check below looks at literal
        // arguments of the calls alone.
        each(code, text, [&](auto& word) { sent.insert(word[1]); });
        if (path.ends_with(".h")) continue; // speaks of events in its comments
        each(code, sending, [&](auto& call) {
            each(call[2], text, [&](auto& event) {
                EXPECT_TRUE(taken.contains(event[1])) << path << ": no graph takes " << event[1];
            });
        });
    }
    // This has to come last, since layouts and code add to the sent events until here.
    for (auto& event : taken)
        EXPECT_TRUE(sent.contains(event)) << "a graph waits for " << event << ", which nobody sends";
}

// What nothing in the sample world takes, nobody has ever seen: whoever writes a step lets somebody take it.
TEST(Graphs, EveryKindOfStepOnTheStageIsTaken) {
    std::string content, missing;
    for (auto& entry : std::filesystem::recursive_directory_iterator("content")) {
        if (entry.path().extension() == ".txt") content += textOf(entry.path());
    }
    const std::regex component(R"re(COMPONENT\((\w+)\))re");
    for (auto& entry : std::filesystem::directory_iterator("game/stage/actions")) {
        auto code = textOf(entry.path());
        for (std::sregex_iterator at(code.begin(), code.end(), component), end; at != end; ++at) {
            std::string name = (*at)[1];
            auto kind = findType(name);
            // Types that others derive from are exempt, and so are names that findType doesn't
            // know.
            bool isBase = !kind || !typesBelow(*kind).empty();
            // The space before and the space or semicolon behind keep a longer name from standing
            // in for a shorter one: "FadeOut " doesn't count as a use of Fade.
            if (!isBase && content.find(" " + name + " ") == content.npos &&
                content.find(" " + name + ";") == content.npos)
                missing += name + " ";
        }
    }
    // The names are collected first, so one failure lists all of them.
    EXPECT_EQ(missing, "");
}
}
