/*
 * Places the text of a reused label beside the damage number that shows with it. wake keeps the
 * places and the depth of the layout; SetAdjustLabelOffset goes back to those places at each use
 * and only then adds what shiftOf works out, so shifts don't pile up from one use to the next.
 */
#include "game/stage/effects/battle_ui_range_label.h"
#include "engine/view/sprite.h"

namespace game {
FIELDS(BattleUIRangeLabel, spriteOffset, adjustmentX, adjustmentY, criticalX, criticalY, recoverX, recoverY,
       criticalRecoverY, noDamageY, noDamageRecoverX, noDamageRecoverY)

void BattleUIRangeLabel::wake() {
    InitParam();
    saveDepth = textLabel->depth();
    saveAdjust = textLabel->gameObject().localPosition();
    if (iconSprite) savePosValue = iconSprite->gameObject().localPosition();
}
Vec3 BattleUIRangeLabel::shiftOf(const BattleUIRangeLabel& label, const BattleServantData::Adjustment& adjustment,
                                 bool recovery) {
    // With the default values a critical hit with recovery starts at (5, -35), loses (6, 29) and
    // (8, 5) and gains 1 in height, which makes (-9, -68).
    Vec3 shift{label.adjustmentX, -label.adjustmentY, 0};
    // A hit without damage leaves early, so the critical values don't count for it: by default (5,
    // -22), or (0, -25) with recovery.
    if (adjustment.isNoDamage) {
        shift.y += label.noDamageY;
        if (recovery) shift -= Vec3(label.noDamageRecoverX, label.noDamageRecoverY, 0);
        return shift;
    }
    if (adjustment.isCritical) shift -= Vec3(label.criticalX, label.criticalY, 0);
    if (recovery) shift -= Vec3(label.recoverX, label.recoverY, 0);
    if (recovery && adjustment.isCritical) shift.y += label.criticalRecoverY;
    return shift;
}
void BattleUIRangeLabel::SetAdjustLabelOffset(const std::string& text, const Look& look) {
    textLabel->gameObject().localPosition(saveAdjust);
    if (iconSprite) iconSprite->gameObject().localPosition(savePosValue);
    Set(text, look.iconName, look.isIconPixelPerfect, look.damageCritical);
    if (look.adjustment && look.ispopAdjustment)
        textLabel->gameObject().localPosition(saveAdjust + shiftOf(*this, *look.adjustment, look.recovery));
    if (!iconSprite) return;
    auto& icon = iconSprite->gameObject();
    icon.isActive(!text.empty());
    // Added to where the icon stands after Set, and whether or not the text stepped aside.
    icon.localPosition(icon.localPosition() + spriteOffset);
}
}
