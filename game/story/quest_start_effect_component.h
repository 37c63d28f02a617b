#pragma once
// The banner at a quest's start: its title, what it is about, and the mark of its kind.
#include "game/effect/common_effect_component.h"

namespace engine {
class Label;
class Sprite;
}

namespace game {
class ScriptLineMessage;

class QuestStartEffectComponent : public CommonEffectComponent {
public:
    Ptr<Label> titleLabel, messageLabel;
    Ptr<ScriptLineMessage> messageManager; // the message with its markup, instead of the plain one
    Ptr<Sprite> typeSprite;

    void SetParam(const Ref<Record>& param) override; // a CommonEffectParam
    COMPONENT(QuestStartEffectComponent)
};
class QuestStart2EffectComponent : public QuestStartEffectComponent { // another look
public:
    COMPONENT(QuestStart2EffectComponent)
};
}
