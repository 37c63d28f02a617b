#pragma once
// What happens around a purchase: a story, a message before and after, voices.
#include "game/common/kinds/action_type.h"
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/master_table.h"

namespace game {
struct ShopScriptEntity : DataEntityBase {
    int32_t shopId = 0, priority = 0;
    std::string name;
    int32_t frequencyType = 0;
    std::string scriptId;
    int32_t eventId = 0, svtId = 0, limitCount = 0;
    int32_t materialFolderId = 0; // where the archive keeps the story; 0 or less: no folder
    List<int32_t> ignoreEventIds; // events in which the purchase doesn't open the story

    Key getPrimarykey() const override { return key(shopId); }
    Frequency::Type GetFrequencyType() const { return Frequency::Type(frequencyType); }
    REFLECTED(ShopScriptEntity)
};
class ShopScriptMaster : public MasterTable<ShopScriptEntity> {
public:
    // The stories that the player's purchases opened. With an empty list a story is open in every event; otherwise it
    // is closed in the events that stand in all of the list's arrays.
    using OpenScripts = std::map<std::string, std::vector<List<int32_t>>>;
    static std::optional<std::string> GetScriptId(int32_t shopId);
    OpenScripts GetOpenScriptsWithOpenEventIds() const;
};

struct ShopDetailEntity : DataEntityBase {
    enum class FrequencyType : int32_t { ONCE = 1, ONCE_UNTIL_REBOOT, EVERY_TIME, VALENTINE, EVERY_TIME_AFTER };
    int32_t shopId = 0;
    std::string message;
    int32_t frequencyType = 0, presentMessageId = 0;
    std::string afterMessage;
    int32_t okTextImageId = 0;

    Key getPrimarykey() const override { return key(shopId); }
    const std::string& getMessage() const { return message; }
    FrequencyType getFrequencyType() const { return FrequencyType(frequencyType); }
    REFLECTED(ShopDetailEntity)
};
class ShopDetailMaster : public MasterTable<ShopDetailEntity> {
public:
    Ref<ShopDetailEntity> getShopDetailEntity(int32_t id) const { return getEntityFromId(id); }
};

struct ShopActionEntity : DataEntityBase {
    int32_t shopId = 0, idx = 0, actionType = 0;
    List<std::string> vals;
    int32_t optionId = 0;

    Key getPrimarykey() const override { return key(shopId, idx); }
    ActionType::Type GetActionType() const { return ActionType::Type(actionType); }
    REFLECTED(ShopActionEntity)
};
class ShopActionMaster : public MasterTable<ShopActionEntity> {
public:
    std::vector<Ref<ShopActionEntity>> GetEntityList(int32_t purchaseShopId) const; // in the order in which they run
};
}
