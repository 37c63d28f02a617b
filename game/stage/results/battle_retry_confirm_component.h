#pragma once
// Offers the same quest once more, with what it costs beside what the player has.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
}
namespace game {
class BattleWindowComponent;

class RetryConfirmItem : public BaseMonoBehaviour { // one thing that the quest takes
public:
    struct Texts {
        std::string useName, useAmount, possessionName, possessionAmount;
    };
    Wired<Label> useName, useAmount, possessionName, possessionAmount;
    void show(const Texts& texts);
    COMPONENT(RetryConfirmItem)
};

class BattleRetryConfirmComponent : public BaseMonoBehaviour {
public:
    Wired<BattleWindowComponent> window;
    WiredList<RetryConfirmItem> rows{3}; // points first, then things
    Wired<GameObject> bgObj;
    Wired<Label> boostNote; // that the item which helped in the last battle isn't chosen again

    void Init();
    void isBoosted(bool wasBoosted);
    bool SetValues(); // false: something is missing, which the player is told; the result ends then
    void Open();
    void Close();
    void OnClickCancel() { answer(false); }
    void OnClickConfirm() { answer(true); }
    COMPONENT(BattleRetryConfirmComponent)

private:
    void answer(bool isDecided); // once
    bool isAsking_ = false;
};
}
