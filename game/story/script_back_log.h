#pragma once
// What was told so far, to read and to hear again. It opens at the newest lines; a tap leaves it.
#include "game/common/base_mono_behaviour.h"
#include "game/story/script_message_label.h"

namespace engine {
class ScrollView;
}
namespace game {
class ScriptBackLog : public BaseMonoBehaviour {
public:
    Wired<GameObject> rootObject, lines;
    Wired<ScrollView> scrollView;
    bool IsReplayingVoice = false;

    void AddLog(const Ref<ScriptMessageLabel>& label);
    void ClearLog();
    bool IsEmptyLog() const { return logData.empty(); }
    bool IsOpen() const;
    void Open(std::function<void()> func = {}); // which runs at a tap; close it there
    void Close();
    void OnClickEnd();
    void StopAllPlayVoiceAnimation() {}
    COMPONENT(ScriptBackLog)

private:
    void playVoice(ScriptMessageLabel& label);
    std::vector<Ref<ScriptMessageLabel>> logData;
    float maxRangeY = 0; // where the log ends; never above 0
    std::function<void()> clickFunc;
};
}
