/*
 * Fills a quest's banner from one CommonEffectParam. SetParam handles title, message and mark
 * separately and passes over a widget that is not set, so a layout with fewer parts works as well.
 * markOf turns the quest's type into the sprite name of its mark.
 */
#include "game/story/quest_start_effect_component.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/story/script_line_message.h"

namespace game {
FIELDS(QuestStartEffectComponent, titleLabel, messageLabel, messageManager, typeSprite)
FIELDS(QuestStart2EffectComponent)

static const char* markOf(int32_t questType) {
    using Type = QuestEntity::enType;
    switch (Type(questType)) {
    case Type::MAIN: return "quest_main";
    case Type::FREE: return "quest_free";
    case Type::FRIENDSHIP: return "quest_Interlude";
    case Type::EVENT: return "quest_event";
    case Type::HEROBALLAD: return "quest_heroic";
    default: return "";
    }
}
void QuestStartEffectComponent::SetParam(const Ref<Record>& param) {
    auto quest = param.as<CommonEffectParam>();
    // Any other record leaves the banner as it was.
    if (!quest) return;
    if (titleLabel) titleLabel->text(quest->title);
    if (messageManager) {
        auto& message = quest->messageRuby.empty() ? quest->message : quest->messageRuby;
        message.empty() ? messageManager->DeleteLabels() : messageManager->SetText(message);
        // The plain label is emptied so that the message does not show twice.
        if (messageLabel) messageLabel->text("");
    } else if (messageLabel) {
        messageLabel->text(quest->message);
        // Zero or less leaves the label's own limit.
        if (quest->questMessageLabelMaxLine > 0) messageLabel->maxLineCount(quest->questMessageLabelMaxLine);
    }
    if (typeSprite) {
        typeSprite->spriteName(markOf(quest->type));
        typeSprite->makePixelPerfect();
    }
}
}
