/*
 * Builds the rows of the party list, lets their members be changed, and decides whether a party
 * may start. Each factory runs the same path: start() sets the quest and the limits, the places
 * are filled from the stored deck and the supports, and finish() sums the cost and checks the
 * restrictions. Later changes adjust `cost` by differences, so it must stay equal to the sum over
 * the places. At the end GetUserDeck and GetUserEventDeck turn a row back into stored form. Places
 * count from 0 in a row and from 1 in stored data.
 */
#include "game/party/party_list_view_item.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_marge_up_val_info.h"
#include "game/masterdata/tables/quest/npc_follower.h"
#include <algorithm>

namespace game {
using Kind = PartyListViewItem::MenuKind;
using Condition = PartyListViewItem::DeckCondition;
using Npcs = std::vector<Ref<FollowerInfo>>;
// The whole party; frontLine() is how many of its first places count as the front when the start
// is judged.
static int32_t places() { return BalanceConfig::DeckMemberMax; }
static int32_t frontLine() { return BalanceConfig::DeckMainMemberMax; }

PartyListViewItem::PartyListViewItem(int32_t index) : ListViewItem(index) {
    // The list gets its full length here, and the code below replaces slots but adds and removes
    // none. That is why places are indexed without a test in many methods.
    for (int32_t num = 0; num < places(); ++num) memberList.push_back(make<Slot>(num));
}

// ---- rows of stored parties
PartyListViewItem::Stored PartyListViewItem::stored(const PartyEntity& deck) {
    Stored members{deck.GetUserServantList(), {}};
    // Fills up with null or cuts, so that there is exactly one entry for each place, whatever the
    // deck held.
    members.servants.resize(size_t(places()));
    for (int32_t num = 0; num < places(); ++num) members.equips.push_back(deck.GetEquipList(num));
    return members;
}
// Sets the quest's data before any place is filled, because ownPlace and its sisters hand these
// fields of the row to the slots they make.
PartyListViewItem::Row PartyListViewItem::start(MenuKind kind, int32_t index, int32_t maxCost, const Quest& quest) {
    auto row = make<PartyListViewItem>(index);
    row->menuKind = kind;
    row->maxCost = maxCost;
    row->setupInfo = quest.setupInfo;
    row->questRestrictionInfo = quest.restriction;
    return row;
}
Ref<PartyListViewItem::Slot> PartyListViewItem::ownPlace(int32_t num, const Stored& stored,
                                                         int32_t myServantNum) const {
    auto& servant = stored.servants[size_t(num)];
    if (!servant) return make<Slot>(num, false, setupInfo, questRestrictionInfo, myServantNum);
    // Equipment is looked up only when a servant stands here, so a Stored without servants may
    // leave its equips empty.
    return make<Slot>(num, servant, stored.equips[size_t(num)], setupInfo, questRestrictionInfo, Slot::Campaigns());
}
Ref<PartyListViewItem::Slot> PartyListViewItem::supportsPlace(int32_t num, const Quest& quest) const {
    // No support is chosen yet: the place is still marked as a support's, with -1 where ownPlace
    // gives a number of own servants.
    if (!quest.support) return make<Slot>(num, true, setupInfo, questRestrictionInfo, -1);
    return make<Slot>(num, quest.support, quest.supportClassId, setupInfo, questRestrictionInfo,
                      quest.friendPointCampaigns);
}
// supportNumber counts from 1, so 3 means place 2, and 0 matches no place. A servant stored at the
// support's place is passed over.
void PartyListViewItem::fill(const Stored& stored, int32_t supportNumber, const Quest& quest) {
    for (int32_t num = 0; num < places(); ++num)
        memberList[size_t(num)] = num + 1 == supportNumber ? supportsPlace(num, quest) : ownPlace(num, stored);
}
void PartyListViewItem::finish() {
    cost = 0;
    for (auto& member : memberList) cost += member->MargeCost();
    // Comes last, because the slots are given the whole row and should find every place filled and
    // the cost summed.
    CheckRestriction();
}

// A number below 1 means that none is stored; the support then goes to the last place of the front
// line, number 3 if that line has three.
static int32_t supportNumber(const PartyEntity& deck) {
    auto number = deck.GetFollowerIndex();
    return number < 1 ? frontLine() : number;
}
PartyListViewItem::Row PartyListViewItem::ofDeck(MenuKind kind, int32_t index, int32_t maxCost,
                                                 const UserDeckEntity& deck, const Quest& quest) {
    auto row = start(kind, index, maxCost, quest);
    row->id = deck.id;
    row->SetDeckName(deck.name);
    // A deck without deckInfo gives 0, no outfit.
    row->userEquipId = deck.deckInfo ? deck.deckInfo->userEquipId : 0;
    row->fill(stored(deck), supportNumber(deck), quest);
    row->finish();
    return row;
}
PartyListViewItem::Row PartyListViewItem::ofEventDeck(MenuKind kind, int32_t index, int32_t maxCost,
                                                      const UserEventDeckEntity& deck, const Quest& quest) {
    auto row = start(kind, index, maxCost, quest);
    // Here id holds the event and not a deck; GetUserEventDeck writes it back as eventId.
    row->id = deck.eventId;
    row->ClearDeckName();
    row->userEquipId = deck.deckInfo ? deck.deckInfo->userEquipId : 0;
    row->fill(stored(deck), supportNumber(deck), quest);
    row->finish();
    return row;
}

// isModified is only ever set to true, so the caller has to begin with false and can pass one flag
// through several calls.
PartyListViewItem::Row PartyListViewItem::ofOwnServants(bool& isModified, MenuKind kind, int32_t index, int32_t maxCost,
                                                        const UserEventDeckEntity& deck, const Quest& quest,
                                                        bool isFirstEnforceChange) {
    auto row = start(kind, index, maxCost, quest);
    row->id = deck.eventId;
    row->ClearDeckName();
    row->userEquipId = deck.deckInfo ? deck.deckInfo->userEquipId : 0;
    auto members = stored(deck);
    if (kind == Kind::SINGLE_MEMBER_QUEST_START) {
        auto fixed = orEmpty(quest.restriction->GetFixedMyServantSingleSvtIdList());
        auto forced = orEmpty(quest.restriction->GetSvtIdBattleList());
        // Places beyond the fixed list are emptied. With two fixed places and forced ids {0, 500},
        // the first keeps its servant, while the second gets the player's servant 500 unless that
        // one already stands there. The swap is done only if isFirstEnforceChange is set, and it
        // is what marks the row as modified.
        for (size_t num = 0; num < members.servants.size(); ++num) {
            auto& servant = members.servants[num];
            if (num >= fixed.size())
                servant = nullptr;
            else if (isFirstEnforceChange && num < forced.size() && forced[num] > 0 &&
                     (!servant || servant->svtId != forced[num])) {
                servant = table<UserServantMaster>().getSvtIdBattle(forced[num]);
                isModified = true;
            }
        }
    }
    row->fill(members, 0, quest);
    row->finish();
    return row;
}

PartyListViewItem::Row PartyListViewItem::ofSupportOnly(int32_t index, int32_t maxCost, int64_t userEquipId,
                                                        const Quest& quest) {
    auto row = start(Kind::SUPPORT_ONLY_QUEST_START, index, maxCost, quest);
    row->userEquipId = userEquipId;
    // Nobody of the player's own takes part: all servants are null, and the support stands at
    // number 1, the first place.
    row->fill(Stored{std::vector<Ref<UserServantEntity>>(size_t(places())), {}}, 1, quest);
    row->finish();
    return row;
}

PartyListViewItem::Row PartyListViewItem::ofLimitedNumber(bool& isModified, MenuKind kind, int32_t index,
                                                          int32_t maxCost, const UserEventDeckEntity& deck,
                                                          const Quest& quest) {
    auto row = start(kind, index, maxCost, quest);
    row->id = deck.eventId;
    row->userEquipId = deck.deckInfo ? deck.deckInfo->userEquipId : 0;
    auto limit = quest.restriction->GetServantNumRestriction();
    auto support = deck.GetFollowerIndex();
    // The support has to stand within the allowed number. With a limit of 2 and a stored support
    // at 3, it moves to 2 and the row counts as modified.
    if (support < 1 || support > limit) {
        isModified = true;
        support = std::min(limit, frontLine());
    }
    auto members = stored(deck);
    // The limit is raised to 0 at least, since a negative one would become a huge unsigned number
    // and skip the loop.
    for (auto num = size_t(std::max(limit, 0)); num < members.servants.size(); ++num) {
        // Takes the servant out and tells whether there was one, so that clearing an empty place
        // is not reported as a change.
        if (!std::exchange(members.servants[num], nullptr)) continue;
        isModified = true;
    }
    row->fill(members, support, quest);
    row->finish();
    return row;
}

// ---- with the quest's own supports
static Ref<FollowerInfo> startingAt(const Npcs& npcs, int32_t num) {
    // npcInitIdx counts from 1, so a support with 3 starts at place 2.
    auto found = std::ranges::find_if(npcs, [&](auto& npc) { return npc->npcInitIdx == num + 1; });
    return found == npcs.end() ? nullptr : *found;
}
static Ref<FollowerInfo> withId(const Npcs& npcs, int64_t npcFollowerSvtId) {
    auto found = std::ranges::find_if(npcs, [&](auto& npc) { return npc->npcFollowerSvtId == npcFollowerSvtId; });
    return found == npcs.end() ? nullptr : *found;
}
// The support that is stored at each place, 0 for none.
static std::vector<int64_t> storedNpcs(const PartyEntity& deck) {
    std::vector<int64_t> ids(size_t(places()), 0);
    if (!deck.deckInfo) return ids;
    for (auto& place : orEmpty(deck.deckInfo->svts)) {
        // Stored places count from 1; a number outside the party is skipped.
        if (place->id >= 1 && place->id <= places()) ids[size_t(place->id - 1)] = place->npcFollowerSvtId;
    }
    return ids;
}
// Fits if as many supports are stored as the quest has and at least one of them is known. Two
// stored against three do not fit; three against three do, even if one id is unknown.
static bool isFitting(const std::vector<int64_t>& stored, const Npcs& npcs) {
    auto count = std::ranges::count_if(stored, [](int64_t id) { return id > 0; });
    bool isAnyKnown = std::ranges::any_of(stored, [&](int64_t id) { return id > 0 && withId(npcs, id); });
    return isAnyKnown && size_t(count) == npcs.size();
}

// The class comes from the first entry of the leader list, or is 0 if that list is empty.
Ref<PartyListViewItem::Slot> PartyListViewItem::npcsPlace(int32_t num, const Ref<FollowerInfo>& npc) const {
    auto leaders = orEmpty(npc->userSvtLeaderHash);
    auto classId = leaders.isEmpty() ? 0 : leaders[0]->classId;
    return make<Slot>(num, npc, classId, setupInfo, questRestrictionInfo, Slot::Campaigns());
}
// Each place goes first to the support that starts there, then to an own servant while the quest
// allows more, then to the next support in list order. With 1 own servant and two supports without
// a starting place, the order is own, first support, second support, and the rest stay empty.
void PartyListViewItem::fillByStartingPlaces(const Stored& stored, const Npcs& npcs) {
    int32_t own = 0;
    const Stored nobody{std::vector<Ref<UserServantEntity>>(size_t(places())), {}};
    for (int32_t num = 0; num < places(); ++num) {
        auto& place = memberList[size_t(num)];
        auto npc = startingAt(npcs, num);
        if (!npc && own < questRestrictionInfo->GetMyServantNumRestriction()) {
            // The slot gets the count of own places before it, 0 for the first, and the count then
            // goes up.
            place = ownPlace(num, stored, own++);
            continue;
        }
        // num - own is how many places went to others so far. It cannot be negative, since own
        // grows by at most one for each place.
        if (!npc && size_t(num - own) < npcs.size()) npc = npcs[size_t(num - own)];
        place = npc ? npcsPlace(num, npc) : ownPlace(num, nobody, own);
    }
}

PartyListViewItem::Row PartyListViewItem::ofNpcs(bool& isModified, MenuKind kind, int32_t index, int32_t maxCost,
                                                 const UserEventDeckEntity& deck, const Quest& quest, bool isNew) {
    auto row = start(kind, index, maxCost, quest);
    row->id = deck.eventId;
    row->userEquipId = deck.deckInfo ? deck.deckInfo->userEquipId : 0;
    auto& rules = *quest.restriction;
    auto npcs = table<NpcFollowerMaster>().GetQuestFollowerList(rules.questId, rules.questPhase);
    auto members = stored(deck);
    auto placed = storedNpcs(deck);
    bool isEditable = rules.IsNpcEditablePos(), isRebuilt = isNew;
    // An editable party whose stored supports do not fit the quest is set up anew, and the
    // player's servants in it are dropped too.
    if (!isNew && isEditable && !isFitting(placed, npcs)) {
        members.servants.assign(size_t(places()), nullptr);
        isRebuilt = true;
    }

    // Here the supports stay where the player put them.
    if (isEditable && !isRebuilt) {
        for (int32_t num = 0; num < places(); ++num) {
            auto npcId = placed[size_t(num)];
            auto npc = npcId > 0 ? withId(npcs, npcId) : nullptr;
            // Cleared before the slot is made, so a stored id that the quest no longer knows
            // leaves an empty place and does not bring back a servant.
            if (npcId > 0) members.servants[size_t(num)] = nullptr;
            row->memberList[size_t(num)] = npc ? row->npcsPlace(num, npc) : row->ownPlace(num, members);
        }
        row->finish();
        return row;
    }

    if (!isRebuilt) {
        auto numberLimit = rules.IsServantNum() ? rules.GetServantNumRestriction() : places();
        int32_t own = 0;
        for (int32_t num = 0; num < places(); ++num) {
            auto& servant = members.servants[size_t(num)];
            if (!servant) continue;
            ++own;
            // A servant stays if the place is within the number limit, the count of own servants
            // is not passed and no support starts there. With 2 own servants allowed and servants
            // at places 0, 1 and 3, the last is taken out.
            if (num + 1 <= numberLimit && own <= rules.GetMyServantNumRestriction() && !startingAt(npcs, num)) continue;
            servant = nullptr;
            // Where only the quest's supports fight, taking out own servants is expected and not
            // reported.
            if (!rules.IsNpcOnlyBattle()) isModified = true;
        }
    }
    row->fillByStartingPlaces(members, npcs);
    row->finish();
    // An editable party that kept its places has returned above, so this one was rebuilt. It is
    // reported as changed only if it meets the party conditions.
    if (isEditable && row->GetDeckCondition() == Condition::OK) isModified = true;
    return row;
}

void PartyListViewItem::Set(const PartyListViewItem& row) {
    ListViewItem::Set(row);
    menuKind = row.menuKind;
    maxCost = row.maxCost;
    id = row.id;
    cost = row.cost;
    isDeckNameDefault = row.isDeckNameDefault;
    deckName = row.deckName;
    userEquipId = row.userEquipId;
    setupInfo = row.setupInfo;
    questRestrictionInfo = row.questRestrictionInfo;
    // The slots are cloned and not shared, so that changing the copy leaves the first row's
    // members alone.
    for (size_t num = 0; num < memberList.size(); ++num) memberList[num] = row.memberList[num]->Clone();
}
PartyListViewItem::Row PartyListViewItem::Clone() const {
    auto copy = make<PartyListViewItem>(index);
    copy->Set(*this);
    return copy;
}

// ---- what it is
bool PartyListViewItem::IsSpecificMenuKind(MenuKind menuKind, bool isEventDeck) {
    // Only QUEST_START and SELECT_PARTY without an event deck are ordinary; all other kinds use
    // special parties.
    return isEventDeck || (menuKind != Kind::QUEST_START && menuKind != Kind::SELECT_PARTY);
}
bool PartyListViewItem::IsSpecificMenuKind() const {
    return IsSpecificMenuKind(menuKind, questRestrictionInfo && questRestrictionInfo->GetUserEventDeckNum() > 0);
}
std::string PartyListViewItem::DefaultDeckName() const {
    return text("PARTY_ORGANIZATION_NAME_BASE") + LocalizationManager::ConvertNumberToRomaNumber(DeckNum());
}
void PartyListViewItem::SetDeckName(const std::string& name) {
    // A name equal to the default counts as none, so typing the default by hand does not make it a
    // name of the player's own.
    if (name.empty() || name == DefaultDeckName()) return ClearDeckName();
    deckName = name;
    isDeckNameDefault = false;
}
void PartyListViewItem::ClearDeckName() {
    deckName = DefaultDeckName();
    isDeckNameDefault = true;
}

// ---- members
const Ref<PartyListViewItem::Slot>& PartyListViewItem::GetMember(int32_t num) const {
    // The cast turns a negative number into a huge one, so one comparison catches both ends.
    if (size_t(num) >= memberList.size()) throwMissing("place of a party");
    return memberList[size_t(num)];
}
// Takes the member's cost out, changes it and adds the new one. With a total of 50, a member going
// from 12 to 8 gives 38 and then 46. The change may touch only this one member, or the total no
// longer fits.
void PartyListViewItem::changeCost(int32_t num, const std::function<void(Slot&)>& change) {
    auto& member = *GetMember(num);
    cost -= member.MargeCost();
    change(member);
    cost += member.MargeCost();
}
void PartyListViewItem::SetMember(int32_t num, const PartyServantListViewItem& row) {
    changeCost(num, [&](Slot& member) { member.Modify(row); });
    CheckRestriction();
}
// Both members stay in the party, so the total cost is left as it is.
void PartyListViewItem::SwapMember(int32_t num1, int32_t num2) { GetMember(num1)->Swap(*GetMember(num2)); }
void PartyListViewItem::ClearMember(int32_t num) {
    changeCost(num, [](Slot& member) { member.Empty(); });
    CheckRestriction();
}
void PartyListViewItem::ClearMember() {
    for (auto& member : memberList) {
        if (!member->IsFollower()) member->Empty();
    }
    // Supports stay, and they are counted as costing nothing.
    cost = 0;
    CheckRestriction();
}
void PartyListViewItem::LeaderOnly() {
    for (size_t num = 1; num < memberList.size(); ++num) {
        if (!memberList[num]->IsFollower()) memberList[num]->Empty();
    }
    // Only the first place still counts; supports further back are again taken as free.
    cost = memberList[0]->MargeCost();
    CheckRestriction();
}
void PartyListViewItem::ClearEquip() {
    for (auto& member : memberList) {
        // The slot returns the cost of what it took off, and that leaves the total.
        if (!member->IsFollower()) cost -= member->ClearEquip();
    }
    CheckRestriction();
}
void PartyListViewItem::ClearFollower() {
    for (auto& member : memberList) member->ClearFollower();
    CheckRestriction();
}
void PartyListViewItem::SetEquip(int32_t num, int64_t userSvtId) {
    for (int32_t other = 0; other < places(); ++other) {
        // One piece can be worn by one member only, so it is taken from the others first and its
        // cost there is subtracted. An id of 0 or less takes nothing from them.
        if (other != num && userSvtId > 0) cost -= GetMember(other)->RemoveEquipUserServantId(userSvtId);
    }
    changeCost(num, [&](Slot& member) { member.SetEquipUserServantId(userSvtId); });
    CheckRestriction();
}
void PartyListViewItem::Modify() {
    for (auto& member : memberList) member->Modify();
    CheckRestriction();
}
// Asks all places again after a change, not just the changed one, since each slot is given the
// whole row and its answer can depend on the others.
void PartyListViewItem::CheckRestriction() {
    for (int32_t num = 0; num < places(); ++num) memberList[size_t(num)]->CheckRestriction(this, num);
}

// ---- may it start?
Condition PartyListViewItem::numberCondition(int32_t count, int32_t supports) const {
    auto& rules = *questRestrictionInfo;
    // No more than a full front line is asked for: with a required number of 5 and a front of 3,
    // two servants and one support are enough.
    bool isEnough = count + supports >= std::min(rules.GetServantNumRestriction(), frontLine());
    if (isEnough) return Condition::OK;
    if (!rules.IsFixedMyServantPosition()) return Condition::RESTRICTION_SERVANT_NUM;
    auto agreed = std::ranges::count_if(memberList, &Slot::IsFixedMyServantPositionAgreement);
    // Tells apart a plain lack of servants from one where required positions are unfilled as well.
    return rules.GetFixedMyServantPositionCount() > agreed
               ? Condition::RESTRICTION_SERVANT_NUM_AND_FIXED_MY_SERVANT_POSITION
               : Condition::RESTRICTION_SERVANT_NUM;
}

// Gives the first reason that applies, so the order of the tests decides what the player is told.
// A cost equal to the limit still passes.
Condition PartyListViewItem::GetDeckCondition() const {
    if (cost > maxCost) return Condition::COST_OVER;
    int32_t inFront = 0, own = 0, supports = 0;
    for (int32_t num = 0; num < places(); ++num) {
        auto& member = *memberList[size_t(num)];
        bool isInFront = num < frontLine();
        if (member.IsLeave()) return Condition::LEAVE_SERVANT;
        // A time of 0 already counts as fatigue; only a negative one means none.
        if (member.FatigureTime() >= 0) return Condition::FATIGURE_SERVANT;
        // A support counts only in the front line, while `own` counts servants of the whole party.
        if (member.IsFollower())
            supports += isInFront;
        else if (member.UserServant()) {
            ++own;
            inFront += isInFront;
        }
    }

    switch (menuKind) {
    case Kind::NUM_RESTRICTION_QUEST_START:
    case Kind::NUM_AND_POSITION_RESTRICTION_QUEST_START: {
        // However many supports stand in front, this kind counts them as one; the kind with the
        // quest's own supports counts them all.
        auto condition = numberCondition(inFront, supports > 0 ? 1 : 0);
        if (condition != Condition::OK) return condition;
        break;
    }
    // Returns at once, so neither the numbers nor doubled servants are looked at.
    case Kind::FIX_SUPPORT_ONLY_QUEST_START: return Condition::OK;
    case Kind::FIX_SUPPORT_QUEST_START: {
        auto& rules = *questRestrictionInfo;
        auto condition = rules.IsServantNum() ? numberCondition(inFront, supports) : Condition::OK;
        if (condition != Condition::OK) return condition;
        if (rules.IsMyServantNum() && !rules.CheckMyServantNumRestriction(own))
            return Condition::RESTRICTION_MY_SERVANT_FIX_SUPPORT_QUEST;
        break;
    }
    default:
        if (own == 0) return Condition::EMPTY_DECK_MEMBER;
        // Comes before the shortage test, which would otherwise hide it: a leader alone in front,
        // with or without a support, gets this answer.
        if (inFront == 1 && memberList[0]->UserServant()) return Condition::LEADER_ONLY_DECK_MEMBER;
        // With a front of three, two own servants and a support there are enough, and two without
        // a support are not.
        if (inFront + (supports > 0) < frontLine()) return Condition::SHORTAGE_DECK_MEMBER;
    }

    std::vector<int32_t> servants;
    for (auto& member : memberList) {
        if (!member->UserServant() || !member->Servant()) continue;
        // Compared by base id, so two forms with different ids but the same base count as the same
        // servant.
        auto base = member->Servant()->baseSvtId;
        if (std::ranges::find(servants, base) != servants.end()) return Condition::SAME_SAERVANT;
        servants.push_back(base);
    }
    return Condition::OK;
}

Condition PartyListViewItem::GetStartDeckCondition() const {
    // Needs nothing from the player's own servants, so nothing is tested.
    if (menuKind == Kind::SUPPORT_ONLY_QUEST_START) return Condition::OK;
    if (menuKind == Kind::SINGLE_MEMBER_QUEST_START) {
        auto fixed = orEmpty(questRestrictionInfo->GetFixedMyServantSingleSvtIdList());
        // Only the fixed places are compared, each with the id asked for there; cost and numbers
        // play no part for this kind.
        for (size_t num = 0; num < std::min(fixed.size(), memberList.size()); ++num) {
            if (memberList[num]->SvtId() != fixed[num]) return Condition::RESTICTION_FIXED_MY_SERVANT_SINGLE;
        }
        return Condition::OK;
    }
    auto costLimit = questRestrictionInfo ? questRestrictionInfo->GetTotalCostRestriction() : 0;
    // The quest's cost limit is tested before the party's own conditions, so it is the reason
    // given when both fail. A limit of 0 means none.
    if (costLimit > 0 && cost > costLimit) return Condition::RESTICTION_COST_OVER;
    auto condition = GetDeckCondition();
    // Without rules this is the whole answer; the tests below read the rules and the marks that
    // CheckRestriction left in the slots.
    if (condition != Condition::OK || !questRestrictionInfo) return condition;

    auto any = [this](auto question) { return std::ranges::any_of(memberList, question); };
    if (any(&Slot::IsQuestRestriction)) return Condition::RESTICTION;
    if (any(&Slot::IsFixedSupportPositionRestriction)) return Condition::RESTICTION_FIXED_SUPPORT_POSITION;
    auto agreed = std::ranges::count_if(memberList, &Slot::IsFixedMyServantPositionAgreement);
    if (questRestrictionInfo->GetFixedMyServantPositionCount() > agreed)
        return Condition::RESTICTION_FIXED_MY_SERVANT_POSITION;
    return any(&Slot::IsUniqueSvtRestriction) ? Condition::RESTICTION_UNIQUE_SERVANT : Condition::OK;
}

// ---- other questions
bool PartyListViewItem::CompMember(const PartyListViewItem& row) const {
    // Compares the name and the members; a different outfit alone does not make two rows differ.
    return deckName == row.deckName &&
           std::ranges::equal(memberList, row.memberList, [](auto& a, auto& b) { return a->CompMember(*b); });
}
bool PartyListViewItem::IsDeckEmpty() const {
    return std::ranges::none_of(memberList, [](auto& member) { return bool(member->UserServant()); });
}
bool PartyListViewItem::IsDeckInit() const {
    return IsDeckEmpty() && (isDeckNameDefault || deckName == DefaultDeckName());
}
List<int64_t> PartyListViewItem::GetEquipList() const {
    List<int64_t> worn;
    worn.own();
    for (auto& member : memberList) {
        for (auto equip : member->GetEquipList()) {
            // Places without equipment are left out, so the position in this list does not tell
            // the place.
            if (equip > 0) worn.add(equip);
        }
    }
    return worn;
}
int32_t PartyListViewItem::GetWeareMember(int64_t userSvtId) const {
    // Without this an id of 0 could match a place where nothing is worn.
    if (userSvtId <= 0) return -1;
    auto found = std::ranges::find_if(memberList, [&](auto& member) { return member->EquipUserSvtId() == userSvtId; });
    return found == memberList.end() ? -1 : int32_t(found - memberList.begin());
}
// Asks each place in order and keeps empty answers, so the index in the list is the place;
// GetTotalEventPointInfo relies on that.
template<class T, class Question>
static List<T> answers(const std::vector<Ref<PartyListViewItem::Slot>>& members, Question question) {
    List<T> list;
    for (auto& member : members) list.add(question(*member));
    return list;
}
List<Ref<ServantEntity>> PartyListViewItem::GetSvtEntityList() const {
    return answers<Ref<ServantEntity>>(memberList, [](Slot& member) { return member.Servant(); });
}
List<std::string> PartyListViewItem::GetSvtNameList() const {
    return answers<std::string>(memberList, [](Slot& member) { return member.SvtNameText(); });
}
List<bool> PartyListViewItem::GetIsFollowerList() const {
    return answers<bool>(memberList, [](Slot& member) { return member.IsFollower(); });
}
int32_t PartyListViewItem::GetFriendPointUpVal() const {
    // The largest single bonus counts, not the sum, and the result is never below 0.
    int32_t largest = 0;
    for (auto& member : memberList) largest = std::max(largest, member->GetFriendPointUpVal());
    return largest;
}
List<Ref<EventUpValInfo>> PartyListViewItem::GetEventUpVal(List<int32_t>& eventIds) const {
    eventIds = orEmpty(setupInfo ? setupInfo->EventIdList() : List<int32_t>());
    if (eventIds.isEmpty()) eventIds = {0}; // some bonuses hold in every quest
    return answers<Ref<EventUpValInfo>>(memberList, [](Slot& member) {
        // Stays null if the slot gives nothing, which callers have to test.
        Ref<EventUpValInfo> info;
        member.GetEventUpVal(info);
        return info;
    });
}
std::vector<Ref<EventMargeItemUpValInfo>> PartyListViewItem::GetTotalEventPointInfo() const {
    List<int32_t> eventIds;
    auto members = GetEventUpVal(eventIds);
    std::vector<Ref<EventMargeItemUpValInfo>> all;
    // Sums up each event separately and puts the results one after another, so an item can come up
    // once for each event.
    for (auto eventId : eventIds) {
        EventPartyMargeUpValInfo sum(eventId, GetSvtEntityList(), GetSvtNameList(), GetIsFollowerList());
        for (size_t i = 0; i < members.size(); ++i) {
            if (members[i]) sum.Add(members[i]->GetDropItemList(int32_t(i)));
        }
        std::ranges::copy(sum.GetList(), std::back_inserter(all));
    }
    return all;
}
List<int32_t> PartyListViewItem::GetCommandCardList(int32_t typeMax) const {
    auto sum = List<int32_t>::sized(size_t(typeMax));
    // Only the front line brings cards. With typeMax 3, {2, 2, 1} and {1, 1, 3} add up to {3, 3,
    // 4}; types beyond typeMax are ignored.
    for (int32_t num = 0; num < frontLine(); ++num) {
        auto cards = orEmpty(memberList[size_t(num)]->GetCommandCardList());
        for (size_t type = 0; type < std::min(cards.size(), sum.size()); ++type) sum[type] += cards[type];
    }
    return sum;
}
List<std::string> PartyListViewItem::GetAssetNameList() const {
    List<std::string> names;
    for (auto& member : memberList) {
        // Empty names are left out, but a name that two members share comes twice.
        if (auto name = member->GetAssetName(); !name.empty()) names.add(name);
    }
    return names;
}

// ---- to be stored
Ref<DeckServantData> PartyListViewItem::storedPlace(int32_t num) const {
    auto& member = *memberList[size_t(num)];
    // Stored places count from 1; storedNpcs takes the one off again.
    auto place = make<DeckServantData>(num + 1);
    // A support is stored by its flag alone, with 0 as the servant.
    place->userSvtId = !member.IsFollower() && member.UserServant() ? member.UserServant()->id : 0;
    place->isFollowerSvt = member.IsFollower();
    place->userSvtEquipIds = member.GetEquipList();
    return place;
}
Ref<UserDeckEntity> PartyListViewItem::GetUserDeck(const PartyListViewItem* baseItem) const {
    // Number, id and name come from this row, but outfit and members from the base if one is
    // given; that stores one party's members under another party's name.
    auto& source = baseItem ? *baseItem : *this;
    auto deck = make<UserDeckEntity>();
    deck->id = id;
    deck->deckNo = DeckNum();
    deck->name = deckName;
    deck->deckInfo = make<DeckServant>(places(), source.userEquipId);
    for (int32_t num = 0; num < places(); ++num) deck->deckInfo->svts[size_t(num)] = source.storedPlace(num);
    return deck;
}
Ref<UserEventDeckEntity> PartyListViewItem::GetUserEventDeck() const {
    auto deck = make<UserEventDeckEntity>();
    deck->userId = game::userId();
    deck->eventId = int32_t(id);
    deck->deckNo = DeckNum();
    deck->deckInfo = make<DeckServant>(places(), userEquipId);
    bool isEditable = questRestrictionInfo && questRestrictionInfo->IsNpcEditablePos();
    // Editable positions are excluded here, because those supports have to be stored with their
    // places.
    bool isFixed = questRestrictionInfo && questRestrictionInfo->IsNpcMulitipleOrOnly() && !isEditable;
    for (int32_t num = 0; num < places(); ++num) {
        auto& member = *memberList[size_t(num)];
        // The quest itself sets where these supports stand, so their places are not written.
        if (isFixed && member.IsFollower()) continue;
        auto place = storedPlace(num);
        if (isEditable) {
            // The support's own id is stored in place of the flag. ofNpcs reads it back through
            // storedNpcs to put the support where the player left it.
            place->npcFollowerSvtId = member.GetNpcFollowerServantId();
            place->isFollowerSvt = false;
        }
        deck->deckInfo->svts[size_t(num)] = place;
    }
    return deck;
}
}
