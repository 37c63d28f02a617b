// The order of what a finished quest has earned, and the steps that are a story, a movie or a question.
#include "game/hub/quest_clear_chain.h"
#include "engine/core/log.h"
#include "game/assets/asset_manager.h"
#include "game/assets/movie_file_merge.h"
#include "game/boot/management_manager.h"
#include "game/boot/opening_movie_data.h"
#include "game/common/format_text.h"
#include "game/header/title_info_control.h"
#include "game/hub/quest_reward_actions.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(QuestClearChain, mActionPanel, mTitleInfo)
CALLABLE(QuestClearChain, StartWarClearAction, OpenigMovieAfter)

static bool isAnythingClear() { return TerminalPramsManager::IsPhaseClear || TerminalPramsManager::IsQuestClear; }

// ---- a cleared war
void QuestClearChain::StartWarClearAction() {
    // The music is looked after here only if quest rewards or board game tokens are waiting to be
    // shown.
    if (TerminalPramsManager::mQuestRewardInfos || TerminalPramsManager::resultEventBoardGameTokenRewardInfo)
        CheckLastPlayBgm();
    // An action kept from an earlier war is dropped; OpenigMovieAfter may set a new one later in
    // the chain.
    mCallBeforeFadein = {};
    // Reading the flag also clears it, so a second call skips the war's effects and goes straight
    // on to the next step.
    if (!std::exchange(TerminalPramsManager::IsWarClear, false)) return StartHeroineLimitAction();
    TerminalPramsManager::AutoOff();
    StartWarClearEffect();
}
void QuestClearChain::CheckLastPlayBgm() {
    // Three cases: no remembered tune stops the music; a remembered one is played again if
    // something is playing now; if nothing plays, the remembered name is cleared and that is
    // saved.
    if (TerminalPramsManager::lastPlayBgmName.empty()) return SoundManager::stopBgm();
    if (!SoundManager::getBgmName().empty()) return SoundManager::playBgm(TerminalPramsManager::lastPlayBgmName);
    TerminalPramsManager::lastPlayBgmName.clear();
    TerminalPramsManager::LastPlayBgmNameSave_SaveData();
}
void QuestClearChain::StartWarClearEffect() {
    // The war's steps are linked by callbacks: clear effect, epilogue, order effect, then the
    // movie. Each starts when the one before reports its end, whatever result it passes.
    ScriptManager::PlayChapterClear(TerminalPramsManager::WarId, whileAlive([this](bool) { StartEpilogueScript(); }));
}
void QuestClearChain::StartEpilogueScript() {
    ScriptManager::PlayChapterEpilogue(TerminalPramsManager::WarId, whileAlive([this](bool) { StartOrderEffect(); }));
}
void QuestClearChain::StartOrderEffect() {
    if (TerminalPramsManager::WarId != ConstantMaster::getValue("FES_WAR_ID")) return EndWarClearChain();
    // Every way out of this step has to reach EndWarClearChain, or the chain would stop here. That
    // covers a load that doesn't start, an effect without its action, and the end of the
    // animation.
    bool isLoading = loadEffect("Effect/Talk/bit_order_grade_get", [this](const Ref<AssetData>& asset) {
        auto object = makeEffect(asset, "bit_order_grade_get");
        auto action = object ? object->get<QuestRewardOrderGradeAction>() : nullptr;
        if (!action) return EndWarClearChain();
        action->Setup();
        // The callback holds the effect's object so that it can remove it once played, before the
        // chain goes on.
        action->Play(whileAlive([this, object = Ptr<GameObject>(object)] {
            destroy(object);
            EndWarClearChain();
        }));
    });
    if (!isLoading) EndWarClearChain();
}
void QuestClearChain::EndWarClearChain() {
    // If a movie starts, OpenigMovieAfter isn't called here, as the steps after it must wait for
    // the movie to end.
    if (!CheckPrologueMovie(TerminalPramsManager::WarId)) OpenigMovieAfter();
}

// After the last war of a chapter the next one's movie plays. The hub's graph plays it and then calls back.
bool QuestClearChain::CheckPrologueMovie(int32_t warId) {
    constexpr int32_t WarsOfAChapter = 100;
    // The division drops the remainder, so a LAST_WAR_ID of 308 tries chapters 1 to 3. A chapter
    // without a prologue war, given as -1, ends the search at once.
    for (int32_t chapter = 1; chapter <= ConstantMaster::getValue("LAST_WAR_ID") / WarsOfAChapter; ++chapter) {
        auto prologueWar = OpeningMovieData::GetPrologueWarId(chapter);
        if (prologueWar == -1) return false;
        if (prologueWar != warId) continue;
        // The file name is put into the graph's variable before the event is sent, since the event
        // sets off the playing.
        mfSetFsmValueStr(FSM_VAR_MOVIE_FILE_NAME, formatText(FSM_VAR_MOVIE_FILE_NAME_TEMPLATE, warId));
        mfCallFsmEvent("PLAY_OPENING_MOVIE");
        return true;
    }
    return false;
}
void QuestClearChain::OpenigMovieAfter() {
    auto war = table<WarMaster>().getEntityFromId(TerminalPramsManager::WarId);
    if (war && war->ClearedReturnToTilte()) {
        // The return to the title is only stored here, not run: the remaining steps still have to
        // show what was earned. The clear data is deleted just before the reboot.
        mCallBeforeFadein = [] {
            TerminalPramsManager::DeleteClearDatas();
            TerminalPramsManager::IsDispDone_AutoWebView = true;
            ManagementManager::reboot(false);
        };
    }
    StartHeroineLimitAction();
}

// ---- what events gave; one of them
void QuestClearChain::StartEventReward() {
    auto ui = questClearItemEndAction ? CommonUI::Instance() : nullptr;
    if (ui) ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME); // what follows is shown over the map
    // The first kind of reward that is there is shown and the later ones are passed over. With
    // none of them the chain goes directly to the costumes, as it does after the tower's reward.
    if (TerminalPramsManager::eventTowerReward) {
        return mTitleInfo->EventTowerRewardOpen(mActionPanel, whileAlive([this] { StartQuestClearCostumeOpen(); }));
    }
    if (TerminalPramsManager::resultBoostItemRewardInfo)
        return StartFriendPointBoostItemReward([this] { EndFriendPointBoostItemReward(); });
    if (TerminalPramsManager::resultEventBoardGameTokenRewardInfo)
        return StartBoardGameTokenReward([this] { EndBoardGameTokenReward(); });
    StartQuestClearCostumeOpen();
}

void QuestClearChain::StartSecretTreasureDeviceAction() {
    auto ui = CommonUI::Instance();
    if (!isAnythingClear() || !ui) return StartQuestClearSkillAction();
    // Messages may arrive while the dialogue is open. Each is added once, duplicates being
    // ignored, and saved at once so that it isn't lost if the game ends before it is shown.
    auto keep = [this](const std::string& message) {
        if (IsDuplicateTerminalDialogueMessages(message)) return;
        AddMessageToTerminalDialogue(make<AdditionalDlgMessage>(AdditionalDlgMessage::TYPE::NONE, 0, message));
        SaveTerminalDialogueMessages();
    };
    ui->OpenSecretTreasureDeviceForQuestClear(TerminalPramsManager::QuestId, TerminalPramsManager::PhaseCnt + 1,
                                              whileAlive(keep),
                                              whileAlive([this](bool) { StartQuestClearSkillAction(); }));
}

void QuestClearChain::StartEventConquestReward() {
    if (!TerminalPramsManager::eventConquestInfoDisp || !TerminalPramsManager::eventConquestInfos)
        return StartMovieQuestDeleteDialog();
    mTitleInfo->EventConquestRewardOpen(mActionPanel, whileAlive([this] {
                                            // The flag is cleared and saved when the display ends,
                                            // not when it begins, so a display that was broken off
                                            // can come again.
                                            TerminalPramsManager::eventConquestInfoDisp = false;
                                            TerminalPramsManager::TerminalEventConquestInfoDispSave_SaveData();
                                            StartMovieQuestDeleteDialog();
                                        }));
}

// ---- a movie that was seen takes much room
void QuestClearChain::StartMovieQuestDeleteDialog() {
    auto ui = CommonUI::Instance();
    auto quest = QuestTree::Instance().GetQuestInfo(TerminalPramsManager::QuestId);
    // The phase just finished is one above the count, capped at the last one. With three phases, a
    // count of 1 gives 2, and a repeat with count 3 gives 3 rather than 4. A quest not in the tree
    // counts as having one phase.
    auto phase = std::min(TerminalPramsManager::PhaseCnt + 1, quest ? quest->GetPhaseMax() : 1); // also when repeated
    auto folder = table<QuestPhaseMaster>().GetMovieFolder(TerminalPramsManager::QuestId, phase).value_or("");
    auto text = table<QuestMessageMaster>()
                    .GetValidMessage(TerminalPramsManager::QuestId, phase,
                                     TerminalPramsManager::MessageType::MOVIE_DELETE_DIALOG)
                    .value_or("");
    auto movies = ui ? ui->MovieFileMerge() : nullptr;
    // The question makes sense only after a clear, with a folder, a text and a movie file that is
    // really there. If one of these is missing the step is skipped and the chain continues.
    if (!isAnythingClear() || folder.empty() || text.empty() || !movies || !movies->ExistCRCCheckedMovieFile(folder))
        return StartQuestPhaseClearRewardAction();
    // The text holds a backslash and the letter n as two characters, which are turned into a real
    // line break. The replacement contains no such pair, so the loop comes to an end.
    for (size_t at; (at = text.find("\\n")) != std::string::npos;) text.replace(at, 2, "\n");
    auto answered = whileAlive([this, folder](bool isDecide) {
        // Deciding keeps the movie and the other answer deletes it. Both close the dialogue and go
        // on to the next step.
        if (!isDecide) MovieFileMerge::Delete(folder);
        CommonUI::Instance()->CloseConfirmDialog();
        StartQuestPhaseClearRewardAction();
    });
    ui->OpenConfirmDialogOnFade(game::text("QUEST_MESSAGE_DLG_MOVIE_DELETE_TITLE"), text,
                                game::text("QUEST_MESSAGE_DLG_MOVIE_DELETE_DECIDE"),
                                game::text("QUEST_MESSAGE_DLG_MOVIE_DELETE_CANCEL"), answered);
}

void QuestClearChain::StartQuestPhaseClearRewardAction() {
    auto ui = CommonUI::Instance();
    // The callback is empty because the chain doesn't wait for this panel; the next step starts
    // right after it opens.
    if (TerminalPramsManager::mQuestPhaseRewardInfos && ui)
        ui->OpenQuestPhaseReward([] {}); // stays while the next steps show
    StartQuestClearChangeAction();
}
}
