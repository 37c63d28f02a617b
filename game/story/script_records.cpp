/*
 * Turns the written values of flags into numbers, decides which lines of a repeated question reach
 * the back log, and looks up the keys of stories. Setting and comparing a flag by text share one
 * conversion, so "on" equals "1". A loop needs its choice set before it jumps back, because the
 * jump keeps that choice as the one the next round is compared with.
 */
#include "game/story/script_records.h"
#include "engine/core/random.h"
#include "game/common/settings.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/story/script_numbers.h"

namespace game {
int64_t ScriptFlagData::Conv(std::string_view value) {
    if (value == "true" || value == "on") return 1;
    if (value.empty() || value == "false" || value == "off") return 0;
    return wholeOf(value);
}
void ScriptFlagData::SetRahdom(std::string_view from, std::string_view to) {
    auto first = int32_t(Conv(from)), last = int32_t(Conv(to));
    // The upper bound is raised by one so that `last` can come up: 1 to 6 asks for 1 and 7.
    // INT32_MAX is left as it is, since adding one would overflow. If `from` isn't below `to`, the
    // result is `to`: 5 and 3 give 3.
    v = first < last ? std::min(randomRange(first, last == INT32_MAX ? last : last + 1), last) : last;
}

// ---- loops
void ScriptLoop::ExecuteLoop(int32_t jumpIndex) {
    lastMessage = message;
    ++count;
    lastIndex = jumpIndex;
    lastSelectedIndex = index;
}
void ScriptLoop::SetSwitchCase(int32_t choiceIndex, const std::string& choice) {
    index = choiceIndex;
    message = choice;
}
bool ScriptLoop::ShouldAddLogMessage(int32_t lineIndex) {
    // try_emplace keeps the first count. A line told in round 0 is new however often it is asked
    // then, but old in round 1.
    bool isNew = toldAt.try_emplace(lineIndex, count).first->second == count; // it is asked more than once for a line
    return isNew || (!isForceStopAdd && (count < 2 || lineIndex >= lastIndex));
}
bool ScriptLoop::ShouldAddLogSwitchCase(int32_t choiceIndex, const std::string& choice) {
    if (count == 0) return true;
    if (count == 1) {
        bool isSameAnswer = choiceIndex == lastSelectedIndex && choice == lastMessage;
        if (isSameAnswer) isForceStopAdd = true;
        return !isSameAnswer;
    }
    // From the second jump on, an earlier choice or the same text is left out; another answer
    // lifts the stop again.
    if (choiceIndex < lastSelectedIndex || choice == lastMessage) return false;
    isForceStopAdd = false;
    return true;
}

// ---- keys
ScriptEncryptSettings::ScriptEncryptSettings() {
    if (!settings::has("story.scriptKeys")) return;
    for (auto& each : settings::value("story.scriptKeys").items()) {
        auto entry = make<ScriptEncryptEntity>();
        entry->scriptName = each["scriptName"].asText();
        entry->keyType = each["keyType"].asText();
        lookup.set(entry->scriptName, entry);
    }
}
std::string ScriptEncryptSettings::GetKey(const std::string& scriptName) const {
    auto entry = GetEntity(scriptName);
    // A story without an entry and a key type without a key both give the empty text.
    return entry ? DidAviZerevEvoz::GetAssetbundleKey(entry->keyType).value_or("") : "";
}
Ref<ScriptEncryptEntity> ScriptEncryptSettings::GetEntity(const std::string& scriptName) const {
    auto entry = lookup.find(scriptName);
    return entry ? *entry : nullptr;
}
}
