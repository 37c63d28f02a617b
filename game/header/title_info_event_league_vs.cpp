/*
 * Shows a contest between two sides, or of one side against a boss, as a gauge, as effects on it
 * and as status rows. Setup turns the point tables into shares for the bars and the sparks, and
 * stores the period on which FrameIn, gaugeEvent and ResultEffect depend. Boss battles add up all
 * groups of the first side and measure them against a target, while other periods compare the
 * leading group of each side. The rows work out a status name from the same tables and slide
 * between two stored places. Where an effect cannot be shown, the callback runs at once so that
 * the caller goes on.
 */
#include "game/header/title_info_event_league_vs.h"
#include "engine/view/particles.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/hub/event_result_effects.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/mission/mission_notify_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(TitleInfoEventLeagueVsGaugeEffect, gaugeParticle, GAUGE_SIZE_DEF, GAUGE_SIZE_FACTOR)
FIELDS(TitleInfoEventLeagueVsGaugeFlashEffect, gaugeBar)
CALLABLE(TitleInfoEventLeagueVsGaugeFlashEffect, endAnim)
FIELDS(TitleInfoEventLeagueVsComponent, hpBar, groupIcon, hpBarSlider, restTimeLabel, modeName, baseWindow, hpFrame,
       hpBack, splitIcon, maskSp, colliderSp, resultPanel, gaugeEffectPanel, maskFade)
FIELDS(TitleInfoEventLeagueVsStatusComponent, Root, title, backGround, statusName)
CALLABLE(TitleInfoEventLeagueVsStatusComponent, EntryAnim)

// The first side's part of all points; even while nobody has any.
static float partOf(int64_t first, int64_t second) {
    // 300 against 100 gives 0.75. Equal sides give exactly 0.5, and a sum of 0 or less is caught
    // before the division.
    return first == second || first + second <= 0
               ? 0.5f
               : std::clamp(float(double(first) / double(first + second)), 0.0f, 1.0f);
}
// The first group in the list leads its side; 0 stands for a side without groups.
static int32_t leaderOf(const List<int32_t>& groups) { return groups && !groups.isEmpty() ? groups[0] : 0; }
static int64_t pointsOf(const EventPointEntity& period, int32_t eventId, const List<int32_t>& groups) {
    int64_t sum = 0;
    for (size_t i = 0; groups && i < groups.size(); ++i)
        sum += table<TotalEventPointMaster>().GetPoint(eventId, period.id, groups[i]);
    return sum;
}
static int64_t leaderPoints(const EventPointEntity& period, int32_t eventId, const List<int32_t>& groups) {
    return table<TotalEventPointMaster>().GetPoint(eventId, period.id, leaderOf(groups));
}
static std::string iconOf(int32_t eventId, int32_t groupId) {
    auto group = table<EventPointGroupMaster>().getEntity(eventId, groupId);
    return group ? std::to_string(group->iconId) : "";
}
// The icon ids are joined without a separator, so icons 3 and 5 make "35", a single picture name
// for the whole side.
static std::string iconsOf(int32_t eventId, const List<int32_t>& groups) {
    std::string all;
    for (size_t i = 0; groups && i < groups.size(); ++i) all += iconOf(eventId, groups[i]);
    return all;
}

// ---- effects
void TitleInfoEventLeagueVsGaugeEffect::setup(int64_t point1, int64_t point2, bool isBoss) {
    float first = partOf(point1, point2), second = 1 - first, unit = GAUGE_SIZE_DEF * GAUGE_SIZE_FACTOR;
    // The gauge is 10 units long and the second side starts at 0. At 300 against 100 its box is
    // 2.5 wide around 1.25, and the first side's is 7.5 wide around 6.25, so they meet at 2.5. The
    // rate follows the share too, which keeps the sparks equally dense on both sides.
    auto place = [&](ParticleSystem& sparks, float part, float middle) {
        sparks.emitter = ParticleSystem::Shape::Box;
        sparks.box.x = 10 * part * unit;
        sparks.rate = 35 * part;
        auto at = sparks.gameObject().localPosition();
        sparks.gameObject().localPosition({middle * unit, at.y, at.z});
    };
    // Particles 0 and 1 belong to the contest of two sides, and those from 2 on to the boss
    // battle.
    for (size_t i = 0; i < gaugeParticle.size(); ++i) gaugeParticle[i].gameObject().isActive((i >= 2) == isBoss);
    size_t pair = isBoss ? 2 : 0;
    place(gaugeParticle[pair], second, 5 * second);
    place(gaugeParticle[pair + 1], first, 10 * second + 5 * first);
    playClip(&gameObject(), isBoss ? "bit_vs_gauge_part_2" : "bit_vs_gauge_part_1");
}

void TitleInfoEventLeagueVsGaugeFlashEffect::setup(int32_t joinGroupId, int64_t point1, int64_t point2,
                                                   std::function<void()> callback) {
    float first = partOf(point1, point2);
    gaugeBar[0].value(1 - first);
    gaugeBar[1].value(first);
    // The callback is stored once the clip has started, for endAnim to run. Without a clip nothing
    // would call endAnim, so it runs here.
    if (!playClip(&gameObject(), "bit_vs_gauge_flash_" + std::to_string(joinGroupId))) return Call(callback);
    endCallBack = std::move(callback);
}
void TitleInfoEventLeagueVsGaugeFlashEffect::endAnim() { callOnce(endCallBack); }

// ---- the gauge
void TitleInfoEventLeagueVsComponent::Setup(const Period& period, int32_t eventId, const Ref<AssetData>& effects,
                                            bool isTimeShown) {
    // Without a period, what was set up before stays, including evPointEnt.
    if (!period) return;
    evPointEnt = period;
    isDispRestTime = isTimeShown;
    using Win = EventPointVsResultAction::GROUP_WIN;
    // While a result waits to be shown, the gauge is covered at once, in no time; ResultEffect
    // lifts the cover again.
    if (maskFade && TerminalPramsManager::eventPointWinType != Win::NONE)
        maskFade->Fadeout(MaskFade::Kind::BLACK, 0, {});

    int64_t point1, point2;
    auto second = std::to_string(leaderOf(period->group2)), first = std::to_string(leaderOf(period->group1));
    auto icon1 = first, icon2 = second;
    if (period->isBossBattle()) {
        point1 = pointsOf(*period, eventId, period->group1);
        // What the boss has left: 400 of a target of 1000 leaves 600, and 1200 leaves 0 instead of
        // a negative number.
        point2 = std::max<int64_t>(period->normaTotalPoint - point1, 0);
        // The bar's name takes in up to two groups: groups 1 and 2 ask for "event_vs_gauge_12".
        // The icon uses the icon ids of all groups instead.
        if (period->group1 && period->group1.size() > 1) first += std::to_string(period->group1[1]);
        icon1 = iconsOf(eventId, period->group1);
        icon2 = iconOf(eventId, leaderOf(period->group2));
    } else {
        point1 = leaderPoints(*period, eventId, period->group1);
        point2 = leaderPoints(*period, eventId, period->group2);
    }
    float part = partOf(point1, point2);
    // Measured against the target, and not with partOf, which would give one half for a target of
    // 0. Here such a target counts as fully reached.
    if (period->isBossBattle()) // the boss loses what the side has reached
        part =
            period->normaTotalPoint > 0 ? std::min(float(double(point1) / double(period->normaTotalPoint)), 1.0f) : 1;
    // Index 0 is the second side and index 1 the first, for the sliders, the bars and the icons
    // alike.
    hpBarSlider[0].value(1 - part);
    hpBarSlider[1].value(part);
    setEventPicture(&hpBar[0], "event_vs_gauge_" + second);
    setEventPicture(&hpBar[1], "event_vs_gauge_" + first);
    setEventPicture(&groupIcon[0], "event_vs_team_icon_" + icon2);
    setEventPicture(&groupIcon[1], "event_vs_team_icon_" + icon1);
    if (auto sparks = copyOf<TitleInfoEventLeagueVsGaugeEffect>(effects, "bit_vs_gauge_part", gaugeEffectPanel))
        sparks->setup(point1, point2, period->isBossBattle());

    for (auto [sprite, name] : {std::pair(maskSp.get(), "white00"), {colliderSp.get(), "clear00"}}) {
        if (!sprite) continue;
        AtlasManager::SetCommon(sprite);
        sprite->spriteName(name);
    }
    endTime = period->endedAt;
    restTimeUpdate();
    setEventPicture(baseWindow, "event_vs_gauge_bg");
    setEventPicture(hpFrame, "event_vs_frame");
    setEventPicture(hpBack, "event_vs_back");
    setEventPicture(splitIcon, "event_vs_split_line");
    showEventPicture(modeName, "event_vs_gauge_title_" + std::to_string(period->id));
    originPos = gameObject().localPosition();
    // FrameIn and FrameOut slide from and to this place. Its height is fixed at -2, whatever
    // height the panel had.
    originPos.y = -2;
    gameObject().localPosition(originPos);
}

void TitleInfoEventLeagueVsComponent::restTimeUpdate() {
    // Needs at least one full second left, so the label disappears at the end time itself and does
    // not show a negative rest.
    bool isShown = isDispRestTime && endTime - serverTime() >= 1;
    restTimeLabel->isEnabled(isShown);
    if (isShown)
        restTimeLabel->text(
            LocalizationManager::Format("EVENT_VS_GAUGE_REST_TIME", LocalizationManager::GetRestTime3(endTime)));
}

void TitleInfoEventLeagueVsComponent::FrameIn(Callback callback) {
    // The resting place is set along with the period, so before Setup there is nowhere to slide
    // to.
    if (!evPointEnt) return Call(callback);
    slide(gameObject(), originPos + RAIDBOSS_ANIM_ROOT_POS, originPos, ANIM_DURATION_FRAME_IN, Ease::OutSine,
          std::move(callback));
}
void TitleInfoEventLeagueVsComponent::FrameOut() {
    slide(gameObject(), originPos, originPos + RAIDBOSS_ANIM_ROOT_POS, ANIM_DURATION_FRAME_IN, Ease::OutSine);
}

// The flash compares two leading groups, which a boss battle does not have, so there the callback
// runs at once.
void TitleInfoEventLeagueVsComponent::gaugeEvent(int32_t groupId, int32_t eventId, const Ref<AssetData>& effects,
                                                 Callback callback) {
    using Flash = TitleInfoEventLeagueVsGaugeFlashEffect;
    auto flash = evPointEnt && !evPointEnt->isBossBattle()
                     ? copyOf<Flash>(effects, "bit_vs_gauge_flash", gaugeEffectPanel)
                     : nullptr;
    if (!flash) return Call(callback);
    flash->setup(groupId, leaderPoints(*evPointEnt, eventId, evPointEnt->group1),
                 leaderPoints(*evPointEnt, eventId, evPointEnt->group2), std::move(callback));
}

void TitleInfoEventLeagueVsComponent::ResultEffect(EventPointVsResultAction::GROUP_WIN winType,
                                                   const Ref<AssetData>& effects, Callback callback) {
    if (winType == EventPointVsResultAction::GROUP_WIN::NONE) return Call(callback);
    auto effect = evPointEnt ? copyOf<EventPointVsResultEffect>(effects, "bit_vs_result", resultPanel) : nullptr;
    // Comes before the check of the effect, so that the black cover from Setup is lifted even if
    // there is nothing to play.
    if (maskFade) maskFade->Fadein(MeridelSceneManager::DEFAULT_FADE_TIME, {});
    if (!effect) return Call(callback);
    resultPanel->isActive(true); // nothing below it hears the tap that ends it
    effect->Setup(int32_t(winType), evPointEnt->id);
    auto pause = std::make_shared<MissionNotifyPause>(); // a banner would cover who has won
    // The callback holds the pause by shared pointer, which keeps it in being while the result
    // plays.
    effect->Play(whileAlive([this, callback, shown = Ptr<GameObject>(&effect->gameObject()), pause] {
        destroy(shown);
        resultPanel->isActive(false);
        // The caller's callback goes to the fade, after the result object is destroyed and its
        // panel switched off.
        CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME, callback);
    }));
}

void TitleInfoEventLeagueVsComponent::OpenResultPointDialog(const Period& period,
                                                            const Ref<EventPointWinReward>& reward, Callback callback) {
    if (!period || !reward) return Call(callback);
    auto message =
        LocalizationManager::Format("EVENT_POINT_VS_WIN_DIALOG_GROUP", period->GetWinGroupName(reward->winGroup1));
    auto gifts = table<GiftMaster>().GetGiftListById(reward->giftId);
    // All gifts go into one message, appended after the line that names the winning groups.
    for (size_t i = 0; gifts && i < gifts.size(); ++i) {
        std::string name, count;
        gifts[i]->GetInfo(name, count);
        message += LocalizationManager::Format("EVENT_POINT_VS_WIN_DIALOG_GET", name, count);
    }
    CommonUI::Instance()->OpenNotificationDialog(
        LocalizationManager::Format("EVENT_POINT_VS_WIN_DIALOG_TITLE", period->name), message, callback,
        {.canMaskTouchClose = true});
}

// ---- the rows
std::string TitleInfoEventLeagueVsStatusComponent::statusOf(const EventPointEntity& period, int32_t eventId) {
    // The id of the result battle is made of both ids: period 3 of event 12 gives 1203.
    bool isDecided = table<QuestReleaseMaster>().IsQuestOfResultBattleCleared(period.id + 100 * eventId);
    if (period.isBossBattle()) {
        auto boss = std::to_string(leaderOf(period.group2));
        // The share that the boss has left; a target of 0 leaves nothing.
        double left = period.normaTotalPoint > 0
                          ? 1 - double(pointsOf(period, eventId, period.group1)) / double(period.normaTotalPoint)
                          : 0;
        // A beaten boss still shows its weakest state until the result battle is cleared; after
        // that the winners' icons take its place.
        if (left <= 0 && isDecided) return iconsOf(eventId, period.group1);
        // With 300 of 1000 reached, 0.7 is left, which is "_02". Below 0.1 it is "_05", also at 0
        // or less while undecided.
        return boss + (left >= 0.75 ? "_01" : left >= 0.5 ? "_02" : left >= 0.25 ? "_03" : left >= 0.1 ? "_04" : "_05");
    }
    // Both the end of the period and the cleared result battle are needed. Until then the standing
    // by points is shown, even after the end time.
    if (serverTime() >= period.endedAt && isDecided) {
        bool isFirst = table<TotalEventPointMaster>().IsGroupWin(eventId, period.id, leaderOf(period.group1));
        return iconOf(eventId, leaderOf(isFirst ? period.group1 : period.group2)) + "_03";
    }
    auto point1 = leaderPoints(period, eventId, period.group1), point2 = leaderPoints(period, eventId, period.group2);
    if (point1 + point2 <= 0) return "balance";
    auto all = double(point1 + point2);
    // The gap is the difference of the two shares, not of the points. 550 to 450 gives 0.1 and
    // counts as balanced, 600 to 400 gives 0.2 and "_01", 700 to 300 gives 0.4 and "_02", with the
    // icon of the side ahead.
    double gap = std::abs(float(double(point2) / all) - float(double(point1) / all));
    if (gap < 0.15) return "balance";
    return iconOf(eventId, leaderOf(point2 < point1 ? period.group1 : period.group2)) + (gap >= 0.3 ? "_02" : "_01");
}

// Needs a period, which is read without a check. The row stays invisible afterwards until a fade
// brings it in.
void TitleInfoEventLeagueVsStatusComponent::setup(const Ref<EventPointEntity>& period, int32_t eventId) {
    setEventPicture(statusName, "event_vs_status_" + statusOf(*period, eventId));
    setEventPicture(title, "event_vs_status_name_" + std::to_string(period->id));
    setEventPicture(backGround, "event_vs_status_bg_" + std::to_string(period->id));
    Root->alpha(0);
}

// Must run before FrameIn or FrameOut, which slide between these two places. The height comes from
// where the row is now, while x and z are set to 0, so a row shifted sideways still gets the right
// resting place.
void TitleInfoEventLeagueVsStatusComponent::takePlaces() {
    inPos = {0, gameObject().localPosition().y, 0};
    outPos = inPos + FRAME_ANIM_OUT_POS_DELTA;
}
void TitleInfoEventLeagueVsStatusComponent::SetEntryAnim() {
    takePlaces();
    gameObject().localPosition(outPos);
    Root->alpha(0);
    // Lower rows come in later: at a height of -100 the delay grows by 0.2 seconds, and at 100 it
    // shrinks by 0.2, but not below 0.
    callLater("EntryAnim", std::max(ENTRY_ANIM_DELAY - inPos.y / 500, 0.0f));
}
void TitleInfoEventLeagueVsStatusComponent::FrameIn(Callback end) {
    slide(gameObject(), outPos, inPos, FRAME_ANIM_DURATION, Ease::OutQuad, std::move(end));
    // The fade lasts as long as the slide, so the row is fully visible when the end callback is
    // due.
    fade(Root->gameObject(), 0, 1, FRAME_ANIM_DURATION, Ease::OutQuad);
}
void TitleInfoEventLeagueVsStatusComponent::FrameOut(Callback end) {
    slide(gameObject(), inPos, outPos, FRAME_ANIM_DURATION, Ease::OutSine, std::move(end));
    FadeOut();
}
void TitleInfoEventLeagueVsStatusComponent::FadeOut() {
    fade(Root->gameObject(), 1, 0, FRAME_ANIM_DURATION, Ease::OutSine);
}
void TitleInfoEventLeagueVsStatusComponent::StartClearAnim(Callback callback) {
    takePlaces();
    // The way back in starts from the callback of the way out, because both move the same object.
    // The caller's callback belongs to the second slide.
    FrameOut(whileAlive([this, callback] { FrameIn(callback); }));
}
}
