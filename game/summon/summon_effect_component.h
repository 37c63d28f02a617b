#pragma once
// The cards of a draw, turned over one after the other: first the class in the metal of its rarity, which may change to
// a better one, then whom it shows.
//
// A tap hurries on, then leads to the next card. Skipping goes past all that needn't be seen, to the end or to the next
// card that should. What was drawn is in the player's tables long before.
#include "game/common/kinds/rarity.h"
#include "game/figure/held_assets.h"
#include "game/ui/common/base_dialog.h"

namespace engine {
class ClipPlayer;
class Label;
class Sprite;
class Texture;
class TextureWidget;
}
namespace game {
struct GachaInfos;

class SummonEffectComponent : public BaseMonoBehaviour {
public:
    enum class CardColor : int32_t { BRONZE, SILVER, GOLD };
    enum class CardType : int32_t { OTHER, CANCER, SERVANT, COMMAND_CODE }; // the second: equipment
    enum class NoticeEffect : int32_t { NONE, SR, SSR };                    // a flash that promises something
    static constexpr const char *RANKUP_NONE_ANIMATION = "summon_up_01", *RANKUP_TO_SILVER_ANIMATION = "summon_up_02",
                                *RANKUP_TO_GOLD_ANIMATION = "summon_up_03",
                                *RANKUP_COMMANDCODE_ANIMATION = "summon_up_04";
    struct SummonInfo {                        // a card
        int32_t ServantId = 0, LimitCount = 0; // or a command code's id
        bool IsRankUp = false, IsNewCard = false;
        NoticeEffect NoticeRarity = NoticeEffect::NONE;
        Rarity::TYPE Rarity = Rarity::TYPE::COMMON;
        CardType CardType = CardType::SERVANT;
        bool IsSkipStop = false;   // can't be skipped
        int64_t userServantId = 0; // 0: sold at once
    };

    Wired<ClipPlayer> stage;
    Wired<Sprite> halo;
    Wired<TextureWidget> rays;
    Wired<GameObject> golden; // seen with the best metal only
    Wired<TextureWidget> back, first, second;
    Wired<Sprite> codeRarity; // on the class of a command code
    Wired<GameObject> art, newMark, skipButton, touchInfo;
    Wired<Label> countLabel;
    bool EditMode = false;  // for whoever lays it out: nothing is downloaded,
    Ptr<Texture> testCards; // and this stands for every card, in the colour of its metal

    // `isNoSkip`: all of them are to be seen. The screen is black at the end, which always comes.
    void Play(std::vector<SummonInfo> infos, int32_t gachaId, bool isNoSkip, Callback then);
    void OnClickCard() { isTapped = true; }
    void OnClickSkip() { isSkipped = true; }
    void update() override;
    void disable() override;
    COMPONENT(SummonEffectComponent)

private:
    friend class SummonRevealSteps;
    struct Look { // how a card turns over: its back, its class, and the better one that this becomes
        std::string animation = RANKUP_NONE_ANIMATION;
        int32_t backImage = 1, firstImage = 1, image = 1;
        std::string backPath, firstPath, path;
        bool isUp = false;
        CardColor firstColour = CardColor::BRONZE, colour = CardColor::BRONZE;
        HeldAssets::Names designs() const { return {firstPath, path, backPath}; }
    };
    void light(CardColor metal);
    void dress(GameObject* card, size_t design, int32_t image, CardColor metal); // in one of those that were loaded
    Look lookOf(const SummonInfo& card) const;
    static CardColor colourOf(Rarity::TYPE rarity);
    Task Show();
    Task ShowCard(size_t number);
    void prepare(size_t number);   // fetches whom the card shows
    void awaitNext(size_t number); // all of it is there once the player has seen enough of the last one
    bool isToBeSeen(size_t number);

    std::vector<SummonInfo> SummonInfos;
    struct Art {
        Ptr<GameObject> card;
        bool isThere = false;
    };
    std::vector<Art> arts;
    HeldAssets designs{*this, [] {}}, designsAhead{*this, [] {}}; // of the card that is seen, and of the next
    size_t next = 0;                                              // card
    int32_t gachaId = 0;
    bool isNoSkip = false, isTapped = false, isSkipped = false, isFirst = false;
    Callback then;
};

// How a drawn card appears. `chance`, from 0 to 1, is one for the whole draw; `draw` gives a number below the one that
// it is given.
SummonEffectComponent::SummonInfo summonInfoOf(const GachaInfos& item, float chance,
                                               const std::function<int32_t(int32_t)>& draw);
}
