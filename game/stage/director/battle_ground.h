#pragma once
// The ground on behalf of everybody else: it changes with a wave, a record, a treasure device or a graph, and shadows
// follow.
#include "game/stage/director/director_room.h"

namespace game {
class BattleGround : public DirectorRoom {
public:
    using Callback = std::function<void()>;
    void showFirst(); // the quest's, or the one on which the battle was interrupted
    // Each callback runs once; directly means without a fade.
    void change(int32_t no, int32_t tp, Callback callback, bool changeDirect = false, bool parentCamera = false);
    bool isBusy() const { return changes_ > 0; }
    void playChangeBg(); // as the record says; its graph hears "END_LOAD"
    void playBgAnimation(const std::string& key, const std::string& animName, float fromTime);
    COMPONENT(BattleGround)

private:
    int32_t changes_ = 0; // under way
};
}
