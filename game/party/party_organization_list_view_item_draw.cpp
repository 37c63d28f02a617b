/*
 * Draws one party place from a list item and keeps its rest countdown current. SetItem picks one
 * of three ways: a support or an own servant is first gathered into Facts by showSupport or
 * showOwn and then drawn by showServant, while an empty or closed place goes to showNobody. Texts
 * over the place go through setMask, which wipes the previous mask and texts first, so a new text
 * has to be written after it. Between calls of SetItem, update looks at the server's clock and
 * lets UpdateDisp redraw just the rest time. Positions and widths measured in wake are the fixed
 * base for later moves, so wake has to run before the first drawing.
 */
#include "game/party/party_organization_list_view_item_draw.h"
#include "game/common/helpers/show_part.h"
#include "game/common/kinds/follower.h"
#include "game/common/kinds/rarity.h"
#include "game/common/signed_in.h"
#include "game/figure/flat_figure.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/party/squeezed_text.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/parts/event_item.h"
#include "game/ui/parts/mesh_sprites.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/servant_command_cards.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(PartyOrganizationListViewItemDraw, baseButton, baseSprite, base2Sprite, servantFaceIcon, servantNarrowTexture,
       servantClassIcon, servantClassCompatibilityIcon, memberTypeBaseSprite, memberTypeSprite, supportSprite,
       levelLabel, raritySprite, hpLabel, attackLabel, costLabel, skillListTreasureDevice, svtCommandCardList,
       typeSprite, noneEquipSprite, hideEquipSprite, equipSprite, equipLimitCountSprite, bounusIcon, eventUpValIcon,
       restrictionMaskSprite, restrictionMask2Sprite, restrictionMaskMessageText, fixNpcMessageFrameSprite,
       fixNpcMessageText, restrictionWarningBase, restrictionWarningIcon, restrictionWarningMessageLabel,
       correctionIconSprite, swapGuide, swapGuideEquip, valueBaseSprite)

static void write(Label* label, const std::string& text) {
    if (label) label->text(text);
}
// An empty name takes the picture away. The resize is skipped then, as there is no picture whose
// pixels could give a size.
static void picture(Sprite* sprite, const std::string& name, bool isPixelPerfect = false) {
    if (!sprite) return;
    sprite->spriteName(name);
    if (isPixelPerfect && !name.empty()) sprite->makePixelPerfect();
}

GameObject& PartyOrganizationListViewItemDraw::build() {
    // The child that holds the figure serves as the test: a layout that has it keeps its own
    // parts, another one gets the whole look.
    if (!gameObject().find("servantNarrowTexture")) takeLook(gameObject(), "Party/Place");
    return gameObject();
}
// Measures the layout while it is untouched. Later messages move and resize these labels and
// showValues moves the rarity, so measuring again after a drawing would take a shifted value as
// the base.
void PartyOrganizationListViewItemDraw::wake() {
    if (raritySprite) baseRarityPosition = raritySprite->gameObject().localPosition();
    if (restrictionWarningMessageLabel) restrictionWarningMessageWidth = roomOf(*restrictionWarningMessageLabel);
    if (restrictionWarningBase) restrictionWarningCenter = restrictionWarningBase->localPosition();
    if (!restrictionMaskSprite || !restrictionMaskMessageText) return;
    restrictionMaskMessageWidth = roomOf(*restrictionMaskMessageText);
    // Replaces the centre taken from the warning's own position above: when the layout has both
    // the mask and its text, the warning is centred 55 below that text. A layout without one of
    // them has already returned and keeps the warning's own place.
    restrictionWarningCenter = restrictionMaskMessageText->gameObject().localPosition() - Vec3(0, 55, 0);
}
void PartyOrganizationListViewItemDraw::update() {
    // Lets one redraw through per second of server time. An item set at second 1000 is left alone
    // for the rest of that second, since SetItem has just drawn it, and the first UpdateDisp comes
    // when the clock shows 1001. A negative updateTime means there is nothing to count for.
    if (updateTime < 0 || !linkItem || updateTime == serverTime()) return;
    updateTime = serverTime();
    UpdateDisp(*linkItem);
}

// ---- the whole
void PartyOrganizationListViewItemDraw::SetItem(const Ref<Item>& item, DispMode mode) {
    updateTime = item ? serverTime() : -1;
    linkItem = item;
    if (!item) return;
    // A copy, because addCampaign may append an entry while the servant is drawn. Appending to the
    // item's own list would add the campaign once more with each drawing.
    auto bonuses = item->EventUpValItemList().copy();
    bool hasBonus = false;
    bool isShown = mode != DispMode::INVISIBLE && mode != DispMode::DRAG_INVISIBLE;
    gameObject().isActive(isShown);
    if (!isShown) {
        hideEquip();
        ClearMessage();
    } else {
        // A closed place shows nobody even if the item has a servant, which is why this is tested
        // before UserServant below. It does not matter for a follower with data.
        bool isClosed = item->IsSupportOnly() || item->IsFixedMyServantSingle() || item->IsServantNumRestriction() ||
                        item->IsFixMultipleNpcRestriction();
        auto frame = item->FrameType();
        if (item->IsFollower() && item->FollowerData())
            showServant(*item, showSupport(*item), bonuses);
        else if (!item->IsFollower() && !isClosed && item->UserServant())
            showServant(*item, showOwn(*item), bonuses);
        else {
            // Overrides the item's own frame, since nobody is drawn here. A follower without data
            // gets the support frame, even if the place is closed as well.
            frame = int32_t(item->IsFollower() ? AtlasManager::SUPPORT
                            : isClosed         ? AtlasManager::SUPPORT_ONLY
                                               : AtlasManager::BLANK);
            showNobody(*item, isClosed);
        }
        // Needs the final frame: a blank place gets no bonus mark, whatever the item says.
        hasBonus = item->IsEventUpVal() && frame != int32_t(AtlasManager::BLANK);
        if (baseSprite) AtlasManager::SetFormationBase(baseSprite, frame);
        if (base2Sprite) AtlasManager::SetFormationFrame(base2Sprite, frame);
    }
    // Has to come after showServant, which may have added a campaign to the list. The plain mark
    // on the next line stands in for layouts that lack this detailed icon.
    if (eventUpValIcon) eventUpValIcon->Set(bonuses);
    if (bounusIcon) bounusIcon->Set(hasBonus && !eventUpValIcon);
    if (baseButton) baseButton->SetState(Button::State::Normal, true);
    SetDispSwapGuide(true);
}
void PartyOrganizationListViewItemDraw::ClearItem() {
    // Stops update from drawing over the emptied place.
    updateTime = -1;
    linkItem = nullptr;
    gameObject().isActive(false);
    if (servantNarrowTexture) servantNarrowTexture->ReleaseCharacter();
    hideEquip();
    ClearMessage();
}

// ---- who it is
static const char* kindOfSupport(int32_t type) {
    switch (Follower::Type(type)) {
    case Follower::Type::NPC:
    case Follower::Type::NPC_NO_TD: return "icon_support_01";
    case Follower::Type::FOLLOW: return "icon_follow";
    case Follower::Type::FRIEND: return "icon_friend";
    default: return "";
    }
}
// Draws the figure and the kind of support at once and returns the rest as Facts. The caller must
// have checked FollowerData, as it is used without a test here; the leader may be null.
PartyOrganizationListViewItemDraw::Facts PartyOrganizationListViewItemDraw::showSupport(const Item& item) {
    Facts facts;
    auto leader = item.ServantLeader();
    facts.isHidden = leader && leader->IsHideSupport();
    facts.isEquipHidden = leader && leader->IsHideEquip();
    facts.isNpc = item.FollowerData()->IsNpc();
    if (servantFaceIcon) servantFaceIcon->Set(leader, nullptr, nullptr, false);
    if (servantNarrowTexture) {
        if (facts.isHidden)
            servantNarrowTexture->SetHideCharacter(nullptr);
        else
            servantNarrowTexture->SetCharacter(item.SvtId(), item.GetCardImageLimitCount(), nullptr);
    }
    std::string kind = kindOfSupport(item.FollowerData()->FollowerType());
    show(typeSprite, !kind.empty());
    picture(typeSprite, kind, true);
    // A hidden or absent leader leaves the defaults: no skills and a device level of 0. What is
    // hidden is so not passed on to showValues.
    if (!leader || facts.isHidden) return facts;
    List<Ref<SkillInfo>> skills;
    leader->getSkillInfo(skills);
    facts.skills = LocalizationManager::GetLevelList(skills);
    Ref<TreasureDvcInfo> device;
    leader->getTreasureDeviceInfo(device);
    if (device) {
        facts.deviceLevel = device->lv;
        facts.deviceStrength = device->strengthStatus;
    }
    return facts;
}
// Counterpart of showSupport for a servant of one's own. The hidden and NPC flags stay false, so
// showValues writes real numbers. UserServant must not be null; SetItem checks that before the
// call.
PartyOrganizationListViewItemDraw::Facts PartyOrganizationListViewItemDraw::showOwn(const Item& item) {
    Facts facts;
    auto& own = item.UserServant();
    if (servantFaceIcon) servantFaceIcon->Set(own, {}, item.QuestRestriction());
    if (servantNarrowTexture) servantNarrowTexture->SetCharacter(item.SvtId(), item.GetCardImageLimitCount(), nullptr);
    show(typeSprite, false);
    List<Ref<SkillInfo>> skills;
    // Skills and device are both asked for with the displayed image stage, so that the two match
    // each other.
    own->getSkillInfo(skills, -1, item.GetDispImageLimitCount());
    facts.skills = LocalizationManager::GetLevelList(skills);
    Ref<TreasureDvcInfo> device;
    own->getTreasureDeviceInfo(device, -1, item.GetDispImageLimitCount());
    if (device) {
        facts.deviceLevel = device->lv;
        facts.deviceStrength = device->strengthStatus;
    }
    return facts;
}

// ---- a servant
void PartyOrganizationListViewItemDraw::showValues(const Item& item, const Facts& facts) {
    bool isHidden = facts.isHidden;
    show(valueBaseSprite, true);
    if (servantClassIcon) {
        if (isHidden)
            servantClassIcon->Clear();
        else
            servantClassIcon->SetImage(item.ClassId(), item.FrameType());
    }
    write(levelLabel, isHidden ? "??" : std::to_string(item.Level()));
    if (raritySprite) {
        picture(raritySprite, isHidden ? "" : Rarity::getIcon(item.RarityId(), item.ExceedCount()), true);
        // Counted from the position stored in wake and not from the current one; otherwise the
        // extra step of 1 for an exceeded servant would add up with each drawing and stay for the
        // next servant.
        raritySprite->gameObject().localPosition(baseRarityPosition + Vec3(item.ExceedCount() >= 1 ? 1 : 0, 0, 0));
    }
    // Yellow marks a value raised by at least 1. The colour is set in both cases because the label
    // is used again for other servants.
    auto value = [&](Label* label, int32_t number, int32_t adjustment) {
        static const Colour raised(1, 1, 0, 1), plain(1);
        if (label) label->colour(adjustment >= 1 ? raised : plain);
        write(label, isHidden ? "???" : LocalizationManager::GetNumberFormat(number));
    };
    value(attackLabel, item.MargeAtk(), item.AdjustAtk());
    value(hpLabel, item.MargeHp(), item.AdjustHp());
    // A main cost of 12 with equipment of 5 reads "12+5", and equipment that costs nothing still
    // gives "12+0". A negative equipment cost leaves the second part out, and a hidden servant
    // shows "0".
    auto cost = std::to_string(isHidden ? 0 : item.MainCost());
    if (!isHidden && item.EquipCost() >= 0) cost += "+" + std::to_string(item.EquipCost());
    write(costLabel, cost);
    if (skillListTreasureDevice) skillListTreasureDevice->Set(facts.skills, facts.deviceLevel, facts.deviceStrength);
}
void PartyOrganizationListViewItemDraw::showCards(const Item& item, const Facts& facts) {
    if (!svtCommandCardList) return;
    using Cards = ServantCommandCardListComponent;
    if (facts.isHidden) return svtCommandCardList->SetHide();
    if (!item.IsFollower())
        return svtCommandCardList->Set(item.SvtId(), item.GetCommandCodeIdList(), Cards::Status::GET, Cards::Size::S);
    auto leader = item.ServantLeader();
    // A support's cards come from its leader, as they need not match what the player's own servant
    // has. Without a leader an empty list is passed.
    svtCommandCardList->Set(item.SvtId(), leader ? leader->commandCardParam : List<int32_t>(),
                            item.GetCommandCodeIdList(), Cards::Status::GET, Cards::Size::S);
}
void PartyOrganizationListViewItemDraw::hideEquip() {
    for (auto sprite :
         std::initializer_list<Sprite*>{noneEquipSprite, hideEquipSprite, equipSprite, equipLimitCountSprite})
        show(sprite, false);
}
void PartyOrganizationListViewItemDraw::showEquip(const Item& item, bool isHidden) {
    // A layout must have both of these sprites to show equipment at all; with one missing, the
    // other equipment sprites are left untouched.
    if (!noneEquipSprite || !hideEquipSprite) return;
    // Starts from nothing shown, so that each way out below needs to turn on just what it wants.
    hideEquip();
    if (isHidden) return show(hideEquipSprite, true);
    if (item.EquipSvtId() < 1) return show(noneEquipSprite, true);
    show(equipSprite, true);
    if (equipSprite) AtlasManager::SetEquipFace(equipSprite, item.EquipSvtId());
    // The mark appears when the limit is reached, for instance 4 of 4, but not at 3 of 4. The test
    // for a maximum of at least 1 keeps it off equipment without a limit, where 0 of 0 would count
    // as reached.
    show(equipLimitCountSprite, item.EquipLimitCountMax() >= 1 && item.EquipLimitCount() >= item.EquipLimitCountMax());
}

// The campaign that gives most for this support; its entry joins the event's bonuses.
static void addCampaign(const PartyOrganizationListViewItemDraw::Item& item,
                        PartyOrganizationListViewItemDraw::Item::BonusLines& bonuses) {
    Ref<EventCampaignEntity> best;
    for (auto& campaign : orEmpty(item.GetFriendPointCampaignEntityList())) {
        auto targets = orEmpty(campaign->targetIds);
        bool isMeant = std::ranges::find(targets, item.SvtId()) != targets.end();
        // Starting from 0 drops campaigns that give nothing, and the strict comparison keeps the
        // earlier one on a tie: of 50, 100 and 100 the second is taken.
        if (isMeant && campaign->value > (best ? best->value : 0)) best = campaign;
    }
    if (best) bonuses.add(make<EventMargeItemUpValInfo>(best->eventId, best->value));
}

// Draws a place that has someone in it. `bonuses` is also a result: the campaign of a support is
// added to it, and SetItem hands it to the icon afterwards.
void PartyOrganizationListViewItemDraw::showServant(Item& item, const Facts& facts, Item::BonusLines& bonuses) {
    showValues(item, facts);
    showCards(item, facts);
    bool isInFront = item.Index() < BalanceConfig::DeckMainMemberMax;
    picture(memberTypeBaseSprite, isInFront ? "formation_txtbg_02" : "formation_txtbg_03");
    // Index counts from 0 and the pictures from 1, so index 0 takes "member_txt_1".
    picture(memberTypeSprite, "member_txt_" + std::to_string(item.Index() + 1), true);
    picture(supportSprite, item.IsFollower() ? "icon_support_02" : item.IsEventJoin() ? "icon_eventjoin_02" : "", true);
    if (item.IsFollower() && !facts.isNpc) addCampaign(item, bonuses);
    showEquip(item, facts.isEquipHidden);

    // Comes before the affinity icon, because the result decides whether that icon is cleared: a
    // place with an objection shows none.
    bool isMarked = showObjection(item);
    showAffinity(item, isMarked || facts.isHidden);
    if (correctionIconSprite) {
        auto icon = item.GetCorrectionIconId();
        auto& o = correctionIconSprite->gameObject();
        auto at = o.localPosition();
        // Moves just the height: y is -20 when the item has no event bonuses and 5 when it has
        // some. x and z stay as the layout set them.
        o.localPosition(
            {at.x, item.EventUpValItemList().isEmpty() ? CORRECTION_ICON_SINGLE_Y : CORRECTION_ICON_BONUS_Y, at.z});
        picture(correctionIconSprite, icon < 0 ? "" : "correction_icon_" + std::to_string(icon), true);
    }
    if (item.IsFixMultipleNpc())
        SetMessage(item.GetQuestRestrictionMessage(), {0, 18, 0}, true, true);
    else
        show(fixNpcMessageFrameSprite, false);
}
// Empties what showServant may have filled for an earlier item, as the same place is drawn again
// and again. The reason the place is closed, if the item gives one, is written without a mask, a
// little higher for a closed place (-2) than for a blank one (-10).
void PartyOrganizationListViewItemDraw::showNobody(const Item& item, bool isClosed) {
    if (servantFaceIcon) servantFaceIcon->Clear();
    if (servantNarrowTexture) servantNarrowTexture->ReleaseCharacter();
    show(valueBaseSprite, false);
    show(typeSprite, false);
    if (servantClassIcon) servantClassIcon->Clear();
    for (auto label : {levelLabel.get(), attackLabel.get(), hpLabel.get(), costLabel.get()}) write(label, "");
    for (auto sprite : {raritySprite.get(), memberTypeBaseSprite.get(), memberTypeSprite.get(), supportSprite.get(),
                        correctionIconSprite.get()})
        picture(sprite, "");
    if (skillListTreasureDevice) skillListTreasureDevice->Clear();
    if (svtCommandCardList) svtCommandCardList->Clear();
    hideEquip();
    SetMessage(item.GetQuestRestrictionMessage(), {0, isClosed ? -2.f : -10.f, 0}, true, false);
    showAffinity(item, true);
}

// Shows the first objection that applies, so the order is the priority: a servant that has left
// and also rests is told to have left. The first five cases must agree with the list in
// UpdateDisp.
bool PartyOrganizationListViewItemDraw::showObjection(Item& item) {
    constexpr Vec3 High{0, 70, 0};
    if (item.IsLeave())
        SetMaskMessage(text("SELECT_NO_SORTIE"), High, false);
    else if (item.IsQuestRestriction())
        SetMaskMessage(item.GetQuestRestrictionMessage(), High, true);
    else if (item.IsUniqueSvtRestriction())
        SetWarningMessage(item.GetUniqueSvtRestrictionMessage(), true);
    else if (item.IsFixedSupportPositionRestriction())
        SetWarning2Message(item.GetFixedSupportPositionRestrictionMessage(), true);
    else if (item.IsFixedMyServantPositionRestriction())
        SetWarning2Message(item.GetFixedMyServantPositionRestrictionMessage(), true);
    else if (item.FatigureTime() < 0) {
        // A negative time means that the servant does not rest. Nothing is left to object to, so
        // the text of an earlier item goes.
        ClearMessage();
        return false;
    } else {
        SetFatigueMask(item);
        // Asked again, because SetFatigueMask calls ClearFatigure when the rest has just ended,
        // and then there may be no objection any more.
        return item.FatigureTime() >= 0;
    }
    return true;
}
// Compares the servant's class with the classes of the quest's phase. Without quest rules, without
// an entry for the phase, or with `isClear`, the icon is emptied so that none remains from the
// previous item.
void PartyOrganizationListViewItemDraw::showAffinity(const Item& item, bool isClear) {
    if (!servantClassCompatibilityIcon) return;
    auto& rules = item.QuestRestriction();
    auto phase =
        rules && !isClear ? table<QuestPhaseMaster>().getEntityFromId(rules->questId, rules->questPhase) : nullptr;
    if (!phase) return servantClassCompatibilityIcon->Clear();
    servantClassCompatibilityIcon->SetIcon(item.ClassId(), phase->classIds,
                                           ServantClassCompatibilityIconComponent::DispMode::EDIT);
}

// ---- texts over the place
void PartyOrganizationListViewItemDraw::setMask(bool isShown, bool isSecondShown, bool isWarningShown) {
    show(restrictionMaskSprite, isShown);
    // The exchange empties the store, so the look is put back once. The mask needs no null test
    // inside, since SetMask2Message fills the store just when the sprite exists.
    if (auto usual = std::exchange(usualMask, std::nullopt)) { // whoever was here before was tired
        restrictionMaskSprite->spriteName(usual->first);
        restrictionMaskSprite->colour(usual->second);
    }
    show(restrictionMask2Sprite, isSecondShown);
    show(restrictionWarningBase, isWarningShown);
    if (restrictionWarningIcon) restrictionWarningIcon->SetFast(isWarningShown);
    write(restrictionMaskMessageText, "");
    write(restrictionWarningMessageLabel, "");
}
void PartyOrganizationListViewItemDraw::writeMessage(Label* label, const std::string& message, bool isScale,
                                                     int32_t width, bool isFitted) {
    if (!label) return;
    // Back to the full width first: an earlier fitted text may have left the label narrow, and the
    // new one would be laid out in that.
    label->width(width);
    writeSqueezed(*label, message, isScale ? width : 0);
    // Rounded up, so a text printed 203.4 wide gets 204; cutting the fraction off would leave less
    // room than the text takes.
    if (isScale && isFitted) label->width(int32_t(std::ceil(label->printedSize().x)));
}
void PartyOrganizationListViewItemDraw::ClearMessage() {
    setMask(false, false, false);
    // setMask does not touch the frame and text for fixed NPCs, so they are cleared here.
    show(fixNpcMessageFrameSprite, false);
    write(fixNpcMessageText, "");
}
void PartyOrganizationListViewItemDraw::SetMaskMessage(const std::string& message, Vec3 messagePos, bool isScale) {
    setMask(true, false, false);
    writeMessage(restrictionMaskMessageText, message, isScale, restrictionMaskMessageWidth, false);
    if (restrictionMaskMessageText) restrictionMaskMessageText->gameObject().localPosition(messagePos);
}
void PartyOrganizationListViewItemDraw::SetMask2Message(const std::string& message, Vec3 messagePos, bool isScale,
                                                        const std::string& maskeName, bool isFatigue) {
    SetMaskMessage(message, messagePos, isScale);
    if (!restrictionMaskSprite) return;
    // Must follow SetMaskMessage, whose setMask has just restored the usual look. A resting
    // servant comes through here every second; saving before that call would store the tired look
    // as the usual one, and it would stay for the next servant.
    usualMask.emplace(restrictionMaskSprite->spriteName(), restrictionMaskSprite->colour());
    restrictionMaskSprite->spriteName(maskeName);
    // The parts are given from 0 to 255 and scaled to 0 to 1: 0x8c is 140, which becomes about
    // 0.55. setMask undoes this tint with the stored colour.
    if (isFatigue) restrictionMaskSprite->colour(Colour(0x0a, 0x40, 0x8c, 255) / 255.f);
}
void PartyOrganizationListViewItemDraw::SetWarningMessage(const std::string& message, bool isScale) {
    setMask(true, false, true);
    if (!restrictionWarningBase || !restrictionWarningMessageLabel) return;
    writeMessage(restrictionWarningMessageLabel, message, isScale, restrictionWarningMessageWidth, true);
    // Follows the writing, since the printed height depends on the text. The warning rises by half
    // of it: a text 40 high puts it 20 above the centre. Counting from the stored centre keeps
    // repeated calls from creeping upwards.
    restrictionWarningBase->localPosition(restrictionWarningCenter +
                                          Vec3(0, restrictionWarningMessageLabel->printedSize().y / 2, 0));
}
void PartyOrganizationListViewItemDraw::SetWarning2Message(const std::string& message, bool isScale) {
    SetWarningMessage(message, isScale);
    // SetWarningMessage has turned on the first mask; it is exchanged for the second here, while
    // the text and the flashing icon stay.
    show(restrictionMaskSprite, false);
    show(restrictionMask2Sprite, true);
    picture(restrictionMask2Sprite, "img_frames_mask08");
}
// Writes a text without a mask, into the framed label for fixed NPCs or otherwise into the label
// of the mask. setMask has emptied the latter, so just one of the two holds a text afterwards.
void PartyOrganizationListViewItemDraw::SetMessage(const std::string& message, Vec3 messagePos, bool isScale,
                                                   bool isFixNpc) {
    setMask(false, false, false);
    show(fixNpcMessageFrameSprite, isFixNpc);
    write(fixNpcMessageText, "");
    auto label = isFixNpc ? fixNpcMessageText.get() : restrictionMaskMessageText.get();
    writeMessage(label, message, isScale, restrictionMaskMessageWidth, true);
    if (label) label->gameObject().localPosition(messagePos);
}
void PartyOrganizationListViewItemDraw::SetFatigueMask(Item& item) {
    auto left = LocalizationManager::GetRestTime4(item.FatigureTime());
    // No time left means the rest is over. The item is told so, the mask goes, and the affinity
    // icon that was cleared during the rest comes back without a new SetItem.
    if (!left) {
        item.ClearFatigure();
        ClearMessage();
        return showAffinity(item, false);
    }
    auto key = item.IsFatigureRecover() ? "SELECT_NO_SORTIE_FATIGURE_RECOVER_NARROW_FIGURE"
                                        : "SELECT_NO_SORTIE_FATIGURE_NARROW_FIGURE";
    SetMask2Message(LocalizationManager::Format(key, *left), {0, 65, 0}, false, "img_frames_mask02", true);
}
// The part of the drawing that changes with time. It passes over items for which showObjection
// shows a reason of higher priority; a reason added there but not here would be overwritten by the
// rest time within a second.
void PartyOrganizationListViewItemDraw::UpdateDisp(Item& item) {
    bool isToldOtherwise = item.IsLeave() || item.IsQuestRestriction() || item.IsUniqueSvtRestriction() ||
                           item.IsFixedSupportPositionRestriction() || item.IsFixedMyServantPositionRestriction();
    if (!isToldOtherwise && item.FatigureTime() >= 0) SetFatigueMask(item);
}

// ---- dragging
void PartyOrganizationListViewItemDraw::AddDepth(int32_t v) {
    // Shifts by the same amount, so the order among the widgets stays, and a second call with -v
    // undoes the first.
    for (auto widget : gameObject().allBelow<Widget>()) widget->depth(widget->depth() + v);
}
// The equipment sprites are left out of the list on purpose of the drag: they keep their state
// while the listed parts go.
void PartyOrganizationListViewItemDraw::SetDispEquipOnly(bool isDisp) {
    for (auto part : std::initializer_list<Component*>{baseSprite,
                                                       base2Sprite,
                                                       valueBaseSprite,
                                                       servantNarrowTexture,
                                                       servantClassIcon,
                                                       servantClassCompatibilityIcon,
                                                       memberTypeBaseSprite,
                                                       supportSprite,
                                                       levelLabel,
                                                       raritySprite,
                                                       hpLabel,
                                                       attackLabel,
                                                       costLabel,
                                                       skillListTreasureDevice,
                                                       svtCommandCardList,
                                                       typeSprite,
                                                       bounusIcon,
                                                       restrictionMaskSprite,
                                                       restrictionMask2Sprite,
                                                       restrictionMaskMessageText,
                                                       fixNpcMessageFrameSprite,
                                                       correctionIconSprite})
        show(part, !isDisp);
    show(restrictionWarningBase, !isDisp);
    // Cleared for both values of `isDisp`; the next SetItem fills the bonus icons again.
    if (eventUpValIcon) eventUpValIcon->Clear();
    if (bounusIcon) bounusIcon->Clear();
}
// Needs a linked item, so SetItem calls it after linking. Places that the quest fixes show no
// guide, except those of fixed NPCs whose position may be edited. The guide for equipment also
// needs a place that is neither empty nor a support's.
void PartyOrganizationListViewItemDraw::SetDispSwapGuide(bool isDisp) {
    if (!linkItem) return;
    auto& item = *linkItem;
    bool isFixed = (item.IsFixMultipleNpc() && !item.IsNpcEditablePos()) || item.IsFixMultipleNpcRestriction() ||
                   item.IsServantNumRestriction();
    show(swapGuide, isDisp && !isFixed);
    show(swapGuideEquip, isDisp && !isFixed && !item.IsEmpty() && !item.IsFollower());
}
}
