#pragma once
// Turns marked-up story text into placed labels: for the message window, the speaker's name, choices and the back log.
//
//     [RRGGBB] [-]          colours           [#base:ruby] [#base]     ruby, or dots above
//     [%1]                  a replacement     [&A:B]                   by the player's gender
//     [image name 1.5]      a picture         [line 5]                 a line
//     [servantName 100]     a name            [r]                      the next line
//     [effectmessage x …]   an effect in place of the text up to [effectmessage /]
#include "game/story/script_message_label.h"

namespace game {
class ScriptTextWriter {
public:
    using VerticalAlign = ScriptMessageLabel::VerticalAlign;
    using HorizontalAlign = ScriptMessageLabel::HorizontalAlign;
    using Add = std::function<void(const Ref<ScriptMessageLabel>&)>;
    Add add;                                // gets each label, placed
    std::function<void()> returned = [] {}; // after each end of a line

    bool showsEffects = true;               // else the text that they stand for

    // ---- how the next text looks
    FontFace fontType = FontFace::Plain;
    int32_t defaultFontSize = 29, rubyFontSize = 13, fontSize = 29, maxFontSize = 29;
    VerticalAlign verticalAlign = VerticalAlign::Top;
    HorizontalAlign horizontalAlign = HorizontalAlign::Left;
    float defaultBetweenLineHeight = 4, betweenLineHeight = 4, stepTime = 0;
    std::string defaultColorTag;

    // ---- where it goes
    Vec2 startPosition{}, dispPosition{};
    float textOnlyLineHeight = 0, beforeTextOnlyLineHeight = 0;

    float defaultTextOnlyLineHeight() const { return float(defaultFontSize); }
    float rubyLineHeight() const { return float(rubyFontSize); }
    float textLineHeight() const { return textOnlyLineHeight + rubyLineHeight(); } // each line has room for ruby
    void begin();                                                                  // at the start, with the usual looks
    void SetDefaultState();
    void SetFontSize(const std::string& sizeName, const std::string& align);
    void ReturnText();
    void UpdateLabels(const std::string& text, const std::string& enforceColor = {});

private:
    void AddLabel(const std::string& text);
    void place(ScriptMessageLabel& label, const std::string& base);
    void placeRuby(ScriptMessageLabel& label, const std::string& ruby);
    bool isEffectMessage = false; // inside one
    int32_t depth = 0;            // of texts put into texts
    int32_t replacementsLeft = 0; // that one of them may bring along
};
}
