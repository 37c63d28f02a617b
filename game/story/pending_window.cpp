// The story's window and stage, as far as they are not built yet. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/story/script_action_adv_prefab_controller.h"
#include "game/story/script_action_render_effect_controller.h"
#include "game/story/script_back_log.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_dialogs.h"
#include "game/story/script_log_message.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_select_dialog.h"

namespace game {
FIELDS(ScriptMessageManager)
auto ScriptMessageManager::InitScreen() -> int32_t {
    notBuilt("ScriptMessageManager.InitScreen");
    return {};
}
auto ScriptMessageManager::SetScreen(int32_t, int32_t, int32_t, int32_t, bool) -> int32_t {
    notBuilt("ScriptMessageManager.SetScreen");
    return {};
}
void ScriptMessageManager::QuitScreen() { notBuilt("ScriptMessageManager.QuitScreen"); }
void ScriptMessageManager::ForceOpen() { notBuilt("ScriptMessageManager.ForceOpen"); }
void ScriptMessageManager::OffScreen() { notBuilt("ScriptMessageManager.OffScreen"); }
void ScriptMessageManager::SetMessageOffMode(bool) { notBuilt("ScriptMessageManager.SetMessageOffMode"); }
auto ScriptMessageManager::IsWindowMode() const -> bool {
    notBuilt("ScriptMessageManager.IsWindowMode");
    return {};
}
auto ScriptMessageManager::IsBusy() const -> bool {
    notBuilt("ScriptMessageManager.IsBusy");
    return {};
}
void ScriptMessageManager::AddText(Text, bool, int32_t) { notBuilt("ScriptMessageManager.AddText"); }
void ScriptMessageManager::SetText(Text) { notBuilt("ScriptMessageManager.SetText"); }
void ScriptMessageManager::ClearText() { notBuilt("ScriptMessageManager.ClearText"); }
void ScriptMessageManager::ClearCount() { notBuilt("ScriptMessageManager.ClearCount"); }
void ScriptMessageManager::ReturnText() { notBuilt("ScriptMessageManager.ReturnText"); }
void ScriptMessageManager::SetFontType(std::optional<FontFace>) { notBuilt("ScriptMessageManager.SetFontType"); }
auto ScriptMessageManager::GetFontType() const -> FontFace {
    notBuilt("ScriptMessageManager.GetFontType");
    return {};
}
void ScriptMessageManager::SetFontSize(Text, Text) { notBuilt("ScriptMessageManager.SetFontSize"); }
void ScriptMessageManager::SetMaxFontSize(int32_t) { notBuilt("ScriptMessageManager.SetMaxFontSize"); }
void ScriptMessageManager::SetBetweenLineHeight(float) { notBuilt("ScriptMessageManager.SetBetweenLineHeight"); }
void ScriptMessageManager::SetSpeed(float) { notBuilt("ScriptMessageManager.SetSpeed"); }
void ScriptMessageManager::SetMessageSpeedForcedNormal(bool) {
    notBuilt("ScriptMessageManager.SetMessageSpeedForcedNormal");
}
void ScriptMessageManager::SetHorizontalAlign(HorizontalAlign) { notBuilt("ScriptMessageManager.SetHorizontalAlign"); }
auto ScriptMessageManager::MessageUpdate(bool) -> bool {
    notBuilt("ScriptMessageManager.MessageUpdate");
    return {};
}
auto ScriptMessageManager::GetAllDispLength() const -> int32_t {
    notBuilt("ScriptMessageManager.GetAllDispLength");
    return {};
}
void ScriptMessageManager::WaitNextTouch(bool) { notBuilt("ScriptMessageManager.WaitNextTouch"); }
void ScriptMessageManager::CancelNextTouch() { notBuilt("ScriptMessageManager.CancelNextTouch"); }
auto ScriptMessageManager::IsWaitTouch() const -> bool {
    notBuilt("ScriptMessageManager.IsWaitTouch");
    return {};
}
auto ScriptMessageManager::IsWaitNextTouchDelay() const -> bool {
    notBuilt("ScriptMessageManager.IsWaitNextTouchDelay");
    return {};
}
void ScriptMessageManager::SetTapSkip(bool) { notBuilt("ScriptMessageManager.SetTapSkip"); }
auto ScriptMessageManager::IsTapSkip() const -> bool {
    notBuilt("ScriptMessageManager.IsTapSkip");
    return {};
}
void ScriptMessageManager::CancelTapSkip() { notBuilt("ScriptMessageManager.CancelTapSkip"); }
void ScriptMessageManager::RequestFastMessage() { notBuilt("ScriptMessageManager.RequestFastMessage"); }
auto ScriptMessageManager::IsFastMessageRequest() const -> bool {
    notBuilt("ScriptMessageManager.IsFastMessageRequest");
    return {};
}
void ScriptMessageManager::ClearRequestFastMessage() { notBuilt("ScriptMessageManager.ClearRequestFastMessage"); }
auto ScriptMessageManager::IsLongPress() const -> bool {
    notBuilt("ScriptMessageManager.IsLongPress");
    return {};
}
void ScriptMessageManager::ResetLongPress() { notBuilt("ScriptMessageManager.ResetLongPress"); }
void ScriptMessageManager::SetForcedDisableTurnPage(bool) { notBuilt("ScriptMessageManager.SetForcedDisableTurnPage"); }
auto ScriptMessageManager::IsForcedDisableTurnPage() const -> bool {
    notBuilt("ScriptMessageManager.IsForcedDisableTurnPage");
    return {};
}
auto ScriptMessageManager::IsScroll() const -> bool {
    notBuilt("ScriptMessageManager.IsScroll");
    return {};
}
auto ScriptMessageManager::IsReturnScroll() const -> bool {
    notBuilt("ScriptMessageManager.IsReturnScroll");
    return {};
}
auto ScriptMessageManager::ReturnScroll(bool) -> bool {
    notBuilt("ScriptMessageManager.ReturnScroll");
    return {};
}
auto ScriptMessageManager::IsReturnScroll2() const -> bool {
    notBuilt("ScriptMessageManager.IsReturnScroll2");
    return {};
}
auto ScriptMessageManager::ReturnScroll2(bool) -> bool {
    notBuilt("ScriptMessageManager.ReturnScroll2");
    return {};
}
auto ScriptMessageManager::IsPageScroll() const -> bool {
    notBuilt("ScriptMessageManager.IsPageScroll");
    return {};
}
void ScriptMessageManager::PageScroll(bool) { notBuilt("ScriptMessageManager.PageScroll"); }
void ScriptMessageManager::OpenUp(bool) { notBuilt("ScriptMessageManager.OpenUp"); }
void ScriptMessageManager::CloseDown(bool) { notBuilt("ScriptMessageManager.CloseDown"); }
void ScriptMessageManager::OnEndUpDownAnime() { notBuilt("ScriptMessageManager.OnEndUpDownAnime"); }
auto ScriptMessageManager::IsOpen() const -> bool {
    notBuilt("ScriptMessageManager.IsOpen");
    return {};
}
auto ScriptMessageManager::IsWindowCloseDown() const -> bool {
    notBuilt("ScriptMessageManager.IsWindowCloseDown");
    return {};
}
void ScriptMessageManager::Shake(float, float, float, float) { notBuilt("ScriptMessageManager.Shake"); }
auto ScriptMessageManager::MessageEffectStop(Text, bool) -> bool {
    notBuilt("ScriptMessageManager.MessageEffectStop");
    return {};
}
auto ScriptMessageManager::MessageEffectIsBusy(Text) const -> bool {
    notBuilt("ScriptMessageManager.MessageEffectIsBusy");
    return {};
}
auto ScriptMessageManager::MessageEffectIsStart(Text) const -> bool {
    notBuilt("ScriptMessageManager.MessageEffectIsStart");
    return {};
}
auto ScriptMessageManager::SetTalkName(Text, Text, Text, int32_t) -> bool {
    notBuilt("ScriptMessageManager.SetTalkName");
    return {};
}
void ScriptMessageManager::SetTalkNameBack(Text) { notBuilt("ScriptMessageManager.SetTalkNameBack"); }
auto ScriptMessageManager::GetTalkName() const -> std::string {
    notBuilt("ScriptMessageManager.GetTalkName");
    return {};
}
auto ScriptMessageManager::GetTalkNameOnly() const -> std::string {
    notBuilt("ScriptMessageManager.GetTalkNameOnly");
    return {};
}
auto ScriptMessageManager::GetTalkNameIndex() const -> int32_t {
    notBuilt("ScriptMessageManager.GetTalkNameIndex");
    return {};
}
FIELDS(ScriptLogMessage)
void ScriptLogMessage::AddText(Text, Text) { notBuilt("ScriptLogMessage.AddText"); }
void ScriptLogMessage::AddText(Text, bool, int32_t) { notBuilt("ScriptLogMessage.AddText"); }
void ScriptLogMessage::FowardText(Text, Text) { notBuilt("ScriptLogMessage.FowardText"); }
void ScriptLogMessage::FooterText(Text, bool, Text) { notBuilt("ScriptLogMessage.FooterText"); }
auto ScriptLogMessage::SetTalkName(Text) -> bool {
    notBuilt("ScriptLogMessage.SetTalkName");
    return {};
}
void ScriptLogMessage::ReturnText() { notBuilt("ScriptLogMessage.ReturnText"); }
void ScriptLogMessage::ClearText() { notBuilt("ScriptLogMessage.ClearText"); }
void ScriptLogMessage::Quit() { notBuilt("ScriptLogMessage.Quit"); }
void ScriptLogMessage::SetFontType(std::optional<FontFace>) { notBuilt("ScriptLogMessage.SetFontType"); }
void ScriptLogMessage::SetFontSize(Text, Text) { notBuilt("ScriptLogMessage.SetFontSize"); }
auto ScriptLogMessage::GetFontSizeString() const -> std::string {
    notBuilt("ScriptLogMessage.GetFontSizeString");
    return {};
}
void ScriptLogMessage::SetMaxFontSize(int32_t) { notBuilt("ScriptLogMessage.SetMaxFontSize"); }
void ScriptLogMessage::SetBetweenLineHeight(float) { notBuilt("ScriptLogMessage.SetBetweenLineHeight"); }
void ScriptLogMessage::SetHorizontalAlign(HorizontalAlign) { notBuilt("ScriptLogMessage.SetHorizontalAlign"); }
void ScriptLogMessage::SetHomePosition(int32_t) { notBuilt("ScriptLogMessage.SetHomePosition"); }
void ScriptLogMessage::AddPlayVoice(Text, Text, float) { notBuilt("ScriptLogMessage.AddPlayVoice"); }
FIELDS(ScriptBackLog)
void ScriptBackLog::ClearLog() { notBuilt("ScriptBackLog.ClearLog"); }
auto ScriptBackLog::IsEmptyLog() const -> bool {
    notBuilt("ScriptBackLog.IsEmptyLog");
    return {};
}
auto ScriptBackLog::IsOpen() const -> bool {
    notBuilt("ScriptBackLog.IsOpen");
    return {};
}
void ScriptBackLog::Open(std::function<void()>) { notBuilt("ScriptBackLog.Open"); }
void ScriptBackLog::Close() { notBuilt("ScriptBackLog.Close"); }
void ScriptBackLog::StopAllPlayVoiceAnimation() { notBuilt("ScriptBackLog.StopAllPlayVoiceAnimation"); }
FIELDS(ScriptSelectDialog)
void ScriptSelectDialog::Open(const std::vector<std::string>&, FontFace, ClickDelegate) {
    notBuilt("ScriptSelectDialog.Open");
}
void ScriptSelectDialog::SelectDecide(int32_t, ClickDelegate) { notBuilt("ScriptSelectDialog.SelectDecide"); }
void ScriptSelectDialog::Close() { notBuilt("ScriptSelectDialog.Close"); }
void ScriptSelectDialog::SetActive(bool) { notBuilt("ScriptSelectDialog.SetActive"); }
FIELDS(ScriptSkipDialog)
void ScriptSkipDialog::Init() { notBuilt("ScriptSkipDialog.Init"); }
void ScriptSkipDialog::Open(bool, ClickDelegate) { notBuilt("ScriptSkipDialog.Open"); }
void ScriptSkipDialog::Close(Callback) { notBuilt("ScriptSkipDialog.Close"); }
FIELDS(ScriptNotificationDialog)
void ScriptNotificationDialog::Init() { notBuilt("ScriptNotificationDialog.Init"); }
void ScriptNotificationDialog::Open(const std::string&, const std::string&, Callback, bool) {
    notBuilt("ScriptNotificationDialog.Open");
}
void ScriptNotificationDialog::Close(Callback) { notBuilt("ScriptNotificationDialog.Close"); }
FIELDS(ScriptStoryOpenDialog)
void ScriptStoryOpenDialog::Init() { notBuilt("ScriptStoryOpenDialog.Init"); }
void ScriptStoryOpenDialog::Open(const std::string&, const std::string&, Callback, bool) {
    notBuilt("ScriptStoryOpenDialog.Open");
}
void ScriptStoryOpenDialog::Close(Callback) { notBuilt("ScriptStoryOpenDialog.Close"); }
void ScriptCharaData::Destroy() { notBuilt("ScriptCharaData.Destroy"); }
auto ScriptCharaData::IsLoad() const -> bool {
    notBuilt("ScriptCharaData.IsLoad");
    return {};
}
auto ScriptCharaData::IsChange() const -> bool {
    notBuilt("ScriptCharaData.IsChange");
    return {};
}
auto ScriptCharaData::IsMove() const -> bool {
    notBuilt("ScriptCharaData.IsMove");
    return {};
}
auto ScriptCharaData::IsMoveAlpha() const -> bool {
    notBuilt("ScriptCharaData.IsMoveAlpha");
    return {};
}
auto ScriptCharaData::IsMoveAlphaWaitTalk() const -> bool {
    notBuilt("ScriptCharaData.IsMoveAlphaWaitTalk");
    return {};
}
auto ScriptCharaData::IsRoll() const -> bool {
    notBuilt("ScriptCharaData.IsRoll");
    return {};
}
auto ScriptCharaData::IsCut() const -> bool {
    notBuilt("ScriptCharaData.IsCut");
    return {};
}
auto ScriptCharaData::IsCutStart() const -> bool {
    notBuilt("ScriptCharaData.IsCutStart");
    return {};
}
auto ScriptCharaData::IsEffect(Text) const -> bool {
    notBuilt("ScriptCharaData.IsEffect");
    return {};
}
auto ScriptCharaData::IsEffectStart(Text) const -> bool {
    notBuilt("ScriptCharaData.IsEffectStart");
    return {};
}
auto ScriptCharaData::IsBackEffect(Text) const -> bool {
    notBuilt("ScriptCharaData.IsBackEffect");
    return {};
}
auto ScriptCharaData::IsBackEffectStart(Text) const -> bool {
    notBuilt("ScriptCharaData.IsBackEffectStart");
    return {};
}
auto ScriptCharaData::IsSpecialEffect(Text) const -> bool {
    notBuilt("ScriptCharaData.IsSpecialEffect");
    return {};
}
auto ScriptCharaData::IsSpecialEffectStart(Text) const -> bool {
    notBuilt("ScriptCharaData.IsSpecialEffectStart");
    return {};
}
auto ScriptCharaData::StopEffect(bool) -> bool {
    notBuilt("ScriptCharaData.StopEffect");
    return {};
}
auto ScriptCharaData::StopBackEffect(bool) -> bool {
    notBuilt("ScriptCharaData.StopBackEffect");
    return {};
}
void ScriptCharaData::StopSpecialEffect() { notBuilt("ScriptCharaData.StopSpecialEffect"); }
void ScriptCharaData::ShakeStop() { notBuilt("ScriptCharaData.ShakeStop"); }
ScriptActionRenderEffectController::ScriptActionRenderEffectController(engine::Material*) {
    notBuilt("ScriptActionRenderEffectController.ScriptActionRenderEffectController");
}
void ScriptActionRenderEffectController::Update(float) { notBuilt("ScriptActionRenderEffectController.Update"); }
auto ScriptActionRenderEffectController::IsBusy() const -> bool {
    notBuilt("ScriptActionRenderEffectController.IsBusy");
    return {};
}
void ScriptActionRenderEffectController::SetDisable() { notBuilt("ScriptActionRenderEffectController.SetDisable"); }
void ScriptActionRenderEffectController::StopGaussianBlur(float) {
    notBuilt("ScriptActionRenderEffectController.StopGaussianBlur");
}
FIELDS(ScriptActionAdvPrefabController)
auto ScriptActionAdvPrefabController::IsGoNext() const -> bool {
    notBuilt("ScriptActionAdvPrefabController.IsGoNext");
    return {};
}
auto ScriptActionAdvPrefabController::CheckGoNext(const std::string&) const -> bool {
    notBuilt("ScriptActionAdvPrefabController.CheckGoNext");
    return {};
}
void ScriptActionAdvPrefabController::Pause(bool) { notBuilt("ScriptActionAdvPrefabController.Pause"); }
void ScriptActionAdvPrefabController::Release() { notBuilt("ScriptActionAdvPrefabController.Release"); }
}
