/*
 * Shows one piece of a turn's report in the way its configured kind asks: the damage as plain
 * text, a picture switched on or off by the day, or a localized sentence that names the boss. Both
 * kinds of text end in setMessage, which does nothing on an object without a label.
 */
#include "game/stage/panels/battle_performance_turn_situation_component.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"

namespace game {
FIELDS(BattlePerformanceTurnSituationComponent, componentType, changeSpriteId)

void BattlePerformanceTurnSituationComponent::show(const Situation& situation) {
    switch (componentType) {
    case ComponentType::NONE: return;
    case ComponentType::LABEL: return setMessage(std::to_string(situation.damage));
    case ComponentType::CHANGE_SPRITE: return gameObject().isActive(changeSpriteId == situation.day);
    case ComponentType::LABEL_WITH_RAIDNAME:
        // With no boss name known, the label keeps the text it had.
        if (situation.boss) SetLabelWithRaidName(situation.type, *situation.boss, situation.damage);
    }
}
void BattlePerformanceTurnSituationComponent::setMessage(const std::string& message) {
    if (auto label = get<Label>()) label->text(message);
}
void BattlePerformanceTurnSituationComponent::SetLabelWithRaidName(int32_t situationNo, const std::string& bossName,
                                                                   int64_t param) {
    auto key = "BATTLE_TURN_SITUATTION_LABEL_WITH_RAIDNAME_" + std::to_string(situationNo);
    setMessage(formatText(text(key), bossName, param));
}
}
