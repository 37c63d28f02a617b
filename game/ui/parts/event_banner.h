#pragma once
// Banners of events with a shop. A tap opens the event's page.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Grid;
class Sprite;
}
namespace game {
class UICommonButton;
struct EventEntity;

class BannerComponent : public Component {
public:
    Ptr<Sprite> bannerSprite;
    Ptr<UICommonButton> bannerButton;
    std::string linkBody;
    void SetBanner(const Ref<EventEntity>& eventData);
    void OnClick();
    GameObject& build() override;
    COMPONENT(BannerComponent)
};

class EventBannerComponent : public BaseMonoBehaviour {
public:
    Template<BannerComponent> bannerPrefab;
    Wired<Grid> bannerGrid;
    int32_t room = 4; // so many have their full size; more of them are smaller
    void SetBanner(); // of the events that are open now
    void SetBanner(const List<Ref<EventEntity>>& events);
    void ClearBanner();
    COMPONENT(EventBannerComponent)

private:
    std::vector<Ptr<GameObject>> bannerList;
};
}
