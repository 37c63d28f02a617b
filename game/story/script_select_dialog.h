#pragma once
// The choices that a story offers. A tap tells the choice's place in the list, from 0; the window stays until Close().
// Whoever taps his way through the text, or another window away, answers nothing that he hasn't seen yet.

#include "engine/view/text.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Widget;
}

namespace game {
class ScriptLineMessage;
class UICommonButton;

class ScriptSelectRow : public BaseMonoBehaviour { // one of them
public:
    Wired<UICommonButton> baseButton;
    Wired<Widget> baseSprite;
    Wired<ScriptLineMessage> messageManager, effectMessageManager; // the second grows when it is chosen
    std::function<void()> clicked;
    float takeRoom(); // for what doesn't fit into a line; says how much higher the button is
    void OnClick();
    COMPONENT(ScriptSelectRow)
};

class ScriptSelectDialog : public BaseMonoBehaviour {
public:
    using ClickDelegate = std::function<void(int32_t index)>;
    static constexpr float RowHeight = 57, Lowest = -141;
    Wired<GameObject> rootObject;
    Template<ScriptSelectRow> row;

    void Open(const std::vector<std::string>& selectMessageList, FontFace fontType, ClickDelegate callback);
    void SelectDecide(int32_t index, ClickDelegate callback); // after its animation
    void ListenSoon();                                        // the player sees them now, or sees them again
    void Close();
    void SetActive(bool isOn);
    COMPONENT(ScriptSelectDialog)

private:
    Task decide(int32_t index, ClickDelegate callback);
    std::vector<Ptr<ScriptSelectRow>> rows;
    std::vector<std::string> texts;
    FontFace font = FontFace::Plain;
    ClickDelegate callbackFunc;
    bool isOpen = false;
    double listensFrom = 0; // real time
};
}
