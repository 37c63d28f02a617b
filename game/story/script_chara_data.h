#pragma once
// One figure on the stage of a story: a character, a piece of equipment or a picture, with the name under which it
// speaks. It owns its object; a new one loads its image and stands in the middle until it is placed.
#include "game/story/ui_script_chara.h"

namespace game {
struct ScriptPosition { // places on the stage by number; an unknown one is the first
    static Vec3 GetPosition(int32_t index);
    static Vec3 GetPosition(float x, float y) { return {x, y, 0}; }
    static Vec3 GetCharaOffset(int32_t) { return {}; } // of effects, from a figure's own place
    static Vec3 GetCharaOffset(float x, float y) { return {x, y, 0}; }
};

class ScriptCharaData : public Record {
public:
    using Text = const std::string&;
    enum class Kind : int32_t { FIGURE, EQUIP, IMAGE, VERTICAL_IMAGE, HORIZONTAL_IMAGE };
    enum class State : int32_t { LOAD, IDLE, MOVE, DESTROY };

    ScriptCharaData(Kind kind, Text name, Text imageName, GameObject& parent);
    ~ScriptCharaData() override { Destroy(); }
    Kind DispKind() const { return kind; }
    Text Name() const { return name; }
    Text TalkName() const { return talkName; }
    void SetTalkName(Text name) { talkName = name; }
    void Destroy();
    void SetCharacter(Text imageName);
    void ChangeCharacter(Text changeKind, float speed, Text imageName, int32_t type);
    void SetFace(int32_t type, float fadeTime);

    // ---- depth: who speaks comes before the others
    void SetDepth(int32_t d);
    void RecoverDepth() { widget().SetDepth(defaultDepth); }
    void SetTalkDepth() { widget().SetDepth(9); }
    void SetTalkMask(bool isMask) { widget().SetTalkMask(isMask); }
    float GetDepthPos() const;

    void MoveAlpha(float duration, float alpha, bool isWaitTalk); // the text may wait for it
    void MoveAlphaSpeed(float speed, float alpha, bool isWaitTalk);
    void SetPosition(Vec3 v) { widget().SetBasePosition(v); }
    void ShakeStop() { widget().Shake(0, 0, 0, 0); }
    UIScriptChara& widget() const { return *chara; } // for everything else

    // ---- what runs. An empty name means any effect.
    bool IsLoad() const { return state == State::LOAD; }
    bool IsChange() const { return IsLoad() || (chara && chara->IsChange()); }
    bool IsMove() const { return chara && chara->IsMove(); }
    bool IsMoveAlpha() const { return chara && chara->IsBusyMoveAlpha(); }
    bool IsMoveAlphaWaitTalk() const { return isWaitTalkMoveAlpha && IsMoveAlpha(); }
    bool IsRoll() const { return chara && chara->IsRoll(); }
    bool IsCut() const { return chara && chara->IsCut(); }
    bool IsCutStart() const { return !chara || chara->IsCutStart(); }
    bool IsEffect(Text n = {}) const;
    bool IsEffectStart(Text n = {}) const;
    bool IsBackEffect(Text n = {}) const;
    bool IsBackEffectStart(Text n = {}) const;
    bool IsSpecialEffect(Text n = {}) const;
    bool IsSpecialEffectStart(Text n = {}) const;
    bool StopEffect(bool isSkip);
    bool StopBackEffect(bool isSkip);
    void StopSpecialEffect(); // all of them; a picture that is cut in stays

private:
    Kind kind;
    State state = State::LOAD;
    std::string name, talkName;
    Ptr<UIScriptChara> chara;
    int32_t faceType = 0, defaultDepth = 0;
    bool isWaitTalkMoveAlpha = true;
};
}
