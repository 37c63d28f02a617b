#pragma once
// One figure on the stage of a story: a character, a piece of equipment or a picture.
#include "engine/core/object.h"

namespace game {
using namespace engine;

class ScriptCharaData : public Record {
public:
    using Text = const std::string&;
    enum class Kind : int32_t { FIGURE, EQUIP, IMAGE, VERTICAL_IMAGE, HORIZONTAL_IMAGE };

    Text TalkName() const { return talkName; }
    void SetTalkName(Text name) { talkName = name; }
    void Destroy();
    void SetTalkMask(bool isMask);
    void SetTalkDepth(); // before the others
    void RecoverDepth();

    // ---- an empty name means any effect
    bool IsLoad() const;
    bool IsChange() const;
    bool IsMove() const;
    bool IsMoveAlpha() const;
    bool IsMoveAlphaWaitTalk() const; // a fade for which the text waits
    bool IsRoll() const;
    bool IsCut() const;
    bool IsCutStart() const;
    bool IsEffect(Text n = {}) const;
    bool IsEffectStart(Text n = {}) const;
    bool IsBackEffect(Text n = {}) const;
    bool IsBackEffectStart(Text n = {}) const;
    bool IsSpecialEffect(Text n = {}) const;
    bool IsSpecialEffectStart(Text n = {}) const;
    bool StopEffect(bool isSkip);
    bool StopBackEffect(bool isSkip);
    void StopSpecialEffect();
    void ShakeStop();

private:
    std::string talkName;
};
}
