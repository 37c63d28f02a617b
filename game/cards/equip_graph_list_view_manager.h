#pragma once
// The player's equipment, from which one piece is chosen for a member of a party. It shows what the party would cost,
// and refuses nothing: the party itself says whether it may start.
#include "game/cards/equip_graph_list_view_item.h"
#include "game/cards/equip_graph_servant_item.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class PartyListViewItem;

class EquipGraphListViewManager : public ListViewManager {
public:
    enum class ResultKind : int32_t { SELECT, SHOW_STATUS };
    using CallbackFunc = std::function<void(ResultKind kind, const Ref<EquipGraphListViewItem>& item)>;
    static constexpr const char* SORT_SAVE_KEY = "EquipGraph";

    Wired<Label> infoDataLabel, infoData2Label, bonusFilterKindLabel;
    Wired<EquipGraphServantItemDraw> servantItemDraw;
    Wired<Sprite> sortExplanationSprite;
    Wired<UICommonButton> filterButton, sortButton, orderButton, bonusFilterKindButton;

    void CreateList(const Ref<PartyListViewItem>& partyItem, int32_t member, const Ref<EventUpValSetupInfo>& setupInfo);
    void DestroyList(); // keeps how it was sorted
    void SetCallback(CallbackFunc callback) { callbackFunc = std::move(callback); }
    Ref<EquipGraphListViewItem> GetSelectItem() const; // the choice now, or nothing
    const Ref<EquipGraphServantItem>& GetServantItemInfo() const { return servantItemInfo; }
    int32_t TotalCost() const { return baseCost + (servantItemInfo ? servantItemInfo->EquipCost() : 0); }
    // Chooses a row, or takes the choice back. What somebody else wears is asked for first.
    void SelectEquip(const Ref<EquipGraphListViewItem>& item, std::function<void()> callback);
    // The marks that wait to be sent; false without any.
    bool GetSwapLockList(List<int64_t>& lockList, List<int64_t>& unlockList) const;
    bool GetSwapChoiceList(List<int64_t>& choiceList, List<int64_t>& unchoiceList) const;
    void ModifyList(); // reads the stored rows again
    void RefrashListDisp();
    void ChangeIconScale();
    std::string GetScaleButtonSpriteName() const;
    int32_t GetAmountSortValue(int32_t svtId) const;
    void OnClickListView(ListViewObject* cell);
    void wake() override;
    COMPONENT(EquipGraphListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
    void SetSortButtonImage() override;
    bool isBaseItem(const ListViewItem& item) const override;

private:
    using Row = EquipGraphListViewItem;
    std::vector<Ref<Row>> rows() const;
    void choose(const Ref<Row>& item); // or nothing
    void applyScale();
    void sortAgain() { SortItem(-1, false, -1); }

    CallbackFunc callbackFunc;
    bool isQuestStart = true;
    List<int32_t> bonusEventIdList;
    Ref<EquipGraphServantItem> servantItemInfo;
    int32_t memberIndex = 0, baseCost = 0, maxCost = 0;
};
}
