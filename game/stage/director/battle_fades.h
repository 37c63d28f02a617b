#pragma once
// The black sheet between battles: it covers the field, while banners and panels stay before it. At the player's turn
// it is gone, unless the field's pictures are still to come.
#include "game/stage/director/director_room.h"

namespace engine {
class ClipPlayer;
}
namespace game {
class BattleFades : public DirectorRoom {
public:
    Wired<ClipPlayer> fadeBlackObject; // with a clip for each fade

    void effectFadeOut() { play("black_in"); }
    void effectFadeIn(); // with the sound of a battle that begins
    void effectBlack() { play("black"); }
    void effectAlphaFadeIn() { play("Alpha_FadeIn"); }
    void effectFadeOff() { play("FadeOff"); }
    void effectClearQuest(); // for graphs that show the end in a way of their own; the battle goes on at once
    void effectLoseBattle() { effectClearQuest(); }
    void hide();
    void setFadeAnimationSpeed(bool wasSkipped); // a start that was cut short fades on in the player's pace
    COMPONENT(BattleFades)

private:
    void play(const std::string& name);
    Task fadeInSoon();
    void PlaySeFadeIn();
    std::string currentFadeAnimName;
    bool isWaiting = false; // covers what isn't whole yet
};
}
