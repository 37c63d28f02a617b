#pragma once
// All about one servant, one piece of equipment or one command code, over the whole screen. Nearly every screen opens
// it, through CommonUI:
//
//     hub->OpenServantStatusDialog(ServantStatusDialog::Kind::NORMAL, servant, [](bool isModify) { … close it … });
//
// The kind says in which situation it is shown, and with that which tabs and marks there are. What the player changes
// is kept until he leaves; then one request sends it all, and the caller is told once. The caller closes the dialog,
// which serves one opening.
#include "game/assets/asset_data.h"
#include "game/common/any_kind.h"
#include "game/common/base_mono_behaviour.h"
#include "game/status/chara_graph_list.h"
#include "game/status/servant_status_list_view_manager.h"
#include "game/status/voice_list.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/status_dialog_end.h"

namespace engine {
class Camera;
}
namespace game {
class NoticeNumberComponent;
class SePlayer;
class ServantStatusBattleConfirmDialog;
class ServantStatusBattleListViewManager;
class ServantStatusFlavorTextListViewManager;
class ShiningIconComponent;
class TitleInfoControl;
class UIRangeLabel;
struct ServantVoiceData;

class ServantStatusDialog : public BaseMonoBehaviour {
public:
    enum class Kind : int32_t {
        NORMAL,
        PARTY,
        COLLECTION,
        STORAGE,
        FRIEND,
        FOLLOWER,
        FIRST_SINGLE_GET,
        DROP,
        SUMMON,
        COMBINE,
        COMBINE_MATERIAL,
        SERVANT_EQUIP,
        STORAGE_SERVANT_EQUIP,
        FRIEND_SERVANT_EQUIP,
        FOLLOWER_SERVANT_EQUIP,
        FIRST_SINGLE_GET_SERVANT_EQUIP,
        DROP_SERVANT_EQUIP,
        SUMMON_SERVANT_EQUIP,
        COMBINE_SERVANT_EQUIP,
        NPC_FOLLOWER_SERVANT_EQUIP,
        COMMAND_CODE,
        STORAGE_COMMAND_CODE,
        FRIEND_COMMAND_CODE,
        FOLLOWER_COMMAND_CODE,
        FIRST_SINGLE_GET_COMMAND_CODE,
        DROP_COMMAND_CODE,
        SUMMON_COMMAND_CODE,
        COMBINE_COMMAND_CODE,
        ENEMY_COLLECTION_DETAIL,
        CONFIRM_DIALOG_SVT,
        CONFIRM_DIALOG_NOSVT,
        CONFIRM_DIALOG_EQUIP,
        CONFIRM_DIALOG_COMMAND_CODE,
        COLLECTION_PROFILE,
        SHOP,
        COMBINE_SERVANT_SELECTED,
        COMBINE_MATERIAL_SELECTED
    };
    enum class TabKind : int32_t { STATUS, PROFILE, BATTLE, VOICE, SUM };
    enum class MaskType : int32_t {
        NONE,
        RANDOM_LIMIT_COUNT_SETTING,
        SELECT_RANDOM_LIMIT_COUNT_SUPPORT,
        RANDOM_LIMIT_COUNT_OTHER_SETTING
    };
    enum class VoiceAssetType : int32_t { BATTLE, HOME, NP };
    using Item = ServantStatusListViewItem;
    static constexpr int32_t CONFIRM_DIALOG_MESSAGE_FONT_SIZE = 26;
    static constexpr Vec3 CHARA_BASE_POSITION{0.85f, -1.55f, 4.55f}; // of the figure in battle

    // ---- parts of the layout
    Wired<TitleInfoControl> titleInfo;
    Wired<GameObject> baseObject, statusTabBase, profileTabBase, battleTabBase, voiceTabBase;
    Wired<UICommonButton> statusButton, profileButton, battleButton, voiceButton;
    Wired<Sprite> statusTitleSprite, profileTitleSprite, battleTitleSprite, voiceTitleSprite;
    Wired<ShiningIconComponent> profileNewIcon;
    Wired<ServantStatusListViewManager> statusTabListViewManager;
    Wired<ServantStatusFlavorTextListViewManager> profileTabListViewManager;
    Wired<ServantStatusBattleListViewManager> battleTabListViewManager;
    Wired<ServantStatusVoiceListViewManager> voiceTabListViewManager;
    Wired<UIRangeLabel> servantNameRangeLabel;
    Ptr<Label> servantClassNameLabel, battleExplanationLabel;
    Wired<GameObject> markBase;
    Wired<UICommonButton> lockButton, choiceButton, favoriteButton;
    Wired<Sprite> equipSprite;
    Wired<ServantStatusCharaGraphListViewManager> charaGraphListViewManager;
    Wired<ServantStatusBattleConfirmDialog> servantStatusBattleConfirmDialog;
    Ptr<Camera> battleChrCamera;
    Ptr<Sprite> bgTxtSprite, backSkinSprite;
    Ptr<NoticeNumberComponent> noticeNumber;
    Ptr<GameObject> inputLockPanel;
    Ptr<GameObject> goOn; // leads on from whoever has just come
    Wired<GameObject> battleMaskBase;
    Wired<Label> battleMaskInfoLabel;

    // ---- opening, by subject. `openCallback`: once it takes touches.
    void Open(Kind kind, const Ref<PartyListViewItem>& partyItem, int32_t member, StatusDialogEnd end);
    void Open(Kind kind, int64_t userSvtId, StatusDialogEnd end, Callback openCallback = nullptr);
    void Open(Kind kind, const Ref<UserServantEntity>& userSvtEntity, StatusDialogEnd end,
              Callback openCallback = nullptr);
    void Open(Kind kind, const Ref<UserServantEntity>& userSvtEntity, const List<int64_t>& equipIdList,
              const Ref<QuestRestrictionInfo>& questRestrictionInfo, StatusDialogEnd end,
              Callback openCallback = nullptr);
    void Open(Kind kind, const Ref<UserServantEntity>& userSvtEntity, bool isUse, StatusDialogEnd end,
              Callback openCallback = nullptr); // as equipment
    void Open(Kind kind, const Ref<UserServantCollectionEntity>& userSvtCollectionEntity, StatusDialogEnd end,
              Callback openCallback = nullptr);
    void Open(Kind kind, const Ref<ServantLeaderInfo>& servantLeaderInfo, StatusDialogEnd end,
              Callback openCallback = nullptr);
    void Open(Kind kind, const Ref<EquipTargetInfo>& equipTargetInfo, StatusDialogEnd end,
              Callback openCallback = nullptr);
    void Open(Kind kind, const Ref<CommandCodeEntity>& commandCodeEntity, bool isUse, StatusDialogEnd end,
              Callback openCallback = nullptr);
    void Open(Kind kind, const Ref<UserCommandCodeEntity>& userCommandCodeEntity, StatusDialogEnd end,
              Callback openCallback = nullptr);
    void Open(Kind kind, const Ref<UserCommandCodeCollectionEntity>& collectionEntity, StatusDialogEnd end,
              Callback openCallback = nullptr);
    void Close(Callback callback);
    static bool GetEnableTdSpeedFromKind(Kind kind); // these two settings are offered together
    static bool GetEnableBattleVoiceFromKind(Kind kind) { return GetEnableTdSpeedFromKind(kind); }
    static Kind KindOf(Kind asked, const Item& subject); // a kind that fits what is shown

    // ---- taps
    void OnClickCancel();
    void OnClickTabStatus() { tapTab(TabKind::STATUS); }
    void OnClickTabProfile() { tapTab(TabKind::PROFILE); }
    void OnClickTabBattle() { tapTab(TabKind::BATTLE); }
    void OnClickTabVoice() { tapTab(TabKind::VOICE); }
    void OnClickLock();
    void OnClickChoice();
    void OnClickFavorite();
    // Whether `next` takes the place of the present favourite; without one the answer is yes.
    static void AskForFavorite(const Ref<UserServantEntity>& now, const Ref<UserServantEntity>& next,
                               std::function<void(bool isDecide)> answer);
    void OnclickRandomLimitCountBattleMask();

    void SetTabKind(TabKind kind);
    bool IsInit() const { return isInit; } // it doesn't take touches yet
    TabKind Tab() const { return tabKind; }
    static std::string GetVoiceAssetName(VoiceAssetType assetType, int32_t svtId, int32_t limitCount);

    void enable() override;
    void destroyed() override { restoreMusic(); } // a failure may have taken it away from a voice
    COMPONENT(ServantStatusDialog)
    void EndLoadInit(); // these are called later, by name
    void CancelInput();
    void EndWaitVoice();

private:
    using Rows = ServantStatusListViewManager;
    using Voices = ServantStatusVoiceListViewManager;
    using VoiceLines = List<Ref<ServantVoiceData>>;

    // set-up (servant_status_dialog.cpp)
    void open(Kind kind, const std::function<Ref<Item>()>& subject, StatusDialogEnd end, Callback openCallback);
    template<class F> void orGiveUp(F step);
    void begin();
    void EndInitLoad();
    void showName();
    void SetProfileTabBadgeIcon();
    void StartStatusLoad();
    void SetMark();
    void favorite(int64_t userSvtId);
    bool isBusy() const { return isInit || isExit; }
    bool canMark() const { return !isBusy() && mainInfo->UserGame(); }

    // tabs (servant_status_tabs.cpp)
    void tapTab(TabKind kind);
    void layoutTabs();
    void tabButton(TabKind tab, bool isShown, bool isUsable, const char* caption, bool isLit);
    void showList(TabKind kind);
    void armStatus();
    void armBattle();
    void armVoice();
    void lowerMusic();
    void restoreMusic();
    void readProfile(const Ref<ServantCommentEntity>& comment);
    void SetupBattleMask();

    // the status tab (servant_status_actions.cpp)
    void OnSelectStatus(Rows::ResultKind result, int32_t id);
    void choosePicture(Rows::ResultKind place, int32_t index);
    void changeCommandCards();
    void openEquipment();
    void openCommandCode(int32_t index);
    void endNested(bool isChanged);
    void OnClickServantQuest(int32_t quest);
    void OnConfirmServantQuest(bool isDecide);
    void OnClickTdSpeed(int32_t speed);
    void OnClickRandomLimitCountSetting(bool isOwn);
    void OnclickRandomLimitCountMask(MaskType type);
    void redrawStatus(Rows::InitMode mode); // and takes the next tap

    // the figure (servant_status_battle.cpp)
    std::string figureFolder() const;
    int32_t figureStage() const;
    bool StartBattleLoad();
    void loadFigure(const std::string& folder, Callback loaded);
    void showFigure();
    void OnSelectBattle(int32_t index);
    void ChangeBattleResource(int32_t index);
    void EndBattleConfirm(bool isDecide);
    void SetChangeBattleResource(bool isModifyInfo);

    // voices (servant_status_voice.cpp)
    bool StartVoiceLoad();
    void loadNextVoice();
    void OnSelectVoice(Voices::ResultKind kind, int32_t index);
    bool PlayVoice(const std::string& assetName, const VoiceLines& lines, int32_t listIndex);
    void EndPlayVoice();
    void StopVoice();
    void forgetVoice();
    void showVoiceText(const VoiceLines& lines);
    void closeVoiceText();

    // leaving (servant_status_exit.cpp)
    void Exit();
    bool markAsSeen();
    void keepMarks();
    std::function<void(const std::string&)> marksAnswered(); // the request that has them came back
    bool sendServant();
    bool sendCommandCode();
    void EndeCardFavoriteRequest();
    void EndeRequest();
    void releaseAsset(std::string& name);

    Ref<Item> mainInfo;
    Kind kind{};
    StatusDialogEnd callbackFunc;
    Callback openCallbackFunc;
    int32_t questId = 0;
    TabKind tabKind{};
    bool isInitTab = false, tabInitList[size_t(TabKind::SUM)]{};
    std::vector<Ref<ServantCommentEntity>> newProfileList; // not read yet
    bool isUseFavorite = false, isModify = false, isInit = false, isExit = false, isBgmLow = false;
    bool isIndividualityChange = false;
    std::string statusLoadAsset, cardLoadAsset, battleLoadAsset; // empty: none is held

    Ptr<GameObject> battleChr;
    bool isBattleResourceLoading = false;
    int32_t confirmDispLv = 0; // the stage that the player is asked about

    std::string loadVoiceData; // on its way
    List<int32_t> changeSvtVoiceIdList;
    std::deque<std::string> requestVoiceDataList;
    std::vector<std::string> voiceDataList;
    Ref<SePlayer> voicePlayer;
    VoiceLines voicePlayList;
    int32_t voicePlayNum = 0;
    std::string voicePlayAssetName;
    std::shared_ptr<void> Talkdata; // what he says, in its balloon
    BusySign busy;                  // one thing is on its way at a time
};
}
