#include "game/hub/scr_terminal_list_top.h"
#include "engine/core/log.h"
#include "engine/scene/graph.h"
#include "game/assets/asset_manager.h"
#include "game/boot/opening_movie_data.h"
#include "game/common/helpers/action_extensions.h"
#include "game/common/kinds/gift.h"
#include "game/hub/quest_after_action_dialog.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/masterdata/tables/shop/gacha.h"
#include "game/movie/cri_movie_player.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(ScrTerminalListTop, mTerminalScene, mQuestBoardListViewManager, mActionBgColl, questAfterDialog)
CALLABLE(ScrTerminalListTop, mcbfAreaInit, mcbfAreaWait, PlayOpeningMovie)
using Store = TerminalPramsManager;
static const std::string battleSounds = "Battle"; // of the presentations

// ---- the graph
StateMachine* ScrTerminalListTop::mfGetMyFsmP() {
    if (!mTargetFsm) mTargetFsm = get<StateMachine>();
    return mTargetFsm;
}
std::string ScrTerminalListTop::stateName() { return mfGetMyFsmP() ? mTargetFsm->state() : ""; }
void ScrTerminalListTop::mfCallFsmEvent(const std::string& eventName) {
    if (mfGetMyFsmP()) mTargetFsm->send(eventName);
}
void ScrTerminalListTop::mfSetFsmValueInt(const std::string& keyName, int32_t value) {
    if (mfGetMyFsmP()) mTargetFsm->set(keyName, value);
}
int32_t ScrTerminalListTop::mfGetFsmValueInt(const std::string& keyName) {
    return mfGetMyFsmP() ? mTargetFsm->get<int32_t>(keyName) : 0;
}
void ScrTerminalListTop::mfSetFsmValueStr(const std::string& keyName, const std::string& value) {
    if (mfGetMyFsmP()) mTargetFsm->set(keyName, value);
}

// ---- the way to the hub
void ScrTerminalListTop::mcbfAreaInit() {
    mActionBgColl->isActive(true);
    notBuilt("MissionNotifyManager.StartPause");
    Store::LoadClearDatas();
    SoundManager::loadAudioAssetStorage(
        battleSounds, whileAlive([this] { Store::IsScriptDisp ? StartScene() : StartWarClearAction(); }),
        SoundManager::CueType::ALL);
}
void ScrTerminalListTop::PlayOpeningMovie() {
    auto goOn = whileAlive([this] { OpenigMovieAfter(); });
    auto file = mfGetMyFsmP() ? mTargetFsm->get<std::string>(FSM_VAR_MOVIE_FILE_NAME) : "";
    if (!AssetManager::isExistAssetStorage("Movie/" + file)) return goOn();
    OpeningMovieData(Store::WarId, true).OnStart(whileAlive([goOn](const std::string& path, bool isCanSkip) {
        CRIMoviePlayer::Play(path, {.isCanSkip = isCanSkip}, goOn);
    }));
}
void ScrTerminalListTop::StartScene() {
    mTerminalScene->CallAfterTopHome(whileAlive([this] { StartSceneFadeIn(); }));
}
void ScrTerminalListTop::StartSceneFadeIn() {
    Store::lastPlayBgmName.clear();
    Store::LastPlayBgmNameSave_SaveData();
    if (Store::IsDispOnly) return StartSceneFadeIn_End();
    ResetTerminalParams();
    if (mCallBeforeFadein) return Call(std::exchange(mCallBeforeFadein, {}));
    SoundManager::releaseAudioAssetStorage(battleSounds);
    mActionBgColl->isActive(false);
    if (mTerminalScene->CheckTutorial()) return;
    if (Store::IsAutoResume) return StartSceneFadeIn_End();
    mTerminalScene->Fadein_WorldDisp(whileAlive([this] { StartSceneFadeIn_End(); }));
}
void ScrTerminalListTop::StartSceneFadeIn_End() {
    Store::isQuestRewardSetted ? Store::SaveClearDatas() : Store::DeleteClearDatas();
    mfCallFsmEvent("evGO_EVENT");
}
void ScrTerminalListTop::ResetTerminalParams() { // it was shown
    if (Store::IsPlayScriptWithMap) return;
    Store::mQuestClearHeroineInfo = nullptr;
    Store::mQuestClearReward_Skill = {};
    Store::mQuestClearReward_Treasure = {};
    Store::mQuestRewardInfos = Store::mQuestPhaseRewardInfos = {};
    Store::IsQuestClear = Store::IsPhaseClear = false;
}

void ScrTerminalListTop::mcbfAreaWait() {
    if (Store::IsAutoResume) {
        notBuilt("ScrTerminalListTop.IsResume"); // goes back to the board of the kept place
        mTerminalScene->Fadein_WorldDisp({});
    }
    notBuilt("MissionNotifyManager.EndPause");
    Store::DispState = Store::eDispState::Top;
    Store::IsDoneShortcut = false;
    Store::SpotId = -1;
    Store::SummonType = DataManager::getMasterData<GachaMaster>().getVaildPayType();
    mTerminalScene->CheckRewardPopupChain([] { notBuilt("QuestBoardListViewManager.CreateList"); }, false);
}
}
