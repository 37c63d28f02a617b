/*
 * Changes a running battle by hand: each handler writes straight into the servants and enemies of
 * the battle's data. Those for one player servant find him through player(), which gives null for
 * an index out of range, and then do nothing; the others go over a whole list.
 */
#include "game/debug/battle_change_info_editor.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_servant_data.h"

namespace game {
using Editor = BattleChangeInfoEditor;

Ref<BattleServantData> Editor::player(int32_t index) const {
    auto& all = logic.data->player_datalist;
    return index >= 0 && size_t(index) < all.size() ? all[index] : nullptr;
}
std::vector<std::string> Editor::getServantInfo() const {
    std::vector<std::string> lines;
    // A dead servant leaves an empty line instead of none, so that a line's place is still the
    // index that player() takes. With the second of three dead, the numbers shown are 1 and 3.
    for (auto& servant : logic.data->player_datalist)
        lines.push_back(
            servant->isDead() ? "" : std::to_string(lines.size() + 1) + " SvtID:" + std::to_string(servant->svtId));
    return lines;
}
void Editor::KillClick() {
    for (auto& enemy : logic.data->enemy_datalist) enemy->addDamage(Deadly, false);
}
void Editor::DeadClick(int32_t playerindex) {
    if (auto servant = player(playerindex)) servant->addDamage(Deadly, false);
}
void Editor::AddNpClick() {
    for (auto& servant : logic.data->player_datalist) servant->addNp(Gauge, true);
}
void Editor::enemyNpClick() {
    for (auto& enemy : logic.data->enemy_datalist) {
        enemy->nexttpturn = 0;
        // Sent after the change, so that whoever answers it finds the new value.
        enemy->sendParamMessage("updateTDGauge");
    }
}
void Editor::AddAtkClick(int32_t playerindex, int32_t atk) {
    // The number replaces the old attack; nothing is added to it.
    if (auto servant = player(playerindex)) servant->atk = atk;
}
void Editor::AddMaxHpClick(int32_t playerindex, int32_t hp) {
    auto servant = player(playerindex);
    if (!servant) return;
    // The maximum is set first, so that setHp() already works with the new one.
    servant->maxhp = hp;
    servant->setHp(hp, true);
    servant->updateHp(); // his panel shows it at once
}
void Editor::AddHpClick(int32_t enemyAtk) {
    // Writes the attack of all enemies; no hp is touched here.
    for (auto& enemy : logic.data->enemy_datalist) enemy->atk = enemyAtk;
}
}
