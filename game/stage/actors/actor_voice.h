#pragma once
// What an actor says, and taps that cut it short. Who speaks and which line is the director's to choose.
//
// While a record turns it into somebody else, it speaks as it was before.
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/kinds/voice.h"

namespace game {
class BattleActorControl;

class ActorVoice : public BaseMonoBehaviour {
public:
    Voice::BATTLE PrevSkillVoiceType = Voice::BATTLE::NONE; // not twice in a row

    bool isNoVoice() const;
    bool checkVoice(Voice::BATTLE type, bool isNp) const { return checkVoice(Voice::getFileName(type), isNp); }
    bool checkVoice(const std::string& voiceTypeId, bool isNp) const;
    // The callback runs once: when it has been said, or at once.
    void playVoice(Voice::BATTLE type, float volume, Callback callback); // some lines of enemies are also shown
    void playVoice(const std::string& voiceTypeId, float volume, Callback callback);
    void playVoiceNp(Voice::BATTLE type, float volume, Callback callback);
    ServantAssetLoadManager::Player playVoiceSe(const std::string& fileName, float volume);
    void setNpDamageVoice(bool flg); // it cries when it is hit
    void skipVoice();
    void onTouchEvent(); // a tap skips what it says
    void offTouchEvent();
    COMPONENT(ActorVoice)

private:
    struct Speaker {
        int32_t svtId, limit, overwriteSvtVoiceId;
    };
    Speaker speaker() const;
    void play(const std::string& voiceTypeId, float volume, Callback callback, bool isNp);
    void showLine(Voice::BATTLE type);
    BattleActorControl& actor() const;
};
}
