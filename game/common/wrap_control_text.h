#pragma once
// Texts broken into lines for a label, by the rules of the language: some characters may not begin a line, some not end
// one, Latin words and numbers stay whole. Without a label nothing happens; an empty text empties it.
#include <cstdint>
#include <string>

namespace engine {
class Label;
}

namespace game {
struct WrapControlText {
    // With "\n" where lines end, at the label's width. A size of 0 is the label's own.
    static std::string wrapText(const engine::Label& label, const std::string& text, int32_t fontSize = 0);
    // Shows the text at the largest size, from `maxSize` down, at which it fits into the label; the next text is as
    // large as ever. What doesn't fit at any is shown unbroken, and logged.
    static void textAdjust(engine::Label* label, const std::string& text, int32_t maxSize = 22);
    static void textBBCodeAdjust(engine::Label* label, const std::string& text, int32_t maxSize);
    static float getFontWidth(const engine::Label* label, const std::string& text, int32_t fontSize);
};
}
