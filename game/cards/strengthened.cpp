/*
 * Builds one line of warning out of the cards passed in: it picks the servants with a raised
 * level, skill or treasure device, formats their names and joins the first of them.
 */
#include "game/cards/strengthened.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"

namespace game {
static bool isStrengthened(const UserServantEntity& card) {
    // Anything above 1 is enough: a card at level 1 with skills 1, 1 and 2 counts.
    return card.lv > 1 || card.treasureDeviceLv1 > 1 || std::max({card.skillLv1, card.skillLv2, card.skillLv3}) > 1;
}
std::string strengthenedWarning(const std::vector<Ref<UserServantEntity>>& cards) {
    constexpr size_t Most = 2; // the line holds no more
    std::vector<std::string> names;
    for (auto& card : cards) {
        // Empty references, ids without a master entry and cards that aren't servants are passed
        // over.
        auto kind = card ? table<ServantMaster>().getEntityFromId(card->svtId) : nullptr;
        if (kind && kind->IsServant() && isStrengthened(*card))
            names.push_back(LocalizationManager::Format("CARD_STRENGTHENED_NAME", kind->getName(card->limitCount),
                                                        card->lv, card->treasureDeviceLv1));
    }
    std::string list;
    for (size_t i = 0; i < std::min(names.size(), Most); ++i) list += (i ? "、" : "") + names[i];
    // Three names A, B and C come out as "A、B…".
    if (names.size() > Most) list += "…";
    return list.empty() ? "" : LocalizationManager::Format("CARD_STRENGTHENED_WARNING", list);
}
}
