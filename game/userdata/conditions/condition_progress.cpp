// How far a condition is, for mission screens, and the sentence that tells what it asks for.
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/tables/shop/shop_group.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_event_mission.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {

// The target itself, or for 0 all quests or missions of the event that is asked about.
static std::vector<int32_t> questsMeant(int32_t targetId, int32_t eventId) {
    // A single target is passed on without a look-up. An id the player has no row for stays in the
    // list and simply adds 0 in clearCount.
    if (targetId) return {targetId};
    return table<QuestGroupMaster>().GetQuestIdListByEventId(eventId);
}
static std::vector<int32_t> missionsMeant(int32_t targetId, int32_t eventId) {
    if (targetId) return {targetId};
    // An event without missions ends as an empty vector, over which sum stays at 0.
    auto missions = orEmpty(table<EventMissionMaster>().getMissionIdListByEvent(eventId));
    return {missions.begin(), missions.end()};
}
// Counts how often a quest was cleared, not whether it was. With two quests cleared 3 and 2 times,
// QUEST_CLEAR_NUM adds up to 5, while QUEST_CLEAR gives 2.
static int32_t clearCount(int32_t questId) {
    auto row = table<UserQuestMaster>().getEntityFromId(userId(), questId);
    return row ? row->getClearNum() : 0;
}
// Takes a count or a yes-or-no question alike, as true adds 1 and false adds 0. That is how the
// checks further down become numbers of quests or missions.
template<class Count> static int32_t sum(const std::vector<int32_t>& ids, Count count) {
    int32_t total = 0;
    for (auto id : ids) total += count(id);
    return total;
}
// The player's own share of the damage. Whether the boss is defeated is decided elsewhere, from
// the total row that has no player in its key.
static int64_t raidDamage(int32_t eventId, int32_t day) {
    auto row = table<UserEventRaidMaster>().getEntityFromId(userId(), eventId, day);
    return row ? row->damage : 0;
}
static int64_t superBossDamage(int32_t eventId, int32_t superBossId) {
    auto row = table<UserSuperBossMaster>().getEntityFromId(userId(), eventId, superBossId);
    return row ? row->damage : 0;
}
// Goes through checkCondTypeRaidAlive, so a boss without a total row isn't counted. With bosses of
// 10 health that took 10 and 9 damage, the result is 1.
static int32_t defeatedRaids(int32_t eventId, int32_t groupIndex) {
    auto raids = orEmpty(table<EventRaidMaster>().GetEventRaidEntityArray(eventId, groupIndex));
    return int32_t(std::ranges::count_if(
        raids, [](auto& raid) { return CondType::checkCondTypeRaidAlive(raid->eventId, raid->day, false); }));
}

// T and V are the condition's target and value, but which of them names the event depends on the
// kind. Some kinds stop at the value asked for, so that 12 clears out of 10 read as 10; others,
// such as ITEM_GET and EVENT_TOTAL_POINT, give the full count. A caller can't take the result to
// be at most V. Kinds without a case give 0.
int64_t CondType::GetProgressNum(Kind condType, int32_t T, int64_t V, int32_t eventId) {
    // std::min wants both arguments of one type, so the int32_t counts need a bound of that type.
    // Damage is compared with V itself, which keeps its 64 bits.
    auto v = int32_t(V);
    // Looked up only when called, because T is a servant's id for just a few of the kinds.
    auto servant = [&] { return table<UserServantCollectionMaster>().getEntityFromId(userId(), T); };
    auto& servants = table<UserServantMaster>();
    switch (condType) {
    // Nothing is asked for, so the condition counts as met once.
    case Kind::NONE: return 1;
    case Kind::DATE: return serverTime();
    case Kind::ITEM_GET: return GetItemGetCount(T);

    // IsQuestClear has overloads and default arguments, so it needs a lambda around it to be
    // passed on. The cap is left out: the sum can't exceed the number of quests asked about.
    case Kind::QUEST_CLEAR: return sum(questsMeant(T, eventId), [](int32_t id) { return IsQuestClear(id); });
    // The cap is on the sum over the quests, not on each one: with 5 asked for, clears of 4 and 3
    // give 5.
    case Kind::QUEST_CLEAR_NUM: return std::min(sum(questsMeant(T, eventId), clearCount), v);
    case Kind::QUEST_CHALLENGE_NUM:
        return std::min(table<UserQuestMaster>().getChallengeCountsFromIds(userId(), Ids(questsMeant(T, eventId))), v);
    case Kind::QUEST_CLEAR_PHASE: return GetQuestClearPhaseCount(userId(), T);
    case Kind::QUEST_GROUP_CLEAR: return GetQuestGroupClearCount(0, T);
    case Kind::NOT_QUEST_GROUP_CLEAR: {
        Ids ignored;
        return GetNotQuestGoupClearCount(0, T, ignored);
    }

    case Kind::SVT_LEVEL: return std::min(servant()->maxLv, v);
    case Kind::SVT_LIMIT: return std::min(servant()->maxLimitCount, v);
    case Kind::SVT_FRIENDSHIP: return std::min(servant()->friendshipRank, v);
    case Kind::SVT_GET: return IsServantGet(T);
    case Kind::SVT_HAVING: return servants.GetServantHavingCount(T, true);
    case Kind::SVT_HAVING_LIMIT_MAX: return servants.GetServantHavintLimitMaxCount(T);
    case Kind::SVT_EQUIP_FRIENDSHIP_HAVING: return servants.GetSvtEquipFriendShip();

    case Kind::PURCHASE_SHOP: return GetPurchaseShopCount(T);
    case Kind::SHOP_RELEASED: return int64_t(table<ShopGroupMaster>().GetReleasedShops(T).size());

    case Kind::MISSION_CONDITION_DETAIL: {
        auto row = table<UserEventMissionCondDetailMaster>().getEntityFromId(userId(), T);
        // The progress is 64 bits wide, so the bound is widened again to match it. A player
        // without the row has made no progress.
        return row ? std::min(row->progressNum, int64_t(v)) : 0;
    }
    case Kind::EVENT_MISSION_CLEAR: return sum(missionsMeant(T, eventId), IsMissionClear);
    case Kind::EVENT_MISSION_ACHIEVE: return sum(missionsMeant(T, eventId), IsMissionAchive);

    // Here T is the event and the value is the day, and the bool becomes 0 or 1.
    case Kind::RAID_DEAD: return checkCondTypeRaidAlive(T, v, false);
    // For damage the roles change: T is the day, the event comes from eventId, and V is the damage
    // to reach.
    case Kind::RAID_DAMAGE: return std::min(raidDamage(eventId, T), V);
    case Kind::RAID_GROUP_DEAD: return defeatedRaids(T, v);
    case Kind::SUPER_BOSS_DAMAGE: return std::min(superBossDamage(eventId, T), V);
    case Kind::SUPER_BOSS_DAMAGE_ALL:
        // T = 0 asks for the damage over the event's super bosses together, otherwise for that of
        // the one named.
        return std::min(T ? superBossDamage(eventId, T) : table<UserSuperBossMaster>().getTotalDamagePoint(eventId), V);
    case Kind::EVENT_TOTAL_POINT: return GetEventTotalPoint(eventId);
    case Kind::BOARD_GAME_TOKEN_GET_NUM: return GetBoardGameTokenGetNum(T);
    default: return 0;
    }
}

// ---- in words
std::string CondType::OpenConditionText(Kind condType, int32_t condValue, const std::string& textType) {
    // The suffix picks a variant of the sentence, so each key in use needs an entry with that
    // ending. The game:: is required, since the lambda's own name hides the function.
    auto text = [&](const char* key) { return game::text(key + textType); };
    // The name is read only once the row is known to exist; without it the whole sentence gives
    // way to the unknown name.
    auto about = [&](const char* key, auto&& row, auto name) {
        return row ? formatText(text(key), name(*row)) : LocalizationManager::GetUnknownName();
    };
    auto shop = [&](const char* key) {
        return about(key, table<ShopMaster>().getEntityFromId(condValue), [](auto& shop) { return shop.name; });
    };
    switch (condType) {
    case Kind::NONE: return text("COND_TYPE_NONE");
    case Kind::QUEST_CLEAR:
        return about("COND_TYPE_QUEST_CLEAR", table<QuestMaster>().getEntityFromId(condValue),
                     [](auto& quest) { return quest.getQuestName(); });
    case Kind::SVT_LEVEL: return formatText(text("COND_TYPE_SERVANT_LEVEL"), condValue);
    case Kind::SVT_LIMIT: return formatText(text("COND_TYPE_SERVANT_LIMIT_COUNT"), condValue);
    case Kind::SVT_GET:
        return about("COND_TYPE_SERVANT_GET", table<ServantMaster>().getEntityFromId(condValue),
                     [](auto& servant) { return servant.getName(-1); });
    case Kind::SVT_FRIENDSHIP: return formatText(text("COND_TYPE_SERVANT_FRIENDSHIP"), condValue);
    case Kind::SVT_GROUP: return formatText(text("COND_TYPE_SERVANT_GROUP"), condValue);
    case Kind::EVENT:
        return about("COND_TYPE_EVENT", table<EventMaster>().getEntityFromId(condValue),
                     [](auto& event) { return event.getEventName(); });
    case Kind::PURCHASE_QP_SHOP: return shop("COND_TYPE_PURCHASE_QP_SHOP");
    case Kind::PURCHASE_STONE_SHOP: return shop("COND_TYPE_PURCHASE_STONE_SHOP");
    // A kind without a sentence reads the same as a missing row, so a new kind shows the unknown
    // name until it gets a case here.
    default: return LocalizationManager::GetUnknownName();
    }
}
std::string CondType::OpenConditionTextQuestPhaseClear(int32_t condQuestId, int32_t condQuestPhase,
                                                       const std::string& textType) {
    // A phase below 1 means the quest as a whole, so the sentence without a phase is used.
    if (condQuestPhase < 1) return OpenConditionText(Kind::QUEST_CLEAR, condQuestId, textType);
    auto quest = table<QuestMaster>().getEntityFromId(condQuestId);
    if (!quest) return LocalizationManager::GetUnknownName();
    // The name goes in first and the phase second, an order the localized sentences have to
    // follow.
    return formatText(text("COND_TYPE_QUEST_PHASE_CLEAR" + textType), quest->getQuestName(), condQuestPhase);
}
}
