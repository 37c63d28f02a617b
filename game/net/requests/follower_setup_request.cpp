/*
 * Collects the changed places of a support party as JSON and sends them with the player's choice
 * of parties. Both shorter overloads end in the long beginRequest: one fills in the stored
 * choices, the other first builds a copy of one party under the id of another.
 */
#include "game/net/requests/follower_setup_request.h"
#include "game/friends/support_servant_data.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"

namespace game {
std::string FollowerSetupRequest::GetFollowerData(const SupportServantData& data) {
    std::string entries;
    for (int32_t place = 0; place < BalanceConfig::SupportDeckMemberMax; ++place) {
        // A place without an entry adds no comma either: entries for places 0 and 2 alone give two
        // texts with one comma between them.
        if (auto entry = data.updateCheck(place)) entries += (entries.empty() ? "" : ",") + *entry;
    }
    return entries;
}
bool FollowerSetupRequest::beginRequest(const SupportServantData& data, int32_t supportDeckId,
                                        int32_t mainSupportDeckId, int32_t eventSupportDeckId, bool fixMainSupportDeck,
                                        bool fixEventSupportDeck) {
    auto entries = GetFollowerData(data);
    auto player = UserGameMaster::getSelfUserGame();
    bool isFixed = player->HasFlag(FIX_MAIN_SUPPORT_DECK), isEventFixed = player->HasFlag(FIX_EVENT_SUPPORT_DECK);
    // A non-zero main or event party id is enough to send, even when no place changed and both
    // flags match the stored ones.
    if (entries.empty() && !mainSupportDeckId && !eventSupportDeckId && fixMainSupportDeck == isFixed &&
        fixEventSupportDeck == isEventFixed)
        return false;
    addField("supportDeckId", supportDeckId);
    addField("deckName", data.deckName());
    // Without changed places this is "[]", which still goes out when one of the choices calls for
    // sending.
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
bool FollowerSetupRequest::beginRequest(const SupportServantData& baseDeckData,
                                        const SupportServantData& targetDeckData) {
    // The copy takes its id and event setup from the target; servants and equipment are then set
    // from the base, place by place.
    SupportServantData copy;
    copy.Init(targetDeckData.deckId(), targetDeckData.EventSetupInfo());
    for (int32_t place = 0; place < BalanceConfig::SupportDeckMemberMax; ++place) {
        // An id of 0 or less marks an empty place in the base, so the copy's place is emptied too.
        if (auto id = baseDeckData.getServant(place); id <= 0)
            copy.removeServantData(place);
        else if (auto servant = table<UserServantMaster>().getEntityFromId(id))
            copy.setServantData(place, servant);
        copy.setEquipData(place, baseDeckData.getEquip(place));
    }
    return beginRequest(copy, copy.deckId());
}
}
