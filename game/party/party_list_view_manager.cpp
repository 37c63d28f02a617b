/*
 * Shows the parties as pages of a list and passes the player's taps on to the screen. A tap on a
 * place reaches the page's PartyListViewObject, which adds its row's index and hands it to the
 * manager's report(); that calls the screen's callback once and forgets it. The screen therefore
 * calls SetMode() again before it can hear of another tap. SetMode() also switches the existing
 * pages through Init() and counts their answers, and the ending callback runs after the last one.
 * Drawing is left to PartyListViewItemDraw, which hands each place to its own drawing part.
 */
#include "game/party/party_list_view_manager.h"
#include "engine/view/collider.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/party/party_list_view_indicator.h"
#include "game/party/party_member_details.h"
#include "game/party/party_organization_list_view_item_draw.h"
#include "game/party/party_touch.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(PartyListViewItemDraw, baseButton, baseSprite, itemDrawList, warningBase, warningTitleLabel, warningMessageLabel)
FIELDS(PartyListViewObject)
CALLABLE(PartyListViewObject, OnClickItem1, OnClickItem2, OnClickItem3, OnClickItem4, OnClickItem5, OnClickItem6,
         OnLongPressItem1, OnLongPressItem2, OnLongPressItem3, OnLongPressItem4, OnLongPressItem5, OnLongPressItem6,
         OnClickItemEquip1, OnClickItemEquip2, OnClickItemEquip3, OnClickItemEquip4, OnClickItemEquip5,
         OnClickItemEquip6, OnLongPressItemEquip1, OnLongPressItemEquip2, OnLongPressItemEquip3, OnLongPressItemEquip4,
         OnLongPressItemEquip5, OnLongPressItemEquip6, OnClickListViewChangeParty)
FIELDS(PartyListViewManager, explanationBase, explanationLabel)
CALLABLE(PartyListViewManager, OnMoveEnd)

// ---- how it looks
void PartyListViewItemDraw::SetItem(const PartyListViewItem* row, DispMode mode) {
    // Nothing is redrawn for a hidden page; hiding it is done by SetVisible() in Init().
    if (!row || mode == DispMode::INVISIBLE) return;
    using Place = PartyOrganizationListViewItemDraw::DispMode;
    // The guide hides place 1, the second of the front line, and draws the others as usual.
    bool isGuide = mode == DispMode::ORGANIZATION_GUIDE_DECK_EMPTY_SELECT;
    if (baseSprite) baseSprite->spriteName(row->IsSupportOnly() ? "formation_support_bg" : "formation_member_bg");
    for (size_t i = 0; i < itemDrawList.size(); ++i) {
        // Outside the guide the page's mode is passed on by its number, so the two DispMode enums
        // have to keep matching values.
        auto place = !isGuide ? Place(int32_t(mode)) : i == 1 ? Place::INVISIBLE : Place::VALID;
        itemDrawList[i].SetItem(row->GetMember(int32_t(i)), place);
    }
    if (warningBase) warningBase->isActive(false);
}
void PartyListViewItemDraw::SetInput(const PartyListViewItem* row, bool isInput) {
    // The button's look is set back to normal even when input is switched off, so that a page
    // without input doesn't stay drawn as pressed.
    if (baseButton) {
        if (auto collider = baseButton->get<Collider>()) collider->isEnabled(isInput);
        baseButton->SetState(Button::State::Normal, true);
    }
    // Without a row the button is still switched, but the places are left as they are.
    for (size_t i = 0; row && i < itemDrawList.size(); ++i)
        itemDrawList[i].SetInput(row->GetMember(int32_t(i)), isInput);
}

// ---- a page
void PartyListViewObject::wake() {
    ListViewObject::wake();
    itemDraw = dispObject ? dispObject->getBelow<PartyListViewItemDraw>() : nullptr;
    // The touch names count from 1, as in OnClickItem1, while places count from 0; hence the
    // suffix i + 1.
    for (size_t i = 0; itemDraw && i < itemDraw->itemDrawList.size(); ++i)
        bindTouches(itemDraw->itemDrawList[i].gameObject(), *this, std::to_string(i + 1));
}
// A cell that gets another row falls back to INIT and is neither drawn nor opened for taps until
// Init() runs.
void PartyListViewObject::SetItem(ListViewItem* item) {
    ListViewObject::SetItem(item);
    state = State::INIT;
}
void PartyListViewObject::SetItem(ListViewItem* item, ListViewItemSeed* seed) {
    ListViewObject::SetItem(item, seed);
    state = State::INIT;
}
void PartyListViewObject::SetInput(bool isInput) {
    ListViewObject::SetInput(isInput);
    if (itemDraw) itemDraw->SetInput(party(), isInput);
}
GameObject* PartyListViewObject::CreateDragObject() {
    auto copy = ListViewObject::CreateDragObject();
    // The copy gets VALID and not INPUT, so it looks like the page but takes no taps while it is
    // dragged.
    if (auto cell = copy ? copy->get<PartyListViewObject>() : nullptr) cell->Init(InitMode::VALID);
    return copy;
}
void PartyListViewObject::Init(InitMode initMode, std::function<void()> callback) {
    // A cell without a row is hidden and closed for input, so that nothing of a former row can be
    // seen or tapped.
    if (!party()) {
        state = State::INIT;
        dispMode = DispMode::INVISIBLE;
        SetVisible(false);
        SetInput(false);
        return;
    }
    // Puts the page back to its resting place and size, whatever moved or scaled it before.
    gameObject().localPosition(basePosition);
    gameObject().localScale(baseScale);
    // INPUT says how the page behaves, not how it looks: it is drawn as VALID. The other modes are
    // cast by number, so InitMode and DispMode must agree there.
    bool isInput = initMode == InitMode::INPUT;
    dispMode = isInput ? DispMode::VALID : DispMode(int32_t(initMode));
    state = isInput ? State::INPUT : State::IDLE;
    SetVisible(dispMode != DispMode::INVISIBLE);
    SetInput(isInput);
    if (itemDraw) itemDraw->SetItem(party(), dispMode);
    // Called before Init() returns, not after an animation; whoever counts these answers must have
    // set the count beforehand.
    if (callback) callback();
}

// `m` is the place, and Index() tells which party it belongs to. Outside the state for taps
// nothing is reported, so the manager's one-time callback isn't used up.
void PartyListViewObject::SelectMemberServant(int32_t m) {
    if (!takesTaps() || !manager) return;
    static_cast<PartyListViewManager&>(*manager).report(PartyListViewManager::ResultKind::SELECT_SERVANT, Index(), m);
}
void PartyListViewObject::SelectMemberEquip(int32_t m) {
    if (!takesTaps() || !manager) return;
    static_cast<PartyListViewManager&>(*manager).report(PartyListViewManager::ResultKind::SELECT_EQUIP, Index(), m);
}
// The whole party is meant here, so the place is just 0.
void PartyListViewObject::OnClickListViewChangeParty() {
    if (!takesTaps() || !manager) return;
    static_cast<PartyListViewManager&>(*manager).report(PartyListViewManager::ResultKind::CHANGE_PARTY, Index(), 0);
}
// Reports first, so that the screen can renew the row, and then returns to the page that was open.
// Both use the index kept at opening and not the cell's present one.
void PartyListViewObject::endDetail() {
    if (!manager) return;
    auto& list = static_cast<PartyListViewManager&>(*manager);
    list.report(PartyListViewManager::ResultKind::MODIFY_STATUS, showIndex, 0);
    list.ForceJumpItem(showIndex);
}
void PartyListViewObject::OpenServantDetail(int32_t m) {
    if (!takesTaps()) return;
    // Kept now because the answer comes when the details close, and the cell may hold another row
    // by then.
    showIndex = Index();
    showMemberStatus(party(), m, whileAlive([this](bool) { endDetail(); }));
}
void PartyListViewObject::OpenEquipDetail(int32_t m) {
    if (!takesTaps()) return;
    showIndex = Index();
    showMemberEquipStatus(party(), m, whileAlive([this](bool) { endDetail(); }));
}

// ---- the list
static const char* explanationFor(PartyListViewItem::MenuKind menuKind) {
    using Kind = PartyListViewItem::MenuKind;
    // The kinds not listed, among them those with a limited number, share the general text for
    // choosing a party.
    switch (menuKind) {
    case Kind::SUPPORT_ONLY_QUEST_START: return "PARTY_ORGANIZATION_SUPPORT_ONLY_EXPLANATION";
    case Kind::SINGLE_MEMBER_QUEST_START: return "PARTY_ORGANIZATION_SINGLE_MEMBER_EXPLANATION";
    case Kind::FIX_SUPPORT_ONLY_QUEST_START: return "PARTY_ORGANIZATION_FIX_NPC_ONLY_EXPLANATION";
    default: return "PARTY_ORGANIZATION_PARTY_SELECT_EXPLANATION";
    }
}
PartyListViewIndicator* PartyListViewManager::partyIndicator() const {
    // Null both when there is no indicator and when it is of another type, so callers check the
    // result before using it.
    return dynamic_cast<PartyListViewIndicator*>(indicator.get());
}
void PartyListViewManager::CreateList(PartyListViewItem::MenuKind menuKind, const Rows& baseDeckItemList,
                                      int32_t partyNum, const Ref<EventUpValSetupInfo>& setupInfo,
                                      const Ref<QuestRestrictionInfo>& questRestrictionInfo, int32_t friendBonusVal) {
    // The base class sets up an empty list first; the rows are then added in the order given, and
    // sorting waits until all are in.
    ListViewManager::CreateList(0);
    for (auto& row : baseDeckItemList) itemList.add(row);
    if (explanationBase) explanationBase->isActive(true);
    if (explanationLabel) explanationLabel->text(text(explanationFor(menuKind)));
    if (auto summary = partyIndicator()) {
        summary->SetIndexMax(BalanceConfig::DeckMax);
        summary->SetEventId(setupInfo, questRestrictionInfo);
        summary->DispFriendPointUpBonus(friendBonusVal);
    }
    SortItem(partyNum, false, -1);
}
void PartyListViewManager::DestroyList() {
    if (explanationBase) explanationBase->isActive(false);
    ListViewManager::DestroyList();
}
Ref<PartyListViewItem> PartyListViewManager::GetItem(int32_t index) const {
    return ListViewManager::GetItem(index).as<PartyListViewItem>();
}

using Cell = PartyListViewObject::InitMode;
void PartyListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem&) {
    // For cells that are filled while the list is in use, for example by scrolling. They follow
    // the manager's current mode, and only INPUT opens them for taps.
    static_cast<PartyListViewObject&>(obj).Init(initMode == InitMode::INPUT ? Cell::INPUT : Cell::VALID);
}
void PartyListViewManager::SetMode(InitMode mode) {
    // Stored before any cell is asked, so that cells filled later follow the same mode.
    // RequestListObject() sets the count anew; only NONE keeps the one from ObjectSum().
    initMode = mode;
    callbackCount = ObjectSum();
    IsInput(mode == InitMode::INPUT);
    if (mode == InitMode::VALID)
        RequestListObject(Cell::VALID);
    else if (mode == InitMode::INPUT)
        RequestListObject(Cell::INPUT);
    else if (mode != InitMode::NONE)
        RequestListObject(Cell::ORGANIZATION_GUIDE_DECK_EMPTY_SELECT);
}
void PartyListViewManager::SetMode(InitMode mode, CallbackFunc callback) {
    // Set before the mode changes, so that a page is not open for taps while the callback is still
    // missing or the former one.
    callbackFunc = std::move(callback);
    SetMode(mode);
}
void PartyListViewManager::SetMode(InitMode mode, std::function<void()> ended) {
    // Must be in place first: the cells answer inside SetMode(), so the end can be reached before
    // that call returns.
    callbackFunc2 = std::move(ended);
    SetMode(mode);
}
void PartyListViewManager::RequestListObject(Cell mode) {
    auto cells = ObjectList();
    // The full count is set before the first Init(), because each cell answers at once; counting
    // up in the loop would end it after the first cell. An empty list counts as 1, and the delayed
    // OnMoveEnd() brings that to 0, so the ending callback still comes.
    callbackCount = std::max(int32_t(cells.size()), 1);
    if (cells.empty()) return callLater("OnMoveEnd", 0);
    for (auto cell : cells) static_cast<PartyListViewObject*>(cell)->Init(mode, [this] { OnMoveEnd(); });
}
void PartyListViewManager::OnMoveEnd() {
    // With three cells the count goes 3, 2, 1, 0 and only the third call gets past this line. A
    // call that comes when the count is already 0 is ignored.
    if (callbackCount < 1 || --callbackCount > 0) return;
    if (scrollView) scrollView->updateScrollbars();
    callOnce(callbackFunc2);
}
void PartyListViewManager::report(ResultKind kind, int32_t n, int32_t m) {
    // Emptied before the call, so the callback may set a new one through SetMode() without losing
    // it on return. A second tap in between finds none and is dropped.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(kind, n, m);
}
void PartyListViewManager::MoveCenterItem(int32_t index, bool isAnimation) {
    // Ignored while cells still owe their answer from the last change of mode.
    if (callbackCount < 1) ListViewManager::MoveCenterItem(index, isAnimation, false);
}
// Unlike MoveCenterItem() it doesn't wait for the cells. The momentum is cleared as well, since a
// swipe still running would carry the list away from the target.
void PartyListViewManager::ForceJumpItem(int32_t targetIndex) {
    ListViewManager::MoveCenterItem(targetIndex, false, false);
    if (scrollView) scrollView->currentMomentum({});
}

// ---- the equipment that an event lends
void PartyListViewManager::UpdateEventLimitEquip(int32_t index) {
    // The index may have no row, and the list may have no party indicator; then nothing is drawn.
    auto row = GetItem(index);
    if (row && partyIndicator()) partyIndicator()->DrawEventLimitEquip(*row, true);
}
void PartyListViewManager::SetEventLimitEquipSetting() {
    if (partyIndicator()) partyIndicator()->SetEventLimitEquipSetting();
}
bool PartyListViewManager::IsUseEventLimitEquipUserWill(int32_t index) const {
    auto row = GetItem(index);
    // False also when the row or the indicator is missing, so a false answer alone doesn't prove
    // that the player declined.
    return row && partyIndicator() && partyIndicator()->IsUseEventLimitEquipUserWill(*row);
}
}
