/*
 * Drives the page marks and arrows of a list and turns its pages. SetIndexMax lays out the marks
 * and forgets the current page; OnModifyCenterItem then brings the manager and the centred row,
 * and until it has, clicks do nothing. A click only asks the manager to move: the page index and
 * the lit mark change when OnModifyCenterItem reports the new row.
 */
#include "game/ui/list/page_indicator.h"
#include "engine/view/button.h"
#include "game/common/helpers/show_part.h"
#include "game/sound/sound_manager.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
FIELDS(PageIndicator, leftObject, rightObject, pageBaseObject, indexSprite, pageSpriteList)
CALLABLE(PageIndicator, OnClickLeft, OnClickRight)

void PageIndicator::wake() {
    for (size_t i = 0; i < pageSpriteList.size(); ++i) {
        if (auto button = pageSpriteList[i].get<Button>())
            button->onClick.add(whileAlive([this, i] { turnTo(int32_t(i)); }));
    }
}
void PageIndicator::SetIndexMax(int32_t max) {
    pageMax = std::min(max, int32_t(pageSpriteList.size()));
    pageIndex = -1;
    // A single page needs no marks, so it counts as none.
    if (pageMax <= 1) pageMax = 0;
    show(leftObject, false);
    show(rightObject, false);
    if (!pageBaseObject) return;
    for (int32_t i = 0; i < int32_t(pageSpriteList.size()); ++i) {
        auto& mark = pageSpriteList[size_t(i)];
        mark.gameObject().isActive(i < pageMax);
        mark.spriteName("img_slider_off");
    }
    constexpr float Half = 10; // of the way from mark to mark
    auto at = pageBaseObject->localPosition();
    // Three marks put the base at 10 - 30 = -20, half the 40 between the first and the last.
    pageBaseObject->localPosition({Half - Half * float(pageMax), at.y, at.z});
}
void PageIndicator::OnModifyCenterItem(ListViewManager& manager, ListViewItem* item, bool, bool, bool isLeft,
                                       bool isRight) {
    this->manager = &manager;
    bool isEndless = manager.IsLoop() && (isLeft || isRight);
    show(leftObject, isLeft || isEndless);
    show(rightObject, isRight || isEndless);
    if (!item) return; // between two pages
    pageIndex = item->Index();
    for (int32_t i = 0; i < pageMax; ++i)
        pageSpriteList[size_t(i)].spriteName(i == pageIndex ? "img_slider_on" : "img_slider_off");
    if (!indexSprite) return;
    indexSprite->spriteName("party_txt_" + std::to_string(pageIndex + 1));
    indexSprite->makePixelPerfect();
}
void PageIndicator::turn(int32_t step) {
    if (!manager || pageIndex < 0) return;
    if (step < 0)
        manager->BackLoopItem();
    else
        manager->FowardLoopItem();
    // The marks may be fewer than the rows, so the larger count sets the last page.
    auto last = std::max(pageMax, manager->ItemSum()) - 1;
    auto target = pageIndex + step;
    if (target < 0 || target > last) {
        if (!manager->IsLoop()) return;
        target = target < 0 ? last : 0;
    }
    turnTo(target);
}
void PageIndicator::turnTo(int32_t page) {
    // Leaving early for the current page also keeps the sound from playing.
    if (!manager || page == pageIndex || page >= manager->ItemSum()) return;
    SoundManager::playSystemSe(SystemSeKind::WINDOW_SLIDE);
    manager->MoveCenterItem(page, true);
}
}
