#pragma once
// One member's place that can be tapped to change the servant or its equipment, and held to see them. It goes on
// telling taps until it is cleared.
#include "game/common/base_mono_behaviour.h"
#include "game/party/party_list_view_item.h"

namespace game {
class PartyOrganizationListViewItemDraw;

class PartyOrganizationChangeObject : public BaseMonoBehaviour {
public:
    enum class State : int32_t { INIT, IDLE, INPUT };
    enum class ResultKind : int32_t { NONE, SELECT_SERVANT, SELECT_EQUIP, MODIFY_STATUS };
    using CallbackFunc = std::function<void(ResultKind result, int32_t member)>;

    void SetItem(const Ref<PartyListViewItem>& partyItem, int32_t member, CallbackFunc callback);
    void SetInput(bool isInput);
    void ModifyItem();
    void ClearItem();
    void SetVisible(bool isVisible);
    void OpenServantDetail();
    void OpenEquipDetail();

    void OnClickItem() { tap(ResultKind::SELECT_SERVANT); }
    void OnClickItemEquip() { tap(ResultKind::SELECT_EQUIP); }
    void OnLongPressItem();
    void OnLongPressItemEquip();
    GameObject& build() override;
    void wake() override;
    COMPONENT(PartyOrganizationChangeObject)

private:
    void tap(ResultKind result);
    Ref<PartyOrganizationListViewItem> slot() const;
    State state = State::INIT;
    CallbackFunc callbackFunc;
    Ptr<PartyOrganizationListViewItemDraw> itemDraw;
    Ref<PartyListViewItem> partyItem;
    int32_t member = -1;
};
}
