// The stage itself: who speaks, the background, the frame around it, and how the camera looks at it.
#include "engine/core/random.h"
#include "engine/scene/tween.h"
#include "engine/view/camera.h"
#include "engine/view/label.h"
#include "game/assets/asset_manager.h"
#include "game/figure/ex_ui_sprite_renderer.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_manager.h"

namespace game {
// Changes what the stage shows: it dims the figures that aren't speaking, swaps backgrounds and
// frames, and moves, turns, stretches and shakes the view. Work that takes time raises a flag, and
// the callback at its end lowers it; a background, frame or stretch asked for meanwhile is refused
// with false. A background passes through SetSceneImage, OnLoadEndScene and OnCrossFadeEndScene in
// this order, while two sprites take turns as the visible one. The callbacks are wrapped in
// whileAlive because they may come long after the call that set them.
template<class T> static void stopTween(GameObject& object) {
    if (auto tween = object.get<T>()) tween->isEnabled(false);
}

// ---- who speaks stands out, the others are dimmed
void ScriptManager::SetTalkName(Text name) {
    // Four words are switches and not names. They leave talkMaskName as it is, and since the
    // search below runs in any case, "on" dims the others again for the speaker named before.
    auto speaker = ConvertNameString(name);
    if (speaker == "on" || speaker == "off")
        isTalkMask = speaker == "on";
    else if (speaker == "depthOn" || speaker == "depthOff")
        isTalkDepth = speaker == "depthOn";
    else
        talkMaskName = speaker;
    // Slots may be empty, hence the test before the name is compared. If two figures share a name,
    // the first slot wins.
    auto found = std::ranges::find_if(charaList, [&](auto& each) { return each && each->TalkName() == talkMaskName; });
    bool isThere = isTalkMask && !talkMaskName.empty() && found != charaList.end();
    // The place in charaList is also the slot number; -1 means that nobody stands out.
    SetTalkIndex(isThere ? int32_t(found - charaList.begin()) : -1);
}
void ScriptManager::SetTalkIndex(int32_t index) {
    for (int32_t slot = 0; slot < CHARA_MAX; ++slot) {
        auto each = figure(slot);
        if (!each) continue;
        // With index 2, every figure but the one in slot 2 is dimmed. With -1 nobody is dimmed,
        // and all go back to their own depth below.
        each->SetTalkMask(index >= 0 && slot != index);
        if (slot == index && isTalkDepth)
            each->SetTalkDepth();
        else
            each->RecoverDepth();
    }
}
bool ScriptManager::IsWaitTalk() const {
    return std::ranges::any_of(charaList,
                               [](auto& each) { return each && (each->IsLoad() || each->IsMoveAlphaWaitTalk()); });
}

// ---- the background: the new one fades in before the old one
bool ScriptManager::SetSceneImage(Text fileName) {
    if (isBusyScene || isBusySceneLoad) return false;
    isBusyScene = isBusySceneLoad = true;
    // A background that doesn't exist is replaced by the one for "0".
    auto name = AssetManager::isExistAssetStorage(fileName) ? fileName : ConvertBackTextureName("0");
    // sceneMainIndex 1 means that backSprite1 is showing, so backSprite2 gets the new image; after
    // the fade the index is 0 and the roles are reversed.
    auto& next = sceneMainIndex == 1 ? *backSprite2 : *backSprite1;
    // It starts transparent and moved to z -1, and returns to z 0 when the fade is over.
    next.SetTweenColor({1, 1, 1, 0});
    next.gameObject().localPosition({0, 0, -1});
    next.SetAssetImage(name, whileAlive([this] { OnLoadEndScene(); }));
    // If even the replacement is missing, the end of loading is reported by hand, or both flags
    // could stay up and block later backgrounds. Should the sprite report it too, the second call
    // does nothing.
    if (!AssetManager::isExistAssetStorage(name)) OnLoadEndScene();
    return true;
}
void ScriptManager::OnLoadEndScene() {
    // Lowers the flag and lets only the first call after a request through.
    if (!std::exchange(isBusySceneLoad, false)) return;
    if (sceneCrossFadeTime <= 0) return OnCrossFadeEndScene();
    auto& next = sceneMainIndex == 1 ? *backSprite2 : *backSprite1;
    auto& fade = TweenRendererColor::Begin(next.gameObject(), sceneCrossFadeTime, Colour(1));
    fade.onFinished.set(whileAlive([this] { OnCrossFadeEndScene(); }));
}
void ScriptManager::OnCrossFadeEndScene() {
    if (!std::exchange(isBusyScene, false)) return;
    // Both sprites must be picked before the index is turned over, or they would be mistaken for
    // each other.
    auto &next = sceneMainIndex == 1 ? *backSprite2 : *backSprite1,
         &old = sceneMainIndex == 1 ? *backSprite1 : *backSprite2;
    sceneMainIndex = 1 - sceneMainIndex;
    // Without a fade nothing has made the new sprite visible yet, so its colour is set here in any
    // case.
    next.SetTweenColor(Colour(1));
    next.gameObject().localPosition({});
    renderTextureCamera->background({0, 0, 0, 1}); // the screen below doesn't show at its edges when the stage shakes
    old.SetTweenColor({1, 1, 1, 0});
    old.ClearImage();
}

// ---- the frame around it
bool ScriptManager::SetPictureFrameImage(Text fileName, bool isTop) {
    if (isBusyPictureFrame || isBusyPictureFrameLoad) return false;
    isBusyPictureFrame = isBusyPictureFrameLoad = true;
    auto& frame = pictureFrameSprite->gameObject();
    // Only the depth depends on isTop; x and y stay as they were.
    auto place = frame.localPosition();
    frame.localPosition({place.x, place.y, isTop ? PICTURE_FRAME_Z_POS_TOP : PICTURE_FRAME_Z_POS_NORMAL});
    frame.isActive(true);
    auto asset = ConvertPictureFrameImageName(fileName);
    // A missing image ends the loading at once, so that the flags don't block the next frame.
    if (AssetManager::isExistAssetStorage(asset))
        pictureFrameSprite->SetAssetImage2(asset, fileName, whileAlive([this] { OnLoadEndPictureFrame(); }));
    else
        OnLoadEndPictureFrame();
    return true;
}
void ScriptManager::OnLoadEndPictureFrame() { isBusyPictureFrame = isBusyPictureFrameLoad = false; }
bool ScriptManager::ClearPictureFrameImage() {
    // A load still under way could otherwise fill the frame after it was cleared.
    if (isBusyPictureFrame || isBusyPictureFrameLoad) return false;
    pictureFrameSprite->ClearImage();
    pictureFrameSprite->gameObject().isActive(false);
    return true;
}

// ---- the camera
bool ScriptManager::StartCamera(float duration, Vec3 position, float scale) {
    // With no duration nobody has to wait for the camera.
    isExecuteCamera = duration > 0;
    // Size and place belong to two objects but take the same time, so the end of one stands for
    // both.
    auto& zoom = ScaleTween::begin(*cameraScale, duration, {scale, scale, 1});
    PositionTween::begin(*cameraPosition, duration, position);
    zoom.onFinished.set(whileAlive([this] { EndExecuteCamera(); }));
    return true;
}
void ScriptManager::EndExecuteCamera() { isExecuteCamera = false; }
bool ScriptManager::SetCameraRoll(float rollZ, Vec3 centerOffset) {
    // A turn still running would overwrite the angle set below.
    stopTween<RotationTween>(*cameraRoll1);
    cameraRoll1->localEulerAngles({0, 0, rollZ});
    // The two offsets are equal and opposite, so they have to be changed together.
    cameraRoll1->localPosition(-centerOffset);
    cameraRoll2->localPosition(centerOffset);
    // The turn stopped above can't be relied on to report its end.
    isExecuteCameraRoll = false;
    return true;
}
bool ScriptManager::StartCameraRoll(float duration, float rollZ) {
    isExecuteCameraRoll = duration > 0;
    auto& turn = UIScriptChara::turn(*cameraRoll1, duration, rollZ);
    turn.onFinished.set(whileAlive([this] { EndExecuteCameraRoll(); }));
    return true;
}
void ScriptManager::EndExecuteCameraRoll() { isExecuteCameraRoll = false; }

bool ScriptManager::StartStretch(Text name, bool isIn, float duration, float scale) {
    if (isExecuteStretch) return false;
    struct Way {
        Vec2 scaled, moved; // which directions grow, and to which side the stage goes
    };
    static const std::unordered_map<std::string_view, Way> ways{{"full", {{1, 1}, {}}},
                                                                {"horizontally", {{1, 0}, {}}},
                                                                {"vertical", {{0, 1}, {}}},
                                                                {"horizontallyLeft", {{1, 0}, {1, 0}}},
                                                                {"horizontallyRight", {{1, 0}, {-1, 0}}},
                                                                {"verticalUp", {{0, 1}, {0, 1}}},
                                                                {"verticalDown", {{0, 1}, {0, -1}}}};
    Vec3 size(1), place(0);
    // On the way back the name isn't looked up: size 1 and place 0 undo any stretch.
    if (!isIn) {
        auto way = ways.find(name);
        if (way == ways.end()) {
            fail("there is no stretch " + name);
            return false;
        }
        size = {way->second.scaled.x > 0 ? scale : 1, way->second.scaled.y > 0 ? scale : 1, 1};
        // For "horizontallyLeft" and scale 1.5 the size is {1.5, 1, 1}, and the shift is {1, 0}
        // times stretchBaseRange times 0.5. At scale 1 there is no shift.
        place = {way->second.moved * stretchBaseRange * (scale - 1), 0}; // its edge on the other side stays
    }
    auto& stage = stretchBase->gameObject();
    auto& tween = ScaleTween::begin(stage, duration, size);
    PositionTween::begin(stage, duration, place);
    // A stretch without duration leaves the flag down, so another may follow at once.
    if (duration <= 0) return true;
    stretchName = name;
    isExecuteStretch = true;
    tween.onFinished.set(whileAlive([this] { EndExecuteStretch(); }));
    return true;
}
void ScriptManager::EndExecuteStretch() {
    stretchName.clear();
    isExecuteStretch = false;
}

void ScriptManager::OnShake() {
    // A call still pending is dropped first, so that a new shake doesn't run beside an old one.
    // Each step orders the next after shakeCycle until step() says no.
    cancelCalls("OnShake");
    if (shaking.step(*shakeRoot)) callLater("OnShake", shaking.shakeCycle);
}
}
