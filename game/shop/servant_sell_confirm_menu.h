#pragma once
// The window of a sale: what goes and what it brings, with a warning where the player may regret it.
// The cards stand in the order that its caller gives them; a tap tells more about one.
#include "game/shop/servant_operation_manager.h"
#include "game/ui/common/question_dialog.h"

namespace game {
struct UserServantCommandCodeEntity;

class ServantSellConfirmListViewItem : public CardListViewItem {
public:
    using CardListViewItem::CardListViewItem;
    bool IsMarkedAsUsed() const override { return IsUse() || (IsServantEquip() && IsUseSupport()); }

protected:
    void setGroup(const ListViewSort&) override { sortValue0 = -index; }
};
class ServantSellConfirmListViewManager : public CardListViewManager {
public:
    void CreateList(const std::vector<Ref<CardListViewItem>>& cards);
    COMPONENT(ServantSellConfirmListViewManager)
};

class ServantSellConfirmMenu : public QuestionDialog {
public:
    using Cards = ServantOperationManager::Cards;
    enum class Kind : int32_t {
        SELECT,          // these?
        EXCEEDED,        // servants whose highest level was raised
        LAST_SVT,        // nobody of them would be left, and command codes come off
        LAST_SVT_BARRED, // the same where it isn't possible
        REMOVED_CODES    // the command codes that came off
    };
    Wired<ServantSellConfirmListViewManager> servantSellConfirmListViewManager;
    Wired<Label> warningLabel, infoLabel;

    void Open(Kind kind, const Cards& cards, CallbackFunc callback); // may ask again in the same window
    static std::string outcomeOf(const Cards& cards, bool isSold);   // how it went, and what the player holds now
    static bool mayLoseCodes(const UserServantCommandCodeEntity& places);
    void Init() override;
    void wake() override;
    COMPONENT(ServantSellConfirmMenu)

private:
    std::string warningOf(const Cards& cards) const;
    static std::string messageOf(const Cards& cards, bool hasFailed);
};
}
