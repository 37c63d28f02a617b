/*
 * Turns marked-up story text into labels that already know their place, and later draws them as
 * widgets. UpdateLabels gathers plain text into runs and hands each run or special piece to
 * AddLabel, which measures it, moves dispPosition on and passes it to add. The position, the font
 * and defaultColorTag outlive a call, so text can arrive in several parts; begin has to come first
 * and sets them all. A label is then drawn once by draw, uncovered by show and taken away by
 * Destroy.
 */
#include "game/story/script_text_writer.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/effect/common_effect_manager.h"
#include "game/effect/followers.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/story/script_manager.h"
#include "game/story/script_numbers.h"
#include "game/story/script_replace_string.h"

namespace game {
static constexpr float LongestEffect = 20; // seconds; nobody can hurry it
// Free overflow keeps the text from being wrapped or shrunk, so this is its natural size.
static Vec2 measure(const std::string& text, FontFace face, int32_t size) {
    auto layout = layOutText(text, {.face = face, .size = float(size), .overflow = Overflow::Free});
    return {layout.width, layout.height};
}

// ---- lines
void ScriptTextWriter::SetDefaultState() {
    verticalAlign = VerticalAlign::Top;
    fontSize = defaultFontSize;
    textOnlyLineHeight = defaultTextOnlyLineHeight();
    betweenLineHeight = defaultBetweenLineHeight;
    defaultColorTag.clear();
}
void ScriptTextWriter::begin() {
    dispPosition = startPosition;
    SetDefaultState();
    beforeTextOnlyLineHeight = textLineHeight();
    // An effect left open by an earlier text would otherwise swallow the new one.
    isEffectMessage = false;
}
void ScriptTextWriter::SetFontSize(const std::string& sizeName, const std::string& align) {
    fontSize = ScriptMessageLabel::GetFontSize(sizeName, defaultFontSize);
    verticalAlign = ScriptMessageLabel::GetVerticalAlignFromString(align);
    // Only grows: a small word behind a large one must not make the line lower again.
    textOnlyLineHeight = std::max(textOnlyLineHeight, float(fontSize));
}
void ScriptTextWriter::ReturnText() {
    // The height is kept and used before SetDefaultState forgets it. Lines go downwards: with a
    // height of 48 and 4 between, y falls by 52.
    beforeTextOnlyLineHeight = textLineHeight();
    dispPosition = {startPosition.x, dispPosition.y - textLineHeight() - betweenLineHeight};
    SetDefaultState();
    returned();
}

// ---- markup
void ScriptTextWriter::UpdateLabels(const std::string& text, const std::string& enforceColor) {
    // Without an enforced colour the text goes on in the colour the last call ended with.
    std::string run, colour = enforceColor.empty() ? defaultColorTag : enforceColor;
    defaultColorTag = colour;
    // A run holds its own colour tags, so its label needs only the colour from before the run in
    // front. The current colour is stored after the label is made; sooner, it would be put before
    // text that precedes its tag.
    auto flush = [&] {
        if (!run.empty()) AddLabel(std::exchange(run, {}));
        defaultColorTag = colour;
    };
    auto chunk = [&](const std::string& special) {
        flush();
        AddLabel(special);
        defaultColorTag = colour;
    };
    auto nested = [&](const std::string& inner) {
        flush();
        if (depth == 0) replacementsLeft = 100;
        // Depth alone would not be enough: a text naming itself twice doubles at each level. The
        // 100 replacements are shared by everything below the outermost one; beyond either limit
        // nothing is put in.
        if (depth < 8 && replacementsLeft-- > 0) { // a name may mean itself, even several times: "[%1][%1]"
            ++depth;
            UpdateLabels(inner, enforceColor);
            --depth;
        }
        colour = defaultColorTag;
    };
    for (size_t at = 0; at < text.size();) {
        auto close = text[at] == '[' ? ScriptMessageLabel::GetBraceIndex(text, at + 1) : std::nullopt;
        if (!close) {
            // Copying single bytes is fine for UTF-8, as '[' never occurs inside a longer letter.
            // A bracket without an end comes here too and is shown as text.
            if (!isEffectMessage) run += text[at];
            ++at;
            continue;
        }
        auto tag = text.substr(at, *close + 1 - at);
        auto name = ScriptMessageLabel::GetCommandName(tag, 1);
        auto inside = tag.substr(1, tag.size() - 2);
        auto behind = inside.substr(std::min(name.size() + 1, inside.size())); // the name and a blank
        at = *close + 1;
        // Everything up to [effectmessage /] is dropped, as the effect stands in its place.
        if (isEffectMessage) {
            isEffectMessage = name != "effectmessage" || behind != "/";
            continue;
        }
        switch (inside.empty() ? ' ' : inside[0]) {
        // The added [-] keeps a colour in the replacement from running on. It also ends the colour
        // that was in force before: in "[0000FF]a[%1]b" the b comes out plain.
        case '%': nested(ScriptReplaceString::GetString(intOf(inside.substr(1))) + "[-]"); continue;
        case '&':
            nested(ScriptMessageLabel::GetTagSplitString(tag, 2, ScriptReplaceString::GetPlayerGenderIndex()));
            continue;
        case '#': chunk(tag); continue;
        case '=': continue;
        default: break;
        }
        if (name == "image" || name == "i") {
            chunk("[^" + behind + "]");
        } else if (name == "effectmessage") {
            // Only the tag is passed over; without effects the text behind it stays in the run.
            if (behind == "/" || !showsEffects) continue;
            chunk("[*" + behind + "]");
            auto kept = colour;
            ReturnText();
            // ReturnText has cleared the colour tag. Unlike [r], the break after an effect keeps
            // the colour.
            colour = defaultColorTag = kept;
            run = " ";
            isEffectMessage = true;
        } else if (name == "r") {
            flush();
            ReturnText();
            colour = defaultColorTag = enforceColor;
        } else if (name == "servantName") {
            nested(ScriptMessageLabel::GetServantChangeName(ScriptMessageLabel::AnalysTagParam(behind + "]", 0)));
        } else if (name.starts_with("line")) {
            auto length = inside.substr(4);
            chunk("[~" + (length.empty() ? "1" : length) + "]");
        } else {
            // An unknown tag stays in the text; the colour is followed only so that later labels
            // can repeat it.
            ScriptMessageLabel::RefectColorTag(colour, tag, enforceColor);
            run += tag;
        }
    }
    flush();
}

// ---- labels
void ScriptTextWriter::place(ScriptMessageLabel& label, const std::string& base) {
    label.mainText = defaultColorTag + base;
    label.dispLength = ScriptMessageLabel::StrlenByDisp(label.mainText);
    if (fontSize != maxFontSize && verticalAlign != VerticalAlign::Top) {
        // Text smaller than the line's largest is lowered. With 48 and 28 the room is 20 * 0.9 =
        // 18: centred text goes down by 9, bottom text by 18.
        auto room = std::nearbyint(float((maxFontSize / 2 - fontSize / 2) * 2) * 0.9f);
        label.yOffset = verticalAlign == VerticalAlign::Center ? room / 2 : room;
    }
    label.widthSize = measure(label.mainText, fontType, fontSize).x;
}
void ScriptTextWriter::placeRuby(ScriptMessageLabel& label, const std::string& ruby) {
    label.rubyText = defaultColorTag + ruby;
    auto size = measure(label.rubyText, fontType, label.rubySize);
    // Needs widthSize, so the base or picture must be measured first. A ruby of 40 over a base of
    // 56 starts 8 further right; a wider ruby starts left of its base.
    label.rubyPosition = {dispPosition.x + (label.widthSize - size.x) / 2, dispPosition.y + float(label.rubySize)};
}
void ScriptTextWriter::AddLabel(const std::string& text) {
    auto label = make<ScriptMessageLabel>();
    label->fontType = fontType;
    label->fontSize = fontSize;
    label->rubySize = rubyFontSize;
    label->stepTime = stepTime;
    label->mainPosition = dispPosition;
    // Takes off the two opening signs and the bracket at the end: "[#b:c]" leaves "b:c".
    auto inside = text.size() > 3 ? text.substr(2, text.size() - 3) : "";
    auto parts = script::split(inside, text.starts_with("[#") ? ':' : ' ');
    auto pictureWidth = [&](const std::string& name, int32_t height) {
        label->imageText = name;
        label->dispLength = 1;
        Sprite picture;
        picture.spriteName(name);
        auto natural = picture.naturalSize();
        // Keeps the picture's proportions: 64 by 32 at a height of 28 is 56 wide. The lower limit
        // of 1 prevents a division by zero when there is no picture.
        return float(int32_t(natural.x * float(height) / std::max(natural.y, 1.0f)));
    };
    if (text.starts_with("[#")) {
        place(*label, parts[0]);
        std::string dots;
        if (parts.size() < 2) {
            for (int32_t i = 0; i < label->dispLength; ++i) dots += "・";
            // Must come before placeRuby, which measures with this size: dots are as large as the
            // letters below them.
            label->rubySize = fontSize;
        }
        placeRuby(*label, parts.size() < 2 ? dots : parts[1]);
        if (parts.size() < 2) label->rubyPosition.y -= float(fontSize) / 3;
    } else if (text.starts_with("[^")) {
        auto names = script::split(parts[0], ':');
        auto scale = parts.size() > 1 ? floatOf(parts[1]) : 1;
        label->fontSize = int32_t(float(fontSize) * scale);
        label->widthSize = pictureWidth(names[0], label->fontSize);
        auto part = horizontalAlign == HorizontalAlign::Right    ? 1
                    : horizontalAlign == HorizontalAlign::Center ? 0.5f
                                                                 : 0;
        dispPosition.x -= label->widthSize * part;
        // A scaled picture rises by what it is taller: size 28 at 1.5 is 42 high and goes up by
        // 14.
        label->mainPosition = {dispPosition.x, dispPosition.y + float(label->fontSize - fontSize)};
        if (names.size() > 1) placeRuby(*label, names[1]);
    } else if (text.starts_with("[~")) {
        // The length counts in tenths of the picture's width, so 3 gives three tenths.
        label->widthSize = float(int32_t(pictureWidth("line", fontSize) * float(intOf(inside)) / 10));
        // A full tag such as [FF0000] has 8 signs; anything shorter holds no six digits to read.
        if (defaultColorTag.size() > 7) label->imageColour = ScriptManager::ConvertColor(defaultColorTag.substr(1, 6));
        dispPosition.x += 6 - 6 * label->widthSize / 231; // a short one keeps away from the letter before it
        label->mainPosition.x = dispPosition.x;
    } else if (text.starts_with("[*")) {
        auto place = script::split(parts.size() > 1 ? parts[1] : "", ',');
        if (place.size() > 1) label->mainPosition += Vec2(floatOf(place[0]), floatOf(place[1]));
        label->effectName = "Talk/" + parts[0];
        // The cap keeps a script from holding the reader longer than LongestEffect; a missing time
        // means no wait.
        label->effectWait = parts.size() > 2 ? std::min(floatOf(parts[2]), LongestEffect) : 0;
        label->dispLength = parts.size() > 3 ? intOf(parts[3]) : 0;
        label->widthSize = 128;
    } else {
        place(*label, text);
    }
    dispPosition.x += label->widthSize;
    // Comes last, so that whoever receives the label finds it complete and dispPosition already
    // behind it.
    add(label);
}

// ---- widgets
void ScriptMessageLabel::draw(GameObject& root, int32_t depth, GameObject* front) {
    auto text = [&](Vec2 at, int32_t size) {
        auto& object = root.addChild("text");
        object.layer(root.layer());
        object.localPosition({at.x, at.y + float(size) * Leading, 0});
        auto& label = object.add<Label>();
        label.pivot(Pivot::TopLeft);
        label.alignment(Align::Left);
        label.overflow(Overflow::Free);
        label.face(fontType);
        label.fontSize(size);
        label.depth(depth);
        label.effect(Label::Effect::Shadow);
        label.effectColour({0, 0, 0, 0.7f});
        return &label;
    };
    if (!imageText.empty()) {
        auto& object = root.addChild("image");
        object.layer(root.layer());
        object.localPosition({mainPosition, 0});
        image = &object.add<Sprite>();
        image->pivot(Pivot::TopLeft);
        image->spriteName(imageText);
        image->size({widthSize, float(fontSize)});
        image->depth(depth);
        image->colour(imageColour);
    } else if (!mainText.empty()) {
        main = text(mainPosition - Vec2(0, yOffset), fontSize);
    }
    if (!rubyText.empty()) ruby = text(rubyPosition, rubySize);
    if (effectName.empty()) return;
    effectPlace = &root.addChild("effectPlace");
    effectPlace->localPosition({mainPosition, 0});
    // With a front the effect hangs under another object, so effectPlace stays among the text and
    // passes its position on as the text moves.
    effect = &(front ? *front : root).addChild("effect");
    effect->layer(root.layer());
    effectPlace->add<SyncTransformComponent>().setChild(effect);
    CommonEffectManager::Create(effect, effectName);
}
void ScriptMessageLabel::show(int32_t letters) {
    // A negative count means all. A label with dispLength 0 is whole from the start, so the
    // division below never meets a zero.
    bool isWhole = letters < 0 || letters >= dispLength;
    if (main) main->text(isWhole ? mainText : SubstrByDisp(mainText, letters));
    if (image) image->alpha(isWhole ? 1 : 0);
    if (!ruby) return;
    auto all = StrlenByDisp(rubyText);
    // The ruby keeps step with its base: with 1 of 2 letters shown, 2 of 4 ruby letters are.
    auto part = dispLength ? int32_t(std::nearbyint(float(letters) / float(dispLength) * float(all))) : all;
    ruby->text(isWhole ? rubyText : SubstrByDisp(rubyText, part));
}
void ScriptMessageLabel::Destroy() {
    auto take = [](GameObject* object) { // at once: what follows is drawn in its place in the same frame
        if (object) object->isActive(false);
        destroy(object);
    };
    for (auto widget : std::initializer_list<Component*>{main.get(), ruby.get(), image.get()}) {
        if (widget) take(&widget->gameObject());
    }
    take(effect.get());
    take(effectPlace.get());
    // A later show finds no widgets and leaves the destroyed ones alone.
    main = ruby = nullptr;
    image = nullptr;
    effect = effectPlace = nullptr;
}
}
