/*
 * Writes an amount with the unit of its item type, in localized text.
 */
#include "game/common/kinds/item_type.h"
#include "game/masterdata/localization_manager.h"

namespace game {
std::string ItemType::GetCountText(Type type, int64_t count) {
    // STONE and CHARGE_STONE share a unit. Types not named here, QUEST_REWARD_QP among them, leave
    // the key null and get the general unit text.
    const char* key = type == Type::QP                                    ? "QP_UNIT"
                      : type == Type::STONE || type == Type::CHARGE_STONE ? "STONE_UNIT"
                      : type == Type::MANA                                ? "MANA_UNIT"
                      : type == Type::FRIEND_POINT                        ? "FRIEND_POINT_UNIT"
                                                                          : nullptr;
    return key ? LocalizationManager::Format(key, count) : LocalizationManager::GetUnitInfo(count);
}
}
