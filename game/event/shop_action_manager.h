#pragma once
// What goods have the guide say when they are bought, one line after the other. A line may hold back the news of what
// the purchase brought.
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/shop/shop_side_tables.h"

namespace game {
class ShopActionManager : public BaseMonoBehaviour {
public:
    using Actions = std::vector<Ref<ShopActionEntity>>;
    std::function<void(const ShopActionEntity& line, Callback end)> play;

    void SetShopAction(Actions actions, Callback end);
    bool IsVoiceWait() const { return isVoiceWaiting; }
    void Quit();
    COMPONENT(ShopActionManager)

private:
    Task ExecutionShopAction(Actions actions, Callback end);
    bool isVoiceWaiting = false;
};
}
