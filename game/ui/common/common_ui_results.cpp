// Results that are shown over the whole screen, and the effects that go with rewards.
#include "engine/core/log.h"
#include "engine/scene/resources.h"
#include "game/assets/asset_manager.h"
#include "game/hub/quest_reward_actions.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/ui/common/common_ui_windows.h"
#include "game/ui/common/quest_phase_reward_component.h"
#include "game/userdata/user_servant.h"

namespace game {
void CommonUI::OpenServantCombineResult(AnyKind, int32_t, const Ref<UserServantEntity>&, int32_t, Answer callback) {
    notBuilt("CombineResultEffectComponent.SetSvtCombineInfo");
    if (callback) callback(true);
}
void CommonUI::OpenServantCombineResult(AnyKind, int32_t, const Ref<UserServantEntity>&, const Ref<UserServantEntity>&,
                                        int32_t, Text, bool, int32_t, Answer callback) {
    notBuilt("CombineResultEffectComponent.SetSvtCombineInfo");
    if (callback) callback(true);
}
void CommonUI::OpenServantEqCombineResult(AnyKind, int32_t, int32_t, int32_t, const Ref<UserServantEntity>&, int32_t,
                                          Answer callback) {
    notBuilt("CombineResultEffectComponent.SetSvtEqCombineInfo");
    if (callback) callback(true);
}
void CommonUI::OpenLimitUpCombineResult(AnyKind kind, const Ref<UserServantEntity>& usrSvtData, Answer callback,
                                        const Ref<ServantChangeEntity>& svtChange, bool autoFadeout,
                                        int32_t displayType) {
    OpenLimitUpCombineResult(kind, usrSvtData, -1, callback, svtChange, autoFadeout, displayType);
}
void CommonUI::OpenLimitUpCombineResult(AnyKind, const Ref<UserServantEntity>&, int32_t, Answer callback,
                                        const Ref<ServantChangeEntity>&, bool, int32_t) {
    notBuilt("CombineResultEffectComponent.SetLimitUpCombineInfo");
    if (callback) callback(true);
}
void CommonUI::OpenNameRevealResult(const Ref<ServantChangeEntity>&, const Ref<ServantChangeEntity>&, Answer callback) {
    notBuilt("CombineResultEffectComponent.SetNameRevealInfo");
    if (callback) callback(true);
}
void CommonUI::OpenSkillCombineResult(AnyKind, const Ref<UserServantEntity>&, int32_t, int32_t, Answer callback,
                                      int32_t, int32_t) {
    notBuilt("CombineResultEffectComponent.SetSkillCombineInfo");
    if (callback) callback(true);
}
void CommonUI::OpenNobleCombineResult(AnyKind, const Ref<UserServantEntity>&, int32_t, int32_t, Answer callback,
                                      int32_t, int32_t) {
    notBuilt("CombineResultEffectComponent.SetNobleCombineInfo");
    if (callback) callback(true);
}
void CommonUI::OpenFriendshipUp(const Ref<UserServantEntity>&, int32_t, Answer callback) {
    notBuilt("CombineResultEffectComponent.SetFriendshipUpInfo"); // its end: the callback, then CloseCombineResult()
    if (callback) callback(true);
}
void CommonUI::OpenSecretTreasureDeviceForQuestClear(int32_t, int32_t, std::function<void(const std::string&)>,
                                                     Answer callback) {
    notBuilt("CombineResultEffectComponent.SetSecretTreasureDeviceInfoForQuestClear"); // its end: the other way round
    if (callback) callback(true);
}
void CommonUI::OpenSecretTreasureDeviceForSvtGet(int32_t, Answer callback) {
    notBuilt("CombineResultEffectComponent.SetSecretTreasureDeviceInfoForSvtGet"); // the same
    if (callback) callback(true);
}
void CommonUI::OpenPowerUp(Answer callback) {
    auto& servants = DataManager::getMasterData<ServantMaster>();
    for (auto& owned : DataManager::getMasterData<UserServantMaster>().getList()) {
        auto servant = servants.getEntityFromId(owned->svtId);
        if (servant && servant->checkIsHeroineSvt()) return OpenPowerUp(owned, callback);
    }
    if (callback) callback(true); // nobody to show
}
void CommonUI::OpenPowerUp(const Ref<UserServantEntity>&, Answer callback) {
    notBuilt("CombineResultEffectComponent.SetPowerUpInfo"); // its end: the callback, then CloseCombineResult()
    if (callback) callback(true);
}
void CommonUI::OpenCostumeCombineResult(const Ref<UserServantEntity>&, int32_t, Text, Answer callback) {
    notBuilt("CombineResultEffectComponent.SetCostumeCombineInfo");
    if (callback) callback(true);
}
void CommonUI::OpenLvExceedCombineResult(const Ref<UserServantEntity>&, Answer callback) {
    notBuilt("CombineResultEffectComponent.SetLvExceedCombineInfo");
    if (callback) callback(true);
}
void CommonUI::OpenFriendshipExceedCombineResult(const Ref<UserServantEntity>&, Answer callback) {
    notBuilt("CombineResultEffectComponent.SetFriendshipCombineInfo");
    if (callback) callback(true);
}
void CommonUI::OpenCommandCardExceedResult(const Ref<UserServantEntity>&, int32_t, int32_t, Answer callback) {
    notBuilt("CombineResultEffectComponent.SetCommandCardExceedInfo");
    if (callback) callback(true);
}
void CommonUI::CloseCombineResult() {}

// ---- effects from the asset storage
namespace {
const std::string costumeRelease = "Effect/Talk/bit_costume_get", equipGet = "Effect/Talk/bit_equip_get";

void loadEffect(const std::string& name, Ref<AssetData>& data, Callback loaded) {
    AssetManager::loadAssetStorage(
        name,
        [&data, loaded](auto& entry) {
            data = entry;
            callIfSet(loaded);
        },
        1);
}
void releaseEffect(const std::string& name, Ref<AssetData>& data) {
    AssetManager::releaseAssetStorage(name);
    data = nullptr;
}
// On a copy of the entry's object, which goes when it has ended. An entry without one ends at once.
template<class Action, class Play>
void playReward(const Ref<AssetData>& data, GameObject* parent, const std::string& name, Play play, Callback end) {
    Ptr<GameObject> object = createObject(data->GetObject<GameObject>(name), parent);
    auto action = object ? object->get<Action>() : nullptr;
    if (!action) return end();
    play(*action, [=] {
        destroy(object);
        end();
    });
}
}
void CommonUI::LoadCostumeReleaseEffect(Callback callBack) {
    loadEffect(costumeRelease, costumeReleaseEffectAssetData, callBack);
}
void CommonUI::ReleaseCostumeReleaseEffect() { releaseEffect(costumeRelease, costumeReleaseEffectAssetData); }
void CommonUI::OpenCostumeReleaseEffect(bool releaseAfter, Text itemString, Callback callBack, int32_t imageId) {
    if (!costumeReleaseEffectAssetData)
        return LoadCostumeReleaseEffect([=, this, item = std::string(itemString)] {
            OpenCostumeReleaseEffect(releaseAfter, item, callBack, imageId);
        });
    playReward<QuestRewardCostumeAction>(
        costumeReleaseEffectAssetData, baseMount, "bit_costume_get",
        [&](auto& action, Callback end) {
            action.Setup(imageId, itemString);
            action.Play(end);
        },
        [=, this] {
            if (releaseAfter) ReleaseCostumeReleaseEffect();
            callIfSet(callBack);
        });
}
void CommonUI::LoadEquipGetEffect(Callback callBack) { loadEffect(equipGet, equipGetEffectAssetData, callBack); }
void CommonUI::ReleaseEquipGetEffect() { releaseEffect(equipGet, equipGetEffectAssetData); }
void CommonUI::OpenEquipGetEffect(bool releaseAfter, const Ref<QuestRewardInfo>& questRewardInfo, Callback callBack) {
    if (!equipGetEffectAssetData)
        return LoadEquipGetEffect([=, this] { OpenEquipGetEffect(releaseAfter, questRewardInfo, callBack); });
    playReward<QuestRewardItemAction>(
        equipGetEffectAssetData, baseMount, "bit_equip_get",
        [&](auto& action, Callback end) {
            action.Setup(questRewardInfo);
            action.Play(false, end);
        },
        [=, this] {
            if (releaseAfter) ReleaseEquipGetEffect();
            callIfSet(callBack);
        });
}

void CommonUI::OpenQuestPhaseReward(Callback callback) {
    auto seed = Resources::object("CommonUI/QuestPhaseReward");
    if (!seed) return callIfSet(callback);
    Ptr<GameObject> notice = &copy(*seed, questPhaseRewardNotify);
    notice->layer(questPhaseRewardNotify->layer());
    auto& reward = notice->ensure<QuestPhaseRewardComponent>();
    reward.Init();
    reward.Open([notice, callback] {
        destroy(notice);
        callIfSet(callback);
    });
}
}
