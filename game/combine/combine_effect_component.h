#pragma once
// The show between the player's answer and the result: his card turns over, and cards or items fly to it and vanish. Of
// cards only the backs are seen, in the metal of their rarity. A tap ends it at once. It begins and ends in the dark.
#include "engine/core/task.h"
#include "game/common/base_mono_behaviour.h"
#include "game/figure/held_assets.h"

namespace engine {
class TextureWidget;
}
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
    Wired<GameObject> turned; // his card, with both sides
    Wired<UICharaGraphTexture> baseCard;
    Wired<TextureWidget> baseBack;
    Wired<GameObject> BG_root, Feeds, rays, flash; // behind it all, where cards are made, and what shines

    void Play(const Ref<UserServantEntity>& base, const CombineFeed& feed, std::function<void()> then);
    void OnClickSkip() { isSkipped = true; }
    void disable() override;
    COMPONENT(CombineEffectComponent)

private:
    Task show(Ref<UserServantEntity> base, CombineFeed feed);
    void place(const CombineFeed& feed);
    void showBack(bool isBack);
    Task turnOver();
    Task rest(float time); // shorter when it is skipped
    struct CardBack {
        std::string path;
        int32_t image = 0;
    };
    static CardBack backOf(const UserServantEntity& card, int32_t image);
    static CardBack backOfMaterial(const UserServantEntity& card);
    static CardBack backOfBase(const UserServantEntity& card);
    void put(const CardBack& back, TextureWidget& widget) const;
    HeldAssets background{*this, [] {}}, designs{*this, [] {}};
    HeldAssets::Names designNames;
    std::vector<Ptr<GameObject>> fed;
    std::function<void()> then;
    bool isSkipped = false;
};
}
