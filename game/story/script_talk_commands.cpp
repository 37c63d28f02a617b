// Commands about the message window: who speaks, taps and pages, how the text looks.
#include "engine/view/font.h"
#include "game/assets/asset_manager.h"
#include "game/story/script_commands.h"
#include "game/story/script_log_message.h"
#include "game/story/script_message_manager.h"

namespace game {
namespace {
// Breaks the log's line only if the loop record wants entries at this index, so that a stretch
// told again does not leave blank lines in the log.
void breakLog(ScriptCommandCall& c) {
    if (c.player.scriptLoop.ShouldAddLogMessage(c.player.executeIndex)) c.player.logMessage->ReturnText();
}
// The whole data is handed over as the speaker's name, unsplit, so blanks in it survive.
// waitMessage is set before waitFor, as the wait works on that text.
void talkName(ScriptCommandCall& c) {
    c.player.waitMessage = c.data;
    c.waitFor("talkName");
}
void talkStart(ScriptCommandCall& c) {
    c.player.waitMessage = c.player.backLogTalkStartString;
    c.waitFor("talkStart");
}
void talkEnd(ScriptCommandCall& c) {
    c.player.waitMessage = c.player.backLogTalkEndString;
    c.waitFor("talkEnd");
}
// While an earlier talk is still awaited the command is put off and run again from the top.
// Afterwards a negative slot means the word names no figure, and it is taken as the speaker's name
// itself.
void charaTalk(ScriptCommandCall& c) {
    if (c.player.IsWaitTalk()) return c.tryAgainAfter("charaTalk");
    if (!c.require(c.has(1))) return;
    auto slot = c.player.ConvertCharaIndexTalk(c.raw(1));
    if (slot < 0)
        c.player.SetTalkName(c.raw(1));
    else
        c.player.SetTalkIndex(slot);
}
void talkNameBack(ScriptCommandCall& c) { c.player.messageManager->SetTalkNameBack(c.raw(1)); }

void messageOff(ScriptCommandCall& c) {
    if (!c.require(c.pd.empty())) return;
    c.player.messageManager->OffScreen();
    c.player.messageManager->ClearText();
    breakLog(c);
}
// Takes the window off and clears it by way of messageOff before waiting; emptying waitMessage
// keeps text of an earlier command out of this wait.
void messageOn(ScriptCommandCall& c) {
    messageOff(c);
    c.player.waitMessage.clear();
    c.waitFor("message");
}
// Lets a string literal be a template argument; the copy includes the closing zero, so text can be
// used as a C string.
template<size_t N> struct Kind {
    char text[N];
    constexpr Kind(const char (&from)[N]) { std::copy_n(from, N, text); }
};
// Each text gives a function of its own with the plain signature the table needs, so "clear",
// "page" and "touch" share one body.
template<Kind K> void waitPlainly(ScriptCommandCall& c) {
    if (c.require(c.pd.empty(), "parameter be unnecessary")) c.waitFor(K.text);
}
void q(ScriptCommandCall& c) {
    if (c.require(c.pd.empty(), "parameter be unnecessary")) c.player.isCancelInput = true;
}
void screen(ScriptCommandCall& c) {
    if (!c.require(c.has(1) || c.has(5))) return;
    // SetScreen answers with the left edge, and the log takes it over so that both start their
    // lines at the same place.
    auto left = c.player.messageManager->SetScreen(c.whole(2), c.whole(3), c.whole(4), c.whole(5), c.raw(1) == "true");
    c.player.logMessage->SetHomePosition(left);
    c.player.isCancelInput = true;
    c.waitFor("clear");
}
template<bool isOff> void turnPage(ScriptCommandCall& c) {
    if (c.require(c.pd.empty())) c.player.messageManager->SetForcedDisableTurnPage(isOff);
}

// ---- looks
void font(ScriptCommandCall& c) {
    // Separators count as tokens: one word gives 1 and two words give 3, so 2 means a word with a
    // stray separator.
    if (!c.require(c.pd.size() != 2)) return;
    c.player.messageManager->SetFontSize(c.text(1), c.text(2));
    c.player.logMessage->SetFontSize(c.text(1), c.text(2));
}
void fontType(ScriptCommandCall& c) {
    if (!c.require(c.count() <= 1)) return;
    auto entry = AssetManager::getAssetStorage(ScriptManager::ConvertFontName(c.text(1)));
    auto font = entry ? entry->GetObject<Font>() : nullptr;
    // A missing entry or an entry without a font ends as nullopt, which window and log both
    // receive, so their faces stay alike.
    auto face = font ? std::optional(font->face()) : std::nullopt;
    c.player.messageManager->SetFontType(face);
    c.player.logMessage->SetFontType(face);
}
// Nothing or "-" becomes -1, the mark for the usual value.
float numberOrUsual(ScriptCommandCall& c) { return c.raw(1).empty() || c.raw(1) == "-" ? -1 : c.fraction(1); }
void speed(ScriptCommandCall& c) {
    if (c.require(c.count() <= 1)) c.player.messageManager->SetSpeed(numberOrUsual(c));
}
void betweenHeight(ScriptCommandCall& c) {
    if (!c.require(c.count() <= 1)) return;
    c.player.messageManager->SetBetweenLineHeight(numberOrUsual(c));
    c.player.logMessage->SetBetweenLineHeight(numberOrUsual(c));
}
void messageSpeedForcedNormal(ScriptCommandCall& c) {
    if (c.require(c.has(1) && (c.raw(1) == "on" || c.raw(1) == "off")))
        c.player.messageManager->SetMessageSpeedForcedNormal(c.raw(1) == "on");
}

// ---- movement and effects
void messageShake(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(4))) return;
    // The first test wins: in fast play with a fourth parameter above 0 the cycle is 0. Otherwise
    // a written 0 becomes 1/60, one frame at 60 a second.
    auto cycle = c.fraction(4) > 0 && c.player.IsFastPlaySpeed() ? 0 : c.fraction(1) == 0 ? 1 / 60.0f : c.fraction(1);
    c.player.messageManager->Shake(c.fraction(4), cycle, c.fraction(2), c.fraction(3));
}
void messageShakeStop(ScriptCommandCall& c) { c.player.messageManager->Shake(0, 0, 0, 0); }
template<bool isAtOnce> void effectmessageStop(ScriptCommandCall& c) {
    auto name = ScriptManager::ConvertTalkEffectName(c.raw(1));
    // A false answer means the effect is not finished yet, so the command comes again next frame;
    // fast play stops it at once, like effectmessageDestroy.
    if (!c.player.messageManager->MessageEffectStop(name, isAtOnce || c.player.IsFastPlaySpeed()))
        c.tryAgainNextFrame();
}

// Several words may share a function, as font, f and fontSize do. turnPageOn passes false because
// the parameter tells whether turning is disabled.
constexpr ScriptCommand commands[] = {
    {"talkName", talkName, Needs::MarkedLine},
    {"talkStart", talkStart, Needs::MarkedLine},
    {"talkEnd", talkEnd, Needs::MarkedLine},
    {"charaTalk", charaTalk},
    {"talkNameBack", talkNameBack},
    {"messageOn", messageOn},
    {"messageOff", messageOff},
    {"clear", waitPlainly<"clear">},
    {"page", waitPlainly<"page">},
    {"k", waitPlainly<"touch">},
    {"q", q},
    {"screen", screen},
    {"turnPageOn", turnPage<false>},
    {"turnPageOff", turnPage<true>},
    {"font", font},
    {"f", font},
    {"fontSize", font},
    {"fontType", fontType, Needs::Font},
    {"speed", speed},
    {"s", speed},
    {"betweenHeight", betweenHeight},
    {"l", betweenHeight},
    {"messageSpeedForcedNormal", messageSpeedForcedNormal},
    {"messageShake", messageShake},
    {"messageShakeStop", messageShakeStop},
    {"effectmessageStop", effectmessageStop<false>},
    {"effectmessageDestroy", effectmessageStop<true>},
};
const ScriptCommandFamily family(commands);
}
}
