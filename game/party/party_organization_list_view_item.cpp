/*
 * Works out what one place of a party shows, costs and gains, from whoever stands in it. Putting
 * someone in a place fills the PartyMemberState part first and then runs SetEquipStatus, which
 * rebuilds equipment and bonuses from that state, so the order of the two matters. Most values are
 * then read through ofMember, which asks the own servant, then the support, then falls back to 0.
 * Picture getters let the quest's prescription go before both. Flags that depend on the neighbours
 * come from CheckRestriction, which needs the whole party and so has to run after the places have
 * changed.
 */
#include "game/party/party_organization_list_view_item.h"
#include "game/assets/atlas_manager.h"
#include "game/common/signed_in.h"
#include "game/figure/flat_figure.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/party/party_list_view_item.h"
#include "game/party/party_servant_list_view_item.h"
#include "game/userdata/user_event_servant_fatigue.h"
#include <algorithm>

namespace game {
// Length of the id list used where an own servant comes without one. An id of 0 in it is an empty
// place.
static size_t equipPlaces() { return size_t(BalanceConfig::SvtEquipMax); }

// ---- making
void PartyOrganizationListViewItem::takeServant(int32_t svtId, int32_t limitCount) {
    // Either table may have no row: the class or the rarity is then 0, while svtLimitCount keeps
    // the number that was passed in.
    servantEntity = table<ServantMaster>().getEntityFromId(svtId);
    classId = servantEntity ? servantEntity->classId : 0;
    auto stage = table<ServantLimitMaster>().getEntityFromId(svtId, limitCount);
    rarityId = stage ? stage->rarity : 0;
    svtLimitCount = limitCount;
}

// An own servant. The servant is dereferenced at once and must not be null; the quest's rules may
// be null, and then the restriction and fatigue fields keep their defaults.
PartyOrganizationListViewItem::PartyOrganizationListViewItem(int32_t index, const Ref<UserServantEntity>& servant,
                                                             const List<int64_t>& equipIds, const Setup& setupInfo,
                                                             const Rules& questRestrictionInfo,
                                                             const Campaigns& friendPointCampaigns)
    : ListViewItem(index),
      setupInfo(setupInfo),
      questRestrictionInfo(questRestrictionInfo) {
    userServantEntity = servant;
    friendPointCampaignEntityList = friendPointCampaigns;
    takeServant(servant->svtId, servant->limitCount);
    frameType = servant->getFrameType();
    commandCodeIdList = servant->getCommandCodeIdList();
    isQuestRestriction = servant->getQuestRestriction(questRestrictionInfo);
    if (questRestrictionInfo) {
        isConvertOverwriteImage = questRestrictionInfo->IsConvertOverwriteImage(servant->svtId);
        int64_t recoverAt = 0;
        // A rest that is already over is not kept: with a server time of 1000, recovery at 1000
        // leaves fatigureTime at -1, and recovery at 1001 sets it to 1001. The order of the
        // conditions matters, as GetFatigueInfo fills recoverAt before it is compared.
        if (questRestrictionInfo->IsFatigure() &&
            table<UserEventServantFatigueMaster>().GetFatigueInfo(recoverAt, isFatigureRecover,
                                                                  questRestrictionInfo->eventId, servant->svtId) &&
            recoverAt > serverTime())
            fatigureTime = recoverAt;
    }
    // Stands last because the bonuses are worked out from the servant and the quest set above.
    SetEquipStatus(equipIds);
}

PartyOrganizationListViewItem::PartyOrganizationListViewItem(int32_t index, const Ref<FollowerInfo>& support,
                                                             int32_t classId, const Setup& setupInfo,
                                                             const Rules& questRestrictionInfo,
                                                             const Campaigns& friendPointCampaigns)
    : ListViewItem(index),
      setupInfo(setupInfo),
      questRestrictionInfo(questRestrictionInfo) {
    friendPointCampaignEntityList = friendPointCampaigns;
    followerInfo = support;
    isFollower = true;
    followerClassId = classId;
    auto which = DisplayServantType();
    // Has to be known before the lines below, which read the support's data at this index. Later
    // getters use the stored index together with a fresh DisplayServantType().
    followerIndex = support->getIndex(classId, which);
    takeServant(support->getSvtId(followerIndex, which), support->getLimitCount(followerIndex, which));
    frameType = support->getFrameType(followerIndex, which);
    commandCodeIdList = support->getCommandCodeIdList(followerIndex, which);
    isQuestRestriction = support->getQuestRestriction(questRestrictionInfo, followerIndex, which);
    if (questRestrictionInfo && questRestrictionInfo->IsNpcMulitipleOrOnly()) {
        isFixMultipleNpc = true;
        if (questRestrictionInfo->IsNpcEditablePos()) npcFollowerSvtId = support->npcFollowerSvtId;
    }
    // The empty list doesn't matter here: with isFollower set, the equipment is read from
    // followerInfo.
    SetEquipStatus({});
}

// Whether the quest leaves a place without a servant.
static bool isClosedToNpcsOnly(const QuestRestrictionInfo& rules, int32_t index) {
    // The place equal to the number is still open: with a number of 2, places 0 to 2 stay open and
    // 3 is the first one closed.
    return rules.IsNpcOnlyBattle() && rules.GetMyServantNumRestriction() < index;
}
// Two separate limits. The servant number closes places from that index on: 3 leaves 0 to 2 open.
// The other one counts places after taking off the own servants that stand before: with a number
// of 1, place 4 is closed after two own servants (4 - 2 = 2) and open after three (4 - 3 = 1). A
// myServantNum of -1 counts as 0.
static bool isClosedByNumber(const QuestRestrictionInfo& rules, int32_t index, int32_t myServantNum) {
    if (rules.IsServantNum() && index >= rules.GetServantNumRestriction()) return true;
    return rules.IsNpcMulitpleBattle() && !rules.IsNpcEditablePos() &&
           rules.GetMyServantNumRestriction() < index - std::max(myServantNum, 0);
}

PartyOrganizationListViewItem::PartyOrganizationListViewItem(int32_t index, bool isFollower, const Setup& setupInfo,
                                                             const Rules& questRestrictionInfo, int32_t myServantNum)
    : ListViewItem(index),
      setupInfo(setupInfo),
      questRestrictionInfo(questRestrictionInfo) {
    this->isFollower = isFollower;
    if (questRestrictionInfo) {
        isFixMultipleNpcRestriction = isClosedToNpcsOnly(*questRestrictionInfo, index);
        // At most one of the two flags is set; the closing for NPCs goes first.
        // GetQuestRestrictionMessage relies on them to choose its text.
        isServantNumRestriction =
            !isFixMultipleNpcRestriction && isClosedByNumber(*questRestrictionInfo, index, myServantNum);
    }
    bool isClosed = isFixMultipleNpcRestriction || isServantNumRestriction;
    // The frame is also state: IsEmptyConfigurable() recognises an open empty place by BLANK, so a
    // closed one must get another frame.
    frameType = isClosed ? int32_t(AtlasManager::SUPPORT_ONLY) : int32_t(AtlasManager::BLANK);
    SetEquipStatus({});
}

// Sets neither userServantEntity nor followerInfo. SvtId(), class and rarity are filled, but
// IsEmpty() is true, and values that go through ofMember, such as Level(), are 0.
PartyOrganizationListViewItem::PartyOrganizationListViewItem(int32_t index, int32_t svtId, int32_t limitCount,
                                                             const Setup& setupInfo, const Rules& questRestrictionInfo)
    : ListViewItem(index),
      setupInfo(setupInfo),
      questRestrictionInfo(questRestrictionInfo) {
    takeServant(svtId, limitCount);
    frameType = table<ServantExceedMaster>().GetFrameType(svtId, limitCount, 0);
    SetEquipStatus({});
}

// ---- who stands here
FollowerInfo::Which PartyOrganizationListViewItem::DisplayServantType() const {
    // Chosen anew from the quest on each call, not stored, so the support's getters follow
    // questRestrictionInfo. Without a quest the main quest's list is used.
    return questRestrictionInfo ? FollowerInfo::GetReturnTypeByQuestId(questRestrictionInfo->questId)
                                : FollowerInfo::Which::MainQuest;
}
Ref<ServantLeaderInfo> PartyOrganizationListViewItem::ServantLeader() const {
    return followerInfo ? followerInfo->getServantLeaderInfo(followerIndex, DisplayServantType()) : nullptr;
}
std::string PartyOrganizationListViewItem::ServantName() const {
    if (!servantEntity) return "";
    if (userServantEntity) return servantEntity->getName(userServantEntity->limitCount);
    auto leader = ServantLeader();
    // Reached by supports and by servants known by id alone; -1 is passed when there is no leader
    // to give a limit count.
    return servantEntity->getName(leader ? leader->limitCount : -1);
}
std::string PartyOrganizationListViewItem::SvtNameText() const {
    if (followerInfo && followerInfo->IsNpc()) return followerInfo->userName;
    if (!servantEntity) return "error";
    // nameLimitCount matters for a servant who is neither owned nor backed by a support's leader
    // data; it is -1 until SetNameLimitCount is called. A leader's limit count overrides both
    // other sources.
    auto limitCount = userServantEntity ? userServantEntity->limitCount : nameLimitCount;
    if (auto leader = ServantLeader()) limitCount = leader->limitCount;
    return servantEntity->getName(limitCount);
}

// ---- values
template<class Own, class Support> auto PartyOrganizationListViewItem::ofMember(Own own, Support support) const {
    using Value = decltype(own(*userServantEntity));
    // An own servant wins over a support. The support's answer is converted to Value because both
    // returns of an auto method must have the same type; Value() is 0 for the numbers asked here.
    if (userServantEntity) return own(*userServantEntity);
    return followerInfo ? Value(support(*followerInfo, followerIndex, DisplayServantType())) : Value();
}
// The argument is pasted into the lambda's body, so it must use the parameter name `own`.
// Capturing by reference also lets it reach members such as equipUserServantEntity.
#define OWN(answer) [&](const UserServantEntity& own) { return answer; }
// The same for supports: the pasted expression uses `support`, `place` and `which`, which ofMember
// fills with followerInfo, followerIndex and DisplayServantType().
#define SUPPORT(answer) [&](const FollowerInfo& support, int32_t place, FollowerInfo::Which which) { return answer; }

int32_t PartyOrganizationListViewItem::Level() const {
    return ofMember(OWN(own.lv), SUPPORT(support.getLv(place, which)));
}
int32_t PartyOrganizationListViewItem::MaxLevel() const {
    return ofMember(OWN(own.getLevelMax()), SUPPORT(support.getMaxLv(place, which)));
}
int32_t PartyOrganizationListViewItem::ExceedCount() const {
    return ofMember(OWN(own.exceedCount), SUPPORT(support.getExceedCount(place, which)));
}
int32_t PartyOrganizationListViewItem::AdjustAtk() const {
    return ofMember(OWN(own.adjustAtk), SUPPORT(support.getAdjustAtk(place, which)));
}
int32_t PartyOrganizationListViewItem::AdjustHp() const {
    return ofMember(OWN(own.adjustHp), SUPPORT(support.getAdjustHp(place, which)));
}
// Own equipment adds the values of the player's own copy, a support's those stored with the
// support. An own servant with 9000 and equipment with 1500 give 10500.
int32_t PartyOrganizationListViewItem::MargeAtk() const {
    return ofMember(
        OWN(own.atk + (equipUserServantEntity ? equipUserServantEntity->atk : 0)),
        SUPPORT(support.getAtk(place, which) + (equipServantEntity ? support.getEquipAtk(place, which) : 0)));
}
int32_t PartyOrganizationListViewItem::MargeHp() const {
    return ofMember(OWN(own.hp + (equipUserServantEntity ? equipUserServantEntity->hp : 0)),
                    SUPPORT(support.getHp(place, which) + (equipServantEntity ? support.getEquipHp(place, which) : 0)));
}
// -1 tells missing equipment from equipment that costs 0. MargeCost() raises it to 0 before
// adding, so a servant of cost 16 without equipment counts 16, not 15.
int32_t PartyOrganizationListViewItem::EquipCost() const {
    return !isFollower && servantEntity && equipServantEntity ? equipServantEntity->cost : -1;
}
int32_t PartyOrganizationListViewItem::GetFriendPointUpVal() const {
    return ofMember(OWN(own.getFriendPointUpVal(GetEquipList())), SUPPORT(support.getFriendPointUpVal(place, which)));
}
List<int32_t> PartyOrganizationListViewItem::GetCommandCardList() const {
    if (!servantEntity || !servantEntity->cardIds) return {};
    auto counts = List<int32_t>::sized(3);
    for (auto card : servantEntity->cardIds) {
        // Card ids start at 1 and the counts at 0. Cards 1, 1, 2, 3, 3 give 2, 1, 2; an id outside
        // 1 to 3 is skipped, as it would index past the three counts.
        if (card >= 1 && card <= 3) ++counts[size_t(card - 1)];
    }
    return counts;
}

// ---- equipment
Ref<EquipTargetInfo> PartyOrganizationListViewItem::EquipTarget1() const {
    return followerInfo ? followerInfo->getEquipTarget1(followerIndex, DisplayServantType()) : nullptr;
}
int32_t PartyOrganizationListViewItem::EquipLimitCount() const {
    if (equipUserServantEntity) return equipUserServantEntity->limitCount;
    return followerInfo ? followerInfo->getEquipLimitCount(followerIndex, DisplayServantType()) : 0;
}
List<int64_t> PartyOrganizationListViewItem::GetEquipList() const {
    // Callers get a list of zeros where equipIdList is absent, so they can pass it on without
    // checking for an own servant.
    return equipIdList ? equipIdList.copy() : List<int64_t>::sized(equipPlaces());
}

// Reads eventUpValInfo, so that must be up to date before the call. The result is absent both when
// there is no info and when nothing adds up for the event.
PartyOrganizationListViewItem::BonusLines PartyOrganizationListViewItem::bonusLines(int32_t eventId) const {
    if (!eventUpValInfo) return {};
    EventPersonalMargeUpValInfo sum(eventId, servantEntity);
    sum.Add(eventUpValInfo->GetDropItemList(0));
    return sum.IsEmpty() ? BonusLines() : BonusLines(sum.GetList());
}
static void append(PartyOrganizationListViewItem::BonusLines& lines,
                   const PartyOrganizationListViewItem::BonusLines& more) {
    for (auto& line : orEmpty(more)) lines.add(line);
}

// Throws away everything derived from the equipment and builds it again for whoever stands here
// now. It must therefore run again when the servant, the support or the ids change, even if the
// ids themselves are the same.
void PartyOrganizationListViewItem::SetEquipStatus(const List<int64_t>& equipIds) {
    // SetEquipUserServantId and Modify pass equipIdList itself, by reference. Without the copy,
    // resetting the field below would wipe the ids before they are read.
    auto worn = equipIds.copy(); // also when they are its own
    equipUserServantEntity = nullptr;
    equipServantEntity = nullptr;
    eventUpValInfo = nullptr;
    isEventUpVal = false;
    eventUpValItemList = {};
    equipIdList = {};
    // A support's equipment and event bonuses come from followerInfo, and equipIdList stays
    // absent. This branch returns before collectOwnBonuses, which needs an own servant. A
    // support's place with nobody chosen ends with everything cleared.
    if (isFollower) {
        if (!followerInfo) return;
        auto which = DisplayServantType();
        auto equipSvtId = followerInfo->getEquipSvtId(followerIndex, which);
        if (equipSvtId > 0) equipServantEntity = table<ServantMaster>().getEntityFromId(equipSvtId);
        if (!setupInfo || setupInfo->EventIdList().isEmpty()) return;
        isEventUpVal = followerInfo->getEventUpVal(eventUpValInfo, setupInfo, followerIndex, which);
        eventUpValItemList = bonusLines(setupInfo->EventId());
        return;
    }
    if (!userServantEntity) return;
    // An absent list becomes one of zeros, so that an own servant has a place into which
    // SetEquipUserServantId can write.
    equipIdList = worn ? worn : List<int64_t>::sized(equipPlaces());
    // The first id alone decides which equipment is shown and counted. The others stay in the list
    // and go along to the bonus calculation.
    if (!equipIdList.isEmpty() && equipIdList[0] > 0) {
        equipUserServantEntity = table<UserServantMaster>().getEntityFromId(equipIdList[0]);
        // An id without a row among the player's servants is set to 0, so the place counts as
        // empty. It changes this item's copy, not the list that was passed in.
        if (!equipUserServantEntity)
            equipIdList[0] = 0;
        else if (equipUserServantEntity->svtId > 0)
            equipServantEntity = table<ServantMaster>().getEntityFromId(equipUserServantEntity->svtId);
    }
    // Called after the equipment is settled, since the ids cleared above must not count, and with
    // an own servant present, whom it dereferences unchecked.
    collectOwnBonuses();
}

void PartyOrganizationListViewItem::collectOwnBonuses() {
    if (setupInfo && !setupInfo->EventIdList().isEmpty()) {
        // Fills eventUpValInfo as well as giving the flag; the bonusLines calls below read it.
        isEventUpVal = userServantEntity->getEventUpVal(eventUpValInfo, setupInfo, equipIdList);
        if (questRestrictionInfo)
            eventUpValItemList = bonusLines(setupInfo->EventId());
        else {
            // Without a quest there is no single event to show, so the lines of all the setup's
            // events are joined, except those flagged to stay hidden.
            auto& events = table<EventDetailMaster>();
            for (auto eventId : setupInfo->EventIdList()) {
                if (!events.HasFlag(eventId, EventDetailEntity::Flag::NOT_DISPLAY_BONUS_ON_SUPPORT_SET))
                    append(eventUpValItemList, bonusLines(eventId));
            }
        }
    }
    if (!questRestrictionInfo) return;

    // What the quest itself raises belongs to no event.
    if (!setupInfo) setupInfo = make<EventUpValSetupInfo>(List<int32_t>{0}, false);
    // Collected apart from the event's result, which must survive if both raise something.
    Ref<EventUpValInfo> ofQuest;
    bool isRaised = userServantEntity->GetBonusUpVal(ofQuest, setupInfo, equipIdList, questRestrictionInfo->questId,
                                                     questRestrictionInfo->questPhase);
    // If the events raised nothing, the quest's result takes their place whole. Otherwise its
    // drops are added to the events' info, so that one object holds both.
    if (!isEventUpVal) {
        isEventUpVal = isRaised;
        eventUpValInfo = ofQuest;
    } else if (ofQuest) {
        for (auto& drop : orEmpty(ofQuest->dropList)) eventUpValInfo->dropList.add(drop);
    }
    // Has to follow the merge, because bonusLines reads eventUpValInfo. Event 0 picks out the
    // lines that belong to the quest itself.
    append(eventUpValItemList, bonusLines(0));
}

// Passing 0 takes the equipment off. Where no own servant stands there is no list and nothing
// happens.
void PartyOrganizationListViewItem::SetEquipUserServantId(int64_t userSvtId) {
    if (equipIdList.isEmpty()) return;
    equipIdList[0] = userSvtId;
    SetEquipStatus(equipIdList);
}
int32_t PartyOrganizationListViewItem::RemoveEquipUserServantId(int64_t userSvtId) {
    if (equipIdList.isEmpty() || equipIdList[0] != userSvtId) return 0;
    // Read before the removal, which clears equipServantEntity. For equipment of cost 12 this
    // returns 12, and EquipCost() is -1 afterwards.
    auto cost = equipServantEntity ? equipServantEntity->cost : 0;
    SetEquipUserServantId(0);
    return cost;
}
int32_t PartyOrganizationListViewItem::ClearEquip() {
    return equipIdList.isEmpty() || equipIdList[0] == 0 ? 0 : RemoveEquipUserServantId(equipIdList[0]);
}

// ---- what the quest says
bool PartyOrganizationListViewItem::IsEmptyConfigurable() const { return frameType == int32_t(AtlasManager::BLANK); }
// The first objection that applies gives the text, so the order is a ranking: rules for the whole
// quest, then closed places, then fixed NPCs, then an open empty place.
std::string PartyOrganizationListViewItem::GetQuestRestrictionMessage() const {
    if (!questRestrictionInfo) return "";
    auto& rules = *questRestrictionInfo;
    if (IsSupportOnly()) return rules.GetSupportOnlyRestrictionMessage();
    if (IsFixedMyServantSingle()) return rules.GetFixedMyServantSingleRestrictionMessage();
    // isServantNumRestriction can stem from either limit in isClosedByNumber. The quest's servant
    // number is asked about here to choose the text; the next line serves the other limit and the
    // closing for NPCs.
    if (isServantNumRestriction && rules.IsServantNum()) return rules.GetServantNumRestrictionMessage();
    if (isServantNumRestriction || isFixMultipleNpcRestriction) return rules.GetFixNpcOnlyRestrictionMessage();
    if (isFixMultipleNpc) return rules.GetFixNpcMessage();
    if (IsEmptyConfigurable())
        return text("PARTY_ORGANIZATION_QUEST_RESTRICTION_EXPLANATION_COLOR") + rules.GetConfirmRestrictionMessage();
    return rules.GetRestrictionMessage();
}
std::string PartyOrganizationListViewItem::GetUniqueSvtRestrictionMessage() const {
    return questRestrictionInfo ? questRestrictionInfo->GetUniqueServantRestrictionMessage() : "";
}
std::string PartyOrganizationListViewItem::GetFixedSupportPositionRestrictionMessage() const {
    return questRestrictionInfo ? questRestrictionInfo->GetFixedSupportPositionRestrictionMessage() : "";
}
std::string PartyOrganizationListViewItem::GetFixedMyServantPositionRestrictionMessage() const {
    return questRestrictionInfo ? questRestrictionInfo->GetFixedMyServantPositionRestrictionMessage() : "";
}
int32_t PartyOrganizationListViewItem::GetCorrectionIconId() const {
    return questRestrictionInfo ? questRestrictionInfo->GetCorrectionIconId(SvtId(), isFollower) : -1;
}
// The flags are cleared first, so an answer from an earlier position or servant doesn't linger
// when there is no quest or nobody stands here. `num` is the place within `party` that is being
// judged.
void PartyOrganizationListViewItem::CheckRestriction(const Ref<PartyListViewItem>& party, int32_t num) {
    isUniqueSvtRestriction = isFixedSupportPositionRestriction = false;
    isFixedMyServantPositionRestriction = isFixedMyServantPositionAgreement = false;
    auto& rules = questRestrictionInfo;
    if (!rules) return;
    if (userServantEntity) {
        isUniqueSvtRestriction = userServantEntity->getUniqueSvtRestriction(rules, party, num, -1);
        // Both flags are filled by reference. The fixed position of own servants is checked here,
        // that of supports in the other branch.
        rules->IsFixedMyServantPosition(isFixedMyServantPositionRestriction, isFixedMyServantPositionAgreement, SvtId(),
                                        num);
    } else if (followerInfo) {
        isUniqueSvtRestriction =
            followerInfo->getUniqueSvtRestriction(rules, party, num, followerIndex, DisplayServantType());
        isFixedSupportPositionRestriction = rules->IsFixedSupportPosition(num);
    }
}

// ---- pictures
int32_t PartyOrganizationListViewItem::prescribedPicture() const {
    // A quest's prescription applies to own servants; supports get -1 and keep their own pictures.
    return userServantEntity && questRestrictionInfo
               ? questRestrictionInfo->ConvertOverwriteImageLimitCount(*userServantEntity)
               : -1;
}
// Makes one getter per use. The test is for 0 or more, so a prescribed 0 counts as well: with 0
// prescribed and 3 chosen by the player, the getter returns 0.
#define PICTURE(Name, ownAnswer, supportAnswer)                                                                        \
    int32_t PartyOrganizationListViewItem::Name() const {                                                              \
        auto prescribed = prescribedPicture();                                                                         \
        return prescribed >= 0 ? prescribed : ofMember(OWN(ownAnswer), SUPPORT(supportAnswer));                        \
    }
PICTURE(GetCardImageLimitCount, own.getCardImageLimitCount(), support.getCardImageLimitCount(place, which))
PICTURE(GetDispImageLimitCount, own.getDispLimitCount(), support.getDispLimitCount(place, which))
PICTURE(GetCommandCardLimitCount, own.getCommandCardLimitCount(), support.getCommandCardLimitCount(place, which))
PICTURE(GetIconLimitCount, own.getIconLimitCount(), support.getIconImageLimitCount(place, which))
int32_t PartyOrganizationListViewItem::GetPortraitLimitCount() const {
    // Written out rather than made by PICTURE because a support gets 0 here instead of being
    // asked.
    auto prescribed = prescribedPicture();
    if (prescribed >= 0) return prescribed;
    return userServantEntity ? userServantEntity->getPortraitLimitCount() : 0;
}
bool PartyOrganizationListViewItem::IsModifyFixCostume() const {
    // IsFixCostume() has to come first: it holds for own servants alone, and so guards the
    // dereference after it.
    return IsFixCostume() && prescribedPicture() != userServantEntity->getDispLimitCount();
}
std::string PartyOrganizationListViewItem::CostumeName() const {
    constexpr int32_t LastStage = 10;
    auto shown = GetDispImageLimitCount();
    // Numbers above 10 are looked up as costumes: 11 is searched for, while 10 gives the unknown
    // name at once. A costume without a row gives that name too.
    auto costume = shown > LastStage ? table<ServantCostumeMaster>().getEntityFromId(SvtId(), shown) : nullptr;
    return costume ? costume->getShortName() : LocalizationManager::GetUnknownName();
}
std::string PartyOrganizationListViewItem::GetAssetName() const {
    // Tests for an owner and not for servantEntity, so a servant known by id alone has no asset
    // name either.
    if (!userServantEntity && !followerInfo) return "";
    auto svtId = ofMember(OWN(own.svtId), SUPPORT(support.getSvtId(place, which)));
    auto picture = ofMember(OWN(own.getCardImageLimitCount()), SUPPORT(support.getCardImageLimitCount(place, which)));
    return UINarrowFigureRender::GetAssetName(svtId, picture);
}

// ---- changes
void PartyOrganizationListViewItem::Set(const PartyOrganizationListViewItem& other) {
    ListViewItem::Set(other);
    // The cast copies the shared state and nothing else. Equipment and bonuses are not copied but
    // rebuilt by SetEquipStatus, which needs the quest and setup assigned before it.
    static_cast<PartyMemberState&>(*this) = other;
    setupInfo = other.setupInfo;
    questRestrictionInfo = other.questRestrictionInfo;
    SetEquipStatus(other.equipIdList);
}
Ref<PartyOrganizationListViewItem> PartyOrganizationListViewItem::Clone() const {
    auto copy = make<PartyOrganizationListViewItem>(index);
    copy->Set(*this);
    return copy;
}
void PartyOrganizationListViewItem::Modify() {
    if (!userServantEntity) return;
    auto now = table<UserServantMaster>().getEntityFromId(userServantEntity->id);
    // Puts the fresh row in and compares the former one with it in a single step. When they are
    // equal, the costly rebuilding below is skipped.
    if (std::exchange(userServantEntity, now) == now || !now) return;
    isQuestRestriction = now->getQuestRestriction(questRestrictionInfo); // in another look he may have other traits
    SetEquipStatus(equipIdList);
}
// The row must hold a servant. Equipment and bonuses still belong to the former one afterwards, so
// both callers go on to SetEquipStatus.
void PartyOrganizationListViewItem::takeRow(const PartyServantListViewItem& row) {
    userServantEntity = row.UserServant();
    servantEntity = table<ServantMaster>().getEntityFromId(userServantEntity->svtId);
    classId = row.ClassId();
    rarityId = row.RarityId();
    frameType = row.FrameType();
    svtLimitCount = userServantEntity->limitCount;
    commandCodeIdList = userServantEntity->getCommandCodeIdList();
    isQuestRestriction = row.IsQuestRestriction();
    isUniqueSvtRestriction = row.IsUniqueSvtRestriction();
    fatigureTime = row.FatigureTime();
    isFatigureRecover = row.IsFatigureRecover();
}
void PartyOrganizationListViewItem::Modify(const PartyServantListViewItem& row) {
    takeRow(row);
    // The row is not asked for this, so it is worked out from the quest, after takeRow has put the
    // new servant in.
    isConvertOverwriteImage =
        questRestrictionInfo && questRestrictionInfo->IsConvertOverwriteImage(userServantEntity->svtId);
    SetEquipStatus(equipIdList);
}
void PartyOrganizationListViewItem::Set(const PartyServantListViewItem& row) {
    ListViewItem::Set(row);
    // These two belong to the place and are carried over the reset below; the support in
    // followerInfo is dropped by it.
    auto isSupportsPlace = isFollower;
    auto campaigns = friendPointCampaignEntityList;
    static_cast<PartyMemberState&>(*this) = {};
    isFollower = isSupportsPlace;
    friendPointCampaignEntityList = campaigns;
    takeRow(row);
    SetEquipStatus(equipIdList);
}
void PartyOrganizationListViewItem::Swap(PartyOrganizationListViewItem& other) {
    // The state goes first so that SetEquipStatus sees the new occupants. If an own servant
    // wearing 7 swaps with a support, this place becomes the support's and reads its equipment
    // from followerInfo, while the other gets the list with 7. Index, setup and quest stay with
    // their places.
    std::swap(static_cast<PartyMemberState&>(*this), static_cast<PartyMemberState&>(other));
    SwapEquip(other);
}
void PartyOrganizationListViewItem::SwapEquip(PartyOrganizationListViewItem& other) {
    // Kept because the next line replaces equipIdList. Both places need an own servant for the ids
    // to survive: SetEquipStatus drops a list given to an empty place or a support's.
    auto own = equipIdList;
    SetEquipStatus(other.equipIdList);
    other.SetEquipStatus(own);
}
void PartyOrganizationListViewItem::Empty() {
    // What is copied over belongs to the place: whose it is, campaigns, position and closing
    // flags. What is left out belongs to the member and returns to its default, such as servant,
    // class, frame and fatigue.
    PartyMemberState nobody;
    nobody.isFollower = isFollower;
    nobody.friendPointCampaignEntityList = friendPointCampaignEntityList;
    nobody.npcFollowerSvtId = npcFollowerSvtId;
    nobody.isFixedSupportPositionRestriction = isFixedSupportPositionRestriction;
    nobody.isFixedMyServantPositionRestriction = isFixedMyServantPositionRestriction;
    nobody.isFixedMyServantPositionAgreement = isFixedMyServantPositionAgreement;
    nobody.isServantNumRestriction = isServantNumRestriction;
    nobody.isFixMultipleNpcRestriction = isFixMultipleNpcRestriction;
    nobody.isFixMultipleNpc = isFixMultipleNpc;
    nobody.isConvertOverwriteImage = isConvertOverwriteImage;
    static_cast<PartyMemberState&>(*this) = nobody;
    SetEquipStatus({});
}
bool PartyOrganizationListViewItem::CompMember(const PartyOrganizationListViewItem& other) const {
    if (npcFollowerSvtId != other.npcFollowerSvtId || isFollower != other.isFollower) return false;
    // Two support places count as the same whichever support was chosen; the NPC's id has been
    // compared above.
    if (isFollower) return true;
    if (userServantEntity != other.userServantEntity) return false;
    // A list that is absent on either side is no difference, so two empty places are equal.
    return !equipIdList || !other.equipIdList || equipIdList == other.equipIdList;
}
}
