/*
 * Stands for one place of a party: it draws the member, turns taps into results for the menu and
 * opens the status on a long press. SetItem() gives it a party, a place number and a callback, and
 * SetInput() decides whether touches count. The member is looked up through slot() at each use and
 * not kept, so a change in the party is seen at the next drawing.
 */
#include "game/party/party_organization_change_object.h"
#include "game/party/party_member_details.h"
#include "game/party/party_organization_change_menu.h"
#include "game/party/party_organization_list_view_item_draw.h"
#include "game/party/party_touch.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(PartyOrganizationChangeObject)
CALLABLE(PartyOrganizationChangeObject, OnClickItem, OnClickItemEquip, OnLongPressItem, OnLongPressItemEquip)

using Mode = PartyOrganizationListViewItemDraw::DispMode;

GameObject& PartyOrganizationChangeObject::build() {
    // wake() looks this component up, so it has to be on the object by then.
    gameObject().ensure<PartyOrganizationListViewItemDraw>();
    return gameObject();
}
void PartyOrganizationChangeObject::wake() {
    itemDraw = get<PartyOrganizationListViewItemDraw>();
    bindTouches(gameObject(), *this);
}
// Null without a party or with a place of -1, which is how ClearItem() leaves it.
Ref<PartyOrganizationListViewItem> PartyOrganizationChangeObject::slot() const {
    return partyItem && member >= 0 ? partyItem->GetMember(member) : nullptr;
}

void PartyOrganizationChangeObject::SetItem(const Ref<PartyListViewItem>& partyItem, int32_t member,
                                            CallbackFunc callback) {
    this->partyItem = partyItem;
    this->member = member;
    callbackFunc = std::move(callback);
    // A place that was taking input goes on doing so when it is given another item, unless there
    // is no member to show. From other states it becomes IDLE and waits for SetInput().
    state = slot() && state == State::INPUT ? State::INPUT : State::IDLE;
    if (itemDraw) itemDraw->SetItem(slot(), Mode::VALID);
}
void PartyOrganizationChangeObject::SetVisible(bool isVisible) {
    if (itemDraw) itemDraw->gameObject().isActive(isVisible);
}
void PartyOrganizationChangeObject::SetInput(bool isInput) {
    state = isInput ? State::INPUT : State::IDLE;
    if (itemDraw) itemDraw->SetInput(slot(), isInput);
}
void PartyOrganizationChangeObject::ModifyItem() {
    if (!slot()) return;
    slot()->Modify();
    if (itemDraw) itemDraw->SetItem(slot(), Mode::VALID);
}
void PartyOrganizationChangeObject::ClearItem() {
    partyItem = nullptr;
    callbackFunc = nullptr;
    state = State::INIT;
    member = -1;
    if (itemDraw) itemDraw->ClearItem();
}

void PartyOrganizationChangeObject::tap(ResultKind result) {
    if (state != State::INPUT || !callbackFunc || !partyItem) return;
    auto place = slot();
    // The place of a follower, or one closed by the rule on the number of servants, answers with
    // the warning sound and the owner is told nothing.
    if (!place || place->IsFollower() || place->IsServantNumRestriction())
        return SoundManager::playSystemSe(SystemSeKind::WARNING);
    // The copy also keeps the running function alive: if the callback leads to SetItem(),
    // callbackFunc is replaced in the middle of the call.
    auto callback = callbackFunc; // which may set the next one
    // An empty place has no servant to carry equipment, so a tap on its equipment asks for a
    // servant first.
    callback(place->UserServant() ? result : ResultKind::SELECT_SERVANT, place->Index());
}
void PartyOrganizationChangeObject::OnLongPressItem() {
    // The test is here and not in OpenServantDetail(), because the menu calls that one directly
    // when it opens in DETAIL_SERVANT.
    if (state == State::INPUT && callbackFunc) OpenServantDetail();
}
void PartyOrganizationChangeObject::OnLongPressItemEquip() {
    if (state == State::INPUT && callbackFunc) OpenEquipDetail();
}
void PartyOrganizationChangeObject::OpenServantDetail() {
    if (!partyItem) return;
    // The menu holds the party as it was. If its members differ from the present ones, the dialog
    // is told that going on to a quest loses changes; without a menu or a base party it is not.
    auto menu = gameObject().getAbove<PartyOrganizationChangeMenu>();
    showMemberStatus(partyItem, member, whileAlive([this](bool isDecide) {
                         if (isDecide) ModifyItem();
                     }),
                     nullptr, menu && menu->GetBaseItem() && !partyItem->CompMember(*menu->GetBaseItem()));
}
void PartyOrganizationChangeObject::OpenEquipDetail() {
    if (!partyItem) return;
    // The place is updated and redrawn only when the player changed something; closing the dialog
    // without a change leaves the drawing as it is.
    showMemberEquipStatus(partyItem, member, whileAlive([this](bool isDecide) {
                              if (isDecide) ModifyItem();
                          }));
}
}
