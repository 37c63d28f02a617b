/*
 * Holds several small scenes that don't depend on each other; most set themselves going in
 * start(). The event list loads its icons, makes its rows and lets them fly in before it takes
 * input. The sound test waits for its cue sheet and then plays. The asset scene starts several
 * loads at once, counts those still open to tell its state, and notes the names so that
 * destroyed() can release them.
 */
#include "game/debug/sample_scenes.h"
#include "engine/core/answer.h"
#include "engine/view/texture_widget.h"
#include "game/assets/asset_manager.h"
#include "game/debug/held_cue_sheet.h"
#include "game/debug/sample_card_list.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/summon/summon_effect_component.h"

namespace game {
FIELDS(TestSceneRootComponent)
CALLABLE(TestSceneRootComponent, OnClickBack)
FIELDS(SummonEffectSceneRootComponent, summonInstance)
FIELDS(SampleEventListViewObject, eventTextLabel, iconImageSprite)
CALLABLE(SampleEventListViewObject, OnClickDetail)
FIELDS(SampleEventListViewManager, listSum)
CALLABLE(SampleEventListViewManager, OnClickListView, OnClickListViewDetail)
FIELDS(SoundTest, CueSheetName, CueName)
FIELDS(SampleAssetBundleScene, testParentObject, testAtlasSprite, stateLabel)
static constexpr const char* Signs = "Test/DependCommon";

// ---- roots
void TestSceneRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    // Nothing has to be loaded first, so the initialization ends where it begins.
    MeridelSceneManager::endInitialize(this);
}
void TestSceneRootComponent::OnClickBack() { MeridelSceneManager::transitionScene(SceneList::Type::DebugTest); }
void SummonEffectSceneRootComponent::start() {
    TestSceneRootComponent::start();
    // Without a scene manager nobody else starts the show, so in edit mode it starts from here.
    if (summonInstance->EditMode && !MeridelSceneManager::Instance()) beginStartUp();
}
void SummonEffectSceneRootComponent::beginStartUp() {
    SceneRootComponent::beginStartUp();
    std::vector<SummonEffectComponent::SummonInfo> cards(2);
    cards[0].ServantId = 100300;
    cards[1].ServantId = 100100;
    cards[1].Rarity = Rarity::TYPE::SSRARE;
    cards[1].IsRankUp = true;
    // The end of the show takes the same way out as the back button.
    summonInstance->Play(cards, 0, false, whileAlive([this] { OnClickBack(); }));
}

// ---- events
SampleEventListViewItem::SampleEventListViewItem(int32_t index)
    : ListViewItem(index),
      EventType(index % 2),
      EventText("Event Number " + std::to_string(index + 1)) {}
void SampleEventListViewObject::SetupDisp() {
    static constexpr std::array eventTypeSpriteList{"ai_quest_event", "ai_quest_free"};
    auto row = GetItem<SampleEventListViewItem>();
    if (!row) return;
    // EventType is used as an index unchecked, so a third type needs a third sprite name.
    iconImageSprite->spriteName(eventTypeSpriteList[size_t(row->EventType)]);
    eventTextLabel->text(row->EventText);
}
void SampleEventListViewObject::OnClickDetail() {
    // The manager's method is found by its name as text, so it must stay the same as in the
    // CALLABLE list above.
    if (GetItem() && manager) manager->gameObject().send("OnClickListViewDetail", {Arg(static_cast<Object*>(this))});
}
GameObject* SampleEventListViewObject::CreateDragObject() {
    auto copy = ListViewObject::CreateDragObject();
    // The copy's label and icon are filled anew from its item; without this it could fly with the
    // template's contents.
    if (auto cell = copy ? copy->get<SampleEventListViewObject>() : nullptr) cell->SetupDisp();
    return copy;
}
void SampleEventListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<SampleEventListViewObject&>(obj).SetupDisp();
}
Task SampleEventListViewManager::Open() {
    IsInput(false);
    // The rows wait for this, since their icons come from the entry loaded here.
    co_await answer<Told>([this](auto tell) { icons.loadOrTell({Signs}, tell); });
    CreateList(listSum);
    for (int32_t i = 0; i < listSum; ++i) itemList.add(make<SampleEventListViewItem>(i));
    SortItem();
    // The delay grows with the flights already noted: 0.1 s for the first row, 1 s for the tenth,
    // which lands after 2.5 s. Input waits for the slowest.
    std::vector<uint32_t> flights;
    for (auto cell : ObjectList())
        flights.push_back(cell->run(flyCellIn(*cell, 1000, 0.1f * float(flights.size() + 1))));
    for (auto flight : flights) co_await finished(flight);
    IsInput(true);
}

Task SoundTest::SoundPlay() {
    // Held in a member, because a local would let go of the sheet when the task ends, perhaps
    // while the cue still sounds.
    sheet_ = co_await loadCueSheet(CueSheetName);
    SoundManager::playSe(CueSheetName, CueName);
}

// ---- assets
void SampleAssetBundleScene::Init() {
    // A second call would load all again and add the objects twice.
    if (state != State::INIT) return;
    state = State::LOAD_ASSET_BUNDLE;
    load({"Test/card001", "Test/card002", "Test/TestCube"}, [this] {
        SetTexture("Test/card001", "Test1", 100);
        SetTexture("Test/card002", "Test2", 200);
        if (auto cube = SetAssetPrefab("Test/TestCube", 0, 0)) cube->localScale(Vec3(10));
    });
    load({"Items/DownloadItem"}, [this] {
        auto entry = AssetManager::getAssetStorage("Items/DownloadItem");
        if (entry) testAtlasSprite->atlas(entry->GetObject<Atlas>());
        testAtlasSprite->spriteName("100");
    });
    load({"Test/card003"}, [this] { SetTexture("Test/card003", "Test4", 300); });
    load({Signs}, [this] { // first what the three others use
        // This load is counted before the outer one is taken off, so waiting_ goes from 1 to 2 and
        // back to 1, and the scene can't look finished in between.
        load({"Test/DependPrefab1", "Test/DependPrefab2", "Test/DependPrefab3"}, [this] {
            for (int32_t i = 1; i <= 3; ++i)
                SetAssetPrefab("Test/DependPrefab" + std::to_string(i), 100.0f * float(i), 0);
        });
    });
}
void SampleAssetBundleScene::load(std::vector<std::string> names, std::function<void()> loaded) {
    // Counted before the request, so that an answer that comes at once finds its own count to take
    // off.
    ++waiting_;
    auto end = whileAlive([this, loaded] {
        loaded();
        --waiting_;
    });
    // Only names of an accepted request are noted for release; a refused one just gives its count
    // back.
    if (AssetManager::loadAssetStorage(names, end))
        names_.insert(names_.end(), names.begin(), names.end());
    else
        --waiting_;
}
void SampleAssetBundleScene::update() {
    // The first step ends when less than 1 is left to download, the second when no load is open.
    // Both may pass in the same frame.
    if (state == State::LOAD_ASSET_BUNDLE && AssetManager::getDownloadSize() < 1) state = State::LOAD_MEMORY;
    if (state == State::LOAD_MEMORY && waiting_ == 0) state = State::IDLE;
    static constexpr std::array words{"", "下載中", "讀取中", "完成"};
    // The state is the index, so the words must keep the order of the enum.
    stateLabel->text(words[size_t(state)]);
}
void SampleAssetBundleScene::destroyed() {
    for (auto& name : names_) AssetManager::releaseAssetStorage(name);
}
void SampleAssetBundleScene::SetTexture(const std::string& asset, const std::string& name, float x) {
    // If the entry is missing the widget is made all the same, without a picture.
    auto entry = AssetManager::getAssetStorage(asset);
    auto& child = testParentObject->addChild(name);
    child.layer(testParentObject->layer());
    child.localPosition({x, -100, 0});
    auto& widget = child.add<TextureWidget>();
    widget.depth(10);
    widget.size({75, 105});
    widget.mainTexture(entry ? entry->GetObject<Texture>() : nullptr);
}
GameObject* SampleAssetBundleScene::SetAssetPrefab(const std::string& name, float x, float y) {
    auto entry = AssetManager::getAssetStorage(name);
    auto made = createObject(entry ? entry->GetObject<GameObject>() : nullptr, testParentObject);
    if (!made) return nullptr;
    made->localPosition({x, y, 0});
    // The template's own layers give way to the parent's, for the children too, so that all of it
    // is drawn with the parent.
    made->layerOfAll(testParentObject->layer());
    return made;
}
}
