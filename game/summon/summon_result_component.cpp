/*
 * Lists the cards of a draw as a grid of faces, with the room left for servants, equipment and
 * codes, and offers the ways on. initGachaResultList makes a cell per card, gives it its data and
 * the running QP and mana, and then holds back taps for half a second. It shows the buttons;
 * awaitNext swaps them for one tap that runs a stored callback. setAgain decides what
 * CheckLimitOver does for the repeat button. Scene changes leave as events to fsm, and a tap on a
 * card that wasn't sold opens its status dialog between fades.
 */
#include "game/summon/summon_result_component.h"
#include "engine/core/answer.h"
#include "engine/scene/graph.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/cards/auto_sell_info_component.h"
#include "game/common/format_text.h"
#include "game/common/kinds/svt_type.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/summon/summon_info_control.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"
#include <set>

namespace game {
REFLECT(GachaInfos, isNew, userSvtId, type, objectId, num, limitCount, sellQp, sellMana)
FIELDS(SummonResultInfoComponent, svtFaceInfo, autoSaleInfo)
CALLABLE(SummonResultInfoComponent, OnClickSvt)
FIELDS(SummonResultComponent, fsm, fstGrid, scdGrid, targetGo, summonBtn, changeSceneBtnInfo, closeInfo, guard,
       autoSaleMsg, svtNumLb, svtEqNumLb, CcNumLb, summonBtnLabel, priceLabel)
CALLABLE(SummonResultComponent, CheckLimitOver, OnClickFormation, OnClickCombine, OnClickSell, onClickNext)

bool GachaInfos::isCommandCode() const { return SvtType::IsCommandCode(SvtType::Type(type)); }

// ---- one of them
void SummonResultInfoComponent::setResultData(const Ref<GachaInfos>& item, bool isRepeated, ClickDelegate clicked,
                                              int32_t qp, int32_t mana) {
    resultData = item;
    clickCallbackFunc = std::move(clicked);
    // Of three equal new cards in one draw the first is marked as new; the caller passes
    // isRepeated for the other two.
    bool isNew = item->isNew && !isRepeated;
    auto owned = item->isCommandCode() ? nullptr : table<UserServantMaster>().getEntityFromId(item->userSvtId);
    constexpr auto Known = ServantFaceIconComponent::Status::GET;
    if (item->isCommandCode()) {
        svtFaceInfo->SetCommandCode(item->objectId, {}, {}, Known, isNew);
    } else if (owned) {
        svtFaceInfo->Set(owned->svtId, owned->limitCount, -1, owned->exceedCount, {}, {}, Known, isNew, false);
    } else {
        // No owned row was found, as for a card sold at once, so the face comes from the master
        // data with limit and exceed counts of 0. An unknown id ends as servant 0.
        auto servant = table<ServantMaster>().getEntityFromId(item->objectId);
        svtFaceInfo->Set(servant ? servant->baseSvtId : 0, 0, -1, 0, {}, {}, Known, isNew, false);
    }
    // SetData takes mana before QP, the reverse of this method's own parameters: first what the
    // sale brought, then what was held before it.
    if (item->sellQp || item->sellMana)
        autoSaleInfo->SetData(item->sellMana, item->sellQp, mana, qp);
    else
        autoSaleInfo->Clear();
}
void SummonResultInfoComponent::OnClickSvt() {
    if (!clickCallbackFunc) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    clickCallbackFunc(*resultData);
}

// ---- all of them
void SummonResultComponent::setBeforeQpMana(int32_t qp, int32_t mana) {
    // Has to be called before initGachaResultList, which starts its running totals from these two
    // values; until then they are 0.
    summonBeforeQp = qp;
    summonBeforeMana = mana;
}
void SummonResultComponent::initGachaResultList(const List<Ref<GachaInfos>>& items) {
    auto count = items ? items.size() : 0;
    constexpr size_t PerRow = 6; // more than two rows of them are smaller and stand closer
    constexpr float Middle = 50;
    // Up to 12 cards fit in two rows of 6 at full size. With 20 cards perRow is 10, the scale 0.6,
    // and a cell takes 85.2 by 92.4 instead of 142 by 154.
    auto perRow = std::max(PerRow, (count + 1) / 2);
    float scale = float(PerRow) / float(perRow), width = 142 * scale, height = 154 * scale;
    // Takes away the cells of the previous list and also deactivates this object, which is why it
    // is activated again further down.
    clearResultList();
    std::set<std::pair<bool, int32_t>> seen; // codes have numbers of their own
    bool hasSold = false;
    auto qp = summonBeforeQp, mana = summonBeforeMana; // grow from sale to sale
    for (size_t i = 0; i < count; ++i) {
        auto& item = items[i];
        bool isSecondRow = i >= perRow;
        // The number of cards in this row, by which each row is centred on its own. With 11 cards
        // the second row has 5, and its cells run from x = -284 to 284. The rows then lie at y =
        // 127 and -27, while a single row lies at 50.
        auto inRow = float(isSecondRow ? count - perRow : std::min(count, perRow));
        auto cell = createObject(targetGo.get(), (isSecondRow ? scdGrid : fstGrid).get());
        cell->localPosition({(float(i % perRow) - (inRow - 1) / 2) * width,
                             Middle + (count > perRow ? (isSecondRow ? -height : height) / 2 : 0), 0});
        cell->localScale(cell->localScale() * scale);
        cell->isActive(true);
        // Cards that aren't new skip the lookup and leave no entry, so seen holds the new kinds
        // alone.
        bool isRepeated = item->isNew && !seen.emplace(item->isCommandCode(), item->objectId).second;
        SummonResultInfoComponent::ClickDelegate clicked;
        // The lambda holds its own reference to the item, as the tap comes long after this loop. A
        // sold card gets no callback, and OnClickSvt then stays silent.
        if (!item->isSold()) clicked = [this, item](auto&) { run(showDetail(item), "showDetail"); };
        // The totals passed are those before this card's own sale. From 1000 QP and two sales of
        // 200 and 300, the first cell gets 1000 and the second 1200.
        cell->get<SummonResultInfoComponent>()->setResultData(item, isRepeated, clicked, qp, mana);
        auto add = [](int32_t& sum, int32_t more, int32_t most) {
            // Added in 64 bits and capped before the cast, as the sum of two int32_t values could
            // overflow.
            sum = int32_t(std::min<int64_t>(int64_t(sum) + more, most));
        };
        add(qp, item->sellQp, BalanceConfig::QpMax);
        add(mana, item->sellMana, BalanceConfig::UserItemMax);
        hasSold |= item->isSold();
    }
    autoSaleMsg->text(hasSold ? text("SUMMON_RESULT_AUTOSALE_MSG") : "");
    auto self = UserGameMaster::getSelfUserGame();
    int32_t servants = 0, equips = 0;
    table<UserServantMaster>().getCount(servants, equips, true);
    svtNumLb->text(text("HAVE_SVT_NUM_TITLE") + formatText(" {0} / {1}", servants, self->svtKeep));
    svtEqNumLb->text(text("HAVE_SVTEQ_NUM_TITLE") + formatText(" {0} / {1}", equips, self->svtEquipKeep));
    CcNumLb->text(
        formatText(text("SUMMON_HAVE_CODES"), table<UserCommandCodeMaster>().getCount(), self->CommandCodeKeep()));
    // Sets the state with buttons. awaitNext reverses these two, so it has to be called after this
    // method.
    changeSceneBtnInfo->isActive(true);
    closeInfo->isActive(false);
    gameObject().isActive(true);
    run(settle());
}
// Whoever still taps the reveal onwards means none of the buttons that appear below his finger.
Task SummonResultComponent::settle() {
    constexpr float Time = 0.5f;
    // If the component is disabled during the wait, disable() lowers the guard, so it can't be
    // left standing over the buttons.
    guard->isActive(true);
    co_await seconds(Time);
    guard->isActive(false);
}
void SummonResultComponent::awaitNext(std::function<void()> then) {
    next = std::move(then);
    changeSceneBtnInfo->isActive(false);
    closeInfo->isActive(true);
}
void SummonResultComponent::onClickNext() {
    // next is emptied before the call. A second tap therefore finds nothing to run, and a callback
    // that calls awaitNext again keeps its new entry.
    if (auto then = std::exchange(next, nullptr)) {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        then();
    }
}
void SummonResultComponent::setAgain(const std::optional<GachaRqParamData>& draw) {
    again = draw;
    // An empty draw greys the button without disabling it: a tap still reaches CheckLimitOver,
    // which answers with the warning sound.
    auto grey = [&](auto& widget) { widget.colour(again ? Colour{1, 1, 1, 1} : Colour{0.5f, 0.5f, 0.5f, 1}); };
    grey(*summonBtn->get<Sprite>());
    summonBtnLabel->text(again ? formatText(text("CONTINUE_SUMMON_BTN"), again->gachaTime)
                               : text("SUMMON_LIMIT_OVER_BTN"));
    priceLabel->text(!again ? "" : again->isFree ? text("SUMMON_PRICE_FREE") : priceText(*again));
    auto& words = summonBtnLabel->gameObject(); // without a price below them they stand in the middle
    words.localPosition({0, again ? 11 : 2, words.localPosition().z});
}
void SummonResultComponent::clearResultList() {
    for (auto grid : {fstGrid.get(), scdGrid.get()})
        for (auto cell : grid->children()) destroy(cell);
    autoSaleMsg->text("");
    gameObject().isActive(false);
}

// ---- the ways on
void SummonResultComponent::CheckLimitOver() {
    SoundManager::playSystemSe(again ? SystemSeKind::DECIDE : SystemSeKind::WARNING);
    // drawAgain is called without a test, so the owner has to set it before offering a draw
    // through setAgain.
    if (again) drawAgain(*again);
}
void SummonResultComponent::leave(const char* where) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    fsm->send(where);
}
// The item is taken by value because the task runs on after the tap's callback has returned. The
// dialog is opened and closed behind a black screen, so neither change is seen.
Task SummonResultComponent::showDetail(Ref<GachaInfos> item) {
    constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
    auto ui = CommonUI::Instance();
    auto fadeOut = [&](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); };
    co_await answer<Told>(fadeOut);
    // Waits until the dialog answers. If the card has no owned row any more, false is told at
    // once; otherwise the task would wait for ever on a black screen.
    co_await answer<bool>([&](auto tell) {
        using Dialog = ServantStatusDialog;
        auto opened = [ui] { ui->maskFadein(FadeTime); };
        auto code = item->isCommandCode() ? table<UserCommandCodeMaster>().getEntityFromId(item->userSvtId) : nullptr;
        auto servant = code ? nullptr : table<UserServantMaster>().getEntityFromId(item->userSvtId);
        if (code)
            ui->OpenServantStatusDialog(Dialog::Kind::NORMAL, code, tell, opened);
        else if (servant)
            ui->OpenServantStatusDialog(Dialog::Kind::SUMMON, servant, tell, opened);
        else
            tell(false);
    });
    co_await answer<Told>(fadeOut);
    ui->CloseServantStatusDialog();
    ui->maskFadein(FadeTime);
}
}
