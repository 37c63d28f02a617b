/*
 * Lists the command spells of a battle and hands the player's pick to whoever opened the window.
 * open() reads how many are left and gives each row a spell together with that number. A tapped
 * row finds the window above it and calls choose(), which hides the window before it reports.
 */
#include "game/stage/windows/battle_spell_window.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(BattleSpellRow, nameLabel, detailLabel, costLabel, mask)
CALLABLE(BattleSpellRow, OnClick)
FIELDS(BattleSpellWindow, rows, leftLabel)
CALLABLE(BattleSpellWindow, close)

void BattleSpellRow::setData(const Ref<CommandSpellEntity>& spell, int32_t left) {
    spell_ = spell;
    gameObject().isActive(bool(spell));
    if (!spell) return;
    // With 2 left, a spell that costs 3 is still listed, but masked, and OnClick() ignores it.
    isAffordable_ = left >= spell->consume;
    nameLabel->text(spell->getName());
    detailLabel->text(spell->detail);
    costLabel->text(std::to_string(spell->consume));
    if (mask) mask->isActive(!isAffordable_);
}
void BattleSpellRow::OnClick() {
    auto window = gameObject().getAbove<BattleSpellWindow>();
    if (window && spell_ && isAffordable_) window->choose(spell_);
}

void BattleSpellWindow::open(Chosen chosen) {
    chosen_ = std::move(chosen);
    gameObject().isActive(true);
    int32_t left = UserGameMaster::getSelfUserGame()->getCommandSpell();
    leftLabel->text(formatText(LocalizationManager::Get("BATTLE_SPELLS_LEFT"), left));
    std::vector<Ref<CommandSpellEntity>> spells;
    for (auto& spell : DataManager::getMasterData<CommandSpellMaster>().getEntitys()) {
        if (spell->type == 1) spells.push_back(spell); // the other kind is for the defeated
    }
    // Highest priority first; equal ones keep the order of the master data.
    std::ranges::stable_sort(spells, std::greater(), [](auto& spell) { return spell->priority; });
    // Rows without a spell get null and hide; spells beyond the last row aren't shown.
    for (size_t i = 0; i < rows.size(); ++i) rows[i].setData(i < spells.size() ? spells[i] : nullptr, left);
}
void BattleSpellWindow::choose(const Ref<CommandSpellEntity>& spell) {
    close();
    // Emptied before the call, so a second tap reports nothing, and a callback that opens the
    // window again keeps its new one.
    if (auto chosen = std::exchange(chosen_, nullptr)) chosen(spell);
}
}
