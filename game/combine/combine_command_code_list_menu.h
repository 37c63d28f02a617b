#pragma once
// The command codes that the player owns, from which he chooses one for a card; he can also lock and mark them here.
#include "game/cards/card_mark_tabs.h"

namespace game {
class CombineCommandCardEquipmentComponent;

class CombineCommandCodeListViewItem : public CardListViewItem {
public:
    CombineCommandCodeListViewItem(int32_t index, const Ref<UserCommandCodeEntity>& code, const CardUse& use,
                                   const std::shared_ptr<int64_t>& selected, bool isMaxEquiped);
    bool IsBase() const override { return *selected == OwnedId(); } // who is selected
    bool IsCanNotSelect() const override { return isMaxEquiped || IsUse(); }
    CardNotice Notice() const override;
    void setGroup(const ListViewSort& sort) override;

private:
    std::shared_ptr<int64_t> selected;
    bool isMaxEquiped;
};

class CombineCommandCodeListViewManager : public CardListViewManager {
public:
    struct Wish {
        int64_t beforeSelectedUserCommandCodeId = 0; // who was chosen before
        int64_t nowEquipedUserCommandCodeId = 0;     // who is on the card
        int32_t commandCardType = 0;                 // of that card
    };
    void CreateList(const Wish& wish);
    void select(CardListViewItem* row); // nothing: nobody
    Ref<UserCommandCodeEntity> GetSelectUserCommandCode() const;
    // Codes beside that one may be on cards up to a limit, and so many are.
    static bool isEquipLimitReached(int64_t nowEquipedUserCommandCodeId);
    COMPONENT(CombineCommandCodeListViewManager)

private:
    std::shared_ptr<int64_t> selected = std::make_shared<int64_t>(0);
};

class CombineCommandCodeListMenu : public BaseMonoBehaviour {
public:
    using Wish = CombineCommandCodeListViewManager::Wish;
    Wired<CombineCommandCodeListViewManager> commandCodeListManager;
    Wired<CardMarkTabs> markTabs;
    Wired<CombineCommandCardEquipmentComponent> selectedCommandCode;
    Wired<Sprite> commandCardTypeSprite; // for which card it is
    Wired<UICommonButton> decideButton;
    std::function<void(const Ref<UserCommandCodeEntity>& code)> onDecide, onHold;
    std::function<bool()> isAllowed; // asked before onDecide; who says no has told the player why

    void Open(const Wish& wish);
    void Modify(bool isChanged);
    void StatusRequest(std::function<void()> then) { markTabs->StatusRequest(std::move(then)); }
    void IsInput(bool on) { markTabs->IsInput(on); }
    void Close();
    void OnClickDecide();
    COMPONENT(CombineCommandCodeListMenu)

private:
    void SetSelectedCommandCodeData();
};
}
