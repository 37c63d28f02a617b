#pragma once
// The show that some skills have before they take effect: an effect with people, the master or pictures in it, their
// voices, and the skill's name. The field's machine leads through it, and its last step plays the record that waited:
//
//     Load, Play, Release, Finish                 (VDRFieldSkillCutIn)
//
// Each step answers once, also when the skill's entry, a voice or a figure is missing.
#include "game/battle/battle_action_data.h"
#include "game/stage/director/director_room.h"
#include "game/stage/effects/loaded_entry.h"

namespace game {
class CommonEffectComponent;
class CutInEffectComponent;
class UIStandFigureM;

class BattleSkillCutIns : public DirectorRoom {
public:
    bool interrupt(const BattleActionData& record); // true: the field leads through its show now
    void LoadFieldSkillCutInFromFsm(Callback callback);
    void PlayFieldSkillCutInFromFsm(Callback callback);
    void ReleaseFieldSkillCutInFromFsm();

    // A voice as its sheet has it, with the speaker's prefix. `plain` gets the line without one.
    static std::string ConnectPrefixSkillCutInVoiceStr(int32_t svtId, int32_t limitCount, const std::string& voiceStr,
                                                       std::string& plain);
    COMPONENT(BattleSkillCutIns)

private:
    Task load(Ref<BattleActionData> record, Callback callback);
    std::vector<std::string> voicesOf(const BattleActionData& record);
    Task loadFigures(Ref<BattleActionData> record, Ptr<CutInEffectComponent> effect);
    void ShowSkillCutInMessage(const BattleActionData& record);
    LoadedEntry entry_;
    Ptr<CommonEffectComponent> skillCutInObj;
    std::vector<std::string> skillCutInVoiceLoadingList; // sheets, each with this as a user
    std::vector<Ptr<UIStandFigureM>> skillCutInStandFigureList;
};
}
