/*
 * Fills one card of a support deck from the place's data. SetItem first decides whether the place
 * holds one of the player's own servants, a lent one or none, and then draws the equipment
 * separately. Own and lent servants are different types without a common base here, so showServant
 * is a template, and the small overloads ready, collect, showCards and isLeaving cover what
 * differs. Cards are filled again and again, so each path has to switch off or overwrite what the
 * previous content left behind.
 */
#include "game/friends/support_select_item_draw.h"
#include "engine/view/label.h"
#include "engine/view/widget.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/rarity.h"
#include "game/figure/flat_figure.h"
#include "game/friends/support_servant_data.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_marge_up_val_info.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/party/squeezed_text.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/parts/event_item.h"
#include "game/ui/parts/mesh_sprites.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/servant_command_cards.h"
#include "game/ui/parts/small_icons.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(SupportSelectItemDraw, baseSprite, base2Sprite, backClassIcon, servantNarrowTexture, valueBase, servantClassIcon,
       levelLabel, attackLabel, hpLabel, raritySprite, skillListTreasureDevice, svtCommandCardList, eventUpValIcon,
       equipRootObj, dragSwapGuideObj, noneEquipSprite, equipLimitCountSprite, equipSprite, restrictionMaskSprite,
       sortieMaskSprite, restrictionMaskMessageText, restrictionWarningBase, restrictionWarningIcon,
       restrictionWarningMessageLabel)
using Lines = List<Ref<EventMargeItemUpValInfo>>;

GameObject& SupportSelectItemDraw::build() {
    takeLook(gameObject(), "Friends/SupportPlace");
    return gameObject();
}
// The room for both texts is measured once, here; the message methods later squeeze their text
// into these widths, so they must not run before this.
void SupportSelectItemDraw::wake() {
    maskWidth = roomOf(*restrictionMaskMessageText);
    warningWidth = roomOf(*restrictionWarningMessageLabel);
    dragSwapGuideObj->isActive(false);
}

// ---- the two kinds of servants tell the same things in different ways
static void ready(UserServantEntity&) {}
// Changes the lent servant itself, which is why showServant takes it by non-const reference. It
// has to come first, because frame, card image and rarity are read from the servant afterwards.
static void ready(ServantLeaderInfo& servant) { servant.ChangeLimitCountBySpoilerProtection(); }
static void collect(UserServantEntity& servant, const SupportServantData& data, int32_t classPos,
                    Ref<EventUpValInfo>& bonuses) {
    // The bonus also depends on the equipment at this place. Without any, the id is 0 and the list
    // becomes {-1}, so it still holds exactly one entry.
    auto equip = data.getEquip(classPos);
    servant.getEventUpVal(bonuses, data.EventSetupInfo(), List<int64_t>{equip ? equip : -1});
}
static void collect(ServantLeaderInfo& servant, const SupportServantData& data, int32_t, Ref<EventUpValInfo>& bonuses) {
    // With no events to ask about, bonuses stays null and bonusLines gives an empty list.
    if (!data.EventSetupInfo()->EventIdList().isEmpty()) servant.getEventUpVal(bonuses, data.EventSetupInfo());
}
static void showCards(ServantCommandCardListComponent& cards, const UserServantEntity& servant) {
    cards.Set(servant.svtId, servant.getCommandCodeIdList(), CollectionStatus::Kind::GET,
              AtlasManager::CARD_ICON_TYPE::S);
}
static void showCards(ServantCommandCardListComponent& cards, const ServantLeaderInfo& servant) {
    // A lent servant brings its card parameters along; an own one is shown from its id and command
    // codes alone.
    cards.Set(servant.svtId, servant.commandCardParam, servant.getCommandCodeIdList(), CollectionStatus::Kind::GET,
              AtlasManager::CARD_ICON_TYPE::S);
}
static bool isLeaving(const UserServantEntity& servant) { return servant.IsLeave(); }
// Lent servants never count as leaving, so the sortie mask appears only over the player's own.
static bool isLeaving(const ServantLeaderInfo&) { return false; }

// ---- what it brings in events, and the campaign on friend points that gives most for it
static Lines bonusLines(const SupportServantData& data, const Ref<EventUpValInfo>& bonuses, int32_t svtId) {
    Lines lines;
    lines.own();
    auto quest = data.QuestRestriction();
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    // Has to stand before the loop: bonuses is null whenever the deck has no EventSetupInfo, and
    // the loop reads that without a check.
    if (!bonuses) return lines;
    for (auto eventId : data.EventSetupInfo()->EventIdList()) {
        auto event = table<EventDetailMaster>().getEntityFromId(eventId);
        bool isHidden = event && event->HasFlag(EventDetailEntity::Flag::NOT_DISPLAY_BONUS_ON_SUPPORT_SET);
        // Before a quest only the quest's own event counts. With events 5 and 7 set up and a quest
        // of event 7, the lines of 5 are left out; without a quest both remain, unless an event's
        // flag hides it.
        if (isHidden || (quest && quest->eventId != eventId)) continue;
        // A new sum for each event, so bonuses are merged within an event but not across events.
        EventPersonalMargeUpValInfo sum(eventId, servant);
        sum.Add(bonuses->GetDropItemList(0));
        for (auto& line : sum.GetList()) lines.add(line);
    }
    return lines;
}
// Campaigns don't add up; only the one with the highest value for this servant gets a line. An
// empty target list means every servant. The comparison is strict: of the values 50, 100 and 100
// the second wins, and a value of 0 or less adds nothing.
static void addCampaign(Lines& lines, const SupportSelectItemDraw::Campaigns& campaigns, int32_t svtId) {
    Ref<EventCampaignEntity> best;
    for (auto& campaign : orEmpty(campaigns)) {
        auto& targets = campaign->targetIds;
        bool isMeant = targets.isEmpty() || std::ranges::find(targets, svtId) != targets.end();
        if (isMeant && campaign->value > (best ? best->value : 0)) best = campaign;
    }
    if (best) lines.add(make<EventMargeItemUpValInfo>(best->eventId, best->value));
}

// ---- the whole
template<class Servant>
void SupportSelectItemDraw::showServant(Servant& servant, const SupportServantData& data, int32_t classPos,
                                        const Campaigns& campaigns) {
    // Needs a place that is not null and holds a servant. SetItem checks this before it calls, and
    // the place is read below without another check.
    ready(servant);
    auto frame = servant.getFrameType();
    auto kind = table<ServantMaster>().getEntityFromId(servant.svtId);
    AtlasManager::SetFormationBase(baseSprite, frame);
    AtlasManager::SetFormationFrameForSupportSelect(base2Sprite, frame);
    servantNarrowTexture->SetCharacter(servant.svtId, servant.getCardImageLimitCount(), nullptr);
    servantClassIcon->SetImage(kind->classId, frame);
    levelLabel->text(std::to_string(servant.lv));
    raritySprite->spriteName(Rarity::getIcon(servant.getRarity(), servant.exceedCount));
    raritySprite->makePixelPerfect();
    auto& equip = data.getUserServantLeaderEntity(classPos)->equipTarget1;
    // Equipment comes from two sources: for own decks the deck names an entry in the player's
    // servant table, for lent ones the place carries the data itself. So at most one of worn and
    // isWorn applies.
    auto worn = data.IsFriendInfo() || data.getEquip(classPos) == 0
                    ? nullptr
                    : table<UserServantMaster>().getEntityFromId(data.getEquip(classPos));
    bool isWorn = data.IsFriendInfo() && equip;
    // The adjustment only picks the colour, yellow above 0 and white otherwise; it is not added
    // here. A servant with 9000 attack and equipment with 2000 shows 11000 in either colour.
    auto value = [](Label& label, int32_t number, int32_t adjustment) {
        label.text(LocalizationManager::GetNumberFormat(number));
        label.colour(adjustment > 0 ? Colour(1, 1, 0, 1) : Colour(1));
    };
    value(*attackLabel, servant.atk + (worn ? worn->atk : isWorn ? equip->atk : 0), servant.adjustAtk);
    value(*hpLabel, servant.hp + (worn ? worn->hp : isWorn ? equip->hp : 0), servant.adjustHp);
    List<Ref<SkillInfo>> skills;
    servant.getSkillInfo(skills);
    Ref<TreasureDvcInfo> device;
    servant.getTreasureDeviceInfo(device);
    skillListTreasureDevice->Set(LocalizationManager::GetLevelList(skills), device ? device->lv : 0,
                                 device ? device->strengthStatus : 0);
    showCards(*svtCommandCardList, servant);

    // Masks and warning of the previous content go first, since the branches below only switch
    // things on.
    ClearMessage();
    auto& quest = data.QuestRestriction();
    // At most one of the three is shown, in this order: a servant barred by the quest hides that
    // it is leaving, and both come before the warning about uniqueness.
    if (quest && servant.getQuestRestriction(quest))
        SetMaskMessage(text("PARTY_ORGANIZATION_QUEST_RESTRICTION_WARNING"));
    else if (isLeaving(servant))
        sortieMaskSprite->gameObject().isActive(true);
    else if (quest && servant.getUniqueSvtRestriction(quest))
        SetWarningMessage(text("FOLLOWER_SELECT_QUEST_RESTRICTION_WARNING2"));

    Ref<EventUpValInfo> bonuses;
    // Without EventSetupInfo nothing is collected, but a friend point campaign can still add its
    // line below.
    if (data.EventSetupInfo()) collect(servant, data, classPos, bonuses);
    auto lines = bonusLines(data, bonuses, servant.svtId);
    addCampaign(lines, campaigns, servant.svtId);
    eventUpValIcon->Set(lines);
}
void SupportSelectItemDraw::SetItem(const SupportServantData& data, int32_t classPos,
                                    const Campaigns& eventFriendPoints) {
    gameObject().isActive(true);
    auto& place = data.getUserServantLeaderEntity(classPos);
    Ref<UserServantEntity> own;
    Ref<ServantLeaderInfo> lent;
    // A userSvtId of 0 marks an empty place, even where the place object exists.
    if (place && place->userSvtId != 0) {
        lent = data.IsFriendInfo() ? place->servantLeaderInfo : nullptr;
        own = data.IsFriendInfo() ? nullptr : table<UserServantMaster>().getEntityFromId(place->userSvtId);
    }
    // An own servant that isn't found in the table leaves own null too, and the place is then
    // drawn as empty.
    bool isEmpty = !own && !lent;
    valueBase->isActive(!isEmpty);
    backClassIcon->gameObject().isActive(isEmpty);
    if (own) {
        showServant(*own, data, classPos, eventFriendPoints);
    } else if (lent) {
        showServant(*lent, data, classPos, eventFriendPoints);
    } else {
        // An empty place shows the class it is for. Its frame is BLACK in somebody else's deck and
        // BLANK in the player's own.
        backClassIcon->spriteName(SupportServantData::GetClassIconSpriteName("icon_class", classPos));
        auto frame = int32_t(data.IsFriendInfo() ? AtlasManager::BLACK : AtlasManager::BLANK);
        AtlasManager::SetFormationBase(baseSprite, frame);
        AtlasManager::SetFormationFrameForSupportSelect(base2Sprite, frame);
        // Lets go of the figure of the servant shown before; the same goes for its bonus icons
        // below.
        servantNarrowTexture->ReleaseCharacter();
        ClearMessage();
        eventUpValIcon->Clear();
    }

    // Kept apart from the servant, because a place may have equipment without one. Id 0 tells
    // showEquip that there is none.
    if (data.IsFriendInfo()) {
        auto equip = place ? place->equipTarget1 : nullptr;
        showEquip(equip ? equip->svtId : 0, equip ? equip->limitCount : 0);
    } else {
        auto equip = table<UserServantMaster>().getEntityFromId(data.getEquip(classPos));
        showEquip(equip ? equip->svtId : 0, equip ? equip->limitCount : 0);
    }
}
void SupportSelectItemDraw::showEquip(int32_t svtId, int32_t limitCount) {
    bool isWorn = svtId > 0;
    noneEquipSprite->gameObject().isActive(!isWorn);
    equipSprite->gameObject().isActive(isWorn);
    if (isWorn) AtlasManager::SetEquipFace(equipSprite, svtId);
    auto kind = isWorn ? table<ServantMaster>().getEntityFromId(svtId) : nullptr;
    constexpr int32_t Complete = 4;
    // The mark needs a limit count of at least 4 that the equipment's own maximum allows: 4 of 4
    // shows it, 3 of 4 does not, nor does 4 where the maximum is 3.
    equipLimitCountSprite->gameObject().isActive(kind && limitCount >= Complete && kind->limitMax >= limitCount);
}
void SupportSelectItemDraw::ClearItem() {
    gameObject().isActive(false);
    servantNarrowTexture->ReleaseCharacter();
    ClearMessage();
}

// ---- texts over the place
void SupportSelectItemDraw::ClearMessage() {
    // Both messages share restrictionMaskSprite, so everything is reset together, whichever was
    // shown.
    for (auto mask : {&*restrictionMaskSprite, &*sortieMaskSprite}) mask->gameObject().isActive(false);
    restrictionMaskMessageText->text("");
    restrictionWarningBase->isActive(false);
    restrictionWarningIcon->Clear();
}
void SupportSelectItemDraw::SetMaskMessage(const std::string& message) {
    restrictionMaskSprite->gameObject().isActive(true);
    writeSqueezed(*restrictionMaskMessageText, message, maskWidth);
}
// Darkens the card with the same mask as SetMaskMessage but writes to its own label. The mask's
// text has to be empty by then, which ClearMessage in showServant sees to.
void SupportSelectItemDraw::SetWarningMessage(const std::string& message) {
    restrictionMaskSprite->gameObject().isActive(true);
    restrictionWarningBase->isActive(true);
    restrictionWarningIcon->SetFast();
    writeSqueezed(*restrictionWarningMessageLabel, message, warningWidth);
}

// ---- dragging
void SupportSelectItemDraw::SetActiveDragSwapGuide(bool flag) { dragSwapGuideObj->isActive(flag); }
void SupportSelectItemDraw::SetEquipAlpha(float alpha) { equipRootObj->ensure<Widget>().alpha(alpha); }
void SupportSelectItemDraw::ActivateEquipOnly() {
    // Looks at direct children only, so the equipment's root must be one of them; further down, it
    // would be hidden along with its parent.
    for (auto part : gameObject().children()) part->isActive(part == &*equipRootObj);
}
}
