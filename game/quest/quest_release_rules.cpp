// The rows that hold a quest back, and the quests that a change has opened.
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/quest/quest_check.h"
#include "game/userdata/user_item.h"
#include <algorithm>

namespace game {
using Cond = CondType::Kind;
using Ids = clsQuestCheck::Ids;

static bool contains(const Ids& ids, int32_t id) { return std::ranges::find(ids, id) != ids.end(); }

// ---- one row
bool clsQuestCheck::IsQuestRelease(const QuestReleaseEntity& qrd, int32_t old_val, const QuestNode& qinf) const {
    // Judges a single row. The lookups below are lambdas so that each kind pays only for those it
    // needs; a kind without a case of its own is left to CondType::IsOpen.
    auto kind = Cond(qrd.type);
    auto isOpen = [&] { return CondType::IsOpen(kind, qrd.targetId, qrd.value); };
    auto isCleared = [&] { return IsQuestClear(qrd.questId, false); }; // what it once took doesn't matter any more
    auto quest = [&] { return table<QuestMaster>().getQuestEntity(qrd.questId); };
    switch (kind) {
    // The target is the quest that must be done first, whereas isCleared asks about the quest that
    // this row holds back.
    case Cond::QUEST_CLEAR: return IsQuestClear(qrd.targetId, false);
    case Cond::ITEM_GET:
    case Cond::NOT_ITEM_GET: {
        bool isReleased = false;
        checkCondTypeItemGet(isReleased, qrd, kind == Cond::ITEM_GET);
        return isReleased;
    }
    case Cond::USE_ITEM_ETERNITY:
    case Cond::USE_ITEM_TIME:
    case Cond::USE_ITEM_COUNT:
    // These kinds are never fulfilled by this check, so one such row keeps its quest closed.
    case Cond::FORCE_FALSE: return false;
    case Cond::SVT_LEVEL:
    case Cond::SVT_LIMIT:
    // An old_val of 0 or more replaces the present state: if level 50 is needed, 40 gives false
    // even though the servant is at 60 by now. With -1 the present state is asked. A cleared quest
    // passes either way.
    case Cond::SVT_FRIENDSHIP: return isCleared() || (old_val >= 0 ? old_val >= qrd.getValueInt() : isOpen());
    case Cond::SVT_GET:
    case Cond::SVT_GROUP:
    case Cond::NOT_SVT_GET:
    case Cond::COSTUME_GET:
    case Cond::SVT_COSTUME_RELEASED: return isCleared() || isOpen();
    case Cond::DATE: {
        auto row = quest();
        // The opening second counts and the closing one doesn't: with 1000 and 2000, time 1000 is
        // open and 2000 is closed.
        return row && row->getOpenedAt() <= serverTime() && serverTime() < row->getClosedAt();
    }
    case Cond::WEEKDAY: {
        auto row = quest();
        return row && row->IsOpenByTime(true);
    }
    case Cond::NOT_QUEST_GROUP_CLEAR: {
        List<int32_t> sameGroup;
        bool isFree = CondType::IsNotQuestGroupClear(qrd.questId, qrd.targetId, qrd.getValueInt(), sameGroup, true);
        // The node only receives the group and its quests for later use; the verdict is the same
        // without one.
        if (qinf) {
            qinf->GroupId(qrd.targetId);
            qinf->AddSameGroupQuestIds(sameGroup);
        }
        return isFree;
    }
    case Cond::QUEST_GROUP_CLEAR:
        return CondType::IsQuestGroupClear(qrd.questId, qrd.targetId, qrd.getValueInt(), true);
    case Cond::QUEST_GROUP_CLEAR_RAW:
        return CondType::IsQuestGroupClear(qrd.questId, qrd.targetId, qrd.getValueInt(), false);
    default: return isOpen();
    }
}

// One comparison serves both kinds. Holding 2 where 3 are needed makes has false, so ITEM_GET
// fails and NOT_ITEM_GET passes. A missing item row counts as not having it.
void clsQuestCheck::checkCondTypeItemGet(bool& is_release, const QuestReleaseEntity& qrd, bool itemGet) const {
    auto item = table<UserItemMaster>().getEntityFromIdNull(userId(), qrd.targetId);
    bool has = item && item->getUserItemNum() >= qrd.getValueInt();
    is_release = has == itemGet;
}

// ---- all rows of a quest
bool clsQuestCheck::IsQuestRelease(int32_t quest_id, int32_t old_val, Cond old_val_qr_type) const {
    auto& releases = table<QuestReleaseMaster>();
    // A quest without rows counts as released, because all_of is true for an empty list. Without
    // this check, every quest would seem open before the data are loaded.
    if (releases.getEntityList().empty()) return false; // the master data aren't there
    return std::ranges::all_of(releases.getListByQuestID(quest_id), [&](auto row) {
        // The old value is meant for one kind of row only; the others get -1 and are judged by the
        // present state.
        return IsQuestRelease(*row, old_val_qr_type == row->type ? old_val : -1);
    });
}

// ---- what a change has opened
Ids clsQuestCheck::openNowFor(Cond kind, int32_t target) const {
    Ids open;
    for (auto row : table<QuestReleaseMaster>().getListByTargetAndCondType(target, int32_t(kind))) {
        // The row found only names a candidate. The quest must pass all its other rows as well.
        if (IsQuestRelease(row->questId, -1, Cond::NONE)) open.push_back(row->questId);
    }
    return open;
}
static bool isOfType(int32_t questId, clsQuestCheck::TypeFlag mask) {
    auto quest = table<QuestMaster>().getQuestEntity(questId);
    return quest && hasFlag(int64_t(quest->GetTypeFlag()), mask);
}
// For SVT_GROUP the target passed in as svt_id is a group id. An old value makes rows of this kind
// answer as they would have at that value, and -1 as they do now.
Ids clsQuestCheck::releasedBy(Cond kind, int32_t svt_id, int32_t old, TypeFlag type_flag) const {
    Ids released;
    for (auto row : table<QuestReleaseMaster>().getListByTargetAndCondType(svt_id, int32_t(kind))) {
        if (isOfType(row->questId, type_flag) && IsQuestRelease(row->questId, old, kind))
            released.push_back(row->questId);
    }
    return released;
}
// The list is taken by value, so the caller's own stays whole; the order of what remains is kept.
static Ids without(Ids ids, const Ids& others) {
    std::erase_if(ids, [&](int32_t id) { return contains(others, id); });
    return ids;
}

Ids clsQuestCheck::GetReleaseQuestIdByServantLv(int32_t svt_id, int32_t oldLv, TypeFlag type_flag) const {
    return releasedBy(Cond::SVT_LEVEL, svt_id, oldLv, type_flag);
}
Ids clsQuestCheck::GetReleaseQuestIdByServantLimit(int32_t svt_id, int32_t oldLimitCount, TypeFlag type_flag) const {
    // A negative count means that the earlier state isn't known, so nothing is subtracted and all
    // quests open now are returned.
    if (oldLimitCount < 0) return releasedBy(Cond::SVT_LIMIT, svt_id, -1, type_flag);
    return GetReleaseQuestIdByServantLimit(svt_id, oldLimitCount, -1, type_flag);
}
// What was open at the old count is taken away from what is open at the new one. For quests
// needing 1, 2 and 4, going from 1 to 3 leaves the one needing 2. Cleared quests pass at both
// counts and so drop out. A new count of -1 stands for the present state.
Ids clsQuestCheck::GetReleaseQuestIdByServantLimit(int32_t svt_id, int32_t oldLimitCount, int32_t newLimitCount,
                                                   TypeFlag type_flag) const {
    return without(releasedBy(Cond::SVT_LIMIT, svt_id, newLimitCount, type_flag),
                   releasedBy(Cond::SVT_LIMIT, svt_id, oldLimitCount, type_flag));
}
Ids clsQuestCheck::GetReleaseQuestIdByServantFriendShip(int32_t svt_id, int32_t oldFriendShipRank,
                                                        TypeFlag type_flag) const {
    auto now = releasedBy(Cond::SVT_FRIENDSHIP, svt_id, -1, type_flag);
    // Rank 0 is a real earlier rank and is subtracted; only a negative one skips the comparison.
    if (oldFriendShipRank < 0) return now;
    return without(now, releasedBy(Cond::SVT_FRIENDSHIP, svt_id, oldFriendShipRank, type_flag));
}
Ids clsQuestCheck::GetReleaseQuestIdByServantGet(int32_t svt_id, TypeFlag type_flag) const {
    auto released = releasedBy(Cond::SVT_GET, svt_id, -1, type_flag);
    for (auto member : table<ServantGroupMaster>().getListByServantID(svt_id)) {
        for (auto questId : releasedBy(Cond::SVT_GROUP, member->getServantGroupId(), -1, type_flag)) {
            // A quest can be reached through the servant and through several of its groups, but is
            // to be listed once.
            if (!contains(released, questId)) released.push_back(questId);
        }
    }
    return released;
}

// The result has one entry for each id, in the same order.
List<Ref<QuestEntity>> clsQuestCheck::GetQuestEntityByQuestId(const Ids& qids) {
    std::vector<Ref<QuestEntity>> quests;
    for (auto id : qids) quests.push_back(table<QuestMaster>().getQuestEntity(id));
    return List<Ref<QuestEntity>>(std::move(quests));
}
}
