#pragma once
// What the guide beside the menu says: a greeting when the player comes, and a word each time that he returns from a
// panel, as long as there are any that he hasn't heard in this visit.
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/voice.h"
#include "game/masterdata/tables/servant/servant_voice.h"

namespace game {
class RewardVoice;
class StandFigureBack;

class CombineGuideVoice : public BaseMonoBehaviour {
public:
    struct Guide {
        int32_t svtId = 0, limitCount = 0;
        Face::Type face{}; // while he is silent
    };
    Wired<RewardVoice> voicePlayer;
    Wired<StandFigureBack> standFigureBack;

    void LoadVoice(const Guide& guide, bool isGreeting); // says nothing when the player is on his way to a panel
    void StopVoice();
    void PlayRandomTalvariReturnVoice();
    void ReleaseVoiceAsset();
    void InvokedPlayVoiceList();
    COMPONENT(CombineGuideVoice)

private:
    void PlayVoice(const List<std::string>& playlist);
    Guide guide;
    std::vector<List<std::string>> voiceListReturn; // not heard yet
    VoiceLines voicePlayingList;
};
}
