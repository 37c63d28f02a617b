/*
 * Ties each request to the answer it expects, as constants built at compile time. An Action pairs
 * the text that names the request with a ResponseCommandKind, and replyName() turns that kind into
 * the name of the answering record. Entries under `action` carry a bare key, while those under
 * `path` carry a relative address and set isPath, so code that holds just an Action can tell the
 * two apart. Nothing here sends anything or keeps state.
 */
#pragma once
// Everything that a client can ask the game server for: the action's key, and the kind of the record that answers it.
// The fields of each action stand in its request under game/net/requests/.
#include "game/net/wire/response_command_kind.h"

namespace game::wire {
// An aggregate without constructors, so the values in braces fill the fields in the order in which
// they stand: key, kind, isPath. Moving a field would break the entries below or change their
// meaning.
struct Action {
    // Not owned. The entries below point to string literals, which live as long as the program; an
    // Action built on a temporary string would be left with a dangling pointer.
    const char* key; // or the path, for those that have one of their own
    ResponseCommandKind::Kind kind;
    bool isPath = false;
    // Looks the name up by the kind alone, so actions that share a kind get the same name: TopHome
    // and TopMyRoom both end in getName(HOME).
    const std::string& replyName() const { return ResponseCommandKind::getName(kind); }
};

namespace action {
// Session, player, profile
inline constexpr Action TopLogin{"toplogin", ResponseCommandKind::LOGIN};
// Being `inline`, each of these constants is one object in the whole program, however many sources
// include the header; being `constexpr`, it is ready before any code runs.
inline constexpr Action TopSignup{"signuptop", ResponseCommandKind::SIGNUP};
inline constexpr Action TopHome{"home", ResponseCommandKind::HOME};
// Shares HOME with TopHome, so the kind of an answer does not tell which of the two requests was
// sent.
inline constexpr Action TopMyRoom{"cardvoice", ResponseCommandKind::HOME};
inline constexpr Action TutorialSet{"tutorialset", ResponseCommandKind::TUTORIAL_SET};
// Constant, key and kind order their words differently here, and the kind adds FLAG. None can be
// derived from another, so a search for one of them does not find the rest.
inline constexpr Action TutorialEventSet{"eventtutorialset", ResponseCommandKind::TUTORIAL_EVENT_FLAG_SET};
inline constexpr Action EventScriptFlag{"eventscriptflag", ResponseCommandKind::EVENT_SCRIPT_FLAG};
inline constexpr Action UserStatusFlagSet{"userstatusflagset", ResponseCommandKind::USER_STATUS_FLAG_SET};
inline constexpr Action UserNameChange{"profileeditname", ResponseCommandKind::CHANGE_USERNAME};
inline constexpr Action SetUserBirthDay{"profileeditbirth", ResponseCommandKind::SET_BIRTHDAY};
// The constant's name has nothing in common with its key and kind. To follow this request through
// a log or the list of kinds, search for cdkexchange.
inline constexpr Action ContinuePrepare{"cdkexchange", ResponseCommandKind::CDKEXCHANGE};
inline constexpr Action Announcement{"announcementlist", ResponseCommandKind::ANNOUNCEMENTLIST};
inline constexpr Action BlacklistTop{"blacklisttop", ResponseCommandKind::BLACKLIST_TOP};
inline constexpr Action BlacklistRegist{"blacklistregist", ResponseCommandKind::BLACKLIST_REGIST};
inline constexpr Action BlacklistRemove{"blacklistremove", ResponseCommandKind::BLACKLIST_REMOVE};
inline constexpr Action AccountTakeover{"accounttakeover", ResponseCommandKind::ACCOUNT_TAKEOVER};

// Battle
inline constexpr Action BattleSetup{"battlesetup", ResponseCommandKind::BATTLE_SETUP};
inline constexpr Action BattleScenario{"battlescenario", ResponseCommandKind::BATTLE_SCENARIO};
inline constexpr Action BattleRouteSelect{"battlerouteselect", ResponseCommandKind::BATTLE_QUEST_ROUTE};
inline constexpr Action BattleResult{"battleresult", ResponseCommandKind::BATTLE_RESULT};
inline constexpr Action BattleResume{"battleresume", ResponseCommandKind::BATTLE_RESUME};
inline constexpr Action BattleTurn{"battleturn", ResponseCommandKind::BATTLE_TURN};
inline constexpr Action BattleCommandSpell{"battlecommandspell", ResponseCommandKind::BATTLE_COMMANDSPELL};
inline constexpr Action BattleUseContinue{"battleusecontinue", ResponseCommandKind::BATTLE_USECONTINUE};

// Parties and owned cards
inline constexpr Action DeckSetup{"decksetup", ResponseCommandKind::DECK_SETUP};
inline constexpr Action EventDeckSetup{"eventdecksetup", ResponseCommandKind::EVENT_DECK_SETUP};
// The capital N belongs to the key. So do the capitals in friendmessageHideSync, followereditName,
// commandSpelluse and shopbankStatus, while the other keys in this namespace are all lower case.
// The compiler checks nothing inside a key, so a change of case would go unnoticed here.
inline constexpr Action DeckEditName{"deckeditName", ResponseCommandKind::DECK_EDIT_NAME};
inline constexpr Action UserFormation{"userformationset", ResponseCommandKind::USER_FORMATION_SET};
inline constexpr Action ServantEquipSet{"svtequipset", ResponseCommandKind::SERVANT_EQUIP_SET};
inline constexpr Action CardFavorite{"cardfavorite", ResponseCommandKind::SET_FAVORITE_SERVANT};
// A sync that is answered by a SET_STATUS kind. For command codes, syncing and setting are two
// actions with a kind each, so the pattern of one group cannot be copied to the other.
inline constexpr Action CardStatusSync{"cardstatussync", ResponseCommandKind::SET_STATUS_SERVANT};
inline constexpr Action CardServantFlag{"cardsvtflag", ResponseCommandKind::CARD_SVT_FLAG};
inline constexpr Action CommandCodeStatusSync{"commandcodestatussync", ResponseCommandKind::STATUS_SYNC_COMMAND_CODE};
inline constexpr Action CommandCodeSetStatus{"commandcodesetstatus", ResponseCommandKind::SET_STATUS_COMMAND_CODE};
inline constexpr Action StorageTakein{"storagetakein", ResponseCommandKind::TAKEIN_STORAGE};
inline constexpr Action StorageTakeout{"storagetakeout", ResponseCommandKind::TAKEOUT_STORAGE};

// Enhancement
inline constexpr Action ServantCombine{"cardcombine", ResponseCommandKind::COMBINE_SERVANT};
inline constexpr Action ServantLimitCombine{"cardcombinelimit", ResponseCommandKind::CARD_LIMIT};
inline constexpr Action ServantLevelExceed{"cardcombineexceed", ResponseCommandKind::CARD_COMBINE_EXCEED};
inline constexpr Action ServantSkillCombine{"cardcombineskill", ResponseCommandKind::CARD_COMBINE_SKILL};
inline constexpr Action ServantTreasureDvcCombine{"cardcombinetd", ResponseCommandKind::CARD_COMBINE_TREASUREDVC};
inline constexpr Action ServantEquipCombine{"svtequipcombine", ResponseCommandKind::SERVANT_EQUIP_COMBINE};
inline constexpr Action ServantFriendshipExceed{"cardfriendshipexeceed", ResponseCommandKind::CARD_FRIENDSHIP_EXCEED};
inline constexpr Action ServantCostumeCombine{"cardcombinecostume", ResponseCommandKind::CARD_COMBINE_COSTUME};
// Its key begins with the whole key of ServantLimitCombine, cardcombinelimit, so keys have to be
// compared in full and not by their beginning. The kinds differ too: CARD_LIMIT there,
// CARD_COMBINE_LIMIT_SPECIAL here.
inline constexpr Action CardCombineLimitSpecial{"cardcombinelimitspecial",
                                                ResponseCommandKind::CARD_COMBINE_LIMIT_SPECIAL};
inline constexpr Action CommandCardExceed{"cardcommandcardexceed", ResponseCommandKind::COMMAND_CARD_EXCEED};
inline constexpr Action CommandCodeUnlock{"commandcodeunlock", ResponseCommandKind::COMMAND_CODE_UNLOCK};
inline constexpr Action CommandCodeLock{"commandcodelock", ResponseCommandKind::COMMAND_CODE_LOCK};
inline constexpr Action CommandCodeAttach{"commandcodeattach", ResponseCommandKind::COMMAND_CODE_ATTACH};
inline constexpr Action CommandCodeDetach{"commandcodedetach", ResponseCommandKind::COMMAND_CODE_DETACH};

// Friends and supports
inline constexpr Action FriendTop{"friendtop", ResponseCommandKind::FRIEND_TOP};
inline constexpr Action FriendOffer{"friendoffer", ResponseCommandKind::FRIEND_OFFER};
inline constexpr Action FriendAccept{"friendaccept", ResponseCommandKind::FRIEND_ACCEPT};
inline constexpr Action FriendReject{"friendreject", ResponseCommandKind::FRIEND_REJECT};
inline constexpr Action FriendCancel{"friendcancel", ResponseCommandKind::FRIEND_CANCEL};
inline constexpr Action FriendRemove{"friendremove", ResponseCommandKind::FRIEND_REMOVE};
inline constexpr Action FirendLockSync{"friendlocksync", ResponseCommandKind::FRIEND_LOCK_SYNC};
inline constexpr Action FriendMessageHideSync{"friendmessageHideSync", ResponseCommandKind::FRIEND_MESSAGE_HIDE_SYNC};
inline constexpr Action ProfileTop{"profiletop", ResponseCommandKind::PROFILE};
inline constexpr Action FollowAssign{"followassign", ResponseCommandKind::FOLLOW_ASSIGN};
inline constexpr Action FollowdRemove{"followremove", ResponseCommandKind::FOLLOW_REMOVE};
inline constexpr Action FollowerList{"followerlist", ResponseCommandKind::FOLLOWER_LIST};
// Answered by SUPPORT_SERVANT, unlike its neighbours FollowerList and FollowerEditName, whose
// kinds carry the word follower.
inline constexpr Action FollowerSetup{"followersetup", ResponseCommandKind::SUPPORT_SERVANT};
inline constexpr Action FollowerEditName{"followereditName", ResponseCommandKind::FOLLOWER_EDIT_NAME};

// Summon, missions, events
inline constexpr Action GachaDraw{"gachadraw", ResponseCommandKind::GACHA_DRAW};
inline constexpr Action GachaNotice{"gachanotice", ResponseCommandKind::GACHA_NOTICE};
inline constexpr Action BoxGachaDraw{"boxgachadraw", ResponseCommandKind::BOX_GACHA_DRAW};
inline constexpr Action BoxGachaReset{"boxgachareset", ResponseCommandKind::BOX_GACHA_RESET};
inline constexpr Action EventMissionClearReward{"eventmissionreceive", ResponseCommandKind::EV_MISSION_REWARD};
inline constexpr Action MasterMissionRefresh{"mastermissionrefresh", ResponseCommandKind::MASTER_MISSION_REFRESH};
inline constexpr Action EventDailyPoint{"eventdailypoint", ResponseCommandKind::EVENT_DAILY_POINT};
// The key begins with event, though constant and kind speak of a servant.
inline constexpr Action ServantRecoverySync{"eventrecoverysync", ResponseCommandKind::SERVANT_RECOVERY_SYNC};
inline constexpr Action RaidAutoUpdate{"homeraidautoupdate", ResponseCommandKind::RAID_AUTO_UPDATE};
inline constexpr Action ItemUse{"itemuse", ResponseCommandKind::ITEM_USE};

// Shop, payment, presents
inline constexpr Action Purchase{"shoppurchase", ResponseCommandKind::PURCHASE};
// Purchase and CommitPurchase are two keys with one kind, so replyName() gives the same name for
// both. Code that must tell them apart has to remember which Action it sent.
inline constexpr Action CommitPurchase{"shopcommitpurchase", ResponseCommandKind::PURCHASE};
inline constexpr Action SellServant{"shopsellsvt", ResponseCommandKind::SELL_SERVANT};
inline constexpr Action PurchaseByStone{"shoppurchasebystone", ResponseCommandKind::PURCHASE_BY_STONE};
inline constexpr Action RecoverUseItem{"itemrecover", ResponseCommandKind::ITEM_RECOVER};
// Separate from BattleCommandSpell above: both key and kind are different, so the two answers can
// be told apart by kind.
inline constexpr Action RecoverCmdSpell{"commandSpelluse", ResponseCommandKind::COMMANDSPELL_USE};
inline constexpr Action BankStatus{"shopbankStatus", ResponseCommandKind::BANK_STATUS};
inline constexpr Action PayKovaOrder{"paytworder", ResponseCommandKind::PAYKOVAORDER};
inline constexpr Action PayKovaSuccess{"paytwsuccess", ResponseCommandKind::PAYKOVASUCCESS};
inline constexpr Action UserPresentList{"presentlist", ResponseCommandKind::PRESENT_LIST};
inline constexpr Action UserPresentHistory{"presenthistory", ResponseCommandKind::PRESENT_HISTORY};
inline constexpr Action UserPresentReceive{"presentreceive", ResponseCommandKind::PRESENT_RECEIVE};
}

// Requests with an address of their own, below the game server's.
namespace path {
// The third value must be written out for each entry in this namespace. isPath is false by
// default, so leaving it out would still compile, and the address would then pass for a bare key.
// The addresses are relative and start without a slash.
inline constexpr Action TopGameData{"rgkorv/60_member/member.php", ResponseCommandKind::GAMEDATA_TOP, true};
inline constexpr Action LoginToMemberCenter{"rgkorv/60_member/logintomembercenter.php",
                                            ResponseCommandKind::LOGIN_TO_MEMBER_CENTER, true};
inline constexpr Action EventLocation{"event/location", ResponseCommandKind::EVENT_LOCATION, true};
// Stands here and not beside the other purchases because its text is an address. It has a kind of
// its own, where Purchase and CommitPurchase share one.
inline constexpr Action PurchaseByBank{"shop/purchaseByBank", ResponseCommandKind::PURCHASE_BY_BANK, true};
}
}
