#pragma once
// The hub's button of a campaign for players who are at a certain place. He agrees to tell where he is, and gets gifts
// once.
#include "game/common/android_permission_manager.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
struct EventEntity;

class LocationCampaign : public BaseMonoBehaviour {
public:
    static constexpr const char* Permission = "android.permission.ACCESS_FINE_LOCATION";
    static constexpr const char* LOCATION_TOS_AGREED_KEY = "LocationInfoAgreement";
    Wired<GameObject> mLocationBtnRoot;
    std::function<void(bool isOpening)> onGifts; // they lie in the present box, which he may want to open

    bool IsLocationBusy() const { return isLocationBusy; }
    void OnClickLocation();
    void start() override;
    void update() override;
    COMPONENT(LocationCampaign)

private:
    Task take();
    Task agree(); // these three say whether it goes on
    Task decide();
    Task locate();
    Task tell(std::string title, std::string message);
    Ref<EventEntity> campaign;
    GeoLocation::Reading place;
    bool isAccepted = false, isLocationBusy = false, isGoingOn = false;
};
}
