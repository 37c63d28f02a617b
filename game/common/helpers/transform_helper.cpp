/*
 * Finds the part of an actor that has a given text in its name and fits the actor's level.
 * getNodeFromLvName lets partOf search the shown nodes first and the hidden ones only if that
 * fails. partOf gathers the candidates, stageOf sorts them by the levels in their names, and
 * choose takes the largest. What an actor further down would find under the same name is left out.
 */
#include "game/common/helpers/transform_helper.h"
#include "game/masterdata/script.h"
#include <algorithm>

namespace game {
FIELDS(StagedActor)

using Nodes = std::vector<GameObject*>;

// A space marks the number of a copy, as in "Head (2)"; digits without a space don't count.
static bool isNumbered(const GameObject& node) { return node.name().find(' ') != std::string::npos; }
static int32_t allDigitsOf(const std::string& name) { // "en_Head_level_1 (2)" gives 12
    std::string digits;
    std::ranges::copy_if(name, std::back_inserter(digits), [](char c) { return c >= '0' && c <= '9'; });
    return script::readNumber(digits).value_or(0);
}

// The largest one. Of equally large ones a later one may take its place: by the old rule one without a number, by the
// new rule a numbered one whose number is not below that of the first.
static GameObject* choose(const Nodes& nodes, bool useNewRule) {
    GameObject* choice = nullptr;
    float largest = -100;
    int32_t number = 0;
    for (auto node : nodes) {
        float scale = node->lossyScale().z;
        if (scale > largest) {
            choice = node;
            largest = scale;
            // The number stays that of the first node of this size, also when an equally large one
            // takes its place below.
            number = allDigitsOf(node->name());
        } else if (scale == largest && isNumbered(*node) == useNewRule) {
            if (!useNewRule || !isNumbered(*choice) || allDigitsOf(node->name()) >= number) choice = node;
        }
    }
    return choice;
}

// Any has no level in its name, This names the wanted level, Other names only different ones.
enum class Stage { Any, This, Other };
static Stage stageOf(std::string_view name, int32_t level) {
    constexpr std::string_view mark = "_level";
    auto at = name.find(mark);
    if (at == name.npos) return Stage::Any;
    // The 1 skips the character after the mark, and min keeps a name that ends with the mark in
    // range. Of "Head_level_1_3 (2)" this leaves "1_3 (2)"; cut at the space, it fits levels 1 and
    // 3.
    auto numbers = name.substr(std::min(at + mark.size() + 1, name.size()));
    for (auto& number : script::split(numbers.substr(0, numbers.find(' ')), '_')) {
        if (script::readNumber(number) == level) return Stage::This;
    }
    return Stage::Other;
}

static GameObject* partOf(GameObject& self, std::string_view nodename, int32_t level, bool includeInactive,
                          bool useNewRule, bool skipOtherActors) {
    if (nodename.empty()) return &self;
    // -1 asks the actor for its level: image index 0 is level 1. Without an actor it stays -1.
    if (auto actor = self.get<StagedActor>(); actor && level == -1) level = actor->LimitImageIndex() + 1;

    Nodes others; // what actors below this one have under the same name
    if (skipOtherActors) {
        for (auto actor : self.allBelow<StagedActor>()) {
            // Passing -1 makes each actor search by its own level, and the last false keeps this
            // search from doing the same again. A search without a result adds null, which matches
            // no candidate.
            if (&actor->gameObject() != &self)
                others.push_back(partOf(actor->gameObject(), nodename, -1, includeInactive, useNewRule, false));
        }
    }
    auto candidates = GetChildren(self, includeInactive);
    // GetChildren leaves the start out, so it is put in front, where the tree's order has it.
    if (includeInactive || self.isShown()) candidates.insert(candidates.begin(), &self);
    Nodes ofThisStage, ofAny;
    for (auto node : candidates) {
        if (node->name().find(nodename) == std::string::npos || std::ranges::count(others, node)) continue;
        auto stage = stageOf(node->name(), level);
        if (stage == Stage::This) ofThisStage.push_back(node);
        if (stage == Stage::Any) ofAny.push_back(node);
    }
    // Nodes without a level are used only when none names this level.
    auto choice = choose(ofThisStage.empty() ? ofAny : ofThisStage, useNewRule);
    // With hidden nodes included the result is never null, which getNodeFromLvName relies on when
    // it follows the pointer of its second search.
    return choice || !includeInactive ? choice : &self;
}
GameObject& getNodeFromLvName(ObjectRef self, std::string_view nodename, int32_t level, bool useNewRule) {
    auto active = partOf(*self, nodename, level, false, useNewRule, true);
    return active ? *active : *partOf(*self, nodename, level, true, useNewRule, true);
}

void DestroyChildren(ObjectRef self) {
    for (auto child : self->children()) destroy(child);
}
}
