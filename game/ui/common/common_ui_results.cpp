// Results that are shown over the whole screen, and the effects that go with rewards.
#include "engine/scene/resources.h"
#include "game/assets/asset_manager.h"
#include "game/hub/quest_reward_actions.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/ui/common/common_ui_windows.h"
#include "game/ui/common/quest_phase_reward_component.h"
#include "game/userdata/user_servant.h"

namespace game {
using ResultEffect = CombineResultEffectComponent;
// One template and one pointer, combineResEffectComp, serve every result below; they differ in
// which Set method fills it. Opening a result while another is up therefore reuses that object.
static constexpr const char* resultEffect = "CombineResultEffect";

void CommonUI::OpenServantCombineResult(AnyKind kind, int32_t infoIdx, const Ref<UserServantEntity>& usrSvtData,
                                        int32_t baseCollectionLv, Answer callback) {
    // The form for a servant after gaining levels. As with the others down to CloseCombineResult,
    // the callback goes on unwrapped, so the opener has to close the result himself.
    shown(combineResEffectComp, resultEffect).SetSvtCombineInfo(kind, infoIdx, usrSvtData, baseCollectionLv, callback);
}
void CommonUI::OpenServantCombineResult(AnyKind kind, int32_t infoIdx, const Ref<UserServantEntity>& baseSvtData,
                                        const Ref<UserServantEntity>& resSvtData, int32_t svtId, Text voiceId,
                                        bool statusDisp, int32_t friendship, Answer callback) {
    // This form takes the servant before and after as two records, along with the voice and the
    // friendship to show, where the one above needs a single record.
    shown(combineResEffectComp, resultEffect)
        .SetSvtCombineInfo(kind, infoIdx, baseSvtData, resSvtData, svtId, voiceId, statusDisp, friendship, callback);
}
void CommonUI::OpenServantEqCombineResult(AnyKind kind, int32_t infoIdx, int32_t normalExp, int32_t addExp,
                                          const Ref<UserServantEntity>& usrSvtData, int32_t baseCollectionLv,
                                          Answer callback) {
    shown(combineResEffectComp, resultEffect)
        .SetSvtEqCombineInfo(kind, infoIdx, normalExp, addExp, usrSvtData, baseCollectionLv, callback);
}
void CommonUI::OpenLimitUpCombineResult(AnyKind kind, const Ref<UserServantEntity>& usrSvtData, Answer callback,
                                        const Ref<ServantChangeEntity>& svtChange, bool autoFadeout,
                                        int32_t displayType) {
    // For callers that don't know the earlier limit count: -1 goes in its place, a value no real
    // count has.
    OpenLimitUpCombineResult(kind, usrSvtData, -1, callback, svtChange, autoFadeout, displayType);
}
void CommonUI::OpenLimitUpCombineResult(AnyKind kind, const Ref<UserServantEntity>& usrSvtData,
                                        int32_t baseCollectionLimitCnt, Answer callback,
                                        const Ref<ServantChangeEntity>& svtChange, bool autoFadeout,
                                        int32_t displayType) {
    shown(combineResEffectComp, resultEffect)
        .SetLimitUpCombineInfo(kind, usrSvtData, baseCollectionLimitCnt, callback, svtChange, autoFadeout, displayType);
}
void CommonUI::OpenNameRevealResult(const Ref<ServantChangeEntity>& beforeSvtData,
                                    const Ref<ServantChangeEntity>& afterSvtData, Answer callback) {
    shown(combineResEffectComp, resultEffect).SetNameRevealInfo(beforeSvtData, afterSvtData, callback);
}
void CommonUI::OpenSkillCombineResult(AnyKind kind, const Ref<UserServantEntity>& usrSvtData, int32_t targetId,
                                      int32_t targetLv, Answer callback, int32_t targetIdOld, int32_t targetLvOld) {
    // The old id and level are passed after the callback, next to the new ones, so that a skill
    // that has turned into another can be shown as a change.
    shown(combineResEffectComp, resultEffect)
        .SetSkillCombineInfo(kind, usrSvtData, targetId, targetLv, callback, targetIdOld, targetLvOld);
}
void CommonUI::OpenNobleCombineResult(AnyKind kind, const Ref<UserServantEntity>& usrSvtData, int32_t targetId,
                                      int32_t targetLv, Answer callback, int32_t targetIdOld, int32_t targetLvOld) {
    shown(combineResEffectComp, resultEffect)
        .SetNobleCombineInfo(kind, usrSvtData, targetId, targetLv, callback, targetIdOld, targetLvOld);
}
void CommonUI::OpenCostumeCombineResult(const Ref<UserServantEntity>& baseSvt, int32_t costumeId, Text costumeName,
                                        Answer callback) {
    shown(combineResEffectComp, resultEffect).SetCostumeCombineInfo(baseSvt, costumeId, costumeName, callback);
}
void CommonUI::OpenLvExceedCombineResult(const Ref<UserServantEntity>& usrSvtData, Answer callback) {
    shown(combineResEffectComp, resultEffect).SetLvExceedCombineInfo(usrSvtData, callback);
}
void CommonUI::OpenFriendshipExceedCombineResult(const Ref<UserServantEntity>& userSvtData, Answer callback) {
    shown(combineResEffectComp, resultEffect).SetFriendshipCombineInfo(userSvtData, callback);
}
void CommonUI::OpenCommandCardExceedResult(const Ref<UserServantEntity>& userServantEntity, int32_t cardIndex,
                                           int32_t paramBefore, Answer callback) {
    shown(combineResEffectComp, resultEffect)
        .SetCommandCardExceedInfo(userServantEntity, cardIndex, paramBefore, callback);
}
void CommonUI::CloseCombineResult() {
    // Close is called without a callback and the object is destroyed straight after, so nothing of
    // it remains when this returns. That is what lets the next result start on a fresh object.
    if (combineResEffectComp) combineResEffectComp->Close();
    remove(combineResEffectComp);
}

// ---- these go by themselves, before their opener hears it: he may open the next one
static CommonUI::Answer closeThen(CommonUI& ui, CommonUI::Answer callback) {
    // Wraps the opener's callback. CloseCombineResult clears combineResEffectComp first, so a
    // result opened from the callback gets an object of its own; in the other order the close
    // would take away the new one. The hub is held by reference and has to outlive the effect.
    return [&ui, callback](bool isDecide) {
        ui.CloseCombineResult();
        if (callback) callback(isDecide);
    };
}
void CommonUI::OpenFriendshipUp(const Ref<UserServantEntity>& usrSvtData, int32_t oldFriendShipRank, Answer callback) {
    shown(combineResEffectComp, resultEffect)
        .SetFriendshipUpInfo(usrSvtData, oldFriendShipRank, closeThen(*this, callback));
}
void CommonUI::OpenSecretTreasureDeviceForQuestClear(int32_t questId, int32_t phase,
                                                     std::function<void(const std::string&)> msgCallBack,
                                                     Answer callback) {
    shown(combineResEffectComp, resultEffect)
        .SetSecretTreasureDeviceInfoForQuestClear(questId, phase, msgCallBack, closeThen(*this, callback));
}
void CommonUI::OpenSecretTreasureDeviceForSvtGet(int32_t svtId, Answer callback) {
    shown(combineResEffectComp, resultEffect).SetSecretTreasureDeviceInfoForSvtGet(svtId, closeThen(*this, callback));
}
void CommonUI::OpenPowerUp(Answer callback) {
    auto& servants = table<ServantMaster>();
    // Takes the first owned servant whose master record says heroine. An owned entry without a
    // master record is passed over, and the search stops at the first match.
    for (auto& owned : table<UserServantMaster>().getList()) {
        auto servant = servants.getEntityFromId(owned->svtId);
        if (servant && servant->checkIsHeroineSvt()) return OpenPowerUp(owned, callback);
    }
    // True, as after a shown effect, so a chain of results goes on although nothing was seen.
    if (callback) callback(true); // nobody to show
}
void CommonUI::OpenPowerUp(const Ref<UserServantEntity>& usrSvtData, Answer callback) {
    shown(combineResEffectComp, resultEffect).SetPowerUpInfo(usrSvtData, closeThen(*this, callback));
}

// ---- effects from the asset storage
namespace {
const std::string costumeRelease = "Effect/Talk/bit_costume_get", equipGet = "Effect/Talk/bit_equip_get";

void loadEffect(const std::string& name, Ref<AssetData>& data, Callback loaded) {
    // data refers to the hub's member, not to something local, so it can still be filled when the
    // storage arrives after loadEffect has returned. The member is set before loaded runs, because
    // loaded opens the effect and looks at it.
    auto arrived = [&data, loaded](const Ref<AssetData>& entry) {
        data = entry;
        Call(loaded);
    };
    // When no load begins, arrived is called by hand with an empty entry. The member is then no
    // longer null, which matters: the Open methods load while it's null and then call themselves,
    // and would otherwise go round for ever.
    if (!AssetManager::loadAssetStorage(name, arrived))
        arrived(make<AssetData>(AssetData::Type::ASSET_STORAGE, name)); // there is none: one that holds nothing
}
void releaseEffect(const std::string& name, Ref<AssetData>& data) {
    // The name has to be the one given to loadEffect. Clearing the entry makes the next opening
    // load again.
    AssetManager::releaseAssetStorage(name);
    data = nullptr;
}
// On a copy of the entry's object, which goes when it has ended. An entry without one ends at once.
template<class Action, class Play>
void playReward(const Ref<AssetData>& data, GameObject* parent, const std::string& name, Play play, Callback end) {
    Ptr<GameObject> object = createObject(data->GetObject<GameObject>(name), parent);
    // Ending through end, not by a plain return, still releases the storage if asked and calls the
    // opener.
    if (!object) return end();
    // The copy is destroyed before end runs, since end may release the storage the copy was made
    // from.
    play(object->ensure<Action>(), [=] {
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
    // First pass: nothing is loaded yet, so the method loads and calls itself again with the same
    // arguments. The text is copied into a string for this, as the caller's may be gone by then.
    if (!costumeReleaseEffectAssetData)
        return LoadCostumeReleaseEffect([=, this, item = std::string(itemString)] {
            OpenCostumeReleaseEffect(releaseAfter, item, callBack, imageId);
        });
    playReward<QuestRewardCostumeAction>(
        costumeReleaseEffectAssetData, baseMount, "bit_costume_get",
        [&](auto& action, Callback end) {
            // This lambda may capture by reference because playReward calls it before returning.
            // The one for the end runs later and captures copies.
            action.Setup(imageId, itemString);
            action.Play(end);
        },
        [=, this] {
            // Released before the callback, so that an effect opened from there loads anew and
            // isn't robbed of its storage. With releaseAfter false the entry stays for the next
            // opening.
            if (releaseAfter) ReleaseCostumeReleaseEffect();
            Call(callBack);
        });
}
void CommonUI::LoadEquipGetEffect(Callback callBack) { loadEffect(equipGet, equipGetEffectAssetData, callBack); }
void CommonUI::ReleaseEquipGetEffect() { releaseEffect(equipGet, equipGetEffectAssetData); }
void CommonUI::OpenEquipGetEffect(bool releaseAfter, const Ref<QuestRewardInfo>& questRewardInfo, Callback callBack) {
    // The same two passes as for the costume: load when empty, then come back here with the entry
    // set.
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
            Call(callBack);
        });
}

void CommonUI::OpenQuestPhaseReward(Callback callback) {
    auto seed = Resources::object("CommonUI/QuestPhaseReward");
    // No template, no notice: the opener goes on at once.
    if (!seed) return Call(callback);
    Ptr<GameObject> notice = &copy(*seed, questPhaseRewardNotify);
    // The copy takes over the layer of the object it hangs under, whatever layer the template was
    // saved with.
    notice->layer(questPhaseRewardNotify->layer());
    auto& reward = notice->ensure<QuestPhaseRewardComponent>();
    reward.Init();
    // The notice removes its own object before it tells the opener. Each call makes a new copy, so
    // nothing is kept in the hub between two notices.
    reward.Open([notice, callback] {
        destroy(notice);
        Call(callback);
    });
}
}
