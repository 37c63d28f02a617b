/*
 * Fills a card's widgets in two stages, first the data and then the look. An overload of
 * SetCharacter or SetCommand hands the ids to the base class, adds attack and health where its
 * source has them, and ends in LoadCharacter. When the wanted assets are there, the handler of the
 * assets member runs SetFrame and then SetTexture, which read the fields stored before. So the
 * fields have to be complete before LoadCharacter is called, which may also draw the frame at
 * once. Releasing, depth and fades work on the same widgets, of which several may be absent from a
 * layout.
 */
#include "game/figure/chara_graph_texture.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/atlas_manager.h"
#include "game/common/ui/colours.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/ui/parts/own_look.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(UICharaGraphTexture, baseSprite, bodyTexture, spriteBase, frameLeftSprite, frameRightSprite, frameTopSprite,
       frameBottomSprite, raritySprite, classSprite, nameTexture, name2Texture, attackLabel, hpLabel, equipHpSprite,
       numbersBack, equipAtkSprite)
CALLABLE(UICharaGraphTexture, ReleaseCharacter, SetDepth, SetActive)

GameObject& UICharaGraphTexture::build() {
    // The child is the sign that the parts are there already, so building twice, or in a layout
    // with its own parts, adds no second set.
    if (!gameObject().child("bodyTexture")) takeLook(gameObject(), "CharaGraph/Servant");
    return gameObject();
}

// ---- whose card it is
void UICharaGraphTexture::SetCharacter(int32_t svtId, int32_t limitCount, int32_t exceedCount, bool isOwn,
                                       Callback callbackFunc, RealNameCheck changeNameType) {
    UICharaGraphRender::SetCharacter(svtId, limitCount, exceedCount, isOwn, changeNameType);
    // The member limitCount is read here, not the argument that hides it, so the lookup must come
    // after the base call.
    auto row = table<ServantLimitMaster>().getEntityFromId(svtId, this->limitCount);
    SetAtk(row->atkBase);
    SetHp(row->hpBase);
    LoadCharacter(std::move(callbackFunc));
}
void UICharaGraphTexture::SetCharacter(const Ref<UserServantEntity>& own, Callback callbackFunc) {
    // The base overloads differ by the type of their arguments: with a bool in fourth place the
    // third number is the exceed count, with a number there the third is the image's limit count.
    UICharaGraphRender::SetCharacter(own->svtId, own->limitCount, own->exceedCount, true);
    // The adjust values go along because SetFrame chooses the colour of the numbers by them.
    SetAtk(own->atk, own->adjustAtk);
    SetHp(own->hp, own->adjustHp);
    LoadCharacter(std::move(callbackFunc));
}
void UICharaGraphTexture::SetCharacter(const Ref<UserServantEntity>& own, int32_t imageLimitCount,
                                       Callback callbackFunc, RealNameCheck changeNameType) {
    UICharaGraphRender::SetCharacter(own->svtId, own->limitCount, imageLimitCount, own->exceedCount, changeNameType);
    SetAtk(own->atk, own->adjustAtk);
    SetHp(own->hp, own->adjustHp);
    LoadCharacter(std::move(callbackFunc));
}
static void setCollected(UICharaGraphRender& card, const UserServantCollectionEntity& entry) {
    int32_t level = 0, hp = 0, atk = 0;
    // The three values come back through references; the level is needed for the call alone and is
    // dropped.
    entry.getCollectionStatus(level, hp, atk);
    card.SetAtk(atk);
    card.SetHp(hp);
}
void UICharaGraphTexture::SetCharacter(const Ref<UserServantCollectionEntity>& entry, Callback callbackFunc) {
    // The 0 is the exceed count here. Writing 1 instead of true would choose the other overload
    // and turn that 0 into an image limit count.
    UICharaGraphRender::SetCharacter(entry->svtId, entry->maxLimitCount, 0, true);
    setCollected(*this, *entry);
    LoadCharacter(std::move(callbackFunc));
}
void UICharaGraphTexture::SetCharacter(const Ref<UserServantCollectionEntity>& entry, int32_t imageLimitCount,
                                       Callback callbackFunc) {
    UICharaGraphRender::SetCharacter(entry->svtId, entry->maxLimitCount, imageLimitCount, 0);
    setCollected(*this, *entry);
    LoadCharacter(std::move(callbackFunc));
}
void UICharaGraphTexture::SetCharacter(const Ref<ServantLeaderInfo>& support, Callback callbackFunc) {
    UICharaGraphRender::SetCharacter(support->svtId, support->limitCount, support->getCardImageLimitCount(),
                                     support->exceedCount);
    // SetAtk and SetHp are not called, so the numbers stay as the base call has left them.
    LoadCharacter(std::move(callbackFunc));
}
void UICharaGraphTexture::SetCharacter(const Ref<ServantLeaderInfo>& support, int32_t imageLimitCount,
                                       Callback callbackFunc) {
    UICharaGraphRender::SetCharacter(support->svtId, support->limitCount, imageLimitCount, support->exceedCount);
    SetAtk(support->atk, support->adjustAtk);
    SetHp(support->hp, support->adjustHp);
    LoadCharacter(std::move(callbackFunc));
}
static UICharaGraphRender::SaintGraphType typeOf(bool isNpcFollowerServantEquip) {
    using Type = UICharaGraphRender::SaintGraphType;
    // The type decides later what is left blank: for the NPC one SetFrame clears rarity and the
    // two equip marks, and SetNumbers writes no numbers.
    return isNpcFollowerServantEquip ? Type::NPC_FOLLOWER_SERVANT_EQUIP : Type::NORMAL;
}
void UICharaGraphTexture::SetCharacter(const Ref<EquipTargetInfo>& equip, bool isNpcFollowerServantEquip,
                                       Callback callbackFunc) {
    UICharaGraphRender::SetCharacter(equip->svtId, equip->limitCount, 0, false, RealNameCheck::DO_CHECK,
                                     typeOf(isNpcFollowerServantEquip));
    LoadCharacter(std::move(callbackFunc));
}
void UICharaGraphTexture::SetCharacter(const Ref<EquipTargetInfo>& equip, int32_t imageLimitCount,
                                       bool isNpcFollowerServantEquip, Callback callbackFunc) {
    UICharaGraphRender::SetCharacter(equip->svtId, equip->limitCount, imageLimitCount, 0, RealNameCheck::DO_CHECK,
                                     typeOf(isNpcFollowerServantEquip));
    // The numbers are stored for an NPC's equip too, but SetNumbers keeps them hidden by the graph
    // type.
    SetAtk(equip->atk);
    SetHp(equip->hp);
    LoadCharacter(std::move(callbackFunc));
}
void UICharaGraphTexture::SetCommand(const Ref<UserCommandCodeEntity>& code, Callback callbackFunc) {
    SetCommand(code->commandCodeId, std::move(callbackFunc));
}
void UICharaGraphTexture::SetCommand(const Ref<UserCommandCodeCollectionEntity>& code, Callback callbackFunc) {
    SetCommand(code->commandCodeId, std::move(callbackFunc));
}
void UICharaGraphTexture::SetCommand(const Ref<CommandCodeEntity>& code, Callback callbackFunc) {
    SetCommand(code->id, std::move(callbackFunc));
}
void UICharaGraphTexture::SetCommand(int32_t code, Callback callbackFunc) {
    // A command code has neither attack nor health; SetNumbers empties both labels for this kind.
    UICharaGraphRender::SetCommand(code);
    LoadCharacter(std::move(callbackFunc));
}

// ---- loading
void UICharaGraphTexture::LoadCharacter(Callback callbackFunc) {
    // A command code is looked up by its own id, any other kind by imageSvtId, which can stand for
    // a different picture than the card's servant.
    HeldAssets::Names names{baseKind == Kind::COMMAND_CODE ? GetCommandAssetName(commandCodeId)
                                                           : GetAssetName(imageSvtId)};
    // While a card with a name is up, the new frame waits for the handler, so that the old picture
    // does not stand in the new frame. The name strip serves as the sign, since SetTexture
    // switches it on together with a name.
    if (!assets.isShown(names) && !nameTexture->gameObject().isActive()) SetFrame(); // it shows nobody yet
    assets.loadOrTell(names, callbackFunc);
}
void UICharaGraphTexture::ReleaseCharacter() {
    // The flag is set just when this call hides a visible picture. One that the caller had hidden
    // with SetActive(false) therefore stays hidden when the next picture comes. The checks for
    // null allow a release before the parts are built.
    if (bodyTexture && bodyTexture->gameObject().isActive()) {
        isReleased = true; // the next picture shows again
        SetActive(false);
    }
    // The widget lets go of the texture before the assets behind it are released.
    if (bodyTexture) bodyTexture->mainTexture(nullptr);
    assets.release();
}

// ---- frame, marks and numbers
void UICharaGraphTexture::SetFrame() {
    // An empty name clears the sprite, so a mark of the card before does not stay. With isWhole
    // the sprite takes the size of its picture; the frame sides keep the size from the layout.
    auto set = [](const Ptr<Sprite>& sprite, const std::string& name, bool isWhole = false) {
        if (!sprite) return;
        name.empty() ? sprite->spriteName({}) : AtlasManager::SetCharaGraphaOption(sprite, name);
        if (isWhole && !name.empty()) sprite->makePixelPerfect();
    };
    // Without a frameName the card counts as blank, whatever its kind, and gets no frame, rarity
    // or class.
    bool isServant = baseKind == Kind::SERVANT, isEquip = baseKind == Kind::SERVANT_EQUIP,
         isCard = baseKind != Kind::NONE && !frameName.empty(),
         isGuest = isEquip && saintGraphType == SaintGraphType::NPC_FOLLOWER_SERVANT_EQUIP;
    auto frame = [&](const char* side) {
        // With a frameName of "X" the top side is "XT" for a servant, "eXT" for a servant equip
        // and "cXT" for other kinds. Left and right sides exist for servants alone and are cleared
        // otherwise.
        return isCard ? (isEquip ? "e" : isServant ? "" : "c") + frameName + side : std::string();
    };
    set(frameLeftSprite, isServant ? frame("L") : "");
    set(frameRightSprite, isServant ? frame("R") : "");
    set(frameTopSprite, frame("T"));
    set(frameBottomSprite, frame("B"));
    set(raritySprite, isCard && !isGuest ? GetRaritySprite() : "", true);
    set(classSprite, isCard && isServant ? GetClassSprite() : "");
    // For other kinds these two sprites are left untouched, not cleared.
    if (isEquip && isCard) {
        set(equipAtkSprite, isGuest ? "" : "eframeB_atk", true);
        set(equipHpSprite, isGuest ? "" : "eframeB_hp", true);
    }
    SetNumbers();
    constexpr Colour White(1);
    attackLabel->colour(adjustAtk > 0 ? RaisedColour : White);
    hpLabel->colour(adjustHp > 0 ? RaisedColour : White);
}
void UICharaGraphTexture::SetNumbers() {
    // Turns one value into its text. For a status-up type the value counts points: 3 points at 10
    // for each would read "+30". A bonus of 0 reads "0" without a plus, and a negative value gives
    // an empty label, as a hidden one does.
    auto write = [&](Label& label, int32_t value, int32_t perPoint) {
        bool isHidden = baseKind == Kind::COMMAND_CODE || realNameCheck == RealNameCheck::RELEASE_PRESENTATION ||
                        svtType == SvtType::Type::ENEMY_COLLECTION_DETAIL ||
                        saintGraphType == SaintGraphType::NPC_FOLLOWER_SERVANT_EQUIP;
        bool isStatusUp = SvtType::IsStatusUp(svtType);
        if (isStatusUp) value *= perPoint;
        if (isHidden || value < 0) return label.text({});
        bool isBonus = isStatusUp || SvtType::IsKeepServantEquip(svtType);
        label.text((isBonus && value > 0 ? "+" : "") + std::to_string(value));
    };
    write(*attackLabel, atk, BalanceConfig::StatusUpAdjustAtk);
    write(*hpLabel, hp, BalanceConfig::StatusUpAdjustHp);
    // Reads the finished texts, so it has to follow both writes; the back goes away when neither
    // label has a text.
    if (numbersBack) numbersBack->gameObject().isActive(!attackLabel->text().empty() || !hpLabel->text().empty());
}

// ---- pictures
void UICharaGraphTexture::SetTexture() {
    // The entry is used without a check, so this may run only from the assets' handler, when the
    // names have been loaded.
    auto& data = *assets.entry();
    // Reads and clears the flag in one step, so that the picture is switched on once for a release
    // and a later SetActive(false) holds.
    if (std::exchange(isReleased, false)) SetActive(true);
    bodyTexture->mainTexture(GetBodyTexture(data));
    auto body = GetBodyUvRect();
    bodyTexture->uvRect({body.x, body.y}, {body.width, body.height});
    auto name = GetNameTexture(data);
    auto show = [&](const Ptr<TextureWidget>& strip, const Ptr<Texture>& texture) {
        if (!strip) return;
        // Both strips follow the first name: without it the second is switched off and emptied
        // too, even if it has a texture of its own.
        strip->gameObject().isActive(bool(name));
        strip->mainTexture(name ? texture : nullptr);
        auto old = strip->uvRect();
        // The strip's present rect goes in and the adapted one comes back, so the two strips can
        // have different cuts in the layout.
        auto rect = GetNameUvRect({old.left, old.bottom, old.width(), old.height()});
        strip->uvRect({rect.x, rect.y}, {rect.width, rect.height});
    };
    show(nameTexture, name);
    show(name2Texture, GetName2Texture(data));
}
void UICharaGraphTexture::SetActive(bool isActive) { bodyTexture->gameObject().isActive(isActive); }
// Spreads the parts over seven depths, from base to labels. With a depth of 10 the base lies at
// 10, the picture at 11, the sides at 13 and the numbers at 16, so a card that is to lie wholly
// above it starts at 17.
void UICharaGraphTexture::SetDepth(int32_t depth) {
    auto set = [](auto& widget, int32_t d) {
        if (widget) widget->depth(d);
    };
    set(baseSprite, depth);
    set(bodyTexture, depth + 1);
    set(frameTopSprite, depth + 2);
    set(frameBottomSprite, depth + 2);
    set(frameLeftSprite, depth + 3);
    set(frameRightSprite, depth + 3);
    set(raritySprite, depth + 4);
    set(classSprite, depth + 4);
    set(nameTexture, depth + 5);
    set(name2Texture, depth + 5);
    set(numbersBack, depth + 5);
    // This reaches the labels below spriteBase that have no member here. The two number labels are
    // set on their own, wherever they hang in the tree.
    if (spriteBase)
        for (auto word : spriteBase->allBelow<Label>()) word->depth(depth + 6); // what the numbers are
    set(attackLabel, depth + 6);
    set(hpLabel, depth + 6);
    // These stand beside the numbers.
    set(equipAtkSprite, depth + 6);
    set(equipHpSprite, depth + 6);
}

// ---- fades
void UICharaGraphTexture::SetTweenColor(Colour c) {
    UICharaGraphRender::SetTweenColor(c);
    // Passing on c.a as well would count it twice: 0.5 would show as 0.25.
    bodyTexture->colour({c.r, c.g, c.b, 1}); // it inherits the alpha
}
void UICharaGraphTexture::ExecuteNameCrossFade(float duration) {
    // Other cards keep their name as it is, so a caller need not check the mode first.
    if (realNameCheck != RealNameCheck::RELEASE_PRESENTATION) return;
    AlphaTween::begin(nameTexture->gameObject(), duration, 0);
    if (name2Texture) AlphaTween::begin(name2Texture->gameObject(), duration, 1);
}
void UICharaGraphTexture::fadeSprites(float duration, float alpha) {
    // Without a spriteBase the name does not fade either. The name has a tween of its own beside
    // that of the group; name2Texture gets none here.
    if (!spriteBase) return;
    AlphaTween::begin(*spriteBase, duration, alpha);
    AlphaTween::begin(nameTexture->gameObject(), duration, alpha);
}
void UICharaGraphTexture::ExecuteSpriteFadeout(float duration) { fadeSprites(duration, 0); }
void UICharaGraphTexture::ExecuteSpriteFadein(float duration) { fadeSprites(duration, 1); }
}
