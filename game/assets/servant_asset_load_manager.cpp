/*
 * Turns the ids of a battle's combatants into asset paths, loads those entries and keeps count of
 * who uses them. A preload notes its path in loadedList as a user and in loadlist as pending; the
 * end callback clears only the pending note, and checkLoad reports until nothing is pending. The
 * load functions look only at what is in memory, so they have to come after that. An unload takes
 * one user out of loadedList and releases the entry once. While a battle can be retried, whole
 * servants may be set aside in unloadIgnoreMap instead, and EndRetryTransition then releases them.
 */
#include "game/assets/servant_asset_load_manager.h"
#include "engine/core/log.h"
#include "engine/scene/resources.h"
#include "game/assets/stand_figure_manager.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/battle_skill_info_data.h"
#include "game/common/format_text.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/option_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/servant_script.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/stage/director/battle_root_component.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/userdata/user_command_code.h"

namespace game {
FIELDS(ServantAssetLoadManager)

using std::to_string;
constexpr auto Storage = AssetData::Type::ASSET_STORAGE;

// Takes one out; false when there was none.
static bool takeOne(ServantAssetLoadManager::Names& names, const std::string& name) {
    // Only the first match goes. A path that stands in the list twice, for two users, is still
    // there once afterwards.
    auto found = std::ranges::find(names, name);
    if (found == names.end()) return false;
    names.erase(found);
    return true;
}

// ---- loading and releasing entries
void ServantAssetLoadManager::setLoadList(const std::string& path) {
    // Both notes are made before the request, so a callback that comes while LoadAssetStorage is
    // still running finds the path in loadlist. Noted afterwards, it would stay pending and
    // checkLoad would never turn false.
    loadedList.push_back(path);
    loadlist.push_back(path);
    auto end = whileAlive([this, path](auto&) { endloadList(path); });
    auto assets = AssetManager::Instance();
    // Without an asset manager, or when the load is refused, both notes are taken back. No user is
    // left that an unload would have to release.
    if (assets && assets->LoadAssetStorage(path, end, MAX_PARALLEL_LOAD)) return;
    takeOne(loadedList, path); // there is none, and nobody waits for it
    takeOne(loadlist, path);
}
void ServantAssetLoadManager::tryLoadList(const std::string& path) {
    // For entries that not everyone has. A missing one never gets into the lists.
    if (AssetManager::isExistAssetStorage(path)) setLoadList(path);
}
void ServantAssetLoadManager::endloadList(const std::string& name) {
    // Loads and downloads end here alike, so both lists are searched. A name that isn't in one of
    // them does no harm, as takeOne then just gives false.
    takeOne(loadlist, name);
    takeOne(downloadlist, name);
}
void ServantAssetLoadManager::setDownloadList(const std::string& path) {
    // Nothing goes into loadedList, because a download leaves no user behind and no unload has to
    // follow. The path still counts as pending for checkLoad.
    downloadlist.push_back(path);
    if (AssetManager::downloadAssetStorage(path, whileAlive([this, path](auto&) { endloadList(path); }))) return;
    takeOne(downloadlist, path);
    log::error("setDownloadList not found file " + path);
}
void ServantAssetLoadManager::downloadAndRelease(const std::string& path) {
    // The entry is loaded only to get it into the cache, and its user is given back as soon as it
    // is there. It therefore stands in loadlist, so that checkLoad waits for it, but not in
    // loadedList, or unloadAssets would release it a second time.
    loadlist.push_back(path);
    auto end = whileAlive([this, path](auto&) {
        endloadList(path);
        AssetManager::releaseAssetStorage(path);
    });
    if (AssetManager::loadAssetStorage(path, end)) return;
    takeOne(loadlist, path);
    log::error("downloadAndRelease not found file " + path);
}
void ServantAssetLoadManager::preload(const std::string& path, bool onlyListed) {
    auto manager = Instance();
    if (!manager) return;
    // With onlyListed the path is first checked for existence. Either way a missing entry leaves
    // nothing pending.
    onlyListed ? manager->tryLoadList(path) : manager->setLoadList(path);
}
void ServantAssetLoadManager::unload(const std::string& path) {
    auto manager = Instance();
    // What is still on its way has a user, too.
    bool isOurs = manager && takeOne(manager->loadedList, path);
    // An entry in memory is released even if loadedList doesn't know it, for example after
    // clearServantlist. A path with neither a user nor an entry is left alone, so unloading
    // something that was never there does nothing.
    if (isOurs || AssetManager::getAssetStorage(path)) AssetManager::releaseAsset(Storage, path);
}
bool ServantAssetLoadManager::checkLoad() {
    auto manager = Instance();
    // Sound sheets have no path in the lists and are only counted, so all three have to be empty
    // or zero. Without a manager the answer is false, and a caller who waits for the end isn't
    // held up.
    return manager && (!manager->loadlist.empty() || !manager->downloadlist.empty() || manager->soundCount > 0);
}
bool ServantAssetLoadManager::CheckLoadList(const std::string& path) const {
    return std::ranges::find(loadlist, path) != loadlist.end();
}
void ServantAssetLoadManager::clearServantlist() {
    auto manager = Instance();
    if (!manager) return;
    // With the pending lists empty and the sound count at 0, checkLoad turns false at once, even
    // if loads are still running. Their callbacks later find no name to take out. Servants kept
    // for a retry in unloadIgnoreMap stay noted.
    manager->loadlist.clear();
    manager->downloadlist.clear();
    manager->loadedList.clear();
    manager->ultimarEntries.clear();
    manager->nobleEffectList.clear();
    manager->soundCount = 0;
}
void ServantAssetLoadManager::unloadAssets() {
    auto manager = Instance();
    if (!manager) return;
    manager->releaseUltimar(); // of a film that was broken off
    // The list is emptied before the first release, so nothing done during the loop meets a path
    // that is already being given back. A path noted twice is released twice, once for each user.
    for (auto& path : std::exchange(manager->loadedList, {})) AssetManager::releaseAsset(Storage, path);
}

// ---- all of a servant
void ServantAssetLoadManager::preloadServant(int32_t svtId, int32_t limitCount, int32_t overwriteSvtVoiceId,
                                             int32_t appearanceId, const List<int32_t>& commandCodeIds) {
    // The actor is requested in any case, while cards, faces and command codes are requested only
    // if such an entry exists. Whoever unloads must pass the same ids and stage, since the paths
    // are worked out from them again.
    preloadBattleActor(svtId, limitCount, appearanceId);
    preloadCommandCard(svtId, limitCount);
    preloadStatusFace(svtId, limitCount);
    preloadServantVoice(svtId, limitCount, overwriteSvtVoiceId);
    for (auto id : orEmpty(commandCodeIds)) {
        // An id of 0 or less stands for no command code and is skipped.
        if (id > 0) preload(GetCommandCodeFolderName(id), true);
    }
}
void ServantAssetLoadManager::unloadServant(int32_t svtId, int32_t limitCount, int32_t overwriteSvtVoiceId,
                                            int32_t appearanceId, bool isIgnoreUnload) {
    auto manager = Instance();
    // Setting aside needs both the caller's leave and a battle that can be retried. The users then
    // stay in loadedList untouched, so the entries remain in memory until EndRetryTransition.
    if (isIgnoreUnload && manager && manager->IsKeepAssetAvailable()) {
        manager->RegisterDataToIgnoreMap(svtId, limitCount, overwriteSvtVoiceId, appearanceId);
        return;
    }
    unloadBattleActor(svtId, limitCount, appearanceId);
    unloadStatusFace(svtId, limitCount);
    unloadCommandCard(svtId, limitCount);
    unloadServantVoice(svtId, limitCount, overwriteSvtVoiceId);
}
bool ServantAssetLoadManager::IsIgnoreUnloadServant(const BattleServantData& data) {
    // Enemies may always be kept. Of the player's side it is those who aren't followers and whose
    // uniqueId is at most 3: with 3 one is kept, with 4 not.
    if (data.isEnemy) return true;
    return data.followerType == Follower::Type::NONE && data.uniqueId <= KeepAssetPlayerServantCount;
}

// ---- trying a battle again
bool ServantAssetLoadManager::IsKeepAssetAvailable() const {
    // Keeping costs memory, so the constant in the master data and the player's memory saving mode
    // each turn it off before the battle is even looked at.
    if (ConstantMaster::getValue("FLAG_BATTLE_RETRY_UNAVAILABLE") > 0 || OptionManager::isSavedMemoryMode())
        return false;
    // Outside a battle scene, or before the battle has its data, there is nothing to retry and the
    // answer is false.
    auto battle = MeridelSceneManager::getNowSceneRootComponent<BattleRootComponent>();
    return battle && battle->data && battle->data->IsRetryable();
}
void ServantAssetLoadManager::RegisterDataToIgnoreMap(int32_t svtId, int32_t limitCount, int32_t overwriteSvtVoiceId,
                                                      int32_t appearanceId) {
    Kept servant{svtId, limitCount, overwriteSvtVoiceId, appearanceId};
    // Equal servants share one row with a count. Two with the same id, stage, voice and appearance
    // give a count of 2, and thus two unloads later, to match their two preloads. A difference in
    // any of the four values makes a new row.
    for (auto& [kept, count] : unloadIgnoreMap) {
        if (kept != servant) continue;
        ++count;
        return;
    }
    unloadIgnoreMap.push_back({servant, 1});
}
void ServantAssetLoadManager::EndRetryTransition() {
    isRetryTransition = false;
    retryStatus_ = RetryStatus::Forbid;
    // The map is emptied before the loop. unloadServant is called without isIgnoreUnload, so it
    // really releases; with true it could put the servant straight back into the map.
    for (auto& [kept, count] : std::exchange(unloadIgnoreMap, {})) {
        for (int32_t i = 0; i < count; ++i)
            unloadServant(kept.svtId, kept.limitCount, kept.overwriteSvtVoiceId, kept.appearanceId);
    }
}

// ---- the actor on the battlefield
std::string ServantAssetLoadManager::getActorFolderName(int32_t svtId, int32_t limitCount) {
    // The folder follows the model's id from the table and not the stage itself, so stages that
    // have the same model also share an entry.
    return "Servants/" + getBattleChrId(svtId, limitCount);
}
std::string ServantAssetLoadManager::getActorFolderName(int32_t svtId) { return "Servants/" + to_string(svtId); }
std::string ServantAssetLoadManager::getActorFolderNameFromDisp(int32_t svtId, int32_t displimitCount) {
    // Turns the displayed stage back into a limit count first, because the table is asked by that.
    return getActorFolderName(svtId, ImageLimitCount::GetLimitCountByImageLimitCostumeIn(displimitCount));
}
std::string ServantAssetLoadManager::GetPreloadBattleActorFolderName(int32_t svtId, int32_t limitCount,
                                                                     int32_t appearanceId, bool isForce) {
    // An appearance of 1 or more takes the servant's place. With isForce the id is used as it is:
    // 100100 at stage 2 gives Servants/100100, whatever the table says about that stage.
    int32_t actor = appearanceId >= 1 ? appearanceId : svtId;
    return isForce ? getActorFolderName(actor) : getActorFolderName(actor, limitCount);
}
void ServantAssetLoadManager::preloadBattleActor(int32_t svtId, int32_t limitCount, int32_t appearanceId,
                                                 bool isForce) {
    preload(GetPreloadBattleActorFolderName(svtId, limitCount, appearanceId, isForce));
}
bool ServantAssetLoadManager::ExistPreloadBattleActor(int32_t svtId, int32_t limitCount, int32_t appearanceId,
                                                      bool isForce) {
    // Asks for the name that preloadBattleActor would load with the same arguments, so the two
    // can't disagree about the path.
    return AssetManager::isExistAssetStorage(GetPreloadBattleActorFolderName(svtId, limitCount, appearanceId, isForce));
}
void ServantAssetLoadManager::unloadBattleActor(int32_t svtId, int32_t limitCount, int32_t appearanceId) {
    unload(GetPreloadBattleActorFolderName(svtId, limitCount, appearanceId));
}
GameObject* ServantAssetLoadManager::place(GameObject* seed, GameObject* parent, Vec3 position) {
    auto made = createObject(seed, parent);
    // When no copy came out, null goes on to the caller. The load functions can therefore pass in
    // a template without testing it first.
    if (!made) return nullptr;
    made->localPosition(position);
    made->eulerAngles({0, 1, 0});
    return made;
}
GameObject* ServantAssetLoadManager::loadBattleActor(GameObject* parent, int32_t svtId, int32_t limitCount,
                                                     bool isForce) {
    // The appearance is fixed at 0 here. If the actor was preloaded under an appearance, that id
    // has to be passed as svtId to reach the same entry.
    auto path = GetPreloadBattleActorFolderName(svtId, limitCount, 0, isForce);
    return place(getAssetObject<GameObject>(path, "chr"), parent, InitPoint);
}
std::optional<std::string> ServantAssetLoadManager::loadAnimEvents(int32_t svtId, int32_t limitCount, bool isForce) {
    auto entry = AssetManager::getAssetStorage(GetPreloadBattleActorFolderName(svtId, limitCount, 0, isForce));
    // The events lie as text beside the model, in the same entry, so they can be read only while
    // the actor is loaded. Without the entry there is no value.
    return entry ? entry->GetObjectText("fbxevent") : std::nullopt;
}
static std::string motionPath(int32_t weapongroup) { return "Servants/Motion/" + to_string(weapongroup); }
void ServantAssetLoadManager::preloadActorMotion(int32_t weapongroup) { preload(motionPath(weapongroup)); }
void ServantAssetLoadManager::unloadActorMotion(int32_t weapongroup) { unload(motionPath(weapongroup)); }
GameObject* ServantAssetLoadManager::loadActorMotion(GameObject* parent, int32_t, int32_t weapongroup) {
    // The motion depends on the weapon group alone, so the servant's id isn't used. It is placed
    // at the default position and not at InitPoint like actors and cameras.
    return place(getAssetObject<GameObject>(motionPath(weapongroup), "motion"), parent, {});
}
std::string ServantAssetLoadManager::getCameraActionPath(int32_t cameraId) {
    return "Servants/Camera/" + to_string(cameraId);
}
void ServantAssetLoadManager::preloadCameraAction(int32_t cameraId) {
    if (cameraId != 0) preload(getCameraActionPath(cameraId));
}
// Needs no test for 0, as preloadCameraAction never took a user for it.
void ServantAssetLoadManager::unloadCameraAction(int32_t cameraId) { unload(getCameraActionPath(cameraId)); }
GameObject* ServantAssetLoadManager::loadCameraAction(int32_t cameraId, GameObject* parent) {
    if (cameraId == 0) return nullptr;
    return place(getAssetObject<GameObject>(getCameraActionPath(cameraId), "cameraAction"), parent, InitPoint);
}

// ---- cards and faces
int32_t ServantAssetLoadManager::GetLimitImageIndex(int32_t svtId, int32_t limitCount, int32_t limitDiff) {
    // Above 10 the stage is itself the number of the picture, and limitDiff isn't added: 11 stays
    // 11. Up to 10 it is first reduced to an image stage; if that is 2, a limitDiff of 1 gives 3.
    return limitCount > 10 ? limitCount : limitDiff + ImageLimitCount::GetImageLimitCount(svtId, limitCount);
}
std::string ServantAssetLoadManager::getCommandCardLoadFolderName(int32_t svtId, int32_t) {
    // One entry holds the cards of all stages, which is why the stage is ignored here. It comes in
    // only with the file name, in loadCommandCard.
    return "Servants/Commands/" + to_string(svtId);
}
std::string ServantAssetLoadManager::getCommandCardLoadFolderNameDisp(int32_t svtId, int32_t) {
    return getCommandCardLoadFolderName(svtId);
}
std::string ServantAssetLoadManager::getStatusImageFolderName(int32_t svtId, int32_t) {
    return "Servants/Status/" + to_string(svtId);
}
std::string ServantAssetLoadManager::GetCommandCodeFolderName(int32_t commandCodeId) {
    return "CommandCodes/Texture/" + to_string(commandCodeId);
}
void ServantAssetLoadManager::preloadCommandCard(int32_t svtId, int32_t) {
    preload(getCommandCardLoadFolderName(svtId), true);
}
void ServantAssetLoadManager::unloadCommandCard(int32_t svtId, int32_t) { unload(getCommandCardLoadFolderName(svtId)); }
void ServantAssetLoadManager::preloadStatusFace(int32_t svtId, int32_t) {
    preload(getStatusImageFolderName(svtId), true);
}
void ServantAssetLoadManager::unloadStatusFace(int32_t svtId, int32_t) { unload(getStatusImageFolderName(svtId)); }

UIStandFigureR* ServantAssetLoadManager::loadFigureObject(GameObject* parent, int32_t svtId, int32_t limitCount,
                                                          AnyKind faceType, Callback callbackFunc) {
    constexpr int32_t Depth = 50;
    // The figure comes from StandFigureManager and is entered in none of the lists here, so
    // checkLoad doesn't wait for it. Its end is told by the callback alone.
    return StandFigureManager::CreateRenderPrefab(parent, svtId, limitCount, 0, ServantScriptEntity::OffsetKind::BATTLE,
                                                  faceType, Depth, std::move(callbackFunc));
}
TextureWidget* ServantAssetLoadManager::show(TextureWidget* tex, const std::string& path, const std::string& file) {
    auto texture = getAssetObject<Texture>(path, file);
    // On a missing picture the widget keeps what it showed before. A null widget gives null even
    // if the picture exists, so the result can't be used to test for a picture without one.
    if (!texture) return nullptr;
    if (tex) tex->mainTexture(texture);
    return tex;
}
TextureWidget* ServantAssetLoadManager::loadCommandCard(TextureWidget* tex, int32_t svtId, int32_t,
                                                        int32_t commandLimit) {
    // The picture follows commandLimit; the stage before it is ignored. File numbers start one
    // above the image stages, so image stage 0 shows card_servant_1.
    return show(tex, getCommandCardLoadFolderName(svtId),
                "card_servant_" + to_string(GetLimitImageIndex(svtId, commandLimit, 1)));
}
TextureWidget* ServantAssetLoadManager::loadStatusFace(TextureWidget* tex, int32_t svtID, int32_t limit) {
    return show(tex, getStatusImageFolderName(svtID),
                "status_servant_" + to_string(GetLimitImageIndex(svtID, limit, 1)));
}
TextureWidget* ServantAssetLoadManager::loadCommandCodeTexture(TextureWidget* tex, int32_t commandCodeId) {
    // The id is filled up with zeros to seven digits: 123 becomes c_0000123, while 8400010 already
    // has them all.
    return show(tex, GetCommandCodeFolderName(commandCodeId), formatText("c_{0:D7}", commandCodeId));
}
TextureWidget* ServantAssetLoadManager::loadCommandCodeTexture(TextureWidget* tex, int64_t userCommandCodeId) {
    // Only the width of the argument tells the two overloads apart: 64 bits mean a code the player
    // owns, 32 bits the code itself. A player's id that was narrowed would be looked up as the
    // wrong kind.
    auto owned = table<UserCommandCodeMaster>().getEntityFromId(userCommandCodeId);
    return owned ? loadCommandCodeTexture(tex, owned->commandCodeId) : nullptr;
}
bool ServantAssetLoadManager::loadNobleName(TextureWidget* tex, int32_t svtId, int32_t limit, int32_t treasureDvcId) {
    auto device = ServantTreasureDvcMaster::getEntityFromIDID(svtId, treasureDvcId);
    auto servant = getSvtEntity(svtId);
    auto change = getSvtLimitAddEntity(svtId, limit);
    std::string file;
    int32_t half = 0; // each picture holds two names, the even one above
    // A changed name is used only when the servant's true name may be shown and the row for this
    // stage brings one. It leaves half at 0 and so takes the upper half of its picture. Otherwise
    // the treasure device's own picture is used.
    if (servant && servant->IsNameTrueFromBattleSvt() && change && change->ExistOverwriteTDInfo()) {
        file = change->GetOverwriteTDFileName();
    } else if (device) {
        half = device->imageIndex;
        // Two indexes share one file: 0 and 1 are in card_servant_np, 2 and 3 in card_servant_np1,
        // and 5 is in card_servant_np2.
        file = "card_servant_np" + (half < 2 ? "" : to_string(half / 2));
    }
    // The names lie in the entry of the command cards, so preloadCommandCard has to be done. With
    // neither a changed name nor a device the file stays empty and the result is false.
    auto texture = file.empty() ? nullptr : getAssetObject<Texture>(getCommandCardLoadFolderName(svtId), file);
    if (!texture) return false;
    // Without a widget the call only tells whether there is a picture.
    if (!tex) return true;
    tex->mainTexture(texture);
    // The vertical coordinate counts from the bottom, so an even index starts at 0.5 and an odd
    // one at 0. Index 5 thus shows the lower half of its file.
    tex->uvRect({0, half % 2 ? 0 : 0.5f}, {1, 0.5f});
    return true;
}

// ---- effects
static std::string weaponPath(int32_t weapongroup, int32_t effectFolder) {
    auto path = "Effect/weapon/" + to_string(weapongroup);
    // Folder 0 is the group's own: group 12 gives Effect/weapon/12, and with folder 3 it gives
    // Effect/weapon/12/3. Preload and unload must use the same pair, as these are separate
    // entries.
    return effectFolder == 0 ? path : path + "/" + to_string(effectFolder);
}
void ServantAssetLoadManager::preloadWeaponEffect(int32_t weapongroup, int32_t effectFolder) {
    preload(weaponPath(weapongroup, effectFolder));
}
void ServantAssetLoadManager::unloadWeaponGroupEffect(int32_t weapongroup, int32_t effectFolder) {
    unload(weaponPath(weapongroup, effectFolder));
}
GameObject* ServantAssetLoadManager::loadWeaponGroupEffect(const std::string& name, int32_t weapongroup,
                                                           int32_t effectFolder) {
    return getAssetObject<GameObject>(weaponPath(weapongroup, effectFolder), name);
}
GameObject* ServantAssetLoadManager::loadActorEffectFromActor(int32_t svtId, int32_t limitCount, int32_t,
                                                              const std::string& name) {
    // Effects of a single actor lie in the entry of its model, so they are there only while the
    // actor is loaded. The weapon group plays no part.
    return getAssetObject<GameObject>(getActorFolderName(svtId, limitCount), name);
}
GameObject* ServantAssetLoadManager::loadCommonEffect(const std::string& name) {
    // Built-in effects come from the resources and not from an entry, so they need neither a
    // preload nor an unload.
    return createObject(Resources::object("effect/" + name), nullptr);
}
GameObject* ServantAssetLoadManager::loadEffect(const std::string& name, int32_t weapongroup, int32_t effectFolder) {
    // The built-in effect goes first and hides one of the same name in the weapon's folder. Both
    // ways give a new object, whereas loadWeaponGroupEffect alone hands out the template itself.
    if (auto effect = loadCommonEffect(name)) return effect;
    return createObject(loadWeaponGroupEffect(name, weapongroup, effectFolder), nullptr);
}
ServantAssetLoadManager::Names ServantAssetLoadManager::preloadBattleCommonEffect(const List<int32_t>& effectIdList) {
    auto paths = BattleEffectUtility::GetBattleCommonEffectPathList(orEmpty(effectIdList).items());
    // Each path takes one user, and the same list goes back to the caller. Passing it to
    // unloadTargetPathAssets once gives back just those users, without working out the paths a
    // second time.
    for (auto& path : paths) preload(path);
    return paths;
}
GameObject* ServantAssetLoadManager::loadBattleCommonEffect(const std::string& path, const std::string& name) {
    return getAssetObject<GameObject>(path, name);
}
void ServantAssetLoadManager::unloadTargetPathAssets(const Names& pathList) {
    for (auto& path : pathList) unload(path);
}
void ServantAssetLoadManager::preloadSkillCutIn(const List<Skill>& skillInfoList) {
    auto manager = Instance();
    if (!manager) return;
    // The elements may be null; the local function passes over them.
    for (auto& skill : orEmpty(skillInfoList)) manager->preloadSkillCutInLocal(skill);
}
void ServantAssetLoadManager::preloadSkillCutInLocal(const Skill& skillInfo) {
    // A null skill counts as id 0, and nothing is loaded for 0 or less. No unload has to follow,
    // as downloadAndRelease gives its user back by itself.
    if (auto id = skillInfo ? skillInfo->getCutInId() : 0; id > 0)
        downloadAndRelease("Effect/CutIn/Skill/" + to_string(id));
}

// ---- rows
Ref<ServantEntity> ServantAssetLoadManager::getSvtEntity(int32_t svtId) {
    return table<ServantMaster>().getEntityFromId(svtId);
}
Ref<ServantLimitAddEntity> ServantAssetLoadManager::getSvtLimitAddEntity(int32_t svtId, int32_t limitCnt) {
    return table<ServantLimitAddMaster>().getEntityFromId(svtId, limitCnt);
}
std::string ServantAssetLoadManager::getBattleChrId(int32_t svtId, int32_t limitCount) {
    // Decides which folder getActorFolderName names. A change in this answer between preload and
    // unload would make the unload look for another path and leave the first user in loadedList.
    return table<ServantLimitAddMaster>().getBattleChrId(svtId, limitCount);
}
}
