/*
 * Fills a window with a row for each way to recover points and sends the chosen one to the server.
 * open stores the caller's callback and fill creates the rows; SetItemInfo then lets setSpell,
 * setItem or setStone work out price, holdings and gain. A tap goes through OnClickItem and its
 * question to requestRecover, whose answer either ends in the callback or fills the list anew. The
 * stored callback doubles as the mark that the window is in use, and together with isAsking it
 * decides through isListTouchable whether taps count.
 */
#include "game/shop/recover_dlg_component.h"
#include "game/common/signed_in.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/stone_shop.h"
#include "game/net/network_manager.h"
#include "game/net/requests/purchase_by_stone_request.h"
#include "game/net/requests/recover_cmd_spell_request.h"
#include "game/net/requests/recover_use_item_request.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/command_spell_icon.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(RecoverItemComponent, itemIconInfo, itemNameLb, itemDetailLb, currentInfoLb, currentNumLb, spendInfoLb,
       spendNumLb, cmdSpellBg, maskImg, cmdSpellIcon)
CALLABLE(RecoverItemComponent, OnClickItem)
FIELDS(RecoverDlgComponent, titleLabel, titleDetailLabel, itemListObj, itemListInfoGrid, scrollView)
CALLABLE(RecoverDlgComponent, OnClickClose)
using Type = RecoverType::Type;

// ---- one way
RecoverItemComponent::Points RecoverItemComponent::points() const {
    auto player = UserGameMaster::getSelfUserGame();
    return isAp() ? Points{player->getAct(), player->actMax} : Points{player->getRp(), BalanceConfig::UerGameRpMax};
}
// Starts from an unusable row: nothing held, nothing gained, dashes in the labels. The helper for
// the type overwrites what it can find out and returns early when table data is missing, so a
// recvNum that is still 0 afterwards means that this way can't be used.
void RecoverItemComponent::SetItemInfo(const Ref<RecoverEntity>& recover, int32_t need, RecoverDlgComponent* owner) {
    way = recover;
    dialog = owner;
    bool isSpell = Type(way->recoverType) == Type::COMMAND_SPELL;
    spendNum = 1;
    held = recvNum = rate = 0;
    for (auto label : {&itemNameLb, &itemDetailLb, &currentNumLb, &spendNumLb}) (*label)->text("-");
    currentInfoLb->text(text(isSpell ? "CMDSPELL_CURRENT_NUM_TXT" : "CURRENT_NUM_TXT"));
    spendInfoLb->text(text(isSpell ? "CMDSPELL_SPEND_NUM_TXT" : "SPEND_NUM_TXT"));
    itemIconInfo->gameObject().isActive(!isSpell);
    cmdSpellBg->isActive(isSpell);
    switch (Type(way->recoverType)) {
    case Type::COMMAND_SPELL: setSpell(); break;
    case Type::ITEM: setItem(need); break;
    case Type::STONE: setStone(); break;
    }
    if (recvNum > 0) {
        currentNumLb->text(LocalizationManager::GetNumberFormat(held));
        spendNumLb->text(std::to_string(spendNum));
    }
    // With a price of 3, holding 2 masks the row and holding 3 doesn't. OnClickItem reads the mask
    // back to refuse taps, so it is more than decoration.
    maskImg->isActive(recvNum < 1 || held < spendNum);
}
// As many as are needed, each of which brings `each` points, or so many thousandths of all.
void RecoverItemComponent::gain(int32_t each, int32_t need, bool isShare) {
    auto [now, most] = points();
    // Thousandths are rounded up: 500 of a maximum of 141 gives (70500 + 999) / 1000 = 71 points.
    // The product is taken in 64 bits, as it may outgrow 32.
    int32_t points = isShare ? int32_t((int64_t(each) * most + 999) / 1000) : each;
    // Leaves recvNum at 0, which masks the row, and keeps a zero divisor out of the next step.
    if (points < 1) return;
    // Rounds the missing points up to whole uses: with 10 now, 40 needed and 20 a use, (30 + 19) /
    // 20 = 2. If he has enough already, the count is raised to 1. A need of 0 keeps the spendNum
    // that was set before the call.
    if (need > 0) spendNum = std::max((need - now + points - 1) / points, 1);
    recvNum = spendNum * points;
    // Thousandths become percent for all uses together, so two uses of 500 show 100. For a fixed
    // amount it stays 0, by which OnClickItem picks its message.
    rate = isShare ? spendNum * (each / 10) : 0;
}
void RecoverItemComponent::showGain(bool isShare) {
    bool isSpell = Type(way->recoverType) == Type::COMMAND_SPELL;
    if (isShare) {
        itemDetailLb->text(LocalizationManager::Format("AP_RECOVER_NUM_TXT", spent(), rate, recvNum));
        return;
    }
    auto key = std::string(isAp() ? "ADD" : "RP") + (isSpell ? "_RECOVER_CMDSPELL_TXT" : "_RECOVER_NUM_TXT");
    itemDetailLb->text(LocalizationManager::Format(key, spent(), recvNum));
}
// One spell at a time, for its own price: the server knows no number of them.
void RecoverItemComponent::setSpell() {
    constexpr int32_t Share = 3; // the others add a fixed amount
    auto player = UserGameMaster::getSelfUserGame();
    cmdSpellIcon->SetData(player);
    auto spell = way->getRecvCmdSpellData();
    if (!spell) return;
    auto values = spell->getValues();
    if (values.isEmpty() || values[0].isEmpty()) return;
    itemNameLb->text(spell->name);
    held = player->getCommandSpell();
    bool isShare = isAp() && spell->type == Share;
    // The need of 0 leaves spendNum at 1, so recvNum is what one use brings. Only then does
    // spendNum become the price in spells, which the mask, the labels and the question show; set
    // earlier, it would multiply the gain.
    gain(values[0][0], 0, isShare);
    spendNum = spell->consume;
    showGain(isShare);
}
void RecoverItemComponent::setItem(int32_t need) {
    auto item = way->getRecvItemData();
    if (!item) return;
    itemIconInfo->SetItem(item, -1);
    itemNameLb->text(item->name);
    auto owned = table<UserItemMaster>().getEntityFromIdNull(userId(), item->id);
    // No entry for the item counts as holding none: the row still shows its gain.
    held = owned ? owned->num : 0;
    bool isShare = isAp() && ItemType::Type(item->type) == ItemType::Type::AP_RECOVER;
    // A preset count that survives only when need is 0; gain replaces it when a positive need is
    // given.
    if (isShare) spendNum = BalanceConfig::SpendApRecvItemNum;
    gain(item->value, need, isShare);
    showGain(isShare);
}
void RecoverItemComponent::setStone() {
    // Icon and name come from the first item of type STONE; the recover entry itself only leads to
    // a shop price.
    for (auto& item : table<ItemMaster>().rows()) {
        if (ItemType::Type(item.type) != ItemType::Type::STONE) continue;
        itemIconInfo->SetItem(&item, -1);
        itemNameLb->text(item.name);
        break;
    }
    auto price = table<StoneShopMaster>().getEntityFromId(way->targetId);
    if (!price) return;
    held = UserGameMaster::getSelfUserGame()->stone;
    // 1000 thousandths are the whole maximum, so recvNum equals it whatever he has now or needs.
    // As with spells, the price goes into spendNum afterwards.
    gain(1000, 0, true);
    spendNum = price->price;
    showGain(isAp());
}
std::string RecoverItemComponent::spent() const {
    return LocalizationManager::Format(
        Type(way->recoverType) == Type::COMMAND_SPELL ? "CMDSPELL_CURRENT_NUM" : "UNIT_INFO", spendNum);
}

void RecoverItemComponent::OnClickItem() {
    if (!dialog || !dialog->isListTouchable() || maskImg->isActive()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto ui = CommonUI::Instance();
    auto name = Type(way->recoverType) == Type::COMMAND_SPELL ? text("COMMAND_SPELL_TXT") : itemNameLb->text();
    auto [now, most] = points();
    // Refused only at the maximum or above. Below it the gain isn't cut: 100 of 140 with a gain of
    // 140 is announced as 240 of 140.
    if (now >= most)
        return ui->OpenNotificationDialog("", LocalizationManager::Format(isAp() ? "AP_FULL_MSG" : "RP_FULL_MSG", name),
                                          Callback(), {.canMaskTouchClose = true});
    auto then = now + recvNum;
    auto message =
        !isAp() ? LocalizationManager::Format("RP_RECOVER_CONFIRM_MSG", name, spent(), recvNum, now, most, then, most)
        : rate
            ? LocalizationManager::Format("AP_RECOVER_CONFIRM_MSG", name, spent(), rate, recvNum, now, most, then, most)
            : LocalizationManager::Format("AP_ADD_CONFIRM_MSG", name, spent(), recvNum, now, most, then, most);
    ui->OpenConfirmDecideDlg("", message, text("COMMON_CONFIRM_DECIDE"), text("COMMON_CONFIRM_CANCEL"),
                             whileAlive([this](bool isDecide) {
                                 // The request is sent from the closing callback of the question.
                                 // Both steps are wrapped in whileAlive because they use this row
                                 // later, and fill destroys rows.
                                 CommonUI::Instance()->CloseConfirmDialog(whileAlive([this, isDecide] {
                                     if (isDecide && dialog) dialog->requestRecover(*way, spendNum);
                                 }));
                             }),
                             {.canMaskTouchClose = true});
}

// ---- all of them
void RecoverDlgComponent::OpenApRecvItemDlg(int32_t needAp, CallbackFunc callback, bool canMaskTouchClose) {
    open(RecoverEntity::RecoverTarget::AP, needAp, std::move(callback), canMaskTouchClose);
}
void RecoverDlgComponent::OpenRpRecvItemDlg(int32_t needRp, CallbackFunc callback, bool canMaskTouchClose) {
    open(RecoverEntity::RecoverTarget::RP, needRp, std::move(callback), canMaskTouchClose);
}
void RecoverDlgComponent::open(RecoverEntity::RecoverTarget wanted, int32_t needed, CallbackFunc callback,
                               bool canMaskTouchClose) {
    // One caller at a time: while a callback is stored, a second opening gets CANCEL at once and
    // the first stays untouched. The callback must not be empty, since isListTouchable would then
    // stay false and neither the rows nor the close button would react.
    if (callbackFunc) return callback(Result::CANCEL);
    callbackFunc = std::move(callback);
    target = wanted;
    need = needed;
    isAsking = false;
    gameObject().isActive(true);
    auto key = target == RecoverEntity::RecoverTarget::AP ? std::string("APRECV_TITILE_") : "RPRECV_TITILE_";
    titleLabel->text(text(key + "TXT"));
    titleDetailLabel->text(text(key + "DETAIL_TXT"));
    fill();
    SetMaskTouchCloseEnabled(canMaskTouchClose);
    BaseDialog::Open({}, MaskType::CLEAR);
}
void RecoverDlgComponent::fill() {
    // Rows are built anew rather than updated, because fill also runs after a failed request, when
    // holdings and points may have changed.
    for (auto row : itemListInfoGrid->gameObject().allBelow<RecoverItemComponent>()) {
        row->gameObject().isActive(false);
        destroy(&row->gameObject());
    }
    for (auto& way : table<RecoverMaster>().getRecvEntityList(int32_t(target))) {
        auto row = createObject(&itemListObj.seed(*this), &itemListInfoGrid->gameObject());
        row->isActive(true);
        row->get<RecoverItemComponent>()->SetItemInfo(way, need, this);
    }
    itemListInfoGrid->reposition();
    scrollView->resetPosition();
}
void RecoverDlgComponent::requestRecover(const RecoverEntity& way, int32_t num) {
    if (!isListTouchable()) return;
    auto hub = TerminalSceneComponent::Instance();
    // Raid points need an active BP status, which is asked of the hub just before sending; where
    // no hub exists, the test is skipped.
    if (target == RecoverEntity::RecoverTarget::RP && hub && !hub->PlayerStatus()->IsBPActive())
        return CommonUI::Instance()->OpenNotificationDialog(
            "", text("RP_UNRECOVERABLE_MESSAGE"), Callback(whileAlive([this] {
                end(Result::CANCEL); // the event is over, and the hub shows it
                MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal,
                                                            MeridelSceneManager::FadeType::BLACK);
            })));
    // Taps are ignored from here until the answer, so that a double tap can't send two requests.
    // It has to be set before beginRequest, as the answer clears it.
    isAsking = true;
    auto answered = whileAlive([this](const std::string& result) {
        isAsking = false;
        if (result == RequestBase::Done) return end(Result::RECOVER);
        fill(); // he has been told why, and may have less than before
    });
    switch (Type(way.recoverType)) {
    case Type::COMMAND_SPELL:
        return NetworkManager::getRequest<RecoverCmdSpellRequest>(answered)->beginRequest(way.targetId);
    case Type::ITEM: return NetworkManager::getRequest<RecoverUseItemRequest>(answered)->beginRequest(way.id, num);
    case Type::STONE:
        return NetworkManager::getRequest<PurchaseByStoneRequest>(answered)->beginRequest(way.targetId, num);
    }
    // Reached only for a type without a request; otherwise the window would stay locked with no
    // answer to come.
    isAsking = false;
}
void RecoverDlgComponent::end(Result result) {
    // The callback is taken out before it is called, so it hears one result at most and may open
    // the window again from inside. Taps are dead from here on, though the window stays up until
    // Close.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(result);
}
void RecoverDlgComponent::OnClickClose() {
    if (!isListTouchable()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    end(Result::CANCEL);
}
void RecoverDlgComponent::Close(Callback callback) {
    // Closing reports nothing by itself: a caller who still waits for a result must get it through
    // end first.
    callbackFunc = nullptr;
    BaseDialog::Close([this, callback] {
        gameObject().isActive(false);
        Call(callback);
    });
}
}
