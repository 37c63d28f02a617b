// Conditions on what the player has: servants, their levels and costumes, items, command codes.
#include "game/common/kinds/gift.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_event_servant_fatigue.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_present_box.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {

// ---- servants by their kind: the best that the player ever had
static Ref<UserServantCollectionEntity> known(int64_t user, int32_t svtId) {
    // The callers here read fields of the result without a check, so the lookup must give an
    // object even for a servant without a row; met() uses the Null variant instead, and its
    // callers test for null first.
    return table<UserServantCollectionMaster>().getEntityFromId(user, svtId);
}
static Ref<UserServantCollectionEntity> met(int32_t svtId) {
    return table<UserServantCollectionMaster>().getEntityFromIdNull(userId(), svtId);
}
// Both ABOVE and BELOW include the limit itself, so number 2 against limit 2 passes all three
// checks.
static bool passes(int32_t number, int32_t limit, CondType::CheckType checkType) {
    switch (checkType) {
    case CondType::CheckType::EQUAL: return number == limit;
    case CondType::CheckType::ABOVE: return number >= limit;
    case CondType::CheckType::BELOW: return number <= limit;
    }
    // A check type outside the three cases closes the condition.
    return false;
}
// The width of the argument picks the overload: an int32_t is a kind of servant, while an int64_t
// alone is the id of a single card. Changing the type of a variable at a call can thus silently
// ask another question.
bool CondType::IsServantGet(int32_t condSvtId) { return IsServantGet(userId(), condSvtId); }
bool CondType::IsServantGet(int64_t user, int32_t condSvtId) { return known(user, condSvtId)->IsGet(); }
bool CondType::IsServantLevel(int32_t svtId, int32_t condLv) { return IsServantLevel(userId(), svtId, condLv); }
bool CondType::IsServantLevel(int64_t user, int32_t svtId, int32_t condLv) {
    // Compares with the highest level on record and not with a card's present one: with maxLv 40,
    // level 40 passes and 41 fails.
    return known(user, svtId)->maxLv >= condLv;
}
bool CondType::IsServantLimit(int32_t svtId, int32_t condLimitCount, CheckType checkType) {
    return IsServantLimit(userId(), svtId, condLimitCount, checkType);
}
bool CondType::IsServantLimit(int64_t user, int32_t svtId, int32_t condLimitCount, CheckType checkType) {
    // Even EQUAL looks at the recorded maximum: with maxLimitCount 2 a condition of exactly 1
    // fails, though a card at stage 1 may be owned.
    return passes(known(user, svtId)->maxLimitCount, condLimitCount, checkType);
}
bool CondType::IsServantFriendship(int32_t svtId, int32_t condFriendshipRank, bool isAbove) {
    return IsServantFriendship(userId(), svtId, condFriendshipRank, isAbove);
}
bool CondType::IsServantFriendship(int64_t user, int32_t svtId, int32_t condFriendshipRank, bool isAbove) {
    // Without isAbove the rank may be at most the limit, equality included: rank 5 fails against 4
    // and passes against 5.
    return passes(known(user, svtId)->friendshipRank, condFriendshipRank,
                  isAbove ? CheckType::ABOVE : CheckType::BELOW);
}
bool CondType::IsServantGroup(int32_t condGroup) { return IsServantGroup(userId(), condGroup); }
bool CondType::IsServantGroup(int64_t user, int32_t condGroup) {
    // One obtained member is enough. A group without members gives false.
    return std::ranges::any_of(table<ServantGroupMaster>().getEntityListById(condGroup),
                               [=](auto& member) { return IsServantGet(user, member->svtId); });
}
bool CondType::IsServantGetBeforeEventEnd(int32_t svtId, int32_t eventId) {
    auto row = met(svtId);
    auto event = table<EventMaster>().getEntityFromId(eventId);
    // The row must have been created strictly before the event's end; a row made at that very
    // moment fails, and so does a missing row or event.
    return row && row->IsFinded() && event && row->createdAt < event->endedAt;
}
bool CondType::IsVoicePlayFlag(int32_t svtId, int32_t num) {
    auto row = met(svtId);
    return row && row->IsPlayed(num);
}
bool CondType::IsCostumeGet(int32_t svtId, int32_t costumeId) {
    auto row = met(svtId);
    return row && row->IsCostumeGet(costumeId);
}
bool CondType::IsReleaseCostume(int32_t svtId, int32_t costumeId) { // one that may be made is listed below 0
    // With costumeIds [-7, 8], costume 7 fails the first test but is found as -7, and costume 8
    // passes at once.
    return IsCostumeGet(svtId, costumeId) || IsCostumeGet(svtId, -costumeId);
}

// ---- single servants, in either box
bool CondType::IsServantGet(int64_t userSvtId) {
    auto servant = ownedServant(userSvtId);
    // The card only leads to its owner and kind; the answer then comes from that owner's
    // collection, not from the signed-in player's.
    return servant && IsServantGet(servant->userId, servant->svtId);
}
bool CondType::IsServantLevel(int64_t userSvtId, int32_t condLv) {
    auto servant = ownedServant(userSvtId);
    // Here the card's own current level counts, so a card at 30 fails level 31 even if another of
    // its kind has reached 40.
    return servant && servant->lv >= condLv;
}
bool CondType::IsServantLimit(int64_t userSvtId, int32_t condLimitCount, CheckType checkType) {
    auto servant = ownedServant(userSvtId);
    // A card found in neither box counts as stage 0, so BELOW passes with a limit of 0 or more,
    // and ABOVE fails from 1 on.
    return passes(servant ? servant->limitCount : 0, condLimitCount, checkType);
}
bool CondType::IsServantFriendship(int64_t userSvtId, int32_t condFriendshipRank) {
    auto servant = ownedServant(userSvtId);
    // Friendship is kept per kind, so all cards of one svtId with the same owner get the same
    // answer.
    return servant && IsServantFriendship(servant->userId, servant->svtId, condFriendshipRank, true);
}
// For level, limit and friendship, svtId names the servant and condValue is the threshold; for the
// other kinds that use condValue, it is itself the id to look up and svtId is ignored. EVENT and
// NOT_SVT_GET do not pass user on, and NOT_SVT_GET asks about the signed-in player.
bool CondType::IsOpen(Kind condType, int32_t condValue, int64_t user, int32_t svtId) {
    switch (condType) {
    case Kind::NONE: return true;
    case Kind::QUEST_CLEAR: return IsQuestClear(user, condValue, -1, false);
    case Kind::SVT_LEVEL: return IsServantLevel(user, svtId, condValue);
    case Kind::SVT_LIMIT: return IsServantLimit(user, svtId, condValue, CheckType::ABOVE);
    case Kind::SVT_GET: return IsServantGet(user, condValue);
    case Kind::SVT_FRIENDSHIP: return IsServantFriendship(user, svtId, condValue, true);
    case Kind::SVT_GROUP: return IsServantGroup(user, condValue);
    case Kind::EVENT: return IsEvent(condValue);
    case Kind::PURCHASE_QP_SHOP:
    case Kind::PURCHASE_STONE_SHOP: return IsPurchaseQpShop(user, condValue);
    case Kind::NOT_SVT_GET: return IsNotServantGet(condValue);
    // A kind that is not listed counts as closed, so a new one needs its own case here and, for
    // single cards, in IsOpenForUsrSvt.
    default: return false;
    }
}
bool CondType::IsOpenForUsrSvt(Kind condType, int32_t condValue, int64_t userSvtId) {
    // This finds cards of the main box only, and serves the kinds that need the owner's id. Level,
    // limit and friendship look the card up again by userSvtId in both boxes, so a stored card can
    // pass SVT_LEVEL and still fail SVT_GET.
    auto servant = table<UserServantMaster>().getEntityFromId(userSvtId);
    switch (condType) {
    case Kind::NONE: return true;
    case Kind::QUEST_CLEAR: return servant && IsQuestClear(servant->userId, condValue, -1, false);
    case Kind::SVT_LEVEL: return IsServantLevel(userSvtId, condValue);
    case Kind::SVT_LIMIT:
    case Kind::LIMIT_COUNT_ABOVE: return IsServantLimit(userSvtId, condValue, CheckType::ABOVE);
    case Kind::LIMIT_COUNT: return IsServantLimit(userSvtId, condValue, CheckType::EQUAL);
    case Kind::LIMIT_COUNT_BELOW: return IsServantLimit(userSvtId, condValue, CheckType::BELOW);
    case Kind::SVT_GET: return servant && IsServantGet(servant->userId, condValue);
    case Kind::SVT_FRIENDSHIP: return IsServantFriendship(userSvtId, condValue);
    case Kind::SVT_GROUP: return servant && IsServantGroup(servant->userId, condValue);
    case Kind::EVENT: return IsEvent(condValue);
    case Kind::PURCHASE_QP_SHOP:
    // Unlike in IsOpen, the purchase is checked for the signed-in player and not for the card's
    // owner.
    case Kind::PURCHASE_STONE_SHOP: return IsPurchaseQpShop(condValue);
    case Kind::NOT_SVT_GET: return IsNotServantGet(condValue);
    default: return false;
    }
}

// ---- all that is owned
static bool waitsAsPresent(Gift::Type type, int32_t id) {
    return table<UserPresentBoxMaster>().isExist(int32_t(type), id);
}
bool CondType::IsNotServantGet(int32_t servantId) {
    // A servant that still lies in the present box counts as obtained: 501 has no collection row
    // but waits as a present, so the result is false.
    return !IsServantGet(servantId) && !waitsAsPresent(Gift::Type::SERVANT, servantId);
}
bool CondType::IsServantHaving(int32_t svtId) { return table<UserServantMaster>().IsServantHaving(svtId, true); }
bool CondType::IsServantHavingLimitMax(int32_t svtId, int32_t condNum) {
    return table<UserServantMaster>().IsServantHavingLimitMax(svtId, condNum);
}
bool CondType::IsTotalTdLvCond(Kind condType, int32_t svtId, int32_t limitCount) {
    // The levels of the cards are summed: two cards of one kind at 2 and 1 give 3. The parameter
    // limitCount is the number that this sum is compared with.
    auto total = table<UserServantMaster>().GetServantHavingTdLvCount(svtId);
    switch (condType) {
    case Kind::TOTAL_TD_LEVEL: return total == limitCount;
    case Kind::TOTAL_TD_LEVEL_ABOVE: return total >= limitCount;
    case Kind::TOTAL_TD_LEVEL_BELOW: return total <= limitCount;
    default: return false;
    }
}
bool CondType::IsSvtEquipFriendShipHaving() { return table<UserServantMaster>().GetSvtEquipFriendShip() > 0; }
bool CondType::IsSvtEquipFriendShipStorageHaving() {
    return table<UserServantStorageMaster>().GetSvtEquipFriendShip() > 0;
}
bool CondType::IsSvtRecoverd(int32_t eventId, int32_t condNum) {
    auto& fatigue = table<UserEventServantFatigueMaster>();
    int32_t recovered = 0;
    // A missing list is walked as an empty one, and the result is then false even for a condNum of
    // 0.
    for (auto id : orEmpty(fatigue.GetRecoverySvtIdList(eventId))) {
        auto servant = id > 0 ? table<UserServantMaster>().getEntityFromId(id) : nullptr;
        if (!servant) continue;
        int64_t recoverAt;
        bool isRecover;
        // recoverAt has no value until this call succeeds, so it may be read only inside this
        // branch.
        if (fatigue.GetFatigueInfo(recoverAt, isRecover, eventId, servant->svtId)) {
            // A servant whose recovery time is still ahead of the server's clock does not count;
            // one that recovers at this very second does.
            if (recoverAt > serverTime()) continue;
            ++recovered;
        }
        if (recovered >= condNum) return true;
    }
    return false;
}

// ---- items, command codes, the player
bool CondType::IsItemGet(int32_t targetId, int32_t condValue) { return GetItemGetCount(targetId) >= condValue; }
int32_t CondType::GetItemGetCount(int32_t targetId) {
    // The row is used unchecked; an item that the player never had has to read as 0, so that a
    // condition of 0 passes.
    return table<UserItemMaster>().getEntityFromId(userId(), targetId)->getUserItemNum();
}
bool CondType::IsCommandCodeGet(int32_t commandCodeId) { return IsCommandCodeGet(userId(), commandCodeId); }
bool CondType::IsCommandCodeGet(int64_t user, int32_t commandCodeId) {
    return table<UserCommandCodeCollectionMaster>().getEntityFromId(user, commandCodeId)->IsGet();
}
bool CondType::IsNotCommandCodeGet(int32_t commandCodeId) {
    // As with servants, a code waiting in the present box already counts as obtained.
    return !IsCommandCodeGet(commandCodeId) && !waitsAsPresent(Gift::Type::COMMAND_CODE, commandCodeId);
}
bool CondType::IsPlayerGenderType(int32_t genderType) {
    auto player = UserGameMaster::getSelfUserGame();
    // Without a player row no gender matches.
    return player && player->genderType == genderType;
}
}
