#pragma once
// Holds the sounds there are against what names them: battle effects, the sequences of treasure devices, servants'
// lines; and the other way round, cues that nothing names. Each fault is a line. Closing it ends a check.
#include "game/debug/held_cue_sheet.h"

namespace game {
class DebugListWindow;

class SoundCheckMenu : public BaseMonoBehaviour {
public:
    static constexpr const char* BATTLE_CUE_NAME = "Battle";
    struct SoundEvent { // of a sequence
        std::string groupId, soundId;
        int32_t audioType = 0; // a USVDRPlayAudioEvent::AudioType
    };
    static bool isExceptionCheck(int32_t servantId, const std::string& voiceId); // counts as there
    static bool IsReplaceable(const std::string& groupId); // one of two who share their sequence with others
    // The cue that a sequence's sound really plays. A voice's is "prefix_line".
    static std::string cueOf(SoundEvent event, int32_t svtId, int32_t voicePrefix, bool& isVoice);

    Task Open(); // until it is left
    COMPONENT(SoundCheckMenu)

private:
    Task check(int32_t button);
    Task battleEffectCheck();
    Task npCheck();
    Task svtVoiceCheck();
    Task cueNameMstCheck();
    void begin(size_t count);
    Pause next(); // each item takes a frame
    void ErrorOutput(const std::string& text, const std::string& target);
    void CheckNumDispWrite(bool isOver);
    Ptr<DebugListWindow> result;
    std::vector<std::string> errors;
    int32_t checkCnt = 0, checkMax = 0;
    double shownAt = 0;
};
}
