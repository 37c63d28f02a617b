/*
 * Fills a strip with one banner for each event that has a picture, and opens the event's page when
 * a banner is touched. Setting the strip always clears it first, which also hides it, so an empty
 * list leaves nothing to see. Each banner keeps the address of its page from the moment it is set,
 * and a touch only uses that.
 */
#include "game/ui/parts/event_banner.h"
#include "engine/view/collider.h"
#include "engine/view/grid.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/net/network_manager.h"
#include "game/ui/common/web_view_manager.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(BannerComponent, bannerSprite, bannerButton, linkBody)
CALLABLE(BannerComponent, OnClick)
FIELDS(EventBannerComponent, bannerPrefab, bannerGrid, room)
CALLABLE(EventBannerComponent, (SetBanner), ClearBanner)

GameObject& BannerComponent::build() {
    if (!gameObject().find("bannerSprite")) bannerSprite = ownWidget(*this, bannerSprite);
    return gameObject();
}
void BannerComponent::SetBanner(const Ref<EventEntity>& eventData) {
    AtlasManager::SetBanner(bannerSprite, eventData);
    auto& page = eventData->getEventLinkBody();
    linkBody = page.empty() ? "" : NetworkManager::getWebViewAddress(page);
    // A banner without a page takes no touches; OnClick tests the link once more for calls that
    // come another way.
    if (auto touched = bannerSprite->get<Collider>()) touched->isEnabled(!page.empty());
}
void BannerComponent::OnClick() {
    if (!linkBody.empty()) WebViewManager::OpenView("", linkBody, nullptr);
}

void EventBannerComponent::SetBanner() {
    SetBanner(table<EventMaster>().GetEnableEntityList(int32_t(GameEventType::TYPE::SHOP), false));
}
void EventBannerComponent::SetBanner(const List<Ref<EventEntity>>& events) {
    ClearBanner();
    if (events.isEmpty()) return;
    gameObject().isActive(true);
    for (auto& event : events) {
        // An event without a positive banner number has no place in the strip and does not count
        // for the scale.
        if (event->getEventBannerID() <= 0) continue;
        auto banner = createObject(&bannerPrefab.seed(*this), &bannerGrid->gameObject());
        banner->get<BannerComponent>()->SetBanner(event);
        bannerList.emplace_back(banner);
    }
    // Shrinks the strip when there are more banners than room: with room for 2, three are scaled
    // to 2/3, while a single one stays at 2/2 and is not enlarged. The room must be above zero.
    auto count = std::max(int32_t(bannerList.size()), room);
    bannerGrid->gameObject().localScale(Vec3(float(room) / float(count)));
    bannerGrid->repositionNow = true; // the old ones go at the end of the frame
}
void EventBannerComponent::ClearBanner() {
    gameObject().isActive(false);
    // The list is emptied before its banners are taken down, so it holds none that are about to
    // go.
    for (auto& banner : std::exchange(bannerList, {})) {
        if (!banner) continue;
        banner->isActive(false);
        destroy(banner);
    }
}
}
