#pragma once
// A helper class of which there is one, made when somebody first asks for it:
//
//     class QuestTree : public SingletonTemplate<QuestTree> { … };
//     QuestTree::Instance().Init();
//
// Delete() forgets it: the next question makes a fresh one. Managers that sit on an object of a scene are
// SingletonMonoBehaviours instead.
#include <memory>

namespace game {
template<class T> class SingletonTemplate {
public:
    static T& Instance() {
        if (!mInstance) mInstance = std::make_unique<T>();
        return *mInstance;
    }
    static void Delete() { mInstance.reset(); }

private:
    static inline std::unique_ptr<T> mInstance;
};
}
