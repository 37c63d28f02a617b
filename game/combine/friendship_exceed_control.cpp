#include "game/combine/friendship_exceed_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/net/network_manager.h"
#include "game/net/requests/servant_friendship_exceed_request.h"
#include "game/status/status_gauges.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(FriendshipExceedControl, currentFriendshipGauge, resultFriendshipGauge)

static Ref<UserServantCollectionEntity> knownOf(const UserServantEntity& servant) {
    return table<UserServantCollectionMaster>().getEntityFromId(servant.userId, servant.svtId);
}
Ref<FriendshipEntity> FriendshipExceedControl::next() const {
    auto servant = table<ServantMaster>().getEntityFromId(Base()->svtId);
    return table<FriendshipMaster>().getEntityFromId(
        servant->friendshipId, servant->maxFriendshipRank + knownOf(*Base())->friendshipExceedCount + 1);
}
void FriendshipExceedControl::clear() {
    currentFriendshipGauge->gameObject().isActive(false);
    resultFriendshipGauge->gameObject().isActive(false);
}
void FriendshipExceedControl::preview() {
    auto servant = table<ServantMaster>().getEntityFromId(Base()->svtId);
    auto known = knownOf(*Base());
    auto cap = servant->maxFriendshipRank + known->friendshipExceedCount;
    int32_t rank = 0, most = 0, late = 0;
    float fraction = 0;
    table<FriendshipMaster>().GetFriendshipRank(servant->friendshipId, known->friendship, cap, rank, most, late,
                                                fraction);
    currentFriendshipGauge->gameObject().isActive(true);
    currentFriendshipGauge->Set(rank, most, late, fraction);
    auto row = next();
    if (!row) return block("MSG_FRIENDSHIP_EXCEED_DONE");
    bool isReady = known->friendshipRank >= cap;
    resultFriendshipGauge->gameObject().isActive(isReady);
    if (isReady) resultFriendshipGauge->Set(rank, most + 1, 0, fraction);
    setCost({row->qp, row->itemIds, row->itemNums}, isReady ? nullptr : "MSG_FRIENDSHIP_EXCEED_BASE");
}
std::vector<CombineQuestion> FriendshipExceedControl::questions() const {
    return {{.title = text("CONFIRM_TITLE_FRIENDSHIP_EXCEED_COMBINE"),
             .message = text("CONFIRM_FRIENDSHIP_EXCEED_COMBINE"),
             .spendQp = spendQpVal}};
}
void FriendshipExceedControl::request(Reply tell) {
    NetworkManager::getRequest<ServantFriendshipExceedRequest>(std::move(tell))->beginRequest(Base()->id);
}
CombineFeed FriendshipExceedControl::feed(int32_t) const { return {.itemIds = next()->itemIds}; }
void FriendshipExceedControl::openResult(int32_t, const CombineGrown& grown, Shown tell) {
    CommonUI::Instance()->OpenFriendshipExceedCombineResult(grown.before, std::move(tell));
}
}
