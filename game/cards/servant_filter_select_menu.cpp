/*
 * Offers the filters that suit the screen that opened the menu. Open takes the sort through begin,
 * remembers the kind and the list, and makeCategories turns the result of offersFor into groups of
 * buttons. Taps change operationSortInfo, then refresh repaints every button and checks whether
 * equipment would still be found. useFilterKindList holds the ordinary filters on offer for
 * switching all at once, while useFilterButtonList also holds the effect buttons of equipment,
 * whose switches are handled separately.
 */
#include "game/cards/servant_filter_select_menu.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "game/cards/servant_equip_effect_filter_controller.h"
#include "game/cards/servant_filter_category_container.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/list/list_view_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ServantFilterSelectMenu, warningLabel, clearLabel, initializeLabel, clearButton, initializeButton, scrollView,
       scrollBar, listParent)
CALLABLE(ServantFilterSelectMenu, OnClickClear, OnClickInitialize)

using Kind = ServantFilterSelectMenu::Kind;
using Filter = ListViewSort::FilterKind;
using Category = ListViewSort::FilterCategoryKind;
using enum ListViewSort::FilterKind;

// These lists decide both which filters a group offers and the order of its buttons.
const FilterKindList::Kinds FilterKindList::ClassFilterKindList{CLASS_1_13, CLASS_2_14, CLASS_3_15, CLASS_4_16,
                                                                CLASS_5_17, CLASS_6_18, CLASS_7_19, CLASS_ETC};
const FilterKindList::Kinds FilterKindList::NpTypeFilterKindList{NP_QUICK, NP_ARTS, NP_BUSTER};
const FilterKindList::Kinds FilterKindList::NpEffectFilterKindList{NP_ATTACK_ENEMY_ALL, NP_ATTACK_ENEMY_ONE,
                                                                   NP_SUPPORT};
const FilterKindList::Kinds FilterKindList::ServantTypeFilterKindList{CLASS_SERVANT, CLASS_EXP_UP, CLASS_STATUS_UP};
const FilterKindList::Kinds FilterKindList::CombineBaseServantFilterKindList{LV_NOTMAX, FIRST_HP,   SECOND_HP, HPMAX,
                                                                             FIRST_ATK, SECOND_ATK, ATKMAX};
const FilterKindList::Kinds FilterKindList::CombineMaterialFilterKindList{SAME_CLASS, CAN_SELECT};
const FilterKindList::Kinds FilterKindList::CollectionStateFilterKindList{COLLECTION_NOT_GET, COLLECTION_FIND,
                                                                          COLLECTION_GET};
const FilterKindList::Kinds FilterKindList::RarityFilterKindList{RARITY_SSRARE, RARITY_SRARE, RARITY_RARE,
                                                                 RARITY_UNCOMMON, RARITY_COMMON};
const FilterKindList::Kinds FilterKindList::ServantCostumeFilterKind{EXIST_NOT_OPEN_COSTUME, NOT_HAVE_RELEASE_ITEM};
const FilterKindList::Kinds FilterKindList::MaterialServantCostumeFilterKindList{COSTUME_NOT_OPEN, COSTUME_OPEN};
// What isChanged compares, whichever screen is open. A filter newly offered by offersFor must be
// added here too, or switching it alone won't count as a change.
const FilterKindList::Kinds FilterKindList::AllFilterKindList{CLASS_EXP_UP,
                                                              CLASS_STATUS_UP,
                                                              CLASS_1_13,
                                                              CLASS_2_14,
                                                              CLASS_3_15,
                                                              CLASS_4_16,
                                                              CLASS_5_17,
                                                              CLASS_6_18,
                                                              CLASS_7_19,
                                                              CLASS_ETC,
                                                              LV_NOTMAX,
                                                              FIRST_HP,
                                                              SECOND_HP,
                                                              HPMAX,
                                                              FIRST_ATK,
                                                              SECOND_ATK,
                                                              ATKMAX,
                                                              SAME_CLASS,
                                                              CAN_SELECT,
                                                              EXIST_NOT_OPEN_COSTUME,
                                                              NOT_HAVE_RELEASE_ITEM,
                                                              RARITY_COMMON,
                                                              RARITY_UNCOMMON,
                                                              RARITY_RARE,
                                                              RARITY_SRARE,
                                                              RARITY_SSRARE,
                                                              NP_BUSTER,
                                                              NP_ARTS,
                                                              NP_QUICK,
                                                              NP_ATTACK_ENEMY_ONE,
                                                              NP_ATTACK_ENEMY_ALL,
                                                              NP_SUPPORT,
                                                              CLASS_SERVANT,
                                                              CHOICE_SELECT};

// ---- what other screens share
Ref<ListViewSort> ServantFilterSelectMenu::GetServantFilterInfo() {
    // Used when Open gets no sort. The name is the menu's own, apart from that of the bonus menu.
    return ListViewSort::kept("ServantFilterSelect1", ListViewSort::SortKind::LEVEL, false);
}

// ---- what is offered
struct Offer {
    Category category;
    FilterKindList::Kinds kinds;
};
// The groups for a kind of screen, from top to bottom. Each category may appear only once in a
// result, because makeCategories recognises the last group by its category. Command codes and
// equipment get just rarity and the choice mark; the others start with the class.
static std::vector<Offer> offersFor(Kind kind) {
    const FilterKindList::Kinds marked{CHOICE_SELECT};
    if (kind == Kind::COMMANDCODE || kind == Kind::SERVANT_EQUIP)
        return {{Category::RARITY, FilterKindList::RarityFilterKindList}, {Category::OTHER, marked}};
    std::vector<Offer> offers{{Category::CLASS, FilterKindList::ClassFilterKindList}};
    // Returns early, so costume screens end with the costume group and offer neither the Noble
    // Phantasm filters nor CHOICE_SELECT.
    if (kind == Kind::SERVANT_COSTUME) {
        offers.push_back({Category::COMBINE_COSTUME, FilterKindList::ServantCostumeFilterKind});
        return offers;
    }
    offers.push_back({Category::NP_TYPE, FilterKindList::NpTypeFilterKindList});
    offers.push_back({Category::NP_EFFECT, FilterKindList::NpEffectFilterKindList});
    if (kind == Kind::SERVANT_KEEP || kind == Kind::SERVANT_MATERIAL)
        offers.push_back({Category::SERVANT_TYPE, FilterKindList::ServantTypeFilterKindList});
    if (kind == Kind::SERVANT_BASE)
        offers.push_back({Category::SERVANT_COMBINE_BASE, FilterKindList::CombineBaseServantFilterKindList});
    // Last for every kind that gets this far. Only the material screen adds SAME_CLASS and
    // CAN_SELECT to the mark.
    offers.push_back({Category::OTHER, kind == Kind::SERVANT_MATERIAL
                                           ? FilterKindList::Kinds{SAME_CLASS, CAN_SELECT, CHOICE_SELECT}
                                           : marked});
    return offers;
}

void ServantFilterSelectMenu::wake() {
    ListSortMenu::wake();
    scrollView->verticalScrollBar = scrollBar;
}
void ServantFilterSelectMenu::Open(Kind asked, const Ref<ListViewSort>& sort, ListViewManager* list,
                                   CallbackFunc callback) {
    if (!begin(sort ? sort : GetServantFilterInfo(), std::move(callback))) return;
    // Both fields must be set before makeCategories and refresh, which choose the groups and count
    // the matches by them.
    kind = asked;
    listViewManager = list;
    titleLabel->text(text("SERVANT_SORT_TITLE2"));
    explanationLabel->text(text("SERVANT_SORT_EXPLANATION2"));
    warningLabel->text(text("SERVANT_EQUIP_FILTER_WARNING"));
    clearLabel->text(text("SERVANT_SORT_CLEAR"));
    initializeLabel->text(text("SERVANT_SORT_RESET"));
    makeCategories();
    refresh();
    finishOpening();
    scrollView->resetPosition();
}
// Places a new group at the bottom of the one before it, so that one must have been through Layout
// already. The first group stays where its prefab puts it.
ServantFilterCategoryContainer& ServantFilterSelectMenu::makeCategory() {
    auto made = createObject("CommonUI/Sort/Category", &*listParent)->get<ServantFilterCategoryContainer>();
    if (!categoryContainerList.empty())
        made->gameObject().localPosition(categoryContainerList.back()->BottomPosition());
    categoryContainerList.push_back(made);
    return *made;
}
void ServantFilterSelectMenu::makeCategories() {
    // The menu may be opened again for another kind, so the old groups go first. The lists are
    // emptied with them, or refresh would still reach for buttons that were destroyed and
    // makeCategory would stack below a vanished group.
    for (auto& old : categoryContainerList) destroy(&old->gameObject());
    categoryContainerList.clear();
    useFilterButtonList.clear();
    useFilterKindList = FilterKindList::Kinds();
    useFilterKindList.own();
    auto offers = offersFor(kind);
    for (auto& [category, kinds] : offers) {
        // The last group gets no line beneath it and adds no room for one.
        bool isLast = category == offers.back().category;
        // The effect groups go in just before the last one, so equipment shows rarity, four effect
        // groups and then the choice mark. Their ids aren't FilterKinds and so don't enter
        // useFilterKindList, but their buttons join the common list and are repainted by refresh.
        if (isLast && kind == Kind::SERVANT_EQUIP) {
            ServantEquipEffectFilterController::RefreshContainers(
                operationSortInfo, [this]() -> auto& { return makeCategory(); },
                [this] {
                    refresh();
                    takesTap();
                },
                useFilterButtonList);
        }
        auto& container = makeCategory();
        container.Init(category);
        for (auto filter : kinds) {
            useFilterKindList.add(filter);
            // The button got its first light inside add. After a tap the whole menu is refreshed,
            // not this button alone, because the number of matching cards may have changed as
            // well.
            useFilterButtonList.push_back(&container.add(operationSortInfo, filter, [this](Filter tapped) {
                if (!takesTap()) return;
                operationSortInfo->SwitchFilter(tapped);
                refresh();
            }));
        }
        container.Layout(isLast);
    }
    // At the end, so that it reaches every group and button just made and they are drawn in the
    // layer of the scroll view.
    listParent->layerOfAll(scrollView->gameObject().layer());
}

// ---- changes
void ServantFilterSelectMenu::refresh() {
    for (auto& button : useFilterButtonList) button->RefreshButtonSelectState();
    CheckMatchItemAndDisplayInfo();
}
// Keeps the player from deciding on a filter that would leave the equipment list empty: the
// warning appears and the decide button is disabled. Other kinds, and equipment opened without a
// list, are never counted and can always be decided.
void ServantFilterSelectMenu::CheckMatchItemAndDisplayInfo() {
    bool isEmpty =
        kind == Kind::SERVANT_EQUIP && listViewManager && listViewManager->GetMatchItemCount(*operationSortInfo) == 0;
    warningLabel->gameObject().isActive(isEmpty);
    decideButton->SetButtonEnable(!isEmpty, true);
}
// These leave out cards of every kind, so whoever asks for all of them doesn't mean these.
static bool isNarrowing(Filter filter) { return isOneOf(filter, {SAME_CLASS, CAN_SELECT, CHOICE_SELECT}); }
// Touches only the filters on offer; flags of other screens in the same sort keep their values.
// Switching on skips the narrowing ones and leaves them as they are, while switching off includes
// them. For command codes, on sets the five rarities, and off clears these and CHOICE_SELECT.
void ServantFilterSelectMenu::switchAll(bool isOn) {
    if (!takesTap()) return;
    for (auto filter : useFilterKindList)
        if (!isOn || !isNarrowing(filter)) operationSortInfo->SetFilter(filter, isOn);
    // The effect switches aren't in useFilterKindList, so the loop above has missed them.
    if (kind == Kind::SERVANT_EQUIP) operationSortInfo->SetAllSvtEquipEffectFilter(isOn);
    refresh();
}
void ServantFilterSelectMenu::store() { baseSortInfo->Save(); }
// Compares with the state at opening, so a filter switched on and off again is no change. The
// effect categories are compared only for equipment, the one kind that offers them.
bool ServantFilterSelectMenu::isChanged() const {
    auto &before = *openedSortInfo, &now = *operationSortInfo;
    auto differs = [&](Filter filter) { return before.GetFilter(filter) != now.GetFilter(filter); };
    return std::ranges::any_of(FilterKindList::AllFilterKindList, differs) ||
           (kind == Kind::SERVANT_EQUIP && ServantEquipEffectFilterController::IsChangeFilterData(before, now));
}
}
