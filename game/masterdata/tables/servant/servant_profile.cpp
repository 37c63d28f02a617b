/*
 * Chooses one profile text for each servant and keeps the small local records that the choice and
 * the display of names depend on. The profile master tests its rows against the recorded stages
 * and the list of cleared wars. The records are refreshed from the player's servants by the Update
 * methods, which go through the setters and then write the file. The setters themselves only
 * change the list in memory and mark it as modified.
 */
#include "game/masterdata/tables/servant/servant_profile.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
REFLECT(ServantProfileEntity, svtId, svtCommentId, svtCommentPriority, priority, condType, condValue)
TABLE(ServantProfileMaster, "mstSvtProfile")

using Kind = CondType::Kind;

// ---- the table
ServantProfileMaster::Rows ServantProfileMaster::GetServantProfileEntities(int32_t condType) const {
    // Works on a copy of the whole list, so erasing leaves the table untouched.
    auto list = getEntitys();
    std::erase_if(list, [&](auto& row) { return row->condType != condType; });
    return list;
}
ServantProfileMaster::Rows ServantProfileMaster::GetSvtProfile(int32_t svtId) const {
    auto& found = byServant_.of(*this, svtId);
    return {found.begin(), found.end()};
}
bool ServantProfileMaster::IsEnableCond(const ServantProfileEntity& row, const List<int32_t>& clearWarIdList) const {
    switch (Kind(row.condType)) {
    case Kind::NONE:
    case Kind::SVT_EVENT_JOIN: return true;
    // With a recorded stage of 3 and a condValue of 2, this condition holds but the exact one
    // below does not. A servant without a record counts as stage 0.
    case Kind::SVT_LIMIT: return ServantProfileLimitCountManager::GetLimitCount(row.svtId) >= row.condValue;
    case Kind::LIMIT_COUNT: return ServantProfileLimitCountManager::GetLimitCount(row.svtId) == row.condValue;
    case Kind::WAR_CLEAR:
        // An absent list of wars counts as no war cleared.
        return clearWarIdList && std::ranges::find(clearWarIdList, row.condValue) != clearWarIdList.end();
    // Kinds not handled here keep their text closed.
    default: return false;
    }
}
std::vector<Ref<ServantCommentEntity>>
ServantProfileMaster::GetChapterProgressEntityList(const List<int32_t>& clearWarIdList) const {
    std::vector<Ref<ServantCommentEntity>> texts;
    std::unordered_set<int32_t> done;
    for (auto& row : rows()) {
        // The table has a row for each text, so a servant turns up repeatedly; only the first
        // meeting is worked on.
        if (!done.insert(row.svtId).second) continue;
        auto candidates = GetSvtProfile(row.svtId);
        // The highest priority comes first, so the loop can stop at the first row that is open and
        // has a text. Rows of equal priority keep their order.
        std::ranges::stable_sort(candidates, std::ranges::greater(), [](auto& each) { return each->priority; });
        for (auto& each : candidates) {
            if (!IsEnableCond(*each, clearWarIdList)) continue;
            auto text = table<ServantCommentMaster>().getEntityFromId(each->svtId, each->svtCommentId,
                                                                      each->svtCommentPriority);
            if (!text) continue; // the next one may have its text
            texts.push_back(text);
            break;
        }
    }
    return texts;
}

// ---- the records
LocalFile& operator<<(LocalFile& file, const ServantNumber& entry) {
    // The order of the fields is the file format; reading must take them in the same order.
    return file << entry.servantId << entry.limitCount;
}
LocalFile& operator>>(LocalFile& file, ServantNumber& entry) { return file >> entry.servantId >> entry.limitCount; }
LocalFile& operator<<(LocalFile& file, const ServantEventJoinInfo& entry) {
    return file << entry.servantId << entry.isNeedToCheckEventJoinNameExist;
}
LocalFile& operator>>(LocalFile& file, ServantEventJoinInfo& entry) {
    return file >> entry.servantId >> entry.isNeedToCheckEventJoinNameExist;
}
// The pointer goes into the vector and is valid only until the list grows, so callers use it at
// once. Null means that the servant has no entry.
template<class Entry> static Entry* entryOf(std::vector<Entry>& list, int32_t servantId) {
    auto found = std::ranges::find(list, servantId, &Entry::servantId);
    return found == list.end() ? nullptr : &*found;
}
static bool hasProfile(int32_t svtId) { return !table<ServantProfileMaster>().GetSvtProfile(svtId).empty(); }

void ServantProfileLimitCountManager::SetLimitCount(int32_t servantId, int32_t limitCount) {
    auto entry = entryOf(list, servantId);
    // A player may own the same servant more than once. With 3 recorded, a copy at stage 1 changes
    // nothing, so the order in which copies come does not matter.
    if (entry && entry->limitCount >= limitCount) return; // only the highest one counts
    if (!entry) entry = &list.emplace_back(ServantNumber{servantId, 0});
    entry->limitCount = limitCount;
    isModfiy = true;
}
int32_t ServantProfileLimitCountManager::GetLimitCount(int32_t servantId) {
    auto entry = entryOf(list, servantId);
    return entry ? entry->limitCount : 0;
}
void ServantProfileLimitCountManager::UpdateProfileServantLimitCount() {
    // Servants without a profile row are left out, which keeps the record small. The file is
    // written once, after the loop.
    for (auto& row : table<UserServantMaster>().rows()) {
        if (hasProfile(row.svtId)) SetLimitCount(row.svtId, row.limitCount);
    }
    WriteData();
}
void ServantProfileLimitCountManager::SetLimitCountExistProfile(int32_t servantId, int32_t limitCount) {
    // Returns before the write too, so a servant without a profile causes no file access.
    if (!hasProfile(servantId)) return;
    SetLimitCount(servantId, limitCount);
    WriteData();
}

void ServantProfileEventJoinManager::SetIsNeedToCheckEventJoinNameExist(int32_t servantId, bool isNeeded) {
    auto entry = entryOf(list, servantId);
    // The starting value does not matter, as it is overwritten right below.
    if (!entry) entry = &list.emplace_back(ServantEventJoinInfo{servantId, false});
    entry->isNeedToCheckEventJoinNameExist = isNeeded;
    isModfiy = true;
}
void ServantProfileEventJoinManager::UpdateProfileServantEventJoin() {
    auto party = table<UserServantMaster>().getOrganizationList();
    for (auto& row : table<ServantProfileMaster>().GetServantProfileEntities(int32_t(Kind::SVT_EVENT_JOIN))) {
        // Takes the first match in the organization list.
        auto owned = std::ranges::find(party, row->svtId, [](auto& servant) { return servant->svtId; });
        bool isNeeded;
        if (owned == party.end()) // a name for the event holds until the servant has been the player's own
            isNeeded = !table<UserServantCollectionMaster>().getEntityFromId(userId(), row->svtId)->IsGet();
        else
            isNeeded = (*owned)->IsEventJoin() &&
                       std::ranges::none_of(table<EventServantMaster>().GetEntities(row->svtId), [](auto event) {
                           return event->GetIsCondClear(EventServantEntity::NAME_RELEASE_COND);
                       });
        SetIsNeedToCheckEventJoinNameExist(row->svtId, isNeeded);
    }
    WriteData();
}
bool ServantProfileEventJoinManager::GetIsNeedToCheckEventJoinName(const ServantEntity& servant) {
    auto visitors = table<ServantProfileMaster>().GetServantProfileEntities(int32_t(Kind::SVT_EVENT_JOIN));
    // Only servants with an event-join profile row can need the check; for others the record is
    // not consulted.
    if (std::ranges::none_of(visitors, [&](auto& row) { return row->svtId == servant.id; })) return false;
    // Once the tables needed are complete, the live answer is used, and the record serves only
    // before that.
    if (ServantEntity::GetIsMasterForEventNameComplete()) return servant.GetIsNeedToCheckEventJoinName();
    auto entry = entryOf(list, servant.id);
    // Without an entry the answer is yes, so an unrecorded servant is treated as still bearing its
    // event name.
    return !entry || entry->isNeedToCheckEventJoinNameExist;
}

void MaterialServantLimitCountManager::SetLimitCount(int32_t servantId, int32_t limitCount) {
    auto entry = entryOf(list, servantId);
    // Unlike the profile record, this one follows the last choice, so a lower stage replaces a
    // higher one: after 4, a 2 is stored. Saving to the file is left to the caller.
    if (entry && entry->limitCount == limitCount) return;
    if (!entry) entry = &list.emplace_back(ServantNumber{servantId, 0});
    entry->limitCount = limitCount;
    isModfiy = true;
}
int32_t MaterialServantLimitCountManager::GetLimitCount(int32_t servantId) {
    auto entry = entryOf(list, servantId);
    // A servant never recorded gives 0, the same as one recorded at stage 0.
    return entry ? entry->limitCount : 0;
}
}
