#pragma once
// The player's equipment: which piece to strengthen, or which ones to use up for it.
#include "game/cards/card_mark_tabs.h"
#include "game/cards/card_pick_list_view_manager.h"
#include "game/combine/svt_eq_combine_data.h"

namespace game {
class CombineViewInfo;
class ServantCheckEquipDialog;

class SvtEqCombineListViewItem : public CardListViewItem {
public:
    SvtEqCombineListViewItem(int32_t index, const Ref<UserServantEntity>& card, const CardUse& use,
                             const Ref<UserServantEntity>& base, bool isMaterial);
    bool IsBase() const override { return isBaseSvt; }
    bool IsMarkedAsUsed() const override { return IsUse() || (isMaterial && IsUseSupport()); }
    bool IsCanNotSelect() const override { return refusal(); }
    CardNotice Notice() const override;
    IconLabelInfo IconInfo3() const override { return isMaterial ? IconLabelInfo() : IconInfo2(); } // the level
    bool IsLimitTarget() const { return isLimitCntTarget; }
    bool IsCanNotLock() const override { return isHandedOver; }
    bool isHandedOver = false; // it lies in the panel already: its marks stay as they are

protected:
    void setGroup(const ListViewSort& sort) override;

private:
    const char* refusal() const; // the key of a text
    bool isMaterial, isBaseSvt = false, isSameSvt = false, isLimitCntTarget = false, isBaseLvMax = false;
};

class SvtEqCombineListViewObject : public CardListViewObject {
public:
    Wired<Label> statusTextLabel;
    void show() override;
    COMPONENT(SvtEqCombineListViewObject)
};

class SvtEqCombineListViewManager : public CardPickListViewManager {
public:
    static constexpr int32_t SELECT_MAX = 20;
    struct Wish {
        bool isMaterial = false;
        Ref<UserServantEntity> base;                         // what is strengthened; nothing: no piece yet
        List<int64_t> materials{};                           // what was chosen for it before, in order
        Ref<EventUpValSetupInfo> events{}, finishedEvents{}; // whose bonuses it can be filtered by
    };
    void CreateList(const Wish& wish);
    const SvtEqCombineData* Sum() const { return sum.get(); } // nothing in the list of what to strengthen
    bool HadMaterials() const { return hadMaterials; }        // when the list was opened
    bool IsSelectEnable(const Row& row) const override;
    COMPONENT(SvtEqCombineListViewManager)

protected:
    void count(const Row& row, int32_t times) override;

private:
    std::unique_ptr<SvtEqCombineData> sum;
    bool hadMaterials = false;
};

class SvtEqCombineListMenu : public BaseMonoBehaviour {
public:
    using Wish = SvtEqCombineListViewManager::Wish;
    Wired<SvtEqCombineListViewManager> svtEqCombineManager;
    Wired<CardMarkTabs> markTabs;
    Wired<CombineViewInfo> combineViewInfo;
    Wired<ServantCheckEquipDialog> servantEquipCheckDialog;         // before something is used up that somebody wears
    std::function<void(const Ref<UserServantEntity>& base)> onBase; // nothing: what he had chosen, he gives back
    std::function<void(const List<int64_t>& materials)> onMaterials;
    std::function<void(const Ref<UserServantEntity>& card)> onHold;

    void Open(const Wish& wish);
    void Modify(bool isChanged);
    void StatusRequest(std::function<void()> then) { markTabs->StatusRequest(std::move(then)); }
    void IsInput(bool on) { markTabs->IsInput(on); }
    void Close();
    void OnClickDecide();
    void OnClickReleaseAll();
    COMPONENT(SvtEqCombineListMenu)

private:
    void tap(CardListViewItem& row);
    bool isMaterial = false;
};
}
