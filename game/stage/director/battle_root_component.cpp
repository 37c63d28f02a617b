#include "game/stage/director/battle_root_component.h"
#include "engine/core/world.h"
#include "engine/scene/graph.h"
#include "engine/scene/resources.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/helpers/action_extensions.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase_detail.h"
#include "game/masterdata/tables/quest/quest_script.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(BattleRootComponent, perf, nextscenetype)
CALLABLE(BattleRootComponent, endLoadIcon, endQuest)

// ---- getting ready
void BattleRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    // The key of the battle's save comes with the master data.
    DidAviZerevEvoz::SixHomeBuilding(table<ConstantStrMaster>().GetValue("WINGNAME").value_or(""));
    BattleActionData::addActionOrder = 0;
    auto rules = createObject("Battle/BattleRules", &gameObject());
    perf->join(*rules);
    data = perf->data;
    logic = perf->logic;
    data->Initialize();
    logic->Initialize();
    run(LoadAsset());
}
Task BattleRootComponent::LoadAsset() {
    auto isThere = std::make_shared<bool>(false);
    auto done = [isThere] { *isThere = true; };
    for (auto& name : battleBgmNames()) {
        *isThere = false;
        SoundManager::downloadAudioAssetStorage(name, done, SoundManager::CueType::ALL);
        co_await until([isThere] { return *isThere; });
    }
    *isThere = false;
    SoundManager::loadAudioAssetStorage("Battle", done, SoundManager::CueType::ALL);
    co_await until([isThere] { return *isThere; });
    MeridelSceneManager::endInitialize(this);
}
std::vector<std::string> BattleRootComponent::battleBgmNames() const {
    std::vector<std::string> names;
    auto battle = table<BattleMaster>().getSingleEntity();
    if (!battle) return names;
    for (int32_t wave = 1;; ++wave) {
        auto stage = table<StageMaster>().getEntityFromId(battle->questId, battle->questPhase, wave);
        if (!stage) return names;
        auto boss = stage->GetBossIdAndChangeBgmId();
        auto music = table<BgmMaster>().getEntityFromId(boss.size() == 2 ? boss[1] : stage->bgmId);
        if (music && !music->fileName.empty() && std::ranges::find(names, music->fileName) == names.end())
            names.push_back(music->fileName);
    }
}

// ---- life
void BattleRootComponent::beginStartUp(const Ref<Record>&) {
    SceneRootComponent::beginStartUp();
    if (auto atlases = AtlasManager::Instance())
        atlases->LoadBuffIconAtlas(whileAlive([this] { endLoadIcon(); }));
    else
        endLoadIcon();
}
void BattleRootComponent::endLoadIcon() { logic->sendFsmEvent("QUEST_START"); }
void BattleRootComponent::beginResume(const Ref<Record>&) {
    if (auto ui = CommonUI::Instance()) ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    Call(std::exchange(callbackBeginResumeFunc_, nullptr));
}

// ---- the way out
void BattleRootComponent::endQuest() {
    world().clock.scale = 1;
    SoundManager::releaseAudioAssetStorage("Battle");
    if (auto atlases = AtlasManager::Instance()) atlases->UnloadBuffIconAtlas();
    goNextScene();
}
void BattleRootComponent::goNextScene() {
    auto& battle = *data->battle_ent;
    auto info = make<TalkScriptInfo>(QuestMaster::GetWarIdByQuestId(battle.questId), battle.questId, battle.questPhase,
                                     TalkType::BATTLE_AFTER, data->win_lose,
                                     BattleData::WinResult(data->getWinResult()), false);
    data->release();
    if (auto ui = CommonUI::Instance()) ui->SetMaskFadeInitColor(MaskFade::Kind::BLACK);
    TransitionTerminalOrBattleScript(info);
}
void BattleRootComponent::TransitionTerminalOrBattleScript(Ref<TalkScriptInfo> info) {
    if (!data->isResultWin()) return TerminalTransition(info);
    int32_t chosen = ScriptManager::GetCachedSelectedBranchQuestId(info->qId, info->pId);
    int32_t scriptQuest =
        table<QuestScriptReleaseMaster>().GetScriptQuestId(chosen, info->pId, ScriptSceneType::Kind::BATTLE_RESULT);
    auto phase = table<QuestPhaseDetailMaster>().getEntityFromId(info->qId, info->pId);
    if (phase && phase->HasFlag(int64_t(QuestEntity::Flag::PLAY_SCENARIO_WITH_MAPSCREEN))) {
        auto quest = table<QuestMaster>().getEntityFromId(info->qId);
        auto ui = CommonUI::Instance();
        int64_t now = NetworkManager::getTime();
        if (ui && (!quest || quest->getOpenedAt() > now || quest->closedAt < now)) {
            ui->OpenNotificationDialog(LocalizationManager::Get("BATTLE_DIALOG_SKIP_SCENARIO_WITH_MAPSCREEN_TITLE"),
                                       LocalizationManager::Get("BATTLE_DIALOG_SKIP_SCENARIO_WITH_MAPSCREEN_MESSAGE"),
                                       [info] { TerminalTransition(info); });
            return;
        }
    }
    auto result = BattleData::WinResult(data->getWinResult());
    bool isTold =
        scriptQuest != 0 &&
        (ScriptManager::IsExistScriptFile(ScriptManager::GetScriptName_BattleEnd(scriptQuest, info->pId, result)) ||
         ScriptManager::IsExistScriptFile(ScriptManager::GetScriptName_BattleEnd2(scriptQuest, info->pId, result)));
    if (isTold && AssetManager::isExistAssetStorage(ScriptManager::GetScriptAssetName(scriptQuest)))
        return tellStory(info);
    ScriptManager::LoadBattleEndGameDemo(info->qId, info->pId, true, whileAlive([this, info](const std::string& demo) {
                                             if (!demo.empty()) return tellStory(info);
                                             ScriptManager::LoadBattleEndGameDemo(
                                                 info->qId, info->pId, false,
                                                 whileAlive([this, info](const std::string& later) {
                                                     later.empty() ? TerminalTransition(info) : tellStory(info);
                                                 }));
                                         }));
}
void BattleRootComponent::tellStory(Ref<TalkScriptInfo> info) {
    MeridelSceneManager::transitionSceneRefresh(nextscenetype, MeridelSceneManager::FadeType::BLACK, info);
}
void BattleRootComponent::TerminalTransition(Ref<TalkScriptInfo> info) {
    ScriptManager::DeleteTalkResumeInfo();
    TerminalPramsManager::IsAutoResume = true;
    MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK, info);
}
}
