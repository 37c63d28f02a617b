#pragma once
// Shows what came out of an event's box: the guide says something, the prizes fall in one after the other, he says
// something more, and the player may draw again at once. A tap skips what there is to wait for.
//
//     auto next = co_await answer<int32_t>([&](auto tell) { result->Show(draw, talk, offer, tell); });
#include "game/common/base_mono_behaviour.h"
#include "game/event/event_svt_control.h"

namespace engine {
class Label;
class ParticleSystem;
}
namespace game {
class ItemIconComponent;

struct BoxGachaResult : Record { // the server's words; a place for each draw
    List<int32_t> giftIds, resultNumbers, rareIndex;
    REFLECTED(BoxGachaResult)
};

class ResultItemComponent : public BaseMonoBehaviour {
public:
    Wired<ItemIconComponent> itemIcon;
    Wired<GameObject> bonusSprite;
    Wired<ParticleSystem> sparks;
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
        bool isShortCut = false;
    };
    Wired<GameObject> talkWindow, resultWindow, resourcesPanel, skipArea;
    Wired<GameObject> rewardPanel; // behind a costume
    Wired<Label> speakerLabel, wordsLabel, againLabel;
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
    bool isTapped = false, isAgain = false, isSaid = false;
    std::string speaker;
};
}
