/*
 * Answers questions about device permissions and finds out where the player is. GetLocation starts
 * a task on the host that gathers several readings, picks one of the two that agree best and
 * reports it through the callback. The connection display is on while the task runs and goes off
 * after the callback.
 */
#include "game/common/android_permission_manager.h"
#include "engine/core/world.h"
#include "game/ui/common/common_ui.h"

namespace game {
using Permission = engine::Device::Permission;

bool AndroidPermissionManager::EnabledRuntimePermission() { return engine::Device::get().asksForPermissions(); }
bool AndroidPermissionManager::CheckPermission(const std::string& name) {
    return engine::Device::get().permission(name) == Permission::Granted;
}
bool AndroidPermissionManager::ShouldShowRequestPermissionRationale(const std::string& name) {
    // True for the Denied state alone, not for whatever else isn't Granted.
    return engine::Device::get().permission(name) == Permission::Denied;
}

// ---- where the player is
static double distance(const GeoLocation::Reading& a, const GeoLocation::Reading& b) {
    // Longitudes count from 0 to 360 east, so that two sides of the date line are near.
    auto around = std::fmod(std::abs(a.longitude - b.longitude), 360.0);
    // Goes the shorter way round: 359.9 and 0.1 differ by 359.8, which becomes 0.2.
    return std::hypot(a.latitude - b.latitude, std::min(around, 360 - around), a.altitude - b.altitude);
}
// Compares all pairs and returns the later reading of the closest one. Needs at least one reading,
// and gives back the first if no pair is nearer than 180.
static GeoLocation::Reading steadiest(const std::vector<GeoLocation::Reading>& readings) {
    auto best = readings[0];
    double nearest = 180;
    for (size_t i = 0; i < readings.size(); ++i) {
        for (size_t j = i + 1; j < readings.size(); ++j) {
            auto apart = distance(readings[i], readings[j]);
            if (apart >= nearest) continue;
            nearest = apart;
            best = readings[j];
        }
    }
    return best;
}
// Takes the callback by value, because the task goes on after GetLocation has returned.
static Task locate(GeoLocation::Callback callback) {
    auto report = [callback](GeoLocation::State state, const GeoLocation::Reading& reading) {
        callback(state, reading);
        if (auto ui = CommonUI::Instance()) ui->SetConnect(false);
    };
    std::vector<GeoLocation::Reading> readings;
    for (int32_t waited = 0; readings.size() < size_t(GeoLocation::TEST_COUNT);) {
        GeoLocation::Reading reading;
        if (engine::Device::get().location(reading)) {
            readings.push_back(reading);
            // A success costs one frame and leaves waited alone; misses add up over the whole
            // search, about a second each.
            co_await nextFrame();
        } else if (waited++ < GeoLocation::TIME_OUT) {
            co_await seconds(1);
        } else {
            report(GeoLocation::State::TIME_OUT, {});
            co_return;
        }
    }
    report(GeoLocation::State::SUCEED, steadiest(readings));
}
void GeoLocation::GetLocation(Callback callback, engine::Component& host) {
    // Leaves before the display is turned on, as no task would turn it off again.
    if (!engine::Device::get().isLocationEnabled()) return callback(State::DISABLED_BY_USER, {});
    if (auto ui = CommonUI::Instance()) ui->SetConnect(true);
    host.run(locate(std::move(callback)));
}
}
