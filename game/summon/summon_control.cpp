/*
 * Leads the player from the banners through the questions before a draw to the cards and back.
 * resetMainDisp() rebuilds the list of open summons and picks the one to show, which then stays in
 * currentGachaInfo for all other steps. A draw is a coroutine that asks one question after another
 * and may leave at each; a guard made at its start runs endDraw() on every way out, and isResult
 * decides there whether the cards or the banners follow. The state machine is told by events and
 * calls back into the methods named as callable.
 */
#include "game/summon/summon_control.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/scene/graph.h"
#include "engine/view/atlas.h"
#include "engine/view/graphics.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_manager.h"
#include "game/assets/stand_figure_manager.h"
#include "game/common/format_text.h"
#include "game/common/helpers/at_last.h"
#include "game/figure/stand_figure_r.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/gacha_side_tables.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/gacha_draw_request.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/servant_frame_short_dlg_component.h"
#include "game/shop/stone_purchase_menu.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/summon/mask_with_opening.h"
#include "game/summon/summon_dialogs.h"
#include "game/summon/summon_effect_component.h"
#include "game/summon/summon_info_control.h"
#include "game/summon/summon_result_component.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/parts/carousel.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"

namespace game {
struct DrawReply : Record {
    List<Ref<GachaInfos>> gachaInfos;
    REFLECTED(DrawReply)
};
REFLECT(DrawReply, gachaInfos)
FIELDS(SummonControl, fsm, summonBannerInfo, summonInfoCtr, summonInstance, summonResultInfo, confirmDlgInfo,
       cautionDlgInfo, limitWarningDlgInfo, maskBgObject, titleInfo, touchBlocker, svtBase, tutorialArrowObj,
       indexPanel)
CALLABLE(SummonControl, setSummonData, requestGachaDraw, resetResultList, OnClickHelp, OnClickSummonDetail)

// ---- the banners
void SummonControl::start() {
    if (!fsm) fsm = get<StateMachine>();
    summonInfoCtr->clickCallbackFunc = [this](auto& draw) { exeSummon(draw); };
    summonInfoCtr->closeCallbackFunc = whileAlive([this] { reDispSummonBannerList(); });
    summonBannerInfo->onTurned = [this](size_t index) {
        // The carousel may also report the banner that is already shown, and the help picture
        // belongs only to a real change. resetMainDisp sets currentGachaInfo before it fills the
        // carousel, so the first banner does not count as one.
        bool isOther = std::exchange(currentGachaInfo, vaildGachaList[index]) != vaildGachaList[index];
        summonInfoCtr->setSummonInfo(currentGachaInfo);
        if (isOther && !isLed()) showHelpImg();
    };
    summonBannerInfo->onDragged = [this] { summonInfoCtr->stepAside(); };
    // Both dialogs borrow the one sale dialog that the summon info holds.
    confirmDlgInfo->autoSaleDlgInfo = limitWarningDlgInfo->autoSaleDlgInfo = summonInfoCtr->autoSaleDlgInfo.get();
    summonResultInfo->fsm = fsm;
    summonResultInfo->drawAgain = [this](auto& draw) { exeSummon(draw); };
}
void SummonControl::setSummonData() { run(load(), "load"); }
Task SummonControl::load() {
    // The path is kept while the pictures are held, and quit() empties it, so they are fetched
    // once for each visit.
    if (assetPath.empty()) {
        assetPath = AssetManager::getAssetStorageList("SummonBanners/DownloadSummonBanner");
        co_await answer<Told>([this](auto tell) { // banners without a picture still tell their names
            // With no path, or when loading does not start, the answer is given here, or the
            // coroutine would wait for ever.
            if (assetPath.empty() || !AssetManager::loadAssetStorage(assetPath, tell)) tell();
        });
    }
    try {
        resetMainDisp(0);
    } catch (const std::exception& failure) { // the way back stays open
        log::error(std::string("the summons: ") + failure.what());
    }
    CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    // Sent after a failure as well, since the state machine waits for it before it goes on.
    fsm->send("END_LOAD");
    checkSummonTutorial();
}
void SummonControl::setDispSummonInfo(bool isShown) {
    summonBannerInfo->gameObject().isActive(isShown);
    summonInfoCtr->gameObject().isActive(isShown);
}
void SummonControl::resetMainDisp(int32_t summonId) {
    isResult = false;
    summonResultInfo->clearResultList();
    setDispSummonInfo(true);
    vaildGachaList = openSummons();
    auto find = [&](auto isMeant) { return std::ranges::find_if(vaildGachaList, isMeant); };
    auto ofType = [&](int32_t type) { return find([=](auto& info) { return info->summon->type == type; }); };
    // The summon asked for comes first if it is still open. If it is known but gone, one with the
    // same extraGroupId1 takes its place, then one for friend points. An id without a record
    // leaves the choice to the type that quit() has stored.
    auto meant = find([=](auto& info) { return info->summon->id == summonId; });
    if (auto before = table<GachaMaster>().getEntityFromId(summonId); before && meant == vaildGachaList.end()) {
        // It is drawn out or over: others may count towards the same bonus, and friend points are always taken.
        if (before->extraGroupId1)
            meant = find([&](auto& info) { return info->summon->extraGroupId1 == before->extraGroupId1; });
        if (meant == vaildGachaList.end()) meant = ofType(GachaRqParamData::FRIEND_POINT);
    } else if (!before) {
        meant = ofType(TerminalPramsManager::SummonType);
    }
    // When nothing fits, the first banner is taken. For an empty list this is 0 as well, so it may
    // be used as an index only after the check for emptiness.
    auto first = meant == vaildGachaList.end() ? 0 : size_t(meant - vaildGachaList.begin());
    showHeroine(vaildGachaList.empty());
    currentGachaInfo = vaildGachaList.empty() ? nullptr : vaildGachaList[first];
    showBanners(first);
    summonInfoCtr->setSummonInfo(currentGachaInfo);
    MainMenuBar::UpdateNoticeNumber(); // friend points may be spent
}
void SummonControl::reDispSummonBannerList() {
    auto ids = [](auto& info) { return std::pair(info->summon->id, info->gachaSubId); };
    // The lists are compared in order, by id and sub id, so the banners are rebuilt only when
    // something has opened, closed or been replaced. Under a result nothing is touched, because
    // resetMainDisp would clear the cards.
    if (!isResult && !std::ranges::equal(openSummons(), vaildGachaList, {}, ids, ids))
        resetMainDisp(currentGachaInfo ? currentGachaInfo->summon->id : 0);
}
void SummonControl::OnClickSummonDetail() {
    if (summonInfoCtr->summonDetailInfo->isActive()) summonInfoCtr->OnClickDetail();
}
void SummonControl::showBanners(size_t first) {
    summonBannerInfo->show(vaildGachaList.size(), first, [this](GameObject& banner, size_t index) {
        auto& info = *vaildGachaList[index];
        auto name = "img_summon_" + std::to_string(info.imgId);
        if (auto picture = banner.getBelow<Sprite>(); picture && Atlas::holding(name)) {
            picture->spriteName(name);
            if (graphics().isOpen()) picture->texture()->handle(); // fetched now, or it would slide in as a gap
        }
        if (auto word = banner.getBelow<Label>()) word->text(info.summon->name);
    });
}
void SummonControl::showHeroine(bool isShown) { // where no banner stands
    // Nothing to do when she already stands there or is already gone, so this can be called at
    // every rebuild.
    if (isShown == bool(standFigure)) return;
    // The member is emptied before the object goes, so the check above never meets a destroyed
    // figure.
    if (!isShown) return destroy(&std::exchange(standFigure, nullptr)->gameObject());
    constexpr int32_t FIGURE_ID = 800100;
    auto owned = table<UserServantMaster>().getHeroineData(FIGURE_ID);
    using Offset = UIStandFigureR::OffsetKind;
    // If the player owns her, she appears with the limit count and level she has reached,
    // otherwise with a limit count of 0.
    standFigure = owned ? StandFigureManager::CreateRenderPrefab(svtBase, FIGURE_ID, owned->limitCount, owned->lv,
                                                                 Offset::MYROOM, Face::Type::NORMAL, 1, nullptr)
                        : StandFigureManager::CreateRenderPrefab(svtBase, FIGURE_ID, 0, Offset::MYROOM,
                                                                 Face::Type::NORMAL, 1, nullptr);
}
void SummonControl::quit() {
    showHeroine(false);
    closeArrows();
    touchBlocker->gameObject().isActive(false);
    // resetMainDisp reads this on the next visit, when it is not asked for a known summon.
    TerminalPramsManager::SummonType = table<GachaMaster>().getVaildPayType();
    setDispSummonInfo(false); // the next visit begins before its pictures are there
    if (!assetPath.empty()) AssetManager::releaseAssetStorage(std::exchange(assetPath, {}));
}

// ---- a draw
void SummonControl::exeSummon(const GachaRqParamData& draw) {
    closeArrows();
    // The event carries nothing but its name, so the wish is kept here until requestGachaDraw
    // picks it up.
    gachaParamData = draw;
    fsm->send("CHECK_SERVANT_FRAME");
}
void SummonControl::requestGachaDraw() {
    MainMenuBar::SetMenuBtnColliderEnable(false, true); // it lies in front of the questions
    run(draw(gachaParamData, currentGachaInfo), "draw");
}

// Friend points bring many common cards, so there has to be room for them.
using FullBox = ServantFrameShortDlgComponent::Type;
static std::optional<FullBox> fullBox() {
    auto self = UserGameMaster::getSelfUserGame();
    // A negative constant counts as 0 and cannot make the box smaller. With room for 300 and 50
    // more, 349 servants still pass and 350 are too many.
    int32_t servants = 0, equips = 0, more = std::max(table<ConstantMaster>().GetValue("FRIEND_GACHA_ADD_LIMIT"), 0);
    table<UserServantMaster>().getCount(servants, equips, true);
    if (servants >= self->svtKeep + more) return FullBox::SERVANT;
    if (equips >= self->svtEquipKeep + more) return FullBox::EQUIP;
    if (table<UserCommandCodeMaster>().getCount() >= self->CommandCodeKeep() + more) return FullBox::COMMAND_CODE;
    return {};
}
// Summons end, and those for friend points take turns.
static bool isStillOffered(const VaildGachaInfo& summon) {
    return std::ranges::any_of(openSummons(), [&](auto& now) {
        // The id alone is not enough: a friend point summon may be followed by another with the
        // same id and a new sub id, and the old one is over then.
        return now->summon->id == summon.summon->id && now->gachaSubId == summon.gachaSubId;
    });
}
Task SummonControl::tellIsOver(Ref<VaildGachaInfo> summon) {
    auto isReplaced = [&](auto& now) { return now->summon->id == summon->summon->id; };
    // If the id is still on offer under another sub id, the player is told of the change,
    // otherwise that the summon has ended. The reset afterwards looks for the same id, so a
    // successor is shown at once.
    std::string key =
        std::ranges::any_of(openSummons(), isReplaced) ? "UPDATE_FRIENDPOINT_GACHA_ERROR" : "SUMMON_IS_OVER";
    co_await tellPlayer(text(key + "_TITLE"), text(key));
    resetMainDisp(summon->summon->id);
}
// Both arguments are taken by value, because the members they come from may change while the
// coroutine waits: putting a result away picks currentGachaInfo anew. The reference to the summon
// lives as long as from does.
Task SummonControl::draw(GachaRqParamData wanted, Ref<VaildGachaInfo> from) {
    // Made before all other locals, so it is destroyed after them: endDraw runs when the rest of
    // the draw is already cleaned up, also after an exception.
    auto end = untilEnd();
    auto ui = CommonUI::Instance();
    auto& summon = *from->summon;
    if (isResult) co_await putResultAway();
    // Asked again after each enlargement, because another box may be full too: once there is room
    // for servants, the equipment may be next.
    while (auto full = wanted.gachaType == GachaRqParamData::FRIEND_POINT ? fullBox() : std::nullopt) {
        bool hasMoreRoom =
            co_await answer<bool>([&](auto tell) { ServantFrameShortDlgComponent::tellFull(*full, false, tell); });
        summonInfoCtr->setSummonInfo(currentGachaInfo); // it may have cost stones
        if (!hasMoreRoom) co_return;
    }
    if (!isStillOffered(*from)) {
        co_await tellIsOver(from);
        co_return;
    }
    using Result = SummonQuestionDialog::Result;
    // A purchase leads back to the check, since it may not have been enough. Any other end of the
    // menu gives up the draw.
    while (!wanted.isAffordable()) {
        auto result = co_await answer<Result>([&](auto tell) { confirmDlgInfo->OpenShort(wanted, tell); });
        if (result != Result::DECIDE) co_return;
        using Bought = StonePurchaseMenu::Result;
        auto bought = co_await answer<Bought>([&](auto tell) { ui->OpenStonePurchaseMenu(tell); });
        ui->CloseStonePurchaseMenu();
        summonInfoCtr->setSummonInfo(currentGachaInfo); // what he has now
        if (bought != Bought::PURCHASE) co_return;
    }
    Result result;
    bool isAboutMana = false;
    do { // a warning takes the place of the question
        using Limits = SummonLimitWarningDlgComponent;
        result = co_await answer<Result>([&](auto tell) {
            // Full mana gets no question here, since its warning follows below and serves as one.
            // If QP is nearly full as well, the QP warning comes first and the one about mana
            // after it.
            if (Limits::IsQpNearlyFull(wanted))
                limitWarningDlgInfo->OpenQpWarning(tell);
            else if (Limits::IsManaFull(wanted))
                tell(Result::DECIDE);
            else
                confirmDlgInfo->OpenConfirm(summon, wanted, tell);
        });
        // Worked out anew in each round, because the settings may have changed what is full. It
        // also decides below whether another scene means the shop or the combining.
        isAboutMana = result == Result::DECIDE && Limits::IsManaFull(wanted);
        if (isAboutMana)
            result = co_await answer<Result>([&](auto tell) { limitWarningDlgInfo->OpenManaWarning(tell); });
    } while (result == Result::SETTINGS);
    if (result == Result::OTHER_SCENE) {
        // endDraw has to run before the event for the other scene: it gives the menu back and
        // sends CLICK_CANCEL, which would otherwise come after the change of scene. The function
        // then leaves at the check for DECIDE.
        end.reset();
        fsm->send(isAboutMana ? "GO_SHOP" : "GO_COMBINE");
    }
    auto caution = SummonCautionDlgComponent::cautionOf(summon, wanted);
    if (result == Result::DECIDE && caution)
        result = co_await answer<Result>(
            [&](auto tell) { cautionDlgInfo->OpenCautionMessageDlg(caution->title, caution->message, tell); });
    if (result != Result::DECIDE) co_return;
    // Checked a second time, because the questions may have stood open for long and the summon may
    // have ended meanwhile.
    if (!isStillOffered(*from)) {
        co_await tellIsOver(from);
        co_return;
    }
    MissionNotifyPause pause; // nothing lies over the cards
    auto self = UserGameMaster::getSelfUserGame();
    // Noted before the request, as the result needs the amounts from before the draw.
    summonResultInfo->setBeforeQpMana(self->qp, self->mana);
    auto reply = co_await replyTo<GachaDrawRequest>(summon.id, wanted.gachaTime, summon.warId, wanted.ticketItemId,
                                                    wanted.shopIdIdx, from->gachaSubId, from->adjustStoryGachaIds);
    if (!reply) { // the player has been told why
        // isResult is still false here, so endDraw leads back to the banners.
        resetMainDisp(summon.id);
        co_return;
    }

    gachaResInfoList = orEmpty(JsonManager::Deserialize<DrawReply>(reply.text())->gachaInfos);
    // When the draw was started from an earlier result, the reset has chosen a summon by itself.
    // The one really drawn from is put back, for the result and for the way back from it.
    currentGachaInfo = from;
    gachaParamData = wanted;
    isResult = true; // however far the show comes
    co_await procTutorialFlg();
    co_await showDrawn();
}
std::shared_ptr<void> SummonControl::untilEnd() { // whatever happens, the way leads on
    return atLast(whileAlive([this] { endDraw(); }));
}
void SummonControl::endDraw() {
    MainMenuBar::SetMenuBtnColliderEnable(true, false);
    // The menu above is released in any case, while the rest belongs to a scene that is still
    // shown.
    if (!gameObject().isShown()) return; // a new start has broken it off
    maskBgObject->isActive(false);
    titleInfo->setBackBtnEnable(true);
    if (isResult) showResult();
    // The screen may still be dark when the draw was broken off in the middle of a fade.
    if (CommonUI::Instance()->maskFadeIsDisp())
        CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    MainMenuBar::setMenuActive(!isResult);
    fsm->send(isResult ? "SHOW_RESULT" : "CLICK_CANCEL");
    if (!isResult)
        checkSummonTutorial();
    else if (isLed())
        pointAtBackButton();
}

// ---- back from whom it brought
void SummonControl::resetResultList() { run(leaveResult(untilEnd()), "leaveResult"); }
// The argument has no name but a purpose: it lives as long as the coroutine, so endDraw runs once
// the result is put away and sends CLICK_CANCEL.
Task SummonControl::leaveResult(std::shared_ptr<void>) { co_await putResultAway(); }
Task SummonControl::putResultAway() {
    closeArrows();
    // The screen must be black before the cards are cleared and the banners return, or the player
    // would see the change.
    co_await answer<Told>([](auto tell) {
        CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, MeridelSceneManager::DEFAULT_FADE_TIME, tell);
    });
    // Needs a current summon, which draw() has set before any result can be shown. This call also
    // sets isResult to false.
    resetMainDisp(currentGachaInfo->summon->id);
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    MainMenuBar::setMenuActive(true);
    CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
}
}
