// The story's window and stage, as far as they are not built yet. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/story/script_action_adv_prefab_controller.h"
#include "game/story/script_chara_data.h"

namespace game {
// Answers false after notBuilt has got the name, so for a caller no cut is under way.
auto ScriptCharaData::IsCut() const -> bool {
    notBuilt("ScriptCharaData.IsCut");
    return {};
}
auto ScriptCharaData::IsCutStart() const -> bool {
    notBuilt("ScriptCharaData.IsCutStart");
    return {};
}
// The argument is not looked at; the answer is false for each effect.
auto ScriptCharaData::IsSpecialEffect(Text) const -> bool {
    notBuilt("ScriptCharaData.IsSpecialEffect");
    return {};
}
auto ScriptCharaData::IsSpecialEffectStart(Text) const -> bool {
    notBuilt("ScriptCharaData.IsSpecialEffectStart");
    return {};
}
void ScriptCharaData::StopSpecialEffect() { notBuilt("ScriptCharaData.StopSpecialEffect"); }
FIELDS(ScriptActionAdvPrefabController)
auto ScriptActionAdvPrefabController::IsGoNext() const -> bool {
    notBuilt("ScriptActionAdvPrefabController.IsGoNext");
    // An empty bool is false: whoever asks is not told to go on.
    return {};
}
// The string has no influence, so this agrees with IsGoNext for each input.
auto ScriptActionAdvPrefabController::CheckGoNext(const std::string&) const -> bool {
    notBuilt("ScriptActionAdvPrefabController.CheckGoNext");
    return {};
}
// Takes true and false alike and keeps no state, so IsGoNext answers the same before and after.
void ScriptActionAdvPrefabController::Pause(bool) { notBuilt("ScriptActionAdvPrefabController.Pause"); }
void ScriptActionAdvPrefabController::Release() { notBuilt("ScriptActionAdvPrefabController.Release"); }
}
