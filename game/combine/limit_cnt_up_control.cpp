/*
 * Implements three menu pages that raise a servant's ascension or level limit. Each preview
 * compares the servant as he is with a CombineSvtData holding the values he would reach, then
 * either blocks the page or sets its cost. questions, request and openResult serve the steps after
 * that: confirming, sending the servant's id and showing what has grown. The first two pages raise
 * one step at a time; the third goes through all remaining ascensions and has one show for each.
 */
#include "game/combine/limit_cnt_up_control.h"
#include "game/combine/check_combine_res_status.h"
#include "game/combine/combine_campaigns.h"
#include "game/combine/combine_info_component.h"
#include "game/combine/special_ascension.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/combine.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/net/network_manager.h"
#include "game/net/requests/card_combine_limit_special_request.h"
#include "game/net/requests/servant_level_exceed_request.h"
#include "game/net/requests/servant_limit_combine_request.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_servant.h"
#include <map>

namespace game {
FIELDS(LimitCntUpControl, combineInfoComp)
FIELDS(LevelExceedControl, combineInfoComp)
FIELDS(SpecialAscensionControl, combineInfoComp)
using State = CombineRootComponent::State;

// The row is keyed by the ascension he leaves, not the one he reaches: going from 2 to 3 costs
// what row 2 says. The result may be null, which preview and the special ascension's methods check
// for.
static Ref<CombineLimitEntity> costOf(const UserServantEntity& servant, int32_t limitCount) {
    auto row = table<ServantMaster>().getEntityFromId(servant.svtId);
    return table<CombineLimitMaster>().getEntityFromId(row->combineLimitId, limitCount);
}
// Without a row for that ascension the servant's present level limit stands in, so callers get a
// usable number.
static int32_t levelMaxAt(const UserServantEntity& servant, int32_t limitCount) {
    auto stage = table<ServantLimitMaster>().getEntityFromId(servant.svtId, limitCount);
    return stage ? stage->lvMax : servant.getLevelMax();
}

// ---- ascension
void LimitCntUpControl::clear() { combineInfoComp->gameObject().isActive(false); }
void LimitCntUpControl::preview() {
    auto& base = *Base();
    combineInfoComp->gameObject().isActive(true);
    auto cost = costOf(base, base.limitCount);
    bool isBelow = !base.isLevelMax();
    combineInfoComp->setCurrentStatusInfo(base, true);
    // A missing cost row counts as the end, just like the highest ascension, so the cost is not
    // read below when it is null.
    if (base.isLimitCountMax() || !cost) {
        block("MSG_LIMITUP_MAX");
    } else {
        // Starts from his present values; only the ascension and the level limit are replaced.
        CombineSvtData then(base);
        then.combineResLimitCnt = base.limitCount + 1;
        then.combineResSvtMaxLv = levelMaxAt(base, base.limitCount + 1);
        combineInfoComp->setCombineResStatusInfo(base, then);
        // The campaign discount touches the QP only; item numbers are taken as they stand. A
        // servant below his level limit still sees the cost, along with the reason he can't go on.
        setCost({CombineCampaigns::applied(cost->qp, base, {EventInfoData::Target::LIMIT_QP}), cost->itemIds,
                 cost->itemNums},
                isBelow ? "MSG_MAXLV_LIMITUP_BASE" : nullptr);
    }
    // Must follow the branch above, which may have filled in the result that is hidden here. It
    // also runs for a fully ascended servant who still has levels to gain, who is then offered the
    // way to SVT_COMBINE.
    if (isBelow) {
        combineInfoComp->HideResStatusInfo();
        offer(State::SVT_COMBINE, "CONDUCTION_COMBINE_MSG", "CONDUCTION_COMBINE");
    }
    if (base.isLimitCountMax()) combineInfoComp->infoLb->text(text("LIMITUP_MAX_TXT"));
}
std::vector<CombineQuestion> LimitCntUpControl::questions() const {
    return {{.title = text("CONFIRM_TITLE_LIMITUP"), .message = text("CONFIRM_COMBINE_MSG"), .spendQp = spendQpVal}};
}
void LimitCntUpControl::request(Reply tell) {
    NetworkManager::getRequest<ServantLimitCombineRequest>(std::move(tell))->beginRequest(Base()->id);
}
// Reads the cost row unchecked, so it may be asked only while an ascension is left that has one.
CombineFeed LimitCntUpControl::feed(int32_t) const { return {.itemIds = costOf(*Base(), Base()->limitCount)->itemIds}; }
void LimitCntUpControl::openResult(int32_t, const CombineGrown& grown, Shown tell) {
    CommonUI::Instance()->OpenLimitUpCombineResult(CombineResultEffectComponent::Kind::LIMITUP, grown.before,
                                                   grown.collectionLimitCnt, std::move(tell), nullptr, false);
}

// ---- beyond the last ascension
void LevelExceedControl::clear() { combineInfoComp->gameObject().isActive(false); }
void LevelExceedControl::preview() {
    auto& base = *Base();
    combineInfoComp->gameObject().isActive(true);
    combineInfoComp->setCurrentStatusInfo(base);
    // Returns before the next limit is looked up, as there is no further step to show.
    if (base.isExceedLvMax()) return block("MSG_LVEXCEED_DONE");
    CombineSvtData then(base);
    then.combineResSvtMaxLv = base.getExceedLvMax(base.exceedCount + 1);
    combineInfoComp->setCombineResStatusInfo(base, then);
    // Both are needed: the last ascension, and the highest level it allows at present.
    bool isReady = base.isLimitCountMax() && base.isLevelMax();
    setCost({base.getCombineQpSvtExceed(), {BalanceConfig::LvExceedItemId}, {BalanceConfig::LvExceedNeedItemNum}},
            isReady ? nullptr : "MSG_MAX_LVEXCEED");
    // The rest is for those not ready: the result set above is hidden again and the way to
    // SVT_COMBINE offered.
    if (isReady) return;
    combineInfoComp->HideResStatusInfo();
    offer(State::SVT_COMBINE, "CONDUCTION_COMBINE_MSG", "CONDUCTION_COMBINE");
}
bool LevelExceedControl::isFinished(const UserServantEntity& base) const { return base.isExceedLvMax(); }
std::vector<CombineQuestion> LevelExceedControl::questions() const {
    auto title = text("CONFIRM_TITLE_EXCEED_COMBINE");
    // Two questions under one title; only the first names the QP, the second carries its message
    // alone.
    return {{.title = title,
             .message = text("CONFIRM_COMBINE_MSG"),
             .spendQp = spendQpVal,
             .spendCaption = "LVEXCEED_COMBINE_SPEND_QP"},
            {.title = title, .message = text("CONFIRM_EXCEED_COMBINE")}};
}
void LevelExceedControl::request(Reply tell) {
    NetworkManager::getRequest<ServantLevelExceedRequest>(std::move(tell))->beginRequest(Base()->id);
}
CombineFeed LevelExceedControl::feed(int32_t) const { return {.itemIds = {BalanceConfig::LvExceedItemId}}; }
void LevelExceedControl::openResult(int32_t, const CombineGrown& grown, Shown tell) {
    CommonUI::Instance()->OpenLvExceedCombineResult(grown.before, std::move(tell));
}

// ---- all ascensions at once
void SpecialAscensionControl::clear() { combineInfoComp->gameObject().isActive(false); }
void SpecialAscensionControl::preview() {
    auto& base = *Base();
    combineInfoComp->gameObject().isActive(true);
    combineInfoComp->setCurrentStatusInfo(base);
    // Both refusals come before any result is worked out, so a blocked page shows only the present
    // status.
    if (base.isLimitCountMax()) return block("MSG_LIMITUP_MAX");
    if (base.IsEventJoin() || base.IsHeroine()) return block("MSG_SPECIAL_ASCENSION_NOT");
    auto last = base.getLimitCntMax();
    CombineSvtData then(base);
    // Reaching the last ascension means having filled the level limit of the one before. If the
    // last is 4 and ascension 3 allows level 80, a servant at level 50 is shown at 80; a level
    // already above that is kept.
    then.combineResSvtLv = std::max(base.lv, levelMaxAt(base, last - 1));
    then.combineResSvtMaxLv = levelMaxAt(base, last);
    then.combineResLimitCnt = last;
    then.combineResExpBarVal = 1;
    then.combineResNextExp = 0;
    // A copy, so that the status is worked out for the last ascension while the base stays
    // untouched. The level must be set in the result before this, as the calculation takes it from
    // there.
    UserServantEntity ascended(base);
    ascended.limitCount = last;
    CheckCombineResStatus::getCombineResStatus(then.combineResHp, then.combineResAtk, ascended, then.combineResSvtLv);
    combineInfoComp->setCombineResStatusInfo(base, then, true);
    // An empty cost: this way asks for neither QP nor items.
    setCost({});
}
bool SpecialAscensionControl::isStillOpen() const { return IsEnableSpecialAscension(); }
// Skill levels are compared with 1 and everything else with 0, so a card with three skills at
// level 1 and no other gain counts as not grown.
static bool hasGrown(const UserServantEntity& card) {
    return card.exp > 0 || card.skillLv1 > 1 || card.skillLv2 > 1 || card.skillLv3 > 1 || card.limitCount > 0 ||
           card.adjustAtk > 0 || card.adjustHp > 0;
}
bool SpecialAscensionControl::HaveCombineOtherServant() const {
    auto& base = *Base();
    return std::ranges::any_of(table<UserServantMaster>().getCopies(base.svtId), [&](auto& card) {
        // Only copies held by the player and not withdrawn count, and the chosen card is left out,
        // since its own growth would otherwise raise the warning.
        return card->userId == userId() && !card->IsWithdrawal() && card->id != base.id && hasGrown(*card);
    });
}
bool SpecialAscensionControl::HaveRequestItemAndQp() const {
    int64_t qp = 0;
    std::map<int32_t, int32_t> items;
    // Cost rows belong to the ascension being left, so the highest one is excluded: from 2 to a
    // maximum of 4, rows 2 and 3 are added up.
    for (int32_t stage = Base()->limitCount; stage < Base()->getLimitCntMax(); ++stage) {
        auto cost = costOf(*Base(), stage);
        if (!cost) continue;
        qp += cost->qp;
        // Summed by item, because several ascensions may ask for the same one: 5 and then 8 must
        // be checked as 13 against what is held, not one after the other. itemNums has to be at
        // least as long as itemIds.
        for (size_t i = 0; i < orEmpty(cost->itemIds).size(); ++i) items[cost->itemIds[i]] += cost->itemNums[i];
    }
    // With no items needed, all_of is true and the QP alone decides. An item the player has no
    // entry for counts as missing.
    return UserGameMaster::getSelfUserGame()->qp >= qp && std::ranges::all_of(items, [](auto& item) {
               auto held = table<UserItemMaster>().getEntityFromIdNull(userId(), item.first);
               return held && held->num >= item.second;
           });
}
std::vector<CombineQuestion> SpecialAscensionControl::questions() const {
    std::vector<CombineQuestion> pages;
    auto page = [&](const char* key) {
        pages.push_back({.title = text("CONFIRM_TITLE_SPECIAL_ASCENSION"),
                         .message = text("SPECIAL_ASCENSION_DIALOG_TXT") + "\n\n" + text(key)});
    };
    // The general question is always first; each warning adds a page only when it applies, so
    // there are one to three.
    page("SPECIAL_ASCENSION_CONFIRM_TXT");
    if (HaveCombineOtherServant()) page("SPECIAL_ASCENSION_WARNING1_TXT");
    if (HaveRequestItemAndQp()) page("SPECIAL_ASCENSION_WARNING2_TXT");
    return pages;
}
void SpecialAscensionControl::request(Reply tell) {
    NetworkManager::getRequest<CardCombineLimitSpecialRequest>(std::move(tell))->beginRequest(Base()->id);
}
// One show for each ascension left: from 2 to a maximum of 4 there are two, numbered 0 and 1, and
// feed reads cost rows 2 and 3 for them.
int32_t SpecialAscensionControl::shows() const { return Base()->getLimitCntMax() - Base()->limitCount; }
CombineFeed SpecialAscensionControl::feed(int32_t show) const {
    auto cost = costOf(*Base(), Base()->limitCount + show);
    return {.itemIds = cost ? cost->itemIds : List<int32_t>()};
}
Ref<UserServantEntity> SpecialAscensionControl::growing(int32_t show, const Ref<UserServantEntity>& before) const {
    // The first show starts from the servant as he was, so the entity passed in is handed back
    // itself; later shows get a copy of their own.
    if (!show) return before;
    auto stage = make<UserServantEntity>(*before);
    // The order matters from here: the level is looked up by the new ascension, and the status is
    // worked out from both. From ascension 1, show 2 gives ascension 3 at that ascension's highest
    // level.
    stage->limitCount += show;
    stage->imageLimitCount = 0;                        // the latest picture, whatever he has chosen before
    stage->lv = levelMaxAt(*stage, stage->limitCount); // as the result before has shown him
    CheckCombineResStatus::getCombineResStatus(stage->hp, stage->atk, *stage, stage->lv);
    return stage;
}
void SpecialAscensionControl::openResult(int32_t show, const CombineGrown& grown, Shown tell) {
    auto stage = growing(show, grown.before);
    // With a collection count of 3, the show leaving ascension 2 passes -1, while the one leaving
    // ascension 3 passes 3.
    bool isKnown = stage->limitCount < grown.collectionLimitCnt; // another copy has opened already what this one would
    CommonUI::Instance()->OpenLimitUpCombineResult(CombineResultEffectComponent::Kind::SPECIAL_ASCENSION, stage,
                                                   isKnown ? -1 : stage->limitCount, std::move(tell), nullptr, false);
}
}
