/*
 * Keeps one process-wide list of text keys, one per quest, phase and restriction, and answers
 * whether a key is already in it, adding it on request.
 */
#include "game/party/party_organization_utility.h"
#include <algorithm>

namespace game {
PartyOrganizationUtility& PartyOrganizationUtility::Instance() {
    static PartyOrganizationUtility instance;
    return instance;
}
// The numbers stay apart: quest 12 in phase 3 is not quest 1 in phase 23.
static std::string historyKey(int32_t questId, int32_t phaseId, int32_t restrictionId) {
    return std::to_string(questId) + ":" + std::to_string(phaseId) + ":" + std::to_string(restrictionId);
}
bool PartyOrganizationUtility::IsDisplayedRestrictionDialog(int32_t questId, int32_t phaseId, int32_t restrictionId,
                                                            bool isAddHistory) {
    auto& shown = restrictionDialogHistoryList;
    bool isShown = std::ranges::find(shown, historyKey(questId, phaseId, restrictionId)) != shown.end();
    // The search comes first and only an absent key is appended, so the list holds no duplicates
    // and the first adding call still returns false.
    if (!isShown && isAddHistory) shown.push_back(historyKey(questId, phaseId, restrictionId));
    return isShown;
}
}
