// A row of the supports to choose from (follower_select_item_list_view_manager.h).
#include "engine/scene/motion.h"
#include "engine/scene/text_form.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/kinds/grade.h"
#include "game/common/kinds/status_rank.h"
#include "game/common/option_manager.h"
#include "game/friends/follower_select_item_list_view_manager.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_marge_up_val_info.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/event_item.h"
#include "game/ui/parts/friend_icon.h"
#include "game/ui/parts/range_labels.h"
#include "game/ui/parts/servant_command_cards.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/skill_icon.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/text_place.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/ui/parts/ui_icon_label.h"
#include "game/userdata/user_account.h"

namespace game {
FIELDS(FollowerSelectItemListViewObject, baseSprite, typeTextSprite, maskSprite, lockMarkSprite, svtProfileBackSpr,
       recommendedIcon, numberOfUsabletimesSprite, friendChocolateSprite, servantFaceIcon, playerNameLabel,
       loginDataLabel, friendPointData2Label, campaignLabel, maskMessageLabel, warningMessageLabel, messageLabel,
       numberOfUsabletimesLabel, playerLevelIconLabel, friendPointIconLabel, svtNameRangeLabel, svtNpRangeLabel,
       svtNpCommandCard, eventUpValIcon, skillBaseList, skillIconList, skillLevelIconLabelList, svtCommandCardList,
       supportInfoButton, warningBase, playerProfileObj, numberOfUsabletimes, recommendedUser, warningIcon, gradeIcon,
       servantClassCompatibilityIcon)
CALLABLE(FollowerSelectItemListViewObject, OnClickSelect, OnLongPush, OnLongPushEquip, OnLongPushSkill1,
         OnLongPushSkill2, OnLongPushSkill3, OnClickSupport)

using Type = Follower::Type;
using ResultKind = FollowerSelectItemListViewManager::ResultKind;

// ---- touches
static void hear(GameObject* place, Component* cell, const char* held) {
    // A place that isn't in the layout, or has no UITouchPress, is passed over and simply can't be
    // held.
    auto press = place ? place->get<UITouchPress>() : nullptr;
    if (!press) return;
    press->onLongPress.add(cell, held);
    // An inner place takes the touch for itself, so its tap has to be led on to choosing the row.
    // The cell's own tap comes through the manager's OnClickListView and isn't added here.
    if (place != &cell->gameObject()) press->onClick.add(cell, "OnClickSelect");
}
void FollowerSelectItemListViewObject::wake() {
    ListViewObject::wake();
    hear(&gameObject(), this, "OnLongPush");
    hear(gameObject().find("equipPlace"), this, "OnLongPushEquip");
    // Handlers are bound by name. If one of these methods is renamed, its string must follow, and
    // the compiler won't notice if it doesn't.
    static const char* const held[] = {"OnLongPushSkill1", "OnLongPushSkill2", "OnLongPushSkill3"};
    // Ends with the shorter of the two, so a layout with fewer than three skill places works too.
    for (size_t i = 0; i < skillBaseList.size() && i < std::size(held); ++i) hear(&skillBaseList[i], this, held[i]);
}
// A cell without a row tells nothing. The cast isn't checked, so these cells belong only in a list
// of FollowerSelectItemListViewManager.
static void tell(ListViewObject& cell, ResultKind kind) {
    if (cell.GetItem()) static_cast<FollowerSelectItemListViewManager*>(cell.Manager())->tell(kind, cell.Index());
}
void FollowerSelectItemListViewObject::OnClickSelect() { tell(*this, ResultKind::NONE); }
void FollowerSelectItemListViewObject::OnLongPush() { tell(*this, ResultKind::SERVANT_STATUS); }
void FollowerSelectItemListViewObject::OnLongPushEquip() { tell(*this, ResultKind::SERVANT_EQUIP_STATUS); }
void FollowerSelectItemListViewObject::OnClickSupport() { tell(*this, ResultKind::SUPPORT_INFO); }
void FollowerSelectItemListViewObject::holdSkill(int32_t place) {
    auto leader = row() ? row()->ServantLeader() : nullptr;
    // The skills of a hidden support are masked in the row, so holding one must not open its
    // details. An empty place isn't stopped here.
    if (leader && leader->IsHideSupport()) return;
    // Counts on from the first skill's result, so the three values must stay next to each other in
    // ResultKind: place 2 gives SERVANT_SKILL3_STATUS.
    tell(*this, ResultKind(int32_t(ResultKind::SERVANT_SKILL1_STATUS) + place));
}
void FollowerSelectItemListViewObject::slideIn() {
    // The manager waits for this Delay plus BASE_MOVE_TIME before it reports the end, with the
    // delay written there as a number of its own.
    constexpr float Distance = 1100, Delay = 0.1f;
    // Set aside at once and not after the delay, or the row would first be seen at rest. Only
    // dispObject moves; the cell keeps its place in the list.
    dispObject->localPosition({Distance, 0, 0});
    Motion::moveTo(*dispObject, {{"position", Vec3(0)},
                                 {"islocal", true},
                                 {"time", BASE_MOVE_TIME},
                                 {"delay", Delay},
                                 {"easetype", "easeInOutQuad"}});
}

// ---- what it shows
static void show(auto& part, bool isOn) { part->gameObject().isActive(isOn); }

// Runs again on the same cell, for instance when the party changes, so each helper has to switch
// off or empty what no longer applies and not only set what does.
void FollowerSelectItemListViewObject::show() {
    if (!row()) return;
    auto leader = row()->ServantLeader();
    // An id below 1 counts as an empty place, so the helpers that get the leader only need to test
    // for null.
    if (leader && leader->svtId < 1) leader = nullptr;
    showPlayer();
    // A place without a servant can still hold equipment, which the other branch shows alone.
    if (leader)
        servantFaceIcon->Set(leader, row()->IconInfo1(), row()->IconInfo2(), false);
    else
        servantFaceIcon->SetEquipDangling(row()->EquipInfo());
    servantFaceIcon->takeTurns();
    showServant(leader);
    showDevice(leader);
    showSkills(leader);
    showPoints();
    showWarnings(leader);
    showBoostItems();
}
void FollowerSelectItemListViewObject::showPlayer() {
    auto& item = *row();
    auto& player = item.FollowerData();
    auto type = item.FollowerType();
    bool isNpc = item.IsNpc();
    // Fetched from the row again, as this method needs it only to learn whether the support is
    // hidden.
    auto leader = item.ServantLeader();
    playerProfileObj->isActive(!isNpc);
    // The namespace is needed: inside the class a bare show finds the member without parameters,
    // which hides the free function.
    game::show(supportInfoButton, !isNpc);
    game::show(svtProfileBackSpr, !isNpc);
    // Blank for a lent servant and for a hidden support. The text must be set before the badge is
    // placed further down, since its width is measured there.
    playerNameLabel->text(isNpc || (leader && leader->IsHideSupport()) ? "" : player.userName);
    loginDataLabel->text(isNpc
                             ? ""
                             : LocalizationManager::Format("TIME_BEFORE_TITLE_COLOR",
                                                           LocalizationManager::GetBeforeTime(player.getUpdatedAt())));
    if (isNpc)
        playerLevelIconLabel->Clear();
    else
        playerLevelIconLabel->Set(IconKind::LEVEL, player.userLv);

    // IsNpc is asked first, so a lent servant gets the support sign whatever its exact type. A
    // player who is neither friend nor followed gets null, which hides the sign.
    const char* sign = isNpc                  ? "icon_support_01"
                       : type == Type::FRIEND ? "icon_friend"
                       : type == Type::FOLLOW ? "icon_follow"
                                              : nullptr;
    game::show(typeTextSprite, sign);
    if (sign) {
        typeTextSprite->spriteName(sign);
        typeTextSprite->makePixelPerfect();
    }
    // Without a sign the name starts 56 units further left and takes up the room that the sign
    // would need.
    constexpr float BehindSign = -300, AtSign = -356;
    // Must come before the badge is placed, which starts from this label's x.
    playerNameLabel->gameObject().localPosition({sign ? BehindSign : AtSign, 56, 0});
    game::show(lockMarkSprite, item.IsLockUser());
    auto grade = Grade::GetKind(player);
    auto background = isNpc ? "img_listbg_02" : Grade::GetFollowerBgImage(grade);
    if (background) AtlasManager::SetGradeIcon(baseSprite, background);
    game::show(gradeIcon, !isNpc);
    // The grade goes in before its size is asked for in the next step.
    gradeIcon->Set(grade);
    auto& badge = gradeIcon->gameObject();
    // Puts the badge's middle half its width past the end of the name. With the label at -300,
    // text that ends at 120 and a badge 40 wide, x is -300 + 120 + 20 = -160. Its y stays as it
    // was.
    badge.localPosition({playerNameLabel->gameObject().localPosition().x + textPlace(*playerNameLabel).right +
                             gradeIcon->GetGradeLocalSize().x / 2,
                         badge.localPosition().y, 0});

    // Four things must come together: a friend, some text, the player's option and the row's own
    // flag. If one fails, the label is emptied as well as hidden.
    bool isTold =
        type == Type::FRIEND && !player.message.empty() && OptionManager::GetMessageDisp() && item.IsMessageDisp();
    game::show(messageLabel, isTold);
    messageLabel->text(isTold ? player.message : "");
    recommendedUser->isActive(item.isRecommendedUser());
    game::show(recommendedIcon, item.IsRecommended());
}
void FollowerSelectItemListViewObject::showServant(const Ref<ServantLeaderInfo>& leader) {
    bool isHidden = leader && leader->IsHideSupport();
    svtNameRangeLabel->Set(!leader    ? text("COMMON_NO_ENTRY")
                           : isHidden ? text("SERVANT_HIDE_NAME")
                                      : row()->SvtNameText());
    // The command cards would give a hidden servant away, so they are cleared just as for an empty
    // place.
    if (leader && !isHidden)
        svtCommandCardList->Set(leader->svtId, leader->commandCardParam, leader->getCommandCodeIdList(),
                                CollectionStatus::Kind::GET, AtlasManager::CARD_ICON_TYPE::M);
    else
        svtCommandCardList->Clear();
}
void FollowerSelectItemListViewObject::showDevice(const Ref<ServantLeaderInfo>& leader) {
    Ref<TreasureDvcInfo> device;
    // The call fills device through its parameter. Both its answer and the pointer are tested,
    // because device is dereferenced from here on.
    if (!leader || !leader->getTreasureDeviceInfo(device) || !device) {
        // A servant without a device leaves the text blank, while an empty place says that there
        // is no entry.
        svtNpRangeLabel->Set(leader ? "" : LocalizationManager::GetNoEntryName());
        return svtNpCommandCard->Clear();
    }
    auto type = row()->FollowerType();
    bool isHidden = leader->IsHideSupport();
    auto name = deviceNameOf(*leader, *device);
    // The order of the cases matters. NPC_NO_TD comes first and wins over a hidden support. Among
    // the rest, NOT_FRIEND wins over the level, so the disabled colour shows even at a high one;
    // otherwise a level icon of 2 gives NP_MAX_COLOR_NAME and one of 1 gives NP_COLOR_NAME.
    std::string words;
    if (type == Type::NPC_NO_TD)
        words = LocalizationManager::Format("NP_DISABLE_COLOR_NAME", text("NP_HIDE_NAME"));
    else if (isHidden)
        words = text("NP_HIDE_NAME_LEVEL");
    else
        words = LocalizationManager::Format(type == Type::NOT_FRIEND                   ? "NP_DISABLE_COLOR_NAME"
                                            : leader->getTreasureDeviceLevelIcon() > 1 ? "NP_MAX_COLOR_NAME"
                                                                                       : "NP_COLOR_NAME",
                                            name);
    // No strength sign for a hidden support, whose device it would hint at, nor for a device that
    // isn't used.
    auto icon = isHidden || leader->IsNotUsedTreasureDeice()
                    ? nullptr
                    : StrengthStatus::getIconName(StrengthStatus::Kind(device->strengthStatus));
    // A null icon is turned into an empty text, since a string can't be made from a null pointer.
    svtNpRangeLabel->Set(words, icon ? icon : "");
    if (isHidden)
        svtNpCommandCard->SetHide();
    else
        svtNpCommandCard->Set(device);
}
void FollowerSelectItemListViewObject::showSkills(const Ref<ServantLeaderInfo>& leader) {
    List<Ref<SkillInfo>> skills;
    // Without a leader the list stays absent and the count 0, so the loop below just switches the
    // places off.
    if (leader) leader->getSkillInfo(skills);
    // Starts with no more skills than the cell has places, then drops the free ones at the end:
    // ids 101, 0, 103 keep three places, and 101, 0, 0 keep one.
    size_t count = skills ? std::min(skills.size(), skillIconList.size()) : 0;
    while (count && skills[count - 1]->id < 1) --count; // free places between skills stay
    bool isHidden = leader && leader->IsHideSupport();
    // Goes over the cell's places and not over the skills, so that places left on by an earlier
    // row are switched off.
    for (size_t i = 0; i < skillIconList.size(); ++i) {
        skillBaseList[i].isActive(i < count);
        if (i >= count) continue;
        auto& skill = *skills[i];
        // A hidden support still shows how many skills there are, but neither which ones nor their
        // levels.
        if (isHidden) {
            skillIconList[i].SetHide();
            skillLevelIconLabelList[i].Clear();
            continue;
        }
        skillIconList[i].Set(skill.id, skill.lv, skill.strengthStatus, skill.skillRecord);
        skillLevelIconLabelList[i].Set(IconKind::FOLLOWER_SKILL_LEVEL, skill.lv);
    }
}
void FollowerSelectItemListViewObject::showPoints() {
    auto& item = *row();
    // SvtId is 0 in an empty place, and then no friend points are shown.
    bool isThere = item.SvtId() > 0;
    // Switches the label's parent, so that what stands around the number goes with it.
    friendPointIconLabel->gameObject().parent()->isActive(isThere);
    if (isThere)
        friendPointIconLabel->Set(IconKind::FOLLOWER_FRIEND_POINT, item.basePoints());
    else
        friendPointIconLabel->Clear();
    // Zero in an empty place, and the text below appears only above zero, so a party that adds
    // nothing leaves no "+0" behind.
    auto more = isThere ? item.morePoints() : 0;
    friendPointData2Label->text(more > 0 ? LocalizationManager::Format("FOLLOWER_SELECT_TYPE_POINT_UP", more) : "");
    auto& campaign = item.FriendPointCampaign();
    // The campaign's value is in thousandths: 1500 is shown as 1.5.
    campaignLabel->text(
        campaign ? LocalizationManager::Format("FOLLOWER_SELECT_FRIEND_POINT_CAMPAIGN", float(campaign->value) / 1000)
                 : "");
    eventUpValIcon->Set(item.EventUpValItemList());
}
void FollowerSelectItemListViewObject::showWarnings(const Ref<ServantLeaderInfo>& leader) {
    auto& item = *row();
    // A barred row isn't also reported as a servant used twice, so at most one of the two warnings
    // is seen.
    bool isBarred = item.IsQuestRestriction(), isTwice = !isBarred && item.IsUniqueSvtRestriction();
    game::show(maskSprite, isBarred);
    maskMessageLabel->text(isBarred ? text("FOLLOWER_SELECT_QUEST_RESTRICTION_WARNING") : "");
    warningBase->isActive(isTwice);
    warningIcon->SetFast(isTwice);
    warningMessageLabel->text(isTwice ? text("FOLLOWER_SELECT_QUEST_RESTRICTION_WARNING2") : "");
    auto servant = leader ? table<ServantMaster>().getEntityFromId(leader->svtId) : nullptr;
    auto phase = table<QuestPhaseMaster>().getEntityFromId(item.Offer().questId, item.Offer().questPhase);
    // The class sign gives way to either warning. It is also left out for a hidden support, whose
    // class it would betray.
    if (servant && phase && !isBarred && !isTwice && !leader->IsHideSupport())
        servantClassCompatibilityIcon->SetIcon(servant->classId, phase->classIds,
                                               ServantClassCompatibilityIconComponent::DispMode::SUPPORT);
    else
        servantClassCompatibilityIcon->Clear();
}
void FollowerSelectItemListViewObject::showBoostItems() { // an event's gift for the support's player
    using Flag = EventDetailEntity::Flag;
    auto& rules = row()->Offer().questRestrictionInfo;
    // The event comes from the quest's restriction info and not from the event setup. Without that
    // info there is no detail and so no gift.
    auto detail = rules ? table<EventDetailMaster>().getEntityFromId(rules->eventId) : nullptr;
    auto loader = ServantAssetLoadManager::Instance();
    // detail is tested first because the calls after it use it. Lent servants are left out, as
    // there is no player to receive the gift.
    bool isOffered = detail && TitleInfoControl::IsEnableEventShopButton(detail) &&
                     detail->HasFlag(Flag::FRIEND_POINT_BOOST_ITEM) && !row()->IsNpc() &&
                     !(loader && loader->IsRetryTransition());
    numberOfUsabletimes->isActive(isOffered);
    // Past this line rules can't be null: isOffered needs a detail, and that was looked up only
    // with rules at hand.
    if (!isOffered) return;
    auto used = table<EventBoostItemUsedMaster>().GetUsedCount(rules->eventId, row()->FollowerId());
    // No record for this player in this event means that nothing has been used. With a maximum of
    // 3 and a count of 1, 2 are left.
    auto left = BalanceConfig::MaxFriendChocolateUse - (used ? used->count : 0);
    numberOfUsabletimesLabel->text(text("FOLLOWER_SELECT_FRIEND_CHOCO_REMAINING_COUNT_PREFIX_TEXT") +
                                   std::to_string(left) +
                                   text("FOLLOWER_SELECT_FRIEND_CHOCO_REMAINING_COUNT_SUFFIX_TEXT"));
    // The colours are kept among the texts, under the common beginning joined with the key. The
    // inner call needs its engine:: because a bare colour would name this lambda, which can't be
    // used while it is being made.
    auto colour = [](const char* key) {
        Colour read(1);
        engine::colour(text(std::string("FOLLOWER_SELECT_FRIEND_CHOCO_") + key), read);
        return read;
    };
    // With 0 left both sprites take the same unavailable colour; otherwise each has one of its
    // own.
    numberOfUsabletimesSprite->colour(colour(left ? "AVAILABLE_COLOR" : "UNAVAILABLE_COLOR"));
    friendChocolateSprite->colour(colour(left ? "DEFAULT_COLOR" : "UNAVAILABLE_COLOR"));
}
}
