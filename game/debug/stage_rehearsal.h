#pragma once
// Developers see everything that a battle's stage can show, one at a time or all of it: the clips and motions of its
// figures, views, how everybody lines up, effects, grounds and the films of treasure devices. The list is made of what
// there is, so nothing has to be entered anywhere.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattlePerformance;

class StageRehearsal : public BaseMonoBehaviour {
public:
    Task Open(Ptr<BattlePerformance> stage); // until it is left
    COMPONENT(StageRehearsal)

private:
    struct Item {
        std::string name;
        std::function<void()> show;
        std::string film; // instead
    };
    std::vector<Item> items() const;
    Task play(Item item);
    Task playFilm(int32_t sequence);
    Ptr<BattlePerformance> stage_;
    std::shared_ptr<std::vector<Ptr<GameObject>>> effects_ = std::make_shared<std::vector<Ptr<GameObject>>>();
};
}
