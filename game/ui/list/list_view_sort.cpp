/*
 * Holds how a list is sorted and filtered and moves those choices between memory and the device
 * preferences. Load() reads them once per request and thereby permits Save(), which compares the
 * current values with the stored ones and writes when something differs. The main filters travel
 * as one bit mask in which 0 stands for the defaults, the equipment effect filters as a JSON
 * dictionary by category id. That dictionary takes its ids from the master data, so it has to be
 * filled from there before stored choices can be laid over it.
 */
#include "game/ui/list/list_view_sort.h"
#include "engine/device/preferences.h"
#include "game/common/per_player.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/function_category.h"
#include "game/ui/list/list_view_manager.h"
#include <algorithm>
#include <charconv>

namespace game {
static Preferences& store() { return Preferences::plain(); }

// The whole text has to be a number that fits N: "12" gives 12, while "", "12a", " 12" and a
// number out of range give nothing.
template<class N> static std::optional<N> wholeNumber(std::string_view text) {
    N number = 0;
    auto end = text.data() + text.size();
    auto [rest, failure] = std::from_chars(text.data(), end, number);
    return failure == std::errc() && rest == end ? std::optional(number) : std::nullopt;
}

// One shared state for each save key: two callers with the same key work on the same object.
static auto& keptSorts = perPlayer<std::map<std::string, Ref<ListViewSort>>>();

// The kind and order count when the key is first asked for. Later calls get the state that is
// already there, with its first defaults, and its Load() returns at once unless InitLoad() came
// between.
Ref<ListViewSort> ListViewSort::kept(const std::string& saveKey, SortKind kind, bool isAscendingOrder) {
    auto& sort = keptSorts[saveKey];
    if (!sort) sort = make<ListViewSort>(saveKey, kind, isAscendingOrder);
    sort->Load();
    sort->InitSvtEquipEffectFilterList(); // new master data may have come since
    return sort;
}

// ---- construction
ListViewSort::ListViewSort(SortKind kind, bool isAscendingOrder)
    : defaultSortKind(kind),
      isDefaultAscendingOrder(isAscendingOrder) {
    // The initialisers fill in the defaults alone; this carries them over into the current sort
    // kind and order.
    reset();
}
ListViewSort::ListViewSort(std::string key, SortKind kind, bool isAscendingOrder)
    : ListViewSort(kind, isAscendingOrder) {
    // An empty key leaves the request off, so Load() does nothing and Save() is never permitted.
    // The test has to come before the next line moves the key away.
    isRequestLoad = !key.empty();
    saveKey = std::move(key);
}
ListViewSort::ListViewSort(const ListViewSort& sort)
    : ListViewSort(sort.defaultSortKind, sort.isDefaultAscendingOrder) {
    // The delegated constructor has set neither request flag, so a fresh copy neither loads nor
    // saves; its changes reach the preferences when the original takes them over with Set() and is
    // saved.
    Set(sort);
}
void ListViewSort::Set(const ListViewSort& sort) {
    sortKind = sort.sortKind;
    isAscendingOrder = sort.isAscendingOrder;
    listViewKind = sort.listViewKind;
    isBonusKind = sort.isBonusKind;
    bonusKind = sort.bonusKind;
    bonusKindId = sort.bonusKindId;
    bonusKind2 = sort.bonusKind2;
    bonusKind2Id = sort.bonusKind2Id;
    isSmartSort = sort.isSmartSort;
    isChoiceSort = sort.isChoiceSort;
    iconScaleKind = sort.iconScaleKind;
    expUpDispKind = sort.expUpDispKind;
    expUpDispType = sort.expUpDispType;
    isFilterList = sort.isFilterList;
    isPresentBoxFilterList = sort.isPresentBoxFilterList;
    // Entries are merged one by one: an id that is known here and not in the other state keeps its
    // value.
    for (auto& [id, value] : sort.isSvtEquipEffectFilterDic) isSvtEquipEffectFilterDic.set(id, value);
}
// Goes to LEVEL and ascending whatever this state's own defaults are, and leaves the smart, choice
// and bonus switches alone. Use reset() to get back to the defaults given at construction.
void ListViewSort::Clear() {
    listViewKind = ListKind::SERVANT;
    iconScaleKind = expUpDispKind = expUpDispType = filter2Kind = 0;
    sortKind = SortKind::LEVEL;
    isAscendingOrder = true;
    bonusKind = bonusKind2 = BonusFilterKind::ALL;
    bonusKindId = bonusKind2Id = 0;
    ClearFilter();
}
void ListViewSort::ClearFilter() {
    isFilterList.fill(FILTER_DEFAULT_VALUE);
    isPresentBoxFilterList.fill(false);
    // The effect entries stay in the dictionary and just go to 0, so the known ids are not lost.
    SetAllSvtEquipEffectFilter(false);
}
void ListViewSort::reset() {
    // Has to come first, since it overwrites the sort kind and order that the next two lines set.
    Clear();
    sortKind = defaultSortKind;
    isAscendingOrder = isDefaultAscendingOrder;
    isBonusKind = isSmartSort = isChoiceSort = false;
}
void ListViewSort::InitLoad() {
    isRequestLoad = true;
    // Until the next Load() a Save() writes nothing, so the defaults set here can't replace what
    // is stored.
    isRequestSave = false;
    reset();
}
void ListViewSort::InitSvtEquipEffectFilterList() {
    auto rows = table<FunctionCategoryMaster>().getEntitys();
    if (rows.empty()) return; // no master data yet
    // The dictionary is rebuilt from the rows: known ids keep their choice, new ones start
    // disabled and ids without a row drop out. With {1: on, 2: on} before and rows 2 and 3, the
    // result is {2: on, 3: off}.
    auto before = std::exchange(isSvtEquipEffectFilterDic, {});
    for (auto& row : rows) {
        auto chosen = before.find(row->id);
        isSvtEquipEffectFilterDic.set(row->id, chosen ? *chosen : SVT_EQUIP_EFFECT_FILTER_DISABLE);
    }
}

// ---- filters
void ListViewSort::SetFilters(const List<FilterKind>& kinds, bool on) {
    if (!kinds) return;
    for (auto kind : kinds) SetFilter(kind, on);
}
void ListViewSort::ClassFilterOFF() {
    // Relies on the order of the enum: it covers the values 0 to 9. CLASS_SERVANT stands near the
    // end and is not touched.
    for (auto kind = int32_t(FilterKind::CLASS_1_13); kind <= int32_t(FilterKind::CLASS_STATUS_UP); ++kind)
        SetFilter(FilterKind(kind), false);
}
// These two are on until the player switches them off.
static bool isOnByDefault(size_t kind) {
    return kind == size_t(ListViewSort::FilterKind::BONUS_EQUIP_ALL) ||
           kind == size_t(ListViewSort::FilterKind::BONUS_INDIVIDUAL);
}
bool ListViewSort::CheckFilterDefaultAll() const { return filterValue() == 0 && CheckSvtEquipEffectFilterDefaultAll(); }
// With 15 filters the full mask is (1 << 15) - 1 = 32767.
bool ListViewSort::CheckPresentBoxFilterAll() const { return presentBoxValue() == (1 << presentCount) - 1; }
bool ListViewSort::UnCheckPresentBoxFilterAll() const { return presentBoxValue() == 0; }

// An id without an entry reads as 0, the same as one that is switched off.
int32_t ListViewSort::GetSvtEquipEffectFilterInt(int32_t id) const {
    auto value = isSvtEquipEffectFilterDic.find(id);
    return value && *value == SVT_EQUIP_EFFECT_FILTER_ENABLE;
}
void ListViewSort::SetSvtEquipEffectFilter(int32_t id, bool on) {
    // An unknown id is ignored and not added, so the ids remain those that the master data gave.
    if (auto value = isSvtEquipEffectFilterDic.find(id)) *value = on;
}
void ListViewSort::SwitchSvtEquipEffectFilter(int32_t id) {
    if (auto value = isSvtEquipEffectFilterDic.find(id)) *value = (*value + 1) % 2;
}
void ListViewSort::SetAllSvtEquipEffectFilter(bool on) {
    for (auto& [id, value] : isSvtEquipEffectFilterDic) value = on;
}
// Also true while the dictionary is empty, as it is before there is master data.
bool ListViewSort::CheckSvtEquipEffectFilterDefaultAll() const {
    return std::ranges::all_of(isSvtEquipEffectFilterDic,
                               [](auto& entry) { return entry.second == SVT_EQUIP_EFFECT_FILTER_DISABLE; });
}

// ---- preferences
std::vector<ListViewSort::Setting> ListViewSort::settings() const {
    // Save() and IsChangeSaveData() both go through this table. A fallback here must equal the one
    // Load() uses for the same key, or a missing entry would be read as one value and compared as
    // another. The switches become 0 or 1.
    return {{KIND_SAVE_KEY, int32_t(sortKind), int32_t(defaultSortKind)},
            {ORDER_SAVE_KEY, isAscendingOrder, isDefaultAscendingOrder},
            {BONUS_KIND_SAVE_KEY, int32_t(bonusKind), 0},
            {BONUS_KINDID_SAVE_KEY, bonusKindId, 0},
            {BONUS_KIND2_SAVE_KEY, int32_t(bonusKind2), 0},
            {BONUS_KIND2ID_SAVE_KEY, bonusKind2Id, 0},
            {PRESENT_BOX_FILTER_SAVE_KEY, presentBoxValue(), 0},
            {FILTER2_SAVE_KEY, filter2Kind, 0},
            {SMART_SORT_SAVE_KEY, isSmartSort, 0},
            {CHOICE_SORT_SAVE_KEY, isChoiceSort, 0},
            {ICON_SCALE_SAVE_KEY, iconScaleKind, 0},
            {EXP_UP_DISP_KIND_SAVE_KEY, expUpDispKind, 0},
            {EXP_UP_DISP_TYPE_SAVE_KEY, expUpDispType, 0}};
}
// One bit for each filter; 0 means that all stand as they do at first.
int64_t ListViewSort::filterValue() const {
    int64_t value = 0;
    // A bit says that a filter differs from its default, not that it is on: BONUS_EQUIP_ALL
    // switched off sets bit 40. The cast comes before the shift because there are 50 filters, more
    // than 32 bits can hold.
    for (size_t i = 0; i < filterCount; ++i) value |= int64_t(isFilterList[i] != isOnByDefault(i)) << i;
    return value;
}
int32_t ListViewSort::presentBoxValue() const {
    int32_t value = 0;
    for (size_t i = 0; i < presentCount; ++i) value |= int32_t(isPresentBoxFilterList[i]) << i;
    return value;
}
// Older versions kept 32 bits as a number.
int64_t ListViewSort::GetFilterListData() const {
    // Once the text entry exists the old number is no longer looked at, even if the text is no
    // whole number; that reads as 0, the defaults.
    if (!store().has(key(FILTER_LONG_SAVE_KEY))) return int32_t(store().getInt(key(FILTER_SAVE_KEY)));
    return wholeNumber<int64_t>(store().getText(key(FILTER_LONG_SAVE_KEY))).value_or(0);
}
void ListViewSort::SetFilterListData(int64_t value) const {
    store().setText(key(FILTER_LONG_SAVE_KEY), std::to_string(value));
}
Dict<std::string, int32_t> ListViewSort::storedEffects() const {
    Dict<std::string, int32_t> found;
    auto stored = engine::json::parse(store().getText(key(SERVANT_EQUIP_EFFECT_FILTER)));
    // Without a dictionary there is nothing to lay over, and Load() leaves the effect filters as
    // they are.
    if (!stored.isDictionary()) return found;
    for (auto& [name, value] : stored.members()) {
        if (value.isArray() || value.isDictionary() || !value) continue;
        if (auto number = wholeNumber<int32_t>(value.text())) found.set(name, *number);
    }
    return found;
}

void ListViewSort::Load() {
    // Later calls return here, so changes in memory are not overwritten by what is stored.
    if (!isRequestLoad) return;
    isRequestLoad = false;
    isRequestSave = true;
    auto number = [&](const char* prefix, int32_t fallback = 0) {
        return int32_t(store().getInt(key(prefix), fallback));
    };
    sortKind = SortKind(number(KIND_SAVE_KEY, int32_t(defaultSortKind)));
    isAscendingOrder = number(ORDER_SAVE_KEY, isDefaultAscendingOrder) != 0;
    bonusKind = BonusFilterKind(number(BONUS_KIND_SAVE_KEY));
    bonusKindId = number(BONUS_KINDID_SAVE_KEY);
    bonusKind2 = BonusFilterKind(number(BONUS_KIND2_SAVE_KEY));
    bonusKind2Id = number(BONUS_KIND2ID_SAVE_KEY);
    filter2Kind = number(FILTER2_SAVE_KEY);
    isSmartSort = number(SMART_SORT_SAVE_KEY) == 1;
    isChoiceSort = number(CHOICE_SORT_SAVE_KEY) == 1;
    iconScaleKind = number(ICON_SCALE_SAVE_KEY);
    expUpDispKind = number(EXP_UP_DISP_KIND_SAVE_KEY);
    expUpDispType = number(EXP_UP_DISP_TYPE_SAVE_KEY);

    int64_t filters = GetFilterListData();
    // Undoes filterValue(): a set bit turns the default round. With 0 stored, kind 40 becomes on
    // and kind 0 off.
    for (size_t i = 0; i < filterCount; ++i) isFilterList[i] = bool(filters >> i & 1) != isOnByDefault(i);
    int32_t presents = number(PRESENT_BOX_FILTER_SAVE_KEY);
    for (size_t i = 0; i < presentCount; ++i) isPresentBoxFilterList[i] = presents >> i & 1;
    // Has to run before the loop below, which fills in known ids and passes over the others.
    InitSvtEquipEffectFilterList();
    for (auto& [name, value] : storedEffects()) {
        auto id = wholeNumber<int32_t>(name);
        if (auto known = id ? isSvtEquipEffectFilterDic.find(*id) : nullptr) *known = value;
    }
}

bool ListViewSort::IsChangeSvtEquipEffectFilter() const {
    // With nothing stored, the defaults count as unchanged. The comparison below would instead
    // report each known id as missing.
    if (store().getText(key(SERVANT_EQUIP_EFFECT_FILTER)).empty()) return !CheckSvtEquipEffectFilterDefaultAll();
    auto stored = storedEffects();
    return std::ranges::any_of(isSvtEquipEffectFilterDic, [&](auto& entry) {
        auto value = stored.find(std::to_string(entry.first));
        // An id that came with new master data has no stored value yet and counts as a change, so
        // the next Save() adds it.
        return !value || *value != entry.second;
    });
}
bool ListViewSort::IsChangeSaveData() const {
    // Compares with the preferences as they are now, not with what Load() once read. A missing
    // entry counts as its fallback, so an untouched default causes no write.
    auto isChanged = [&](auto& setting) { return store().getInt(key(setting.key), setting.fallback) != setting.value; };
    return std::ranges::any_of(settings(), isChanged) || filterValue() != GetFilterListData() ||
           IsChangeSvtEquipEffectFilter();
}
void ListViewSort::Save() {
    if (!isRequestSave || !IsChangeSaveData()) return;
    // One difference is enough to write all the settings again, changed or not.
    for (auto& setting : settings()) store().setInt(key(setting.key), setting.value);
    SetFilterListData(filterValue());
    auto effects = Value::dictionary();
    for (auto& [id, value] : isSvtEquipEffectFilterDic) effects.set(std::to_string(id), value);
    store().setText(key(SERVANT_EQUIP_EFFECT_FILTER), JsonManager::toJson(effects));
    store().save();
}
// The dash at the end of each prefix matters: it keeps "SortFilter-" from also being the beginning
// of a "SortFilter2-" name.
static constexpr auto DeletedKeys = {ListViewSort::KIND_SAVE_KEY,
                                     ListViewSort::ORDER_SAVE_KEY,
                                     ListViewSort::BONUS_KIND_SAVE_KEY,
                                     ListViewSort::BONUS_KINDID_SAVE_KEY,
                                     ListViewSort::BONUS_KIND2_SAVE_KEY,
                                     ListViewSort::BONUS_KIND2ID_SAVE_KEY,
                                     ListViewSort::FILTER_SAVE_KEY,
                                     ListViewSort::FILTER2_SAVE_KEY,
                                     ListViewSort::FILTER_LONG_SAVE_KEY,
                                     ListViewSort::SMART_SORT_SAVE_KEY,
                                     ListViewSort::ICON_SCALE_SAVE_KEY,
                                     ListViewSort::EXP_UP_DISP_KIND_SAVE_KEY,
                                     ListViewSort::EXP_UP_DISP_TYPE_SAVE_KEY,
                                     ListViewSort::SERVANT_EQUIP_EFFECT_FILTER};
void ListViewSort::DeleteContinueData() {
    for (auto prefix : DeletedKeys) store().remove(key(prefix));
    // Resets the values in memory too and withdraws the permission to save, so that they aren't
    // written straight back.
    InitLoad();
}
// Works on the preferences alone. A state still in memory keeps its values, and its Save() may
// store them again.
void ListViewSort::deleteAll() {
    for (auto prefix : DeletedKeys) store().removeAll(prefix);
}

// Overwrites whatever these lists have stored, without looking first. The names are save keys and
// are joined to the prefix just as key() does it.
void ListViewSort::FirstLoginSave() {
    for (auto list :
         {"Warehouse1", "Warehouse2", "CombineServant1", "CombineServant2", "CombineServant4", "SvtEqCombine1",
          "SvtEqCombine2", "CombineServant3", "CombineServant9", "CombineServant8", "CombineServant5",
          "CombineServant7", "CombineServant11", "CostumeCombineList", "ServantOperation1", "ServantOperation2"})
        store().setInt(SMART_SORT_SAVE_KEY + std::string(list), SMART_SORT_DEFAULT);
    SaveDefaultSmartSort();
    store().save();
}
void ListViewSort::SaveDefaultSmartSort() {
    for (auto list : {"CombineServant10", "EventServantFatigueList", "PartyServant"}) {
        auto key = SMART_SORT_SAVE_KEY + std::string(list);
        // Save() stores 0 or 1 here, so -1 can only mean that there is no entry yet. A player who
        // switched smart sorting off has 0 and keeps it.
        if (store().getInt(key, -1) == -1) store().setInt(key, SMART_SORT_DEFAULT);
    }
    store().save();
}
}
