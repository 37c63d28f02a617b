// Levels, HP, ranks, skills: from whichever the subject is.
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/command_code_comment.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/cv.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/status/servant_status_list_view_item.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {

// Answers what the status screen shows as numbers and texts, without changing the item. The
// subject can be an own card, a lent servant, lent equipment or a collection entry, and the
// getters ask whichever of these is set, in that order where several could answer. Where nothing
// can answer, numbers fall back to 0 and lists to blank slots. Worn equipment is read in the same
// way, from the own card's equipment first and then from the lent servant's. Methods that fill
// references give them defaults, so callers can read them after a false result.
int32_t ServantStatusListViewItem::SvtId() const { return svtEntity ? svtEntity->id : 0; }
int32_t ServantStatusListViewItem::CommandCodeId() const { return commandCodeEntity ? commandCodeEntity->id : 0; }
// An own card comes first so that its present limit count wins over the collection's highest one
// when both are set.
int32_t ServantStatusListViewItem::LimitCount() const {
    return userSvtEntity             ? userSvtEntity->limitCount
           : servantLeaderInfo       ? servantLeaderInfo->limitCount
           : equipTargetInfo         ? equipTargetInfo->limitCount
           : userSvtCollectionEntity ? userSvtCollectionEntity->maxLimitCount
                                     : 0;
}
// Follows the same order of subjects as LimitCount, and 0 means that no owner is known.
int64_t ServantStatusListViewItem::UserId() const {
    return userSvtEntity             ? userSvtEntity->userId
           : servantLeaderInfo       ? servantLeaderInfo->userId
           : equipTargetInfo         ? equipTargetInfo->userId
           : userSvtCollectionEntity ? userSvtCollectionEntity->userId
                                     : 0;
}
bool ServantStatusListViewItem::IsEventJoin() const { return userSvtEntity && userSvtEntity->IsEventJoin(); }
bool ServantStatusListViewItem::IsNoPeriod() const { return userSvtEntity && userSvtEntity->IsNoPeriod(); }

// The same value of an own card, of a lent one, of lent equipment, or of the collection.
#define VALUE_OF_SUBJECT(field, collected)                                                                             \
    (userSvtEntity       ? userSvtEntity->field                                                                        \
     : servantLeaderInfo ? servantLeaderInfo->field                                                                    \
     : equipTargetInfo   ? equipTargetInfo->field                                                                      \
     : isCollection      ? (collected)                                                                                 \
                         : 0)
// The macro pastes the field after each arrow, so a member or a call works equally well, but all
// three kinds of subject must offer it under that name. The collection value is used only if
// isCollection is set.
int32_t ServantStatusListViewItem::Level() const { return VALUE_OF_SUBJECT(lv, collectionLv); }
// In the collection the level is its own maximum, so a collectionLv of 80 reads as 80 of 80.
int32_t ServantStatusListViewItem::MaxLevel() const { return VALUE_OF_SUBJECT(getLevelMax(), collectionLv); }
int32_t ServantStatusListViewItem::Hp() const { return VALUE_OF_SUBJECT(hp, collectionHp); }
int32_t ServantStatusListViewItem::Atk() const { return VALUE_OF_SUBJECT(atk, collectionAtk); }
// A collection entry has no experience to show, so it passes 0.
int32_t ServantStatusListViewItem::Exp() const { return VALUE_OF_SUBJECT(exp, 0); }
#undef VALUE_OF_SUBJECT

// Only servants, own or lent, answer here. Lent equipment and collection entries give 0.
int32_t ServantStatusListViewItem::AdjustHp() const {
    return userSvtEntity ? userSvtEntity->adjustHp : servantLeaderInfo ? servantLeaderInfo->adjustHp : 0;
}
int32_t ServantStatusListViewItem::AdjustAtk() const {
    return userSvtEntity ? userSvtEntity->adjustAtk : servantLeaderInfo ? servantLeaderInfo->adjustAtk : 0;
}
// Equipment gets four zeros and false even when it is an own card, because isServant is tested
// before the entity.
bool ServantStatusListViewItem::GetAdjustMax(int32_t& hp, int32_t& atk, int32_t& secondHp, int32_t& secondAtk) const {
    if (isServant() && userSvtEntity) return userSvtEntity->GetAdjustMax(hp, atk, secondHp, secondAtk);
    if (isServant() && servantLeaderInfo) return servantLeaderInfo->GetAdjustMax(hp, atk, secondHp, secondAtk);
    hp = atk = secondHp = secondAtk = 0;
    return false;
}
bool ServantStatusListViewItem::GetExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const {
    // Cleared before the entity is asked, so without an own card the caller gets an empty bar and
    // not leftover values.
    exp = lateExp = 0;
    barExp = 0;
    return userSvtEntity && userSvtEntity->getExpInfo(exp, lateExp, barExp);
}

int32_t ServantStatusListViewItem::Cost() const { return svtEntity ? svtEntity->cost : 0; }
// This and the next parameters come from svtLimitEntity, not svtEntity, so they belong to the
// limit row that the item holds.
int32_t ServantStatusListViewItem::Power() const { return svtLimitEntity ? svtLimitEntity->power : 0; }
int32_t ServantStatusListViewItem::Defense() const { return svtLimitEntity ? svtLimitEntity->defense : 0; }
int32_t ServantStatusListViewItem::Agility() const { return svtLimitEntity ? svtLimitEntity->agility : 0; }
int32_t ServantStatusListViewItem::Magic() const { return svtLimitEntity ? svtLimitEntity->magic : 0; }
int32_t ServantStatusListViewItem::Luck() const { return svtLimitEntity ? svtLimitEntity->luck : 0; }
// This is the treasureDevice value of the limit row. The device itself comes from GetNpInfo.
int32_t ServantStatusListViewItem::Np() const { return svtLimitEntity ? svtLimitEntity->treasureDevice : 0; }

// Needs both the collection entry, for the points, and the servant, for the id of its friendship
// table. Without either, all values are 0 and the result is false.
bool ServantStatusListViewItem::GetFriendshipInfo(int32_t& rank, int32_t& max, int32_t& late, float& fraction) const {
    rank = max = late = 0;
    fraction = 0;
    if (!userSvtCollectionEntity || !svtEntity) return false;
    auto& entry = *userSvtCollectionEntity;
    // The highest rank is the servant's own limit plus the ranks added in the collection entry: 10
    // and 2 would allow 12.
    table<FriendshipMaster>().GetFriendshipRank(svtEntity->friendshipId, entry.friendship,
                                                svtEntity->maxFriendshipRank + entry.friendshipExceedCount, rank, max,
                                                late, fraction);
    // Has to follow the lookup, which writes late itself. For such a servant -1 replaces the
    // computed value.
    if (svtEntity->checkIsHeroineSvt()) late = -1;
    return true;
}
// Gives the names of the illustrator and the voice actor. The result is always true; layoutTabs
// goes by isPlayVoice to decide whether the voice tab can be used.
bool ServantStatusListViewItem::GetVoiceInfo(std::string& illust, std::string& voice, bool& isPlayVoice) const {
    voice.clear();
    isPlayVoice = false;
    int32_t illustratorId = -1; // of nobody that we know
    // A command code hides the servant branch completely, so it never has a voice. Without its
    // comment entity the illustrator stays unknown.
    if (commandCodeEntity) {
        if (commandCodeCommentEntity) illustratorId = commandCodeCommentEntity->illustratorId;
    } else if (svtEntity) {
        illustratorId = svtEntity->illustratorId;
        // Both an id above 0 and a row in the table are needed. If the row is missing, the name
        // stays empty and the voice counts as not playable.
        if (auto actor = svtEntity->cvId > 0 ? table<CvMaster>().getEntityFromId(svtEntity->cvId) : nullptr) {
            voice = actor->name;
            isPlayVoice = true;
        }
    }
    auto artist = illustratorId > 0 ? table<IllustratorMaster>().getEntityFromId(illustratorId) : nullptr;
    // An id of 0 says that there is no entry, while -1, or an id whose row is not found, reads as
    // unknown.
    illust = artist ? artist->name : illustratorId == 0 ? text("NO_ENTRY_NAME_ILLUST") : text("UNKNOWN_NAME_ILLUST");
    return true;
}

// ---- what it wears
bool ServantStatusListViewItem::IsEquip() const {
    // For an own card equipTargetId1 alone decides. The lent servant is asked only if there is no
    // own card, even when that id is 0.
    return userSvtEntity ? equipTargetId1 > 0 : servantLeaderInfo && servantLeaderInfo->IsEquip();
}

// The first slot of a lent servant stands in when the item holds no equipment entity of its own.
// As above, both types must have the field.
#define VALUE_OF_EQUIPMENT(field)                                                                                      \
    (equipUserSvtEntity                                     ? equipUserSvtEntity->field                                \
     : servantLeaderInfo && servantLeaderInfo->equipTarget1 ? servantLeaderInfo->equipTarget1->field                   \
                                                            : 0)
int32_t ServantStatusListViewItem::EquipLevel() const { return VALUE_OF_EQUIPMENT(lv); }
int32_t ServantStatusListViewItem::EquipMaxLevel() const { return VALUE_OF_EQUIPMENT(getLevelMax()); }
int32_t ServantStatusListViewItem::EquipLimitCount() const { return VALUE_OF_EQUIPMENT(limitCount); }
int32_t ServantStatusListViewItem::EquipAtk() const { return VALUE_OF_EQUIPMENT(atk); }
int32_t ServantStatusListViewItem::EquipHp() const { return VALUE_OF_EQUIPMENT(hp); }
int32_t ServantStatusListViewItem::EquipExp() const { return VALUE_OF_EQUIPMENT(exp); }
#undef VALUE_OF_EQUIPMENT
// The cost comes from equipServantEntity, just as Cost reads it from svtEntity, so it can be known
// without the card that is worn.
int32_t ServantStatusListViewItem::EquipCost() const { return equipServantEntity ? equipServantEntity->cost : 0; }
bool ServantStatusListViewItem::GetEquipExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const {
    exp = lateExp = 0;
    barExp = 0;
    // Unlike GetExpInfo, this can also be answered by a lent servant.
    if (equipUserSvtEntity) return equipUserSvtEntity->getExpInfo(exp, lateExp, barExp);
    return servantLeaderInfo && servantLeaderInfo->getEquipExpInfo(exp, lateExp, barExp);
}

// ---- skills
void ServantStatusListViewItem::GetSkillInfo(Skills& skills, int32_t stage) const {
    // The own card is asked before the collection. With neither, the list still has
    // SvtSkillListMax slots, so it keeps its usual length.
    if (userSvtEntity)
        userSvtEntity->getSkillInfo(skills, -1, stage, true, false);
    else if (userSvtCollectionEntity)
        userSvtCollectionEntity->getSkillInfo(skills, -1, stage);
    else
        skills = Skills::sized(size_t(BalanceConfig::SvtSkillListMax));
}
// Hands out the lists that the item already holds. The overload with a stage asks the entity
// afresh and leaves the held lists alone.
void ServantStatusListViewItem::GetPassiveSkillInfo(Ids& idList, Texts& titleList, Texts& explanationList) const {
    idList = passiveSkillIdList;
    titleList = passiveSkillTitleMessageList;
    explanationList = passiveSkillExplanationMessageList;
}
void ServantStatusListViewItem::GetPassiveSkillInfo(Ids& idList, Texts& titleList, Texts& explanationList,
                                                    int32_t stage) const {
    if (isServant() && userSvtEntity)
        return userSvtEntity->getPassiveSkillInfo(idList, titleList, explanationList, stage);
    if (isServant() && userSvtCollectionEntity)
        return userSvtCollectionEntity->getPassiveSkillInfo(idList, titleList, explanationList, stage, true);
    // All three lists get the same length, so that one index still fits an id, its title and its
    // explanation. Equipment lands here as well, own card or not.
    auto slots = size_t(BalanceConfig::SvtPassiveSkillListMax);
    idList = Ids::sized(slots);
    titleList = Texts::sized(slots);
    explanationList = Texts::sized(slots);
}
// Gives the held device and the result that was kept with it. The pointer is handed on as it is,
// whatever the result says.
bool ServantStatusListViewItem::GetNpInfo(Ref<TreasureDvcInfo>& info) const {
    info = tdInfo;
    return isTdResult;
}
bool ServantStatusListViewItem::GetNpInfo(Ref<TreasureDvcInfo>& info, int32_t stage) const {
    // A fresh object is made before any test, so the caller has one to read even when the result
    // is false.
    info = make<TreasureDvcInfo>();
    if (!isServant()) return false;
    if (userSvtEntity) return userSvtEntity->getTreasureDeviceInfo(info, -1, stage);
    // Without an own card the collection entry answers, and with neither the blank device goes
    // back with false.
    return userSvtCollectionEntity && userSvtCollectionEntity->getTreasureDeviceInfo(info, -1, stage);
}
}
