#pragma once
// The list of boards in the hub: chapters, events and quests. It slides in and out, with a folder's picture behind it.
//
//     boards.CreateList(QuestBoardListViewItem::InfoKind::MAP, quests, 150, 600);
//     boards.SetMode(QuestBoardListViewManager::InitMode::INTO, whenItIsThere);
//
// All rows change their alternating texts and rewards in one cycle, which lies here.
#include "game/hub/quest_board_list_view_item.h"
#include "game/ui/list/list_view_manager.h"

namespace engine {
class Collider;
}
namespace game {
class AssetData;
class ExUITexture;
class QuestBoardListViewObject;
class ScrTerminalListTop;
class SlideFadeObject;
class TerminalSceneComponent;

class QuestBoardListViewManager : public ListViewManager {
public:
    static constexpr bool onePerScene = true;
    using InfoKind = QuestBoardListViewItem::InfoKind;
    // NONE: nothing shows; VALID: without input; the others lead to INPUT or NONE.
    enum class InitMode : int32_t { NONE, VALID, INPUT, INTO, EXIT, FADE_IN, FADE_OUT };
    static constexpr float INTO_TIME = 0.25f, EXIT_TIME = 0.25f; // seconds; nobody can choose before they are over
    static constexpr float MAP_INTO_TIME = 0.15f, MAP_EXIT_TIME = 0.05f;
    static constexpr float OUT_POS_OFS_X = 532;
    static constexpr float ALPHA_ANIM_SPD_RATE = 0.5f; // of what is left, each frame
    static constexpr float ALPHA_ANIM_TIME_INTERVAL = 3;
    static constexpr int32_t ALPHA_ANIM_COUNT_RESET_VAL = 232792560; // every length up to 22 divides it
    static constexpr const char* TERMINAL_EFFECT_PATH = "Terminal/Effect";

    void CreateList(InfoKind info_kind, const MapControl::Nodes<MapControl::QuestInfo>& qinf_list, float pos_itvl_y,
                    float clip_w);
    // The end is always told: also at once, when a movement is under way or nothing can leave and nothing happens.
    bool SetMode(InitMode mode, Callback end_act = {}, bool isFade = false);
    InitMode GetInitMode() const { return initMode; }
    void SetupDisp();                      // draws the rows anew
    void SetFocusItem(int32_t item_index); // uppermost, unless the list would end in the middle of the screen
    void SetShowingInfo(int32_t idx, bool onOff);
    void SetShowingInfoAllOff();
    std::vector<QuestBoardListViewObject*> ObjectList() const;
    bool IsSliding() const { return mIsDoing_Slide; }
    void SetOutPosition(); // at once

    // ---- the picture behind it
    void RequestChangeBG(int32_t req) { mRequestedBGid = req; } // below 1: none; comes with the next list
    void changeBG(Callback callback);
    void ResetBG();
    bool isBgActive() const;
    void BGChangeEffect(int32_t bgID, int32_t effectType, float time); // type 0: at once
    void RemoveTempBG();
    bool IsFadedForFolderBG() const { return mFaded; } // the screen is still white and has to be shown again
    void ClearFadeIn() { mFaded = false; }

    // ---- what the rows share
    float AlphaAnimNow() const { return mAlphaAnimNow; }
    int32_t GetAlphaAnimCnt(int32_t length) const; // which of so many is shown; the whole count for 0, 0 for -1
    void ResetAlphaAnimTime();
    int64_t ListCreatedTime() const { return mListCreatedTime; } // the server's
    float SyncReferenceTime = 0;
    void RequestConsumeColorReset() { mResetConsumeColor = true; } // what the player has changed
    bool IsConsumeColorReset() const { return mResetConsumeColor; }
    ScrollView* GetScrollView() const { return scrollView; }
    using ListViewManager::GetScrollView;

    void LoadAsset(Callback onCompleteLoad);
    void ReleaseAsset();

    void OnClickListView(ListViewObject* obj);

    Wired<TerminalSceneComponent> mTerminalScene;
    Wired<ScrTerminalListTop> mTerminalList;
    Ptr<Label> mNoneLabel;
    Ptr<ExUITexture> mFolderBg;

    void wake() override;
    void update() override;
    COMPONENT(QuestBoardListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    void RequestListObject(Callback end_act, bool isWhiteFade);
    void slideIn(Callback end_act);
    void comeWhole(float time, Callback isThere);
    void slideOut(Callback end_act, bool isWhiteFade);
    void bgAlphaFade(float time);
    void showNoneLabel(bool isShown);
    void showScreenAgain(Callback shown);
    void setupBlackMark();
    SlideFadeObject& slide();

    InitMode initMode = InitMode::NONE;
    Ref<AssetData> effectAssetData;
    Ptr<GameObject> blackMark;
    Ptr<Collider> mBoxCollider;
    Ptr<ExUITexture> mFolderBgTemp; // the one before, while it fades
    bool mIsDoing_Slide = false, mResetConsumeColor = false, mFaded = false;
    float mBaseClipRange = 0;
    float mAlphaAnimNow = 0, mAlphaAnimTgt = 0;
    double mAlphaAnimTimeOld = 0, mComingSince = 0;
    Callback mComing; // once the rows' pictures are there
    int32_t mAlphaAnimCnt = 0, mRequestedBGid = 0;
    float infoTime = INTO_TIME, exitTime = EXIT_TIME;
    int64_t mListCreatedTime = 0;
};
}
