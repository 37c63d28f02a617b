#pragma once
// A short marked-up text that stands there at once: a speaker's name, a choice.
#include "game/common/base_mono_behaviour.h"
#include "game/story/script_text_writer.h"

namespace game {
class ScriptLineMessage : public BaseMonoBehaviour {
public:
    using Text = const std::string&;
    int32_t defaultFontSize = 0; // 0: the usual one
    int32_t condensedSize = 0;   // half the width it may take; 0: any
    bool isCentred = false;      // on its own place, else it begins there
    int32_t depthOffset = 0;

    void SetText(Text text, Text color = {}, FontFace font = FontFace::Plain);
    void FowardText(Text text, Text color = {}, FontFace font = FontFace::Plain); // behind what is there
    void ClearText();
    void DeleteLabels() { ClearText(); }
    Vec2 GetPrintedSize() const;
    Vec2 beyondLine() const; // how far ruby rises above its first line, and further lines reach below it
    void Fadeout(float seconds);
    void EffectScale(float scale, float seconds);
    COMPONENT(ScriptLineMessage)

private:
    ScriptTextWriter writer;
    std::vector<Ref<ScriptMessageLabel>> dispLabelList;
    Ptr<GameObject> messageRoot;
};
}
