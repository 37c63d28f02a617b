#pragma once
// One party as a row of the party list: its six places, name, outfit and cost, the quest that it is judged for, and
// whether it may start it.
//
// Screens change the rows and write them back with GetUserDeck() or GetUserEventDeck(); the player's tables change only
// with the server's answer. Places count from 0. The first three are the front line.
#include "game/party/party_organization_list_view_item.h"
#include "game/userdata/user_deck.h"
#include <array>

namespace game {
class PartyListViewItem : public ListViewItem {
public:
    enum class MenuKind : int32_t {
        QUEST_START,
        SUPPORT_ONLY_QUEST_START,
        NO_SUPPORT_QUEST_START,
        SINGLE_MEMBER_QUEST_START,
        NUM_RESTRICTION_QUEST_START,
        NUM_AND_POSITION_RESTRICTION_QUEST_START,
        FIX_SUPPORT_ONLY_QUEST_START,
        FIX_SUPPORT_QUEST_START,
        SELECT_PARTY
    };
    enum class DeckCondition : int32_t {
        OK,
        EMPTY_DECK_MEMBER,
        LEADER_ONLY_DECK_MEMBER,
        SHORTAGE_DECK_MEMBER,
        SAME_SAERVANT,
        LEAVE_SERVANT,
        FATIGURE_SERVANT,
        COST_OVER,
        RESTICTION_COST_OVER,
        RESTICTION_FIXED_SUPPORT_POSITION,
        RESTICTION_FIXED_MY_SERVANT_POSITION,
        RESTICTION_FIXED_MY_SERVANT_SINGLE,
        RESTICTION_UNIQUE_SERVANT,
        RESTRICTION_SERVANT_NUM,
        RESTRICTION_SERVANT_NUM_AND_FIXED_MY_SERVANT_POSITION,
        RESTRICTION_MY_SERVANT_FIX_SUPPORT_QUEST,
        RESTICTION
    };
    using Slot = PartyOrganizationListViewItem;
    using Row = Ref<PartyListViewItem>;
    // What a row is judged with; all of it may be missing.
    struct Quest {
        Ref<FollowerInfo> support;
        int32_t supportClassId = 0;
        Ref<EventUpValSetupInfo> setupInfo;
        Ref<QuestRestrictionInfo> restriction;
        List<Ref<EventCampaignEntity>> friendPointCampaigns;
    };

    explicit PartyListViewItem(int32_t index = 0); // six empty places

    // ---- rows of stored parties. `isModified` becomes true when the row differs from what is stored: save it then.
    static Row ofDeck(MenuKind kind, int32_t index, int32_t maxCost, const UserDeckEntity& deck, const Quest& quest);
    static Row ofEventDeck(MenuKind kind, int32_t index, int32_t maxCost, const UserEventDeckEntity& deck,
                           const Quest& quest);
    // Without a support; the quest may put servants in, the first time that the party is shown.
    static Row ofOwnServants(bool& isModified, MenuKind kind, int32_t index, int32_t maxCost,
                             const UserEventDeckEntity& deck, const Quest& quest, bool isFirstEnforceChange);
    static Row ofSupportOnly(int32_t index, int32_t maxCost, int64_t userEquipId, const Quest& quest);
    static Row ofLimitedNumber(bool& isModified, MenuKind kind, int32_t index, int32_t maxCost,
                               const UserEventDeckEntity& deck, const Quest& quest);
    // With the quest's own supports. `isNew`: nothing was stored yet.
    static Row ofNpcs(bool& isModified, MenuKind kind, int32_t index, int32_t maxCost, const UserEventDeckEntity& deck,
                      const Quest& quest, bool isNew);
    void Set(const PartyListViewItem& row);
    Row Clone() const;

    MenuKind GetMenuKind() const { return menuKind; }
    static bool IsSpecificMenuKind(MenuKind menuKind, bool isEventDeck);
    bool IsSpecificMenuKind() const;
    int64_t DeckId() const { return id; } // of an event's party the event
    int32_t DeckNum() const { return index + 1; }
    const std::string& DeckName() const { return deckName; }
    std::string DefaultDeckName() const;
    int32_t Cost() const { return cost; }
    int32_t MaxCost() const { return maxCost; }
    int64_t UserEquipId() const { return userEquipId; }
    const Ref<QuestRestrictionInfo>& GetQuestRestriction() const { return questRestrictionInfo; }
    bool IsSupportOnly() const { return questRestrictionInfo && questRestrictionInfo->IsSupportOnly(); }

    // ---- members
    const Ref<Slot>& GetMember(int32_t num) const;
    void SetMember(int32_t num, const PartyServantListViewItem& row); // the equipment stays with the place
    void SwapMember(int32_t num1, int32_t num2);                      // Modify() follows
    void ClearMember(int32_t num);
    void ClearMember(); // all but the support
    void LeaderOnly();
    void ClearEquip();
    void ClearFollower();
    void SetEquip(int32_t num, int64_t userSvtId); // taken from who wears it
    void SetUserEquip(int64_t userEquipId) { this->userEquipId = userEquipId; }
    void SetDeckName(const std::string& name);
    void ClearDeckName();
    void Modify(); // reads the player's servants again
    void CheckRestriction();

    // ---- questions
    DeckCondition GetDeckCondition() const;
    DeckCondition GetStartDeckCondition() const;
    bool CompMember(const PartyListViewItem& row) const;
    bool IsDeckEmpty() const;
    bool IsDeckInit() const;
    bool IsEquipEmpty() const { return GetEquipList().isEmpty(); }
    List<int64_t> GetEquipList() const;
    int32_t GetWeareMember(int64_t userSvtId) const; // -1: nobody
    List<Ref<ServantEntity>> GetSvtEntityList() const;
    List<std::string> GetSvtNameList() const;
    List<bool> GetIsFollowerList() const;
    int32_t GetFriendPointUpVal() const;                                      // the largest
    List<Ref<EventUpValInfo>> GetEventUpVal(List<int32_t>& eventIds) const;   // of each member, for all of these events
    std::vector<Ref<EventMargeItemUpValInfo>> GetTotalEventPointInfo() const; // of all members together
    List<int32_t> GetCommandCardList(int32_t typeMax) const;                  // of the front line
    List<std::string> GetAssetNameList() const;                               // of the figures; absent without any

    // ---- to be stored
    Ref<UserDeckEntity> GetUserDeck(const PartyListViewItem* baseItem = nullptr) const; // with the other's members
    Ref<UserEventDeckEntity> GetUserEventDeck() const;

private:
    // Members as they are stored.
    struct Stored {
        std::vector<Ref<UserServantEntity>> servants;
        std::vector<List<int64_t>> equips;
    };
    static Stored stored(const PartyEntity& deck);
    static Row start(MenuKind kind, int32_t index, int32_t maxCost, const Quest& quest);
    Ref<Slot> ownPlace(int32_t num, const Stored& stored, int32_t myServantNum = -1) const;
    Ref<Slot> supportsPlace(int32_t num, const Quest& quest) const;
    Ref<Slot> npcsPlace(int32_t num, const Ref<FollowerInfo>& npc) const;
    void fill(const Stored& stored, int32_t supportNumber, const Quest& quest);
    void fillByStartingPlaces(const Stored& stored, const std::vector<Ref<FollowerInfo>>& npcs);
    void finish(); // the cost, and what the quest says
    void changeCost(int32_t num, const std::function<void(Slot&)>& change);
    DeckCondition numberCondition(int32_t frontLine, int32_t supports) const;
    Ref<DeckServantData> storedPlace(int32_t num) const;

    MenuKind menuKind{};
    int32_t maxCost = 0;
    std::vector<Ref<Slot>> memberList;
    int64_t id = 0;
    int32_t cost = 0;
    bool isDeckNameDefault = false;
    std::string deckName;
    int64_t userEquipId = 0;
    Ref<EventUpValSetupInfo> setupInfo;
    Ref<QuestRestrictionInfo> questRestrictionInfo;
};
}
