#pragma once
// Claims the gifts of an event that depends on where the player is. The callback gets the granted campaign as JSON text
// ("message" and "gifts"), or "ngParse" when the reply has none.
#include "engine/core/reflect.h"
#include "game/net/request_base.h"

namespace game {
struct GiftEntity;

class EventLocationRequest : public JsonRequest<wire::path::EventLocation> {
public:
    struct Reading { // of the device's location service
        double latitude = 0, longitude = 0, altitude = 0, horizontalAccuracy = 0, verticalAccuracy = 0, timestamp = 0;
    };
    struct LocationGift : engine::Record { // reads the granted campaign: JsonManager::Deserialize<LocationGift>(text)
        std::string message;
        engine::List<engine::Ref<GiftEntity>> gifts;
        REFLECTED(LocationGift)
    };
    void beginRequest(int32_t eventId, const Reading& reading);

protected:
    std::string succeeded(const ResponseData& record) override { return record.text("locationCampaign", "ngParse"); }
};
}
