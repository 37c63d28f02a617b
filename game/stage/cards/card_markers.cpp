/*
 * Switches the extra pictures, labels and arrows of one command card, reading that card's data and
 * owner from the BattleCommandComponent on the same object. Callers push in a code id, a value, a
 * lasting change or a target, and the widgets are set at once. Only the icon for lasting changes
 * runs on its own: the setters refill specialCardBuffList, and UpdateSpecialCardBuffIconAlpha has
 * to be called each frame to show and swap its entries. SetCommandCodeMode must come before a code
 * is shown, as it decides whether the texture or the sprite carries it.
 */
#include "game/stage/cards/card_markers.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_servant_data.h"
#include "game/common/format_text.h"
#include "game/common/helpers/show_part.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/userdata/user_command_code.h"

namespace game {
FIELDS(CardMarkers, codeObject, LockInfo, codeTexture, codeSprite, powerUpCardIcon, nowTreasureDeviceTypeImage,
       specialCardBuffIcon, chargeTurnLabel, remainingTurnLabel, powerUpCardValue, restTreasureDeviceChangeTurnLabel,
       specialCardBuffTurn, stateArrowPoints, stateCodePoints, commandAtlas)
CALLABLE(CardMarkers, SetLabelActive, SetLockInfo)

using Type = BuffList::TYPE;
static const Colour Grey(0.5f, 0.5f, 0.5f, 1);

// Only a count above 0 is put into the text; 0 and the negative counts of changes without end
// share the other branch.
std::string CardMarkers::remainingTurns(int32_t turns) {
    return turns > 0 ? formatText(text("DISPLAY_REMAINING_TURN"), turns) : "";
}

// ---- command codes
Widget* CardMarkers::codeWidget() const {
    // The cast gives both branches a common type, since the texture and the sprite are different
    // widgets. The result is null when the template has no widget for the present mode.
    return isCodeTextureView ? static_cast<Widget*>(codeTexture.get()) : codeSprite.get();
}
// The widget of the other mode is switched off in the same call, so a code shown before a change
// of mode doesn't stay visible.
void CardMarkers::showCode(bool isShown) {
    SwitchChangeObjPos(isShown);
    if (codeTexture) codeTexture->isEnabled(isShown && isCodeTextureView);
    if (codeSprite) codeSprite->isEnabled(isShown && !isCodeTextureView);
}
void CardMarkers::SetCommandCodeView(int32_t commandCodeId) {
    // Here 0 is still an id, while the overload for the player's own codes takes 0 as none. The
    // width of the argument picks the overload, so an int32_t passed for an owned code would be
    // read by the wrong rule.
    showCode(commandCodeId >= 0);
    if (commandCodeId < 0 || !codeWidget()) return;
    // A texture is switched off again when its load returns nothing; the sprite keeps the state
    // that showCode gave it.
    if (!isCodeTextureView)
        AtlasManager::SetCommandCodeMiniImage(codeSprite, commandCodeId);
    else
        codeTexture->isEnabled(bool(ServantAssetLoadManager::loadCommandCodeTexture(codeTexture, commandCodeId)));
}
void CardMarkers::SetCommandCodeView(int64_t userCommandCodeId) {
    showCode(userCommandCodeId > 0);
    if (userCommandCodeId < 1 || !codeWidget()) return;
    auto owned = table<UserCommandCodeMaster>().getEntityFromId(userCommandCodeId);
    // The sprite wants the id of the code itself, so the player's copy is looked up first and -1
    // is passed when there is no such copy. The texture loader is given the copy's id directly.
    if (!isCodeTextureView)
        AtlasManager::SetCommandCodeMiniImage(codeSprite, owned ? owned->commandCodeId : -1);
    else
        ServantAssetLoadManager::loadCommandCodeTexture(codeTexture, userCommandCodeId);
}
// The arrows make room for the code, and both for the mark of a lent servant.
void CardMarkers::SwitchChangeObjPos(bool isUp) {
    // Both lists must hold a point: the clamp below subtracts 1 from the size, which would wrap
    // around for an empty list.
    if (!codeObject || stateCodePoints.size() == 0 || stateArrowPoints.size() == 0) return;
    // The place for lent servants counts only while a code is shown. Without a code, even a lent
    // card uses the normal places.
    bool isSupport = isUp && card().friendIcon->isEnabled();
    auto point = [](WiredList<GameObject>& points, size_t index) {
        // A template with fewer points than places uses its last one: with two arrow points,
        // SUPPORT_CODE (2) ends at index 1.
        return points[std::min(index, points.size() - 1)].position();
    };
    codeObject->position(
        point(stateCodePoints, size_t(isSupport ? CODE_POS_TYPE::SUPPORT_CODE : CODE_POS_TYPE::NOMAL)));
    auto place = point(stateArrowPoints, size_t(isSupport ? ARROW_POS_TYPE::SUPPORT_CODE
                                                : isUp    ? ARROW_POS_TYPE::CODE
                                                          : ARROW_POS_TYPE::NOMAL));
    for (auto& arrow : addObjectList)
        if (arrow) arrow->position(place);
}
// One that has been used is grey, with the turns until it works again.
void CardMarkers::SetCommandCodeActive(Colour colour, bool isFirst) {
    if (!card().isInBattle() || !chargeTurnLabel || !remainingTurnLabel) return;
    // Both labels go off before anything is decided, so no turns of an earlier code remain when
    // the card has no code or the code is ready.
    chargeTurnLabel->isEnabled(false);
    remainingTurnLabel->isEnabled(false);
    auto code = codeWidget();
    if (!code) return;
    // Colour(0) stands for no tint and becomes Colour(1).
    code->colour(colour == Colour(0) ? Colour(1) : colour);
    auto& data = card().getcommandData();
    if (data && data->IsEnableCommandCode() && card().owner()) {
        for (auto& buff : card().owner()->BuffData()->getPassiveList()) {
            // Recharging is kept in a passive buff of the owner, found by the id of the player's
            // copy. The first match settles it: with reCharge 0 the tint stays, with 2 the code
            // turns grey and the label reads 2.
            if (!buff->IsMineCommandCode(data->userCommandCodeId)) continue;
            if (buff->reCharge < 1) break;
            code->colour(Grey);
            chargeTurnLabel->isEnabled(true);
            remainingTurnLabel->isEnabled(true);
            chargeTurnLabel->text(std::to_string(buff->reCharge));
            remainingTurnLabel->text(text("BATTLE_COMMAND_CODE_RECHARGE_TURN"));
            break;
        }
    }
    // The labels are hidden again here, but a code that recharges stays grey.
    if (isFirst) SetLabelActive(false);
}
// Doesn't look at the recharge: true shows whatever the labels last held, so SetCommandCodeActive
// has to fill them first.
void CardMarkers::SetLabelActive(bool active) {
    show(chargeTurnLabel, active);
    show(remainingTurnLabel, active);
}
void CardMarkers::setCodeColour(Colour colour) {
    if (codeSprite) codeSprite->colour(colour);
    if (codeTexture) codeTexture->colour(colour);
    // Comes after the tints, because it may replace the code's colour with grey. In the other
    // order a recharging code would look ready.
    SetCommandCodeActive(colour, false);
    if (powerUpCardIcon) powerUpCardIcon->colour(colour);
}

// ---- raised cards, changed devices, locks
void CardMarkers::SetPowerUpCardValue(int32_t powerUpValue) {
    show(powerUpCardValue, powerUpValue >= 1);
    if (powerUpCardValue && powerUpValue >= 1) powerUpCardValue->text(formatText("+{0:N0}", powerUpValue));
}
void CardMarkers::SetPowerUpCardIcon(int32_t powerUpValue, bool isBright) {
    using Size = AtlasManager::CARD_ICON_TYPE;
    // The picture is only asked for when there is an icon and a value of at least 1, and the icon
    // stays hidden if that call reports failure.
    show(powerUpCardIcon, powerUpCardIcon && powerUpValue >= 1 &&
                              AtlasManager::SetCommandCardIconImage(powerUpCardIcon, powerUpValue, Size::L, isBright));
}
// This only ever hides the value; with a false flag, or without the icon for lasting changes, it
// is left as it is.
void CardMarkers::HidePowerUpValueLabelActive(bool isCommandCardUnderIcon) {
    if (specialCardBuffIcon && isCommandCardUnderIcon) show(powerUpCardValue, false);
}
void CardMarkers::UpdateTDTypeChange(bool isForceHide) {
    auto& owner = card().owner();
    if (isForceHide || !owner || !card().isTreasureDvc()) return SetTreasureDeviceTypeChange(false, 0);
    auto change = owner->BuffData()->getTDTypeChangeBuffData();
    // Two counts make one shown turn, rounded up: 5 and 6 both give 3, and 1 gives 1. A negative
    // count has no end and is still active; -1 comes out as 0, so no number is shown. A count of
    // exactly 0 is over.
    SetTreasureDeviceTypeChange(change->param > 0 && change->turn != 0, (change->turn + 1) / 2);
}
void CardMarkers::SetTreasureDeviceTypeChange(bool active, int32_t turn) {
    // The picture and its label go together: if one is missing, the other isn't touched either.
    if (!nowTreasureDeviceTypeImage || !restTreasureDeviceChangeTurnLabel) return;
    show(nowTreasureDeviceTypeImage, active);
    show(restTreasureDeviceChangeTurnLabel, active);
    if (active)
        restTreasureDeviceChangeTurnLabel->text(
            turn > 0 ? formatText(text("BATTLE_DIALOG_TREASURE_DEVICE_TYPE_CHANGE_REST_TURN"), turn) : "");
}
void CardMarkers::SetLockInfo(bool isLock) { show(LockInfo, isLock); }

// ---- fixed cards and changed types
void CardMarkers::SetFixedCommandCardBuff(bool active, int32_t turn, int32_t addOrder) {
    SetSpecialCommandCardBuffData(Type::FIX_COMMANDCARD, active, turn, addOrder);
}
void CardMarkers::SetCommandCardTypeChange(bool active, int32_t turn, int32_t addOrder) {
    SetSpecialCommandCardBuffData(Type::CHANGE_COMMAND_CARD_TYPE, active, turn, addOrder);
}
void CardMarkers::SetSpecialCommandCardBuffData(Type buffType, bool active, int32_t turn, int32_t addOrder) {
    // The old entry of this type goes first, so there is at most one of each type and a repeated
    // call replaces its turns instead of adding a second.
    std::erase_if(specialCardBuffList, [&](auto& entry) { return entry.buffType == buffType; });
    if (active) specialCardBuffList.push_back({buffType, turn, addOrder});
    // The lowest addOrder is shown first, whichever setter was called first: a fixed card with 7
    // comes after a changed type with 3.
    std::ranges::stable_sort(specialCardBuffList, {}, &CardBuffData::addOrder);
    SetCardBuffAlphaAnimFlag(!specialCardBuffList.empty());
}
void CardMarkers::SetCardBuffAlphaAnimFlag(bool active) {
    isCardBuffAlphaAnim = active;
    isChangedBuffIcon = false; // what follows shows it again
    show(specialCardBuffIcon, false);
}
// Starts the cycle again at the first entry, fully visible. The list and the switch for the
// animation stay as they are, and the next frame fills the icon anew.
void CardMarkers::ResetCardBuffIconAlphaAnim() {
    cardBuffListIndex = 0;
    cardBuffAlphaFor = 1;
    cardBuffAlphaAnimTime = 0;
    if (specialCardBuffIcon) specialCardBuffIcon->alpha(1);
    isChangedBuffIcon = false;
}
// The icon is used unchecked, since the only caller returns early without it. The label for the
// turns may be missing.
void CardMarkers::ChangeSpecialCommandCardBuffIcon() {
    if (cardBuffListIndex >= specialCardBuffList.size()) return SetCardBuffAlphaAnimFlag(false);
    auto& change = specialCardBuffList[cardBuffListIndex];
    if (change.buffType == Type::FIX_COMMANDCARD) {
        // The atlas is set each time because the same sprite also shows changed types, whose
        // picture comes by way of SetEventSprite.
        specialCardBuffIcon->atlas(commandAtlas);
        specialCardBuffIcon->spriteName("icon_cardfixation");
    } else {
        auto& data = card().getcommandData();
        // The name follows the type the card has now: type 2 asks for icon_commandchange_2. A card
        // without data asks for 0.
        auto name = formatText("icon_commandchange_{0}", data ? data->type() : 0);
        if (!AtlasManager::SetEventSprite(specialCardBuffIcon, name)) specialCardBuffIcon->spriteName("");
    }
    if (specialCardBuffTurn) specialCardBuffTurn->text(remainingTurns(change.restTurn));
    show(specialCardBuffIcon, true);
}
void CardMarkers::UpdateSpecialCardBuffIconAlpha(float deltaTime) {
    if (specialCardBuffList.empty() || !specialCardBuffIcon || !isCardBuffAlphaAnim) return;
    // The icon is filled once after each change, not in every frame.
    if (!std::exchange(isChangedBuffIcon, true)) ChangeSpecialCommandCardBuffIcon();
    // A single entry stays on without fading.
    if (specialCardBuffList.size() < 2) return;
    // The goal is read before the timer may change it, so fading out begins one frame after the
    // three seconds are over.
    float goal = cardBuffAlphaFor, alpha = specialCardBuffIcon->alpha();
    cardBuffAlphaAnimTime += deltaTime;
    if (cardBuffAlphaAnimTime >= CARD_BUFF_ICON_ALPHA_ANIM_INTERVAL) cardBuffAlphaFor = cardBuffAlphaAnimTime = 0;
    // Half of what is left is covered per frame. From 1 towards 0 that gives 0.5, 0.25 and so on,
    // and falls below 0.01 at the seventh step.
    alpha += (goal - alpha) * CARD_BUFF_ICON_ALPHA_ANIM_RATE;
    // The entry is swapped only when the old one is practically invisible and the goal is still 0,
    // so one that is coming in isn't swapped again. The index wraps to the first after the last.
    if (alpha <= 0.01f && cardBuffAlphaFor <= 0) {
        cardBuffAlphaFor = 1;
        cardBuffAlphaAnimTime = 0;
        cardBuffListIndex = (cardBuffListIndex + 1) % specialCardBuffList.size();
        isChangedBuffIcon = false;
    }
    specialCardBuffIcon->alpha(alpha);
}

// ---- the arrow
static const char* nameOf(CardMarkers::ADDOBJECT_TYPE type) {
    return type == CardMarkers::ADDOBJECT_TYPE::ARROW_RESIST ? "ARROW_RESIST" : "ARROW_WEAK";
}
void CardMarkers::addObject(const std::string& name, ADDOBJECT_TYPE type) {
    // The type is the index into the list, so it must be below MAX. An earlier arrow of that type
    // is destroyed before the new one is made.
    auto& arrow = addObjectList[size_t(type)];
    destroy(arrow.get());
    arrow = createObject("effect/" + name, card().objectRoot);
    if (!arrow) return;
    arrow->name(nameOf(type));
    // Stays hidden until updateClassMag finds a reason to show it. It starts at the first point
    // and moves beside a code only when the code is next set.
    arrow->isActive(false);
    if (stateArrowPoints.size()) arrow->position(stateArrowPoints[0].position());
}
void CardMarkers::hideArrows() {
    for (auto& arrow : addObjectList)
        if (arrow) arrow->isActive(false);
}
void CardMarkers::updateClassMag(In<BattleServantData> targetSvt) {
    auto& data = card().getcommandData();
    // Without a target, a director or both arrows nothing happens at all, so an arrow already
    // shown stays.
    if (!targetSvt || !card().director() || !addObjectList[0] || !addObjectList[1]) return;
    hideArrows();
    if (!data || data->isBlank()) return;
    auto owner = card().director()->data->getServantData(data->uniqueId);
    // Exactly 1 shows no arrow, and a missing owner counts as 1. A strength of 1.5 shows
    // ARROW_WEAK, one of 0.5 ARROW_RESIST.
    float strength = owner ? card().director()->getShowClassMagnification(data, owner, targetSvt) : 1;
    if (strength > 1) addObjectList[size_t(ADDOBJECT_TYPE::ARROW_WEAK)]->isActive(true);
    if (strength < 1) addObjectList[size_t(ADDOBJECT_TYPE::ARROW_RESIST)]->isActive(true);
}

void CardMarkers::setDepth(int32_t basedepth) {
    // Offsets from the card's own depth keep each number above its picture: with a base of 100 the
    // icon for lasting changes lies at 111, its turns at 112 and the arrows at 114.
    std::pair<Widget*, int32_t> parts[] = {{codeTexture, 6},
                                           {codeSprite, 7},
                                           {LockInfo, 7},
                                           {powerUpCardValue, 8},
                                           {powerUpCardIcon, 8},
                                           {chargeTurnLabel, 11},
                                           {remainingTurnLabel, 11},
                                           {specialCardBuffIcon, 11},
                                           {specialCardBuffTurn, 12},
                                           {nowTreasureDeviceTypeImage, 12},
                                           {restTreasureDeviceChangeTurnLabel, 13}};
    for (auto& [part, offset] : parts)
        if (part) part->depth(basedepth + offset);
    for (auto& arrow : addObjectList)
        if (arrow) arrow->getBelow<Widget>()->depth(basedepth + 14);
}
}
