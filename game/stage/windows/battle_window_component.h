#pragma once
// The base of windows over the battle: they slide, pop up or fade in, and tell when they are open or closed.
//
// Each callback comes once: when the animation is over, at once when there is nothing to close, and at once when the
// other way begins before. A derived window fills itself, calls Open(), and takes its player's answer while
// isOpenOrOpening().
//
// A tap beside the window runs what setOuterClickCallBack() was given, usually the window's own cancel.
#include "engine/view/button.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleWindowComponent : public BaseMonoBehaviour {
public:
    enum class ACTIONTYPE : int32_t { SLIDE, POPUP, ALPHA };
    enum class WINDOWSTATE : int32_t { INIT, ING_CLOSE, CLOSE, OPEN, ING_OPEN };
    using EndCall = std::function<void()>;

    void setInitData(ACTIONTYPE type, float time, bool ocflg); // ocflg false: hidden
    void setInitDataWithoutInitPos(ACTIONTYPE type, float time, bool ocflg);
    virtual void setInitialPos(); // it opens where it is now
    virtual void setClose();      // at once, without telling
    virtual void Open(EndCall call = {});
    virtual void Close(EndCall call = {});
    bool isOpen() const { return state == WINDOWSTATE::OPEN; }
    bool isOpening() const { return state == WINDOWSTATE::ING_OPEN; }
    bool isClose() const { return state == WINDOWSTATE::CLOSE; }
    bool isOpenOrOpening() const { return isOpen() || isOpening(); }

    // The button that the device's back key presses.
    virtual GameObject* closeBtnObject() const { return closeBtnObject_; }
    virtual void closeBtnObject(GameObject* button) { closeBtnObject_ = button; }
    virtual std::string closeBtnPath() const { return {}; }

    void enable() override;
    void disable() override;
    virtual void CompOpen();
    virtual void CompClose();
    COMPONENT(BattleWindowComponent)

protected:
    ACTIONTYPE type = ACTIONTYPE::POPUP;
    float movetime = 0; // seconds
    Vec3 tmp_pos{};     // where it is open

private:
    void tellEnds();
    void move(bool isOpening);
    WINDOWSTATE state = WINDOWSTATE::INIT;
    EndCall call_openComp, call_closeComp;
    Ptr<GameObject> closeBtnObject_;
};

class BattleWindowOuterClickComponent : public BaseMonoBehaviour { // lies around a window and takes the taps beside it
public:
    using OuterClickCall = std::function<void()>;
    void setClickCallBack(OuterClickCall call) { clickCallBack = std::move(call); }
    void OnClick();
    COMPONENT(BattleWindowOuterClickComponent)

private:
    OuterClickCall clickCallBack;
};

class BattleWindowOuterClickManagerComponent : public BattleWindowComponent {
public:
    using OuterClickCall = BattleWindowOuterClickComponent::OuterClickCall;
    Ptr<BattleWindowOuterClickComponent> outerPanel;
    void setOuterClickCallBack(OuterClickCall callBack); // until the next one; comes with each tap
    COMPONENT(BattleWindowOuterClickManagerComponent)
};

class BattleButtonComponent : public Button {
public:
    bool isHide() const; // whether it takes taps, whatever the name says
    void isHide(bool isTapped);
    COMPONENT(BattleButtonComponent)
};

// Sends its number to an operation of another object: "fast BattleValueButtonComponent Button -> OnClickTarget".
class BattleValueButtonComponent : public BaseMonoBehaviour {
public:
    Ptr<GameObject> target;
    std::string sendmessage; // the operation, of each component there that has it
    int32_t val = 0;
    void OnClickTarget();
    COMPONENT(BattleValueButtonComponent)
};
}
