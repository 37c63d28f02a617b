#pragma once
// The banners of all summons, side by side without an end: a finger or the arrows turn them. Whichever is chosen is
// told at once, while it still moves into the middle.
#include "game/common/base_mono_behaviour.h"
#include "game/summon/summon_offers.h"

namespace engine {
class CenterOnChild;
}
namespace game {
class SummonCarousel : public BaseMonoBehaviour {
public:
    Wired<CenterOnChild> summonBanners;
    Wired<GameObject> summonBanner, slideIndex; // copied for each summon
    Wired<GameObject> sliderGrid, leftArrowBtn, rightArrowBtn;
    std::function<void(size_t index)> onTurned;

    void show(const std::vector<Ref<VaildGachaInfo>>& summons, size_t first);
    void onClickChangeBanner();
    void onClickLeftChangeBanner();
    COMPONENT(SummonCarousel)

private:
    void turn(size_t by);
    void choose(GameObject* banner);
    std::vector<Ptr<GameObject>> banners_, dots_; // two banners for each summon
    size_t at_ = 0;                               // among the banners
};
}
