/*
 * Runs the shop scene as a set of screens with coroutines for the ways between them. `state` names
 * the open screen, and `isBusy` bars taps while a move, a dialog or a purchase is under way. A
 * move between lists sets their modes, waits until they stand still and ends in settle(), which
 * lets the open list take taps again. The moves run under the one name "way", by which beginFinish
 * stops them. Init chooses the first screen from the jumpInfo that beginStartUp has stored, and
 * the same record later decides whether the back button leads out to the calling scene.
 */
#include "game/shop/shop_root_component.h"
#include "engine/core/answer.h"
#include "engine/device/preferences.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/stand_figure_back.h"
#include "game/figure/stand_figure_r.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/tables/system/guide.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/tutorial_set_request.h"
#include "game/present/gift_button_ctrl.h"
#include "game/publisher/accounting_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/servant_sell_menu.h"
#include "game/shop/shop_buy_item_list_view_manager.h"
#include "game/shop/shop_currency_info_controller.h"
#include "game/shop/shop_event_list_view_manager.h"
#include "game/shop/shop_help_menu.h"
#include "game/shop/shop_info_indicator.h"
#include "game/shop/shop_play_voice_component.h"
#include "game/shop/shop_purchase.h"
#include "game/shop/shop_top_list_view_manager.h"
#include "game/shop/stone_purchase_menu.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/event_banner.h"
#include "game/ui/parts/event_item.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ShopRootComponent, titleInfo, standFigureBack, backgroundTexture, topListViewManager, eventListViewManager,
       buyItemListViewManager, currencyInfoController, purchase, servantSellMenu, helpMenu, shopPlayVoiceComponent,
       informationPanel, giftButtonControl, bannerCtr)
CALLABLE(ShopRootComponent, RefreshInfo, OnClickBack, OnClickHelp, Init, ReturnCallScene)

static ShopBuyItemListViewItem::Kind goodsOf(ShopRootConstants::State screen) {
    using State = ShopRootConstants::State;
    using Kind = ShopBuyItemListViewItem::Kind;
    // NONE marks a screen without goods. listOf and the closing of the gift box rely on it to tell
    // goods screens from the rest, so a new goods screen needs its line here.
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
static std::array<ShopListViewManager*, 3> lists(const ShopRootComponent& shop) {
    return {shop.topListViewManager.get(), shop.eventListViewManager.get(), shop.buyItemListViewManager.get()};
}

// ---- the scene's life
void ShopRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickBack(); }));
    if (auto help = titleInfo->helpBtn ? titleInfo->helpBtn->get<UICommonButton>() : nullptr) {
        help->target = this; // in place of the title bar's own
        help->operation = "OnClickHelp";
    }
    hearOfGifts();
    bannerCtr->SetBanner();
    MeridelSceneManager::endInitialize(this);
}
void ShopRootComponent::beginStartUp(const Ref<Record>& data) {
    // The cast gives null for missing data or another kind of record. The shop then opens at its
    // menu and leaving it leads to the terminal.
    jumpInfo = dynamic_cast<SceneJumpInfo*>(data.get());
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    titleInfo->setTitleInfo(myFSM, true, "", TitleInfoControl::TitleKind::SHOP);
    // Hidden until settle() knows which screen is open and whether there is an explanation for it.
    titleInfo->SetHelpBtn(false);
    constexpr int32_t BarDepth = 30;
    setMainMenuBar(int32_t(MainMenuBar::Kind::SHOP), BarDepth);
    RefreshInfo();
    setDispInfo();
}
void ShopRootComponent::setDispInfo() {
    auto guide = table<GuideMaster>().getGuideData(int32_t(GuideEntity::GuideType::SHOP));
    ShopPlayVoiceComponent::Keeper keeper{DEFAULT_FIGURE_ID};
    if (guide) keeper = {guide->guideImageId, guide->guideLimitCount, Face::Type(guide->guideFaceId)};
    auto pictureOf = [](int32_t id) { return formatText("Back/back{0}", id); };
    auto room = pictureOf(guide ? guide->bgImageId : DEFAULT_BG_ID); // comes first, since it is waited for
    // When the guide's picture can't be set, `room` is changed to the default one as well, so that
    // the wait below asks for the same picture.
    if (!backgroundTexture->SetAssetImage(room)) backgroundTexture->SetAssetImage(room = pictureOf(DEFAULT_BG_ID));
    standFigureBack->Set(keeper.svtId, keeper.limitCount, UIStandFigureR::OffsetKind::MYROOM, keeper.face, nullptr);
    shopPlayVoiceComponent->LoadVoice(keeper, !jumpInfo || jumpInfo->Name != "SellServant");
    AtlasManager::LoadOutGameAtlas(whileAlive([this, room] {
        AccountingManager::SetEnableStore(true); // a payment whose end was unclear goes on
        // The base class's start-up is held back until the atlas is loaded and the background has
        // answered, so the scene doesn't appear half drawn.
        auto fadeIn = whileAlive([this] { SceneRootComponent::beginStartUp(); });
        // If the picture can't be set, its callback isn't counted on and the start-up goes on at
        // once; otherwise the scene would never appear.
        if (!backgroundTexture->SetAssetImage(room, fadeIn)) fadeIn();
    }));
}
void ShopRootComponent::beginFinish() {
    // The running move is stopped first, since it would otherwise go on with lists that are
    // destroyed below.
    stop("way");
    // A dialog or purchase may still answer after this. settle() and the end of a purchase look
    // for INIT and then do nothing.
    state = State::INIT;
    isBusy = isHelpRead = false;
    // The sale hides this button, and the visit may end during the sale.
    giftButtonControl->gameObject().isActive(true);
    helpMenu->Init();
    purchase->Quit();
    servantSellMenu->Init();
    for (ShopListViewManager* list : lists(*this)) {
        list->DestroyList();
        list->gameObject().isActive(false);
    }
    shopPlayVoiceComponent->QuitShopVoice();
    standFigureBack->Quit();
    backgroundTexture->ClearImage();
}
void ShopRootComponent::beginResume() {
    // jumpInfo outlives beginFinish, so the shop resumes at the screen the jump asked for. If
    // enterSale has used the record up, it is null by now and the shop resumes at its menu.
    auto data = jumpInfo;
    beginFinish();
    beginStartUp(data);
    resumeMainMenuBar();
}
void ShopRootComponent::Init() {
    auto name = jumpInfo ? jumpInfo->Name : "";
    selectedEvent = name == "EventItem" ? jumpInfo->Id : 0;
    // An "EventItem" jump with Id 7 opens the goods of event 7, and one with Id 0 opens the list
    // of events.
    run(begin(name == "EventItem"        ? selectedEvent > 0 ? State::EVENT_ITEM : State::EVENT
              : name == "StoneFragments" ? State::STONE_FRAGMENTS
              : name == "SellServant"    ? State::SELL_SERVANT
                                         : State::TOP),
        "way");
}
void ShopRootComponent::ReturnCallScene() {
    // The terminal is the goal only when there is no caller to return to; it isn't tried after a
    // failed return.
    if (jumpInfo && jumpInfo->IsEnableReturnScene() ? jumpInfo->ReturnScene()
                                                    : MeridelSceneManager::transitionScene(SceneList::Type::Terminal))
        return;
    sendMessage("MENU_CANCEL");
}

void ShopRootComponent::hearOfGifts() {
    giftButtonControl->isTouchable = [this] { return !isBusy && state != State::INIT && state != State::SELL_SERVANT; };
    giftButtonControl->OnGiftOpen = [this] { shopPlayVoiceComponent->StopVoice(); };
    giftButtonControl->OnGiftClose = [this](bool) {
        RefreshInfo();
        if (state == State::TOP)
            topListViewManager->ResetNotices();
        else if (goodsOf(state) != ShopBuyItemListViewItem::Kind::NONE)
            buyItemListViewManager->ModifyList(); // he can afford more, or has it already
        // Opening the gifts may have interrupted the screen, so it is given its input again, also
        // on the event list, where nothing needs redrawing.
        settle();
        return true;
    };
}

// ---- what the player has
void ShopRootComponent::RefreshInfo() {
    informationPanel->RefreshInfo();
    giftButtonControl->InvalidateGiftInfo();
    // What is shown depends on the open screen and the chosen event, so a move sets both before it
    // calls this.
    currencyInfoController->RefreshCurrencyInfo(goodsOf(state), selectedEvent);
}

// ---- from screen to screen
void ShopRootComponent::nameScreen() {
    titleInfo->changeTitleInfo(state != State::TOP, TitleInfoControl::TitleKind::SHOP, int32_t(state));
}
// Null for INIT, SELL_SERVANT, BANK and HELP. fill(), enter() and leave() use the result
// unchecked, so they may be given only the menu, the event list or a goods screen.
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
    state = entry;
    // Walks back from the entry to the menu. For EVENT_ITEM it fills the event list and then the
    // menu, for MANA_PRI only the menu, and for TOP nothing. The way back then finds its lists as
    // if the player had come through them.
    for (auto behind = state; behind != State::TOP;) { // the menus that lead there wait above
        behind = ShopRootConstants::GetStateOnBack(behind);
        fill(behind);
        listOf(behind)->SetMode(Mode::ENTERED);
    }
    // The sale has a menu of its own and no list, so it must branch off before fill().
    if (state == State::SELL_SERVANT) {
        co_await enterSale();
        co_return;
    }
    fill(state);
    nameScreen();
    listOf(state)->SetMode(Mode::INTO);
    RefreshInfo();
    co_await until([this] { return !isMoving(); });
    settle();
}
Task ShopRootComponent::enter(State next) {
    using Mode = ShopListViewManager::InitMode;
    isBusy = true;
    shopPlayVoiceComponent->PlayVoiceEnter(next);
    fill(next);
    // The list being left is looked up through `state`, so this has to come before `state`
    // changes.
    listOf(state)->SetMode(Mode::ENTER);
    listOf(next)->SetMode(Mode::INTO);
    state = next;
    nameScreen();
    RefreshInfo();
    co_await until([this] { return !isMoving(); });
    settle();
}
Task ShopRootComponent::leave() {
    using Mode = ShopListViewManager::InitMode;
    isBusy = true;
    shopPlayVoiceComponent->PlayVoiceBack(state);
    // Kept from before `state` changes, because this list still slides out and can be destroyed
    // only once the movement has ended.
    auto left = listOf(state);
    state = ShopRootConstants::GetStateOnBack(state);
    left->SetMode(Mode::EXIT);
    // Purchases or the passing of time may have changed the marks on the tiles while the player
    // was on another screen.
    if (state == State::TOP) topListViewManager->ResetNotices();
    listOf(state)->SetMode(Mode::RETRY);
    nameScreen();
    RefreshInfo();
    co_await until([this] { return !isMoving(); });
    left->DestroyList();
    left->gameObject().isActive(false);
    settle();
}
void ShopRootComponent::settle() {
    if (state == State::INIT) return;
    isBusy = false;
    // An unread explanation comes before any input. readHelp() calls settle() again at its end,
    // and as the screen then counts as read, the list gets its input.
    if (offerHelp()) return;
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
            // Set before the move, since both fill() and RefreshInfo() read it.
            selectedEvent = eventListViewManager->eventOf(index);
            auto detail = table<EventDetailMaster>().getEntityFromId(selectedEvent);
            if (detail && detail->IsEventShop()) {
                EventItemListComponent::GoToEventShop(selectedEvent); // it has a screen of its own
                // No move of this scene follows here that would end in settle(), so the input is
                // given back directly.
                settle();
            } else if (NetworkManager::CheckServerLimitTime()) // else the game starts anew
                run(enter(State::EVENT_ITEM), "way");
        }));
    else
        buyItemListViewManager->SetInput(take([this](int32_t index) { OnSelectBuyItem(index); }));
}
void ShopRootComponent::OnSelectTop(State next) {
    if (next == State::SELL_SERVANT) {
        // The menu is sent away here and not in enterSale(), because begin() also uses that one
        // and has already put the menu in its place.
        topListViewManager->SetMode(ShopListViewManager::InitMode::ENTER);
        run(enterSale(), "way");
        return shopPlayVoiceComponent->PlayVoiceEnter(next);
    }
    if (!NetworkManager::CheckServerLimitTime()) return; // the game starts anew
    if (next == State::BANK)
        openBank();
    else
        run(enter(next), "way");
}
Task ShopRootComponent::enterSale() {
    isBusy = true;
    state = State::SELL_SERVANT;
    titleInfo->changeTitleInfo(true, TitleInfoControl::TitleKind::SHOP_SELL_SERVANT);
    titleInfo->SetHelpBtn(false);
    giftButtonControl->gameObject().isActive(false);
    standFigureBack->Fadeout();
    bool isMeant = jumpInfo && jumpInfo->Name == "SellServant"; // once: later he chooses himself
    // Taking the record empties jumpInfo. The tab it names is thus used once, and leaving the shop
    // afterwards leads to the terminal instead of back to a caller.
    auto tab = ServantSellMenu::Kind(isMeant ? std::exchange(jumpInfo, nullptr)->Id : 0);
    servantSellMenu->onSold = [this] { RefreshInfo(); };
    servantSellMenu->onAsked = [this] { shopPlayVoiceComponent->PlayVoiceBack(State::SELL_SERVANT); };
    co_await answer<Told>([&](auto tell) { servantSellMenu->Open(tab, tell); });
    // There is no list to give input to, so settle() isn't needed. With isBusy cleared,
    // OnClickBack works and asks the sale menu itself whether it takes input.
    isBusy = false;
}
Task ShopRootComponent::leaveSale() {
    isBusy = true;
    standFigureBack->Fadein();
    // Spoken while `state` is still SELL_SERVANT; it becomes TOP only after the sale menu has
    // closed.
    shopPlayVoiceComponent->PlayVoiceBack(state);
    co_await answer<Told>([this](auto tell) { servantSellMenu->Close(tell); });
    state = State::TOP;
    nameScreen();
    giftButtonControl->gameObject().isActive(true);
    topListViewManager->SetMode(ShopListViewManager::InitMode::RETRY);
    co_await until([this] { return !isMoving(); });
    settle();
}
// The bank lies over the menu and isn't a screen of its own: `state` stays TOP and isBusy alone
// holds back the taps. Closing it therefore needs no move, only settle().
void ShopRootComponent::openBank() {
    auto ui = CommonUI::Instance();
    isBusy = true;
    shopPlayVoiceComponent->PlayVoiceEnter(State::BANK);
    ui->OpenStonePurchaseMenu(whileAlive([this, ui](StonePurchaseMenu::Result result) {
                                  if (result == StonePurchaseMenu::Result::CANCEL)
                                      shopPlayVoiceComponent->PlayVoiceCancel();
                                  else
                                      shopPlayVoiceComponent->PlayVoiceBack(State::BANK);
                                  ui->CloseStonePurchaseMenu();
                                  RefreshInfo();
                                  settle();
                              }),
                              whileAlive([this] { RefreshInfo(); }));
}
void ShopRootComponent::OnSelectBuyItem(int32_t index) {
    isBusy = true;
    auto goods = buyItemListViewManager->GetItem(index);
    purchase->hush = [this] { shopPlayVoiceComponent->StopVoice(); };
    purchase->Buy(goods, whileAlive([this] { RefreshInfo(); }), whileAlive([this, goods](bool isBought) {
                      // The order matters. After the visit has ended nothing may be touched; after
                      // a purchase at an event the calling scene comes next; only if the player
                      // stays is the list brought up to date.
                      if (state == State::INIT || (isBought && state == State::EVENT_ITEM && leaveToCaller())) return;
                      buyItemListViewManager->ModifyList();
                      if (isBought && table<ShopMaster>().IsOpenPurchaseCloseEventShop(*goods->Shop))
                          run(leaveEvent(), "way");
                      else
                          settle();
                  }));
}
Task ShopRootComponent::leaveEvent() { // it has sold what it was open for
    // The first leave() goes from the event's goods to the event list, the second on to the menu.
    // The event list has no explanation, so the settle() between them doesn't start one.
    co_await leave();
    co_await leave();
}

// ---- explanations
struct HelpOf {
    ShopRootConstants::State state;
    TutorialFlag::ImageId image; // none: the whole list
    const char* key;             // under which it is noted that the player has read it
};
// A screen without a row here has no help button and no explanation at the first visit. The menu's
// row only marks that it has help: readHelp() opens helpMenu for it and notes the reading in a
// tutorial flag, not under a key.
static constexpr HelpOf helps[] = {
    {ShopRootConstants::State::TOP, TutorialFlag::ImageId::NULL_, ""},
    {ShopRootConstants::State::RARE_PRI, TutorialFlag::ImageId::RARE_PRI_HELP, "RarePriHelp"},
    {ShopRootConstants::State::SPECIAL, TutorialFlag::ImageId::SPECIAL_ITEM_HELP, "SpecialItemHelp"},
    {ShopRootConstants::State::ANONYMOUS, TutorialFlag::ImageId::ANONYMOUS_HELP, "AnonymousHelp"},
};
static const HelpOf* helpOf(ShopRootConstants::State state) {
    auto found = std::ranges::find(helps, state, &HelpOf::state);
    return found != std::end(helps) ? found : nullptr;
}
void ShopRootComponent::DeleteContinueData() {
    // This clears the notes on the device only; the tutorial flag for the menu is left as it is.
    for (auto& help : helps) Preferences::plain().remove(help.key);
}
bool ShopRootComponent::offerHelp() {
    auto help = helpOf(state);
    titleInfo->SetHelpBtn(help);
    // For the menu either the note of this visit or the tutorial flag is enough, so a request that
    // failed doesn't bring the explanation up again at once. The other screens count as read from
    // a stored 1 on.
    bool isRead = !help || (state == State::TOP ? isHelpRead || TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_SHOP)
                                                : Preferences::plain().getInt(help->key) > 0);
    if (!isRead) run(readHelp(), "way");
    return !isRead;
}
void ShopRootComponent::OnClickHelp() {
    if (state == State::INIT || isBusy || !helpOf(state)) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    run(readHelp(), "way");
}
Task ShopRootComponent::readHelp() {
    isBusy = true;
    // Both callers have made sure that the open screen has a row, so the pointer isn't null here.
    auto& help = *helpOf(state);
    if (state == State::TOP) {
        co_await answer<Told>([&](auto tell) { helpMenu->Open(tell); });
        isHelpRead = true; // also when the server doesn't note it: then it comes again with the next visit
        if (!TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_SHOP))
            co_await replyTo<TutorialSetRequest>(int32_t(TutorialFlag::Id::TUTORIAL_LABEL_SHOP));
    } else {
        // Noted and saved before the dialog opens, so an explanation that is cut short by leaving
        // the shop still counts as read.
        Preferences::plain().setInt(help.key, 1);
        Preferences::plain().save();
        co_await answer<Told>([&](auto tell) {
            CommonUI::Instance()->OpenTutorialImageDialog(help.image, TutorialFlag::Id::NULL_, tell);
        });
    }
    settle();
}

// ---- back
void ShopRootComponent::OnClickBack() {
    if (state == State::INIT || isBusy) return;
    if (state == State::TOP) return titleInfo->sendEvent("CLICK_BACK");
    // isBusy is false during the sale, so the sale menu has to be asked whether it is in the
    // middle of something.
    if (state == State::SELL_SERVANT && !servantSellMenu->IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    if (state == State::SELL_SERVANT) return void(run(leaveSale(), "way"));
    if (leaveToCaller()) return;
    // Only a visit with a jump record checks whether its event is still open. If it has closed,
    // the player is told so and goes to the terminal, and isBusy stays set because no screen here
    // is to take taps again.
    auto event = state == State::EVENT_ITEM && jumpInfo ? table<EventMaster>().getEntityFromId(selectedEvent) : nullptr;
    if (!event || event->IsOpen(true)) return void(run(leave(), "way"));
    isBusy = true;
    CommonUI::Instance()->OpenNotificationDialog(
        {}, LocalizationManager::Format("SHOP_EVENT_RETURN_ERROR", event->getEventName()),
        [] { MainMenuBar::requestTerminalSceneChange(); });
}
// Leads out only from the screen that the jump opened. With Id 7 that is the goods of the event;
// with Id 0 it is the event list, and going back from an event's goods leads to that list first.
bool ShopRootComponent::leaveToCaller() {
    if (!jumpInfo || !jumpInfo->IsEnableReturnScene()) return false;
    bool isFromMission = state == State::STONE_FRAGMENTS && jumpInfo->Name == "StoneFragments";
    bool isFromEvent = jumpInfo->Name == "EventItem" &&
                       (state == State::EVENT_ITEM ? jumpInfo->Id > 0 : state == State::EVENT && jumpInfo->Id < 1);
    // ReturnScene() stands last because it starts the change of scene. The flags for the terminal
    // are set only once it has succeeded, and isBusy then stays set until beginFinish.
    if (!(isFromMission || isFromEvent) || !jumpInfo->ReturnScene()) return false;
    if (isFromMission) TerminalPramsManager::IsAutoOpenMasterMission(true);
    if (state == State::EVENT_ITEM) TerminalPramsManager::IsAutoResume = true;
    isBusy = true;
    return true;
}
}
