/*
 * Looks up and sets marks, each kept under a number, that say which hints and tutorial steps are
 * over. The type of the argument chooses the store: an Id, a name or a bare number leads to the
 * server's marks, a LocalId to those of this device, and an EventId needs an event beside it. The
 * inline overloads only convert, so names go through GetId() and then through the numeric form.
 * The opening tutorial is counted in steps instead, but its checks by Progress also accept the
 * server's TUTORIAL_LABEL_END.
 */
#pragma once
// What the player was shown already.
//
// Some marks live with the server, in the player's record: they come back with every reply that carries it, and setting
// one here changes only the record in memory. Others live on this device. Without a player's record the server's marks
// read as not set.
#include "game/common/kinds/kind.h"
#include <string>
#include <vector>

namespace game {
// Only references to these are passed here, so declarations do; whoever reads their members needs
// the full types.
struct FollowerInfo;
struct OtherUserGameEntity;
struct UserGameEntity;

struct TutorialFlag {
    // COMPLETE has the same value as _4, so reaching the fourth step is completing, and a switch
    // can't have a case for both.
    enum class Progress : int32_t { _1 = 1, _2, _3, _4, COMPLETE = 4 };
    // 101 is also Id::TUTORIAL_LABEL_STONE_GACHA. The two are told apart by their enum type alone:
    // a LocalId cast to int32_t would reach the server's mark of that number.
    enum class LocalId : int32_t { NULL_ = -1, TUTORIAL_LABEL_BOOST_ITEM = 101 };
    // Entries without a number count on from the one above: TUTORIAL_LABEL_END is 102,
    // TUTORIAL_LABEL_RAID2_BATTLE_2 is 122, and then 126 is set by hand. One put in between would
    // shift those after it up to the next written number, and they would then read other marks of
    // the player. A new entry needs its own number or a place where nothing follows.
    enum class Id : int32_t {
        NULL_ = -1,
        TUTORIAL_LABEL_STONE_GACHA = 101,
        TUTORIAL_LABEL_END,
        TUTORIAL_LABEL_SHOP,
        TUTORIAL_LABEL_COMBINE,
        TUTORIAL_LABEL_FAVORITE1,
        TUTORIAL_LABEL_FAVORITE2,
        TUTORIAL_LABEL_GACHA_SCENE,
        TUTORIAL_LABEL_GACHA_SVT_EQUIP,
        TUTORIAL_LABEL_DECK_SCENE,
        TUTORIAL_LABEL_DECK_SVT_EQUIP,
        TUTORIAL_LABEL_EVENT_GACHA,
        TUTORIAL_LABEL_EVENT_REWARD,
        TUTORIAL_LABEL_DECK_IN_SVT_EQUIP,
        TUTORIAL_LABEL_EVENT_MISSION,
        TUTORIAL_LABEL_RESSA_CHANGE,
        TUTORIAL_LABEL_MORDAIN_RAID_TERMINAL,
        TUTORIAL_LABEL_MORDAIN_RAID_BATTLE,
        TUTORIAL_LABEL_MORDAIN_RAID_EVENT_REWARD,
        TUTORIAL_LABEL_RAID2_MAP,
        TUTORIAL_LABEL_RAID2_BATTLE,
        TUTORIAL_LABEL_RAID2_EVENT_REWARD,
        TUTORIAL_LABEL_RAID2_BATTLE_2,
        TUTORIAL_LABEL_SVT_LEAVE = 126,
        TUTORIAL_LABEL_FES,
        TUTORIAL_LABEL_MYROOM,
        TUTORIAL_LABEL_VORSA_GATE,
        TUTORIAL_LABEL_DAILY_QUEST,
        TUTORIAL_LABEL_FREIND_STORY_QUEST,
        TUTORIAL_LABEL_PRESENT_BOX = 201,
        TUTORIAL_LABEL_DECK,
        TUTORIAL_LABEL_CHAPTER2_PROLOGUE = 204,
        TUTORIAL_LABEL_DECK2,
        TUTORIAL_LABEL_FIX_COSTUME,
        TUTORIAL_LABEL_MASTER_MISSION
    };
    // Zero is a real flag here, TUTORIAL_LABEL_BOOST_ITEM, so only -1 can stand for none. The
    // count runs on to 16 for TUTORIAL_LABEL_SUPPORT_SELECT and goes on at 25. Names such as
    // TUTORIAL_LABEL_SHOP are also in Id with another number, 15 here and 103 there, so the values
    // can't be exchanged.
    enum class EventId : int32_t {
        NULL_ = -1,
        TUTORIAL_LABEL_BOOST_ITEM,
        TUTORIAL_LABEL_HELP,
        TUTORIAL_LABEL_QUEST,
        TUTORIAL_LABEL_RESET_QUEST,
        TUTORIAL_LABEL_REWARD_HELP,
        TUTORIAL_LABEL_SHOP_HELP,
        TUTORIAL_LABEL_MISSION_SPOT_OPEN,
        TUTORIAL_LABEL_MISSION_OPEN_ANOTHER,
        TUTORIAL_LABEL_BATTLE_START,
        TUTORIAL_LABEL_BATTLE_TURN,
        TUTORIAL_LABEL_BATTLE_RESULT,
        TUTORIAL_LABEL_BATTLE_RESULT_WIN,
        TUTORIAL_LABEL_BATTLE_RESULT_LOSE,
        TUTORIAL_LABEL_QUEST2,
        TUTORIAL_LABEL_SVTGET,
        TUTORIAL_LABEL_SHOP,
        TUTORIAL_LABEL_SUPPORT_SELECT,
        TUTORIAL_LABEL_EVENT_TAB1_EFFECT = 25,
        TUTORIAL_LABEL_EVENT_TAB2_EFFECT,
        TUTORIAL_LABEL_EVENT_TAB3_EFFECT,
        TUTORIAL_LABEL_BATTLE_WAVE,
        TUTORIAL_LABEL_COSTUME,
        TUTORIAL_LABEL_OPEN_SORT_WINDOW,
        TUTORIAL_LABEL_GACHA = 32,
        TUTORIAL_LABEL_SVT_COMBINE,
        TUTORIAL_LABEL_SVT_LIMIT_UP,
        TUTORIAL_LABEL_SVT_SKILL,
        TUTORIAL_LABEL_SVT_EQUIP,
        TUTORIAL_LABEL_SVT_NP,
        TUTORIAL_LABEL_SVT_LVEXCEED,
        TUTORIAL_LABEL_OPEN_CHOICE_WINDOW,
        TUTORIAL_LABEL_OPEN_SMART_CHOICE_WINDOW,
        TUTORIAL_LABEL_EVENT_TAB4,
        TUTORIAL_LABEL_EVENT_TAB4_HELP,
        TUTORIAL_LABEL_OPEN_QUEST_START,
        TUTORIAL_LABEL_OPEN_SUPPORT_SETTING = 45,
        TUTORIAL_LABEL_SVT_EQUIP_FRIENDSHIP_SELECT = 52,
        SVT_COMBINE_LIMIT_SPECIAL
    };
    // Here none is 0, not -1 as in the other enums, and the first picture is 1. These numbers name
    // pictures and not marks: no Get() or Set() takes them.
    enum class ImageId : int32_t {
        NULL_,
        SUMMON_TOP,
        FIRST_EQUIP,
        FORMATION_TOP,
        EQUIP_INFO_1,
        EQUIP_INFO_2,
        SHOP_TOP,
        COMBINE_TOP,
        BATTLE_STATUS,
        BATTLE_COMMANDSPELL,
        BATTLE_MENU,
        EVENT_GACHA,
        EVENT_REWARD,
        EVENT_MISSION,
        EVENT_RAID,
        TERMINAL_RAID_1,
        TERMINAL_RAID_2,
        TERMINAL_RAID_3,
        BOOST_ITEM,
        ANONYMOUS_HELP,
        RARE_PRI_HELP,
        VORSA_FOLDER_GATE,
        VORSA_FOLDER_WEEKLY,
        SUPPORT_FORMATION,
        VORSA_FOLDER_FRIEND_STORY = 33,
        DECK_1 = 37,
        DECK_2,
        PRESENT_BOX_1,
        PRESENT_BOX_2,
        PRESENT_BOX_3,
        MASTER_MISSION,
        SELECT_SORT_HELP,
        SVT_SKILL_COMBINE_HELP,
        GOLEM_SKILL_HELP,
        OVERWRITE_LIMIT_HELP,
        SPECIAL_ITEM_HELP,
        DECK2_1 = 644
    };

    // ---- with the server, by id; by name only those that the master data names
    static bool Get(const UserGameEntity& player, int32_t flagId);
    // The overloads for an Id and for a name end here. A bare number is thus taken for a server's
    // mark, never for one of this device.
    static bool Get(int32_t flagId);
    static bool Get(Id flagId) { return Get(int32_t(flagId)); }
    // An unknown name fails in GetId() before any mark is read, so a misspelt one doesn't pass for
    // a hint not yet shown.
    static bool Get(const std::string& flagIdName) { return Get(GetId(flagIdName)); }
    static bool Get(const FollowerInfo& support, int32_t flagId);
    static bool Get(const OtherUserGameEntity& player, int32_t flagId);
    static void Set(UserGameEntity& player, int32_t flagId);
    static void Set(int32_t flagId);
    static void Set(Id flagId) { Set(int32_t(flagId)); }
    // The name is resolved first, so an unknown one fails before anything is marked.
    static void Set(const std::string& flagIdName) { Set(GetId(flagIdName)); }
    static Id GetId(const std::string& flagIdName);   // a failure for an unknown name
    static std::vector<Id> GetIdList();               // all that have one
    // There is no Set() for an EventId, and as a scoped enum it doesn't turn into a number by
    // itself, so these can only be read here.
    static bool Get(EventId flagId, int32_t eventId); // of the player's part in an event

    // ---- on this device
    static bool Get(LocalId flagId);
    static void Set(LocalId flagId);
    static bool GetConfigFlg(int32_t configFlagId);
    static void SetConfigFlg(int32_t configFlagId);
    static bool GetGachaFlg(int32_t gachaFlagId);
    static void SetGachaFlg(int32_t gachaFlagId);

    // ---- the steps of the opening tutorial
    static int32_t GetProgress();
    static void SetProgress(int32_t count);
    static void SetProgress(Progress count) { SetProgress(int32_t(count)); }
    static void ClearProgress();
    static void CompleteProgress() { SetProgress(Progress::COMPLETE); }
    // Looks at the step count alone: with a count of 2, steps 1 and 2 are done and 3 is not.
    static bool IsProgressDone(int32_t count) { return GetProgress() >= count; }
    // The server's mark for the end overrules the count, so with it set every step is done even if
    // the count stands at 1. The overload for a plain number doesn't ask for that mark, and the
    // two can then differ for the same step.
    static bool IsProgressDone(Progress count) { return Get(Id::TUTORIAL_LABEL_END) || IsProgressDone(int32_t(count)); }
    static bool IsProgressComplete() { return IsProgressDone(Progress::COMPLETE); }

    static void DeleteContinueData();
};
}
