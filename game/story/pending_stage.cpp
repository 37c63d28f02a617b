// The stage of a story and its effects, as far as they are not built yet. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/story/script_commands.h"
#include "game/story/script_stage.h"

namespace game {
auto ScriptManager::GetEffectParameter(Text) const -> Ref<Record> {
    notBuilt("ScriptManager.GetEffectParameter");
    return {};
}
void ScriptManager::OnClickReturnViewMode() { notBuilt("ScriptManager.OnClickReturnViewMode"); }
void ScriptManager::OnClickFowardView() { notBuilt("ScriptManager.OnClickFowardView"); }
void ScriptManager::OnClickBackView() { notBuilt("ScriptManager.OnClickBackView"); }
void ScriptManager::OnClickFaceFowardView() { notBuilt("ScriptManager.OnClickFaceFowardView"); }
void ScriptManager::OnClickFaceBackView() { notBuilt("ScriptManager.OnClickFaceBackView"); }
auto ScriptManager::SetCharaImage(Text, Text) -> bool {
    notBuilt("ScriptManager.SetCharaImage");
    return {};
}
void ScriptManager::SetCharaFace(int32_t) { notBuilt("ScriptManager.SetCharaFace"); }

std::optional<bool> isStageEffectBusy(ScriptManager&, const std::string& waitType) {
    static const std::unordered_set<std::string_view> layers{
        "effect",          "fowardEffect",  "backEffect",         "effectStart",       "fowardEffectStart",
        "backEffectStart", "specialEffect", "specialEffectStart", "communicationChara"};
    if (!layers.contains(waitType)) return {};
    notBuilt("CommonEffectManager.IsBusy");
    return false;
}
std::span<const ScriptCommand> scriptFigureMotionCommands() { return {}; }
}
