#include "game/party/party_organization_list_view_drop_object.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/widget.h"
#include "game/party/party_organization_list_view_item_draw.h"
#include "game/party/party_organization_list_view_manager.h"
#include "game/party/party_touch.h"
#include "game/ui/parts/mesh_sprites.h"

namespace game {
using Place = PartyOrganizationListViewDropObject;
using Handle = PartyOrganizationUIDragDropListViewDrop;
using Draw = PartyOrganizationListViewItemDraw;
FIELDS(PartyOrganizationListViewDropObject, servantUIDragDrop, equipUIDragDrop)
CALLABLE(PartyOrganizationListViewDropObject, OnClickItem, OnLongPressItem, OnClickItemEquip, OnLongPressItemEquip,
         OnPressItem, OnPressItemEquip, IntoMove, IntoMove2, MoveEnd)
FIELDS(PartyOrganizationUIDragDropListViewSurface, dropObject)
FIELDS(PartyOrganizationUIDragDropListViewDrop, listViewObject)
CALLABLE(PartyOrganizationUIDragDropListViewDrop, DragSwapMoveEnd, DragSwapEnd, DragReturnMoveEnd, DragReturnEnd,
         DragEnd)

// ---- a place
GameObject& Place::build() {
    auto& o = ListViewDropObject::build();
    o.ensure<Draw>();
    return o;
}
void Place::wake() {
    ListViewDropObject::wake();
    itemDraw = dispObject->getBelow<Draw>();
    bindTouches(*dispObject, *this);
    auto take = [this](const char* area, const char* press) -> Handle* {
        auto object = dispObject->find(area);
        if (!object) return nullptr;
        if (auto touch = object->get<UITouchPress>()) touch->onPress.add(this, press);
        auto& handle = object->ensure<Handle>();
        handle.listViewObject = this;
        return &handle;
    };
    if (!servantUIDragDrop) servantUIDragDrop = take("touchServant", "OnPressItem");
    if (!equipUIDragDrop) equipUIDragDrop = take("touchEquip", "OnPressItemEquip");
}
void Place::destroyed() { dropCopy(); }
PartyOrganizationListViewManager* Place::list() const {
    return dynamic_cast<PartyOrganizationListViewManager*>(manager.get());
}
void Place::dropCopy() {
    if (dragObject) destroy(dragObject);
    dragObject = nullptr;
}

void Place::ReleaseItem() {
    if (!linkItem) return;
    callbackFunc = nullptr;
    state = State::INIT;
    ListViewDropObject::ReleaseItem();
    if (itemDraw) itemDraw->ClearItem();
}
bool Place::ClearItem() {
    if (!ListViewDropObject::ClearItem()) return false;
    callbackFunc = nullptr;
    state = State::INIT;
    if (itemDraw) itemDraw->ClearItem();
    return true;
}
void Place::SetItem(ListViewItem* item, ListViewItemSeed* seed) {
    state = State::INIT;
    ListViewDropObject::SetItem(item, seed);
}
void Place::SetVisible(bool isVisible) { ListViewDropObject::SetVisible(isVisible); }
void Place::SetInput(bool isInput) {
    ListViewDropObject::SetInput(false); // its two areas take the touches
    for (auto handle : {servantUIDragDrop, equipUIDragDrop}) {
        if (handle) handle->SetEnable(isInput);
    }
}
void Place::SetAlpha(float alpha) { gameObject().ensure<Widget>().alpha(alpha); }

// ---- modes
void Place::SetupDisp() {
    auto mode = Draw::DispMode(dispMode);
    SetVisible(linkItem && mode != Draw::DispMode::INVISIBLE && mode != Draw::DispMode::DRAG_INVISIBLE);
    if (itemDraw) itemDraw->SetItem(slot(), mode);
}
void Place::finish() { callOnce(callbackFunc); }

void Place::Init(InitMode initMode, Callback callbackFunc, float delay) {
    if (initMode == InitMode::MODIFY) return SetupDisp();
    if (initMode == InitMode::DRAG_DELETE) return dropCopy();
    auto mode = slot() ? initMode : InitMode::INVISIBLE;
    bool isInput = mode == InitMode::INPUT || mode == InitMode::DRAG_INPUT;
    bool isFresh = state == State::INIT;
    auto shown = dispMode;
    auto show = [this](Draw::DispMode disp) { dispMode = int32_t(disp); };
    SetVisible(mode != InitMode::INVISIBLE && mode != InitMode::DRAG_INVISIBLE);
    SetInput(isInput);
    gameObject().localPosition(basePosition);
    gameObject().localScale(baseScale);
    this->callbackFunc = std::move(callbackFunc);
    state = isInput ? State::INPUT : State::IDLE;
    switch (mode) {
    case InitMode::INVISIBLE: show(Draw::DispMode::INVISIBLE); break;
    case InitMode::INVALID: show(Draw::DispMode::INVALID); break;
    case InitMode::DRAG_INVISIBLE:
        state = State::MOVE;
        show(Draw::DispMode::DRAG_INVISIBLE);
        break;
    case InitMode::INTO:
        state = State::MOVE;
        isBusy = true;
        show(Draw::DispMode::INVISIBLE);
        SetupDisp();
        return callLater("IntoMove", delay);
    default: show(Draw::DispMode::VALID);
    }
    bool isDrag = isOneOf(mode, {InitMode::DRAG_INVISIBLE, InitMode::DRAG_INPUT, InitMode::DRAG_VALID});
    if (isFresh || isDrag || shown != dispMode) SetupDisp();
    finish();
}

// It comes in from the left.
void Place::IntoMove() {
    constexpr float FarAway = 3000;
    dragObject = CreateDragObject();
    if (!dragObject) return IntoMove2();
    auto target = dragObject->localPosition();
    dragObject->position(gameObject().toWorld({-FarAway, 0, 0}));
    auto& move = PositionTween::begin(*dragObject, INTO_TIME, target);
    move.ease = Ease::InOutSine;
    move.onFinished.set(this, "IntoMove2");
}
void Place::IntoMove2() {
    dispMode = int32_t(Draw::DispMode::VALID);
    SetupDisp();
    dropCopy();
    MoveEnd();
}
void Place::MoveTo(Vec3 position, bool isEquipSwap, Callback callbackFunc) {
    isBusy = true;
    state = State::MOVE;
    this->callbackFunc = std::move(callbackFunc);
    if (!dragObject) {
        if (!isEquipSwap) SetAlpha(0);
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
void Place::MoveEnd() {
    isBusy = false;
    state = State::IDLE;
    finish();
}

// ---- touches
void Place::tell(const char* operation) {
    if (state == State::INPUT && linkItem && manager)
        manager->gameObject().send(operation, {Arg(static_cast<Object*>(this))});
}
void Place::OnPressItem() { isEquipPress = false; }
void Place::OnPressItemEquip() {
    auto item = slot();
    isEquipPress = item && !item->IsServantNumRestriction() && !item->IsFixMultipleNpc() && !item->IsFollower();
}
bool Place::IsCanDrag() {
    auto item = slot();
    if (!item || !list() || !list()->IsCanDrag()) return false;
    if (item->IsServantNumRestriction() || item->IsFixMultipleNpcRestriction()) return false;
    if (item->IsFixMultipleNpc() && !item->IsNpcEditablePos()) return false;
    return !isEquipPress || !item->IsFollower();
}

// ---- copies
GameObject* Place::CreateDragObject() {
    auto copy = ListViewDropObject::CreateDragObject();
    auto place = copy ? copy->get<Place>() : nullptr;
    if (!place) return copy;
    place->Init(InitMode::VALID);
    if (isEquipPress) place->SetDispEquipOnly(true);
    return copy;
}
void Place::SetDispEquipOnly(bool flg) {
    if (itemDraw) itemDraw->SetDispEquipOnly(flg);
}
void Place::SetEquipDisp(bool flg) {
    if (!itemDraw) return;
    if (itemDraw->equipSprite) itemDraw->equipSprite->gameObject().isActive(flg && slot() && slot()->EquipSvtId() > 0);
}
void Place::SetDispSwapGuide(bool isDisp) {
    if (itemDraw) itemDraw->SetDispSwapGuide(isDisp);
}

// ---- dragging
void Handle::SetBaseTransform() {
    UIDragDropListViewItem::SetBaseTransform();
    if (listViewObject) mListViewObject = listViewObject;
}
Place& Handle::origin() const { return *listViewObject; }
PartyOrganizationListViewManager& Handle::list() const {
    return static_cast<PartyOrganizationListViewManager&>(*listViewObject->Manager());
}
void Handle::OnDragDropStart() {
    UIDragDropListViewItem::OnDragDropStart();
    isEquipSwap = origin().IsEquipPress();
    if (isEquipSwap)
        origin().SetEquipDisp(false);
    else
        origin().SetAlpha(0);
    list().SetDispSwapGuide(false);
    list().ItemDragStart();
}
bool Handle::takes(const PartyOrganizationListViewItem& dragged, const PartyOrganizationListViewItem* target) const {
    if (!target || target == &dragged || target->IsServantNumRestriction() || target->IsFixMultipleNpcRestriction())
        return false;
    if (target->IsFixMultipleNpc() && !target->IsNpcEditablePos()) return false;
    return !isEquipSwap || (!target->IsFollower() && target->UserServant());
}
void Handle::moveCopyTo(Vec3 position, const char* ended) {
    if (!dragObject) return callLater(ended, 0);
    auto parent = dragObject->parent();
    auto& move = PositionTween::begin(*dragObject, ACTION_TIME, parent ? parent->toLocal(position) : position);
    move.ease = Ease::InOutSine;
    move.onFinished.set(this, ended);
}
void Handle::OnDragDropRelease(GameObject* surface) {
    if (!isLive()) return UIDragDropListViewItem::OnDragDropRelease(surface); // the menu goes while it is in the air
    auto target = surface ? surface->get<PartyOrganizationUIDragDropListViewSurface>() : nullptr;
    dropObject = target ? target->DropObject() : nullptr;
    auto dragged = origin().slot();
    if (!dragged || !dropObject || !takes(*dragged, dropObject->slot().get())) {
        dropObject = nullptr;
        return moveCopyTo(origin().gameObject().position(), "DragReturnMoveEnd");
    }
    if (dragObject) {
        auto parent = dragObject->parent();
        auto place = dropObject->gameObject().position();
        PositionTween::begin(*dragObject, ACTION_TIME, parent ? parent->toLocal(place) : place).ease = Ease::InOutSine;
    }
    if (isEquipSwap) dropObject->SetEquipDisp(false);
    dropObject->MoveTo(origin().gameObject().position(), isEquipSwap, whileAlive([this] { DragSwapMoveEnd(); }));
}

constexpr float Pause = 0.1f; // between the steps
void Handle::DragSwapMoveEnd() {
    if (isEquipSwap)
        dropObject->slot()->SwapEquip(*origin().slot());
    else
        dropObject->slot()->Swap(*origin().slot());
    list().ModifyItem();
    for (auto place : {&origin(), dropObject.get()}) place->Init(Place::InitMode::DRAG_VALID);
    callLater("DragSwapEnd", Pause);
}
void Handle::DragSwapEnd() {
    UIDragDropListViewItem::OnDragDropRelease(nullptr);
    dropObject->Init(Place::InitMode::DRAG_DELETE);
    for (auto place : {&origin(), dropObject.get()}) {
        place->SetAlpha(1);
        place->Init(Place::InitMode::DRAG_INPUT);
    }
    dropObject = nullptr;
    list().SetDispSwapGuide(true);
    callLater("DragEnd", Pause);
}
void Handle::DragReturnMoveEnd() {
    if (dragObject) dragObject->isActive(false);
    origin().SetAlpha(1);
    origin().Init(Place::InitMode::DRAG_VALID);
    callLater("DragReturnEnd", Pause);
}
void Handle::DragReturnEnd() {
    list().SetDispSwapGuide(true);
    UIDragDropListViewItem::OnDragDropRelease(nullptr);
    origin().Init(Place::InitMode::DRAG_INPUT);
    isEquipSwap = false;
    callLater("DragEnd", Pause);
}
void Handle::DragEnd() {
    list().ItemDragEnd();
    if (isEquipSwap) list().EndSwapEquip();
}
}
