#pragma once
// Chooses what a servant says in the player's room, and says it: first what the player has never heard, the most
// important first, then everything in turn, by chance and never the same twice in a row.
#include "game/sound/reward_voice.h"

namespace game {
class UIStandFigureR;

class MyRoomSvtControl : public BaseMonoBehaviour {
public:
    static constexpr int32_t SWIMSUIT_FENWYN_JUDGMENT_FRIENDSHIP = 3;
    static constexpr float ReadingTime = 2; // seconds that the words stay after the voice
    Wired<RewardVoice> voice;

    void setSvtVoice(VoiceList list, const std::string& assetName); // the voice is loaded, the one before given back
    void initFirstPlayVoiceList(const ServantVoiceEntity& voiceEntity, const UserServantEntity& favourite);
    void setFigure(UIStandFigureR* figure);
    // The first line's label; nothing when there is nothing to say. Alone in the room, he has a wide balloon.
    std::string playVoice(std::function<void()> end, bool isAlone = false);
    bool isPlay() const { return bool(speaking); }
    bool isReady() const { return isLoaded; }
    bool isWritten() const { return voice->isTextShown(); } // his words are still to be read
    void stopVoice();                                       // the end comes now
    void quit();                                            // and gives the voice back; no end comes
    COMPONENT(MyRoomSvtControl)

private:
    VoiceLines choose();
    void refill(size_t justPlayed);
    void finish();
    VoiceList voiceList;
    std::vector<size_t> canPlayVoiceIdxList;                        // of this round
    std::vector<std::pair<int32_t, VoiceLines>> firstPlayVoiceList; // with their priorities
    VoiceLines speaking;
    Ptr<UIStandFigureR> svtFigure;
    std::function<void()> end_;
    bool isLoaded = false;
};
}
