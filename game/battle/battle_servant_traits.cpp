// A combatant's traits, as its buffs leave them, and questions about its buffs.
#include "game/battle/battle_command_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/buff_lists.h"
#include "game/common/kinds/individuality.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
// Builds the list of traits that a combatant has at this moment and answers questions about its
// traits and buffs. The traits start from an override or the servant's row, are joined by those of
// a card or the caller, and then go through the buffs that add or remove traits. That list is
// built anew on each request, so it follows buff changes at once; only the part from the row is
// cached. Questions about the buffs themselves are passed on to the buff data.
static bool contains(const Ids& list, int32_t id) { return std::ranges::find(list, id) != list.end(); }

// An override in svtIndividuality replaces the traits of the row entirely. The result is a copy,
// so callers can append to it without spoiling the cache.
std::vector<int32_t> BattleServantData::ownTraits() const {
    if (svtIndividuality) return {svtIndividuality.begin(), svtIndividuality.end()};
    auto& known = traitsOfRow_;
    // The traits depend on the row and both limit counts, so a change in one of the three
    // refreshes the cache. Further inputs to the lookup would have to join this test.
    if (known.row != svtdata || known.limitCount != limitcount || known.dispLimitCount != dispLimitCount)
        known = {svtdata, limitcount, dispLimitCount, svtdata->getIndividuality(limitcount, dispLimitCount).copy()};
    return {known.traits.begin(), known.traits.end()};
}
static void append(std::vector<int32_t>& traits, const Ids& more) {
    // A null list adds nothing.
    if (more) traits.insert(traits.end(), more.begin(), more.end());
}
// What buffs add and take away.
static Ids changed(BattleServantData& combatant, std::vector<int32_t> traits) {
    std::vector<int32_t> removed;
    buffLists::firstActing(*combatant.BuffData(), [&](In<BattleBuffData::BuffData> entry) {
        if (entry->type() == BuffList::TYPE::ADD_INDIVIDUALITY) traits.push_back(entry->param);
        if (entry->type() == BuffList::TYPE::SUB_INDIVIDUALITY) removed.push_back(entry->param);
        // No entry is ever picked: the walk serves only to collect, and false lets it go on to the
        // next entry.
        return false;
    });
    // Removal waits until all additions are in, so it wins whatever the order of the buffs: with
    // one buff removing 5 and a later one adding 5, the trait is gone. Every copy of it goes,
    // including those from a card.
    std::erase_if(traits, [&](int32_t trait) { return std::ranges::find(removed, trait) != removed.end(); });
    // Repeats are merged only if a buff removes something and the server flag is set. From 1, 1,
    // 2, 3 with 3 removed, the flag gives 1, 2, and without it 1, 1, 2 remains. The difference
    // matters to getSameIndiualityServantSum, which counts repeats.
    if (removed.empty() ||
        !DataManager::ServerControlHasFlag(DataManager::ServerControlFlag::TYPE_CLOSE_INDICIDUALITIES_FIX))
        return Ids(std::move(traits));
    auto distinct = Ids::empty();
    for (auto trait : traits)
        if (!contains(distinct, trait)) distinct.add(trait);
    return distinct;
}

Ids BattleServantData::getIndividualities(const Ids& addIndiv) {
    auto traits = ownTraits();
    // Added before the buffs are applied, so a removing buff can take away the caller's traits
    // too.
    append(traits, addIndiv);
    return changed(*this, std::move(traits));
}
Ids BattleServantData::getIndividualities(In<BattleCommandData> card) {
    auto traits = ownTraits();
    if (card) {
        // A constant of -1 means that there is no trait for critical hits.
        if (card->isCritical() && CriticalIndividuality() != -1) traits.push_back(CriticalIndividuality());
        if (!card->isTreasureDvc()) {
            append(traits, card->getIndividualities());
            // A treasure device card brings the traits of the device now in force in place of the
            // card's own, and nothing if there is no device.
            append(traits, getServantCommandIndividuality(card));
        } else if (auto device = TreasureDevice())
            append(traits, device->individuality);
    }
    return changed(*this, std::move(traits));
}
Ids BattleServantData::getBuffIndividualities(bool isActiveOnly) {
    return BuffData()->getBuffIndividualities(isActiveOnly);
}
int32_t BattleServantData::CriticalIndividuality() { return ConstantMaster::getValue("CRITICAL_INDIVIDUALITY"); }
// Comes straight from the servant's row, so buffs that add or remove traits have no effect on it.
Ids BattleServantData::getWeaponIndividualities() const { return {svtdata->attackAttri}; }

bool BattleServantData::checkIndividualities(const Ids& indv) {
    return Individuality::CheckIndividualities(getIndividualities(), indv);
}
bool BattleServantData::checkAllIndividualities(const Ids& indv) {
    return Individuality::CheckAllIndividualities(getIndividualities(), indv);
}
bool BattleServantData::checkBuffIndividualities(const Ids& indv, bool isActiveOnly) {
    return BuffData()->checkBuffIndividualities(indv, isActiveOnly);
}
bool BattleServantData::checkBuffId(const Ids& ids) { return BuffData()->checkBuffId(ids); }
bool BattleServantData::checkBuffGroup(int32_t group) { return BuffData()->checkBuffGroup(group); }
int32_t BattleServantData::getSameIndiualityBuffSum(const Ids& indv, bool isActiveOnly) {
    return BuffData()->getSameIndivualityBuffSum(indv, isActiveOnly);
}
int32_t BattleServantData::getSameIndiualityServantSum(const Ids& indv) {
    if (!indv) return 0;
    // Counts the combatant's traits that occur in indv, repeats included: traits 4, 4, 7 against a
    // list holding 4 give 2. Repeats within indv do not raise the count.
    return int32_t(std::ranges::count_if(getIndividualities(), [&](int32_t trait) { return contains(indv, trait); }));
}
int32_t BattleServantData::getActiveIndividualitiesNum(const Ids& indv) {
    return BuffData()->getActiveIndividualitiesNum(indv);
}
int32_t BattleServantData::getActiveBuffNum(const Ids& ids) { return BuffData()->getActiveBuffNum(ids); }
// An empty list matches no rarity and does not stand for all of them.
bool BattleServantData::isTargetRarity(const Ids& list) const { return !list.isEmpty() && contains(list, getRarity()); }
Ids BattleServantData::getAuraIdList() const {
    auto ids = Ids::empty();
    if (buffData)
        for (auto& buff : buffData->getAuraBuffList()) ids.add(buff->auraEffectId);
    return ids;
}

void BattleServantData::recordUse() { BuffData()->startBattleRec(); }
bool BattleServantData::isSphitBuff(int32_t& effectId) { return BuffData()->isSphitBuff(effectId); }
BattleBuffData::Icons BattleServantData::getRecBuffList(bool isAtkSide, bool isShowOverwriteClassRelation,
                                                        bool isShowDarkClassRelation) {
    return BuffData()->getRectBuffList(isAtkSide, isShowOverwriteClassRelation, isShowDarkClassRelation);
}
}
