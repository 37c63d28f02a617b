/*
 * Drives the menu page that raises a servant's friendship limit by one step. The count of steps
 * already taken comes from the player's collection entry, and next() turns it into the cost row
 * that preview, questions and feed build upon. preview decides whether the step is blocked, lacks
 * rank or can be paid for; request then sends only the servant's id.
 */
#include "game/combine/friendship_exceed_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/net/network_manager.h"
#include "game/net/requests/servant_friendship_exceed_request.h"
#include "game/reward/friendship_exceed_info_component.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(FriendshipExceedControl, friendshipExceedInfoComponent)

static Ref<UserServantCollectionEntity> knownOf(const UserServantEntity& servant) {
    return table<UserServantCollectionMaster>().getEntityFromId(servant.userId, servant.svtId);
}
// The row's key is the servant's own maximum plus the steps taken plus one: with a maximum of 10
// and 2 steps taken, row 13 is asked for.
Ref<FriendshipEntity> FriendshipExceedControl::next() const {
    auto servant = table<ServantMaster>().getEntityFromId(Base()->svtId);
    return table<FriendshipMaster>().getEntityFromId(
        servant->friendshipId, servant->maxFriendshipRank + knownOf(*Base())->friendshipExceedCount + 1);
}
void FriendshipExceedControl::clear() { friendshipExceedInfoComponent->SetInfo(nullptr, nullptr, false, false); }
void FriendshipExceedControl::preview() {
    auto known = knownOf(*Base());
    auto row = next();
    auto servant = table<ServantMaster>().getEntityFromId(Base()->svtId);
    // The present limit must be reached first: with a maximum of 10 and 2 steps taken, rank 12 is
    // needed. Without a next row nobody is ready.
    bool isReady = row && known->friendshipRank >= servant->maxFriendshipRank + known->friendshipExceedCount;
    friendshipExceedInfoComponent->SetInfo(Base(), known, isReady, false);
    // Must come before setCost, which reads the row.
    if (!row) return block("MSG_FRIENDSHIP_EXCEED_DONE");
    setCost({row->qp, row->itemIds, row->itemNums}, isReady ? nullptr : "MSG_FRIENDSHIP_EXCEED_BASE");
    if (IsExeCombine()) setMessage(text("EXE_FRIENDSHIP_EXCEED_COMBINE_TXT"), true);
}
std::vector<CombineQuestion> FriendshipExceedControl::questions() const {
    return {{.title = text("CONFIRM_TITLE_FRIENDSHIP_EXCEED_COMBINE"),
             .message = text("CONFIRM_FRIENDSHIP_EXCEED_COMBINE"),
             .spendQp = spendQpVal,
             .spendCaption = "FRIENDSHIP_EXCEED_SPEND_QP"}};
}
void FriendshipExceedControl::request(Reply tell) {
    NetworkManager::getRequest<ServantFriendshipExceedRequest>(std::move(tell))->beginRequest(Base()->id);
}
// Needs a next row, so it may not be asked once preview has found none.
CombineFeed FriendshipExceedControl::feed(int32_t) const { return {.itemIds = next()->itemIds}; }
void FriendshipExceedControl::openResult(int32_t, const CombineGrown& grown, Shown tell) {
    CommonUI::Instance()->OpenFriendshipExceedCombineResult(grown.before, std::move(tell));
}
}
