#pragma once
// The makers' logos, one after another, once for each version of the game. A small bar shows how far the download is
// that runs meanwhile.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class ProgressBar;
}
namespace game {
class LogoMain : public BaseMonoBehaviour {
public:
    static constexpr const char* SAVE_KEY = "LogoMain"; // the version that they were shown for
    static bool IsPLayLogo();

    Wired<GameObject> logos; // one below the other
    Wired<GameObject> progressBase;
    Wired<ProgressBar> progressBar;
    Wired<Label> progressLabel;
    float showTime = 1.6f; // seconds for each, with its fades

    void Init(std::function<void()> callback); // runs at the end, at once without logos
    void Quit();
    void ShowProgressBar(float progress, const std::string& tips);
    void disable() override;
    COMPONENT(LogoMain)

private:
    Task play(std::function<void()> callback);
};
}
