/*
 * Turns touches on one place of a support deck into reports to the list, and lets its equipment be
 * carried to another place. A place draws itself from the data, class position and campaigns it
 * was last given. A drag begins in OnDragDropStart, glides for ACTION_TIME after the release and
 * ends in land, which shows again what was hidden on the way. Only then is the list asked to swap;
 * the deck itself is not changed here.
 */
#include "game/friends/support_select_object.h"
#include "engine/scene/tween.h"
#include "game/friends/support_select_list_view_manager.h"
#include "game/friends/support_servant_data.h"
#include "game/party/party_touch.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(SupportSelectObject)
CALLABLE(SupportSelectObject, OnClickItem, OnClickItemEquip, OnLongPressItem, OnLongPressItemEquip)
FIELDS(SupportSelectUIDragDropListViewSurface, dropObject)
FIELDS(SupportSelectItemDrawDrop, listViewObject)

// ---- the place
GameObject& SupportSelectObject::build() {
    auto& o = ListViewDropObject::build();
    o.ensure<SupportSelectItemDraw>();
    return o;
}
void SupportSelectObject::wake() {
    ListViewDropObject::wake();
    bindTouches(*dispObject, *this);
    // The drag handle sits on the child touchEquip, not on the place, so it needs a pointer back.
    // The drag methods below work through it.
    auto& handle = dispObject->find("touchEquip")->ensure<SupportSelectItemDrawDrop>();
    handle.listViewObject = this;
}
SupportSelectItemDraw& SupportSelectObject::draw() const { return *dispObject->get<SupportSelectItemDraw>(); }
SupportSelectListViewManager* SupportSelectObject::list() const {
    return dynamic_cast<SupportSelectListViewManager*>(manager.get());
}
void SupportSelectObject::SetItem(const Ref<SupportServantData>& data, int32_t deckNum, int32_t classPos,
                                  const Campaigns& campaigns) {
    this->data = data;
    this->deckNum = deckNum;
    this->classPos = classPos;
    SetVisible(true);
    ChangeEvent(campaigns);
}
void SupportSelectObject::ChangeEvent(const Campaigns& campaigns) {
    this->campaigns = campaigns;
    if (data) draw().SetItem(*data, classPos, campaigns);
}
bool SupportSelectObject::ClearItem() {
    data = nullptr;
    draw().ClearItem();
    return true;
}

// ---- touches
void SupportSelectObject::tap(bool isEquip) {
    using Result = SupportSelectMenu::ResultKind;
    if (!data || !list()) return;
    // The sound is played here only for the player's own deck. For somebody else's the screen
    // chooses it, since it may have to refuse with a warning.
    if (!data->IsFriendInfo()) SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto result = !data->IsFriendInfo()     ? (isEquip ? Result::SELECT_EQUIP : Result::SELECT_SERVANT)
                  : data->IsSelectServant() ? Result::SELECT_FOLLOWER
                                            : (isEquip ? Result::SUPPORT_INFO_EQUIP : Result::SUPPORT_INFO_SERVANT);
    list()->report(result, deckNum, classPos);
}
void SupportSelectObject::hold(bool isEquip) {
    using Result = SupportSelectMenu::ResultKind;
    if (!data || !list()) return;
    auto& place = data->getUserServantLeaderEntity(classPos);
    if (isEquip ? data->getEquip(classPos) == 0 : !place || place->userSvtId == 0) return; // there is nothing to show
    list()->report(isEquip ? Result::SUPPORT_INFO_EQUIP : Result::SUPPORT_INFO_SERVANT, deckNum, classPos);
}

// ---- dragging
bool SupportSelectObject::IsCanDrag() { return list() && list()->GetAbleToSwapDrag(); }
GameObject* SupportSelectObject::CreateDragObject() {
    auto copy = ListViewDropObject::CreateDragObject();
    auto place = copy ? copy->get<SupportSelectObject>() : nullptr;
    // A copy that is no place is handed on as it came. Otherwise it is filled with the same data
    // and then cut down to the equipment.
    if (!place) return copy;
    place->SetItem(data, deckNum, classPos, campaigns);
    place->draw().ActivateEquipOnly();
    return copy;
}

void SupportSelectItemDrawDrop::SetBaseTransform() {
    UIDragDropListViewItem::SetBaseTransform();
    if (listViewObject) mListViewObject = listViewObject;
}
void SupportSelectItemDrawDrop::OnDragDropStart() {
    UIDragDropListViewItem::OnDragDropStart();
    listViewObject->list()->SetActiveDragSwapGuide(false);
    // The original only turns transparent while its copy is in the air; land makes it visible
    // again.
    listViewObject->HideEquip(true);
    listViewObject->list()->ItemDragStart();
}
void SupportSelectItemDrawDrop::OnDragDropRelease(GameObject* surface) {
    if (!isLive()) return land(); // the screen goes while it is in the air
    // Over nothing, or over something that is no such surface, the target is null and the copy
    // glides home.
    auto target = surface ? surface->get<SupportSelectUIDragDropListViewSurface>() : nullptr;
    run(glide(target ? target->dropObject : nullptr));
}
static void send(GameObject* copy, const GameObject& place) {
    if (!copy) return;
    auto parent = copy->parent();
    // The tween moves the copy within its parent, so the position of the place is converted into
    // the parent's space first.
    auto at = place.position();
    PositionTween::begin(*copy, SupportSelectItemDrawDrop::ACTION_TIME, parent ? parent->toLocal(at) : at).ease =
        Ease::InOutSine;
}
Task SupportSelectItemDrawDrop::glide(Ptr<SupportSelectObject> target) {
    // Equipment dropped on its own place has no partner: it glides back and nothing is swapped.
    partner = target == listViewObject ? nullptr : target;
    if (partner) {
        partnerCopy = partner->CreateDragObject();
        partner->HideEquip(true);
        send(partnerCopy, listViewObject->gameObject());
    }
    send(dragObject, (partner ? partner : listViewObject)->gameObject());
    co_await seconds(ACTION_TIME);
    // land clears partner, so it is remembered first. Nothing waits between land and swap, so the
    // list is told of the swap in the same step in which the equipment reappears.
    auto swapped = partner;
    land();
    if (swapped) listViewObject->list()->swap(listViewObject->GetClassPos(), swapped->GetClassPos());
}
void SupportSelectItemDrawDrop::land() {
    destroy(std::exchange(partnerCopy, nullptr));
    for (auto place : {listViewObject, std::exchange(partner, nullptr)}) {
        if (place) place->HideEquip(false);
    }
    // The base gets no surface, because the exchange is made by glide and not by the drop itself.
    UIDragDropListViewItem::OnDragDropRelease(nullptr);
    if (auto list = listViewObject->list()) {
        list->SetActiveDragSwapGuide(list->GetAbleToSwapDrag());
        list->ItemDragEnd();
    }
}
void SupportSelectItemDrawDrop::disable() {
    // Disabled in mid-drag, the place would otherwise keep its equipment hidden and the partner's
    // copy would be left over. No swap follows from here.
    if (IsDragging()) land();
}
}
