/*
 * Turns the lists of received servants and command codes into cards that a show can play. An entry
 * carries only the id of the owned row, so the kind is looked up in the player's tables, which
 * must hold the new rows by then; an entry without a row gives no card. cardOf() finds the card
 * for one gift, all() returns the servants and then the codes.
 */
#include "game/reward/got_cards.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/quest/battle_outcome.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"

namespace game {
REFLECT(GetSvts, userSvtId, isNew, isGetEffect)
REFLECT(GetCommandCodes, userCommandCodeId, isNew, isGetEffect)
REFLECT(GotCards, getSvts, getCommandCodes)

static Ref<QuestRewardInfo> card(Gift::Type type, int32_t objectId, int64_t ownedId, const auto& got) {
    auto info = make<QuestRewardInfo>();
    info->type = int32_t(type);
    info->objectId = objectId;
    // One entry stands for one owned row; a caller that shows several as one sets the number
    // itself.
    info->num = 1;
    // For a command code this field holds the id of the owned code.
    info->userSvtId = ownedId;
    info->isNew = got.isNew;
    info->isGetEffect = got.isGetEffect;
    return info;
}
// The type is the caller's choice: cardOf() passes that of the gift, all() passes plain SERVANT.
static Ref<QuestRewardInfo> servantCard(const GetSvts& got, Gift::Type type) {
    auto owned = table<UserServantMaster>().getEntityFromId(got.userSvtId);
    if (!owned) return nullptr;
    auto info = card(type, owned->svtId, got.userSvtId, got);
    info->limitCount = owned->limitCount;
    return info;
}
static Ref<QuestRewardInfo> codeCard(const GetCommandCodes& got) {
    auto owned = table<UserCommandCodeMaster>().getEntityFromId(got.userCommandCodeId);
    return owned ? card(Gift::Type::COMMAND_CODE, owned->commandCodeId, got.userCommandCodeId, got) : nullptr;
}

Ref<QuestRewardInfo> GotCards::cardOf(const GiftEntity& gift) const {
    auto type = Gift::Type(gift.type);
    Ref<QuestRewardInfo> found;
    if (Gift::IsServant(type)) {
        for (auto& got : orEmpty(getSvts)) {
            auto info = servantCard(*got, type);
            if (!info || info->objectId != gift.objectId) continue;
            // Each match is kept, but the search stops only at one whose guest state fits the
            // gift. For a join gift with an own servant and then a guest of the same kind, the
            // first is noted and the second ends the loop. If none fits, the last match is
            // returned. An IsEventSvtGet gift takes the first match.
            found = info;
            // The row is known to exist, since servantCard() has just found it.
            bool isGuest = table<UserServantMaster>().getEntityFromId(got->userSvtId)->IsEventJoin();
            if (Gift::IsEventSvtGet(type) || isGuest == Gift::IsEventSvtJoin(type)) break;
        }
    } else if (Gift::IsCommandCode(type)) {
        for (auto& got : orEmpty(getCommandCodes)) {
            auto info = codeCard(*got);
            // Codes have no guest state, so the first one of the right kind will do.
            if (info && info->objectId == gift.objectId) return info;
        }
    }
    return found;
}
List<Ref<QuestRewardInfo>> GotCards::all() const {
    std::vector<Ref<QuestRewardInfo>> cards;
    for (auto& got : orEmpty(getSvts)) {
        if (auto info = servantCard(*got, Gift::Type::SERVANT)) cards.push_back(info);
    }
    for (auto& got : orEmpty(getCommandCodes)) {
        if (auto info = codeCard(*got)) cards.push_back(info);
    }
    return List<Ref<QuestRewardInfo>>(std::move(cards));
}
}
