/*
 * Fills the window that describes an item or the player's stones, and leaves asking and answering
 * to QuestionDialog. Open puts the item into shown and goes on to OpenItemMsgInfo, which takes it
 * out again, so a direct call to OpenItemMsgInfo shows words without a picture. Both kinds of
 * content share the same labels, so each way in sets the stone part, the picture and the text
 * anew.
 */
#include "game/ui/common/item_detail_info_component.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/shop/shop_buy_item_list_view_item.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(ItemDetailInfoComponent, itemNameLabel, itemDetailLabel, stoneNumLabel, stoneNoticeLabel, stoneDetailInfo, thing,
       thingSprite, heldLabel)

void ItemDetailInfoComponent::Open(const Ref<ItemEntity>& item, CallbackFunc callback) {
    if (!item) return callback ? callback(false) : void();
    shown = item;
    OpenItemMsgInfo(item->name, item->detail, std::move(callback));
}
// The thing itself lies on the left, and the words make room for it.
void ItemDetailInfoComponent::showThing(const Ref<ItemEntity>& item) {
    constexpr float Aside = 132;
    constexpr int32_t Wide = 620, Narrow = 390;
    // The picture needs an item, a layout that has a place for it, and an image that SetItem
    // finds. If one is missing, the text returns to the middle at its full width of 620.
    bool isSeen = item && thing && AtlasManager::SetItem(thingSprite, item->imageId);
    if (thing) thing->isActive(isSeen);
    if (isSeen) heldLabel->text(LocalizationManager::Format("ITEM_DETAIL_HELD", heldOf(*item), item->unit));
    SetLocalPositionX(itemDetailLabel->gameObject(), isSeen ? Aside : 0);
    itemDetailLabel->width(isSeen ? Narrow : Wide);
}
void ItemDetailInfoComponent::OpenItemMsgInfo(const std::string& name, const std::string& detail,
                                              CallbackFunc callback) {
    // The lambda holds references to the parameters, so ask has to run it before this method
    // returns.
    ask(std::move(callback), [&] {
        stoneDetailInfo->isActive(false);
        // Empties shown while reading it, so the next text without an item does not inherit this
        // picture. It also comes before textAdjust because it sets the width that the text has to
        // fit.
        showThing(std::exchange(shown, nullptr));
        itemNameLabel->text(name);
        WrapControlText::textAdjust(itemDetailLabel.get(), detail, DETAIL_FONT_SIZE);
    });
}
void ItemDetailInfoComponent::ShowStoneDetail(const std::string& name, const std::string& detail,
                                              const Ref<UserGameEntity>& player, CallbackFunc callback) {
    // player is read without a check and must not be null.
    ask(std::move(callback), [&] {
        stoneDetailInfo->isActive(true);
        showThing(nullptr);
        itemNameLabel->text(name);
        WrapControlText::textAdjust(itemDetailLabel.get(), detail, STONE_DETAIL_FONT_SIZE);
        // Title, a full-width space and the count with its unit. Bought and given stones get a
        // line each.
        auto line = [](const char* title, int32_t count) {
            return text(title) + "　" + LocalizationManager::GetUnitInfo(count);
        };
        stoneNumLabel->text(line("PAYSTONE_INFO_TITLE", player->chargeStone) + "\n" +
                            line("FREESTONE_INFO_TITLE", player->freeStone));
        stoneNoticeLabel->text(text("STONE_INFO_NOTICE"));
    });
}
}
