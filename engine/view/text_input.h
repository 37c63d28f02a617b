#pragma once
// A line of text that the player types, with the device's own input method for Chinese and Japanese.
//
// It gets the keyboard while it is selected (Pointer::selected). Its label shows the value, or the default text when
// there is none; a password shows as dots.
#include "engine/core/event_list.h"
#include "engine/view/input.h"
#include "engine/view/label.h"

namespace engine {
class TextInput : public Component {
public:
    static constexpr bool plainPart = true, animated = true;
    enum class Kind : int32_t { Standard, AutoCorrect, Password };
    enum class Keyboard : int32_t { Default, Letters, Numbers, Url, Mail };
    enum class Validation : int32_t { None, Integer, Float, Alphanumeric, Username, Name };

    Ptr<Label> label;
    Kind kind = Kind::Standard;
    Keyboard keyboard = Keyboard::Default;
    Validation validation = Validation::None;
    int32_t characterLimit = 0; // in characters; 0 is none
    bool isMultiLine = false;
    EventList onChange, onSubmit;
    std::function<bool(const std::string& text, char32_t typed)> onValidate; // whether the character is taken

    const std::string& value() const { return value_; }
    void value(std::string text, bool isQuiet = false); // cut to the limit
    const std::string& defaultText() const { return defaultText_; }
    void defaultText(std::string text) { defaultText_ = std::move(text); }
    bool isSelected() const;
    void isSelected(bool on);
    void submit();

    static bool hasInputMethod() { return hasInputMethod_; } // otherwise only plain keys arrive
    static void hasInputMethod(bool on) { hasInputMethod_ = on; }

    void OnSelect(bool isSelected);
    void OnType(const std::string& text);
    void OnKey(Key key);
    GameObject& build() override;
    void animate() override { show(); }
    void disable() override { isSelected(false); }
    COMPONENT(TextInput)

private:
    bool takes(char32_t c) const;
    void insert(std::string_view text);
    void show();
    void changed();
    std::string value_, defaultText_;
    size_t cursor_ = 0;
    std::optional<Colour> activeColour_;
    static inline bool hasInputMethod_ = true;
};
}
