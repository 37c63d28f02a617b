/*
 * Shows a level-up result in two stages that share one window. A setBef call stores the row
 * before, writes it into both columns and opens the window; setAfterSvtResultState then stores the
 * new row and starts the coroutine CountUp. That moves the experience from one row to the other,
 * while UpdateValue derives level, bar and stats from it, and ends with the news, the callback and
 * perhaps a picture. The first stage has to come first, since CountUp reads `baseUsrSvtData`
 * without a check.
 */
#include "game/reward/svt_combine_result_window_component.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/tween.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "game/combine/check_combine_res_status.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/quest/quest_check.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/reward/limit_up_result_check_component.h"
#include "game/sound/sound_manager.h"
#include "game/status/status_gauges.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/tutorial_big_dialog.h"
#include "game/ui/parts/ui_icon_label.h"
#include "game/userdata/user_servant.h"
#include <algorithm>

namespace game {
FIELDS(SvtCombineResultWindowComponent, currentLvLb, resLvLb, resMaxLvLb, expValLb, currentHpLb, resHpLb, currentAtkLb,
       resAtkLb, infoLb, resCrExpBar, resLimitCntGrid, lvInfo, AdjustInfo, currentAdjustHpIconLabel,
       resAdjustHpIconLabel, currentAdjustAtkIconLabel, resAdjustAtkIconLabel, msgInfo, normalExpLb, addExpLb,
       normalExpOverSpLb, dispNodeObj, openInfowindowComp)

static std::string grouped(int32_t number) { return LocalizationManager::GetNumberFormat(number); }
static void writeChanged(Label& label, int32_t number) {
    label.text(grouped(number));
    label.colour(SvtCombineResultWindowComponent::COLOR_VAL);
}
// Setting the larger scale first lets the shrinking start anew at each call, even if an earlier
// one hasn't ended.
static void flash(GameObject& news) {
    news.localScale(Vec3(1.3f));
    ScaleTween::begin(news, 0.2f, Vec3(1));
}

// ---- before
void SvtCombineResultWindowComponent::setBefResultState(const Ref<UserServantEntity>& baseData) {
    open(baseData, true);
}
void SvtCombineResultWindowComponent::setBefSvtEqResultState(const Ref<UserServantEntity>& baseData, int32_t resInfo,
                                                             int32_t normalExp, int32_t addExp) {
    // `open` has to run first: it resets the labels and flags left by the last result and shows
    // the equipment block.
    open(baseData, false);
    normalExpLb->text(grouped(normalExp));
    addExpLb->text(grouped(addExp));
    // Both LARGE_SUCCESS (2) and SUPER_SUCCESS (3) count as great; NORMAL (1) doesn't.
    bool isGreat = resInfo >= int32_t(SuccessInfo::LARGE_SUCCESS);
    normalExpLb->colour(isGreat ? COLOR_VAL : Colour(1));
    auto& over = normalExpOverSpLb->gameObject();
    over.isActive(isGreat);
    if (isGreat) {
        writeChanged(*normalExpOverSpLb, normalExp);
        // The last great success left this label at 2.4 times its size, so it is put back before
        // it grows and fades again.
        over.localScale(Vec3(1));
        ScaleTween::begin(over, ANIM_TIME, Vec3(2.4f)).ease = Ease::OutQuad;
        AlphaTween::begin(over, ANIM_TIME, 0).ease = Ease::OutQuad;
    }
    auto show = isGreat ? gameObject().getAbove<CombineResultEffectComponent>() : nullptr;
    if (!show) return;
    // The effect is chosen by the length of the number: 12500 has five digits and gives
    // CombineSuccessEffect_05, while ten digits give CombineSuccessEffect_10.
    auto digits = std::to_string(normalExp).size();
    auto effect = show->getEffect(
        (digits < 10 ? "CombineSuccessEffect_0" : "CombineSuccessEffect_") + std::to_string(digits), dispNodeObj);
    if (auto player = effect ? effect->getBelow<ClipPlayer>() : nullptr) player->play();
}
// The result column starts with the old values too, so the counting has something to begin from
// and whatever doesn't change is already right. Its colours go back to white because an earlier
// result may have raised them.
void SvtCombineResultWindowComponent::open(const Ref<UserServantEntity>& baseData, bool isServant) {
    baseUsrSvtData = baseData;
    isHpLimitUp = isAtkLimitUp = isSkipped = isCounting_ = false;
    auto& base = *baseData;
    for (auto label : {&*resLvLb, &*resMaxLvLb, &*resHpLb, &*resAtkLb}) label->colour(Colour(1));
    for (auto label : {&*currentLvLb, &*resLvLb}) label->text(std::to_string(base.lv));
    for (auto label : {&*currentHpLb, &*resHpLb}) label->text(grouped(base.hp));
    for (auto label : {&*currentAtkLb, &*resAtkLb}) label->text(grouped(base.atk));
    resMaxLvLb->text("/" + std::to_string(base.getLevelMax()));
    int32_t gained, missing;
    float part;
    base.getExpInfo(gained, missing, part);
    resCrExpBar->value(part);
    expValLb->text(grouped(missing));
    resLimitCntGrid->Set(base.limitCount, base.getLimitCntMax());
    infoLb->text("");
    lvInfo->isActive(false);
    AdjustInfo->isActive(isServant);
    msgInfo->isActive(!isServant);
    if (isServant) {
        showAdjust(base, false);
        // The same row goes into the result column; as its steps equal the former ones, nothing is
        // marked as changed and no limit flag is set.
        showAdjust(base, true);
    }
    Open({});
}
// A bonus has two caps, and the second is shown as soon as the first is reached. With caps of 100
// and 200 steps and a unit of 10, 99 steps read 990 of 1000, but 100 steps read 1000 of 2000.
void SvtCombineResultWindowComponent::showAdjust(const UserServantEntity& who, bool isAfter) {
    int32_t firstHp, firstAtk, secondHp, secondAtk;
    who.GetAdjustMax(firstHp, firstAtk, secondHp, secondAtk);
    auto write = [&](UIIconLabel& label, IconKind kind, int32_t steps, int32_t before, int32_t first, int32_t second,
                     int32_t unit, bool& isFirstReached) {
        int32_t cap = steps < first ? first : second;
        label.Set(kind, steps * unit, cap * unit);
        // From here on only a changed bonus in the result column counts. The flag set below
        // chooses the picture in showPicture, so a bonus that stood at its first cap before
        // doesn't explain itself again.
        if (!isAfter || steps == before) return;
        isFirstReached = steps == first;
        label.SetCombineResTxt(steps * unit, cap * unit, steps == second);
    };
    write(*(isAfter ? resAdjustHpIconLabel : currentAdjustHpIconLabel), IconKind::REINFORCEMENT_HP, who.adjustHp,
          baseUsrSvtData->adjustHp, firstHp, secondHp, BalanceConfig::StatusUpAdjustHp, isHpLimitUp);
    write(*(isAfter ? resAdjustAtkIconLabel : currentAdjustAtkIconLabel), IconKind::REINFORCEMENT_ATK, who.adjustAtk,
          baseUsrSvtData->adjustAtk, firstAtk, secondAtk, BalanceConfig::StatusUpAdjustAtk, isAtkLimitUp);
}

// ---- after
void SvtCombineResultWindowComponent::setAfterSvtResultState(const Ref<UserServantEntity>& resData,
                                                             int32_t svtCollectionLv, Callback callback,
                                                             Callback endTutorialCb) {
    resUsrSvtData = resData;
    isCounting_ = true;
    // CountUp calls the callback itself at its end; this call stands in for it when the coroutine
    // wasn't started, so that whoever waits can go on.
    if (!run(CountUp(svtCollectionLv, callback, endTutorialCb))) Call(callback); // nobody sees it
}
// The callbacks are taken by value because the coroutine goes on over many frames, after its
// caller has returned.
Task SvtCombineResultWindowComponent::CountUp(int32_t svtCollectionLv, Callback callback, Callback endTutorialCb) {
    auto &base = *baseUsrSvtData, &res = *resUsrSvtData;
    PrevLevel = base.lv;
    // A raised limit brings a higher level cap, which is written before the counting so that the
    // levels climb towards the new one.
    if (base.limitCount != res.limitCount) {
        resMaxLvLb->colour(COLOR_VAL);
        resMaxLvLb->text("/" + std::to_string(res.getLevelMax()));
        infoLb->text(LocalizationManager::Format("MAX_LVUP_TXT", base.getLevelMax(), res.getLevelMax()));
        flash(infoLb->gameObject());
        resLimitCntGrid->Set(res.limitCount, res.getLimitCntMax());
    }
    if (base.exp != res.exp) {
        SoundManager::playSystemSe(SystemSeKind::METER);
        // `isSkipped` is looked at once a frame; a skip only ends this loop, and all that follows
        // still runs.
        for (float time = 0; time < ANIM_TIME && !isSkipped; time += float(world().clock.realDelta)) {
            UpdateValue(time / ANIM_TIME);
            co_await nextFrame();
        }
        SoundManager::stopSystemSe();
    }
    // The loop ends before the part reaches 1, so the final state is set here, also after a skip
    // or when no experience was gained.
    UpdateValue(1);
    // UpdateValue touches these two only when the level changes, and with computed numbers. The
    // row has the last word, which also covers a gain without a new level.
    if (base.hp != res.hp) writeChanged(*resHpLb, res.hp);
    if (base.atk != res.atk) writeChanged(*resAtkLb, res.atk);
    auto servant = table<ServantMaster>().getEntityFromId(res.svtId);
    ResultInfos news;
    if (servant && servant->IsServant()) {
        showAdjust(res, true);
        auto& quests = clsQuestCheck::Instance();
        auto now = quests.GetReleaseQuestIdByServantLv(res.svtId);
        auto before = quests.GetReleaseQuestIdByServantLv(res.svtId, svtCollectionLv);
        // What was already open at the best former level is no news: with 5 and 7 open now and 5
        // before, only 7 is left.
        std::erase_if(now, [&](int32_t id) { return std::ranges::find(before, id) != before.end(); });
        news = openedQuests(now);
        for (auto& skill : learntSkill(base, res, base.getSkillIdList(), res.getSkillIdList())) news.push_back(skill);
    }
    // Cleared before the news and the callback, so that both find the counting finished.
    isCounting_ = false;
    openInfowindowComp->OpenAfterResult(news);
    Call(callback);
    showPicture(endTutorialCb);
}
void SvtCombineResultWindowComponent::UpdateValue(float part) {
    auto &base = *baseUsrSvtData, &res = *resUsrSvtData;
    // Reckoned in double, as a float can't hold every whole number above 16777216. From 1000 to
    // 5000, a part of 0.25 gives 2000.
    auto total = base.exp + int32_t(double(res.exp - base.exp) * part);
    auto type = table<ServantMaster>().getEntityFromId(base.svtId)->expType;
    int32_t cap = res.getLevelMax(), gained, missing;
    // The reply knows the level; on the way there it follows from the experience.
    int32_t level =
        part < 1 ? std::min(CheckCombineResStatus::getIncreLevel(total, type, cap, base.lv), res.lv) : res.lv;
    float full;
    CheckCombineResStatus::getExpInfo(gained, missing, full, total, level, cap, type);
    resCrExpBar->value(full);
    expValLb->text(grouped(missing));
    // Between two levels only the bar and the missing experience move. PrevLevel starts at the old
    // level, so nothing flashes until a new one is reached; several levels passed within one frame
    // flash once.
    if (level == PrevLevel) return;
    PrevLevel = level;
    lvInfo->isActive(true);
    flash(*lvInfo);
    writeChanged(*resLvLb, level);
    int32_t hp, atk;
    // The stats on the way are worked out for the level just reached, from the new row.
    CheckCombineResStatus::getCombineResStatus(hp, atk, res, level);
    writeChanged(*resHpLb, hp);
    writeChanged(*resAtkLb, atk);
}
// Without a newly reached first cap no picture opens, and `closed` isn't called either.
void SvtCombineResultWindowComponent::showPicture(const Callback& closed) {
    auto ui = CommonUI::Instance();
    if (!ui || !(isHpLimitUp || isAtkLimitUp)) return;
    int32_t picture = isHpLimitUp && isAtkLimitUp ? SVT_COMBINE_LIMITUP_DOUBLE_TUTORIAL
                      : isHpLimitUp               ? SVT_COMBINE_LIMITUP_HP_TUTORIAL
                                                  : SVT_COMBINE_LIMITUP_ATK_TUTORIAL;
    ui->OpenImageDialogAssets({picture}, TutorialBigDialog::TutrialWindowSize::SMALL, closed);
}
void SvtCombineResultWindowComponent::Close() {
    isCounting_ = false;
    // The stop call names no sound, so a window that isn't showing leaves the sounds alone.
    if (gameObject().isActive()) SoundManager::stopSystemSe();
    // Goes through a copy of the children, since destroying them may change the list itself.
    for (auto effect : std::vector(dispNodeObj->children())) destroy(effect);
    openInfowindowComp->Close();
    Init();
}
}
