/*
 * Squeezes texts into the width that their layout gives them and puts an icon or another object at
 * their end. At first use the layout's width is remembered and the label widened to 1024, so that
 * the printed size is that of the unwrapped text; the label's object is then scaled to the
 * remembered width. This first step must come before any measuring, so Set and Clear both begin
 * with it.
 */
#include "game/ui/parts/range_labels.h"
#include "engine/view/sprite.h"
#include "game/common/common_function.h"
#include "game/ui/parts/text_place.h"

namespace game {
FIELDS(UIRangeLabel, textLabel, iconSprite, blankSize, textWidth)
CALLABLE(UIRangeLabel, Clear)
FIELDS(UICrossNarrowLabel)
CALLABLE(UICrossNarrowLabel, SetCrossNarrowText)
FIELDS(UIExtrusionLabel, extrusionObject, extrusionBlankSize)
FIELDS(ExUILabel)

constexpr int32_t NoWrapWidth = 1024; // as wide as the screen: nothing wraps or shrinks

static void squeeze(Label& label, float room) {
    label.gameObject().localScale(CommonFunction::squeezed(label.printedSize().x, room));
}

GameObject& UIRangeLabel::build() {
    auto& o = gameObject();
    if (auto child = o.child("textLabel")) textLabel = child->get<Label>();
    if (!textLabel) { // a child: the icon must not be squeezed with it
        auto& child = o.addChild("textLabel");
        child.isPlaced = true;
        child.size = o.size;
        textLabel = &child.add<Label>();
    }
    return o;
}
void UIRangeLabel::InitParam() {
    // A width of 0 or more was given by the layout or has been measured already. Measuring a
    // second time would find the 1024 set below.
    if (textWidth >= 0) return;
    textWidth = textLabel->size().x;
    alignOrigin(*textLabel);
    textLabel->width(NoWrapWidth);
}
void UIRangeLabel::Clear() {
    InitParam();
    textLabel->text({});
    if (iconSprite) iconSprite->isEnabled(false);
}
void UIRangeLabel::Set(const std::string& text, const std::string& iconName, bool isIconPixelPerfect, bool critical) {
    InitParam();
    textLabel->text(text);
    squeeze(*textLabel, textWidth);
    if (!iconSprite) return;
    iconSprite->isEnabled(!iconName.empty());
    if (iconName.empty()) return;
    iconSprite->spriteName(iconName);
    if (isIconPixelPerfect) iconSprite->makePixelPerfect();
    // With a text 200 wide, room for 150 and a blank of 2, a left-aligned text has its icon at
    // 152, or at 202 if critical. Centred it is 77, right-aligned -152.
    float printed = textLabel->printedSize().x, width = critical ? printed : std::min(printed, textWidth);
    float blank = float(blankSize);
    auto align = alignOf(*textLabel);
    // For a right-aligned text the icon goes to the left of it, so it hangs by its right edge and
    // grows away from the text.
    iconSprite->pivot(align == Align::Right ? Pivot::Right : Pivot::Left);
    float x = align == Align::Left ? width + blank : align == Align::Center ? width / 2 + blank : -(width + blank);
    auto& icon = iconSprite->gameObject();
    auto at = icon.localPosition();
    icon.localPosition({textLabel->gameObject().localPosition().x + x, at.y, at.z});
}

void UICrossNarrowLabel::SetCrossNarrowText(const std::string& text) {
    // The first call alone sees the layout's width; later width() would give 1024.
    if (!std::exchange(isInit, true)) {
        baseWidth = width();
        alignOrigin(*this);
        width(NoWrapWidth);
    }
    Label::text(text);
    squeeze(*this, float(baseWidth));
}

void UIExtrusionLabel::text(const std::string& text) {
    Label::text(text);
    if (!extrusionObject) return;
    auto at = extrusionObject->localPosition();
    extrusionObject->localPosition({textPlace(*this).right + float(extrusionBlankSize), at.y, at.z});
}
}
