/*
 * Fills a message plate with up to two texts, an item picture and a command card. The wired parts
 * are checked before use, so a plate may lack some of them. wake() sets up the card's markers and
 * depth once, and setCommandObject() then fills that same card for each message.
 */
#include "game/stage/panels/battle_info_message_component.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/battle/battle_servant_data.h"
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/stage/cards/card_effects.h"
#include "game/stage/cards/card_markers.h"

namespace game {
FIELDS(BattleInfoMessageComponent, textLabel, itemSprite, battleCommand)

static constexpr int32_t CARD_DEPTH = 4; // over the plate that it lies on

void BattleInfoMessageComponent::wake() {
    using Arrow = CardMarkers::ADDOBJECT_TYPE;
    if (!battleCommand) return;
    battleCommand->SetIsInBattle(true);
    battleCommand->markers().SetCommandCodeMode(false);
    battleCommand->markers().addObject("ef_resistarrow", Arrow::ARROW_RESIST);
    battleCommand->markers().addObject("ef_weakarrow", Arrow::ARROW_WEAK);
    battleCommand->setDepth(CARD_DEPTH);
}
void BattleInfoMessageComponent::setCommandObject(const BattleCommandComponent& command, In<BattleServantData> target) {
    if (!battleCommand) return;
    auto& card = *battleCommand;
    card.setAttackCommandData(command);
    card.setTouchFlg(false);
    // The owner is asked for after setAttackCommandData has filled the card, and a card without
    // one keeps its buff icons as they were.
    if (card.owner()) card.setBuffIconList(card.owner()->BuffData());
    card.markers().updateClassMag(target);
    card.effects().flashTypeCard();
}

void BattleInfoMessageComponent::setText(const std::string& str, const std::string& str2) {
    // A plate with one label shows str and drops str2.
    if (textLabel.size() > 0) textLabel[0].text(str);
    if (textLabel.size() > 1) textLabel[1].text(str2);
}
void BattleInfoMessageComponent::setSkillText(const std::string& str, int32_t skillLevel) {
    setText(formatText(text("BATTLE_SKILL_NAME_LEVEL"), str, skillLevel));
}
void BattleInfoMessageComponent::setItemSprite(int32_t imageId, bool useSelfAtlas) {
    if (!itemSprite) return;
    auto name = std::to_string(imageId);
    // The sprite's own atlas is searched by the number as a name, so image 12 needs a sprite "12".
    // If the atlas or that name is missing, the former picture stays.
    if (!useSelfAtlas)
        AtlasManager::SetItem(itemSprite, imageId);
    else if (itemSprite->atlas() && itemSprite->atlas()->has(name))
        itemSprite->spriteName(name);
}
}
