// The stage of a story and its effects, as far as they are not built yet. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/story/script_commands.h"
#include "game/story/script_stage.h"

namespace game {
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

}
