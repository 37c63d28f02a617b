/*
 * Keeps which tutorials the player has seen, one bit for each flag. Flags with ids from 100 and
 * 200 live in two words of the player's record, event flags in a row for each event, and local,
 * config and gacha flags in three words of the device's preferences. The id's range picks the word
 * and bitOf() the bit; ids outside the ranges read false and are ignored when set. Progress is a
 * plain number beside them.
 */
#include "game/common/tutorial_flag.h"
#include "engine/core/list.h"
#include "engine/device/preferences.h"
#include "game/common/manager_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/follower_info.h"
#include "game/userdata/friends.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_game.h"

namespace game {
using engine::Preferences;
static constexpr const char *SAVE_KEY = "TutorialFlagProgress", *SAVE_KEY2 = "TutorialFlagLocalId",
                            *SAVE_KEY3 = "TutorialFlagConfigId", *SAVE_KEY4 = "TutorialFlagGachaId";

// Builds name and value from the same token, so the two can't drift apart.
#define NAMED(id) {#id, TutorialFlag::Id::id}
static const engine::Dict<std::string, TutorialFlag::Id> flagNameList{
    NAMED(TUTORIAL_LABEL_STONE_GACHA),
    NAMED(TUTORIAL_LABEL_END),
    NAMED(TUTORIAL_LABEL_SHOP),
    NAMED(TUTORIAL_LABEL_COMBINE),
    NAMED(TUTORIAL_LABEL_FAVORITE1),
    NAMED(TUTORIAL_LABEL_FAVORITE2),
    NAMED(TUTORIAL_LABEL_GACHA_SCENE),
    NAMED(TUTORIAL_LABEL_GACHA_SVT_EQUIP),
    NAMED(TUTORIAL_LABEL_DECK_SCENE),
    NAMED(TUTORIAL_LABEL_DECK_SVT_EQUIP),
    NAMED(TUTORIAL_LABEL_EVENT_GACHA),
    NAMED(TUTORIAL_LABEL_EVENT_REWARD),
    NAMED(TUTORIAL_LABEL_DECK_IN_SVT_EQUIP),
    NAMED(TUTORIAL_LABEL_EVENT_MISSION),
    NAMED(TUTORIAL_LABEL_RESSA_CHANGE),
    NAMED(TUTORIAL_LABEL_MORDAIN_RAID_BATTLE),
    NAMED(TUTORIAL_LABEL_MORDAIN_RAID_EVENT_REWARD),
    NAMED(TUTORIAL_LABEL_RAID2_BATTLE),
    NAMED(TUTORIAL_LABEL_RAID2_EVENT_REWARD),
    NAMED(TUTORIAL_LABEL_RAID2_BATTLE_2),
    NAMED(TUTORIAL_LABEL_SVT_LEAVE),
    NAMED(TUTORIAL_LABEL_FES),
};
#undef NAMED
TutorialFlag::Id TutorialFlag::GetId(const std::string& flagIdName) { return flagNameList[flagIdName]; }
std::vector<TutorialFlag::Id> TutorialFlag::GetIdList() {
    std::vector<Id> ids;
    for (auto& [name, id] : flagNameList) ids.push_back(id);
    return ids;
}

// ---- with the server: ids from 100 in one word of the record, from 200 in another
static int64_t bitOf(int32_t flagId) { return int64_t(1) << (flagId % 100 % 32); }
// The upper end is excluded: for 100, ids 100 to 199 belong.
static bool isWithin(int32_t flagId, int32_t hundred) { return flagId >= hundred && flagId < hundred + 100; }

// Id 205 is in the second range; 205 % 100 % 32 is 5, so bit 5 of tutorial2 is tested, which has
// the value 32.
bool TutorialFlag::Get(const UserGameEntity& player, int32_t flagId) {
    return (isWithin(flagId, 100) && player.tutorial1 & bitOf(flagId)) ||
           (isWithin(flagId, 200) && player.tutorial2 & bitOf(flagId));
}
bool TutorialFlag::Get(int32_t flagId) {
    auto player = UserGameMaster::getSelfUserGame();
    return player && Get(*player, flagId);
}
// Only the first word is looked at for supports and other players, so ids from 200 read false.
bool TutorialFlag::Get(const FollowerInfo& support, int32_t flagId) {
    return isWithin(flagId, 100) && support.tutorial1 & bitOf(flagId);
}
bool TutorialFlag::Get(const OtherUserGameEntity& player, int32_t flagId) {
    return isWithin(flagId, 100) && player.tutorial1 & bitOf(flagId);
}
// Changes only the record in memory and sends nothing. At most one of the two ranges matches.
void TutorialFlag::Set(UserGameEntity& player, int32_t flagId) {
    if (isWithin(flagId, 100)) player.tutorial1 |= bitOf(flagId);
    if (isWithin(flagId, 200)) player.tutorial2 |= bitOf(flagId);
}
void TutorialFlag::Set(int32_t flagId) {
    if (auto player = UserGameMaster::getSelfUserGame()) Set(*player, flagId);
}
// These flags are kept for each event; without a row for this player and event, none counts as
// seen.
bool TutorialFlag::Get(EventId flagId, int32_t eventId) {
    auto row = table<UserEventMaster>().getEntityFromIdNull(userId(), eventId);
    return row && row->getTutorialFlag(flagId);
}

// ---- on this device
static bool isSet(const char* key, int32_t flagId) { return Preferences::plain().getInt(key) & bitOf(flagId); }
// Reads the word and adds the bit, so that flags set before remain. It saves at once, which makes
// the flag outlast a sudden end of the game.
static void set(const char* key, int32_t flagId) {
    if (ManagerConfig::UseMock) return;
    auto& store = Preferences::plain();
    store.setInt(key, store.getInt(key) | bitOf(flagId));
    store.save();
}
// The range is checked before the bit is computed, because bitOf() alone would map an id of
// another range to a bit here as well: 103 and 203 both give bit 3.
bool TutorialFlag::Get(LocalId flagId) { return isWithin(int32_t(flagId), 100) && isSet(SAVE_KEY2, int32_t(flagId)); }
void TutorialFlag::Set(LocalId flagId) {
    if (isWithin(int32_t(flagId), 100)) set(SAVE_KEY2, int32_t(flagId));
}
// Config ids start at 0, so 0 to 99 are accepted.
bool TutorialFlag::GetConfigFlg(int32_t configFlagId) {
    return isWithin(configFlagId, 0) && isSet(SAVE_KEY3, configFlagId);
}
void TutorialFlag::SetConfigFlg(int32_t configFlagId) {
    if (isWithin(configFlagId, 0)) set(SAVE_KEY3, configFlagId);
}
// Takes the lowest five bits, which gives 0 to 31 for every id: 37 becomes 5 and shares its bit
// with id 5.
static int32_t pageBit(int32_t gachaFlagId) { return gachaFlagId & 31; } // these have no range
bool TutorialFlag::GetGachaFlg(int32_t gachaFlagId) { return isSet(SAVE_KEY4, pageBit(gachaFlagId)); }
void TutorialFlag::SetGachaFlg(int32_t gachaFlagId) { set(SAVE_KEY4, pageBit(gachaFlagId)); }

int32_t TutorialFlag::GetProgress() { return int32_t(Preferences::plain().getInt(SAVE_KEY)); }
// Replaces the stored number rather than adding to it.
void TutorialFlag::SetProgress(int32_t count) {
    if (ManagerConfig::UseMock) return;
    Preferences::plain().setInt(SAVE_KEY, count);
    Preferences::plain().save();
}
// Removes the key instead of writing a zero, so afterwards it is as if no progress was ever
// stored.
void TutorialFlag::ClearProgress() {
    if (ManagerConfig::UseMock) return;
    Preferences::plain().remove(SAVE_KEY);
    Preferences::plain().save();
}
// Takes the progress and all three words of device flags. Unlike ClearProgress() it doesn't save
// by itself; flags in the player's record are untouched.
void TutorialFlag::DeleteContinueData() {
    for (auto key : {SAVE_KEY, SAVE_KEY2, SAVE_KEY3, SAVE_KEY4}) Preferences::plain().remove(key);
}
}
