#pragma once
// Some people stand differently while the player chooses skills, while he chooses cards and while the battle acts: the
// master data give them other clips for each phase. One that the model lacks isn't used.
#include "game/battle/battle_utility.h"

namespace game {
class BattleActorControl;

class ChangeBattlePhaseOverwriteAnimation : public ChangeBattlePhaseObserver {
public:
    using Rows = std::vector<ServantAnimationOverwriteMaster::Row>;
    ChangeBattlePhaseOverwriteAnimation(BattleActorControl& battleActor, Rows overwriteArray);
    void UpdateNotify(ChangeBattlePhaseNotify& notify) override; // what stands plays anew, if it is another clip now
    std::string Overwrite(const std::string& baseAnimName) const;
    std::string GetCurrentNormalOverwriteName(const std::string& baseAnimName) const; // nothing: it has no other one

private:
    using Names = std::map<std::string, std::string>;
    BattleActorControl& actor;
    std::map<ServantAnimationOverwriteEntity::PhaseType, Names> overwriteList;
    const Names* current = nullptr;
};
}
