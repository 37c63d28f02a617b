#pragma once
// What surrounds a treasure device: what has to stand ready for it, at which speed it plays, and how the battle gives
// way to it and comes back.
//
// The first time it plays unhurried; later as the player and its owner's setting have it.
#include "game/battle/battle_servant_data.h"
#include "game/stage/director/director_room.h"
#include <set>

namespace game {
class BattleActorControl;

class BattleDevices : public DirectorRoom {
public:
    void prepare(In<BattleServantData> combatant); // its show is at hand until the battle ends
    void release();
    // All of it, from the loading to the end. The callback runs once, also when there is nothing to show.
    void play(BattleActorControl& owner, Callback callback, bool isWhiteIn);
    void FlipAll(bool isFlip);    // for an enemy's
    void SetCameraFlip(bool flg); // for graphs: left and right change places until a device begins or ends
    void ultimarWhiteInFade(float fadeTime,
                            float uiFadeTime);         // the battle comes back, from white if the device left any
    void SelfDeadInUltimar(BattleActorControl& actor); // it ends with its own device, unless it still lives
    bool checkTimeScaleTreasureDevice(In<BattleServantData> svt) const;
    bool checkTimeScaleDead(In<BattleServantData> svt) const;
    void TdDelayEnd();        // for the graphs: a device whose sounds go on after it is over
    void playUltimar();       // for developers: whoever stands first shows his, which strikes nobody
    void startSkipDeadTemp(); // falling enemies are hurried until the next turn
    COMPONENT(BattleDevices)

private:
    enum class Speed { USUAL, FIRST_TIME, FIXED, CONSTANT };
    Task playWhole(Ptr<BattleActorControl> owner, Callback callback);
    Task show(Ptr<BattleActorControl> owner);
    void giveWay(BattleActorControl& owner, bool isGiving);
    void startUltimar(BattleActorControl& owner);
    void endUltimar(); // the speed of before
    void wakeTargets(BattleActorControl& owner, bool isAwake);
    bool isUltimarWhiteInFlg = true;
    Speed speed_ = Speed::USUAL;
    std::set<std::string> loaded_;
};
}
