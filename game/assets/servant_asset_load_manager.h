#pragma once
// What a battle needs of each combatant: model, motions, effects, cards, faces and voices, by the servant's id and
// stage.
//
//     ServantAssetLoadManager::preloadServant(svtId, limitCount);
//     co_await until([] { return !ServantAssetLoadManager::checkLoad(); });
//     auto actor = ServantAssetLoadManager::loadBattleActor(parent, svtId, limitCount);
//     …
//     ServantAssetLoadManager::unloadServant(svtId, limitCount);
//
// preload… takes a user of the entry, load… hands out what is in memory and gives nothing when it isn't, unload… gives
// the user back. Nobody waits for what doesn't exist: it counts as loaded and is then found missing. While the player
// may try the battle again at once, what its servants need stays.
#include "engine/view/texture_widget.h"
#include "game/assets/asset_manager.h"
#include "game/common/any_kind.h"
#include <map>

namespace game {
class BattleServantData;
class BattleSkillInfoData;
class SePlayer;
class UIStandFigureR;
struct ServantEntity;
struct ServantLimitAddEntity;

class ServantAssetLoadManager : public SingletonMonoBehaviour<ServantAssetLoadManager> {
public:
    using Names = std::vector<std::string>;
    using Skill = Ref<BattleSkillInfoData>;
    using Player = Ref<SePlayer>;
    enum class RetryStatus : int32_t { None, RetryButtonPressed, SupporterListSelected, Forbid, RetryBattleStarted };
    static constexpr int32_t KeepAssetPlayerServantCount = 3, MAX_PARALLEL_LOAD = 20;
    static constexpr Vec3 InitPoint{0, 0.05f, 0}; // where new actors and cameras stand

    // ---- all of a servant
    static void preloadServant(int32_t svtId, int32_t limitCount, int32_t overwriteSvtVoiceId = 0,
                               int32_t appearanceId = 0, const List<int32_t>& commandCodeIds = {});
    static void unloadServant(int32_t svtId, int32_t limitCount, int32_t overwriteSvtVoiceId = 0,
                              int32_t appearanceId = 0, bool isIgnoreUnload = false); // true: may wait for a retry
    static bool IsIgnoreUnloadServant(const BattleServantData& data);
    static bool checkLoad();                           // something is still on its way
    bool CheckLoadList(const std::string& path) const; // that is
    static void clearServantlist();                    // forgets everything without releasing it
    static void unloadAssets();                        // releases all that is left

    // ---- trying a battle again
    void EndRetryTransition();
    bool IsRetryTransition() const { return isRetryTransition; }
    void IsRetryTransition(bool on) { isRetryTransition = on; }
    RetryStatus retryStatus() const { return retryStatus_; }
    void retryStatus(RetryStatus status) { retryStatus_ = status; }
    bool IsKeepAssetAvailable() const;
    void RegisterDataToIgnoreMap(int32_t svtId, int32_t limitCount, int32_t overwriteSvtVoiceId, int32_t appearanceId);

    // ---- the actor on the battlefield
    static void preloadBattleActor(int32_t svtId, int32_t limitCount, int32_t appearanceId = 0, bool isForce = false);
    static std::string GetPreloadBattleActorFolderName(int32_t svtId, int32_t limitCount, int32_t appearanceId = 0,
                                                       bool isForce = false);
    static bool ExistPreloadBattleActor(int32_t svtId, int32_t limitCount, int32_t appearanceId = 0,
                                        bool isForce = false);
    static GameObject* loadBattleActor(GameObject* parent, int32_t svtId, int32_t limitCount, bool isForce = false);
    static std::optional<std::string> loadAnimEvents(int32_t svtId, int32_t limitCount, bool isForce = false);
    static void unloadBattleActor(int32_t svtId, int32_t limitCount, int32_t appearanceId = 0);
    static std::string getActorFolderName(int32_t svtId, int32_t limitCount);
    static std::string getActorFolderName(int32_t svtId); // as it is, whatever the stage
    static std::string getActorFolderNameFromDisp(int32_t svtId, int32_t displimitCount);
    static void preloadActorMotion(int32_t weapongroup);
    static GameObject* loadActorMotion(GameObject* parent, int32_t svtId, int32_t weapongroup);
    static void unloadActorMotion(int32_t weapongroup);
    static std::string getCameraActionPath(int32_t cameraId);
    static void preloadCameraAction(int32_t cameraId); // 0: none
    static GameObject* loadCameraAction(int32_t cameraId, GameObject* parent);
    static void unloadCameraAction(int32_t cameraId);

    // ---- cards and faces, into a widget. They give the widget, or nothing when there is no picture.
    static void preloadCommandCard(int32_t svtId, int32_t limitCount);
    static TextureWidget* loadCommandCard(TextureWidget* tex, int32_t svtId, int32_t limit, int32_t commandLimit);
    static bool loadNobleName(TextureWidget* tex, int32_t svtId, int32_t limit, int32_t treasureDvcId);
    static void unloadCommandCard(int32_t svtId, int32_t limitCount);
    static UIStandFigureR* loadFigureObject(GameObject* parent, int32_t svtId, int32_t limitCount, AnyKind faceType,
                                            Callback callbackFunc); // he stands before the battle
    static void preloadStatusFace(int32_t svtId, int32_t limitCount);
    static TextureWidget* loadStatusFace(TextureWidget* tex, int32_t svtID, int32_t limit);
    static void unloadStatusFace(int32_t svtId, int32_t limitCount);
    static TextureWidget* loadCommandCodeTexture(TextureWidget* tex, int32_t commandCodeId);
    static TextureWidget* loadCommandCodeTexture(TextureWidget* tex, int64_t userCommandCodeId);
    static std::string GetCommandCodeFolderName(int32_t commandCodeId);
    static std::string getCommandCardLoadFolderName(int32_t svtId, int32_t limitCount = 0);
    static std::string getCommandCardLoadFolderNameDisp(int32_t svtId, int32_t displimitCount = 0);
    static std::string getStatusImageFolderName(int32_t svtId, int32_t limitCount = 0);
    static int32_t GetLimitImageIndex(int32_t svtId, int32_t limitCount, int32_t limitDiff = 0);

    // ---- effects: templates to copy, except loadCommonEffect, which copies
    static void preloadWeaponEffect(int32_t weapongroup, int32_t effectFolder);
    static GameObject* loadWeaponGroupEffect(const std::string& name, int32_t weapongroup, int32_t effectFolder);
    static void unloadWeaponGroupEffect(int32_t weapongroup, int32_t effectFolder);
    static GameObject* loadActorEffectFromActor(int32_t svtId, int32_t limitCount, int32_t weapongroup,
                                                const std::string& name);
    static GameObject* loadCommonEffect(const std::string& name);                                      // a built-in one
    static GameObject* loadEffect(const std::string& name, int32_t weapongroup, int32_t effectFolder); // a new one
    static Names preloadBattleCommonEffect(const List<int32_t>& effectIdList); // for unloadTargetPathAssets
    static GameObject* loadBattleCommonEffect(const std::string& path, const std::string& name);
    static void unloadTargetPathAssets(const Names& pathList);
    static void preloadSkillCutIn(const List<Skill>& skillInfoList); // only into the cache
    void preloadSkillCutInLocal(const Skill& skillInfo);

    // ---- voices
    static std::string getBattleChrId(int32_t svtId, int32_t limitCount);
    static int32_t getVoiceId(int32_t svtId, int32_t limitCount); // 0: a silent one
    static int32_t getVoicePrefix(int32_t svtId, int32_t limitCount);
    static void preloadServantVoice(int32_t svtId, int32_t limitCount, int32_t overwriteSvtVoiceId = 0);
    static void unloadServantVoice(int32_t svtId, int32_t limitCount, int32_t overwriteSvtVoiceId = 0);
    static void preloadSkillAnyVoice(const Skill& skillInfo);
    static void unloadSkillAnyVoice(const Skill& skillInfo);
    static void preloadCommandSpellAnyVoice();
    static void unloadCommandSpellAnyVoice();
    static Player playBattleVoice(int32_t svtId, int32_t limit, int32_t overwriteSvtVoiceId,
                                  const std::string& voiceTypeId, float volume, Callback callback = {},
                                  int32_t uniqueId = -1, bool isNp = false);
    static Player playBattleVoiceSe(int32_t svtId, int32_t limit, int32_t overwriteSvtVoiceId,
                                    const std::string& fileName, float volume);
    static bool ExistsBattleVoice(int32_t svtId, int32_t limit, int32_t overwriteSvtVoiceId, int32_t type);
    static bool checkBattleVoice(int32_t svtId, int32_t limit, int32_t overwriteSvtVoiceId,
                                 const std::string& voiceTypeId, bool isNp = false);
    static std::string GetLastVoiceType(int32_t uniqueId); // what this actor said last
    static void StopVoice(int32_t uniqueId);

    // ---- the show of a treasure device. The callback gets its sequence, hidden below the parent, or nothing.
    static void LoadUltimar(GameObject* parent, int32_t svtId, int32_t limitCount, int32_t treasureDvcId,
                            int32_t treasureDvcLv, std::function<void(GameObject*)> callback);
    void releaseUltimar();                              // the sequence itself is the caller's
    void LoadBg(const Names& names, Callback callback); // battle backgrounds, until the next releaseUltimar()
    static GameObject* loadUltimarEffect(int32_t treasureDeviceId, int32_t limit, const std::string& name);

    // ---- how a defeated actor, or one of chocolate, is drawn
    using ShaderRule = std::function<Shader*(Shader* present, Shader* standard)>;
    static void changeDeadShader(GameObject* obj);
    static void changeChocoDeadShader(GameObject* obj);
    static void changeChocoSahder(GameObject* obj);
    static ShaderRule GetReplaceDeadShaderFunc(GameObject* obj);
    static ShaderRule GetReplaceChocoShaderFunc(GameObject* obj);
    GameObject* createShadowEffect(int32_t tp);
    void UnloadAllAsset() { releaseAssets.clear(); } // the shadows' templates, as soon as nobody uses them

    // ---- rows, entries and what they hold; nothing when missing
    static Ref<ServantEntity> getSvtEntity(int32_t svtId);
    static Ref<ServantLimitAddEntity> getSvtLimitAddEntity(int32_t svtId, int32_t limitCnt);
    template<class T> static T* getAssetObject(const std::string& path, const std::string& file) {
        auto entry = AssetManager::getAssetStorage(path);
        return entry ? entry->GetObject<T>(file) : nullptr;
    }
    void setLoadList(const std::string& path);
    void tryLoadList(const std::string& path);     // when there is such an entry
    void setDownloadList(const std::string& path); // only into the cache
    void downloadAndRelease(const std::string& path);

    COMPONENT(ServantAssetLoadManager)

private:
    struct Kept { // a servant whose release waits for the end of a retry
        int32_t svtId, limitCount, overwriteSvtVoiceId, appearanceId;
        bool operator==(const Kept&) const = default;
    };
    static void preload(const std::string& path, bool onlyListed = false);
    static void unload(const std::string& path);
    static GameObject* place(GameObject* seed, GameObject* parent, Vec3 position);
    static TextureWidget* show(TextureWidget* tex, const std::string& path, const std::string& file);
    static void loadSheet(const std::string& name);
    void endloadList(const std::string& name);
    bool loadForUltimar(const std::string& name, Callback callback);
    Task loadUltimarCoroutine(Ptr<GameObject> parent, int32_t svtId, int32_t limitCount, int32_t treasureDvcId,
                              int32_t treasureDvcLv, std::function<void(GameObject*)> callback);

    Names loadedList;             // users taken and not given back; the same entry once for each
    Names loadlist, downloadlist; // on their way
    int32_t soundCount = 0;       // sheets on their way
    bool isRetryTransition = false;
    RetryStatus retryStatus_ = RetryStatus::None;
    static inline std::vector<std::pair<Kept, int32_t>> unloadIgnoreMap; // and how often
    std::map<int32_t, Player> ActorVoice;
    std::map<int32_t, std::string> LastActorVoice;
    Names ultimarEntries, nobleEffectList; // of the treasure device that is shown
    std::map<std::string, Ptr<GameObject>> releaseAssets;
};
}
