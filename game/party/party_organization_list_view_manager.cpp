/*
 * Fills the places of one party with its members, shows the text on what may be moved, and turns
 * touches on a place into a result for the owner. CreateList has to run first, because the touches
 * and the detail views read the party it stores; DestroyList lets go of that party again. The
 * stored initMode gates the input: taps, long presses and the start of a drag count in INPUT, and
 * a drag goes to DRAG and back. The first report uses up the callback, so the owner sets the mode
 * with a new one to hear more.
 */
#include "game/party/party_organization_list_view_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/party/party_member_details.h"
#include "game/party/party_organization_list_view_drop_object.h"
#include "game/party/squeezed_text.h"
#include "game/ui/parts/range_labels.h"

namespace game {
FIELDS(PartyOrganizationListViewManager, explanationBase, explanationLabel, titleExplanationBase, titleExplanationLabel)
CALLABLE(PartyOrganizationListViewManager, OnClickListDropServant, OnClickListDropEquip, OnClickListDropServantDetail,
         OnClickListDropEquipDetail)

PartyOrganizationListViewDropObject& PartyOrganizationListViewManager::place(size_t i) const {
    // The cast is unchecked: what dropObjectList holds must really be drop objects of this kind,
    // and i must be below its size.
    return static_cast<PartyOrganizationListViewDropObject&>(dropObjectList[i]);
}

// ---- the party
std::string PartyOrganizationListViewManager::swapExplanation(bool& isLong) const {
    auto& rules = partyItem->GetQuestRestriction();
    // The order decides when several rules hold: a fixed support position is explained before
    // fixed servants of the player, even if the quest has both.
    if (rules && rules->IsFixedSupportPosition())
        return text("PARTY_ORGANIZATION_SERVANT_SWAP_EXPLANATION_FIXED_SUPPORT_POSITION");
    if (!rules || !rules->IsFixedMyServantPosition()) return text("PARTY_ORGANIZATION_SERVANT_SWAP_EXPLANATION");
    auto names = rules->GetPartyOrganizationServantSwapExplanationFixedMyServantText();
    // Without a list of names the general text for fixed servants is used, and isLong stays false.
    if (!names) return text("PARTY_ORGANIZATION_SERVANT_SWAP_EXPLANATION_FIXED_MY_SERVANT_POSITION");
    std::string all;
    // The separator goes before a name once something has been collected. Names A, B and C give A,
    // separator, B, separator, C, and a single name gets none.
    for (auto& name : names)
        all +=
            (all.empty() ? "" : text("PARTY_ORGANIZATION_CONFIRM_FIXED_MY_SERVANT_POSITION_RESTRICTION_SPLIT")) + name;
    // Tells CreateList to limit the label to LABEL_MAX_WIDTH, since the text grows with the number
    // of names; the other texts pass a width of 0.
    isLong = true;
    return LocalizationManager::Format("PARTY_ORGANIZATION_SERVANT_SWAP_EXPLANATION_FIXED_MY_SERVANT_POSITION_MAIN",
                                       all);
}
void PartyOrganizationListViewManager::CreateList(PartyListViewItem::MenuKind menuKind, const Party& partyItem,
                                                  const Party& basePartyItem) {
    this->menuKind = menuKind;
    this->partyItem = partyItem;
    this->basePartyItem = basePartyItem;
    ListViewManager::CreateList(0);
    for (size_t i = 0; i < dropObjectList.size(); ++i) {
        place(i).SetManager(this);
        if (dropDragPrefab.isGiven()) place(i).SetDragPrefab(&dropDragPrefab.seed(*this));
        // Place i gets member i of the party as a bare pointer, so the party must outlive what the
        // place holds. DestroyList keeps to that.
        place(i).SetItem(partyItem->GetMember(int32_t(i)).get(), nullptr);
    }
    if (explanationBase) explanationBase->isActive(true);
    if (explanationLabel) {
        bool isLong = false;
        auto explanation = swapExplanation(isLong);
        writeSqueezed(*explanationLabel, explanation, isLong ? LABEL_MAX_WIDTH : 0);
    }
    std::string notice;
    auto& rules = partyItem->GetQuestRestriction();
    // Stays false without rules. The result decides both whether the title's base is visible and
    // whether the label is written.
    bool hasNotice = rules && rules->GetExplanationMessage(notice);
    if (titleExplanationBase) titleExplanationBase->isActive(hasNotice);
    if (hasNotice && titleExplanationLabel)
        titleExplanationLabel->Set(text("PARTY_ORGANIZATION_QUEST_RESTRICTION_EXPLANATION_COLOR") + notice);
    SortItem();
}
void PartyOrganizationListViewManager::DestroyList() {
    // The places give up their bare member pointers before the references to the party are dropped
    // below.
    for (size_t i = 0; i < dropObjectList.size(); ++i) place(i).ReleaseItem();
    basePartyItem = partyItem = nullptr;
    ListViewManager::DestroyList();
}
void PartyOrganizationListViewManager::ModifyItem() {
    // Both parties are null before CreateList and after DestroyList, hence the tests.
    if (basePartyItem) basePartyItem->Modify();
    if (partyItem) partyItem->Modify();
    for (size_t i = 0; i < dropObjectList.size(); ++i)
        place(i).Init(PartyOrganizationListViewDropObject::InitMode::MODIFY);
}

// ---- modes
void PartyOrganizationListViewManager::SetMode(InitMode mode) {
    // MODIFY is a refresh and not a lasting mode. Returning before initMode is stored keeps a list
    // in INPUT open for touches.
    if (mode == InitMode::MODIFY) return ModifyItem();
    initMode = mode;
    IsInput(mode == InitMode::INPUT);
    // The remaining modes just change initMode and the input flag; the places stay as they were.
    if (!isOneOf(mode, {InitMode::VALID, InitMode::INPUT, InitMode::INTO, InitMode::ENTER, InitMode::EXIT})) return;
    for (size_t i = 0; i < dropObjectList.size(); ++i)
        place(i).Init(mode == InitMode::INPUT ? PartyOrganizationListViewDropObject::InitMode::INPUT
                                              : PartyOrganizationListViewDropObject::InitMode::VALID);
}
void PartyOrganizationListViewManager::SetMode(InitMode mode, CallbackFunc callback) {
    // Stored before the mode changes, so the callback is there once touches count. An earlier
    // callback that was not used yet is replaced without being called.
    callbackFunc = std::move(callback);
    SetMode(mode);
}
void PartyOrganizationListViewManager::report(ResultKind result, int32_t member) {
    // The member is emptied before the call, so the callback may set a new one through SetMode
    // without losing it. A second report without a new callback does nothing.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(result, member);
}

// ---- dragging
void PartyOrganizationListViewManager::ItemDragStart() {
    if (initMode != InitMode::INPUT) return;
    // While this is DRAG, IsCanDrag() is false and the click handlers return early, so a drag
    // can't turn into a tap.
    initMode = InitMode::DRAG;
    ListViewManager::ItemDragStart();
}
void PartyOrganizationListViewManager::ItemDragEnd() {
    // If SetMode changed the mode during the drag, that newer mode stands and is not put back to
    // INPUT.
    if (initMode != InitMode::DRAG) return;
    initMode = InitMode::INPUT;
    ListViewManager::ItemDragEnd();
}
void PartyOrganizationListViewManager::SetDispSwapGuide(bool isDisp) {
    for (size_t i = 0; i < dropObjectList.size(); ++i) place(i).SetDispSwapGuide(isDisp);
}

// ---- touches
void PartyOrganizationListViewManager::OnClickListDropServant(PartyOrganizationListViewDropObject* place) {
    if (initMode == InitMode::INPUT) report(ResultKind::SELECT_SERVANT, place->Index());
}
void PartyOrganizationListViewManager::OnClickListDropEquip(PartyOrganizationListViewDropObject* place) {
    if (initMode == InitMode::INPUT) report(ResultKind::SELECT_EQUIP, place->Index());
}
void PartyOrganizationListViewManager::OnClickListDropServantDetail(PartyOrganizationListViewDropObject* place) {
    if (initMode != InitMode::INPUT || !place->slot()) return;
    // A detail view does not go through report(), so the callback stays and a later tap is still
    // told. The parties are refreshed when the view ends with isDecide true.
    showMemberStatus(partyItem, place->Index(), whileAlive([this](bool isDecide) {
                         if (isDecide) ModifyItem();
                     }),
                     nullptr, !partyItem->CompMember(*basePartyItem));
}
void PartyOrganizationListViewManager::OnClickListDropEquipDetail(PartyOrganizationListViewDropObject* place) {
    if (initMode != InitMode::INPUT || !place->slot()) return;
    showMemberEquipStatus(partyItem, place->Index(), whileAlive([this](bool isDecide) {
                              if (isDecide) ModifyItem();
                          }));
}
}
