#pragma once
// Plays the steps with which a war's map changes before or after a quest's phase: places and roads appear, the camera
// moves, somebody speaks.
//
//     actions->Init();
//     actions->CreateCommandBuf(false);   // from here on the map looks as before the battle
//     actions->LoadVoice([=] { actions->Play(end); });
//
// The steps come from the master data as pairs of texts, a number and what it needs. They run one at a time; touches
// are swallowed meanwhile. When a step needs another map of the war, they wait until that map plays them on. Steps
// after a battle are kept on the device until they have run, so a game that ends in between shows them at its next
// start.
#include "game/common/base_mono_behaviour.h"
#include "game/common/ui/state_manager.h"
#include "game/quest/after_battle_actions.h"
#include "game/quest/battle_outcome.h"
#include <array>

namespace engine {
class Collider;
}
namespace game {
class MapCamera;
class SrcSpotBasePrefab;

class QuestAfterAction : public SingletonMonoBehaviour<QuestAfterAction>, public AfterBattleActions {
public:
    enum class STATE : int32_t { NONE, MAIN, SIZEOF };
    enum class COMMAND : int32_t {
        SPOT_HIDE = 100,
        SPOT_GRAY,
        SPOT_DISP,
        SPOT_CHANGE,
        SPOT_HIDE_QUICK = 110,
        SPOT_GRAY_QUICK,
        SPOT_DISP_QUICK,
        SPOT_CHANGE_QUICK,
        ROAD_HIDE = 200,
        ROAD_GRAY,
        ROAD_DISP,
        CAM_MV_SPOT = 300,
        CAM_MV_ROAD,
        CAM_MV_GIMMICK,
        CAM_MV_COORD,
        CAM_ZOOM,
        GIMMICK_HIDE = 400,
        GIMMICK_DISP,
        GIMMICK_HIDE_QUICK,
        GIMMICK_DISP_QUICK,
        GIMMICK_MV_COORD,
        GIMMICK_DISP_WITH_FADE,
        GIMMICK_TWEEN_COLOR,
        GIMMICK_SET_COLOR,
        GIMMICK_DISP_UPDATE,
        GIMMICK_DISP_PILE_UP,
        QUEST_FOCUS = 500,
        QUEST_UNFOCUS,
        PLAYER_FOCUS = 510,
        AFTER_FADE_IN = 520,
        QUEST_START = 530,
        MAP_CHANGE = 540,
        START_MAP_CHANGE = 550,
        MESSAGE_WINDOW = 600,
        MESSAGE_WINDOW_MST,
        MESSAGE_OTHER_WINDOW,
        MESSAGE_OTHER_WINDOW_MST,
        EVENT_REWARD = 700,
        PLAY_VOICE = 800,
        PLAY_SE,
        BGM_STOP = 850,
        BGM_PLAY,
        WAIT = 900
    };
    static constexpr float ANIM_TIME = 0.5f;
    static constexpr int32_t ANIM_TWEEN_METHOD = 2;
    static constexpr const char *MESSAGE_KEY_PREFIX = "QUEST_AFTER_ACTION_MESSAGE_",
                                *AFTER_ACTION_QUEST_KEY = "afterActionBk";
    static constexpr int32_t NOTICE_WINDOW_DEPTH = 210, NOTICE_OTHER_WINDOW_FONT_SIZE = 28, COMMAND_SIZE = 2;
    static constexpr float NOTICE_OTHER_WINDOW_POSITION_Y = 40, NOTICE_OTHER_WINDOW_BUTTON_Y = -162.5f;

    struct Command {
        static constexpr size_t VOICE_ID_SPLIT_COUNT = 2, SVT_VOICE_ID_SPLIT_COUNT = 3;
        int32_t id = 0;
        std::string param;

        bool is(COMMAND command) const { return id == int32_t(command); }
        // Of a voice, "0_B010" or with its servant "100100_0_B010"; a list of them gives one that may play now.
        std::string GetAvailableRandomVoice(int32_t& svtId) const;
        int32_t GetSvtId(const std::string& voice) const;
        std::string GetVoiceId(const std::string& voice) const;
        std::string GetBgmName() const;
    };
    struct VoiceInfo {
        int32_t svtId; // 0: the voice names none
        std::string voiceName;
    };

    void Init() override; // forgets the steps
    void CreateCommandBuf(bool isBeforeAction) override;
    bool IsActiveCommand() const override { return !commandBuf.empty(); }
    void Play(Callback endAct); // at once when there is nothing to play; also goes on after a change of map
    bool IsPlaying() const { return GetState() == STATE::MAIN; }
    bool IsPausedBefore() const { return isBefore_ && endAct_ && IsActiveCommand() && !IsPlaying(); } // for another map
    void LoadVoice(Callback endAct);
    void releaseVoice();
    STATE GetState() const { return fsm ? STATE(fsm->getState()) : STATE::NONE; }
    void SetState(STATE state) { fsm->setState(state); }

    // ---- what the steps are about
    bool IsExistCommand(COMMAND_TYPE type, int32_t target) const override;
    bool IsExistSpotReveal(int32_t spotId) const override;
    List<int32_t> getMapGmkOffIdList() const override { return List<int32_t>(invalidMapGimmickIdList); }
    SrcSpotBasePrefab* GetLastDispSpot() const { return lastDispSpot; }
    bool HasFadeCommand() const { return hasFadeCommand; } // they fade the map in themselves
    void HasFadeCommand(bool has) { hasFadeCommand = has; }
    bool IsRequestedStopBgm() const { return isRequestedStopBgm; }
    void IsRequestedStopBgm(bool is) { isRequestedStopBgm = is; }
    COMMAND_TYPE ActionMapTargetType = COMMAND_TYPE::NONE; // what must be on the map that is shown
    int32_t ActionMapTargetId = -1;

    void SkipToNextAction() { isSkippedNext = true; } // no map has what the present one needs
    void RequestMapChange(COMMAND_TYPE cType, int32_t cTarget);
    bool IsMapChangeable() const;
    static std::string MapObjName(COMMAND_TYPE type, int32_t id);
    static COMMAND_TYPE GetCommandType(int32_t commandId);
    static List<std::string> GetBeforeAction(int32_t questId, int32_t phase); // absent when there are none
    static List<std::string> GetAfterAction(int32_t questId, int32_t phase);
    static void DeleteContinueData();
    static void Forget(); // nobody will see the steps any more: everything is as they would have left it

    void wake() override { Init(); }
    void update() override;

    Ptr<GameObject> mSpotRoot, mRoadRoot, mGimmickRoot; // what lies on the map
    Ptr<MapCamera> mMapCamera;
    COMPONENT(QuestAfterAction)

private:
    class StateMain;
    enum class Next { Now, NextFrame, Later }; // when the following step may begin

    List<std::string> findAfterAction();
    void restoreBackup();
    void LoadTerminalTransitionInfo();
    bool read(const List<std::string>& script);
    void SetActionMap(const Command& command);
    static std::vector<int32_t> GetMapGimmickId(int32_t spotId);
    void loadVoices(size_t index, Callback endAct);

    void UpdateAnim();
    void EndAnim();
    void ForceEndAnim(bool deleteKey);
    void onEnd(bool deleteKey);
    void StartMapGimmick();
    void OnEnd();
    Callback ended(); // ends the present step, and no other

    Next startStep(const Command& command);
    Next missing() const;
    Next startSpot(const Command& command);
    Next startRoad(const Command& command);
    Next startCamera(const Command& command);
    Next startGimmick(const Command& command);
    Next startQuest(int32_t questId);
    void endQuest(const std::string& result);
    Next openMessage(const std::string& title, const std::string& message, bool isOther);
    Next playVoice();
    Next moveCamera(Vec3 to, const std::vector<std::string>& fields);
    Next movePlayer(const std::vector<std::string>& fields);
    template<class T> T* GetMapComponent(COMMAND_TYPE type, int32_t id);
    GameObject* rootOf(COMMAND_TYPE type) const;

    std::vector<int32_t> invalidMapGimmickIdList;
    std::vector<Command> commandBuf;
    size_t commandIdx = 0;
    std::array<std::vector<int32_t>, size_t(COMMAND_TYPE::SIZEOF)> commandTypeIds;
    std::map<size_t, VoiceInfo> svtVoices; // by the step that plays it
    std::vector<int32_t> loadedVoices_;    // the servants whose sheets are held
    std::unique_ptr<CStateManager<QuestAfterAction>> fsm;
    Ptr<Collider> screenCollider;
    bool isLoadedVoice = false, isSkippedNext = false, hasFadeCommand = false, isRequestedStopBgm = false;
    Callback endAct_;
    bool isBefore_ = false; // a quest begins after them
    Ptr<SrcSpotBasePrefab> lastDispSpot;
    bool IsAnimDoing = false;
    double waitUntil = 0; // real time; 0: nothing to wait for
    uint32_t steps_ = 0;  // counts what was begun
};
}
