/*
 * Draws what surrounds the list for the party in the middle and keeps the player's choices about
 * the outfit that an event lends. SetEventId stores the quest's rules first; then a new middle row
 * enters through OnModifyCenterItem and reaches DrawPartyInfo, which draws kind, cost, outfit and
 * event points. The outfit part finds its event through those stored rules and not through the
 * party's own. Choices are read from the preferences when first needed, changed in memory, and
 * written back only by SetEventLimitEquipSetting.
 */
#include "game/party/party_list_view_indicator.h"
#include "engine/device/preferences.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/helpers/show_part.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_equip_skill_release.h"
#include "game/masterdata/tables/quest/npc_follower.h"
#include "game/sound/sound_manager.h"
#include "game/ui/list/list_view_manager.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_game.h"
#include <charconv>
#include <sstream>

namespace game {
using Kind = PartyListViewItem::MenuKind;
FIELDS(PartyListViewIndicator, soloBaseObject, organizationNumObject, indexBaseObject, costBaseObject, maxCostLabel,
       splitCostLabel, selectCostLabel, selectNameBaseObject, selectNameLabel, partyEventPointIndicator,
       masterEquipIcon1, masterEquipIcon2, limitMasterFormationButton, limitEquipIcon, limitEquipFixSprite,
       masterEquipBackSprite, masterEquipFrameSprite, friendPointUpBonusSprite, friendPointUpBonusLabel, activeSprite)

static void write(Label* label, const std::string& text) {
    if (label) label->text(text);
}
// The name is set before the size is fitted, because the fitting measures the picture that is set;
// the other way round the size would belong to the former one.
static void picture(const Ptr<GameObject>& object, const std::string& name) {
    auto sprite = object ? object->getBelow<Sprite>() : nullptr;
    if (!sprite) return;
    sprite->spriteName(name);
    sprite->makePixelPerfect();
}

void PartyListViewIndicator::OnModifyCenterItem(ListViewManager& manager, ListViewItem* item, bool isTop, bool isBottom,
                                                bool isLeft, bool isRight) {
    PageIndicator::OnModifyCenterItem(manager, item, isTop, isBottom, isLeft, isRight);
    // The cast gives null for a missing row as well as for a row of another type, and
    // DrawPartyInfo takes null as nobody in the middle.
    DrawPartyInfo(dynamic_cast<PartyListViewItem*>(item));
}

// ---- the party in the middle
void PartyListViewIndicator::SetEventId(const Ref<EventUpValSetupInfo>& setupInfo,
                                        const Ref<QuestRestrictionInfo>& questRestrictionInfo) {
    // Stored ahead of the early return, since the outfit needs the rules even where no point
    // indicator is wired.
    this->setupInfo = setupInfo;
    this->questRestrictionInfo = questRestrictionInfo;
    if (!partyEventPointIndicator) return;
    partyEventPointIndicator->SetInfomation(questRestrictionInfo);
    // An empty list takes away the totals of the former quest until DrawPartyInfo brings those of
    // a party.
    partyEventPointIndicator->SetTotalDropItemList({});
}
// A bonus of 1500 is formatted as 1.5. For 0 or less the sprite is hidden and the label keeps its
// old text.
void PartyListViewIndicator::DispFriendPointUpBonus(int32_t bonusVal) {
    if (!friendPointUpBonusSprite || !friendPointUpBonusLabel) return;
    if (bonusVal >= 1)
        friendPointUpBonusLabel->text(LocalizationManager::Format("SELECT_FP_NUM_UP", float(bonusVal) / 1000));
    friendPointUpBonusSprite->gameObject().isActive(bonusVal >= 1);
}

// Picks the picture by the number of servants: 1 is solo, 2 a pair, 3 the starting members, and
// any other number, 0 included, the limited one. It sets both objects itself, so it overrides what
// showKind switched on just before.
void PartyListViewIndicator::SetEventDeckPartyName(int32_t servantNum) {
    show(soloBaseObject, servantNum == 1);
    show(organizationNumObject, servantNum != 1);
    if (servantNum == 1) return picture(soloBaseObject, "solo_bg");
    picture(organizationNumObject, servantNum == 2 ? "pair_bg" : servantNum == 3 ? "startingonly_bg" : "limited_bg");
}
void PartyListViewIndicator::showKind(const PartyListViewItem& party) {
    bool isOrdinary = false;
    // Both go off first, because a case below switches on just what it needs; without this the
    // mark of the former party would stay.
    show(soloBaseObject, false);
    show(organizationNumObject, false);
    auto& rules = party.GetQuestRestriction();
    switch (party.GetMenuKind()) {
    case Kind::NO_SUPPORT_QUEST_START:
        show(soloBaseObject, true);
        picture(soloBaseObject, "specialparty_bg");
        break;
    case Kind::SUPPORT_ONLY_QUEST_START:
    case Kind::SINGLE_MEMBER_QUEST_START:
        show(soloBaseObject, true);
        picture(soloBaseObject, "solo_bg");
        break;
    case Kind::NUM_RESTRICTION_QUEST_START:
    case Kind::NUM_AND_POSITION_RESTRICTION_QUEST_START:
        show(organizationNumObject, true);
        // Without rules the object stays shown with the picture that it had last.
        if (rules) SetEventDeckPartyName(rules->GetServantNumRestriction());
        break;
    case Kind::FIX_SUPPORT_ONLY_QUEST_START:
    case Kind::FIX_SUPPORT_QUEST_START:
        show(organizationNumObject, true);
        if (!rules) break;
        if (rules->IsServantNum())
            SetEventDeckPartyName(rules->GetServantNumRestriction());
        else {
            // The quest's supports count beside the player's own places: 1 own place and 2
            // supports make 3, which gives the picture of the starting members.
            auto supports = table<NpcFollowerMaster>().GetQuestFollowerList(rules->questId, rules->questPhase);
            SetEventDeckPartyName(rules->GetMyServantNumRestriction() + int32_t(supports.size()));
        }
        break;
    default:
        // An ordinary party is one with no rules, or whose quest has no event deck number of 1 or
        // more. Only such a party shows its index and name; the others are marked by the picture
        // for a full party.
        isOrdinary = !rules || rules->GetUserEventDeckNum() < 1;
        if (!isOrdinary) SetEventDeckPartyName(BalanceConfig::DeckMemberMax);
    }
    show(indexBaseObject, isOrdinary);
    show(selectNameBaseObject, isOrdinary);
    write(selectNameLabel, isOrdinary ? LocalizationManager::Format("PARTY_ORGANIZATION_NAME", party.DeckName()) : "");
}
void PartyListViewIndicator::showCost(const PartyListViewItem& party) {
    auto kind = party.GetMenuKind();
    show(costBaseObject, kind != Kind::SUPPORT_ONLY_QUEST_START && kind != Kind::SINGLE_MEMBER_QUEST_START);
    auto& rules = party.GetQuestRestriction();
    auto limit = party.MaxCost(), ofQuest = rules ? rules->GetTotalCostRestriction() : 0;
    auto colour = text("PARTY_ORGANIZATION_COST_COLOR");
    // The quest's limit counts only if it is stricter: with a party limit of 100, a quest limit of
    // 80 shows 80 in the other colour, while 120 or 0 leaves 100.
    if (ofQuest > 0 && ofQuest < limit) {
        limit = ofQuest;
        colour = text("PARTY_ORGANIZATION_COST_RESTRICTION_COLOR");
    }
    write(maxCostLabel, colour + std::to_string(limit));
    write(splitCostLabel, colour + text("PARTY_ORGANIZATION_COST_SPLIT"));
    // The colour is text put before a number. It changes only after the limit and the split are
    // written, so that going over marks the party's cost alone.
    if (party.Cost() > limit) colour = text("PARTY_ORGANIZATION_COST_OVER_COLOR");
    write(selectCostLabel, colour + std::to_string(party.Cost()));
}

void PartyListViewIndicator::DrawPartyInfo(const PartyListViewItem* partyItem) {
    if (!partyItem) {
        for (auto& part :
             {soloBaseObject, organizationNumObject, indexBaseObject, selectNameBaseObject, costBaseObject})
            show(part, false);
        for (auto label : {selectNameLabel, maxCostLabel, splitCostLabel, selectCostLabel}) write(label, "");
        for (auto icon : {masterEquipIcon1, masterEquipIcon2}) {
            if (icon) icon->Clear();
        }
        // With the rules gone lentEquip() finds nothing, so no event outfit is drawn until
        // SetEventId is called again.
        questRestrictionInfo = nullptr;
        show(activeSprite, false);
        if (partyEventPointIndicator) partyEventPointIndicator->SetTotalDropItemList({});
        return;
    }
    showKind(*partyItem);
    showCost(*partyItem);
    auto player = UserGameMaster::getSelfUserGame();
    show(activeSprite,
         partyItem->GetMenuKind() == Kind::SELECT_PARTY && player && player->activeDeckId == partyItem->DeckId());
    if (auto equip = table<UserEquipMaster>().getEntityFromId(partyItem->UserEquipId())) {
        int32_t levelAsked = 0, highest = 0, image = 0;
        std::string name, detail;
        // Gives its five values through the parameters; only the picture is used here.
        equip->getEquipInfo(levelAsked, highest, name, detail, image);
        for (auto icon : {masterEquipIcon1, masterEquipIcon2}) {
            if (icon) icon->SetEquipItemImage(image);
        }
    }
    // False means draw without changing the choice; true flips it first.
    DrawEventLimitEquip(*partyItem, false);
    if (partyEventPointIndicator) partyEventPointIndicator->SetTotalDropItemList(partyItem->GetTotalEventPointInfo());
}

// ---- the outfit that an event lends
bool PartyListViewIndicator::IsEventOnlyEquip() const {
    auto event =
        questRestrictionInfo ? table<EventDetailMaster>().getEntityFromId(questRestrictionInfo->eventId) : nullptr;
    return event && event->IsEventOnlyEquip();
}
// Null when there are no rules, when the event is unknown or is not of this sort, or when the
// table finds no open entry.
Ref<EventEquipSkillReleaseEntity> PartyListViewIndicator::lentEquip() const {
    Ref<EventEquipSkillReleaseEntity> lent;
    // This test also makes sure that questRestrictionInfo is set before it is dereferenced.
    if (IsEventOnlyEquip())
        table<EventEquipSkillReleaseMaster>().tryGetOpenEventEquipSkillReleaseEntity(questRestrictionInfo->eventId,
                                                                                     lent);
    return lent;
}
// Ordinary parties use the place of their number less one, and event parties share the place after
// the last. If DeckMax were 10, party 3 would use place 2 and any event party place 10.
size_t PartyListViewIndicator::choiceOf(const PartyListViewItem& party) const {
    return size_t(party.IsSpecificMenuKind() ? BalanceConfig::DeckMax : party.DeckNum() - 1);
}
void PartyListViewIndicator::readChoices() {
    // Resizing fills only new places with LIMIT_EQUIP_USE. On a later read the choices in memory
    // stay unless the stored text has a number for them.
    useLimitEquip.resize(size_t(BalanceConfig::DeckMax) + 1, LIMIT_EQUIP_USE);
    std::istringstream stored(Preferences::plain().getText(SAVE_KEY_LIMIT_EQUIP));
    std::string piece;
    // A shorter text is fine: "0,1" sets the first two choices and leaves the rest as they are.
    for (auto& choice : useLimitEquip) {
        if (!std::getline(stored, piece, ',')) break;
        std::from_chars(piece.data(), piece.data() + piece.size(), choice); // what is no number changes nothing
    }
}
void PartyListViewIndicator::tintMasterEquip(Colour colour) {
    for (auto icon : {masterEquipIcon1, masterEquipIcon2}) {
        if (icon) icon->SetColor(colour);
    }
}
// Also undoes the tint, which would otherwise stay dark from an earlier event.
void PartyListViewIndicator::ClearEventLimitEquip() {
    if (limitMasterFormationButton) limitMasterFormationButton->gameObject().isActive(false);
    if (limitEquipIcon) limitEquipIcon->Clear();
    for (auto sprite : {limitEquipFixSprite, masterEquipBackSprite, masterEquipFrameSprite}) {
        if (sprite) sprite->spriteName("");
    }
    tintMasterEquip(ICON_NORMAL_COLOR);
}
void PartyListViewIndicator::DrawEventLimitEquip(const PartyListViewItem& partyItem, bool isChng) {
    auto lent = lentEquip();
    if (!lent) return ClearEventLimitEquip();
    auto eventPicture = [](Sprite* sprite, const char* name) {
        if (sprite) AtlasManager::SetEventUI(sprite, name);
    };
    if (limitEquipIcon) {
        limitEquipIcon->gameObject().isActive(true);
        limitEquipIcon->SetEquipItemImage(lent->overwriteEquipIconId);
    }
    eventPicture(masterEquipBackSprite, "event_emblem_dim");
    eventPicture(masterEquipFrameSprite, "event_emblem_frame");
    if (limitMasterFormationButton) limitMasterFormationButton->gameObject().isActive(!lent->isForceOverwrite());
    // A forced outfit leaves no choice, so this returns before any choice is read or flipped, and
    // isChng has no effect.
    if (lent->isForceOverwrite()) {
        tintMasterEquip(ICON_MASK_COLOR);
        return eventPicture(limitEquipFixSprite, "icon_equip_fixation");
    }
    // The exchange sets the flag and gives its old value, so the text is read once until the next
    // save. Reading again would overwrite unsaved flips.
    if (!std::exchange(isChkSave, true)) readChoices();
    // at() throws if the party's number is below 1 or above DeckMax + 1, instead of touching
    // memory outside the list.
    auto& choice = useLimitEquip.at(choiceOf(partyItem));
    // 0 becomes 1, and any other number, even an odd one from the stored text, becomes 0.
    if (isChng) choice = choice == LIMIT_EQUIP_USE ? LIMIT_EQUIP_NOT_USE : LIMIT_EQUIP_USE;
    bool isLentWorn = choice == LIMIT_EQUIP_USE;
    auto button = limitMasterFormationButton ? limitMasterFormationButton->get<Sprite>() : nullptr;
    eventPicture(button, isLentWorn ? "btn_skill_off" : "btn_skill_on");
    if (limitEquipIcon)
        limitEquipIcon->gameObject().isActive(isLentWorn); // both lie in one place: the worn one is seen
    tintMasterEquip(isLentWorn ? ICON_MASK_COLOR : ICON_NORMAL_COLOR);
    // Takes back the dim picture that was set above for both cases.
    if (!isLentWorn && masterEquipBackSprite) masterEquipBackSprite->spriteName("");
}
void PartyListViewIndicator::SetEventLimitEquipSetting() {
    if (!IsEventOnlyEquip() || !isChkSave) return; // where there is no choice, none is forgotten
    std::string all;
    // Writes the choices in their order with commas between, such as "0,1,0", which is the form
    // that readChoices splits.
    for (auto choice : useLimitEquip) all += (all.empty() ? "" : ",") + std::to_string(choice);
    Preferences::plain().setText(SAVE_KEY_LIMIT_EQUIP, all);
    Preferences::plain().save();
    // The next draw reads the text again, and a second save before that does nothing.
    isChkSave = false;
}
// Reads nothing from the preferences: until a draw has loaded the choices the list is empty and
// the answer is false. A forced outfit also gives false, as the player did not choose it.
bool PartyListViewIndicator::IsUseEventLimitEquipUserWill(const PartyListViewItem& partyItem) const {
    auto lent = lentEquip();
    auto choice = choiceOf(partyItem);
    return lent && !lent->isForceOverwrite() && choice < useLimitEquip.size() &&
           useLimitEquip[choice] == LIMIT_EQUIP_USE;
}
}
