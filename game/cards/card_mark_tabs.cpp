/*
 * Puts tabs over a card list, on which a tap either chooses a card or turns over its lock or
 * choice mark. Open() takes over the list's onTap and onHold and comes first. A marking tap shows
 * at once and waits in WaitingMarks until the tab changes or the component is disabled. During a
 * tab change isSending closes list and tabs until the answer is in.
 */
#include "game/cards/card_mark_tabs.h"
#include "game/cards/waiting_marks.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(CardMarkTabs, statusTabButton, lockTabButton, choiceTabButton, explanationLabel, statusPicture, explanation,
       firstExplanation)
CALLABLE(CardMarkTabs, OnClickTabStatus, OnClickTabLock, OnClickTabChoice)

GameObject& CardMarkTabs::build() {
    takeLook(gameObject(), "Cards/Tabs");
    return gameObject();
}
void CardMarkTabs::Open(CardListViewManager& list, Chosen chosen, Chosen held) {
    this->list = &list;
    this->chosen = std::move(chosen);
    this->held = std::move(held);
    isSending = false;
    list.onTap = [this](auto& row) { tap(row); };
    list.onHold = [this](auto& row) { hold(row); };
    // Goes past changeTab(), which would send first and would refuse a tab that is already
    // current.
    showTab(ModeKind::STATUS);
}
void CardMarkTabs::showTab(ModeKind mode) {
    modeKind = mode;
    const std::pair<UICommonButton*, std::string> tabs[] = {{&*statusTabButton, statusPicture},
                                                            {&*lockTabButton, "button_alllock"},
                                                            {&*choiceTabButton, "button_allchoice"}};
    // The arrays follow the order of ModeKind, which indexes them. The open tab shows "_reg" and
    // takes no taps.
    for (int32_t i = 0; i < int32_t(ModeKind::SUM); ++i) {
        auto& [button, picture] = tabs[i];
        bool isThis = i == int32_t(mode);
        button->get<Sprite>()->spriteName(picture + (isThis ? "_reg" : "_unreg"));
        button->SetColliderEnable(!isThis, true);
    }
    const char* const about[] = {"STATUS", "LOCK", "CHOICE"};
    bool hasOwn = mode == ModeKind::STATUS && !firstExplanation.empty();
    Explain(hasOwn ? firstExplanation : explanation + about[int32_t(mode)]);
    // Must be set before refresh(), because the cells read it as they draw.
    list->isMarking = mode != ModeKind::STATUS;
    list->refresh();
    if (onTab) onTab();
}
void CardMarkTabs::Explain(const std::string& key) {
    if (explanationLabel) explanationLabel->text(text(key));
}
void CardMarkTabs::changeTab(ModeKind mode) {
    if (!isInput || isSending || mode == modeKind) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    StatusRequest([this, mode] { showTab(mode); });
}
// Keeps the owner's wish apart from isSending: if input is turned off during sending, the answer
// doesn't turn it on again.
void CardMarkTabs::IsInput(bool on) {
    isInput = on;
    if (list) list->IsInput(on && !isSending);
}

// ---- marks
void CardMarkTabs::tap(CardListViewItem& row) {
    if (modeKind == ModeKind::STATUS) {
        if (chosen) chosen(row);
        return;
    }
    if (row.IsCanNotLock()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    bool isLock = modeKind == ModeKind::LOCK;
    auto mark = isLock ? CardListViewItem::Mark::LOCK : CardListViewItem::Mark::CHOICE;
    SoundManager::playSystemSe(isLock ? SystemSeKind::LOCK : SystemSeKind::DECIDE);
    // A second tap takes the change back: a locked card shows unlocked, then locked again.
    row.Swap(mark);
    WaitingMarks::keep(row, mark);
    if (auto cell = static_cast<CardListViewObject*>(row.ViewObject())) cell->show();
}
void CardMarkTabs::hold(CardListViewItem& row) {
    if (modeKind != ModeKind::STATUS) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    if (held) held(row);
}
void CardMarkTabs::StatusRequest(std::function<void()> then) {
    isSending = true;
    IsInput(isInput);
    WaitingMarks::send(whileAlive([this, then](bool wasSent) {
        isSending = false;
        if (wasSent) list->ModifyList(); // as it is stored now, also after a refusal
        IsInput(isInput);
        // Runs whether or not anything was sent, so the tab changes in any case.
        then();
    }));
}
void CardMarkTabs::disable() { WaitingMarks::send(); }
}
