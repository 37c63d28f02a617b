/*
 * Leads the game from one scene to the next and keeps a stack of paused scenes to come back to.
 * The public calls go through begin, which refuses or starts a change; run then darkens the
 * screen, leaves the old scene and finds, loads or resumes the next. A new scene prepares itself
 * and must report through endInitialize, which starts it and allows the next change; a popped one
 * resumes at once. The flag isChanging_ keeps changes from overlapping, and pending_ carries the
 * request to endInitialize. Failures end in leadOut, which picks another scene.
 */
#include "game/scenes/meridel_scene_manager.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "game/assets/atlas_manager.h"
#include "game/effect/common_effect_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_ui.h"
#include "game/ui/common/common_ui.h"
#include <algorithm>

namespace game {
FIELDS(MeridelSceneManager)

static std::string nameOf(SceneList::Type type) {
    auto name = SceneList::getSceneName(type);
    return name ? name : "";
}
static SceneRootComponent* rootOf(GameObject* scene) { return scene ? scene->getBelow<SceneRootComponent>() : nullptr; }
// This asks and also acts: for a scene that doesn't exist it opens a dialog and lifts the dark
// mask.
static bool isThere(const std::string& scene) {
    if (Scenes::exists(scene)) return true;
    if (auto ui = CommonUI::Instance()) {
        ui->OpenNotBuiltDialog(scene);
        if (ui->maskFadeIsDisp()) ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME); // who asked has made it dark
    }
    return false;
}
template<class F> static bool succeeds(const char* what, F step) { // one bad step is a failed step, not a dead game
    try {
        step();
        return true;
    } catch (const std::exception& failure) {
        log::error(std::string("changing scenes, ") + what + ": " + failure.what());
        return false;
    }
}

// ---- changes
bool MeridelSceneManager::begin(Change change, std::string scene, FadeType fade, Data data, bool fadeTimeSkip,
                                std::function<void()> completion) {
    // A refused change returns false and leaves everything as it was. The look for the scene comes
    // last, so its dialog doesn't appear when the change is refused for another reason. True means
    // that the change has begun, not that it will succeed.
    auto manager = Instance();
    bool isPop = change == Change::POP || change == Change::POP_RELEASE;
    if (!manager || manager->isChanging_ || (isPop ? manager->stack_.empty() : scene.empty())) return false;
    if (NetworkUi::current().isDuringStartup()) return false; // whoever goes on there has no tables any more
    if (!isPop && !game::isThere(scene)) return false;
    auto request = make<Request>();
    request->change = change;
    request->scene = std::move(scene);
    request->fade = fade;
    request->data = std::move(data);
    request->isFadeSkipped = fadeTimeSkip;
    request->completion = std::move(completion);
    // Set before the task starts, so that nothing called from its first steps can begin a second
    // change. The task's name is the one by which reboot stops it.
    manager->isChanging_ = true;
    manager->Component::run(manager->run(request), "scene");
    return true;
}
bool MeridelSceneManager::transitionScene(SceneList::Type type, FadeType fade, Data data) {
    return begin(Change::CLEAR, nameOf(type), fade, std::move(data));
}
bool MeridelSceneManager::transitionScene(SceneList::Type type, std::function<void()> completion) {
    return begin(Change::CLEAR, nameOf(type), FadeType::BLACK, {}, false, std::move(completion));
}
bool MeridelSceneManager::transitionScene(const std::string& sceneName) {
    return begin(Change::CLEAR, sceneName, FadeType::BLACK, {});
}
bool MeridelSceneManager::changeScene(SceneList::Type type, FadeType fade, Data data) {
    return begin(Change::TRANS, nameOf(type), fade, std::move(data));
}
bool MeridelSceneManager::transitionSceneRefresh(SceneList::Type type, FadeType fade, Data data, bool fadeTimeSkip) {
    return begin(Change::RELEASE, nameOf(type), fade, std::move(data), fadeTimeSkip);
}
bool MeridelSceneManager::pushScene(SceneList::Type type, FadeType fade, Data data) {
    return begin(Change::PUSH, nameOf(type), fade, std::move(data));
}
bool MeridelSceneManager::popScene(FadeType fade, Data data) { return begin(Change::POP, {}, fade, std::move(data)); }
bool MeridelSceneManager::popSceneRefresh(FadeType fade, Data data) {
    return begin(Change::POP_RELEASE, {}, fade, std::move(data));
}

// What happens to the scene that is left, and to those below it.
void MeridelSceneManager::leave(Change change) {
    // PUSH pauses the scene, hides it and stacks it; CLEAR and TRANS finish and hide it; the
    // others finish and unload it. CLEAR and RELEASE also empty the stack. With A and B stacked
    // below C, RELEASE unloads C, B and A, CLEAR hides C and unloads B and A, and TRANS hides C
    // and keeps both.
    if (now_) {
        auto& scene = now_->gameObject().root();
        // A scene that throws here is hidden or unloaded all the same.
        succeeds("leaving", [&] { change == Change::PUSH ? now_->beginPause() : now_->beginFinish(); });
        if (change == Change::PUSH) stack_.push_back(now_);
        if (change == Change::CLEAR || change == Change::TRANS || change == Change::PUSH)
            scene.isActive(false); // it stays loaded and is used again
        else
            Scenes::unload(scene);
    }
    now_ = nullptr;
    if (change != Change::CLEAR && change != Change::RELEASE) return;
    while (!stack_.empty()) {
        // The entry is taken off before its root is called, so the loop moves on whatever the root
        // does. An entry whose object has gone is null and is passed over.
        auto root = stack_.back();
        stack_.pop_back();
        if (!root) continue;
        succeeds("leaving", [&] { root->beginFinish(); });
        Scenes::unload(root->gameObject().root());
    }
}

void MeridelSceneManager::fadeOut(FadeType fade, float duration, std::function<void()> covered) {
    // Without the common UI there is nothing to darken, yet covered must still be called, or run
    // would wait for it forever.
    auto ui = CommonUI::Instance();
    if (ui)
        ui->maskFadeout(fade == FadeType::WHITE ? MaskFade::Kind::WHITE : MaskFade::Kind::BLACK, duration, covered);
    else
        covered();
}

Task MeridelSceneManager::run(Ref<Request> request) {
    // A skipped fade still covers the screen, with a duration of 0; NONE leaves the screen as it
    // is.
    if (request->fade != FadeType::NONE)
        co_await answer<Told>(
            [&](auto tell) { fadeOut(request->fade, request->isFadeSkipped ? 0 : DEFAULT_FADE_TIME, tell); });
    // Has to be noted before leave, which clears now_.
    Ptr<GameObject> left = now_ ? &now_->gameObject().root() : nullptr;
    leave(request->change);
    co_await nextFrame();
    bool isFreeing = request->change == Change::RELEASE || request->change == Change::POP_RELEASE;
    if (isFreeing) {
        // Unused resources can be freed once the old scene no longer holds them, so this waits for
        // its end. With no scene before, left is null and the wait is over at once.
        co_await until([left] { return !left; }); // its objects are gone
        if (auto atlases = AtlasManager::Instance()) atlases->ReleaseNoneResidentAtlas();
        CommonEffectManager::ReleaseSkinEffects();
        Resources::releaseUnused();
    }

    bool isPop = request->change == Change::POP || request->change == Change::POP_RELEASE;
    if (isPop) {
        // begin has made sure that the stack isn't empty, and isChanging_ has kept other changes
        // away from it since.
        now_ = stack_.back();
        stack_.pop_back();
        // Read before the root is called, because a failing root may no longer be there to ask. If
        // the stacked root has gone, the name is empty and leadOut goes to the hub.
        auto name = getNowSceneName();
        if (now_) now_->gameObject().root().isActive(true);
        isChanging_ = false; // the root may start the next change at once
        if (!now_ || !succeeds("going on", [&] { now_->beginResume(request->data); })) leadOut(name);
        co_return;
    }
    auto scene = Scenes::find(request->scene);
    // A stacked scene can't serve as the new one, since it has to come back as it was left.
    // Pushing a scene that already lies on the stack therefore loads a second copy.
    bool isStacked =
        scene && std::ranges::any_of(stack_, [&](auto& root) { return root && &root->gameObject().root() == scene; });
    if (!scene || isStacked) {
        struct Wait { // ends early with a new start
            Ref<Scenes::Loading> loading;
            // When reboot stops this task, the destructor marks the load as unwanted. On the usual
            // way it does so after the load is done.
            ~Wait() { loading->isUnwanted = true; }
        } wait{Scenes::load(request->scene)};
        auto loading = wait.loading;
        co_await until([loading] { return loading->isDone; });
        scene = loading->root;
    }
    now_ = rootOf(scene);
    // Comes here both when nothing was loaded and when the scene has no root component; in the
    // second case the scene has to be unloaded again.
    if (!now_) {
        log::error("there is no scene root in " + request->scene);
        if (scene) Scenes::unload(*scene);
        leadOut(request->scene);
        co_return;
    }
    scene->isActive(true);
    // Must be set before beginInitialize, since the root may call endInitialize from within it.
    // Until endInitialize or a failure is reported, isChanging_ stays set and further changes are
    // refused.
    pending_ = request;
    if (!succeeds("getting ready", [&] { now_->beginInitialize(); })) leadOut(request->scene);
}
// After a failure the player would stand before a dark screen: the hub comes instead, or the title when that failed.
void MeridelSceneManager::leadOut(const std::string& failed) {
    // Both are reset first, or begin would refuse the way out.
    pending_ = nullptr;
    isChanging_ = false;
    auto way = failed == nameOf(SceneList::Type::Terminal) ? SceneList::Type::Title : SceneList::Type::Terminal;
    // A failed title starts nothing more, which ends the chain: a failed shop leads to the hub, a
    // failed hub to the title, a failed title to the message alone. The mask is lifted here if no
    // change follows.
    bool isOver = failed == nameOf(SceneList::Type::Title) || !transitionSceneRefresh(way);
    auto ui = CommonUI::Instance();
    if (!ui) return;
    ui->OpenNotificationDialogOnFade({}, text("COMMON_SCREEN_FAILED"));
    if (isOver) ui->maskFadein(DEFAULT_FADE_TIME);
}

void MeridelSceneManager::leaveFailed() {
    // While a scene is getting ready, the request names it; later the current scene counts as the
    // failed one.
    if (auto manager = Instance()) manager->leadOut(manager->pending_ ? manager->pending_->scene : getNowSceneName());
}

void MeridelSceneManager::endInitialize(SceneRootComponent* root) {
    auto manager = Instance();
    if (!manager || !root) return;
    // Taking the request out means that its data and completion serve once. It is null when a
    // scene starts without a change, and the root then becomes the current one below.
    auto request = std::exchange(manager->pending_, nullptr);
    log::info("scene " + root->gameObject().root().name());
    manager->isChanging_ = false; // several roots start the next change in beginStartUp
    if (!manager->now_) manager->now_ = root;
    // Kept because beginStartUp may already have begun to leave this scene when it throws.
    auto name = root->gameObject().root().name();
    if (!succeeds("starting", [&] { root->beginStartUp(request ? request->data : nullptr); }))
        return manager->leadOut(name);
    if (request && request->completion) request->completion();
}

// ---- questions
SceneRootComponent* MeridelSceneManager::getNowSceneRootComponent() {
    auto manager = Instance();
    return manager ? manager->now_.get() : nullptr;
}
std::string MeridelSceneManager::getNowSceneName() {
    auto root = getNowSceneRootComponent();
    return root ? root->gameObject().root().name() : "";
}
bool MeridelSceneManager::checkNowScene(SceneList::Type type) {
    auto name = getNowSceneName();
    return !name.empty() && name == nameOf(type);
}
SceneRootComponent* MeridelSceneManager::GetStackedRootComponent() {
    auto manager = Instance();
    // The top entry can itself be null when its object has gone, so IsStackScene then says no
    // although the stack has an entry.
    return manager && !manager->stack_.empty() ? manager->stack_.back().get() : nullptr;
}
bool MeridelSceneManager::IsStackScene() { return GetStackedRootComponent(); }
bool MeridelSceneManager::checkStackScene(SceneList::Type type) {
    auto root = GetStackedRootComponent();
    return root && root->gameObject().root().name() == nameOf(type);
}
// Scenes that were left but stay loaded count as well, not just the current one.
bool MeridelSceneManager::checkLoadedScene(SceneList::Type type) { return Scenes::find(nameOf(type)); }
bool MeridelSceneManager::isThere(SceneList::Type type) { return game::isThere(nameOf(type)); }
bool MeridelSceneManager::isBusy() {
    auto manager = Instance();
    return manager && manager->isChanging_;
}

// ---- single steps
void MeridelSceneManager::setTargetRootActive(bool isActive) {
    // Switches the object that carries the root component, whereas changes of scene switch the
    // topmost object above it.
    if (auto root = getNowSceneRootComponent()) root->gameObject().isActive(isActive);
}
void MeridelSceneManager::unload(const std::function<bool(SceneRootComponent&)>& isMeant) {
    // Roots without a SceneRootComponent are passed over and stay.
    auto scenes = world().roots();
    for (auto scene = scenes.rbegin(); scene != scenes.rend(); ++scene) { // the newest first
        auto root = rootOf(*scene);
        if (root && isMeant(*root)) Scenes::unload(**scene);
    }
}
void MeridelSceneManager::afterUnload(std::function<void()> completion) { world().post(std::move(completion)); }
void MeridelSceneManager::reboot() {
    auto manager = Instance();
    if (!manager) return;
    // The task is stopped first, so it can't go on with scenes that are about to be unloaded. Then
    // leave finishes the current and the stacked scenes, and the last step unloads whatever other
    // scenes are still loaded, such as those hidden by CLEAR or TRANS.
    manager->stop("scene");
    manager->pending_ = nullptr;
    manager->isChanging_ = false;
    manager->leave(Change::RELEASE);
    unload([&](SceneRootComponent& root) {
        root.gameObject().root().isActive(false); // nobody goes on, now that all questions are dropped
        return true;
    });
}
}
