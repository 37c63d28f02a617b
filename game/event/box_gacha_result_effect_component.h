#pragma once
// Shows what came out of an event's box: the guide says something, the prizes fall in one after the other, he says
// something more, and the player may draw again at once. A tap skips what there is to wait for.
//
//     bool isAgain = co_await answer<bool>([&](auto tell) { result->Show(draw, tell); });
#include "game/common/base_mono_behaviour.h"
#include "game/event/event_svt_control.h"
#include "game/figure/held_assets.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class CommonMessageManager;
class ItemIconComponent;
class ShopPriceComponent;
struct ItemEntity;

struct BoxGachaResult : Record { // the server's words; a place for each draw
    List<int32_t> giftIds, resultNumbers, rareIndex;
    REFLECTED(BoxGachaResult)
};

class ResultItemComponent : public BaseMonoBehaviour {
public:
    Wired<ItemIconComponent> itemIcon;
    Wired<GameObject> bonusSprite;
    void Set(int32_t eventId, int32_t baseId, int32_t giftId, int32_t no, bool isRare); // hidden until it falls
    void Drop(bool isRare);
    COMPONENT(ResultItemComponent)
};

class BoxGachaResultEffectComponent : public BaseMonoBehaviour {
public:
    static constexpr int32_t MAX_DRAW_COUNT = 10;
    struct Draw {
        int32_t eventId = 0, baseId = 0;
        Ref<BoxGachaResult> result;
        std::string speaker;
        BoxGachaTalkInfo talk;
        int32_t next = 0; // as many may be drawn again
        Ref<ItemEntity> pays;
        bool isShortCut = false;
        std::function<void()> calm; // the guide looks as before, after each talk
    };
    Wired<CommonMessageManager> messageManager;
    Wired<GameObject> resultWindow, resourcesPanel, skipCollider;
    Wired<GameObject> rewardPanel; // behind a costume
    Wired<Label> againLabel;
    Wired<Sprite> multiGachaNumSprite, multiGachaTimeSprite, multiInfoTxtSprite; // the event's own
    // On a button: how many draws, and behind it what the event calls them. Without a picture of the number the word
    // stays.
    static void letterDraws(Sprite& number, Sprite& unit, GameObject& word, int32_t draws, int32_t eventId);
    Wired<ShopPriceComponent> itemResourceComponent;
    WiredList<ResultItemComponent> results{MAX_DRAW_COUNT};
    Ptr<EventSvtControl> guideVoice;

    void Show(Draw draw, std::function<void(bool isAgain)> end);
    void Quit();
    void wake() override;
    void OnClickMultiGachaButton();
    COMPONENT(BoxGachaResultEffectComponent)

private:
    Task play(Draw draw, std::function<void(bool)> end);
    Task say(std::string voiceId, std::string words, bool isLast);
    Task reveal(Ref<BoxGachaResult> result);
    void getEffect(const char* name, Vec3 place, bool isStaying = false);
    void clearEffects(bool all);
    bool isTapped = false, isAgain = false, isSaid = false;
    std::string speaker;
    std::function<void()> calm;
    HeldAssets effects{*this, [] {}};
    std::vector<Ptr<GameObject>> passing, staying; // a tap takes the first away
};
}
