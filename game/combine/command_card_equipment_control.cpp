/*
 * Decides what can be done with the place for a code on the touched card, asks the player, sends
 * the request and plays the effects. A pick from the list is kept in chosenId and chosenFor and
 * stays local until a request carries it. Either begin or the large button leads to confirm, which
 * settles action; questions, request, playEffect and showGrown all read it afterwards, so confirm
 * has to come first. request also notes the card and both codes before sending, because playEffect
 * must show what was there after the user data has changed.
 */
#include "game/combine/command_card_equipment_control.h"
#include "engine/core/answer.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/combine/combine_command_card.h"
#include "game/combine/combine_command_code_list_menu.h"
#include "game/combine/combine_growth.h"
#include "game/combine/combine_selection.h"
#include "game/combine/command_code_effect_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/command_code_attach_request.h"
#include "game/net/requests/command_code_detach.h"
#include "game/net/requests/command_code_lock_request.h"
#include "game/net/requests/command_code_unlock_request.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(CommandCardEquipmentControl, commandCardInfoObj, commandCardNotEquippedInfoObj, commandCardEquipmentIcon,
       overwriteWarningLabel, commandCardNotEquippedDetail, lockButton, removeButton, replaceButton, cancelButton,
       lockEffect, unlockEffect, commandCodeFlashEffect, commandCodeAppearEffect, commandCodeDetachEffect,
       commandCardDetachEffect, commandCodeOverwriteEffect, commandCardOverwriteEffect, commandCodeReplaceEffect,
       detachEffectPos)
CALLABLE(CommandCardEquipmentControl, OnLockCommandCardEquipment, OnRemoveCommandCardEquipment,
         OnReplaceCommandCardEquipment, OnReplaceReset, OnClickEmptyEquip)
using CardKind = CombineCommandCardComponent::Kind;

static constexpr int32_t Precious = 3; // from this rarity on a code isn't overwritten by the older rules
bool CommandCardEquipmentControl::IsEventStart() { return ConstantMaster::isFlag20200805(); }
static int32_t detachingItem() { return ConstantMaster::getValue("COMMAND_CODE_DETACHING_ITEM_ID"); }
// No row for the item counts as none held.
static int32_t held(int32_t itemId) {
    auto row = table<UserItemMaster>().getEntityFromIdNull(userId(), itemId);
    return row ? row->num : 0;
}
// The ids place gives for a closed (-1) and an empty (0) place both become nullptr here, without a
// lookup.
static Ref<UserCommandCodeEntity> codeOf(int64_t id) {
    return id > 0 ? table<UserCommandCodeMaster>().getEntityFromId(id) : nullptr;
}

// ---- what is where
int64_t CommandCardEquipmentControl::place(int32_t index) const {
    // A servant without a row, an index below 0 and one past the end all count as closed. With the
    // ids {0, 501}, index 0 gives 0 (empty), index 1 gives 501 and index 2 gives -1.
    auto places = table<UserServantCommandCodeMaster>().getEntityFromId(userId(), Base()->svtId);
    bool isKnown = places && index >= 0 && size_t(index) < orEmpty(places->userCommandCodeIds).size();
    return isKnown ? places->userCommandCodeIds[size_t(index)] : -1;
}
Ref<UserCommandCodeEntity> CommandCardEquipmentControl::attachedCode() const { return codeOf(place(CardIndex())); }
Ref<UserCommandCodeEntity> CommandCardEquipmentControl::chosenCode() const {
    // A pick counts for the card it was made for, and not if it is the code already there:
    // choosing 501 where 501 sits is the same as no choice.
    return chosenFor == CardIndex() && chosenId != place(CardIndex()) ? codeOf(chosenId) : nullptr;
}

// ---- showing it
void CommandCardEquipmentControl::clear() {
    CommandCardControl::clear();
    showDeed("COMMAND_CODE_EQUIP_BUTTON");
    // While a base is set the pick is kept, so clearing the panel doesn't undo what the player has
    // just chosen.
    if (!Base()) chosenId = 0; // the next visit begins anew
    // All three stay hidden until showCard and showCode decide which of them fit the touched card.
    for (auto part : {&*commandCardInfoObj, &*commandCardNotEquippedInfoObj, &lockButton->gameObject()})
        part->isActive(false);
}
void CommandCardEquipmentControl::showCards() {
    for (int32_t i = 0; i < int32_t(commandCardList.size()); ++i)
        commandCardList[size_t(i)].DispCommandCard(*Base(), i, place(i));
}
void CommandCardEquipmentControl::showCard() {
    auto kind = card().NowKind();
    // Replacing is offered once there is both a code in place and a different one chosen. With 501
    // attached and 502 chosen the caption is the replace or overwrite one; with 501 alone it stays
    // the equip one.
    showDeed(kind == CardKind::LOCK             ? "COMMAND_CODE_UNLOCK_BUTTON"
             : !attachedCode() || !chosenCode() ? "COMMAND_CODE_EQUIP_BUTTON"
             : IsEventStart()                   ? "COMMAND_CODE_REPLACE_BUTTON"
                                                : "COMMAND_CODE_OVERWRITE_BUTTON");
    // A place can be closed again by the newer rules, and then just while it is open.
    lockButton->gameObject().isActive(kind != CardKind::LOCK && IsEventStart());
    // An open place is done here; what follows is about the price of opening a closed one.
    if (kind != CardKind::LOCK) return showCode(attachedCode(), chosenCode());
    auto price = table<ServantCommandCodeUnlockMaster>().getEntityFromId(Base()->svtId, CardIndex());
    if (!price) return setCost({}, "SHORT_ITEM_INFO_MSG");
    // The shortage of qp is tested here and handed to setCost as its message; nullptr means this
    // test found nothing to complain about.
    bool isPoor = UserGameMaster::getSelfUserGame()->qp < price->qp;
    setCost({price->qp, price->itemIds, price->itemNums}, isPoor ? "SHORT_QP_INFO_MSG" : nullptr);
    if (IsExeCombine()) setMessage(text("COMBINE_COMMAND_CODE_UNLOCK_HEADER_MSG"), true);
}
bool CommandCardEquipmentControl::isOpenedAgain() const { // by the older rules an empty place asks for a code at once
    return !IsEventStart() && card().NowKind() == CardKind::UNLOCK_NOT_EQUIP;
}
bool CommandCardEquipmentControl::touched() {
    // chosenCode would ignore it for the present card anyway, but without this the old pick would
    // come back as soon as the first card is touched again.
    if (chosenFor != CardIndex()) chosenId = 0; // what was chosen for another card is forgotten
    bool isAsked = isOpenedAgain();
    if (isAsked) ShowCommandCodeList();
    return isAsked;
}
void CommandCardEquipmentControl::forgetCard() { // with what was chosen for it
    CommandCardControl::forgetCard();
    chosenId = 0;
}
void CommandCardEquipmentControl::showCode(const Ref<UserCommandCodeEntity>& attached,
                                           const Ref<UserCommandCodeEntity>& chosen) {
    bool isNew = IsEventStart();
    // A chosen code is shown in place of the attached one, as a preview. The buttons follow: with
    // a choice there is cancel, without one there are remove and replace.
    commandCardInfoObj->isActive(attached || chosen);
    commandCardNotEquippedInfoObj->isActive(!attached && !chosen);
    commandCardNotEquippedDetail->text(text("COMBINE_COMMAND_CODE_TOUCH_EMPTY_COMMAND_CODE_MSG"));
    commandCardEquipmentIcon->SetIcon(chosen ? chosen : attached, !chosen);
    for (auto button : {&removeButton, &replaceButton}) (*button)->gameObject().isActive(!chosen);
    cancelButton->gameObject().isActive(bool(chosen));
    // The warning is for the older rules, before anything is chosen: an attached code of rarity 3
    // gets it, one of rarity 2 doesn't.
    bool isWarned = attached && !chosen && !isNew && attached->GetRarity() >= Precious;
    overwriteWarningLabel->text(isWarned ? text("COMBINE_COMMAND_CODE_OVERWRITE_WARNING_MSG") : "");
    auto replaceText = isNew ? "COMBINE_COMMAND_CODE_REPLACE_HEADER_MSG" : "COMBINE_COMMAND_CODE_OVERWRITE_HEADER_MSG";
    // Putting a chosen code in has no price, so the cost is emptied.
    if (chosen) {
        setCost({});
        return setMessage(text(attached ? replaceText : "COMBINE_COMMAND_CODE_EQUIP_HEADER_MSG"), true);
    }
    if (attached) {
        // Replacing makes sense if at least one code sits in no place at all, and if the limit
        // isn't reached for the attached one. The search stops at the first free code.
        auto& codes = table<UserCommandCodeMaster>();
        auto isFree = [&](auto& code) { return !table<UserServantCommandCodeMaster>().IsAttach(code->id); };
        bool isAnyFree = std::ranges::any_of(codes.getList(), isFree);
        replaceButton->SetButtonEnable(
            isAnyFree && !CombineCommandCodeListViewManager::isEquipLimitReached(attached->id), true);
    }
    setMessage(text(attached ? replaceText : "COMBINE_COMMAND_CODE_SELECT_COMMAND_CODE_MSG"), true);
}

// ---- the list
void CommandCardEquipmentControl::wake() {
    CommandCardControl::wake();
    commandCardEquipmentIcon->clicked = [this] { OnClickEmptyEquip(); };
    // Holding shows the same code as the icon does: the chosen one first, else the attached one.
    commandCardEquipmentIcon->held = [this] {
        auto chosen = chosenCode();
        combineRootComponent->selection->ShowCommandCodeStatus(chosen ? chosen : attachedCode());
    };
}
void CommandCardEquipmentControl::ShowCommandCodeList() {
    auto& selection = *combineRootComponent->selection;
    auto& menu = *selection.commandCodeList;
    menu.onHold = [&selection](auto& code) { selection.ShowCommandCodeStatus(code); };
    // The pick is stored in the callback of Leave, and SetBase then draws the panel with it. The
    // code is captured by copy, as that callback may run after onDecide has returned.
    menu.onDecide = [this, &selection](const Ref<UserCommandCodeEntity>& code) {
        selection.Leave([this, code] {
            chosenId = code->id;
            chosenFor = CardIndex();
            SetBase(Base());
        });
    };
    // By the older rules the present code would be lost, though the player wants to keep it.
    menu.isAllowed = [this] {
        auto attached = attachedCode();
        // Three cases let the pick through: the newer rules, an empty place, and an attached code
        // that is neither locked nor marked as a choice.
        if (IsEventStart() || !attached || (!attached->IsLock() && !attached->IsChoice())) return true;
        auto dialog = combineRootComponent->get<CombineGrowth>()->exeCombineDlg.get();
        dialog->Open({.title = text("COMMAND_CODE_LOCK_WARNING_TITLE"),
                      .message = text("COMMAND_CODE_LOCK_WARNING_MSG"),
                      .codes = {attached},
                      .isTold = true},
                     false, [dialog](bool) { dialog->Close(); });
        // The refusal is returned at once, while the dialog is still open; its answer does nothing
        // but close it.
        return false;
    };
    auto chosen = chosenCode();
    // This needs a valid CardIndex. OnClickEmptyEquip tests it, and OnReplaceCommandCardEquipment
    // goes on only with an attached code, which an index below 0 can't have.
    auto type = table<ServantMaster>().getEntityFromId(Base()->svtId)->cardIds[size_t(CardIndex())];
    // The list learns the chosen id, the id in place and the type of the card. A place of -1 is
    // raised to 0, so closed and empty look the same to it.
    selection.Show(
        CombineSelection::MenuState::COMMAND_CODE_SELECT, menu,
        CombineCommandCodeListMenu::Wish{chosen ? chosen->id : 0, std::max<int64_t>(place(CardIndex()), 0), type});
}
void CommandCardEquipmentControl::OnClickEmptyEquip() {
    // By the older rules the code that is there would be lost: only the button for it leads on, and asks before.
    if (CardIndex() >= 0 && IsEventStart()) ShowCommandCodeList();
}
void CommandCardEquipmentControl::OnReplaceCommandCardEquipment() {
    auto attached = attachedCode();
    if (!attached) return;
    // By the older rules rarity decides: a code of rarity 2 leads to the list, one of rarity 3 to
    // a dialog that explains and goes no further.
    if (IsEventStart() || attached->GetRarity() < Precious) return ShowCommandCodeList();
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto dialog = combineRootComponent->get<CombineGrowth>()->exeCombineDlg.get();
    dialog->Open({.title = text("COMMAND_CODE_WARNING_TITLE"),
                  .message = text("COMMAND_CODE_WARNING_MSG"),
                  .codes = {attached},
                  .isTold = true},
                 false, [dialog](bool) { dialog->Close(); });
}
void CommandCardEquipmentControl::OnReplaceReset() {
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    // Nothing has been sent for the pick yet, so forgetting it and drawing again is enough to get
    // back to the attached code.
    chosenId = 0;
    SetBase(Base());
}

// ---- doing it
void CommandCardEquipmentControl::begin(Action wanted) {
    // The wish is set just while Begin runs, so confirm has to be reached within that call to see
    // it. It is dropped afterwards, or the next press of the large button would repeat this deed.
    asked = wanted;
    combineRootComponent->get<CombineGrowth>()->Begin();
    asked.reset();
}
void CommandCardEquipmentControl::confirm(Shown tell) {
    // What the large button does follows from the place: closed is opened, filled is replaced,
    // empty is filled. A wish from begin goes before all of these.
    auto offered = card().NowKind() == CardKind::LOCK ? Action::UNLOCK
                   : attachedCode()                   ? Action::REPLACE
                                                      : Action::ATTACH;
    action = asked.value_or(offered);
    // There is no dialog of its own here, so the answer is yes at once. action must be set by
    // then, since whatever follows reads it.
    tell(true);
}
CombineQuestion CommandCardEquipmentControl::payment(const char* title, const char* message,
                                                     std::string warning) const {
    // Closing a place and, by the older rules, taking a code off cost one detaching item. With
    // none held the question turns into a notice: another message, no warning and isTold set.
    bool isShort = held(detachingItem()) < 1, isLock = action == Action::LOCK;
    return {.title = text(title),
            .message = text(isShort ? "COMMAND_CODE_NOT_CLEAR_ITEM_MSG" : message),
            .warning = isShort ? "" : std::move(warning),
            .itemIds = {detachingItem()},
            .itemNums = {1},
            .itemSpendCaption = isLock ? "COMMAND_CODE_LOCK_SPEND_ITEM" : "COMMAND_CODE_REMOVE_SPEND_ITEM",
            .itemHaveCaption = isLock ? "COMMAND_CODE_LOCK_HAVE_ITEM" : "COMMAND_CODE_REMOVE_HAVE_ITEM",
            .isTold = isShort};
}
std::vector<CombineQuestion> CommandCardEquipmentControl::questions() const {
    bool isNew = IsEventStart();
    auto attached = attachedCode(), chosen = chosenCode();
    // An empty list means that there is nothing to ask.
    switch (action) {
    case Action::UNLOCK: {
        auto price = table<ServantCommandCodeUnlockMaster>().getEntityFromId(Base()->svtId, CardIndex());
        return {{.title = text("COMMAND_CODE_UNLOCK_TITLE"),
                 .message = text("COMMAND_CODE_UNLOCK_CONFIRM_MSG"),
                 .spendQp = price->qp,
                 .spendCaption = "COMMAND_CODE_UNLOCK_SPEND_QP",
                 .itemIds = price->itemIds,
                 .itemNums = price->itemNums,
                 .itemTitle = "COMMAND_CODE_ITEM_ITEM_INFO"}};
    }
    case Action::ATTACH:
        // By the newer rules a code can be taken off again and is kept, so putting one in needs no
        // question.
        if (isNew) return {};
        return {{.title = text("COMMAND_CODE_EQUIP_TITLE"),
                 .message = text("COMMAND_CODE_EQUIP_MSG"),
                 .warning = text("COMMAND_CODE_EQUIP_CONFIRM_MSG"),
                 .codes = {chosen},
                 .owner = Base(),
                 .cardIndex = CardIndex()}};
    case Action::REPLACE:
        if (isNew) return {};
        return {{.title = text("COMMAND_CODE_OVERWRITE_TITLE"),
                 .message = text("COMMAND_CODE_OVERWRITE_MSG"),
                 .warning = text("COMMAND_CODE_OVERWRITE_COFIRM_MSG"),
                 .codes = {attached, chosen}}};
    case Action::LOCK:
        // The warning about the attached code is put in front if there is one; the general warning
        // follows in either case.
        return {payment("COMMAND_CODE_LOCK_TITLE", "COMMAND_CODE_LOCK_MSG",
                        (attached ? text("COMMAND_CODE_LOCK_EQUIP_WARNING_MSG") : std::string()) +
                            text("COMMAND_CODE_LOCK_DEFAULT_WARNING_MSG"))};
    case Action::REMOVE:
        // By the older rules this has a price and goes through payment; by the newer ones it is
        // free, and the code is shown instead.
        if (!isNew)
            return {payment("COMMAND_CODE_REMOVE_TITLE", "COMMAND_CODE_REMOVE_MSG",
                            text("COMMAND_CODE_REMOVE_WARNING_MSG"))};
        return {{.title = text("COMMAND_CODE_REMOVE_TITLE"),
                 .message = text("COMMAND_CODE_REMOVE_MSG"),
                 .warning = "[b2c2ec]" + text("COMMAND_CODE_REMOVE_DETAIL_MSG") + "[-]", // good to know
                 .codes = {attached}}};
    }
    return {};
}
void CommandCardEquipmentControl::request(Reply tell) {
    auto svtId = Base()->svtId;
    // For an empty place this is 0, for a filled one the id of the code that is to be replaced.
    auto before = place(CardIndex());
    changedIndex = CardIndex();
    codeBefore = attachedCode(); // the answer changes both
    codeAfter = chosenCode();
    // These three requests are of different types but take the same two arguments, hence the
    // template. Just one case runs, so tell is moved once.
    auto send = [&]<class Request>(Request&& request) { request->beginRequest(svtId, changedIndex); };
    switch (action) {
    case Action::UNLOCK: return send(NetworkManager::getRequest<CommandCodeUnlockRequest>(std::move(tell)));
    case Action::LOCK: return send(NetworkManager::getRequest<CommandCodeLockRequest>(std::move(tell)));
    case Action::REMOVE: return send(NetworkManager::getRequest<CommandCodeDetach>(std::move(tell)));
    case Action::ATTACH:
    case Action::REPLACE:
        // Filling and replacing share one request, which names the new code and what is there now.
        // codeAfter must be set, so either deed needs a pick from the list first.
        NetworkManager::getRequest<CommandCodeAttachRequest>(std::move(tell))
            ->beginRequest(svtId, changedIndex, codeAfter->id, before);
    }
}
Task CommandCardEquipmentControl::playEffect() {
    constexpr float WaitDetachTime = 0.3f;
    // The card comes from changedIndex, the one the request was sent for, and not from what is
    // touched now.
    auto& card = commandCardList[size_t(changedIndex)];
    auto& onCard = card.gameObject();
    auto& onIcon = commandCardEquipmentIcon->icon->gameObject();
    // Puts a new effect under the given object; without a code its picture is left as it is.
    auto create = [&](Template<CommandCodeEffectComponent>& seed, GameObject& place,
                      const Ref<UserCommandCodeEntity>& code = nullptr) {
        auto effect = createObject(&seed.seed(*this), &place)->get<CommandCodeEffectComponent>();
        if (code) effect->SetCommandCodeImg(code->commandCodeId);
        return effect;
    };
    // Both hold copies of what they clear, because the effect calls them later, at the moment the
    // code goes.
    auto clearSign = [sign = card.codeSprite] { sign->isEnabled(false); };
    auto clearIcon = [icon = commandCardEquipmentIcon] { icon->SetIcon(nullptr); };
    CommandCodeEffectComponent* last = nullptr; // tells the end
    commandCardEquipmentIcon->statusInfoLabel->text("");
    switch (action) {
    case Action::UNLOCK:
        card.lockInfoObj->isActive(false);
        last = create(unlockEffect, onCard);
        break;
    case Action::LOCK:
        last = create(lockEffect, onCard);
        // The code stays visible on the card and on the large icon until the effect says that it
        // goes.
        last->SetDetachEffect([=] { clearSign(), clearIcon(); });
        break;
    case Action::ATTACH:
        create(commandCodeFlashEffect, onIcon);
        last = create(commandCodeAppearEffect, onCard, codeAfter);
        break;
    case Action::REMOVE:
        // The sign on the card goes at once, as the effect over it shows the code from here on.
        // The large icon keeps its code until the second effect lets go of it.
        clearSign();
        create(commandCardDetachEffect, onCard, codeBefore);
        last = create(commandCodeDetachEffect, *detachEffectPos, codeBefore);
        last->SetDetachEffect(clearIcon);
        break;
    case Action::REPLACE:
        if (IsEventStart()) {
            clearSign();
            create(commandCardDetachEffect, onCard, codeBefore);
            // The old code gets 0.3 seconds to leave before the new one appears.
            co_await seconds(WaitDetachTime);
            create(commandCodeReplaceEffect, onIcon);
            last = create(commandCodeAppearEffect, onCard, codeAfter);
        } else { // the code that was there is lost
            create(commandCodeOverwriteEffect, onIcon);
            last = create(commandCardOverwriteEffect, onCard, codeAfter);
            // Here the old sign stays under the effect until the clip reaches the point where it
            // goes.
            last->SetDetachEffect(clearSign);
        }
    }
    // Each case has set last by now. The effect also calls this when it is destroyed, so the wait
    // ends even if its clip never does.
    co_await answer<Told>([&](auto tell) { last->SetEndEffectCallbak(tell); });
}
Task CommandCardEquipmentControl::showGrown(std::string) {
    // The effects come before the redraw: SetBase draws the new state, and there would be nothing
    // left to change on screen.
    co_await playEffect();
    forgetCard();
    SetBase(Base());
    if (action != Action::LOCK) co_return;
    // Closing a place gives back the first item of its opening price. changedIndex is used because
    // the touched card has just been forgotten. Without a price, an item in it or a row for that
    // item, nothing is told.
    auto price = table<ServantCommandCodeUnlockMaster>().getEntityFromId(Base()->svtId, changedIndex);
    auto itemId = price && !orEmpty(price->itemIds).isEmpty() ? price->itemIds[0] : 0;
    auto item = itemId ? table<ItemMaster>().getEntityFromId(itemId) : nullptr;
    if (!item) co_return;
    auto dialog = combineRootComponent->get<CombineGrowth>()->exeCombineDlg.get();
    // The returned item is already counted in held: with 4 held now, the text goes from 3 to 4.
    auto counts = LocalizationManager::Format("COMMAND_CODE_LOCK_RETURN_DETAIL_MSG", held(itemId) - 1, held(itemId));
    CombineQuestion told{.title = text("COMMAND_CODE_LOCK_TITLE"),
                         .message = LocalizationManager::Format("COMMAND_CODE_LOCK_RETURN_MSG", item->name),
                         .warning = "[b2c2ec]" + counts + "[-]",
                         .itemIds = {itemId},
                         .itemNums = {1},
                         .itemSpendCaption = "COMMAND_CODE_LOCK_RETURN_ITEM",
                         .isTold = true};
    // The answer itself doesn't matter, but both waits do: the task ends once the dialog has been
    // answered and has closed.
    co_await answer<bool>([&](auto tell) { dialog->Open(told, true, tell); });
    co_await answer<Told>([&](auto tell) { dialog->Close(tell); });
}
}
