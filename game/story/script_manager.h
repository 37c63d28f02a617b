#pragma once
// Plays the game's stories. A screen asks for one with a Play… operation and gets its callback when it is over, with
// whether the player left it; a story that cannot play calls back at once with false.
//
//     ScriptManager::PlayBattleStart(warId, questId, phase, [](bool isExit) { … });
//
// A story is a text: message lines, and commands in brackets. It is read once into entries (AnalysScript), which are
// then carried out one after another; an entry that has to wait for something names what (`waitType`), and each frame
// asks anew whether that is over. A slip in a script costs that command alone, and every story ends and calls back:
// also one that goes in circles or waits for something without an end.
//
// A label names a story: the quest in eight digits, its phase, and a digit for the moment, "0100000110". Many lie in
// one bundle.
#include "game/common/kinds/win_result.h"
#include "game/common/per_player.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/story/script_records.h"
#include "game/story/stage_shake.h"
#include "game/ui/common/mask_fade.h"
#include <array>

namespace engine {
class Camera;
class RenderTexture;
class Widget;
class SpriteMask;
}

namespace game {
class AssetData;
class CRIMoviePlayer;
class ExUIMeshRenderer;
class ExUISpriteRenderer;
class ExUIUserMeshRenderer;
class ScriptActionAdvPrefabController;
class ScriptActionRenderEffectController;
class ScriptVoiceText;
class ScriptBackLog;
class ScriptCharaData;
class ScriptLogMessage;
class ScriptMessageManager;
class ScriptNotificationDialog;
class ScriptSelectDialog;
class ScriptSkipDialog;
class ScriptStoryOpenDialog;
class ScriptViewer;
class SePlayer;
class UICommonButton;
struct TalkScriptInfo;

class ScriptManager : public SingletonMonoBehaviour<ScriptManager> {
public:
    using CallbackFunc = std::function<void(bool isExit)>;
    using Text = const std::string&;
    using Tokens = std::vector<std::string>; // a command's values, with the separators between them
    enum class State : int32_t {
        NONE,
        IDLE,
        LOAD,
        EXECUTE,
        WAIT,
        WAIT_SKIP,
        WAIT_EXIT,
        EXIT,
        BACK_VIEW_INIT,
        BACK_VIEW,
        FIGURE_VIEW_INIT,
        FIGURE_VIEW,
        ERROR
    };
    enum class PlayMode : int32_t { NORMAL, DEBUG, BACK, FIGURE };
    // How a story takes over the screen and hands it back.
    enum class StartMode : int32_t {
        NONE,
        CLEAR_BLACK,
        CLEAR_WHITE,
        BLACK_CLEAR,
        WHITE_CLEAR,
        CLEAR,
        BLACK,
        WHITE,
        FULL,
        CLEAR_FULL,
        BLACK_FULL,
        WHITE_FULL,
        CLEAR_BLACK_FULL,
        CLEAR_WHITE_FULL,
        THROUGH, // over the screen that is there
        THROUGH_BLACK,
        BLACK_SCENE_STOP, // the scene below rests meanwhile
    };
    enum class PlaySpeed : int32_t { NONE, PAUSE, NORMAL, FAST };
    enum class InputTopMode : int32_t { // which window takes the player's input
        NORMAL,
        MENU,
        SKIP_CONFIRM,
        NOTIFICATION,
        INPUT,
        BACK_LOG,
        SKIP_VOICE,
        SHOW_BACK,
        EXIT
    };
    enum class ScriptCommandExecuteReturnCode : int32_t { Normal, Continue, ReturnFalse };
    enum class ExWipeType : int32_t { None, CutVar };
    using ReturnCode = ScriptCommandExecuteReturnCode;

    static constexpr float DEFAULT_FADE_TIME = 0.5f, LongestWait = 120;
    static constexpr int32_t CHARA_MAX = 26, FACE_MAX = 37, DELAY_INDEX_MAX = 16;
    static constexpr float PICTURE_FRAME_Z_POS_NORMAL = -10, PICTURE_FRAME_Z_POS_TOP = -230;
    static constexpr const char *textPath = "ScriptActionEncrypt/", // where stories lie in the asset storage
        *SCRIPT_NAME_WAR_EPILOGUE = "WarEpilogue", *QUEST_MESSAGE_ADD = "QuestMessageAdd",
                                *FLAG_NAME_INPUT_SELECT_BRANCH = "INPUT_SELECT_BRANCH", *DUMMY_TEXT = "Dummy";

    // ---- life
    ScriptManager();
    ~ScriptManager() override;
    void Initialize(); // learns which stories there are
    void EndLoadScriptFileListAssetData(const Ref<AssetData>& list);
    bool IsBusyInitialize() const { return isInitBusy; }
    void reboot(); // the game starts anew
    void start() override;
    void update() override;
    bool IsLoading() const { return state < State::EXECUTE; } // nothing is told yet
    bool HasBegun() const { return isStartModeEnd; }          // all that it needs is there
    static bool IsTelling();                                  // from the request for a story to its end
    static bool IsExistScriptFile(Text scriptName);

    // ---- stories around a battle. With a jump line they go on there.
    static void PlayBattleStart(int32_t warId, int32_t questId, int32_t questPhase, CallbackFunc callbackFunc,
                                bool isCollection = false, Callback recoverBgmFunc = {}, int32_t jumpLine = -1,
                                bool isNotMeets = false);
    static void PlayBattleStart(int32_t questId, int32_t questPhase, CallbackFunc callbackFunc,
                                bool isCollection = false, Callback recoverBgmFunc = {});
    static void PlayBattleStartWhite(int32_t warId, int32_t questId, int32_t questPhase, CallbackFunc callbackFunc,
                                     bool isCollection = false, Callback recoverBgmFunc = {}, int32_t jumpLine = -1);
    static void PlayBattleStart2(int32_t warId, int32_t questId, int32_t questPhase, CallbackFunc callbackFunc,
                                 bool isCollection = false, Callback recoverBgmFunc = {}, int32_t jumpLine = -1);
    static void PlayBattleStart2(int32_t questId, int32_t questPhase, CallbackFunc callbackFunc,
                                 bool isCollection = false);
    static void PlayBattleEnd(int32_t questId, int32_t questPhase, WinResult winResult, CallbackFunc callbackFunc,
                              bool isCollection = false, int32_t jumpLine = -1);
    static void PlayBattleEnd(int32_t questId, int32_t questPhase, WinResult winResult, StartMode startMode,
                              CallbackFunc callbackFunc, bool isCollection = false, int32_t jumpLine = -1,
                              bool isPlayWithMap = false);
    static void PlayBattleEndWhite(int32_t questId, int32_t questPhase, WinResult winResult, CallbackFunc callbackFunc,
                                   bool isCollection = false, int32_t jumpLine = -1);
    static void PlayBattleEnd2(int32_t questId, int32_t questPhase, WinResult winResult, CallbackFunc callbackFunc,
                               bool isCollection = false, int32_t jumpLine = -1);
    static void PlayBattleEnd2(int32_t questId, int32_t questPhase, WinResult winResult, StartMode startMode,
                               CallbackFunc callbackFunc, bool isCollection = false, int32_t jumpLine = -1,
                               bool isPlayWithMap = false);

    // ---- any story
    static void Play(Text name, Text label, bool isCollection, bool isSkip, CallbackFunc callbackFunc);
    static void PlayScenario(Text label, CallbackFunc callbackFunc, bool isCollection = false);
    static void PlayScenario(Text label, bool isSkip, CallbackFunc callbackFunc, bool isCollection = false);
    static void PlayShop(Text label, CallbackFunc callbackFunc, bool isCollection = false);
    // Told whether the story has said that its reward is due.
    static void PlayShopRewardSwitch(Text label, std::function<void(bool)> onEndRewardSwitchScript,
                                     bool isCollection = false);
    void SetOnEndRewardSwitchScript(std::function<void(bool)> action) { onEndRewardSwitchScript = std::move(action); }

    // ---- around a war and a quest
    static void PlayChapterStart(int32_t warId, CallbackFunc callbackFunc, bool isCollection = false,
                                 int32_t jumpLine = -1);
    static void PlayChapterStartEffect(int32_t warId, CallbackFunc callbackFunc, bool isCollection = false);
    static void PlayChapterStartQuest(int32_t warId, int32_t qstId, CallbackFunc callbackFunc,
                                      bool isCollection = false, int32_t jumpLine = -1);
    static void PlayChapterStartNotCollection(int32_t warId, Callback callbackFunc, int32_t jumpLine = -1);
    static void PlayChapterStartQuestNotCollection(int32_t warId, int32_t qstId, Callback callbackFunc,
                                                   int32_t jumpLine = -1);
    static void PlayChapterEpilogue(int32_t warId, CallbackFunc callbackFunc, bool isCollection = false);
    static void PlayChapterClear(int32_t warId, CallbackFunc callbackFunc, bool isCollection = false);
    static bool isPlayQuestStart(int32_t warId, int32_t questId);
    static void PlayQuestStart(int32_t warId, int32_t questId, int32_t questPhaseMax, Callback callbackFunc,
                               std::optional<std::string> questMessage = {});
    static void PlayRaceResult(int64_t scriptId, int32_t eventId, int32_t termId, int32_t groupId, int32_t rank,
                               int32_t time, CallbackFunc callbackFunc, bool isCollection = false);

    // ---- the short scenes before and after a battle: their texts, empty when there is none
    using TextAction = std::function<void(const std::string&)>;
    static void LoadBattleStartGameDemo(int32_t questId, int32_t questPhase, bool isBefore, TextAction callbackFunc,
                                        bool isCollection = false);
    static void LoadBattleEndGameDemo(int32_t questId, int32_t questPhase, bool isBefore, TextAction callbackFunc,
                                      bool isCollection = false);
    void LoadBattleStartGameDemoLocal(Text demoInfo, TextAction callbackFunc);
    void LoadBattleEndGameDemoLocal(Text demoInfo, TextAction callbackFunc);
    static void ReleaseBattleDemo();
    void ReleaseBattleDemoLoacal();

    // ---- a new servant introduces itself. A voice id below 1 is the servant's own.
    static void PlayGacha(int32_t svtId, int32_t limitCount, bool isFaceFirst, Text message, Callback callbackFunc,
                          int32_t svtVoiceId = 0);
    static void PlayGacha(int64_t usrSvtId, int32_t svtId, int32_t limitCount, bool isFaceFirst, Text title,
                          Text message, Callback callbackFunc, int32_t voiceId = 0);
    static void PlayGacha(const Ref<UserServantEntity>& userSvtEntity, int32_t svtId, int32_t limitCount,
                          bool isFaceFirst, Text title, Text message, bool questOpen, Callback callbackFunc,
                          int32_t voiceId = 0);
    static void _playGacha(int32_t svtId, int32_t svtVoiceId, int32_t imageLimitCount, bool isFaceFirst,
                           VoiceLines voiceList, Text title, Text message, bool questOpen, Callback callbackFunc);
    void EndLoadPlayGachaVoice();
    void EndLoadPlatGachaTemplate(const Ref<AssetData>& data);
    void EndPlayGachaPlayLocal(bool isExit);
    // A story's label, or its text itself, over the map.
    static void PlayMessage(Text message, Callback callbackFunc, bool isPlayScript = false, Camera* mapCamera = nullptr,
                            int32_t jumpLine = -1);
    void SetupMapCamera(Camera* view);
    void followMap(); // behind a story: the hub may still be on its way to where something happens
    void EndPlayMessagePlayLocal(bool isExit);
    // ---- what a voice says on other screens: in a balloon (type 0 is the narrow one), or as a caption. Each piece of
    // the balloon's text ends with "^" and a pause. The balloon stays as long as the speaker keeps the answer, which is
    // nothing while somebody else speaks.
    [[nodiscard]] static std::shared_ptr<void> settalk(int32_t type, Text text, std::vector<float> delay);
    static void closeTalk(); // whoever speaks
    static void SetVoiceLabel(Text voiceLabel);
    static void closeVoiceLabel() { SetVoiceLabel(""); }
    static void setCaptions(Text text); // of the actors in a story
    static void closeCaptions() { setCaptions(""); }
    static void setNpCaptions(Text text); // of a treasure device in a battle
    static void closeNpCaptions() { setNpCaptions(""); }

    // One more notice, after the story's own.
    static void SetAddNotificationDialog(bool openQuest, Text title, Text message);

    // ---- what all of them end in
    void PlayLocal(PlayMode mode, StartMode start, Text name, Text label, bool isCollection, bool isSkip,
                   bool isBackLog, std::vector<int64_t> parameterList, CallbackFunc callbackFunc,
                   Callback recoverBgmFunc = {}, int32_t jumpLine = -1);
    void PlayLocal(PlayMode mode, StartMode start, Text data, bool isCollection, bool isSkip, bool isBackLog,
                   bool isButtonDisable, std::vector<int64_t> parameterList, CallbackFunc callbackFunc,
                   int32_t jumpLine = -1);
    void PlayLocal(PlayMode mode, StartMode start, Text data, Text orgData, int32_t genderIndex,
                   CallbackFunc callbackFunc, int32_t jumpLine = -1);
    void InitSetting();

    // ---- names
    static bool IsTold(Text bundle, Text label); // the story is listed, and its bundle can be had
    static std::string GetScriptAssetName(const std::string& label);
    static std::string GetScriptAssetName(int32_t questId);
    static std::string GetScriptAssetName(int64_t scriptId);
    static std::string GetScriptName_BattleStart(int32_t questId, int32_t questPhase);
    static std::string GetScriptName_BattleStart2(int32_t questId, int32_t questPhase); // after the demo
    static std::string GetScriptName_NotMeetsCond(int32_t questId, int32_t questPhase);
    static std::string GetScriptName_BattleEnd_Direct(int32_t questId, int32_t questPhase, WinResult winResult);
    static std::string GetScriptName_BattleEnd2_Direct(int32_t questId, int32_t questPhase, WinResult winResult);
    // What is really told: most quests end the same way however they were won.
    static std::string GetScriptName_BattleEnd(int32_t scriptQuestId, int32_t questPhase, WinResult winResult);
    static std::string GetScriptName_BattleEnd2(int32_t scriptQuestId, int32_t questPhase, WinResult winResult);
    static std::string GetScriptLabel(); // of the story that runs
    std::string GetKey(Text scriptName) const;
    Ref<ScriptEncryptEntity> GetEncryptEntity(Text scriptName) const;

    // ---- the branch that the player chose
    static int32_t GetSelectBranchIndex();
    static void SetSelectBranchIndex(int32_t branchIndex);
    static void SetScriptRouteSelectParam(int32_t line, int32_t route);
    static List<int32_t> GetSelectRouteArray(); // absent when nothing was chosen
    static void ClearSelectRouteArray() { scriptRouteSelectParams.clear(); }
    static int32_t GetSetlectedBranchQuestId(int32_t originalQuestId, int32_t phase);
    static int32_t GetCachedSelectedBranchQuestId(int32_t originalQuestId, int32_t phase);

    // ---- the quest that a story speaks of. It stays until the next one.
    static void SetQuestStartData(int32_t warId, int32_t questId, int32_t questPhase,
                                  std::optional<std::string> questMessage = {});
    static void SetQuestMessage(int32_t questId);
    static int32_t GetQuestId() { return questId; }
    static int32_t GetQuestId(Text key);                                      // of a constant's name or a number
    static inline std::string& playScriptDataName = perPlayer<std::string>(); // what was asked for last
    static inline int32_t &questType = perPlayer<int32_t>(5), &warId = perPlayer<int32_t>(),
                          &eventId = perPlayer<int32_t>(), &questId = perPlayer<int32_t>(),
                          &scriptQuestId = perPlayer<int32_t>(), &questPhase = perPlayer<int32_t>(),
                          &preQuestPhase = perPlayer<int32_t>(), &questPhaseMax = perPlayer<int32_t>(),
                          &questMessageLabelMaxLine = perPlayer<int32_t>();
    static inline std::string &chapterSubTitle = perPlayer<std::string>(),
                              &questTitle = perPlayer<std::string>(DUMMY_TEXT),
                              &questMessage = perPlayer<std::string>(DUMMY_TEXT),
                              &questMessageRuby = perPlayer<std::string>(DUMMY_TEXT);
    static inline std::string &scriptNotificationTitle = perPlayer<std::string>(),
                              &scriptNotificationMessage = perPlayer<std::string>(DUMMY_TEXT);
    static inline bool &scriptQuestOpen = perPlayer<bool>(), &addNotificationQuestOpen = perPlayer<bool>();
    static inline std::string &addNotificationTitle = perPlayer<std::string>(),
                              &addNotificationMessage = perPlayer<std::string>();

    // ---- where the player stopped
    static void SaveTalkResumeInfo(const TalkScriptInfo& talkInfo);
    static Ref<TalkScriptInfo> GetTalkResumeInfo(); // nothing to go on with
    static void DeleteTalkResumeInfo();
    static void DeleteContinueData() { DeleteTalkResumeInfo(); }
    static int32_t GetLastLineInfo(); // -1: none
    static void DeleteLineInfo();
    void BackUpLineInfo(int32_t line);
    void SaveSwitchSelection(Text switchLine, Text idx);
    int32_t GetSwitchSelection(int32_t switchLine); // 0 without one

    // ---- from a text to entries
    void AnalysScript(Text scriptData, Text orgScriptData = {});
    std::string GetExecuteScriptText(Text label); // these are empty without such a text
    std::string GetScriptData();
    std::string GetCommonScriptText(Text label);
    std::string GetOverwriteText(Text label, int32_t key);
    void EndFirstLoadAsset(const Ref<AssetData>& loadData);
    void FirstExecuteScriptLoadCommonData();
    void EndLoadCommonScriptData(const Ref<AssetData>& loadData);
    void FirstExecuteScript();
    void EndLoadAsset(const Ref<AssetData>& loadData);
    void ExecuteScript(Text label, std::string scriptData = {}, Text orgScriptData = {});
    void LoadExecuteScript(Text name, Text label); // from another bundle
    void EndExecuteScript(Text endFadeColor = {});
    void ExitExecuteScript();
    StartMode GetEndMode(Text endFadeColor) const;
    MaskFade::Kind GetFadeoutType() const; // of the story's own fade, once it covers the screen
    static MaskFade::Kind MaskKindFromStartMode(StartMode startMode);

    // ---- commands. Their values stand at the even places of the tokens.
    ReturnCode ScriptCommandExecute(Text tag, const Tokens& pd, int32_t line, Text data,
                                    std::string& scriptErrorMessage, bool& isScriptWait, float& delta);
    static Tokens AnalysParam(std::string_view data);
    static std::string GetAfterParam(std::string_view data, int32_t index); // the rest as written, from a token on
    static std::optional<std::string> GetStringParameter(const Tokens& pd, size_t s, Text name); // of name=value
    static int32_t GetIntegerParameter(const Tokens& pd, size_t s, Text name);
    static float GetFloatParameter(const Tokens& pd, size_t s, Text name);
    static List<int32_t> GetPositionParameter(const Tokens& pd, size_t s, Text name);

    // ---- jumps. False: there is no such place, and mostly the script has failed.
    bool StartScript(); // at its first entry
    bool JumpScript(Text label);
    bool JumpScript(int32_t index);
    bool TDelayJumpScript(int32_t index);
    bool JumpScriptCommand(Text command); // forwards; without a name to the next text
    bool JumpScriptSwitchCase(int32_t index);
    struct Answer { // "1,2｜text": the first answer, on the route 2. Without a number it is the next one.
        int32_t number, route, entry; // numbers from 0
        std::string text;
    };
    std::vector<Answer> answersFrom(int32_t index, int32_t& end) const; // to their end, which may be missing
    bool SearchBranchLabel(Text label, int32_t beforeExecuteIndex, bool isAfterSearch);
    ScriptFlagData& SearchFlag(Text name); // a new one is 0

    // ---- words of scripts
    static std::string ConvertNameString(std::string_view s); // without its quotes
    static std::string ConvertCRIMovieName(Text s) { return "Movie/" + s + ".usm"; }
    static std::string ConvertFontName(Text s) { return "Font/" + s; }
    static std::string ConvertPictureFrameImageName(Text s) { return "Image/" + s; }
    static std::string ConvertSpriteMaskName(Text s) { return "Image/mask_" + s; }
    static std::string ConvertBackTextureName(Text s);
    static std::string ConvertTalkEffectName(Text s);
    static std::string ConvertWipeName(Text s);
    static int32_t ConvertCharaIndex(std::string_view s);
    int32_t ConvertCharaIndexTalk(Text s) const; // -1: no figure
    static Colour ConvertColor(std::string_view s);
    static Colour ConvertMovieColor(std::string_view s);
    static int32_t ConvertEffectFlipKind(Text s); // a CommonEffectManager::FlipKind
    static bool ConvertCRIMovieBgmStop(Text s) { return s == "bgmStop"; }
    static bool ConvertCRIMovieSeStop(Text s) { return s == "seStop"; }
    static bool ConvertCRIMovieVoiceStop(Text s) { return s == "voiceStop"; }
    static bool ConvertCRIMovieScriptStop(std::string s);
    ScriptCharaData* figure(int32_t slot) const; // nothing in an empty slot, nor beside them

    // ---- speed
    void PausePlaySpeed(bool isSwitchCase);
    void ResumePlaySpeed();
    void ModifyPlaySpeed(bool isRecover);
    bool IsJumpLine() const { return playScriptJumpLine >= 0; }
    bool IsFastPlaySpeed() const { return IsJumpLine() || playSpeed == PlaySpeed::FAST; }
    bool IsNormalPlaySpeed() const { return !IsFastPlaySpeed(); }
    bool IsAutoPlay() const { return isAutoMessage && !isButtonDisable && inputTopMode == InputTopMode::NORMAL; }
    static float GetTextSpeed();
    bool IsTextSkip(bool checkTextSpeed) const;
    bool IsMessageLine(int32_t index) const;
    bool IsEqualTalkName(Text name) const;
    bool SkipFade(Text skipFade);
    std::string DelayStop(int32_t index, int32_t skipFlag); // what went wrong, or nothing

    // ---- what the player does
    void OnClickSkip();
    void SkipConfirm();
    void EndSkipConfirm(int32_t result); // a ScriptSkipDialog::ResultKind
    void OnClickBackLog();
    void OnEndBackLog();
    void OnClickAutoMessage();
    void OnTouchFullScreen();
    void OnSwipeBlockPanel(int32_t direction); // 4: up, 8: down; they push the text window aside and back
    void MessageManagerOpenUp();
    void MessageManagerCloseDown();
    void OnMessageManagerEndUpDownAnime();
    void OnSelectMenu(int32_t index);
    void OnSelectSwitchCase(int32_t index);
    void EndSelectSwitchCase(int32_t index);
    void SetSelectLogMessage(Text message);
    static bool CheckSwitchType(const Tokens& pd);
    void JumpSelectBranch();
    void EndFadeoutSkipSelectBranch();
    void OpenNameInput();
    void EndFadeoutNameInput();
    void StartNameInput();
    void EndCloseNameInput();
    void RecoverScreenNameInput();
    void EndNameInput();
    void OpenNotificationDialog(Text typeName, Text title, Text message);
    void EndNotificationDialog();
    void OpenStoryQuestOpenDialog(Text typeName, Text title, Text message);
    void EndStoryQuestOpenDialog();
    void EndCloseNotificationDialog();
    void ReadyCommunicationChara() { isLoadCommunicationChara = false; }

    // ---- the screen
    Ptr<RenderTexture> CreateRenderTexture(bool enableMask) const;
    void RenderCameraInit();
    void RenderCameraQuit();
    Ptr<RenderTexture> RenderCameraSwap(Ptr<RenderTexture> swapTexture); // the picture that is there, kept
    void SetCameraFilter(Text filterName);
    void tintStage(Colour colour); // 1,1,1,0 hides it
    void hideActors();             // and shows the stage again
    void clearSpriteMask();
    void ReleaseAsset();
    void ReleaseAudioAssetList() { audioAssetList.clear(); }
    void EndDownloadAssetData(); // what a script needs is loaded in this order
    void EndFontAssetData() { StartLoadAudioAssetData(); }
    void StartLoadAudioAssetData();
    void LoadAudioAssetData();
    void SoundStopAll();
    void SoundStopAllFade(float time);
    void showSkipButton(); // when the player may skip
    void ShowChapterSubTitle();
    static void SetIsSkippedInCollectionFalse();
    void DebugProcessScript(int32_t executeIndex, State state);
    void resetPresentation(); // effects, shakes, camera, stretch, flashes, wipes, fades
    void InitEffect();
    void Shake(float duration, float cycle, float x, float y);
    void InitCamera();
    void InitCameraRoll();
    void InitStretch();
    void InitFlash();
    void InitWipe();
    void InitFade();
    void InitMask(); // unless the story is on its way to a line
    void ResetCharaEffect();

    // ---- who speaks, the background, the camera
    void SetTalkName(Text name);
    void SetTalkIndex(int32_t index);
    bool IsWaitTalk() const;
    bool SetSceneImage(Text fileName);
    void OnLoadEndScene();
    void OnCrossFadeEndScene();
    bool SetPictureFrameImage(Text fileName, bool isTop);
    void OnLoadEndPictureFrame();
    bool ClearPictureFrameImage();
    bool StartCamera(float duration, Vec3 position, float scale);
    void EndExecuteCamera();
    bool SetCameraRoll(float rollZ, Vec3 centerOffset);
    bool StartCameraRoll(float duration, float rollZ);
    void EndExecuteCameraRoll();
    bool StartStretch(Text name, bool isIn, float duration, float scale);
    void EndExecuteStretch();
    bool IsShake() const { return shaking.isOn(); }
    void OnShake();
    Ref<Record> GetEffectParameter(Text effectName) const;

    // ---- fades, flashes, wipes, movies
    bool StartFade(Text name, bool isIn, float duration, Text withFrameOption = {});
    static bool Fade(Text name, bool isIn, float duration);
    static bool IsBusyFade();
    bool StartFadeMove(Text name, float duration, float level);
    void EndExecuteFade();
    bool StartMask(Text name, bool isIn, float duration);
    bool StartFlash(Text name, float duration1, float duration2, Colour color1, Colour color2);
    void OnFlashRequest();
    void EndFlash(float duration);
    void InitFlashCommand();
    bool StartFlashDep(Text name, int32_t dep, float duration1, float duration2, Colour color1, Colour color2);
    void OnFlashDepRequest();
    void EndFlashDep(float duration);
    void InitFlashDepCommand();
    bool StartWipe(Text name, bool isIn, float duration, float level, float cvcenter = 0, float cvcentersize = 0,
                   float cvleft = 0, float cvright = 0);
    bool SetWipeFilter(Text name, float duration, float level, float cvcenter = 0, float cvcentersize = 0,
                       float cvleft = 0, float cvright = 0);
    void ResetWipeFilter() { InitWipe(); }
    static std::vector<Vec3> GetHorizontal5Split(float center, float centerSize, float left, float right);
    static std::vector<Vec2> GetHorizontal5SplitUv();
    void EndLoadWipe(const Ref<AssetData>& data);
    void EndExecuteWipe();
    void endMovie();
    void PlayCRIMovie(Text name, bool isBgmPause, bool isScriptStop, bool isSePause, bool isVoicePause);

    // ==== What the operations above and the commands work with. Screens have no business below this line.

    // ---- the play
    State state = State::NONE;
    PlayMode playMode = PlayMode::NORMAL;
    StartMode startMode = StartMode::NONE;
    PlaySpeed playSpeed = PlaySpeed::NORMAL, requestPlaySpeed = PlaySpeed::NONE;
    InputTopMode inputTopMode = InputTopMode::NORMAL;
    std::string assetName, scriptLabel;
    CallbackFunc callbackFunc;
    Callback recoverBgmFunc; // instead of silence at the end of a story that stops all sound
    std::function<void(bool)> onEndRewardSwitchScript;
    std::vector<int64_t> parameterList;
    bool isCollection = false;   // told again from the archive
    bool isSceneResting = false; // the one below
    bool isElsewhere = false;    // the first script led to another; whoever comes back begins with that one
    bool isRevival = false, isSkippedInCollection = false, isStartModeEnd = false, isGetReward = false;
    bool isStartSkip = false, isSkip = false, isSkipExit = false, isRequestSkip = false, isExecuteSkip = false;
    bool isSkipped = false; // this story, or one that led to it
    bool isBackLog = false, isButtonDisable = false, isAutoMessage = false, isSelectBranch = false;
    bool isNeedSkipStateAfterMovie = false, isPlayScenarioWithMap = false, isScriptExecuteMoviePlay = false;
    std::string skipFade, tapSkipLabel, tapSkipFade;
    int32_t playScriptJumpLine = -1; // the line to run up to; -1: none
    bool maskOnWhileJumping = false;
    float scenarioSpeed = 0, scenarioTextWaitTimeSecond = 0, defaultKeyDelayTime = 0.2f;

    // ---- the script. An entry without a tag is text.
    struct Entry {
        std::string tag, data;
        int32_t line = 0;
    };
    std::vector<Entry> entries;
    std::vector<bool> executeMessageFlagList;       // by line: the player waits for its text
    std::vector<int32_t> executeMessageMaxSizeList; // by line: its largest letters; 0: the usual ones
    std::vector<std::string> orgScriptList;
    int32_t executeIndex = 0, executeWaitIndex = 0, executeIndexMovie = -1;
    int32_t executeIndexMax() const { return int32_t(entries.size()); }
    // What tells a script that goes in circles: how often it went back, and how long nothing new came by itself.
    int32_t jumpsBack = 0, entriesThisFrame = 0, farthestIndex = -1;
    float circling = 0;
    std::vector<int32_t> inputCommandIndex; // places at which a skip stops, since the player must answer
    std::array<std::optional<ScriptCommandDelayParam>, DELAY_INDEX_MAX> executeDelayParam;
    bool isSwitchCase = false, isDetectionDebugCheckOn = false;
    std::vector<ScriptFlagData> flagDataList;
    ScriptLoop scriptLoop;

    // ---- what it waits for
    std::string waitType, waitName, waitTitle, waitMessage;
    int32_t waitIndex = 0; // a figure's slot; below 0: all
    float waitCount = 0, waitTime = 0, tVoiceWaitCount = 0;
    float waited = 0;           // seconds in the present wait, as long as the player can do nothing about it
    bool isCancelInput = false; // the player has just tapped: the next page needs no further one
    bool isAligned = false, isRequestEffect = false, isRequestVoiceCancel = false, isEffectMessageStopping = false;
    bool isTVoice = false, isPlayTVoice = false, isQuestOpen = false, isMessageOffTalkMode = false;
    int32_t lineMaxFontSize = -1;
    std::vector<std::string> menuMessageList, menuLabelList;
    std::vector<int32_t> menuRouteList;
    int32_t menuRouteSelectEndIndex = 0;
    Ref<SePlayer> voicePlayer, sePlayer;
    std::vector<Ref<SePlayer>> loopSePlayers; // of all stories that followed each other

    // ---- what it loads
    Ref<AssetData> assetData, commonAssetData, gameDemoAssetData, wipeAssetData;
    Ref<ScriptEncryptSettings> scriptEncryptSettings;
    std::vector<std::string> downloadAssetList, fontAssetList, audioAssetList;
    size_t audioLoadIndex = 0;
    bool isExecuteLoadAsset = false, isSkipAudioStop = false, isMaskEnabled = false;

    // ---- how scripts and the back log are written, in the player's language
    std::string codeCommentString, codeLabelString, codeSceneString, codeTalkString, codeSwitchCaseString,
        codeSwitchCaseSplitString, codeSwitchEndString, codeInsertString, codeVoiceString, codeReturnString;
    std::string backLogTalkStartString, backLogTalkEndString, backLogTalkSelectMessageString,
        backLogTalkSelectMessage2String, backLogTalkSelectColorString;

    // ---- the stage
    std::array<Ref<ScriptCharaData>, CHARA_MAX> charaList;
    std::string talkMaskName, stretchName, fadeName, wipeName;
    bool isTalkMask = true, isTalkDepth = true;
    int32_t sceneMainIndex = 0;
    bool isBusyScene = false, isBusySceneLoad = false, isBusyPictureFrame = false, isBusyPictureFrameLoad = false;
    bool isLoadCommunicationChara = false, isSpriteMaskLoading = false;
    float sceneCrossFadeTime = 0;
    bool isExecuteCamera = false, isExecuteCameraRoll = false, isExecuteStretch = false, isExecuteFade = false;
    Vec2 stretchBaseRange{};
    StageShake shaking;
    Colour fadeColor{0};
    struct Flash {
        std::string name; // "once", "pingpong"; any other goes back and forth
        float time1 = 0, time2 = 0, timeOut = 0;
        Colour colour1{0}, colour2{0};
        int32_t count = 0;
        bool isEnding = false;
    };
    Flash flash, flashDep; // over everything; behind the figure flashDepNum
    bool isExecuteFlash = false, isExecuteFlashDep = false;
    int32_t flashDepNum = -1;
    bool isExecuteWipe = false, isLoadWipe = false, isWipeFilter = false, isWipeIn = false;
    ExWipeType exWipeType = ExWipeType::None;
    float wipeDuration = 0, wipeLevel = 0, wipeParam1 = 0, wipeParam2 = 0, wipeParam3 = 0, wipeParam4 = 0;
    Ptr<RenderTexture> captureTexture;
    Ptr<Camera> shownMap; // the hub's, when a story is told over it
    Ptr<CRIMoviePlayer> cRIMoviePlayer;
    Ref<ScriptActionRenderEffectController> scriptActionRenderEffectController;

    // ---- parts of the screen
    Wired<ScriptMessageManager> messageManager;
    Wired<ScriptLogMessage> logMessage;
    Wired<ScriptBackLog> backLogDialog;
    Wired<ScriptSelectDialog> selectDialog;
    Wired<ScriptSkipDialog> skipConfirmDialog;
    Wired<ScriptNotificationDialog> notificationDialog;
    Wired<ScriptStoryOpenDialog> storyOpenDialog;
    Wired<Panel> systemPanel, blockPanel, actionPanel, renderPanel;
    Wired<GameObject> normalOperationBase;
    Wired<UICommonButton> skipButton, backLogButton, autoMessageButton;
    Wired<Sprite> autoMessageSprite;
    Wired<GameObject> touchFullScreen, fastPlayMark;
    Wired<GameObject> chapterSubTitleBase;
    Wired<Label> chapterSubTitleLabel;
    Ptr<GameObject> scriptPlayBase; // shows developers that a story runs
    Wired<Camera> margeCamera, renderTextureCamera, mapCamera, ui2dCamera;
    Wired<Widget> stretchBase;
    Wired<GameObject> shakeRoot, cameraScale, cameraPosition, cameraRoll1, cameraRoll2;
    Wired<SpriteMask> spriteMask;
    Wired<GameObject> figureBase, backEffectBase, effectBase, fowardEffectBase, specialEffectBase,
        communicationCharaEffectBase;
    Wired<ExUISpriteRenderer> backSprite1, backSprite2, pictureFrameSprite;           // the backgrounds take turns
    Wired<ExUIMeshRenderer> meshRenderBase, meshCaptureBase, meshAdvPrefabRenderBase; // the stage, a still, actors
    Wired<ExUIMeshRenderer> meshFadeBase, meshFlashBase, charaMeshFlashBase, meshWipeBase;
    Wired<ExUIUserMeshRenderer> meshExWipeBase;
    Wired<ScriptActionAdvPrefabController> scriptActionAdvPrefabController;
    Wired<ScriptVoiceText> voiceText;
    Wired<ScriptViewer> viewer;
    COMPONENT(ScriptManager)

private:
    struct ScriptRouteSelectParam {
        int32_t line, route;
    };
    struct Analysis;
    struct Waiting;
    // Each does one step of the state's work and says whether there is more to do in this frame.
    bool ProcessScript(float delta);
    bool execute(float& delta);
    bool wait(float& delta);
    bool answerTapSkip();
    bool beginSkip();
    void endJump(); // the line to go on at is reached
    void recoverScreen();
    void clearTexts();
    void UpdateDelayScript(float originalDelta);
    std::string ProcessDelayScript(float delta, ScriptCommandDelayParam& delayParam, bool isSkip, bool isSkipForce);
    void CheckEffectMessageStopping(Text commandTag);
    void fail(Text error); // only the developers' player ends then
    bool isTooLong(float delta, float most);
    bool isGoingInCircles();
    void clearBehindColour();
    bool fadeTo(ExUIMeshRenderer& mesh, Colour from, Colour to, float duration, Text name);
    Flash& flashOf(bool isDep);
    bool beginFlash(bool isDep, Flash wanted);
    void stepFlash(bool isDep);
    void placeFlashBehindFigure();
    void endFlash(bool isDep);
    bool loadWipe(Text name, bool isFilter, bool isIn, std::array<float, 6> values);
    std::string textOf(const Ref<AssetData>& bundle, Text label) const;
    static void setReplaceStrings();
    static std::string introductionLines(const VoiceLines& voiceList, int32_t voiceId);
    void beginPlay(PlayMode mode, StartMode start, bool isSkipOffered, bool isBackLog, bool isButtonDisable,
                   std::vector<int64_t> parameterList, CallbackFunc callbackFunc, int32_t jumpLine);
    void coverScreen(bool isWhenBusyToo);
    bool loadScriptBundle();

    std::unordered_set<std::string> scriptFileList;
    static inline std::vector<ScriptRouteSelectParam>& scriptRouteSelectParams =
        perPlayer<std::vector<ScriptRouteSelectParam>>();
    static inline int32_t &cachedSelectBranchQuestId = perPlayer<int32_t>(),
                          &cachedSelectBranchPhaseId = perPlayer<int32_t>(),
                          &cachedOverWriteQuestId = perPlayer<int32_t>();
    static inline Callback& templateCallbackFunc = perPlayer<Callback>();
    static inline int32_t &templateSvtId = perPlayer<int32_t>(), &templateSvtVoiceId = perPlayer<int32_t>(),
                          &templateImageLimitCount = perPlayer<int32_t>();
    static inline bool& templateIsFaceFirst = perPlayer<bool>();
    static inline VoiceLines& templateVoiceList = perPlayer<VoiceLines>();
    bool isInitBusy = false;
    int32_t swipeListener = 0;
    Dict<std::string, std::string> switchSelections;
    void readSwitchSelections();
};
}
