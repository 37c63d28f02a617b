/*
 * Fills a row with copies of a banner and a line of dots, and keeps both in step with the banner
 * in the middle. show() rebuilds everything and centres the first banner; the arrows only ask the
 * row to centre a neighbour. The choice itself is made in choose(), which the row calls through
 * onCenter, so a finger and an arrow end on the same path to the dots and onTurned.
 */
#include "game/summon/summon_carousel.h"
#include "engine/view/atlas.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(SummonCarousel, summonBanners, summonBanner, slideIndex, sliderGrid, leftArrowBtn, rightArrowBtn)
CALLABLE(SummonCarousel, onClickChangeBanner, onClickLeftChangeBanner)

static void clear(std::vector<Ptr<GameObject>>& all) {
    for (auto& one : all) {
        if (!one) continue;
        one->isActive(false); // it goes at the end of the frame, the new ones come now
        destroy(one.get());
    }
    all.clear();
}
void SummonCarousel::show(const std::vector<Ref<VaildGachaInfo>>& summons, size_t first) {
    clear(banners_);
    clear(dots_);
    // Two summons give four banners, 0 1 0 1, while a single one stands alone and gets no arrows.
    size_t copies = summons.size() > 1 ? 2 : 1;
    for (size_t i = 0; i < summons.size() * copies; ++i) {
        auto& info = *summons[i % summons.size()];
        auto& banner = copy(*summonBanner, &summonBanners->gameObject());
        auto name = "img_summon_" + std::to_string(info.imgId);
        if (auto picture = banner.getBelow<Sprite>(); picture && Atlas::holding(name)) picture->spriteName(name);
        if (auto word = banner.getBelow<Label>()) word->text(info.summon->name);
        banner.isActive(true);
        banners_.emplace_back(&banner);
    }
    constexpr float dotPitch = 22;
    for (size_t i = 0; i < summons.size(); ++i) {
        auto& dot = copy(*slideIndex, sliderGrid);
        // The dots lie evenly around the middle: three stand at -22, 0 and 22, two at -11 and 11.
        dot.localPosition({dotPitch * (float(i) - float(summons.size() - 1) / 2), 0, 0});
        dot.isActive(true);
        dots_.emplace_back(&dot);
    }
    leftArrowBtn->isActive(copies > 1);
    rightArrowBtn->isActive(copies > 1);
    summonBanners->onCenter = [this](GameObject* banner) { choose(banner); };
    // Without summons there is nothing to centre, and banners_[first] would not exist. Otherwise
    // first has to be below the number of summons.
    if (banners_.empty()) return;
    auto row = summonBanners->get<WrapContent>();
    row->sortBasedOnScrollMovement();
    row->jumpToChild(*banners_[first]);
    summonBanners->centerOn(banners_[first]);
}
void SummonCarousel::choose(GameObject* banner) {
    auto found = std::ranges::find(banners_, banner, [](auto& b) { return b.get(); });
    if (found == banners_.end()) return;
    at_ = size_t(found - banners_.begin());
    // Both copies of a summon lead to the same dot: banner 3 of four is summon 1.
    auto index = at_ % dots_.size();
    for (size_t i = 0; i < dots_.size(); ++i) {
        if (auto picture = dots_[i]->getBelow<Sprite>())
            picture->spriteName(i == index ? "img_slider_on" : "img_slider_off");
    }
    if (onTurned) onTurned(index);
}
void SummonCarousel::turn(size_t by) {
    if (banners_.empty()) return;
    SoundManager::playSystemSe(SystemSeKind::WINDOW_SLIDE);
    summonBanners->centerOn(banners_[(at_ + by) % banners_.size()]);
}
void SummonCarousel::onClickChangeBanner() { turn(1); }
// One step back, taken as a step forward around the ring: from 0 of four it goes to 3. With no
// banners the difference wraps around, but turn() leaves before using it.
void SummonCarousel::onClickLeftChangeBanner() { turn(banners_.size() - 1); }
}
