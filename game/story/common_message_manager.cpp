/*
 * Plays a block of story script in a message window outside a full story. read() turns the block
 * into a flat list of entries, and the coroutine tell() works through them one at a time, waiting
 * for text, scrolling, taps and pauses. The caller's callback is run by whichever comes first: the
 * end of the list, a new block, or the component being disabled.
 */
#include "game/story/common_message_manager.h"
#include "engine/core/world.h"
#include "game/masterdata/localization_manager.h"
#include "game/story/script_lines.h"
#include "game/story/script_manager.h"
#include "game/story/script_numbers.h"

namespace game {
FIELDS(CommonMessageManager)

void CommonMessageManager::Init() {
    Quit();
    SetTalkNameBack("");
    InitScreen();
}
void CommonMessageManager::Quit() {
    ResetLongPress();
    QuitScreen();
    Shake(0, 0, 0, 0);
}
void CommonMessageManager::OnClickWindow() {
    ScriptMessageManager::OnClickWindow();
    callOnce(touchCallbackFunc);
}
void CommonMessageManager::update() { MessageUpdate(world().clock.realDelta > 0); }
void CommonMessageManager::disable() { end(); }

void CommonMessageManager::SetMessageBlock(const std::string& block, Callback whenOver) {
    // Has to come before the new callback is stored: it stops the old block and tells its caller,
    // and afterwards it would call the new one instead.
    end();
    callbackFunc = std::move(whenOver);
    if (!isLive() || !run(tell(read(block)), "talk")) end(); // nobody would see it
}
void CommonMessageManager::end() {
    stop("talk");
    callOnce(callbackFunc);
}

// ---- from the block to its entries
std::vector<CommonMessageManager::Entry> CommonMessageManager::read(const std::string& block) const {
    auto comment = text("SCRIPT_ACTION_CODE_COMMENT"), talk = text("SCRIPT_ACTION_CODE_TALK"),
         voice = text("SCRIPT_ACTION_CODE_VOICE"), lineEnd = text("SCRIPT_ACTION_CODE_RETURN");
    // Names listed here become entries of their own. tell() passes over those it has no branch
    // for, such as the sounds. Without the list, they would be taken for markup and reach the
    // window as text.
    static const std::unordered_set<std::string_view> commands{
        "clear", "page", "font", "fontSize", "f", "speed", "s", "betweenHeight", "l", "wait", "end", "messageOn",
        "messageOff",
        // a story's sounds, which nobody hears here
        "se", "seLoop", "seStop", "bgm", "bgmStop", "jingle", "jingleStop", "voice", "voiceStop", "soundStopAll"};
    std::vector<Entry> entries;
    bool isMessageOpen = false;
    auto add = [&](const StoryPart& part) {
        auto name = part.name();
        if (!part.isTag) {
            auto text = part.text;
            // The step of 3 is the length of "[r]", so the search goes on behind what was
            // inserted. With a one-character mark at index 1, it continues at 4. An empty mark
            // would match everywhere and is left out.
            for (size_t at = 0; !lineEnd.empty() && (at = text.find(lineEnd, at)) != text.npos; at += 3)
                text.replace(at, lineEnd.size(), "[r]");
            entries.push_back({"", text});
            isMessageOpen = true;
        } else if (name == "k" || name == "q") {
            entries.push_back({"", "[r]"});
            entries.push_back({name, ""});
            isMessageOpen = false;
        } else if (name == "wt") {
            entries.push_back({"wait", "time " + part.data()});
        } else if (commands.contains(name)) {
            entries.push_back({name, part.data()});
        } else if (!name.empty()) { // markup of the text
            entries.push_back({"", "[" + part.text + "]"});
            isMessageOpen = true;
        }
    };
    for (auto& line : storyLines(block)) {
        if (line.starts_with("//") || isMarked(line, comment) || isMarked(line, voice)) continue;
        if (isMarked(line, talk))
            entries.push_back({"talkName", line.substr(talk.size())});
        else
            eachStoryPart(line, add);
    }
    // Closes a last line that no tap mark has ended.
    if (isMessageOpen) entries.push_back({"", "[r]"});
    return entries;
}

// ---- telling it
void CommonMessageManager::showName() {
    auto speaker = ScriptMessageLabel::GetTalkName(waitTalkName);
    SetTalkName("", speaker.className, speaker.charaName, speaker.charaIndex);
}
// Takes the entries by value, because the coroutine outlives the list it was called with.
Task CommonMessageManager::tell(std::vector<Entry> entries) {
    bool isTapped = false; // the next page needs no further tap
    for (auto& [tag, data] : entries) {
        co_await until([this] { return playSpeed != PlaySpeed::PAUSE; });
        bool isFast = playSpeed == PlaySpeed::FAST;
        auto pd = ScriptManager::AnalysParam(data);
        // A missing value or "-" gives -1.
        auto number = [&] { return pd.empty() || pd[0] == "-" ? -1 : floatOf(pd[0]); };
        if (tag.empty()) {
            co_await until([this] { return !IsBusy(); });
            if (ReturnScroll(isFast)) co_await until([this] { return !IsScroll(); });
            if (!waitTalkName.empty()) showName();
            AddText(data, false, 0);
            isTapped = false;
            if (isFast) MessageUpdate(false);
        } else if (tag == "talkName") {
            // Only remembered here; the name appears together with the next text.
            waitTalkName = data;
        } else if (tag == "messageOn" || tag == "messageOff") {
            OffScreen();
            ClearText();
            if (tag == "messageOn") AddText("", false, 0); // an empty window
        } else if (tag == "k" || tag == "page" || tag == "clear") {
            co_await until([this] { return !IsBusy(); });
            // A "k" asks for a tap each time, but "page" and "clear" only if none came just
            // before. Text, "k", "page" therefore needs one tap, and so does text, "page".
            if (tag == "k" || !isTapped) {
                WaitNextTouch(true);
                co_await until([this] { return !IsWaitTouch(); });
            }
            isTapped = tag == "k";
            if (tag == "k") ClearCount();
            if (tag == "page") {
                // playSpeed is read again, since it may have changed during the wait for the tap.
                PageScroll(playSpeed == PlaySpeed::FAST);
                co_await until([this] { return !IsScroll(); });
            }
            if (tag != "k") ClearText();
        } else if (tag == "speed" || tag == "s") {
            SetSpeed(number());
        } else if (tag == "betweenHeight" || tag == "l") {
            SetBetweenLineHeight(number());
        } else if (tag == "font" || tag == "fontSize" || tag == "f") {
            SetFontSize(pd.empty() ? "" : pd[0], pd.size() > 2 ? pd[2] : "");
        } else if (tag == "wait" && pd.size() > 2 && pd[0] == "time") {
            co_await realSeconds(floatOf(pd[2]));
        } else if (tag == "end") {
            break;
        }
    }
    callOnce(callbackFunc);
}
}
