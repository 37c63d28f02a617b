/*
 * Builds a row of banner objects from the enabled events once the banner atlas is loaded, and
 * slides them sideways with tweens. How far the row has slid is kept just in the banners' own
 * local x, where 0 is the place that is seen. A button starts a slide, isMoving turns further
 * clicks away meanwhile, and a finished tween calls OnMoveFinish by its name to clear it.
 */
#include "game/event/set_move_banner_controll.h"
#include "engine/scene/tween.h"
#include "game/assets/atlas_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/ui/parts/event_banner.h"

namespace game {
FIELDS(SetMoveBannerControll, bannerPb, bannerPanel, lfBtn, rgBtn)
CALLABLE(SetMoveBannerControll, OnClickLeftBtn, OnClickRightBtn, autoMoveLeft, OnMoveFinish)

void SetMoveBannerControll::start() {
    AtlasManager::LoadBanner(whileAlive([this] { setBanner(table<EventMaster>().GetEnableEntityList(0, false)); }));
}
void SetMoveBannerControll::setBanner(const List<Ref<EventEntity>>& events) {
    for (auto& banner : std::exchange(bannerList, {})) destroy(banner.get());
    isMoving = false;
    idx = 0;
    auto sorted = events.copy();
    // Stable, so events of equal priority keep the order they came in.
    std::ranges::stable_sort(sorted.own(), std::greater(), [](auto& event) { return event->getEventBannerPriority(); });
    for (auto& event : sorted) {
        if (event->getEventBannerID() <= 0) continue;
        auto banner = createObject(&bannerPb.seed(*this), bannerPanel);
        // Counts the banners made so far, so a skipped event leaves no gap.
        banner->localPosition({bannerPanel->size.x * float(bannerList.size()), 0, 0});
        banner->get<BannerComponent>()->SetBanner(event);
        bannerList.emplace_back(banner);
    }
    for (auto button : {lfBtn.get(), rgBtn.get()}) button->isActive(bannerList.size() > 1);
}
void SetMoveBannerControll::OnClickLeftBtn() { slide(-bannerPanel->size.x); }
void SetMoveBannerControll::OnClickRightBtn() { slide(bannerPanel->size.x); }
void SetMoveBannerControll::autoMoveLeft() {
    if (!bannerList.empty()) move(*bannerList[idx++ % bannerList.size()], -bannerPanel->size.x);
}
void SetMoveBannerControll::slide(float way) {
    if (std::exchange(isMoving, true)) return;
    float end = way * float(bannerList.size() - 1);
    for (auto& banner : bannerList) {
        // Three banners 100 wide at 0, 100 and 200, slid by 100: end is 200, so the last one jumps
        // to -100 and arrives at 0 while the others go to 100 and 200.
        if (std::abs(banner->localPosition().x - end) < 1) banner->localPosition({-way, 0, 0}); // comes round
        move(*banner, way);
    }
}
void SetMoveBannerControll::move(GameObject& banner, float way) {
    constexpr float moveSpeed = 0.2f;
    PositionTween::begin(banner, moveSpeed, banner.localPosition() + Vec3(way, 0, 0))
        .onFinished.set(this, "OnMoveFinish");
}
}
