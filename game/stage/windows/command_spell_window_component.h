#pragma once
// All command spells, outside of battles: what each does, what it costs, and how many are left. Nothing is used here.
#include "game/stage/windows/battle_spell_window.h"
#include "game/ui/common/question_dialog.h"

namespace game {
class CommandSpellWindowComponent : public QuestionDialog {
public:
    WiredList<BattleSpellRow> rows{4};
    Wired<Label> countLabel;
    void Open(); // and closes by itself
    COMPONENT(CommandSpellWindowComponent)
};
}
