#pragma once
// All that the player owns, a kind at a time: servants, equipment or command codes.
#include "game/cards/card_list_view_manager.h"

namespace game {
class ServantListViewItem : public CardListViewItem {
public:
    using CardListViewItem::CardListViewItem;
    CardNotice Notice() const override; // who has left is darkened

protected:
    void setGroup(const ListViewSort& sort) override;
    Key keyOf(ListViewSort& sort) override;
};

class ServantListViewManager : public CardListViewManager {
public:
    enum class Kind : int32_t { SERVANT, SERVANT_EQUIP, SERVANT_COSTUME, COMMAND_CODE };
    static constexpr const char* SORT_SAVE_KEY = "Servant"; // with the kind's number behind it
    Ptr<Label> infoTitleLabel;                              // how many he has, in words
    void CreateList(Kind kind, const Ref<EventUpValSetupInfo>& setupInfo);
    COMPONENT(ServantListViewManager)
};
}
