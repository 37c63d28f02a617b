#pragma once
// The cards of one of the player's two boxes, from which he picks those that go to the other one.
//
// So many may be picked as the other box has room for; keepsakes of friendship take none. Of the servants who can join
// a party one always stays in the main box.
#include "game/cards/card_pick_list_view_manager.h"

namespace game {
struct CardUse;

class WarehouseListViewItem : public CardListViewItem {
public:
    WarehouseListViewItem(int32_t index, const Ref<UserServantEntity>& card, const CardUse& use, bool isRecovering);
    bool IsKeepsake() const;  // equipment that takes no room
    bool IsCompanion() const; // can join a party, and is here for good
    bool IsCanNotSelect() const override { return Notice().kind != CardNotice::Kind::NONE; }
    CardNotice Notice() const override;

protected:
    void setGroup(const ListViewSort& sort) override;
    Key keyOf(ListViewSort& sort) override;

private:
    bool isRecovering; // rests in an event
};

class WarehouseListViewManager : public CardPickListViewManager {
public:
    enum class Kind : int32_t { SERVANT, SERVANT_EQUIP, WAREHOUSE_SERVANT, WAREHOUSE_SERVANT_EQUIP };
    struct Counts {
        int32_t servants = 0, equips = 0, servantRoom = 0, equipRoom = 0; // equipment without keepsakes
        int32_t sum(bool isEquip) const { return isEquip ? equips : servants; }
        int32_t room(bool isEquip) const { return isEquip ? equipRoom : servantRoom; }
    };
    static Counts countsOf(bool isStorage); // as the tables stand
    static bool isStorage(Kind kind) { return kind >= Kind::WAREHOUSE_SERVANT; }
    static bool isEquip(Kind kind) { return kind == Kind::SERVANT_EQUIP || kind == Kind::WAREHOUSE_SERVANT_EQUIP; }

    void CreateList(Kind kind, const Ref<EventUpValSetupInfo>& setupInfo);
    int32_t SendMax() const { return sendMax; }
    int32_t NormalSum() const { return normalSum; } // picked cards that take room
    bool IsSelectEnable(const Row& row) const override;
    COMPONENT(WarehouseListViewManager)

protected:
    void count(const Row& row, int32_t change) override;

private:
    Kind kind{};
    int32_t sendMax = 0, normalSum = 0;
    int32_t companions = 0; // in the main box, that aren't picked
};
}
