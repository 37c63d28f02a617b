#pragma once
// Steps of the director and the field: cut-ins, the exchange of members, the battle's pace.
#include "game/stage/actions/stage_action.h"
#include "game/stage/field/field_motion_manager.h"

namespace game {
class VDRFieldLogic : public StageAction { // the exchange of members; the field's machine gets the event at its end
public:
    enum class PROC : int32_t { START_REPLACE, LOAD_TARGETACTOR, LOAD_REPLACE, PT_STEPOUT, LOAD_PT };
    Bound<BattleFieldMotionComponent*> gameObject;
    PROC proc = PROC::START_REPLACE;
    Bound<std::string> sendEvent;
    void act() override;
    COMPONENT(VDRFieldLogic)
};
// A record whose skill has a show of its own: `Finish` plays what the show held back.
class VDRFieldSkillCutIn : public Action {
public:
    enum class Type : int32_t { Load, Play, Release, Finish };
    Bound<GameObject*> gameObject;
    Type type = Type::Load;
    void enter() override;
    COMPONENT(VDRFieldSkillCutIn)
};
// What begins a wave in several phases; done when the step is.
class VDRQuestStartEffect : public Action {
public:
    enum class Type : int32_t { Load, Play, Release };
    Bound<GameObject*> gameObject;
    Type type = Type::Load;
    Bound<int32_t> startPhase, endPhase;
    void enter() override;
    COMPONENT(VDRQuestStartEffect)
};
// Plays a movie over the whole screen: a local file, or one that is downloaded first. Done when it has ended.
class DevicePlayMovieAsset : public Action {
public:
    Bound<std::string> moviePath;
    void enter() override;
    COMPONENT(DevicePlayMovieAsset)

private:
    void PlayVideo(const std::string& path);
};
class VDRWorldTimeScale : public StageAction {
public:
    Bound<GameObject*> performanceObject;
    Bound<float> timescale;
    void act() override;
    COMPONENT(VDRWorldTimeScale)
};
}
