#pragma once
// What a battle changed on the map is played step by step. Until then the map looks as before, and so the rules of
// places, roads and decorations ask here what still waits. Whoever plays the steps derives from this class and is the
// current one while it lives; without one nothing waits.
#include "engine/core/list.h"

namespace game {
class AfterBattleActions {
public:
    enum class COMMAND_TYPE : int32_t {
        NONE = -1,
        SPOT,
        SPOT_ROAD,
        MAP_GIMMICK,
        SELECT_MAP,
        SIZEOF
    }; // what one changes

    static AfterBattleActions* current() { return current_; }
    virtual void Init() = 0;
    virtual void CreateCommandBuf(bool isBeforeAction) = 0;
    virtual bool IsActiveCommand() const = 0; // there are steps to play
    virtual bool IsExistCommand(COMMAND_TYPE type, int32_t target) const = 0;
    virtual bool IsExistSpotReveal(int32_t spotId) const = 0;
    virtual engine::List<int32_t> getMapGmkOffIdList() const = 0; // decorations that stay away

protected:
    AfterBattleActions() { current_ = this; }
    ~AfterBattleActions() {
        if (current_ == this) current_ = nullptr;
    }
    AfterBattleActions(const AfterBattleActions&) = delete;

private:
    static inline AfterBattleActions* current_ = nullptr;
};
}
