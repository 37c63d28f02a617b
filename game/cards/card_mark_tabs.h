#pragma once
// The tabs "choose", "lock" and "mark" above a list of cards.
//
// In "choose" a tap or long press on a card goes to the screen. In the others a tap turns the card's mark over, seen at
// once, and all changes go to the server in one request when the player leaves the tab or the screen:
//
//     tabs->Open(*list, [this](auto& row) { choose(row); }, [this](auto& row) { look(row); });
//     tabs->StatusRequest([this] { leave(); });     // before the screen goes: its callback comes in every case
//
// No change is lost on another way: what waits is kept on the device (WaitingMarks) until the server has it.
#include "game/cards/card_list_view_manager.h"

namespace game {
class CardMarkTabs : public BaseMonoBehaviour {
public:
    enum class ModeKind : int32_t { STATUS, LOCK, CHOICE, SUM };
    using Chosen = std::function<void(CardListViewItem& row)>;

    Wired<UICommonButton> statusTabButton, lockTabButton, choiceTabButton;
    Ptr<Label> explanationLabel;
    std::string statusPicture = "button_select";           // of the first tab
    std::string explanation = "SERVANT_LIST_EXPLANATION_"; // before STATUS, LOCK or CHOICE
    std::string firstExplanation;                          // the first tab's own text, if it has one
    std::function<void()> onTab;                           // another tab is shown

    void Open(CardListViewManager& list, Chosen chosen, Chosen held); // in the first tab
    ModeKind GetModeKind() const { return modeKind; }
    void Explain(const std::string& key); // something else than usual
    // Sends what waits; the rows then show what is stored. The callback comes once the answer is there, or at once.
    void StatusRequest(std::function<void()> then);
    bool IsSending() const { return isSending; }
    // The list takes taps, or doesn't. While marks are on their way nothing does.
    void IsInput(bool on);
    void OnClickTabStatus() { changeTab(ModeKind::STATUS); }
    void OnClickTabLock() { changeTab(ModeKind::LOCK); }
    void OnClickTabChoice() { changeTab(ModeKind::CHOICE); }

    GameObject& build() override;
    void disable() override;
    COMPONENT(CardMarkTabs)

private:
    void changeTab(ModeKind mode);
    void showTab(ModeKind mode);
    void tap(CardListViewItem& row);
    void hold(CardListViewItem& row);

    Ptr<CardListViewManager> list;
    Chosen chosen, held;
    ModeKind modeKind = ModeKind::STATUS;
    bool isInput = false, isSending = false;
};
}
