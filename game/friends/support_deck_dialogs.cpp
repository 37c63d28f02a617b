/*
 * Draws decks of supports as rows of faces and puts them into dialogs that ask about a deck or let
 * the player pick an action or a deck. Each Open hands QuestionDialog a callback and a function
 * that fills in the texts, buttons and faces. Where there are more answers than yes and no, the
 * pick is kept in a member and the yes or no of the dialog is translated into it. The dialogs only
 * report the answer; they change no deck themselves.
 */
#include "game/friends/support_deck_dialogs.h"
#include "game/friends/support_servant_data.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(CancelConfirmItemDraw, classIconSprite, baseSprite, maskSprite, servantFaceIcon, warningText)
FIELDS(SupportSelectDeckListViewItemDraw, supportNumberLabel, deckNameLabel, memberObjectList)
FIELDS(SupportSelectConfirmMenu)
FIELDS(CancelConfirmMenu, wideMessageLabel, currentSupportMemberTitleLabel, oldSupportMemberTitleLabel,
       currentMemberContainer, lastMemberConstainer)
FIELDS(SupportSelectConfirmDeckMenu, nameLabel, deckInfoObj)
FIELDS(SupportSelectConfirmCopyMenu, baseDeckTitleLabel, targetDeckTitleLabel, baseDeckObj, targetDeckObj)
FIELDS(SupportSelectEditMenu, supportNameLabel, copyLabel, removeAllLabel, initAllLabel, removeEquipLabel,
       changeNameLabel, copyButton, removeAllButton, initAllButton, removeEquipButton, changeNameButton)
CALLABLE(SupportSelectEditMenu, OnClickCopy, OnClickRemoveAll, OnClickInitAll, OnClickRemoveEquip, OnClickChangeName)
FIELDS(SupportSelectDeckListViewManager)
CALLABLE(SupportSelectDeckListViewManager, OnClickListView)
FIELDS(SupportSelectCopyDeckSelectMenu, deckListViewManager)

static std::string number(int32_t deckId) { return LocalizationManager::ConvertNumberToRomaNumber(deckId); }

// ---- a deck
GameObject& CancelConfirmItemDraw::build() {
    takeLook(gameObject(), "Friends/SupportFace");
    return gameObject();
}
// An id of 0 or less is not looked up, and an id without an entity is treated the same way, as an
// empty place.
void CancelConfirmItemDraw::SetItem(int32_t classPos, int64_t userSvtId, int64_t equipId) {
    auto& owned = table<UserServantMaster>();
    auto servant = userSvtId > 0 ? owned.getEntityFromId(userSvtId) : nullptr;
    auto equip = equipId > 0 ? owned.getEntityFromId(equipId) : nullptr;
    classIconSprite->spriteName(
        SupportServantData::GetClassIconSpriteName(servant ? "icon_class_on" : "icon_class_off", classPos));
    baseSprite->spriteName(servant ? "" : "formation_blank_small");
    // The servant comes first and takes the equip id along, even when it is 0. An equip without a
    // servant is still drawn, by itself, and an empty place is cleared so that no earlier face
    // remains.
    if (servant)
        servantFaceIcon->Set(servant, List<int64_t>{equipId});
    else if (equip)
        servantFaceIcon->SetEquip(equip);
    else
        servantFaceIcon->Clear();
    // Mask and warning are set in both cases, so a face that is drawn again loses the marks of the
    // servant before.
    bool isLeaving = servant && servant->IsLeave();
    maskSprite->gameObject().isActive(isLeaving);
    warningText->text(isLeaving ? text("SELECT_NO_SORTIE") : "");
}
GameObject& SupportSelectDeckListViewItemDraw::build() {
    takeLook(gameObject(), "Friends/SupportFaces");
    return gameObject();
}
void SupportSelectDeckListViewItemDraw::SetSupportData(const SupportServantData& data, bool isAsStored) {
    supportNumberLabel->text(
        LocalizationManager::Format("SUPPORT_SELECT_CONFIRM_DECK_SUPPORT_NUM", number(data.deckId())));
    deckNameLabel->text(LocalizationManager::Format("SUPPORT_SELECT_NAME", data.deckName()));
    // The index in the list is also the place in the deck and picks the class sign, so the order
    // of the wired faces matters. isAsStored switches servant and equip together, so that old and
    // new are not mixed in one row.
    for (size_t i = 0; i < memberObjectList.size(); ++i) {
        auto place = int32_t(i);
        memberObjectList[i].SetItem(place, isAsStored ? data.getOldServant(place) : data.getServant(place),
                                    isAsStored ? data.getOldEquip(place) : data.getEquip(place));
    }
}

// ---- questions
void SupportSelectConfirmMenu::Open(Kind kind, CallbackFunc callback, const std::string& class1,
                                    const std::string& class2) {
    closeSound = SystemSeKind::DECIDE;
    ask(std::move(callback), [&] {
        // Only EQUIP_CHANGE can be declined and uses the two class names; the other kind is a
        // notice with a single button.
        bool isQuestion = kind == Kind::EQUIP_CHANGE;
        show(titleLabel, text(isQuestion ? "SUPPORT_SELECT_EQUIP_CHANGE_TITLE" : "SUPPORT_SELECT_NO_SERVANT_TITLE"));
        show(messageLabel, isQuestion
                               ? LocalizationManager::Format("SUPPORT_SELECT_EQUIP_CHANGE_MESSAGE", class1, class2)
                               : text("SUPPORT_SELECT_NO_SERVANT_WARNING"));
        show(closeLabel, text("SUPPORT_SELECT_WARNING_DIALOG_CLOSE"));
        show(cancelLabel, text("SUPPORT_SELECT_WARNING_DIALOG_CANCEL"));
        show(decideLabel, text("SUPPORT_SELECT_WARNING_DIALOG_DECIDE"));
        setButtons(isQuestion ? Buttons::DecideAndCancel : Buttons::CloseOnly);
    });
}

// The common frame of both forms. The container rows and their titles are switched on or off at
// each opening, because one dialog serves both. The functions passed here refer to locals of the
// caller, so they may run only before this call returns.
void CancelConfirmMenu::open(bool isAboutDeck, const std::function<void()>& fill, CallbackFunc callback) {
    ask(std::move(callback), [&] {
        for (auto part : {&currentMemberContainer->gameObject(), &lastMemberConstainer->gameObject(),
                          &currentSupportMemberTitleLabel->gameObject(), &oldSupportMemberTitleLabel->gameObject()})
            part->isActive(isAboutDeck);
        show(titleLabel, text("SUPPORT_SELECT_CANCEL_DIALOG_TITLE"));
        show(decideLabel, text("PARTY_ORGANIZATION_CONFIRM2_CANCEL_DECIDE"));
        show(cancelLabel, text("PARTY_ORGANIZATION_CONFIRM2_CANCEL_CANCEL"));
        setButtons(Buttons::DecideAndCancel);
        fill();
    });
}
void CancelConfirmMenu::Open(const SupportServantData& deck, CallbackFunc callback) {
    open(
        true,
        [&] {
            // Each form clears the label that the other one uses, or the text of an earlier
            // question would stay.
            show(messageLabel, text("PARTY_ORGANIZATION_CONFIRM2_CANCEL_MESSAGE"));
            wideMessageLabel->text("");
            currentSupportMemberTitleLabel->text(text("SUPPORT_SELECT_CURRENT_STATE"));
            oldSupportMemberTitleLabel->text(text("SUPPORT_SELECT_OLD_STATE"));
            // The same deck is drawn twice: first as it is now, then with the servants and equips
            // it had when stored.
            currentMemberContainer->SetSupportData(deck);
            lastMemberConstainer->SetSupportData(deck, true);
        },
        std::move(callback));
}
void CancelConfirmMenu::Open(const Serving& now, const Serving& stored, CallbackFunc callback) {
    auto line = [](const char* quests, int32_t deckId, bool isFixed) {
        return text(quests) +
               LocalizationManager::Format(isFixed ? "SUPPORT_DECK_ID_FIXED" : "SUPPORT_DECKID_FREE", number(deckId));
    };
    // Gives two lines, each begun by a line break, the main quest before the event. With a fixed
    // main deck 1 and a free event deck 2, the first uses the FIXED text with 1 and the second the
    // FREE text with 2.
    auto both = [&](const Serving& decks) {
        return "\n" + line("SUPPORT_MAINQUEST", decks.mainDeckId, decks.isMainFixed) + "\n" +
               line("SUPPORT_EVENTQUEST", decks.eventDeckId, decks.isEventFixed);
    };
    open(
        false,
        [&] {
            show(messageLabel, "");
            // If the texts hold no breaks of their own, this makes nine lines: the question, a
            // blank one, a heading with two decks, another blank one, and the second heading with
            // its two decks.
            wideMessageLabel->text(text("SUPPORT_DECKID_QUESTION") + "\n\n" + text("SUPPORT_CURRENT_DECKID") +
                                   both(now) + "\n\n" + text("SUPPORT_LAST_DECKID") + both(stored));
        },
        std::move(callback));
}

void SupportSelectConfirmDeckMenu::Open(DialogKind kind, const SupportServantData& deck, CallbackFunc callback) {
    ask(std::move(callback), [&] {
        std::string menu = "SUPPORT_SELECT_CONFIRM_DECK_MENU_";
        // The kind completes the key: INIT_ALL gives SUPPORT_SELECT_CONFIRM_DECK_MENU_INIT_ALL, to
        // which _TITLE or _MESSAGE is added. A kind without a branch of its own would get the
        // texts of REMOVE_ALL_EQUIP. The button words don't depend on the kind.
        auto key = menu + (kind == DialogKind::REMOVE_ALL ? "REMOVE_ALL"
                           : kind == DialogKind::INIT_ALL ? "INIT_ALL"
                                                          : "REMOVE_ALL_EQUIP");
        show(titleLabel, text(key + "_TITLE"));
        show(messageLabel, text(key + "_MESSAGE"));
        nameLabel->text(kind == DialogKind::INIT_ALL ? LocalizationManager::Format(key + "_DECK_NAME", deck.deckName())
                                                     : "");
        show(decideLabel, text(menu + "DECIDE"));
        show(cancelLabel, text(menu + "CANCEL"));
        setButtons(Buttons::DecideAndCancel);
        deckInfoObj->SetSupportData(deck);
    });
}
void SupportSelectConfirmCopyMenu::Open(const SupportServantData& baseDeck, const SupportServantData& targetDeck,
                                        CallbackFunc callback) {
    // When askAgain takes the callback, the dialog is not filled in anew and keeps the decks it
    // shows. The callback is moved only afterwards, as both calls need it.
    if (askAgain(callback)) return;
    ask(std::move(callback), [&] {
        const std::string key = "SUPPORT_SELECT_CONFIRM_DECK_MENU_COPY_CONFIRM";
        setButtons(Buttons::DecideAndCancel);
        write(key, Buttons::DecideAndCancel);
        baseDeckTitleLabel->text(text(key + "_BASE_DECK"));
        targetDeckTitleLabel->text(text(key + "_TARGET_DECK"));
        baseDeckObj->SetSupportData(baseDeck);
        targetDeckObj->SetSupportData(targetDeck);
    });
}

// ---- choices
void SupportSelectEditMenu::Open(const SupportServantData& deck, bool isEditing,
                                 std::function<void(ResultKind)> callback) {
    // Translates yes or no into a result. It reads chosen when the answer comes, not now, and a no
    // always gives CANCEL, so a choice from an earlier time isn't reported. The callback is copied
    // in, because the answer comes after this call has ended.
    auto heard = [this, callback](bool isChosen) { callback(isChosen ? chosen : ResultKind::CANCEL); };
    if (askAgain(heard)) return;
    ask(heard, [&] {
        const std::string key = "SUPPORT_SELECT_EDIT_MENU_";
        show(titleLabel, text(key + "TITLE"));
        show(messageLabel, text(key + "MESSAGE"));
        supportNameLabel->text(LocalizationManager::Format(key + "DECK_NAME", deck.deckName()));
        auto offer = [&](UICommonButton& button, Label& label, const char* word, bool isOpen) {
            label.text(text(key + "BUTTON_" + word));
            button.SetState(isOpen ? Button::State::Normal : Button::State::Disabled, true);
        };
        // Copying and renaming are closed while the deck is being edited; the other three actions
        // depend only on what the deck holds.
        offer(*copyButton, *copyLabel, "COPY", !isEditing && !deck.IsEmpty());
        offer(*removeAllButton, *removeAllLabel, "REMOVE_ALL", !deck.IsEmpty());
        // An empty deck can still be reset when its name was changed: REMOVE_ALL is then closed,
        // but INIT_ALL is open.
        offer(*initAllButton, *initAllLabel, "INIT_ALL", !deck.IsEmpty() || !deck.IsDefaultDeckName());
        offer(*removeEquipButton, *removeEquipLabel, "REMOVE_EQUIP", deck.getEquipSum() > 0);
        offer(*changeNameButton, *changeNameLabel, "CHANGE_DECK_NAME", !isEditing);
        show(cancelLabel, text(key + "BUTTON_CANCEL"));
    });
}
// Clicks outside the input state are dropped. The choice has to be stored before answer, since the
// callback wrapped in Open reads it from there.
void SupportSelectEditMenu::choose(ResultKind result) {
    if (state != State::INPUT) return;
    chosen = result;
    answer(SystemSeKind::DECIDE, true);
}

void SupportSelectDeckListViewManager::CreateList(const Decks& decks) {
    ListViewManager::CreateList(int32_t(decks.size()));
    // Each row shares its deck with the caller by Ref instead of copying it. The index is read
    // before the row is added.
    for (auto& deck : decks) itemList.add(make<SupportSelectDeckListViewItem>(ItemSum(), deck));
    SortItem();
}
void SupportSelectDeckListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    // The cast holds because CreateList puts in no other type of item. The cell must have the
    // drawing component below it, as the result is used unchecked.
    obj.gameObject().getBelow<SupportSelectDeckListViewItemDraw>()->SetSupportData(
        *static_cast<SupportSelectDeckListViewItem&>(item).supportData);
}
void SupportSelectDeckListViewManager::OnClickListView(ListViewObject* cell) {
    if (auto item = cell->GetItem<SupportSelectDeckListViewItem>(); item && onSelected)
        onSelected(item->supportData->deckId());
}
void SupportSelectCopyDeckSelectMenu::Init() {
    // The rows go before the dialog itself is reset.
    deckListViewManager->DestroyList();
    QuestionDialog::Init();
}
void SupportSelectCopyDeckSelectMenu::Open(const SupportSelectDeckListViewManager::Decks& decks,
                                           std::function<void(int32_t)> callback) {
    // As in the edit menu, chosen is read only at the answer; a no gives -1, whatever was tapped
    // before.
    auto heard = [this, callback](bool isChosen) { callback(isChosen ? chosen : INVALID_DECK_ID); };
    if (askAgain(heard)) return;
    ask(heard, [&] {
        write("SUPPORT_SELECT_CONFIRM_DECK_MENU_COPY_SELECT", Buttons::AsBefore);
        // Holds no callback, only this dialog, so it still works when askAgain has taken a new
        // callback and the list was not rebuilt. Taps outside the input state leave the choice
        // alone.
        deckListViewManager->onSelected = [this](int32_t deckId) {
            if (state != State::INPUT) return;
            chosen = deckId;
            answer(SystemSeKind::DECIDE, true);
        };
        deckListViewManager->CreateList(decks);
    });
}
}
