#pragma once
// How waves begin: the banner with the wave's number, the battle's music, the item that was taken along, and how
// everybody comes in. A tap may cut it short.
//
// The rules go on with "END_PROC" when the banner is over, also when there is none for this wave.
#include "game/stage/director/director_room.h"
#include "game/stage/effects/loaded_entry.h"

namespace game {
class BattleParamComponent;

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

    // ---- a wave that begins with a show in several phases, as the rules' machine leads through it
    void LoadStartMotionEffect(std::function<void()> loaded); // at once when there is none
    void PlayStartMotionEffect(int32_t startPhase, int32_t endPhase, std::function<void()> ended);
    void ReleaseStartMotionEffect();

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
    Task greetAdded(); // enemies that came in addition
    LoadedEntry startBattleAsset;
    Ptr<BattleParamComponent> questStartEffectObj;
    bool isSkipStartQuest = false, isResumeAndEnemyAllDeath = false;
};
}
