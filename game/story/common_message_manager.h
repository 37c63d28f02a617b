#pragma once
// A story's window that tells a short talk by itself, on any screen: names, texts, taps and pages, without the rest of
// a story.
//
//     window->Init();
//     window->SetMessageBlock("◆店主\n恭喜你！[k]還要再試一次嗎？", [this] { goOn(); });
//
// The block always ends and calls back, also when its window is hidden or another block takes its place.
#include "game/story/script_message_manager.h"

namespace game {
class CommonMessageManager : public ScriptMessageManager {
public:
    enum class PlaySpeed : int32_t { NONE, PAUSE, NORMAL, FAST };

    void Init(); // before each block: an empty window, out of sight
    void Quit(); // the window goes, whatever it told
    void SetMessageBlock(const std::string& block, Callback whenOver = {});
    void SetMessageSpeed(PlaySpeed speed) { playSpeed = speed; } // PAUSE holds what comes next
    void SetTouchCallback(Callback whenTouched) { touchCallbackFunc = std::move(whenTouched); } // of the next tap
    void OnClickWindow() override;
    void update() override;
    void disable() override;
    COMPONENT(CommonMessageManager)

private:
    struct Entry {
        std::string tag, data; // without a tag it is text
    };
    std::vector<Entry> read(const std::string& block) const;
    Task tell(std::vector<Entry> entries);
    void showName();
    void end();
    std::string waitTalkName; // holds for the next block too
    PlaySpeed playSpeed = PlaySpeed::NORMAL;
    Callback callbackFunc, touchCallbackFunc;
};
}
