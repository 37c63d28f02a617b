#pragma once
// A card over the whole screen, on its side, to be looked at closely: fingers or the wheel move and enlarge it.
//
// The first tap takes frame and name away, and what remains fills the screen; the next one puts the card back where it
// came from, as the back key does at once.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Sprite;
}
namespace game {
class UICharaGraphTexture;
class UIDragDropListViewBackMask;

class EnlargedCharaGraph : public BaseMonoBehaviour {
public:
    static constexpr float MAXIM_IN_SPEED = 0.2f, MAXIM_OUT_SPEED = 0.2f, MaximZoom = 3, WheelStep = 0.1f;
    static constexpr Vec2 CardSize{509, 871};
    Wired<Sprite> dragBackSprite; // the dark behind it, which takes the touches
    Wired<GameObject> dragObject; // what moves
    Wired<UIDragDropListViewBackMask> backMask;

    // `make` shows the card below the object that it is given. `place` is where it comes from, hidden meanwhile.
    void Open(GameObject& place, const std::function<UICharaGraphTexture*(GameObject&)>& make);
    bool IsOpen() const { return step != Step::Closed; }
    COMPONENT(EnlargedCharaGraph)

private:
    enum class Step { Closed, Moving, Framed, Bare };
    void moveTo(Vec3 position, float scale, float degrees, float alpha, std::function<void()> then);
    void takeTouches();
    void showFrame(bool isShown);
    void tapped();
    void goBack();
    void OnDragUpdate();
    Vec2 onPanel(Vec2 pixels) const;
    Vec2 kept(Vec2 position, float scale) const;

    Step step = Step::Closed;
    Ptr<GameObject> place;
    Ptr<UICharaGraphTexture> card;
    Vec2 shownMiddle{}, shownSize = CardSize; // of what is seen of the card, on it
    float baseScale = 1, oldSpread = 0;
    size_t oldTouchCount = 0;
    Vec2 oldTouchPosition{};
    std::function<void()> releaseTouches;
};
}
