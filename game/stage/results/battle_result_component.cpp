#include "game/stage/results/battle_result_component.h"
#include "engine/view/label.h"
#include "game/battle/battle_drop_item.h"
#include "game/common/format_text.h"
#include "game/common/helpers/action_extensions.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/parts/item_icon.h"

namespace game {
FIELDS(BattleResultComponent, drop, turnsLabel, nothing)
CALLABLE(BattleResultComponent, OnClickNext)

void BattleResultComponent::open(const BattleData& battle, std::function<void()> closed) {
    closed_ = std::move(closed);
    gameObject().isActive(true);
    auto turns = battle.totalTurnCount + battle.turnCount; // of the waves before, and of the last one
    turnsLabel->text(formatText(LocalizationManager::Get("BATTLE_RESULT_TURNS"), turns));
    auto items = battle.getDropItems();
    for (size_t i = 0; i < drop.size(); ++i) {
        drop[i].gameObject().isActive(i < items.size());
        if (i < items.size()) drop[i].SetGift(Gift::Type(items[i]->type), items[i]->objectId, items[i]->getTotalNum());
    }
    if (nothing) nothing->isActive(items.isEmpty());
}
void BattleResultComponent::OnClickNext() {
    if (!closed_) return;
    gameObject().isActive(false);
    Call(std::exchange(closed_, nullptr));
}
}
