#include "game/ui/common/item_detail_info_component.h"
#include "engine/view/label.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(ItemDetailInfoComponent, itemNameLabel, itemDetailLabel, stoneNumLabel, stoneNoticeLabel, stoneDetailInfo)

void ItemDetailInfoComponent::Open(const Ref<ItemEntity>& item, CallbackFunc callback) {
    if (!item) return callback ? callback(false) : void();
    OpenItemMsgInfo(item->name, item->detail, std::move(callback));
}
void ItemDetailInfoComponent::OpenItemMsgInfo(const std::string& name, const std::string& detail,
                                              CallbackFunc callback) {
    ask(std::move(callback), [&] {
        stoneDetailInfo->isActive(false);
        itemNameLabel->text(name);
        WrapControlText::textAdjust(itemDetailLabel.get(), detail, DETAIL_FONT_SIZE);
    });
}
void ItemDetailInfoComponent::ShowStoneDetail(const std::string& name, const std::string& detail,
                                              const Ref<UserGameEntity>& player, CallbackFunc callback) {
    ask(std::move(callback), [&] {
        stoneDetailInfo->isActive(true);
        itemNameLabel->text(name);
        WrapControlText::textAdjust(itemDetailLabel.get(), detail, STONE_DETAIL_FONT_SIZE);
        auto line = [](const char* title, int32_t count) {
            return text(title) + "　" + LocalizationManager::GetUnitInfo(count);
        };
        stoneNumLabel->text(line("PAYSTONE_INFO_TITLE", player->chargeStone) + "\n" +
                            line("FREESTONE_INFO_TITLE", player->freeStone));
        stoneNoticeLabel->text(text("STONE_INFO_NOTICE"));
    });
}
}
