#pragma once
// The choices that a story offers. A tap tells the choice's place in the list, from 0.
#include "engine/view/text.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class ScriptSelectDialog : public BaseMonoBehaviour {
public:
    using ClickDelegate = std::function<void(int32_t index)>;
    void Open(const std::vector<std::string>& selectMessageList, FontFace fontType, ClickDelegate callback);
    void SelectDecide(int32_t index, ClickDelegate callback); // after its animation
    void Close();
    void SetActive(bool isOn);
    COMPONENT(ScriptSelectDialog)
};
}
