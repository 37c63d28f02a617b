/*
 * Spreads the enemies of a wave over slot panels, marks above their figures and two large panels,
 * one for a raid boss and one for a super boss. setParam picks the panel by the kind of enemy,
 * while calls that concern everybody go through panels(). setParam and deleteStatus both end in
 * setParamPosition, which drops a boss whom the battle data no longer knows and then places what
 * is left. Initialize must come first, because it sets perf, through which the others reach the
 * battle data.
 */
#include "game/stage/panels/battle_performance_enemy.h"
#include "game/battle/battle_logic.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_pop_ups.h"
#include "game/stage/panels/battle_servant_raid_param_component.h"

namespace game {
FIELDS(BattlePerformanceEnemy, svtHeadUpList, svtParamList, raidParam, superbossParam, nomalTr, raidTr, superBossTr,
       raidY)

std::vector<BattleServantParamComponent*> BattlePerformanceEnemy::panels() const {
    // The large panels come first, so a search through this list meets them before the slots.
    std::vector<BattleServantParamComponent*> all{raidParam.get(), superbossParam.get()};
    for (size_t i = 0; i < svtParamList.size(); ++i) all.push_back(&svtParamList[i]);
    return all;
}
void BattlePerformanceEnemy::Initialize(BattlePerformance& inperf) {
    perf = &inperf;
    for (auto panel : panels()) panel->setPerf(inperf);
    setWinView();
    // The marks aren't among panels(), so setWinView doesn't reach them and they are emptied here.
    for (size_t i = 0; i < svtHeadUpList.size(); ++i) svtHeadUpList[i].setData(nullptr);
}

// ---- who stands there
void BattlePerformanceEnemy::setParam(int32_t index, In<BattleServantData> svtdata, GameObject* actor) {
    // The cast turns a negative index into a huge one, so with three slots -1 and 3 are both
    // turned away. svtHeadUpList is indexed below without a check of its own and must be at least
    // as long.
    if (size_t(index) >= svtParamList.size()) return;
    auto& data = *perf->data;
    BattleServantParamComponent* panel = &svtParamList[size_t(index)];
    if (svtdata && svtdata->isRaid) {
        // A boss leaves his slot's panel empty, as the large one shows him instead. The mark over
        // his figure still goes by the slot's index.
        panel->setData(nullptr);
        panel = raidParam.get();
        raidParam->setTypeDefeatCount(data.battle_ent->isDefeatCount());
        Ref<EventRaidEntity> row;
        // A raid without a row still gets its panel: isKnown guards each use of row, so it counts
        // as no jumble raid and has an empty list of splits.
        bool isKnown = data.TryGetRaidEntity(row, svtdata->raidId);
        raidParam->setTypeJumbleRaid(isKnown && row->groupIndex > 0);
        raidParam->setData(svtdata);
        raidParam->setSplitHp(isKnown ? row->splitHp : List<int64_t>(), data.getRaidBossMaxHp(svtdata->raidId));
        // Must follow setData, because updateRaidInfos returns while the panel is empty and finds
        // its entry by the uniqueId of the boss in it.
        updateRaidInfos(data.battle_info->raidInfo, true);
    } else if (svtdata && svtdata->isSuperBoss) {
        panel->setData(nullptr);
        panel = superbossParam.get();
        superbossParam->setData(svtdata);
        superbossParam->setSplitHp(data.getSuperBossSplitHp(svtdata->superBossId),
                                   data.getSuperBossMaxHp(svtdata->superBossId));
        updateSuperBossInfos(data.battle_info->superBossInfo, true);
    } else {
        panel->setData(svtdata);
    }
    // By now panel is whichever one took the enemy, so a large panel keeps the slot number too.
    // setParamPosition compares these numbers, hence they are set before it runs.
    panel->index = index;
    panel->setTouch(true);
    svtHeadUpList[size_t(index)].setData(svtdata);
    if (auto figure = actor ? actor->get<BattleActorControl>() : nullptr) placeMark(index, *figure);
    setParamPosition();
}
void BattlePerformanceEnemy::placeMark(int32_t index, BattleActorControl& actor) {
    if (size_t(index) < svtHeadUpList.size())
        perf->get<BattlePopUps>()->SetPopUpNodeObjectPosition(actor, svtHeadUpList[size_t(index)].gameObject());
}
void BattlePerformanceEnemy::deleteStatus(int32_t index) {
    if (size_t(index) >= svtParamList.size()) return;
    // Only the slot's own panel and mark are emptied. A boss in a large panel is left to
    // setParamPosition, which lets him go once the battle data has no such servant.
    svtParamList[size_t(index)].setData(nullptr);
    svtHeadUpList[size_t(index)].setData(nullptr);
    setParamPosition();
}
void BattlePerformanceEnemy::setWinView() {
    for (auto panel : panels()) panel->setData(nullptr);
}
void BattlePerformanceEnemy::setParamPosition() {
    for (auto boss : std::initializer_list<BattleServantParamComponent*>{raidParam.get(), superbossParam.get()}) {
        auto whose = boss->getData();
        // The object itself counts, not just its id: the panel is emptied when the lookup gives
        // nothing and also when it gives a different object with the same uniqueId.
        if (whose && perf->data->getEnemyServantData(whose->uniqueId) != whose)
            boss->setData(nullptr); // he went with his wave
    }
    // Read after the loop, so that a boss who was just dropped no longer pushes the usual panels
    // down.
    bool isLarge = raidParam->getData() || superbossParam->getData();
    if (nomalTr) nomalTr->localPosition({0, isLarge ? raidY : 0, 0});
    // Of two the first has the place. The other one's panel waits above the screen until he has fallen.
    auto rank = [](const BattleServantParamComponent& panel) {
        // Pairs compare by the first member, then by the second, and false is less than true. A
        // living boss in slot 2 gives (false, 2) and goes before a dead one in slot 0 with (true,
        // 0); of two living ones the lower slot wins. An empty panel ranks like a dead one.
        return std::pair(!panel.getData() || panel.getData()->isDead(), panel.index);
    };
    constexpr float Above = 90;
    bool isRaidFirst = rank(*raidParam) < rank(*superbossParam);
    if (raidTr) raidTr->localPosition({0, isRaidFirst ? 0 : Above, 0});
    if (superBossTr) superBossTr->localPosition({0, isRaidFirst ? Above : 0, 0});
}
BattleServantParamComponent* BattlePerformanceEnemy::GetSvtParamComponent(int32_t uniqueId) {
    for (auto panel : panels())
        if (panel->checkId(uniqueId)) return panel;
    return nullptr;
}

// ---- marks and phases
void BattlePerformanceEnemy::setTarget(In<BattleServantData> svtData) {
    // Without a target the id is -1 and the lock list is left out, even if the battle data holds
    // one. Panels and head marks get the same pair, so they agree.
    auto taunting = svtData ? perf->data->lockTargetIdList : Ids::empty();
    int32_t uniqueId = svtData ? svtData->uniqueId : -1;
    for (auto panel : panels()) panel->setTargetMark(uniqueId, taunting);
    for (size_t i = 0; i < svtHeadUpList.size(); ++i) svtHeadUpList[i].setTargetMark(uniqueId, taunting);
}
void BattlePerformanceEnemy::updateView() {
    for (auto panel : panels()) panel->updateView();
    for (size_t i = 0; i < svtHeadUpList.size(); ++i) svtHeadUpList[i].updateView();
}
void BattlePerformanceEnemy::setMode(BattleServantHeadUpComponent::MODE mode) {
    for (size_t i = 0; i < svtHeadUpList.size(); ++i) svtHeadUpList[i].setMode(mode);
}
void BattlePerformanceEnemy::setTargetRoot(bool flg) {
    for (size_t i = 0; i < svtHeadUpList.size(); ++i) svtHeadUpList[i].setTargetRoot(flg);
}
void BattlePerformanceEnemy::playAddition() {
    // The slot panels alone play this; the large ones are left out.
    for (size_t i = 0; i < svtParamList.size(); ++i) svtParamList[i].playAddition();
}

// ---- bosses of all players
void BattlePerformanceEnemy::updateStateString() {
    raidParam->updateStateString();
    superbossParam->updateStateString();
}
void BattlePerformanceEnemy::updateRaidInfos(const List<Ref<BattleRaidInfo>>& infos, bool fixUpdate) {
    // A null list or an empty panel ends it here. The loop below doesn't stop at a match, so of
    // two entries for the same boss the later one is applied last.
    if (!infos || !raidParam->getData()) return;
    for (auto& info : infos)
        if (info->uniqueId == raidParam->getData()->uniqueId) raidParam->updateRaidInfo(info, fixUpdate);
}
void BattlePerformanceEnemy::updateSuperBossInfos(const List<Ref<BattleSuperBossInfo>>& infos, bool fixUpdate) {
    if (!infos || !superbossParam->getData()) return;
    for (auto& info : infos)
        if (info->uniqueId == superbossParam->getData()->uniqueId) superbossParam->updateSuperBossInfo(info, fixUpdate);
}
bool BattlePerformanceEnemy::checkRaidUpdateHp() const { return raidParam->checkRaidUpdateHp(); }
void BattlePerformanceEnemy::updateRaidHp() { raidParam->updateRaidHp(); }
}
