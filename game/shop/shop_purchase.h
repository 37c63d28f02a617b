#pragma once
// Leads through a purchase, from the tap on goods to what follows on it: the question, a notice, the server's answer,
// what it brought, its story. The shop and the screen of an event have one each; its parts bring their looks along.
#include "game/common/base_mono_behaviour.h"
#include "game/shop/shop_buy_item_list_view_item.h"

namespace game {
class ShopBuyBulkItemConfirmMenu;
class ShopBuyItemConfirmMenu;
struct PurchaseReply;

class ShopPurchase : public BaseMonoBehaviour {
public:
    using Goods = Ref<ShopBuyItemListViewItem>;
    Wired<ShopBuyItemConfirmMenu> buyItemConfirmMenu;
    Wired<ShopBuyBulkItemConfirmMenu> buyBulkItemConfirmMenu;
    Wired<GameObject> rewardPanel; // behind whoever joins the player

    std::function<void(const Ref<ShopEntity>& shop, int32_t count)> onBought; // it is the player's
    std::function<bool()> isHeldBack; // what came of it is told as soon as this is over
    std::function<void()> hush;       // whoever speaks on the screen: something else is shown in its place now
    std::function<void()> playMusic;  // the screen's own, after a story; nothing: the menus'

    // `onChanged` runs when the player's things have changed, `end` once, whatever happened.
    void Buy(Goods goods, Callback onChanged, std::function<void(bool isBought)> end);
    void Quit();                                // the screen is left
    static bool isGift(const ShopEntity& shop); // somebody gives it, with a story of its own
    COMPONENT(ShopPurchase)

private:
    Task lead(Goods goods, Callback onChanged, std::shared_ptr<bool> isBought);
    Task ask(Goods goods, std::shared_ptr<int32_t> count);
    Task showWhatCame(Goods goods, int32_t count, Ref<PurchaseReply> reply, bool isPlain = false);
    Task playStory(Goods goods, Ref<PurchaseReply> reply, std::shared_ptr<bool> isWanted);
    Task commit(Ref<PurchaseReply> reply, std::shared_ptr<bool> isBought);
    void playScreenMusic();
    void endBuy();
};
}
