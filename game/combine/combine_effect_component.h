#pragma once
// The show between the player's answer and the result: cards or items fly to whom they strengthen and vanish in him. A
// tap ends it at once. It begins and ends in the dark.
#include "engine/core/task.h"
#include "game/common/base_mono_behaviour.h"
#include "game/figure/held_assets.h"

namespace game {
class UICharaGraphTexture;
struct UserServantEntity;

struct CombineFeed { // what is used up
    std::vector<Ref<UserServantEntity>> materials{};
    List<int32_t> itemIds{};
};

class CombineEffectComponent : public BaseMonoBehaviour {
public:
    static constexpr size_t MAX_SHOWN = 20;
    Wired<UICharaGraphTexture> baseCard;
    Wired<GameObject> BG_root, Feeds, rays, flash; // behind it all, where cards are made, and what shines

    void Play(const Ref<UserServantEntity>& base, const CombineFeed& feed, std::function<void()> then);
    void OnClickSkip() { isSkipped = true; }
    void disable() override;
    COMPONENT(CombineEffectComponent)

private:
    Task show(Ref<UserServantEntity> base, CombineFeed feed);
    void place(const CombineFeed& feed);
    Task rest(float time); // shorter when it is skipped
    HeldAssets background{*this, [] {}};
    std::vector<Ptr<GameObject>> fed;
    std::function<void()> then;
    bool isSkipped = false;
};
}
