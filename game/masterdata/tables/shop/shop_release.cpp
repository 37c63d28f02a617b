/*
 * Decides from a shop's condition rows whether its goods can be bought, are shown as not ready yet
 * or are kept out, and which text explains it. The queries start from the index's rows for one
 * shopId. The overload with a flag copies them, keeps one value of isClosedDisp and puts the
 * highest priority first, so the text queries and GetPurchaseShop can take the first row that
 * fits. firstOf works on the unsorted rows instead and ignores priority. A shop without rows
 * counts as open.
 */
#include "game/masterdata/tables/shop/shop_release.h"
#include "game/userdata/conditions/cond_type.h"
#include <algorithm>

namespace game {
REFLECT(ShopReleaseEntity, shopId, condType, condValues, condNum, priority, isClosedDisp, closedMessage, closedItemName)
TABLE(ShopReleaseMaster, "mstShopRelease")

bool ShopReleaseEntity::IsCondEnable() const {
    auto kind = CondType::Kind(condType);
    // With two or more values the whole list is passed and condNum is narrowed to 32 bits. With
    // one value, or none (then 0), condNum keeps its 64 bits.
    return condValues.size() > 1 ? CondType::IsOpen(kind, condValues, int32_t(condNum))
                                 : CondType::IsOpen(kind, condValue(), condNum);
}

std::string ShopReleaseEntity::GetPreparationConditionText() const {
    if (!closedMessage.empty()) return closedMessage;
    return CondType::OpenConditionText(CondType::Kind(condType), condValue());
}

ShopReleaseMaster::Rows ShopReleaseMaster::GetEntitiyList(int32_t shopId, bool isClosedDisp) const {
    auto rows = GetEntitiyList(shopId);
    std::erase_if(rows, [&](auto row) { return row->isClosedDisp != isClosedDisp; });
    // The sort is stable, so rows of equal priority stay in the index's order and the same row
    // speaks each time.
    std::ranges::stable_sort(rows, std::greater(), &ShopReleaseEntity::priority);
    return rows;
}

ShopReleaseMaster::Rows ShopReleaseMaster::GetNotClearShopReleaseEntity(int32_t shopId) const {
    auto rows = GetEntitiyList(shopId);
    std::erase_if(rows, [](auto row) { return row->IsCondEnable(); });
    return rows;
}

ShopReleaseEntity* ShopReleaseMaster::firstOf(int32_t shopId, std::initializer_list<CondType::Kind> kinds) const {
    for (auto row : GetEntitiyList(shopId)) {
        if (std::ranges::find(kinds, CondType::Kind(row->condType)) != kinds.end()) return row;
    }
    return nullptr;
}

bool ShopReleaseMaster::IsOpen(int32_t shopId) const {
    return std::ranges::all_of(GetEntitiyList(shopId), &ShopReleaseEntity::IsOpen);
}

bool ShopReleaseMaster::IsAllCondClear(int32_t shopId) const {
    return std::ranges::all_of(GetEntitiyList(shopId), &ShopReleaseEntity::IsCondEnable);
}

static bool tell(const ShopReleaseMaster::Rows& rows, bool (*counts)(const ShopReleaseEntity&), std::string& message,
                 std::string& itemName) {
    // Both texts are emptied first, so a caller that reuses its strings doesn't show an old
    // message after false.
    message.clear();
    itemName.clear();
    auto row = std::ranges::find_if(rows, [&](auto row) { return counts(*row); });
    if (row == rows.end()) return false;
    message = (*row)->GetPreparationConditionText();
    itemName = (*row)->GetPreparationItemNameText();
    return true;
}

bool ShopReleaseMaster::IsPreparation(std::string& message, std::string& itemName, int32_t shopId) const {
    auto counts = [](const ShopReleaseEntity& row) {
        // A group's limit is the one condition that is met when nothing more can be bought.
        return row.IsPreparation() != row.isKind(CondType::Kind::SHOP_GROUP_LIMIT_NUM);
    };
    return tell(GetEntitiyList(shopId, true), counts, message, itemName);
}

bool ShopReleaseMaster::TryGetClosedMessage(std::string& message, std::string& itemName, int32_t shopId) const {
    // These rows all have isClosedDisp false, so IsOpen here means that the condition is met.
    return tell(GetEntitiyList(shopId, false), [](auto& row) { return row.IsOpen(); }, message, itemName);
}

int32_t ShopReleaseMaster::GetPurchaseShop(int32_t shopId) const {
    for (auto row : GetEntitiyList(shopId, false)) {
        if (row->isKind(CondType::Kind::PURCHASE_QP_SHOP) || row->isKind(CondType::Kind::PURCHASE_STONE_SHOP)) {
            return row->condValue();
        }
    }
    return 0;
}

bool ShopReleaseMaster::isQuestNotClearSet(int32_t shopId, int32_t& questId) const {
    auto row = firstOf(shopId, {CondType::Kind::QUEST_NOT_CLEAR});
    questId = row ? row->condValue() : 0;
    return row;
}

bool ShopReleaseMaster::CondClearCheck(int32_t shopId, CondType::Kind kind) const {
    auto row = firstOf(shopId, {kind});
    // The first row of the kind decides alone; later rows of the same kind are not looked at.
    return !row || row->IsCondEnable();
}

int32_t ShopReleaseMaster::GetTargetShopGroupId(int32_t shopId) const {
    auto row = firstOf(shopId, {CondType::Kind::SHOP_GROUP_LIMIT_NUM});
    return row ? row->condValue() : 0;
}
}
