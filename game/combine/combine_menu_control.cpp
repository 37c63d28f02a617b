/*
 * The common part of the panels in which a card grows: who is chosen, what it costs and whether it
 * can be done. SetBase() is the centre of it: it reads the servant's row anew, clears the panel
 * with reset(), and has preview() work out the rest, for which setCost(), block() and offer() are
 * the tools. The outcome is kept in spendQpVal and isExeCombine, which CombineGrowth consults
 * before and while it asks. Taps on the servant go to the root's selection, the button to
 * CombineGrowth.
 */
#include "game/combine/combine_menu_control.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/summon_asset_manager.h"
#include "game/combine/combine_campaigns.h"
#include "game/combine/combine_growth.h"
#include "game/combine/combine_selection.h"
#include "game/combine/combine_widgets.h"
#include "game/combine/menu_list_control.h"
#include "game/common/ui/time_over_checker.h"
#include "game/figure/chara_graph_texture.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(CombineMenuControl, type, baseTouch, charaGraph, baseSelectInfoLb, promptWords, detailInfoLb, haveQpLb, qpLb,
       combineBtn, combineTxtImg, helpBtn, conductionWireInfo, conductionWireLabel, conductionButtonLabel, eventNotice,
       itemInfoList, bgTxtSprite)
CALLABLE(CombineMenuControl, OnClickHelp, OnClickConductionWire, OnClickExecute)

static int32_t haveQp() {
    // Without a row for the player he has 0, so any price above that counts as too high.
    auto player = UserGameMaster::getSelfUserGame();
    return player ? player->qp : 0;
}

// ---- who is shown
void CombineMenuControl::Open() {
    gameObject().isActive(true);
    BgTxtManager::show(bgTxtSprite);
    SetBase(nullptr);
    if (helpBtn) helpBtn->isActive(true);
    if (type == State::SPECIAL_ASCENSION) return explain(); // a chance that comes once
    EventTutorialMaster::CheckTutorial(0, GetTutorialOpenType(), {});
}
// Does nothing on a panel that isn't active, so it can be called for one that was never opened.
void CombineMenuControl::Close() {
    if (!gameObject().isActive()) return;
    baseUserServantEntity = nullptr;
    reset();
    gameObject().isActive(false);
}
// Leaves the panel without price, items, offer or permission to execute. SetBase() calls it before
// preview(), so whatever isn't set again there stays empty or off.
void CombineMenuControl::reset() {
    spendQpVal = 0;
    haveQpLb->text(formatText("{0:N0}", haveQp()));
    qpLb->text("0");
    qpLb->colour(Colour(1));
    for (size_t i = 0; i < itemInfoList.size(); ++i) itemInfoList[i].gameObject().isActive(false);
    if (conductionWireInfo) conductionWireInfo->isActive(false);
    setExecutable(false);
    clear();
}
Ref<UserServantEntity> CombineMenuControl::current(int64_t userSvtId) const {
    return table<UserServantMaster>().getEntityFromId(userSvtId);
}
void CombineMenuControl::SetBase(const Ref<UserServantEntity>& base) {
    // The row passed in serves only for its id. A caller may hand over an outdated one, as
    // CombineGrowth does after a failed request, and a card that no longer exists leaves the panel
    // empty with its guidance.
    auto now = base ? current(base->id) : nullptr;
    baseUserServantEntity = now;
    reset();
    if (eventNotice) eventNotice->SetCombineEventData(CombineKind::campaigns(type, now.get()));
    baseSelectInfoLb->isActive(!now);
    charaGraph->gameObject().isActive(bool(now));
    if (!now) {
        charaGraph->ReleaseCharacter();
        return setMessage(text(guidance()), true);
    }
    charaGraph->SetCharacter(now, now->getCardImageLimitCount(), nullptr);
    preview();
    watchCampaigns();
}
// Prices depend on campaigns, so the panel is worked out again when the next one ends; that
// SetBase() comes back here and sets the watch for the one after.
void CombineMenuControl::watchCampaigns() {
    auto next = CombineCampaigns::nextEnd();
    auto& checker = gameObject().ensure<TimeOverChecker>();
    checker.onFinish = [this, next, &checker] {
        if (!Base()) return;
        // A new SetBase() now would disturb the running growth, whose ask() compares prices
        // itself, so the watch is merely started again.
        if (combineRootComponent->get<CombineGrowth>()->IsGrowing()) return checker.Start(next); // it asks by itself
        SetBase(Base());
    };
    checker.Start(next);
}

// ---- what it costs
void CombineMenuControl::setExecutable(bool on) {
    isExeCombine = on;
    combineBtn->SetButtonEnable(on, true);
    if (on) return combineTxtImg->play();
    // Stopped and put back to its beginning, so that the lettering doesn't freeze halfway.
    combineTxtImg->isEnabled(false);
    combineTxtImg->sample(0);
}
void CombineMenuControl::setMessage(const std::string& message, bool isGuidance) {
    detailInfoLb->text(message);
    detailInfoLb->colour(isGuidance ? GUIDANCE : Colour(1));
}
// Shows the price and decides whether it can be paid. An obstacle given by the caller comes before
// lacking items, and these before lacking QP: with 300 of 500 QP and all items the QP message
// appears, with an item short as well the one about items. In each of these cases the button stays
// off.
void CombineMenuControl::setCost(const Cost& cost, const char* obstacle) {
    spendQpVal = cost.qp;
    qpLb->text(formatText("{0:N0}", cost.qp));
    bool isQpShort = haveQp() < cost.qp, isItemShort = false;
    qpLb->colour(isQpShort ? SHORT : Colour(1));
    // Goes through all slots even after one falls short, since each has to be filled or hidden.
    // itemIds and itemNums belong together by index.
    for (size_t i = 0; i < itemInfoList.size(); ++i) {
        bool isUsed = i < orEmpty(cost.itemIds).size();
        itemInfoList[i].gameObject().isActive(isUsed);
        if (!isUsed) continue;
        itemInfoList[i].setLimitUpItemInfo(cost.itemIds[i], cost.itemNums[i]);
        isItemShort |= !itemInfoList[i].checkItemNum();
    }
    if (!obstacle) obstacle = isItemShort ? "SHORT_ITEM_INFO_MSG" : isQpShort ? "SHORT_QP_INFO_MSG" : nullptr;
    setMessage(text(obstacle ? obstacle : "EXE_SUMMON_COMBINE_TXT"), !obstacle);
    setExecutable(!obstacle);
}
void CombineMenuControl::showDeed(const char* key) { combineBtn->gameObject().getBelow<Label>()->text(text(key)); }
// For a servant who can't grow here whatever he has; no price is set, so the 0 from reset()
// remains.
void CombineMenuControl::block(const char* key) {
    setMessage(text(key), false);
    setExecutable(false);
}
void CombineMenuControl::offer(State kind, const char* message, const char* button) {
    if (!conductionWireInfo) return;
    // Remembered until the player taps the offer; OnClickConductionWire() then opens that panel
    // with the same servant.
    wire = kind;
    conductionWireInfo->isActive(true);
    if (conductionWireLabel) conductionWireLabel->text(text(message));
    if (conductionButtonLabel) conductionButtonLabel->text(text(button));
}

// ---- taps
void CombineMenuControl::wake() {
    combineRootComponent = gameObject().getAbove<CombineRootComponent>();
    if (!promptWords.empty()) baseSelectInfoLb->getBelow<Label>()->words(promptWords);
    baseTouch->onClick.set(whileAlive([this] { OnClickBase(); }));
    baseTouch->onLongPress.set(whileAlive([this] { combineRootComponent->selection->SelectShowServant(Base()); }));
}
void CombineMenuControl::OnClickBase() { combineRootComponent->selection->ShowServantList(baseList()); }
// Awaited by CombineGrowth when there are no cards to show being used up; here it ends at once.
Task CombineMenuControl::showGrown(std::string) { co_return; }
// Each show begins from the state before the growth, whichever number it has.
Ref<UserServantEntity> CombineMenuControl::growing(int32_t, const Ref<UserServantEntity>& before) const {
    return before;
}
void CombineMenuControl::OnClickHelp() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    explain();
}
void CombineMenuControl::explain() {
    // Hidden while the explanation is open and brought back by its callback, so it can't be tapped
    // twice.
    if (helpBtn) helpBtn->isActive(false);
    EventTutorialMaster::ShowTutorialWithoutCheck(0, GetTutorialOpenType(), whileAlive([this] {
                                                      if (helpBtn) helpBtn->isActive(true);
                                                  }));
}
void CombineMenuControl::OnClickConductionWire() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    combineRootComponent->open(wire, Base());
}
void CombineMenuControl::OnClickExecute() { combineRootComponent->get<CombineGrowth>()->ShowExeNoticeDlg(); }
}
