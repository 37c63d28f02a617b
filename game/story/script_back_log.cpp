/*
 * Keeps the told lines of a story and shows them in a scrolling page. AddLog appends lines and
 * lowers maxRangeY, which gives the page its height when showEnd runs. While the log is open,
 * update compares each line's place with the clipped region, and draw and hide make or remove its
 * widgets. Taps come back through functions handed in by Open and draw.
 */
#include "game/story/script_back_log.h"
#include "engine/view/panel.h"
#include "engine/view/scroll_view.h"
#include "engine/view/widget.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(ScriptLogVoice, playVoiceEffect)
CALLABLE(ScriptLogVoice, OnClickPlayVoice)
FIELDS(ScriptBackLog, rootObject, lines, scrollView, page, voice)
CALLABLE(ScriptBackLog, OnClickEnd)

void ScriptLogVoice::OnClickPlayVoice() {
    // A copy is called, so the function stays alive even if clicked is replaced while it runs.
    if (auto told = clicked) told();
}
void ScriptLogVoice::update() {
    playVoiceEffect->isActive(label && SeManager::IsBusyVoice(label->playVoiceAssetName, label->playVoiceObjectName));
}

void ScriptBackLog::AddLog(const Ref<ScriptMessageLabel>& label) {
    logData.push_back({label, {}});
    maxRangeY = std::min(maxRangeY, label->mainPosition.y - float(2 * label->fontSize)); // below it
    if (IsOpen()) showEnd(); // the story tells the rest of its frame before it stands still
}
void ScriptBackLog::ClearLog() {
    // Closing comes first, because hide needs the entries to find the labels and buttons it takes
    // down.
    if (IsOpen()) Close();
    logData.clear();
    maxRangeY = 0;
}
bool ScriptBackLog::IsOpen() const { return rootObject->isActive(); }
void ScriptBackLog::Open(std::function<void()> func) {
    clickFunc = std::move(func);
    IsReplayingVoice = false;
    rootObject->isActive(true);
    showEnd();
}
void ScriptBackLog::showEnd() {
    auto panel = scrollView->panel();
    // Lines run downwards from 0, so -maxRangeY is the needed height. With an inner panel height
    // of 600, a log ending at -900 gives 900 and one ending at -300 gives 600.
    page->height(std::max(-maxRangeY, panel->height() - 2 * panel->clipSoftness().y)); // a short one fills it
    scrollView->resetPosition();
    update();
}

// ---- the lines in view
void ScriptBackLog::update() {
    if (!IsOpen()) return;
    static constexpr float Margin = 80; // readings above, large letters below
    auto region = scrollView->panel()->finalClipRegion();
    // Turns the region into the coordinates of lines. With centre 0, height 600 and lines at y
    // 300, top is 80 and bottom is -680.
    auto top = region.y + region.w / 2 - lines->localPosition().y + Margin, bottom = top - region.w - 2 * Margin;
    for (auto& line : logData) {
        auto y = line.label->mainPosition.y;
        if (bool isInView = y < top && y > bottom; isInView != line.isDrawn) isInView ? draw(line) : hide(line);
    }
}
void ScriptBackLog::draw(Line& line) {
    line.isDrawn = true;
    auto& label = *line.label;
    label.draw(*lines, 2);
    label.show(-1);
    if (!label.isVoice()) return;
    auto& button = *createObject(&voice.seed(*this), lines);
    button.localPosition({label.mainPosition.x + 20, label.mainPosition.y - float(label.fontSize) / 2, 0});
    line.voice = button.get<ScriptLogVoice>();
    line.voice->label = line.label;
    // Holds its own reference to the label, not to the Line, which moves when logData grows.
    line.voice->clicked = [this, heard = line.label] { playVoice(*heard); };
}
void ScriptBackLog::hide(Line& line) {
    line.isDrawn = false;
    line.label->Destroy();
    if (line.voice) destroy(&line.voice->gameObject());
    line.voice = nullptr;
}

void ScriptBackLog::playVoice(const ScriptMessageLabel& label) {
    // Asked before everything is stopped: a tap on the voice being heard only ends it, a tap on
    // another one goes on to start that.
    bool isPlaying = SeManager::IsBusyVoice(label.playVoiceAssetName, label.playVoiceObjectName);
    SoundManager::stopVoiceAll(0);
    if (isPlaying) return;
    IsReplayingVoice = true;
    SoundManager::playVoice(label.playVoiceAssetName, label.playVoiceObjectName, label.playVoiceVolume, nullptr);
}
void ScriptBackLog::Close() {
    // The flag is cleared in the same step, and voices are stopped only if a replay was begun
    // here.
    if (std::exchange(IsReplayingVoice, false)) SoundManager::stopVoiceAll(0);
    for (auto& line : logData) {
        if (line.isDrawn) hide(line);
    }
    rootObject->isActive(false);
}
void ScriptBackLog::OnClickEnd() {
    if (auto func = clickFunc) func();
}
}
