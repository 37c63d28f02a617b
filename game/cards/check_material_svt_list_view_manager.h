#pragma once
// Cards that are about to be used up although the player may want to keep them: he looks at them, and nothing else. The
// rarest stand first.
#include "game/cards/card_list_view_manager.h"

namespace game {
class CheckMaterialSvtListViewItem : public CardListViewItem {
public:
    using CardListViewItem::CardListViewItem;
    bool IsCanNotSelect() const override { return Notice().kind != CardNotice::Kind::NONE; }
    CardNotice Notice() const override;

protected:
    Key keyOf(ListViewSort&) override { return {Rarity(), {}}; }
};

class CheckMaterialSvtListViewManager : public CardListViewManager {
public:
    using Ids = std::vector<int64_t>;
    struct Only {
        bool isExceeded = false;        // servants whose highest level was raised
        bool isSellLastServant = false; // of whom none would be left, by what is selected
    };
    // A tap or a long press goes to onTap. With a condition no command code is listed.
    void CreateList(const std::vector<Ref<CardListViewItem>>& selected, const Ids& servantIds,
                    const Ids& commandCodeIds, Only only);
    void ModifyItem() { ModifyList(); } // after a card was looked at
    COMPONENT(CheckMaterialSvtListViewManager)
};
}
