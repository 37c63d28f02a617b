#pragma once
// Chooses what a servant says in the player's room, and says it: first what the player has never heard, the most
// important first, then everything in turn, by chance and never the same twice in a row.
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/servant/servant_voice.h"

namespace engine {
class Label;
}
namespace game {
class RewardVoice;
class UIStandFigureR;

class MyRoomSvtControl : public BaseMonoBehaviour {
public:
    static constexpr int32_t SWIMSUIT_FENWYN_JUDGMENT_FRIENDSHIP = 3;
    static constexpr float ReadingTime = 2; // seconds that the words stay after the voice
    Wired<RewardVoice> voice;
    Wired<GameObject> bubble; // with the words
    Wired<Label> wordsLabel;

    void setSvtVoice(VoiceList list, const std::string& assetName); // the voice is loaded, the one before given back
    void initFirstPlayVoiceList(const ServantVoiceEntity& voiceEntity, const UserServantEntity& favourite);
    void setFigure(UIStandFigureR* figure);
    std::string playVoice(std::function<void()> end); // the first line's label; nothing when there is nothing to say
    bool isPlay() const { return bool(speaking); }
    bool isReady() const { return isLoaded; }
    bool isWritten() const { return bubble->isActive(); } // his words are still to be read
    void stopVoice();                                     // the end comes now
    void hideWords();
    void quit(); // and gives the voice back; no end comes
    COMPONENT(MyRoomSvtControl)

private:
    VoiceLines choose();
    void refill(size_t justPlayed);
    void finish();
    void stopSpeaking();
    VoiceList voiceList;
    std::vector<size_t> canPlayVoiceIdxList;                        // of this round
    std::vector<std::pair<int32_t, VoiceLines>> firstPlayVoiceList; // with their priorities
    VoiceLines speaking;
    Ptr<UIStandFigureR> svtFigure;
    std::function<void()> end_;
    bool isLoaded = false;
};
}
