#pragma once
// Bases of the game's components: screens' parts, and managers of which there is one.
#include "engine/core/world.h"
#include "game/common/helpers/action_extensions.h"

namespace game {
using namespace engine;

class BaseMonoBehaviour : public Component {
public:
    // A copy below `root`, at the world place of `pos` when there is one; nothing without a template.
    static GameObject* createObject(GameObject* seed, GameObject* root, GameObject* pos = nullptr) {
        return engine::createObject(seed, root, pos);
    }
    static GameObject* CreateObjectStatic(const std::string& path, GameObject* root, GameObject* pos = nullptr);
    static GameObject* createObject(const std::string& path, GameObject* root, GameObject* pos = nullptr) {
        return CreateObjectStatic(path, root, pos); // of a built-in resource
    }
    COMPONENT(BaseMonoBehaviour)
};

// One for the whole game: the first that wakes. A further one is destroyed instead. Static operations of the managers
// do nothing without an instance.
template<class T> class SingletonMonoBehaviour : public BaseMonoBehaviour {
public:
    static T* Instance() { // the first one in the loaded scenes; nothing when there is none
        if (!instance_) instance_ = world().find<T>();
        return instance_;
    }
    static T* getInstance() { return instance_; } // without looking for one
    bool isSurplus() override {
        if (!instance_) instance_ = static_cast<T*>(this);
        return instance_.get() != this;
    }

private:
    static inline Ptr<T> instance_;
};
}
