#pragma once
// What the player may sell: a list each for servants, equipment and command codes, of which one is shown. He picks from
// all three; one number and one sum count for them together.
//
// The last servant who can join a party stays, and so does whatever is locked, marked or in a party.
#include "game/cards/card_pick_list_view_manager.h"

namespace game {
class ServantOperationListViewItem : public CardListViewItem {
public:
    using CardListViewItem::CardListViewItem;
    bool IsCompanion() const; // can join a party, and is here for good
    bool IsCanNotSelect() const override { return Notice().kind != CardNotice::Kind::NONE; }
    bool IsCanNotLock() const override;
    bool IsMarkedAsUsed() const override { return IsUse() || (IsServantEquip() && IsUseSupport()); }
    CardNotice Notice() const override;

protected:
    void setGroup(const ListViewSort& sort) override;
};

class ServantOperationListViewManager : public CardPickListViewManager {
public:
    enum class Kind : int32_t { SERVANT, SERVANT_EQUIP, COMMAND_CODE };
    void CreateList(Kind kind, int32_t selectMax);
    bool IsSelectEnable(const Row& row) const override;
    COMPONENT(ServantOperationListViewManager)

protected:
    void count(const Row& row, int32_t change) override;

private:
    int32_t companions = 0, selectMax = 0;
};

struct SalePrice {
    int64_t qp = 0, mana = 0, rarePri = 0;
    void add(const CardListViewItem& card);
};

class ServantOperationManager : public BaseMonoBehaviour {
public:
    using Kind = ServantOperationListViewManager::Kind;
    using Cards = std::vector<Ref<CardListViewItem>>;
    Wired<ServantOperationListViewManager> servantList, servantEquipList, commandCodeList;
    Wired<Label> qpDataLabel, mpDataLabel, rpDataLabel, selectDoneLabel;
    Wired<UICommonButton> allReleaseButton, decideButton;

    void CreateList();
    void DestroyList();
    ServantOperationListViewManager& ChangeList(Kind kind); // the one that is shown from now on
    void ModifyList();                                      // drops what can't be sold any more
    void ReleaseAll();
    const Cards& GetSelectList() const { return servantList->GetSelectList(); }
    void RefrashListDisp();
    COMPONENT(ServantOperationManager)

private:
    std::array<ServantOperationListViewManager*, 3> lists() const {
        return {&*servantList, &*servantEquipList, &*commandCodeList};
    }
    int32_t selectMax = 0;
};
}
