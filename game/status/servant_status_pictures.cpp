// Which picture shows where, and what the player has changed.
#include "game/common/kinds/image_limit_count.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/party/party_organization_list_view_item.h"
#include "game/status/servant_status_list_view_item.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {

// Keeps five pictures of one servant (card, disp, commandCard, icon, portrait), each with the
// choice shown now, its maximum and the list to select from. This method fills them from a user
// servant and leaves them alone on null. The ConvertOverwrite getters can lay a party member's or
// a quest's picture over them. When random pictures take over, currentLimitCountCache holds the
// choice made by hand, so it must be filled before the refresh that overwrites the pictures. The
// IsModify methods compare the item with the stored entities to find what the player has changed.
void ServantStatusListViewItem::SetLimitCountInfo(const Ref<UserServantEntity>& entity) {
    if (!entity) return;
    auto& row = *entity;
    auto cards = [&] { return ImageLimitCount::GetCardSelectList(row.svtId, row.limitCount, costumeIds); };
    auto figures = [&] { return ImageLimitCount::GetSelectList(row.svtId, row.limitCount, costumeIds); };
    card = {row.getCardImageLimitCount(), row.getMaxCardImageLimitCount(), cards()};
    disp = {row.getDispLimitCount(), row.getMaxDispLimitCount(), figures()};
    commandCard = {row.getCommandCardLimitCount(), row.getMaxCommandCardLimitCount(), figures()};
    icon = {row.getIconLimitCount(), row.getMaxIconLimitCount(), cards()};
    portrait = {row.getPortraitLimitCount(), row.getMaxPortraitLimitCount(), figures()};
    commandCardParam = row.GetCommandCardParam();
}
using Member = PartyOrganizationListViewItem;
// A party member wins over a quest restriction, and both count only while isConvertOverwriteImage
// is on. The caller names the member's getter by pointer, so one body serves four kinds of
// picture.
int32_t ServantStatusListViewItem::forced(int32_t now, int32_t (Member::*ofMember)() const) const {
    if (isConvertOverwriteImage && memberItem) return (*memberItem.*ofMember)();
    if (!isConvertOverwriteImage || !userSvtEntity || !questRestrictionInfo) return now;
    int32_t picture = questRestrictionInfo->ConvertOverwriteImageLimitCount(*userSvtEntity);
    // Picture 0 is a real answer and only a negative one means no rule. With now at 2, an answer
    // of 0 shows 0, while -1 leaves 2.
    return picture >= 0 ? picture : now;
}
int32_t ServantStatusListViewItem::ConvertOverwriteCardImageLimitCount() const {
    return forced(card.now, &Member::GetCardImageLimitCount);
}
int32_t ServantStatusListViewItem::ConvertOverwriteDispImageLimitCount() const {
    return forced(disp.now, &Member::GetDispImageLimitCount);
}
int32_t ServantStatusListViewItem::ConvertOverwriteCommandCardLimitCount() const {
    return forced(commandCard.now, &Member::GetCommandCardLimitCount);
}
int32_t ServantStatusListViewItem::ConvertOverwritePortraitLimitCount() const {
    return forced(portrait.now, &Member::GetPortraitLimitCount);
}
// The icon skips the quest restriction, which is why it does not go through forced: only a party
// member can replace it.
int32_t ServantStatusListViewItem::ConvertOverwriteIconLimitCount() const {
    return isConvertOverwriteImage && memberItem ? memberItem->GetIconLimitCount() : icon.now;
}

// ---- random pictures
bool ServantStatusListViewItem::isRandomApplied() const {
    // Once the feature as a whole is on, either this servant's own switch or the option for all
    // own servants is enough.
    return RandomLimitCountManager::EnableRandomLimitCount() &&
           (isEnableOwnRandomSetting || OptionManager::GetRandomLimitCountOwn());
}
// While random pictures apply, now may hold a random one, so the choice made by hand is read from
// the cache. Without a cache now is the best answer left.
int32_t ServantStatusListViewItem::byHand(const Picture& picture, int32_t LimitCountCache::* kept) const {
    return isRandomApplied() && currentLimitCountCache ? (*currentLimitCountCache).*kept : picture.now;
}
// With false the cache copies what the item shows; with true it takes the entity's values with
// random settings left out, and stays as it was if there is no entity.
void ServantStatusListViewItem::CreateCurrentLimitCountCache(bool ignoreRandomSettings) {
    // Copying from now is right only while now still holds the choice made by hand. After a random
    // refresh it would store random pictures as the player's own.
    if (!ignoreRandomSettings)
        currentLimitCountCache = {card.now, disp.now, commandCard.now, icon.now, portrait.now};
    else if (auto row = userSvtEntity)
        currentLimitCountCache = {row->getCardImageLimitCount(true), row->getDispLimitCount(true),
                                  row->getCommandCardLimitCount(true), row->getIconLimitCount(true),
                                  row->getPortraitLimitCount(true)};
}
// Either rolls the pictures from a copy of the entity or puts the kept choice back, depending on
// isRandomApplied. When random pictures apply, userSvtEntity must be set, as it is copied here.
void ServantStatusListViewItem::RefreshLimitCountWithRandom() {
    if (!RandomLimitCountManager::EnableRandomLimitCount()) return;
    if (isRandomApplied()) {
        // The switch is changed on a copy because IsModifyRandomLimitCountSetting still needs the
        // entity's old value to compare with.
        auto preview = make<UserServantEntity>(*userSvtEntity);
        preview->isLock = userSvtEntity->isLock;
        preview->randomLimitCount = isEnableOwnRandomSetting;
        // For this one servant the copy starts from the disp picture chosen by hand, not the
        // stored one. It has to be set before SetLimitCountInfo reads the copy.
        if (preview->svtId == BalanceConfig::ServantIdRessa1 && currentLimitCountCache)
            preview->dispLimitCount = currentLimitCountCache->dispLimitCount;
        SetLimitCountInfo(preview);
    } else if (auto& kept = currentLimitCountCache) {
        // Only the current choices go back. The maxima and select lists stay as SetLimitCountInfo
        // last made them.
        card.now = kept->cardLimitCount;
        disp.now = kept->dispLimitCount;
        commandCard.now = kept->commandCardLimitCount;
        icon.now = kept->iconLimitCount;
        portrait.now = kept->portraitLimitCount;
    }
}
// The switch is stored even if the method then returns early, so the change is still noticed when
// the pictures cannot follow it.
void ServantStatusListViewItem::IsEnableOwnRandomSetting(bool isOn) {
    isEnableOwnRandomSetting = isOn;
    if (!RandomLimitCountManager::EnableRandomLimitCount() || isConvertOverwriteImage || !userSvtEntity) return;
    // If the option for all servants is on, random pictures already show, and copying them would
    // lose the choice made by hand. Otherwise a disp of 2 is kept as 2 here, may turn random in
    // the refresh, and comes back as 2 when the switch goes off.
    if (isOn && !OptionManager::GetRandomLimitCountOwn()) CreateCurrentLimitCountCache(false);
    RefreshLimitCountWithRandom();
}
// Index -1 clears the choice. Any other index outside the list changes nothing: with three
// entries, 3 is ignored.
void ServantStatusListViewItem::SetSupportRandomLimitCountByIndex(int32_t index) {
    if (index == -1)
        supportRandomLimitCount = UserServantEntity::LIMIT_SUPPORT_NOT_ASSIGN;
    else if (supportRandomLimitCountList && index >= 0 && index < int32_t(supportRandomLimitCountList.size()))
        supportRandomLimitCount = supportRandomLimitCountList[size_t(index)];
}

// ---- the speed of treasure devices lies in two bits of the collection's flags
using SpeedFlag = UserServantCollectionEntity::SVT_COMMON_FLAG;
// Gives 0 when no speed has been set, 1 for the normal one and 2 for the double one. TD_SPEED
// means nothing unless ENABLE_TD_SPEED is set too.
int32_t ServantStatusListViewItem::TreasureDeviceSpeedSelect() const {
    if (!UserServantCollectionEntity::CheckSvtCommonFlag(svtCommonFlag, SpeedFlag::ENABLE_TD_SPEED)) return 0;
    return UserServantCollectionEntity::CheckSvtCommonFlag(svtCommonFlag, SpeedFlag::TD_SPEED) ? 2 : 1;
}
void ServantStatusListViewItem::TreasureDeviceSpeedSelect(int32_t speed) {
    constexpr auto isSet = int32_t(SpeedFlag::ENABLE_TD_SPEED), isTwice = int32_t(SpeedFlag::TD_SPEED);
    // Both bits are cleared first, so the old speed cannot linger, and all other flags survive.
    // Speed 1 sets only the first bit, 2 sets both, and 0 or less sets neither.
    svtCommonFlag = (svtCommonFlag & ~(isSet | isTwice)) | (speed > 0 ? isSet : 0) | (speed == 2 ? isTwice : 0);
}

// ---- changes
bool ServantStatusListViewItem::IsModifyFavoriteUserSvtId() const {
    // An id of 0 means that no favourite is known here, so it never counts as a change.
    return favoriteUserSvtId > 0 && userGameEntity && userGameEntity->favoriteUserSvtId != favoriteUserSvtId;
}
bool ServantStatusListViewItem::IsModifyLock() const {
    // A servant is asked before a command code, and with neither of them there is nothing to
    // change.
    if (userSvtEntity) return userSvtEntity->IsModifyLock(isLock);
    return userCommandCodeEntity && userCommandCodeEntity->IsModifyLock(isLock);
}
bool ServantStatusListViewItem::IsModifyChoice() const {
    if (userSvtEntity) return userSvtEntity->IsModifyChoice(isChoice);
    return userCommandCodeEntity && userCommandCodeEntity->IsModifyChoice(isChoice);
}
bool ServantStatusListViewItem::IsModifySvtCommonFlag() const {
    return userSvtCollectionEntity && userSvtCollectionEntity->IsModifySvtCommonFlag(svtCommonFlag);
}
bool ServantStatusListViewItem::IsModifyBattleVoice() const {
    return userSvtEntity && userSvtEntity->IsModifyBattleVoice(changeVoiceFlag);
}
bool ServantStatusListViewItem::IsModifyRandomLimitCountSetting() const {
    return userSvtEntity &&
           userSvtEntity->IsModifyRandomLimitCountSetting(isEnableOwnRandomSetting, isEnableSupportRandomSetting);
}
// Compares with what SetSupportRandomLimitCountByIndex left, so clearing the choice is a change
// too if the entity had one.
bool ServantStatusListViewItem::IsModifySupportRandomLimitCount() const {
    return userSvtEntity && userSvtEntity->limitCountSupport != supportRandomLimitCount;
}
// While random pictures show, the ones chosen by hand are what counts.
bool ServantStatusListViewItem::IsModifyDispLimitCount() const {
    // The same flag picks both sides, so like is compared with like. Setting a random picture
    // against the stored one would report a change that the player never made.
    bool isRandom = RandomLimitCountManager::EnableRandomLimitCount();
    return userSvtEntity &&
           userSvtEntity->getDispLimitCount(isRandom) != (isRandom ? ManualSetDispLimitCount() : disp.now);
}
bool ServantStatusListViewItem::IsModifyCommandCardLimitCount() const {
    bool isRandom = RandomLimitCountManager::EnableRandomLimitCount();
    return userSvtEntity && userSvtEntity->getCommandCardLimitCount(isRandom) !=
                                (isRandom ? ManualSetCommandCardLimit() : commandCard.now);
}
bool ServantStatusListViewItem::IsModifyIconLimitCount() const {
    bool isRandom = RandomLimitCountManager::EnableRandomLimitCount();
    return userSvtEntity &&
           userSvtEntity->getIconLimitCount(isRandom) != (isRandom ? ManualSetIconLimitCount() : icon.now);
}
bool ServantStatusListViewItem::IsModifyPortraitLimitCount() const {
    bool isRandom = RandomLimitCountManager::EnableRandomLimitCount();
    return userSvtEntity &&
           userSvtEntity->getPortraitLimitCount(isRandom) != (isRandom ? ManualSetPortraitLimitCount() : portrait.now);
}
// Tells whether the subject is an own servant, not whether any picture differs; the IsModify
// methods answer that.
bool ServantStatusListViewItem::IsChangeImageLimitCount() const { return userSvtEntity && isServant(); }
}
