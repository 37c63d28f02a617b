/*
 * Draws a raid boss in the header, as a health bar or as a count of defeats, and plays the step
 * from before the player's battle to after it. Setup loads the raid's row, picks the look and
 * calls SetDisp, which redraws from the shared total. After a battle, SetDamageAnimation puts back
 * the earlier state and StartDamageAnimation slides the panel in; EndDeletion then either finishes
 * through OnEndAnimation or, for a beaten boss, goes by way of DoClear. OnEndAnimation reports the
 * end and calls SetDisp again.
 */
#include "game/header/title_info_event_raid_boss.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_super_boss.h"
#include "game/quest/quest_check.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/user_event.h"

namespace game {
FIELDS(TitleInfoEventRaidBossComponent, hpBarParent, defeatCntBarParent, raidBossIconSp, hpFrame, hpBg, hpBar,
       defeatCntFrame, defeatCntBg, defeatCntBar, defeatCntBarSplitter, defeatCntBarSliderWhiteSp, lastBattleSpr,
       hpBarSlider, defeatCntBarSlider, defeatCntBarSliderWhite, totalHpLabel, restTimeLabel, totalDefeatCntLabel,
       modeName, bossName)
CALLABLE(TitleInfoEventRaidBossComponent, EndDeletion, DoClear, OnEndAnimation)

static void setGaugePicture(Sprite* sprite, const std::string& name, int32_t gaugeId) {
    // A negative id means no special gauge. Id 2 asks for the name with _2 added, and if that
    // picture is missing the plain name is used.
    if (gaugeId < 0 || !AtlasManager::SetEventUI(sprite, name + "_" + std::to_string(gaugeId)))
        AtlasManager::SetEventUI(sprite, name);
}
// Gives the share that is left: 250 damage of 1000 gives 0.75. A maximum of 0 gives an empty bar
// instead of a division by zero. Damage above the maximum gives a negative share, so callers limit
// the damage or the result.
static float rateOf(int64_t damage, int64_t maxHp) { return maxHp > 0 ? float(1 - double(damage) / double(maxHp)) : 0; }

void TitleInfoEventRaidBossComponent::Setup(int32_t event, int32_t war, int32_t day, bool isJumble, bool isSingle) {
    eventId = event;
    warId = war;
    isJumbleRaid = isJumble;
    isSingleRaid = isSingle;
    isDefeatRaidDisp = isEncountRaidBoss = isRaidClear = false;
    isCheckTutorial = true;
    auto& raids = table<EventRaidMaster>();
    if (day < 0) day = raids.GetCurrentDay(event);
    eventRaidEntity = raids.getEntityFromId(event, day);
    // Without a row for this day the flags stay reset, and SetDisp, UpdateRestTime and
    // SetDamageAnimation return early.
    if (!raid()) return;

    auto detail = eventDetailOf(event);
    isRaidDefeatCount = isMovedPos = detail && detail->isRaidDefeatCount();
    eventBossStatusUiEntity = table<EventBossStatusUiMaster>().GetEntityFromEventIdAndIndex(event, day);
    setEventPicture(lastBattleSpr, "event_raid_lastbattle");
    modeName->gameObject().isActive(isRaidDefeatCount);
    defeatCntBarParent->isActive(isRaidDefeatCount);
    hpBarParent->isActive(!isRaidDefeatCount);
    if (isRaidDefeatCount) {
        setEventPicture(defeatCntFrame, "event_raid_defeat_count_frame");
        setEventPicture(defeatCntBg, "event_raid_defeat_count_back");
        setEventPicture(defeatCntBar, "event_raid_defeat_count_front");
        setEventPicture(defeatCntBarSliderWhiteSp, "event_superboss_hp_white");
        setEventPicture(defeatCntBarSplitter, "event_raid_split_line");
        // A plain defeat count loses its label once the raid has ended; jumble and single raids
        // keep it.
        totalDefeatCntLabel->gameObject().isActive(isCountedAsNumber() || serverTime() < raid()->endedAt);
        auto place = gameObject().localPosition();
        gameObject().localPosition({RAIDBOSS_DEFEAT_COUNT_POS_X, place.y, place.z});
    } else {
        int32_t gaugeId = eventBossStatusUiEntity ? eventBossStatusUiEntity->GetGaugeId() : -1;
        setGaugePicture(hpFrame, "event_raid_hp_frame", gaugeId);
        setGaugePicture(hpBg, "event_raid_hp_back", gaugeId);
        setGaugePicture(hpBar, "event_raid_hp_front", gaugeId);
    }
    // Must follow the move to the defeat count's x above, since slides end at this position.
    originPos = gameObject().localPosition();
    isEncountRaidBoss = clsQuestCheck::Instance().IsEncountRaidBoss(event, day);
    auto lastQuestId = raids.GetRaidDeadQuestId(event, day);
    // An id of 0 or less means there is no last quest to ask about.
    isLastBattleRelease =
        lastQuestId > 0 && clsQuestCheck::Instance().IsQuestRelease(lastQuestId, -1, CondType::Kind::NONE);
    SetDisp();
}

int64_t TitleInfoEventRaidBossComponent::totalDamage() const {
    auto total = raid()->getTotalEventRaidEntity();
    // Limiting the total to 0 up to maxHp keeps the remaining health from going negative. Without
    // a total row the boss counts as unhurt.
    return total ? std::clamp<int64_t>(total->totalDamage, 0, raid()->maxHp) : 0;
}
int64_t TitleInfoEventRaidBossComponent::ownDamage() const {
    auto own = table<UserEventRaidMaster>().getEntityFromEventIdAndDay(eventId, raid()->day);
    return own ? own->damage : 0;
}

void TitleInfoEventRaidBossComponent::placeSplitters() {
    size_t parts = isRaidDefeatCount && raid()->splitHp ? raid()->splitHp.size() : 0;
    defeatCntBarSplitter->gameObject().isActive(parts > 0);
    // The wired splitter serves as the first mark and as the model for the rest. Copies stay in
    // the list, so a later call reuses them and only makes those still lacking.
    if (hpBarSplitters.empty() && parts > 0) hpBarSplitters.push_back(defeatCntBarSplitter.get());
    auto& first = defeatCntBarSplitter->gameObject();
    while (hpBarSplitters.size() < parts) hpBarSplitters.push_back(copy(first, first.parent()).get<Sprite>());
    for (size_t i = 0; i < parts; ++i) {
        // The mark's distance is the share of damage it stands for, measured to the left. At 250
        // of 1000 on a bar 400 wide, part is 0.25 and x is -100.
        float part = 1 - rateOf(raid()->splitHp[i], raid()->maxHp);
        hpBarSplitters[i]->gameObject().localPosition({-defeatCntBar->size().x * part, 0, 0});
    }
}

void TitleInfoEventRaidBossComponent::SetDisp() {
    if (!raid()) return;
    isDefeatRaidDisp = isDefeatRaidDisp || isRaidDefeatCount;
    // The health look needs a boss the player has met; the defeat count is drawn regardless.
    if (!isEncountRaidBoss && !isRaidDefeatCount) return;
    auto damage = totalDamage();
    showEventPicture(raidBossIconSp, RAIDBOSS_ICON_SPNAME_PREFIX + std::to_string(raid()->iconId));
    placeSplitters();

    auto outline = eventBossStatusUiEntity ? eventBossStatusUiEntity->GetTextEffectColor() : colourOf(0x600909);
    for (auto label : {modeName.get(), &totalLabel(), restTimeLabel.get(), bossName.get()}) {
        if (label) label->effectColour(outline);
    }
    if (isRaidDefeatCount) modeName->text(getModeName(damage));
    totalLabel().text(getRestText(raid()->maxHp - damage, damage));
    if (bossName) {
        bossName->gameObject().isActive(isJumbleRaid);
        bossName->text(raid()->name);
    }
    bar().value(rateOf(damage, raid()->maxHp));
    // The last battle sign belongs to the defeat count outside jumble raids, and shows once the
    // last quest is released or the whole gauge is used up.
    if (lastBattleSpr)
        lastBattleSpr->gameObject().isActive(!isJumbleRaid && isRaidDefeatCount &&
                                             (isLastBattleRelease || damage >= raid()->maxHp));
    // Forced, because the interval test could otherwise leave an old time on the label.
    UpdateRestTime(true);
}

// Counts the thresholds reached and takes the name at that index. With thresholds 100 and 300 and
// three names, damage 99 gives the first, 100 the second and 300 the third. With more thresholds
// than names the last name stays.
std::string TitleInfoEventRaidBossComponent::getModeName(int64_t damage) const {
    if (!raid()->splitAiMode || raid()->splitAiMode.isEmpty()) return {};
    size_t reached = 0;
    for (size_t i = 0; raid()->splitHp && i < raid()->splitHp.size(); ++i) reached += raid()->splitHp[i] <= damage;
    return raid()->splitAiMode[std::min(reached, raid()->splitAiMode.size() - 1)];
}
// The order of the tests matters: a jumble or single raid shows the number left even when it also
// uses the defeat count look.
std::string TitleInfoEventRaidBossComponent::getRestText(int64_t rest, int64_t total) const {
    if (isCountedAsNumber())
        return text("EVENT_RAID_REST_COUNT_BEFORE") + " " +
               LocalizationManager::Format("EVENT_RAID_REST_COUNT_AFTER", rest);
    if (isRaidDefeatCount) return LocalizationManager::Format("EVENT_DEFEAT_COUNT_TXT", total);
    return LocalizationManager::Format("TITLE_INFO_RAID_TOTALHP", LocalizationManager::GetNumberFormat(rest));
}

void TitleInfoEventRaidBossComponent::UpdateRestTime(bool isForce) {
    if (!raid() || !isEncountRaidBoss || isRaidDefeatCount) return;
    auto now = world().clock.realTime;
    // update calls this without force, so the text is rebuilt only after more than a second of
    // real time.
    if (!isForce && now - restTimeUpdateSec <= REST_TIME_UPDATE_INTERVAL_SEC) return;
    restTimeUpdateSec = now;
    // Stops at 0 after the end. 3725 seconds left give 1, 2 and 5 for hours, minutes and seconds.
    auto rest = std::max<int64_t>(raid()->endedAt - serverTime(), 0);
    restTimeLabel->text(LocalizationManager::Format("TIME_REST_RAID", rest / 3600, rest / 60 % 60, rest % 60));
}

// ---- from before the player's battle to now
void TitleInfoEventRaidBossComponent::SetDamageAnimation(Callback onClear) {
    if (!raid()) return;
    // The total does not yet hold the player's own damage, so it gives the earlier state and the
    // sum gives the new one. With 600 in total, 400 of one's own and a maximum of 1000, HPfrom is
    // 0.4 and HPto is 0.
    auto before = totalDamage();
    HPfrom = std::clamp(rateOf(before, raid()->maxHp), 0.0f, 1.0f);
    HPto = std::clamp(rateOf(before + ownDamage(), raid()->maxHp), 0.0f, 1.0f);
    onClearCall = std::move(onClear);
    bar().value(HPfrom);
    if (defeatCntBarSliderWhite) {
        defeatCntBarSliderWhite->gameObject().isActive(true);
        defeatCntBarSliderWhite->value(HPfrom);
    }
    if (defeatCntBarSliderWhiteSp) defeatCntBarSliderWhiteSp->alpha(0);
    // Call this before setBeforeMovePos, or the raised position would become the resting place.
    originPos = gameObject().localPosition();
    if (isCountedAsNumber() && !gameObject().children().empty()) gameObject().children()[0]->isActive(false);
}
// Adds to the present position, so a second call would raise the panel twice. One call puts it
// where StartDamageAnimation begins its slide, which avoids a jump.
void TitleInfoEventRaidBossComponent::setBeforeMovePos() {
    gameObject().localPosition(gameObject().localPosition() + RAIDBOSS_ANIM_ROOT_POS);
}

void TitleInfoEventRaidBossComponent::StartDamageAnimation(const Ref<AssetData>& mapEffects, Callback end) {
    animEndCall = std::move(end);
    effects_ = mapEffects;
    if (isCountedAsNumber() && !gameObject().children().empty()) gameObject().children()[0]->isActive(true);
    // The next step is found by its name as a string, so renaming EndDeletion means changing it
    // here and in the CALLABLE list.
    slide(gameObject(), originPos + RAIDBOSS_ANIM_ROOT_POS, originPos, ANIM_DURATION_FRAME_IN_BOSS, Ease::OutSine,
          whileAlive([this] { callLater("EndDeletion", ANIM_DURATION_HP_CUT); }));
}

bool TitleInfoEventRaidBossComponent::isDefeated() const {
    auto day = raid()->day;
    // With a valid defeat time, a jumble raid goes by that time and by whether the effect was
    // already played, and HPto is not asked. Otherwise the health must be used up and, outside
    // jumble raids, the last quest cleared too.
    if (isJumbleRaid && raid()->IsValidDefeatedTime())
        return raid()->IsJustDefeated() && !TerminalPramsManager::IsPlayedEventRaidDefeatedEffect(eventId, day);
    auto lastQuestId = table<EventRaidMaster>().GetRaidDeadQuestId(eventId, day);
    return HPto <= 0 && (isJumbleRaid || clsQuestCheck::Instance().IsQuestClear(lastQuestId, false));
}

void TitleInfoEventRaidBossComponent::EndDeletion() {
    auto total = totalDamage();
    // Own damage is taken off here as well, and the result stops at 0 because both together can
    // exceed maxHp.
    totalLabel().text(getRestText(std::max<int64_t>(raid()->maxHp - ownDamage() - total, 0), total));
    if (!isDefeated()) return OnEndAnimation();
    if (auto effect = copyFrom(effects_, RAIDBOSS_CLEAR_EFFECT_PREFAB, &gameObject())) effect->localPosition({});
    // In the health look this makes IsDispPossible false and stops the rest time, and the closing
    // SetDisp returns without drawing.
    isEncountRaidBoss = false;
    callLater("DoClear", CLEAR_CALLBACK_DELAY);
}
void TitleInfoEventRaidBossComponent::DoClear() {
    callOnce(onClearCall);
    // Loaded only when not yet in memory, and before the update, which needs the record to be
    // there.
    if (!TerminalPramsManager::EventRaidDefeatedEffectInfo) TerminalPramsManager::LoadEventRaidDefeatedEffectInfo();
    TerminalPramsManager::UpdateEventRaidDefeatedEffectInfo(eventId, raid()->day);
    TerminalPramsManager::SaveEventRaidDefeatedEffectInfo();
    fade(raidBossIconSp->gameObject(), 1, 0, ANIM_DURATION_SPLIT_ALPHA, Ease::InSine);
    isRaidClear = true;
    callLater("OnEndAnimation", isJumbleRaid ? CLEAR_END_CALLBACK_DELAY_JUMBLE_RAID : CLEAR_END_CALLBACK_DELAY);
}
void TitleInfoEventRaidBossComponent::OnEndAnimation() {
    callOnce(animEndCall);
    // Comes after the callback, so it draws whatever state the callback left behind.
    SetDisp();
}
}
