#pragma once
// How battles end: the banner, music, voice and movie of a victory, a defeat, and the way to the next wave. The rules
// wait until it has been seen.
#include "game/stage/director/director_room.h"
#include "game/stage/effects/loaded_entry.h"

namespace game {
class BattleEndings : public DirectorRoom {
public:
    using Event = std::string;
    static constexpr float CELEBRATION = 2.2f, BANNER_TIME = 5.5f; // seconds until the battle goes on, and at most
    void playWinMotion(const Event& event);
    void playLoseMotion(const Event& event);
    void moveNextBattle(const Event& event);
    void effectWinBattle(); // the banner alone
    void ClearObjForceDestroy();
    bool isBusy() const { return shows_ > 0; }

    void loadBattleResult(); // while the battle gets ready
    // What it brought, page by page; the battle's machine hears "END_PROC" when the player is through.
    void showResult(const std::string& reply);
    COMPONENT(BattleEndings)

private:
    Task win(Event event);
    Task lose(Event event);
    Task moveOn(Event event);
    Task showBanner();
    Task showResultWhenLoaded(std::string reply);
    Task playBattleMovie(std::string name);
    void playMusic();
    void playVoice();
    void sendAway(); // who leaves the field, and where the camera looks
    LoadedEntry clearBattleAsset, resultAssetData;
    Ptr<GameObject> clearObj;
    int32_t shows_ = 0; // that the rules wait for
};
}
