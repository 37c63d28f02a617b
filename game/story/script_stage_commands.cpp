// Commands about the background, the frame around it, stills, masks, and scenes with actors.
#include "engine/view/renderer.h"
#include "game/assets/asset_manager.h"
#include "game/figure/ex_ui_mesh_renderer.h"
#include "game/story/script_action_adv_prefab_controller.h"
#include "game/story/script_commands.h"
#include "game/story/script_replace_string.h"

namespace game {
namespace {
// Turns the commands about the background, frame, stills, mask and actors into calls on the
// player. A handler checks its values and the player's flags first; if a background or frame is
// still busy, the command asks to be tried again after that wait, and otherwise it starts the work
// and mostly waits for the loading alone. A captured still stays in the player until
// captureRelease. Commands for actors do nothing until advSet has set up their scene. The table at
// the end ties each name to its handler and to what it needs beforehand.
void showScene(ScriptCommandCall& c, size_t which, size_t time, const char* loading, const char* fading) {
    auto& m = c.player;
    // SetSceneImage raises both flags and the one for loading falls first, so it is tested first;
    // a command may thus be put off twice, once for each.
    if (m.isBusySceneLoad) return c.tryAgainAfter(loading);
    if (m.isBusyScene) return c.tryAgainAfter(fading);
    // Must be set before SetSceneImage: when nothing can be loaded, that call goes straight on to
    // the fade and reads this time.
    m.sceneCrossFadeTime = c.duration(time);
    m.SetSceneImage(ScriptManager::ConvertBackTextureName(c.text(which)));
    // Only the loading is waited for. The story goes on during the fade, and the next background
    // waits for its end above.
    c.waitFor(loading);
}
void scene(ScriptCommandCall& c) {
    if (c.require(c.hasAtLeast(1))) showScene(c, 1, 2, "sceneLoad", "scene");
}
void masterScene(ScriptCommandCall& c) {
    // Gender index 1 takes the first image, any other the second; the time follows as the third
    // value.
    if (c.require(c.hasAtLeast(2)))
        showScene(c, ScriptReplaceString::GetPlayerGenderIndex() == 1 ? 1 : 2, 3, "masterSceneLoad", "masterScene");
}
template<bool isTop> void pictureFrame(ScriptCommandCall& c) {
    auto& m = c.player;
    if (m.isBusyPictureFrameLoad) return c.tryAgainAfter("pictureFrameLoad");
    if (m.isBusyPictureFrame) return c.tryAgainAfter("pictureFrame");
    // No value at all means the same as "off". Clearing can't be refused here, as both flags were
    // found down above.
    if (c.pd.empty() || c.text(1) == "off") {
        m.ClearPictureFrameImage();
        return;
    }
    m.SetPictureFrameImage(c.text(1), isTop);
    c.waitFor("pictureFrameLoad");
}
void capture(ScriptCommandCall& c) {
    auto& m = c.player;
    // The mesh lets go of the old still before its texture is handed to RenderCameraSwap.
    m.meshCaptureBase->ClearImage();
    auto still = m.RenderCameraSwap(m.captureTexture);
    if (!c.require(bool(still), "capture error")) return;
    m.captureTexture = still;
    m.meshCaptureBase->SetImage(still);
    // Transparent for now: taking a still doesn't yet show it.
    m.meshCaptureBase->SetTweenColor({1, 1, 1, 0});
}
void captureRelease(ScriptCommandCall& c) {
    auto& m = c.player;
    // Nothing was captured, or it has been released already.
    if (!m.captureTexture) return;
    m.meshCaptureBase->SetTweenColor(Colour(0));
    // The mesh must drop the texture before it is released.
    m.meshCaptureBase->ClearImage();
    RenderTexture::release(m.captureTexture);
    m.captureTexture = nullptr;
}

// ---- the mask that figures may stay inside or outside of
void spriteMaskSet(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(1))) return;
    auto& m = c.player;
    auto name = ScriptManager::ConvertSpriteMaskName(c.raw(1));
    // Raised before the load is asked for, so that an answer coming at once can lower it.
    m.isSpriteMaskLoading = true;
    auto whenLoaded = m.whileAlive([&m](const Ref<AssetData>& data) {
        m.isSpriteMaskLoading = false;
        // A failed load still ends the wait above and leaves the mask as it was.
        if (!data) return;
        m.spriteMask->texture(data->GetObject<Texture>());
        m.spriteMask->pixelsPerUnit(1);
        m.spriteMask->gameObject().isActive(true);
        AssetManager::releaseAsset(data);
    });
    // When the load is refused, the flag is lowered by hand and the command fails without waiting.
    if (!AssetManager::loadAssetStorage(name, whenLoaded)) {
        m.isSpriteMaskLoading = false;
        c.error = name + " is not found";
        return;
    }
    c.waitFor("spriteMaskSet");
}

// ---- scenes with actors, in place of the stage
void advSet(ScriptCommandCall& c) {
    auto& scene = *c.player.scriptActionAdvPrefabController;
    // A second scene is ignored as long as one is set up.
    if (!c.hasAtLeast(1) || scene.isSetup) return;
    scene.Setup(c.text(1));
    c.waitFor("advSet");
}
void advPrepare(ScriptCommandCall& c) {
    auto& m = c.player;
    auto& scene = *m.scriptActionAdvPrefabController;
    if (!scene.isSetup) return;
    scene.Prepare(c.raw(1));
    // The mesh of the stage gives way to the one for the actors, which shows the scene's own
    // texture; hence Prepare comes before.
    m.meshRenderBase->gameObject().isActive(false);
    m.meshAdvPrefabRenderBase->gameObject().isActive(true);
    m.meshAdvPrefabRenderBase->SetImage(scene.renderTexture);
    m.meshAdvPrefabRenderBase->SetTweenColor(Colour(1));
}
void advRelease(ScriptCommandCall& c) {
    auto& scene = *c.player.scriptActionAdvPrefabController;
    if (!scene.isSetup) return;
    // The mesh shows a texture taken from the scene, so the actors are hidden before the scene is
    // released.
    c.player.hideActors();
    scene.Release();
}
// The method to call is a template argument, so showing and hiding share these checks.
template<void (ScriptActionAdvPrefabController::*act)(const std::string&)> void advActor(ScriptCommandCall& c) {
    auto& scene = *c.player.scriptActionAdvPrefabController;
    if (c.hasAtLeast(1) && scene.isSetup) (scene.*act)(c.text(1));
}
void advPlayAnimator(ScriptCommandCall& c) {
    auto& scene = *c.player.scriptActionAdvPrefabController;
    // Left out on a line that is jumped over.
    if (!c.player.IsJumpLine() && c.hasAtLeast(2) && scene.isSetup) scene.PlayAnimator(c.text(1), c.text(2));
}

// Commands with an empty handler are listed so that their names are known and, for advSoundSet,
// its sounds are among what the story needs.
constexpr ScriptCommand commands[] = {
    {"scene", scene, Needs::Back},
    {"masterScene", masterScene, Needs::BackByGender, Branches::ByPlayer},
    {"pictureFrame", pictureFrame<false>, Needs::Frame},
    {"pictureFrameTop", pictureFrame<true>, Needs::Frame},
    {"capture", capture},
    {"captureRelease", captureRelease},
    {"advSet", advSet, Needs::Actors},
    {"advPrepare", advPrepare},
    {"advRelease", advRelease},
    {"advActorShow", advActor<&ScriptActionAdvPrefabController::SetShow>},
    {"advActorHide", advActor<&ScriptActionAdvPrefabController::SetHide>},
    {"advPlayAnimator", advPlayAnimator},
    {"advSoundSet", [](ScriptCommandCall&) {}, Needs::Sound}, // its sounds are there before the story begins
    {"spriteMaskSet", spriteMaskSet, Needs::Mask},
    {"spriteMaskOn", [](ScriptCommandCall&) {}}, // the mask is on as soon as it is set
    {"spriteMaskOff", [](ScriptCommandCall& c) { c.player.clearSpriteMask(); }},
};
const ScriptCommandFamily family(commands);
}
}
