/*
 * Shows a number or a short text with an icon beside it, in the form that an IconKind asks for.
 * Set has lookOf work out a Look, which touches no widget, then writes the texts and leaves the
 * icon to showIcon. That order matters, because the icon is placed by the printed extent of the
 * text. SetCombineResTxt and Clear write to the widgets directly. isCustmAtlas lasts from call to
 * call and tells that the sprite's atlas was exchanged for an item and has to be put back.
 */
#include "game/ui/parts/ui_icon_label.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/item_type.h"
#include "game/common/kinds/rarity.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/parts/text_place.h"
#include <ctime>

namespace game {
FIELDS(UIIconLabel, textLabel, extentionTextLabel, iconSprite, blankSize)
CALLABLE(UIIconLabel, Clear)

struct UIIconLabel::Look {
    std::string text, extension;
    Colour colour{1};
    std::string icon;
    ImageItem::Id item = ImageItem::Id::NONE; // instead of the icon
    Vec2 iconSize{};                          // none: the picture's own
    bool keepsIconSize = false, isIconShown = true;
};

static const Colour yellow{1, 235 / 255.0f, 4 / 255.0f, 1}, cyan{0, 1, 1, 1}, red{1, 0, 0, 1},
    grey{0.5f, 0.5f, 0.5f, 1};

GameObject& UIIconLabel::build() {
    auto& o = gameObject();
    // A child of this name goes before a label that the layout wired. If neither gives a label,
    // this object gets one, so the other methods use textLabel without a test.
    if (auto child = o.child("textLabel")) textLabel = child->get<Label>();
    if (!textLabel) textLabel = &o.ensure<Label>();
    if (auto child = o.find("iconSprite")) iconSprite = child->get<Sprite>();
    if (!iconSprite) {
        // Hung below the text label, which is the condition under which showIcon places the icon
        // itself.
        auto& child = textLabel->gameObject().addChild("iconSprite");
        child.isPlaced = true;
        iconSprite = &child.add<Sprite>();
    }
    iconSprite->pivot(Pivot::Right); // it ends where the text begins
    return o;
}

void UIIconLabel::wake() { // behind nothing that the text stands in front of
    // Only ever raises the icon; a greater depth from the layout stays.
    iconSprite->depth(std::max(iconSprite->depth(), textLabel->depth()));
}

// ---- what each kind shows
static std::string dateOf(int64_t time) {
    // Times below 1 stand for no date and give an empty text.
    if (time < 1) return {};
    std::time_t seconds = time;
    std::tm date{};
    localtime_r(&seconds, &date);
    // tm_year counts from 1900 and tm_mon from 0, so 124, 0 and 5 become 2024/01/05, in the local
    // time zone.
    return formatText("{0}/{1:D2}/{2:D2}", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
}
Colour UIIconLabel::GetPurchaseDecisionColor(int32_t dispData, int32_t compareData) {
    // Grey only if compareData lies from 0 to just below dispData: 300 against 500 is grey, 500 is
    // not. A negative compareData means that there is nothing to compare with.
    return compareData < 0 || compareData >= dispData ? Colour(1) : grey;
}
UIIconLabel::Look UIIconLabel::lookOf(IconKind kind, int32_t v, int32_t a, int32_t e, int64_t time, bool isHide,
                                      bool isMaxHide) {
    auto plain = [](int64_t n) { return std::to_string(n); };
    auto grouped = [](int64_t n) { return LocalizationManager::GetNumberFormat(n); };
    Look look;
    // The starting look, which the cases below overwrite where they need to: v 100, e 20 and a 1
    // give 120 in yellow. What a means depends on the kind: a maximum, an amount to compare with,
    // or a flag.
    int32_t sum = v + e;
    look.text = plain(sum);
    look.colour = a < 1 ? Colour(1) : yellow;
    // The helpers change look by reference and return a copy of it. This one empties only the
    // text; no icon has been chosen where it is called, so the sprite ends up blank as well.
    auto nothing = [&] {
        look.text.clear();
        return look;
    };
    auto withSign = [&](const char* icon) {
        look.icon = icon;
        return look;
    };
    auto withItem = [&](ImageItem::Id item) {
        look.item = item;
        return look;
    };
    auto unit = [&](const char* key) { look.text = LocalizationManager::Format(key, grouped(sum)); };
    auto price = [&] {
        look.text = grouped(sum);
        // Replaces the starting yellow, which would otherwise appear whenever a is 1 or more.
        look.colour = GetPurchaseDecisionColor(v, a);
    };
    auto outOf = [&](const char* icon) { // "2/4"
        look.text = plain(v) + "/" + plain(a);
        // Here a is the total and not a mark of something raised, so the starting yellow is taken
        // back.
        look.colour = Colour(1);
        return withSign(icon);
    };

    switch (kind) {
    case IconKind::CLEAR: return nothing();
    case IconKind::DATA:
    case IconKind::HP_COMMA:
    case IconKind::ATK_COMMA:
    case IconKind::AMOUNT: return look;
    case IconKind::LEVEL:
        if (v < 1) return nothing();
        // Here a is the highest level. Level 40 of 60 reads 40/60, or just 40 with isMaxHide;
        // isHide goes before both. Without a maximum the sum stands alone.
        if (a >= 1) {
            look.colour = Colour(1);
            look.text = isHide      ? "??"
                                      "/??"
                        : isMaxHide ? plain(v)
                                    : plain(v) + "/" + plain(a);
        } else if (isHide) {
            look.text = "??";
        }
        return withSign("img_list_lv");
    case IconKind::HP:
    case IconKind::ATK:
        look.text = isHide ? "???" : grouped(sum);
        return withSign(kind == IconKind::HP ? "img_list_hp" : "img_list_atk");
    case IconKind::COST:
        // Keeps the two parts apart, as in 12+4, where the starting text would say 16.
        if (e >= 1) look.text = plain(v) + "+" + plain(e);
        return withSign("img_list_cost");
    case IconKind::ID: return withSign("img_list_no");
    case IconKind::LIMIT_COUNT: return v < 1 ? nothing() : withSign("img_list_limitcount");

    // ---- prices and amounts
    case IconKind::FREE: look.text = text("FREE_NAME"); return look;
    case IconKind::UNIT:
    case IconKind::EVENT_ITEM:
        price();
        if (isHide) look.text = "?";
        return look;
    case IconKind::STONE_UNIT: unit("STONE_UNIT"); return withItem(ImageItem::Id::STONE);
    case IconKind::STONE_FRAGMENTS_UNIT: unit("STONE_FRAGMENTS_UNIT"); return withItem(ImageItem::Id::STONE);
    case IconKind::MANA_UNIT: unit("MANA_UNIT"); return withItem(ImageItem::Id::MANA);
    case IconKind::QP_UNIT: unit("QP_UNIT"); return withItem(ImageItem::Id::QP);
    case IconKind::ANONYMOUS_UNIT: unit("ANONYMOUS_UNIT"); return withItem(ImageItem::Id::ANONYMOUS);
    case IconKind::RARE_PRI_UNIT: unit("RARE_PRI_UNIT"); return withItem(ImageItem::Id::RARE_PRI);
    // No item and no icon is named here, so showIcon blanks the sprite; the same goes for the
    // other cases that return look without a sign.
    case IconKind::FRIEND_POINT_UNIT: unit("FRIENDSHIP_UNIT"); return look;
    case IconKind::EVENT_ITEM_UNIT: unit("EVENT_ITEM_UNIT"); return look;
    case IconKind::BANK_UNIT: look.text = LocalizationManager::Format("PRICE_INFO", grouped(v)); return look;
    case IconKind::FRIEND_RANK_UNIT: look.text = grouped(sum); return look;
    case IconKind::STONE: price(); return withItem(ImageItem::Id::STONE);
    case IconKind::MANA: price(); return withItem(ImageItem::Id::MANA);
    case IconKind::QP: price(); return withItem(ImageItem::Id::QP);
    case IconKind::STONE_FRAGMENTS: price(); return withItem(ImageItem::Id::STONE_FRAGMENTS);
    case IconKind::ANONYMOUS: price(); return withItem(ImageItem::Id::ANONYMOUS);
    case IconKind::RARE_PRI: price(); return withItem(ImageItem::Id::RARE_PRI);
    case IconKind::BANK:
    case IconKind::FRIEND_POINT: price(); return look;

    // ---- ranks and levels
    case IconKind::FRIEND_RANK:
        // A rank of 0 still shows, unlike an NP level of 0 further down.
        if (v < 0) return nothing();
        // Set before outOf and withSign, as these return a copy of look.
        look.iconSize = {40, 18};
        if (a >= 1) return outOf("img_txt_bondslevel");
        look.colour = Colour(1);
        return withSign("img_txt_bondslevel");
    case IconKind::NP_LEVEL:
        if (v < 1) return nothing();
        look.iconSize = {55, 18};
        if (a >= 1) return outOf("img_nplv");
        look.colour = Colour(1);
        return withSign("img_nplv");
    case IconKind::NP_ICON_LEVEL: // a tells whether it was strengthened
        look.colour = a == 2 && v >= 1 ? Colour(252 / 255.0f, 240 / 255.0f, 80 / 255.0f, 1) : Colour(1);
        // The picture then takes the size that the sprite already has, not its own.
        look.keepsIconSize = true;
        return v < 1 ? nothing() : withSign("icon_nplv");
    // withSign copies the characters into look.icon within this statement, so the pointer need not
    // outlive it.
    case IconKind::RARITY: look.text.clear(); return withSign(Rarity::getIcon(v).c_str());
    case IconKind::RARITY_EXCEED: look.text.clear(); return withSign(Rarity::getIcon(v, a).c_str());
    case IconKind::FOLLOWER_SKILL_LEVEL: return v < 1 ? nothing() : look;

    // ---- what is gained or lost
    case IconKind::ADD_HP:
    case IconKind::ADD_ATK:
    // Zero shows nothing. A gain of 50 reads +50, while a loss brings its own minus sign.
    case IconKind::ADD_COST: look.text = v == 0 ? "" : (v > 0 ? "+" : "") + grouped(v); return look;
    case IconKind::DIFFER_HP:
    case IconKind::DIFFER_ATK:
    case IconKind::DIFFER_COST:
        look.text = (v < 0 ? "(" : "(+") + grouped(v) + ")";
        // The colour compares v with a, while the sign in the text is that of v: with a at 0, 30
        // reads (+30) in cyan and -30 reads (-30) in red.
        look.colour = v > a ? cyan : v < a ? red : Colour(1);
        return look;
    case IconKind::REINFORCEMENT_HP:
    case IconKind::REINFORCEMENT_ATK:
        look.colour = Colour(1);
        // Without a total the starting text stays, and a negative v shows nothing at all.
        if (a >= 1) look.text = grouped(v) + "/" + grouped(a);
        return v < 0 ? nothing() : look;
    case IconKind::EXTENTION_HP:
    case IconKind::EXTENTION_ATK:
        look.text = grouped(v);
        // A negative number has its sign already, and zero reads +0. Set drops this text when
        // there is no second label.
        look.extension = e < 0 ? plain(e) : "+" + grouped(e);
        return withSign(kind == IconKind::EXTENTION_HP ? "img_list_hp" : "img_list_atk");

    case IconKind::YEAR_DATE: look.text = dateOf(time); return look;
    case IconKind::ALL_COSTUME:
        look.text = plain(v);
        look.colour = Colour(1);
        return withSign("img_list_costume_num");
    case IconKind::HAVE_COSTUME: return outOf("img_list_release_num");
    case IconKind::NOT_HAVE_COSTUME: return outOf("img_list_not_release_costume");
    case IconKind::NOT_HAVE_RELEASE_ITEM: return outOf("img_list_not_clear_cond");
    case IconKind::LIMIT_COUNT2: return outOf("img_list_limit_cnt");
    case IconKind::FOLLOWER_FRIEND_POINT:
        look.text = LocalizationManager::Format("FOLLOWER_SELECT_TYPE_POINT", v);
        look.colour = Colour(1);
        return withSign("img_txt_fp");
    case IconKind::NOT_HAVING_SHOP_ITEM_RECEIVE:
        look.text = text("NOT_HAVING_SHOP_ITEM_RECEIVE");
        // Switches off the icon's whole object; the next look with the default value brings it
        // back.
        look.isIconShown = false;
        return look;
    }
    // A kind without a case of its own shows the starting look.
    return look;
}

// ---- showing it
static void write(Label& label, const std::string& words) { // what says nothing makes no list higher
    label.text(words);
    label.isEnabled(!words.empty());
}
void UIIconLabel::Set(const Ref<IconLabelInfo>& info) { info ? Set(info, info->isHide) : Clear(); }
// Lets the caller overrule the hiding that info asks for; isMaxHide is still taken from info.
void UIIconLabel::Set(const Ref<IconLabelInfo>& info, bool isHide) {
    if (!info) return Clear();
    Set(info->iconKind, info->data, info->adjustData, info->equipData, info->time, isHide, info->isMaxHide);
}
void UIIconLabel::Set(IconKind kind, int32_t data, int32_t adjustData, int32_t equipData, int64_t time, bool isHide,
                      bool isMaxHide) {
    auto look = lookOf(kind, data, adjustData, equipData, time, isHide, isMaxHide);
    write(*textLabel, look.text);
    textLabel->colour(look.colour);
    if (extentionTextLabel) write(*extentionTextLabel, look.extension);
    if (iconSprite) showIcon(look);
}
void UIIconLabel::showIcon(const Look& look) {
    auto& o = iconSprite->gameObject();
    if (o.isActive() != look.isIconShown) o.isActive(look.isIconShown);
    if (look.item != ImageItem::Id::NONE) {
        AtlasManager::SetItem(iconSprite, int32_t(look.item));
        isCustmAtlas = true;
        // Items get a square that goes by the font and not by the picture: a font size of 20 gives
        // 26 by 26.
        float height = float(textLabel->fontSize()) * 1.3f;
        iconSprite->size({height, height}); // items' pictures are as large as a cell's icon
    } else {
        // The exchange reads and resets the flag in one step, so the common atlas is put back once
        // after an item. This comes before the name, which refers to a picture of that atlas.
        if (std::exchange(isCustmAtlas, false)) AtlasManager::SetCommon(iconSprite);
        iconSprite->spriteName(look.icon);
        // A size fixed by the kind goes first, then the picture's own. With no icon, or with
        // keepsIconSize, the size stays as it was.
        if (look.iconSize != Vec2())
            iconSprite->size(look.iconSize);
        else if (!look.icon.empty() && !look.keepsIconSize)
            iconSprite->makePixelPerfect();
    }
    // The place below is reckoned in the label's space, so it holds only for a direct child; an
    // icon elsewhere stays where the layout put it.
    if (o.parent() != &textLabel->gameObject()) return;
    auto at = o.localPosition();
    // Starts from the printed text and not from the label's edge. In an area from 0 to 100, a
    // right-aligned text 40 wide begins at 60, and with a blankSize of 4 the icon's right edge
    // comes to 56.
    o.localPosition({textPlace(*textLabel).left - float(blankSize), at.y, at.z});
}
void UIIconLabel::SetCombineResTxt(int32_t data, int32_t adjustData, bool isLimit) {
    // Only the text changes; its colour and the icon stay as the last Set left them.
    write(*textLabel, LocalizationManager::Format(isLimit ? "COMBINE_LIMIT_INFO" : "COMBINE_RES_INFO",
                                                  LocalizationManager::GetNumberFormat(data),
                                                  LocalizationManager::GetNumberFormat(adjustData)));
}
void UIIconLabel::Clear() {
    write(*textLabel, {});
    if (extentionTextLabel) write(*extentionTextLabel, {});
    // isCustmAtlas is left alone, so the next Set still knows that an item's atlas has to be
    // exchanged.
    if (iconSprite) iconSprite->spriteName({});
}
int32_t UIIconLabel::GetFontSize() const { return textLabel->fontSize(); }
Vec2 UIIconLabel::GetIconSize() const { return iconSprite ? iconSprite->size() : Vec2(); }
void UIIconLabel::SetAlpha(float alpha) {
    textLabel->alpha(alpha);
    if (extentionTextLabel) extentionTextLabel->alpha(alpha);
    if (iconSprite) iconSprite->alpha(alpha);
}
}
