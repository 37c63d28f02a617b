#pragma once
// A number with the small sign that says what it is: a level, HP, a price in one of the currencies.
//
// The text is the label on the same object, which a layout may style; the sign stands to the left of its first letter.
#include "game/common/base_mono_behaviour.h"
#include "game/ui/parts/icon_label_info.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class UIIconLabel : public BaseMonoBehaviour {
public:
    using IconKind = game::IconKind;
    Ptr<Label> textLabel, extentionTextLabel; // the second for what is added, where a layout has one
    Ptr<Sprite> iconSprite;
    int32_t blankSize = 2; // between sign and text

    void Set(const Ref<IconLabelInfo>& info); // clears it for nothing
    void Set(const Ref<IconLabelInfo>& info, bool isHide);
    void Set(IconKind kind, int32_t data, int32_t adjustData = 0, int32_t equipData = 0, int64_t time = 0,
             bool isHide = false, bool isMaxHide = false);
    void SetPurchaseDecision(IconKind kind, int32_t price, int32_t holdCount) { Set(kind, price, holdCount); }
    void SetEventQuestion() { Set(IconKind::EVENT_ITEM, 0, 0, 0, 0, true); } // "?"
    static Colour GetPurchaseDecisionColor(int32_t dispData, int32_t compareData);
    void SetCombineResTxt(int32_t data, int32_t adjustData, bool isLimit);
    void Clear();
    int32_t GetFontSize() const;
    Vec2 GetIconSize() const;
    void SetAlpha(float alpha);

    GameObject& build() override;
    void wake() override;
    COMPONENT(UIIconLabel)

private:
    struct Look;
    static Look lookOf(IconKind kind, int32_t data, int32_t adjustData, int32_t equipData, int64_t time, bool isHide,
                       bool isMaxHide);
    void showIcon(const Look& look);
    bool isCustmAtlas = false; // the sign is an item's picture
};
}
