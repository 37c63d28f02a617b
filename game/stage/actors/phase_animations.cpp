/*
 * Swaps animation names by battle phase. The constructor sorts the rows into one name table per
 * phase, UpdateNotify picks the table when the phase changes, and Overwrite answers from it. Until
 * the first notice, or in a phase without rows, names come back unchanged.
 */
#include "game/stage/actors/phase_animations.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/battle_fbx_component.h"

namespace game {
// Rows for its very stage go before those for all.
ChangeBattlePhaseOverwriteAnimation::ChangeBattlePhaseOverwriteAnimation(BattleActorControl& battleActor,
                                                                         Rows overwriteArray)
    : actor(battleActor) {
    // try_emplace keeps the first row for a name, so the higher svtLimitCount must come first: of
    // rows with 3 and 0, the one with 3 stays.
    std::ranges::stable_sort(overwriteArray, std::greater(), [](auto& row) { return row->svtLimitCount; });
    for (auto& row : overwriteArray)
        overwriteList[ServantAnimationOverwriteEntity::PhaseType(row->type)].try_emplace(row->targetName,
                                                                                        row->overwriteName);
}
std::string
ChangeBattlePhaseOverwriteAnimation::GetCurrentNormalOverwriteName(const std::string& baseAnimName) const {
    auto found = current ? current->find(baseAnimName) : Names::const_iterator();
    return current && found != current->end() ? found->second : "";
}
std::string ChangeBattlePhaseOverwriteAnimation::Overwrite(const std::string& baseAnimName) const {
    auto own = GetCurrentNormalOverwriteName(baseAnimName);
    return !own.empty() && actor.fbxcomponent().checkAnimation(own) ? own : baseAnimName;
}
void ChangeBattlePhaseOverwriteAnimation::UpdateNotify(ChangeBattlePhaseNotify& notify) {
    auto phase = overwriteList.find(notify.Phase());
    // Points into overwriteList, which must not lose entries after the constructor.
    current = phase == overwriteList.end() ? nullptr : &phase->second;
    auto& motions = *actor.get<ActorMotions>();
    auto asked = motions.PlayedOriginalAnimName();
    auto now = asked.empty() ? "" : motions.OverwriteAnimation(asked, false);
    // A clip that is already running isn't started again.
    if (motions.checkAnimation(now) && actor.fbxcomponent().CurrentCommonAnimName() != now)
        motions.playAnimation(asked);
}
}
