#pragma once
// What was told so far, to read and to hear again.
#include "game/common/base_mono_behaviour.h"

namespace game {
class ScriptBackLog : public BaseMonoBehaviour {
public:
    bool IsReplayingVoice = false;
    void ClearLog();
    bool IsEmptyLog() const;
    bool IsOpen() const;
    void Open(std::function<void()> func); // which runs at a tap; close it there
    void Close();
    void StopAllPlayVoiceAnimation();
    COMPONENT(ScriptBackLog)
};
}
