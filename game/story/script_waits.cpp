// What a script can wait for. Each frame asks the kind named by `waitType` whether it is over.
//
// Several follow each other: "page" waits for the last letter, "page2" for the player's tap or the time of the
// automatic play, "page3" for the turned page.
#include "engine/device/preferences.h"
#include "game/assets/asset_manager.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_action_adv_prefab_controller.h"
#include "game/story/script_action_render_effect_controller.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_log_message.h"
#include "game/story/script_manager.h"
#include "game/story/script_message_label.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_select_dialog.h"
#include "game/story/script_stage.h"
#include "game/ui/common/common_ui.h"

namespace game {
namespace {
// With Hold the script stays where it is until the next frame, unless wait() finds that it has
// taken too long. With Done the script runs on.
enum Answer { Hold, Done, Again }; // again: another kind takes over in this frame

// With the default Hold the new kind is first asked in the next frame; with Again, wait() looks it
// up and asks it at once.
Answer become(ScriptManager& m, const char* kind, Answer answer = Hold) {
    m.waitType = kind;
    return answer;
}
CommonUI* hub() { return CommonUI::Instance(); }
bool isMaskBusy() { return hub() && hub()->maskFadeIsBusy(); }
bool spend(float& count, float& delta, float factor = 1) { // true: the time is over
    count -= std::exchange(delta, 0) * factor;
    return count <= 0;
}
bool isLogged(ScriptManager& m) { return m.scriptLoop.ShouldAddLogMessage(m.executeWaitIndex); }

// ---- texts
using Align = ScriptMessageManager::HorizontalAlign;
// An alignment mark is consumed here: the text becomes empty, so when "message" holds and asks
// again in the next frame, the mark isn't applied twice. `isAligned` stays set until addText has
// used it. "[align]" and unknown directions mean left, which counts as not aligned.
void takeAlignment(ScriptManager& m) {
    auto& text = m.waitMessage;
    if (text != "[align]" && !text.starts_with("[align ")) return;
    auto align = text == "[align center]" ? Align::Center : text == "[align right]" ? Align::Right : Align::Left;
    m.messageManager->SetHorizontalAlign(align);
    m.logMessage->SetHorizontalAlign(ScriptLogMessage::HorizontalAlign(align));
    m.isAligned = align != Align::Left;
    text.clear();
}
// Centred or right-aligned text has to know its whole width before the rest of it arrives.
// Untagged entries of the same script line are added up to the next "[align]" or "[r]", and tagged
// ones are passed over. If the waiting text counts 0 and the next two count 4 and 6, the result is
// 10.
int32_t lengthOfLine(ScriptManager& m) { // with what follows up to its end
    auto length = ScriptMessageLabel::StrlenByDisp(m.waitMessage);
    auto line = m.entries[size_t(m.executeWaitIndex)].line;
    for (auto i = size_t(m.executeWaitIndex) + 1; i < m.entries.size() && m.entries[i].line == line; ++i) {
        auto& entry = m.entries[i];
        if (!entry.tag.empty()) continue;
        if (entry.data == "[align]" || entry.data == "[r]") break;
        length += ScriptMessageLabel::StrlenByDisp(entry.data);
    }
    return length;
}
Answer addText(ScriptManager& m) {
    auto length = m.isAligned ? lengthOfLine(m) : 0;
    m.messageManager->AddText(m.waitMessage, m.isAligned, length);
    if (isLogged(m)) m.logMessage->AddText(m.waitMessage, m.isAligned, length);
    m.waitMessage.clear();
    // New text is there that nobody has read yet, so the tap remembered by touch2 no longer spares
    // the reader the next question. The alignment is used up as well, and later pieces go in with
    // length 0 until another mark comes.
    m.isAligned = m.isCancelInput = false;
    m.ModifyPlaySpeed(true);
    if (m.playSpeed == ScriptManager::PlaySpeed::FAST) m.messageManager->MessageUpdate(false);
    return Done;
}
// If no scroll is needed first, the text goes in within this frame. Otherwise the way leads
// through message2, which waits for the tap and starts the scroll, and message3, which adds the
// text once the scroll has ended.
Answer message(ScriptManager& m, float&) {
    takeAlignment(m);
    if (!m.messageManager->IsReturnScroll()) return addText(m);
    if (m.messageManager->IsBusy()) return Hold;
    m.isCancelInput = false;
    return become(m, "message2", Again);
}
Answer message2(ScriptManager& m, float&) {
    if (m.messageManager->IsWaitTouch()) return Hold;
    // Read before the scroll begins and requested again after it, so that the player's wish for
    // fast text outlasts the new line.
    bool isFast = m.messageManager->IsFastMessageRequest();
    m.messageManager->ReturnScroll(isFast || m.playSpeed == ScriptManager::PlaySpeed::FAST);
    if (isFast) m.messageManager->RequestFastMessage(); // also for what comes
    return become(m, "message3", Again);
}
Answer message3(ScriptManager& m, float&) { return m.messageManager->IsScroll() ? Hold : addText(m); }

Answer talkStart(ScriptManager& m, float&) {
    auto line = size_t(m.entries[size_t(m.executeWaitIndex)].line);
    // The list is indexed by script line and may be shorter than the script. A missing or zero
    // size becomes -1 in `lineMaxFontSize`, which talkEnd takes as "leave the log's font alone".
    auto size = line < m.executeMessageMaxSizeList.size() ? m.executeMessageMaxSizeList[line] : 0;
    m.lineMaxFontSize = size > 0 ? size : -1;
    if (isLogged(m)) {
        // The log's font size is changed for this one text and then put back, because the log goes
        // on with its own size.
        auto before = m.logMessage->GetFontSizeString();
        if (size > 0) m.logMessage->SetFontSize(ScriptMessageLabel::GetFontSizeString(size));
        m.logMessage->FowardText(m.waitMessage);
        if (size > 0) m.logMessage->SetFontSize(before);
    }
    m.waitMessage.clear();
    m.tVoiceWaitCount = 0;
    return Done;
}
// Goes back through this script line and the one before it to learn whether an "[align]" came
// last. An "[r]" ends the search unless it stands directly before this entry: "[align]", "[r]",
// end counts as aligned, while "[align]", "[r]", text, end does not.
Answer talkEnd(ScriptManager& m, float&) {
    bool isAligned = false;
    auto line = m.entries[size_t(m.executeWaitIndex)].line;
    for (auto i = m.executeWaitIndex - 1; i >= 0 && m.entries[size_t(i)].line >= line - 1 && !isAligned; --i) {
        auto& entry = m.entries[size_t(i)];
        if (entry.tag.empty() && entry.data == "[r]" && i < m.executeWaitIndex - 1) break;
        isAligned = entry.tag.empty() && entry.data == "[align]";
    }
    if (isLogged(m)) {
        auto before = m.logMessage->GetFontSizeString();
        if (m.lineMaxFontSize > 0) m.logMessage->SetFontSize(ScriptMessageLabel::GetFontSizeString(m.lineMaxFontSize));
        m.logMessage->FooterText(m.waitMessage, isAligned);
        if (m.lineMaxFontSize > 0) m.logMessage->SetFontSize(before);
    }
    m.lineMaxFontSize = -1;
    m.waitMessage.clear();
    m.isTVoice = false;
    return Done;
}

// ---- taps, or the time that automatic play gives to read. It stands still while something lies over the text.
bool isInputFree(ScriptManager& m) { return m.inputTopMode == ScriptManager::InputTopMode::NORMAL; }
bool isTold(ScriptManager& m) { return !m.messageManager->IsBusy() && isInputFree(m); }
// It is the player's turn. He may end the game here, or it is ended for him: where he stands is kept, once a page. And
// nobody reads or answers behind a covered screen, whoever covered it.
void awaitPlayer(ScriptManager& m) {
    engine::Preferences::plain().jot();
    // A cover that is still fading is left to finish; one that stands still is lifted, except
    // while lines are being jumped over.
    bool isCovered = hub() && !isMaskBusy() && hub()->maskFadGetFadeoutKind() != MaskFade::Kind::NONE;
    if (isCovered && !m.IsJumpLine()) hub()->maskFadein(ScriptManager::DEFAULT_FADE_TIME);
}
// Leaves its decision in `waitTime`: above 0 the automatic play is counting down, at 0 a tap is
// awaited or, while jumping, nothing at all. A `scenarioSpeed` of 1 and 0.1 for each of 20 letters
// give 3; if the voice has already taken 2.5 of that, 0.5 remain, and never less than 0.
void awaitReader(ScriptManager& m, bool isByLength) {
    m.waitTime = 0;
    if (m.IsJumpLine()) return;
    awaitPlayer(m);
    if (!m.IsAutoPlay()) return m.messageManager->WaitNextTouch(true);
    m.waitTime = m.scenarioSpeed;
    if (!isByLength || m.scenarioTextWaitTimeSecond < 0) return;
    m.waitTime += m.scenarioTextWaitTimeSecond * float(m.messageManager->GetAllDispLength());
    if (m.isPlayTVoice) m.waitTime = std::max(m.waitTime - m.tVoiceWaitCount, 0.0f);
}
// Pairs with awaitReader, whose `waitTime` tells which of the two waits is running. The player may
// switch automatic play on or off in between: switched off, the countdown turns into a wait for a
// tap; switched on, the awaited tap is cancelled and the script goes on at once.
bool hasReaderGoneOn(ScriptManager& m, float& delta) {
    if (!isInputFree(m)) return false;
    if (m.waitTime > 0) {
        if (!m.IsAutoPlay()) { // switched off meanwhile
            m.messageManager->WaitNextTouch(true);
            m.waitTime = 0;
            return false;
        }
        if (m.playSpeed != ScriptManager::PlaySpeed::FAST) return spend(m.waitTime, delta);
        m.waitTime = 0;
        return true;
    }
    if (!m.IsAutoPlay()) return !m.messageManager->IsWaitTouch();
    m.messageManager->CancelNextTouch();
    return true;
}
bool isFast(ScriptManager& m) { return m.playSpeed == ScriptManager::PlaySpeed::FAST; }

// A change of speaker asks the reader to go on just when the window reports that it is full.
// talkName2 then waits for him and scrolls, and talkName3 clears the window and sets the new name.
Answer talkName(ScriptManager& m, float& delta) {
    if (!isTold(m)) return Hold;
    auto& window = *m.messageManager;
    m.waitTime = 0;
    bool isFull = window.IsWindowMode() ? window.IsPageScroll() : window.IsReturnScroll2();
    // The exchange comes first in the condition so that the flag is used up even if the window
    // isn't full. It is set when the reader has just tapped in touch2, who then needn't tap twice
    // for the same text.
    if (!std::exchange(m.isCancelInput, false) && isFull) awaitReader(m, false);
    // The countdown starts now and is asked in this very frame, so the time that passed before it
    // must not count.
    delta = 0;
    return become(m, "talkName2", Again);
}
// Outside window mode the lines scroll up. In window mode the page is scrolled if the name is the
// same or page turns are disabled; in other cases nothing scrolls here and talkName3 clears the
// text directly.
Answer talkName2(ScriptManager& m, float& delta) {
    if (!hasReaderGoneOn(m, delta)) return Hold;
    auto& window = *m.messageManager;
    if (!window.IsWindowMode())
        window.ReturnScroll2(isFast(m));
    else if (m.IsEqualTalkName(m.waitMessage) || window.IsForcedDisableTurnPage())
        window.PageScroll(isFast(m));
    return become(m, "talkName3", Again);
}
Answer talkName3(ScriptManager& m, float&) {
    auto& window = *m.messageManager;
    // The old text may not be cleared while it still scrolls, nor the speaker be changed while
    // IsWaitTalk holds.
    if (window.IsScroll() || m.IsWaitTalk()) return Hold;
    if (window.IsWindowMode())
        window.ClearText();
    else
        window.ClearCount();
    auto speaker = ScriptMessageLabel::GetTalkName(m.waitMessage);
    window.SetTalkName(speaker.imageName, speaker.className, speaker.charaName, speaker.charaIndex);
    if (isLogged(m)) m.logMessage->SetTalkName(speaker.className + speaker.charaName);
    // An index of 0 or more points to a figure on the stage; a negative one leaves just the name
    // to go by.
    if (speaker.charaIndex < 0)
        m.SetTalkName(speaker.charaName);
    else
        m.SetTalkIndex(speaker.charaIndex);
    m.waitMessage.clear();
    return Done;
}

// Like "page", but automatic play waits the fixed time whatever the length of the text, and the
// window is emptied without a scroll.
Answer clear(ScriptManager& m, float&) {
    if (!isTold(m)) return Hold;
    m.waitTime = 0;
    if (!std::exchange(m.isCancelInput, false)) awaitReader(m, false);
    return become(m, "clear2", Again);
}
// The common end of "clear" and "page". The log keeps its text and merely gets a line break where
// the window is emptied.
Answer cleared(ScriptManager& m) {
    m.messageManager->ClearText();
    if (isLogged(m)) m.logMessage->ReturnText();
    return Done;
}
Answer clear2(ScriptManager& m, float& delta) { return hasReaderGoneOn(m, delta) ? cleared(m) : Hold; }
Answer page(ScriptManager& m, float&) {
    if (!isTold(m)) return Hold;
    m.waitTime = 0;
    if (!std::exchange(m.isCancelInput, false)) awaitReader(m, true);
    // Reset after awaitReader, which takes the time already spent listening off the reading time
    // and needs both values for it.
    m.tVoiceWaitCount = 0;
    m.isPlayTVoice = false;
    return become(m, "page2", Again);
}
// Hands over with Hold, so page3 first asks in the next frame whether the scroll begun here is
// over.
Answer page2(ScriptManager& m, float& delta) {
    if (!hasReaderGoneOn(m, delta)) return Hold;
    m.messageManager->PageScroll(isFast(m));
    return become(m, "page3");
}
Answer page3(ScriptManager& m, float&) { return m.messageManager->IsScroll() ? Hold : cleared(m); }

// Asks the reader even if `isCancelInput` is set, unlike "page" and "clear". What touch2 sets at
// the end spares him those two when they follow without new text.
Answer touch(ScriptManager& m, float&) {
    if (!isTold(m)) return Hold;
    awaitReader(m, true);
    // The countdown goes on; isHeardOut recognises the tap by IsWaitTouch having become false.
    if (m.waitTime > 0 && m.isPlayTVoice) m.messageManager->WaitNextTouch(false); // a tap cuts the voice
    m.tVoiceWaitCount = 0;
    return become(m, "touch2");
}
// Like hasReaderGoneOn, but automatic play also lets the voice finish. By hand, a tap is enough
// even if somebody still speaks.
bool isHeardOut(ScriptManager& m, float& delta) {
    if (!isInputFree(m)) return false;
    auto& window = *m.messageManager;
    bool isVoice = SoundManager::isBusyVoice("");
    if (m.waitTime <= 0) {
        if (!m.IsAutoPlay()) return !window.IsWaitTouch();
        // Automatic play was switched on while a tap was awaited: the voice may end first, unless
        // the player taps or asks for fast text.
        if (!window.IsFastMessageRequest() && isVoice && window.IsWaitTouch()) return false;
        window.CancelNextTouch();
        return true;
    }
    if (!m.IsAutoPlay()) {
        window.WaitNextTouch(true);
        m.waitTime = 0;
        return false;
    }
    // The second case needs `isPlayTVoice`, because "touch" asked for a tap during the countdown
    // on that condition alone; without it IsWaitTouch says nothing about the player.
    bool isCut = window.IsFastMessageRequest() || (m.isPlayTVoice && !window.IsWaitTouch());
    if (isFast(m) || isCut) {
        m.waitTime = 0;
        return true;
    }
    if (!spend(m.waitTime, delta) || isVoice) {
        // Keeps the count above 0, since 0 would be read in the next frame as "no countdown". With
        // 0.02 left and 0.03 passed it would be -0.01; it becomes 0.0001 and runs out again as
        // soon as the voice is silent.
        m.waitTime = std::max(m.waitTime, 0.0001f); // the voice may take longer than the text
        return false;
    }
    return true;
}
Answer touch2(ScriptManager& m, float& delta) {
    if (!isHeardOut(m, delta)) return Hold;
    // A voice still running here was cut off by the reader, and would otherwise speak on into the
    // next text.
    if (SoundManager::isBusyVoice("")) SoundManager::stopVoiceAll(0);
    m.messageManager->CancelNextTouch();
    m.messageManager->ClearCount();
    m.isPlayTVoice = false;
    m.isCancelInput = true;
    return Done;
}

// ---- time
Answer time(ScriptManager& m, float& delta) {
    // Within a message the pause belongs to the typing: it shrinks with the text speed and is
    // dropped at the highest setting. A wait of 1 at speed 2 is over after 0.5; outside of
    // messages it takes the full 1.
    bool isMessage = m.IsMessageLine(m.executeWaitIndex);
    if (isMessage && OptionManager::GetScenarioTextSpeed() >= BalanceConfig::ScenarioTextSpeedHigh) return Done;
    return spend(m.waitCount, delta, isMessage ? ScriptManager::GetTextSpeed() : 1) ? Done : Hold;
}
// Runs in plain time whatever the text speed is, though within a message a request for fast text
// ends it.
Answer rtime(ScriptManager& m, float& delta) {
    if (m.IsMessageLine(m.executeWaitIndex) && m.messageManager->IsFastMessageRequest()) {
        m.waitCount = 0;
        return Done;
    }
    // Must come before spend(), which sets `delta` to 0. The sum is what awaitReader later takes
    // off the reading time.
    if (m.isPlayTVoice) m.tVoiceWaitCount += delta;
    return spend(m.waitCount, delta) ? Done : Hold;
}
// `waitCount` is a number of frames here, not a time. A 3 outside of messages holds three frames
// and is done when asked for the fourth time. In a message each frame takes off as much as the
// text speed.
Answer frame(ScriptManager& m, float&) {
    if (m.waitCount <= 0) return Done;
    bool isMessage = m.IsMessageLine(m.executeWaitIndex);
    bool isAtOnce = OptionManager::GetScenarioTextSpeed() >= BalanceConfig::ScenarioTextSpeedHigh;
    m.waitCount = isMessage && isAtOnce ? 0 : m.waitCount - (isMessage ? ScriptManager::GetTextSpeed() : 1);
    return Hold;
}
Answer tVoice(ScriptManager& m, float& delta) {
    if (!m.voicePlayer) return Done;
    if (!m.messageManager->IsBusy()) m.tVoiceWaitCount += delta;
    // At least this long, and until the text is typed to its end; tVoiceRTimeWait checks both.
    m.waitCount = 0.1f;
    return become(m, "tVoiceRTimeWait");
}
Answer tVoiceRTimeWait(ScriptManager& m, float& delta) {
    // spend() stands first so that the time runs on while the text is still being typed; the two
    // waits overlap instead of adding up.
    if (!spend(m.waitCount, delta) || m.messageManager->IsBusy()) return Hold;
    m.messageManager->ClearRequestFastMessage();
    return Done;
}

// ---- the start
using Mode = ScriptManager::StartMode;
bool coversItself(Mode mode) { return ScriptManager::MaskKindFromStartMode(mode) != MaskFade::Kind::NONE; }
// The chain goes startEnd, startFade, startFade2, load, load2. It begins once the game's own mask
// has stopped moving, so that `shown` in startEnd isn't read in the middle of a fade.
Answer start(ScriptManager& m, float&) { return isMaskBusy() ? Hold : become(m, "startEnd"); }
Answer startEnd(ScriptManager& m, float&) {
    if (m.startMode == Mode::NONE || m.startMode == Mode::FULL || m.startMode == Mode::THROUGH)
        return become(m, "load");
    // If the game's mask already shows the colour the story starts with, the stage takes it on in
    // 0 time and no change is seen. With another colour, or none, it fades. A mode without a
    // colour uncovers the screen instead, unless lines are jumped over.
    auto shown = hub() ? hub()->maskFadGetFadeoutKind() : MaskFade::Kind::NONE;
    if (auto kind = ScriptManager::MaskKindFromStartMode(m.startMode); kind != MaskFade::Kind::NONE)
        m.StartFade(kind == MaskFade::Kind::BLACK ? "black" : "white", false,
                    shown == kind ? 0 : ScriptManager::DEFAULT_FADE_TIME);
    else if (shown != MaskFade::Kind::NONE && !m.IsJumpLine())
        hub()->maskFadein(ScriptManager::DEFAULT_FADE_TIME);
    return become(m, "startFade");
}
Answer startFade(ScriptManager& m, float&) {
    // Both fades have to be over, the game's mask and the stage's own, before InitMask changes
    // what covers the screen.
    if (isMaskBusy() || m.isExecuteFade) return Hold;
    m.InitMask();
    if (coversItself(m.startMode)) m.StartFade("clear", true, 0); // behind its own colour
    return become(m, "startFade2");
}
Answer startFade2(ScriptManager& m, float&) {
    if (m.isExecuteFade) return Hold;
    // With this mode the scene behind the story is switched off, which happens here because the
    // stage is covered by now.
    m.isSceneResting = m.startMode == Mode::BLACK_SCENE_STOP;
    if (m.isSceneResting) MeridelSceneManager::setTargetRootActive(false);
    return become(m, "load");
}
// Reached from "load" if there is nothing to fetch, else from load2; in both cases the script's
// first real line may follow.
Answer started(ScriptManager& m) {
    if (hub() && !m.IsJumpLine()) hub()->SetLoadMode(ConnectMark::Mode::DEFAULT);
    m.isStartModeEnd = true;
    m.showSkipButton();
    m.ShowChapterSubTitle();
    return Done;
}
Answer load(ScriptManager& m, float&) {
    if (m.downloadAssetList.empty() && m.fontAssetList.empty() && m.audioAssetList.empty()) return started(m);
    // Set before anything is requested. If the end were reported during the call itself, setting
    // it afterwards would leave load2 holding.
    m.isExecuteLoadAsset = true;
    auto whenLoaded = m.whileAlive([&m] { m.EndDownloadAssetData(); });
    // With just fonts or sounds to load, or when the request is turned down, no download will
    // report its end, so the next stage is started from here.
    if (m.downloadAssetList.empty() || !AssetManager::downloadAssetStorage(m.downloadAssetList, whenLoaded))
        m.EndDownloadAssetData();
    return become(m, "load2");
}
Answer load2(ScriptManager& m, float&) { return m.isExecuteLoadAsset ? Hold : started(m); }

// ---- questions to the player
bool isSkipping(ScriptManager& m) { return m.isRequestSkip || m.isExecuteSkip; }
// Opens the dialog and changes to `next`, a kind that holds until the answer callback moves the
// script on. With `isSwitchCase`, passing over the choice also has to leave its block: if that
// ends at entry 40, the script goes on with 41.
Answer choose(ScriptManager& m, const char* next, void (ScriptManager::*answer)(int32_t), bool isSwitchCase) {
    if (m.messageManager->IsBusy()) return Hold;
    if (isSkipping(m) || m.menuMessageList.empty()) {                     // or there is nothing to choose from
        if (isSwitchCase) m.executeIndex = m.menuRouteSelectEndIndex + 1; // else it would ask again
        return Done;
    }
    awaitPlayer(m);
    m.selectDialog->Open(m.menuMessageList, m.messageManager->GetFontType(),
                         m.whileAlive([&m, answer](int32_t index) { (m.*answer)(index); }));
    m.PausePlaySpeed(isSwitchCase);
    return become(m, next);
}
Answer menu(ScriptManager& m, float&) { return choose(m, "menu2", &ScriptManager::OnSelectMenu, false); }
Answer switchCase(ScriptManager& m, float&) {
    return choose(m, "switchCase2", &ScriptManager::OnSelectSwitchCase, true);
}
bool isPassing(ScriptManager& m) { return isSkipping(m) || m.IsJumpLine(); } // what was answered or read before
Answer selectBranch(ScriptManager& m, float&) {
    if (!isInputFree(m)) return Hold;
    // Set before the call and not after it, so that a new kind set during the call isn't
    // overwritten. The same order is kept for the name input and the notification.
    m.waitType = "selectBranch2";
    m.JumpSelectBranch();
    return Hold;
}
Answer inputname(ScriptManager& m, float&) {
    if (!isTold(m)) return Hold;
    if (isPassing(m)) return Done;
    m.waitType = "inputname2";
    m.OpenNameInput();
    return Hold;
}
// Waits until the text is typed and no other window takes the input. While skipping or jumping it
// is done without opening a dialog.
Answer notification(ScriptManager& m, float&) {
    if (!isTold(m)) return Hold;
    if (isPassing(m)) return Done;
    m.waitType = "notification2";
    if (m.isQuestOpen)
        m.OpenStoryQuestOpenDialog(m.waitName, m.waitTitle, m.waitMessage);
    else
        m.OpenNotificationDialog(m.waitName, m.waitTitle, m.waitMessage);
    return Hold;
}
// In the first frame it takes over the input, so that taps anywhere reach the full-screen button.
// A request to cancel then stops the named voice, or all of them if there is no name. Once the
// voice is silent the input goes back to NORMAL.
Answer voiceCancel(ScriptManager& m, float&) {
    using Input = ScriptManager::InputTopMode;
    if (!m.voicePlayer) return Done;
    if (m.inputTopMode == Input::SKIP_VOICE && m.isRequestVoiceCancel) {
        if (m.waitName.empty())
            SoundManager::stopVoiceAll(0);
        else
            SoundManager::stopVoice(m.waitName, 0);
    }
    if (m.inputTopMode == Input::NORMAL) {
        // While this mode lasts isInputFree is false, so neither the limit for long waits nor a
        // tap skip ends the wait.
        m.inputTopMode = Input::SKIP_VOICE;
        m.isRequestVoiceCancel = false;
        m.touchFullScreen->isActive(true);
    }
    if (SoundManager::isBusyVoice(m.waitName)) return Hold;
    // Gives back only what was taken here: in any other mode the input belongs to another window
    // and is left as it is.
    if (m.inputTopMode == Input::SKIP_VOICE) {
        m.inputTopMode = Input::NORMAL;
        m.touchFullScreen->isActive(false);
    }
    return Done;
}

// ---- whatever simply runs until it is over
bool isPlaying(const Ref<SePlayer>& last, const std::string& name, bool (*isBusy)(const std::string&)) {
    // Without a name the latest player decides, and if there is none the wait is over.
    return name.empty() ? last && last->IsBusy() : isBusy(name);
}
using Running = std::function<bool(ScriptManager&)>;
// Kinds that need no step of their own: true means still running. Those ending in "Start" are
// turned round, since they wait for something to begin.
const std::unordered_map<std::string_view, Running>& runningThings() {
    using M = ScriptManager;
    static const Running se = [](M& m) { return isPlaying(m.sePlayer, m.waitName, SoundManager::isBusySe); },
                         voice = [](M& m) { return isPlaying(m.voicePlayer, m.waitName, SoundManager::isBusyVoice); },
                         scene = [](M& m) { return m.isBusyScene; }, sceneLoad = [](M& m) { return m.isBusySceneLoad; },
                         frame = [](M& m) { return m.isBusyPictureFrame; },
                         renderEffect =
                             [](M& m) {
                                 auto& effects = m.scriptActionRenderEffectController;
                                 return effects && effects->IsBusy();
                             },
                         movie = [](M& m) { return m.cRIMoviePlayer && !m.isScriptExecuteMoviePlay; };
    static const std::unordered_map<std::string_view, Running> all{
        {"mask", [](M&) { return isMaskBusy(); }},
        {"bgm", [](M& m) { return SoundManager::isPlayBgm(m.waitName); }},
        {"jingle", [](M& m) { return SoundManager::isPlayJingle(m.waitName); }},
        {"loadingbgm", [](M& m) { return SoundManager::isLoadingBgm(m.waitName); }},
        {"se", se},
        {"cueSe", se},
        {"seLoop",
         [](M& m) {
             // Without a name the loop that was added last is asked; with no loops at all, there
             // is nothing to wait for.
             return isPlaying(m.loopSePlayers.empty() ? nullptr : m.loopSePlayers.back(), m.waitName,
                              SoundManager::isBusySe);
         }},
        {"voice", voice},
        {"cueVoice", voice},
        {"scene", scene},
        {"masterScene", scene},
        {"sceneLoad", sceneLoad},
        {"masterSceneLoad", sceneLoad},
        {"pictureFrame", frame},
        {"pictureFrameTop", frame},
        {"pictureFrameLoad", [](M& m) { return m.isBusyPictureFrameLoad; }},
        {"camera", [](M& m) { return m.isExecuteCamera; }},
        {"cameraRoll", [](M& m) { return m.isExecuteCameraRoll; }},
        {"stretch", [](M& m) { return m.isExecuteStretch; }},
        {"flash", [](M& m) { return m.isExecuteFlash; }},
        {"flashDep", [](M& m) { return m.isExecuteFlashDep; }},
        {"fade", [](M& m) { return m.isExecuteFade; }},
        {"wipe", [](M& m) { return m.isExecuteWipe && !m.isWipeFilter; }},
        {"wipeLoad", [](M& m) { return m.isLoadWipe; }},
        {"spriteMaskSet", [](M& m) { return m.isSpriteMaskLoading; }},
        {"communicationCharaLoad", [](M& m) { return m.isLoadCommunicationChara; }},
        {"capture", [](M&) { return false; }}, // a texture is there as soon as it is asked for
        {"movie", movie},
        {"criMovie", movie},
        {"advSet", [](M& m) { return m.scriptActionAdvPrefabController->IsLoading(); }},
        {"advPlayAnimator",
         [](M& m) {
             // Turned round because the scene tells when the script may go on, while this table
             // wants to know whether it must wait.
             auto& scene = *m.scriptActionAdvPrefabController;
             return !(m.waitName.empty() ? scene.IsGoNext() : scene.CheckGoNext(m.waitName));
         }},
        {"distortion", renderEffect},
        {"blur", renderEffect},
        {"blurOff", renderEffect},
        {"effectmessage", [](M& m) { return m.messageManager->MessageEffectIsBusy(m.waitName); }},
        {"effectmessageStart", [](M& m) { return !m.messageManager->MessageEffectIsStart(m.waitName); }},
        {"charaTalk", [](M& m) { return m.IsWaitTalk(); }},
    };
    return all;
}

using OfFigure = bool (*)(const ScriptCharaData&, const std::string& name);
// The same for a figure on the stage. The name matters to the effect kinds; the others ignore it.
const std::unordered_map<std::string_view, OfFigure>& runningFigures() {
    static constexpr OfFigure loads = [](const ScriptCharaData& f, auto&) { return f.IsLoad(); },
                              changes = [](const ScriptCharaData& f, auto&) { return f.IsChange(); },
                              moves = [](const ScriptCharaData& f, auto&) { return f.IsMove(); },
                              rolls = [](const ScriptCharaData& f, auto&) { return f.IsRoll(); };
    static const std::unordered_map<std::string_view, OfFigure> all{
        {"charaSet", loads},
        {"imageSet", loads},
        {"figureSet", loads},
        {"equipSet", loads},
        {"sceneSet", loads},
        {"masterSet", loads},
        {"masterImageSet", loads},
        {"masterVerticalImageSet", loads},
        {"masterHorizontalImageSet", loads},
        {"verticalImageSet", loads},
        {"horizontalImageSet", loads},
        {"charaChange", changes},
        {"imageChange", changes},
        {"figureChange", changes},
        {"equipChange", changes},
        {"masterChange", changes},
        {"masterImageChange", changes},
        {"masterVerticalImageChange", changes},
        {"masterHorizontalImageChange", changes},
        {"verticalImageChange", changes},
        {"horizontalImageChange", changes},
        {"charaCrossFade", changes},
        {"charaMove", moves},
        {"charaMoveReturn", moves},
        {"charaMoveScale", moves},
        {"charaAttack", moves},
        {"charaReturn", moves},
        {"charaFade", [](const ScriptCharaData& f, auto&) { return f.IsMoveAlpha(); }},
        {"charaRollMove", rolls},
        {"charaRollMoveEx", rolls},
        {"charaCut", [](const ScriptCharaData& f, auto&) { return f.IsCut(); }},
        {"charaCutStart", [](const ScriptCharaData& f, auto&) { return !f.IsCutStart(); }},
        {"charaEffect", [](const ScriptCharaData& f, auto& name) { return f.IsEffect(name); }},
        {"charaEffectStart", [](const ScriptCharaData& f, auto& name) { return !f.IsEffectStart(name); }},
        {"charaBackEffect", [](const ScriptCharaData& f, auto& name) { return f.IsBackEffect(name); }},
        {"charaBackEffectStart", [](const ScriptCharaData& f, auto& name) { return !f.IsBackEffectStart(name); }},
        {"charaSpecialEffect", [](const ScriptCharaData& f, auto& name) { return f.IsSpecialEffect(name); }},
        {"charaSpecialEffectStart", [](const ScriptCharaData& f, auto& name) { return !f.IsSpecialEffectStart(name); }},
    };
    return all;
}
bool isAnyFigure(ScriptManager& m, OfFigure isRunning) {
    // An index of 0 or more asks that figure, and one that is no longer there counts as finished.
    // A negative index waits until none of the figures is running.
    if (m.waitIndex >= 0) {
        auto figure = m.figure(m.waitIndex);
        return figure && isRunning(*figure, m.waitName);
    }
    return std::ranges::any_of(m.charaList, [&](auto& each) { return each && isRunning(*each, m.waitName); });
}

using Step = Answer (*)(ScriptManager&, float&);
// The kinds that do something themselves: they may change `waitType`, spend the frame's time or
// open a window. Those answered by a window hold under their "2", and "selectBranch3",
// "inputname3" and "notification3" are done at once, so setting one of them ends the wait.
const std::unordered_map<std::string_view, Step>& steps() {
    static constexpr Step done = [](ScriptManager&, float&) { return Done; },
                          answered = [](ScriptManager&, float&) { return Hold; }; // the window's answer moves it on
    static const std::unordered_map<std::string_view, Step> all{
        {"message", message},
        {"message2", message2},
        {"message3", message3},
        {"talkStart", talkStart},
        {"talkEnd", talkEnd},
        {"talkName", talkName},
        {"talkName2", talkName2},
        {"talkName3", talkName3},
        {"clear", clear},
        {"clear2", clear2},
        {"page", page},
        {"page2", page2},
        {"page3", page3},
        {"touch", touch},
        {"touch2", touch2},
        {"time", time},
        {"rtime", rtime},
        {"frame", frame},
        {"tVoice", tVoice},
        {"tVoiceRTimeWait", tVoiceRTimeWait},
        {"start", start},
        {"startEnd", startEnd},
        {"startFade", startFade},
        {"startFade2", startFade2},
        {"load", load},
        {"load2", load2},
        {"menu", menu},
        {"switchCase", switchCase},
        {"selectBranch", selectBranch},
        {"inputname", inputname},
        {"notification", notification},
        {"voiceCancel", voiceCancel},
        {"menu2", answered},
        {"switchCase2", answered},
        {"inputname2", answered},
        {"notification2", answered},
        {"selectBranch2", answered},
        {"selectBranch3", done},
        {"inputname3", done},
        {"notification3", done},
    };
    return all;
}
}

// Waits that neither the player ends nor a download, so that a slip could make them endless: music that isn't stopped,
// a pause with a nought too much.
static bool isForItself(ScriptManager& m) {
    // The prefixes cover whole chains: "start" also means startFade2, and "load" means load2 and
    // loadingbgm too.
    return isInputFree(m) && !m.messageManager->IsWaitTouch() && !m.cRIMoviePlayer &&
           !m.waitType.starts_with("start") && !m.waitType.starts_with("load") && m.waitType != "menu2" &&
           m.waitType != "switchCase2";
}

// Returns true when the script may run on, with the state set to EXECUTE, and false when it has to
// wait for another frame. A skip that is due ends the wait without asking its kind.
bool ScriptManager::wait(float& delta) {
    bool isSkipDue = isRequestSkip && !isExecuteSkip;
    // The dialog may already be open, so it is closed and its choices are emptied; they would
    // otherwise still be there for the next question.
    if (isSkipDue && (waitType.starts_with("switchCase") || waitType.starts_with("menu"))) {
        selectDialog->Close();
        menuMessageList.clear();
        menuLabelList.clear();
        menuRouteList.clear();
    }
    // A copy, because the steps take the time out of `delta`, while the limit for long waits needs
    // all that passed in this frame.
    auto passed = delta;
    bool isTapSkipDue = !tapSkipLabel.empty() && !isExecuteSkip && isInputFree(*this) && messageManager->IsTapSkip();
    while (!isSkipDue && !isTapSkipDue) {
        auto answer = Done;
        if (auto step = steps().find(waitType); step != steps().end()) {
            answer = step->second(*this, delta);
        } else if (auto thing = runningThings().find(waitType); thing != runningThings().end()) {
            answer = thing->second(*this) ? Hold : Done;
        } else if (auto figures = runningFigures().find(waitType); figures != runningFigures().end()) {
            // The tables are asked in this order and the first that knows the kind decides.
            // isStageEffectBusy comes last and returns an empty value for a kind it doesn't know.
            answer = isAnyFigure(*this, figures->second) ? Hold : Done;
        } else if (auto layer = isStageEffectBusy(*this, waitType)) {
            answer = *layer ? Hold : Done;
        } else {
            fail("nothing is known that it could wait for: " + waitType);
            // If fail() has changed the state, that state must stand and not be replaced by
            // EXECUTE below. Otherwise the unknown kind counts as done, and the script goes on.
            if (state != State::WAIT) return false;
        }
        // A Hold ends this frame's work, unless the kind should end by itself and has lasted too
        // long; then it is treated like Done. Again goes round the loop with the new `waitType`
        // and what is left of `delta`.
        if (answer == Hold && !(isForItself(*this) && isTooLong(passed, ScriptManager::LongestWait))) return false;
        if (answer != Again) break;
    }
    state = State::EXECUTE;
    return true;
}
}
