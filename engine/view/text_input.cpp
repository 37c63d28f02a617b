/*
 * Edits a UTF-8 string at a cursor and shows it in a label. Typed text, pasted text and line
 * breaks pass through insert(), which judges them character by character, while the other keys
 * move the cursor or erase in OnKey(). The cursor is a byte offset, so it has to stand on the
 * first byte of a character or at the end. Editing doesn't touch the label: show() composes what
 * is seen anew from value and cursor each time animate() runs.
 */
#include "engine/view/text_input.h"
#include "engine/core/world.h"
#include "engine/device/device.h"
#include "engine/view/collider.h"
#include "engine/view/graphics.h"
#include "engine/view/pointer.h"
#include <SDL.h>

namespace engine {
FIELDS(TextInput, label, kind, keyboard, validation, characterLimit, isMultiLine, value_, defaultText_)
CALLABLE(TextInput, OnSelect, OnType, OnKey)

// ---- characters
static size_t next(std::string_view text, size_t at) {
    // Steps over the first byte, then over the continuation bytes (binary 10xxxxxx): in "éa" it
    // goes from 0 to 2. At the end it stays there.
    if (at < text.size()) ++at;
    while (at < text.size() && (text[at] & 0xC0) == 0x80) ++at;
    return at;
}
static size_t previous(std::string_view text, size_t at) {
    if (at > 0) --at;
    while (at > 0 && (text[at] & 0xC0) == 0x80) --at;
    return at;
}
static int32_t length(std::string_view text) {
    int32_t count = 0;
    for (char c : text) count += (c & 0xC0) != 0x80;
    return count;
}
// The text must not be empty. For "é", bytes C3 A9, the lead gives 3 and the next byte 41, so the
// result is 3 * 64 + 41 = 233.
static char32_t first(std::string_view text) {
    auto lead = uint8_t(text[0]);
    if (lead < 0x80) return lead;
    char32_t c = lead & (lead < 0xE0 ? 31 : lead < 0xF0 ? 15 : 7);
    for (size_t i = 1; i < next(text, 0); ++i) c = c << 6 | (uint8_t(text[i]) & 63);
    return c;
}

GameObject& TextInput::build() {
    auto& o = gameObject();
    o.ensure<Collider>();
    if (!label) label = o.getBelow<Label>();
    if (!label) label = &o.add<Label>();
    // Brackets that the player types have to appear as they are, not act as colours or links.
    label->hasMarkup(false);
    return o;
}
bool TextInput::takes(char32_t c) const {
    // A validator of the owner's replaces the built-in rules altogether.
    if (onValidate) return onValidate(value_, c);
    bool isDigit = c >= '0' && c <= '9', isLetter = (c | 32) >= 'a' && (c | 32) <= 'z';
    switch (validation) {
    case Validation::None: return true;
    case Validation::Integer: return isDigit || (c == '-' && cursor_ == 0);
    case Validation::Float:
        return isDigit || (c == '-' && cursor_ == 0) || (c == '.' && value_.find('.') == value_.npos);
    case Validation::Alphanumeric:
    case Validation::Username: return isDigit || isLetter;
    case Validation::Name: return !isDigit && (c >= 128 || isLetter || c == ' ' || c == '\'');
    }
    return true;
}
void TextInput::changed() { onChange.run(); }
// The text is not put through takes(); only the limit applies. Listeners run last, when value and
// label are already new, and only if the text differs.
void TextInput::value(std::string text, bool isQuiet) {
    if (characterLimit > 0) {
        size_t end = 0;
        // At the end next() stands still, so a short text stays whole. A limit of 3 cuts "añbc"
        // after 4 bytes, never inside the ñ.
        for (int32_t i = 0; i < characterLimit; ++i) end = next(text, end);
        text.resize(end);
    }
    cursor_ = text.size();
    bool isNew = text != value_;
    value_ = std::move(text);
    show();
    if (isNew && !isQuiet) changed();
}
void TextInput::insert(std::string_view text) {
    bool isNew = false;
    // Each character is tested against the value as it has grown so far: with a limit of 3 and
    // "ab" present, pasting "cd" adds only the c. Listeners hear of it once.
    while (!text.empty()) {
        auto end = next(text, 0);
        auto one = text.substr(0, end);
        text.remove_prefix(end);
        bool isBreak = one == "\n" || one == "\r";
        if ((isBreak && !isMultiLine) || (uint8_t(one[0]) < 32 && !isBreak)) continue;
        if ((characterLimit > 0 && length(value_) >= characterLimit) || !takes(first(one))) continue;
        value_.insert(cursor_, one);
        cursor_ += one.size();
        isNew = true;
    }
    if (isNew) changed();
}

// ---- selection
bool TextInput::isSelected() const { return Pointer::selected() == &gameObject(); }
void TextInput::isSelected(bool on) {
    // Without the comparison, disable() on an unselected input would take the selection away from
    // another object.
    if (on != isSelected()) Pointer::select(on ? &gameObject() : nullptr);
}
void TextInput::OnSelect(bool isSelected) {
    // Losing the selection is handled even when the input is no longer live, so that the input
    // method is stopped.
    if (isSelected && !isLive()) return;
    cursor_ = value_.size();
    if (graphics().isOpen()) isSelected&& hasInputMethod_ ? SDL_StartTextInput() : SDL_StopTextInput();
    show();
}
void TextInput::submit() { onSubmit.run(); }
void TextInput::OnType(const std::string& text) {
    if (isLive()) insert(text);
}
void TextInput::OnKey(Key key) {
    if (!isLive()) return;
    bool isNew = false;
    switch (key) {
    case Key::Left: cursor_ = previous(value_, cursor_); break;
    case Key::Right: cursor_ = next(value_, cursor_); break;
    case Key::Home: cursor_ = 0; break;
    case Key::End: cursor_ = value_.size(); break;
    case Key::Backspace: {
        auto from = previous(value_, cursor_);
        isNew = from != cursor_;
        value_.erase(from, cursor_ - from);
        cursor_ = from;
        break;
    }
    case Key::Delete:
        isNew = cursor_ < value_.size();
        value_.erase(cursor_, next(value_, cursor_) - cursor_);
        break;
    // insert() tells the listeners itself, so isNew stays false here; the same goes for Enter in
    // several lines.
    case Key::Paste: insert(Device::get().clipboard()); break;
    case Key::Enter:
        if (isMultiLine) return insert("\n");
        // Listeners of onSubmit run while the input is still selected.
        submit();
        isSelected(false);
        break;
    case Key::Escape: isSelected(false); break;
    default: break;
    }
    if (isNew) changed();
}
void TextInput::show() {
    if (!label) return;
    bool isActive = isSelected();
    auto shown = value_;
    auto at = std::min(cursor_, shown.size());
    if (kind == Kind::Password) {
        // The cursor is counted in characters and turned into bytes of dots, three each: behind
        // the é of "éa" it moves from byte 2 to byte 3.
        auto before = length(std::string_view(value_).substr(0, at));
        shown.clear();
        for (int32_t i = 0, n = length(value_); i < n; ++i) shown += "●";
        at = size_t(before) * std::strlen("●");
    }
    if (isActive) {
        // Text still being composed goes into the shown copy only; the value doesn't have it yet.
        shown.insert(at, Input::composedText());
        bool isLit = std::fmod(world().clock.realTime, 1.0) < 0.5;
        shown.insert(at + Input::composedText().size(), isLit ? "|" : "\u2009");
    }
    // The colour is noted once and each call starts from it. Halving the label's present alpha
    // instead would fade the default text further with each frame.
    if (!activeColour_) activeColour_ = label->colour();
    bool isDefault = shown.empty() && !isActive;
    auto colour = *activeColour_;
    if (isDefault) colour.a *= 0.5f;
    label->colour(colour);
    label->text(isDefault ? defaultText_ : shown);
}
}
