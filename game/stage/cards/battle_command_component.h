#pragma once
// A command card on the screen: its type's colour and word, the owner's portrait, the chance of a critical hit, and
// the place that it was given among the three.
#include "game/battle/battle_command_data.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class BattlePerformanceCommandCard;
class ExUITexture;

class BattleCommandComponent : public BaseMonoBehaviour {
public:
    Wired<Sprite> bg;
    Wired<ExUITexture> facetex;
    Wired<Label> text, nameLabel, criticalLabel, orderLabel, affinityLabel;
    Ptr<GameObject> mask; // over a card that can't be chosen

    void setData(In<BattleCommandData> card, In<BattleServantData> owner, int32_t markIndex);
    const Ref<BattleCommandData>& getData() const { return data_; }
    int32_t getMarkIndex() const { return data_ ? markIndex_ : -1; }
    void setAffinity(float magnification); // against the enemy that the player aims at; 1: none
    void setSelected(int32_t order);       // from 0; -1: not chosen
    void OnClick();
    COMPONENT(BattleCommandComponent)

private:
    Ref<BattleCommandData> data_;
    int32_t markIndex_ = -1;
};
}
