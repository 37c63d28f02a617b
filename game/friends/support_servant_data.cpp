/*
 * Keeps one support deck as a row of places indexed by class position. Each Init resets the whole
 * object and then fills the places, either from the player's stored rows or from what another
 * player lends, giving the current and the old ids the same values. The edit methods move just the
 * current ids, and updateCheck and isUpdate compare the two sets to find what has to be sent. Code
 * that only looks at the deck reads the same places, whoever owns it.
 */
#include "game/friends/support_servant_data.h"
#include "game/common/format_text.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/status/servant_status_dialog.h"
#include "game/userdata/user_servant.h"

namespace game {
// A class position is used directly as an index, so the size must reach beyond EXTRA, which is 8.
SupportServantData::SupportServantData() : places_(size_t(BalanceConfig::SupportDeckMemberMax)) {}

// ---- the player's own
void SupportServantData::Init(int32_t deckId, const Events& events) {
    *this = {};
    // The reset above runs the constructor again, so places_ has its full size before the loop
    // calls at().
    deckId_ = deckId;
    events_ = events;
    for (auto& stored : table<UserServantLeaderMaster>().getSupportDeck(deckId)) {
        // at() throws std::out_of_range for a class id without a place, negative ones included.
        auto& place = at(stored->classId);
        place.shown = stored;
        place.servant = place.oldServant = stored->userSvtId;
        place.equip = place.oldEquip = stored->getEquipUserSvtId();
    }
    deckName_ = table<UserSupportDeckMaster>().getDeckName(deckId);
    // The default name is built from deckId_, so that must be set by now. oldDeckName_ is copied
    // afterwards, so a deck without a stored name does not count as renamed.
    if (deckName_.empty()) ResetDeckName();
    oldDeckName_ = deckName_;
}

// ---- another player's
void SupportServantData::beginOther(FriendStatus::Kind friendKind, bool isSelectServant, const Events& events) {
    *this = {};
    // This flag stops Modify() and moves Kind() away from PARTY; deckId_ stays 0 from the reset.
    isFriendInfo_ = true;
    friendKind_ = friendKind;
    isSelectServant_ = isSelectServant;
    events_ = events;
}
void SupportServantData::showOther(int32_t classPos, const Ref<ServantLeaderInfo>& servant,
                                   const Ref<EquipTargetInfo>& equip) {
    auto& place = at(classPos);
    // Made even when nothing is lent here, so each place filled this way has an entity and
    // emptiness shows in the ids.
    place.shown = make<UserServantLeaderEntity>();
    if (servant && servant->svtId > 0) {
        place.shown->setUserServantEntity(servant);
        place.servant = place.oldServant = servant->userSvtId;
    }
    bool isWorn = equip && equip->svtId > 0; // also at a place without a servant
    place.shown->equipTarget1 = isWorn ? equip : nullptr;
    place.equip = place.oldEquip = isWorn ? equip->userSvtId : 0;
}
void SupportServantData::Init(const OtherUserGameEntity& player, FriendStatus::Kind friendKind, bool isSelectServant,
                              const Events& events, OtherUserGameEntity::ReturnSupportServantType displayType) {
    beginOther(friendKind, isSelectServant, events);
    deckName_ = player.userName;
    for (int32_t place = 0; place < BalanceConfig::SupportDeckMemberMax; ++place)
        showOther(place, player.getServantLeaderInfo(place, displayType), player.getEquipInfo(place, displayType));
}
void SupportServantData::Init(const FollowerInfo& player, FriendStatus::Kind friendKind, bool isSelectServant,
                              const Events& events, const Ref<QuestRestrictionInfo>& questRestrictionInfo) {
    beginOther(friendKind, isSelectServant, events);
    deckName_ = player.userName;
    questRestrictionInfo_ = questRestrictionInfo;
    // The quest decides which of the follower's sets is shown; without a quest it is the one for
    // main quests.
    auto which = questRestrictionInfo ? FollowerInfo::GetReturnTypeByQuestId(questRestrictionInfo->questId)
                                      : FollowerInfo::Which::MainQuest;
    for (int32_t place = 0; place < BalanceConfig::SupportDeckMemberMax; ++place) {
        // The follower's own index can differ from the place, so it is used for reading and the
        // result is still kept under place.
        auto index = player.getIndexForSupport(place, which);
        showOther(place, player.getServantLeaderInfo(index, which), player.getEquipTarget1(index, which));
    }
}

// ---- changes
void SupportServantData::setServantData(int32_t classPos, const Ref<UserServantEntity>& entity) {
    auto& place = at(classPos);
    // A place of the player's deck without a stored row has no entity yet.
    if (!place.shown) place.shown = make<UserServantLeaderEntity>(classPos, deckId_);
    place.shown->setUserServantEntity(entity, classPos, deckId_);
    place.servant = entity->id;
}
void SupportServantData::Modify(int32_t classPos) {
    auto& place = at(classPos);
    // Looks the card up again by its id. Another player's deck, an empty place or a card that is
    // not found leaves everything as it is.
    auto now = isFriendInfo_ || !place.servant ? nullptr : table<UserServantMaster>().getEntityFromId(place.servant);
    if (now) setServantData(classPos, now);
}
void SupportServantData::removeServantData(int32_t classPos) {
    auto& place = at(classPos);
    // The entity stays because the equipment hangs on it: servant 1 with equipment 11 becomes 0
    // with 11.
    if (place.shown) place.shown->userSvtId = 0;
    place.servant = 0;
}
void SupportServantData::setEquipData(int32_t classPos, int64_t userSvtId) {
    auto& place = at(classPos);
    if (!place.shown) place.shown = make<UserServantLeaderEntity>(classPos, deckId_);
    // Removal comes through here with 0, so it leaves an EquipTargetInfo with id 0 instead of a
    // null one.
    if (!place.shown->equipTarget1) place.shown->equipTarget1 = make<EquipTargetInfo>();
    place.shown->equipTarget1->userSvtId = userSvtId;
    place.equip = userSvtId;
}
std::optional<std::string> SupportServantData::updateCheck(int32_t classPos) const {
    auto& place = at(classPos);
    if (!place.isChanged()) return {};
    // Both ids are written even if one of them changed, since the text describes the whole place.
    return "{\"classId\":" + std::to_string(classPos) + ",\"userSvtId\":" + std::to_string(place.servant) +
           ",\"userSvtEquipId\":" + std::to_string(place.equip) + "}";
}
bool SupportServantData::isUpdate() const {
    return IsChangeDeckName() || std::ranges::any_of(places_, &Place::isChanged);
}

// ---- questions
int32_t SupportServantData::findEquip(int64_t userSvtId) const {
    auto found = std::ranges::find(places_, userSvtId, &Place::equip);
    // Empty places hold 0, so without the check for 0 a search for nothing would find the first of
    // them.
    return userSvtId && found != places_.end() ? int32_t(found - places_.begin()) : -1;
}
std::string SupportServantData::getClassName(int32_t classPos) {
    return text("SUPPORT_KIND_" + std::to_string(classPos));
}
std::string SupportServantData::GetClassIconSpriteName(const std::string& kind, int32_t classPos) {
    constexpr int32_t AllClasses = 1001, OtherClasses = 1002;
    // Positions 1 to 7 are their own icon numbers; 0 becomes 1001 and 8 becomes 1002.
    int32_t icon = ClassPos::ALL == classPos ? AllClasses : ClassPos::EXTRA == classPos ? OtherClasses : classPos;
    return formatText(kind + "{0:D3}", icon);
}
int32_t SupportServantData::getServantSum() const {
    return int32_t(std::ranges::count_if(places_, [](auto& place) { return place.servant != 0; }));
}
int32_t SupportServantData::getEquipSum() const {
    return int32_t(std::ranges::count_if(places_, [](auto& place) { return place.equip != 0; }));
}
bool SupportServantData::isUseServant(int64_t userSvtId) const {
    // Expects the id of a real card: 0 would match an empty place.
    return std::ranges::find(places_, userSvtId, &Place::servant) != places_.end();
}
std::string SupportServantData::getDefaultDeckName() const {
    return LocalizationManager::Format("SUPPORT_SELECT_NAME_BASE", deckId_);
}
AnyKind SupportServantData::Kind() const {
    using Status = ServantStatusDialog::Kind;
    // friendKind_ counts for another player's deck alone, and whatever is not FRIEND there is
    // treated as FOLLOWER.
    return !isFriendInfo_                              ? Status::PARTY
           : friendKind_ == FriendStatus::Kind::FRIEND ? Status::FRIEND
                                                       : Status::FOLLOWER;
}
}
