/*
 * Feeds a story's text to a writer and passes the labels it makes to the back log dialog, keeping
 * only the caret's state, a reserved voice and the last speaker. ClearText sets the writer up and
 * has to come before any text. The writer's add callback is set anew for each piece of text,
 * because FowardText has to hold its labels back. AddPlayVoice only reserves a label, which goes
 * out after a later text.
 */
#include "game/story/script_log_message.h"
#include "game/story/script_back_log.h"

namespace game {
FIELDS(ScriptLogMessage, backLogDialog)

void ScriptLogMessage::write(Text text, Text color) {
    // Taken before the text moves the caret, so that the voice stands at the height where the text
    // began.
    auto place = writer.dispPosition;
    bool isReturned = false;
    writer.add = [this](auto& label) {
        // Labels that carry an effect are left out of the log.
        if (backLogDialog && label->effectName.empty()) backLogDialog->AddLog(label);
    };
    writer.returned = [&isReturned] { isReturned = true; };
    writer.UpdateLabels(text, color);
    // The callback refers to a local variable, so it must not outlive this call.
    writer.returned = [] {};
    if (!reservedVoice || !backLogDialog || isReturned) return; // it stands on the line of the text that follows
    reservedVoice->mainPosition = {-490, place.y};
    backLogDialog->AddLog(std::exchange(reservedVoice, nullptr));
}
void ScriptLogMessage::AddText(Text text, Text color) { write(text, color); }
void ScriptLogMessage::AddText(Text text, bool isLineHead, int32_t lineLength) {
    if (isLineHead) {
        // A lineLength of 10 at font size 30 makes 300: the line starts at 100 when aligned right,
        // at -150 when centred.
        auto width = float(lineLength * writer.fontSize);
        auto align = writer.horizontalAlign;
        writer.dispPosition.x = align == HorizontalAlign::Right    ? ALIGN_RIGHT_BASE - width
                                : align == HorizontalAlign::Center ? ALIGN_CENTER_BASE - width / 2
                                                                   : ALIGN_LEFT_BASE;
    }
    write(text);
}
// The width is known only after layout, so the labels are collected, moved left by it and then
// logged. With the caret at -440 and a mark 60 wide, the mark starts at -500 and the caret returns
// to -440.
void ScriptLogMessage::FowardText(Text text, Text color) {
    auto place = writer.dispPosition;
    auto align = std::exchange(writer.verticalAlign, ScriptMessageLabel::VerticalAlign::Top);
    fowardMaxFontSize = writer.maxFontSize;
    std::vector<Ref<ScriptMessageLabel>> marks;
    writer.add = [&](auto& label) { marks.push_back(label); };
    writer.UpdateLabels(text, color);
    writer.verticalAlign = align;
    for (auto& mark : marks) {
        mark->mainPosition.x -= writer.dispPosition.x - place.x;
        if (backLogDialog) backLogDialog->AddLog(mark);
    }
    writer.dispPosition = place;
}
void ScriptLogMessage::FooterText(Text text, bool isAligned, Text color) {
    if (isAligned) writer.dispPosition.x = ALIGN_RIGHT_BASE;
    // Swapped for this one write only, so the end of a talk lines up with its beginning even if
    // the font size changed in between.
    auto size = std::exchange(writer.maxFontSize, fowardMaxFontSize);
    write(text, color);
    writer.maxFontSize = size;
    if (isAligned) writer.horizontalAlign = HorizontalAlign::Left;
}
bool ScriptLogMessage::SetTalkName(Text text) {
    talkName = text;
    // An empty name is remembered but takes up no line.
    if (text.empty()) return true;
    auto font = std::exchange(writer.fontType, FontFace::Plain);
    writer.fontSize = writer.maxFontSize = writer.defaultFontSize;
    // The name starts 50 left of the text, which sets it apart.
    writer.dispPosition.x = writer.startPosition.x - 50;
    write(text);
    writer.fontType = font;
    writer.ReturnText();
    return true;
}
void ScriptLogMessage::ClearText() {
    reservedVoice = nullptr;
    // Leaves room for ruby above the first line; it has to be set before begin().
    writer.startPosition.y = -writer.rubyLineHeight();
    writer.showsEffects = false;
    writer.defaultBetweenLineHeight = 5;
    writer.begin();
}
void ScriptLogMessage::SetFontType(std::optional<FontFace> font) { writer.fontType = font.value_or(FontFace::Plain); }
void ScriptLogMessage::SetBetweenLineHeight(float height) {
    // 0 is a valid height; only a negative one asks for the default.
    writer.betweenLineHeight = height >= 0 ? height : writer.defaultBetweenLineHeight;
}
void ScriptLogMessage::SetHomePosition(int32_t x) {
    // If the line already holds text, a new one is begun, or the moved caret would write over it.
    if (writer.dispPosition.x > writer.startPosition.x) writer.ReturnText();
    writer.startPosition.x = writer.dispPosition.x = float(x);
}
void ScriptLogMessage::AddPlayVoice(Text assetName, Text objectName, float volume) {
    // A voice still reserved from before is replaced and never reaches the log.
    reservedVoice = make<ScriptMessageLabel>();
    reservedVoice->playVoiceAssetName = assetName;
    reservedVoice->playVoiceObjectName = objectName;
    reservedVoice->playVoiceVolume = volume;
    reservedVoice->fontSize = writer.defaultFontSize;
}
}
