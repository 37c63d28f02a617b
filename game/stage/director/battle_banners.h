#pragma once
// How waves begin: the banner with the wave's number, the battle's music, the item that was taken along, and how
// everybody comes in. A tap may cut it short.
//
// The rules go on with "END_PROC" when the banner is over, also when there is none for this wave.
#include "game/stage/director/director_room.h"
#include "game/stage/effects/loaded_entry.h"

namespace game {
class BattleBoostItemInfoData;

class BattleBanners : public DirectorRoom {
public:
    using Event = std::string;
    void LoadStartBattleAsset(); // of the present wave
    static std::string startBattlePath(int32_t startEffectId, int32_t startBattleAssetId);
    bool isBusy() const { return startBattleAsset.isBusy(); }

    void effectStartQuest();
    void endStartWave(Event endProc);
    void effectStartBattle();
    void effectOverQuest(); // to black
    void setFadeAnimationSpeed();

    bool isEnableSkipStartQuest() const;
    void skipStart(); // a tap
    COMPONENT(BattleBanners)

private:
    int32_t getStartEffectId() const;
    Task showBanner(Ptr<GameObject> banner, float endtime, float nextStepTime);
    void startBoostItemEffectItem();
    void startMusic();
    std::string startEvent() const;
    Task answerAfter(double time, Event event);
    LoadedEntry startBattleAsset;
    bool isSkipStartQuest = false, isResumeAndEnemyAllDeath = false;
};
}
