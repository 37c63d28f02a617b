#pragma once
// Short explanations over the cards, closed by a tap beside them: why a card can't be chosen, and what a treasure
// device does.
#include "game/stage/windows/battle_window_component.h"

namespace engine {
class Label;
}
namespace game {
class BattleSealedCommandWindowComponent : public BattleWindowOuterClickManagerComponent {
public:
    Wired<Label> label;
    void setText(const std::string& text);
    COMPONENT(BattleSealedCommandWindowComponent)
};

class BattleTDConfWIndowComponent : public BattleWindowOuterClickManagerComponent {
public:
    Wired<Label> nameLabel, rubyLabel, lvLabel, maxParLbal, confLabel;
    // An empty name or ruby: the device's own.
    void setData(int32_t tdId, int32_t lv, const std::string& overwriteTDName, const std::string& overwriteTDRuby);
    std::string closeBtnPath() const override { return "Close"; }
    COMPONENT(BattleTDConfWIndowComponent)
};
}
