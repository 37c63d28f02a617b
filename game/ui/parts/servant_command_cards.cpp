/*
 * Shows a servant's command cards, each with its command code and rank mark. The overloads lead
 * from a user's servant or a servant's id down to the first Set, which takes plain lists and fills
 * the sprites place by place. When the servant or the card list is missing, Clear switches the
 * sprites of all three lists off instead. Codes and ranks are matched to the cards by index.
 */
#include "game/ui/parts/servant_command_cards.h"
#include "game/common/kinds/battle_command.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/ui/parts/own_look.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(ServantCommandCardListComponent, cardSpriteList, grantSpriteList, cardRankSpriteList, isChkLock)
CALLABLE(ServantCommandCardListComponent, Clear)

GameObject& ServantCommandCardListComponent::build() {
    // The first card stands for the whole look: a layout that has it gets nothing added.
    if (!gameObject().find("cardSpriteList1")) takeLook(gameObject(), "CommonUI/CommandCards");
    return gameObject();
}
// A missing list or an index past its end gives T(), which is 0 for numbers, so the lists may be
// shorter than the row of cards.
template<class T> static T entry(const List<T>& list, size_t i) { return list && i < list.size() ? list[i] : T(); }

void ServantCommandCardListComponent::Set(const List<int32_t>& cardIds, const List<int32_t>& cardParams,
                                          const List<int32_t>& codeIds, Status collectionStatus, Size cardIconType,
                                          int32_t svtId) {
    if (!cardIds) return Clear();
    auto places = table<UserServantCommandCodeMaster>().getEntityFromId(userId(), svtId);
    // Runs over the sprites, not the cards, so that places without a card are reset as well: with
    // five sprites and three cards the last two get card 0, no code and no rank.
    for (size_t i = 0; i < cardSpriteList.size(); ++i) {
        bool isShown = collectionStatus != Status::HIDE && i < cardIds.size();
        auto& card = cardSpriteList[i];
        BattleCommand::setSprite(card, isShown ? cardIds[i] : 0);
        if (isChkLock) {
            // A place is locked when its code is -1, and all are when the user has no record for
            // this servant. A record that is too short gives 0 here, which counts as open.
            bool isLocked = !places || entry(places->userCommandCodeIds, i) == -1;
            card.colour(isLocked ? COMMAND_CARD_GRAY_OUT : COMMAND_CARD_NORMAL);
        }
        int32_t code = isShown ? entry(codeIds, i) : 0, rank = isShown ? entry(cardParams, i) : 0;
        if (i < grantSpriteList.size()) {
            grantSpriteList[i].isEnabled(code > 0);
            if (code > 0) AtlasManager::SetCommandCodeMiniImage(&grantSpriteList[i], code);
        }
        if (i < cardRankSpriteList.size()) {
            auto& mark = cardRankSpriteList[i];
            // A rank of 0 ends the test before a picture is looked for. Otherwise the mark shows
            // if the atlas call reports success.
            mark.isEnabled(rank > 0 && AtlasManager::SetCommandCardIconImage(&mark, rank, cardIconType, false));
        }
    }
}
void ServantCommandCardListComponent::Set(int32_t svtId, const List<int32_t>& cardParams, const List<int32_t>& codeIds,
                                          Status collectionStatus, Size cardIconType) {
    auto servant = svtId > 0 ? table<ServantMaster>().getEntityFromId(svtId) : nullptr;
    if (!servant) return Clear();
    Set(servant->cardIds, cardParams, codeIds, collectionStatus, cardIconType, svtId);
}
void ServantCommandCardListComponent::Set(int32_t svtId, const List<int32_t>& codeIds, Status collectionStatus,
                                          Size cardIconType) {
    // The ranks come from the user's record for this servant. Without one an empty list goes on,
    // every rank reads as 0 and no mark is shown.
    auto ranks = table<UserServantCommandCardMaster>().getEntityFromId(userId(), svtId);
    Set(svtId, ranks ? ranks->commandCardParam : List<int32_t>(), codeIds, collectionStatus, cardIconType);
}
void ServantCommandCardListComponent::Set(const Ref<UserServantEntity>& servant, Size cardIconType) {
    if (!servant) return Clear();
    Set(servant->svtId, servant->GetCommandCardParam(), servant->getCommandCodeIdList(), Status::GET, cardIconType);
}
void ServantCommandCardListComponent::Set(int64_t userSvtId, bool isChkLock, Size cardIconType) {
    // Must be stored before the call below, since the first Set reads it while it colours the
    // cards. It also stays for later calls of the other overloads.
    this->isChkLock = isChkLock;
    // An id of 0 or less becomes null, which the overload for a servant answers with Clear.
    Set(userSvtId > 0 ? table<UserServantMaster>().getEntityFromId(userSvtId) : nullptr, cardIconType);
}
void ServantCommandCardListComponent::Clear() {
    for (auto list : {&cardSpriteList, &grantSpriteList, &cardRankSpriteList}) {
        for (size_t i = 0; i < list->size(); ++i) (*list)[i].isEnabled(false);
    }
}
}
