#include "game/story/script_back_log.h"
#include "engine/view/button.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(ScriptBackLog, rootObject, lines, scrollView)
CALLABLE(ScriptBackLog, OnClickEnd)

void ScriptBackLog::AddLog(const Ref<ScriptMessageLabel>& label) {
    logData.push_back(label);
    maxRangeY = std::min(maxRangeY, label->mainPosition.y - float(2 * label->fontSize)); // below it
}
void ScriptBackLog::ClearLog() {
    if (IsOpen()) Close();
    logData.clear();
    maxRangeY = 0;
}
bool ScriptBackLog::IsOpen() const { return rootObject->isActive(); }
void ScriptBackLog::Open(std::function<void()> func) {
    clickFunc = std::move(func);
    IsReplayingVoice = false;
    rootObject->isActive(true);
    auto height = scrollView->panel()->height();
    auto offset = std::max(-maxRangeY - height, 0.0f); // the newest lines stand at the bottom
    lines->localPosition({0, height / 2 + offset, 0});
    for (auto& label : logData) {
        label->draw(*lines, 2);
        label->show(-1);
        if (label->isVoice()) {
            auto& button = lines->addChild("voice");
            button.localPosition({label->mainPosition.x + 20, label->mainPosition.y - float(label->fontSize) / 2, 0});
            auto& mark = button.add<Label>();
            mark.text("♪");
            mark.fontSize(30);
            mark.depth(2);
            button.add<Button>().onClick.set([this, label] { playVoice(*label); });
        }
    }
}
void ScriptBackLog::playVoice(ScriptMessageLabel& label) {
    bool isPlaying = SoundManager::isBusyVoice(label.playVoiceObjectName);
    SoundManager::stopVoiceAll(0);
    if (isPlaying) return;
    IsReplayingVoice = true;
    SoundManager::playVoice(label.playVoiceAssetName, label.playVoiceObjectName, label.playVoiceVolume, nullptr);
}
void ScriptBackLog::Close() {
    if (std::exchange(IsReplayingVoice, false)) SoundManager::stopVoiceAll(0);
    for (auto part : lines->children()) destroy(part);
    rootObject->isActive(false);
}
void ScriptBackLog::OnClickEnd() {
    if (auto func = clickFunc) func();
}
}
