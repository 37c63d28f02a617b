/*
 * Runs the selling screen as a small state machine: Open() builds the lists and leads from INIT
 * through OPEN to INPUT, a status window or a sale takes the state away from INPUT and gives it
 * back, and Close() ends in INIT again. A sale is a coroutine: serve() wraps sell(), which puts
 * its questions one after another, sends one request and then rebuilds the lists. The checks on
 * that way report through the shared isAgreed, which has to be read right after each of them. A
 * sale starts from INPUT alone, so a second one can't begin while the first waits for an answer.
 */
#include "game/shop/servant_sell_menu.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "game/cards/card_kind_tab.h"
#include "game/cards/card_use.h"
#include "game/cards/servant_check_equip_dialog.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/reply.h"
#include "game/net/requests/sell_servant_request.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/triple_button_dlg_component.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(ServantSellMenu, servantOperationManager, markTabs, servantTabButton, servantEquipTabButton,
       commandCodeTabButton, servantCheckEquipDialog, servantSellConfirmMenu)
CALLABLE(ServantSellMenu, OnClickTabServant, OnClickTabServantEquip, OnClickTabCommandCode, OnClickReleaseAll,
         OnClickDecide)

void ServantSellMenu::set(State next) {
    state = next;
    markTabs->IsInput(state == State::INPUT);
}
// Falls back to INIT even in the middle of an opening; the callback in Open() looks at the state
// again for that reason.
void ServantSellMenu::Init() {
    servantOperationManager->DestroyList();
    state = State::INIT;
    BaseMenu::Init();
}
void ServantSellMenu::Open(Kind tab, Callback opened) {
    if (state != State::INIT) return Call(opened); // still there: it goes on
    gameObject().isActive(true);
    markTabs->onTab = [this] { // what was picked would be forgotten behind the marks
        if (markTabs->GetModeKind() != CardMarkTabs::ModeKind::STATUS) servantOperationManager->ReleaseAll();
    };
    // The lists must exist before showTab() picks one of them. showTab() applies the state as it
    // stands, still INIT here, so OPEN is set after it and the cards take no touches until the
    // opening ends.
    servantOperationManager->CreateList();
    showTab(tab);
    set(State::OPEN);
    BaseMenu::Open([this, opened] {
        if (state == State::OPEN) set(State::INPUT); // it may have been reset on its way
        Call(opened);
    });
}
void ServantSellMenu::Close(Callback closed) {
    if (state == State::INIT) return Call(closed);
    set(State::CLOSE);
    // Waiting marks are sent while the lists still exist, since Init() destroys them. The callback
    // comes last, so whoever gets it finds the menu in INIT and may open it again.
    markTabs->StatusRequest([this, closed] {
        BaseMenu::Close([this, closed] {
            Init();
            Call(closed);
        });
    });
}

// ---- kinds of cards
void ServantSellMenu::changeTab(Kind tab) {
    if (!IsInput() || tab == tabKind) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The switch waits until the marks made on the list still shown are sent. The tutorial belongs
    // to a tap on the tab; Open() can start on the same tab without it.
    markTabs->StatusRequest([this, tab] {
        showTab(tab);
        if (tab == Kind::SERVANT_EQUIP)
            EventTutorialMaster::CheckTutorial(-1, EventTutorialMaster::OpenType::ON_SVT_SELL_EQUIP_SELECT, {});
    });
}
// Reads the counts afresh each time, so sell() calls it with the unchanged tab to bring the
// numbers on the tabs up to date.
void ServantSellMenu::showTab(Kind tab) {
    tabKind = tab;
    int32_t servants = 0, equips = 0;
    table<UserServantMaster>().getCount(servants, equips, true);
    auto player = UserGameMaster::getSelfUserGame();
    auto count = [](const char* key, int32_t held, int32_t room) {
        return LocalizationManager::Format(key, held, room);
    };
    CardKindTab{*servantTabButton, "btn_txt_servant", count("CHARA_GRAPH_TAB_SERVANT", servants, player->svtKeep)}.show(
        tab == Kind::SERVANT);
    CardKindTab{*servantEquipTabButton, "btn_txt_zozizirizoda",
                count("CHARA_GRAPH_TAB_SERVANT_EQUIP", equips, player->svtEquipKeep)}
        .show(tab == Kind::SERVANT_EQUIP);
    CardKindTab{
        *commandCodeTabButton, "btn_txt_cc",
        count("CHARA_GRAPH_TAB_COMMAND_CODE", table<UserCommandCodeMaster>().getCount(), player->CommandCodeKeep())}
        .show(tab == Kind::COMMAND_CODE);
    auto& list = servantOperationManager->ChangeList(tab);
    // The handlers hold a reference to the list of this kind, so each switch hands over new ones.
    // The state is applied once more afterwards, so that the marks take touches just when it is
    // INPUT.
    markTabs->Open(
        list, [&list](auto& row) { list.SelectItem(row); },
        [this, &list](auto& row) { list.DragStart(row, [this](auto& lifted) { showStatusOf(lifted); }); });
    set(state);
}

// ---- one card
void ServantSellMenu::showStatusOf(CardListViewItem& row) {
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    set(State::SHOW_STATUS);
    auto ui = CommonUI::Instance();
    // Cards are refreshed and sorted while the status window still covers them, and INPUT returns
    // after it has closed. Both steps are wrapped in whileAlive() because the menu may be gone by
    // then. A questId below 1 leads nowhere and the player stays here.
    std::function<void(bool, bool, int32_t)> ended = whileAlive([this](bool isModify, bool isChanged, int32_t questId) {
        if (isModify) servantOperationManager->ModifyList();
        if (isChanged) servantOperationManager->ChangeList(tabKind).sortAgain();
        CommonUI::Instance()->CloseServantStatusDialog(whileAlive([this, questId] {
            set(State::INPUT);
            if (questId < 1) return;
            using Scenes = MeridelSceneManager; // the window has covered the screen for the way to the quest
            if (!Scenes::transitionScene(SceneList::Type::Terminal, Scenes::FadeType::BLACK))
                CommonUI::Instance()->maskFadein(Scenes::DEFAULT_FADE_TIME);
        }));
    });
    if (row.IsCommandCode())
        ui->OpenServantStatusDialog(ServantStatusDialog::Kind::NORMAL, row.UserCommandCode(), ended);
    else
        ui->OpenServantStatusDialog(ServantStatusDialog::Kind::SHOP, row.UserServant(), ended);
}

// ---- a sale
void ServantSellMenu::OnClickReleaseAll() {
    if (!IsInput()) return;
    // Read before the release, which empties the selection; the sound tells whether there was
    // something to release.
    bool hasAny = !servantOperationManager->GetSelectList().empty();
    SoundManager::playSystemSe(hasAny ? SystemSeKind::CANCEL : SystemSeKind::WARNING);
    servantOperationManager->ReleaseAll();
}
void ServantSellMenu::OnClickDecide() {
    if (!IsInput() || servantOperationManager->GetSelectList().empty()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    set(State::SELL);
    run(serve(), "sale");
}
Task ServantSellMenu::serve() {
    try {
        co_await sell(servantOperationManager->GetSelectList());
    } catch (const std::exception& failure) {
        log::error(std::string("a sale: ") + failure.what());
    }
    // Stands behind the try block because C++ allows no co_await in a handler. sell() may leave at
    // any question or with an exception, so a window that is still open is closed here, before
    // INPUT comes back.
    for (QuestionDialog* window :
         std::initializer_list<QuestionDialog*>{&*servantCheckEquipDialog, &*servantSellConfirmMenu})
        if (window->IsBusy()) co_await answer<Told>([&](auto tell) { window->Close(tell); });
    set(State::INPUT);
    Call(onAsked);
}

// Servants of whom no copy would be left, while command codes are on their cards.
static ServantOperationManager::Cards lastWithCodes(const ServantOperationManager::Cards& cards) {
    // Counts the copies on sale by SvtId, for servants whose codes could come off.
    std::map<int32_t, int64_t> sold;
    for (auto& card : cards) {
        if (!card->Servant() || !card->Servant()->IsServant()) continue;
        auto codes = table<UserServantCommandCodeMaster>().getEntityFromId(userId(), card->SvtId());
        if (codes && ServantSellConfirmMenu::mayLoseCodes(*codes)) ++sold[card->SvtId()];
    }
    // An entry stays when the sale takes the last copies. With 3 owned in both boxes together and
    // 2 on sale, 3 > 2 removes it; with 3 on sale it stays. Copies that joined for an event don't
    // count as owned, so they can't hide the loss.
    std::erase_if(sold, [](auto& entry) {
        auto [svtId, count] = entry;
        int64_t owned = 0;
        auto countIn = [&, svtId = svtId](const UserServantBox& box) {
            owned += std::ranges::count_if(box.getCopies(svtId), [](auto& card) { return !card->IsEventJoin(); });
        };
        countIn(table<UserServantMaster>());
        countIn(table<UserServantStorageMaster>());
        return owned > count;
    });
    ServantOperationManager::Cards last;
    for (auto& card : cards)
        if (sold.contains(card->SvtId())) last.push_back(card);
    // Highest rarity first, then highest collectionNo; equal cards keep the order of the
    // selection.
    std::ranges::stable_sort(last, std::greater(),
                             [](auto& card) { return std::pair(card->Rarity(), card->Servant()->collectionNo); });
    return last;
}
static ServantOperationManager::Cards codesOf(const ServantOperationManager::Cards& servants) {
    ServantOperationManager::Cards codes;
    const CardUse use;
    // A set, because several copies of one servant lead to the same ids, and each code is to be
    // shown once.
    std::set<int64_t> ids;
    for (auto& servant : servants) {
        for (auto id :
             orEmpty(table<UserServantCommandCodeMaster>().getUserSvtCommandCodeIdList(userId(), servant->SvtId())))
            if (id > 0) ids.insert(id);
    }
    for (auto id : ids) {
        if (auto code = table<UserCommandCodeMaster>().getEntityFromId(id))
            codes.push_back(make<CardListViewItem>(0, code, use));
    }
    std::ranges::stable_sort(codes, std::greater(),
                             [](auto& card) { return std::pair(card->Rarity(), card->CommandCodeId()); });
    return codes;
}

// Takes the cards by value: the coroutine keeps its own copy, which outlives the rebuilding of the
// lists and still serves for the outcome text. Nothing is sent before the last check, so leaving
// at an earlier point changes nothing.
Task ServantSellMenu::sell(Cards cards) {
    auto ask = [this](Page page, const Cards& shown) {
        return answer<bool>([&](auto tell) { servantSellConfirmMenu->Open(page, shown, tell); });
    };
    // Gathered before the request, because the page at the end shows what was on the servants
    // before they were sold.
    auto last = lastWithCodes(cards), codes = codesOf(last);
    // Without this flag the last copies can't go; the player is told which ones, his answer
    // doesn't matter, and the whole sale ends.
    if (!last.empty() && !ConstantMaster::isFlag20200805()) {
        co_await ask(Page::LAST_SVT_BARRED, last);
        co_return;
    }
    co_await checkWorn(cards);
    if (!isAgreed) co_return;
    Cards exceeded;
    for (auto& card : cards)
        if (card->UserServant() && card->UserServant()->isExceeded()) exceeded.push_back(card);
    // A page is shown when it has cards to warn about, and one refusal ends the sale. The question
    // about the full selection comes last and is put in any case.
    if (!exceeded.empty() && !co_await ask(Page::EXCEEDED, exceeded)) co_return;
    if (!last.empty() && !co_await ask(Page::LAST_SVT, last)) co_return;
    if (!co_await ask(Page::SELECT, cards)) co_return;
    co_await checkLimits(cards);
    if (!isAgreed) co_return;
    List<int64_t> servantIds = List<int64_t>::empty(), codeIds = List<int64_t>::empty();
    // Servants and servant equips share the first list; command codes travel in the second.
    for (auto& card : cards) (card->IsCommandCode() ? codeIds : servantIds).add(card->OwnedId());
    bool isSold(co_await replyTo<SellServantRequest>(servantIds, codeIds));
    // Done whether the sale succeeded or not, so that the screen shows what the tables hold now.
    servantOperationManager->CreateList();
    showTab(tabKind);
    Call(onSold);
    // The confirm window has stayed open behind the request. It makes way for the outcome and
    // opens again below for the codes, after which serve() closes it.
    co_await answer<Told>([&](auto tell) { servantSellConfirmMenu->Close(tell); });
    co_await tellPlayer(text("SERVANT_SELL_TITLE"), ServantSellConfirmMenu::outcomeOf(cards, isSold),
                        {.close = text("SERVANT_SELL_CLOSE"), .canMaskTouchClose = true});
    if (isSold && !codes.empty()) co_await ask(Page::REMOVED_CODES, codes);
}

// Asks before what somebody wears, and what a campaign would give more for.
Task ServantSellMenu::checkWorn(Cards cards) {
    // The result goes into the field, as the task itself carries no value. It starts as true, so a
    // sale with nothing to ask about goes on.
    isAgreed = true;
    if (std::ranges::any_of(cards,
                            [](auto& card) { return card->UserServant() && card->UserServant()->IsExchangeSvt(); })) {
        auto campaign = table<EventCampaignMaster>().GetTargetEntitiyList(
            int32_t(CombineAdjustTarget::TYPE::EXCHANGE_SVT_COMBINE_EXP));
        // The value is in thousandths: 1500 gives 1.5, where a division of integers would give 1.
        auto times = campaign ? formatText("{0}", float(campaign->value) / 1000) : "";
        isAgreed = co_await askPlayer(text("EXCHANGE_CAMPAIGN_NOTICE_MSG_TITLE"),
                                      LocalizationManager::Format("EXCHANGE_CAMPAIGN_SELL_MSG", times, times),
                                      {.fontSize = 24});
        if (!isAgreed) co_return;
    }
    Cards worn;
    for (auto& card : cards)
        if (card->IsServantEquip() && (card->IsUse() || card->IsUseSupport())) worn.push_back(card);
    if (worn.empty()) co_return;
    auto& question = *servantCheckEquipDialog;
    isAgreed =
        co_await answer<bool>([&](auto tell) { question.Open(worn, ServantCheckEquipDialog::Page::SELL, tell); });
    // A second question in the same dialog, put after a yes to the first. The dialog is closed
    // below whatever the answers were.
    if (isAgreed) isAgreed = co_await answer<bool>([&](auto tell) { question.OpenShopLastCheck(tell); });
    co_await answer<Told>([&](auto tell) { question.Close(tell); });
}

// The player can't hold everything: prisms bar the sale, and QP would be lost.
Task ServantSellMenu::checkLimits(Cards cards) {
    using Clicked = TripleButtonDlgComponent::ResultClicked;
    auto ui = CommonUI::Instance();
    auto player = UserGameMaster::getSelfUserGame();
    SalePrice price;
    for (auto& card : cards) price.add(*card);
    isAgreed = true;
    // The prices of the cards are summed first, so a sale is judged as a whole. Reaching the
    // maximum exactly is allowed; one prism more bars it. When both kinds are over, mana is the
    // one named.
    bool isMana = player->mana + price.mana > BalanceConfig::ManaMax;
    if (isMana || player->rarePri + price.rarePri > BalanceConfig::RarePriMax) {
        isAgreed = false;
        co_await tellPlayer("", LocalizationManager::Format("SHOP_SELL_SERVANT_MAX_ALERT",
                                                            text(isMana ? "MANA_NAME" : "RARE_PRI_NAME")));
        co_return;
    }
    bool isMost = player->qp >= BalanceConfig::QpMax;
    // If the maximum were 1000, a player with 900 who gets 100 passes without a question, and one
    // who gets 150 is asked. With 1000 already held he is asked whatever the price, and the line
    // with the gain is left out.
    if (!isMost && player->qp + price.qp <= BalanceConfig::QpMax) co_return;
    auto number = [](int64_t count) { return LocalizationManager::GetNumberFormat(count); };
    std::string key = isMost ? "SHOP_SELL_SERVANT_QP_MAX_ALERT_" : "SHOP_SELL_SERVANT_QP_WILL_BE_MAX_ALERT_";
    auto message = LocalizationManager::Format(key + "MESSAGE", number(player->qp), number(BalanceConfig::QpMax));
    if (!isMost) message += "\n" + LocalizationManager::Format(key + "GETABLE", number(price.qp));
    auto clicked = co_await answer<std::optional<Clicked>>([&](auto tell) {
        ui->OpenTripleButtonDlg(text(key + "TITLE"), message, text("SERVANT_SELL_QP_MAX_CLOSE"),
                                text("SERVANT_SELL_TRANSITION_COMBINE"), text("SERVANT_SELL_QP_MAX_DECIDE"),
                                [tell](AnyKind clicked) { tell(Clicked(clicked)); });
    });
    co_await answer<Told>([&](auto tell) { ui->CloseTripleButtonDlg(tell); });
    // The right button alone lets the sale go on. The middle one leads to another scene, so the
    // sale ends there too.
    isAgreed = clicked == Clicked::RIGHT;
    if (clicked == Clicked::MIDDLE)
        MeridelSceneManager::transitionScene(SceneList::Type::Combine, MeridelSceneManager::FadeType::BLACK);
}
}
