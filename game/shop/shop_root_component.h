#pragma once
// The scene of the shop: which of its screens is open, and the way from one to the next and back.
//
// What happens on a screen belongs to components beside this one, such as ShopPurchase. They may begin something only
// while isInput(), and nothing of theirs outlives the visit.
#include "game/common/scene_jump_info.h"
#include "game/common/scene_root_component.h"
#include "game/shop/shop_root_constants.h"

namespace game {
class EventBannerComponent;
class ExUITexture;
class GiftButtonCtrl;
class ShopBuyItemListViewManager;
class ShopCurrencyInfoController;
class ShopEventListViewManager;
class ShopHelpMenu;
class ShopInfoIndicator;
class ShopListViewManager;
class ShopPlayVoiceComponent;
class ShopPurchase;
class ShopTopListViewManager;
class ServantSellMenu;
class StandFigureBack;
class TitleInfoControl;

class ShopRootComponent : public SceneRootComponent {
public:
    using State = ShopRootConstants::State;
    static constexpr int32_t DEFAULT_FIGURE_ID = 500900, DEFAULT_BG_ID = 10600;

    Wired<TitleInfoControl> titleInfo;
    Wired<StandFigureBack> standFigureBack;
    Wired<ExUITexture> backgroundTexture;
    Wired<ShopTopListViewManager> topListViewManager;
    Wired<ShopEventListViewManager> eventListViewManager;
    Wired<ShopBuyItemListViewManager> buyItemListViewManager;
    Wired<ShopCurrencyInfoController> currencyInfoController;
    Wired<ShopPurchase> purchase;
    Wired<ServantSellMenu> servantSellMenu;
    Wired<ShopHelpMenu> helpMenu;
    Wired<ShopPlayVoiceComponent> shopPlayVoiceComponent;
    Wired<ShopInfoIndicator> informationPanel;
    Wired<GiftButtonCtrl> giftButtonControl;
    Wired<EventBannerComponent> bannerCtr;

    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override; // a SceneJumpInfo may name the first screen
    void beginFinish() override;
    void beginResume() override;
    using SceneRootComponent::beginResume;
    using SceneRootComponent::beginStartUp;

    void RefreshInfo(); // what the player has, after it changed
    void OnClickBack();
    void OnClickHelp();
    static void DeleteContinueData(); // which explanations have been read

    // ---- for the state machine
    void Init();
    void ReturnCallScene(); // "MENU_CANCEL" when another change bars the way
    COMPONENT(ShopRootComponent)

private:
    void setDispInfo();
    void hearOfGifts();
    Task begin(State entry);
    Task enter(State next); // from a menu into what it leads to
    Task leave();           // back into the menu
    Task leaveEvent();
    bool leaveToCaller(); // false: the way back lies in the shop
    void nameScreen();
    void fill(State screen);
    void settle();    // the open screen takes taps
    bool offerHelp(); // true: the player sees this screen for the first time and reads about it
    Task readHelp();
    bool isMoving() const;
    ShopListViewManager* listOf(State screen) const;
    Task enterSale();
    Task leaveSale();
    void OnSelectTop(State next);
    void OnSelectBuyItem(int32_t index);
    void openBank();
    Ref<SceneJumpInfo> jumpInfo;
    State state = State::INIT;
    bool isBusy = false;     // on the way, or something lies in front of the screen
    bool isHelpRead = false; // in this visit
    int32_t selectedEvent = 0;
};
}
