#pragma once
// Texts that are squeezed into the width that their layout gives them, and texts with something at their end.
#include "engine/view/label.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Sprite;
}
namespace game {
// A text in its width, with an icon behind it. It is the label on the same object unless the layout has another.
class UIRangeLabel : public BaseMonoBehaviour {
public:
    Ptr<Label> textLabel;
    Ptr<Sprite> iconSprite;
    int32_t blankSize = 2;
    float textWidth = -1; // that the text may take; the layout's when nobody gives one

    void InitParam();
    void Clear();
    // `critical`: the icon stands where the text would end if it were not squeezed.
    void Set(const std::string& text, const std::string& iconName = {}, bool isIconPixelPerfect = false,
             bool critical = false);
    Colour color() const { return textLabel->colour(); }
    void color(Colour colour) { textLabel->colour(colour); }
    Colour effectColor() const { return textLabel->effectColour(); }
    void effectColor(Colour colour) { textLabel->effectColour(colour); }
    GameObject& build() override;
    COMPONENT(UIRangeLabel)
};

// Squeezes itself.
class UICrossNarrowLabel : public Label {
public:
    void SetCrossNarrowText(const std::string& text);
    COMPONENT(UICrossNarrowLabel)

private:
    bool isInit = false;
    int32_t baseWidth = 0;
};

// Keeps an object at the end of its text.
class UIExtrusionLabel : public Label {
public:
    Ptr<GameObject> extrusionObject;
    int32_t extrusionBlankSize = 2;
    using Label::text;
    void text(const std::string& text);
    COMPONENT(UIExtrusionLabel)
};

class ExUILabel : public Label {
public:
    COMPONENT(ExUILabel)
};
}
