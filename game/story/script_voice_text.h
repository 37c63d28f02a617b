#pragma once
// What a voice says, outside of stories: typed into a balloon as it speaks, or as a caption.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}

namespace game {
class ScriptVoiceText : public BaseMonoBehaviour {
public:
    using Text = const std::string&;
    Wired<GameObject> Talk, voiceLabelPanel;
    Wired<Sprite> TalkSpr;
    Wired<Label> TalkLab, voiceLabel;

    // "^" ends a piece; the next one waits as long as its pause says. A balloon that is in use stays.
    void OpenTalk(bool isWide, Text text, std::vector<float> pauses);
    void CloseTalk();
    void SetVoiceLabel(Text text); // empty: none
    COMPONENT(ScriptVoiceText)

private:
    static constexpr float PageHeight = 115;
    static constexpr double PageTime = 3; // seconds that a full page stays
    Task type(std::string text, std::vector<float> pauses);
};
}
