#pragma once
// A machine with three reels that a quest puts on the field: it draws what the battle begins with.
//
// Its clip moves and calls by name: the reels blur and stand, sounds and voices come, and EndGimmick tells the end.
#include "game/battle/battle_action_data.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Renderer;
}
namespace game {
class SlotEffectComponent : public BaseMonoBehaviour {
public:
    using Reel = std::vector<int32_t>; // what its cells show, from the one that counts on
    WiredList<Renderer> leftReelList{0}, centerReelList{0}, rightReelList{0};
    std::string animationName, voiceTypeName = "Servants"; // the clips are called `animationName` + how it ends
    std::string reelUvIdKey = "_mapIdVal", reelBlurKey = "_blurOnOff";

    void SetGimmick(int32_t svtId, const BattleActionData::GimmickData& data, Callback endCb); // its voices are there
    void SetReelVal(const Reel& leftReel, const Reel& centerReel, const Reel& rightReel);
    void StartGimmick(Callback animCallback); // once: at the end, or at once when it has no such clip
    void ReleaseGimmickData();

    // For marks in its clips.
    void EndGimmick();
    void SetLeftReelBlur(int32_t isOn) { blur(leftReelList, isOn); }
    void SetCenterReelBlur(int32_t isOn) { blur(centerReelList, isOn); }
    void SetRightReelBlur(int32_t isOn) { blur(rightReelList, isOn); }
    void PlaySe(const std::string& seName); // "sheet:cue", or a cue alone
    void PlayVoice(int32_t index);          // 0: as it starts, 1: what it says to the result
    void destroyed() override { ReleaseGimmickData(); }
    COMPONENT(SlotEffectComponent)

private:
    using Cells = WiredList<Renderer>;
    void show(const Cells& cells, const Reel& reel);
    void blur(const Cells& cells, int32_t isOn);
    Callback endCallback;
    std::string voiceDataStr;
    std::vector<std::string> voiceIdArray;
    int32_t animationType = 0;
};
}
