/*
 * Builds the rows for one wish, keeps sums over the picks and says why a further card can't be
 * added. CreateList sets up filters and sorting, adds rows that share one purpose, and picks the
 * material named in the wish again. count keeps sum, npLevels and sellEnableRestCnt in step with
 * the picks, and NpLevel, SpendQp and WhyNot answer from them, so they must be set afresh before
 * the first pick. sum exists for material lists only; without it counting, cost and these checks
 * are off. The cells show what their rows report and fade by a common clock.
 */
#include "game/combine/combine_servant_list_view_manager.h"
#include "engine/core/world.h"
#include "engine/view/label.h"
#include "game/cards/card_use.h"
#include "game/combine/servant_combine_control.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/ui/parts/servant_command_cards.h"
#include "game/userdata/user_game.h"
#include <algorithm>
#include <cmath>

namespace game {
FIELDS(CombineServantListViewObject, statusBase, statusTxtLb, skillLvLabel, svtCommandCardList)
FIELDS(CombineServantListViewManager)
using Type = CombineServantListViewItem::Type;

// ---- a cell
void CombineServantListViewObject::show() {
    CardListViewObject::show();
    auto card = GetItem<CombineServantListViewItem>();
    if (!card) return;
    auto& list = static_cast<CombineServantListViewManager&>(*manager);
    auto type = list.ListType();
    bool isAboutCards = type == Type::COMMANDCARD_BASE || type == Type::COMMAND_CARD_EXCEED_BASE;
    statuses = list.isMarking ? std::vector<std::string>() : card->Statuses();
    statusBase->isActive(!statuses.empty());
    // Shows the first text at once at full strength, without waiting for the next lateUpdate.
    turn(0, 1);
    skillLvLabel->text(card->SkillLine());
    svtCommandCardList->gameObject().isActive(isAboutCards);
    if (isAboutCards) svtCommandCardList->Set(card->OwnedId(), true, AtlasManager::CARD_ICON_TYPE::M);
    // Asked only for a card that is neither picked nor refused on its own account; this reason
    // comes from the other picks and so changes with them.
    auto why = card->IsSelect() || card->IsCanNotSelect() || list.isMarking ? nullptr : list.WhyNot(*card);
    if (why && maskMessageLabel) maskMessageLabel->text(text(why));
}
void CombineServantListViewObject::turn(int32_t number, float alpha) {
    // Also keeps the modulo below from dividing by zero.
    if (statuses.empty()) return;
    statusTxtLb->text(statuses[size_t(number) % statuses.size()]);
    statusTxtLb->alpha(statuses.size() > 1 ? alpha : 1);
}
void CombineServantListViewManager::lateUpdate() {
    CardPickListViewManager::lateUpdate();
    constexpr double Shown = 4, Fading = 0.5; // seconds
    // At 11.75 seconds the quotient is 2.9375: turn number 2, 3.75 seconds into it. 0.25 seconds
    // are left, so alpha is 0.5. The number changes just when alpha is 0, so texts are swapped
    // unseen, and all cells turn together.
    double at = world().clock.realTime / Shown, part = (at - std::floor(at)) * Shown;
    auto alpha = float(std::clamp(std::min(part, Shown - part) / Fading, 0.0, 1.0));
    for (auto cell : ObjectList()) static_cast<CombineServantListViewObject*>(cell)->turn(int32_t(at), alpha);
}

// ---- the list
void CombineServantListViewManager::CreateList(const Wish& wanted) {
    using Filters = ServantFilterSelectMenu::Kind;
    using Sorts = ServantSortSelectMenu::Kind;
    bool isMaterial = CombineServantListViewItem::isMaterial(wanted.type), isFood = wanted.type == Type::MATERIAL;
    if (wanted.events) wanted.events->AnalyzeInfoCampaign();
    sum = nullptr; // what was picked before counts nowhere
    begin({.saveKey = "CombineServant" + std::to_string(int32_t(wanted.type) + 1),
           .filterMenu = isFood                      ? Filters::SERVANT_MATERIAL
                         : wanted.type == Type::BASE ? Filters::SERVANT_BASE
                                                     : Filters::SERVANT,
           .sortMenu = wanted.type == Type::BASE          ? Sorts::SERVANT_COMBINE_BASE_SELECT
                       : wanted.type == Type::NP_MATERIAL ? Sorts::SERVANT_NORMAL_SELECT
                                                          : Sorts::SERVANT_COMBINE_SELECT,
           .isChoiceReverse = isMaterial,
           .events = isMaterial ? nullptr : wanted.events,
           .emptyText = "COMBINE_LIST_EMPTY"});
    wish = wanted;
    // 0 for bases, which are never collected but reported singly by the menu.
    selectMax = !isMaterial ? 0 : isFood ? int32_t(ServantCombineControl::MAX_SELECT_NUM) : 4;
    npLevels = sellEnableRestCnt = 0;
    if (isMaterial) sum = std::make_unique<SetCombineData>(wish.base);

    const CardUse use;
    auto purpose = std::make_shared<CombineListPurpose>(wish.type, wish.base);
    auto& owned = table<UserServantMaster>();
    auto cards = !isMaterial ? owned.getOrganizationList()
                 : isFood    ? owned.getCombineMaterialList()
                             : owned.getNpUpServantList(*wish.base);
    for (auto& card : cards) {
        // The base is left out of MATERIAL but stays in NP_MATERIAL, where its row is refused.
        if (!isFood || card->id != wish.base->id) add<CombineServantListViewItem>(card, use, purpose);
    }
    // Counted over all rows before anything is picked, as count subtracts from this total.
    eachRow<CombineServantListViewItem>([&](auto& row) { sellEnableRestCnt += isKeptOne(row); });
    std::unordered_map<int64_t, CombineServantListViewItem*> chosen;
    for (auto id : orEmpty(wish.materials)) chosen[id] = nullptr;
    if (!chosen.empty())
        eachRow<CombineServantListViewItem>([&](auto& row) {
            if (auto place = chosen.find(row.OwnedId()); place != chosen.end()) place->second = &row;
        });
    // Goes by the order of the wish, not of the rows, so the picks keep their numbers. Ids without
    // a row were left null and are skipped. IsSelectEnable is asked anew for each one, after the
    // picks before it have been made.
    for (auto id : orEmpty(wish.materials)) {
        auto row = chosen[id];
        if (!row || row->IsCanNotSelect() || !IsSelectEnable(*row)) continue;
        row->isHandedOver = true;
        Select(*row, true);
    }
    auto player = UserGameMaster::getSelfUserGame();
    // NP_MATERIAL passes its own number of rows; other lists pass what the player can keep, or 0
    // without a player.
    finish(wish.type == Type::NP_MATERIAL ? ItemSum() : player ? player->svtKeep : 0);
}

// ---- campaigns, for which some are strengthened better
void CombineServantListViewManager::offerBonuses(Bonuses& offer) {
    // CreateList sets no events for material, so those lists offer no campaign bonuses.
    if (!setup.events) return;
    offer.campaigns = setup.events->EventCampaignIdList();
    offer.campaignServants = setup.events->EventCampaignServantIdList();
}
bool CombineServantListViewManager::IsOfCampaign(const Row& row, int32_t eventId) const {
    auto ids = orEmpty(setup.events->EventCampaignIdList());
    auto& servants = setup.events->EventCampaignServantIdList();
    // The two lists run in parallel, so the place of the id is also that of its servants. An
    // unknown id gives ids.size(), fails the next test and leaves only the exchange campaign to be
    // checked.
    auto place = size_t(std::ranges::find(ids, eventId) - ids.begin());
    if (place < ids.size() && servants && place < servants.size()) {
        auto named = orEmpty(servants[place]);
        if (std::ranges::find(named, row.SvtId()) != named.end()) return true;
    }
    auto campaign = table<EventCampaignMaster>().getData(eventId);
    return campaign && campaign->target == int32_t(CombineAdjustTarget::TYPE::EXCHANGE_SVT_COMBINE_EXP) &&
           row.UserServant()->IsExchangeSvt();
}

// ---- sums
bool CombineServantListViewManager::isKeptOne(const CombineServantListViewItem& row) {
    return row.IsOrganization() && !row.UserServant()->IsHeroine() && !row.UserServant()->IsEventJoin();
}
void CombineServantListViewManager::count(const Row& row, int32_t times) {
    // With a negative times the same lines take a pick back. If 5 cards are left that count as
    // kept, picking one of them leaves 4 and releasing it makes 5 again.
    if (!sum) return;
    sum->add(*row.UserServant(), times);
    npLevels += times * row.UserServant()->getTreasureDeviceLv();
    sellEnableRestCnt -= times * isKeptOne(static_cast<const CombineServantListViewItem&>(row));
}
int32_t CombineServantListViewManager::NpLevel() const { return wish.base->checkTreasureDeviceLevelUp(npLevels); }
int32_t CombineServantListViewManager::SpendQp() const {
    if (!sum) return 0;
    if (wish.type == Type::MATERIAL) return sum->spendQp();
    Ref<TreasureDvcInfo> device;
    if (!wish.base->getTreasureDeviceInfo(device) || !device) return 0;
    // The price runs from the device's present level to the one that the picks would reach, and
    // campaigns are applied to it afterwards.
    return CombineCampaigns::applied(NpCombineControl::GetQp(device->id, device->lv, NpLevel()), *wish.base,
                                     {EventInfoData::Target::TREASURE_DEVICE_QP});
}
const char* CombineServantListViewManager::WhyNot(const Row& card) const {
    if (!sum) return nullptr;
    auto& row = static_cast<const CombineServantListViewItem&>(card);
    auto& base = *wish.base;
    // Comes first, as a full selection holds for every card, whatever it gives.
    if (sum->selectSum >= selectMax) return "NONSELECT_MATERIAL_FULL";
    if (wish.type == Type::NP_MATERIAL) {
        int32_t lv = 0, maxLv = 0;
        base.getTreasureDeviceInfo(lv, maxLv);
        return NpLevel() >= maxLv ? "NONSELECT_NPUP_BASE" : nullptr;
    }
    constexpr int32_t MinimumKeep = 1, Rarer = 4; // somebody must be left to go on with
    // With two such cards left, picking one brings the count to 1, and the other is refused from
    // then on.
    if (row.IsOrganization() && sellEnableRestCnt <= MinimumKeep) return "NONSELECT_MATERIAL_LAST";
    // Cards without a bonus are judged by the level that the picks already reach.
    if (!row.IsStatusUp()) return sum->levelReached() >= base.getLevelMax() ? "NONSELECT_MATERIAL_BASE_LVMAX" : nullptr;
    int32_t hp = 0, atk = 0, secondHp = 0, secondAtk = 0;
    base.GetAdjustMax(hp, atk, secondHp, secondAtk);
    if (row.Rarity() >= Rarer) hp = secondHp, atk = secondAtk;
    // Steps of the picks count, those of this card don't: with a cap of 100, a base at 98 and 2
    // steps picked, the next HP card is refused; at 99 one more may still be added.
    bool isFull = (row.GetHpUpVal() > 0 && base.adjustHp + sum->hpSteps >= hp) ||
                  (row.GetAtkUpVal() > 0 && base.adjustAtk + sum->atkSteps >= atk);
    return isFull ? "NONSELECT_UNDER_STATUS_MAX" : nullptr;
}
}
