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
// One look per title kind. An empty sprite name means that setTitleImg leaves the header alone,
// and a negative depth that it leaves the particles' depth.
struct Title {
    const char* sprite;
    int32_t particleDepth;
};
// The name is dropped, so just the order ties an entry to its kind: titleOf uses the kind's number
// as the index, and TITLES must therefore follow the order of the enumeration.
#define TITLE_LOOK(name, picture, depth) {picture, depth},
constexpr Title titles[] = {TITLES(TITLE_LOOK)};
#undef TITLE_LOOK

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

// A negative kind turns into a huge number by the cast and fails the same check as one that is too
// large; both get the first entry.
const Title& titleOf(Kind kind) { return size_t(kind) < std::size(titles) ? titles[size_t(kind)] : titles[0]; }
}

// Builds the sprite name: with a sprite "title", page 3 of the shop gives "title_3", and at the
// terminal UI flag 1 gives "title_2" while flag 0 gives plain "title". For
// MATERIAL_MAIN_QUEST_PART the sprite is itself a pattern that takes the number.
std::string TitleInfoControl::GetTitleImgName(TitleKind titleKind, int32_t titleNameParam) {
    auto sprite = titleOf(titleKind).sprite;
    if (!*sprite) return {};
    if (titleKind == TitleKind::MATERIAL_MAIN_QUEST_PART) return formatText(sprite, titleNameParam);
    bool hasPages = titleKind == TitleKind::SHOP || titleKind == TitleKind::MYROOM_NOTICE; // with headings of their own
    if (hasPages && titleNameParam > 0) return formatText("{0}_{1}", sprite, titleNameParam);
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

void TitleInfoControl::showTitle() { // unless an event's logo, button or race tells where the player is
    bool isUnderLogo = mIsActiveEventInfo && mEvScreenKind == ScreenFlag::EVENT_REWARD;
    bool isEvent = mEventRoot && mEventRoot->isActive();
    bool isTold = raceRoundUI || (mEventItemEventBtn && mEventItemEventBtn->isEnabled());
    titleImg->gameObject().isActive(!isUnderLogo && (!isEvent || !isTold));
}

void TitleInfoControl::setTitleImg(TitleKind titleKind, bool isSetDefaultDepth, int32_t titleNameParam) {
    auto name = GetTitleImgName(titleKind, titleNameParam);
    if (name.empty()) return;
    // The atlas is found before the name is set, as makePixelPerfect sizes the title from the
    // picture it finds there. If no atlas has the name, the title loses its atlas rather than keep
    // a wrong one.
    if (!titleNameAtlas.empty()) {
        auto holder = std::ranges::find_if(titleNameAtlas, [&](auto& atlas) { return atlas && atlas->has(name); });
        titleImg->atlas(holder == titleNameAtlas.end() ? nullptr : *holder);
    }
    showTitle();
    titleImg->spriteName(name);
    titleImg->makePixelPerfect();
    nowTitleKind = titleKind;
    if (auto depth = titleOf(titleKind).particleDepth; isSetDefaultDepth && depth >= 0) SetParticleDepth(depth);
    if (std::ranges::find(_helpEnableKind, titleKind) == std::end(_helpEnableKind)) SetHelpBtn(false);
}

void TitleInfoControl::setTitleImgFromBanner(int32_t headerId, bool isMap, bool isSetDefaultDepth) {
    if (headerId == 0) { // without an atlas it would find the title before in any other
        titleImg->atlas(nullptr);
        return titleImg->spriteName({});
    }
    AtlasManager::SetBanner(titleImg, formatText(HEADER_TITLE_NAME_ON_BANNER, headerId));
    titleImg->makePixelPerfect();
    showTitle();
    if (mEventRoot) titleImg->alpha(1);
    // Any map is recorded as WAR100 and any other header as VORSAGATE, whatever the id, so the
    // depth comes from one of those two entries.
    nowTitleKind = isMap ? TitleKind::WAR100 : TitleKind::VORSAGATE;
    if (isSetDefaultDepth) SetParticleDepth(titleOf(nowTitleKind).particleDepth);
    SetHelpBtn(false);
}

void TitleInfoControl::RequestTitleImageChange(int32_t headerId) {
    auto name = formatText(HEADER_TITLE_NAME_ON_BANNER, headerId);
    if (!titleImg->gameObject().isShown() || !titleImg->atlas() || name == titleImg->spriteName()) return;
    // The change runs in two halves: the old title fades to 0, then RecallHeaderFade swaps the
    // picture and fades it back to 1. A further request during the first half replaces the name,
    // so the last one wins.
    requestedNewHeader = name;
    titleImg->alpha(1);
    AlphaTween::begin(titleImg->gameObject(), HEADER_ALPHA_ANIM_SPD_RATE, 0).onFinished.set(this, "RecallHeaderFade");
}

void TitleInfoControl::RecallHeaderFade() {
    if (requestedNewHeader.empty()) return;
    AtlasManager::SetBanner(titleImg, std::exchange(requestedNewHeader, {}));
    titleImg->makePixelPerfect(); // another name is longer or shorter
    AlphaTween::begin(titleImg->gameObject(), HEADER_ALPHA_ANIM_SPD_RATE, 1);
}
}
