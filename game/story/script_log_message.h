#pragma once
// Lays a story's text out once more, for the back log.
#include "engine/view/text.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class ScriptLogMessage : public BaseMonoBehaviour {
public:
    using Text = const std::string&;
    enum class HorizontalAlign : int32_t { Left, Center, Right };

    void AddText(Text text, Text color = {});
    void AddText(Text text, bool isLineHead, int32_t lineLength);
    void FowardText(Text text, Text color = {});
    void FooterText(Text text, bool isAligned, Text color = {});
    bool SetTalkName(Text text);
    void ReturnText();
    void ClearText();
    void Quit();
    void SetFontType(std::optional<FontFace> font); // nothing: the usual one
    void SetFontSize(Text sizeName, Text verticalAlign = {});
    std::string GetFontSizeString() const;
    void SetMaxFontSize(int32_t size);
    void SetBetweenLineHeight(float height);
    void SetHorizontalAlign(HorizontalAlign align);
    void SetHomePosition(int32_t x);
    void AddPlayVoice(Text assetName, Text objectName, float volume); // with the next text
    COMPONENT(ScriptLogMessage)
};
}
