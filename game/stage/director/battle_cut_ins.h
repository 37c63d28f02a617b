#pragma once
// What comes before the whole battlefield for a moment: the owner of a treasure device, the master, a skill's own show.
#include "game/battle/battle_action_data.h"
#include "game/stage/director/director_room.h"

namespace engine {
class Label;
}
namespace game {
class BattleCutIns : public DirectorRoom {
public:
    using Callback = std::function<void()>;
    Ptr<GameObject> cutinFigure; // where the figure stands
    Wired<Label> cutinLabel;

    // Before the record plays its skill has a show of its own, which hands the record back; false: it has none.
    bool interrupt(const BattleActionData& record);
    void playBattleActionCutIn(const BattleActionData& record); // small things that go with a record's beginning
    void playEnemyMasterCutIn(const std::string& voice);        // of the record that plays, which ends with it
    Task showDeviceCutIn(Ref<BattleServantData> owner);
    void start() override;
    COMPONENT(BattleCutIns)
};
}
