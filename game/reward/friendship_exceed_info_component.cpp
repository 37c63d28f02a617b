/*
 * Works out a servant's bond rank and cap and puts them on two gauges, one for the present cap and
 * one for a cap a rank higher. The result window looks up the player's collection row, passes it
 * to the same SetInfo() with both flags set, and then opens.
 */
#include "game/reward/friendship_exceed_info_component.h"
#include "engine/view/label.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/sound/sound_manager.h"
#include "game/status/status_gauges.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(FriendshipExceedInfoComponent, currentFriendshipGauge, resultFriendshipGauge, disableLabel)
FIELDS(FriendshipExceedResultWindowComponent, friendshipExceedInfoComponent)

void FriendshipExceedInfoComponent::SetInfo(const Ref<UserServantEntity>& servant,
                                            const Ref<UserServantCollectionEntity>& collection, bool isExecutable,
                                            bool isOnEffect) {
    // A missing servant, collection row or master row all lead to a null row, which hides the
    // label and both gauges.
    auto row = servant && collection ? table<ServantMaster>().getEntityFromId(servant->svtId) : nullptr;
    disableLabel->gameObject().isActive(row && !isExecutable);
    currentFriendshipGauge->gameObject().isActive(bool(row));
    resultFriendshipGauge->gameObject().isActive(row && isExecutable);
    if (!row) return;
    disableLabel->text(text("MSG_FRIENDSHIP_EXCEED_DISABLE"));
    disableLabel->colour(DISABLE_COLOR);
    // With isOnEffect the collection row already counts the raise, so one is taken off to get the
    // old cap back. With a maxFriendshipRank of 10 and an exceed count of 1 the cap is 10 then,
    // and 11 otherwise.
    int32_t cap = row->maxFriendshipRank + collection->friendshipExceedCount - int32_t(isOnEffect), rank, max, late;
    float fraction;
    table<FriendshipMaster>().GetFriendshipRank(row->friendshipId, collection->friendship, cap, rank, max, late,
                                                fraction);
    // What is missing to the next rank is no matter here, only where the cap stands.
    currentFriendshipGauge->Set(rank, max, 0, fraction);
    // A rank below its cap is marked in the colour of the disabled text.
    currentFriendshipGauge->levelLabel->colour(max == rank ? Colour(1) : DISABLE_COLOR);
    if (!isExecutable) return;
    // Same rank and progress, only the cap moves: if max came back as 10, this gauge shows 11.
    resultFriendshipGauge->Set(rank, max + 1, 0, fraction);
    resultFriendshipGauge->maxLevelLabel->colour(EXCEEDED_COLOR);
}

void FriendshipExceedResultWindowComponent::SetFriendshipExceedInfo(const Ref<UserServantEntity>& servant) {
    SoundManager::playSystemSe(SystemSeKind::STATUS_OPEN);
    // The servant must be set. If the player has no collection row for it, SetInfo() hides its
    // parts and the window opens all the same.
    auto known = table<UserServantCollectionMaster>().getEntityFromId(userId(), servant->svtId);
    friendshipExceedInfoComponent->SetInfo(servant, known, true, true);
    Open({});
}
}
