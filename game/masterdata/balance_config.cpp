/*
 * Copies the constants of the master data into the static fields of BalanceConfig, so that the
 * game reads plain variables instead of looking up names. Three tables feed it: whole numbers,
 * 64-bit numbers, and texts, which also hold lists and fractions. The fields outlive a load, so it
 * matters how a missing constant is met: some fields keep what they held, others go back to a
 * fallback given here. The tables must be filled before Initialize() runs.
 */
#include "game/masterdata/balance_config.h"
#include "engine/core/log.h"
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
    // The text "71,72" gives {71, 72}, and "71,x" gives {71, 0}. A default-made list is the absent
    // one, and callers find that out by testing it like a bool.
    return value ? BasicHelper::Convert2IntArray(*value, ',') : List<int32_t>();
}
// A missing constant leaves the list as it is.
static void readList(const ConstantStrMaster& text, const char* name, List<int32_t>& list) {
    if (auto known = numbers(text, name)) list = known;
}

void BalanceConfig::Initialize() {
    auto& whole = table<ConstantMaster>();
    auto& wide = table<ConstantLongMaster>();
    auto& text = table<ConstantStrMaster>();
    std::string missing;
    // The field is a generic reference because VtReleaseAt has 64 bits and the others 32. Asking
    // for the row and not for a value keeps a constant that is really 0 apart from a missing one.
    auto read = [&](auto& field, const char* name) {
        if (auto row = whole.getEntityFromKey(name))
            field = row->value;
        else
            missing += std::string(" ") + name;
    };
    read(QpMax, "MAX_QP");
    read(ManaMax, "MAX_MANA");
    read(RarePriMax, "MAX_RARE_PRI");
    read(StoneMax, "MAX_STONE");
    read(FriendPointMax, "MAX_FRIENDPOINT");
    read(UserLevelMax, "MAX_USER_LV");
    read(UserServantStorageMax, "MAX_USER_SVT_STORAGE");
    read(UserServantEquipStorageMax, "MAX_USER_SVT_EQUIP_STORAGE");
    read(UserItemMax, "MAX_USER_ITEM");
    read(UserEventItemMax, "MAX_USER_ITEM");
    UserPointEventMax = wide.GetValue("MAX_EVENT_POINT", UserPointEventMax);
    UserEventActivityPointMax = wide.GetValue("MAX_EVENT_ACTIVITY_POINT", UserEventActivityPointMax);
    read(PresentBoxMax, "MAX_PRESENT_BOX_NUM");
    read(PresentBoxCheckMax, "MAX_PRESENT_RECEIVE_NUM");
    read(PresentBoxValidTime, "PRESENT_VALID_TIME");
    read(PresentBoxNearMaxOffset, "MAX_NEAR_PRESENT_OFFSET_NUM");
    read(ServantFrameMax, "MAX_USER_SVT");
    read(ServantEquipFrameMax, "MAX_USER_SVT_EQUIP");
    read(CommandCodeFrameMax, "MAX_USER_COMMAND_CODE");
    read(DeckMax, "DECK_MAX");
    read(SupportDeckMax, "SUPPORT_DECK_MAX");
    // Must follow the read of SUPPORT_DECK_MAX, or it would use the number from before this load.
    // With 10 decks of 9 members it is 90.
    SupportMemberMax = SupportDeckMax * SupportDeckMemberMax;
    read(UerGameActRecoverCost, "ONE_ACT");
    read(UerGameRpRecoverCost, "ONE_RP");
    read(UerGameRpMax, "MAX_RP");
    read(FollowerPointFriend, "FRIEND_POINT");
    read(FollowerPointNotFriend, "NOT_FRIEND_POINT");
    read(FollowerPointNpc, "NPC_FRIEND_POINT");
    read(RequestTopLoginResetTime1, "LOGIN_RESET_AT");
    read(RequestTopLoginResetTime2, "CAMPAIGN_RESET_AT");
    read(RequestTopLoginDay, "LOGIN_DAY");
    read(DailyFreeGachaResetTime, "FREE_GACHA_RESET_AT");
    read(GameDataResetTime, "GAMEDATA_RESET_AT");
    // The constant can lengthen the limit, but not push it below the one built into ManagerConfig.
    ServerTimeOverLimit = std::max<int64_t>(whole.GetValue("NEED_REBOOT_TIME"), ManagerConfig::SERVER_TIME_OVER_LIMIT);
    read(ItemIdQp, "ITEM_ID_QP");
    // At least one second, here and for the raids below: a constant of 0 or less becomes 1, so
    // that updates do not fall due without a pause.
    RequestTopHomeExpirationDateSecUpdateEventMap =
        std::max(whole.GetValue("REQUEST_TOP_HOME_EXPIRATION_DATE_SEC_UPDATE_EVENT_MAP"), 1);
    RequestRaidUpdateEventMap = std::max(whole.GetValue("REQUEST_RAID_UPDATE_EVENT_MAP"), 1);
    read(RaidDefeatedEffectTime, "RAID_DEFEATED_EFFECT_TIME");
    read(CommandSpellMax, "MAX_COMMAND_SPELL");
    read(CommandSpellRecoverCost, "ONE_COMMAND_SPELL");
    UsePolicyVersion = text.GetValue("USE_POLICY_VERSION").value_or("");
    IsIOS_Examination = whole.GetValue("IS_IOS_EXAMINATION", 0) != 0;
    read(SerialCodeMenuDispFlg, "ENABLE_SERIAL_CODE");
    read(StatusUpAdjustAtk, "STATUS_UP_ADJUST_ATK");
    read(StatusUpAdjustHp, "STATUS_UP_ADJUST_HP");
    read(SameClassExp, "SAME_CLASS_MULI_EXP");
    // From per mille to a rate: 1200 becomes 1.2. The cast comes before the division, since
    // dividing whole numbers would cut that to 1.
    SameClassMultiExp = float(SameClassExp) / 1000;
    read(ServantIdJekyll, "JEKYLL_SVT_ID");
    read(ServantIdHyde, "HYDE_SVT_ID");
    read(ServantIdSwimsuitLirae, "SWIMSUIT_LIRAE_SVT_ID");
    read(ServantIdRessa1, "RESSA_SVT_ID1");
    read(ServantIdRessa2, "RESSA_SVT_ID2");
    read(ServantIdMission1, "MASTER_MISSION_SVT_ID1");
    read(TreasureDeviceIdRessa3, "TREASUREDEVICE_ID_RESSA3");
    readList(text, "BIRTHDAY_BEFORE_VALENTINE_SVT_ID", ServantIdsBirthdayBeforeValentine);
    readList(text, "IGNORE_FORM_CHANGE_SVT_ID", ServantIdsIgnoreFormChange);
    read(VtReleaseAt, "VALENTINE_RELEASE_AT");
    read(BefFreeDrawNum, "BEFORE_CHANGE_FREE_DRAW_NUM");
    read(AftFreeDrawNum, "AFTRE_CHANGE_FREE_DRAW_NUM");
    read(DrawNumChangeTime, "FREE_DRAW_NUM_CHANGE_AT");
    read(FollowerRefreshRestTime, "FOLLOWER_REFRESH_RESET_TIME");
    read(FesWarId, "FES_WAR_ID");
    read(NoneExpireTime, "EXPIRATION_DATE");
    read(MstMissionAlertTime, "MASTER_MISSION_ALERT_TIME");
    // Held to the two styles there are: 5 becomes 1, -1 becomes 0, and a missing constant gives 0.
    BpExpresssionType = std::clamp(whole.GetValue("BP_EXPRESSION", 0), 0, 1);
    read(MaxFriendHistoryNum, "MAX_FRIEND_HISTORY_NUM");
    read(MaxBlackListNum, "MAX_BLACK_LIST_NUM");
    read(raceRewardRankMax, "RACE_REWARD_RANK_MAX");
    read(LocationRewardDlgColumn, "LOCATION_REWARD_DLG_COLUMN");
    read(CloseSecretTreasureDeviceQuestClear, "CLOSE_SECRET_TREASURE_DEVICE_QUEST_CLEAR");
    read(CloseSecretTreasureDeviceSvtGet, "CLOSE_SECRET_TREASURE_DEVICE_SVT_GET");
    ScenarioSpeedStep = text.GetFloat("SCENARIO_SPEED_STEP", ScenarioSpeedStep);
    ScenarioSpeedLow = text.GetFloat("SCENARIO_SPEED_LOW", ScenarioSpeedLow);
    ScenarioSpeedHigh = text.GetFloat("SCENARIO_SPEED_HIGH", ScenarioSpeedHigh);
    ScenarioSpeedDefault = text.GetFloat("SCENARIO_SPEED_DEFAULT", ScenarioSpeedDefault);
    read(PowerUpQuestWarId, "POWERUP_QUEST_WAR_ID");
    read(AccountingInitializeTimeOut, "ACCOUNTING_INITIALIZE_TIMEOUT");
    read(EquipGetEffectId, "EQUIP_GET_EFFECT_ID");
    CommandCodeDetachingItemId = whole.GetValue("COMMAND_CODE_DETACHING_ITEM_ID");
    // Only a positive number replaces the field; 0 or less leaves it as it was. The friend points
    // below follow the same rule.
    if (auto value = whole.GetValue("FOLLOW_NUM"); value > 0) FollowNum = value;
    if (auto value = whole.GetValue("FOLLOW_FRIEND_POINT"); value > 0) FollowFriendPoint = value;
    readList(text, "PRESENT_BOX_FILTER_SVT_EQUIP_MATERIAL", PresentBoxFilterSvtEquipMaterial);
    read(DisableFriendshipExceed, "DISABLE_FRIENDSHIP_EXCEED");
    read(EventDailyPointResetAt, "EVENT_DAILY_POINT_RESET_AT");
    // Assigned directly and not through readList(), so a missing constant drops the list of an
    // earlier load instead of keeping it.
    ReprintLastWarRaidEventIdList = numbers(text, "REPRINT_LAST_WAR_RAID_EVENT_ID_LIST");
    read(PrologueQuestId, "PROLOGUE_QUEST_ID");
    read(CommandCardParamUpMax, "COMMAND_CARD_PRM_UP_MAX");
    // The constants count milliseconds, and so do the fallbacks: 2000 becomes 2 seconds, and 3000
    // below becomes 3.
    EventTowerFadeOutDelayTime = float(whole.GetValue("EVENT_TOWER_FADEOUT_DELAY_TIME", 2000)) / 1000;
    EventTowerFadeOutPlayTime = float(whole.GetValue("EVENT_TOWER_FADEOUT_PLAY_TIME", 3000)) / 1000;
    read(MaxFriendChocolateUse, "MAX_FRIENDPOINT_BOOST_ITEM_USE");
    FriendPointBoostItemEfffectId = whole.GetValue("FRIENDPOINT_BOOST_ITEM_EFFECT_ID", 3);
    MainInterludeWarId = whole.GetValue("MAIN_INTERLUDE_WAR_ID", 1004);
    EventBoardGameDiceButtonPostion = numbers(text, "EVENT_BOARD_GAME_DICE_BUTTON_POS");
    // The line above has already overwritten the field, so a missing constant leads to this
    // position and not to that of an earlier load.
    if (!EventBoardGameDiceButtonPostion) EventBoardGameDiceButtonPostion = {0, -59, -500};
    EventBoardGameMapIdList = numbers(text, "EVENT_BOARD_GAME_MAP_ID_LIST");
    EventBoardGameNextBoardQuestId = whole.GetValue("EVENT_BOARD_GAME_NEXT_BOARD_QUEST_ID", 94047745);
    EventBoardGameNextRoundQuestId = whole.GetValue("EVENT_BOARD_GAME_NEXT_ROUND_QUEST_ID", 94047744);
    TitleFlowOld = whole.GetValue("TITLE_FLOW_OLD", 0);
    // One warning for the whole load, and the game goes on. Each name brings its own leading
    // space. Only constants fetched through read() are named; those with a fallback and the texts
    // are not.
    if (!missing.empty()) engine::log::warn("constants that the master data lack:" + missing);
}
}
