#pragma once
// A picture on the stage of a story that moves, turns, shakes, fades and changes into another: a character, a piece of
// equipment or an image. ScriptCharaData speaks to it.
//
// Two renderers take turns: the new image comes in front of the old one. Every end is told, also when there was nothing
// to load, or when the next change comes too early. Without time to take, everything is there at once.
//
// Effects are created below its anchors, which lie in the middle of the screen when the figure stands there: see
// CommonEffectManager and ProgramEffectManager.
#include "game/common/base_mono_behaviour.h"
#include "game/figure/stand_figure_m.h"
#include "game/figure/story_image.h"
#include "game/story/stage_shake.h"

namespace game {
class UIScriptChara : public BaseMonoBehaviour {
public:
    enum class ChangeKind : int32_t { NONE, NORMAL, FADE, BLINK, CROSS_FADE, MAX };
    using Text = const std::string&;
    static constexpr float UNIT_SPEED = 0.015f;
    Ptr<GameObject> baseDepth, baseScale, baseRoll1, baseRoll2, baseShake; // one within the other
    Ptr<GameObject> baseEffectBack, baseEffect, baseShadowEffect;          // behind and before the picture
    Ptr<GameObject> baseSpecialEffect, baseCutEffect;                      // for those that change the picture itself

    GameObject& build() override;
    void SetCharacter(Text imageName, Face::Type faceType, Callback callback);
    void ChangeCharacter(Text kind, float speed, Text imageName, Face::Type faceType, Callback callback);
    void EndChange();
    bool IsChange() const { return changeKind != ChangeKind::NONE; }

    // ---- looks
    virtual void SetFace(Face::Type, float) {}
    virtual void SetTalkMask(bool) {}
    void SetFilter(Text filterName, Colour filterColor);
    void SetShadow(bool isShadow, bool isSkip);
    void SetAlpha(float a);
    void MoveAlpha(float duration, float a);
    void MoveAlphaSpeed(float speed, float a);
    bool IsBusyMoveAlpha() const;
    void SetDepth(int32_t d);
    float GetDepth() const { return baseDepth->localPosition().z; }
    void SetMaskInteraction(int32_t kind);
    void SetSortingOrder(int32_t order);

    // ---- effects on the picture. One without a time takes its own.
    struct SpecialEffect {
        std::string name;
        Vec3 pos{};
        float time = 0;
        Colour colour{0};
        float range = 0;
        bool isSkip = false, isPause = false;
    };
    virtual void SetSpecialEffect(const SpecialEffect&) {}
    virtual void SetCutin(Text, float, float, bool, bool) {} // only images can be cut in
    void ResumeCutin(bool isSkip);
    void SetCutout(float time, bool isSkip);
    bool IsCut() const;
    bool IsCutStart() const;

    // ---- motion
    void SetBasePosition(Vec3 v);
    void SetScale(float v) { baseScale->localScale({v, v, 1}); }
    bool IsMove() const { return isMove; }
    void MovePosition(float duration, Vec3 v);
    void MoveReturnPosition(float duration);
    void MoveReturnPosition(float duration, Vec3 v); // there and back
    void MoveScale(float duration, float s);
    void MoveAttack(Text kind, float duration, Vec3 v);
    bool IsRoll() const { return isRoll; }
    void SetRoll(float rollZ, Vec3 centerOffset);
    void StartRoll(float duration, float rollZ);                      // to an angle from 0 up to 360, without passing 0
    void StartRollEx(float duration, float rollZ, Vec3 centerOffset); // also backwards, and whole turns
    static RotationTween& turn(GameObject& object, float duration, float rollZ); // as far as told: a whole turn, too
    bool IsShake() const { return shaking.isOn(); }
    void Shake(float duration, float cycle, float x, float y);
    void OnShake();
    COMPONENT(UIScriptChara)

protected:
    virtual PictureRender& makeRenderer(GameObject& object) = 0;
    virtual bool load(PictureRender& renderer, Text imageName, Face::Type faceType, Callback callback) = 0;
    PictureRender& main() const { return *renderers[size_t(mainIndex)]; }
    PictureRender& back() const { return *renderers[size_t(1 - mainIndex)]; }
    virtual void crossFade(float speed); // calls EndChange at its end
    virtual void endCrossFade() {}
    void StopShadowEffect(bool isSkip);

private:
    void UpdateChange(float speed);
    void finishChange();
    Task blink(float speed);
    void changeDisplay(bool isSeen);
    void RecoverShadowEffect(bool isSkip);
    void SetOverlap(float a);
    Callback endOf(bool& flag);
    void turnTo(float duration, float rollZ);

    std::array<Ptr<PictureRender>, 2> renderers;
    int32_t mainIndex = 0;
    ChangeKind changeKind = ChangeKind::NONE;
    Callback changeCallback;
    Vec3 basePosition{};
    std::string filterName = "normal";
    Colour filterColor{1};
    bool isDisp = false, isShadow = false, isShadowEffect = false, isMove = false, isRoll = false;
    int32_t changeNumber = 0; // tells a late image from the one that is awaited
    bool isImageAwaited = false;
    StageShake shaking;
};

class UIScriptFigure : public UIScriptChara { // a character, with faces
public:
    GameObject& build() override;
    void SetSpecialEffect(const SpecialEffect& wanted) override;
    void SetFace(Face::Type type, float fadeTime) override;
    void SetTalkMask(bool isMask) override { main().SetTalkMask(isMask); }
    COMPONENT(UIScriptFigure)

protected:
    PictureRender& makeRenderer(GameObject& object) override { return object.add<UIStandFigureM>(); }
    bool load(PictureRender& renderer, Text imageName, Face::Type faceType, Callback callback) override;
    void crossFade(float speed) override;
    void endCrossFade() override;

private:
    Ptr<UIStandFigureM> crossFadeStandFigure; // both at once, while one turns into the other
};
template<class Renderer> class ScriptPicture : public UIScriptChara {
protected:
    PictureRender& makeRenderer(GameObject& object) override { return object.add<Renderer>(); }
    bool load(PictureRender& renderer, Text imageName, Face::Type faceType, Callback callback) override {
        static_cast<Renderer&>(renderer).SetCharacter(imageName, faceType, std::move(callback));
        return true;
    }
};
class UIScriptEquip : public ScriptPicture<UIEquipGraphM> {
    COMPONENT(UIScriptEquip)
};
class UIScriptImage : public ScriptPicture<UIImageM> {
public:
    void SetCutin(Text wipeName, float time, float mgd, bool isSkip, bool isPause) override;
    COMPONENT(UIScriptImage)
};
class UIScriptVerticalImage : public ScriptPicture<UIVerticalImageM> {
    COMPONENT(UIScriptVerticalImage)
};
class UIScriptHorizontalImage : public ScriptPicture<UIHorizontalImageM> {
    COMPONENT(UIScriptHorizontalImage)
};
}
