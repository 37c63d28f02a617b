#pragma once
// How one list is sorted and filtered, as its player left it.
//
// A state with a save key is kept in the preferences, one entry for each setting. It reads them at its first load() and
// writes when something changed; one that was never loaded writes nothing. Menus work on a copy and hand it back with
// Set(), which changes neither the save key nor the defaults.
#include "engine/core/object.h"
#include "game/common/kinds/kind.h"
#include "game/masterdata/json_manager.h"
#include <array>

namespace engine {
class Label;
class Sprite;
}
namespace game {
using namespace engine;
class ListViewManager;
struct ServantEntity;
struct TreasureDvcEntity;
struct UserServantEntity;

class ListViewSort : public Record {
public:
    enum class ListKind : int32_t { SERVANT, SERVANT_EQUIP, SERVANT_COSTUME, COMMAND_CODE, PRESENT_BOX };
    enum class SortKind : int32_t {
        PARTY,
        CREATE,
        RARITY,
        LEVEL,
        NP_LEVEL,
        HP,
        ATK,
        COST,
        CLASS,
        LIMIT_COUNT,
        FRIENDSHIP,
        LOGIN_ACCESS,
        USER_LEVEL,
        ID,
        AMOUNT,
        HP_ADJUST,
        ATK_ADJUST,
        REGIST_DATE,
        REQUEST_DATE,
        COSUME,
        HAVING_COSTUME,
        NOT_HAVING_COSTUME,
        NOT_HAVING_RELEASE_ITEM,
        LIMIT_COUNT_2,
        EVENT_ORDER,
        RECOVERY_FATIGUE
    };
    enum class FilterKind : int32_t {
        CLASS_1_13,
        CLASS_2_14,
        CLASS_3_15,
        CLASS_4_16,
        CLASS_5_17,
        CLASS_6_18,
        CLASS_7_19,
        CLASS_ETC,
        CLASS_EXP_UP,
        CLASS_STATUS_UP,
        COLLECTION_NOT_GET,
        COLLECTION_FIND,
        COLLECTION_GET,
        MISSION_CLEAR,
        MISSION_PROGRESS,
        MISSION_NOSTART,
        MISSION_COMPLETE,
        MISSION_END,
        BONUS_SERVANT,
        BONUS_EQUIP,
        BONUS_NONE,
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
        COSTUME_NOT_OPEN,
        COSTUME_OPEN,
        RARITY_COMMON,
        RARITY_UNCOMMON,
        RARITY_RARE,
        RARITY_SRARE,
        RARITY_SSRARE,
        CHOICE_SELECT,
        BONUS_EQUIP_ALL,
        BONUS_INDIVIDUAL,
        NP_BUSTER,
        NP_ARTS,
        NP_QUICK,
        NP_ATTACK_ENEMY_ONE,
        NP_ATTACK_ENEMY_ALL,
        NP_SUPPORT,
        CLASS_SERVANT,
        COLLECTION_ENCOUNT,
        SUM
    };
    enum class FilterCategoryKind : int32_t { // as the filter menus group them
        CLASS,
        NP_TYPE,
        NP_EFFECT,
        SERVANT_TYPE,
        RARITY,
        COSTUME,
        COMBINE_COSTUME,
        OTHER,
        SERVANT_COMBINE_BASE,
        EQUIP_EFFECT = 998,
        NONE
    };
    enum class PresentBoxFilterKind : int32_t {
        SERVANT,
        SERVANT_COMBINE_MATERIAL,
        SERVANT_STATUS_UP,
        SERVANT_EQUIP,
        SERVANT_EQUIP_COMBINE_MATERIAL,
        COMMAND_CODE,
        ITEM_AP_RECOVER,
        ITEM_LV_UP,
        ITEM_GACHA_TICKET,
        ITEM_SELECT,
        ITEM_STONE,
        ITEM_MANA,
        ITEM_EVENT,
        IMPORTANT,
        OTHER,
        SUM
    };
    enum class Filter2Type : int32_t { ALL, FILTER1, FILTER2, FILTER3 };
    enum class BonusFilterKind : int32_t { ALL, EVENT, SERVANT, CAMPAIGN, CLOSE_EVENT, FINISH_EVENT };
    enum class ScaleType : int32_t { NONE, NORMAL, SMALL, EXTREMELY_SMALL };
    enum class ExpUpDispKind : int32_t { USER, WARHOUSE, TOTAL, SUM };
    enum class ExpUpDispType : int32_t { EXP_UP, ATK_UP, HP_UP, SUM };

    // What stands before the save key in the names of the preferences.
    static constexpr const char *KIND_SAVE_KEY = "SortKind-", *ORDER_SAVE_KEY = "SortOrder-",
                                *BONUS_KIND_SAVE_KEY = "BonusKind-", *BONUS_KINDID_SAVE_KEY = "BonusKindId-",
                                *BONUS_KIND2_SAVE_KEY = "BonusKind2-", *BONUS_KIND2ID_SAVE_KEY = "BonusKind2Id-",
                                *FILTER_SAVE_KEY = "SortFilter-", *FILTER2_SAVE_KEY = "SortFilter2-",
                                *FILTER_LONG_SAVE_KEY = "SortFilterLongNew-",
                                *PRESENT_BOX_FILTER_SAVE_KEY = "PresentBoxSortFilterNew-",
                                *SERVANT_EQUIP_EFFECT_FILTER = "SvtEquipEffectFilterNew-",
                                *SMART_SORT_SAVE_KEY = "SmartSortOrder-", *CHOICE_SORT_SAVE_KEY = "ChoiceSortOrder-",
                                *ICON_SCALE_SAVE_KEY = "IconSizeKind-", *EXP_UP_DISP_KIND_SAVE_KEY = "ExpUpDispKind-",
                                *EXP_UP_DISP_TYPE_SAVE_KEY = "ExpUpDispType-";
    static constexpr int32_t SVT_EQUIP_EFFECT_FILTER_DISABLE = 0, SVT_EQUIP_EFFECT_FILTER_ENABLE = 1;
    static constexpr bool FILTER_DEFAULT_VALUE = false;
    static constexpr int32_t SMART_SORT_DEFAULT = 1;

    ListViewSort(SortKind kind, bool isAscendingOrder); // lives in memory only
    ListViewSort(std::string saveKey, SortKind kind, bool isAscendingOrder);
    ListViewSort(const ListViewSort& sort); // has no save key
    void Set(const ListViewSort& sort);
    void Clear();
    void ClearFilter();
    void InitLoad(); // the defaults, until the next Load() reads the preferences again
    // What a list remembers from one opening to the next, by its save key; loaded. It begins anew with each player, so
    // ask for it each time.
    static Ref<ListViewSort> kept(const std::string& saveKey, SortKind kind, bool isAscendingOrder);
    void InitSvtEquipEffectFilterList();

    // ---- preferences
    void Load();
    void Save();
    void DeleteContinueData();
    static void deleteAll();            // what is stored for any list
    static void FirstLoginSave();       // of a player new to this device: smart sorting everywhere
    static void SaveDefaultSmartSort(); // for lists that came later

    // ---- order
    SortKind Kind() const { return sortKind; }
    void SetKind(SortKind kind) { sortKind = kind; }
    bool IsAscendingOrder() const { return isAscendingOrder; }
    void SetAscendingOrder(bool on) { isAscendingOrder = on; }
    ListKind ListViewKind() const { return listViewKind; }
    void ListViewKind(ListKind kind) { listViewKind = kind; }
    bool IsSmartSort() const { return isSmartSort; }
    void SetSmartSort(bool on) { isSmartSort = on; }
    bool IsChoiceSort() const { return isChoiceSort; }
    void SetChoiceSort(bool on) { isChoiceSort = on; }
    int32_t GetIconScaleKind() const { return iconScaleKind; }
    void SetIconScaleKind(int32_t kind) { iconScaleKind = kind; }
    int32_t GetExpUpDispKind() const { return expUpDispKind; }
    void SetExpUpDispKind(int32_t kind) { expUpDispKind = kind; }
    int32_t GetExpUpDispType() const { return expUpDispType; }
    void SetExpUpDispType(int32_t type) { expUpDispType = type; }
    int32_t Filter2Kind() const { return filter2Kind; }
    void SetFilter2Kind(int32_t kind) { filter2Kind = kind; }
    bool IsRequestLoad() const { return isRequestLoad; }
    bool IsRequestSave() const { return isRequestSave; }
    // The list that is being sorted: rows may ask it while they work out their keys, and only then.
    void SetManager(ListViewManager* list) { manager = list; }
    ListViewManager* GetManager() const { return manager; }

    // ---- filters
    bool GetFilter(FilterKind kind) const { return isFilterList.at(size_t(kind)); }
    void SetFilter(FilterKind kind, bool on) { isFilterList.at(size_t(kind)) = on; }
    void SwitchFilter(FilterKind kind) { SetFilter(kind, !GetFilter(kind)); }
    void SetFilters(const List<FilterKind>& kinds, bool on);
    void SetAllNomalFilter(bool on) { isFilterList.fill(on); }
    void ClassFilterOFF();
    bool CheckFilterDefaultAll() const;
    bool GetFilter(PresentBoxFilterKind kind) const { return isPresentBoxFilterList.at(size_t(kind)); }
    void SetFilter(PresentBoxFilterKind kind, bool on) { isPresentBoxFilterList.at(size_t(kind)) = on; }
    void SwitchFilter(PresentBoxFilterKind kind) { SetFilter(kind, !GetFilter(kind)); }
    bool CheckPresentBoxFilterAll() const;
    bool UnCheckPresentBoxFilterAll() const;
    // By the effect's category in the master data.
    bool GetSvtEquipEffectFilter(int32_t id) const { return GetSvtEquipEffectFilterInt(id); }
    int32_t GetSvtEquipEffectFilterInt(int32_t id) const;
    void SetSvtEquipEffectFilter(int32_t id, bool on);
    void SwitchSvtEquipEffectFilter(int32_t id);
    void SetAllSvtEquipEffectFilter(bool on);
    bool CheckSvtEquipEffectFilterDefaultAll() const;

    // Whether a row passes one group of filters. A group without any filter on doesn't count: ask that first.
    bool IsUnSelectedAllTargetFilters(const List<FilterKind>& kinds) const;
    bool IsMatchClassFilter(const Ref<ServantEntity>& servant) const;
    bool IsMatchNPTypeFilter(const Ref<UserServantEntity>& servant) const;
    bool IsMatchNPTypeFilter(int32_t cardType) const;
    bool IsMatchNPEffectFilter(const Ref<UserServantEntity>& servant) const;
    bool IsMatchNPEffectFilter(const Ref<TreasureDvcEntity>& treasureDevice) const;
    bool IsMatchNPEffectFilter(int64_t effectFlag) const;
    bool IsMatchServantTypeFilter(const Ref<ServantEntity>& servant) const;
    bool IsMatchRarityFilter(int32_t rarity) const;
    bool IsMatchServantStatusFilter(const Ref<UserServantEntity>& servant) const;

    // ---- bonuses: whose servants or equipment the list brings forward. The button steps through what is on offer.
    using Ids = List<int32_t>;
    bool IsBonusKind() const { return isBonusKind; }
    void SetIsBonusKind(bool on) { isBonusKind = on; }
    BonusFilterKind BonusKind() const { return bonusKind; }
    void SetBonusKind(BonusFilterKind kind) { bonusKind = kind; }
    int32_t BonusKindId() const { return bonusKindId; }
    void SetBonusKindId(int32_t id) { bonusKindId = id; }
    BonusFilterKind BonusKind2() const { return bonusKind2; }
    void SetBonusKind2(BonusFilterKind kind) { bonusKind2 = kind; }
    int32_t BonusKind2Id() const { return bonusKind2Id; }
    void SetBonusKind2Id(int32_t id) { bonusKind2Id = id; }
    bool IsWareHouseEquipList() const;

    // While a quest is being set up: its events, the servant filters, a campaign and its servants.
    int32_t GetBonusKindIndex(BonusFilterKind kind, int32_t id, const Ids& eventIds, const Ids& svtFilterIds,
                              int32_t campaignId, const Ids& campaignSvtIds) const;
    void AlignBonusKind(const Ids& eventIds, const Ids& svtFilterIds, int32_t campaignId, const Ids& campaignSvtIds);
    void IncBonusKind(const Ids& eventIds, const Ids& svtFilterIds, int32_t campaignId, const Ids& campaignSvtIds);
    // The kind if there is such an offer, else ALL; and the one that follows it.
    BonusFilterKind GetBonusKind(BonusFilterKind kind, const Ids& eventIds, const Ids& svtFilterIds, int32_t campaignId,
                                 const Ids& campaignSvtIds) const;
    BonusFilterKind GetBonusKindIncKind(BonusFilterKind kind, const Ids& eventIds, const Ids& svtFilterIds,
                                        int32_t campaignId, const Ids& campaignSvtIds) const;
    std::string GetBonusKindText(const Ids& eventIds, const Ids& svtFilterIds) const;
    std::string GetBonusKindText(BonusFilterKind kind, int32_t id, const Ids& eventIds, const Ids& svtFilterIds,
                                 int32_t campaignId) const;
    std::string GetBonusKindText(BonusFilterKind kind, int32_t index) const;

    // Everywhere else: also campaigns, each with its servants, and finished events.
    int32_t GetBonusKind2Index(BonusFilterKind kind, int32_t id, const Ids& eventIds, const Ids& svtFilterIds,
                               const Ids& campaignIds, const List<Ids>& campaignSvtIds,
                               const Ids& finishEventIds) const;
    void AlignBonusKind2(const Ids& eventIds, const Ids& svtFilterIds, const Ids& campaignIds,
                         const List<Ids>& campaignSvtIds, const Ids& finishEventIds);
    void IncBonusKind2(const Ids& eventIds, const Ids& svtFilterIds, const Ids& campaignIds,
                       const List<Ids>& campaignSvtIds, const Ids& finishEventIds);
    // The first campaign from there on that runs and has servants; -1: none.
    int32_t GetCampainId(const Ids& campaignIds, const List<Ids>& campaignSvtIds, int32_t start) const;
    std::string GetBonusKind2Text(const Ids& eventIds, const Ids& svtFilterIds, const Ids& campaignIds,
                                  const List<Ids>& campaignSvtIds, const Ids& finishEventIds) const;
    std::string GetBonusKind2Text(BonusFilterKind kind, int32_t id, const Ids& eventIds, const Ids& svtFilterIds,
                                  const Ids& campaignIds, const List<Ids>& campaignSvtIds,
                                  const Ids& finishEventIds) const;

    // ---- what the player reads
    static std::string GetSortKindText(SortKind kind);
    std::string GetSortKindButtonText() const { return GetSortKindText(sortKind); }
    static std::string GetFilterKindText(FilterKind kind);
    static std::string GetPresentBoxFilterKindText(PresentBoxFilterKind kind);
    static std::string GetScaleKindSpriteName(int32_t scaleKind);
    void SetupSortLabelLayout(Label& label) const;                            // long words need more room
    void showOrder(const Ptr<Sprite>& words, const Ptr<Sprite>& arrow) const; // either may be missing

private:
    static constexpr size_t filterCount = size_t(FilterKind::SUM), presentCount = size_t(PresentBoxFilterKind::SUM);
    struct Setting { // one whole number in the preferences
        const char* key;
        int32_t value, fallback;
    };
    std::vector<Setting> settings() const;
    void reset();
    std::string key(const char* prefix) const { return prefix + saveKey; }
    int64_t filterValue() const;
    int32_t presentBoxValue() const;
    int64_t GetFilterListData() const;
    void SetFilterListData(int64_t value) const;
    Dict<std::string, int32_t> storedEffects() const;
    bool IsChangeSaveData() const;
    bool IsChangeSvtEquipEffectFilter() const;

    bool isRequestLoad = false, isRequestSave = false;
    Ptr<ListViewManager> manager;
    std::string saveKey;
    SortKind defaultSortKind, sortKind = SortKind::LEVEL;
    bool isDefaultAscendingOrder, isAscendingOrder = true, isBonusKind = false;
    BonusFilterKind bonusKind{}, bonusKind2{};
    int32_t bonusKindId = 0, bonusKind2Id = 0, filter2Kind = 0;
    std::array<bool, filterCount> isFilterList{};
    std::array<bool, presentCount> isPresentBoxFilterList{};
    Dict<int32_t, int32_t> isSvtEquipEffectFilterDic;
    ListKind listViewKind{};
    bool isSmartSort = false, isChoiceSort = false;
    int32_t iconScaleKind = 0, expUpDispKind = 0, expUpDispType = 0;
};
}
