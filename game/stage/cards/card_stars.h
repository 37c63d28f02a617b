#pragma once
// Critical stars between their counter and the hand: they fall on the cards that the rules gave them to, each card then
// counts its chance up, and a skill may call them back. Only shown here; who gets which is long decided.
#include "game/stage/cards/hand_room.h"

namespace game {
class CardStars : public HandRoom {
public:
    static constexpr float MIN_STAR_TWEEN_TIME = 0.3f, MAX_STAR_TWEEN_TIME = 0.5f;
    Template<GameObject> starTemplate;

    void waitFallStar();                  // when the hand is dealt: they fall, then the cards count
    void PlayFallStar();                  // after a skill; full cards get none
    void PlayBackStar(Callback callback); // comes after half a second, at once when the player attacks
    void StartCountupCommandStar(bool isZeroStart);
    void UpdateCommandCriticalCount();
    void ResetCardCriticalLabel();
    void setPrevStarsFlg(bool flag) { isPrevStar = flag; }
    bool checkPrevStars() const { return isPrevStar; } // the cards had stars when the player left them
    void moveupStars();                                // out of the counter
    GameObject* getCollectCriticalTransform() const;
    void PlayStarDirection(int32_t type); // how the stars change after a skill
    COMPONENT(CardStars)

private:
    Task dealStars();
    bool fallStar(bool withFull);
    void fly(GameObject& from, GameObject& to, std::function<void(GameObject*)> landed);
    Task flyOne(Ptr<GameObject> star, Vec3 from, Ptr<GameObject> to, std::function<void(GameObject*)> landed);
    Task waitFunc(Callback callback);
    GameObject* star();
    std::vector<Ptr<GameObject>> aubelist;
    bool isPrevStar = false;
};
}
