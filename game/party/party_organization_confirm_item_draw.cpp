/*
 * SetItem carries the drawing: showWho writes face, support marks and command cards, then the
 * place plate is set, then showObjection puts up at most one message. Its result goes on to
 * showAffinity, which leaves the class icon out for a member that has an objection. An icon is
 * filled again and again, so each step also blanks what the member before it left behind. The
 * widths that long messages are squeezed into are measured once in wake. Two static helpers fill
 * whole rows of such icons.
 */
#include "game/party/party_organization_confirm_item_draw.h"
#include "game/assets/atlas_manager.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/common/kinds/follower.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/party/party_list_view_item.h"
#include "game/party/party_organization_root_component.h"
#include "game/party/squeezed_text.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/small_icons.h"

namespace game {
FIELDS(PartyOrganizationConfirmItemDraw, baseSprite, servantFaceIcon, memberTypeBaseSprite, memberTypeSprite,
       supportSprite, typeSprite, commandLabelList, restrictionMaskSprite, restrictionMaskMessageText,
       restrictionWarningBase, restrictionWarningIcon, restrictionWarningMessageLabel, servantClassCompatibilityIcon)

GameObject& PartyOrganizationConfirmItemDraw::build() {
    // An object that already has a face icon below it keeps its own layout, so the common look is
    // not laid over it.
    if (!gameObject().find("servantFaceIcon")) takeLook(gameObject(), "Party/MemberIcon");
    return gameObject();
}
void PartyOrganizationConfirmItemDraw::wake() {
    // A missing label leaves its width at 0, the same value that is handed to writeSqueezed when a
    // message is not to be scaled.
    if (restrictionMaskSprite && restrictionMaskMessageText)
        restrictionMaskMessageWidth = roomOf(*restrictionMaskMessageText);
    if (restrictionWarningBase && restrictionWarningMessageLabel)
        restrictionWarningMessageWidth = roomOf(*restrictionWarningMessageLabel);
}

// ---- who it is
static int32_t prescribedPicture(const PartyOrganizationListViewItem& item) {
    // The result is -1 when the quest has no rules. A heroine is looked up through her user data;
    // if none is found, she goes by servant id like everyone else.
    auto& rules = item.QuestRestriction();
    if (!rules) return -1;
    auto heroine =
        item.Servant()->checkIsHeroineSvt() ? table<UserServantMaster>().getHeroineData(item.SvtId()) : nullptr;
    return heroine ? rules->ConvertOverwriteImageLimitCount(*heroine)
                   : rules->ConvertOverwriteImageLimitCount(item.SvtId());
}
// NPC is tested first and so wins over the follower type. For other types the empty name makes
// showWho hide the sprite.
static std::string kindOfSupport(const FollowerInfo& support) {
    if (support.IsNpc()) return "icon_support_01";
    if (Follower::Type::FRIEND == support.FollowerType()) return "icon_friend";
    return Follower::Type::FOLLOW == support.FollowerType() ? "icon_follow" : "";
}

// The first matching case wins, and a support with data must be tested before a support place
// without. Names a case does not set stay empty and are still written below, which removes the
// marks of an earlier member.
void PartyOrganizationConfirmItemDraw::showWho(const PartyOrganizationListViewItem& item) {
    std::string kind, mark, ground;
    bool hasCards = false;
    if (item.IsFollower() && item.FollowerData()) {
        servantFaceIcon->Set(item.ServantLeader(), nullptr, nullptr, false);
        kind = kindOfSupport(*item.FollowerData());
        mark = "icon_support_02";
        hasCards = true;
    } else if (item.IsFollower()) {
        servantFaceIcon->Clear();
        ground = "formation_support_small";
    } else if (item.UserServant()) {
        servantFaceIcon->Set(item.UserServant(), item.GetEquipList(), item.QuestRestriction());
        if (item.IsEventJoin()) mark = "icon_eventjoin_02";
        hasCards = true;
    } else if (item.Servant()) {
        // Here there is servant data but no user servant, so the picture comes from the id, limit
        // count and quest rules. hasCards stays false and the card labels go blank.
        servantFaceIcon->Set(item.SvtId(), item.SvtLimitCount(), prescribedPicture(item), 0, nullptr, nullptr,
                             CollectionStatus::Kind::GET, false, false);
    } else {
        servantFaceIcon->Clear();
        ground = "formation_blank_small";
    }
    if (typeSprite) {
        typeSprite->gameObject().isActive(!kind.empty());
        typeSprite->spriteName(kind);
        if (!kind.empty()) typeSprite->makePixelPerfect();
    }
    if (supportSprite) supportSprite->spriteName(mark);
    if (baseSprite) {
        // A ground is named only in the cases that clear the face, so the base sprite shows just
        // for empty places.
        baseSprite->isEnabled(!ground.empty());
        baseSprite->spriteName(ground);
    }
    // Labels beyond the cards are emptied: with three cards and five labels, labels 0 to 2 get
    // numbers and 3 and 4 become blank.
    auto cards = hasCards ? orEmpty(item.GetCommandCardList()) : List<int32_t>::empty();
    for (size_t i = 0; i < commandLabelList.size(); ++i)
        commandLabelList[i].text(i < cards.size() ? std::to_string(cards[i]) : "");
}

void PartyOrganizationConfirmItemDraw::SetItem(const Item& item, DispMode mode) {
    // A null item also leaves the former look in place. The modes other than INVISIBLE are all
    // drawn alike.
    if (!item || mode == DispMode::INVISIBLE) return;
    showWho(*item);
    if (memberTypeBaseSprite && memberTypeSprite) {
        // Index counts from 0 but the sprite names from 1, so index 0 shows member_txt_1.
        bool isInFront = item->Index() < BalanceConfig::DeckMainMemberMax;
        memberTypeBaseSprite->spriteName(isInFront ? "formation_txtbg_02" : "formation_txtbg_03");
        memberTypeSprite->spriteName("member_txt_" + std::to_string(item->Index() + 1));
        memberTypeSprite->makePixelPerfect();
    }
    // Without a mask sprite the objections are not checked at all, warnings included, and the
    // member counts as unmarked.
    showAffinity(*item, restrictionMaskSprite && showObjection(*item));
}

// ---- what keeps it from taking part
bool PartyOrganizationConfirmItemDraw::showObjection(PartyOrganizationListViewItem& item) {
    // The order of the tests is their priority, since only the first hit is shown. Tired is 10,
    // 64, 140 and 255 divided by 255, about 0.04, 0.25, 0.55 and 1.
    static const Colour Black(0, 0, 0, 1), Tired = Colour(0x0a, 0x40, 0x8c, 255) / 255.f;
    if (item.IsLeave())
        SetMaskMessage(text("SELECT_NO_SORTIE"), Black, false, "img_frames_mask03");
    else if (item.IsQuestRestriction())
        SetMaskMessage(text("PARTY_ORGANIZATION_QUEST_RESTRICTION_WARNING"), Black, true, "img_frames_mask03");
    else if (item.IsUniqueSvtRestriction())
        SetWarningMessage(text("PARTY_ORGANIZATION_QUEST_RESTRICTION_WARNING2"), true);
    else if (item.IsFixedSupportPositionRestriction())
        SetWarningMessage(text("PARTY_ORGANIZATION_QUEST_RESTRICTION_WARNING3"), true);
    else if (item.IsFixedMyServantPositionRestriction())
        SetWarningMessage(text("PARTY_ORGANIZATION_QUEST_RESTRICTION_WARNING4"), true);
    else if (item.FatigureTime() >= 0 && item.FatigureTime() > serverTime())
        SetMaskMessage(text("SELECT_NO_SORTIE_REASON_FATIGUE"), Tired, false, "img_frames_mask07");
    else {
        // A negative time means no fatigue to wait for. A time the server clock has reached, such
        // as 1000 at 1000, is cleared in the item itself, which is why the item is not const here.
        if (item.FatigureTime() >= 0) item.ClearFatigure();
        ClearMessage();
        return false;
    }
    return true;
}
void PartyOrganizationConfirmItemDraw::SetMaskMessage(const std::string& message, Colour maskColor, bool isScale,
                                                      const std::string& maskName) {
    // Clearing first makes mask and warning replace each other, as SetWarningMessage does the
    // same.
    ClearMessage();
    if (!restrictionMaskSprite) return;
    restrictionMaskSprite->gameObject().isActive(true);
    restrictionMaskSprite->spriteName(maskName.empty() ? "img_frames_mask03" : maskName);
    restrictionMaskSprite->colour(maskColor);
    if (restrictionMaskMessageText)
        writeSqueezed(*restrictionMaskMessageText, message, isScale ? restrictionMaskMessageWidth : 0);
}
void PartyOrganizationConfirmItemDraw::SetWarningMessage(const std::string& message, bool isScale) {
    ClearMessage();
    if (!restrictionWarningBase) return;
    restrictionWarningBase->isActive(true);
    if (restrictionWarningIcon) restrictionWarningIcon->SetFast();
    if (restrictionWarningMessageLabel)
        writeSqueezed(*restrictionWarningMessageLabel, message, isScale ? restrictionWarningMessageWidth : 0);
}
void PartyOrganizationConfirmItemDraw::ClearMessage() {
    if (restrictionMaskSprite) restrictionMaskSprite->gameObject().isActive(false);
    if (restrictionMaskMessageText) restrictionMaskMessageText->text("");
    if (restrictionWarningIcon) restrictionWarningIcon->Clear();
    if (restrictionWarningMessageLabel) restrictionWarningMessageLabel->text("");
    if (restrictionWarningBase) restrictionWarningBase->isActive(false);
}

// ---- against the enemies
List<int32_t> enemyClassesOfParty() {
    // The scene is checked before its root is fetched as this type. A quest id or phase of 0
    // counts as no quest and gives an absent list.
    if (!MeridelSceneManager::checkNowScene(SceneList::Type::PartyOrganization)) return {};
    auto root = MeridelSceneManager::getNowSceneRootComponent<PartyOrganizationRootComponent>();
    auto setup = root ? root->GetBattleSetupInfo() : nullptr;
    if (!setup || !setup->questId || !setup->questPhase) return {};
    auto phase = table<QuestPhaseMaster>().getEntityFromId(setup->questId, setup->questPhase);
    return phase ? phase->classIds : List<int32_t>();
}
void PartyOrganizationConfirmItemDraw::showAffinity(const PartyOrganizationListViewItem& item, bool isMarked) {
    if (!servantClassCompatibilityIcon) return;
    auto leader = item.ServantLeader();
    // A support without a leader, or with a hidden one, must not give away its class.
    bool isHidden = item.IsFollower() && (!leader || leader->IsHideSupport());
    auto enemies = enemyClassesOfParty();
    if (isHidden || isMarked || !item.ClassId() || !enemies) return servantClassCompatibilityIcon->Clear();
    servantClassCompatibilityIcon->SetIcon(item.ClassId(), enemies,
                                           ServantClassCompatibilityIconComponent::DispMode::LIST);
}

// The party must not be null. Icon i takes member i, and an icon whose member is null keeps its
// former look.
void PartyOrganizationConfirmItemDraw::showParty(const PartyIcons& icons, const Ref<PartyListViewItem>& party) {
    for (size_t i = 0; i < icons.size(); ++i) icons[i].SetItem(party->GetMember(int32_t(i)), DispMode::VALID);
}
void PartyOrganizationConfirmItemDraw::SetPartyIcon(
    const std::vector<Item>& itemList, const WiredList<PartyOrganizationConfirmItemDraw>& supportMemberObjectList,
    GameObject* supportMemberBase) {
    for (size_t i = 0; i < supportMemberObjectList.size(); ++i) {
        auto& icon = supportMemberObjectList[i];
        // Icons beyond the list are switched off, so a shorter list after a longer one leaves no
        // stale members.
        icon.gameObject().isActive(i < itemList.size());
        if (i < itemList.size()) icon.SetItem(itemList[i], DispMode::VALID);
    }
    if (!supportMemberBase) return;
    auto at = supportMemberBase->localPosition();
    // Icons stand 120 apart, so the row moves left by 60 for each one after the first: one item
    // gives 0, two give -60, three give -120. The x is set outright and not added to, so repeated
    // calls do not drift.
    supportMemberBase->localPosition({ICON_OFFSET_SIZE * (1 - int32_t(itemList.size())), at.y, at.z});
}
}
