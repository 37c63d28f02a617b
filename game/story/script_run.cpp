// The player's heart beat: each frame it carries out entries until one has to wait, then the blocks that wait beside
// the script.
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "engine/view/camera.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "game/assets/asset_manager.h"
#include "game/common/option_manager.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/mission/mission_notify_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_action_adv_prefab_controller.h"
#include "game/story/script_action_render_effect_controller.h"
#include "game/story/script_back_log.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_dialogs.h"
#include "game/story/script_log_message.h"
#include "game/story/script_manager.h"
#include "game/story/script_message_label.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_select_dialog.h"
#include "game/story/script_viewer.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
// A script that is whole stays far below these.
static constexpr int32_t MostEntriesPerFrame = 10000, MostJumpsBack = 200;
static constexpr float LongestFade = 20, LongestCircle = 300;

// The first pass gets the frame's time and the repeats get 0, so what runs on delta isn't advanced
// twice in one frame. A repeat comes when a text has just been completed, and lets the entry
// behind it begin without losing a frame.
void ScriptManager::update() {
    auto& clock = world().clock;
    auto delta = float(isScriptExecuteMoviePlay ? clock.delta : clock.realDelta);
    // Cleared here and not in ProcessScript, so that MostEntriesPerFrame holds for the passes of a
    // frame together.
    entriesThisFrame = 0;
    followMap();
    for (bool isMore = ProcessScript(delta); isMore;) isMore = ProcessScript(0);
    if (scriptActionRenderEffectController) scriptActionRenderEffectController->Update(delta);
    UpdateDelayScript(delta);
}

// True: the text is complete, and the script can go on in the same frame.
bool ScriptManager::ProcessScript(float delta) {
    if (state == State::NONE) return false;
    // Taken before the loop, because execute gets delta by reference and may hand it back changed.
    bool hasTime = delta > 0; // letters appear while the script waits, too
    auto isCovering = [this] {
        auto hub = CommonUI::Instance();
        return isExecuteFade || (hub && hub->maskFadeIsBusy());
    };
    // Steps through the states until one has to wait for the next frame. A state that has just
    // changed is carried on at once.
    for (bool isMore = true; isMore;) {
        switch (state) {
        case State::EXECUTE: isMore = execute(delta); break;
        case State::WAIT: isMore = wait(delta); break;
        case State::WAIT_SKIP:
            // The screen is put in order while the cover hides it. A cover that stays busy for
            // LongestFade seconds is no longer waited for, so a fade that doesn't end can't hold
            // the story. isTooLong is reached, and counts, just while something covers.
            if ((isMore = !isCovering() || isTooLong(delta, LongestFade))) {
                recoverScreen();
                state = State::EXECUTE;
            }
            break;
        case State::WAIT_EXIT:
            if ((isMore = !isCovering() || isTooLong(delta, LongestFade))) state = State::EXIT;
            break;
        // Returns past the message update below: the story is over, and its callbacks may already
        // have begun another one.
        case State::EXIT: ExitExecuteScript(); return false;
        case State::BACK_VIEW_INIT:
        case State::FIGURE_VIEW_INIT:
            viewer->begin();
            state = state == State::BACK_VIEW_INIT ? State::BACK_VIEW : State::FIGURE_VIEW;
            [[fallthrough]];
        default: isMore = false;
        }
    }
    // Compared with the state after MessageUpdate: busy before and idle after means that the text
    // was completed in this very pass. The speed is settled first, so that a long press is known
    // before the letters advance.
    bool wasBusy = messageManager->IsBusy();
    if (wasBusy) ModifyPlaySpeed(false);
    messageManager->MessageUpdate(hasTime);
    return wasBusy && !messageManager->IsBusy() && state == State::EXECUTE;
}

// Logs the error. Outside DEBUG that is everything, and the caller decides how the script goes on;
// in DEBUG the state becomes ERROR, which halts the entries, and closing the dialog ends the
// script. The line is that of the script's own place, also for an error in a delayed block, and 0
// when the index lies outside the entries.
void ScriptManager::fail(Text error) {
    bool isInside = executeIndex >= 0 && executeIndex < executeIndexMax();
    log::warn("story " + scriptLabel + ", line " + std::to_string(isInside ? entries[size_t(executeIndex)].line : 0) +
              ": " + error);
    if (playMode != PlayMode::DEBUG) return;
    state = State::ERROR;
    // The state is asked again when the dialog closes, because the script may have been ended or
    // replaced by then.
    auto end = whileAlive([this](bool) {
        if (state == State::ERROR) EndExecuteScript();
    });
    if (auto hub = CommonUI::Instance()) hub->OpenErrorDialog("Play Script Error", error, end);
}
// Adds to two counters. waited belongs to the present wait, so whoever begins one has to set it to
// 0. circling runs on over many waits until the script gets further than before: forty waits of 8
// seconds inside one loop make 320, which is beyond LongestCircle although no single wait was
// long.
bool ScriptManager::isTooLong(float delta, float most) {
    waited += delta;
    if (tapSkipLabel.empty() || isExecuteSkip) circling += delta; // else the player can tap it away
    return waited >= most;
}
// Progress means an index higher than any reached so far, and it clears the time but not
// jumpsBack. The 201st counted jump therefore ends a script even if it still moves forward in
// between.
bool ScriptManager::isGoingInCircles() {
    if (executeIndex > farthestIndex) {
        farthestIndex = executeIndex;
        circling = 0;
    }
    return jumpsBack > MostJumpsBack || circling > LongestCircle;
}

// ---- skips
bool ScriptManager::answerTapSkip() {
    // True lets execute carry on in this pass, either with nothing skipped or already at the new
    // place. False means that the jump failed or that a fade has begun, which WAIT_SKIP then sees
    // through.
    if (tapSkipLabel.empty()) return true;
    if (inputTopMode != InputTopMode::NORMAL) messageManager->CancelTapSkip();
    auto isTarget = [this](auto& entry) {
        return entry.tag == "label" && entry.data == tapSkipLabel && entry.line <= playScriptJumpLine;
    };
    bool hasTappedBefore = std::ranges::any_of(entries, isTarget); // the line to go on at lies behind it
    if (!messageManager->IsTapSkip() && !hasTappedBefore) return true;
    // Both are emptied before the jump, so that the next pass doesn't answer the same offer again.
    auto label = std::exchange(tapSkipLabel, {}), fade = std::exchange(tapSkipFade, {});
    messageManager->SetTapSkip(false);
    ++jumpsBack; // also when it leads on: it may be offered again and again
    return JumpScript(label) && !SkipFade(fade);
}
// Carries out a requested skip in one of three ways: it ends the story, jumps to the next place
// where an answer is needed, or jumps to the label "skip". As in answerTapSkip, true means that
// execute goes on in this pass.
bool ScriptManager::beginSkip() {
    if (isSkipExit) {
        EndExecuteScript();
        return false;
    }
    if (!inputCommandIndex.empty()) { // the player still has to answer there
        // The request is used up, so the script plays on normally from that place. Another request
        // leads to the next one in the list, as this one is removed.
        isRequestSkip = false;
        auto place = inputCommandIndex.front();
        inputCommandIndex.erase(inputCommandIndex.begin());
        return JumpScript(place);
    }
    // Stays set, and keeps execute from beginning the skip anew while isRequestSkip is still true.
    isExecuteSkip = true;
    return JumpScript("skip") && !SkipFade(skipFade);
}
// True: a cover was asked for and the state is now WAIT_SKIP. Any other word, the empty one
// included, changes nothing, and the caller goes on uncovered.
bool ScriptManager::SkipFade(Text fade) {
    if (fade == "clear") {
        StartFade(fade, false, 1);
    } else if (fade == "black" || fade == "white") {
        auto kind = fade == "black" ? MaskFade::Kind::BLACK : MaskFade::Kind::WHITE;
        auto hub = CommonUI::Instance();
        // A mask that already has this colour is left alone. If the script's own fade has it, the
        // mask comes at once with time 0, since the screen looks like that already.
        if (hub && hub->maskFadGetFadeoutKind() != kind)
            hub->maskFadeout(kind, GetFadeoutType() == kind ? 0 : DEFAULT_FADE_TIME);
    } else {
        return false;
    }
    waited = 0;
    state = State::WAIT_SKIP;
    return true;
}
void ScriptManager::clearTexts() {
    messageManager->SetFontType({});
    logMessage->SetFontType({});
    backLogDialog->ClearLog();
    logMessage->ClearText();
    messageManager->ClearText();
}
void ScriptManager::recoverScreen() {
    clearTexts();
    resetPresentation();
    // Has to follow resetPresentation, whose InitFade leaves the stage with alpha 0; the other way
    // round it would stay invisible.
    tintStage(Colour(1));
    ResumePlaySpeed();
}

// ---- entries
void ScriptManager::endJump() {
    // Does nothing unless a line to go on at is pending, so ExitExecuteScript can call it for any
    // story.
    if (!IsJumpLine()) return;
    auto hub = CommonUI::Instance();
    if (hub) hub->SetLoadMode(ConnectMark::Mode::DEFAULT);
    playScriptJumpLine = -1;
    maskOnWhileJumping = false;
    BgmManager::SetMute(false);
}
// Carries out one entry. True asks ProcessScript for another step in this frame, false leaves the
// rest to the next. Skips come first, as they move executeIndex, and the test for the end follows
// because a jump may lead there.
bool ScriptManager::execute(float& delta) {
    bool isSkipDue = isRequestSkip && !isExecuteSkip;
    if (isSkipDue ? !beginSkip() : !isExecuteSkip && !answerTapSkip()) return false;
    if (executeIndex >= executeIndexMax()) {
        EndExecuteScript();
        return false;
    }
    // The entry at which the limit is met isn't lost: executeIndex stays, and the next frame
    // begins with it. While paused nothing is counted.
    if (playSpeed == PlaySpeed::PAUSE || ++entriesThisFrame > MostEntriesPerFrame) return false;
    if (isGoingInCircles()) {
        fail("it goes in circles");
        // Needed beside fail, which lets a script go on outside DEBUG.
        EndExecuteScript();
        return false;
    }
    auto entry = entries[size_t(std::max(executeIndex, 0))]; // a copy: a command may begin another script
    if (IsJumpLine() && entry.line >= playScriptJumpLine) {
        // A mask that the script itself put on during the jump stays. This has to be asked before
        // endJump clears the flag.
        if (auto hub = CommonUI::Instance(); hub && !maskOnWhileJumping) {
            state = State::WAIT;
            waitType = "mask";
            hub->maskFadein(DEFAULT_FADE_TIME);
        }
        endJump();
        return true;
    }
    // A text waits until the one before it is complete, while commands with a tag go on beside the
    // letters. ProcessScript returns true on completion, and so this entry gets its turn in the
    // same frame.
    if (entry.tag.empty() && messageManager->IsBusy()) return false;

    CheckEffectMessageStopping(entry.tag);
    bool isMovieLine = isScriptExecuteMoviePlay && executeIndexMovie >= 0 && executeIndexMovie < executeIndexMax();
    BackUpLineInfo(isMovieLine ? entries[size_t(executeIndexMovie)].line : entry.line);
    // The list is indexed by line and not by entry. A size of 0 or less stands for the default
    // size.
    if (size_t(entry.line) < executeMessageMaxSizeList.size()) {
        auto size = executeMessageMaxSizeList[size_t(entry.line)];
        if (size <= 0) size = ScriptMessageLabel::GetFontSize("");
        messageManager->SetMaxFontSize(size);
        logMessage->SetMaxFontSize(size);
    }
    // Kept for comparison: if executeIndex differs afterwards, the command has jumped or begun
    // another script, and the place must not be moved once more.
    auto index = executeWaitIndex = executeIndex;
    std::string error;
    bool isScriptWait = false;
    auto result =
        ScriptCommandExecute(entry.tag, AnalysParam(entry.data), entry.line, entry.data, error, isScriptWait, delta);
    if (result == ReturnCode::Continue) return state != State::EXECUTE; // else again in the next frame
    if (!error.empty()) {
        // Outside DEBUG a failing entry is stepped over and the script goes on at once. In DEBUG
        // the state is ERROR by now, so false is returned.
        fail(error);
        if (state == State::WAIT) state = State::EXECUTE; // what it would have waited for didn't begin
        if (executeIndex == index) ++executeIndex;
        return state == State::EXECUTE;
    }
    // The order of the tests matters, because isTooLong counts time and may be asked just while
    // the same entry still waits. After LongestWait the entry is given up and stepped over like a
    // finished one.
    bool isGivenUp = executeIndex == index && isScriptWait && isTooLong(float(world().clock.realDelta), LongestWait);
    if (!isScriptWait || isGivenUp) ++executeIndex;
    if (executeIndex != index) waited = 0;
    return result != ReturnCode::ReturnFalse && executeIndex != index; // a command is tried once a frame
}
// The sounds behind such a command belong to the same moment, at which nobody should go on.
void ScriptManager::CheckEffectMessageStopping(Text commandTag) {
    // Once "effectmessageStop" has set the flag, it lasts as long as the tags belong to this set.
    // The tags effectmessageStop, se, wait, charaFace give true, true, true, false. The empty tag
    // is a text.
    static const std::unordered_set<std::string_view> sameMoment{"", "wait", "se", "seLoop", "seStop", "seVolume"};
    isEffectMessageStopping =
        isEffectMessageStopping ? sameMoment.contains(commandTag) : commandTag == "effectmessageStop";
}

// ---- blocks that wait beside the script
void ScriptManager::UpdateDelayScript(float originalDelta) {
    // A pause holds the countdowns, except while a text is still being written.
    if (playSpeed == PlaySpeed::PAUSE && !messageManager->IsBusy()) return;
    for (auto& slot : executeDelayParam) {
        if (!slot) continue;
        // A block bound to a text keeps pace with it: at a text speed of 2, a delay of 1 second is
        // over after half a second.
        auto delta = slot->messageFlag && slot->checkTextSpeed ? originalDelta * GetTextSpeed() : originalDelta;
        bool isSkipped = IsTextSkip(slot->checkTextSpeed);
        // The block runs in the frame after its time is used up. With 0.03 seconds and frames of
        // 0.02, two frames bring it to -0.01 and the third runs it.
        if (!isSkipped && slot->delaySecond > 0) {
            slot->delaySecond -= delta;
            continue;
        }
        // Taken out of its slot before it runs, so that it runs once whatever its commands do.
        auto block = *std::exchange(slot, {});
        if (auto error = ProcessDelayScript(delta, block, isSkipped, false); !error.empty()) fail(error);
    }
}
std::string ScriptManager::ProcessDelayScript(float delta, ScriptCommandDelayParam& block, bool isSkip,
                                              bool isSkipForce) {
    static const std::unordered_set<std::string_view> supported{
        "overlayFadein", "charaFace",       "se",         "charaFadeout", "backEffect",      "bgm",
        "charaShake",    "charaMoveReturn", "charaRoll",  "charaFadein",  "effect",          "charaPut",
        "specialEffect", "advRelease",      "cameraMove", "fowardEffect", "charaBackEffect", "messageShake",
        "advPrepare",    "charaMove",       "charaEffect"};
    if (isSkip && !isSkipForce && block.skipDropFlag) return {};
    // Commands may set these members to make the script wait. Here they are put back at the end,
    // so a block starts its effects without ever holding up the script, and isScriptWait goes
    // unread for the same reason.
    auto before = std::tuple(state, waitType, waitIndex, waitName, waitCount); // the script's own waiting goes on
    std::string error;
    // The range was fixed when the block was set up, so it is cut to the entries that exist now.
    auto end = std::min(block.executeIndexMax, executeIndexMax());
    for (; block.executeIndex < end; ++block.executeIndex) {
        auto entry = entries[size_t(std::max(block.executeIndex, 0))];
        if (entry.tag.empty()) continue;
        bool isScriptWait = false;
        // A copy for each command, so that one which changes its time doesn't shorten that of the
        // next.
        auto time = delta;
        if (supported.contains(entry.tag))
            ScriptCommandExecute(entry.tag, AnalysParam(entry.data), entry.line, entry.data, error, isScriptWait, time);
        else
            error = "this command is not supported for delay : " + entry.tag;
    }
    std::tie(state, waitType, waitIndex, waitName, waitCount) = before;
    return error;
}
// Takes a block out before its time. With skipFlag 1 its commands are carried out at once, with 2
// also, unless the block is marked to be dropped on a skip; any other value discards it. An empty
// slot or an index out of range is no error.
std::string ScriptManager::DelayStop(int32_t index, int32_t skipFlag) {
    if (index < 0 || index >= DELAY_INDEX_MAX || !executeDelayParam[size_t(index)]) return {};
    auto block = *std::exchange(executeDelayParam[size_t(index)], {});
    return skipFlag == 1 || skipFlag == 2 ? ProcessDelayScript(0, block, true, skipFlag == 1) : "";
}

// ---- speed
void ScriptManager::PausePlaySpeed(bool isSwitchCase) {
    // Just a request: playSpeed becomes PAUSE when ModifyPlaySpeed(true) takes it over. Until then
    // a text being written goes on.
    requestPlaySpeed = PlaySpeed::PAUSE;
    messageManager->ResetLongPress();
    fastPlayMark->isActive(false);
    if (!isSwitchCase) scriptActionAdvPrefabController->Pause(true);
}
void ScriptManager::ResumePlaySpeed() {
    // Takes back a pause in force as well as one still requested. Fast play without a pause is
    // left as it is.
    if (playSpeed == PlaySpeed::PAUSE || requestPlaySpeed == PlaySpeed::PAUSE) {
        playSpeed = PlaySpeed::NORMAL;
        requestPlaySpeed = PlaySpeed::NONE;
    }
    scriptActionAdvPrefabController->Pause(false);
    selectDialog->ListenSoon();
    fastPlayMark->isActive(playSpeed == PlaySpeed::FAST);
}
void ScriptManager::ModifyPlaySpeed(bool isRecover) {
    // With isRecover the request, or else the long press, decides anew, though a pause stays and
    // drops the request. Without it, as during a text, the speed can rise from NORMAL to FAST but
    // not fall back, so letting go doesn't slow a text halfway.
    auto wanted = messageManager->IsLongPress() ? PlaySpeed::FAST : PlaySpeed::NORMAL;
    if (isRecover) {
        if (playSpeed != PlaySpeed::PAUSE) playSpeed = requestPlaySpeed == PlaySpeed::NONE ? wanted : requestPlaySpeed;
        requestPlaySpeed = PlaySpeed::NONE;
    } else if (playSpeed == PlaySpeed::NORMAL && requestPlaySpeed == PlaySpeed::NONE) {
        playSpeed = wanted;
    }
    fastPlayMark->isActive(playSpeed == PlaySpeed::FAST);
    if (IsFastPlaySpeed()) messageManager->RequestFastMessage();
}
float ScriptManager::GetTextSpeed() {
    return std::max(OptionManager::GetScenarioTextSpeed(), BalanceConfig::ScenarioTextSpeedLow) /
           BalanceConfig::ScenarioTextSpeedDefault;
}
bool ScriptManager::IsTextSkip(bool checkTextSpeed) const {
    return IsFastPlaySpeed() || messageManager->IsFastMessageRequest() ||
           (checkTextSpeed && OptionManager::GetScenarioTextSpeed() >= BalanceConfig::ScenarioTextSpeedHigh);
}
bool ScriptManager::IsMessageLine(int32_t index) const {
    // Takes an index into the entries and looks up the flag by that entry's line, since the two
    // count differently.
    if (index < 0 || index >= executeIndexMax()) return false;
    auto line = size_t(entries[size_t(index)].line);
    return line < executeMessageFlagList.size() && executeMessageFlagList[line];
}
bool ScriptManager::IsEqualTalkName(Text name) const {
    // Four ways to be the same speaker: the whole name matches, the place of the figure matches,
    // the figure shown bears the new name, or the figure meant bears the shown one. An index
    // outside the places doesn't count as a match.
    auto speaker = ScriptMessageLabel::GetTalkName(name);
    auto whole = speaker.className + speaker.charaName;
    auto shownIndex = messageManager->GetTalkNameIndex();
    auto shown = figure(shownIndex), meant = figure(speaker.charaIndex);
    return whole == messageManager->GetTalkName() ||
           (speaker.charaIndex >= 0 && speaker.charaIndex < CHARA_MAX && speaker.charaIndex == shownIndex) ||
           (shown && shown->TalkName() == whole) || (meant && meant->TalkName() == messageManager->GetTalkNameOnly());
}

// ---- the end
void ScriptManager::SoundStopAll() {
    SoundManager::stopBgm();
    SoundManager::stopJingle();
    SoundManager::stopSe(0);
}
void ScriptManager::SoundStopAllFade(float time) {
    if (time <= 0) return SoundStopAll();
    SoundManager::fadeoutBgm(time);
    SoundManager::fadeoutJingle(time);
    SoundManager::stopSe(time);
}
static constexpr const char* SCRIPT_AUTO_MESSAGE_SAVE_KEY = "ScriptManagerAutoMessage";
void ScriptManager::ExitExecuteScript() {
    // Set first, because a callback at the end may begin the next story, whose state must not be
    // overwritten.
    state = State::NONE;
    endJump(); // the line to go on at is no longer in the script
    skipConfirmDialog->Init();
    AndroidBackKeyManager::RemoveBackBtn(&backLogButton->gameObject());
    backLogDialog->Close();
    backLogDialog->ClearLog();
    logMessage->ClearText();
    messageManager->QuitScreen();
    logMessage->Quit();
    messageManager->SetFontType({});
    logMessage->SetFontType({});
    ReleaseAsset();
    resetPresentation();
    if (scriptActionAdvPrefabController->isSetup) {
        hideActors();
        scriptActionAdvPrefabController->Release();
    }
    endMovie();
    for (auto& panel : {systemPanel, blockPanel, actionPanel, renderPanel}) panel->gameObject().isActive(false);
    // Taken out even if the sound goes on, so that it isn't left over for the next story.
    auto music = std::exchange(recoverBgmFunc, nullptr);
    if (isSkipAudioStop) music ? music() : SoundStopAll();

    auto& store = Preferences::plain();
    // Saved just when the value differs from the stored one.
    if (isBackLog && !isButtonDisable && isAutoMessage != (store.getInt(SCRIPT_AUTO_MESSAGE_SAVE_KEY) != 0)) {
        store.setInt(SCRIPT_AUTO_MESSAGE_SAVE_KEY, isAutoMessage);
        store.save();
    }
    for (auto& camera : {margeCamera, renderTextureCamera, mapCamera, ui2dCamera}) camera->gameObject().isActive(false);
    isPlayScenarioWithMap = false;
    std::erase_if(audioAssetList, [](auto& name) { // the music that plays stays
        bool isOver = name.starts_with("BGM") && !SoundManager::isPlayBgm(name);
        if (isOver) SoundManager::releaseAudioAssetStorage(name);
        return isOver;
    });
    world().post([] { MissionNotifyManager::Instance().StartDisp(); }); // unless somebody else holds the news back

    // Last, since each may begin the next story.
    auto isExit = isSkipExit, isReward = isGetReward;
    // Both callbacks and both flags are taken before the first call. Should that call begin
    // another story, the members belong to the new one, and its callbacks must not be told of this
    // end.
    auto told = std::exchange(callbackFunc, nullptr);
    auto toldOfReward = std::exchange(onEndRewardSwitchScript, nullptr);
    if (told) told(isExit);
    if (toldOfReward) toldOfReward(isReward);
}
}
