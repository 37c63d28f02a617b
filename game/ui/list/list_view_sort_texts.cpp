// What the player reads about the order and the filters of a list.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
// The ends of the keys, in the order of the kinds; an empty one has no name.
template<size_t N> static std::string textOf(const char* head, const char* const (&ends)[N], int32_t kind) {
    // The order of the checks matters: both bounds come before the entry is read, so a number
    // outside the table never touches it. N is taken from the array itself, so a longer table
    // needs no change here.
    if (kind < 0 || kind >= int32_t(N) || !*ends[kind]) return LocalizationManager::GetUnknownName();
    // Head and end make the whole key: LEVEL under the sort head is looked up as
    // SERVANT_SORT_KIND_LEVEL.
    return text(std::string(head) + ends[kind]);
}

std::string ListViewSort::GetSortKindText(SortKind kind) {
    // The position is the kind, so the two empty entries at 17 and 18 must stay: without them
    // COSTUME would move from 19 to 17, and every later kind would show another's words. No
    // assertion ties this table to the enum, so a kind added without an entry shows the unknown
    // name.
    static const char* const ends[] = {"PARTY",
                                       "CREATE",
                                       "RARITY",
                                       "LEVEL",
                                       "NP_LEVEL",
                                       "HP",
                                       "ATK",
                                       "COST",
                                       "CLASS",
                                       "LIMIT_COUNT",
                                       "FRIENDSHIP",
                                       "LOGIN_ACCESS",
                                       "USER_LEVEL",
                                       "ID",
                                       "AMOUNT",
                                       "HP_ADJUST",
                                       "ATK_ADJUST",
                                       "",
                                       "",
                                       "COSTUME",
                                       "HAVING_COSTUME",
                                       "NOT_HAVING_COSTUME",
                                       "NOT_HAVING_ITEM",
                                       "LIMIT_COUNT_2",
                                       "EVENT_ORDER",
                                       "RECOVERY_FATIGUE"};
    return textOf("SERVANT_SORT_KIND_", ends, int32_t(kind));
}
std::string ListViewSort::GetFilterKindText(FilterKind kind) {
    // Positions count from 0 but the first keys from 1, so filter 0, which classes 1 and 13 share,
    // reads FILTER_KIND_1. The empty entries at 13 to 20 and at 40 and 41 keep the later ones in
    // place. The five rarities stand at 34 to 38 in rising order, the same run that
    // IsMatchRarityFilter counts along.
    static const char* const ends[] = {"FILTER_KIND_1",
                                       "FILTER_KIND_2",
                                       "FILTER_KIND_3",
                                       "FILTER_KIND_4",
                                       "FILTER_KIND_5",
                                       "FILTER_KIND_6",
                                       "FILTER_KIND_7",
                                       "FILTER_KIND_8",
                                       "FILTER_KIND_9",
                                       "FILTER_KIND_10",
                                       "FILTER_KIND_COLLECTION_NOT_GET",
                                       "FILTER_KIND_COLLECTION_FIND",
                                       "FILTER_KIND_COLLECTION_GET",
                                       "",
                                       "",
                                       "",
                                       "",
                                       "",
                                       "",
                                       "",
                                       "",
                                       "FILTER_LV_NOTMAX",
                                       "FILTER_HP_FIRST",
                                       "FILTER_HP_SECOND",
                                       "FILTER_HPMAX",
                                       "FILTER_ATK_FIRST",
                                       "FILTER_ATK_SECOND",
                                       "FILTER_ATKMAX",
                                       "FILTER_SAME_CLASS",
                                       "FILTER_CAN_SELECT",
                                       "FILTER_EXIST_NOT_OPEN_COSTUME",
                                       "FILTER_NOT_HAVE_ITEM",
                                       "COSTUME_NOT_OPEN",
                                       "COSTUME_OPEN",
                                       "FILTER_RARITY_COMMON",
                                       "FILTER_RARITY_UNCOMMON",
                                       "FILTER_RARITY_RARE",
                                       "FILTER_RARITY_SRARE",
                                       "FILTER_RARITY_SSRARE",
                                       "FILTER_CHOICE",
                                       "",
                                       "",
                                       "FILTER_NP_BUSTER",
                                       "FILTER_NP_ARTS",
                                       "FILTER_NP_QUICK",
                                       "FILTER_NP_ENEMY_ONE",
                                       "FILTER_NP_ENEMY_ALL",
                                       "FILTER_NP_SUPPORT",
                                       "FILTER_KIND_SERVANT",
                                       "FILTER_KIND_COLLECTION_ENCOUNT"};
    // Catches a filter added to the enum without an entry here, or the reverse, when the code is
    // built. It compares only the counts: two entries in the wrong order still pass and swap their
    // words on screen.
    static_assert(std::size(ends) == size_t(FilterKind::SUM));
    return textOf("SERVANT_SORT_", ends, int32_t(kind));
}
std::string ListViewSort::GetPresentBoxFilterKindText(PresentBoxFilterKind kind) {
    // Follows the order of PresentBoxFilterKind, from SERVANT at 0 to OTHER at 14. There are no
    // gaps, so only a number outside the table gets the unknown name.
    static const char* const ends[] = {"SERVANT",
                                       "SERVANT_COMBINE_MATERIAL",
                                       "SERVANT_STATUS_UP",
                                       "SERVANT_EQUIP",
                                       "SERVANT_EQUIP_COMBINE_MATERIAL",
                                       "COMMAND_CODE",
                                       "ITEM_AP_RECOVER",
                                       "ITEM_LV_UP",
                                       "ITEM_GACHA_TICKET",
                                       "ITEM_SELECT",
                                       "ITEM_STONE",
                                       "ITEM_MANA",
                                       "ITEM_EVENT",
                                       "ITEM_IMPORTANT",
                                       "OTHER"};
    static_assert(std::size(ends) == size_t(PresentBoxFilterKind::SUM));
    return textOf("PRESENT_BOX_FILTER_", ends, int32_t(kind));
}

std::string ListViewSort::GetScaleKindSpriteName(int32_t scaleKind) {
    // The number is cast unchecked, so it may match no case. Such a value leaves the switch and
    // gives an empty name, which a caller has to expect. With no default here, a compiler can warn
    // when a new scale is not handled.
    switch (ScaleType(scaleKind)) {
    case ScaleType::NONE:
    case ScaleType::NORMAL: return "btn_list_normal";
    case ScaleType::SMALL: return "btn_list_small";
    case ScaleType::EXTREMELY_SMALL: return "btn_list_extremely_small";
    }
    return {};
}
// Either sprite may be absent, and the other is still set. For the two kinds that sort by time the
// words say old or new instead of up or down.
void ListViewSort::showOrder(const Ptr<Sprite>& words, const Ptr<Sprite>& arrow) const {
    bool isUp = isAscendingOrder, isDate = sortKind == SortKind::CREATE || sortKind == SortKind::LOGIN_ACCESS;
    if (words)
        words->spriteName(isDate ? (isUp ? "btn_txt_old" : "btn_txt_new") : isUp ? "btn_txt_up" : "btn_txt_down");
    // For dates the arrow turns against the order: ascending by LEVEL shows up, but ascending by
    // CREATE shows "old" with the arrow down, and descending by CREATE shows "new" with the arrow
    // up.
    if (arrow) arrow->spriteName(isUp != isDate ? "btn_sort_up" : "btn_sort_down");
}
// Size, scale and width are set in both cases, not just for the long text, so a label that showed
// RECOVERY_FATIGUE goes back to normal when the kind changes. The long one gets smaller type and a
// box of 180 squeezed to 0.9, about 162 across instead of 120.
void ListViewSort::SetupSortLabelLayout(Label& label) const {
    bool isLong = sortKind == SortKind::RECOVERY_FATIGUE;
    label.fontSize(isLong ? 18 : 22);
    label.gameObject().localScale({isLong ? 0.9f : 1, 1, 1});
    label.width(isLong ? 180 : 120);
}
}
