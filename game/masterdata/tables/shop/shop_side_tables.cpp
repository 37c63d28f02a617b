/*
 * Answers which stories and actions belong to a purchase. The story query joins the script rows
 * with the player's purchase counts and merges rows that share a script, while the other two look
 * up by shopId alone, whether or not the goods were bought.
 */
#include "game/masterdata/tables/shop/shop_side_tables.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/user_item.h"

namespace game {
REFLECT(ShopScriptEntity, shopId, priority, name, frequencyType, scriptId, eventId, svtId, limitCount, materialFolderId,
        ignoreEventIds)
TABLE(ShopScriptMaster, "mstShopScript")
REFLECT(ShopDetailEntity, shopId, message, frequencyType, presentMessageId, afterMessage, okTextImageId)
TABLE(ShopDetailMaster, "mstShopDetail")
REFLECT(ShopActionEntity, shopId, idx, actionType, vals, optionId)
TABLE(ShopActionMaster, "mstShopAction")

std::optional<std::string> ShopScriptMaster::GetScriptId(int32_t shopId) {
    auto row = table<ShopScriptMaster>().getEntityFromId(shopId);
    return row ? std::optional(row->scriptId) : std::nullopt;
}

ShopScriptMaster::OpenScripts ShopScriptMaster::GetOpenScriptsWithOpenEventIds() const {
    auto& purchases = table<UserShopMaster>();
    OpenScripts open;
    for (auto& row : rows()) {
        if (purchases.getEntityFromId(userId(), row.shopId)->num <= 0) continue;
        // An empty list means open everywhere, but a new entry is empty too, so isNew must tell
        // them apart. For the lists [5], [] and [7] the entry becomes {[5]}, then {}, and stays {}
        // because [7] is no longer added.
        auto [script, isNew] = open.try_emplace(row.scriptId);
        auto& ignored = script->second;
        if (row.ignoreEventIds.isEmpty()) {
            ignored.clear(); // this purchase opens it everywhere
        } else if (isNew || !ignored.empty()) {
            ignored.push_back(row.ignoreEventIds);
        }
    }
    return open;
}

std::vector<Ref<ShopActionEntity>> ShopActionMaster::GetEntityList(int32_t purchaseShopId) const {
    std::vector<Ref<ShopActionEntity>> actions;
    for (auto& row : rows()) {
        if (row.shopId == purchaseShopId) actions.push_back(&row);
    }
    return actions;
}
}
