#pragma once
// What a finished quest has earned, shown before the hub appears: stories of a cleared war, changes of the heroine,
// rewards, costumes, names, stronger skills, and last what has opened. The hub's list of chapters is one.
//
//     StartWarClearAction();    // … each step begins when the one before it was closed …
//                               // ends in StartScene()
//
// A step without anything to show goes on at once; so does one whose pictures cannot be loaded. What to show is in
// TerminalPramsManager.
#include "game/assets/asset_data.h"
#include "game/common/base_mono_behaviour.h"
#include "game/hub/additional_dlg_message.h"
#include "game/quest/battle_outcome.h"
#include <functional>
#include <map>

namespace game {
class QuestRewardBoxAction;
class QuestRewardItemAction;
class QuestRewardTokenAction;
class ServantRewardAction;
class TitleInfoControl;
struct ServantChangeEntity;
struct ServantTreasureDvcEntity;
struct SkillInfo;
struct UserServantCollectionEntity;

class QuestClearChain : public BaseMonoBehaviour {
public:
    using Rewards = List<Ref<QuestRewardInfo>>;
    static constexpr const char *FSM_VAR_MOVIE_FILE_NAME = "movieFile",
                                *FSM_VAR_MOVIE_FILE_NAME_TEMPLATE = "ops{0:00000}.usm",
                                *ITEM_GET_ASSET_NAME = "Effect/Talk/bit_item_get{0}",
                                *ITEM_GET_EFFECT_NAME = "bit_item_get{0}",
                                *TOKEN_GET_ASSET_NAME = "Effect/Talk/bit_token_get{0}",
                                *TOKEN_GET_EFFECT_NAME = "bit_token_get{0}", *TREASURE_GET_NORMAL = "bit_treasure_get",
                                *TERMINAL_DIALOG_MESSAGES_KEY = "terminalDialogMessages";
    static constexpr int32_t WAR_CLEAR_TITLE_SIZE = 36;
    static int32_t GetItemGetEffectId(const QuestRewardInfo& reward); // for the two names above

    void StartWarClearAction();
    void StartQuestClearItemAction(); // a quest that was only told begins here
    void OpenigMovieAfter();          // the hub's graph has played the movie that it was sent

    // ---- shown once the hub is there
    void StartShowWarClearReward(Callback endAct);
    List<int32_t> PopEventSvtGets(); // servants that came for an event, once; absent without any
    void ShowTerminalMessagesDialogue(Callback callback);
    void SetMaterialAddSvts(int32_t svtId, const std::string& message); // keeps it for the next time

    virtual void StartScene() {} // the end of it all
    virtual void mfCallFsmEvent(const std::string&) {}
    virtual void mfSetFsmValueStr(const std::string&, const std::string&) {}

    Wired<GameObject> mActionPanel; // what is shown lies in it
    Wired<TitleInfoControl> mTitleInfo;
    COMPONENT(QuestClearChain)

protected:
    Callback mCallBeforeFadein;       // instead of the hub
    Callback questClearItemEndAction; // of a quest that was only told: what StartScene() does instead

private:
    // quest_clear_chain.cpp
    void CheckLastPlayBgm();
    void StartWarClearEffect();
    void StartEpilogueScript();
    void StartOrderEffect();
    void EndWarClearChain();
    bool CheckPrologueMovie(int32_t warId);
    void StartEventReward();
    void StartSecretTreasureDeviceAction();
    void StartEventConquestReward();
    void StartMovieQuestDeleteDialog();
    void StartQuestPhaseClearRewardAction();

    // quest_clear_rewards.cpp
    void LoadItemGetEffects(Rewards rewards, size_t index, Callback afterLoad);
    static void IsQuestRewardHasServantOrCommandCodeOrItem(const Rewards& rewards, bool& hasServant, bool& hasItem);
    void prepareRewards(const Rewards& rewards, Callback ready);
    void StartQuestClearItemAction_sub(size_t index, Rewards rewards, int32_t itemIconId, bool fromBox,
                                       Callback subEnd);
    void StartQuestClearItemAction_PlayItemOrSvt(bool fromBox, Callback endAct, float fadeInTime);
    void makeReward(const Ref<QuestRewardInfo>& reward);
    void EndQuestClearItem();
    void releaseItemEffects();
    bool loadEffect(const std::string& name, std::function<void(const Ref<AssetData>&)> loaded);
    GameObject* makeEffect(const Ref<AssetData>& asset, const std::string& name);
    void StartFriendPointBoostItemReward(Callback callback);
    void StartFriendPointBoostItemReward_sub(size_t index, Callback callback);
    void EndFriendPointBoostItemReward();
    void StartBoardGameTokenReward(Callback callback);
    void StartBoardGameTokenReward_sub(Callback callback);
    void EndBoardGameTokenReward();
    void StartQuestClearCostumeOpen();
    void showCostume(std::vector<std::string> names, size_t index);
    void StartQuestClearNameReveal();
    using NameChanges = std::vector<std::pair<Ref<ServantChangeEntity>, Ref<ServantChangeEntity>>>;
    void showName(NameChanges names, size_t index);
    void StartShowWarClearRewardChain(size_t index, Callback endAct);
    void AddGotEventSvtId(int32_t svtId) { eventSvtIdGotList.add(svtId); }

    // quest_clear_servants.cpp
    void StartHeroineLimitAction();
    void StartHeroineCostumeAction();
    void StartHeroineTreasureAction();
    void StartHeroineFriendshipAction();
    void StartQuestClearSkillAction();
    void StartQuestClearSkillAction_usd(std::vector<int32_t> servants, size_t index);
    struct SkillWalk;
    bool StartQuestClearSkillAction_slot(Ref<SkillWalk> walk, size_t slot); // true: one is shown
    static bool IsExistsNextSkill(int32_t svtId, SkillInfo& slot);
    void StartQuestClearTreasureAction();
    static bool IsUseTreasureDevice(const ServantTreasureDvcEntity& row);
    void StartQuestClearTreasureAction_usd(std::vector<Ref<UserServantCollectionEntity>> servants, size_t index);

    // terminal_messages.cpp
    void StartQuestClearChangeAction();
    void addOpenedQuests(Ref<AdditionalDlgMessage>& story);
    void addOpenedProfiles();
    void addCostume();
    void AddMessageToTerminalDialogue(Ref<AdditionalDlgMessage> message) { qcChangeMessages.push_back(message); }
    void LoadTerminalDialogueMessages();
    void SaveTerminalDialogueMessages();
    void writeMessages();
    static bool IsDuplicateTerminalDialogueMessages(const std::string& text);
    void OpenTerminalMessages(size_t index, Callback callback);

    int32_t oldFriendShipRank = -1;
    std::string useTreasureGetEffectName;
    Ref<AssetData> treasureGetAssetData;
    std::map<int32_t, Ref<AssetData>> itemGetAssetDatas;
    std::vector<Ptr<GameObject>> itemGetEffectInstances;
    Ptr<QuestRewardBoxAction> questRewardBoxAction;
    Ptr<QuestRewardItemAction> questRewardItemAction;
    Ptr<ServantRewardAction> questRewardServantAction;
    Ptr<QuestRewardTokenAction> boardGameTokenAction;
    int32_t boardGameTokenEffectId = 0;
    List<int32_t> eventSvtIdGotList;
    std::vector<Ref<AdditionalDlgMessage>> qcChangeMessages;
};
}
