#pragma once
// A list of which many cards are picked at once: to sell, store or use up.
//
// A tap picks a card or gives it back. Holding one and sliding on does the same with all cards on the way; the list
// scrolls where the finger comes to its edge. Picked rows are numbered in their order (SelectNum()).
//
// A screen's list says what may be picked, and keeps the sums that decide about it in count(). While the finger still
// slides, cards on its way are counted already, so a limit holds for them too. Lists that ShareWith() another number
// their cards together, and one sum holds for all of them:
//
//     tabs->Open(*list, [=](auto& row) { list->SelectItem(row); }, [=](auto& row) { list->DragStart(row, look); });
//     list->onSelect = [this] { showSums(); };
#include "game/cards/card_list_view_manager.h"

namespace game {
class CardPickListViewManager : public CardListViewManager {
public:
    std::function<void()> onSelect; // the player has picked others

    void SelectItem(Row& row);
    // The finger holds the row. When it lifts without having slid, it meant the card itself.
    void DragStart(Row& row, std::function<void(Row&)> lifted);
    bool IsDragStart() const { return bool(dragged); }
    void CancelDragEnd();

    void ShareWith(CardPickListViewManager& other) { picked = other.picked; } // before any card is picked
    int32_t GetSelectSum() const { return int32_t(picked->size()); }
    int32_t CountedSum() const { return GetSelectSum() + sliding; }        // with those that the finger slides over
    const std::vector<Ref<Row>>& GetSelectList() const { return *picked; } // in their order
    void Select(Row& row, bool on);                                        // without asking and without a sound
    void ReleaseAll();                                                     // of this list
    void releaseRefused(); // what the player has locked, made his favourite or the like since he picked it

    void DestroyList();

    // Room for this one beside all that are counted.
    virtual bool IsSelectEnable(const Row&) const { return true; }
    bool isDimmed(const Row& row) const override;
    void lateUpdate() override;
    void disable() override { CancelDragEnd(); }
    COMPONENT(CardPickListViewManager)

protected:
    void begin(Setup setup);
    virtual void count(const Row&, int32_t) {} // so many more like this one; below 0: fewer

private:
    void slideTo(int32_t place);
    void mark(Row& row, int32_t number);
    void scrollAtEdge();
    Row& listed(int32_t place) const { return static_cast<Row&>(*itemSortList[size_t(place)]); }
    Row* underFinger() const;
    void changed();

    bool isMine(const Row& row) const { return GetItem(row.Index()).get() == &row; }
    void forget(); // what is picked of this list

    std::shared_ptr<std::vector<Ref<Row>>> picked = std::make_shared<std::vector<Ref<Row>>>();
    Ref<Row> dragged; // where the finger went down
    std::function<void(Row&)> lifted;
    int32_t dragEnd = -1; // the place where it is now
    int32_t sliding = 0;  // cards on its way that it picks
    bool isDragSelect = true, hasSlid = false;
    std::vector<Ref<Row>> onTheWay;
};
}
