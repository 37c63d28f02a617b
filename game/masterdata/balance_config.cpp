#include "game/masterdata/balance_config.h"
#include "game/common/helpers/basic_helper.h"
#include "game/common/manager_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include <algorithm>

namespace game {
// Absent when the constant is missing. A piece that is no number counts as 0: one bad text must not keep anybody from
// playing.
static List<int32_t> numbers(const ConstantStrMaster& text, const char* name) {
    auto value = text.GetValue(name);
    return value ? BasicHelper::Convert2IntArray(*value, ',') : List<int32_t>();
}
// A missing constant leaves the list as it is.
static void readList(const ConstantStrMaster& text, const char* name, List<int32_t>& list) {
    if (auto known = numbers(text, name)) list = known;
}

void BalanceConfig::Initialize() {
    auto& whole = DataManager::getMasterData<ConstantMaster>();
    auto& wide = DataManager::getMasterData<ConstantLongMaster>();
    auto& text = DataManager::getMasterData<ConstantStrMaster>();
    QpMax = whole.GetValue("MAX_QP");
    ManaMax = whole.GetValue("MAX_MANA");
    RarePriMax = whole.GetValue("MAX_RARE_PRI");
    StoneMax = whole.GetValue("MAX_STONE");
    FriendPointMax = whole.GetValue("MAX_FRIENDPOINT");
    UserLevelMax = whole.GetValue("MAX_USER_LV");
    UserServantStorageMax = whole.GetValue("MAX_USER_SVT_STORAGE");
    UserServantEquipStorageMax = whole.GetValue("MAX_USER_SVT_EQUIP_STORAGE");
    UserItemMax = whole.GetValue("MAX_USER_ITEM");
    UserEventItemMax = whole.GetValue("MAX_USER_ITEM");
    UserPointEventMax = wide.GetValue("MAX_EVENT_POINT", UserPointEventMax);
    UserEventActivityPointMax = wide.GetValue("MAX_EVENT_ACTIVITY_POINT", UserEventActivityPointMax);
    PresentBoxMax = whole.GetValue("MAX_PRESENT_BOX_NUM");
    PresentBoxCheckMax = whole.GetValue("MAX_PRESENT_RECEIVE_NUM");
    PresentBoxValidTime = whole.GetValue("PRESENT_VALID_TIME");
    PresentBoxNearMaxOffset = whole.GetValue("MAX_NEAR_PRESENT_OFFSET_NUM");
    ServantFrameMax = whole.GetValue("MAX_USER_SVT");
    ServantEquipFrameMax = whole.GetValue("MAX_USER_SVT_EQUIP");
    CommandCodeFrameMax = whole.GetValue("MAX_USER_COMMAND_CODE");
    DeckMax = whole.GetValue("DECK_MAX");
    SupportDeckMax = whole.GetValue("SUPPORT_DECK_MAX");
    SupportMemberMax = SupportDeckMax * SupportDeckMemberMax;
    UerGameActRecoverCost = whole.GetValue("ONE_ACT");
    UerGameRpRecoverCost = whole.GetValue("ONE_RP");
    UerGameRpMax = whole.GetValue("MAX_RP");
    FollowerPointFriend = whole.GetValue("FRIEND_POINT");
    FollowerPointNotFriend = whole.GetValue("NOT_FRIEND_POINT");
    FollowerPointNpc = whole.GetValue("NPC_FRIEND_POINT");
    RequestTopLoginResetTime1 = whole.GetValue("LOGIN_RESET_AT");
    RequestTopLoginResetTime2 = whole.GetValue("CAMPAIGN_RESET_AT");
    RequestTopLoginDay = whole.GetValue("LOGIN_DAY");
    DailyFreeGachaResetTime = whole.GetValue("FREE_GACHA_RESET_AT");
    GameDataResetTime = whole.GetValue("GAMEDATA_RESET_AT");
    ServerTimeOverLimit = std::max<int64_t>(whole.GetValue("NEED_REBOOT_TIME"), ManagerConfig::SERVER_TIME_OVER_LIMIT);
    ItemIdQp = whole.GetValue("ITEM_ID_QP");
    RequestTopHomeExpirationDateSecUpdateEventMap =
        std::max(whole.GetValue("REQUEST_TOP_HOME_EXPIRATION_DATE_SEC_UPDATE_EVENT_MAP"), 1);
    RequestRaidUpdateEventMap = std::max(whole.GetValue("REQUEST_RAID_UPDATE_EVENT_MAP"), 1);
    RaidDefeatedEffectTime = whole.GetValue("RAID_DEFEATED_EFFECT_TIME");
    CommandSpellMax = whole.GetValue("MAX_COMMAND_SPELL");
    CommandSpellRecoverCost = whole.GetValue("ONE_COMMAND_SPELL");
    UsePolicyVersion = text.GetValue("USE_POLICY_VERSION").value_or("");
    IsIOS_Examination = whole.GetValue("IS_IOS_EXAMINATION") != 0;
    SerialCodeMenuDispFlg = whole.GetValue("ENABLE_SERIAL_CODE");
    StatusUpAdjustAtk = whole.GetValue("STATUS_UP_ADJUST_ATK");
    StatusUpAdjustHp = whole.GetValue("STATUS_UP_ADJUST_HP");
    SameClassMultiExp = ConstantMaster::getRateValue("SAME_CLASS_MULI_EXP");
    SameClassExp = whole.GetValue("SAME_CLASS_MULI_EXP");
    ServantIdJekyll = whole.GetValue("JEKYLL_SVT_ID");
    ServantIdHyde = whole.GetValue("HYDE_SVT_ID");
    ServantIdSwimsuitLirae = whole.GetValue("SWIMSUIT_LIRAE_SVT_ID");
    ServantIdRessa1 = whole.GetValue("RESSA_SVT_ID1");
    ServantIdRessa2 = whole.GetValue("RESSA_SVT_ID2");
    ServantIdMission1 = whole.GetValue("MASTER_MISSION_SVT_ID1");
    TreasureDeviceIdRessa3 = whole.GetValue("TREASUREDEVICE_ID_RESSA3");
    readList(text, "BIRTHDAY_BEFORE_VALENTINE_SVT_ID", ServantIdsBirthdayBeforeValentine);
    readList(text, "IGNORE_FORM_CHANGE_SVT_ID", ServantIdsIgnoreFormChange);
    VtReleaseAt = whole.GetValue("VALENTINE_RELEASE_AT");
    BefFreeDrawNum = whole.GetValue("BEFORE_CHANGE_FREE_DRAW_NUM");
    AftFreeDrawNum = whole.GetValue("AFTRE_CHANGE_FREE_DRAW_NUM");
    DrawNumChangeTime = whole.GetValue("FREE_DRAW_NUM_CHANGE_AT");
    FollowerRefreshRestTime = whole.GetValue("FOLLOWER_REFRESH_RESET_TIME");
    FesWarId = whole.GetValue("FES_WAR_ID");
    NoneExpireTime = whole.GetValue("EXPIRATION_DATE");
    MstMissionAlertTime = whole.GetValue("MASTER_MISSION_ALERT_TIME");
    BpExpresssionType = std::clamp(whole.GetValue("BP_EXPRESSION"), 0, 1);
    MaxFriendHistoryNum = whole.GetValue("MAX_FRIEND_HISTORY_NUM");
    MaxBlackListNum = whole.GetValue("MAX_BLACK_LIST_NUM");
    raceRewardRankMax = whole.GetValue("RACE_REWARD_RANK_MAX");
    LocationRewardDlgColumn = whole.GetValue("LOCATION_REWARD_DLG_COLUMN", LocationRewardDlgColumn);
    CloseSecretTreasureDeviceQuestClear = whole.GetValue("CLOSE_SECRET_TREASURE_DEVICE_QUEST_CLEAR");
    CloseSecretTreasureDeviceSvtGet = whole.GetValue("CLOSE_SECRET_TREASURE_DEVICE_SVT_GET");
    ScenarioSpeedStep = text.GetFloat("SCENARIO_SPEED_STEP", ScenarioSpeedStep);
    ScenarioSpeedLow = text.GetFloat("SCENARIO_SPEED_LOW", ScenarioSpeedLow);
    ScenarioSpeedHigh = text.GetFloat("SCENARIO_SPEED_HIGH", ScenarioSpeedHigh);
    ScenarioSpeedDefault = text.GetFloat("SCENARIO_SPEED_DEFAULT", ScenarioSpeedDefault);
    PowerUpQuestWarId = whole.GetValue("POWERUP_QUEST_WAR_ID", PowerUpQuestWarId);
    AccountingInitializeTimeOut = whole.GetValue("ACCOUNTING_INITIALIZE_TIMEOUT", AccountingInitializeTimeOut);
    EquipGetEffectId = whole.GetValue("EQUIP_GET_EFFECT_ID", EquipGetEffectId);
    CommandCodeDetachingItemId = whole.GetValue("COMMAND_CODE_DETACHING_ITEM_ID", -1);
    if (auto value = whole.GetValue("FOLLOW_NUM"); value > 0) FollowNum = value;
    if (auto value = whole.GetValue("FOLLOW_FRIEND_POINT"); value > 0) FollowFriendPoint = value;
    readList(text, "PRESENT_BOX_FILTER_SVT_EQUIP_MATERIAL", PresentBoxFilterSvtEquipMaterial);
    DisableFriendshipExceed = whole.GetValue("DISABLE_FRIENDSHIP_EXCEED");
    EventDailyPointResetAt = whole.GetValue("EVENT_DAILY_POINT_RESET_AT");
    ReprintLastWarRaidEventIdList = numbers(text, "REPRINT_LAST_WAR_RAID_EVENT_ID_LIST");
    PrologueQuestId = whole.GetValue("PROLOGUE_QUEST_ID");
    CommandCardParamUpMax = whole.GetValue("COMMAND_CARD_PRM_UP_MAX");
    EventTowerFadeOutDelayTime = float(whole.GetValue("EVENT_TOWER_FADEOUT_DELAY_TIME", 2000)) / 1000;
    EventTowerFadeOutPlayTime = float(whole.GetValue("EVENT_TOWER_FADEOUT_PLAY_TIME", 3000)) / 1000;
    MaxFriendChocolateUse = whole.GetValue("MAX_FRIENDPOINT_BOOST_ITEM_USE");
    FriendPointBoostItemEfffectId = whole.GetValue("FRIENDPOINT_BOOST_ITEM_EFFECT_ID", 3);
    MainInterludeWarId = whole.GetValue("MAIN_INTERLUDE_WAR_ID", 1004);
    EventBoardGameDiceButtonPostion = numbers(text, "EVENT_BOARD_GAME_DICE_BUTTON_POS");
    if (!EventBoardGameDiceButtonPostion) EventBoardGameDiceButtonPostion = {0, -59, -500};
    EventBoardGameMapIdList = numbers(text, "EVENT_BOARD_GAME_MAP_ID_LIST");
    EventBoardGameNextBoardQuestId = whole.GetValue("EVENT_BOARD_GAME_NEXT_BOARD_QUEST_ID", 94047745);
    EventBoardGameNextRoundQuestId = whole.GetValue("EVENT_BOARD_GAME_NEXT_ROUND_QUEST_ID", 94047744);
    TitleFlowOld = whole.GetValue("TITLE_FLOW_OLD", 0);
}
}
