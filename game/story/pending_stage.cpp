// The stage of a story and its effects, as far as they are not built yet. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/story/script_commands.h"
#include "game/story/script_stage.h"

namespace game {
void ScriptManager::SetTalkName(Text) { notBuilt("ScriptManager.SetTalkName"); }
void ScriptManager::SetTalkIndex(int32_t) { notBuilt("ScriptManager.SetTalkIndex"); }
auto ScriptManager::IsWaitTalk() const -> bool {
    notBuilt("ScriptManager.IsWaitTalk");
    return {};
}
auto ScriptManager::SetSceneImage(Text) -> bool {
    notBuilt("ScriptManager.SetSceneImage");
    return {};
}
void ScriptManager::OnLoadEndScene() { notBuilt("ScriptManager.OnLoadEndScene"); }
void ScriptManager::OnCrossFadeEndScene() { notBuilt("ScriptManager.OnCrossFadeEndScene"); }
auto ScriptManager::SetPictureFrameImage(Text, bool) -> bool {
    notBuilt("ScriptManager.SetPictureFrameImage");
    return {};
}
void ScriptManager::OnLoadEndPictureFrame() { notBuilt("ScriptManager.OnLoadEndPictureFrame"); }
auto ScriptManager::ClearPictureFrameImage() -> bool {
    notBuilt("ScriptManager.ClearPictureFrameImage");
    return {};
}
auto ScriptManager::StartCamera(float, Vec3, float) -> bool {
    notBuilt("ScriptManager.StartCamera");
    return {};
}
void ScriptManager::EndExecuteCamera() { notBuilt("ScriptManager.EndExecuteCamera"); }
auto ScriptManager::SetCameraRoll(float, Vec3) -> bool {
    notBuilt("ScriptManager.SetCameraRoll");
    return {};
}
auto ScriptManager::StartCameraRoll(float, float) -> bool {
    notBuilt("ScriptManager.StartCameraRoll");
    return {};
}
void ScriptManager::EndExecuteCameraRoll() { notBuilt("ScriptManager.EndExecuteCameraRoll"); }
auto ScriptManager::StartStretch(Text, bool, float, float) -> bool {
    notBuilt("ScriptManager.StartStretch");
    return {};
}
void ScriptManager::EndExecuteStretch() { notBuilt("ScriptManager.EndExecuteStretch"); }
void ScriptManager::OnShake() { notBuilt("ScriptManager.OnShake"); }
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
auto ScriptManager::StartFade(Text, bool, float, Text) -> bool {
    notBuilt("ScriptManager.StartFade");
    return {};
}
auto ScriptManager::Fade(Text, bool, float) -> bool {
    notBuilt("ScriptManager.Fade");
    return {};
}
auto ScriptManager::IsBusyFade() -> bool {
    notBuilt("ScriptManager.IsBusyFade");
    return {};
}
auto ScriptManager::StartFadeMove(Text, float, float) -> bool {
    notBuilt("ScriptManager.StartFadeMove");
    return {};
}
void ScriptManager::EndExecuteFade() { notBuilt("ScriptManager.EndExecuteFade"); }
auto ScriptManager::StartMask(Text, bool, float) -> bool {
    notBuilt("ScriptManager.StartMask");
    return {};
}
auto ScriptManager::StartFlash(Text, float, float, Colour, Colour) -> bool {
    notBuilt("ScriptManager.StartFlash");
    return {};
}
void ScriptManager::OnFlashRequest() { notBuilt("ScriptManager.OnFlashRequest"); }
void ScriptManager::EndFlash(float) { notBuilt("ScriptManager.EndFlash"); }
void ScriptManager::EndExecuteFlash() { notBuilt("ScriptManager.EndExecuteFlash"); }
void ScriptManager::InitFlashCommand() { notBuilt("ScriptManager.InitFlashCommand"); }
auto ScriptManager::StartFlashDep(Text, int32_t, float, float, Colour, Colour) -> bool {
    notBuilt("ScriptManager.StartFlashDep");
    return {};
}
void ScriptManager::OnFlashDepRequest() { notBuilt("ScriptManager.OnFlashDepRequest"); }
void ScriptManager::EndFlashDep(float) { notBuilt("ScriptManager.EndFlashDep"); }
void ScriptManager::EndExecuteFlashDep() { notBuilt("ScriptManager.EndExecuteFlashDep"); }
void ScriptManager::InitFlashDepCommand() { notBuilt("ScriptManager.InitFlashDepCommand"); }
auto ScriptManager::StartWipe(Text, bool, float, float, float, float, float, float) -> bool {
    notBuilt("ScriptManager.StartWipe");
    return {};
}
auto ScriptManager::SetWipeFilter(Text, float, float, float, float, float, float) -> bool {
    notBuilt("ScriptManager.SetWipeFilter");
    return {};
}
void ScriptManager::EndLoadWipe(const Ref<AssetData>&) { notBuilt("ScriptManager.EndLoadWipe"); }
void ScriptManager::EndExecuteWipe() { notBuilt("ScriptManager.EndExecuteWipe"); }
void ScriptManager::PlayCRIMovie(Text, bool, bool, bool, bool) { notBuilt("ScriptManager.PlayCRIMovie"); }

std::optional<bool> isStageEffectBusy(ScriptManager&, const std::string& waitType) {
    static const std::unordered_set<std::string_view> layers{
        "effect",          "fowardEffect",  "backEffect",         "effectStart",       "fowardEffectStart",
        "backEffectStart", "specialEffect", "specialEffectStart", "communicationChara"};
    if (!layers.contains(waitType)) return {};
    notBuilt("CommonEffectManager.IsBusy");
    return false;
}
std::span<const ScriptCommand> scriptTalkCommands() { return {}; }
std::span<const ScriptCommand> scriptFigureCommands() { return {}; }
std::span<const ScriptCommand> scriptFigureMotionCommands() { return {}; }
std::span<const ScriptCommand> scriptStageCommands() { return {}; }
std::span<const ScriptCommand> scriptCameraCommands() { return {}; }
std::span<const ScriptCommand> scriptSoundCommands() { return {}; }
}
