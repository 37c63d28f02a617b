#pragma once
// The strip of the hub that shows the player: face, level, points, crest, stones, presents and missions.
//
// It reads the player's record in every frame and changes nothing in it. Its graph, when the scene has one, hears
// "EV_PRAM_INIT_FIN" and, at the end of each slide, "GO_NEXT".
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include <functional>

namespace engine {
class PositionTween;
class ProgressBar;
class StateMachine;
}
namespace game {
class BaseDialog;
class CommandSpellIconComponent;
class CommandSpellWindowComponent;
class NoticeNumberComponent;
class ScrPlayerBP;
class GiftButtonCtrl;
class LocationCampaign;
class MasterMissionAlert;
class UIMasterFaceTexture;
class UserGradeComponent;
struct UserGameEntity;

class ScrPlayerStatus : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    static constexpr float MV_SPD_TIME = 0.25f, FRAME_OUT_POS_X = -1024;
    static constexpr const char* AP_OVER_TXT_COLOR_STR = "[ffb505]";
    static constexpr float MAX_LEVEL_BASE_POS_X = -13, MAX_LEVEL_BASE_POS_Y = -12;
    static constexpr int32_t STONE_COUNT_MAX_WIDTH = 27; // up to the next picture

    // Runs when the present box closes; false: the panel's own steps stop there.
    void SetCloseGiftAct(std::function<bool(bool hasGetServant)> action);
    void SetRecoverAct(Callback action) { mRecoverAct = std::move(action); } // points were recovered
    void FrameIn(bool force);
    void FrameOut(bool force) { FrameInOut(false, force); }
    void mfInitUserData(); // reads the player's record anew
    void mfSetIsUpdate(bool is) { mtIsUpdate = is; }
    void DisableAllBtn() { enableButtons(false); }
    void EnableAllBtn() { enableButtons(true); }
    bool IsTouchable() const; // the list beside it stands still
    bool IsCommandSpellActive() const;
    bool IsNextExpOpen() const;
    bool IsBPActive() const;
    bool IsLocationBusy() const;
    void OpenMasterMission(Callback callback = {}, int32_t tab = -1);
    int64_t GetMstMissionStarts(); // when the running weekly missions began; 0: there are none

    // ---- called by the graph and the buttons
    void cbfStatus_Init();
    void mfSetFsmValueInt(const std::string& name, int32_t value);
    int32_t mfGetFsmValueInt(const std::string& name);
    void cbfSlide_In() { FrameIn(false); }
    void cbfSlide_Out() { FrameOut(false); }
    void OnClickApRecoverBtn();
    void OnClickRpRecoverBtn();
    void OnClickMasterFaceBtn();
    void OnClickSpellBtn();
    void OnClickOpenNextExp();
    void OnClickCloseNextExp();
    void OnClickMasterMissionBtn();
    void FrameInOutEnd();

    // What the label beside the action points says: until all are there, or until the next one.
    static std::string mfGetApRecoverTimeStr(const UserGameEntity& player, bool isMax);
    static std::string mfGetCommandSpellRecoverTimeStr(const UserGameEntity& player); // empty when all are there

    Wired<GameObject> mcFaceObjP, stoneCounter;
    Wired<Sprite> masterIconBG, mApRecoverBtnSp, mRpRecoverBtnSp;
    Wired<UserGradeComponent> masterIconGrade;
    Wired<Label> mcLevelStrP, mcLevelMaxP, mcApStrP, mcApTimeP, stoneCountNumLb, stoneFragmentCountNumLb;
    Wired<ProgressBar> mcExpSldP, mcApSldP, mcApSldP2;
    Ptr<BaseDialog> nextExpDialog;
    Ptr<Label> nextExpValLabel;
    Wired<ScrPlayerBP> rpRoot;
    Wired<CommandSpellIconComponent> commandSpellComp;
    Wired<CommandSpellWindowComponent> commandSpellWindow;
    Wired<GiftButtonCtrl> gift;
    Wired<NoticeNumberComponent> missionNumber;
    Wired<PositionTween> masterMissionTween; // while a reward waits
    Wired<MasterMissionAlert> masterMissionAlert;
    Wired<LocationCampaign> locationCampaign;

    void wake() override;
    void destroyed() override;
    void start() override;
    void update() override;
    COMPONENT(ScrPlayerStatus)

private:
    StateMachine* graph();
    void FrameInOut(bool isIn, bool force);
    void mfUpdatePrams();
    void updateAp();
    void turnApTime();
    void updateStones();
    void resetFace();
    void showMissions();
    void enableButtons(bool isEnabled);
    void recovered(int32_t result);
    void hideEventAction();
    void behindTheDark(Callback open);
    void goToMissions(int32_t tab);

    Ref<UserGameEntity> userGameEntity;
    Callback mRecoverAct;
    Ptr<UIMasterFaceTexture> mcMasterCurTexP;
    int64_t miMasterUserEquipID = -1;
    int32_t meMasterGender = 0, oldRp = -1, CommandSpellRest = -1;
    float mfApParOld = -1, mFrameInPosX = 0;
    float ApRecoverStrAlpha = 1;
    double ApRecoverStrUpdateTimer = 0;
    bool isDispMax = true, mtIsUpdate = false, isBPEvent = false, isDisableCloseNextExpBtn = false;
};
}
