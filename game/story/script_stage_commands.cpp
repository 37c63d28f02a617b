// Commands about the background, the frame around it, stills and masks.
#include "game/assets/asset_manager.h"
#include "game/figure/ex_ui_mesh_renderer.h"
#include "game/story/script_commands.h"
#include "game/story/script_replace_string.h"

namespace game {
namespace {
void showScene(ScriptCommandCall& c, size_t which, size_t time, const char* loading, const char* fading) {
    auto& m = c.player;
    if (m.isBusySceneLoad) return c.tryAgainAfter(loading);
    if (m.isBusyScene) return c.tryAgainAfter(fading);
    m.sceneCrossFadeTime = c.duration(time);
    m.SetSceneImage(ScriptManager::ConvertBackTextureName(c.text(which)));
    c.waitFor(loading);
}
void scene(ScriptCommandCall& c) {
    if (c.require(c.hasAtLeast(1))) showScene(c, 1, 2, "sceneLoad", "scene");
}
void masterScene(ScriptCommandCall& c) {
    if (c.require(c.hasAtLeast(2)))
        showScene(c, ScriptReplaceString::GetPlayerGenderIndex() == 1 ? 1 : 2, 3, "masterSceneLoad", "masterScene");
}
template<bool isTop> void pictureFrame(ScriptCommandCall& c) {
    auto& m = c.player;
    if (m.isBusyPictureFrameLoad) return c.tryAgainAfter("pictureFrameLoad");
    if (m.isBusyPictureFrame) return c.tryAgainAfter("pictureFrame");
    if (c.pd.empty()) {
        m.ClearPictureFrameImage();
        return;
    }
    m.SetPictureFrameImage(c.text(1), isTop);
    c.waitFor("pictureFrameLoad");
}
void capture(ScriptCommandCall& c) {
    auto& m = c.player;
    m.meshCaptureBase->ClearImage();
    auto still = m.RenderCameraSwap(m.captureTexture);
    if (!c.require(bool(still), "capture error")) return;
    m.captureTexture = still;
    m.meshCaptureBase->SetImage(still);
    m.meshCaptureBase->SetTweenColor({1, 1, 1, 0});
}
void captureRelease(ScriptCommandCall& c) {
    auto& m = c.player;
    if (!m.captureTexture) return;
    m.meshCaptureBase->SetTweenColor(Colour(0));
    m.meshCaptureBase->ClearImage();
    RenderTexture::release(m.captureTexture);
    m.captureTexture = nullptr;
}

constexpr ScriptCommand commands[] = {
    {"scene", scene},
    {"masterScene", masterScene},
    {"pictureFrame", pictureFrame<false>},
    {"pictureFrameTop", pictureFrame<true>},
    {"capture", capture},
    {"captureRelease", captureRelease},
};
}
std::span<const ScriptCommand> scriptStageCommands() { return commands; }
}
