#pragma once
// The places of one party in the menu where it is put in order. Members are dragged onto each other; a tap is told once
// for each SetMode() with a callback, a long press shows the servant's or the equipment's status.
#include "game/party/party_list_view_item.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class PartyOrganizationListViewDropObject;
class UIRangeLabel;

class PartyOrganizationListViewManager : public ListViewManager {
public:
    static constexpr int32_t LABEL_MAX_WIDTH = 960;
    enum class InitMode : int32_t { NONE, VALID, INPUT, INTO, ENTER, EXIT, DETAIL_SERVANT, DETAIL_EQUIP, DRAG, MODIFY };
    enum class ResultKind : int32_t { LIST, SELECT_SERVANT, SELECT_EQUIP, SWAP_EQUIP };
    using CallbackFunc = std::function<void(ResultKind result, int32_t member)>;
    using Party = Ref<PartyListViewItem>;

    Ptr<GameObject> explanationBase;
    Ptr<Label> explanationLabel;
    Ptr<GameObject> titleExplanationBase;
    Ptr<UIRangeLabel> titleExplanationLabel;

    void CreateList(PartyListViewItem::MenuKind menuKind, const Party& partyItem, const Party& basePartyItem);
    void DestroyList();
    void SetMode(InitMode mode);
    void SetMode(InitMode mode, CallbackFunc callback);
    void ModifyItem(); // after the party changed
    const Party& GetPartyItem() const { return partyItem; }

    bool IsCanDrag() const { return initMode == InitMode::INPUT; }
    void ItemDragStart() override;
    void ItemDragEnd() override;
    void SetDispSwapGuide(bool isDisp);
    void EndSwapEquip() { report(ResultKind::SWAP_EQUIP, 0); }

    void OnClickListDropServant(PartyOrganizationListViewDropObject* place);
    void OnClickListDropEquip(PartyOrganizationListViewDropObject* place);
    void OnClickListDropServantDetail(PartyOrganizationListViewDropObject* place);
    void OnClickListDropEquipDetail(PartyOrganizationListViewDropObject* place);
    COMPONENT(PartyOrganizationListViewManager)

private:
    PartyOrganizationListViewDropObject& place(size_t i) const;
    std::string swapExplanation(bool& isLong) const;
    void report(ResultKind result, int32_t member);
    InitMode initMode = InitMode::NONE;
    CallbackFunc callbackFunc;
    PartyListViewItem::MenuKind menuKind{};
    Party basePartyItem, partyItem;
};
}
