/*
 * Fills the five purse widgets with what the player holds and runs the endless coroutine that
 * swaps info1 and info2. Enabling starts the coroutine and a tap restarts it; both stop the
 * running one first, so that two never fade the same panel. Which group is up is read from info1
 * alone.
 */
#include "game/shop/shop_info_indicator.h"
#include "engine/scene/tween.h"
#include "engine/view/panel.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/shop/shop_buy_item_list_view_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(ShopInfoIndicator, informationPanel, info1, info2, purse)
CALLABLE(ShopInfoIndicator, StartInformationChange, OnClick)

void ShopInfoIndicator::RefreshInfo() {
    // The order here is the order of purse. The loop follows purse.size(), so a sixth widget would
    // read past the array.
    auto& items = table<ItemMaster>();
    auto of = [&](ItemType::Type type) { return items.GetEntityByType(type); };
    Ref<ItemEntity> currencies[] = {items.getEntityFromId(items.StoneFragments()),
                                    items.getEntityFromId(items.Anonymous()), of(ItemType::Type::STONE),
                                    of(ItemType::Type::MANA), of(ItemType::Type::RARE_PRI)};
    for (size_t i = 0; i < purse.size(); ++i) purse[i].ShowHeld(currencies[i]);
}
void ShopInfoIndicator::show(bool isFirst) {
    info1->isActive(isFirst);
    info2->isActive(!isFirst);
}
void ShopInfoIndicator::StartInformationChange() {
    stop("rotate");
    show(false);
    run(rotate(), "rotate");
}
void ShopInfoIndicator::OnClick() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    stop("rotate");
    show(!info1->isActive());
    run(rotate(), "rotate");
}
Task ShopInfoIndicator::rotate() {
    auto fade = [this](float time, float alpha) {
        AlphaTween::begin(informationPanel->gameObject(), time, alpha).ease = Ease::OutQuad;
    };
    // The turn before may have been stopped halfway through a fade, so full alpha comes back at
    // once.
    fade(0, 1);
    while (true) {
        co_await realSeconds(HoldTime);
        fade(FadeTime, 0);
        co_await realSeconds(FadeTime);
        RefreshInfo(); // stones that were paid for earlier may have come
        show(!info1->isActive());
        fade(FadeTime, 1);
        co_await realSeconds(FadeTime);
    }
}
}
