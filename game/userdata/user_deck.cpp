/*
 * Finds parties, gathers the cards in them and picks the servants who represent the player. For
 * that choice activeDeck comes first and GetServantListFromAllDeck is the fallback, after which
 * NullBacktrackingDeck filters and closes gaps for the variants that want it. Ordinary and event
 * parties add their cards to the same pair of lists through CollectUserSvtId. The lists and the
 * search for a card pass over numbers above DeckMax, while getDeck has no such limit.
 */
#include "game/userdata/user_deck.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"
#include <algorithm>

namespace game {
REFLECT(UserDeckEntity, id, userId, deckNo, name, deckInfo, cost)
TABLE(UserDeckMaster, "userDeck")
REFLECT(UserEventDeckEntity, userId, eventId, deckNo, deckInfo)
TABLE(UserEventDeckMaster, "userEventDeck")

static Ref<DeckServant> emptyDeck(int64_t userEquipId) {
    return make<DeckServant>(BalanceConfig::DeckMemberMax, userEquipId);
}
UserDeckEntity::UserDeckEntity(int64_t userId, int64_t deckId, int32_t deckNo, int64_t userEquipId)
    : id(deckId),
      userId(userId),
      deckNo(deckNo) {
    deckInfo = emptyDeck(userEquipId);
}
UserEventDeckEntity::UserEventDeckEntity(int64_t userId, int32_t eventId, int32_t deckNo, int64_t userEquipId)
    : userId(userId),
      eventId(eventId),
      deckNo(deckNo) {
    deckInfo = emptyDeck(userEquipId);
}

// ---- parties for ordinary quests
Ref<UserDeckEntity> UserDeckMaster::getDeck(int64_t userId, int32_t deckNo) const {
    for (auto& row : rows()) {
        if (row.userId == userId && row.deckNo == deckNo) return &row;
    }
    return nullptr;
}
std::vector<Ref<UserDeckEntity>> UserDeckMaster::getDeckList(int64_t userId) const {
    auto own = getEntitys();
    std::erase_if(own, [&](auto& row) { return row->userId != userId || row->deckNo > BalanceConfig::DeckMax; });
    // The length is the number of rows left, not the highest party number: parties 1 and 3 give
    // two places, holding party 1 and null. The inner maximum keeps a negative DeckMax from
    // becoming a huge size_t.
    std::vector<Ref<UserDeckEntity>> decks(std::min(own.size(), size_t(std::max(BalanceConfig::DeckMax, 0))));
    for (auto& row : own) {
        // The test for at least 1 must come before the subtraction, since number 0 would index
        // before the first place.
        if (row->deckNo >= 1 && size_t(row->deckNo) <= decks.size()) decks[size_t(row->deckNo - 1)] = row;
    }
    return decks;
}
void UserDeckMaster::getPartyList(List<int64_t>& userSvtIdList, List<int64_t>& userEquipIdList, int64_t userId) const {
    // Drops what the caller's lists held. The own() calls then make them present, so that a user
    // without parties gets empty lists rather than absent ones.
    userSvtIdList = userEquipIdList = {};
    userSvtIdList.own();
    userEquipIdList.own();
    for (auto& row : rows()) {
        if (row.userId == userId && row.deckNo <= BalanceConfig::DeckMax && row.deckInfo)
            row.deckInfo->CollectUserSvtId(userSvtIdList, userEquipIdList);
    }
}
void UserDeckMaster::getEventPartyList(List<int64_t>& userSvtIdList, List<int64_t>& userEquipIdList,
                                       int64_t userId) const {
    // Must run first, because it clears both lists; the event version only adds to what it finds.
    getPartyList(userSvtIdList, userEquipIdList, userId);
    table<UserEventDeckMaster>().getEventPartyList(userSvtIdList, userEquipIdList, game::userId());
}
bool UserDeckMaster::IsEquip(int64_t userSvtId) const {
    int32_t partyIndex;
    return IsEquip(userSvtId, partyIndex);
}
bool UserDeckMaster::IsEquip(int64_t userSvtId, int32_t& partyIndex) const {
    // Set before the search so that a miss leaves -1. On a hit it receives deckNo, which is not a
    // position in a list.
    partyIndex = -1;
    for (auto& row : rows()) {
        if (row.deckNo > BalanceConfig::DeckMax || !row.IsEquip(userSvtId)) continue;
        partyIndex = row.deckNo;
        return true;
    }
    return false;
}

// ---- the servants who stand for the player
static bool isShown(const Ref<UserServantEntity>& servant, bool isHeroineCheck) {
    // Empty places fail either way; the heroine fails only when isHeroineCheck is set.
    return servant && !(isHeroineCheck && servant->IsHeroine());
}
Ref<UserDeckEntity> UserDeckMaster::activeDeck() const {
    auto player = UserGameMaster::getSelfUserGame();
    // activeDeckId is the id of a row, not a party number.
    return player ? getEntityFromId(player->activeDeckId) : nullptr;
}
UserDeckMaster::Servants UserDeckMaster::GetServantListFromAllDeck(int64_t userId, bool isHeroineCheck) const {
    Servants servants;
    for (auto& deck : getDeckList(userId)) {
        if (!deck) continue;
        // Overwritten for each party, so when nobody passes the test in any of them, the last
        // party's list is returned, and without parties an empty one.
        servants = deck->GetUserServantList();
        if (std::ranges::any_of(servants, [&](auto& each) { return isShown(each, isHeroineCheck); })) break;
    }
    return servants;
}
UserDeckMaster::Servants UserDeckMaster::NullBacktrackingDeck(const Servants& servants, bool isHeroineCheck,
                                                              int32_t& count) {
    Servants closedUp;
    for (auto& servant : servants) {
        if (isShown(servant, isHeroineCheck)) closedUp.push_back(servant);
    }
    // Counted before the list is padded with null to its old length. With the heroine at 9 and the
    // check set, {9, null, 2} becomes {2, null, null} and count is 1.
    count = int32_t(closedUp.size());
    closedUp.resize(servants.size());
    return closedUp;
}
UserDeckMaster::Servants UserDeckMaster::closedUp(const Servants& servants, bool isHeroineCheck) const {
    int32_t count;
    auto list = NullBacktrackingDeck(servants, isHeroineCheck, count);
    // The fallback goes through the same filter, so the heroine is left out of it too.
    return count ? list
                 : NullBacktrackingDeck(GetServantListFromAllDeck(userId(), isHeroineCheck), isHeroineCheck, count);
}
UserDeckMaster::Servants UserDeckMaster::GetUserServantListFromDeck() const {
    auto deck = activeDeck();
    auto servants = deck ? deck->GetUserServantList() : Servants();
    // Tests the places rather than the size, because a party with only empty places still gives a
    // list of full length.
    bool isAnyone = std::ranges::any_of(servants, [](auto& each) { return bool(each); });
    return isAnyone ? servants : GetServantListFromAllDeck(userId(), false);
}
UserDeckMaster::Servants UserDeckMaster::GetUserServantListFromDeckReaveHeroine() const {
    auto deck = activeDeck();
    return closedUp(deck ? deck->GetUserServantList() : Servants(), true);
}
UserDeckMaster::Servants UserDeckMaster::GetUserServantListFromDeckIsTerminal() const {
    auto deck = activeDeck();
    // Without an active party this stops at an empty list. The heroine-free variant passes an
    // empty list on instead, which makes closedUp try the other parties.
    return deck ? closedUp(deck->GetUserServantList(), false) : Servants();
}

// ---- parties of events
std::vector<Ref<UserEventDeckEntity>> UserEventDeckMaster::getDeckList(int64_t userId, int32_t eventId, int32_t questId,
                                                                       int32_t questPhase) const {
    auto phase = table<QuestPhaseMaster>().getEntityFromId(questId, questPhase);
    // A phase without a row falls back to party number 1.
    return {getDeck(userId, eventId, phase ? phase->GetUserEventDeckNo() : 1)};
}
void UserEventDeckMaster::getEventPartyList(List<int64_t>& userSvtIdList, List<int64_t>& userEquipIdList,
                                            int64_t userId) const {
    // Keeps what is already in the lists, so cards gathered from ordinary parties stay.
    userSvtIdList.own();
    userEquipIdList.own();
    auto events = orEmpty(table<EventMaster>().GetEnableEntityList(int32_t(GameEventType::TYPE::EVENT_QUEST), false));
    for (auto& row : rows()) {
        if (row.userId != userId || row.deckNo > BalanceConfig::DeckMax || !row.deckInfo) continue;
        if (std::ranges::any_of(events, [&](auto& event) { return event->id == row.eventId; }))
            row.deckInfo->CollectUserSvtId(userSvtIdList, userEquipIdList);
    }
}
}
