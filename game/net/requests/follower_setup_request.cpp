#include "game/net/requests/follower_setup_request.h"
#include "engine/core/log.h"
#include "game/userdata/user_game.h"

namespace game {
std::string FollowerSetupRequest::GetFollowerData(const SupportServantData&) {
    engine::notBuilt("SupportServantData.updateCheck");
    return "";
}
bool FollowerSetupRequest::beginRequest(const SupportServantData& data, int32_t supportDeckId,
                                        int32_t mainSupportDeckId, int32_t eventSupportDeckId, bool fixMainSupportDeck,
                                        bool fixEventSupportDeck) {
    auto entries = GetFollowerData(data);
    auto player = UserGameMaster::getSelfUserGame();
    bool isFixed = player->HasFlag(FIX_MAIN_SUPPORT_DECK), isEventFixed = player->HasFlag(FIX_EVENT_SUPPORT_DECK);
    if (entries.empty() && !mainSupportDeckId && !eventSupportDeckId && fixMainSupportDeck == isFixed &&
        fixEventSupportDeck == isEventFixed)
        return false;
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
    auto player = UserGameMaster::getSelfUserGame();
    return beginRequest(data, supportDeckId, player->mainSupportDeckId, player->eventSupportDeckId,
                        player->HasFlag(FIX_MAIN_SUPPORT_DECK), player->HasFlag(FIX_EVENT_SUPPORT_DECK));
}
bool FollowerSetupRequest::beginRequest(const SupportServantData&, const SupportServantData&) {
    engine::notBuilt("SupportServantData.Init");
    return false;
}
}
