#pragma once
// Asks whether the player buys goods, and how many: what they cost him and where they go, or why he can't have them.
//
// Open() answers once with the number to buy, 0 for none. The window stays until its caller closes it, so that a
// refused purchase finds it as it was.
#include "game/common/kinds/system_se_kind.h"
#include "game/shop/shop_buy_item_list_view_manager.h"
#include "game/ui/common/question_dialog.h"

namespace game {
class UISliderWithButton;

// One.
class ShopBuyItemConfirmMenu : public QuestionDialog {
public:
    using Goods = Ref<ShopBuyItemListViewItem>;
    using Answer = std::function<void(int32_t buyCount)>;
    Wired<ShopBuyItemListViewObject> goodsCell;
    WiredList<ShopPriceComponent> exchangeOrigin{2}; // what he gives
    Wired<Label> warningLabel, presentAheadLabel;
    Wired<Sprite> decideButtonImg; // an event's own lettering

    void Open(Goods goods, Answer onDecide, SystemSeKind decideSe = SystemSeKind::DECIDE2);
    void OnClickDecide();
    void Init() override;
    COMPONENT(ShopBuyItemConfirmMenu)

protected:
    virtual void fill();
    void showCheck();
    void showPrices(bool isOfMany);
    Goods goods;
    int32_t buyCount = 1;

private:
    void refuse(const std::string& why);
    void decide() { answer(decideSound, true); }
};

// As many as he likes.
class ShopBuyBulkItemConfirmMenu : public ShopBuyItemConfirmMenu {
public:
    Wired<UISliderWithButton> itemSlider;
    Wired<Label> exchangeOriginLabel, exchangeDestination; // above what he gives; and what he gets

    void SliderValueChange();
    void wake() override;
    COMPONENT(ShopBuyBulkItemConfirmMenu)

protected:
    void fill() override;

private:
    void showExchange();
};
}
