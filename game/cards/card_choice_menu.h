#pragma once
// The base of menus that slide in with a bar of their own to choose one of the player's cards from a list. He can also
// lock and mark cards there; that goes to the server before the menu tells its answer.
//
//     if (!begin()) return;                              // Open(): it stands there still, and listens again
//     list->CreateList(…);
//     slideIn(*list, TitleInfoControl::TitleKind::FORM_SVT_EQUIP_SELECT);
#include "game/cards/card_mark_tabs.h"
#include "game/common/any_kind.h"
#include "game/ui/common/base_menu.h"

namespace game {
class TitleInfoControl;

class CardChoiceMenu : public BaseMenu {
public:
    Wired<CardMarkTabs> markTabs;
    Wired<TitleInfoControl> titleInfo;
    void Close(Callback callback = nullptr);
    void OnClickCancel();
    void OnClickEquip(); // the equipment above the list, which is the choice
    void wake() override;
    COMPONENT(CardChoiceMenu)

protected:
    bool begin();
    void slideIn(CardListViewManager& cards, AnyKind title);
    void takeTaps(bool on); // between a tap and its answer it takes none
    bool takesTaps() const { return isTaking; }
    void finish(std::function<void()> tell); // once the marks are sent
    virtual void choose(CardListViewItem&) {}
    virtual void cancel() {}
    virtual void guide();                                   // the first time: how equipment works
    virtual void showStatusOf(const CardListViewItem& row); // of equipment
    Ptr<CardListViewManager> cards;                         // while it is open

private:
    bool isTaking = false;
};
}
