#include "game/net/requests/follower_setup_request.h"
#include "engine/core/log.h"

namespace game {
std::string FollowerSetupRequest::GetFollowerData(const SupportServantData&) {
    engine::notBuilt("SupportServantData.updateCheck");
    return "";
}
bool FollowerSetupRequest::beginRequest(const SupportServantData& data, int32_t supportDeckId,
                                        int32_t mainSupportDeckId, int32_t eventSupportDeckId, bool fixMainSupportDeck,
                                        bool fixEventSupportDeck) {
    auto entries = GetFollowerData(data);
    engine::notBuilt("UserGameMaster.getSelfUserGame"); // whose flags may be the same already
    if (entries.empty() && !mainSupportDeckId && !eventSupportDeckId) return false;
    addField("supportDeckId", supportDeckId);
    engine::notBuilt("SupportServantData.deckName");
    addField("followerData", "[" + entries + "]");
    addField("mainSupportDeckId", mainSupportDeckId);
    addField("eventSupportDeckId", eventSupportDeckId);
    addField("fixMainSupportDeck", fixMainSupportDeck);
    addField("fixEventSupportDeck", fixEventSupportDeck);
    send();
    return true;
}
bool FollowerSetupRequest::beginRequest(const SupportServantData& data, int32_t supportDeckId) {
    engine::notBuilt("UserGameMaster.getSelfUserGame");
    return beginRequest(data, supportDeckId, 0, 0, false, false);
}
bool FollowerSetupRequest::beginRequest(const SupportServantData&, const SupportServantData&) {
    engine::notBuilt("SupportServantData.Init");
    return false;
}
}
