/*
 * Shows the proceeds of an automatic sale, cut down to what still fitted under the player's
 * limits.
 */
#include "game/cards/auto_sell_info_component.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/masterdata/balance_config.h"

namespace game {
FIELDS(AutoSellInfoComponent, line, manaInfo, qpInfo, manaLabel, qpLabel)

static std::string amount(const char* form, int32_t more, int32_t before, int32_t most) {
    // With a limit of 100 and 90 held, 5 more shows 5 and 30 more shows 10. At 100 or above no
    // room is left, and a red 0 appears.
    int32_t room = most - before;
    if (before == -1 || more < room) return formatText(form, more);
    return room > 0 ? formatText(form, room) : "[FF0000]" + formatText(form, 0) + "[-]";
}
void AutoSellInfoComponent::Clear() { gameObject().isActive(false); }
void AutoSellInfoComponent::SetData(int32_t mana, int32_t qp, int32_t befMana, int32_t befQp) {
    gameObject().isActive(true);
    bool hasBoth = mana != 0 && qp != 0;
    if (line) line->isActive(hasBoth);
    if (manaInfo) manaInfo->isActive(hasBoth);
    if (manaLabel) manaLabel->text(hasBoth ? amount("x{0:#,0}", mana, befMana, BalanceConfig::UserItemMax) : "");
    qpInfo->isActive(true);
    qpLabel->text(amount("+{0:#,0}", qp, befQp, BalanceConfig::QpMax));
}
}
