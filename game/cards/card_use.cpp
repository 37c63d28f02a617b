/*
 * Gathers from the player's tables which cards stand in parties, are lent out, are attached or are
 * the favourite, so that rows can look themselves up by id.
 */
#include "game/cards/card_use.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant_leader.h"

namespace game {
CardUse::CardUse() {
    List<int64_t> servants, equips;
    table<UserDeckMaster>().getPartyList(servants, equips, userId());
    for (auto& cards : {servants, equips}) {
        // An id that comes twice keeps its first place, though place moves on: 7, 9, 7, 4 get 0, 1
        // and 3.
        for (int32_t place = 0; auto id : orEmpty(cards)) parties.try_emplace(id, place++);
    }
    for (auto& lent : table<UserServantLeaderMaster>().getEntitys()) {
        if (lent->userId != userId()) continue;
        supports.insert({lent->userSvtId, lent->getEquipUserSvtId()});
    }
    supports.erase(0);
    for (auto id : orEmpty(table<UserServantCommandCodeMaster>().GetEquipedCommandCodeList())) attached.insert(id);
    if (auto player = UserGameMaster::getSelfUserGame()) favorite = player->favoriteUserSvtId;
}
}
