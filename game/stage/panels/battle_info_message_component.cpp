#include "game/stage/panels/battle_info_message_component.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"

namespace game {
FIELDS(BattleInfoMessageComponent, textLabel, itemSprite)

void BattleInfoMessageComponent::setText(const std::string& str, const std::string& str2) {
    if (textLabel.size() > 0) textLabel[0].text(str);
    if (textLabel.size() > 1) textLabel[1].text(str2);
}
void BattleInfoMessageComponent::setSkillText(const std::string& str, int32_t skillLevel) {
    setText(formatText(LocalizationManager::Get("BATTLE_SKILL_NAME_LEVEL"), str, skillLevel));
}
void BattleInfoMessageComponent::setItemSprite(int32_t imageId, bool useSelfAtlas) {
    if (!itemSprite) return;
    auto name = std::to_string(imageId);
    if (!useSelfAtlas)
        AtlasManager::SetItem(itemSprite, imageId);
    else if (itemSprite->atlas() && itemSprite->atlas()->has(name))
        itemSprite->spriteName(name);
}
}
