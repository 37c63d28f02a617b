#pragma once
// Small scenes in which developers see one thing alone: a list of events, what the asset storage brings, the cards of a
// summon. Each has a way back to the desk.
#include "game/common/scene_root_component.h"
#include "game/figure/held_assets.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class SummonEffectComponent;

class TestSceneRootComponent : public SceneRootComponent {
public:
    void beginInitialize() override;
    void OnClickBack();
    COMPONENT(TestSceneRootComponent)
};

class SummonEffectSceneRootComponent : public TestSceneRootComponent {
public:
    Wired<SummonEffectComponent> summonInstance;
    using SceneRootComponent::beginStartUp;
    void beginStartUp() override; // the show begins, and leads back when it is over
    void start() override;        // also when it is laid out, alone
    COMPONENT(SummonEffectSceneRootComponent)
};

// ---- rows that fly in one after another
struct SampleEventListViewItem : ListViewItem {
    explicit SampleEventListViewItem(int32_t index);
    int32_t EventType; // 0 and 1 in turns
    std::string EventText;
};
class SampleEventListViewObject : public ListViewObject {
public:
    Wired<Label> eventTextLabel;
    Wired<Sprite> iconImageSprite;
    void SetupDisp();
    void OnClickDetail();
    GameObject* CreateDragObject() override;
    COMPONENT(SampleEventListViewObject)
};
class SampleEventListViewManager : public ListViewManager {
public:
    int32_t listSum = 20;
    void start() override { run(Open()); }
    void OnClickListView(ListViewObject*) {} // a row and its button do nothing
    void OnClickListViewDetail(ListViewObject*) {}
    COMPONENT(SampleEventListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    Task Open();
    HeldAssets icons{*this, [] {}};
};

// Plays one cue as soon as it is there.
class SoundTest : public BaseMonoBehaviour {
public:
    std::string CueSheetName = "Servants_100100", CueName = "0_B150";
    void start() override { run(SoundPlay()); }
    COMPONENT(SoundTest)

private:
    Task SoundPlay();
    std::shared_ptr<const std::string> sheet_; // held as long as the scene
};

// ---- pictures, an atlas and templates from the asset storage, also such as need another entry first
class SampleAssetBundleScene : public BaseMonoBehaviour {
public:
    enum class State : int32_t { INIT, LOAD_ASSET_BUNDLE, LOAD_MEMORY, IDLE };
    Wired<GameObject> testParentObject;
    Wired<Sprite> testAtlasSprite;
    Wired<Label> stateLabel;
    State state = State::INIT;
    void Init(); // once
    void start() override { Init(); }
    void update() override;
    void destroyed() override;
    COMPONENT(SampleAssetBundleScene)

private:
    void load(std::vector<std::string> names, std::function<void()> loaded);
    void SetTexture(const std::string& asset, const std::string& name, float x);
    GameObject* SetAssetPrefab(const std::string& name, float x, float y);
    std::vector<std::string> names_; // each with this as a user
    int32_t waiting_ = 0;
};
}
