#pragma once
// What the status dialog shows: one servant, piece of equipment or command code, whoever owns it.
//
// Every tab reads it. It knows the subject's rows, which pictures it may show where, and its skills at the stage that
// is shown. It also keeps what the player changes in the dialog (marks, pictures, switches) and tells what differs from
// the stored state; the tables themselves never change here.
//
// Pictures are stages from 0 or costumes, whose ids are above 10; in a list of choices -1 is one that is still locked.
// Values come from whichever the subject is: an own servant, another player's support, its equipment, an entry of the
// collection. What a subject doesn't have is 0, empty or false.
#include "engine/core/list.h"

namespace game {
using namespace engine;
class PartyListViewItem;
class PartyOrganizationListViewItem;
class QuestRestrictionInfo;
struct CommandCodeCommentEntity;
struct CommandCodeEntity;
struct EquipTargetInfo;
struct ServantCommentEntity;
struct ServantEntity;
struct ServantLeaderInfo;
struct ServantLimitEntity;
struct SkillInfo;
struct TreasureDvcInfo;
struct UserCommandCodeCollectionEntity;
struct UserCommandCodeEntity;
struct UserGameEntity;
struct UserServantCollectionEntity;
struct UserServantEntity;

class ServantStatusListViewItem : public Record {
public:
    struct LimitCountCache { // pictures that the player chose by hand
        int32_t cardLimitCount = 0, dispLimitCount = 0, commandCardLimitCount = 0, iconLimitCount = 0,
                portraitLimitCount = 0;
    };
    using Ids = List<int32_t>;
    using Texts = List<std::string>;
    using Skills = List<Ref<SkillInfo>>;

    // An own card: with what it wears (absent: the dialog shows none) and the quest that it is being prepared for.
    ServantStatusListViewItem(const Ref<UserServantEntity>& userServant, const List<int64_t>& equipIdList,
                              const Ref<QuestRestrictionInfo>& questRestrictionInfo, bool isEnableServantQuest,
                              bool enableTdSpeed, bool enableBattleVoice);
    // An own servant in its place of a party, which also hears of a change of its equipment.
    ServantStatusListViewItem(const Ref<PartyListViewItem>& partyItem, int32_t member, bool isEnableServantQuest);
    ServantStatusListViewItem(const Ref<UserServantEntity>& userServant, bool isUse);
    ServantStatusListViewItem(const Ref<UserServantCollectionEntity>& userSvtCollectionEntity,
                              bool isEnableServantQuest, bool enableTdSpeed);
    ServantStatusListViewItem(const Ref<ServantLeaderInfo>& servantLeaderInfo, bool isEquipShowMode);
    ServantStatusListViewItem(const Ref<EquipTargetInfo>& equipTargetInfo, bool isNpcFollowerServantEquip);
    ServantStatusListViewItem(const Ref<CommandCodeEntity>& commandCode, bool isUse);
    explicit ServantStatusListViewItem(const Ref<UserCommandCodeEntity>& userCommandCode);
    explicit ServantStatusListViewItem(const Ref<UserCommandCodeCollectionEntity>& userCommandCodeCollection);

    // ---- the subject
    const Ref<UserGameEntity>& UserGame() const { return userGameEntity; } // only while it is the player's own
    int32_t Member() const { return memberNum; }
    const Ref<PartyListViewItem>& PartyItem() const { return partyItem; }
    const Ref<UserServantEntity>& UserServant() const { return userSvtEntity; }
    const Ref<UserServantCollectionEntity>& UserServantCollection() const { return userSvtCollectionEntity; }
    const Ref<ServantLeaderInfo>& ServantLeaderData() const { return servantLeaderInfo; }
    const Ref<EquipTargetInfo>& EquipTargetData() const { return equipTargetInfo; }
    const Ref<UserCommandCodeEntity>& UserCommandCode() const { return userCommandCodeEntity; }
    const Ref<UserCommandCodeCollectionEntity>& UserCommandCodeCollection() const {
        return userCommandCodeCollectionEntity;
    }
    const Ref<ServantEntity>& Servant() const { return svtEntity; }
    const Ref<CommandCodeEntity>& CommandCode() const { return commandCodeEntity; }
    const Ref<CommandCodeCommentEntity>& CommandCodeCommentData() const { return commandCodeCommentEntity; }
    const std::vector<Ref<ServantCommentEntity>>& ServantCommentDataList() const { return svtCommentEntityList; }
    bool IsEquipShowMode() const { return isEquipShowMode; }
    bool IsEquipChangeMode() const { return isEquipChangeMode; }
    bool IsNpcFollowerServantEquip() const { return isNpcFollowerServantEquip; }
    bool IsEnableServantQuest() const { return isEnableServantQuest; }
    bool IsCollection() const { return isCollection; }
    bool IsMine() const { return !servantLeaderInfo; }
    int32_t SvtId() const;
    int32_t CommandCodeId() const;
    int32_t LimitCount() const;
    int64_t UserId() const;
    bool IsEventJoin() const;
    bool IsNoPeriod() const;

    // ---- values (servant_status_values.cpp)
    int32_t Level() const;
    int32_t MaxLevel() const;
    int32_t Hp() const;
    int32_t Atk() const;
    int32_t AdjustHp() const;
    int32_t AdjustAtk() const;
    bool GetAdjustMax(int32_t& maxAjustHp, int32_t& maxAjustAtk, int32_t& secondMaxAdjustHp,
                      int32_t& secondMaxAdjustAtk) const;
    int32_t Exp() const;
    bool GetExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const; // own servants only
    int32_t Cost() const;
    int32_t Power() const; // these six are StatusRank::Kinds
    int32_t Defense() const;
    int32_t Agility() const;
    int32_t Magic() const;
    int32_t Luck() const;
    int32_t Np() const;
    bool GetFriendshipInfo(int32_t& rank, int32_t& max, int32_t& late, float& fraction) const; // late -1: not counted
    bool GetVoiceInfo(std::string& illust, std::string& voice, bool& isPlayVoice) const;

    bool IsEquip() const;
    int64_t EquipTargetId1() const { return equipTargetId1; }
    const Ref<UserServantEntity>& EquipUserServant() const { return equipUserSvtEntity; }
    const Ref<ServantEntity>& EquipServant() const { return equipServantEntity; }
    int32_t EquipLevel() const;
    int32_t EquipMaxLevel() const;
    int32_t EquipLimitCount() const;
    int32_t EquipAtk() const;
    int32_t EquipHp() const;
    int32_t EquipExp() const;
    int32_t EquipCost() const;
    bool GetEquipExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const;
    void GetEquipSkillInfo(Skills& skillInfoList) const { skillInfoList = equipSkillInfoList; }

    // Skills at the stage that is shown, or as they would be at another one.
    bool IsEnableSkillInfo() const { return !skillInfoList.isEmpty(); }
    void GetSkillInfo(Skills& skills) const { skills = skillInfoList; }
    void GetSkillInfo(Skills& skills, int32_t dispLimitCount) const;
    bool IsEnablePassiveSkillInfo() const { return !passiveSkillIdList.isEmpty(); }
    void GetPassiveSkillInfo(Ids& idList, Texts& titleList, Texts& explanationList) const;
    void GetPassiveSkillInfo(Ids& idList, Texts& titleList, Texts& explanationList, int32_t dispLimitCount) const;
    bool GetNpInfo(Ref<TreasureDvcInfo>& info) const;
    bool GetNpInfo(Ref<TreasureDvcInfo>& info, int32_t dispLimitCount) const;
    void ModifyInfo(); // works out the skills anew, after the shown stage changed

    // ---- pictures (servant_status_pictures.cpp)
    const Ids& CommandCodeIdList() const { return commandCodeIdList; }
    const Ids& CostumeIds() const { return costumeIds; }
    const Ids& CommandCardParam() const { return commandCardParam; }
    int32_t CardLimitCount() const { return card.now; }
    int32_t MaxCardLimitCount() const { return card.max; }
    const Ids& CardSelectList() const { return card.choices; }
    int32_t DispLimitCount() const { return disp.now; }
    void DispLimitCount(int32_t value) { disp.now = value; }
    int32_t MaxDispLimitCount() const { return disp.max; }
    const Ids& DispSelectList() const { return disp.choices; }
    int32_t CommandCardLimitCount() const { return commandCard.now; }
    void CommandCardLimitCount(int32_t value) { commandCard.now = value; }
    int32_t MaxCommandCardLimitCount() const { return commandCard.max; }
    const Ids& CommandCardSelectList() const { return commandCard.choices; }
    int32_t IconLimitCount() const { return icon.now; }
    void IconLimitCount(int32_t value) { icon.now = value; }
    int32_t MaxIconLimitCount() const { return icon.max; }
    const Ids& IconSelectList() const { return icon.choices; }
    int32_t PortraitLimitCount() const { return portrait.now; }
    void PortraitLimitCount(int32_t value) { portrait.now = value; }
    int32_t MaxPortraitLimitCount() const { return portrait.max; }
    const Ids& PortraitSelectList() const { return portrait.choices; }

    // A quest may force a picture.
    bool IsConvertOverwriteImage() const { return isConvertOverwriteImage; }
    int32_t ConvertOverwriteCardImageLimitCount() const;
    int32_t ConvertOverwriteDispImageLimitCount() const;
    int32_t ConvertOverwriteCommandCardLimitCount() const;
    int32_t ConvertOverwriteIconLimitCount() const; // only a party's member knows of one
    int32_t ConvertOverwritePortraitLimitCount() const;

    // While the game shows random pictures, those that were chosen by hand are kept aside.
    void CreateCurrentLimitCountCache(bool ignoreRandomSettings);
    void RefreshLimitCountWithRandom();
    int32_t ManualSetCardLimitCount() const { return byHand(card, &LimitCountCache::cardLimitCount); }
    int32_t ManualSetDispLimitCount() const { return byHand(disp, &LimitCountCache::dispLimitCount); }
    int32_t ManualSetCommandCardLimit() const { return byHand(commandCard, &LimitCountCache::commandCardLimitCount); }
    int32_t ManualSetIconLimitCount() const { return byHand(icon, &LimitCountCache::iconLimitCount); }
    int32_t ManualSetPortraitLimitCount() const { return byHand(portrait, &LimitCountCache::portraitLimitCount); }
    bool IsDisplayRandomLimitCount() const { return isDisplayRandomLimitCount; }
    bool IsEnableOwnRandomSetting() const { return isEnableOwnRandomSetting; }
    void IsEnableOwnRandomSetting(bool isOn);
    bool IsEnableSupportRandomSetting() const { return isEnableSupportRandomSetting; }
    void IsEnableSupportRandomSetting(bool isOn) { isEnableSupportRandomSetting = isOn; }
    int32_t SupportRandomLimitCount() const { return supportRandomLimitCount; }
    const Ids& SupportRandomLimitCountList() const { return supportRandomLimitCountList; }
    void SetSupportRandomLimitCountByIndex(int32_t index); // -1: as the own setting says

    // ---- what the player changes
    bool IsLock() const { return isLock; }
    bool ChangeLock() { return isLock = !isLock; } // these two give the new state
    bool IsChoice() const { return isChoice; }
    bool ChangeChoice() { return isChoice = !isChoice; }
    bool IsUse() const { return isUse; }
    int64_t FavoriteUserSvtId() const { return favoriteUserSvtId; }
    void FavoriteUserSvtId(int64_t userSvtId) { favoriteUserSvtId = userSvtId; }
    void SetEquipTargetId1(int64_t equipUserSvtId); // 0, or one that the player doesn't own: takes it off
    int32_t SvtCommonFlag() const { return svtCommonFlag; }
    bool EnableTdSpeed() const { return enableTdSpeed; }
    int32_t TreasureDeviceSpeedSelect() const; // 0: as it comes, 1: full length, 2: twice as fast
    void TreasureDeviceSpeedSelect(int32_t speed);
    bool EnableChangeVoice() const { return enableChangeVoice; }
    int32_t ChangeVoiceFlag() const { return changeVoiceFlag; }
    int32_t ChangeBattleVoiceSelect() const { return changeVoiceFlag; }
    void ChangeBattleVoiceSelect(int32_t voice) { changeVoiceFlag = voice; }

    // ---- what differs from the stored state
    bool IsModifyFavoriteUserSvtId() const;
    bool IsModifyLock() const;
    bool IsModifyChoice() const;
    bool IsModifySvtCommonFlag() const;
    bool IsModifyBattleVoice() const;
    bool IsModifyRandomLimitCountSetting() const;
    bool IsModifySupportRandomLimitCount() const;
    bool IsModifyDispLimitCount() const;
    bool IsModifyCommandCardLimitCount() const;
    bool IsModifyIconLimitCount() const;
    bool IsModifyPortraitLimitCount() const;
    bool IsChangeImageLimitCount() const; // the card's picture may be stored

private:
    struct Picture {
        int32_t now = 0, max = 0;
        Ids choices;
    };
    void takeServant(int32_t svtId, int32_t limitCount);
    void takeCommandCode(int32_t commandCodeId);
    void takeOwned(const Ref<UserServantEntity>& seen); // the table may have a newer row
    void takeRandomSettings();
    void finishOwned();
    bool isNameChoiceOffered() const;
    void SetLimitCountInfo(const Ref<UserServantEntity>& entity);
    int32_t forced(int32_t now, int32_t (PartyOrganizationListViewItem::*ofMember)() const) const;
    bool isRandomApplied() const;
    int32_t byHand(const Picture& picture, int32_t LimitCountCache::* kept) const;
    bool isServant() const;

    Ref<PartyListViewItem> partyItem;
    Ref<PartyOrganizationListViewItem> memberItem;
    int32_t memberNum = 0;
    Ref<UserGameEntity> userGameEntity;
    Ref<UserServantEntity> userSvtEntity;
    List<int64_t> equipIdList; // slot 1 comes first
    Ref<QuestRestrictionInfo> questRestrictionInfo;
    Ref<UserServantCollectionEntity> userSvtCollectionEntity;
    Ref<ServantLeaderInfo> servantLeaderInfo;
    Ref<EquipTargetInfo> equipTargetInfo;
    Ref<UserCommandCodeEntity> userCommandCodeEntity;
    Ref<UserCommandCodeCollectionEntity> userCommandCodeCollectionEntity;
    bool isEquipShowMode = false, isEquipChangeMode = false, isNpcFollowerServantEquip = false;
    bool isEnableServantQuest = false;
    Ref<ServantEntity> svtEntity;
    Ref<ServantLimitEntity> svtLimitEntity;
    std::vector<Ref<ServantCommentEntity>> svtCommentEntityList;
    int64_t favoriteUserSvtId = 0; // -1: somebody else's servant
    Ref<CommandCodeEntity> commandCodeEntity;
    Ref<CommandCodeCommentEntity> commandCodeCommentEntity;
    bool isConvertOverwriteImage = false;
    Ids commandCodeIdList, costumeIds, commandCardParam;
    Picture card, disp, commandCard, icon, portrait;
    int32_t svtCommonFlag = 0, changeVoiceFlag = 0;
    bool enableTdSpeed = false, enableChangeVoice = false, isLock = false, isChoice = false, isUse = false;
    bool isDisplayRandomLimitCount = false, isEnableOwnRandomSetting = false, isEnableSupportRandomSetting = false;
    int32_t supportRandomLimitCount = 0;
    Ids supportRandomLimitCountList;
    int64_t equipTargetId1 = 0;
    Ref<UserServantEntity> equipUserSvtEntity;
    Ref<ServantEntity> equipServantEntity;
    Ref<ServantLimitEntity> equipSvtLimitEntity;
    bool isCollection = false;
    int32_t collectionLv = 0, collectionHp = 0, collectionAtk = 0;
    bool isTdResult = false;
    Ref<TreasureDvcInfo> tdInfo;
    Skills skillInfoList, equipSkillInfoList;
    Ids passiveSkillIdList;
    Texts passiveSkillTitleMessageList, passiveSkillExplanationMessageList;
    std::optional<LimitCountCache> currentLimitCountCache;
};
}
