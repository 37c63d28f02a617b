#pragma once
// The text of a number or word over a fighter. One that comes with a damage number steps aside for it, by the kind of
// the hit. It comes from the pool and goes back there, so it begins each time as its layout made it.
#include "game/battle/battle_servant_data.h"
#include "game/ui/parts/range_labels.h"

namespace game {
class BattleUIRangeLabel : public UIRangeLabel {
public:
    struct Look {
        std::string iconName = {};
        bool isIconPixelPerfect = false;
        const BattleServantData::Adjustment* adjustment = nullptr; // of the number that shows at the same moment
        bool recovery = false, ispopAdjustment = false, damageCritical = false;
    };
    Vec3 spriteOffset{};
    // How far it steps aside. Critical hits have larger numbers, protected ones none.
    float adjustmentX = 5, adjustmentY = 35, criticalX = 6, criticalY = 29, recoverX = 8, recoverY = 5,
          criticalRecoverY = 1, noDamageY = 13, noDamageRecoverX = 5, noDamageRecoverY = 3;

    void SetAdjustLabelOffset(const std::string& text, const Look& look);
    static Vec3 shiftOf(const BattleUIRangeLabel& label, const BattleServantData::Adjustment& adjustment,
                        bool recovery);
    float GetLabelPrintedWidth() const { return textLabel->printedSize().x; }
    void AddLabelDepth(int32_t addDepth) { textLabel->depth(textLabel->depth() + addDepth); }
    void wake() override;
    void disable() override { textLabel->depth(saveDepth); }
    COMPONENT(BattleUIRangeLabel)

private:
    int32_t saveDepth = 0;
    Vec3 saveAdjust{}, savePosValue{}; // of the text, and of the icon
};
}
