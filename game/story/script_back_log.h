#pragma once
// What was told so far, to read and to hear again. It opens at the newest lines; a tap anywhere but on a voice leaves
// it, and so does the back key. Only the lines in view have widgets, so a long story opens as quickly as a short one.
#include "game/common/base_mono_behaviour.h"
#include "game/story/script_message_label.h"

namespace engine {
class ScrollView;
class Widget;
}
namespace game {
class ScriptLogVoice : public BaseMonoBehaviour { // plays a line's voice once more; a second tap stops it
public:
    Wired<GameObject> playVoiceEffect; // seen while the voice is heard
    Ref<ScriptMessageLabel> label;
    std::function<void()> clicked;
    void OnClickPlayVoice();
    void update() override;
    COMPONENT(ScriptLogVoice)
};

class ScriptBackLog : public BaseMonoBehaviour {
public:
    Wired<GameObject> rootObject, lines;
    Wired<ScrollView> scrollView;
    Wired<Widget> page; // as high as all lines, to drag and to tap
    Template<ScriptLogVoice> voice;
    bool IsReplayingVoice = false; // one was begun here since it was opened

    void AddLog(const Ref<ScriptMessageLabel>& label);
    void ClearLog();
    bool IsEmptyLog() const { return logData.empty(); }
    bool IsOpen() const;
    void Open(std::function<void()> func = {}); // which runs at a tap; close it there
    void Close();
    void OnClickEnd();
    void update() override;
    COMPONENT(ScriptBackLog)

private:
    struct Line {
        Ref<ScriptMessageLabel> label;
        Ptr<ScriptLogVoice> voice;
        bool isDrawn = false;
    };
    void showEnd();
    void draw(Line& line);
    void hide(Line& line);
    void playVoice(const ScriptMessageLabel& label);
    std::vector<Line> logData;
    float maxRangeY = 0; // where the log ends; never above 0
    std::function<void()> clickFunc;
};
}
