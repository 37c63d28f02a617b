#include "game/shop/shop_root_component.h"
#include "engine/core/answer.h"
#include "engine/view/label.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/stand_figure_back.h"
#include "game/common/signed_in.h"
#include "game/figure/stand_figure_r.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/tables/system/guide.h"
#include "game/net/network_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/servant_sell_menu.h"
#include "game/shop/shop_buy_item_list_view_manager.h"
#include "game/shop/shop_event_list_view_manager.h"
#include "game/shop/shop_purchase.h"
#include "game/shop/shop_top_list_view_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/parts/asset_textures.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(ShopRootComponent, titleInfo, standFigureBack, backgroundTexture, topListViewManager, eventListViewManager,
       buyItemListViewManager, purchase, servantSellMenu, stoneInfoLabel, stoneFragmentsInfoLabel, anonymousInfoLabel,
       manaInfoLabel, rarePriInfoLabel)
CALLABLE(ShopRootComponent, RefreshInfo, OnClickBack, Init, ReturnCallScene)

static std::array<ShopListViewManager*, 3> lists(const ShopRootComponent& shop) {
    return {shop.topListViewManager.get(), shop.eventListViewManager.get(), shop.buyItemListViewManager.get()};
}

// ---- the scene's life
void ShopRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickBack(); }));
    MeridelSceneManager::endInitialize(this);
}
void ShopRootComponent::beginStartUp(const Ref<Record>& data) {
    jumpInfo = dynamic_cast<SceneJumpInfo*>(data.get());
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    titleInfo->setTitleInfo(myFSM, true, "", TitleInfoControl::TitleKind::SHOP);
    titleInfo->SetHelpBtn(false);
    constexpr int32_t BarDepth = 30;
    setMainMenuBar(int32_t(MainMenuBar::Kind::SHOP), BarDepth);
    RefreshInfo();
    setDispInfo();
    AtlasManager::LoadOutGameAtlas(whileAlive([this] { SceneRootComponent::beginStartUp(); }));
}
void ShopRootComponent::setDispInfo() {
    auto guide = table<GuideMaster>().getGuideData(int32_t(GuideEntity::GuideType::SHOP));
    standFigureBack->Set(guide ? guide->guideImageId : DEFAULT_FIGURE_ID, guide ? guide->guideLimitCount : 0,
                         UIStandFigureR::OffsetKind::MYROOM,
                         guide ? Face::Type(guide->guideFaceId) : Face::Type::NORMAL, nullptr);
    auto pictureOf = [](int32_t id) { return formatText("Back/back{0}", id); };
    if (!guide || !backgroundTexture->SetAssetImage(pictureOf(guide->bgImageId)))
        backgroundTexture->SetAssetImage(pictureOf(DEFAULT_BG_ID));
}
void ShopRootComponent::beginFinish() {
    stop("way");
    state = State::INIT;
    isBusy = false;
    purchase->Quit();
    servantSellMenu->Init();
    for (ShopListViewManager* list : lists(*this)) {
        list->DestroyList();
        list->gameObject().isActive(false);
    }
    standFigureBack->Quit();
    backgroundTexture->ClearImage();
}
void ShopRootComponent::beginResume() {
    auto data = jumpInfo;
    beginFinish();
    beginStartUp(data);
    resumeMainMenuBar();
}
void ShopRootComponent::Init() {
    auto name = jumpInfo ? jumpInfo->Name : "";
    selectedEvent = name == "EventItem" ? jumpInfo->Id : 0;
    run(begin(name == "EventItem"        ? selectedEvent > 0 ? State::EVENT_ITEM : State::EVENT
              : name == "StoneFragments" ? State::STONE_FRAGMENTS
              : name == "SellServant"    ? State::SELL_SERVANT
                                         : State::TOP),
        "way");
}
void ShopRootComponent::ReturnCallScene() {
    if (jumpInfo && jumpInfo->IsEnableReturnScene() ? jumpInfo->ReturnScene()
                                                    : MeridelSceneManager::transitionScene(SceneList::Type::Terminal))
        return;
    sendMessage("MENU_CANCEL");
}

// ---- what the player has
void ShopRootComponent::RefreshInfo() {
    auto player = UserGameMaster::getSelfUserGame();
    auto held = [](int32_t itemId) { return table<UserItemMaster>().getEntityFromId(userId(), itemId)->num; };
    auto write = [](Label& label, int32_t number) { label.text(LocalizationManager::GetNumberFormat(number)); };
    write(*stoneInfoLabel, player->stone);
    write(*manaInfoLabel, player->mana);
    write(*rarePriInfoLabel, player->rarePri);
    write(*stoneFragmentsInfoLabel, held(table<ItemMaster>().StoneFragments()));
    write(*anonymousInfoLabel, held(table<ItemMaster>().Anonymous()));
}

// ---- from screen to screen
static ShopBuyItemListViewItem::Kind goodsOf(ShopRootConstants::State screen) {
    using State = ShopRootConstants::State;
    using Kind = ShopBuyItemListViewItem::Kind;
    switch (screen) {
    case State::MANA_PRI: return Kind::MANA;
    case State::RARE_PRI: return Kind::RARE_PRI;
    case State::STONE_FRAGMENTS: return Kind::STONE_FRAGMENTS;
    case State::SPECIAL: return Kind::SPECIAL_ITEM;
    case State::ANONYMOUS: return Kind::ANONYMOUS;
    case State::EVENT_ITEM: return Kind::EVENT;
    case State::SERVANT_STORAGE: return Kind::SERVANT_STORAGE;
    case State::EQUIP_STORAGE: return Kind::EQUIP_STORAGE;
    default: return Kind::NONE;
    }
}
ShopListViewManager* ShopRootComponent::listOf(State screen) const {
    if (screen == State::TOP) return topListViewManager.get();
    if (screen == State::EVENT) return eventListViewManager.get();
    return goodsOf(screen) == ShopBuyItemListViewItem::Kind::NONE ? nullptr : buyItemListViewManager.get();
}
bool ShopRootComponent::isMoving() const {
    return std::ranges::any_of(lists(*this), [](auto list) { return list->isMoving(); });
}
void ShopRootComponent::fill(State screen) {
    listOf(screen)->gameObject().isActive(true);
    if (screen == State::TOP)
        topListViewManager->CreateList();
    else if (screen == State::EVENT)
        eventListViewManager->CreateList();
    else
        buyItemListViewManager->CreateList(goodsOf(screen), selectedEvent);
}
Task ShopRootComponent::begin(State entry) {
    using Mode = ShopListViewManager::InitMode;
    isBusy = true;
    state = listOf(entry) ? entry : State::TOP;
    for (auto behind = state; behind != State::TOP;) { // the menus that lead there wait above
        behind = ShopRootConstants::GetStateOnBack(behind);
        fill(behind);
        listOf(behind)->SetMode(Mode::ENTERED);
    }
    fill(state);
    listOf(state)->SetMode(Mode::INTO);
    co_await until([this] { return !isMoving(); });
    settle();
    if (entry != state) OnSelectTop(entry);
}
Task ShopRootComponent::enter(State next) {
    using Mode = ShopListViewManager::InitMode;
    isBusy = true;
    fill(next);
    listOf(state)->SetMode(Mode::ENTER);
    listOf(next)->SetMode(Mode::INTO);
    state = next;
    co_await until([this] { return !isMoving(); });
    settle();
}
Task ShopRootComponent::leave() {
    using Mode = ShopListViewManager::InitMode;
    isBusy = true;
    auto left = listOf(state);
    state = ShopRootConstants::GetStateOnBack(state);
    left->SetMode(Mode::EXIT);
    if (state == State::TOP) topListViewManager->ResetNotices();
    listOf(state)->SetMode(Mode::RETRY);
    co_await until([this] { return !isMoving(); });
    left->DestroyList();
    left->gameObject().isActive(false);
    settle();
}
void ShopRootComponent::settle() {
    if (state == State::INIT) return;
    isBusy = false;
    auto take = [](auto act) {
        return [act](int32_t index) {
            SoundManager::playSystemSe(SystemSeKind::DECIDE);
            act(index);
        };
    };
    if (state == State::TOP)
        topListViewManager->SetInput(take([this](int32_t index) { OnSelectTop(topListViewManager->stateOf(index)); }));
    else if (state == State::EVENT)
        eventListViewManager->SetInput(take([this](int32_t index) {
            selectedEvent = eventListViewManager->eventOf(index);
            run(enter(State::EVENT_ITEM), "way");
        }));
    else
        buyItemListViewManager->SetInput(take([this](int32_t index) { OnSelectBuyItem(index); }));
}
void ShopRootComponent::OnSelectTop(State next) {
    if (next == State::BANK) return openBank();
    if (listOf(next)) {
        if (NetworkManager::CheckServerLimitTime()) run(enter(next), "way"); // else the game starts anew
        return;
    }
    run(enterSale(), "way");
}
Task ShopRootComponent::enterSale() {
    isBusy = true;
    state = State::SELL_SERVANT;
    topListViewManager->SetMode(ShopListViewManager::InitMode::ENTER);
    bool isMeant = jumpInfo && jumpInfo->Name == "SellServant"; // once: later he chooses himself
    auto tab = ServantSellMenu::Kind(isMeant ? std::exchange(jumpInfo, nullptr)->Id : 0);
    servantSellMenu->onSold = [this] { RefreshInfo(); };
    co_await answer<Told>([&](auto tell) { servantSellMenu->Open(tab, [tell] { tell(); }); });
    isBusy = false;
}
Task ShopRootComponent::leaveSale() {
    isBusy = true;
    co_await answer<Told>([this](auto tell) { servantSellMenu->Close([tell] { tell(); }); });
    state = State::TOP;
    topListViewManager->SetMode(ShopListViewManager::InitMode::RETRY);
    co_await until([this] { return !isMoving(); });
    settle();
}
void ShopRootComponent::openBank() {
    auto ui = CommonUI::Instance();
    isBusy = true;
    ui->OpenStonePurchaseMenu(whileAlive([this, ui](AnyKind) {
                                  ui->CloseStonePurchaseMenu();
                                  RefreshInfo();
                                  settle();
                              }),
                              whileAlive([this] { RefreshInfo(); }));
}
void ShopRootComponent::OnSelectBuyItem(int32_t index) {
    isBusy = true;
    auto goods = buyItemListViewManager->GetItem(index);
    purchase->Buy(goods, whileAlive([this] { RefreshInfo(); }), whileAlive([this, goods](bool isBought) {
                      if (state == State::INIT || (isBought && state == State::EVENT_ITEM && leaveToCaller())) return;
                      buyItemListViewManager->ModifyList();
                      if (isBought && table<ShopMaster>().IsOpenPurchaseCloseEventShop(*goods->Shop))
                          run(leaveEvent(), "way");
                      else
                          settle();
                  }));
}
Task ShopRootComponent::leaveEvent() { // it has sold what it was open for
    co_await leave();
    co_await leave();
}

// ---- back
void ShopRootComponent::OnClickBack() {
    if (state == State::INIT || isBusy) return;
    if (state == State::TOP) return titleInfo->sendEvent("CLICK_BACK");
    if (state == State::SELL_SERVANT && !servantSellMenu->IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    if (state == State::SELL_SERVANT) return void(run(leaveSale(), "way"));
    if (leaveToCaller()) return;
    auto event = state == State::EVENT_ITEM && jumpInfo ? table<EventMaster>().getEntityFromId(selectedEvent) : nullptr;
    if (!event || event->IsOpen(true)) return void(run(leave(), "way"));
    isBusy = true;
    CommonUI::Instance()->OpenNotificationDialog(
        {}, LocalizationManager::Format("SHOP_EVENT_RETURN_ERROR", event->getEventName()),
        [] { MainMenuBar::requestTerminalSceneChange(); });
}
bool ShopRootComponent::leaveToCaller() {
    if (!jumpInfo || !jumpInfo->IsEnableReturnScene()) return false;
    bool isFromMission = state == State::STONE_FRAGMENTS && jumpInfo->Name == "StoneFragments";
    bool isFromEvent = jumpInfo->Name == "EventItem" &&
                       (state == State::EVENT_ITEM ? jumpInfo->Id > 0 : state == State::EVENT && jumpInfo->Id < 1);
    if (!(isFromMission || isFromEvent) || !jumpInfo->ReturnScene()) return false;
    if (isFromMission) TerminalPramsManager::IsAutoOpenMasterMission(true);
    if (state == State::EVENT_ITEM) TerminalPramsManager::IsAutoResume = true;
    isBusy = true;
    return true;
}
}
