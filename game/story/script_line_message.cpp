/*
 * Lays a short text out as labels and draws them under one child object, so that the line can be
 * shifted and faded as a whole. The writer hands each label to the callback set in ClearText,
 * which therefore has to run before any text; FowardText sees to that on first use. FowardText
 * goes on at the writer's caret, then works out place and scale anew from all labels so far.
 */
#include "game/story/script_line_message.h"
#include "engine/scene/tween.h"
#include "engine/view/widget.h"

namespace game {
FIELDS(ScriptLineMessage, defaultFontSize, condensedSize, isCentred, depthOffset)

void ScriptLineMessage::ClearText() {
    if (!messageRoot) messageRoot = &gameObject().addChild("letters");
    messageRoot->layer(gameObject().layer());
    messageRoot->localPosition({});
    messageRoot->localScale(Vec3(1));
    for (auto& label : dispLabelList) label->Destroy();
    dispLabelList.clear();
    static constexpr int32_t UsualSize = 30;
    writer.defaultFontSize = defaultFontSize > 0 ? defaultFontSize : UsualSize;
    writer.defaultBetweenLineHeight = 5;
    writer.add = [this](auto& label) {
        dispLabelList.push_back(label);
        label->draw(*messageRoot, depthOffset);
        label->show(-1);
    };
    writer.begin();
}
void ScriptLineMessage::SetText(Text text, Text color, FontFace font) {
    ClearText();
    FowardText(text, color, font);
}
void ScriptLineMessage::FowardText(Text text, Text color, FontFace font) {
    if (!messageRoot) ClearText();
    writer.fontType = font;
    writer.maxFontSize = writer.fontSize;
    writer.UpdateLabels(text, color);
    auto half = GetPrintedSize().x / 2;
    messageRoot->localPosition(
        {isCentred ? -half : 0, float(writer.defaultFontSize) * (0.5f - ScriptMessageLabel::Leading), 0});
    // Only a line that is too wide is squeezed, and only sideways: with condensedSize 100, a text
    // 300 wide has a half of 150 and gets the scale 0.67.
    auto scale = condensedSize > 0 && half > float(condensedSize) ? float(condensedSize) / half : 1;
    gameObject().localScale({scale, 1, 1});
}
Vec2 ScriptLineMessage::GetPrintedSize() const {
    float right = 0;
    for (auto& label : dispLabelList) right = std::max(right, label->mainPosition.x + label->widthSize);
    // The widest line gives the width. y falls with each further line, so start minus caret is the
    // height added below the first.
    return {right - writer.startPosition.x, writer.textOnlyLineHeight + writer.startPosition.y - writer.dispPosition.y};
}
Vec2 ScriptLineMessage::beyondLine() const {
    float above = 0;
    for (auto& label : dispLabelList) {
        // Labels without ruby are passed over, and the result never drops below 0.
        if (!label->rubyText.empty()) above = std::max(above, label->rubyPosition.y - writer.startPosition.y);
    }
    return {above, writer.startPosition.y - writer.dispPosition.y};
}
void ScriptLineMessage::Fadeout(float seconds) {
    if (!messageRoot) return;
    for (auto letter : messageRoot->children()) AlphaTween::begin(*letter, seconds, 0);
}
void ScriptLineMessage::EffectScale(float scale, float seconds) {
    ScaleTween::begin(gameObject(), seconds, {scale, scale, 1});
}
}
