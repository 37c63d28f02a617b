#pragma once
// What the shopkeeper says: a welcome, a word on each screen and one as the player goes, each once in a visit.
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/voice.h"
#include "game/shop/shop_root_constants.h"

namespace game {
class RewardVoice;
class StandFigureBack;

class ShopPlayVoiceComponent : public BaseMonoBehaviour {
public:
    using State = ShopRootConstants::State;
    struct Keeper {
        int32_t svtId = 0, limitCount = 0;
        Face::Type face{}; // between his words
    };
    Wired<RewardVoice> voice;
    Wired<StandFigureBack> standFigureBack;

    void LoadVoice(Keeper keeper, bool isWelcoming);
    void PlayVoiceEnter(State screen);
    void PlayVoiceBack(State screen);
    void PlayVoiceCancel(); // he has bought no stones
    void StopVoice();
    void QuitShopVoice(); // the next visit begins anew
    COMPONENT(ShopPlayVoiceComponent)

private:
    bool PlayVoiceOnce(const std::string& name);
    void PlayVoice(const std::string& name);
    Keeper keeper;
    std::set<std::string> voicePlayOnce;
};
}
