/*
 * Lets the player set which bonus supports are listed, working on the sort that begin takes over.
 * Open decides which buttons and sections appear, builds the equipment rows and paints the
 * buttons. Each tap on a filter goes through takesTap, changes operationSortInfo and ends in
 * SetButtonSelect, so the lights follow the flags. Open also leaves isEquipFilter and eventIdList
 * behind for store, which saves the event ids and, where equipment was offered, the state of the
 * single rows.
 */
#include "game/cards/servant_bonus_filter_select_menu.h"
#include "engine/device/preferences.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/cards/servant_bonus_filter_equip.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ServantBonusFilterSelectMenu, clearLabel, initializeLabel, filter1Label, filter2Label, maxFilterTitleLabel,
       maxFilterClearLabel, maxFilterInitializeLabel, individualFilterInitializeLabel, clearButton, initializeButton,
       filter1Button, filter2Button, maxFilterClearButton, maxFilterInitializeButton, individualFilterInitializeButton,
       equipFilterObject, individualFilterObject, scrollView, scrollBar, servantBonusFilterEquipComponent)
CALLABLE(ServantBonusFilterSelectMenu, OnClickClear, OnClickInitialize, OnClickFilter1, OnClickFilter2,
         OnClickAllDisplay, OnClickMaxOnlyDisplay, OnClickResetIndividual)

using Filter = ListViewSort::FilterKind;

// The fallback for Open when its caller hands over no sort. It is kept under a name of its own, so
// it must stay different from the names that other menus use.
Ref<ListViewSort> ServantBonusFilterSelectMenu::GetServantFilterInfo() {
    return ListViewSort::kept("ServantBonusFilterSelect1", ListViewSort::SortKind::LEVEL, false);
}

void ServantBonusFilterSelectMenu::wake() {
    ListSortMenu::wake();
    scrollView->verticalScrollBar = scrollBar;
}
void ServantBonusFilterSelectMenu::Open(bool isServantFilter, bool isEquip, const Ref<ListViewSort>& sort,
                                        CallbackFunc callback) {
    // Nothing of the menu is touched when begin refuses, so the fields that store reads still
    // belong to the earlier opening.
    if (!begin(sort ? sort : GetServantFilterInfo(), std::move(callback))) return;
    isEquipFilter = isEquip;
    // Kept in a field because store needs the same events later, besides the equipment rows built
    // from them below.
    eventIdList = table<EventMaster>().GetEventValUpEventIdList(false);
    const std::pair<Label*, const char*> words[] = {{&*titleLabel, isEquip ? "TITLE4" : "TITLE3"},
                                                    {&*explanationLabel, "EXPLANATION3"},
                                                    {&*clearLabel, "CLEAR"},
                                                    {&*initializeLabel, "RESET"},
                                                    {&*filter1Label, "FILTER_KIND_19"},
                                                    {&*filter2Label, "FILTER_KIND_20"},
                                                    {&*maxFilterTitleLabel, "TITLE5"},
                                                    {&*maxFilterClearLabel, "ALL_DISPLAY"},
                                                    {&*maxFilterInitializeLabel, "MAX_ONLY_DISPLAY"},
                                                    {&*individualFilterInitializeLabel, "INDIVIDUAL_CLEAR"}};
    // Each key gets the common prefix here, so "CLEAR" is looked up as "SERVANT_SORT_CLEAR".
    for (auto& [label, key] : words) label->text(text(std::string("SERVANT_SORT_") + key));

    filter1Button->gameObject().isActive(isServantFilter);
    filter2Button->gameObject().isActive(isEquip);
    // True only when exactly one of the two buttons is shown. With servants alone, filter1Button
    // moves to x = 0 and keeps its height; with neither shown there is nothing to move.
    if (isServantFilter != isEquip) { // alone in the middle
        auto& alone = (isEquip ? filter2Button : filter1Button)->gameObject();
        alone.localPosition({0, alone.localPosition().y, 0});
    }
    equipFilterObject->isActive(isEquip);
    if (isEquip) {
        // The number of rows becomes a yes or no: 0 rows hide the section for single pieces, 3
        // rows show it.
        bool isAny = servantBonusFilterEquipComponent->CreateList(eventIdList);
        individualFilterObject->isActive(isAny);
    }
    SetButtonSelect();
    finishOpening();
    scrollView->resetPosition();
}
// Repaints from operationSortInfo alone, so it has to follow every change of a flag. The last two
// buttons share BONUS_EQUIP_ALL, and exactly one of them is lit: with the flag on it is
// maxFilterClearButton, with it off maxFilterInitializeButton.
void ServantBonusFilterSelectMenu::SetButtonSelect() {
    auto light = [](UICommonButton& button, bool isOn) {
        button.get<Sprite>()->spriteName(isOn ? "btn_bg_03" : "btn_bg_04");
    };
    auto& sort = *operationSortInfo;
    light(*filter1Button, sort.GetFilter(Filter::BONUS_SERVANT));
    light(*filter2Button, sort.GetFilter(Filter::BONUS_EQUIP));
    light(*maxFilterClearButton, sort.GetFilter(Filter::BONUS_EQUIP_ALL));
    light(*maxFilterInitializeButton, !sort.GetFilter(Filter::BONUS_EQUIP_ALL));
}

// ---- taps
void ServantBonusFilterSelectMenu::setBoth(bool isOn) {
    // Both flags are set whichever buttons Open has shown, so a hidden one changes along with its
    // neighbour.
    if (!takesTap()) return;
    operationSortInfo->SetFilters({Filter::BONUS_SERVANT, Filter::BONUS_EQUIP}, isOn);
    SetButtonSelect();
}
void ServantBonusFilterSelectMenu::flip(Filter kind) {
    if (!takesTap()) return;
    operationSortInfo->SwitchFilter(kind);
    SetButtonSelect();
}
void ServantBonusFilterSelectMenu::showAllEquips(bool isAll) {
    if (!takesTap()) return;
    operationSortInfo->SetFilter(Filter::BONUS_EQUIP_ALL, isAll);
    SetButtonSelect();
}
void ServantBonusFilterSelectMenu::OnClickResetIndividual() {
    if (takesTap()) servantBonusFilterEquipComponent->ResetIndividualFilter();
}
void ServantBonusFilterSelectMenu::store() {
    if (eventIdList) {
        std::string ids;
        // Joins the ids with commas and no trailing one: 101 and 205 become "101,205". The comma
        // depends on ids being empty, so only the first id goes without.
        for (int32_t id : eventIdList) ids += (ids.empty() ? "" : ",") + std::to_string(id);
        engine::Preferences::plain().setText(SAVE_KEY_BONUS_FILTER_EVENT_ID, ids);
    }
    // Without the equipment section CreateList was not called in this opening, so the rows say
    // nothing about it and their saved state is left alone.
    if (!isEquipFilter) return;
    baseSortInfo->SetFilter(Filter::BONUS_INDIVIDUAL, !servantBonusFilterEquipComponent->IsSetIndividualFilter());
    servantBonusFilterEquipComponent->UpdateFilterSave();
}
}
