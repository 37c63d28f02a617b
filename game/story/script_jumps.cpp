// Where a script goes on: labels, answers, the next command of a kind.
#include "game/story/script_manager.h"
#include "game/story/script_message_label.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_numbers.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
// Puts the player on an entry and makes it run on from there. A jump to the current entry counts
// as one back too: from entry 7, both 7 and 3 raise jumpsBack, while 8 does not.
static void goTo(ScriptManager& player, int32_t index) {
    // A scene may repeat itself until the player taps it away, which nobody can during a skip.
    if (index <= player.executeIndex && (player.tapSkipLabel.empty() || player.isExecuteSkip)) ++player.jumpsBack;
    // Both indexes and the state change together, so no wait begun at the old place holds up the
    // new one.
    player.executeIndex = player.executeWaitIndex = index;
    player.state = ScriptManager::State::EXECUTE;
}

bool ScriptManager::StartScript() {
    // These two modes only show a view, so the indexes are left alone and the state alone picks
    // what to set up.
    if (playMode == PlayMode::FIGURE || playMode == PlayMode::BACK) {
        state = playMode == PlayMode::FIGURE ? State::FIGURE_VIEW_INIT : State::BACK_VIEW_INIT;
        return true;
    }
    executeIndex = executeWaitIndex = 0;
    // -1 lies before entry 0, so not even the first entry counts as reached.
    farthestIndex = -1;
    state = State::WAIT;
    waitType = isStartModeEnd ? "load" : "start";
    return true;
}

// Returns true only if the player now stands on the label (or a view mode was started again). On
// false the position is unchanged, and the story has ended, failed or simply goes on.
bool ScriptManager::JumpScript(Text label) {
    if (playMode == PlayMode::FIGURE || playMode == PlayMode::BACK) return StartScript();
    if (label == "switchCaseEnd") isSwitchCase = false;
    bool isSkipEnd = label == "skip";
    // An empty tapSkipLabel means that none is set; without the check for an empty label the two
    // would match and reset the speed.
    if (isSkipEnd || (!label.empty() && label == tapSkipLabel)) {
        playSpeed = PlaySpeed::NORMAL;
        requestPlaySpeed = PlaySpeed::NONE;
    }
    if (isSkipEnd) {
        skipButton->SetEnable(false);
        // Here a skip ends the story outright, even if a "skip" label lies ahead.
        if (isSkipExit) {
            EndExecuteScript();
            return false;
        }
    }
    if (SearchBranchLabel(label, std::max(executeIndex, 0), isSkipEnd)) return true;
    if (isSkipEnd)
        EndExecuteScript(); // there is nothing behind what is skipped
    else if (label != "nameInput" && label != "inputName" && label != "selectBranch") // without these it just goes on
        fail("there is no label " + label);
    return false;
}

// Looks backwards from the current entry first and then forwards, so an earlier label wins over a
// later one. With "a" at entries 2 and 9, a jump from 5 lands on 2, but with isAfterSearch on 9.
bool ScriptManager::SearchBranchLabel(Text label, int32_t beforeExecuteIndex, bool isAfterSearch) {
    bool isOtherCase = false; // an answer's beginning or end lies between
    auto isFound = [&](int32_t index) {
        auto& entry = entries[size_t(index)];
        if (entry.tag == "label" && entry.data == label) {
            // The jump is made before the caller learns of it, so after true executeIndex is
            // already the label's.
            goTo(*this, index);
            if (isOtherCase) isSwitchCase = false;
            return true;
        }
        isOtherCase |= entry.tag == "switchCase" || entry.tag == "switchCaseEnd";
        return false;
    };
    // The index may stand one behind the last entry, where the story ends, hence the clamp before
    // entries is read.
    for (int32_t i = std::min(beforeExecuteIndex, executeIndexMax() - 1); !isAfterSearch && i >= 0; --i) {
        if (!isFound(i)) continue;
        // Only a jump backwards reaches the loop bookkeeping, which gets the entry that was left,
        // not the target.
        scriptLoop.ExecuteLoop(beforeExecuteIndex);
        return true;
    }
    // The second pass starts over from the same entry, so answers passed on the way back must not
    // count for it.
    isOtherCase = false;
    for (int32_t i = std::max(beforeExecuteIndex, 0); i < executeIndexMax(); ++i) {
        if (isFound(i)) return true;
    }
    return false;
}

// Leaves the answers as well, but only if the jump succeeded; TDelayJumpScript alone keeps
// isSwitchCase as it was.
bool ScriptManager::JumpScript(int32_t index) {
    if (!TDelayJumpScript(index)) return false;
    isSwitchCase = false;
    return true;
}
bool ScriptManager::TDelayJumpScript(int32_t index) {
    // With 10 entries, 0 to 10 are accepted and 11 fails.
    bool isThere = index >= 0 && index <= executeIndexMax(); // behind the last one the story ends
    if (isThere)
        goTo(*this, index);
    else
        fail("there is no entry " + std::to_string(index));
    return isThere;
}
bool ScriptManager::JumpScriptCommand(Text command) {
    // The current entry is looked at too, so a player already standing on such a command stays
    // there, which goTo counts as a jump back.
    for (int32_t i = std::max(executeIndex, 0); i < executeIndexMax(); ++i) {
        if (entries[size_t(i)].tag != command) continue;
        goTo(*this, i);
        if (command == "switchCaseEnd") isSwitchCase = false;
        return true;
    }
    fail("there is no " + command + " to go on at");
    return false;
}

bool ScriptManager::JumpScriptSwitchCase(int32_t index) {
    // The choice is taken off as it is read, so one selection is stored and flagged once, however
    // often this is called.
    if (std::exchange(isSelectBranch, false)) {
        skipButton->SetEnable(true);
        SetSelectBranchIndex(index);
        SearchFlag(FLAG_NAME_INPUT_SELECT_BRANCH).Set(int64_t(index));
    }
    int32_t end = -1;
    for (auto& answer : answersFrom(executeIndex, end)) {
        if (answer.number != index) continue;
        // The entry behind the switchCase, since that one only opens the answer.
        goTo(*this, answer.entry + 1);
        isSwitchCase = true;
        return true;
    }
    return isSwitchCase = JumpScriptCommand("switchCaseEnd"); // which leaves the answers: the player wants none
}
// Collects the answers up to the next switchCaseEnd. If there is none, all remaining entries are
// searched and `end` keeps the caller's value.
std::vector<ScriptManager::Answer> ScriptManager::answersFrom(int32_t index, int32_t& end) const {
    static constexpr int32_t Most = 100;
    std::vector<Answer> answers;
    int32_t next = 0;
    for (auto i = std::max(index, 0); i < executeIndexMax(); ++i) {
        auto& [tag, data, line] = entries[size_t(i)];
        if (tag == "switchCaseEnd") {
            end = i;
            break;
        }
        if (tag != "switchCase") continue;
        // Searching for an empty string would succeed at 0, so an unset split string counts as not
        // found.
        auto at = codeSwitchCaseSplitString.empty() ? data.npos : data.find(codeSwitchCaseSplitString);
        // Data without a number in front keeps these defaults: the next free number, route 0 and
        // the whole data as its text.
        Answer answer{next, 0, i, data};
        if (at != data.npos && at > 0) {
            auto head = std::string_view(data).substr(0, at);
            // With "3,2" before the split string, the number is 2 (counted from 0) and the route
            // 2. Without a comma the route's part is empty; the second clamp keeps substr from
            // throwing.
            auto comma = std::min(head.find(','), head.size());
            answer.number = ScriptMessageLabel::ConvertInteger(head.substr(0, comma)) - 1;
            answer.route = intOf(head.substr(std::min(comma + 1, head.size())));
            answer.text = data.substr(at + codeSwitchCaseSplitString.size());
        }
        // Numbers 0 to 99 are kept, so a written "0", which becomes -1, drops the answer.
        if (answer.number < 0 || answer.number >= Most) continue;
        // After a written "5" the next answer without a number gets 5; a lower number in between
        // does not turn this back.
        next = std::max(next, answer.number + 1);
        answers.push_back(std::move(answer));
    }
    return answers;
}

// An unknown name is added as a new flag, so callers always get one to read or set, and a misspelt
// name goes unnoticed.
ScriptFlagData& ScriptManager::SearchFlag(Text name) {
    auto known = std::ranges::find(flagDataList, name, &ScriptFlagData::name);
    return known != flagDataList.end() ? *known : flagDataList.emplace_back(name);
}
}
