/*
 * Keeps the header's titles as one list macro, from which the enum below is made and from which
 * other code can make its own tables in the same order. Whoever expands TITLES hands it the name
 * of a macro with three parameters, and that macro is called once per line with name, picture and
 * depth. TITLES stays defined for those who include the header, while the helper used for the enum
 * is removed again. Every line of the list but the last ends in a backslash; a line comment placed
 * before one would swallow the rest of the list.
 */
#pragma once
// The titles of the bar at the top. A new one is a line here: its name, its picture in the atlases (empty: none; some have
// a place for a number), and the depth of the bar's particles (below 0: they stay as they are).
//
//     show(SHOP, "img_txt_shop", 3)
#include <cstdint>

namespace game {
// clang-format off
#define TITLES(show) \
    show(NONE, "", 40) \
    show(TERMINAL, "img_txt_terminal", 14) \
    show(HEROICTALE, "", 14) \
    show(STORY, "", 14) \
    show(VORSAGATE, "img_txt_vorshagate", 14) \
    show(INTERLUDE, "img_txt_interlude", -1) \
    show(RANK_UP_QUEST, "img_txt_rankupquest", -1) \
    show(DAILY_QUEST, "img_txt_dailyquest", -1) \
    show(WAR100, "", 40) \
    show(WAR101, "", 40) \
    show(WAR102, "", 40) \
    show(WAR103, "", 40) \
    show(WAR104, "", 40) \
    show(WAR105, "", 40) \
    show(WAR106, "", 40) \
    show(WAR107, "", 40) \
    show(WAR11000, "img_txt_mainrecord_10", -1) \
    show(WAR12000, "img_txt_mainrecord_15", -1) \
    show(FORMATION, "img_txt_form_menu", 14) \
    show(FORM_MASTER, "img_txt_form_master", 40) \
    show(PARTY_CHECK, "img_txt_form_check", 40) \
    show(FORM_SVT_LIST, "img_txt_form_saintgraf", 10) \
    show(FORM_SVT_EQUIP_LIST, "img_txt_form_servantequip", 10) \
    show(FORM_SVT_EQUIP_SELECT, "img_txt_form_servantequip_select", 74) \
    show(COMBINE, "img_txt_combine", 10) \
    show(SERVANT_COMBINE, "img_txt_sv", 40) \
    show(SKILL_COMBINE, "img_txt_skill", 40) \
    show(NP_COMBINE, "img_txt_np", 40) \
    show(LIMIT_COMBINE, "img_txt_limit", 40) \
    show(SVT_EQUIP_COMBINE, "img_txt_servantequip", 40) \
    show(LVEXCEED_COMBINE, "img_txt_palingenesis", 40) \
    show(SVT_COSTUME, "img_txt_costume", 40) \
    show(COMMANDCARD_COMBINE, "img_txt_equipcc", 40) \
    show(FRIENDSHIP_EXCEED_COMBINE, "img_txt_bonds", 40) \
    show(SPECIAL_ASCENSION_COMBINE, "img_txt_special_limit", 40) \
    show(COMMAND_CARD_EXCEED, "img_txt_commandcard", 40) \
    show(SUMMON, "img_title_summon", 40) \
    show(SHOP, "img_txt_shop", 3) \
    show(SHOP_SELL_SERVANT, "img_txt_sgsale", 40) \
    show(FRIEND, "img_txt_friend", 40) \
    show(MYROOM, "img_txt_myroom", 14) \
    show(MYROOM_MATERIAL, "img_txt_material", 14) \
    show(PRESENTBOX, "img_txt_presentbox", 40) \
    show(MYROOM_USERITEM, "img_txt_itemscarried", 14) \
    show(PROFILE, "img_txt_masterprofile", 50) \
    show(GAMEOPTION, "img_txt_gameoption", 14) \
    show(MYROOM_NOTICE, "img_txt_information", 14) \
    show(SERIAL_CODE, "img_txt_serialcode", 14) \
    show(CONTINUE_DEVICE, "img_txt_takeoverid", 14) \
    show(FAVORITE_CHANGE, "img_txt_favorite", 14) \
    show(SOUND_PLAYER, "img_txt_myroom_soundplayer", 14) \
    show(BLACKLIST, "img_txt_blacklist", 14) \
    show(MATERIAL_COSTUME, "img_txt_costumedresslist", 14) \
    show(MYROOM_SAINTGRAF, "img_txt_myroom_saintgraf", 14) \
    show(MATERIAL_MAIN_QUEST, "img_txt_mainscenario", 14) \
    show(MATERIAL_MAIN_QUEST_PART, "img_txt_mainscenario_{0}", 14) \
    show(MATERIAL_EVENT_QUEST, "img_txt_eventquest", 14) \
    show(MATERIAL_SERVANT, "img_txt_servantrecord", 14) \
    show(MATERIAL_MAIN_INTERLUDE, "img_txt_myroom_main_interlude", 14) \
    show(SERVANT_PROFILE, "img_txt_sprofile", 40) \
    show(BATTLE_CHARACTER, "img_txt_battlecharacter", 40) \
    show(FOLLOWER, "img_txt_selectsupport", 40) \
    show(BATTLE_SETUP_CONFIRM, "img_txt_form_check", 6) \
    show(ORGANIZATION, "img_txt_form_menu", 40) \
    show(MASTER_ORGANIZATION, "img_txt_form_master", 40) \
    show(PARTY_ORGANIZATION, "img_txt_form_swap", 6) \
    show(PARTY_ORGANIZATION_CHANGE, "img_txt_form_swap", 6) \
    show(PARTY_ORGANIZATION_SWAP, "img_txt_form_change", 6) \
    show(PARTY_ORGANIZATION_SERVANT, "img_txt_form_servant_select", 35) \
    show(EVENT_REWARD, "img", 35) \
    show(EVENT_BOX_GACHA, "img", 35) \
    show(EVENT_MISSION, "img", 35) \
    show(EVENT_RAID, "img", 35) \
    show(EVENT_SHOP, "img", 35) \
    show(EVENT_RANKING, "img", 35) \
    show(EVENT_TOWER, "img", 35) \
    show(RECOVERY_FATIGUE, "img", 35) \
    show(SERVANT_FATIGUE_LIST, "img_txt_form_servant_select", 37) \
    show(SUPPORT_SELECT, "img_txt_supportformation", 15) \
    show(FRIEND_SUPPORT_INFO, "img_txt_supportformcheck", 40) \
    show(MASTER_MISSION, "img_txt_mastermission", 31) \
    show(WAREHOUSE, "img_txt_form_secondarchive", 15) \
    show(MAIN_INTERLUDE, "img_txt_main_interlude", 14) \
    show(CARD_DETAIL, "img_txt_carddetail", 40)
// clang-format on

#define TITLE_NAME(name, picture, depth) name,
// TITLE_NAME takes the name and drops picture and depth; the comma it leaves after the last name
// is allowed in an enum. Values count up from 0 in list order: NONE is 0, TERMINAL is 1, and
// WAR100 is 8, so the number in a name is not its value. A line put into the middle shifts all
// values after it, which matters wherever a kind is kept or passed as a number. A picture does not
// tell the kind: FORMATION and ORGANIZATION share img_txt_form_menu, with depths 14 and 40.
enum class TitleKind : int32_t { TITLES(TITLE_NAME) };
#undef TITLE_NAME
}
