/*
 * Shows the logos in turn and stores the app's version, so that IsPLayLogo says no until the
 * version changes. Init starts the show as a task named "logos", which Quit stops by that name.
 * Meanwhile ConnectMark reports progress to the bar, until it reaches 1 or the object is disabled.
 */
#include "game/boot/logo_main.h"
#include "engine/device/preferences.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "game/common/settings.h"
#include "game/ui/common/connect_mark.h"

namespace game {
FIELDS(LogoMain, logos, progressBase, progressBar, progressLabel, showTime)

static constexpr float FirstDelay = 0.1f;

bool LogoMain::IsPLayLogo() { return Preferences::plain().getText(SAVE_KEY, "none") != settings::text("app.version"); }
void LogoMain::Init(std::function<void()> callback) {
    // Stored at the start, so logos that are cut short also count as shown.
    Preferences::plain().setText(SAVE_KEY, settings::text("app.version"));
    gameObject().isActive(true);
    progressBase->isActive(false);
    for (auto logo : logos->children()) logo->isActive(false);
    ConnectMark::OnMiniProgressBarChange =
        whileAlive([this](float part, const std::string& text) { ShowProgressBar(part, text); });
    run(play(std::move(callback)), "logos");
}
Task LogoMain::play(std::function<void()> callback) {
    if (!logos->children().empty()) co_await seconds(FirstDelay);
    for (auto logo : logos->children()) {
        logo->isActive(true); // its own tweens fade it in and out
        co_await seconds(showTime);
        logo->isActive(false);
    }
    if (callback) callback();
}
void LogoMain::Quit() {
    // Ends the task wherever it stands; if the logos weren't through yet, the callback given to
    // Init doesn't run.
    stop("logos");
    gameObject().isActive(false);
}
void LogoMain::ShowProgressBar(float progress, const std::string& tips) {
    bool isRunning = progress < 1;
    progressBase->isActive(isRunning);
    if (!isRunning) {
        ConnectMark::OnMiniProgressBarChange = nullptr;
        return;
    }
    progressBar->value(progress);
    progressLabel->text(tips);
}
void LogoMain::disable() { ConnectMark::OnMiniProgressBarChange = nullptr; }
}
