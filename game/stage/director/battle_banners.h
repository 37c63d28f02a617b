#pragma once
// How quests and waves begin and end: banners, fades, the movie after the last battle.
//
// Each show answers the battle's state machine with its event, also when a banner or a movie is missing. A tap may cut
// short how a wave begins.
#include "game/stage/director/director_room.h"

namespace engine {
class Label;
}
namespace game {
class BattleBanners : public DirectorRoom {
public:
    using Event = std::string;
    static constexpr float BANNER_TIME = 1.2f;
    Ptr<GameObject> banner;
    Wired<Label> bannerLabel;

    void effectStartQuest();  // answers "END_PROC"
    void effectStartBattle(); // the party comes in
    void playWinMotion(const Event& event);
    void playLoseMotion(const Event& event);
    void moveNextBattle(const Event& event);
    bool isEnableSkipStartQuest() const;
    void skipStart(); // a tap
    bool isBusy() const { return shows_ > 0; }
    void start() override;
    COMPONENT(BattleBanners)

private:
    Task show(std::string text, Event event, float time, bool isSkippable);
    Task win(Event event);
    Task playBattleMovie(std::string name);
    void startMusic();
    int32_t shows_ = 0; // that the rules wait for
    bool isSkipStartQuest = false;
};
}
