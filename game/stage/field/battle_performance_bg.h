#pragma once
// The ground that the battle stands on: a template of the entry "Bg/" + number, chosen by its type, and a layer before
// the actors if there is one.
//
// loadBg() shows the first ground, changeBg() another one behind a fade. Requests that come while one runs wait their
// turn, and each callback comes once, also when there is no such ground: then the present one stays. Animated parts go
// on where they were when a ground comes back, also after the battle was interrupted.
#include "game/assets/asset_data.h"
#include "game/common/base_mono_behaviour.h"
#include <deque>
#include <map>

namespace engine {
class Texture;
class Value;
}
namespace game {
class BattleActionCamera;

class BattleBgComponent : public BaseMonoBehaviour { // on a part of a ground that moves or can be hidden
public:
    struct SaveData {
        std::string animName; // the clip that was playing
        float timeline = 0;   // and its time in seconds
    };
    bool isRecAnimation = false; // its clip is remembered
    std::string motionKey;       // by which playAnimation() finds it
    bool isLoadEndPlay = false;  // its clip starts with the battle
    bool isCutNodeNoble = false; // hidden while a treasure device plays

    bool checkKey(const std::string& key) const { return !motionKey.empty() && motionKey == key; }
    void playAnimation(const std::string& animName, float timeline);
    void playLoadEndAnimation();
    void setCutNodeNoble(bool flg) { gameObject().isActive(!flg); }
    void setActionCamera(BattleActionCamera* camera) { actionCamera = camera; }
    SaveData getSaveData() const;
    void loadSaveData(const SaveData& save) { playAnimation(save.animName, save.timeline); }

    // For marks in the part's clips.
    void shakeCamera(float power);
    void playCameraAnimation(const std::string& name);
    COMPONENT(BattleBgComponent)

private:
    Ptr<BattleActionCamera> actionCamera;
};

class BattlePerformanceBg : public BaseMonoBehaviour {
public:
    struct BgInfo {
        int32_t bgNo = 0, tp = 0;
        Vec3 pos{}, rot{};
        bool changeDirect = false; // without a fade
        bool parentCamera = false; // moves with the camera, while a treasure device plays
        Callback callback = {};
    };
    static constexpr float FADE_TIME = 0.5f; // to black, and back again

    Ptr<GameObject> bgRoot;       // grounds stand below it
    Ptr<GameObject> bgRootCamera; // what moves with the camera
    Ptr<BattleActionCamera> actionCamera;
    std::string debuglist; // names of grounds for tools, separated by commas

    void loadBg(int32_t no, int32_t tp);
    void changeBg(BgInfo info);
    bool IsBusy() const { return isLoading_; }
    bool isReload() const { return loadbgno != -1 && loadbgType != -1; } // an interrupted battle told the ground
    void reloadBg(int32_t& no, int32_t& tp);

    void playAnimation(const std::string& key, const std::string& animName, float timeline);
    void playBgAnimationOut() { playAnimation("playerfield", "BattleOut", 0); }
    void playBgAnimationIn() { playAnimation("playerfield", "BattleIn", 0); }
    void playLoadEndAnimation();
    void setCutNodeNoble(bool flg);
    Texture* GetShadowTexture(int32_t shadowId) const;
    std::vector<std::string> getChangeBgList() const;
    GameObject* bgObject() const { return bgobject; }

    Value getSaveData();
    void setSaveData(const Value& saved); // before the ground is loaded
    void ReleaseBg();
    void ReleaseChangeBgAssets(); // grounds shown meanwhile, which stay loaded until then
    COMPONENT(BattlePerformanceBg)

private:
    using States = std::map<std::string, BattleBgComponent::SaveData>; // by object name
    static std::string GetAssetPass(int32_t no) { return "Bg/" + std::to_string(no); }
    std::vector<BattleBgComponent*> getBattleBgComponents(bool includeInactive) const;
    Task change(BgInfo info);
    Task fade(Colour from, Colour to);
    void place(const Ref<AssetData>& data, const BgInfo& info);
    void remove();
    void remember();
    void next();
    static GameObject* seedOf(AssetData& data, const std::string& prefix, int32_t tp);

    int32_t loadbgno = -1, loadbgType = -1;
    Ref<AssetData> BgAssetData;
    Ptr<GameObject> bgobject, frontobject;
    std::map<std::string, States> historyBgState; // by entry
    std::string nowPath_;
    std::vector<std::string> loaded_; // entries, each with this as a user
    std::deque<BgInfo> waiting_;
    bool isLoading_ = false;
};
}
