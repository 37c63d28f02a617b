// The titles of the header bar: fixed ones by their kind, and those of maps, which come with the banners.
#include "engine/scene/tween.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include <optional>

namespace game {
using Kind = TitleInfoControl::TitleKind;

namespace {
constexpr int32_t None = -1; // no depth of its own
struct Title {
    const char* sprite;
    int32_t particleDepth;
};
// In the order of the kinds.
constexpr Title titles[] = {
    {nullptr, 40},                            // NONE
    {"img_txt_terminal", 14},                 // TERMINAL
    {nullptr, 14},                            // HEROICTALE
    {nullptr, 14},                            // STORY
    {"img_txt_vorshagate", 14},               // VORSAGATE
    {"img_txt_interlude", None},              // INTERLUDE
    {"img_txt_rankupquest", None},            // RANK_UP_QUEST
    {"img_txt_dailyquest", None},             // DAILY_QUEST
    {nullptr, 40},                            // WAR100
    {nullptr, 40},                            // WAR101
    {nullptr, 40},                            // WAR102
    {nullptr, 40},                            // WAR103
    {nullptr, 40},                            // WAR104
    {nullptr, 40},                            // WAR105
    {nullptr, 40},                            // WAR106
    {nullptr, 40},                            // WAR107
    {"img_txt_mainrecord_10", None},          // WAR11000
    {"img_txt_mainrecord_15", None},          // WAR12000
    {"img_txt_form_menu", 14},                // FORMATION
    {"img_txt_form_master", 40},              // FORM_MASTER
    {"img_txt_form_check", 40},               // PARTY_CHECK
    {"img_txt_form_saintgraf", 10},           // FORM_SVT_LIST
    {"img_txt_form_servantequip", 10},        // FORM_SVT_EQUIP_LIST
    {"img_txt_form_servantequip_select", 74}, // FORM_SVT_EQUIP_SELECT
    {"img_txt_combine", 10},                  // COMBINE
    {"img_txt_sv", 40},                       // SERVANT_COMBINE
    {"img_txt_skill", 40},                    // SKILL_COMBINE
    {"img_txt_np", 40},                       // NP_COMBINE
    {"img_txt_limit", 40},                    // LIMIT_COMBINE
    {"img_txt_servantequip", 40},             // SVT_EQUIP_COMBINE
    {"img_txt_palingenesis", 40},             // LVEXCEED_COMBINE
    {"img_txt_costume", 40},                  // SVT_COSTUME
    {"img_txt_equipcc", 40},                  // COMMANDCARD_COMBINE
    {"img_txt_bonds", 40},                    // FRIENDSHIP_EXCEED_COMBINE
    {"img_txt_special_limit", 40},            // SPECIAL_ASCENSION_COMBINE
    {"img_txt_commandcard", 40},              // COMMAND_CARD_EXCEED
    {"img_title_summon", 40},                 // SUMMON
    {"img_txt_shop", 3},                      // SHOP
    {"img_txt_sgsale", 40},                   // SHOP_SELL_SERVANT
    {"img_txt_friend", 40},                   // FRIEND
    {"img_txt_myroom", 14},                   // MYROOM
    {"img_txt_material", 14},                 // MYROOM_MATERIAL
    {"img_txt_presentbox", 40},               // PRESENTBOX
    {"img_txt_itemscarried", 14},             // MYROOM_USERITEM
    {"img_txt_masterprofile", 50},            // PROFILE
    {"img_txt_gameoption", 14},               // GAMEOPTION
    {"img_txt_information", 14},              // MYROOM_NOTICE
    {"img_txt_serialcode", 14},               // SERIAL_CODE
    {"img_txt_takeoverid", 14},               // CONTINUE_DEVICE
    {"img_txt_favorite", 14},                 // FAVORITE_CHANGE
    {"img_txt_myroom_soundplayer", 14},       // SOUND_PLAYER
    {"img_txt_blacklist", 14},                // BLACKLIST
    {"img_txt_costumedresslist", 14},         // MATERIAL_COSTUME
    {"img_txt_myroom_saintgraf", 14},         // MYROOM_SAINTGRAF
    {"img_txt_mainscenario", 14},             // MATERIAL_MAIN_QUEST
    {"img_txt_mainscenario_{0}", 14},         // MATERIAL_MAIN_QUEST_PART
    {"img_txt_eventquest", 14},               // MATERIAL_EVENT_QUEST
    {"img_txt_servantrecord", 14},            // MATERIAL_SERVANT
    {"img_txt_myroom_main_interlude", 14},    // MATERIAL_MAIN_INTERLUDE
    {"img_txt_sprofile", 40},                 // SERVANT_PROFILE
    {"img_txt_battlecharacter", 40},          // BATTLE_CHARACTER
    {"img_txt_selectsupport", 40},            // FOLLOWER
    {"img_txt_form_check", 6},                // BATTLE_SETUP_CONFIRM
    {"img_txt_form_menu", 40},                // ORGANIZATION
    {"img_txt_form_master", 40},              // MASTER_ORGANIZATION
    {"img_txt_form_swap", 6},                 // PARTY_ORGANIZATION
    {"img_txt_form_swap", 6},                 // PARTY_ORGANIZATION_CHANGE
    {"img_txt_form_change", 6},               // PARTY_ORGANIZATION_SWAP
    {"img_txt_form_servant_select", 35},      // PARTY_ORGANIZATION_SERVANT
    {"img", 35},                              // EVENT_REWARD
    {"img", 35},                              // EVENT_BOX_GACHA
    {"img", 35},                              // EVENT_MISSION
    {"img", 35},                              // EVENT_RAID
    {"img", 35},                              // EVENT_SHOP
    {"img", 35},                              // EVENT_RANKING
    {"img", 35},                              // EVENT_TOWER
    {"img", 35},                              // RECOVERY_FATIGUE
    {"img_txt_form_servant_select", 37},      // SERVANT_FATIGUE_LIST
    {"img_txt_supportformation", 15},         // SUPPORT_SELECT
    {"img_txt_supportformcheck", 40},         // FRIEND_SUPPORT_INFO
    {"img_txt_mastermission", 31},            // MASTER_MISSION
    {"img_txt_form_secondarchive", 15},       // WAREHOUSE
    {"img_txt_main_interlude", 14},           // MAIN_INTERLUDE
};
static_assert(std::size(titles) == size_t(Kind::MAIN_INTERLUDE) + 1);

constexpr Kind _helpEnableKind[] = {
    Kind::FORMATION,
    Kind::SHOP,
    Kind::EVENT_REWARD,
    Kind::EVENT_BOX_GACHA,
    Kind::EVENT_MISSION,
    Kind::EVENT_RAID,
    Kind::EVENT_SHOP,
    Kind::EVENT_RANKING,
    Kind::EVENT_TOWER,
    Kind::RECOVERY_FATIGUE,
    Kind::SERVANT_FATIGUE_LIST,
    Kind::FRIEND,
};
constexpr std::pair<int32_t, Kind> terminalTitleList[] = {
    // the hub's lists, by war
    {9999, Kind::VORSAGATE},      {1001, Kind::RANK_UP_QUEST}, {1002, Kind::DAILY_QUEST}, {1003, Kind::INTERLUDE},
    {1004, Kind::MAIN_INTERLUDE}, {11000, Kind::WAR11000},     {12000, Kind::WAR12000},
};

const Title& titleOf(Kind kind) { return size_t(kind) < std::size(titles) ? titles[size_t(kind)] : titles[0]; }
}

std::string TitleInfoControl::GetTitleImgName(TitleKind titleKind, int32_t titleNameParam) {
    auto sprite = titleOf(titleKind).sprite;
    if (!sprite) return {};
    if (titleKind == TitleKind::MATERIAL_MAIN_QUEST_PART) return formatText(sprite, titleNameParam);
    if (titleNameParam > 0) return formatText("{0}_{1}", sprite, titleNameParam); // a page of that screen
    auto skin = titleKind == TitleKind::TERMINAL ? ServantCommentManager::GetUiFlag() : 0;
    return skin > 0 ? formatText("{0}_{1}", sprite, skin + 1) : sprite;
}

bool TitleInfoControl::TryGetTerminalTitleKind(int32_t warId, TitleKind& titleKind) {
    titleKind = TitleKind::NONE;
    for (auto& [war, kind] : terminalTitleList) {
        if (war == warId) titleKind = kind;
    }
    return titleKind != TitleKind::NONE;
}

void TitleInfoControl::showTitle() { // unless an event's button or race tells where the player is
    bool isEvent = mEventRoot && mEventRoot->isActive();
    bool isTold = raceRoundUI || (mEventItemEventBtn && mEventItemEventBtn->isEnabled());
    titleImg->gameObject().isActive(!isEvent || !isTold);
}

void TitleInfoControl::setTitleImg(TitleKind titleKind, bool isSetDefaultDepth, int32_t titleNameParam) {
    auto name = GetTitleImgName(titleKind, titleNameParam);
    if (name.empty()) return;
    if (!titleNameAtlas.empty()) {
        auto holder = std::ranges::find_if(titleNameAtlas, [&](auto& atlas) { return atlas && atlas->has(name); });
        titleImg->atlas(holder == titleNameAtlas.end() ? nullptr : *holder);
    }
    showTitle();
    titleImg->spriteName(name);
    titleImg->makePixelPerfect();
    nowTitleKind = titleKind;
    if (auto depth = titleOf(titleKind).particleDepth; isSetDefaultDepth && depth != None) SetParticleDepth(depth);
    if (std::ranges::find(_helpEnableKind, titleKind) == std::end(_helpEnableKind)) SetHelpBtn(false);
}

void TitleInfoControl::setTitleImgFromBanner(int32_t headerId, bool isMap, bool isSetDefaultDepth) {
    if (headerId == 0) return titleImg->atlas(nullptr);
    AtlasManager::SetBanner(titleImg, formatText(HEADER_TITLE_NAME_ON_BANNER, headerId));
    titleImg->makePixelPerfect();
    showTitle();
    if (mEventRoot) titleImg->alpha(1);
    nowTitleKind = isMap ? TitleKind::WAR100 : TitleKind::VORSAGATE;
    if (isSetDefaultDepth) SetParticleDepth(titleOf(nowTitleKind).particleDepth);
    SetHelpBtn(false);
}

void TitleInfoControl::RequestTitleImageChange(int32_t headerId) {
    auto name = formatText(HEADER_TITLE_NAME_ON_BANNER, headerId);
    if (!titleImg->gameObject().isShown() || !titleImg->atlas() || name == titleImg->spriteName()) return;
    requestedNewHeader = name;
    titleImg->alpha(1);
    AlphaTween::begin(titleImg->gameObject(), HEADER_ALPHA_ANIM_SPD_RATE, 0).onFinished.set(this, "RecallHeaderFade");
}

void TitleInfoControl::RecallHeaderFade() {
    if (requestedNewHeader.empty()) return;
    AtlasManager::SetBanner(titleImg, std::exchange(requestedNewHeader, {}));
    AlphaTween::begin(titleImg->gameObject(), HEADER_ALPHA_ANIM_SPD_RATE, 1);
}
}
