#include "game/stage/windows/command_spell_window_component.h"
#include "engine/view/label.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(CommandSpellWindowComponent, rows, countLabel)

void CommandSpellWindowComponent::Open() {
    ask([this](bool) { Close(); },
        [this] {
            auto left = UserGameMaster::getSelfUserGame()->getCommandSpell();
            show(titleLabel, text("WINDOWTITLE_COMMANDSPELL_NO_BATTLE"));
            show(closeLabel, text("COMMON_CONFIRM_CLOSE"));
            countLabel->text(LocalizationManager::Format("BATTLE_SPELLS_LEFT", left));
            auto spells = table<CommandSpellMaster>().getEntitys();
            std::erase_if(spells, [](auto& spell) { return spell->type == 0; });
            std::ranges::stable_sort(spells, std::greater(), [](auto& spell) { return spell->priority; });
            constexpr int32_t Any = 10; // none is dimmed
            for (size_t i = 0; i < rows.size(); ++i) rows[i].setData(i < spells.size() ? spells[i] : nullptr, Any);
        });
}
}
