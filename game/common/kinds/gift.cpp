/*
 * Writes a gift's count: 3 with the format "{0}" gives "+3" for FRIENDSHIP, "×3" for ITEM, nothing
 * for QUEST_REWARD_ICON.
 */
#include "game/common/kinds/gift.h"
#include "game/masterdata/localization_manager.h"

namespace game {
std::string Gift::CountTextWithPrefix(Type type, const std::string& unitFormat, int64_t count) {
    if (type == Type::QUEST_REWARD_ICON) return "";
    bool isGrowth = type == Type::FRIENDSHIP || type == Type::USER_EXP;
    return formatText((isGrowth ? "+" : "×") + unitFormat, count);
}
}
