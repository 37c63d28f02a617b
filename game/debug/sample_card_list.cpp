/*
 * Runs a list of cards beside the places of a deck. The scene makes the list once and starts
 * Open(), which lets the faces fly in, waits until none is moving, turns them together and only
 * then allows input. From then on the drag components decide, by the surface under the released
 * copy, whether a card moves, swaps or comes back. A card's IsDeck flag and the card held by a
 * place have to change together, and land() closes each drag by redrawing from them.
 */
#include "game/debug/sample_card_list.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/texture_widget.h"
#include "game/common/format_text.h"

namespace game {
FIELDS(SampleCardListViewItemDraw, cardImageTexture)
FIELDS(SampleCardListViewObject, itemDraw)
FIELDS(SampleCardListViewDropObject, itemDraw)
FIELDS(SampleCardListViewManager)
FIELDS(SampleCardUIDragDropListViewSurface, dropObject)
FIELDS(SampleCardUIDragDropListViewItem)
FIELDS(SampleCardUIDragDropListViewDrop)
FIELDS(SampleCardListViewScene, cardListViewManager, cardSum)
CALLABLE(SampleCardListViewScene, Init)
using Draw = SampleCardListViewItemDraw;

// The tween starts at the call and the result only waits for it, so a caller that doesn't await it
// gets a second move at the same time. The target is in world coordinates.
static Pause glide(GameObject& object, float duration, Vec3 target) {
    PositionTween::begin(object, duration, target, true).ease = Ease::InOutSine;
    return seconds(duration);
}
// The pointer holds nothing; its deleter does the work when the task's frame goes, whether it ran
// to its end or was stopped. The copy may be gone by then, hence the check.
static std::shared_ptr<void> whileHeld(GameObject* copy) { // also when the scene is left in the middle
    return {nullptr, [copy = Ptr<GameObject>(copy)](void*) {
                if (copy) destroy(copy.get());
            }};
}

// ---- a card
void Draw::SetItem(const SampleCardListViewItem* item, bool isGrey) {
    cardImageTexture->colour(isGrey && item ? Colour(0.5f, 0.5f, 0.5f, 1) : Colour(1));
    // Without an item the old picture stays, so the caller has to hide the face.
    if (!item) return;
    // IsFront is read here, so it must be set before SetItem(): card 2 loads "Test/card002" face
    // up and "Test/card000" face down.
    cardId = IsFront ? item->CardId : 0;
    picture.load({formatText("Test/card{0:D3}", cardId)}, nullptr);
}
void Draw::showPicture() {
    if (auto& entry = picture.entry()) cardImageTexture->mainTexture(entry->GetObject<Texture>());
}
static bool isInDeck(const ListViewObject& cell) { // which the list shows grey
    auto card = cell.GetItem<SampleCardListViewItem>();
    // A card in a place has IsDeck set as well, but must not be grey there; the cast lets only
    // cells of the list through.
    return card && card->IsDeck && dynamic_cast<const SampleCardListViewObject*>(&cell);
}
// The copy has a face of its own, which is given this one's side and then drawn anew. A null copy,
// or one without cell or face, is handed back as it is.
GameObject* Draw::turned(GameObject* copy) const {
    auto cell = copy ? copy->get<ListViewObject>() : nullptr;
    auto face = copy ? copy->getBelow<Draw>() : nullptr;
    if (!cell || !face) return copy;
    face->IsFront = IsFront;
    face->SetItem(cell->GetItem<SampleCardListViewItem>(), isInDeck(*cell));
    return copy;
}
Task flyCellIn(ListViewObject& cell, float from, float delay) {
    constexpr float IntoTime = 1.5f;
    cell.SetVisible(false);
    auto flying = cell.GetItem() ? cell.CreateDragObject() : nullptr;
    // An empty cell has nothing to fly and stays hidden.
    if (!flying) co_return;
    auto held = whileHeld(flying);
    // The distance is measured in the cell's own space, so it scales with the list.
    flying->position(cell.gameObject().toWorld({from, 0, 0}));
    co_await seconds(delay);
    // The target is read after the delay, so a cell that moved meanwhile is still met. The copy
    // goes when the task ends, after the cell is shown, which leaves no gap.
    co_await glide(*flying, IntoTime, cell.gameObject().position());
    cell.SetVisible(cell.GetItem());
}
Task Draw::flyIn(float from, float delay) {
    isMoving = true;
    // The back has to be up before the copy is made, because the copy takes its side from here.
    IsFront = false;
    auto& cell = *get<ListViewObject>();
    SetItem(cell.GetItem<SampleCardListViewItem>(), isInDeck(cell));
    co_await flyCellIn(cell, from, delay);
    isMoving = false;
}
// The face shrinks to no width, changes its picture while nothing of it can be seen, and widens
// again: twice 0.5 s, so 1 s in all.
Task Draw::turnOver() {
    auto& cell = *get<ListViewObject>();
    auto& shown = *cell.dispObject;
    isMoving = true;
    ScaleTween::begin(shown, TurnTime, {0, 1, 1}).ease = Ease::InOutSine;
    co_await seconds(TurnTime);
    IsFront = !IsFront;
    SetItem(cell.GetItem<SampleCardListViewItem>(), isInDeck(cell));
    ScaleTween::begin(shown, TurnTime, Vec3(1)).ease = Ease::InOutSine;
    co_await seconds(TurnTime);
    isMoving = false;
}

// ---- where cards are
void SampleCardListViewObject::SetupDisp(bool isInput) {
    auto card = GetItem<SampleCardListViewItem>();
    // A card that is in the deck takes no input in the list, so it can't be dragged into a second
    // place.
    SetInput(isInput && card && !card->IsDeck);
    itemDraw->SetItem(card, card && card->IsDeck);
}
// A null item empties the place, which is then hidden and takes no input.
void SampleCardListViewDropObject::SetCard(Ref<ListViewItem> item, bool isInput) {
    SetItem(item.get());
    SetVisible(card());
    SetInput(isInput && card());
    itemDraw->SetItem(card(), false);
}

// ---- the list
void SampleCardListViewManager::CreateList(int32_t sum) {
    DestroyList();
    ListViewManager::CreateList(sum);
    // Cards are in the deck by index, not by CardId: index 4 is marked, and its CardId is 4 % 3 +
    // 1 = 2. The -1 matches no index.
    for (int32_t i = 0; i < sum; ++i)
        itemList.add(make<SampleCardListViewItem>(i, std::ranges::find(deckData, i) != deckData.end()));
    SortItem();
    // The shorter of the two lists sets the end. Places get their cards without input, which
    // Open() gives them later.
    for (size_t i = 0; i < dropObjectList.size() && i < deckData.size(); ++i) {
        auto& place = static_cast<SampleCardListViewDropObject&>(dropObjectList[i]);
        place.SetManager(this);
        place.SetDragPrefab(&dropDragPrefab.seed(*this));
        place.SetCard(GetItem(deckData[i]), false);
    }
}
std::vector<Draw*> SampleCardListViewManager::shown(bool isPlaces) const {
    std::vector<Draw*> faces;
    if (isPlaces) {
        for (size_t i = 0; i < dropObjectList.size(); ++i) faces.push_back(dropObjectList[i].get<Draw>());
    } else {
        for (auto cell : ObjectList()) faces.push_back(cell->get<Draw>());
    }
    return faces;
}
Task SampleCardListViewManager::Open() {
    IsInput(false);
    // The faces are noted once, so that the same ones fly in, are waited for and turn.
    auto cells = shown(false), places = shown(true), all = cells;
    all.insert(all.end(), places.begin(), places.end());
    auto rest = [all] { // whoever was scrolled away meanwhile has nothing to move
        return std::ranges::none_of(all, [](auto face) { return face->isMoving; });
    };
    for (size_t i = 0; i < cells.size(); ++i) cells[i]->Into(5000, 0.25f * float(i + 1));
    // The places come from the other side and the last one starts first: with three of them the
    // delays are 0.75, 0.5 and 0.25 s.
    for (size_t i = 0; i < places.size(); ++i) places[i]->Into(-3000, 0.25f * float(places.size() - i));
    // Turning waits for the last arrival, since flyIn() and turnOver() share isMoving and both set
    // the side.
    co_await until(rest);
    for (auto face : all) face->Turn();
    co_await until(rest);
    IsInput(true);
    for (auto cell : ObjectList()) static_cast<SampleCardListViewObject*>(cell)->SetupDisp(true);
    for (size_t i = 0; i < dropObjectList.size(); ++i) {
        auto& place = static_cast<SampleCardListViewDropObject&>(dropObjectList[i]);
        // Setting the same card again switches on the place's input.
        place.SetCard(place.card(), true);
    }
}
void SampleCardListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    auto& cell = static_cast<SampleCardListViewObject&>(obj);
    // Once the list takes input, a cell that scrolls in shows its front at once; before that, the
    // opening decides the side.
    if (IsInput()) cell.itemDraw->IsFront = true;
    cell.SetupDisp(IsInput());
}
void SampleCardListViewManager::redraw(const SampleCardListViewItem& item) {
    // A card that is scrolled away has no cell; it gets its look from SetObjectItem() when it has
    // one again.
    if (auto cell = item.ViewObject()) static_cast<SampleCardListViewObject*>(cell)->SetupDisp(true);
}

// ---- dragging
SampleCardListViewManager* SampleCardUIDragDropListViewItem::list() const {
    return static_cast<SampleCardListViewManager*>(mListViewObject->Manager());
}
void SampleCardUIDragDropListViewItem::OnDragDropStart() {
    UIDragDropListViewItem::OnDragDropStart();
    if (auto cell = dynamic_cast<SampleCardListViewObject*>(mListViewObject.get()))
        cell->itemDraw->SetItem(cell->GetItem<SampleCardListViewItem>(), true); // a grey one stays behind
    else
        mListViewObject->SetVisible(false);
    list()->ItemDragStart();
}
void SampleCardUIDragDropListViewItem::land() {
    auto card = mListViewObject->GetItem<SampleCardListViewItem>();
    UIDragDropListViewItem::OnDragDropRelease(nullptr);
    mListViewObject->SetVisible(card);
    if (card) list()->redraw(*card);
}
Task SampleCardUIDragDropListViewItem::comeBack() {
    // Without a copy there is nothing to move, and the drag is closed at once.
    if (dragObject) co_await glide(*dragObject, Draw::DragTime, gameObject().position());
    land();
}
static SampleCardUIDragDropListViewSurface* surfaceOf(GameObject* object) {
    return object ? object->get<SampleCardUIDragDropListViewSurface>() : nullptr;
}
void SampleCardUIDragDropListViewItem::OnDragDropRelease(GameObject* object) {
    auto surface = surfaceOf(object);
    list()->ItemDragEnd();
    // No task is started on a component that is going, so the drag is closed without a move.
    if (!isLive()) return land(); // the scene goes
    auto card = mListViewObject->GetItem<SampleCardListViewItem>();
    // A card from the list goes only onto a place. The surface for throwing away has none, so from
    // here it sends the card back too.
    if (!surface || !surface->dropObject || !card || card->IsDeck) {
        run(comeBack());
        return;
    }
    auto& place = *surface->dropObject;
    // The card that was in the place returns to the list: it loses its mark first, so that the
    // redraw makes it bright and draggable.
    if (Ref<SampleCardListViewItem> before = place.card()) {
        before->IsDeck = false;
        list()->redraw(*before);
    }
    // The mark must be set before land(), whose redraw makes the cell grey and shuts off its
    // input.
    card->IsDeck = true;
    place.itemDraw->IsFront = true;
    place.SetCard(card, true);
    land();
}

void SampleCardUIDragDropListViewDrop::land() {
    UIDragDropListViewItem::OnDragDropRelease(nullptr);
    // Setting its present card again makes the place visible and draggable, or leaves it hidden if
    // it was emptied.
    place().SetCard(place().card(), true);
}
// A surface without a place throws the card away, no surface or its own place brings it back, a
// full place swaps, and an empty one takes it.
void SampleCardUIDragDropListViewDrop::OnDragDropRelease(GameObject* object) {
    auto surface = surfaceOf(object);
    list()->ItemDragEnd();
    if (!isLive()) return land();
    Ptr<SampleCardListViewDropObject> target = surface ? surface->dropObject.get() : nullptr;
    if (surface && !target) {
        run(dump());
    } else if (!target || target.get() == &place()) {
        run(comeBack());
    } else if (target->card()) {
        run(swap(target));
    } else {
        target->itemDraw->IsFront = true;
        target->SetCard(place().card(), true);
        place().SetCard(nullptr, true);
        land();
    }
}
Task SampleCardUIDragDropListViewDrop::dump() {
    if (dragObject) {
        AlphaTween::begin(*dragObject, Draw::DragTime, 0);
        // The copy sinks by 50 of its own units while it fades, both in 0.2 s.
        co_await glide(*dragObject, Draw::DragTime, dragObject->toWorld({0, -50, 0}));
    }
    // The card is noted first, because the place no longer knows it once emptied.
    Ref<SampleCardListViewItem> card = place().card();
    place().SetCard(nullptr, true);
    land();
    if (!card) co_return;
    card->IsDeck = false;
    list()->redraw(*card);
}
Task SampleCardUIDragDropListViewDrop::swap(Ptr<SampleCardListViewDropObject> target) {
    auto other = target->CreateDragObject();
    auto held = whileHeld(other);
    target->SetVisible(false);
    // Not awaited, so both copies cross at the same time; the wait for the second covers the
    // first, as both take 0.2 s.
    if (dragObject) glide(*dragObject, Draw::DragTime, target->gameObject().position());
    if (other) co_await glide(*other, Draw::DragTime, gameObject().position());
    // Both cards are noted before either place changes, or one would be overwritten. Their marks
    // stay, since both remain in the deck.
    Ref<ListViewItem> mine = place().card(), theirs = target->card();
    target->SetCard(mine, false);
    place().SetCard(theirs, false);
    co_await seconds(0.05);
    target->SetCard(mine, true);
    land();
}

// ---- the scene
void SampleCardListViewScene::Init() {
    if (cardListViewManager->ItemSum() == 0) cardListViewManager->CreateList(cardSum);
    // An opening that still runs is stopped first, or two would move the same faces. The list
    // itself is kept, and with it the cards as they were dragged.
    cardListViewManager->stop("open");
    cardListViewManager->run(cardListViewManager->Open(), "open");
}
}
