/*
 * Declares the list of parties and the dialog around it. Each row shares ownership of its party, a
 * cell draws it, and the list passes a tapped index to the dialog, which turns it into a result
 * for its caller.
 */
#pragma once
// The player picks one of his parties, to copy another one onto it.
#include "game/party/party_list_menu.h"
#include "game/party/party_organization_confirm_item_draw.h"

namespace game {
class DeckListViewItem : public ListViewItem {
public:
    // The index is the party's position in the rows given to CreateList(), and it is what the
    // caller gets back.
    DeckListViewItem(int32_t index, Ref<PartyListViewItem> partyItem)
        : ListViewItem(index),
          partyItem(std::move(partyItem)) {}
    const Ref<PartyListViewItem>& GetPartyListViewItem() const { return partyItem; }

private:
    Ref<PartyListViewItem> partyItem;
};

class DeckListViewObject : public ListViewObject {
public:
    // May be unset; show() checks each before it writes.
    Ptr<Label> deckNumLabel, deckNameLabel;
    PartyIcons memberObjectList{6};
    void show(const PartyListViewItem& party); // without a support: every quest has its own
    COMPONENT(DeckListViewObject)
};

class DeckListViewManager : public ListViewManager {
public:
    using CallbackFunc = std::function<void(int32_t index)>;
    void CreateList(const PartyListMenu::Rows& baseDeckItemList);
    void listen(CallbackFunc callback) { callbackFunc = std::move(callback); } // for one tap
    void OnClickListView(ListViewObject* cell);
    COMPONENT(DeckListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    // Empty after a tap, until listen() sets the next one.
    CallbackFunc callbackFunc;
};

class DeckSelectMenu : public BaseDialog {
public:
    enum class Kind : int32_t { COPY };
    // With CANCEL the index is -1.
    enum class ResultKind : int32_t { CANCEL, SELECT };
    // Runs from INIT through OPEN to INPUT, where answers count, then to SELECTED. Open() leads
    // from there back to INPUT, Close() through CLOSE to INIT.
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE };
    using CallbackFunc = std::function<void(ResultKind result, int32_t index)>;
    Ptr<Label> titleLabel, titleDetailLabel, cancelLabel;
    Wired<DeckListViewManager> deckListViewManager;

    std::string closeBtnPath() const override { return "BaseWindow/CancelButton"; }
    void Init();
    void Open(Kind kind, const PartyListMenu::Rows& baseDeckItemList, CallbackFunc callback); // also again
    void Close(Callback callback = nullptr);
    void OnClickCancel();
    COMPONENT(DeckSelectMenu)

private:
    void EndOpen();
    void report(ResultKind result, int32_t index, SystemSeKind sound);
    State state = State::INIT;
    // Given up with the first answer, so each Open() gets at most one.
    CallbackFunc callbackFunc;
    Callback closeCallbackFunc;
};
}
