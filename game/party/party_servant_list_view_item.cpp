/*
 * Works out, for an owned servant offered for one place of a party, whether he is already in it,
 * what keeps him out and where he sorts. The constructor compares him with the members first,
 * because the quest check passes on the place found there. The results stay in fields that the
 * notice, the selection test and the sort values read. The traits of his present look and the end
 * of his tiredness are asked anew on each call, since both can change while the list is open.
 */
#include "game/party/party_servant_list_view_item.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/system/common_restriction.h"
#include "game/userdata/user_event_servant_fatigue.h"

namespace game {

PartyServantListViewItem::PartyServantListViewItem(int32_t index, const Ref<UserServantEntity>& servant,
                                                   const PartyListViewItem& party, int32_t num, bool isTutorial,
                                                   const Ref<QuestRestrictionInfo>& questRestrictionInfo)
    : CardListViewItem(index, servant),
      questRestrictionInfo(questRestrictionInfo),
      isTutorial(isTutorial) {
    findInParty(party, num);
    checkQuest(party, num);
}
void PartyServantListViewItem::findInParty(const PartyListViewItem& party, int32_t num) {
    for (int32_t place = 0; place < BalanceConfig::DeckMemberMax; ++place) {
        auto& member = *party.GetMember(place);
        if (!member.UserServant()) continue;
        // Finding himself settles it: isSame is cleared because an earlier place may have set it.
        // With another copy of him in place 0 and himself in place 2, place 0 sets isSame and
        // place 2 takes it back.
        if (member.UserServant()->id == OwnedId()) {
            isSame = false;
            isBase = place == num;
            partyIndex = place;
            equipIdList = member.GetEquipList();
            if (!equipIdList.isEmpty() && equipIdList[0] > 0)
                equipUserServantEntity = table<UserServantMaster>().getEntityFromId(equipIdList[0]);
            return;
        }
        // The member in the place being filled would leave it, so he can't clash. This test stands
        // after the one for himself, or isBase would never be set.
        if (place == num || !member.Servant()) continue;
        if (member.Servant()->baseSvtId == Servant()->baseSvtId)
            isSame = true;
        else if (commonRestrictionId < 0)
            commonRestrictionId =
                CommonRestrictionMaster::GetIncludedRestrictionIds(member.Servant()->baseSvtId, Servant()->baseSvtId);
    }
}
int32_t PartyServantListViewItem::EquipCost() const {
    return equipUserServantEntity ? equipUserServantEntity->getCost() : 0;
}
void PartyServantListViewItem::checkQuest(const PartyListViewItem& party, int32_t num) {
    if (!questRestrictionInfo) return;
    auto& rules = *questRestrictionInfo;
    isClosedToHim = rules.IsSupportOnly() || rules.GetFixedMyServantSingleRestriction(SvtId(), num) ||
                    rules.IsServantNumAndFixedMyServantPositionRestriction(SvtId());
    isUniqueSvtRestriction = UserServant()->getUniqueSvtRestriction(
        questRestrictionInfo, const_cast<PartyListViewItem*>(&party), num, partyIndex);
    int64_t recoverAt = 0;
    if (rules.IsFatigure() &&
        table<UserEventServantFatigueMaster>().GetFatigueInfo(recoverAt, isFatigureRecover, rules.eventId, SvtId()))
        fatigureTime = recoverAt;
}
bool PartyServantListViewItem::IsQuestRestriction() const { // in another look he may have other traits
    return isClosedToHim || UserServant()->getQuestRestriction(questRestrictionInfo);
}
// The end itself still counts: with a time of 100, server time 100 returns 100 and 101 returns -1,
// which the callers take for rested.
int64_t PartyServantListViewItem::FatigureTime() const { return serverTime() <= fatigureTime ? fatigureTime : -1; }

// ---- why not
std::optional<std::string> PartyServantListViewItem::GetRestrictionMessage() const {
    return IsRestricted() ? CommonRestrictionMaster::GetRestrictionMessageFromId(commonRestrictionId) : std::nullopt;
}
bool PartyServantListViewItem::IsCanNotSelect() const {
    // The servant already in this place can always be picked, whatever else speaks against him.
    return !isBase && (IsQuestRestriction() || isSame || IsRestricted() || IsLeave() || FatigureTime() >= 0);
}
CardNotice PartyServantListViewItem::Notice() const {
    using Kind = CardNotice::Kind;
    // The first reason that fits wins. The warning for servants from outside this place stands
    // after their refusals, so it can't hide one.
    if (IsLeave()) return {Kind::REFUSED, text("SELECT_NO_SORTIE")};
    if (IsQuestRestriction()) return {Kind::REFUSED, text("PARTY_ORGANIZATION_QUEST_RESTRICTION_WARNING")};
    if (isBase && isUniqueSvtRestriction) return {Kind::WARNING, text("PARTY_ORGANIZATION_QUEST_RESTRICTION_WARNING2")};
    if (!isBase && isSame) return {Kind::REFUSED, text("PARTY_ORGANIZATION_SERVANT_SAME_SERVANT")};
    if (!isBase && IsRestricted()) return {Kind::REFUSED, GetRestrictionMessage().value_or("")};
    if (!isBase && isUniqueSvtRestriction) return {Kind::WARNING, text("FOLLOWER_SELECT_QUEST_RESTRICTION_WARNING2")};
    if (FatigureTime() >= 0) return {Kind::RESTING, text("SELECT_NO_SORTIE_TITLE"), fatigureTime, isFatigureRecover};
    return {};
}

// ---- order: the place's own servant, the other members, then those who can go there
void PartyServantListViewItem::setGroup(const ListViewSort& sort) {
    constexpr int64_t Top = 10, Lowest = -10, LowestOfAll = -20;
    bool isMarkedFirst = IsDispChoice() && sort.IsChoiceSort();
    if (isTiring() && sort.IsSmartSort()) {
        // Here party members get 10, tired ones -10 and the rest 0; a heroine servant gets -20
        // once the flag is set, even inside the party.
        sortValue0 = IsParty() ? Top : FatigureTime() > 0 ? Lowest : 0;
        if (isMarkedFirst) sortValue0B = Top;
        if (Servant()->checkIsHeroineSvt() && TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_SVT_LEAVE))
            sortValue0 = LowestOfAll;
    } else if (isMarkedFirst) {
        sortValue0 = Top;
    } else if (IsParty()) {
        // With 6 places the place's own servant gets 7 and the others 6 down to 1 by position, all
        // above the -1 of a servant the quest refuses.
        sortValue0 = isBase ? BalanceConfig::DeckMemberMax + 1 : BalanceConfig::DeckMemberMax - partyIndex;
    } else if (IsQuestRestriction()) {
        sortValue0 = -1;
    }
    sortValue2B = OwnedId(); // of copies the newest first
    if (!isTutorial) return;
    sortValue1B = 0;
    sortValue2 = OwnedId();
}
CardListViewItem::Key PartyServantListViewItem::keyOf(ListViewSort& sort) {
    using Kind = ListViewSort::SortKind;
    if (sort.Kind() == Kind::RARITY) return {Rarity(), {IconKind::RARITY_EXCEED, Rarity(), UserServant()->exceedCount}};
    // Only rarity and recovery time are keyed here. For recovery the rested share the key -1, so
    // level and priority are put into the further sort values.
    if (sort.Kind() != Kind::RECOVERY_FATIGUE) return CardListViewItem::keyOf(sort);
    sortValue1B = Level();
    sortValue2 = priority;
    sortValue2B = collectionKey();
    return {FatigureTime(), levelLabel()};
}
}
