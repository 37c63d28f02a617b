#pragma once
// What a voice says, outside of stories: typed into a balloon as it speaks, or as a caption. A text "[image heart]" is
// a mark of that name, which only the balloon shows.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}

namespace game {
class ScriptVoiceText : public BaseMonoBehaviour {
public:
    using Text = const std::string&;
    Wired<GameObject> Talk, voiceLabelPanel, captions, NPcaptions;
    Wired<Sprite> TalkSpr, TalkSprText, NpCaptionsBG;
    Wired<Label> TalkLab, voiceLabel, Captions, NpCaptions;

    // "^" ends a piece; the next one waits as long as its pause says. Without pauses it is a letter like any other. A
    // balloon that is in use stays, and whoever comes second gets nothing.
    std::shared_ptr<void> OpenTalk(bool isWide, Text text, std::vector<float> pauses);
    void CloseTalk();              // whoever speaks
    void SetVoiceLabel(Text text); // empty: none
    void SetCaptions(Text text);   // of actors in a story; empty: none
    void SetNpCaptions(Text text); // of a treasure device; empty: none
    COMPONENT(ScriptVoiceText)

private:
    static constexpr float PageHeight = 115;
    static constexpr double PageTime = 3;          // seconds that a full page stays
    static constexpr double LetterTime = 1 / 32.0; // a frame, when there are 30 a second
    Task type(std::string text, std::vector<float> pauses);
    int32_t talk = 0; // the latest balloon's number
};
}
