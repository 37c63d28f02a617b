#pragma once
// What tickets can be exchanged for: a list, and the question how many times.
#include "game/masterdata/tables/shop/item_select.h"
#include "game/ui/common/question_dialog.h"

namespace engine {
class Grid;
class ScrollView;
}
namespace game {
class ItemIconComponent;
class UISliderWithButton;
struct GiftEntity;
struct ItemEntity;

class PresentSelectableItemComponent : public BaseMonoBehaviour {
public:
    Wired<ItemIconComponent> itemIconInfo;
    Wired<Label> itemNameLb, itemDetailLb, currentNumLb, spendNumLb;
    Wired<GameObject> maskImg;

    void setItemInfo(Ref<ItemSelectEntity> data, int32_t ticketsHave);
    bool isEnableSelect() const { return isEnough; }
    const Ref<ItemSelectEntity>& choice() const { return choice_; }
    const Ref<ItemEntity>& item() const { return item_; }
    int32_t giftNum() const { return giftNum_; } // for one exchange
    int32_t itemHold() const { return held_; }
    bool isSeveral() const { return gifts_.size() > 1; }
    std::string names(int32_t times = 1) const; // of all that it brings, with their numbers
    COMPONENT(PresentSelectableItemComponent)

private:
    Ref<ItemSelectEntity> choice_;
    Ref<ItemEntity> item_; // the first that it brings
    List<Ref<GiftEntity>> gifts_;
    int32_t giftNum_ = 0, held_ = 0;
    bool isEnough = false;
};

class PresentSelectableDlgComponent : public QuestionDialog {
public:
    Wired<Grid> itemListInfoGrid;
    Wired<ScrollView> scrView;
    Template<PresentSelectableItemComponent> itemListObj;

    // `callback` hears the choice, or nothing.
    void Open(const Ref<ItemEntity>& ticketItem, int32_t ticketsHave,
              std::function<void(const Ref<ItemSelectEntity>&)> callback);
    COMPONENT(PresentSelectableDlgComponent)

private:
    Ref<ItemSelectEntity> chosen;
    int32_t ticketId = 0;
};

class PresentSelectableBulkItemConfirmDlg : public QuestionDialog {
public:
    Wired<PresentSelectableItemComponent> itemInfo;
    Wired<UISliderWithButton> itemSlider;             // when the tickets are enough for several
    Wired<Label> exchangeOrigin, exchangeDestination; // what he gives and gets
    Wired<Label> underDetailLabel;                    // or why not

    void Open(const Ref<ItemSelectEntity>& choice, const Ref<ItemEntity>& ticket, int32_t ticketsHave,
              std::function<void(int32_t count)> callback); // 0: no
    void sliderValueChange();
    void wake() override;
    COMPONENT(PresentSelectableBulkItemConfirmDlg)

private:
    void showCounts();
    Ref<ItemEntity> ticket;
    int32_t buyCount = 1;
    bool isBulk = false;
};
}
