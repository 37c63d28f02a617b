#pragma once
// What comes before the whole battlefield for a moment: the master who gives an order, a person, the cards' colours
// changed, the owner of a treasure device.
//
// All of it lies on one panel, which shows while the latest one lives.
#include "game/battle/battle_action_data.h"
#include "game/common/kinds/voice.h"
#include "game/effect/colour_effect.h"
#include "game/figure/held_assets.h"
#include "game/stage/director/director_room.h"

namespace engine {
class Texture;
}
namespace game {
class BattlePanelEvent;

class BattleCutIns : public DirectorRoom {
public:
    // A treasure device's: the whole, and where the figure stands. A downloaded one takes its place.
    Ptr<GameObject> cutinDevice, cutinFigure;

    void playBattleActionCutIn(const BattleActionData& record); // small things that go with a record's beginning
    void PlayActionStartText(GameObject* actorObject, const std::string& text); // stands over whoever acts
    Task startAddAttackEffect(GameObject* actorObject);                         // his face flashes twice
    // Templates of "effect/", or with isBit of "effect/BitEffect/".
    GameObject* playActorBigCutIn(const std::string& filename, Vec3 inpos, bool isBit);
    void playBigCutIn(int32_t uniqueId, int32_t type, Vec3 inpos); // a combatant, in one of three ways
    GameObject* showCutIn(GameObject* seed);                       // beside the panel
    void playMasterCutIn();
    void playEnemyMasterCutIn(const std::string& voice); // of the record that plays, which ends with it
    void link(GameObject& cutIn);                        // it is the latest on the panel now

    // Somebody comes before the battlefield while a treasure device plays.
    struct DeviceFigure {
        int32_t svtId, imageLimitCount;
        Face::Type face = Face::Type::NORMAL;
        bool operator==(const DeviceFigure&) const = default;
    };
    Task prepareDeviceCutIn(DeviceFigure wanted, bool isEnemy); // until he is there, or was long enough awaited
    bool hasDeviceFigure(const DeviceFigure& wanted) const { return deviceFigure_ && wanted == deviceFigureIs_; }
    std::vector<Ptr<Texture>> deviceLooks() const; // what he is painted with; nothing without a window
    void beginDeviceCutIn(int32_t way = 0);        // from the side, from below, from afar
    const ColourEffect::Look& deviceColours() const { return deviceColours_; }
    void deviceColours(const ColourEffect::Look& look);
    void endDeviceCutIn();
    void forgetDeviceCutIn();
    void start() override;
    COMPONENT(BattleCutIns)

private:
    void speak(); // what the skill's own line is
    void takeDownloadedCutIn();
    HeldAssets deviceCutIns{*this, [this] { takeDownloadedCutIn(); }};
    Ptr<BattlePanelEvent> lastCutInPanelEvt;
    Ptr<GameObject> deviceFigure_;
    DeviceFigure deviceFigureIs_{};
    ColourEffect::Look deviceColours_;
    bool isDeviceOfEnemy_ = false;
};
}
