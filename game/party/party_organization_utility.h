#pragma once
// Which explanations of a quest's rules the player has seen since the game was started. They are never stored.
#include <cstdint>
#include <string>
#include <vector>

namespace game {
class PartyOrganizationUtility {
public:
    static PartyOrganizationUtility& Instance();
    // Answers for the time before the call, which may count as the first showing.
    bool IsDisplayedRestrictionDialog(int32_t questId, int32_t phaseId, int32_t restrictionId, bool isAddHistory);
    void AddRestrictionDialogHistory(int32_t questId, int32_t phaseId, int32_t restrictionId) {
        IsDisplayedRestrictionDialog(questId, phaseId, restrictionId, true);
    }

private:
    std::vector<std::string> restrictionDialogHistoryList;
};
}
