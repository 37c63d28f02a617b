#pragma once
// A row of event banners of which one is seen, the most important first. Two buttons slide it by one; behind the last
// comes the first again.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BannerComponent;
struct EventEntity;

class SetMoveBannerControll : public BaseMonoBehaviour {
public:
    Template<BannerComponent> bannerPb;
    Wired<GameObject> bannerPanel;  // as large as a banner
    Wired<GameObject> lfBtn, rgBtn; // hidden when there is nothing to slide

    void setBanner(const List<Ref<EventEntity>>& events);
    void OnClickLeftBtn();
    void OnClickRightBtn();
    void autoMoveLeft(); // one banner by itself, and the next one at the next call
    void OnMoveFinish() { isMoving = false; }
    void start() override; // with the events that are open now
    COMPONENT(SetMoveBannerControll)

private:
    void slide(float way);
    void move(GameObject& banner, float way);
    std::vector<Ptr<GameObject>> bannerList;
    size_t idx = 0; // banners that have moved by themselves
    bool isMoving = false;
};
}
