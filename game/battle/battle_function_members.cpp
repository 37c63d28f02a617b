// Functions that change who stands on the field, in which form, and how the field looks.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"
#include "game/battle/battle_utility.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill_lv.h"

namespace game {
using VAL = DataVals::TYPE;

// ---- one goes, one comes
static void exchangePlaces(const Ids& slots, BattleServantData& out, BattleServantData& in) {
    // The deck index counts only if the slot it names really holds the outgoing one. Otherwise the
    // slots are searched for its id. If the id stands in no slot, the old deck index is kept.
    int32_t place = out.getDeckIndex();
    if (place < 0 || place >= int32_t(slots.size()) || slots[size_t(place)] != out.uniqueId) {
        for (size_t i = 0; i < slots.size(); ++i)
            if (slots[i] == out.uniqueId) place = int32_t(i);
    }
    // The place had to be read first, because this line overwrites it. With the outgoing one at 1
    // and the newcomer at 4, they end at 4 and 1.
    out.setDeckIndex(in.getDeckIndex());
    in.setDeckIndex(place);
    // items() gives writable slots even through the const reference, so the caller's own list
    // changes. Only the outgoing id is replaced; a newcomer already in the list would then stand
    // there twice.
    for (auto& slot : slots.items())
        if (slot == out.uniqueId) slot = in.uniqueId;
}
// Returns null and changes nothing if either id is unknown. The function and its values play no
// part in the exchange.
auto BattleLogicFunction::functionReplaceMember(int32_t outTargetId, int32_t inTargetId, In<FunctionEntity>,
                                                In<DataVals>, int32_t funcIndex) -> Action {
    auto out = data->getServantData(outTargetId), in = data->getServantData(inTargetId);
    if (!out || !in) return nullptr;
    exchangePlaces(data->p_entryid, *out, *in);
    auto record = make<BattleActionData>();
    // Read after the exchange, so the newcomer's deck index is already the place it took over.
    record->setReplaceMember(in->getDeckIndex(), inTargetId, outTargetId, funcIndex);
    record->redrawCommandCard = true;
    data->SubBuffFromPT(in);
    return record;
}
// Each side is named by NPC id first, with a fallback if that finds nobody. A null result means
// that no place has changed.
auto BattleLogicFunction::functionReplaceEnemyMember(In<FunctionEntity>, In<DataVals> vals, int32_t funcIndex)
    -> Action {
    auto isAlive = [](auto& enemy) { return enemy->isAlive(); };
    auto field = data->getFieldEnemyServantList();
    // At least four enemies must live, one more than the three places, and one of them must stand
    // on the field. The second test also guarantees that the search for a living enemy below finds
    // one.
    if (std::ranges::count_if(data->enemy_datalist, isAlive) <= 3 || std::ranges::none_of(field, isAlive))
        return nullptr;
    auto out = data->getEnemyServantDataFromNpcId(vals->GetParam(VAL::OutEnemyNpcId));
    auto in = data->getEnemyServantDataFromNpcId(vals->GetParam(VAL::InEnemyNpcId));
    if (!out) {
        // The position counts from 1 and is forced into the three places: 0 gives slot 0, 2 gives
        // slot 1 and 7 gives slot 2.
        int32_t slot = std::clamp(vals->GetParam(VAL::OutEnemyPosition) - 1, 0, 2);
        out = data->getEnemyServantData(data->e_entryid[size_t(slot)]);
        // An empty or dead slot falls back to the first living enemy on the field.
        if (!out || !out->isAlive()) out = *std::ranges::find_if(field, isAlive);
    }
    if (!in) in = data->getEnemySubBackServantData();
    // The outgoing enemy must be on the field and the newcomer off it, or the exchange would leave
    // one id in two slots.
    if (!in || !logic->checkInField(out->uniqueId) || logic->checkInField(in->uniqueId)) return nullptr;
    exchangePlaces(data->e_entryid, *out, *in);
    auto record = make<BattleActionData>();
    record->setReplaceMember(in->getDeckIndex(), in->uniqueId, out->uniqueId, funcIndex);
    return record;
}
// The newcomer is always put among the enemies, whoever the actor is. Without an actor or a free
// place, the result is a miss shown on the actor.
auto BattleLogicFunction::functionCallServant(int32_t actorId, In<FunctionEntity>, In<DataVals> vals, int32_t funcIndex,
                                              bool isCommandSideEffect) -> Action {
    int32_t slot = -1;
    auto actor = data->getServantData(actorId);
    if (!actor || data->getFieldSpace(actorId, slot) < 1)
        return getMissObject(actorId, funcIndex, vals, isCommandSideEffect);
    int32_t npcId = actor->getSummonNpcId(vals->GetValue());
    int32_t id = data->getNextUniqueID(), index = data->getNextNextIndex();
    auto summoned = data->createSummonEnemyServantData(id, index, npcId);
    // The new id takes the free slot and the id that was there before goes into the record.
    // Passive skills aren't started here: procList does that for the summoned once all functions
    // have run.
    int32_t before = std::exchange(data->e_entryid[size_t(slot)], id);
    summoned->isEntry = true;
    summoned->resetRetAttackCount(1);
    logic->addEnemyActPriorityList(summoned);
    auto record = make<BattleActionData>();
    record->setSummonServant(id, before, funcIndex, vals->isEffectSummon());
    return record;
}
// The whole party is put into a random order, then the field is filled from its front.
auto BattleLogicFunction::functionPtShuffle(int32_t, In<FunctionEntity>, In<DataVals>, int32_t) -> Action {
    data->SubBuffFromPT(nullptr);
    auto& party = data->player_datalist.own();
    // One number is drawn for each member, dead or alive, so the count of draws depends only on
    // the size of the party.
    for (auto& servant : party) servant->ShuffleSeed(BattleRandom::getNext(1000));
    // The party is the battle's own list, so this reorders player_datalist itself. Seeds of 412
    // and 87 give 325, a positive result, which puts the second one first.
    battleSort(party, [](auto& a, auto& b) { return a->ShuffleSeed() - b->ShuffleSeed(); }); // the dead come last
    for (size_t i = 0; i < party.size(); ++i) {
        // The living lose their entry mark here and get it back below only if they receive a slot.
        // The mark of the dead stays as it was.
        if (party[i]->isAlive()) party[i]->isEntry = false;
        party[i]->setDeckIndex(int32_t(i));
    }
    // This relies on the dead being last: a dead member among the first places would leave its
    // slot at -1 while a living one waits behind. Slots beyond the size of the party also become
    // -1.
    for (size_t i = 0; i < data->p_entryid.size(); ++i) {
        bool isTaken = i < party.size() && party[i]->isAlive();
        data->p_entryid[i] = isTaken ? party[i]->uniqueId : -1;
        if (isTaken) party[i]->isEntry = true;
    }
    // The cards are renewed and drawn only now, when the new line-up already stands in p_entryid.
    data->renewDeck();
    logic->drawCommand();
    logic->setDrawCard();
    auto record = make<BattleActionData>();
    record->redrawCommandCard = true;
    return record;
}

// ---- another form
auto BattleLogicFunction::functionTransformServant(int32_t targetId, In<FunctionEntity>, In<DataVals> vals,
                                                   int32_t funcIndex) -> Action {
    auto target = data->getServantData(targetId);
    int32_t form = vals->GetParam(VAL::Target);
    // Both are cleared before the transformation, so anything setTransformServant writes to them
    // stays.
    target->shiftNpcId = -1;
    target->beforeUserSvtId = -1;
    target->setTransformServant(*data, form);
    auto record = make<BattleActionData>();
    record->setTransformServant(form, targetId, funcIndex);
    return record;
}
auto BattleLogicFunction::functionChangeServant(int32_t actorId, In<FunctionEntity>, In<DataVals> vals, int32_t)
    -> Action {
    auto actor = data->getServantData(actorId);
    auto record = make<BattleActionData>();
    record->actorId = actorId;
    auto change = make<BattleActionData::ShiftServant>();
    // The state before must be taken ahead of setChangeServant and the state to check after it, or
    // the record would hold the same form twice.
    change->setBeforeSvtData(actor);
    actor->setChangeServant(*data, vals->GetValue());
    change->setCheckSvtData(actor);
    record->setShiftServant(change);
    logic->actEnemyPtPassiveSkill(actorId, false);
    return record;
}
// Unlike the other changes of form, this one returns nothing and hangs its record on the action,
// to follow it.
void BattleLogicFunction::functionShiftServant(In<BattleActionData> action, FunctionTargetCheck& entry, int32_t npcId) {
    auto target = data->getServantData(entry.targetId);
    auto record = make<BattleActionData>();
    record->actorId = entry.targetId;
    record->setTargetId(action->targetId);
    record->setStateMotion();
    record->isSkillShift = true;
    record->motionname = "MOTION_SHIFT";
    auto change = make<BattleActionData::ShiftServant>();
    change->setBeforeSvtData(target);
    // The old form's class passives go before the shift and the new form's are started after it.
    // Dropping them later would take away the new ones. The second state is recorded last, when
    // the new passives have been started.
    target->dropClassPassives();
    target->setSkillShiftServant(*data, npcId);
    logic->actClassPassiveSkill(entry.targetId);
    change->setCheckSvtData(target);
    record->setShiftServant(change);
    action->AddAfterActionData(record);
}

// ---- the field
auto BattleLogicFunction::functionChangeBg(int32_t actorId, In<FunctionEntity>, In<DataVals> vals, int32_t) -> Action {
    // Only a record is made here; the stage itself isn't touched, unlike with QUICK_CHANGE_BG in
    // carryOut.
    auto record = make<BattleActionData>();
    record->actorId = actorId;
    record->setChangeBg(vals->GetValue(), vals->GetValue2());
    return record;
}
// The player's aim moves over the parts of an enemy.
void BattleLogicFunction::functionMovePosition(In<BattleActionData> action, FunctionTargetCheck& entry) {
    if (!action->skillInfo) return;
    auto skill = table<SkillLvMaster>().getEntityFromId(action->skillInfo->skillId(), action->skillInfo->skilllv);
    if (!skill) return;
    int32_t up = skill->getMovePositionUp(), down = skill->getMovePositionDown();
    // A skill with -1 in both directions doesn't move the aim.
    if (up == -1 && down == -1) return;
    auto& slots = data->e_entryid;
    auto aim = std::ranges::find(slots, data->globaltargetId);
    if (aim == slots.end()) return;
    // Up wins over down if it is at least 1, and goes towards slot 0. From slot 1, an up of 1
    // leads to slot 0; an up of -1 with a down of 1 leads to slot 2.
    int32_t slot = int32_t(aim - slots.begin()) + (up >= 1 ? -up : down);
    // A move past either end leaves the aim where it was, with no record. The same holds below for
    // an empty slot or a dead part, which isn't skipped in favour of the next one.
    if (slot < 0 || slot >= int32_t(slots.size())) return;
    auto part = data->getEnemyServantData(slots[size_t(slot)]);
    if (!part || !part->isAlive()) return;
    data->globaltargetId = part->uniqueId;

    auto record = make<BattleActionData>();
    record->actorId = entry.targetId;
    record->setTargetId(action->targetId);
    record->setStateField();
    bool isWide = skill->IsAress();
    // The first kind that fits names the motion. A part of none of these kinds leaves the name
    // unset, yet the record is still added.
    if (part->isMultiTargetUp())
        record->motionname = isWide ? BattleData::FOCUSUP_EX : BattleData::FOCUSUP;
    else if (part->isMultiTargetCore())
        record->motionname = isWide ? BattleData::FOCUSCENTER_EX : BattleData::FOCUSCENTER;
    else if (part->isMultiTargetUnder())
        record->motionname = isWide ? BattleData::FOCUSUNDER_EX : BattleData::FOCUSUNDER;
    action->AddAfterActionData(record);
}
}
