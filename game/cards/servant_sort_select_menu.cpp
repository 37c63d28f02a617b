/*
 * Lets the player choose the key by which a card list is sorted and switch smart and choice
 * sorting. Open works out what the kind of list offers, lays out the buttons and draws them; each
 * accepted tap on a key or switch then changes operationSortInfo and redraws. isChanged compares
 * that working state with openedSortInfo. A button's index is also its index in offered, which
 * layOut, refresh and chooseSort rely on.
 */
#include "game/cards/servant_sort_select_menu.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ServantSortSelectMenu, sortButtonList, smartSortObject, choiceSortObject, smartSortLabel, smartSortDetail,
       choiceSortLabel, choiceSortDetail, smartSortButton, choiceSortButton, helpButton)
CALLABLE(ServantSortSelectMenu, OnClickSmartSort, OnClickChoiceSort, OnClickHelp)

using Kind = ServantSortSelectMenu::Kind;
using Sort = ListViewSort::SortKind;

// ---- what other screens share
Ref<ListViewSort> ServantSortSelectMenu::GetServantSortInfo() {
    return ListViewSort::kept("ServantSortSelect1", Sort::LEVEL, false);
}
// Servants and equipment have different save keys, so that a choice made for one doesn't change
// the other.
Ref<ListViewSort> ServantSortSelectMenu::GetServantEquipSortInfo() {
    return ListViewSort::kept("ServantSortSelect2", Sort::LEVEL, false);
}

// ---- what is offered
static std::vector<Sort> sortsFor(Kind kind, const ListViewSort& sort) {
    // Twelve keys; RECOVERY_FATIGUE makes thirteen, as many as there are buttons. A longer list
    // would make refresh index past sortButtonList.
    std::vector<Sort> servants{Sort::LEVEL,  Sort::FRIENDSHIP, Sort::NP_LEVEL,  Sort::COST,
                               Sort::HP,     Sort::ATK,        Sort::HP_ADJUST, Sort::ATK_ADJUST,
                               Sort::RARITY, Sort::AMOUNT,     Sort::CREATE,    Sort::CLASS};
    switch (kind) {
    case Kind::SERVANT_COMBINE_EQUIP_SELECT:
    case Kind::SERVANT_EQUIP_NORMAL_SELECT: {
        std::vector<Sort> equips{Sort::LEVEL,  Sort::HP,     Sort::ATK,   Sort::COST,
                                 Sort::RARITY, Sort::AMOUNT, Sort::CREATE};
        if (sort.IsWareHouseEquipList()) equips.push_back(Sort::EVENT_ORDER);
        return equips;
    }
    case Kind::SERVANT_COSTUME_BASE_SELECT:
        return {Sort::CLASS,
                Sort::LEVEL,
                Sort::COSUME,
                Sort::HAVING_COSTUME,
                Sort::NOT_HAVING_COSTUME,
                Sort::NOT_HAVING_RELEASE_ITEM,
                Sort::LIMIT_COUNT_2,
                Sort::RARITY};
    case Kind::COMMAND_CODE_SELECT: return {Sort::RARITY, Sort::AMOUNT, Sort::CREATE};
    case Kind::SERVANT_RECOVERY_FATIGUE: servants.push_back(Sort::RECOVERY_FATIGUE); return servants;
    default: return servants;
    }
}
static bool offersSmart(Kind kind) {
    return kind != Kind::SERVANT_NORMAL_SELECT && kind != Kind::SERVANT_EQUIP_NORMAL_SELECT &&
           kind != Kind::COMMAND_CODE_SELECT;
}
static bool offersChoice(Kind kind) { return kind != Kind::SERVANT_COSTUME_BASE_SELECT; }
// Goes by kind, so Open sets that first. The costume list has no choice sorting and gives
// OPEN_SORT_WINDOW, SERVANT_COMBINE_SELECT has both switches and gives OPEN_SMART_CHOICE_WINDOW,
// SERVANT_NORMAL_SELECT has choice sorting alone and gives OPEN_CHOICE_WINDOW.
EventTutorialMaster::OpenType ServantSortSelectMenu::tutorial() const {
    using Type = EventTutorialMaster::OpenType;
    if (!offersChoice(kind)) return Type::OPEN_SORT_WINDOW;
    return offersSmart(kind) ? Type::OPEN_SMART_CHOICE_WINDOW : Type::OPEN_CHOICE_WINDOW;
}

void ServantSortSelectMenu::wake() {
    ListSortMenu::wake();
    // Buttons are bound by index and not by key, since the key behind a button changes with the
    // kind passed to Open.
    for (size_t i = 0; i < sortButtonList.size(); ++i)
        sortButtonList[i].onClick.set(whileAlive([this, i] { chooseSort(i); }));
}
void ServantSortSelectMenu::Open(Kind asked, const Ref<ListViewSort>& sort, bool isChoiceReverse,
                                 CallbackFunc callback) {
    bool isEquip = asked == Kind::SERVANT_COMBINE_EQUIP_SELECT;
    // When begin refuses, kind and offered stay as they were. baseSortInfo is read only after it
    // has succeeded.
    if (!begin(sort ? sort : isEquip ? GetServantEquipSortInfo() : GetServantSortInfo(), std::move(callback))) return;
    kind = asked;
    offered = sortsFor(kind, *baseSortInfo);
    titleLabel->text(text("SORT_WINDOW_TITLE"));
    explanationLabel->text(text("SORT_WINDOW_DETAIL"));
    smartSortLabel->text(text("SMART_SORT_NAME"));
    smartSortDetail->text(text("SMART_SORT_DETAIL"));
    choiceSortLabel->text(text("CHOICE_SORT_NAME"));
    choiceSortDetail->text(text(isChoiceReverse ? "CHOICE_SORT_DETAIL_REVERSE" : "CHOICE_SORT_DETAIL"));
    layOut();
    refresh();
    EventTutorialMaster::CheckTutorial(0, tutorial(), nullptr);
    finishOpening();
}
// Rows of four, the last one in the middle; a switch that stands alone as well.
void ServantSortSelectMenu::layOut() {
    size_t columns = size_t(SortButtonColumnCount);
    for (size_t i = 0; i < sortButtonList.size(); ++i) {
        auto& button = sortButtonList[i];
        button.gameObject().isActive(i < offered.size());
        // Buttons beyond the offered keys are hidden and skipped, which also keeps offered[i]
        // below within its bounds.
        if (i >= offered.size()) continue;
        auto cell = button.get<Sprite>()->size() + SortButtonSpace;
        // How many buttons share this row. With 7 keys and i = 5, the row starts at 5 / 4 * 4 = 4,
        // so 3 are left and the row holds min(4, 3) = 3.
        size_t inRow = std::min(columns, offered.size() - i / columns * columns);
        // Centres the row around x = 0: three buttons stand at -1, 0 and 1 cells, four at -1.5,
        // -0.5, 0.5 and 1.5. Further rows go down.
        button.gameObject().localPosition(
            {(float(i % columns) - float(inRow - 1) / 2) * cell.x, -float(i / columns) * cell.y, 0});
        button.gameObject().getBelow<Label>()->text(ListViewSort::GetSortKindText(offered[i]));
    }
    bool isSmart = offersSmart(kind), isChoice = offersChoice(kind);
    smartSortObject->isActive(isSmart);
    choiceSortObject->isActive(isChoice);
    // No kind lacks both switches, so equal values mean that both are shown and keep their places.
    if (isSmart == isChoice) return;
    auto middle = (smartSortObject->localPosition() + choiceSortObject->localPosition()) * 0.5f;
    (isSmart ? smartSortObject : choiceSortObject)->localPosition(middle);
}
void ServantSortSelectMenu::refresh() {
    for (size_t i = 0; i < offered.size(); ++i) {
        bool isChosen = offered[i] == operationSortInfo->Kind();
        sortButtonList[i].get<Sprite>()->spriteName(isChosen ? "btn_bg_03" : "btn_bg_04");
    }
    smartSortButton->get<Sprite>()->spriteName(operationSortInfo->IsSmartSort() ? "btn_on" : "btn_off");
    choiceSortButton->get<Sprite>()->spriteName(operationSortInfo->IsChoiceSort() ? "btn_on" : "btn_off");
}

// ---- taps
void ServantSortSelectMenu::chooseSort(size_t button) {
    if (!takesTap()) return;
    operationSortInfo->SetKind(offered.at(button));
    refresh();
}
void ServantSortSelectMenu::OnClickSmartSort() {
    if (!takesTap()) return;
    operationSortInfo->SetSmartSort(!operationSortInfo->IsSmartSort());
    refresh();
}
void ServantSortSelectMenu::OnClickChoiceSort() {
    if (!takesTap()) return;
    operationSortInfo->SetChoiceSort(!operationSortInfo->IsChoiceSort());
    refresh();
}
void ServantSortSelectMenu::OnClickHelp() {
    if (!takesTap()) return;
    // Hidden while the pages are up, so that help can't be started twice; showHelp brings it back
    // after the last page.
    helpButton->gameObject().isActive(false);
    showHelp(EventTutorialMaster::GetEventTutorialEntity(0, tutorial(), ""), 0);
}
// Shows one page and passes itself on as the callback for the next. With no pages at all it ends
// at once and the help button returns.
void ServantSortSelectMenu::showHelp(EventTutorialMaster::Rows pages, size_t next) {
    if (next == pages.size()) return helpButton->gameObject().isActive(true);
    // Taken out first, because the next line moves pages into the callback while the page is in
    // use.
    auto page = pages[next];
    page->OpenTutorial(whileAlive([this, pages = std::move(pages), next] { showHelp(pages, next + 1); }));
}
bool ServantSortSelectMenu::isChanged() const {
    // Only the key and the two switches count as a change; the direction of the order isn't
    // compared.
    auto &before = *openedSortInfo, &now = *operationSortInfo;
    return now.Kind() != before.Kind() || now.IsSmartSort() != before.IsSmartSort() ||
           now.IsChoiceSort() != before.IsChoiceSort();
}
}
