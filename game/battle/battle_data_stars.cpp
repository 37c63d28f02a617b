// The critical stars of the player's side. In the attacks the counter gathers stars for the next turn; while the player
// chooses, the first 50 lie on the cards and the counter shows the rest.
#include "game/battle/battle_data.h"

namespace game {
void BattleData::addCriticalPoint(int32_t count) {
    addCriticalstars = count;
    prevCriticalstars = criticalstars;
    criticalstars += count;
    if (getOverCriticalStars() >= VALID_STAR_MAX)
        criticalstars = VALID_VIEW_STAR_MAX;
    else
        criticalstars = std::min(criticalstars, VALID_TOTAL_STAR_MAX);
}
void BattleData::lossCriticalPoint(int32_t count) {
    prevCriticalstars = criticalstars;
    criticalstars -= count;
    totalCriticalStars = std::max(0, totalCriticalStars - count);
    if (criticalstars >= 0) return;
    subCriticalCount = -criticalstars; // the cards lose those
    criticalstars = 0;
}
void BattleData::resetCriticalPoint() {
    addCriticalstars = subCriticalCount = 0;
    totalCriticalStars = criticalstars;
    criticalstars = std::max(0, criticalstars - VALID_STAR_MAX);
}
void BattleData::ResetAllCriticalInfo() {
    prevCriticalstars = criticalstars = totalCriticalStars = addCriticalstars = subCriticalCount = 0;
}
void BattleData::setCriticalStar(int32_t count) { criticalstars = std::min(count, VALID_VIEW_STAR_MAX); }
void BattleData::addTotalCriticalStars(int32_t count) {
    totalCriticalStars = std::min(totalCriticalStars + count, VALID_TOTAL_STAR_MAX);
}
void BattleData::loadCriticalstarts() {
    if (totalCriticalStars >= 0) criticalstars = totalCriticalStars;
}
}
