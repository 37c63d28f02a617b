/*
 * Slides the whole list between its resting place and a spot off the screen, and lets one tap
 * through per SetInput. wake must run before SetMode, which measures both ends from restingPlace.
 * SetMode also drops the callback, so SetInput has to follow it.
 */
#include "game/shop/shop_list_view_manager.h"
#include "engine/scene/tween.h"

namespace game {
FIELDS(ShopListViewManager)
CALLABLE(ShopListViewManager, OnClickListView)

void ShopListViewManager::wake() {
    ListViewManager::wake();
    restingPlace = gameObject().localPosition();
}
void ShopListViewManager::takeTaps(bool on) {
    IsInput(on);
    for (auto cell : ObjectList()) cell->SetInput(on);
}
void ShopListViewManager::SetMode(InitMode mode) {
    constexpr Vec3 Right{1100, 0, 0}, Above{0, 620, 0};
    onClickListViewItem = nullptr;
    takeTaps(false);
    auto& o = gameObject();
    bool isLeaving = mode == InitMode::EXIT || mode == InitMode::ENTER || mode == InitMode::ENTERED;
    auto away = restingPlace + (mode == InitMode::INTO || mode == InitMode::EXIT ? Right : Above);
    // The start is set outright, wherever the list was: RETRY begins at rest + (0, 620, 0) and
    // ends at rest, ENTER the reverse.
    o.localPosition(isLeaving ? restingPlace : away);
    auto& tween = PositionTween::begin(o, mode == InitMode::ENTERED ? 0 : MoveTime, isLeaving ? away : restingPlace);
    tween.delay = MoveDelay;
    tween.ease = Ease::InOutQuad;
}
bool ShopListViewManager::isMoving() const {
    auto tween = get<PositionTween>();
    return tween && tween->isEnabled() && gameObject().isShown();
}
void ShopListViewManager::SetInput(std::function<void(int32_t)> onClick) {
    onClickListViewItem = std::move(onClick);
    takeTaps(true);
}
void ShopListViewManager::OnClickListView(ListViewObject* cell) {
    if (!onClickListViewItem || !cell || !cell->GetItem() || !isTaken(*cell->GetItem())) return;
    // The callback is cleared before it runs, so it may call SetInput itself without losing the
    // new one.
    std::exchange(onClickListViewItem, nullptr)(cell->Index());
}
}
