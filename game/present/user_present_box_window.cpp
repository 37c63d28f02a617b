/*
 * Runs the present box: it loads the presents, shows them filtered beside what the player holds,
 * and turns taps into receiving, ticket exchanges, filtering and history. The longer steps are
 * coroutines that hold a Work, which blocks touches and redraws the window through ReDisp when the
 * last one ends. Taps that receive, exchange or go back are refused unless isResting says that no
 * Work is running and the window isn't leaving. Receiving compares the presents noted before the
 * request with what the table still holds after it, then shows the gifts, the lack of room and the
 * event points in that order. Once isLeaving is set, redraws stop until the next Open.
 */
#include "game/present/user_present_box_window.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/helpers/together.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/header/title_info_control.h"
#include "game/hub/moment_text.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/user_present_history_request.h"
#include "game/net/requests/user_present_list_request.h"
#include "game/net/requests/user_present_receive_request.h"
#include "game/present/present_selectable.h"
#include "game/reward/gift_show.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/shop_buy_item_list_view_item.h"
#include "game/shop/shop_result_message.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/friends.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(UserPresentBoxWindow, titleInfo, userPresentListViewManager, bgObject, effectPanel, touchBlocker,
       presentHistoryButton, nonPresentNoticeLabel, presentInfoLabel, presentSelectNumLabel, presentNoticeLabel,
       svtNumValLb, svtEqNumValLb, commandCodeNumValLb, stoneNumValLb, rpNumValLb, mpNumValLb, qpNumValLb, fpNumValLb,
       allReceiveBtn, itemReceiveBtn, checkedItemBtn, filterBtnSp, presentDialog, errorDialog, evpDialog,
       presentBoxFilterSelectMenu, selectDialog, selectConfirmDialog)
CALLABLE(UserPresentBoxWindow, OnClickAll, OnClickItem, OnClickCheckedItem, OnClickFilter, OnClickHelp,
         OnClickPresentHistoryButton)
REFLECT(EventPointReward::Line, name, detail)
REFLECT(EventPointReward, itemId, eventPointReward)
REFLECT(PresentReply, overflowType, receiveEventPointReward)

static constexpr int32_t HeaderDepth = 51;
using Overflow = PresentReply::PRESENT_OVERFLOW_TYPE;

// Held by a coroutine for as long as it runs. They nest: an exchange that receives and then tells
// of an expired present counts to 3, and only the outermost end unblocks touches and redraws.
struct UserPresentBoxWindow::Work {
    UserPresentBoxWindow& window;
    explicit Work(UserPresentBoxWindow& window) : window(window) {
        ++window.works;
        window.touchBlocker->isActive(true);
    }
    // A copy would lower the count twice for one raise.
    Work(const Work&) = delete;
    ~Work() {
        // The count is lowered first in the condition, so it drops even when one of the later
        // tests stops the redraw.
        if (--window.works > 0 || !window.isLive() || window.isLeaving || NetworkManager::IsRebootBlock())
            return; // during a new start the tables are empty
        window.touchBlocker->isActive(false);
        // This is a destructor, so an exception that got out of it would end the program.
        try {
            window.ReDisp();
        } catch (const std::exception& failure) {
            engine::log::error(std::string("the present box can't be shown: ") + failure.what());
        }
    }
};

// ---- coming and going
void UserPresentBoxWindow::Open(bool isShowBg, std::function<void(bool)> callback, Callback redisp_act) {
    // Both callbacks are replaced on each opening; callbackFunc is spent by going back, mReDispAct
    // is called after every redraw.
    callbackFunc = std::move(callback);
    mReDispAct = std::move(redisp_act);
    gotServant = isLeaving = false;
    // Makes the first ReDisp start at the top instead of restoring a scroll position.
    isFromTop = true;
    gameObject().isActive(true);
    bgObject->isActive(isShowBg);
    titleInfo->setTitleInfo(nullptr, TitleInfoControl::BackKind::BACK, TitleInfoControl::TitleKind::PRESENTBOX);
    titleInfo->changeTitleInfo(true, TitleInfoControl::TitleKind::PRESENTBOX, 0);
    titleInfo->setDepth(HeaderDepth);
    // One above the header, so the button lies over it.
    titleInfo->setBackBtnDepth(HeaderDepth + 1);
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickBack(); }));
    AndroidBackKeyManager::AddBackBtn(gameObject(), "TitleInfo/backBtn/backBtnBgSprite");
    presentHistoryButton->isActive(ConstantMaster::getValue("ENABLE_PRESENT_HISTORY") > 0);

    auto& list = *userPresentListViewManager;
    list.Init();
    // The callbacks are wrapped in whileAlive because they capture this and may be called after
    // the window has gone.
    list.onSelect = whileAlive([this](UserPresentListViewItem& row) { select(row); });
    list.onTick = whileAlive([this] { showButtons(); });
    list.onExpired = whileAlive([this] { run(tellExpired({}), "work"); });
    // Nothing is drawn here: the list appears when the Work inside load ends and calls ReDisp.
    run(load(), "load");
}
Task UserPresentBoxWindow::load() {
    Work work(*this);
    // The result isn't examined, since ReDisp draws from the table either way.
    co_await replyTo<UserPresentListRequest>();
    // Awaited inside the Work, so the rows are first created after the banner atlas has reported
    // back.
    co_await answer<Told>([](auto tell) { AtlasManager::LoadBanner(tell, 1); });
}
void UserPresentBoxWindow::Close(Callback closed) {
    // Set before the list is destroyed, so that a Work that ends later doesn't build it again.
    isLeaving = true;
    if (auto hub = TerminalSceneComponent::Instance()) hub->TerminalList()->UpdateList();
    userPresentListViewManager->DestroyList();
    gameObject().isActive(false);
    if (closed) closed();
}
// Leaving counts as busy too, because the window can stay visible for a while after the decision
// to go.
bool UserPresentBoxWindow::isResting() const { return works == 0 && !isLeaving; }
void UserPresentBoxWindow::OnClickBack() {
    if (!isResting()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    isLeaving = true; // until it has gone
    // The callback is taken out before it is called, so one opening reports back at most once. It
    // hears whether a new servant that can stand in a party was received.
    if (auto told = std::exchange(callbackFunc, nullptr)) told(gotServant);
}

// ---- what is shown
void UserPresentBoxWindow::showHoldings() {
    auto player = UserGameMaster::getSelfUserGame();
    // Without player data the labels keep what they showed before.
    if (!player) return;
    int32_t servants = 0, equips = 0;
    // Fills both counts through its reference parameters.
    table<UserServantMaster>().getCount(servants, equips, true);
    auto sum = [](Label& label, int32_t held, int32_t most) {
        label.text(LocalizationManager::Format("SUM_INFO", held, most));
    };
    sum(*svtNumValLb, servants, player->svtKeep);
    sum(*svtEqNumValLb, equips, player->svtEquipKeep);
    sum(*commandCodeNumValLb, table<UserCommandCodeMaster>().getCount(), player->CommandCodeKeep());
    stoneNumValLb->text(LocalizationManager::GetUnitInfo(player->stone));
    rpNumValLb->text(LocalizationManager::GetUnitInfo(player->rarePri));
    mpNumValLb->text(LocalizationManager::GetUnitInfo(player->mana));
    qpNumValLb->text(LocalizationManager::Format("CURRENT_QP_UNIT", player->qp));
    auto friendPoints = table<TblUserMaster>().getUserData(userId());
    // A player without a record there is shown 0 friend points.
    fpNumValLb->text(
        LocalizationManager::Format("CURRENT_FRIEND_POINT_UNIT", friendPoints ? friendPoints->friendPoint : 0));
}
// Sorts a present into exactly one filter kind. Command codes and servant-like gifts are settled
// first; what remains is judged by its item type, and anything unknown is OTHER.
static ListViewSort::PresentBoxFilterKind kindOf(const UserPresentBoxEntity& present) {
    using Kind = ListViewSort::PresentBoxFilterKind;
    auto type = Gift::Type(present.giftType);
    if (type == Gift::Type::COMMAND_CODE) return Kind::COMMAND_CODE;
    if (Gift::IsServant(type)) {
        // Servant-like gifts of a type other than SERVANT count as servants without a look at the
        // servant table.
        if (type != Gift::Type::SERVANT) return Kind::SERVANT;
        // The configured ids win over the type in the servant table, so this search has to come
        // before the switch.
        auto& materials = BalanceConfig::PresentBoxFilterSvtEquipMaterial;
        if (materials && std::ranges::find(materials, present.objectId) != materials.end())
            return Kind::SERVANT_EQUIP_COMBINE_MATERIAL;
        auto servant = table<ServantMaster>().getEntityFromId(present.objectId);
        switch (servant ? SvtType::Type(servant->type) : SvtType::Type{}) {
        case SvtType::Type::NORMAL: return Kind::SERVANT;
        case SvtType::Type::COMBINE_MATERIAL: return Kind::SERVANT_COMBINE_MATERIAL;
        case SvtType::Type::STATUS_UP: return Kind::SERVANT_STATUS_UP;
        case SvtType::Type::SERVANT_EQUIP: return Kind::SERVANT_EQUIP;
        case SvtType::Type::SVT_EQUIP_MATERIAL: return Kind::SERVANT_EQUIP_COMBINE_MATERIAL;
        default: return Kind::OTHER;
        }
    }
    // A gift that isn't an item, or whose id the table lacks, has no item type to go by.
    auto item = type == Gift::Type::ITEM ? table<ItemMaster>().getEntityFromId(present.objectId) : nullptr;
    switch (item ? item->GetItemType() : ItemType::Type{}) {
    case ItemType::Type::AP_RECOVER:
    case ItemType::Type::AP_ADD: return Kind::ITEM_AP_RECOVER;
    case ItemType::Type::LIMIT:
    case ItemType::Type::SKILL_LV_UP:
    case ItemType::Type::TD_LV_UP: return Kind::ITEM_LV_UP;
    case ItemType::Type::GACHA_TICKET: return Kind::ITEM_GACHA_TICKET;
    case ItemType::Type::ITEM_SELECT: return Kind::ITEM_SELECT;
    case ItemType::Type::STONE:
    case ItemType::Type::CHARGE_STONE:
    case ItemType::Type::STONE_FRAGMENTS: return Kind::ITEM_STONE;
    case ItemType::Type::MANA: return Kind::ITEM_MANA;
    case ItemType::Type::EVENT_POINT:
    case ItemType::Type::EVENT_ITEM:
    case ItemType::Type::RP_ADD:
    case ItemType::Type::BOOST_ITEM: return Kind::ITEM_EVENT;
    default: return Kind::OTHER;
    }
}
UserPresentBoxWindow::Presents UserPresentBoxWindow::filtered(Presents presents) const {
    auto sort = UserPresentListViewManager::SortInfo();
    // All kinds ticked and no kind ticked both mean no filter, so an empty choice never hides the
    // whole box.
    if (sort->CheckPresentBoxFilterAll() || sort->UnCheckPresentBoxFilterAll()) return presents;
    bool hasImportant = sort->GetFilter(ListViewSort::PresentBoxFilterKind::IMPORTANT);
    std::erase_if(presents, [&](auto& present) {
        // IMPORTANT cuts across the kinds: a flagged present stays whatever its kind. With only
        // IMPORTANT ticked, a flagged servant is shown and an unflagged one is removed.
        bool isImportant = hasImportant && present->IsEnableFlag(UserPresentBoxMaster::IMPORTANT_FOR_EVENT);
        return !isImportant && !sort->GetFilter(kindOf(*present));
    });
    return presents;
}
// Rebuilds the whole window from the tables and the filter, so whoever changes either only has to
// call this or end a Work.
void UserPresentBoxWindow::ReDisp() {
    constexpr int32_t FewRows = 3; // they always start at the top
    showHoldings();
    // The number shown beside the maximum counts the whole box, not just what the filter lets
    // through.
    auto all = table<UserPresentBoxMaster>().getVaildList(userId());
    presentInfoLabel->text(
        LocalizationManager::Format("PRESENT_LIST_INFO", int32_t(all.size()), BalanceConfig::PresentBoxMax));
    presentNoticeLabel->text(LocalizationManager::Format("PRESENT_LIST_NOTICE", BalanceConfig::PresentBoxMax));
    auto shown = filtered(all);
    filterBtnSp->spriteName(UserPresentListViewManager::SortInfo()->UnCheckPresentBoxFilterAll() ? "btn_filter"
                                                                                                 : "btn_filter_on");
    auto& list = *userPresentListViewManager;
    Vec3 scroll{};
    Vec2 offset{};
    // The exchange comes first so that the wish to start at the top is used up by this redraw,
    // whatever the other tests say. The position must be read before CreateList replaces the rows;
    // with 2 rows or fewer it isn't kept.
    bool isKept = !std::exchange(isFromTop, false) && list.ItemSum() >= FewRows && list.GetScrollView(scroll, offset);
    list.CreateList(shown);
    if (isKept) list.SetScrollView(scroll, offset);
    nonPresentNoticeLabel->gameObject().isActive(shown.empty());
    // An empty list has two reasons: nothing is left in the box, or the filter hides what there
    // is.
    nonPresentNoticeLabel->text(text(all.empty() ? "RECEIVE_ALL_DONE" : "RECEIVE_FILTER_NOTHING"));
    if (mReDispAct) mReDispAct();
    // Opens the help by itself as long as the tutorial flag isn't set.
    if (!TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_PRESENT_BOX)) OnClickHelp();
}
// While some are ticked only they can be received together.
void UserPresentBoxWindow::showButtons() {
    auto& list = *userPresentListViewManager;
    auto ticked = int32_t(list.ticked().size());
    checkedItemBtn->SetEnable(ticked > 0);
    // A button needs something that choose would really pick, not just a filled list. With any row
    // ticked, choose isn't called at all.
    allReceiveBtn->SetEnable(ticked == 0 && !list.choose(KIND::ALL).ids.isEmpty());
    itemReceiveBtn->SetEnable(ticked == 0 && !list.choose(KIND::ITEM).ids.isEmpty());
    presentSelectNumLabel->text(
        LocalizationManager::Format("PRESENT_SELECT_INFO", ticked, BalanceConfig::PresentBoxCheckMax));
    // At the maximum number of ticks the counter takes the colour of the notice label.
    presentSelectNumLabel->colour(ticked < BalanceConfig::PresentBoxCheckMax ? Colour(1)
                                                                             : presentNoticeLabel->colour());
}

// ---- receiving
void UserPresentBoxWindow::select(UserPresentListViewItem& row) {
    // Taps that arrive during a request or a dialog's Work are dropped here.
    if (!isResting()) return;
    SoundManager::playSystemSe(row.isOver() || row.isTicket() ? SystemSeKind::DECIDE : SystemSeKind::DECIDE2);
    // The order matters: an expired row is only told about, even if it is a ticket, and a ticket
    // leads to its exchange before room is considered.
    if (row.isOver()) {
        run(tellExpired({}), "work");
    } else if (row.isTicket()) {
        run(exchange(row.item->id), "work");
    } else if (row.overflowsHeld()) {
        // Known to have no room, so no request is sent. The player can leave to make room or just
        // close the dialog.
        errorDialog->Open(
            text("REJECT_NORMAL_TXT"), UserPresentBoxErrorDialog::JUMP_TYPE::SERVANT,
            whileAlive([this](bool isLeft) { isLeft ? void(run(leave(), "work")) : errorDialog->Close(); }));
    } else {
        // Remembered for tellOverflow, which words the refusal of one present differently from
        // that of many.
        isOneTapped = true;
        run(receive({List<int64_t>(std::vector{row.present->presentId}), {}}), "work");
    }
}
void UserPresentBoxWindow::receiveSome(KIND kind) {
    // Asked again although OnClickAll has asked already, because its dialog stood open in between.
    if (!isResting()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    // Many rows may vanish, so the old scroll position isn't restored.
    isFromTop = true;
    isOneTapped = false;
    run(receive(userPresentListViewManager->choose(kind)), "work");
}
void UserPresentBoxWindow::OnClickAll() {
    if (!isResting()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // Only the yes starts the receiving; closing the dialog does nothing further.
    presentDialog->OpenRecieve(userPresentListViewManager->GetAllPresentStrings(), nullptr,
                               whileAlive([this] { receiveSome(KIND::ALL); }));
}

static bool canStandInParty(const QuestRewardInfo& card) {
    auto servant = Gift::IsServant(card.type) ? table<ServantMaster>().getEntityFromId(card.objectId) : nullptr;
    return servant && servant->IsOrganization();
}
// Sends the request and then tells the outcome step by step. A selectIdx above 0 marks a ticket
// exchange, with selectNum as the number of exchanges.
Task UserPresentBoxWindow::receive(UserPresentListViewManager::Choice choice, int32_t selectIdx, int32_t selectNum) {
    Work work(*this);
    MissionNotifyPause pause;
    // If everything chosen has expired there is nothing to request, and the player only hears the
    // names.
    if (choice.ids.isEmpty()) {
        if (!choice.expired.empty()) co_await tellExpired(choice.expired);
        co_return;
    }
    auto& box = table<UserPresentBoxMaster>();
    auto presents = box.getVaildList(userId(), choice.ids); // the table forgets received ones
    auto result = co_await replyTo<UserPresentReceiveRequest>(choice.ids, selectIdx, selectNum);
    if (!result) co_return; // the player has been told why
    auto reply = JsonManager::Deserialize<PresentReply>(result.text());
    std::vector<Ref<GiftEntity>> gifts;
    bool hasEnded = !choice.expired.empty();
    for (auto& present : presents) {
        // A present still in the table after the request wasn't received. If three were asked for
        // and one is still there, two gifts are shown.
        auto kept = selectIdx > 0 ? nullptr : box.getEntityFromId(present->receiveUserId, present->presentId);
        // Collected over all presents, so several that ended on the way lead to one message.
        hasEnded |= kept && kept->IsExpired(true);
        if (kept) continue; // there was no room for it, or it ended on the way
        auto gift = make<GiftEntity>();
        gift->type = present->giftType;
        gift->objectId = present->objectId;
        gift->num = present->num;
        gifts.push_back(gift);
    }
    // Told before the gifts are shown, so the player learns first what is missing among them.
    if (hasEnded) co_await tellExpired(choice.expired);
    // Only ever raised here and lowered by Open, so it covers everything received during one
    // visit.
    for (auto& card : reply->all()) gotServant |= card->isNew && canStandInParty(*card);
    co_await showGifts(effectPanel.get(), List(together(gifts, &GiftEntity::type)), reply, true);
    if (reply->overflowType != 0) co_await tellOverflow(Overflow(reply->overflowType), isOneTapped);
    // tellOverflow may have ended in leave, and then no further dialog should open over the screen
    // that is coming.
    if (!isLeaving) co_await tellEventPoints(reply);
}
// Also started on its own by a tap or by the list, hence its own Work; inside another one it only
// raises the count.
Task UserPresentBoxWindow::tellExpired(std::string names) {
    Work work(*this);
    auto message =
        names.empty() ? text("PRESENT_EXPIRED_ERROR_MESSAGE") : names + "\n\n" + text("PRESENT_EXPIRED_ERROR_MESSAGE");
    co_await tellPlayer({}, message, {.canMaskTouchClose = true});
    // Done before the Work ends, so the redraw that follows starts with nothing ticked.
    userPresentListViewManager->resetCheckStatus();
}
Task UserPresentBoxWindow::tellOverflow(Overflow type, bool isOne) {
    using Jump = UserPresentBoxErrorDialog::JUMP_TYPE;
    // Every overflow other than craft equipment or command codes leads to the servant screens.
    auto jump = type == Overflow::SVT_EQUIP      ? Jump::EQUIP
                : type == Overflow::COMMAND_CODE ? Jump::COMMAND_CODE
                                                 : Jump::SERVANT;
    bool isLeft = co_await answer<bool>(
        [&](auto tell) { errorDialog->Open(text(isOne ? "REJECT_NORMAL_TXT" : "REJECT_ALL_TXT"), jump, tell); });
    if (!isLeft) {
        // Awaited, so that what comes next doesn't open while this dialog is still closing.
        co_await answer<Told>([&](auto tell) { errorDialog->Close(tell); });
        co_return;
    }
    co_await leave();
}
// Another screen comes, and covers this one first.
Task UserPresentBoxWindow::leave() {
    // Set before the wait, so that no tap is taken and no Work redraws while the other screen
    // comes.
    isLeaving = true;
    auto ui = CommonUI::Instance();
    // Waits until the fade covers the screen, so the closing can't be seen. If no scene change is
    // running it doesn't wait for a fade.
    co_await until([ui] { return ui->maskFadeIsOnTop() || !MeridelSceneManager::isBusy(); });
    ui->CloseUsrPresentList();
}
Task UserPresentBoxWindow::tellEventPoints(Ref<PresentReply> reply) {
    // One dialog after the other: each is answered and closed before the next opens. A missing
    // list simply shows none.
    for (auto& reached : orEmpty(reply->receiveEventPointReward)) {
        co_await answer<bool>([&](auto tell) { evpDialog->Open(*reached, tell); });
        co_await answer<Told>([&](auto tell) { evpDialog->Close(tell); });
        if (auto hub = TerminalSceneComponent::Instance()) hub->UpdateTitleEventInfo();
    }
}
// A ticket's end is asked again after each window.
Task UserPresentBoxWindow::exchange(int32_t ticketId) {
    Work work(*this);
    // Tickets of one kind may lie in several presents; rows of 3 and 2 give 5 to spend.
    auto rows = userPresentListViewManager->ticketsOf(ticketId);
    if (rows.empty()) co_return;
    auto ticket = rows[0]->item;
    int32_t held = 0;
    // From here on the presents are used, not the rows they were found in.
    std::vector<Ref<UserPresentBoxEntity>> presents;
    for (auto row : rows) {
        held += row->present->num;
        presents.push_back(row->present);
    }
    // One expired ticket among them ends the whole exchange, because the count offered included
    // it.
    auto isOver = [&] { return std::ranges::any_of(presents, [](auto& present) { return present->IsExpired(true); }); };
    int32_t count = 0;
    Ref<ItemSelectEntity> chosen;
    // Saying no to the question gives 0 and brings the list back; leaving the list without a
    // choice ends the exchange.
    while (count == 0 && !isOver()) {
        chosen = co_await answer<Ref<ItemSelectEntity>>([&](auto tell) { selectDialog->Open(ticket, held, tell); });
        co_await answer<Told>([&](auto tell) { selectDialog->Close(tell); });
        if (!chosen) co_return;
        if (isOver()) break;
        count = co_await answer<int32_t>([&](auto tell) { selectConfirmDialog->Open(chosen, ticket, held, tell); });
        co_await answer<Told>([&](auto tell) { selectConfirmDialog->Close(tell); });
    }
    // Catches an end noticed at any point above, including one that came while the question was
    // being answered.
    if (isOver()) {
        co_await tellExpired("[" + ticket->name + "]");
        co_return;
    }
    std::vector<int64_t> ids;
    int32_t given = 0;
    for (auto& present : presents) {
        // Takes whole presents until the cost is covered. For 2 exchanges at 2 tickets, presents
        // of 3, 3 and 4 give the first two, with 6 tickets for a cost of 4; the third isn't sent.
        if (given >= count * chosen->requireNum) break;
        given += present->num;
        ids.push_back(present->presentId);
    }
    // Must be noted before receive, since the gain is the difference: 10 before and 15 after tells
    // of 5.
    std::vector<std::pair<Ref<ItemEntity>, int64_t>> before; // companions among them are shown as they come
    for (auto& gift : orEmpty(chosen->GetGiftData()))
        if (auto item = Gift::Type::ITEM == gift->type ? table<ItemMaster>().getEntityFromId(gift->objectId) : nullptr)
            before.emplace_back(item, heldOf(*item));
    co_await receive({List<int64_t>(std::move(ids)), {}}, chosen->idx, count);
    for (auto& [item, held] : before)
        if (auto gained = heldOf(*item) - held; gained > 0)
            co_await tellPlayer({}, gainMessage(*item, gained), {.canMaskTouchClose = true});
}

// ---- the other buttons
void UserPresentBoxWindow::OnClickFilter() {
    if (!isResting()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto sort = UserPresentListViewManager::SortInfo();
    presentBoxFilterSelectMenu->Open(sort, whileAlive([this, sort](bool isChanged) {
                                         if (isChanged) {
                                             sort->Save();
                                             // Ticks are dropped so that none stays on a present
                                             // the new filter hides.
                                             userPresentListViewManager->resetCheckStatus();
                                             isFromTop = true;
                                             // Called directly, because no Work runs here to do it
                                             // at its end.
                                             ReDisp();
                                         }
                                         presentBoxFilterSelectMenu->Close();
                                     }));
}
void UserPresentBoxWindow::OnClickHelp() {
    using Image = TutorialFlag::ImageId;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    CommonUI::Instance()->OpenTutorialImageDialog({Image::PRESENT_BOX_1, Image::PRESENT_BOX_2, Image::PRESENT_BOX_3},
                                                  TutorialFlag::Id::TUTORIAL_LABEL_PRESENT_BOX, nullptr);
}
void UserPresentBoxWindow::OnClickPresentHistoryButton() {
    if (!isResting()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    run(showHistory(), "history");
}
// Holds no Work, since the history changes nothing in the list and needs no redraw.
Task UserPresentBoxWindow::showHistory() {
    if (!co_await replyTo<UserPresentHistoryRequest>()) co_return; // he has been told why
    std::string message, shownTime;
    for (auto& row : table<UserPresentHistoryMaster>().GetEntityList()) {
        auto time =
            formatMoment(text("PRESENT_HISTORY_DATE_TIME_FORMAT"), NetworkManager::getLocalDateTime(row->createdAt));
        // exchange returns the time shown last, so a heading is written only when the text of the
        // time changes. Three neighbouring rows with the same time share one heading, and a blank
        // line parts it from the group before.
        if (std::exchange(shownTime, time) != time) message += (message.empty() ? "" : "\n") + time + "\n";
        message += row->ToString() + "\n";
    }
    presentDialog->OpenHistory(message.empty() ? text("PRESENT_HISTORY_NO_HISTORY_MESSAGE") : message, nullptr);
}
}
