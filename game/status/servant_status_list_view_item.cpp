/*
 * Builds the record that the status dialog's tabs read, out of whichever subject it is given, and
 * works out its equipment and skills. Each constructor looks up the master rows and fills what its
 * source knows; the rest keeps the defaults. Those for servants and equipment end with
 * ModifyInfo(), which needs the pictures in place because skills depend on the stage shown. Those
 * for command codes fill the passive skill lists directly instead. Own servants share a fixed
 * order: takeOwned() first, then equipment and random settings, and finishOwned() last.
 */
#include "game/status/servant_status_list_view_item.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/command_code_comment.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/party/party_list_view_item.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {

// Null both when there is no own game row yet and when the subject belongs to somebody else, so
// callers needn't tell the two apart.
static Ref<UserGameEntity> ownGame(int64_t ownerId) {
    auto own = UserGameMaster::getSelfUserGame();
    return own && own->userId == ownerId ? own : nullptr;
}
static ServantStatusListViewItem::Skills emptySlots(int32_t count) {
    return ServantStatusListViewItem::Skills::sized(size_t(count));
}

// The limit row belongs to one stage of the servant, so the caller's limitCount decides which
// values the item shows.
void ServantStatusListViewItem::takeServant(int32_t svtId, int32_t limitCount) {
    svtEntity = table<ServantMaster>().getEntityFromId(svtId);
    svtLimitEntity = table<ServantLimitMaster>().getEntityFromId(svtId, limitCount);
    svtCommentEntityList = table<ServantCommentMaster>().GetEntityList(svtId, 0);
}
void ServantStatusListViewItem::takeCommandCode(int32_t commandCodeId) {
    commandCodeEntity = table<CommandCodeMaster>().getEntityFromId(commandCodeId);
    commandCodeCommentEntity = table<CommandCodeCommentMaster>().getEntityFromId(commandCodeId);
}
// Command codes have no svtEntity, hence the check here. isNameChoiceOffered() does without one
// and may be called only after takeOwned().
bool ServantStatusListViewItem::isServant() const { return svtEntity && svtEntity->IsServant(); }
bool ServantStatusListViewItem::isNameChoiceOffered() const {
    return svtEntity->IsNameHide() && svtEntity->IsNameTrue();
}

// ---- own servants and equipment
void ServantStatusListViewItem::takeOwned(const Ref<UserServantEntity>& seen) {
    // From here on the row that the table has now is used, not the one handed in, which may be
    // older than the last change.
    auto userServant = asStoredNow(seen);
    userGameEntity = ownGame(userServant->userId);
    favoriteUserSvtId = userGameEntity ? userGameEntity->favoriteUserSvtId : -1;
    userSvtEntity = userServant;
    takeServant(userServant->svtId, userServant->limitCount);
    commandCodeIdList = userServant->getCommandCodeIdList();
    // Only the player's own servants get a collection entry. For others it stays null and
    // costumeIds stays empty, which also leaves the choice of speed switched off in the
    // constructors.
    if (userId() == userServant->userId) {
        userSvtCollectionEntity =
            table<UserServantCollectionMaster>().getEntityFromId(userServant->userId, userServant->svtId);
        costumeIds = userSvtCollectionEntity->getCostumeList(userServant->lv, userServant->limitCount);
        svtCommonFlag = userSvtCollectionEntity->svtCommonFlag;
    }
    changeVoiceFlag = userServant->battleVoice;
    isLock = userServant->IsLock();
    isChoice = userServant->IsChoice();
}
// Needs the costumeIds that takeOwned() finds, because costumes are among the random choices.
void ServantStatusListViewItem::takeRandomSettings() {
    supportRandomLimitCount = userSvtEntity->limitCountSupport;
    supportRandomLimitCountList = userSvtEntity->GetRandomLimitCountList(costumeIds);
}
// The pictures come first, then the copy of those chosen by hand, which is taken from them.
// ModifyInfo() is last, as it asks for the stage that is shown.
void ServantStatusListViewItem::finishOwned() {
    SetLimitCountInfo(userSvtEntity);
    if (RandomLimitCountManager::EnableRandomLimitCount()) CreateCurrentLimitCountCache(true);
    ModifyInfo();
}
ServantStatusListViewItem::ServantStatusListViewItem(const Ref<UserServantEntity>& userServant,
                                                     const List<int64_t>& equipIdList,
                                                     const Ref<QuestRestrictionInfo>& questRestrictionInfo,
                                                     bool isEnableServantQuest, bool enableTdSpeed,
                                                     bool enableBattleVoice)
    : equipIdList(equipIdList),
      questRestrictionInfo(questRestrictionInfo),
      isEquipShowMode(equipIdList),
      isEnableServantQuest(isEnableServantQuest) {
    // isEquipShowMode was set from whether a list was given at all, not from what is in it: a
    // servant that wears nothing still shows its empty slot.
    takeOwned(userServant);
    isConvertOverwriteImage = questRestrictionInfo && questRestrictionInfo->IsConvertOverwriteImage(userServant->svtId);
    // Only equipment is looked up in the decks; a servant is never marked as in use by this
    // constructor.
    isUse = svtEntity->IsServantEquip() && table<UserDeckMaster>().IsEquip(userServant->id);
    // Has to follow takeOwned(): without userSvtEntity even a valid id would be taken as nothing
    // worn.
    SetEquipTargetId1(equipIdList.isEmpty() ? 0 : equipIdList[0]);
    // The caller can only narrow these two choices. Speed also needs a collection entry, and the
    // voice also needs a servant whose name can be hidden and told.
    this->enableTdSpeed = userSvtCollectionEntity && enableTdSpeed;
    enableChangeVoice = enableBattleVoice && isNameChoiceOffered();
    isDisplayRandomLimitCount = true;
    isEnableOwnRandomSetting = userSvtEntity->IsEnableOwnRandomLimitCount();
    isEnableSupportRandomSetting = userSvtEntity->IsEnableSupportRandomLimitCount();
    takeRandomSettings();
    finishOwned();
}
ServantStatusListViewItem::ServantStatusListViewItem(const Ref<PartyListViewItem>& party, int32_t member,
                                                     bool isEnableServantQuest)
    : ServantStatusListViewItem(party->GetMember(member)->UserServant(), party->GetMember(member)->GetEquipList(),
                                party->GetMember(member)->QuestRestriction(), isEnableServantQuest, true, true) {
    // The constructor called above ran while memberItem was still null, so its SetEquipTargetId1()
    // didn't write back to the party. From here on a change of equipment reaches the member as
    // well.
    partyItem = party;
    memberItem = party->GetMember(member);
    memberNum = member;
    // Replaces what the shared constructor found in the decks: in a party's place the card isn't
    // shown as in use.
    isUse = false;
    isConvertOverwriteImage = memberItem->IsConvertOverwriteImage();
    ModifyInfo(); // at the stage that the party shows
}
ServantStatusListViewItem::ServantStatusListViewItem(const Ref<UserServantEntity>& userServant, bool isUse) {
    takeOwned(userServant);
    this->isUse = isUse;
    // No list of equipment was given, so this just fills the equipment's fields with their empty
    // state.
    SetEquipTargetId1(0);
    enableTdSpeed = bool(userSvtCollectionEntity);
    enableChangeVoice = isNameChoiceOffered();
    takeRandomSettings();
    finishOwned();
}

// ---- the collection
ServantStatusListViewItem::ServantStatusListViewItem(const Ref<UserServantCollectionEntity>& entry,
                                                     bool isEnableServantQuest, bool enableTdSpeed)
    : userGameEntity(ownGame(entry->userId)),
      userSvtCollectionEntity(entry),
      isEnableServantQuest(isEnableServantQuest),
      enableTdSpeed(enableTdSpeed),
      isCollection(true) {
    // An entry has no stage of its own, so the servant is shown at the highest one that was
    // reached.
    int32_t svtId = entry->svtId, stage = entry->maxLimitCount;
    takeServant(svtId, stage);
    commandCodeIdList = entry->getCommandCodeIdList();
    costumeIds = entry->getCostumeList();
    commandCardParam = entry->GetCommandCardParam();
    svtCommonFlag = entry->svtCommonFlag;

    // Nothing is chosen by hand in the collection, so each picture is its own maximum. Card and
    // icon share the card's picture and choices; the other three share the figure's.
    int32_t cardImage = ImageLimitCount::GetCardImageLimitCount(svtId, stage, true, false);
    int32_t figure = ImageLimitCount::GetImageLimitCount(svtId, stage);
    card = {cardImage, cardImage, ImageLimitCount::GetCardSelectList(svtId, stage, costumeIds)};
    icon = {cardImage, cardImage, ImageLimitCount::GetCardSelectList(svtId, stage, costumeIds)};
    for (auto picture : {&disp, &commandCard, &portrait})
        *picture = {figure, figure, ImageLimitCount::GetSelectList(svtId, stage, costumeIds)};
    SetEquipTargetId1(0);
    // There is no own row to read these from, so the entry gives the values to show.
    entry->getCollectionStatus(collectionLv, collectionHp, collectionAtk);
    ModifyInfo();
}

// ---- what other players lend
ServantStatusListViewItem::ServantStatusListViewItem(const Ref<ServantLeaderInfo>& support, bool isEquipShowMode)
    : servantLeaderInfo(support),
      isEquipShowMode(isEquipShowMode) {
    int32_t svtId = support->svtId, stage = support->limitCount;
    takeServant(svtId, stage);
    commandCodeIdList = support->getCommandCodeIdList();
    commandCardParam = support->commandCardParam;
    // Choices for a support are built from the picture it shows now, where the collection uses the
    // player's costumes.
    auto cardPicture = [&](int32_t now, int32_t max) {
        return Picture{now, max, ImageLimitCount::GetCardSelectList(svtId, stage, now)};
    };
    auto figurePicture = [&](int32_t now, int32_t max) {
        return Picture{now, max, ImageLimitCount::GetSelectList(svtId, stage, now)};
    };
    card = cardPicture(support->getCardImageLimitCount(), support->getMaxCardImageLimitCount(false));
    disp = figurePicture(support->getDispLimitCount(), support->getMaxDispLimitCount());
    commandCard = figurePicture(support->getCommandCardLimitCount(), support->getMaxCommandCardLimitCount());
    icon = cardPicture(support->getIconLimitCount(), support->getMaxIconLimitCount(false));
    portrait = figurePicture(support->getPortraitLimitCount(), support->getMaxPortraitLimitCount());
    // Must stand before the support's equipment is read. There is no userSvtEntity here, so the
    // call clears all of the equipment's fields and would wipe them if it came later.
    SetEquipTargetId1(0);
    // The equipment travels with the support's data, so only its master rows are looked up.
    // equipTargetId1 stays 0, since there is no row of the player's behind it.
    if (support->IsEquip()) {
        auto& equip = *support->equipTarget1;
        equipServantEntity = table<ServantMaster>().getEntityFromId(equip.svtId);
        equipSvtLimitEntity = table<ServantLimitMaster>().getEntityFromId(equip.svtId, equip.limitCount);
    }
    support->getEquipSkillInfo(equipSkillInfoList);
    ModifyInfo();
}
ServantStatusListViewItem::ServantStatusListViewItem(const Ref<EquipTargetInfo>& equipTargetInfo,
                                                     bool isNpcFollowerServantEquip)
    : equipTargetInfo(equipTargetInfo),
      isNpcFollowerServantEquip(isNpcFollowerServantEquip) {
    // The equipment is the subject itself here, so it goes into svtEntity and not into the fields
    // for what a servant wears.
    takeServant(equipTargetInfo->svtId, equipTargetInfo->limitCount);
    SetEquipTargetId1(0);
    ModifyInfo();
}

// ---- command codes
ServantStatusListViewItem::ServantStatusListViewItem(const Ref<CommandCodeEntity>& commandCode, bool isUse)
    : isUse(isUse) {
    // Looks up the comment along with the row; the row is then replaced by the one that was handed
    // in, so that exactly this one is shown.
    takeCommandCode(commandCode->id);
    commandCodeEntity = commandCode;
    commandCode->GetSkillInfo(passiveSkillIdList, passiveSkillTitleMessageList, passiveSkillExplanationMessageList);
}
ServantStatusListViewItem::ServantStatusListViewItem(const Ref<UserCommandCodeEntity>& seen)
    : userGameEntity(ownGame(seen->userId)),
      userCommandCodeEntity(table<UserCommandCodeMaster>().getEntityFromId(seen->id)) {
    if (!userCommandCodeEntity) userCommandCodeEntity = seen; // it has gone, or was made up
    auto& code = userCommandCodeEntity;
    takeCommandCode(code->commandCodeId);
    // As with servants, the collection entry is looked up only for the player's own code and stays
    // null for others.
    if (userId() == code->userId) {
        userCommandCodeCollectionEntity =
            table<UserCommandCodeCollectionMaster>().getEntityFromId(code->userId, code->commandCodeId);
    }
    isLock = code->IsLock();
    isChoice = code->IsChoice();
    isUse = table<UserServantCommandCodeMaster>().IsAttach(code->id);
    code->GetSkillInfo(passiveSkillIdList, passiveSkillTitleMessageList, passiveSkillExplanationMessageList);
}
ServantStatusListViewItem::ServantStatusListViewItem(const Ref<UserCommandCodeCollectionEntity>& entry)
    : userGameEntity(ownGame(entry->userId)),
      userCommandCodeCollectionEntity(entry) {
    // An entry is no card, so lock, choice and use keep their default of false.
    takeCommandCode(entry->commandCodeId);
    entry->GetSkillInfo(passiveSkillIdList, passiveSkillTitleMessageList, passiveSkillExplanationMessageList);
}

// ---- what follows from the subject
void ServantStatusListViewItem::SetEquipTargetId1(int64_t equipUserSvtId) {
    // An id counts only if the item is an own servant and the table has a row for it. If 12345
    // isn't there, the entity is null, isWorn is false and equipTargetId1 becomes 0, just as when
    // equipment is taken off.
    equipUserSvtEntity =
        equipUserSvtId > 0 && userSvtEntity ? table<UserServantMaster>().getEntityFromId(equipUserSvtId) : nullptr;
    bool isWorn = equipUserSvtEntity && equipUserSvtEntity->svtId > 0;
    equipTargetId1 = isWorn ? equipUserSvtId : 0;
    // The list and the party's member get the checked id rather than the argument, so all three
    // agree and none keeps an id without a row.
    if (!equipIdList.isEmpty()) equipIdList[0] = equipTargetId1;
    if (memberItem) memberItem->SetEquipUserServantId(equipTargetId1);
    if (isWorn) {
        auto& equip = *equipUserSvtEntity;
        equipServantEntity = table<ServantMaster>().getEntityFromId(equip.svtId);
        equipSvtLimitEntity = table<ServantLimitMaster>().getEntityFromId(equip.svtId, equip.limitCount);
        equip.getEquipSkillInfo(equipSkillInfoList, true);
    } else {
        equipUserSvtEntity = nullptr;
        equipServantEntity = nullptr;
        equipSvtLimitEntity = nullptr;
        // The list keeps its full number of slots when nothing is worn, so it can still be walked
        // slot by slot.
        equipSkillInfoList = emptySlots(BalanceConfig::SvtEquipSkillListMax);
    }
}
// May be called again whenever the stage shown changes. Exactly one source is read, the first that
// is present.
void ServantStatusListViewItem::ModifyInfo() {
    // Reset before the branches, because equipment and some collection entries never reach a line
    // that sets them; they end with false and a fresh tdInfo.
    isTdResult = false;
    tdInfo = make<TreasureDvcInfo>();
    // A quest may force another figure, and the skills have to match the one that is shown.
    int32_t stage = ConvertOverwriteDispImageLimitCount();
    auto& ids = passiveSkillIdList;
    auto &titles = passiveSkillTitleMessageList, &explanations = passiveSkillExplanationMessageList;
    // The order matters: an own servant also has a collection entry, and asking for that first
    // would show the collection's skills instead of those of the card.
    if (userSvtEntity) {
        userSvtEntity->getSkillInfo(skillInfoList, -1, stage, true, false);
        if (isServant()) userSvtEntity->getPassiveSkillInfo(ids, titles, explanations, stage);
        isTdResult = userSvtEntity->getTreasureDeviceInfo(tdInfo, -1, stage);
    } else if (servantLeaderInfo) {
        // A support isn't given the stage; its skills come as its own data has them.
        servantLeaderInfo->getSkillInfo(skillInfoList);
        servantLeaderInfo->getPassiveSkillInfo(ids, titles, explanations);
        isTdResult = servantLeaderInfo->getTreasureDeviceInfo(tdInfo);
    } else if (equipTargetInfo) {
        equipTargetInfo->getSkillInfo(skillInfoList);
    } else if (userSvtCollectionEntity) {
        auto& entry = *userSvtCollectionEntity;
        if (isServant() || svtEntity->IsServantEquip()) entry.getSkillInfo(skillInfoList, -1, stage);
        // Equipment has its skills by now, and passive skills and the treasure device are for
        // servants only.
        if (!isServant()) return;
        entry.getPassiveSkillInfo(ids, titles, explanations, stage, true);
        isTdResult = entry.getTreasureDeviceInfo(tdInfo, -1, stage);
    }
}
}
