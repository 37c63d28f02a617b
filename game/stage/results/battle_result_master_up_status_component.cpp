/*
 * Writes a title and the values before and after into whichever of its three labels the layout
 * has.
 */
#include "game/stage/results/battle_result_master_up_status_component.h"
#include "engine/view/label.h"
#include "game/masterdata/localization_manager.h"

namespace game {
FIELDS(BattleResultMasterUpStatusComponent, titleParamLabel, oldParamLabel, newParamLabel)

void BattleResultMasterUpStatusComponent::setData(int32_t oldVal, int32_t newVal) {
    if (oldParamLabel) oldParamLabel->text(std::to_string(oldVal));
    if (newParamLabel) newParamLabel->text(std::to_string(newVal));
}
void BattleResultMasterUpStatusComponent::setTitle(const std::string& key) {
    // Qualified because the local variable hides the function of the same name. An unknown key
    // comes back unchanged.
    auto text = game::text(key);
    if (titleParamLabel && text != key) titleParamLabel->text(text);
}
}
