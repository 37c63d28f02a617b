#pragma once
// Moves the game from scene to scene. Every change starts in the call and goes on over some frames: the screen fades
// out, the old scene ends, the new one is loaded and gets ready, and its root fades in.
//
// Scenes can be pushed onto others, which wait hidden and go on when the upper one is popped. What is handed over is
// any record; the next root tests what it is.
#include "game/common/kinds/scene_list.h"
#include "game/common/scene_root_component.h"
#include <functional>

namespace game {
class MeridelSceneManager : public SingletonMonoBehaviour<MeridelSceneManager> {
public:
    enum class FadeType : int32_t { NONE, BLACK, WHITE, DEFAULT = BLACK };
    static constexpr float DEFAULT_FADE_TIME = 0.2f;
    using Data = Ref<Record>;

    // ---- changes. False: another change or a new start of the game is under way, or there is no such scene, which the
    // player is told; nothing else happens. When a screen fails while it gets ready, the hub comes instead.
    static bool transitionScene(SceneList::Type type, FadeType fade = FadeType::DEFAULT, Data data = {}); // ends all
    static bool transitionScene(SceneList::Type type, std::function<void()> completion);
    static bool transitionScene(const std::string& sceneName);
    static bool changeScene(SceneList::Type type, FadeType fade = FadeType::DEFAULT, Data data = {}); // keeps the stack
    static bool transitionSceneRefresh(SceneList::Type type, FadeType fade = FadeType::DEFAULT, Data data = {},
                                       bool fadeTimeSkip = false); // loads it afresh and frees what nobody uses
    static bool pushScene(SceneList::Type type, FadeType fade = FadeType::DEFAULT, Data data = {});
    static bool popScene(FadeType fade = FadeType::DEFAULT, Data data = {}); // also false on an empty stack
    static bool popSceneRefresh(FadeType fade = FadeType::DEFAULT, Data data = {});
    static void endInitialize(SceneRootComponent* root); // a root says that it is ready

    // ---- questions
    static SceneRootComponent* getNowSceneRootComponent(); // nothing before the first scene and after its end
    template<class Root> static Root* getNowSceneRootComponent() {
        return dynamic_cast<Root*>(getNowSceneRootComponent());
    }
    static std::string getNowSceneName();
    static bool checkNowScene(SceneList::Type type);
    static bool checkStackScene(SceneList::Type type); // on top of the stack
    static bool checkLoadedScene(SceneList::Type type);
    static bool isThere(SceneList::Type type); // a change to it can succeed; if not, the player is told
    static bool IsStackScene();
    static SceneRootComponent* GetStackedRootComponent();
    static bool isBusy();

    // ---- single steps
    static void fadeOut(FadeType fade, float duration, std::function<void()> covered);
    static void setTargetRootActive(bool isActive);
    template<class Root> static void UnloadScene() { // also the current one
        unload([](SceneRootComponent& root) { return dynamic_cast<Root*>(&root) != nullptr; });
    }
    template<class Root> static void UnloadSceneAsync(std::function<void()> completion) {
        UnloadScene<Root>(); // it goes at the end of the frame, so the caller's may be the one
        afterUnload(std::move(completion));
    }
    static void leaveFailed(); // the screen that stands, or was to come, never gets ready: the hub comes instead
    static void reboot();      // unloads every scene but the first and forgets what was under way
    COMPONENT(MeridelSceneManager)

private:
    enum class Change { CLEAR, TRANS, RELEASE, PUSH, POP, POP_RELEASE };
    struct Request : Record {
        Change change;
        std::string scene;
        FadeType fade;
        Data data;
        bool isFadeSkipped = false;
        std::function<void()> completion;
    };
    static bool begin(Change change, std::string scene, FadeType fade, Data data, bool fadeTimeSkip = false,
                      std::function<void()> completion = {});
    Task run(Ref<Request> request);
    void leave(Change change);
    void leadOut(const std::string& scene);
    static void unload(const std::function<bool(SceneRootComponent&)>& isMeant);
    static void afterUnload(std::function<void()> completion);

    Ptr<SceneRootComponent> now_;
    std::vector<Ptr<SceneRootComponent>> stack_; // the lowest first
    Ref<Request> pending_;                       // until the new root is ready
    bool isChanging_ = false;
};
}
