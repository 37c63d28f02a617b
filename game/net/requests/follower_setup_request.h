#pragma once
// Stores a support party: which of the player's servants others may borrow. Only what changed is sent.
//
// The answer of beginRequest(…) says whether there was anything to send; otherwise the callback never runs.
#include "game/net/request_base.h"

namespace game {
class SupportServantData;

class FollowerSetupRequest : public OkRequest<wire::action::FollowerSetup> {
public:
    static constexpr int32_t FIX_MAIN_SUPPORT_DECK = 2048, FIX_EVENT_SUPPORT_DECK = 4096; // flags of the player

    bool beginRequest(const SupportServantData& data, int32_t supportDeckId, int32_t mainSupportDeckId,
                      int32_t eventSupportDeckId, bool fixMainSupportDeck, bool fixEventSupportDeck);
    bool beginRequest(const SupportServantData& data, int32_t supportDeckId); // the other choices stay as they are
    bool beginRequest(const SupportServantData& baseDeckData, const SupportServantData& targetDeckData); // a copy

    std::string GetFollowerData(const SupportServantData& data); // the changed places, joined by ","
};
}
