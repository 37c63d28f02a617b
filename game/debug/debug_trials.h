#pragma once
// Single things that developers try alone: a treasure device, a face, an effect, an input, a battle, the signs on
// banners. It stands beside the desk's root; each is over when its window has gone.
#include "game/debug/debug_sheet.h"

namespace engine {
class Label;
}
namespace game {
// An empty stage with a title and a cross.
class DebugStage : public DebugSheet {
public:
    static constexpr const char* layout = "Debug/DebugStage";
    Wired<Label> titleLabel;
    Wired<GameObject> figureParent;
    void OnClickClose() { tell({}); }
    COMPONENT(DebugStage)
};

class DebugTrials : public BaseMonoBehaviour {
public:
    int32_t ServantLimitCount = 0; // 0 to 4
    Task StartUltimar();           // in a battle, which leads back
    void StartRehearsal();         // all that such a stage can show
    Task TestFace();
    Task TestTalkEffect();
    Task TestNameInput();
    Task startRequestA(); // a battle without the way through the hub
    Task CostSpriteCheckView();

    struct Banners {
        std::vector<int32_t> all, failed, success; // each once, in their order
    };
    static Banners banners(const std::function<bool(int32_t bannerId)>& hasSprite); // of all event quests
    COMPONENT(DebugTrials)

private:
    Task ClickUltimar(int32_t svtId);
};
}
