#pragma once
// Creates effects by name below an object and tells how they are:
//
//     CommonEffectManager::Create(layer, "Talk/bit_talk_01");       // "Effect/Talk/bit_talk_01" of the asset storage
//     if (!CommonEffectManager::IsBusy(layer)) …                    // all are over
//
// The object's direct children are all that it knows of: one that is still being loaded, or the effect itself. Without
// an object nothing is busy and nothing happens.
#include "game/effect/common_effect_component.h"
#include "game/figure/held_assets.h"

namespace game {
class CommonEffectLoadComponent;

struct CommonEffectOptions {
    enum class FlipKind : int32_t { NORMAL, HORIZONTAL, VERTICAL, FULL };
    Vec3 pos{};
    Ref<Record> param; // for the effect's SetParam
    bool isSkip = false, isPause = false;
    FlipKind flip = FlipKind::NORMAL;
};

class CommonEffectManager : public SingletonMonoBehaviour<CommonEffectManager> {
public:
    using Options = CommonEffectOptions;
    using FlipKind = Options::FlipKind;
    using LoadEndHandler = std::function<void(CommonEffectComponent*)>; // nothing: there is no such effect
    using Name = const std::string&;
    using Names = std::vector<std::string>;
    static constexpr const char *effectAssetStoragePath = "Effect/", *skinEffectAssetStoragePath = "Effect/Skin/{0:D2}";

    static std::string GetAssetName(Name effectName);
    // Names under which stories play what developers try: before and behind the stage, and a figure.
    static constexpr std::array<const char*, 4> testEffects{"Talk/TestEffect", "Talk/TestBackEffect",
                                                            "Talk/TestCharaEffect", "Talk/TestCharaBackEffect"};
    static void SetTestEffectPrefab(size_t test, Name effectName); // one of these
    static Rotation GetFlipQuaternion(FlipKind flip);

    // ---- effects that are loaded first
    static void Create(GameObject* parent, Name effectName, Options options = {}, LoadEndHandler callback = {});
    // ---- copies of a template; the second form's effect releases the entry in the end
    static CommonEffectComponent* Create(GameObject* parent, Name effectName, GameObject* seed, Options options = {});
    static CommonEffectComponent* Create(GameObject* parent, const Ref<AssetData>& data, GameObject* seed,
                                         Options options = {});

    // ---- all effects below the object, or those of a name
    static std::vector<CommonEffectComponent*> Get(GameObject* parent); // without those that are being loaded
    static bool IsBusy(GameObject* parent, Name effectName = {});
    static bool IsStart(GameObject* parent, Name effectName = {}); // none is being loaded
    static void Resume(GameObject* parent, bool isSkip = false) { Resume(parent, {}, isSkip); }
    static void Resume(GameObject* parent, Name effectName, bool isSkip);
    // Lets them end, or with isSkip ends them. False while one is being loaded and goes on with it.
    static bool Stop(GameObject* parent, bool isSkip = false, bool isLoadStop = false) {
        return Stop(parent, {}, isSkip, isLoadStop);
    }
    static bool Stop(GameObject* parent, Name effectName, bool isSkip, bool isLoadStop = false);
    static void Destroy(GameObject* parent, Name effectName = {});

    // ---- effects that belong to the look of the menus: to be loaded before one is put below an object
    static void LoadSkinEffects(Callback callback); // runs in any case
    static bool IsLoadedSkinData();
    static void ReleaseSkinEffects();
    static void SetSkinEffects(const Names& effects, GameObject* parent, bool doSetDepthZero);
    static GameObject* SetSkinEffect(Name effect, GameObject* parent); // nothing when the look has none of that name
    COMPONENT(CommonEffectManager)

private:
    HeldAssets skinEffects{*this, [] {}};
    std::array<std::string, 4> testEffectPrefabs;
};

// Stands where the effect will be until it is loaded.
class CommonEffectLoadComponent : public BaseMonoBehaviour {
public:
    using Options = CommonEffectManager::Options;
    using LoadEndHandler = CommonEffectManager::LoadEndHandler;
    std::string effectName; // a layout's loader begins by itself
    std::vector<LoadEndHandler> loadCallback;

    void Init(const std::string& filename, Options options, LoadEndHandler callback);
    void Init(const std::string& filename);
    const std::string& EffectName() const { return effectName; }
    void EndLoad(const Ref<AssetData>& data);
    void Resume(bool isSkip);
    bool Stop(); // false when it has ended already

    void wake() override;
    void destroyed() override;
    COMPONENT(CommonEffectLoadComponent)

private:
    void tell(CommonEffectComponent* effect);
    Options options;
    bool isInit = false, isEnable = false; // it has begun; it holds the entry
};
}
