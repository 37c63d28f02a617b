#pragma once
// Small parts for templates that want them beside a card or over the field; they are called by name alone.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class BattleComboData;

class BattleCommandParamComponent : public BaseMonoBehaviour { // a number, and the chain that a card belongs to
public:
    Wired<GameObject> NumberTr, YakuTr;
    void setInit();
    void setNo(int32_t count);
    void resetNo();
    void setComboGuid(int32_t index, Ref<BattleComboData> combo);
    void resetComboGuid();
    COMPONENT(BattleCommandParamComponent)

private:
    Ptr<GameObject> numberobj, yakuobj;
};

class BattleCutInComponent : public BaseMonoBehaviour { // slides in, stays for a second, slides back and is gone
public:
    Wired<Sprite> sprite;
    Ptr<Label> label;
    void setData(int32_t Id, int32_t type, float startt_x, float startt_y, float startt_z, float endt_x, float endt_y,
                 float endt_z, float time, std::string param); // type 1: mirrored
    void startAction();
    void onStartComp();
    void onEndComp();
    COMPONENT(BattleCutInComponent)

private:
    void slide(Vec3 to, float delay, const char* then);
    Vec3 startTr{}, endTr{};
    float totaltime = 0;
};
}
