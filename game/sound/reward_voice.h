#pragma once
// Somebody says something, line by line: one of several pieces, picked by chance, or the one that the caller chose.
//
//     voice->Load(sheet, [=] { voice->Say(lines, [=] { goOn(); }); });
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/servant/servant_voice.h"

namespace game {
class SePlayer;

class RewardVoice : public BaseMonoBehaviour {
public:
    std::function<void(const ServantVoiceData&)> onLine; // as each line begins
    int32_t balloon = 1;                                 // of ScriptManager::settalk()
    float readingTime = 0;                               // seconds that the text stays after the end

    // Finds the pieces that may play and loads the voice. Without any, `loaded` runs at once.
    void Load(int32_t svtId, int32_t limitCount, const List<std::string>& voiceIds, SvtVoiceType::Type type,
              Callback loaded);
    void Begin(float delay, Callback end);                // the end comes also when there is nothing to say
    void Load(const std::string& sheet, Callback loaded); // a voice for Say(); an empty name loads nothing
    // A guide's own voice, or the one that she speaks with. She greets whoever sees her, unless Finish() came first.
    void LoadGuide(int32_t svtId, int32_t limitCount, Callback greet);
    void Say(const VoiceLines& lines, Callback end, bool isTextShown = true); // the end as above
    bool isSpeaking() const { return bool(end_); }
    bool isTextShown() const { return bool(Talkdata); }
    void Finish(); // says no more; the end comes now
    void Stop();   // at once, and gives the voice back; the end doesn't come
    void StartVoice();
    void PlayVoice();
    void closeText();
    void destroyed() override { Stop(); }
    COMPONENT(RewardVoice)

private:
    Task receive(std::string sheet, Callback greet);
    void EndPlayVoice();
    void silence();
    std::shared_ptr<void> Talkdata; // what is said, in its balloon
    VoiceList voiceList;
    std::string voiceAssetName;
    Ref<SePlayer> voicePlayer;
    size_t selectVoiceIndex = 0, playCnt = 0;
    Callback end_;
};
}
