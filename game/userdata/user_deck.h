#pragma once
// The player's parties: numbered ones for ordinary quests, and those that events keep.
//
// Rows are what the server stored. Screens that arrange a party make rows of their own and send them; these never enter
// a table.
#include "game/masterdata/master_table.h"
#include "game/userdata/deck_servant.h"

namespace game {
// What both kinds of party answer (deck_servant.h); without members it is nothing, 0 or empty places.
struct PartyEntity : DataEntityBase {
    Ref<DeckServant> deckInfo;
    Ref<UserServantEntity> GetUserServant(int32_t menber) const { return members()->GetUserServant(menber); }
    List<int64_t> GetEquipList(int32_t menber) const { return members()->GetEquipList(menber); }
    List<int64_t> GetEquipList(int64_t userSvtId) const { return members()->GetEquipList(userSvtId); }
    bool IsEquip(int64_t userSvtId) const { return members()->IsEquip(userSvtId); }
    std::vector<Ref<UserServantEntity>> GetUserServantList() const { return members()->GetUserServantList(); }
    int32_t GetFollowerIndex() const { return members()->GetFollowerIndex(); }

private:
    Ref<DeckServant> members() const { return deckInfo ? deckInfo : make<DeckServant>(); }
};

struct UserDeckEntity : PartyEntity {
    int64_t id = 0, userId = 0;
    int32_t deckNo = 0; // from 1
    std::string name;
    int32_t cost = 0;
    UserDeckEntity() = default;
    UserDeckEntity(int64_t userId, int64_t deckId, int32_t deckNo, int64_t userEquipId);
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(UserDeckEntity)
};
class UserDeckMaster : public PlayerTable<UserDeckEntity> {
public:
    using Servants = std::vector<Ref<UserServantEntity>>;
    Ref<UserDeckEntity> getDeck(int64_t userId, int32_t deckNo) const;
    std::vector<Ref<UserDeckEntity>> getDeckList(int64_t userId) const; // by number; a missing number is an empty place
    // The cards that stand in some party, each once; the second one adds those of the events that run.
    void getPartyList(List<int64_t>& userSvtIdList, List<int64_t>& userEquipIdList, int64_t userId) const;
    void getEventPartyList(List<int64_t>& userSvtIdList, List<int64_t>& userEquipIdList, int64_t userId) const;
    bool IsEquip(int64_t userSvtId) const;
    bool IsEquip(int64_t userSvtId, int32_t& partyIndex) const; // the party's number, -1 for none

    // The party that the player chose last, or the first one with a servant. Only the first keeps empty places.
    Servants GetUserServantListFromDeck() const;
    Servants GetUserServantListFromDeckReaveHeroine() const; // without the heroine
    Servants GetUserServantListFromDeckIsTerminal() const;   // empty before there is a party
    Servants GetServantListFromAllDeck(int64_t userId, bool isHeroineCheck) const;
    static Servants NullBacktrackingDeck(const Servants& servants, bool isHeroineCheck, int32_t& count);

private:
    Ref<UserDeckEntity> activeDeck() const;
    Servants closedUp(const Servants& servants, bool isHeroineCheck) const;
};

struct UserEventDeckEntity : PartyEntity {
    int64_t userId = 0;
    int32_t eventId = 0, deckNo = 0;
    UserEventDeckEntity() = default;
    UserEventDeckEntity(int64_t userId, int32_t eventId, int32_t deckNo, int64_t userEquipId);
    Key getPrimarykey() const override { return key(userId, eventId, deckNo); }
    REFLECTED(UserEventDeckEntity)
};
class UserEventDeckMaster : public PlayerTable<UserEventDeckEntity> {
public:
    Ref<UserEventDeckEntity> getDeck(int64_t userId, int32_t eventId, int32_t deckNo) const {
        return getEntityFromId(userId, eventId, deckNo);
    }
    // The one party that the quest's phase asks for; an empty place while there is none.
    std::vector<Ref<UserEventDeckEntity>> getDeckList(int64_t userId, int32_t eventId, int32_t questId,
                                                      int32_t questPhase) const;
    // Adds the cards in parties of events that run; lists that are absent become new ones.
    void getEventPartyList(List<int64_t>& userSvtIdList, List<int64_t>& userEquipIdList, int64_t userId) const;
};
}
