/*
 * Runs the screen of an event's lottery box: what is left in it, draws paid with an item, and the
 * change to the next box. Opening, drawing and resetting are tasks that run under the name "way".
 * isBusy holds off clicks meanwhile, and awaitChoice clears it and listens to the list again.
 * showBox rebuilds the display from the tables and so follows every change; affordable and
 * showOffer count on the list that it has filled.
 */
#include "game/event/box_gacha_panel.h"
#include "engine/core/answer.h"
#include "engine/core/random.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/signed_in.h"
#include "game/event/box_gacha_item_list_view_manager.h"
#include "game/event/box_gacha_result_effect_component.h"
#include "game/event/event_reward_root_component.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/box_gacha_draw_request.h"
#include "game/net/requests/box_gacha_reset_request.h"
#include "game/present/gift_button_ctrl.h"
#include "game/shop/shop_buy_item_list_view_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/web_view_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_present_box.h"

namespace game {
FIELDS(BoxGachaPanel, boxGachaListViewManager, boxGachaResultComp, mainDisplay, boxGachaInfo, limitInfo, gachaNumLb,
       limitResetNumLb, eventGachaAllNumLb, boxGachaEndTimeLabel, multiNumLabel, eventBoxGachaItemInfo,
       singleBoxGachaInfo, multiBoxGachaInfo, oneBtn, multiGachaBtn, resetBtn, boxGachaDetailBtn, lineupInfoSprite,
       allNumTitleSprite, infoTxtSprite, resetTxtSprite, onePointNumImg, oneGachaTimeSprite, multiPointNumImg,
       gachaTimeSprite, resetWord, oneWord)
CALLABLE(BoxGachaPanel, ClickOneGacha, ClickMultiGacha, ClickResetGachaBtn, OnClickDetail)

constexpr auto MaxDraws = BoxGachaResultEffectComponent::MAX_DRAW_COUNT;

// ---- the box
void BoxGachaPanel::Open(const EventRewardSceneEntity& row) {
    // Prize numbers of the last draw belong to one lottery: changing to another drops them,
    // opening the same one again keeps its marks.
    auto before = std::exchange(lottery, table<BoxGachaMaster>().GetBoxGachaDataByEventId(row.eventId, row.slot));
    if (before && lottery && before->id != lottery->id) lastDrawn.clear(); // an event may have two
    boxGachaResultComp->guideVoice = &*screen->svtVoiceCtr;
    boxGachaResultComp->gameObject().isActive(false);
    run(begin(), "way");
}
void BoxGachaPanel::takeRoomOfTabs(float height) {
    raise(*boxGachaListViewManager, height);
    AddLocalPositionY(*boxGachaInfo, height);
    AddLocalPositionY(*limitInfo, height / 2);
    // The info moves by half the height and its shade grows by all of it: with 40, a shade that
    // grows from its middle gets its top 40 higher, while its bottom stays.
    limitInfo->child("shade")->size.y += height;
}
void BoxGachaPanel::Quit() {
    // The task is stopped before the list that it may be waiting for is emptied. It no longer
    // reaches its own end, so isBusy is cleared here.
    stop("way");
    boxGachaResultComp->Quit();
    boxGachaListViewManager->DestroyList();
    isBusy = false;
}
Task BoxGachaPanel::begin() {
    isBusy = true;
    mainDisplay->isActive(bool(lottery));
    if (!lottery) { // the event's data name none
        co_await tell(text("EVENT_REWARD_NOT_OPEN"));
        isBusy = false;
        co_return;
    }
    showBox();
    boxGachaListViewManager->SetMode(ShopListViewManager::InitMode::INTO);
    // Clicks wait until the list has come to rest, since awaitChoice clears isBusy.
    co_await until([this] { return !boxGachaListViewManager->isMoving(); });
    awaitChoice();
}
void BoxGachaPanel::showBox() {
    // Read anew each time, because a draw or a reset changes the player's row. Without a row he is
    // at the first box, number 1.
    progress = table<UserBoxGachaMaster>().getEntityFromId(userId(), lottery->id);
    auto boxes = int32_t(lottery->baseIds.size());
    // boxIndex counts from 0 and is kept within the list, which must have at least one box.
    auto index = std::clamp(progress ? progress->boxIndex : 0, 0, boxes - 1);
    auto number = progress ? progress->resetNum : 1;
    bool isLimited = lottery->IsLimitLineUp();
    baseId = lottery->baseIds[size_t(index)];
    boxGachaListViewManager->CreateList(*lottery, baseId, lastDrawn);
    // Comes after CreateList, whose total it needs: this is the last box of a limited lottery with
    // nothing left in it.
    isLimitBox = isLimited && index == boxes - 1 && boxGachaListViewManager->GetGachaItemCurrentNum() < 1;

    gachaNumLb->text(LocalizationManager::Format("BOX_GACHA_NUMBER", number));
    // Resets still to come: in the second of 5 boxes 3/4, and in the fifth no text at all.
    limitResetNumLb->text(
        isLimited && number < boxes
            ? LocalizationManager::Format("BOX_GACHA_LIMIT_NUM_TXT", formatText("{0}/{1}", boxes - number, boxes - 1))
            : "");
    limitInfo->isActive(isLimitBox);
    resetBtn->gameObject().isActive(progress && progress->isReset && !isLimitBox);
    auto page = table<BoxGachaBaseDetailMaster>().getEntityFromId(baseId);
    boxGachaDetailBtn->gameObject().isActive(page && !page->detailUrl.empty());
    SetBoxGachaInfoImg();
    // Needs the letterings to be settled, since the wording of the count depends on whether its
    // title is visible.
    showOffer();
    // Makes update write the remaining time again, even if serverTime hasn't changed.
    shownAt = 0;
}
void BoxGachaPanel::SetBoxGachaInfoImg() { // letterings
    // Holds in the last limited box as soon as isReset is set, even if prizes are left, unlike
    // isLimitBox.
    bool isEnd = lottery->IsLimitLineUp() && progress && progress->isReset &&
                 progress->boxIndex >= int32_t(lottery->baseIds.size()) - 1;
    auto letter = [this](Sprite& sprite, const char* name) {
        bool hasOwn = EventRewardRootComponent::setRewardInfoImg(&sprite, name + std::to_string(lottery->eventId));
        sprite.gameObject().isActive(hasOwn);
    };
    letter(*lineupInfoSprite, isEnd ? "img_txt_end_" : "img_txt_lineup_");
    letter(*allNumTitleSprite, "img_txt_remaining_");
    letter(*infoTxtSprite, "img_txt_getpresent_");
    EventRewardRootComponent::letter(*resetTxtSprite, "img_resettxt_" + std::to_string(lottery->eventId), *resetWord);
}

// ---- the offer
int32_t BoxGachaPanel::affordable() const {
    auto item = table<ItemMaster>().getEntityFromId(lottery->payTargetId);
    // A missing item or a price of 0 allows no draw, and nothing is divided by 0.
    auto held = item && lottery->payValue > 0 ? heldOf(*item) / lottery->payValue : 0;
    // With 730 held at a price of 100 that is 7 draws, with 4 prizes left it is 4, and never more
    // than MaxDraws.
    return int32_t(std::min<int64_t>({held, boxGachaListViewManager->GetGachaItemCurrentNum(), MaxDraws}));
}
void BoxGachaPanel::showOffer() {
    constexpr float TitleGap = 4;
    auto draws = affordable();
    auto item = table<ItemMaster>().getEntityFromId(lottery->payTargetId);
    // A limited box that is used up shows 0/0 in place of its size.
    auto count = [this](int32_t number) { return isLimitBox ? 0 : number; };
    auto left = formatText("{0}/{1}", count(boxGachaListViewManager->GetGachaItemCurrentNum()),
                           count(boxGachaListViewManager->GetGachaItemMaxNum()));
    bool hasTitle = allNumTitleSprite->gameObject().isActive();
    eventGachaAllNumLb->text(hasTitle ? left : LocalizationManager::Format("BOX_GACHA_LEFT", left));
    // The title sits left of the count, so the text has to be set first: printed 100 wide at 0, it
    // puts the title at -54.
    SetLocalPositionX(*allNumTitleSprite,
                      GetLocalPositionX(*eventGachaAllNumLb) - eventGachaAllNumLb->printedSize().x / 2 - TitleGap);
    eventBoxGachaItemInfo->ShowHeld(item);
    ShopBuyItemListViewItem::Price price{lottery->payValue, item ? heldOf(*item) : 0, item};
    singleBoxGachaInfo->Set(price);
    multiBoxGachaInfo->Set(price, std::max(draws, 1));
    multiNumLabel->text(LocalizationManager::Format("BOX_GACHA_DRAW", draws));
    using Show = BoxGachaResultEffectComponent;
    Show::letterDraws(*onePointNumImg, *oneGachaTimeSprite, *oneWord, 1, lottery->eventId);
    Show::letterDraws(*multiPointNumImg, *gachaTimeSprite, multiNumLabel->gameObject(), draws, lottery->eventId);
    multiGachaBtn->gameObject().isActive(draws > 1);
    oneBtn->SetEnable(draws > 0);
}
void BoxGachaPanel::update() {
    auto now = serverTime();
    // This runs in every frame, but the text is written only when serverTime has changed.
    if (!lottery || now == std::exchange(shownAt, now)) return;
    auto event = table<EventMaster>().getEntityFromId(lottery->eventId);
    auto rest = LocalizationManager::GetRestTime2(event ? event->finishedAt : 0);
    bool isOver = rest == text("TIME_REST2_TIMEOVER");
    boxGachaEndTimeLabel->text(text(isOver ? "TIME_OVER_EVENTREWARD" : "TIME_REST_EVENTREWARD") + "　" + rest);
}
void BoxGachaPanel::awaitChoice() {
    isBusy = false;
    boxGachaListViewManager->SetInput([this](int32_t index) {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        boxGachaListViewManager->ShowDetail(index);
        // The input is set again after each choice, so that the next prize can be tapped.
        awaitChoice();
    });
}
void BoxGachaPanel::OnClickDetail() {
    auto page = table<BoxGachaBaseDetailMaster>().getEntityFromId(baseId);
    if (isBusy || !page) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    WebViewManager::OpenView(text("BOX_GACHA_DETAIL_TITLE"), page->detailUrl, nullptr);
}
Task BoxGachaPanel::tell(std::string message) { co_await tellPlayer({}, message); }

// ---- a draw
void BoxGachaPanel::ClickOneGacha() {
    if (isBusy || affordable() < 1) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    run(exeBoxGacha(1), "way");
}
void BoxGachaPanel::ClickMultiGacha() {
    if (isBusy || affordable() < 2) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    run(exeBoxGacha(affordable()), "way");
}
static bool hasRoom(int32_t draws) {
    // The sum must stay below the limit: if that were 100, 90 presents would leave room for 9
    // draws, not for 10.
    return draws + int32_t(table<UserPresentBoxMaster>().getVaildList(userId()).size()) < BalanceConfig::PresentBoxMax;
}
static Ref<BoxGachaTalkEntity> talkFor(int32_t id, int32_t svtId, bool hasRare) {
    std::vector<Ref<BoxGachaTalkEntity>> plain, rare;
    for (auto& talk : table<BoxGachaTalkMaster>().getTalkData(id)) {
        if (talk->guideImageId == svtId) (talk->isRare ? rare : plain).push_back(talk);
    }
    // Without rare words the plain ones serve for a rare prize too; with none for this guide there
    // is no talk.
    auto& some = hasRare && !rare.empty() ? rare : plain;
    return some.empty() ? nullptr : some[size_t(randomRange(0, int32_t(some.size())))];
}
Task BoxGachaPanel::exeBoxGacha(int32_t count) {
    isBusy = true;
    MissionNotifyPause pause; // what the prizes fulfil is told afterwards
    auto& guide = screen->currentGuide();
    bool isMakingRoom = false;
    // Each round is one request. The show answers whether to go on, and count then becomes what
    // can be paid for now, or 0 to end: after 10 draws with 4 prizes left it is at most 4.
    for (bool isFirst = true; count > 0; isFirst = false) {
        // Asked again in each round, since the prizes of the last one may have filled the present
        // box.
        if (!hasRoom(count)) {
            auto message = LocalizationManager::Format("BOX_GACHA_CHECK_PRESEN_NUM_TXT", BalanceConfig::PresentBoxMax);
            isMakingRoom = co_await askPlayer(
                {}, message, {.decide = text("OPEN_PRESENT_BOX"), .cancel = text("COMMON_CONFIRM_CLOSE")});
            break;
        }
        auto reply = co_await replyTo<BoxGachaDrawRequest>(lottery->id, count);
        // A failed request leaves the loop like a full box does, so that the lines below it put
        // the screen back.
        if (!reply) break;

        BoxGachaResultEffectComponent::Draw draw;
        draw.result = JsonManager::Deserialize<BoxGachaResult>(reply.text());
        for (auto list : {&BoxGachaResult::giftIds, &BoxGachaResult::resultNumbers, &BoxGachaResult::rareIndex})
            (*draw.result).*list = orEmpty((*draw.result).*list); // the prizes are there, whatever the reply leaves out
        draw.eventId = lottery->eventId;
        draw.baseId = baseId;
        draw.isShortCut = !isFirst;
        draw.speaker = screen->guideName();
        draw.calm = whileAlive([this] { screen->calmDown(); });
        // Comes before showBox, which marks these prizes in the list.
        lastDrawn.assign(draw.result->resultNumbers.begin(), draw.result->resultNumbers.end());
        showBox(); // behind the show: what is left decides how often he may draw again
        draw.next = affordable();
        draw.pays = table<ItemMaster>().getEntityFromId(lottery->payTargetId);
        // talkIds goes by the same position as baseIds. If it is missing or too short, 0 is looked
        // up.
        auto box = std::ranges::find(lottery->baseIds, baseId) - lottery->baseIds.begin();
        auto talkId = lottery->talkIds && size_t(box) < lottery->talkIds.size() ? lottery->talkIds[size_t(box)] : 0;
        if (auto talk = talkFor(talkId, guide.svtId, !draw.result->rareIndex.isEmpty())) {
            auto talks = screen->svtVoiceCtr->SetBoxGachaTalkInfo(guide.svtId, *talk);
            if (!talks.empty()) draw.talk = talks[size_t(randomRange(0, int32_t(talks.size())))];
        }
        mainDisplay->isActive(false);
        screen->setDisp(false);
        // The task waits here until the show calls tell, with true for another draw.
        bool isAgain = co_await answer<bool>([&](auto tell) { boxGachaResultComp->Show(draw, tell); });
        count = isAgain ? draw.next : 0;
    }
    // Both breaks and the normal end come here, as an earlier round may have hidden the display.
    screen->setDisp(true);
    screen->playBGM();
    screen->refreshHeader();
    mainDisplay->isActive(true);
    showBox(); // also after a refusal: the server may have changed the box
    if (isLimitBox) co_await tell(text("BOX_GACHA_LIMIT_INFO_MSG"));
    awaitChoice();
    if (isMakingRoom) screen->giftButtonControl->OnBtnTouched();
}

// ---- the next box
std::string BoxGachaPanel::resetMessage(bool isTarget) const {
    // The key is put together from parts: a limited lottery without a target gives
    // BOX_GACHA_RESET_LIMIT_NO_RARE_MSG.
    auto key =
        std::string("BOX_GACHA_RESET_") + (lottery->IsLimitLineUp() ? "LIMIT_" : "") + (isTarget ? "" : "NO_RARE_");
    return LocalizationManager::Format(key + "MSG", lottery->baseIds.size());
}
std::string BoxGachaPanel::resetResultMessage(bool isTarget) const {
    auto boxes = int32_t(lottery->baseIds.size());
    if (!lottery->IsLimitLineUp())
        return text(isTarget ? "BOX_GACHA_RESET_RESULT_MSG" : "BOX_GACHA_RESET_RESULT_NO_RARE_MSG");
    // progress must already be the one after the reset: with 5 boxes, number 5 is the last.
    if (progress && progress->resetNum >= boxes) return text("BOX_GACHA_RESET_LAST_RESULT_MSG");
    return LocalizationManager::Format(
        isTarget ? "BOX_GACHA_RESET_LIMIT_RESULT_MSG" : "BOX_GACHA_RESET_LIMIT_NO_RARE_RESUTL_MSG", boxes);
}
void BoxGachaPanel::ClickResetGachaBtn() {
    // requestGachaReset reads progress without asking, so it has to exist here.
    if (isBusy || !progress) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    run(requestGachaReset(), "way");
}
Task BoxGachaPanel::requestGachaReset() {
    isBusy = true;
    // Worked out before the request, because showBox replaces progress, and the question and the
    // result must speak of the same case.
    bool isTarget = lottery->IsResetTarget(progress->boxIndex + 1);
    bool isDecided = co_await askPlayer(text("BOX_GACHA_RESET_TITLE"), resetMessage(isTarget),
                                        {.decide = text("BOX_GACHA_EXE_TXT")});
    if (isDecided) {
        bool isDone(co_await replyTo<BoxGachaResetRequest>(lottery->id));
        if (isDone) {
            countReset();
            lastDrawn.clear();
        }
        // Done after a failed request too, and before the result is told, since that message reads
        // the new resetNum.
        showBox();
        boxGachaListViewManager->SetMode(ShopListViewManager::InitMode::INTO);
        if (isDone) co_await tell(resetResultMessage(isTarget));
    }
    awaitChoice();
}
void BoxGachaPanel::countReset() { // of all players, until the server sends the true number
    auto& totals = table<TotalBoxGachaMaster>();
    if (!table<EventDetailMaster>().HasFlag(lottery->eventId, EventDetailEntity::Flag::ALL_USERS_BOX_GACHA_COUNT))
        return;
    auto most =
        table<ConstantLongMaster>().GetValue("MAX_ALL_USERS_BOX_GACHA_COUNT", BalanceConfig::AllUserBoxGachaTotalMax);
    // At the cap the number stands still, and the title isn't touched.
    if (totals.GetTotalCount(lottery->id) >= most) return;
    totals.IncTotalCount(lottery->eventId, lottery->id);
    using Panel = EventInfoUIBase;
    screen->titleInfo->SetEventUIValue(Panel::ValueType::TotalBoxGacha, totals.GetTotalCount(lottery->id),
                                       Panel::SetType::BoxGachaReset);
}
}
