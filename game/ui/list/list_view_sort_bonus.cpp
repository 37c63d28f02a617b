// What the bonus button of servant and equipment lists steps through, and what it then says.
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_filter.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/ui/list/list_view_manager.h"
#include <algorithm>

namespace game {
using Bonus = ListViewSort::BonusFilterKind;
using Ids = ListViewSort::Ids;

// Counts from 0 and gives -1 when the id isn't there; of duplicates the first one counts.
static int32_t placeOf(int32_t id, const Ids& ids) {
    if (ids.isEmpty()) return -1;
    auto at = std::ranges::find(ids, id);
    return at == ids.end() ? -1 : int32_t(at - ids.begin());
}
// Empty both when there is no row and when the row has no text; the callers then fall back to the
// general words.
static std::string buttonTextOf(int32_t eventId) {
    auto row = table<EventFilterMaster>().getEntityFromId(eventId);
    return row ? row->buttonText : std::string();
}
static std::string nameOf(int32_t svtFilterId) {
    auto row = table<ServantFilterMaster>().getEntityFromId(svtFilterId);
    return row ? row->name : std::string();
}
// Several entries without a text of their own are told apart by their places.
static bool areSeveralNameless(const Ids& ids, std::string (*textOf)(int32_t)) {
    // One nameless entry can do with the general word, but two would look the same on the button,
    // so from two on they get numbers.
    return !ids.isEmpty() && std::ranges::count_if(ids, [=](int32_t id) { return textOf(id).empty(); }) > 1;
}
static std::string numbered(int32_t place) {
    // Places count from 0 and the texts from 1: place 0 asks for
    // "SERVANT_SORT_BONUS_KIND_EVENT_1". Servant filters share these texts with the events.
    return text("SERVANT_SORT_BONUS_KIND_EVENT_" + std::to_string(place + 1));
}

bool ListViewSort::IsWareHouseEquipList() const {
    // Depends on the save key, which a copy doesn't have: a copy of a warehouse list's state
    // answers false.
    return listViewKind == ListKind::SERVANT_EQUIP && saveKey.find("Warehouse") != saveKey.npos;
}

// ---- while a quest is being set up
int32_t ListViewSort::GetBonusKindIndex(Bonus kind, int32_t id, const Ids& eventIds, const Ids& svtFilterIds,
                                        int32_t campaignId, const Ids& campaignSvtIds) const {
    // The place of a choice among the entries of its own kind, or -1 if it isn't on offer. ALL and
    // CLOSE_EVENT have no place either, so callers that accept CLOSE_EVENT have to test for it
    // themselves.
    switch (kind) {
    case Bonus::EVENT: return eventIds.isEmpty() ? -1 : 0; // all events together are one entry
    case Bonus::SERVANT: return placeOf(id, svtFilterIds);
    // There is one campaign at most, so its place is 0. It must be the very one that was chosen
    // and must have servants.
    case Bonus::CAMPAIGN: return id == campaignId && campaignId != 0 && !campaignSvtIds.isEmpty() ? 0 : -1;
    default: return -1;
    }
}
void ListViewSort::AlignBonusKind(const Ids& eventIds, const Ids& svtFilterIds, int32_t campaignId,
                                  const Ids& campaignSvtIds) {
    if (GetBonusKindIndex(bonusKind, bonusKindId, eventIds, svtFilterIds, campaignId, campaignSvtIds) >= 0) return;
    // CLOSE_EVENT survives because it depends on none of the offers. Anything else without a place
    // goes back to ALL: servant filter 7 does so when the offers are 3 and 5.
    if (bonusKind != Bonus::CLOSE_EVENT) bonusKind = Bonus::ALL;
    bonusKindId = 0;
}
// Steps from ALL to the campaign, the events, each servant filter in turn, and for warehouse
// equipment CLOSE_EVENT, then back to ALL. Kinds without an offer are passed over. With one event,
// servant filters 3 and 5 and no campaign, a plain list goes ALL, EVENT, SERVANT 3, SERVANT 5,
// ALL.
void ListViewSort::IncBonusKind(const Ids& eventIds, const Ids& svtFilterIds, int32_t campaignId,
                                const Ids& campaignSvtIds) {
    int32_t place = GetBonusKindIndex(bonusKind, bonusKindId, eventIds, svtFilterIds, campaignId, campaignSvtIds);
    auto go = [this](Bonus kind, int32_t id) {
        bonusKind = kind;
        bonusKindId = id;
    };
    auto end = [&] { go(IsWareHouseEquipList() ? Bonus::CLOSE_EVENT : Bonus::ALL, 0); };
    auto firstServant = [&] { svtFilterIds.isEmpty() ? end() : go(Bonus::SERVANT, svtFilterIds[0]); };
    switch (bonusKind) {
    case Bonus::CAMPAIGN: return eventIds.isEmpty() ? firstServant() : go(Bonus::EVENT, eventIds[0]);
    // If the events have gone meanwhile, the round ends here and does not go on to the servants.
    case Bonus::EVENT: return place < 0 ? end() : firstServant();
    case Bonus::SERVANT:
        // A filter that has vanished has no neighbour to step to, so it ends the round just as the
        // last one does.
        if (place < 0 || size_t(place) + 1 == svtFilterIds.size()) return end();
        return go(Bonus::SERVANT, svtFilterIds[size_t(place) + 1]);
    case Bonus::CLOSE_EVENT: return go(Bonus::ALL, 0);
    default:
        if (campaignId != 0 && !campaignSvtIds.isEmpty()) return go(Bonus::CAMPAIGN, campaignId);
        return eventIds.isEmpty() ? firstServant() : go(Bonus::EVENT, 0);
    }
}
Bonus ListViewSort::GetBonusKind(Bonus kind, const Ids& eventIds, const Ids& svtFilterIds, int32_t campaignId,
                                 const Ids& campaignSvtIds) const {
    // Asks whether the kind has any entry at all, not whether a certain id is among them.
    // FINISH_EVENT is not offered in this setting and becomes ALL.
    bool isOffered = kind == Bonus::CLOSE_EVENT || (kind == Bonus::EVENT && !eventIds.isEmpty()) ||
                     (kind == Bonus::SERVANT && !svtFilterIds.isEmpty()) ||
                     (kind == Bonus::CAMPAIGN && campaignId != 0 && !campaignSvtIds.isEmpty());
    return isOffered ? kind : Bonus::ALL;
}
Bonus ListViewSort::GetBonusKindIncKind(Bonus kind, const Ids& eventIds, const Ids& svtFilterIds, int32_t campaignId,
                                        const Ids& campaignSvtIds) const {
    static constexpr Bonus order[] = {Bonus::ALL, Bonus::CAMPAIGN, Bonus::EVENT, Bonus::SERVANT};
    auto at = std::ranges::find(order, kind);
    // Servants are the last kind in this order, and a kind that isn't in it, such as CLOSE_EVENT,
    // has no successor to look for.
    if (at == std::end(order) || kind == Bonus::SERVANT) return Bonus::ALL;
    while (++at != std::end(order)) {
        // GetBonusKind() gives a kind back unchanged just when it is on offer. From ALL with
        // nothing but servant filters, CAMPAIGN and EVENT fail this test and SERVANT is returned.
        if (GetBonusKind(*at, eventIds, svtFilterIds, campaignId, campaignSvtIds) == *at) return *at;
    }
    return IsWareHouseEquipList() ? Bonus::CLOSE_EVENT : Bonus::ALL;
}
std::string ListViewSort::GetBonusKindText(const Ids& eventIds, const Ids& svtFilterIds) const {
    return GetBonusKindText(bonusKind, bonusKindId, eventIds, svtFilterIds, 0);
}
std::string ListViewSort::GetBonusKindText(Bonus kind, int32_t id, const Ids& eventIds, const Ids& svtFilterIds,
                                           int32_t campaignId) const {
    int32_t place = GetBonusKindIndex(kind, id, eventIds, svtFilterIds, campaignId, {});
    // Has to come before the next line: an EVENT that gets past it has a place, so eventIds[0]
    // exists.
    if (place < 0 && kind != Bonus::CLOSE_EVENT) kind = Bonus::ALL;
    std::string own = kind == Bonus::SERVANT ? nameOf(id) : kind == Bonus::EVENT ? buttonTextOf(eventIds[0]) : "";
    if (!own.empty()) return own;
    // Without a place the overload below uses the general servant word in place of a number.
    if (kind == Bonus::SERVANT && !areSeveralNameless(svtFilterIds, nameOf)) place = -1;
    return GetBonusKindText(kind, place);
}
std::string ListViewSort::GetBonusKindText(Bonus kind, int32_t index) const {
    // The index matters for servants alone; the other kinds have one fixed text each. FINISH_EVENT
    // has none here and would read as ALL, so GetBonusKind2Text() words it itself.
    if (kind == Bonus::SERVANT && index >= 0) return numbered(index);
    return text(kind == Bonus::EVENT         ? "SERVANT_SORT_BONUS_KIND_ONLY"
                : kind == Bonus::SERVANT     ? "SERVANT_SORT_BONUS_KIND_SERVANT"
                : kind == Bonus::CAMPAIGN    ? "SERVANT_SORT_BONUS_KIND_CAMPAIGN"
                : kind == Bonus::CLOSE_EVENT ? "SERVANT_SORT_BONUS_KIND_CLOSE_EVENT"
                                             : "SERVANT_SORT_BONUS_KIND_ALL");
}

// ---- everywhere else
int32_t ListViewSort::GetBonusKind2Index(Bonus kind, int32_t id, const Ids& eventIds, const Ids& svtFilterIds,
                                         const Ids& campaignIds, const List<Ids>& campaignSvtIds,
                                         const Ids& finishEventIds) const {
    // Unlike in the quest setting, events are told apart by id here, each with a place of its own.
    switch (kind) {
    // Finds the campaign in the list without asking whether it still runs; GetCampainId() checks
    // that when the button moves on.
    case Bonus::CAMPAIGN: return campaignSvtIds.isEmpty() ? -1 : placeOf(id, campaignIds);
    case Bonus::EVENT: return placeOf(id, eventIds);
    case Bonus::FINISH_EVENT: return placeOf(id, finishEventIds);
    case Bonus::SERVANT: return placeOf(id, svtFilterIds);
    default: return -1;
    }
}
void ListViewSort::AlignBonusKind2(const Ids& eventIds, const Ids& svtFilterIds, const Ids& campaignIds,
                                   const List<Ids>& campaignSvtIds, const Ids& finishEventIds) {
    if (GetBonusKind2Index(bonusKind2, bonusKind2Id, eventIds, svtFilterIds, campaignIds, campaignSvtIds,
                           finishEventIds) >= 0)
        return;
    // An event that has moved from the current to the finished ones has no place under EVENT any
    // more, so the choice falls back to ALL and doesn't follow it.
    if (bonusKind2 != Bonus::CLOSE_EVENT) bonusKind2 = Bonus::ALL;
    bonusKind2Id = 0;
}
int32_t ListViewSort::GetCampainId(const Ids& campaignIds, const List<Ids>& campaignSvtIds, int32_t start) const {
    if (campaignIds.isEmpty() || campaignSvtIds.isEmpty()) return -1;
    auto now = serverTime();
    // The two lists run side by side: the servants at i belong to the campaign at i. The search
    // stops at the end of the shorter one, and a negative start counts as 0.
    for (size_t i = size_t(std::max(start, 0)); i < campaignIds.size() && i < campaignSvtIds.size(); ++i) {
        auto event = table<EventMaster>().getEntityFromId(campaignIds[i]);
        // A campaign that ends at this very second still counts. One whose event row is missing is
        // passed over.
        if (!List<Ids>(campaignSvtIds)[i].isEmpty() && event && event->finishedAt >= now) return campaignIds[i];
    }
    return -1;
}
// Steps from ALL through the campaigns, current events, finished events and servant filters, one
// entry at a time, then to CLOSE_EVENT for warehouse equipment, and back to ALL. With event 4,
// finished event 6 and servant filter 3 alone, a plain list goes ALL, 4, 6, 3, ALL.
void ListViewSort::IncBonusKind2(const Ids& eventIds, const Ids& svtFilterIds, const Ids& campaignIds,
                                 const List<Ids>& campaignSvtIds, const Ids& finishEventIds) {
    int32_t place = GetBonusKind2Index(bonusKind2, bonusKind2Id, eventIds, svtFilterIds, campaignIds, campaignSvtIds,
                                       finishEventIds);
    auto go = [this](Bonus kind, int32_t id) {
        bonusKind2 = kind;
        bonusKind2Id = id;
    };
    auto end = [&] { go(IsWareHouseEquipList() ? Bonus::CLOSE_EVENT : Bonus::ALL, 0); };
    // The first entry of a kind, or of those behind it.
    static constexpr Bonus order[] = {Bonus::EVENT, Bonus::FINISH_EVENT, Bonus::SERVANT};
    // Must stay in step with the order above, because one index is used for both. A further kind
    // also needs the bound of 3 raised in both loops.
    const Ids* const offers[] = {&eventIds, &finishEventIds, &svtFilterIds};
    auto firstFrom = [&](size_t i) {
        for (; i < 3; ++i) {
            if (!offers[i]->isEmpty()) return go(order[i], (*offers[i])[0]);
        }
        end();
    };
    for (size_t i = 0; i < 3; ++i) {
        if (bonusKind2 != order[i]) continue;
        if (place < 0) return end();
        // After the last entry of a kind comes the first of the next kind that has any. For
        // servants i + 1 is 3, so the search finds nothing and ends the round.
        if (size_t(place) + 1 == offers[i]->size()) return firstFrom(i + 1);
        return go(order[i], (*offers[i])[size_t(place) + 1]);
    }
    // Has to be settled before the campaigns: what gets past this line is ALL or CAMPAIGN.
    if (bonusKind2 == Bonus::CLOSE_EVENT) return go(Bonus::ALL, 0);
    bool isInCampaigns = bonusKind2 == Bonus::CAMPAIGN;
    // From ALL the place is -1, so the search begins at 0; from the campaign at place 1 it begins
    // at 2. A chosen campaign that has vanished gives -1 and leads on to the events, where place +
    // 1 would have begun the campaigns again.
    int32_t campaign = isInCampaigns && place < 0 ? -1 : GetCampainId(campaignIds, campaignSvtIds, place + 1);
    campaign >= 1 ? go(Bonus::CAMPAIGN, campaign) : firstFrom(0);
}
std::string ListViewSort::GetBonusKind2Text(const Ids& eventIds, const Ids& svtFilterIds, const Ids& campaignIds,
                                            const List<Ids>& campaignSvtIds, const Ids& finishEventIds) const {
    return GetBonusKind2Text(bonusKind2, bonusKind2Id, eventIds, svtFilterIds, campaignIds, campaignSvtIds,
                             finishEventIds);
}
static std::string campaignText(int32_t id) {
    auto row = table<EventCampaignMaster>().getData(id);
    using Target = CombineAdjustTarget::TYPE;
    auto target = row ? Target(row->target) : Target();
    bool isExp = isOneOf(target, {Target::COMBINE_EXP, Target::EXCHANGE_SVT_COMBINE_EXP});
    bool isSuccess = isOneOf(target, {Target::LARGE_SUCCESS, Target::SUPER_SUCCESS});
    if (!isExp && !isSuccess) return text("SERVANT_SORT_BONUS_KIND_CAMPAIGN");
    // The value is kept in thousandths: 1500 is shown as 1.5.
    return LocalizationManager::Format(isExp ? "SERVANT_SORT_BONUS_KIND_CAMPAIGN_EXP"
                                             : "SERVANT_SORT_BONUS_KIND_CAMPAIGN_SUCCESS",
                                       float(row->value) / 1000);
}
std::string ListViewSort::GetBonusKind2Text(Bonus kind, int32_t id, const Ids& eventIds, const Ids& svtFilterIds,
                                            const Ids& campaignIds, const List<Ids>& campaignSvtIds,
                                            const Ids& finishEventIds) const {
    int32_t place = GetBonusKind2Index(kind, id, eventIds, svtFilterIds, campaignIds, campaignSvtIds, finishEventIds);
    // From here on any kind but ALL and CLOSE_EVENT has a valid place, which the numbering below
    // relies on.
    if (place < 0 && kind != Bonus::CLOSE_EVENT) kind = Bonus::ALL;
    if (kind == Bonus::CAMPAIGN) return campaignText(id);
    bool isServant = kind == Bonus::SERVANT, isFinished = kind == Bonus::FINISH_EVENT;
    // ALL and CLOSE_EVENT have no entries to name; -1 says that there is no number to show.
    if (!isServant && !isFinished && kind != Bonus::EVENT) return GetBonusKindText(kind, -1);

    auto textOf = isServant ? nameOf : buttonTextOf;
    if (auto own = textOf(id); !own.empty()) return own;
    // Nameless entries are counted within the chosen kind's own list, so current and finished
    // events don't number each other.
    bool isNumbered = areSeveralNameless(isServant ? svtFilterIds : isFinished ? finishEventIds : eventIds, textOf);
    // Finished events get the number behind their general word, the others a numbered text of
    // their own. With finished events 4 and 8 both nameless, 8 stands at place 1 and shows a 2.
    if (isFinished) return text("SERVANT_SORT_BONUS_KIND_FINISH_EVENT") + (isNumbered ? std::to_string(place + 1) : "");
    return isNumbered ? numbered(place) : GetBonusKindText(kind, -1);
}
}
