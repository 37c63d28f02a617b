/*
 * Lists servants, equipment, command codes or costumes with one row type, one cell type and a menu
 * for sorting and filtering. CreateList() makes the rows from the master and user tables,
 * SetSortValue() then filters each row and gives it its sort values, and show() draws a cell from
 * its row. A tap and a long press both end in tell(), which calls the page's onTap. The list, its
 * menu and the menu's buttons work on a ListViewSort that is kept separately for each kind of
 * list.
 */
#include "game/room/material_collection_servant_list_view_manager.h"
#include "game/cards/filter_kind_list.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/sound/sound_manager.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(MaterialCollectionServantListViewObject, servantFaceIcon, maskSprite, maskLabel)
CALLABLE(MaterialCollectionServantListViewObject, OnLongPush)
FIELDS(CollectionSortButton, sort, filter, lists, key, word)
CALLABLE(CollectionSortButton, OnClickChoice)
FIELDS(MaterialCollectionServantSortSelectMenu)
CALLABLE(MaterialCollectionServantSortSelectMenu, OnClickClear, OnClickReset)
FIELDS(MaterialCollectionServantListViewManager, sortSelectMenu, sortExplanationSprite, scaleChangeTabSprite,
       filterSprite, completeSprite)
CALLABLE(MaterialCollectionServantListViewManager, OnClickListView, OnClickSortKind, OnClickSortAscendingOrder,
         OnClickScaleChange)
using Item = MaterialCollectionServantListViewItem;
using Status = CollectionStatus::Kind;
using Sort = ListViewSort::SortKind;
using Filter = ListViewSort::FilterKind;

// ---- a row
Item::MaterialCollectionServantListViewItem(int32_t index, Kind kind, Ref<UserServantCollectionEntity> entry)
    : ListViewItem(index),
      displayKind(kind),
      userSvtCollectionEntity(std::move(entry)) {
    auto svtId = userSvtCollectionEntity->svtId;
    servantEntity = table<ServantMaster>().getEntityFromId(svtId);
    // Without a master row the number is 0, and the rarity below falls back to 0 in the same way.
    number = servantEntity ? servantEntity->collectionNo : 0;
    // The rarity can depend on the stage, so it is read for the highest one that the player has
    // reached.
    auto stage = table<ServantLimitMaster>().getEntityFromId(svtId, userSvtCollectionEntity->maxLimitCount);
    rarity = stage ? stage->rarity : 0;
}
Item::MaterialCollectionServantListViewItem(int32_t index, Ref<UserCommandCodeCollectionEntity> code)
    : ListViewItem(index),
      displayKind(Kind::COMMAND_CODE),
      userCommandCodeCollectionEntity(std::move(code)) {
    auto row = table<CommandCodeMaster>().getEntityFromId(userCommandCodeCollectionEntity->commandCodeId);
    number = row ? row->collectionNo : 0;
    rarity = row ? row->rarity : 0;
}
// The other constructor runs first and finds the servant, whom the class filter needs. After that
// the number is replaced by that of the costume.
Item::MaterialCollectionServantListViewItem(int32_t index, Ref<ServantCostumeEntity> costume,
                                            Ref<UserServantCollectionEntity> entry)
    : MaterialCollectionServantListViewItem(index, Kind::SERVANT_COSTUME, std::move(entry)) {
    using Flag = CostumeListType::Flag;
    svtCostumeEntity = std::move(costume);
    number = svtCostumeEntity->costumeCollectionNo;
    auto& row = *svtCostumeEntity;
    bool isHad = userSvtCollectionEntity->IsCostumeGet(row.id);
    bool isOpen = table<ServantCostumeReleaseMaster>().checkItemHaving(row.svtId, row.id);
    // Needs the right to the costume first: without it the state keeps its initial value even if
    // the costume is marked as had. With the right it is FULL_OPEN if he has it and OPEN if not.
    if (isOpen) costumeOpenStatus = isHad ? CostumeOpenStatus::FULL_OPEN : CostumeOpenStatus::OPEN;
    // Hidden goes by having the costume, secret by having the right to it. Secret also requires
    // that its servant has been met.
    isHidden = row.checkFlag(Flag::NOT_RELEASE_COSTUME_HIDE) && !isHad;
    isSecret = row.checkFlag(Flag::NOT_GET_OPEN_RIGHT_SECRET) && !isOpen && userSvtCollectionEntity->IsFinded();
}
// For a costume this is the state of its servant, unless the costume is hidden. A hidden costume
// of an owned servant therefore gives NOT_GET and not GET.
Status Item::CollectionKind() const {
    if (isHidden) return Status::NOT_GET;
    return Status(userSvtCollectionEntity ? userSvtCollectionEntity->status : userCommandCodeCollectionEntity->status);
}
// The order of the cases matters. Costumes are handled first, since they carry a servant entry as
// well; command codes come next, since they carry none and the lines below would follow a null
// reference.
bool Item::IsCanNotSelect() const {
    auto status = CollectionKind();
    if (svtCostumeEntity) return status != Status::GET || costumeOpenStatus == CostumeOpenStatus::NOT_OPEN;
    if (userCommandCodeCollectionEntity) return status != Status::GET;
    // Once met, a servant with lost data can't be selected, even if he is owned.
    if (status != Status::NOT_GET && userSvtCollectionEntity->IsDataLostStateServant()) return true;
    // For enemies with details it is enough to have found them; all others have to be owned. With
    // FIND the first kind can be selected and the second can't.
    return servantEntity && servantEntity->IsEnemyCollectionDetail() ? status == Status::NOT_GET
                                                                     : status != Status::GET;
}
bool Item::IsMatchFilter(ListViewSort& sort) {
    // Reads the state of the servant directly, past isHidden. A hidden costume is thus filtered
    // like the others of its servant and its absence gives nothing away.
    auto status = userSvtCollectionEntity ? Status(userSvtCollectionEntity->status) : CollectionKind();
    // Equipment and command codes know a single filter: when it is on, whatever hasn't been met is
    // left out.
    if (displayKind == Kind::SERVANT_EQUIP || displayKind == Kind::COMMAND_CODE)
        return !sort.GetFilter(Filter::COLLECTION_ENCOUNT) || status != Status::NOT_GET;
    // A group of filters in which nothing is chosen doesn't restrict anything. The states further
    // down follow the same rule.
    if (!sort.IsUnSelectedAllTargetFilters(FilterKindList::ClassFilterKindList) &&
        !sort.IsMatchClassFilter(servantEntity))
        return false;
    // Both switches on or both off let every costume pass. With only COSTUME_OPEN on, a closed one
    // gives true against false and is dropped; with only COSTUME_NOT_OPEN on, an open one gives
    // false against true and is dropped.
    if (svtCostumeEntity && sort.GetFilter(Filter::COSTUME_NOT_OPEN) != sort.GetFilter(Filter::COSTUME_OPEN) &&
        sort.GetFilter(Filter::COSTUME_OPEN) != (costumeOpenStatus != CostumeOpenStatus::NOT_OPEN))
        return false;
    if (sort.IsUnSelectedAllTargetFilters(FilterKindList::CollectionStateFilterKindList)) return true;
    return status == Status::GET       ? sort.GetFilter(Filter::COLLECTION_GET)
           : status == Status::FIND    ? sort.GetFilter(Filter::COLLECTION_FIND)
           : status == Status::NOT_GET ? sort.GetFilter(Filter::COLLECTION_NOT_GET)
                                       : true;
}
// Returns false for a row that the filters leave out, before any of its values are set.
bool Item::SetSortValue(ListViewSort& sort) {
    if (!IsMatchFilter(sort)) return false;
    auto status = CollectionKind();
    bool isById = sort.Kind() == Sort::ID;
    // Groups the rows into owned, found and unknown, except when they are sorted by number: there
    // all get 0, and the numbers run through without regard to the state.
    sortValue0 = isById ? 0 : status == Status::GET ? 2 : status == Status::FIND ? 1 : 0;
    sortValue1 = sort.Kind() == Sort::RARITY ? rarity : number;
    // Settles ties in the opposite direction of the number. Two rows of rarity 5 with the numbers
    // 12 and 30 get -12 and -30, so the lower number has the greater value.
    sortValue2 = -number;
    iconLabelInfo.Clear();
    // Only rows with a servant entry have a stage; command codes take the other branch and show
    // their number. At stage 0 the label stays empty, as it was cleared above.
    if (sort.Kind() == Sort::LIMIT_COUNT && userSvtCollectionEntity) {
        sortValue1 = userSvtCollectionEntity->maxLimitCount;
        if (sortValue1 > 0) iconLabelInfo.Set(IconLabelInfo::IconKind::LIMIT_COUNT, int32_t(sortValue1));
    } else {
        iconLabelInfo.Set(IconLabelInfo::IconKind::ID, number);
    }
    return true;
}

// ---- a cell
void MaterialCollectionServantListViewObject::wake() {
    ListViewObject::wake();
    if (auto press = get<UITouchPress>()) press->onLongPress.add(this, "OnLongPush");
}
void MaterialCollectionServantListViewObject::OnLongPush() {
    auto row = GetItem<Item>();
    if (!row) return;
    // A long press doesn't ask IsCanNotSelect() and so reaches further than a tap: a servant who
    // is only found can be looked at this way. Just costumes that aren't open are refused.
    bool isUnknown = row->svtCostumeEntity && row->costumeOpenStatus == Item::CostumeOpenStatus::NOT_OPEN;
    isUnknown ? SoundManager::playSystemSe(SystemSeKind::WARNING)
              : static_cast<MaterialCollectionServantListViewManager*>(Manager())->tell(*row);
}
// Draws everything that depends on the row. It stands apart from SetObjectItem() so that refresh()
// can repeat it for cells that keep their rows.
void MaterialCollectionServantListViewObject::show() {
    auto& row = *GetItem<Item>();
    auto label = make<IconLabelInfo>(row.iconLabelInfo);
    // From the special to the general: a costume also has a servant entry, so it must be tested
    // before the servants. Command codes have no such entry and must be caught before the test for
    // lost data, which reads it.
    if (row.svtCostumeEntity)
        servantFaceIcon->Set(row.userSvtCollectionEntity, row.svtCostumeEntity, label, {}, row.isSecret);
    else if (row.userCommandCodeCollectionEntity)
        servantFaceIcon->Set(row.userCommandCodeCollectionEntity, label);
    else if (row.CollectionKind() != Status::NOT_GET && row.userSvtCollectionEntity->IsDataLostStateServant())
        servantFaceIcon->SetDataLost(row.userSvtCollectionEntity, label);
    else
        servantFaceIcon->Set(row.userSvtCollectionEntity, label);
    servantFaceIcon->SetDispRaritySprite(!row.svtCostumeEntity); // clothes have none
    auto status = row.CollectionKind();
    // Servants whose cell needs no mask although they are only found. Costumes are excluded,
    // whoever wears them.
    bool isKnown =
        row.servantEntity && !row.svtCostumeEntity &&
        (row.servantEntity->IsEnemyCollectionDetail() || row.userSvtCollectionEntity->IsDataLostStateServant());
    // Picks the text of the mask, or null for no mask. The first case is a costume whose servant
    // is owned while the costume itself isn't open. After that only found entries are masked, with
    // a text for their kind; a costume of a servant who is only found gets the text for servants.
    auto why = row.svtCostumeEntity && status == Status::GET && row.IsCanNotSelect()
                   ? "MATERIAL_FIND_NOT_SELECT_COSTUME"
               : status != Status::FIND || isKnown            ? nullptr
               : row.userCommandCodeCollectionEntity          ? "MATERIAL_FIND_COMMAND_CODE"
               : row.displayKind == Item::Kind::SERVANT_EQUIP ? "MATERIAL_FIND_SERVANT_EQUIP"
                                                              : "MATERIAL_FIND_SERVANT";
    maskSprite->gameObject().isActive(why);
    maskLabel->text(why ? text(why) : "");
}

// ---- the list
void MaterialCollectionServantListViewManager::CreateList(Item::Kind kind) {
    bool isCostume = kind == Item::Kind::SERVANT_COSTUME;
    // Each kind keeps its own order and filters under its own key, the tabs by a number one above
    // their kind. It starts sorted by number.
    sort = ListViewSort::kept(isCostume ? "MaterialCostumeServant1"
                                        : "MaterialCollectionServant" + std::to_string(int32_t(kind) + 1),
                              Sort::ID, true);
    sort->ListViewKind(kind);
    // Begins with no rows, since their number is known only after the costumes have been sifted.
    // ItemSum() then gives each new row its index.
    ListViewManager::CreateList(0);
    int32_t owned = 0, met = 0;
    auto& servants = table<UserServantCollectionMaster>();
    if (isCostume) {
        using Flag = CostumeListType::Flag;
        for (auto& costume : table<ServantCostumeMaster>().rows()) {
            bool isOpen = table<ServantCostumeReleaseMaster>().checkItemHaving(costume.svtId, costume.id);
            // This flag keeps a costume out for good, the next one only until the player has the
            // right to it. A costume that the row itself calls hidden is still listed, but as
            // unknown.
            if (costume.checkFlag(Flag::HIDE_COSTUME_SCENE)) continue;
            if (costume.checkFlag(Flag::NOT_GET_OPEN_RIGHT_HIDE) && !isOpen) continue;
            itemList.add(make<Item>(ItemSum(), &costume, servants.getEntityFromId(userId(), costume.svtId)));
        }
    } else if (kind == Item::Kind::COMMAND_CODE) {
        for (auto& code : table<UserCommandCodeCollectionMaster>().getCollectionList(owned, met))
            itemList.add(make<Item>(ItemSum(), code));
    } else {
        bool isEquip = kind == Item::Kind::SERVANT_EQUIP;
        for (auto& entry : servants.getCollectionList(owned, met, isEquip, !isEquip))
            itemList.add(make<Item>(ItemSum(), kind, entry));
    }
    // Costumes are excluded because nothing counts the owned ones, which leaves owned at 0.
    // Compared with all rows that were added, before SortItem() applies the filters.
    if (completeSprite) completeSprite->gameObject().isActive(!isCostume && owned >= ItemSum());
    if (emptyMessageLabel) emptyMessageLabel->text(text("SERVANT_SORT_FILTER_RESULT_EMPTY"));
    applyScale();
    SortItem(-1, false, -1);
}
// Draws the cells again without building or sorting rows. Values that a row worked out when it was
// made, like its rarity, stay as they are.
void MaterialCollectionServantListViewManager::refresh() {
    for (auto cell : ObjectList()) static_cast<MaterialCollectionServantListViewObject*>(cell)->show();
}
void MaterialCollectionServantListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<MaterialCollectionServantListViewObject&>(obj).show();
}
void MaterialCollectionServantListViewManager::OnClickListView(ListViewObject* cell) {
    auto row = cell->GetItem<Item>();
    auto press = cell->get<UITouchPress>();
    // A long press has been answered by OnLongPush() already; without this test, letting go would
    // open the same row a second time.
    if (!row || (press && press->wasLongPress())) return;
    row->IsCanNotSelect() ? SoundManager::playSystemSe(SystemSeKind::WARNING) : tell(*row);
}
// The common end of tap and long press. It plays the sound, so the handlers of the pages don't
// play one themselves. Nothing happens while the list takes no input or has no listener.
void MaterialCollectionServantListViewManager::tell(Item& row) {
    if (!IsInput() || !onTap) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    onTap(row);
}
void MaterialCollectionServantListViewManager::SetSortButtonImage() {
    if (sortKindLabel) { // costumes are always listed by their number
        bool isCostume = Item::Kind(sort->ListViewKind()) == Item::Kind::SERVANT_COSTUME;
        sortKindLabel->text(isCostume ? text("SERVANT_SORT_TITLE2") : sort->GetSortKindButtonText());
    }
    sort->showOrder(sortExplanationSprite, sortOrderSprite);
    // The lit button tells that some filter differs from its default and rows may be missing.
    if (filterSprite) filterSprite->spriteName(sort->CheckFilterDefaultAll() ? "btn_filter" : "btn_filter_on");
    if (scaleChangeTabSprite)
        scaleChangeTabSprite->spriteName(ListViewSort::GetScaleKindSpriteName(sort->GetIconScaleKind()));
}
void MaterialCollectionServantListViewManager::OnClickScaleChange() {
    if (!IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    changeScale();
}
void MaterialCollectionServantListViewManager::OnClickSortAscendingOrder() {
    if (!IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    sort->SetAscendingOrder(!sort->IsAscendingOrder());
    SortItem(-1, false, -1);
}
void MaterialCollectionServantListViewManager::OnClickSortKind() {
    if (!IsInput() || !sortSelectMenu) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The menu is closed whatever the answer, but the list is sorted again only after a decision.
    sortSelectMenu->Open(sort, whileAlive([this](bool isDecide) {
                             sortSelectMenu->Close();
                             if (isDecide) SortItem(-1, false, -1);
                         }));
}

// ---- its menu
void CollectionSortButton::show(const ListViewSort& state) {
    // lists is a set of bits, one for each kind of list in which the button appears. With 5,
    // binary 101, it is there for the kinds 0 and 2 and hidden for 1.
    gameObject().isActive(lists >> int32_t(state.ListViewKind()) & 1);
    // PARTY marks a button that switches a filter. Any other value makes it one of several sort
    // kinds, of which the one in use is lit.
    bool isOn = sort == Sort::PARTY ? state.GetFilter(filter) : state.Kind() == sort;
    word->text(text(key));
    get<Sprite>()->spriteName(isOn ? "btn_bg_03" : "btn_bg_04");
}
void CollectionSortButton::OnClickChoice() {
    gameObject().getAbove<MaterialCollectionServantSortSelectMenu>()->choose(*this);
}
void MaterialCollectionServantSortSelectMenu::Open(const Ref<ListViewSort>& sort, CallbackFunc callback) {
    // If begin() refuses, nothing of the menu is touched.
    if (!begin(sort, std::move(callback))) return;
    // Has to be set before show(), because each button looks at the kind of list to decide whether
    // it appears.
    operationSortInfo->ListViewKind(sort->ListViewKind());
    // Costumes can't be given another sort kind, so title and explanation speak only of filters.
    bool hasOrder = sort->ListViewKind() != ListViewSort::ListKind::SERVANT_COSTUME;
    titleLabel->text(text(hasOrder ? "SERVANT_SORT_TITLE" : "SERVANT_SORT_TITLE2"));
    explanationLabel->text(text(hasOrder ? "SERVANT_SORT_EXPLANATION" : "SERVANT_SORT_EXPLANATION2"));
    show();
    finishOpening();
}
void MaterialCollectionServantSortSelectMenu::show() {
    for (auto choice : gameObject().allBelow<CollectionSortButton>()) choice->show(*operationSortInfo);
}
// Switches only the filters whose buttons are visible for this kind of list. Hidden ones keep
// their state, and the sort kind isn't changed.
void MaterialCollectionServantSortSelectMenu::switchAll(bool isOn) {
    if (!takesTap()) return;
    for (auto choice : gameObject().allBelow<CollectionSortButton>())
        if (choice->sort == Sort::PARTY && choice->gameObject().isActive())
            operationSortInfo->SetFilter(choice->filter, isOn);
    show();
}
void MaterialCollectionServantSortSelectMenu::choose(const CollectionSortButton& choice) {
    if (!takesTap()) return;
    // A filter flips by itself, while a sort kind replaces the one before. That is why all buttons
    // are drawn again and not just the one that was tapped.
    if (choice.sort == Sort::PARTY)
        operationSortInfo->SwitchFilter(choice.filter);
    else
        operationSortInfo->SetKind(choice.sort);
    show();
}
}
