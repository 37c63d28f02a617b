#pragma once
// Who hands over a reward, and says something: one of several pieces, picked by chance, line by line.
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/servant/servant_voice.h"

namespace game {
class SePlayer;

class RewardVoice : public BaseMonoBehaviour {
public:
    using Callback = std::function<void()>;
    std::function<void(const ServantVoiceData&)> onLine; // as each line begins

    // Finds the pieces that may play and loads the voice. Without any, `loaded` runs at once.
    void Load(int32_t svtId, int32_t limitCount, const List<std::string>& voiceIds, SvtVoiceType::Type type,
              Callback loaded);
    void Begin(float delay, Callback end); // the end comes also when there is nothing to say
    void Stop();                           // at once, and gives the voice back
    void StartVoice();
    void PlayVoice();
    void destroyed() override { Stop(); }
    COMPONENT(RewardVoice)

private:
    void EndPlayVoice();
    VoiceList voiceList;
    std::string voiceAssetName;
    Ref<SePlayer> voicePlayer;
    size_t selectVoiceIndex = 0, playCnt = 0;
    Callback end_;
};
}
