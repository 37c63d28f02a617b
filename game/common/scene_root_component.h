#pragma once
// The root of a scene: what the scene manager speaks to.
//
// The order of a scene's life: beginInitialize (get ready, then MeridelSceneManager::endInitialize), beginStartUp with
// the data that the scene before handed over, beginPause and beginResume when another one is pushed on top of it,
// beginFinish when it is left in whatever way, also half ready after a failure and by a new start, when neither server
// nor player can be asked. It gives back what the screen has switched for the whole game. Classes that override one of
// two forms of an operation add a `using` line for the other.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Sprite;
class StateMachine;
class UIRoot;
}

namespace game {
class SceneRootComponent : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    Ptr<StateMachine> myFSM; // the scene's order of steps
    Ptr<UIRoot> uiRoot;
    Ptr<Sprite> bgTxtSprite; // its name, as lettering behind it

    void start() override;
    virtual void beginInitialize(); // call it first; the main menu bar is hidden from here on
    virtual void beginStartUp(const Ref<Record>& data);
    virtual void beginStartUp(); // fades the screen in and sends "STARTUP"
    virtual void beginFinish() {}
    virtual void beginPause() {}
    virtual void beginResume(const Ref<Record>& data);
    virtual void beginResume();

    void sendMessage(const std::string& event); // to the state machine, if any
    void sendMessageStartUp();
    void sendMessageResume();
    void setMainMenuBar(int32_t kind, int32_t depth = 1); // a MainMenuBar::Kind
    void resumeMainMenuBar() { setMainMenuBar(mainMenuBarKind, mainMenuBarDepth); }
    COMPONENT(SceneRootComponent)

private:
    void sendMessageInTime(const std::string& event);
    int32_t mainMenuBarKind = 0, mainMenuBarDepth = 1;
};
}
