// Which row of its think group an enemy or a field entry follows now.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_utility.h"
#include "game/common/weight_rate.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/ai_act.h"
#include "game/masterdata/tables/battle/ai_field.h"

namespace game {
using Looked = std::vector<AiInterface*>;
using Rows = std::vector<Ref<AiBaseEntity>>;

// ---- what an actor remembers
void AiState::Initialize(int32_t groupId) {
    firstAiGroupId = aiGroupId = groupId;
    baseTurn = actCount = fieldTurn = 0;
}
// The count starts over, so the new group's rows see actions counted from its own beginning.
// baseTurn stays, and with it the turn that conditions see.
void AiState::changeThinking(int32_t groupId) {
    aiGroupId = groupId;
    actCount = 0;
}
void AiState::setBeforeAction(AiAct::TYPE type, int32_t actId) {
    beforeActType = type;
    beforeActId = actId;
}
// Mirrors setSaveData field for field. A new field must go into SaveData and both methods, or it
// won't survive saving.
auto AiState::getSaveData() const -> Ref<SaveData> {
    auto saved = make<SaveData>();
    saved->firstAiGroupId = firstAiGroupId;
    saved->aiGroupId = aiGroupId;
    saved->baseTurn = baseTurn;
    saved->actCount = actCount;
    saved->beforeActType = int32_t(beforeActType);
    saved->beforeActId = beforeActId;
    saved->fieldTurn = fieldTurn;
    return saved;
}
void AiState::setSaveData(In<SaveData> saved) {
    firstAiGroupId = saved->firstAiGroupId;
    aiGroupId = saved->aiGroupId;
    baseTurn = saved->baseTurn;
    actCount = saved->actCount;
    beforeActType = AiAct::TYPE(saved->beforeActType);
    beforeActId = saved->beforeActId;
    fieldTurn = saved->fieldTurn;
}

// ---- questions
void AiLogic::Initialize(BattleData* battle) { Bdata = battle; }
bool AiLogic::checkThinking(In<BattleServantData> combatant, PROC_STATE state) {
    return checkThinkingBase({AITYPE::SERVANT, combatant->getUniqueID(), combatant->getAiState()}, state);
}
// For a field entry uniqueId carries its index, which whomToLookAt hands back to
// getBattleFieldData. It must not be looked up as a combatant's id.
bool AiLogic::checkThinking(In<BattleFieldData> entry, PROC_STATE state) {
    return checkThinkingBase({AITYPE::FIELD, entry->getIndex(), entry->getAiState()}, state);
}
// Asks only whether a row's timing fits the state, with 0 as the count of actions. Conditions
// aren't tested and actCount isn't raised, so a yes doesn't promise that getAction will find a
// row.
bool AiLogic::checkThinkingBase(const AiInfo& info, PROC_STATE state) {
    updateThinkGroup(info, *info.aiState);
    return std::ranges::any_of(_thinkList, [=](auto& row) { return row->isTiming(state, 0); });
}
Ref<AiEntity> AiLogic::getAction(In<BattleServantData> combatant, PROC_STATE state, int32_t turn) {
    return getActionBase({AITYPE::SERVANT, combatant->getUniqueID(), combatant->getAiState()}, state, turn)
        .as<AiEntity>();
}
Ref<AiFieldEntity> AiLogic::getAction(In<BattleFieldData> entry, PROC_STATE state, int32_t turn) {
    return getActionBase({AITYPE::FIELD, entry->getIndex(), entry->getAiState()}, state, turn).as<AiFieldEntity>();
}
// Holds the rows of one group until another is asked for. The type belongs to the check because
// servants and field entries read different tables, where the same number may stand for different
// groups.
void AiLogic::updateThinkGroup(const AiInfo& info, const AiState& state) {
    if (_aiType == info.aiType && thinkListOf == state.aiGroupId && _thinkList) return;
    _aiType = info.aiType;
    thinkListOf = state.aiGroupId;
    _thinkList = List<Ref<AiBaseEntity>>::empty();
    if (_aiType == AITYPE::SERVANT)
        for (auto& row : AiMaster::getListFormGroupId(thinkListOf)) _thinkList.add(row);
    if (_aiType == AITYPE::FIELD)
        for (auto& row : AiFieldMaster::getListFormGroupId(thinkListOf)) _thinkList.add(row);
}

// ---- choosing
Ref<AiBaseEntity> AiLogic::getActionBase(const AiInfo& info, PROC_STATE state, int32_t turn) {
    constexpr int32_t MaxChanges = 10; // of the think group, in one choice
    auto& memory = *info.aiState;
    // Counted before the choice, so the first normal action after a change of group is tested with
    // 1. Other states look at the count as it stands.
    if (state == PROC_STATE::NOMAL) ++memory.actCount;
    updateThinkGroup(info, memory);
    Ref<AiBaseEntity> row;
    // A row whose act doesn't end the thinking sends the actor to another group, where the choice
    // is made anew. changeThinking has set actCount to 0 by then, so the new group's rows are
    // tested with 0, even within a normal action. The change is kept in the actor's memory after
    // the choice.
    for (int32_t pass = 0; pass < MaxChanges; ++pass) {
        // Conditions see the turn relative to baseTurn: turn 7 with a base of 5 is tested as 2.
        row = getBasicAct(info, state, turn - memory.baseTurn, memory.actCount);
        if (!row) return nullptr;
        auto act = table<AiActMaster>().getEntityFromId(row->aiActId);
        if (!act || act->isThinkEnd()) return row;
        memory.changeThinking(row->getChangeAiId());
        updateThinkGroup(info, memory);
    }
    // Reached only after ten changes. Two groups that send the actor back and forth would
    // otherwise never let the choice end.
    return row;
}
Ref<AiBaseEntity> AiLogic::getBasicAct(const AiInfo& info, PROC_STATE state, int32_t turn, int32_t actCount) {
    Rows candidates;
    for (auto& row : _thinkList)
        if (row->isTiming(state, actCount)) candidates.push_back(row);
    // Highest priority first: 3 against 1 compares as -1 and goes in front. The loop below relies
    // on equal priorities standing side by side.
    battleSort(candidates, [](auto& a, auto& b) { return (a->priority < b->priority) - (a->priority > b->priority); });

    // Goes through blocks of equal priority. With 5, 5 and 2, the first two rows are tested
    // together, and the third gets its chance only if both fail.
    for (size_t first = 0, last = 0; first < candidates.size(); first = last) {
        while (last < candidates.size() && candidates[last]->priority == candidates[first]->priority) ++last;
        WeightRate<size_t> qualified;
        for (size_t i = first; i < last; ++i)
            if (checkThinking(info, candidates[i], turn, actCount)) qualified.setWeight(candidates[i]->probability, i);
        if (qualified.getCount() == 0) continue;
        // A block of several rows draws even when just one of them qualified, with probability as
        // the weight. Changing when a draw is made would change how many random numbers a battle
        // uses, and so the results that follow.
        return candidates[last - first == 1 ? first : BattleRandom::draw(qualified)]; // one alone needs no draw
    }
    return nullptr;
}

// ---- conditions
void AiLogic::getTargetPosServant(Looked& list, bool isOpponent, const AiInfo& info, int32_t position) {
    // Field entries count as enemies. The comparison turns own and other side into enemy or
    // player: an enemy that looks at its opponent gives true != true, so the player's side; a
    // player's servant gives false != true, so the enemies.
    bool isEnemy = info.aiType == AITYPE::FIELD || Bdata->isEnemyID(info.uniqueId);
    if (auto combatant = Bdata->getServantDataFromIndex(position, isEnemy != isOpponent))
        list.push_back(combatant.get());
}
// Collects the objects that a condition is about, with sides seen from the one who asks. The list
// stays empty when nobody stands there or the target is unknown, and the caller must be ready for
// that.
Looked AiLogic::whomToLookAt(const AiInfo& info, ConditionsInformation::TARGET target) {
    using TO = ConditionsInformation::TARGET;
    Looked list;
    auto add = [&](const Servants& side) {
        for (auto& combatant : side) list.push_back(combatant.get()); // the battle holds them
    };
    bool isField = info.aiType == AITYPE::FIELD;
    bool isEnemy = isField || Bdata->isEnemyID(info.uniqueId);
    auto onField = [&](bool ofEnemies) {
        add(ofEnemies ? Bdata->getFieldEnemyServantList() : Bdata->getFieldPlayerServantList());
    };
    auto everyone = [&](bool ofEnemies) { add(ofEnemies ? Bdata->enemy_datalist : Bdata->player_datalist); };
    switch (target) {
    case TO::FIELD: list.push_back(Bdata); break;
    case TO::SELF:
        if (isField)
            list.push_back(Bdata->getBattleFieldData(info.uniqueId).get());
        else if (auto combatant = Bdata->getServantData(info.uniqueId))
            list.push_back(combatant.get());
        break;
    case TO::PT: onField(isEnemy); break;
    case TO::OPPONENT: onField(!isEnemy); break;
    case TO::PT_FIELD: list.push_back(Bdata->getEnemyFieldStatus().get()); break;
    case TO::OPPONENT_FIELD: list.push_back(Bdata->getPlayerFieldStatus().get()); break;
    case TO::PT_ALL: everyone(isEnemy); break;
    case TO::OPPONENT_ALL: everyone(!isEnemy); break;
    case TO::ALL_FIELD:
        onField(false);
        onField(true);
        break;
    case TO::OPPONENT_FRONT:
    case TO::OPPONENT_CENTER:
    // Relies on front, centre and back following each other in the enum: the distance from the
    // front is the position, so 0, 1 or 2.
    case TO::OPPONENT_BACK: getTargetPosServant(list, true, info, int32_t(target) - int32_t(TO::OPPONENT_FRONT)); break;
    case TO::PT_FRONT:
    case TO::PT_CENTER:
    case TO::PT_BACK: getTargetPosServant(list, false, info, int32_t(target) - int32_t(TO::PT_FRONT)); break;
    default: break;
    }
    return list;
}
// Several objects' values, brought down to one answer.
static bool refine(const ConditionsInformation::CheckInfo& check, const std::vector<List<double>>& values,
                   const List<int64_t>& wanted) {
    using HOW = ConditionsInformation::REFINE;
    auto holds = [&](const List<double>& own) { return check.func(own, wanted); };
    switch (check.refine) {
    // With nobody looked at, ANY is false and ALL is true.
    case HOW::ANY: return std::ranges::any_of(values, holds);
    case HOW::ALL: return std::ranges::all_of(values, holds);
    case HOW::HIGHER:
    case HOW::LOWER: {
        // Only the one object with the best values is tested: for HIGHER, 30, 50 and 40 put just
        // 50 to the condition. Objects without values are passed over, and when no other is left
        // the answer is false.
        const List<double>* best = nullptr;
        for (auto& own : values) {
            if (own.isEmpty()) continue;
            bool isBetter = !best;
            for (size_t i = 0; !isBetter && i < std::min(own.size(), best->size()); ++i)
                isBetter = check.refine == HOW::HIGHER ? (*best)[i] < own[i] : own[i] < (*best)[i];
            if (isBetter) best = &own;
        }
        return best && holds(*best);
    }
    case HOW::TOTAL_COUNT: {
        // Adds up each value of each object, so {2} and {3} are tested as 5. With no values the
        // condition is still asked, about 0.
        double sum = 0;
        for (auto& own : values)
            if (own)
                for (double value : own) sum += value;
        return holds({sum});
    }
    }
    return false;
}
bool AiLogic::checkThinking(const AiInfo& info, In<AiBaseEntity> row, int32_t turn, int32_t actCount) {
    auto check = ConditionsInformation::getCheckFunction(int32_t(Ai::getCond(row->cond)));
    // Leaves before the reversal at the end, so a row with an unknown condition doesn't qualify,
    // reversed or not.
    if (!check) return false;
    auto wanted = row->getVals();
    auto more = List<int64_t>::empty(), none = List<int64_t>::empty(); // traits or parameters after the first value
    // Values 3, 101, 102 become a wanted 3 with 101 and 102 set apart. For isParams these go to
    // getAiParam, otherwise to isAiTarget as a filter; if both flags are set, isParams decides.
    if ((check->isParams || check->isIndiv) && wanted.size() >= 2) {
        more = List<int64_t>(std::vector<int64_t>(wanted.begin() + 1, wanted.end()));
        wanted = {wanted[0]};
    }
    std::vector<List<double>> values;
    for (auto looked : whomToLookAt(info, check->target)) {
        // An object that is filtered out adds no values at all, so it can't make ALL fail.
        if (!looked->isAiTarget(*check, check->isParams ? none : more)) continue;
        values.push_back(looked->getAiParam(*Bdata, check->paramater, turn, actCount, check->isParams ? more : none));
        // Nobody is asked once the outcome is known.
        using HOW = ConditionsInformation::REFINE;
        // ANY ends at the first hit and ALL at the first failure, and refine reaches the same
        // answer from the values gathered so far. The other ways need everybody's values and never
        // stop early.
        if ((check->refine == HOW::ANY || check->refine == HOW::ALL) &&
            check->func(values.back(), wanted) == (check->refine == HOW::ANY))
            break;
    }
    // Reversal applies to the joint answer, not to each object: a reversed ANY means that nobody
    // fulfils the condition, and so it holds when nobody was looked at.
    return refine(*check, values, wanted) != Ai::getReversal(row->cond);
}
}
