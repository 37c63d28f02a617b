/*
 * Fails a journey when a request is under way and the player has had, for three quarters of a
 * second of real time, neither a notice to read nor anything to tap. A label that tells of the
 * wait, a collider that a tap would reach or a busy fade starts that time anew, as does having
 * nothing to wait for. The last good moment and the places already reported are kept between
 * frames.
 */
#include "journeys/wait_watch.h"
#include "engine/device/web_request.h"
#include "game/assets/asset_manager.h"
#include "game/boot/logo_main.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "journeys/taps.h"

namespace journeys {
bool WaitWatch::isTold() {
    if (WebRequest::awaited().empty()) return false;
    for (auto root : world().roots())
        for (auto label : root->allBelow<Label>(false))
            if ((label->text().starts_with("LOADING") || label->text().starts_with("CONNECTING")) && label->isVisible())
                return true;
    return false;
}
static bool canTapAnything() {
    for (auto root : world().roots())
        for (auto collider : root->allBelow<Collider>(false)) {
            auto& o = collider->gameObject();
            // The connection sign is left out: touching it doesn't lead the player on.
            if (!collider->isLive() || !Taps::isMeantForTaps(o) || o.getAbove<game::ConnectMark>()) continue;
            // A collider counts only if a tap at its centre would hit it, and not something that
            // lies over it.
            if (Pointer::objectAt(Vec2(Camera::of(o.layer()).worldToScreen(collider->bounds().center()))) == &o)
                return true;
        }
    return false;
}
static std::string nameOf(const std::string& address) {
    for (auto& entry : game::AssetManager::entriesOf(game::AssetData::Type::ASSET_STORAGE))
        if (entry->Url() == address) return entry->Name();
    return address;
}
void WaitWatch::look() {
    constexpr double Glance = 0.1, Moment = 0.75;
    double time = world().clock.realTime;
    auto awaited = WebRequest::awaited();
    if (awaited.empty()) since = time;
    if (awaited.empty() || time < next) return;
    auto ui = game::CommonUI::getInstance();
    // Only a good look puts off the next by 0.1 seconds; after a bad one every frame looks again.
    // If all was last well at 10.0, the failure can come from 10.75 on.
    if (isTold() || canTapAnything() || (ui && ui->maskFadeIsBusy())) since = time, next = time + Glance;
    if (time - since < Moment) return;
    auto before = Pointer::objectAt(Vec2(Screen::width(), Screen::height()) / 2.0f);
    if (before && before->getAbove<game::LogoMain>()) return; // there is something to look at
    auto where = game::MeridelSceneManager::getNowSceneName() + (before ? " before " + before->path() : "");
    // The set lets each pair of scene and object in the middle fail once, not in every frame.
    if (told.insert(where).second)
        ADD_FAILURE() << "the player waits in silence in " << where << ", for " << nameOf(awaited[0]);
}
}
