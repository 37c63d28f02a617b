// What the player switches during a battle, kept on the device, and the battles of the first tutorial.
#include "engine/device/preferences.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/option_manager.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
namespace {
// Holds the player's switches in the systemflg_ fields and mirrors them in the sealed preferences.
// The load methods fill the fields; the toggles flip a field and write it back, so a load has to
// come first, or the flip starts from a value that was not the stored one. IsHighspeedTd and
// isSkipDead weigh the switches against what a single combatant demands. checkTutorialData derives
// tutorialId from the quest, and isTutorialclickTarget reads it.
constexpr const char *SkipKey = "skipSkill", *SpeedKey = "hightSpeed", *ConstantSpeedKey = "TdConstantVel",
                     *SkipDeadKey = "SkipDead";
Preferences& store() { return Preferences::sealed(); }
void toggle(bool& option, const char* key) {
    // Stored as 1 or 0; the loaders take 1 alone for on.
    option = !option;
    store().setInt(key, option);
    store().save(); // nobody knows how long the battle goes on
}
}
void BattleData::loadSkipSkillConf() { systemflg_skipskillconf = store().getInt(SkipKey) == 1; }
// Any stored number but 2 becomes 1, so the field holds one of these two.
void BattleData::loadHighSpeedMode() { systemflg_acceleration = store().getInt(SpeedKey) == 2 ? 2 : 1; }
void BattleData::loadTdConstantVelocity() { systemflg_TdConstantvelocity = store().getInt(ConstantSpeedKey) == 1; }
void BattleData::loadSkipDead() { systemflg_skipDead = store().getInt(SkipDeadKey) == 1; }
void BattleData::toggleSkipSkillConf() { toggle(systemflg_skipskillconf, SkipKey); }
void BattleData::toggleTdConstantVelocity() { toggle(systemflg_TdConstantvelocity, ConstantSpeedKey); }
void BattleData::toggleSkipDead() { toggle(systemflg_skipDead, SkipDeadKey); }
void BattleData::toggleHighSpeedMode() {
    systemflg_acceleration = systemflg_acceleration == 1 ? 2 : 1;
    // The field has changed but the store has not, so the next loadHighSpeedMode brings back the
    // former speed.
    if (isTutorial()) return; // its speed ends with it
    store().setInt(SpeedKey, systemflg_acceleration);
    store().save();
}
bool BattleData::IsHighspeedTd(In<BattleServantData> actor) {
    // The actor's own rules come first, in this order; without an actor the switches alone decide.
    if (actor) {
        if (actor->IsOnlyFirstForcedOneSpeed()) return false;
        if (!OptionManager::GetTDPlaySpeed() && actor->CheckFirstNpPlay(*this)) return false;
        if (actor->IsNpEffectSpeedFix()) return actor->IsNpDoubleSpeed();
    }
    return !systemflg_TdConstantvelocity && IsHighSpeedOption();
}
bool BattleData::isSkipDead(In<BattleServantData> svtData) const {
    // Either of these outweighs both switches below.
    if (svtData->checkPlayer() || svtData->checkScriptValue("NoSkipDead", 1)) return false;
    return systemflg_skipDeadtemp || systemflg_skipDead;
}

void BattleData::checkTutorialData() {
    int32_t quest = battle_ent->questId;
    // Stays -1 for other quests, and for the fourth in another phase.
    tutorialId = -1;
    if (quest == ConstantMaster::getValue("TUTORIAL_QUEST_ID1"))
        tutorialId = 1;
    else if (quest == ConstantMaster::getValue("TUTORIAL_QUEST_ID2"))
        tutorialId = 2;
    else if (quest == ConstantMaster::getValue("TUTORIAL_QUEST_ID3"))
        tutorialId = 3;
    else if (quest == ConstantMaster::getValue("TUTORIAL_QUEST_ID4") &&
             battle_ent->questPhase == ConstantMaster::getValue("TUTORIAL_QUEST_ID4_PHASE"))
        tutorialId = 4;
}
bool BattleData::isTutorialclickTarget() const {
    // The third accepts it only in one state of its first turn, the fourth not at all.
    return tutorialId == 1 || tutorialId == 2 ||
           (tutorialId == 3 && wavecount == 1 && turnCount == 1 && tutorialState == 1);
}
}
