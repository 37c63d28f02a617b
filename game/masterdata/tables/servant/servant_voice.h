#pragma once
// A servant's voices, in sets by kind: home, growth, battle and so on.
//
// A set belongs to a voice owner, which need not be the servant itself, and to one of the owner's prefixes. Its voices
// are pieces with one or more lines, played one after the other. Callers ask by a line's label, "0_H010": prefix and
// line. Whole pieces come back, as lists of lines.
#include "game/common/kinds/func_list.h"
#include "game/common/kinds/voice.h"
#include "game/masterdata/row_index.h"

namespace game {
struct UserServantEntity;

struct ServantVoiceData : Record { // a line
    std::string id;                // its label
    float delay = 0;               // seconds before it plays
    int32_t face = 0;
    std::string text;
    int32_t form = 0;
    float interval = 0; // seconds that its text stays
    REFLECTED(ServantVoiceData)
};
struct ServantVoiceCond : Record {
    int32_t condType = 0, value = 0; // a VoiceCondType::Type
    REFLECTED(ServantVoiceCond)
};
struct SvtVoiceInfo : Record {
    bool isInvalidVoiceList = false; // never listed
    std::string overwriteName, overwriteNameDefault;
    int32_t overwritePriority = 0;
    List<Ref<ServantVoiceData>> infos;
    List<Ref<ServantVoiceCond>> conds;
    REFLECTED(SvtVoiceInfo)
};

using VoiceLines = List<Ref<ServantVoiceData>>;
using VoiceList = std::vector<VoiceLines>;

// The piece that holds a label; the device's voice "…_B050" is always the first piece.
Ref<SvtVoiceInfo> findVoice(const List<Ref<SvtVoiceInfo>>& script, std::string_view labelName);

struct ServantVoiceEntity : DataEntityBase {
    int32_t id = 0, voicePrefix = 0, type = 0; // a SvtVoiceType::Type
    List<Ref<SvtVoiceInfo>> scriptJson;
    Key getPrimarykey() const override { return key(id, voicePrefix, type); }
    bool isOf(SvtVoiceType::Type wanted) const { return wanted == type; }

    static std::string getVoiceAssetName(int32_t svtId) { return "ChrVoice_" + std::to_string(svtId); }
    std::string getVoiceAssetName() const { return getVoiceAssetName(id); }
    static int32_t getSvtIdfromVoiceAssetName(std::string_view assetName);

    // ---- by label
    VoiceList getVoiceList(SvtVoiceType::Type type) const; // all
    VoiceList getVoiceList(SvtVoiceType::Type type, std::string_view labelName,
                           const std::vector<int32_t>& disableCondTypeList = {}, bool isCheckPlayCond = false) const;
    Ref<SvtVoiceInfo> getOverwriteData(SvtVoiceType::Type type, std::string_view labelName) const;
    List<Ref<ServantVoiceCond>> getConds(SvtVoiceType::Type type, std::string_view labelName) const;
    VoiceList getCondClearVoiceList(SvtVoiceType::Type type, int32_t svtId) const; // whose first line may play

    // ---- by situation (servant_voice_situations.cpp)
    bool IsAvailableHomeAndGrowth(const ServantVoiceCond& cond, const UserServantEntity& owned,
                                  int32_t friendshipRankWithVoice, int32_t friendshipRankNow,
                                  bool isBeforeFriendship) const;
    bool isAvailableVoice(const SvtVoiceInfo& info, const Ref<UserServantEntity>& owned) const; // for a level up
    bool isAvailableMyRoomVoice(const SvtVoiceInfo& info, int32_t imageLimitCount, bool isBeforeFriendship) const;
    static bool isEventEndState(int32_t eventId, int64_t time);
    static bool isQuestClearState(int32_t questId);
    int32_t FriendShipRankWithVoice(int32_t rankNow) const; // the highest one up to now that has a voice
    VoiceList getVoiceList(SvtVoiceType::Type type, VoiceCondType::Type condType) const;
    VoiceList getVoiceList(SvtVoiceType::Type type, VoiceCondType::Type condType, int32_t condValue) const;
    VoiceList getSpecificLimitCntUpVoiceList(int32_t limitCount) const;
    VoiceList getLimitCntUpVoiceList() const;
    VoiceList getCostumeGetVoiceList(int32_t costumeId) const;
    VoiceList getRankUpFriendShip(int32_t friendShipRank) const;
    // At the last ascension; `display` is a ServantLimitUpVoiceCache::Type.
    VoiceList getCntStopVoiceList(int32_t display, bool isPlayVoice) const;
    VoiceList getMyRoomVoiceList(int32_t imageLimitCount) const;
    VoiceList getMyRoomFriendShipVoiceList(int32_t friendShipRank) const;
    VoiceLines lotteryLevelUpVoice(const Ref<UserServantEntity>& owned, const std::string& voiceId) const;
    VoiceList getBoxGachaVoiceList() const;
    VoiceList getEventRewardVoiceList() const;
    VoiceList getEventMissionActionVoiceList() const;
    VoiceList getMasterMissionActionVoiceList() const;
    VoiceList getEventShopWelcomeVoiceList(int32_t eventId) const;
    VoiceList getEventShopPurchaseVoiceList(int32_t eventId) const;
    VoiceList getEventIndividualPurchaseVoiceList(int32_t eventId) const;
    VoiceLines getEventVoiceListByName(std::string_view id) const;
    VoiceLines getMstMissionVoiceListByName(std::string_view id) const;
    REFLECTED(ServantVoiceEntity)

private:
    VoiceList getEventShopVoiceList(bool isEventDateCondOnly, int32_t eventId, VoiceCondType::Type checkCondType) const;
    bool mayPlay(const SvtVoiceInfo& info, size_t line = 0, int64_t userSvtId = -1) const;
};

class ServantVoiceMaster : public MasterTable<ServantVoiceEntity> {
public:
    uint32_t priority() const override { return 997; }
    uint32_t WaitCount() const override { return 300; } // their scripts are long
    using Row = Ref<ServantVoiceEntity>;
    using Type = SvtVoiceType::Type;
    static int32_t getSvtVoiceId(int32_t svtId); // whose voices a servant has now
    Row getEntity(Type voiceType, int32_t svtId, int32_t limitCount) const;
    Row getEntityEventReward(Type voiceType, int32_t svtId, int32_t limitCount) const; // or the servant's own
    VoiceList getEntity(Type voiceType, int32_t svtId, int32_t limitCount, std::string_view labelName) const;
    VoiceList getEntityShopCombine(Type voiceType, int32_t svtId, int32_t limitCount, std::string_view labelName) const;
    std::array<Row, size_t(Type::SUM)> getEntity(int32_t svtId, int32_t limitCount) const; // by kind
    std::vector<Row> getEntity(Type voiceType, int32_t svtId) const;                       // whatever its prefix
    Ref<ServantVoiceData> getNpVoice(int32_t svtId, int32_t limitCount, std::string_view labelName) const;

    // By kind and label. Only these of the greetings at home are not asked whether they may be heard.
    VoiceList getHomeVoiceList(int32_t svtId, int32_t limitCount, std::string_view labelName) const;
    VoiceList getFirstGetVoiceList(int32_t svtId, int32_t limitCount, std::string_view labelName) const;
    VoiceList getLevelUpVoiceList(int32_t svtId, int32_t limitCount, std::string_view labelName) const;
    VoiceList getEventJoinVoiceList(int32_t svtId, int32_t limitCount) const;

    // By situation: the set's answer, or nothing without a set.
    VoiceList getSpecificLimitCntUpVoiceList(int32_t svtId, int32_t limitCount) const;
    VoiceList getSpecificLimitCntUpVoiceList(int32_t svtId, int32_t limitCount, int32_t limitCount2) const;
    VoiceList getLimitCntUpVoiceList(int32_t svtId, int32_t limitCount) const;
    VoiceList getCostumeGetVoiceList(int32_t svtId, int32_t costumeId) const;
    VoiceList getCntStopVoiceList(int32_t svtId, int32_t limitCount, int32_t display, bool isPlayVoice) const;
    VoiceList getRankUpFriendShip(int32_t svtId, int32_t limitCount, int32_t friendShipRank) const;
    // Whether a servant's friendship has opened a voice since it was at the old rank.
    static bool isOpenByServantFriendShip(int32_t svtId, int32_t limitCnt, int32_t oldFriendShipRank);

private:
    RowIndex<ServantVoiceEntity> byOwner_{[](auto& row) { return int64_t(row.id); }};
};

// Others whose voices a servant's voice tab shows too.
struct ServantVoiceRelationEntity : DataEntityBase {
    int32_t svtId = 0, relationSvtId = 0;
    int32_t ascendOrder = 0; // below 0: before the servant's own ones, above 0: after them
    Key getPrimarykey() const override { return key(svtId, relationSvtId); }
    REFLECTED(ServantVoiceRelationEntity)
};
class ServantVoiceRelationMaster : public MasterTable<ServantVoiceRelationEntity> {
public:
    using Rows = std::vector<Ref<ServantVoiceRelationEntity>>;
    void GetRelationList(int32_t svtId, Rows& relationList) const;
    void GetRelationList(int32_t svtId, Rows& before, Rows& same, Rows& after) const;
    void MargeServantVoiceId(std::unordered_set<int32_t>& voiceIds) const;
};

struct CampaignVoiceCaptionsEntity : DataEntityBase {
    std::string voiceName, voiceId, text; // the sheet and the cue in it
    Key getPrimarykey() const override { return key(voiceName, voiceId); }
    REFLECTED(CampaignVoiceCaptionsEntity)
};
class CampaignVoiceCaptionsMaster : public MasterTable<CampaignVoiceCaptionsEntity> {
public:
    Ref<CampaignVoiceCaptionsEntity> getEntityFromId(const std::string& voiceId, const std::string& voiceName) const {
        return MasterTable::getEntityFromId(voiceName, voiceId);
    }
};
}
