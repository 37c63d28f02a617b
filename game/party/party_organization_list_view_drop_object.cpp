/*
 * Shows the places of a party and lets the player swap two servants, or just their equipment, by
 * dragging. A place keeps its mode, state and flying copy, while a handle on each of its two touch
 * areas runs the drag. The press decides what is taken; the release then either starts a swap or
 * sends the copy back. From there each step starts the next: DragSwapMoveEnd, DragSwapEnd and
 * DragEnd, or DragReturnMoveEnd, DragReturnEnd and DragEnd. The party data changes at the release,
 * and the places are redrawn after the flight.
 */
#include "game/party/party_organization_list_view_drop_object.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/widget.h"
#include "game/party/party_organization_list_view_item_draw.h"
#include "game/party/party_organization_list_view_manager.h"
#include "game/party/party_touch.h"
#include "game/ui/parts/mesh_sprites.h"

namespace game {
// Presses, tweens and delayed calls name their methods by text, so a method used that way has to
// be listed under CALLABLE, and renamed in both spots.
FIELDS(PartyOrganizationListViewDropObject, servantUIDragDrop, equipUIDragDrop)
CALLABLE(PartyOrganizationListViewDropObject, OnClickItem, OnLongPressItem, OnClickItemEquip, OnLongPressItemEquip,
         OnPressItem, OnPressItemEquip, IntoMove, IntoMove2, MoveEnd)
FIELDS(PartyOrganizationUIDragDropListViewSurface, dropObject)
FIELDS(PartyOrganizationUIDragDropListViewDrop, listViewObject)
CALLABLE(PartyOrganizationUIDragDropListViewDrop, DragSwapMoveEnd, DragSwapEnd, DragReturnMoveEnd, DragReturnEnd,
         DragEnd)

// ---- a place
GameObject& PartyOrganizationListViewDropObject::build() {
    auto& o = ListViewDropObject::build();
    o.ensure<PartyOrganizationListViewItemDraw>();
    return o;
}
void PartyOrganizationListViewDropObject::wake() {
    ListViewDropObject::wake();
    itemDraw = dispObject->getBelow<PartyOrganizationListViewItemDraw>();
    bindTouches(*dispObject, *this);
    // Hooks up one touch area: its press is reported here before a drag reads isEquipPress, and
    // its handle learns which place it belongs to. A missing area gives null, which SetInput
    // allows for.
    auto take = [this](const char* area, const char* press) -> PartyOrganizationUIDragDropListViewDrop* {
        auto object = dispObject->find(area);
        if (!object) return nullptr;
        if (auto touch = object->get<UITouchPress>()) touch->onPress.add(this, press);
        auto& handle = object->ensure<PartyOrganizationUIDragDropListViewDrop>();
        handle.listViewObject = this;
        return &handle;
    };
    // A handle that is already wired is kept as it is, without the hooks made by take.
    if (!servantUIDragDrop) servantUIDragDrop = take("touchServant", "OnPressItem");
    if (!equipUIDragDrop) equipUIDragDrop = take("touchEquip", "OnPressItemEquip");
}
void PartyOrganizationListViewDropObject::destroyed() { dropCopy(); }
PartyOrganizationListViewManager* PartyOrganizationListViewDropObject::list() const {
    return dynamic_cast<PartyOrganizationListViewManager*>(manager.get());
}
// The pointer is emptied as well, since MoveTo uses an existing copy again and this can be called
// when there is none.
void PartyOrganizationListViewDropObject::dropCopy() {
    if (dragObject) destroy(dragObject);
    dragObject = nullptr;
}

void PartyOrganizationListViewDropObject::ReleaseItem() {
    if (!linkItem) return;
    // The waiting callback is dropped without being called.
    callbackFunc = nullptr;
    state = State::INIT;
    ListViewDropObject::ReleaseItem();
    if (itemDraw) itemDraw->ClearItem();
}
bool PartyOrganizationListViewDropObject::ClearItem() {
    if (!ListViewDropObject::ClearItem()) return false;
    callbackFunc = nullptr;
    state = State::INIT;
    if (itemDraw) itemDraw->ClearItem();
    return true;
}
void PartyOrganizationListViewDropObject::SetItem(ListViewItem* item, ListViewItemSeed* seed) {
    // INIT makes the next Init draw the place even if its display mode stays the same; otherwise
    // the new item could go undrawn.
    state = State::INIT;
    ListViewDropObject::SetItem(item, seed);
}
void PartyOrganizationListViewDropObject::SetVisible(bool isVisible) { ListViewDropObject::SetVisible(isVisible); }
void PartyOrganizationListViewDropObject::SetInput(bool isInput) {
    ListViewDropObject::SetInput(false); // its two areas take the touches
    for (auto handle : {servantUIDragDrop, equipUIDragDrop}) {
        if (handle) handle->SetEnable(isInput);
    }
}
void PartyOrganizationListViewDropObject::SetAlpha(float alpha) { gameObject().ensure<Widget>().alpha(alpha); }

// ---- modes
void PartyOrganizationListViewDropObject::SetupDisp() {
    auto mode = PartyOrganizationListViewItemDraw::DispMode(dispMode);
    SetVisible(linkItem && mode != PartyOrganizationListViewItemDraw::DispMode::INVISIBLE &&
               mode != PartyOrganizationListViewItemDraw::DispMode::DRAG_INVISIBLE);
    if (itemDraw) itemDraw->SetItem(slot(), mode);
}
void PartyOrganizationListViewDropObject::finish() { callOnce(callbackFunc); }

void PartyOrganizationListViewDropObject::Init(InitMode initMode, Callback callbackFunc, float delay) {
    // These two requests return before state, input or callback are touched, so a callback passed
    // with them is neither kept nor called.
    if (initMode == InitMode::MODIFY) return SetupDisp();
    if (initMode == InitMode::DRAG_DELETE) return dropCopy();
    // A place without an item becomes INVISIBLE whatever was asked for, and so takes no input.
    auto mode = slot() ? initMode : InitMode::INVISIBLE;
    bool isInput = mode == InitMode::INPUT || mode == InitMode::DRAG_INPUT;
    // State and display mode are remembered here because both are overwritten before the decision
    // to redraw.
    bool isFresh = state == State::INIT;
    auto shown = dispMode;
    auto show = [this](PartyOrganizationListViewItemDraw::DispMode disp) { dispMode = int32_t(disp); };
    SetVisible(mode != InitMode::INVISIBLE && mode != InitMode::DRAG_INVISIBLE);
    SetInput(isInput);
    gameObject().localPosition(basePosition);
    gameObject().localScale(baseScale);
    this->callbackFunc = std::move(callbackFunc);
    state = isInput ? State::INPUT : State::IDLE;
    switch (mode) {
    case InitMode::INVISIBLE: show(PartyOrganizationListViewItemDraw::DispMode::INVISIBLE); break;
    case InitMode::INVALID: show(PartyOrganizationListViewItemDraw::DispMode::INVALID); break;
    case InitMode::DRAG_INVISIBLE:
        state = State::MOVE;
        show(PartyOrganizationListViewItemDraw::DispMode::DRAG_INVISIBLE);
        break;
    case InitMode::INTO:
        state = State::MOVE;
        // The place stays busy and hidden until the copy has flown in. MoveEnd then calls the
        // callback, so this case returns before finish.
        isBusy = true;
        show(PartyOrganizationListViewItemDraw::DispMode::INVISIBLE);
        SetupDisp();
        return callLater("IntoMove", delay);
    default: show(PartyOrganizationListViewItemDraw::DispMode::VALID);
    }
    // Going from INPUT to VALID keeps the same display mode and needs no redraw. The drag modes
    // redraw regardless, since a swap changes the member while the mode stays the same.
    bool isDrag = isOneOf(mode, {InitMode::DRAG_INVISIBLE, InitMode::DRAG_INPUT, InitMode::DRAG_VALID});
    if (isFresh || isDrag || shown != dispMode) SetupDisp();
    finish();
}

// It comes in from the left.
void PartyOrganizationListViewDropObject::IntoMove() {
    constexpr float FarAway = 3000;
    dragObject = CreateDragObject();
    if (!dragObject) return IntoMove2();
    // The target is read before the copy is moved 3000 to the left, or it would have nowhere to
    // fly. Without a copy the place simply appears.
    auto target = dragObject->localPosition();
    dragObject->position(gameObject().toWorld({-FarAway, 0, 0}));
    auto& move = PositionTween::begin(*dragObject, INTO_TIME, target);
    move.ease = Ease::InOutSine;
    move.onFinished.set(this, "IntoMove2");
}
void PartyOrganizationListViewDropObject::IntoMove2() {
    dispMode = int32_t(PartyOrganizationListViewItemDraw::DispMode::VALID);
    SetupDisp();
    dropCopy();
    MoveEnd();
}
// The position is in world space and is turned into the space of the copy's parent for the tween.
// If no copy can be made, the move ends at once and the callback is still called.
void PartyOrganizationListViewDropObject::MoveTo(Vec3 position, bool isEquipSwap, Callback callbackFunc) {
    isBusy = true;
    state = State::MOVE;
    this->callbackFunc = std::move(callbackFunc);
    if (!dragObject) {
        // In a servant swap the whole place is hidden behind its copy; in an equipment swap the
        // servant stays visible.
        if (!isEquipSwap) SetAlpha(0);
        // CreateDragObject reads isEquipPress to choose what the copy shows, so the flag is lent
        // to it for this call and then restored.
        bool wasEquipPress = std::exchange(isEquipPress, isEquipSwap);
        dragObject = CreateDragObject();
        isEquipPress = wasEquipPress;
    }
    if (!dragObject) return MoveEnd();
    auto parent = dragObject->parent();
    auto& move = PositionTween::begin(*dragObject, ACTION_TIME, parent ? parent->toLocal(position) : position);
    move.ease = Ease::InOutSine;
    move.onFinished.set(this, "MoveEnd");
}
// The state is set before the callback, which may call Init and choose another. The copy is left
// where it landed until Init gets DRAG_DELETE.
void PartyOrganizationListViewDropObject::MoveEnd() {
    isBusy = false;
    state = State::IDLE;
    finish();
}

// ---- touches
void PartyOrganizationListViewDropObject::tell(const char* operation) {
    // Taps and holds reach the manager only while the place takes input and has an item.
    if (state == State::INPUT && linkItem && manager)
        manager->gameObject().send(operation, {Arg(static_cast<Object*>(this))});
}
void PartyOrganizationListViewDropObject::OnPressItem() { isEquipPress = false; }
void PartyOrganizationListViewDropObject::OnPressItemEquip() {
    auto item = slot();
    isEquipPress = item && !item->IsServantNumRestriction() && !item->IsFixMultipleNpc() && !item->IsFollower() &&
                   item->UserServant(); // nobody wears anything there: the empty place itself is taken
}
// The list has to allow dragging as a whole. A place of a fixed multiple NPC can be dragged only
// where NPCs may be edited, and the equipment of a support never.
bool PartyOrganizationListViewDropObject::IsCanDrag() {
    auto item = slot();
    if (!item || !list() || !list()->IsCanDrag()) return false;
    if (item->IsServantNumRestriction() || item->IsFixMultipleNpcRestriction()) return false;
    if (item->IsFixMultipleNpc() && !item->IsNpcEditablePos()) return false;
    return !isEquipPress || !item->IsFollower();
}

// ---- copies
GameObject* PartyOrganizationListViewDropObject::CreateDragObject() {
    auto copy = ListViewDropObject::CreateDragObject();
    auto place = copy ? copy->get<PartyOrganizationListViewDropObject>() : nullptr;
    if (!place) return copy;
    // The copy is shown without input. Narrowing it to the equipment comes after Init, because
    // Init may draw the whole item.
    place->Init(InitMode::VALID);
    if (isEquipPress) place->SetDispEquipOnly(true);
    return copy;
}
void PartyOrganizationListViewDropObject::SetDispEquipOnly(bool flg) {
    if (itemDraw) itemDraw->SetDispEquipOnly(flg);
}
void PartyOrganizationListViewDropObject::SetEquipDisp(bool flg) {
    if (!itemDraw) return;
    // Asking for true shows the sprite only if the item has equipment, so an empty slot stays
    // empty.
    if (itemDraw->equipSprite) itemDraw->equipSprite->gameObject().isActive(flg && slot() && slot()->EquipSvtId() > 0);
}
void PartyOrganizationListViewDropObject::SetDispSwapGuide(bool isDisp) {
    if (itemDraw) itemDraw->SetDispSwapGuide(isDisp);
}

// ---- dragging
void PartyOrganizationUIDragDropListViewDrop::SetBaseTransform() {
    UIDragDropListViewItem::SetBaseTransform();
    // Set after the base call, so the wired place has the last word.
    if (listViewObject) mListViewObject = listViewObject;
}
PartyOrganizationListViewDropObject& PartyOrganizationUIDragDropListViewDrop::origin() const { return *listViewObject; }
PartyOrganizationListViewManager& PartyOrganizationUIDragDropListViewDrop::list() const {
    // The cast is unchecked: a handle needs a wired place that belongs to a list of this type.
    return static_cast<PartyOrganizationListViewManager&>(*listViewObject->Manager());
}
void PartyOrganizationUIDragDropListViewDrop::OnDragDropStart() {
    UIDragDropListViewItem::OnDragDropStart();
    // The kind of swap is fixed here, and later presses on the place do not change it for this
    // drag.
    isEquipSwap = origin().IsEquipPress();
    if (isEquipSwap)
        origin().SetEquipDisp(false);
    else
        origin().SetAlpha(0);
    // The guide stays off until DragSwapEnd or DragReturnEnd. ItemDragStart is matched by
    // ItemDragEnd in DragEnd, which both ways reach.
    list().SetDispSwapGuide(false);
    list().ItemDragStart();
}
// The target is held to the same limits as IsCanDrag sets for the dragged place. For equipment it
// also needs a user's own servant, as a support's equipment can't be exchanged.
bool PartyOrganizationUIDragDropListViewDrop::takes(const PartyOrganizationListViewItem& dragged,
                                                    const PartyOrganizationListViewItem* target) const {
    if (!target || target == &dragged || target->IsServantNumRestriction() || target->IsFixMultipleNpcRestriction())
        return false;
    if (target->IsFixMultipleNpc() && !target->IsNpcEditablePos()) return false;
    return !isEquipSwap || (!target->IsFollower() && target->UserServant());
}
void PartyOrganizationUIDragDropListViewDrop::moveCopyTo(Vec3 position, const char* ended) {
    // With no copy to fly, the next step is still called, or the drag would never end.
    if (!dragObject) return callLater(ended, 0);
    auto parent = dragObject->parent();
    auto& move = PositionTween::begin(*dragObject, ACTION_TIME, parent ? parent->toLocal(position) : position);
    move.ease = Ease::InOutSine;
    move.onFinished.set(this, ended);
}
void PartyOrganizationUIDragDropListViewDrop::OnDragDropRelease(GameObject* surface) {
    if (!isLive()) return UIDragDropListViewItem::OnDragDropRelease(surface); // the menu goes while it is in the air
    auto target = surface ? surface->get<PartyOrganizationUIDragDropListViewSurface>() : nullptr;
    dropObject = target ? target->DropObject() : nullptr;
    auto dragged = origin().slot();
    // A release outside a place, or over one that can't take the member, flies the copy back and
    // leaves the party unchanged.
    if (!dragged || !dropObject || !takes(*dragged, dropObject->slot().get())) {
        dropObject = nullptr;
        return moveCopyTo(origin().gameObject().position(), "DragReturnMoveEnd");
    }
    // The two copies cross: this one flies to the target, and MoveTo sends the target's to the
    // origin. Only the end of the latter leads on to DragSwapMoveEnd.
    if (dragObject) {
        auto parent = dragObject->parent();
        auto place = dropObject->gameObject().position();
        PositionTween::begin(*dragObject, ACTION_TIME, parent ? parent->toLocal(place) : place).ease = Ease::InOutSine;
    }
    if (isEquipSwap) dropObject->SetEquipDisp(false);
    // MoveTo draws its copy from the item the place has now, so it has to come before the swap, or
    // the copy would show the wrong member.
    dropObject->MoveTo(origin().gameObject().position(), isEquipSwap, whileAlive([this] { DragSwapMoveEnd(); }));
    // The party has changed before the flight ends: the player may decide or leave meanwhile.
    if (isEquipSwap)
        dropObject->slot()->SwapEquip(*dragged);
    else
        dropObject->slot()->Swap(*dragged);
}

// Two pauses follow the landing: the places take touches again after 0.1, and the list hears of
// the end after 0.2.
constexpr float Pause = 0.1f; // between the steps
void PartyOrganizationUIDragDropListViewDrop::DragSwapMoveEnd() {
    list().ModifyItem();
    // Both places now draw their new members, still without input. After a servant swap their
    // alpha is still 0, and the copies stand in for them until DragSwapEnd.
    for (auto place : {&origin(), dropObject.get()})
        place->Init(PartyOrganizationListViewDropObject::InitMode::DRAG_VALID);
    callLater("DragSwapEnd", Pause);
}
void PartyOrganizationUIDragDropListViewDrop::DragSwapEnd() {
    // The base class gets its release only now, with no surface, as OnDragDropRelease held it back
    // for the flight.
    UIDragDropListViewItem::OnDragDropRelease(nullptr);
    dropObject->Init(PartyOrganizationListViewDropObject::InitMode::DRAG_DELETE);
    for (auto place : {&origin(), dropObject.get()}) {
        place->SetAlpha(1);
        place->Init(PartyOrganizationListViewDropObject::InitMode::DRAG_INPUT);
    }
    // Cleared last, since the lines above still need the target. isEquipSwap is kept for DragEnd.
    dropObject = nullptr;
    list().SetDispSwapGuide(true);
    callLater("DragEnd", Pause);
}
void PartyOrganizationUIDragDropListViewDrop::DragReturnMoveEnd() {
    if (dragObject) dragObject->isActive(false);
    // Undoes the hiding from OnDragDropStart; DRAG_VALID then redraws the place, though its mode
    // may not have changed.
    origin().SetAlpha(1);
    origin().Init(PartyOrganizationListViewDropObject::InitMode::DRAG_VALID);
    callLater("DragReturnEnd", Pause);
}
void PartyOrganizationUIDragDropListViewDrop::DragReturnEnd() {
    list().SetDispSwapGuide(true);
    UIDragDropListViewItem::OnDragDropRelease(nullptr);
    origin().Init(PartyOrganizationListViewDropObject::InitMode::DRAG_INPUT);
    // Reset before DragEnd, so that a drag that came back is not reported as an equipment swap.
    isEquipSwap = false;
    callLater("DragEnd", Pause);
}
void PartyOrganizationUIDragDropListViewDrop::DragEnd() {
    list().ItemDragEnd();
    // Reached with the flag set only after a completed equipment swap, and told after the drag
    // itself has ended.
    if (isEquipSwap) list().EndSwapEquip();
}
}
