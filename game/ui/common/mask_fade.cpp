#include "game/ui/common/mask_fade.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/scene/tween.h"
#include "engine/view/graphics.h"
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"
#include "engine/view/window.h"
#include "game/assets/asset_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/net/network_ui.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(MaskFade, maskSprite, colliderBase)
CALLABLE(MaskFade, EndFadeout, EndFadein)

namespace {
bool colourOf(MaskFade::Kind kind, Colour& colour) { // leaves the alpha
    if (kind != MaskFade::Kind::BLACK && kind != MaskFade::Kind::WHITE) return false;
    colour = Colour(Vec3(kind == MaskFade::Kind::WHITE), colour.a);
    return true;
}
}

bool MaskFade::IsOnTop() const { return !isExecuteMask_ && maskSprite->alpha() >= 1; }
bool MaskFade::IsDisp() const { return maskSprite->alpha() > 0; }
int32_t MaskFade::Depth() const { return maskSprite->depth(); }
void MaskFade::Depth(int32_t depth) { maskSprite->depth(depth); }
void MaskFade::SetMaskCollider(bool isEnable) { colliderBase->isActive(isEnable); }
void MaskFade::SetInitColor(Kind kind) {
    auto colour = maskSprite->colour();
    if (colourOf(kind, colour)) maskSprite->colour(colour);
}
void MaskFade::Init() {
    stop("pictures");
    if (auto tween = maskSprite->get<ColourTween>(); tween && isExecuteMask_) {
        tween->isEnabled(false);
        maskSprite->colour(tween->to);
    }
    isExecuteMask_ = false;
    maskKind_ = Kind::NONE;
    maskSprite->alpha(0);
    SetMaskCollider(false);
    callOnce(callbackFunc_);
}
void MaskFade::Reboot() {
    callbackFunc_ = nullptr;
    Init();
}

// What opens behind the mask uncovers it afterwards. When it fails, nobody else will.
void MaskFade::tellCovered(Callback callback) {
    try {
        Call(callback);
    } catch (const std::exception& failure) {
        log::error(std::string("behind the mask: ") + failure.what());
        Fadein(MeridelSceneManager::DEFAULT_FADE_TIME);
        if (auto ui = CommonUI::Instance()) ui->OpenNotificationDialogOnFade({}, text("COMMON_SCREEN_FAILED"));
    }
}

void MaskFade::wake() {
    errors_ = log::listen([this](log::Level level, const std::string&) { hasFailed_ |= level == log::Level::Error; });
}
void MaskFade::destroyed() { log::unlisten(errors_); }
void MaskFade::update() {
    constexpr double Patience = 10, LongestDark = 40; // seconds: after a failure, and when nobody knows of any
    auto now = world().clock.realTime;
    if (!IsDisp()) hasFailed_ = false;
    bool isUnderWay = !IsOnTop() || NetworkManager::CommunicationIsBusy() || AssetManager::LoadIsBusy() ||
                      NetworkUi::current().isDuringStartup() || !Pointer::isReachable(*colliderBase) ||
                      (!hasFailed_ && ScriptManager::IsTelling());
    if (isUnderWay) quietSince_ = now;
    if (now < quietSince_ + (hasFailed_ ? Patience : LongestDark)) return;
    hasFailed_ = false;
    quietSince_ = now;
    MeridelSceneManager::leaveFailed();
}

bool MaskFade::isHeadingFor(float alpha) const {
    auto tween = maskSprite->get<ColourTween>();
    return isExecuteMask_ && tween && tween->to.a == alpha;
}
bool MaskFade::fade(Colour from, Colour to, float duration, const char* end) {
    stop("pictures");
    if (duration <= 0 || !maskSprite->isLive()) return false;
    maskSprite->colour(from);
    ColourTween::begin(maskSprite->gameObject(), duration, to).onFinished.set(this, end);
    return isExecuteMask_ = true;
}
bool MaskFade::cover(Kind kind, Colour from, float duration, Callback callback) {
    auto full = Colour(0, 0, 0, 1);
    if (!colourOf(kind, full)) {
        Call(callback);
        return false;
    }
    auto overtaken = std::exchange(callbackFunc_, std::move(callback));
    maskKind_ = kind;
    SetMaskCollider(true);
    if (from == full) duration = std::min(duration, 0.001f); // nobody waits for what is there, but hears of it as usual
    if (!fade(from, full, duration, "EndFadeout")) {
        maskSprite->colour(full);
        EndFadeout();
    }
    Call(overtaken);
    return true;
}
bool MaskFade::Fadeout(Kind kind, float duration, Callback callback) {
    if (isHeadingFor(1)) {
        tellCovered(std::move(callback));
        return false;
    }
    auto from = maskSprite->colour();
    if (from.a <= 0) colourOf(kind, from); // what is still seen of another colour turns into this one
    return cover(kind, from, duration, std::move(callback));
}
bool MaskFade::FadeChangeColor(Kind kind, float duration, Callback callback) {
    if (isHeadingFor(0)) {
        Call(callback);
        return false;
    }
    return cover(kind, maskSprite->colour(), duration, std::move(callback));
}
void MaskFade::EndFadeout() {
    if (auto tween = maskSprite->get<ColourTween>()) tween->isEnabled(false);
    maskSprite->alpha(1);
    isExecuteMask_ = false;
    tellCovered(std::exchange(callbackFunc_, nullptr));
}
static void standStill() { // the next frame takes no game time
    world().post([] {
        auto& clock = world().clock;
        clock.time -= std::exchange(clock.delta, 0);
    });
}
// Nobody sees the pictures of a covered screen appear one by one: the fade begins anew until they are there. Meanwhile
// what has begun behind it stands still, or its beginning would be missed; but first it may show what it needs. What is
// still to be downloaded may take long, so it only has a moment.
static Task awaitPictures(Ptr<ColourTween> fade) {
    constexpr double Beginning = 0.1, LongestDownload = 0.5, LongestWait = 6;
    auto begun = world().clock.realTime;
    for (int32_t drawn = 0; fade;) {
        auto waited = world().clock.realTime - begun;
        bool isLoading =
            AssetManager::LoadIsBusy() && waited < (AssetManager::DownloadIsBusy() ? LongestDownload : LongestWait);
        if (isLoading) drawn = 0; // what arrives asks for its pictures when it is drawn
        bool isMissing = isLoading || (!Texture::areAllLoaded() && waited < LongestWait);
        if (drawn > 1 && !isMissing) co_return; // and all that is seen has been asked for
        fade->reset();
        if (waited > Beginning) standStill();
        drawn += Window::isDrawn();
        co_await nextFrame();
    }
}
bool MaskFade::Fadein(float duration, Callback callback) {
    if (isHeadingFor(0)) {
        Call(callback);
        return false;
    }
    auto overtaken = std::exchange(callbackFunc_, std::move(callback));
    maskKind_ = Kind::NONE;
    auto colour = maskSprite->colour();
    if (!fade(colour, Colour(Vec3(colour), 0), duration, "EndFadein"))
        EndFadein();
    else if (colour.a >= 1 && graphics().isOpen()) // else nobody sees it
        run(awaitPictures(maskSprite->get<ColourTween>()), "pictures");
    Call(overtaken);
    return true;
}
void MaskFade::EndFadein() {
    if (auto tween = maskSprite->get<ColourTween>()) tween->isEnabled(false);
    maskKind_ = Kind::NONE;
    maskSprite->alpha(0);
    SetMaskCollider(false);
    isExecuteMask_ = false;
    callOnce(callbackFunc_);
}
}
