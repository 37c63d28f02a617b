#pragma once
// Lays a story's text out once more, for the back log.
#include "game/common/base_mono_behaviour.h"
#include "game/story/script_text_writer.h"

namespace game {
class ScriptBackLog;

class ScriptLogMessage : public BaseMonoBehaviour {
public:
    using Text = const std::string&;
    using HorizontalAlign = ScriptMessageLabel::HorizontalAlign;
    static constexpr float ALIGN_LEFT_BASE = -440, ALIGN_CENTER_BASE = 0, ALIGN_RIGHT_BASE = 400;
    Ptr<ScriptBackLog> backLogDialog; // gets what is written

    void AddText(Text text, Text color = {});
    void AddText(Text text, bool isLineHead, int32_t lineLength);
    void FowardText(Text text, Text color = {}); // left of what follows
    void FooterText(Text text, bool isAligned, Text color = {});
    bool SetTalkName(Text text); // on a line of its own
    bool IsChangeTalkName(Text text) const { return text != talkName; }
    void ReturnText() { writer.ReturnText(); }
    void ClearText(); // the caret goes back to the top; the back log keeps its lines
    void Quit() {}
    void SetFontType(std::optional<FontFace> font); // nothing: the usual one
    void SetFontSize(Text sizeName, Text verticalAlign = {}) { writer.SetFontSize(sizeName, verticalAlign); }
    std::string GetFontSizeString() const { return ScriptMessageLabel::GetFontSizeString(writer.fontSize); }
    void SetMaxFontSize(int32_t size) { writer.maxFontSize = size; }
    void SetBetweenLineHeight(float height);
    void SetHorizontalAlign(HorizontalAlign align) { writer.horizontalAlign = align; }
    void SetHomePosition(int32_t x);
    void AddPlayVoice(Text assetName, Text objectName, float volume); // with the next text
    COMPONENT(ScriptLogMessage)

private:
    void write(Text text, Text color = {});
    ScriptTextWriter writer;
    std::string talkName; // logged last
    Ref<ScriptMessageLabel> reservedVoice;
    int32_t fowardMaxFontSize = 0; // of the line on which a talk began: its end stands as high
};
}
