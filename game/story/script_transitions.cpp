// From one picture to the next: colour fades, the shared mask, flashes and wipes.
#include "engine/scene/tween.h"
#include "game/assets/asset_manager.h"
#include "game/figure/ex_ui_mesh_renderer.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_log_message.h"
#include "game/story/script_manager.h"
#include "game/story/script_message_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
static constexpr Colour Clear(0), Black(0, 0, 0, 1);
static Colour colourOf(const std::string& name) { return ScriptManager::ConvertMovieColor(name); }

// ---- the fade: a colour over the stage, or the stage itself
void ScriptManager::clearBehindColour() {
    // StartFade and StartMask come here for "clear" while a colour still covers the stage, so that
    // message, effects, flash and wipe vanish unseen and none of them shows up once the colour
    // lifts.
    messageManager->OffScreen();
    messageManager->ClearText();
    if (scriptLoop.ShouldAddLogMessage(executeWaitIndex)) logMessage->ReturnText();
    InitEffect();
    InitFlash();
    InitWipe();
}
// With a duration of zero or less the end colour is set at once and isExecuteFade stays off.
// Otherwise the flag holds until the tween calls EndExecuteFade, and StartFade and StartFadeMove
// refuse until then.
bool ScriptManager::fadeTo(ExUIMeshRenderer& mesh, Colour from, Colour to, float duration, Text name) {
    if (duration <= 0) {
        mesh.SetTweenColor(to);
        return true;
    }
    // Begin gets only the end colour, so the start colour has to be on the mesh before it.
    mesh.SetTweenColor(from);
    TweenRendererColor::Begin(mesh.gameObject(), duration, to).onFinished.set(whileAlive([this] { EndExecuteFade(); }));
    fadeName = name;
    isExecuteFade = true;
    return true;
}
bool ScriptManager::StartFade(Text name, bool isIn, float duration, Text withFrameOption) {
    if (isExecuteFade) return false;
    auto hub = CommonUI::Instance();
    if (hub && (withFrameOption == "withFrameFadeout" || withFrameOption == "withFrameFadein")) {
        for (auto frame : {hub->GetMaskImgLeftObject(), hub->GetMaskImgRightObject()})
            AlphaTween::begin(*frame, duration, withFrameOption == "withFrameFadein" ? 1 : 0);
    }
    // Here the stage picture itself changes its alpha, from 0 to 1 for in and from 1 to 0 for out.
    // An out comes this way only when no colour lies over the stage.
    if (name == "clear" && (isIn || fadeColor.a <= 0))
        return fadeTo(*meshRenderBase, {1, 1, 1, isIn ? 0 : 1}, {1, 1, 1, isIn ? 1 : 0}, duration, name);
    // An alpha above 0 in fadeColor means that an earlier fade still covers the stage. The stage
    // is made transparent under it, and isIn = true then turns the request into lifting that
    // colour, which keeps its red, green and blue.
    if (name == "clear") { // what the colour covers goes first
        clearBehindColour();
        meshCaptureBase->SetTweenColor(Clear);
        meshCaptureBase->ClearImage();
        tintStage({1, 1, 1, 0});
        isIn = true;
    } else {
        fadeColor = colourOf(name);
    }
    // fadeColor holds the end state and the start gets the opposite alpha: "black" with isIn false
    // runs from 0 to 1 and leaves fadeColor.a at 1, which the next "clear" reads.
    fadeColor.a = isIn ? 0 : 1;
    return fadeTo(*meshFadeBase, {Vec3(fadeColor), isIn ? 1 : 0}, fadeColor, duration, name);
}
bool ScriptManager::Fade(Text name, bool isIn, float duration) {
    return Instance() && Instance()->StartFade(name, isIn, duration);
}
bool ScriptManager::IsBusyFade() { return Instance() && Instance()->isExecuteFade; }
// Starts from the colour now on the mesh, so a half-covered stage doesn't jump. The level stays in
// fadeColor.a: after a level of 0.5, a "clear" out lifts the colour instead of fading the stage
// picture.
bool ScriptManager::StartFadeMove(Text name, float duration, float level) {
    if (isExecuteFade || name == "clear") return false;
    fadeColor = colourOf(name);
    fadeColor.a = level;
    return fadeTo(*meshFadeBase, meshFadeBase->GetTweenColor(), fadeColor, duration, name);
}
void ScriptManager::EndExecuteFade() {
    fadeName.clear();
    isExecuteFade = false;
}

// ---- the mask that all screens share
bool ScriptManager::StartMask(Text name, bool isIn, float duration) {
    if (IsJumpLine()) { // nobody sees it; what holds at the end is kept
        maskOnWhileJumping = !isIn && name != "clear";
        return false;
    }
    auto hub = CommonUI::Instance();
    if (!hub) return true;
    if (!isIn && name != "clear") {
        auto kind = name == "black"   ? MaskFade::Kind::BLACK
                    : name == "white" ? MaskFade::Kind::WHITE
                                      : MaskFade::Kind::NONE;
        // Names other than "black" and "white" start no mask, yet the call still returns true.
        if (kind != MaskFade::Kind::NONE) hub->maskFadeout(kind, duration);
        return true;
    }
    // Only "clear" gets here with isIn false. The stage is emptied and the fade reset while the
    // mask still hides them, then the mask opens as for an ordinary fade in.
    if (!isIn) {
        clearBehindColour();
        InitFade();
    }
    hub->maskFadein(duration);
    return true;
}

// ---- flashes: over everything, or just behind a figure
ScriptManager::Flash& ScriptManager::flashOf(bool isDep) { return isDep ? flashDep : flash; }
// Stops both ways in which a next step may be pending, the tween and the delayed call, before the
// state is reset. The names given to cancelCalls must match those used by callLater in stepFlash.
void ScriptManager::endFlash(bool isDep) {
    auto& f = flashOf(isDep);
    auto& mesh = isDep ? *charaMeshFlashBase : *meshFlashBase;
    if (auto tween = mesh.gameObject().get<TweenRendererColor>()) tween->isEnabled(false);
    cancelCalls(isDep ? "OnFlashDepRequest" : "OnFlashRequest");
    mesh.SetTweenColor(Clear);
    f = {};
    (isDep ? isExecuteFlashDep : isExecuteFlash) = false;
}
// The state and the flag must be in place before stepFlash, which returns at once when the flag is
// off.
bool ScriptManager::beginFlash(bool isDep, Flash wanted) {
    auto& isExecuting = isDep ? isExecuteFlashDep : isExecuteFlash;
    if (isExecuting) return false;
    flashOf(isDep) = std::move(wanted);
    isExecuting = true;
    stepFlash(isDep);
    return true;
}
// Runs one leg of the flash and arranges the next. count 0 means that the leg to colour1 comes
// next, 1 that it has been started. A "once" with times 0.2 and 0.3 goes to colour1 in 0.2, to
// colour2 in 0.3 and then ends; names other than "once" and "pingpong" repeat these two legs until
// EndFlash.
void ScriptManager::stepFlash(bool isDep) {
    if (!(isDep ? isExecuteFlashDep : isExecuteFlash)) return;
    auto& f = flashOf(isDep);
    auto& mesh = isDep ? *charaMeshFlashBase : *meshFlashBase;
    if (isDep) placeFlashBehindFigure();
    bool isOnce = f.name == "once";
    auto colour = f.colour1, shown = mesh.GetTweenColor();
    float duration = f.time1;
    if (shown.a <= 0) mesh.SetTweenColor({Vec3(colour), 0}); // else it would come through grey
    // EndFlash only marks the state, so the fade-out begins here, after the running leg is over,
    // and from the colour then shown.
    if (f.isEnding) {
        if (f.timeOut <= 0) return endFlash(isDep);
        colour = {Vec3(shown), 0};
        duration = f.timeOut;
    } else if (f.count == 0) {
        f.count = 1;
        if (duration <= 0 && isOnce && f.time2 <= 0) return endFlash(isDep);
    } else if (f.name == "pingpong") {
        // count stays 1, so each later step sets colour2 and runs to colour1 over time2.
        mesh.SetTweenColor(f.colour2);
        duration = f.time2;
        if (duration <= 0) colour = f.colour2; // it has no way back
    } else {
        f.count = 0;
        colour = f.colour2;
        duration = f.time2;
    }
    // In "once", count is back at 0 only after the leg to colour2 was chosen, which makes that leg
    // the last.
    bool isLast = f.isEnding || (isOnce && f.count == 0);
    if (isLast) f.isEnding = true;
    auto next = whileAlive([this, isDep, isLast] { isLast ? endFlash(isDep) : stepFlash(isDep); });
    if (duration > 0) {
        TweenRendererColor::Begin(mesh.gameObject(), duration, colour).onFinished.set(next);
        return;
    }
    // A leg without duration is followed by a short delayed call, not a direct one: with both
    // times at 0 a repeating flash would otherwise call itself without end. On the last leg,
    // timeOut 0 makes the delayed step go straight to endFlash.
    mesh.SetTweenColor(colour);
    if (isLast) f.timeOut = 0;
    callLater(isDep ? "OnFlashDepRequest" : "OnFlashRequest", 0.001);
}
// Runs at each step, so the layer follows a figure whose depth has changed. With no figure in the
// slot, the depth of effectBase is used.
void ScriptManager::placeFlashBehindFigure() {
    auto behind = figure(flashDepNum);
    auto& layer = charaMeshFlashBase->gameObject();
    auto place = layer.localPosition();
    layer.localPosition({place.x, place.y, (behind ? behind->GetDepthPos() : effectBase->localPosition().z) + 0.1f});
}
bool ScriptManager::StartFlash(Text name, float duration1, float duration2, Colour color1, Colour color2) {
    return beginFlash(false, {name, duration1, duration2, 0, color1, color2});
}
void ScriptManager::OnFlashRequest() { stepFlash(false); }
void ScriptManager::EndFlash(float duration) {
    flash.isEnding = isExecuteFlash;
    flash.timeOut = duration;
}
void ScriptManager::InitFlashCommand() { endFlash(false); }
bool ScriptManager::StartFlashDep(Text name, int32_t dep, float duration1, float duration2, Colour color1,
                                  Colour color2) {
    flashDepNum = dep;
    return beginFlash(true, {name, duration1, duration2, 0, color1, color2});
}
void ScriptManager::OnFlashDepRequest() { stepFlash(true); }
void ScriptManager::EndFlashDep(float duration) {
    flashDep.isEnding = isExecuteFlashDep;
    flashDep.timeOut = duration;
}
void ScriptManager::InitFlashDepCommand() { endFlash(true); }

// ---- wipes: a black layer whose texture says which places go first
static const char* const Gradation = "_Gradation";
// A running wipe blocks a new one, but a filter can be replaced: it never reaches EndExecuteWipe
// after loading and would otherwise block for good.
bool ScriptManager::loadWipe(Text name, bool isFilter, bool isIn, std::array<float, 6> values) {
    if (isLoadWipe || (isExecuteWipe && !isWipeFilter)) return false;
    wipeName = name;
    isWipeFilter = isFilter;
    isWipeIn = isIn;
    std::tie(wipeDuration, wipeLevel, wipeParam1, wipeParam2, wipeParam3, wipeParam4) =
        std::tie(values[0], values[1], values[2], values[3], values[4], values[5]);
    // Both flags are set before the request, since EndLoadWipe depends on them however early it is
    // called.
    isExecuteWipe = isLoadWipe = true;
    auto whenLoaded = whileAlive([this](const Ref<AssetData>& data) { EndLoadWipe(data); });
    if (AssetManager::loadAssetStorage(name, whenLoaded)) return true;
    isLoadWipe = false;
    EndExecuteWipe();
    return false;
}
bool ScriptManager::StartWipe(Text name, bool isIn, float duration, float level, float cvcenter, float cvcentersize,
                              float cvleft, float cvright) {
    return loadWipe(name, false, isIn, {duration, level, cvcenter, cvcentersize, cvleft, cvright});
}
// For a filter, duration is no time but the share of the full volume to hold: with level 0, a
// duration of 0.5 sets 0.5019608.
bool ScriptManager::SetWipeFilter(Text name, float duration, float level, float cvcenter, float cvcentersize,
                                  float cvleft, float cvright) {
    return loadWipe(name, true, false, {duration, level, cvcenter, cvcentersize, cvleft, cvright});
}
// Five strips, whose borders the four numbers move.
std::vector<Vec3> ScriptManager::GetHorizontal5Split(float center, float centerSize, float left, float right) {
    // Returns six columns of two points each. With all four numbers 0 they stand at 0, 1/512, 1/2,
    // 1/2, 511/512 and 1, the same as in GetHorizontal5SplitUv, so the picture is undistorted. A
    // centerSize of 0.2 gives w = 0.1: the middle columns move to 0.4 and 0.6 and the outer ones
    // to -0.1 and 1.1.
    auto h = center / 2, w = std::max(0.0f, centerSize / 2), l = left < 0 ? left / 2 : 0,
         r = right < 0 ? -right / 2 : 0;
    auto a = std::clamp(left, 0.0f, 1.0f), b = 1 - std::clamp(right, 0.0f, 1.0f);
    float columns[] = {std::min(h, 0.0f) + l - w,
                       h + l + a * 127 / 256 + 1.0f / 512 - w,
                       h + 0.5f - w,
                       h + 0.5f + w,
                       h + r + b * 127 / 256 + 257.0f / 512 + w,
                       std::max(h, 0.0f) + 1 + r + w};
    std::vector<Vec3> vertices;
    for (auto x : columns) {
        vertices.push_back({x, 0, 0});
        vertices.push_back({x, 1, 0});
    }
    return vertices;
}
// The order must match GetHorizontal5Split point for point. Both middle columns have u = 0.5, so
// the strip between them stretches the centre of the picture.
std::vector<Vec2> ScriptManager::GetHorizontal5SplitUv() {
    std::vector<Vec2> uvs;
    for (auto u : {0.0f, 1.0f / 512, 0.5f, 0.5f, 511.0f / 512, 1.0f}) {
        uvs.push_back({u, 1});
        uvs.push_back({u, 0});
    }
    return uvs;
}
void ScriptManager::EndLoadWipe(const Ref<AssetData>& data) {
    isLoadWipe = false;
    if (!isExecuteWipe) {
        if (data) AssetManager::releaseAsset(data); // it was reset meanwhile
        return;
    }
    if (!data) return EndExecuteWipe();
    // Two triangles for each of the five strips; column k owns the points 2k and 2k + 1.
    static const std::vector<int32_t> wipeExCutVarTriangles{0, 3, 1, 0, 2, 3, 2, 5, 3, 2, 4,  5, 4, 7,  5,
                                                            4, 6, 7, 6, 9, 7, 6, 8, 9, 8, 11, 9, 8, 10, 11};
    bool isStrips =
        data->Name() == "Wipe/cutVer" && (wipeParam1 != 0 || wipeParam2 != 0 || wipeParam3 != 0 || wipeParam4 != 0);
    exWipeType = isStrips ? ExWipeType::CutVar : ExWipeType::None;
    meshExWipeBase->gameObject().isActive(isStrips);
    meshWipeBase->gameObject().isActive(!isStrips);
    if (isStrips)
        meshExWipeBase->SetUserMesh(GetHorizontal5Split(wipeParam1, wipeParam2, wipeParam3, wipeParam4),
                                    GetHorizontal5SplitUv(), wipeExCutVarTriangles);
    ExUIMeshRenderer& layer = isStrips ? *meshExWipeBase : *meshWipeBase;
    // The new texture goes on before the previous asset is released; wipeAssetData then keeps the
    // new one until it is replaced.
    layer.SetImage(data->GetObject<Texture>());
    if (wipeAssetData) AssetManager::releaseAsset(wipeAssetData);
    wipeAssetData = data;
    layer.SetTweenColor(Black);
    auto material = layer.material();
    // -1 marks a material without the gradation number. A softer edge needs a longer way to full
    // cover: level 0.5 gives 1.5039216.
    auto soft = material && material->has(Gradation) ? wipeLevel : -1;
    if (soft >= 0) material->number(Gradation, soft);
    auto full = std::max(soft, 0.0f) + 1.0039216f;
    if (isWipeFilter) return layer.SetTweenVolume(full * wipeDuration);
    // Volume 0 leaves the stage open and full covers it, so a wipe in runs down and a wipe out
    // runs up.
    layer.SetTweenVolume(isWipeIn ? full : 0);
    if (wipeDuration <= 0) {
        layer.SetTweenVolume(isWipeIn ? 0 : full);
        return EndExecuteWipe();
    }
    TweenRenderVolume::Begin(layer.gameObject(), wipeDuration, isWipeIn ? 0 : full).onFinished.set(whileAlive([this] {
        EndExecuteWipe();
    }));
}
void ScriptManager::EndExecuteWipe() {
    if (isWipeIn) // also when its picture is missing: the stage doesn't stay black
        for (auto wipe : std::initializer_list<ExUIMeshRenderer*>{meshWipeBase, meshExWipeBase})
            wipe->SetTweenVolume(0);
    // After a wipe out the volume is above 0 and the layer stays on, keeping the stage covered.
    if (meshWipeBase->GetTweenVolume() <= 0) meshWipeBase->gameObject().isActive(false);
    wipeName.clear();
    isExecuteWipe = false;
}
}
