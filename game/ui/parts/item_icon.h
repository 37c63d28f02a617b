#pragma once
// The small icon of a reward, a present, something in a shop, a material or money, with its count.
//
// Also servants, equipment, command codes and points appear so. With a band that names the kind it is the framed icon;
// "typeSprite=none" in a layout makes it the plain one.
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/gift.h"
#include "game/common/kinds/item_type.h"
#include "game/common/kinds/shop_kinds.h"

namespace engine {
class Label;
class Sprite;
class Widget;
}
namespace game {
class ShiningIconComponent;
struct ItemEntity;
struct UserItemEntity;

class ItemIconComponent : public BaseMonoBehaviour {
public:
    static constexpr size_t CHANGE_FONT_COUNT = 4; // longer counts get smaller digits
    static constexpr int32_t DEFAULT_FONT_SIZE = 20, OVER_FIVE_LENGTH = 16, EQUIP_ITEM_RARITY = 3;

    Ptr<Sprite> backSprite, iconSprite, frameSprite, typeSprite, classSprite, raritySprite;
    Ptr<Label> counterLabel;
    Ptr<ShiningIconComponent> svtJoinIcon; // a guest

    // A count below 0 isn't shown.
    void SetItem(const Ref<UserItemEntity>& usrItemEntity);
    void SetItem(int32_t itemId, int32_t count);
    void SetItem(const Ref<ItemEntity>& itemEntity, int32_t count);
    void SetItemImage(ImageItem::Id imageId, int32_t bgImageId, int32_t type, int32_t count);
    void SetItemImage(ImageItem::Id imageId, int32_t count = -1) { SetItemImage(imageId, 0, -1, count); }
    void SetCombineItem(int32_t itemId, int32_t count);
    void SetCombineItemImage(ImageItem::Id imageId, int32_t bgImageId, int32_t count);
    void SetEquipItem(int32_t equipItemId) { SetEquipItemImage(equipItemId); }
    void SetEquipItemImage(int32_t equipImageId);
    void SetFaceImage(int32_t svtId, int32_t limitCount, int32_t count, Gift::Type giftType = Gift::Type::SERVANT);
    void SetCommandCodeImage(int32_t commandCodeId, int32_t count);
    void SetGift(Gift::Type giftType, int32_t objectId, int32_t count);
    void SetGiftDesignSize(Gift::Type giftType, int32_t objectId, int32_t count);
    void SetPresentItem(const Ref<ItemEntity>& itemEnt, int32_t count);
    void SetPurchase(Purchase::Type purchaseType, int32_t targetId, int32_t imageId);
    void SetPointEvent(int32_t eventId);
    void SetRaidEvent(int32_t eventId);
    void SetEventPointBuffImage(int32_t imageId, int32_t bgImageId);
    void Clear();

    void SetDepth(int32_t depth);
    void SetColor(Colour colour);
    void SetAlpha(float alpha);
    void setLocalScaleIconSprite(float scale);
    void setLocalPositionIconSprite(float x);
    void setTypeSpritePositionY(float y);
    GameObject& build() override;
    void wake() override;
    COMPONENT(ItemIconComponent)

private:
    std::vector<Widget*> widgets() const;
    void frameItem(int32_t bgImageId, const char* band); // the look of whatever is no card
    void showEnd(const std::string& rarity, const std::string& count, bool isGuest = false);
    void showBack(bool on);
};
}
