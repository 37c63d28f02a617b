// Which rows a list's filters let through.
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/ui/list/list_view_manager.h"
#include "game/userdata/user_servant.h"
#include <algorithm>

namespace game {
using Filter = ListViewSort::FilterKind;

// An empty list gives false, although none_of alone would answer true for it: with no kinds named,
// no group counts as left unselected.
bool ListViewSort::IsUnSelectedAllTargetFilters(const List<FilterKind>& kinds) const {
    if (kinds.isEmpty()) return false;
    return std::ranges::none_of(kinds, [this](FilterKind kind) { return GetFilter(kind); });
}
// Both rows share the same seven filters: classes 1 and 13 give place 0, 7 and 19 give place 6.
// Class 8 gives 7 and then -5, so it fits neither row and falls through to the last line.
bool ListViewSort::IsMatchClassFilter(const Ref<ServantEntity>& servant) const {
    if (!servant) return false;
    for (int32_t first : {1, 13}) { // the seven classes, and their second row
        int32_t place = servant->classId - first;
        if (place >= 0 && place < 7) return GetFilter(FilterKind(place));
    }
    // The first three checks let a servant pass whatever the filters say, but only when its class
    // lies outside both rows.
    return servant->IsAllClass() || servant->IsStatusUp() || servant->IsExpUp() || GetFilter(Filter::CLASS_ETC);
}

// The treasure device that the servant's card shows; nothing when it has none that it can use.
static Ref<TreasureDvcInfo> deviceOf(const Ref<UserServantEntity>& servant) {
    Ref<TreasureDvcInfo> device;
    bool isUsable = servant && servant->getTreasureDeviceInfo(device, -1, servant->getDispLimitCount());
    return isUsable ? device : nullptr;
}
bool ListViewSort::IsMatchNPTypeFilter(const Ref<UserServantEntity>& servant) const {
    auto device = deviceOf(servant);
    return device && IsMatchNPTypeFilter(device->cardId);
}
bool ListViewSort::IsMatchNPTypeFilter(int32_t cardType) const {
    // Cards count arts, buster, quick while the filters run buster, arts, quick, so adding an
    // offset would not do.
    switch (cardType) {
    case 1: return GetFilter(Filter::NP_ARTS);
    case 2: return GetFilter(Filter::NP_BUSTER);
    case 3: return GetFilter(Filter::NP_QUICK);
    default: return false;
    }
}
bool ListViewSort::IsMatchNPEffectFilter(const Ref<UserServantEntity>& servant) const {
    auto device = deviceOf(servant);
    return device && IsMatchNPEffectFilter(table<TreasureDvcMaster>().getEntityFromId(device->id));
}
bool ListViewSort::IsMatchNPEffectFilter(const Ref<TreasureDvcEntity>& treasureDevice) const {
    return treasureDevice && IsMatchNPEffectFilter(int64_t(treasureDevice->GetEffectFlag()));
}
bool ListViewSort::IsMatchNPEffectFilter(int64_t effectFlag) const {
    // The flag is compared whole, not bit by bit: a value that is not exactly one of the three
    // matches nothing.
    switch (effectFlag) {
    case int64_t(TreasureDvcEntity::EffectFlag::ATTACK_ENEMY_ALL): return GetFilter(Filter::NP_ATTACK_ENEMY_ALL);
    case int64_t(TreasureDvcEntity::EffectFlag::ATTACK_ENEMY_ONE): return GetFilter(Filter::NP_ATTACK_ENEMY_ONE);
    case int64_t(TreasureDvcEntity::EffectFlag::SUPPORT): return GetFilter(Filter::NP_SUPPORT);
    default: return false;
    }
}

bool ListViewSort::IsMatchServantTypeFilter(const Ref<ServantEntity>& servant) const {
    if (!servant) return false;
    // Unlike in IsMatchClassFilter, these need their own filter on, and CLASS_SERVANT cannot make
    // up for it.
    if (servant->IsStatusUp()) return GetFilter(Filter::CLASS_STATUS_UP);
    if (servant->IsExpUp()) return GetFilter(Filter::CLASS_EXP_UP);
    return servant->IsServant() && GetFilter(Filter::CLASS_SERVANT);
}
bool ListViewSort::IsMatchRarityFilter(int32_t rarity) const {
    // Rarity 5 lands four places after RARITY_COMMON. The range check keeps 0 and 6 from reading
    // neighbouring filters that are not about rarity.
    return rarity >= 1 && rarity <= 5 && GetFilter(FilterKind(int32_t(Filter::RARITY_COMMON) + rarity - 1));
}
bool ListViewSort::IsMatchServantStatusFilter(const Ref<UserServantEntity>& servant) const {
    if (!servant) return false;
    auto& s = *servant;
    // One filter that is on and fits is enough; with all seven off the answer is false. The SECOND
    // kinds want the first limit reached and the second not yet.
    return (GetFilter(Filter::LV_NOTMAX) && !s.isLevelMax()) || (GetFilter(Filter::FIRST_HP) && !s.isAdjustHpMax()) ||
           (GetFilter(Filter::SECOND_HP) && s.isAdjustHpMax() && !s.isSecondAdjustHpMax()) ||
           (GetFilter(Filter::HPMAX) && s.isSecondAdjustHpMax()) ||
           (GetFilter(Filter::FIRST_ATK) && !s.isAdjustAtkMax()) ||
           (GetFilter(Filter::SECOND_ATK) && s.isAdjustAtkMax() && !s.isSecondAdjustAtkMax()) ||
           (GetFilter(Filter::ATKMAX) && s.isSecondAdjustAtkMax());
}
}
