// Commands that steer a story: labels, flags, branches, answers, notices, and blocks that run after a while.
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/net/network_manager.h"
#include "game/story/script_commands.h"
#include "game/story/script_dialogs.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_replace_string.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
namespace {
// ---- the course of the script
void recoverSpeed(ScriptManager& m) {
    // The request is cleared along with the speed, so that no speed asked for earlier is still
    // pending.
    m.playSpeed = ScriptManager::PlaySpeed::NORMAL;
    m.requestPlaySpeed = ScriptManager::PlaySpeed::NONE;
}
void label(ScriptCommandCall& c) {
    if (!c.require(c.has(1), "parameter be unnecessary")) return;
    auto& m = c.player;
    if (!m.tapSkipLabel.empty() && m.tapSkipLabel == c.data) { // nothing is left to skip
        recoverSpeed(m);
        m.tapSkipLabel.clear();
        m.messageManager->SetTapSkip(false);
    }
    // Only the label called "skip" goes further. Reaching it marks the skip as carried out,
    // returns to normal speed and disables the button until a skip command enables it again.
    if (c.data != "skip") return;
    m.isExecuteSkip = true;
    recoverSpeed(m);
    m.skipButton->SetEnable(false);
}
void jump(ScriptCommandCall& c) {
    if (!c.require(c.has(1) || c.has(2))) return;
    c.isScriptWait = true; // the other script begins with its own first entry
    c.result = ScriptManager::ReturnCode::ReturnFalse;
    c.player.jumpsBack += 10; // scripts that lead to each other are found out earlier
    c.player.isElsewhere = true;
    // One value names a script to execute; with two, both go to LoadExecuteScript().
    c.has(1) ? c.player.ExecuteScript(c.text(1)) : c.player.LoadExecuteScript(c.text(1), c.text(2));
}
void end(ScriptCommandCall& c) {
    if (c.require(c.count() <= 1, "parameter be unnecessary")) c.player.EndExecuteScript(c.text(1));
}
// A word other than these three leaves startMode as it was.
void endFade(ScriptCommandCall& c) {
    if (!c.require(c.has(1))) return;
    auto kind = c.text(1);
    auto& mode = c.player.startMode;
    if (kind == "clear") mode = ScriptManager::StartMode::CLEAR_FULL;
    if (kind == "black") mode = ScriptManager::StartMode::BLACK_FULL;
    if (kind == "white") mode = ScriptManager::StartMode::WHITE_FULL;
}
void skip(ScriptCommandCall& c) {
    if (!c.require(c.has(1))) return;
    auto& m = c.player;
    auto kind = c.text(1);
    m.isNeedSkipStateAfterMovie = false;
    // Value 1 is a switch or the name of a fade. "false" turns skipping off, "resume" restores
    // isStartSkip, and any other word turns it on. "true" does so without a fade, while "black"
    // also becomes skipFade.
    m.isSkip = kind == "resume" ? m.isStartSkip : kind != "false";
    m.skipFade = kind == "true" || kind == "false" || kind == "resume" ? "" : kind;
    m.tapSkipFade = m.skipFade;
    m.showSkipButton();
    m.skipButton->SetEnable(true);
    // Forgets an earlier skip or branch, which label() and input() have marked, so that skipping
    // can begin anew from here.
    m.isRequestSkip = m.isExecuteSkip = m.isSelectBranch = false;
    m.messageManager->ResetLongPress();
    m.ModifyPlaySpeed(true);
}
void tapSkip(ScriptCommandCall& c) {
    auto& m = c.player;
    auto wanted = c.raw(1);
    auto isIt = [&](auto& entry) { return entry.tag == "label" && entry.data == wanted; };
    // An empty value is allowed and turns tap skipping off. Otherwise the label must exist
    // somewhere in this script, since label() ends the tap skip only on reaching it.
    if (!c.require(wanted.empty() || std::ranges::any_of(m.entries, isIt), "no such label")) return;
    m.tapSkipLabel = wanted;
    if (!m.tapSkipLabel.empty()) m.tapSkipFade = c.raw(2);
    m.messageManager->SetTapSkip(!m.tapSkipLabel.empty());
    // Turning it off stops here and leaves the long press and the speed alone.
    if (m.tapSkipLabel.empty()) return;
    m.messageManager->ResetLongPress();
    m.ModifyPlaySpeed(true);
}

// ---- flags and branches
void flag(ScriptCommandCall& c) {
    if (c.require(c.has(2))) c.player.SearchFlag(c.raw(1)).Set(c.raw(2));
}
void flagRandom(ScriptCommandCall& c) {
    if (c.require(c.has(3))) c.player.SearchFlag(c.raw(1)).SetRahdom(c.raw(2), c.raw(3));
}
void branch(ScriptCommandCall& c) {
    bool isSpaced = true;
    // Values stand at even indexes and separators at odd ones. Any separator but a single space
    // makes the line invalid, so "a=b" is refused here although menu() reads such pairs.
    for (size_t i = 1; i < c.pd.size(); i += 2) isSpaced &= c.pd[i] == " ";
    if (!c.require(isSpaced && (c.has(1) || c.has(2) || c.has(3)))) return;
    // One value jumps in any case, two jump if the flag's Comp() holds, and three compare the flag
    // with value 3.
    if (c.has(1) || (c.has(2) && c.player.SearchFlag(c.raw(2)).Comp()) ||
        (c.has(3) && c.player.SearchFlag(c.raw(2)).Comp(c.raw(3))))
        c.jump(c.raw(1));
}
template<bool isInArchive> void branchMaterial(ScriptCommandCall& c) {
    if (c.require(c.has(1)) && c.player.isCollection == isInArchive) c.jump(c.raw(1));
}
template<bool isHad> void branchHaveSvtEquip(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(2))) return;
    auto isMet = [&](CondType::Kind kind) { return CondType::IsOpen(kind, c.whole(2), 0); };
    // Either condition counts as having it. The negated command therefore jumps only when neither
    // is met.
    if ((isMet(CondType::Kind::SVT_GET) || isMet(CondType::Kind::SVT_HAVING)) == isHad) c.jump(c.raw(1));
}
template<bool isCleared> void branchQuestClear(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(2))) return;
    // Without a phase in the line, 0 is asked for.
    auto phase = c.has(3) ? c.whole(3) : 0;
    auto quest = ScriptManager::GetQuestId(c.raw(2));
    if (CondType::IsQuestPhaseClear(NetworkManager::UserId(), quest, phase, -1, false) == isCleared) c.jump(c.raw(1));
}
void masterBranch(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(2))) return;
    auto gender = ScriptReplaceString::GetPlayerGenderIndex();
    // Gender 1 takes the first label and gender 2 the second. Any other takes the third, or the
    // second if the line has only two.
    c.jump(c.raw(gender == 1 ? 1 : gender == 2 || !c.hasAtLeast(3) ? 2 : 3));
}
void revivalBranch(ScriptCommandCall& c) { // an event that comes again has words of its own
    if (!c.require(c.hasAtLeast(2))) return;
    auto& m = c.player;
    // In the collection the event is not looked up: the third label is taken if there is one, else
    // the first.
    if (m.isCollection) return c.jump(c.raw(c.hasAtLeast(3) ? 3 : 1));
    // Once found true the answer is kept, and later commands need no lookup. The event is the
    // current one or, failing that, the one of the quest; with no event or no row the first label
    // is taken.
    if (!m.isRevival) {
        auto event = ScriptManager::eventId > 0 ? ScriptManager::eventId
                                                : table<QuestGroupMaster>().GetEventId(ScriptManager::questId);
        auto row = event > 0 ? table<EventDetailMaster>().getEntityFromId(event) : nullptr;
        if (row) m.isRevival = row->IsRevivalEvent();
    }
    c.jump(c.raw(m.isRevival ? 2 : 1));
}

// ---- questions
size_t answerGiven(ScriptManager& m, size_t count) { // on the way to a line the player answers as he did
    // A negative answer becomes a huge size_t and so fails the comparison below like one that is
    // too large; both turn into the first answer. For a count of 0 the result is still 0, so
    // callers must check for an empty list.
    auto chosen = size_t(m.GetSwitchSelection(m.executeIndex));
    return chosen < count ? chosen : 0;
}
void menu(ScriptCommandCall& c) {
    auto& m = c.player;
    m.menuMessageList.clear();
    m.menuLabelList.clear();
    // An answer takes four entries: label, "=", message and a separator, the last one without its
    // separator. Two answers fill indexes 0 to 6 and are read at i = 0 and i = 4.
    for (size_t i = 0; i < c.pd.size(); i += 4) {
        // A malformed answer ends the reading, but those before it stay in the menu.
        if (!c.require(i + 2 < c.pd.size() && c.pd[i + 1] == "=")) break;
        m.menuLabelList.push_back(ScriptManager::ConvertNameString(c.pd[i]));
        m.menuMessageList.push_back(ScriptManager::ConvertNameString(c.pd[i + 2]));
    }
    if (!m.IsJumpLine() || m.menuLabelList.empty()) return c.waitFor("menu");
    auto chosen = answerGiven(m, m.menuLabelList.size());
    // The message is logged as if the player had just chosen it, though no menu is shown.
    m.SetSelectLogMessage(m.menuMessageList[chosen]);
    m.isCancelInput = true;
    c.jump(m.menuLabelList[chosen]);
}

void passCases(ScriptCommandCall& c) { // on behind their end
    // JumpScriptCommand() tells whether the end was found. Added as 0 or 1, that result moves the
    // index one past switchCaseEnd, or leaves it alone if there was none.
    c.isScriptWait = c.player.JumpScriptCommand("switchCaseEnd");
    c.player.executeIndex += c.isScriptWait;
}
void switchCase(ScriptCommandCall& c) {
    auto& m = c.player;
    if (m.isSwitchCase) return passCases(c); // the answer before this one is told to its end
    // Stays negative if answersFrom() finds no end, which the check below takes as a broken
    // structure.
    int32_t end = -1;
    auto answers = m.answersFrom(m.executeIndex, end);
    if (!c.require(end >= 0, "structure error")) return;
    std::vector<std::string> texts;
    std::vector<int32_t> routes;
    int32_t chosen = 0;
    for (auto& answer : answers) {
        // The lists are indexed by answer number. Answers 0 and 2 make them grow to 1 and then 3,
        // with an empty text and route 0 at index 1. The maximum keeps a lower number that comes
        // later from shrinking them.
        auto count = std::max(texts.size(), size_t(answer.number) + 1); // numbers that are left out have no text
        texts.resize(count);
        routes.resize(count);
        texts[size_t(answer.number)] = answer.text;
        routes[size_t(answer.number)] = answer.route;
        // Remembers the last answer that begins at or before the wanted line, which is the one
        // containing it. Outside DEBUG mode this is replaced below by the answer given earlier.
        if (m.entries[size_t(answer.entry)].line <= m.playScriptJumpLine) chosen = answer.number;
    }
    c.isScriptWait = true;
    if (!m.IsJumpLine()) {
        // The player gets the lists and the end of the block, because the choice is made after
        // this command has returned.
        m.menuMessageList = texts;
        m.menuRouteList = routes;
        m.menuRouteSelectEndIndex = end;
        return c.waitFor("switchCase");
    }
    if (m.playMode != ScriptManager::PlayMode::DEBUG) chosen = int32_t(answerGiven(m, texts.size()));
    m.isCancelInput = true;
    // Without any answers there is no text to log and no route to store, and indexing with 0 would
    // go out of range.
    if (!texts.empty()) {
        m.SetSelectLogMessage(texts[size_t(chosen)]);
        // Going through a story in the collection does not change the stored route.
        if (!m.isCollection) ScriptManager::SetScriptRouteSelectParam(m.executeIndex, routes[size_t(chosen)]);
    }
    c.require(m.JumpScriptSwitchCase(chosen), "structure error");
}
void switchCaseEnd(ScriptCommandCall& c) {
    if (c.require(c.player.isSwitchCase, "structure error")) c.player.isSwitchCase = false;
}
// If the switch type does not fit, the script goes on behind the next switchCaseEnd.
void selectionUse(ScriptCommandCall& c) {
    if (!ScriptManager::CheckSwitchType(c.pd)) passCases(c);
}

void input(ScriptCommandCall& c) {
    if (!c.require(c.has(1))) return;
    auto& m = c.player;
    auto kind = c.raw(1);
    if (kind != "selectBranch" && kind != "selectBranchSkipTrueColor") {
        m.state = ScriptManager::State::WAIT;
        m.waitType = "input" + kind;
        return;
    }
    // An open skip question is closed and the speed resumed first, so that it does not stand over
    // the choice of a branch.
    if (m.inputTopMode == ScriptManager::InputTopMode::SKIP_CONFIRM) {
        m.skipConfirmDialog->Close();
        m.inputTopMode = ScriptManager::InputTopMode::NORMAL;
        m.ResumePlaySpeed();
    }
    m.isSelectBranch = true;
    if (kind == "selectBranch") m.skipButton->SetEnable(false);
    auto& ahead = m.inputCommandIndex;
    if (ahead.empty() || m.executeIndex < ahead.front()) return c.waitFor("selectBranch"); // a skip came here
    // The entry is used up, so the next selectBranch is compared with the one after it.
    ahead.erase(ahead.begin());
    c.jump("selectBranch");
}

// ---- notices, and what the story hands back
void notification(ScriptCommandCall& c) {
    auto& m = c.player;
    auto message = c.hasAtLeast(2) ? c.text(2) : ScriptManager::scriptNotificationMessage;
    // Without a message nothing is shown or waited for, and the stored title and quest mark remain
    // for a later notification.
    if (message.empty()) return;
    m.waitName = c.hasAtLeast(1) ? c.text(1) : "normal";
    // Title and quest mark are taken out as they are read, so they apply to this one notice.
    m.waitTitle = std::exchange(ScriptManager::scriptNotificationTitle, {});
    m.isQuestOpen = std::exchange(ScriptManager::scriptQuestOpen, false);
    m.waitMessage = message;
    c.waitFor("notification");
}
void rewardSwitch(ScriptCommandCall& c) {
    // The result is not used, so surplus values do not keep value 1 from working. A word other
    // than "true" or "false" leaves isGetReward unchanged.
    c.require(c.has(1));
    if (c.raw(1) == "true" || c.raw(1) == "false") c.player.isGetReward = c.raw(1) == "true";
}
void questMessageOverwrite(ScriptCommandCall& c) {
    // Surplus values fail in require() but are tolerated; only a line without any value ends here.
    if (!c.require(c.has(1)) && !c.hasAtLeast(1)) return;
    auto text = c.player.GetOverwriteText(ScriptManager::QUEST_MESSAGE_ADD + c.raw(1), ScriptManager::questId);
    if (!text.empty()) ScriptManager::questMessage = text;
}

// ---- blocks that run after a while, beside the script
void delay(ScriptCommandCall& c) {
    auto& m = c.player;
    if (c.has(1) && c.raw(1) == "-") return;
    auto slot = c.whole(1);
    // The slot must fit executeDelayParam, and the block must end behind this command, or the
    // script would be sent backwards.
    bool isThere = slot >= 0 && slot < ScriptManager::DELAY_INDEX_MAX && c.whole(4) > m.executeIndex;
    if (!c.require(c.has(4) && c.raw(1) != "-" && isThere)) return;
    c.error = m.DelayStop(slot, 2); // the one that is still there comes first
    // If the earlier block could not be stopped, its slot is not overwritten.
    if (!c.error.empty()) return;
    // The block runs from the next entry to the index in value 4, and the script itself goes on
    // behind it. A command at index 10 with 15 as value 4 sets aside 11 to 15 and continues at 16.
    // Value 2 is the delay, and a 0 as value 3 sets skipDropFlag.
    m.executeDelayParam[size_t(slot)] = ScriptCommandDelayParam{.executeIndex = m.executeIndex + 1,
                                                                .executeIndexMax = c.whole(4),
                                                                .delaySecond = c.fraction(2),
                                                                .skipDropFlag = c.whole(3) == 0,
                                                                .messageFlag = m.IsMessageLine(m.executeIndex),
                                                                .checkTextSpeed = c.tag == "delay"};
    c.isScriptWait = m.TDelayJumpScript(c.whole(4) + 1);
}
void delayStop(ScriptCommandCall& c) {
    if (c.require(c.hasAtLeast(1))) c.error = c.player.DelayStop(c.whole(1), c.whole(2));
}
void delayStopAll(ScriptCommandCall& c) {
    if (!c.require(c.count() <= 1)) return;
    for (int32_t slot = 0; slot < ScriptManager::DELAY_INDEX_MAX; ++slot) {
        // An error does not end the loop, so the remaining slots are stopped too; of several
        // errors the last one is kept.
        if (auto error = c.player.DelayStop(slot, c.whole(1)); !error.empty()) c.error = error;
    }
}

constexpr ScriptCommand commands[] = {
    {"label", label},
    {"jump", jump},
    {"end", end},
    {"endFade", endFade},
    {"skip", skip},
    {"tapSkip", tapSkip},
    {"flag", flag},
    {"flagRandom", flagRandom},
    {"branch", branch},
    {"branchMaterial", branchMaterial<true>, Needs::Nothing, Branches::ByData},
    {"branchNotMaterial", branchMaterial<false>, Needs::Nothing, Branches::ByData},
    {"branchHaveSvtEquip", branchHaveSvtEquip<true>, Needs::Nothing, Branches::ByData},
    {"branchNotHaveSvtEquip", branchHaveSvtEquip<false>, Needs::Nothing, Branches::ByData},
    {"branchQuestClear", branchQuestClear<true>, Needs::Nothing, Branches::ByData},
    {"branchQuestNotClear", branchQuestClear<false>, Needs::Nothing, Branches::ByData},
    {"masterBranch", masterBranch, Needs::Nothing, Branches::ByPlayer},
    {"revivalBranch", revivalBranch, Needs::Nothing, Branches::ByData},
    {"menu", menu},
    {"switchCase", switchCase, Needs::MarkedLine},
    {"switchCaseEnd", switchCaseEnd, Needs::MarkedLine},
    {"selectionUse", selectionUse, Needs::Nothing, Branches::ByPlayer},
    {"input", input},
    {"notification", notification},
    {"rewardSwitch", rewardSwitch},
    {"questMessageOverwrite", questMessageOverwrite},
    {"tdelay", delay},
    {"delay", delay},
    {"delayStop", delayStop},
    {"delayStopAll", delayStopAll},
};
const ScriptCommandFamily family(commands);
}
}
