/*
 * Gathers the restrictions of one quest phase and answers whether a servant, a place or a number
 * of servants fits them. The constructor loads the rules with their attachment rows, builds the
 * warning text and copies the quest's flags and the phase's picture data; the checks then work
 * from these members. Rules are found by kind through last(), on which most of the small getters
 * rest. The check for a servant standing twice also needs SetDeckInfo, called again whenever the
 * party changes, unless the caller passes the party itself.
 */
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "engine/core/log.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/party/party_list_view_item.h"
#include "game/party/party_organization_utility.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
using Type = Restriction::Type;

// Kinds that speak of the whole party; all others look at each servant.
static bool isOfParty(int32_t kind) {
    // A kind listed here is left out of isRestriction_ and of the warning text. A new kind that
    // concerns the whole party has to be added, or the constructor would announce it as a
    // restriction on single servants.
    return isOneOf(Type(kind), {Type::TOTAL_COST, Type::SUPPORT_ONLY, Type::UNIQUE_SVT_ONLY,
                                Type::FIXED_SUPPORT_POSITION, Type::FIXED_MY_SVT_INDIVIDUALITY_POSITION_MAIN,
                                Type::FIXED_MY_SVT_INDIVIDUALITY_SINGLE, Type::SVT_NUM, Type::MY_SVT_NUM});
}

QuestRestrictionInfo::QuestRestrictionInfo(int32_t eventId, int32_t questId, int32_t questPhase)
    : eventId(eventId),
      questId(questId),
      questPhase(questPhase) {
    // Fills both lists in one call. This has to come first, since IsUniqueServant() and the loop
    // below read rules_.
    rules_ = table<QuestRestrictionMaster>().getRestrictionList(attachments_, questId, questPhase);
    for (auto& rule : rules_) {
        if (isOfParty(rule->type)) continue;
        // The exchange gives the old flag, so the first name gets no line break before it: names A
        // and B become "A\nB".
        if (std::exchange(isRestriction_, true)) confirmRestrictionMessage_ += '\n';
        confirmRestrictionMessage_ += rule->getName();
    }
    if (isRestriction_)
        restrictionMessage_ = text("PARTY_ORGANIZATION_QUEST_RESTRICTION_WARNING") + "\n" + confirmRestrictionMessage_;
    // The list exists just under the unique servant rule, and its presence later stands for that
    // rule in SetDeckInfo and the duplicate checks.
    if (IsUniqueServant()) deckSvtIds_ = List<int32_t>::sized(size_t(BalanceConfig::DeckMemberMax));

    auto quest = table<QuestMaster>().getEntityFromId(questId);
    auto phase = table<QuestPhaseMaster>().getEntityFromId(questId, questPhase);
    // Without a quest row every flag reads as false.
    auto has = [&](QuestEntity::Flag flag) { return quest && quest->HasFlag(flag, questPhase); };
    isNoSupportBattle_ = has(QuestEntity::Flag::EVENT_DECK_NO_SUPPORT);
    // The ban on supports wins if a quest carries both flags, so the two members are never true
    // together.
    isSupportOnlyForceBattle_ = !isNoSupportBattle_ && has(QuestEntity::Flag::SUPPORT_ONLY_FORCE_BATTLE);
    isFatigue_ = has(QuestEntity::Flag::FATIGUE_BATTLE);
    isNpcMultipleBattle_ = has(QuestEntity::Flag::SUPPORT_SVT_MULTIPLE_SET);
    isNpcOnlyBattle_ = has(QuestEntity::Flag::SUPPORT_ONLY_BATTLE);
    isNpcEditablePos_ = has(QuestEntity::Flag::SUPPORT_SVT_EDITABLE_POSITION);
    // Without a phase row the event deck number stays 0, the icon -1 and the lists absent; the
    // rules and flags set above still hold.
    if (!phase) return;
    // Battles without support, or forced to supports alone, take neither the event deck number nor
    // the forced servant from the phase.
    if (quest && !isNoSupportBattle_ && !isSupportOnlyForceBattle_) {
        if (has(QuestEntity::Flag::USER_EVENT_DECK)) eventDeckNum_ = phase->GetUserEventDeckNo();
        forcedServants_ = {phase->GetSingleForceSvtId()};
    }
    correctionIconId_ = phase->GetCorrectionIconId();
    phase->GetOverwriteLimitCountSvtIds(overwriteSvtIds_, overwriteLimitCounts_, overwriteIconIds_);
}
// The follower index counts from 1 and places from 0: an index of 3 marks place 2. The support's
// place and empty places are stored as 0, so a support never makes one of the player's own
// servants a duplicate.
void QuestRestrictionInfo::SetDeckInfo(const UserDeckEntity& deck) {
    for (size_t place = 0; deckSvtIds_ && place < deckSvtIds_.size(); ++place) {
        bool isSupport = int32_t(place) + 1 == deck.GetFollowerIndex();
        auto servant = isSupport ? nullptr : deck.GetUserServant(int32_t(place));
        deckSvtIds_[place] = servant ? servant->svtId : 0;
    }
}
// Leaves exceptPlace at 0 so that a servant standing there isn't later found as a duplicate of
// itself.
void QuestRestrictionInfo::SetDeckInfo(PartyListViewItem& party, int32_t exceptPlace) {
    for (size_t place = 0; deckSvtIds_ && place < deckSvtIds_.size(); ++place)
        deckSvtIds_[place] = int32_t(place) == exceptPlace ? 0 : party.GetMember(int32_t(place))->SvtId();
}

// ---- which rules there are; of two of a kind the last one counts
int32_t QuestRestrictionInfo::last(Type kind) const {
    // Searches from the back and turns the reverse position into a place from the front. With five
    // rules and the last match at place 3, rend() - found is 4 and the result 3; without a match
    // it is 0 - 1 = -1.
    auto found = std::find_if(rules_.rbegin(), rules_.rend(), [&](auto& rule) { return kind == rule->type; });
    return int32_t(rules_.rend() - found) - 1;
}
Ref<RestrictionEntity> QuestRestrictionInfo::rule(Type kind) const {
    auto place = last(kind);
    return place < 0 ? nullptr : rules_[size_t(place)];
}
List<int32_t> QuestRestrictionInfo::targets(Type kind) const {
    auto found = rule(kind);
    return found ? found->targetVals : List<int32_t>();
}
// Unlike rule(), this passes over rules without target values, so an earlier rule of the same kind
// can supply the number. 0 means that none did.
int32_t QuestRestrictionInfo::number(Type kind) const {
    auto told = std::find_if(rules_.rbegin(), rules_.rend(),
                             [&](auto& rule) { return kind == rule->type && !rule->targetVals.isEmpty(); });
    return told == rules_.rend() ? 0 : (*told)->targetVals[0];
}
std::string QuestRestrictionInfo::nameOf(Type kind) const {
    auto found = rule(kind);
    return found ? found->getName() : "";
}
// Without a rule of this kind the first rule's words are used. With no rules at all
// GetDialogMessage throws, so ask for the kind first.
std::string QuestRestrictionInfo::dialogOf(Type kind) const { // never empty: it says why the quest can't start
    auto place = std::max(last(kind), 0);
    auto& words = GetDialogMessage(place);
    return words.empty() && size_t(place) < rules_.size() ? rules_[size_t(place)]->getName() : words;
}
int32_t QuestRestrictionInfo::GetFixedMyServantPositionCount() const {
    auto servants = targets(FixedPlace);
    return servants ? int32_t(servants.size()) : 0;
}
int32_t QuestRestrictionInfo::GetTotalCostRestriction() const {
    auto cost = rule(Type::TOTAL_COST);
    return cost ? cost->getTotalCost() : 0;
}

// ---- checks
bool QuestRestrictionInfo::IsRestriction(int32_t svtId, int32_t limitCount, int32_t dispLimitCount, int32_t lv) const {
    // One broken rule is enough for true. Level, rarity and traits are the kinds judged here; the
    // others count as not broken and have their own checks.
    return std::ranges::any_of(rules_, [&](auto& rule) {
        switch (Type(rule->type)) {
        case Type::LV: return rule->IsRestriction(lv);
        case Type::RARITY:
            return rule->IsRestriction(table<ServantLimitMaster>().getEntityFromId(svtId, limitCount)->rarity);
        case Type::INDIVIDUALITY:
            return rule->IsRestriction(
                table<ServantMaster>().getEntityFromId(svtId)->getIndividuality(limitCount, dispLimitCount));
        default: return false;
        }
    });
}
// Looks in the places stored by the last SetDeckInfo call. Ids below 1 never count as duplicates,
// because 0 marks an empty place there.
bool QuestRestrictionInfo::IsUniqueServant(int32_t svtId) const {
    return svtId > 0 && deckSvtIds_ && std::ranges::find(deckSvtIds_, svtId) != deckSvtIds_.end();
}
// Compares with the party as it is now instead of the stored places, leaving out both num and
// partyIndex. With 2 and 4 given, the same servant at place 0 is a duplicate, but at place 2 or 4
// it isn't.
bool QuestRestrictionInfo::IsUniqueServant(int32_t svtId, const Ref<PartyListViewItem>& party, int32_t num,
                                           int32_t partyIndex) const {
    if (svtId < 1 || !deckSvtIds_) return false;
    for (int32_t place = 0; place < BalanceConfig::DeckMemberMax; ++place) {
        if (place != num && place != partyIndex && party->GetMember(place)->SvtId() == svtId) return true;
    }
    return false;
}
// True means that a support may not stand at num. Places past the end of the list are refused as
// well, and so is a negative num, which turns into a huge size_t.
bool QuestRestrictionInfo::IsFixedSupportPosition(int32_t num) const {
    auto fixed = rule(Type::FIXED_SUPPORT_POSITION);
    if (!fixed) return false;
    auto places = fixed->getDeckPositionList();
    return size_t(num) >= places.size() || !places[size_t(num)];
}
static bool holds(const List<int32_t>& list, int32_t value) {
    return list && std::ranges::find(list, value) != list.end();
}
// For a servant named by the rule exactly one of the two outputs is true: agreed below
// DeckMainMemberMax, restricted from there on. For other servants both are false, as is the
// result.
bool QuestRestrictionInfo::IsFixedMyServantPosition(bool& isRestricted, bool& isAgreed, int32_t svtId,
                                                    int32_t num) const {
    bool isFixed = holds(targets(FixedPlace), svtId);
    isAgreed = isFixed && num < BalanceConfig::DeckMainMemberMax;
    isRestricted = isFixed && !isAgreed;
    return isFixed;
}
// The list is read by place. With targets {100, 200}, servant 200 is refused at place 0 and
// allowed at place 1, and place 2 takes anyone.
bool QuestRestrictionInfo::GetFixedMyServantSingleRestriction(int32_t svtId, int32_t num) const {
    auto servants = targets(FixedSingle);
    return servants && size_t(num) < servants.size() && servants[size_t(num)] != svtId;
}
// Bites when just one place is left for an own servant and this servant isn't among the fixed
// ones. Where several supports can be set the own number must be 1; otherwise the total must be 2.
bool QuestRestrictionInfo::IsServantNumAndFixedMyServantPositionRestriction(int32_t svtId) const {
    if (!IsServantNum() || !IsFixedMyServantPosition()) return false;
    bool isOneOwnPlace = isNpcMultipleBattle_ ? GetMyServantNumRestriction() == 1 : GetServantNumRestriction() == 2;
    return isOneOwnPlace && !holds(targets(FixedPlace), svtId);
}
// False can mean a wrong count or no such rule; IsMyServantNum() tells the two apart.
bool QuestRestrictionInfo::CheckMyServantNumRestriction(int32_t count) const {
    auto own = rule(Type::MY_SVT_NUM);
    return own && !own->IsRestriction(count);
}
// Compares places in rules_: with the fixed places at 3 and the number rule at 1 the answer is
// true, with 1 and 3 it is false.
bool QuestRestrictionInfo::IsFirstServantNum() const {
    auto fixed = std::max(last(FixedPlace), 0), number = std::max(last(Type::SVT_NUM), 0);
    return fixed > 0 && number < fixed;
}

// ---- texts
#define EXPLANATION(Name, key)                                                                                         \
    std::string QuestRestrictionInfo::Name() { return text("PARTY_ORGANIZATION_SERVANT_QUEST_RESTRICTION_" key); }
// The suffix is joined to the shared key prefix, so its spelling has to match the text table
// letter for letter.
EXPLANATION(GetSupportOnlyRestrictionMessage, "SUPPORT_ONLY")
EXPLANATION(GetUniqueServantRestrictionMessage, "UNIEQU_SERVANT")
EXPLANATION(GetFixedSupportPositionRestrictionMessage, "FIXED_SUPPORT_POSITION")
EXPLANATION(GetFixedMyServantPositionRestrictionMessage, "FIXED_MY_SERVANT_POSITION")
EXPLANATION(GetFixedMyServantSingleRestrictionMessage, "FIXED_MY_SERVANT_SINGLE")
EXPLANATION(GetFixNpcOnlyRestrictionMessage, "FIXED_NPC_ONLY")
EXPLANATION(GetFixNpcMessage, "FIXED_NPC")
std::string QuestRestrictionInfo::GetServantNumRestrictionMessage() const {
    // A limit of 3 takes the fixed wording, 4 the free one.
    auto most = GetServantNumRestriction();
    return LocalizationManager::Format(most < 4 ? "PARTY_ORGANIZATION_SERVANT_QUEST_RESTRICTION_SERVANT_NUM_FIXED"
                                                : "PARTY_ORGANIZATION_SERVANT_QUEST_RESTRICTION_SERVANT_NUM_FREE",
                                       most);
}
std::optional<std::string> QuestRestrictionInfo::GetTotalCostRestrictionMessage() const {
    auto cost = rule(Type::TOTAL_COST);
    return cost ? std::optional(cost->getName()) : std::nullopt;
}
List<std::string> QuestRestrictionInfo::GetPartyOrganizationServantSwapExplanationFixedMyServantText() const {
    List<std::string> names;
    // orEmpty lets the loop run zero times without the rule, so that names stays absent.
    for (auto svtId : orEmpty(targets(FixedPlace))) {
        auto collected = table<UserServantCollectionMaster>().getEntityFromId(userId(), svtId);
        // A servant the player has owned is named by the highest stage reached. For others the
        // spoiler setting chooses between -1 and 0.
        int32_t stage = collected->IsGet() ? collected->maxLimitCount : OptionManager::GetSpoilerSetting() ? -1 : 0;
        names.add(table<ServantMaster>().getEntityFromId(svtId)->getName(stage));
    }
    return names;
}
std::string QuestRestrictionInfo::GetServantNumRestrictionDialogMessage() const { return dialogOf(Type::SVT_NUM); }
std::string QuestRestrictionInfo::GetMyServantNumRestrictionDialogMessage() const { return dialogOf(Type::MY_SVT_NUM); }

// ---- dialogs
static bool isDue(const QuestRestrictionEntity& attached) {
    enum class Frequency : int32_t { ONCE = 1, ONCE_UNTIL_REBOOT, EVERY_TIME };
    auto frequency = Frequency(attached.frequencyType);
    // Due until the quest is cleared for the first time or its newest phase has been challenged; a
    // player without a record of the quest still gets the dialog.
    if (frequency == Frequency::ONCE) {
        auto played = table<UserQuestMaster>().getEntityFromId(userId(), attached.questId);
        return !played ||
               (played->getClearNum() == 0 && !played->HasStatus(UserQuestEntity::StatusFlag::CHALLENGED_NEWEST_PHASE));
    }
    if (frequency == Frequency::ONCE_UNTIL_REBOOT)
        return !PartyOrganizationUtility::Instance().IsDisplayedRestrictionDialog(attached.questId, attached.phase,
                                                                                  attached.restrictionId, true);
    // An unknown frequency is never due.
    return frequency == Frequency::EVERY_TIME;
}
// The numbers returned are places in attachments_, which line up with rules_, so they fit both
// GetDialogMessage and GetDialogType.
std::vector<int32_t> QuestRestrictionInfo::GetDialogList() const {
    std::vector<int32_t> due;
    for (size_t i = 0; i < attachments_.size(); ++i) {
        if (isDue(*attachments_[i])) due.push_back(int32_t(i));
    }
    return due;
}
const std::string& QuestRestrictionInfo::GetDialogMessage(int32_t index) const {
    // The cast makes a negative index huge, so this one comparison catches both ends.
    if (size_t(index) >= attachments_.size()) engine::throwMissing("dialog of a rule");
    return attachments_[size_t(index)]->dialogMessage;
}
int32_t QuestRestrictionInfo::GetDialogType(int32_t index) const {
    if (size_t(index) >= rules_.size()) engine::throwMissing("rule");
    return rules_[size_t(index)]->type;
}
// The first attachment with a notice wins, in rule order. Without one, message is emptied and the
// result is false.
bool QuestRestrictionInfo::GetExplanationMessage(std::string& message) const {
    auto found = std::ranges::find_if(attachments_, [](auto& row) { return !row->noticeMessage.empty(); });
    message = found == attachments_.end() ? "" : (*found)->noticeMessage;
    return found != attachments_.end();
}

// ---- pictures
int32_t QuestRestrictionInfo::GetCorrectionIconId(int32_t svtId, bool isFollower) const {
    // Followers keep the phase's common icon even if their servant has one of its own.
    if (isFollower || overwriteSvtIds_.isEmpty() || !overwriteIconIds_) return correctionIconId_;
    // A servant not in the list gives a place equal to its size and so falls back to the common
    // icon. Icons are read at the same place as ids, so with ids {100, 200} and icons {5, 6}
    // servant 200 gets 6.
    auto place = size_t(std::ranges::find(overwriteSvtIds_, svtId) - overwriteSvtIds_.begin());
    return place < overwriteSvtIds_.size() ? overwriteIconIds_[place] : correctionIconId_;
}
bool QuestRestrictionInfo::IsConvertOverwriteImage(int32_t svtId) const {
    return overwriteLimitCounts_ && holds(overwriteSvtIds_, svtId);
}
// A servant may be listed more than once, and each entry adds its stage in list order.
std::vector<int32_t> QuestRestrictionInfo::ConvertOverwriteImageLimitCounts(int32_t svtId) const {
    std::vector<int32_t> stages;
    for (size_t i = 0; overwriteSvtIds_ && overwriteLimitCounts_ && i < overwriteSvtIds_.size(); ++i) {
        if (overwriteSvtIds_[i] == svtId) stages.push_back(overwriteLimitCounts_[i]);
    }
    return stages;
}
int32_t QuestRestrictionInfo::ConvertOverwriteImageLimitCount(int32_t svtId) const {
    auto stages = ConvertOverwriteImageLimitCounts(svtId);
    return stages.empty() ? -1 : stages.front();
}
// Keeps the stage the player has chosen to show if it is among the listed ones, otherwise takes
// the first. With stages {1, 3}, a shown 3 stays 3 and a shown 2 becomes 1.
int32_t QuestRestrictionInfo::ConvertOverwriteImageLimitCount(const UserServantEntity& servant) const {
    auto stages = ConvertOverwriteImageLimitCounts(servant.svtId);
    if (std::ranges::find(stages, servant.dispLimitCount) != stages.end()) return servant.dispLimitCount;
    return stages.empty() ? -1 : stages.front();
}
}
