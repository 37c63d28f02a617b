#pragma once
// Numbers that the whole game is balanced with. Most come from the constants of the master data; Initialize() reads
// them after every load. Until then, and where a constant is missing, they keep what they hold. What is
// marked as unread nobody asks for today.
#include "engine/core/arg.h"
#include "engine/core/list.h"
#include <string>

namespace game {
using engine::List;

struct BalanceConfig {
    static void Initialize();

    // ---- Holdings caps
    static inline int32_t QpMax = 0;                      // most QP the player may hold
    static inline int32_t ManaMax = 0;                    // most mana prisms the player may hold
    static inline int32_t RarePriMax = 0;                 // most rare prisms the player may hold
    static inline int32_t StoneMax = 0;                   // most stones the player may hold
    static inline int32_t FriendPointMax = 0;             // most friend points the player may hold
    static inline int32_t UserLevelMax = 0;               // highest player level
    static inline int32_t ServantLimitMax = 4;            // highest limit count of a servant
    static inline int32_t SvtSkillListMax = 3;            // number of active skill slots of a servant
    static inline int32_t SvtPassiveSkillListMax = 20;    // most passive skills listed for a servant or command code
    static inline int32_t SvtEquipMax = 1;                // equipment slots per party member
    static inline int32_t SvtEquipSkillListMax = 3;       // skill slots of one piece of equipment
    static inline int32_t SvtCommandCardMax = 5;          // command-code slots of a servant
    static inline int32_t UserEquipSkillListMax = 3;      // skill slots of the player's master equipment
    static inline int32_t UserServantStorageMax = 0;      // base servant capacity of the warehouse
    static inline int32_t UserServantEquipStorageMax = 0; // base equipment capacity of the warehouse
    static inline int32_t UserItemMax = 0;                // most of one item the player may hold
    static inline int32_t UserEventItemMax = 999999999;   // most of one event item
    // cap applied to the player's event points when summed or shown
    static inline int64_t UserPointEventMax = 999999999;
    static inline int64_t UserEventActivityPointMax = 999999999; // cap applied to the player's event activity points
    static inline int64_t UserRaidDamagePointMax = 999999999999; // cap applied to summed raid damage
    static inline int64_t UserSuperBossDamagePointMax = 999999999999; // cap applied to summed super-boss damage

    // ---- Present box
    static inline int32_t PresentBoxMax = 0;              // capacity of the present box
    static inline int32_t PresentBoxCheckMax = 0;         // most presents that can be selected for one receive
    static inline int32_t PresentBoxValidTime = 31536000; // seconds a present stays receivable after it was created
    // margin below the capacity at which the present box counts as nearly full
    static inline int32_t PresentBoxNearMaxOffset = 0;
    // default of the 64-bit constant "MAX_ALL_USERS_BOX_GACHA_COUNT", the cap of the all-player total of an event box
    // lottery, which the event reward screen reads itself
    static inline int64_t AllUserBoxGachaTotalMax = 999999999;

    // ---- Slots, parties and supports
    static inline int32_t ServantFrameMax = 0;           // most servant slots the player can own
    static inline int32_t ServantEquipFrameMax = 0;      // most equipment slots the player can own
    static inline int32_t CommandCodeFrameMax = 0;       // most command codes the player can keep
    static inline int32_t DeckMax = 0;                   // number of parties
    static inline int32_t SupportDeckMax = 0;            // number of support decks
    static inline int32_t DeckMemberMax = 6;             // members per party
    static inline int32_t DeckMainMemberMax = 3;         // front-line members per party
    static inline int32_t SupportDeckMemberMax = 9;      // members per support deck
    static inline int32_t SupportMemberMax = 0;          // unread: total support members
    static inline int32_t ServantFrameUseStone = 5;      // stones per servant-slot purchase
    static inline int32_t ServantEquipFrameUseStone = 5; // stones per equipment-slot purchase
    static inline int32_t ServantCombineMax = 5;         // unread: SvtEqCombineListMenu has its own limit

    // ---- Recovery and support rewards
    static inline int32_t UerGameActRecoverCost = 0;  // seconds to recover one action point
    static inline int32_t UerGameRpRecoverCost = 0;   // seconds to recover one raid point
    static inline int32_t UerGameRpMax = 0;           // most raid points
    static inline int32_t FollowerPointFriend = 0;    // friend points for borrowing a friend's support
    static inline int32_t FollowerPointNotFriend = 0; // friend points for borrowing a non-friend's support
    static inline int32_t FollowerPointNpc = 0;       // friend points for borrowing a non-player support

    // ---- Request timing and clocks
    static inline int32_t RequestTopLoginResetTime1 = 0; // hour of the day at which the login day rolls over
    static inline int32_t RequestTopLoginResetTime2 = 0; // unread: hour of the day at which the campaign day rolls over
    static inline int32_t RequestTopLoginDay = 0;        // unread: login day setting
    // seconds after a home request until the next one is due
    static inline int32_t RequestTopHomeExpirationDateSec = 600;
    static inline int32_t DailyFreeGachaResetTime = 0; // hour of the day at which the daily free summon resets
    static inline int32_t GameDataResetTime = 0;       // unread: hour of the day at which the game-data day rolls over
    static inline int64_t ServerTimeOverLimit = 3600;  // seconds allowed since the last server contact
    static inline int32_t ItemIdQp = 0;                // item id that stands for QP
    // seconds after a home request until the next event-map update is due
    static inline int32_t RequestTopHomeExpirationDateSecUpdateEventMap = 0;
    static inline int32_t RequestRaidUpdateEventMap = 0; // seconds between automatic raid updates
    // seconds after a raid's defeat during which it counts as just defeated
    static inline int32_t RaidDefeatedEffectTime = 0;
    static inline int32_t CommandSpellMax = 0;         // most command spells
    static inline int32_t CommandSpellRecoverCost = 0; // seconds to recover one command spell

    // ---- Switches and versions
    static inline std::string UsePolicyVersion;      // terms-of-use version
    static inline bool IsIOS_Examination = false;    // store-review mode
    static inline int32_t SerialCodeMenuDispFlg = 0; // the my-room menu shows its serial-code entry when this is 1
    static inline int32_t UserGameActRecoverMenuDispFlg = 0; // unread: display switch of the action-point recovery menu
    static inline int32_t StatusUpAdjustAtk = 0;             // ATK gained per bonus-stat point
    static inline int32_t StatusUpAdjustHp = 0;              // HP gained per bonus-stat point
    static inline float SameClassMultiExp = 0;               // unread: same-class experience bonus as a rate
    static inline int32_t SameClassExp = 0;                  // the same bonus as the raw per-mille number
    static inline int32_t SpendApRecvItemNum = 1;            // items spent per action-point recovery with an item
    static inline int32_t ServantSellSelectMax = 999;        // most servants selectable for one sale
    static inline int32_t ServantWarehouseSelectMax = 999;   // most servants selectable for one warehouse move

    // ---- Servant ids with special handling
    static inline int32_t ServantIdJekyll = 0;        // servant whose voice list also shows the voices of ServantIdHyde
    static inline int32_t ServantIdHyde = 0;          // the servant whose voices join that list
    static inline int32_t ServantIdSwimsuitLirae = 0; // servant with special home-voice conditions in the my-room
    static inline int32_t ServantIdRessa1 = 0;        // first servant id of Ressa
    // second servant id of Ressa, whose voices join the voice list of the first once the tutorial flag of the Ressa
    // change is set
    static inline int32_t ServantIdRessa2 = 0;
    static inline int32_t ServantIdMission1 = 0;      // unread: first servant id of the master missions
    static inline int32_t TreasureDeviceIdRessa3 = 0; // third treasure device id of Ressa
    // servants whose birthday voice is enabled when the player obtained them before VtReleaseAt
    static inline List<int32_t> ServantIdsBirthdayBeforeValentine;
    // servants for which the enhancement result ignores form changes
    static inline List<int32_t> ServantIdsIgnoreFormChange;
    static inline int64_t VtReleaseAt = 0; // moment of the Valentine release

    // ---- Items, summons and lists
    static inline int32_t LvExceedItemId = 7999;   // item consumed by a level exceed
    static inline int32_t LvExceedNeedItemNum = 1; // number of that item one level exceed needs
    static inline int32_t BefFreeDrawNum = 0;      // free draws per summon before the change moment
    static inline int32_t AftFreeDrawNum = 0;      // free draws per summon after the change moment
    // moment from which the free-summon information shows the after-change texts
    static inline int32_t DrawNumChangeTime = 0;
    static inline int32_t FollowerRefreshRestTime = -1; // seconds between refreshes of the support list
    static inline int32_t FesWarId = 0;                 // war id exempt from the raid defeat-time rule
    static inline int32_t DefaultFontSize = 30;         // font size of a dialog message when the caller gives none
    static inline int32_t NoneExpireTime = 1893423600;  // moment that stands for no expiry
    static inline int32_t MstMissionAlertTime = 259200; // unread: alert time of master missions, in seconds
    static inline int32_t BpExpresssionType = 0;        // raid-point display style, 0 or 1
    static inline int32_t MaxFriendHistoryNum = 0;      // most entries kept in the friend history list
    static inline int32_t MaxBlackListNum = 0;          // capacity of the block list
    static inline int32_t raceRewardRankMax = 3;        // ranks up to this show the reward mark in a race ranking
    static inline int32_t LocationRewardDlgColumn = 7;  // columns of the multi-item gift dialog after a location reward
    // non-zero turns off the enhancement-result effect that reveals a hidden treasure device after a quest clear
    static inline int32_t CloseSecretTreasureDeviceQuestClear = 0;
    // non-zero turns off that reveal effect when the servant is obtained
    static inline int32_t CloseSecretTreasureDeviceSvtGet = 0;

    // ---- Story player speeds
    static inline float ScenarioSpeedStep = 0.1f;          // step of the auto-play speed setting
    static inline float ScenarioSpeedLow = 0.5f;           // lowest auto-play speed
    static inline float ScenarioSpeedHigh = 1.5f;          // highest auto-play speed
    static inline float ScenarioSpeedDefault = 1.0f;       // default auto-play speed
    static inline float ScenarioTextWaitStep = 0.01f;      // step of the text wait time
    static inline float ScenarioTextWaitLow = 0;           // lowest text wait time
    static inline float ScenarioTextWaitHigh = 0.1f;       // highest text wait time
    static inline float ScenarioTextWaitDefaultCn = 0;     // unread: a default text wait time
    static inline float ScenarioTextWaitDefaultSt = 0.05f; // default text wait time used by the options
    static inline float ScenarioTextSpeedStep = 1.0f;      // step of the text speed
    static inline float ScenarioTextSpeedLow = 0.5f;       // lowest text speed
    static inline float ScenarioTextSpeedHigh = 5.0f;      // highest text speed
    static inline float ScenarioTextSpeedDefault = 3.0f;   // default text speed
    static inline float ScenarioScrollSpeedStep = 1.0f;    // step of the backlog scroll speed
    static inline float ScenarioScrollSpeedLow = 0.5f;     // lowest scroll speed
    static inline float ScenarioScrollSpeedHigh = 5.0f;    // highest scroll speed
    static inline float ScenarioScrollSpeedDefault = 3.0f; // default scroll speed

    // ---- Screens and events
    static inline double ShopNewItemAddDays = 9.0; // days during which a shop item shows as new
    // war id that bounds the search for the latest cleared main-scenario quest
    static inline int32_t PowerUpQuestWarId = 1001;
    // seconds after which a pending purchase-service initialisation is given up
    static inline int32_t AccountingInitializeTimeOut = 60;
    static inline int32_t EquipGetEffectId = 0;               // effect id used for an equipment reward on the hub
    static inline engine::Colour MaskColor = {1, 1, 1, 0.6f}; // unread: colour of a screen mask
    static inline int32_t CommandCodeDetachingItemId = -1;    // unread: item used to detach a command code
    // slider value at or above which a stepped slider snaps to its last step
    static inline float FloatAfterDecimalPointMax = 0.9999999f;
    static inline int32_t FollowNum = 3;          // most players the player may follow
    static inline int32_t FollowFriendPoint = 25; // friend points shown for borrowing the support of a followed player
    // object ids of presents of gift type 1 that the present filter classes as equipment-combine materials
    static inline List<int32_t> PresentBoxFilterSvtEquipMaterial;
    static inline int32_t DisableFriendshipExceed = -1;        // bond-exceed switch
    static inline int32_t SupportListMax = 20;                 // length of the support list
    static inline int32_t EventDailyPointResetAt = 10;         // hour of the day at which daily event points reset
    static inline int32_t FriendPointSummonQpWarning = 500;    // QP threshold of the friend-point summon warning
    static inline int32_t FriendShipExceedItemId = 1000;       // item consumed by a bond exceed
    static inline List<int32_t> ReprintLastWarRaidEventIdList; // event ids of reprinted last-war raids
    static inline int32_t PrologueQuestId = 0;                 // quest id of the prologue
    static inline int32_t CommandCardParamUpMax = 500;         // highest command-card parameter rank
    static inline float EventTowerFadeOutDelayTime = 2.0f;     // seconds before the tower event background fades out
    static inline float EventTowerFadeOutPlayTime = 3.0f;      // seconds the fade-out lasts
    static inline int32_t MaxFriendChocolateUse = 3; // most friend-point boost items usable per event and supporter
    // effect id put into the asset name of the friend-point boost reward effect
    static inline int32_t FriendPointBoostItemEfffectId = 3;
    static inline int32_t MainInterludeWarId = 1004; // a war whose parent war id equals this is a main interlude
    static inline List<int32_t> EventBoardGameDiceButtonPostion; // position of the board-game dice button
    static inline List<int32_t> EventBoardGameMapIdList;         // map ids that show the board-game interface
    static inline int32_t EventBoardGameNextBoardQuestId = 0;    // quest id of the board game's next-board quest
    static inline int32_t EventBoardGameNextRoundQuestId = 0;    // quest id of the board game's next-round quest
    static inline int32_t TitleFlowOld = 0;                      // unread: title-flow switch
};
}
