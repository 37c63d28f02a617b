/*
 * Draws the small gauges and marks of a servant by choosing sprite names, bar values and positions
 * from a few numbers. Three of the gauges fetch their looks from a common resource in build, and
 * their Set can be called again and again since it rewrites each sprite or bar. The strengthening
 * marks work differently: Set and SetVertical add copies of a template and remove none, so their
 * owner has to discard the object before drawing anew. The friendship gauge has two forms, and Set
 * shows one container and hides the other.
 */
#include "game/status/status_gauges.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/parts/own_look.h"

namespace game {
FIELDS(ServantStatusFriendshipGauge, levelLabel, maxLevelLabel, latePointLabel, lateWord, gaugeSliderList,
       overLimitGaugeSliderList, overLimitGaugeSprite, nomalGaugeContainer, overLimitGaugeContainer)
FIELDS(ServantStatusLimitCountGauge, gaugeSpriteList)
FIELDS(ServantSkillStrengthStatus, icon_stateup)
FIELDS(ServantStatusParameterGauge, evaluationSprite, evaluationAddSpriteList, gaugeSpriteList)

static void show(Sprite& sprite, const std::string& picture) { // in its own size
    sprite.spriteName(picture);
    // An empty name blanks the sprite and has no picture whose size could be taken.
    if (!picture.empty()) sprite.makePixelPerfect();
}

// ---- friendship

GameObject& ServantStatusFriendshipGauge::build() {
    takeLook(gameObject(), "CommonUI/ServantStatus/FriendshipGauge");
    return gameObject();
}
static bool canExceed() { return BalanceConfig::DisableFriendshipExceed < 1; }

// Must run before the first DisplayNomalGauge, which moves the bars of the first row; read later,
// the heights would no longer be those of the layout. Despite its name, isInit is true while this
// is still to be done.
void ServantStatusFriendshipGauge::Initialize() {
    isInit = false;
    auto yOf = [this](size_t bar) { return gaugeSliderList[bar].gameObject().localPosition().y; };
    sy1 = yOf(0);
    // Bar 5 is the first of the second row. If there is none, both heights are equal and centring
    // changes nothing.
    sy2 = gaugeSliderList.size() > GAUGE_LINE ? yOf(GAUGE_LINE) : sy1;
    if (canExceed()) AtlasManager::SetBondAtlasImage(overLimitGaugeSprite, "img_bondsgage_11");
}
void ServantStatusFriendshipGauge::Set(int32_t currentRank, int32_t maxRank, int32_t late, float fraction) {
    if (isInit) Initialize();
    // At the highest rank nothing is left to gain, so points and progress are cleared. A late of
    // -1 is kept, because it selects a text below instead of an empty label.
    if (canExceed() && currentRank == maxRank && late != -1) {
        late = 0;
        fraction = 0;
    }
    levelLabel->text(std::to_string(currentRank));
    maxLevelLabel->text(std::to_string(maxRank));
    latePointLabel->text(late > 0                ? LocalizationManager::GetNumberFormat(late)
                         : late == 0             ? std::string()
                         : currentRank < maxRank ? text("UNIT_REST_BY_STORY")
                                                 : text("UNIT_REST_NONE"));
    lateWord->isActive(late > 0);
    // Both conditions count: with a maximum of 12 but exceeding disabled, the normal gauge appears
    // with all its bars.
    bool isOverLimit = maxRank > 10 && canExceed();
    overLimitGaugeContainer->isActive(isOverLimit);
    nomalGaugeContainer->isActive(!isOverLimit);
    isOverLimit ? DisplayOverLimitGauge(currentRank, maxRank, fraction)
                : DisplayNomalGauge(currentRank, maxRank, fraction);
}
void ServantStatusFriendshipGauge::DisplayNomalGauge(int32_t currentRank, int32_t maxRank, float fraction) {
    for (int32_t i = 0; i < int32_t(gaugeSliderList.size()); ++i) {
        auto& bar = gaugeSliderList[size_t(i)];
        bar.gameObject().isActive(i < maxRank);
        // With a maximum of 5 or less the second row is hidden, so the first moves halfway between
        // the two: heights 20 and -10 give 5. Otherwise it goes back to sy1, as an earlier call
        // may have moved it.
        if (i < GAUGE_LINE) SetLocalPositionY(bar.gameObject(), maxRank <= GAUGE_LINE ? (sy1 + sy2) / 2 : sy1);
        // At rank 3 with fraction 0.4, bars 0 to 2 are full, bar 3 stands at 0.4 and the rest are
        // empty.
        bar.value(i < currentRank ? 1 : i == currentRank ? fraction : 0);
    }
}
void ServantStatusFriendshipGauge::DisplayOverLimitGauge(int32_t currentRank, int32_t maxRank, float fraction) {
    for (int32_t i = 0; i < int32_t(overLimitGaugeSliderList.size()); ++i) {
        auto& bar = overLimitGaugeSliderList[size_t(i)];
        // Bar i stands for rank 11 + i, so a maximum of 12 shows two bars. At rank 11 with
        // fraction 0.3 the first is full and the second stands at 0.3.
        bar.gameObject().isActive(i < maxRank - 10);
        // The rank that is being filled shows its progress, those after it nothing.
        bar.value(currentRank - i >= 11 ? 1 : currentRank - i == 10 ? fraction : 0);
    }
}

// ---- ascension
GameObject& ServantStatusLimitCountGauge::build() {
    takeLook(gameObject(), "CommonUI/ServantStatus/LimitCountGauge");
    return gameObject();
}
void ServantStatusLimitCountGauge::Set(int32_t limitCount, int32_t limitMax) {
    // A count of 2 with a maximum of 3 gives two lit sprites, one unlit and a blank fourth.
    for (int32_t i = 0; i < int32_t(gaugeSpriteList.size()); ++i)
        gaugeSpriteList[size_t(i)].spriteName(i < limitCount ? "icon_limit_on" : i < limitMax ? "icon_limit_off" : "");
}

// ---- strengthened skills

Sprite& ServantSkillStrengthStatus::addMark(bool isLit) {
    auto& mark = copy(*icon_stateup, &gameObject());
    mark.localPosition({});
    // Set explicitly, so that the copy shows even if the template is inactive.
    mark.isActive(true);
    auto& sprite = mark.ensure<Sprite>();
    sprite.spriteName(isLit ? ICON_NAME_ON : ICON_NAME_OFF);
    return sprite;
}
void ServantSkillStrengthStatus::Set(Label& name, int32_t status, int32_t skillRecord, int32_t offset, int32_t y,
                                     Vec2 size) {
    // With a record of 3 there are two marks. Status 1 means one is still to come, so one is lit;
    // status 99 counts as none to come, so both are lit.
    int32_t count = GetIconCnt(skillRecord), lit = GetStrengthenedCnt(status, skillRecord);
    if (count < 1) return;
    constexpr int32_t NoWrapWidth = 1000;
    auto width = float(name.width());
    // The label is widened for a moment so that the name is measured on a single line. The min
    // then limits the result to the real width, which a longer name cannot exceed in the layout.
    name.width(NoWrapWidth);
    float taken = std::min(name.printedSize().x, width);
    name.width(int32_t(width)); // the next name may be longer
    if (name.text().empty()) taken -= float(name.spacingX());
    auto alignment = name.alignment();
    // The left edge relative to the label's pivot: a width of 200 and a pivot in the middle give
    // -100. A left-aligned name 80 wide then puts the marks at -18, a centred one at 42, each 2
    // behind the text.
    float left = -name.pivotOffset().x * width;
    float x = alignment == Align::Left     ? left + taken + 2
              : alignment == Align::Right  ? left + width - (taken + 2)
              : alignment == Align::Center ? left + (width + taken) / 2 + 2
                                           : left - 2;
    gameObject().localPosition({x, float(y), 0});
    for (int32_t i = 0; i < count; ++i) {
        auto& mark = addMark(i < lit);
        mark.size(size);
        mark.depth(name.depth());
        mark.gameObject().localPosition({float(i * offset), 0, 0});
    }
}
void ServantSkillStrengthStatus::SetVertical(const Sprite& place, int32_t status, int32_t skillRecord) {
    int32_t count = GetIconCnt(skillRecord), lit = GetStrengthenedCnt(status, skillRecord);
    auto& at = place.gameObject();
    // Copies a local position, so this object and the place must share a parent for the marks to
    // meet it.
    if (count > 0) gameObject().localPosition(at.localPosition());
    constexpr float Step = 0.75f; // each covers a quarter of the one below
    for (int32_t i = 0; i < count; ++i) {
        auto& mark = addMark(i < lit);
        mark.size(place.size());
        mark.depth(place.depth());
        mark.pivot(place.pivot());
        mark.gameObject().localScale(at.localScale());
        // The scale is multiplied in because the marks are scaled themselves: with height 20 and
        // scale 1 they stand at 0, 15 and 30, with scale 2 at 0, 30 and 60.
        mark.gameObject().localPosition({0, at.localScale().y * place.size().y * Step * float(i), 0});
    }
}

// ---- ranks of the profile
GameObject& ServantStatusParameterGauge::build() {
    takeLook(gameObject(), "CommonUI/ServantStatus/ParameterGauge");
    return gameObject();
}
// The look depends on the rank alone; the kind is not used.
void ServantStatusParameterGauge::Set(Kind, int32_t rank) {
    // The tens digit is the letter, 1 for A to 5 for E, and the ones digit the sign. So 23 is a B
    // with two plus signs and four pieces, 34 a C with one minus and three pieces. Numbers such as
    // 20 or 36 fail the test.
    bool isLetter = rank >= 11 && rank <= 55 && rank % 10 >= 1 && rank % 10 <= 5;
    bool isEx = StatusRank::Kind(rank) == StatusRank::Kind::EX;
    int32_t letter = isLetter ? rank / 10 - 1 : 0, pieces = isEx ? 5 : isLetter ? 5 - letter : 0;
    show(*evaluationSprite, isLetter ? std::string("img_parameter_") + char('A' + letter)
                            : isEx   ? "img_parameter_EX"
                            : StatusRank::Kind(rank) == StatusRank::Kind::QUESTION ? "img_parameter_question"
                                                                                   : "");
    constexpr int32_t signCounts[] = {0, 1, 2, 1, 3}; // none, plus, two, minus, three
    int32_t form = isLetter ? rank % 10 - 1 : 0, signs = signCounts[form];
    // Three signs are set closer, at -2, 8 and 18, while one or two stand at 0 and 16.
    float start = signs == 3 ? -2 : 0, step = signs == 3 ? 10 : 16;
    for (int32_t i = 0; i < int32_t(evaluationAddSpriteList.size()); ++i) {
        auto& sign = evaluationAddSpriteList[size_t(i)];
        show(sign, i >= signs ? "" : form == 3 ? "img_parameter_minus" : "img_parameter_plus");
        sign.gameObject().localPosition({start + step * float(i), 0, 0});
    }
    // Pieces 0 and 4 have the edge picture, so a bar shorter than five ends in a plain piece.
    // Unused pieces are blanked, as an earlier rank may have filled them.
    for (int32_t i = 0; i < int32_t(gaugeSpriteList.size()); ++i) {
        std::string piece = i == 0 || i == 4 ? "img_parametergage_edge" : "img_parametergage_bar";
        gaugeSpriteList[size_t(i)].spriteName(i >= pieces ? "" : isEx ? piece + "_ex" : piece);
    }
}
}
