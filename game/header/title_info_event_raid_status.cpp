/*
 * Shows one boss of a raid as a row with icon, health or defeat count, and the slide animations
 * that bring it in, out or on to the next boss. Setup stores the raid and the day, and UpdateDisp
 * picks the icon: past days by won or lost, the current day through showCurrent. A jumble raid
 * adds dots and a countdown, which update keeps fresh until the terminal scene is loaded anew. The
 * slides share two stored places, so takePlaces has to run before FrameIn or FrameOut.
 */
#include "game/header/title_info_event_raid_status.h"
#include "engine/view/collider.h"
#include "game/common/helpers/show_part.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/header/event_info_counters.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_super_boss.h"
#include "game/net/requests/top_home_request.h"
#include "game/quest/quest_check.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(TitleInfoEventRaidStatusComponent, raidBossIconSp, raidBossHp, raidBossName, raidBossHpHead, raidBossStatus,
       raidBattle, subGroupBattleId, subGroupBase, subGroup, subGroupPartition, subGroupGrid, subGroupCount)
CALLABLE(TitleInfoEventRaidStatusComponent, onClick, EntryAnim)
static constexpr int32_t BattleColour = 0x600934, WinColour = 0x2a60cc, LastColour = 0x4c3816;
static constexpr Colour ICON_MASK_COLOR{0.4f, 0.4f, 0.4f, 1};

// An id of 0 or less means there is no such quest, and the answer is no without asking the quest
// check.
static bool isReleased(int32_t questId) {
    return questId > 0 && clsQuestCheck::Instance().IsQuestRelease(questId, -1, CondType::Kind::NONE);
}
static bool isCleared(int32_t questId) { return questId > 0 && clsQuestCheck::Instance().IsQuestClear(questId, false); }

void TitleInfoEventRaidStatusComponent::Setup(const Ref<EventRaidEntity>& raid, int32_t war, int32_t day, bool isJumble,
                                              bool isReprint) {
    eventRaidEntity = raid;
    warId = war;
    isJumbleRaid = isJumble;
    isReprintLastWarRaid = isReprint;
    if (raid) {
        currentDay = day;
        gameObject().name(gameObject().name() + std::to_string(day));
        auto detail = eventDetailOf(raid->eventId);
        isRaidDefeatCount = detail && detail->isRaidDefeatCount();
        eventBossStatusUiEntity = table<EventBossStatusUiMaster>().GetEntityFromEventIdAndIndex(raid->eventId, day);
    }
    // The dots must exist before UpdateDisp, since showJumble turns them on and off.
    if (isJumbleRaid) makeDots();
    UpdateDisp();
    // This comes after UpdateDisp, which may turn the row on; FrameIn turns it on again when it
    // slides in.
    if (isJumbleRaid) gameObject().isActive(false); // it comes in
}

void TitleInfoEventRaidStatusComponent::makeDots() {
    setEventPicture(subGroup, "event_raid_sub_group_front");
    setEventPicture(subGroupBase, "event_raid_sub_group_back");
    setEventPicture(subGroupPartition, "event_raid_sub_group_partition");
    setEventPicture(raidBattle, RAIDBOSS_ICON_SPNAME_STATUS_01);
    // These parts start hidden, and showJumble brings back the ones that suit a boss that is
    // waiting or being fought.
    show(raidBossName, false);
    show(raidBossHpHead, false);
    show(raidBossHp, false);
    show(raidBattle, false);
    show(raidBossStatus, false);
    if (!subGroupBase || !subGroupGrid) return;
    // Only missing dots are added, so when AnimFrameOutEnd runs Setup again for the next boss the
    // count stays the same.
    while (int32_t(dots_.size()) < subGroupCount)
        dots_.push_back(&copy(subGroupBase->gameObject(), &subGroupGrid->gameObject()));
    subGroupGrid->reposition();
    show(subGroupBase, false);
}

// The event's own colour wins over the one passed in. With neither, the label keeps the colour it
// has.
void TitleInfoEventRaidStatusComponent::SetOutlineColor(Label* label, std::optional<int32_t> ownColour) {
    if (!label) return;
    if (eventBossStatusUiEntity)
        label->effectColour(eventBossStatusUiEntity->GetTextEffectColor());
    else if (ownColour)
        label->effectColour(colourOf(*ownColour));
}

void TitleInfoEventRaidStatusComponent::UpdateDisp() {
    if (!eventRaidEntity) return;
    auto& raid = *eventRaidEntity;
    // A boss whose day is still to come isn't shown. From here on the raid's day is the current
    // one or a past one.
    gameObject().isActive(currentDay >= raid.day);
    if (currentDay < raid.day) return;
    auto row = raid.getTotalEventRaidEntity();
    auto total = row ? row->totalDamage : 0;
    if (auto collider = raidBossIconSp->get<Collider>()) collider->isEnabled(true);

    const char* prefix = nullptr;
    if (raid.day == currentDay) {
        prefix = showCurrent(total);
        // showCurrent gives nothing both for a boss it has hidden and for one already beaten.
        // Without this check a hidden one would go on to get a won or lost icon.
        if (!gameObject().isActive()) return;
    }
    if (!prefix) {
        prefix = raid.isCleard() ? RAIDBOSS_ICON_SPNAME_PREFIX_WIN : RAIDBOSS_ICON_SPNAME_PREFIX_LOSE;
        if (raid.isCleard() && isRaidDefeatCount) SetOutlineColor(raidBossHp, WinColour);
    }
    auto number = std::to_string(raid.iconId);
    // Compares the text, not the pointers, as equal literals need not share an address.
    bool isLast = prefix == std::string_view(RAIDBOSS_ICON_SPNAME_PREFIX_LAST);
    // If there is no picture for the last battle, the ordinary battle picture with the same number
    // takes its place.
    if (!showEventPicture(raidBossIconSp, prefix + number) && isLast) // only raids that count defeats need to have it
        showEventPicture(raidBossIconSp, RAIDBOSS_ICON_SPNAME_PREFIX_BATTLE + number);
}

// Fills the texts for today's boss and chooses between the battle and the last-battle icon. A boss
// whose last quest is cleared gives nothing, so UpdateDisp treats it like a past day.
const char* TitleInfoEventRaidStatusComponent::showCurrent(int64_t total) {
    auto& raid = *eventRaidEntity;
    auto lastQuestId = table<EventRaidMaster>().GetRaidDeadQuestId(raid.eventId, raid.day);
    // Jumble is asked first: such a raid shows the health that is left even if the event counts
    // defeats.
    if (isJumbleRaid) {
        showJumble(total);
    } else if (isRaidDefeatCount) {
        show(raidBossHp, true);
        raidBossHp->isEnabled(serverTime() < raid.endedAt);
        raidBossHp->text(LocalizationManager::Format("EVENT_DEFEAT_COUNT_TXT", total));
    }
    // A boss the player hasn't met stays hidden, except in raids that count defeats, which show
    // theirs from the start.
    if (!isRaidDefeatCount && !clsQuestCheck::Instance().IsEncountRaidBoss(raid.eventId, raid.day)) {
        gameObject().isActive(false);
        return nullptr;
    }
    if (isCleared(lastQuestId)) {
        SetOutlineColor(raidBossHp);
        return nullptr;
    }
    bool isFallen = total >= raid.maxHp; // what is left to do is the last quest
    // With 1000 health, a total of 1000 makes it the last battle and 999 doesn't, unless the raid
    // counts defeats and its last quest is already released. Jumble raids keep the battle icon.
    bool isLast = !isJumbleRaid && (isFallen || (isRaidDefeatCount && isReleased(lastQuestId)));
    SetOutlineColor(raidBossHp, isLast ? LastColour : BattleColour);
    return isLast ? RAIDBOSS_ICON_SPNAME_PREFIX_LAST : RAIDBOSS_ICON_SPNAME_PREFIX_BATTLE;
}

// Has two looks, by whether the boss's start time has come. Before it, name and icon are darkened
// and the countdown shows; after it, the health that is left.
void TitleInfoEventRaidStatusComponent::showJumble(int64_t total) {
    auto& raid = *eventRaidEntity;
    bool hasBegun = serverTime() >= raid.startedAt;
    if (raidBossName) {
        show(raidBossName, true);
        raidBossName->text(raid.name);
        EventInfoCondenseLabel::condense(*raidBossName, TITLE_LABEL_BASE_WIDTH);
        SetOutlineColor(raidBossName);
        raidBossName->colour(hasBegun ? Colour(1) : ICON_MASK_COLOR);
    }
    raidBossIconSp->colour(hasBegun ? Colour(1) : ICON_MASK_COLOR);
    showEventPicture(subGroupBattleId, formatText(RAIDBOSS_ICON_SPNAME_SUB_GROUP_BATTLE_ID, raid.subGroupIndex));
    show(subGroupBattleId, true);
    show(raidBossStatus, !hasBegun);
    show(raidBossHpHead, hasBegun);
    show(raidBossHp, hasBegun);
    show(raidBattle, hasBegun && total < raid.maxHp);
    // Zero stops the countdown in RefreshTimeStr; a start time sets it going.
    targetTime = hasBegun ? 0 : raid.startedAt;
    // No minute equals -1, so the next RefreshTimeStr is sure to write the text, even if the
    // minute is the same as for the boss before.
    lastMinute = -1;
    if (hasBegun) {
        if (raidBossHpHead) raidBossHpHead->text(text("EVENT_RAID_REST_COUNT_BEFORE"));
        // The total may run past the boss's health, so the rest is held at 0.
        raidBossHp->text(
            LocalizationManager::Format("EVENT_RAID_REST_COUNT_AFTER", std::max<int64_t>(raid.maxHp - total, 0)));
    } else {
        RefreshTimeStr();
    }
    auto& raids = table<EventRaidMaster>();
    int32_t now = raids.GetSubGroupNow(eventRaidEntity), max = raids.GetSubGroupMax(eventRaidEntity);
    // Dots up to the group's size are on, and the first child of each is on from the present
    // position. With a size of 7 and a position of 3, dots 0 to 6 show, and the child is off on 0
    // to 2 and on for 3 to 6.
    for (size_t i = 0; i < dots_.size(); ++i) {
        if (!dots_[i]) continue;
        dots_[i]->isActive(int32_t(i) < max);
        if (!dots_[i]->children().empty()) dots_[i]->children()[0]->isActive(int32_t(i) >= now);
    }
    show(subGroupPartition, max > RAIDBOSS_SUB_GROUP_PARTITION_INDEX);
}

// A reprint ignores taps without a sound. A row with no callback, or whose last quest is cleared,
// answers with the warning sound.
void TitleInfoEventRaidStatusComponent::onClick() {
    if (isReprintLastWarRaid) return;
    bool isOver = eventRaidEntity && isCleared(table<EventRaidMaster>().GetRaidDeadQuestId(eventRaidEntity->eventId,
                                                                                           eventRaidEntity->day));
    if (!clickCallBack || isOver) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    clickCallBack();
}

// ---- a boss that is still to come
void TitleInfoEventRaidStatusComponent::RefreshTimeStr() {
    // Runs on every update, so it leaves early unless a jumble boss is awaited.
    if (!isJumbleRaid || targetTime <= 0) return;
    auto rest = targetTime - serverTime();
    if (rest > 0) {
        // 7384 seconds left give 2 hours and 3 minutes. The text is written only when the minute
        // changes, which also catches the hour, as the minute then goes from 0 to 59.
        auto minute = int32_t(rest / 60 % 60);
        if (minute == lastMinute) return;
        lastMinute = minute;
        if (!raidBossStatus) return;
        raidBossStatus->text(rest < 3600 ? LocalizationManager::Format("EVENT_RAID_NEXT_TIME_2", minute)
                                         : LocalizationManager::Format("EVENT_RAID_NEXT_TIME_1", rest / 3600, minute));
    } else if (rest <= -JUMBLE_TERMINAL_REFRESH_TIME_OFFSET &&
               MeridelSceneManager::checkNowScene(SceneList::Type::Terminal) && TerminalSceneComponent::Instance() &&
               TerminalSceneComponent::Instance()->IsMapTouchEnabled()) {
        // Cleared first, so that later updates don't start the change of scene a second time.
        targetTime = 0;
        FrameOut();
        RefreshTerminal();
    }
}
void TitleInfoEventRaidStatusComponent::RefreshTerminal() {
    // The flag and the request's expiry are dealt with before the transition, so both are in place
    // when the scene starts again.
    TerminalPramsManager::IsAutoResume = true;
    TopHomeRequest::clearExpirationDate();
    MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK);
}

// ---- in and out
void TitleInfoEventRaidStatusComponent::takePlaces() {
    // The row rests at x 0 whatever its x is now; only its height is kept. These places don't
    // follow MoveUp, so a slide after it needs them taken again.
    inPos = {0, gameObject().localPosition().y, 0};
    outPos = inPos + FRAME_ANIM_OUT_POS_DELTA;
}
void TitleInfoEventRaidStatusComponent::SetEntryAnim() {
    takePlaces();
    gameObject().localPosition(outPos);
    raidBossIconSp->alpha(0);
    raidBossHp->alpha(0);
    // At height 0 the wait is 0.5, at -100 it is 0.7, and from 250 up there is none.
    callLater("EntryAnim", std::max(ENTRY_ANIM_DELAY - inPos.y / 500, 0.0f));
}
void TitleInfoEventRaidStatusComponent::FrameIn(Callback end) {
    if (isJumbleRaid) gameObject().isActive(true);
    // The callback goes with the slide alone; given to the fades too, it would run more than once.
    slide(gameObject(), outPos, inPos, FRAME_ANIM_DURATION, Ease::OutQuad, std::move(end));
    fade(raidBossIconSp->gameObject(), 0, 1, FRAME_ANIM_DURATION, Ease::OutQuad);
    fade(raidBossHp->gameObject(), 0, 1, FRAME_ANIM_DURATION, Ease::OutQuad);
}
void TitleInfoEventRaidStatusComponent::FrameOut(Callback end) {
    slide(gameObject(), inPos, outPos, FRAME_ANIM_DURATION, Ease::OutSine, std::move(end));
    fade(raidBossIconSp->gameObject(), 1, 0, FRAME_ANIM_DURATION, Ease::OutSine);
    fade(raidBossHp->gameObject(), 1, 0, FRAME_ANIM_DURATION, Ease::OutSine);
}
// Starts from wherever the row is now and leaves inPos and outPos as they were.
void TitleInfoEventRaidStatusComponent::MoveUp(float moveY) {
    auto place = gameObject().localPosition();
    slide(gameObject(), place, place + Vec3(0, moveY, 0), FRAME_ANIM_DURATION, Ease::OutSine);
}

// Puts back the last-battle look whatever UpdateDisp chose, as the quest may already count as
// cleared. It needs a raid from Setup, since the entity is used unchecked.
void TitleInfoEventRaidStatusComponent::SetClearAnim() {
    gameObject().isActive(true);
    SetOutlineColor(raidBossHp, LastColour);
    showEventPicture(raidBossIconSp, RAIDBOSS_ICON_SPNAME_PREFIX_LAST + std::to_string(eventRaidEntity->iconId));
}
void TitleInfoEventRaidStatusComponent::StartClearAnim(Callback callback) {
    clearAnimCallBack = std::move(callback);
    takePlaces();
    // Must follow takePlaces, which sets the shorter way out. The next boss also comes in from
    // this far place.
    if (isJumbleRaid) outPos = inPos + FRAME_ANIM_OUT_POS_JUMBLE;
    // The callback uses this, so whileAlive ties it to the life of the component.
    FrameOut(whileAlive([this] { AnimFrameOutEnd(); }));
}
void TitleInfoEventRaidStatusComponent::AnimFrameOutEnd() {
    if (isJumbleRaid) {
        auto next = table<EventRaidMaster>().GetNextSubGroupEntity(eventRaidEntity);
        // After the last boss of the group the row stays out, and the caller is told at once.
        if (!next) return Call(clearAnimCallBack);
        // The next boss's own day is passed as the current day, so UpdateDisp treats it as the one
        // being fought. Setup leaves the row off until FrameIn below.
        Setup(next, warId, next->day, true, false);
    } else {
        SetOutlineColor(raidBossHp, WinColour);
        showEventPicture(raidBossIconSp, RAIDBOSS_ICON_SPNAME_PREFIX_WIN + std::to_string(eventRaidEntity->iconId));
    }
    FrameIn(clearAnimCallBack);
}
}
