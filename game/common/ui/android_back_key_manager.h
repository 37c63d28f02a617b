#pragma once
// The phone's back key does what the foremost back or close button would do.
//
// Screens and dialogs name their button when they open; of those that nothing lies over, the one named last gets the
// key. So it never reaches through a window, also when the screen below it opened later. It is ignored while a finger
// is on the screen and while the screen fades.
#include "game/common/base_mono_behaviour.h"

namespace game {
class AndroidBackKeyManager : public SingletonMonoBehaviour<AndroidBackKeyManager> {
public:
    static inline bool ToastEnabled = false; // a press without effect says so

    // Each does nothing without an object, or when no child lies at the path.
    static void AddBackBtn(GameObject* obj); // now the newest
    static void AddBackBtn(const GameObject& root, std::string_view btnPath) { AddBackBtn(root.child(btnPath)); }
    static void RemoveBackBtn(const GameObject* obj);
    static void RemoveBackBtn(const GameObject& root, std::string_view btnPath) { RemoveBackBtn(root.child(btnPath)); }
    static void AddBackKeyTarget(GameObject* obj); // now, and again whenever it is shown
    static void AddBackKeyTarget(const GameObject& root, std::string_view btnPath) {
        AddBackKeyTarget(root.child(btnPath));
    }
    static void ShowToast(const std::string& text); // a short message, if they are enabled

    void update() override;
    COMPONENT(AndroidBackKeyManager)

private:
    void press();
    bool pressNewest(); // false: the key had no effect
    std::vector<Ptr<GameObject>> btnObjList;
};

// Names its object, or another, whenever it is shown.
class AndroidBackKeyTarget : public BaseMonoBehaviour {
public:
    Ptr<GameObject> targetObject; // nothing: its own
    void enable() override { AndroidBackKeyManager::AddBackBtn(targetObject ? targetObject.get() : &gameObject()); }
    COMPONENT(AndroidBackKeyTarget)
};
}
