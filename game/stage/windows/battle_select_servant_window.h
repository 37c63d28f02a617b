#pragma once
// Asks the player for one combatant: whom a skill or a command spell is for, or who comes from the reserve.
#include "game/battle/battle_servant_data.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class BattleSelectServantEntry : public BaseMonoBehaviour {
public:
    Wired<Sprite> faceSprite;
    Wired<Label> nameLabel, hpLabel;
    void setData(In<BattleServantData> combatant);
    void OnClick();
    COMPONENT(BattleSelectServantEntry)

private:
    Ref<BattleServantData> combatant_;
};

class BattleSelectServantWindow : public BaseMonoBehaviour {
public:
    using Chosen = std::function<void(int32_t uniqueId)>;
    WiredList<BattleSelectServantEntry> entries{5};
    Wired<Label> titleLabel;
    void open(const std::string& title, const Servants& candidates, Chosen chosen);
    void choose(int32_t uniqueId);
    void close();
    bool isOpen() const { return gameObject().isActive(); }
    COMPONENT(BattleSelectServantWindow)

private:
    Chosen chosen_;
};
}
