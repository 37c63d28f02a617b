#pragma once
// What is new in the shop and what ends soon, for the menu bar's shop button and the tiles of the shop's menu.
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/shop_kinds.h"
#include "game/masterdata/tables/shop/shop.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
// Of the goods of one list, or of several merged. It is worked out once, as the player stands then.
struct ShopNotice {
    enum Limited : int32_t { Period, Monthly, ExchangeServant };
    static constexpr size_t KINDS = 3;

    ShopNotice() = default;
    explicit ShopNotice(const ShopMaster::Rows& goods);
    void CompareShopListNotice(const ShopNotice& list); // takes what is newer or ends sooner
    bool hasLimited() const { return std::ranges::any_of(isShown, std::identity()); }
    int64_t MostRecentTimeLimit() const; // 0: nothing ends soon

    bool IsShowNew = false;
    std::array<bool, KINDS> isShown{};      // limited goods that the player can still buy
    std::array<int64_t, KINDS> timeLimit{}; // when the first of them closes; 0: not soon
    int32_t ExchangeServantEventId = 0;     // whose goods close first

    static ShopNotice of(ShopType::Type type); // empty for NONE
    static ShopNotice GetShopNotice();         // of the whole shop
};

// The badge of limited goods with the time that is left. Several kinds take turns; all badges do so in step.
class ShopNoticeBadge : public BaseMonoBehaviour {
public:
    static constexpr double HoldTime = 3, FadeTime = 0.5; // seconds
    Wired<Sprite> plate;
    Wired<Label> kindLabel, timeLabel;
    Ptr<Sprite> kindSprite; // an event's own, in place of the word

    void Set(const ShopNotice& notice); // hides it when nothing is limited
    void update() override;
    COMPONENT(ShopNoticeBadge)

private:
    std::vector<ShopNotice::Limited> kinds;
    bool hasPicture = false;
    std::array<int64_t, ShopNotice::KINDS> timeLimit{};
};
}
