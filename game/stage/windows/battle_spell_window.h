#pragma once
// The command spells that the player may use in this battle, with what they cost and what is left.
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/battle/command_spell.h"

namespace engine {
class Label;
}
namespace game {
class BattleSpellRow : public BaseMonoBehaviour {
public:
    Wired<Label> nameLabel, detailLabel, costLabel;
    Ptr<GameObject> mask; // over one that costs more than there is
    void setData(const Ref<CommandSpellEntity>& spell, int32_t left);
    void OnClick();
    COMPONENT(BattleSpellRow)

private:
    Ref<CommandSpellEntity> spell_;
    bool isAffordable_ = false;
};

class BattleSpellWindow : public BaseMonoBehaviour {
public:
    using Chosen = std::function<void(const Ref<CommandSpellEntity>&)>;
    WiredList<BattleSpellRow> rows{3};
    Wired<Label> leftLabel;
    void open(Chosen chosen);
    void choose(const Ref<CommandSpellEntity>& spell);
    void close() { gameObject().isActive(false); }
    COMPONENT(BattleSpellWindow)

private:
    Chosen chosen_;
};
}
