/*
 * Judges each card against the purpose of its list: whether it may be picked, which text explains
 * a refusal, whether it could grow now and where it is sorted. The rows share one
 * CombineListPurpose, which holds the base's limits and the campaigns, and whose bonds fill up as
 * rows ask. Modify stores refusal and isReady, and the notice, the status lines, the filters and
 * the ranks read them, so it must run again whenever a card has changed. Sorting goes through
 * setGroup and keyOf; the latter also notes the kind of sort, on which one status line depends.
 */
#include "game/combine/combine_servant_list_view_item.h"
#include "game/cards/filter_kind_list.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/combine.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>
#include <limits>

namespace game {
using Type = CombineServantListViewItem::Type;
using Sort = ListViewSort::SortKind;
static constexpr int32_t Rarer = 4; // of bonus steps: these go beyond the first cap

CombineListPurpose::CombineListPurpose(Type type, Ref<UserServantEntity> strengthened)
    : type(type),
      base(std::move(strengthened)) {
    if (type == Type::BASE) {
        for (auto& campaign : CombineCampaigns::running()) {
            using Target = EventInfoData::Target;
            if (campaign->type == Target::COMBINE_EXP || campaign->type == Target::EXCHANGE_SVT_COMBINE_EXP)
                campaigns.push_back(campaign);
        }
    }
    // The fields below are read for MATERIAL lists only. For other types, or without a base, they
    // keep 0 and false.
    if (type != Type::MATERIAL || !base) return;
    classId = base->getSvtClassId();
    isLvMax = base->isLevelMax();
    isHpMax = base->isAdjustHpMax();
    isAtkMax = base->isAdjustAtkMax();
    isSecondHpMax = base->isSecondAdjustHpMax();
    isSecondAtkMax = base->isSecondAdjustAtkMax();
}

CombineServantListViewItem::CombineServantListViewItem(int32_t index, const Ref<UserServantEntity>& card,
                                                       const CardUse& use,
                                                       const std::shared_ptr<CombineListPurpose>& purpose)
    : CardListViewItem(index, card, use),
      purpose(purpose),
      isBase(purpose->base && purpose->base->id == card->id) {
    // The steps are read once, and before Modify, because refusalOfBonus needs them to tell which
    // cap counts.
    if (IsStatusUp()) card->getStatusUpInfo(hpSteps, atkSteps);
    Modify();
}
void CombineServantListViewItem::Modify() {
    CardListViewItem::Modify();
    // isReady builds on refusal, so this order matters: a refused card is never asked whether it
    // can grow, and material is never ready.
    refusal = isMaterial(purpose->type) ? refusalOfMaterial() : refusalOfBase();
    isReady = !refusal && !isMaterial(purpose->type) && canGrow();
}
bool CombineServantListViewItem::IsOrganization() const { return servantEntity->IsOrganization(); }
bool CombineServantListViewItem::IsStatusUp() const { return servantEntity->IsStatusUp(); }

// ---- why not
const char* CombineServantListViewItem::refusalOfBase() const {
    // The first reason that applies is returned; null means that the card can be chosen as a base.
    auto& card = *userServantEntity;
    bool isHeroine = servantEntity->checkIsHeroineSvt(), isGuest = card.IsEventJoin();
    auto kept = [&]() -> const char* {
        return isHeroine ? "NONSELECT_MATERIAL" : isGuest ? "SELECT_SERVANT_EVENT_JOIN" : nullptr;
    };
    // An earlier reason wins over the maximum: a heroine at her limit count maximum gets
    // NONSELECT_MATERIAL and not NONSELECT_LIMITUP_BASE.
    auto orMax = [](const char* first, bool isMax, const char* key) { return first ? first : isMax ? key : nullptr; };
    switch (purpose->type) {
    case Type::BASE:
        // Level and both second caps must be full before a base is refused as complete; at the
        // highest level with the second HP cap still open it can be chosen.
        return orMax(card.IsLeave() ? "SELECT_CANNOT" : nullptr,
                     card.isLevelMax() && card.isSecondAdjustHpMax() && card.isSecondAdjustAtkMax(),
                     "NONSELECT_BASE_ALLMAX");
    case Type::LIMITUP_BASE:
        return orMax(isHeroine ? "NONSELECT_MATERIAL" : nullptr, card.isLimitCountMax(), "NONSELECT_LIMITUP_BASE");
    case Type::SKILL_BASE: {
        if (card.IsLeave()) return "SELECT_CANNOT";
        auto skills = card.getSkillIdList();
        bool hasAny = false;
        for (int32_t i = 0; i < int32_t(skills.size()); ++i) {
            auto skill = skills[size_t(i)] > 0 ? table<SkillMaster>().getEntityFromId(skills[size_t(i)]) : nullptr;
            // One skill that can still rise is enough. With a maxLv of 10 and levels 10, 10 and 9
            // the third one returns null here; with 10, 10 and 10 the loop ends and hasAny is
            // true, which tells "all at maximum" from "no skill at all".
            if (skill && card.getSkillLevel(i) < skill->maxLv) return nullptr;
            hasAny |= bool(skill);
        }
        return hasAny ? "NONSELECT_SKILLUP_BASE" : "NONSELECT_SKILL_NONE";
    }
    case Type::NP_BASE: {
        if (auto key = kept()) return key;
        int32_t lv = 0, maxLv = 0;
        // A false result means there is no device to raise. Otherwise level 4 of 5 can be chosen
        // and 5 of 5 is refused.
        if (!card.getTreasureDeviceInfo(lv, maxLv)) return "NONSELECT_NP_NONE";
        return lv < maxLv ? nullptr : "NONSELECT_NPUP_BASE";
    }
    case Type::LVEXCEED_BASE: return orMax(kept(), card.isExceedLvMax(), "NO_SELECT_LVEXCEED");
    case Type::FRIENDSHIP_EXCEED_BASE:
        return orMax(kept(), card.isExceedFriendshipMax(), "NO_SELECT_FRIENDSHIP_EXCEED");
    case Type::SPECIAL_ASCENSION_BASE:
        // kept() serves only as a yes or no here, so a guest of an event is given
        // NONSELECT_MATERIAL too, unlike in the neighbouring cases.
        return orMax(kept() || card.IsIgnoreCombineLimitSpecial() ? "NONSELECT_MATERIAL" : nullptr,
                     card.isLimitCountMax(), "NONSELECT_LIMITUP_BASE");
    case Type::COMMANDCARD_BASE:
    case Type::COMMAND_CARD_EXCEED_BASE: {
        if (card.IsLeave()) return "SELECT_CANNOT";
        if (isGuest) return "SELECT_SERVANT_EVENT_JOIN";
        auto params = purpose->type == Type::COMMAND_CARD_EXCEED_BASE ? card.GetCommandCardParam() : List<int32_t>();
        // The test for emptiness is needed because all_of is true for an empty range. For
        // COMMANDCARD_BASE the list is always empty, so that type never reports a maximum.
        bool isMax = !orEmpty(params).isEmpty() && std::ranges::all_of(params, [](auto param) {
            return param >= BalanceConfig::CommandCardParamUpMax;
        });
        return isMax ? "NONSEELECT_STATUSUP_MAX" : nullptr;
    }
    default: return nullptr;
    }
}
const char* CombineServantListViewItem::refusalOfMaterial() const { // of several reasons the weightiest is told
    bool isFood = purpose->type == Type::MATERIAL;
    // A bonus card is measured against the base's caps first; if it fits, the general checks below
    // still apply to it.
    if (isFood && IsStatusUp())
        if (auto key = refusalOfBonus()) return key;
    // The base stands in its own NP_MATERIAL list, as a row that can't be picked.
    if (!isFood && isBase) return "NPUP_BASE";
    if (IsUseSupport())
        if (auto key = keptBy({Keep::PARTY, Keep::SUPPORT}, true)) return key;
    if (auto key = keptBy({Keep::EVENT_JOIN})) return key;
    if (servantEntity->checkIsHeroineSvt()) return "NONSELECT_MATERIAL";
    // Servants are compared here, not cards, so another copy of the base is refused as well. A
    // MATERIAL list must have a base, as it is read without a check.
    if (isFood && purpose->base->svtId == SvtId()) return "SAME_SERVANT";
    return keptBy({Keep::CHOICE, Keep::LOCK, Keep::FAVORITE, Keep::PARTY}, true);
}
// Bonus steps go to their own class, the rarer ones only after the first cap.
const char* CombineServantListViewItem::refusalOfBonus() const {
    auto& p = *purpose;
    constexpr int32_t EveryClass = 3;
    if (ClassId() != p.classId && UserServantEntity::getSvtClassGroupType(ClassId()) != EveryClass)
        return "NONSELECT_MATERIAL";
    // Rarity picks the cap that counts: an HP card of rarity 3 is refused once isHpMax is set, one
    // of rarity 4 once isSecondHpMax is set. A card that gives both HP and ATK is refused as soon
    // as one of its caps is full.
    bool isRarer = rarity >= Rarer;
    if ((hpSteps > 0 && (isRarer ? p.isSecondHpMax : p.isHpMax)) ||
        (atkSteps > 0 && (isRarer ? p.isSecondAtkMax : p.isAtkMax)))
        return "NONSELECT_UNDER_STATUS_MAX";
    // A card of rarity 4 with hpSteps is too early while isHpMax is false, though the second cap
    // is still open.
    bool isTooEarly = rarity == Rarer && ((hpSteps > 0 && !p.isHpMax) || (atkSteps > 0 && !p.isAtkMax));
    return isTooEarly ? "NONSELECT_NOT_CLEAR_CONDITIONS" : nullptr;
}
CardNotice CombineServantListViewItem::Notice() const {
    return {refusal ? CardNotice::Kind::REFUSED : CardNotice::Kind::NONE, refusal ? text(refusal) : ""};
}

// ---- who could grow now
bool CombineServantListViewItem::canGrow() const {
    auto& card = *userServantEntity;
    auto& servant = *servantEntity;
    auto& enable = purpose->enable;
    // Modify asks this for bases that were not refused. Types without a case get false, so rows of
    // a BASE list are never ready.
    switch (purpose->type) {
    case Type::LIMITUP_BASE: return enable.GetIsLimitUpEnable(card, servant);
    case Type::SKILL_BASE: return enable.GetIsSkillUpEnable(card, servant);
    case Type::NP_BASE: return enable.GetIsNpUpEnable(card);
    case Type::LVEXCEED_BASE: return enable.GetIsLvExceedEnable(card);
    case Type::FRIENDSHIP_EXCEED_BASE: { // for all copies alike
        // try_emplace asks for each servant once: the first row computes the answer and its copies
        // read it. The answer lasts as long as the purpose, until CreateList makes a new one.
        auto [known, isNew] = purpose->bonds.try_emplace(SvtId(), false);
        if (isNew) known->second = enable.GetIsFriendshipExceedEnable(card, servant);
        return known->second;
    }
    default: return false;
    }
}
std::vector<std::string> CombineServantListViewItem::Statuses() const {
    // A ready card shows this one line and nothing else.
    if (isReady) {
        bool isSkill = purpose->type == Type::SKILL_BASE, isDevice = purpose->type == Type::NP_BASE;
        return {text(isSkill                                         ? "MSG_ABLED_SKILLUP"
                     : isDevice                                      ? "MSG_ABLED_TDUP"
                     : purpose->type == Type::FRIENDSHIP_EXCEED_BASE ? "MSG_ABLED_FRIENDSHIP_EXCEED"
                                                                     : "MSG_ABLED_LIMITUP")};
    }
    std::vector<std::string> lines;
    if (purpose->type != Type::BASE || refusal) return lines;
    auto& card = *userServantEntity;
    int32_t factor = 0;
    for (auto& campaign : purpose->campaigns) {
        // An exchange campaign goes by IsExchangeSvt, the other kind by isFor.
        bool isMeant = campaign->type == EventInfoData::Target::EXCHANGE_SVT_COMBINE_EXP ? card.IsExchangeSvt()
                                                                                         : campaign->isFor(card);
        // The highest value counts, not the sum. The end is compared again here because the
        // campaigns were gathered when the list was made, and one may have ended since.
        if (isMeant && campaign->endAt >= serverTime()) factor = std::max(factor, campaign->value);
    }
    if (factor > 0) {
        lines.push_back(
            LocalizationManager::Format("MSG_CAMPAIGN_COMBINE_EXP", float(factor) / CombineAdjustTarget::FIXED_VAL));
    }
    // Tells that the first cap is reached and the second still open, but only while the list is
    // sorted by that very value. sortedBy comes from keyOf, so it follows the last sorting.
    if ((sortedBy == Sort::ATK_ADJUST && card.isAdjustAtkMax() && !card.isSecondAdjustAtkMax()) ||
        (sortedBy == Sort::HP_ADJUST && card.isAdjustHpMax() && !card.isSecondAdjustHpMax()))
        lines.push_back(text("COMBINE_CAN_STATUS_UP_INFO"));
    return lines;
}
std::string CombineServantListViewItem::SkillLine() const {
    if (purpose->type != Type::SKILL_BASE) return {};
    auto& card = *userServantEntity;
    auto skills = card.getSkillIdList();
    std::string line;
    for (int32_t i = 0; i < int32_t(skills.size()); ++i) {
        auto lv = card.getSkillLevel(i);
        auto skill = skills[size_t(i)] > 0 ? table<SkillMaster>().getEntityFromId(skills[size_t(i)]) : nullptr;
        // Stands out only if the skill exists, is below its maxLv and the next step can be paid
        // for.
        bool isEnabled = skill && lv < skill->maxLv && purpose->enable.canPaySkill(card, *servantEntity, lv);
        bool isLast = i + 1 == int32_t(skills.size()); // the others' texts end with what parts them
        // With three skills the first two take the texts with a separator and the third a SINGLE
        // one. A missing skill or level 0 shows NONSKILL_TXT in place of the number, so the places
        // of the others don't shift.
        line += LocalizationManager::Format(isEnabled
                                                ? isLast ? "SKILL_LVDISP_ENABLE_SINGLE_TXT" : "SKILL_LVDISP_ENABLE_TXT"
                                            : isLast ? "SKILL_LVDISP_SINGLE_TXT"
                                                     : "SKILL_LVDISP_TXT",
                                            skill && lv > 0 ? std::to_string(lv) : text("NONSKILL_TXT"));
    }
    return line;
}
IconLabelInfo CombineServantListViewItem::IconInfo3() const {
    if (purpose->type == Type::BASE) return IconInfo2(); // by whatever he is sorted, his level decides here
    if (purpose->type != Type::NP_BASE && purpose->type != Type::NP_MATERIAL) return {};
    int32_t lv = 0, maxLv = 0;
    userServantEntity->getTreasureDeviceInfo(lv, maxLv);
    return {IconKind::NP_LEVEL, lv, maxLv};
}

// ---- filters and order
bool CombineServantListViewItem::isOfWantedClass(const ListViewSort& sort) const {
    // Without SAME_CLASS the ordinary class filter decides. A BASE list adds the status filters,
    // which hold nobody back while none of them is chosen.
    if (purpose->type != Type::MATERIAL || !sort.GetFilter(ListViewSort::FilterKind::SAME_CLASS))
        return CardListViewItem::isOfWantedClass(sort) &&
               (purpose->type != Type::BASE ||
                sort.IsUnSelectedAllTargetFilters(FilterKindList::CombineBaseServantFilterKindList) ||
                sort.IsMatchServantStatusFilter(userServantEntity));
    // With SAME_CLASS on, the base's class and ALL_CLASS pass. Other classes pass only if a class
    // filter was chosen and matches, so the two filters add up instead of excluding each other.
    bool isSame = ClassId() == purpose->classId || ClassId() == ServantEntity::ALL_CLASS;
    return isSame || (!sort.IsUnSelectedAllTargetFilters(FilterKindList::ClassFilterKindList) &&
                      sort.IsMatchClassFilter(servantEntity));
}
bool CombineServantListViewItem::isWantedMark(const ListViewSort& sort) const {
    using Filter = ListViewSort::FilterKind;
    if (purpose->type != Type::MATERIAL || !sort.GetFilter(Filter::CAN_SELECT))
        return CardListViewItem::isWantedMark(sort);
    bool isOfUse = !purpose->isLvMax || IsStatusUp(); // who has reached his highest level needs only bonuses
    // With CHOICE_SELECT a marked card stays visible even if it is refused or of no use.
    return (!refusal && isOfUse) || (sort.GetFilter(Filter::CHOICE_SELECT) && IsDispChoice());
}
void CombineServantListViewItem::setGroup(const ListViewSort& sort) {
    bool isFood = isMaterial(purpose->type), isMarked = IsDispChoice() && sort.IsChoiceSort();
    if (IsSelect())
        sortValue0 = std::numeric_limits<int64_t>::max() - SelectNum();
    else if (sort.IsSmartSort())
        sortValue0 = rank();
    if (!isMarked || IsSelect()) return;
    // Without smart sort a marked card gets 10 among bases and -10 among material. With it, a
    // marked base keeps its rank and is raised by the second value only, while marked MATERIAL
    // loses its rank for -160, below even the lowest, which is -150. Marked NP_MATERIAL stays as
    // it is.
    constexpr int64_t Marked = 10, BehindAll = -160;
    if (!sort.IsSmartSort())
        sortValue0 = isFood ? -Marked : Marked;
    else if (!isFood)
        sortValue0B = Marked;
    else if (purpose->type == Type::MATERIAL)
        sortValue0 = BehindAll;
}
int32_t CombineServantListViewItem::rank() const {
    auto& card = *userServantEntity;
    bool isHeroine = servantEntity->checkIsHeroineSvt();
    switch (purpose->type) {
    // Order of the tests matters: a party member at his maximum is refused, yet he gets 20 and not
    // -10, while one who has left gets -20 in any case.
    case Type::BASE: return card.IsLeave() ? -20 : IsParty() ? 20 : refusal ? -10 : 0;
    case Type::MATERIAL: return rankOfMaterial();
    case Type::NP_MATERIAL: return 0;
    // Refused ones are told apart: heroines at -10, those at the maximum at -20, the rest at -30.
    case Type::SPECIAL_ASCENSION_BASE: return !refusal ? 10 : isHeroine ? -10 : card.isLimitCountMax() ? -20 : -30;
    case Type::SKILL_BASE: return card.IsLeave() ? -20 : isReady ? 10 : refusal ? -10 : 0;
    case Type::COMMANDCARD_BASE:
    case Type::COMMAND_CARD_EXCEED_BASE: return card.IsLeave() ? -30 : card.IsEventJoin() ? -20 : refusal ? -10 : 0;
    default: return isReady ? 10 : isHeroine ? -10 : refusal ? -20 : 0;
    }
}
// What is made for it comes first, then bonuses that still fit; what is kept comes last.
int32_t CombineServantListViewItem::rankOfMaterial() const {
    bool isMarked = IsDispChoice() || IsDispLock();
    // Experience cards get 30, or -5 if marked or locked. Once the base is at its highest level
    // they fall to -120, below bonus cards that no longer fit.
    if (servantEntity->IsExpUp()) return purpose->isLvMax ? -120 : isMarked ? -5 : 30;
    // An ordinary card never gets more than 0. If refused, the same servant gets -20, party
    // members -30, support -40 and other reasons -10.
    if (!IsStatusUp())
        return !refusal ? 0 : purpose->base->svtId == SvtId() ? -20 : IsParty() ? -30 : IsUseSupport() ? -40 : -10;
    // The lowest rank of all, since such a bonus is no use to this base; it comes before the test
    // for marks, so a mark doesn't lift it.
    if (ClassId() != purpose->classId && ClassId() != ServantEntity::ALL_CLASS) return -150;
    if (isMarked) return -5;
    bool isHp = hpSteps > 0, isRarer = rarity == Rarer;
    // Rarer goes above common and HP above ATK, whether the bonus fits or not. An HP card of
    // rarity 4 has 100 while it fits and -80 once the second HP cap is full. Bonuses that fit, at
    // 70 to 100, lie above the 30 of experience cards.
    if (refusalOfBonus()) return isRarer ? (isHp ? -80 : -90) : (isHp ? -100 : -110);
    return isRarer ? (isHp ? 100 : 90) : (isHp ? 80 : 70);
}
CardListViewItem::Key CombineServantListViewItem::keyOf(ListViewSort& sort) {
    sortedBy = sort.Kind();
    // The negation gives party members 0 and the others 1 as key; the level is shown as the label.
    if (sortedBy == Sort::PARTY) return {!IsParty(), levelLabel()};
    return CardListViewItem::keyOf(sort);
}
}
