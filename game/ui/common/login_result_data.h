#pragma once
// What a login's reply tells the player once: notices, bonuses, friend points, servants that left.
#include "engine/core/reflect.h"

namespace game {
using namespace engine;

struct LoginMessageData : Record {
    std::string title, message;
    REFLECTED(LoginMessageData)
};
struct LoginBonusItemData : Record {
    std::string name;
    int32_t num = 0;
    REFLECTED(LoginBonusItemData)
};
struct LoginBonusData : Record {
    int32_t num = 0; // of days
    List<Ref<LoginBonusItemData>> items;
    std::string message;
    Value script; // how the notice looks, see NotificationDialog
    REFLECTED(LoginBonusData)
};
struct CampaignBonusData : Record {
    std::string name, detail, addDetail;
    bool isDeemedLogin = false; // given in place of a day on which nobody could log in
    List<Ref<LoginBonusItemData>> items;
    Value script;
    REFLECTED(CampaignBonusData)
};
struct LeaveSvtData : Record {
    int32_t eventId = 0, svtId = 0;
    REFLECTED(LeaveSvtData)
};

struct LoginResultData : Record {
    List<Ref<LoginMessageData>> loginMessages;
    List<Ref<LoginBonusData>> totalLoginBonus, seqLoginBonus;
    List<Ref<CampaignBonusData>> campaignbonus;
    int32_t addFriendPoint = 0, addFollowFriendPoint = 0;
    int32_t topAddFriendPointClass = 0, topAddFriendPointClassEQ = 0; // -1: none
    List<Ref<LeaveSvtData>> leaveSvt;
    List<int32_t> materialAddSvtIds;

    bool HasTotalLoginBonus() const { return !totalLoginBonus.isEmpty(); }
    bool HasSeqLoginBonus() const { return !seqLoginBonus.isEmpty(); }
    bool HasCampaignBonus() const { return !campaignbonus.isEmpty(); }
    bool HasAnyLoginBonus() const { return HasTotalLoginBonus() || HasSeqLoginBonus() || HasCampaignBonus(); }
    void MergeLoginBonus(const Ref<LoginResultData>& target); // takes the kinds of bonus that this one lacks
    void DeleteLeaveSvtInfo(const List<int32_t>& svtIds);
    REFLECTED(LoginResultData)
};
}
