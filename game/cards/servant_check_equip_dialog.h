#pragma once
// Asks before equipment that somebody wears is used up or sold, and shows those pieces in the order of choosing.
#include "game/cards/card_list_view_manager.h"
#include "game/ui/common/question_dialog.h"

namespace game {
class ServantCheckEquipListViewItem : public CardListViewItem {
public:
    ServantCheckEquipListViewItem(int32_t index, const CardListViewItem& chosen);

protected:
    void setGroup(const ListViewSort&) override { sortValue0 = -number; }

private:
    int32_t number; // of the choice
};
class ServantCheckEquipListViewManager : public CardListViewManager {
public:
    void CreateList(const std::vector<Ref<CardListViewItem>>& chosen); // those that are in use
    COMPONENT(ServantCheckEquipListViewManager)
};

class ServantCheckEquipDialog : public QuestionDialog {
public:
    enum class Page : int32_t { COMBINE, COMBINE_LAST_CHECK, SELL, SELL_LAST_CHECK };
    Wired<ServantCheckEquipListViewManager> servantEquipListViewManager;

    // The window stays until its caller closes it.
    void Open(const std::vector<Ref<CardListViewItem>>& chosen, Page page, CallbackFunc callback);
    void OpenShopLastCheck(CallbackFunc callback); // the same window asks again
    void Init() override;
    void wake() override;
    COMPONENT(ServantCheckEquipDialog)

private:
    void show(Page page);
};
}
