/*
 * Draws one command card from its data and its owner's state, and passes taps on. Every setData
 * ends up in updateView, which draws face, art and bars in turn and then the markers. drawBars
 * works out both the marks on show and the flags behind isSealed, isDontAction and
 * isDontActionWithType, so these are as old as the last drawing. Markers and effects are reached
 * through their own components on the same object, and get their values after the view is drawn.
 */
#include "game/stage/cards/battle_command_component.h"
#include "engine/core/log.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_servant_data.h"
#include "game/common/format_text.h"
#include "game/common/helpers/show_part.h"
#include "game/common/kinds/file_name.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/stage/cards/card_effects.h"
#include "game/stage/cards/card_markers.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_servant_buff_icon_component.h"
#include "game/ui/list/ui_touch_press.h"

namespace game {
FIELDS(BattleCommandComponent, objectRoot, nomalwidget, bg, icon, text, friendIcon, facetex, nobletex, sealedSprite,
       unusableNpSprite, donotactSprite, dontuseSprite, donotsleepSprite, donotActTypeSprite, donotActWithTypeSp,
       displayRemainingTurn, svtId_label, buffRoot, buffIconList)
CALLABLE(BattleCommandComponent, OnClickEvent, OnLongPressEvent)

using Type = BuffList::TYPE;
using Card = BattleCommand::TYPE;

static constexpr float FACE_SIZE = 191;
static constexpr Vec2 BLANK_SIZE{133, 170};

CardMarkers& BattleCommandComponent::markers() const { return gameObject().ensure<CardMarkers>(); }
CardEffects& BattleCommandComponent::effects() const { return gameObject().ensure<CardEffects>(); }

void BattleCommandComponent::wake() {
    auto touch = gameObject().getBelow<UITouchPress>(true);
    if (!touch) return;
    touch->isLongPressFast = true;
    // Handlers are bound by name. The names also stand in the CALLABLE list above, so renaming a
    // method means changing both.
    touch->onClick.set(this, "OnClickEvent");
    touch->onLongPress.set(this, "OnLongPressEvent");
}
void BattleCommandComponent::Initialize() { effects().precache(); }

// ---- what it shows
void BattleCommandComponent::setData(In<BattleCommandData> indata, In<BattleServantData> insvtData, CardLooks looks) {
    data_ = indata;
    svtData_ = insvtData;
    selectflg = false;
    effects().clear();
    // The buff's type is written into the data before updateView, so that art, bars and buff icons
    // all follow it. In the window that offers the types, each card keeps its own.
    if (isTreasureDvc() && svtData_ && svtData_->BuffData()->isTDTypeChange() && !looks.isTDTypeChangeWindow) {
        auto device = svtData_->TreasureDevice();
        if (device && device->IsTDTypeChange()) data_->type(svtData_->BuffData()->getTDTypeChangeBuffData()->param);
    }
    // Set whatever the caller passed: new data bring the card back to full opacity.
    looks.isFresh = true;
    updateView(looks);
    effects().keepCounting();
    markers().SetCommandCodeActive(Colour(1), true);
    int32_t power = data_ ? data_->commandCardParam : 0;
    markers().SetPowerUpCardValue(power);
    markers().SetPowerUpCardIcon(power, true);
}
void BattleCommandComponent::setData(In<BattleServantData> svtData, int32_t index) {
    auto servant = table<ServantMaster>().getEntityFromId(svtData->getSvtId());
    // As size_t a negative index becomes huge, so this one check covers both ends.
    if (!servant || size_t(index) >= servant->cardIds.size()) return;
    auto card =
        make<BattleCommandData>(servant->cardIds[size_t(index)], servant->id, svtData->getCommandDispLimitCount());
    // Power and buffs have to be in the data before setData, which draws from them.
    card->SetCommandCardParam(svtData->commandCardParam, index);
    card->SetBattleBuffData(svtData->BuffData());
    setData(card, svtData);
}
void BattleCommandComponent::setAttackCommandData(const BattleCommandComponent& comp) {
    setData(comp.data_, comp.svtData_, {.isAttack = true});
    perf = comp.perf;
    // setData has just put the power on the card as for one in the hand. Here the number goes back
    // to 0 and the icon is set once more, so these calls must come last.
    markers().SetPowerUpCardValue(0);
    markers().SetPowerUpCardIcon(data_ ? data_->commandCardParam : 0, false);
}
void BattleCommandComponent::updateView(CardLooks looks) {
    gameObject().isActive(bool(data_));
    if (!data_) return;
    gameObject().localScale(Vec3(1));
    // A plain redraw leaves the opacity alone, so it doesn't break into a fade.
    if (looks.isFresh) nomalwidget->alpha(1);
    if (!looks.isAttack) {
        effects().setCriticalObject(false);
        // Without an owner, or when icons aren't wanted, the list gets null and hides its root.
        setBuffIconList(svtData_ && looks.isShowBuffIcon ? svtData_->BuffData() : nullptr);
    }
    bool isBlank = data_->isBlank();
    for (auto part : {static_cast<Component*>(facetex.get()), static_cast<Component*>(icon.get()),
                      static_cast<Component*>(text.get())})
        part->isEnabled(!isBlank);
    // Off for now; drawArt turns it on for a follower's or event helper's card, and a blank one
    // never gets there.
    friendIcon->isEnabled(false);
    try { // a missing row or picture leaves the card as far as it is drawn
        if (isBlank) {
            bg->spriteName("card_bg_blank");
            bg->size(BLANK_SIZE);
            // For a blank card this only clears the flags and hides the marks, since drawBars
            // returns before it asks the owner.
            drawBars({.isTDTypeChangeWindow = true});
        } else {
            drawFace();
            drawArt();
            drawBars(looks);
        }
        markers().SetCommandCodeView(data_->commandCodeId);
        markers().SetCardBuffAlphaAnimFlag(false);
    } catch (const std::exception& failure) {
        engine::log::warn(std::string("a command card is drawn in part: ") + failure.what());
    }
    // Outside the try, so a card that was drawn only in part can still be touched.
    setTouchFlg(true);
    if (svtId_label) svtId_label->text(std::to_string(data_->svtId));
}
void BattleCommandComponent::drawFace() {
    auto shown =
        ServantAssetLoadManager::loadCommandCard(facetex, data_->svtId, data_->loadSvtLimit(), data_->svtlimit);
    // With no picture loaded the widget is hidden, so it can't go on showing the face of an
    // earlier card.
    facetex->isEnabled(bool(shown));
    facetex->size(Vec2(FACE_SIZE));
}
void BattleCommandComponent::drawArt() {
    // The kind becomes part of the sprite names. An arts card takes "card_bg_arts", an arts device
    // "card_bg_nparts", and both take "card_icon_arts".
    auto kind = data_->isBuster()      ? "buster"
                : data_->isQuick()     ? "quick"
                : data_->isArts()      ? "arts"
                : data_->isAddAttack() ? "extra"
                                       : "none";
    bg->spriteName(formatText(isTreasureDvc() ? "card_bg_np{0}" : "card_bg_{0}", kind));
    bg->makePixelPerfect();
    icon->spriteName(formatText("card_icon_{0}", kind));
    text->spriteName(formatText("card_txt_{0}", kind));
    text->makePixelPerfect();
    text->isEnabled(!isTreasureDvc()); // the device's name stands there
    // The name's picture is loaded only for a device; for other cards the && stops first and the
    // widget is hidden.
    bool hasName = isTreasureDvc() && ServantAssetLoadManager::loadNobleName(nobletex, data_->svtId,
                                                                             data_->loadSvtLimit(), data_->treasureDvc);
    nobletex->isEnabled(hasName);
    if (data_->follower) friendIcon->spriteName(FileName::friendIconName);
    // Comes second, so the event icon wins when both hold.
    if (data_->flgEventJoin) friendIcon->spriteName(FileName::eventJoinIconName);
    friendIcon->isEnabled(data_->follower || data_->flgEventJoin);
}
// One mark at most: who can't act at all needs no word about his device, and a sealed device none about its type.
void BattleCommandComponent::drawBars(const CardLooks& looks) {
    // Cleared before the early return, so a card that loses its owner doesn't keep old reasons.
    isSealed_ = isDontAction_ = isDontActionWithType_ = false;
    for (auto mark :
         {sealedSprite, unusableNpSprite, donotactSprite, dontuseSprite, donotsleepSprite, donotActWithTypeSp})
        show(mark, false);
    show(displayRemainingTurn, false);
    auto device = looks.isTDTypeChangeWindow;
    if (!svtData_ || data_->isBlank()) return;
    auto& owner = *svtData_;
    if (donotActWithTypeSp && !owner.isCardTypeAction(data_)) {
        isDontActionWithType_ = true;
        // In the window for types only the mark is held back; the flag is set all the same.
        show(donotActWithTypeSp, !device);
        if (donotActTypeSprite) {
            bool isArts = data_->isArts(), isBuster = data_->isBuster();
            donotActTypeSprite->spriteName(isArts             ? SEALED_CARDTYPE_ICON_ARTS
                                           : isBuster         ? SEALED_CARDTYPE_ICON_BUSTER
                                           : data_->isQuick() ? SEALED_CARDTYPE_ICON_QUICK
                                                              : "");
        }
    }
    if (isTreasureDvc()) {
        int32_t why = 0;
        // A sealed device is asked about first. The reason in `why` counts only after
        // isUltimAction has said no.
        if (owner.isTDSeraled()) {
            isSealed_ = true;
            show(owner.isHeroine() ? sealedSprite : dontuseSprite, true);
        } else if (!owner.isUltimAction(why)) {
            isSealed_ = true;
            bool isCondition = why == int32_t(BuffList::ACTION::DONOT_NOBLE_COND_MISMATCH);
            // An unmet condition is shown in the window for types too. Any other reason sets
            // isSealed_ there but shows no mark.
            show(isCondition ? unusableNpSprite : sealedSprite, isCondition || !device);
        }
        if (isSealed_) show(donotActWithTypeSp, false);
        markers().UpdateTDTypeChange(device);
    } else {
        markers().UpdateTDTypeChange(true);
    }
    // From here on the owner can't act at all. The marks set above are taken back, but their flags
    // stay, so isSealed and isDontAction can both be true.
    if (owner.isAction()) return;
    isDontAction_ = true;
    for (auto mark : {sealedSprite, unusableNpSprite, dontuseSprite, donotActWithTypeSp}) show(mark, false);
    for (auto& buff : owner.BuffData()->getActiveList()) { // a sleep that ends with a blow
        if (!buff->row() || buff->row()->getDamageRelease() < 1) continue;
        SetDonotSleepSprite();
        show(donotsleepSprite, true);
        show(displayRemainingTurn, true);
        // Half of the buff's turn count, rounded up: 5 and 6 both give 3, and 1 gives 1.
        if (displayRemainingTurn) displayRemainingTurn->text(CardMarkers::remainingTurns((buff->turn + 1) / 2));
        return;
    }
    // Reached only when no active buff is released by damage, so it never stands beside the sleep
    // mark.
    show(donotactSprite, true);
}

// The buffs that change what this card does, each picture once.
void BattleCommandComponent::setBuffIconList(In<BattleBuffData> buffData) {
    if (!buffRoot) return;
    buffRoot->isActive(buffData && data_);
    if (!buffData || !data_) return;
    // The first two lists are searched with the card's traits, the other two with none. Their
    // order matters as well: what is collected first gets the first icons.
    static const List<Type> onCards{Type::UP_COMMANDALL,  Type::UP_COMMANDATK,   Type::UP_COMMANDNP,
                                    Type::UP_COMMANDSTAR, Type::DOWN_COMMANDALL, Type::DOWN_COMMANDATK,
                                    Type::DOWN_COMMANDNP, Type::DOWN_COMMANSTAR, Type::UP_DAMAGE_EVENT_POINT,
                                    Type::ATTACK_FUNCTION},
        onPlainCards{Type::COMMANDATTACK_FUNCTION, Type::COMMANDATTACK_BEFORE_FUNCTION},
        onDevices{Type::UP_NPDAMAGE, Type::DOWN_NPDAMAGE, Type::NPATTACK_PREV_BUFF},
        onAll{Type::UP_ATK,
              Type::DOWN_ATK,
              Type::UP_DAMAGE,
              Type::DOWN_DAMAGE,
              Type::ADD_DAMAGE,
              Type::SUB_DAMAGE,
              Type::UP_CRITICALDAMAGE,
              Type::DOWN_CRITICALDAMAGE,
              Type::BREAK_AVOIDANCE,
              Type::UP_DROPNP,
              Type::DOWN_DROPNP,
              Type::UP_CRITICALPOINT,
              Type::DOWN_CRITICALPOINT,
              Type::UP_DAMAGE_INDIVIDUALITY,
              Type::UP_DAMAGE_INDIVIDUALITY_ACTIVEONLY};
    auto active = buffData->getShowCommandBuffListActive(), passive = buffData->getShowCommandBuffListPassive();
    auto traits = data_->getIndividualities();
    std::vector<int32_t> pictures;
    auto collect = [&](const List<Type>& types, const Ids& wanted) {
        for (auto& list : {active, passive}) {
            for (auto& buff : buffData->getBuffList(types, wanted, list)) {
                // A command code's buff belongs to the card that carries the code, so the owner's
                // other cards leave it out.
                bool isOthers = buff->isCommandCodeBuff() && !buff->IsMineCommandCode(data_->userCommandCodeId);
                int32_t picture = buff->row() ? buff->row()->iconId : 0;
                if (!isOthers && picture != 0 && std::ranges::find(pictures, picture) == pictures.end())
                    pictures.push_back(picture);
            }
        }
    };
    collect(onCards, traits);
    isTreasureDvc() ? collect(onDevices, {}) : collect(onPlainCards, traits);
    collect(onAll, {});
    // Slots left over get 0, which clears what an earlier card put there. With 5 slots and 3
    // pictures the last two are emptied; with 7 pictures the last two are dropped.
    for (size_t i = 0; i < buffIconList.size(); ++i) buffIconList[i].setImageId(i < pictures.size() ? pictures[i] : 0);
}
void BattleCommandComponent::transformSvtFace(BattleServantData& svtData) {
    if (!data_ || svtData.uniqueId != data_->uniqueId) return;
    // The owner goes into the data first, because drawFace reads the servant and his stage from
    // there. Art and bars stay as they are.
    data_->setOwner(svtData);
    drawFace();
}

// ---- how it lies
void BattleCommandComponent::setDepth(int32_t basedepth) {
    // Offsets set the layers within a card. With a base of 100 the background lies at 101, the
    // face at 102, the marks at 109 and the buff icons at 111, so marks cover the art and the turn
    // count covers its mark.
    auto set = [&](Widget* part, int32_t offset) {
        if (part) part->depth(basedepth + offset);
    };
    set(bg, 1), set(facetex, 2), set(icon, 3), set(text, 4), set(nobletex, 5);
    for (auto mark :
         {sealedSprite, donotactSprite, dontuseSprite, donotsleepSprite, unusableNpSprite, donotActWithTypeSp})
        set(mark, 9);
    set(displayRemainingTurn, 11), set(donotActTypeSprite, 10), set(friendIcon, 10);
    for (size_t i = 0; i < buffIconList.size(); ++i) set(buffIconList[i].iconSprite, 11);
    markers().setDepth(basedepth);
    effects().setCounterDepth(basedepth);
    basedepth_ = basedepth;
}
void BattleCommandComponent::setShader(const std::string& shaderName) {
    // Only the face changes, and an unknown name leaves its shader as it was.
    if (auto shader = Shader::find(shaderName)) facetex->shader(shader);
}
void BattleCommandComponent::SetDonotSleepSprite() {
    if (donotsleepSprite) AtlasManager::SetEventSprite(donotsleepSprite, "icon_sleep");
}
void BattleCommandComponent::setTouchFlg(bool flg) {
    // updateView switches touch on again for any card with data, so whoever bars touches must do
    // so after the last redraw.
    if (auto touch = gameObject().getBelow<Collider>(true)) touch->isEnabled(flg);
}

// ---- taps
void BattleCommandComponent::tell(const char* operation) {
    // The receiver learns only the mark index, the same number that checkMark compares. With no
    // receiver or no data the tap is dropped.
    if (target && data_) target->send(operation, {Arg(data_->markindex)});
}
void BattleCommandComponent::OnClickEvent() { tell("touchCommandCard"); }
void BattleCommandComponent::OnLongPressEvent() { tell("LongPress"); }
}
